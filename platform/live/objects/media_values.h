#pragma once

#include "base/text/shared_text.h"

class CObjetVivant;

CXYString sCamerasMachine(); // "name<tab>device" lines
bool bMediaLisible(const CObjetVivant& clLecteur);
constexpr int MODES_VIDEO = 0x7FE; // all modes: 1 to 10
