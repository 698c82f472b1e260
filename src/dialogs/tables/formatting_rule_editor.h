#pragma once

#include "dialogs/fields/colour_choices.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "elements/properties/conditional_formatting.h"

// Drives the looper of conditions or that of actions. The names of their controls differ by a suffix.
class CFMiseEnFormeFicheBase
{
public:
    virtual ~CFMiseEnFormeFicheBase() = default;

    void Initialise(const CTermes& tabTermes, HWND hFenetre);
    bool bValideLignes(CTermes& tabTermes, HWND hFenetre); // false, after a message, leaves them untouched

    // ---- On the row that was clicked
    void OnAjoute();
    void OnSupprime();
    void OnType();

    // ---- In popups; nothing unless one of its own controls opened it
    void RemplitPopup() const;
    void AvantPopupCouleur();
    void ApresPopupCouleur();

protected:
    struct stDIFFERENCES
    {
        const char16_t* pszSuffixe;
        const char16_t* pszPremierLibelle; // attribute that shows the word in front of the first row
        bool bConditions;
        std::span<const UINT> tabPredefinis;           // predefined entries that are offered
        std::span<const int> tabEpinglees, tabExclues; // numbers of properties
        UINT nIdGroupePredefinis, nIdGroupeProprietes;
    };
    CFMiseEnFormeFicheBase(const stDIFFERENCES& st, int nType);

    virtual stTERMEMISEENFORME stNouveauTerme() const = 0;
    virtual CTermes tabTermesDefaut() const { return {stNouveauTerme()}; }
    // Rows count from 1.
    virtual bool bVerifiePaire(const stTERMEMISEENFORME& stA, const stTERMEMISEENFORME& stB, int nLigneA, int nLigneB,
                               HWND hFenetre) const = 0;

    bool bAvecPredefinis() const { return !m_st.tabPredefinis.empty(); }

private:
    struct stPropMiseEnForme
    {
        CXYString sLibelle;
        bool bPropriete = false;
        int nCode = 0;
        bool bEpinglee = false, bMasquee = false;
    };

    CXYString sNom(const char16_t* pszPrefixe) const;
    void Ecrit(const char16_t* pszAttribut, int nLigne, int nValeur) const;
    int nLit(const char16_t* pszAttribut, int nLigne) const;
    int nLigneCliquee() const;
    bool bAOuvertPopup(const char16_t* pszPrefixe) const;

    void RemplitCatalogue();
    void AjouteAuCombo(stPropMiseEnForme st);
    int nRangCatalogue(const stTERMEMISEENFORME& st); // from 1
    void InsereLigne(int nLigne, const stTERMEMISEENFORME& st);
    void RemplitLigne(int nLigne, const stTERMEMISEENFORME& st);
    void ConfigureOperateur(int nLigne, const stTERMEMISEENFORME& st) const;
    void ConfigureValeur(int nLigne, const stTERMEMISEENFORME& st);
    void EcritCouleur(int nLigne, int nIndice);
    int nLitIndiceCouleur(int nLigne) const;
    stTERMEMISEENFORME stLitType(int nLigne) const;
    int nLitOperateurMontre(int nLigne) const;
    stTERMEMISEENFORME stLitLigne(int nLigne) const;
    void MajLibelles() const;

    const stDIFFERENCES m_st;
    const int m_nType;
    std::vector<stPropMiseEnForme> m_tabCatalogue; // the rows of the type combo
    COptionCouleurEx m_clCouleurs;
};

// Edits one rule, which only changes when the dialog is accepted. The value of the control may be a number.
class CFMiseEnFormeFiche : public CKXDialogPilot
{
public:
    CFMiseEnFormeFiche(CMiseEnForme& clRegle, int nType, HWND hParent, bool bNombre);

    void Valide() override;

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;
    bool bTraiteActionSpecifique(const char16_t* pszAction) override;

private:
    template <void (CFMiseEnFormeFicheBase::*pfn)()>
    void SurCondition()
    {
        (m_pclConditions.get()->*pfn)();
    }
    template <void (CFMiseEnFormeFicheBase::*pfn)()>
    void SurAction()
    {
        (m_pclActions.get()->*pfn)();
    }
    void OnInitPopupProp();
    void OnToutesProprietes();

    CMiseEnForme& m_clRegle;
    const bool m_bNombre;
    const std::unique_ptr<CFMiseEnFormeFicheBase> m_pclConditions, m_pclActions;
};
