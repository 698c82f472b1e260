#pragma once
// A window stops following a template: its controls go, or stay as the window's own.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/reference_counting.h"

class CTemplateBase;

// An instance that is dissociated becomes a super-control.
class CFoncTemplateSupp final : public CGroupeFoncUtil
{
public:
    CFoncTemplateSupp(CTemplateBase& clTemplate, bool bDissocie);
    ~CFoncTemplateSupp() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"SupprimeTemplate"; }

private:
    const CTReference<CTemplateBase> m_clTemplate;
    const bool m_bDissocie;
};

// Removes the template; an instance that isn't dissociated is deleted.
std::unique_ptr<CFoncUtil> pCreeFoncSupprime(CTemplateBase& clTemplate, bool bDissocie);
