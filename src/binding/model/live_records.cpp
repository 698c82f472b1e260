// Controls that show whole records: appointments, people, series of values.
#include "base/containers/name_tables.h"
#include "base/text/date_time_records.h"
#include "base/text/durations.h"
#include "binding/model/binding_accessors.h"
#include "binding/model/complex_binding_attributes.h"
#include "binding/model/hierarchical_files.h"
#include "binding/model/live_data.h"
#include "binding/model/live_values.h"
#include "binding/model/row_sources.h"
#include "elements/base/code_events.h"
#include "elements/base/control_element.h"
#include "elements/containers/charts/chart_series.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/controls/embedded/internal_window_painter.h"
#include "elements/controls/input/edit_control_element.h"
#include "module/services/quantity_texts.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/chart_kinds.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <functional>
#include <ranges>
#include <set>

namespace {
// Of a binding that is made of roles.
constexpr int ROLE_TITRE = 0, ROLE_FOND = 2, ROLE_DEBUT = 3, ROLE_FIN = 4, ROLE_CONTENU = 5, ROLE_LIEU = 7,
              ROLE_IMAGE = 12, ROLE_BULLE = 13, ROLE_RESSOURCE = 100, ROLE_JOURNEE = 101;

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

stDateHeure stLitDate(const CXYString& sDate)
{
    stDateHeure st;
    st.LitDateHeureTexte(sDate.sGetChaine());
    return st;
}

// Time lines may count from zero: "00:01:30", or a number of seconds. That is the beginning of this day.
constexpr const char16_t* ZERO = u"19700101000000000";

CXYString sDepuisZero(const CXYString& sValeur)
{
    double dSecondes;
    CXYString sDate;
    if (!bLitQuantite(sValeur, dSecondes) || !(dSecondes >= 0) || dSecondes > 1e9) return {};
    stDateHeure st = stLitDate(ZERO);
    st.bAjouteMillisecondes(std::llround(dSecondes * 1000));
    st.DateEnTexte(sDate);
    return sDate;
}

// What is seen of a record; the picture and the colour as they are stored.
struct stASPECT
{
    CXYString sTitre, sContenu{}, sBulle{}, sImage{}, sFond{}, sLiaisons{};
};

IObjetVivant& clAjouteItem(IObjetVivant& clParent, const stASPECT& st)
{
    IObjetVivant& clItem = *clParent.pCreeDans(eListeVivante::ITEMS, -1);
    int nFond = 0;
    clItem.bEcritPropriete(PROP_LIBELLE, CAny(st.sTitre.sGetChaine()));
    if (!st.sBulle.bEstVide()) clItem.bEcritPropriete(PROP_BULLE, CAny(st.sBulle.sGetChaine()));
    if (!st.sContenu.bEstVide()) clItem.FixeReglage(REGLAGE_CONTENUITEM, st.sContenu);
    if (!st.sImage.bEstVide()) clItem.FixeReglage(REGLAGE_ITEMIMAGE, sFichierValeur(st.sImage));
    if (!st.sLiaisons.bEstVide()) clItem.FixeReglage(REGLAGE_ITEMLIAISONS, st.sLiaisons);
    if (bLitCouleurValeur(st.sFond, nFond)) clItem.FixeReglage(REGLAGE_COULEURITEM, nFond);
    return clItem;
}

bool bAvecPeriode(const CEBase& cl)
{
    return cl.nGetTypeElement() == TYPE_AGENDA || cl.nGetTypeElement() == TYPE_PLANNING;
}

// A short week leaves out its last days.
bool bJourMontre(const IObjetVivant& cl, const CXYString& sDebut)
{
    const bool bPlanning = cl.nGetType() == TYPE_PLANNING;
    const int nMode = cl.nReglage(bPlanning ? PROP_ATTMODENBJOURSPLANNING : PROP_ATTMODEAFFAGENDA);
    if (nMode != (bPlanning ? int{PLANNING_SEMAINE5} : int{AGENDA_SEMAINE})) return true;
    const int nJours = bPlanning ? nGetJoursPlanning(nMode, 0) : cl.nReglage(PROP_ATTNBJOURAFFICHAGEAGENDA);
    const int nReglage = cl.nReglage(PROP_ATTDIMANCHEPREMIER), nPremier = nReglage > 1 ? nReglage : 1 - nReglage;
    return (stLitDate(sDebut).nJourSemaine() - nPremier + 7) % 7 < nJours;
}

// Of an agenda or a planning, today, or the appointment next to it where they all lie elsewhere. One may go on today.
CXYString sGetJourDepart(const IObjetVivant& cl, const std::vector<std::u16string>& tabDebuts,
                         const CXYString& sDernierJour)
{
    if (tabDebuts.empty()) return {};
    const int nType = cl.nGetType();
    if (nType == TYPE_TIMELINE && tabDebuts.front().starts_with(CXYString(ZERO).Gauche(8).sGetChaine())) return ZERO;
    if (nType != TYPE_AGENDA && nType != TYPE_PLANNING) return tabDebuts.front().c_str();
    std::vector<std::u16string> tabMontres;
    std::ranges::copy_if(tabDebuts, std::back_inserter(tabMontres),
                         [&](const auto& s) { return bJourMontre(cl, s.c_str()); });
    if (tabMontres.empty()) tabMontres = tabDebuts;
    CXYString sJour;
    stDateHeure st;
    st.FixeDateCourante();
    st.DateEnTexte(sJour);
    if (tabMontres.back() < sJour.sGetChaine() && !(sDernierJour < sJour.Gauche(8))) return sJour;
    return std::clamp<std::u16string>(sJour.sGetChaine(), tabMontres.front(), tabMontres.back()).c_str();
}
} // namespace

