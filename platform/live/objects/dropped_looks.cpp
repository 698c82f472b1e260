// Looks of the table or the image list that a combo drops: what it has none for is as in the combo.
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/appearance.h"
#include "platform/live/objects/live_object_impl.h"

#include <span>
#include <utility>

bool CApparence::bChoisi(const stPLACESTYLE& st) const { return !clLit(st.nPartie, st.nAttribut).bEstVide(); }

CTReference<CApparence> CApparence::clVue(const CObjetVivant& clObjet)
{
    using PASSE = std::pair<stPLACESTYLE, stPLACESTYLE>;
    // Of rows, the colour is that of their texts.
    static constexpr PASSE TABLE[] = {
        {{PARTIE_ELEMENT, ATTRIBUT_POLICE}, {PARTIE_ELEMENT, ATTRIBUT_POLICE}},
        {{PARTIE_ELEMENT, ATTRIBUT_HAUTEURLIGNE}, {PARTIE_ELEMENT, ATTRIBUT_HAUTEURLIGNE}},
        {{PARTIE_TEXTESAISIE, ATTRIBUT_COULEURTEXTE}, {PARTIE_LIGNEIMPAIRE, ATTRIBUT_COULEUR}}, // the whole combo's
        {{PARTIE_TEXTESAISIE, ATTRIBUT_COULEURTEXTE}, {PARTIE_LIGNEPAIRE, ATTRIBUT_COULEUR}},
        {{PARTIE_ELEMENT, ATTRIBUT_COULEURTEXTE}, {PARTIE_LIGNEIMPAIRE, ATTRIBUT_COULEUR}},
        {{PARTIE_ELEMENT, ATTRIBUT_COULEURTEXTE}, {PARTIE_LIGNEPAIRE, ATTRIBUT_COULEUR}},
        {{PARTIE_SELECTION, ATTRIBUT_POLICE}, {PARTIE_SELECTION, ATTRIBUT_POLICE}},
        {{PARTIE_SELECTION, ATTRIBUT_COULEURTEXTE}, {PARTIE_SELECTION, ATTRIBUT_COULEURTEXTE}},
        {{PARTIE_SELECTION, ATTRIBUT_COULEURFOND}, {PARTIE_SELECTION, ATTRIBUT_COULEURFOND}},
        {{PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND}, {PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND}}};
    static constexpr PASSE IMAGES[] = {
        {{PARTIE_ELEMENT, ATTRIBUT_POLICE}, {PARTIE_CELLULE, ATTRIBUT_POLICE}},
        {{PARTIE_ELEMENT, ATTRIBUT_COULEURTEXTE}, {PARTIE_LIGNEIMPAIRE, ATTRIBUT_COULEURTEXTE}},
        {{PARTIE_ELEMENT, ATTRIBUT_COULEURTEXTE}, {PARTIE_LIGNEPAIRE, ATTRIBUT_COULEURTEXTE}}};
    CTReference<CApparence> clLooks = clDe(clObjet);
    const CObjetVivant* pclCombo = clObjet.pGetParentVivant();
    const int nType = clObjet.nGetType(), nCombo = pclCombo ? pclCombo->nGetType() : 0;
    const std::span<const PASSE> tabPasses =
        nType == TYPE_TABLE && nCombo == TYPE_COMBOTABLE   ? std::span<const PASSE>(TABLE)
        : nType == TYPE_LISTEIMAGE && nCombo == TYPE_COMBO ? std::span<const PASSE>(IMAGES)
                                                           : std::span<const PASSE>();
    if (tabPasses.empty()) return clLooks;
    const auto clCombo = clDe(*pclCombo), clVue = CTReference<CApparence>::Adopte(new CApparence(*clLooks));
    for (const auto& [stCombo, stSien] : tabPasses)
        if (clCombo->bChoisi(stCombo) && !clLooks->bChoisi(stSien))
            clVue->FixeVue(stSien, clCombo->clLit(stCombo.nPartie, stCombo.nAttribut));
    return clVue;
}
