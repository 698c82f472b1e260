#pragma once
// Files, items and procedures that are typed, or chosen among those that the project's database has.

#include "binding/model/binding_source.h"
#include "dialogs/runtime/dialog_control_controllers.h"
#include "platform/host/interface/project/database.h"

#include <functional>

class CDocFenetre;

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

// A field that holds a source. Its action "OnSourceSaisie" takes what was typed or chosen.
class CBtnSelectionRubVarProc : public CKXDialChamp
{
public:
    enum class eCHOIX
    {
        TOUT,
        PROCEDURES
    };
    CBtnSelectionRubVarProc(const char16_t* pszCombo, CDocFenetre* pclDoc, IKXDialChamp* pclParent, eCHOIX eChoix);

    // The file is that whose items are offered.
    void FixeSource(const CAttSourceRubVarProcBase& clSource, const CXYString& sFichier);
    bool bGetSource(CAttSourceRubVarProcBase* pclSource = nullptr) const; // false when nothing is chosen
    void OnSaisie(); // also before the details around it are read: the field may not have been left yet

    std::function<void()> m_fSurSelection; // the user has chosen another one

protected:
    tACTIONS pGetTableActions() override;

private:
    CDocFenetre* const m_pclDoc;
    const eCHOIX m_eChoix;
    CAttSourceRubVarProcGenerique m_clSource;
    CXYString m_sFichier;
};
