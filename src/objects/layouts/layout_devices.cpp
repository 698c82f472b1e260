// What layouts know of targets, devices and orientations.

#include "objects/layouts/layout.h"

#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/project/platform_catalogue.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <bit>
#include <optional>

namespace {
// Named apart from the table because nMasqueDePlateforme also falls back on it for a platform that
// has no row.
constexpr DWORD CIBLE_UWP = 0x200;
// The order of the rows counts: nPlateformeDuMasque answers the first row whose bit is set,
// AjouteCibles names the targets in this order, and pGetCible hands the rows out by number.
constexpr stCIBLEAGENCEMENT s_tabCibles[] = {{0x40, u"Android", PLATEFORME_ANDROID},
                                             {0x80, u"iOS", PLATEFORME_IOS},
                                             {CIBLE_UWP, u"UWP", PLATEFORME_WINRT},
                                             {0x10, u"Windows", PLATEFORME_BUREAU}};

// Null for a platform without a row. The callers differ in what they make of that: a default bit
// in nMasqueDePlateforme, no match in bPlateformeDansMasque.
const stCIBLEAGENCEMENT* pstChercheCible(int nPlateforme)
{
    const auto it = std::ranges::find(s_tabCibles, nPlateforme, &stCIBLEAGENCEMENT::nPlateforme);
    return it == std::end(s_tabCibles) ? nullptr : it;
}

// Read both ways, from model to class and from class to model and name. Searches stop at the first
// match, so a model or a class may stand here only once.
constexpr struct stGENERIQUE
{
    int nModele, nClasse;
    UINT nIdNom;
} s_tabGeneriques[] = {
    {10, APPAREIL_TELEPHONE, 40941}, {11, APPAREIL_TABLETTE, 40942}, {12, APPAREIL_SANSECRAN, 42278}};

// By orientation: the value of the window's property, the text, the picture.
constexpr struct
{
    // The ORIENTATION_ constants are the row numbers (0 portrait, 1 landscape, 2 free), so the
    // rows must keep their order.
    int nValeur;
    UINT nIdTexte;
    int nImage;
} s_tabOrientations[] = {{2, 23133, 4}, {3, 23134, 5}, {0, 24188, 2}};

// A device of that class on that platform. The desktop has no phones or tablets: it borrows their screens.
std::optional<stAPPAREIL> stChercheAppareil(ICataloguePlateformes& clCatalogue, int nPlateforme, int nClasse)
{
    const bool bBureau = nPlateforme == PLATEFORME_BUREAU, bLibre = nClasse == APPAREIL_SANSECRAN;
    // The desktop is looked up by its entry without a screen, whatever class is wanted. Elsewhere
    // a device without a screen starts from the phone's entry, and its size is wiped below.
    const auto clEntree = clCatalogue.pGetEntree(nPlateforme, bBureau  ? APPAREIL_SANSECRAN
                                                              : bLibre ? APPAREIL_TELEPHONE
                                                                       : nClasse);
    // A tablet on the desktop thus has the desktop's entry with the size of the WinRT tablet. If
    // either entry is absent, there is no device at all.
    const auto clEcran = bBureau && !bLibre ? clCatalogue.pGetEntree(PLATEFORME_WINRT, nClasse) : clEntree;
    if (!clEntree || !clEcran) return {};
    stAPPAREIL st = stGetAppareil(*clEntree);
    st.nAppareil = nClasse;
    st.taille = bLibre ? SIZE{} : clEcran->GetTaille();
    return st;
}
} // namespace

// ---- Targets --------------------------------------------------------------------------------------------------------

const stCIBLEAGENCEMENT* CAgencementEd::pGetCible(int nLigne)
{
    return nLigne >= 0 && nLigne < std::ssize(s_tabCibles) ? &s_tabCibles[nLigne] : nullptr;
}

// A platform without a row gets the UWP bit, so the answer is never 0, which as a mask would mean
// any platform.
DWORD CAgencementEd::nMasqueDePlateforme(int nPlateforme)
{
    const stCIBLEAGENCEMENT* pst = pstChercheCible(nPlateforme);
    return pst ? pst->dwBit : CIBLE_UWP;
}

