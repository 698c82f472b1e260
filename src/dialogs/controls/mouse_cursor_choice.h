#pragma once

#include "base/text/shared_text.h"

// Drives the combo "CURSEURSOURIS" of a tab. A cursor is the number of one of the system's, or "¤" and a file's path.
class CChoixCurseurSouris
{
public:
    void RemplitCurseurs() const;                              // nothing in a window without the combo
    void SelectionneCurseur(const char16_t* pszCurseur) const; // null: none
    bool bLitCurseur(CXYString& sCurseur) const;
    void ChoisitFichierCurseur(const CXYString& sRepertoire) const; // where the files of the window lie
};
