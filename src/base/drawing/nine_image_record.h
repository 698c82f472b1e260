#pragma once
// A picture that four margins cut into nine zones, as properties and looks keep it: 64 bytes.

#include "platform/windows/types.h"

#include <array>

struct stDECOR9IMAGE
{
    std::array<int, 9> tabZones{}; // row after row; 0 leaves the zone out
    RECT rcMarges;
    int nModeLargeur = 0, nModeCentre = 0, nModeHauteur = 0; // 0 stretched, else repeated

    bool operator==(const stDECOR9IMAGE&) const = default;
};

// The decor of a live object until it is given another.
constexpr stDECOR9IMAGE DECOR9IMAGE_DEFAUT{{1, 1, 1, 1, 1, 1, 1, 1, 1}, {4, 4, 4, 4}};

class CXYString;
class IBlocStyle;
struct stDecor9Image;
using stPARAM9IMAGES = stDecor9Image;

void LitDecor9Image(const IBlocStyle& clObjet, stDECOR9IMAGE& stDecor);
void EcritDecor9Image(const stDECOR9IMAGE& stDecor, IBlocStyle& clObjet);
bool bCopieDecor9ImageDepuisObjet(const IBlocStyle* pclSource, stDECOR9IMAGE& stDecor); // untouched without a source
void CopieDecor9ImageVersDessin(const stDECOR9IMAGE& stDecor, stPARAM9IMAGES& stDessin);
CXYString sDecritDecor9Image(const stDECOR9IMAGE& stDecor); // several lines, for comparisons
