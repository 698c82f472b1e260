#include "features/arrange/guide_features.h"

#include "elements/selection/view_hints.h"
#include "module/services/resource_strings.h"
#include "objects/window/ruler_pair.h"
#include "platform/mfc/doc.h"

#include <algorithm>

namespace {

constexpr unsigned TEXTE_DEPLACEMENT = 90062, TEXTE_MARGES = 90063;

template <class F>
void PourChaqueRegle(CDocument& clDoc, bool bHorizontale, const F& f)
{
    for (ICadreAvecRegles* pclCadre : tabGetCadresAvecRegles(clDoc)) {
        f(pclCadre->clGetRegles().clGetBarre(bHorizontale));
        pclCadre->RedessineRegles();
    }
    clDoc.UpdateAllViews(nullptr, MAJ_GUIDES | MAJ_GARDEDISPOSITION);
}

// Guides may have come or gone meanwhile, such as by pasting: the position tells which one it is.
int nIndiceGuide(const CRegleBar& clRegle, int nPosition)
{
    const auto& tab = clRegle.GetGuides();
    const auto it = std::ranges::find(tab, nPosition);
    return it == tab.end() ? -1 : static_cast<int>(it - tab.begin());
}

int nRetire(CRegleBar& clRegle, int nPosition)
{
    const int nIndice = nIndiceGuide(clRegle, nPosition);
    if (nIndice >= 0) clRegle.nSupprimeGuide(nIndice);
    return nIndice;
}

} // namespace

// ---- Coming and going ----------------------------------------------------------------------------------------------

bool CFoncCreeGuide::bExecute(CDocument* pclDoc, CView*)
{
    PourChaqueRegle(*pclDoc, m_bHorizontale, [this](CRegleBar& clRegle) { clRegle.nAjouteGuide(m_nPosition); });
    return true;
}

bool CFoncCreeGuide::bAnnule(CDocument* pclDoc, CView*)
{
    PourChaqueRegle(*pclDoc, m_bHorizontale, [this](CRegleBar& clRegle) { nRetire(clRegle, m_nPosition); });
    return true;
}

bool CFoncCreeGuide::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d,%d", m_bHorizontale, m_nPosition);
    return true;
}

bool CFoncSupprimeGuide::bExecute(CDocument* pclDoc, CView*)
{
    PourChaqueRegle(*pclDoc, m_bHorizontale, [this](CRegleBar& clRegle) {
        if (const int nIndice = nRetire(clRegle, m_nPosition); nIndice >= 0) m_nIndice = nIndice;
    });
    return true;
}

bool CFoncSupprimeGuide::bAnnule(CDocument* pclDoc, CView*)
{
    PourChaqueRegle(*pclDoc, m_bHorizontale,
                    [this](CRegleBar& clRegle) { clRegle.nAjouteGuide(m_nPosition, m_nIndice); });
    return true;
}

bool CFoncSupprimeGuide::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d,%d", m_bHorizontale, m_nPosition);
    return true;
}

// ---- Moving --------------------------------------------------------------------------------------------------------

CFoncDepGuide::CFoncDepGuide(bool bHorizontale, int nIndice, int nAvant, int nApres)
    : CPileMacro(CXYString()), m_bHorizontale(bHorizontale), m_nIndice(nIndice), m_nAvant(nAvant), m_nApres(nApres)
{
    m_tabPas = {{u"RegleSupprimeGuide", sChaineFormatee(u"%d,%d", bHorizontale, nAvant)},
                {u"RegleCreeGuide", sChaineFormatee(u"%d,%d", bHorizontale, nApres)}};
}

CFoncDepGuide::CFoncDepGuide(bool bHorizontale, const CRegleBar::stMARGES& stAvant, const CRegleBar::stMARGES& stApres)
    : CPileMacro(CXYString()), m_bHorizontale(bHorizontale), m_stAvant(stAvant), m_stApres(stApres)
{
    m_tabPas = {{u"RegleMarges", sChaineFormatee(u"%d,%d,%d", bHorizontale, stApres.nDebut, stApres.nFin)}};
}

void CFoncDepGuide::Place(CDocument& clDoc, bool bApres) const
{
    const int nDe = bApres ? m_nAvant : m_nApres, nVers = bApres ? m_nApres : m_nAvant;
    const CRegleBar::stMARGES& stMarges = bApres ? m_stApres : m_stAvant;
    PourChaqueRegle(clDoc, m_bHorizontale, [&](CRegleBar& clRegle) {
        if (m_nIndice == REPERE_AUCUN) return clRegle.FixeMarges(stMarges.nDebut, stMarges.nFin);
        const auto& tab = clRegle.GetGuides();
        const bool bExiste = m_nIndice < static_cast<int>(tab.size());
        if (bExiste && tab[m_nIndice] == nVers) return; // the guide is there already
        const int nIndice = bExiste && tab[m_nIndice] == nDe ? m_nIndice : nIndiceGuide(clRegle, nDe);
        if (nIndice >= 0) clRegle.DeplaceGuide(nIndice, nVers);
    });
}

bool CFoncDepGuide::bExecute(CDocument* pclDoc, CView* pclVue)
{
    const bool bFait = CPileFoncUtil::bExecute(pclDoc, pclVue);
    Place(*pclDoc, bFait);
    return bFait;
}

bool CFoncDepGuide::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    Place(*pclDoc, false);
    return CPileFoncUtil::bAnnule(pclDoc, pclVue);
}

bool CFoncDepGuide::bRefait(CDocument* pclDoc, CView* pclVue)
{
    Place(*pclDoc, true);
    return CPileFoncUtil::bRefait(pclDoc, pclVue);
}

void CFoncDepGuide::sGetDescription(CXYString& sTexte)
{
    ChargeChaineDansXYString(m_nIndice == REPERE_AUCUN ? TEXTE_MARGES : TEXTE_DEPLACEMENT, sTexte);
}
