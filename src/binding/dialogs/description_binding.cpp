// Gives the description windows what they need to bind their controls.

#include "binding/dialogs/binding_pane.h"
#include "binding/dialogs/contents/appointment_content.h"
#include "binding/dialogs/contents/level_content.h"
#include "binding/dialogs/contents/list_content.h"
#include "binding/dialogs/contents/organisation_chart_content.h"
#include "description/framework/tab_data_manager.h"
#include "elements/base/element.h"
#include "elements/base/element_types.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/property_ids.h"

namespace {
// One object is both the interface given to the panes and the manager of elements behind it, so
// the two questions are answered by inherited tests.
class CGestionLiaisonOnglet : public IGestionLiaisonOnglet, public CGestionElementLiaison
{
public:
    bool bExisteElementDonnees() override { return bVariablesDisponibles(); }
    bool bSourceAvecDonnees() override { return bAnalyseDisponible(); }
};

// Suits contents built from the tab manager alone; those that also need the element type are
// created directly in CreeContenuType.
template <class CONTENU>
void CreeContenu(CFOngletDataMgr& clOnglet)
{
    clOnglet.FixeOngletContenu(clCreeCompte<CONTENU>(clOnglet).pclGet());
}

// Chooses the content by element type. TYPE_TABLEOLAP returns without setting one, while a type
// not listed gets the base content.
void CreeContenuType(CFOngletDataMgr& clOnglet, int nType)
{
    switch (nType) {
    case TYPE_TABLEOLAP:
        return;
    case TYPE_FENETREINTERNE:
        return CreeContenu<CFImpOngletContenuIFrame>(clOnglet);
    case TYPE_SUPERCHAMP:
        return CreeContenu<CFImpOngletContenuSuperChamp>(clOnglet);
    case TYPE_AGENDA:
    case TYPE_PLANNING:
    case TYPE_TIMELINE:
    case TYPE_GANTT:
        return CreeContenu<CFImpOngletContenuAgenda>(clOnglet);
    case TYPE_ORGANIGRAMME:
        return CreeContenu<CFImpOngletContenuOrganigramme>(clOnglet);
    case TYPE_ARBRE:
    case TYPE_TABLEHIERARCHIQUE:
        return clOnglet.FixeOngletContenu(clCreeCompte<CFImpOngletContenuTableHierachique>(clOnglet, nType).pclGet());
    default:
        return CreeContenu<CFImpOngletContenuBase>(clOnglet);
    }
}

void CreeElements(CFOngletDataMgr& clOnglet, CEBase& clElement)
{
    // The two properties are tested separately, so an element may get the link pane, the content
    // pane, both or neither.
    const int nType = clElement.nGetTypeElement();
    if (clElement.bProprieteExiste(PROP_LIENOB))
        clOnglet.FixeOngletLien(clCreeCompte<CFGIOngletLien>(clOnglet, nType).pclGet());
    if (clElement.bProprieteExiste(PROP_FICHIERPARCOURU)) CreeContenuType(clOnglet, nType);
}

// The manager is initialised before it is returned, and the unique_ptr makes the caller its owner.
std::unique_ptr<IGestionLiaisonOnglet> pCreeGestion(CObjetFenetre& clObjet, CEBase& clElement)
{
    auto pclGestion = std::make_unique<CGestionLiaisonOnglet>();
    pclGestion->Initialise(stSourceLiaison(clObjet, clElement), clObjet.pGetProjet(), &clObjet,
                           pGetFiltreFoncObjet(&clObjet).pclGet());
    return pclGestion;
}

// Exists for the effect of its initialiser, which fills in the three hooks while static objects
// are being set up, with no explicit call needed.
const bool s_bDeclare = [] {
    stGetLiaisonOnglets().pfnCreeElements = CreeElements;
    stGetLiaisonOnglets().pfnCreeContenu = CreeContenuType;
    stGetLiaisonOnglets().pfnCreeGestion = pCreeGestion;
    return true;
}();
} // namespace
