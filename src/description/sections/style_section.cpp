/*
 * Edits the looks of the described element, one visual part at a time. A choice in the list of
 * parts goes through OnSelection to ChangeCourant, which saves the old part's values from the
 * controls, fills the shared lists with what the new part accepts, loads its values from the looks
 * and shows them. The other way, handlers such as OnPolice and OnCouleur write what a control
 * holds to the looks of the previewed object and refresh the preview. The current part and that
 * object belong to the tab, and bPret checks that both exist before anything is written. Lists
 * must be filled before values are looked up in them, as parts keep row numbers.
 */
#include "description/sections/style_section.h"

#include "base/text/dates_and_colours.h"
#include "description/framework/tab_base.h"
#include "dialogs/pictures/image_popups.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_element.h"
#include "elements/looks/palette_context.h"
#include "elements/looks/style_element_base.h"
#include "elements/looks/style_element_factory.h"
#include "elements/window/window_element.h"
#include "features/filters/feature_filters.h"
#include "module/services/editor_options.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "styles/parts/animation_part.h"
#include "styles/parts/style_pane_zones.h"
#include "styles/parts/toggle_parts.h"
#include "styles/values/colour_palette.h"
#include "templates/model/default_look.h"
#include "templates/model/style_sheet_file.h"

#include <algorithm>

