/*
 * Makes the spreadsheet control known to the element factory and keeps its live object in step
 * with its stored content. That content is one text: RemplitContenuExemple parses it, then passes
 * on the names of the sheets and the rows of the sheet on show. To edit at a given cell,
 * CommenceALaCellule has to come before EditeContenu, which uses up the cell noted in m_ptCellule.
 * The remaining code sets the properties of a new element and adds PROP_RETRAITGAUCHE to what the
 * base class saves.
 */
#include "elements/containers/tables/spreadsheet_element.h"

#include "dialogs/tables/spreadsheet_in_place_editing.h"
#include "elements/base/element_factory.h"
#include "elements/containers/tables/spreadsheet_content.h"
#include "elements/containers/tables/spreadsheet_mouse.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/style_element_factory.h"
#include "elements/properties/anchoring_values.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleCadre},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB0C78, u"PositionLibelle"},
    {u"CStyleElementCadreTitreColonneTBLR", 3, false, 0, 0xB0C78, u"PositionLibelle"},
    {u"CStyleElementLibelleTitreColonneTBLR", 4},
    {u"CSECalendrierSansCadreSansCouleur_TBLR", 5, false, 21},
    {u"CSECalendrierSansCadreSansCouleur_TBLR", 6, false, 22},
    {u"CStyleElementCadreInterneTBLR", 7},
    {u"CStyleElementLigneTBLR", 8},
    {u"CStyleElementCadreLigneSelTBLR", 9},
    {u"CStyleElementCouleurSplitterTBLR", 2},
    {u"CStyleElementAscenseurTableT", 10, true},
    {u"CStyleElementDivers", 11, true},
};
const CTypeFabrique s_clType(CEChampTableur::TYPE, pNouvelElement<CEChampTableur>, PARTIES);
} // namespace

CEChampTableur::CEChampTableur(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTAvecBlocReserve(pclParent, pclVivant)
{
    // Run from the constructor of the final class, where virtual calls reach its overrides; from a
    // base constructor they would not.
    Construit();
}

void CEChampTableur::InitialiseChamp(bool bNouveau)
{
    CEChamp::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
}

bool CEChampTableur::bTypeCompatible(int nType) const
{
    constexpr int TABLE = 9;
    return nType == TYPE || nType == TABLE;
}

void CEChampTableur::InitialiseNouvelElement()
{
    constexpr std::pair<int, int> VALEURS[] = {{PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER},
                                               {PROP_TAUXANCRAGEHAUTEUR, TAUX_ENTIER},
                                               {PROP_AUTOEXTENSION, ANCRAGE_LARGEURETHAUTEUR},
                                               {PROP_ATTAPPLIQUEGABARITSURRUBAN, 0}};
    for (const auto& [nId, nValeur] : VALEURS) bEcritPropBase(nId, CAny(nValeur));
}

void CEChampTableur::RemplitContenuExemple(const CAny& clContenu)
{
    IObjetVivant& clVivant = *pGetChampVivant();
    const CContenuTableur clFeuilles(clContenu);
    // The setting may name a sheet that the content no longer has: with three sheets, 5 becomes 2.
    // There is at least one sheet, so the upper bound stays at 0 or above, as std::clamp needs.
    const int nMontree = std::clamp(clVivant.nReglage(REGLAGE_FEUILLEMONTREE), 0, clFeuilles.nGetNbFeuilles() - 1);
    clVivant.FixeReglage(REGLAGE_FEUILLES, CXYString(clFeuilles.sGetNoms().c_str()));
    // Each row below becomes a new item, so without this the rows of an earlier call would stay.
    clVivant.Vide(eListeVivante::ITEMS);
    for (const std::u16string& sRangee : clFeuilles.tabGetRangees(nMontree))
        clVivant.pCreeDans(eListeVivante::ITEMS, -1)->bEcritPropriete(PROP_LIBELLE, CAny(sRangee.c_str()));
}

void CEChampTableur::CommenceALaCellule(POINT pt)
{
    const RECT rc = GetRect();
    // The search counts from the control's corner: with the control at (100, 50), a press at (130,
    // 70) is looked up at (30, 20). Where no cell is found, editing starts at column 0, row 0.
    m_ptCellule = pCelluleSousPoint(*pGetChampVivant(), {pt.x - rc.left, pt.y - rc.top}).value_or(POINT{});
}

void CEChampTableur::EditeContenu(CVueFenetre& clVue)
{
    // The exchange also puts the noted cell back to the first one, so that a later opening by the
    // keyboard doesn't start at an old place.
    CFSupportEditionTableur clDialogue(*this, clVue, std::exchange(m_ptCellule, {}));
    clVue.EntreModeEditionSpecifique(*this);
    // The answer is kept until the edit mode has been left; the content is applied only after
    // that.
    const bool bValide = clDialogue.nOuvreModal() == DIALOGUE_VALIDE;
    clVue.QuitteModeEditionSpecifique(*this);
    if (bValide) clDialogue.Applique();
}

void CEChampTableur::RemplitExempleTableur()
{
    RemplitContenuExemple(
        CAny(u"Jupiter\t69911\t317.83\nNeptune\t24622\t17.147\nVenus\t6052\t0.815\nMars\t3389.5\t0.107"));
}

void CEChampTableur::SauveProprietesConservees(CKXBuffer& clBuffer) const
{
    CEChamp::SauveProprietesConservees(clBuffer);
    SauveProprietes(clBuffer, {&PROP_RETRAITGAUCHE, 1});
}

void CEChampTableur::RestaureProprietesConservees(CKXBuffer& clBuffer)
{
    CEChamp::RestaureProprietesConservees(clBuffer);
    // A buffer may end behind the base part. The property then keeps the value it has.
    if (clBuffer.nGetPosition() < clBuffer.nGetTailleActuelle()) RestaureProprietes(clBuffer, {&PROP_RETRAITGAUCHE, 1});
}
