#pragma once

#include "platform/language/interface/text_manager.h"
#include "platform/windows/text.h"

#include <atomic>
#include <cstring>
#include <iosfwd>

class IEnvironnementLangage;
class IExecutionLangage;

// What the language runtime and the host lend to the module's texts, for the module's life.
// Null until the start-up installs them: no text with characters can exist before.
struct stSERVICESTEXTE
{
    IGestionnaireTexte* pclTexte = nullptr;
    IEnvironnementLangage* pclEnvironnement = nullptr;
    IExecutionLangage* pclExecution = nullptr;
    HINSTANCE hRessources = nullptr; // where numbered texts are read
};
extern stSERVICESTEXTE g_stServicesTexte;

// Codes of the operations below; others come from the memory manager as they are.
constexpr int TEXTE_OK = 0;
constexpr int TEXTE_CONVERSION_VIDE = 105;
constexpr int TEXTE_TAILLE_IMPOSSIBLE = 108;

// Shared buffer of units U, or none. Copies share it; whoever writes to a shared one gets its own
// first. Objects may share a buffer across threads, but one object belongs to one thread at a time.
// Sizes are in units; a size that is negative or of 0x7FFFFF00 and more gives code 108.
template <class U>
class CTamponPartage
{
public:
    CTamponPartage() = default;
    CTamponPartage(const CTamponPartage& cl) : m_pDonnees(cl.m_pDonnees) { Prend(); }
    CTamponPartage(CTamponPartage&& cl) noexcept : m_pDonnees(cl.pDetache()) {}
    ~CTamponPartage() { LibereTampon(m_pDonnees); }
    CTamponPartage& operator=(const CTamponPartage& cl)
    {
        if (m_pDonnees == cl.m_pDonnees) return *this;
        LibereTampon(m_pDonnees);
        m_pDonnees = cl.m_pDonnees;
        Prend();
        return *this;
    }
    CTamponPartage& operator=(CTamponPartage&& cl) noexcept
    {
        if (this == &cl) return *this;
        LibereTampon(m_pDonnees);
        m_pDonnees = cl.pDetache();
        return *this;
    }

    // Gives back one reference on a buffer, which the last one frees. Null does nothing.
    static void LibereTampon(void* pTampon);

    bool bEstVide() const { return nGetLongueur() == 0; }
    int nGetLongueur() const { return m_pDonnees ? static_cast<int>(pEntete()->dwLongueur / sizeof(U)) : 0; }
    int nGetCapacite() const { return m_pDonnees ? static_cast<int>(pEntete()->dwCapacite / sizeof(U)) : 0; }
    bool bEstPartage() const { return m_pDonnees && nGetReferences() > 1; }
    int nGetReferences() const
    {
        return m_pDonnees ? std::atomic_ref(pEntete()->nReferences).load(std::memory_order_acquire) : 0;
    }

    void Vide()
    {
        LibereTampon(m_pDonnees);
        m_pDonnees = nullptr;
    }
    // Replaces the content. No units, or no source, empties the object.
    int nAffecte(const U* pSource, int n);
    int nAjoute(const U* pSource, int n)
    {
        if (n <= 0 || !pSource) return TEXTE_OK;
        const int nLongueur = nGetLongueur();
        if (nLongueur == 0 || n > nGetCapacite() - nLongueur || bEstPartage()) return nAgranditEtAjoute(pSource, n);
        AjouteSurPlace(pSource, n, nLongueur);
        return TEXTE_OK;
    }
    int nInsereDebut(const U* pSource, int n);
    // Keeps the first n units.
    void Tronque(int n);

    // Direct writing: nReserve gives a buffer of one's own with room for n units and keeps the content;
    // write through pGetTampon, then say with FixeLongueur how many units there are.
    int nReserve(int n);
    int nReserveExclusif(int n) { return nReserve(n); }
    int nRendUnique() { return nReserve(nGetLongueur()); }
    U* pGetTampon() { return m_pDonnees; }
    void FixeLongueur(int n);

