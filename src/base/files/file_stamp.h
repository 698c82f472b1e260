#pragma once
// Whether a file is still the one that was read or written here.

#include "platform/windows/types.h"

#include <optional>

class CEmpreinteFichier
{
public:
    void Note(const char16_t* pszChemin);            // what the file holds now is what this program knows
    bool bActuelle(const char16_t* pszChemin) const; // the file is there, and nobody else has written it since
    // Before the file is replaced: the user is asked whether his version takes the place of somebody else's. Where
    // nobody can be asked, it doesn't.
    bool bPeutRemplacer(const char16_t* pszChemin, bool bInteractif = true) const;

private:
    std::optional<DWORD> m_dwContenu; // none: there was no file
};
