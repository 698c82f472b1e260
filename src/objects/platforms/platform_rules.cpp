/*
 * Answers what differs between the platforms that windows are made for, from one rule bit and the
 * description that a rules object keeps. pCreeFenPlateforme turns a description into the class
 * with the right bit; the members then test that bit with bParmi, and some also ask
 * bEditionMobile(). The free functions choose the description: that of the current configuration
 * if this edition can edit it, else the default, or the nearest in the project by score. The
 * helpers for lengths take rules that may be null and then leave the length alone.
 */
#include "objects/platforms/platform_rules.h"

#include "base/drawing/nine_image_record.h"
#include "base/host/host_services.h"
#include "elements/window/window_element.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/platforms/project_configurations.h"
#include "objects/platforms/window_platforms.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstdlib>

namespace {
// The first row is also the answer for a code that isn't listed, so the desktop has to stay first.
// The target masks share no bit with each other, so a mask can be traced back to one row.
constexpr struct stFAMILLE
{
    // nPlateforme is the key. nFamille can't be one: Windows Mobile shares 1 with the desktop, and
    // the watch and the widget share 4 with iOS.
    int nPlateforme, nFamille;
    DWORD dwCibles;
    bool bAgencements;
} s_tabFamilles[] = {{PLATEFORME_BUREAU, 1, 0x211B, true},  {PLATEFORME_WINDOWSMOBILE, 1, 4, false},
                     {PLATEFORME_ANDROID, 2, 0x40, true},   {PLATEFORME_IOS, 4, 0x80, true},
                     {PLATEFORME_MONTRE, 4, 0x4000, false}, {PLATEFORME_WIDGETIOS, 4, 0x8000, false},
                     {PLATEFORME_WINRT, 5, 0x20, true}};

// The reference points into a static table and holds for good; no caller has to test for a missing
// row.
const stFAMILLE& stGetFamille(int nPlateforme)
{
    const auto it = std::ranges::find(s_tabFamilles, nPlateforme, &stFAMILLE::nPlateforme);
    return it == std::end(s_tabFamilles) ? s_tabFamilles[0] : *it;
}

constexpr DWORD FORMAT_IMAGE = 0x200006, FORMAT_IMAGE_LARGE = 0x20000A;
} // namespace

// The rule bits are const, so a window that changes platform needs a new rules object.
CFenPlateformeBase::CFenPlateformeBase(IPlateforme& clDescription, eREGLES eRegles)
    : m_clDescription(&clDescription), m_eRegles(eRegles)
{
}
// The header only forward-declares IPlateforme; here its full type is known when the reference
// member is destroyed.
CFenPlateformeBase::~CFenPlateformeBase() = default;

// ---- What it is -----------------------------------------------------------------------------------------------------

const char16_t* CFenPlateformeBase::sGetIdentifiant() const
{
    // The Windows Mobile mask covers three bits, so CE, Pocket PC and Smartphone rules all give
    // WINCE. The masks don't overlap, so the order of the rows doesn't matter. Bits outside the
    // table give an empty text, not null.
    static constexpr std::pair<unsigned, const char16_t*> s_tab[] = {
        {REGLES_BUREAU, u"WIN32"}, {REGLES_WINDOWSMOBILE, u"WINCE"}, {REGLES_ANDROID, u"ANDROID"},
        {REGLES_IOS, u"IOS"},      {REGLES_MONTRE, u"APPLEWATCH"},   {REGLES_WIDGETIOS, u"WIDGETIOS"},
        {REGLES_WINRT, u"UWApps"}};
    for (const auto& [nRegles, psz] : s_tab)
        if (bParmi(nRegles)) return psz;
    return u"";
}

