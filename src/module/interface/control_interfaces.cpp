/*
 * Lets callers read and write one control or one table column without knowing the classes of
 * elements. Two adapters pass the calls on to a CEBase, and the free functions hold rules that
 * others can use too: reading without spoiling the caller's value, choosing the languages to
 * write, swapping places in the order. A control's adapter works on an element lent by its window
 * or on one that it owns; a column's adapter only borrows.
 */
#include "module/interface/control_interfaces.h"

#include "elements/base/element.h"
#include "features/arrange/drawing_order_command.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

bool bLitEntierElement(const CEBase& clElement, int nId, int& nValeur)
{
    bool bTrouve = false;
    const int nLue = clElement.nLitProp(nId, &bTrouve);
    // The read gives back some value even when the property is missing, so the flag decides, not
    // the value.
    if (bTrouve) nValeur = nLue;
    return bTrouve;
}

bool bLitTexteElement(const CEBase& clElement, int nId, CXYString& sTexte)
{
    bool bTrouve = false;
    const CXYString sLu = clElement.sLitProp(nId, &bTrouve);
    if (bTrouve) sTexte = sLu;
    return bTrouve;
}

bool bEcritSelonLangues(CEBase& clElement, int nId, const CAny& clValeur)
{
    constexpr int s_tabTextes[] = {PROP_LIBELLE,         PROP_BULLE,          PROP_NOTE,
                                   PROP_MESSAGE,         PROP_TITRENOTE,      PROP_ATTTITREFENAIDE,
                                   PROP_ATTTEXTEFENAIDE, PROP_CONTENUINITIAL, PROP_TITRE};
    // A property with text for people has to be in this table. One that is left out is written to
    // all layouts and replaces the translations there.
    return std::ranges::count(s_tabTextes, nId) ? clElement.bEcritProp(nId, clValeur)
                                                : clElement.bEcritPropTousAgencements(nId, clValeur);
}

bool bEchangeOrdre(CEBase& clElement, int nOrdre)
{
    const int nActuel = clElement.nLitProp(PROP_ORDRE);
    // An element at 0 or below has no place to give in exchange, so nothing is written.
    if (nActuel <= 0) return false;
    if (nActuel == nOrdre) return true;
    const CEBase* pclParent = clElement.pGetParentBase();
    // Only children of the same parent are looked at. When the element at 2 wants 5, the one at 5
    // gets 2 and the element then takes 5; the others keep their places. If nobody has 5, the
    // element just takes it.
    for (int i = 0; pclParent && i < pclParent->nGetNbEnfants(); ++i) {
        CEBase* pclFrere = pclParent->pGetEnfantBase(i);
        if (pclFrere->nLitProp(PROP_ORDRE) != nOrdre) continue;
        pclFrere->bEcritProp(PROP_ORDRE, nActuel);
        break;
    }
    return clElement.bEcritProp(PROP_ORDRE, nOrdre);
}

IObjetVivant* pGetControleColonne(const CEBase& clColonne)
{
    const IObjetVivant* pclVivant = clColonne.pGetObjetAssocie();
    // The control is the first content of the column's live object, so a column without such an
    // object has none.
    return pclVivant ? pclVivant->pGet(eListeVivante::CONTENU, 0) : nullptr;
}

namespace {
class CChampFenetreInterf final : public IChampFenetre
{
public:
    explicit CChampFenetreInterf(CEBase& clElement) : m_clElement(clElement) {}
    // The pointer must not be null. Moving it leaves the element where it is, so the reference
    // stays good.
    explicit CChampFenetreInterf(std::unique_ptr<CEBase> pcl) : m_clElement(*pcl), m_pclPropre(std::move(pcl)) {}

    int nGetVersion() override { return 2; }
    int nGetTypeChamp() override { return m_clElement.nGetTypeElement(); }
    CTReference<IObjetVivant> pGetObjetChamp() override
    {
        return CTReference<IObjetVivant>(m_clElement.bEstChamp() ? m_clElement.pGetObjetAssocie() : nullptr);
    }
    CXYString sGetNomComplet() override { return m_pclPropre ? CXYString() : m_clElement.NomComplet(); }

