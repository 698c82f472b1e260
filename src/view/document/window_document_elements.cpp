// The element tree of an open window: what changes in it, and what is kept in step.

#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "binding/model/automatic_calculation.h"
#include "binding/model/element_references.h"
#include "dialogs/window/name_conflict_dialog.h"
#include "elements/base/code_node.h"
#include "elements/base/optional_events.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/live_data_service.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/controls/basic/graphic_link_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/names/name_scope.h"
#include "elements/properties/property_modifier.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "module/services/editor_options.h"
#include "module/services/text_ids.h"
#include "objects/window/disabled_error_list.h"
#include "platform/host/interface/application/application.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/application/selection.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"
#include "view/document/window_followers.h"

#include <algorithm>
#include <optional>

namespace {
// Shared by the search for a unique name and the conflict test in bAjouteNouvelElement, so that
// both judge a name by the same rules.
constexpr int MODE_NOM = NOM_RECHERCHE | NOM_DEPUIS_MARQUE;

// Puts a dot between container and name: "Win" and "Proc" give "Win.Proc".
CXYString sDans(const CXYString& sConteneur, const CXYString& sNom)
{
    return sChaineFormatee(u"%s.%s", sConteneur.sGetChaine(), sNom.sGetChaine());
}

// False when there is a window for it to live in, and its own can't be made.
bool bCreeFenetreElement(CEBase& clElement)
{
    CEBase* pclParent = clElement.pGetParentBase();
    const HWND hwndParent = pclParent->pGetHwnd(&clElement);
    // A parent with no window isn't a failure: the tree can change while nothing is displayed, and
    // there is simply no window to create.
    if (!hwndParent) return true;
    if (!clElement.bCreeFenetre(hwndParent)) return false;
    pclParent->RepositionneFilsApres(&clElement);
    return true;
}

// What an element shows, kept while it moves in the tree. Parts of other elements have nothing of their own.
class CGardeAffichage
{
public:
    // The state is read here, so the guard must be built before the tree changes. There is no
    // destructor to restore it: Restaure has to be called once the change is done.
    explicit CGardeAffichage(CEBase& clElement)
        : m_pclElement(clElement.bTesteEtat(ETAT_INTERNE) ? nullptr : &clElement)
    {
        if (m_pclElement) m_stEtat = m_pclElement->SauveEtatAffichage();
    }
    void Restaure()
    {
        if (m_pclElement) m_pclElement->RestaureEtatAffichage(m_stEtat);
    }

private:
    // Null for an internal element, which turns both the save and the restore into no-ops.
    CEBase* const m_pclElement;
    stETATAFFICHAGE m_stEtat;
};

// ---- Shared lists of names

using CListeNoms = CProprieteModifieur::CListeNoms;

// The one order of the shared lists. Sorting, insertion and removal must all use it, because the
// binary searches go wrong on a list sorted in another way.
struct CAvant
{
    bool operator()(const CXYString& a, const CXYString& b) const
    {
        return nCompareChaine(a, b, COMPARE_SANS_CASSE) < 0;
    }
};

// Null means that the name belongs to neither list. Buttons go to one. The other takes menus that
// aren't inherited from a template, aren't options inside another menu and aren't the window's own
// menu.
CListeNoms* pGetListeNoms(const CEBase& clElement)
{
    if (clElement.nGetTypeElement() == TYPE_BOUTON) return &CProprieteModifieur::tabNomsBoutons();
    const CEBase* pclParent = clElement.pGetParentBase();
    const bool bMenu = clElement.nGetTypeElement() == TYPE_OPTIONMENU && !clElement.bHeriteDeGabarit() &&
                       (!pclParent || pclParent->nGetTypeElement() != TYPE_OPTIONMENU); // else one of its options
    return bMenu && clElement.pGetFenetre()->pGetElementMenu() !=
                        static_cast<const ISafeCastEditeur&>(clElement).pCastCEOptionMenu()
               ? &CProprieteModifieur::tabNomsMenus()
               : nullptr;
}

void AjouteNom(const CEBase& clElement)
{
    CListeNoms* ptabNoms = pGetListeNoms(clElement);
    if (!ptabNoms) return;
    const CXYString sNom = clElement.sGetNom();
    // upper_bound places the name after those equal to it, so the list stays sorted. Duplicates
    // are kept, one entry for each element.
    ptabNoms->insert(std::upper_bound(ptabNoms->begin(), ptabNoms->end(), sNom, CAvant()), sNom);
}

// Searches by the name the element has now, so it must run before a renaming. RenommeElement
// relies on this order.
void RetireNom(const CEBase& clElement)
{
    CListeNoms* ptabNoms = pGetListeNoms(clElement);
    if (!ptabNoms) return;
    const CXYString sNom = clElement.sGetNom();
    const auto it = std::lower_bound(ptabNoms->begin(), ptabNoms->end(), sNom, CAvant());
    // lower_bound stops at the first name that isn't smaller, which may be a larger one. The
    // second test proves equality. A single entry goes, so another element with an equal name
    // keeps its own.
    if (it != ptabNoms->end() && !CAvant()(sNom, *it)) ptabNoms->erase(it);
}

// Panes and indexed controls show the properties of what they belong to.
bool bProprietesOffertes(const CEBase& clElement)
{
    constexpr int TYPES_EXCLUS[] = {TYPE_VOLET, TYPE_VOLETBOITEAOUTILS, TYPE_VOLETRUBAN, TYPE_SUPPORTINDICE};
    // Membership is tested through the chain of parents, so the answer depends on the element
    // being attached to the window at the time of the call.
    return !clElement.bTesteEtat(ETAT_INTERNE) && std::ranges::count(TYPES_EXCLUS, clElement.nGetTypeElement()) == 0 &&
           clElement.bEstDescendantDe(clElement.pGetFenetre());
}
} // namespace

