#pragma once

#include "elements/base/framed_zones_control.h"

class CSeriesGraphe;

// A chart. While people work inside it, they move and size its title, its legend and its plot area.
class CEChampGraphe final : public CEChampACadres
{
public:
    static constexpr int TYPE = 33;
    enum eCADRE
    {
        CADRE_ZOOMX,
        CADRE_ZOOMY,
        CADRE_LEGENDE,
        CADRE_TITRE,
        CADRE_TRACE,
        NB_CADRES
    };

    explicit CEChampGraphe(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    void InitialiseNouvelElement() override;
    void InitialiseTextesNouvelElement() override;
    bool bCreeFenetre(HWND hwndParent) override;
    void ModifieRect(const RECT& rc) override;

    // ---- Values
    bool LitPropBase(int nId, CAny& clValeur) const override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void RemplitContenuExemple(const CAny& clContenu) override;
    void FixeValeurApercu(const CAny& clValeur) override;
    int nGetCadreCourant() const { return m_bEditionInterne ? m_nCadreCourant : -1; } // eCADRE; -1: the whole chart
    // In that language; 0: the current one. False when they couldn't all be read.
    bool LitSeries(CSeriesGraphe& clSeries, int nLangue = 0) const;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    void bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const override;
    eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                              const CXYString& sRepertoireCible, DWORD dwOptions) override;

    // ---- Working inside it
    int nGetEditionSpecifique() const override { return 7; } // by Space, Enter and the mouse
    int nGetLibelleEditionSpecifique() const override { return nGetIdTexteModeEditionInterne(); }
    int nGetIdTexteModeEditionInterne() const override;
    void FixeModeEditionInterne(bool bEdition) override { m_bEditionInterne = bEdition; }
    bool bModeEditionInterne() const override { return m_bEditionInterne; }
    DWORD dwGetEtatTracker() const override;
    void ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;
    bool bGereClicInterne(CWnd* pclCalque, POINT pt, UINT nTouches, int nZoom, bool bGauche,
                          std::unique_ptr<CFoncUtil>& pclModif) override;
    bool bGereTouche(UINT nTouche, std::unique_ptr<CFoncUtil>& pclModif) override;

private:
    void InitialiseChamp(bool bNouveau) override;
    int nGetOpacite() const;
    void FixeOpacite(int nOpacite);
    int nAjouteDependancesSeries(int nLangue, CListeDepMulti& tabFichiers) const;

    int nGetNbCadres() const override { return NB_CADRES; }
    stCADRE stGetCadre(int nCadre) const override;
    std::unique_ptr<CFoncUtil> pCreeModifCadre(int nCadre, const RECT& rc) override;
    bool bGetRectCadre(int nCadre, RECT& rc) const; // false for a zone that isn't shown
    void ChoisitZone(POINT pt);

    bool m_bEditionInterne = false;
    int m_nCadreCourant = -1; // the zone that was pressed last
};
