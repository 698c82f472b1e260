#include "modifications/controls/document_from_controls.h"

#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "elements/window/window_element.h"
#include "features/arrange/drawing_order_command.h"
#include "modifications/clipboard/copy.h"
#include "modifications/clipboard/paste_creation.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/static_registrations.h"
#include "module/services/window_kinds.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/frame.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <algorithm>

namespace {
void MetSurTousLesPlans(CEBase& clElement)
{
    clElement.bEcritProp(PROP_PLAN, 0);
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) MetSurTousLesPlans(*clElement.pGetEnfantBase(i));
}

// Null when the document can't be saved, and nothing stays of it.
CDocFenetre* pCreeEtEnregistre(CDocFenetre& clSource, const stDOCUMENTDECHAMPS& st)
{
    auto* pclModele = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(st.nType));
    const int nOuverture = st.sNom.bEstVide() ? OUVERTURE_VIERGE : OUVERTURE_NOMMEE;
    CXYString sNom = st.sNom;
    if (pclModele && !sNom.bEstVide()) pclModele->sGetNomLogiqueUnique(sNom);
    CDocFenetre* pclDoc = pclModele ? pclModele->pOuvreDocument(nOuverture, sNom) : nullptr;
    if (!pclDoc) return nullptr;
    for (const stINFOLANGUE& st : *clSource.pGetListeLangues()) // the translations of the controls come along
        pclDoc->pGetListeLangues()->nAjouteLangue(st.nLangue);
    pclDoc->bSynchroniseLangues();
    const int nOrdreAuto = clSource.pGetElementRacine()->nLitProp(PROP_ATTORDREAUTO);
    pclDoc->pGetElementRacine()->bEcritProp(PROP_ATTORDREAUTO, nOrdreAuto);
    // Before the controls come, so that those that are anchored stay as they are.
    const RECT rc{0, 0, st.rc.nLargeur(), st.rc.nHauteur()};
    pclDoc->bExecuteFoncUtilSansContexte(
        pCreeChangePosTailleChamp(*pclDoc->pGetObjetFenetre()->pGetElementPrincipal(), rc, nullptr, 0), nullptr);
    if (st.fnPrepare) st.fnPrepare(*pclDoc);
    // Copies the controls as one group: a change by itself would look for room for them in each layout.
    pclDoc->clGetContremaitre().DebutModification({});
    const bool bArrives = CopieSelectionDansDocument(st.tabElements, {st.rc.left, st.rc.top}, clSource, *pclDoc);
    pclDoc->clGetContremaitre().bFinModification();
    if (bArrives) {
        if (st.fnComplete) st.fnComplete(*pclDoc);
        pclDoc->clGetContremaitre().VideHistorique(); // the new document begins like this
        if (pclDoc->DoFileSave()) return pclDoc;
    }
    pclDoc->OnCloseDocument();
    return nullptr;
}

void Supprime(CDocFenetre& clDoc, IProjetHote* pclProjet)
{
    const CXYString sNom = clDoc.pGetObjetFenetre()->sGetNom(), sChemin(clDoc.GetPathName());
    clDoc.OnCloseDocument();
    if (pclProjet) pclProjet->bRetireElement(sNom);
    bSupprimeFichier(sChemin, nullptr);
}
} // namespace

bool CopieSelectionDansDocument(const CListeElementsBase& tabElements, POINT ptOrigine, CDocFenetre& clSource,
                                CDocFenetre& clCible)
{
    const CListeElementsBase tabCopies = tabSelonDessin(tabSansContenus(tabElements));
    if (tabCopies.empty()) return true;
    const auto pclSource = pCreeSourceDonneesSelection(clSource, tabCopies);
    COleDataObject clDonnees;
    clDonnees.Attach(pclSource.get());
    const POINT ptPremier = tabCopies.front()->GetPosition(), pt{ptPremier.x - ptOrigine.x, ptPremier.y - ptOrigine.y};
    const CEBase& clContenu = *clCible.pGetObjetFenetre()->pGetElementPrincipal();
    const int nAvant = clContenu.nGetNbEnfants();
    return clCible.bExecuteFoncUtilSansContexte(
               std::make_unique<CFoncColleDataObjetCreation>(nullptr, clDonnees, nullptr, g_cfKXGroup, pt), nullptr) &&
           clContenu.nGetNbEnfants() - nAvant >= std::ssize(tabCopies);
}

void PrendPlansEtGabarit(CDocFenetre& clNouveau, const CDocFenetre& clSource)
{
    CEFenetre& clFenetre = *clNouveau.pGetElementRacine();
    MetSurTousLesPlans(clFenetre);
    bAssocieGabarit(clFenetre, CNomEdition::clDepuisTexte(clSource.pGetElementRacine()->sLitProp(PROP_ATTGABARIT)));
}

bool bCreeDocumentDeChamps(CDocFenetre& clSource, const stDOCUMENTDECHAMPS& st)
{
    CView* pclVue = pGetVueActive();
    const bool bActif = pclVue && pclVue->GetDocument() == &clSource;
    IProjetHote* pclProjet = pGetProjetCourant();
    if (pclProjet) pclProjet->DebutModifications();
    CDocFenetre* pclNouveau = pCreeEtEnregistre(clSource, st);
    if (bActif) pclVue->GetParentFrame()->ActivateFrame();
    const bool bFait = pclNouveau && (!st.fnRemplace || st.fnRemplace(pclNouveau->pGetObjetFenetre()->sGetNom()));
    if (pclNouveau && !bFait) Supprime(*pclNouveau, pclProjet);
    if (pclProjet) pclProjet->FinModifications();
    return bFait;
}
