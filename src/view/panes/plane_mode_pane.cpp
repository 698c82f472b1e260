/*
 * Shows the edited window as a tree of its planes and controls and turns what the user does there
 * into changes or commands of that window. A change of the content posts a request; OnRafraichit
 * then builds the nodes anew and either corrects texts in place or refills the table. m_tabNoeuds
 * mirrors the rows, and the column COL_Noeud carries each node's index, so that a row is found
 * even after sorting. The nodes hold plain pointers to elements that may be gone by the time a row
 * is used, so bExiste is asked before they are dereferenced there. At idle time SuitSelection
 * moves the chosen row along with the selection in the view.
 */
#include "view/panes/plane_mode_pane.h"

#include "base/host/host_services.h"
#include "base/text/access_letters.h"
#include "base/values/plane_numbers.h"
#include "description/framework/tab_property_access.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/element_types.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/editor_options.h"
#include "module/services/module_steps.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/application/docked_panes.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <functional>

namespace {
constexpr const char16_t *ARBRE = u"CTRL_OutLine", *LIBELLE = u"COL_Libelle", *TEXTE = u"COL_Texte",
                         *SANS_FENETRE = u"LIB_NOPLAN";
constexpr UINT MSG_RAFRAICHIT = 0x635, ID_EDITE_PLANS = 35868;

// Set from the moment the host opens the pane until the step FinPanneaux.
std::unique_ptr<CFDockModePlan> s_pclVolet;

// Announces the pane to the host; the pane itself is made when the host calls pfnOuvre. Without
// plane mode or docked panes the step does nothing and still returns true.
const CEtapeModule s_clDebut(eETAPEMODULE::Declarations, [](CEditFenetre&) {
    auto* pclVolets = dynamic_cast<IVoletsAncres*>(pGetApplicationHote());
    if (nGetXNoModePlan() || !pclVolets || !pGetApplicationHote()->bVoletsAncres()) return true;
    pclVolets->bEnregistreVolet({.nIdentifiant = CFDockModePlan::IDENTIFIANT,
                                 .sTitre = sTexteRessource(CFDockModePlan::IDENTIFIANT).sGetChaine(),
                                 .pfnOuvre = [](HWND hParent) {
                                     s_pclVolet = std::make_unique<CFDockModePlan>(hParent);
                                     // A pane without a window is dropped at once, so that the
                                     // host gets null and s_pclVolet isn't left pointing to a
                                     // useless object.
                                     if (!s_pclVolet->m_hWnd) s_pclVolet.reset();
                                     return s_pclVolet ? s_pclVolet->m_hWnd : nullptr;
                                 }});
    return true;
});
const CEtapeModule s_clFin(eETAPEMODULE::FinPanneaux, [](CEditFenetre&) { return s_pclVolet.reset(), true; });

bool bMontre()
{
    // dynamic_cast of a null host gives null, so without a host the answer is simply false.
    auto* pclVolets = dynamic_cast<IVoletsAncres*>(pGetApplicationHote());
    return pclVolets && pclVolets->bVoletAncreMontre(CFDockModePlan::IDENTIFIANT);
}

// Rows are those of the list, unless the user has sorted them.
int nLigneNoeud(int nNoeud)
{
    // Nodes count from 0 and rows from 1: node 4 is expected in row 5. The table is searched when
    // that row carries another index.
    const int nLigne = nNoeud + 1;
    return nLitValeurChampInd(u"COL_Noeud", nLigne) == nNoeud ? nLigne : nTableCherche(u"COL_Noeud", nNoeud);
}

int nProprieteLibelle(const CEBase& clElement)
{
    // Reading a caption and changing it both go through this choice, so an edit lands in the
    // property the row was filled from.
    const int nType = clElement.nGetTypeElement();
    return nType == TYPE_FENETRE || nType == TYPE_COLONNE ? PROP_TITRE : PROP_LIBELLE;
}
} // namespace

// ---- The pane -------------------------------------------------------------------------------------------------------

CFDockModePlan::CFDockModePlan(HWND hParent) : m_clModePlan(hParent)
{
    m_pclDialogue = &m_clModePlan;
    if (!bAttacheDialogue()) return;
    // The pane may be opened while a window is already being edited. Another kind of view, or
    // none, gives null, and the pane then says that there is no window.
    const auto* pclVue = DYNAMIC_DOWNCAST(CVueFenetre, pGetVueActive());
    m_clModePlan.Active(pclVue ? pclVue->pGetDocFenetre() : nullptr);
}

