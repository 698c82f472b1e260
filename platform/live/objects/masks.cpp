/*
 * Turns stored values into the text that a control shows, following its mask, and brings dates and
 * times into a form that can be compared. sAffiche picks the mask, then goes by the input type to
 * texts, numbers and amounts, or instants. Dates, times and durations are read into the parts of a
 * stINSTANT and written out again run by run; numbers take their decimals and separators from the
 * mask. A value that can't be read comes back unchanged. Exchange rates are shared, so their lock
 * is held while a currency is in use.
 */
#include "platform/live/objects/masks.h"

#include "platform/live/objects/exchange_rates.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/live/objects/live_object_impl.h"

#include "base/text/durations.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/typed_instants.h"
#include "base/values/number_bounds.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <cmath>
#include <QDate>
#include <QLocale>
#include <span>
#include <tuple>

namespace {
// Values of PROP_TYPESAISIE. sAffiche handles texts and the three kinds of numbers first; what is
// left is read as an instant.
enum eTYPE
{
    TEXTE = 0,
    NUMERIQUE = 1,
    DATE = 2,
    HEURE = 3,
    EURO = 4,
    DUREE = 5,
    MONETAIRE = 7
};

// What a run of letters in a format stands for. Minutes are "mm" beside a date, and "MM" elsewhere.
enum ePART
{
    // The order is that of stINSTANT::tabParts, which sFormeMasque fills by position. AUCUNE
    // equals the size of that array, so it must be tested for before it is used as an index.
    ANNEE,
    MOIS,
    JOUR,
    HEURES,
    MINUTES,
    SECONDES,
    FRACTION,
    NB_PARTS,
    AUCUNE = NB_PARTS
};

// The same letter depends on the type: "M" is the month of a date but the minutes of a time or
// duration, and "L" is a fraction only in durations.
ePART ePart(char16_t c, int nType)
{
    switch (c) {
    case u'A':
        return ANNEE;
    case u'M':
        return nType == DATE ? MOIS : MINUTES;
    case u'J':
        return JOUR;
    case u'H':
        return HEURES;
    case u'm':
        return nType == DUREE ? AUCUNE : MINUTES; // durations have units behind their numbers
    case u'S':
        return SECONDES;
    case u'C':
        return FRACTION;
    case u'L':
        return nType == DUREE ? FRACTION : AUCUNE;
    default:
        return AUCUNE;
    }
}

struct stINSTANT
{
    int tabParts[NB_PARTS] = {};
    // How many digits the fraction was read with: at 3 it counts thousandths. sMasqueInstant
    // compares it with the room in the mask.
    int nChiffresFraction = 3;
};

// False for a value that doesn't have the form. Times and durations may also be hours and minutes, with or without
// seconds, and dates and times may be there to the millisecond.
bool bLit(std::u16string_view sFormat, std::u16string_view sValeur, int nType, stINSTANT& st)
{
    constexpr std::u16string_view COURT = u"HHMMSS";
    // These are 17 characters for a date and 9 for a time, the forms down to the millisecond.
    // Durations have none, and the empty view keeps them out below.
    const std::u16string_view sLong = nType == DATE ? u"AAAAMMJJHHmmSSCCC" : nType == HEURE ? u"HHMMSSCCC" : u"";
    const bool bCourt = sValeur.size() == COURT.size() || sValeur.size() == COURT.size() - 2;
    // Applies only when the kept format has another length: "0930" with a format of 8 characters
    // is read as "HHMM", while a 4-character format goes by its own letters.
    if ((nType == HEURE || nType == DUREE) && bCourt && sFormat.size() != sValeur.size())
        sFormat = COURT.substr(0, sValeur.size());
    if (!sLong.empty() && sValeur.size() == sLong.size()) sFormat = sLong;
    // As people type them, whatever form they are kept in.
    constexpr std::pair<int, std::u16string_view> TAPEES[] = {
        {DATE, u"JJ/MM/AA"}, {DATE, u"JJ/MM/AAAA"}, {DATE, u"JJ/MM/AAAA HH:mm"}, {DATE, u"JJ/MM/AAAA HH:mm:SS"},
        {HEURE, u"HH:MM"},   {HEURE, u"HH:MM:SS"}};
    // A typed form is taken when type, length and the separator at index 2 fit and the kept format
    // doesn't have that separator. "22/09/2021" with "AAAAMMJJ" is read as "JJ/MM/AAAA"; a format
    // with its own "/" keeps its own order. The call to itself goes one level deep, since the form
    // passed on contains the separator.
    for (const auto& [nTypeTape, sForme] : TAPEES)
        if (nTypeTape == nType && sForme.size() == sValeur.size() && sForme[2] == sValeur[2] &&
            sFormat.find(sForme[2]) == sFormat.npos)
            return bLit(sForme, sValeur, nType, st);
    // Format and value are read side by side, so unequal lengths can't be matched.
    if (sFormat.empty() || sFormat.size() != sValeur.size()) return false;
    for (std::size_t i = 0; i < sFormat.size(); i++) {
        // A character that stands for no part must be the same in the value; the others must be
        // digits, added to their part from the left. Ranges aren't checked: a month 13 passes
        // here, and users of the parts have to cope with it. When the result is false, st may be
        // partly filled.
        const ePART e = ePart(sFormat[i], nType);
        if (e == AUCUNE) {
            if (sValeur[i] != sFormat[i]) return false;
            continue;
        }
        if (sValeur[i] < u'0' || sValeur[i] > u'9') return false;
        st.tabParts[e] = st.tabParts[e] * 10 + (sValeur[i] - u'0');
    }
    const auto bFraction = [nType](char16_t c) { return ePart(c, nType) == FRACTION; };
    st.nChiffresFraction = static_cast<int>(std::ranges::count_if(sFormat, bFraction));
    // Two-digit years all fall in this century: "21" is 2021 and "99" is 2099.
    if (std::ranges::count(sFormat, u'A') == 2) st.tabParts[ANNEE] += 2000;
    return true;
}

// Fills up with zeros but never cuts: 7 on two digits is "07" and 125 is "125".
void AjouteNombre(std::u16string& s, int n, std::size_t nChiffres)
{
    std::u16string sNombre;
    for (; n > 0 || sNombre.size() < nChiffres; n /= 10)
        sNombre.insert(sNombre.begin(), static_cast<char16_t>(u'0' + n % 10));
    s += sNombre;
}

// A month or day by its name: in full, or its first letter or three, and as many more as tell it from the others
// ("Juin", "Juil"); capitals as the mask has them.
void AjouteNom(std::u16string& s, ePART e, const stINSTANT& st, std::u16string_view sRun, const QLocale& clLangue)
{
    QStringList tabNoms;
    // Qt numbers months from 1 to 12 and days from 1, Monday, to 7, which is also what dayOfWeek
    // returns.
    for (int i = 1; i <= (e == MOIS ? 12 : 7); i++) tabNoms += e == MOIS ? clLangue.monthName(i) : clLangue.dayName(i);
    const int n =
        e == MOIS ? st.tabParts[MOIS] : QDate(st.tabParts[ANNEE], st.tabParts[MOIS], st.tabParts[JOUR]).dayOfWeek();
    // dayOfWeek is 0 for a date that doesn't exist and a month may be out of range, so the number
    // is brought into the list: 0 gives the first name and a month 13 the twelfth.
    QString sNom = tabNoms[std::clamp<qsizetype>(n, 1, tabNoms.size()) - 1];
    // Runs of four letters or more ask for the full name; shorter ones for as many letters as they
    // have.
    qsizetype nLettres = sRun.size() > 3 ? sNom.size() : static_cast<qsizetype>(sRun.size());
    // The name itself is counted too, hence the test for more than 1. In French "jui" starts both
    // "juin" and "juillet", so one letter is added and "juin" and "juil" differ. A single initial
    // isn't lengthened.
    const auto bCommence = [&](const QString& sAutre) { return sAutre.startsWith(sNom.left(nLettres)); };
    while (nLettres >= 3 && nLettres < sNom.size() && std::ranges::count_if(tabNoms, bCommence) > 1) nLettres++;
    sNom.truncate(nLettres);
    // "JJJJ" gives "MERCREDI" and "Jjjj" gives "Mercredi"; a lone initial is a capital.
    const bool bMajuscules = sRun.size() == 1 || sRun[1] == sRun[0];
    sNom = bMajuscules ? sNom.toUpper() : sNom.left(1).toUpper() + sNom.mid(1);
    s += sNom.toStdU16String();
}

// An "L" that stands alone; others belong to words.
bool bInitialeJour(std::u16string_view sMasque, std::size_t i)
{
    // For i = 0, i - 1 wraps to the largest size_t and fails the bound, so the start of the mask
    // counts as no letter.
    const auto bLettre = [&](std::size_t n) { return n < sMasque.size() && QChar(sMasque[n]).isLetter(); };
    return sMasque[i] == u'L' && !bLettre(i - 1) && !bLettre(i + 1);
}

// Both have the same length, and they refer to literals, so views of them stay valid.
constexpr std::u16string_view MATIN = u" AM", SOIR = u" PM";

// Behind hours, that is; others are a year and a month.
bool bDouzeHeures(std::u16string_view sMasque)
{
    return sMasque.ends_with(MATIN) && sMasque.find(u'H') != sMasque.npos;
}

// Walks through the mask by runs of the same letter and writes each run's part; other characters
// are copied. st is a copy, so the change to twelve hours doesn't reach the caller.
std::u16string sMasqueInstant(const CObjetVivant& clObjet, std::u16string_view sMasque, stINSTANT st, int nType)
{
    const QLocale clLangue = clGetLangueDates(clObjet);
    std::u16string s;
    std::u16string_view sMoitie; // of the day
    if (nType != DUREE && bDouzeHeures(sMasque)) {
        sMasque.remove_suffix(MATIN.size());
        // Has to come before the hours are changed, as 1 could then be morning or afternoon.
        sMoitie = st.tabParts[HEURES] < 12 ? MATIN : SOIR;
        // Hour 0 becomes 12, 12 stays 12 and 13 becomes 1.
        st.tabParts[HEURES] = (st.tabParts[HEURES] + 11) % 12 + 1;
    }
    for (std::size_t i = 0; i < sMasque.size();) {
        const ePART e = ePart(sMasque[i], nType);
        std::size_t nFin = i + 1;
        // Setting bit 0x20 makes a capital letter small, so "Jjjj" is one run. This holds for the
        // months and days of dates only.
        const auto bMeme = [&](char16_t c) { // small letters ask for small letters in names
            return c == sMasque[i] || (nType == DATE && (e == MOIS || e == JOUR) && c == (sMasque[i] | 0x20));
        };
        while (e != AUCUNE && nFin < sMasque.size() && bMeme(sMasque[nFin])) nFin++;
        const std::u16string_view sRun = sMasque.substr(i, nFin - i);
        // The lone "L" comes first because ePart has no part for it in a date, and it would be
        // copied as a letter. Then three letters or more of month or day give a name, and "AA" the
        // last two digits of the year: 2021 is "21". A fraction of three digits in a mask with
        // "CC" loses its last one: 456 is shown as "45". Other parts are numbers, filled up to the
        // length of the run.
        if (nType == DATE && bInitialeJour(sMasque, i))
            AjouteNom(s, JOUR, st, sRun, clLangue);
        else if (e == AUCUNE)
            s += sMasque[i];
        else if ((e == MOIS || e == JOUR) && sRun.size() >= 3)
            AjouteNom(s, e, st, sRun, clLangue);
        else if (e == ANNEE && sRun.size() == 2)
            AjouteNombre(s, st.tabParts[e] % 100, 2);
        else if (e == FRACTION && st.nChiffresFraction > static_cast<int>(sRun.size()))
            AjouteNombre(s, st.tabParts[e] / 10, sRun.size());
        else
            AjouteNombre(s, st.tabParts[e], sRun.size());
        i = nFin;
    }
    return s += sMoitie;
}

std::u16string sMasqueEffectif(const CObjetVivant& clObjet, std::u16string sMasque, int nType)
{
    // The project's own masks, and the pickers: these say whether they have the time, others show what is kept.
    if (sMasque.find(u"Mask") != sMasque.npos || sMasque.empty() || sMasque == u"0") {
        // A mask that starts with "UseDatePicker" has the time when its name contains "Time"; for
        // the others, an "H" in the kept format decides.
        const bool bAvecHeure = sMasque.starts_with(u"UseDatePicker")
                                    ? sMasque.find(u"Time") != sMasque.npos
                                    : clObjet.sProp(PROP_FORMATMEMORISE).nCherche(u"H") >= 0;
        // Times get hours and minutes, durations seconds as well, and a date its time only when
        // bAvecHeure is set.
        sMasque = nType != DATE ? nType == HEURE ? u"HH:MM" : u"HH:MM:SS"
                  : bAvecHeure  ? u"JJ/MM/AAAA HH:mm"
                                : u"JJ/MM/AAAA";
    }
    // Drops the "+" and the digits behind it: "+2JJ HH:MM" becomes "JJ HH:MM". The mask can't be
    // empty here, as an empty one was replaced above.
    if (sMasque[0] == u'+') sMasque.erase(0, sMasque.find_first_not_of(u"+0123456789")); // how many days fit
    // In a date, "MM" is the month for ePart, so "JJ/MM/AAAA HH:MM" would show the month twice.
    // The search starts behind the last "H"; if the next part is an "M", that run becomes "mm". In
    // "HH JJ/MM" the next part is a day, and the month stays.
    if (const std::size_t nHeures = sMasque.rfind(u'H'); nType == DATE && nHeures != sMasque.npos) {
        const auto it = std::find_if(sMasque.begin() + static_cast<std::ptrdiff_t>(nHeures) + 1, sMasque.end(),
                                     [](char16_t c) { return ePart(c, DATE) != AUCUNE; });
        for (auto itMois = it; itMois != sMasque.end() && *itMois == u'M'; ++itMois) *itMois = u'm'; // the minutes
    }
    return sMasque;
}

// pszAvant and pszApres take the number of days at their %d, so each needs exactly one.
struct stMOTSJOURS
{
    QLocale::Language eLangue;
    const char16_t *pszHier, *pszAujourdhui, *pszDemain, *pszAvant, *pszApres;
};
constexpr stMOTSJOURS MOTS_JOURS[] = {
    {QLocale::French, u"Hier", u"Aujourd'hui", u"Demain", u"Il y a %d jours", u"Dans %d jours"},
    {QLocale::English, u"Yesterday", u"Today", u"Tomorrow", u"%d days ago", u"In %d days"},
    {QLocale::German, u"Gestern", u"Heute", u"Morgen", u"Vor %d Tagen", u"In %d Tagen"},
    {QLocale::Spanish, u"Ayer", u"Hoy", u"Mañana", u"Hace %d días", u"Dentro de %d días"},
    {QLocale::Italian, u"Ieri", u"Oggi", u"Domani", u"%d giorni fa", u"Tra %d giorni"},
    {QLocale::Dutch, u"Gisteren", u"Vandaag", u"Morgen", u"%d dagen geleden", u"Over %d dagen"},
    {QLocale::Portuguese, u"Ontem", u"Hoje", u"Amanhã", u"Há %d dias", u"Daqui a %d dias"}};
const stMOTSJOURS* pstMotsJours(const QLocale& clLangue) // null for other languages
{
    const auto* pst = std::ranges::find(MOTS_JOURS, clLangue.language(), &stMOTSJOURS::eLangue);
    return pst == std::end(MOTS_JOURS) ? nullptr : pst;
}

// Seen from today. Empty where people speak another language: the day itself says it there.
std::u16string sJourRelatif(const stINSTANT& st, const QLocale& clLangue)
{
    // An impossible date also gives an empty text, and sAffiche then falls back to the mask.
    const QDate clJour(st.tabParts[ANNEE], st.tabParts[MOIS], st.tabParts[JOUR]);
    const stMOTSJOURS* pst = pstMotsJours(clLangue);
    if (!clJour.isValid() || !pst) return {};
    const qint64 n = QDate::currentDate().daysTo(clJour);
    // daysTo is negative for the past: -3 gives "Il y a 3 jours" and 5 gives "Dans 5 jours". The
    // sign only chooses the sentence, so the number goes in without it.
    return n == -1  ? pst->pszHier
           : n == 0 ? pst->pszAujourdhui
           : n == 1 ? pst->pszDemain
                    : sFormate(n < 0 ? pst->pszAvant : pst->pszApres, static_cast<int>(std::abs(n)));
}

// What a duration's mask has no place for goes to the next smaller unit: a day is 24 hours more.
void Repartit(stINSTANT& st, std::u16string_view sMasque)
{
    // The duration is first brought down to seconds, in 64 bits through the 24LL. Years, months
    // and fractions aren't counted.
    long long nSecondes =
        ((st.tabParts[JOUR] * 24LL + st.tabParts[HEURES]) * 60 + st.tabParts[MINUTES]) * 60 + st.tabParts[SECONDES];
    constexpr struct
    {
        ePART ePart;
        char16_t cLettre;
        int nSecondes;
    } UNITES[] = {{JOUR, u'J', 86400}, {HEURES, u'H', 3600}, {MINUTES, u'M', 60}, {SECONDES, u'S', 1}};
    // Goes from the largest unit to the smallest, each taking what it can of what the ones before
    // left. 1 day and 2 hours are 93600 seconds: "HH:MM" has no days, so the hours take all and
    // show 26:00. Seconds that the mask has no place for are dropped: 90 seconds show as 00:01.
    for (const auto& stUnite : UNITES) {
        const bool bMontree = sMasque.find(stUnite.cLettre) != sMasque.npos;
        st.tabParts[stUnite.ePart] = bMontree ? static_cast<int>(nSecondes / stUnite.nSecondes) : 0;
        nSecondes -= st.tabParts[stUnite.ePart] * stUnite.nSecondes;
    }
}

// The nines of the mask, with the separators between them.
struct stNOMBRE
{
    // What stands before the first 9 and behind the last one, still with its signs, which sAutour
    // works out later.
    std::u16string sAvant, sApres;
    int nDecimales = 0;
    bool bGroupe = false;
};

// "9.99", "999,999.99", "9,999,999": typed for another language.
bool bPointDecimal(std::u16string_view sNombre)
{
    // The last point and the first comma. Commas that occur more than once can only group, so
    // "9,999,999" is true at once.
    const std::size_t nPoint = sNombre.rfind(u'.'), nVirgule = sNombre.find(u',');
    if (nVirgule != sNombre.rfind(u',')) return true;
    // With both signs, the one that comes last is the decimal one: true for "999,999.99", false
    // for "9.999,99". Without a point it is false.
    if (nPoint == sNombre.npos || nVirgule != sNombre.npos) return nPoint != sNombre.npos && nVirgule < nPoint;
    // With points alone, a single one not followed by exactly three digits is decimal: "9.99" is,
    // "9.999" and "9.999.999" group.
    return sNombre.find(u'.') == nPoint && sNombre.size() - nPoint - 1 != 3;
}

// Stored masks group digits with a point, typed ones as the user's country does. The separators are those to show.
stNOMBRE stLitMasque(std::u16string_view sMasque, char16_t& cDecimal, char16_t& cMilliers, int nDecimales)
{
    // Without any 9 the mask gives no form: digits are grouped, nDecimales applies, and only a
    // final "$" is kept.
    const std::size_t nDebut = sMasque.find(u'9'), nFin = sMasque.rfind(u'9');
    if (nDebut == sMasque.npos)
        return {u"", sMasque.ends_with(u'$') ? u" $" : u"", nDecimales, true}; // the project's own
    const std::u16string_view sNombre = sMasque.substr(nDebut, nFin + 1 - nDebut);
    if (bPointDecimal(sNombre)) {
        const std::size_t nMilliers = sNombre.find_first_not_of(u"9.");
        // Replaces the caller's separators, so the number is shown the way the mask was typed: "9
        // 999.99" gives a point and a space. Without another sign in the mask, a comma groups.
        std::tie(cDecimal, cMilliers) = std::pair(u'.', nMilliers == sNombre.npos ? u',' : sNombre[nMilliers]);
    }
    const std::size_t nVirgule = sNombre.rfind(cDecimal);
    // With a decimal comma, "9.999,99" has its comma at index 5 of 8 characters, so 2 decimals,
    // and the point means that it groups. The nines before the comma aren't counted: they don't
    // limit the digits shown.
    return {std::u16string(sMasque.substr(0, nDebut)), std::u16string(sMasque.substr(nFin + 1)),
            nVirgule == sNombre.npos ? 0 : static_cast<int>(sNombre.size() - nVirgule - 1),
            sNombre.find(cMilliers) != sNombre.npos || (cDecimal != u'.' && sNombre.find(u'.') != sNombre.npos)};
}

// What stands around the number. A "$" is the currency; a doubled sign stands for itself; a "+" or "-" only allows a
// sign.
std::u16string sAutour(std::u16string_view s, const stTAUXDECHANGE& stDevise)
{
    std::u16string sTexte;
    for (std::size_t i = 0; i < s.size(); ++i) {
        // The inner i++ skips the second of the pair: "%%" gives "%" and "$$" gives "$" instead of
        // the currency. A single "%" is copied as it is.
        if (i + 1 < s.size() && s[i + 1] == s[i] && (s[i] == u'$' || s[i] == u'%' || s[i] == u'-'))
            sTexte += s[i++];
        else if (s[i] == u'$')
            sTexte += stDevise.sGetSigne();
        else if (s[i] != u'+' && s[i] != u'-')
            sTexte += s[i];
    }
    return sTexte;
}

std::u16string sTailleFichier(double d)
{
    constexpr const char* UNITES[] = {" o", " Ko", " Mo", " Go", " To"};
    std::size_t i = 0;
    // Stops at the last unit, so larger sizes stay in " To" and the index stays in the table.
    for (; std::fabs(d) >= 1024 && i + 1 < std::size(UNITES); ++i) d /= 1024;
    // Two decimals at most, and 'g' leaves out zeros at the end: 1536 is shown as "1,5 Ko".
    return (QLocale(QLocale::French).toString(std::round(d * 100) / 100, 'g', 6) + UNITES[i]).toStdU16String();
}

// The text of the number has all digits where it is too large for a double.
std::u16string sMasqueNombre(std::u16string_view sMasque, double d, const stTAUXDECHANGE& stDevise, int nDecimales,
                             const CXYString& sValeur = {})
{
    if (sMasque == u"DiskSize") return sTailleFichier(d);
    if (sMasque.starts_with(u"0x")) { // one digit for each F
        const QString s = QString::number(static_cast<qlonglong>(d), 16).toUpper();
        // "0xFFFF" has 6 characters, so 4 digits: 255 becomes "0x00FF". A longer number isn't cut.
        return u"0x" + s.rightJustified(static_cast<qsizetype>(sMasque.size()) - 2, u'0').toStdU16String();
    }
    char16_t cDecimal, cMilliers;
    CPasserelle::clGet().GetSeparateurs(cDecimal, cMilliers);
    // May change both separators, so they are used only after this call.
    const stNOMBRE st = stLitMasque(sMasque, cDecimal, cMilliers, nDecimales);
    // A single "%" behind the number takes a ratio: 0.25 with "99 %" shows as "25 %". With "%%"
    // the value already is a percentage and stays as it is.
    if (st.sApres.find(u'%') != st.sApres.npos && st.sApres.find(u"%%") == st.sApres.npos) d *= 100;
    QString sTexte = QString::number(std::fabs(d), 'f', st.nDecimales);
    const bool bMoins = d < 0 && sTexte.toDouble() != 0; // amounts that round to 0 read 0,00
    // 2 to the power of 53: from there on, a double no longer tells all whole numbers apart.
    constexpr double SANS_PERTE = 9007199254740992;
    if (std::fabs(d) >= SANS_PERTE) {
        const qlonglong n = QString::fromUtf16(sValeur.sGetChaine()).toLongLong();
        // The digits of the text are used only if they stand for the same double:
        // "9007199254740993" is kept as ...992 but shown with its 3. An empty or unreadable text
        // gives 0, and a value multiplied for "%" differs, so neither is used. The decimals, with
        // their point, still come from the rounded text.
        if (static_cast<double>(n) == d)
            sTexte = QString::number(n).remove(u'-') + sTexte.right(st.nDecimales ? st.nDecimales + 1 : 0);
    }
    // In "1234567.89", 10 characters less 2 decimals and the point leave 7 digits.
    const qsizetype nEntiers = st.nDecimales ? sTexte.size() - st.nDecimales - 1 : sTexte.size();
    if (st.nDecimales) sTexte[nEntiers] = QChar(cDecimal);
    // Inserts from the right, so the places still to come don't move: at 4, then at 1, which makes
    // "1 234 567,89" where a space groups.
    for (qsizetype n = nEntiers - 3; st.bGroupe && n > 0; n -= 3) sTexte.insert(n, QChar(cMilliers));
    return (bMoins ? u"-" : u"") + sAutour(st.sAvant, stDevise) + sTexte.toStdU16String() +
           sAutour(st.sApres, stDevise);
}

const stTAUXDECHANGE& stGetDevise(int nDevise)
{
    // One shared object for currencies that aren't in the table. sMontant compares addresses, so
    // two unknown currencies count as the same one.
    static constexpr stTAUXDECHANGE s_stInconnue{};
    // sAffiche and sAfficheMasque hold the lock on the rates before they call this, and must keep
    // it as long as they use the reference.
    const stTAUXDECHANGE* pst = pGetTauxDeChange(*OBJ_pclGetTauxDeChange(), static_cast<WORD>(nDevise));
    return pst ? *pst : s_stInconnue;
}

// An amount that is kept in one currency and shown in another. "~" tells that it can't be had back from what is shown.
std::u16string sMontant(const CObjetVivant& clObjet, std::u16string sMasque, double d)
{
    if (sMasque == u"MoneySystemMask") sMasque += u'$';
    // Both are references, so that the same currency has the same address in the test that
    // follows; copies would always differ.
    const stTAUXDECHANGE &stDe = stGetDevise(clObjet.nReglage(PROP_ATTDEVISEMEMOIRE)),
                         &stVers = stGetDevise(clObjet.nReglage(PROP_ATTDEVISEAFFICHAGE));
    if (&stDe == &stVers) return sMasqueNombre(sMasque, d, stVers, stVers.wDecimales);
    const int nDecimales = std::clamp(clObjet.nReglage(PROP_ATTNBDECIMALEEURO), 0, 6);
    const auto rArrondi = [](double r, int n) { return std::round(r * std::pow(10, n)) / std::pow(10, n); };
    const double rMontre = rArrondi(rConvertitMontant(d, stDe, stVers), nDecimales);
    // Converts the amount shown back and compares it in the decimals of the currency it is kept
    // in. If 10 shows as 3 and 3 converts back to 9, the two differ and the amount gets its "~",
    // provided that the setting asks for it.
    const bool bEcart =
        rArrondi(rConvertitMontant(rMontre, stVers, stDe), stDe.wDecimales) != rArrondi(d, stDe.wDecimales);
    return (bEcart && clObjet.nReglage(PROP_ATTTILDEEURO) ? u"~" : u"") +
           sMasqueNombre(sMasque, rMontre, stVers, nDecimales);
}

QString sSansAccents(const QString& s)
{
    // Form D splits "é" into "e" and a combining accent, which can then be removed on its own.
    QString sDecompose = s.normalized(QString::NormalizationForm_D);
    sDecompose.removeIf([](QChar c) { return c.category() == QChar::Mark_NonSpacing; });
    return sDecompose;
}

constexpr std::u16string_view CHIFFRES_GROUPES = u"0123456789 .-/+()"; // telephone and other numbers

// However they are kept. One with more or fewer digits, such as that of another country, stays as it is.
CXYString sGroupeChiffres(std::u16string_view sForme, const CXYString& sValeur)
{
    const std::u16string_view sLue = sValeur.sGetChaine();
    std::u16string sChiffres, s(sForme);
    std::ranges::copy_if(sLue, std::back_inserter(sChiffres), [](char16_t c) { return c >= u'0' && c <= u'9'; });
    // A letter or other sign means that the value isn't just a number. Equal counts also guarantee
    // that the loop below finds a digit for each 9. "01.23.45.67.89" with "99 99 99 99 99" becomes
    // "01 23 45 67 89".
    if (sLue.find_first_not_of(CHIFFRES_GROUPES) != sLue.npos ||
        std::ranges::count(sForme, u'9') != std::ssize(sChiffres))
        return sValeur;
    auto it = sChiffres.begin();
    for (char16_t& c : s)
        if (c == u'9') c = *it++;
    return s.c_str();
}

// Masks of texts have numbers, and those that people type themselves a 9 for each digit, as "99 99 99 99 99"; the
// others only tell what may be typed.
CXYString sMasqueTexte(std::u16string_view sMasque, const CXYString& sValeur)
{
    constexpr std::pair<std::u16string_view, std::u16string_view> TELEPHONES[] = {
        {u"9", u"(+99)9.99.99.99.99"}, {u"21", u"99.99.99.99.99"}, {u"76", u"99.999.99.99"}};
    // Compared whole, so "9" finds the first entry but "99" finds none. With it, "33123456789" has
    // its 11 digits and becomes "(+33)1.23.45.67.89".
    const auto it = std::ranges::find(TELEPHONES, sMasque, &std::pair<std::u16string_view, std::u16string_view>::first);
    if (it != std::end(TELEPHONES)) return sGroupeChiffres(it->second, sValeur);
    // "99" keeps one-digit mask numbers out, and masks with letters don't count as groups of
    // digits.
    if (sMasque.find(u"99") != sMasque.npos && sMasque.find_first_not_of(CHIFFRES_GROUPES) == sMasque.npos)
        return sGroupeChiffres(sMasque, sValeur);
    const QString s = QString::fromStdU16String(sValeur.sGetChaine());
    // Here accents go as well; the capitals further down keep them, and "1" changes the first
    // letter alone.
    if (sMasque == u"18") return sSansAccents(s).toUpper().toStdU16String().c_str();
    if (sMasque == u"1") return (s.left(1).toUpper() + s.mid(1)).toStdU16String().c_str();
    if (sMasque == u"3") return s.toLower().toStdU16String().c_str();
    for (const std::u16string_view sMajuscules : {u"2", u"7", u"8"})
        if (sMasque == sMajuscules) return s.toUpper().toStdU16String().c_str();
    return sValeur;
}

} // namespace