// The preferred platform wins if the mask admits it, and 0 admits all. With 0xC0 and the desktop
// preferred, bit 0x10 is not set, so the first row that fits answers: Android. A mask with none of
// the known bits also gives the preferred one back.
int CAgencementEd::nPlateformeDuMasque(DWORD dwMasque, int nPreferee)
{
    if (bPlateformeDansMasque(nPreferee, dwMasque)) return nPreferee;
    for (const auto& st : s_tabCibles)
        if (dwMasque & st.dwBit) return st.nPlateforme;
    return nPreferee;
}

// False for 0 too, since no target named means any of them, not one.
bool CAgencementEd::bUneSeuleCible(DWORD dwMasque) { return std::has_single_bit(dwMasque); }

// Mask 0 takes even a platform that has no row; any other mask needs the platform's own bit.
bool CAgencementEd::bPlateformeDansMasque(int nPlateforme, DWORD dwMasque)
{
    const stCIBLEAGENCEMENT* pst = pstChercheCible(nPlateforme);
    return dwMasque == 0 || (pst && (dwMasque & pst->dwBit));
}

// Replaces what sTexte held. The targets follow the name only if there are several: 0xC0 gives
// "name (Android, iOS)", while 0x40 and 0 give the name alone.
void CAgencementEd::AjouteCibles(CXYString& sTexte, const CXYString& sNom, DWORD dwMasque)
{
    CXYString sCibles;
    for (const auto& st : s_tabCibles)
        if (dwMasque & st.dwBit) sCibles.nAjouteFormate(sCibles.bEstVide() ? u"%s" : u", %s", st.pszNom);
    sTexte = sNom;
    if (!bUneSeuleCible(dwMasque) && !sCibles.bEstVide()) sTexte.nAjouteFormate(u" (%s)", sCibles);
}

CXYString CAgencementEd::sGetNomAvecCibles(IPlateforme& clDescription, DWORD dwMasque)
{
    CXYString sTexte;
    AjouteCibles(sTexte, clDescription.sGetNom(), dwMasque);
    return sTexte;
}

// ---- Devices --------------------------------------------------------------------------------------------------------

void CAgencementEd::SynchronisePlateformeExec(IAgencementVivant& clExec, IPlateforme* pclDescription)
{
    // Without a description the live layout keeps the device that it had.
    if (pclDescription)
        clExec.FixeAppareil(
            {pclDescription->nGetModele(), pclDescription->nGetAppareil(), pclDescription->GetTaille()});
}

// The way back from SynchronisePlateformeExec. The live layout knows only model, class and size,
// so the rest comes from the catalogue's entry for that class, on the platform that its mask and
// nPreferee settle. Null without a catalogue or an entry.
CTReference<CFenPlateformeBase> CAgencementEd::pCreePlateformeExec(const IAgencementVivant& clExec, int nPreferee)
{
    ICataloguePlateformes* pclCatalogue = pGetCataloguePlateformes();
    if (!pclCatalogue) return nullptr;
    const stECRANVIVANT stEcran = clExec.stGetAppareil();
    auto st =
        stChercheAppareil(*pclCatalogue, nPlateformeDuMasque(clExec.dwGetMasqueCible(), nPreferee), stEcran.nAppareil);
    if (!st) return nullptr;
    // The layout's own model and size go over those of the entry, as its device need not be the
    // one that the catalogue lists for the class.
    st->nModele = stEcran.nModele;
    st->taille = stEcran.taille;
    return pCreeFenPlateforme(pclCatalogue->pCree(*st).pclGet());
}

int CAgencementEd::nGetClasseAppareil(IPlateforme& clDescription)
{
    // One side of 0 is enough: 0 by 800 counts as without a screen, whatever class the description
    // gives.
    const SIZE taille = clDescription.GetTaille();
    return taille.cx == 0 || taille.cy == 0 ? APPAREIL_SANSECRAN : clDescription.nGetAppareil();
}

// nClasse is written only when the answer is true, so callers must not read it otherwise.
bool CAgencementEd::bClasseAppareilGenerique(int nModele, int& nClasse)
{
    const auto it = std::ranges::find(s_tabGeneriques, nModele, &stGENERIQUE::nModele);
    if (it != std::end(s_tabGeneriques)) nClasse = it->nClasse;
    return it != std::end(s_tabGeneriques);
}

