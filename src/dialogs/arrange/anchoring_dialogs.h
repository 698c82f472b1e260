#pragma once
// How the selected controls follow their window when it grows: one of the usual ways, or side by side with a rate.

#include "dialogs/runtime/dialog_pilot.h"
#include "editing/alignment/automatic_anchoring.h"
#include "editing/layers/non_modal_description.h"

#include <array>

class CDocFenetre;
class CView;
enum class eEXECUTION;

// A text of the module that names the element's anchoring: "Largeur et bas".
UINT nGetLibelleAncrage(const CEBase& clElement);

// How an anchoring is shown. Rates: right, down, width, height. Content: 1 the height follows it, 2 the width.
constexpr int IMAGES_ANCRAGE = 66;
struct stDESCANCRAGE
{
    int nImage;
    UINT nIdLibelle, nIdDescription;
};
stDESCANCRAGE stDecritAncrage(int nBits, const std::array<int, 4>& tabTaux, int nAuContenu);

// DIALOGUE_VALIDE: something is to change.
class CFAncrage : public CKXDialogPilot, public CFDescNonModalSync
{
public:
    using CTaux = std::array<int, 4>; // right, down, width, height, as stTAUXANCRAGE has them

    CFAncrage(CDocFenetre& clDoc, const CElementSelectionArrayEx& tabSelection, HWND hParent);
    // For values without elements, which the caller reads back. Bits of -1: those of several controls differ.
    CFAncrage(int nBits, const CTaux& tabTaux, HWND hParent, const CXYString& sFenetre = u"SelAncrage75");
    void FixeAncrageAuContenu(int nAuContenu, bool bSansLargeur);
    void FixeElementExamine(CEBase& clElement);              // the element whose neighbours are examined
    void FixeSurConflit() { m_bSurConflit = true; }          // opened because of them: begins with the advice
    int nGetAncrage() const { return m_stChoix.nGetBits(); } // -1 while the user hasn't decided on a side
    void GetChangement(int& nBits, int& nMasque) const;      // of the sides that are decided
    const CTaux& tabGetTaux() const { return m_stChoix.tabTaux; }
    int nGetAuContenu() const { return m_stChoix.nContenu; }
    // The window that stays open: it follows the selection, and applies every choice at once.
    static void OuvreSuiveuse(CDocFenetre& clDoc, const CElementSelectionArrayEx& tabSelection, HWND hParent);

    eEXECUTION Applique(CDocFenetre& clDoc, CView* pclVue);
    void Valide() override;
    void nFinDialogue() override;

    void DetacheDocument() override;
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
    void Affiche(bool bAvecContenu);
    void Choisit(int nBits, const CTaux& tabTaux);
    void OnModifDetail();
    void OnChangeAncrageAuContenu();
    void ProposeAncrageOptimal();
    void BasculeDetail() { MontreDetail(!m_bDetail); }
    void MontreDetail(bool bMontre);
    void Change();
    void AfficheDetail() const;
    void AfficheChoix();
    void MajAffichageContenu(int nBits);
    void AfficheConflit(const CXYString& sChoisi);
    bool bConflit();

    CDocFenetre* m_pclDoc;
    stCHOIX m_stElements, m_stChoix;
    CAncrageAuto m_clConflits; // of a single control
    const bool m_bSansElements = false;
    bool m_bSansLargeur = false; // the width can't follow the content
    bool m_bAvecContenu = false;
    bool m_bAutresAncres = false; // controls that can't follow their content are described, too
    bool m_bDetail = false;
    bool m_bSurConflit = false;
    int m_nSuite = 0; // changes of the same selection are undone as one
};

class CFPopupAncrage : public CFAncrage
{
public:
    CFPopupAncrage(int nBits, const CTaux& tabTaux, HWND hParent)
        : CFAncrage(nBits, tabTaux, hParent, u"PopupSelAncrage")
    {
    }
};
