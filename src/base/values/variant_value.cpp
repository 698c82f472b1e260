/*
 * Keeps a value of any language type in one cell of fixed size, and sets, reads, converts and
 * compares it. Between calls the cell's room holds one live object of CAny_Intern or a class
 * derived from it; changing the type destroys that object and builds another, found in a table by
 * type code. Setters change the type, pass the value to the new object through a virtual call,
 * then clear the flags. Readers ask the object directly, and those that convert do so only when it
 * can't answer.
 */
#include "base/values/variant_value.h"

#include "base/values/image_memo.h"
#include "base/values/language_value_operations.h"
#include "base/values/number_values.h"
#include "base/values/reference_values.h"
#include "base/values/text_values.h"

#include <utility>

// ---------------------------------------------------------------------------------------------
// The empty value, and what the others don't do

void CAny_Intern::CopieVers(CAny& clDest) const { clDest.FixeDrapeaux(m_wType); }

void CAny_Intern::CopieValeurVers(CAny& clDest, const void* pValeur, int nType) const
{
    clDest.nChangeType(nType != TYPEANY_VIDE ? nType : m_wType & 0xFF);
    clDest.Interne().FixeValeur(pValeur);
    // Named with its class to avoid the virtual call, which would come back to the derived
    // CopieVers that called this and never end.
    CAny_Intern::CopieVers(clDest);
}

int CAny_Intern::nGetTaille(int* pnTaille) const
{
    *pnTaille = 0;
    return ANY_INDISPONIBLE;
}

int CAny_Intern::nGetAdresse(const void** ppAdresse) const
{
    *ppAdresse = nullptr;
    return ANY_INDISPONIBLE;
}

// Unlike the size and address getters, clears nothing: the width behind the void pointer isn't
// known here. Callers that ignore the result must set their variable first, as nGetMachine does.
int CAny_Intern::nGetValeur(void*) const { return ANY_INDISPONIBLE; }

int CAny_Intern::nGetTailleDonnees(int* pnTaille) const
{
    *pnTaille = 0;
    return ANY_INDISPONIBLE;
}

int CAny_Intern::nGetAdresseDonnees(const void** ppDonnees) const
{
    *ppDonnees = nullptr;
    return ANY_INDISPONIBLE;
}

int CAny_Intern::nCopieDonnees(void*) const { return ANY_INDISPONIBLE; }

int CAny_Intern::nFixeDonnees(const void* pDonnees, int)
{
    // The size is dropped and the data taken as a value in the class's own form, so a class whose
    // data differ from its value must override this.
    FixeValeur(pDonnees);
    return ANY_OK;
}

// The empty value swallows what it is given, so setters need no special case for a type without a
// class.
void CAny_Intern::FixeValeur(const void*) {}

int CAny_Intern::nGetChaineA(const char** ppszTexte) const
{
    *ppszTexte = nullptr;
    return ANY_INCOMPATIBLE;
}

int CAny_Intern::nGetChaineW(const char16_t** ppszTexte) const
{
    *ppszTexte = nullptr;
    return ANY_INCOMPATIBLE;
}

int CAny_Intern::nGetLongueur(int* pnLongueur) const
{
    *pnLongueur = 0;
    return ANY_INCOMPATIBLE;
}

// The text setters here end in nFixeDonnees: the Sz ones count the characters, the wide one turns
// them into bytes. Overriding nFixeDonnees alone is enough to serve them all.
int CAny_Intern::nFixeChaineA(const char* pszTexte, int nLongueur) { return nFixeDonnees(pszTexte, nLongueur); }

int CAny_Intern::nFixeChaineASz(const char* pszTexte)
{
    return nFixeChaineA(pszTexte, pszTexte ? static_cast<int>(std::strlen(pszTexte)) : 0);
}

int CAny_Intern::nFixeChaineW(const char16_t* pszTexte, int nLongueur)
{
    return nFixeDonnees(pszTexte, nLongueur * static_cast<int>(sizeof(char16_t)));
}

int CAny_Intern::nFixeChaineWSz(const char16_t* pszTexte)
{
    return nFixeChaineW(pszTexte, pszTexte ? static_cast<int>(wcslen(pszTexte)) : 0);
}

int CAny_Intern::nFixeChaineAOption(int, const char* pszTexte, int nLongueur)
{
    // The code page is ignored at this level. A class that converts overrides this method, and the
    // Sz form follows because it calls it.
    return nFixeChaineA(pszTexte, nLongueur);
}

