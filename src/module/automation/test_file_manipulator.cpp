// The windows that the host tests.

#include "base/host/host_services.h"
#include "module/entry/module_object.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/automation/test_service.h"

#include <array>

namespace {
class CManipFichierTestX final : public IManipFichierTest
{
public:
    void FixeManip(CManipObjetFenetre* pclManip) { m_pclManip = pclManip; }

    int nGetValeurManip() override { return m_pclManip->nGetType(); }

    // Only elements of the open project have tests, and those that aren't new.
    CObjetKX* pOuvreObjet(const CXYString& sNom, int nType) override
    {
        CTReference<CObjetKX> clObjet = pOuvre(sNom, nType, true);
        IProjetHote* pclProjet = pGetProjetCourant();
        const bool bTestable =
            clObjet && pclProjet && pclProjet->nGetTypeElement(sNom) == nType && pclProjet->bDroitModification();
        return bTestable ? clObjet.pclDetache() : nullptr;
    }

    bool bEcritFichierTest(CObjetKX& clObjet, const CXYString& sChemin) override
    {
        if (!clObjet.bFixeNomFichierTest(sChemin)) return false;
        if (!clObjet.m_sFichierEcrit.bEstVide() || !clObjet.bEstNouveau()) return true;
        if (!m_pclManip->bSauveAvecControle(clObjet)) return false;
        if (g_pclComposante17) clObjet.DiffuseElement(*g_pclComposante17);
        return true;
    }

    int LibereObjet(CObjetKX& clObjet) override { return clObjet.nRelease(); }

    void GetCheminFichier(const CXYString& sNom, int nType, CXYString& sChemin) override
    {
        const CTReference<CObjetKX> clObjet = pOuvre(sNom, nType, false);
        const CXYString sTest = clObjet ? clObjet->GetCheminFichierTest() : CXYString();
        if (!sTest.bEstVide()) sChemin = sTest;
    }

private:
    CTReference<CObjetKX> pOuvre(const CXYString& sNom, int nType, bool bEcriture) const
    {
        return nType == m_pclManip->nGetType() ? m_pclManip->pOuvreObjetParNom(sNom, nullptr, bEcriture) : nullptr;
    }

    CManipObjetFenetre* m_pclManip = nullptr;
};

std::array<CManipFichierTestX, NB_GENREFENETRE> s_tabManip;

const CEtapeModule s_clDeclare(eETAPEMODULE::Declarations, [](CEditFenetre& clModule) {
    auto* pclTests = nAppelleApplicationHote<IServiceTestsHote>(SERVICE_TESTS);
    for (int i = 0; pclTests && i < NB_GENREFENETRE; ++i) {
        s_tabManip[static_cast<std::size_t>(i)].FixeManip(clModule.pGetManip(i));
        pclTests->Declare(s_tabManip[static_cast<std::size_t>(i)]);
    }
    return true;
});
} // namespace
