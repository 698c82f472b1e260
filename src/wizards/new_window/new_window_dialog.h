#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/window_platforms.h"
#include "templates/dialogs/template_list_holder.h"
#include "view/document/window_document_factory.h"
#include "wizards/new_window/new_window_list.h"

class CFenPlateformeMobile;

// Panes of the dialog's control "ONGLETSEL".
enum eVOLETNOUVELLE
{
    VOLET_RAD = 1,
    VOLET_RID = 2,
    VOLET_STANDARD = 3,
    VOLET_INTERNE = 4,
    VOLET_MODELE = 5,
    VOLET_CAPTURE = 6,
};

// What a row stands for.
enum eLIGNENOUVELLE
{
    LIGNE_ASSISTANT = 0,
    LIGNE_VIERGE = 1,
    LIGNE_POPUP = 2,
    LIGNE_POPOVER = 4,
    LIGNE_WIDGET = 5,
    LIGNE_PATTERN = 6,
    LIGNE_MODELE = 7,
    LIGNE_ZONEDROITE = 8,
    LIGNE_PREDEFINIE = 9,
};

// Asks what a new window is made from. The desktop and mobile devices have a dialog each; here is what both share: the
// template, blank windows and wizards for each platform, internal windows and the templates of the project.
class CFNouvFenetreBase : public CKXDialogPilot
{
public:
    CFNouvFenetreBase(const CXYString& sFenetre, HWND hParent);
    ~CFNouvFenetreBase() override;

    void GetChoix(stNOUVELLEFENETRE& stChoix) const; // once the dialog is accepted
    void Valide() override;

    // The template that new windows of the project get, if there is one; the platform may allow no other.
    static bool bGetGabaritDefaut(CNomEdition& clGabarit, bool& bImpose);

protected:
    struct stLIEN
    {
        int nGenre, nIndice, nPlateforme;
    };
    static CXYString sFormateLien(int nGenre, int nIndice, int nPlateforme);
    static stLIEN stLitLienSelection(CFDCNouvListe& clListe);

    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

    virtual void CompleteChoix(stNOUVELLEFENETRE&) const {}
    virtual void ActiveGroupeGabarit(bool bActif);
    virtual void ActualiseOngletApresGabarit(int nVolet) = 0;
    virtual void OnChangeOngletCourant(int nVolet) = 0;
    virtual void AfficheChoixInterne(int nGenre) = 0;
    virtual void AfficheChoixModele(const stLIEN& stLien) = 0;

    // ---- Steps of the start, which each dialog takes in its own order
    void InitialisePlateformes();
    void InitialiseListeGabarits();
    void InitialiseOngletInterne();
    void InitialiseOngletModele();

    void SelectionneGabarit(const CNomEdition& clGabarit);
    void OnChangeGabarit();
    void FixeTypeCreationVierge(int nGenre);
    bool bPopoverAccepte(); // false when the user goes back to the choice
    CXYString sGetLibellePlateforme(int nIndice) const;
    const CXYString& sGetTitreStandard() const { return m_sTitreStandard; }
    static const char16_t* sGetImageVierge(const CFenPlateformeBase* pclRegles);
    static const char16_t* sGetImageAssistant(const CFenPlateformeBase* pclRegles);
    int nAjouteLignesVierge(CFDCNouvListe& clListe);
    int nAjouteLignesAssistant(CFDCNouvListe& clListe);
    template <class C>
    void SurSelection(CFDCNouvListe& clListe, void (C::*pfn)(CFDCNouvListe&))
    {
        clListe.m_tabSurSelection.push_back(
            clCreeCompte<CImplSimpleCallBack_1Param<C, CFDCNouvListe&>>(static_cast<C*>(this), pfn));
        clListe.m_tabSurDoubleClic.push_back(
            clCreeCompte<CImplSimpleCallBack_1Param<CFNouvFenetreBase, CFDCNouvListe&>>(
                this, &CFNouvFenetreBase::OnDoubleClicListe));
    }

    const CFenPlateformeMobile* pGetReglesMobiles() const; // null for the desktop
    int nGetVolet() const;
    bool bGabaritChoisi() const { return !m_clGabarit.sNom.bEstVide(); }
    bool bAModeles() const { return !m_tabModeles.empty(); }
    const CXYString& sGetModele(int nIndice) const { return m_tabModeles[nIndice]; }
    const CXYString& sGetCheminModele() const { return m_sCheminModele; }

    int m_nOuverture = OUVERTURE_VIERGE;
    CNomEdition m_clGabarit;
    CControleListeGabarits m_clGabarits{u"GABARIT"};
    CTReference<CFenPlateformeBase> m_clRegles; // of the first platform
    CListePlateformePourFenetre m_clPlateformes;
    int m_nPlateforme = 0;

private:
    void OnDoubleClicListe(CFDCNouvListe&);
    void OnSelectionInterne(CFDCNouvListe&);
    void OnSelectionModele(CFDCNouvListe&);
    void OnGabaritPrecedent() { ChangeGabarit(-1); }
    void OnGabaritSuivant() { ChangeGabarit(1); }
    void ChangeGabarit(int nPas);
    void OnChangeOnglet();
    void OnRechercheModele();
    void ActualiseVolet();
    void AjouteLigneAssistantZoneDroite();
    int nAjouteLignes(CFDCNouvListe& clListe, int nGenre, UINT nLibelle,
                      const char16_t* (*pfnImage)(const CFenPlateformeBase*));
    CTReference<IPlateforme> pGetPlateformeChoisie() const;

    CFDCNouvListe m_clListeModeles{u"CFI_Modele", &clGetChamps()}, m_clListeInterne{u"CFI_Interne", &clGetChamps()};
    std::vector<CXYString> m_tabModeles; // of the project, in the order of their rows
    CXYString m_sCheminModele, m_sTitreStandard;
    bool m_bGabaritImpose = false;
};
