/*
 * Keeps the day that a time control starts from in REGLAGE_JOURDEPART and changes it in two ways.
 * A press goes through bChangePeriode, which scrolls, pages by the control's step, or chooses days
 * in a calendar's value. Lines of code go through bExecuteDates, which fills a table of named
 * dates line by line and writes it to the window only once the last line was understood. Both ways
 * read the day by clGetJour and set it by FixeJour, which also looks after a planning's scroll
 * position.
 */
#include "platform/host/running/running_periods.h"

#include "base/containers/name_tables.h"
#include "elements/containers/live_scroll_bar.h"
#include "platform/host/running/running_controls.h"
#include "platform/live/drawing/time/dates.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/time_controls.h"

#include <QDate>
#include <QRegularExpression>

namespace {
constexpr const char* FORMAT = "yyyyMMdd";

QString sVersQt(const CXYString& s) { return QString::fromUtf16(s.sGetChaine()); }
CXYString sTexte(QDate clDate) { return clDate.toString(FORMAT).toStdU16String().c_str(); }

// A day that a short month lacks gives way to the last one.
QDate clDeplace(QDate clDate, int nPas, int nSens)
{
    // A step of zero stands for a month. From 20240131 forward that gives 20240229, and back again
    // 20240129, so going there and back may end on another day.
    return nPas ? clDate.addDays(nPas * nSens) : clDate.addMonths(nSens);
}

QDate clGetJour(const CObjetVivant& cl)
{
    // A calendar's value may hold several days with blanks between, so only its first eight
    // characters are read.
    const auto clLit = [](const CXYString& s) { return QDate::fromString(sVersQt(s).left(8), FORMAT); };
    const QDate clDepart = clLit(cl.sReglage(REGLAGE_JOURDEPART)),
                clValeur = cl.nGetType() == TYPE_CALENDRIER ? clLit(cl.sProp(PROP_VALEUR)) : QDate();
    // The day that was set goes before a calendar's value, and today serves when neither can be
    // read, so the result is valid.
    return clDepart.isValid() ? clDepart : clValeur.isValid() ? clValeur : QDate::currentDate();
}

// What code reads as the first day: at weekends a short week begins after the day that was chosen.
QDate clPremierMontre(const CObjetVivant& cl, QDate clJour)
{
    constexpr int SEMAINE = 7;
    if (nGetPasPeriode(cl) != SEMAINE) return clJour;
    const int nJours = cl.nGetType() == TYPE_PLANNING
                           ? nGetJoursPlanning(cl.nReglage(PROP_ATTMODENBJOURSPLANNING), SEMAINE)
                           : cl.nReglage(PROP_ATTNBJOURAFFICHAGEAGENDA);
    // A week that begins before the chosen day leaves that day as it is; only a later beginning
    // replaces it.
    return std::max(clJour, temps::clDebutSemaineMontree(cl, clJour, nJours));
}

// A planning shows another period from its beginning, but for that of today.
void FixeJour(CObjetVivant& cl, QDate clDate)
{
    // Read before the setting is written, as clGetJour would give the new day afterwards.
    const QDate clAvant = clGetJour(cl);
    cl.FixeReglage(REGLAGE_JOURDEPART, sTexte(clDate));
    if (cl.nGetType() != TYPE_PLANNING) return;
    const int nMode = cl.nReglage(PROP_ATTMODENBJOURSPLANNING);
    const int nDefilement = cl.nReglage(PROP_ATTMODEAFFPLANNING) ? REGLAGE_DEFILEMENTV : REGLAGE_DEFILEMENTH;
    const bool bMemeMois = clDate.year() == clAvant.year() && clDate.month() == clAvant.month();
    // An empty setting drops the scroll position, while 0 puts it at the beginning. By months,
    // going from 20240105 to 20240120 leaves it alone, and going on to 20240201 sets 0.
    if (nMode == PLANNING_TOUT || clDate == QDate::currentDate()) // which comes in sight
        cl.FixeReglage(nDefilement, CAny());
    else if (nMode == PLANNING_MOIS ? !bMemeMois : clDate != clAvant)
        cl.FixeReglage(nDefilement, CAny(0));
}

// A planning of all appointments goes on by what it shows at once.
bool bParmiTous(CObjetVivant& cl, int nSens)
{
    CAscenseurVivant clBarre(cl, cl.nReglage(PROP_ATTMODEAFFPLANNING) != 0);
    if (cl.nGetType() != TYPE_PLANNING || cl.nReglage(PROP_ATTMODENBJOURSPLANNING) != PLANNING_TOUT ||
        !clBarre.nGetMax())
        return false;
    // Moves by one page: from 300 with a page of 200 to 500, or back to 100. With nothing to
    // scroll the function has already returned false, and the caller changes the date instead.
    clBarre.FixePosition(clBarre.nGetPosition() + nSens * clBarre.nGetPage());
    return true;
}

// Searches depth first, a control before its children, and gives the first one of that name or
// null. The walk can't be stopped, so the rest of it is skipped once something is found.
CObjetVivant* pChercheChamp(const IObjetVivant& clConteneur, const QString& sNom)
{
    CObjetVivant* pclTrouve = nullptr;
    PourEnfants(clConteneur, true, [&](CObjetVivant& cl) {
        if (pclTrouve) return;
        const bool bLui = bMemeNom(cl.sGetNom(), sNom.toStdU16String().c_str());
        pclTrouve = bLui ? &cl : pChercheChamp(cl, sNom);
    });
    return pclTrouve;
}

// What the code names: variables, labels, and the first days of controls.
class CDatesNommees
{
public:
    explicit CDatesNommees(IFenetreVivante& clFenetre) : m_clFenetre(clFenetre) {}

