#pragma once
// The animations of a control's events, as the looper "ZRAnim" lists them and as a part of the style pane.

#include "dialogs/runtime/dialog_pilot.h"
#include "styles/parts/text_colour_parts.h"
#include "styles/values/control_animations.h"

// Fills "ZRAnim", and reads back what is chosen there. Its window also has the popup "PopupParamAnimChamp".
class CListeAnimations
{
public:
    void Remplit(const CAnimationsChamp& tabAnimations, int nCibles);
    void RemplitParCategorie(const CAnimationsChamp& tabAnimations, int nCibles); // for the animations of a project
    void FixeJeuImages(bool bPremier); // which picture stands before an animation
    void SelectionneCategorie(int nCode);
    void Active(bool bActive);

    void LitChoix();                     // "OnSelAnimation"
    bool bOuvreParametres(HWND hParent); // "OnParametre", of the current row; false when nothing changed
    const CAnimationsChamp& tabGetAnimations() const { return m_tabAnimations; }

private:
    std::vector<int> tabGetOffre(const stANIMATIONEVENEMENT& st) const;
    void Vide(const CAnimationsChamp& tabAnimations, int nCibles);
    void AjouteLigne(int nIndice, int nCategorie);

    CAnimationsChamp m_tabAnimations;
    std::vector<int> m_tabLignes; // index of the event that each row shows
    int m_nCibles = CIBLEANIM_BUREAU;
    bool m_bPremiereImage = true, m_bDuProjet = false;
};

class CFPopupParamAnimationChamp : public CKXDialogPilot
{
public:
    CFPopupParamAnimationChamp(int nDuree, HWND hParent)
        : CKXDialogPilot(u"PopupParamAnimChamp", hParent), m_nDuree(nDuree)
    {
    }
    int nGetDuree() const { return m_nDuree; }
    void Valide() override;

protected:
    void nInitDialogue() override;

private:
    int m_nDuree;
};

class CStyleElementAnimation final : public CStyleElementValeurs
{
    DECLARE_CLASSE_RUNTIME(CStyleElement)

    explicit CStyleElementAnimation(const stCREATIONELEMENTSTYLE& st);

    void EcritEtatVolet() override;
    bool bRelitEtat() override;
    void OuvreParametres(HWND hParent);
    CListeAnimations& clGetListe() { return m_clListe; }

private:
    const int m_nType, m_nCibles;
    CListeAnimations m_clListe;
};
