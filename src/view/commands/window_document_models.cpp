#include "view/commands/window_document_models.h"

#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/text/text_helpers.h"
#include "base/host/host_services.h"
#include "templates/dialogs/override_selection_dialog.h"
#include "templates/dialogs/template_information_dialog.h"
#include "templates/dialogs/template_selection_dialog.h"
#include "objects/layouts/layout_manager.h"
#include "elements/window/window_element.h"
#include "features/templates/template_removal_feature.h"
#include "features/templates/template_update_feature.h"
#include "module/entry/module_object.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/project/group_service.h"
#include "templates/model/template_layers.h"
#include "templates/update/project_update.h"
#include "templates/model/template_source.h"
#include "view/document/window_document_factory.h"
#include "view/document/window_document.h"

namespace {
// A save for nothing would put all who follow a template behind it.
bool bSauveChangements(CDocFenetre& clDoc)
{
    return !(clDoc.IsModified() || clDoc.bModificationsEnAttente()) || !clDoc.bEstModifiable() || clDoc.DoFileSave();
}
} // namespace

void OnInsererModele(CDocFenetre& clDoc)
{
    constexpr UINT QUESTION_PROPRIETES = 14184;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    CFSelTemplate clChoix(clObjet, FENETRE_MODELE, hGetDernierePopupActive());
    if (!bAccepteModeleFenetre(clObjet) || clChoix.nOuvreModal() != DIALOGUE_VALIDE) return;
    CEBase& clRacine = *clObjet.pGetElementPrincipal();
    const auto clModele = pOuvreModele(clChoix.sGetModele(), FENETRE_MODELE, clDoc.clGetErreur());
    if (!clModele) return pGetApplicationHote()->AfficheErreur(clDoc.clGetErreur());

    const bool bPrincipal =
        clRacine.pCastCEFenetre() && !clRacine.pGetModele() &&
        (clObjet.bEstModele() || nMessageHote(hGetDernierePopupActive(), QUESTION_PROPRIETES, MB_YESNO) == IDYES);
    CFSelPropSurcharge clGardees(clRacine, *clModele->pGetElementPrincipal(), hGetDernierePopupActive());
    if (bPrincipal && clGardees.bADemander() && clGardees.nOuvreModal() != DIALOGUE_VALIDE) return;
    clGardees.CreeSurchargesTemporaires();
    const eEXECUTION eResultat = clDoc.bExecuteFoncUtil(
        std::make_unique<CFoncTemplateMaj>(clChoix.sGetModele(), nullptr, bPrincipal ? MAJMODELE_PRINCIPAL : 0),
        nullptr);
    if (eResultat == eEXECUTION::FAIT)
        clDoc.clGetContremaitre().VideHistorique();
    else if (eResultat != eEXECUTION::PERDU)
        clGardees.SupprimeSurchargesTemporaires();
}

void OnListeModeles(CDocFenetre& clDoc) { CFInfoTemplate(clDoc, hGetDernierePopupActive()).nOuvreModal(); }

void OuvreDocumentModele(const CTemplateBase& clTemplate)
{
    if (auto* pclDocTemplate = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(clTemplate.nGetTypeObjet())))
        pclDocTemplate->pOuvreDocument(OUVERTURE_FICHIER, clTemplate.sGetCheminTemplate());
}

void OnMajFenetresAssociees(CDocFenetre& clDoc, bool bForce)
{
    if (!bSauveChangements(clDoc)) return;
    const CXYString sNom = clDoc.pGetObjetFenetre()->sGetNom();
    if (bForce)
        CReactualisationTemplate().bForceMajDepuisModele(sNom);
    else
        CReactualisationTemplate().bMajDepuisModele(sNom);
}

void OnImpactModele(CDocFenetre& clDoc)
{
    CReactualisationTemplate().AfficheImpactModele(clDoc.pGetObjetFenetre()->sGetNom());
}

bool bPeutDevenirModele(CDocFenetre& clDoc)
{
    return clDoc.pGetObjetFenetre()->nGetType() == FENETRE_NORMALE &&
           !clDoc.pGetElementRacine()->clGetAgencements().bAAgencements();
}

