#pragma once
// Keeps a window, the drawer, at the right side of another, its host, whichever of the two is moved or sized. Where the
// screen has no room there, it stands at the left side, else over the host.

#include "platform/windows/user.h"

#include <memory>

class CSubClassTaillePos;

// Does nothing more once either window is gone.
class CPositionneurTiroir
{
public:
    CPositionneurTiroir();
    ~CPositionneurTiroir();

    // The drawer starts nMargeHaut below the top of the host and ends nAjustementBas below its bottom.
    // Where the screen has no room beside the host, the drawer lies at its right side, or at its left one.
    bool Attache(HWND hHote, HWND hTiroir, int nMargeHaut, int nAjustementBas, bool bSinonGauche = false);
    // Expanded, the drawer covers the host but for that much on the left.
    void Deploie(bool bDeploye, int nExtension);

private:
    friend class CSubClassTaillePos;

    void Suit(const CSubClassTaillePos& clOrigine);
    bool bLitRects(RECT& rcHote, RECT& rcTiroir) const;
    void PlaceTiroir();
    void PlaceHote();

    std::unique_ptr<CSubClassTaillePos> m_pclHote, m_pclTiroir;
    int m_nMargeHaut = 0, m_nAjustementBas = 0, m_nExtension = 0;
    int m_nDecalage = 0;       // from the left side of the host to that of the drawer
    int m_nDepassement = 0;    // of the expanded drawer, beyond the host, as far as the screen goes
    int m_nLargeurReduite = 0; // of the drawer before it was expanded
    bool m_bDeploye = false, m_bSinonGauche = false;
    bool m_bOccupe = false; // this object moves a window itself
};