// ---- Who is told ---------------------------------------------------------------------------------------------

void CDocFenetre::NotifieElementAjoute(CEBase& clElement)
{
    // The name lists are updated in any case, while the followers hear of the properties only
    // under m_bOptionModifieur. The recursion below covers the whole subtree, since a container
    // brings its children with it.
    AjouteNom(clElement);
    if (m_bOptionModifieur && bProprietesOffertes(clElement))
        AnnonceSuiveurs(&CSuiveurFenetres::ProprietesOffertes, *this, clElement);
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) NotifieElementAjoute(*clElement.pGetEnfantBase(i));
}

void CDocFenetre::NotifieElementRetire(CEBase& clElement)
{
    // Mirrors NotifieElementAjoute step by step. The children are visited through the element, so
    // they must still be attached to it.
    RetireNom(clElement);
    if (m_bOptionModifieur && bProprietesOffertes(clElement))
        AnnonceSuiveurs(&CSuiveurFenetres::ProprietesRetirees, *this, clElement);
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) NotifieElementRetire(*clElement.pGetEnfantBase(i));
}

void CDocFenetre::MajPanneauxHote()
{
    // The name lists are static and shared between windows, so only the active document may fill
    // them.
    if (!m_clObjetFenetre || !bEstDocumentActif()) return;
    CListeNoms &tabBoutons = CProprieteModifieur::tabNomsBoutons(), &tabMenus = CProprieteModifieur::tabNomsMenus();
    // Rebuilt from nothing, which drops the names of the window that was active before.
    tabBoutons.clear();
    tabMenus.clear();
    for (int i = 0; i < m_clObjetFenetre->nGetNbElements(); ++i) {
        const CEBase& clElement = *m_clObjetFenetre->pGetElement(i);
        if (CListeNoms* ptabNoms = pGetListeNoms(clElement)) ptabNoms->push_back(clElement.sGetNom());
    }
    // Names were appended in tree order. They must be sorted before AjouteNom or RetireNom next
    // searches the lists.
    std::ranges::sort(tabBoutons, CAvant());
    std::ranges::sort(tabMenus, CAvant());
    AnnonceSuiveurs(&CSuiveurFenetres::FenetreActualisee, *this);
}

ICollecteurDeclaration* CDocFenetre::pGetExplorateur()
{
    // Null outside a project, and also when the notifications object is absent or doesn't collect
    // declarations. Callers test for it and skip the declaration.
    return bEstDansProjet() ? dynamic_cast<ICollecteurDeclaration*>(m_pclNotifications) : nullptr;
}

void CDocFenetre::DeclareAExplorateur(CEBase& clElement)
{
    if (ICollecteurDeclaration* pclExplorateur = pGetExplorateur())
        clElement.DeclareElement(*pclExplorateur, clElement.pGetParentBase()->NomComplet());
}

void CDocFenetre::NotifieElementOuvert(bool bInconnu)
{
    m_clObjetFenetre->Declare(dynamic_cast<ICollecteurDeclaration*>(m_pclNotifications), 0, bInconnu);
}

