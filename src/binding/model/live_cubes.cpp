// What a pivot table shows while it is designed: the headers of its first records, and what the cells compute of them.
#include "base/containers/name_tables.h"
#include "base/text/date_time_records.h"
#include "base/text/durations.h"
#include "base/text/multilingual_string_lists.h"
#include "binding/model/binding_paths.h"
#include "binding/model/binding_source.h"
#include "binding/model/item_defaults.h"
#include "binding/model/live_data.h"
#include "binding/model/live_values.h"
#include "elements/containers/tables/olap_table_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/olap_cube.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <map>
#include <optional>
#include <set>

namespace {

// Of an axis. Nobody scrolls through more.
constexpr std::size_t NB_LIGNES = 10'000, NB_COLONNES = 2000;
constexpr int NB_FAITS = 1'000'000; // records that are added up

// ---- Dates ----------------------------------------------------------------------------------------------------------

// By the norm: a week belongs to the year of its Thursday.
CXYString sSemaine(const CXYString& sDate)
{
    constexpr int JEUDI = 4;
    stDateHeure st;
    st.LitDateHeureTexte(sDate.sGetChaine());
    const int nJour = st.nJourSemaine() ? st.nJourSemaine() : 7;
    st.bAjouteJours(JEUDI - nJour);
    stDateHeure stPremier;
    stPremier.FixeDateHeure(st.nAnnee, 1, 1, 0, 0, 0, 0);
    int nDate = 0, nPremier = 0;
    if (st.nGetNumeroJour(nDate) || stPremier.nGetNumeroJour(nPremier)) return {};
    return sChaineFormatee(u"%d/%02d", int{st.nAnnee}, (nDate - nPremier) / 7 + 1);
}

// What a header groups stored values by. That of a date begins with its year, "2026/02", so that texts stand in the
// order of time; other values are what they are.
CXYString sPartieDate(const CXYString& sValeur, int nPartie)
{
    const CXYString sDate = nPartie == PARTIEDATE_AUCUNE ? CXYString() : sDateHeure(sValeur);
    if (sDate.bEstVide()) return sValeur;
    const std::u16string s = sDate.sGetChaine(), sAnnee = s.substr(0, 4), sMois = s.substr(4, 2),
                         sJour = s.substr(6, 2);
    const int nMois = _wtoi(sMois.c_str());
    const auto sAvecAnnee = [&](int n) { return CXYString(sChaineFormatee(u"%s/%02d", sAnnee.c_str(), n)); };
    switch (nPartie) {
    case PARTIEDATE_ANNEE:
        return sAnnee.c_str();
    case PARTIEDATE_SEMESTRE:
        return sAvecAnnee((nMois + 5) / 6);
    case PARTIEDATE_TRIMESTRE:
        return sAvecAnnee((nMois + 2) / 3);
    case PARTIEDATE_MOIS:
        return sAvecAnnee(nMois);
    case PARTIEDATE_QUINZAINE:
        return sAvecAnnee(2 * nMois - (_wtoi(sJour.c_str()) <= 15));
    case PARTIEDATE_JOUR:
        return (sAnnee + u'-' + sMois + u'-' + sJour).c_str();
    default:
        return sSemaine(sDate);
    }
}

// A part of a date, such as "2026/02", in the mask of its header: its number as "9", the year as "AAAA", a month also
// by name. Or else the mask has a text for each number.
CXYString sDansMasque(const CXYString& sPartie, int nPartie, const CXYString& sChoisi, const CEBase& clTable)
{
    constexpr UINT MASQUES_SEMESTRE = 92080, MASQUES_TRIMESTRE = 92081;
    constexpr std::size_t LONGUEUR_ANNEE = 4, LONGUEUR = 7;
    const std::u16string s = sPartie.sGetChaine(), sAnnee = s.substr(0, LONGUEUR_ANNEE);
    const bool bAnnee = nPartie == PARTIEDATE_ANNEE;
    if (s.size() != (bAnnee ? LONGUEUR_ANNEE : LONGUEUR) || (!bAnnee && s[LONGUEUR_ANNEE] != u'/'))
        return sAffichable(sPartie); // a day
    int n = bAnnee ? 1 : _wtoi(s.c_str() + LONGUEUR_ANNEE + 1);
    if (n < 1) return sPartie;
    const auto sUsuel = [&](UINT nMasques) { // quarters and halves stand above months, which look alike
        return CXYString(
            CTStringPL::CTStringPLRessource(nMasques).sGetTexteLangueRepli(clTable.nGetAgencementCourant()));
    };
    const CXYString sEntier = !sChoisi.bEstVide()               ? sChoisi
                              : bAnnee                          ? CXYString(u"AAAA")
                              : nPartie == PARTIEDATE_TRIMESTRE ? sUsuel(MASQUES_TRIMESTRE)
                              : nPartie == PARTIEDATE_SEMESTRE  ? sUsuel(MASQUES_SEMESTRE)
                                                                : CXYString(u"9/AAAA");
    const int nMois = std::min(nPartie == PARTIEDATE_QUINZAINE ? (n + 1) / 2 : n, 12);
    if (nPartie == PARTIEDATE_QUINZAINE) n = (n + 1) % 2 + 1;
    if (CXYString sTexte; sEntier.nCherche(u";") >= 0) {
        sEntier.bChamp(n - 1, u";", sTexte);
        return sTexte;
    }
    const CXYString sDate = sChaineFormatee(u"2000%02d01", nMois);
    const std::pair<std::u16string_view, std::u16string> SIGNES[] = {
        {u"AAAA", sAnnee},
        {u"AA", sAnnee.substr(2)},
        {u"MMMM", u""}, // as other dates name it
        {u"Mmmm", u""},
        {u"MM", sChaineFormatee(u"%02d", nMois).sGetChaine()},
        {u"99", sChaineFormatee(u"%02d", n).sGetChaine()},
        {u"9", sChaineFormatee(u"%d", n).sGetChaine()}};
    std::u16string sResultat;
    for (std::u16string_view sMasque = sEntier.sGetChaine(); !sMasque.empty();) {
        const auto* pst = std::ranges::find_if(SIGNES, [&](const auto& st) { return sMasque.starts_with(st.first); });
        const bool bSigne = pst != std::end(SIGNES);
        sResultat += !bSigne               ? std::u16string(1, sMasque[0])
                     : pst->second.empty() ? CTexteRubrique(clTable, SAISIE_DATE, pst->first.data())(sDate).sGetChaine()
                                           : pst->second;
        sMasque.remove_prefix(bSigne ? pst->first.size() : 1);
    }
    return sResultat.c_str();
}

// ---- The way from the source to a header ----------------------------------------------------------------------------

CXYString sSansFichier(const CXYString& sCle)
{
    const std::u16string_view s = sCle.sGetChaine();
    return CXYString(std::u16string(s.substr(s.rfind(u'.') + 1)).c_str());
}

using CEnregistrements = std::vector<std::vector<CXYString>>;
using FLIGNES = std::function<CEnregistrements(const CXYString&, const std::vector<CXYString>&)>;

// The item of the source's records that leads to what a header shows. Each file on the way has one that is the key, and
// one that leads on, or is shown.
struct stCHEMIN
{
    struct stPAS
    {
        CXYString sFichier, sCle, sRubrique;
    };
    CXYString sRubrique;
    std::vector<stPAS> tabPas{};
};

// From the file of that level on, each link leads one file nearer to the source. Null when the way is broken.
std::optional<stCHEMIN> stTrouveChemin(const CXYString& sSource, IAnalyseGenerique* pclAnalyse,
                                       CHierarchieOlap& clHierarchie, int nNiveau)
{
    const stNIVEAUOLAP* pst = clHierarchie.pGetDebutLiaison(nNiveau);
    if (!pst || !pst->stAffichage.stProcedure.sNom.bEstVide()) return std::nullopt;
    stCHEMIN stChemin{pst->stAffichage.sRubrique};
    CXYString sFichier = pst->sFichier, sCle = sSansFichier(pst->sCleSuivante);
    for (int i = nNiveau + 1; !bMemeNom(sFichier, sSource); ++i) {
        const stNIVEAUOLAP* pstSuivant = clHierarchie.pGetNiveau(i);
        if (pstSuivant && !pstSuivant->bCommenceLiaison()) continue;
        if (pstSuivant && bMemeNom(pstSuivant->sFichier, sFichier)) { // the same record has another item
            sCle = sSansFichier(pstSuivant->sCleSuivante);
            continue;
        }
        const CXYString sVers = pstSuivant ? pstSuivant->sFichier : sSource;
        CXYString sCleVers = pstSuivant ? sSansFichier(pstSuivant->sClePrecedente) : CXYString();
        if (sCle.bEstVide() || sCleVers.bEstVide()) std::tie(sCleVers, sCle) = GetLien(pclAnalyse, sVers, sFichier);
        if (sCle.bEstVide() || sCleVers.bEstVide()) return std::nullopt;
        stChemin.tabPas.insert(stChemin.tabPas.begin(), {sFichier, sCle, std::exchange(stChemin.sRubrique, sCleVers)});
        sFichier = sVers;
        sCle = pstSuivant ? sSansFichier(pstSuivant->sCleSuivante) : CXYString();
    }
    return stChemin;
}

// The records of a file on the ways to the headers, with those to which each leads. Headers that share a way show the
// same ones.
class CEtape
{
public:
    using CValeurs = std::vector<CXYString>; // of each header

