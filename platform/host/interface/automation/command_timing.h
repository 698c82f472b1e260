#pragma once

// A second face of a script's command, where the host times what it does. False gives the command up.
class IMesurePilote
{
public:
    virtual bool bDebutMesure() = 0;
    virtual bool bEtapeMesure() = 0;

protected:
    virtual ~IMesurePilote() = default;
};
