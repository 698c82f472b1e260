// The parts of a button's looks that are one number each.

#include "dialogs/runtime/named_control_access.h"
#include "platform/live/interface/appearance.h"
#include "platform/windows/user.h"
#include "elements/looks/style_element_base.h"
#include "elements/looks/style_element_factory.h"

namespace {

// The number is the element's own state, and a miscellaneous attribute of the looks.
class CStyleElementEntier : public CStyleElement
{
public:
    void LitEtatSource(IApparence& clSource, bool) override
    {
        CAny clValeur;
        SetEtatCourant(clSource.bLitAttribut(PARTIE_DIVERS, m_nAttribut, 0, clValeur) ? clValeur.nVersEntier() : 0);
    }
    void EcritEtatSource(IApparence& clCible) override
    {
        bRelitEtat();
        clCible.EcritAttribut(PARTIE_DIVERS, m_nAttribut, 0, CAny(nGetEtatCourant()));
    }

protected:
    CStyleElementEntier(int nIdentifiant, const stPARTIESTYLE& stPartie, int nAttribut)
        : CStyleElement(CATEGORIESTYLE_AUTRE, nIdentifiant, stPartie.dwOptions, stPartie.pszControle),
          m_nAttribut(nAttribut)
    {
    }

private:
    static constexpr int PARTIE_DIVERS = 3;
    const int m_nAttribut;
};

// How the button is lined up in a ribbon.
class CStyleElementBoutonPourRuban : public CStyleElementEntier
{
    DECLARE_CLASSE_RUNTIME(CStyleElement)

    explicit CStyleElementBoutonPourRuban(const stPARTIESTYLE& stPartie) : CStyleElementEntier(148, stPartie, 140) {}
    void EcritEtatVolet() override { EcritValeurChampEntier(sGetNomControle(), nGetEtatCourant()); }
};

// Opacity of the line before the arrow: 0 to 255, which people see in percent.
class CStyleElementBoutonSeparateurFleche : public CStyleElementEntier
{
    DECLARE_CLASSE_RUNTIME(CStyleElement)

    explicit CStyleElementBoutonSeparateurFleche(const stPARTIESTYLE& st) : CStyleElementEntier(147, st, 139) {}
    void EcritEtatVolet() override { EcritValeurChampEntier(OPACITE, nGetPourcentage()); }
    bool bRelitEtat() override
    {
        // Several opacities have the same percentage: one that wasn't touched stays.
        const int nPourcentage = nLitValeurChamp(OPACITE);
        if (nPourcentage != nGetPourcentage()) SetEtatCourant(MulDiv(nPourcentage, 255, 100));
        return bEtatModifie();
    }

private:
    static constexpr const char16_t* OPACITE = u"OpaciteSeparateurFleche";
    int nGetPourcentage() const { return MulDiv(nGetEtatCourant(), 100, 255); }
};

template <class T>
CStyleElement* pNouveau(CEBase&, const stPARTIESTYLE& stPartie)
{
    return new T(stPartie);
}
const CClasseElementStyle s_clRuban(u"CStyleElementBoutonPourRuban", pNouveau<CStyleElementBoutonPourRuban>);
const CClasseElementStyle s_clFleche(u"CStyleElementBoutonSeparateurFleche",
                                     pNouveau<CStyleElementBoutonSeparateurFleche>);

} // namespace
