#pragma once

#include "base/text/shared_text.h"

struct STInfoExplorateur;

// The host's service 47: shows how an element differs from another one, which the user picks.
class IComparateurHote
{
public:
    virtual void Compare(const STInfoExplorateur& stElement) = 0;
    virtual void CompareDeux(const STInfoExplorateur& stElement, const STInfoExplorateur& stAutre) = 0;
    virtual void FixeRepertoire(const CXYString& /*sRepertoire*/) {} // where the user looks for further versions

protected:
    virtual ~IComparateurHote() = default;
};

// Service 19, too: lets changes of windows pass back into the templates that they follow.
class IRetroModelisationHote
{
public:
    virtual void RetroModelise(const CXYString& sElement) = 0;

protected:
    virtual ~IRetroModelisationHote() = default;
};

// What service 19 finds out about the code of the project.
class IAnalyseCodeHote
{
public:
    virtual void ChercheCodeMort(const STInfoExplorateur& stElement) = 0; // lists procedures that nobody calls

protected:
    virtual ~IAnalyseCodeHote() = default;
};