// The object's own display mask comes first, then that of the column it is in, then the input
// mask. Empty and "0" both count as no display mask.
std::u16string sMasqueAffiche(const CObjetVivant& clObjet)
{
    const CObjetVivant* pclParent = clObjet.pGetParentVivant();
    for (const CObjetVivant* pcl : {&clObjet, pclParent && pclParent->nGetType() == TYPE_COLONNE ? pclParent : nullptr})
        if (const CXYString s = pcl ? pcl->sProp(PROP_MASQUEAFFICHAGE) : CXYString(); !s.bEstVide() && s != u"0")
            return s.sGetChaine();
    return clObjet.sProp(PROP_MASQUESAISIE).sGetChaine();
}

QLocale clGetLangueDates(const CObjetVivant& clObjet)
{
    const char16_t* pszCulture = pszCultureLangue(clObjet.nReglage(REGLAGE_LANGUEDATES));
    // French also stands in when the language has no culture or an empty one.
    return pszCulture && *pszCulture ? QLocale(QString::fromUtf16(pszCulture)) : QLocale(QLocale::French);
}

bool bParleFrancais(const CObjetVivant& clObjet) { return clGetLangueDates(clObjet).language() == QLocale::French; }

const char16_t* pszAujourdhui(const CObjetVivant& clObjet)
{
    const stMOTSJOURS* pst = pstMotsJours(clGetLangueDates(clObjet));
    // Languages without an entry in MOTS_JOURS get the English word.
    return pst ? pst->pszAujourdhui : u"Today";
}

