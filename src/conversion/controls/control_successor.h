#pragma once
// The control of another type that can take the place of one. It is built beside the window; CFoncTransforme puts it
// in, and has it completed there.

#include "platform/windows/types.h"

#include <memory>
#include <vector>

class CDocEdite;
class CEBase;
class CFoncUtil;

constexpr DWORD CHANGETYPE_LISTEIMAGE = 0x1; // a combo with a table becomes one that drops images

struct stSUCCESSION
{
    CEBase& clSource;
    int nType;
    DWORD dwOptions = 0;
    std::unique_ptr<CEBase> pclNouveau{};

    // Controls that pass from one container to another once the new control comes, such as those of a column.
    struct stPASSAGE
    {
        CEBase* pclDe;
        CEBase* pclVers;
        SIZE decalage{}; // how far they move with it
    };
    std::vector<stPASSAGE> tabPassages{};

    stSUCCESSION(CEBase& clAncien, int nNouveauType, DWORD dw = 0);
    ~stSUCCESSION();
};

// False when nothing of that type can be made of the control.
bool bCreeSuccesseur(stSUCCESSION& st);
// The new control stands in the window. What comes with it, such as the controls of a looper's row, are changes of
// their own. The former control keeps all its values.
bool bCompleteSuccesseur(const stSUCCESSION& st, CEBase& clNouveau, CDocEdite& clDoc);

// Whether the change is offered for each control of a selection, rather than for a single one.
bool bSuccessionEnNombre(int nDe, int nVers);

// Where the new control has nothing of that name, these controls and columns of the former one are lost.
std::vector<CEBase*> tabGetSansSuite(const stSUCCESSION& st);

// A label that shows what the edit control does, and one behind it with its caption and its frame, when that is asked
// for. Neither is in the window; the edit control stays as it is. Null for other controls.
std::unique_ptr<CEBase> pCreeLibelleDeSaisie(CEBase& clSaisie, std::unique_ptr<CEBase>* ppclCadre);
