/*
 * Lets the user bind properties of a tab's element to items, one line for each pair of property
 * and binding. CFEditBindingProp reads the stored text into m_tabLiens when it is created, then
 * copies a model group of controls for every entry and gives each copy to a CFDCBindingPropLigne.
 * The lines report changes and deletions through registered functions, and the dialog adapts its
 * height and the delete buttons. Valide collects the lines into m_tabLiens again, and
 * EditeProprietesLiees writes them back to the tab only if the dialog was confirmed.
 */
#include "binding/dialogs/property_binding_dialog.h"

#include "base/ui/animation_timer.h"
#include "binding/dialogs/source_button.h"
#include "binding/model/binding_paths.h"
#include "description/framework/tab_data_manager.h"
#include "description/framework/tab_interfaces.h"
#include "description/framework/tab_items.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "elements/properties/property_records.h"
#include "module/services/text_ids.h"

#include <algorithm>

namespace {
constexpr const char16_t *MODELE = u"SCElementLien", *PROPRIETE = u"CBXPropriete", *LIEN = u"CBXlien",
                         *TYPE = u"LibTypeLien", *SUPPRIME = u"BTN_SUPPRIME";

CXYString sChampLigne(const CXYString& sLigne, const char16_t* pszChamp)
{
    return sChaineFormatee(u"%s.%s", sLigne, pszChamp);
}
} // namespace

// ---- A line ---------------------------------------------------------------------------------------------------------

CFDCBindingPropLigne::CFDCBindingPropLigne(const CXYString& sNom, IFOngletBase& clOnglet,
                                           CGestionElementLiaison& clGestion, IKXDialChamp* pclParent)
    : CKXDialChamp(sNom, pclParent),
      m_clOnglet(clOnglet),
      m_clGestion(clGestion),
      m_clLien(sChampLigne(sNom, LIEN), clGestion, this)
{
    // The controls named sNom must exist by now, as the combo is bound to one of them;
    // clAjouteLigne copies the model first.
    m_clLien.FixeChainetteAutorisee(true);
    AjouteFiltreCaseACocher(m_clLien.clGetArbre().clGetFiltres(), clCreeCompte<CELFilterElem_LienOBTypeSimple>());
    InstalleRemplissageToutesRacines(m_clLien);
    m_clLien.AjouteSurFermeture([this](CComboPopupElementLiaison&) { OnLien(); });
}

CFDCBindingPropLigne::tACTIONS CFDCBindingPropLigne::pGetTableActions()
{
    using C = CFDCBindingPropLigne;
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"OnSupprimeLigne", &C::OnSupprimeLigne, &C::bConcerneContexte},
                                {u"OnChangeCbxPropriete", &C::OnChangeCbxPropriete, &C::bConcerneContexte}});
    return s_cl;
}

void CFDCBindingPropLigne::OnInitChamps()
{
    const CXYString sPropriete = sChampLigne(sGetNom(), PROPRIETE);
    nListeVide(sPropriete);
    // The first row stands for no property. Every row carries its property's number as a value, so
    // reading and writing a line don't depend on the order of the list.
    AjouteElementListeResValeur(sPropriete, TEXTE_AUCUNCHOIX, AUCUNE_PROPRIETE);
    if (const CEBase* pclElement = m_clOnglet.pGetElement())
        for (const int nId : ListeProprietesLiables(pclElement->nGetTypeElement(), pclElement->bPlateformeMobile()))
            AjouteElementListeValeur(sPropriete, sNomPropriete(nId, false), nId);
    nListeSelectionne(sPropriete, 1);
    MajType();
}

void CFDCBindingPropLigne::LitValeurs(int* pnPropriete, CXYString* psLien)
{
    // Either pointer may be null when the caller doesn't need that value. Without a selected row
    // the property is AUCUNE_PROPRIETE.
    if (pnPropriete) {
        const CXYString sPropriete = sChampLigne(sGetNom(), PROPRIETE);
        *pnPropriete = nLitValeurChamp(sPropriete) > 0 ? _wtoi(sListeValeurSelectionnee(sPropriete)) : AUCUNE_PROPRIETE;
    }
    if (psLien) *psLien = m_clLien.sGetValeur();
}

void CFDCBindingPropLigne::EcritValeurs(const stLIENPROPRIETE& st)
{
    // The list has to be filled before this, since the row is looked up by the property's number.
    const CXYString sPropriete = sChampLigne(sGetNom(), PROPRIETE);
    nListeSelectionne(sPropriete, nListeCherche(sPropriete, st.nPropriete));
    m_clLien.bAfficheValeur(st.sLien);
    MajType();
}

