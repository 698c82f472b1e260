#pragma once
// The controls of a window, gathered into rows and columns: what the interface corrector measures and changes.

#include "platform/windows/types.h"

#include <memory>
#include <vector>

class CDC;
class CDocFenetre;
class CEBase;
class CHarmoFeuille;
class CXYString;

struct stMESURE
{
    int nMax = 0, nMin = 0, nMoyenne = 0;

    void Fixe(int n) { nMax = nMin = nMoyenne = n; }
    void Ajoute(int nValeur, int nNb); // the value of the last of so many elements
};

constexpr int TYPE_MELANGE = -1; // elements of several types

// How a caption stands in its control, as the looks keep it.
struct stCADRAGELIBELLE
{
    int nVertical = 0, nHorizontal = 0;
    bool operator==(const stCADRAGELIBELLE&) const = default;
};

// Rectangles count from the corner of the window's client area. A framing label belongs to what it frames: elements are
// compared by their outer rectangles, which are those of their frames.
class CHarmoElement
{
public:
    using CEncadrements = std::vector<CHarmoFeuille*>;

    CHarmoElement() = default;
    CHarmoElement(const CHarmoElement&) = delete;
    CHarmoElement& operator=(const CHarmoElement&) = delete;
    virtual ~CHarmoElement() = default;

    // ---- What it measures
    const RECT& GetRect() const { return m_rc; }
    const RECT& GetRectExterieur() const;
    POINT GetCentre() const { return m_ptCentre; }
    int nGetType() const { return m_nType; }
    bool bEstLibelle() const;
    const stMESURE& stGetLargeur() const { return m_stLargeur; }
    const stMESURE& stGetHauteur() const { return m_stHauteur; }
    const stMESURE& stGetSaisie() const { return m_stSaisie; }   // widths of the input parts
    int nGetLargeurLibelle() const { return m_nLargeurLibelle; } // left of the input part
    virtual bool bLargeurEgale(int nLargeur) const;
    virtual bool bHauteurEgale(int nHauteur) const;
    virtual int nGetNbEnfants() const { return 0; }
    virtual int nGetMaxEnfantsDesEnfants() const { return 0; }
    virtual CXYString sGetNom() const = 0;
    virtual const CEBase& clGetPremierChamp() const = 0;
    // False when it isn't made of labels, or when they differ.
    virtual bool bLitAttributsLibelle(stCADRAGELIBELLE& st) const = 0;

    bool bContientRect(const CHarmoElement& clAutre) const;

    // ---- Changes of the window, which can be undone. What the document refuses stays as it was here, too.
    virtual void Deplace(CDocFenetre& clDoc, int dx, int dy);
    virtual void FixeLargeur(CDocFenetre& clDoc, int nLargeur) = 0;
    virtual void FixeHauteur(CDocFenetre& clDoc, int nHauteur) = 0;
    virtual void FixeLargeursLibelleEtSaisie(CDocFenetre& clDoc, int nLibelle, int nSaisie) = 0;
    virtual void EcritAttributsLibelle(CDocFenetre& clDoc, const stCADRAGELIBELLE& st) = 0;

    virtual void Rafraichit(); // from the controls as they are now
    void Dessine(CDC& clDC) const;

    // ---- Framing labels around it; the one that frames just this element hangs on it
    CEncadrements& tabGetEncadrements() { return m_tabEncadrements; }
    const CEncadrements& tabGetEncadrements() const { return m_tabEncadrements; }
    void AjouteEncadrement(CHarmoFeuille& clLibelle);
    void RetireEncadrement(const CHarmoFeuille& clLibelle) { std::erase(m_tabEncadrements, &clLibelle); }
    bool bMemesEncadrements(const CHarmoElement& clAutre) const;
    CHarmoFeuille* pGetCadre() const { return m_pclCadre; }
    void FixeCadre(CHarmoFeuille* pclCadre) { m_pclCadre = pclCadre; }

protected:
    void FixeRect(const RECT& rc);

    int m_nType = TYPE_MELANGE;
    stMESURE m_stLargeur, m_stHauteur, m_stSaisie;
    int m_nLargeurLibelle = 0;

private:
    RECT m_rc{};
    POINT m_ptCentre{};
    CEncadrements m_tabEncadrements;
    CHarmoFeuille* m_pclCadre = nullptr;
};

// A control, which is a leaf of the tree.
class CHarmoFeuille final : public CHarmoElement
{
public:
    explicit CHarmoFeuille(CEBase& clChamp);
    const CEBase& clGetPremierChamp() const override { return m_clChamp; }

    CXYString sGetNom() const override;
    bool bLitAttributsLibelle(stCADRAGELIBELLE& st) const override;
    void EcritAttributsLibelle(CDocFenetre& clDoc, const stCADRAGELIBELLE& st) override;
    void Deplace(CDocFenetre& clDoc, int dx, int dy) override;
    void FixeLargeur(CDocFenetre& clDoc, int nLargeur) override;
    void FixeHauteur(CDocFenetre& clDoc, int nHauteur) override;
    void FixeLargeursLibelleEtSaisie(CDocFenetre& clDoc, int nLibelle, int nSaisie) override;
    void Rafraichit() override;

private:
    void FixeTaille(CDocFenetre& clDoc, const RECT& rc);

    CEBase& m_clChamp;
};

// Shared with the history of the corrector, which goes back to former levels.
using CElementsHarmo = std::vector<std::shared_ptr<CHarmoElement>>;

// A row or a column.
class CHarmoNoeud final : public CHarmoElement
{
public:
    void Ajoute(std::shared_ptr<CHarmoElement> pclEnfant);
    const CElementsHarmo& tabGetEnfants() const { return m_tabEnfants; }
    // By their places across or down; those at the same place as they stand the other way.
    std::vector<CHarmoElement*> tabGetEnfantsOrdonnes(bool bHorizontal) const;
    void RecalculeRect(); // once the elements have moved

    bool bLargeurEgale(int nLargeur) const override;
    bool bHauteurEgale(int nHauteur) const override;
    int nGetNbEnfants() const override { return static_cast<int>(m_tabEnfants.size()); }
    int nGetMaxEnfantsDesEnfants() const override;
    CXYString sGetNom() const override;
    const CEBase& clGetPremierChamp() const override { return m_tabEnfants.front()->clGetPremierChamp(); }
    bool bLitAttributsLibelle(stCADRAGELIBELLE& st) const override;
    void EcritAttributsLibelle(CDocFenetre& clDoc, const stCADRAGELIBELLE& st) override;
    void Deplace(CDocFenetre& clDoc, int dx, int dy) override;
    void FixeLargeur(CDocFenetre& clDoc, int nLargeur) override;
    void FixeHauteur(CDocFenetre& clDoc, int nHauteur) override;
    void FixeLargeursLibelleEtSaisie(CDocFenetre& clDoc, int nLibelle, int nSaisie) override;
    void Rafraichit() override;

private:
    void PrendType(const CHarmoElement& clEnfant, bool bPremier);

    CElementsHarmo m_tabEnfants;
};

// How much of a stretch another one takes: in percent, and one more where they meet at all.
int nRecouvrement(int nDebut, int nFin, int nAutreDebut, int nAutreFin);

void DessineCadreSuggestion(CDC& clDC, RECT rc); // around what a suggestion is about
