// What each style of a master template is for.

#include "base/text/text_helpers.h"
#include "elements/base/element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "styles/values/style_access.h"
#include "templates/generation/platform_patches.h"
#include "templates/model/control_style_record.h"

#include <algorithm>

namespace {

// FINIT compares with the name in lower case, so its texts must be written in lower case
// themselves. The other two use the string's own loose comparisons, and their texts can keep
// capitals.
enum class eTest
{
    FINIT,
    COMMENCE,
    EGALE
};
struct stREGLENOM
{
    eTest eComparaison;
    const char16_t* pszTexte;
    ePatch ePour;
};

// The size must match exactly in both directions; there is no nearest size.
struct stREGLETAILLE
{
    SIZE taille;
    ePatch ePour;
};

// The first rule that fits decides.
constexpr stREGLENOM BOUTONS[] = {
    {eTest::FINIT, u"_app_retour", ePatch::BOUTONAPPRETOUR},
    {eTest::FINIT, u"_app_menu", ePatch::BOUTONAPPMENU},
    {eTest::FINIT, u"_menu", ePatch::BOUTONMENU},
    {eTest::FINIT, u"_menu2", ePatch::BOUTONMENU2},
    {eTest::FINIT, u"_menu3", ePatch::BOUTONMENU3},
    {eTest::FINIT, u"_fixe", ePatch::BOUTONFIXE},
    {eTest::COMMENCE, u"BTN_Syst_", ePatch::BOUTONSYSTEME},
    {eTest::EGALE, u"BTN_MCU", ePatch::BOUTONMCU},
    {eTest::EGALE, u"BTN_Supprimer", ePatch::BOUTONSUPPRIMER},
    {eTest::EGALE, u"BTN_Supprimer_SansLib", ePatch::BOUTONSUPPRIMERSANSLIB},
    {eTest::EGALE, u"BTN_Annuler", ePatch::BOUTONANNULER},
    {eTest::EGALE, u"BTN_Annuler_SansLib", ePatch::BOUTONANNULERSANSLIB},
    {eTest::EGALE, u"BTN_Ok", ePatch::BOUTONOK},
    {eTest::EGALE, u"BTN_Ok_SansLib", ePatch::BOUTONOKSANSLIB},
    {eTest::EGALE, u"BTN_Media_Centre", ePatch::BOUTONMEDIACENTRE},
    {eTest::EGALE, u"BTN_Media_Droite", ePatch::BOUTONMEDIADROITE},
    {eTest::EGALE, u"BTN_Media_Gauche", ePatch::BOUTONMEDIAGAUCHE},
    {eTest::EGALE, u"BTN_Simple", ePatch::BOUTONSIMPLE},
    {eTest::EGALE, u"BTN_BoiteOutil_Lib_bas", ePatch::BOUTONBOITEOUTIL},
};
// Looked up only for a button whose name fits no rule of BOUTONS.
constexpr stREGLETAILLE TAILLESBOUTON[] = {
    {{80, 24}, ePatch::BOUTON80X24}, {{80, 20}, ePatch::BOUTON80X20}, {{20, 24}, ePatch::BOUTON20X24},
    {{42, 47}, ePatch::BOUTON42X47}, {{42, 49}, ePatch::BOUTON42X49}, {{60, 32}, ePatch::BOUTON60X32},
    {{38, 38}, ePatch::BOUTON38X38},
};
// The order matters for the endings: "LIB_Titre_estampé" also ends in "estampé", so the longer
// endings must stand before the short one.
constexpr stREGLENOM LIBELLES[] = {
    {eTest::FINIT, u"section_estampé", ePatch::LIBELLETITREESTAMPE},
    {eTest::FINIT, u"titre_estampé", ePatch::LIBELLETITREESTAMPE},
    {eTest::FINIT, u"estampé", ePatch::LIBELLEESTAMPE},
    {eTest::FINIT, u"_gris", ePatch::LIBELLEGRIS},
    {eTest::EGALE, u"LIB_Fond_Haut", ePatch::LIBELLEFONDHAUT},
    {eTest::EGALE, u"LIB_Fond_Bas", ePatch::LIBELLEFONDBAS},
    {eTest::EGALE, u"LIB_Media", ePatch::LIBELLEMEDIA},
    {eTest::EGALE, u"LIB_Sous-titre", ePatch::LIBELLESOUSTITRE},
    {eTest::EGALE, u"LIB_Note", ePatch::LIBELLENOTE},
    {eTest::EGALE, u"LIB_Lien", ePatch::LIBELLELIEN},
    {eTest::EGALE, u"LIB_Interne_Dégradé", ePatch::LIBELLEINTERNEDEGRADE},
    {eTest::EGALE, u"LIB_FondCouleur_Sombre", ePatch::LIBELLEFONDCOULEURSOMBRE},
};
// Font sizes in points, after rounding. A size that isn't listed, such as 9, gives no patch.
constexpr std::pair<int, ePatch> POINTSLIBELLE[] = {{7, ePatch::LIBELLE7},
                                                    {8, ePatch::LIBELLE8},
                                                    {10, ePatch::LIBELLE10},
                                                    {12, ePatch::LIBELLE12},
                                                    {14, ePatch::LIBELLE14}};
constexpr stREGLENOM SAISIES[] = {
    {eTest::EGALE, u"SAI_Simple", ePatch::SAISIESIMPLE},
    {eTest::EGALE, u"SAI_Interne", ePatch::SAISIEINTERNE},
    {eTest::EGALE, u"SAI_SansLibelle", ePatch::SAISIESANSLIBELLE},
};
// For these types the type alone decides, and neither name nor size is looked at. Switches and
// selectors share one patch.
constexpr std::pair<int, ePatch> AUTRESTYPES[] = {
    {TYPE_INTERRUPTEUR, ePatch::INTERRUPTEURSELECTEUR},
    {TYPE_SELECTEUR, ePatch::INTERRUPTEURSELECTEUR},
    {TYPE_LISTE, ePatch::LISTE},
    {TYPE_TABLE, ePatch::TABLE},
    {TYPE_JAUGE, ePatch::JAUGE},
    {TYPE_SPIN, ePatch::SPIN},
    {TYPE_POTAR, ePatch::POTAR},
    {TYPE_ONGLET, ePatch::ONGLET},
    {TYPE_ARBRE, ePatch::TREEVIEW},
    {TYPE_FORME, ePatch::FORME},
    {TYPE_LISTEIMAGE, ePatch::LISTVIEW},
    {TYPE_BOITEAOUTILS, ePatch::SIDEBAR},
    {TYPE_ZONEREPETEE, ePatch::ZONEREPETEE},
    {TYPE_RUBAN, ePatch::RUBAN},
    {TYPE_ZONEMULTILIGNE, ePatch::ZONEMULTILIGNE},
};

std::u16string sMinuscules(const CXYString& sNom)
{
    std::u16string s = sNom.sGetChaine();
    // Works in place, so it is given the copy and the style's own name stays as it is.
    MinusculeChaine(s.data());
    return s;
}

// Goes through the rules in order and stops at the first that fits: "BTN_App_Menu" ends in both
// "_app_menu" and "_menu", and gets BOUTONAPPMENU because that rule comes first. AUCUN tells the
// caller to try its next criterion.
ePatch eSelonNom(std::span<const stREGLENOM> tabRegles, const CXYString& sNom)
{
    const std::u16string sBas = sMinuscules(sNom);
    const auto it = std::ranges::find_if(tabRegles, [&](const stREGLENOM& st) {
        if (st.eComparaison == eTest::FINIT) return sBas.ends_with(st.pszTexte);
        return st.eComparaison == eTest::EGALE ? sNom.bEgalSouple(st.pszTexte) : sNom.bCommenceParSouple(st.pszTexte);
    });
    return it == tabRegles.end() ? ePatch::AUCUN : it->ePour;
}

// Only an equal number counts; any other gives AUCUN.
ePatch eSelonNombre(std::span<const std::pair<int, ePatch>> tab, int n)
{
    const auto it = std::ranges::find(tab, n, &std::pair<int, ePatch>::first);
    return it == tab.end() ? ePatch::AUCUN : it->second;
}

// The name goes before the size, and a button always gets a patch, at worst BOUTONAUTRE.
ePatch nGetTypePatchBouton(const CGabaritChamp& stStyle)
{
    if (const ePatch e = eSelonNom(BOUTONS, stStyle.sNom); e != ePatch::AUCUN) return e;
    const auto it = std::ranges::find(TAILLESBOUTON, stStyle.taille, &stREGLETAILLE::taille);
    if (it != std::end(TAILLESBOUTON)) return it->ePour;
    // Reached only when the size isn't listed: a "BTN_Vierge" of 60 by 32 has already got
    // BOUTON60X32, while one of 100 by 30 is treated as 80 by 20.
    return sMinuscules(stStyle.sNom) == u"btn_vierge" ? ePatch::BOUTON80X20 : ePatch::BOUTONAUTRE;
}

// Gives the position of the label. The field object is used without a test, so it must exist;
// nGetTypePatch checks that before it calls any of these functions.
int nVariante(const CEBase& clElement)
{
    return nLitStyle(*clElement.pGetObjetChamp(), {PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE});
}

// The name decides first, then the multiline property, and only then the position of the label. A
// position that isn't in the table gives AUCUN.
ePatch nGetTypePatchSaisie(const CGabaritChamp& stStyle, const CEBase& clElement)
{
    constexpr std::pair<int, ePatch> VARIANTES[] = {{LIBELLE_GAUCHEDEHORS, ePatch::SAISIEGROUPE1},
                                                    {LIBELLE_GAUCHE, ePatch::SAISIEGROUPE1},
                                                    {LIBELLE_DESSUS, ePatch::SAISIEGROUPE2},
                                                    {LIBELLE_ACHEVAL, ePatch::SAISIEGROUPE2},
                                                    {LIBELLE_DANSCADRE, ePatch::SAISIEGROUPE2}};
    if (const ePatch e = eSelonNom(SAISIES, stStyle.sNom); e != ePatch::AUCUN) return e;
    return clElement.nLitProp(PROP_MULTILIGNE) ? ePatch::SAISIEMULTILIGNE
                                               : eSelonNombre(VARIANTES, nVariante(clElement));
}

// The style's name plays no part here. The groups aren't those of the entry fields:
// LIBELLE_DANSCADRE is in the first group here and in the second there, and LIBELLE_GAUCHEDEHORS
// the other way round, so the two tables can't be merged.
ePatch nGetTypePatchCombo(const CEBase& clElement)
{
    constexpr std::pair<int, ePatch> VARIANTES[] = {{LIBELLE_DANSCADRE, ePatch::COMBOGROUPE1},
                                                    {LIBELLE_GAUCHE, ePatch::COMBOGROUPE1},
                                                    {LIBELLE_DESSUS, ePatch::COMBOGROUPE2},
                                                    {LIBELLE_GAUCHEDEHORS, ePatch::COMBOGROUPE2},
                                                    {LIBELLE_ACHEVAL, ePatch::COMBOGROUPE2}};
    return eSelonNombre(VARIANTES, nVariante(clElement));
}

ePatch nGetTypePatchLibelle(const CGabaritChamp& stStyle, const CEBase& clElement)
{
    constexpr int POINTS_POUCE = 72, PIXELS_POUCE = 96;
    if (const ePatch e = eSelonNom(LIBELLES, stStyle.sNom); e != ePatch::AUCUN) return e;
    LOGFONTW stPolice{};
    clTexteStyle(*clElement.pGetObjetChamp(), PARTIE_LIBELLE)->GetPolice(stPolice);
    // A LOGFONTW height is negative when it gives the character height, hence the absolute value.
    // MulDiv rounds to the nearest point: -16 gives 12 and LIBELLE12, -13 gives 9.75, so 10 and
    // LIBELLE10, while -12 gives 9 and no patch.
    return eSelonNombre(POINTSLIBELLE, MulDiv(std::abs(stPolice.lfHeight), POINTS_POUCE, PIXELS_POUCE));
}

} // namespace