// With a comma and spaces, or a point, which may have commas before it; also with a currency.
bool bLitNombre(const CXYString& sValeur, double& d)
{
    std::u16string s = sSansEspaces(sValeur.sGetChaine());
    std::erase_if(s, [](char16_t c) { return QChar(c).category() == QChar::Symbol_Currency; });
    // A lone comma without a point is decimal: "1 234,50 €" is 1234.5, and "1,234" is read as
    // 1.234.
    if (s.find(u'.') == s.npos && std::ranges::count(s, u',') == 1) s[s.find(u',')] = u'.';
    // Commas are dropped only when all of them come before the first point: "1,234.50" is 1234.5.
    // In "1.234,5" the comma stays, the reading stops there and the result is false.
    if (const std::size_t nPoint = s.find(u'.'); nPoint != s.npos && s.rfind(u',') < nPoint) std::erase(s, u',');
    char16_t* pFin;
    d = wcstod(s.c_str(), &pFin);
    // The whole text must have been read; a currency sign alone leaves an empty one, which is no
    // number. d counts only when this is true.
    return !s.empty() && !*pFin;
}

CXYString sAffiche(const CObjetVivant& clObjet, const CXYString& sValeur)
{
    const int nType = clObjet.nProp(PROP_TYPESAISIE);
    if (sValeur.bEstVide()) return sValeur;
    const std::u16string sMasque = sMasqueAffiche(clObjet);
    if (nType == TEXTE) return sMasqueTexte(sMasque, sValeur);
    if (nType == NUMERIQUE || nType == EURO || nType == MONETAIRE) {
        double d;
        if (!bLitNombre(sValeur, d)) return sValeur;
        // Comes after the reading, so "0" and "0,00" are both left blank.
        if (!d && clObjet.nReglage(PROP_ATTMISEABLANC)) return {};
        // Taken before the first stGetDevise, since the references from it are in use until the
        // text is finished.
        const std::lock_guard clGarde(clGetVerrouTauxDeChange());
        const stTAUXDECHANGE& stProjet = stGetDevise(DEVISE_PROJET);
        return (nType == EURO ? sMontant(clObjet, sMasque, d) : sMasqueNombre(sMasque, d, stProjet, 2, sValeur))
            .c_str();
    }
    const CXYString sFormat = clObjet.sProp(PROP_FORMATMEMORISE);
    const std::u16string sEffectif = sMasqueEffectif(clObjet, sMasque, nType);
    stINSTANT st;
    double dSecondes = 0;
    // The limit of 1e9 seconds keeps the value within an int. The sign is left out of the parts
    // and put in front of the finished text.
    if (nType == DUREE && bLitDuree(sValeur.sGetChaine(), dSecondes))
        st.tabParts[SECONDES] = static_cast<int>(std::min(std::fabs(dSecondes), 1e9));
    else if (!bLit(sFormat.sGetChaine(), sInstantComplet(sValeur.sGetChaine()), nType, st))
        return sValeur;
    // Parts must be spread before the text is made: 93784 seconds show as 26:03:04 with
    // "HH:MM:SS", and with days in the mask as 1 day, 2 hours, 3 minutes and 4 seconds.
    if (nType == DUREE) Repartit(st, sEffectif);
    if (const std::u16string s = sMasque == u"UseDateRelativeDurationMask" && nType == DATE
                                     ? sJourRelatif(st, clGetLangueDates(clObjet))
                                     : std::u16string();
        !s.empty())
        return s.c_str();
    return ((dSecondes < 0 ? u"-" : u"") + sMasqueInstant(clObjet, sEffectif, st, nType)).c_str();
}

