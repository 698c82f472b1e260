#pragma once
// Base of check boxes and radio buttons: a list of options, each an element around its live option. Option i of the
// element always stands for option i of the live control.

#include "elements/base/container_element.h"
#include "elements/base/control_element.h"
#include "elements/base/reserved_block.h"

class CEOptionSelecteurInterrupteurBase;

class CEChampSelecteurInterrupteurBase : public CTAvecBlocReserve<CTElementConteneur<CEChamp>>
{
public:
    ~CEChampSelecteurInterrupteurBase() override;

    using CTElementConteneur::pCastCEChampSelecteurInterrupteurBase;
    CEChampSelecteurInterrupteurBase* pCastCEChampSelecteurInterrupteurBase() override { return this; }

    // ---- Options
    CEOptionSelecteurInterrupteurBase* pGetOption(int nIndice) const; // null outside
    CEOptionSelecteurInterrupteurBase* pInsereOption(int nIndice);    // without caption; past the end it is appended
    void EchangeOptions(int a, int b);
    int nDeplaceOption(const CElementSelection* pclOption, int nIndice); // the former index
    // Names the options "Option 1" and so on, in one language; those that are missing are made.
    void CreeOptionsNumerotees(int nNb, int nLangue);
    virtual void CreeOptionsDefaut(int nLangue) = 0; // options of a new control
    // Makes an option of each line, in one language, 0 for the current one. Options beyond the text go if asked.
    void RemplitOptionsDepuisTexte(const CXYString& sTexte, int nLangue, bool bRetireSurplus);
    static std::vector<CXYString> DecoupeTexteOptions(const CXYString& sTexte);
    // The content of selectors and check boxes is their captions.
    bool bEcritTexteTousAgencements(int nCode, const CTStringPL& clTextes) override;
    bool bLitTexteTousAgencements(int nCode, CTStringPL& clTextes) const override;

    bool bAccepteEnfantType(int) const override { return false; }
    int DeplaceEnfant(CElementSelection* pclEnfant, int nIndice) override { return nDeplaceOption(pclEnfant, nIndice); }
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS&) const override { return nullptr; }

    // ---- Values
    static bool bDisposeOptions(int nPropriete); // the options are laid out by it
    void InitialiseNouvelElement() override;
    void InitialiseTextesNouvelElement() override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    void SauveProprietesConservees(CKXBuffer& clBuffer) const override;
    void RestaureProprietesConservees(CKXBuffer& clBuffer) override;
    void CompleteDeclaration(stDECLARATIONELEMENT& stElement) const override;

    // ---- Geometry and frames. One frame shows the width of the boxes, and each option has its own.
    bool bGetTailleContenu(int& cx, int& cy) const override; // in the language that needs most
    bool bGetTailleAjustee(SIZE& taille, RECT& rc, bool bAvecLibelle) const override;
    void ModifieRect(const RECT& rc) override;
    void AppliquePosition(bool bTransmet) override;
    void ReappliqueStyle() override;
    void CreeTracker() override;
    void DetruitTracker() override;
    void DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI) override;
    void CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const override;
    bool bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptDecalage, int nZoom) override;
    int nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom) override;
    void ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;
    void DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const override;
    CStyleElement* pCreeElementStyle(int nIndice) override;

    // ---- Storage
    int nGetRevisionFormatType() const override { return 1; }
    bool bAccepteFils(WORD wVersion) const override;
    int nRelitElementDeclare(IKXGroup& clGroupe, int nEntree, CXError& clErreur) override;
    void bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const override;
    eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                              const CXYString& sRepertoireCible, DWORD dwOptions) override;

protected:
    CEChampSelecteurInterrupteurBase(CElementSelection* pclParent, IObjetVivant* pclVivant);
    void InitialiseChamp(bool bNouveau) override;
    void ReconstruitSousElements() override;
    eListeVivante eGetListeEnfants() const override { return eListeVivante::OPTIONS; }

private:
    CEOptionSelecteurInterrupteurBase* pAjouteOptionElement(IObjetVivant* pclOption, int nIndice);
    void SupprimeDerniereOption();
    int nGetNbOptionsVivantes() const;
    RECT GetRectImages() const; // of the boxes
    void MajCadresOptions();

    int nGetNbCadres() const override { return 1; }
    std::unique_ptr<CCadreTracker> pCreeCadre(int nCadre) override;
    stCADRE stGetCadre(int nCadre) const override;
    std::unique_ptr<CFoncUtil> pCreeModifCadre(int nCadre, const RECT& rc) override;
};
