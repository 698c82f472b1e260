#pragma once
// Parts of a control that each show an internal window come, go and change places.

#include "autres/commun_editeur/undo/command_objects.h"
#include "modifications/parts/sub_elements.h"

#include <variant>

class CDocEdite;

// A part afterwards: by its present position, or a new one by the window that it is to show.
using CPartieVoulue = std::variant<int, CXYString>;
using CListeParties = std::vector<CPartieVoulue>;

CListeParties tabGetParties(int nNb); // as they are

// Scripts count from 1. False, with an error, for a position that the control doesn't have.
bool bLitParties(IPiloteCommande& clParametres, int nNb, CListeParties& tabParties);

// Present parts that aren't listed go.
class CFoncPartiesFenetre : public CGroupeFoncUtil, protected CFoncPourSubElement
{
public:
    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;

protected:
    CFoncPartiesFenetre(CEBase& clConteneur, int nNb, CListeParties tabParties);
    CEBase& clAvecFenetre(CEBase& clNouvelle, int nPosition) const; // gets the one that was asked for there
    void Montre(CDocEdite& clDoc) const;

    const CListeParties m_tabParties;
};
