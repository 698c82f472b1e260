/*
 * Keeps a project configuration: its name, its target, the devices it is for, and the elements and
 * options it has. pLit makes one from a line of a table and GetLigne writes it back, with lists
 * joined by commas. The target is a pointer into the constant table s_tabCibles, from which the
 * answers on platform, mask and generation come. An empty list of elements stands for all of them,
 * a rule that adding, removing and merging have to respect. Elements are compared by the key that
 * sCleNom makes of their names.
 */
#include "platform/host/project/configurations.h"

#include "base/host/editor_interface.h"
#include "platform/host/application/texts.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>

// One row for each target. The name is what a line of the table holds, so changing it makes
// configurations already written unreadable to pLit.
struct stCIBLEHOTE
{
    const char16_t* pszNom; // in the table
    const char16_t* pszTexte;
    DWORD dwMasque;
    int nPlateforme; // 0: it has no windows
    int nGeneration;
};

namespace {
// Names and generations are each unique here, and searches go by them. Masks are not: "windows"
// and "service" share 0x1.
constexpr stCIBLEHOTE s_tabCibles[] = {{u"windows", u"Windows", 0x1, PLATEFORME_BUREAU, 0},
                                       {u"windows-statique", u"Windows (statique)", 0x2, PLATEFORME_BUREAU, 1},
                                       {u"windows-ce", u"Windows CE/Pocket PC", 0x4, PLATEFORME_WINDOWSMOBILE, 2},
                                       {u"linux", u"Linux", 0x8, PLATEFORME_BUREAU, 3},
                                       {u"java", u"Java", 0x10, PLATEFORME_BUREAU, 4},
                                       {u"uwp", u"Universal Windows Apps", 0x20, PLATEFORME_WINRT, 5},
                                       {u"android", u"Android", 0x40, PLATEFORME_ANDROID, 6},
                                       {u"ios", u"iOS", 0x80, PLATEFORME_IOS, 7},
                                       {u"net", u".NET", 0x100, PLATEFORME_BUREAU, 8},
                                       {u"montre", u"Apple Watch", 0x4000, PLATEFORME_MONTRE, 9},
                                       {u"widget-ios", u"Widget iOS", 0x8000, PLATEFORME_WIDGETIOS, 10},
                                       {u"service", u"Service", 0x1, 0, 11}};
constexpr DWORD CIBLE_ANDROID = 0x40;

const stCIBLEHOTE* pstChercheCible(const std::u16string& sNom)
{
    // The name has to match exactly. The result points into the constant table, so it stays valid.
    const auto it = std::ranges::find(s_tabCibles, std::u16string_view(sNom), &stCIBLEHOTE::pszNom);
    return it == std::end(s_tabCibles) ? nullptr : it;
}

std::vector<std::u16string> tabDecoupe(const std::u16string& s)
{
    std::vector<std::u16string> tab;
    for (std::size_t nDebut = 0; nDebut < s.size();) {
        // Without a further comma, the piece goes to the end. Empty pieces are skipped: "a,,b,"
        // gives "a" and "b".
        const std::size_t nFin = std::min(s.find(u',', nDebut), s.size());
        if (nFin > nDebut) tab.push_back(s.substr(nDebut, nFin - nDebut));
        nDebut = nFin + 1;
    }
    return tab;
}

std::u16string sAssemble(const std::vector<std::u16string>& tab)
{
    std::u16string s;
    for (const std::u16string& sUn : tab) (s += s.empty() ? u"" : u",") += sUn;
    return s;
}
} // namespace

std::u16string sCleNom(const std::u16string& sNom)
{
    // Room for three units per character, and one more so that the buffer isn't empty for an empty
    // name. The call returns the length written, or 0 if it fails, which gives an empty key.
    std::u16string s(sNom.size() * 3 + 1, u'\0');
    const int n = LCMapStringW(LOCALE_FRENCH, LCMAP_LOWERCASE | NORM_IGNORENONSPACE, sNom.data(),
                               static_cast<int>(sNom.size()), s.data(), static_cast<int>(s.size()));
    s.resize(n);
    return s;
}

