#pragma once

class CXError;

// The running language program, as far as the module speaks to it.
class IExecutionLangage
{
public:
    virtual ~IExecutionLangage() = default;

    virtual int nGetVersion() = 0;
    virtual void TraiteErreur(const CXError& clErreur, int nCode, int nParam1, int nParam2) = 0;
};
