#pragma once
// The internal windows that a running window shows, in its controls and on its dashboards.

#include "platform/windows/types.h"

#include <memory>
#include <vector>

class IFenetreVivante;
class IObjetVivant;

class CFenetresInternesExecution
{
public:
    CFenetresInternesExecution();
    ~CFenetresInternesExecution(); // after the native windows of what it painted in

    // Once the window has its native one, which keeps the painters.
    void Montre(IFenetreVivante& clFenetre, int nLangue);

private:
    class CPeintre;

    void MontreDans(IObjetVivant& clObjet, HWND hwndParent, int nLangue, int nProfondeur);

    std::vector<std::unique_ptr<CPeintre>> m_tabPeintres;
};
