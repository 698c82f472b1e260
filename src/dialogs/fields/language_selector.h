#pragma once

#include "base/text/shared_text.h"

class CListeLangue;

// Drives the internal window "CFI_SelLangue", in which one of the project's languages is chosen. Its dialog hands it
// the actions.
class CFISelecteurLangue
{
public:
    void RemplitLangues(const CListeLangue& clLangues, int nLangueCourante); // the list is borrowed
    bool bTraiteActionLangue(const char16_t* pszAction);                     // false for one that isn't its own
    int nLangueSelectionnee() const;                                         // 0 for none

private:
    void OnSelection();
    void Anime(int nLigne, int nHauteur) const;
    void Montre(int nLigne, int nHauteur) const;

    const CListeLangue* m_pclLangues = nullptr;
    int m_nLigne = -1; // selected last
};
