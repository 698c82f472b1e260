#pragma once
// The host's service 5: changes that the editor makes to the project's database.

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

#include <vector>

constexpr int SERVICE_ANALYSE = 5; // IAnalyseHote

class IAnalyseHote : public IObjetHote
{
public:
    struct stRUBRIQUE
    {
        CXYString sNom, sLibelle;
        int nType;          // of pGetInfoTypeRubrique
        WORD nTaille;       // of a text, in characters
        int nCle;           // eGENRECLE
        int nGenreMemo = 0; // what a binary memo holds (eGENREMEMO)
    };
    struct stFICHIER
    {
        CXYString sNom, sLibelle;
        CXYString sEnregistrement; // what one of its records is: "un client"
        bool bIdentifiantAuto = true;
        bool bPlusDe2Go = false, bReplique = false;
        std::vector<stRUBRIQUE> tabRubriques;
    };

    virtual bool bPeutCreerFichier() = 0; // the project has a database that can be written
    // Makes the file with all its items, or nothing: then the user has been told why.
    virtual bool bCreeFichier(const stFICHIER& stFichier) = 0;
    virtual void MontreFichier(const CXYString& sNom) = 0; // to the user, in the analysis
};