// Chooses by the type of the element, then leaves the finer choice to the function for that type.
// AUCUN means that no patch fits the style.
ePatch nGetTypePatch(const CGabaritChamp& stStyle, const CEBase& clElement)
{
    // The functions for entry fields, labels and combos dereference the field object, so this test
    // must stay ahead of the switch.
    if (!clElement.pGetObjetChamp()) return ePatch::AUCUN;
    switch (const int nType = clElement.nGetTypeElement()) {
    case TYPE_SAISIE:
        return nGetTypePatchSaisie(stStyle, clElement);
    case TYPE_LIBELLE:
        return nGetTypePatchLibelle(stStyle, clElement);
    case TYPE_BOUTON:
        return nGetTypePatchBouton(stStyle);
    case TYPE_IMAGE:
        // The name is put in lower case first, so "IMG_Overflow" fits as well.
        return sMinuscules(stStyle.sNom).ends_with(u"overflow") ? ePatch::IMAGEOVERFLOW : ePatch::IMAGE;
    case TYPE_COMBO:
        return nGetTypePatchCombo(clElement);
    case TYPE_CALENDRIER:
        // The mark may stand anywhere in the name, not only at its end.
        return sMinuscules(stStyle.sNom).find(u"_negatif") == std::u16string::npos ? ePatch::CALENDRIER
                                                                                   : ePatch::CALENDRIERNEGATIF;
    default:
        // A type that isn't in the table gives AUCUN.
        return eSelonNombre(AUTRESTYPES, nType);
    }
}
