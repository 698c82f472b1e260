#pragma once
// What is painted into a running window: the internal windows that its controls and dashboards show, and the pictures
// that stand for contents which can't run.

#include "base/containers/reference_counting.h"
#include "platform/host/running/running_controls.h"

#include <memory>
#include <vector>

class CXYString;

// The internal window that a control of a running one, or its pane in front, shows. All is null without, or where rows
// have their own.
struct stINTERNE
{
    IFenetreVivante* pclFenetre = nullptr;
    const CObjetFenetre* pclSource = nullptr;
    CUsageExecution* pclUsage = nullptr;
    POINT ptCoin{}; // the inner window's corner, in the window around it
};
stINTERNE stGetInterne(const IObjetVivant& cl);
stINTERNE stGetInterne(const IObjetVivant& cl, POINT pt); // or its widget there
// The innermost control at a point, in internal windows too; their source takes the place of that of the window then.
stTOUCHE stGetToucheDedans(const IFenetreVivante& clFenetre, POINT pt, const CObjetFenetre*& pclSource);

class CFenetresInternesExecution
{
public:
    CFenetresInternesExecution();
    ~CFenetresInternesExecution(); // after the native windows of what it painted in

    // Once the window has its native one, which keeps the painters.
    void Montre(IFenetreVivante& clFenetre, const CTReference<CObjetFenetre>& clSource, int nLangue);
    void ChangeVue(IFenetreVivante& clFenetre, int nVue, int nLangue); // of its action bar, from 1
    void MontreVolets(const IFenetreVivante& clFenetre, IObjetVivant* pclOnglet, int nLangue); // panes just added
    // What a control shows; false without that control.
    bool bChange(IFenetreVivante& clFenetre, const CXYString& sChamp, const CXYString& sInterne, int nLangue);

private:
    friend stINTERNE stGetInterne(const IObjetVivant& cl);
    class CPeintre;

    void MontreDans(IObjetVivant& clObjet, const CObjetFenetre& clSource, HWND hwndParent, int nLangue,
                    int nProfondeur);
    void MontreVolets(IObjetVivant& clOnglet, HWND hwndParent, int nLangue, int nProfondeur);
    void MontreFenetre(IObjetVivant& cl, const CXYString& sFenetre, HWND hwndParent, int nLangue, int nProfondeur,
                       CEBase* pclMontrant = nullptr); // whose records the window follows

    std::vector<CTReference<CObjetFenetre>> m_tabSources; // windows whose elements paint; first the window itself
    std::vector<std::unique_ptr<CPeintre>> m_tabPeintres;
};
