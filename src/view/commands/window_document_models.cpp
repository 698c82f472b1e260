#include "view/commands/window_document_models.h"

#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "elements/window/window_element.h"
#include "features/templates/template_removal_feature.h"
#include "features/templates/template_update_feature.h"
#include "module/services/resource_strings.h"
#include "module/services/window_kinds.h"
#include "objects/layouts/layout_manager.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/tools/element_tools.h"
#include "platform/mfc/frame.h"
#include "templates/dialogs/override_selection_dialog.h"
#include "templates/dialogs/template_information_dialog.h"
#include "templates/dialogs/template_selection_dialog.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"
#include "templates/update/project_update.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

namespace {
// A save for nothing would put all who follow a template behind it.
bool bSauveChangements(CDocFenetre& clDoc)
{
    return !(clDoc.IsModified() || clDoc.bModificationsEnAttente()) || !clDoc.bEstModifiable() || clDoc.DoFileSave();
}
} // namespace

namespace {
// What the user keeps of the window is part of the step: undone, nothing is overridden any more.
class CFoncHeriteModele final : public CFoncMajContenu
{
public:
    CFoncHeriteModele(const CXYString& sModele, CFSelPropSurcharge& clGardees, DWORD dwOptions)
        : m_sModele(sModele), m_clGardees(clGardees), m_dwOptions(dwOptions)
    {
    }

    void sGetDescription(CXYString& sTexte) override
    {
        constexpr UINT MISE_A_JOUR = 9433;
        bFormateRessourceXY(MISE_A_JOUR, sTexte, m_sModele.sGetChaine());
    }
    const char16_t* pszGetNomCommande() override { return u"MajTemplate"; }

private:
    eRESULTAT eMetAJour(CDocEdite& clDoc) override
    {
        m_clGardees.CreeSurchargesTemporaires();
        if (clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncTemplateMaj>(m_sModele, nullptr, m_dwOptions),
                                               nullptr))
            return FAIT;
        m_clGardees.SupprimeSurchargesTemporaires();
        return ECHEC;
    }

    const CXYString m_sModele;
    CFSelPropSurcharge& m_clGardees; // the caller's, while it runs for the first time
    const DWORD m_dwOptions;
};
} // namespace

bool bMajDepuisGabaritCreation(CDocFenetre& clDoc, const CXYString& sModele)
{
    if (!clDoc.bExecuteFoncUtilSansContexte(
            std::make_unique<CFoncTemplateMaj>(sModele, nullptr, MAJMODELE_PRINCIPAL | MAJMODELE_SANSNOTIFICATION),
            nullptr))
    {
        pGetApplicationHote()->AfficheErreur(clDoc.clGetErreur());
        return false;
    }
    clDoc.clGetContremaitre().VideHistorique(); // the new window begins like this
    return true;
}

