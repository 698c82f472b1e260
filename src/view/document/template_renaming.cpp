#include "view/document/template_renaming.h"

#include "autres/commun_editeur/documents/open_documents.h"
#include "base/containers/name_tables.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/host/source_control.h"
#include "base/ui/progress_gauge.h"
#include "binding/model/binding_accessors.h"
#include "binding/model/element_references.h"
#include "elements/properties/internal_window_properties.h"
#include "elements/window/window_element.h"
#include "features/templates/template_update_feature.h"
#include "platform/host/interface/automation/test_service.h"
#include "platform/host/interface/code/names_in_code.h"
#include "platform/host/interface/project/business_rules.h"
#include "platform/host/interface/project/element_uses.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/project/source_control.h"
#include "platform/host/interface/tools/element_references.h"
#include "platform/host/interface/tools/results.h"
#include "platform/host/interface/tools/telemetry.h"
#include "platform/live/interface/property_ids.h"
#include "styles/refresh/look_refresher.h"
#include "templates/model/template_layers.h"
#include "view/document/saved_names.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <algorithm>
#include <functional>
#include <optional>

namespace {
// The former name that the window had, or has when it can't be changed; empty: none. It is called again when the user
// gives up his changes, and holds what it needs.
using FSuit = std::function<CXYString(CDocFenetre& clDoc, bool bPossible)>;

// Saved at once; where the user has changes that he hasn't saved, with those, or else when he gives them up. False when
// the element has to stay as it is.
bool bFaitSuivre(const CXYString& sElement, CDocFenTemplate& clEditeur, const FSuit& fSuit, CXYString& sNomme,
                 bool bModifie = false)
{
    const bool bOuvert = clEditeur.pChercheDocumentParNomLogique(sElement);
    CDocFenetre* pclDoc = clEditeur.pOuvreDocument(OUVERTURE_NOM, sElement, 0, false);
    if (!pclDoc) return false;
    const CTReference<CCheckDeleteThis> clGarde = pclDoc->pGetCheckDeleteThis();
    // An open window may be checked out with its first change; one opened here has to be, before it is saved.
    bool bPossible = pclDoc->bEstModifiable() && pclDoc->pGetObjet()->bDetientEcriture();
    sNomme = fSuit(*pclDoc, bPossible);
    if (sNomme.bEstVide())
        bPossible = true;
    else if (bPossible) {
        pclDoc->SetModifiedFlag(TRUE);
        if (!bModifie)
            bPossible = pclDoc->DoFileSave();
        else
            pclDoc->AjouteSiAbandon([=, &clEditeur, clProjet = CTReference<IProjetHote>(pGetProjetCourant())] {
                CXYString s;
                if (pGetProjetCourant() == clProjet.pclGet()) bFaitSuivre(sElement, clEditeur, fSuit, s);
            });
    }
    if (bOuvert || !clGarde->bVivant()) return bPossible;
    pclDoc->SetModifiedFlag(FALSE);
    pclDoc->OnCloseDocument();
    return bPossible;
}

struct stRESTE
{
    CXYString sElement, sNom; // the name that the element goes on using
};

void MontreRestes(const std::vector<stRESTE>& tabRestes, const CXYString& sAncien, const CXYString& sNouveau)
{
    auto* pclResultats = dynamic_cast<IResultatsHote*>(pGetApplicationHote());
    if (tabRestes.empty() || !pclResultats) return;
    std::vector<stRESULTAT> tab;
    for (const auto& [s, sNom] : tabRestes)
        tab.push_back({.eGenre = enRESULTAT::Avertissement,
                       .sTexte = sChaineFormatee(u"Cette fenêtre n'a pas pu être modifiée : elle utilise encore %s.",
                                                 sNom.sGetChaine())
                                     .sGetChaine(),
                       .sElement = s.sGetChaine(),
                       .pfnOuvre = [s, nType = pGetProjetCourant()->nGetTypeElement(s)] {
                           if (CDocFenTemplate* pcl = pGetModeleFenetres(nType)) pcl->pOuvreDocument(OUVERTURE_NOM, s);
                       }});
    pclResultats->MontreResultats(
        sChaineFormatee(u"%s s'appelle maintenant %s", sAncien.sGetChaine(), sNouveau.sGetChaine()).sGetChaine(),
        std::move(tab));
}

std::vector<CXYString> tabGetUtilisateurs(const CXYString& sElement)
{
    auto* pcl = nAppelleApplicationHote<IUtilisationsHote>(SERVICE_UTILISATIONS);
    return pcl ? pcl->tabGetUtilisateurs(sElement) : std::vector<CXYString>();
}

constexpr int TYPES[] = {FENETRE_NORMALE, FENETRE_INTERNE, FENETRE_MODELE, FENETRE_MODELECHAMPS};

// True when the element's file is read-only: nobody has checked it out here.
bool bProtege(IProjetHote& clProjet, const CXYString& sElement)
{
    DWORD dwAttributs = 0;
    return nLitAttributsFichier(&dwAttributs, clProjet.sGetCheminElement(sElement), nullptr) &&
           (dwAttributs & FILE_ATTRIBUTE_READONLY);
}

// Nor has anybody else.
bool bAPrendre(IProjetHote& clProjet, const CXYString& sElement)
{
    auto* pclSource = nAppelleApplicationHote<IControleSourceHote>(SERVICE_ENVIRONNEMENT);
    return bProtege(clProjet, sElement) && pclSource && pclSource->bPeutExtraire(clProjet.sGetCheminElement(sElement));
}

bool bDesAutres(IProjetHote& clProjet, const CXYString& sElement)
{
    auto* pclSource = nAppelleApplicationHote<IControleSourceHote>(SERVICE_ENVIRONNEMENT);
    return pclSource && pclSource->bDesAutres(clProjet.sGetCheminElement(sElement));
}

// What nobody has checked out is, once it has to change.
bool bPrend(IProjetHote& clProjet, const CXYString& sElement)
{
    std::vector<CXYString> tabChemins{clProjet.sGetCheminElement(sElement)};
    return bAPrendre(clProjet, sElement) && bReserveFichiers(tabChemins) && !tabChemins.empty();
}

bool bPrendEtFaitSuivre(const CXYString& sElement, CDocFenTemplate& clEditeur, const FSuit& fSuit, CXYString& sNomme)
{
    const CTReference<IProjetHote> clProjet(pGetProjetCourant());
    CDocumentObjetKX* pclOuvert = clEditeur.pChercheDocumentParNomLogique(sElement);
    const bool bModifie = pclOuvert && pclOuvert->IsModified(); // reading it alone changes some, for a language
    return bFaitSuivre(sElement, clEditeur, fSuit, sNomme, bModifie) ||
           (bPrend(*clProjet, sElement) && bFaitSuivre(sElement, clEditeur, fSuit, sNomme, bModifie));
}

// All windows of the project but one.
void ParcourtAutres(const CXYString& sSauf, const std::function<void(const CXYString&, CDocFenTemplate&)>& f)
{
    const CTReference<IProjetHote> clProjet(pGetProjetCourant());
    for (const int nType : TYPES) {
        const auto tabElements = clProjet ? clProjet->tabGetElements(nType) : std::vector<CXYString>();
        CJaugeTardive clJauge(clProjet ? clProjet->sGetNom().sGetChaine() : u"", tabElements.size());
        for (const CXYString& sElement : tabElements) {
            clJauge.Avance(sElement);
            if (CDocFenTemplate* pclEditeur = pGetModeleFenetres(nType); pclEditeur && !bMemeNom(sElement, sSauf))
                f(sElement, *pclEditeur);
        }
    }
}

// Only those that use an element, as their files tell, or may do so in what isn't saved yet: a project may have
// thousands.
void ParcourtUtilisateurs(const std::vector<CXYString>& tabUtilisateurs, const CXYString& sSauf,
                          const std::function<void(const CXYString&, CDocFenTemplate&)>& f)
{
    ParcourtAutres(sSauf, [&](const CXYString& sElement, CDocFenTemplate& clEditeur) {
        if (std::ranges::count(tabUtilisateurs, sElement) || clEditeur.pChercheDocumentParNomLogique(sElement))
            f(sElement, clEditeur);
    });
}

std::vector<CEBase*> tabGetTous(CObjetFenetre& clObjet)
{
    std::vector<CEBase*> tab{clObjet.pGetFenetre()};
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) tab.push_back(pcl);
    return tab;
}

