#pragma once
// What the headers and values of pivot tables show, as texts and in the database.

#include "binding/model/binding_source.h"
#include "platform/host/interface/project/database.h"

// What a source looks like as a text: "Item", ":Variable" or ":Procedure(Parameter, Parameter)".
CXYString sTexteSource(const CAttSourceRubVarProcBase& clSource);
bool bMemeSource(const CAttSourceRubVarProcBase& a, const CAttSourceRubVarProcBase& b); // with their parameters

// None without a database.
CTReference<IRubriqueGenerique> pChercheRubrique(IAnalyseGenerique* pclAnalyse, const CXYString& sFichier,
                                                 const CAttSourceRubVarProcBase& clSource);
bool bSourceDate(IAnalyseGenerique* pclAnalyse, const CXYString& sFichier, const CAttSourceRubVarProcBase& clSource);
