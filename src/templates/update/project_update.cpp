#include "templates/update/project_update.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/ui/text_splitter.h"
#include "templates/dialogs/template_impact_dialog.h"
#include "features/templates/template_update_feature.h"
#include "module/entry/module_object.h"
#include "objects/files/files_by_path.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"
#include "view/document/window_document_factory.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr const char16_t* ANIMATION = u"Anim_MajModele.png";

CDocFenTemplate* pGetDocTemplate(int nType)
{
    const bool bFenetre = nType == FENETRE_NORMALE || nType == FENETRE_INTERNE || nType == FENETRE_MODELE ||
                          nType == FENETRE_MODELECHAMPS;
    return bFenetre ? dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(nType)) : nullptr;
}

std::vector<CTReference<CTemplateBase>> tabGetCalques(const CObjetFenetre& clObjet, const CXYString& sModele)
{
    std::vector<CTReference<CTemplateBase>> tab = tabGetTemplates(clObjet);
    std::erase_if(tab, [&](const auto& cl) { return nCompareNomLogique(cl->sGetNom(), sModele) != 0; });
    return tab;
}

// An element that can't be opened or changed is passed over.
void MajElement(const STTemplateAReac& st, bool bForce)
{
    CDocFenTemplate& clDocTemplate = *pGetDocTemplate(st.nType);
    const bool bOuvert = clDocTemplate.pChercheDocumentParNomLogique(st.sNom);
    CDocFenetre* pclDoc = clDocTemplate.pOuvreDocument(OUVERTURE_NOM, st.sNom, 0, false);
    if (!pclDoc) return;
    const CTReference<CCheckDeleteThis> clGarde = pclDoc->pGetCheckDeleteThis();
    const DWORD dwOptions = (bForce ? MAJMODELE_FORCE : 0) | (bOuvert ? 0 : MAJMODELE_SANSNOTIFICATION);
    if (bMajModeles(*pclDoc, tabGetCalques(*pclDoc->pGetObjetFenetre(), st.sModele), dwOptions)) pclDoc->DoFileSave();
    if (!bOuvert && clGarde->bVivant()) pclDoc->OnCloseDocument();
}
} // namespace

// Each element of the project is asked: only it knows which stamp it has applied.
std::vector<STTemplateAReac> CReactualisationTemplate::tabGetUtilisateurs(const CXYString& sModele, eCHOIX eChoix)
{
    std::vector<STTemplateAReac> tab;
    IProjetHote* pclProjet = pGetProjetModeles();
    if (!pclProjet) return tab;
    const DWORD dwVersion = nVersionFichierModele(sModele, pclProjet->nGetTypeElement(sModele));
    for (const CXYString& sNom : pclProjet->tabGetElements(0)) {
        const int nType = pclProjet->nGetTypeElement(sNom);
        const CDocFenTemplate* pclDocTemplate = pGetDocTemplate(nType);
        const bool bOuvert = pclDocTemplate && pclDocTemplate->pChercheDocumentParNomLogique(sNom);
        if (!pclDocTemplate || (!bOuvert && eChoix == OUVERTS_EN_RETARD)) continue;
        CXError clErreur;
        const CTReference<CObjetFenetre> clObjet = pOuvreModele(sNom, nType, clErreur);
        if (!clObjet || std::ranges::none_of(tabGetCalques(*clObjet, sModele), [&](const auto& cl) {
                return eChoix == TOUS || cl->dwGetVersion() != dwVersion;
            }))
            continue;
        stDETENTEUR stDetenteur;
        const bool bBloque = !bOuvert && bVerifieVerrouFichier(pclProjet->sGetCheminElement(sNom), stDetenteur, false);
        tab.push_back({.sNom = sNom, .nType = nType, .sUtilisateur = stDetenteur.sUtilisateur, .bBloque = bBloque});
    }
    return tab;
}

CTreeMaj CReactualisationTemplate::clCherche(const std::vector<CXYString>& tabModeles, eCHOIX eChoix)
{
    CJaugeProgression clJauge(nullptr, u"Recherche des fenêtres associées", static_cast<int>(tabModeles.size()),
                              ANIMATION);
    std::vector<CTreeMaj::stRACINE> tabRacines;
    for (const CXYString& sModele : tabModeles) {
        clJauge.FixeEtape(sModele);
        if (auto tab = tabGetUtilisateurs(sModele, eChoix); !tab.empty())
            tabRacines.push_back({{sModele, pGetProjetModeles()->nGetTypeElement(sModele)}, std::move(tab)});
        clJauge.Avance();
    }
    return CTreeMaj(tabRacines, [](const CXYString& sModele) { return tabGetUtilisateurs(sModele, TOUS); });
}

bool CReactualisationTemplate::bAppliqueMaj(CTreeMaj& clArbre, bool bDemande, bool bForce)
{
    if (clArbre.tabGetRacines().empty() ||
        (bDemande && CFMajAllTemplate(clArbre, hGetDernierePopupActive(), false).nOuvreModal() != DIALOGUE_VALIDE))
        return false;
    const std::vector<const STTemplateAReac*> tab = clArbre.RemplitListeOrdonnee();
    CJaugeProgression clJauge(nullptr, u"Mise à jour des fenêtres sélectionnées", static_cast<int>(tab.size()),
                              ANIMATION);
    pGetProjetModeles()->DebutModifications();
    for (const STTemplateAReac* pst : tab) {
        clJauge.FixeEtape(pst->sNom);
        MajElement(*pst, bForce);
        clJauge.Avance();
    }
    pGetProjetModeles()->FinModifications();
    return !tab.empty();
}

bool CReactualisationTemplate::bMajTousModeles(bool bOuvertsSeuls, bool bAvecMessages)
{
    constexpr UINT DEJA_A_JOUR = 91300;
    std::vector<CXYString> tabModeles = tabGetModelesProjet(FENETRE_MODELE);
    std::ranges::copy(tabGetModelesProjet(FENETRE_MODELECHAMPS), std::back_inserter(tabModeles));
    if (tabModeles.empty()) return false;
    CTreeMaj clArbre = clCherche(tabModeles, bOuvertsSeuls ? OUVERTS_EN_RETARD : EN_RETARD);
    if (clArbre.tabGetRacines().empty() && bAvecMessages && !bOuvertsSeuls)
        nMessageHote(hGetDernierePopupActive(), DEJA_A_JOUR, MB_OK);
    return bAppliqueMaj(clArbre, bAvecMessages, false);
}

bool CReactualisationTemplate::bMajDepuisModele(const CXYString& sModele)
{
    constexpr UINT DEJA_A_JOUR = 91301;
    CTreeMaj clArbre = clCherche({sModele}, EN_RETARD);
    if (clArbre.tabGetRacines().empty()) nMessageHote(hGetDernierePopupActive(), DEJA_A_JOUR, MB_OK);
    return bAppliqueMaj(clArbre, true, false);
}

bool CReactualisationTemplate::bForceMajDepuisModele(const CXYString& sModele)
{
    CTreeMaj clArbre = clCherche({sModele}, TOUS);
    return bAppliqueMaj(clArbre, true, true);
}

void CReactualisationTemplate::AfficheImpactModele(const CXYString& sModele)
{
    CTreeMaj clArbre = clCherche({sModele}, TOUS);
    CFMajAllTemplate(clArbre, hGetDernierePopupActive(), true).nOuvreModal();
}
