#pragma once
// Elements made from what comes from elsewhere: pasted, dropped, compared, or described by the host. None is in a
// window yet. Null when there is no such element, or when it can't be read.

#include "elements/base/element.h"

#include <memory>
#include <unordered_map>

class CEOptionMenu;
class CListeLangue;
class IDescriptionChamp;
class IKXGroup;
class IRubriqueGenerique;

// Elements by the unique identifiers that they had where they come from. Here they get new ones.
using CIdentitesLues = std::unordered_map<std::uint64_t, CEBase*>;

int nGetEntreeElement(const IKXGroup& clGroupe); // the first that holds an element, -1 without

// The languages count for an element without parent; with one, it takes the parent's.
std::unique_ptr<CEBase> pCreeElementDepuisBuffer(IKXGroup& clGroupe, int nEntree, CEBase* pclParent,
                                                 const CListeLangue* pclLangues,
                                                 CIdentitesLues* ptabIdentites = nullptr);

// A description without element gives an edit control; a table is refused.
std::unique_ptr<CEBase> pCreeElementDepuisDescription(IDescriptionChamp& clDescription, CEBase* pclParent,
                                                      const CListeLangue* pclLangues);
// A control of another type, with the properties that both types have. Type -1: the description's own.
std::unique_ptr<CEBase> pCreeElementDepuisDescriptionType(IDescriptionChamp& clDescription, int nType,
                                                          CEBase* pclParent, const CListeLangue* pclLangues);

// A control that shows an item of the analysis, and is bound to it. Type -1: the one that suits the item.
std::unique_ptr<CEBase> pCreeElementPourRubrique(IRubriqueGenerique& clRubrique, int nType, CEBase* pclParent);
// An option with those below it, numbered for the window of that menu.
std::unique_ptr<CEOptionMenu> pCreeOptionMenuDepuisBuffer(IKXGroup& clGroupe, int nEntree, CEOptionMenu* pclMenu);
