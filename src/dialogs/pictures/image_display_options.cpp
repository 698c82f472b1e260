/*
 * Fills the combos for the display options of an image, converts between their rows and the stored
 * values, and supplies the matching texts. Constant tables describe the modes and the choices of
 * each part, and filling, selecting, reading and labelling all go through them. Remplit has to run
 * before a value can be selected. Lit then merges the choices into the caller's options and leaves
 * alone what the combos couldn't show.
 */
#include "dialogs/pictures/image_display_options.h"

#include "base/host/host_services.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/filter_marks.h"

#include <algorithm>

namespace {

constexpr UINT TEXTE_RESUME = 24416;
constexpr int IMAGES_OPTIONS = 203;
constexpr BYTE PRODUIT_MOBILE = 6;
constexpr DWORD MODE_ET_QUALITE = AFFIMAGE_MODE | AFFIMAGE_HAUTEQUALITE;

// What a filter is asked: the values of two features, and two features as a whole.
constexpr int GENRE_MODE = 0, GENRE_TRANSPARENCE = 1, FONCTION_ROTATION = 6, FONCTION_SYMETRIE = 7;

// From mode 1 on.
constexpr struct
{
    // Mode n is entry n - 1, so the order is part of the meaning: a new mode can only go at the
    // end.
    UINT nIdTexte;
    bool bHauteQualite; // has such a variant
    bool bLibre;        // scales the image freely
    bool bPlace;        // leaves room, so that the position counts
} s_tabModes[] = {{3337, false, false, true},  {3338, false, false, false}, {3339, true, true, false},
                  {3340, false, false, false}, {3341, true, true, true},    {3342, true, true, false},
                  {6380, true, true, true},    {6381, true, true, false},   {14143, true, false, true},
                  {14637, true, false, false}};

bool bModeConnu(DWORD dwMode)
{
    const DWORD n = dwMode & AFFIMAGE_MODE;
    // The test for 1 comes before the index, as n - 1 would wrap round for 0. Modes 1 to 10 are
    // known; mode 1 with high quality is not, because its entry has no such variant.
    return n >= 1 && n <= std::size(s_tabModes) &&
           (!(dwMode & AFFIMAGE_HAUTEQUALITE) || s_tabModes[n - 1].bHauteQualite);
}

// The hidden value of a row is its index in its table.
struct stCHOIX
{
    int nValeur, nImage;
    UINT nIdTexte;
};
using tCHOIX = std::span<const stCHOIX>;
// Packs two flags into one value that a combo can hold: both set give 3, vertical alone 2.
// GetSymetrie takes them apart again.
constexpr int nSymetrie(int nVerticale, int nHorizontale) { return (nVerticale ? 2 : 0) + (nHorizontale ? 1 : 0); }

constexpr int SELON_IMAGE = 1; // also where no transparency was ever chosen
constexpr stCHOIX s_tabTransparences[] = {{SELON_IMAGE, 16, 59101}, {2, 17, 59102}, {3, 18, 59103}};
constexpr stCHOIX s_tabRotations[] = {{0, 1, 59104}, {90, 4, 6703}, {180, 6, 59105}, {270, 5, 6702}};
constexpr stCHOIX s_tabSymetries[] = {
    {nSymetrie(0, 0), 1, 59104}, {nSymetrie(0, 1), 3, 42408}, {nSymetrie(1, 0), 2, 42407}, {nSymetrie(1, 1), 6, 59106}};
// Each value joins one of 0, 0x10000 and 0x20000 with one of 0, 0x40000 and 0x80000, and is
// compared as a whole.
constexpr stCHOIX s_tabPositions[] = {{0, 7, 59107},        {0x40000, 8, 2781},   {0x80000, 9, 59108},
                                      {0x10000, 10, 59109}, {0x50000, 11, 59110}, {0x90000, 12, 2715},
                                      {0x20000, 13, 59111}, {0x60000, 14, 2716},  {0xA0000, 15, 59112}};

// An empty tabChoix marks the mode combo: its rows hold the mode itself as hidden value, not an
// index.
constexpr struct stPARTIE
{
    DWORD dwPartie;
    const char16_t* pszChamp;
    tCHOIX tabChoix;
} s_tabParties[] = {{OPTIMAGE_MODE, u"MODEAFFICHAGE", {}},
                    {OPTIMAGE_TRANSPARENCE, u"MODETRANSPARENCE", s_tabTransparences},
                    {OPTIMAGE_ROTATION, u"ROTATION", s_tabRotations},
                    {OPTIMAGE_SYMETRIE, u"SYMETRIE", s_tabSymetries},
                    {OPTIMAGE_POSITION, u"POSITIONAFFICHAGE", s_tabPositions}};

// The result of the search isn't tested, so dwPartie must be exactly one of the five parts, not a
// combination.
const stPARTIE& stPartie(DWORD dwPartie) { return *std::ranges::find(s_tabParties, dwPartie, &stPARTIE::dwPartie); }

UINT nLibelle(tCHOIX tab, int nValeur)
{
    // A value that isn't in the table gives text 0.
    const auto it = std::ranges::find(tab, nValeur, &stCHOIX::nValeur);
    return it == tab.end() ? 0 : it->nIdTexte;
}

stFFReponse stDemandeChoix(IFilterFoncEd& clFiltre, CObjetFenetre* pclObjet, DWORD dwPartie, int nValeur)
{
    // Modes and transparencies are asked about value by value. Rotation and symmetry are asked
    // about as whole features, so 90 and 180 get the same answer; their neutral value 0 and the
    // positions get an empty reply without a question.
    if (dwPartie == OPTIMAGE_MODE || dwPartie == OPTIMAGE_TRANSPARENCE)
        return stFiltreValeurFoncPourElement(clFiltre, dwPartie == OPTIMAGE_MODE ? GENRE_MODE : GENRE_TRANSPARENCE,
                                             CAny(nValeur), pclObjet, nullptr);
    if (dwPartie == OPTIMAGE_POSITION || nValeur == 0) return {};
    return stFiltreFoncPourElement(clFiltre, dwPartie == OPTIMAGE_ROTATION ? FONCTION_ROTATION : FONCTION_SYMETRIE,
                                   pclObjet, nullptr);
}

} // namespace

