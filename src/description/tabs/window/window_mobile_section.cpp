/*
 * Runs the part of a window's tab that says how the window opens on a mobile device: maximised
 * with chosen bars, as a popup or as a widget. Remplit reads the window into the fields, the
 * handlers keep fields, sizes and preview in step, and Recupere writes the result to the tab's
 * properties. They share stGetBarres, which turns the chosen row and a pending bar style into a
 * mode. The menu, the icon and the bar style are changes of their own, executed through the tab by
 * separate methods.
 */
#include "description/tabs/window/window_mobile_section.h"

#include "base/files/paths.h"
#include "base/files/whole_files.h"
#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "description/framework/refused_field.h"
#include "description/tabs/window/window_preview.h"
#include "description/tabs/window/window_tab.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/looks/transparent_drawing.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_parameters.h"
#include "modifications/menus/menu_options.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "objects/platforms/filter_variants.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "platform/live/interface/action_bar.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "styles/dialogs/mobile_bars_dialog.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {

constexpr const char16_t *MODE = u"SEL_MAXI1", *MODE2 = u"SEL_MAXI2", *PLACE = u"SEL_POSITION",
                         *BARRES = u"CHOIXBARREMOBILE", *AVEC_MENU = u"INT_TAILLEBARRESIP",
                         *BOUTONS = u"CBX_BTNSysteme", *LARGEUR = u"LARGEURINITIALE_1", *HAUTEUR = u"HAUTEURINITIALE_1",
                         *LARGEUR_WIDGET = u"CBX_LARGEURWIDGET", *HAUTEUR_WIDGET = u"CBX_HAUTEURWIDGET",
                         *MENU = u"INT_MENU";
constexpr UINT TEXTE_FREQUENCE = 92015, TEXTE_PIXELS = 92016, TEXTE_ICONE = 92017, TEXTE_FILTREPNG = 92018,
               TEXTE_APPLIQUE = 92014, TEXTE_TIRERPERSO = 42665, TEXTE_SYSTEME = 25962;
// The first two are values of the field PLACE, not of eOUVERTUREMOBILE: Remplit and Recupere
// translate between them. PAYSAGE is a value of PROP_ATTORIENTATIONFENMOBILE.
constexpr int CENTREE = 1, POSITIONNEE = 2, PAYSAGE = 3;

// The buttons of the caption: what they are called, and their bits. Few systems show both.
constexpr int LES_DEUX = 1;
// The bits are also the value of the row in the list, and go into the property as they are. A text
// of 0 makes RemplitBoutons write "OK".
constexpr struct
{
    UINT nIdTexte;
    int nBits;
} s_tabBoutons[] = {{92019, 3}, {92020, 1}, {0, 2}, {92021, 0}};

// What the system of a device offers around a window, as filters number it.
enum eFONCTION : int
{
    // These numbers are handed to the filters unchanged, so they can't be renumbered here.
    FONCTION_TAILLESANSBARRE = 3,
    FONCTION_TITREPLEINECRAN = 4,
    FONCTION_TITREPOPUP = 5,
    FONCTION_MODEOUVERTURE = 9, // of a value
    FONCTION_MENU = 15,
    FONCTION_ACTIONBAR = 23
};

// Takes the condition for being active, not for being greyed: callers pass true when the field can
// be used.
void Grise(CKXDialUICmd& clCommande, bool bActif, UINT nIdRaison = 0)
{
    DefinitEtatActivation(clCommande, bActif, nIdRaison);
}

bool bAbsent(const stFFReponse& st) { return st.dwVerdict == DISPO_NON; }

// What no target has can't be chosen; what some lack is marked.
void AppliqueVerdict(const stFFReponse& st, const char16_t* pszChamp, int nLigne, bool bPossible)
{
    if (!::bChampExiste(pszChamp)) return;
    // Two conditions meet here: bPossible is what this window allows, the verdict what the targets
    // allow. The row is open if both agree, and the mark of the verdict is set in either case.
    ActiveDesactiveChampInd(pszChamp, nLigne, bPossible && !bAbsent(st));
    nColoreLigneFiltre(st, pszChamp, nLigne);
}

} // namespace

CSectionFenetreMobile::CSectionFenetreMobile(CFOngletFen& clOnglet)
    : m_clOnglet(clOnglet),
      m_clGauche(u"CBX_FIGAUCHE", PROP_ATTFISWIPEMENUGAUCHE, &clOnglet.clGetChamps(),
                 [this](auto&) { m_clOnglet.Valide(); }),
      m_clDroite(u"CBX_FIDROITE", PROP_ATTFISWIPEMENUDROITE, &clOnglet.clGetChamps(),
                 [this](auto&) { m_clOnglet.Valide(); }),
      m_clTirer(u"CBX_FITIRER", PROP_ATTFIPULLTOREFRESH, &clOnglet.clGetChamps(),
                [this](auto&) { m_clOnglet.Valide(); }),
      m_clCouleurTirer(u"COULEURPULLTOREFRESH", OPTCOULEUR_USUELLES | OPTCOULEUR_TRANSPARENT)
{
    m_clCouleurTirer.FixeLibelleTransparent(TEXTE_SYSTEME);
    // Each combo gets a listener that writes the chosen window's name into the combo's own
    // property. nId is captured by copy, because the loop variable is gone by the time the
    // listener runs.
    for (const auto& [pcl, nId] : {std::pair(&m_clGauche, PROP_ATTFISWIPEMENUGAUCHE),
                                   {&m_clDroite, PROP_ATTFISWIPEMENUDROITE},
                                   {&m_clTirer, PROP_ATTFIPULLTOREFRESH}})
        pcl->AjouteSurChangement([this, nId](CFDCComboAttFenetreInterne& cl) {
            m_clOnglet.SetProprieteTexte(nId, cl.clGetCombo().sGetValeur());
            m_clOnglet.MetAJourUIChamp();
        });
}