    void Ajoute(std::size_t nEntete, const stCHEMIN& stChemin)
    {
        CEtape* pcl = this;
        std::size_t nColonne = pcl->nGetColonne(stChemin.sRubrique);
        for (const stCHEMIN::stPAS& st : stChemin.tabPas) {
            auto it = std::ranges::find_if(pcl->m_tabSuites, [&](const CEtape& cl) {
                return cl.m_nDepuis == nColonne && bMemeNom(cl.m_sFichier, st.sFichier) &&
                       bMemeNom(cl.m_tabRubriques.front(), st.sCle);
            });
            if (it == pcl->m_tabSuites.end()) {
                it = pcl->m_tabSuites.emplace(it);
                it->m_sFichier = st.sFichier;
                it->m_nDepuis = nColonne;
                it->m_tabRubriques = {st.sCle};
            }
            pcl = &*it;
            nColonne = pcl->nGetColonne(st.sRubrique);
        }
        pcl->m_tabEntetes.emplace_back(nEntete, nColonne);
    }
    const std::vector<CXYString>& tabGetRubriques() const { return m_tabRubriques; }

    void LitSuites(const FLIGNES& fLignes)
    {
        for (CEtape& cl : m_tabSuites) {
            for (std::vector<CXYString>& tab : fLignes(cl.m_sFichier, cl.m_tabRubriques))
                cl.m_tabParCle[tab.front().sGetChaine()].push_back(std::move(tab));
            cl.LitSuites(fLignes);
        }
    }

