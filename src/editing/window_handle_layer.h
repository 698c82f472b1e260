#pragma once

#include "editing/layers.h"

class CDocFenetre;

// The handle layer of the window editor: the host's code editor follows its selection.
class CCalquePoigneeFenetre : public CCalquePoignee
{
public:
    CCalquePoigneeFenetre(CDocFenetre& clDoc, CWnd* pclVue);
};