namespace {

constexpr const char16_t *PARTIES = u"Element", *OMBRE = u"Ombre", *CADRE = u"Cadre", *PLACE = u"PositionLibelle";
constexpr const char16_t *ANGLE = u"PoliceAngle", *BOUTON_CADRE = u"BTN_Cadre";
constexpr int IMAGES_PARTIES = 51, IMAGES_POSITIONS = 63, IMAGES_CADRES = 64, IMAGES_OMBRES = 65;
constexpr int LARGEUR_ECHANTILLON = 120;

// The name of the part that was chosen last: the next tab begins with it.
UINT s_nIdDernierePartie = 0;

// The host's colour sets a group of parts off; light, so that their names can be read.
int nTeinteLigne(COLORREF cl)
{
    // Keeps a fifth of the distance to white: 0 becomes 204, 100 becomes 224, and 255 stays 255.
    const auto nEclaircit = [](BYTE by) { return 255 - (255 - by) / 5; };
    return static_cast<int>(RGB(nEclaircit(GetRValue(cl)), nEclaircit(GetGValue(cl)), nEclaircit(GetBValue(cl))));
}

// Whether a part dresses nothing but texts that the control leaves empty.
bool bSansTexte(const CEBase& clElement, const CStyleElement& clPartie)
{
    const int nType = clElement.nGetTypeElement();
    const int nPartie = nGetPartieElementStyle(clPartie.nGetIdentifiant(), nType);
    // A property that the element doesn't have is not an empty text, so it doesn't make a part
    // count as textless.
    const auto bVide = [&](int nId) { return clElement.bProprieteExiste(nId) && clElement.sLitProp(nId).bEstVide(); };
    // A control of type TYPE_LIBELLE is exempt: its caption part counts even while its text is
    // empty.
    if (nPartie == PARTIE_LIBELLE) return nType != TYPE_LIBELLE && bVide(PROP_LIBELLE);
    // One axis title is enough for the part to have something to dress.
    return nPartie == PARTIE_AXES && bVide(PROP_ATTTITREAXEX) && bVide(PROP_ATTTITREAXEY);
}

// ---- Frames ---------------------------------------------------------------------------------------------------------

// The lists of frames that there are.
enum eLISTECADRES : DWORD
{
    // Bits, so that a frame can belong to several lists; eListeCadres answers just one of them for
    // a part.
    LISTE_USUELLE = 0x1,
    LISTE_BOUTON = 0x2,
    LISTE_TREEMAP = 0x4,
    LISTE_SANSELEMENT = 0x8,
    LISTE_IMAGE = 0x10,
    LISTE_SIMPLE = 0x20,
    LISTE_COURTE = 0x40,
};
constexpr DWORD LISTES_LONGUES = LISTE_USUELLE | LISTE_BOUTON | LISTE_TREEMAP, LISTES = LISTES_LONGUES | LISTE_COURTE;

struct stGENRECADRE
{
    // nCadre is the value that the looks hold, nImage the picture in the combo. They differ for
    // many frames: frame 6 has picture 4.
    int nCadre, nImage;
    const char16_t* pszLibelle;
    DWORD dwListes;
    bool bMobile = true;
    DWORD dwDetail = 0; // what a part must support to edit it
};
// The order here is the order in the combo. The first entry has every bit set, so no list is
// without a way to remove the frame.
constexpr stGENRECADRE CADRES[] = {
    {1, 1, u"Aucun", ~0u},
    {2, 2, u"Simple", LISTES | LISTE_SIMPLE},
    {13, 13, u"Demi cadre simple", LISTES},
    {3, 3, u"Bosse", LISTES | LISTE_SANSELEMENT},
    {6, 4, u"Bosse Renforcée", LISTES},
    {14, 14, u"Bosse Renforcée Inversée", LISTES},
    {4, 5, u"Creux", LISTES | LISTE_SANSELEMENT},
    {5, 6, u"Creux Renforcé", LISTES},
    {8, 7, u"Double Bosse", LISTES},
    {10, 8, u"Dbl. Bosse Renforcée", LISTES},
    {7, 9, u"Double Creux", LISTES},
    {9, 10, u"Dbl. Creux Renforcé", LISTES},
    {12, 11, u"Bosse + Lisière", LISTES},
    {11, 12, u"Creux + Lisière", LISTES},
    {15, 15, u"Trait bas", LISTES},
    {25, 24, u"Trait centré sur le libellé", LISTES_LONGUES},
    {17, 16, u"Dégradé", LISTES_LONGUES, false},
    {21, 17, u"Dégradé (sélection)", LISTE_BOUTON | LISTE_TREEMAP, false},
    {22, 18, u"Dégradé (survol)", LISTE_BOUTON, false},
    {18, 19, u"Demi cadre dégradé", LISTES_LONGUES, false},
    {19, 20, u"Demi cadre dégradé (sélection)", LISTE_BOUTON | LISTE_TREEMAP, false},
    {20, 21, u"Demi cadre dégradé (survol)", LISTE_BOUTON, false},
    {23, 25, u"Arrondi bords pleins", LISTES, true, ELTSTYLE_ARRONDI},
    {27, 22, u"Arrondi bords transparents", LISTES, true, ELTSTYLE_ARRONDI},
    {28, 26, u"Arrondi avec relief", LISTES, false, ELTSTYLE_ARRONDI},
    {29, 26, u"Arrondi ombré (Zone multiligne)", LISTES, true, ELTSTYLE_ARRONDI},
    {TYPECADRE_IMAGE, 23, u"Image (Mode 9 Images)", LISTE_USUELLE | LISTE_TREEMAP | LISTE_IMAGE, true,
     ELTSTYLE_CADREIMAGE},
    {TYPECADRE_PERSO, 27, u"Personnalisé", LISTE_USUELLE, true, ELTSTYLE_CADREPERSO},
    {TYPECADRE_ROND, 28, u"Rond", LISTE_USUELLE | LISTE_BOUTON, true, ELTSTYLE_CADREROND},
};

DWORD dwDetailDuCadre(int nCadre)
{
    // An unknown frame answers 0, which means that it has no detail to edit.
    const auto* pst = std::ranges::find(CADRES, nCadre, &stGENRECADRE::nCadre);
    return pst == std::end(CADRES) ? 0 : pst->dwDetail;
}

eLISTECADRES eListeCadres(int nType, const CStyleElement& clPartie)
{
    constexpr int GENRES_IMAGE[] = {3, 4, 24}, GENRE_SIMPLE = 23;
    constexpr int CADRE_ELEMENTS = 105, CADRE_GROUPES = 109, CADRE_GROUPESCHOISIS = 111, CADRE_TABLEUR = 154;
    const int nGenre = clPartie.nGetCategorie(), nPartie = clPartie.nGetIdentifiant();
    // The tests go from the particular to the general and the first match wins: on a button, a
    // part of category 23 gets LISTE_SIMPLE and not LISTE_BOUTON.
    if (std::ranges::count(GENRES_IMAGE, nGenre) && (clPartie.dwGetOptions() & ELTSTYLE_CADREIMAGE)) return LISTE_IMAGE;
    if (nGenre == GENRE_SIMPLE || nPartie == CADRE_GROUPES || nPartie == CADRE_GROUPESCHOISIS) return LISTE_SIMPLE;
    if (nPartie == CADRE_ELEMENTS) return LISTE_COURTE;
    if (nType == TYPE_TABLEUR && nPartie == CADRE_TABLEUR) return LISTE_SIMPLE;
    if (nType == TYPE_TREEMAP && nGenre == CATEGORIESTYLE_CADRESELECTION) return LISTE_TREEMAP;
    // A negative type gets the list without element, which holds three frames: 1, 3 and 4.
    return nType < 0 ? LISTE_SANSELEMENT : nType == TYPE_BOUTON ? LISTE_BOUTON : LISTE_USUELLE;
}

// ---- Shadows and colours --------------------------------------------------------------------------------------------

constexpr struct
{
    // nOmbre is the value written to the looks and stored with the row, nImage the picture: no
    // shadow is value 0 with picture 1. bRelief limits an entry to controls of type TYPE_LIBELLE.
    int nImage, nOmbre;
    const char16_t* pszLibelle;
    bool bRelief = false;
} OMBRES[] = {{3, 2, u"Haut gauche"},
              {11, 10, u"Haut"},
              {5, 4, u"Haut droite"},
              {12, 11, u"Gauche"},
              {1, 0, u"Aucune"},
              {13, 12, u"Droite"},
              {4, 3, u"Bas gauche"},
              {10, 9, u"Bas"},
              {2, 1, u"Bas droite"},
              {6, 6, u"Relief haut gauche", true},
              {7, 5, u"Relief bas droite", true},
              {9, 7, u"Relief bas gauche", true},
              {8, 8, u"Relief haut droite", true},
              {14, 13, u"Tout autour"}};

// What an option of a part adds to those of a colour list.
struct stOPTIONLISTE
{
    DWORD dwPartie, dwListe;
};
// Two tables are needed because the same list option hangs on different bits for the two colours:
// OPTCOULEUR_TRANSPARENT comes from 0x10000 for the first and 0x20000 for the second.
constexpr stOPTIONLISTE OPTIONS_PREMIERE[] = {{ELTSTYLE_COULEURPOLICE, OPTCOULEUR_USUELLES},
                                              {0x10000, OPTCOULEUR_TRANSPARENT},
                                              {0x100000, OPTCOULEUR_AUTOMATIQUE},
                                              {ELTSTYLE_DEGRADE, OPTCOULEUR_DEGRADE},
                                              {0x400000, OPTCOULEUR_SANSCONTEXTE}};
constexpr stOPTIONLISTE OPTIONS_SECONDE[] = {{0x40, OPTCOULEUR_USUELLES},
                                             {0x20, OPTCOULEUR_DOUBLE},
                                             {0x20000, OPTCOULEUR_TRANSPARENT},
                                             {0x200000, OPTCOULEUR_AUTOMATIQUE},
                                             {0x800000, OPTCOULEUR_SANSCONTEXTE}};

DWORD dwOptionsListe(const CStyleElement& clPartie, bool bPremiere)
{
    // The part's own list options come first, and the tables add to them. A result of 0 tells
    // RemplitCouleurs that the part has no use for that list.
    DWORD dwOptions = bPremiere ? clPartie.nGetOptionsPremiereCouleur() : clPartie.nGetOptionsSecondeCouleur();
    for (const stOPTIONLISTE& st : bPremiere ? OPTIONS_PREMIERE : OPTIONS_SECONDE)
        if (clPartie.dwGetOptions() & st.dwPartie) dwOptions |= st.dwListe;
    return dwOptions;
}

int nValeurChoisie(const char16_t* pszListe) { return _wtoi(sListeValeurSelectionnee(pszListe)); }
// A value that the list doesn't have gives 0, which is no row, since rows count from 1.
int nLigneDeValeur(const char16_t* pszListe, int nValeur) { return std::max(nListeCherche(pszListe, nValeur), 0); }

} // namespace