CSectionFenetreMobile::~CSectionFenetreMobile() = default;

CEFenetre& CSectionFenetreMobile::clFenetre() const { return *m_clOnglet.pGetElement()->pGetFenetre(); }
CSectionFenetreMobile::eMODE CSectionFenetreMobile::eGetMode() const
{
    return static_cast<eMODE>(nLitValeurChamp(MODE));
}

// What the window has already may be written in another way.
stMODEMOBILE CSectionFenetreMobile::stGetBarres() const
{
    const int nLigne = nListeSelectionN(BARRES, 1),
              nTransparence = nGetDuStyle(&clFenetre(), PROP_ATTTRANSPBARRESYSTEME);
    const bool bMenu = nLitValeurChamp(AVEC_MENU) != 0;
    // If the fields still describe what the window has, its own record is returned, so that
    // accepting the tab doesn't rewrite it. Mode 2 with transparency 1 shows as row 2;
    // stModeBarres would turn that row into mode 3, but the comparison holds and mode 2 stays.
    const stMODEMOBILE st = stGetMode(clFenetre());
    const bool bPareil = !st.bPopup() && nLigneBarres(st) == nLigne && st.nTransparence == nTransparence &&
                         (st.nMode == OUVERTURE_AVECMENU) == bMenu;
    return bPareil ? st : stModeBarres(nLigne, nTransparence, bMenu);
}

// The style of the bars may wait to be applied.
int CSectionFenetreMobile::nGetDuStyle(const CEBase* pclElement, int nId) const
{
    // A pending value goes before that of the element. Changes are matched by property alone, and
    // without element or pending change the answer is 0.
    if (m_pclStyleBarres)
        for (const CFStyleBarresMobile::stMODIFICATION& st : m_pclStyleBarres->tabGetModifications())
            if (st.nId == nId) return st.clValeur.nVersEntier();
    return pclElement ? pclElement->nLitProp(nId) : 0;
}

bool CSectionFenetreMobile::bSansCadre() const
{
    constexpr int CADRE_AUCUN = 2;
    // The frame is read from the tab, so a choice not applied yet counts. bTitrePossible and the
    // preview leave out the title of such a popup.
    return eGetMode() == POPUP && m_clOnglet.nGetPropriete(PROP_ATTTYPECADRE) == CADRE_AUCUN;
}

// ---- Filling --------------------------------------------------------------------------------------------------------

void CSectionFenetreMobile::Remplit()
{
    const stMODEMOBILE st = stGetMode(clFenetre());
    RemplitBarres();
    EcritValeurChampEntier(AVEC_MENU, st.nMode == OUVERTURE_AVECMENU);
    // A popup has no row of its own, so it is shown as if it opened between the bars: with a title
    // and no action bar it gets row 5. That is the row the user finds on switching to maximised.
    nListeSelectionne(BARRES,
                      nLigneBarres(st.bPopup() ? stMODEMOBILE{OUVERTURE_AVECMENU, st.bTitre, st.bActionBar} : st));
    EcritValeurChampEntier(PLACE, st.nMode == OUVERTURE_POSITION ? POSITIONNEE : CENTREE);
    // The widget property is tested first, because Recupere stores a widget with
    // OUVERTURE_CENTREE, which by itself would read as a popup.
    EcritValeurChampEntier(MODE, m_clOnglet.nGetPropriete(PROP_ATTMODEWIDGETANDROID) ? WIDGET
                                 : st.bPopup()                                       ? POPUP
                                                                                     : MAXIMISEE);
    // The filter that the tab has already is filed under the present kind of window, so
    // ChoisitFiltre doesn't create it again. MODE must be written before this, as eGetMode reads
    // the field.
    m_tabFiltres[eGetMode() == WIDGET] = CTReference<IFilterFoncEd>(m_clOnglet.pGetFiltreFonc());
    AppliqueFiltreModes();
    RemplitTaille();
    RemplitCellules();
    RemplitBoutons();
    const CEOptionMenu* pclMenu = clFenetre().pGetElementMenu();
    // The box stands for a menu with at least one option; an empty menu counts as none.
    // nGetModifMenu makes the same test.
    EcritValeurChampEntier(MENU, pclMenu && pclMenu->nGetNbEnfants());
    for (CFDCComboAttFenetreInterne* pcl : {&m_clGauche, &m_clDroite, &m_clTirer})
        pcl->clGetCombo().RemplitCombo(*m_clOnglet.pGetModifieur(), m_clOnglet.pGetDocument(), clFenetre());
    m_clCouleurTirer.RemplitPalette(m_clOnglet.pHandleFenetre());
    m_clCouleurTirer.SelectionneCouleur(static_cast<COLORREF>(m_clOnglet.nGetPropriete(PROP_ATTCOULEURPULLTOREFRESH)));
    // Comes last, since it reads the fields filled above to enable groups, compute sizes and draw
    // the preview.
    OnMode();
}

void CSectionFenetreMobile::RemplitTaille()
{
    EcritValeurChampEntier(LARGEUR, m_clOnglet.nGetPropriete(PROP_LARGEURINITIALE));
    EcritValeurChampEntier(HAUTEUR, m_clOnglet.nGetPropriete(PROP_HAUTEURINITIALE));
}

const CFenPlateformeMobile* CSectionFenetreMobile::pGetRegles() const
{
    const CFenPlateformeBase* pclRegles = clFenetre().pGetPlateforme();
    // Null for a window without platform rules or with rules that aren't mobile; callers test it
    // before use.
    return pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr;
}

