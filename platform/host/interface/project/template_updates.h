#pragma once

// Of a project: whether its elements follow their templates by themselves, each time that one is saved.
class IMajModelesProjet
{
public:
    virtual bool bMajAutomatique() = 0; // nobody is asked then

protected:
    virtual ~IMajModelesProjet() = default;
};
