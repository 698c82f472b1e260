/*
 * Turns a tVALEUR into an integer, a real or a text, carries it to and from a CAny, and splits a
 * row's raw text into what is read, what is hidden and its image. Text becomes a number through
 * two readers, one for integers and one for reals, which give 0 when no number stands in front.
 * The mark reader walks a row once with a single cursor, each mark taking its own characters off
 * before the loop goes on. The functions at the end make keys of names and cut lists.
 */
#include "platform/language/runtime/values.h"

#include "base/text/shared_text.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

namespace {
constexpr char16_t ESC = 27, RS = 30;

// People write decimals behind a comma as well as behind a point. Several commas separate something else.
void PrendVirguleDecimale(std::string& s)
{
    // The comma counts as decimal only between two digits, alone, and with no point in the text:
    // "1,5" becomes "1.5", while "1,234,567" stays as it is and reads as 1.
    const auto bChiffre = [&](std::size_t n) { return n < s.size() && s[n] >= '0' && s[n] <= '9'; };
    const std::size_t n = s.find(',');
    if (n != s.npos && n > 0 && bChiffre(n - 1) && bChiffre(n + 1) && s.find('.') == s.npos &&
        s.find(',', n + 1) == s.npos)
        s[n] = '.';
}

// The number at the start of the text; pbTout tells whether it is all of it.
double dNombreDuTexte(std::u16string_view sTexte, bool* pbTout)
{
    std::string s = s8Bits(sTexte);
    s.erase(0, s.find_first_not_of(" \t"));
    s.erase(s.find_last_not_of(" \t\r\n") + 1);
    // from_chars takes a minus in front but no plus.
    if (s.starts_with('+')) s.erase(0, 1);
    PrendVirguleDecimale(s);
    double d = 0;
    const auto [psz, eErreur] = std::from_chars(s.data(), s.data() + s.size(), d);
    // from_chars also accepts "inf" and "nan"; these, like numbers out of range, count as no
    // number.
    const bool bNombre = eErreur == std::errc() && std::isfinite(d);
    if (pbTout) *pbTout = bNombre && psz == s.data() + s.size();
    return bNombre ? d : 0;
}

std::int64_t nEntierDuReel(double d)
{
    using tLIMITES = std::numeric_limits<std::int64_t>;
    if (std::isnan(d)) return 0;
    // The largest int64 has no exact double, so the test is against 2^63 itself. Casting a real
    // outside the range is undefined, hence the limits come first. Within them decimals drop
    // toward zero: -2.7 gives -2.
    if (d >= 9223372036854775808.0) return tLIMITES::max();
    return d <= -9223372036854775808.0 ? tLIMITES::min() : static_cast<std::int64_t>(d);
}

// Integers beyond what a double holds exactly are read as such.
std::int64_t nEntierDuTexte(std::u16string_view sTexte)
{
    const std::string s = s8Bits(sTexte);
    std::int64_t n = 0;
    const char* pszDebut = s.data() + std::min(s.find_first_not_of(" \t"), s.size());
    const auto [psz, eErreur] = std::from_chars(pszDebut, s.data() + s.size(), n);
    // A point or an "e" after the digits sends the text to the real reader: "2.9" gives 2, "1e3"
    // gives 1000. So do a leading plus and an integer too long for 64 bits, which ends at the
    // limit. "12 px" stops at the blank and gives 12.
    const bool bEntier = eErreur == std::errc() && (psz == s.data() + s.size() || (*psz != '.' && *psz != 'e'));
    return bEntier ? n : nEntierDuReel(dNombreDuTexte(sTexte, nullptr));
}

template <class... F>
struct CChoix : F...
{
    using F::operator()...;
};
} // namespace

std::int64_t nEntierDe(const tVALEUR& clValeur)
{
    // One exact overload for each alternative, so none reaches another by conversion. Bytes and a
    // CAny count as 0.
    return std::visit(CChoix{[](std::monostate) { return std::int64_t{0}; }, [](bool b) { return std::int64_t{b}; },
                             [](std::int64_t n) { return n; }, [](double d) { return nEntierDuReel(d); },
                             [](const std::u16string& s) { return nEntierDuTexte(s); },
                             [](const std::string&) { return std::int64_t{0}; },
                             [](const CAny&) { return std::int64_t{0}; }},
                      clValeur);
}

double dReelDe(const tVALEUR& clValeur)
{
    // Reals and texts are read directly, since the way through the integer would lose their
    // decimals.
    if (const auto* pd = std::get_if<double>(&clValeur)) return *pd;
    if (const auto* ps = std::get_if<std::u16string>(&clValeur)) return dNombreDuTexte(*ps, nullptr);
    return static_cast<double>(nEntierDe(clValeur));
}

