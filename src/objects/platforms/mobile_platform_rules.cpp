/*
 * Works out how much of a mobile screen a window can use, and answers other questions whose result
 * depends on the platform. RemplitInfoCadreFenetre reads the window's properties once into a plain
 * structure, and the frame rules work from that alone. GetMargesCadreMobile puts the four margins
 * together through virtual methods that some platforms override, and GetTailleUtile subtracts them
 * from the screen. Wizards enter themselves in a table when their CClasseAssistantFenetre is
 * constructed, and are created from it later by index.
 */
#include "objects/platforms/mobile_platform_rules.h"

#include "base/text/text_helpers.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/core.h"
#include "platform/mfc/wnd.h"

#include <array>

namespace {
constexpr int ECRAN_PLEIN = 1, PAR_DESSUS_TOUT = 2;
constexpr int MODELE_AVEC_CAPTEURS = 4012, MARGE_CAPTEURS = 32;

// The null entries are set at compile time, before constructors of static objects run, so wizards
// can register from other sources in whatever order these are initialised.
std::array<PFNASSISTANTFENETRE, NB_ASSISTANTS> g_tabAssistants{};

bool bOptionSousFenetre(const CEOptionMenu& clMenu)
{
    // Looks at the direct children only and stops at the first one without a place in the action
    // bar.
    for (int i = 0; i < clMenu.nGetNbEnfants(); ++i)
        if (CEBase* pcl = clMenu.pGetEnfantBase(i); pcl && !pcl->nLitProp(PROP_ATTOPTIONDANSACTIONBAR)) return true;
    return false;
}
} // namespace

stInfoCadreFenetre RemplitInfoCadreFenetre(const CEFenetre& clFenetre)
{
    constexpr int WIDGET = 5;
    stInfoCadreFenetre st;
    // The widget property wins over the opening mode. Its code 5 makes bSansCadre true, so the
    // margins of such a window are zero.
    st.nModeOuverture =
        clFenetre.nLitProp(PROP_ATTMODEWIDGETANDROID) ? WIDGET : clFenetre.nLitProp(PROP_ATTMODEOUVREMOBILE);
    st.bIndicateurFenetre = clFenetre.nLitProp(PROP_ATTBARREDETITRE) != 0;
    st.bActionBar = clFenetre.bAvecActionBar();
    const CEOptionMenu* pclMenu = clFenetre.pGetElementMenu();
    st.bMenu = pclMenu && pclMenu->nGetNbEnfants() > 0;
    st.bIndicateurSecurite = clFenetre.nLitProp(PROP_ATTOFFSETBARCAPTEURIPHONEX) != 0;
    st.nOrientation = clFenetre.nLitProp(PROP_ATTORIENTATIONFENMOBILE);
    st.bAscenseur = clFenetre.nLitProp(PROP_ATTASCENSEURAUTO) != 0;
    const CEActionBar* pclBarre = clFenetre.pGetActionBar();
    // Without an action bar the remaining fields keep their defaults. bMenuOptionSignalee then
    // stays false even if the menu has options, so rules that read it must test bActionBar as
    // well.
    if (!st.bActionBar || !pclBarre) return st;
    st.bMenuOptionSignalee = pclMenu && bOptionSousFenetre(*pclMenu);
    st.bActionBarBas = pclBarre->nGetNbBoutons() > 0 && !pclBarre->nLitProp(PROP_ATTAFFICHERVUEDANSACTIONBARCOMPAT);
    const RECT rc = pclBarre->GetRect();
    st.nHauteurActionBarBas = rc.nHauteur();
    st.nStyleActionBar = pclBarre->nLitProp(PROP_ATTACTIONBARSURCHAMPS);
    return st;
}

// ---- New windows ----------------------------------------------------------------------------------------------------

CClasseAssistantFenetre::CClasseAssistantFenetre(eASSISTANTFENETRE eAssistant, PFNASSISTANTFENETRE pfnCree)
{
    // A second registration under the same index replaces the first.
    g_tabAssistants[eAssistant] = pfnCree;
}

