#pragma once
// The order in which the keyboard goes through the controls of a window, computed from where they stand.

#include <vector>

class CEBase;
class CObjetFenetre;

enum eSENSNAVIGATION : int
{
    NAVIGATION_LIGNES = 0, // from left to right, then down
    NAVIGATION_COLONNES = 1,
};

class CTabOrderAuto_Base
{
public:
    virtual ~CTabOrderAuto_Base() = default;

    // The element whose descendants are ordered, and how; null computes nothing.
    void Initialise(CEBase* pclRacine, int nSens);
    bool bCalcule(CObjetFenetre& clObjet); // whether any number changes
    // The numbers of after the change, or of before it. False when there is none.
    bool bApplique(bool bNouveaux);
    // What another computation did after this one, as if both had been one.
    void Fusionne(const CTabOrderAuto_Base& clAutre);

protected:
    struct stNUMERO
    {
        CEBase* pclElement;
        int nNouveau = 0; // 0: it keeps its own
        int nAncien = 0;
    };
    // Fills the new numbers of the elements, which come in their order.
    virtual void CalculeNumeros(CObjetFenetre& clObjet) = 0;

    std::vector<stNUMERO> m_tabNumeros;
    CEBase* m_pclRacine = nullptr;

private:
    struct stPLACE;
    static void Collecte(CEBase& clConteneur, int nSens, std::vector<stPLACE>& tabPlaces);

    int m_nSens = NAVIGATION_LIGNES;
};
