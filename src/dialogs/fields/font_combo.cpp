/*
 * Keeps a sorted, duplicate-free list of the host's fonts with one current font, and mirrors both
 * in a dialog's combo. bRemplitListe must run first: it creates the host list, without which
 * bCombo is false and nothing is selected on screen, and it subscribes to font changes that later
 * run the same filling again. Selections by index, by LOGFONT or by entry all end in Selectionne,
 * which stores the font and has AfficheSelection rebuild stale rows before it selects one. Fonts
 * are matched by nCompareDescFont, not by address, because each filling may bring new objects.
 */
#include "dialogs/fields/font_combo.h"

#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/named_control_access.h"
#include "features/filters/feature_filters.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/tools/font_list.h"
#include "platform/host/interface/tools/text_search.h"

#include <algorithm>
#include <climits>

namespace {

constexpr UINT IDS_NONDEFINI = 16424;
// Also the starting gap in nChercheMeilleure, so a font of another name can never beat it.
constexpr int SANS_RAPPORT = INT_MAX;

// How far two character sets are apart. ANSI, default and 127 are the same to the user.
int nEcartJeux(BYTE nA, BYTE nB)
{
    const auto bUsuel = [](BYTE n) { return n == ANSI_CHARSET || n == DEFAULT_CHARSET || n == 127; };
    // The factor lets a character set outweigh usual weight gaps: ANSI (0) against symbol (2)
    // costs 2000, while weight 400 against 700 costs 300.
    return nA == nB || (bUsuel(nA) && bUsuel(nB)) ? 0 : std::abs(nA - nB) * 1000;
}

int nDistance(const iDescFont& clPolice, const LOGFONTW& stPolice)
{
    if (_wcsnicmp(stPolice.lfFaceName, clPolice.pszGetNom(), LF_FACESIZE - 1) != 0) return SANS_RAPPORT;
    // The dialog font is matched by name alone; the 0 also ends the search in nChercheMeilleure.
    if (dynamic_cast<const CDescFontMSShellDlg*>(&clPolice)) return 0;
    int nEcart = nEcartJeux(clPolice.nGetJeuCaracteres(), stPolice.lfCharSet);
    const int nGraisse = static_cast<int>(clPolice.nGetGraisse());
    // A weight of 0 on either side means no preference and costs nothing.
    if (stPolice.lfWeight != 0 && nGraisse != 0) nEcart += std::abs(nGraisse - static_cast<int>(stPolice.lfWeight));
    return nEcart + (clPolice.nGetItalique() != 0 && stPolice.lfItalic != 0);
}

DWORD nPlateformesDepuisCible(DWORD dwCibles)
{
    constexpr DWORD CIBLE_ANDROID = 0x40, CIBLE_IOS = 0x80;
    DWORD dw = (dwCibles & CIBLE_IOS ? POLICE_IOS : 0) | (dwCibles & CIBLE_ANDROID ? POLICE_ANDROID : 0);
    // Windows is added for a target other than the two mobile ones, or when there is none: 0x40
    // gives Android alone, 0x41 gives Android and Windows, 0 gives Windows.
    if ((dwCibles & ~(CIBLE_IOS | CIBLE_ANDROID)) || dw == 0) dw |= POLICE_WINDOWS;
    return dw;
}

} // namespace

CComboPolice::CComboPolice(const char16_t* pszFenetre)
    : m_sFenetre(pszFenetre),
      m_sCombo(sChaineFormatee(u"%s.COMBO_Police", pszFenetre)),
      m_clNonDefini(sTexteRessource(IDS_NONDEFINI))
{
}

CComboPolice::~CComboPolice()
{
    auto* pclService = nAppelleApplicationHote<IServiceNotificationHote>(SERVICE_NOTIFICATIONS);
    // The callback captures this object, so the subscription must end before the object does.
    if (pclService && m_nAbonnement != 0) pclService->Desabonne(m_nAbonnement);
}

void CComboPolice::FixeFiltreFonc(const CTReference<IFilterFoncEd>& clFiltre) { m_clFiltreFonc = clFiltre; }

// ---- The list ------------------------------------------------------------------------------------------------------

bool CComboPolice::bInsereTrie(iDescFont* pclPolice)
{
    const auto it = std::lower_bound(m_tabPolices.begin(), m_tabPolices.end(), pclPolice,
                                     [](const auto& cl, auto* pcl) { return nCompareDescFont(cl.pclGet(), pcl) < 0; });
    // lower_bound stops at the first entry that isn't smaller, so an equal font can only stand
    // there. The one inserted first stays.
    if (it != m_tabPolices.end() && nCompareDescFont(it->pclGet(), pclPolice) == 0) return false;
    m_tabPolices.insert(it, CTReference<iDescFont>(pclPolice));
    return true;
}

