// Looks of the table that a combo drops.
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/appearance.h"
#include "platform/live/objects/live_object_impl.h"

#include <string_view>
#include <utility>

bool CApparence::bChoisi(const stPLACESTYLE& st) const
{
    const bool bDuStyle = st.nAttribut == ATTRIBUT_COULEURFOND ? bFondDuStyle(st.nPartie) : bTexteDuStyle(*this, st);
    return !bDuStyle && !clLit(st.nPartie, st.nAttribut).bEstVide();
}

// Styles give both the same; nobody sees the caption of a table that a combo drops, and so nobody chooses its font.
static bool bPoliceDuLibelle(const CApparence& cl)
{
    LOGFONTW stLibelle, stElement;
    cl.LitPoliceGardee(PARTIE_LIBELLE, 0, stLibelle);
    cl.LitPoliceGardee(PARTIE_ELEMENT, 0, stElement);
    return stLibelle.lfHeight == stElement.lfHeight && stLibelle.lfWeight == stElement.lfWeight &&
           stLibelle.lfItalic == stElement.lfItalic &&
           std::u16string_view(stLibelle.lfFaceName) == std::u16string_view(stElement.lfFaceName);
}

CTReference<CApparence> CApparence::clVue(const CObjetVivant& clObjet)
{
    // Of rows, the colour is that of their texts.
    static constexpr std::pair<stPLACESTYLE, stPLACESTYLE> PASSES[] = {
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
    CTReference<CApparence> clLooks = clDe(clObjet);
    const CObjetVivant* pclCombo = clObjet.pGetParentVivant();
    if (clObjet.nGetType() != TYPE_TABLE || !pclCombo || pclCombo->nGetType() != TYPE_COMBOTABLE) return clLooks;
    const auto clCombo = clDe(*pclCombo), clVue = CTReference<CApparence>::Adopte(new CApparence(*clLooks));
    const bool bPoliceOrdinaire = bPoliceDuLibelle(*clLooks);
    for (const auto& [stCombo, stTable] : PASSES)
        if (clCombo->bChoisi(stCombo) &&
            (!clLooks->bChoisi(stTable) || (bPoliceOrdinaire && stTable.nAttribut == ATTRIBUT_POLICE)))
            clVue->FixeVue(stTable, clCombo->clLit(stCombo.nPartie, stCombo.nAttribut));
    return clVue;
}
