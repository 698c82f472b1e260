#pragma once
// The panes of tab controls in a window that runs: users add and close those of dynamic ones, and drag them into
// windows of their own. The next run has them again where that is to be remembered.

#include "platform/host/running/running_controls.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/objects/live_object_impl.h"

#include <vector>

bool bVoletOuvrable(const CObjetVivant& clOnglet, int nVolet);
void AjouteVolet(CObjetVivant& clOnglet);
void FermeVolet(CObjetVivant& clOnglet, int nVolet);

bool bGardeConfiguration(const CObjetVivant& cl); // which panes are open, closed and added
stETATGARDE stGetVolets(const CObjetVivant& clOnglet);
void ReprendVolets(CObjetVivant& clOnglet, const stETATGARDE& st);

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
        SIZE taille;                       // the pane's size there
    };
    void Rattache(const stDETACHE& st, bool bDevant) const;

    IFenetreVivante& m_clFenetre;
    std::vector<stDETACHE> m_tab;
};
