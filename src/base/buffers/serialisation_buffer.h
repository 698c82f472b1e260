// The buffer through which every stored format is written and read.
#pragma once

#include "platform/windows/types.h"

#include "base/containers/reference_counting.h"

#include <bit>
#include <concepts>
#include <cstring>
#include <memory>
#include <stdexcept>
#include <type_traits>

class CCryptHomeMade;
class CString;
class CTString;
class CXFile;
class CXYString;
class IXStream;

// Thrown by a read that would pass the end of the content, or whose content can't be decoded. Whoever reads a whole
// record from outside catches it there: what was read before stays.
class CErreurLectureBuffer : public std::runtime_error
{
public:
    CErreurLectureBuffer() : std::runtime_error("##(CKXBuffer)-Lecture hors du contenu##") {}
};

// How the text readers take what stands at the cursor.
enum eFORMATTEXTE : DWORD
{
    FORMATTEXTE_AUTO = 0,   // a marked record, a single zero byte, or else an 8-bit text ended by a zero
    FORMATTEXTE_MARQUE = 1, // a marked record or a single zero byte
    FORMATTEXTE_8BITS = 2,  // an 8-bit text ended by a zero
    FORMATTEXTE_STRICT = 3, // a marked record only
    FORMATTEXTE_UTF8 = 4,   // a UTF-8 text ended by a zero
};

template <class T>
concept CEntier32 = (std::integral<T> || std::is_enum_v<T>)&&sizeof(T) == 4;
template <class T>
concept CEntier16 = (std::integral<T> || std::is_enum_v<T>)&&sizeof(T) == 2;

// A growing block of bytes with a cursor. Values carry neither type nor padding, little-endian: reader and writer agree
// on the fields. The content may be kept compressed and scrambled (its stored form) after a clear prefix; reading,
// writing and saving convert it as needed.
//
// Writers grow the content. Readers of a fixed width throw CErreurLectureBuffer past the end; nLit, nLitEntierPartiel
// and the text readers answer the failure and leave the cursor. So a reader may read straight on, and must only check
// counts before it makes room for them (see nGetReste).
//
// Memory that runs out throws std::bad_alloc; the content stays.
class CKXBuffer : public CKXUnknown
{
public:
    static constexpr DWORD s_nPasAgrandissement = 65536;

    // The initial size is room only: the content starts empty.
    explicit CKXBuffer(DWORD nTailleInitiale = 0, DWORD nPas = s_nPasAgrandissement);
    // Compression: 0 none, 1 on, 2 on and the decoder is told the exact stored length.
    CKXBuffer(int nCompression, DWORD nTailleInitiale, DWORD nPas);
    // Scrambled in stored form under a key made from the text; null takes that of the host's setting "CleBuffer".
    CKXBuffer(const char16_t* pszCle, DWORD nTailleInitiale, DWORD nPas);
    CKXBuffer(const CKXBuffer& clAutre);
    CKXBuffer& operator=(const CKXBuffer& clAutre);
    ~CKXBuffer() override;

    // Takes over everything but the text format, and leaves the other empty and plain.
    void Transfere(CKXBuffer& clAutre);

    // ---- Content and cursor ------------------------------------------------------------------------------------

    // Decodes, goes back to the start and gives the content's size.
    DWORD nGetTaille();
    // Encodes, goes back to the start and gives the stored form's size.
    DWORD nChargeToutEtTaille();

    // What is there now, in whichever form; these move nothing.
    const BYTE* pGetDonnees() const { return m_pDonnees; }
    DWORD nGetTailleActuelle() const { return m_nTaille; }
    DWORD nGetPosition() const { return m_nPosition; }
    DWORD nGetReste() const { return m_nTaille - m_nPosition; }
    DWORD nGetCapacite() const { return m_nCapacite; }
    bool bFormeStockee() const { return m_bFormeStockee; }

    // Origin: 0 the start, 1 the cursor, 2 the end. Past the end the content grows, filled with zeros.
    void Deplace(int nDecalage, int nOrigine = 0);
    // Deplace for readers: stops at the end.
    void SePositionneBorne(int nDecalage, int nOrigine);
    void SePositionne(DWORD nDecalage);

    // New bytes are zeros. Memory is given back when a growth step or more becomes free, and for size 0.
    void FixeTaille(DWORD nTaille);
    // Forgets the content.
    void Vide();
    // Shows a block that stays its owner's, without copying it; the first write takes a copy.
    void AttacheMemoire(const void* pBloc, DWORD nTaille);
    // Replaces the content by a copy of the bytes, with the cursor at the start.
    void Remplace(const void* pBloc, DWORD nTaille);
    void RazTailleEtPas();
    // Empties the buffer and switches compression and scrambling off.
    bool bRazModes();

