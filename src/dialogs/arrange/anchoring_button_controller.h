#pragma once
// The anchoring of a described control as a picture and a few words, with the button that opens the popup to change it.

#include "dialogs/runtime/dialog_control_controllers.h"

#include <array>
#include <memory>

class CAncrageAuto;
class CEBase;

class CFDCBtnAncrage : public CKXDialChamp
{
public:
    using CTaux = std::array<int, 4>; // right, down, width, height; -1 for no value

    explicit CFDCBtnAncrage(IKXDialChamp* pclParent);
    ~CFDCBtnAncrage() override;

    // The owner is asked for the values before they are used, and is told what the user chose.
    template <class C>
    void FixeRappels(C* pclCible, void (C::*pfnRemplit)(CFDCBtnAncrage*), void (C::*pfnChange)(CFDCBtnAncrage*))
    {
        using CRappel = CImplSimpleCallBack_1Param<C, CFDCBtnAncrage*>;
        m_clRemplit.Fixe(clCreeCompte<CRappel>(pclCible, pfnRemplit).pclGet());
        m_clChange.Fixe(clCreeCompte<CRappel>(pclCible, pfnChange).pclGet());
    }
    void FixeAncrage(int nBits, const CTaux& tabTaux);
    void FixeElement(CEBase* pclElement);               // the button then warns of controls that it would run into
    void FixeOption(int nAuContenu, bool bSansLargeur); // -1 for a control that can't follow its content
    void MajAffichage();

    // ---- While the owner is told
    int nAppliqueChangement(int nBits) const { return (nBits & ~m_nMasque) | m_nNouveauxBits; }
    void GetTaux(CTaux& tabTaux) const; // rates without a value stay
    int nGetOption() const { return m_nAuContenu; }

protected:
    tACTIONS pGetTableActions() override;
    bool bActif() override;

private:
    void OnAncrage();
    void SignaleConflits();

    CSimpleCallBack_1Param<CFDCBtnAncrage*> m_clRemplit, m_clChange;
    int m_nBits = 0;
    CTaux m_tabTaux{-1, -1, -1, -1};
    int m_nNouveauxBits = 0, m_nMasque = 0;
    CEBase* m_pclElement = nullptr;
    std::unique_ptr<CAncrageAuto> m_pclAnalyse;
    int m_nAuContenu = -1;
    bool m_bSansLargeur = false;
};