CFDockModePlan::~CFDockModePlan() = default;

BEGIN_MESSAGE_MAP(CFDockModePlan, CDockKXDial)
ON_WM_SHOWWINDOW()
ON_MESSAGE(WM_IDLEUPDATECMDUI, &CFDockModePlan::OnIdleUpdateCmdUI)
END_MESSAGE_MAP()

void CFDockModePlan::OnShowWindow(BOOL bMontre, UINT)
{
    Default();
    // Requests made while the pane was hidden were dropped, so what was missed is caught up here.
    if (bMontre) m_clModePlan.DemandeRafraichissement();
}

LRESULT CFDockModePlan::OnIdleUpdateCmdUI(WPARAM, LPARAM)
{
    // Runs at every idle update; SuitSelection returns early while the selection is the same.
    m_clModePlan.SuitSelection();
    return 0;
}

void CFDockModePlan::FenetreFermee(CDocFenetre& clDoc)
{
    // Another window may close without touching the pane. Leaving a window comes through here as
    // well.
    if (m_clModePlan.pGetDocument() == &clDoc) m_clModePlan.Active(nullptr);
}

void CFDockModePlan::FenetreActualisee(CDocFenetre& clDoc)
{
    // A window updated in the background doesn't take the pane away from the active one.
    if (clDoc.bEstDocumentActif()) m_clModePlan.Active(&clDoc);
}

void CFDockModePlan::ContenuChange(CDocFenetre& clDoc)
{
    if (m_clModePlan.pGetDocument() == &clDoc) m_clModePlan.DemandeRafraichissement();
}

// ---- What it shows --------------------------------------------------------------------------------------------------

CKXDialog::tACTIONS CFFenModePlan::pGetTableActions()
{
    using C = CFFenModePlan;
    static const CActions s_cl(CKXDialog::pGetTableActions(), {{u"MODEPLAN_ACTUALISE", &C::OnRafraichit},
                                                               {u"MODEPLAN_AFTEREDITNODE", &C::OnLibelleModifie},
                                                               {u"MODEPLAN_CHOISIT", &C::OnChoisit},
                                                               {u"MODEPLAN_MENU", &C::OnOuvreMenu},
                                                               {u"MODEPLAN_INSERE", &C::OnInserePlan},
                                                               {u"MODEPLAN_SUPPRIME", &C::OnSupprimePlan},
                                                               {u"MODEPLAN_EDITE", &C::OnEditePlans}});
    return s_cl;
}

void CFFenModePlan::nInitDialogue()
{
    CKXDialog::nInitDialogue();
    // The tree stays hidden until Active is given a document.
    MasqueChamp(ARBRE);
}

void CFFenModePlan::Active(CDocFenetre* pclDoc)
{
    // The fields below are shown or hidden even when the document is the same: the first call may
    // pass null while m_pclDoc is still null, and the text for "no window" must appear then too.
    const bool bChange = std::exchange(m_pclDoc, pclDoc) != pclDoc;
    {
        const CContexteElementTemporaire clContexte(this);
        AfficheMasqueChamp(ARBRE, pclDoc != nullptr);
        AfficheMasqueChamp(SANS_FENETRE, pclDoc == nullptr);
    }
    if (!bChange) return;
    // With no nodes, SuitSelection and pstChoisi have nothing to work on until the next refresh. A
    // request still pending from the former document serves the new one, as OnRafraichit reads
    // m_pclDoc when it runs.
    m_tabNoeuds.clear(); // the elements of the nodes may be gone
    const CContexteElementTemporaire clContexte(this);
    nTableVide(ARBRE);
    DemandeRafraichissement();
}

void CFFenModePlan::DemandeRafraichissement()
{
    // Many changes in a row lead to one refresh, since m_bDemande holds until OnRafraichit clears
    // it. If posting fails it stays false, and the next change tries again.
    if (m_pclDoc && !m_bDemande && bMontre())
        m_bDemande = ::PostMessageW(pHandleFenetre(), MSG_RAFRAICHIT, 0, 0) != FALSE;
}