// The list follows the host's.
void CComboPolice::Abonne()
{
    auto* pclService = nAppelleApplicationHote<IServiceNotificationHote>(SERVICE_NOTIFICATIONS);
    // Each filling comes through here, but only one subscription is made. If the service is
    // absent, the next filling tries again.
    if (!pclService || m_nAbonnement != 0) return;
    const auto SurNotification = [this](const stEVENEMENTHOTE& st) {
        if (st.dwSousCode != SOUSCODE_POLICES) return;
        bRemplitListe(m_nMode);
        AfficheSelection(); // the rows hold the fonts of the former list
    };
    m_nAbonnement = pclService->nAbonne(SurNotification, EVENEMENT_ENVIRONNEMENT);
}

bool CComboPolice::bRemplitListe(int nMode)
{
    Abonne();
    // A mode that names neither part gets the second one: POLICES_PLATEFORME alone (4) becomes 6.
    m_nMode = nMode & POLICES_TOUTES ? nMode : nMode | POLICES_AUTRES;
    if (!m_pclListe) m_pclListe = pCreeServiceApplicationHote<IListePolicesHote>(FABRIQUE_POLICES);
    if (!m_pclListe) return false;
    m_pclListe->Actualise();
    m_tabPolices.clear();
    // These two entries are members of this object, referenced by the list like the host's fonts.
    // They go in first, so they win over a host font that compares equal.
    if (m_bOffreNonDefini) bInsereTrie(&m_clNonDefini);
    bInsereTrie(&m_clDialogue);
    const bool bParPlateforme = m_nMode & POLICES_PLATEFORME;
    const int nPremiers = m_pclListe->nGetNbPremiers(bParPlateforme);
    // The host numbers its first fonts before the others. With 3 first fonts out of 10,
    // POLICES_PREMIERES takes 0 to 2, POLICES_AUTRES 3 to 9, and both together 0 to 9.
    const int nDebut = m_nMode & POLICES_PREMIERES ? 0 : nPremiers;
    const int nFin = m_nMode & POLICES_AUTRES ? m_pclListe->nGetNbTotal(bParPlateforme) : nPremiers;
    for (int i = nDebut; i < nFin; ++i) bInsereTrie(m_pclListe->pGetPolice(bParPlateforme, i));
    // The combo's rows still carry pointers to the fonts just dropped, so they must be rebuilt
    // before use.
    m_bComboAJour = false;
    // Moves the current font to its new object. One that has left the list stays current, but
    // nIndiceCourant then gives -1.
    if (iDescFont* pclCourante = pGetPolice(nIndiceCourant())) m_clCourante = CTReference<iDescFont>(pclCourante);
    return !m_tabPolices.empty();
}

iDescFont* CComboPolice::pGetPolice(int nIndice) const
{
    return nIndice >= 0 && nIndice < nGetNbPolices() ? m_tabPolices[nIndice].pclGet() : nullptr;
}

int CComboPolice::nChercheMeilleure(const LOGFONTW& stPolice) const
{
    int nMeilleure = -1, nEcart = SANS_RAPPORT;
    for (int i = 0; i < nGetNbPolices() && nEcart != 0; ++i) {
        if (m_tabPolices[i]->nGetDrapeauxType() & TYPEPOLICE_NONDEFINI) continue;
        const int n = nDistance(*m_tabPolices[i], stPolice);
        // On a tie the earlier font in list order stays.
        if (n >= nEcart) continue;
        nEcart = n;
        nMeilleure = i;
    }
    return nMeilleure;
}

// ---- The current font ----------------------------------------------------------------------------------------------

int CComboPolice::nIndiceCourant() const
{
    if (!m_clCourante) return -1;
    // A list that was filled again has other objects for the same fonts.
    const auto it = std::ranges::find_if(
        m_tabPolices, [&](const auto& cl) { return nCompareDescFont(cl.pclGet(), m_clCourante.pclGet()) == 0; });
    return it != m_tabPolices.end() ? static_cast<int>(it - m_tabPolices.begin()) : -1;
}

void CComboPolice::Selectionne(iDescFont* pclPolice)
{
    m_clCourante = CTReference<iDescFont>(pclPolice);
    AfficheSelection();
}

