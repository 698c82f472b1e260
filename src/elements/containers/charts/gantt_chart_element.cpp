/*
 * Adds to the timeline planning what a Gantt chart has of its own: its registration with the
 * element factory, its starting values, sample tasks and its binding. Both initialising methods
 * run the base class first and then adjust what it left. The sample tasks take their length from
 * nGetMinutesTache, and FixeHeureTexte sets their first start to midnight. Reading and writing the
 * complex binding is handed to the attributes that appointments use.
 */
#include "elements/containers/charts/gantt_chart_element.h"

#include "base/text/date_time_records.h"
#include "binding/model/binding_paths.h"
#include "binding/model/complex_binding_attributes.h"
#include "binding/model/row_sources.h"
#include "elements/base/element_factory.h"
#include "elements/looks/calendar_part_tables.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/time_controls.h"

#include <algorithm>

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    stPartieParGenre(STYLECALENDRIER_LIBELLE, 38, 0),
    stPartieParGenre(STYLECALENDRIER_SANSCADRE, 39, 1),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 118, 3),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 113, 7),
    stPartieParGenre(STYLECALENDRIER_LIBELLE, 47, 9),
    stPartieParGenre(STYLECALENDRIER_SANSPOLICE, 146, 5),
    stPartieParGenre(STYLECALENDRIER_SANSPOLICE, 44, 6),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 114, 10),
    stPartieParGenre(STYLECALENDRIER_SANSCADRE, 51, 13),
    stPartieParGenre(STYLECALENDRIER_EVENEMENT, 143, 16),
    stPartieParGenre(STYLECALENDRIER_CHOISI, 144, 17),
    stPartieParGenre(u"CStyleElementCadreAvancement", 145, 0),
    stPartieParGenre(STYLECALENDRIER_SANSCADRE, 120, 18),
    stPartieParGenre(u"CStyleElementCouleurEpaisseurFlecheGantt", 142, 0),
    {u"CStyleElementAscenseurTableT", 0, true},
    {u"CStyleElementAnimation", 0, true},
};
// Constructed during static initialisation, without a call from elsewhere. It ties the type number
// to the function that creates the element and to its table of style parts.
const CTypeFabrique s_clType(CEChampDiagrammeDeGantt::TYPE, pNouvelElement<CEChampDiagrammeDeGantt>, PARTIES);

// A third of the days that are shown, but one step of the scale at least and one day at most.
int nGetMinutesTache(const IObjetVivant& clVivant)
{
    // JOURS is indexed by the mode, so modes 0 to 3 mean 1, 5, 7 and 31 days. LIBRE has its own
    // count, and every other mode falls back to five days.
    constexpr int JOUR = 1440, SEMAINE_OUVREE = 5, LIBRE = 5, JOURS[] = {1, SEMAINE_OUVREE, 7, 31};
    const int nMode = clVivant.nReglage(PROP_ATTMODENBJOURSPLANNING);
    const std::int64_t nJours = nMode == LIBRE ? clVivant.nReglage(PROP_ATTNBJOURSPLANNINGLIBRE)
                                : nMode >= 0 && nMode < std::ssize(JOURS) ? JOURS[nMode]
                                                                          : SEMAINE_OUVREE;
    // The 60 stands when the property can't be read, provided that the call leaves the value
    // alone.
    CAny clPas(60);
    clVivant.bLitPropriete(PROP_GRANULARITEDUREE, clPas);
    // One day gives 1440 / 3 = 480 minutes; five days give 2400, which is cut to 1440. The 64 bits
    // keep a large free count from overflowing before the cut, and the lower bound of 0 catches
    // negative settings.
    return static_cast<int>(
        std::clamp<std::int64_t>(std::max<std::int64_t>(nJours * JOUR / 3, clPas.nVersEntier()), 0, JOUR));
}
} // namespace

