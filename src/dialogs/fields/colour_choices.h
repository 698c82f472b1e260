#pragma once

#include "dialogs/fields/small_interface_objects.h"

#include <vector>

// The colours that a combo of a dialog offers: those that have a name, and any other that it was asked to show.
class COptionCouleurEx : public IComboCouleur
{
public:
    explicit COptionCouleurEx(const CXYString& sCombo) : m_sCombo(sCombo) {}
    COptionCouleurEx(const COptionCouleurEx&) = delete;
    COptionCouleurEx& operator=(const COptionCouleurEx&) = delete;
    ~COptionCouleurEx() override { DelieComboCouleur(*this); }

    void RemplitPalette(HWND hFenetre); // it is found under that window from now on
    void SelectionneCouleur(COLORREF cl);
    void SelectionneIndiceSiPresent(int nIndice);       // else nothing is selected
    COLORREF nGetCouleurSelectionneeNormalisee() const; // transparent without a choice

    const CXYString& sGetNom() const override { return m_sCombo; }
    bool bPropage() const override { return false; }
    void ReappliqueCouleur() override { SelectionneCouleur(nGetCouleurSelectionneeNormalisee()); }

private:
    void Ajoute(COLORREF cl);

    const CXYString m_sCombo;
    std::vector<COLORREF> m_tabEntrees; // a row's hidden value is its index here
};
