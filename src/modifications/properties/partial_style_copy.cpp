#include "modifications/properties/partial_style_copy.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/control_element.h"
#include "elements/looks/style_snapshot.h"
#include "elements/looks/style_state.h"
#include "elements/looks/style_values.h"
#include "features/templates/saved_looks.h"
#include "modifications/properties/style_copy.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "styles/parts/frame_caption_parts.h"

#include <algorithm>

namespace {
constexpr int CATEGORIE_CONSEIL = 21; // whether a tip has looks of its own comes before these

// Copies a part of the origin onto a part of the destination: what the first reports goes to the second.
struct stCOPIEPARTIE
{
    void Copie()
    {
        const int nCategorie = clVers.nGetCategorie();
        if (nCategorie == CATEGORIE_CONSEIL) CopieEtat();
        if (nCategorie == CATEGORIESTYLE_CADREFOCUS)
            static_cast<CStyleElementCadreFocus&>(clVers).CopieCadreFocus(static_cast<CStyleElementCadreFocus&>(clDe),
                                                                          clSource, clCible);
        CopieCouleurs();
        if (LOGFONTW st{}; clDe.bLitPolice(clSource, st)) clVers.EcritPolice(clCible, st);
        if (int n; clDe.bLitOmbre(clSource, n)) clVers.EcritOmbre(clCible, n);
        CopieCadre();
        if (nCategorie == CATEGORIESTYLE_ASCENSEUR) CopieImagesAscenseur();
        CopieValeur();
    }

    void CopieCouleurs()
    {
        constexpr DWORD AVEC_TRANSPARENT = 0x10000;
        const auto bPrend = [&](COLORREF cl) {
            return cl != COULEUR_AUCUNE || (clVers.dwGetOptions() & AVEC_TRANSPARENT);
        };
        if (COLORREF cl; clDe.bLitPremiereCouleur(clSource, cl) && bPrend(cl)) clVers.EcritPremiereCouleur(clCible, cl);
        if (COLORREF cl1, cl2; clDe.bLitSecondeCouleur(clSource, cl1, cl2) && bPrend(cl1))
            clVers.EcritSecondeCouleur(clCible, cl1, cl2);
    }

    void CopieCadre()
    {
        if (int n; clDe.bLitTypeCadre(clSource, n)) clVers.EcritTypeCadre(clCible, n);
        if (double dH, dL; clDe.bLitArrondi(clSource, dH, dL)) clVers.EcritArrondi(clCible, dH, dL);
        CXYString sImage;
        stDECOR9IMAGE stDecor;
        if (int nEtats, nDebord; clDe.bLitCadreImage(clSource, &sImage, &stDecor, &nEtats, &nDebord))
            clVers.EcritCadreImage(clCible, sImage, stDecor, nEtats, nDebord);
        if (CSimpleBuffer cl; clDe.bLitCadrePerso(clSource, cl)) clVers.EcritCadrePerso(clCible, cl);
        if (int nEpaisseur, nTrait; clDe.bLitCadreRond(clSource, nEpaisseur, nTrait))
            clVers.EcritCadreRond(clCible, nEpaisseur, nTrait);
    }

    void CopieImagesAscenseur()
    {
        const auto clSien = CTReference<IStyleAscenseur>::Adopte(clSource.pGetAscenseur());
        const auto clNotre = CTReference<IStyleAscenseur>::Adopte(clCible.pGetAscenseur());
        for (const int n : {0, 1}) clNotre->FixeImage(n, clSien->sGetImage(n));
    }

    void CopieEtat()
    {
        const auto* pclDe = dynamic_cast<const CStyleElementDecrit*>(&clDe);
        if (const auto* pclVers = dynamic_cast<const CStyleElementDecrit*>(&clVers); pclDe && pclVers)
            return pclVers->CopieValeursPropres(*pclDe, clSource, clCible);
        clDe.LitEtatSource(clSource, false);
        clVers.LitEtatSource(clCible, false);
        clVers.SetEtatCourant(clDe.nGetEtatCourant());
        clVers.EcritEtatSource(clCible);
    }

    void CopieValeur()
    {
        if (stENTREEVALEUR st; clDe.bLitValeur(clSource, st)) {
            const std::span<const stENTREEVALEUR> tabPermises = clVers.pGetTableValeurs();
            if (const int n = CStyleElement::nChercheEntreeValeur(tabPermises, st, false); n >= 0)
                clVers.EcritValeur(clCible, tabPermises[n]);
        } else if (clDe.dwGetOptions() & clVers.dwGetOptions() & ELTSTYLE_VOLET) {
            CopieEtat();
        }
    }

