#include "checks/search/search_replace.h"

#include "base/host/host_services.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/multilingual_string_lists.h"
#include "base/values/column_header_grid.h"
#include "binding/model/binding_paths.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/charts/chart_series.h"
#include "elements/names/name_scope.h"
#include "elements/properties/property_records.h"
#include "elements/window/window_element.h"
#include "features/templates/control_override_feature.h"
#include "modifications/properties/value_replacement.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_layers.h"

#include <algorithm>
#include <functional>
#include <utility>

namespace {
// Properties with one text for all languages, and the bindings.
constexpr int s_tabTextes[] = {10115, 10148, 10164, 10193, 10407, 6,     10517, 10535,      10541,
                               10542, 10370, 10371, 10372, 10226, 10301, 10598, 10100,      10489,
                               10493, 10060, 279,   10557, 330,   45,    10565, PROP_FILTRE};
constexpr int s_tabLiaisons[] = {44, 48, 49, 50, 107, 51, 10235};

// Properties that hold texts in a form of their own: the labels of a chart's categories, and the cells above the
// headers of a table.
constexpr int s_tabContenants[] = {PROP_ATTSERIES, PROP_ATTSURENTETES};

bool bContenant(int nPropriete) { return std::ranges::count(s_tabContenants, nPropriete); }

// Calls the function for each text of such a property; it may change the texts.
void ParcourtContenus(int nPropriete, CAny& clValeur, const std::function<void(CXYString&)>& f)
{
    if (nPropriete == PROP_ATTSERIES) {
        const CTReference<IObjetGraphe> clMoteur = pGetComposantGraphe();
        CSeriesGraphe cl;
        if (!clMoteur || !cl.LitSeries(*clMoteur, clValeur) || !cl.m_pEtiquettes) return;
        if (stSERIE& st = cl.m_pEtiquettes->stGetReglages(); st.nTypeSource == SOURCESERIE_PROGRAMME)
            f(st.tabSources[0]);
        return cl.EcritSeries(clValeur);
    }
    CGrilleTextes cl;
    if (!cl.bLitGrilleTextesValeur(clValeur)) return;
    for (int i = 0; i < cl.nGetLignes(); ++i)
        for (int j = 0; j < cl.nGetColonnes(); ++j) {
            CXYString s = cl.sGetTexte(i, j);
            f(s);
            cl.FixeTexteGrille(i, j, s);
        }
    cl.EcritGrilleTextesValeur(clValeur);
}

// The texts of such a property, each on a line.
CXYString sGetContenus(int nPropriete, CAny clValeur)
{
    CXYString sTous;
    bool bPremier = true;
    ParcourtContenus(nPropriete, clValeur, [&](const CXYString& s) {
        if (!std::exchange(bPremier, false)) sTous += u"\n";
        sTous += s;
    });
    return sTous;
}

CXYString sNomLangue(int nLangue)
{
    CTString sNom;
    ConstruitLibelleParentheses(sNom, nLangue, nullptr, NOMLANGUE_COMPLET);
    return sNom.pszGetChaine();
}
} // namespace

// ---- The text that is offered ---------------------------------------------------------------------------------------

void CElementRechercheCommon::FixeElement(const CEBase& clElement)
{
    m_stPlace = {};
    m_stPlace.sElement = sNomDistinct(clElement);
    const CEBase& clChamp = clGetProprietaire(const_cast<CEBase&>(clElement));
    m_bDuModele = !clChamp.pCastCEFenetre() && clChamp.pGetTemplate() && !clChamp.bHeriteDeGabarit();
    m_sNomCourt.Vide();
    if (const CElementSelection* pclRacine = const_cast<CEBase&>(clElement).pGetElementRacine();
        clElement.pGetParent() && pclRacine)
        m_sNomCourt = sNomDistinct(clElement, pclRacine);
    if (!clElement.bTesteEtat(ETAT_SOUSELEMENT)) return;
    m_stPlace.nIndiceDansParent = clElement.nIndiceDansParent();
    if (!m_sNomCourt.bEstVide()) m_sNomCourt += sChaineFormatee(u"[%d]", m_stPlace.nIndiceDansParent + 1);
}

void CElementRechercheCommon::FixeTexte(const CXYString& sTexte, int nGenre, int nPropriete, int nLangue)
{
    m_sTexte = sTexte;
    m_nGenre = nGenre;
    m_stPlace.nPropriete = nPropriete;
    m_stPlace.nLangue = nLangue;
}

