#pragma once

// The application of a host that can close the project when a module asks for it.
class IFermetureProjetHote
{
public:
    virtual bool bFermeProjet() = 0; // false: the user keeps what he hasn't saved, and the project stays open
    virtual void RouvreProjet() = 0; // the one that was open last, with its windows

protected:
    ~IFermetureProjetHote() = default;
};
