#include "binding/model/live_data.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/durations.h"
#include "binding/model/automatic_calculation.h"
#include "binding/model/binding_accessors.h"
#include "binding/model/binding_paths.h"
#include "binding/model/chosen_line.h"
#include "binding/model/link_texts.h"
#include "binding/model/live_values.h"
#include "binding/model/row_sources.h"
#include "elements/base/control_element.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/controls/input/row_sorting.h"
#include "elements/window/window_element.h"
#include "module/services/module_steps.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/project/queries.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/row_contents.h"

#include <algorithm>
#include <iterator>
#include <set>
#include <unordered_map>
#include <utility>

CLiveDataFenPageKXFen* g_pclLiveData = nullptr;

namespace {
const CEtapeModule s_clDebut(eETAPEMODULE::DonneesVivantes, [](CEditFenetre&) {
    g_pclLiveData = new CLiveDataFenPageKXFen;
    return true;
});
const CEtapeModule s_clFin(eETAPEMODULE::FinOutils, [](CEditFenetre&) {
    delete std::exchange(g_pclLiveData, nullptr);
    return true;
});

constexpr const char16_t* SANS_ORDRE = u"\t"; // as they are stored: many are soon read

CXYString sTexte(std::u16string_view s) { return CXYString(std::u16string(s).c_str()); }

// A control that isn't bound itself shows what its attribute in a looper is bound to, or the column of which it is the
// main control.
stLIE stGetLie(const CEBase& clElement)
{
    stLIE st = stGetLie(clElement.sLitProp(PROP_LIENOB));
    CEBase* pclParent = clElement.pGetParentBase();
    if (!st.sSource.bEstVide() || !pclParent) return st;
    const CXYString sPrincipal = pclParent->pCastCEColonneDeTable()
                                     ? pclParent->pGetObjetAssocie()->sReglage(PROP_ATTCHAMPPRINCIPAL)
                                     : CXYString();
    if (!sPrincipal.bEstVide() && bMemeNom(sPrincipal, clElement.sGetNom()))
        return stGetLie(pclParent->sLitProp(PROP_LIENOB));
    const CEChampZoneRepete* pclZone = pCastCEChampZoneRepete(pclParent);
    if (!pclZone) return st;
    for (const CEBase* pclAttribut : pclZone->tabGetAttributsDe(clElement))
        if (st.sSource.bEstVide()) st = stGetLie(pclAttribut->sLitProp(PROP_LIENOB));
    return st;
}

std::u16string_view sSourceDe(std::u16string_view sNom) // "File" of "File.Item"; a point in front is part of the name
{
    const std::size_t n = sNom.find(u'.');
    return n == sNom.npos || n == 0 ? sNom : sNom.substr(0, n);
}

constexpr int LONGUEUR_DATE = 8;
constexpr int TYPES_SERIES[] = {TYPE_TABLE, TYPE_TABLEHIERARCHIQUE, TYPE_LISTE}; // whose rows charts can show

// The records that these rows name in this place.
stPARCOURSLIGNES stParmiCles(const CXYString& sCle, const std::vector<std::vector<CXYString>>& tabLignes, std::size_t n)
{
    std::set<std::u16string> tabCles{u""}; // so that no key at all doesn't mean all records
    for (const auto& tab : tabLignes) tabCles.insert(tab[n].sGetChaine());
    stPARCOURSLIGNES st{.nNombre = NB_COMPTEES, .sCle = sCle};
    for (const std::u16string& s : tabCles) st.tabCles.emplace_back(s.c_str());
    return st;
}

// People see a few rows while they edit, and scroll through more when the window runs.
int nGetMaximumRangees() { return CLignesExecution::nGetNombre() / 10; }

std::map<const CEBase*, CEBase*> s_tabMontrants; // of the windows that controls show

CEBase* pGetMontrant(const CEBase& clFenetre)
{
    const auto it = s_tabMontrants.find(&clFenetre);
    return it == s_tabMontrants.end() ? nullptr : it->second;
}

// What holds it, also beyond its own window.
CEBase* pGetAutour(const CEBase& cl)
{
    CEBase* pclParent = cl.pGetParentBase();
    return pclParent ? pclParent : pGetMontrant(cl);
}

// The looper or table whose rows repeat a control, or unfold its window; null without.
CEBase* pGetZoneAutour(const CEBase& cl)
{
    CEBase* pcl = pGetAutour(cl);
    const int nType = pcl ? pcl->nGetTypeElement() : 0;
    return !pcl || nType == TYPE_TABLE || nType == TYPE_ZONEREPETEE ? pcl : pGetZoneAutour(*pcl);
}

// The control, or the one that holds it and goes through the source; null without.
CEBase* pGetParcourant(CEBase& clElement, const CXYString& sSource)
{
    CEBase* pcl = &clElement;
    while (pcl && !bMemeNom(pcl->sLitProp(PROP_FICHIERPARCOURU), sSource)) pcl = pcl->pGetParentBase();
    return pcl;
}

void RemplitItems(IObjetVivant& clVivant, const std::vector<CXYString>& tabTextes)
{
    clVivant.Vide(eListeVivante::ITEMS);
    for (const CXYString& s : tabTextes)
        if (IObjetVivant* pclItem = clVivant.pCreeDans(eListeVivante::ITEMS, -1))
            pclItem->bEcritPropriete(PROP_LIBELLE, CAny(s.sGetChaine()));
}
} // namespace

// What the lines of a list read, and which one a value chooses; without any, the value is shown.
struct CLiveDataFenPageKXFen::stCHOIX
{
    std::vector<CXYString> tabTextes{}, tabImages{};
    CLigneChoisie clLigne{};
    bool bSansLigne = false; // the file that it browses is empty
    bool bLibre = true;      // values that choose no line are shown themselves

    // Of the line that a value chooses.
    CXYString sTexte(const CXYString& sValeur, const CTexteRubrique& clTexte) const
    {
        if (const int n = clLigne.nGet(sValeur, clTexte)) return tabTextes[static_cast<std::size_t>(n) - 1];
        return bLibre ? clTexte(sValeur) : CXYString();
    }
};

// ---- Providers ------------------------------------------------------------------------------------------------------

int CLiveDataFenPage::bChargeDonneesElements(CEBase& clElement)
{
    CEBase* const tabElements[] = {&clElement};
    return bChargeDonnees(tabElements);
}

int CLiveDataFenPage::bChargeDonnees(std::span<CEBase* const> tabElements)
{
    if (tabElements.empty() || !tabElements.front()) return 0;
    CObjetFenetre* pclObjet = pCherche(tabElements.front());
    const auto clFournisseur = pclObjet ? pGetFournisseur(pclObjet->pGetProjet()) : nullptr;
    return clFournisseur ? nParcourtSources(tabElements, clFournisseur.pclGet()) : 0;
}

CTReference<IFournisseurDonnees> CLiveDataFenPage::pGetFournisseur(IProjetHote* pclProjet)
{
    if (!pclProjet) return nullptr;
    const auto it = m_tabFournisseurs.find(pclProjet);
    if (it != m_tabFournisseurs.end() && it->second->bValide()) return it->second;
    if (it != m_tabFournisseurs.end()) m_tabFournisseurs.erase(it);
    const CTReference<IFournisseurDonnees> clFournisseur = pclProjet->pCreeFournisseurDonnees();
    if (clFournisseur) m_tabFournisseurs[pclProjet] = clFournisseur;
    return clFournisseur;
}

void CLiveDataFenPage::ActiveFournisseurs()
{
    for (const auto& [pclProjet, clFournisseur] : m_tabFournisseurs) clFournisseur->Active();
}

void CLiveDataFenPage::DesactiveFournisseurs()
{
    for (const auto& [pclProjet, clFournisseur] : m_tabFournisseurs) clFournisseur->Desactive();
}

