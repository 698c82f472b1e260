/*
 * Finds out the type and version of a file from its header, which may be binary or text, and sorts
 * type numbers into groups by tables. The binary form is tried first; if it doesn't fit, the
 * stream goes back to its start and CLecteurInfo reads the text keys one after another. That
 * reader only moves forward, so the calls must follow the order of the keys in the file. Both
 * forms fill the same stEnteteFichier, whose eForme tells them apart.
 */
#include "base/files/file_type.h"

#include "base/files/file_object.h"
#include "base/files/streams.h"

#include <algorithm>
#include <charconv>
#include <cstring>
#include <iterator>
#include <string>
#include <string_view>

// ---- Types ----------------------------------------------------------------------------------------------------------

namespace {
struct stPLAGE
{
    DWORD dwPremier, dwDernier;
};
// Both ends belong to the range: 0x70006 is known, 0x70007 isn't.
constexpr stPLAGE s_tabConnus[] = {
    {0x1, 0x10007},       {0x60001, 0x60001},   {0x70001, 0x70006},   {0x80001, 0x80002},   {0xA0001, 0xA0001},
    {0xB0001, 0xB0005},   {0xC0001, 0xC0006},   {0xD0001, 0xD0007},   {0xE0001, 0xE0003},   {0xF0001, 0xF0002},
    {0x100001, 0x100002}, {0x110001, 0x110006}, {0x120001, 0x120001}, {0x130001, 0x130001}, {0x160001, 0x160001}};
constexpr DWORD s_tabHote[] = {1, 0x101, 0x1001, 0x10001};
constexpr DWORD s_tabFenetres[] = {2, 8, 18, 20, 0x102, 0x103, 0x104, 0x105};
// Each pair holds a type and the one that replaces it. Types not listed pass through
// nNormaliseTypeFenetre unchanged: 0x103 gives 8, and 8 stays 8.
constexpr DWORD s_tabNormalises[][2] = {{0x102, 2}, {0x103, 8}, {0x104, 18}, {0x105, 20}, {0x10001, 7}};
} // namespace

bool bEstTypeFichierHote(DWORD dwType) { return std::ranges::count(s_tabHote, dwType) != 0; }
bool bEstTypeFenetre(DWORD dwType) { return std::ranges::count(s_tabFenetres, dwType) != 0; }

bool bEstTypeFichierConnu(DWORD dwType)
{
    return std::ranges::any_of(s_tabConnus,
                               [=](const stPLAGE& st) { return dwType >= st.dwPremier && dwType <= st.dwDernier; });
}

DWORD nNormaliseTypeFenetre(DWORD dwType)
{
    const auto* p = std::ranges::find_if(s_tabNormalises, [=](const auto& tab) { return tab[0] == dwType; });
    return p == std::end(s_tabNormalises) ? dwType : (*p)[1];
}

// ---- The text form --------------------------------------------------------------------------------------------------

namespace {
// Reads keys that come in one order, each at the start of a line. Lines of comment may stand before any of them.
class CLecteurInfo
{
public:
    explicit CLecteurInfo(std::string_view sTexte) : m_sReste(sTexte) {}

    bool bLitValeur(std::string_view sCle, std::string_view& sValeur)
    {
        SauteCommentaires();
        // Nothing of the key is consumed on a mismatch, so another key can still be tried at the
        // same place. A key that ends the text has no value and fails as well.
        if (!m_sReste.starts_with(sCle) || m_sReste.size() == sCle.size()) return false;
        m_sReste.remove_prefix(sCle.size());
        const std::size_t nFin = m_sReste.find('\n');
        // Remembers that no line end followed the value, which bLitEntier takes as a sign that the
        // text was cut.
        m_bDerniere = nFin == m_sReste.npos;
        sValeur = m_sReste.substr(0, nFin);
        if (sValeur.ends_with('\r')) sValeur.remove_suffix(1);
        m_sReste.remove_prefix(m_bDerniere ? m_sReste.size() : nFin + 1);
        return true;
    }
    // A number ends its line: one that was cut may lack digits.
    template <class T>
    bool bLitEntier(std::string_view sCle, T& nValeur)
    {
        std::string_view s;
        if (!bLitValeur(sCle, s) || m_bDerniere) return false;
        // Reading stops at the first character that isn't a digit. Without a digit at the start,
        // or with a number too large for a DWORD, the value is 0 and the line still counts as
        // read.
        DWORD n = 0;
        std::from_chars(s.data(), s.data() + s.size(), n);
        nValeur = static_cast<T>(n);
        return true;
    }
    bool bLitTexte(std::string_view sCle, CXYString& sTexte)
    {
        std::string_view s;
        std::string sBrut;
        if (!bLitValeur(sCle, s) || !bDecode(s, sBrut)) return false;
        sTexte = sDepuisUTF8(sBrut);
        return true;
    }

private:
    void SauteCommentaires()
    {
        for (;;) {
            // The spaces are removed only together with a comment. Before a key they must stay,
            // because keys such as " name : " begin with one.
            const std::size_t nDebut = m_sReste.find_first_not_of(' ');
            if (nDebut == m_sReste.npos || m_sReste[nDebut] != '#') return;
            const std::size_t nFin = m_sReste.find('\n', nDebut);
            m_sReste.remove_prefix(nFin == m_sReste.npos ? m_sReste.size() : nFin + 1);
        }
    }

