#pragma once
// The kinds of charts that people choose from, and how the number that a chart stores relates to what they choose.

#include "platform/live/interface/chart_kinds.h"
#include "platform/windows/types.h"

#include <functional>
#include <span>
#include <utility>
#include <vector>

enum eRELIEF
{
    RELIEF_AUCUN = 1,
    RELIEF_PROFONDEUR, // the depth that the chart says
    RELIEF_3D
};

constexpr int AXES_AUCUNS = -1, AXES_2D = 1, AXES_3D = 2;

struct stTYPEGRAPHEDESC
{
    int nGroupe; // eGROUPEGRAPHE
    UINT nIdLibelle;
    const char16_t* pszImage;
    bool bSimplifie; // the type is also there on phones
    int nPlanProprietes, nPlanAxes;
    bool bTaillePoints, bZoom, bValeursNulles, bRelief3D, bEchelles, bAnimation;
    int nTypeRepresentatif; // the stored number by which targets are asked about it
};

std::span<const stTYPEGRAPHEDESC> tabGetDescTypesGraphe(); // in the order in which they are offered
const stTYPEGRAPHEDESC* pGetDescTypeGraphe(int nGroupe);   // null for a number that is none
// Properties that mean nothing to such a chart, by the number that it stores: axes to a pie.
bool bSansEffetGraphe(int nTypeGraphe, int nId);
// The properties that change when one such number takes the place of the other, with their new values: the grid of bars
// that lie down, or stand up again, turns with them, and a radar has labels, as nothing else names its rays.
std::vector<std::pair<int, int>> tabSuiteTypeGraphe(int nTypeAvant, int nType, const std::function<int(int)>& nLit);
int nPositionTypeGraphe(std::span<const stTYPEGRAPHEDESC* const> tabOfferts,
                        int nGroupe); // from 1; 1 when it isn't there

struct stTYPEGRAPHE
{
    int nGroupe = GRAPHE_COURBE;
    int nRelief = RELIEF_AUCUN;
    int nDisposition = BARRES_COTEACOTE;
    bool bCylindres = false;
};

// An unknown number is read as a pie. On phones a pie is flat.
stTYPEGRAPHE DecomposeTypeGraphe(int nType, int nProfondeur, bool bSimplifie);
// Answers the number, and changes the depth to what is to be stored with it.
int ComposeTypeGraphe(const stTYPEGRAPHE& st, int& nProfondeur);
