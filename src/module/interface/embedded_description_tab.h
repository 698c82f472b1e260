#pragma once
// The description of the control that stands for an item of the host's data, inside one of the host's own windows.

#include "binding/model/item_defaults.h"
#include "elements/base/element.h"

class CFOngletBase;
class CListeLangue;
class IDescriptionChamp;

struct stInfoOngletChamp
{
    stDescriptionRubrique stRubrique;       // what a new control is made for; type 0: nothing in particular
    int nVolet = 0;                         // the pane to open on, from 1; 0: the pane that the user was on last
    IDescriptionChamp* pclSource = nullptr; // the control as it is, if there is one, and its texts
    int nType = -1;                         // of the control; -1: what the source holds
    const CListeLangue* pclLangues = nullptr;
    bool bInfosPartagees = false; // describes what all controls of the item share
    HWND hParent = nullptr;

    // ---- What comes back. The tab belongs to itself until bExecuteEtDetruit; it needs the control that long.
    CFOngletBase* pclOnglet = nullptr;
    std::unique_ptr<CEBase> pclChamp;
    RECT rcOnglet{}, rcVolets{}; // of the tab, and of the panes in it, in its client area
};

void DonneTextes(const CEBase& clElement, IDescriptionChamp& clSource); // caption, content and message
