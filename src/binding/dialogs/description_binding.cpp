// Gives the description windows what they need to bind their controls.

#include "binding/dialogs/binding_pane.h"
#include "description/framework/tab_data_manager.h"
#include "elements/base/element.h"
#include "elements/properties/property_ids.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/project.h"

namespace {
class CGestionLiaisonOnglet : public IGestionLiaisonOnglet, public CGestionElementLiaison
{
public:
    bool bExisteElementDonnees() override { return bVariablesDisponibles(); }
    bool bSourceAvecDonnees() override { return bAnalyseDisponible(); }
    bool bGetNomSource(int nIndice, CXYString& sNom) override
    {
        IAnalyseGenerique* pclAnalyse = pGetAnalyse();
        const int nFichiers = pclAnalyse ? pclAnalyse->nGetNbFichiers() : 0;
        const int nSources = pclAnalyse ? nFichiers + pclAnalyse->nGetNbVues() : 0;
        if (nIndice < 0 || nIndice >= nSources) return false;
        const auto clFichier = nIndice < nFichiers ? pclAnalyse->pGetFichier(static_cast<WORD>(nIndice))
                                                   : pclAnalyse->pGetVue(static_cast<WORD>(nIndice - nFichiers));
        sNom = clFichier ? clFichier->sGetNom() : CXYString();
        return true;
    }
};

void CreeElements(CFOngletDataMgr& clOnglet, CEBase& clElement, bool /*bAssistant*/)
{
    if (clElement.bProprieteExiste(PROP_LIENOB))
        clOnglet.FixeOngletLien(clCreeCompte<CFGIOngletLien>(clOnglet, clElement.nGetTypeElement()).pclGet());
}

std::unique_ptr<IGestionLiaisonOnglet> pCreeGestion(CObjetFenetre& clObjet, CEBase& clElement)
{
    auto pclGestion = std::make_unique<CGestionLiaisonOnglet>();
    pclGestion->Initialise(stSourceLiaison(clObjet, clElement), clObjet.pGetProjet(), &clObjet,
                           pGetFiltreFoncObjet(&clObjet).pclGet());
    return pclGestion;
}

const bool s_bDeclare = [] {
    stGetLiaisonOnglets().pfnCreeElements = CreeElements;
    stGetLiaisonOnglets().pfnCreeGestion = pCreeGestion;
    return true;
}();
} // namespace