// What bindings call an element of the project, or a part of it.
CXYString sVariable(const std::u16string& sNom) { return (u":" + sNom).c_str(); }

// Code may name the part behind a control that shows its window.
std::vector<std::u16string> tabGetMontrePar(CObjetFenetre& clObjet, const std::u16string& sFenetre)
{
    std::vector<std::u16string> tab;
    for (const CEBase* pcl : tabGetTous(clObjet))
        for (int i = 0, nId; (nId = nProprieteFenetreInterne(i)) >= 0; ++i)
            if (bMemeNom(pcl->sLitProp(nId), sFenetre.c_str())) tab.emplace_back(pcl->sGetNom().sGetChaine());
    return tab;
}

bool bSuitPartie(CObjetFenetre& clObjet, const stPARTIERENOMMEE& st, bool bPossible)
{
    auto* pclCode = dynamic_cast<INomsCode*>(clObjet.pGetObjetCode());
    const std::vector<std::u16string> tabMontrePar = tabGetMontrePar(clObjet, st.tabAncien.front());
    const CXYString sAncien = sVariable(st.sAncienComplet()), sNouveau = sVariable(st.sNouveauComplet());
    bool bNomme =
        pclCode && (bPossible ? pclCode->bRenommePartie(st, tabMontrePar) : pclCode->bNommePartie(st, tabMontrePar));
    for (CEBase* pcl : tabGetTous(clObjet))
        if (bPossible)
            bNomme |= bRenommeDansLiaisons(*pcl, sAncien, sNouveau);
        else
            for (const stLIAISONELEMENT& stLiaison : tabGetLiaisonsElement(*pcl))
                bNomme |= std::ranges::any_of(stLiaison.tabNoms,
                                              [&](const std::u16string& s) { return bMemeNom(s.c_str(), sAncien); });
    return bNomme;
}
} // namespace

