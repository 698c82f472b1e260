// Controls that show whole records: appointments, people, series of values.
#include "base/containers/name_tables.h"
#include "base/text/date_time_records.h"
#include "binding/model/binding_accessors.h"
#include "binding/model/complex_binding_attributes.h"
#include "binding/model/hierarchical_files.h"
#include "binding/model/live_data.h"
#include "binding/model/live_values.h"
#include "elements/base/control_element.h"
#include "elements/containers/charts/chart_series.h"
#include "elements/properties/property_ids.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <set>

namespace {
// Of a binding that is made of roles.
constexpr int ROLE_TITRE = 0, ROLE_DEBUT = 3, ROLE_FIN = 4, ROLE_CONTENU = 5, ROLE_RESSOURCE = 100;

stLIE stGetRole(const CEBase& clElement, int nRole)
{
    CAttBindingComplexeGenerique clLiaison;
    CAny clValeur;
    CXYString s;
    if (!clLiaison.bDepuisAny(clElement.LitPropValeur(PROP_ATTBINDINGCOMPLEXE)) ||
        !clLiaison.bGetValeur(nRole, clValeur) || clValeur.nLitChaineW(&s) != ANY_OK)
        return {};
    return stGetLie(s);
}

// The item by which one file leads to another, and that of the other.
std::pair<CXYString, CXYString> GetLien(IAnalyseGenerique* pclAnalyse, const CXYString& sDe, const CXYString& sVers)
{
    const auto clFichier = pclAnalyse ? pclAnalyse->pGetFichier(sDe) : nullptr;
    for (WORD i = 0; clFichier && i < clFichier->nGetNbRubriques(); ++i)
        for (const stLIENFICHIERS& st : clFichier->tabGetLiens(clFichier->pGetRubrique(i)->nGetIdentifiant()))
            for (const int n : {0, 1})
                if (bMemeNom(st.tabBouts[n].sFichier, sDe) && bMemeNom(st.tabBouts[1 - n].sFichier, sVers))
                    return {st.tabBouts[n].sRubrique, st.tabBouts[1 - n].sRubrique};
    return {};
}

stDateHeure stLitDate(const CXYString& sDate)
{
    stDateHeure st;
    st.LitDateHeureTexte(sDate.sGetChaine());
    return st;
}

IObjetVivant& clAjouteItem(IObjetVivant& clParent, const CXYString& sLibelle)
{
    IObjetVivant& clItem = *clParent.pCreeDans(eListeVivante::ITEMS, -1);
    clItem.bEcritPropriete(PROP_LIBELLE, CAny(sLibelle.sGetChaine()));
    return clItem;
}
} // namespace

bool CLiveDataFenPageKXFen::bMontreEnregistrements(CEBase& clElement)
{
    switch (clElement.nGetTypeElement()) {
    case TYPE_AGENDA:
    case TYPE_PLANNING:
    case TYPE_TIMELINE:
        MontreEvenements(clElement);
        return true;
    case TYPE_ORGANIGRAMME:
        MontreHierarchie(clElement);
        return true;
    case TYPE_GRAPHE:
        MontreSeries(clElement);
        return true;
    default:
        return false;
    }
}

// ---- Appointments ---------------------------------------------------------------------------------------------------

struct CLiveDataFenPageKXFen::stEVENEMENT
{
    CXYString sRessource, sTitre, sDebut;
    int nDuree; // in milliseconds
};

