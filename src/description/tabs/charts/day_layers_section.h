#pragma once
// The looks of days lie over each other: the default, then rows, Saturdays, Sundays... A calendar's style pane has a
// picture for each layer, with the looks up to that one. That of the chosen layer comes to a larger place, beside the
// days that it changes.

#include <string>

class CEChamp;

class CCouchesJours
{
public:
    void Choisit(const CEChamp& clCalendrier, int nPartie); // the layer of that part; the first for one that is none
    void DessineToutes(const CEChamp& clCalendrier) const;
    void Actualise(const CEChamp& clCalendrier); // after a change of the chosen one

private:
    void MontreCourante() const;

    int m_nCouche = -1;
    std::string m_sImage; // of the chosen one
};