// Writes dates and times with the largest unit first, so that comparing the texts puts them in
// order: 22/09/2021 becomes "20210922". Other types come back unchanged.
CXYString sComparable(const CObjetVivant& clObjet, const CXYString& sValeur, bool bTapee)
{
    const int nType = clObjet.nProp(PROP_TYPESAISIE);
    if (nType != DATE && nType != HEURE) return sValeur;
    // The mask is cut to the length of the value, so a typed "22/09/2021" still fits "JJ/MM/AAAA
    // HH:mm".
    const std::u16string s = sInstantComplet(sValeur.sGetChaine()),
                         sFormat = clObjet.sProp(PROP_FORMATMEMORISE).sGetChaine(),
                         sMasque = sMasqueEffectif(clObjet, sMasqueAffiche(clObjet), nType).substr(0, s.size());
    stINSTANT st;
    if (!bLit(bTapee ? sMasque : sFormat, s, nType, st)) return sValeur;
    // When the kept format has no hours, a time that came with the value is left out of the
    // comparison.
    const bool bJour = nType == DATE && sFormat.find(u'H') == sFormat.npos;
    return sMasqueInstant(clObjet,
                          bJour           ? u"AAAAMMJJ"
                          : nType == DATE ? u"AAAAMMJJHHmmSS"
                                          : u"HHMMSS",
                          st, nType)
        .c_str();
}

