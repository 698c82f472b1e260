// The options of a looper: which of them exclude each other, what follows its orientation and its display mode, and
// what a swipe of a row does.

#include "base/text/text_helpers.h"
#include "binding/model/row_sources.h"
#include "description/tabs/tables/looper_tab.h"
#include "dialogs/controls/input_mask_controllers.h"
#include "dialogs/fields/bubble_tags.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/tables/row_swipe_dialog.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/looks/style_element_base.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/looper_display.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"

#include <algorithm>
#include <ranges>
#include <span>

namespace {

// A table of rules decides which options of the looper are greyed, and each rule is tested against
// the current property values whenever its field is updated. InitialiseOptions registers the rules
// and brings texts, pictures and the swipe summary in line with the properties. After that, a
// change of orientation, display mode or columns passes through its own handler, which adjusts
// dependent properties before it refreshes the display. The display mode is also remembered in a
// member, because working out the consequences of a change takes both the old and the new mode.
// Swipe settings are copied into a dialog and written back only when it is accepted.
constexpr const char16_t *COULEURTIRER = u"COULEURPULLTOREFRESH", *BALAYAGE = u"FI_ATTMODEBALAYAGELIGNEZR",
                         *BOUTON_BALAYAGE = u"BTN_BalayageLigneZR", *IMAGE_MODE = u"IMGModeAffichage";

// Why an option can't be used, in the order of the reasons below.
enum eTEST
{
    // Has to stay 0: unused places in a rule's list of tests are filled with zero, and bEmpeche
    // answers false for it.
    AUCUN,
    PAS_STANDARD,
    GALERIE_COLONNES,
    ANCRAGE_VARIABLE,
    LARGEUR_SUIVIE,
    HAUTEUR_SUIVIE,
    PLUSIEURS_COLONNES,
    PLUSIEURS_COLONNESSTANDARD,
    HORIZONTALE,
    AVEC_RUPTURES,
    ACCES_DIRECT,
    SOURCE_FICHIER,
    SOURCE_QUELCONQUE,
    AVEC_CHAMPS,
    PAS_SELECTIONSIMPLE,
    SANS_VARIABLE,
    FENETRE_TIRER,
    HORIZONTALE_STANDARD
};
// Indexed by eTEST, so it needs one entry for each value, in the same order. HORIZONTALE is 8 and
// HORIZONTALE_STANDARD is 17, and both places hold 21097. A 0 stands where a test has no text.
constexpr UINT RAISONS[] = {0,     43340, 43340, 43347, 0,     0, 22800, 22800, 21097,
                            22802, 21070, 22876, 22801, 42616, 0, 43744, 42665, 21097};

} // namespace

// The first test that applies greys the control; so does the option that it depends on, when that is off.
struct CFOngletZoneRepetee::stREGLE
{
    const char16_t* pszChamp;
    // Order matters, as the first test that applies also gives the reason. A rule can hold five at
    // most.
    eTEST tabTests[5];
    // A property that must be nonzero for the control to be usable; -1 when there is none.
    int nRequise = -1;
    // Such a rule is registered only in the mobile variant.
    bool bMobile = false;
};