// Puts a real device of the catalogue in place of one that stands for a class: model 11 on Android
// becomes the Android tablet listed there. The platform is the description's own, not the
// project's. Whenever nothing is found, the same object comes back and bChangee is false.
CTReference<IPlateforme> CAgencementEd::pResoutDescription(IPlateforme& clDescription, bool& bChangee)
{
    ICataloguePlateformes* pclCatalogue = pGetCataloguePlateformes();
    std::optional<stAPPAREIL> st;
    if (int nClasse; pclCatalogue && bClasseAppareilGenerique(clDescription.nGetModele(), nClasse))
        st = stChercheAppareil(*pclCatalogue, clDescription.nGetCode(), nClasse);
    bChangee = st.has_value();
    return st ? pclCatalogue->pCree(*st) : CTReference(&clDescription);
}

CTReference<CFenPlateformeBase> CAgencementEd::pResoutPlateforme(CFenPlateformeBase& clPlateforme, bool& bChangee)
{
    const auto clDescription = pResoutDescription(clPlateforme.clGetDescription(), bChangee);
    // A new platform object is made only for a changed description; otherwise the caller gets
    // another reference to the one it passed.
    return bChangee ? pCreeFenPlateforme(clDescription.pclGet()) : CTReference(&clPlateforme);
}

bool CAgencementEd::bMemeEcran(IPlateforme& clA, int nOrientationA, DWORD dwMasqueA, IPlateforme& clB,
                               int nOrientationB, DWORD dwMasqueB)
{
    // Without a screen there is nothing to compare, so such a device does not even match itself.
    if (nGetClasseAppareil(clA) == APPAREIL_SANSECRAN || nGetClasseAppareil(clB) == APPAREIL_SANSECRAN) return false;
    // Only two masks that both name targets can rule each other out: 0x40 against 0x80 does, 0x40
    // against 0xC0 or 0 does not.
    if (dwMasqueA && dwMasqueB && !(dwMasqueA & dwMasqueB)) return false;
    const bool bLibre = nOrientationA == ORIENTATION_LIBRE || nOrientationB == ORIENTATION_LIBRE;
    return (bLibre || nOrientationA == nOrientationB) && clA.GetTaille() == clB.GetTaille();
}

// For an unknown class psNom is left as it was.
int nCodeProfilMultiOS(int nClasse, CXYString* psNom)
{
    const auto it = std::ranges::find(s_tabGeneriques, nClasse, &stGENERIQUE::nClasse);
    if (it == std::end(s_tabGeneriques)) return -1;
    if (psNom) ChargeChaineDansXYString(it->nIdNom, *psNom);
    return it->nModele;
}

CTReference<IPlateforme> pCreeProfilMultiOS(int nPlateforme, int nClasse)
{
    ICataloguePlateformes* pclCatalogue = pGetCataloguePlateformes();
    // Checked first, so that the model set below cannot be -1.
    if (!pclCatalogue || nCodeProfilMultiOS(nClasse) < 0) return nullptr;
    auto st = stChercheAppareil(*pclCatalogue, nPlateforme ? nPlateforme : nGetCodePlateformeProjet(), nClasse);
    if (!st) return nullptr;
    // The entry keeps its platform but takes the model and name of the class. By that model
    // bClasseAppareilGenerique knows it again, and pResoutDescription can turn it back into a real
    // device.
    st->nModele = nCodeProfilMultiOS(nClasse, &st->sNom);
    return pclCatalogue->pCree(*st);
}