CXYString sAfficheMasque(const CXYString& sMasque, const CXYString& sValeur)
{
    char16_t* pFin = nullptr;
    const double d = wcstod(sValeur, &pFin);
    // The number must be written with a point and nothing behind it; otherwise the text is
    // returned as it is.
    if (sValeur.bEstVide() || *pFin) return sValeur;
    if (sMasque.bEstVide() || sMasque == u"0") {
        char16_t cDecimal, cMilliers;
        CPasserelle::clGet().GetSeparateurs(cDecimal, cMilliers);
        // Without a mask the digits stay those of the text, and only the point is replaced;
        // nothing is rounded or grouped.
        std::u16string s = sValeur.sGetChaine();
        std::ranges::replace(s, u'.', cDecimal);
        return s.c_str();
    }
    const std::lock_guard clGarde(clGetVerrouTauxDeChange());
    return sMasqueNombre(sMasque.sGetChaine(), d, stGetDevise(DEVISE_PROJET), 2, sValeur).c_str();
}

CXYString sMesure(double d, int nChiffres)
{
    const double dAbsolue = std::fabs(d);
    // Makes room for all digits before the point, as 'g' would otherwise turn to an exponent:
    // 12345.6 with 3 digits gets 5 and becomes "12346".
    if (dAbsolue >= 1) nChiffres = std::max(nChiffres, static_cast<int>(std::log10(dAbsolue)) + 1);
    const CXYString s = QString::number(d, 'g', nChiffres).toStdU16String().c_str();
    const int nPoint = s.nCherche(u".");
    std::u16string sMasque = u"9 999";
    // One 9 for each decimal that is left: "3.25" gives "9 999,99".
    if (nPoint >= 0) sMasque += u',' + std::u16string(static_cast<std::size_t>(s.nGetLongueur() - nPoint - 1), u'9');
    // A very small number such as "1e-05" has an exponent, which no mask fits; the empty mask only
    // changes its decimal sign.
    return sAfficheMasque(s.nCherche(u"e") < 0 ? sMasque.c_str() : u"", s);
}