// Tests go from the reason to be told first to the last. A standard looper that is horizontal and
// has two columns gives 22800 for ATTAJOUTELEMSUPPL_, from PLUSIEURS_COLONNESSTANDARD, and
// HORIZONTALE isn't reached. Rows may be added without touching a count, since InitialiseOptions
// takes the size from the array.
const CFOngletZoneRepetee::stREGLE CFOngletZoneRepetee::REGLES[] = {
    {u"ATTNBCOLONNE_", {GALERIE_COLONNES, ANCRAGE_VARIABLE}},
    {u"ATTLARGEURCOL_", {LARGEUR_SUIVIE}},
    {u"HAUTEURLIGNE_", {HAUTEUR_SUIVIE}},
    {u"ATTSANSBANDEAUSELECTION_", {PAS_SELECTIONSIMPLE}},
    {u"ATTSCROLLRAPIDE_", {PAS_STANDARD, ACCES_DIRECT, PLUSIEURS_COLONNES, HORIZONTALE}, -1, true},
    {u"ATTNOMATTRIBUTINDEXATIONALPHAZR_",
     {PAS_STANDARD, ACCES_DIRECT, PLUSIEURS_COLONNES, HORIZONTALE},
     PROP_ATTSCROLLRAPIDE,
     true},
    {u"ATTPULLTOREFRESH_", {HORIZONTALE_STANDARD}, -1, true},
    {u"ATTFIPULLTOREFRESH_", {HORIZONTALE_STANDARD}, PROP_ATTPULLTOREFRESH, true},
    {u"COULEURPULLTOREFRESH", {HORIZONTALE_STANDARD, FENETRE_TIRER}, PROP_ATTPULLTOREFRESH, true},
    {u"ATTFIETATCHARGEMENT_", {}, PROP_ATTETATCHARGEMENT},
    {u"ATTDEPLACEMENTPIXEL_", {PAS_STANDARD}},
    {u"ATTMODEDEPLACEMENTLIGNE_", {PAS_STANDARD, SOURCE_FICHIER, PLUSIEURS_COLONNES, HORIZONTALE, AVEC_RUPTURES}},
    {u"FI_ATTMODEBALAYAGELIGNEZR", {PAS_STANDARD, PLUSIEURS_COLONNES, HORIZONTALE, AVEC_RUPTURES}},
    {u"BTN_BalayageLigneZR", {PAS_STANDARD, PLUSIEURS_COLONNES, HORIZONTALE, AVEC_RUPTURES}},
    {u"VERTICAL_", {AVEC_RUPTURES, PAS_STANDARD}},
    {u"ATTAJOUTELEMSUPPL_", {PLUSIEURS_COLONNESSTANDARD, HORIZONTALE}},
    {u"ATTFIAJOUTELEMSUPPL_", {PLUSIEURS_COLONNESSTANDARD, HORIZONTALE}, PROP_ATTAJOUTELEMSUPPL},
    {u"ATTAJOUTELEMSUPPLMAX_", {PLUSIEURS_COLONNESSTANDARD, HORIZONTALE}, PROP_ATTAJOUTELEMSUPPL},
    {u"GR_FF_ATTAJOUTELEMSUPPLMAX", {PLUSIEURS_COLONNESSTANDARD, HORIZONTALE}, PROP_ATTAJOUTELEMSUPPL},
    {u"ATTMODEANCRAGECOLZR_", {GALERIE_COLONNES}},
    {u"ATTCONTENU1FIPARLIGNE_", {PAS_STANDARD, AVEC_CHAMPS, SOURCE_QUELCONQUE, PLUSIEURS_COLONNES, HORIZONTALE}},
    {u"ATTDECHARGEMENT1FIPARLIGNE_",
     {PAS_STANDARD, AVEC_CHAMPS, SOURCE_QUELCONQUE, PLUSIEURS_COLONNES, HORIZONTALE},
     PROP_ATTCONTENU1FIPARLIGNE},
    {u"ATTSAISIECASCADE_", {PAS_STANDARD}},
    {u"ATTREDIMCOLONNE_", {PAS_STANDARD}},
    {u"ATTREDIMLIGNE_", {PAS_STANDARD}},
    {u"ATTADDSUPPDANSTABBINDING_", {SANS_VARIABLE}}};

bool CFOngletZoneRepetee::bEmpeche(int nTest)
{
    const int nAffichage = nGetPropriete(PROP_ATTMODEAFFICHAGEZR), nAncrage = nGetPropriete(PROP_ATTMODEANCRAGECOLZR);
    const int nSource = nGetPropriete(PROP_ATTSOURCEREMPLISSAGE);
    const bool bVerticale = nGetPropriete(PROP_VERTICAL), bNombreFixe = bNombreColonnesFixe(nAncrage);
    // A column count that isn't fixed counts as several, even if the property says 1; a fixed one
    // must be 2 or more.
    const bool bPlusieurs = !bNombreFixe || nGetPropriete(PROP_ATTNBCOLONNE) >= 2;
    switch (nTest) {
    case PAS_STANDARD:
        return nAffichage != AFFICHAGE_STANDARD;
    case GALERIE_COLONNES:
        return nAffichage == AFFICHAGE_GALERIECOLONNES;
    case ANCRAGE_VARIABLE:
        return !bNombreFixe;
    // OnColonnes relies on this same test to choose the width, so the greyed state and the value
    // shown agree. It needs a vertical looper and the height test a horizontal one, so the two
    // never apply together.
    case LARGEUR_SUIVIE:
        return nAncrage == 0 && bVerticale && nAffichage != AFFICHAGE_GALERIECOLONNES;
    case HAUTEUR_SUIVIE:
        return nAncrage == 0 && !bVerticale;
    case PLUSIEURS_COLONNES:
        return bPlusieurs;
    case PLUSIEURS_COLONNESSTANDARD:
        return bPlusieurs && nAffichage == AFFICHAGE_STANDARD;
    case HORIZONTALE:
        return !bVerticale;
    case HORIZONTALE_STANDARD:
        return !bVerticale && nAffichage == AFFICHAGE_STANDARD;
    case AVEC_RUPTURES:
        return bAvecRuptures();
    case ACCES_DIRECT:
        return nSource == SOURCE_FICHIERDIRECT;
    case SOURCE_FICHIER:
        return nSource != SOURCE_PROGRAMME && nSource != SOURCE_FICHIERMEMOIRE;
    case SOURCE_QUELCONQUE:
        return nSource != SOURCE_PROGRAMME;
    // Controls waiting to be taken out no longer count, so removing the last one in the tree frees
    // these options before anything is applied.
    case AVEC_CHAMPS:
        return !tabGetChamps().empty();
    case PAS_SELECTIONSIMPLE: {
        constexpr int SELECTION_SIMPLE = 3;
        return nGetPropriete(PROP_ATTMODESAISIE) != SELECTION_SIMPLE;
    }
    case SANS_VARIABLE:
        return !bEstTableauVariable(pGetGestionElementLiaison(), sGetPropriete(PROP_FICHIERPARCOURU));
    case FENETRE_TIRER:
        return !sGetPropriete(PROP_ATTFIPULLTOREFRESH).bEstVide();
    default:
        return false;
    }
}

