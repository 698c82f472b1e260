/*
 * Offers the controls of a window for choice, as a tree or as a flat list. Each row carries the
 * address of its element as text, and the choice is read back from that text, so the elements must
 * outlive the rows. The tree class keeps its own ordered list of candidates and rebuilds all
 * branches from it after a move. The dialog sets up one of the two displays in nInitDialogue, and
 * Valide reads the same one.
 */
#include "dialogs/controls/control_picker.h"

#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_type_table.h"
#include "elements/names/name_scope.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"

#include <algorithm>

namespace {

// ARBRE must stay the name that m_clArbre is built with: the dialog shows or hides the field by
// it, and the tree class fills it.
constexpr const char16_t *ARBRE = u"ArbreChamp", *LISTE = u"ListeChamp";

bool bContient(const CArbreSelecteurChamp::CListeChamps& tab, const CEBase* pclElement)
{
    return std::ranges::count(tab, pclElement) != 0;
}

int nVideArbre(const char16_t* pszArbre) { return nAppelleKSE(1, 45, 0, pszArbre); }

} // namespace

// ---- Tree -----------------------------------------------------------------------------------------------------------

void CArbreSelecteurChamp::Initialise(CEBase& clConteneur, FFILTRE fFiltre)
{
    m_pclConteneur = &clConteneur;
    // The chosen and removed lists are left as they are, so they can be set before this call, as
    // FixeExclusions does.
    m_tabCandidats.clear();
    for (int i = 0; CEBase* pcl = clConteneur.pGetEnfantBase(i); ++i)
        if (!fFiltre || fFiltre(*pcl)) m_tabCandidats.push_back(pcl);
}

void CArbreSelecteurChamp::InsereCandidat(CEBase& clElement, int nIndice)
{
    // With 3 candidates, the indices 0 to 2 insert before that one; -1 or 3 appends.
    const bool bDedans = nIndice >= 0 && nIndice < std::ssize(m_tabCandidats);
    m_tabCandidats.insert(bDedans ? m_tabCandidats.begin() + nIndice : m_tabCandidats.end(), &clElement);
}

void CArbreSelecteurChamp::FixeListeChoisie(const CListeChamps& tabChoisis, UINT nIdLibelle)
{
    m_tabChoisis = tabChoisis;
    // A label is kept only if there is something to put below it. An empty label makes
    // AjouteChoisis use the container's branch.
    m_sLibelleChoisis = tabChoisis.empty() || !nIdLibelle ? CXYString() : sTexteRessource(nIdLibelle);
}

void CArbreSelecteurChamp::AjouteBranche(const CXYString& sChemin, const CEBase* pclElement) const
{
    const CXYString sImage = !pclElement ? sImageElementNommee(u"CHAMPGENERIQUE.BMP")
                             : pclElement->nGetTypeElement() == TYPE_FENETRE
                                 ? sImageElementNommee(u"PetiteFenetre.bmp")
                                 : sImageTypeChamp(pclElement->nGetTypeElement());
    nArbreAjoute(m_sArbre, sChemin, sImage, sImage, sFormatePointeur(pclElement), 0);
}

// Parts without a name, such as the lines of a zone, aren't seen, but what they hold is.
void CArbreSelecteurChamp::AjouteElement(const CEBase& clElement, const std::u16string& sParent, bool bChoisi)
{
    // Leaving here also skips everything the element holds. Chosen elements appear through
    // AjouteChoisis instead, removed ones not at all unless they are chosen too.
    if (!bChoisi && (bContient(m_tabChoisis, &clElement) || bContient(m_tabEnleves, &clElement))) return;
    std::u16string sChemin = sParent;
    // An element that isn't shown adds nothing to the path, so its children hang from the nearest
    // parent that is.
    const bool bMontre = !clElement.bTesteEtat(ETAT_INTOUCHABLE) && !clElement.bTesteEtat(ETAT_SOUSELEMENT);
    if (bMontre) {
        // A tab separates the levels of a path: a control B in A of window F is "F", tab, "A",
        // tab, "B".
        sChemin += u'\t';
        sChemin += sNomPropre(clElement).sGetChaine();
        // A candidate from outside the container is marked: by its full name if it has a parent,
        // by a star if it has none.
        if (!bChoisi && !clElement.bEstDescendantDe(m_pclConteneur))
            sChemin += clElement.pGetParent() ? sChaineFormatee(u" (%s)", clElement.NomComplet()).sGetChaine() : u" *";
        AjouteBranche(sChemin.c_str(), &clElement);
    }
    for (int i = 0; const CEBase* pcl = clElement.pGetEnfantBase(i); ++i)
        if (pcl->bEstChamp() || pcl->bTesteEtat(ETAT_SOUSELEMENT)) AjouteElement(*pcl, sChemin, bChoisi);
}

void CArbreSelecteurChamp::AjouteChoisis()
{
    const CXYString sRacine = m_sLibelleChoisis.bEstVide() ? m_pclConteneur->sGetNom() : m_sLibelleChoisis;
    // The label's branch stands for no element, hence the null pointer.
    if (!m_sLibelleChoisis.bEstVide()) AjouteBranche(sRacine, nullptr);
    for (const CEBase* pcl : m_tabChoisis) AjouteElement(*pcl, sRacine.sGetChaine(), true);
    if (!m_sLibelleChoisis.bEstVide()) nArbreDeroule(m_sArbre, sRacine);
}

