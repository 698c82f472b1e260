#pragma once
// What happens when the user swipes a row of a looper: an action, or an internal window on each side.

#include "dialogs/controls/internal_window_combo_controller.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/runtime/update_ui_tables.h"

class IFOngletBase;

struct stParamBalayageZR
{
    struct stCOTE
    {
        CXYString sFenetre{}; // without one, the row can't be swiped to that side
        bool bRespecteLargeur = false;
        bool bSurDefilement = false; // the side's event also comes when the looper scrolls
    };
    static constexpr int MODE_FENETRES = 3;

    int nMode = 0;
    stCOTE stGauche{}, stDroite{};
};

class CFBalayageLigneZR final : public CKXDialogPilot
{
public:
    CFBalayageLigneZR(const stParamBalayageZR& stParam, HWND hParent, IFOngletBase& clOnglet);

    const stParamBalayageZR& stGetParam() const { return m_stParam; }
    bool bFenetreAjoutee() const { return m_bFenetreAjoutee; } // to the project: the description is to be accepted, too
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    // The controls of one side, or of both.
    struct stCHAMPSCOTE
    {
        stCHAMPSCOTE(CFBalayageLigneZR& clDialogue, const char16_t* pszSuffixe, int nPropriete);
        void Montre(const stParamBalayageZR::stCOTE& st);
        stParamBalayageZR::stCOTE stLit() const;

        CFDCComboAttFenetreInterne clFenetre;
        CXYString sLargeur, sTraitement;
    };

    void Filtre();
    bool bDeuxFenetres() const;
    void MajEtats() { m_clUpdateUI.nMetAJour(); }
    void OnModifOrientation();
    template <auto pCote>
    static void MajEtatCote(void* pDialogue, CKXDialUICmd& clCommande);
    static void MajEtatPerso(void* pDialogue, CKXDialUICmd& clCommande);
    void Active(CKXDialUICmd& clCommande, bool bActif) const;

    stParamBalayageZR m_stParam;
    IFOngletBase& m_clOnglet;
    stCHAMPSCOTE m_stDeuxCotes, m_stGauche, m_stDroite;
    CKXDialUpdateUI m_clUpdateUI{this};
    bool m_bFenetreAjoutee = false;
};
