#include "dialogs/arrange/groups_dialog.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/names/name_scope.h"
#include "elements/names/naming_rules.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
using STGroupe = CGroupeArrayState::STGroupe;
constexpr const char16_t *TABLE = u"TableGroupe", *COL_NOM = u"COLGROUPE", *COL_COCHE = u"INTGROUPE",
                         *COL_GROUPE = u"VALEUR", *TABLE_CHAMPS = u"TABLECHAMP";

CXYString sGetNomLigne(int nLigne) { return sLitValeurChampInd(COL_NOM, nLigne); }
const CXYString& sDernierNom(const STGroupe& st) { return st.sNouveauNom.bEstVide() ? st.sNom : st.sNouveauNom; }
} // namespace

CFGroupe::CFGroupe(CGroupeArrayState& clEtat, CDocFenetre& clDoc, bool bEdition, bool bLectureSeule, HWND hParent)
    : CKXDialogPilot(bEdition ? u"GroupeEditer" : u"GroupeFen", hParent),
      m_clEtat(clEtat),
      m_clDoc(clDoc),
      m_bAssociation(!bEdition),
      m_bLectureSeule(bLectureSeule || !clDoc.bEstModifiable())
{
}

CFGroupe::tACTIONS CFGroupe::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"AJT", &CFGroupe::OnAjoute},
                                                                    {u"SUP", &CFGroupe::OnSupprime},
                                                                    {u"LST", &CFGroupe::RemplitChamps},
                                                                    {u"SEL", &CFGroupe::OnSelectionneChamps},
                                                                    {u"Sortie", &CFGroupe::OnSortie},
                                                                    {u"Abandon", &CFGroupe::OnAbandon}});
    return s_cl;
}

