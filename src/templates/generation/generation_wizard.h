#pragma once

#include "dialogs/fields/colour_combo.h"
#include "dialogs/fields/font_control.h"
#include "dialogs/fields/preview_support.h"
#include "dialogs/runtime/wizard_base.h"
#include "templates/generation/generation_settings.h"

#include <array>

class IImagePeinture;

// Leads from a master template and a folder of pictures to a template with the colours, fonts and effects of the user's
// choice. Its pages are numbered as the window "AssGenereGabarit" has them.
class CFAssGenererGabarit final : public CKXAssist
{
public:
    explicit CFAssGenererGabarit(HWND hParent);
    ~CFAssGenererGabarit() override;

    void nFinDialogue() override;
    void Precedent() override;

protected:
    tACTIONS pGetTableActions() override;
    bool bTraiteActionSpecifique(const char16_t* pszAction) override;
    void nInitDialogue() override;
    void ApresEntreePlan(int nPlan, bool bEnAvant) override;
    bool bPlanValide(int nPlan) override;
    bool bPeutQuitterPlan(int nPlan) override;
    int nPlanSuivant(int nPlan) override;
    bool bPeutTerminer() override;

private:
    // ---- Pages
    bool bFermeProjet();
    void PrepareControles();
    void EntreeGabaritsExistants();
    void ProposeDossierSources();
    void RetientPlan(int nPlan); // what a page shows goes into the settings, whichever way it is left
    bool bChargeGabarit();
    void ActiveTerminer(bool bActif);

    // ---- Settings and controls
    void AfficheParametres();
    void RecupereParametres();
    CXYString sTexteGabaritCible();
    CXYString sCheminSortie();
    void RemplitModesGeneration();
    void AffichePolices();
    void RetientPolices();
    CXYString sNomPolice(int nNumero) const;
    void AfficheCouleurSysteme();
    void RetientCouleurSysteme();
    void MontreEtatsControles(); // greys what depends on an unchecked box
    void MontreApercuTSL();

    // ---- The templates that were generated before
    void LitListeGabarits();
    bool bEcritListeGabarits(bool bAjoute);
    bool bCreeGabaritDepuisProduit();

    // ---- Checks; each tells the user what is wrong
    enum class eABSENT // what becomes of a folder that doesn't exist
    {
        REFUSE,
        CREE_SI_OUI,
        CREE
    };
    bool bVerifieRepertoire(const CXYString& sDossier, eABSENT eAbsent);
    bool bVerifieNomGabarit(const CXYString& sNom);
    bool bVerifiePrefixe(const CXYString& sPrefixe);
    bool bVerifieMaitre(const CXYString& sMaitre);
    bool bDestinationConnue();
    bool bVerifieParametres();
    bool bRefuse(const char16_t* pszChamp); // false, with the focus there
    bool bRetourne(int nPlan, const char16_t* pszChamp);

    // ---- The end
    bool bGenere();
    void RetientGabarit();

    // ---- Actions
    void OnSelecCouleur();
    void OnModifTSL();
    void OnChangeCategEffet();
    void OnChangeNomGabarit();
    void OnGenerePalette() {} // palettes only come with parameter files
    void OnSauveTable();
    void OnEditCouleurSerie();
    void OnParcourir();
    void OnChoixGabarit();
    void OnChoixFichier();
    void OnRetireGabarit();

    stPARAMETRESGENERATION m_st;
    bool m_bGabaritExistant = false;           // the settings come from its parameter file
    bool m_bDestinationVue = false;            // a page that tells the destination was shown
    std::vector<CXYString> m_tabDossiersCrees; // folders that stay empty go again
    CXYString m_sDossierProjet;                // of the project that was open
    std::array<CChampPolice, 3> m_tabPolices;
    CKXDialComboCouleur m_clCouleurSysteme;
    CWndSupportSimpleApercu m_clApercu;
    CTReference<IImagePeinture> m_clImageApercu; // the standard button in its states
    CXYString m_sDossierApercu;                  // which the picture was taken from
    const bool m_bCopiesSecours;                 // generated style sheets need no copies of their former selves
};
