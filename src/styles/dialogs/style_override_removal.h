#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "elements/looks/style_overrides.h"
#include "elements/looks/style_snapshot.h"

class CGabaritFile;
struct CGabaritChamp;

// How the control takes its style again once it only overrides what is in the second set: the caption keeps its place,
// unless that is what is given back.
DWORD dwOptionsSansSurcharges(const CListeSurchargeStyle& clAvant, const CListeSurchargeStyle& clGardees);

// Shows what a control overrides of its style, and takes out of the set what the user gives back. It counts as left
// when he gave nothing back.
class CFEditStyleHeritage : public CKXDialogPilot
{
public:
    // The set is the control's own, or a copy of it.
    CFEditStyleHeritage(const CEBase& clChamp, CListeSurchargeStyle& clSurcharges, const CGabaritFile& clFeuille,
                        const CGabaritChamp& clStyle, HWND hParent);
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    bool bAjouteLigne(const CStyleSurchargeElem& clSurcharge) const; // true: it has the value of the style
    std::vector<int> tabGetLignesChoisies() const;                   // a category stands for its overrides
    void Marque(bool bAnnulee);
    void OnAnnuleSurcharge() { Marque(true); }
    void OnRetablitSurcharge() { Marque(false); }
    void SelectionneSi(bool (*pfnVoulue)(int nLigne));
    void OnIdentiques();
    void OnTous();
    void OnAucun();
    void MajBoutons();

    const int m_nType;
    CListeSurchargeStyle& m_clSurcharges;
    CListeSurcharges m_tabDifferentes;
};