// A template follows one of its own kind.
void OnInsererModele(CDocFenetre& clDoc)
{
    constexpr UINT QUESTION_PROPRIETES = 14184;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    const int nType = clObjet.bEstModele() ? clObjet.nGetType() : FENETRE_MODELE;
    CFSelTemplate clChoix(clObjet, nType, hGetDernierePopupActive());
    if (!bAccepteModeleFenetre(clObjet) || clChoix.nOuvreModal() != DIALOGUE_VALIDE) return;
    CEBase& clRacine = *clObjet.pGetElementPrincipal();
    const auto clModele = pOuvreModele(clChoix.sGetModele(), nType, clDoc.clGetErreur());
    if (!clModele) return pGetApplicationHote()->AfficheErreur(clDoc.clGetErreur());

    const bool bPrincipal =
        !clRacine.pGetModele() && (clRacine.pCastCEFenetre() || clRacine.pCastCESupportModeleChamps()) &&
        (clObjet.bEstModele() || nMessageHote(hGetDernierePopupActive(), QUESTION_PROPRIETES, MB_YESNO) == IDYES);
    CFSelPropSurcharge clGardees(clRacine, *clModele->pGetElementPrincipal(), hGetDernierePopupActive());
    if (bPrincipal && clGardees.bADemander() && clGardees.nOuvreModal() != DIALOGUE_VALIDE) return;
    clDoc.bExecuteFoncUtil(
        std::make_unique<CFoncHeriteModele>(clChoix.sGetModele(), clGardees, bPrincipal ? MAJMODELE_PRINCIPAL : 0),
        nullptr);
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

bool bRetroModelisationPossible(CDocFenetre& clDoc)
{
    return nAppelleApplicationHote<IRetroModelisationHote>(SERVICE_UTILISATIONS) &&
           (nCompteObjets(*clDoc.pGetObjetFenetre()) > 0 || clDoc.pGetObjetFenetre()->bEstModele());
}

void OnRetroModelisation(CDocFenetre& clDoc)
{
    if (auto* pclOutil = nAppelleApplicationHote<IRetroModelisationHote>(SERVICE_UTILISATIONS))
        pclOutil->RetroModelise(clDoc.pGetObjetFenetre()->sGetNom());
}

// A frame that shows another document now would lose it with the window.
bool bPeutDevenirModele(CDocFenetre& clDoc)
{
    for (POSITION pos = clDoc.GetFirstViewPosition(); pos;) {
        const CFrameWnd* pclCadre = clDoc.GetNextView(pos)->GetParentFrame();
        const CView* pclVue = pclCadre ? pclCadre->GetActiveView() : nullptr;
        if (pclVue && pclVue->GetDocument() != &clDoc) return false;
    }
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
    const auto sChemin = [&](const CXYString& sNom) {
        CCheminLong clChemin;
        clChemin.AffecteRepertoire(clDoc.GetPathName());
        CString sExtension;
        pclModeles->GetDocString(sExtension, CDocTemplate::filterExt);
        clChemin.AjouteChemin(sChaineFormatee(u"%s%s", sNom.sGetChaine(), sExtension.GetString()));
        return CXYString(clChemin.pszGetTexte());
    };
    CXYString sNom;
    bFormateRessourceXY(NOM_MODELE, sNom, clDoc.pGetObjetFenetre()->sGetNom().sGetChaine());
    pclModeles->sGetNomLogiqueUnique(sNom);
    int nNumero;
    const int nChiffres = nExtraitNumeroFinal(sNom, &nNumero);
    const CXYString sBase(sNom.sGetChaine(), nChiffres < 0 ? -1 : nChiffres);
    for (int n = 2; clDoc.bEstDansProjet() && bCheminExiste(sChemin(sNom)); ++n) { // left there by somebody
        sNom.nFormate(u"%s%d", sBase.sGetChaine(), n);
        pclModeles->sGetNomLogiqueUnique(sNom);
    }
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
    if (pclModele->DoSave(clDoc.bEstDansProjet() ? sChemin(sNom).sGetChaine() : nullptr)) clDoc.OnCloseDocument();
}

eEXECUTION ePermetProposition(const CDocFenetre& clDoc)
{
    auto* pclControle = nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT);
    const CXYString sChemin(clDoc.GetPathName());
    bool bRecharge = false;
    if (pclControle && !pclControle->bAutoriseModification({&sChemin, 1}, 0, bRecharge)) return eEXECUTION::REFUS;
    return bRecharge ? eEXECUTION::PERDU : eEXECUTION::FAIT;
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
    static bool s_bAccepte = false; // for a window that is just being read again
    const bool bAvant = s_bAccepte;
    if (!bAvant && nMessageHote(hGetDernierePopupActive(), QUESTION, MB_YESNO | MB_ICONQUESTION, sListe.sGetChaine(),
                                clDoc.pGetObjetFenetre()->sGetNom().sGetChaine()) != IDYES)
        return true;
    s_bAccepte = true;
    const eEXECUTION eDroit = ePermetProposition(clDoc);
    s_bAccepte = bAvant;
    if (eDroit == eEXECUTION::FAIT) bMajModeles(clDoc, tabEnRetard);
    return true;
}