void PropageNomElement(const CXYString& sAncien, const CXYString& sNouveau, enCITANTS eCitants)
{
    const CTReference<IProjetHote> clProjet(pGetProjetCourant());
    if (!clProjet || sAncien == sNouveau) return;
    const CWaitCursor clAttente;
    const std::vector<CXYString> tabUtilisateurs = tabGetUtilisateurs(sAncien);
    const bool bRepris = clProjet->nGetTypeElement(sAncien) != 0;
    std::vector<stRESTE> tabRestes;
    ParcourtUtilisateurs(tabUtilisateurs, sNouveau, [&](const CXYString& sElement, CDocFenTemplate& clEditeur) {
        // Of what others handed in, some may name another element that has the former name by now.
        const bool bPartage = eCitants != enCITANTS::Tous && bProtege(*clProjet, sElement);
        if (bPartage && eCitants == enCITANTS::SaufTenus && (bRepris || !bAPrendre(*clProjet, sElement))) return;
        if (bPartage && eCitants == enCITANTS::SaufDesAutres && bDesAutres(*clProjet, sElement)) return;
        const bool bUtilise = std::ranges::count(tabUtilisateurs, sElement) > 0;
        const auto fSuit = [=](CDocFenetre& clDoc, bool bPossible) {
            const bool bNomme = bPossible ? bSuitNomElement(*clDoc.pGetObjetFenetre(), sAncien, sNouveau,
                                                            clProjet->sGetCheminElement(sNouveau))
                                          : bUtilise;
            return bNomme ? sAncien : CXYString();
        };
        CXYString sNomme;
        if (!bPrendEtFaitSuivre(sElement, clEditeur, fSuit, sNomme)) tabRestes.push_back({sElement, sAncien});
    });
    MontreRestes(tabRestes, sAncien, sNouveau);
}

std::vector<CXYString> PropageNomAnalyse(const CXYString& sAncien, const CXYString& sNouveau, bool bTous)
{
    const CTReference<IProjetHote> clProjet(pGetProjetCourant());
    const stPARTIERENOMMEE st{tabDecoupeChemin(sAncien.sGetChaine()), tabDecoupeChemin(sNouveau.sGetChaine()).back()};
    const CXYString sFichier = st.tabAncien.front().c_str();
    const auto fSuit = [=](CDocFenetre& clDoc, bool bPossible) {
        CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
        auto* pclCode = dynamic_cast<INomsCode*>(clObjet.pGetObjetCode());
        const bool bNomme = pclCode && !clObjet.pChercheElementParNom(sFichier, true) && // the code means that control
                            (bPossible ? pclCode->bRenommePartie(st) : pclCode->bNommePartie(st));
        return bNomme ? sAncien : CXYString();
    };
    std::vector<stRESTE> tabRestes;
    std::vector<CXYString> tabNonEnregistrees;
    ParcourtUtilisateurs(tabGetUtilisateurs(sFichier), {}, [&](const CXYString& sElement, CDocFenTemplate& clEditeur) {
        CXYString sNomme;
        if (!bTous && bProtege(*clProjet, sElement) && !bAPrendre(*clProjet, sElement)) return;
        if (!bPrendEtFaitSuivre(sElement, clEditeur, fSuit, sNomme))
            tabRestes.push_back({sElement, sAncien});
        else if (auto* pcl = clEditeur.pChercheDocumentParNomLogique(sElement);
                 !sNomme.bEstVide() && pcl && pcl->IsModified())
            tabNonEnregistrees.emplace_back(pcl->GetPathName());
    });
    for (CDocument* pcl : tabGetDocumentsOuverts()) // the project doesn't know those that were never saved
        if (auto* pclDoc = DYNAMIC_DOWNCAST(CDocFenetre, pcl); pclDoc && pclDoc->pGetObjetFenetre() &&
                                                               pclDoc->pGetObjetFenetre()->bEstNouveau() &&
                                                               !fSuit(*pclDoc, true).bEstVide())
            pclDoc->SetModifiedFlag(TRUE);
    MontreRestes(tabRestes, sAncien, sNouveau);
    return tabNonEnregistrees;
}