// Masks name days and years by their French initials.
static std::u16string sMasqueTraduit(std::u16string sMasque, const QLocale& clLangue)
{
    constexpr std::tuple<QLocale::Language, char16_t, char16_t> INITIALES[] = {
        {QLocale::English, u'D', u'Y'}, {QLocale::German, u'T', u'J'},  {QLocale::Dutch, u'D', u'J'},
        {QLocale::Italian, u'G', u'A'}, {QLocale::Spanish, u'D', u'A'}, {QLocale::Portuguese, u'D', u'A'}};
    for (const auto& [eLangue, cJour, cAnnee] : INITIALES) {
        if (clLangue.language() != eLangue) continue;
        // Leaves the " AM" at the end alone, whose "A" would otherwise be taken for a year.
        const std::size_t nFin = sMasque.size() - (bDouzeHeures(sMasque) ? MATIN.size() : 0);
        for (char16_t& c : std::span(sMasque).first(nFin)) {
            // Bit 0x20 is the case of the letter. It is set aside and put back, so in English
            // "JJ/MM/AAAA" becomes "DD/MM/YYYY" and "Jjjj" becomes "Dddd".
            const char16_t cBas = c & 0x20, cHaut = c & ~0x20;
            if (cHaut == u'J' || cHaut == u'A') c = (cHaut == u'J' ? cJour : cAnnee) | cBas;
        }
    }
    return sMasque;
}

