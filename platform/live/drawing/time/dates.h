#pragma once
// Which days and hours calendars, agendas and time scales show, and how they write them. Without a choice they show
// those around today.

#include "platform/live/interface/time_controls.h"
#include "platform/live/objects/live_object_impl.h"

#include <QDateTime>
#include <utility>

namespace temps {
constexpr QStringView FORMAT_JOUR = u"yyyyMMdd";

CXYString sDepuisQt(const QString& s);
QString sVersQt(const CXYString& s);
QDateTime clDateReglage(const CObjetVivant& cl, int nReglage);

// ---- Days
// The first day, or one of the first week or month. A planning begins with its period, except that the first
// appointment of a month might not fit where nobody can scroll to it.
QDate clDateMontree(const CObjetVivant& cl);
// The first or last day of a planning that shows all appointments; invalid for others.
QDate clJourExtreme(const CObjetVivant& cl, int nReglage);
bool bEnColonnes(const CObjetVivant& cl);
// Days and seconds that don't fit can't be seen then, unless buttons lead there.
bool bSansAscenseurJours(const CObjetVivant& cl);
QString sJoursChoisis(const CObjetVivant& cl);            // the value of a calendar, with blanks between the days
int nGetPartieJour(const CObjetVivant& cl, QDate clDate); // the part of a sort of days; 0 for working days
// J, M and A stand for day, month and year: by number up to two letters, by name from three on. L is the day's initial.
CXYString sFormateDate(const CObjetVivant& cl, QDate clDate, const QString& sMasque);
constexpr const char* TITRES_JOURS[] = {"JJJ JJ", "L JJ", "J"}; // where there is no room for a chosen one
QString sMasqueOu(const CXYString& sMasque, const char* pszDefaut);
// The mask of the days, with the month if it is wanted and not in there yet.
QString sAvecMois(const CObjetVivant& cl, const QString& sMasque, const QString& sAvant, const QString& sApres);

// ---- Weeks
QDate clDebutSemaine(const CObjetVivant& cl, QDate clDate);
// Where the week of so many days begins that shows a day. One that a short week leaves out belongs to the next one.
QDate clDebutSemaineMontree(const CObjetVivant& cl, QDate clJour, int nJours);
CXYString sNumeroSemaine(const CObjetVivant& cl, QDate clDate);
CXYString sSemaineLaPlusLongue(const CObjetVivant& cl); // what a column of week numbers has room for

// ---- Hours
// Those of a day that a control shows, and those of work.
struct stHEURES
{
    int nDe, nA, nMatin, nSoir;

    explicit stHEURES(const CObjetVivant& cl);
    int nGetNb() const { return nA - nDe; }
    bool bOuvrable(int nHeure) const { return nHeure >= nMatin && nHeure < nSoir; }
    double dPlace(double dJours) const;                     // of a place in days, counted in what is shown of them
    bool bMontre(std::pair<double, double> dPeriode) const; // else all of it is at other hours
};
// H stands for the hour; minutes and seconds of a full hour are 0. The project's own masks are the default one.
CXYString sFormateHeure(const CObjetVivant& cl, int nHeure, const char* pszDefaut);
} // namespace temps
