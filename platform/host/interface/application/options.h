#pragma once

// How the host's user wants documents handled.
class IOptionsHote
{
public:
    virtual bool bModeAutomatique() = 0;        // no question is asked
    virtual bool bCopieSecours() = 0;           // a copy of the former file is kept at each save
    virtual bool bNouveauxFichiersProjet() = 0; // new files go to the project's folder
    virtual bool bCadresOuvertsMaximises() = 0;
    virtual bool bEnregistreNouveauxElements() { return false; } // as soon as they are shown
    virtual bool bSansRecuperation() { return false; } // what users change in a test run isn't offered afterwards

protected:
    virtual ~IOptionsHote() = default;
};