void CElementRechercheCommon::FixeFichier(const stDEPMULTI& stFichier)
{
    FixeTexte(stFichier.sValeur, GENRETEXTE_FICHIER, stFichier.nIdPropriete, stFichier.nLangue);
    m_stPlace.stFichier = stFichier;
    m_stPlace.bFichier = true;
}

CXYString CElementRechercheCommon::sGetEmplacement()
{
    constexpr UINT NOM = 6605, CHAMP = 6606, CHAMP_LANGUE = 6607, FENETRE_LANGUE = 10124, FENETRE = 10125;
    const bool bFenetre = m_sNomCourt.bEstVide();
    const int nId = m_stPlace.nPropriete;
    UINT nTexte = bFenetre ? FENETRE : CHAMP;
    if (m_stPlace.nLangue != 0)
        nTexte = bFenetre ? FENETRE_LANGUE : CHAMP_LANGUE;
    else if (m_nGenre == GENRETEXTE_SIMPLE && nId == 0)
        nTexte = NOM;
    CXYString sEmplacement;
    bFormateRessourceXY(nTexte, sEmplacement, m_clObjet.sGetNom(), m_sNomCourt, sNomPropriete(nId, false),
                        m_stPlace.nLangue ? sNomLangue(m_stPlace.nLangue) : CXYString());
    return sEmplacement;
}

void CElementRechercheCommon::RemplitInfo(STInfoExplorateur& stInfo)
{
    m_clObjet.RemplitInfoExplorateur(stInfo);
    stInfo.pszNom = m_stPlace.sElement;
}

CTReference<IActionOnClicRecherche> CElementRechercheCommon::pCreeActionClic()
{
    return clCreeCompte<CActionOnClicRechercheObjetEltCommun>(
        m_clAcces, m_stPlace.sElement, m_stPlace.bFichier ? -1 : m_stPlace.nPropriete, m_stPlace.nLangue);
}

CTReference<IActionOnRemplacer> CElementRechercheCommon::pCreeActionRemplacer()
{
    if (m_nGenre == GENRETEXTE_SIMPLE || m_nGenre == GENRETEXTE_LIAISON || m_bDuModele) return nullptr;
    return clCreeCompte<CActionOnRemplacerObjetEltCommun>(m_clAcces, m_stPlace);
}

// ---- Offering all of a window ---------------------------------------------------------------------------------------

CIEdObjetRechercheConveyor::CIEdObjetRechercheConveyor(const CTReference<CObjetFenetre>& clObjet) : m_clObjet(clObjet)
{
}
CIEdObjetRechercheConveyor::~CIEdObjetRechercheConveyor() = default;

CTReference<IEdObjetClientRecherche> CClientRechercheFenPageCommun::pOuvreObjet(const STInfoExplorateur& stInfo)
{
    const CTReference<CObjetFenetre> clObjet = stInfo.pszNom ? m_clAcces.pOuvre(stInfo.pszNom) : nullptr;
    if (!clObjet) return nullptr;
    return clCreeCompte<CIEdObjetRechercheConveyor>(clObjet);
}

void CClientRechercheFenPageCommun::RechercheObjet(IEdObjetClientRecherche& clPorteur,
                                                   const stDEMANDERECHERCHE& stDemande)
{
    auto* pclService = nAppelleApplicationHote<IRechercheProjetHote>(SERVICE_RECHERCHE);
    IReceveurRecherche* pclReceveur = pclService ? pclService->pGetReceveur() : nullptr;
    if (!pclReceveur) return;
    CObjetFenetre& clObjet = static_cast<CIEdObjetRechercheConveyor&>(clPorteur).clGetObjet();
    CElementRechercheCommon clCandidat(m_clAcces, clObjet);
    const stCONTEXTE st{*pclReceveur, clCandidat, stDemande};
    const CEFenetre& clFenetre = *clObjet.pGetFenetre();
    RechercheElement(st, clFenetre);
    for (int i = 0; i < clObjet.nGetNbElements(); ++i) RechercheElement(st, *clObjet.pGetElement(i));
    if (const IFenetreVivante* pclVivante = clFenetre.pGetFenetreVivante())
        for (int i = 0; i < pclVivante->nGetNbGroupes(); ++i)
            SoumetTexte(st, clFenetre, pclVivante->sGetGroupe(i), GENRETEXTE_SIMPLE, PROPTEXTE_GROUPE);
    for (int i = 0; i < clObjet.nGetNbTemplates(); ++i) {
        const CTemplateBase& clModele = *clObjet.pGetTemplate(i);
        const CEBase* pclElement = clModele.pGetRacine();
        SoumetTexte(st, pclElement ? *pclElement : clFenetre, clModele.sGetNom(), GENRETEXTE_SIMPLE, PROPTEXTE_GROUPE);
    }
}

