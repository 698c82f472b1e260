/*
 * Holds the user's settings in memory by section and name, and carries them to and from a
 * tab-separated file. A read looks first at the values that come with the program and then lets
 * the user's own value replace them. Writes only change memory and set a flag; bEnregistre later
 * brings the changes into the file. CContexteHote offers the same store through functions that
 * return BOOL and fill the caller's buffers.
 */
#include "platform/host/application/settings.h"

#include "base/text/text_coding.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"

#include <cstring>

namespace {
// These words stand in the third field of each line and tell how to read the fourth. Renaming one
// would make bValeur refuse the lines already saved with it.
constexpr const char16_t* s_pszENTIER = u"entier";
constexpr const char16_t* s_pszTEXTE = u"texte";
constexpr const char16_t* s_pszOCTETS = u"octets";

// A null section becomes the empty name, which is the common section.
std::u16string sNomSection(LPCWSTR pszSection) { return pszSection ? pszSection : u""; }

// Returns false for an unknown type and leaves clValeur as it was, so callers skip the line.
bool bValeur(const std::u16string& sType, const std::u16string& sTexte, CReglagesHote::CValeur& clValeur)
{
    if (sType == s_pszENTIER)
        clValeur = _wtoi(sTexte.c_str());
    else if (sType == s_pszTEXTE)
        clValeur = sTexte;
    else if (sType == s_pszOCTETS)
        bLitOctetsHexa(sTexte, clValeur.emplace<std::vector<BYTE>>());
    else
        return false;
    return true;
}

// The counterpart of bValeur, and both must change together: the int 12 named "Largeur" in section
// "Vue" becomes the fields Vue, Largeur, entier, 12.
CLigneTableau tabLigne(const std::u16string& sSection, const std::u16string& sCle,
                       const CReglagesHote::CValeur& clValeur)
{
    if (const int* pn = std::get_if<int>(&clValeur)) return {sSection, sCle, s_pszENTIER, sFormate(u"%d", *pn)};
    if (const auto* ps = std::get_if<std::u16string>(&clValeur)) return {sSection, sCle, s_pszTEXTE, *ps};
    return {sSection, sCle, s_pszOCTETS,
            sOctetsEnHexa(std::as_bytes(std::span(std::get<std::vector<BYTE>>(clValeur))))};
}

// What the program brings for a setting that the user never made; null without.
const CReglagesHote::CValeur* pGetLivre(LPCWSTR pszCle, LPCWSTR pszSection)
{
    // Read once, at the first call, and not changed afterwards. That is why the pointer returned
    // stays valid and bLit may call this before it takes the lock.
    static const auto s_tabLivres = [] {
        std::map<std::pair<std::u16string, std::u16string>, CReglagesHote::CValeur> tabLivres;
        std::vector<CLigneTableau> tabLignes;
        bLitTableau((sCheminSysteme(sDossierDonnees()) + u"\\reglages.tsv").c_str(), tabLignes);
        for (const CLigneTableau& tab : tabLignes)
            if (CReglagesHote::CValeur clValeur; tab.size() == 4 && bValeur(tab[2], tab[3], clValeur))
                tabLivres.emplace(std::pair(tab[0], tab[1]), std::move(clValeur));
        return tabLivres;
    }();
    const auto it = s_tabLivres.find({sNomSection(pszSection), pszCle});
    return it == s_tabLivres.end() ? nullptr : &it->second;
}

// All of the text or nothing.
BOOL bCopieTexte(const std::u16string& sTexte, LPWSTR pszSortie, int nTaille)
{
    // nTaille counts characters and must leave room for the final zero: a text of 4 needs 5.
    if (nTaille <= 0 || sTexte.size() >= static_cast<std::size_t>(nTaille)) return FALSE;
    std::memcpy(pszSortie, sTexte.c_str(), (sTexte.size() + 1) * sizeof(char16_t));
    return TRUE;
}
} // namespace

bool stORDRESANSCASSE::operator()(const std::u16string& a, const std::u16string& b) const
{
    // Names that differ only in case are one key. The map keeps the spelling that came first, also
    // when a later write uses another.
    return _wcsicmp(a.c_str(), b.c_str()) < 0;
}

// ---- Store ----------------------------------------------------------------------------------------------------------

CReglagesHote::CReglagesHote(std::u16string sFichier) : m_sFichier(std::move(sFichier))
{
    LitSection(m_sFichier, nullptr);
    // The starting point for bEnregistre, made by the same function as the lines compared later,
    // so that both have the same form.
    m_tabConnues = tabGetLignes();
}