    // What the headers show of a record; several times, where it leads to several. Null for none.
    void Complete(const std::vector<CXYString>* ptabEnregistrement, std::vector<CValeurs>& tab) const
    {
        constexpr std::size_t NB_MAXIMUM = 10'000;
        const auto sValeur = [=](std::size_t n) { return ptabEnregistrement ? (*ptabEnregistrement)[n] : CXYString(); };
        for (const auto& [nEntete, nColonne] : m_tabEntetes)
            for (CValeurs& tabValeurs : tab) tabValeurs[nEntete] = sValeur(nColonne);
        for (const CEtape& cl : m_tabSuites) {
            const auto it = cl.m_tabParCle.find(sValeur(cl.m_nDepuis).sGetChaine());
            if (it == cl.m_tabParCle.end() || it->second.size() == 1) {
                cl.Complete(it == cl.m_tabParCle.end() ? nullptr : &it->second.front(), tab);
                continue;
            }
            std::vector<CValeurs> tabToutes;
            for (const auto& tabEnregistrement : it->second) {
                if (tabToutes.size() >= NB_MAXIMUM) break;
                std::vector<CValeurs> tabSiennes = tab;
                cl.Complete(&tabEnregistrement, tabSiennes);
                std::ranges::move(tabSiennes, std::back_inserter(tabToutes));
            }
            tab = std::move(tabToutes);
        }
    }

private:
    std::size_t nGetColonne(const CXYString& sRubrique)
    {
        const auto it =
            std::ranges::find_if(m_tabRubriques, [&](const CXYString& s) { return bMemeNom(s, sRubrique); });
        const auto n = static_cast<std::size_t>(it - m_tabRubriques.begin());
        if (n == m_tabRubriques.size()) m_tabRubriques.push_back(sRubrique);
        return n;
    }