int CAny_Intern::nFixeChaineASzOption(int nCodePage, const char* pszTexte)
{
    return nFixeChaineAOption(nCodePage, pszTexte, pszTexte ? static_cast<int>(std::strlen(pszTexte)) : 0);
}

int CAny_Intern::nFixeChaineWOption(int, const char16_t* pszTexte, int nLongueur)
{
    return nFixeChaineW(pszTexte, nLongueur);
}

int CAny_Intern::nFixeChaineWSzOption(int nCodePage, const char16_t* pszTexte)
{
    return nFixeChaineWOption(nCodePage, pszTexte, pszTexte ? static_cast<int>(wcslen(pszTexte)) : 0);
}

int CAny_Intern::nFixeDonneesOption(const void* pDonnees, int nTaille, int) { return nFixeDonnees(pDonnees, nTaille); }

// ---------------------------------------------------------------------------------------------
// Life and type of a cell

namespace {
using PFNCONSTRUIT = void (*)(void*);

template <class T>
constexpr PFNCONSTRUIT pfnConstruit = [](void* pPlace) { new (pPlace) T; };

// One row for each type code that has a class. Several codes may share a class, which therefore
// can't tell its own code; nChangeType writes it after construction.
constexpr struct
{
    int nType;
    PFNCONSTRUIT pfn;
    std::size_t nTaille;
} s_tabTypes[] = {
#define TYPE(nCode, CLASSE)                                                                                            \
    {                                                                                                                  \
        nCode, pfnConstruit<CLASSE>, sizeof(CLASSE)                                                                    \
    }
    TYPE(TYPEANY_BOOL, CAny_KSBOOL),
    TYPE(TYPEANY_UI1, CAny_KSUI1),
    TYPE(TYPEANY_UI2, CAny_KSUI2),
    TYPE(TYPEANY_UI4, CAny_KSUI4),
    TYPE(TYPEANY_UI8, CAny_KSUI8),
    TYPE(TYPEANY_I1, CAny_KSI1),
    TYPE(TYPEANY_I2, CAny_KSI2),
    TYPE(TYPEANY_I4, CAny_KSI4),
    TYPE(TYPEANY_I8, CAny_KSI8),
    TYPE(TYPEANY_CY, CAny_KSCY),
    TYPE(TYPEANY_R4, CAny_KSR4),
    TYPE(TYPEANY_R8, CAny_KSR8),
    TYPE(TYPEANY_UIX, CAny_KSUIX),
    TYPE(TYPEANY_DSTRW, CAny_KSDSTRW),
    TYPE(TYPEANY_CARA, CAny_KSCARA),
    TYPE(TYPEANY_PSTRA, CAny_KSPSTRA),
    TYPE(TYPEANY_DSTRA, CAny_KSDSTRA),
    TYPE(TYPEANY_DATEW, CAny_KSDATEW),
    TYPE(TYPEANY_TIMEW, CAny_KSTIMEW),
    TYPE(TYPEANY_DATETIME, CAny_KSDATETIME),
    TYPE(TYPEANY_DUREE, CAny_KSDUREE),
    TYPE(TYPEANY_BIN, CAny_KSBIN),
    TYPE(TYPEANY_BUFFER, CAny_KSBUFFER),
    TYPE(TYPEANY_MEMOIMG, CAny_KSMEMOIMG),
    TYPE(TYPEANY_CONVOYEUR, CAny_KSCONVOYEUR),
    TYPE(TYPEANY_POLICE, CAny_KSPOLICE),
    TYPE(TYPEANY_CARW, CAny_KSCARW),
    TYPE(TYPEANY_TABVALANY, CAny_KSTABVALANY),
    TYPE(TYPEANY_OBJET, CAny_KSOBJET_BASE),
    TYPE(TYPEANY_PSTRW, CAny_KSPSTRW),
    TYPE(TYPEANY_DINO, CAny_KSDINO),
    TYPE(TYPEANY_DATEA, CAny_KSDATEA),
    TYPE(TYPEANY_TIMEA, CAny_KSTIMEA),
    TYPE(TYPEANY_OBJET_135, CAny_KSOBJET_BASE),
    TYPE(TYPEANY_OBJET_136, CAny_KSOBJET_BASE),
    TYPE(TYPEANY_OBJET_141, CAny_KSOBJET_BASE),
    TYPE(TYPEANY_OBJET_142, CAny_KSOBJET_BASE),
    TYPE(TYPEANY_OBJET_ANY, CAny_KSOBJET_ANY),
    TYPE(TYPEANY_DSTRW_148, CAny_KSDSTRW),
    TYPE(TYPEANY_DSTRW_149, CAny_KSDSTRW),
    TYPE(TYPEANY_POINT, CAny_KSPOINT),
    TYPE(TYPEANY_RECTANGLE, CAny_KSRECTANGLE),
    TYPE(TYPEANY_UUID_128, CAny_KSUUID_128),
    TYPE(TYPEANY_UUID_256, CAny_KSUUID_256),
#undef TYPE
};

// By type code; null for a code without a class.
constexpr auto s_tabConstruit = [] {
    std::array<PFNCONSTRUIT, 256> tab{};
    // A code listed twice would silently keep its last class, while one above 255 would not
    // compile.
    for (const auto& stType : s_tabTypes) tab[static_cast<std::size_t>(stType.nType)] = stType.pfn;
    return tab;
}();

constexpr std::size_t s_nTailleMax = [] {
    std::size_t n = 0;
    for (const auto& stType : s_tabTypes) n = std::max(n, stType.nTaille);
    return n;
}();
} // namespace

