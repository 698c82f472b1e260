#include "view/document/template_renaming.h"

#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "binding/model/binding_accessors.h"
#include "binding/model/element_references.h"
#include "elements/properties/internal_window_properties.h"
#include "elements/window/window_element.h"
#include "features/templates/template_update_feature.h"
#include "platform/host/interface/project/element_uses.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/tools/results.h"
#include "platform/live/interface/property_ids.h"
#include "styles/refresh/look_refresher.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <algorithm>
#include <functional>

namespace {
bool bSuitNouveauChemin(CDocFenetre& clDoc, const CObjetFenetre& clModele, const CXYString& sAncienChemin)
{
    bool bChange = false;
    for (const CTReference<CTemplateBase>& cl : tabGetTemplates(*clDoc.pGetObjetFenetre())) {
        if (!bMemeChemin(cl->sGetCheminStocke(), sAncienChemin)) continue;
        cl->SuitCopie(clModele.sGetNom(), clModele.sGetCheminFichier(), cl->dwGetVersion(),
                      [](std::uint64_t qwIdentifiant) { return qwIdentifiant; });
        bChange = true;
    }
    return bChange;
}

// Saved at once, unless the user has changes there that he hasn't saved. False when the element has to stay as it is.
bool bFaitSuivre(const CXYString& sElement, CDocFenTemplate& clEditeur, const std::function<bool(CDocFenetre&)>& fSuit)
{
    const bool bOuvert = clEditeur.pChercheDocumentParNomLogique(sElement);
    CDocFenetre* pclDoc = clEditeur.pOuvreDocument(OUVERTURE_NOM, sElement, 0, false);
    if (!pclDoc) return false;
    const CTReference<CCheckDeleteThis> clGarde = pclDoc->pGetCheckDeleteThis();
    const bool bModifie = pclDoc->IsModified();
    bool bPossible = pclDoc->bEstModifiable();
    if (bPossible && fSuit(*pclDoc)) {
        pclDoc->SetModifiedFlag(TRUE);
        if (!bModifie) bPossible = pclDoc->DoFileSave();
    }
    if (bOuvert || !clGarde->bVivant()) return bPossible;
    pclDoc->SetModifiedFlag(FALSE);
    pclDoc->OnCloseDocument();
    return bPossible;
}

// Of the elements that had to stay as they are, the user sees those that go on using the former name.
void MontreRestes(const std::vector<CXYString>& tabInchanges, const CXYString& sAncien, const CXYString& sNouveau)
{
    auto* pclUtilisations = nAppelleApplicationHote<IUtilisationsHote>(SERVICE_UTILISATIONS);
    auto* pclResultats = dynamic_cast<IResultatsHote*>(pGetApplicationHote());
    if (tabInchanges.empty() || !pclUtilisations || !pclResultats) return;
    std::vector<stRESULTAT> tab;
    for (const CXYString& s : pclUtilisations->tabGetUtilisateurs(sAncien))
        if (std::ranges::count(tabInchanges, s))
            tab.push_back(
                {.eGenre = enRESULTAT::Avertissement,
                 .sTexte = sChaineFormatee(u"Cette fenêtre n'a pas pu être modifiée : elle utilise encore %s.",
                                           sAncien.sGetChaine())
                               .sGetChaine(),
                 .sElement = s.sGetChaine(),
                 .pfnOuvre = [s, nType = pGetProjetCourant()->nGetTypeElement(s)] {
                     if (CDocFenTemplate* pcl = pGetModeleFenetres(nType)) pcl->pOuvreDocument(OUVERTURE_NOM, s);
                 }});
    if (tab.empty()) return;
    pclResultats->MontreResultats(
        sChaineFormatee(u"%s s'appelle maintenant %s", sAncien.sGetChaine(), sNouveau.sGetChaine()).sGetChaine(),
        std::move(tab));
}

bool bSuitNom(CObjetFenetre& clObjet, const CXYString& sAncien, const CXYString& sNouveau)
{
    bool bChange = false;
    std::vector<CEBase*> tab{clObjet.pGetFenetre()};
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) tab.push_back(pcl);
    for (CEBase* pcl : tab) {
        const auto Suit = [&](int nId) {
            if (bMemeNom(pcl->sLitProp(nId), sAncien)) bChange |= pcl->bEcritProp(nId, CAny(sNouveau));
        };
        for (int i = 0, nId; (nId = nProprieteFenetreInterne(i)) >= 0; ++i) Suit(nId);
        Suit(PROP_ATTFENETREPOPUP);
        bChange |= bRenommeDansLiaisons(*pcl, sChaineFormatee(u":%s", sAncien), sChaineFormatee(u":%s", sNouveau));
    }
    return bRemplaceNomsProjet(clObjet,
                               [&](const CXYString& s) { return bMemeNom(s, sAncien) ? &sNouveau : nullptr; }) ||
           bChange;
}
} // namespace

void PropageNomElement(const CXYString& sAncien, const CXYString& sNouveau)
{
    const CTReference<IProjetHote> clProjet(pGetProjetCourant());
    if (!clProjet) return;
    const CWaitCursor clAttente;
    const auto fSuit = [&](CDocFenetre& clDoc) { return bSuitNom(*clDoc.pGetObjetFenetre(), sAncien, sNouveau); };
    std::vector<CXYString> tabInchanges;
    for (const int nType : {FENETRE_NORMALE, FENETRE_INTERNE, FENETRE_MODELE, FENETRE_MODELECHAMPS})
        for (const CXYString& sElement : clProjet->tabGetElements(nType))
            if (CDocFenTemplate* pclEditeur = pGetModeleFenetres(nType);
                pclEditeur && !bMemeNom(sElement, sNouveau) && !bFaitSuivre(sElement, *pclEditeur, fSuit))
                tabInchanges.push_back(sElement);
    MontreRestes(tabInchanges, sAncien, sNouveau);
}

// Only those are opened that follow something which the project doesn't know any more.
void PropageCheminModele(const CObjetFenetre& clModele, const CXYString& sAncienChemin)
{
    const CTReference<IProjetHote> clProjet(pGetProjetCourant());
    if (!clProjet) return;
    const CWaitCursor clAttente;
    for (const int nType : {FENETRE_NORMALE, FENETRE_INTERNE, FENETRE_MODELE, FENETRE_MODELECHAMPS}) {
        CDocFenTemplate* pclEditeur = pGetModeleFenetres(nType);
        if (!pclEditeur) continue;
        for (const CXYString& sElement : clProjet->tabGetElements(nType))
            if (nCompareNomLogique(sElement, clModele.sGetNom()) != 0 &&
                std::ranges::any_of(tabGetModelesSuivis(sElement, nType),
                                    [&](const stMODELESUIVI& st) { return !clProjet->nGetTypeElement(st.sModele); }))
                bFaitSuivre(sElement, *pclEditeur,
                            [&](CDocFenetre& clDoc) { return bSuitNouveauChemin(clDoc, clModele, sAncienChemin); });
    }
}