void CFOngletZoneRepetee::AppliqueRegle(const stREGLE& stRegle, CKXDialUICmd& clCommande)
{
    // Returns at the first test that applies, so a missing required option is looked at only when
    // no test stands in the way.
    for (const eTEST eTest : stRegle.tabTests)
        if (bEmpeche(eTest)) return DefinitEtatActivation(clCommande, false, RAISONS[eTest]);
    DefinitEtatActivation(clCommande, stRegle.nRequise < 0 || nGetPropriete(stRegle.nRequise));
}

// The handler is given to AjouteMajUI as a template argument, so the rule's index has to be part
// of the function itself: one instance for each rule.
template <std::size_t I>
void CFOngletZoneRepetee::MajEtatRegle(CKXDialUICmd& clCommande)
{
    AppliqueRegle(REGLES[I], clCommande);
}

template <std::size_t... I>
void CFOngletZoneRepetee::DeclareRegles(std::index_sequence<I...>)
{
    // The index travels as a type, which lets the lambda deduce it as a constant and use it as a
    // template argument. The fold below calls it once for each rule, in table order.
    const auto Declare = [this]<std::size_t N>(std::integral_constant<std::size_t, N>) {
        if (m_bVarianteMobile || !REGLES[N].bMobile)
            AjouteMajUI<&CFOngletZoneRepetee::MajEtatRegle<N>>(REGLES[N].pszChamp);
    };
    (Declare(std::integral_constant<std::size_t, I>()), ...);
}

// ---- Filling --------------------------------------------------------------------------------------------------------

void CFOngletZoneRepetee::InitialiseFenetresInternes()
{
    for (CFDCComboAttFenetreInterne* pcl : {&m_clFITirer, &m_clFIElements, &m_clFIRemplissage, &m_clFIDetail})
        pcl->clGetCombo().RemplitCombo(m_clModifieur, m_pclDocument, m_clZone);
    // Without the colour field in the page, the palette is neither filled nor selected.
    if (!bChampExiste(COULEURTIRER)) return;
    m_clCouleurTirer.FixeLibelleTransparent(TEXTE_MOTSYSTEME);
    m_clCouleurTirer.RemplitPalette(pHandleFenetre());
    m_clCouleurTirer.SelectionneCouleur(m_clZone.LitPropValeur(PROP_ATTCOULEURPULLTOREFRESH).nVersEntierNonSigne());
}

void CFOngletZoneRepetee::InitialiseOptions()
{
    // The initial state is prepared before any rule is declared, and the display is brought up to
    // date last, from the properties.
    InitEtatInitial(*this);
    DeclareRegles(std::make_index_sequence<std::size(REGLES)>());
    AjouteMajUI<&CFOngletZoneRepetee::MajEtatGalerie>(u"TIR_Galerie");
    AjouteMajUI<&CFOngletZoneRepetee::MajEtatImageMode>(IMAGE_MODE);
    AjouteMajUI<&CFOngletZoneRepetee::MajEtatMemeContenu>(pszGetNomChampPropriete(PROP_ATTMEMEINSTANCEPARLIGNEZR));
    // A looper that already has breaks keeps the group usable even where new ones wouldn't be
    // possible; otherwise they couldn't be edited.
    if (!bRupturesPossibles() && !bAvecRuptures()) DesactiveGroupeRupture();
    // Gives OnModeAffichage its starting point for the first change of mode.
    OnMemoriseMode();
    MajOrientation();
    AfficheBalayage();
}