CAny& CAny::operator=(const CAny& clAutre)
{
    if (this == &clAutre) return *this;
    // An empty source only passes on its flags, so without this the old value would stay. It would
    // also destroy the source in a self-assignment, hence the test above.
    Vide();
    clAutre.Interne().CopieVers(*this);
    return *this;
}

CAny& CAny::operator=(CAny&& clAutre) noexcept
{
    if (this == &clAutre) return *this;
    Vide();
    Echange(clAutre);
    return *this;
}

// The copy comes first: the text may be the cell's own.
CAny& CAny::operator=(const char16_t* pszTexte)
{
    CAny clTexte;
    clTexte.AffecteValeur(TYPEANY_PSTRW, pszTexte);
    return *this = std::move(clTexte);
}

// Inner values can be moved bytewise: none of them points into itself.
// As blocks: swapping the arrays would go byte by byte.
void CAny::Echange(CAny& clAutre) noexcept
{
    std::byte tab[sizeof m_tabInterne];
    std::memcpy(tab, m_tabInterne, sizeof tab);
    // memmove, since a cell may be swapped with itself.
    std::memmove(m_tabInterne, clAutre.m_tabInterne, sizeof tab);
    std::memcpy(clAutre.m_tabInterne, tab, sizeof tab);
}

void CAny::Vide()
{
    Interne().~CAny_Intern();
    // A live object must be back at once, because Interne and the cell's destructor count on one.
    // Its type word starts at 0, so the flags go too.
    new (m_tabInterne) CAny_Intern;
}

void CAny::nChangeType(int nType)
{
    static_assert(s_nTailleMax <= TAILLEINTERNE);
    // The whole word is compared: 8 asked of a plain 8 keeps the value, but asked of 0x108, a null
    // one, builds a new value without the flag. Asking 15 of a type 8 cell also rebuilds it, as 15
    // is mapped to 8 only below.
    if (wGetMotType() == static_cast<std::uint16_t>(nType)) return;

    int nCode = nType & 0xFF;
    if (nCode == TYPEANY_INT) nCode = TYPEANY_I4;
    const PFNCONSTRUIT pfn = s_tabConstruit[static_cast<std::size_t>(nCode)];
    Vide();
    if (!pfn) return;
    // Builds over the empty value without destroying it, which loses nothing because that one owns
    // nothing.
    pfn(m_tabInterne);
    Interne().m_wType = static_cast<std::uint16_t>(nCode);
}

void CAny::FixeDrapeaux(int nDrapeaux)
{
    std::uint16_t& wType = Interne().m_wType;
    // Replaces both flags and leaves the type code alone, so a whole type word can be passed:
    // 0x108 given 0x410 becomes 0x408.
    wType = static_cast<std::uint16_t>((wType & ~ANY_DRAPEAUX) | (nDrapeaux & ANY_DRAPEAUX));
}

// ---------------------------------------------------------------------------------------------
// Setting

void CAny::AffecteValeur(int nType, const void* pValeur)
{
    // A change of type destroys the old value before the new one is read, so pValeur must not
    // point into this cell's own data.
    nChangeType(nType);
    Interne().FixeValeur(pValeur);
    FixeDrapeaux(0);
}

void CAny::AffecteEntier(int nValeur) { AffecteValeur(TYPEANY_I4, &nValeur); }

