#pragma once
// The template that a control follows, and the looks and properties that its window keeps against it.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "base/values/variant_value.h"
#include "templates/model/style_override_entries.h"

#include <vector>

class CEBase;
class CKXBuffer;
class IObjetVivant;
struct CInfoBase;

class CListeSurchargeStyle
{
public:
    // ---- The template: its style's identifier, its own in that style, and one more value of it
    struct stGABARIT
    {
        std::uint64_t qwStyle = 0;
        std::uint32_t dwA = 0; // not 0 when the element follows a template
        std::uint32_t dwB = 0;
        bool operator==(const stGABARIT&) const = default;
    };
    const stGABARIT& GetGabarit() const { return m_stGabarit; }
    void FixeGabarit(std::uint64_t qwStyle, std::uint32_t dwA, const CXYString& sNom);
    // A style of 0 takes the template's own.
    void InitialiseDepuisGabarit(const stGABARIT& stGabarit, const CXYString& sNom, bool bGardeSurcharges,
                                 std::uint64_t qwStyle = 0);
    // The name it was given, else that of the live object behind its last dot.
    const CXYString& sGetNomGabarit(const IObjetVivant* pclVivant);
    // The style that the element had where its window wears a template without one of that name, until it gets another:
    // the next template may have it. Empty where it has its own.
    const CXYString& sGetNomRemplace() const { return m_sNomRemplace; }
    void RetientNomRemplace(const CXYString& sNom) { m_sNomRemplace = sNom; }
    bool bMemeGabarit(const CListeSurchargeStyle& clAutre) const { return m_stGabarit == clAutre.m_stGabarit; }
    bool bSuit(std::uint64_t qwStyle, std::uint32_t dwA) const // whichever state of it
    {
        return m_stGabarit.qwStyle == qwStyle && m_stGabarit.dwA == dwA;
    }

    int nGetTypeElement() const { return m_nTypeElement; }
    void FixeTypeElement(int nType) { m_nTypeElement = nType; }

    // ---- Overrides, in the order in which they came
    int nGetNb() const { return static_cast<int>(m_tabSurcharges.size()); }
    CStyleSurchargeElem* pGetSurcharge(int nIndice) const;   // null outside
    bool bAjouteSurcharge(CStyleSurchargeElem& clSurcharge); // false when there is one for the same thing
    bool bRetireSurcharge(const CStyleSurchargeElem* pclSurcharge);
    bool bRetireSurchargeIndice(int nIndice);
    CStyleSurchargeElem* pChercheSurcharge(const CStyleSurchargeElem& clSurcharge) const;
    CStyleSurchargeElem* pChercheSurchargeStyle(std::uint32_t dwAttribut) const;
    void Vide();
    // Of the same template, and for the same things; values don't count.
    bool bEgale(const CListeSurchargeStyle& clAutre) const;

    // ---- Around a new application of the style: what the element overrides is read, and afterwards written back.
    void MemoriseValeurs(const CEBase& clElement);
    void CompleteValeurs(const CEBase& clElement); // of the overrides that came since
    void RestaureValeurs(CEBase& clElement);       // each override then holds what the style gave

    // The copy gets overrides of its own.
    void Copie(const CListeSurchargeStyle& clAutre, bool bAvecValeurs = false);
    void bEcrit(CKXBuffer& clBuffer) const;
    void bLit(CKXBuffer& clBuffer);
    // The stored element keeps the template also in its information block.
    void MiseAJourBlocInfo(CInfoBase& stInfo) const;
    void ReprendBlocInfo(const CInfoBase& stInfo);

private:
    int m_nTypeElement = -1;
    CXYString m_sNomGabarit, m_sNomRemplace;
    stGABARIT m_stGabarit;
    std::vector<CTReference<CStyleSurchargeElem>> m_tabSurcharges;
    std::vector<CAny> m_tabValeurs; // a value for each override, while a style is applied
};