// ---- Orientation and display mode -----------------------------------------------------------------------------------

bool CFOngletZoneRepetee::bRupturesPossibles()
{
    // Breaks need a vertical looper and, in the mobile variant, a display mode of 0 as well.
    return nGetPropriete(PROP_VERTICAL) && !(m_bVarianteMobile && nGetPropriete(PROP_ATTMODEAFFICHAGEZR));
}

void CFOngletZoneRepetee::MajEtatGalerie(CKXDialUICmd& clCommande)
{
    using enum CKXDialUICmd::eCHOIX;
    clCommande.m_eVisible = nGetPropriete(PROP_ATTMODEAFFICHAGEZR) != AFFICHAGE_STANDARD ? OUI : NON;
}

// The list of pictures that shows how cells lie; 0 for none.
int CFOngletZoneRepetee::nGetImageMode()
{
    // Orientation counts in standard mode alone. A gallery by lines has a single list, and a
    // gallery by columns falls to the default and gets no picture.
    constexpr int IMAGES_VERTICALES = 170, IMAGES_HORIZONTALES = 171, IMAGES_GALERIE = 172;
    switch (nGetPropriete(PROP_ATTMODEAFFICHAGEZR)) {
    case AFFICHAGE_STANDARD:
        return nGetPropriete(PROP_VERTICAL) ? IMAGES_VERTICALES : IMAGES_HORIZONTALES;
    case AFFICHAGE_GALERIELIGNES:
        return IMAGES_GALERIE;
    default:
        return 0;
    }
}

void CFOngletZoneRepetee::MajEtatImageMode(CKXDialUICmd& clCommande)
{
    constexpr int IMAGES_GRANDES = 1000; // after those of the list
    using enum CKXDialUICmd::eCHOIX;
    const int nImages = nGetImageMode();
    // The selected row serves as the picture's number within its list. For a vertical standard
    // looper with row 2 selected, the call below is for list 1170, picture 2. Without a selection
    // the picture is hidden.
    const int nLigne = nLitValeurChamp(pszGetNomChampPropriete(PROP_ATTMODEANCRAGECOLZR));
    clCommande.m_eVisible = nImages && nLigne > 0 ? OUI : NON;
    if (nImages && nLigne > 0) EcritValeurChamp(IMAGE_MODE, sImageElement(nImages + IMAGES_GRANDES, nLigne));
}

namespace {
// The pictures before the rows of a list.
void FixeImages(const char16_t* pszListe, int nImages, std::span<const int> tabImages)
{
    if (!bChampExiste(pszListe)) return;
    // Rewriting the content can lose the selection, so it is noted here and set again at the end.
    const int nChoisie = nLitValeurChamp(pszListe);
    const std::u16string sAvant = sLitPropChaineChamp(pszListe, PROP_CONTENU).sGetChaine();
    std::u16string sLignes;
    for (std::size_t i = 0; const auto clLigne : std::views::split(sAvant, u'\n')) {
        std::u16string_view s(clLigne.begin(), clLigne.end());
        // A picture mark left by an earlier call is cut off, or marks would pile up with each
        // change of orientation. If there is no closing bracket, npos + 1 wraps to 0 and nothing
        // is removed. The literal is in two pieces because B is a hexadecimal digit and would
        // otherwise be read as part of the escape.
        if (s.starts_with(u"\x1B"
                          u"B"))
            s.remove_prefix(std::min(s.size(), s.find(u']') + 1));
        if (i) sLignes += u'\n';
        // Rows beyond the end of tabImages keep their text and get no picture.
        if (i < tabImages.size()) sLignes += sImageElement(nImages, tabImages[i]).sGetChaine();
        sLignes += s;
        ++i;
    }
    EcritPropChamp(pszListe, PROP_CONTENU, sLignes.c_str());
    if (nChoisie > 0) nListeSelectionne(pszListe, nChoisie);
}
} // namespace