    // How many digits a character has that stands by its code.
    static std::size_t nChiffresDe(char c) { return c == 'x' ? 2 : c == 'u' ? 4 : c == 'U' ? 8 : 0; }
    static bool bAjouteUTF8(std::string& s, DWORD n)
    {
        if (n > 0x10FFFF) return false;
        if (n < 0x80) return s += static_cast<char>(n), true;
        // The number of bytes after the first. For 0xE9 it is 1: the first byte is 0xC0 | 3 =
        // 0xC3, the second 0x80 | 0x29 = 0xA9.
        const int nSuite = n < 0x800 ? 1 : n < 0x10000 ? 2 : 3;
        s += static_cast<char>((0xFF00 >> (nSuite + 1) & 0xFF) | n >> 6 * nSuite);
        for (int i = nSuite; i-- > 0;) s += static_cast<char>(0x80 | (n >> 6 * i & 0x3F));
        return true;
    }

    // Plain, or in quotes with escapes.
    static bool bDecode(std::string_view s, std::string& sSortie)
    {
        struct stECHAPPEMENT
        {
            char c;
            const char* psz;
        };
        static constexpr stECHAPPEMENT s_tab[] = {
            {'a', "\a"},           {'b', "\b"},          {'t', "\t"},  {'\t', "\t"},      {'n', "\n"},
            {'v', "\v"},           {'f', "\f"},          {'r', "\r"},  {'e', "\x1B"},     {' ', " "},
            {'"', "\""},           {'/', "/"},           {'\\', "\\"}, {'N', "\xC2\x85"}, {'_', "\xC2\xA0"},
            {'L', "\xE2\x80\xA8"}, {'P', "\xE2\x80\xA9"}};
        if (!s.starts_with('"')) return sSortie = s, true;
        for (std::size_t i = 1; i < s.size(); ++i) {
            // Whatever follows the closing quote on the line is ignored.
            if (s[i] == '"') return true;
            if (s[i] != '\\') {
                sSortie += s[i];
                continue;
            }
            if (const std::size_t nChiffres = i + 1 < s.size() ? nChiffresDe(s[i + 1]) : 0) {
                DWORD nCode = 0;
                // The end is held within the text, so an escape that was cut gives too few digits
                // and fails below.
                const char *pDebut = s.data() + i + 2, *pFin = s.data() + std::min(s.size(), i + 2 + nChiffres);
                const auto [pLu, eErreur] = std::from_chars(pDebut, pFin, nCode, 16);
                if (eErreur != std::errc() || pLu != pDebut + nChiffres || !bAjouteUTF8(sSortie, nCode)) return false;
                // Passes the letter and the digits; the loop itself steps over the last one. For
                // "\x41" that is 3 here and 1 there.
                i += 1 + nChiffres;
                continue;
            }
            // A backslash at the very end, or before a character that isn't in the table, makes
            // the whole text invalid.
            const auto* p = ++i < s.size() ? std::ranges::find(s_tab, s[i], &stECHAPPEMENT::c) : std::end(s_tab);
            if (p == std::end(s_tab)) return false;
            sSortie += p->psz;
        }
        return false; // without its closing quote
    }

