#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "modifications/common/selected_elements.h"

#include <map>

class CDocFenetre;

// Shows controls as a list, in which the user moves those that he selects.
class CFOrdreBase : public CKXDialogPilot
{
protected:
    CFOrdreBase(const CXYString& sFenetre, CDocFenetre& clDoc, HWND hParent);
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void Affiche(CListeElementsBase& tabChamps); // and changes that list from then on

    CDocFenetre& m_clDoc;

private:
    void MajBoutons();
    void Deplace(bool bVersHaut, bool bAuBout);
    void OnMonte() { Deplace(true, false); }
    void OnDescend() { Deplace(false, false); }
    void OnHaut() { Deplace(true, true); }
    void OnBas() { Deplace(false, true); }

    CListeElementsBase* m_ptabChamps = nullptr;
};

// The order in which the controls of the window, and of each container in it, are initialised.
class CFOrdreInitialisation final : public CFOrdreBase
{
public:
    CFOrdreInitialisation(CDocFenetre& clDoc, HWND hParent) : CFOrdreBase(u"OrdreInitialisation", clDoc, hParent) {}
    void Valide() override; // cancels when nothing changed

private:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void RemplitArbre(const CEBase& clElement, const std::u16string& sCheminParent);
    void ChargeListe();

    std::map<CEBase*, CListeElementsBase> m_tabOrdres; // of those that were shown
};
