#pragma once

#include "base/text/shared_text.h"

#include <vector>

class IFFContextGen;

// Lets the user choose an image for something in a window.
class CParcoursImageFen
{
public:
    static constexpr int nTAILLE_CHEMIN_IMAGE = 260;

    // What lies in the first one is given as seen from there, so that it follows a window that is moved.
    void AjouteRepertoire(const CXYString& sRepertoire) { m_tabRepertoires.push_back(sRepertoire); }
    void FixeContexte(IFFContextGen* pclContexte) { m_pclContexte = pclContexte; } // lent
    void FixeChampImage(bool bChampImage) { m_bChampImage = bChampImage; }
    // The buffer holds the present path. False, and unchanged, when the user gives up, or the host has no picker.
    bool ChoisitImage(char16_t (&szChemin)[nTAILLE_CHEMIN_IMAGE]) const;

private:
    std::vector<CXYString> m_tabRepertoires;
    IFFContextGen* m_pclContexte = nullptr;
    bool m_bChampImage = false;
};
