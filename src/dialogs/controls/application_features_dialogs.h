#pragma once

#include "dialogs/controls/application_features_list.h"
#include "dialogs/runtime/dialog_pilot.h"

// Switches automatic features on and off, in a copy of the settings.
class CFFAABase : public CKXDialogPilot
{
public:
    const CReglagesFAA& clGetReglages() const { return m_clReglages; }

protected:
    // For a type, those of a control; for -1, those of the project. "Reference" is what the dialog can go back to.
    CFFAABase(const CXYString& sFenetre, CReglagesFAA clReglages, CReglagesFAA clReference, int nType, HWND hParent);

    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    void OnActive() { m_clListe.BasculeActifLigneCourante(); }
    void OnSelectObjet() { m_clListe.ChangeTypeObjet(); }
    void OnTous() { m_clListe.ActiveTout(true); }
    void OnAucun() { m_clListe.ActiveTout(false); }
    void OnReference();

    CReglagesFAA m_clReglages;
    const CReglagesFAA m_clReference;
    CZRFAAChamp m_clListe;
};

class CFFAAChamp : public CFFAABase
{
public:
    CFFAAChamp(const CReglagesFAA& clReglages, const CReglagesFAA& clProjet, int nType, HWND hParent)
        : CFFAABase(u"FAAChamp", clReglages, clProjet, nType, hParent)
    {
    }
};

class CFFAAProjet : public CFFAABase
{
public:
    CFFAAProjet(const CReglagesFAA& clReglages, HWND hParent) : CFFAABase(u"FAAProjet", clReglages, {}, -1, hParent) {}
};