void CAny::AffecteEntierNonSigne(std::uint32_t dwValeur) { AffecteValeur(TYPEANY_UI4, &dwValeur); }

void CAny::AffecteEntierNonSigne64(std::uint32_t dwBas, std::uint32_t dwHaut)
{
    AffecteEntierNonSigne64(std::uint64_t{dwHaut} << 32 | dwBas);
}

void CAny::AffecteEntierNonSigne64(std::uint64_t qwValeur) { AffecteValeur(TYPEANY_UI8, &qwValeur); }

void CAny::FixeEntierNonSigneMachine(std::uintptr_t nValeur) { AffecteValeur(TYPEANY_UIX, &nValeur); }

void CAny::AffecteBooleen(bool bValeur)
{
    const std::uint32_t dwValeur = bValeur;
    AffecteValeur(TYPEANY_BOOL, &dwValeur);
}

void CAny::AffecteReel(double dValeur) { AffecteValeur(TYPEANY_R8, &dValeur); }

void CAny::AffecteChaine(const char16_t* pszTexte) { AffecteChaine(CXYString(pszTexte)); }

void CAny::AffecteChaine(const CXYString& sTexte) { AffecteValeur(TYPEANY_DSTRW, &sTexte); }

void CAny::FixeBuffer(const void* pDonnees, int nTaille)
{
    CXYBuffer clDonnees;
    // Copied before the cell changes, so the bytes may be those of the cell itself.
    clDonnees.nAffecte(pDonnees, nTaille);
    AffecteValeur(TYPEANY_BIN, &clDonnees);
}

void CAny::AffecteMemoImage(CKSMemoImage* pclImage)
{
    // Cast while the type is still known: behind a void pointer the address of the base could no
    // longer be worked out.
    AffecteValeur(TYPEANY_MEMOIMG, static_cast<CKXUnknown*>(pclImage));
}

void CAny::AffecteValeurBrute(int nType, const void* pValeur)
{
    nChangeType(nType);
    Interne().PrendValeurBrute(pValeur);
    FixeDrapeaux(0);
}

// ---------------------------------------------------------------------------------------------
// Reading

int CAny::nGetEntier(int* pnValeur) const
{
    // The argument serves only to choose the width, so that the inner value writes into a variable
    // of its own size before the conversion to int.
    const auto nLit = [&]<class T>(T Valeur) {
        Interne().nGetValeur(&Valeur);
        *pnValeur = static_cast<int>(Valeur);
        return ANY_OK;
    };
    *pnValeur = 0;
    switch (wGetMotType()) { // with its flags: a null value has no number
    case TYPEANY_BOOL:
    case TYPEANY_I4:
        return nLit(std::int32_t{});
    case TYPEANY_UIX:
        return nLit(std::uintptr_t{});
    case TYPEANY_UI1:
        return nLit(std::uint8_t{});
    case TYPEANY_UI2:
        return nLit(std::uint16_t{});
    case TYPEANY_I1:
        return nLit(std::int8_t{});
    case TYPEANY_I2:
        return nLit(std::int16_t{});
    default:
        return ANY_INCOMPATIBLE;
    }
}

int CAny::nLitNumerique(int* pnValeur) const
{
    const int nType = nGetType();
    // Only types 32 bits wide may pass, since the value goes straight into the caller's int. Type
    // 4 keeps its bits: 3000000000 arrives as -1294967296, and nVersEntierNonSigne casts it back.
    if (nType != TYPEANY_BOOL && nType != TYPEANY_UI4 && nType != TYPEANY_I4) return ANY_INCOMPATIBLE;
    return Interne().nGetValeur(pnValeur);
}

int CAny::nLitType(int nType, void* pValeur) const
{
    if (bEstNul()) return ANY_VALEURNULLE;
    return nGetType() == nType ? Interne().nGetValeur(pValeur) : ANY_INCOMPATIBLE;
}

int CAny::nLitReel(double* pdValeur) const { return nLitType(TYPEANY_R8, pdValeur); }

int CAny::nGetTexteXY(CXYString* psTexte) const { return nLitType(TYPEANY_DSTRW, psTexte); }

int CAny::nLitBinaire(CXYBuffer* pclDonnees) const { return nLitType(TYPEANY_BIN, pclDonnees); }