    // ---- Bytes and numbers ---------------------------------------------------------------------------------------

    CKXBuffer& Ecrit(const void* pBloc, DWORD nTaille)
    {
        if (nTaille > 0) std::memcpy(pPlace(nTaille), pBloc, nTaille);
        return *this;
    }
    // All the bytes or none: gives how many.
    DWORD nLit(void* pBloc, DWORD nTaille);

    CKXBuffer& pEcritOctet(BYTE nOctet)
    {
        *pPlace(1) = nOctet;
        return *this;
    }
    BYTE nLitOctet() { return *pLecture(1); }

    template <CEntier16 T>
    CKXBuffer& Ecrit16(T nValeur)
    {
        return EcritValeur(nValeur);
    }
    template <CEntier16 T>
    CKXBuffer& Lit16(T& nValeur)
    {
        return LitValeur(nValeur);
    }
    template <CEntier16 T = WORD>
    T Lit16()
    {
        T nValeur;
        LitValeur(nValeur);
        return nValeur;
    }

    // Any 32-bit integer or enumeration: EcritEntier(n), LitEntier(n), n = LitEntier<DWORD>().
    template <CEntier32 T>
    CKXBuffer& EcritEntier(T nValeur)
    {
        return EcritValeur(nValeur);
    }
    template <CEntier32 T>
    CKXBuffer& LitEntier(T& nValeur)
    {
        return LitValeur(nValeur);
    }
    template <CEntier32 T = int>
    T LitEntier()
    {
        T nValeur;
        LitValeur(nValeur);
        return nValeur;
    }

    // Points, sizes and pairs.
    template <CEntier32 T>
    CKXBuffer& pEcritPaireEntiers(T nA, T nB)
    {
        return EcritEntier(nA).EcritEntier(nB);
    }
    template <CEntier32 T>
    CKXBuffer& pLitPaireEntiers(T& nA, T& nB)
    {
        VerifieLecture(8);
        return LitEntier(nA).LitEntier(nB);
    }

    // The low bytes that are left, at most four; gives how many. The others keep what they had.
    DWORD nLitEntierPartiel(DWORD& nValeur);
    // Writes inside the content; the cursor stays.
    void EcritEntierEnPosition(DWORD nDecalage, DWORD nValeur);

    // Throws unless that many bytes are left.
    void VerifieLecture(DWORD nTaille)
    {
        if (m_bFormeStockee || nTaille > m_nTaille - m_nPosition) PrepareLecture(nTaille);
    }

    // From the other's cursor to this one's; throws when the other has less.
    void CopieDepuisCurseur(CKXBuffer& clAutre, DWORD nTaille);
    // Replaces the other's content by this one's; both cursors go back to the start.
    void CopieVers(CKXBuffer& clAutre);
    // Writes bytes that are in stored form already.
    void EcritStocke(const void* pBloc, DWORD nTaille);

    // ---- Texts -----------------------------------------------------------------------------------------------------

    // A marked UTF-8 record, or a single zero byte for an empty or absent text.
    CKXBuffer& EcritTexte(const char16_t* pszTexte);
    CKXBuffer& EcritXYString(const CXYString& sTexte);

    // Gives the characters written with the final zero, or -1 when no text in that format stands at the cursor.
    // A negative capacity asks for the room needed and moves nothing; a text that doesn't fit is cut.
    int nLitTexte(char16_t* pszTexte, int nCapacite, DWORD nFormat = FORMATTEXTE_AUTO, UINT nPageCode = 1252);
    // False, and the cursor stays, when there is no text.
    bool LitChaine(CTString& sTexte);
    bool bLitTString(CTString& sTexte) { return LitChaine(sTexte); }
    bool bLitXYString(CXYString& sTexte);
    bool bLitCString(CString& sTexte);
    bool bSauteTexte(DWORD nFormat = FORMATTEXTE_AUTO);
    // The format that LitChaine expects.
    void FixeFormatTexte(DWORD nFormat) { m_nFormatTexte = nFormat; }
    DWORD nGetFormatTexte() const { return m_nFormatTexte; }

    // ---- Sized blocks and their headers
    // ------------------------------------------------------------------------------

    // const DWORD nBloc = cl.nDebutBlocTaille(); ... cl.nFinBlocTaille(nBloc);
    // The size counts its own 4 bytes.
    DWORD nDebutBlocTaille();
    DWORD nFinBlocTaille(DWORD nDecalage);
    // Gives the offset after the block, for SePositionne; never beyond the content nor before the size's end. With
    // fewer than 4 bytes left the size is 0, and the cursor and the answer stay where they were.
    DWORD nLitTailleBloc(DWORD* pnTaille = nullptr);
    // The offset after the block; 0 when its size is 0.
    DWORD nLitFinBloc();

