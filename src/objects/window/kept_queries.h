#pragma once
// The queries that a window keeps in its file.

#include <functional>

class CObjetFenetre;
class IPartieNommee;

// To each of them in turn. It may be renamed or replaced meanwhile.
void TransmetAuxRequetesIntegrees(CObjetFenetre& clObjet, const std::function<void(IPartieNommee& clRequete)>& f);
