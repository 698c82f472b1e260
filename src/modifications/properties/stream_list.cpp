#include "modifications/properties/stream_list.h"

#include "base/files/paths.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/controls/embedded/embedded_content_elements.h"
#include "elements/names/naming_rules.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "objects/window/window_streams.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <ranges>

namespace {
bool bCreation(const STActionFlux& st) { return st.sAncien.bEstVide() && !st.sNouveau.bEstVide(); }
bool bSuppression(const STActionFlux& st) { return st.sNouveau.bEstVide(); }
bool bRenommage(const STActionFlux& st) { return !st.sAncien.bEstVide() && !st.sNouveau.bEstVide(); }

bool bEstConference(const CEBase* pclElement) { return pclElement->nGetTypeElement() == CEChampStream::TYPE; }

CListeElementsBase tabGetConferences(CObjetFenetre& clObjet)
{
    CListeElementsBase tabConferences;
    for (int i = 0; i < clObjet.nGetNbElements(); ++i)
        if (bEstConference(clObjet.pGetElement(i))) tabConferences.push_back(clObjet.pGetElement(i));
    return tabConferences;
}

CListeFlux tabGetNommes(const CEBase& clChamp) { return tabDecoupeFlux(clChamp.sLitProp(PROP_ATTFLUX)); }

// Under that name, or the nearest one that no stream and no control has.
CXYString sCreeFlux(CDocEdite& clDoc, const CXYString& sSouhaite)
{
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    char16_t szNom[256];
    nVerifieNom(szNom, std::size(szNom), sSouhaite, -1, false);
    CXYString sNom = szNom;
    const CListeFlux tabFlux = tabGetFlux(clObjet);
    clObjet.CalculeNomUnique(clObjet.pGetFenetre(), sNom, NOM_DEPUIS_MARQUE);
    while (nChercheFlux(tabFlux, sNom) >= 0)
        clObjet.CalculeNomUnique(clObjet.pGetFenetre(), sNom, NOM_DEPUIS_MARQUE | NOM_TOUJOURS_NOUVEAU);
    clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncFlux>(CXYString(), sNom), nullptr);
    return sNom;
}

CXYString sNomPremierFlux()
{
    return sNomSelonCharte(TYPE_FLUX,
                           sChaineFormatee(u"%s1", sTexteRessource(nGetIdNomTypeChamp(TYPE_FLUX)).sGetChaine()));
}
} // namespace

// ---- One stream -----------------------------------------------------------------------------------------------------

void CFoncFlux::AjouteFlux(CDocEdite& clDoc, const stSUPPRIME& stFlux)
{
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    CListeFlux tabFlux = tabGetFlux(clObjet);
    tabFlux.insert(stFlux.nIndice < 0 ? tabFlux.end() : tabFlux.begin() + stFlux.nIndice, stFlux.sNom);
    FixeFlux(clObjet, tabFlux);
    const CXYString sNom = sNomCompletFlux(clObjet, stFlux.sNom);
    if (ICodeObjet* pclCode = clObjet.pGetCodeDeclaration()) pclCode->DeclareNoeud(sNom, 0, stFlux.clCode.pclGet());
    if (ICollecteurDeclaration* pclExplorateur = clDoc.pGetExplorateur()) pclExplorateur->Declare(sNom, {GENRE_FLUX});
}

CFoncFlux::stSUPPRIME CFoncFlux::SupprimeFlux(CDocEdite& clDoc, const CXYString& sNom)
{
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    CListeFlux tabFlux = tabGetFlux(clObjet);
    const int nIndice = nChercheFlux(tabFlux, sNom);
    if (nIndice < 0) return {};
    stSUPPRIME stFlux{tabFlux[nIndice], nIndice};
    tabFlux.erase(tabFlux.begin() + nIndice);
    FixeFlux(clObjet, tabFlux);
    const CXYString sComplet = sNomCompletFlux(clObjet, stFlux.sNom);
    if (ICodeObjet* pclCode = clObjet.pGetCodeDeclaration()) stFlux.clCode = pclCode->RetireNoeud(sComplet);
    clDoc.DiffuseEvenementElement(EVENEMENT_RETIRE, sComplet);
    return stFlux;
}

// For the host it goes, and comes back with its code under the other name.
void CFoncFlux::RenommeFlux(CDocEdite& clDoc, const CXYString& sAncien, const CXYString& sNouveau)
{
    stSUPPRIME stFlux = SupprimeFlux(clDoc, sAncien);
    if (stFlux.nIndice < 0) return;
    stFlux.sNom = sNouveau;
    AjouteFlux(clDoc, stFlux);
    RenommeFluxElements(*clDoc.pGetObjetFenetre(), sAncien, sNouveau);
}

void RenommeFluxElements(CObjetFenetre& clObjet, const CXYString& sAncien, const CXYString& sNouveau)
{
    for (CEBase* pclChamp : tabGetConferences(clObjet)) {
        CListeFlux tabNommes = tabGetNommes(*pclChamp);
        const int nIndice = nChercheFlux(tabNommes, sAncien);
        if (nIndice < 0) continue;
        tabNommes[nIndice] = sNouveau;
        pclChamp->bEcritProp(PROP_ATTFLUX, sJointFlux(tabNommes).sGetChaine());
    }
}

