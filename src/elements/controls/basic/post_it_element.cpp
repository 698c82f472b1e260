/*
 * Edits a note whose text is its initial value instead of a caption. The preview and the drawing
 * both take PROP_VALEURINITIALE, so they show the same text. The static factory object ties the
 * type to its creation function and its style parts.
 */
#include "elements/controls/basic/post_it_element.h"

#include "elements/base/element_factory.h"
#include "elements/looks/style_element_base.h"
#include "elements/looks/style_element_factory.h"
#include "platform/live/interface/property_ids.h"

namespace {
// The text of a note can stand anywhere on it, and can't be hidden.
std::span<const stENTREEVALEUR> tabPositions(bool)
{
    static constexpr stENTREEVALEUR POSITIONS[] = {{0, 3174, true, 1, 0, true, 21}, {0, 3175, true, 1, 2, true, 12},
                                                   {0, 3122, true, 0, 1, true, 8},  {0, 3176, true, 2, 1, true, 10},
                                                   {0, 3177, true, 1, 1, true, 9},  {0, 3898, true, 0, 0, true, 20}};
    // The table is static, so the span stays valid after the return.
    return POSITIONS;
}

constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0xD, nullptr, tabPositions},
    {u"CStyleElementCadrePostIt", 2, false, 0, 8, u"PositionLibelle"},
    {u"CStyleElementPostItLibelleAujourdhui", 3},
};
const CTypeFabrique s_clType(CEChampPostIt::TYPE, pNouvelElement<CEChampPostIt>, PARTIES);
} // namespace

CEChampPostIt::CEChampPostIt(CElementSelection* pclParent, IObjetVivant* pclVivant) : CEChamp(pclParent, pclVivant)
{
    Construit();
}

void CEChampPostIt::InitialiseChamp(bool bNouveau)
{
    CEChamp::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
}

// The sample content offered by the caller is ignored: a note previews its own text.
void CEChampPostIt::RemplitContenuExemple(const CAny&) { FixeValeurApercu(LitPropValeur(PROP_VALEURINITIALE)); }

void CEChampPostIt::DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const
{
    // The text is given the whole rectangle of the note, since bGetRectLibelle() reports no
    // separate one.
    tabLibelles.push_back({this, GetRect(), PROP_VALEURINITIALE});
}
