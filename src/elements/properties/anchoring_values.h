#pragma once

class CEBase;

// How a control follows the size of its container. Rates are in thousandths of the change, and count with their bit.
constexpr int ANCRAGE_BAS = 0x1, ANCRAGE_HAUTEUR = 0x2, ANCRAGE_DROITE = 0x4, ANCRAGE_LARGEUR = 0x8;
struct stANCRAGE
{
    int nBits = 0;
    int nTauxDroite = 1000, nTauxBas = 1000, nTauxLargeur = 1000, nTauxHauteur = 1000;

    bool operator==(const stANCRAGE&) const = default;
    static stANCRAGE stLit(const CEBase& clElement);
    void Ecrit(CEBase& clElement) const;
};
