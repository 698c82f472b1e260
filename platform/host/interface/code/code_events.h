#pragma once

#include "base/text/shared_text.h"

// Of the code of a project element: the events that a part has only with some of its settings.
class IEvenementsCode
{
public:
    // The code of an event that isn't offered is kept.
    virtual void OffreEvenement(const CXYString& sPartie, int nEvenement, bool bOffert) = 0;
    virtual bool bEvenementOffert(const CXYString& sPartie, int nEvenement) = 0;

protected:
    virtual ~IEvenementsCode() = default;
};
