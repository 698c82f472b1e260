/*
 * Shows the queries of a window in a tree, each above the controls bound to it, and removes the
 * marked ones once the dialog has been accepted. nInitDialogue collects the queries, scans the
 * controls for bindings, then adds rows that carry an index into m_tabRequetes. Marking only sets
 * a flag and strikes rows through. Valide then cuts the vector down to the marked queries, and
 * SupprimeRequetesMarquees, which must run after it, clears the bindings before it removes the
 * queries.
 */
#include "dialogs/window/embedded_queries_dialog.h"

#include "base/containers/name_tables.h"
#include "binding/model/binding_accessors.h"
#include "binding/model/binding_paths.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_type_table.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/common/stack_group.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <set>

namespace {
constexpr const char16_t *TABLE = u"THRequete", *UTILISATION = u"COL_Utilisation", *INDICE = u"COL_IndRequete",
                         *SUPPRIME = u"BTN_SupprimeRequete";

// The row that a row of a tree table stands below. Also known as nTableFonction322.
int nLigneParent(int nLigne) { return nAppelleEntierKSE(1, 322, 0, TABLE, nLigne); }

// Goes through the whole subtree: true asks for the first child, false for the next sibling, and a
// result of 0 or less ends the level.
void MarqueLignes(int nLigne, bool bMarque)
{
    EcritPropChampInd(TABLE, nLigne, PROP_BARRE, bMarque);
    for (int n = nTableFilsOuFrere(TABLE, nLigne, true); n > 0; n = nTableFilsOuFrere(TABLE, n, false))
        MarqueLignes(n, bMarque);
}

void FixeImage(int nLigne, const CXYString& sImage)
{
    EcritPropChampInd(TABLE, nLigne, PROP_IMAGEPLIEE, sImage);
    EcritPropChampInd(TABLE, nLigne, PROP_IMAGEDEPLIEE, sImage);
}
} // namespace

CFRequeteIntegree::CFRequeteIntegree(CDocFenetre& clDoc, HWND hParent)
    : CKXDialogPilot(u"RequeteIntegree", hParent), m_clDoc(clDoc)
{
}

CFRequeteIntegree::tACTIONS CFRequeteIntegree::pGetTableActions()
{
    using C = CFRequeteIntegree;
    static const CActions s_cl(
        CKXDialogPilot::pGetTableActions(),
        {{u"OnUpdateUIFromKXTouch", &C::OnUpdateUIFromKXTouch}, {u"OnSupprimeRequete", &C::OnSupprimeRequete}});
    return s_cl;
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

// A property counts once for each query that it names.
void CFRequeteIntegree::ReleveUsages(CEBase& clElement)
{
    for (const auto& [nPropriete, tabNoms] : tabGetLiaisonsElement(clElement)) {
        // A set, so that a property bound to two columns of one query adds 1 and not 2. The
        // pointers hold because m_tabRequetes does not grow during the scan.
        std::set<_stReqProp*> tabCitees;
        for (const std::u16string& s : tabNoms) {
            if (!bEstLiaisonRequete(s)) continue;
            const std::u16string sRequete(SepareCheminLiaison(s).sTete);
            for (_stReqProp& st : m_tabRequetes)
                if (bMemeNom(st.sNom, sRequete.c_str())) tabCitees.insert(&st);
        }
        for (_stReqProp* pst : tabCitees) {
            // Controls are scanned one after the other, so an entry for this control can only be
            // the last one, and no search is needed.
            if (pst->tabUsages.empty() || pst->tabUsages.back().pclChamp != &clElement)
                pst->tabUsages.push_back({&clElement, 0});
            ++pst->tabUsages.back().nLiaisons;
        }
    }
}

void CFRequeteIntegree::AjouteLignes(int nRequete)
{
    constexpr UINT TEXTE_CHAMPS = 17727, TEXTE_PROPRIETES = 24960;
    constexpr COLORREF INUTILISEE = 150;
    const _stReqProp& st = m_tabRequetes[nRequete];
    const CXYString sIndice = sChaineFormatee(u"%d", nRequete);
    const auto sNombre = [](UINT nTexte, int n) {
        CXYString s;
        bFormateRessourceXY(nTexte, s, n);
        return s;
    };
    // Parent 0 puts the query at the top level. Its index is repeated in the rows of its controls,
    // so that selecting a control also finds the query; the pointer column is filled for controls
    // only.
    const int nLigne =
        nTableAjouteFils(TABLE, 0,
                         std::array{st.sNom, sNombre(TEXTE_CHAMPS, static_cast<int>(st.tabUsages.size())), st.sNom,
                                    sIndice, CXYString()});
    EcritPropChampInd(TABLE, nLigne, PROP_GRAS, true);
    FixeImage(nLigne, u"TvReqInt.png");
    // The colour makes a query without any bound control stand out.
    if (st.tabUsages.empty()) EcritPropChampInd(UTILISATION, nLigne, PROP_COULEUR, static_cast<int>(INUTILISEE));
    for (const stUSAGE& stUsage : st.tabUsages)
        FixeImage(nTableAjouteFils(TABLE, nLigne,
                                   std::array{stUsage.pclChamp->sGetNom(), sNombre(TEXTE_PROPRIETES, stUsage.nLiaisons),
                                              CXYString(), sIndice, sFormatePointeur(stUsage.pclChamp)}),
                  sImageTypeChamp(stUsage.pclChamp->nGetTypeElement()));
}

void CFRequeteIntegree::nInitDialogue()
{
    const CKXDialAutoAllUpdateUI clPortee(m_clUpdateUI);
    CObjetFenetre& clObjet = *m_clDoc.pGetObjetFenetre();
    nTableVide(TABLE);
    m_tabRequetes.clear();
    CXYString sNom;
    // The order counts: bindings are matched against the full list of queries, and the rows show
    // the counts that the scan has produced. Each of the first two loops ends at the first index
    // that gives nothing.
    for (int i = 0; clObjet.bGetNomIndice(i, sNom); ++i) m_tabRequetes.push_back({sNom, {}, false});
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) ReleveUsages(*pcl);
    for (int i = 0; i < static_cast<int>(m_tabRequetes.size()); ++i) AjouteLignes(i);

    // What nobody uses is what people come for.
    nTableDeselectionne(TABLE);
    for (const _stReqProp& st : m_tabRequetes)
        if (st.tabUsages.empty()) nTableSelectionne(TABLE, nTableCherche(u"COL_NomInterneReq", st.sNom));
    m_clUpdateUI.AjouteProc(SUPPRIME, MetAJourSupprime);
    CKXDialogPilot::nInitDialogue();
}

