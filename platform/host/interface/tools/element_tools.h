#pragma once

struct STInfoExplorateur;

// The host's service 47: shows how an element differs from another one, which the user picks.
class IComparateurHote
{
public:
    virtual void Compare(const STInfoExplorateur& stElement) = 0;

protected:
    virtual ~IComparateurHote() = default;
};

// What service 19 finds out about the code of the project.
class IAnalyseCodeHote
{
public:
    virtual void ChercheCodeMort(const STInfoExplorateur& stElement) = 0; // lists procedures that nobody calls

protected:
    virtual ~IAnalyseCodeHote() = default;
};
