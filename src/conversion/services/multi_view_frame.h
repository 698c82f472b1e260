#pragma once

#include "platform/windows/types.h"

class CMDIChildWnd;

// What a frame needs to show several layouts of its window side by side. A window with a single layout has one view,
// and nothing here concerns it.
class CMultiViewFrame
{
public:
    virtual ~CMultiViewFrame() = default;
    virtual CMDIChildWnd& clGetCadre() = 0;
};