std::u16string sTexteDe(const tVALEUR& clValeur)
{
    if (const auto* ps = std::get_if<std::u16string>(&clValeur)) return *ps;
    if (const auto* pn = std::get_if<std::int64_t>(&clValeur)) return sLarge(std::to_string(*pn));
    if (const auto* pb = std::get_if<bool>(&clValeur)) return *pb ? u"1" : u"0";
    if (const auto* pd = std::get_if<double>(&clValeur)) {
        // A tiny value is longer still: 5e-324 in fixed form takes 326 characters.
        char sz[400]; // the largest has 309 digits
        const char* pszFin = std::to_chars(sz, std::end(sz), *pd, std::chars_format::fixed).ptr;
        return sLarge(std::string_view(sz, static_cast<std::size_t>(pszFin - sz)));
    }
    return {};
}

std::u16string sTexteLu(const tVALEUR& clValeur)
{
    std::u16string s = sTexteDe(clValeur);
    if (std::holds_alternative<double>(clValeur)) std::ranges::replace(s, u'.', u',');
    return s;
}

bool bNombreDe(const tVALEUR& clValeur)
{
    bool bTout = false;
    // The comma operator lets the reader fill bTout before it is returned. "1,5" passes; "12 px"
    // and an empty text don't.
    if (const auto* ps = std::get_if<std::u16string>(&clValeur)) return dNombreDuTexte(*ps, &bTout), bTout;
    return std::holds_alternative<bool>(clValeur) || std::holds_alternative<std::int64_t>(clValeur) ||
           std::holds_alternative<double>(clValeur);
}

tVALEUR clDepuisAny(const CAny& clAny)
{
    if (clAny.bEstVide() || clAny.bEstNul()) return {};
    switch (clAny.nGetType()) {
    case TYPEANY_BOOL:
        return clAny.nVersEntier() != 0;
    case TYPEANY_R4:
    case TYPEANY_R8: {
        // The conversion changes the object, so it works on a copy.
        CAny clReel(clAny);
        double d = 0;
        clReel.nConvertit(TYPEANY_R8);
        clReel.nLitReel(&d);
        return d;
    }
    case TYPEANY_BIN: {
        CXYBuffer clDonnees;
        clAny.nLitBinaire(&clDonnees);
        // Built with its length, so zero bytes within the data are kept.
        return std::string(reinterpret_cast<const char*>(clDonnees.pGetDonnees()),
                           static_cast<std::size_t>(clDonnees.nGetLongueur()));
    }
    default:
        break;
    }
    CXYString sTexte;
    // What can't be read as text is kept whole as a CAny.
    if (clAny.nLitChaineW(&sTexte) >= ANY_ERREUR) return clAny;
    // Relies on the integer types lying together between these two constants.
    const bool bEntier = clAny.nGetType() >= TYPEANY_UI1 && clAny.nGetType() <= TYPEANY_I8;
    if (bEntier) return nEntierDuTexte(sTexte.sGetChaine());
    return std::u16string(sTexte.sGetChaine());
}

void VersAny(const tVALEUR& clValeur, CAny& clAny)
{
    constexpr std::int64_t MINI = std::numeric_limits<int>::min(), MAXI = std::numeric_limits<int>::max();
    std::visit(CChoix{[&](std::monostate) { clAny.Vide(); }, [&](bool b) { clAny.AffecteBooleen(b); },
                      [&](std::int64_t n) {
                          // 3000000000 doesn't fit an int and takes the 64-bit way below, where
                          // the type is set before the value.
                          if (n >= MINI && n <= MAXI) return clAny.AffecteEntier(static_cast<int>(n));
                          clAny.nChangeType(TYPEANY_I8);
                          clAny.Interne().FixeValeur(&n);
                      },
                      [&](double d) { clAny.AffecteReel(d); },
                      [&](const std::u16string& s) { clAny.AffecteChaine(s.c_str()); },
                      [&](const std::string& s) { clAny.FixeBuffer(s.data(), static_cast<int>(s.size())); },
                      [&](const CAny& cl) { clAny = cl; }},
               clValeur);
}

// ---- Marks ------------------------------------------------------------------------------------

namespace {
// m_n may run past the end when a mark is cut short: cSuivant then gives 0 and sJusque pulls it
// back. stLit moves the result out, so a reader serves for one text, which must outlive it because
// only a view is held.
class CLecteurMarques
{
public:
    explicit CLecteurMarques(std::u16string_view s) : m_s(s) {}

    stTEXTELIGNE stLit()
    {
        while (m_n < m_s.size()) {
            const char16_t c = m_s[m_n++];
            if (c == ESC)
                Marque();
            else if (c == RS)
                m_n += cSuivant() == u')'; // the end of a placed text
            else
                m_st.sTexte += c;
        }
        return std::move(m_st);
    }

private:
    char16_t cSuivant() const { return m_n < m_s.size() ? m_s[m_n] : u'\0'; }
    std::u16string sJusque(char16_t c) // and past it; up to the end without one
    {
        m_n = std::min(m_n, m_s.size());
        const std::size_t nFin = std::min(m_s.find(c, m_n), m_s.size());
        std::u16string s(m_s.substr(m_n, nFin - m_n));
        m_n = std::min(nFin + 1, m_s.size());
        return s;
    }
    void SauteNombre()
    {
        m_n += cSuivant() == u'-';
        while (cSuivant() >= u'0' && cSuivant() <= u'9') ++m_n;
    }

