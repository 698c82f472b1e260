#include "styles/parts/style_pane_zones.h"

#include "dialogs/runtime/named_control_access.h"

#include <algorithm>
#include <array>
#include <vector>

namespace {

constexpr const char16_t* ZONES[] = {u"FI_VoletStyleChamp", u"FI_StyleZoneGauche",       u"FI_StyleZoneOmbre",
                                     u"FI_StyleZoneDroite", u"FI_StyleZoneCadreCouleur", u"FI_StyleZonePerso"};
using CPlans = std::array<int, std::size(ZONES)>; // in the order of the zones

constexpr int TEL = -1; // the zone keeps its plane
constexpr CPlans PLANS_USUELS{1, 1, 1, 1, 1, 0};
constexpr CPlans Gauche(int nPlan, int nOmbre = TEL) { return {1, nPlan, nOmbre, TEL, TEL, TEL}; }
constexpr CPlans Droite(int nPlan, int nCadre = TEL) { return {1, TEL, TEL, nPlan, nCadre, TEL}; }
constexpr CPlans Perso(int nPlan) { return {1, TEL, TEL, 1, TEL, nPlan}; }

constexpr CPlans PLANS_PAR_CODE[] = {Gauche(1, 0), Gauche(2),    Gauche(3),    Gauche(4),
                                     Gauche(5),    Gauche(6), // 0
                                     Gauche(1, 1), Gauche(1, 2), Gauche(1, 3), Droite(0),
                                     Droite(1, 1), Droite(1, 2), // 6
                                     Droite(2),    Perso(1),     Perso(2),     Perso(3),
                                     Perso(4),     Perso(5), // 12
                                     Perso(6),     Perso(7),     Perso(8),     Perso(9),
                                     Perso(10),    Perso(19), // 18
                                     Perso(11),    Perso(12),    Perso(13),    Perso(14),
                                     Perso(15),    Perso(16),                                                 // 24
                                     Perso(17),    Perso(18),    Perso(20),    {2, TEL, TEL, TEL, TEL, TEL}}; // 30

// The codes that follow those above stand for two each.
constexpr int NB_CODES_SIMPLES = std::size(PLANS_PAR_CODE);
constexpr std::array<int, 2> CODES_DOUBLES[] = {{0, 6}, {1, 28}, {2, 29}};

std::vector<int> tabCodesSimples(std::initializer_list<int> tabCodes)
{
    std::vector<int> tab;
    for (const int nCode : tabCodes) {
        const int nDouble = nCode - NB_CODES_SIMPLES;
        if (nCode >= 0 && nDouble < 0)
            tab.push_back(nCode);
        else if (nDouble >= 0 && nDouble < std::ssize(CODES_DOUBLES))
            tab.insert(tab.end(), CODES_DOUBLES[nDouble].begin(), CODES_DOUBLES[nDouble].end());
    }
    std::ranges::sort(tab);
    return tab;
}

} // namespace

bool bVoletStyleChampExiste() { return bChampExiste(ZONES[0]); }

bool AfficheZonesVoletStyle(bool bRaz, std::initializer_list<int> tabCodes)
{
    if (!bVoletStyleChampExiste()) return false;
    CPlans tabPlans = PLANS_USUELS;
    if (!bRaz) tabPlans.fill(TEL);
    for (const int nCode : tabCodesSimples(tabCodes))
        for (std::size_t i = 0; i < tabPlans.size(); ++i)
            if (PLANS_PAR_CODE[nCode][i] != TEL) tabPlans[i] = PLANS_PAR_CODE[nCode][i];
    for (std::size_t i = 0; i < tabPlans.size(); ++i)
        if (tabPlans[i] != TEL) EcritPlanChamp(ZONES[i], tabPlans[i]);
    return true;
}