void CArbreSelecteurChamp::Remplit()
{
    // The selection is read before the tree is emptied, which would lose it. It is kept as a path,
    // so it can be found again only if the names along it haven't changed.
    const CXYString sSelection = sArbreSelection(m_sArbre), sRacine = m_pclConteneur->sGetNom();
    nVideArbre(m_sArbre);
    AjouteBranche(sRacine, m_pclConteneur);
    for (const CEBase* pcl : m_tabCandidats) AjouteElement(*pcl, sRacine.sGetChaine(), false);
    if (!m_tabChoisis.empty()) AjouteChoisis();
    nArbreDeroule(m_sArbre, sRacine);
    if (!sSelection.bEstVide() && nAppelleEntierKSE(1, 56, 0, m_sArbre.sGetChaine(), sSelection.sGetChaine()) > 0)
        nArbreSelectionne(m_sArbre, sSelection);
}

CEBase* CArbreSelecteurChamp::pGetElementSelectionne() const
{
    const CXYString sSelection = sArbreSelection(m_sArbre);
    return sSelection.bEstVide() ? nullptr
                                 : static_cast<CEBase*>(pDepuisTextePointeur(sArbreIdentifiant(m_sArbre, sSelection)));
}

void CArbreSelecteurChamp::DeplaceSelection(int (*pfnVers)(int nIndice, int nNb))
{
    // Only candidates can be moved. A selected child, chosen element or root isn't in this list,
    // and nothing happens.
    const auto it = std::ranges::find(m_tabCandidats, pGetElementSelectionne());
    if (it == m_tabCandidats.end()) return;
    const int nNb = static_cast<int>(m_tabCandidats.size()), nIndice = static_cast<int>(it - m_tabCandidats.begin());
    const int nVers = pfnVers(nIndice, nNb);
    // Moving the first one up gives -1 and moving the last one down gives the count; both are
    // refused.
    if (nVers < 0 || nVers >= nNb || nVers == nIndice) return;
    // Copied first, since erasing invalidates the iterator.
    CEBase* pclElement = *it;
    m_tabCandidats.erase(it);
    // The target is the index after the move: in A, B, C, D, moving B from 1 to 2 leaves A, C, D,
    // and inserting at 2 gives A, C, B, D.
    m_tabCandidats.insert(m_tabCandidats.begin() + nVers, pclElement);
    Remplit();
}

// ---- Dialog ---------------------------------------------------------------------------------------------------------

CFSelecteurChamp::CFSelecteurChamp(CObjetFenetre& clObjet, bool bArbre, HWND hParent)
    : CKXDialogPilot(u"SELECTEURCHAMP", hParent), m_clObjet(clObjet), m_bArbre(bArbre)
{
}

bool CFSelecteurChamp::bTypeAccepte(int nType) const
{
    return m_tabTypes.empty() || std::ranges::count(m_tabTypes, nType);
}

void CFSelecteurChamp::AjouteTypeAccepte(int nType)
{
    if (!std::ranges::count(m_tabTypes, nType)) m_tabTypes.push_back(nType);
}

void CFSelecteurChamp::FixeExclusions(const CArbreSelecteurChamp::CListeChamps& tabExclus,
                                      const CArbreSelecteurChamp::CListeChamps& tabEnleves, UINT nIdLibelleEnleves)
{
    // The two lists cross over in the tree: what is excluded here is hidden there, and tabEnleves
    // becomes the branch of chosen ones. The flat list only leaves out tabExclus. Both must be set
    // before the dialog is initialised.
    m_tabExclus = tabExclus;
    m_clArbre.FixeListeChoisie(tabEnleves, nIdLibelleEnleves);
    m_clArbre.FixeChampsEnleves(tabExclus);
}

CKXDialog::tACTIONS CFSelecteurChamp::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"RET", &CFSelecteurChamp::Valide}});
    return s_cl;
}

void CFSelecteurChamp::RemplitListe()
{
    constexpr UINT TEXTE_AUCUN = 9413;
    bool bVide = true;
    for (int i = 0; CEBase* pcl = m_clObjet.pGetElement(i); ++i) {
        if (!pcl->bEstChamp() || !pcl->bEstDescendantDe(m_clObjet.pGetFenetre()) || bContient(m_tabExclus, pcl) ||
            !bTypeAccepte(pcl->nGetTypeElement()))
            continue;
        AjouteElementListeTexteValeurChaine(LISTE, sNomDistinct(*pcl), sImageTypeChamp(pcl->nGetTypeElement()),
                                            sFormatePointeur(pcl));
        bVide = false;
    }
    // The first row is preselected, so accepting at once gives a control.
    if (!bVide) return void(nListeSelectionne(LISTE, 1));
    // With no match, the list only holds a text saying so, and neither it nor the OK button can be
    // used.
    DesactiveChamp(LISTE);
    DesactiveChamp(u"BTN_OK");
    AjouteElementListeRes(LISTE, TEXTE_AUCUN);
}

void CFSelecteurChamp::nInitDialogue()
{
    AfficheMasqueChamp(ARBRE, m_bArbre);
    AfficheMasqueChamp(LISTE, !m_bArbre);
    if (m_bArbre) {
        m_clArbre.Initialise(*m_clObjet.pGetFenetre(), [](const CEBase& cl) { return cl.bEstChamp(); });
        m_clArbre.Remplit();
    } else
        RemplitListe();
    CKXDialogPilot::nInitDialogue();
}

void CFSelecteurChamp::Valide()
{
    m_pclChoisi = m_bArbre ? m_clArbre.pGetElementSelectionne()
                           : static_cast<CEBase*>(pDepuisTextePointeur(sListeValeurSelectionnee(LISTE)));
    // Accepting without a selection ends as a cancel, so a caller that sees the dialog accepted
    // has a non-null choice.
    if (m_pclChoisi)
        CKXDialogPilot::Valide();
    else
        Annule();
}
