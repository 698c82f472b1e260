// What the module does when the host tells of its project: filters and open windows follow.

#include "autres/commun_editeur/documents/document_template.h"
#include "base/host/editor_interface.h"
#include "base/host/host_services.h"
#include "binding/model/live_data.h"
#include "elements/base/element.h"
#include "module/entry/filter_cache.h"
#include "module/entry/module_notices.h"
#include "module/entry/module_object.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/live/interface/gateway.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <vector>

namespace {
// Numbers of the subscriptions that s_clDebut makes and s_clFin gives back. Empty outside the
// editor mode.
std::vector<int> s_tabAbonnements;

} // namespace

// With bPlateforme, open windows take the platform and the languages that the project gives them.
void RafraichitDocumentsFenetre(bool bPlateforme)
{
    for (int i = 0; i < NB_GENREFENETRE; ++i) {
        // A kind of window may have no template; the inner loop then starts with a null position
        // and ends at once.
        CDocKXTemplate* pclModele = g_pclEditFenetre->pGetModeleDocument(i);
        for (POSITION pos = pclModele ? pclModele->GetFirstDocPosition() : nullptr; pos;)
            if (auto* pclDoc = dynamic_cast<CDocFenetre*>(pclModele->GetNextDoc(pos))) {
                if (bPlateforme) {
                    // The document is brought up to date before its views are redrawn below, so
                    // that they show the new state.
                    pclDoc->MajDepuisHote();
                    SuitLanguesProjet(*pclDoc);
                }
                pclDoc->UpdateAllViews(nullptr);
            }
    }
}

// Finds the window by its file, else by its name.
void RafraichitDocumentFenetre(const STInfoExplorateur& stElement)
{
    // A type without a document template has no window open here, so there is nothing to refresh.
    CDocKXTemplate* pclModele = pGetDocTemplateParType(static_cast<int>(stElement.dwType));
    if (!pclModele) return;
    // The name counts only when the path is null or empty. With a path that no open document has,
    // the search ends there and the name isn't tried.
    CDocumentObjetKX* pclOuvert = nullptr;
    if (stElement.pszNomPhysique && *stElement.pszNomPhysique)
        pclOuvert = pclModele->pChercheDocumentParChemin(stElement.pszNomPhysique);
    else if (stElement.pszNom && *stElement.pszNom)
        pclOuvert = pclModele->pChercheDocumentParNomLogique(stElement.pszNom);
    // A null pointer passes through the cast, so a document that isn't open and one that isn't a
    // window leave by the same return.
    auto* pclDoc = dynamic_cast<CDocFenetre*>(pclOuvert);
    if (!pclDoc) return;
    pclDoc->MajDepuisHote();
    pclDoc->UpdateAllViews(nullptr);
}

