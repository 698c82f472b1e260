/*
 * Carries a change in the analysis to the windows by asking the editors listed in EDITEURS one
 * after the other. CSynchronisationAnalyse does its search in the constructor, works on the same
 * list in bDemande and nApplique, and has the editors reload their documents in the destructor.
 * tabGetChampsLies uses only the search, and MontreChampLie leads from one of its results back to
 * the control.
 */
#include "module/interface/analysis_synchronisation.h"

#include "dialogs/window/analysis_changes_dialog.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor.h"
#include "module/services/module_state.h"
#include "platform/host/interface/project/project.h"
#include "view/document/propagation_records.h"

namespace {
// Kinds of elements, and the codes of the editors that have them.
constexpr std::pair<int, int> EDITEURS[] = {{2, 1}, {8, 53}, {18, 67}, {20, 68}};

template <class F>
void PourChaqueEditeur(const F& fn)
{
    // The interface comes as a bare pointer and the cast checks nothing, so each code in the table
    // must stand for an IEditeurFenetre. An editor that isn't there is skipped.
    for (const auto& [nType, nCode] : EDITEURS)
        if (auto* pcl = static_cast<IEditeurFenetre*>(g_pclEditFenetre->GetInterfaceParCode(nCode))) fn(*pcl);
}
} // namespace

CSynchronisationAnalyse::CSynchronisationAnalyse(CListeSynModification& clListe, bool bOuvertesSeules)
    : m_clListe(clListe)
{
    // The |= calls every editor even after one has said yes; a || would leave the windows of the
    // later ones out.
    PourChaqueEditeur(
        [&](IEditeurFenetre& cl) { m_bConcerne |= cl.ReactualiseDocumentsListe(m_clListe, bOuvertesSeules); });
}

CSynchronisationAnalyse::~CSynchronisationAnalyse()
{
    PourChaqueEditeur([&](IEditeurFenetre& cl) { cl.RechargeDocumentsListe(m_clListe); });
}

bool CSynchronisationAnalyse::bDemande(HWND hParent) { return CFSynchroAnalyse(m_clListe, hParent).nOuvreModal() == 1; }

int CSynchronisationAnalyse::nApplique()
{
    int nNonEnregistrees = 0;
    PourChaqueEditeur([&](IEditeurFenetre& cl) { nNonEnregistrees += cl.ReactualiseObjetsListe(m_clListe); });
    return nNonEnregistrees;
}

std::vector<stCHAMPLIE> tabGetChampsLies(const CXYString& sChemin, bool bOuvertesSeules)
{
    // Whatever would have to change if it went.
    const auto clModif = clCreeCompte<CModificationAnalyse>(CModificationAnalyse::SUPPRESSION, sChemin, CXYString());
    const auto clListe = clCreeCompte<CListeSynModification>();
    clListe->Ajoute(clModif);
    // The deletion is only supposed: nApplique is never called. The destructor runs at the return,
    // when the results are already copied into tab.
    const CSynchronisationAnalyse clSynchronisation(*clListe, bOuvertesSeules);
    std::vector<stCHAMPLIE> tab;
    for (int i = 0; const auto* pcl = dynamic_cast<CSynFenetre*>(clModif->pGetModification(i)); ++i)
        tab.push_back({pcl->sGetNomPorteur(), pcl->sGetNomElement(), pcl->sDescription()});
    return tab;
}

void MontreChampLie(IProjetHote& clProjet, const stCHAMPLIE& st)
{
    const int nTypeFenetre = clProjet.nGetTypeElement(st.sFenetre); // 0 for one that was never saved
    for (const auto& [nType, nCode] : EDITEURS) {
        // For type 8 only the editor with code 53 is tried. For type 0 all are tried in table
        // order, until one can open the window.
        if (nTypeFenetre && nTypeFenetre != nType) continue;
        auto* pclEditeur = static_cast<IEditeurFenetre*>(g_pclEditFenetre->GetInterfaceParCode(nCode));
        if (!pclEditeur || !pclEditeur->CreeFenetre(st.sFenetre)) continue;
        pclEditeur->bMontreChamp(st.sFenetre, {}, st.sChamp);
        return;
    }
}