std::unique_ptr<IAssistantFenetre> CFenPlateformeMobile::pCreeAssistantFenetre(CDocKXTemplate& clModele,
                                                                               CObjetFenetre& clObjet) const
{
    // Only Windows Mobile, Android and iOS get past this test, so what is left after the first two
    // cases below is iOS, on a tablet or not.
    if (!bProposeAssistant()) return nullptr;
    const eASSISTANTFENETRE eAssistant = bParmi(REGLES_WINDOWSMOBILE) ? ASSISTANT_WINDOWSMOBILE
                                         : bParmi(REGLES_ANDROID)     ? ASSISTANT_ANDROID
                                         : bEstTablette(this)         ? ASSISTANT_IOSTABLETTE
                                                                      : ASSISTANT_IOS;
    // The leading :: is needed, since the method's own name hides the free function here.
    return ::pCreeAssistantFenetre(eAssistant, clModele, clObjet);
}

std::unique_ptr<IAssistantFenetre> pCreeAssistantFenetre(eASSISTANTFENETRE eAssistant, CDocKXTemplate& clModele,
                                                         CObjetFenetre& clObjet)
{
    const CWnd* pclPrincipale = AfxGetMainWnd();
    const PFNASSISTANTFENETRE pfn = g_tabAssistants[eAssistant];
    // The window object must already have its window element, which is dereferenced for the
    // wizard. The main window may be missing; its handle is then null.
    return pfn ? pfn(clModele, clObjet, *clObjet.pGetFenetre(), pclPrincipale ? pclPrincipale->m_hWnd : nullptr)
               : nullptr;
}

SIZE CFenPlateformeMobile::GetTailleDemiEcran() const
{
    const SIZE taille = clGetDescription().GetTaille();
    // The width loses 24 parts in 320 and the height is halved: a screen of 320 by 480 gives 296
    // by 240.
    return {taille.cx - MulDiv(taille.cx, 24, 320), MulDiv(taille.cy, 1, 2)};
}

namespace {
// The watch template serves both as the default and as the text that bGabaritAccepte looks for, so
// the default passes that test.
constexpr const char16_t *GABARIT_MONTRE = u"210 AWatch", *GABARIT_RECENT = u"250 Mobile";
} // namespace

bool CFenPlateformeMobile::bGabaritAccepte(const CXYString& sGabarit) const
{
    if (!bGabaritImpose()) return true;
    std::u16string s = sGabarit.sGetChaine(), sVoulu = GABARIT_MONTRE;
    for (std::u16string* ps : {&s, &sVoulu})
        for (char16_t& c : *ps) c = static_cast<char16_t>(towupper(c));
    // The name only has to contain the imposed one, in capitals or not, so a prefix or suffix
    // around it does no harm.
    return s.find(sVoulu) != s.npos;
}

const char16_t* CFenPlateformeMobile::sGetGabaritDefaut() const
{
    return bParmi(REGLES_MONTRE) ? GABARIT_MONTRE : bRegleAndroidWinRT() ? GABARIT_RECENT : u"";
}

ULONGLONG CFenPlateformeMobile::nGetIdentifiantDefaut() const
{
    if (bParmi(REGLES_ANDROID)) return 0x4AA8D3E9394C86E9;
    if (!bParmi(REGLES_WINRT)) return 0;
    return bEditionMobile() ? 0x635081261818EC70 : 0x5134B665283429E4;
}

bool CFenPlateformeMobile::bGetTailleDefautSpecifique(SIZE& taille) const
{
    // On false the caller's size is left as it was.
    if (bParmi(REGLES_WINDOWSMOBILE | REGLES_WINRT)) return false;
    taille = {113, 37};
    return true;
}

// ---- The screen around a window -------------------------------------------------------------------------------------

