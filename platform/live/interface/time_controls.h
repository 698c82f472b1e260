#pragma once
// What the live calendars, time scales and charts have beyond their properties.

#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

enum eREGLAGETEMPS
{
    REGLAGE_SOUSLIAISON = 20300,   // plus the number of a role, up to 101: the item that fills it
    REGLAGE_LIAISONBULLE = 20313,  // which fills the tips of the control's items
    REGLAGE_OPACITEGRAPHE = 20410, // of the faces of a chart, 0 to 255
    REGLAGE_ANGLEGRAPHE = 20411,   // where its first sector begins, in radians

    REGLAGE_LANGUEDATES = 30300, // in which a control names days, months, series...
    // Of sample items
    REGLAGE_IDTACHE = 30301,
    REGLAGE_DEBUTTACHE = 30302,     // YYYYMMDDHHMMSSmmm
    REGLAGE_DUREETACHE = 30303,     // in milliseconds
    REGLAGE_TACHEPREALABLE = 30304, // the identifier of the task before
    REGLAGE_CONTENUITEM = 30305,
    REGLAGE_POIDSITEM = 30306,
    REGLAGE_COULEURITEM = 30307,
    REGLAGE_AVANCEMENTTACHE = 30314, // in percent; samples without

    // What a preview shows; all begin as YYYYMMDDHHMMSSmmm.
    REGLAGE_DATEMONTREE = 30309,     // today without
    REGLAGE_JOURSFERIES = 30310,     // the days of several dates, with blanks between
    REGLAGE_JOURSHORSBORNES = 30319, // days that can't be chosen, in the same way
    REGLAGE_DEBUTCHOISI = 30311,     // the selected range
    REGLAGE_FINCHOISI = 30312,
    REGLAGE_JOURDEPART = 30315,    // when no preview asks for another, its period is shown: records choose it, and runs
    REGLAGE_VALEURSSERIES = 30313, // of a chart whose values lie elsewhere: labels, then each series, as lines
    REGLAGE_MOMENTSSERIES = 30316, // what its labels say, in seconds; empty for other texts
    REGLAGE_PREMIERJOUR = 30317,   // on which the records of a planning begin,
    REGLAGE_DERNIERJOUR = 30318,   // and on which the last of them ends
};

// The item's own colour; without one, that which the control chooses.
inline COLORREF clGetCouleurItem(const IObjetVivant& clItem, COLORREF clSans)
{
    const auto cl = static_cast<COLORREF>(clItem.nReglage(REGLAGE_COULEURITEM));
    return cl > 0xFFFFFF || clItem.sReglage(REGLAGE_COULEURITEM).bEstVide() ? clSans : cl;
}

// Of the looks as a whole: the time bar of a time line stands below its tracks.
constexpr int ATTRIBUT_BARRETEMPSENBAS = 4120;

enum eZONETEMPS
{
    ZONE_GRILLE = 120,      // of all days that can be scrolled to; ZONE_VUE is what their headers leave
    ZONE_PREMIERJOUR = 121, // the first cell of that which is seen whole
    ZONE_RUPTUREJOUR = 122, // above the first day, while days have such a band
    // Charts; the last two only while they are shown.
    ZONE_TRACE = 123,
    ZONE_TITREGRAPHE = 124,
    ZONE_LEGENDE = 125,
    // The buttons of a control that shows one period after another
    ZONE_PERIODEPRECEDENTE = 126,
    ZONE_PERIODESUIVANTE = 127,
    ZONE_AUJOURDHUI = 128,
};

// Hours of the day, from one property to another; while these are empty, from nDebut to nFin.
struct stPLAGEHEURES
{
    int nIdDebut, nIdFin, nDebut, nFin;
};
constexpr stPLAGEHEURES HEURES_OUVRABLES{PROP_HEUREOUVRABLEDEBUT, PROP_HEUREOUVRABLEFIN, 9, 18};
constexpr stPLAGEHEURES stHeuresVisibles(int nType)
{
    const bool bAgenda = nType == TYPE_AGENDA;
    return {PROP_ATTHEUREMINVISIBLE, PROP_ATTHEUREMAXVISIBLE, bAgenda ? 8 : 0, bAgenda ? 19 : 24};
}

enum eJOURSAGENDA // values of PROP_ATTMODEAFFAGENDA; else as many days as are wanted
{
    AGENDA_JOUR,
    AGENDA_SEMAINE,
    AGENDA_MOIS
};
enum eJOURSPLANNING // values of PROP_ATTMODENBJOURSPLANNING
{
    PLANNING_JOUR,
    PLANNING_SEMAINE5,
    PLANNING_SEMAINE7,
    PLANNING_MOIS,
    PLANNING_TOUT,
    PLANNING_JOURSLIBRES
};
// 0: as many as there are appointments
constexpr int nGetJoursPlanning(int nMode, int nLibres)
{
    constexpr int JOURS[] = {1, 5, 7, 30};
    return nMode == PLANNING_JOURSLIBRES ? nLibres : nMode >= 0 && nMode < PLANNING_TOUT ? JOURS[nMode] : 0;
}

// How many days the next period is away; 0 for a month.
inline int nGetPasPeriode(const IObjetVivant& cl)
{
    constexpr int SEMAINE = 7;
    const bool bPlanning = cl.nGetType() == TYPE_PLANNING;
    const int nMode = cl.nReglage(bPlanning ? PROP_ATTMODENBJOURSPLANNING : PROP_ATTMODEAFFAGENDA);
    if (cl.nGetType() == TYPE_CALENDRIER || nMode == (bPlanning ? int{PLANNING_MOIS} : int{AGENDA_MOIS})) return 0;
    if (!bPlanning && nMode > AGENDA_MOIS) return std::max(cl.nReglage(PROP_ATTNBJOURAFFICHAGEAGENDA), 1);
    if (nMode == PLANNING_JOURSLIBRES) return std::max(cl.nReglage(PROP_ATTNBJOURSPLANNINGLIBRE), 1);
    return nMode ? SEMAINE : 1;
}
