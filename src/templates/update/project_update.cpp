#include "templates/update/project_update.h"

#include "autres/commun_editeur/documents/open_documents.h"
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/host/source_control.h"
#include "base/ui/progress_gauge.h"
#include "features/templates/template_update_feature.h"
#include "module/services/window_kinds.h"
#include "objects/files/files_by_path.h"
#include "objects/window/editable_elements.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/project/element_uses.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/source_control.h"
#include "templates/dialogs/template_impact_dialog.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <algorithm>

namespace {
constexpr const char16_t* ANIMATION = u"Anim_MajModele.png";

CDocFenTemplate* pGetDocTemplate(int nType)
{
    const bool bFenetre = nType == FENETRE_NORMALE || nType == FENETRE_INTERNE || nType == FENETRE_MODELE ||
                          nType == FENETRE_MODELECHAMPS;
    return bFenetre ? dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(nType)) : nullptr;
}

std::vector<CXYString> tabGetModeles()
{
    std::vector<CXYString> tab = tabGetModelesProjet(FENETRE_MODELE);
    std::ranges::copy(tabGetModelesProjet(FENETRE_MODELECHAMPS), std::back_inserter(tab));
    return tab;
}

// Everything that this element is to take at once. What failed is gathered there; else an open document tells it.
void MajElement(const CXYString& sNom, int nType, std::span<const CXYString> tabModeles, bool bForce,
                CXError* pclEchecs)
{
    CDocFenTemplate& clDocTemplate = *pGetDocTemplate(nType);
    const bool bOuvert = clDocTemplate.pChercheDocumentParNomLogique(sNom);
    CDocEdite* pclDoc = clDocTemplate.pOuvreDocument(OUVERTURE_NOM, sNom, 0, false);
    const auto Signale = [&](const CXError* pclCause) {
        if (!pclEchecs) return;
        if (!pclEchecs->bErreur()) pclEchecs->nFixeErreur(ERREUR_NON_FATALE);
        pclEchecs->AjouteLigneMessage(sNom);
        if (pclCause && pclCause->bErreur()) pclEchecs->AjouteLigneMessage(CXYString(pclCause->sGetMessage()));
    };
    if (!pclDoc) return Signale(nullptr);
    const bool bEnTravail = bOuvert && pclDoc->IsModified(); // the developer hasn't saved it yet: that isn't ours to do
    const CTReference<CCheckDeleteThis> clGarde = pclDoc->pGetCheckDeleteThis();
    std::vector<CTReference<CTemplateBase>> tabCalques = tabGetTemplates(*pclDoc->pGetObjetFenetre());
    std::erase_if(tabCalques, [&](const auto& cl) {
        return std::ranges::none_of(tabModeles,
                                    [&](const CXYString& s) { return nCompareNomLogique(s, cl->sGetNom()) == 0; });
    });
    const DWORD dwOptions = (bForce ? MAJMODELE_FORCE : 0) | (bOuvert ? 0 : MAJMODELE_SANSNOTIFICATION);
    const bool bAffichait = pclDoc->bFixeAffichageErreurs(!pclEchecs);
    const bool bFait = bMajModeles(*pclDoc, std::move(tabCalques), dwOptions);
    if (!clGarde->bVivant()) return;
    pclDoc->bFixeAffichageErreurs(bAffichait);
    if (!bFait || (!bEnTravail && !pclDoc->DoFileSave())) Signale(&pclDoc->clGetErreur());
    if (!bOuvert && clGarde->bVivant()) pclDoc->OnCloseDocument();
}

// Under source control the elements are reserved together. Those that can't be written are left out.
void FiltreElementsModifiables(std::vector<const STTemplateAReac*>& tab)
{
    const auto sChemin = [](const STTemplateAReac* pst) { return pGetProjetCourant()->sGetCheminElement(pst->sNom); };
    std::vector<CXYString> tabChemins;
    for (const STTemplateAReac* pst : tab)
        if (const CXYString s = sChemin(pst); std::ranges::count(tabChemins, s) == 0) tabChemins.push_back(s);
    if (!bReserveFichiers(tabChemins)) tabChemins.clear();
    std::erase_if(tab, [&](const STTemplateAReac* pst) { return std::ranges::count(tabChemins, sChemin(pst)) == 0; });
}

// Somebody else has it checked out, or works on it.
bool bDetenuAilleurs(IProjetHote& clProjet, const CXYString& sNom, CXYString& sUtilisateur)
{
    constexpr DWORD EXTRAIT = 0x10;
    const CXYString sChemin = clProjet.sGetCheminElement(sNom);
    stDETENTEUR stDetenteur;
    const bool bVerrou = bVerifieVerrouFichier(sChemin, stDetenteur, false);
    sUtilisateur = stDetenteur.sUtilisateur;
    auto* pclControle = nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT);
    const DWORD dwEtat =
        pclControle && pclControle->bSourceActif() ? pclControle->dwGetEtatSource(sChemin) : ETATSOURCE_NONGERE;
    auto* pclSource = dynamic_cast<IControleSourceHote*>(pclControle);
    if (pclSource && sUtilisateur.bEstVide()) sUtilisateur = pclSource->sGetDetenteur(sChemin);
    return bVerrou || (dwEtat != ETATSOURCE_NONGERE && (dwEtat & EXTRAIT) && !(dwEtat & ETATSOURCE_MODIFIABLE));
}

