#include "checks/audit/project_audit.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "checks/audit/style_template_checks.h"
#include "checks/audit/unused_groups_check.h"
#include "checks/audit/window_checks.h"
#include "objects/window/window_object.h"
#include "platform/mfc/frame.h"
#include "styles/refresh/look_refresher.h"
#include "templates/model/template_source.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <algorithm>
#include <string>

namespace {
constexpr int s_tabTypes[] = {2, 8, 18, 20}; // windows, internal ones, their templates, templates of controls

// The environment's own message boxes.
bool bFenetreInterneEnvironnement(const CXYString& sNom)
{
    return pChercheSousChaineSansCasse(sNom, u"KorvexMessageBox") ||
           pChercheSousChaineSansCasse(sNom, u"KorvexDialogBox");
}

// A new window has no file yet, and older files tell their kind in their own way.
int nTypeFichierFenetre(const CXYString& sNom, const CXYString& sChemin)
{
    for (const int nType : s_tabTypes)
        if (const CDocFenTemplate* pcl = pGetModeleFenetres(nType); pcl && pcl->pChercheDocumentParNomLogique(sNom))
            return nType;
    constexpr int PREMIER = 0x102;
    const int nAncien = nLitTypeFichierAncienFormat(sChemin);
    if (nAncien >= PREMIER && nAncien < PREMIER + static_cast<int>(std::size(s_tabTypes)))
        return s_tabTypes[nAncien - PREMIER];
    IProjetHote* pclProjet = pGetProjetCourant();
    return pclProjet ? pclProjet->nGetTypeElement(sNom) : 0;
}
} // namespace

void ListeFenetresAudit(ICollecteurAudit* pclClient, std::vector<CXYString>& tabNoms)
{
    if (!pclClient) return;
    for (const int nType : s_tabTypes) pclClient->AjouteElements(tabNoms, nType);
}

void CConcentrateurAuditStatiqueFen::ListeElements(std::vector<CXYString>& tabNoms)
{
    ListeFenetresAudit(pGetClient(), tabNoms);
}

CTReference<CObjetFenetre> CConcentrateurAuditStatiqueFen::pOuvreDocument(const CXYString& sNom,
                                                                          const CXYString& sChemin, int nType,
                                                                          bool bModification)
{
    if (sNom.bEstVide() && sChemin.bEstVide()) return nullptr;
    if (nType == 0) nType = nTypeFichierFenetre(sNom, sChemin);
    if (!pGetModeleFenetres(nType)) return nullptr;
    if (bModification) return pOuvrePourModification(sNom, sChemin, nType);
    _CXErrorModule355 clErreur;
    CTReference<CObjetFenetre> clObjet = pOuvreModele(sNom.bEstVide() ? sChemin : sNom, nType, clErreur);
    if (!clObjet && pGetClient()) pGetClient()->SignaleIllisible(sNom.bEstVide() ? sChemin : sNom);
    return clObjet && !bFenetreInterneEnvironnement(clObjet->sGetNom()) ? clObjet : nullptr;
}

// Through a document, so that the changes are those that the editor itself would make.
CTReference<CObjetFenetre> CConcentrateurAuditStatiqueFen::pOuvrePourModification(const CXYString& sNouvelle,
                                                                                  const CXYString& sChemin, int nType)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    const CXYString sNom = sChemin.bEstVide() ? sNouvelle
                           : pclProjet        ? pclProjet->sGetElementDuFichier(sChemin)
                                              : CXYString();
    if (sNom.bEstVide() || bFenetreInterneEnvironnement(sNom)) return nullptr;
    CDocFenTemplate& clModele = *pGetModeleFenetres(nType);
    auto* pclDoc = static_cast<CDocFenetre*>(clModele.pChercheDocumentParNomLogique(sNom));
    if (!pclDoc && !sChemin.bEstVide()) pclDoc = m_pclDocCache = clModele.pOuvreDocument(OUVERTURE_NOM, sNom, 0, false);
    return CTReference<CObjetFenetre>(pclDoc ? pclDoc->pGetObjetFenetre() : nullptr);
}

bool CConcentrateurAuditStatiqueFen::bSauveDocument(CObjetFenetre& clObjet)
{
    if (m_pclDocCache && m_pclDocCache->pGetObjetFenetre() == &clObjet) return m_pclDocCache->DoFileSave();
    AfficheObjet(&clObjet);
    return true;
}

void CConcentrateurAuditStatiqueFen::AfficheObjet(CObjetFenetre* pclObjet)
{
    CDocFenTemplate* pclModele = pclObjet ? pGetModeleFenetres(pclObjet->nGetType()) : nullptr;
    if (!pclModele) return;
    if (CDocFenetre* pclDoc = pclModele->pOuvreDocument(OUVERTURE_NOM, pclObjet->sGetNom()))
        pclDoc->UpdateAllViews(nullptr);
}

void CConcentrateurAuditStatiqueFen::LibereDocument(CTReference<CObjetFenetre> clObjet)
{
    if (!m_pclDocCache || !clObjet || m_pclDocCache->pGetObjetFenetre() != clObjet.pclGet()) return;
    CDocFenetre* pclDoc = std::exchange(m_pclDocCache, nullptr);
    pclDoc->SetModifiedFlag(FALSE);
    pclDoc->OnCloseDocument();
}

// ---- The checks -----------------------------------------------------------------------------------------------------

void AjouteControlesAudit(ICollecteurAudit& clClient)
{
    const auto Ajoute = [&](const CTReference<CInfoAuditStatique>& cl) {
        cl->FixeClientAudit(&clClient);
        clClient.AjouteControle(cl);
    };
    const auto clFenetres = clCreeCompte<CConcentrateurAuditStatiqueFen>(&clClient);
    Ajoute(clCreeCompte<CIAS_FautesOrthographeFen>(*clFenetres));
    Ajoute(clCreeCompte<CIAS_GroupesChampsInutilises>(*clFenetres));
    Ajoute(clCreeCompte<CIAS_ModelesPasAJoursFen>());
    Ajoute(clCreeCompte<CIAS_StylesInutlises>(*clFenetres));
    Ajoute(clCreeCompte<CIAS_StyleDissocie>(*clFenetres));
    for (int nAmelioration = 1; nAmelioration <= NB_AMELIORATIONS; ++nAmelioration)
        Ajoute(clCreeCompte<CIAS_AmeliorationIHM>(*clFenetres, nAmelioration));
    if (CodeProduitHote == 0) Ajoute(clCreeCompte<CIAS_IncoherenceGrandePolice>(*clFenetres));
}