void CFDCBindingPropLigne::ActiveSuppression(bool bSeuleEtVide)
{
    // A tab that can't be modified allows no deletion, whatever the lines hold.
    ActiveDesactiveChamp(sChampLigne(sGetNom(), SUPPRIME), !bSeuleEtVide && m_clOnglet.bModifiable());
}

void CFDCBindingPropLigne::Vide()
{
    nListeSelectionne(sChampLigne(sGetNom(), PROPRIETE), -1);
    m_clLien.Vide();
    MajType();
}

void CFDCBindingPropLigne::OnLien()
{
    MajType();
    Notifie(m_tabSurChangement);
}

void CFDCBindingPropLigne::MajType()
{
    CXYString sLien = m_clLien.sGetValeur(), sType;
    // MajType depends on the binding alone, not on the chosen property. Text with two leading
    // colons is already in the form to look up.
    if (!bCommenceParDeuxPoints(sLien.sGetChaine())) sConstruitTexteChainette(sLien, &sLien);
    if (!sLien.bEstVide()) m_clGestion.bGetDescriptionTypeChemin(sType, sLien);
    EcritValeurChamp(sChampLigne(sGetNom(), TYPE), sType);
}

void CFDCBindingPropLigne::Notifie(const std::vector<FRAPPEL>& tab)
{
    // Works on a copy, so a function may register others meanwhile. The line itself has to outlive
    // the loop, as it is passed to each function.
    for (const FRAPPEL& f : std::vector(tab)) f(*this);
}

// ---- All lines ------------------------------------------------------------------------------------------------------

CFEditBindingProp::CFEditBindingProp(IFOngletBase& clOnglet, CGestionElementLiaison& clGestion, HWND hParent)
    : CKXDialogPilot(u"FEditBindingProp", hParent),
      m_clOnglet(clOnglet),
      m_clGestion(clGestion),
      m_tabLiens(tabLitLiensProprietes(clOnglet.sGetPropriete(PROP_LIENSPROPRIETES)))
{
}
CFEditBindingProp::~CFEditBindingProp() = default;

CFEditBindingProp::tACTIONS CFEditBindingProp::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnAjouteLien", &CFEditBindingProp::OnAjouteLien}});
    return s_cl;
}

void CFEditBindingProp::nInitDialogue()
{
    MasqueChamp(MODELE);
    // Read before lines are added. This height counts as having room for one line, which
    // nHauteurVoulue takes into account.
    m_nHauteurVide = nLitPropEntierChamp(MAFENETRE, PROP_HAUTEURVIVANTE);
    for (const stLIENPROPRIETE& st : m_tabLiens) clAjouteLigne().EcritValeurs(st);
    // There is at least one line from here on; nHauteurVoulue reads the height of the first
    // without a check.
    if (m_tabLignes.empty()) clAjouteLigne();
    EcritPropChamp(MAFENETRE, PROP_HAUTEURVIVANTE, nHauteurVoulue());
    MajBoutonsSupprime();
    CKXDialogPilot::nInitDialogue();
}

CFDCBindingPropLigne& CFEditBindingProp::clAjouteLigne()
{
    // The number rises with each line, so a new copy doesn't clash with a removed one whose
    // controls still exist.
    const CXYString sNom = sChaineFormatee(u"%s_%d", MODELE, m_nLigneSuivante++);
    nAppelleKSE(1, 196, 0, MODELE, sNom);
    auto pclLigne = std::make_unique<CFDCBindingPropLigne>(sNom, m_clOnglet, m_clGestion, &clGetChamps());
    pclLigne->AjouteSurSuppression([this](CFDCBindingPropLigne& cl) { OnSupprimeLigne(cl); });
    pclLigne->AjouteSurChangement([this](CFDCBindingPropLigne&) { MajBoutonsSupprime(); });
    pclLigne->Reinitialise();
    AfficheChamp(sNom);
    // Stays valid when more lines are added, because the vector holds pointers and the lines
    // themselves don't move.
    return *m_tabLignes.emplace_back(std::move(pclLigne));
}

void CFEditBindingProp::OnAjouteLien()
{
    constexpr int DUREE = 100;
    DetruitLignesSupprimees();
    clAjouteLigne();
    AnimeHauteur(DUREE);
    // A single empty line couldn't be deleted; now that there are two, both can.
    MajBoutonsSupprime();
}

