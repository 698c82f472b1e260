#pragma once

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/reference_counting.h"
#include "features/arrange/tab_order_commands.h"
#include "platform/host/interface/code/object_code.h"

// An element that the caller made and filled joins a window as it is. When that fails, it is gone.
class CAjouteChampSimple : public CGroupeFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CGroupeFoncUtil)

    // A parent of null is the window; index -1 is the end.
    CAjouteChampSimple(CEBase* pclParent, std::unique_ptr<CEBase> pclElement, int nIndice = -1);
    ~CAjouteChampSimple() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void OublieRefaire() override;
    void sGetDescription(CXYString& sTexte) override;

private:
    CEBase* m_pclParent;
    CEBase* const m_pclElement;
    std::unique_ptr<CEBase> m_pclHors; // the element, while it isn't in the window
    CTReference<ICodeDetache> m_clCode;
    int m_nIndice;
    CMajOrdreNavAuto m_clOrdre;
};

void TientSurEcran(CEBase& clElement);                 // a new one on a phone: no wider than where it lies
bool bTypeAvecDefilement(int nType);                   // scrolls what it shows
bool bGereBalayageHorizontal(const CEBase& clElement); // a finger that goes sideways does something in it
