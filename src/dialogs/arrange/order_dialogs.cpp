/*
 * Lets controls be reordered by moving rows of a list, and applies this to initialisation order
 * with a tree that picks the container. The derived dialog hands a list to Affiche; Deplace then
 * permutes that same list and shows it again, so no result has to be passed back. One list is kept
 * for each branch visited, so moves survive a change of branch. The document stays untouched until
 * Valide, which sends the lists that differ from its current order as one modification.
 */
#include "dialogs/arrange/order_dialogs.h"

#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_type_table.h"
#include "elements/window/window_element.h"
#include "features/arrange/initialisation_order.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr const char16_t *LISTE = u"LISTECHAMP", *ARBRE = u"TVPARENT";
} // namespace

// ---- The list -------------------------------------------------------------------------------------------------------

CFOrdreBase::CFOrdreBase(const CXYString& sFenetre, CDocFenetre& clDoc, HWND hParent)
    : CKXDialogPilot(sFenetre, hParent), m_clDoc(clDoc)
{
}

CKXDialog::tACTIONS CFOrdreBase::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"MON", &CFOrdreBase::OnMonte},
                                                                    {u"DES", &CFOrdreBase::OnDescend},
                                                                    {u"BAS", &CFOrdreBase::OnBas},
                                                                    {u"HAU", &CFOrdreBase::OnHaut},
                                                                    {u"SELCHAMP", &CFOrdreBase::MajBoutons}});
    return s_cl;
}

void CFOrdreBase::nInitDialogue()
{
    CKXDialogPilot::nInitDialogue();
    MajBoutons();
}

// Has to run after each refill or change of selection, because either can leave no row selected.
void CFOrdreBase::MajBoutons()
{
    const bool bDeplacable = m_clDoc.bEstModifiable() && nListeSelectionN(LISTE, 1) >= 1;
    for (const char16_t* psz : {u"GRP_HAUT", u"GRP_BAS"}) ActiveDesactiveChamp(psz, bDeplacable);
}

void CFOrdreBase::Affiche(CListeElementsBase& tabChamps)
{
    // Only the address is kept, so the list must outlive its display here.
    m_ptabChamps = &tabChamps;
    nListeVide(LISTE);
    for (int i = 0; const CEBase* pcl : tabChamps)
        AjouteElementListeTexteValeurChaine(LISTE, sChaineFormatee(u"%d  %s", ++i, pcl->sGetNomChemin().sGetChaine()),
                                            sImageTypeChamp(pcl->nGetTypeElement()), nullptr);
    MajBoutons();
}

// Rows that are packed at the end that they go to stay; a block of them moves as a whole.
void CFOrdreBase::Deplace(bool bVersHaut, bool bAuBout)
{
    if (!m_ptabChamps) return;
    struct stLIGNE
    {
        CEBase* pclChamp;
        bool bChoisie = false;
    };
    std::vector<stLIGNE> tab;
    for (CEBase* pcl : *m_ptabChamps) tab.push_back({pcl});
    // Selected rows are numbered from 1 and the vector from 0; a result below 1 ends the
    // selection.
    for (int i = 1, n; (n = nListeSelectionN(LISTE, i)) >= 1; ++i) tab.at(n - 1).bChoisie = true;

    // Moving down is moving up in the mirrored list, so one loop serves both directions.
    if (!bVersHaut) std::ranges::reverse(tab);
    if (bAuBout) std::ranges::stable_partition(tab, &stLIGNE::bChoisie);
    // Each selected row passes the unselected one before it. With B and D selected, A B C D
    // becomes B A D C going up, and A C B D going down. After the partition this loop finds
    // nothing to swap.
    for (std::size_t i = 1; i < tab.size(); ++i)
        if (tab[i].bChoisie && !tab[i - 1].bChoisie) std::swap(tab[i], tab[i - 1]);
    if (!bVersHaut) std::ranges::reverse(tab);

    // The number of controls is unchanged, so the caller's list is overwritten in place without
    // resizing.
    std::ranges::transform(tab, m_ptabChamps->begin(), &stLIGNE::pclChamp);
    Affiche(*m_ptabChamps);
    int nPremiere = 0;
    for (int i = 1; const stLIGNE& st : tab) {
        // Refilling the list dropped the selection; restoring it lets the user press the same
        // button repeatedly.
        if (st.bChoisie) nListeSelectionne(LISTE, i);
        if (st.bChoisie && !nPremiere) nPremiere = i;
        ++i;
    }
    if (nPremiere) nAppelleKSE(1, 34, 0, LISTE, nPremiere); // into sight
    MajBoutons();
}