COptionAffImage::COptionAffImage(DWORD dwParties, const char16_t* pszSuffixe)
    : m_dwParties(CodeProduitHote == PRODUIT_MOBILE ? dwParties & ~OPTIMAGE_SYMETRIE : dwParties),
      m_sSuffixe(pszSuffixe)
{
}

CXYString COptionAffImage::sGetChamp(DWORD dwPartie) const
{
    // The suffix tells apart several sets of combos: ROTATION with the suffix _2 is the control
    // ROTATION_2.
    return sChaineFormatee(u"%s%s", stPartie(dwPartie).pszChamp, m_sSuffixe);
}

bool COptionAffImage::bPresente(DWORD dwPartie) const { return bEdite(dwPartie) && bChampExiste(sGetChamp(dwPartie)); }

// ---- Filling -------------------------------------------------------------------------------------------------------

void COptionAffImage::Remplit(IFilterFoncEd* pclFiltre, CObjetFenetre* pclObjet)
{
    // Without m_bTousLesModes only the freely scaling modes 3, 5, 6, 7 and 8 are offered. This
    // combo isn't emptied, unlike the others below; AjouteMode skips what is already there.
    for (DWORD dwMode = 1; dwMode <= std::size(s_tabModes); ++dwMode)
        if (m_bTousLesModes || s_tabModes[dwMode - 1].bLibre) AjouteModesAffichage(dwMode, pclFiltre, pclObjet);
    for (const stPARTIE& st : s_tabParties) {
        if (st.tabChoix.empty() || !bPresente(st.dwPartie)) continue;
        const CXYString sChamp = sGetChamp(st.dwPartie);
        nListeVide(sChamp);
        for (int i = 0; i < std::ssize(st.tabChoix); ++i) {
            const stCHOIX& stChoix = st.tabChoix[i];
            // The hidden value is the index i, while the row to colour is i + 1. SelectionneValeur
            // and nGetValeur count on that index.
            AjouteElementListeResImageValeur(sChamp, stChoix.nIdTexte, IMAGES_OPTIONS, stChoix.nImage, i);
            if (pclFiltre)
                nColoreChampFiltre(stDemandeChoix(*pclFiltre, pclObjet, st.dwPartie, stChoix.nValeur), sChamp, i + 1,
                                   false);
        }
    }
}

void COptionAffImage::AjouteModesAffichage(DWORD dwMode, IFilterFoncEd* pclFiltre, CObjetFenetre* pclObjet)
{
    if (!bPresente(OPTIMAGE_MODE)) return;
    // Both variants are tried, and bModeConnu drops the high quality one where the mode has none.
    for (const DWORD dwVariante : {dwMode, dwMode | AFFIMAGE_HAUTEQUALITE})
        if (bModeConnu(dwVariante)) AjouteMode(dwVariante, pclFiltre, pclObjet);
}

