#pragma once
// How the selected controls follow their window when it grows: one of the usual ways, or side by side with a rate.

#include "editing/layers/non_modal_description.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "editing/alignment/automatic_anchoring.h"

#include <array>

class CView;
enum class eEXECUTION;

// A text of the module that names the element's anchoring: "Largeur et bas".
UINT nGetLibelleAncrage(const CEBase& clElement);

// DIALOGUE_VALIDE: something is to change.
class CFAncrage : public CKXDialogPilot, public CFDescNonModalSync
{
public:
    using CTaux = std::array<int, 4>; // right, down, width, height, as stTAUXANCRAGE has them

    CFAncrage(CDocFenetre& clDoc, const CElementSelectionArrayEx& tabSelection, HWND hParent);
    // The window that stays open: it follows the selection, and applies every choice at once.
    static void OuvreSuiveuse(CDocFenetre& clDoc, const CElementSelectionArrayEx& tabSelection, HWND hParent);

    eEXECUTION Applique(CDocFenetre& clDoc, CView* pclVue);
    void Valide() override;
    void nFinDialogue() override;

    void DetacheDocument() override { m_pclDoc = nullptr; }
    bool bEstFenetreAncrage() const override { return true; }
    CKXDialog* pGetDialogue() override { return this; }
    CDocFenetre* pGetDocument() const override { return m_pclDoc; }

protected:
    tACTIONS pGetTableActions() override;
    bool bTraiteActionSpecifique(const char16_t* pszAction) override;
    void nInitDialogue() override;

private:
    struct stCHOIX // -1 wherever elements differ, or the user hasn't said
    {
        CTaux tabCotes{-1, -1, -1, -1}; // 0 or 1
        CTaux tabTaux{-1, -1, -1, -1};
        int nContenu = -1;

        int nGetBits() const;
        bool operator==(const stCHOIX&) const = default;
    };

    void SuitSelection();
    void Rafraichit();
    void LitElements();
    void Choisit(int nBits, const CTaux& tabTaux);
    void OnModifDetail();
    void OnChangeAncrageAuContenu();
    void ProposeAncrageOptimal();
    void Change();
    void AfficheDetail() const;
    void AfficheChoix();

    CDocFenetre* m_pclDoc;
    stCHOIX m_stElements, m_stChoix;
    CAncrageAuto m_clConflits; // of a single control
};