// The windows that show an internal one change with it, though nothing in them has to be updated.
std::vector<STTemplateAReac> tabGetMontrent(const CXYString& sInterne)
{
    std::vector<STTemplateAReac> tab;
    auto* pclHote = nAppelleApplicationHote<IUtilisationsHote>(SERVICE_UTILISATIONS);
    for (const CXYString& sNom : pclHote ? pclHote->tabGetUtilisateurs(sInterne) : std::vector<CXYString>())
        if (const int nType = pGetProjetCourant()->nGetTypeElement(sNom); pGetDocTemplate(nType))
            tab.push_back({.sNom = sNom, .nType = nType});
    return tab;
}
} // namespace

// ---- Search ---------------------------------------------------------------------------------------------------------

const std::vector<stMODELESUIVI>& CReactualisationTemplate::tabGetSuivis(const CXYString& sNom, int nType)
{
    const auto [it, bNouveau] = m_tabSuivis.try_emplace(sNom.sGetChaine());
    if (bNouveau) it->second = tabGetModelesSuivis(sNom, nType);
    return it->second;
}

std::vector<STTemplateAReac> CReactualisationTemplate::tabGetUtilisateurs(const CXYString& sModele,
                                                                          const stCHOIX& stChoix)
{
    std::vector<STTemplateAReac> tab;
    IProjetHote* pclProjet = pGetProjetCourant();
    if (!pclProjet) return tab;
    const DWORD dwVersion = nVersionFichierModele(sModele, pclProjet->nGetTypeElement(sModele));
    CElementEditableDansProduitCourant clEdition;
    for (const CXYString& sNom : pclProjet->tabGetElements(0)) {
        const int nType = pclProjet->nGetTypeElement(sNom);
        const CDocFenTemplate* pclDocTemplate = pGetDocTemplate(nType);
        if (!pclDocTemplate) continue;
        const CDocument* pclOuvert = pclDocTemplate->pChercheDocumentParNomLogique(sNom);
        if ((!pclOuvert && stChoix.bOuvertsSeuls) || (pclOuvert && pclOuvert == stChoix.pclSaute) ||
            clEdition.nEstEditable(sNom, nType) == IElementEditableDansProduitCourant::EDITABLE_NON ||
            std::ranges::none_of(tabGetSuivis(sNom, nType), [&](const stMODELESUIVI& st) {
                return nCompareNomLogique(st.sModele, sModele) == 0 &&
                       (stChoix.bAussiAJour ||
                        (st.dwVersion != dwVersion && (!stChoix.dwVersion || st.dwVersion == stChoix.dwVersion)));
            }))
            continue;
        CXYString sUtilisateur;
        const bool bBloque = !pclOuvert && bDetenuAilleurs(*pclProjet, sNom, sUtilisateur);
        tab.push_back({.sNom = sNom, .nType = nType, .sUtilisateur = sUtilisateur, .bBloque = bBloque});
    }
    return tab;
}

CTreeMaj CReactualisationTemplate::clCherche(const std::vector<stMODELEVU>& tabModeles, stCHOIX stChoix)
{
    CJaugeProgression clJauge(nullptr, u"Recherche des fenêtres associées", static_cast<int>(tabModeles.size()),
                              ANIMATION);
    std::vector<CTreeMaj::stRACINE> tabRacines;
    for (const stMODELEVU& st : tabModeles) {
        clJauge.FixeEtape(st.sNom);
        stChoix.dwVersion = st.dwVersion;
        if (auto tab = tabGetUtilisateurs(st.sNom, stChoix); !tab.empty())
            tabRacines.push_back({{st.sNom, pGetProjetCourant()->nGetTypeElement(st.sNom)}, std::move(tab)});
        clJauge.Avance();
    }
    return CTreeMaj(tabRacines, [&](const CXYString& sNom) {
        if (pGetProjetCourant()->nGetTypeElement(sNom) != FENETRE_INTERNE)
            return tabGetUtilisateurs(sNom, {.bAussiAJour = true});
        return stChoix.bMontrent ? tabGetMontrent(sNom) : std::vector<STTemplateAReac>();
    });
}

// ---- Update ---------------------------------------------------------------------------------------------------------