// A control of the internal window that draws the items.
struct CLiveDataFenPageKXFen::stCHAMPITEM
{
    CXYString sLiaison;
    CTexteRubrique clTexte;

    static CXYString sGetTextes(const std::vector<stCHAMPITEM>& tabChamps, std::span<const CXYString> tabValeurs)
    {
        CXYString s;
        for (std::size_t i = 0; i < tabChamps.size(); ++i)
            for (const CXYString& sPartie : {tabChamps[i].sLiaison, tabChamps[i].clTexte(tabValeurs[i])})
                (s += sPartie) += SEPARATEUR_RANGEES;
        return s;
    }
};

auto CLiveDataFenPageKXFen::tabGetChampsItems(CEBase& clElement) -> std::vector<stCHAMPITEM>
{
    static bool s_bOuvre = false; // a window for items may hold a control that names it, too
    const CXYString sFenetre = s_bOuvre ? CXYString() : clElement.sLitProp(PROP_ATTFENETREINTERNE);
    std::vector<stCHAMPITEM> tabChamps;
    s_bOuvre = true;
    if (const auto clObjet = pOuvreObjetFenetreParNom(sFenetre, clElement.nGetAgencementCourant()))
        for (int i = 0; CEBase* pcl = clObjet->pGetElement(i); ++i)
            if (const CXYString s = pcl->sLitProp(PROP_LIENOB); !s.bEstVide())
                tabChamps.push_back({s, {*pcl, pGetRubrique(*pcl, stGetLie(s)).pclGet()}});
    s_bOuvre = false;
    return tabChamps;
}