// A platform that nobody knows follows the rules of the edition, not its own.
int CFenPlateformeBase::nGetFamillePlateforme() const { return stGetFamille(nGetCodePlateforme()).nFamille; }
DWORD CFenPlateformeBase::nGetMasqueCible() const { return stGetFamille(nGetCodePlateforme()).dwCibles; }
// Windows Mobile falls under 4 here, although its family is 1, so the two numbers can't stand in
// for each other.
int CFenPlateformeBase::nGetCodeBranche() const { return bParmi(REGLES_BUREAU) ? 1 : bParmi(REGLES_WINRT) ? 5 : 4; }
int CFenPlateformeBase::nGetCodePlateforme() const
{
    // The rule bit goes before the description's own code. An unknown code that got Pocket PC
    // rules in the mobile edition reports PLATEFORME_WINDOWSMOBILE, and the table then gives
    // family 1 and mask 4.
    return bParmi(REGLES_BUREAU)          ? 0
           : bParmi(REGLES_WINDOWSMOBILE) ? PLATEFORME_WINDOWSMOBILE
                                          : m_clDescription->nGetCode();
}
// An unknown code gets the desktop's row, hence true.
bool bGereAgencements(int nPlateforme) { return stGetFamille(nPlateforme).bAgencements; }

// ---- New windows ----------------------------------------------------------------------------------------------------

const char16_t* CFenPlateformeBase::sGetImageFenetreVierge() const
{
    const bool bTablette = bEstTablette(this);
    if (bParmi(REGLES_BUREAU)) return u"RadFen_00.png";
    if (bParmi(REGLES_ANDROID)) return bTablette ? u"RadfenTab_Android.png" : u"radfen_00_Android.png";
    if (bParmi(REGLES_IOS)) return bTablette ? u"radfen_00_iPad.png" : u"radfen_00_iPhone.png";
    if (bParmi(REGLES_MONTRE | REGLES_WIDGETIOS)) return u"radfen_00_iPhone.png";
    if (bParmi(REGLES_WINRT))
        return nGetTypeMateriel(this) == APPAREIL_TELEPHONE ? u"radfen_00_WindowsUWP.png"
                                                            : u"radfen_00_WindowsPhone8.png";
    // Only the three Windows Mobile rules get this far, and the edition decides for them.
    return bEditionMobile() ? u"RadFen_Vierge_pocket.png" : u"RadFen_00.png";
}

const char16_t* CFenPlateformeBase::sGetImageAssistant() const
{
    const bool bTablette = bEstTablette(this);
    if (bParmi(REGLES_ANDROID)) return bTablette ? u"Radfen_assistant_iPad.png" : u"Radfen_assistant_Android.png";
    if (bParmi(REGLES_IOS)) return bTablette ? u"Radfen_assistant_iPad.png" : u"Radfen_assistant_iPhone.png";
    if (bParmi(REGLES_MONTRE | REGLES_WIDGETIOS)) return u"Radfen_assistant_iPhone.png";
    // Desktop, Windows Mobile and Windows Runtime are left here. The desktop test comes first so
    // that desktop rules keep the large image even in the mobile edition.
    return !bParmi(REGLES_BUREAU) && bEditionMobile() ? u"RadFen_Assistant_pocket.png" : u"RadFen_Assistant.png";
}

// ---- Sizes ----------------------------------------------------------------------------------------------------------

int CFenPlateformeBase::nGetPourcentageAffichage() const
{
    // Outside the mobile edition a Windows Runtime platform stays at 100 even when its description
    // has double density.
    const bool bDouble = m_clDescription->bDoubleDensite() && (!bParmi(REGLES_WINRT) || bEditionMobile());
    return bDouble ? 200 : 100;
}

int CFenPlateformeBase::nGetValeurTaille() const
{
    if (bParmi(REGLES_BUREAU | REGLES_ANDROID)) return 16;
    if (bParmi(REGLES_IOS | REGLES_MONTRE | REGLES_WIDGETIOS)) return 11;
    // Windows Mobile has 24 in any edition. Windows Runtime has 12 in the mobile edition, which
    // becomes 24 once scaled by 200 percent.
    return bParmi(REGLES_WINRT) && bEditionMobile() ? 12 : 24;
}

