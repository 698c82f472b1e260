#pragma once
// Makes the style object of a control type. data/style_objects.tsv gives each type its class and its identifiers; a
// class whose looks have no rule of their own is nothing more than that row.

#include "styles/objects/style_object_base.h"

// Null for a type without looks of its own, such as a window, a pane or a column.
CTReference<CEStyleObjBase> CreeStyleObjChamp(int nType);
// Controls, breaks and menu options have one.
CTReference<CEStyleObjBase> CreeStyleObjPourElement(const CEBase* pclElement);

using PFNSTYLEOBJ = CEStyleObjBase* (*)(const stCLASSESTYLEOBJ& stClasse);
template <class T>
CEStyleObjBase* pNouveauStyleObj(const stCLASSESTYLEOBJ& stClasse)
{
    return new T(stClasse);
}

// A class with rules joins the factory by one line beside its code, for the rows that it serves:
//   const CClasseStyleObj s_clCombo({"CEStyleObjChampCombo", "CEStyleObjChampComboTable"}, pNouveauStyleObj<...>);
class CClasseStyleObj
{
public:
    CClasseStyleObj(std::initializer_list<const char*> tabClasses, PFNSTYLEOBJ pfnNouveau);
};
