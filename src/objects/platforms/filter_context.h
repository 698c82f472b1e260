#pragma once
// What a feature filter is asked about: a window, and one of its elements.

#include "platform/windows/types.h"

#include <vector>

class CDocEdite;
class CEBaseCommun;
class CObjetFenetre;
class IEditeurFenetre;

class IFFContextGen
{
public:
    virtual int nGetVersion() const = 0;
    virtual int nGetTypeElement() const = 0; // -1 without element
    virtual int nGetTypeElementSecondaire() const = 0;
    virtual CObjetFenetre* pGetObjet() const = 0; // may be null
    virtual CEBaseCommun* pGetElement() const = 0;
    virtual bool bEstDansColonne() const = 0;              // a table column, or what stands in one
    virtual IEditeurFenetre* pGetEditeurObjet() const = 0; // of that kind of windows; null without window and element

    // Values that filters leave for each other.
    virtual void AjouteValeur(DWORD dwValeur) = 0;
    virtual void VideValeurs() = 0;
    virtual int nGetNbValeurs() const = 0;
    virtual DWORD nGetValeur(int nIndice) const = 0; // throws outside

    // What tells windows from the elements of other editors.
    virtual int nGetSousFamille() const { return 0; }
    virtual int nGetFamille() const { return 4; }
    virtual bool bSansEditeur() const { return false; }

protected:
    virtual ~IFFContextGen() = default;
};

// Made for one question, on the stack.
class CFilterFoncGenContextFen : public IFFContextGen
{
public:
    // A window without an element stands for its window element.
    explicit CFilterFoncGenContextFen(CObjetFenetre* pclObjet = nullptr, CEBaseCommun* pclElement = nullptr);
    explicit CFilterFoncGenContextFen(CEBaseCommun* pclElement) : m_pclElement(pclElement) {}
    // Of the window that the document shows; without a document there is only the element.
    static CFilterFoncGenContextFen clDuDocument(const CDocEdite* pclDoc, CEBaseCommun* pclElement);

    int nGetVersion() const override { return 8; }
    int nGetTypeElement() const override;
    int nGetTypeElementSecondaire() const override;
    CObjetFenetre* pGetObjet() const override { return m_pclObjet; }
    CEBaseCommun* pGetElement() const override { return m_pclElement; }
    bool bEstDansColonne() const override;
    IEditeurFenetre* pGetEditeurObjet() const override;

    void AjouteValeur(DWORD dwValeur) override { m_tabValeurs.push_back(dwValeur); }
    void VideValeurs() override { m_tabValeurs.clear(); }
    int nGetNbValeurs() const override { return static_cast<int>(m_tabValeurs.size()); }
    DWORD nGetValeur(int nIndice) const override;

private:
    CObjetFenetre* m_pclObjet = nullptr;
    CEBaseCommun* m_pclElement;
    std::vector<DWORD> m_tabValeurs;
};