void CClientRechercheFenPageCommun::RechercheElement(const stCONTEXTE& st, const CEBase& clElement)
{
    if (!clElement.bTesteEtat(ETAT_SOUSELEMENT))
        SoumetTexte(st, clElement, sNomPropre(clElement), GENRETEXTE_SIMPLE, 0);
    for (const int nId : s_tabTextes) SoumetTexte(st, clElement, clElement.sLitProp(nId), GENRETEXTE_SIMPLE, nId);
    for (int i = 0, nId; (nId = clElement.nIdPropAgencement(i)) != -1; ++i)
        if (!bContenant(nId)) SoumetTextesLangues(st, clElement, nId);
    for (const int nId : s_tabContenants) {
        if (!clElement.bProprieteExiste(nId)) continue;
        std::vector<stANYMULTI> tab;
        if (clElement.nIndicePropAgencement(nId) < 0 || !clElement.LitPropTousAgencements(nId, tab))
            tab = {{0, clElement.LitPropValeur(nId)}};
        for (const stANYMULTI& stValeur : tab)
            SoumetTexte(st, clElement, sGetContenus(nId, stValeur.clValeur), GENRETEXTE_LANGUE, nId, stValeur.nLangue);
    }
    for (const int nId : s_tabLiaisons) SoumetTexte(st, clElement, clElement.sLitProp(nId), GENRETEXTE_LIAISON, nId);
    SoumetTextesElement(st, clElement);
}

void CClientRechercheFenPageCommun::SoumetTexte(const stCONTEXTE& st, const CEBase& clElement, const CXYString& sTexte,
                                                int nGenre, int nPropriete, int nLangue)
{
    if (sTexte.bEstVide()) return;
    st.clCandidat.FixeElement(clElement);
    st.clCandidat.FixeTexte(sTexte, nGenre, nPropriete, nLangue);
    st.clReceveur.Soumet(st.clCandidat, st.stDemande);
}

void CClientRechercheFenPageCommun::SoumetTextesLangues(const stCONTEXTE& st, const CEBase& clElement, int nPropriete)
{
    CTStringPL clTextes;
    if (!clElement.LitPropTousAgencementsTexte(nPropriete, clTextes)) return;
    for (int i = 0; i < clTextes.nGetNb(); ++i)
        SoumetTexte(st, clElement, clTextes.clGetElement(i).m_clTexte.pszGetChaine(), GENRETEXTE_LANGUE, nPropriete,
                    clTextes.clGetElement(i).m_nLangue);
}

void CClientRechercheFenPageCommun::SoumetTextesElement(const stCONTEXTE& st, const CEBase& clElement)
{
    CListeDepMulti tabFichiers;
    clElement.nListeProprietesFichiers(0, tabFichiers);
    for (const stDEPMULTI& stFichier : tabFichiers) {
        if (stFichier.nLangue != 0 && st.stDemande.dwOptions & RECHERCHE_SANSLANGUES) continue;
        // Properties with a text for each language were offered with the texts.
        if (stFichier.sValeur.bEstVide() || clElement.nIndicePropAgencement(stFichier.nIdPropriete) >= 0) continue;
        st.clCandidat.FixeElement(clElement);
        st.clCandidat.FixeFichier(stFichier);
        st.clReceveur.Soumet(st.clCandidat, st.stDemande);
    }
}

// ---- Replacing ------------------------------------------------------------------------------------------------------

CActionOnRemplacerObjetEltCommun::CActionOnRemplacerObjetEltCommun(IAccesFenetres& clAcces, const stPLACETEXTE& stPlace)
    : m_clAcces(clAcces), m_stPlace(stPlace)
{
}
CActionOnRemplacerObjetEltCommun::~CActionOnRemplacerObjetEltCommun() = default;

bool CActionOnRemplacerObjetEltCommun::bLocalise(bool bOuvre)
{
    const std::u16string sFenetre(SepareCheminLiaison(m_stPlace.sElement.sGetChaine()).sTete);
    if (!m_bTenu) m_clObjet = m_clAcces.pOuvre(sFenetre.c_str());
    m_pclDoc = m_clObjet ? m_clAcces.pGetDocument(*m_clObjet, bOuvre) : nullptr;
    return m_clObjet != nullptr;
}