int CFenPlateformeBase::nGetIndiceTailleDefaut() const
{
    constexpr int BUREAU = 0, MOBILE = 1, ANDROID = 2;
    // Android has to be tested first, since it also counts as mobile and would otherwise get
    // column 1. Windows Runtime gets column 1 in the mobile edition and column 0 elsewhere.
    return bParmi(REGLES_ANDROID) ? ANDROID : bEstMobileSelonEdition() ? MOBILE : BUREAU;
}

void CFenPlateformeBase::AjusteTailleNouveauChamp(int nType, SIZE& taille) const
{
    // The height is divided by the display percentage so that scaling later brings it back to 36:
    // at 200 percent it is 36 * 100 / 200 = 18, and nAppliqueEchellePlateforme makes 36 of it
    // again. The width isn't touched, nor are other types.
    constexpr int TYPES[] = {TYPE_SAISIE, TYPE_COMBO, TYPE_COMBOTABLE}, HAUTEUR = 36;
    if (bParmi(REGLES_WINRT) && bEditionMobile() && std::ranges::count(TYPES, nType))
        taille.cy = MulDiv(HAUTEUR, 100, nGetPourcentageAffichage());
}

// The live window knows where its frame, title and bars leave off, whatever the platform.
RECT CFenPlateformeBase::GetRectClient(const CEFenetre& clFenetre) const
{
    // Without a live window the rectangle is empty. The origin is 0,0 in both cases, so only the
    // size tells anything.
    const SIZE taille = clFenetre.pGetFenetreVivante() ? clFenetre.pGetFenetreVivante()->GetTailleClient() : SIZE{};
    return {0, 0, taille.cx, taille.cy};
}

// ---- What controls ask ----------------------------------------------------------------------------------------------

bool CFenPlateformeBase::bGetCodeFormat(DWORD& dwCode) const
{
    // The caller's value stands when this returns false, so it has to be set beforehand.
    if (bParmi(REGLES_WINDOWSMOBILE)) return false;
    dwCode = bParmi(REGLES_BUREAU) ? FORMAT_IMAGE_LARGE : FORMAT_IMAGE;
    return true;
}

bool CFenPlateformeBase::bGetCodeFormatHote(DWORD& dwCode) const
{
    // Unlike bGetCodeFormat, this refuses the desktop too, and gives the large format to platforms
    // that get FORMAT_IMAGE there.
    if (bParmi(REGLES_BUREAU | REGLES_WINDOWSMOBILE)) return false;
    dwCode = FORMAT_IMAGE_LARGE;
    return true;
}

bool CFenPlateformeBase::bEffaceTriplet(stDECOR9IMAGE& stDecor) const
{
    // The words are reached by position. The bit_cast compiles only while stDECOR9IMAGE is exactly
    // 16 DWORDs and trivially copyable, but fields moved within it would go unnoticed and the
    // wrong ones would be cleared.
    constexpr std::size_t PREMIER = 13, DERNIER = 15;
    using CMots = std::array<DWORD, 16>;
    if (!bParmi(REGLES_ANDROID)) return false;
    auto tabMots = std::bit_cast<CMots>(stDecor);
    bool bEfface = false;
    // The |= doesn't stop at the first word that was set, so all three are cleared. The result is
    // false when they were zero already.
    for (std::size_t i = PREMIER; i <= DERNIER; ++i) bEfface |= std::exchange(tabMots[i], 0) != 0;
    stDecor = std::bit_cast<stDECOR9IMAGE>(tabMots);
    return bEfface;
}

