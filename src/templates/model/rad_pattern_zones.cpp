/*
 * Turns the host's patterns into the zones of a window, and answers questions about those zones.
 * bChargeModele looks a pattern up by identifier, converts its main zones, joins each with its
 * secondary zone of the same name, brings the chosen variant's place to the front and then fits
 * everything to the window. Hit-testing and scaling rely on that order, as they measure by the
 * first rectangle of a zone.
 */
#include "templates/model/rad_pattern_zones.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "platform/host/interface/project/patterns.h"
#include "platform/windows/kernel.h"

#include <algorithm>

// A type outside 1 to 5, such as the initial 0, counts as ZONE_AUTRE.
int nGetGenreAffiche(const stATTRIBUTSZONE& stZone)
{
    if (stZone.nType == ZONE_BOUTONS && stZone.nBoutonsRecherche) return GENREZONE_RECHERCHE;
    return stZone.nType >= ZONE_FICHE && stZone.nType <= ZONE_REPETEE ? stZone.nType : ZONE_AUTRE;
}

// Kind 6 gives type 3, which loses the search: the caller has to set nBoutonsRecherche itself, as
// clDepuisModele does.
int nGetTypeDepuisGenre(int nGenre)
{
    if (nGenre == GENREZONE_RECHERCHE) return ZONE_BOUTONS;
    return nGenre >= ZONE_FICHE && nGenre <= ZONE_REPETEE ? nGenre : ZONE_AUTRE;
}

bool CGabarit::bNumeroLibre(int n) const
{
    return std::ranges::none_of(tabZones,
                                [n](const CZoneGabarit& cl) { return cl.nNumero == n || cl.nNumeroLie == n; });
}

// The lowest gap, linked numbers included: with zone 0 linked to 2 and a zone 1, the result is 3.
int CGabarit::nGetNumeroLibre() const
{
    int n = 0;
    while (!bNumeroLibre(n)) ++n;
    return n;
}

int CGabarit::nGetZoneSousPoint(POINT pt) const
{
    // PtInRect counts the left and top edges as inside, the right and bottom ones as outside.
    // Where zones overlap, the earlier in the list wins.
    for (const CZoneGabarit& clZone : tabZones)
        if (PtInRect(&clZone.tabRect[0], pt)) return clZone.nNumero;
    return -1;
}

// ---- Patterns of the host -------------------------------------------------------------------------------------------

namespace {
void FixeCote(stATTRIBUTSZONE& st, const stZONEMODELE& stZone, int nCote)
{
    st.tabLibelle[nCote] = stZone.sLibelle;
    st.tabFichier[nCote] = stZone.nFichier;
    st.tabTypeFichier[nCote] = stZone.nTypeFichier;
    st.tabZoneAssociee[nCote] = stZone.sZoneAssociee;
}

// Fills side 0 only and leaves both numbers at -1; bChargeModele adds those and the linked side.
CZoneGabarit clDepuisModele(const stZONEMODELE& stZone)
{
    CZoneGabarit cl;
    cl.sNom = stZone.sNom;
    cl.nType = nGetTypeDepuisGenre(stZone.nType);
    cl.sZoneRepetee = stZone.sZoneRepetee;
    cl.sGroupe = stZone.sGroupe;
    cl.nRechercheRapide = stZone.bRechercheRapide;
    cl.nBoutonsRecherche = stZone.bBoutonsRecherche;
    FixeCote(cl, stZone, 0);
    // Variants beyond the third are ignored, and missing ones keep an empty rectangle.
    for (std::size_t i = 0; i < std::min<std::size_t>(stZone.tabVariantes.size(), cl.NB_VARIANTES); ++i) {
        cl.tabRect[i] = stZone.tabVariantes[i].rc;
        cl.tabValeur[i] = stZone.tabVariantes[i].nAncrage;
    }
    return cl;
}

// Only as much as the zones stand out of the window.
void AjusteATaille(std::vector<CZoneGabarit>& tabZones, SIZE taille)
{
    constexpr int ENTIER = 100;
    RECT rcTout{};
    for (const CZoneGabarit& clZone : tabZones) UnionRect(&rcTout, &rcTout, &clZone.tabRect[0]);
    // Whole percentages, rounded down and measured from the window's origin: zones reaching to
    // 1000 in a width of 750 give 75, so 200 to 1000 becomes 150 to 750. Only the front rectangles
    // are measured, but all three of each zone are scaled.
    const int sx = rcTout.right > taille.cx ? taille.cx * ENTIER / rcTout.right : ENTIER;
    const int sy = rcTout.bottom > taille.cy ? taille.cy * ENTIER / rcTout.bottom : ENTIER;
    for (CZoneGabarit& clZone : tabZones)
        for (RECT& rc : clZone.tabRect)
            rc = {MulDiv(rc.left, sx, ENTIER), MulDiv(rc.top, sy, ENTIER), MulDiv(rc.right, sx, ENTIER),
                  MulDiv(rc.bottom, sy, ENTIER)};
}
} // namespace

const std::vector<stMODELERAD>& tabGetModelesRAD()
{
    static const std::vector<stMODELERAD> s_tabAucun;
    auto* pclService = nAppelleApplicationHote<IServiceModelesHote>(SERVICE_MODELES);
    // A service of any other version is treated like none.
    const bool bConnu = pclService && pclService->nGetVersion() == IServiceModelesHote::VERSION;
    return bConnu ? pclService->tabGetModeles() : s_tabAucun;
}

const stMODELERAD* pGetModeleRAD(int nIdentifiant)
{
    const auto it = std::ranges::find(tabGetModelesRAD(), nIdentifiant, &stMODELERAD::nIdentifiant);
    // Points into the list itself, so it holds only as long as that list is unchanged.
    return it == tabGetModelesRAD().end() ? nullptr : &*it;
}

bool bChargeModele(int nIdentifiant, int nVariante, SIZE taille, CGabarit& clGabarit)
{
    const stMODELERAD* pstModele = pGetModeleRAD(nIdentifiant);
    if (!pstModele) return false;
    const std::vector<stZONEMODELE>& tabZones = pstModele->tabZones;
    // A variant out of range becomes 1. The former content of clGabarit is replaced only once the
    // pattern is found.
    clGabarit = {nIdentifiant, nVariante >= 1 && nVariante <= pstModele->nNbVariantes ? nVariante : 1, {}};
    for (std::size_t i = 0; i < tabZones.size(); ++i) {
        if (tabZones[i].bSecondaire) continue;
        CZoneGabarit clZone = clDepuisModele(tabZones[i]);
        // The number is the place in the host's list, secondary zones counted, so numbers can have
        // gaps: main, secondary, main gives 0 linked to 1, then 2.
        clZone.nNumero = static_cast<int>(i);
        const auto it = std::ranges::find_if(tabZones, [&](const stZONEMODELE& st) {
            return st.bSecondaire && nCompareNomLogique(st.sNom, tabZones[i].sNom) == 0;
        });
        if (it != tabZones.end()) {
            clZone.nNumeroLie = static_cast<int>(it - tabZones.begin());
            FixeCote(clZone, *it, 1);
        }
        // With variant 3, places A, B, C become C, B, A; from here on an index no longer tells the
        // variant.
        std::swap(clZone.tabRect[0], clZone.tabRect[clGabarit.nVariante - 1]);
        std::swap(clZone.tabValeur[0], clZone.tabValeur[clGabarit.nVariante - 1]);
        clGabarit.tabZones.push_back(std::move(clZone));
    }
    // Must follow the swaps, as the first rectangle decides the scale.
    AjusteATaille(clGabarit.tabZones, taille);
    return true;
}