CTReference<IPlateforme> pCreeProfilTailleLibre(int nPlateforme)
{
    // These models are not in s_tabGeneriques, so pResoutDescription leaves such a profile as it
    // is.
    constexpr struct
    {
        int nPlateforme, nModele;
        const char16_t* pszNom;
    } s_tab[] = {{PLATEFORME_ANDROID, 13, u"Android Taille Libre"},
                 {PLATEFORME_IOS, 14, u"iOS Taille Libre"},
                 {PLATEFORME_WINRT, 15, u"UWP Taille Libre"}};
    ICataloguePlateformes* pclCatalogue = pGetCataloguePlateformes();
    if (!pclCatalogue) return nullptr;
    // The desktop has no row above: its catalogue entry without a screen is used directly, with
    // its own model and name.
    if (nPlateforme == PLATEFORME_BUREAU) return pclCatalogue->pGetEntree(nPlateforme, APPAREIL_SANSECRAN);
    for (const auto& stLibre : s_tab) {
        auto st = stLibre.nPlateforme == nPlateforme ? stChercheAppareil(*pclCatalogue, nPlateforme, APPAREIL_SANSECRAN)
                                                     : std::nullopt;
        if (!st) continue;
        st->nModele = stLibre.nModele;
        st->sNom = stLibre.pszNom;
        return pclCatalogue->pCree(*st);
    }
    return nullptr;
}

CTReference<CFenPlateformeBase> pCreePlateformeMultiOS(int nPlateforme, int nClasse)
{
    return pCreeFenPlateforme(pCreeProfilMultiOS(nPlateforme, nClasse).pclGet());
}

stAPPAREILVIVANT stGetPlace(SIZE taille, int nPrefere)
{
    constexpr int TOUT_GENRE = -1;
    stAPPAREILVIVANT st;
    st.nPlateforme = nGetCodePlateformeProjet();
    // The kind is left open so that the choice does not depend on phone or tablet.
    st.nGenre = TOUT_GENRE;
    st.taille = taille;
    st.nPrefere = nPrefere;
    return st;
}

// ---- Orientations ---------------------------------------------------------------------------------------------------

int CAgencementEd::nOrientationFenetre(const CEFenetre& clFenetre)
{
    // An orientation set in the window's property, 2 or 3, decides at once. With another value it
    // is worked out from the size.
    for (const int n : {ORIENTATION_PORTRAIT, ORIENTATION_PAYSAGE})
        if (clFenetre.nLitProp(PROP_ATTORIENTATIONFENMOBILE) == nValeurOrientationFenetre(n)) return n;
    const CFenPlateformeBase* pclPlateforme = clFenetre.pGetPlateforme();
    const CFenPlateformeMobile* pclMobile = pclPlateforme ? pclPlateforme->pGetPlateformeMobile() : nullptr;
    // No mobile platform, or one of size 0 by 0, gives no room to measure against.
    if (!pclMobile || pclMobile->clGetDescription().GetTaille() == SIZE{}) return ORIENTATION_LIBRE;
    // The room that the screen leaves upright, and turned. One that fits into both may be held either way.
    const RECT rc = clFenetre.GetRectLocal();
    // Filled once; the test below changes only the orientation in it before each measurement.
    stInfoCadreFenetre stCadre = RemplitInfoCadreFenetre(clFenetre);
    const auto bTient = [&](int nOrientation) {
        stCadre.nOrientation = nValeurOrientationFenetre(nOrientation);
        const SIZE taille = pclMobile->GetTailleUtile(stCadre, false);
        return rc.right <= taille.cx && rc.bottom <= taille.cy;
    };
    if (bTient(ORIENTATION_PORTRAIT) && bTient(ORIENTATION_PAYSAGE)) return ORIENTATION_LIBRE;
    // Where not both ways fit, the shape decides, and a square counts as portrait. With room for
    // 360 by 600 upright and 640 by 320 turned, a window of 350 by 300 is free, one of 600 by 300
    // landscape.
    return rc.right > rc.bottom ? ORIENTATION_PAYSAGE : ORIENTATION_PORTRAIT;
}

int CAgencementEd::nValeurOrientationFenetre(int nOrientation)
{
    // Out of range gives 0, the same as for a free orientation.
    return nOrientation >= 0 && nOrientation < std::ssize(s_tabOrientations) ? s_tabOrientations[nOrientation].nValeur
                                                                             : 0;
}

int CAgencementEd::nLibelleOrientation(int nOrientation, CXYString* psTexte)
{
    // Out of range falls back on the portrait row here, unlike the property's value above: -1
    // answers picture 4.
    const auto& st =
        s_tabOrientations[nOrientation >= 0 && nOrientation < std::ssize(s_tabOrientations) ? nOrientation : 0];
    if (psTexte) ChargeChaineDansXYString(st.nIdTexte, *psTexte);
    return st.nImage;
}
