#pragma once

#include "platform/windows/types.h"

// Where a document stands in its project, for the host's explorer.
class IPositionProjet
{
public:
    virtual ~IPositionProjet() = default;

    virtual void GetRectPosition(RECT* prcPosition) = 0; // all -1: it has no place on a diagram
    virtual bool bTestePosition(int nCode, int nOption) = 0;
};
