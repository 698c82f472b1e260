#pragma once

#include "objects/project/project_object.h"

// An element may have another name as long as an open file bears its own.
inline CXYString sNomDuFichier(const CObjetKX& clObjet)
{
    const CXYString sNom = clObjet.m_bRenommeSeul ? clObjet.sGetNomLecture() : CXYString();
    return sNom.bEstVide() ? clObjet.sGetNom() : sNom;
}
