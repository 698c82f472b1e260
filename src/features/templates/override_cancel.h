#pragma once
// A control stops being overridden: it has the template's values and code again, and loses the columns, panes and
// options that the window gave it.

#include "autres/commun_editeur/undo/command_objects.h"

class CEBase;

// Refuses a part of a control, and fails when the template can't be read.
class CFoncAnnuleSurchargeChamp final : public CGroupeFoncUtil
{
public:
    explicit CFoncAnnuleSurchargeChamp(CEBase& clElement) : m_clElement(clElement) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"AnnuleSurchargeChamp"; }

private:
    CEBase& m_clElement;
};
