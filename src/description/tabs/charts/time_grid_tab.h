#pragma once
// Tabs of the controls that lay appointments out in time: agendas, plannings, time lines and Gantt charts. Their
// preview shows what the chosen visual part is about: a Sunday, holidays, a selected range, an appointment.

#include "base/text/date_time_records.h"
#include "description/tabs/charts/day_parts_tab.h"
#include "dialogs/controls/input_mask_controllers.h"
#include "dialogs/controls/internal_window_combo_controller.h"

class IObjetVivant;

class CFOngletAgendaBase : public CFOngletPartiesJours
{
public:
    explicit CFOngletAgendaBase(const stCREATIONONGLET& stCreation);

protected:
    void nInitDialogue() override;
    void CreeCopieTravail() override;
    int nVerifieNomElement(CEBase& clElement, CXYString* psNom) override; // and the hours
    bool bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau) override;
    std::span<const int> tabGetPartiesAvecPosition() const override;

    // ---- The preview. Dates are written YYYYMMDDHHMMSSmmm.
    virtual void AfficheModePourPartie(int /*nPartie*/) {}
    virtual IObjetVivant* pGetGrilleApercu() { return m_pclChampRuntime; } // what shows the dates; null without
    // The control that holds the preview's appointments: the grid, or one of its resources.
    virtual IObjetVivant* pGetLigneApercu() { return pGetGrilleApercu(); }
    virtual void AjouteRendezVousApercu(const CXYString& sTitre, const CXYString& sDebut, const CXYString& sFin);
    void FixeDateApercu(const CXYString& sDate);
    void FixePlageApercu(const CXYString& sDebut, const CXYString& sFin); // empty texts: none
    void AfficheDateApercu();
    CXYString sAujourdhui(const char16_t* pszHeure) const;
    virtual void PrepareApercu(int nPartie); // once the former part's content is gone
    void ReinitialiseApercu();

    virtual CXYString pszGetFenetreInterneDefaut(); // the window that the product ships for an appointment
    bool bLangueAnglaise() const;                   // the editor's, as it names the windows that it ships

    // ---- Update procedures that several tabs use
    virtual void MajEtatGranulariteDuree(CKXDialUICmd& clCommande);
    void MajEtatHauteurJourneeEntiere(CKXDialUICmd& clCommande);
    void MajEtatMois(CKXDialUICmd& clCommande);
    virtual void MajEtatOptionSemaine(CKXDialUICmd& clCommande);
    void MajEtatChangementRessource(CKXDialUICmd& clCommande);

    void MasqueContenuSansSource(); // in the window of a mobile device

    CFDCComboAttFenetreInterne m_clFenetreInterne;
    CMasqueSaisieDialChamp m_clMasqueDate;
    stDateHeure m_dhApercu;

private:
    void AvanceAuJourSemaine(int nJour);
    void MontrePartieApercu(int nPartie);
    void AjouteRendezVousExemple();

    int m_nPartieApercu = -1;
};

// Lists of hours hold full ones: this adds those that the control has besides.
void ListeHeuresDe(const CEBase& clElement);

// The masks of its date and hour titles, without those of the project.
void FixeMasqueTitre(stInfoTypeSaisie& stInfo, int nTypeSaisie, int nGenre);