// A role may show an item of another file, to which the records lead.
auto CLiveDataFenPageKXFen::tabGetEvenements(CEBase& clElement) -> std::vector<stEVENEMENT>
{
    constexpr int ROLES[] = {ROLE_DEBUT, ROLE_FIN, ROLE_TITRE, ROLE_RESSOURCE};
    constexpr int UNE_HEURE = 3'600'000;
    const CXYString sSource = stGetRole(clElement, ROLE_DEBUT).sSource;
    CObjetFenetre* pclObjet = sSource.bEstVide() ? nullptr : pCherche(&clElement);
    IProjetHote* pclProjet = pclObjet ? pclObjet->pGetProjet() : nullptr;
    if (!pclProjet) return {};
    std::vector<CXYString> tabRubriques;
    std::vector<std::map<std::u16string, CXYString>> tabAilleurs(std::size(ROLES)); // by the value of the key
    for (std::size_t i = 0; i < std::size(ROLES); ++i) {
        const stLIE st = stGetRole(clElement, ROLES[i]);
        if (st.sSource.bEstVide() || bMemeNom(st.sSource, sSource)) {
            tabRubriques.push_back(st.sRubrique);
            continue;
        }
        const auto [sCle, sCleAutre] = GetLien(pclProjet->pGetAnalyse(), sSource, st.sSource);
        tabRubriques.push_back(sCle);
        if (sCle.bEstVide()) continue;
        for (const auto& tab : tabGetLignes(clElement, st.sSource, {sCleAutre, st.sRubrique}))
            tabAilleurs[i][tab[0].sGetChaine()] = tab[1];
    }
    std::vector<stEVENEMENT> tabEvenements;
    for (const auto& tabLigne : tabGetLignes(clElement, sSource, tabRubriques)) {
        const auto sValeur = [&](std::size_t i) {
            const auto it = tabAilleurs[i].find(tabLigne[i].sGetChaine());
            return it == tabAilleurs[i].end() ? tabLigne[i] : it->second;
        };
        const CXYString sDebut = sDateHeure(sValeur(0)), sFin = sDateHeure(sValeur(1));
        if (sDebut.bEstVide()) continue;
        const std::int64_t nDuree =
            sFin.bEstVide() ? UNE_HEURE
                            : stLitDate(sFin).nGetMillisecondesUnix() - stLitDate(sDebut).nGetMillisecondesUnix();
        tabEvenements.push_back({sAffichable(sValeur(3)), sAffichable(sValeur(2)), sDebut,
                                 static_cast<int>(std::clamp<std::int64_t>(nDuree, 0, INT_MAX))});
    }
    std::ranges::stable_sort(tabEvenements, {}, [](const stEVENEMENT& st) { return std::u16string(st.sDebut); });
    return tabEvenements;
}

// The first one is in view. Resources are those that have one.
void CLiveDataFenPageKXFen::MontreEvenements(CEBase& clElement)
{
    IObjetVivant& clVivant = *clElement.pGetObjetAssocie();
    const bool bRessources = clElement.nGetTypeElement() != TYPE_AGENDA;
    const auto tabEvenements = tabGetEvenements(clElement);
    clVivant.FixeReglage(REGLAGE_DATEMONTREE, tabEvenements.empty() ? CXYString() : tabEvenements.front().sDebut);
    if (tabEvenements.empty() && bRessources) return; // the samples
    clVivant.Vide(eListeVivante::ITEMS);
    std::map<std::u16string, IObjetVivant*> tabRessources;
    for (const stEVENEMENT& st : tabEvenements) {
        IObjetVivant* pclParent = &clVivant;
        if (bRessources) {
            IObjetVivant*& pclRessource = tabRessources[st.sRessource.sGetChaine()];
            if (!pclRessource) pclRessource = &clAjouteItem(clVivant, st.sRessource);
            pclParent = pclRessource;
        }
        IObjetVivant& clItem = clAjouteItem(*pclParent, st.sTitre);
        clItem.FixeReglage(REGLAGE_DEBUTTACHE, st.sDebut);
        clItem.FixeReglage(REGLAGE_DUREETACHE, st.nDuree);
    }
}

// ---- People ---------------------------------------------------------------------------------------------------------

namespace {
struct stPERSONNE
{
    std::u16string sCle, sParent;
    CXYString sTitre, sContenu;
};
using CNiveauxPersonnes = std::vector<std::vector<stPERSONNE>>;

// Below those of a level stand those of the next; where there is only one, it leads to itself.
void AjoutePersonnes(IObjetVivant& clParent, const CNiveauxPersonnes& tabNiveaux, std::size_t nNiveau,
                     const std::function<bool(const stPERSONNE&)>& fDedans, std::set<const stPERSONNE*>& tabVues)
{
    constexpr std::size_t NB_MAX = 40;
    for (const stPERSONNE& st : tabNiveaux[nNiveau]) {
        if (tabVues.size() >= NB_MAX || !fDedans(st) || !tabVues.insert(&st).second) continue;
        IObjetVivant& clItem = clAjouteItem(clParent, st.sTitre);
        clItem.FixeReglage(REGLAGE_CONTENUITEM, st.sContenu);
        const std::size_t nSuivant = tabNiveaux.size() == 1 ? 0 : nNiveau + 1;
        if (nSuivant < tabNiveaux.size() && !st.sCle.empty())
            AjoutePersonnes(
                clItem, tabNiveaux, nSuivant, [&](const stPERSONNE& stFils) { return stFils.sParent == st.sCle; },
                tabVues);
    }
}
} // namespace