void CDocFenetre::NotifieAjoutElement(CEBase& clElement)
{
    // An inactive document leaves the shared name lists alone, and MajPanneauxHote rebuilds them
    // when it runs for the active one. The followers are told either way.
    if (bEstDocumentActif()) NotifieElementAjoute(clElement);
    AnnonceSuiveurs(&CSuiveurFenetres::ElementAjoute, *this, clElement);
}

void CDocFenetre::NotifieAjoutElementComplet(CEBase& clElement)
{
    NotifieAjoutElement(clElement);
    AnnonceSuiveurs(&CSuiveurFenetres::FenetreActualisee, *this);
}

void CDocFenetre::ElementEntre(CEBase& clElement, bool bSansDeclaration)
{
    // To be called once the element is in the tree, since both the followers and the full name of
    // its parent depend on its place there.
    NotifieAjoutElement(clElement);
    if (!bSansDeclaration) DeclareAExplorateur(clElement);
}

void CDocFenetre::NotifieSuppressionElement(CEBase& clElement)
{
    // To be called before the element leaves its parent: bProprietesOffertes looks for the window
    // among its ancestors and would answer no afterwards.
    if (bEstDocumentActif()) NotifieElementRetire(clElement);
    AnnonceSuiveurs(&CSuiveurFenetres::ElementRetire, *this, clElement);
}

void CDocFenetre::SignaleModification(CElementSelection& clElement, int nPhase)
{
    if (auto* pclSuivi = dynamic_cast<ISuiviModifications*>(m_pclNotifications))
        clElement.RapporteIdentifiantsSuivi(*pclSuivi, nPhase);
}

void CDocFenetre::AnnonceRenommage(const CXYString& sAncien, const CXYString& sNouveau, ULONGLONG ullIdentifiant,
                                   bool bOption)
{
    constexpr DWORD NOTIFICATION_OPTION = 0x10;
    stInfoNotification stInfo;
    // The inherited method fills the structure first, and the fields of this renaming are then
    // written over it.
    CDocumentObjetKX::GetInfoNotification(stInfo);
    stInfo.pszNom = sNouveau;
    stInfo.nIdentifiant = ullIdentifiant;
    if (bOption) stInfo.dwDrapeaux |= NOTIFICATION_OPTION;
    // The two names differ in form: RenommeElement and RenommeProcedure pass the old one with its
    // container and the new one alone.
    DiffuseEvenementElement(EVENEMENT_RUBRIQUE, sAncien, SOUSCODE_RENOMMAGE, &stInfo);
}

// ---- In and out ----------------------------------------------------------------------------------------------

int CDocFenetre::nGetOrdreMax(CEBase& clParent) const
{
    // The remembered maximum counts only if the parent, its number of children and the order
    // generation are all unchanged. Otherwise the children are scanned again. The stored parent is
    // only compared, not dereferenced.
    const bool bConnu = m_stOrdre.pclParent == &clParent && m_stOrdre.nNbEnfants == clParent.nGetNbEnfants() &&
                        m_stOrdre.nGeneration == CEBase::nGetGenerationOrdre();
    return bConnu ? m_stOrdre.nMax : m_clObjetFenetre->nMaxValeurPropEnfants(&clParent);
}

