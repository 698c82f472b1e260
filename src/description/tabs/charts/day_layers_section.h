#pragma once
// The looks of days lie over each other: the default, then rows, Saturdays, Sundays... A calendar's style pane has a
// picture for each layer, with the looks up to that one, and marks the days that the chosen one changes.

class CEChamp;

class CCouchesJours
{
public:
    void Choisit(const CEChamp& clCalendrier, int nPartie); // the layer of that part; the first for one that is none
    void DessineToutes(const CEChamp& clCalendrier) const;
    void Actualise(const CEChamp& clCalendrier) const; // after a change of the chosen one

private:
    void Dessine(const CEChamp& clCalendrier, int nCouche) const;
    void DessineMasque(const CEChamp& clCalendrier) const;

    int m_nCouche = -1;
};
