#pragma once

#include "base/drawing/nine_image_record.h"
#include "dialogs/runtime/dialog_control_controllers.h"

// Drives the internal window "CFI_ComboCadreStyle": the kinds of frame with their pictures, and a button for the
// settings of the chosen one. The values belong to the owner, who gives and takes them through the callbacks.
class CFDCComboCadre : public CKXDialChamp
{
public:
    struct STTypeCadreStyle
    {
        int nImage, nType;
        UINT nIdNom;
        DWORD dwOptions;
    };
    using tTYPES = std::vector<STTypeCadreStyle>;
    static constexpr int IMAGES_CADRES = 64;
    static tTYPES tabGetTypes();
    static void GardeTypesUsuels(tTYPES& tabTypes);
    static void RetireTypesSelection(tTYPES& tabTypes);

    struct STValeurBtnCadre
    {
        int nType;
        bool bVersPopup;
        CFDCComboCadre* pclCombo;
        bool bOuvertParBouton; // the owner may clear it: changes in the popup are then ignored
        double dArrondiLargeur = -2, dArrondiHauteur = -2;
        CXYString sImage{};
        int nNbEtats = 0, nDebordement = 0;
        bool bDebordementVisible = true, bAvecDecor = false;
        stDECOR9IMAGE stDecor{};
        RECT rcChamp{};
    };

    explicit CFDCComboCadre(IKXDialChamp* pclParent) : CKXDialChamp(u"CFI_ComboCadreStyle", pclParent) {}

    void RemplitCombo();
    int nGetTypeCadre();
    void SelectionneType(int nType);

    CSimpleCallBack_1Param<tTYPES&> m_clFiltreListe;
    CSimpleCallBackRet_1Param<CFDCComboCadre*, int> m_clBoutonVisible; // -1: for the kinds that have settings
    CSimpleCallBackRet_1Param<CFDCComboCadre*, int> m_clSurBouton;     // other than 0: no popup opens
    std::vector<CTReference<ISimpleCallBack<CFDCComboCadre*>>> m_tabSurSelection;
    CSimpleCallBackRet_1Param<STValeurBtnCadre&, int> m_clRemplitPopup; // 0: there is nothing to show
    CSimpleCallBack_1Param<STValeurBtnCadre&> m_clValeursPopup;
    CSimpleCallBack_1Param<CFDCComboCadre*> m_clFermeturePopup;

protected:
    tACTIONS pGetTableActions() override;

private:
    STValeurBtnCadre stValeur(bool bVersPopup) { return {m_nType, bVersPopup, this, m_bOuvertParBouton}; }
    void MajBouton();
    void OnSelCadre();
    void OnBouton();
    void OnInitPopup();
    void OnUpdatePopup();
    void OnFermeturePopup() { m_clFermeturePopup.Appelle(this); }
    void OnDecor();

    int m_nType = 0; // the type whose popup is open
    bool m_bOuvertParBouton = false;
};