    // A mark that some operations carry along.
    void FixeDrapeau(bool bMarque);
    bool bGetDrapeau() const { return m_pDonnees && (pEntete()->dwDrapeaux & 1); }

    // For values that keep the bare pointer: hand the reference over, or take one over.
    U* pDetache()
    {
        U* p = m_pDonnees;
        m_pDonnees = nullptr;
        return p;
    }
    void Attache(U* pTampon)
    {
        LibereTampon(m_pDonnees);
        m_pDonnees = pTampon;
    }

protected:
    stENTETETAMPON* pEntete() const { return reinterpret_cast<stENTETETAMPON*>(m_pDonnees) - 1; }
    // Into an object without buffer: a new one of that capacity with a copy of n units.
    int nAlloueEtCopie(int nCapacite, const U* pSource, int n);
    void CopieEnPosition(const U* pSource, int n, int nPosition);
    // Two zero bytes end every kind of content: the memory manager keeps room for them.
    void Termine(int n)
    {
        pEntete()->dwLongueur = static_cast<std::uint32_t>(n * sizeof(U));
        std::memset(m_pDonnees + n, 0, 2);
    }

    U* m_pDonnees = nullptr;

private:
    void Prend()
    {
        if (m_pDonnees) std::atomic_ref(pEntete()->nReferences).fetch_add(1, std::memory_order_relaxed);
    }
    int nReserveTampon(int n);
    int nAgranditEtAjoute(const U* pSource, int n);
    void AjouteSurPlace(const U* pSource, int n, int nLongueur)
    {
        pEntete()->dwDrapeaux &= ~1u;
        std::memcpy(m_pDonnees + nLongueur, pSource, n * sizeof(U));
        Termine(nLongueur + n);
    }
    bool bContient(const U* p) const { return m_pDonnees && p >= m_pDonnees && p <= m_pDonnees + nGetLongueur(); }
};

extern template class CTamponPartage<char16_t>;
extern template class CTamponPartage<char>;
extern template class CTamponPartage<unsigned char>;

// The module's text: UTF-16, shared, copied when written to. An object without buffer is the empty text.
class CXYString : public CTamponPartage<char16_t>
{
public:
    CXYString() = default;
    CXYString(const char16_t* pszTexte) { nAffecte(pszTexte); }
    CXYString(const char16_t* pszTexte, int n) { nAffecte(pszTexte, n); }
    CXYString& operator=(const char16_t* pszTexte)
    {
        nAffecte(pszTexte);
        return *this;
    }

    // Never null.
    const char16_t* sGetChaine() const { return m_pDonnees ? m_pDonnees : u""; }
    operator const char16_t*() const { return sGetChaine(); }
    explicit operator bool() const = delete;
    // True without any character but spaces and tabs.
    bool bEstVideOuBlanc() const;

    // Index of the first exact match from nDebut on, or -1.
    int nCherche(const char16_t* pszCherche, int nDebut = 0) const;
    int nCherche(const char16_t* pszCherche, int nLongueur, int nDebut) const;
    static int nChercheDansTexte(const char16_t* pszTexte, int nTexte, const char16_t* pszCherche, int nCherche,
                                 int nDebut);

    // Setting; -1 takes the text up to its zero.
    int nAffecte(const char16_t* pszTexte, int n = -1);
    void Affecte(const char16_t* pszTexte) { nAffecte(pszTexte); }
    int nFormateListe(const char16_t* pszFormat, CListeArguments clArguments);
    template <class... A>
    int nFormate(const char16_t* pszFormat, const A&... arg)
    {
        return nFormateListe(pszFormat, Arguments(arg...));
    }

    int nAjoute(const char16_t* pszTexte, int n) { return CTamponPartage::nAjoute(pszTexte, n); }
    int nAjoute(const char16_t* pszTexte);
    int nAjoute(const CXYString& clTexte);
    // One code point, which may take two units.
    int nAjouteCaractere(std::uint32_t dwCaractere);
    int nAjouteFormateListe(const char16_t* pszFormat, CListeArguments clArguments);
    template <class... A>
    int nAjouteFormate(const char16_t* pszFormat, const A&... arg)
    {
        return nAjouteFormateListe(pszFormat, Arguments(arg...));
    }
    CXYString& operator+=(const CXYString& clTexte)
    {
        nAjoute(clTexte);
        return *this;
    }