bool CLiveDataFenPageKXFen::bMontreEnregistrements(CEBase& clElement)
{
    switch (clElement.nGetTypeElement()) {
    case TYPE_AGENDA:
    case TYPE_PLANNING:
    case TYPE_TIMELINE:
    case TYPE_GANTT:
        MontreEvenements(clElement);
        return true;
    case TYPE_ORGANIGRAMME:
    case TYPE_ARBRE:
        MontreHierarchie(clElement);
        return true;
    case TYPE_TABLEOLAP:
        MontreCube(clElement);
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
    CXYString sRessource, sDebut;
    stASPECT stVu;
    double dDuree; // in milliseconds, which may be months

    CXYString sGetDernierJour() const
    {
        CXYString s;
        stDateHeure st = stLitDate(sDebut);
        st.bAjouteMillisecondes(std::max<std::int64_t>(static_cast<std::int64_t>(dDuree) - 1, 0));
        st.DateEnTexte(s);
        return s.Gauche(8);
    }
};

namespace {
struct stPERIODE
{
    CXYString sDebut;
    double dDuree; // in milliseconds
};

// None without a beginning, which may be a number where time is counted from 0.
std::optional<stPERIODE> stLitPeriode(const CXYString& sDe, const CXYString& sA, bool bTouteJournee, bool bNombres)
{
    constexpr int UNE_HEURE = 3'600'000, UN_JOUR = 24 * UNE_HEURE;
    constexpr int LONGUEUR_JOUR = 10; // of a date, at most
    CXYString sDebut = sDateHeure(sDe), sFin = sDateHeure(sA);
    const bool bDepuisZero = sDebut.bEstVide() && bNombres;
    if (bDepuisZero) {
        sDebut = sDepuisZero(sDe);
        sFin = sDepuisZero(sA);
    }
    if (sDebut.bEstVide()) return {};
    // Without a time, the last day belongs to it.
    const bool bFin = !sFin.bEstVide();
    const int nReste = bDepuisZero                                         ? 0
                       : (bFin ? sA : sDe).nGetLongueur() <= LONGUEUR_JOUR ? UN_JOUR
                       : bFin                                              ? 0
                                                                           : UNE_HEURE;
    const stDateHeure stDebut = stLitDate(sDebut);
    std::int64_t nDuree =
        stLitDate(bFin ? sFin : sDebut).nGetMillisecondesUnix() - stDebut.nGetMillisecondesUnix() + nReste;
    if (bTouteJournee) { // the days that the event touches, whatever its hours
        nDuree = std::max<std::int64_t>((nDuree + stDebut.nMillisecondes + UN_JOUR - 1) / UN_JOUR, 1) * UN_JOUR;
        sDebut = sDebut.Gauche(8); // midnight of the first day
    }
    return stPERIODE{sDebut, static_cast<double>(std::max<std::int64_t>(nDuree, 0))};
}
} // namespace

auto CLiveDataFenPageKXFen::tabGetEvenements(CEBase& clElement) -> std::vector<stEVENEMENT>
{
    constexpr int ROLES[] = {ROLE_DEBUT, ROLE_FIN,  ROLE_TITRE,   ROLE_RESSOURCE, ROLE_JOURNEE,
                             ROLE_FOND,  ROLE_LIEU, ROLE_CONTENU, ROLE_BULLE,     ROLE_IMAGE};
    constexpr int NB_RENDEZVOUS = 10'000; // a month of a large team
    const CXYString sSource = stGetRole(clElement, ROLE_DEBUT).sSource;
    CObjetFenetre* pclObjet = sSource.bEstVide() ? nullptr : pCherche(&clElement);
    if (!pclObjet || !pclObjet->pGetProjet()) return {};
    std::vector<CXYString> tabRubriques;
    for (const int nRole : ROLES) tabRubriques.push_back(sGetDepuis(clElement, sSource, stGetRole(clElement, nRole)));
    const std::vector<stCHAMPITEM> tabChamps = tabGetChampsItems(clElement);
    for (const stCHAMPITEM& st : tabChamps)
        tabRubriques.push_back(sGetDepuis(clElement, sSource, stGetLie(st.sLiaison)));
    const auto clTexte = [&](int nRole) {
        return CTexteRubrique(clElement, pGetRubrique(clElement, stGetRole(clElement, nRole)).pclGet(), false);
    };
    const CTexteRubrique clTitre = clTexte(ROLE_TITRE), clRessource = clTexte(ROLE_RESSOURCE),
                         clLieu = clTexte(ROLE_LIEU), clContenu = clTexte(ROLE_CONTENU), clBulle = clTexte(ROLE_BULLE);
    std::vector<stEVENEMENT> tabEvenements;
    const CXYString sOrdre = stGetRole(clElement, ROLE_DEBUT).sRubrique;
    for (const auto& tabLigne : tabGetLignes(clElement, sSource, tabRubriques, sOrdre, {.nNombre = NB_RENDEZVOUS})) {
        const bool bTouteJournee = CAny(tabLigne[4].sGetChaine()).nVersEntier() > 0;
        const std::optional<stPERIODE> stPeriode =
            stLitPeriode(tabLigne[0], tabLigne[1], bTouteJournee, clElement.nGetTypeElement() == TYPE_TIMELINE);
        if (!stPeriode) continue;
        CXYString sContenu = clLieu(tabLigne[6]);
        if (!sContenu.bEstVide() && !tabLigne[7].bEstVide()) sContenu += u"\n";
        sContenu += clContenu(tabLigne[7]);
        tabEvenements.push_back({clRessource(tabLigne[3]),
                                 stPeriode->sDebut,
                                 {clTitre(tabLigne[2]), sContenu, clBulle(tabLigne[8]), tabLigne[9], tabLigne[5],
                                  stCHAMPITEM::sGetTextes(tabChamps, std::span(tabLigne).subspan(std::size(ROLES)))},
                                 stPeriode->dDuree});
    }
    if (tabRubriques[3].bEstVide()) return tabEvenements;
    // Resources stand in the order of the records, which may be that of a query.
    std::map<std::u16string, std::size_t> tabRangs;
    for (const auto& tab : tabGetLignes(clElement, sSource, {tabRubriques[3]}, {}, {.nNombre = NB_RENDEZVOUS}))
        tabRangs.try_emplace(clRessource(tab[0]).sGetChaine(), tabRangs.size());
    std::ranges::stable_sort(tabEvenements, {}, [&](const stEVENEMENT& st) {
        const auto it = tabRangs.find(st.sRessource.sGetChaine());
        return it == tabRangs.end() ? tabRangs.size() : it->second;
    });
    return tabEvenements;
}

CXYString CLiveDataFenPageKXFen::sGetJourNomme(CEBase& clLibelle)
{
    constexpr int LONGUEUR_JOUR = 8;
    if (clLibelle.nGetTypeElement() != TYPE_LIBELLE || clLibelle.nLitProp(PROP_TYPESAISIE) != SAISIE_DATE) return {};
    CObjetFenetre* pclObjet = pCherche(&clLibelle);
    ICodeObjet* pclCode = pclObjet ? pclObjet->pGetObjetCode() : nullptr;
    CXYString sCode, sJour;
    for (int i = 0; const CEBase* pcl = pclCode ? pclObjet->pGetElement(i) : nullptr; ++i) {
        if (!pcl->pGetObjetAssocie() || !bAvecPeriode(*pcl) ||
            !pclCode->bGetCode(pcl->NomComplet(), EVENEMENT_INITIALISATION, sCode) ||
            sCode.nCherche(sChaineFormatee(u"%s = %s..DateDébut", clLibelle.sGetNom().sGetChaine(),
                                           pcl->sGetNom().sGetChaine())) < 0)
            continue;
        sJour = pcl->pGetObjetAssocie()->sReglage(REGLAGE_JOURDEPART);
        if (sJour.bEstVide()) {
            stDateHeure st;
            st.FixeDateCourante();
            st.DateEnTexte(sJour);
        }
        break;
    }
    return sJour.Gauche(LONGUEUR_JOUR);
}

// Resources are those that have one.
void CLiveDataFenPageKXFen::MontreEvenements(CEBase& clElement)
{
    IObjetVivant& clVivant = *clElement.pGetObjetAssocie();
    const CObjetFenetre* pclObjet = pCherche(&clElement);
    const bool bGantt = clElement.nGetTypeElement() == TYPE_GANTT;
    const bool bRessources = !bGantt && clElement.nGetTypeElement() != TYPE_AGENDA;
    const auto tabEvenements = tabGetEvenements(clElement);
    const bool bAucun = tabEvenements.empty();
    std::vector<std::u16string> tabDebuts; // the control may go through them in its own order
    for (const stEVENEMENT& st : tabEvenements) tabDebuts.emplace_back(st.sDebut.sGetChaine());
    std::ranges::sort(tabDebuts);
    CXYString sPremierJour, sDernierJour;
    if (!bAucun && (bGantt || bAvecPeriode(clElement))) {
        sPremierJour = tabDebuts.front().substr(0, 8).c_str();
        for (const stEVENEMENT& st : tabEvenements)
            if (const CXYString s = st.sGetDernierJour(); sDernierJour < s) sDernierJour = s;
    }
    clVivant.FixeReglage(REGLAGE_JOURDEPART, sGetJourDepart(clVivant, tabDebuts, sDernierJour));
    for (int i = 0; CEBase* pcl = pclObjet && bAvecPeriode(clElement) ? pclObjet->pGetElement(i) : nullptr; ++i)
        if (pcl->pGetObjetAssocie() && !sGetJourNomme(*pcl).bEstVide()) MontreValeurs(*pcl);
    clVivant.FixeReglage(REGLAGE_PREMIERJOUR, sPremierJour);
    clVivant.FixeReglage(REGLAGE_DERNIERJOUR, sDernierJour);
    clVivant.FixeReglage(REGLAGE_SANSLIGNE,
                         int{bAucun && bSourceFichier(clElement.nLitProp(PROP_ATTSOURCEREMPLISSAGE))});
    if (bAucun && bRessources) return; // the samples
    clVivant.Vide(eListeVivante::ITEMS);
    std::map<std::u16string, IObjetVivant*> tabRessources;
    for (const stEVENEMENT& st : tabEvenements) {
        IObjetVivant* pclParent = &clVivant;
        if (bRessources) {
            IObjetVivant*& pclRessource = tabRessources[st.sRessource.sGetChaine()];
            if (!pclRessource) pclRessource = &clAjouteItem(clVivant, {st.sRessource});
            pclParent = pclRessource;
        }
        IObjetVivant& clItem = clAjouteItem(*pclParent, st.stVu);
        clItem.FixeReglage(REGLAGE_DEBUTTACHE, st.sDebut);
        clItem.FixeReglage(REGLAGE_DUREETACHE, st.dDuree);
        if (!bGantt) continue;
        // Records tell neither how far a task is, nor which one it waits for.
        clItem.FixeReglage(REGLAGE_AVANCEMENTTACHE, u"0");
        clItem.FixeReglage(REGLAGE_IDTACHE, sChaineFormatee(u"%d", clVivant.nNb(eListeVivante::ITEMS)));
    }
}

// ---- Files that are linked level by level ---------------------------------------------------------------------------

namespace {
constexpr int CLE = 0, CLE_PARENT = 1, PREMIERE_VALEUR = 2; // of what a record is read as
constexpr int NB_BRANCHES = 10'000;                         // as many are shown
constexpr int ROLES_ELEMENT[] = {ROLE_TITRE, ROLE_CONTENU, ROLE_BULLE, ROLE_IMAGE, ROLE_FOND}; // of trees and the like
constexpr std::size_t NB_TEXTES = 3; // the first ones; others stay as they are stored

using CEnregistrement = std::vector<CXYString>;
using CNiveaux = std::vector<std::vector<CEnregistrement>>;

// Below the records of a level stand those of the next; where there is only one, it leads to itself. The function puts
// a record below its parent, and answers what the records below it get as theirs.
template <class PARENT>
class CParcoursNiveaux
{
public:
    using CAjoute = std::function<PARENT(PARENT, const CEnregistrement&)>;
    CParcoursNiveaux(const CNiveaux& tabNiveaux, int nMaximum, CAjoute fAjoute)
        : m_tabNiveaux(tabNiveaux), m_nMaximum(static_cast<std::size_t>(nMaximum)), m_fAjoute(std::move(fAjoute))
    {
    }

    void Parcourt(PARENT parent)
    {
        const bool bUnSeul = m_tabNiveaux.size() == 1;
        std::set<std::u16string> tabCles;
        for (const CEnregistrement& tab : m_tabNiveaux.front())
            if (bUnSeul && !tab[CLE].bEstVide()) tabCles.insert(tab[CLE].sGetChaine());
        for (std::size_t n = !bUnSeul; n < m_tabNiveaux.size(); ++n)
            for (const CEnregistrement& tab : m_tabNiveaux[n])
                m_tabFils[{n, tab[CLE_PARENT].sGetChaine()}].push_back(&tab);
        for (const CEnregistrement& tab : m_tabNiveaux.front())
            if (tab[CLE_PARENT] == tab[CLE] || !tabCles.contains(tab[CLE_PARENT].sGetChaine())) Ajoute(parent, 0, tab);
        // Records that lead to each other are left.
        for (const CEnregistrement& tab : m_tabNiveaux.front()) Ajoute(parent, 0, tab);
    }

private:
    void Ajoute(PARENT parent, std::size_t nNiveau, const CEnregistrement& tab)
    {
        constexpr std::size_t PROFONDEUR_MAX = 100;
        if (nNiveau >= PROFONDEUR_MAX || m_tabVus.size() >= m_nMaximum || !m_tabVus.insert(&tab).second) return;
        const PARENT nouveau = m_fAjoute(parent, tab);
        const auto it = m_tabFils.find({m_tabNiveaux.size() == 1 ? 0 : nNiveau + 1, tab[CLE].sGetChaine()});
        if (tab[CLE].bEstVide() || it == m_tabFils.end()) return;
        for (const CEnregistrement* pFils : it->second) Ajoute(nouveau, nNiveau + 1, *pFils);
    }

    const CNiveaux& m_tabNiveaux;
    const std::size_t m_nMaximum;
    const CAjoute m_fAjoute;
    std::map<std::pair<std::size_t, std::u16string>, std::vector<const CEnregistrement*>> m_tabFils; // by their parent
    std::set<const CEnregistrement*> m_tabVus; // a record may lead back to itself
};

// Pictures of their own, and the first of them unfolded.
void HabilleBranches(IObjetVivant& clParent)
{
    constexpr int PICTO_DOSSIER = 7;
    for (int i = 0; IObjetVivant* pcl = clParent.pGet(eListeVivante::ITEMS, i); ++i) {
        pcl->FixeReglage(REGLAGE_ITEMPICTO, PICTO_DOSSIER);
        pcl->FixeReglage(REGLAGE_ITEMDEROULE, i == 0);
        HabilleBranches(*pcl);
    }
}
} // namespace

// The records of each level, with their key, that of their parent and these items. One that belongs to another level is
// empty; in place of the first, there is what the level itself shows. Columns have an item each. Of a first level that
// leads to others only as many are read as lists show, unless all are added up.
std::vector<CLiveDataFenPageKXFen::CLignes> CLiveDataFenPageKXFen::tabGetNiveaux(CEBase& clElement,
                                                                                 const std::vector<stLIE>& tabItems,
                                                                                 bool bTous,
                                                                                 std::span<CEBase* const> tabColonnes)
{
    const auto clFichiers = clCreeCompte<COptionTHFichier>();
    if (!clFichiers->bDepuisTexte(sGetFichierParcouru(clElement))) return {};
    const auto clGetChamp = [&](std::size_t i) -> CEBase& { return tabColonnes.empty() ? clElement : *tabColonnes[i]; };
    std::size_t nTriee = 0; // the item by which each level is sorted
    while (nTriee < tabItems.size() && !bTrieLignes(clGetChamp(nTriee))) ++nTriee;
    std::vector<CXYString> tabFichiers;
    clFichiers->RemplitListeFichiers(tabFichiers);
    CNiveaux tabNiveaux;
    for (int i = 0; const COTHNiveau* pcl = clFichiers->pNiveauIndice(i); ++i) {
        const bool bParCle = clFichiers->bEstReflexive() && pcl->m_sLienSuivant.bEstVide();
        const CXYString sParcours = stGetLie(pcl->m_sParcours).sRubrique;
        std::vector<CXYString> tabRubriques = {bParCle ? sParcours : stGetLie(pcl->m_sLienSuivant).sRubrique,
                                               stGetLie(pcl->m_sLienPrecedent).sRubrique};
        std::vector<stLIE> tabMontres; // at this level
        for (const stLIE& st : tabItems) {
            const bool bDuNiveau = bMemeNom(st.sSource, pcl->m_sFichier);
            const auto bAutre = [&](const CXYString& s) { return bMemeNom(st.sSource, s); };
            if (!bDuNiveau && &st == &tabItems.front())
                tabMontres.push_back(stGetLie(pcl->m_sAffichee));
            else
                tabMontres.push_back(!bDuNiveau && std::ranges::any_of(tabFichiers, bAutre) ? stLIE() : st);
            tabRubriques.push_back(sGetDepuis(clElement, pcl->m_sFichier, tabMontres.back()));
        }
        stPARCOURSLIGNES stParmi{.sFiltre = clElement.sLitProp(PROP_FILTRE), .sCle = tabRubriques[CLE_PARENT]};
        if (i || bTous || clFichiers->bEstReflexive()) stParmi.nNombre = NB_COMPTEES;
        if (i)
            for (const auto& tab : tabNiveaux.back()) stParmi.tabCles.push_back(tab[CLE]);
        const CXYString sOrdre = nTriee < tabItems.size() ? tabRubriques[PREMIERE_VALEUR + nTriee] : CXYString();
        CLignes& tabLignes = tabNiveaux.emplace_back(
            tabGetLignes(clElement, pcl->m_sFichier, tabRubriques, sOrdre.bEstVide() ? sParcours : sOrdre, stParmi));
        for (std::size_t n = 0; n < tabMontres.size(); ++n) {
            if (tabColonnes.empty() && n >= NB_TEXTES) continue;
            const std::size_t nColonne = n + PREMIERE_VALEUR;
            const auto fTexte = fGetTexteCellules(clGetChamp(n), tabMontres[n], tabLignes, nColonne);
            for (auto& tab : tabLignes) tab[nColonne] = fTexte(tab[nColonne]);
        }
    }
    if (tabNiveaux.empty() || tabNiveaux.front().empty()) return {};
    return tabNiveaux;
}

// Organisation charts and tree views: an item below the other.
void CLiveDataFenPageKXFen::MontreHierarchie(CEBase& clElement)
{
    std::vector<stLIE> tabItems;
    for (const int nRole : ROLES_ELEMENT) tabItems.push_back(stGetRole(clElement, nRole));
    const std::vector<stCHAMPITEM> tabChamps = tabGetChampsItems(clElement);
    for (const stCHAMPITEM& st : tabChamps) tabItems.push_back(stGetLie(st.sLiaison));
    const CNiveaux tabNiveaux = tabGetNiveaux(clElement, tabItems, false);
    IObjetVivant& clVivant = *clElement.pGetObjetAssocie();
    clVivant.FixeReglage(REGLAGE_SANSLIGNE, int{tabNiveaux.empty()});
    if (tabNiveaux.empty()) return;
    clVivant.Vide(eListeVivante::ITEMS);
    const auto Ajoute = [&](IObjetVivant* pclParent, const CEnregistrement& tab) {
        const auto tabValeurs = std::span(tab).subspan(PREMIERE_VALEUR);
        const CXYString* ps = tabValeurs.data();
        return &clAjouteItem(*pclParent,
                             {ps[0], ps[1], ps[2], ps[3], ps[4],
                              stCHAMPITEM::sGetTextes(tabChamps, tabValeurs.subspan(std::size(ROLES_ELEMENT)))});
    };
    CParcoursNiveaux<IObjetVivant*>(tabNiveaux, nGetMaximum(clElement, NB_BRANCHES), Ajoute).Parcourt(&clVivant);
    if (clElement.nGetTypeElement() == TYPE_ARBRE) HabilleBranches(clVivant);
}

// Hierarchical tables: the rows of all levels, column by column. How deep each lies is a digit of one setting.
bool CLiveDataFenPageKXFen::bLitNiveaux(std::span<CEBase* const> tabElements, std::vector<CTextes>& tabColonnes)
{
    CEBase& clTable = *tabElements.front();
    const auto tabBranches = tabElements.subspan(1);
    const std::size_t nArbre = std::max(clTable.nLitProp(PROP_ATTCOLONNETV), 1) - 1;
    std::vector<stLIE> tabItems(1);
    std::vector<CEBase*> tabChamps{&clTable};
    for (CEBase* pclColonne : tabBranches) {
        tabItems.push_back(stGetLie(pclColonne->sLitProp(PROP_LIENOB)));
        tabChamps.push_back(pclColonne);
    }
    if (nArbre < tabBranches.size()) {
        tabItems.front() = tabItems[nArbre + 1];
        tabChamps.front() = tabBranches[nArbre];
    }
    // What is added up below the rows is that of all records, also of those that aren't shown.
    const auto bCalcule = [](const CEBase* pcl) { return pcl->nLitProp(PROP_ATTTYPECALCUL) != 0; };
    const bool bResultats = clTable.nLitProp(PROP_ATTMODEAFFCALCUL) && std::ranges::any_of(tabBranches, bCalcule);
    const CNiveaux tabNiveaux = tabGetNiveaux(clTable, tabItems, bResultats, tabChamps);
    std::u16string sNiveaux;
    std::vector<std::u16string> tabRestes(tabBranches.size());
    tabColonnes.assign(tabBranches.size(), {});
    const auto Ajoute = [&](char16_t cNiveau, const CEnregistrement& tab) {
        const bool bMontree = sNiveaux.size() < NB_BRANCHES;
        for (std::size_t i = 0; i < tabColonnes.size(); ++i) {
            const CXYString& sValeur = tab[PREMIERE_VALEUR + (i == nArbre ? 0 : i + 1)];
            if (bMontree)
                tabColonnes[i].push_back(sValeur);
            else if (bCalcule(tabBranches[i]))
                (tabRestes[i] += sValeur) += SEPARATEUR_RANGEES;
        }
        if (bMontree) sNiveaux += cNiveau;
        return std::min<char16_t>(cNiveau + 1, u'9');
    };
    const int nMaximum = nGetMaximum(clTable, bResultats ? NB_COMPTEES : NB_BRANCHES);
    if (!tabNiveaux.empty()) CParcoursNiveaux<char16_t>(tabNiveaux, nMaximum, Ajoute).Parcourt(u'0');
    for (std::size_t i = 0; i < tabBranches.size(); ++i)
        tabBranches[i]->pGetObjetAssocie()->FixeReglage(REGLAGE_VALEURSRANGEES, CXYString(tabRestes[i].c_str()));
    clTable.pGetObjetAssocie()->FixeReglage(REGLAGE_NIVEAUXLIGNES, CXYString(sNiveaux.c_str()));
    return !sNiveaux.empty();
}

// ---- Series ---------------------------------------------------------------------------------------------------------

namespace {
CXYString sSansFichier(const CXYString& s)
{
    const stLIE st = stGetLie(s);
    return st.sRubrique.bEstVide() ? s : st.sRubrique;
}

// Whether the list, or the "Table.Column", is still in the window.
bool bExiste(const CObjetFenetre& clObjet, const CXYString& sSource)
{
    const stLIE st = stGetLie(sSource);
    const CEBase* pclChamp = clObjet.pChercheElementParNom(st.sSource.bEstVide() ? sSource : st.sSource);
    for (int i = 0; pclChamp && !st.sSource.bEstVide(); ++i) {
        const CEBase* pcl = pclChamp->pGetEnfantBase(i);
        if (!pcl || bMemeNom(pcl->sGetNom(), st.sRubrique)) return pcl;
    }
    return pclChamp;
}

// In seconds, for time scales; empty for what is neither a date nor a number.
CXYString sMoment(const CXYString& s)
{
    const CXYString sDate = sDateHeure(s);
    double d;
    if (!sDate.bEstVide())
        return sFormateReelCompact(static_cast<double>(stLitDate(sDate).nGetMillisecondesUnix()) / 1000);
    return bLitQuantite(s, d) ? sFormateReelCompact(d) : CXYString();
}

// Whose order is left open follows that of another one of its file: each value belongs to its label.
void SuitOrdre(stSERIE& st, const CSeriesGraphe& clSeries)
{
    const auto Suit = [&](const CTReference<ISerie>& clSerie) {
        const stSERIE stAutre = clSerie ? clSerie->stGetReglages() : stSERIE();
        if (st.tabSources[2].bEstVide() && st.nTypeSource == SOURCESERIE_FICHIER &&
            stAutre.nTypeSource == SOURCESERIE_FICHIER && bMemeNom(stAutre.tabSources[0], st.tabSources[0]))
            st.tabSources[2] = stAutre.tabSources[2];
    };
    Suit(clSeries.m_pEtiquettes);
    std::ranges::for_each(clSeries.m_tabSeries, Suit);
}
} // namespace

// What a series reads: an item of a file, or what a table or a list of the window shows of theirs. As labels, its
// values read as they do elsewhere: those of a combo are the lines that they choose.
auto CLiveDataFenPageKXFen::tabGetValeursSerie(CEBase& clGraphe, const stSERIE& st, CTexteValeur* pfEtiquette)
    -> CLignes
{
    const CXYString(&tabSources)[3] = st.tabSources;
    const auto Nomme = [&](const stLIE& stMontree) {
        if (pfEtiquette)
            *pfEtiquette = std::bind_front(&CTexteRubrique::sNom,
                                           CTexteRubrique(clGraphe, pGetRubrique(clGraphe, stMontree).pclGet(), false));
    };
    if (st.nTypeSource == SOURCESERIE_FICHIER) {
        Nomme({tabSources[0], sSansFichier(tabSources[1])});
        return tabGetLignes(clGraphe, tabSources[0], {sSansFichier(tabSources[1])}, sSansFichier(tabSources[2]),
                            {.nNombre = NB_VALEURS_SERIE});
    }
    if (st.nTypeSource != SOURCESERIE_COLONNE && st.nTypeSource != SOURCESERIE_LISTE) return {};
    const stLIE stColonne = stGetLie(tabSources[0]); // "Table.Column"
    const CObjetFenetre* pclObjet = pCherche(&clGraphe);
    CEBase* pclChamp =
        pclObjet ? pclObjet->pChercheElementParNom(stColonne.sSource.bEstVide() ? tabSources[0] : stColonne.sSource)
                 : nullptr;
    if (!pclChamp) return {};
    const CXYString sSource = sGetFichierParcouru(*pclChamp);
    CXYString sAffichee; // the first one of a list that shows several
    pclChamp->sLitProp(PROP_RUBRIQUEAFFICHEE).bChamp(0, u"|", sAffichee);
    stLIE stMontree{sSource, sSansFichier(sAffichee)};
    CEColonneDeTable* pclColonne = nullptr;
    for (int i = 0; i < pclChamp->nGetNbEnfants() && !pclColonne; ++i)
        if (CEBase* pcl = pclChamp->pGetEnfantBase(i); bMemeNom(pcl->sGetNom(), stColonne.sRubrique)) {
            pclColonne = pcl->pCastCEColonneDeTable();
            stMontree = stGetLie(pcl->sLitProp(PROP_LIENOB));
        }
    const CXYString sRubrique = sGetDepuis(*pclChamp, sSource, stMontree);
    if (sRubrique.bEstVide()) return {};
    const CLignes tabLignes = tabGetLignes(*pclChamp, sSource, {sRubrique}, {}, {.nNombre = NB_VALEURS_SERIE});
    Nomme(stMontree);
    if (pfEtiquette && pclColonne && pclColonne->nGetTypeContenu() == TYPE_COMBO)
        *pfEtiquette = fGetTexteCellules(*pclColonne, stMontree, tabLignes, 0);
    return tabLignes;
}

// A line for the labels, then one for each series; empty for those that don't come from the database.
void CLiveDataFenPageKXFen::MontreSeries(CEBase& clElement, bool bSuitChamps)
{
    CSeriesGraphe clSeries;
    const auto clGraphe = pGetComposantGraphe();
    if (!clGraphe || !clSeries.LitSeries(*clGraphe, clElement.LitPropValeur(PROP_ATTSERIES))) return;
    const auto bSuit = [](const CTReference<ISerie>& clSerie) {
        const int nSource = clSerie ? clSerie->stGetReglages().nTypeSource : SOURCESERIE_PROGRAMME;
        return nSource == SOURCESERIE_COLONNE || nSource == SOURCESERIE_LISTE;
    };
    if (bSuitChamps && !bSuit(clSeries.m_pEtiquettes) && std::ranges::none_of(clSeries.m_tabSeries, bSuit)) return;
    bool bDonnees = false;
    std::u16string sMoments;
    const auto AjouteMoment = [&](const CXYString& s) { (sMoments += sMoment(s).sGetChaine()) += u';'; };
    const auto sValeurs = [&](const CTReference<ISerie>& clSerie) -> std::u16string {
        stSERIE st = clSerie ? clSerie->stGetReglages() : stSERIE();
        SuitOrdre(st, clSeries);
        const bool bEtiquettes = clSerie == clSeries.m_pEtiquettes;
        CTexteValeur fEtiquette;
        std::u16string s;
        bool bPremier = true; // which may be empty
        for (const auto& tab : tabGetValeursSerie(clElement, st, bEtiquettes ? &fEtiquette : nullptr)) {
            double dSecondes;
            const bool bDuree = !bEtiquettes && bLitDuree(tab[0].sGetChaine(), dSecondes); // in hours
            std::u16string sValeur = (bDuree        ? sFormateReelCompact(dSecondes / 3600)
                                      : bEtiquettes ? fEtiquette(tab[0])
                                                    : sAffichable(tab[0]))
                                         .sGetChaine();
            std::erase(sValeur, u'\r');
            std::ranges::replace(sValeur, u'\n', u' ');
            std::ranges::replace(sValeur, u';', POINTVIRGULE_ETIQUETTE);
            s += (std::exchange(bPremier, false) ? u"" : u";") + sValeur;
            if (bEtiquettes) AjouteMoment(tab[0]);
        }
        bDonnees |= !s.empty();
        const CObjetFenetre* pclObjet = pCherche(&clElement);
        const bool bLue = !bEtiquettes && (st.nTypeSource == SOURCESERIE_FICHIER ||
                                           (bSuit(clSerie) && pclObjet && !bExiste(*pclObjet, st.tabSources[0])));
        return s.empty() && bLue ? u";" : s; // beside others that have values, nothing is shown for it
    };
    std::u16string s = sValeurs(clSeries.m_pEtiquettes);
    for (const auto& clSerie : clSeries.m_tabSeries) s += u'\n' + sValeurs(clSerie);
    if (clSeries.m_pEtiquettes && sMoments.empty()) { // moments may be written in the chart
        const std::u16string sEcrites = clSeries.m_pEtiquettes->stGetReglages().tabSources[0].sGetChaine();
        for (const auto& clMorceau : std::views::split(sEcrites, u';'))
            if (!clMorceau.empty()) AjouteMoment(std::u16string(clMorceau.begin(), clMorceau.end()).c_str());
    }
    clElement.pGetObjetAssocie()->FixeReglage(REGLAGE_VALEURSSERIES, CXYString(bDonnees ? s.c_str() : u""));
    clElement.pGetObjetAssocie()->FixeReglage(REGLAGE_MOMENTSSERIES, CXYString(sMoments.c_str()));
}
