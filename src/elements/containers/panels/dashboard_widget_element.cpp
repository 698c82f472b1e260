#include "elements/containers/panels/dashboard_widget_element.h"

#include "base/buffers/buffer_variants.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/windows/user.h"

CEWidgetTDB::CEWidgetTDB(CElementSelection* pclTableau, IObjetVivant* pclVivant)
    : CTAvecBlocReserve(pclTableau, pclVivant, TYPE)
{
    nSetEtat(dwGetEtat() | ETAT_INTERNE | ETAT_CACHE | ETAT_SOUSELEMENT | ETAT_INTOUCHABLE);
}

CEWidgetTDB::~CEWidgetTDB() { DetruitFenetre(); }

void CEWidgetTDB::ChangeVivant(IObjetVivant* pclVivant)
{
    const HWND hwndParent = GetParent(pGetObjetAssocie()->hGetFenetre());
    DetruitFenetre();
    AdopteVivant(pclVivant);
    if (hwndParent) bCreeFenetre(hwndParent);
}

// The live widget holds the painter for as long as it has a window, which is never shown.
bool CEWidgetTDB::bCreeFenetre(HWND hwndParent)
{
    if (!pGetObjetAssocie()->bCreeFenetre(hwndParent, false)) return false;
    m_clPeintre.LibereApercu();
    SendMessageW(pGetObjetAssocie()->hGetFenetre(), WM_VIVANT_PEINTRE,
                 reinterpret_cast<WPARAM>(static_cast<ICallBackPaintEd*>(&m_clPeintre)), 0);
    return true;
}

void CEWidgetTDB::DetruitFenetre()
{
    if (pGetObjetAssocie()) pGetObjetAssocie()->DetruitFenetre();
    m_clPeintre.LibereApercu();
}

bool CEWidgetTDB::bChargeContenu() const { return pGetParentBase()->nLitProp(PROP_ATTAPERCUFENINT100); }

COLORREF CEWidgetTDB::LitCouleurFond() const
{
    COLORREF cl1, cl2, clFond;
    CTReference<ICadre>::Adopte(pGetParentBase()->pGetObjetChamp()->pGetCadre(PARTIE_ELEMENT))
        ->GetCouleurs(cl1, cl2, clFond);
    return clFond;
}

CXYString CEWidgetTDB::LitNomFenetre() const { return sLitProp(PROP_FENETREWIDGET); }

// ---- Values ---------------------------------------------------------------------------------------------------------

bool CEWidgetTDB::bEcritPropBase(int nId, const CAny& clValeur)
{
    return nId != PROP_VISIBLE && CEBase::bEcritPropBase(nId, clValeur);
}

bool CEWidgetTDB::LitPropEtendue(int nId, CAny& clValeur) const
{
    return nId == PROP_ATTFENETREINTERNE ? LitPropBase(PROP_FENETREWIDGET, clValeur)
                                         : CEBase::LitPropEtendue(nId, clValeur);
}

bool CEWidgetTDB::bEcritPropType(int nId, const CAny& clValeur)
{
    return nId == PROP_ATTFENETREINTERNE && bEcritPropBase(PROP_FENETREWIDGET, clValeur);
}