    bool bEcritPropriete(int nId, const CAny& clValeur) override
    {
        return bEcritSelonLangues(m_clElement, nId, clValeur);
    }
    bool bEcritProprieteEntier(int nId, int nValeur) override
    {
        // These two can't be written as plain numbers, since other elements have to move as well.
        // Any other number is written only when the element has the property.
        if (nId == PROP_ZORDER) return bChangeAltitude(m_clElement, nValeur);
        if (nId == PROP_ORDRE) return bEchangeOrdre(m_clElement, nValeur);
        return m_clElement.bProprieteExiste(nId) && bEcritPropriete(nId, CAny(nValeur));
    }
    bool bEcritProprieteTexte(int nId, const CXYString& sTexte) override { return bEcritPropriete(nId, CAny(sTexte)); }
    bool bLitPropriete(int nId, CAny& clValeur) override
    {
        CAny clLue;
        // Read into a local value first, so that a failed read leaves the caller's value as it
        // was.
        if (!m_clElement.LitPropElement(nId, clLue)) return false;
        clValeur = clLue;
        return true;
    }
    bool bLitProprieteEntier(int nId, int& nValeur) override { return bLitEntierElement(m_clElement, nId, nValeur); }
    bool bLitProprieteTexte(int nId, CXYString& sTexte) override { return bLitTexteElement(m_clElement, nId, sTexte); }
    bool bLitProprieteTousAgencements(int nId, CTStringPL& clTextes) override
    {
        return m_clElement.LitPropTousAgencementsTexte(nId, clTextes);
    }

    void AppliqueRectInterne(const RECT& rc) override { m_clElement.ModifieRectInterne(rc); }
    bool bEcritDansStockage(IKXGroup& clGroupe) override
    {
        // A negative answer from nDeclareElement means that the element wasn't written.
        return m_clElement.nDeclareElement(clGroupe, false, false, nullptr, nullptr) >= 0;
    }
    void InsereDansConteneurParent() override
    {
        const CEBase* pclParent = m_clElement.pGetParentBase();
        if (!m_clElement.bEstChamp() || !pclParent) return;
        int nPlace = 0;
        // Counts the siblings that come before the first tab control. With children A, B, a tab
        // control and this element, the place is 2, between B and the tab control. Without a tab
        // control all siblings count and the element goes last, as does a tab control itself.
        for (int i = 0; const CEBase* pclFrere = pclParent->pGetEnfantBase(i); ++i) {
            if (pclFrere->nGetTypeElement() == TYPE_ONGLET && nGetTypeChamp() != TYPE_ONGLET) break;
            // The element doesn't count itself: first of three, it gets 2 as the last place and
            // not 3.
            nPlace += pclFrere != &m_clElement;
        }
        bChangeAltitude(m_clElement, nPlace);
    }

private:
    // Must stay declared before m_pclPropre: members are initialised in this order, and the
    // reference has to be taken before the pointer is moved from.
    CEBase& m_clElement;
    const std::unique_ptr<CEBase> m_pclPropre;
};

class CColonneFenetreInterf final : public IColonneFenetre
{
public:
    explicit CColonneFenetreInterf(CEBase& clColonne) : m_clColonne(clColonne) {}

    int nGetVersion() override { return 1; }
    int nGetTypeColonne() override
    {
        // The type asked for is that of the control in the column, not of the column; -1 when
        // there is none.
        const IObjetVivant* pclControle = pGetControleColonne(m_clColonne);
        return pclControle ? pclControle->nGetType() : -1;
    }
    CTReference<IObjetVivant> pGetObjetColonne() override
    {
        return CTReference<IObjetVivant>(m_clColonne.pGetObjetAssocie());
    }
    CXYString sGetNomComplet() override { return m_clColonne.NomComplet(); }

    // Goes straight to the element: unlike for a control, an order isn't swapped with a sibling
    // and the language rule isn't applied.
    bool bEcritProprieteEntier(int nId, int nValeur) override { return m_clColonne.bEcritProp(nId, nValeur); }
    bool bEcritProprieteTexte(int nId, const CXYString& sTexte) override { return m_clColonne.bEcritProp(nId, sTexte); }
    bool bLitProprieteEntier(int nId, int& nValeur) override { return bLitEntierElement(m_clColonne, nId, nValeur); }
    bool bLitProprieteTexte(int nId, CXYString& sTexte) override { return bLitTexteElement(m_clColonne, nId, sTexte); }

private:
    CEBase& m_clColonne;
};
} // namespace

std::unique_ptr<IChampFenetre> pCreeChampFenetreInterf(CEBase& clElement)
{
    return std::make_unique<CChampFenetreInterf>(clElement);
}

std::unique_ptr<IChampFenetre> pCreeChampFenetreInterf(std::unique_ptr<CEBase> pclElement)
{
    // The element now lives and dies with the interface.
    return std::make_unique<CChampFenetreInterf>(std::move(pclElement));
}

std::unique_ptr<IColonneFenetre> pCreeColonneFenetreInterf(CEBase& clColonne)
{
    return std::make_unique<CColonneFenetreInterf>(clColonne);
}
