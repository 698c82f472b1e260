#pragma once

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"

#include <span>
#include <vector>

class CXError;

// Number 9 of the host's factory: the file of a style sheet, whose form is the host's. Its data are part 2.
class IFichierDonneesHote : public IObjetHote
{
public:
    enum eMODE
    {
        LECTURE,
        ECRITURE // makes the folder; refused for a file that is read-only
    };

    virtual bool bOuvre(const CXYString& sChemin, eMODE eMode, CXError& clErreur) = 0;
    virtual bool bLitPartie(int nPartie, std::vector<BYTE>& tabDonnees) = 0;
    virtual void EcritPartie(int nPartie, std::span<const BYTE> tabDonnees) = 0;
    virtual bool bValide(CXError& clErreur) = 0; // until it succeeds the file is as it was
};
