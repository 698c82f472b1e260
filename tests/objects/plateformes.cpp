/*
 * Checks what the platform rules answer for devices taken from the catalogue. The first test runs
 * a table of expected answers over nine devices, once for the desktop edition and once for the
 * mobile one. Small adapter functions bring each rule to a common signature for it. CEdition
 * switches the edition through the global CodeProduitHote, so it must be in force before the rules
 * are made and questioned. The later tests cover the margins of windows on a screen, lengths
 * scaled by density and the score that tells how alike two devices are.
 */
#include "base/host/host_services.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "platform/host/project/device_catalogue.h"
#include "platform/host/project/platform_selector.h"
#include "platform/windows/types.h"

#include <gtest/gtest.h>

#include <array>

namespace {
constexpr BYTE PRODUIT_MOBILE = 6;

// Sets the global product code for a scope and puts the earlier value back at its end. This also
// holds when an ASSERT leaves the test early, so later tests see the edition they started with.
class CEdition
{
public:
    // std::exchange writes the new code and returns the old one, so a single initialiser both
    // saves and sets.
    explicit CEdition(bool bMobile) : m_nAvant(std::exchange(CodeProduitHote, bMobile ? PRODUIT_MOBILE : BYTE{0})) {}
    ~CEdition() { CodeProduitHote = m_nAvant; }

private:
    const BYTE m_nAvant;
};

using CRegles = CTReference<CFenPlateformeBase>;
// The catalogue lives only for this expression. The returned reference is what keeps the rules
// alive, so callers hold it in a variable while they question them.
CRegles clRegles(int nAppareil)
{
    return pCreeFenPlateforme(CCatalogueAppareils().pGetParIdentifiant(static_cast<ULONGLONG>(nAppareil)).pclGet());
}

// One device for each of the rules, in the order of the columns below.
constexpr std::array<int, 9> APPAREILS{6, 1002, 1001, 1004, 2029, 4003, 7001, 8001, 5001};

// One row for each rule. The position in tabBureau is the position of the device in APPAREILS, so
// a change to the order of one means a change to the other and to each row.
struct stATTENDU
{
    const char* pszRegle;
    int (*pfn)(const CFenPlateformeBase&);
    std::array<int, 9> tabBureau;
    int nWinRTMobile; // where the mobile edition gives another answer for Windows Runtime; else the same
};
// The rule is a template argument, not a captured value, so each instance is a plain function that
// fits stATTENDU::pfn. A bool answer becomes 0 or 1.
template <bool (CFenPlateformeBase::*pfn)() const>
int nDit(const CFenPlateformeBase& cl)
{
    return (cl.*pfn)();
}
template <int (CFenPlateformeBase::*pfn)() const>
int nVaut(const CFenPlateformeBase& cl)
{
    return (cl.*pfn)();
}
// Asks for the mobile rules only after bEstMobile has said yes. Otherwise it returns -9, as -1 is
// a real answer of nGetHauteurMinimale and couldn't be told apart.
template <bool (CFenPlateformeMobile::*pfn)() const>
int nDitMobile(const CFenPlateformeBase& cl)
{
    return cl.bEstMobile() ? (cl.pGetPlateformeMobile()->*pfn)() : -9;
}
template <int (CFenPlateformeMobile::*pfn)() const>
int nVautMobile(const CFenPlateformeBase& cl)
{
    return cl.bEstMobile() ? (cl.pGetPlateformeMobile()->*pfn)() : -9;
}
// Folds the two results into one number: the code if there is one, 0 if the rule answers false.
int nFormat(const CFenPlateformeBase& cl)
{
    DWORD dw = 0;
    return cl.bGetCodeFormat(dw) ? static_cast<int>(dw) : 0;
}
int nFormatHote(const CFenPlateformeBase& cl)
{
    DWORD dw = 0;
    return cl.bGetCodeFormatHote(dw) ? static_cast<int>(dw) : 0;
}

// Each of these macros fills two members of a row. DIT(bAccepteRAD) gives the text "bAccepteRAD"
// for messages and nDit<&CFenPlateformeBase::bAccepteRAD> for the call, so name and rule can't
// drift apart.
#define DIT(nom)   #nom, nDit < &CFenPlateformeBase::nom>
#define VAUT(nom)  #nom, nVaut < &CFenPlateformeBase::nom>
#define DITM(nom)  #nom, nDitMobile < &CFenPlateformeMobile::nom>
#define VAUTM(nom) #nom, nVautMobile < &CFenPlateformeMobile::nom>
// Must stay equal to the -9 returned by nDitMobile and nVautMobile.
constexpr int X = -9; // the desktop has no such rule
// Desktop, CE, Pocket PC, Smartphone, Android, iOS, watch, widget, Windows Runtime
const stATTENDU s_tabAttendus[] = {
    {DIT(bRegleSaufMontre), {1, 1, 1, 1, 1, 1, 0, 1, 1}, 1},
    {DIT(bRegleSaufMontreEtWidget), {1, 1, 1, 1, 1, 1, 0, 0, 1}, 1},
    {DIT(bRegleDesktopMontreWinRT), {1, 0, 0, 0, 0, 0, 1, 0, 1}, 1},
    {DIT(bAccepteSansGabarit), {1, 1, 1, 1, 0, 0, 0, 0, 0}, 0},
    {DIT(bAccepteRAD), {1, 1, 1, 1, 1, 1, 0, 0, 0}, 0},
    {DIT(bRegleListesPlateformes), {1, 0, 0, 0, 1, 1, 0, 0, 1}, 1},
    {DIT(bEstMobileSelonEdition), {0, 1, 1, 1, 1, 1, 1, 1, 0}, 1},
    {DIT(bRegleSaufAndroid), {1, 1, 1, 1, 0, 1, 1, 1, 1}, 1},
    {DIT(bEstMobile), {0, 1, 1, 1, 1, 1, 1, 1, 1}, 1},
    {DIT(bRegleSaufWindowsMobile), {1, 0, 0, 0, 1, 1, 1, 1, 1}, 1},
    {DIT(bRegleDesktop), {1, 0, 0, 0, 0, 0, 0, 0, 0}, 0},
    {DIT(bRegleMobile), {0, 1, 1, 1, 1, 1, 1, 1, 0}, 1},
    {VAUT(nGetFamillePlateforme), {1, 1, 1, 1, 2, 4, 4, 4, 5}, 5},
    {VAUT(nGetValeurTaille), {16, 24, 24, 24, 16, 11, 11, 11, 24}, 12},
    {VAUT(nGetIndiceTailleDefaut), {0, 1, 1, 1, 2, 1, 1, 1, 0}, 1},
    {VAUT(nGetCodeBranche), {1, 4, 4, 4, 4, 4, 4, 4, 5}, 5},
    {"bGetCodeFormat", nFormat, {0x20000A, 0, 0, 0, 0x200006, 0x200006, 0x200006, 0x200006, 0x200006}, 0x200006},
    {"bGetCodeFormatHote", nFormatHote, {0, 0, 0, 0, 0x20000A, 0x20000A, 0x20000A, 0x20000A, 0x20000A}, 0x20000A},
    {"nGetMasqueCible",
     [](const CFenPlateformeBase& cl) { return static_cast<int>(cl.nGetMasqueCible()); },
     {0x211B, 4, 4, 4, 0x40, 0x80, 0x4000, 0x8000, 0x20},
     0x20},
    {DITM(bReglePocketPC), {X, 0, 1, 0, 0, 0, 0, 0, 0}, 0},
    {DITM(bProposeAssistant), {X, 1, 1, 1, 1, 1, 0, 0, 0}, 0},
    {DITM(bAccepteFenetrePopup), {X, 1, 1, 1, 0, 0, 0, 0, 0}, 0},
    {DITM(bAccepteFenetrePopover), {X, 0, 0, 0, 0, 0, 0, 0, 0}, 0},
    {DITM(bAccepteWidget), {X, 0, 0, 0, 1, 0, 0, 0, 0}, 0},
    {DITM(bMenuEnBas), {X, 0, 1, 1, 1, 1, 1, 1, 1}, 1},
    {DITM(bRegleSmartphone), {X, 0, 0, 1, 0, 0, 0, 0, 0}, 0},
    {DITM(bRegleWinCE), {X, 1, 0, 0, 0, 0, 0, 0, 0}, 0},
    {DITM(bRegleWinCEPocketPC), {X, 1, 1, 0, 0, 0, 0, 0, 0}, 0},
    {DITM(bRegleAndroidWinRT), {X, 0, 0, 0, 1, 0, 0, 0, 1}, 1},
    {DITM(bAvecBarreMenuBas), {X, 1, 1, 1, 0, 0, 0, 0, 0}, 0},
    {DITM(bDeduitHauteurReservee), {X, 0, 0, 0, 1, 0, 0, 0, 1}, 1},
    {DITM(bMenuExigeModeMaximise), {X, 1, 1, 1, 0, 1, 1, 1, 0}, 0},
    {DITM(bGabaritImpose), {X, 0, 0, 0, 0, 0, 1, 0, 0}, 0},
    {DITM(bRegleAndroidIOSMontreWinRT), {X, 0, 0, 0, 1, 1, 1, 0, 1}, 1},
    {VAUTM(nGetCodeMobile), {X, 1, 1, 1, 1, 2, 2, 2, 2}, 2},
    {DITM(bRegleAndroidWinRTMobile), {X, 0, 0, 0, 1, 0, 0, 0, 0}, 1},
    {DITM(bRegleAndroidIOSWidget), {X, 0, 0, 0, 1, 1, 0, 1, 0}, 0},
    {DITM(bRegleHorsWindowsMobile), {X, 0, 0, 0, 1, 1, 1, 1, 1}, 1},
    {DITM(bTailleSelonFenetre), {X, 0, 0, 0, 0, 0, 0, 0, 0}, 1},
    {VAUTM(nGetHauteurMinimale), {X, -1, -1, -1, 38, 38, -1, -1, -1}, 34},
    {"nGetHauteurOption",
     [](const CFenPlateformeBase& cl) {
         // This rule takes an argument, which the member pointers of the templates above don't
         // allow, so the row brings its own function. A lambda without captures converts to the
         // pointer type of pfn.
         return cl.bEstMobile() ? cl.pGetPlateformeMobile()->nGetHauteurOption(false) : X;
     },
     {X, 54, 0, 0, 0, 8, 8, 8, 0},
     0},
};
} // namespace

