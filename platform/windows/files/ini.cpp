/*
 * Reads and changes INI files as lists of text lines, so that comments and blank lines outlive a
 * change to one key. A read finds the real name, gets the decoded lines from pstLit, which reuses
 * the last file while it looks unchanged on disk, then searches them for section and key. A write
 * changes a copy of the lines, encodes it and moves a finished second file over the old one. The
 * last file read is shared under a mutex; its decoded lines stay constant, so a reader may use
 * them after the mutex is released.
 */
#include "platform/windows/file.h"
#include "platform/windows/files/internal.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <cstring>
#include <fstream>
#include <iterator>
#include <memory>
#include <mutex>
#include <optional>
#include <vector>

namespace {
enum class eCODAGE
{
    Page1252,
    Utf8, // without a mark, as found
    Utf8Marque,
    Utf16Marque,
};

// A file as lines, kept whole so that writing one key changes nothing else.
struct stINI
{
    // Holds for a file that doesn't exist yet, too; sEncode leaves it for UTF-16 when the text
    // needs that.
    eCODAGE eCodage = eCODAGE::Page1252;
    std::vector<std::u16string> tabLignes;
};

constexpr std::string_view s_sMarque8 = "\xEF\xBB\xBF", s_sMarque16 = "\xFF\xFE";

// The answer points into the text that was given, which must live at least as long.
std::u16string_view sSansBlancs(std::u16string_view s)
{
    while (!s.empty() && iswspace(s.front())) s.remove_prefix(1);
    while (!s.empty() && iswspace(s.back())) s.remove_suffix(1);
    return s;
}

// Views needn't end with a zero, so the comparison is bounded by the length; equal lengths first,
// or "Key" would match "Keys".
bool bEgal(std::u16string_view sA, std::u16string_view sB)
{
    return sA.size() == sB.size() && _wcsnicmp(sA.data(), sB.data(), sA.size()) == 0;
}

stINI stDecode(const std::string& sOctets)
{
    stINI st;
    std::u16string s;
    if (sOctets.starts_with(s_sMarque16)) {
        st.eCodage = eCODAGE::Utf16Marque;
        // An odd byte at the end is dropped: 7 bytes give (7 - 2) / 2 = 2 characters.
        s.resize((sOctets.size() - 2) / 2);
        std::memcpy(s.data(), sOctets.data() + 2, s.size() * 2);
    } else if (sOctets.starts_with(s_sMarque8)) {
        st.eCodage = eCODAGE::Utf8Marque;
        s = sLarge(std::string_view(sOctets).substr(3));
    } else {
        // Old files are in the system's code page; text that is valid UTF-8 beyond plain characters is never that.
        s = sLarge(sOctets);
        // Plain characters take one byte and one unit each. A valid "é" takes two bytes but one
        // unit, so the sizes differ; a lone byte E9 becomes U+FFFD and sends the text to the code
        // page.
        const bool bSimple = s.size() == sOctets.size();
        if (!bSimple && s.find(u'\uFFFD') == s.npos)
            st.eCodage = eCODAGE::Utf8;
        else
            s = sLarge(sOctets, CP_ACP);
    }
    // A last line without a line end counts as well, while a line end at the very end adds no
    // empty line: "a\r\nb" and "a\r\nb\r\n" both give two lines.
    for (std::size_t nDebut = 0; nDebut < s.size();) {
        const std::size_t nFin = std::min(s.find(u'\n', nDebut), s.size());
        std::u16string sLigne = s.substr(nDebut, nFin - nDebut);
        if (sLigne.ends_with(u'\r')) sLigne.pop_back();
        st.tabLignes.push_back(std::move(sLigne));
        nDebut = nFin + 1;
    }
    return st;
}

std::string sEncode(const stINI& st)
{
    std::u16string s;
    // Line ends become CR LF here, also in a file that came with LF alone.
    for (const auto& sLigne : st.tabLignes) s.append(sLigne).append(u"\r\n");
    switch (st.eCodage) {
    case eCODAGE::Utf8:
        return s8Bits(s);
    case eCODAGE::Utf8Marque:
        return std::string(s_sMarque8) + s8Bits(s);
    case eCODAGE::Page1252: {
        const std::string s8 = s8Bits(s, CP_ACP);
        // Converted there and back to see whether anything was lost; if so, the whole file goes
        // over to UTF-16 with its mark, which the next read recognises.
        if (sLarge(s8, CP_ACP) == s) return s8;
        break; // a character that the code page can't say
    }
    case eCODAGE::Utf16Marque:
        break;
    }
    return std::string(s_sMarque16) + std::string(reinterpret_cast<const char*>(s.data()), s.size() * 2);
}

std::string sLitOctets(const std::string& sReel)
{
    std::ifstream clFichier(sReel, std::ios::binary);
    return {std::istreambuf_iterator<char>(clFichier), {}};
}

// A bare file name belongs to the system's folder.
std::string sFichierIni(LPCWSTR pszFichier)
{
    if (!pszFichier || !*pszFichier) return SetLastError(ERROR_FILE_NOT_FOUND), std::string();
    // The colon counts too, so that a name such as "C:x.ini" isn't put behind the system's folder.
    const bool bSeul = std::u16string_view(pszFichier).find_first_of(u"\\/:") == std::u16string_view::npos;
    return sCheminReel(bSeul ? std::u16string(u"C:\\Windows\\") + pszFichier : std::u16string(pszFichier));
}

// The file last read: callers ask for one key after the other.
struct stDERNIER
{
    // Guards the other three fields, which belong together: st is the state on disk of sReel when
    // pst was read from it.
    std::mutex clVerrou;
    std::string sReel;
    struct stat st = {};
    std::shared_ptr<const stINI> pst;
};

stDERNIER& stDernier()
{
    // Never destroyed, so that calls made while the program ends still find the mutex.
    static stDERNIER& s_st = *new stDERNIER;
    return s_st;
}

// Null for an empty name, a missing file or anything but a regular file. The lines may be shared
// with other callers and must be copied before a change.
std::shared_ptr<const stINI> pstLit(const std::string& sReel)
{
    struct stat st = {};
    // The state is taken before the content is read. If the file changes in between, the older
    // state is remembered and the next call reads again.
    if (sReel.empty() || stat(sReel.c_str(), &st) != 0 || !S_ISREG(st.st_mode)) return nullptr;
    stDERNIER& stLu = stDernier();
    const std::lock_guard clGarde(stLu.clVerrou);
    const bool bMeme = stLu.pst && stLu.sReel == sReel && stLu.st.st_ino == st.st_ino &&
                       stLu.st.st_size == st.st_size && stLu.st.st_mtim.tv_sec == st.st_mtim.tv_sec &&
                       stLu.st.st_mtim.tv_nsec == st.st_mtim.tv_nsec;
    if (!bMeme) {
        stLu.pst = std::make_shared<stINI>(stDecode(sLitOctets(sReel)));
        stLu.sReel = sReel;
        stLu.st = st;
    }
    return stLu.pst;
}

// The name between the brackets, or nothing when the line is no title. What follows the first "]"
// is ignored: " [ Main ] x" gives "Main". The view points into the line.
std::optional<std::u16string_view> sTitre(const std::u16string& sLigne)
{
    const std::u16string_view s = sSansBlancs(sLigne);
    const std::size_t nFin = s.starts_with(u'[') ? s.find(u']') : s.npos;
    return nFin == s.npos ? std::nullopt : std::optional(sSansBlancs(s.substr(1, nFin - 1)));
}

// Splits at the first "=", so "a = b=c" gives "a" and "b=c". Lines without "=" and those whose
// first visible character is ";" are no pairs. Both views point into the line.
std::optional<std::pair<std::u16string_view, std::u16string_view>> stPaire(const std::u16string& sLigne)
{
    const std::u16string_view s = sLigne;
    const std::size_t nEgal = s.find(u'=');
    const std::u16string_view sCle = sSansBlancs(s.substr(0, nEgal));
    if (nEgal == s.npos || sCle.starts_with(u';')) return std::nullopt;
    return std::pair(sCle, sSansBlancs(s.substr(nEgal + 1)));
}

using CIntervalle = std::pair<std::size_t, std::size_t>;

// Lines of the first section of that name, its title left out.
std::optional<CIntervalle> stLignes(const stINI& st, std::u16string_view sSection)
{
    const auto& tab = st.tabLignes;
    for (std::size_t nTitre = 0; nTitre < tab.size(); nTitre++) {
        const auto s = sTitre(tab[nTitre]);
        if (!s || !bEgal(*s, sSection)) continue;
        std::size_t nFin = nTitre + 1;
        while (nFin < tab.size() && !sTitre(tab[nFin])) nFin++;
        // The end is exclusive, and the title stands just before the start; Change relies on that
        // when it removes a section.
        return CIntervalle(nTitre + 1, nFin);
    }
    return std::nullopt;
}

std::optional<std::size_t> nLigneCle(const stINI& st, std::u16string_view sSection, std::u16string_view sCle)
{
    // A missing section becomes the empty range 0 to 0, so the loop finds nothing. With a key
    // given twice the first one counts.
    const auto [nDebut, nFin] = stLignes(st, sSection).value_or(CIntervalle());
    for (std::size_t n = nDebut; n < nFin; n++) {
        const auto stTrouve = stPaire(st.tabLignes[n]);
        if (stTrouve && bEgal(stTrouve->first, sCle)) return n;
    }
    return std::nullopt;
}

// Section and key must not be null; the callers sort that out first.
std::optional<std::u16string> sValeur(LPCWSTR pszSection, LPCWSTR pszCle, LPCWSTR pszFichier)
{
    const auto pst = pstLit(sFichierIni(pszFichier));
    const auto n = pst ? nLigneCle(*pst, sSansBlancs(pszSection), sSansBlancs(pszCle)) : std::nullopt;
    if (!n) return std::nullopt;
    std::u16string_view s = stPaire(pst->tabLignes[*n])->second;
    // One pair of equal quotes is taken off, which lets a value keep blanks at its ends. A single
    // quote character alone stays, hence the size above 1.
    const bool bGuillemets = s.size() > 1 && s.front() == s.back() && (s.front() == u'"' || s.front() == u'\'');
    // Copied, because the view points into lines that pst may be the last to hold.
    return std::u16string(bGuillemets ? s.substr(1, s.size() - 2) : s);
}

// Names of the keys of a section, or of all sections, each ended by a zero.
std::u16string sListe(LPCWSTR pszSection, LPCWSTR pszFichier)
{
    std::u16string s;
    const auto pst = pstLit(sFichierIni(pszFichier));
    if (!pst) return s;
    const CIntervalle stTout(0, pst->tabLignes.size());
    // Titles are looked for in the whole file, keys only in the first section of that name; an
    // unknown section gives an empty list.
    const auto [nDebut, nFin] = pszSection ? stLignes(*pst, sSansBlancs(pszSection)).value_or(CIntervalle()) : stTout;
    for (std::size_t n = nDebut; n < nFin; n++) {
        const std::u16string& sLigne = pst->tabLignes[n];
        if (const auto sNom = sTitre(sLigne); sNom && !pszSection)
            s.append(*sNom).append(1, u'\0');
        else if (const auto st = stPaire(sLigne); st && pszSection)
            s.append(st->first).append(1, u'\0');
    }
    return s;
}

// A null key removes the section, a null value the key; otherwise the line is replaced or added.
// The section name comes in trimmed.
void Change(stINI& st, std::u16string_view sSection, LPCWSTR pszCle, LPCWSTR pszValeur)
{
    auto& tab = st.tabLignes;
    const auto it = [&](std::size_t n) { return tab.begin() + static_cast<std::ptrdiff_t>(n); };
    const auto stSection = stLignes(st, sSection);
    if (!pszCle) {
        if (stSection) tab.erase(it(stSection->first - 1), it(stSection->second));
        return;
    }
    const auto nLigne = nLigneCle(st, sSection, sSansBlancs(pszCle));
    if (!pszValeur) {
        if (nLigne) tab.erase(it(*nLigne));
        return;
    }
    const std::u16string sLigne = std::u16string(sSansBlancs(pszCle)) + u'=' + pszValeur;
    if (nLigne) {
        tab[*nLigne] = sLigne;
        return;
    }
    if (!stSection) tab.push_back(u'[' + std::u16string(sSection) + u']');
    // Taken after a new title was added, so that the key lands behind it. For "[a]", "x=1", "",
    // "[b]" the end 3 goes back to 2 and the key follows "x=1". The title itself isn't blank and
    // stops the way back.
    std::size_t nFin = stSection ? stSection->second : tab.size();
    while (sSansBlancs(tab[nFin - 1]).empty()) nFin--; // before the blank lines that part two sections
    tab.insert(it(nFin), sLigne);
}

// wcscspn stops at the first line end or at the closing zero, so a zero there means one line. Null
// passes, since it asks for a removal.
bool bUneLigne(LPCWSTR psz) { return !psz || !psz[wcscspn(psz, u"\r\n")]; }

// Takes names that each end with a zero and adds the one that closes the list.
DWORD nRendListe(std::u16string s, LPWSTR pszValeur, DWORD nMax)
{
    if (s.empty()) s += u'\0';
    s += u'\0';
    if (s.size() <= nMax) {
        std::ranges::copy(s, pszValeur);
        return static_cast<DWORD>(s.size() - 1);
    }
    if (nMax < 2) return 0;
    // Too long a list is cut, even within a name, and still ends with two zeros: with room for 4,
    // two characters are copied.
    std::copy_n(s.data(), nMax - 2, pszValeur);
    pszValeur[nMax - 2] = pszValeur[nMax - 1] = 0;
    return nMax - 2;
}
} // namespace

