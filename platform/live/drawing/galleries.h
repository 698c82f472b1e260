#pragma once
// Loopers that show a gallery of pictures. Where as many as fit are wanted these stand close together, in lines of one
// height or in columns of one width: each cell is as long as its picture asks.

#include "platform/live/interface/looper_display.h"
#include "platform/live/objects/live_object_impl.h"

// The control that gives the pictures; null without one.
const CObjetVivant* pGetImageGalerie(const CObjetVivant& clZone);
// How the number of columns, and their width, follow the room that there is.
int nGetAncrageColonnes(const CObjetVivant& clZone);

class CGalerieSerree
{
public:
    explicit CGalerieSerree(const CObjetVivant& clZone);
    explicit operator bool() const { return m_pclImage != nullptr; } // false for all other loopers

    // How much longer than the placed one the cell of that row is; in a line, at most by what the looper has room for.
    LONG nMesureAjout(int nRangee, LONG nPlace) const;
    // For other loopers, too: their rows get higher.
    SIZE GetAjout(LONG nAjout) const { return m_bEnLignes ? SIZE{nAjout, 0} : SIZE{0, nAjout}; }
    // The cells, from the corner of the first one on, with their steps.
    std::vector<RECT> tabDispose(const stDISPOSITION& st, SIZE pas, LONG nLargeur, LONG nNb) const;
    // Of the controls in a cell that is so much longer: the picture fills it. What lies across it keeps its share of
    // it, what lies behind it moves.
    std::vector<RECT> tabEtire(std::vector<RECT> tabPlaces, LONG nAjout) const;

private:
    const CObjetVivant* m_pclImage = nullptr;
    bool m_bEnLignes = false;
};