void CFGroupe::nInitDialogue()
{
    CKXDialogPilot::nInitDialogue();
    if (const CXYString sPrefixe = sNomSelonCharte(NOMMAGE_GROUPE, CXYString()); !sPrefixe.bEstVide())
        nExecuteProcedure(u"MDL_PrefixeGroupe.SetPrefixe", sPrefixe);
    nTableVide(TABLE);
    for (int i = 0; i < std::ssize(m_clEtat.m_tabGroupes); ++i) AjouteLigne(i);
    if (nTableNombre(TABLE) > 0)
        Selectionne(std::max(m_clEtat.nCherche(m_sGroupeInitial, false), 0) + 1, false);
    else
        RemplitChamps();
    if (!m_bLectureSeule) return;
    FixeEtatChamp1(COL_NOM);
    DesactiveChamp(u"BTN_AJOUTER");
    DesactiveChamp(u"BTN_SUPPRIMER");
    if (m_bAssociation) FixeEtatChamp1(COL_COCHE);
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

STGroupe& CFGroupe::stGetGroupe(int nLigne) { return m_clEtat.m_tabGroupes.at(nLitValeurChampInd(COL_GROUPE, nLigne)); }

void CFGroupe::AjouteLigne(int nGroupe)
{
    const STGroupe& st = m_clEtat.m_tabGroupes[nGroupe];
    std::vector<CXYString> tabColonnes = {sDernierNom(st), sChaineFormatee(u"%d", nGroupe)};
    if (m_bAssociation) tabColonnes.insert(tabColonnes.begin(), sValeurCaseTroisEtats(st.nEtat));
    nTableAjouteLigne(TABLE, tabColonnes);
}

void CFGroupe::Selectionne(int nLigne, bool bSaisie)
{
    nTableSelectionne(TABLE, nLigne);
    RemplitChamps();
    if (bSaisie) nChampDonneFocus(COL_NOM);
}

void CFGroupe::RemplitChamps()
{
    ActiveDesactiveChamp(u"BTN_SUPPRIMER", !m_bLectureSeule && nTableSelection(TABLE, 1) > 0);
    if (m_bAssociation) return;
    nTableVide(TABLE_CHAMPS);
    DesactiveChamp(u"BTN_SELECTIONNER");
    const int nLigne = nTableSelection(TABLE, 1);
    if (nLigne <= 0) return;
    CListeElementsBase tabMembres;
    if (!bElementsDuGroupe(*m_clDoc.pGetObjetFenetre(), stGetGroupe(nLigne).sNom, tabMembres))
        bElementsDuGroupe(*m_clDoc.pGetObjetFenetre(), sGetNomLigne(nLigne), tabMembres);
    for (const CEBase* pcl : tabMembres) nTableAjoute(TABLE_CHAMPS, sNomDistinct(*pcl, m_clDoc.pGetElementRacine()));
    ActiveDesactiveChamp(u"BTN_SELECTIONNER", !tabMembres.empty());
}

bool CFGroupe::bNomLibre(const CXYString& sNom, int nLigne)
{
    for (int i = nTableNombre(TABLE); i > 0; --i)
        if (i != nLigne && bMemeNom(sGetNomLigne(i), sNom)) return false;
    if (nLigne && !sNom.bEstVide() && bMemeNom(stGetGroupe(nLigne).sNom, sNom)) return true;
    return !nRefusNomElement(sNom) &&
           !m_clDoc.pGetObjetFenetre()->bAppliqueNomElement(m_clDoc.pGetElementRacine(), sNom, 0);
}

// ---- Actions --------------------------------------------------------------------------------------------------------

void CFGroupe::OnAjoute()
{
    constexpr UINT TEXTE_GROUPE = 4369;
    const CXYString sRacine = sNomSelonCharte(NOMMAGE_GROUPE, sTexteRessource(TEXTE_GROUPE));
    CXYString sNom;
    for (int n = 1; n == 1 || !bNomLibre(sNom, 0); ++n) sNom = sChaineFormatee(u"%s%d", sRacine, n);
    m_clEtat.m_tabGroupes.push_back({{}, sNom, CGroupeArrayState::AUCUN, CGroupeArrayState::TOUS});
    AjouteLigne(static_cast<int>(m_clEtat.m_tabGroupes.size()) - 1);
    Selectionne(nTableNombre(TABLE), true);
}

void CFGroupe::OnSupprime()
{
    const int nLigne = nTableSelection(TABLE, 1);
    if (nLigne <= 0) return;
    stGetGroupe(nLigne).sNouveauNom.Vide();
    nTableSupprime(TABLE, nLigne);
    nTableNombre(TABLE) > 0 ? Selectionne(std::min(nLigne, nTableNombre(TABLE)), false) : RemplitChamps();
}

void CFGroupe::OnSortie()
{
    const int nLigne = nTableSelection(TABLE, 1);
    if (nLigne <= 0) return;
    const CXYString sNom = sGetNomLigne(nLigne);
    if (bNomLibre(sNom, nLigne)) {
        stGetGroupe(nLigne).sNouveauNom = sNom;
        return RemplitChamps();
    }
    const UINT nRefus = nRefusNomElement(sNom);
    nMessageHote(m_hWnd, nRefus ? nRefus : TEXTE_NOMENCONFLIT, MB_OK);
    Selectionne(nLigne, true);
}

// Escape: a name that was refused before gives way to the last one that wasn't.
void CFGroupe::OnAbandon()
{
    const int nLigne = nTableSelection(TABLE, 1);
    if (nLigne > 0 && !bNomLibre(sGetNomLigne(nLigne), nLigne))
        EcritValeurChampInd(COL_NOM, nLigne, sDernierNom(stGetGroupe(nLigne)));
}

// The group's controls are selected once the changes of this dialog are done.
void CFGroupe::OnSelectionneChamps()
{
    const int nLigne = nTableSelection(TABLE, 1);
    if (nLigne <= 0) return;
    m_sGroupeASelectionner = sGetNomLigne(nLigne);
    Valide();
}

void CFGroupe::Valide()
{
    if (m_bLectureSeule) return Annule();
    const int nNbLignes = nTableNombre(TABLE);
    for (int i = 1; i <= nNbLignes; ++i)
        if (!(sGetNomLigne(i) == stGetGroupe(i).sNom) && !bNomLibre(sGetNomLigne(i), i)) {
            m_sGroupeASelectionner.Vide();
            return Selectionne(i, true);
        }
    for (int i = 1; i <= nNbLignes; ++i) {
        STGroupe& st = stGetGroupe(i);
        const int nCoche = m_bAssociation ? nLitValeurChampInd(COL_COCHE, i) : -1;
        st.sNouveauNom = sGetNomLigne(i);
        st.nEtat = nCoche == 0   ? CGroupeArrayState::AUCUN
                   : nCoche == 1 ? CGroupeArrayState::TOUS
                                 : CGroupeArrayState::CERTAINS;
    }
    auto& tabGroupes = m_clEtat.m_tabGroupes;
    std::erase_if(tabGroupes, [](const STGroupe& st) { return st.sNom.bEstVide() && st.sNouveauNom.bEstVide(); });

    if (std::ranges::any_of(tabGroupes, [](const STGroupe& st) { return !(st.sNom == st.sNouveauNom); }))
        m_pclFonc = std::make_unique<CFoncGroupe>(m_clEtat);
    else if (!m_bAssociation || !m_clEtat.bModifie())
        return Annule();
    if (m_pclFonc && !m_bDiffere && m_clDoc.bExecuteFoncUtil(std::move(m_pclFonc), nullptr) != eEXECUTION::FAIT)
        return Annule();
    CKXDialogPilot::Valide();
}
