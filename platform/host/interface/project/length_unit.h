#pragma once

// Of a project: the unit of lengths in its new windows. 0 pixels, which follow the density of a screen; 1: they don't.
class IUniteProjet
{
public:
    virtual int nGetUniteTailles() = 0;

protected:
    virtual ~IUniteProjet() = default;
};
