// Texts, owned or shared, and dates and times.
#pragma once

#include "base/text/shared_text.h"
#include "base/values/fixed_size_values.h"

#include <cstdlib>
#include <memory>

// Setters from the other kind of text, over a class of values that are texts of CAR. 8-bit text is read and written in
// code page 1252 unless another is given.
template <class CAR, class BASE>
class CAny_DeTexte : public BASE
{
    // Chooses, in each method below, between direct access for the value's own kind of text and
    // conversion or the base class for the other.
    static constexpr bool LARGE = std::is_same_v<CAR, char16_t>;

public:
    int nGetChaineA(const char** ppszTexte) const override
    {
        // The choice must be made at compile time: nGetTexte takes a pointer to CAR and would not
        // compile in the other branch.
        if constexpr (LARGE)
            return BASE::nGetChaineA(ppszTexte);
        else
            return nGetTexte(ppszTexte);
    }
    int nGetChaineW(const char16_t** ppszTexte) const override
    {
        if constexpr (LARGE)
            return nGetTexte(ppszTexte);
        else
            return BASE::nGetChaineW(ppszTexte);
    }

    int nFixeChaineA(const char* pszTexte, int nLongueur) override
    {
        // Called through this, so that a class below which overrides the setter with a code page
        // is reached from here too.
        if constexpr (LARGE)
            return this->nFixeChaineAOption(1252, pszTexte, nLongueur);
        else
            return BASE::nFixeChaineA(pszTexte, nLongueur);
    }
    int nFixeChaineAOption(int nCodePage, const char* pszTexte, int nLongueur) override
    {
        if constexpr (LARGE) {
            // The converted text lives until the setter returns, so the setter has to copy it. Its
            // length is passed on, which keeps a zero inside the text from shortening it at this
            // stage.
            const auto sTexte = sLarge(svPartie(pszTexte, nLongueur), static_cast<UINT>(nCodePage));
            return this->nFixeChaineW(sTexte.c_str(), static_cast<int>(sTexte.size()));
        } else
            return BASE::nFixeChaineAOption(nCodePage, pszTexte, nLongueur);
    }
    int nFixeChaineW(const char16_t* pszTexte, int nLongueur) override
    {
        if constexpr (LARGE)
            return BASE::nFixeChaineW(pszTexte, nLongueur);
        else
            return this->nFixeChaineWOption(1252, pszTexte, nLongueur);
    }
    int nFixeChaineWOption(int nCodePage, const char16_t* pszTexte, int nLongueur) override
    {
        if constexpr (LARGE)
            return BASE::nFixeChaineWOption(nCodePage, pszTexte, nLongueur);
        else {
            // The mirror of the wide case: the text becomes 8-bit first and then takes the
            // ordinary setter, so both ways of setting end in the same storing code.
            const auto sTexte = s8Bits(svPartie(pszTexte, nLongueur), static_cast<UINT>(nCodePage));
            return this->nFixeChaineA(sTexte.c_str(), static_cast<int>(sTexte.size()));
        }
    }

private:
    int nGetTexte(const CAR** ppszTexte) const
    {
        const void* pTexte = nullptr;
        // The text is found through the virtual data address, which lets the same reader serve
        // texts inside the cell and outside it.
        const int nCode = this->nGetAdresseDonnees(&pTexte);
        *ppszTexte = static_cast<const CAR*>(pTexte);
        return nCode;
    }

    template <class C>
    static std::basic_string_view<C> svPartie(const C* pszTexte, int nLongueur)
    {
        // A null text becomes an empty view before its length is looked at. A negative length
        // means up to the ending zero: "abc" with -1 gives three characters, with 2 it gives "ab".
        // A positive length is trusted and must not exceed the memory.
        if (!pszTexte) return {};
        return nLongueur < 0 ? std::basic_string_view<C>(pszTexte)
                             : std::basic_string_view<C>(pszTexte, static_cast<std::size_t>(nLongueur));
    }
};

// A text outside the cell. The class below tells where it is and how long.
template <class CAR>
class CAny_TexteExterne : public CAny_Intern
{
public:
    // The value is a pointer, so this size does not depend on the text, unlike that of the data.
    int nGetTaille(int* pnTaille) const override
    {
        *pnTaille = sizeof(CAR*);
        return ANY_OK;
    }
    // In bytes and with the end: three char16_t characters take 8 bytes here and 6 in
    // nGetTailleDonneesSansFin.
    int nGetTailleDonnees(int* pnTaille) const override
    {
        *pnTaille = (nLongueurTexte() + 1) * static_cast<int>(sizeof(CAR));
        return ANY_OK;
    }
    int nGetAdresseDonnees(const void** ppDonnees) const override
    {
        *ppDonnees = pszTexte();
        return ANY_OK;
    }
    int nCopieDonnees(void* pDonnees) const override
    {
        // Copies the ending zero too, so pszTexte must be readable one character past
        // nLongueurTexte, and the target needs nGetTailleDonnees bytes.
        std::memcpy(pDonnees, pszTexte(), static_cast<std::size_t>(nLongueurTexte() + 1) * sizeof(CAR));
        return ANY_OK;
    }
    int nGetLongueur(int* pnLongueur) const override
    {
        *pnLongueur = nLongueurTexte();
        return ANY_OK;
    }
    int nGetTailleDonneesSansFin(int* pnTaille) const override
    {
        *pnTaille = nLongueurTexte() * static_cast<int>(sizeof(CAR));
        return ANY_OK;
    }
    int nCopieDonneesSansFin(void* pDonnees) const override
    {
        // Writes no end; the reader has to know the length from nGetTailleDonneesSansFin.
        std::memcpy(pDonnees, pszTexte(), static_cast<std::size_t>(nLongueurTexte()) * sizeof(CAR));
        return ANY_OK;
    }

protected:
    // The copies above use the pointer without testing it, even for an empty text.
    virtual const CAR* pszTexte() const = 0; // never null
    // In characters, without the end.
    virtual int nLongueurTexte() const = 0;
};

