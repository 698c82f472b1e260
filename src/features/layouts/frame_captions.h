#pragma once
// What lies across the upper or lower line of a frame or picture, such as its caption, does so in each layout.

#include "features/layouts/inserted_rows.h"

struct stSURLIGNE
{
    CEBase *pcl, *pclCadre;
    RECT rcIci, rcCadreIci;
    void Pose() const; // where the frame is now
};
std::vector<stSURLIGNE> tabGetSurLignes(const CVoisins& tabNouveaux, const CVoisins& tabTous);
