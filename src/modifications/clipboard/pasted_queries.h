#pragma once
// Controls take the queries of their window along that they are bound to.

class CEBase;
class CObjetFenetre;
class IKXGroup;

constexpr int ENTREEGROUPE_REQUETE = 24; // the kind of their entries

// Puts the control's queries behind its entry.
void DeclareRequetesIntegrees(IKXGroup& clGroupe, int nEntree, CEBase& clElement);
// Queries that the window hasn't got become its own, and the control is bound to them.
void ColleRequetesIntegrees(const IKXGroup& clGroupe, int nEntree, CObjetFenetre& clObjet, CEBase& clElement);
