/*
 * Stores variant values in a buffer and reads them back, in two record forms. The plain form is
 * the type word, a byte count and the data; the tagged form puts a mark and a total length in
 * front of an offset, the type word and the data. The tagged reader looks at the first word and
 * hands an unmarked record to the plain reader. For a value that isn't empty, the readers clear
 * the cell, give it its type, then set the data and finally the flags.
 */
#include "base/values/values_in_buffers.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/values/variant_value.h"

#include <algorithm>
#include <array>
#include <cstring>

namespace {
constexpr WORD ETIQUETTE = 0x8001;  // no type word has its high bit
constexpr WORD DECALAGEDONNEES = 4; // the offset itself and the type word

constexpr int TAILLEDATE = 8, TAILLEHEURE = 9;

bool bEstReference(int nType)
{
    switch (nType) {
    case TYPEANY_MEMOIMG:
    case TYPEANY_CONVOYEUR:
    case TYPEANY_POLICE:
    case TYPEANY_TABVALANY:
    case TYPEANY_OBJET:
    case TYPEANY_DINO:
    case TYPEANY_OBJET_135:
    case TYPEANY_OBJET_136:
    case TYPEANY_OBJET_141:
    case TYPEANY_OBJET_142:
    case TYPEANY_OBJET_ANY:
        return true;
    default:
        return false;
    }
}

// Codes up to 28 are taken by their order, so a new code in that range joins the tagged form by
// itself; 29, caller memory, stays out.
bool bDansEtiquete(int nType)
{
    return nType <= TYPEANY_BIN || nType == TYPEANY_CARW || nType == TYPEANY_PSTRW || nType == TYPEANY_DATEA ||
           nType == TYPEANY_TIMEA;
}

struct stDONNEES
{
    const void* pDonnees = nullptr;
    int nTaille = 0;
};

stDONNEES stGetDonnees(const CAny& clValeur)
{
    stDONNEES st;
    if (bEstReference(clValeur.nGetType())) return st;
    clValeur.Interne().nGetTailleDonnees(&st.nTaille);
    clValeur.Interne().nGetAdresseDonnees(&st.pDonnees);
    if (!st.pDonnees) st.nTaille = 0;
    return st;
}

// An integer of pointer width counts 32 bits in files.
std::int32_t nGetMachine(const CAny& clValeur)
{
    int n = 0;
    std::uintptr_t nMachine = 0;
    clValeur.Interne().nGetValeur(&nMachine);
    // Takes the first four bytes, which on a little-endian machine are the low half: 0x100000005
    // gives 5.
    std::memcpy(&n, &nMachine, sizeof(n));
    return n;
}

// Dates and times are tagged with one byte a digit, whatever their type.
template <std::size_t n>
void EcritChiffres(CKXBuffer& clBuffer, const CAny& clValeur, char cRemplissage)
{
    const char16_t* pszChiffres = u"";
    clValeur.Interne().nGetChaineW(&pszChiffres);
    std::array<char, n> tab;
    tab.fill(cRemplissage);
    // Stops at the end of a short text and leaves the filler behind it: the time 1230 is written
    // as 123000000.
    for (std::size_t i = 0; i < n && pszChiffres[i]; i++) tab[i] = static_cast<char>(pszChiffres[i]);
    clBuffer.Ecrit(tab.data(), n);
}

void EcritValeurEtiquete(CKXBuffer& clBuffer, const CAny& clValeur)
{
    const int nType = clValeur.nGetType();
    // A type left out here gets a record of header only, length 4, and reads back with the initial
    // value of its type.
    if (!bDansEtiquete(nType)) return;

    stDONNEES st = stGetDonnees(clValeur);
    switch (nType) {
    case TYPEANY_DATEW:
        EcritChiffres<TAILLEDATE>(clBuffer, clValeur, 0);
        return;
    case TYPEANY_TIMEW:
        EcritChiffres<TAILLEHEURE>(clBuffer, clValeur, '0');
        return;
    case TYPEANY_UIX: {
        const std::int64_t n = nGetMachine(clValeur);
        clBuffer.Ecrit(&n, sizeof(n));
        return;
    }
    case TYPEANY_DATEA:
        st.nTaille = TAILLEDATE;
        break;
    case TYPEANY_TIMEA:
        st.nTaille = TAILLEHEURE;
        break;
    default:
        break;
    }
    clBuffer.Ecrit(st.pDonnees, static_cast<DWORD>(st.nTaille));
}

// The value's type is set already.
void FixeValeurEtiquete(const BYTE* pDonnees, int nTaille, CAny& clValeur)
{
    CAny_Intern& clInterne = clValeur.Interne();
    switch (const int nType = clValeur.nGetType()) {
    case TYPEANY_DSTRW:
    case TYPEANY_PSTRW:
        // The stored size counts the two-byte end of the text: 10 bytes give 8. Sizes 0 and 1 give
        // 0, not a negative size.
        clInterne.nFixeDonnees(pDonnees, std::max(nTaille / 2 - 1, 0) * 2);
        break;
    case TYPEANY_PSTRA:
    case TYPEANY_DSTRA:
        clInterne.nFixeDonnees(pDonnees, std::max(nTaille - 1, 0));
        break;
    case TYPEANY_DATEW:
    case TYPEANY_TIMEW: {
        // One zero unit more than the longest time, so the text stays terminated when all nine
        // digits are copied. Each byte widens to one UTF-16 unit.
        std::array<char16_t, TAILLEHEURE + 1> tab{};
        std::copy_n(pDonnees, std::min(nTaille, nType == TYPEANY_DATEW ? TAILLEDATE : TAILLEHEURE), tab.begin());
        clInterne.FixeValeur(tab.data());
        break;
    }
    case TYPEANY_UIX:
        clInterne.nFixeDonnees(pDonnees, std::min(nTaille, 4));
        break;
    default:
        if (bDansEtiquete(nType)) clInterne.nFixeDonnees(pDonnees, nTaille);
    }
}
} // namespace

