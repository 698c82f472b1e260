#pragma once
// Files, items and procedures that are typed, or chosen among those that the project's database has.

#include "binding/model/binding_source.h"
#include "platform/host/interface/project/database.h"

// What a source looks like as a text: "Item", ":Variable" or ":Procedure(Parameter, Parameter)".
CXYString sTexteSource(const CAttSourceRubVarProcBase& clSource);
// The same back. A name alone that begins with ":" is a procedure where only those are allowed.
void LitTexteSource(const CXYString& sTexte, bool bProcedureSeule, CAttSourceRubVarProcBase& clSource);
bool bMemeSource(const CAttSourceRubVarProcBase& a, const CAttSourceRubVarProcBase& b); // with their parameters

// None without a database.
CTReference<IRubriqueGenerique> pChercheRubrique(IAnalyseGenerique* pclAnalyse, const CXYString& sFichier,
                                                 const CAttSourceRubVarProcBase& clSource);
bool bSourceDate(IAnalyseGenerique* pclAnalyse, const CXYString& sFichier, const CAttSourceRubVarProcBase& clSource);

// The rows of a combo in which one types. Its text stays.
void ProposeFichiers(const char16_t* pszCombo, IAnalyseGenerique* pclAnalyse);
void ProposeRubriques(const char16_t* pszCombo, IAnalyseGenerique* pclAnalyse, const CXYString& sFichier,
                      bool bQualifiees, bool bCles);
