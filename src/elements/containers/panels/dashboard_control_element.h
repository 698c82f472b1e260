#pragma once

#include "elements/base/control_element.h"
#include "elements/controls/embedded/placeholder_painting.h"

class CEWidgetTDB;

// Widgets on a grid of equal cells. A frame of its own sets the least size of a cell; working inside it arranges the
// widgets.
class CEChampTableauDeBord final : public CTElementConteneur<CEChamp>, private CESubPaintEx
{
public:
    static constexpr int TYPE = 111;

    explicit CEChampTableauDeBord(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    ~CEChampTableauDeBord() override;
    int nGetTypeElement() const override { return TYPE; }
    CStyleElement* pCreeElementStyle(int nIndice) override;

    // ---- Widgets
    bool bAccepteEnfantType(int nType) const override;
    CEWidgetTDB& pCreeWidget(int nIndice); // the caller registers it and makes its window
    void EchangeWidgets(int i, int j);
    int DeplaceEnfant(CElementSelection* pclEnfant, int nIndice) override;
    SIZE GetTailleCellule(int nLignes) const; // with which its columns and that many rows fill it

    // ---- Window
    bool bCreeFenetre(HWND hwndParent) override;
    bool bCreeFenetreApercu(HWND hwndParent) override;
    void DetruitFenetre() override;
    void RemplitContenuExemple(const CAny&) override;

    // ---- Values
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    int nGetRevisionFormatType() const override { return 1; }
    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;

    // ---- The frame of the cell
    bool bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom) override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;

    // ---- Working inside it
    int nGetEditionSpecifique() const override { return 7; } // by Space, Enter and the mouse
    int nGetLibelleEditionSpecifique() const override { return nGetIdTexteModeEditionInterne(); }
    int nGetIdTexteModeEditionInterne() const override { return m_bEditionInterne ? 23968 : 23967; }
    bool bModeEditionInterne() const override { return m_bEditionInterne; }
    void FixeModeEditionInterne(bool bEdition) override;
    bool bGereClicInterne(CWnd* pclCalque, POINT pt, UINT nTouches, int nZoom, bool bGauche,
                          std::unique_ptr<CFoncUtil>& pclModif) override;

private:
    void InitialiseChamp(bool bNouveau) override;
    void AttacheExemple() { InitialisePeinture(u"SubClassWidget.png", *this); }
    void ReconstruitSousElements() override;
    eListeVivante eGetListeEnfants() const override { return eListeVivante::WIDGETS; }
    CEWidgetTDB& pAjouteWidget(IObjetVivant* pclVivant, int nIndice);

    int nGetNbCadres() const override { return 1; }
    std::unique_ptr<CCadreTracker> pCreeCadre(int nCadre) override;
    stCADRE stGetCadre(int nCadre) const override; // where the first cell is now
    void CompleteCadre(CCadreTracker& clCadre) const override;
    std::unique_ptr<CFoncUtil> pCreeModifCadre(int nCadre, const RECT& rc) override;

    bool m_bChargeApercu = true;
    bool m_bEditionInterne = false;
};
