#pragma once
// The named streams that the conference controls of a window send and receive. Its live window keeps them.

#include "base/text/shared_text.h"

#include <vector>

class CObjetFenetre;

constexpr int GENRE_FLUX = 25; // as the host knows them

using CListeFlux = std::vector<CXYString>;

CListeFlux tabGetFlux(const CObjetFenetre& clObjet);
void FixeFlux(CObjetFenetre& clObjet, const CListeFlux& tabFlux);
int nChercheFlux(const CListeFlux& tabFlux, const CXYString& sNom); // -1 when absent; case and accents don't count
CXYString sNomCompletFlux(const CObjetFenetre& clObjet, const CXYString& sNom);

// Several names in one text, as controls and the window hold them.
CListeFlux tabDecoupeFlux(const CXYString& sNoms);
CXYString sJointFlux(const CListeFlux& tabFlux);