void EcritAny(CKXBuffer& clBuffer, const CAny& clValeur)
{
    clBuffer.Ecrit16(clValeur.wGetMotType());
    if (clValeur.bEstVide()) return;
    if (clValeur.nGetType() == TYPEANY_UIX) {
        clBuffer.EcritEntier(4).EcritEntier(nGetMachine(clValeur));
        return;
    }
    const stDONNEES st = stGetDonnees(clValeur);
    clBuffer.EcritEntier(st.nTaille).Ecrit(st.pDonnees, static_cast<DWORD>(st.nTaille));
}

void LitAny(CKXBuffer& clBuffer, CAny& clValeur)
{
    const auto wType = clBuffer.Lit16<std::uint16_t>();
    if ((wType & 0xFF) == TYPEANY_VIDE) {
        clValeur.Vide();
        return;
    }
    const auto nTailleStockee = clBuffer.LitEntier<DWORD>();
    if (clBuffer.bFormeStockee()) clBuffer.ChargeSuite();
    // A size past the end is cut, not refused: 100 stored with 60 left reads 60 and moves on by
    // 60.
    const DWORD nTaille = std::min(nTailleStockee, clBuffer.nGetReste());
    AffecteAnyDepuisDonnees(clBuffer.pGetDonnees() + clBuffer.nGetPosition(), static_cast<int>(nTaille), wType,
                            clValeur);
    clBuffer.SePositionne(clBuffer.nGetPosition() + nTaille);
}