// ---- Marks ----------------------------------------------------------------------------------------------------------

CFRequeteIntegree::_stReqProp* CFRequeteIntegree::pstSelectionnee()
{
    // Only the first selected row counts. No selection, or an index outside the vector, gives
    // null.
    const int nLigne = nTableSelection(TABLE, 1);
    const int nIndice = nLigne > 0 ? nLitValeurChampInd(INDICE, nLigne) : -1;
    return nIndice >= 0 && nIndice < static_cast<int>(m_tabRequetes.size()) ? &m_tabRequetes[nIndice] : nullptr;
}

void CFRequeteIntegree::MetAJourSupprime(void* pContexte, CKXDialUICmd& clCommande)
{
    auto& clDialogue = *static_cast<CFRequeteIntegree*>(pContexte);
    // A document that may not be changed is treated like an empty selection, which greys the
    // button.
    const _stReqProp* pst = clDialogue.m_clDoc.bEstModifiable() ? clDialogue.pstSelectionnee() : nullptr;
    clCommande.m_eEtat = pst ? CKXDialUICmd::eETAT::ACTIF : CKXDialUICmd::eETAT::GRISE;
    // The button shows the mark of the selected query, so it has to follow the selection.
    if (pst) EcritPropChamp(SUPPRIME, PROP_ENFONCE, pst->bSupprime);
}

void CFRequeteIntegree::OnUpdateUIFromKXTouch() { m_clUpdateUI.nMetAJour(); }

void CFRequeteIntegree::OnSupprimeRequete()
{
    _stReqProp* pst = pstSelectionnee();
    if (!pst) return;
    // The pressed state of the button is the new mark, so releasing it takes the mark away.
    pst->bSupprime = nLitPropEntierChamp(SUPPRIME, PROP_ENFONCE);
    int nLigne = nTableSelection(TABLE, 1);
    // Climbs to the top row, so that marking from a control's row strikes the query and all of its
    // controls.
    for (int n = nLigne; n > 0; n = nLigneParent(n)) nLigne = n;
    MarqueLignes(nLigne, pst->bSupprime);
}

void CFRequeteIntegree::Valide()
{
    constexpr UINT QUESTION_SUPPRIME = 24961;
    // With nothing marked there is nothing to delete or to confirm.
    if (std::ranges::none_of(m_tabRequetes, &_stReqProp::bSupprime)) return Annule();
    // Any answer but 1 leaves the dialog open with its marks.
    if (nAfficheMessageRes(2, QUESTION_SUPPRIME) != 1) return;
    // From here on the indices in the rows no longer fit the vector, so this waits until the user
    // has confirmed.
    std::erase_if(m_tabRequetes, [](const _stReqProp& st) { return !st.bSupprime; });
    CKXDialogPilot::Valide();
}

// ---- Deleting -------------------------------------------------------------------------------------------------------

// False when the document may not be changed, or is gone: the queries stay then.
bool CFRequeteIntegree::bDelieChamps()
{
    constexpr UINT TEXTE_SUPPRIMELIEN = 28322;
    std::vector<CXYString> tabNoms;
    for (const _stReqProp& st : m_tabRequetes)
        if (!st.tabUsages.empty()) tabNoms.push_back(st.sNom);
    // Queries that no control uses need no change to the controls, so success is reported without
    // running one.
    if (tabNoms.empty()) return true;
    auto pclGroupe = std::make_unique<CPileFoncUtilGrpUpdate>(sTexteRessource(TEXTE_SUPPRIMELIEN), MAJ_ELEMENTS);
    // Each property that names one of the queries gets a new value without it; all these changes
    // are stacked in one group and run together.
    for (int i = 0; CEBase* pcl = m_clDoc.pGetObjetFenetre()->pGetElement(i); ++i)
        for (const auto& [nPropriete, clValeur] : tabSupprimeLiaisons(*pcl, tabNoms))
            pclGroupe->Empile(pCreeModifPropChamp(*pcl, nPropriete, clValeur, 0));
    return m_clDoc.bExecuteFoncUtil(std::move(pclGroupe), m_clDoc.pGetVueFenetre()) == eEXECUTION::FAIT;
}

void CFRequeteIntegree::SupprimeRequetesMarquees()
{
    // Needs a list already cut down by an accepted Valide: before that it holds all the queries,
    // marked or not, and each would be removed.
    if (m_tabRequetes.empty() || m_clDoc.clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return;
    if (!bDelieChamps()) return;
    for (const _stReqProp& st : m_tabRequetes) m_clDoc.pGetObjetFenetre()->SupprimePartie(st.sNom);
    // The queries are removed directly and not as an undoable change; undoing the step that
    // cleared the bindings would bring back links to queries that are gone.
    m_clDoc.clGetContremaitre().VideHistorique();
    m_clDoc.SetModifiedFlag();
    // A second call then finds nothing to do.
    m_tabRequetes.clear();
}
