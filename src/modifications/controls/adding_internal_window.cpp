// Controls move into a new internal window, which the added control shows in their place.

#include "elements/base/element.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/controls/document_from_controls.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

bool CAjouteChamp::bCreeFenetreInterne(CDocFenetre& clDoc)
{
    const auto* ptabDonnee = std::get_if<std::vector<CEBase*>>(&m_st.clDonnee);
    if (!ptabDonnee || ptabDonnee->empty() || !m_pclElement->bProprieteExiste(PROP_ATTFENETREINTERNE)) return false;
    const CListeElementsBase tabElements = tabSansContenus(*ptabDonnee);
    if (std::ranges::any_of(tabElements, [this](const CEBase* pcl) { return m_pclElement->bEstDescendantDe(pcl); }))
        return false; // it would leave with them
    m_pclElement->ModifieRect(UnionRectangles(tabElements));
    EntoureAilleurs(clDoc, tabElements); // where it is smaller it scrolls

    const auto Complete = [&](CDocFenetre& clNouveau) { PrendPlansEtGabarit(clNouveau, clDoc); };
    const auto bRemplace = [&](const CXYString& sNom) {
        return clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppChamp>(tabElements), nullptr) &&
               m_pclElement->bEcritProp(PROP_ATTFENETREINTERNE, sNom.sGetChaine());
    };
    return bCreeDocumentDeChamps(clDoc, {.nType = FENETRE_INTERNE,
                                         .tabElements = tabElements,
                                         .rc = UnionRectangles(tabElements),
                                         .fnComplete = Complete,
                                         .fnRemplace = bRemplace});
}
