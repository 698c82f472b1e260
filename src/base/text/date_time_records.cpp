#include "base/text/date_time_records.h"

#include "base/text/shared_text.h"
#include "base/text/simple_heap_text.h"
#include "platform/windows/kernel.h"

#include <algorithm>

namespace {
constexpr int JOURS_AVANT_1800 = 657'071;

// Days from 1 January of year 1 to that of another one. The years before 1583 follow the 4-year rule alone.
int nJoursAvantAnnee(int nAnnee)
{
    const int n = nAnnee - 1, nSiecles = std::max(n, 1582);
    return 365 * n + n / 4 - nSiecles / 100 + nSiecles / 400;
}

void Copie(char* pszDest, const std::u16string& s) { *std::copy(s.begin(), s.end(), pszDest) = 0; }
void Copie(char16_t* pszDest, const std::u16string& s) { *std::copy(s.begin(), s.end(), pszDest) = 0; }

std::u16string sDebut(const std::u16string& s, int n) { return s.substr(0, std::max(n, 0)); }

// Always that many digits: a damaged record has values that need more.
std::u16string sChiffres(int nValeur, int nChiffres)
{
    std::u16string s(static_cast<std::size_t>(nChiffres), u'0');
    EcritChiffres(s.data(), nValeur, nChiffres);
    return s;
}

std::u16string sDate(const stDateHeure& st)
{
    return sChiffres(st.nAnnee, 4) + sChiffres(st.nMois, 2) + sChiffres(st.nJour, 2);
}

std::u16string sHeure(int nHeure, int nMinute, int nSeconde, int nMilliseconde)
{
    return sChiffres(nHeure, 2) + sChiffres(nMinute, 2) + sChiffres(nSeconde, 2) + sChiffres(nMilliseconde, 3);
}

std::u16string sDateHeure(const stDateHeure& st)
{
    return sDate(st) + sHeure(st.nHeure(), st.nMinute(), st.nSeconde(), st.nMilliseconde());
}

std::u16string sDuree(std::int64_t nDuree)
{
    const std::uint64_t n = nDuree < 0 ? 0 - static_cast<std::uint64_t>(nDuree) : nDuree;
    return sFormate(u"%s%I64d%02d%02d%02d%03d", nDuree < 0 ? u"-" : u"", n / MILLISECONDES_PAR_JOUR,
                    static_cast<int>(n / 3'600'000 % 24), static_cast<int>(n / 60'000 % 60),
                    static_cast<int>(n / 1000 % 60), static_cast<int>(n % 1000));
}

// The milliseconds after a point at that place: 1 to 3 digits; a longer fraction doesn't count.
int nLitFraction(const std::u16string& s, std::size_t nPoint)
{
    if (nPoint >= s.size() || s[nPoint] != u'.') return 0;
    const auto nFin = std::min(s.find_first_not_of(u"0123456789", nPoint + 1), s.size());
    const auto sFraction = s.substr(nPoint + 1, nFin - nPoint - 1);
    return sFraction.size() > 3 ? 0 : nLitNombreTexte(sFraction.c_str(), 0, 3, true);
}
} // namespace

// ---- Setters ---------------------------------------------------------------------------------

// Replaces the part of the time that counts in nUnite milliseconds and goes up to nNombre.
bool stDateHeure::bFixePartie(int n, int nNombre, int nUnite)
{
    if (n < 0 || n >= nNombre) return false;
    const int nAvant = static_cast<int>(nMillisecondes) / nUnite % nNombre;
    nMillisecondes += (n - nAvant) * nUnite;
    return true;
}

bool stDateHeure::FixeHeure(int n) { return bFixePartie(n, 24, 3'600'000); }

bool stDateHeure::FixeMinute(int n) { return bFixePartie(n, 60, 60'000); }

bool stDateHeure::FixeSeconde(int n) { return bFixePartie(n, 60, 1000); }

bool stDateHeure::FixeMilliseconde(int n) { return bFixePartie(n, 1000, 1); }

bool stDateHeure::bFixeHeureComplete(int nHeure, int nMinute, int nSeconde, int nMilliseconde)
{
    stDateHeure st;
    if (!st.FixeHeure(nHeure) || !st.FixeMinute(nMinute) || !st.FixeSeconde(nSeconde) ||
        !st.FixeMilliseconde(nMilliseconde))
        return false;
    nMillisecondes = st.nMillisecondes;
    return true;
}

void stDateHeure::nBorneJour()
{
    if (nJour && nMois && nAnnee)
        nJour = static_cast<std::uint8_t>(std::min<int>(nJour, nJoursDansMois(nMois, nAnnee)));
}

bool stDateHeure::FixeAnnee(int n)
{
    if (n < 1 || n > 9999) return false;
    nAnnee = static_cast<std::uint16_t>(n);
    nBorneJour();
    return true;
}

bool stDateHeure::FixeMois(int n)
{
    if (n < 1 || n > 12) return false;
    nMois = static_cast<std::uint8_t>(n);
    nBorneJour();
    return true;
}

bool stDateHeure::FixeJour(int n)
{
    if (n < 1 || n > 31) return false;
    nJour = static_cast<std::uint8_t>(n);
    nBorneJour();
    return true;
}

bool stDateHeure::FixeDepuisSystemTime(const SYSTEMTIME& st)
{
    stDateHeure stNouveau;
    if (!stNouveau.FixeAnnee(st.wYear) || !stNouveau.FixeMois(st.wMonth) || !stNouveau.FixeJour(st.wDay) ||
        !stNouveau.bFixeHeureComplete(st.wHour, st.wMinute, st.wSecond, st.wMilliseconds))
        return false;
    *this = stNouveau;
    return true;
}

void stDateHeure::FixeDateHeure(int nAnnee, int nMois, int nJour, int nHeure, int nMinute, int nSeconde,
                                int nMilliseconde)
{
    this->nAnnee = static_cast<std::uint16_t>(nAnnee);
    this->nMois = static_cast<std::uint8_t>(nMois);
    this->nJour = static_cast<std::uint8_t>(nJour);
    nMillisecondes = ((nHeure * 60u + nMinute) * 60u + nSeconde) * 1000u + nMilliseconde;
}

void stDateHeure::FixeDateHeureCourante()
{
    SYSTEMTIME st;
    GetLocalTime(&st);
    FixeDepuisSystemTime(st);
}

void stDateHeure::FixeDateCourante()
{
    FixeDateHeureCourante();
    nMillisecondes = 0;
}

void stDateHeure::FixeDateHeureUTC()
{
    SYSTEMTIME st;
    GetSystemTime(&st);
    FixeDepuisSystemTime(st);
}

// ---- Calendar --------------------------------------------------------------------------------

bool bEstBissextile(int nAnnee) { return nAnnee % 4 == 0 && (nAnnee < 1583 || nAnnee % 100 != 0 || nAnnee % 400 == 0); }

int nJoursDansMois(int nMois, int nAnnee)
{
    static constexpr std::uint8_t s_tab[] = {0, 31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
    if (nMois < 1 || nMois > 12) return 0;
    return s_tab[nMois] + (nMois == 2 && bEstBissextile(nAnnee));
}

bool nGetNumeroJour(int nJour, int nMois, int nAnnee, int& nNumero)
{
    if (nAnnee < 1 || nAnnee > 9999 || nJour < 1 || nJour > nJoursDansMois(nMois, nAnnee)) return false;
    nNumero = nJour + nJoursAvantAnnee(nAnnee) - JOURS_AVANT_1800;
    for (int i = 1; i < nMois; ++i) nNumero += nJoursDansMois(i, nAnnee);
    return true;
}

int nCompareEntiers(std::uint32_t a, std::uint32_t b) { return (a > b) - (a < b); }

int stDateHeure::nGetNumeroJour(int& nNumero) const
{
    return ::nGetNumeroJour(nJour, nMois, nAnnee, nNumero) ? 0 : DATE_INVALIDE;
}

bool stDateHeure::bNumeroJourEnDate(int nNumero)
{
    const long long nJours = 0LL + nNumero + JOURS_AVANT_1800; // 1 for the first day of year 1
    if (nJours <= nJoursAvantAnnee(1) || nJours > nJoursAvantAnnee(10000)) return false;
    int nNouvelle = static_cast<int>(std::min(nJours / 365 + 2, 9999LL)); // never too early
    while (nJoursAvantAnnee(nNouvelle) >= nJours) --nNouvelle;
    int nReste = static_cast<int>(nJours) - nJoursAvantAnnee(nNouvelle);
    int nNouveauMois = 1;
    for (; nReste > nJoursDansMois(nNouveauMois, nNouvelle); ++nNouveauMois)
        nReste -= nJoursDansMois(nNouveauMois, nNouvelle);
    nAnnee = static_cast<std::uint16_t>(nNouvelle);
    nMois = static_cast<std::uint8_t>(nNouveauMois);
    nJour = static_cast<std::uint8_t>(nReste);
    return true;
}

int stDateHeure::nJourSemaine() const
{
    int nNumero = 0;
    nGetNumeroJour(nNumero);
    return ((nNumero + JOURS_AVANT_1800) % 7 + 7) % 7;
}

bool stDateHeure::bAjouteJours(int n)
{
    if (bEstNulle()) return true;
    int nNumero = 0;
    if (nGetNumeroJour(nNumero) != 0) return false;
    const long long nSomme = 0LL + nNumero + n;
    return nSomme == static_cast<int>(nSomme) && bNumeroJourEnDate(static_cast<int>(nSomme));
}

bool stDateHeure::bAjouteMillisecondes(std::int64_t n)
{
    std::int64_t nJours = n / MILLISECONDES_PAR_JOUR;
    std::int64_t nReste = nMillisecondes + n % MILLISECONDES_PAR_JOUR;
    if (nReste < 0) {
        --nJours;
        nReste += MILLISECONDES_PAR_JOUR;
    } else if (nReste >= MILLISECONDES_PAR_JOUR) {
        ++nJours;
        nReste -= MILLISECONDES_PAR_JOUR;
    }
    if (nJours != static_cast<int>(nJours) || (nJours != 0 && !bAjouteJours(static_cast<int>(nJours)))) return false;
    nMillisecondes = static_cast<std::uint32_t>(nReste);
    return true;
}

std::int64_t stDateHeure::nGetMillisecondesUnix() const
{
    int nNumero = 0;
    nGetNumeroJour(nNumero);
    return std::int64_t{nNumero} * MILLISECONDES_PAR_JOUR + nMillisecondes - 5'364'748'800'000;
}

// ---- Texts -----------------------------------------------------------------------------------

void stDateHeure::DateEnTexte(char16_t* pszDest) const { Copie(pszDest, sDateHeure(*this)); }

void stDateHeure::DateEnTexte(char* pszDest) const { Copie(pszDest, sDateHeure(*this)); }

void stDateHeure::DateEnTexte(CXYString& clTexte) const { clTexte = sDateHeure(*this).c_str(); }

void stDateHeure::DateEnTexte(CTString& clTexte) const { clTexte = sDateHeure(*this).c_str(); }

void stDateHeure::DateEnTexteCourt(char16_t* pszDest, int n) const { Copie(pszDest, sDebut(sDate(*this), n)); }

void stDateHeure::DateEnTexteCourt(char* pszDest, int n) const { Copie(pszDest, sDebut(sDate(*this), n)); }

void HeureEnTexteCourt(char16_t* pszDest, int nHeure, int nMinute, int nSeconde, int nMilliseconde, int n)
{
    Copie(pszDest, sDebut(sHeure(nHeure, nMinute, nSeconde, nMilliseconde), n));
}

void HeureEnTexteCourt(char* pszDest, int nHeure, int nMinute, int nSeconde, int nMilliseconde, int n)
{
    Copie(pszDest, sDebut(sHeure(nHeure, nMinute, nSeconde, nMilliseconde), n));
}

void DureeEnTexte(char16_t* pszDest, std::int64_t nDuree) { Copie(pszDest, sDuree(nDuree)); }

void DureeEnTexte(CXYString& clTexte, std::int64_t nDuree) { clTexte = sDuree(nDuree).c_str(); }

void EcritChiffres(char16_t* pszDest, int nValeur, int nChiffres)
{
    for (int i = nChiffres - 1; i >= 0; --i, nValeur /= 10) pszDest[i] = static_cast<char16_t>(u'0' + nValeur % 10);
}

int nLitNombreTexte(const char16_t* pszTexte, int nDebut, int n, bool bEchelle)
{
    const int nLongueur = static_cast<int>(wcslen(pszTexte));
    if (nDebut >= nLongueur || (nDebut + n > nLongueur && !bEchelle)) return 0;
    int nValeur = _wtoi(std::u16string(pszTexte + nDebut, std::min(n, nLongueur - nDebut)).c_str());
    for (int nManque = nDebut + n - nLongueur; nManque > 0; --nManque) nValeur *= 10;
    return nValeur;
}

void stDateHeure::LitDateHeureTexte(const char* pszTexte) { LitDateHeureTexte(sLarge(pszTexte, 1252).c_str()); }

void stDateHeure::LitDateHeureTexte(const char16_t* pszTexte)
{
    const std::u16string s(pszTexte);
    const auto nNombre = [&s](int nDebut, int n) { return nLitNombreTexte(s.c_str(), nDebut, n, false); };
    const bool bISO = s.size() >= 10 && s[4] == u'-' && s[7] == u'-';
    if (!bISO) {
        const int nMs = s.size() > 14 ? nLitNombreTexte(s.c_str(), 14, 3, true) : 0;
        return FixeDateHeure(nNombre(0, 4), nNombre(4, 2), nNombre(6, 2), nNombre(8, 2), nNombre(10, 2), nNombre(12, 2),
                             nMs);
    }
    FixeDateHeure(nNombre(0, 4), nNombre(5, 2), nNombre(8, 2), 0, 0, 0, 0);
    // A time in another form is left out; the date stands.
    if (s.size() < 19 || s[10] != u'T' || s[13] != u':' || s[16] != u':') return;
    FixeDateHeure(nAnnee, nMois, nJour, nNombre(11, 2), nNombre(14, 2), nNombre(17, 2), nLitFraction(s, 19));
}

// Missing parts are 0. Whatever follows the digits of the seconds ends the time.
bool stDateHeure::bLitHeure(const char16_t* pszHeure)
{
    constexpr std::size_t TAILLE_HMS = 6, TAILLE_MAX = 9;
    constexpr int PARTS[] = {100, 10, 1};
    const std::u16string_view s = pszHeure ? pszHeure : u"";
    if (s.size() < TAILLE_HMS && s.size() % 2) return false;
    int tabHMS[3]{}, nMs = 0;
    for (std::size_t i = 0; i < std::min(s.size(), TAILLE_MAX); ++i) {
        const bool bChiffre = s[i] >= u'0' && s[i] <= u'9';
        if (!bChiffre && i < TAILLE_HMS) return false;
        if (!bChiffre) break;
        const int nChiffre = s[i] - u'0';
        if (i < TAILLE_HMS)
            tabHMS[i / 2] = tabHMS[i / 2] * 10 + nChiffre;
        else
            nMs += nChiffre * PARTS[i - TAILLE_HMS];
    }
    return bFixeHeureComplete(tabHMS[0], tabHMS[1], tabHMS[2], nMs);
}