// m_clCouleurPolice serves the first colour of a part, whether or not that colour is a font's, and
// m_clCouleur the second, which may be a pair of colours.
CSectionStyle::CSectionStyle(CFOngletBase& clOnglet)
    : m_clOnglet(clOnglet),
      m_clPolice({u"Police", u"PoliceTaille", u"PoliceSouligne", u"PoliceBarre", u"PoliceItalique", u"PoliceGras"}),
      m_clCouleurPolice(u"CouleurPolice", OPTCOULEUR_USUELLES, LARGEUR_ECHANTILLON),
      m_clCouleur(u"COULEUR", OPTCOULEUR_USUELLES | OPTCOULEUR_DOUBLE, LARGEUR_ECHANTILLON)
{
}

CSectionStyle::~CSectionStyle() = default;

// The tab holds the current part, so it is asked again on each call and no copy can go stale here.
CStyleElement* CSectionStyle::pCourant() const { return m_clOnglet.m_pclStyleElementCourant; }
// Dereferences the previewed object: bPret or a test of pclObjet must have passed before.
IApparence& CSectionStyle::clLooks() const { return *m_clOnglet.m_stApercu.pclObjet; }
bool CSectionStyle::bPret() const { return pCourant() && m_clOnglet.m_stApercu.pclObjet; }
bool CSectionStyle::bMobile() const { return m_clOnglet.m_pclElement->bPlateformeMobile(); }

// ---- Filling --------------------------------------------------------------------------------------------------------

void CSectionStyle::Prepare()
{
    RetirePartiesSansObjet();
    if (bChampExiste(PARTIES)) PreparePolice(m_clPolice);
}

void CSectionStyle::PreparePolice(CChampPolice& clPolice) const
{
    constexpr int JEUX_OCCIDENTAUX[] = {0, 1, 127};
    constexpr DWORD CIBLES_GABARITMOBILE = 0x2E4;
    const int nLangue = m_clOnglet.m_pclElement->nGetAgencementCourant();
    // Character sets 0, 1 and 127 don't count as another script. Layout 0 isn't looked up at all.
    const bool bAutreEcriture = nLangue && !std::ranges::count(JEUX_OCCIDENTAUX, nJeuCaracteresLangue(nLangue));
    clPolice.RemplitComboAngles(nGetPoliceLangue() || bAutreEcriture, bChampExiste(ANGLE) ? ANGLE : nullptr);
    IFilterFoncEd* pclFiltre = m_clOnglet.pGetFiltreFonc();
    clPolice.clGetCombo().FixeFiltreFonc(CTReference<IFilterFoncEd>(pclFiltre));
    // Platforms are restricted only for a mobile element in a tab that has a filter. A template
    // tab uses the fixed mask, any other tab the filter's own targets.
    if (pclFiltre && bMobile())
        clPolice.FixePlateformes(m_clOnglet.m_bModeGabaritChamp ? CIBLES_GABARITMOBILE : pclFiltre->nGetMasqueCible());
}

// The theme's switch in a window that doesn't follow the theme, and animations in a tab that can't edit them.
void CSectionStyle::RetirePartiesSansObjet()
{
    RegroupeElementsStyleIAB(m_clOnglet.m_tabStyleElements);
    const CEFenetre* pclFenetre = m_clOnglet.m_pclElement->pGetFenetre();
    // The window must have the property and have it off: a window without the property isn't
    // treated as ignoring the theme. Template tabs and mobile elements are left out of this rule.
    const bool bSansTheme = !m_clOnglet.m_bModeGabaritChamp && !bMobile() && pclFenetre &&
                            pclFenetre->bProprieteExiste(PROP_ATTTHEMEXP) && !pclFenetre->nLitProp(PROP_ATTTHEMEXP);
    // This shortens the tab's own table, so an index into it that was taken earlier may now mean
    // another part.
    std::erase_if(m_clOnglet.m_tabStyleElements, [&](const CTReference<CStyleElement>& pcl) {
        if (pszClasseAbsente(*pcl)) return true;
        // Animations depend on their own control alone, and return before the theme is considered.
        if (pcl->nGetCategorie() == CATEGORIESTYLE_ANIMATION) return !bChampExiste(pcl->sGetNomControle());
        return bSansTheme && pcl->nGetCategorie() == CATEGORIESTYLE_DIVERS;
    });
}