// What can't be repeated on a phone or tablet; two platforms have no lists in rows either.
bool CFenPlateformeBase::bTypeAccepteDansZoneRepetee(int nType) const
{
    constexpr int REFUSES[] = {TYPE_HTML,     TYPE_ZONEREPETEE, TYPE_MULTIMEDIA,
                               TYPE_PLANNING, TYPE_PUBLICITE,   TYPE_ZONEMULTILIGNE};
    constexpr int REFUSES_ANDROID_IOS[] = {TYPE_LISTE, TYPE_TABLE, TYPE_TABLEHIERARCHIQUE};
    // This asks bEstMobile and not the edition, so Windows Runtime refuses the types of the first
    // list in every edition.
    if (!bEstMobile()) return true;
    return !std::ranges::count(REFUSES, nType) &&
           !(bParmi(REGLES_ANDROID | REGLES_IOS) && std::ranges::count(REFUSES_ANDROID_IOS, nType));
}

void CFenPlateformeBase::AppliqueAObjet(IObjetVivant* pclVivant) const
{
    if (!pclVivant) return;
    pclVivant->FixeReglage(REGLAGE_PLATEFORME, nGetCodePlateforme());
    // Both settings get the same value, 100 or 200.
    for (const int nId : {REGLAGE_POURCENTAGE, REGLAGE_DENSITE})
        pclVivant->FixeReglage(nId, nGetPourcentageAffichage());
}

// ---- Which rules ----------------------------------------------------------------------------------------------------

CTReference<CFenPlateformeBase> pCreeFenPlateforme(IPlateforme* pclPlateforme)
{
    constexpr int MODELE_CE = 1002, MODELE_SMARTPHONE = 1004;
    if (!pclPlateforme) return nullptr;
    IPlateforme& cl = *pclPlateforme;
    // The code alone picks the class, except for Windows Mobile, where the model decides and any
    // model other than the two named gets Pocket PC rules.
    switch (cl.nGetCode()) {
    case PLATEFORME_WINDOWSMOBILE:
        if (cl.nGetModele() == MODELE_CE) return clCreeCompte<CFenPlateforme_WinCE>(cl);
        if (cl.nGetModele() == MODELE_SMARTPHONE) return clCreeCompte<CFenPlateforme_WinSmartphone>(cl);
        return clCreeCompte<CFenPlateforme_WinPocketPC>(cl);
    case PLATEFORME_ANDROID:
        return clCreeCompte<CFenPlateforme_Android>(cl);
    case PLATEFORME_IOS:
        return clCreeCompte<CFenPlateforme_IOS>(cl);
    case PLATEFORME_WINRT:
        return clCreeCompte<CFenPlateforme_WinRT>(cl);
    case PLATEFORME_BUREAU:
        return clCreeCompte<CFenPlateforme_Win32Desktop>(cl);
    case PLATEFORME_MONTRE:
        return clCreeCompte<CFenPlateforme_AppleWatch>(cl);
    case PLATEFORME_WIDGETIOS:
        return clCreeCompte<CFenPlateforme_WidgetIOS>(cl);
    default:
        // An unknown code still gets rules, chosen by the edition; nGetCodePlateforme then reports
        // the code of those rules.
        if (bEditionMobile()) return clCreeCompte<CFenPlateforme_WinPocketPC>(cl);
        return clCreeCompte<CFenPlateforme_Win32Desktop>(cl);
    }
}

CTReference<IPlateforme> pGetPlateformeCourante()
{
    // A missing platform fails bPlateformeEditable as well, so both cases end at the default. A
    // desktop project in the mobile edition is one that does.
    if (IConfigurationProjet* pclConfiguration = pGetConfigurationCourante())
        if (const auto cl = pclConfiguration->pGetPlateforme(); bPlateformeEditable(cl.pclGet())) return cl;
    return pGetPlateformeDefaut();
}

CTReference<CFenPlateformeBase> pCreeFenPlateformeCourante()
{
    // The temporary reference lives until the call returns, which keeps the raw pointer valid
    // while the rules are made.
    return pCreeFenPlateforme(pGetPlateformeCourante().pclGet());
}

