/*
 * Lists the parts of a table that can be styled, counts them for the table's platform and makes
 * the one at a given index, for plain and for hierarchical tables. The arrays give class names and
 * settings, and the registrations pair a name with the function that makes its class. The part for
 * column titles also converts between a position that the user picks and the visibility and
 * alignment of the title text in an IApparence.
 */
#include "styles/parts/table_title_parts.h"

#include "elements/base/element.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/style_element_factory.h"
#include "platform/live/interface/appearance.h"

#include <algorithm>

namespace {
// Callers pass the place in this array, not the number after the name. The first NB_COMMUNES rows
// also serve hierarchical tables, and the rows with true come last, so that the count on mobile,
// 18 of 22, still covers an unbroken run from index 0.
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleCadre, 103},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB4C78, u"PositionLibelle"},
    {u"CStyleElementCadreTitreColonnePictoTriTable", 3},
    {u"CStyleElementLibelleTitreColonneTable", 4},
    {u"CStyleElementCadreInterneTable", 5},
    {u"CStyleElementLigneTable", 6},
    {u"CStyleElementLignePair", 7},
    {u"CStyleElementLigneImpair", 8},
    {u"CStyleElementCadreLigneSelect", 9, false, 0, 0x30000},
    {u"CStyleElementCadreLigneSurvol", 10},
    {u"CStyleElementCadreFondLigne", 11},
    {u"CStyleElementSeparationVert", 12},
    {u"CStyleElementSeparationHorz", 13},
    {u"CStyleElementCadreGaucheLigne", 14},
    {u"CStyleElementCouleurJaugeTable", 15},
    {u"CStyleElementInterrupteurTable", 16},
    {u"CStyleElementCadreBoutonDDColonneTable", 17},
    {u"CStyleElementFondRuptureTable", 18},
    {u"CStyleElementPictoPlusMoinsFIDetail", 24, true, 0, 0, u"BTN_IMAGEPICTOPLUSMOINSFIDETAIL"},
    {u"CStyleElementAscenseurTableT", 19, true},
    {u"CStyleElementDivers", 20, true},
    {u"CStyleElementAnimation", 21, true},
};

constexpr int NB_COMMUNES = 14; // the first ones, which hierarchical tables have too
constexpr stPARTIESTYLE PARTIES_ARBRE[] = {
    {u"CStyleElementPictoPlusMoinsT", 22},       {u"CStyleElementCouleurJaugeTable", 15},
    {u"CStyleElementInterrupteurTable", 16},     {u"CStyleElementCadreBoutonDDColonneTable", 17},
    {u"CStyleElementAscenseurTableT", 19, true}, {u"CStyleElementDivers", 20, true},
    {u"CStyleElementAnimation", 21, true},
};

int nGetNbParties(const CEBase& clTable, std::span<const stPARTIESTYLE> tabParties)
{
    const bool bMobile = clTable.bPlateformeMobile();
    return static_cast<int>(std::ranges::count_if(tabParties, [=](const auto& st) { return !bMobile || !st.bBureau; }));
}

template <class T>
CStyleElement* pNouvellePartie(CEBase&, const stPARTIESTYLE&)
{
    return new T;
}
// Column titles need the table itself, since its type decides which positions they offer;
// pNouvellePartie() drops its arguments.
const CClasseElementStyle s_clTitre(u"CStyleElementLibelleTitreColonneTable",
                                    [](CEBase& clTable, const stPARTIESTYLE&) -> CStyleElement* {
                                        return new CStyleElementLibelleTitreColonneTable(clTable);
                                    });
const CClasseElementStyle s_clSurvol(u"CStyleElementCadreLigneSurvol", pNouvellePartie<CStyleElementCadreLigneSurvol>);