    CXYString m_sFichier;
    std::size_t m_nDepuis = 0; // the column of the records before that has their key, the first one here
    std::vector<CXYString> m_tabRubriques;
    std::vector<std::pair<std::size_t, std::size_t>> m_tabEntetes; // headers that show one of the columns
    std::vector<CEtape> m_tabSuites;
    std::map<std::u16string, CEnregistrements, std::less<>> m_tabParCle;
};

// ---- What a cell computes -------------------------------------------------------------------------------------------

bool bSansDecimales(const CXYString& s)
{
    return std::u16string_view(s.sGetChaine()).find_first_not_of(u"-0123456789 \u00A0\u202F") ==
           std::u16string_view::npos;
}

// Of these records.
CXYString sCalcule(int nCalcul, const std::vector<CXYString>& tabValeurs, int nDecimales)
{
    double dSomme = 0, d;
    int nNonNuls = 0;
    bool bDurees = false;
    for (const CXYString& s : tabValeurs) {
        bDurees |= bLitDuree(s.sGetChaine(), d);
        if (!bLitQuantite(s, d)) d = wcstod(s, nullptr);
        dSomme += d;
        nDecimales = std::max(nDecimales, nGetDecimales(s));
        nNonNuls += !s.bEstVide() && (d != 0 || !std::u16string_view(s.sGetChaine()).starts_with(u'0'));
    }
    const int nNombre = static_cast<int>(tabValeurs.size());
    const auto sResultat = [=](double dCalcule) {
        return bDurees ? CXYString(sDuree(dCalcule).c_str()) : sResultatCalcul(dCalcule, nDecimales);
    };
    switch (nCalcul) {
    case MESURE_NOMBRE:
        return sChaineFormatee(u"%d", nNombre);
    case MESURE_NOMBRENONNUL:
        return sChaineFormatee(u"%d", nNonNuls);
    case MESURE_MOYENNE:
        return sResultat(dSomme / nNombre);
    case MESURE_MOYENNENONNULLE:
        return nNonNuls ? sResultat(dSomme / nNonNuls) : CXYString();
    case MESURE_MINIMUM:
        return sAffichable(*std::ranges::min_element(tabValeurs, bAvant));
    case MESURE_MAXIMUM: // records without a value don't count here either
        return sAffichable(*std::ranges::max_element(tabValeurs, [](const CXYString& a, const CXYString& b) {
            return !b.bEstVide() && (a.bEstVide() || bAvant(a, b));
        }));
    default:
        return sResultat(dSomme);
    }
}

// ---- Headers --------------------------------------------------------------------------------------------------------

// In their order or the opposite one; what has no value comes last.
void Trie(std::vector<CXYString>& tabMembres, const CEDimensionOLAP& clDimension)
{
    const bool bCroissant = clDimension.nLitProp(PROP_ATTTRICROISSANT) != 0;
    std::ranges::sort(tabMembres, [=](const CXYString& a, const CXYString& b) {
        return bCroissant || a.bEstVide() || b.bEstVide() ? bAvant(a, b) : bAvant(b, a);
    });
}

// One member of a header, below one of the header above it.
struct stMEMBRE
{
    stMEMBRE* pclDessus = nullptr;
    std::map<std::u16string, stMEMBRE, std::less<>> tabDessous{};
    std::optional<std::size_t> nRang{}; // the member's group of cells; none where it isn't shown
};

using CGroupesMembres = std::vector<std::vector<CXYString>>; // members below each one of the header above

struct stENTETE
{
    const CEDimensionOLAP* pclDimension;
    int nPartie;
    const stNIVEAUOLAP* pstSource;
    std::size_t nPlace; // among all headers
};

struct stAXE
{
    std::vector<stENTETE> tabEntetes{};
    stMEMBRE stRacine{};
    std::vector<CGroupesMembres> tabMembres{}; // of each header
    std::size_t nGroupes = 0;                  // without the total
    std::size_t nMaximum = NB_LIGNES;

    // The lowest member of these values.
    const stMEMBRE* pAjoute(const CEtape::CValeurs& tabValeurs)
    {
        stMEMBRE* pst = &stRacine;
        for (const stENTETE& st : tabEntetes) {
            stMEMBRE& stDessous = pst->tabDessous[sPartieDate(tabValeurs[st.nPlace], st.nPartie).sGetChaine()];
            stDessous.pclDessus = std::exchange(pst, &stDessous);
        }
        return pst;
    }