UINT GetPrivateProfileIntW(LPCWSTR pszSection, LPCWSTR pszCle, int nDefaut, LPCWSTR pszFichier)
{
    if (!pszSection || !pszCle) return SetLastError(ERROR_INVALID_PARAMETER), static_cast<UINT>(nDefaut);
    const auto s = sValeur(pszSection, pszCle, pszFichier);
    return static_cast<UINT>(s ? _wtoi(s->c_str()) : nDefaut);
}

UINT GetProfileIntW(LPCWSTR pszSection, LPCWSTR pszCle, int nDefaut)
{
    return GetPrivateProfileIntW(pszSection, pszCle, nDefaut, u"win.ini");
}

DWORD GetPrivateProfileStringW(LPCWSTR pszSection, LPCWSTR pszCle, LPCWSTR pszDefaut, LPWSTR pszValeur, DWORD nMax,
                               LPCWSTR pszFichier)
{
    if (!pszValeur || !nMax) return SetLastError(ERROR_INVALID_PARAMETER), 0;
    if (!pszSection || !pszCle) return nRendListe(sListe(pszSection, pszFichier), pszValeur, nMax);
    const std::u16string s = sValeur(pszSection, pszCle, pszFichier).value_or(pszDefaut ? pszDefaut : u"");
    // One place is kept for the zero: with room for 4, "abcdef" becomes "abc" and the answer is 3.
    const std::size_t n = std::min<std::size_t>(s.size(), nMax - 1);
    std::copy_n(s.data(), n, pszValeur);
    pszValeur[n] = 0;
    return static_cast<DWORD>(n);
}