bool CSectionFenetreMobile::bWindowsCE() const { return pGetRegles() && pGetRegles()->bRegleWinCE(); }

// Without action bar, its rows can't be chosen.
void CSectionFenetreMobile::RemplitBarres()
{
    const bool bActionBar = clFenetre().pGetActionBar() != nullptr;
    const stFFReponse stTitre = stFonction(FONCTION_TITREPLEINECRAN),
                      stBarre = stValeur(PROP_ATTACTIONBAR, TYPE_FENETRE, 1);
    // No bar at all is full screen, so this row depends on whether the targets can open a window
    // that way.
    AppliqueVerdict(stOuverture(OUVERTURE_PLEINECRAN), BARRES, BARRES_AUCUNE, true);
    AppliqueVerdict(stBarre, BARRES, BARRES_SYSTEMEACTION, bActionBar);
    // An action bar without the system's bar needs two things of the targets, the function and the
    // property, so both verdicts are combined.
    AppliqueVerdict(CombineReponses(stFonction(FONCTION_ACTIONBAR), stBarre), BARRES, BARRES_ACTION, bActionBar);
    for (const int nLigne : {BARRES_SYSTEMETITRE, BARRES_TITRE}) AppliqueVerdict(stTitre, BARRES, nLigne, true);
}

void CSectionFenetreMobile::AppliqueFiltreModes()
{
    const bool bWidget = pGetRegles() && pGetRegles()->bAccepteWidget() &&
                         !clFenetre().clGetAgencements().bAAgencements(); // a widget has one size
    AppliqueVerdict(stOuverture(OUVERTURE_CENTREE), MODE, POPUP, true);
    AppliqueVerdict(stValeur(PROP_ATTMODEWIDGETANDROID, TYPE_FENETRE, 1), MODE, WIDGET, bWidget);
    if (bAbsent(stFonction(FONCTION_MENU))) DesactiveChamp(MENU);
}

void CSectionFenetreMobile::RemplitBoutons()
{
    nListeVide(BOUTONS);
    const int nBits = m_clOnglet.nGetPropriete(PROP_ATTTYPEBOUTONFEN);
    // Row 2 is chosen if the property holds a value that no row has. Otherwise the row is the
    // place in the table plus one: bits 2 are the third entry, so row 3.
    int nChoisie = 2;
    for (const auto& st : s_tabBoutons) {
        AjouteElementListeValeur(BOUTONS, st.nIdTexte ? sTexteRessource(st.nIdTexte) : CXYString(u"OK"), st.nBits);
        if (st.nBits == nBits) nChoisie = static_cast<int>(&st - s_tabBoutons) + 1;
    }
    nListeSelectionne(BOUTONS, nChoisie);
    // Done after filling, since the row must exist before it can be disabled. Showing both buttons
    // is left to Windows CE.
    ActiveDesactiveChampInd(BOUTONS, LES_DEUX, bWindowsCE());
}

void CSectionFenetreMobile::RemplitCellules()
{
    for (const auto& [pszListe, nId] :
         {std::pair(LARGEUR_WIDGET, PROP_LARGEURINITIALE), {HAUTEUR_WIDGET, PROP_HAUTEURINITIALE}})
    {
        nListeVide(pszListe);
        // Row n stands for n cells, so the result of nCellulesPixels is the row to select: 140
        // pixels select row 2.
        for (int n = 1; n <= CELLULES_MAX; ++n) nListeAjoute(pszListe, sChaineFormatee(u"%d", n));
        nListeSelectionne(pszListe, nCellulesPixels(m_clOnglet.nGetPropriete(nId)));
    }
    OnTailleWidget();
}

// ---- What the user does ---------------------------------------------------------------------------------------------

void CSectionFenetreMobile::OnMode()
{
    // The switch to a popup takes over a new height just while the described one is still the
    // window's own; a height typed in the tab stays.
    const CFOngletAutoAllUpdateUI clMaj(m_clOnglet);
    const eMODE eMode = eGetMode();
    if (::bChampExiste(MODE2)) EcritValeurChampEntier(MODE2, eMode);
    ActiveDesactiveChamp(u"GR_MAXI", eMode == MAXIMISEE && m_clOnglet.bModifiable());
    ActiveDesactiveChamp(u"GR_POPUP", eMode == POPUP && m_clOnglet.bModifiable());
    // The mode serves directly as the number of the plane, so the values of eMODE and the planes
    // of the dialog must stay in step.
    EcritPlanChamp(u"FI_MAXIPOPUP", eMode);
    m_clOnglet.RemplitFondMobile(eMode == MAXIMISEE);
    // Popups and widgets don't come through here, so m_taillePleine may still be unset when the
    // user first chooses maximised. MajTaillePleine has a case for that.
    if (eMode == MAXIMISEE) MajTaillePleine();
    // A page that becomes a popup is as high as what it shows, without its bars.
    if (const int nHauteur = clFenetre().nLitProp(PROP_HAUTEURINITIALE);
        eMode == POPUP && !stGetMode(clFenetre()).bPopup() &&
        m_clOnglet.nGetPropriete(PROP_HAUTEURINITIALE) == nHauteur)
        m_clOnglet.SetProprieteEntier(PROP_HAUTEURINITIALE, clFenetre().GetRectLocal().nHauteur());
    ChoisitFiltre();
    m_clOnglet.RafraichitApercu();
}