void CSectionStyle::Remplit()
{
    if (!bChampExiste(PARTIES)) return;
    if (CGabaritFile* pclGabarit = pGetGabaritFenetre(*m_clOnglet.m_pclElement))
        m_pclPalette = pclGabarit->pGetPalette();
    // Both lists get the palette, null when there is none, before any colour is added to them
    // below.
    for (COptionCouleurEx* pclListe : {&m_clCouleurPolice, &m_clCouleur})
        pclListe->FixePaletteEtOption(m_pclPalette.pclGet());
    // The row is worked out while the list fills, but selected last, when the colours and shadows
    // are in place.
    const int nLigne = nRemplitParties();
    AjouteCouleursUtilisees();
    RemplitOmbres();
    // The answer is at least 1, so with no listed part the test 1 <= 0 fails and nothing is
    // selected.
    if (nLigne <= nListeNombre(PARTIES)) nListeSelectionne(PARTIES, nLigne);
}

// Answers the row to begin with: in place of texts that the control doesn't show, the first letters that it does.
int CSectionStyle::nRemplitParties()
{
    nListeVide(PARTIES);
    // Rows count from 1, and 0 means not found yet. nChoisie is the part chosen last, nMontree the
    // first part with something to show, nLettres the first of those that has a font.
    int nChoisie = 0, nMontree = 0, nLettres = 0, nLigne = 0;
    for (const CTReference<CStyleElement>& pcl : m_clOnglet.m_tabStyleElements) {
        pcl->RazValeurs();
        // Done before the test below, so that the panes of parts that aren't listed are hidden
        // too.
        if (pcl->dwGetOptions() & ELTSTYLE_VOLET) pcl->MasqueVolet(pcl->sGetNomControle());
        if (!m_clOnglet.bPartieListee(*pcl)) continue;
        // Counts listed parts only, which keeps it equal to the row that is about to be added.
        ++nLigne;
        if (pcl->nGetImage() > 0) {
            AjouteElementListeImage(PARTIES, pcl->sGetNom(), IMAGES_PARTIES, pcl->nGetImage());
            if (pcl->clGetCouleurLigne() != COULEUR_AUCUNE)
                EcritPropChampInd(PARTIES, nLigne, PROP_COULEURFOND, nTeinteLigne(pcl->clGetCouleurLigne()));
        } else
            nListeAjoute(PARTIES, pcl->sGetNom());
        stENTREEVALEUR st;
        const bool bSansLibelle =
            m_clOnglet.m_stApercu.pclObjet && pcl->bLitValeur(clLooks(), st) && st.nCode == LIBELLE_AUCUN;
        // The row is already in the list: such a part can still be chosen by hand, it just isn't
        // proposed as the first one.
        if (bSansLibelle || bSansTexte(*m_clOnglet.m_pclElement, *pcl)) continue;
        if (!nChoisie && pcl->nGetIdNom() == s_nIdDernierePartie) nChoisie = nLigne;
        if (!nMontree) nMontree = nLigne;
        if (!nLettres && pcl->dwGetOptions() & ELTSTYLE_POLICE) nLettres = nLigne;
    }
    // Applies when row 1 was passed over, for instance for an empty caption. With a frame in row 2
    // and letters in row 3, nMontree goes from 2 to 3. When row 1 has something to show, it stays.
    if (nMontree > 1 && nLettres) nMontree = nLettres;
    // The part that was chosen last goes before the others, and 1 stands in when no part
    // qualifies.
    return std::max(nChoisie ? nChoisie : nMontree, 1);
}

// The colours that the parts have are offered for each of them.
void CSectionStyle::AjouteCouleursUtilisees()
{
    if (!m_clOnglet.m_stApercu.pclObjet) return;
    // The list is filled first, so that the colours found below are added to a list that is ready.
    m_clCouleur.RemplitPalette(m_clOnglet.pHandleFenetre(), 0, false);
    for (const CTReference<CStyleElement>& pcl : m_clOnglet.m_tabStyleElements) {
        COLORREF cl1, cl2;
        // A single colour goes in as a pair of itself, the same form that ChargeCouleurs looks up
        // later. COULEUR_AUCUNE is left out, as it has nothing to show.
        if (pcl->bLitPremiereCouleur(clLooks(), cl1) && cl1 != COULEUR_AUCUNE)
            m_clCouleur.nAjouteDoubleCouleur(cl1, cl1);
        // Only parts that accept pairs are asked. cl1 is read again here and no longer holds the
        // part's first colour.
        if ((dwOptionsListe(*pcl, false) & OPTCOULEUR_DOUBLE) && pcl->bLitSecondeCouleur(clLooks(), cl1, cl2) &&
            cl1 != COULEUR_AUCUNE)
            m_clCouleur.nAjouteDoubleCouleur(cl1, cl2);
    }
}