// Controls of another plane may well lie on a container.
bool CFFenModePlan::bAccepteFils(const CEBase& clConteneur, const CEBase& clElement) const
{
    return bMemesPlans(tabLitPlans(clConteneur.LitPropValeur(PROP_PLAN)),
                       tabLitPlans(clElement.LitPropValeur(PROP_PLAN)));
}

// Appends each element before its children. Parents are given as positions in tab counted from 1,
// with 1 for the window.
void CFFenModePlan::Enumere(const CNoeudPlan& clNoeud, int nParent, std::vector<stNOEUD>& tab)
{
    for (const auto& pcl : clNoeud.tabGetEnfants()) {
        CEBase& clElement = pcl->clGetElement();
        const std::vector<int> tabPlans = tabLitPlans(clElement.LitPropValeur(PROP_PLAN));
        // An element without planes counts as on plane 0; one on several planes is shown below the
        // first of them.
        const int nPlan = tabPlans.empty() ? 0 : tabPlans.front();
        // Below the window stand its planes: plane 0 is row 2.
        const int nSousQui = nParent > 1 ? nParent : std::min(nPlan, m_nDernierPlan) + 2;
        // An element directly on the window (parent 1) moves below its plane: on plane 3 its
        // parent becomes 5. The limit m_nDernierPlan keeps that number among the planes, which
        // were all added before the controls.
        tab.push_back(
            {nSousQui, clElement.sLitProp(nProprieteLibelle(clElement)), clElement.sGetNom(), &clElement, nPlan});
        // The size of tab is now the position of the element just added, hence the parent of its
        // children.
        Enumere(*pcl, static_cast<int>(tab.size()), tab);
    }
}

// The window, its planes and the controls on them.
std::vector<CFFenModePlan::stNOEUD> CFFenModePlan::tabConstruitNoeuds()
{
    constexpr UINT TEXTE_PLAN = 3879;
    CEFenetre& clFenetre = *m_pclDoc->pGetElementRacine();
    // The highest plane that a control uses decides how many are listed. It must be known before
    // Enumere, which limits by it. Taking the last entry relies on the planes of a control being
    // in rising order.
    m_nDernierPlan = 0;
    for (int i = 0; i < m_pclDoc->pGetObjetFenetre()->nGetNbElements(); ++i)
        if (const auto tab = tabLitPlans(m_pclDoc->pGetObjetFenetre()->pGetElement(i)->LitPropValeur(PROP_PLAN));
            !tab.empty())
            m_nDernierPlan = std::max(m_nDernierPlan, tab.back());
    std::vector<stNOEUD> tab{{0, clFenetre.sLitProp(PROP_TITRE), clFenetre.sGetNom(), &clFenetre, 0}};
    for (int i = 0; i <= m_nDernierPlan; ++i) {
        CXYString sPlan;
        bFormateRessourceXY(TEXTE_PLAN, sPlan, i);
        // The null element is what marks a node as a plane everywhere else. Plane 0 gets no name.
        tab.push_back({1, sPlan, i ? clFenetre.sGetNomPlan(i) : CXYString(), nullptr, i});
    }
    Construit(clFenetre, TOUS_PLANS);
    Enumere(*pGetRacine(), 1, tab);

    // In the order of the rows, so that each row is found at once.
    std::vector<std::vector<int>> tabEnfants(tab.size() + 1);
    // One slot more than there are nodes, since slot 0 stands for the top and holds the window
    // alone.
    for (int i = 0; i < std::ssize(tab); ++i) tabEnfants[tab[i].nParent].push_back(i + 1);
    std::vector<stNOEUD> tabLignes;
    // Copies a node, then its children, and renumbers parents to their new rows. With the window,
    // planes 0 and 1 and one control on plane 0, tab has plane 1 third; the control moves before
    // it, so plane 1 becomes row 4 and its children get parent 4.
    const std::function<void(int, int)> Range = [&](int n, int nParent) {
        tabLignes.push_back(tab[n - 1]);
        tabLignes.back().nParent = nParent;
        const int nLigne = static_cast<int>(tabLignes.size());
        for (const int nEnfant : tabEnfants[n]) Range(nEnfant, nLigne);
    };
    Range(1, 0);
    return tabLignes;
}

void CFFenModePlan::EcritLibelle(int nNoeud, const CXYString& sLibelle)
{
    // The visible column goes without the access letter, while TEXTE keeps the full caption that
    // OnLibelleModifie compares. Both must be written together.
    EcritValeurChampInd(LIBELLE, nLigneNoeud(nNoeud), sSansLettreAppel(sLibelle));
    EcritValeurChampInd(TEXTE, nLigneNoeud(nNoeud), sLibelle);
}

