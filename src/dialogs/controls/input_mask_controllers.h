#pragma once

#include "description/masks/mask_property_binding.h"
#include "dialogs/runtime/dialog_control_controllers.h"

#include <functional>

class IFOngletBase;

// Answers the actions of one mask combo of a tab, and of its popup.
class CMasqueSaisieDialChamp : public CKXDialChamp
{
public:
    // The type is that of the element whose mask is shown. Without a tab, the modifier is the only one.
    CMasqueSaisieDialChamp(const CXYString& sCombo, CProprieteModifieur& clModifieur, IFOngletBase* pclOnglet,
                           int nType, IKXDialChamp* pclParent);

    void Charge() { m_clGestion.Charge(m_stInfo, m_nType); }

    CGestionMasqueSaisie m_clGestion;
    stInfoTypeSaisie m_stInfo;
    std::function<void(const CXYString& sFormat)> m_pfnChoix; // gets the format in which the chosen mask is memorised

protected:
    tACTIONS pGetTableActions() override;

private:
    bool bDeSonBouton(IKXDialChamp_ValidContext& clContexte);
    bool bDeSonPopup(IKXDialChamp_ValidContext& clContexte);
    void OnMasque();
    void OnEntree() { m_clGestion.RafraichitLangue(m_stInfo, m_nType); }
    void OnSortie() { m_clGestion.RafraichitMarque(m_stInfo, m_nType); }
    void OnMultilangue();
    void OnInitPopup();
    void OnBornes();
    bool bAvecBornes();
    void OnRecherche() { m_clGestion.RemplitZoneMasquesTexte(); }

    CProprieteModifieur& m_clModifieur;
    IFOngletBase* m_pclOnglet;
    int m_nType;
};

// ---- The initial state of a table or looper, as check boxes. Which of them count depends on the selection mode.

void InitEtatInitial(IFOngletBase& clOnglet);
void AfficheEtatInitial(IFOngletBase& clOnglet);
void ActiveEtatInitial(IFOngletBase& clOnglet);
void ValideEtatInitial(IFOngletBase& clOnglet); // after a click on one of them
