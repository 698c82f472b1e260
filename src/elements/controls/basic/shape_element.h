#pragma once

#include "editing/trackers/shape_tracker.h"
#include "elements/base/control_element.h"

#include <optional>

// A line, an arrow, a separator or a closed figure.
class CEForme : public CEChamp
{
public:
    static constexpr int TYPE = 20;

    explicit CEForme(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    std::span<const int> pGetListePropType() const override; // by its kind
    bool LitPropElement(int nId, CAny& clValeur) const override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    CStyleElement* pCreeElementStyle(int nIndice) override;
    bool bGetRectLibelle(RECT&) const override { return false; }

    // ---- Lines and arrows. Their rectangle lies around their band; points are in pixels of the edited window.
    bool bEstLigne() const;
    bool bGetExtremitesLigne(POINT* pptDebut, POINT* pptFin) const; // false for other kinds
    CQuadrilatere LitGeometrieLigne() const;
    void AppliqueGeometrieLigne(const CQuadrilatere& tabCoins);

    bool bPointDans(POINT pt) const override;
    void ModifieRect(const RECT& rc) override;
    void AppliquePosition(bool bTransmet) override;
    std::unique_ptr<CCadreTracker> pCreeTrackerCadre() override;
    DWORD dwGetEtatTracker() const override;
    std::unique_ptr<CFoncUtil> pCreeModifSuivi() override;

protected:
    void InitialiseChamp(bool bNouveau) override;

private:
    int nGetForme() const;
    void OnFormeChange();
    void AjusteRectLigne(const RECT& rc);

    // The edge across from the line, from the shape's corner. It isn't stored: the rectangle tells where it is.
    mutable std::optional<std::array<POINT, 2>> m_tabBord;
};