int CFenPlateformeMobile::nGetMasqueBarresHaut(const stInfoCadreFenetre& st) const
{
    DWORD dwBarres = st.bAvecBarreSysteme() ? DWORD{BARRESECRAN_SYSTEME} : 0;
    const bool bAction = st.bActionBar && st.bIndicateurFenetre;
    if (bParmi(REGLES_WINRT)) return static_cast<int>(dwBarres | (bAction ? DWORD{BARRESECRAN_ACTION} : 0));
    if (!bParmi(REGLES_ANDROID | REGLES_IOS)) return static_cast<int>(dwBarres);
    // This has to come before the bars are added below, as it drops the system bar alone. On
    // Android in mode 1, with a title bar flag and an action bar, style 0 gives system and action
    // bars, style 1 only the system bar, and style 2 none.
    if (st.bActionBar && st.nStyleActionBar == PAR_DESSUS_TOUT) dwBarres = 0;
    // An action bar laid over the controls takes no height from them, so only style 0 counts it.
    if (bAction && st.nStyleActionBar == 0) dwBarres |= BARRESECRAN_ACTION;
    if (bParmi(REGLES_ANDROID) && st.bIndicateurFenetre && !st.bActionBar) dwBarres |= BARRESECRAN_TITRE;
    return static_cast<int>(dwBarres);
}

int CFenPlateformeMobile::nGetHauteurHaut(const stInfoCadreFenetre& st) const
{
    const stBARRESECRAN stBarres{st.nOrientation == st.PAYSAGE, static_cast<DWORD>(nGetMasqueBarresHaut(st))};
    int n = 0;
    // The device is asked for each of the three bars in turn and gets the complete mask every
    // time.
    for (int i = 0; i < 3; ++i) n += clGetDescription().nGetHauteurBarre(i, stBarres);
    return n;
}

int CFenPlateformeMobile::nGetHauteurBas(const stInfoCadreFenetre& st) const
{
    return bAvecBarreMenuBas() && st.nModeOuverture == ECRAN_PLEIN ? clGetDescription().nGetHauteurMenu() : 0;
}

int CFenPlateformeMobile::nGetHauteurBasSupplementaire(const stInfoCadreFenetre& st) const
{
    constexpr int BARRE_VUES_IOS = 50;
    if (!st.bActionBar || !st.bActionBarBas) return 0;
    // Android uses the measured height of the bar, with negative values taken as 0, while iOS has
    // a fixed one. The result is added to nGetHauteurBas, so overrides of that method must not
    // count this bar again.
    return bParmi(REGLES_ANDROID) ? std::max(st.nHauteurActionBarBas, 0) : bParmi(REGLES_IOS) ? BARRE_VUES_IOS : 0;
}

RECT CFenPlateformeMobile::GetMargesCadreMobile(const stInfoCadreFenetre& st) const
{
    if (st.bSansCadre()) return {};
    // The rectangle holds four thicknesses, not coordinates: its right and bottom are the margins
    // on those sides.
    return {nGetMargeGauche(st), nGetHauteurHaut(st), nGetMargeDroite(st),
            nGetHauteurBas(st) + nGetHauteurBasSupplementaire(st)};
}

SIZE CFenPlateformeMobile::GetTailleUtile(const stInfoCadreFenetre& st, bool bSansAscenseur) const
{
    IPlateforme& clAppareil = clGetDescription();
    SIZE taille = clAppareil.GetTaille();
    // The swap comes before the margins are subtracted, because they are already worked out for
    // the turned window. A screen of 320 by 480 turned, with 32 on either side, leaves a width of
    // 480 - 64 = 416.
    if (st.nOrientation == st.PAYSAGE) std::swap(taille.cx, taille.cy);
    const RECT rc = GetMargesCadreMobile(st);
    taille.cx -= rc.left + rc.right;
    taille.cy -= rc.top + rc.bottom;
    if (bDeduitHauteurReservee()) taille.cy -= clAppareil.nGetHauteurReservee();
    if (bSansAscenseur && st.bAscenseur && !st.bSansCadre()) taille.cx -= clAppareil.nGetLargeurAscenseur();
    return taille;
}

