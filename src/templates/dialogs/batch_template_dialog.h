#pragma once
// Replaces a colour, font or image by another in all styles of a sheet.

#include "dialogs/fields/colour_choices.h"
#include "dialogs/fields/font_control.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "elements/properties/property_languages.h"
#include "features/templates/style_replacement.h"

class CDocFenetre;

class CFBatchGabarit : public CKXDialogPilot
{
public:
    enum eMODE
    {
        COULEURS = 1,
        POLICES,
        IMAGES
    };
    CFBatchGabarit(CDocFenetre& clDoc, CListeElementsBase tabElements, eMODE eMode, HWND hParent);

    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    bool bTraiteActionSpecifique(const char16_t* pszAction) override;
    void nInitDialogue() override;

private:
    void CollecteSources();
    void AjouteCouleur(COLORREF cl);
    void AjoutePolice(const LOGFONTW& st);
    void MontreUsages(const std::vector<STUsageAspect>& tabUsages);
    void MontreUsagesPolice(bool bMessage);
    bool bApplique();
    bool bExecute(PFNREMPLACEASPECT fnRemplace, const char16_t* pszDescription);
    const LOGFONTW* pGetPoliceSource() const; // null without a choice

    void OnApplique();
    void OnAutreCouleur();
    void OnSource();
    void OnCopiePolice();
    void OnInfoPolice() { MontreUsagesPolice(true); }

    // ---- Images
    struct STReference
    {
        CEBase* pclElement;
        stDEPMULTI stValeur;
    };
    std::vector<STReference> tabGetReferences(const CXYString& sChemin = {}) const; // to that file, or all
    CXYString sGetImageSource() const; // the path of the chosen row; empty without
    void ListeImages();
    bool bRenommeImage();
    // The file, when it is to move, and then all references. False, and nothing is changed, when the file can't.
    bool bRemplaceImage(const CXYString& sAncien, const CXYString& sNouveau, bool bDeplace);
    void OnSelImage();
    void OnUtilisationImage();
    void OnParcourirImage();
    void OnImportPressePapier();

    CDocFenetre& m_clDoc;
    const CListeElementsBase m_tabElements;
    const eMODE m_eMode;
    std::vector<COLORREF> m_tabCouleurs; // by row of the list
    std::vector<LOGFONTW> m_tabPolices;  // likewise
    COptionCouleurEx m_clDestination, m_clStandard;
    CChampPolice m_clPolice;
};