// All sections without one.
void CReglagesHote::LitSection(const std::u16string& sFichier, LPCWSTR pszSection)
{
    // A file that can't be read adds nothing, and a value read here replaces one already held
    // under that name. Nothing is locked, so no other thread may use the store meanwhile.
    std::vector<CLigneTableau> tabLignes;
    if (sFichier.empty() || !bLitTableau(sFichier.c_str(), tabLignes)) return;
    for (CLigneTableau& tab : tabLignes) {
        if (tab.size() < 3 || (pszSection && tab[0] != pszSection)) continue;
        tab.resize(4); // an empty text leaves no field
        CValeur clValeur;
        if (bValeur(tab[2], tab[3], clValeur)) m_tabSections[tab[0]][tab[1]] = std::move(clValeur);
    }
}

bool CReglagesHote::bLit(LPCWSTR pszCle, LPCWSTR pszSection, CValeur& clValeur) const
{
    // The shipped value is only the fallback: if it is 1 and the user's is 0, the result is 0.
    const CValeur* pclValeur = pGetLivre(pszCle, pszSection);
    const std::lock_guard clGarde(m_clVerrou);
    if (const auto itSection = m_tabSections.find(sNomSection(pszSection)); itSection != m_tabSections.end())
        if (const auto it = itSection->second.find(pszCle); it != itSection->second.end()) pclValeur = &it->second;
    // Copied while the lock is held, because another thread may change or erase the entry as soon
    // as it is released. Without a value clValeur stays untouched.
    if (pclValeur) clValeur = *pclValeur;
    return pclValeur != nullptr;
}

void CReglagesHote::Ecrit(LPCWSTR pszCle, LPCWSTR pszSection, CValeur clValeur)
{
    const std::lock_guard clGarde(m_clVerrou);
    m_tabSections[sNomSection(pszSection)][pszCle] = std::move(clValeur);
    // Set even when the value is the same as before.
    m_bModifie = true;
}

bool CReglagesHote::bSupprime(LPCWSTR pszCle, LPCWSTR pszSection)
{
    const std::lock_guard clGarde(m_clVerrou);
    const auto it = m_tabSections.find(sNomSection(pszSection));
    // Only the user's own value goes: a shipped one shows through again at the next bLit, and
    // alone it gives false here.
    const bool bSupprime = it != m_tabSections.end() && it->second.erase(pszCle) > 0;
    m_bModifie |= bSupprime;
    return bSupprime;
}

void CReglagesHote::SupprimeSection(LPCWSTR pszSection)
{
    const std::lock_guard clGarde(m_clVerrou);
    m_bModifie |= m_tabSections.erase(sNomSection(pszSection)) > 0;
}

int CReglagesHote::nLitEntier(LPCWSTR pszCle, int nDefaut) const
{
    CValeur clValeur;
    // The null section is the common one. A value of another type gives the default too.
    const int* pn = bLit(pszCle, nullptr, clValeur) ? std::get_if<int>(&clValeur) : nullptr;
    return pn ? *pn : nDefaut;
}

// Takes no lock: bEnregistre already holds it, and locking a std::mutex twice in one thread is not
// allowed.
std::vector<CLigneTableau> CReglagesHote::tabGetLignes() const
{
    std::vector<CLigneTableau> tabLignes;
    for (const auto& [sSection, tabValeurs] : m_tabSections)
        for (const auto& [sCle, clValeur] : tabValeurs) tabLignes.push_back(tabLigne(sSection, sCle, clValeur));
    return tabLignes;
}

bool CReglagesHote::bEnregistre()
{
    const std::lock_guard clGarde(m_clVerrou);
    // Nothing to write, or nowhere to write it, counts as success.
    if (!m_bModifie || m_sFichier.empty()) return true;
    // Another instance may have written its own settings there.
    std::vector<CLigneTableau> tabLignes = tabGetLignes();
    // Section and name together identify a line; the value is left out, so a changed setting still
    // matches its former line.
    const auto sCle = [](const CLigneTableau& tab) {
        return tab.size() > 1 ? sFormate(u"%s\t%s", tab[0].c_str(), tab[1].c_str()) : tab[0];
    };
    // After a failure the flag stays set and the known lines stay as they were, so the next call
    // tries again from the same state.
    m_bModifie = !bReporteTableau(m_sFichier.c_str(), m_tabConnues, tabLignes, sCle, nullptr);
    if (!m_bModifie) m_tabConnues = std::move(tabLignes);
    return !m_bModifie;
}

