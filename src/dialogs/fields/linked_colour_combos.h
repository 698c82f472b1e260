#pragma once
// The colour combos of a window: one whose colour is an extra one tells the others, and its popup finds it.

#include "base/text/shared_text.h"

class IComboCouleur
{
public:
    virtual const CXYString& sGetNom() const = 0; // the name of the combo's control; may be empty
    virtual bool bPropage() const = 0;            // the other combos of the window follow this one
    virtual void ReappliqueCouleur() = 0;

protected:
    virtual ~IComboCouleur() = default;
};

// A window has one of each name: a new one takes the place of the one before. They are taken out before they go.
void LieComboCouleur(HWND hFenetre, IComboCouleur& clCombo);
void DelieComboCouleur(const IComboCouleur& clCombo);
void PropageComboCouleur(const IComboCouleur& clCombo);
IComboCouleur* pChercheComboCouleur(HWND hFenetre, const CXYString& sNom);
IComboCouleur* pGetComboCouleurPopup(HWND hFenetre); // the combo whose popup is open