    // Numbers the groups of cells: a member is followed by those below it.
    void Numerote(stMEMBRE& stDessus, std::size_t nEntete = 0)
    {
        if (nEntete == tabEntetes.size()) return;
        std::vector<CXYString> tab;
        for (const auto& [sMembre, st] : stDessus.tabDessous) tab.emplace_back(sMembre.c_str());
        Trie(tab, *tabEntetes[nEntete].pclDimension);
        const std::size_t nReste = nMaximum - std::min(nGroupes, nMaximum); // every member has another one below it
        tab.resize(std::min(tab.size(), std::max<std::size_t>(nReste, 1)));
        tabMembres.resize(tabEntetes.size());
        tabMembres[nEntete].push_back(tab);
        for (const CXYString& s : tab) {
            stMEMBRE& st = stDessus.tabDessous.find(std::u16string_view(s.sGetChaine()))->second;
            st.nRang = nGroupes++;
            Numerote(st, nEntete + 1);
        }
    }

    // Groups that a record of this member counts in; the total is the last.
    std::vector<std::size_t> tabGetGroupes(const stMEMBRE* pst) const
    {
        std::vector<std::size_t> tab;
        for (; pst; pst = pst->pclDessus)
            if (pst->nRang) tab.push_back(*pst->nRang);
        tab.push_back(nGroupes);
        return tab;
    }
};

CXYString sJoint(const std::vector<CXYString>& tab, char16_t cSeparateur)
{
    std::u16string s;
    for (std::size_t i = 0; i < tab.size(); ++i) {
        std::u16string sPartie = tab[i].sGetChaine(); // texts may have lines of their own
        std::ranges::replace_if(
            sPartie, [=](char16_t c) { return c == cSeparateur || c == u'\n'; }, u' ');
        if (i) s += cSeparateur;
        s += sPartie;
    }
    return CXYString(s.c_str());
}

// The title of a header, such as "Mois (Date de commande)".
CXYString sTitre(IRubriqueGenerique& clRubrique, int nPartie)
{
    const CXYString sLibelle = RemplitDepuisRubrique(clRubrique).sLibelle;
    const CXYString sPartie = nPartie == PARTIEDATE_JOUR ? CXYString() : sGetNomTypeDate(nPartie);
    return sPartie.bEstVide() ? sLibelle : sChaineFormatee(u"%s (%s)", sPartie.sGetChaine(), sLibelle.sGetChaine());
}

void EcritEntete(const CEDimensionOLAP& clDimension, int nPartie, CGroupesMembres tabGroupes,
                 IRubriqueGenerique* pclRubrique)
{
    const CXYString sMasque = clDimension.sLitProp(PROP_MASQUEAFFICHAGE);
    const CTexteRubrique clTexte(*clDimension.pGetTable(), pclRubrique, false, sMasque, true);
    std::u16string sTous;
    for (std::vector<CXYString>& tabMembres : tabGroupes) {
        for (CXYString& s : tabMembres)
            s = s.bEstVide()                   ? u" " // what has no value stands below a header, too
                : nPartie == PARTIEDATE_AUCUNE ? clTexte.sNom(s)
                                               : sDansMasque(s, nPartie, sMasque, *clDimension.pGetTable());
        (sTous += sTous.empty() ? u"" : u"\n\n") += sJoint(tabMembres, u'\n').sGetChaine();
    }
    clDimension.pGetObjetAssocie()->FixeReglage(REGLAGE_MEMBRES, CXYString(sTous.c_str()));
    clDimension.pGetObjetAssocie()->FixeReglage(REGLAGE_TITREENTETE,
                                                pclRubrique ? sTitre(*pclRubrique, nPartie) : CXYString());
}

// The records of the source below the members of all headers.
struct stCUBE
{
    struct stPLACE
    {
        const std::vector<CXYString>* ptabFait;
        const stMEMBRE* tabMembres[NB_AXES];
    };
    using CCases = std::map<std::pair<std::size_t, std::size_t>, std::vector<CXYString>>; // by row and column

    stAXE tabAxes[NB_AXES]{};
    CEtape clDepart{}; // the source
    CHierarchiesOlap tabHierarchies{};
    std::size_t nEntetes = 0;
    std::vector<stPLACE> tabPlaces{};

