#pragma once
// How the picture of a button moves in each of its states.

#include "dialogs/runtime/dialog_pilot.h"
#include "elements/controls/basic/button_picture_animation.h"

class CFOptionParamAnimPictoBouton : public CKXDialogPilot
{
public:
    CFOptionParamAnimPictoBouton(const CParamAnimPictoBouton& clAnimation, bool bModifiable, HWND hParent);

    const CParamAnimPictoBouton& clGetAnimation() const { return m_clAnimation; }
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    using CEtat = CAttParamAnimPictoBouton_1Etat;

    void RemplitLigne(int nLigne, const CEtat& stEtat) const;
    void GriseLigne(int nLigne, bool bAnime) const;
    void OnActiveAnimEtat();
    void OnUpdateMenu();
    template <int nEtat>
    void ReporteVersEtat();

    CParamAnimPictoBouton m_clAnimation;
    const bool m_bModifiable;
};