BOOL WritePrivateProfileStringW(LPCWSTR pszSection, LPCWSTR pszCle, LPCWSTR pszValeur, LPCWSTR pszFichier)
{
    // A line end in any of them would write other keys than the one named.
    if (!pszSection || !bUneLigne(pszSection) || !bUneLigne(pszCle) || !bUneLigne(pszValeur))
        return SetLastError(ERROR_INVALID_PARAMETER), FALSE;
    const std::string sReel = sFichierIni(pszFichier);
    if (sReel.empty()) return FALSE;

    const auto pst = pstLit(sReel);
    // A copy, as readers may still hold the cached lines; a missing file starts empty.
    stINI st = pst ? *pst : stINI();
    Change(st, sSansBlancs(pszSection), pszCle, pszValeur);

    // Written beside the file first: a full disk leaves what was there.
    const std::u16string sFichier = sCheminSysteme(sReel), sProvisoire = sFichier + u"~";
    const std::string sOctets = sEncode(st);
    // Clears away what an earlier attempt may have left; usually there is nothing, so the result
    // doesn't matter.
    DeleteFileW(sProvisoire.c_str());
    const HANDLE h = CreateFileW(sProvisoire.c_str(), GENERIC_WRITE, 0, nullptr, CREATE_ALWAYS,
                                 FILE_FLAG_OPEN_REPARSE_POINT, nullptr);
    if (h == INVALID_HANDLE_VALUE) return FALSE;
    const BOOL bEcrit = WriteFile(h, sOctets.data(), static_cast<DWORD>(sOctets.size()), nullptr, nullptr);
    // Opened without sharing, so it is closed before the file is moved.
    CloseHandle(h);
    if (bEcrit &&
        MoveFileExW(sProvisoire.c_str(), sFichier.c_str(), MOVEFILE_REPLACE_EXISTING | MOVEFILE_WRITE_THROUGH)) {
        const std::lock_guard clGarde(stDernier().clVerrou);
        // Makes the next read go to the disk, without relying on a visible difference in inode,
        // size or time.
        stDernier().pst = nullptr;
        return TRUE;
    }
    // Kept aside, because the removal that follows may set another error.
    const DWORD nErreur = GetLastError();
    DeleteFileW(sProvisoire.c_str());
    SetLastError(nErreur);
    return FALSE;
}
