#pragma once
// The item of the project's data at which a binding ends, whatever lies between: a control may be bound to another one,
// which is bound to an item.

#include "binding/tree/binding_manager.h"

class CEBase;
class CObjetFenetre;

class CRechercheRubriqueFen : public CGestionElementLiaison
{
public:
    CRechercheRubriqueFen(CObjetFenetre& clObjet, CEBase& clElement);

    bool bChercheParNom(const CXYString& sLiaison);
    bool bChercheElement() { return bChercheParNom(m_sLiaison); } // what the element itself is bound to

    // Of the last search. An item that was reached through a control has that control's name.
    const CTReference<IRubriqueGenerique>& pGetRubrique() const { return m_clRubrique; }
    const CTReference<IFichierGenerique>& pGetFichier() const { return m_clFichier; }

private:
    bool bResout(CGIElementLiaison& clElement);
    bool bResoutLiaisonImbriquee(CGIElementLiaison& clElement);
    bool bPrendRubrique(CTReference<IRubriqueGenerique> clRubrique);

    static constexpr int IMBRICATIONS_MAX = 16; // controls can be bound in a ring
    CObjetFenetre& m_clObjet;
    CXYString m_sLiaison;
    int m_nImbrications = 0;
    CTReference<IRubriqueGenerique> m_clRubrique;
    CTReference<IFichierGenerique> m_clFichier;
};
