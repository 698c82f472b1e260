#include "conversion/copies/copy_engine.h"

#include "elements/base/control_element.h"
#include "elements/looks/style_values.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/style_places.h"
#include "styles/objects/style_object_factory.h"
#include "templates/model/default_look.h"
#include "templates/model/style_sheet_file.h"

namespace {
using CListe = std::unique_ptr<ITTableau<int>, decltype([](ITTableau<int>* pcl) { pcl->Release(); })>;
std::set<int> tabDe(ITTableau<int>* pclListe)
{
    std::set<int> tab;
    if (const CListe pcl{pclListe}; pcl)
        for (int i = 0; i < pcl->nGetNb(); ++i) tab.insert(pcl->GetElement(i));
    return tab;
}

bool bChoisie(const CEBase& cl, int nPartie) // the theme's looks are each side's own
{
    constexpr int SOUSPARTIES = 512;
    const IApparence* pcl = cl.pGetObjetChamp();
    return !pcl || pcl->bModifiee(nPartie % SOUSPARTIES);
}

// Where a caption stands, images and gradients are only told to other editors. This one takes them as it has them.
bool bCopieLookPropre(const CEBase& clDe, CEBase& clVers, int nPartie, int nAttribut)
{
    const auto clSource = CreeStyleObjPourElement(&clDe), clCible = CreeStyleObjPourElement(&clVers);
    const auto Copie = [&](int n) {
        const DWORD dw = dwIdentifiantStyle(nPartie, n);
        CAny clValeur, clAvant;
        if (!clSource || !clCible || !clSource->bLitPropriete(dw, clValeur, clDe) ||
            !clCible->bLitPropriete(dw, clAvant, clVers))
            return false;
        if (clValeur.bEgal(clAvant)) return true;
        if (!clCible->bEcritPropriete(dw, clValeur, clVers)) return false;
        pAjouteStyleSurchargeElem(clVers, dw, clAvant);
        return true;
    };
    if (nAttribut == ATTRIBUT_POSITIONLIBELLE) Copie(ATTRIBUT_ALIGNEMENTV); // position and alignment belong together
    return Copie(nAttribut);
}
} // namespace

// The copy follows the style of the control, else what the same sheet has for its type. Answers a control of the
// source's type that only has that style; null without.
std::unique_ptr<CEChamp> CMoteurConversion::pSuitStyle(const CEBase& clDe, CEBase& clVers)
{
    const stSTYLESUIVI st(clDe);
    if (!st.pclStyle) return nullptr;
    if (bAppliqueGabaritChamp(clVers, st.clFeuille.pclGet(), *st.pclStyle))
        clVers.clGetSurchargesStyle().Copie(clDe.clGetSurchargesStyle());
    else
        bReappliqueGabarit(clVers, *st.clFeuille, 0, GABARIT_USUEL);
    return pCreeSansChoix(clDe);
}

// Copies only the looks that somebody chose: the others are those that the target has anyway.
void CMoteurConversion::CopieLooks(CEBase& clDe, CEBase& clVers, CEBase* pclReference)
{
    const std::set<int> tabDepart = tabDe(m_clEditeur.pGetListeCategoriesStyle(&clDe)),
                        tabArrivee = tabDe(m_clEditeur.pGetListeCategoriesStyle(&clVers));
    struct stLOOK
    {
        int nPartie, nAttribut;
        CAny clValeur;
    };
    std::set<int> tabParties;
    const auto& clParties = *m_clEditeur.pGetTableStyleCategorie();
    for (int i = 0; i < clParties.nGetNb(); ++i) // elements in turn: each has a style object to itself
        if (const int n = clParties.GetElement(i).nCle; tabDepart.contains(n) && bChoisie(clDe, n))
            tabParties.insert(n);
    const auto tabLit = [&](CEBase& cl) {
        const auto& clAttributs = *m_clEditeur.pGetTableStyleAtt();
        std::vector<stLOOK> tab;
        for (const int nPartie : tabParties) {
            const std::set<int> tabAttributs = tabDe(m_clEditeur.pGetListeAttributsStyle(&cl, nPartie));
            for (int i = 0; i < clAttributs.nGetNb(); ++i)
                if (stLOOK st{nPartie, clAttributs.GetElement(i).nCle, {}};
                    tabAttributs.contains(st.nAttribut) &&
                    m_clEditeur.bLitAttributStyle(&cl, nPartie, st.nAttribut, st.clValeur))
                    tab.push_back(std::move(st));
        }
        return tab;
    };
    std::vector<stLOOK> tab = tabLit(clDe);
    for (const stLOOK& stUsuel : pclReference ? tabLit(*pclReference) : std::vector<stLOOK>())
        std::erase_if(tab, [&](const stLOOK& st) {
            return st.nPartie == stUsuel.nPartie && st.nAttribut == stUsuel.nAttribut &&
                   st.clValeur.bEgal(stUsuel.clValeur);
        });
    std::erase_if(tab, [&](const stLOOK& st) {
        return m_clEditeur.bThemeActifEtDessine(&m_clSource, &clDe, st.nAttribut) ||
               m_clEditeur.bThemeActifEtDessine(&m_clCible, &clVers, st.nAttribut) ||
               (tabArrivee.contains(st.nPartie) &&
                (m_clEditeur.EcritAttributStyle(&clVers, st.nPartie, st.nAttribut, st.clValeur) ||
                 bCopieLookPropre(clDe, clVers, st.nPartie, st.nAttribut)));
    });
    std::u16string sPerdus;
    for (const stLOOK& st : tab) { // named afterwards: each element has a style object to itself
        CXYString sPartie, sAttribut;
        m_clEditeur.sGetNomCategorieStyle(sPartie, &clDe, st.nPartie);
        m_clEditeur.sGetNomAttributStyle(sAttribut, &clDe, st.nPartie, st.nAttribut);
        const std::u16string sNom = std::u16string(sPartie.sGetChaine()) + u" / " + sAttribut.sGetChaine();
        sPerdus += (sPerdus.empty() ? u"" : u", ") + sNom;
    }
    if (!sPerdus.empty()) Signale(eREMARQUECONVERSION::AspectsPerdus, clDe, sPerdus);
    if (pclReference && clDe.nGetTypeElement() == clVers.nGetTypeElement())
        CopieLooksReste(clDe, clVers, *pclReference);
}

// As for properties: the same type takes what the tables leave out as it is.
void CMoteurConversion::CopieLooksReste(const CEBase& clDe, CEBase& clVers, const CEBase& clReference) const
{
    const auto clStyle = CreeStyleObjPourElement(&clDe), clUsuel = CreeStyleObjPourElement(&clReference);
    if (!clStyle || !clUsuel) return;
    for (const DWORD dwPropriete : clStyle->pGetListeProprietes()) {
        const DWORD dw = dwSansAcces(dwPropriete);
        const int nPartie = nPartieEtEtatStyle(dw), nAttribut = nAttributStyle(dw);
        CAny clValeur, clUsuelle;
        if (!m_tabLooksCommuns.contains(nAttribut) && bChoisie(clDe, nPartie) &&
            clStyle->bLitPropriete(dw, clValeur, clDe) && clUsuel->bLitPropriete(dw, clUsuelle, clReference) &&
            !clValeur.bEgal(clUsuelle))
            bCopieLookPropre(clDe, clVers, nPartie, nAttribut);
    }
}