// A text of its own on the C heap.
template <class CAR>
class CAny_TextePossede : public CAny_DeTexte<CAR, CAny_TexteExterne<CAR>>
{
public:
    void CopieVers(CAny& clDest) const override { this->CopieValeurVers(clDest, pszTexte()); }

    // The address of the holder itself, whose pointer may be null for an empty text, where
    // nGetValeur still gives a readable one.
    int nGetAdresse(const void** ppAdresse) const override
    {
        *ppAdresse = &m_pszTexte;
        return ANY_OK;
    }
    int nGetValeur(void* pValeur) const override
    {
        // The pointer is lent: the text stays owned here, and the pointer is no longer valid once
        // the text is replaced or released.
        const CAR* psz = pszTexte();
        std::memcpy(pValeur, &psz, sizeof(psz));
        return ANY_OK;
    }

    int nFixeDonnees(const void* pDonnees, int nTaille) override
    {
        // The size comes in bytes and is divided down, so 7 bytes of char16_t give at most 3
        // characters.
        nAlloueCopieN(nTaille / static_cast<int>(sizeof(CAR)), static_cast<const CAR*>(pDonnees));
        return ANY_OK;
    }
    void FixeValeur(const void* pValeur) override { nAlloueCopie(static_cast<const CAR*>(pValeur)); }
    void PrendValeurBrute(const void* pValeur) override
    {
        CAR* psz = nullptr;
        std::memcpy(&psz, pValeur, sizeof(psz));
        // Takes the pointer over without a copy and frees the old text. The memory must come from
        // the C heap, because it will be released with free.
        m_pszTexte.reset(psz);
    }
    int nFixeDonneesOption(const void* pDonnees, int nTaille, int nOption) override;

    // Copies of at most n characters, or of the whole text. An empty text is none.
    virtual int nAlloueCopieN(int n, const CAR* pszSource);
    // Reads up to the ending zero, which the source must therefore have.
    virtual int nAlloueCopie(const CAR* pszSource);
    // Afterwards the value reads as an empty text and can be set again.
    virtual void LibereTexte() { m_pszTexte.reset(); }

protected:
    const CAR* pszTexte() const override;
    // Counted anew at each call up to the first zero, so room reserved beyond the text is not
    // included.
    int nLongueurTexte() const override { return static_cast<int>(std::char_traits<CAR>::length(pszTexte())); }

private:
    struct stLibere
    {
        // Has to match the calloc of pAlloue and the blocks that PrendValeurBrute takes over;
        // delete would not.
        void operator()(CAR* psz) const { std::free(psz); }
    };
    using tTEXTE = std::unique_ptr<CAR, stLibere>;

    // Room for n characters and the end, all zeros; null without memory.
    static tTEXTE pAlloue(int n);

    tTEXTE m_pszTexte;
};
// Keeps users of the header from instantiating the class themselves. Another character type would
// need its own instantiation beside the member bodies.
extern template class CAny_TextePossede<char>;
extern template class CAny_TextePossede<char16_t>;

using CAny_KSPSTRA = CAny_TextePossede<char>;
using CAny_KSPSTRW = CAny_TextePossede<char16_t>;

// A text whose buffer is shared with other values and objects.
template <class TEXTE, class CAR>
class CAny_TextePartage : public CAny_DeTexte<CAR, CAny_TexteExterne<CAR>>
{
    static_assert(sizeof(TEXTE) == sizeof(void*), "the language runtime hands the bare pointer over");

public:
    int nGetAdresse(const void** ppAdresse) const override
    {
        *ppAdresse = &m_sTexte;
        return ANY_OK;
    }
    int nGetValeur(void* pValeur) const override
    {
        *static_cast<TEXTE*>(pValeur) = m_sTexte;
        return ANY_OK;
    }
    int nFixeDonnees(const void* pDonnees, int nTaille) override
    {
        // Bytes become characters as for owned texts, but here the code of the assignment reaches
        // the caller.
        return m_sTexte.nAffecte(static_cast<const CAR*>(pDonnees), nTaille / static_cast<int>(sizeof(CAR)));
    }
    void FixeValeur(const void* pValeur) override { m_sTexte = *static_cast<const TEXTE*>(pValeur); }
    void PrendValeurBrute(const void* pValeur) override
    {
        CAR* psz = nullptr;
        std::memcpy(&psz, pValeur, sizeof(psz));
        // The bare pointer goes to the text object without its characters being copied, so it must
        // be one that TEXTE can hold.
        m_sTexte.Attache(psz);
    }

protected:
    const CAR* pszTexte() const override { return m_sTexte.sGetChaine(); }
    // Taken from the text object and not counted up to a zero, as owned texts do.
    int nLongueurTexte() const override { return m_sTexte.nGetLongueur(); }