void CSectionFenetreMobile::OnPlateforme(SIZE tailleAvant)
{
    AppliqueFiltreModes();
    RemplitBoutons();
    MajTaillePleine();
    const SIZE taille = clFenetre().GetTaille();
    // A field that showed the old size takes the new one; another value counts as typed. If the
    // width goes from 320 to 360, a field at 320 becomes 360 and one at 300 stays.
    if (nLitValeurChamp(LARGEUR) == tailleAvant.cx) EcritValeurChampEntier(LARGEUR, taille.cx);
    if (nLitValeurChamp(HAUTEUR) == tailleAvant.cy) EcritValeurChampEntier(HAUTEUR, taille.cy);
    m_clOnglet.RafraichitApercu();
}

void CSectionFenetreMobile::OnBarres()
{
    const CFOngletAutoAllUpdateUI clMaj(m_clOnglet);
    const stMODEMOBILE st = stGetBarres();
    // The title and the action bar go into the tab at once, since other fields depend on these
    // properties. Mode and transparency wait for Recupere; the preview gets them from stGetBarres.
    m_clOnglet.SetProprieteEntier(PROP_ATTBARREDETITRE, st.bTitre);
    m_clOnglet.SetProprieteEntier(PROP_ATTACTIONBAR, st.bActionBar);
    MajTaillePleine();
    m_clOnglet.RafraichitApercu();
}

// Maximised, the switch of the title is one more way to choose the bars. Switched on again, it brings back the action
// bar that the window has.
void CSectionFenetreMobile::OnTitre()
{
    // A popup or a widget doesn't use the rows of bars, so a new preview is enough.
    if (eGetMode() != MAXIMISEE) {
        const CFOngletAutoAllUpdateUI clMaj(m_clOnglet);
        return m_clOnglet.RafraichitApercu();
    }
    const bool bTitre = m_clOnglet.nGetPropriete(PROP_ATTBARREDETITRE) != 0,
               bSysteme = bAvecBarreSysteme(nListeSelectionN(BARRES, 1));
    // The presence of the system's bar is kept, and the title decides the rest. From row 3,
    // switching the title off gives row 2; switching it on again gives row 3 if the window has an
    // action bar, else row 5.
    nListeSelectionne(BARRES, nLigneBarres({bSysteme ? OUVERTURE_BARRESYSTEME : OUVERTURE_PLEINECRAN, bTitre,
                                            bTitre && clFenetre().bAvecActionBar()}));
    OnBarres();
}

// A popup grows at least to the screen. Later, a size that was what the bars left follows them, and the way the device
// is held; one that was typed stays.
void CSectionFenetreMobile::MajTaillePleine()
{
    const stMODEMOBILE st = stGetBarres();
    const bool bPaysage = m_clOnglet.nGetPropriete(PROP_ATTORIENTATIONFENMOBILE) == PAYSAGE;
    const SIZE taille =
        GetTailleUtile(clFenetre(), st, bPaysage, nGetDuStyle(clFenetre().pGetActionBar(), PROP_ATTACTIONBARSURCHAMPS));
    EcritValeurChamp(u"LIB_LARGEUR", sChaineFormatee(u"%d", taille.cx));
    EcritValeurChamp(u"LIB_HAUTEUR", sChaineFormatee(u"%d", taille.cy));
    // The earlier size is needed to tell a field that followed it from one that was typed. If the
    // bars leave 616 instead of 640 in height, a field at 640 goes to 616 and one at 500 stays.
    const auto tailleAvant = std::exchange(m_taillePleine, taille);
    if (!tailleAvant) {
        // At the first call there is no earlier size to compare with. A page keeps its stored size
        // in the fields; a popup 300 wide goes up to 360 if the screen leaves 360.
        if (!stGetMode(clFenetre()).bPopup()) return;
        EcritValeurChampEntier(LARGEUR, std::max<int>(nLitValeurChamp(LARGEUR), taille.cx));
        EcritValeurChampEntier(HAUTEUR, std::max<int>(nLitValeurChamp(HAUTEUR), taille.cy));
        return;
    }
    if (nLitValeurChamp(LARGEUR) == tailleAvant->cx) EcritValeurChampEntier(LARGEUR, taille.cx);
    if (nLitValeurChamp(HAUTEUR) == tailleAvant->cy) EcritValeurChampEntier(HAUTEUR, taille.cy);
}

void CSectionFenetreMobile::OnBoutons()
{
    m_clOnglet.SetProprieteEntier(PROP_ATTTYPEBOUTONFEN, _wtoi(sListeValeurSelectionnee(BOUTONS)));
    m_clOnglet.RafraichitApercu();
}

bool CSectionFenetreMobile::bStyleBarresPossible() const
{
    // There must be a bar to describe: the system's or an action bar, in a maximised window.
    return eGetMode() == MAXIMISEE && (bAvecBarreSysteme(nListeSelectionN(BARRES, 1)) || stGetBarres().bActionBar);
}

// An action bar that the window is only to have can't be described yet.
void CSectionFenetreMobile::OnStyleBarres()
{
    if (!bStyleBarresPossible()) return;
    if (stGetBarres().bActionBar && !clFenetre().pGetActionBar()) {
        if (nMessageHote(m_clOnglet.pHandleFenetre(), TEXTE_APPLIQUE, MB_YESNO | MB_ICONQUESTION) != IDYES) return;
        // Applying creates the action bar in the window. It may be refused, hence the second test
        // of the bar before the dialog opens.
        m_clOnglet.Applique();
        if (!clFenetre().pGetActionBar()) return;
    }
    const bool bNouveau = !m_pclStyleBarres;
    // The dialog is kept after it is accepted, as it holds the pending values that nGetDuStyle
    // reads. If its first opening is cancelled it is dropped, so a non-null pointer means that a
    // style was accepted; a later cancellation leaves it in place.
    if (bNouveau) m_pclStyleBarres = std::make_unique<CFStyleBarresMobile>(clFenetre(), m_clOnglet.pHandleFenetre());
    // Set at each opening, because the row may have changed since the dialog was created.
    m_pclStyleBarres->SetEtatBarres(bAvecBarreSysteme(nListeSelectionN(BARRES, 1)), stGetBarres().bActionBar);
    if (m_pclStyleBarres->nOuvreModal() == DIALOGUE_VALIDE) {
        MajTaillePleine(); // a bar that can be seen through takes no room
        m_clOnglet.RafraichitApercu();
    } else if (bNouveau)
        m_pclStyleBarres.reset();
}

