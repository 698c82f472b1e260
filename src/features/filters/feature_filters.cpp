#include "features/filters/feature_filters.h"

#include "base/host/editor_interface.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "features/filters/feature_filter_base.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/configuration.h"

#include <algorithm>
#include <iterator>

int CFFFactoryParam::nGetTypeObjet() { return static_cast<int>(m_clElement.stGetElement().dwType); }

// ---- Combining answers ----------------------------------------------------------------------------------------------

stFFReponse CombineReponses(const stFFReponse& stA, const stFFReponse& stB)
{
    if (stA.dwVerdict == stB.dwVerdict) return stA;
    if (stA.dwVerdict == DISPO_OUI) return stB;
    if (stB.dwVerdict == DISPO_OUI) return stA;
    return {DISPO_MIXTE};
}

stFFReponse CombineReponsesStrict(const stFFReponse& stA, const stFFReponse& stB)
{
    return stA.dwVerdict == stB.dwVerdict ? stA : stFFReponse{DISPO_MIXTE};
}

// Asks the filters one after the other. With a required control type, those that lack it have no say.
template <class F>
stFFReponse CFilterFoncMixer::Visite(F&& fnDemande, IFFContextGen* pclContexte, DWORD dwDetail, int nTypeRequis) const
{
    stFFReponse st;
    const auto Collecte = [&](DWORD& dwMasque, IFilterFoncGen& clFiltre) {
        if (m_bComplete) dwMasque |= clFiltre.nGetMasqueCible() & m_dwMasque;
    };
    for (const auto& clFiltre : m_tabFiltres) {
        if (nTypeRequis && (clFiltre->nChampDispo(nTypeRequis, pclContexte) & DISPO_MASQUE) == DISPO_NON) {
            Collecte(st.dwMasqueIndisponible, *clFiltre);
            continue;
        }
        const DWORD dwReponse = fnDemande(*clFiltre);
        const DWORD dwVerdict = (dwReponse & DISPO_MASQUE) == DISPO_OUI ? DISPO_OUI : DISPO_NON;
        if ((dwReponse & DISPO_MASQUE) == dwVerdict)
            Collecte(dwVerdict == DISPO_OUI ? st.dwMasqueDisponible : st.dwMasqueIndisponible, *clFiltre);
        if ((dwReponse & DISPO_MASQUEDETAIL) >> 4 == dwDetail) st.dwDetail = dwDetail;
        st.dwVerdict = st.dwVerdict == DISPO_INCONNU || st.dwVerdict == dwVerdict ? dwVerdict : DWORD{DISPO_MIXTE};
        if (st.dwVerdict == DISPO_MIXTE && !m_bComplete) break;
    }
    return st;
}

const char16_t* CFilterFoncMixer::pszGetSuffixeFenetre()
{
    const char16_t* pszCommun = nullptr;
    for (const auto& clFiltre : m_tabFiltres) {
        const char16_t* pszSuffixe = clFiltre->pszGetSuffixeFenetre();
        if (pszCommun && nCompareChaine(pszSuffixe, pszCommun, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT)) return u"";
        pszCommun = pszSuffixe;
    }
    return pszCommun ? pszCommun : u"";
}

stFFReponse CFilterFoncMixer::GetChampDispo(int nType, IFFContextGen* pclContexte)
{
    return Visite([&](IFilterFoncGen& cl) { return cl.nChampDispo(nType, pclContexte); }, pclContexte);
}

stFFReponse CFilterFoncMixer::GetPropAttDispo(int nPropriete, int nType, IFFContextGen* pclContexte)
{
    return Visite([&](IFilterFoncGen& cl) { return cl.nPropAttDispo(nPropriete, nType, pclContexte); }, pclContexte, 1);
}

stFFReponse CFilterFoncMixer::GetValeurPropAttDispo(int nPropriete, int nType, const CAny& clValeur,
                                                    IFFContextGen* pclContexte)
{
    return Visite([&](IFilterFoncGen& cl) { return cl.nValeurPropAttDispo(nPropriete, nType, clValeur, pclContexte); },
                  pclContexte, 2);
}

stFFReponse CFilterFoncMixer::GetFeatureDispo(int nFonctionnalite, int nType, IFFContextGen* pclContexte)
{
    return Visite([&](IFilterFoncGen& cl) { return cl.nFeatureDispo(nFonctionnalite, nType, pclContexte); },
                  pclContexte);
}

stFFReponse CFilterFoncMixer::GetValueFeatureDispo(int nGenre, int nType, const CAny& clValeur,
                                                   IFFContextGen* pclContexte)
{
    return Visite(
        [&](IFilterFoncGen& cl) {
            return cl.nGetVersion() >= IFilterFoncGen::VERSION_VALEURS
                       ? cl.nValueFeatureDispo(nGenre, nType, clValeur, pclContexte)
                       : DWORD{DISPO_OUI};
        },
        pclContexte);
}

