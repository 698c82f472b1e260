#pragma once
// What new agendas and plannings show at first, by the screen that their window is made for.

class CEBase;

void InitialiseNouvelAgenda(CEBase& clAgenda);
void InitialiseNouveauPlanning(CEBase& clPlanning);
