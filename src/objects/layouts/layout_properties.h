#pragma once
// The properties that an element may have for itself in each layout. They are dissociated by groups: place, size,
// anchoring, visibility, style.

#include <span>
#include <vector>

class CAny;
class CEBase;
class IAgencementVivant;

bool bEstProprieteGeometrie(int nId);                 // where an element stands, or how large it is
std::span<const int> tabGetProprietesAgencement();    // group after group
std::span<const int> tabGetGroupeAgencement(int nId); // empty for a property that has none

bool bElementAgencable(const CEBase* pclElement);   // controls and columns
bool bGardeParAgencement(const CEBase* pclElement); // and the cells of a layout control, which follow what they hold
bool bProprieteAgencable(const CEBase& clElement, int nId);
bool bDissociationProposee(const CEBase& clElement, int nId); // by the commands

// What the element has now. A place counts from the inside of the container, as the live layouts keep it.
bool bLitValeurAgencement(CEBase& clElement, int nId, CAny& clValeur);
void LitValeursAgencement(CEBase& clElement, std::vector<int>& tabIds, std::vector<CAny>& tabValeurs); // added
// What a layout keeps for the element.
bool bLitSurcharge(const IAgencementVivant& clExec, const CEBase& clElement, int nId, CAny& clValeur);
// A place or a length of those. With the width of a caption come the other margins, which stay as they are.
int nVersLongueur(const CAny& clValeur);
CAny clAvecLongueur(const CAny& clValeur, int nLongueur);

// Whether the current layout hides the element, or the table that it is a part of.
bool bCacheParAgencement(const CEBase& clElement);
// What is hidden so is locked, too.
void MajEtatVisibilite(CEBase& clElement);