void CSectionStyle::RemplitOmbres() const
{
    if (!bChampExiste(OMBRE)) return;
    nListeVide(OMBRE);
    // Relief shadows are for controls of type TYPE_LIBELLE; the others get the list without those
    // four rows.
    for (const auto& st : OMBRES)
        if (!st.bRelief || m_clOnglet.m_pclElement->nGetTypeElement() == TYPE_LIBELLE)
            AjouteElementListeImageValeur(OMBRE, st.pszLibelle, IMAGES_OMBRES, st.nImage, st.nOmbre);
}

// ---- The current part -----------------------------------------------------------------------------------------------

void CSectionStyle::OnSelection()
{
    const auto& tabParties = m_clOnglet.m_tabStyleElements;
    const int nIndice = m_clOnglet.nGetIndiceElement();
    // The index can be out of range when no row is selected or the table has been shortened; the
    // current part then stays.
    if (nIndice < 0 || nIndice >= std::ssize(tabParties) || !m_clOnglet.m_stApercu.pclObjet) return;
    // Choosing the current part again does nothing, which is why RechargeCourant clears it first.
    if (tabParties[nIndice].pclGet() != pCourant()) ChangeCourant(*tabParties[nIndice], nIndice);
}

void CSectionStyle::Selectionne(int nIndice)
{
    // Parts count from 0 and rows from 1: part 0 is row 1.
    nListeSelectionne(PARTIES, nIndice + 1);
    // If the selection has already led here, a second call changes nothing, because the part is
    // then the current one.
    OnSelection();
}

void CSectionStyle::RechargeCourant()
{
    // With no current part, ChangeCourant has no old one to save, so what the controls still show
    // isn't read into the part that is being reloaded.
    m_clOnglet.m_pclStyleElementCourant = nullptr;
    OnSelection();
}

// Each part reads its values when it is next shown.
void CSectionStyle::RechargeTous()
{
    for (const CTReference<CStyleElement>& pcl : m_clOnglet.m_tabStyleElements) pcl->RazValeurs();
    RechargeCourant();
}

// Some parts only override a font: their tab has another control for it.
CChampPolice& CSectionStyle::clPolice() const { return *m_clOnglet.pGetChampPolice(); }

void CSectionStyle::LitCourant()
{
    if (pCourant()) pCourant()->LitOnglet(clPolice(), true);
}

void CSectionStyle::ChangeCourant(CStyleElement& clNouveau, int nIndice)
{
    CStyleElement* pclAncien = pCourant();
    if (pclAncien) { // the first one is the tab's own choice
        // The old part takes its values now, because the controls are refilled for the new one
        // further down.
        pclAncien->LitOnglet(clPolice(), false);
        // Kept by name and not by index, since the parts and their order depend on the element.
        s_nIdDernierePartie = clNouveau.nGetIdNom();
    }
    // Set before the calls below, as PrepareControles and what it calls work on pCourant.
    m_clOnglet.m_pclStyleElementCourant = &clNouveau;
    clNouveau.DevientCourant();
    m_clOnglet.OnChangeStyleElement(pclAncien, &clNouveau, nIndice);
    PrepareControles(pclAncien);
    // The preview is drawn again only when the tab answers that the change of part calls for it.
    if (m_clOnglet.bChangeStyleElement(pclAncien, &clNouveau)) m_clOnglet.RafraichitApercu();
}

void CSectionStyle::PrepareControles(CStyleElement* pclAncien)
{
    if (!bPret()) return;
    RemplitPositions();
    pCourant()->LitEtatSource(clLooks(), true); // the source may decide what else the part has
    RemplitCouleurs(pclAncien);
    RemplitCadres();
    const stCONTEXTEPALETTE stPalette{.hProprietaire = m_clOnglet.pHandleFenetre(),
                                      .pclPalette = m_pclPalette.pclGet(),
                                      .sRepertoireImages = m_clOnglet.sGetRepertoireImagesDefaut()};
    pCourant()->PrepareControles(&stPalette);
    // The lists are complete by now: ChargeValeurs turns values into row numbers, and a later
    // refill would make these point to other entries.
    ChargeValeurs();
    AfficheCourant();
}

// Changes count from what the controls showed first, which may be the nearest that they have to the part's values.
void CSectionStyle::AfficheCourant()
{
    CStyleElement& clPartie = *pCourant();
    AfficheZonesVoletStyle(true, {});
    clPartie.RemplitOnglet(clPolice());
    // The angle's control is shared by the parts, so it is hidden for those that have no angle.
    if (!(clPartie.dwGetOptions() & ELTSTYLE_ANGLE)) AfficheMasqueChampSiExiste(ANGLE, false);
    if (!m_clOnglet.bModifiable()) FixeEtatChamp1(u"GR_DROITTKQ"); // the selected part activates what it has
    // A part that has been shown before keeps its first reference. Memorising again would take the
    // changes made since then as the starting point.
    if (clPartie.bValeursLues()) return;
    LitCourant();
    clPartie.MemoriseValeurs();
}

void CSectionStyle::RemplitCouleurs(const CStyleElement* pclAncien)
{
    for (const bool bPremiere : {true, false}) {
        const DWORD dwOptions = dwOptionsListe(*pCourant(), bPremiere);
        // The list stays as it is when the old part had the same options. A null old part forces
        // the refill, which PrepareControles(nullptr) relies on.
        if (pclAncien && dwOptionsListe(*pclAncien, bPremiere) == dwOptions) continue;
        COptionCouleurEx& clListe = bPremiere ? m_clCouleurPolice : m_clCouleur;
        // Without options the part doesn't use this list, so its content is left alone.
        if (dwOptions)
            clListe.RemplitPalette(m_clOnglet.pHandleFenetre(),
                                   m_pclPalette ? dwOptions | OPTCOULEUR_PALETTE : dwOptions);
    }
}