int CAny::nVersEntier() const
{
    int n = 0;
    if (nGetEntier(&n) < ANY_ERREUR) return n;
    CAny clCopie(*this);
    // A null integer ends at -1: nConvertit finds type 8 already there, and nGetEntier refuses the
    // flag a second time. A real -1 looks the same to the caller.
    return clCopie.nConvertit(TYPEANY_I4) < ANY_ERREUR && clCopie.nGetEntier(&n) < ANY_ERREUR ? n : -1;
}

std::uint32_t CAny::nVersEntierNonSigne() const
{
    int n = 0;
    if (nLitNumerique(&n) < ANY_ERREUR) return static_cast<std::uint32_t>(n);
    CAny clCopie(*this);
    if (clCopie.nConvertit(TYPEANY_UI4) < ANY_ERREUR && clCopie.nLitNumerique(&n) < ANY_ERREUR)
        return static_cast<std::uint32_t>(n);
    return static_cast<std::uint32_t>(-1);
}

CXYString CAny::sVersTexte() const
{
    CXYString sTexte;
    nLitChaineW(&sTexte);
    return sTexte;
}

int CAny::nGetChaineW(const char16_t** ppszTexte)
{
    const char16_t* pszTexte = nullptr;
    int nCode = Interne().nGetChaineW(&pszTexte);
    if (nCode != ANY_OK) {
        // Changes the cell itself, so the pointer handed out stays owned by it. The number 12 is a
        // type 16 text from then on.
        nCode = nConvertit(TYPEANY_DSTRW);
        if (nCode == ANY_OK) Interne().nGetChaineW(&pszTexte);
    }
    if (ppszTexte) *ppszTexte = pszTexte;
    return nCode;
}

int CAny::nLitChaineW(CXYString* psTexte) const
{
    const char16_t* pszTexte = nullptr;
    // Three ways, the most direct first: a CXYString handed over by the value, a text pointer to
    // assign from, and a conversion into a temporary cell.
    switch (nGetType()) {
    case TYPEANY_DSTRW:
    case TYPEANY_DSTRW_148:
    case TYPEANY_DSTRW_149:
        return Interne().nGetValeur(psTexte);
    default:
        break;
    }
    if (Interne().nGetChaineW(&pszTexte) < ANY_ERREUR) return psTexte->nAffecte(pszTexte);
    CAny clTexte;
    const int nCode = nConvertitVers(TYPEANY_DSTRW, false, &clTexte);
    if (nCode < ANY_ERREUR) clTexte.Interne().nGetValeur(psTexte);
    return nCode;
}

int CAny::nLitChaineA(CXYStringA* psTexte) const
{
    const char* pszTexte = nullptr;
    if (nGetType() == TYPEANY_DSTRA) return Interne().nGetValeur(psTexte);
    if (Interne().nGetChaineA(&pszTexte) < ANY_ERREUR) return psTexte->nAffecte(pszTexte);
    CAny clTexte;
    const int nCode = nConvertitVers(TYPEANY_DSTRA, false, &clTexte);
    if (nCode < ANY_ERREUR) clTexte.Interne().nGetValeur(psTexte);
    return nCode;
}

// ---------------------------------------------------------------------------------------------
// Conversion and comparison

int CAny::nConvertitVers(int nType, bool bEnPlace, CAny* pclResultat) const
{
    stVALEURBRUTE stResultat;
    const int nCode = nConvertitValeur(*this, nType, bEnPlace, &stResultat);
    // The result is still outside the cell here, so a failure leaves pclResultat untouched.
    if (nCode >= ANY_ERREUR) return nCode;
    // Read before the result is stored: nConvertit passes the cell itself as pclResultat, and
    // AffecteValeurBrute clears its flags.
    const int nDrapeaux = wGetMotType();
    pclResultat->AffecteValeurBrute(nType, &stResultat);
    pclResultat->FixeDrapeaux(nDrapeaux);
    stResultat = {}; // the cell owns it now
    LibereConversion(&stResultat, nType);
    return nCode;
}

int CAny::nConvertit(int nType) { return nGetType() == nType ? ANY_OK : nConvertitVers(nType, true, this); }

bool CAny::bEgal(const CAny& clAutre) const
{
    if (bEstVide() || clAutre.bEstVide()) return bEstVide() && clAutre.bEstVide();
    // Types don't matter between nulls: a null text equals a null number. A null against a real
    // value is unequal, without a comparison.
    if (bEstNul() || clAutre.bEstNul()) return bEstNul() && clAutre.bEstNul();
    int nEgal = 0;
    return nCompareAny(*this, clAutre, &nEgal) < ANY_ERREUR && nEgal != 0;
}
