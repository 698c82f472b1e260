#pragma once
// Appointments, events of a time line and tasks: where they lie, and what is drawn of them.

#include "platform/live/drawing/time/looks.h"
#include "platform/live/drawing/type_routines.h"

#include <QDateTime>
#include <utility>
#include <vector>

namespace temps {
constexpr LONG EPAISSEUR_MIN = 5; // half an hour in narrow days is seen, too
constexpr LONG OMBRE = 2;         // of an event, to the right and below
constexpr LONG MARGE_TACHE = 4;   // around the bar of a task

// ---- In time. A "day" of a time line is a second.
class CPositions // in days from the first one that is shown
{
public:
    explicit CPositions(const CObjetVivant& cl);

    double dGet(const QDateTime& clDate, double dDuree = 0) const;
    std::pair<double, double> GetPeriode(const CObjetVivant& clItem) const; // where it begins and ends

private:
    static constexpr std::int64_t JOUR = 86'400'000;
    const QDate m_clPremier;
    const double m_dUnite;
    int m_nHeure = 0; // a time line begins in the midst of a day
};

// The first day that a period touches, and the one after the last.
std::pair<double, double> GetJours(std::pair<double, double> dPeriode);
bool bJoursEntiers(const CObjetVivant& cl); // whether they last whole days, and so fill those that they touch
// Appointments that last from midnight to midnight have a band of their own, if the agenda has one.
bool bDansBandeJournee(const CObjetVivant& cl, std::pair<double, double> dPeriode);

// ---- Appointments at the same time share their room
struct stPLACE
{
    std::size_t nItem;
    LONG nDe, nA;                          // along the time
    LONG nTitreAvant = 0, nTitreApres = 0; // what of it lies beside the event, for its title
    std::size_t nPart = 0, nNb = 1;        // across: which part it has, and of how many
};
void Partage(const CObjetVivant& cl, std::vector<stPLACE>& tab);
RECT rcPart(const RECT& rc, bool bCoteACote, std::size_t nPart, std::size_t nNb);

// ---- Drawing
// Where nothing is planned yet, the editor shows samples, so that their looks are seen.
bool bAvecExemples(const CObjetVivant& cl);
LONG nGetHauteurTitre(const CLooksTemps& clLooks); // what a title needs to be read
void Pastille(const CToile& clToile, const RECT& rc, COLORREF clFond);
// Letters of a title are seen whole, or not at all. What else an event says stands below the title, as far as there is
// room.
void TextesEvenement(const CToile& clToile, const RECT& rc, const CXYString& sTitre, stTEXTESTYLE stTexte,
                     bool bSeparateur = false, const CXYString& sContenu = {});
// An appointment or a task. Those of one series, such as a resource, share a colour when the looks have colours for it.
void DessineEvenement(const CToile& clToile, const CLooksTemps& clLooks, const RECT& rc, const CXYString& sTexte,
                      bool bChoisi, std::size_t nSerie, const CObjetVivant* pclItem = nullptr,
                      const stDESSIN* pstEntier = nullptr); // with all that the item has to show
// An event that users may choose. One whose title stands elsewhere is bare.
void DessineEvenement(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc, const CXYString& sTexte,
                      std::size_t nSerie, const CObjetVivant& clItem);
// The text of a title beside an event, or of what stands for several, which have no colour in common.
stTEXTESTYLE stGetTexteSansEvenement(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc);
} // namespace temps