void CReglagesHote::FixeRepertoire(const std::u16string& sNom, const std::u16string& sChemin)
{
    const std::lock_guard clGarde(m_clVerrou);
    // Folders live in memory only: they don't set m_bModifie, and tabGetLignes doesn't list them.
    m_tabRepertoires[sNom] = sChemin;
}

std::u16string CReglagesHote::sGetRepertoire(const std::u16string& sNom) const
{
    const std::lock_guard clGarde(m_clVerrou);
    const auto it = m_tabRepertoires.find(sNom);
    // An unknown name and one set to an empty path look the same to the caller.
    return it == m_tabRepertoires.end() ? std::u16string() : it->second;
}

// ---- One thread's view ----------------------------------------------------------------------------------------------

BOOL CContexteHote::bLitEntierSection(LPCWSTR pszCle, int* pnValeur, LPCWSTR pszSection)
{
    CReglagesHote::CValeur clValeur;
    const int* pn = m_clReglages.bLit(pszCle, pszSection, clValeur) ? std::get_if<int>(&clValeur) : nullptr;
    // The caller's variable is written only on success, so a default put there beforehand
    // survives.
    if (pn) *pnValeur = *pn;
    return pn != nullptr;
}

BOOL CContexteHote::bLitChaineSection(LPCWSTR pszCle, LPWSTR pszValeur, int nTaille, LPCWSTR pszSection)
{
    CReglagesHote::CValeur clValeur;
    if (!m_clReglages.bLit(pszCle, pszSection, clValeur)) return FALSE;
    const auto* ps = std::get_if<std::u16string>(&clValeur);
    // A value of another type or a buffer that is too small gives FALSE and leaves the buffer as
    // it was.
    return ps && bCopieTexte(*ps, pszValeur, nTaille);
}

BOOL CContexteHote::bLitBinaireSection(LPCWSTR pszCle, void* pValeur, int nTaille, LPCWSTR pszSection)
{
    CReglagesHote::CValeur clValeur;
    if (!m_clReglages.bLit(pszCle, pszSection, clValeur)) return FALSE;
    const auto* ptab = std::get_if<std::vector<BYTE>>(&clValeur);
    // The size must match exactly, so a structure is never half filled: 12 stored bytes asked for
    // as 16 give FALSE.
    if (!ptab || nTaille < 0 || ptab->size() != static_cast<std::size_t>(nTaille)) return FALSE;
    if (nTaille > 0) std::memcpy(pValeur, ptab->data(), ptab->size());
    return TRUE;
}

BOOL CContexteHote::EcritEntierSection(LPCWSTR pszCle, int nValeur, LPCWSTR pszSection)
{
    m_clReglages.Ecrit(pszCle, pszSection, nValeur);
    return TRUE;
}

BOOL CContexteHote::EcritChaineSection(LPCWSTR pszCle, LPCWSTR pszValeur, LPCWSTR pszSection)
{
    // The text is copied, so pszValeur must not be null, but need not outlive the call.
    m_clReglages.Ecrit(pszCle, pszSection, std::u16string(pszValeur));
    return TRUE;
}

BOOL CContexteHote::EcritBinaireSection(LPCWSTR pszCle, const void* pValeur, int nTaille, LPCWSTR pszSection)
{
    if (nTaille < 0) return FALSE;
    const BYTE* pOctets = static_cast<const BYTE*>(pValeur);
    // The range takes exactly nTaille bytes; a size of 0 stores an empty value, which can be read
    // back with size 0.
    m_clReglages.Ecrit(pszCle, pszSection, std::vector<BYTE>(pOctets, pOctets + nTaille));
    return TRUE;
}

BOOL CContexteHote::SupprimeValeurSection(LPCWSTR pszCle, LPCWSTR pszSection)
{
    return m_clReglages.bSupprime(pszCle, pszSection);
}

BOOL CContexteHote::bGetRepertoire(LPCWSTR pszNom, LPWSTR pszChemin, int nTaille)
{
    const std::u16string sChemin = m_clReglages.sGetRepertoire(pszNom);
    // FALSE means either that there is no such folder or that its path doesn't fit with its final
    // zero.
    return !sChemin.empty() && bCopieTexte(sChemin, pszChemin, nTaille);
}