// Ordinary modes stay above those of high quality.
void COptionAffImage::AjouteMode(DWORD dwMode, IFilterFoncEd* pclFiltre, CObjetFenetre* pclObjet)
{
    const CXYString sChamp = sGetChamp(OPTIMAGE_MODE);
    const int nValeur = static_cast<int>(dwMode);
    if (nListeCherche(sChamp, nValeur) > 0) return;
    const bool bHauteQualite = dwMode & AFFIMAGE_HAUTEQUALITE;
    const int nLignes = nLitPropEntierChamp(sChamp, PROP_NOMBRE);
    // High quality goes to the end; an ordinary mode moves down to the first high quality row.
    // With two ordinary rows and one of high quality it is inserted as row 3, and the latter
    // becomes row 4.
    int nLigne = bHauteQualite ? nLignes + 1 : 1;
    while (nLigne <= nLignes && !(_wtoi(sLitPropChaineChampInd(sChamp, nLigne, PROP_VALEUR)) & AFFIMAGE_HAUTEQUALITE))
        ++nLigne;
    const CXYString sTexte =
        sChaineFormatee(u"%s%s", bHauteQualite ? u"HQ+" : u"", sTexteRessource(nGetLibelleModeAffichage(dwMode)));
    InsereElementListeValeur(sChamp, nLigne, sTexte, nValeur);
    if (pclFiltre)
        nColoreChampFiltre(stDemandeChoix(*pclFiltre, pclObjet, OPTIMAGE_MODE, nValeur), sChamp, nLigne, false);
}

void COptionAffImage::MajEtatChamps() const
{
    if (!m_bActif) return;
    if (bPresente(OPTIMAGE_MODE) && bPresente(OPTIMAGE_POSITION)) {
        const DWORD dwMode = nGetAffichage() & AFFIMAGE_MODE;
        // The quality bit was masked off, so both variants of a mode behave alike. The position is
        // open for modes 1, 5, 7 and 9; an unknown mode, 0 included, disables it.
        ActiveDesactiveChamp(sGetChamp(OPTIMAGE_POSITION), bModeConnu(dwMode) && s_tabModes[dwMode - 1].bPlace);
    }
    if (!bEdite(OPTIMAGE_SYMETRIE)) AfficheMasqueChampSiExiste(sGetChamp(OPTIMAGE_SYMETRIE), false);
}

// ---- Values --------------------------------------------------------------------------------------------------------

void COptionAffImage::SelectionneValeur(DWORD dwPartie, int nValeur) const
{
    if (!bPresente(dwPartie)) return;
    if (const tCHOIX tab = stPartie(dwPartie).tabChoix; !tab.empty())
        nValeur = static_cast<int>(std::ranges::find(tab, nValeur, &stCHOIX::nValeur) - tab.begin());
    if (const int nLigne = nListeCherche(sGetChamp(dwPartie), nValeur); nLigne > 0)
        nListeSelectionne(sGetChamp(dwPartie), nLigne);
}

int COptionAffImage::nGetValeur(DWORD dwPartie) const
{
    // A missing combo reads as 0. For the mode that is no mode; elsewhere it is the first entry,
    // such as rotation 0 or transparency 1.
    const int nCachee = bPresente(dwPartie) ? _wtoi(sListeValeurSelectionnee(sGetChamp(dwPartie))) : 0;
    const tCHOIX tab = stPartie(dwPartie).tabChoix;
    return tab.empty() ? nCachee : tab[nCachee >= 0 && nCachee < std::ssize(tab) ? nCachee : 0].nValeur;
}

void COptionAffImage::SelectionneAffichage(DWORD dwAffichage) const
{
    // One number carries both parts, and each combo gets only its own bits.
    SelectionneValeur(OPTIMAGE_MODE, dwAffichage & MODE_ET_QUALITE);
    SelectionneValeur(OPTIMAGE_POSITION, dwAffichage & AFFIMAGE_POSITION);
}

void COptionAffImage::SelectionneTransparence(int nMode) const
{
    SelectionneValeur(OPTIMAGE_TRANSPARENCE, std::max(nMode, SELON_IMAGE));
}
void COptionAffImage::SelectionneRotation(int nAngle) const { SelectionneValeur(OPTIMAGE_ROTATION, nAngle); }

void COptionAffImage::SelectionneSymetrie(int nVerticale, int nHorizontale) const
{
    SelectionneValeur(OPTIMAGE_SYMETRIE, nSymetrie(nVerticale, nHorizontale));
}

