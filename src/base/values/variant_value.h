// The variant value of the language: one cell that holds a value of any type, with the code of that type.
#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <new>

class CAny;
class CKSMemoImage;
class CKXBuffer;
class CXYBuffer;
class CXYString;
class CXYStringA;

// Type codes of the language. Those without a value class of their own are not listed.
enum eTYPEANY : int
{
    TYPEANY_VIDE = 0,
    TYPEANY_BOOL = 1,
    TYPEANY_UI1 = 2,
    TYPEANY_UI2 = 3,
    TYPEANY_UI4 = 4,
    TYPEANY_UI8 = 5,
    TYPEANY_I1 = 6,
    TYPEANY_I2 = 7,
    TYPEANY_I4 = 8,
    TYPEANY_I8 = 9,
    TYPEANY_CY = 10,
    TYPEANY_R4 = 11,
    TYPEANY_R8 = 12,
    TYPEANY_UIX = 14, // pointer width: carries addresses
    TYPEANY_INT = 15, // asked for only; held as TYPEANY_I4
    TYPEANY_DSTRW = 16,
    TYPEANY_CARA = 17,
    TYPEANY_PSTRA = 18,
    TYPEANY_DSTRA = 19,
    TYPEANY_DATEW = 24,
    TYPEANY_TIMEW = 25,
    TYPEANY_DATETIME = 26,
    TYPEANY_DUREE = 27,
    TYPEANY_BIN = 28,
    TYPEANY_BUFFER = 29,
    TYPEANY_MEMOIMG = 30,
    TYPEANY_CONVOYEUR = 50,
    TYPEANY_POLICE = 65,
    TYPEANY_CARW = 81,
    TYPEANY_TABVALANY = 83,
    TYPEANY_OBJET = 108,
    TYPEANY_PSTRW = 110,
    TYPEANY_DINO = 111,
    TYPEANY_DATEA = 128,
    TYPEANY_TIMEA = 129,
    TYPEANY_OBJET_135 = 135,
    TYPEANY_OBJET_136 = 136,
    TYPEANY_OBJET_141 = 141,
    TYPEANY_OBJET_142 = 142,
    TYPEANY_OBJET_ANY = 143,
    TYPEANY_DSTRW_148 = 148,
    TYPEANY_DSTRW_149 = 149,
    TYPEANY_POINT = 150,
    TYPEANY_RECTANGLE = 151,
    TYPEANY_UUID_128 = 154,
    TYPEANY_UUID_256 = 155
};

// Flags of the type word, above the type code.
constexpr std::uint16_t ANY_NUL = 0x100;     // there is no value, or several different ones
constexpr std::uint16_t ANY_MODIFIE = 0x400; // travels with the value, never looked at here
constexpr std::uint16_t ANY_DRAPEAUX = ANY_NUL | ANY_MODIFIE;

// Results of value operations. Below 100 is success, 1 to 99 with a remark such as an overflow.
constexpr int ANY_OK = 0;
constexpr int ANY_DEPASSEMENT = 1;
constexpr int ANY_ERREUR = 100; // from here on, a failure
constexpr int ANY_INDISPONIBLE = 102;
constexpr int ANY_VALEURNULLE = 103;
constexpr int ANY_INCOMPATIBLE = 105;
constexpr int ANY_TAILLE = 108;
constexpr int ANY_TAILLEMAX = 0x7FFFFF00; // first size refused with ANY_TAILLE

// Bytes of a value as the language runtime hands it over.
constexpr std::size_t ANY_TAILLEBRUTE = 20;

// The value inside a cell: one class for each type, and this one for the empty value. It lives only in the cell's own
// room. "Valeur" is what the cell stores, such as the pointer of a text; "Donnees" is what that stands for, such as
// its characters.
class CAny_Intern
{
public:
    CAny_Intern() = default;
    CAny_Intern(const CAny_Intern&) = delete;
    CAny_Intern& operator=(const CAny_Intern&) = delete;
    virtual ~CAny_Intern() = default;