RECT GetMargesCadreFenetre(const CFenPlateformeBase* pclRegles, const CEFenetre& clFenetre)
{
    const CFenPlateformeMobile* pclMobile = pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr;
    return pclMobile ? pclMobile->GetMargesCadreMobile(RemplitInfoCadreFenetre(clFenetre)) : RECT{};
}

stPlacement CFenPlateformeMobile::CalculePlacementSousFenetre(const CEFenetre&, const RECT& rc) const
{
    return {1, rc.nHauteur() + 5};
}

// ---- Menus and controls ---------------------------------------------------------------------------------------------

bool CFenPlateformeMobile::bMenuEnBas() const { return bRegleAndroidWinRT() || !clGetDescription().bMenuEnHaut(); }

int CFenPlateformeMobile::nGetHauteurOption(bool bReduite) const
{
    // The two platforms answer the reduced form in opposite ways: on CE it has no height, on
    // Pocket PC it is the only one that has. There 36 becomes 54 at 150 percent.
    if (bParmi(REGLES_CE)) return bReduite ? 0 : 54;
    if (bParmi(REGLES_POCKETPC)) return bReduite ? MulDiv(36, nGetPourcentageAffichage(), 100) : 0;
    return bParmi(REGLES_IOS | REGLES_MONTRE | REGLES_WIDGETIOS) ? 8 : 0;
}

int CFenPlateformeMobile::nGetHauteurMinimale() const
{
    if (bParmi(REGLES_ANDROID | REGLES_IOS)) return 38;
    return bParmi(REGLES_WINRT) && bEditionMobile() ? 34 : -1;
}

void CFenPlateformeMobile::AppliqueHauteurMinimale(LONG& nHauteur) const
{
    // Where there is no minimum, the -1 loses against a height of 0 or more, which stays
    // unchanged.
    nHauteur = std::max<LONG>(nHauteur, nGetHauteurMinimale());
}

// Choosing what is there already takes it out, on the one platform where options add up.
DWORD CFenPlateformeMobile::nCombineOption(DWORD dwActuelles, DWORD dwDemandees) const
{
    // A request of 0 is returned as it is, so it clears the options on CE too.
    if (!bParmi(REGLES_CE) || !dwDemandees) return dwDemandees;
    // One shared bit is enough to take out all the requested ones: 6 with a request of 3 gives 4,
    // while 4 with a request of 3 gives 7.
    return dwActuelles & dwDemandees ? dwActuelles & ~dwDemandees : dwActuelles | dwDemandees;
}

// ---- Windows Mobile -------------------------------------------------------------------------------------------------

int CFenPlateforme_WinBase::nGetHauteurBarreSysteme() const
{
    return clGetDescription().nGetHauteurBarre(0, {false, BARRESECRAN_SYSTEME});
}

stPlacement CFenPlateforme_WinBase::CalculePlacementSousFenetre(const CEFenetre& clFenetre, const RECT& rc) const
{
    // In full screen the placement comes from CalculePlacementMenu, which each concrete Windows
    // Mobile class defines; other modes use the common place below the window.
    return clFenetre.nLitProp(PROP_ATTMODEOUVREMOBILE) == ECRAN_PLEIN
               ? CalculePlacementMenu(rc)
               : CFenPlateformeMobile::CalculePlacementSousFenetre(clFenetre, rc);
}

bool CFenPlateforme_WinBase::bPointSurBarreMenu(const RECT& rc, const CEFenetre&, POINT pt) const
{
    // Only one edge of the copy moves, so the bar keeps the window's full width. At the top its
    // height is taken from the system bar. PtInRect leaves out the right and bottom edges, so
    // neighbouring areas don't both claim a point.
    RECT rcBarre = rc;
    if (bMenuEnBas())
        rcBarre.top = rc.bottom - clGetDescription().nGetHauteurMenu();
    else
        rcBarre.bottom = rc.top + nGetHauteurBarreSysteme();
    return PtInRect(&rcBarre, pt);
}

