#pragma once
// Lists the properties of elements into the host's property pane, and takes back what is typed there.

#include "base/values/number_bounds.h"
#include "elements/properties/property_modifier.h"
#include "platform/host/interface/tools/property_pane.h"

bool bNommeImage(int nType, int nPropriete);             // the value is a picture's path, for elements of that type
bool bSansEffet(const CEBaseCommun& clElement, int nId); // what the element ignores as it is now
bool bSansPlaceLibelle(int nType);                       // controls that never show a caption

CXYString sTexteBrut(const CXYString& sTexte);                  // as it is read: without the marks of a rich one
bool bValeursEgales(int nId, const CAny& clA, const CAny& clB); // of a property, whichever form they are written in
std::optional<double> dNombre(CAny clValeur);                   // none in an empty text

// The values that an element is about to have.
using CLitValeurs = std::function<CXYString(int nId)>;
// What a number of the element can't pass. Others may hold it.
std::optional<double> dBornePropriete(const CEBaseCommun& clElement, int nIdPropriete, eBORNE eBorne,
                                      const CLitValeurs& fValeur = {});

// What people read when the hours to which a property belongs end before they begin; empty for other properties.
std::u16string sRefusHeures(int nType, int nIdPropriete, const CLitValeurs& fValeur);
UINT nRefusValeur(int nType, int nId, const CLitValeurs& fValeur); // the text that tells why it isn't taken, or 0
// A list begins with a row that was written for it: people give its number, or what it says, which becomes that number.
// Else what they read.
std::u16string sPrendLigneInitiale(const CEBaseCommun& clListe, const CLitValeurs& fValeur, CAny& clValeur);

// A description knows which options count for a control of its type as it is now. The pane greys the others.
using PFNOPTIONUTILE = bool (*)(const CEBaseCommun& clElement, int nId);
bool bDeclareOptionsUtiles(int nType, PFNOPTIONUTILE pfn);

// All that the element has, in the modifier's language. What can't be changed is shown as such.
void ListeProprietesPane(const CProprieteModifieur& clModifieur, const CEBaseCommun& clElement,
                         IPanneauProprietes& clPanneau);
// Lists all properties, after a first row that tells when the element was made.
void RemplitInfoProprietes(const CEBaseCommun& clElement, IPanneauProprietes& clPanneau, int nLangue, bool bLecture);
// Of several elements only what they have in common, empty where they differ.
void RemplitInfoProprietes(std::span<CEBaseCommun* const> tabElements, IPanneauProprietes& clPanneau, int nLangue,
                           bool bLecture);

// True when the item stands for a property of the element that has another value now. A number that the property
// doesn't take is refused with a text for the user.
bool bPrendValeurPane(const CProprieteModifieur& clModifieur, IElementPanneau& clItem, const CEBaseCommun& clElement,
                      int& nId, CAny& clValeur, std::u16string& sRefus);