// ---- The order of initialisation ------------------------------------------------------------------------------------

CKXDialog::tACTIONS CFOrdreInitialisation::pGetTableActions()
{
    static const CActions s_cl(CFOrdreBase::pGetTableActions(), {{u"SELPARENT", &CFOrdreInitialisation::ChargeListe}});
    return s_cl;
}

void CFOrdreInitialisation::nInitDialogue()
{
    CEBase& clFenetre = *m_clDoc.pGetElementRacine();
    RemplitArbre(clFenetre, {});
    nArbreDeroule(ARBRE, clFenetre.sGetNom());
    nArbreSelectionne(ARBRE, clFenetre.sGetNom());
    ChargeListe();
    CFOrdreBase::nInitDialogue();
}

// Panes may have the same caption: what lies in a branch finds it by its identifier.
void CFOrdreInitialisation::RemplitArbre(const CEBase& clElement, const std::u16string& sCheminParent)
{
    // Leaves get no branch, which also ends the recursion.
    if (!clElement.bEstConteneur()) return;
    CXYString sNom = clElement.sGetNomChemin();
    if (clElement.bTesteEtat(ETAT_SOUSELEMENT)) sNom = clElement.sLitProp(PROP_LIBELLE);
    // An unnamed element is shown by its position counted from 1: index 2 gives "3".
    if (sNom.bEstVide()) sNom = sChaineFormatee(u"%d", clElement.nIndiceDansParent() + 1);
    const std::u16string sChemin = sCheminParent + sNom.sGetChaine();
    const CXYString sImage =
        sCheminParent.empty() ? CXYString(u"PetiteFenetre.bmp") : sImageTypeChamp(clElement.nGetTypeElement());
    // The element's address as text; ChargeListe turns it back into the pointer, so the elements
    // must live as long as the tree.
    const CXYString sIdentifiant = sFormatePointeur(&clElement);
    nArbreAjoute(ARBRE, sChemin.c_str(), sImage, sImage, sIdentifiant, 0);
    for (int i = 0; const CEBase* pcl = clElement.pGetEnfantBase(i); ++i)
        RemplitArbre(*pcl, sChemin + u"\x1BI" + sIdentifiant.sGetChaine() + u"\x1BI\t");
}

void CFOrdreInitialisation::ChargeListe()
{
    auto* pcl = static_cast<CEBase*>(pDepuisTextePointeur(sArbreIdentifiant(ARBRE, sArbreSelection(ARBRE, true))));
    // An order already kept wins over the one just read, which preserves earlier moves. The map
    // never relocates its entries, so the address held by Affiche stays valid as branches are
    // added. Without a selected element the list stays as it was.
    if (pcl) Affiche(m_tabOrdres.try_emplace(pcl, tabGetOrdreInitialisation(*pcl)).first->second);
}

void CFOrdreInitialisation::Valide()
{
    std::vector<CModifOrdreInitialisation::stORDRE> tabChanges;
    // Compares with the order as it is now, so controls moved away and back again do not count as
    // changed.
    for (const auto& [pclConteneur, tabChamps] : m_tabOrdres)
        if (tabChamps != tabGetOrdreInitialisation(*pclConteneur)) tabChanges.push_back({pclConteneur, tabChamps});
    if (tabChanges.empty()) return Annule();
    m_clDoc.bExecuteFoncUtil(std::make_unique<CModifOrdreInitialisation>(tabChanges), nullptr);
    CFOrdreBase::Valide();
}
