#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class CKXBuffer;

// Which project renamed an element, and where the element is for that project. It is kept in the element's file, so
// that other projects that share the element notice.
struct stInfoRenommage
{
    bool bValide = false;    // false: no rename is recorded, and the rest is empty
    CXYString sProjet;       // identifier of the project
    CXYString sCheminProjet; // the project's file
    CXYString sNomProjet;
    CXYString sCheminElement; // the element's file, as that project knows it
    DWORD dwValeur = 0;

    // False for something else than a record; an empty buffer is an empty record.
    bool bLit(CKXBuffer& clBuffer);
    void Ecrit(CKXBuffer& clBuffer) const; // nothing for an empty record

    void FixeNomProjet(const CXYString& sNom);
    // The project's file is elsewhere now, and the element moved with it.
    void DeplaceProjet(const CXYString& sNouveauChemin);
    bool bEstDuProjet(const CXYString& sIdentifiant) const;
};
