#pragma once
// A small menu that shows the looks of a described one: options at rest and chosen, in the bar and dropped down.

#include "base/containers/reference_counting.h"
#include "dialogs/fields/control_previews.h"

class CEBase;
class CEOptionMenu;
class CObjetFenetre;
class CSimpleBuffer;
class IApparence;
class IFenetreVivante;
class IObjetVivant;

// The side of the square that the picture of an option fills: beside the pictograms of the action bar, else on the
// smallest of the window's platforms.
int nCoteImageMenu(const CEBase& clElement, CObjetFenetre* pclObjet);

class CApercuMenu : private IMenuApercu
{
public:
    CApercuMenu(const CEOptionMenu& clOption, bool bAvecBarre);
    ~CApercuMenu();

    void Montre(HWND hZone); // once
    CStaticAcceuilMenu& clGetStatique() { return m_clStatique; }
    IApparence& clGetLooks() const { return *m_pclLooks; }
    IFenetreVivante& clGetFenetre() const { return *m_pclFenetre; }
    void LitLooks(CSimpleBuffer& clLooks) const; // as CModifStyleMenu takes them
    SIZE GetTaille() const;
    void DessineMenu(HDC hDC) const;

private:
    SIZE GetTaille(HDC) override { return GetTaille(); }
    void Dessine(HDC hDC, const RECT&) override { DessineMenu(hDC); }

    const bool m_bAvecBarre;
    CTReference<IFenetreVivante> m_pclFenetre;
    CTReference<IObjetVivant> m_pclMenu;
    IObjetVivant *m_pclDansBarre = nullptr, *m_pclDeroulee = nullptr; // the menu's
    CTReference<IApparence> m_pclLooks;
    CStaticAcceuilMenu m_clStatique;
};
