#pragma once

#include "elements/containers/panels/pane_control_base.h"

// Panes behind a row of headers. Two frames lie inside it: that of the panes, by which the headers are made higher, and
// the room before the first header.
class CEChampOnglet : public CEChampAvecVolet
{
public:
    static constexpr int TYPE = 16;

    explicit CEChampOnglet(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    ~CEChampOnglet() override;
    int nGetTypeElement() const override { return TYPE; }

    // ---- Panes. A tab that the program fills ends with a live pane that stands for what it will add.
    int nGetTypeVolet() const override { return 57; }
    int nGetPositionVolets() const override;
    int nNbVoletsMin() const override;
    void SelectionneVolet(int nNumero) override;
    bool bGereClicInterne(CWnd* pclCalque, POINT pt, UINT nTouches, int nZoom, bool bGauche,
                          std::unique_ptr<CFoncUtil>& pclModif) override;

    // ---- Values
    void InitialiseNouvelElement() override;
    void InitialiseTextesNouvelElement() override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void SauveProprietesConservees(CKXBuffer& clBuffer) const override;
    void RestaureProprietesConservees(CKXBuffer& clBuffer) override;
    void NotifieAgencementCourant(int nLangue) override;
    bool bRecoitPlateforme() const override { return true; } // the headers are as dense as the device
    void RemplitEtatElement(stEtatElement& stEtat) const override;

    // ---- Geometry and frames
    RECT GetRectInterne() const override;             // of the panes
    void ModifieRectInterne(const RECT& rc) override; // changes the height of the headers
    void ReappliqueStyle() override;
    void ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const override;

    // ---- Storage
    int nGetRevisionFormatType() const override { return 1; }
    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;
    void bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const override;
    eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                              const CXYString& sRepertoireCible, DWORD dwOptions) override;

protected:
    void InitialiseChamp(bool bNouveau) override;
    void ReconstruitSousElements() override;
    int nIndicePseudoVolet() const override;

private:
    enum eAFFICHAGE
    {
        AFFICHAGE_BOUTONS = 1,
        AFFICHAGE_SANSENTETES = 2
    };
    void MajVoletDynamique();
    void MajLibelleVoletDynamique();
    CXYString sGetImageEntetes() const; // empty for plain headers
    RECT GetRectRetrait() const;

    enum eCADRE
    {
        CADRE_VOLETS,
        CADRE_RETRAIT, // from the band's start to the first header
        NB_CADRES
    };
    int nGetNbCadres() const override { return NB_CADRES; }
    std::unique_ptr<CCadreTracker> pCreeCadre(int nCadre) override;
    stCADRE stGetCadre(int nCadre) const override;
    std::unique_ptr<CFoncUtil> pCreeModifCadre(int nCadre, const RECT& rc) override;
};
