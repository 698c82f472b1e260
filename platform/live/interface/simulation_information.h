#pragma once
// What an edited window would find where it runs. Its live window asks the editor, which knows the project.

#include "base/containers/reference_counting.h"

class IInfoSimulation : public IInterfaceAddRefRelease
{
public:
    virtual bool bDisponible() const = 0;
    virtual int nGetValeur() = 0; // the look of the target's windows: 1 Material Design; 0 without a target
};

// Beside IFenetreVivante.
class IFenetreSimulee
{
public:
    virtual void FixeInfoSimulation(IInfoSimulation* pclInfo) = 0; // the window keeps a reference; null for none
    virtual int nGetSimulation() const = 0;                        // 0 without anybody to ask

protected:
    ~IFenetreSimulee() = default;
};
