// Controls move into a new internal window, which the added control shows in their place.

#include "base/buffers/buffer_variants.h"
#include "base/text/dates_and_colours.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_property_overrides.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/controls/document_from_controls.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
using CSurcharge = CFoncSurchargePropChampAgencement;

// Takes the layouts of the window around it, each as large as the control that shows the internal window is there.
void PrendAgencements(CEFenetre& clInterne, CEBase& clCadre)
{
    CEFenetre& clAutour = *clCadre.pGetFenetre();
    const CAgencementEdManager& clModeles = clAutour.clGetAgencements();
    CAgencementEdManager& clManager = clInterne.clGetAgencements();
    while (clManager.nGetNb() < clModeles.nGetNb()) clManager.pCreeAgencement();
    OnStack<CKXBuffer> clBuffer;
    clModeles.bToBuffer(clBuffer);
    CKXBufferOwnerMemory clLu(clBuffer.pGetDonnees(), clBuffer.nGetTailleActuelle());
    clManager.bFromBuffer(clLu);
    DansChaqueAgencement(clAutour, [&](std::uint64_t qwAgencement) {
        if (const CAgencementEd* pcl = clManager.pChercheAgencement(qwAgencement))
            pcl->clGetExec().FixeTaille(clCadre.GetTaille());
    });
}

// In each layout the controls begin in the corner.
void CaleDansLeCoin(const CEBase& clContenu)
{
    CEFenetre& clInterne = *clContenu.pGetFenetre();
    const CListeElementsBase tab = tabGetEnfants(clContenu);
    for (CEBase* pcl : tab) CSurcharge::bDissocieProprieteElement(pcl, PROP_XINITIAL, true);
    DansChaqueAgencement(clInterne, [&](std::uint64_t) {
        const RECT rc = UnionRectangles(tab);
        for (CEBase* pcl : tab) pcl->Deplace({pcl->GetPosition().x - rc.left, pcl->GetPosition().y - rc.top});
    });
}
} // namespace

bool CAjouteChamp::bCreeFenetreInterne(CDocEdite& clDoc)
{
    const auto* ptabDonnee = std::get_if<std::vector<CEBase*>>(&m_st.clDonnee);
    if (!ptabDonnee || ptabDonnee->empty() || !m_pclElement->bProprieteExiste(PROP_ATTFENETREINTERNE)) return false;
    const CListeElementsBase tabElements = tabSansContenus(*ptabDonnee);
    if (std::ranges::any_of(tabElements, [this](const CEBase* pcl) { return m_pclElement->bEstDescendantDe(pcl); }))
        return false; // the new control would leave with them
    m_pclElement->ModifieRect(UnionRectangles(tabElements));
    EntoureAilleurs(clDoc, tabElements);

    const bool bAgencements = clDoc.pGetElementRacine()->clGetAgencements().bEstDissociee(*m_pclElement, PROP_XINITIAL);
    if (bAgencements)
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSurcharge>(tabElements, PROP_LARGEURINITIALE), nullptr);
    const auto Prepare = [&](CDocFenetre& clNouveau) {
        if (bAgencements) PrendAgencements(*clNouveau.pGetElementRacine(), *m_pclElement);
    };
    const auto Complete = [&](CDocFenetre& clNouveau) {
        CEBase& clContenu = *clNouveau.pGetObjetFenetre()->pGetElementPrincipal();
        PrendPlansEtGabarit(clNouveau, static_cast<CDocFenetre&>(clDoc));
        clContenu.bEcritProp(PROP_COULEURFOND, static_cast<int>(COULEUR_TRANSPARENT)); // what lies behind stays seen
        if (bAgencements) CaleDansLeCoin(clContenu);
    };
    const auto bRemplace = [&](const CXYString& sNom) {
        return clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppChamp>(tabElements), nullptr) &&
               m_pclElement->bEcritProp(PROP_ATTFENETREINTERNE, sNom.sGetChaine());
    };
    return bCreeDocumentDeChamps(static_cast<CDocFenetre&>(clDoc), {.nType = FENETRE_INTERNE,
                                                                    .tabElements = tabElements,
                                                                    .rc = UnionRectangles(tabElements),
                                                                    .fnPrepare = Prepare,
                                                                    .fnComplete = Complete,
                                                                    .fnRemplace = bRemplace});
}
