#pragma once

#include "checks/analysis/interface_corrector.h"
#include "dialogs/runtime/dialog_window_base.h"

// Shows one suggestion of the corrector after the other. Each is applied with the user's choice, or ignored, and can be
// come back to.
class CHarmonie final : public CKXDialog
{
public:
    CHarmonie(CCorrecteurIHM& clCorrecteur, CVueFenetre& clVue, HWND hParent);
    ~CHarmonie() override { LibereDonnees(); }

    bool bPerdu() const { return m_bPerdu; } // the window was closed meanwhile: neither it nor its view are there

protected:
    tACTIONS pGetTableActions() override;
    tECHANGES pGetTableEchange() override;
    void nInitDialogue() override;

private:
    void InitialiseTexte() { m_stSuggestion.sTexte.Vide(); }
    void LitTexte();
    void EcritTexte();
    void SansTexte() {}

    void Montre();
    void Ecarte(bool bPremiere);
    void MontreTaille();
    void MontreEspace();
    void LitChoix();
    void Suivante();
    void OnOption();
    void OnApplique();
    void OnIgnore();
    void OnRetablit();
    void OnFerme();

    CCorrecteurIHM& m_clCorrecteur;
    CVueFenetre& m_clVue;
    stSUGGESTION m_stSuggestion;
    bool m_bPerdu = false;
};
