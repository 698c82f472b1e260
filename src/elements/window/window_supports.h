#pragma once
// The elements that stand for a whole internal window or control model, in the tree of their own window.

#include "elements/base/container_element.h"
#include "elements/base/control_element.h"

// The content surface of its window: it stays in the corner, and the window has its size.
class CESupport : public CTElementConteneur<CEChamp>
{
public:
    using CTElementConteneur<CEChamp>::CTElementConteneur;

    void ModifieRect(const RECT& rc) override;
    void AppliquePosition(bool bTransmet) override; // also after the support's size was written as a property
    bool bGetRectClient(RECT& rc, int nOption = 0) const override;
    bool bGetTailleContenu(int& cx, int& cy) const override; // the size of the controls; false without any
    void Dessine(CDC* pclDC, DWORD dwOptions) override;
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const override; // on the current plane
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override; // no edge attracts it

protected:
    void InitialiseChamp(bool bNouveau) override;

private:
    IFenetreVivante* pGetFenetreVivante() const; // the window that the support fills; null without a parent
};

class CESupportFenetreInterne : public CESupport
{
public:
    static constexpr int TYPE = 32;

    explicit CESupportFenetreInterne(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    using CESupport::pCastCESupportFenetreInterne;
    CESupportFenetreInterne* pCastCESupportFenetreInterne() override { return this; }
};

class CESupportModeleChamps : public CESupport
{
public:
    static constexpr int TYPE = 42;

    explicit CESupportModeleChamps(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    using CESupport::pCastCESupportModeleChamps;
    CESupportModeleChamps* pCastCESupportModeleChamps() override { return this; }
    bool bEcritPropType(int nId, const CAny& clValeur) override;
};
