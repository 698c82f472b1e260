#pragma once
// What the description of a device's window has in place of the desktop's frame, sizes and opening: bars, widgets, and
// the internal windows that slide in.

#include "description/tabs/window/window_mobile_modes.h"
#include "dialogs/controls/internal_window_combo_controller.h"
#include "dialogs/fields/colour_choices.h"
#include "elements/properties/property_languages.h"

#include <array>
#include <memory>
#include <optional>
#include <vector>

class CApercuFenetre;
class CEFenetre;
class CFOngletFen;
class CFStyleBarresMobile;
class CFenPlateformeMobile;
class CKXDialUICmd;
class IFilterFoncEd;
struct stFFReponse;

class CSectionFenetreMobile
{
public:
    explicit CSectionFenetreMobile(CFOngletFen& clOnglet);
    ~CSectionFenetreMobile();

    void Remplit();
    void RemplitTaille(); // what was applied may have changed it
    void Recupere();      // from what stands for a property to its control, before the changes are collected

    // ---- What the user does
    void OnMode();
    void OnBarres();
    void OnTitre();
    void OnTailleWidget();
    void OnFrequence();
    void OnImageWidget();
    void OnPlateforme(SIZE tailleAvant); // the window has another one of its kind, and had that size
    void OnBoutons();
    void OnStyleBarres();

    // ---- Update procedures
    void MajEtatPosition(CKXDialUICmd& clCommande) const;
    void MajEtatBarreSysteme(CKXDialUICmd& clCommande) const;
    void MajEtatTitre(CKXDialUICmd& clCommande) const;
    void MajEtatBoutons(CKXDialUICmd& clCommande) const;
    void MajEtatAnimation(CKXDialUICmd& clCommande) const;
    void MajEtatMenu(CKXDialUICmd& clCommande) const;
    void MajEtatGauche(CKXDialUICmd& clCommande) const;
    void MajEtatDroite(CKXDialUICmd& clCommande) const;
    void MajEtatEffet(CKXDialUICmd& clCommande) const;
    void MajEtatFenetreTirer(CKXDialUICmd& clCommande) const;
    void MajEtatCouleurTirer(CKXDialUICmd& clCommande) const;
    void MajEtatStyleBarres(CKXDialUICmd& clCommande) const;

    // ---- Changes beside the properties
    int nGetModifMenu() const; // 1 the window gets a main menu, -1 it loses it
    bool bAppliqueMenu(int nModif);
    // The action bar's icon is to open the window that slides in from the left.
    bool bProposeIcone(const std::vector<int>& tabIds, const std::vector<stANYMULTI>& tabValeurs) const;
    bool bAppliqueIcone();
    int nGetNbModifsBarres() const;
    bool bAppliqueStyleBarres();
    void MontreOuverture(CApercuFenetre& clApercu) const; // size and bars, as they are chosen

private:
    enum eMODE : int
    {
        MAXIMISEE = 1,
        POPUP,
        WIDGET
    };
    eMODE eGetMode() const;
    stMODEMOBILE stGetBarres() const;
    int nGetDuStyle(const CEBase* pclElement, int nId) const; // as the style of the bars will have it once applied
    bool bSansCadre() const;
    bool bTitrePossible() const;
    bool bStyleBarresPossible() const; // the window is below the system's bar, or has an action bar
    void RemplitBarres();
    void RemplitBoutons();
    void RemplitCellules();
    void MajTaillePleine();
    const CFenPlateformeMobile* pGetRegles() const; // of its device, null without one
    bool bWindowsCE() const;
    SIZE GetTailleOuverte() const; // as it is chosen for the way in which the window opens
    bool bSuitBarres() const;
    CEFenetre& clFenetre() const;

    // ---- What the targets have. Without a filter that knows the window's platform everything is available.
    IFilterFoncEd* pGetFiltre() const;
    stFFReponse stFonction(int nFonction) const;
    stFFReponse stOuverture(int nMode) const;
    stFFReponse stValeur(int nPropriete, int nType, int nValeur) const;
    void ChoisitFiltre();
    void AppliqueFiltreModes();

    CFOngletFen& m_clOnglet;
    CFDCComboAttFenetreInterne m_clGauche, m_clDroite, m_clTirer;
    COptionCouleurEx m_clCouleurTirer;
    std::unique_ptr<CFStyleBarresMobile> m_pclStyleBarres;  // with what was chosen in its dialog
    std::optional<SIZE> m_taillePleine;                     // the size that the bars left last
    std::array<CTReference<IFilterFoncEd>, 2> m_tabFiltres; // of a window; of a widget
};