TEST(Plateformes, EachHasItsRulesInBothEditions)
{
    for (const bool bMobile : {false, true}) {
        // Comes before clRegles, so that the rules are both made and questioned in this edition.
        const CEdition clEdition(bMobile);
        for (std::size_t i = 0; i < APPAREILS.size(); ++i) {
            const CRegles cl = clRegles(APPAREILS[i]);
            // Stops the test on a missing platform, because the loop below dereferences it.
            ASSERT_TRUE(cl) << APPAREILS[i];
            for (const stATTENDU& st : s_tabAttendus) {
                // True only for the last column, Windows Runtime, in the mobile edition.
                // nGetValeurTaille is then expected to be 12 rather than 24, while the other eight
                // devices must answer alike in both editions.
                const bool bAutre = bMobile && i + 1 == APPAREILS.size();
                EXPECT_EQ(st.pfn(*cl), bAutre ? st.nWinRTMobile : st.tabBureau[i])
                    << st.pszRegle << " " << APPAREILS[i];
            }
        }
    }
}

// What a window in each opening mode leaves free on a screen.
TEST(Plateformes, ScreensGiveWindowsWhatTheirBarsLeave)
{
    struct stCAS
    {
        int nAppareil;
        stInfoCadreFenetre st;
        RECT rcMarges;
        SIZE taille;
    };
    const stInfoCadreFenetre stPlein{.nModeOuverture = 1}, stTitre{.nModeOuverture = 1, .bIndicateurFenetre = true},
        stAction{.nModeOuverture = 1, .bIndicateurFenetre = true, .bActionBar = true}, stPopup{.nModeOuverture = 4},
        stCapteurs{.nModeOuverture = 3, .bIndicateurSecurite = true},
        stCapteursPaysage{
            .nModeOuverture = 3, .bIndicateurSecurite = true, .nOrientation = stInfoCadreFenetre::PAYSAGE},
        stActionPaysage{.nModeOuverture = 1,
                        .bIndicateurFenetre = true,
                        .bActionBar = true,
                        .nOrientation = stInfoCadreFenetre::PAYSAGE},
        stMenu{.nModeOuverture = 1, .bMenu = true};
    // Builds on stAction, so the three frames differ only in their bars: on device 4003 the bottom
    // margin goes from 0 to 44 with the options and to 50 with bActionBarBas as well.
    stInfoCadreFenetre stOptions = stAction;
    stOptions.bMenu = stOptions.bMenuOptionSignalee = true;
    stInfoCadreFenetre stVuesEtOptions = stOptions; // which the action bar unfolds then
    stVuesEtOptions.bActionBarBas = true;
    // Margins and size add up to the screen. Device 2029 is 360 by 640, so a top margin of 24
    // leaves 616. In landscape the sides change places, and 360 - 72 leaves 288. On 4012 the 32 at
    // the top in portrait becomes 32 on both the left and the right: 748 + 64 is 812, as is 780 +
    // 32.
    const stCAS s_tab[] = {
        {2029, stPlein, {0, 24, 0, 0}, {360, 616}},
        {2029, stTitre, {0, 49, 0, 0}, {360, 591}},
        {2029, stAction, {0, 80, 0, 0}, {360, 560}},
        {2029, stActionPaysage, {0, 72, 0, 0}, {640, 288}},
        {2029, stPopup, {}, {360, 640}},
        {2087, stPopup, {}, {412, 684}},
        {1001, stPlein, {0, 26, 0, 26}, {240, 268}},
        {4003, stAction, {0, 64, 0, 0}, {375, 603}},
        {4003, stOptions, {0, 64, 0, 44}, {375, 559}},
        {4003, stVuesEtOptions, {0, 64, 0, 50}, {375, 553}},
        {4012, stCapteurs, {0, 32, 0, 0}, {375, 780}},
        {4012, stCapteursPaysage, {32, 0, 32, 0}, {748, 375}},
        {4003, stCapteursPaysage, {}, {667, 375}},
        {5001, stMenu, {0, 24, 0, 48}, {360, 568}},
        {7001, stPlein, {0, 19, 0, 0}, {162, 178}},
    };
    for (const stCAS& st : s_tab) {
        const CRegles cl = clRegles(st.nAppareil);
        // Dereferenced without a test, so a device added to the table must have mobile rules. The
        // desktop, 6, doesn't belong there.
        const CFenPlateformeMobile& clMobile = *cl->pGetPlateformeMobile();
        SCOPED_TRACE(std::to_string(st.nAppareil) + " in mode " + std::to_string(st.st.nModeOuverture));
        EXPECT_EQ(clMobile.GetMargesCadreMobile(st.st), st.rcMarges);
        EXPECT_EQ(clMobile.GetTailleUtile(st.st, false), st.taille);
    }
}