    CStyleElement &clDe, &clVers;
    IApparence &clSource, &clCible;
};
} // namespace

CCopiePartielStyleChamp::CCopiePartielStyleChamp(IApparence& clOrigine, CEBase& clElement,
                                                 std::vector<CTReference<CStyleElement>> tabParties)
    : m_pclElement(&clElement), m_pclOrigine(&clOrigine), m_tabParties(std::move(tabParties))
{
}

bool CCopiePartielStyleChamp::bCopieParties()
{
    bool bCopie = false;
    for (const auto& clVers : tabCreePartiesStyle(*m_pclElement)) {
        const int nCategorie = clVers->nGetCategorie();
        const auto it = std::ranges::find_if(m_tabParties, [&](auto& cl) { return cl->nGetCategorie() == nCategorie; });
        if (it == m_tabParties.end() || nCategorie == CATEGORIESTYLE_AUTRE) continue;
        stCOPIEPARTIE{**it, *clVers, *m_pclOrigine, *m_pclElement->pGetObjetChamp()}.Copie();
        bCopie = true;
    }
    m_tabParties.clear();
    return bCopie;
}

bool CCopiePartielStyleChamp::bExecute(CDocument* pclDoc, CView* pclVue)
{
    CEChamp* pclChamp = m_pclElement->pCastCEChamp();
    if (!pclChamp || !pclChamp->pGetObjetChamp()) return false;
    pclChamp->bAppliqueDonneesChamp(nullptr, false, &m_clDonnees);
    m_clSurcharges = pclChamp->clGetSurchargesStyle();
    m_clGeometrie.Memorise(*pclChamp, true);
    const CCopieStyleElement clAvant(*pclChamp);
    stGEOMETRIELIBELLE stLibelle;
    const bool bLibelle = pclChamp->bSauveGeometrieLibelle(stLibelle) && pclChamp->pGetObjetLibelle()->bAffiche();
    OnStack<CKXBuffer> clConservees;
    pclChamp->SauveProprietesConservees(clConservees);

    const bool bCopie = bCopieParties();
    clConservees.Deplace(0);
    pclChamp->RestaureProprietesConservees(clConservees);
    if (bLibelle) pclChamp->RestaureGeometrieLibelle(stLibelle);
    pclChamp->ReappliqueStyle();
    if (!bCopie || !pclDoc) return bCopie;

    // What the control took is kept against its own style.
    CListeSurcharges tabChanges;
    clAvant.nDifferences(CCopieStyleElement(*pclChamp), &tabChanges);
    for (const auto& cl : tabChanges) pAjouteStyleSurchargeElem(*pclChamp, cl->nGetAttribut(), cl->clGetValeur());
    AjouteElemFenetre(*pclChamp);
    bAjouteTaille(pclDoc, m_clDonnees.nGetTaille());
    static_cast<CDocEdite*>(pclDoc)->SignaleModification(*pclChamp, SUIVI_AUTRE);
    pclDoc->UpdateAllViews(nullptr);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CCopiePartielStyleChamp::bEchange(CDocument& clDoc)
{
    bool bFait = false;
    m_clGeometrie.EchangeAutour([&] {
        CSimpleBuffer clAvant;
        bFait = m_pclElement->bAppliqueDonneesChamp(&m_clDonnees, false, &clAvant);
        if (!bFait) return;
        m_clDonnees = clAvant;
        EchangeLienStyle(*m_pclElement, m_clSurcharges);
    });
    clDoc.UpdateAllViews(nullptr);
    return bFait;
}

bool CCopiePartielStyleChamp::bAnnule(CDocument* pclDoc, CView*)
{
    CGroupeFoncUtil::bAnnule(pclDoc, nullptr); // the steps of the change select nothing
    CFoncSubHeritage::Annule();
    return bEchange(*pclDoc);
}

bool CCopiePartielStyleChamp::bRefait(CDocument* pclDoc, CView*)
{
    CFoncSubHeritage::Refait();
    return bEchange(*pclDoc) && CGroupeFoncUtil::bRefait(pclDoc, nullptr);
}

void CCopiePartielStyleChamp::sGetDescription(CXYString& sTexte) { ChargeChaineDansXYString(TEXTE_COPIESTYLE, sTexte); }

bool CCopiePartielStyleChamp::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    m_pclElement = COrigineStyle::pGetCiblePilote(clParametres, pclVue);
    if (!m_pclElement) return false;
    const CEBase& clOrigine = COrigineStyle::clGetPourPilote().clGetCopie();
    m_pclOrigine = clOrigine.pGetObjetChamp();
    m_tabParties = tabCreePartiesStyle(clOrigine);
    return true;
}