std::optional<CConfigurationHote> CConfigurationHote::pLit(const CLigneTableau& tabChamps)
{
    enum
    {
        GENRE,
        NOM,
        CIBLE,
        APPAREILS,
        ELEMENTS,
        OPTIONS
    };
    // Fields missing at the end read as empty, as the options do when GetLigne left them out.
    const auto s = [&](std::size_t n) { return n < tabChamps.size() ? tabChamps[n] : std::u16string(); };
    const stCIBLEHOTE* pstCible = pstChercheCible(s(CIBLE));
    if (s(NOM).empty() || !pstCible) return {};
    CConfigurationHote cl(s(NOM), *pstCible);
    for (const std::u16string& sAppareil : tabDecoupe(s(APPAREILS))) {
        const auto clPlateforme = CCatalogueAppareils().pGetParIdentifiant(wcstoull(sAppareil.c_str(), nullptr, 10));
        // One device that is unknown, or of another platform than the target, makes the whole line
        // invalid.
        if (!clPlateforme || clPlateforme->nGetCode() != pstCible->nPlateforme) return {};
        cl.m_tabPlateformes.push_back(clPlateforme);
    }
    cl.AjouteDefaut();
    cl.m_tabElements = tabDecoupe(s(ELEMENTS));
    cl.m_tabOptions = tabDecoupe(s(OPTIONS));
    return cl;
}

CConfigurationHote CConfigurationHote::clDefaut(bool bMobile)
{
    // Both names are in the table, so the search can't give null. The configuration is named after
    // its target: "Android" or "Windows".
    const stCIBLEHOTE& st = *pstChercheCible(bMobile ? u"android" : u"windows");
    CConfigurationHote cl(st.pszTexte, st);
    cl.AjouteDefaut();
    return cl;
}

void CConfigurationHote::AjouteDefaut()
{
    // Devices that were read are kept. Otherwise the first kind in this order that the catalogue
    // has for the platform is taken; if it has none, the list stays empty.
    if (!m_tabPlateformes.empty()) return;
    CCatalogueAppareils clCatalogue;
    for (const int nAppareil : {APPAREIL_TELEPHONE, APPAREIL_MONTRE, APPAREIL_SANSECRAN})
        if (const auto clPlateforme = clCatalogue.pGetEntree(m_pstCible->nPlateforme, nAppareil))
            return m_tabPlateformes.push_back(clPlateforme);
}

CLigneTableau CConfigurationHote::GetLigne() const
{
    std::vector<std::u16string> tabAppareils;
    for (const auto& cl : m_tabPlateformes) tabAppareils.push_back(sFormate(u"%I64u", cl->nGetIdentifiant()));
    CLigneTableau tabChamps = {u"configuration", m_sNom, m_pstCible->pszNom, sAssemble(tabAppareils),
                               sAssemble(m_tabElements)};
    // The column is left out when there are no options, and pLit reads it as empty.
    if (!m_tabOptions.empty()) tabChamps.push_back(sAssemble(m_tabOptions));
    return tabChamps;
}

bool CConfigurationHote::bEditable(bool bMobile)
{
    // A target without windows can't be edited. With bMobile, the desktop ones can't either:
    // "linux" is refused, "ios" accepted.
    return m_pstCible->nPlateforme != 0 && !(bMobile && m_pstCible->nPlateforme == PLATEFORME_BUREAU);
}

bool CConfigurationHote::bMemePlateforme(const CConfigurationHote& cl) const
{
    // Different targets may agree: "windows", "linux" and "java" all have PLATEFORME_BUREAU.
    return m_pstCible->nPlateforme == cl.m_pstCible->nPlateforme;
}