CXYString sGetNomProvisoire(CObjetFenetre& clObjet)
{
    return clObjet.bEstNouveau() && clObjet.nGetType() == FENETRE_INTERNE ? clObjet.sGetNom() : CXYString();
}

void PropageNomsParties(const CDocFenetre& clDoc)
{
    const stNOMSCHANGES stNoms = stPrendNomsChanges(clDoc);
    if (stNoms.tabComplets.empty() || !pGetProjetCourant()) return;
    const CWaitCursor clAttente;
    if (auto* pclRegles = nAppelleApplicationHote<IReglesMetierHote>(SERVICE_REGLES))
        pclRegles->RenommeChamps(stNoms.tabComplets);
    if (auto* pclTelemetrie = nAppelleApplicationHote<ITelemetrieHote>(SERVICE_TELEMETRIE))
        pclTelemetrie->RenommeChamps(stNoms.tabComplets);
    if (stNoms.tabParties.empty()) return;
    if (auto* pclTests = nAppelleApplicationHote<IServiceTestsHote>(SERVICE_TESTS))
        pclTests->PartiesRenommees(stNoms.tabParties);
    const CXYString sFenetre = clDoc.pGetObjetFenetre()->sGetNom();
    std::vector<stRESTE> tabRestes;
    const auto fSuit = [tabParties = stNoms.tabParties](CDocFenetre& clAutre, bool bPossible) {
        CXYString sNomme;
        for (const stPARTIERENOMMEE& st : tabParties)
            if (bSuitPartie(*clAutre.pGetObjetFenetre(), st, bPossible) && sNomme.bEstVide())
                sNomme = st.sAncienComplet().c_str();
        return sNomme;
    };
    ParcourtUtilisateurs(tabGetUtilisateurs(sFenetre), sFenetre,
                         [&](const CXYString& sElement, CDocFenTemplate& clEditeur) {
                             CXYString sNomme;
                             if (!bPrendEtFaitSuivre(sElement, clEditeur, fSuit, sNomme))
                                 tabRestes.push_back({sElement, sNomme});
                         });
    MontreRestes(tabRestes, stNoms.tabComplets.front().first, stNoms.tabComplets.front().second);
}

// Other windows count only when their file is protected: for what somebody else holds, the user is told at saving.
bool bNomRetenuAilleurs(const CDocFenetre& clDoc, const CEBase& clElement)
{
    const CXYString sNom = sGetNomEnregistre(clDoc, clElement);
    const CTReference<IProjetHote> clProjet(pGetProjetCourant());
    if (sNom.bEstVide() || !clProjet) return false;
    const stPARTIERENOMMEE st{tabDecoupeChemin(sNom.sGetChaine()), u"?"};
    const CXYString sFenetre = clDoc.pGetObjetFenetre()->sGetNom();
    std::optional<std::vector<CXYString>> tabUtilisateurs;
    bool bRetenu = false;
    ParcourtAutres(sFenetre, [&](const CXYString& sElement, CDocFenTemplate& clEditeur) {
        if (bRetenu || !bProtege(*clProjet, sElement)) return;
        if (!tabUtilisateurs) tabUtilisateurs = tabGetUtilisateurs(sFenetre);
        const auto fNomme = [&](CDocFenetre& clAutre, bool bPossible) {
            return !bPossible && bSuitPartie(*clAutre.pGetObjetFenetre(), st, false) ? sNom : CXYString();
        };
        CXYString sNomme;
        if (std::ranges::count(*tabUtilisateurs, sElement)) bRetenu = !bFaitSuivre(sElement, clEditeur, fNomme, sNomme);
    });
    return bRetenu;
}
