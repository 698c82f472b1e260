// The host's search reaches windows through their editors.

#include "autres/commun_editeur/documents/open_documents.h"
#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "base/host/host_services.h"
#include "checks/search/search_replace.h"
#include "elements/properties/property_records.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/module_steps.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/tools/property_pane.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/editview/window_view.h"

namespace {
constexpr int s_tabTypes[] = {FENETRE_NORMALE, FENETRE_INTERNE, FENETRE_MODELE, FENETRE_MODELECHAMPS};

// Of an open window that was never saved the project knows nothing.
CEditeurFenetreInterf* pGetEditeurDe(const CXYString& sNom)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    int nType = pclProjet ? pclProjet->nGetTypeElement(sNom) : 0;
    // Type 0 also stands for having no project. The open documents are then compared by the name
    // of their object, and its type is enough to find the editor.
    if (nType == 0)
        for (CDocument* pcl : tabGetDocumentsOuverts())
            if (auto* pclDoc = DYNAMIC_DOWNCAST(CDocFenetre, pcl); pclDoc && pclDoc->pGetObjet()->sGetNom() == sNom)
                nType = pclDoc->pGetObjet()->nGetType();
    return pGetEditeurParType(nType);
}

// The search client's way to windows. Opening, showing and saving go through the editor for the
// window's type, while a document is found through the document template for that type.
class CAccesFenetres final : public IAccesFenetres
{
public:
    CTReference<CObjetFenetre> pOuvre(const CXYString& sNom) override
    {
        CEditeurFenetreInterf* pclEditeur = pGetEditeurDe(sNom);
        const CXYString sChemin = pGetProjetCourant()->sGetCheminElement(sNom);
        // A window without a path in the project is asked for by name; otherwise the name stays
        // empty and the path alone decides.
        return pclEditeur ? pclEditeur->pOuvreObjet(sChemin.bEstVide() ? sNom : CXYString(), sChemin) : nullptr;
    }
    CDocFenetre* pGetDocument(const CObjetFenetre& clObjet, bool bOuvre) override
    {
        auto* pclModele =
            dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(const_cast<CObjetFenetre&>(clObjet).nGetType()));
        if (!pclModele) return nullptr;
        auto* pclDoc = static_cast<CDocFenetre*>(pclModele->pChercheDocumentParNomLogique(clObjet.sGetNom()));
        if (!pclDoc && bOuvre) pclDoc = pclModele->pOuvreDocument(OUVERTURE_NOM, clObjet.sGetNom());
        // A document of the same name can hold another object for that window. Only the one around
        // this very object counts, so the result can be null even after a document was opened
        // above.
        return pclDoc && pclDoc->pGetObjetFenetre() == &clObjet ? pclDoc : nullptr;
    }
    bool bMontre(const CXYString& sElement, int nPropriete, int nLangue) override
    {
        // For "FEN.CHAMP" the point is at 3: "FEN" chooses the editor and is opened if need be,
        // while the whole name goes to bMontreChampQualifie.
        const int nPoint = sElement.nCherche(u".");
        const CXYString sFenetre = nPoint < 0 ? sElement : sElement.Gauche(nPoint);
        CEditeurFenetreInterf* pclEditeur = pGetEditeurDe(sFenetre);
        if (!pclEditeur || !(pclEditeur->bFenetreOuverte(sFenetre) || pclEditeur->CreeFenetre(sFenetre)) ||
            !pclEditeur->bMontreChampQualifie(sElement))
            return false;
        // Asked for only now, because the steps above can change which view is active.
        auto* pclVue = dynamic_cast<CVueFenetre*>(pGetVueActive());
        // Language 0 leaves the document in the language that it shows.
        if (pclVue && nLangue) pclVue->pGetDocFenetre()->FixeLangueCourante(nLangue);
        const stPROPCONNUE* pst = pGetProprieteConnue(nPropriete);
        // An unknown property, or an application without this pane, skips only the display of the
        // property. The element itself has been shown, so the result stays true.
        if (auto* pclPanneau = dynamic_cast<IPanneauProprietesHote*>(pGetApplicationHote()); pclPanneau && pst)
            pclPanneau->MontrePropriete(static_cast<UINT>(pst->nIdLibelle));
        if (pclVue && pst) pclVue->DescriptionSurOnglet(nPropriete);
        return true;
    }
    bool bSauve(CObjetFenetre& clObjet) override
    {
        CEditeurFenetreInterf* pclEditeur = pGetEditeurParType(clObjet.nGetType());
        bool bChange;
        // The file has to be read again with success before anything is written.
        if (!pclEditeur || !clObjet.nRelitFichier(false, bChange)) return false;
        return !bChange && pclEditeur->bSauveObjet(clObjet); // what others wrote meanwhile isn't to be lost
    }
};

template <class F>
bool bSurRecherche(F f)
{
    // A host without the search service is no failure: the step still succeeds and nothing is
    // registered.
    if (auto* pclRecherche = nAppelleApplicationHote<IRechercheProjetHote>(SERVICE_RECHERCHE)) f(*pclRecherche);
    return true;
}

const CEtapeModule s_clDebut(eETAPEMODULE::Declarations, [](CEditFenetre&) {
    // Static, so that it is still there for the client when this step is over.
    static CAccesFenetres s_clAcces;
    return bSurRecherche([](IRechercheProjetHote& cl) {
        cl.EnregistreClient(clCreeCompte<CClientRechercheFenPageCommun>(s_clAcces), s_tabTypes);
    });
});
const CEtapeModule s_clFin(eETAPEMODULE::FinOutils, [](CEditFenetre&) {
    // Takes the client away for the same types that it was registered for.
    return bSurRecherche([](IRechercheProjetHote& cl) { cl.EnregistreClient(nullptr, s_tabTypes); });
});
} // namespace
