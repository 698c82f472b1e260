#pragma once
// A window takes the looks of a template: its controls those of the template's sheet, the window those of the blank
// window that lies beside the sheet, and its decor.

#include "base/errors/error_records.h"
#include "base/text/multilingual_string_lists.h"
#include "elements/looks/style_snapshot.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_name.h"

#include <map>
#include <memory>

class CEFenetre;
class CObjetFenetre;
class CSimpleBuffer;
class IImagePeinture;

constexpr DWORD APPLIQUE_CHAMPS = 0x1;        // the controls that follow a template take its looks
constexpr DWORD APPLIQUE_TOUSCHAMPS = 0x2;    // with the former: all others, too
constexpr DWORD APPLIQUE_FENETRE = 0x4;       // the window's own looks and those of its menu; its inside stays as large
constexpr DWORD APPLIQUE_DECOR = 0x8;         // the template's controls come into the window
constexpr DWORD APPLIQUE_RETIREDECOR = 0x10;  // controls that a template brought before go
constexpr DWORD APPLIQUE_SANSFICHIERS = 0x20; // pictures are used where they are
constexpr DWORD APPLIQUE_ARBRE = 0x40;        // for a window that only serves for a picture; nobody is told of it
constexpr DWORD APPLIQUE_PARNOM = 0x100;      // a control takes the style of the same name, if there is one
constexpr DWORD APPLIQUE_SURCHARGES = 0x200;  // with the former: what controls have of their own stays
constexpr DWORD APPLIQUE_CADRESEUL = 0x400;   // bars of a mobile window count as its inside
constexpr DWORD APPLIQUE_NEUFS = 0x800;       // controls are new: a style that the project chose for all goes first
constexpr DWORD APPLIQUE_MARGES = 0x1000;     // the margins of the rulers are the template's
// All of the template but what windows choose themselves.
constexpr DWORD APPLIQUE_TOUT =
    APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS | APPLIQUE_FENETRE | APPLIQUE_DECOR | APPLIQUE_RETIREDECOR | APPLIQUE_PARNOM;
constexpr DWORD APPLIQUE_USUEL = APPLIQUE_TOUT | APPLIQUE_SURCHARGES;

// Works on the elements directly; what changes them is virtual, for whoever keeps it for undo.
class CFenetreAppliqueGabarit
{
public:
    // Pictures are copied into the folder; empty: they are used where they are.
    CFenetreAppliqueGabarit(CObjetFenetre& clObjet, const CXYString& sRepertoire);
    // For a class that gives it the window later.
    CFenetreAppliqueGabarit(const CNomEdition& clGabarit, int nModele, int nMiseEnPage);
    virtual ~CFenetreAppliqueGabarit();
    CFenetreAppliqueGabarit(const CFenetreAppliqueGabarit&) = delete;
    CFenetreAppliqueGabarit& operator=(const CFenetreAppliqueGabarit&) = delete;

    void FixeContexte(CObjetFenetre& clObjet, const CXYString& sRepertoire);
    // The model is the pattern that the template's window is for, -1 the blank one; the page layout one of its
    // variants. False, with the error and the window untouched, when the template's window can't be read. One that has
    // no window at all gives its looks.
    bool nAppliqueGabarit(const CNomEdition& clGabarit, int nModele, DWORD dwOptions, int nMiseEnPage);
    bool nAppliqueOption(DWORD dwOptions);
    CXError& clGetErreurGabarit() { return m_clErreur; }

protected:
    virtual bool bSupprimeElement(CEBase& clElement);
    virtual void AppliqueChamps();
    virtual void AvantAppliqueChamp(CEBase&) {} // the looks of the control, or of a part of it, are about to change
    virtual bool bAppliqueStyleElement(CEBase& clElement,
                                       const CSimpleBuffer& clLooks); // as IApparence::Ecrit gives them
    virtual void AvantModifProp(CEBase&, int /*nPropriete*/) {}       // of the window or its bar
    virtual void AvantDeplaceElements(CEFenetre&) {
    } // the window's size and its controls' places may change from now on
    virtual void AppliqueMarges(CObjetFenetre& clModele);
    virtual bool bAjouteElement(std::unique_ptr<CEBase> pclElement, int nIndice);
    virtual CXYString bGetNomFichierGabarit(int nModele) const; // of the window; -1: of the sheet

    void FixeGabarit(const CNomEdition& clGabarit, int nModele, int nMiseEnPage);
    CObjetFenetre& clGetObjet() const { return *m_pclObjet; }
    const CNomEdition& clGetGabarit() const { return m_clGabarit; }

private:
    bool nApplique();
    bool bChargeModele();
    bool bChargeModele(int nModele, int nMiseEnPage);
    bool bAspectsSeuls();
    bool bErreurModele(const CXError& clCause);
    void PlaceModele();
    bool bAvecFichiers() const;

    void RetireDecor();
    void AppliqueChamp(CEBase& clElement, const CGabaritFile* pclFeuille);
    void Revet(CEBase& clElement, const CGabaritFile* pclFeuille);
    static bool bSuitGabarit(const CEBase& clElement);
    bool bSuitFenetre(CEBase& clElement) const;
    void RendAspectNeuf(CEBase& clElement, const CGabaritFile& clFeuille, DWORD dwSurcharges);
    void MarqueParticularites(CEBase& clElement);
    const CEBase* pChercheDansModele(const CEBase& clElement) const;
    void ApporteFichiers(CEBase& clElement, const CXYString& sOrigine) const;
    void AppliqueFenetre();
    void SuitFond();
    void AppliqueProprietes(CEFenetre& clFenetre);
    CGabaritChamp clGetStylePartie(int nGenre, const CEBase& clNeuve) const; // the menu, or the bar
    void AppliqueMenu(CEFenetre& clFenetre);
    void AppliqueBarreMobile(CEFenetre& clFenetre);
    struct stCADRE;
    void GardeInterieur(CEFenetre& clFenetre, const stCADRE& stAvant);
    void AjouteDecor();

    CObjetFenetre* m_pclObjet = nullptr;
    CXYString m_sRepertoire;
    CNomEdition m_clGabarit;
    int m_nModele = -1, m_nMiseEnPage = 0;
    DWORD m_dwOptions = 0;
    bool m_bModeleExiste = false; // the template has a window, readable or not
    CXError m_clErreur;
    CTReference<CGabaritFile> m_clFeuille; // while the template is applied, as is the next
    CTReference<CObjetFenetre> m_clModele;
    CTStringPL m_clTitres;                                            // of the title that goes, for the one that comes
    std::map<int, std::vector<CCopieStyleElement>> m_tabAspectsNeufs; // of new controls, by type
};

// The window as it looks then: it is changed. Null when it can't be drawn.
CTReference<IImagePeinture> pImageSousGabarit(CObjetFenetre& clObjet, const CNomEdition& clGabarit, int nModele,
                                              int nMiseEnPage, DWORD dwOptions);
