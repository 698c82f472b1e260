#pragma once

#include "platform/windows/user.h"

// A file dialog that a module made and the host runs.
class IFileDialogSQE
{
public:
    virtual int nGetVersion() = 0;
    virtual bool bGetIndicateur() = 0;
    virtual void ActiveIndicateur() = 0;
    virtual INT_PTR nLance() = 0; // shows it, and waits for IDOK or IDCANCEL
    virtual OPENFILENAMEW& GetOFN() = 0;

protected:
    virtual ~IFileDialogSQE() = default;
};
