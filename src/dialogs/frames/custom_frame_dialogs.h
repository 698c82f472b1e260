#pragma once
// The editors of the two kinds of frame that have lines of their own. They change a style element, and the looks that
// the tab's preview shows.

#include "dialogs/frames/frame_editors.h"
#include "dialogs/runtime/dialog_pilot.h"

#include <functional>

class CCopieVivante;
class CEBase;
class CStyleElement;
class IApparence;

// Lines and corners are edited on a picture of the control; nothing changes until the dialog is validated.
class CFCadrePersonnalise : public CKXDialogPilot
{
public:
    CFCadrePersonnalise(const CEBase& clElement, CStyleElement& clPartie, IApparence& clApparence, HWND hParent);
    ~CFCadrePersonnalise() override;

    void Valide() override;

protected:
    void nInitDialogue() override;

private:
    void OnPaint(CKXDialEditCadreMain::STCallbackPaint& st);

    CKXDialEditCadreCoin m_clCoins{u"FenInt_COIN", &clGetChamps()};
    CKXDialEditCadreMain m_clSurface{u"ZoneAcceuil", &clGetChamps()};
    CKXDialEditCadreTrait m_clTraits{u"FenInt_Trait", &clGetChamps()};
    CDescriptionCadre m_clCadre;
    const CEBase& m_clElement;
    CStyleElement& m_clPartie;
    IApparence& m_clApparence;
    std::unique_ptr<CCopieVivante> m_pclApercu;
};

// The thickness and the type of one line.
class CKXDialEditCadreTraitSimple : public CKXDialChamp
{
public:
    explicit CKXDialEditCadreTraitSimple(IKXDialChamp* pclParent) : CKXDialChamp(u"MDC_DialEditTrait", pclParent) {}

    int m_nEpaisseur = -1, m_nTypeTrait = 0; // -1 and 0 stand for none
    tCALLBACKSVOID m_tabSurModification;

protected:
    tACTIONS pGetTableActions() override;
    void OnApresInitChamps() override;

private:
    void OnSelectEpaisseur();
    void OnModifEpaisseur();
    void OnSelectTypeTrait();
};

// The line of a round frame. Each change is applied at once; cancelling takes them back.
class CFPopupCadreRond : public CKXDialogPilot
{
public:
    CFPopupCadreRond(CStyleElement& clPartie, IApparence& clApparence, std::function<void()> fRafraichit, HWND hParent);

    void Annule() override;

private:
    void OnModification() { Applique(m_clTrait.m_nEpaisseur, m_clTrait.m_nTypeTrait); }
    void Applique(int nEpaisseur, int nTypeTrait);

    CKXDialEditCadreTraitSimple m_clTrait{&clGetChamps()};
    CStyleElement& m_clPartie;
    IApparence& m_clApparence;
    const std::function<void()> m_fRafraichit; // the tab's preview
    void* const m_pContexteOnglet;
    int m_nEpaisseurInitiale = -1, m_nTypeTraitInitial = 0;
};
