// Reports that print a control of the window, and buttons that print it.

#include "dialogs/controls/control_picker.h"
#include "elements/window/window_element.h"
#include "features/filters/feature_filters.h"
#include "modifications/controls/report_creation.h"
#include "objects/platforms/filter_context.h"
#include "platform/live/interface/type_codes.h"
#include "view/commands/window_document_commands.h"
#include "view/document/window_document.h"
#include "view/editview/commands/view_commands.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
constexpr int TABLES[] = {TYPE_TABLE, TYPE_TABLEHIERARCHIQUE}, CROISES[] = {TYPE_TABLEOLAP},
              ZONES[] = {TYPE_ZONEREPETEE};

enum class eACTION
{
    ETAT,
    BOUTON,       // at once
    BOUTONGLISSE, // where the user drops it
};

struct stCOMMANDE
{
    UINT nId;
    std::span<const int> tabTypes;
    eACTION eFait;
};
// Each row joins a menu command with the kinds of control it accepts and what it makes of them.
// Execute and MajEtat both go by these rows, and the registration at the end uses them too.
constexpr stCOMMANDE s_tabCommandes[] = {
    {33454, TABLES, eACTION::ETAT},          {35773, ZONES, eACTION::ETAT},
    {33457, TABLES, eACTION::BOUTON},        {33460, TABLES, eACTION::BOUTONGLISSE},
    {35669, CROISES, eACTION::BOUTONGLISSE}, {35774, ZONES, eACTION::BOUTONGLISSE}};

// nId must be in the table, as the result of the search is read without a test.
const stCOMMANDE& stGetCommande(UINT nId) { return *std::ranges::find(s_tabCommandes, nId, &stCOMMANDE::nId); }

bool bDuType(const CEBase& clElement, std::span<const int> tabTypes)
{
    return std::ranges::count(tabTypes, clElement.nGetTypeElement()) > 0;
}

CEBase* pGetSelectionne(CVueFenetre& clVue, std::span<const int> tabTypes)
{
    CEBase* pcl = clVue.pGetElementUnique();
    // A selected control of another kind counts as none, so that Execute goes on looking.
    return pcl && bDuType(*pcl, tabTypes) ? pcl : nullptr;
}

CEBase* pChoisitChamp(CVueFenetre& clVue, std::span<const int> tabTypes)
{
    CFSelecteurChamp clChoix(*clVue.pGetObjetFenetre(), false, clVue.m_hWnd);
    for (const int nType : tabTypes) clChoix.AjouteTypeAccepte(nType);
    // Null when the user cancels, which ends the command without a change.
    return clChoix.nOuvreModal() == DIALOGUE_VALIDE ? clChoix.pGetChoisi() : nullptr;
}

CEBase* pGetSeul(const CObjetFenetre& clObjet, std::span<const int> tabTypes)
{
    CEBase* pclSeul = nullptr;
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) {
        if (!bDuType(*pcl, tabTypes)) continue;
        // A second match makes the choice unclear: null then, just as when there is none.
        if (pclSeul) return nullptr;
        pclSeul = pcl;
    }
    return pclSeul;
}

void Execute(CVueFenetre& clVue, UINT nId)
{
    const stCOMMANDE& st = stGetCommande(nId);
    CEBase* pclChamp = pGetSelectionne(clVue, st.tabTypes);
    // A button takes the only fitting control without asking. A report does not: with one table in
    // the window and nothing selected, 33457 goes straight on, while 33454 opens the picker.
    if (!pclChamp && st.eFait != eACTION::ETAT) pclChamp = pGetSeul(*clVue.pGetObjetFenetre(), st.tabTypes);
    if (!pclChamp) pclChamp = pChoisitChamp(clVue, st.tabTypes);
    if (!pclChamp) return;
    CDocFenetre& clDoc = *clVue.pGetDocFenetre();
    if (st.eFait == eACTION::ETAT)
        sCreeEtatSurChamp(clDoc, *pclChamp);
    else
        CreeBoutonEtat(clDoc, *pclChamp, st.eFait == eACTION::BOUTONGLISSE);
}

void MajEtat(CVueFenetre& clVue, CCmdUI& clCommande)
{
    constexpr int IMPRESSION = 2; // among the features of targets
    constexpr UINT CREE_BOUTON = 32839;
    CDocFenetre& clDoc = *clVue.pGetDocFenetre();
    // A report needs the window's own root in the view, outside the template mode, in a document
    // that can be changed and has at least one element.
    if (stGetCommande(clCommande.m_nID).eFait == eACTION::ETAT)
        return clCommande.Enable(!clVue.bModeGabarit() && clVue.pGetElementRacine() == clDoc.pGetElementRacine() &&
                                 clDoc.bEstModifiable() && clDoc.pGetElementRacine()->nGetNbEnfants() > 0);
    const CTReference<IFilterFoncEd> clFiltre = clDoc.pGetFiltre();
    CFilterFoncGenContextFen clContexte(clDoc.pGetObjetFenetre());
    // Without a filter nothing is restricted; with one, any verdict but DISPO_OUI disables the
    // button commands.
    if (clFiltre && clFiltre->GetFeatureDispo(IMPRESSION, TYPE_FENETRE, &clContexte).dwVerdict != DISPO_OUI)
        return clCommande.Enable(FALSE);
    // The document judges by the number in clCommande, so that of the general button creation is
    // lent for the call: 33457 becomes 32839 and then 33457 again. Without putting it back, the
    // caller would go on with the wrong command.
    const UINT nId = std::exchange(clCommande.m_nID, CREE_BOUTON);
    clDoc.OnUpdateCreeChampCommande(&clCommande);
    clCommande.m_nID = nId;
}

const CCommandesVue s_clCommandes{CommandesDe<Execute, MajEtat>(s_tabCommandes)};
} // namespace