bool CDocFenetre::bAjouteNouvelElement(CEBase& clElement, bool bGarderNom, int nPosition, bool bInteractif)
{
    // The element must already know its parent, though the parent doesn't hold it yet:
    // bInsereElement adds it. A refusal over the name comes before that, with the tree untouched.
    CXYString sNom = clElement.sGetNom();
    if (!bGarderNom || sNom.bEstVide())
        m_clObjetFenetre->RendNomElementUnique(sNom, clElement, MODE_NOM);
    else if (m_clObjetFenetre->bAppliqueNomElement(pPorteeDuNom(clElement), sNom, MODE_NOM)) {
        // A true result above means the name is in conflict. Without an interface there is nobody
        // to ask, so the addition fails. Otherwise the user picks another name or cancels.
        CFConflitNom clDialogue(*m_clObjetFenetre, clElement, sNom, TEXTE_NOMENCONFLIT, hGetDernierePopupActive());
        if (!bAvecInterface() || clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return false;
        clElement.FixeNom(clDialogue.sGetNouveauNom());
    }
    CEBase& clParent = *clElement.pGetParentBase();
    // Taken before the insertion, so the new element isn't counted in its own maximum. It goes
    // last in the order.
    const int nOrdre = nGetOrdreMax(clParent) + 1;
    clElement.bEcritProp(PROP_ORDRE, nOrdre);
    clElement.MajIdentifiant(true);
    if (bInteractif && nGetLettreAppelAuto()) AttribueLettresAppel(clElement);
    // ElementCree is sent before the insertion, ElementAjoute during it, so followers get them in
    // that order.
    if (bInteractif) AnnonceSuiveurs(&CSuiveurFenetres::ElementCree, *this, clElement);
    if (!bInsereElement(clElement, nullptr, nPosition)) return false;
    // Saves a scan at the next addition. With three children and a maximum of 7, the new element
    // gets 8 and the record holds four children and 8, so the next one gets 9 directly. The count
    // has to be read after the insertion.
    m_stOrdre = {&clParent, clParent.nGetNbEnfants(), CEBase::nGetGenerationOrdre(), nOrdre};
    return true;
}

bool CDocFenetre::bInsereElement(CEBase& clElement, ICodeDetache* pclCode, int nPosition, bool bSansDeclaration)
{
    CGardeAffichage clAffichage(clElement);
    bool bPlan;
    // Read before AjouteEnfant, which may replace it. It is written back only if the element had
    // the property.
    const CAny clPlan = clElement.LitPropValeur(PROP_PLAN, &bPlan);
    clElement.pGetParentBase()->AjouteEnfant(&clElement, nPosition);
    if (bPlan) clElement.bEcritProp(PROP_PLAN, clPlan); // some parents give it their own
    CEChampSaisie* pclSaisie = clElement.pCastCEChampSaisie();
    // Index 0 means the field isn't a member of an array. A member rejoins its array before it is
    // registered with the window below.
    const bool bMembre = pclSaisie && pclSaisie->nGetIndice() > 0;
    if (bMembre) pclSaisie->bReinsereDansTableau();
    // A member that left without code had left it to its array.
    m_clObjetFenetre->AjouteElementRecursif(&clElement, pclCode, bSansDeclaration || (bMembre && !pclCode));
    clAffichage.Restaure();
    // Comes after the registration and the restored display, so that those who are told find the
    // element complete.
    ElementEntre(clElement, bSansDeclaration);
    if (bCreeFenetreElement(clElement)) return true;
    // Undoes the insertion through the normal removal, so the name lists and the followers also
    // hear that the element has gone. On false the element is out of the tree.
    bRetireElement(clElement);
    return false;
}

bool CDocFenetre::bRetireElement(CEBase& clElement, CTReference<ICodeDetache>* pclCode, int* pnPosition)
{
    // Hides the window and changes nothing else: size, position, order and activation are left
    // alone, and no WM_WINDOWPOSCHANGING is sent.
    constexpr UINT CACHE = SWP_NOSIZE | SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_HIDEWINDOW |
                           SWP_NOOWNERZORDER | SWP_NOSENDCHANGING;
    CGardeAffichage clAffichage(clElement);
    // A removal can take away the highest order. The number of children alone wouldn't show it,
    // since a later arrival may bring the count back to the remembered one.
    m_stOrdre = {};
    // The full name includes the parent, so it is read before the element leaves. The event at the
    // end needs it.
    const CXYString sNom = clElement.NomComplet();
    NotifieSuppressionElement(clElement);
    // The position handed back can be given to bInsereElement to put the element in the same place
    // again.
    const int nPosition = clElement.pGetParentBase()->RetireEnfant(&clElement);
    if (pnPosition) *pnPosition = nPosition;
    CEChampSaisie* pclSaisie = clElement.pCastCEChampSaisie();
    const bool bTableauReste = pclSaisie && pclSaisie->nGetIndice() > 0 && pclSaisie->bRetireDuTableau();
    m_clObjetFenetre->RetireElementRecursif(&clElement, pclCode, bTableauReste); // the array keeps its code
    if (g_pclServiceDonneesReelles) g_pclServiceDonneesReelles->LiaisonPartie(*m_clObjetFenetre, clElement);
    clAffichage.Restaure();
    // The window is hidden here, not destroyed as in DetacheElement. Internal elements are left
    // out, as they are by CGardeAffichage.
    if (!clElement.bTesteEtat(ETAT_INTERNE) && clElement.bFenetreExiste())
        SetWindowPos(clElement.pGetHwnd(), nullptr, 0, 0, 0, 0, CACHE);
    if (clElement.bACodeType()) DiffuseEvenementElement(EVENEMENT_RETIRE, sNom);
    return true;
}

bool CDocFenetre::bAttacheElement(CEBase& clElement, ICodeDetache* pclCode, bool bSansDeclaration)
{
    // For an element whose parent already holds it: AjouteEnfant isn't called here, so the caller
    // must link the two first.
    m_clObjetFenetre->AjouteElementRecursif(&clElement, pclCode, bSansDeclaration);
    ElementEntre(clElement, bSansDeclaration);
    return bCreeFenetreElement(clElement);
}

void CDocFenetre::DetacheElement(CEBase& clElement, CTReference<ICodeDetache>* pclCode, bool bSansDeclaration)
{
    // Cuts the element off from the window's object and screen but not from its parent. The caller
    // does that afterwards, because the full name and the notices need the link.
    const CXYString sNom = clElement.NomComplet();
    NotifieSuppressionElement(clElement);
    // An element that was never registered, or is no longer, skips this step and still loses its
    // window.
    if (m_clObjetFenetre->bContientElement(&clElement))
        m_clObjetFenetre->RetireElementRecursif(&clElement, pclCode, bSansDeclaration);
    clElement.DetruitFenetre();
    if (!bSansDeclaration && clElement.bACodeType()) DiffuseEvenementElement(EVENEMENT_RETIRE, sNom);
}

// ---- Another parent, another name ----------------------------------------------------------------------------

bool CDocFenetre::bChangeParentElement(CEBase& clElement, CEBase* pclParent, int nPosition, int* pnAnciennePosition,
                                       bool bSansRestauration)
{
    constexpr ULONGLONG EVENEMENT_DEPLACE = 0x800;
    constexpr DWORD SOUSCODE_DEPLACE = 0xB;
    CEBase* const pclAncien = clElement.pGetParentBase();
    if (!pclParent) pclParent = pGetElementRacine();
    // Nothing moves within the same parent: nPosition is ignored and *pnAnciennePosition isn't
    // written.
    if (pclParent == pclAncien) return true;
    // An element placed under itself or one of its descendants would make a loop in the tree.
    if (pclParent == &clElement || pclParent->bEstDescendantDe(&clElement)) return false;

    m_stOrdre = {};
    const stETATAFFICHAGE stAffichage = clElement.SauveEtatAffichage();
    // Order, display and full name are read before the move. Afterwards the name would already
    // contain the new parent.
    const int nOrdre = clElement.nLitProp(PROP_ORDRE);
    const CXYString sAncien = clElement.NomComplet();
    NotifieSuppressionElement(clElement);
    clElement.DetruitFenetre(); // the element's window lives in that of its parent
    const int nAncienne = m_clObjetFenetre->ChangeParentElement(&clElement, pclParent, nPosition);
    if (pnAnciennePosition) *pnAnciennePosition = nAncienne;
    if (!bSansRestauration) clElement.RestaureEtatAffichage(stAffichage);
    // The declaration is skipped since the element isn't new. Elements with code are announced as
    // moved instead, by the event below with both full names.
    ElementEntre(clElement, true);
    const CXYString sNouveau = clElement.NomComplet();
    if (clElement.bACodeType())
        DiffuseEvenementElement(EVENEMENT_DEPLACE, sAncien, SOUSCODE_DEPLACE, sNouveau.sGetChaine());

    // Shifts the siblings at or after the element's order. The element itself is left out, because
    // it is already among the children of its new parent.
    const auto Decale = [&](const CEBase& clParent, int nPas) {
        for (int i = 0; i < clParent.nGetNbEnfants(); ++i) {
            CEBase& clEnfant = *clParent.pGetEnfantBase(i);
            const int n = clEnfant.nLitProp(PROP_ORDRE);
            if (&clEnfant != &clElement && n >= nOrdre) clEnfant.bEcritProp(PROP_ORDRE, n + nPas);
        }
    };
    // Closes the gap in the old parent and opens one in the new. If order 2 leaves {1, 2, 3}, the
    // rest become {1, 2}. If it joins {1, 2, 3}, those become {1, 3, 4} and it keeps 2. An order
    // below 1 has no place to keep.
    if (nOrdre >= 1 && !m_bOrdreDiffere) {
        Decale(*pclAncien, -1);
        Decale(*pclParent, 1);
        clElement.bEcritProp(PROP_ORDRE, nOrdre);
    }
    return bCreeFenetreElement(clElement);
}

void CDocFenetre::RenommeElement(CEBase& clElement, const CXYString& sNom, bool bOption)
{
    if (clElement.bACalque()) return;
    const CXYString sAncien = clElement.NomComplet();
    std::optional<CContexteEtatCommandes> clContexte;
    // The context is made while the element has its old name, and the same one serves after the
    // change to hand over the object. It stays empty for an element without a code node or a
    // window without a code record.
    if (bANoeudCode(clElement) && m_clObjetFenetre->bAEnregistrementCode()) {
        clContexte.emplace(*m_clObjetFenetre->pGetObjetCode());
        clContexte->psGetNom(clElement);
    }
    // Kept in a variable so that the removal from the shared lists and the return to them go by
    // the same answer.
    const bool bActif = bEstDocumentActif();
    if (bActif) NotifieElementRetire(clElement);
    // While copies are being renamed, the references and the code are left as they are. Otherwise
    // they are updated before FixeNom, with the old name still on the element and the new one
    // passed beside it.
    if (!CRenommageDeCopies::bEnCours()) {
        CEChampLienGraphique::SuitRenommage(clElement, sNom);
        RenommeReferences(*m_clObjetFenetre, clElement, sNom);
        RenommeDansCode(*m_clObjetFenetre, clElement, sNom);
    }
    clElement.FixeNom(sNom);
    if (g_pclServiceDonneesReelles && !CRenommageDeCopies::bEnCours()) { // the service keeps data by names
        g_pclServiceDonneesReelles->MontreDonnees(clElement);
        const CEBase* pclParent = clElement.pGetParentBase();
        RafraichitRuptures(pclParent ? pGetConteneurCalcul(*pclParent) : nullptr);
    }
    // The list gets the old full name separately, since the element now answers with the new one.
    m_clObjetFenetre->pGetErreursDesactivees()->RenommeElement(clElement, sAncien);
    if (bActif) NotifieElementAjoute(clElement);
    if (IApplicationHote* pclHote = pGetApplicationHote(); pclHote && pclHote->pGetServiceSelection())
        pclHote->pGetServiceSelection()->RenommeObjet(sAncien, clElement.NomComplet());
    // What follows concerns the code and its explorer, so an element without a code node is
    // finished here.
    if (!bANoeudCode(clElement)) return;
    if (clContexte) clContexte->TransmetObjet(clElement, clElement.nGetIdentifiantObjet(), clElement);
    AnnonceRenommage(sAncien, sNom, clElement.nGetIdentifiantObjet(), bOption);
    DeclareAExplorateur(clElement);
}

// ---- Parts of containers -------------------------------------------------------------------------------------

bool CDocFenetre::bInsereElementFils(CEBase& clParent, int nIndice, CEBase& clFils, ICodeDetache* pclCode,
                                     bool bSansDeclaration)
{
    // The link to the parent comes first: bAttacheElement uses it for the declaration and to find
    // the window in which to create the child's own.
    clParent.AjouteEnfant(&clFils, nIndice);
    return bAttacheElement(clFils, pclCode, bSansDeclaration);
}

bool CDocFenetre::SupprimeElementFils(CEBase& clParent, int nIndice, CTReference<ICodeDetache>* pclCode,
                                      bool bSansDeclaration)
{
    CEBase* pclFils = clParent.pGetEnfantBase(nIndice);
    if (!pclFils) return false;
    // Detached first, unlinked second: DetacheElement still needs the parent for the full name and
    // the notices.
    DetacheElement(*pclFils, pclCode, bSansDeclaration);
    clParent.RetireEnfant(pclFils);
    return true;
}

bool CDocFenetre::InsereColonne(CEBase& clTable, int nIndice, CEBase& clColonne, ICodeDetache* pclCode,
                                bool bSansDeclaration)
{
    return bInsereElementFils(clTable, nIndice, clColonne, pclCode, bSansDeclaration);
}

bool CDocFenetre::bRetireColonne(CEBase& clTable, int nIndice, CTReference<ICodeDetache>* pclCode,
                                 bool bGarderDeclaration)
{
    CEBase* pclEnfant = clTable.pGetEnfantBase(nIndice);
    CEColonneDeTable* pclColonne = pclEnfant ? pclEnfant->pCastCEColonneDeTable() : nullptr;
    // Leaving the group must come before the column is removed. If the group remains, the
    // declaration is kept even when the caller didn't ask for it.
    const bool bGroupeReste = pclColonne && pclColonne->bDetacheDuGroupeIndice(); // the group keeps its code
    return SupprimeElementFils(clTable, nIndice, pclCode, bGarderDeclaration || bGroupeReste);
}

bool CDocFenetre::bInsereRupture(CERuptureZone& clHaut, CERuptureZone& clBas, int nIndice, ICodeDetache* pclCodeHaut,
                                 ICodeDetache* pclCodeBas, bool bSansDeclaration)
{
    // A parent that doesn't manage breaks gives false before anything is inserted.
    CGestionERuptureZone* pclZone = clHaut.pGetParentBase()->pCastCGestionERuptureZone();
    if (!pclZone) return false;
    // The plan is saved before the insertion, then given to both halves, so the bottom one takes
    // the plan of the top one.
    const CAny clPlan = clHaut.LitPropValeur(PROP_PLAN);
    pclZone->InsereRupture(clHaut, clBas, nIndice);
    clHaut.bEcritProp(PROP_PLAN, clPlan);
    clBas.bEcritProp(PROP_PLAN, clPlan);
    // Stored first so that && can't skip the second half: both are attached even if the window of
    // the top one fails.
    const bool bHaut = bAttacheElement(clHaut, pclCodeHaut, bSansDeclaration);
    return bAttacheElement(clBas, pclCodeBas, bSansDeclaration) && bHaut;
}

bool CDocFenetre::bRetireRupture(CERuptureZone& clHaut, CERuptureZone& clBas, int* pnIndice,
                                 CTReference<ICodeDetache>* pclCodeHaut, CTReference<ICodeDetache>* pclCodeBas)
{
    const int nIndice = clHaut.nGetIndiceRupture();
    // A negative index means the break isn't in place. Nothing is removed and *pnIndice isn't
    // written.
    if (nIndice < 0) return false;
    if (pnIndice) *pnIndice = nIndice;
    DetacheElement(clHaut, pclCodeHaut);
    DetacheElement(clBas, pclCodeBas);
    // The pair leaves its parent together and last, after both halves have been detached with
    // their full names still valid.
    clHaut.pGetParentBase()->pCastCGestionERuptureZone()->RetireRupture(clHaut, clBas);
    return true;
}

bool CDocFenetre::InsereNouveauVolet(CEChampAvecVolet& clChamp, int nIndice, const CXYString& sNom,
                                     bool bSansDeclaration)
{
    // pInsereVolet already puts the new pane in the control, so it only has to be attached. An
    // empty sNom leaves the name it was created with.
    CEBase& clVolet = *clChamp.pInsereVolet(nIndice);
    if (!sNom.bEstVide()) clVolet.FixeNom(sNom);
    return bAttacheElement(clVolet, nullptr, bSansDeclaration);
}

bool CDocFenetre::InsereVolet(CEChampAvecVolet& clChamp, int nIndice, CEBase& clVolet, ICodeDetache* pclCode,
                              bool bSansDeclaration)
{
    return bInsereElementFils(clChamp, nIndice, clVolet, pclCode, bSansDeclaration);
}

bool CDocFenetre::InsereBoutonBarreAction(CEActionBar& clBarre, int nPosition, CEBase* pclBouton)
{
    // A button that is given is linked to the bar, and null asks the bar to create one at that
    // position. Either way it is then registered without the notices that bAttacheElement would
    // send.
    if (pclBouton)
        clBarre.AjouteEnfant(pclBouton, nPosition);
    else
        pclBouton = &clBarre.pCreeBouton(nPosition);
    m_clObjetFenetre->AjouteElementRecursif(pclBouton);
    return bCreeFenetreElement(*pclBouton);
}

bool CDocFenetre::SupprimeBoutonActionBar(CEActionBar& clBarre, int nIndice)
{
    CEBase* pclBouton = clBarre.pGetBouton(nIndice);
    if (!pclBouton) return false;
    // The reverse of the insertion, equally silent: out of the window's object, then its window
    // destroyed, then out of the bar.
    m_clObjetFenetre->RetireElementRecursif(pclBouton);
    pclBouton->DetruitFenetre();
    clBarre.RetireEnfant(pclBouton);
    return true;
}

void CDocFenetre::DeclareActionBar(ICodeDetache* pclCode)
{
    CEActionBar* pclBarre = pGetElementRacine()->pGetActionBar();
    // A bar already registered is left alone, so a repeated call has no effect.
    if (pclBarre && !m_clObjetFenetre->bContientElement(pclBarre)) bAttacheElement(*pclBarre, pclCode);
}

bool CDocFenetre::bRetireActionBar(CTReference<ICodeDetache>* pclCode)
{
    CEActionBar* pclBarre = pGetElementRacine()->pGetActionBar();
    if (!pclBarre || !m_clObjetFenetre->bContientElement(pclBarre)) return false;
    // The bar loses its registration and its window but stays linked to its parent, so
    // DeclareActionBar can register it again.
    DetacheElement(*pclBarre, pclCode);
    return true;
}

// ---- Indexed controls ----------------------------------------------------------------------------------------

bool CDocFenetre::bAjouteAuGroupeIndice(CEChampSaisie& clChamp, int nIndice, CEChampSaisie* pclMembre,
                                        CTReference<ICodeDetache>* pclCode, bool bSansDeclaration)
{
    // A field can't be its own representative in the array.
    if (pclMembre == &clChamp) return false;
    NotifieSuppressionElement(clChamp);
    if (pclMembre && !bSansDeclaration) { // the array is declared by the member that stands for it
        // The name is read before the field joins the array, as the event must carry the one it
        // was known by.
        const CXYString sNom = clChamp.NomComplet();
        m_clObjetFenetre->RetireDeclarationElement(clChamp, pclCode);
        DiffuseEvenementElement(EVENEMENT_RETIRE, sNom);
    }
    clChamp.IntegreTableau(pclMembre, nIndice);
    // With a member to stand for the array, the field enters undeclared. Without one it is
    // declared under its own name unless the caller refuses.
    ElementEntre(clChamp, pclMembre || bSansDeclaration);
    return true;
}

bool CDocFenetre::bRetireDuGroupeIndice(CEChampSaisie& clChamp, const CXYString& sNom, CEChampSaisie*& pclSuivant,
                                        int& nIndice, ICodeDetache* pclCode, bool bSansDeclaration)
{
    // Index 0 means the field is in no array, so there is nothing to leave, and the output
    // parameters aren't touched.
    if (clChamp.nGetIndice() == 0) return false;
    NotifieSuppressionElement(clChamp);
    pclSuivant = clChamp.QuitteTableau(nIndice, sNom);
    // If another member takes over, the array's declaration stays with it, and the departing field
    // needs one of its own.
    if (pclSuivant && !bSansDeclaration) m_clObjetFenetre->DeclareElement(clChamp, pclCode);
    ElementEntre(clChamp, bSansDeclaration);
    return true;
}

// ---- Procedures ----------------------------------------------------------------------------------------------

bool CDocFenetre::bDeclareProcedure(const CXYString& sNom, ICodeDetache* pclCode)
{
    const int nProcedure = m_clObjetFenetre->pChercheProcedure(sNom);
    // The explorer is told only after the procedure has been declared in the window's object.
    if (!m_clObjetFenetre->DeclareProcedureExecution(nProcedure, pclCode)) return false;
    if (ICollecteurDeclaration* pclExplorateur = pGetExplorateur())
        m_clObjetFenetre->DeclareProcedureParNom(*pclExplorateur, sNom);
    return true;
}

bool CDocFenetre::bRetireProcedure(const CXYString& sNom, CTReference<ICodeDetache>* pclCode)
{
    const int nProcedure = m_clObjetFenetre->pChercheProcedure(sNom);
    // A negative number means no procedure has that name. Nothing is removed or announced.
    if (nProcedure < 0) return false;
    m_clObjetFenetre->RetireProcedure(nProcedure, pclCode);
    DiffuseEvenementElement(EVENEMENT_RETIRE, sDans(m_clObjetFenetre->sGetNom(), sNom));
    return true;
}

void CDocFenetre::RenommeProcedure(const CXYString& sAncien, const CXYString& sNouveau)
{
    // If the window's object refuses the renaming, the code keeps its node and no event goes out.
    if (!m_clObjetFenetre->RenommeProcedure(sAncien, sNouveau)) return;
    const CXYString& sFenetre = m_clObjetFenetre->sGetNom();
    if (m_clObjetFenetre->bAEnregistrementCode())
        m_clObjetFenetre->pGetObjetCode()->RenommeNoeud(sDans(sFenetre, sAncien), sDans(sFenetre, sNouveau));
    // A procedure has no element identifier to give, so 0 is sent, together with the option flag.
    AnnonceRenommage(sDans(sFenetre, sAncien), sNouveau, 0, true);
}