    // Gives the cell this type and value, texts and buffers being shared or copied as their class does, and the flags.
    virtual void CopieVers(CAny& clDest) const;

    virtual int nGetTaille(int* pnTaille) const;
    virtual int nGetAdresse(const void** ppAdresse) const;
    virtual int nGetValeur(void* pValeur) const;
    virtual int nGetTailleDonnees(int* pnTaille) const;
    virtual int nGetAdresseDonnees(const void** ppDonnees) const;
    virtual int nCopieDonnees(void* pDonnees) const;

    // Sizes are in bytes. A fixed-size value reads no further than the size told, and is completed with zeros.
    virtual int nFixeDonnees(const void* pDonnees, int nTaille);
    // From a value in the class's own form: the address of a number, of a CXYString or of a CXYBuffer; for owned
    // texts (18, 110), caller memory (29) and objects, the pointer itself.
    virtual void FixeValeur(const void* pValeur);

    // Takes over a value as the language runtime hands it over, and what it owns.
    virtual void PrendValeurBrute(const void* pValeur) { FixeValeur(pValeur); }

    // The text stays the value's own: it is good until the value changes.
    virtual int nGetChaineA(const char** ppszTexte) const;
    virtual int nGetChaineW(const char16_t** ppszTexte) const;
    virtual int nGetLongueur(int* pnLongueur) const;

    virtual bool bEstPositif() const { return true; }

    virtual int nGetTailleDonneesSansFin(int* pnTaille) const { return nGetTailleDonnees(pnTaille); }
    virtual int nCopieDonneesSansFin(void* pDonnees) const { return nCopieDonnees(pDonnees); }

    // The value changes in any case; ANY_DEPASSEMENT tells that it wrapped.
    virtual int nIncremente() { return ANY_INCOMPATIBLE; }
    virtual int nDecremente() { return ANY_INCOMPATIBLE; }

    // Lengths are in characters. Those with an option take a code page, for the classes that convert.
    virtual int nFixeChaineA(const char* pszTexte, int nLongueur);
    virtual int nFixeChaineASz(const char* pszTexte);
    virtual int nFixeChaineW(const char16_t* pszTexte, int nLongueur);
    virtual int nFixeChaineWSz(const char16_t* pszTexte);
    virtual int nFixeChaineAOption(int nCodePage, const char* pszTexte, int nLongueur);
    virtual int nFixeChaineASzOption(int nCodePage, const char* pszTexte);
    virtual int nFixeChaineWOption(int nCodePage, const char16_t* pszTexte, int nLongueur);
    virtual int nFixeChaineWSzOption(int nCodePage, const char16_t* pszTexte);

    // Bit 0 of the option: for owned texts, room for exactly nTaille characters whatever the data.
    virtual int nFixeDonneesOption(const void* pDonnees, int nTaille, int nOption);

    std::uint16_t wGetMotType() const { return m_wType; }

protected:
    // What every CopieVers does, with a value in the class's own form. Without a type the cell gets this value's own.
    void CopieValeurVers(CAny& clDest, const void* pValeur, int nType = TYPEANY_VIDE) const;

private:
    friend class CAny;
    std::uint16_t m_wType = 0;
};

class CAny
{
public:
    CAny() { new (m_tabInterne) CAny_Intern; }
    explicit CAny(int nValeur) : CAny() { AffecteEntier(nValeur); }
    explicit CAny(std::floating_point auto) = delete;                      // a float would lose its fraction
    explicit CAny(const char16_t* pszTexte) : CAny() { *this = pszTexte; } // an owned copy, type 110
    CAny(const CAny& clAutre) : CAny() { *this = clAutre; }
    CAny(CAny&& clAutre) noexcept : CAny() { Echange(clAutre); }
    ~CAny() { Interne().~CAny_Intern(); }

    CAny& operator=(const CAny& clAutre);
    CAny& operator=(CAny&& clAutre) noexcept;
    CAny& operator=(const char16_t* pszTexte);