    // White space of any kind at the start; spaces at both ends; one character at the end.
    void SupprimeEspacesGauche();
    void SupprimeEspaces();
    void SupprimeFinCar(char16_t c);
    void Remplace(const char16_t* pszCherche, const char16_t* pszRemplace);

    // Parts of the text, cut at its end; a count of -1 takes the rest.
    CXYString Milieu(int nDebut, int n = -1) const;
    CXYString Gauche(int n) const { return Milieu(0, n < 0 ? 0 : n); }
    bool bSousChaine(int nDebut, int n, CXYString& clSortie) const;
    // Field n of the text cut at a separator; the empty text has none.
    bool bChamp(int n, const char16_t* pszSeparateur, CXYString& clSortie) const;
    bool bPositionChamp(int n, const char16_t* pszSeparateur, int& nDebut, int& nLongueur) const;

    // Case, accents and the blanks around don't count.
    bool bEgalSouple(const char16_t* pszTexte) const;
    bool bCommenceParSouple(const char16_t* pszTexte) const;

    // From 8-bit text; nReserveEnPlus units of room are added. 105 when nothing came out.
    int nAffecteMultiOctet(const char* pszTexte, int n, int nReserveEnPlus, unsigned nCodePage);
    int nAffecteUTF8(const char* pszTexte, int n = -1) { return nAffecteMultiOctet(pszTexte, n, 0, CP_UTF8); }

    friend bool operator==(const CXYString& a, const CXYString& b);
    friend bool operator==(const CXYString& a, const char16_t* b) { return wcscmp(a, b ? b : u"") == 0; }
    // Order of the code units.
    friend bool operator<(const CXYString& a, const CXYString& b) { return wcscmp(a, b) < 0; }
};

// 8-bit text in the same kind of buffer, UTF-8 or of a code page.
class CXYStringA : public CTamponPartage<char>
{
public:
    CXYStringA() = default;
    CXYStringA(const char* pszTexte) { nAffecte(pszTexte); }

    const char* sGetChaine() const { return m_pDonnees ? m_pDonnees : ""; }
    operator const char*() const { return sGetChaine(); }
    explicit operator bool() const = delete;

    int nAffecte(const char* pszTexte, int n = -1);
    // The UTF-8 form of a wide text.
    int nAffecteUTF8(const char16_t* pszTexte, int n = -1, int nReserveEnPlus = 0);
    int nAffecteUTF8(const CXYString& clTexte) { return nAffecteUTF8(clTexte, clTexte.nGetLongueur()); }
};

// Bytes in the same kind of buffer.
class CXYBuffer : public CTamponPartage<unsigned char>
{
public:
    CXYBuffer() = default;

    const unsigned char* pGetDonnees() const { return m_pDonnees; }
    // Unlike the texts, refuses a size that can't be and then keeps its content.
    int nAffecte(const void* pSource, int n);
    int nAjouteOctet(unsigned char c) { return nAjoute(&c, 1); }
    int nRemplit32(unsigned char c);
    // Sets the length, growing as needed; new bytes hold nothing of use.
    int nFixeTailleBuffer(int n);
};

template <class... A>
CXYString sChaineFormatee(const char16_t* pszFormat, const A&... arg)
{
    CXYString cl;
    cl.nFormate(pszFormat, arg...);
    return cl;
}

CXYStringA sUTF8DepuisXYString(const CXYString& clTexte);
CXYString sXYStringDepuisUTF8(const char* pszTexte);
CXYString sXYStringDepuisUTF8Longueur(const char* pszTexte, int n);
// Code page -1 is the one that the language uses.
CXYString sXYStringDepuisMultiOctet(const char* pszTexte, int nCodePage = -1);

// Shows the texts in the reports of tests.
void PrintTo(const CXYString& clTexte, std::ostream* pclSortie);