CTReference<IPlateforme> pGetPlateformeProche(IPlateforme* pclReference)
{
    IConfigurationProjet* pclConfiguration = pGetConfigurationCourante();
    CTReference<IPlateforme> clChoix;
    int nMeilleur = 0;
    bool bExact = false;
    // Without a configuration, or with one that has no windows, the loop never runs and the
    // current platform is the answer. An exact match ends it early.
    for (int i = 0; pclConfiguration && bConfigurationAvecFenetres(*pclConfiguration) && !bExact &&
                    i < pclConfiguration->nGetNbPlateformes();
         ++i)
    {
        const CTReference<IPlateforme> cl = pclConfiguration->pGetPlateforme(i);
        if (!bPlateformeEditable(cl.pclGet())) continue;
        const int nScore = nScoreProximitePlateforme(cl.pclGet(), pclReference, &bExact);
        // The first editable platform is taken whatever its score, which may be 0 or less. After
        // that only a higher score replaces it, so the earlier one wins a tie, and a null
        // reference yields the first editable platform.
        if (clChoix && nScore <= nMeilleur && !bExact) continue;
        clChoix = cl;
        nMeilleur = nScore;
    }
    return clChoix ? clChoix : pGetPlateformeCourante();
}

IConfigurationProjet* pGetConfigurationPlateforme(const CFenPlateformeBase& clRegles)
{
    // Only the current configuration is searched, by identifier, so another description object of
    // the same platform also matches.
    IConfigurationProjet* pcl = pGetConfigurationCourante();
    for (int i = 0; pcl && i < pcl->nGetNbPlateformes(); ++i)
        if (const auto cl = pcl->pGetPlateforme(i);
            cl && cl->nGetIdentifiant() == clRegles.clGetDescription().nGetIdentifiant())
            return pcl;
    return nullptr;
}

ICataloguePlateformes* pGetCataloguePlateformes()
{
    auto* pclHote = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    return pclHote ? pclHote->pGetCataloguePlateformes() : nullptr;
}

int nGetCodePlateformeProjet()
{
    const CTReference<IPlateforme> clPlateforme = pGetPlateformeCourante();
    return clPlateforme ? clPlateforme->nGetCode() : PLATEFORME_BUREAU;
}

bool bPlateformeEditable(IPlateforme* pclPlateforme)
{
    if (!pclPlateforme) return false;
    switch (pclPlateforme->nGetCode()) {
    case PLATEFORME_BUREAU:
        return !bEditionMobile();
    case PLATEFORME_WINRT:
        return true;
    case PLATEFORME_WINDOWSMOBILE:
    case PLATEFORME_ANDROID:
    case PLATEFORME_IOS:
    case PLATEFORME_MONTRE:
    case PLATEFORME_WIDGETIOS: {
        // The host has a say only outside the mobile edition; without a host the mobile platforms
        // then can't be edited.
        auto* pclHote = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
        return bEditionMobile() || (pclHote && pclHote->bPlateformesMobilesInstallees());
    }
    default:
        return false;
    }
}

int nScoreProximitePlateforme(IPlateforme* pclCandidat, IPlateforme* pclReference, bool* pbExact)
{
    constexpr int DEPART = 200000, MEME_CODE = 50000, MEME_APPAREIL = 10000, MEME_MODELE = 20000, MEME_DENSITE = 20000;
    // Set before any return, so that the caller's flag is defined even when a platform is null.
    if (pbExact) *pbExact = false;
    if (!pclCandidat || !pclReference) return 0;
    // INT_MAX is above any sum below, which reaches 300000 at most.
    if (pclCandidat->nGetIdentifiant() == pclReference->nGetIdentifiant()) {
        if (pbExact) *pbExact = true;
        return INT_MAX;
    }
    const SIZE a = pclCandidat->GetTaille(), b = pclReference->GetTaille();
    // Each pixel of difference costs a point. For 320x480 against 360x640 that is 200000 - 40 -
    // 160 = 199800; with the same code, device, model and density, and not Windows Mobile, it ends
    // at 279800.
    int nScore = DEPART - std::abs(a.cx - b.cx) - std::abs(a.cy - b.cy);
    const bool bMemeDensite = pclCandidat->bDoubleDensite() == pclReference->bDoubleDensite();
    const bool bWindowsMobile = pclCandidat->nGetCode() == PLATEFORME_WINDOWSMOBILE;
    // Texts made for the other density would be twice as large as the window has room for.
    if (!bMemeDensite && !bWindowsMobile) nScore -= MEME_DENSITE;
    // Device and model count only between platforms of the same code.
    if (pclCandidat->nGetCode() != pclReference->nGetCode()) return nScore;
    nScore += MEME_CODE;
    if (pclCandidat->nGetAppareil() == pclReference->nGetAppareil()) nScore += MEME_APPAREIL;
    if (pclCandidat->nGetModele() == pclReference->nGetModele()) nScore += MEME_MODELE;
    // For Windows Mobile an equal density earns points, where for the others a different one costs
    // them.
    if (bMemeDensite && bWindowsMobile) nScore += MEME_DENSITE;
    return nScore;
}

