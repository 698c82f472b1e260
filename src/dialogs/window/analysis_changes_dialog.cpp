/*
 * Lists the elements that a set of changes affects, one row each, and lets the user set the action
 * of the selected rows. Opening fills m_tabFiches in step with the table, so row n is entry n - 1.
 * Selecting rows offers the actions they have in common, and choosing one writes it straight into
 * their records. Those are reached through pointers taken from the list given to the constructor,
 * which has to outlive the dialog.
 */
#include "dialogs/window/analysis_changes_dialog.h"

#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"
#include "view/document/propagation_records.h"

#include <algorithm>
#include <array>
#include <set>

namespace {
constexpr const char16_t *TABLE = u"TBL_Consequences", *ACTION = u"COMBO_Action", *COL_ACTION = u"COL_Action",
                         *RESUME = u"LIB_Resume", *NOMBRE = u"LIB_Nombre";

// The hidden texts of the window, by the kind of a change.
const char16_t* pszGetPhrase(int eGenre)
{
    switch (eGenre) {
    case CModificationAnalyse::SUPPRESSION:
        return u"LIB_Supprime";
    case CModificationAnalyse::RENOMMAGE:
        return u"LIB_Renomme";
    case CModificationAnalyse::MODIFICATION:
        return u"LIB_Modifie";
    default:
        return u"LIB_InfosPartagees";
    }
}

CXYString sLibelleAction(const CSynModification& clFiche, int nAction)
{
    const UINT nTexte = clFiche.nGetIdLibelleAction(nAction);
    return nTexte ? sTexteRessource(nTexte) : CXYString();
}

// Controls can't be converted from here.
std::vector<int> tabGetActions(const CSynModification& clFiche)
{
    std::vector<int> tab;
    // The proposed actions are asked for by index until a negative answer marks the end.
    for (int i = 0, n; (n = clFiche.nGetActionProposee(i)) >= 0; ++i)
        if (n != ACTIONSYN_CHANGETYPE) tab.push_back(n);
    return tab;
}
} // namespace

CFSynchroAnalyse::CFSynchroAnalyse(CListeSynModification& clListe, HWND hParent)
    : CKXDialogPilot(u"SynchroAnalyse", hParent), m_clListe(clListe)
{
}

CFSynchroAnalyse::tACTIONS CFSynchroAnalyse::pGetTableActions()
{
    using C = CFSynchroAnalyse;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnSelection", &C::OnSelection}, {u"OnAction", &C::OnAction}});
    return s_cl;
}

void CFSynchroAnalyse::nInitDialogue()
{
    nTableVide(TABLE);
    std::set<std::u16string> tabFenetres;
    CXYString sResume;
    for (int i = 0; i < m_clListe.nGetNb(); ++i) {
        auto* pclModif = dynamic_cast<CModificationAnalyse*>(m_clListe.pGetModification(i));
        // A change of another class, or one without any record, adds neither a line to the summary
        // nor a row.
        if (!pclModif || !pclModif->pGetModification(0)) continue;
        if (!sResume.bEstVide()) sResume.nAjoute(u"\n");
        // The hidden control's text is the format, filled with the old name and then the new one.
        sResume += sChaineFormatee(sLitValeurChamp(pszGetPhrase(pclModif->eGetGenre())),
                                   pclModif->sGetAncien().sGetChaine(), pclModif->sGetNouveau().sGetChaine());
        for (int n = 0; CSynModification* pcl = pclModif->pGetModification(n); ++n) {
            auto& clFiche = static_cast<CSynFenetre&>(*pcl);
            tabFenetres.insert(clFiche.sGetNomPorteur().sGetChaine());
            AjouteLigne(clFiche);
        }
    }
    EcritValeurChamp(RESUME, sResume);
    // The control's own text is the format and is overwritten by the result, so this can be done
    // only once. The set counts each window once: three rows in two windows give 3 and 2.
    EcritValeurChamp(NOMBRE, sChaineFormatee(sLitValeurChamp(NOMBRE), static_cast<int>(m_tabFiches.size()),
                                             static_cast<int>(tabFenetres.size())));
    CKXDialogPilot::nInitDialogue();
    nTableSelectionne(TABLE, 1);
    // Called directly, so that the actions match the first row without waiting for the user to
    // select something.
    OnSelection();
}

void CFSynchroAnalyse::AjouteLigne(CSynFenetre& clFiche)
{
    m_tabFiches.push_back(&clFiche);
    nTableAjouteLigne(TABLE, std::array{clFiche.sGetNomPorteur(), clFiche.sGetNomElement(), clFiche.sDescription(),
                                        sLibelleAction(clFiche, clFiche.nGetAction())});
}

void CFSynchroAnalyse::EcritAction(int nLigne) const
{
    const CSynFenetre& clFiche = *m_tabFiches[nLigne - 1];
    EcritValeurChampInd(COL_ACTION, nLigne, sLibelleAction(clFiche, clFiche.nGetAction()));
}

std::vector<CSynFenetre*> CFSynchroAnalyse::tabSelectionnees() const
{
    std::vector<CSynFenetre*> tab;
    // Asks for the first, second and further selected row until none is left. Rows are numbered
    // from 1, the records from 0.
    for (int i = 1, n; (n = nTableSelection(TABLE, i)) > 0 && n <= std::ssize(m_tabFiches); ++i)
        tab.push_back(m_tabFiches[n - 1]);
    return tab;
}

// What all selected rows can do.
void CFSynchroAnalyse::OnSelection()
{
    const auto tabFiches = tabSelectionnees();
    nListeVide(ACTION);
    m_tabActions.clear();
    ActiveDesactiveChamp(ACTION, !tabFiches.empty());
    if (tabFiches.empty()) return;
    for (const int nAction : tabGetActions(*tabFiches.front())) {
        // Keeps the order of the first row: with 1, 2, 3 there and 3, 1 in another, the list
        // offers 1, 3. Both lists grow together, so a position in one is valid in the other.
        const bool bTous = std::ranges::all_of(
            tabFiches, [&](const CSynFenetre* pcl) { return std::ranges::count(tabGetActions(*pcl), nAction) > 0; });
        if (!bTous) continue;
        nListeAjoute(ACTION, sLibelleAction(*tabFiches.front(), nAction));
        m_tabActions.push_back(nAction);
    }
    const int nAction = tabFiches.front()->nGetAction();
    const bool bMeme =
        std::ranges::all_of(tabFiches, [&](const CSynFenetre* pcl) { return pcl->nGetAction() == nAction; });
    // An action is shown as current only if all the selected rows have it and it is on offer.
    // Otherwise nothing is preselected here.
    if (const auto it = std::ranges::find(m_tabActions, nAction); bMeme && it != m_tabActions.end())
        nListeSelectionne(ACTION, static_cast<int>(it - m_tabActions.begin()) + 1);
}

void CFSynchroAnalyse::OnAction()
{
    const int nLigne = nLitValeurChamp(ACTION);
    if (nLigne < 1 || nLigne > std::ssize(m_tabActions)) return;
    for (CSynFenetre* pcl : tabSelectionnees()) pcl->ChoisitAction(m_tabActions[nLigne - 1]);
    // Rewrites every row, not just the selected ones, so the column agrees with all the records
    // after the choice.
    for (int i = 1; i <= std::ssize(m_tabFiches); ++i) EcritAction(i);
}
