#pragma once
// One look or property of a control that its window keeps against the template.

#include "base/containers/reference_counting.h"
#include "base/values/variant_value.h"

class CKXBuffer;

class CStyleSurchargeElem : public CKXUnknown
{
public:
    enum eGENRE
    {
        GENRE_AUCUN,
        GENRE_ATTRIBUT, // a look, by its identifier without kind and state
        GENRE_INDICE    // a property of the element
    };

    void FixeAttribut(std::uint32_t dwAttribut, const CAny& clValeur);
    void FixeIndice(int nIndice, const CAny& clValeur);
    bool bGetAttribut(std::uint32_t& dwAttribut, CAny& clValeur) const; // false for a property
    std::uint32_t nGetAttribut() const { return m_eGenre == GENRE_ATTRIBUT ? m_dwCle : 0; }
    int nGetIndice() const { return m_eGenre == GENRE_INDICE ? static_cast<int>(m_dwCle) : -1; }
    eGENRE eGetGenre() const { return m_eGenre; }
    const CAny& clGetValeur() const { return m_clValeur; }
    void FixeValeur(const CAny& clValeur) { m_clValeur = clValeur; }

    void bEcrit(CKXBuffer& clBuffer) const;
    bool bLit(CKXBuffer& clBuffer); // false, and the cursor stays, for an unknown kind of key
    void Copie(const CStyleSurchargeElem& clAutre) { *this = clAutre; }

    // Whether the values are the same; one that is empty, or several at once, agrees with all.
    bool bEquivalent(const CStyleSurchargeElem& clAutre) const;
    bool bMemeCle(const CStyleSurchargeElem& clAutre) const
    {
        return m_eGenre != GENRE_AUCUN && m_eGenre == clAutre.m_eGenre && m_dwCle == clAutre.m_dwCle;
    }
    // Order of lists: -1, 0 or 1.
    static int nCompare(const CStyleSurchargeElem& clA, const CStyleSurchargeElem& clB);

private:
    CAny m_clValeur;
    eGENRE m_eGenre = GENRE_AUCUN;
    std::uint32_t m_dwCle = 0;
};