CXYString sConseilMasque(const CObjetVivant& clObjet)
{
    const int nType = clObjet.nProp(PROP_TYPESAISIE);
    const CXYString sMasque = clObjet.sProp(PROP_MASQUESAISIE);
    if (nType == DATE || nType == HEURE || nType == DUREE)
        return sMasqueTraduit(sMasqueEffectif(clObjet, sMasque.sGetChaine(), nType), clGetLangueDates(clObjet)).c_str();
    // For other types the input mask itself is the hint, except names with "SystemMask" and
    // objects with REGLAGE_ENCOURS set, which give an empty text.
    return sMasque.nCherche(u"SystemMask") < 0 && !clObjet.nReglage(REGLAGE_ENCOURS) ? sMasque : CXYString();
}

CXYString sFormeMasque(const CObjetVivant& clObjet, const std::u16string& sMasque)
{
    // Filled in the order of ePART: Wednesday 22 September 2021, 20:20:20 and 200 thousandths. Day
    // and month have long names, and day and hours take two digits.
    constexpr stINSTANT LONG_MERCREDI{{2021, 9, 22, 20, 20, 20, 200}};
    const int nType = clObjet.nProp(PROP_TYPESAISIE);
    if (nType != DATE && nType != HEURE && nType != DUREE) return {};
    return sMasqueInstant(clObjet, sMasqueEffectif(clObjet, sMasque, nType), LONG_MERCREDI, nType).c_str();
}