CEChampDiagrammeDeGantt::CEChampDiagrammeDeGantt(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampPlanningTimelineBase(pclParent, pclVivant)
{
    Construit();
}

void CEChampDiagrammeDeGantt::InitialiseChamp(bool bNouveau)
{
    // What follows fills in the source only if a file or variable is named and no source is set,
    // so a stored choice is never replaced.
    CEChampPlanningTimelineBase::InitialiseChamp(bNouveau);
    // Older windows only tell which file it is, or which variable.
    if (const CXYString s = sLitProp(PROP_FICHIERPARCOURU); !s.bEstVide() && !nLitProp(PROP_ATTSOURCEREMPLISSAGE))
        pGetChampVivant()->FixeReglage(PROP_ATTSOURCEREMPLISSAGE, bCommenceParDeuxPoints(s.sGetChaine())
                                                                      ? int{SOURCE_VARIABLE}
                                                                      : int{SOURCE_FICHIERDIRECT});
}

void CEChampDiagrammeDeGantt::InitialiseNouvelElement()
{
    CEChampPlanningTimelineBase::InitialiseNouvelElement();
    // Written after the base class, so these values win over its own. Mode 4 has no entry in
    // JOURS, so nGetMinutesTache counts five days for it.
    EcritValeurs({{PROP_ATTMODENBJOURSPLANNING, 4},
                  {PROP_GRANULARITEDUREE, 60},
                  {PROP_GRANULARITEDEPLACEMENT, 60},
                  {PROP_ATTAVECHEURE, 0},
                  {PROP_ATTAUTORISECHANGEMENTRESSOURCEUSER, 0}});
    EcritMasqueEchelle();
}

void CEChampDiagrammeDeGantt::RemplitExempleTaches(IObjetVivant& clVivant)
{
    constexpr UINT TITRE = 24116;
    constexpr int NB_TACHES = 3;
    // Fits an int because nGetMinutesTache stops at 1440: at most 86,400,000 milliseconds.
    const int nDuree = nGetMinutesTache(clVivant) * 60'000;
    stDateHeure stDebut;
    stDebut.FixeDateHeureCourante();
    // Sets only the time to midnight; today's date stays.
    FixeHeureTexte(stDebut, u"000000");
    // The tasks that were there are dropped, so the samples replace them and a second call doesn't
    // add more.
    clVivant.Vide(eListeVivante::ITEMS);
    for (int i = 1; i <= NB_TACHES; ++i) {
        IObjetVivant& clTache = *clVivant.pCreeDans(eListeVivante::ITEMS, -1);
        CXYString sTitre, sDebut;
        bFormateRessourceXY(TITRE, sTitre, i);
        // The start is turned into text before stDebut moves on at the end of the loop, so each
        // task begins where the last one ends. With 480 minutes they start at 0:00, 8:00 and
        // 16:00.
        stDebut.DateEnTexte(sDebut);
        clTache.bEcritPropriete(PROP_LIBELLE, CAny(sTitre.sGetChaine()));
        clTache.FixeReglage(REGLAGE_IDTACHE, sChaineFormatee(u"%d", i));
        clTache.FixeReglage(REGLAGE_DEBUTTACHE, sDebut);
        clTache.FixeReglage(REGLAGE_DUREETACHE, nDuree);
        // The number must be written just as in REGLAGE_IDTACHE for the link to match. The first
        // task has nothing before it.
        if (i > 1) clTache.FixeReglage(REGLAGE_TACHEPREALABLE, sChaineFormatee(u"%d", i - 1));
        stDebut.bAjouteMillisecondes(nDuree);
    }
}

// A task is bound like an appointment. As a table's column it has its rows, and no binding of its own.
void CEChampDiagrammeDeGantt::LitLiaisonComplexe(const IObjetVivant& clVivant, CAny& clValeur) const
{
    CAttBindingComplexe_Agenda().LitPourPropriete(clVivant, clValeur);
}

bool CEChampDiagrammeDeGantt::EcritLiaisonComplexe(IObjetVivant& clVivant, const CAny& clValeur)
{
    return CAttBindingComplexe_Agenda().EcritDepuisPropriete(clVivant, clValeur);
}

std::uint32_t CEChampDiagrammeDeGantt::FixeHeureTexte(stDateHeure& stDate, std::u16string_view sHeure)
{
    const auto nChiffre = [&](std::size_t i) -> std::uint32_t {
        return i < sHeure.size() && sHeure[i] >= u'0' && sHeure[i] <= u'9' ? sHeure[i] - u'0' : 0;
    };
    // A pair that is cut short counts as 0 as a whole, so a lone "9" gives no hours. Places are
    // fixed and separators aren't skipped, so the text has to be digits only.
    const auto nPaire = [&](std::size_t i) { return i + 1 < sHeure.size() ? nChiffre(i) * 10 + nChiffre(i + 1) : 0; };
    const std::uint32_t nSecondes = (nPaire(0) * 60 + nPaire(2)) * 60 + nPaire(4);
    // For "083015250", nSecondes is (8 * 60 + 30) * 60 + 15 = 30615, and the result 30,615,250.
    // The pairs aren't held to the range of a clock; callers must see to that. The date in stDate
    // isn't touched.
    return stDate.nMillisecondes = nSecondes * 1000 + nChiffre(6) * 100 + nChiffre(7) * 10 + nChiffre(8);
}