constexpr int SANS_TITRES = -1, DANS_CADRE = 3;
constexpr stENTREEVALEUR POSITIONS_TITRES[] = {
    {.nCode = SANS_TITRES, .nIdTexte = 3147, .nImage = 1},
    {DANS_CADRE, 3177, true, 1, 1, true, 9},
    {DANS_CADRE, 3122, true, 0, 1, true, 8},
    {DANS_CADRE, 3176, true, 2, 1, true, 10},
};
// Its length must differ from that of POSITIONS_TITRES, because bLitValeur() recognises a pivot
// table by it.
constexpr stENTREEVALEUR POSITIONS_ENTETES[] = {POSITIONS_TITRES[0], // of pivot tables: at the top
                                                {DANS_CADRE, 3122, true, 0, 0, true, 8}};
} // namespace

CStyleElement* pCreePartieStyleTable(CEBase& clTable, int nIndice, int& nNb)
{
    nNb = nGetNbParties(clTable, PARTIES);
    return pCreePartieStyle(clTable, PARTIES, nIndice);
}

CStyleElement* pCreePartieStyleTableHierarchique(CEBase& clTable, int nIndice, int& nNb)
{
    // No shared row has bBureau set, so they are added unfiltered: 14 + 7 = 21 on the desktop, 14
    // + 4 = 18 on mobile. Index 14 is row 0 of PARTIES_ARBRE.
    nNb = NB_COMMUNES + nGetNbParties(clTable, PARTIES_ARBRE);
    return nIndice < NB_COMMUNES ? pCreePartieStyle(clTable, PARTIES, nIndice)
                                 : pCreePartieStyle(clTable, PARTIES_ARBRE, nIndice - NB_COMMUNES);
}

// The explicit span makes the whole conditional a span; two bare arrays of different lengths would
// decay to pointers and lose their size.
CStyleElementLibelleTitreColonneTable::CStyleElementLibelleTitreColonneTable(const CEBase& clTable)
    : CStyleElementLibelleTitreColonneBase(clTable.nGetTypeElement() == TYPE_TABLEOLAP
                                               ? std::span<const stENTREEVALEUR>(POSITIONS_ENTETES)
                                               : POSITIONS_TITRES)
{
}

CTReference<ILibelle> CStyleElementLibelleTitreColonneTable::pGetObjetPartie(IApparence& clSource) const
{
    constexpr int PARTIE_TITRES = 13;
    return CTReference<ILibelle>::Adopte(clSource.pGetLibelle(PARTIE_TITRES));
}

void CStyleElementLibelleTitreColonneTable::EcritValeur(IApparence& clCible, const stENTREEVALEUR& stPosition)
{
    const CTReference<ILibelle> clTitres = pGetObjetPartie(clCible);
    clTitres->FixeLibelleAffiche(stPosition.nCode != SANS_TITRES);
    // Hidden titles keep the alignment they had. The vertical value goes first here, the reverse
    // of the rows: horizontal 2 and vertical 1 become FixeAlignement(1, 2).
    if (stPosition.nCode != SANS_TITRES && stPosition.bAlignement)
        CTReference<ITexteStyle>::Adopte(clTitres->pGetTexte())
            ->FixeAlignement(stPosition.nVertical, stPosition.nHorizontal);
}

// Titles that are shown always stand in their frame; those of pivot tables have one place there.
bool CStyleElementLibelleTitreColonneTable::bLitValeur(IApparence& clSource, stENTREEVALEUR& stPosition)
{
    const CTReference<ILibelle> clTitres = pGetObjetPartie(clSource);
    const auto clTexte = CTReference<ITexteStyle>::Adopte(clTitres->pGetTexte());
    stPosition = {.nCode = SANS_TITRES};
    if (!clTitres->bLibelleAffiche()) return true;
    // A pivot table has one visible place, its last row, so the alignment found doesn't count.
    // Other tables get a position built from the actual alignment, whether or not a row of the
    // list matches it.
    const std::span<const stENTREEVALEUR> tabPositions = pGetTableValeurs();
    stPosition = tabPositions.size() == std::size(POSITIONS_ENTETES)
                     ? tabPositions.back()
                     : stENTREEVALEUR{DANS_CADRE, 0, true, clTexte->nGetAlignementH(), clTexte->nGetAlignementV()};
    return true;
}
