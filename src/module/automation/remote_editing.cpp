#include "module/automation/remote_editing.h"

#include "base/containers/json_text_writer.h"
#include "base/host/host_services.h"
#include "base/values/variant_value.h"
#include "module/automation/remote_commands.h"
#include "module/automation/remote_fields.h"

#include <algorithm>
#include <iterator>

const CCloudCmd_CmdEditeurGraphique::stCOMMANDE CCloudCmd_CmdEditeurGraphique::s_tabCommandes[] = {
    {DISTANTE_CLIC, &CCloudCmd_CmdEditeurGraphique::bCommandeClic},
    {DISTANTE_PLAN, &CCloudCmd_CmdEditeurGraphique::bCommandePlan},
    {DISTANTE_DEPLACE, &CCloudCmd_CmdEditeurGraphique::bCommandeDeplace},
    {DISTANTE_LISTEPROPRIETES, &CCloudCmd_CmdEditeurGraphique::bCommandeListeProprietes},
    {DISTANTE_LISTECREATION, &CCloudCmd_CmdEditeurGraphique::bCommandeListeCreation},
    {DISTANTE_CREE, &CCloudCmd_CmdEditeurGraphique::bCommandeCreeElement},
    {DISTANTE_SUPPRIME, &CCloudCmd_CmdEditeurGraphique::bCommandeSupprimeElements},
};

bool CCloudCmd_CmdEditeurGraphique::bExecuteCommande(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse)
{
    if (CCloudCmd_CmdGetSetProp::bExecuteCommande(clParam, clReponse)) return true;
    const auto* pst = std::ranges::find(s_tabCommandes, clParam.nGetIdCommande(), &stCOMMANDE::wNumero);
    if (pst == std::end(s_tabCommandes)) return false;

    stCIBLEDISTANTE stCible;
    CCloudNotifModificationPropriete clNotif;
    CRedacteurJSON clRedacteur;
    bool bReussi = false;
    if (bResoudCible(clParam, stCible)) {
        bReussi = (this->*pst->pfn)(stCible, clParam.pGetContenuJSON().pclGet(), clNotif, clRedacteur);
        FinCommande(stCible);
    }
    if (bReussi && !clRedacteur.bVide())
        Repond(clReponse, clRedacteur);
    else
        EcritStatut(clReponse, bReussi);
    EnvoieNotifications(clNotif);
    return true;
}

// ---- What clients are told ------------------------------------------------------------------------------------------

// Answers for each element as if the client had asked for the changed properties. The version of the notice stands
// behind the answer's own, under the same name: readers take the last.
void CCloudCmd_CmdEditeurGraphique::EnvoieNotifications(ICloudNotifModificationPropriete& clNotif)
{
    CXYString sElement;
    std::vector<int> tabProprietes;
    int nType = 0;
    for (int nPosition = 0; clNotif.bSuivant(nPosition, sElement, nType, tabProprietes);) {
        CRedacteurJSON clDemande, clReponse;
        clDemande.AjouteCleTableau(u"Props");
        for (const int nId : tabProprietes) {
            CXYString sNom;
            bGetNomPropriete(nId, sNom);
            clDemande.AjouteSeparateur();
            clDemande.AjouteChaine(sNom);
        }
        clDemande.FermeTableau();
        clDemande.AjouteCle(u"Version");
        clDemande.AjouteEntier(0);
        CXYStringA sDemande, sReponse;
        clDemande.Termine(sDemande);
        CCloudCmdParamImpl clParam(DISTANTE_LITPROPRIETES, nType, sElement, sDemande);
        if (!bEcritProprietesJSON(clParam, clReponse)) continue;
        clReponse.AjouteCle(u"VERSION");
        clReponse.AjouteEntierNonSigne(clNotif.nGetVersion());
        clReponse.Termine(sReponse);
        const auto pclEnvoi = pCreeServiceApplicationHote<INotificationDistante>(FABRIQUE_NOTIFICATIONDISTANTE);
        if (!pclEnvoi) continue;
        pclEnvoi->FixeCommande(DISTANTE_LITPROPRIETES);
        pclEnvoi->FixeJSON(sReponse);
        pclEnvoi->FixeTypeObjet(nType);
        pclEnvoi->FixeCible(sElement);
        pclEnvoi->Envoie();
    }
}

bool CCloudCmd_CmdEditeurGraphique::nLitPseudoPropriete(const stCIBLEDISTANTE& st, int nId, const CXYString& sNom,
                                                        CRedacteurJSON& clRedacteur)
{
    const auto bEntier = [&](int n) { return bEcritValeurJSON(clRedacteur, sNom, CAny(n)), true; };
    switch (nId) {
    case PSEUDO_RECT_ELEMENT:
        return bEcritRectJSON(clRedacteur, sNom, m_clEditeur.GetRectElement(st));
    case PSEUDO_CONTENEUR:
        return bEntier(m_clEditeur.bEstConteneur(st));
    case PSEUDO_RECT_ACCUEIL:
        return bEcritRectJSON(clRedacteur, sNom, m_clEditeur.GetRectAccueil(st));
    case PSEUDO_RECT_ORIGINE:
        return bEcritRectJSON(clRedacteur, sNom, m_clEditeur.GetRectOrigine(st));
    case PSEUDO_VISIBLE_EDITEUR:
        return bEntier(m_clEditeur.bVisibleEditeur(st));
    case PSEUDO_TAB_RECT_ACTION: // known, and left out
        return true;
    case PSEUDO_INDICE_IMAGE:
        return bEntier(m_clEditeur.nGetIndiceImage(st));
    default:
        return false;
    }
}

