// Booleans, integers, floats, currency and single characters.
#pragma once

#include "base/values/currency_decimal_numbers.h"
#include "base/values/fixed_size_values.h"

// bSIGNALE: a step that wraps reports an overflow.
template <class T, bool bSIGNALE = true>
class CAny_Entier : public CAny_TailleFixe<T>
{
public:
    // Zero counts as positive, and so does each value of an unsigned type.
    bool bEstPositif() const override { return this->m_Valeur >= T{}; }
    int nIncremente() override { return nAjoute(1); }
    int nDecremente() override { return nAjoute(-1); }

private:
    int nAjoute(int nPas)
    {
        // The sum is checked against the range of T and not of int, then stored wrapped: a uint8_t
        // goes from 255 to 0 and from 0 back to 255, an int8_t from 127 to -128, each time with an
        // overflow.
        const bool bDepasse = __builtin_add_overflow(this->m_Valeur, nPas, &this->m_Valeur);
        // Without bSIGNALE the wrap is the same but answers ANY_OK, as for CAny_KSI8.
        return bDepasse && bSIGNALE ? ANY_DEPASSEMENT : ANY_OK;
    }
};

using CAny_KSUI1 = CAny_Entier<std::uint8_t>;
using CAny_KSUI2 = CAny_Entier<std::uint16_t>;
using CAny_KSUI4 = CAny_Entier<std::uint32_t>;
using CAny_KSUI8 = CAny_Entier<std::uint64_t>;
using CAny_KSI1 = CAny_Entier<std::int8_t>;
using CAny_KSI2 = CAny_Entier<std::int16_t>;
using CAny_KSI4 = CAny_Entier<std::int32_t>;
using CAny_KSI8 = CAny_Entier<std::int64_t, false>;

class CAny_KSBOOL : public CAny_TailleFixe<std::uint32_t>
{
public:
    // Takes up to four bytes and fills the rest with zeros, so a one-byte boolean can be given
    // too.
    int nFixeDonnees(const void* pDonnees, int nTaille) override;
};

// Holds an address, or a number that counts as a signed 32-bit one.
class CAny_KSUIX : public CAny_TailleFixe<std::uintptr_t>
{
public:
    int nIncremente() override { return nAjoute(1); }
    int nDecremente() override { return nAjoute(-1); }

private:
    // Counts in the low 32 bits and clears those above, so a step suits a number and not a 64-bit
    // address.
    int nAjoute(int nPas);
};

class CAny_KSR4 : public CAny_TailleFixe<float>
{
public:
    // Minus zero compares equal to 0 and is positive; a NaN is not.
    bool bEstPositif() const override { return m_Valeur >= 0; }
    int nIncremente() override { return nAjoute(1); }
    int nDecremente() override { return nAjoute(-1); }

private:
    int nAjoute(double dPas);
};

class CAny_KSR8 : public CAny_TailleFixe<double>
{
public:
    bool bEstPositif() const override { return m_Valeur >= 0; }
    int nIncremente() override { return nAjoute(1); }
    int nDecremente() override { return nAjoute(-1); }

private:
    // Reports no overflow: adding one to the largest finite double rounds back to it.
    int nAjoute(double dPas);
};

class CAny_KSCY : public CAny_TailleFixe<stDecimal6>
{
public:
    bool bEstPositif() const override { return !m_Valeur.bNegatif(); }
    int nIncremente() override { return nAjoute(1); }
    int nDecremente() override { return nAjoute(-1); }

private:
    // Hands whole units to the decimal arithmetic, whose failure becomes ANY_DEPASSEMENT.
    int nAjoute(int nUnites);
};

// One character and the zero that ends it as a text. Setters from the other kind of text answer the characters written.
class CAny_KSCARA : public CAny_TailleFixe<std::array<char, 2>, 1>
{
public:
    int nGetChaineA(const char** ppszTexte) const override;
    // The length is 1 even when the character held is itself zero.
    int nGetLongueur(int* pnLongueur) const override;
    // Answers a count of characters and not a code such as ANY_OK; 0 means that nothing was
    // written.
    int nFixeChaineW(const char16_t* pszTexte, int nLongueur) override;
    int nFixeChaineWOption(int nCodePage, const char16_t* pszTexte, int nLongueur) override;
};

// The second template argument counts the bytes of the character alone, 2 here and 1 in
// CAny_KSCARA, while the array also has room for the end.
class CAny_KSCARW : public CAny_TailleFixe<std::array<char16_t, 2>, 2>
{
public:
    int nGetChaineW(const char16_t** ppszTexte) const override;
    int nGetLongueur(int* pnLongueur) const override;
    int nFixeChaineA(const char* pszTexte, int nLongueur) override;
    // Reads one byte of the text, whatever nLongueur says, unless that is 0.
    int nFixeChaineAOption(int nCodePage, const char* pszTexte, int nLongueur) override;
};
