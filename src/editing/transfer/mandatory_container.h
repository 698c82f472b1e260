#pragma once

#include "platform/windows/types.h"

class CEBase;

// The container that what is dropped must not leave: that of a mobile window, where nothing beside it is ever seen.
class CConteneurObligatoire
{
public:
    explicit CConteneurObligatoire(const CEBase* pclElement) : m_pclElement(pclElement) {}

    bool bEstActif() const;
    bool bContraintRect(RECT& rc) const; // true: it was moved in, the left and top sides last if it is too large

private:
    const CEBase* m_pclElement; // may be null
};

// Where somebody would see it whole.
void RentreDansConteneur(CEBase& clElement);
