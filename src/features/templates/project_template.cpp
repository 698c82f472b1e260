#include "features/templates/project_template.h"

#include "elements/window/window_element.h"
#include "features/templates/applying_template_window.h"
#include "objects/window/edited_document.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_manager.h"

bool bAttendGabaritProjet(const CObjetFenetre& clObjet)
{
    const CEFenetre& clFenetre = *clObjet.pGetFenetre();
    if (clFenetre.nLitProp(PROP_ATTGABARITPROJET) != GABARIT_FORCE) return false;
    const std::uint64_t qwProjet = nLitIdentifiantGabarit(clGetGabaritProjet());
    return qwProjet && qwProjet != clFenetre.qwGetIdentifiantGabarit();
}

void PrendGabaritProjet(CDocEdite& clDoc)
{
    const CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    if (bAttendGabaritProjet(clObjet))
        clDoc.bExecuteFoncUtil(pCreeFoncGabarit(clObjet, clGetGabaritProjet(), APPLIQUE_USUEL), nullptr);
}
