#pragma once
// What new agendas and plannings show at first, by the screen that their window is made for.

class CEBase;

void InitialiseNouvelAgenda(CEBase& clAgenda);
int nGetJoursUsuels(const CEBase& clAgenda); // beside each other
void InitialiseNouveauPlanning(CEBase& clPlanning);