// A source that can't be loaded ends the walk over its text.
int CLiveDataFenPage::nParcourtSources(std::span<CEBase* const> tabElements, IConsommateurSources* pclConsommateur)
{
    int nResultat = 0;
    for (CEBase* pclElement : tabElements)
        for (const int nPropriete : {PROP_FICHIERPARCOURU, PROP_LIENOB}) {
            if (!pclConsommateur || !pclElement || nResultat) continue;
            const std::u16string s = pclElement->sLitProp(nPropriete).sGetChaine();
            for (const std::u16string_view sChemin : tabDecoupe(s, u'\t')) {
                const std::u16string_view sSource = sChemin.substr(0, sChemin.find(u'.'));
                if (!sSource.empty()) nResultat = pclConsommateur->nChargeSource(sTexte(sSource));
                if (!sSource.empty() && !nResultat) break;
            }
        }
    return nResultat;
}

int CLiveDataFenPageKXFen::nParcourtSources(std::span<CEBase* const> tabElements, IConsommateurSources* pclConsommateur)
{
    RazSourceProjet();
    if (!pclConsommateur) return 0;
    CHashNomLogique clVues(true);
    int nResultat = 0;
    for (CEBase* pclElement : tabElements) {
        std::vector<std::u16string> tabNoms;
        if (pclElement)
            for (const auto& st : tabGetLiaisonsElement(*pclElement))
                tabNoms.insert(tabNoms.end(), st.tabNoms.begin(), st.tabNoms.end());
        for (const std::u16string& sNom : tabNoms) {
            if (sNom.empty() || bCommenceParDeuxPoints(sNom)) continue;
            const CXYString sSource = sTexte(sSourceDe(sNom));
            if (!clVues.bAjouteNom(sSource, 1)) continue;
            int nReponse = pclConsommateur->nChargeSource(sSource);
            CObjetFenetre* pclObjet = nReponse || nResultat ? nullptr : pCherche(pclElement);
            IProjetHote* pclProjet = pclObjet ? pclObjet->pGetProjet() : nullptr;
            if (pclProjet && pclProjet->nGetTypeElement(sSource) == TYPEELEMENT_REQUETE) {
                m_bSourceProjet = true;
                nReponse = pclConsommateur->nChargeSourceProjet();
            }
            if (!nResultat) nResultat = nReponse;
        }
    }
    return nResultat;
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

// What the column shows by which a table is sorted when it opens. Groups have an order of their own.
CXYString CLiveDataFenPageKXFen::sGetOrdreColonnes(CEBase& clTable, const CXYString& sSource)
{
    CXYString sOrdre;
    for (int i = 0; clTable.nGetTypeElement() == TYPE_TABLE && i < clTable.nGetNbEnfants(); ++i) {
        const CEBase& cl = *clTable.pGetEnfantBase(i);
        if (cl.pCastCERuptureZone()) return {};
        if (sOrdre.bEstVide() && bTrieLignes(cl)) sOrdre = sGetDepuis(clTable, sSource, stGetLie(cl));
    }
    return sOrdre;
}

// How the control, or the one that holds it, goes through the source.
stPARCOURSLIGNES CLiveDataFenPageKXFen::stGetParcours(CEBase& clElement, const CXYString& sSource, int nNombre)
{
    stPARCOURSLIGNES st{.nNombre = nNombre};
    CEBase* pcl = pGetParcourant(clElement, sSource);
    if (!pcl) return st;
    const CXYString sRubrique = pcl->sLitProp(PROP_RUBRIQUEPARCOURUE);
    std::u16string_view s = sRubrique.sGetChaine();
    st.bDescendant = s.starts_with(u'-');
    if (st.bDescendant) s.remove_prefix(1);
    st.sOrdre = sTexte(s.substr(s.find(u'.') + 1));
    st.sFiltre = pcl->sLitProp(PROP_FILTRE);
    st.nNombre = nGetMaximum(*pcl, st.nNombre);
    if (const CXYString sTriee = sGetOrdreColonnes(*pcl, sSource); !sTriee.bEstVide()) {
        st.sOrdre = sTriee;
        st.bDescendant = false;
    }
    return st;
}

auto CLiveDataFenPageKXFen::tabGetLignes(CEBase& clElement, const CXYString& sSource,
                                         std::vector<CXYString> tabRubriques, const CXYString& sOrdre,
                                         const stPARCOURSLIGNES& stParmi) -> CLignes
{
    stPARCOURSLIGNES stParcours = stGetParcours(clElement, sSource, stParmi.nNombre);
    CEBase* pclFiltre = &clElement; // whose condition it is
    if (!stParmi.sFiltre.bEstVide())
        stParcours.sFiltre = stParmi.sFiltre;
    else if (CEBase* pcl = pGetParcourant(clElement, sSource))
        pclFiltre = pcl;
    stParcours.sCle = stParmi.sCle;
    stParcours.tabCles = stParmi.tabCles;
    if (sOrdre == SANS_ORDRE) { // but of those that a maximum leaves, the order decides
        if (stParcours.nNombre == stParmi.nNombre) stParcours.sOrdre = CXYString();
    } else if (!sOrdre.bEstVide()) {
        stParcours.sOrdre = sOrdre;
        stParcours.bDescendant = false;
    }
    stParcours.sFiltre = sGetFiltre(*pclFiltre, sSource, stParcours.sFiltre);
    const std::size_t nNombre = stParcours.nNombre;
    const bool bParLien = stParcours.sOrdre.nCherche(u"\t") >= 0; // then all records are read before they are sorted
    if (bParLien) {
        tabRubriques.push_back(std::exchange(stParcours.sOrdre, {}));
        stParcours.nNombre = NB_COMPTEES;
    }
    std::vector<CXYString> tabPropres(tabRubriques.size());
    for (std::size_t i = 0; i < tabRubriques.size(); ++i) tabRubriques[i].bChamp(0, u"\t", tabPropres[i]);
    CLignes tabLignes = tabLitLignes(clElement, sSource, tabPropres, stParcours);
    for (std::size_t i = 0; i < tabRubriques.size() && !tabLignes.empty(); ++i) {
        CXYString sFichier, sRubrique, sCle;
        for (int nLien = 1; bExtraitPartieLien(tabRubriques[i], nLien, &sFichier, &sRubrique, &sCle); ++nLien) {
            std::map<std::u16string, CXYString> tabValeurs;
            for (const auto& tab :
                 tabLitLignes(clElement, sFichier, {sCle, sRubrique}, stParmiCles(sCle, tabLignes, i)))
                tabValeurs.emplace(tab[0].sGetChaine(), tab[1]);
            for (auto& tab : tabLignes) tab[i] = tabValeurs[tab[i].sGetChaine()];
        }
    }
    if (bParLien) {
        const auto bDevant = [](const CXYString& a, const CXYString& b) { // nothing comes first, as in the database
            return a.bEstVide() || b.bEstVide() ? !b.bEstVide() : bAvant(a, b);
        };
        std::ranges::stable_sort(tabLignes, bDevant, [](const auto& tab) { return tab.back(); });
        tabLignes.resize(std::min(tabLignes.size(), nNombre));
        for (auto& tab : tabLignes) tab.pop_back();
    }
    return tabLignes;
}

// What shows an item beside the records of a source: one of another file through the key that leads there.
CXYString CLiveDataFenPageKXFen::sGetDepuis(CEBase& clElement, const CXYString& sSource, const stLIE& st)
{
    if (st.sSource.bEstVide() || bMemeNom(st.sSource, sSource)) return st.sRubrique;
    IServiceCheminsLiens::CChemin tabChemin = tabGetChemin(clElement, sSource, st.sSource);
    if (tabChemin.empty()) { // the first of those that name the record
        const CObjetFenetre* pclObjet = pCherche(&clElement);
        IProjetHote* pclProjet = pclObjet ? pclObjet->pGetProjet() : nullptr;
        const auto [sCle, sCleAutre] = GetLien(pclProjet ? pclProjet->pGetAnalyse() : nullptr, sSource, st.sSource);
        if (sCle.bEstVide()) return {};
        tabChemin.push_back({{{sSource, sCle}, {st.sSource, sCleAutre}}});
    }
    CXYString s = tabChemin.front().tabBouts[0].sRubrique;
    for (std::size_t i = 0; i < tabChemin.size(); ++i) {
        const auto& stBout = tabChemin[i].tabBouts[1];
        const CXYString& sLue = i + 1 < tabChemin.size() ? tabChemin[i + 1].tabBouts[0].sRubrique : st.sRubrique;
        s.nAjouteFormate(u"\t%s.%s.%s", stBout.sFichier.sGetChaine(), stBout.sRubrique.sGetChaine(), sLue.sGetChaine());
    }
    return s;
}

CXYString CLiveDataFenPageKXFen::sGetLiaisonDepuis(CEBase& clElement, const CXYString& sSource,
                                                   const CXYString& sLiaison)
{
    const int nPoint = sLiaison.nCherche(u".");
    const stLIE st{nPoint < 0 ? CXYString() : sLiaison.Gauche(nPoint), sLiaison.Milieu(nPoint + 1)};
    if (sSource.bEstVide() || bCommenceParDeuxPoints(sSource.sGetChaine()) || st.sRubrique.bEstVide() ||
        bCommenceParDeuxPoints(sLiaison.sGetChaine()) || bMemeNom(st.sSource, sSource) ||
        (!pGetRubrique(clElement, {sSource, st.sRubrique}) && !sGetDepuis(clElement, sSource, st).bEstVide()))
        return sLiaison;
    return sChaineFormatee(u"%s.%s", sSource.sGetChaine(), st.sRubrique.sGetChaine());
}

// From the records of one file to the one of the other to which each leads.
IServiceCheminsLiens::CChemin CLiveDataFenPageKXFen::tabGetChemin(CEBase& clElement, const CXYString& sDe,
                                                                  const CXYString& sVers)
{
    const CObjetFenetre* pclObjet = pCherche(&clElement);
    IProjetHote* pclProjet = pclObjet ? pclObjet->pGetProjet() : nullptr;
    IAnalyseGenerique* pclAnalyse = pclProjet ? pclProjet->pGetAnalyse() : nullptr;
    auto* pclService = pclAnalyse ? nAppelleApplicationHote<IServiceCheminsLiens>(SERVICE_REQUETES) : nullptr;
    return pclService ? pclService->tabGetChemin(*pclAnalyse, sDe, sVers, true) : IServiceCheminsLiens::CChemin();
}

// Whether links join its records to those of other files.
static bool bJoint(const CObjetFenetre& clObjet, const CXYString& sSource)
{
    IProjetHote* pclProjet = clObjet.pGetProjet();
    IAnalyseGenerique* pclAnalyse = pclProjet ? pclProjet->pGetAnalyse() : nullptr;
    const auto clFichier = pclAnalyse ? pclAnalyse->pGetFichier(sSource) : nullptr;
    for (WORD i = 0; clFichier && i < clFichier->nGetNbRubriques(); ++i)
        if (!clFichier->tabGetLiens(clFichier->pGetRubrique(i)->nGetIdentifiant()).empty()) return true;
    return false;
}

// The joined files of which those controls of the window show one record, that stand by themselves.
std::vector<CXYString> CLiveDataFenPageKXFen::tabSuitFiches(CObjetFenetre* pclObjet, const CEBase* pclSauf)
{
    if (pclObjet && pclObjet == m_pclObjetSuivi) return m_tabSourcesFiches[pclObjet]; // below: they don't change
    std::vector<CXYString> tabSources;
    std::vector<CEBase*> tabSeuls;
    std::unordered_map<std::u16string, bool> tabJointes; // as they are written: each is looked up once
    for (CObjetFenetre* pcl = pclObjet; pcl;
         pcl = pCherche(pGetMontrant(*pcl->pGetFenetre()))) // also controls around the window
        for (int i = 0; i < pcl->nGetNbElements(); ++i) {
            CEBase& cl = *pcl->pGetElement(i);
            const CXYString s = stGetLie(cl.sLitProp(PROP_LIENOB)).sSource;
            if (s.bEstVide() || pGetConteneurCalcul(cl)) continue;
            const auto [it, bNouvelle] = tabJointes.try_emplace(s.sGetChaine());
            if (bNouvelle && (it->second = bJoint(*pcl, s)) &&
                std::ranges::none_of(tabSources, [&](const CXYString& sAutre) { return bMemeNom(s, sAutre); }))
                tabSources.push_back(s);
            // The condition of another may name them.
            if (pcl == pclObjet && (it->second || !cl.sLitProp(PROP_FILTRE).bEstVide())) tabSeuls.push_back(&cl);
        }
    const auto [it, bNouvelle] = m_tabSourcesFiches.try_emplace(pclObjet, tabSources);
    if (!bNouvelle && it->second != tabSources) { // a new file may lead to other records of the rest
        it->second = tabSources;
        struct stSUIVI // puts back the followed window, also when showing a value throws
        {
            ~stSUIVI() { pclSuivi = pclAvant; }
            const CObjetFenetre *&pclSuivi, *pclAvant;
        };
        const stSUIVI stSuivi{m_pclObjetSuivi, std::exchange(m_pclObjetSuivi, pclObjet)};
        for (CEBase* pcl : tabSeuls)
            if (pcl != pclSauf && pcl->pGetObjetAssocie()) MontreValeurs(*pcl);
    }
    return tabSources;
}

// Records of linked files belong together: an order, and the customer who gave it.
auto CLiveDataFenPageKXFen::tabGetFiche(CEBase& clElement, const stLIE& st) -> CLignes
{
    CObjetFenetre* pclObjet = pCherche(&clElement);
    CXYString sSource = st.sSource;
    std::vector<CXYString> tabSources;
    if (pclObjet && bJoint(*pclObjet, sSource)) tabSources = tabSuitFiches(pclObjet, &clElement);
    for (std::size_t n = 0; n < tabSources.size();) {
        const bool bMene =
            !bMemeNom(tabSources[n], sSource) && !tabGetChemin(clElement, tabSources[n], sSource).empty();
        if (bMene) {
            sSource = tabSources[n];
            tabSources.erase(tabSources.begin() + static_cast<std::ptrdiff_t>(n));
        }
        n = bMene ? 0 : n + 1;
    }
    CEBase* pclParent = clElement.pGetParentBase(); // a column's table goes through files in an order of its own
    return tabGetLignes(pclParent ? *pclParent : clElement, sSource, {sGetDepuis(clElement, sSource, st)}, {},
                        {.nNombre = 1});
}

auto CLiveDataFenPageKXFen::tabGetLignesDe(CEBase& clElement, const CEBase* pclConteneur, const stLIE& st) -> CLignes
{
    if (st.sSource.bEstVide()) return {};
    if (!pclConteneur) return tabGetFiche(clElement, st);
    const CXYString sParcouru = sGetFichierParcouru(*pclConteneur);
    if (sParcouru.bEstVide()) return {};
    return tabGetLignes(clElement, sParcouru, {sGetDepuis(clElement, sParcouru, st)});
}

// What shows an item beside the records of the looper around a control; empty where they have nothing to do with it.
CXYString CLiveDataFenPageKXFen::sGetRubriqueRangees(CEBase& clElement, const stLIE& st)
{
    CEBase* pclZone = pGetZoneAutour(clElement);
    const CXYString sParcouru = pclZone ? sGetFichierParcouru(*pclZone) : CXYString();
    return sParcouru.bEstVide() ? CXYString() : sGetDepuis(*pclZone, sParcouru, st);
}

// What the item holds in each row of the looper.
auto CLiveDataFenPageKXFen::tabGetRangees(CEBase& clElement, const stLIE& st) -> const CLignes&
{
    static const CLignes s_tabSans;
    const CXYString sRubrique = sGetRubriqueRangees(clElement, st);
    if (sRubrique.bEstVide()) return s_tabSans;
    CEBase& clZone = *pGetZoneAutour(clElement);
    CXYString sCle = sChaineFormatee(u"%s.%s", st.sSource.sGetChaine(), st.sRubrique.sGetChaine());
    int nZones = 0;
    for (const CEBase* pcl = &clZone; (pcl = pGetZoneAutour(*pcl)); ++nZones)
        sCle.nAjouteFormate(u" %d", static_cast<int>(nGetRangee(pcl)));
    sCle.nAjouteFormate(u" /%d", nZones);
    const auto it = m_tabRangees.find(sCle.sGetChaine()); // only read once for all rows of one control
    if (!m_tabRangeesZones.empty() && it != m_tabRangees.end()) return it->second;
    return m_tabRangees[sCle.sGetChaine()] = tabGetLignes(clZone, clZone.sLitProp(PROP_FICHIERPARCOURU), {sRubrique},
                                                          {}, {.nNombre = nGetMaximumRangees()});
}

// ":File.Item" in a condition is the value that controls bound to this item show. An item of a linked file is that of
// the record to which each record of the source leads.
CXYString CLiveDataFenPageKXFen::sGetFiltre(CEBase& clElement, const CXYString& sSource, const CXYString& sCondition)
{
    const auto sCite = [](const CXYString& s) { return u'"' + std::u16string(s.sGetChaine()) + u'"'; };
    std::u16string sFiltre = sCondition.sGetChaine();
    const std::vector<stNOMCONDITION> tabNoms = tabGetNomsCondition(sCondition.sGetChaine());
    for (std::size_t i = tabNoms.size(); i-- > 0;) {
        const stNOMCONDITION& st = tabNoms[i];
        std::size_t nDebut = static_cast<std::size_t>(st.sTout.data() - sCondition.sGetChaine()),
                    nFin = nDebut + st.sTout.size();
        std::u16string sValeur;
        if (!st.sFichier.empty() && !st.sRubrique.empty()) {
            const stLIE stNommee{sTexte(st.sFichier), sTexte(st.sRubrique)};
            const CLignes& tabRangees = tabGetRangees(clElement, stNommee);
            const std::size_t nRangee = nGetRangee(pGetZoneAutour(clElement));
            const CLignes tab =
                nRangee < tabRangees.size() ? CLignes{tabRangees[nRangee]} : tabGetFiche(clElement, stNommee);
            if (tab.empty()) continue;
            CXYString s = tab.front().front();
            s.Remplace(u"'", u"''");
            sValeur = u'\'' + std::u16string(s.sGetChaine()) + u'\'';
        } else if (!st.sFichier.empty() && i + 1 < tabNoms.size() && !bMemeNom(sTexte(st.sFichier), sSource)) {
            const stNOMCONDITION& stSuite = tabNoms[i + 1];
            const CXYString sChemin = sGetDepuis(clElement, sSource, {sTexte(st.sFichier), sTexte(stSuite.sRubrique)});
            CXYString sCle, sFichier, sRubrique;
            if (!sChemin.bChamp(0, u"\t", sCle) || sCle.bEstVide()) continue;
            sValeur = sCite(sSource) + u'.' + sCite(sCle);
            for (int n = 1; bExtraitPartieLien(sChemin, n, &sFichier, &sRubrique, &sCle); ++n)
                sValeur = u"(SELECT " + sCite(sRubrique) + u" FROM " + sCite(sFichier) + u" WHERE " + sCite(sCle) +
                          u" = " + sValeur + u')';
            nFin = static_cast<std::size_t>(stSuite.sTout.data() - sCondition.sGetChaine()) + stSuite.sTout.size();
            nDebut -= nDebut > 0 && sFiltre[nDebut - 1] == u'"';
            nFin += nFin < sFiltre.size() && sFiltre[nFin] == u'"';
        } else
            continue;
        sFiltre.replace(nDebut, nFin - nDebut, sValeur);
    }
    return CXYString(sFiltre.c_str());
}

CTReference<IRubriqueGenerique> CLiveDataFenPageKXFen::pGetRubrique(const CEBase& clElement, const stLIE& st)
{
    CObjetFenetre* pclObjet = st.sSource.bEstVide() ? nullptr : pCherche(&clElement);
    if (!pclObjet) return nullptr;
    const auto clRequete = pclObjet->pGetPartieAvecReference(st.sSource);
    const auto clFichier =
        clRequete ? clRequete->pGetFichier()
                  : pGetSource(pclObjet->pGetProjet() ? pclObjet->pGetProjet()->pGetAnalyse() : nullptr, st.sSource);
    return clFichier ? clFichier->pGetRubrique(st.sRubrique) : nullptr;
}

// Queries that the window keeps come first: the project doesn't know them.
auto CLiveDataFenPageKXFen::tabLitLignes(CEBase& clElement, const CXYString& sSource,
                                         const std::vector<CXYString>& tabRubriques, const stPARCOURSLIGNES& stParcours)
    -> CLignes
{
    CObjetFenetre* pclObjet = sSource.bEstVide() ? nullptr : pCherche(&clElement);
    const auto clRequete = pclObjet ? pclObjet->pGetPartieAvecReference(sSource) : nullptr;
    const CTReference<IFichierGenerique> clFichier = clRequete ? clRequete->pGetFichier() : nullptr;
    if (auto* pclLecteur = dynamic_cast<ILecteurLignes*>(clFichier.pclGet()))
        return pclLecteur->tabGetLignes(tabRubriques, stParcours);
    const auto clFournisseur = pclObjet ? pGetFournisseur(pclObjet->pGetProjet()) : nullptr;
    auto* pclLignes = dynamic_cast<IFournisseurLignes*>(clFournisseur.pclGet());
    return pclLignes ? pclLignes->tabGetLignes(sSource, tabRubriques, stParcours) : CLignes();
}

bool CLiveDataFenPageKXFen::bLitDonnees(std::span<CEBase* const> tabElements, std::vector<CTextes>& tabColonnes)
{
    CEBase& clTable = *tabElements.front();
    const int nSource = clTable.nLitProp(PROP_ATTSOURCEREMPLISSAGE);
    const CXYString sSource = clTable.sLitProp(PROP_FICHIERPARCOURU);
    if (sSource.bEstVide() || !bSourceFichier(nSource)) {
        // What was told of the rows that it showed before.
        for (const int nId : {REGLAGE_NIVEAUXLIGNES, REGLAGE_GROUPESLIGNES})
            clTable.pGetObjetAssocie()->FixeReglage(nId, CAny());
        return false;
    }
    if (clTable.nGetTypeElement() == TYPE_TABLEHIERARCHIQUE) return bLitNiveaux(tabElements, tabColonnes);
    std::vector<CXYString> tabRubriques;
    for (CEBase* pclColonne : tabElements.subspan(1))
        tabRubriques.push_back(sGetDepuis(clTable, sSource, stGetLie(*pclColonne)));
    if (tabRubriques.empty()) tabRubriques.emplace_back(); // only the number of rows matters
    const CLignes tabLignes = tabGetLignes(clTable, sSource, tabRubriques);
    clTable.pGetObjetAssocie()->FixeReglage(REGLAGE_SANSLIGNE, int{tabLignes.empty()});
    clTable.pGetObjetAssocie()->FixeReglage(REGLAGE_GROUPESLIGNES, CXYString(sGetGroupes(clTable, sSource).c_str()));
    tabColonnes.assign(tabRubriques.size(), {});
    for (std::size_t i = 0; i < tabRubriques.size(); ++i) {
        CEColonneDeTable* pclColonne =
            i + 1 < tabElements.size() ? tabElements[i + 1]->pCastCEColonneDeTable() : nullptr;
        if (!pclColonne) {
            tabColonnes[i].resize(tabLignes.size());
            continue;
        }
        MontreCouleursLiees(*pclColonne);
        const auto fTexte = fGetTexteCellules(*pclColonne, stGetLie(*pclColonne), tabLignes, i);
        for (const auto& tabLigne : tabLignes) tabColonnes[i].push_back(fTexte(tabLigne[i]));

        // What is added up below the rows is that of all records, also of those that aren't shown.
        std::u16string sReste;
        if (clTable.nLitProp(PROP_ATTMODEAFFCALCUL) && pclColonne->nLitProp(PROP_ATTTYPECALCUL)) {
            std::map<std::u16string, int> tabMontrees;
            for (const auto& tabLigne : tabLignes) ++tabMontrees[tabLigne[i].sGetChaine()];
            for (const auto& tab :
                 tabGetLignes(clTable, sSource, {tabRubriques[i]}, SANS_ORDRE, {.nNombre = NB_COMPTEES}))
                if (int& nMontrees = tabMontrees[tab[0].sGetChaine()]; nMontrees > 0)
                    --nMontrees;
                else
                    (sReste += fTexte(tab[0])) += SEPARATEUR_RANGEES;
        }
        pclColonne->pGetObjetAssocie()->FixeReglage(REGLAGE_VALEURSRANGEES,
                                                    sReste.empty() ? CAny() : CAny(sReste.c_str()));
    }
    return !tabLignes.empty();
}

// What the rows are grouped by, from the outermost break on.
std::vector<CXYString> CLiveDataFenPageKXFen::tabGetRubriquesRuptures(CEBase& clTable, const CXYString& sSource)
{
    std::vector<CXYString> tabRubriques;
    auto* pclZone = clTable.pCastCGestionERuptureZone();
    if (!pclZone) return tabRubriques;
    IGestionRuptureExec& clRuptures = pclZone->clGetGestionRupture();
    for (int i = 0; i < clRuptures.nGetNbRuptures(); ++i) {
        const std::u16string s = clRuptures.sGetRubrique(i).sGetChaine();
        const CEBase* pclColonne = s.empty() ? pclZone->pGetSousElement(clRuptures.nGetAttribut(i)) : nullptr;
        tabRubriques.push_back(pclColonne ? sGetDepuis(clTable, sSource, stGetLie(*pclColonne))
                                          : sTexte(s.substr(s.find(u'.') + 1)));
    }
    return tabRubriques;
}

// Which break changes from one row to the next: a digit for each row.
std::u16string CLiveDataFenPageKXFen::sGetGroupes(CEBase& clTable, const CXYString& sSource)
{
    const std::vector<CXYString> tabRubriques = tabGetRubriquesRuptures(clTable, sSource);
    std::u16string sGroupes;
    const CLignes tabLignes = tabRubriques.empty() ? CLignes() : tabGetLignes(clTable, sSource, tabRubriques);
    // Texts that are sorted alike belong to one group.
    const auto bPareil = [](const CXYString& a, const CXYString& b) { return bMemeNom(a, b); };
    for (std::size_t i = 0; i < tabLignes.size(); ++i) {
        const auto nPareilles =
            i ? std::ranges::mismatch(tabLignes[i], tabLignes[i - 1], bPareil).in1 - tabLignes[i].begin() : 0;
        sGroupes += static_cast<char16_t>(u'0' + nPareilles);
    }
    return sGroupes;
}

// For each row, what a control in a break comes to over all records of its group. Empty without a calculation.
auto CLiveDataFenPageKXFen::tabCalculeRupture(CEBase& clElement) -> CLignes
{
    CEBase* pclParent = clElement.pGetParentBase();
    const CERuptureZone* pclRupture = pclParent ? pclParent->pCastCERuptureZone() : nullptr;
    stAttBinCalculeAuto stCalcul;
    if (!pclRupture || !stCalcul.bDepuisAny(clElement.LitPropValeur(PROP_ATTBINCALCULEAUTO)) || !stCalcul.bEstValide())
        return {};
    CEBase& clTable = *pclParent->pGetParentBase();
    const CEBase* pclSource = stCalcul.pGetSource(clElement);
    const stLIE st = pclSource ? stGetLie(*pclSource) : stGetLie(stCalcul.sColonne);
    const CXYString sParcouru = clTable.sLitProp(PROP_FICHIERPARCOURU);
    if (st.sSource.bEstVide() || sParcouru.bEstVide()) return {};

    // A group has the same values in its break and those around it.
    std::vector<CXYString> tabRubriques = tabGetRubriquesRuptures(clTable, sParcouru);
    tabRubriques.resize(std::min(tabRubriques.size(), static_cast<std::size_t>(pclRupture->nGetIndiceRupture()) + 1));
    const std::size_t nValeur = tabRubriques.size();
    tabRubriques.push_back(sGetDepuis(clTable, sParcouru, st));
    const auto bGroupeAvant = [nValeur](const std::vector<CXYString>& a, const std::vector<CXYString>& b) {
        for (std::size_t i = 0; i < nValeur; ++i)
            if (const int n = nCompareNomLogique(a[i], b[i])) return n < 0;
        return false;
    };
    struct stGROUPE
    {
        double dSomme = 0;
        int nNombre = 0, nValeurs = 0, nDecimales = DECIMALES_MIN;
        bool bDurees = false;
    };
    std::map<std::vector<CXYString>, stGROUPE, decltype(bGroupeAvant)> tabGroupes(bGroupeAvant);
    for (const auto& tab : tabGetLignes(clTable, sParcouru, tabRubriques, SANS_ORDRE, {.nNombre = NB_COMPTEES})) {
        stGROUPE& stGroupe = tabGroupes[tab];
        double dValeur = 0;
        stGroupe.bDurees |= bLitDuree(tab[nValeur].sGetChaine(), dValeur);
        ++stGroupe.nNombre;
        if (!bLitQuantite(tab[nValeur], dValeur)) continue;
        stGroupe.dSomme += dValeur;
        stGroupe.nDecimales = std::max(stGroupe.nDecimales, nGetDecimales(tab[nValeur]));
        ++stGroupe.nValeurs;
    }
    const bool bMasque = clElement.nLitProp(PROP_TYPESAISIE) != SAISIE_TEXTE;
    CLignes tabLignes = tabGetLignes(clTable, sParcouru, tabRubriques);
    for (auto& tab : tabLignes) {
        const stGROUPE& stGroupe = tabGroupes[tab];
        const bool bNombre = stCalcul.nCalcul == stAttBinCalculeAuto::CALCUL_NOMBRE,
                   bMoyenne = stCalcul.nCalcul == stAttBinCalculeAuto::CALCUL_MOYENNE;
        const double d = bNombre ? stGroupe.nNombre : stGroupe.dSomme / (bMoyenne ? std::max(stGroupe.nValeurs, 1) : 1);
        tab = {stGroupe.bDurees && !bNombre ? CXYString(sDuree(d).c_str())
                                            : sResultatCalcul(d, bMasque ? DECIMALES_TOUTES : stGroupe.nDecimales)};
    }
    return tabLignes;
}

void CLiveDataFenPageKXFen::LiaisonPartie(CObjetFenetre& clObjet, const CEBase& clElement)
{
    const auto it = m_tabSourcesFiches.find(&clObjet);
    const bool bSansJoints = it == m_tabSourcesFiches.end() || it->second.empty();
    if (!bSansJoints || bJoint(clObjet, stGetLie(clElement.sLitProp(PROP_LIENOB)).sSource))
        tabSuitFiches(&clObjet, nullptr);
}

void CLiveDataFenPageKXFen::MontreDonnees(CEBase& clElement)
{
    const CEBase* pclParent = clElement.pCastCEColonneDeTable() ? clElement.pGetParentBase() : &clElement;
    if (pclParent && std::ranges::count(TYPES_SERIES, pclParent->nGetTypeElement())) {
        CObjetFenetre* pclObjet = pCherche(&clElement); // charts of the window may show the same rows
        for (int i = 0; pclObjet && i < pclObjet->nGetNbElements(); ++i)
            if (CEBase* pcl = pclObjet->pGetElement(i);
                pcl->nGetTypeElement() == TYPE_GRAPHE && pcl->pGetObjetAssocie())
                MontreSeries(*pcl, true);
    }
    constexpr int TYPES_REMPLIS[] = {TYPE_TABLE, TYPE_TABLEHIERARCHIQUE, TYPE_ZONEREPETEE}; // already
    if (!clElement.pGetObjetAssocie() || clElement.pCastCEColonneDeTable() ||
        std::ranges::count(TYPES_REMPLIS, clElement.nGetTypeElement()))
        return;
    PourRangees(clElement, [&] {
        if (!bMontreEnregistrements(clElement)) MontreValeurs(clElement);
    });
    MontreCouleursLiees(clElement);
}

void CLiveDataFenPageKXFen::FixeMontrant(CObjetFenetre& clMontree, CEBase* pclMontrant)
{
    if (pclMontrant)
        s_tabMontrants[clMontree.pGetFenetre()] = pclMontrant;
    else
        s_tabMontrants.erase(clMontree.pGetFenetre());
    for (int i = 0; i < clMontree.nGetNbElements(); ++i) {
        CEBase& cl = *clMontree.pGetElement(i);
        if (!cl.sLitProp(PROP_LIENOB).bEstVide() || !cl.sLitProp(PROP_FICHIERPARCOURU).bEstVide())
            cl.RafraichitContenuInitial();
    }
}

// What the control's condition names of the records of the looper around it.
std::optional<stLIE> CLiveDataFenPageKXFen::pGetNommeeAutour(CEBase& clElement)
{
    const CXYString sFiltre = clElement.sLitProp(PROP_FILTRE);
    for (const stNOMCONDITION& st : tabGetNomsCondition(sFiltre.sGetChaine())) {
        const stLIE stNommee{sTexte(st.sFichier), sTexte(st.sRubrique)};
        if (!st.sFichier.empty() && !st.sRubrique.empty() && !sGetRubriqueRangees(clElement, stNommee).bEstVide())
            return stNommee;
    }
    return {};
}

namespace {
enum eVALEUR
{
    TEXTES, // a text for each row, where a looper repeats the control
    VALEUR,
    DOCUMENT, // a file
    CHOIX,    // the number of a line
    DATE
};
constexpr std::pair<int, eVALEUR> VALEURS[] = {
    {TYPE_SAISIE, TEXTES},       {TYPE_LIBELLE, TEXTES},        {TYPE_IMAGE, TEXTES},
    {TYPE_INTERRUPTEUR, VALEUR}, {TYPE_JAUGE, VALEUR},          {TYPE_SPIN, VALEUR},
    {TYPE_POTAR, VALEUR},        {TYPE_POTARROT, VALEUR},       {TYPE_RANGESLIDER, VALEUR},
    {TYPE_ASCENSEUR, VALEUR},    {TYPE_CARROUSEL, VALEUR},      {TYPE_NOTATION, VALEUR},
    {TYPE_BASCULE, VALEUR},      {TYPE_HTML, VALEUR},           {TYPE_CODEBARRE, VALEUR},
    {TYPE_COMBOTABLE, VALEUR},   {TYPE_XAML, DOCUMENT},         {TYPE_DOCUMENTTEXTE, DOCUMENT},
    {TYPE_LECTEURPDF, DOCUMENT}, {TYPE_EDITEURIMAGE, DOCUMENT}, {TYPE_LISTE, CHOIX},
    {TYPE_COMBO, CHOIX},         {TYPE_LISTEIMAGE, CHOIX},      {TYPE_SELECTEUR, CHOIX},
    {TYPE_CALENDRIER, DATE},     {TYPE_TABLEUR, VALEUR}};
} // namespace

// From the inside outwards. A control that has no condition itself may stand in a looper that has one, and so has other
// records in each row of the looper around that.
std::vector<std::pair<CEBase*, stLIE>> CLiveDataFenPageKXFen::tabGetNommeesAutour(CEBase& clElement, bool bParZone)
{
    std::vector<std::pair<CEBase*, stLIE>> tab;
    const CEBase* pclParent = clElement.pGetParentBase();
    if (bParZone && stGetLie(clElement).sSource.bEstVide() && !(pclParent && pclParent->pCastCERuptureZone()))
        return tab; // the control shows nothing of these records
    CEBase* pclDe = bParZone ? pGetZoneAutour(clElement) : &clElement;
    for (std::optional<stLIE> pst; pclDe && (pst = pGetNommeeAutour(*pclDe)); pclDe = pGetZoneAutour(*pclDe))
        tab.emplace_back(pclDe, *pst);
    return tab;
}

// The first row comes last: the control keeps what it shows there.
void CLiveDataFenPageKXFen::PourRangees(CEBase& clElement, const std::function<void()>& fRemplit)
{
    const bool bParZone = !pGetNommeeAutour(clElement);
    const auto tabDependent = tabGetNommeesAutour(clElement, bParZone);
    IObjetVivant& clVivant = *clElement.pGetObjetAssocie();
    const auto nReglage = [](int n) { return REGLAGE_CONTENURANGEE + n; };
    int nContenus = 0;
    const auto* pstValeur = std::ranges::find(VALEURS, clElement.nGetTypeElement(), &std::pair<int, eVALEUR>::first);
    const bool bMemesLignes = bParZone && pstValeur != std::end(VALEURS) && pstValeur->second != TEXTES;
    std::u16string sRangees = bMemesLignes ? u"2;" : bParZone ? u"1;" : u"0;";
    const auto Remplit = [&](const std::u16string& sRangee) {
        if (sRangee.find_first_not_of(u"0.") == sRangee.npos) return;
        if (!bMemesLignes) clVivant.Vide(eListeVivante::ITEMS); // samples would be taken for lines of their row
        fRemplit();
        OnStack<CKXBuffer> clBuffer;
        clVivant.Ecrit(clBuffer, ECRITVIVANT_CONTENU | (bMemesLignes ? ECRITVIVANT_SANSLIGNES : 0));
        CAny clContenu;
        clContenu.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
        clVivant.FixeReglage(nReglage(++nContenus), clContenu);
        (sRangees += sRangee) += u';';
    };
    const auto Parcourt = [&](const auto& fParcourt, const auto& fRangee, std::size_t nReste,
                              const std::u16string& sAvant) -> void {
        if (!nReste) return fRangee(sAvant);
        const auto& [pcl, stNommee] = tabDependent[nReste - 1];
        const std::size_t nNb = tabGetRangees(*pcl, stNommee).size();
        std::size_t& nRangee = m_tabRangeesZones[pGetZoneAutour(*pcl)];
        for (nRangee = 0; nRangee < nNb && nContenus < nGetMaximumRangees(); ++nRangee)
            fParcourt(fParcourt, fRangee, nReste - 1,
                      sAvant + (sAvant.empty() ? u"" : u".") +
                          sChaineFormatee(u"%d", static_cast<int>(nRangee)).sGetChaine());
        m_tabRangeesZones.erase(pGetZoneAutour(*pcl));
    };
    m_tabRangees.clear();
    stCHOIX stChoix;
    if (bMemesLignes && !tabDependent.empty() && bSourceFichier(clElement.nLitProp(PROP_ATTSOURCEREMPLISSAGE))) {
        CLignes tabValeurs;
        const auto Ajoute = [&](const std::u16string&) {
            std::ranges::move(tabGetLignesDe(clElement, pGetZoneAutour(clElement), stGetLie(clElement)),
                              std::back_inserter(tabValeurs));
        };
        Parcourt(Parcourt, Ajoute, tabDependent.size(), {});
        stChoix = stGetChoix(clElement, tabValeurs);
        MontreChoix(clElement, stChoix);
        m_pstChoix = &stChoix;
    }
    if (!tabDependent.empty()) Parcourt(Parcourt, Remplit, tabDependent.size(), {});
    clVivant.FixeReglage(REGLAGE_RANGEESCONTENU, nContenus ? CAny(sRangees.c_str()) : CAny());
    CAny clAncien;
    for (int n = nContenus + 1; clVivant.LitReglage(nReglage(n), clAncien), !clAncien.bEstVide(); ++n)
        clVivant.FixeReglage(nReglage(n), CAny());
    if (nContenus && !bMemesLignes) clVivant.Vide(eListeVivante::ITEMS);
    fRemplit();
    m_pstChoix = nullptr;
}

// Items that each line of a list shows, then the one that it returns and the one that names its picture. None without a
// line to show.
static std::vector<CXYString> tabGetRubriquesChoix(const CEBase& clElement)
{
    const auto sSansFichier = [](std::u16string_view s) { return sTexte(s.substr(s.find(u'.') + 1)); };
    const std::u16string sAffichees = clElement.sLitProp(PROP_RUBRIQUEAFFICHEE).sGetChaine();
    std::vector<CXYString> tab;
    for (const std::u16string_view s : tabDecoupe(sAffichees, u'|'))
        if (!s.empty()) tab.push_back(sSansFichier(s));
    if (tab.empty()) return tab;
    for (const int nId : {PROP_RUBRIQUEMEMORISEE, PROP_RUBRIQUEAFFICHEEIMAGE})
        tab.push_back(sSansFichier(clElement.sLitProp(nId).sGetChaine()));
    return tab;
}

// Lists offer the items of the file that they browse: the first ones, and those that the values choose.
auto CLiveDataFenPageKXFen::stGetChoix(CEBase& clElement, const CLignes& tabValeurs) -> stCHOIX
{
    constexpr int TYPES_CHOIX[] = {TYPE_LISTE, TYPE_COMBO, TYPE_LISTEIMAGE, TYPE_COMBOTABLE};
    const CEColonneDeTable* pclColonne = clElement.pCastCEColonneDeTable();
    const int nSource = clElement.nLitProp(PROP_ATTSOURCEREMPLISSAGE),
              nType = pclColonne ? pclColonne->nGetTypeContenu() : clElement.nGetTypeElement();
    stCHOIX st;
    if (!std::ranges::count(TYPES_CHOIX, nType) || !bSourceFichier(nSource)) return st;
    const std::vector<CXYString> tabRubriques = tabGetRubriquesChoix(clElement);
    if (tabRubriques.empty()) return st;
    const bool bTriee = nSource == SOURCE_FICHIERMEMOIRE && clElement.nLitProp(PROP_TRIEE);
    const CXYString sOrdre = bTriee ? tabRubriques.front() : CXYString();
    const std::size_t nImage = tabRubriques.size() - 1, nCle = nImage - 1;

    const CXYString sFichier = clElement.sLitProp(PROP_FICHIERPARCOURU);
    std::vector<CTexteRubrique> tabAffiche;
    for (std::size_t i = 0; i < nCle; ++i)
        tabAffiche.emplace_back(clElement, pGetRubrique(clElement, {sFichier, tabRubriques[i]}).pclGet(), nCle == 1);
    const bool bMemorisee = !tabRubriques[nCle].bEstVide();
    st.bLibre = !bMemorisee || clElement.nLitProp(PROP_ATTAVECSAISIE);
    std::vector<CXYString> tabCles;
    std::set<std::u16string> tabVues;
    const auto Ajoute = [&](const std::vector<CXYString>& tabLigne) {
        std::u16string s;
        for (std::size_t i = 0; i < nCle; ++i)
            s += (s.empty() ? u"" : u" ") + std::u16string(tabAffiche[i](tabLigne[i]));
        st.tabTextes.emplace_back(s.c_str());
        if (bMemorisee) tabCles.push_back(tabLigne[nCle]);
        tabVues.insert(tabLigne[nCle].sGetChaine());
        st.tabImages.push_back(sFichierValeur(tabLigne[nImage]));
    };
    for (const auto& tabLigne : tabGetLignes(clElement, sFichier, tabRubriques, sOrdre)) Ajoute(tabLigne);
    CLignes tabLoin;
    for (const auto& tab : tabValeurs)
        if (bMemorisee && !tab[0].bEstVide() && !tabVues.contains(tab[0].sGetChaine())) tabLoin.push_back(tab);
    if (!tabLoin.empty())
        for (const auto& tabLigne :
             tabGetLignes(clElement, sFichier, tabRubriques, sOrdre, stParmiCles(tabRubriques[nCle], tabLoin, 0)))
            if (!tabVues.contains(tabLigne[nCle].sGetChaine())) Ajoute(tabLigne);
    st.bSansLigne = st.tabTextes.empty();
    if (!st.bSansLigne && clElement.nLitProp(PROP_ATT1LIGNEPERSO)) {
        st.tabTextes.insert(st.tabTextes.begin(), clElement.sLitProp(PROP_ATT1LIGNEAFF));
        if (bMemorisee) tabCles.emplace(tabCles.begin());
        st.tabImages.emplace(st.tabImages.begin());
    }
    if (!bMemorisee && (pclColonne || nType == TYPE_COMBOTABLE)) // lines without a stored item: by their number
        for (int i = 1; i <= std::ssize(st.tabTextes); ++i) tabCles.push_back(sChaineFormatee(u"%d", i));
    st.clLigne = CLigneChoisie(tabCles);
    return st;
}

void CLiveDataFenPageKXFen::MontreChoix(CEBase& clElement, const stCHOIX& st)
{
    if (st.tabTextes.empty() || clElement.nGetTypeElement() == TYPE_COMBOTABLE) return;
    IObjetVivant& clVivant = *clElement.pGetObjetAssocie();
    RemplitItems(clVivant, st.tabTextes);
    if (clElement.bProprieteExiste(PROP_RUBRIQUEAFFICHEEIMAGE))
        for (int i = 0; i < clVivant.nNb(eListeVivante::ITEMS); ++i)
            clVivant.pGet(eListeVivante::ITEMS, i)
                ->FixeReglage(REGLAGE_ITEMIMAGE, st.tabImages[static_cast<std::size_t>(i)]);
}

// What cells of the column read for the values in the rows: for a combo, the line that each chooses.
auto CLiveDataFenPageKXFen::fGetTexteCellules(CEBase& clChamp, const stLIE& st, const CLignes& tabLignes,
                                              std::size_t nColonne) -> CTexteValeur
{
    const CTexteRubrique clTexte(clChamp, pGetRubrique(clChamp, st).pclGet());
    const CEColonneDeTable* pclColonne = clChamp.pCastCEColonneDeTable();
    if (!pclColonne || pclColonne->nGetTypeContenu() != TYPE_COMBO) return clTexte;
    CLignes tabValeurs;
    for (const auto& tab : tabLignes) tabValeurs.push_back({tab[nColonne]});
    stCHOIX stChoix = stGetChoix(clChamp, tabValeurs);
    if (!clChamp.nLitProp(PROP_ATTSOURCEREMPLISSAGE) && !clChamp.nLitProp(PROP_ATTAVECSAISIE) &&
        !clChamp.sLitProp(PROP_CONTENUINITIAL).bEstVide())
    {
        stChoix.tabTextes = tabLignesMontrees([&](int nId) { return clChamp.LitPropValeur(nId); });
        stChoix.clLigne = CLigneChoisie(clChamp, stChoix.tabTextes);
    }
    return [clTexte, stChoix = std::move(stChoix)](const CXYString& s) { return stChoix.sTexte(s, clTexte); };
}

namespace {
// Types that show a sample while they have no value, which a record without one must not.
constexpr int TYPES_AVECEXEMPLE[] = {TYPE_JAUGE,     TYPE_POTAR,    TYPE_POTARROT, TYPE_RANGESLIDER,
                                     TYPE_ASCENSEUR, TYPE_NOTATION, TYPE_SELECTEUR};

// What the control holds for a stored value. Null where it shows the value's text.
std::function<CXYString(const CXYString&)> fGetValeur(CEBase& clElement, eVALEUR eValeur, const CLigneChoisie& clLigne,
                                                      const CTexteRubrique& clTexte)
{
    if (const std::vector<CXYString> tabOptions = tabGetValeursOptions(clElement); !tabOptions.empty())
        return [=](const CXYString& s) { // the number of the one that returns it, or the position of a switch
            const auto n = std::ranges::find(tabOptions, s) - tabOptions.begin();
            const bool bAucune = s.bEstVide() || n == std::ssize(tabOptions);
            return sChaineFormatee(u"%d", bAucune ? 0 : static_cast<int>(n) + (eValeur == CHOIX));
        };
    if (eValeur == DOCUMENT) return sFichierValeur;
    if (eValeur == DATE) return [](const CXYString& s) { return sDateHeure(s).Gauche(LONGUEUR_DATE); };
    if (eValeur != CHOIX) return {};
    const bool bParTexte = clLigne.bAucune();
    return [&, clParTexte = bParTexte ? CLigneChoisie(clElement, tabGetTextes(*clElement.pGetObjetAssocie()))
                                      : CLigneChoisie()](const CXYString& s) {
        const int n = (clParTexte.bAucune() ? clLigne : clParTexte).nGet(s, clTexte);
        return n ? sChaineFormatee(u"%d", n) : CXYString();
    };
}

// The first one, and all of them for the rows of a looper.
void EcritValeurs(CEBase& clElement, IObjetVivant* pclOption, const std::vector<CXYString>& tabValeurs)
{
    const CAny clPremiere(tabValeurs.front().sGetChaine());
    if (pclOption)
        pclOption->bEcritPropriete(PROP_VALEUR, clPremiere);
    else if (clElement.nGetTypeElement() == TYPE_TABLEUR)
        clElement.RemplitContenuExemple(clPremiere); // the cells of a spreadsheet
    else
        clElement.bEcritPropBase(PROP_VALEUR, clPremiere);
    CXYString sRangees;
    for (const CXYString& s : tabValeurs) {
        sRangees += s;
        sRangees += SEPARATEUR_RANGEES;
    }
    if (tabValeurs.size() > 1)
        (pclOption ? *pclOption : *clElement.pGetObjetAssocie()).FixeReglage(REGLAGE_VALEURSRANGEES, sRangees);
}
} // namespace

// Controls show the first row; where a looper repeats them, one row after the other.
void CLiveDataFenPageKXFen::MontreValeurs(CEBase& clElement)
{
    const int nType = clElement.nGetTypeElement();
    const auto* pst = std::ranges::find(VALEURS, nType, &std::pair<int, eVALEUR>::first);
    if (pst == std::end(VALEURS)) return;
    IObjetVivant& clVivant = *clElement.pGetObjetAssocie();
    const eVALEUR eValeur = pst->second == CHOIX && clElement.nLitProp(PROP_ATTAVECSAISIE) ? VALEUR : pst->second;
    if (eValeur == DOCUMENT && !clElement.sLitProp(PROP_LIENOB).bEstVide())
        clElement.bEcritPropBase(PROP_VALEUR, CAny(u"")); // no longer the sample
    if (eValeur == TEXTES && clVivant.nNb(eListeVivante::ITEMS)) clVivant.Vide(eListeVivante::ITEMS);
    IObjetVivant* pclOption = nType == TYPE_INTERRUPTEUR ? clVivant.pGet(eListeVivante::OPTIONS, 0) : nullptr;
    IObjetVivant& clPorteur = pclOption ? *pclOption : clVivant;
    if (!clPorteur.sReglage(REGLAGE_VALEURSRANGEES).bEstVide()) clPorteur.FixeReglage(REGLAGE_VALEURSRANGEES, CAny());

    const stLIE st = stGetLie(clElement);
    if (const CXYString sJour = st.sSource.bEstVide() ? sGetJourNomme(clElement) : CXYString(); !sJour.bEstVide())
        return RemplitItems(clVivant, {sJour});
    CLignes tabLignes = eValeur == TEXTES ? tabCalculeRupture(clElement) : CLignes();
    const CEBase *pclParent = clElement.pGetParentBase(),
                 *pclZone = pclParent ? pGetConteneurCalcul(*pclParent) : nullptr;
    CEBase* pclDe = &clElement;
    if (!pclZone && !sGetRubriqueRangees(clElement, st).bEstVide()) // of the window that shows its own
        pclZone = pclDe = pGetZoneAutour(clElement);
    if (const auto it = m_tabRangeesZones.find(pGetZoneAutour(clElement)); it != m_tabRangeesZones.end()) { // alone
        const CLignes& tabRangees = tabGetRangees(clElement, st);
        if (it->second < tabRangees.size()) tabLignes = {tabRangees[it->second]};
    }
    if (tabLignes.empty()) tabLignes = tabGetLignesDe(*pclDe, pclZone, st);
    // What a line returns may be chosen first; the number of a line was, already.
    const CXYString sInitiale =
        eValeur == CHOIX && st.sSource.bEstVide() ? clElement.sLitProp(PROP_VALEURINITIALE) : u"";
    double dLigne;
    if (bSourceFichier(clElement.nLitProp(PROP_ATTSOURCEREMPLISSAGE)) && !sInitiale.bEstVide() &&
        !bLitQuantite(sInitiale, dLigne))
        tabLignes = {{sInitiale}};
    const bool bCommun = pclZone && m_pstChoix;
    const stCHOIX stSien = bCommun ? stCHOIX() : stGetChoix(clElement, tabLignes);
    const stCHOIX& stChoix = bCommun ? *m_pstChoix : stSien;
    if (!bCommun) MontreChoix(clElement, stChoix);
    if (clVivant.nReglage(REGLAGE_SANSLIGNE) != stChoix.bSansLigne)
        clVivant.FixeReglage(REGLAGE_SANSLIGNE, int{stChoix.bSansLigne});
    const int nSans = !st.sSource.bEstVide() && tabLignes.empty();
    if (clVivant.nReglage(REGLAGE_SANSENREGISTREMENT) != nSans) clVivant.FixeReglage(REGLAGE_SANSENREGISTREMENT, nSans);
    if (tabLignes.empty()) return;
    const CTexteRubrique clTexte(clElement, pGetRubrique(clElement, st).pclGet());
    auto fValeur = fGetValeur(clElement, eValeur, stChoix.clLigne, clTexte);
    if (!fValeur) fValeur = [&](const CXYString& s) { return stChoix.sTexte(s, clTexte); };
    std::vector<CXYString> tabValeurs;
    for (const auto& tabLigne : tabLignes) {
        tabValeurs.push_back(fValeur(tabLigne[0]));
        if (tabValeurs.back().bEstVide() && std::ranges::count(TYPES_AVECEXEMPLE, nType)) tabValeurs.back() = u"0";
        if (eValeur != TEXTES && !pclZone) break;
    }
    if (eValeur == TEXTES) return RemplitItems(clVivant, tabValeurs);
    EcritValeurs(clElement, pclOption, tabValeurs);
}