// ---- The change -----------------------------------------------------------------------------------------------------

bool CFoncFlux::bAppliqueActions(CDocument& clDocument)
{
    constexpr UINT PROCEDURE = 9225;
    constexpr int EVENEMENT_NOUVEAUFLUX = 37;
    auto& clDoc = static_cast<CDocEdite&>(clDocument);
    for (const STActionFlux& st : m_tabActions | std::views::filter(bSuppression))
        m_tabSupprimes.push_back(SupprimeFlux(clDoc, st.sAncien));
    for (const STActionFlux& st : m_tabActions | std::views::filter(bRenommage))
        RenommeFlux(clDoc, st.sAncien, st.sNouveau);
    for (const STActionFlux& st : m_tabActions | std::views::filter(bCreation)) {
        AjouteFlux(clDoc, {st.sNouveau});
        if (ICodeObjet* pclCode = clDoc.pGetObjetFenetre()->pGetObjetCode())
            pclCode->FixeCode(sNomCompletFlux(*clDoc.pGetObjetFenetre(), st.sNouveau), EVENEMENT_NOUVEAUFLUX,
                              sChaineFormatee(u"%s\n ", sTexteRessource(PROCEDURE).sGetChaine()));
    }
    clDoc.UpdateAllViews(nullptr);
    return true;
}

bool CFoncFlux::bExecute(CDocument* pclDoc, CView*)
{
    constexpr int POIDS_ACTION = 12;
    for (const STActionFlux& st : m_tabActions)
        bAjouteTaille(pclDoc, POIDS_ACTION + st.sAncien.nGetLongueur() + st.sNouveau.nGetLongueur());
    return bAppliqueActions(*pclDoc);
}

bool CFoncFlux::bAnnule(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    for (const STActionFlux& st : m_tabActions | std::views::filter(bCreation)) SupprimeFlux(clDoc, st.sNouveau);
    for (const STActionFlux& st : m_tabActions | std::views::reverse | std::views::filter(bRenommage))
        RenommeFlux(clDoc, st.sNouveau, st.sAncien);
    for (const stSUPPRIME& stFlux : m_tabSupprimes | std::views::reverse)
        if (stFlux.nIndice >= 0) AjouteFlux(clDoc, stFlux);
    m_tabSupprimes.clear();
    clDoc.UpdateAllViews(nullptr);
    return true;
}

// ---- Streams follow their controls ----------------------------------------------------------------------------------

void DonneFluxParDefaut(CDocEdite& clDoc, CEBase& clChamp)
{
    constexpr int RECU = 1, EMIS = 2;
    if (!bEstConference(&clChamp)) return;
    for (const CEBase* pclAutre : tabGetConferences(*clDoc.pGetObjetFenetre())) {
        if (pclAutre == &clChamp) continue;
        const CXYString sFlux = pclAutre->sLitProp(PROP_ATTFLUX);
        const int nAffiche = pclAutre->nLitProp(PROP_FLUXAFFICHAGE);
        clChamp.bEcritProp(PROP_ATTFLUX, sFlux.sGetChaine());
        if (sFlux.nCherche(u";") < 0) clChamp.bEcritProp(PROP_FLUXAFFICHAGE, nAffiche == RECU ? EMIS : nAffiche);
        return;
    }
    const CListeFlux tabFlux = tabGetFlux(*clDoc.pGetObjetFenetre());
    const CXYString sFlux = tabFlux.empty() ? sCreeFlux(clDoc, sNomPremierFlux()) : tabFlux.front();
    clChamp.bEcritProp(PROP_ATTFLUX, sFlux.sGetChaine());
}

void CreeFluxManquants(CDocEdite& clDoc, CEBase& clChamp)
{
    if (!bEstConference(&clChamp)) return;
    CListeFlux tabNommes = tabGetNommes(clChamp);
    if (tabNommes.empty()) tabNommes.push_back(sNomPremierFlux());
    for (CXYString& sNom : tabNommes)
        if (nChercheFlux(tabGetFlux(*clDoc.pGetObjetFenetre()), sNom) < 0) sNom = sCreeFlux(clDoc, sNom);
    clChamp.bEcritProp(PROP_ATTFLUX, sJointFlux(tabNommes).sGetChaine());
}

void SupprimeFluxAbandonnes(CDocEdite& clDoc, const CListeElementsBase& tabPartis)
{
    CListeElementsBase tabPartantes;
    std::ranges::copy_if(tabPartis, std::back_inserter(tabPartantes), bEstConference);
    if (tabPartantes.empty()) return;
    const CListeElementsBase tabRestantes = tabGetConferences(*clDoc.pGetObjetFenetre());
    for (const CXYString& sFlux : tabGetFlux(*clDoc.pGetObjetFenetre())) {
        const auto bNomme = [&](const CEBase* pcl) { return nChercheFlux(tabGetNommes(*pcl), sFlux) >= 0; };
        if (std::ranges::any_of(tabPartantes, bNomme) && std::ranges::none_of(tabRestantes, bNomme))
            clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncFlux>(sFlux, CXYString()), nullptr);
    }
}