stPlacement CFenPlateforme_WinCE::CalculePlacementMenu(const RECT& rc) const
{
    return bMenuEnBas() ? stPlacement{1, rc.nHauteur() - clGetDescription().nGetHauteurMenu()} : stPlacement{5, 5};
}

stPlacement CFenPlateforme_WinPocketPC::CalculePlacementMenu(const RECT& rc) const
{
    // With a window 320 high and a menu bar of 26, the offset is 320 - 26 + 2 = 296.
    return bMenuEnBas() ? stPlacement{1, rc.nHauteur() - clGetDescription().nGetHauteurMenu() + 2}
                        : stPlacement{1, nGetHauteurBarreSysteme() + 2};
}

stPlacement CFenPlateforme_WinSmartphone::CalculePlacementMenu(const RECT& rc) const
{
    return bMenuEnBas() ? stPlacement{0, rc.nHauteur() - clGetDescription().nGetHauteurMenu()}
                        : stPlacement{1, nGetHauteurBarreSysteme() + 2};
}

// ---- The others -----------------------------------------------------------------------------------------------------

bool CFenPlateforme_Android::bPointSurBarreMenu(const RECT&, const CEFenetre& clFenetre, POINT pt) const
{
    constexpr int BARRE_TITRE = 2; // hit-test code of the bar's place
    // The rectangle isn't used: the window's own hit test locates the bar, and it only counts when
    // that bar is an action bar.
    return clFenetre.bAvecActionBar() && clFenetre.nTestePointCadre(pt) == BARRE_TITRE;
}

bool CFenPlateforme_IOS::bAvecCapteurs() const { return clGetDescription().nGetModele() == MODELE_AVEC_CAPTEURS; }

int CFenPlateforme_IOS::nGetHauteurHaut(const stInfoCadreFenetre& st) const
{
    // In mode 3 without an action bar the common rule finds no bar at the top, so the room for the
    // sensors has to be given here. It applies to windows that aren't turned; nGetMargeGauche
    // handles the turned ones.
    const bool bSousCapteurs = st.nModeOuverture == 3 && st.bIndicateurSecurite && st.nOrientation != st.PAYSAGE &&
                               !st.bActionBar && bAvecCapteurs();
    return bSousCapteurs ? MARGE_CAPTEURS : CFenPlateformeMobile::nGetHauteurHaut(st);
}

// Where views take the place below the window, the action bar unfolds its options.
int CFenPlateforme_IOS::nGetHauteurBas(const stInfoCadreFenetre& st) const
{
    constexpr int BARRE_OUTILS = 44;
    return st.bActionBar && st.bMenu && st.bMenuOptionSignalee && !st.bActionBarBas ? BARRE_OUTILS : 0;
}

int CFenPlateforme_IOS::nGetMargeGauche(const stInfoCadreFenetre& st) const
{
    // nGetMargeDroite returns this same value, so a turned window loses the margin on both sides,
    // 64 in all.
    const bool bLaterale = st.nModeOuverture <= 3 && st.bIndicateurSecurite && st.nOrientation == st.PAYSAGE;
    return bLaterale && bAvecCapteurs() ? MARGE_CAPTEURS : 0;
}

int CFenPlateforme_WinRT::nGetHauteurBas(const stInfoCadreFenetre& st) const
{
    constexpr int BARRE_COMMANDES = 48;
    // Without an action bar a menu with options is enough for the command bar. With one, the bar
    // is needed only for options that have no place in it.
    const bool bBarre = st.bMenu && (!st.bActionBar || st.bMenuOptionSignalee);
    return bBarre && clGetDescription().nGetAppareil() == APPAREIL_TELEPHONE ? BARRE_COMMANDES : 0;
}
