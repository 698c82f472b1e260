#pragma once

#include "platform/windows/types.h"

#include <cstdint>

class CTString;
class CXYString;

// Durations are counts of milliseconds; days are counted from 1800-01-01, which is day 1.
constexpr int MILLISECONDES_PAR_JOUR = 86'400'000;
constexpr int DATE_INVALIDE = 110;

// A date and a time of day. All fields 0 is the null date, which stays null whatever is added to it.
struct stDateHeure
{
    std::uint8_t nJour = 0;
    std::uint8_t nMois = 0;
    std::uint16_t nAnnee = 0;
    std::uint32_t nMillisecondes = 0; // since midnight

    friend bool operator==(const stDateHeure&, const stDateHeure&) = default;
    bool bEstNulle() const { return nPaquet() == 0; }
    // Orders like the date.
    std::uint32_t nPaquet() const { return nAnnee * 65536u + nMois * 256u + nJour; }
    int nHeure() const { return static_cast<int>(nMillisecondes / 3'600'000); }
    int nMinute() const { return static_cast<int>(nMillisecondes / 60'000 % 60); }
    int nSeconde() const { return static_cast<int>(nMillisecondes / 1000 % 60); }
    int nMilliseconde() const { return static_cast<int>(nMillisecondes % 1000); }

    // --- Checked setters: false, and nothing changed, for a value out of range ---
    bool FixeHeure(int n);
    bool FixeMinute(int n);
    bool FixeSeconde(int n);
    bool FixeMilliseconde(int n);
    bool bFixeHeureComplete(int nHeure, int nMinute, int nSeconde, int nMilliseconde);
    // The day is then kept within the month.
    bool FixeAnnee(int n);
    bool FixeMois(int n);
    bool FixeJour(int n);
    bool FixeDepuisSystemTime(const SYSTEMTIME& st);

    // --- Without checks ---
    void FixeDateHeure(int nAnnee, int nMois, int nJour, int nHeure, int nMinute, int nSeconde, int nMilliseconde);
    void FixeDateHeureCourante();
    void FixeDateCourante();
    void FixeDateHeureUTC();
    void RazDateHeure() { *this = {}; }

    // --- Calendar ---
    // 0, or DATE_INVALIDE.
    int nGetNumeroJour(int& nNumero) const;
    // False, and nothing changed, outside the years 1 to 9999.
    bool bNumeroJourEnDate(int nNumero);
    int nJourSemaine() const; // 0 is Sunday
    bool bAjouteJours(int n);
    bool bAjouteMillisecondes(std::int64_t n);
    std::int64_t nGetMillisecondesUnix() const;

    // --- Texts ---
    // YYYYMMDDHHMMSSmmm: 17 characters and a zero.
    void DateEnTexte(char16_t* pszDest) const;
    void DateEnTexte(char* pszDest) const;
    void DateEnTexte(CXYString& clTexte) const;
    void DateEnTexte(CTString& clTexte) const;
    // The first n characters of YYYYMMDD.
    void DateEnTexteCourt(char16_t* pszDest, int n) const;
    void DateEnTexteCourt(char* pszDest, int n) const;
    // Reads 2019-12-02, 2019-12-02T10:20:30.5 or the digits above, cut short or not. Values aren't checked.
    void LitDateHeureTexte(const char* pszTexte);
    void LitDateHeureTexte(const char16_t* pszTexte);
    bool bLitHeure(const char16_t* pszHeure); // HHMMSS and up to three more digits; the date stays

private:
    void nBorneJour();
    bool bFixePartie(int n, int nNombre, int nUnite);
};
static_assert(sizeof(stDateHeure) == 8);

bool bEstBissextile(int nAnnee);
int nJoursDansMois(int nMois, int nAnnee); // 0 for a month that can't be
// False for a date that can't be.
bool nGetNumeroJour(int nJour, int nMois, int nAnnee, int& nNumero);
int nCompareEntiers(std::uint32_t a, std::uint32_t b); // -1, 0, 1

// The first n characters of HHMMSSmmm.
void HeureEnTexteCourt(char16_t* pszDest, int nHeure, int nMinute, int nSeconde, int nMilliseconde, int n);
void HeureEnTexteCourt(char* pszDest, int nHeure, int nMinute, int nSeconde, int nMilliseconde, int n);
// Days, then HHMMSSmmm, with a sign when negative: at most 23 characters and a zero.
void DureeEnTexte(char16_t* pszDest, std::int64_t nDuree);
void DureeEnTexte(CXYString& clTexte, std::int64_t nDuree);
// nChiffres digits of a number, zeros first.
void EcritChiffres(char16_t* pszDest, int nValeur, int nChiffres);
// Value of n characters. Where the text ends earlier: 0, or with bEchelle what is there, times 10 for each missing one.
int nLitNombreTexte(const char16_t* pszTexte, int nDebut, int n, bool bEchelle);