void CFEditBindingProp::OnSupprimeLigne(CFDCBindingPropLigne& clLigne)
{
    constexpr int DUREE = 200;
    // Deletes the lines removed by earlier actions. The present one isn't among them yet.
    DetruitLignesSupprimees();
    const auto it = std::ranges::find(m_tabLignes, &clLigne, &PTRLIGNE::get);
    if (it == m_tabLignes.end()) return;
    // The last line is emptied instead of removed, so the dialog never runs out of lines.
    if (m_tabLignes.size() == 1)
        clLigne.Vide();
    else {
        MasqueChamp(clLigne.sGetNom());
        // The line may still be running the event that led here, so its object and hidden controls
        // are kept until the next line is added or removed.
        m_tabSupprimees.push_back(std::move(*it));
        m_tabLignes.erase(it);
        // Comes after the erase, since the new height is worked out from the lines that are left.
        AnimeHauteur(DUREE);
    }
    MajBoutonsSupprime();
}

void CFEditBindingProp::DetruitLignesSupprimees()
{
    while (!m_tabSupprimees.empty()) {
        // The name comes from the line, so the controls are deleted before the object.
        nAppelleKSE(1, 235, 0, m_tabSupprimees.back()->sGetNom());
        m_tabSupprimees.pop_back();
    }
}

// The only line has nothing to delete as long as it is empty.
void CFEditBindingProp::MajBoutonsSupprime()
{
    int nPropriete = AUCUNE_PROPRIETE;
    CXYString sLien;
    // The values matter only for a single line. With several, bVide is false and all may be
    // deleted, even empty ones.
    if (m_tabLignes.size() == 1) m_tabLignes.front()->LitValeurs(&nPropriete, &sLien);
    const bool bVide = m_tabLignes.size() == 1 && nPropriete == AUCUNE_PROPRIETE && sLien.bEstVide();
    for (const PTRLIGNE& pcl : m_tabLignes) pcl->ActiveSuppression(bVide);
}

// The window shows all its lines, as far as the screen allows.
int CFEditBindingProp::nHauteurVoulue() const
{
    const int nLigne = nLitPropEntierChamp(m_tabLignes.front()->sGetNom(), PROP_HAUTEURVIVANTE);
    // All lines are taken to be as high as the first. With 200 for the window and 30 for a line,
    // three lines give 200 + 2 * 30 = 260.
    return m_nHauteurVide + static_cast<int>(m_tabLignes.size() - 1) * nLigne;
}

void CFEditBindingProp::AnimeHauteur(int nDuree)
{
    constexpr int NB_ETAPES = 100;
    const int nAvant = nLitPropEntierChamp(MAFENETRE, PROP_HAUTEURVIVANTE), nApres = nHauteurVoulue();
    if (nAvant == nApres) return;
    STAnimation st;
    st.bDemarreAnimation(NB_ETAPES, nDuree, IsWindowVisible(pHandleFenetre()));
    // The difference is negative when the window shrinks. Going from 260 to 230, the steps add
    // parts of -30 to 260.
    while (st.bEtapeSuivanteAnimation())
        EcritPropChamp(MAFENETRE, PROP_HAUTEURVIVANTE, nAvant + st.nValeurAnimation(nApres - nAvant, COURBE_RALENTIE));
    // Sets the exact height, whatever value the last step reached.
    EcritPropChamp(MAFENETRE, PROP_HAUTEURVIVANTE, nApres);
}

void CFEditBindingProp::Valide()
{
    // Built anew from the lines, in their order. A line left empty gives an entry too, with
    // AUCUNE_PROPRIETE and no binding.
    m_tabLiens.clear();
    for (const PTRLIGNE& pcl : m_tabLignes) {
        stLIENPROPRIETE& st = m_tabLiens.emplace_back();
        pcl->LitValeurs(&st.nPropriete, &st.sLien);
    }
    CKXDialogPilot::Valide();
}

namespace {
void EditeProprietesLiees(IFOngletBase& clOnglet, HWND hParent)
{
    const auto* pclDonnees = dynamic_cast<CFOngletDataMgr*>(&clOnglet);
    // Other kinds of tab have no data manager to take the bindings from, so no dialog opens for
    // them.
    if (!pclDonnees) return;
    CFEditBindingProp clDialogue(clOnglet, clGetGestionLiaison(*pclDonnees), hParent);
    if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE)
        clOnglet.SetProprieteTexte(PROP_LIENSPROPRIETES, sEcritLiensProprietes(clDialogue.tabGetLiens()));
}

// The constant exists for its initialiser, which runs at program start and enters the function in
// the table through which it is called.
const bool s_bDeclare = [] {
    stGetLiaisonOnglets().pfnEditeProprietesLiees = EditeProprietesLiees;
    return true;
}();
} // namespace