    void Vide();
    void Echange(CAny& clAutre) noexcept;

    // A new value of that type, at its initial value and without flags. Nothing happens when the whole type word is
    // that type already. A type without a class gives an empty value.
    void nChangeType(int nType);

    CAny_Intern& Interne() { return *std::launder(reinterpret_cast<CAny_Intern*>(m_tabInterne)); }
    const CAny_Intern& Interne() const { return *std::launder(reinterpret_cast<const CAny_Intern*>(m_tabInterne)); }

    int nGetType() const { return wGetMotType() & 0xFF; }
    std::uint16_t wGetMotType() const { return Interne().m_wType; }
    bool bEstVide() const { return nGetType() == TYPEANY_VIDE; }
    bool bEstNul() const { return (wGetMotType() & ANY_NUL) != 0; }
    void FixeDrapeaux(int nDrapeaux); // exactly those of ANY_DRAPEAUX that are given
    void FixeNul() { Interne().m_wType |= ANY_NUL; }

    void AffecteEntier(int nValeur);                                         // type 8
    void AffecteEntierNonSigne(std::uint32_t dwValeur);                      // type 4
    void AffecteEntierNonSigne64(std::uint32_t dwBas, std::uint32_t dwHaut); // type 5
    void AffecteEntierNonSigne64(std::uint64_t qwValeur);
    void FixeEntierNonSigneMachine(std::uintptr_t nValeur); // type 14
    void AffecteBooleen(bool bValeur);                      // type 1
    void AffecteReel(double dValeur);                       // type 12
    void AffecteChaine(const char16_t* pszTexte);           // type 16, a shared text
    void AffecteChaine(const CXYString& sTexte);            // shares its buffer
    void FixeBuffer(const void* pDonnees, int nTaille);     // type 28, a copy of the bytes
    void AffecteMemoImage(CKSMemoImage* pclImage);          // type 30, takes a reference

    // Takes over a value made by the language runtime, with what it owns.
    void AffecteValeurBrute(int nType, const void* pValeur);

    // Readers without conversion. nGetEntier accepts booleans and integers of up to 32 bits but not type 4, and clears
    // its result first; the others leave theirs when they fail.
    int nGetEntier(int* pnValeur) const;
    int nLitNumerique(int* pnValeur) const;       // types 1, 4 and 8
    int nLitReel(double* pdValeur) const;         // type 12
    int nGetTexteXY(CXYString* psTexte) const;    // type 16
    int nLitBinaire(CXYBuffer* pclDonnees) const; // type 28

    // The value as a number, converted when needed; -1 when it has none.
    int nVersEntier() const;
    std::uint32_t nVersEntierNonSigne() const;
    // As a text, converted when needed; empty when it has none.
    CXYString sVersTexte() const;

    // The text pointer, good until the value changes. A value that is no text becomes one (type 16) in place.
    int nGetChaineW(const char16_t** ppszTexte);
    // The value as a text; the cell doesn't change.
    int nLitChaineW(CXYString* psTexte) const;
    int nLitChaineA(CXYStringA* psTexte) const;

    // To another type, by the language runtime. A failure leaves the value as it was; the flags stay.
    int nConvertit(int nType);

    // Equal values; empty ones are equal to each other, and so are null ones.
    bool bEgal(const CAny& clAutre) const;

    void EcritDansBuffer(CKXBuffer& clBuffer) const;
    void nLitDepuisBuffer(CKXBuffer& clBuffer);

private:
    static constexpr std::size_t TAILLEINTERNE = 32;

    // Type, value and no flags.
    void AffecteValeur(int nType, const void* pValeur);
    // The value of exactly that type.
    int nLitType(int nType, void* pValeur) const;
    int nConvertitVers(int nType, bool bEnPlace, CAny* pclResultat) const;

    std::uint32_t m_dwReserve = 0;
    alignas(8) std::byte m_tabInterne[TAILLEINTERNE];
};
