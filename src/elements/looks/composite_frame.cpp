#include "elements/looks/composite_frame.h"

int CICadreMultiple::AddRef()
{
    if (m_bACopier) Copie();
    return CImplAddRefRelease::AddRef();
}

int CICadreMultiple::Release()
{
    if (m_bACopier) Copie();
    return CImplAddRefRelease::Release();
}

void CICadreMultiple::Copie()
{
    m_bACopier = false;
    CopieVersAutres(*m_clPrincipal);
}

ICadre& CICadreMultiple::clPrete()
{
    m_bACopier = true;
    return *m_clPrincipal;
}

CICadreMultipleTab::CICadreMultipleTab(std::span<const CTReference<ICadre>> tabCadres)
    : CICadreMultiple(*tabCadres.front()), m_tabAutres(tabCadres.begin() + 1, tabCadres.end())
{
}

void CICadreMultipleTab::CopieVersAutres(const ICadre& clPrincipal)
{
    for (const CTReference<ICadre>& clAutre : m_tabAutres) clAutre->CopieCadre(clPrincipal);
}

CTReference<ICadre> clCreeCadreMultiple(IApparence& clApparence, std::span<const int> tabParties)
{
    constexpr int NB_ETATS = 4;
    std::vector<CTReference<ICadre>> tabCadres;
    for (const int nPartie : tabParties)
        for (int nEtat = 0; nEtat < NB_ETATS; ++nEtat)
            tabCadres.push_back(CTReference<ICadre>::Adopte(clApparence.pGetCadre(nPartie, nEtat)));
    return CTReference<ICadre>::Adopte(new CICadreMultipleTab(tabCadres));
}
