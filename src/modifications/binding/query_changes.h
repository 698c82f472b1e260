#pragma once
// Queries that a window keeps are edited in place; what changed is then made again as a step that can be undone.

#include "base/containers/reference_counting.h"

#include <memory>

class CFoncUtil;
class CObjetFenetre;
class IPartieNommee;

CTReference<IPartieNommee> pCopieRequete(IPartieNommee& clRequete); // before it is edited; null without a host
// From the copy to the query as it is now: the copy takes its place until the change runs. Null when the query is gone.
std::unique_ptr<CFoncUtil> pCreeModifRequete(CObjetFenetre& clObjet, const CTReference<IPartieNommee>& clAvant);
// The given query takes the place of the one that has its name.
std::unique_ptr<CFoncUtil> pCreeRemplaceRequete(CObjetFenetre& clObjet, CTReference<IPartieNommee> clRequete);
