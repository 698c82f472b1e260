#pragma once
// How the picture of an image, or the text of a static text, moves while the program runs.

#include "dialogs/fields/colour_choices.h"
#include "dialogs/fields/control_animation_preview.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "elements/looks/animation_parameters.h"

#include <map>

class IFilterFoncEd;
class IFOngletBase;
struct stGENREANIMATION;

class CFParamAnimation : public CKXDialogPilot
{
public:
    // An empty value stands for the first type.
    CFParamAnimation(const CAny& clAnimation, const CXYString& sImage, HWND hParent, IFilterFoncEd* pclFiltre);

    CAny clGetAnimation() const { return m_stCourante.clVersValeur(); }
    void FixeTexte(COLORREF clTexte, const LOGFONTW& stPolice) { m_clApercu.FixeTexte(clTexte, stPolice); }
    void Valide() override;

protected:
    CFParamAnimation(const char16_t* pszFenetre, const stGENREANIMATION& stGenre, const CAny& clAnimation,
                     const CXYString& sImage, HWND hParent, IFilterFoncEd* pclFiltre);

    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    bool bTraiteActionSpecifique(const char16_t* psz) override { return bTraiteActionPopupCouleur(m_hWnd, psz); }

private:
    void OnTypeAnimation();
    void OnMiseAJour();
    void OnImagePerso();
    void MontreType(int nType);
    void EcritParametres();
    void LitParametres();
    void OnAvance() { m_clApercu.Avance(); }
    void MajApercu() { m_clApercu.Joue(m_stCourante.nType, m_stCourante.tabParametres); }

    const stGENREANIMATION& m_stGenre;
    stPARAMANIMATION m_stCourante;
    std::map<int, std::vector<int>> m_tabParType; // what was typed for the types that were looked at
    const CXYString m_sImage;
    CApercuAnimation m_clApercu;
    IFilterFoncEd* const m_pclFiltre;
    COptionCouleurEx m_clCouleur{u"COULEUR", OPTCOULEUR_USUELLES | OPTCOULEUR_TRANSPARENT};
};

class CFParamAnimationLibelle final : public CFParamAnimation
{
public:
    CFParamAnimationLibelle(const CAny& clAnimation, const CXYString& sTexte, HWND hParent, IFilterFoncEd* pclFiltre);
};

// From the tab of such a control: true when its parameters changed. An animation that is chosen plays from the start.
bool bEditeAnimation(IFOngletBase& clOnglet, bool bTexte);
CXYString sGetLibelleAnimation(IFOngletBase& clOnglet, bool bTexte); // empty without one
