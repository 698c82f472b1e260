#pragma once
// The bar at the bottom of a window, with its cells.

#include "elements/base/container_element.h"
#include "elements/base/live_part_element.h"

class CECaseBarre : public CEPartieVivante
{
public:
    static constexpr int TYPE = 62;

    explicit CECaseBarre(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    ~CECaseBarre() override;
    int nGetTypeElement() const override { return TYPE; }
    IApparence* pGetObjetChamp() const override { return m_clApparence.pclGet(); }
    CStyleElement* pCreeElementStyle(int nIndice) override; // text and frame
    void ModifieRect(const RECT&) override {}               // the bar places it

private:
    CTReference<IApparence> m_clApparence;
};

// The window alone makes it.
class CEBarreMessage : public CTElementConteneur<CEPartieVivante>
{
public:
    static constexpr int TYPE = 150;

    // With an element for each cell of the live bar.
    explicit CEBarreMessage(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);

    using CEBase::pCastCEBarreMessage;
    CEBarreMessage* pCastCEBarreMessage() override { return this; }
    int nGetTypeElement() const override { return TYPE; }
    bool bAccepteEnfantType(int nType) const override { return nType == CECaseBarre::TYPE; }
    const char16_t* pszGetNomOngletDescription() const override;
    void DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe) override; // only its cells

    std::unique_ptr<CECaseBarre> pCreeCase(const CXYString& sNom); // new, and not in the bar yet
    void EchangeCases(int i, int j);
    int nCaseSousPoint(POINT pt) const; // -1 on none
    int nGetHauteur() const { return GetTaille().cy; }
    RECT GetRectCase(int nIndice) const; // relative to the bar

protected:
    eListeVivante eGetListeEnfants() const override { return eListeVivante::ITEMS; }
};
