#pragma once
// For which device, orientation and systems a layout is meant.

#include "autres/commun_editeur/undo/single_step.h"
#include "objects/layouts/layout.h"
#include "objects/platforms/platform_rules.h"

class CDocEdite;

struct stPARAMETRESAGENCEMENT
{
    CTReference<CFenPlateformeBase> clPlateforme; // null: none
    int nOrientation = ORIENTATION_LIBRE;
    DWORD dwMasque = 0;
};
stPARAMETRESAGENCEMENT stGetParametres(const CAgencementEd& clAgencement);
bool bMemeAppareil(const CFenPlateformeBase* pclA, const CFenPlateformeBase* pclB); // by their names

// How high the inside of the window is where it fills the screen of a layout; null is that of a window without any. 0
// when nothing is to be filled: popups keep their size, and so do windows of the desktop.
LONG nGetHauteurPleine(const CEFenetre& clFenetre, const CAgencementEd* pclAgencement);
// The layouts in which the window is at least so high, or has nothing to fill yet; 0 stands for the window without any.
struct stAGENCEMENTPLEIN
{
    std::uint64_t qwAgencement;
    bool bDefile; // higher than the screen
};
std::vector<stAGENCEMENTPLEIN> tabGetAgencementsPleins(const CEFenetre& clFenetre);
// What the screen leaves to the controls of the window: with a free orientation as wide as upright and as high as on
// its side. 0 x 0 for a device of any size, and for popups, which keep their own.
SIZE GetTailleEcran(const CEFenetre& clFenetre, const stPARAMETRESAGENCEMENT& st);

// How large the inside of the window will be on another device: it fills the new screen along each side on which it
// filled the former one.
SIZE GetTailleApres(const CEFenetre& clFenetre, SIZE ecranAvant, SIZE ecran, const CFenPlateformeBase* pclPlateforme);

// At once, and not to be undone. What the layout has keeps its proportions.
void ChangeParametres(CEFenetre& clFenetre, CAgencementEd& clAgencement, const stPARAMETRESAGENCEMENT& st);

// The new last layout of the window. The current one stays. A size of 0 x 0 is that of the screen, or else of the
// window. Null when the document refuses it.
CAgencementEd* pAjouteAgencement(CDocEdite& clDoc, const stPARAMETRESAGENCEMENT& st, SIZE taille = {});

// Gives one layout other parameters. Undo and redo are the same exchange.
class CModifParametresAgencement final : public CFoncUtil
{
public:
    CModifParametresAgencement(std::uint64_t qwAgencement, stPARAMETRESAGENCEMENT st)
        : m_qwAgencement(qwAgencement), m_st(std::move(st))
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override;

private:
    const std::uint64_t m_qwAgencement;
    stPARAMETRESAGENCEMENT m_st; // to set next
};

// Changes the parameters with what follows from them: the window, if it shows that layout, fills the new screen as it
// did the old one.
std::unique_ptr<CFoncUtil> pCreeModifParametres(const CEFenetre& clFenetre, const CAgencementEd& clAgencement,
                                                stPARAMETRESAGENCEMENT st);
