#pragma once

#include "dialogs/fields/colour_choices.h"
#include "dialogs/runtime/dialog_pilot.h"

#include <array>
#include <functional>

class CEBase;
class CVueFenetre;

// The editor's options: those in force in one view, or the stored ones with which views begin.
class CFOptionEdition : public CKXDialogPilot
{
public:
    explicit CFOptionEdition(HWND hParent);
    // The element, if any, is the one that the list shows first. Whether the window is centred is for the view to
    // take back.
    CFOptionEdition(CVueFenetre& clVue, CEBase* pclElement, bool bCentre, HWND hParent);
    ~CFOptionEdition() override;

    bool bGetCentre() const { return m_bCentre; }
    void OuvreDescriptionDemandee(); // from the list of elements, if any: once the dialog has closed
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    bool bTraiteActionSpecifique(const char16_t* psz) override { return bTraiteActionPopupCouleur(m_hWnd, psz); }
    void nInitDialogue() override;

private:
    void Montre(int nOption, int nValeur);
    int nLit(int nOption);
    int nGetEnVigueur(int nOption) const;
    void SauveDefauts(int nOnglet);
    void Applique();
    void OnGardeDefauts();
    void OnRestaureDefauts();
    void MajEtats();

    // ---- The window's elements
    struct stLIGNE
    {
        CEBase* pclElement;
        CXYString sChemin;
        std::array<bool, 4> tabCases; // visible, locked, framed, selected
    };
    void RemplitElements();
    void AjouteEnfants(const CEBase& clParent, const CXYString& sCheminParent);
    stLIGNE* pGetLigne(); // the selected one; null for the window and the groups
    void AppliqueElements();
    void Souligne(CEBase* pclElement);
    void OnSelArbre();
    void OnEtatElement();
    void OnSurcharge();
    void OnEdite();
    void OnVoir();

    CVueFenetre* const m_pclVue = nullptr; // null: the stored options are edited
    CEBase* const m_pclElement = nullptr;
    bool m_bCentre = false;
    COptionCouleurEx m_clCouleurGrille{u"COULEURGRILLE"}, m_clCouleurRegle{u"COULEURREGLE"};
    std::vector<stLIGNE> m_tabLignes;
    CEBase* m_pclSouligne = nullptr;
    std::function<void()> m_fDescription;
};
