#pragma once
// Which tab describes which type of element. A tab joins from its own source:
//
//   static const CClasseOnglet<CFOngletCodeBarre> s_clClasse{TYPE_CODEBARRE};

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <initializer_list>
#include <memory>
#include <vector>

class CDocFenetre;
class CEBase;
class CElementSelectionArrayEx;
class CFOngletBase;

// What every tab is made from; a tab without members of its own inherits the constructor of its base.
struct stCREATIONONGLET
{
    CDocFenetre* pclDocument; // null for an element outside a document
    CEBase& clElement;
    HWND hParent = nullptr;
    CXYString sFenetre = {};      // empty: the window that the element's type names
    bool bInfosPartagees = false; // describes the shared information of an analysis item
};

using PFNNOUVELONGLET = std::unique_ptr<CFOngletBase> (*)(const stCREATIONONGLET&);
PFNNOUVELONGLET pfnDeclareOnglet(int nType, PFNNOUVELONGLET pfnNouveau); // answers the one that the type had

template <class C>
class CClasseOnglet
{
public:
    CClasseOnglet(std::initializer_list<int> tabTypes)
    {
        for (const int nType : tabTypes) pfnDeclareOnglet(nType, &pNouveau);
    }

private:
    static std::unique_ptr<CFOngletBase> pNouveau(const stCREATIONONGLET& st) { return std::make_unique<C>(st); }
};

// Not open yet; null for a type without a tab.
std::unique_ptr<CFOngletBase> pCreeOnglet(const stCREATIONONGLET& stCreation);
std::vector<int> tabGetTypesAvecOnglet(); // in rising order

// Makes the tab of several elements, not open yet. Set by that tab; without it they have no description.
using PFNONGLETSELECTIONMULTIPLE = std::unique_ptr<CFOngletBase> (*)(CDocFenetre& clDoc,
                                                                     const CElementSelectionArrayEx& tabElements,
                                                                     HWND hParent);
extern PFNONGLETSELECTIONMULTIPLE g_pfnOngletSelectionMultiple;