void CSectionStyle::RemplitPositions() const
{
    if (!bChampExiste(PLACE)) return;
    nListeVide(PLACE);
    const auto tabEntrees = pCourant()->pGetTableValeurs();
    for (int i = 0; i < std::ssize(tabEntrees); ++i) {
        const stENTREEVALEUR& st = tabEntrees[i];
        // Hidden entries get no row, so rows and table indices drift apart. The index is stored as
        // the row's value: with entry 1 of four hidden, the rows hold 0, 2 and 3.
        if (!st.bAffichee) continue;
        if (st.nImage > 0)
            AjouteElementListeResImageValeur(PLACE, st.nIdTexte, IMAGES_POSITIONS, st.nImage, i);
        else
            AjouteElementListeResValeur(PLACE, st.nIdTexte, i);
    }
}

void CSectionStyle::RemplitCadres() const
{
    if (!bChampExiste(CADRE)) return; // options of menus have none
    nListeVide(CADRE);
    const DWORD dwPartie = pCourant()->dwGetOptions();
    // One list applies to the part, chosen from the type of the element and the part's category
    // and identifier.
    const eLISTECADRES eListe = eListeCadres(m_clOnglet.m_pclElement->nGetTypeElement(), *pCourant());
    for (const stGENRECADRE& st : CADRES) {
        // Rounded frames pass for any part, even one that can't edit the rounding. Other details
        // need all their bits in the part's options, and a frame with no detail passes because 0
        // == 0.
        const bool bSupporte = st.dwDetail == ELTSTYLE_ARRONDI || (dwPartie & st.dwDetail) == st.dwDetail;
        if ((st.dwListes & eListe) && bSupporte && (st.bMobile || !bMobile()))
            AjouteElementListeImageValeur(CADRE, st.pszLibelle, IMAGES_CADRES, st.nImage, st.nCadre);
    }
}

// ---- From the looks to the part -------------------------------------------------------------------------------------

void CSectionStyle::ChargeValeurs()
{
    CStyleElement& clPartie = *pCourant();
    LOGFONTW stPolice{}; // states that differ answer false, and mark what they disagree on
    if (clPartie.dwGetOptions() & ELTSTYLE_POLICE) {
        // The answer isn't tested: when states differ, what was read is still shown, with its
        // marks.
        clPartie.bLitPolice(clLooks(), stPolice);
        // The part keeps rows, not values: the row of the closest font, and that of the angle, or
        // 0 when the tab has no control for it or its list lacks the angle.
        clPartie.SetPolice(clPolice().clGetCombo().nChercheMeilleure(stPolice), stPolice,
                           bChampExiste(ANGLE) ? nLigneDeValeur(ANGLE, stPolice.lfEscapement) : 0);
        if (int nAttribut; clPartie.bLitAttributPolice(clLooks(), nAttribut)) clPartie.SetAttributPolice(nAttribut);
    }
    // For a part without a font stPolice is still zeroed, so the name is cleared.
    clPolice().clGetCombo().EcritProp153(stPolice.lfFaceName); // seen when it isn't installed here
    int nOmbre = 0;
    const bool bOmbre = bChampExiste(OMBRE) && clPartie.bLitOmbre(clLooks(), nOmbre);
    // A row again: shadow 10 is the second entry of the table, so it becomes 2. An unread shadow
    // gives 0.
    clPartie.SetOmbre(bOmbre ? nLigneDeValeur(OMBRE, nOmbre) : 0);
    ChargeCouleurs();
    ChargeCadre();
    clPartie.LitSourceSupplement(clLooks());
}

void CSectionStyle::ChargeCouleurs()
{
    // Stands for a colour that couldn't be read, in place of the row that nAjouteDoubleCouleur
    // answers.
    constexpr int AUCUNE_ENTREE = -1;
    CStyleElement& clPartie = *pCourant();
    const DWORD dwOptions = clPartie.dwGetOptions();
    COLORREF cl1, cl2;
    stVALEURDEGRADEE stDegrade;
    // When a coloured control can be made from m_pclChamp, the colours are read from it and not
    // from the previewed object. clMontree refers into it, so pclColore has to live until the end
    // of the method.
    const std::unique_ptr<CEChamp> pclColore = m_pclChamp ? pCreeChampColore(*m_pclChamp) : nullptr;
    IApparence& clMontree = pclColore ? *pclColore->pGetObjetChamp() : clLooks();
    // A part may accept gradients and have none at the moment: bPresent is then false, and the
    // plain first colour is read instead.
    if ((dwOptions & ELTSTYLE_DEGRADE) && clPartie.bLitDegradeCouleur(clMontree, stDegrade) && stDegrade.bPresent)
        clPartie.SetPremiereCouleur(m_clCouleurPolice.nAjouteDegrade(stDegrade));
    else if (dwOptions & ELTSTYLE_PREMIERECOULEUR)
        clPartie.SetPremiereCouleur(clPartie.bLitPremiereCouleur(clMontree, cl1)
                                        ? m_clCouleurPolice.nAjouteDoubleCouleur(cl1, cl1)
                                        : AUCUNE_ENTREE);
    // Set even when no gradient was found, so that the part doesn't keep one from an earlier
    // reading.
    clPartie.SetDegradeCouleur(stDegrade);
    if (dwOptions & ELTSTYLE_SECONDECOULEUR)
        clPartie.SetSecondeCouleur(clPartie.bLitSecondeCouleur(clMontree, cl1, cl2)
                                       ? m_clCouleur.nAjouteDoubleCouleur(cl1, cl2)
                                       : AUCUNE_ENTREE);
}

