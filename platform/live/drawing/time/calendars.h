#pragma once
// A month, as calendars and agendas show it.

#include "platform/live/drawing/time/cells.h"

#include <functional>
#include <QDate>

namespace temps {
// The names of the days, and the weeks below them that fit, that of the shown day among them.
struct stGRILLEMOIS
{
    QDate clMontree, clPremier; // the second one begins the first of six weeks
    RECT rcNoms, rcJours;
    int nDebut, nNombre; // of the weeks
    static constexpr int SEMAINES = 6;

    stGRILLEMOIS(const CObjetVivant& cl, const CLooksTemps& clLooks, const RECT& rc);

    template <class F>
    void PourJours(const F& f) const // place and date of the day, and the number of its week
    {
        for (int i = nDebut * 7; i < (nDebut + nNombre) * 7; i++)
            f(rcColonne(rcRangee(rcJours, i / 7 - nDebut, nNombre), i % 7, 7), clPremier.addDays(i), i / 7);
    }
};

// The caller draws the days: each at its place, with its part of the looks and that of its row.
void DessineMois(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rcMois, const char* pszMasqueJours,
                 const std::function<void(const RECT&, QDate, int nPartie, int nLigne)>& fJour);
} // namespace temps