void CComboPolice::nSelectionneIndice(int nIndice) { Selectionne(pGetPolice(nIndice)); }

void CComboPolice::nSelectionneLogFont(const LOGFONTW& stPolice)
{
    // Without a combo the current font is left alone, whereas Selectionne would change it.
    if (!bCombo()) return;
    // When no font has the name, index -1 becomes a null font, which clears the selection.
    Selectionne(pGetPolice(nChercheMeilleure(stPolice)));
    EcritProp153(stPolice.lfFaceName); // seen when it isn't installed here
}

void RemplitLogFontDepuisDesc(const iDescFont& clPolice, LOGFONTW& stPolice)
{
    // Height, angles, underline and strikeout aren't touched, so the caller's values survive.
    nCopieChaineCapacite(stPolice.lfFaceName, LF_FACESIZE, clPolice.pszGetNom());
    stPolice.lfWeight = static_cast<LONG>(clPolice.nGetGraisse());
    stPolice.lfItalic = static_cast<BYTE>(clPolice.nGetItalique());
    stPolice.lfCharSet = clPolice.nGetJeuCaracteres();
    stPolice.lfPitchAndFamily = clPolice.nGetPitchEtFamille();
}

void CComboPolice::RemplitLogFont(LOGFONTW& stPolice) const
{
    // The entry for no font clears the whole structure, height included; with no current font the
    // structure is left as it was.
    if (pGetCourante() == &m_clNonDefini)
        stPolice = {};
    else if (m_clCourante)
        RemplitLogFontDepuisDesc(*m_clCourante, stPolice);
}

// ---- The combo -----------------------------------------------------------------------------------------------------

bool CComboPolice::bCombo() const { return m_pclListe && bChampExiste(m_sCombo.sGetChaine()); }

void CComboPolice::RemplitCombo()
{
    const char16_t* pszCombo = m_sCombo.sGetChaine();
    const CBasculeProprieteChamp clBascule(pszCombo);
    nListeVide(pszCombo);
    m_bComboAJour = true;
    for (const auto& clPolice : m_tabPolices)
        AjouteElementListeValeurPointeur(pszCombo, sTexteLigneCombo(*clPolice).sGetChaine(), clPolice.pclGet());
}

void CComboPolice::AfficheSelection()
{
    if (!bCombo()) return;
    if (!m_bComboAJour || nListeNombre(m_sCombo.sGetChaine()) == 0) RemplitCombo();
    const int nIndice = nIndiceCourant(); // rows stand in the order of the list
    // Rows count from 1 and the list from 0, so font 0 is row 1.
    nListeSelectionne(m_sCombo.sGetChaine(), nIndice < 0 ? -1 : nIndice + 1);
}

void CComboPolice::Affiche(bool bVisible)
{
    AfficheMasqueChamp(m_sFenetre.sGetChaine(), bVisible);
    AfficheMasqueChamp(m_sCombo.sGetChaine(), bVisible);
}

void CComboPolice::Active(bool bActif)
{
    ActiveDesactiveChamp(m_sFenetre.sGetChaine(), bActif);
    AfficheMasqueChamp(m_sCombo.sGetChaine(), bActif);
}

void CComboPolice::EcritProp153(const char16_t* pszTexte)
{
    EcritPropChamp(m_sCombo.sGetChaine(), PROP_TEXTECONSEIL, pszTexte);
}

void CComboPolice::FixeTexteExemple(const char16_t* pszTexte)
{
    std::u16string_view sTexte(pszTexte ? pszTexte : u"");
    // For blank text the search gives npos, which min cuts to the length, leaving an empty view. "
    // \r\nAbc\r\nDef" ends up as "Abc".
    sTexte.remove_prefix(std::min(sTexte.find_first_not_of(u" \t\r\n"), sTexte.size()));
    sTexte = sTexte.substr(0, sTexte.find(u"\r\n"));
    m_sExemple = CXYString(sTexte.data(), static_cast<int>(sTexte.size()));
}

void CComboPolice::FixePlateformes(DWORD dwCibles)
{
    const DWORD dwPlateformes = nPlateformesDepuisCible(dwCibles);
    // Windows alone leaves the columns as they were. An iOS target gives columns for iOS, Windows
    // and custom fonts, but a filter of iOS and custom only.
    if (dwPlateformes != POLICE_WINDOWS) m_dwColonnes = dwPlateformes | POLICE_WINDOWS | POLICE_PERSO;
    m_dwFiltre = dwPlateformes | POLICE_PERSO;
    AfficheFiltrePlateformes();
}
