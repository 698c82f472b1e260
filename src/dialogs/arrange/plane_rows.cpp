/*
 * Keeps a list of planes in step with the free numbers between them. IntercalePlansLibres derives
 * the free rows from the numbers of the planes, while RenumeroteVignettes goes the other way and
 * derives the numbers from the order of the rows. After InserePlans the numbers are provisional
 * until RenumeroteVignettes has run; after DecalePlans the free rows are out of date until
 * IntercalePlansLibres has.
 */
#include "dialogs/arrange/plane_rows.h"

#include <algorithm>
#include <utility>

CVignette pCreePlan(int nNumero, const CXYString& sNom)
{
    auto pcl = std::make_shared<CPlanVignette>();
    pcl->nInitial = pcl->nNumero = nNumero;
    pcl->sNom = sNom;
    return pcl;
}

void IntercalePlansLibres(CVignettes& tabVignettes)
{
    constexpr int UN_PAR_UN = 5; // more free numbers than that are shown as the first and the last
    const CVignettes tabAvant = std::exchange(tabVignettes, {});
    // A free row of the same number and kind is taken over as the same object, so code that knows
    // rows by their address still finds it.
    const auto Libre = [&](int nNumero, CPlanVignette::eINTERVALLE eIntervalle) {
        const auto it = std::ranges::find_if(tabAvant, [&](const CVignette& pcl) {
            return pcl->nIntervalle == nNumero && pcl->eIntervalle == eIntervalle;
        });
        if (it != tabAvant.end()) return tabVignettes.push_back(*it);
        tabVignettes.push_back(std::make_shared<CPlanVignette>());
        tabVignettes.back()->nIntervalle = nNumero;
        tabVignettes.back()->eIntervalle = eIntervalle;
    };
    Libre(0, CPlanVignette::SEUL);
    int nAttendu = 1;
    for (const CVignette& pcl : tabAvant) {
        if (!pcl->bEstPlan()) continue;
        // The planes have to be in ascending order. With planes 3 and 12, the numbers 1 and 2 get
        // a row each; then 12 - 4 = 8 is over 5, so rows 4 and 11 stand for the whole gap.
        if (pcl->nNumero - nAttendu > UN_PAR_UN) {
            Libre(nAttendu, CPlanVignette::DEBUT);
            Libre(pcl->nNumero - 1, CPlanVignette::FIN);
        } else {
            for (int i = nAttendu; i < pcl->nNumero; ++i) Libre(i, CPlanVignette::SEUL);
        }
        tabVignettes.push_back(pcl);
        nAttendu = pcl->nNumero + 1;
    }
}

// The end of many free numbers stays what it is as long as it can: the planes after it keep their numbers.
void RenumeroteVignettes(CVignettes& tabVignettes)
{
    int n = 0;
    for (const CVignette& pcl : tabVignettes) {
        // When the rows before it have used up the gap, its end takes the number of its beginning:
        // with a beginning at 7 and an end of 5, both are 7 and the next plane is 8.
        if (pcl->bEstPlan())
            pcl->nNumero = n;
        else if (pcl->eIntervalle != CPlanVignette::FIN)
            pcl->nIntervalle = n;
        else
            n = pcl->nIntervalle = pcl->nIntervalle >= n ? pcl->nIntervalle : n - 1;
        ++n;
    }
}

void DecalePlans(CVignettes& tabVignettes, int nDepuis, int nPas)
{
    for (const CVignette& pcl : tabVignettes)
        if (pcl->bEstPlan() && pcl->nNumero >= nDepuis) pcl->nNumero += nPas;
}

int nDernierPlan(const CVignettes& tabVignettes)
{
    int nDernier = 0;
    // Free rows hold -1 here and so do not count; without planes the result is 0.
    for (const CVignette& pcl : tabVignettes) nDernier = std::max(nDernier, pcl->nNumero);
    return nDernier;
}

bool bDansIntervalle(const CVignettes& tabVignettes, int nIndice)
{
    return nIndice > 0 && nIndice < std::ssize(tabVignettes) && !tabVignettes[nIndice]->bEstPlan() &&
           tabVignettes[nIndice]->eIntervalle == CPlanVignette::FIN;
}

void InserePlans(CVignettes& tabVignettes, int nIndice, const CVignettes& tabPlans, int nNumero)
{
    CVignettes tabInseres = tabPlans;
    nIndice = std::clamp<int>(nIndice, 0, static_cast<int>(tabVignettes.size()));
    if (bDansIntervalle(tabVignettes, nIndice)) {
        const CVignette pclDebut = tabVignettes[nIndice - 1], pclFin = tabVignettes[nIndice];
        const int nDebut = pclDebut->nIntervalle, nFin = pclFin->nIntervalle;
        const auto Borne = [](int n, CPlanVignette::eINTERVALLE e) {
            auto pcl = std::make_shared<CPlanVignette>();
            pcl->nIntervalle = n;
            pcl->eIntervalle = e;
            return pcl;
        };
        if (nNumero <= nDebut) {
            --nIndice;
        } else if (nNumero >= nFin) {
            // The row is shared, so other lists that hold it see the new end too.
            pclFin->nIntervalle = nFin - 1;
            ++nIndice;
        } else {
            // For number 8 in a gap from 4 to 11, the first part ends at 7 and a new beginning
            // follows the planes. Its 8 is provisional: after one plane, renumbering makes it 9.
            tabInseres.insert(tabInseres.begin(), Borne(nNumero - 1, CPlanVignette::FIN));
            tabInseres.push_back(Borne(nNumero, CPlanVignette::DEBUT));
        }
    }
    tabVignettes.insert(tabVignettes.begin() + nIndice, tabInseres.begin(), tabInseres.end());
}