namespace {
void SurNotificationHote_Donnees(const stEVENEMENTHOTE& st)
{
    // Both are needed: the cache is emptied first, and the redraw then reaches the documents
    // through the module.
    if (!g_pclEditFenetre || !g_pclFiltresFenetres) return;
    switch (st.dwSousCode) {
    case EVENEMENTPROJET_CONFIGURATIONS:
        // Goes before the redraw, or views that ask for a filter while they redraw would get the
        // old one from the cache.
        g_pclFiltresFenetres->Vide();
        return RafraichitDocumentsFenetre(true);
    case EVENEMENTPROJET_ELEMENT:
        if (!st.pstElement) return;
        // Forgets the entries of this element only; the filters of other windows remain valid and
        // are kept.
        g_pclFiltresFenetres->OublieElement(static_cast<int>(st.pstElement->dwType), st.pstElement->pszNom);
        return RafraichitDocumentFenetre(*st.pstElement);
    case EVENEMENTPROJET_FERME:
    case EVENEMENTPROJET_RECHARGE:
        g_pclFiltresFenetres->Vide();
        // Views are redrawn, but documents keep the platform and languages that they have.
        return RafraichitDocumentsFenetre(false);
    default:
        return;
    }
}

void SurNotificationHote_Classe4(const stEVENEMENTHOTE&)
{
    // Both the class of data events and, through SurNotificationHote_RafraichitLiveData, some
    // project events end in this notice.
    if (g_pclEditFenetre) g_pclEditFenetre->NotifieModule(NOTICEMODULE_DONNEES, 1, nullptr);
}

// What windows show of the data may come from a project that has changed.
void SurNotificationHote_RafraichitLiveData(const stEVENEMENTHOTE& st)
{
    // While there is no live data no window can depend on it, and the notice is spared.
    if (g_pclLiveData) SurNotificationHote_Classe4(st);
}

// Live objects keep what belongs to a project only as long as it is open.
void SurNotificationHote_TransmetEvenement(const stEVENEMENTHOTE& st)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    IObjetVivant* pclContexte =
        g_pclPasserelle && pclProjet ? g_pclPasserelle->pDonneObjet(GENREVIVANT_CONTEXTE) : nullptr;
    // Covers three cases in one test: no gateway, no current project, or no context given out.
    if (!pclContexte) return;
    pclContexte->FixeSuivi(st.ullCode);
    pclContexte->FixeIdentifiant(pclProjet->nGetIdentifiant());
    pclContexte->FixeNom(pclProjet->sGetRepertoire());
    // Gives the context back after its values are set. A return added between pDonneObjet and this
    // line would have to do the same.
    g_pclPasserelle->ReprendObjet(pclContexte);
}

void SurNotificationHote_Apparence(const stEVENEMENTHOTE& st)
{
    // The subscription is for environment events in general; other subcodes end here.
    if (!g_pclEditFenetre || st.dwSousCode != SOUSCODE_APPARENCE) return;
    for (int i = 0; i < NB_GENREFENETRE; ++i)
        if (auto* pcl = dynamic_cast<CDocFenTemplate*>(g_pclEditFenetre->pGetModeleDocument(i)))
            pcl->ChargeCouleursType();
    // Comes once, after the loop, so that views of every kind redraw with the colours just loaded.
    RafraichitDocumentsFenetre(false);
}

const CEtapeModule s_clDebut(eETAPEMODULE::Evenements, [](CEditFenetre&) {
    // Having nothing to subscribe to isn't a failure: the step succeeds and the list stays empty.
    if (!g_pclComposante17 || !g_bModeEditeur) return true;
    // The first three subscriptions choose events by mask, the last two take a whole class. The
    // closing of a project is in both of the first two masks, so the live context and the live
    // data each have a handler for it.
    s_tabAbonnements = {g_pclComposante17->nAbonne(SurNotificationHote_TransmetEvenement,
                                                   EVENEMENT_PROJETOUVERT | EVENEMENT_PROJETFERME),
                        g_pclComposante17->nAbonne(SurNotificationHote_RafraichitLiveData,
                                                   EVENEMENT_PROJETFERME | EVENEMENT_PROJETMODIFIE | EVENEMENT_DONNEES),
                        g_pclComposante17->nAbonne(SurNotificationHote_Apparence, EVENEMENT_ENVIRONNEMENT),
                        g_pclComposante17->nAbonneClasse(SurNotificationHote_Donnees, CLASSE_PROJET),
                        g_pclComposante17->nAbonneClasse(SurNotificationHote_Classe4, CLASSE_DONNEES)};
    return true;
});
const CEtapeModule s_clFin(eETAPEMODULE::FinModeles, [](CEditFenetre&) {
    // The list is emptied as it is taken, so a second run finds nothing to cancel. A number of 0
    // stands for no subscription and is skipped.
    for (const int n : std::exchange(s_tabAbonnements, {}))
        if (g_pclComposante17 && n) g_pclComposante17->Desabonne(n);
    return true;
});
} // namespace