TEST(Plateformes, LengthsFollowTheDensityOfTheScreen)
{
    // The same variable passes through the three calls: 2029 leaves lengths as they are, a null
    // platform does too, and 2092 doubles them to 200 by 48.
    SIZE taille{100, 24};
    AppliqueEchellePlateformeTaille(clRegles(2029).pclGet(), taille);
    EXPECT_EQ(taille, (SIZE{100, 24}));
    AppliqueEchellePlateformeTaille(nullptr, taille);
    EXPECT_EQ(taille, (SIZE{100, 24}));
    AppliqueEchellePlateformeTaille(clRegles(2092).pclGet(), taille);
    EXPECT_EQ(taille, (SIZE{200, 48}));
    // 20 is below the minimum and is raised to 38, the value that nGetHauteurMinimale has for this
    // device in the table above.
    LONG n = 20;
    AppliqueHauteurMinimalePlateforme(clRegles(4003).pclGet(), n);
    EXPECT_EQ(n, 38);
    // 500 is cut to the screen width of 2029, 360, and true reports the cut. The desktop sets no
    // such limit.
    n = 500;
    EXPECT_TRUE(bLimiteLargeurEcran(clRegles(2029).pclGet(), n));
    EXPECT_EQ(n, 360);
    EXPECT_FALSE(bLimiteLargeurEcran(clRegles(6).pclGet(), n));
}

