#include "wizards/content/content_row_description.h"

#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <iterator>

namespace {
constexpr UINT GROUPE_ZR = 22028, GROUPE_ZML = 22032;
constexpr int ZR = TYPE_ZONEREPETEE, ZML = TYPE_ZONEMULTILIGNE;
constexpr STModeleZoneContenu s_tabModeles[] = {
    {CONTENU_ACTION, 2, GROUPE_ZR, true, true, true, {ZR, 2, 1, 1, 1, 0}},
    {CONTENU_MONOSELECTION, 3, GROUPE_ZR, true, true, false, {ZR, 6, 1, 1, 1, 0}},
    {CONTENU_MULTISELECTION, 4, GROUPE_ZR, true, true, false, {ZR, 14, 0, 1, 1, 0}},
    {CONTENU_VIGNETTE, 5, GROUPE_ZR, false, true, true, {ZR, 0, 1, 0, 0, 0}},
    {CONTENU_VIERGE, 1, GROUPE_ZR, false, false, true, {ZR, 0, 0, 0, 0, 0}},
    {CONTENU_LIGNES_VIERGE, 9, GROUPE_ZML, false, false, true, {ZML, 0, 0, 0, 0, 0}},
    {CONTENU_LIGNES, 6, GROUPE_ZML, true, false, true, {ZML, 2, 1, 1, 1, 0}},
    {CONTENU_LIGNES_MONO, 7, GROUPE_ZML, true, false, true, {ZML, 6, 0, 1, 1, 0}},
    {CONTENU_LIGNES_MULTI, 8, GROUPE_ZML, true, false, false, {ZML, 14, 0, 1, 1, 0}},
};
} // namespace

bool STDescriptionZoneContenu::bDescriptionGrille() const
{
    return nTypeChamp == ZR && !bAvecOption(OPTIONZONE_TEXTE | OPTIONZONE_COCHE) && nModePuce == PUCE_AUCUNE &&
           nModeSousTexte == SOUSTEXTE_AUCUN && nVignette != 0;
}

const STModeleZoneContenu* pGetModeleZoneContenu(int nIndice)
{
    return nIndice >= 0 && nIndice < std::ssize(s_tabModeles) ? &s_tabModeles[nIndice] : nullptr;
}

const STModeleZoneContenu* pChercheModeleZoneContenu(UINT nIdNom)
{
    const auto* pst = std::ranges::find(s_tabModeles, nIdNom, &STModeleZoneContenu::nIdNom);
    return pst == std::end(s_tabModeles) ? nullptr : pst;
}
