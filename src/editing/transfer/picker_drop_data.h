#pragma once
// Drags that begin in a list of ready-made controls.

#include "platform/mfc/ole.h"

class CSimpleBuffer;

// By which a drop knows that it comes from such a list.
class CSCInfoDropBase
{
public:
    virtual ~CSCInfoDropBase() = default;
    virtual bool bEcritDonnees(CSimpleBuffer&) const { return true; }
    bool bPlaceDansDataSource(COleDataSource& clSource) const;
};

// The user takes the data from where the mouse is and puts them down with the next click. False when he gives up.
bool bGlisseDepuisCurseur(COleDataSource& clSource);