// Adds the bounds to the text when the setting nOption is on: "5 … 10" for two, "≥ 5" or "≤ 10"
// for one, in brackets behind a text that isn't empty.
CXYString sAvecBornes(const CObjetVivant& clObjet, const CXYString& sTexte, int nOption)
{
    if (!clObjet.nReglage(nOption)) return sTexte;
    CXYString sMini = clObjet.sProp(PROP_BORNEMIN), sMaxi = clObjet.sProp(PROP_BORNEMAX);
    // Only the upper bound is treated so; a lower bound of 0 is still shown.
    if (sMaxi == u"0") sMaxi.Vide(); // 0 is no upper bound
    if (sMini.bEstVide() && sMaxi.bEstVide()) return sTexte;
    const auto sLue = [&](const CXYString& s) {
        const CXYString sAffichee = sAffiche(clObjet, s); // an input may leave a zero out
        // sAffiche has released the lock on the rates by the time sAfficheMasque takes it.
        return sAffichee.bEstVide() ? sAfficheMasque(sMasqueAffiche(clObjet).c_str(), s) : sAffichee;
    };
    const bool bDeux = !sMini.bEstVide() && !sMaxi.bEstVide();
    CXYString sBornes = bDeux ? u"" : sMaxi.bEstVide() ? u"≥ " : u"≤ ";
    if (!sMini.bEstVide()) sBornes += sLue(sMini);
    if (bDeux) sBornes += u" … ";
    if (!sMaxi.bEstVide()) sBornes += sLue(sMaxi);
    return sTexte.bEstVide() ? sBornes
                             : CXYString(sChaineFormatee(u"%s (%s)", sTexte.sGetChaine(), sBornes.sGetChaine()));
}