void CSectionStyle::ChargeCadre() const
{
    CStyleElement& clPartie = *pCourant();
    int nCadre = 0;
    const bool bCadre = bChampExiste(CADRE) && clPartie.bLitTypeCadre(clLooks(), nCadre);
    // The row depends on which frames RemplitCadres offered for this part, so that list must be
    // filled already.
    clPartie.SetTypeCadre(bCadre ? nLigneDeValeur(CADRE, nCadre) : 0);
    // The details below are read whatever the frame is, and one that the looks don't answer leaves
    // the part's value as it was.
    if (double dHauteur = 0, dLargeur = 0; clPartie.bLitArrondi(clLooks(), dHauteur, dLargeur))
        clPartie.SetArrondi(dHauteur, dLargeur);
    CXYString sImage;
    stDECOR9IMAGE stDecor;
    if (int nNbEtats = 0, nDebordement = 0;
        clPartie.bLitCadreImage(clLooks(), &sImage, &stDecor, &nNbEtats, &nDebordement))
        clPartie.SetCadreImage(sImage, stDecor, nNbEtats, nDebordement);
    if (CSimpleBuffer clPerso; clPartie.bLitCadrePerso(clLooks(), clPerso)) clPartie.SetCadrePerso(clPerso);
    if (int nEpaisseur = 0, nTrait = 0; clPartie.bLitCadreRond(clLooks(), nEpaisseur, nTrait))
        clPartie.SetCadreRond(nEpaisseur, nTrait);
    if (RECT rcMarges; clPartie.bLitMarges(clLooks(), rcMarges)) clPartie.SetMarges(rcMarges);
}

// ---- From the controls to the looks ---------------------------------------------------------------------------------

void CSectionStyle::OnChoixPolice()
{
    // The sizes are refilled for the new font before OnPolice reads the controls.
    clPolice().RemplitListeTailles(nullptr, true);
    OnPolice();
}

void CSectionStyle::OnPolice()
{
    if (!bPret()) return;
    LOGFONTW stAvant{}, stPolice;
    // False when the states of the part disagree. stAvant then describes no single font, and isn't
    // used to complete the new one.
    const bool bUnique = pCourant()->bLitPolice(clLooks(), stAvant);
    clPolice().pConstruitLogFont(stPolice);
    // A font that isn't installed here keeps its name, and one whose size is being typed its height.
    if (bUnique) CompletePolice(stPolice, stAvant);
    // The angle's control is hidden for such a part, so the angles that the looks had are put back
    // and not what the control may still hold.
    if (!(pCourant()->dwGetOptions() & ELTSTYLE_ANGLE)) {
        stPolice.lfEscapement = stAvant.lfEscapement;
        stPolice.lfOrientation = stAvant.lfOrientation;
    }
    pCourant()->EcritPolice(clLooks(), stPolice);
    // The usual controls don't know what is overridden.
    if (CXYString sTaille; &clPolice() != &m_clPolice)
        pCourant()->EcritAttributPolice(clLooks(), clPolice().stLitEtat(sTaille).nAttribut);
    // A height of 0 says nothing about the size, so the samples in the combo keep theirs.
    if (stPolice.lfHeight) clPolice().clGetCombo().FixeHauteurExemple(stPolice.lfHeight);
    m_clOnglet.RafraichitApercu();
}

void CSectionStyle::OnCouleurPolice()
{
    if (!bPret() || !m_clCouleurPolice.bSelectionValide()) return;
    const bool bAvecDegrade = pCourant()->dwGetOptions() & ELTSTYLE_DEGRADE;
    stVALEURDEGRADEE stDegrade;
    // The gradient counts only if the part accepts one and the selected entry is one.
    stDegrade.bPresent = bAvecDegrade && m_clCouleurPolice.bGetDegradeSelectionne(stDegrade);
    // For a plain colour in a part that accepts gradients two writes follow each other: the colour
    // here, then below a gradient whose bPresent is false, so that an earlier gradient doesn't
    // stay.
    if (!stDegrade.bPresent) pCourant()->EcritPremiereCouleur(clLooks(), m_clCouleurPolice.nGetCouleurSelection());
    if (bAvecDegrade) {
        pCourant()->EcritDegradeCouleur(clLooks(), stDegrade);
        pCourant()->SetDegradeCouleur(stDegrade);
    }
    m_clCouleurPolice.PropageCouleursAjoutees();
    m_clChoisie = m_clCouleurPolice.nGetCouleurSelection();
    m_clOnglet.RafraichitApercu();
}

void CSectionStyle::OnCouleur()
{
    if (!bPret() || !m_clCouleur.bSelectionValide()) return;
    // A gradient isn't written as a second colour: the looks keep theirs, and the rest goes on as
    // usual.
    if (!m_clCouleur.bDegradeSelectionne()) {
        COLORREF cl2;
        m_clCouleur.GetCouleur2Selectionnee(cl2);
        pCourant()->EcritSecondeCouleur(clLooks(), m_clCouleur.nGetCouleurSelection(), cl2);
    }
    m_clCouleur.PropageCouleursAjoutees();
    m_clChoisie = m_clCouleur.nGetCouleurSelection();
    m_clOnglet.RafraichitApercu();
}