void CSectionFenetreMobile::OnTailleWidget()
{
    for (const auto& [pszListe, pszLibelle] :
         {std::pair(LARGEUR_WIDGET, u"LIB_LARGEURWIDGET"), {HAUTEUR_WIDGET, u"LIB_HAUTEURWIDGET"}})
    {
        // Converts the row, which is a number of cells, to pixels: row 2 shows 140.
        const int nPixels = nPixelsCellules(nListeSelectionN(pszListe, 1));
        if (CString sTexte; bFormateSectionRessource(nPixels > 1, TEXTE_PIXELS, sTexte, nPixels))
            EcritValeurChamp(pszLibelle, sTexte.GetString());
    }
    // Remplit comes through here for other modes too, where the cells don't affect the preview.
    if (eGetMode() == WIDGET) m_clOnglet.RafraichitApercu();
}

// The system doesn't wake a widget up more often.
void CSectionFenetreMobile::OnFrequence()
{
    constexpr int MINIMUM = 30;
    const int nMinutes = m_clOnglet.nGetPropriete(PROP_ATTFREQUENCEREFRESHWIDGET);
    // Values from 1 to 29 are refused; 0 and below pass.
    if (nMinutes <= 0 || nMinutes >= MINIMUM) return;
    RefuseChamp(m_clOnglet.pHandleFenetre(), pszGetNomChampPropriete(PROP_ATTFREQUENCEREFRESHWIDGET), TEXTE_FREQUENCE);
}

void CSectionFenetreMobile::OnImageWidget()
{
    // The picture is taken at the window's own size, whatever is chosen in the fields, and without
    // its frame.
    const CTReference<IImagePeinture> pclImage = pDessineTransparent(clFenetre().GetTailleFenetre(), [&](HDC hDC) {
        clFenetre().DessineDans(CDC::FromHandle(hDC), {}, DESSINEVIVANT_SANSCADRE);
    });
    if (!pclImage) return;
    // Proposes a file in the window's directory, named after the window as the tab has it: a
    // window named Home gives Home_Preview.png.
    CXYString sNom = m_clOnglet.pGetDocument()->sGetRepertoireFenetre();
    AjouteAntislashFinal(sNom);
    sNom.nAjouteFormate(u"%s_Preview.png", m_clOnglet.sGetPropriete(PROP_NOM).sGetChaine());
    CFileDialog clFichier(FALSE, u"png", sNom, OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT, sTexteRessource(TEXTE_FILTREPNG),
                          CWnd::FromHandle(m_clOnglet.pHandleFenetre()));
    if (clFichier.DoModal() != IDOK) return;
    // The property is set after the file has been written, so it doesn't name a picture that
    // couldn't be saved.
    if (pclImage->bSauve(clFichier.GetPathName().GetString(), FORMATIMAGE_EXTENSION))
        m_clOnglet.SetProprieteTexte(PROP_ATTIMAGEPREVIEWWIDGET, clFichier.GetPathName().GetString());
    else
        SignaleFichierNonEcrit(clFichier.GetPathName());
}

SIZE CSectionFenetreMobile::GetTailleOuverte() const
{
    // Each mode keeps its size elsewhere: a page in the two size fields, a widget in its lists of
    // cells, a popup in the tab's properties.
    switch (eGetMode()) {
    case MAXIMISEE:
        return {nLitValeurChamp(LARGEUR), nLitValeurChamp(HAUTEUR)};
    case WIDGET:
        return {nPixelsCellules(nListeSelectionN(LARGEUR_WIDGET, 1)),
                nPixelsCellules(nListeSelectionN(HAUTEUR_WIDGET, 1))};
    default:
        return {m_clOnglet.nGetPropriete(PROP_LARGEURINITIALE), m_clOnglet.nGetPropriete(PROP_HAUTEURINITIALE)};
    }
}

// A page that fills its screen follows the bars by itself, and is higher where its controls need it.
bool CSectionFenetreMobile::bSuitBarres() const
{
    const CEFenetre& cl = clFenetre();
    // True tells Recupere to leave the stored height alone. The field must show exactly what the
    // bars leave, with no bar style pending and the orientation unchanged, and the window must
    // have its full height now. A page made higher for its controls fails the last test, so its
    // height is written.
    const LONG nPleine = nGetHauteurPleine(cl, cl.clGetAgencements().pGetCourant()); // 0 of a popup
    return eGetMode() == MAXIMISEE && !m_pclStyleBarres && m_taillePleine &&
           nLitValeurChamp(HAUTEUR) == m_taillePleine->cy &&
           m_clOnglet.nGetPropriete(PROP_ATTORIENTATIONFENMOBILE) == cl.nLitProp(PROP_ATTORIENTATIONFENMOBILE) &&
           (nPleine == 0 || cl.GetRectLocal().nHauteur() == nPleine);
}

