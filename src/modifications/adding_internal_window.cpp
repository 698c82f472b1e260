// Controls move into a new internal window, which the added control shows in their place.

#include "elements/base/property_ids.h"
#include "elements/base/window_element.h"
#include "modifications/adding_control.h"
#include "modifications/control_move_resize.h"
#include "modifications/copying_clipboard.h"
#include "modifications/deleting_controls.h"
#include "modifications/paste_creation.h"
#include "module/module_object.h"
#include "module/static_registrations.h"
#include "platform/mfc/frame.h"
#include "view/document/window_templates.h"
#include "view/window_document.h"

#include <algorithm>

namespace {
void MetSurTousLesPlans(CEBase& clElement)
{
    clElement.bEcritProp(PROP_PLAN, 0);
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) MetSurTousLesPlans(*clElement.pGetEnfantBase(i));
}

// As they stand to each other, in the corner. False unless all of them arrive.
bool CopieSelectionDansDocument(const CListeElementsBase& tabElements, CDocFenetre& clSource, CDocFenetre& clCible)
{
    const RECT rc = UnionRectangles(tabElements), rcPremier = tabElements.front()->GetRect();
    const auto pclSource = pCreeSourceDonneesSelection(clSource, tabElements);
    COleDataObject clDonnees;
    clDonnees.Attach(pclSource.get());
    const POINT pt{rcPremier.left - rc.left, rcPremier.top - rc.top};
    return clCible.bExecuteFoncUtilSansContexte(
               std::make_unique<CFoncColleDataObjetCreation>(nullptr, clDonnees, nullptr, g_cfKXGroup, pt), nullptr) &&
           clCible.pGetObjetFenetre()->pGetElementPrincipal()->nGetNbEnfants() >= std::ssize(tabElements);
}

// The name under which it is saved. Empty when it isn't, and nothing stays of it.
CXYString sCreeFenetreInterne(const CListeElementsBase& tabElements, CDocFenetre& clSource)
{
    auto* pclModele = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_INTERNE));
    CDocFenetre* pclDoc = pclModele ? pclModele->pOuvreDocument(OUVERTURE_VIERGE) : nullptr;
    if (!pclDoc) return {};
    CEFenetre& clFenetre = *pclDoc->pGetElementRacine();
    RECT rc = UnionRectangles(tabElements);
    OffsetRect(&rc, -rc.left, -rc.top);
    // Before the controls come, so that those that are anchored stay as they are.
    pclDoc->bExecuteFoncUtilSansContexte(
        pCreeChangePosTailleChamp(*pclDoc->pGetObjetFenetre()->pGetElementPrincipal(), rc, nullptr, 0), nullptr);
    if (CopieSelectionDansDocument(tabElements, clSource, *pclDoc)) {
        MetSurTousLesPlans(clFenetre);
        clFenetre.bEcritProp(PROP_ATTGABARIT, clSource.pGetElementRacine()->LitPropValeur(PROP_ATTGABARIT));
        if (pclDoc->DoFileSave()) return pclDoc->pGetObjetFenetre()->sGetNom();
    }
    pclDoc->OnCloseDocument();
    return {};
}
} // namespace

// Undo gives the controls back; the new window is an element of the project by then, and stays.
bool CAjouteChamp::bCreeFenetreInterne(CDocFenetre& clDoc)
{
    const auto* ptabDonnee = std::get_if<std::vector<CEBase*>>(&m_st.clDonnee);
    if (!ptabDonnee || ptabDonnee->empty() || !m_pclElement->bProprieteExiste(PROP_ATTFENETREINTERNE)) return false;
    const CListeElementsBase tabElements = tabSansContenus(*ptabDonnee);
    if (std::ranges::any_of(tabElements, [this](const CEBase* pcl) { return m_pclElement->bEstDescendantDe(pcl); }))
        return false; // it would leave with them
    m_pclElement->ModifieRect(UnionRectangles(tabElements));

    CView* pclVue = pGetVueActive();
    const bool bActif = pclVue && pclVue->GetDocument() == &clDoc;
    const CXYString sNom = sCreeFenetreInterne(tabElements, clDoc);
    if (bActif) pclVue->GetParentFrame()->ActivateFrame();
    return !sNom.bEstVide() && m_pclElement->bEcritProp(PROP_ATTFENETREINTERNE, sNom.sGetChaine()) &&
           clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppChamp>(tabElements), nullptr);
}