// ---- Elements -------------------------------------------------------------------------------------------------------

bool CConfigurationHote::bContientElement(const STInfoExplorateur& stElement)
{
    const std::u16string sCle = stElement.pszNom ? sCleNom(stElement.pszNom) : std::u16string();
    return m_tabElements.empty() ||
           std::ranges::any_of(m_tabElements, [&](const auto& s) { return sCleNom(s) == sCle; });
}

bool CConfigurationHote::bAjouteElement(const std::u16string& sNom)
{
    // Adding to an empty list would turn "all elements" into just this one, so nothing is done.
    if (m_tabElements.empty() || bContientElement({.pszNom = sNom.c_str()})) return false;
    m_tabElements.push_back(sNom);
    return true;
}

// The last one stays in the list: without any, the configuration would have all elements.
void CConfigurationHote::RenommeElement(const std::u16string& sAncien, const std::u16string& sNouveau)
{
    const auto bAncien = [&](const std::u16string& s) { return sCleNom(s) == sCleNom(sAncien); };
    const auto it = std::ranges::find_if(m_tabElements, bAncien);
    if (it == m_tabElements.end()) return;
    // An empty new name removes the element.
    if (!sNouveau.empty())
        *it = sNouveau;
    else if (m_tabElements.size() > 1)
        m_tabElements.erase(it);
}

void CConfigurationHote::Suit(const CLigneTableau& tabAvant, const CLigneTableau& tabLue)
{
    // Merges our changes to the elements into the line that was read; all else comes from that
    // line. With {A, B} before, {A, C} here and {A, B, D} read, C is added and B removed, which
    // gives {A, D, C}. If either line is invalid, nothing changes.
    std::optional<CConfigurationHote> clAvant = pLit(tabAvant), clLue = pLit(tabLue);
    if (!clAvant || !clLue) return;
    for (const std::u16string& s : m_tabElements)
        if (!clAvant->bContientElement({.pszNom = s.c_str()})) clLue->bAjouteElement(s);
    for (const std::u16string& s : clAvant->m_tabElements)
        if (!bContientElement({.pszNom = s.c_str()})) clLue->RenommeElement(s, {});
    *this = std::move(*clLue);
}

// ---- Target ---------------------------------------------------------------------------------------------------------

int CConfigurationHote::nGetType()
{
    constexpr int PROGRAMME = 1, SERVICE = 20;
    return m_pstCible->nPlateforme ? PROGRAMME : SERVICE;
}
DWORD CConfigurationHote::nGetOptions()
{
    constexpr DWORD AVEC_ASPECT = 0x400;
    return m_pstCible->dwMasque == CIBLE_ANDROID ? AVEC_ASPECT : 0;
}
// Kind 0 is refused only by a target without windows.
bool CConfigurationHote::bAccepteGenre(int nGenre) { return nGenre != 0 || m_pstCible->nPlateforme != 0; }
DWORD CConfigurationHote::nGetMasque() { return m_pstCible->dwMasque; }
int CConfigurationHote::nGetCodeGeneration() { return m_pstCible->nGeneration; }

CTReference<IPlateforme> CConfigurationHote::pGetPlateforme(int nIndice)
{
    // The sign is tested before the conversion to an unsigned index. Any index out of range gives
    // null.
    return nIndice >= 0 && nIndice < nGetNbPlateformes() ? m_tabPlateformes[static_cast<std::size_t>(nIndice)]
                                                         : nullptr;
}

bool bGenerationMobile(int nCode)
{
    // Goes by the generation: 6 is "android" and gives true, 3 is "linux" and gives false. An
    // unknown code gives false, and so does 11, which has no platform.
    const auto it = std::ranges::find(s_tabCibles, nCode, &stCIBLEHOTE::nGeneration);
    return it != std::end(s_tabCibles) && it->nPlateforme && it->nPlateforme != PLATEFORME_BUREAU;
}
