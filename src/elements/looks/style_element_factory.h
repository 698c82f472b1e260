#pragma once
// The visual parts of controls that people style one by one. A control lists its parts in a table; the classes behind
// them join by their names.

#include "platform/windows/types.h"

#include <span>

class CEBase;
class CStyleElement;
struct stENTREEVALEUR;

struct stPARTIESTYLE
{
    const char16_t* pszClasse;
    int nNumero = 0;                       // of the part, as the style tab knows it
    bool bBureau = false;                  // not on mobile platforms
    int nEtat = 0;                         // for classes that serve a part in each of its states
    DWORD dwOptions = 0;                   // what can be changed, for classes that serve several types
    const char16_t* pszControle = nullptr; // the control of the style tab, for such classes
    std::span<const stENTREEVALEUR> (*pfnPositions)(bool bMobile) = nullptr; // positions that a caption may take
    int nIdentifiant = 0; // the number of the part's label, for classes that serve several parts
};

// A new object; whoever keeps it takes a reference.
using PFNELEMENTSTYLE = CStyleElement* (*)(CEBase& clElement, const stPARTIESTYLE& stPartie);

//   static const CClasseElementStyle s_clClasse(u"CStyleElementDivers", [](CEBase& cl, const stPARTIESTYLE& st) ...);
class CClasseElementStyle
{
public:
    CClasseElementStyle(const char16_t* pszClasse, PFNELEMENTSTYLE pfnNouveau);
};

// The part of that index among those that the element's platform has. Null only past the last one: a part whose class
// hasn't joined keeps its place, without name or values.
CStyleElement* pCreePartieStyle(CEBase& clElement, std::span<const stPARTIESTYLE> tabParties, int nIndice);
// The class that such a part lacks; null for every other part.
const char16_t* pszClasseAbsente(const CStyleElement& clPartie);