// The window stays as it is. Its copy follows no template: what they brought is its own.
void OnEnregistrerCommeModele(CDocFenetre& clDoc)
{
    constexpr UINT NOM_MODELE = 9432;
    constexpr int DONNEE_GENRE = 31;
    auto* pclModeles = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_MODELE));
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    if (!pclModeles || !pclGroupes || !bPeutDevenirModele(clDoc)) return;
    if (!bSauveChangements(clDoc)) return;

    const std::unique_ptr<IKXGroup> pclFenetre = pclGroupes->pCreeGroupe();
    const int nEntree = clDoc.pGetObjetFenetre()->nEcritPaquet(*pclFenetre, nullptr);
    if (nEntree < 0) return pGetApplicationHote()->AfficheErreur(clDoc.pGetObjetFenetre()->clGetErreur());
    const DWORD tabGenre[] = {8, FENETRE_MODELE};
    pclFenetre->FixeDonnee(nEntree, DONNEE_GENRE, tabGenre, sizeof tabGenre);
    CXYString sNom;
    bFormateRessourceXY(NOM_MODELE, sNom, clDoc.pGetObjetFenetre()->sGetNom().sGetChaine());
    pclModeles->sGetNomLogiqueUnique(sNom);
    const CTReference<CObjetFenetre> clCopie =
        pclModeles->pCreeObjetDepuisDonnees(*pclFenetre, nEntree, clDoc.clGetErreur());
    if (!clCopie) return pGetApplicationHote()->AfficheErreur(clDoc.clGetErreur());
    clCopie->Renomme(sNom);
    CDocFenetre* pclModele = pclModeles->pOuvreDocument(OUVERTURE_NOM, sNom);
    if (!pclModele) return;
    CCodeElement(*clDoc.pGetElementRacine()).DonneA(*pclModele->pGetElementRacine());
    for (int i = 0; const CEBase* pcl = clDoc.pGetObjetFenetre()->pGetElement(i); ++i)
        if (const CEBase* pclCopie = clCopie->pChercheElementParNom(pcl->NomRelatif(clDoc.pGetElementRacine()), true))
            CCodeElement(*pcl).DonneA(*pclCopie);
    while (clCopie->nGetNbTemplates() > 0)
        if (pclModele->bExecuteFoncUtil(std::make_unique<CFoncTemplateSupp>(*clCopie->pGetTemplate(0), true),
                                        nullptr) != eEXECUTION::FAIT)
            return;
    pclModele->clGetContremaitre().VideHistorique();
    pclModele->SetModifiedFlag(TRUE);
    CCheminLong clDossier;
    clDossier.AffecteRepertoire(clDoc.GetPathName());
    CString sExtension;
    pclModeles->GetDocString(sExtension, CDocTemplate::filterExt);
    const CXYString sChemin =
        sChaineFormatee(u"%s\\%s%s", clDossier.pszGetTexte(), sNom.sGetChaine(), sExtension.GetString());
    const bool bDemande = !clDoc.bEstDansProjet() || bCheminExiste(sChemin);
    if (pclModele->DoSave(bDemande ? nullptr : sChemin.sGetChaine())) clDoc.OnCloseDocument();
}

bool bVerifieModelesAJour(CDocFenetre& clDoc, bool bToujours)
{
    constexpr UINT QUESTION = 14475;
    if (!clDoc.bEstModifiable() || !clDoc.bAvecInterface() || pGetApplicationHote()->bSousAutomate()) return false;
    std::vector<CTReference<CTemplateBase>> tabEnRetard;
    CXYString sListe;
    bool bNouveau = bToujours;
    for (const CTReference<CTemplateBase>& cl : tabGetTemplates(*clDoc.pGetObjetFenetre())) {
        const DWORD dwVersion = nVersionFichierModele(cl->sGetCheminTemplate(), cl->nGetTypeObjet());
        const bool bDejaProposee = cl->dwFixeVersionProposee(dwVersion) == dwVersion;
        if (dwVersion == 0 || dwVersion == cl->dwGetVersion()) continue;
        bNouveau = bNouveau || !bDejaProposee;
        tabEnRetard.push_back(cl);
        sListe += sChaineFormatee(u"\r\n  %s", cl->sGetLibelle().sGetChaine());
    }
    if (tabEnRetard.empty() || !bNouveau) return false;
    sListe.nAjoute(u"\r\n");
    if (nMessageHote(hGetDernierePopupActive(), QUESTION, MB_YESNO | MB_ICONQUESTION, sListe.sGetChaine(),
                     clDoc.pGetObjetFenetre()->sGetNom().sGetChaine()) == IDYES)
        bMajModeles(clDoc, tabEnRetard);
    return true;
}
