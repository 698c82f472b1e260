#pragma once
// Makes the elements of a window by their type.

#include "elements/looks/style_element_factory.h"

#include <memory>
#include <span>

class CEChamp;
class IObjetVivant;

// Around a live object that is there, or with a new one when that is null.
using PFNNOUVELELEMENT = CEBase* (*)(CEBase* pclParent, IObjetVivant* pclVivant);
template <class T>
CEBase* pNouvelElement(CEBase* pclParent, IObjetVivant* pclVivant)
{
    return new T(pclParent, pclVivant);
}

// A class joins the factory by one line beside its code, with the parts that people style one by one:
//   const CTypeFabrique s_clType(4, pNouvelElement<CEChampBouton>, PARTIES);
class CTypeFabrique
{
public:
    CTypeFabrique(int nType, PFNNOUVELELEMENT pfnNouveau, std::span<const stPARTIESTYLE> tabParties = {});
};

// A control; null for other types. It knows its parent, which doesn't know it yet. A new one gets size, look, values
// and texts of its type; without parent, no languages. Around a live container, its controls come with it.
CEBase* CreeEChampSelonType(int nType, CEBase* pclParent, IObjetVivant* pclVivant, bool bGabarit);
bool bTypeCreable(int nType);

// Elements around the controls that a live container holds, unless its class has made them already.
void ConstruitEnfants(CEBase& clElement);
// Brings the controls that the element has, if any, into a live container, in place of those that it has read.
void RemetChampsDans(const CEBase& clElement, IObjetVivant& clVivant);

// A part that only its container makes, such as a menu option: null when the type has no class.
std::unique_ptr<CEBase> pCreeSousElement(int nType, CEBase* pclParent, IObjetVivant* pclVivant);