    static CXYString sDepuisUTF8(const std::string& s) { return sXYStringDepuisMultiOctet(s.c_str(), CP_UTF8); }

    std::string_view m_sReste;
    bool m_bDerniere = false;
};
} // namespace

bool bLitInfoTexte(stInfoFichierTexte& st, IXStream& clFlux)
{
    constexpr DWORD TAILLE_MAX = 65535, TAILLE_MIN = 48;
    std::string sDebut(TAILLE_MAX, '\0');
    DWORD dwLus = 0;
    // Going back to the start matters, as the attempt at a binary header may have moved the
    // stream.
    if (!clFlux.nPositionne(0, nORIGINE_DEBUT) || !clFlux.nLit(sDebut.data(), TAILLE_MAX, &dwLus) || dwLus < TAILLE_MIN)
        return false;
    // Cut to what was read, since the rest of the buffer is zeros.
    CLecteurInfo clLecteur(std::string_view(sDebut).substr(0, dwLus));
    st = {};
    std::string_view sRien;
    // The first missing key ends the chain, and st may then be partly filled. Nothing may follow
    // "info :" on its line.
    const bool bInfo =
        clLecteur.bLitValeur("info :", sRien) && sRien.empty() && clLecteur.bLitTexte(" name : ", st.sNom) &&
        clLecteur.bLitEntier(" major_version : ", st.nVersionMajeure) &&
        clLecteur.bLitEntier(" minor_version : ", st.wVersionMineure) && clLecteur.bLitEntier(" type : ", st.dwType) &&
        clLecteur.bLitTexte(" description : ", st.sDescription);
    // The subtype is optional: without it the member keeps its initial value and the result stays
    // true.
    if (bInfo) clLecteur.bLitEntier(" subtype : ", st.dwSousType);
    return bInfo;
}

bool bLitEnteteTexte(stEnteteFichier& st, IXStream& clFlux)
{
    stInfoFichierTexte stInfo;
    if (!bLitInfoTexte(stInfo, clFlux)) return false;
    st = {stInfo.dwType, stInfo.wVersionMineure, stInfo.nVersionMajeure, eFORMEFICHIER::TEXTE};
    return true;
}

bool bLitEnteteTexteFichier(stEnteteFichier& st, const char16_t* pszChemin)
{
    OnStack<CDiskFile> clFlux;
    // Sharing for writing lets a file be read while another program has it open to write.
    return clFlux.nOuvre(pszChemin, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING,
                         FILE_FLAG_RANDOM_ACCESS) &&
           bLitEnteteTexte(st, clFlux);
}

// ---- Either form ----------------------------------------------------------------------------------------------------

bool bLitEnteteFichierFlux(stEnteteFichier& st, IXStream& clFlux, const char16_t* pszChemin)
{
    constexpr int PAS_OUVERT = 0, ENTETE_LU = 2;
    st = {};
    stENTETEBINAIRE stBinaire;
    const int nLu = nLitEnteteFichier(stBinaire, clFlux, pszChemin);
    if (nLu == PAS_OUVERT) return false;
    // A file of neither form still gives true, with an empty header. Only a file that couldn't be
    // opened gives false.
    if (nLu != ENTETE_LU) return bLitEnteteTexte(st, clFlux) || (st = {}, true);
    st = {stBinaire.dwType, stBinaire.wReserve, stBinaire.nGeneration, eFORMEFICHIER::BINAIRE};
    return true;
}

DWORD nLitTypeFichierFlux(IXStream& clFlux, const char16_t* pszChemin)
{
    stEnteteFichier st;
    // 0 therefore stands both for a file that couldn't be opened and for one whose form isn't
    // recognised.
    return bLitEnteteFichierFlux(st, clFlux, pszChemin) ? st.dwType : 0;
}

eFORMEFICHIER nLitFormeFichierFlux(IXStream& clFlux)
{
    stEnteteFichier st;
    return bLitEnteteFichierFlux(st, clFlux) ? st.eForme : eFORMEFICHIER::AUCUNE;
}

DWORD dwLitTypeFichier(const char16_t* pszChemin)
{
    OnStack<CDiskFile> clFlux;
    // The stream isn't opened here; the path is handed down to nLitEnteteFichier along with it.
    return nLitTypeFichierFlux(clFlux, pszChemin);
}