void AffecteAnyDepuisDonnees(const void* pDonnees, int nTaille, std::uint16_t wType, CAny& clValeur)
{
    // A view of caller memory would outlive the buffer: its bytes become the value's own.
    const int nType = (wType & 0xFF) == TYPEANY_BUFFER ? static_cast<int>(TYPEANY_BIN) : wType & 0xFF;
    // nChangeType keeps a value whose type word already matches, so without this the old content
    // would survive a record of size 0.
    clValeur.Vide();
    clValeur.nChangeType(nType);
    if (nTaille > 0 && !bEstReference(nType)) {
        switch (nType) { // the end of a text is not part of it
        case TYPEANY_DSTRW:
        case TYPEANY_DSTRW_148:
        case TYPEANY_DSTRW_149:
        case TYPEANY_PSTRW:
            // Drops the end and any odd byte: 10 bytes give 8, and so do 9.
            nTaille = (nTaille - 1) / 2 * 2;
            break;
        case TYPEANY_DSTRA:
            nTaille--;
            break;
        default:
            break;
        }
        clValeur.Interne().nFixeDonnees(pDonnees, nTaille);
    }
    clValeur.FixeDrapeaux(wType);
}

void EcritAnyEtiquete(CKXBuffer& clBuffer, const CAny& clValeur)
{
    clBuffer.Ecrit16(ETIQUETTE);
    const DWORD nPosition = clBuffer.nGetPosition();
    clBuffer.EcritEntier(0).Ecrit16(DECALAGEDONNEES).Ecrit16(clValeur.wGetMotType());
    EcritValeurEtiquete(clBuffer, clValeur);
    // The length was written as 0 and is known only now. It leaves out the mark and itself: an
    // eight-byte number gives 4 + 8 = 12.
    clBuffer.EcritEntierEnPosition(nPosition, clBuffer.nGetPosition() - nPosition - sizeof(DWORD));
}

void LitAnyEtiquete(CKXBuffer& clBuffer, CAny& clValeur)
{
    const DWORD nDebut = clBuffer.nGetPosition();
    if ((clBuffer.Lit16<WORD>() & ETIQUETTE) != ETIQUETTE) {
        // The word read was a type word, so LitAny must see it again. Flags don't mislead the
        // test: 0x0101 has the low bit but not the high one.
        clBuffer.SePositionne(nDebut);
        LitAny(clBuffer, clValeur);
        return;
    }

    const auto nLongueur = clBuffer.LitEntier<DWORD>();
    if (nLongueur < DECALAGEDONNEES) throw CErreurLectureBuffer();
    clBuffer.VerifieLecture(nLongueur);
    const DWORD nPosition = clBuffer.nGetPosition();
    // Capped so that the subtraction below can't wrap. A larger offset skips header bytes: length
    // 14 with offset 6 leaves 8 bytes of data.
    const DWORD nDecalage = std::min<DWORD>(clBuffer.Lit16<WORD>(), nLongueur);
    const auto wType = clBuffer.Lit16<std::uint16_t>();

    clValeur.Vide();
    clValeur.nChangeType(wType & 0xFF);
    if (nLongueur > nDecalage) {
        FixeValeurEtiquete(clBuffer.pGetDonnees() + nPosition + nDecalage, static_cast<int>(nLongueur - nDecalage),
                           clValeur);
    }
    clValeur.FixeDrapeaux(wType);
    clBuffer.SePositionne(nPosition + nLongueur);
}

void CAny::EcritDansBuffer(CKXBuffer& clBuffer) const { EcritAny(clBuffer, *this); }

void CAny::nLitDepuisBuffer(CKXBuffer& clBuffer) { LitAny(clBuffer, *this); }

bool bIdentique(const CAny& clA, const CAny& clB)
{
    if (clA.wGetMotType() != clB.wGetMotType()) return false;
    int nA = 0, nB = 0;
    const void *pA = nullptr, *pB = nullptr;
    clA.Interne().nGetTailleDonnees(&nA);
    clB.Interne().nGetTailleDonnees(&nB);
    clA.Interne().nGetAdresseDonnees(&pA);
    clB.Interne().nGetAdresseDonnees(&pB);
    // Equal pointers cover shared data and two values without data; memcmp is never given a null.
    return nA == nB && (pA == pB || (pA && pB && !std::memcmp(pA, pB, static_cast<std::size_t>(nA))));
}
