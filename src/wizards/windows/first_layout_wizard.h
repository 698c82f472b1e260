#pragma once
// The first layouts of a window for phones and tablets: for which devices, held how, on which systems.

#include "dialogs/layouts/platform_table.h"
#include "dialogs/runtime/wizard_base.h"
#include "objects/platforms/window_platforms.h"

#include <array>

class CDocFenetre;

class CFAssCreationFirstAgencement final : public CKXAssist
{
public:
    static constexpr int SANS_ASSISTANT = 4; // result: the user wants the ordinary dialog

    CFAssCreationFirstAgencement(CDocFenetre& clDoc, HWND hParent);

protected:
    tACTIONS pGetTableActions() override;
    bool bAvantEntreePlan(int nPlan, bool bEnAvant) override;
    void ApresEntreePlan(int nPlan, bool bEnAvant) override;
    bool bPeutQuitterPlan(int nPlan) override;
    int nPlanSuivant(int nPlan) override;
    bool bPeutTerminer() override;

private:
    using CPlateformes = CFDCAssCreationFirstAgencement_Plateforme::CPlateformes;
    struct stSYSTEME // a system that has a page of its own
    {
        stSYSTEME(int n, const char16_t* pszPage, IKXDialChamp* pclParent) : nCode(n), clPage(pszPage, pclParent) {}
        int nCode;
        CFDCAssCreationFirstAgencement_Plateforme clPage;
        bool bPresent = false;
    };
    struct stSOUHAIT // of devices
    {
        bool bTelephone, bTablette;
    };

    void OnPasParAssistant();
    void Prepare();
    void RemplitPages();
    bool bPlusieursSystemes() const;
    int nPageApres(int nSysteme) const; // of the next system that is there, or the end
    int nPageFin() const;

    stSOUHAIT stGetSouhait() const;
    CPlateformes GetPlateformesChoisies() const;
    void AjouteGeneriques(CPlateformes& tab) const;
    void AjouteParDefaut(CPlateformes& tab, int nCode) const;
    void CompleteCochees(CPlateformes& tab, int nCode) const;
    int nGetNbAgencements() const;
    bool bCreeAgencements();

    CDocFenetre& m_clDoc;
    CListePlateformePourFenetre m_clPlateformes;
    mutable std::array<stSYSTEME, 3> m_tabSystemes; // reading a page switches the context of its controls
    bool m_bBureau = false, m_bTelephones = false, m_bTablettes = false;
    int m_nAppareilsVus = 0; // the choice for which the pages were filled
    CXYString m_sTexteFin;
};

// Whether a window that has no layout yet is to get its first ones from the wizard.
bool bProposePremiersAgencements(const CDocFenetre& clDoc);