void CFOngletZoneRepetee::MajOrientation()
{
    constexpr int TEXTES_ZONEREPETEE = 2, FONC_COLONNES = 16;
    // A nonzero display mode takes the vertical texts and pictures, whatever the orientation
    // property says.
    const bool bVerticale = nGetPropriete(PROP_VERTICAL) || nGetPropriete(PROP_ATTMODEAFFICHAGEZR);
    m_clTextesOrientation.Applique(TEXTES_ZONEREPETEE, bVerticale);

    // Row numbers map to pictures in these arrays. Only the first row depends on orientation:
    // picture 2 when vertical, 1 when horizontal.
    constexpr int IMAGES_MODES = 169, MODES_VERTICAUX[] = {2, 3, 4}, MODES_HORIZONTAUX[] = {1, 3, 4},
                  ANCRAGES[] = {1, 2, 3};
    // With no picture list for the mode, the rows of the anchoring list are left as they are.
    if (const int nImages = nGetImageMode())
        FixeImages(pszGetNomChampPropriete(PROP_ATTMODEANCRAGECOLZR), nImages, ANCRAGES);
    FixeImages(pszGetNomChampPropriete(PROP_ATTMODEAFFICHAGEZR), IMAGES_MODES,
               bVerticale ? MODES_VERTICAUX : MODES_HORIZONTAUX);
    // The column count goes through the filter only for a horizontal looper, and only if there is
    // a filter.
    if (IFilterFoncEd* pclFiltre = pGetFiltreFonc(); pclFiltre && !bVerticale)
        nAppliqueEtatFiltre(pszGetNomChampPropriete(PROP_ATTNBCOLONNE),
                            stFiltreFoncPourElement(*pclFiltre, FONC_COLONNES, nullptr, &m_clZone));
}

void CFOngletZoneRepetee::OnOrientation()
{
    // Lives until the method returns, so all the changes below fall within its scope.
    const CFOngletAutoAllUpdateUI clPortee(*this);
    if (bRupturesPossibles())
        ActiveGroupeRupture();
    else
        DesactiveGroupeRupture();
    MajOrientation();
}

// By the time OnModeAffichage runs, the property already holds the new mode, so the old one has to
// be kept apart.
void CFOngletZoneRepetee::OnMemoriseMode() { m_nModeAffichageMemorise = nGetPropriete(PROP_ATTMODEAFFICHAGEZR); }

void CFOngletZoneRepetee::OnModeAffichage()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // Takes the old mode and stores the new one in a single step, which readies the member for the
    // next change.
    const int nAvant = std::exchange(m_nModeAffichageMemorise, nGetPropriete(PROP_ATTMODEAFFICHAGEZR));
    // Lets tabSuiteAffichage ask for values as they stand in the page, which may differ from those
    // stored in the looper.
    const auto clApres = [this](int nId) {
        CAny clValeur;
        bGetValeurPropriete(nId, clValeur);
        return clValeur;
    };
    for (const auto& [nId, clValeur] : tabSuiteAffichage(m_clZone, tabGetChamps(), nAvant, clApres))
        SetPropriete(nId, clValeur);
    // Runs after the dependent properties are set, because the width test reads anchoring and
    // mode. Pictures and texts come last, as they depend on the same values.
    OnColonnes();
    MajOrientation();
}

// The width shows what cells get that no longer follow the looper, unless somebody typed more.
void CFOngletZoneRepetee::OnColonnes()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    const bool bSuit = bEmpeche(LARGEUR_SUIVIE);
    // A width that follows the looper is always written anew. Otherwise the cell's own width is a
    // minimum: if that is 120, a shown 80 becomes 120 but a typed 200 stays.
    const int nLargeur = bSuit ? m_clZone.nLitProp(PROP_ATTLARGEURCOL) : m_clZone.nGetLargeurPropre();
    if (bSuit || nGetPropriete(PROP_ATTLARGEURCOL) < nLargeur) SetProprieteEntier(PROP_ATTLARGEURCOL, nLargeur);
}

// The parts of an open gallery are seen on one.
bool CFOngletZoneRepetee::bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau)
{
    constexpr int PARTIES_GALERIE[] = {174, 175, 180};
    // A null style counts as not being part of the gallery, so the first or last style in a
    // sequence needs no special case.
    const auto bGalerie = [&](const CStyleElement* pcl) {
        return pcl && std::ranges::count(PARTIES_GALERIE, pcl->nGetIdentifiant()) != 0;
    };
    // Only a passage into or out of the gallery parts matters, and only when there is a live
    // control to show it on. Going from one part to another leaves the gallery open.
    const bool bChange = bGalerie(pclAncien) != bGalerie(pclNouveau) && m_pclChampRuntime;
    if (bChange) m_pclChampRuntime->FixeReglage(REGLAGE_GALERIEOUVERTE, int{bGalerie(pclNouveau)});
    // The base call stands first so that it runs whatever bChange is; the other way round, ||
    // would skip it.
    return CFOngletChamp::bChangeStyleElement(pclAncien, pclNouveau) || bChange;
}