bool bEcranPlusPetit(IPlateforme& clA, IPlateforme& clB)
{
    const SIZE a = clA.GetTaille(), b = clB.GetTaille();
    // The squares are computed in 64 bits, since a LONG is 32 bits on Windows and would overflow
    // from a side of 46341.
    const auto nCarres = [](SIZE taille) { return 1LL * taille.cx * taille.cx + 1LL * taille.cy * taille.cy; };
    // A screen that is wider can still be the smaller one by its diagonal: 800x600 gives 1000000
    // against 1638400 for 768x1024. Equal screens give false.
    return (b.cx < a.cx && b.cy < a.cy) || nCarres(b) < nCarres(a);
}

int nGetTypeMateriel(const CFenPlateformeBase* pclRegles, CXYString* psNom)
{
    static constexpr const char16_t* s_tabNoms[] = {u"Téléphone", u"Tablette", u"Montre"};
    const int nType = pclRegles ? pclRegles->clGetDescription().nGetAppareil() : -1;
    // The device code is the index, so the names must keep the order of its values. A code outside
    // the table empties the name but is still returned as it is.
    if (psNom) *psNom = nType >= 0 && nType < std::ssize(s_tabNoms) ? s_tabNoms[nType] : u"";
    return nType;
}

bool bEstTablette(const CFenPlateformeBase* pclRegles) { return nGetTypeMateriel(pclRegles) == APPAREIL_TABLETTE; }

// ---- Lengths --------------------------------------------------------------------------------------------------------

int nAppliqueEchellePlateforme(const CFenPlateformeBase* pclRegles, int nLongueur)
{
    // MulDiv multiplies in 64 bits and rounds to the nearest; it returns -1 if the result doesn't
    // fit an int.
    return pclRegles ? MulDiv(nLongueur, pclRegles->nGetPourcentageAffichage(), 100) : nLongueur;
}

void AppliqueEchellePlateformeTaille(const CFenPlateformeBase* pclRegles, SIZE& taille)
{
    taille = {nAppliqueEchellePlateforme(pclRegles, taille.cx), nAppliqueEchellePlateforme(pclRegles, taille.cy)};
}

bool bLimiteLargeurEcran(const CFenPlateformeBase* pclRegles, LONG& nLargeur)
{
    // Zero stands for no limit: no rules, or desktop rules.
    const LONG nEcran = pclRegles && pclRegles->bEstMobile() ? pclRegles->clGetDescription().GetTaille().cx : 0;
    // A width equal to the screen's is left and gives false. With a screen of 320, 400 becomes 320
    // and gives true.
    if (nEcran <= 0 || nEcran >= nLargeur) return false;
    nLargeur = nEcran;
    return true;
}

void AppliqueHauteurMinimalePlateforme(const CFenPlateformeBase* pclRegles, LONG& nHauteur)
{
    // The base class leaves the height as it is; only an override changes it.
    if (pclRegles) pclRegles->AppliqueHauteurMinimale(nHauteur);
}