bool CReactualisationTemplate::bAppliqueMaj(CTreeMaj& clArbre, bool bDemande, bool bForce)
{
    if (clArbre.tabGetRacines().empty() ||
        (bDemande && CFMajAllTemplate(clArbre, hGetDernierePopupActive(), false).nOuvreModal() != DIALOGUE_VALIDE))
        return false;
    std::vector<const STTemplateAReac*> tab = clArbre.RemplitListeOrdonnee();
    FiltreElementsModifiables(tab);
    if (tab.empty()) return false;
    CJaugeProgression clJauge(nullptr, u"Mise à jour des fenêtres sélectionnées", static_cast<int>(tab.size()),
                              ANIMATION);
    CXError clEchecs;
    pGetProjetCourant()->DebutModifications();
    for (auto it = tab.begin(); it != tab.end(); ++it) {
        const auto bMeme = [&](const STTemplateAReac* pst) { return nCompareNomLogique(pst->sNom, (*it)->sNom) == 0; };
        clJauge.FixeEtape((*it)->sNom);
        if (std::none_of(tab.begin(), it, bMeme)) {
            std::vector<CXYString> tabModeles;
            for (const STTemplateAReac* pst : tab)
                if (bMeme(pst)) tabModeles.push_back(pst->sModele);
            MajElement((*it)->sNom, (*it)->nType, tabModeles, bForce, bDemande ? &clEchecs : nullptr);
        }
        clJauge.Avance();
    }
    pGetProjetCourant()->FinModifications();
    if (clEchecs.bErreur()) pGetApplicationHote()->AfficheErreur(clEchecs);
    return true;
}

bool CReactualisationTemplate::bMajTousModeles(bool bOuvertsSeuls, bool bAvecMessages)
{
    constexpr UINT DEJA_A_JOUR = 91300;
    std::vector<stMODELEVU> tabModeles;
    for (const CXYString& sNom : tabGetModeles()) tabModeles.push_back({sNom});
    if (tabModeles.empty()) return false;
    CTreeMaj clArbre = clCherche(tabModeles, {.bOuvertsSeuls = bOuvertsSeuls});
    if (clArbre.tabGetRacines().empty() && bAvecMessages && !bOuvertsSeuls)
        nMessageHote(hGetDernierePopupActive(), DEJA_A_JOUR, MB_OK);
    return bAppliqueMaj(clArbre, bAvecMessages, false);
}

bool CReactualisationTemplate::bMajDepuisModele(const CXYString& sModele, const CDocEdite* pclSaute)
{
    constexpr UINT DEJA_A_JOUR = 91301;
    CTreeMaj clArbre = clCherche({{sModele}}, {.pclSaute = pclSaute});
    if (clArbre.tabGetRacines().empty()) nMessageHote(hGetDernierePopupActive(), DEJA_A_JOUR, MB_OK);
    return bAppliqueMaj(clArbre, true, false);
}

bool CReactualisationTemplate::bForceMajDepuisModele(const CXYString& sModele)
{
    CTreeMaj clArbre = clCherche({{sModele}}, {.bAussiAJour = true});
    return bAppliqueMaj(clArbre, true, true);
}

void CReactualisationTemplate::AfficheImpactModele(const CXYString& sModele)
{
    CTreeMaj clArbre = clCherche({{sModele}}, {.bAussiAJour = true, .bMontrent = true});
    CFMajAllTemplate(clArbre, hGetDernierePopupActive(), true).nOuvreModal();
}

bool CReactualisationTemplate::bEstSuivi(const CXYString& sModele)
{
    return !tabGetUtilisateurs(sModele, {.bAussiAJour = true}).empty();
}

bool CReactualisationTemplate::bMajModelesModifies(std::span<const stMODELEVU> tabModeles)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    if (!pclProjet) return false;
    std::vector<stMODELEVU> tab(tabModeles.begin(), tabModeles.end());
    std::erase_if(tab, [&](const stMODELEVU& st) {
        const DWORD dwVersion = nVersionFichierModele(st.sNom, pclProjet->nGetTypeElement(st.sNom));
        return dwVersion == 0 || dwVersion == st.dwVersion;
    });
    CTreeMaj clArbre = clCherche(tab, {});
    const bool bFait = bAppliqueMaj(clArbre, false, false);
    for (CDocument* pcl : tabGetDocumentsOuverts()) // the project doesn't know new windows
        if (auto* pclDoc = dynamic_cast<CDocEdite*>(pcl); pclDoc && pclDoc->pGetObjetFenetre()->bEstNouveau())
            bMajModeles(*pclDoc, tabGetTemplates(*pclDoc->pGetObjetFenetre()));
    return bFait;
}

int CReactualisationTemplate::nCompteElementsPasAJour(const std::vector<CXYString>* ptabNoms)
{
    std::vector<CXYString> tabNoms;
    const auto bConnu = [](const std::vector<CXYString>& tab, const CXYString& sNom) {
        return std::ranges::any_of(tab, [&](const CXYString& s) { return nCompareNomLogique(s, sNom) == 0; });
    };
    for (const CXYString& sModele : tabGetModeles())
        for (const STTemplateAReac& st : tabGetUtilisateurs(sModele, {}))
            if (!bConnu(tabNoms, st.sNom) && (!ptabNoms || bConnu(*ptabNoms, st.sNom))) tabNoms.push_back(st.sNom);
    return static_cast<int>(tabNoms.size());
}
