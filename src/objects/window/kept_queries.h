#pragma once
// The queries that a window keeps in its file.

#include <functional>

class CObjetFenetre;
class IPartieNommee;

// Hands over the window's kept queries, one after the other. Each may be renamed or replaced meanwhile.
void TransmetAuxRequetesIntegrees(CObjetFenetre& clObjet, const std::function<void(IPartieNommee& clRequete)>& f);