void CSectionFenetreMobile::Recupere()
{
    // Writes a value where it differs from the tab's, so that fields left alone don't touch their
    // properties.
    const auto Ecrit = [&](int nId, int nValeur) {
        if (m_clOnglet.nGetPropriete(nId) != nValeur) m_clOnglet.SetProprieteEntier(nId, nValeur);
    };
    const eMODE eMode = eGetMode();
    Ecrit(PROP_ATTMODEWIDGETANDROID, eMode == WIDGET);
    if (eMode == MAXIMISEE) {
        const stMODEMOBILE st = stGetBarres();
        Ecrit(PROP_ATTMODEOUVREMOBILE, st.nMode);
        Ecrit(PROP_ATTBARREDETITRE, st.bTitre);
        Ecrit(PROP_ATTACTIONBAR, st.bActionBar);
        Ecrit(PROP_ATTTRANSPBARRESYSTEME, st.nTransparence);
    } else {
        // A widget is stored as a centred window without action bar, told apart by the property
        // written above. The title isn't written here: the tab's own switch already holds it.
        const bool bPosition = eMode == POPUP && nLitValeurChamp(PLACE) == POSITIONNEE;
        Ecrit(PROP_ATTMODEOUVREMOBILE, bPosition ? OUVERTURE_POSITION : OUVERTURE_CENTREE);
        Ecrit(PROP_ATTACTIONBAR, 0);
    }
    const SIZE taille = GetTailleOuverte();
    Ecrit(PROP_LARGEURINITIALE, taille.cx);
    // The width is written from the fields in every mode; the height keeps the window's stored
    // value if it follows the bars.
    Ecrit(PROP_HAUTEURINITIALE, bSuitBarres() ? clFenetre().nLitProp(PROP_HAUTEURINITIALE) : taille.cy);
    // Without a valid selection in the palette, the colour that the tab has is kept.
    if (m_clCouleurTirer.bSelectionValide())
        Ecrit(PROP_ATTCOULEURPULLTOREFRESH, static_cast<int>(m_clCouleurTirer.nGetCouleurSelection()));
}

// ---- Update procedures ----------------------------------------------------------------------------------------------

void CSectionFenetreMobile::MajEtatPosition(CKXDialUICmd& clCommande) const
{
    // The one case that turns the position off is a centred popup.
    Grise(clCommande, eGetMode() != POPUP || nLitValeurChamp(PLACE) != CENTREE);
}

void CSectionFenetreMobile::MajEtatBarreSysteme(CKXDialUICmd& clCommande) const
{
    const int nMode = stGetBarres().nMode;
    // In full screen the system's bar is hidden or lies over the window, so the fields for it are
    // closed. They also close if no target can size a window without it.
    Grise(clCommande, (nMode == OUVERTURE_AVECMENU || nMode == OUVERTURE_BARRESYSTEME) &&
                          !bAbsent(stFonction(FONCTION_TAILLESANSBARRE)));
}

bool CSectionFenetreMobile::bTitrePossible() const
{
    // The targets are asked about another function for a page than for a popup or a widget, so the
    // answer has to follow the mode.
    return !bSansCadre() &&
           !bAbsent(stFonction(eGetMode() == MAXIMISEE ? FONCTION_TITREPLEINECRAN : FONCTION_TITREPOPUP));
}
void CSectionFenetreMobile::MajEtatTitre(CKXDialUICmd& clCommande) const { Grise(clCommande, bTitrePossible()); }

// Below the system's bar a title brings its own buttons, whatever the system has.
void CSectionFenetreMobile::MajEtatBoutons(CKXDialUICmd& clCommande) const
{
    const bool bSysteme = eGetMode() == MAXIMISEE && bAvecBarreSysteme(nListeSelectionN(BARRES, 1));
    // In addition the title must be switched on, as the buttons are in it.
    Grise(clCommande, (bSysteme || bTitrePossible()) && m_clOnglet.nGetPropriete(PROP_ATTBARREDETITRE));
}

void CSectionFenetreMobile::MajEtatAnimation(CKXDialUICmd& clCommande) const
{
    Grise(clCommande, m_clOnglet.nGetPropriete(PROP_ATTACTIONBAR) != 0);
}

void CSectionFenetreMobile::MajEtatMenu(CKXDialUICmd& clCommande) const { Grise(clCommande, nLitValeurChamp(MENU)); }

namespace {
// The property holds the name of an internal window; empty means that none is chosen.
bool bChoisie(CFOngletFen& clOnglet, int nId) { return !clOnglet.sGetPropriete(nId).bEstVide(); }
} // namespace

void CSectionFenetreMobile::MajEtatGauche(CKXDialUICmd& clCommande) const
{
    Grise(clCommande, bChoisie(m_clOnglet, PROP_ATTFISWIPEMENUGAUCHE));
}
void CSectionFenetreMobile::MajEtatDroite(CKXDialUICmd& clCommande) const
{
    Grise(clCommande, bChoisie(m_clOnglet, PROP_ATTFISWIPEMENUDROITE));
}
void CSectionFenetreMobile::MajEtatEffet(CKXDialUICmd& clCommande) const
{
    // The effect is shared by both sides, so one chosen window is enough.
    Grise(clCommande,
          bChoisie(m_clOnglet, PROP_ATTFISWIPEMENUGAUCHE) || bChoisie(m_clOnglet, PROP_ATTFISWIPEMENUDROITE));
}
void CSectionFenetreMobile::MajEtatFenetreTirer(CKXDialUICmd& clCommande) const
{
    Grise(clCommande, m_clOnglet.nGetPropriete(PROP_ATTPULLTOREFRESH) != 0);
}
void CSectionFenetreMobile::MajEtatCouleurTirer(CKXDialUICmd& clCommande) const
{
    // A window chosen for pulling down replaces the standard look and its colour. The reason is
    // given for this case alone, not when pulling is switched off.
    const bool bPerso = bChoisie(m_clOnglet, PROP_ATTFIPULLTOREFRESH);
    Grise(clCommande, m_clOnglet.nGetPropriete(PROP_ATTPULLTOREFRESH) && !bPerso, bPerso ? TEXTE_TIRERPERSO : 0);
}

