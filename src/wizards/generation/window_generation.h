#pragma once
// Windows made for files of the project's database: the zones of a model are filled with their items.

#include "base/containers/reference_counting.h"

class IEditeurFenetre;
class IImagePeinture;
struct stPLANFENETRE;

bool bGenereFenetre(IEditeurFenetre& clEditeur, const stPLANFENETRE& st); // and shows it
// The window as it would be; null when it can't be drawn.
CTReference<IImagePeinture> pGetApercuGeneration(IEditeurFenetre& clEditeur, const stPLANFENETRE& st);
