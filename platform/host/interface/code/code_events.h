#pragma once

#include "base/text/shared_text.h"

// Of the code of a project element: the events that a part has only with some of its settings.
constexpr int GENREPARTIE_COLONNE = 0x44;

class IEvenementsCode
{
public:
    // The code of an event that isn't offered is kept.
    virtual void OffreEvenement(const CXYString& sPartie, int nEvenement, bool bOffert) = 0;
    virtual bool bEvenementOffert(const CXYString& sPartie, int nEvenement) = 0;

    // What a part is, where the type of the control that it shows doesn't say it.
    virtual void FixeGenre(const CXYString& sPartie, int nGenre) = 0;
    // Of a part of that kind: the type that it shows. With another type the events that the former one had go.
    virtual void FixeContenu(const CXYString& sPartie, int nGenre, int nType) = 0;

protected:
    virtual ~IEvenementsCode() = default;
};
