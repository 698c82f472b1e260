#pragma once
// What a click does without any code: the fields that descriptions have for it are the host's.

#include "platform/host/interface/code/names_in_code.h"
#include "platform/host/interface/tools/description_tools.h"

class CEditeurActions : public IEditeurActionsHote, public INomsActionHote
{
public:
    void Initialise(const CXYString& sCle, const stCONTEXTE& stContexte) override;
    void Reinitialise(const CXYString& sCle) override;
    void Edite(const CXYString& sDescription) override;
    void Selectionne(const CXYString& sDescription) override;
    void AffecteFenetreInterne(const CXYString& sDescription) override;
    bool bCreeAction(int nAction, const CXYString& sParametre, CAny& clAction) override;
    bool bRemplaceElement(CAny& clAction, const CNouveauNom& fNouveau) override;
    bool bRemplaceChamp(CAny& clAction, const CNouveauNom& fNouveau) override;
};