// Joined bit by bit, so modes and positions must not share bits.
DWORD COptionAffImage::nGetAffichage() const { return nGetValeur(OPTIMAGE_MODE) | nGetValeur(OPTIMAGE_POSITION); }
int COptionAffImage::nGetTransparence() const { return nGetValeur(OPTIMAGE_TRANSPARENCE); }
int COptionAffImage::nGetRotation() const { return nGetValeur(OPTIMAGE_ROTATION); }

void COptionAffImage::GetSymetrie(int& nVerticale, int& nHorizontale) const
{
    const int nValeur = nGetValeur(OPTIMAGE_SYMETRIE);
    nVerticale = (nValeur & nSymetrie(1, 0)) != 0;
    nHorizontale = (nValeur & nSymetrie(0, 1)) != 0;
}

void COptionAffImage::Selectionne(const stOPTIONAFFIMAGE& st) const
{
    SelectionneAffichage(st.dwAffichage);
    SelectionneTransparence(st.nTransparence);
    SelectionneSymetrie(st.nSymetrieVerticale, st.nSymetrieHorizontale);
    SelectionneRotation(st.nRotation);
}

// A combo without a choice couldn't show the value, which then stays too.
void COptionAffImage::Lit(stOPTIONAFFIMAGE& st) const
{
    const auto bChoisie = [&](DWORD dwPartie) {
        return bPresente(dwPartie) && nLitValeurChamp(sGetChamp(dwPartie)) > 0;
    };
    // Only the bits of parts with a choice are replaced. If a mode is chosen but no position, the
    // old position bits stay, as do bits that belong to neither.
    const DWORD dwMasque =
        (bChoisie(OPTIMAGE_MODE) ? MODE_ET_QUALITE : 0) | (bChoisie(OPTIMAGE_POSITION) ? AFFIMAGE_POSITION : 0);
    st.dwAffichage = (st.dwAffichage & ~dwMasque) | (nGetAffichage() & dwMasque);
    // A stored 0 is shown as 1. Reading 1 back is then no change, and the 0 stays instead of
    // turning into 1.
    if (bChoisie(OPTIMAGE_TRANSPARENCE) && nGetTransparence() != std::max(st.nTransparence, SELON_IMAGE))
        st.nTransparence = nGetTransparence();
    if (bChoisie(OPTIMAGE_ROTATION)) st.nRotation = nGetRotation();
    if (bChoisie(OPTIMAGE_SYMETRIE)) GetSymetrie(st.nSymetrieVerticale, st.nSymetrieHorizontale);
}

// ---- Texts ---------------------------------------------------------------------------------------------------------

UINT nGetLibelleModeAffichage(DWORD dwAffichage)
{
    // Both variants of a mode share one text, so callers add the quality mark themselves.
    return bModeConnu(dwAffichage) ? s_tabModes[(dwAffichage & AFFIMAGE_MODE) - 1].nIdTexte : 0;
}

// Masked first, since mode bits in the same number would keep the search from matching.
UINT nGetLibellePosition(DWORD dwAffichage) { return nLibelle(s_tabPositions, dwAffichage & AFFIMAGE_POSITION); }
UINT nGetLibelleTransparence(int nMode) { return nLibelle(s_tabTransparences, nMode); }
UINT nGetLibelleRotation(int nAngle) { return nLibelle(s_tabRotations, nAngle); }

UINT nGetLibelleSymetrie(int nVerticale, int nHorizontale)
{
    return nLibelle(s_tabSymetries, nSymetrie(nVerticale, nHorizontale));
}

CXYString sGetLibelleAffichage(DWORD dwAffichage)
{
    CXYString sTexte = sTexteRessource(nGetLibelleModeAffichage(dwAffichage));
    if (dwAffichage & AFFIMAGE_HAUTEQUALITE) sTexte += u" + HQ";
    return sTexte;
}

CXYString sResumeOptionAffImage(const stOPTIONAFFIMAGE& st)
{
    CXYString sTexte;
    // The resource text takes its parts in this order: mode, transparency, position, rotation,
    // symmetry.
    bFormateRessourceXY(TEXTE_RESUME, sTexte, sGetLibelleAffichage(st.dwAffichage),
                        sTexteRessource(nGetLibelleTransparence(st.nTransparence)),
                        sTexteRessource(nGetLibellePosition(st.dwAffichage)),
                        sTexteRessource(nGetLibelleRotation(st.nRotation)),
                        sTexteRessource(nGetLibelleSymetrie(st.nSymetrieVerticale, st.nSymetrieHorizontale)));
    return sTexte;
}
