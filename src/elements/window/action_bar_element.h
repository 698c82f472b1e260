#pragma once
// The bar that a mobile window shows in place of its title bar, with one button for each of its views.

#include "elements/base/container_element.h"
#include "elements/base/live_part_element.h"

class CSimpleBuffer;

class CEBoutonActionBar : public CEPartieVivante
{
public:
    static constexpr int TYPE = 96;

    explicit CEBoutonActionBar(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr)
        : CEPartieVivante(pclParent, pclVivant, TYPE)
    {
    }
    int nGetTypeElement() const override { return TYPE; }
};

class CEActionBar : public CTElementConteneur<CEPartieVivante>
{
public:
    static constexpr int TYPE = 94;
    static constexpr int CURSEUR_ITEM = 17011;

    // With an element for each item of the live bar. Temporary bars have no parent.
    explicit CEActionBar(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);

    using CEBase::pCastCEActionBar;
    CEActionBar* pCastCEActionBar() override { return this; }
    int nGetTypeElement() const override { return TYPE; }
    int nGetCurseur(POINT pt) const override { return bItemSousPoint(pt) ? CURSEUR_ITEM : 0; }
    bool bAccepteEnfantType(int nType) const override { return nType == CEBoutonActionBar::TYPE; }
    bool bEcritPropType(int nId, const CAny& clValeur) override;

    // The last child may be something else than a button.
    int nGetNbBoutons() const;
    CEBoutonActionBar* pGetBouton(int nIndice) const; // null out of range
    // A new one, with the languages of the bar. The caller registers it and makes its window.
    CEBoutonActionBar& pCreeBouton(int nIndice);
    void SelectionneBouton(int nNumero);                          // from 1; 0 for none
    bool bItemSousPoint(POINT pt, int* pnIndice = nullptr) const; // of the menu; the index is that of an option

    // Everything that the live bar holds, its buttons with it.
    void SauveEtat(CSimpleBuffer& clEtat) const;
    void RestaureEtat(const CSimpleBuffer& clEtat); // throws CXError for something else, and changes nothing then
    void ReinitialiseEtat();

protected:
    eListeVivante eGetListeEnfants() const override { return eListeVivante::ITEMS; }

private:
    void ConstruitBoutons();
};
