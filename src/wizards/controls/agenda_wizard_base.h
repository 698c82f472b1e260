#pragma once
// What the wizards of agendas and plannings have in common: the data of the appointments, and buttons beside the new
// control that change the period.

#include "elements/base/element.h"
#include "wizards/base/creation_wizard.h"

class CFImpOngletContenuAssistantAgenda;

class CFAssAgendaBase : public CFAssCreation
{
public:
    static bool bPropose(const CEBase& clElement, int) { return !clElement.bPlateformeMobile(); }

protected:
    using CFAssCreation::CFAssCreation;
    void nInitDialogue() override;
    int MajNavigationPage(int nPage, bool bAvant) override;
    void InitPageLiaison(int nPage, bool bAvant) override;
    bool bTerminerAutorise(int nPage) override;
    bool bLitChoixComplementaires() override;
    bool bCreationComplementaire() override;
    int nTypeSourceDefaut() override { return 2; } // appointments are read at once

private:
    enum
    {
        PAGE_OBLIGATOIRES = 10, // pieces of an appointment
        PAGE_FACULTATIVES = 11,
    };
    CFImpOngletContenuAssistantAgenda* pGetContenuAgenda() const;
    void MajEtatDuree(CKXDialUICmd& clCommande);
};