    // False when no way leads to one of the headers.
    bool bTrouveEntetes(CEChampTableOLAP& clTable, const CXYString& sSource, IAnalyseGenerique* pclAnalyse)
    {
        tabHierarchies = clTable.tabGetHierarchies();
        tabAxes[AXE_COLONNES].nMaximum = NB_COLONNES;
        for (int i = 0; const CEDimensionOLAP* pcl = clTable.pGetDimension(i); ++i) {
            const stENTREEAXE st = pcl->stGetEntreeAxe();
            if (st.nHierarchie < 0 || st.nHierarchie >= std::ssize(tabHierarchies)) return false;
            CHierarchieOlap& clHierarchie = tabHierarchies[st.nHierarchie];
            const std::optional<stCHEMIN> stChemin = stTrouveChemin(sSource, pclAnalyse, clHierarchie, st.nNiveau);
            if (!stChemin) return false;
            clDepart.Ajoute(nEntetes, *stChemin);
            tabAxes[st.nAxe].tabEntetes.push_back({pcl, clHierarchie.pGetNiveau(st.nNiveau)->nPartieDate,
                                                   clHierarchie.pGetDebutLiaison(st.nNiveau), nEntetes++});
        }
        return true;
    }

    void Place(const CEnregistrements& tabFaits)
    {
        for (const std::vector<CXYString>& tabFait : tabFaits) {
            std::vector<CEtape::CValeurs> tabToutes{CEtape::CValeurs(nEntetes)};
            clDepart.Complete(&tabFait, tabToutes);
            for (const CEtape::CValeurs& tabValeurs : tabToutes) {
                stPLACE& st = tabPlaces.emplace_back(&tabFait);
                std::ranges::transform(tabAxes, st.tabMembres, [&](stAXE& cl) { return cl.pAjoute(tabValeurs); });
            }
        }
        for (stAXE& stAxe : tabAxes) stAxe.Numerote(stAxe.stRacine);
    }

    // Under each of the members to which it leads, a record counts once.
    CCases tabGetCases(std::size_t nColonne) const
    {
        CCases tabCases;
        std::set<CCases::key_type> tabSiennes;
        for (std::size_t n = 0; n < tabPlaces.size(); ++n) {
            const stPLACE& st = tabPlaces[n];
            for (const std::size_t y : tabAxes[AXE_LIGNES].tabGetGroupes(st.tabMembres[AXE_LIGNES]))
                for (const std::size_t x : tabAxes[AXE_COLONNES].tabGetGroupes(st.tabMembres[AXE_COLONNES]))
                    if (tabSiennes.emplace(y, x).second) tabCases[{y, x}].push_back((*st.ptabFait)[nColonne]);
            if (n + 1 == tabPlaces.size() || tabPlaces[n + 1].ptabFait != st.ptabFait) tabSiennes.clear();
        }
        return tabCases;
    }

    // What the cells of a measure show of that column, by rows; without one, nothing.
    CXYString sCalculeCases(const CEMesureOLAP& clMesure, std::optional<std::size_t> nColonne,
                            const CTexteRubrique& clTexte) const
    {
        const int nCalcul = clMesure.nLitProp(PROP_ATTTYPECALCULEMESUREOLAP);
        const bool bBlanc = clMesure.nLitProp(PROP_ATTMISEABLANC) != 0;
        const bool bMoyenne = nCalcul == MESURE_MOYENNE || nCalcul == MESURE_MOYENNENONNULLE;
        const int nDecimales = clMesure.sLitProp(PROP_MASQUEAFFICHAGE).bEstVide() ? DECIMALES_MIN : DECIMALES_TOUTES;
        const CCases tabCases = nColonne ? tabGetCases(*nColonne) : CCases();
        auto it = tabCases.cbegin();
        std::vector<CXYString> tabRangees;
        for (std::size_t y = 0; y <= tabAxes[AXE_LIGNES].nGroupes; ++y) {
            std::vector<CXYString> tabCellules;
            for (std::size_t x = 0; x <= tabAxes[AXE_COLONNES].nGroupes; ++x) {
                const bool bFaits = it != tabCases.cend() && it->first == std::pair(y, x);
                const CXYString s = bFaits ? sCalcule(nCalcul, (it++)->second, nDecimales) : CXYString();
                const CXYString sTexte = bBlanc && s == u"0" ? CXYString() : clTexte(s);
                // The average of whole numbers seldom is one.
                tabCellules.push_back(bMoyenne && s.nCherche(u".") >= 0 && bSansDecimales(sTexte) ? s : sTexte);
            }
            tabRangees.push_back(sJoint(tabCellules, u'\t'));
        }
        return sJoint(tabRangees, u'\n');
    }
};

} // namespace

