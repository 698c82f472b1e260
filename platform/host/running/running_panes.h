#pragma once
// The panes of dynamic tab controls in a window that runs: users add and close them, and drag them into windows of
// their own. The next run has them again where that is to be remembered.

#include "platform/host/running/run_time_changes.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/objects/live_object_impl.h"

#include <vector>

bool bVoletOuvrable(const CObjetVivant& clOnglet, int nVolet);
void AjouteVolet(CObjetVivant& clOnglet);
void FermeVolet(CObjetVivant& clOnglet, int nVolet);

void AjouteVoletsGardes(const IObjetVivant& clConteneur, const CXYString& sFenetre, std::vector<stMODIFEXEC>& tab);
void ReprendVolets(IFenetreVivante& clFenetre, const CXYString& sFichier); // of the run before

class CVoletsDetaches
{
public:
    explicit CVoletsDetaches(IFenetreVivante& clFenetre) : m_clFenetre(clFenetre) {}

    // The window of its own, which is held at its title. It floats over the others.
    CObjetVivant& clDetache(CObjetVivant& clOnglet, int nVolet);
    void Place(CObjetVivant& clPanneau, POINT ptPrise) const;
    bool bRattache(const CObjetVivant& clPanneau); // false for other panels
    void RattacheTous();

private:
    struct stDETACHE
    {
        CTReference<CObjetVivant> clPanneau, clVolet, clOnglet;
        CTReference<CObjetVivant> clPlace; // a hidden pane keeps it
        SIZE taille;                       // that it had there
    };
    void Rattache(const stDETACHE& st, bool bDevant) const;

    IFenetreVivante& m_clFenetre;
    std::vector<stDETACHE> m_tab;
};