void CFFenModePlan::OnRafraichit()
{
    // Cleared before anything else, so that a change from now on can ask for another refresh, even
    // if this one returns early.
    m_bDemande = false;
    if (!m_pclDoc || !m_pclDoc->pGetObjetFenetre()) return;
    std::vector<stNOEUD> tab = tabConstruitNoeuds();
    const CBasculeProprieteChamp clSansDessin(ARBRE);
    // When no node has moved, just the differing texts are written and the table isn't emptied,
    // which leaves the user's place in the tree alone.
    if (std::ranges::equal(tab, m_tabNoeuds, &stNOEUD::bMemePlace)) {
        for (int i = 0; i < std::ssize(tab); ++i) {
            if (!(tab[i].sLibelle == m_tabNoeuds[i].sLibelle)) EcritLibelle(i, tab[i].sLibelle);
            if (!(tab[i].sNom == m_tabNoeuds[i].sNom)) EcritValeurChampInd(u"COL_Nom", nLigneNoeud(i), tab[i].sNom);
        }
        m_tabNoeuds = std::move(tab);
        return;
    }
    m_tabNoeuds = std::move(tab);
    // Emptying the table loses the chosen row; forgetting the followed element makes SuitSelection
    // choose it again.
    m_pclSuivi = nullptr;
    nTableVide(ARBRE);
    for (int i = 0; i < std::ssize(m_tabNoeuds); ++i) {
        const stNOEUD& st = m_tabNoeuds[i];
        // Parents come before their children in m_tabNoeuds, so the parent row already exists. The
        // third value is the index that COL_Noeud returns later.
        const int nLigne = nTableAjouteFils(ARBRE, st.nParent,
                                            std::vector<CXYString>{sSansLettreAppel(st.sLibelle), st.sNom,
                                                                   CXYString(sChaineFormatee(u"%d", i)), st.sLibelle});
        // The name of a plane isn't typed here; OnLibelleModifie skips nodes without an element.
        if (!st.pclElement) EcritPropChampInd(LIBELLE, nLigne, PROP_ETAT, ETATCHAMP_INACTIF);
    }
}

void CFFenModePlan::SuitSelection()
{
    const CVueFenetre* pclVue = pGetVue();
    // While a refresh is pending the rows may be out of date, so following waits for it.
    if (!pclVue || !pclVue->pGetCalquePoignee() || m_bDemande || m_tabNoeuds.empty()) return;
    const CElementSelection* pcl = pclVue->pGetCalquePoignee()->pGetPrincipal();
    // With nothing selected, the row of the window itself is chosen.
    if (!pcl) pcl = m_pclDoc->pGetElementRacine();
    // Acts once per change of selection; otherwise each idle call would take the user away from a
    // plane row he has just chosen. The pointer is compared, not dereferenced, since it may be
    // gone.
    if (std::exchange(m_pclSuivi, pcl) == pcl) return;
    const auto it = std::ranges::find_if(m_tabNoeuds, [pcl](const stNOEUD& st) { return st.pclElement == pcl; });
    if (it == m_tabNoeuds.end()) return;
    const CContexteElementTemporaire clContexte(this);
    nTableSelectionne(ARBRE, nLigneNoeud(static_cast<int>(it - m_tabNoeuds.begin())));
}

// ---- What is done there ---------------------------------------------------------------------------------------------

bool CFFenModePlan::bExiste(const CEBase* pclElement) const
{
    // Compares addresses without looking into pclElement, so a pointer to a deleted element may be
    // passed. m_pclDoc must not be null.
    CObjetFenetre& clObjet = *m_pclDoc->pGetObjetFenetre();
    if (pclElement == m_pclDoc->pGetElementRacine()) return true;
    for (int i = 0; i < clObjet.nGetNbElements(); ++i)
        if (clObjet.pGetElement(i) == pclElement) return true;
    return false;
}

