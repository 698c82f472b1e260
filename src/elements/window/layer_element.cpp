#include "elements/window/layer_element.h"

#include "base/buffers/serialisation_buffer.h"
#include "elements/base/element.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"

#include <unordered_set>

namespace {
// The window knows its elements by their names, but for those whose path has other ones.
CElementSelection* pChercheMembre(CElementSelection& clRacine, const CXYString& sChemin)
{
    const CObjetFenetre* pclObjet = clRacine.pGetInfoRacine();
    if (pclObjet && pclObjet->pGetFenetre() == &clRacine)
        if (CEBase* pcl = pclObjet->pChercheElementParNom(sChemin, true);
            pcl && pcl->NomCheminRelatif(&clRacine) == sChemin)
            return pcl;
    return clRacine.pChercheElementParChemin(sChemin);
}
} // namespace

CElementCalque::~CElementCalque()
{
    for (CEBase* pclMembre : m_tabFils)
        if (pclMembre->pGetCalque() == this) pclMembre->FixeCalque(nullptr);
    m_tabFils.Vide(); // the members belong to the window's tree
}

CElementSelection* CElementCalque::pGetEnfant(int nIndice) const { return pGetFils(nIndice); }

void CElementCalque::AjouteEnfant(CElementSelection* pclEnfant, int nIndice)
{
    AjouteFils(static_cast<CEBase*>(pclEnfant), nIndice);
    if (!pclEnfant->bACalque()) pclEnfant->FixeCalque(this);
}

int CElementCalque::RetireEnfant(CElementSelection* pclEnfant)
{
    const int nIndice = nRetireFils(pclEnfant);
    if (nIndice >= 0 && pclEnfant->pGetCalque() == this) pclEnfant->FixeCalque(nullptr);
    return nIndice;
}

int CElementCalque::DeplaceEnfant(CElementSelection* pclEnfant, int nIndice)
{
    return nDeplaceFils(static_cast<CEBase*>(pclEnfant), nIndice);
}

bool CElementCalque::bEstPresent(const CEBase& clMembre)
{
    const CObjetFenetre* pclObjet = clMembre.pGetObjetFenetre();
    return !pclObjet || pclObjet->bContientElement(&clMembre);
}

bool CElementCalque::bEcritCalque(CKXBuffer& clBuffer, const CElementSelection* pclRacine, DWORD dwOptions) const
{
    clBuffer.EcritEnteteBloc(static_cast<DWORD>(nGetVersionCalque()) << 16, 0);
    clBuffer.pEcritPaireEntiers(0, 0);
    clBuffer.EcritXYString(m_sNom);

    std::vector<CEBase*> tabMembres;
    for (CEBase* pclMembre : m_tabFils)
        if (!(dwOptions & CALQUE_SANSMEMBRES) && bEstPresent(*pclMembre)) tabMembres.push_back(pclMembre);
    clBuffer.EcritEntier(static_cast<int>(tabMembres.size()));
    if (!tabMembres.empty() && !pclRacine) pclRacine = tabMembres.front()->pGetElementRacine();
    for (const CEBase* pclMembre : tabMembres) {
        const CEBase& clMembre = *pclMembre;
        clBuffer.EcritXYString(pclRacine && clMembre.bEstDescendantDe(pclRacine) ? clMembre.NomCheminRelatif(pclRacine)
                                                                                 : clMembre.NomCheminComplet());
    }
    return true;
}

bool CElementCalque::bLitCalque(CKXBuffer& clBuffer, CElementSelection& clRacine, int* pnVersion)
{
    DWORD dwVersion = 0;
    if (clBuffer.nLitEnteteBloc(static_cast<DWORD>(nGetVersionCalque()) << 16, 0, &dwVersion) != 0) return false;
    if (pnVersion) *pnVersion = static_cast<int>(dwVersion >> 16);
    int n1, n2;
    clBuffer.pLitPaireEntiers(n1, n2);
    if (!clBuffer.bLitXYString(m_sNom)) return false;

    std::unordered_set<const CElementSelection*> tabPresents(m_tabFils.begin(), m_tabFils.end());
    const int nNb = clBuffer.LitEntier();
    for (int i = 0; i < nNb; ++i) {
        CXYString sChemin;
        if (!clBuffer.bLitXYString(sChemin)) return false;
        CElementSelection* pclMembre = pChercheMembre(clRacine, sChemin);
        if (pclMembre && tabPresents.insert(pclMembre).second) AjouteEnfant(pclMembre, -1);
    }
    return true;
}