void CSectionFenetreMobile::MajEtatStyleBarres(CKXDialUICmd& clCommande) const
{
    Grise(clCommande, bStyleBarresPossible());
}

// ---- Changes beside the properties ----------------------------------------------------------------------------------

int CSectionFenetreMobile::nGetModifMenu() const
{
    const CEOptionMenu* pclMenu = clFenetre().pGetElementMenu();
    const bool bA = pclMenu && pclMenu->nGetNbEnfants(), bVoulu = nLitValeurChamp(MENU) != 0;
    // 1 asks for a menu to be created, -1 for its options to be removed, 0 for nothing.
    // bAppliqueMenu takes this number.
    return static_cast<int>(bVoulu) - static_cast<int>(bA);
}

bool CSectionFenetreMobile::bAppliqueMenu(int nModif)
{
    if (nModif > 0) {
        // The first option is named in the document's current language, or in one that is
        // available.
        const CTStringPL clTextes = CTStringPL::CTStringPLRessource(LIBELLES_MENU);
        return m_clOnglet.bExecuteModification(std::make_unique<CFoncAjoutMenuPrincipal>(
            clTextes.pszGetTexteDisponible(nullptr, m_clOnglet.pGetDocument()->nGetLangueCourante())));
    }
    CEOptionMenu* pclMenu = clFenetre().pGetElementMenu();
    // Index 0 is removed each time, since the next option then moves into its place: three options
    // take three changes. A refused change ends the loop, and those already made remain.
    while (nModif < 0 && pclMenu && pclMenu->nGetNbEnfants())
        if (!m_clOnglet.bExecuteModification(std::make_unique<CFoncSupprimeOptionMenu>(pclMenu, 0))) return false;
    return true;
}

bool CSectionFenetreMobile::bProposeIcone(const std::vector<int>& tabIds,
                                          const std::vector<stANYMULTI>& tabValeurs) const
{
    const CEActionBar* pclBarre = clFenetre().pGetActionBar();
    // The two vectors run in parallel: the place of the property in tabIds is that of its value in
    // tabValeurs.
    const auto it = std::ranges::find(tabIds, PROP_ATTFISWIPEMENUGAUCHE);
    // The question makes sense if the left window is among the changes and the window has an
    // action bar that isn't being changed itself. It is left out if the button already opens that
    // window, or if no target knows this action.
    if (!pclBarre || !clFenetre().bAvecActionBar() || it == tabIds.end() ||
        std::ranges::count(tabIds, PROP_ATTACTIONBAR) ||
        pclBarre->nLitProp(PROP_ATTACTIONICONEACTIONBAR) == BOUTBARRE_FENETREGAUCHE ||
        bAbsent(stValeur(PROP_ATTACTIONICONEACTIONBAR, TYPE_ACTIONBAR, BOUTBARRE_FENETREGAUCHE)))
        return false;
    const CXYString sFenetre = tabValeurs[static_cast<std::size_t>(it - tabIds.begin())].clValeur.sVersTexte();
    // Taking the left window away leaves an empty name, and then nothing is asked.
    return !sFenetre.bEstVide() &&
           nMessageHote(m_clOnglet.pHandleFenetre(), TEXTE_ICONE, MB_YESNO | MB_ICONQUESTION) == IDYES;
}

// The button must be seen to open it.
bool CSectionFenetreMobile::bAppliqueIcone()
{
    CEActionBar* pclBarre = clFenetre().pGetActionBar();
    const auto bEcrit = [&](int nId, int n) {
        return m_clOnglet.bExecuteModification(pCreeModifPropChamp(*pclBarre, nId, CAny(n), 0));
    };
    // Without action bar there is nothing to write, which counts as success. If the action is
    // refused, the button isn't made visible.
    return !pclBarre || (bEcrit(PROP_ATTACTIONICONEACTIONBAR, BOUTBARRE_FENETREGAUCHE) &&
                         bEcrit(PROP_ATTVISIBLE_BTNACTIONBAR_GAUCHE, 1));
}

int CSectionFenetreMobile::nGetNbModifsBarres() const
{
    if (!m_pclStyleBarres || !bStyleBarresPossible()) return 0;
    // The dialog must know the bars chosen now, since its list of changes depends on them. This
    // call also prepares the list for bAppliqueStyleBarres, which doesn't read the fields, so the
    // count has to come first.
    m_pclStyleBarres->SetEtatBarres(bAvecBarreSysteme(nListeSelectionN(BARRES, 1)), stGetBarres().bActionBar);
    return static_cast<int>(m_pclStyleBarres->tabGetModifications().size());
}

// The window may have closed by now: the bars are those of the last count.
bool CSectionFenetreMobile::bAppliqueStyleBarres()
{
    if (!m_pclStyleBarres) return true;
    // An action bar that comes to lie over the controls, or no longer does, changes the height that was described.
    const int nHauteur = clFenetre().nLitProp(PROP_HAUTEURINITIALE);
    // The transparency is passed over because Recupere has written it from stGetBarres, which
    // reads it from this same list. A refused change ends the method with false.
    for (const CFStyleBarresMobile::stMODIFICATION& st : m_pclStyleBarres->tabGetModifications())
        if (st.nId != PROP_ATTTRANSPBARRESYSTEME && // this property follows the bars
            !m_clOnglet.bExecuteModification(pCreeModifProp(*st.pclElement, st.nId, st.clValeur, 0)))
            return false;
    // The height read before the loop is written back if a change moved it.
    return clFenetre().nLitProp(PROP_HAUTEURINITIALE) == nHauteur ||
           m_clOnglet.bExecuteModification(pCreeModifProp(clFenetre(), PROP_HAUTEURINITIALE, CAny(nHauteur), 0));
}