void CLiveDataFenPageKXFen::MontreHierarchie(CEBase& clElement)
{
    const auto clFichiers = clCreeCompte<COptionTHFichier>();
    if (!clFichiers->bDepuisTexte(clElement.sLitProp(PROP_FICHIERPARCOURU)) || !clFichiers->nGetNbNiveaux()) return;
    const stLIE stTitre = stGetRole(clElement, ROLE_TITRE), stContenu = stGetRole(clElement, ROLE_CONTENU);
    CNiveauxPersonnes tabNiveaux;
    for (int i = 0; const COTHNiveau* pcl = clFichiers->pNiveauIndice(i); ++i) {
        const auto sItem = [&](const stLIE& st) {
            return bMemeNom(st.sSource, pcl->m_sFichier) ? st.sRubrique : CXYString();
        };
        const CXYString sTitre = sItem(stTitre);
        const std::vector<CXYString> tabRubriques = {
            stGetLie(pcl->m_sLienSuivant).sRubrique, stGetLie(pcl->m_sLienPrecedent).sRubrique,
            sTitre.bEstVide() ? stGetLie(pcl->m_sAffichee).sRubrique : sTitre, sItem(stContenu)};
        auto& tabPersonnes = tabNiveaux.emplace_back();
        for (const auto& tab : tabGetLignes(clElement, pcl->m_sFichier, tabRubriques))
            tabPersonnes.push_back(
                {tab[0].sGetChaine(), tab[1].sGetChaine(), sAffichable(tab[2]), sAffichable(tab[3])});
    }
    if (tabNiveaux.front().empty()) return;
    IObjetVivant& clVivant = *clElement.pGetObjetAssocie();
    clVivant.Vide(eListeVivante::ITEMS);
    std::set<std::u16string> tabCles;
    for (const stPERSONNE& st : tabNiveaux.front()) tabCles.insert(st.sCle);
    std::set<const stPERSONNE*> tabVues;
    AjoutePersonnes(
        clVivant, tabNiveaux, 0,
        [&](const stPERSONNE& st) { return !clFichiers->bEstReflexive() || !tabCles.contains(st.sParent); }, tabVues);
}

// ---- Series ---------------------------------------------------------------------------------------------------------

namespace {
// Numbers by their value, other texts by their letters.
bool bAvant(const CXYString& a, const CXYString& b)
{
    char16_t *pszFinA = nullptr, *pszFinB = nullptr;
    const double dA = wcstod(a, &pszFinA), dB = wcstod(b, &pszFinB);
    const bool bNombres = !a.bEstVide() && !b.bEstVide() && !*pszFinA && !*pszFinB;
    return bNombres ? dA < dB : nCompareNomLogique(a, b) < 0;
}
} // namespace

// A line for the labels, then one for each series; empty for those that don't come from the database.
void CLiveDataFenPageKXFen::MontreSeries(CEBase& clElement)
{
    CSeriesGraphe clSeries;
    const auto clGraphe = pGetComposantGraphe();
    if (!clGraphe || !clSeries.LitSeries(*clGraphe, clElement.LitPropValeur(PROP_ATTSERIES))) return;
    bool bDonnees = false;
    const auto sValeurs = [&](const CTReference<ISerie>& clSerie) -> std::u16string {
        if (!clSerie || clSerie->stGetReglages().nTypeSource != SOURCESERIE_FICHIER) return {};
        const CXYString(&tabSources)[3] = clSerie->stGetReglages().tabSources;
        const auto sSansFichier = [&](const CXYString& s) {
            const stLIE st = stGetLie(s);
            return st.sRubrique.bEstVide() ? s : st.sRubrique;
        };
        CLignes tabLignes =
            tabGetLignes(clElement, tabSources[0], {sSansFichier(tabSources[1]), sSansFichier(tabSources[2])});
        std::ranges::stable_sort(tabLignes, [](const auto& a, const auto& b) { return bAvant(a[1], b[1]); });
        std::u16string s;
        for (const auto& tab : tabLignes) {
            std::u16string sValeur = sAffichable(tab[0]).sGetChaine();
            std::erase_if(sValeur, [](char16_t c) { return c == u';' || c == u'\n'; });
            s += (s.empty() ? u"" : u";") + sValeur;
        }
        bDonnees |= !s.empty();
        return s;
    };
    std::u16string s = sValeurs(clSeries.m_pEtiquettes);
    for (const auto& clSerie : clSeries.m_tabSeries) s += u'\n' + sValeurs(clSerie);
    clElement.pGetObjetAssocie()->FixeReglage(REGLAGE_VALEURSSERIES, CXYString(bDonnees ? s.c_str() : u""));
}