CEBase* CActionOnRemplacerObjetEltCommun::pChercheElement() const
{
    const auto st = SepareCheminLiaison(m_stPlace.sElement.sGetChaine());
    CEBase* pcl = m_clObjet->pGetFenetre();
    if (!st.sReste.empty()) pcl = m_clObjet->pChercheElementParNom(std::u16string(st.sReste).c_str(), true);
    return pcl && m_stPlace.nIndiceDansParent >= 0 ? pcl->pGetEnfantBase(m_stPlace.nIndiceDansParent) : pcl;
}

bool CActionOnRemplacerObjetEltCommun::bLitTexte(const CEBase& clElement, CXYString& sTexte) const
{
    if (m_stPlace.bFichier) {
        CListeDepMulti tab;
        clElement.nListeProprietesFichiers(m_stPlace.nLangue, tab);
        const auto it = std::ranges::find_if(tab, [&](const stDEPMULTI& st) {
            return st.nIdPropriete == m_stPlace.nPropriete && st.nIndice == m_stPlace.stFichier.nIndice;
        });
        if (it != tab.end()) sTexte = it->sValeur;
        return it != tab.end();
    }
    CAny clValeur;
    if (!clElement.LitPropAgencement(m_stPlace.nPropriete, m_stPlace.nLangue, clValeur)) return false;
    if (!bContenant(m_stPlace.nPropriete)) return clValeur.nLitChaineW(&sTexte) < ANY_ERREUR;
    sTexte = sGetContenus(m_stPlace.nPropriete, clValeur);
    return true;
}

void CActionOnRemplacerObjetEltCommun::Applique(CEBase& clElement, const CXYString& sTexte)
{
    CAny clTexte(sTexte.sGetChaine());
    if (!m_stPlace.bFichier && bContenant(m_stPlace.nPropriete)) {
        clElement.LitPropAgencement(m_stPlace.nPropriete, m_stPlace.nLangue, clTexte);
        int nLigne = 0;
        ParcourtContenus(m_stPlace.nPropriete, clTexte, [&](CXYString& s) { sTexte.bChamp(nLigne++, u"\n", s); });
    }
    if (m_pclDoc) {
        std::unique_ptr<CFoncUtil> pclFonc;
        if (m_stPlace.bFichier && m_stPlace.stFichier.pfnApplique) // no ordinary property
            pclFonc = std::make_unique<CFoncPropDepMulti>(clElement, m_stPlace.stFichier, clTexte);
        else
            pclFonc = pCreeModifProp(clElement, m_stPlace.nPropriete, clTexte, m_stPlace.nLangue);
        m_pclDoc->bExecuteFoncUtil(std::move(pclFonc), nullptr);
        return;
    }
    if (m_stPlace.bFichier) {
        stDEPMULTI stFichier = m_stPlace.stFichier;
        stFichier.sValeur = sTexte;
        clElement.bEcritValeurPropAgencement(stFichier);
    } else
        clElement.bEcritPropAgencement(m_stPlace.nPropriete, {m_stPlace.nLangue, clTexte});
    m_clObjet->FixeModifie(true);
}

bool CActionOnRemplacerObjetEltCommun::bRemplaceTout(const CXYString& sTexte)
{
    CEBase* pcl = bLocalise(false) ? pChercheElement() : nullptr;
    if (!pcl) return false;
    if (CXYString sAncien; bLitTexte(*pcl, sAncien)) Applique(*pcl, sTexte);
    return true;
}

bool CActionOnRemplacerObjetEltCommun::bRemplacePlage(stPLAGETEXTE stPlage, const CXYString& sPar)
{
    CEBase* pcl = bLocalise(false) ? pChercheElement() : nullptr;
    if (!pcl) return false;
    CXYString sTexte;
    if (!bLitTexte(*pcl, sTexte)) return true;
    const int nDebut = std::clamp(stPlage.nDebut, 0, sTexte.nGetLongueur());
    const int nFin = std::clamp(stPlage.nFin, nDebut, sTexte.nGetLongueur());
    CXYString sNouveau = sTexte.Gauche(nDebut);
    sNouveau += sPar;
    sNouveau += sTexte.Milieu(nFin);
    Applique(*pcl, sNouveau);
    return true;
}

void CActionOnRemplacerObjetEltCommun::Ouvre(bool bDocument)
{
    m_bTenu = bLocalise(bDocument) && !m_pclDoc;
    if (!m_bTenu) m_clObjet = nullptr;
}

bool CActionOnRemplacerObjetEltCommun::Ferme()
{
    const bool bFait = !m_bTenu || !m_clObjet->bGetModifie() || m_clAcces.bSauve(*m_clObjet);
    m_bTenu = false;
    m_clObjet = nullptr;
    return bFait;
}