void CSectionFenetreMobile::MontreOuverture(CApercuFenetre& clApercu) const
{
    const eMODE eMode = eGetMode();
    // A popup and a widget are both shown as centred windows, since the chosen place doesn't
    // matter in the preview. A title is shown for a popup that has a frame and its title switched
    // on.
    const stMODEMOBILE st = eMode == MAXIMISEE
                                ? stGetBarres()
                                : stMODEMOBILE{OUVERTURE_CENTREE, eMode == POPUP && !bSansCadre() &&
                                                                      m_clOnglet.nGetPropriete(PROP_ATTBARREDETITRE)};
    // The pending style comes first, so the properties below, which stGetBarres has already worked
    // out with it, have the last word.
    if (m_pclStyleBarres) m_pclStyleBarres->AppliqueAObjetFenetre(clApercu.clGetVivante());
    for (const auto& [nId, nValeur] : {std::pair(PROP_ATTMODEOUVREMOBILE, st.nMode),
                                       {PROP_ATTMODEWIDGETANDROID, eMode == WIDGET},
                                       {PROP_ATTBARREDETITRE, st.bTitre},
                                       {PROP_ATTACTIONBAR, st.bActionBar},
                                       {PROP_ATTTRANSPBARRESYSTEME, st.nTransparence}})
        clApercu.EcritPropriete(nId, CAny(nValeur));
    // A size with a zero or negative side is ignored, and the preview keeps the one it has.
    if (const SIZE taille = GetTailleOuverte(); taille.cx > 0 && taille.cy > 0) clApercu.Etire(taille);
}

// ---- What the targets have ------------------------------------------------------------------------------------------

IFilterFoncEd* CSectionFenetreMobile::pGetFiltre() const
{
    IFilterFoncEd* pclFiltre = m_clOnglet.pGetFiltreFonc();
    const CFenPlateformeBase* pclRegles = clFenetre().pGetPlateforme();
    // A filter counts if it shares a target bit with the window's platform: masks 6 and 4 do, 6
    // and 1 don't. A platform being tried may fall outside the project's targets; the three
    // queries below then get null and answer that all is available.
    return pclFiltre && pclRegles && pclFiltre->nGetMasqueCible() & pclRegles->nGetMasqueCible() ? pclFiltre : nullptr;
}

stFFReponse CSectionFenetreMobile::stFonction(int nFonction) const
{
    IFilterFoncEd* pclFiltre = pGetFiltre();
    return pclFiltre ? stFiltreFoncPourElement(*pclFiltre, nFonction, m_clOnglet.pGetObjetFenetre(), &clFenetre())
                     : stFFReponse{DISPO_OUI};
}

stFFReponse CSectionFenetreMobile::stOuverture(int nMode) const
{
    // Asks about one value of the opening mode, not about the function as a whole.
    IFilterFoncEd* pclFiltre = pGetFiltre();
    return pclFiltre ? stFiltreValeurFoncPourElement(*pclFiltre, FONCTION_MODEOUVERTURE, CAny(nMode),
                                                     m_clOnglet.pGetObjetFenetre(), &clFenetre())
                     : stFFReponse{DISPO_OUI};
}

stFFReponse CSectionFenetreMobile::stValeur(int nPropriete, int nType, int nValeur) const
{
    // nType says which kind of element the property belongs to, as action bar properties are asked
    // about here too.
    CFilterFoncGenContextFen clContexte(m_clOnglet.pGetObjetFenetre());
    IFilterFoncEd* pclFiltre = pGetFiltre();
    return pclFiltre ? pclFiltre->GetValeurPropAttDispo(nPropriete, nType, CAny(nValeur), &clContexte)
                     : stFFReponse{DISPO_OUI};
}

// A widget lacks much of what other windows have: its settings are marked, until the window opens as another one.
void CSectionFenetreMobile::ChoisitFiltre()
{
    const bool bWidget = eGetMode() == WIDGET;
    // Slot 0 is for windows and slot 1 for widgets. The reference makes the filter created below
    // stay in its slot, so going back and forth between modes creates each one once.
    CTReference<IFilterFoncEd>& cl = m_tabFiltres[bWidget];
    CObjetFenetre& clObjet = *m_clOnglet.pGetObjetFenetre();
    if (!cl) cl = pCreeFiltreFonc(clObjet, bWidget ? VARIANTE_WIDGET : VARIANTE_FENETRE);
    CProprieteModifieur& clModifieur = *m_clOnglet.pGetModifieur();
    // Without a filter, or with the one in use, the marks on the fields stay as they are. OnMode
    // calls this each time, so the early return also avoids marking all fields again.
    if (!cl || cl.pclGet() == clModifieur.pGetFiltre()) return;
    clModifieur.FixeFiltre(cl.pclGet());
    // The marks set under the other filter no longer hold, so each property of the window that has
    // a field in the dialog is asked about again. The flags collected on the way are there before
    // the legend is shown.
    for (const int nId : tabGetProprietesElement(clFenetre()))
        if (const char16_t* pszChamp = pszGetNomChampPropriete(nId); ::bChampExiste(pszChamp))
            clModifieur.AjouteDrapeauxFiltre(
                nAppliqueEtatFiltre(pszChamp, stFiltrePropChamp(*cl, nId, TYPE_FENETRE, &clObjet)));
    m_clOnglet.MontreLegendeFiltre();
}
