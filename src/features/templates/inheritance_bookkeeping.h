#pragma once
// A change of an element that came with a template makes the window keep the properties that changed. Undoing the
// change lets the template have them again.

#include "templates/model/template_inheritance.h"

#include <span>
#include <vector>

class CEBase;

// A second base of such changes. The first execution collects, the others only repeat.
class CFoncSubHeritage
{
public:
    virtual ~CFoncSubHeritage() = default;

protected:
    // Nothing for elements without template, and for properties that the window keeps already.
    void AjouteProp(CEBase& clElement, int nPropriete, int nLangue = 0);
    void AjoutePropTousAgencements(CEBase& clElement, int nPropriete); // of every language that has a value of its own
    void AjouteTaillePos(CEBase& clElement); // what differs from the template's place and size
    void AjouteTaillePosTableau(std::span<CEBase* const> tabElements);
    void AjouteElemFenetre(CEBase& clElement); // the element's looks, as they are now
    void AjouteElemFenetreTableau(std::span<CEBase* const> tabElements);

    void Annule();
    void Refait();
    void Reprend(CFoncSubHeritage& clAutre); // of a change that becomes part of this one

private:
    struct stITEM
    {
        CTReference<CHeritage> clHeritage;
        CTReference<CHeritageElem> clItem;
    };
    void AjouteItem(CHeritage& clHeritage, CHeritageElem* pclItem);

    std::vector<stITEM> m_tabItems;
};