    // Runs one line against the table alone. False for a line that is not understood or a date
    // that can't be read; empty lines and those that begin with // count as done.
    bool bExecute(const QString& sLigne)
    {
        // With Unicode properties, \w also takes the accented letters of names.
        constexpr auto OPTIONS =
            QRegularExpression::CaseInsensitiveOption | QRegularExpression::UseUnicodePropertiesOption;
        static const QRegularExpression COPIE(
            R"(^(\w+|\w+\.\.DateDébut)(?: est une Date)? *= *(\w+|\w+\.\.DateDébut|DateDuJour\(\))$)", OPTIONS),
            MOUVEMENT(R"(^(\w+)\.\.(Jour|Mois) *([+-])= *(\d{1,4})$)", OPTIONS);
        if (const auto cl = COPIE.match(sLigne); cl.hasMatch()) {
            const QDate clDate = clLit(cl.captured(2));
            // Names are kept in lower case, here as in each search, so that the code may write
            // them either way.
            m_tab[cl.captured(1).toLower()] = clDate;
            return clDate.isValid();
        }
        const auto cl = MOUVEMENT.match(sLigne);
        const auto it = m_tab.find(cl.captured(1).toLower());
        // Only a name that an earlier line gave a date can be moved: "d..Jour += 7" fails unless
        // something like "d = DateDuJour()" came before.
        if (!cl.hasMatch() || it == m_tab.end()) return sLigne.isEmpty() || sLigne.startsWith("//");
        const int n = cl.captured(4).toInt() * (cl.captured(3) == "-" ? -1 : 1);
        it->second = cl.captured(2).toLower() == "mois" ? it->second.addMonths(n) : it->second.addDays(n);
        return true;
    }

    void Ecrit() const
    {
        // The table goes in the order of its names, not of the lines, and holds one last date for
        // each. Names that are neither a control's first day nor a label were mere variables and
        // are passed over.
        for (const auto& [sNom, clDate] : m_tab) {
            CObjetVivant* pcl = pChercheChamp(m_clFenetre, sNom.section("..", 0, 0));
            if (pcl && sNom.contains(".."))
                FixeJour(*pcl, clDate);
            else if (pcl && pcl->nGetType() == TYPE_LIBELLE) {
                pcl->Vide(eListeVivante::ITEMS); // what the editor showed
                pcl->bEcritPropriete(PROP_LIBELLE, CAny(sTexte(clDate).sGetChaine()));
            }
        }
    }

private:
    QDate clLit(const QString& sNom) const
    {
        // Of what COPIE lets through, only DateDuJour() ends like this.
        if (sNom.endsWith(")")) return QDate::currentDate();
        const CObjetVivant* pcl = sNom.contains("..") ? pChercheChamp(m_clFenetre, sNom.section("..", 0, 0)) : nullptr;
        const auto it = m_tab.find(sNom.toLower());
        // A day that earlier lines gave comes before the one that the control still shows, since
        // nothing is written until the end. An unknown name gives an invalid date, on which
        // bExecute fails.
        const QDate clJour = it != m_tab.end() ? it->second : pcl ? clGetJour(*pcl) : QDate();
        return pcl ? clPremierMontre(*pcl, clJour) : clJour;
    }

