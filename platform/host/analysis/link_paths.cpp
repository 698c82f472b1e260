/*
 * Searches breadth first through the links between files and gives those that lead from one file
 * to another, each turned so that its first end is on the side of the start.
 */
#include "platform/host/analysis/queries_service.h"

#include "base/containers/name_tables.h"

#include <algorithm>

// The shortest way, and of several the one whose links the first files have first.
IServiceCheminsLiens::CChemin CServiceRequetes::tabGetChemin(IAnalyseGenerique& clAnalyse, const CXYString& sDepart,
                                                             const CXYString& sArrivee, bool bVersUn)
{
    struct stETAPE
    {
        CXYString sFichier;
        int nAvant;
        stLIENFICHIERS stLien; // the link that led there
    };
    // Both the queue and the list of files seen. Nothing is removed, so the indexes in nAvant stay
    // right.
    std::vector<stETAPE> tabEtapes{{sDepart, -1, {}}};
    const auto bVu = [&](const CXYString& s) {
        return std::ranges::any_of(tabEtapes, [&](const stETAPE& st) { return bMemeNom(st.sFichier, s); });
    };
    for (int i = 0; i < std::ssize(tabEtapes); ++i) {
        // A copy, since push_back below may move the steps.
        const CXYString sFichier = tabEtapes[i].sFichier;
        if (i > 0 && bMemeNom(sFichier, sArrivee)) {
            CChemin tabChemin;
            // From A over B to C this collects B-C, then A-B, hence the reversal.
            for (int n = i; n > 0; n = tabEtapes[n].nAvant) tabChemin.push_back(tabEtapes[n].stLien);
            std::ranges::reverse(tabChemin);
            return tabChemin;
        }
        const auto clFichier = clAnalyse.pGetFichier(sFichier);
        for (WORD nRubrique = 0; clFichier && nRubrique < clFichier->nGetNbRubriques(); ++nRubrique)
            for (stLIENFICHIERS& st : clFichier->tabGetLiens(clFichier->pGetRubrique(nRubrique)->nGetIdentifiant())) {
                // Seen from its second end, a link is turned round, or skipped when bVersUn is
                // set.
                const bool bRetour = !bMemeNom(st.tabBouts[0].sFichier, sFichier); // from the record that others name
                if (bRetour && bVersUn) continue;
                if (bRetour) std::swap(st.tabBouts[0], st.tabBouts[1]);
                if (!bVu(st.tabBouts[1].sFichier)) tabEtapes.push_back({st.tabBouts[1].sFichier, i, st});
            }
    }
    return {};
}
