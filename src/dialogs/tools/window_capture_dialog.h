#pragma once

#include "conversion/capture/capture_engine.h"
#include "dialogs/runtime/dialog_pilot.h"

class CDocFenTemplate;
class CEOptionMenu;

// Makes a window of the project from one of another program: its picture, the controls that its own windows become, and
// its menu. The user sees what was found, and may choose other controls.
class CFenAspirateur : public CKXDialogPilot
{
public:
    struct stDEMANDE
    {
        HWND hFenetre = nullptr;
        CXYString sNom;               // of the new window; empty: the title of the other one
        bool bIgnoreInconnus = false; // else they become pictures
    };
    CFenAspirateur(CDocFenTemplate& clModele, const stDEMANDE& stDemande, HWND hParent);

    CTReference<CObjetFenetre> clGetObjet() const { return m_clObjet; } // once the dialog is accepted

    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    struct stOPTIONMENU
    {
        std::u16string sTexte;
        UINT uEtat = 0;
        std::vector<stOPTIONMENU> tabOptions;
    };

    void OnChoixDefaut();
    void OnSelectChamp();

    bool bCreeObjet();
    void MesureFenetre();
    void Photographie();
    static BOOL bTrouveFenetre(HWND hFenetre, LPARAM lDialogue);
    bool bCapturable(HWND hFenetre, const std::u16string& sClasse) const;
    void AjouteChamp(HWND hFenetre);
    static std::vector<stOPTIONMENU> tabLitMenu(HMENU hMenu);
    void MontreImage(const _stCHAMP_ASPIRE* pstEncadre);

    void AppliqueChoix();
    void EcritProprietesFenetre();
    void ReconstruitChamps();
    void FixeFond();
    void ReconstruitMenuPrincipal();
    void ReconstruitMenu(CEOptionMenu& clMenu, const std::vector<stOPTIONMENU>& tabOptions);

    CDocFenTemplate& m_clModele;
    const stDEMANDE m_stDemande;
    CTReference<CObjetFenetre> m_clObjet;
    CMoteurAspirateur m_clMoteur;
    std::u16string m_sTitre;
    SIZE m_taille{};     // with its frame
    POINT m_ptOrigine{}; // of that, from its client area
    DWORD m_dwStyle = 0;
    CTReference<IImagePeinture> m_clImage;
    std::vector<_stCHAMP_ASPIRE> m_tabChamps; // dialogs first
    std::vector<stOPTIONMENU> m_tabMenu;
    std::vector<std::u16string> m_tabVolets; // captions of the pages of tab controls
    bool m_bOnglets = false;
};
