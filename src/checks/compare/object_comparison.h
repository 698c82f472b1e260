#pragma once
// What becomes of an element that a comparison has changed: its file is written, and whoever shows it follows.

#include "base/text/shared_text.h"

class CDocKXTemplate;
class CDocTemplate;
class CObjetKX;

class CDiffObjetKX
{
public:
    virtual ~CDiffObjetKX() = default;

    // Writes the element to its file. An open document is saved as by the user. False when it couldn't be written.
    bool bApresModification(CObjetKX& clObjet);

protected:
    static void MemoriseRepertoire(const CXYString& sChemin);   // further versions are looked for beside it
    virtual bool bPrepareSauvegarde(CObjetKX&) { return true; } // false: it isn't to be written
    virtual CDocTemplate* pGetModeleDocument(CObjetKX& clObjet) = 0;
};

// Null for what makes no documents on project elements.
CDocKXTemplate* pGetDocKXTemplate(CDocTemplate* pclModele);
