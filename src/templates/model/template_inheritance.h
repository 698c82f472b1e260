#pragma once
// What an element inherits from its template, and the properties that its window keeps for itself ("surcharges").

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "base/values/variant_value.h"
#include "platform/windows/types.h"

#include <optional>
#include <span>
#include <vector>

class CEBase;
class CHeritage;
class CKXBuffer;

// Layout 0 stands for all; -2 in queries matches any.
constexpr int AGENCEMENT_TOUS = -2;

// One property that the window keeps. Kinds of items: 0 a value of its own, 1 geometry, 2 looks.
class CHeritageElem : public CKXUnknown
{
public:
    CHeritageElem(CHeritage& clHeritage, int nPropriete, int nAgencement)
        : m_clHeritage(clHeritage), m_nPropriete(nPropriete), m_nAgencement(nAgencement)
    {
    }

    virtual int nGetGenre() const = 0;
    // Kind in the high half, property in the low one.
    std::uint64_t nGetCle() const { return qwCle(nGetGenre(), m_nPropriete); }
    static constexpr std::uint64_t qwCle(int nGenre, int nPropriete)
    {
        return static_cast<std::uint64_t>(nGenre) << 32 | static_cast<std::uint32_t>(nPropriete);
    }
    bool bCorrespond(std::uint64_t qwCle, int nAgencement) const
    {
        return qwCle == nGetCle() && (nAgencement == AGENCEMENT_TOUS || nAgencement == m_nAgencement);
    }
    int nGetPropriete() const { return m_nPropriete; }
    int nGetAgencement() const { return m_nAgencement; }

    const CAny* pGetValeur() const { return m_clValeur.bEstVide() ? nullptr : &m_clValeur; }
    CXYString sLibelle() const;           // of the property
    CXYString sLibelleAgencement() const; // of its language; empty when it is for all

    virtual bool MemoriseValeur() = 0; // from the element; false when it has none
    virtual bool LitValeurElement(CAny& clValeur) const = 0;
    virtual void EcritValeurElement(CEBase& clElement, const CAny& clValeur) = 0;
    virtual bool LitValeurCourante(CAny& clValeur) const { return LitValeurElement(clValeur); }
    // Keeps the property against the template of that element, too, and gives it the value.
    void Applique(CEBase& clElement);
    void AppliqueVers(CHeritage& clHeritage);

    virtual void bEcritBuffer(CKXBuffer& clBuffer) const;
    virtual bool bLitBuffer(CKXBuffer& clBuffer);

protected:
    CHeritage& m_clHeritage;
    int m_nPropriete;
    int m_nAgencement;
    CAny m_clValeur;
};

class CHeritageElemProp : public CHeritageElem
{
public:
    using CHeritageElem::CHeritageElem;
    int nGetGenre() const override { return 0; }
    bool MemoriseValeur() override;
    bool LitValeurElement(CAny& clValeur) const override;
    void EcritValeurElement(CEBase& clElement, const CAny& clValeur) override;
};

// Left, top, width, height, and those of the inner frame. The value lies in the record's saved rectangles.
class CHeritageElemTaillePos : public CHeritageElem
{
public:
    using CHeritageElem::CHeritageElem;
    int nGetGenre() const override { return 1; }
    bool MemoriseValeur() override { return true; }
    bool LitValeurElement(CAny& clValeur) const override;
    void EcritValeurElement(CEBase& clElement, const CAny& clValeur) override;
    bool LitValeurCourante(CAny& clValeur) const override;
};

class CHeritage : public CKXUnknown
{
public:
    // The element's place now is the one that the template gave it.
    CHeritage(CEBase& clElement, std::uint64_t qwGabarit);
    ~CHeritage() override;

    CEBase& clGetElement() const { return m_clElement; }
    const CXYString& sGetNom() const { return m_sNom; } // of the element in its template
    std::uint64_t qwGetGabarit() const { return m_qwGabarit; }
    void FixeGabarit(std::uint64_t qw) { m_qwGabarit = qw; }

    virtual bool bProprieteHeritable(int nPropriete) const;
    int nGetNb() const { return static_cast<int>(m_tabItems.size()); }
    CHeritageElem* pGetItem(int nIndice) const { return m_tabItems[nIndice].pclGet(); }

    bool bEstSurcharge(int nPropriete, int nAgencement) const { return pGetSurcharge(nPropriete, nAgencement); }
    CHeritageElem* pGetSurcharge(int nPropriete, int nAgencement) const;
    // A new item, the one that was there, or null when the element has no such value.
    CHeritageElem* pAjouteSurcharge(std::uint64_t qwCle, int nAgencement);
    bool bAjouteSurchargeProp(int nPropriete, int nAgencement);
    void AjouteItem(CHeritageElem& clItem) { m_tabItems.emplace_back(&clItem); }
    void AjouteItems(std::span<CHeritageElem* const> tabItems);
    void SupprimeItems(std::span<CHeritageElem* const> tabItems);
    bool bSupprimeItem(const CHeritageElem* pclItem);
    bool bSupprimeSurcharge(int nPropriete);
    bool bEstSurchargeTousAgencements(int nPropriete) const;
    void VideItems() { m_tabItems.clear(); }
    // Compares the element's place with the one that the template gave. Answers whether there was anything new.
    bool nDetecteSurchargesTaillePos(std::vector<CHeritageElem*>* ptabNouveaux = nullptr);

    // Before the template is applied again: the items take the values that the element has now.
    void MemoriseValeurs();
    // After the template was applied again: what the window keeps comes back.
    void AppliqueSurcharges(CEBase& clElement);
    // Only some, or all for null; with bVide nothing else stays kept.
    void AppliqueSurchargesPartiel(bool bVide, const std::vector<CHeritageElem*>* ptabItems);

    void SupprimeSurchargesAgencement(int nAgencement);
    void CopieSurchargesAgencement(int nCible, int nSource);

    void bEcrit(CKXBuffer& clBuffer) const;
    bool bLit(CKXBuffer& clBuffer); // false for a block of another version

    // Saved rectangles count from the container's corner.
    const RECT& GetRectSauve() const { return m_rcElement; }
    void FixeRectSauve(const RECT& rc); // the inner frame moves with it
    const RECT& GetRectInterneSauve() const { return m_rcInterne; }
    // Rectangles that the items put together while they are applied, the inner one from the corner of the element.
    RECT& rcReconstruit(CEBase& clElement);
    RECT& rcInterneReconstruit(CEBase& clElement);
    // Both of these rectangles in the window, as far as items asked for them; they begin anew.
    std::pair<std::optional<RECT>, std::optional<RECT>> PrendRectsReconstruits(const CEBase& clElement);

protected:
    virtual WORD nGetVersionHeritage() const { return 0; }
    virtual void FixeVersionLue(WORD) {}
    virtual CTReference<CHeritageElem> pCreeItem(int nGenre, int nPropriete, int nAgencement); // null for others

private:
    int nAgencementDe(int nPropriete, int nAgencement) const;
    void AppliqueRectReconstruits(CEBase& clElement);

    CEBase& m_clElement;
    CXYString m_sNom;
    std::uint64_t m_qwGabarit;
    std::vector<CTReference<CHeritageElem>> m_tabItems;
    RECT m_rcElement;
    RECT m_rcInterne;
    std::optional<RECT> m_rcReconstruit, m_rcInterneReconstruit;
};