    IFenetreVivante& m_clFenetre;
    std::map<QString, QDate> m_tab;
};
} // namespace

// The value of a calendar: its days with blanks between, that where the choice began first.
static CXYString sChoisit(const CObjetVivant& cl, QDate clJour, eCHOIXJOUR eChoix)
{
    const QString sJour = clJour.toString(FORMAT);
    QStringList tabJours = sVersQt(cl.sProp(PROP_VALEUR)).split(u' ', Qt::SkipEmptyParts);
    const QDate clDebut = tabJours.isEmpty() ? QDate() : QDate::fromString(tabJours.first(), FORMAT);
    if (eChoix == UN_JOUR || !clDebut.isValid()) return sTexte(clJour);
    // JUSQUE_LA builds the list anew from its first day. UN_DE_PLUS takes the day out if it is
    // there, which may leave the value empty, or else puts it in front, where it becomes the start
    // of the next range.
    if (eChoix == JUSQUE_LA) {
        tabJours.clear();
        // Walks either way and stops before the pressed day, which is added below: from 20240105
        // to 20240103 the value is "20240105 20240104 20240103".
        for (QDate clDate = clDebut; clDate != clJour; clDate = clDate.addDays(clDate < clJour ? 1 : -1))
            tabJours += clDate.toString(FORMAT);
        tabJours += sJour;
    } else if (!tabJours.removeAll(sJour))
        tabJours.prepend(sJour);
    return tabJours.join(u' ').toStdU16String().c_str();
}

bool bChangePeriode(CObjetVivant& cl, stZONEVIVANTE stZone, eCHOIXJOUR eChoix)
{
    if (cl.nProp(PROP_ETAT) || cl.bGrise()) return false;
    if (stZone.nZone == ZONE_PERIODEPRECEDENTE || stZone.nZone == ZONE_PERIODESUIVANTE) {
        const int nSens = stZone.nZone == ZONE_PERIODESUIVANTE ? 1 : -1;
        if (bParmiTous(cl, nSens)) return true;
        return FixeJour(cl, clDeplace(clGetJour(cl), nGetPasPeriode(cl), nSens)), true;
    }
    const bool bAujourdhui = stZone.nZone == ZONE_AUJOURDHUI;
    if (cl.nGetType() != TYPE_CALENDRIER || (!bAujourdhui && stZone.nZone != ZONE_ITEM)) return false;
    // The index of a day's zone is its date written as a number, such as 20240131.
    const QDate clJour =
        bAujourdhui ? QDate::currentDate() : QDate::fromString(QString::number(stZone.nIndice), FORMAT);
    const QDate clMontre = clGetJour(cl);
    const bool bDuMois = clJour.month() == clMontre.month() && clJour.year() == clMontre.year();
    // Days of the months around can be chosen only where they are both shown and selectable; the
    // button for today is free of that.
    if (!bAujourdhui && !bDuMois && (cl.nReglage(PROP_ATTHORSMOISMASQUE) || !cl.nReglage(PROP_ATTHORSMOISSELECT)))
        return false;
    if (eChoix != JUSQUE_LA) FixeJour(cl, clJour);
    return cl.bEcritPropriete(PROP_VALEUR, CAny(sChoisit(cl, clJour, eChoix).sGetChaine()));
}

bool bExecuteDates(IFenetreVivante& clFenetre, const CXYString& sCode)
{
    CDatesNommees clDates(clFenetre);
    // Trimming also removes the carriage return that a line may end in.
    for (const QString& sLigne : sVersQt(sCode).split(u'\n'))
        if (!clDates.bExecute(sLigne.trimmed())) return false;
    clDates.Ecrit();
    return true;
}
