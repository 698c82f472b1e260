#pragma once

#include "dialogs/fields/preview_support.h"
#include "wizards/new_window/new_window_dialog.h"
#include "wizards/new_window/rad_pattern_chooser.h"

#include <optional>

class IImagePeinture;

// What a new window of the desktop is made from, with a picture of it: a blank window, one that the host generates for
// a data file, an internal one, or one that follows a template of the project.
class CFNouvFenetre final : public CFNouvFenetreBase
{
public:
    explicit CFNouvFenetre(HWND hParent) : CFNouvFenetreBase(u"NouvFen", hParent) {}

    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void CompleteChoix(stNOUVELLEFENETRE& stChoix) const override;
    void ActualiseOngletApresGabarit(int nVolet) override;
    void OnChangeOngletCourant(int nVolet) override;
    void AfficheChoixInterne(int nGenre) override;
    void AfficheChoixModele(const stLIEN& stLien) override;

private:
    // A pane of generated windows; there are two.
    struct stGENERATEUR
    {
        const eGENERATION eGenre;
        const char16_t* const pszCombo;
        CFDCNouvListe clListe;
        CGestionPatternRAD clPatterns{eGenre};
    };

    void InitialiseVolets();
    void ChoisitDepart(CFDCNouvListe& clListe);
    void RemplitListeStandard(CFDCNouvListe& clListe);
    void AjouteLignePopover(CFDCNouvListe& clListe);
    void OnSelectionStandard(CFDCNouvListe& clListe);
    void TraiteLigneStandard(const stLIEN& stLien);
    CTReference<IImagePeinture> PrepareApercuVierge(int nType);
    void AfficheApercu(const CTReference<IImagePeinture>& clImage, const CXYString& sImage = {});
    void MontreApercu(const CTReference<IApercuAnime>& clApercu); // null: the picture
    void AfficheImage(const CXYString& sImage);                   // a picture of the program
    void AfficheImage(CKXBuffer& clImage);                        // a picture that a file keeps
    void Decrit(const CXYString& sTitre, const CXYString& sDescription);

    // ---- Capture: in desktop_capture_pane.cpp
    void InitialiseOngletCapture();
    void RemplitArbreFenetres();
    void OnSelectFenetre();
    void OnActualiseFen();
    void OnFinderLButtonDown();
    void OnMouseMove();

    // ---- Generated windows
    bool bChargePatterns();
    void ChangePattern(stGENERATEUR& st);
    void RemplitListeCompatible(stGENERATEUR& st);
    void AjouteLignesDebut(CFDCNouvListe& clListe);
    void OnSelectionGenere(stGENERATEUR& st);
    void OnSelectionRAD(CFDCNouvListe&) { OnSelectionGenere(m_stRAD); }
    void OnSelectionRID(CFDCNouvListe&) { OnSelectionGenere(m_stRID); }
    void OnSelPatternRADCombo() { ChangePatternCombo(m_stRAD); }
    void OnSelPatternRIDCombo() { ChangePatternCombo(m_stRID); }
    void ChangePatternCombo(stGENERATEUR& st);
    void OnCreationPopup();
    void OnSelPattern();
    stGENERATEUR* pGetGenerateurPopup();
    std::vector<IPlateforme*> __RecupListePlateforme() const;

    CFDCNouvListe m_clListeStandard{u"CFI_Standard", &clGetChamps()};
    stGENERATEUR m_stRAD{GENERATION_RAD, u"COMBO_PATTERNRAD", {u"CFI_ListeRAD", &clGetChamps()}};
    stGENERATEUR m_stRID{GENERATION_RID, u"COMBO_PATTERNRID", {u"CFI_ListeRID", &clGetChamps()}};
    IServiceModelesHote* m_pclService = nullptr;
    const stMODELERAD* m_pstModele = nullptr; // chosen in place of a pattern
    int m_nMiseEnPage = 1;
    HWND m_hAspiree = nullptr; // a window of another program
    bool m_bIgnoreInconnus = false;
    bool m_bArbreRempli = false;
    CWndSupportSimpleApercu m_clApercu;
};
