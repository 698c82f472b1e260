#include "platform/live/drawing/time/dates.h"

#include "platform/live/drawing/type_routines.h"
#include "platform/live/objects/masks.h"

#include <algorithm>
#include <cmath>
#include <QLocale>

namespace temps {
namespace {
int nGetHeure(const CXYString& sHeure, int nDefaut)
{
    bool bLue;
    const int nHeure = sVersQt(sHeure).left(2).toInt(&bLue);
    return bLue ? std::clamp(nHeure, 0, 24) : nDefaut;
}
} // namespace

CXYString sDepuisQt(const QString& s) { return reinterpret_cast<const char16_t*>(s.utf16()); }

QString sVersQt(const CXYString& s) { return QString::fromUtf16(s.sGetChaine()); }

CXYString sFormateDate(const CObjetVivant& cl, QDate clDate, const QString& sMasque)
{
    const QLocale clLangue = clGetLangueDates(cl);
    QString sTexte;
    for (qsizetype i = 0, n; i < sMasque.size(); i += n) {
        const QChar c = sMasque[i].toUpper();
        for (n = 1; i + n < sMasque.size() && sMasque[i + n].toUpper() == c;) n++;
        QString s = sMasque.mid(i, n);
        if (c == u'J' || c == u'M')
            s = clLangue.toString(clDate, QString(std::min<qsizetype>(n, 4), c == u'J' ? u'd' : u'M'));
        if (c == u'A') s = clLangue.toString(clDate, n > 2 ? u"yyyy" : u"yy");
        if (c == u'L') s = clLangue.toString(clDate, u"ddd").left(1);
        if (sMasque[i].isUpper()) s[0] = s[0].toUpper();
        sTexte += s;
    }
    return sDepuisQt(sTexte);
}

QString sMasqueOu(const CXYString& sMasque, const char* pszDefaut)
{
    return sMasque.bEstVide() ? QString(pszDefaut) : sVersQt(sMasque);
}

QString sAvecMois(const CObjetVivant& cl, const QString& sMasque, const QString& sAvant, const QString& sApres)
{
    if (!cl.nReglage(PROP_ATTAVECMOISSELONMASQUE) || sMasque.contains(u'M', Qt::CaseInsensitive)) return sMasque;
    return sAvant + sMasque + sApres;
}

// Read by hand, as there may be thousands.
QDateTime clDateReglage(const CObjetVivant& cl, int nReglage)
{
    std::u16string s = cl.sReglage(nReglage).sGetChaine();
    if (s.empty()) return {};
    s.resize(17, u'0');
    if (!std::ranges::all_of(s, [](char16_t c) { return c >= u'0' && c <= u'9'; })) return {};
    const auto n = [&](std::size_t nDe, std::size_t nNb) {
        int nNombre = 0;
        for (const char16_t c : s.substr(nDe, nNb)) nNombre = nNombre * 10 + (c - u'0');
        return nNombre;
    };
    return {QDate(n(0, 4), n(4, 2), n(6, 2)), QTime(n(8, 2), n(10, 2), n(12, 2), n(14, 3))};
}

QString sJoursChoisis(const CObjetVivant& cl)
{
    return cl.nGetType() == TYPE_CALENDRIER ? sVersQt(cl.sProp(nGetValeur(cl))) : QString();
}

QDate clDebutSemaine(const CObjetVivant& cl, QDate clDate)
{
    const int nReglage = std::clamp(cl.nReglage(PROP_ATTDIMANCHEPREMIER), 0, 6),
              nPremier = nReglage > 1 ? nReglage : 1 - nReglage;
    return clDate.addDays(-(clDate.dayOfWeek() - nPremier + 7) % 7);
}

// A run of 9 stands for the number, which follows a mask without.
CXYString sNumeroSemaine(const CObjetVivant& cl, QDate clDate)
{
    // The week with New Year's Day is the first one of that year; by the standard, the one with its first Thursday.
    const QDate clDebut = clDebutSemaine(cl, clDate),
                clPremiere = clDebutSemaine(cl, QDate(clDebut.addDays(6).year(), 1, 1));
    const int n = cl.nReglage(PROP_ATTSEMAINEISO8601)
                      ? clDebut.addDays((Qt::Thursday - clDebut.dayOfWeek() + 7) % 7).weekNumber()
                      : static_cast<int>(clPremiere.daysTo(clDate)) / 7 + 1;
    QString sMasque = sMasqueOu(cl.sProp(PROP_ATTMASQUENUMEROSEMAINE), bParleFrancais(cl) ? "S9" : "W9");
    if (!sMasque.contains(u'9')) sMasque += " 9";
    const qsizetype nDe = sMasque.indexOf(u'9');
    qsizetype nChiffres = 1;
    while (nDe + nChiffres < sMasque.size() && sMasque[nDe + nChiffres] == u'9') nChiffres++;
    const QString sNumero = QString("%1").arg(n, static_cast<int>(nChiffres), 10, QChar(u'0'));
    return sDepuisQt(sMasque.replace(nDe, nChiffres, sNumero));
}

QDate clDebutSemaineMontree(const CObjetVivant& cl, QDate clJour, int nJours)
{
    const QDate clDebut = clDebutSemaine(cl, clJour);
    return clDebut.daysTo(clJour) < nJours ? clDebut : clDebut.addDays(7);
}

bool bEnColonnes(const CObjetVivant& cl) { return cl.nReglage(PROP_ATTMODEAFFPLANNING) != 0; }

bool bSansAscenseurJours(const CObjetVivant& cl)
{
    constexpr int JAMAIS = 2;
    return cl.nReglage(bEnColonnes(cl) ? PROP_ATTMODEASCVERT : PROP_ATTMODEASCHORIZ) == JAMAIS;
}

QDate clJourExtreme(const CObjetVivant& cl, int nReglage)
{
    const bool bTout = (cl.nGetType() == TYPE_PLANNING || cl.nGetType() == TYPE_GANTT) &&
                       cl.nReglage(PROP_ATTMODENBJOURSPLANNING) == PLANNING_TOUT;
    const bool bApercu = !cl.sReglage(REGLAGE_DATEMONTREE).bEstVide();
    return bTout && !bApercu && !bSansAscenseurJours(cl) ? clDateReglage(cl, nReglage).date() : QDate();
}

QDate clDateMontree(const CObjetVivant& cl)
{
    const QDateTime clDepart = clDateReglage(cl, REGLAGE_JOURDEPART);
    if (const QDate clDate = QDate::fromString(sJoursChoisis(cl).left(8), FORMAT_JOUR);
        clDate.isValid() && !clDepart.isValid())
        return clDate;
    if (const QDateTime clDate = clDateReglage(cl, REGLAGE_DATEMONTREE); clDate.isValid()) return clDate.date();
    const QDate clJour = clDepart.isValid() ? clDepart.date() : QDate::currentDate();
    if (const QDate clPremier = clJourExtreme(cl, REGLAGE_PREMIERJOUR); clPremier.isValid())
        return std::min(clPremier, clJour);
    const int nMode = cl.nGetType() == TYPE_PLANNING ? cl.nReglage(PROP_ATTMODENBJOURSPLANNING) : 0;
    const bool bDefile = !bSansAscenseurJours(cl) && !cl.nReglage(PROP_ATTNBJOURSELONTAILLE);
    return nMode == PLANNING_SEMAINE5 || nMode == PLANNING_SEMAINE7
               ? clDebutSemaineMontree(cl, clJour, nGetJoursPlanning(nMode, 0))
           : nMode == PLANNING_MOIS && (bDefile || !clDepart.isValid()) ? clJour.addDays(1 - clJour.day())
                                                                        : clJour;
}

CXYString sSemaineLaPlusLongue(const CObjetVivant& cl)
{
    return sNumeroSemaine(cl, QDate(clDateMontree(cl).year(), 12, 1));
}

int nGetPartieJour(const CObjetVivant& cl, QDate clDate)
{
    const QString sJour = clDate.toString(FORMAT_JOUR);
    for (const auto& [nReglage, nPartie] :
         {std::pair{REGLAGE_JOURSHORSBORNES, PARTIE_HORSBORNES}, {REGLAGE_JOURSFERIES, PARTIE_FERIE}})
        if (sVersQt(cl.sReglage(nReglage)).contains(sJour)) return nPartie;
    return clDate == QDate::currentDate() ? PARTIE_AUJOURDHUI
           : clDate.dayOfWeek() == 6      ? PARTIE_SAMEDI
           : clDate.dayOfWeek() == 7      ? PARTIE_DIMANCHE
                                          : 0;
}

stHEURES::stHEURES(const CObjetVivant& cl)
{
    const bool bEntier = cl.nGetType() == TYPE_TIMELINE;
    const stPLAGEHEURES st = stHeuresVisibles(cl.nGetType());
    nDe = bEntier ? 0 : std::min(nGetHeure(cl.sReglage(st.nIdDebut), st.nDebut), 23);
    nA = bEntier ? 24 : std::max(nGetHeure(cl.sReglage(st.nIdFin), st.nFin), nDe + 1);
    nMatin = nGetHeure(cl.sProp(PROP_HEUREOUVRABLEDEBUT), HEURES_OUVRABLES.nDebut);
    nSoir = nGetHeure(cl.sProp(PROP_HEUREOUVRABLEFIN), HEURES_OUVRABLES.nFin);
}

double stHEURES::dPlace(double dJours) const
{
    const double dJour = std::floor(dJours);
    return dJour + std::clamp(((dJours - dJour) * 24 - nDe) / nGetNb(), 0., 1.);
}

bool stHEURES::bMontre(std::pair<double, double> dPeriode) const
{
    constexpr double INSTANT = 1e-6;
    return dPlace(dPeriode.first) < dPlace(std::max(dPeriode.second, dPeriode.first + INSTANT));
}

CXYString sFormateHeure(const CObjetVivant& cl, int nHeure, const char* pszDefaut)
{
    QString sTexte, sMasque = sMasqueOu(cl.sProp(PROP_ATTMASQUETITREHEURE), pszDefaut);
    if (sMasque.contains("Mask")) sMasque = pszDefaut;
    const bool bMoitiesDuJour = sMasque.endsWith(" AM");
    if (bMoitiesDuJour) sMasque.chop(3);
    const QString sMoitie = !bMoitiesDuJour ? "" : nHeure % 24 < 12 ? " AM" : " PM";
    if (bMoitiesDuJour) nHeure = (nHeure + 11) % 12 + 1;
    for (qsizetype i = 0, n; i < sMasque.size(); i += n) {
        for (n = 1; i + n < sMasque.size() && sMasque[i + n] == sMasque[i];) n++;
        const int nChiffres = static_cast<int>(std::min<qsizetype>(n, 2));
        const QChar c = sMasque[i].toUpper();
        if (c == u'H' && sMasque[i] == u'H')
            sTexte += QString("%1").arg(nHeure % 24, nChiffres, 10, QChar(u'0'));
        else
            sTexte += c == u'M' || c == u'S' || c == u'C' ? QString(nChiffres, u'0') : sMasque.mid(i, n);
    }
    return sDepuisQt(sTexte + sMoitie);
}
} // namespace temps