// ---- Commands -------------------------------------------------------------------------------------------------------

bool CCloudCmd_CmdEditeurGraphique::bCommandeClic(const stCIBLEDISTANTE& st, const INoeudJSON* pclContenu,
                                                  ICloudNotifModificationPropriete& clNotif,
                                                  CRedacteurJSON& clRedacteur)
{
    stPOINTDISTANT stPoint;
    if (!pclContenu || !bLitPoint(*pclContenu, stPoint)) return false;
    clRedacteur.AjouteCle(u"BEffet");
    clRedacteur.AjouteBooleen(m_clEditeur.bClicElement(st, {stPoint.nX, stPoint.nY}, clNotif));
    return true;
}

bool CCloudCmd_CmdEditeurGraphique::bCommandePlan(const stCIBLEDISTANTE& st, const INoeudJSON* pclContenu,
                                                  ICloudNotifModificationPropriete& clNotif, CRedacteurJSON&)
{
    BYTE nPlan = 0;
    return pclContenu && bLitNumeroPlan(*pclContenu, nPlan) && m_clEditeur.bChoisitPlan(st, nPlan, clNotif);
}

bool CCloudCmd_CmdEditeurGraphique::bCommandeDeplace(const stCIBLEDISTANTE& st, const INoeudJSON* pclContenu,
                                                     ICloudNotifModificationPropriete& clNotif, CRedacteurJSON&)
{
    stDEPLACEMENTELEMENTS stDeplace;
    if (!pclContenu || !bLitDeplacementElements(*pclContenu, stDeplace)) return false;
    clNotif.FixeVersion(stDeplace.ullVersion);
    return m_clEditeur.bDeplaceElements(st, stDeplace.tabElements, stDeplace.sParent,
                                        {stDeplace.stDecalage.nX, stDeplace.stDecalage.nY}, clNotif);
}

bool CCloudCmd_CmdEditeurGraphique::bCommandeListeProprietes(const stCIBLEDISTANTE& st, const INoeudJSON*,
                                                             ICloudNotifModificationPropriete&,
                                                             CRedacteurJSON& clRedacteur)
{
    std::vector<stDESCRIPTEURPROPRIETE> tab;
    ListeProprietes(st, tab);
    if (tab.empty()) clRedacteur.OuvreObjet();
    for (const stDESCRIPTEURPROPRIETE& stProp : tab) {
        clRedacteur.AjouteCle(stProp.sNom);
        clRedacteur.OuvreObjet();
        clRedacteur.AjouteCle(u"Libelle");
        clRedacteur.AjouteChaine(stProp.sLibelle);
        clRedacteur.AjouteCle(u"Type");
        clRedacteur.AjouteEntierNonSigne(stProp.nTypeDistant);
        clRedacteur.AjouteCle(u"TypeCombo");
        clRedacteur.AjouteEntier(stProp.nTypeCombo);
        clRedacteur.FermeObjet();
    }
    return true;
}

bool CCloudCmd_CmdEditeurGraphique::bCommandeListeCreation(const stCIBLEDISTANTE& st, const INoeudJSON*,
                                                           ICloudNotifModificationPropriete&,
                                                           CRedacteurJSON& clRedacteur)
{
    std::vector<stCREATIONDISTANTE> tab;
    if (!m_clEditeur.bListeCreationElement(st, tab)) return false;
    clRedacteur.AjouteCleTableau(u"TabCreationElement");
    for (const stCREATIONDISTANTE& stCreation : tab) {
        const auto [cx, cy] = stCreation.taille;
        clRedacteur.ObjetSuivant();
        clRedacteur.AjouteCle(u"SId");
        clRedacteur.AjouteChaine(stCreation.sIdentifiant);
        clRedacteur.AjouteCle(u"SLibelle");
        clRedacteur.AjouteChaine(stCreation.sLibelle);
        clRedacteur.AjouteCle(u"SImage");
        clRedacteur.AjouteChaine(stCreation.sImage);
        bEcritRectJSON(clRedacteur, u"Rect", {-(cx / 2), -(cy / 2), cx - cx / 2, cy - cy / 2}); // around the mouse
    }
    clRedacteur.FermeTableauObjets();
    return true;
}

bool CCloudCmd_CmdEditeurGraphique::bCommandeCreeElement(const stCIBLEDISTANTE& st, const INoeudJSON* pclContenu,
                                                         ICloudNotifModificationPropriete&, CRedacteurJSON& clRedacteur)
{
    stPOSITIONELEMENT stPosition;
    RECT rc;
    CXYString sNom;
    if (!pclContenu || !bLitPositionsElements(*pclContenu, stPosition) || !stPosition.stRect.bVersRect(rc) ||
        !m_clEditeur.bCreeElement(st, stPosition.sIdentifiant, rc, sNom))
        return false;
    clRedacteur.AjouteCle(u"SNomLogiqueElementCree");
    clRedacteur.AjouteChaine(sNom);
    return true;
}

bool CCloudCmd_CmdEditeurGraphique::bCommandeSupprimeElements(const stCIBLEDISTANTE& st, const INoeudJSON* pclContenu,
                                                              ICloudNotifModificationPropriete&, CRedacteurJSON&)
{
    std::vector<CXYString> tabNoms;
    return pclContenu && bLitListeElements(*pclContenu, tabNoms) && m_clEditeur.bSupprimeElements(st, tabNoms);
}
