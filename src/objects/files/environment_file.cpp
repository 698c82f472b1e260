#include "objects/files/environment_file.h"

#include "base/files/file_system_operations.h"
#include "base/files/streams.h"
#include "base/files/whole_files.h"

#include <cstdlib>

namespace {
constexpr LONGLONG llTAILLE_MAX = 64 << 20;

// Keys are often names of documents, which may hold anything.
std::u16string sProtege(std::u16string_view svTexte)
{
    std::u16string s;
    for (const char16_t c : svTexte) {
        const bool bSpecial = c && std::u16string_view(u"\\=[]").find(c) != std::u16string_view::npos;
        if (bSpecial || c == u'\n' || c == u'\r') s += u'\\';
        s += c == u'\n' ? u'n' : c == u'\r' ? u'r' : c;
    }
    return s;
}

// Up to the first unprotected stop character; the position goes behind it.
std::u16string sLitJusque(std::u16string_view svLigne, size_t& nPosition, char16_t cFin)
{
    std::u16string s;
    while (nPosition < svLigne.size()) {
        char16_t c = svLigne[nPosition++];
        if (c == cFin) break;
        if (c == u'\\' && nPosition < svLigne.size()) {
            c = svLigne[nPosition++];
            c = c == u'n' ? u'\n' : c == u'r' ? u'\r' : c;
        }
        s += c;
    }
    return s;
}
} // namespace

void CFileEnv::LitLignes(const std::u16string& sTexte)
{
    std::map<std::u16string, std::u16string>* ptabSection = nullptr;
    for (size_t nDebut = 0, nFin; nDebut < sTexte.size(); nDebut = nFin + 1) {
        nFin = std::min(sTexte.find(u'\n', nDebut), sTexte.size());
        std::u16string_view svLigne = std::u16string_view(sTexte).substr(nDebut, nFin - nDebut);
        if (svLigne.ends_with(u'\r')) svLigne.remove_suffix(1);
        size_t nPosition = svLigne.starts_with(u'[');
        if (nPosition) {
            ptabSection = &m_tabSections[sLitJusque(svLigne, nPosition, u']')];
        } else if (ptabSection && !svLigne.empty()) {
            const std::u16string sCle = sLitJusque(svLigne, nPosition, u'=');
            (*ptabSection)[sCle] = sLitJusque(svLigne, nPosition, 0);
        }
    }
}

bool CFileEnv::bOuvre(const char16_t* pszRepertoire, const char16_t* pszProjet, const char16_t* pszUtilisateur)
{
    Ferme();
    std::u16string sNom = std::u16string(pszProjet) + u"." + pszUtilisateur;
    for (char16_t& c : sNom)
        if (c < u' ' || std::u16string_view(u"\\/:*?\"<>|").find(c) != std::u16string_view::npos) c = u'_';
    CCheminLong clChemin;
    clChemin.Compose(pszRepertoire, sNom.c_str(), u".env");

    m_clVerrou.emplace(clChemin.pszGetTexte());
    std::string sOctets;
    if (bFichierExiste(clChemin)) {
        CDiskFile clFichier;
        const bool bOuvert = clFichier.nOuvre(clChemin, GENERIC_READ, FILE_SHARE_READ, OPEN_EXISTING, 0);
        const LONGLONG llTaille = bOuvert ? clFichier.nGetTaille() : -1;
        if (llTaille < 0 || llTaille > llTAILLE_MAX) return false;
        sOctets.resize(static_cast<size_t>(llTaille));
        if (llTaille && !clFichier.nLit(sOctets.data(), static_cast<DWORD>(llTaille))) return false;
    }
    m_clChemin = clChemin;
    m_tabSections.clear();
    LitLignes(sLarge(sOctets));
    return true;
}

bool CFileEnv::Ferme()
{
    if (m_bModifie && !m_clChemin.bEstVide()) {
        std::u16string sTexte;
        for (const auto& [sSection, tabValeurs] : m_tabSections) {
            sTexte += u"[" + sProtege(sSection) + u"]\r\n";
            for (const auto& [sCle, sValeur] : tabValeurs)
                sTexte += sProtege(sCle) + u"=" + sProtege(sValeur) + u"\r\n";
        }
        m_bModifie = !bEcritFichierEntier(m_clChemin, s8Bits(sTexte), nullptr);
    }
    m_clVerrou.reset();
    return !m_bModifie || m_clChemin.bEstVide();
}

CXYString CFileEnv::sLit(const char16_t* pszSection, const char16_t* pszCle) const
{
    const auto itSection = m_tabSections.find(pszSection);
    if (itSection == m_tabSections.end()) return {};
    const auto it = itSection->second.find(pszCle);
    return it == itSection->second.end() ? CXYString() : CXYString(it->second.c_str());
}

int CFileEnv::nLitEntier(const char16_t* pszSection, const char16_t* pszCle) const
{
    return _wtoi(sLit(pszSection, pszCle));
}

void CFileEnv::Ecrit(const char16_t* pszSection, const char16_t* pszCle, const char16_t* pszValeur)
{
    m_tabSections[pszSection][pszCle] = pszValeur;
    m_bModifie = true;
}

void CFileEnv::EcritEntier(const char16_t* pszSection, const char16_t* pszCle, int nValeur)
{
    Ecrit(pszSection, pszCle, sFormate(u"%d", nValeur).c_str());
}

void CFileEnv::SupprimeSection(const char16_t* pszSection)
{
    if (m_tabSections.erase(pszSection)) m_bModifie = true;
}