TEST(Plateformes, TheMostAlikeIsTheSameOne)
{
    CCatalogueAppareils cl;
    const auto clA = cl.pGetParIdentifiant(2029), clB = cl.pGetParIdentifiant(2087), clC = cl.pGetParIdentifiant(4003);
    bool bExact = false;
    // Two separate lookups of one device give the highest score and set bExact. The flag is an
    // optional argument, and the next call must set it back to false.
    EXPECT_EQ(nScoreProximitePlateforme(clA.pclGet(), cl.pGetParIdentifiant(2029).pclGet(), &bExact), INT_MAX);
    EXPECT_TRUE(bExact);
    // The score starts from 200000 and loses the differences in size: 412 - 360 is 52 in width,
    // and 92 is the height. This pair also earns 60000, which the pair with 4003 below doesn't.
    // There only 375 - 360 = 15 and 667 - 640 = 27 are taken off.
    EXPECT_EQ(nScoreProximitePlateforme(clA.pclGet(), clB.pclGet(), &bExact), 200000 - 52 - 92 + 60000);
    EXPECT_FALSE(bExact);
    EXPECT_EQ(nScoreProximitePlateforme(clA.pclGet(), clC.pclGet()), 200000 - 15 - 27);
    EXPECT_EQ(nScoreProximitePlateforme(clA.pclGet(), nullptr), 0);
    // The scores must rank 2029, which leaves lengths unscaled in the test above, closer to the
    // tablet than 2092, which doubles them.
    const auto clTablette = cl.pGetParIdentifiant(4005); // nearer in size to a phone of twice the density
    EXPECT_GT(nScoreProximitePlateforme(cl.pGetParIdentifiant(2029).pclGet(), clTablette.pclGet()),
              nScoreProximitePlateforme(cl.pGetParIdentifiant(2092).pclGet(), clTablette.pclGet()));
}