void CFOngletZoneRepetee::OnEtatInitial()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    ValideEtatInitial(*this);
}

// ---- Swipe ----------------------------------------------------------------------------------------------------------

void CFOngletZoneRepetee::OnBalayage()
{
    // Filled by position: the mode, then the left side, then the right, each with its window,
    // whether that window's width is respected, and its overscroll setting. The dialog works on
    // this structure, so cancelling leaves the properties untouched.
    stParamBalayageZR st{
        nGetPropriete(PROP_ATTMODEBALAYAGELIGNE),
        {sGetPropriete(PROP_ATTFIBALAYAGELIGNEGAUCHE), nGetPropriete(PROP_ATTRESPECTLARGFIBALAYAGELIGNE_GAUCHE) != 0,
         nGetPropriete(PROP_ATTTRTSURVALIDEBALAYAGELIGNE_GAUCHE) != 0},
        {sGetPropriete(PROP_ATTFIBALAYAGELIGNEDROITE), nGetPropriete(PROP_ATTRESPECTLARGFIBALAYAGELIGNE_DROITE) != 0,
         nGetPropriete(PROP_ATTTRTSURVALIDEBALAYAGELIGNE_DROITE) != 0}};
    CFBalayageLigneZR clDialogue(st, pHandleFenetre(), *this);
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    st = clDialogue.stGetParam();
    SetProprieteEntier(PROP_ATTMODEBALAYAGELIGNE, st.nMode);
    SetProprieteTexte(PROP_ATTFIBALAYAGELIGNEGAUCHE, st.stGauche.sFenetre);
    SetProprieteTexte(PROP_ATTFIBALAYAGELIGNEDROITE, st.stDroite.sFenetre);
    SetProprieteEntier(PROP_ATTRESPECTLARGFIBALAYAGELIGNE_GAUCHE, st.stGauche.bRespecteLargeur);
    SetProprieteEntier(PROP_ATTRESPECTLARGFIBALAYAGELIGNE_DROITE, st.stDroite.bRespecteLargeur);
    SetProprieteEntier(PROP_ATTTRTSURVALIDEBALAYAGELIGNE_GAUCHE, st.stGauche.bSurDefilement);
    SetProprieteEntier(PROP_ATTTRTSURVALIDEBALAYAGELIGNE_DROITE, st.stDroite.bSurDefilement);
    // Read back from the properties, so it must follow the writes above.
    AfficheBalayage();
    // The description is validated at once only when the dialog has added a window.
    if (clDialogue.bFenetreAjoutee()) Valide();
}

void CFOngletZoneRepetee::AfficheBalayage()
{
    constexpr UINT TITRE = 40939, FENETRES = 40938, AUCUNE = 22080;
    if (!bChampExiste(BALAYAGE)) return;
    const int nMode = nGetPropriete(PROP_ATTMODEBALAYAGELIGNE);
    // The button takes the label of the choice whose value equals the mode; if none matches, it
    // keeps the label it had.
    for (const stCHOIXPROPRIETE& st : pListeChoixPropriete(CEChampZoneRepete::TYPE, PROP_ATTMODEBALAYAGELIGNE))
        if (st.nValeur == nMode) EcritPropChamp(BOUTON_BALAYAGE, PROP_LIBELLE, st.sLibelle.c_str());
    // An empty window name is replaced by a text, so that the summary has something to show for
    // both sides.
    const auto sFenetre = [this](int nId) {
        const CXYString s = sGetPropriete(nId);
        return s.bEstVide() ? sTexteRessource(AUCUNE) : s;
    };
    CXYString sTexte;
    bFormateRessourceXY(FENETRES, sTexte, sFenetre(PROP_ATTFIBALAYAGELIGNEGAUCHE).sGetChaine(),
                        sFenetre(PROP_ATTFIBALAYAGELIGNEDROITE).sGetChaine());
    // The field and its button carry the same summary, under the same key, so both have to be
    // updated together.
    for (const char16_t* psz : {BALAYAGE, BOUTON_BALAYAGE})
        MetAJourTexteElementRuntime(psz, u"10_FI", sTexte, sTexteRessource(TITRE));
}