void CSectionStyle::OnOmbre()
{
    if (!bPret()) return;
    // Takes the value stored with the row, while SetOmbre was given the row number.
    pCourant()->EcritOmbre(clLooks(), nValeurChoisie(OMBRE));
    m_clOnglet.RafraichitApercu();
}

bool CSectionStyle::bCadreEditable(int nCadre) const
{
    CStyleElement& clPartie = *pCourant();
    double d1, d2;
    int n1, n2;
    CSimpleBuffer clPerso;
    // The mask leaves the frame's detail only if the part supports it: frame 23 on a part without
    // ELTSTYLE_ARRONDI gives 0 and answers false. The reads are trials, whose values are dropped;
    // what counts is whether the looks can answer.
    switch (dwDetailDuCadre(nCadre) & clPartie.dwGetOptions()) {
    case ELTSTYLE_ARRONDI:
        return clPartie.bLitArrondi(clLooks(), d1, d2);
    case ELTSTYLE_CADREIMAGE:
        return clPartie.bLitCadreImage(clLooks(), nullptr, nullptr, nullptr, nullptr);
    case ELTSTYLE_CADREPERSO:
        return clPartie.bLitCadrePerso(clLooks(), clPerso);
    case ELTSTYLE_CADREROND:
        return clPartie.bLitCadreRond(clLooks(), n1, n2);
    default:
        return false;
    }
}

void CSectionStyle::OnCadre()
{
    if (!bPret()) return;
    const int nCadre = nValeurChoisie(CADRE);
    pCourant()->EcritTypeCadre(clLooks(), nCadre);
    // Must follow the writing of the type, because bCadreEditable asks the looks for the detail of
    // the frame.
    AfficheMasqueChampSiExiste(BOUTON_CADRE, bCadreEditable(nCadre));
    // The margins in the control are written again after the type, so that they apply along with
    // the new frame.
    if (pCourant()->dwGetOptions() & ELTSTYLE_MARGES)
        pCourant()->EcritMarges(clLooks(), LitRectTexte(pCourant()->sGetNomControleMarges()));
    pCourant()->Notifie();
    m_clOnglet.RafraichitApercu();
}

void CSectionStyle::OnEditeCadre()
{
    if (bPret() && m_clOnglet.bOuvrePopupCadre(nValeurChoisie(CADRE))) m_clOnglet.RafraichitApercu();
}

bool CSectionStyle::bOuvrePopupCadre(int nCadre)
{
    const DWORD dwDetail = bPret() ? dwDetailDuCadre(nCadre) & pCourant()->dwGetOptions() : 0;
    // Rounded and image frames are the two that have a popup here. For the others, and when bPret
    // fails, false tells the caller that nothing was opened.
    if (dwDetail != ELTSTYLE_ARRONDI && dwDetail != ELTSTYLE_CADREIMAGE) return false;
    const bool bAscenseur = pCourant()->nGetCategorie() == CATEGORIESTYLE_ASCENSEUR;
    nAppelHoteSetParent(m_clOnglet.pHandleFenetre());
    nOuvrePopupKSE(dwDetail == ELTSTYLE_ARRONDI ? u"PopupCadreArrondi"
                   : bAscenseur                 ? u"PopupImageAscenceur"
                                                : u"PopupCadreMode9Image");
    return true;
}

void CSectionStyle::OnParametreAnimation()
{
    // Null when the current part isn't an animation, and nothing happens then.
    auto* pclAnimation = bPret() ? dynamic_cast<CStyleElementAnimation*>(pCourant()) : nullptr;
    if (!pclAnimation) return;
    pclAnimation->OuvreParametres(m_clOnglet.pHandleFenetre());
    // The parameters go to the looks by the same path as a change in the part's own controls.
    OnEtatPropre();
}

// The state of some parts decides which of the shared controls they use.
void CSectionStyle::OnEtatPropre()
{
    if (!bPret()) return;
    const CContexteElementTemporaire clContexte(&m_clOnglet);
    const CBasculeProprieteChamp clSansDessin(MAFENETRE);
    CStyleElement& clPartie = *pCourant();
    if (auto* pclMulti = dynamic_cast<CStyleElementMulti*>(&clPartie); pclMulti && pclMulti->bAutreSelection()) {
        // The controls still show the values of the selection that is being left, so they are read
        // before it changes.
        LitCourant();
        pclMulti->ChangeSelection();
        PrepareControles(nullptr); // other parts, with values of their own
        return m_clOnglet.RafraichitApercu();
    }
    // Kept for the comparison below: reading the state again may change which controls the part
    // needs.
    const DWORD dwAvant = clPartie.dwGetOptions();
    clPartie.bRelitEtat();
    // Must come before PrepareControles, which reads the state back from the looks and would
    // otherwise bring the former one back.
    clPartie.EcritEtatSource(clLooks());
    // The old and new part are the same object here, so passing it would make their options look
    // equal and skip the refill; null forces it.
    if (clPartie.dwGetOptions() != dwAvant) PrepareControles(nullptr);
    clPartie.Notifie();
    m_clOnglet.RafraichitApercu();
}