stFFReponse CFilterFoncMixer::GetPropAttDispoChampNonDispo(int nPropriete, int nType, IFFContextGen* pclContexte)
{
    stFFReponse st = Visite([&](IFilterFoncGen& cl) { return cl.nPropAttDispo(nPropriete, nType, pclContexte); },
                            pclContexte, 1, nType);
    if (st.dwVerdict == DISPO_INCONNU) st = {DISPO_OUI, 0, st.dwMasqueIndisponible, 0};
    return st;
}

// ---- Which filters apply --------------------------------------------------------------------------------------------

namespace {
constexpr BYTE PRODUIT_RESTREINT = 20; // has no configurations of its own

// Of all configurations that contain the element; of the current one when none does.
DWORD dwGetMasqueElement(IProjetHote& clProjet, const STInfoExplorateur& stElement)
{
    DWORD dwMasque = 0;
    if (CodeProduitHote != PRODUIT_RESTREINT)
        for (int i = 0; i < clProjet.nGetNbConfigurations(); ++i) {
            IConfigurationProjet* pclConfiguration = clProjet.pGetConfiguration(i);
            if (pclConfiguration->bContientElement(stElement)) dwMasque |= pclConfiguration->nGetMasque();
        }
    IConfigurationProjet* pclCourante = clProjet.pGetConfigurationCourante();
    return dwMasque || !pclCourante ? dwMasque : pclCourante->nGetMasque();
}
} // namespace

void CFilterFoncManager::AjouteFactory(const CTReference<IFilterFoncFactory>& clFactory, bool bDefaut)
{
    m_tabFactories.push_back(clFactory);
    if (bDefaut) m_tabDefaut.push_back(clFactory);
}

CFilterFoncMixer::CListeFiltres CFilterFoncManager::tabCollecte(IFFFactoryParam& clParam) const
{
    CFilterFoncMixer::CListeFiltres tabFiltres;
    for (const auto& clFactory : m_tabFactories)
        if (clFactory->nGetVersion() >= IFilterFoncFactory::VERSION_PLUSIEURS)
            std::ranges::move(clFactory->pGetFiltres(clParam), std::back_inserter(tabFiltres));
        else
            tabFiltres.push_back(clFactory->pGetFiltre(clParam));
    std::erase_if(tabFiltres, [](const CTReference<IFilterFoncGen>& cl) {
        return !cl || cl->nGetVersion() < IFilterFoncGen::VERSION_CONTEXTE;
    });
    return tabFiltres;
}

CTReference<IFilterFoncGen> CFilterFoncManager::pGetFiltreDefaut(IFFEdParam& clElement)
{
    CFFFactoryParam clParam(clElement, 0);
    for (const auto& clFactory : m_tabDefaut)
        if (auto clFiltre = clFactory->pGetFiltreDefaut(clParam)) return clFiltre;
    if (!m_clDernierRecours) m_clDernierRecours = clCreeCompte<CFilterFoncGenLastChance>();
    return m_clDernierRecours;
}

CTReference<IFilterFoncEd> CFilterFoncManager::pCreeFiltre(IFFEdParam& clElement)
{
    CFilterFoncMixer::CListeFiltres tabFiltres;
    DWORD dwMasque = 0;
    if (IProjetHote* pclProjet = pGetProjetCourant()) {
        dwMasque = dwGetMasqueElement(*pclProjet, clElement.stGetElement());
        CFFFactoryParam clParam(clElement, dwMasque);
        tabFiltres = tabCollecte(clParam);
    }
    if (tabFiltres.empty()) tabFiltres.push_back(pGetFiltreDefaut(clElement));
    return clCreeCompte<CFilterFoncMixer>(std::move(tabFiltres), dwMasque);
}

CTReference<IFilterFoncEd> CFilterFoncManager::pCreeFiltreConfigCourante(IFFEdParam& clElement)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    IConfigurationProjet* pclCourante = pclProjet ? pclProjet->pGetConfigurationCourante() : nullptr;
    if (pclCourante && pclCourante->bContientElement(clElement.stGetElement())) {
        CFFFactoryParam clParam(clElement, pclCourante->nGetMasque());
        auto tabFiltres = tabCollecte(clParam);
        if (!tabFiltres.empty())
            return clCreeCompte<CFilterFoncMixer>(std::move(tabFiltres), pclCourante->nGetMasque());
    }
    return pCreeFiltre(clElement);
}

CTReference<IFilterFoncEd> CFilterFoncManager::pCreeFiltrePourCompilation(DWORD dwMasque, int nType, int nInfo)
{
    if (!pGetProjetCourant()) return nullptr;
    CFFFactoryParamPourCompilation clParam(dwMasque, nType, nInfo);
    auto tabFiltres = tabCollecte(clParam);
    if (tabFiltres.empty()) return nullptr;
    auto clFiltre = clCreeCompte<CFilterFoncMixer>(std::move(tabFiltres), dwMasque);
    clFiltre->FixeCollecteComplete(true);
    return clFiltre;
}
