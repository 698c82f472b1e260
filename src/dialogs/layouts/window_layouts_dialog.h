#pragma once
// The layouts of a window: the user adds some and removes others, and all of it is one step.

#include "dialogs/layouts/add_layout_preview.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/runtime/update_ui_tables.h"
#include "features/layouts/layout_parameters.h"

#include <memory>
#include <vector>

class CDocFenetre;

// A row of the list. Without a layout yet it is one to make, or the window as it is.
struct CPltZRItemAgencement
{
    CTReference<CAgencementEd> clAgencement;
    stPARAMETRESAGENCEMENT stParametres;
    SIZE taille{}; // of the room for controls; a new one fills another screen
    bool bCourant = false;
};

class CFAjouteAgencement final : public CKXDialogPilot
{
public:
    CFAjouteAgencement(CDocFenetre& clDoc, HWND hParent);
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    using CItems = std::vector<std::unique_ptr<CPltZRItemAgencement>>;

    CEFenetre& clFenetre() const;
    void RemplitAgencements();
    void RemplitLigneAgencement(const CPltZRItemAgencement& st);
    CPltZRItemAgencement* pGetSelection() const; // null without
    bool bSansQuestion() const;
    bool bVerifieDoublon(const stPARAMETRESAGENCEMENT& st);
    void AjouteItem(CPltZRItemAgencement st);

    int nGetOrientationFenetre() const; // the value of the window's property that suits the rows
    int nCompteModifications() const;
    bool bCreeAgencement(CPltZRItemAgencement& st);
    bool bAppliqueAgencementCourant(const CPltZRItemAgencement& st);
    bool bSupprimeAgencementsRetires();
    bool bApplique();

    void OnSelAgencementFen();
    void OnSuppPlateforme();
    void OnAjouteAgencement();

    CDocFenetre& m_clDoc;
    CItems m_tabItems;
    CApercuAjoutAgencement m_clApercu;
    CKXDialUpdateUI m_clUpdateUI{this};
};