    void Cache()
    {
        // ESC "K42" ESC "KName" hides "42" and leaves "Name" to be read. Without a closing ESC,
        // the rest of the row is hidden.
        const std::u16string s = sJusque(ESC);
        m_n += cSuivant() == u'K';
        m_st.bCache = true;
        m_st.sCache.clear();
        for (std::size_t i = 0; i < s.size(); ++i) {
            m_st.sCache += s[i];
            // Two backslashes in a row stand for one, so the second is stepped over.
            i += s[i] == u'\\' && i + 1 < s.size() && s[i + 1] == u'\\';
        }
    }
    void Image()
    {
        const std::u16string sImage = sJusque(u']') + u"]";
        // The first image stays; later ones are only taken out of the text.
        if (m_st.sImage.empty()) m_st.sImage = sImage;
        // Blanks between an image and the start of the text are not part of the text.
        if (m_st.sTexte.empty()) m_n = std::min(m_s.find_first_not_of(u' ', m_n), m_s.size());
    }
    // Weight, style and size of the letters: "G+", "G700G", "T12.5T", "C(face,0)".
    void Police()
    {
        const char16_t cGenre = cSuivant();
        ++m_n;
        // A sign ends the mark at once. Otherwise it runs to the closing bracket, or to its own
        // letter again: "G700G" is skipped up to the second G.
        if (cSuivant() == u'+' || cSuivant() == u'-')
            ++m_n;
        else
            sJusque(cSuivant() == u'(' ? u')' : cGenre);
    }
    void Couleur() // "RVB(1,2,3)", or one letter
    {
        if (m_s.substr(std::min(m_n, m_s.size()), 4) == u"RVB(")
            sJusque(u')');
        else
            ++m_n;
    }

    void SauteArguments() // between brackets; an argument may have its own
    {
        // Counting depth keeps the bracket of an inner "RVB(128,128,128)" from ending the mark
        // early. Without an opening bracket nothing is skipped.
        for (int nProfondeur = 0; m_n < m_s.size() && (nProfondeur || cSuivant() == u'(');) {
            const char16_t c = m_s[m_n++];
            nProfondeur += (c == u'(') - (c == u')');
            if (!nProfondeur) return;
        }
    }

    void Marque()
    {
        const char16_t c = cSuivant();
        ++m_n;
        switch (c) {
        case u'K':
            return Cache();
        case u'B':
            return Image();
        case u'P':
            return Police();
        case u'T':
        case u'F':
            return Couleur();
        case u'X':
        case u'Y':
            return SauteNombre();
        case u'C': // where the text in brackets stands: "GV(" RS text RS ")"
            // Only the opening is skipped here. The text itself goes through the main loop, which
            // may meet more marks in it and drops the closing RS and bracket.
            sJusque(u'(');
            m_n += cSuivant() == RS;
            return;
        case u'R':
        case u'A':
            return SauteArguments();
        default:
            // Of an unknown mark only the letter is dropped; what follows it stays in the text.
            return;
        }
    }

    std::u16string_view m_s;
    std::size_t m_n = 0;
    stTEXTELIGNE m_st;
};
} // namespace

stTEXTELIGNE stLitLigne(std::u16string_view sBrut)
{
    if (sBrut.find(ESC) == std::u16string_view::npos) return {std::u16string(sBrut), {}, {}, false};
    return CLecteurMarques(sBrut).stLit();
}

std::u16string sCle(std::u16string_view sNom)
{
    std::u16string s(sNom);
    // Plain ASCII is lowered here; one character beyond it sends the whole name to Windows, which
    // also lowers accented letters. Either way the length stays.
    const bool bSimple = std::all_of(s.begin(), s.end(), [](char16_t c) { return c < 0x80; });
    if (bSimple)
        for (char16_t& c : s) c += c >= u'A' && c <= u'Z' ? 32 : 0;
    else
        CharLowerW(s.data());
    return s;
}

std::vector<std::u16string> tabDecoupe(std::u16string_view s, char16_t cSeparateur)
{
    std::vector<std::u16string> tab;
    for (std::size_t nDebut = 0;;) {
        const std::size_t nFin = s.find(cSeparateur, nDebut);
        // Empty pieces are kept: "a,,b" gives three, an empty text gives one, and a separator at
        // the end adds an empty last piece.
        tab.emplace_back(s.substr(nDebut, nFin == std::u16string_view::npos ? nFin : nFin - nDebut));
        if (nFin == std::u16string_view::npos) return tab;
        nDebut = nFin + 1;
    }
}
