/*
 * Declares the dialog that edits a project's animation settings. The constructor copies the
 * caller's settings and never writes to the original, so the result has to be fetched once the
 * dialog is validated.
 */
#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "styles/parts/animation_part.h"

// How the controls of a project show their changes, event by event.
class CFAnimationChampPRJ : public CKXDialogPilot
{
public:
    CFAnimationChampPRJ(const stANIMATIONSPROJET& stReglages, int nCibles, HWND hParent)
        : CKXDialogPilot(u"AnimationChampPRJ", hParent), m_nCibles(nCibles), m_stReglages(stReglages)
    {
    }

    // The reference points into the dialog and must be copied before the dialog goes away.
    const stANIMATIONSPROJET& stGetReglages() const { return m_stReglages; }
    void Valide() override;

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    void OnActivation();
    void OnParDefaut();
    void OnSelAnimation() { m_clListe.LitChoix(); }
    void OnParametre() { m_clListe.bOuvreParametres(pHandleFenetre()); }

    const int m_nCibles;
    stANIMATIONSPROJET m_stReglages;
    CListeAnimations m_clListe;
};
