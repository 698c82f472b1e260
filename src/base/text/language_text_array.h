#pragma once

#include "base/text/growable_text_array.h"
#include "base/text/language_catalogue_numbers.h"

// One text for each language, as translation tools take and give them.
class CXStringArrayLangue
{
public:
    // Sets the text of that language; one that the catalogue lacks is dropped.
    void AjouteTexte(const char16_t* pszTexte, int nLangue)
    {
        const int nIndice = m_clLangues.nAjouteLangue(nLangue);
        if (nIndice == m_tabTextes.nGetNombre())
            m_tabTextes.bAjoute(pszTexte);
        else if (nIndice >= 0)
            m_tabTextes[nIndice] = pszTexte;
    }
    int nChercheLangue(int nLangue) const { return m_clLangues.nChercheLangue(nLangue); } // -1 without
    bool bGetElement(int nIndice, int& nLangue, CXYString& sTexte) const                  // false past the last one
    {
        if (nIndice < 0 || nIndice >= m_clLangues.nGetNb()) return false;
        nLangue = m_clLangues[nIndice].nLangue;
        sTexte = m_tabTextes[nIndice];
        return true;
    }

private:
    CXYStringArray m_tabTextes;
    CListeLangue m_clLangues;
};
