#pragma once

#include "elements/base/live_part_element.h"
#include "elements/base/reserved_block.h"
#include "elements/controls/embedded/internal_window_painter.h"

// A widget of a dashboard, which places and draws it. Its place and size properties count in cells.
class CEWidgetTDB final : public CTAvecBlocReserve<CEPartieVivante>, private IFIPainterQuery
{
public:
    static constexpr int TYPE = 112;

    explicit CEWidgetTDB(CElementSelection* pclTableau, IObjetVivant* pclVivant = nullptr);
    ~CEWidgetTDB() override;
    int nGetTypeElement() const override { return TYPE; }
    void ChangeVivant(IObjetVivant* pclVivant);

    CXYString sGetNom() const override { return pGetParent()->sGetNom(); }
    CXYString sGetNomChemin() const override { return {}; }
    void FixeNom(const CXYString&) override {}
    RECT GetRect() const override { return {}; }
    void ModifieRect(const RECT&) override {}
    void CreeTracker() override {}
    void DeclareElement(ICollecteurDeclaration&, const CXYString&) override {}
    void DeclareElementSeul(ICollecteurDeclaration&, const CXYString&) override {}

    bool bCreeFenetre(HWND hwndParent) override;
    bool bCreeFenetreApercu(HWND hwndParent) override { return bCreeFenetre(hwndParent); }
    void DetruitFenetre() override;
    void RemplitContenuExemple(const CAny&) override { m_clPeintre.Perime(); }

    bool bEcritPropBase(int nId, const CAny& clValeur) override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;

private:
    bool bChargeContenu() const override;
    bool bAfficheNom() const override { return pGetParent()->bTesteEtat(ETAT_CALQUE_4); }
    COLORREF LitCouleurFond() const override; // the colour of the widget's card
    CXYString LitNomFenetre() const override;
    int nGetAgencement() const override { return nGetAgencementCourant(); }
    const CEFenetre* pGetFenetreAutour() const override { return pGetFenetre(); }

    CFIPainter m_clPeintre{*this, false};
};