const CFFenModePlan::stNOEUD* CFFenModePlan::pstChoisi() const
{
    // The index comes from the row's own column, so sorting doesn't matter. No selection gives -1
    // and therefore null.
    const int nLigne = nTableSelection(ARBRE, 1);
    const int n = nLigne > 0 ? nLitValeurChampInd(u"COL_Noeud", nLigne) : -1;
    if (!m_pclDoc || n < 0 || n >= std::ssize(m_tabNoeuds)) return nullptr;
    const stNOEUD& st = m_tabNoeuds[n];
    // Planes have no element that could have vanished. The result points into m_tabNoeuds and
    // holds until that list is replaced.
    return !st.pclElement || bExiste(st.pclElement) ? &st : nullptr;
}

CVueFenetre* CFFenModePlan::pGetVue() const { return m_pclDoc ? m_pclDoc->pGetVueFenetre() : nullptr; }

// Each caption that isn't the element's any more becomes a change. A label that shows the window's title follows it.
void CFFenModePlan::OnLibelleModifie()
{
    bool bTitreChange = false;
    // All nodes are compared with their rows, in order, so the window as node 0 comes before its
    // labels.
    for (int i = 0; m_pclDoc && i < std::ssize(m_tabNoeuds); ++i) {
        CEBase* pclElement = m_tabNoeuds[i].pclElement;
        if (!pclElement) continue;
        const CXYString sLibelle = sLitValeurChampInd(TEXTE, nLigneNoeud(i));
        if (sLibelle == m_tabNoeuds[i].sLibelle || !bExiste(pclElement)) continue;
        // The title has just been changed, so writing this label's old text would undo it.
        if (bTitreChange && pclElement->bEstTitreFenetre()) continue;
        // List and row take the caption before the change is run. If the change is refused, the
        // refresh requested at the end finds the difference and puts the element's own caption
        // back.
        m_tabNoeuds[i].sLibelle = sLibelle;
        EcritLibelle(i, sLibelle);
        const int nPropriete = nProprieteLibelle(*pclElement);
        const CAny clValeur(sLibelle.sGetChaine());
        std::unique_ptr<CFoncUtil> pclFonc;
        // Node 0 is the window, whose properties need a change of their own kind.
        if (i == 0)
            pclFonc = std::make_unique<CModifPropFenetre>(nPropriete, clValeur, 0);
        else
            pclFonc = pCreeModifPropChamp(*pclElement, nPropriete, clValeur, 0);
        if (m_pclDoc->bExecuteFoncUtil(std::move(pclFonc), pGetVue()) != eEXECUTION::FAIT) break;
        bTitreChange |= i == 0;
    }
    DemandeRafraichissement();
}

void CFFenModePlan::OnChoisit()
{
    const stNOEUD* pst = pstChoisi();
    CVueFenetre* pclVue = pGetVue();
    // Choosing the window's own row leaves the view as it is.
    if (!pst || !pclVue || pst->pclElement == m_pclDoc->pGetElementRacine()) return;
    if (!pst->pclElement) return pclVue->FixePlan(pst->nPlan, true);
    pclVue->AmeneAuPremierPlan(*pst->pclElement);
    SelectionneElements(pclVue, CListeElementsBase{pst->pclElement});
    pclVue->AssureVisible(pst->pclElement);
}

void CFFenModePlan::OnOuvreMenu()
{
    const stNOEUD* pst = pstChoisi();
    // Planes above 0 can be inserted before or deleted; for plane 0, a control or no row, both
    // options are disabled. A chosen node implies a document, so m_pclDoc is set here.
    const bool bPlan = pst && !pst->pclElement && pst->nPlan > 0 && m_pclDoc->bEstModifiable();
    ActiveDesactiveChamp(u"OPT_Insere", bPlan);
    ActiveDesactiveChamp(u"OPT_Supprime", bPlan);
}

void CFFenModePlan::Commande(UINT nId)
{
    const stNOEUD* pst = pstChoisi();
    CVueFenetre* pclVue = pGetVue();
    if (!pst || !pclVue) return;
    // The view is put on the chosen plane first, so that the command meets that plane. From a
    // control's row the view keeps its current one.
    if (!pst->pclElement) pclVue->FixePlan(pst->nPlan, true);
    pclVue->OnCmdMsg(nId, CN_COMMAND, nullptr, nullptr);
}

void CFFenModePlan::OnInserePlan() { Commande(ID_PLAN_INSERE); }
void CFFenModePlan::OnSupprimePlan() { Commande(ID_PLAN_SUPPRIME); }
void CFFenModePlan::OnEditePlans() { Commande(ID_EDITE_PLANS); }
