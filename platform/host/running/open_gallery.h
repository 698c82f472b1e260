#pragma once
// A picture of a gallery that was clicked fills the window, with buttons that lead to the others.

#include "platform/host/running/running_controls.h"

class CGalerieOuverte
{
public:
    static bool bSOuvre(const stTOUCHE& stTouche); // by a click there
    explicit CGalerieOuverte(const stTOUCHE& stTouche);

    const CTReference<IFenetreVivante>& clGetFenetre() const { return m_clFenetre; }
    void Montre(int nRangee); // as large as the window is by then
    bool bClique(POINT pt);   // false: that closes it

private:
    const CTReference<CObjetVivant> m_clImage; // the gallery's
    const CTReference<IFenetreVivante> m_clFenetre;
    const CTReference<IObjetVivant> m_clOuverte, m_clPhoto;
    int m_nRangee = 0;
};
