#pragma once
// What lies on a picture, a frame or a container of the window's own goes with it, and follows its size.

#include "platform/windows/types.h"

#include <vector>

class CEBase;

class CPortes
{
public:
    explicit CPortes(std::vector<CEBase*>& tabPropres); // leaves there those that lie on no other one
    void Suivent() const;

private:
    struct stPORTE
    {
        CEBase *pcl, *pclDecor;
        SIZE decalage, avant; // from its corner, and how large it was
    };
    std::vector<stPORTE> m_tab;
};
