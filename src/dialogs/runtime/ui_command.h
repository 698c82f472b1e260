#pragma once
// What a control of a dialog should look like, as an update procedure says it.

#include "base/containers/callbacks.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

// Whatever a procedure leaves alone stays as it is.
class CKXDialUICmd
{
public:
    CKXDialUICmd() = default;
    CKXDialUICmd(const CKXDialUICmd&) = delete;
    CKXDialUICmd& operator=(const CKXDialUICmd&) = delete;
    virtual ~CKXDialUICmd() = default;

    virtual void Reinitialise(); // before each procedure

    enum class eETAT
    {
        INCHANGE,
        ACTIF,
        INACTIF, // shown, and can't be changed
        GRISE,
    };
    enum class eCHOIX
    {
        INCHANGE,
        OUI,
        NON,
    };

    eETAT m_eEtat = eETAT::INCHANGE;
    eCHOIX m_eVisible = eCHOIX::INCHANGE;
    eCHOIX m_eCoche = eCHOIX::INCHANGE;
    eCHOIX m_eTiroirOuvert = eCHOIX::INCHANGE;
    int m_nPlan = -1;
    UINT m_nIdRaison = 0; // why it is greyed or inactive: a text of the module, else the one below
    CXYString m_sRaison;
    bool m_bGardeValeur = false; // of a row, whose value a change of state would lose
    // Is told the name of each control that changed.
    CSimpleCallBack_1Param<const char16_t*> m_clSurChangement;
};