    // Three words: 12, the version, and the level that a reader must know.
    void EcritEnteteBloc(DWORD nVersion, DWORD nNiveau);
    // 0 when acceptable; 1 cut short; 2 impossible length; -2 version below the minimum; -1 level above the maximum.
    int nLitEnteteBloc(DWORD nNiveauMax, DWORD nVersionMin, DWORD* pnVersion = nullptr);
    // A header at the start of the content that stays readable in the stored form.
    void DebutEntete(DWORD nVersion);
    int nVerifieEntete(DWORD nNiveauMax, DWORD* pnVersion = nullptr);

    // ---- Streams and files
    // -------------------------------------------------------------------------------------------

    // Saved in stored form. What is read counts as stored and is decoded by the first access past the clear prefix.
    bool bEcritDansFlux(IXStream& clFlux);
    bool bEcritDansFlux(CXFile& clFichier);
    bool bEcritDansFluxPosition(CXFile& clFichier, ULONGLONG nPosition);
    bool bLitDepuisFlux(IXStream& clFlux, DWORD nTaille);
    bool bLitDepuisFlux(CXFile& clFichier, DWORD nTaille);
    bool bLitDepuisFluxPosition(CXFile& clFichier, ULONGLONG nPosition, DWORD nTaille, DWORD* pnLus = nullptr);
    bool bAjouteDepuisFlux(CXFile& clFichier, DWORD nTaille);

    // ---- Stored form
    // -------------------------------------------------------------------------------------------------

    void Encode();
    // False, and the content stays stored, when it can't be decoded.
    bool ChargeSuite();
    bool bSupprimeCompression();
    bool SupprimeCryptage();
    DWORD nGetPrefixeClair() const { return m_nPrefixeClair; }
    int nGetCompression() const { return m_nCompression; }
    bool bEstCrypte() const { return m_pclCrypt != nullptr; }
    void FixePrefixeClair(DWORD nTaille) { m_nPrefixeClair = nTaille; }

private:
    static_assert(std::endian::native == std::endian::little, "numbers are copied as they stand in memory");

    struct stTEXTE // a text found at the cursor
    {
        const char* pTexte = nullptr;
        DWORD nLongueur = 0;
        DWORD nAvance = 0; // what the whole record takes, 0 when there is none
        UINT nPageCode = 0;
    };

    template <class T>
    CKXBuffer& EcritValeur(T nValeur)
    {
        std::memcpy(pPlace(sizeof(T)), &nValeur, sizeof(T));
        return *this;
    }
    template <class T>
    CKXBuffer& LitValeur(T& nValeur)
    {
        std::memcpy(&nValeur, pLecture(sizeof(T)), sizeof(T));
        return *this;
    }

    // Room at the cursor, which moves past it.
    BYTE* pPlace(DWORD nTaille)
    {
        if (m_bFormeStockee || m_bEmprunte || nTaille > m_nCapacite - m_nPosition) PrepareEcriture(nTaille);
        BYTE* pPlace = m_pDonnees + m_nPosition;
        m_nPosition += nTaille;
        if (m_nPosition > m_nTaille) m_nTaille = m_nPosition;
        return pPlace;
    }
    const BYTE* pLecture(DWORD nTaille)
    {
        VerifieLecture(nTaille);
        m_nPosition += nTaille;
        return m_pDonnees + m_nPosition - nTaille;
    }

    void PrepareEcriture(DWORD nTaille);
    void PrepareLecture(DWORD nTaille);
    void DecodeJusque(ULONGLONG nFin);
    void EncodeJusque(ULONGLONG nFin);
    void Reserve(ULONGLONG nTaille);
    void nAgrandit(DWORD nCapacite);
    void RendPropre();
    void VideContenu();
    DWORD nGetCible(int nDecalage, int nOrigine) const;
    BYTE* pPlaceStockee(DWORD nTaille);
    void Compresse();
    bool bDecompresse();
    template <class F>
    bool bLitStocke(DWORD nTaille, F&& fLit);

    stTEXTE stChercheTexte(DWORD nFormat, UINT nPageCode);
    stTEXTE stChercheMarque(DWORD nLongueurMin) const;
    template <class F>
    bool bLitTexteDans(DWORD nFormat, F&& fAffecte);

    BYTE* m_pDonnees = nullptr;
    DWORD m_nPosition = 0;
    DWORD m_nTaille = 0;
    DWORD m_nCapacite = 0;
    bool m_bFormeStockee = false;
    bool m_bEmprunte = false; // the data belong to someone else
    DWORD m_nPas;
    DWORD m_nPrefixeClair = 0;
    DWORD m_nFormatTexte = FORMATTEXTE_AUTO;
    int m_nCompression = 0;
    std::unique_ptr<CCryptHomeMade> m_pclCrypt; // present in scrambling mode; holds the key
};
