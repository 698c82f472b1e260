#pragma once
// The host knows the planes of a window by their names. Without its service nothing happens here.

#include "base/text/shared_text.h"

#include <vector>

class CAny;
class CEFenetre;

struct stPLANNOMME
{
    int nNumero = 0;
    CXYString sNom;
};

// In the order of the planes.
class CListePlansNommes
{
public:
    void Insere(int nIndice, const stPLANNOMME& stPlan); // past the end the list grows
    void Retire(int nIndice);                            // throws std::invalid_argument outside
    CXYString sGetTexte() const;                         // "1 => Accueil", a line each
    const std::vector<stPLANNOMME>& tabGet() const { return m_tabPlans; }

private:
    std::vector<stPLANNOMME> m_tabPlans;
};

// The planes with a name: of a window, and of a value of its property.
CListePlansNommes RemplitListePlansFenetre(const CEFenetre& clFenetre);
CListePlansNommes LitListePlansValeur(const CAny& clValeur);

// Names that the host lacks are declared, and those that the window no longer has are withdrawn.
void SynchronisePlansHote(const CEFenetre& clFenetre);
