#pragma once

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"

#include <vector>

constexpr int SERVICE_FICHIERSEXTERNES = 104; // IFichiersExternesHote

// What becomes of files that come into a folder where others of the same names lie.
enum eFICHIERSEXISTANTS
{
    FICHIERS_LESDEUX = 1,   // both files stay: the new ones get a number
    FICHIERS_EXISTANTS = 2, // the files that are there are used
    FICHIERS_REMPLACES = 3, // the new ones take their places
};

class IFichiersExternesHote : public IObjetHote
{
public:
    // Asks the user once for all of them.
    virtual eFICHIERSEXISTANTS eDemande(const CXYString& sTitre, const CXYString& sRepertoire,
                                        const std::vector<CXYString>& tabFichiers) = 0;
};