    TEXTE m_sTexte;
};

class CAny_KSDSTRA : public CAny_TextePartage<CXYStringA, char>
{
public:
    // Passes the text object and not its characters, which is the form that FixeValeur expects.
    void CopieVers(CAny& clDest) const override { CopieValeurVers(clDest, &m_sTexte); }
};

class CAny_KSDSTRW : public CAny_TextePartage<CXYString, char16_t>
{
public:
    void CopieVers(CAny& clDest) const override { CopieValeurVers(clDest, &m_sTexte, TYPEANY_DSTRW); }
    // In the code page of the language, unless one is given.
    int nFixeChaineA(const char* pszTexte, int nLongueur) override;
    // Converts straight into the held text, without the temporary wide string that CAny_DeTexte
    // would build.
    int nFixeChaineAOption(int nCodePage, const char* pszTexte, int nLongueur) override;
};

// Digits held in the cell, fewer than nCHIFFRES when the text was shorter. A time's size without its end is that of
// the digits there are, a date's always the same.
template <class CAR, int nCHIFFRES>
class CAny_Chiffres
    : public CAny_DeTexte<CAR, CAny_TailleFixe<std::array<CAR, nCHIFFRES + 1>, nCHIFFRES* int{sizeof(CAR)}>>
{
    static constexpr bool HEURE = nCHIFFRES == 9;

public:
    CAny_Chiffres()
    {
        // A time starts as nine digits 0. The tenth element is left alone, as it is the end.
        if (HEURE) std::fill_n(this->m_Valeur.begin(), nCHIFFRES, CAR{'0'});
    }

    int nGetTailleDonnees(int* pnTaille) const override
    {
        *pnTaille = sizeof(this->m_Valeur);
        return ANY_OK;
    }
    int nCopieDonnees(void* pDonnees) const override
    {
        // Copies the whole array with its end, however few digits there are: 20 bytes for a wide
        // time, 18 for a wide date.
        std::memcpy(pDonnees, this->m_Valeur.data(), sizeof(this->m_Valeur));
        return ANY_OK;
    }
    int nGetTailleDonneesSansFin(int* pnTaille) const override
    {
        // A wide time "1230" gives 8 bytes, a wide date 16 even when it is shorter. The count ends
        // inside the array because FixeValeur leaves the last element zero.
        const auto n = HEURE ? std::char_traits<CAR>::length(this->m_Valeur.data()) : nCHIFFRES;
        *pnTaille = static_cast<int>(n * sizeof(CAR));
        return ANY_OK;
    }
    int nCopieDonneesSansFin(void* pDonnees) const override
    {
        int nTaille = 0;
        // Asks the method above for the size, so that the bytes copied match the size a caller was
        // told.
        nGetTailleDonneesSansFin(&nTaille);
        std::memcpy(pDonnees, this->m_Valeur.data(), static_cast<std::size_t>(nTaille));
        return ANY_OK;
    }
    // From a text, up to its end.
    void FixeValeur(const void* pValeur) override
    {
        const auto* psz = static_cast<const CAR*>(pValeur);
        // Starts from zeros so that a shorter text leaves no digits of the old one behind. Filling
        // a separate array also lets the source lie in the value itself.
        typename std::remove_reference_t<decltype(this->m_Valeur)> tabChiffres{};
        // The source must not be null. Longer texts are cut: a date takes the first 8 characters,
        // without checking that they are digits.
        for (int i = 0; i < nCHIFFRES && psz[i]; i++) tabChiffres[static_cast<std::size_t>(i)] = psz[i];
        this->m_Valeur = tabChiffres;
    }
};

using CAny_KSDATEA = CAny_Chiffres<char, 8>;
using CAny_KSDATEW = CAny_Chiffres<char16_t, 8>;
using CAny_KSTIMEA = CAny_Chiffres<char, 9>;
using CAny_KSTIMEW = CAny_Chiffres<char16_t, 9>;

using CAny_KSDATETIME = CAny_TailleFixe<std::uint64_t>; // the bytes of a stDateHeure
using CAny_KSDUREE = CAny_TailleFixe<std::int64_t>;     // milliseconds

// A value that holds an 8-bit text holds the same as a wide text afterwards.
void ConvertitTexte8BitsEnUnicode(CAny& clValeur, unsigned nCodePage);