// Without a source, or a way from it to each header, the headers stand for themselves. The numbers are samples where
// headers are, too; below members that exist they would be taken for theirs.
void CLiveDataFenPageKXFen::MontreCube(CEBase& clElement)
{
    CEChampTableOLAP& clTable = *pCastCEChampTableOLAP(&clElement);
    for (int i = 0; const CEMesureOLAP* pcl = clTable.pGetMesure(i); ++i)
        pcl->pGetObjetAssocie()->FixeReglage(REGLAGE_VALEURSMESURE, CXYString());
    if (!bMontreNombres(clTable)) MontreEntetes(clTable);
}

bool CLiveDataFenPageKXFen::bMontreNombres(CEChampTableOLAP& clTable)
{
    const CXYString sSource = clTable.sLitProp(PROP_FICHIERPARCOURU);
    CObjetFenetre* pclObjet = sSource.bEstVide() ? nullptr : pCherche(&clTable);
    IProjetHote* pclProjet = pclObjet ? pclObjet->pGetProjet() : nullptr;
    stCUBE stCube;
    if (!pclProjet || !stCube.bTrouveEntetes(clTable, sSource, pclProjet->pGetAnalyse())) return false;

    // The records, with what leads to each header, then what each measure takes.
    std::vector<CXYString> tabRubriques = stCube.clDepart.tabGetRubriques();
    std::size_t nColonne = tabRubriques.size();
    for (int i = 0; const CEMesureOLAP* pcl = clTable.pGetMesure(i); ++i) {
        CAttSourceRubVarProc_SourceMesure clSource;
        clSource.bDepuisAny(pcl->LitPropValeur(PROP_ATTRUBRIQUEMESUREOLAP));
        const bool bRubrique = clSource.m_eGenre == CAttSourceRubVarProcBase::RUBRIQUE;
        tabRubriques.push_back(bRubrique ? sSansFichier(clSource.m_sNom) : CXYString());
    }
    if (tabRubriques.empty()) return false;
    const auto fLignes = [&](const CXYString& sFichier, const std::vector<CXYString>& tab) {
        return tabLitLignes(clTable, sFichier, tab, {.nNombre = NB_FAITS});
    };
    const CLignes tabFaits = fLignes(sSource, tabRubriques);
    if (tabFaits.empty()) return false;
    stCube.clDepart.LitSuites(fLignes);
    stCube.Place(tabFaits);

    for (const stAXE& stAxe : stCube.tabAxes)
        for (std::size_t i = 0; const stENTETE& st : stAxe.tabEntetes) {
            const auto clRubrique =
                pGetRubrique(clTable, {st.pstSource->sFichier, st.pstSource->stAffichage.sRubrique});
            EcritEntete(*st.pclDimension, st.nPartie, stAxe.tabMembres[i++], clRubrique.pclGet());
        }
    for (int i = 0; const CEMesureOLAP* pcl = clTable.pGetMesure(i); ++i, ++nColonne) {
        // Without a mask, amounts have that of their item.
        const int nCalcul = pcl->nLitProp(PROP_ATTTYPECALCULEMESUREOLAP);
        const bool bCalculable = nCalcul == MESURE_NOMBRE || !tabRubriques[nColonne].bEstVide();
        const auto clRubrique =
            bMesureCompte(nCalcul) ? nullptr : pGetRubrique(clTable, {sSource, tabRubriques[nColonne]});
        const CTexteRubrique clTexte(clTable, clRubrique.pclGet(), false, pcl->sLitProp(PROP_MASQUEAFFICHAGE));
        pcl->pGetObjetAssocie()->FixeReglage(
            REGLAGE_VALEURSMESURE,
            stCube.sCalculeCases(*pcl, bCalculable ? std::optional(nColonne) : std::nullopt, clTexte));
    }
    return true;
}

// The headers of the first records; below the first of them, those that go with it.
void CLiveDataFenPageKXFen::MontreEntetes(CEChampTableOLAP& clTable)
{
    CHierarchiesOlap tabHierarchies = clTable.tabGetHierarchies();
    struct stFILTRE
    {
        int nAxe;
        CXYString sFichier, sRubrique, sPremier;
        int nPartie;
    };
    std::vector<stFILTRE> tabFiltres;
    bool bExemples = clTable.sLitProp(PROP_FICHIERPARCOURU).bEstVide() || clTable.nGetNbDimensions() == 0;
    for (int i = 0; const CEDimensionOLAP* pcl = clTable.pGetDimension(i); ++i) {
        const stENTREEAXE st = pcl->stGetEntreeAxe();
        const bool bHierarchie = st.nHierarchie >= 0 && st.nHierarchie < std::ssize(tabHierarchies);
        CHierarchieOlap* pclHierarchie = bHierarchie ? &tabHierarchies[st.nHierarchie] : nullptr;
        const stNIVEAUOLAP* pstSource = pclHierarchie ? pclHierarchie->pGetDebutLiaison(st.nNiveau) : nullptr;
        std::vector<CXYString> tabMembres;
        const int nPartie = pclHierarchie ? pclHierarchie->pGetNiveau(st.nNiveau)->nPartieDate : int{PARTIEDATE_AUCUNE};
        if (pstSource && pstSource->stAffichage.stProcedure.sNom.bEstVide()) {
            const CXYString &sFichier = pstSource->sFichier, &sRubrique = pstSource->stAffichage.sRubrique;
            std::vector<CXYString> tabRubriques{sRubrique};
            std::vector<stFILTRE> tabDuFichier;
            for (const stFILTRE& stFiltre : tabFiltres)
                if (stFiltre.nAxe == st.nAxe && bMemeNom(stFiltre.sFichier, sFichier)) {
                    tabRubriques.push_back(stFiltre.sRubrique);
                    tabDuFichier.push_back(stFiltre);
                }
            for (const auto& tabLigne : tabGetLignes(clTable, sFichier, tabRubriques)) {
                bool bDedans = true;
                for (std::size_t n = 0; n < tabDuFichier.size(); ++n)
                    bDedans &= sPartieDate(tabLigne[n + 1], tabDuFichier[n].nPartie) == tabDuFichier[n].sPremier;
                const CXYString sMembre = bDedans ? sPartieDate(tabLigne[0], nPartie) : CXYString();
                if (!sMembre.bEstVide() && !std::ranges::count(tabMembres, sMembre)) tabMembres.push_back(sMembre);
            }
            Trie(tabMembres, *pcl);
            if (!tabMembres.empty()) tabFiltres.push_back({st.nAxe, sFichier, sRubrique, tabMembres.front(), nPartie});
        }
        bExemples |= tabMembres.empty();
        tabMembres.resize(std::min(tabMembres.size(), NB_COLONNES));
        const auto clRubrique =
            pstSource ? pGetRubrique(clTable, {pstSource->sFichier, pstSource->stAffichage.sRubrique}) : nullptr;
        EcritEntete(*pcl, nPartie, {tabMembres}, clRubrique.pclGet());
    }
    for (int i = 0; const CEMesureOLAP* pcl = bExemples ? nullptr : clTable.pGetMesure(i); ++i)
        pcl->pGetObjetAssocie()->FixeReglage(REGLAGE_VALEURSMESURE, CXYString(u" "));
}

bool CLiveDataFenPageKXFen::bAtteintEntetes(CEChampTableOLAP& clTable)
{
    const CXYString sSource = clTable.sLitProp(PROP_FICHIERPARCOURU);
    const CObjetFenetre* pclObjet = sSource.bEstVide() ? nullptr : pCherche(&clTable);
    IProjetHote* pclProjet = pclObjet ? pclObjet->pGetProjet() : nullptr;
    if (!pclProjet || bCommenceParDeuxPoints(sSource.sGetChaine())) return true;
    CHierarchiesOlap tabHierarchies = clTable.tabGetHierarchies();
    for (int i = 0; const CEDimensionOLAP* pcl = clTable.pGetDimension(i); ++i) {
        const stENTREEAXE st = pcl->stGetEntreeAxe();
        if (st.nHierarchie < 0 || st.nHierarchie >= std::ssize(tabHierarchies)) continue;
        CHierarchieOlap& clHierarchie = tabHierarchies[st.nHierarchie];
        const stNIVEAUOLAP* pst = clHierarchie.pGetDebutLiaison(st.nNiveau);
        if (pst && pst->stAffichage.stProcedure.sNom.bEstVide() &&
            !stTrouveChemin(sSource, pclProjet->pGetAnalyse(), clHierarchie, st.nNiveau))
            return false;
    }
    return true;
}
