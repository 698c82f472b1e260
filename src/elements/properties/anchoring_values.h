#pragma once

class CEBase;

// How a control follows the size of its container. Rates are in thousandths of the change, and count with their bit.
constexpr int ANCRAGE_BAS = 0x1, ANCRAGE_HAUTEUR = 0x2, ANCRAGE_DROITE = 0x4, ANCRAGE_LARGEUR = 0x8,
              ANCRAGE_LARGEURETHAUTEUR = ANCRAGE_LARGEUR | ANCRAGE_HAUTEUR;
constexpr int ANCRAGES_H = ANCRAGE_DROITE | ANCRAGE_LARGEUR, ANCRAGES_V = ANCRAGE_BAS | ANCRAGE_HAUTEUR;
constexpr int TAUX_ENTIER = 1000;
struct stANCRAGE
{
    int nBits = 0;
    int nTauxDroite = TAUX_ENTIER, nTauxBas = TAUX_ENTIER, nTauxLargeur = TAUX_ENTIER, nTauxHauteur = TAUX_ENTIER;

    bool operator==(const stANCRAGE&) const = default;
    static stANCRAGE stLit(const CEBase& clElement);
    void Ecrit(CEBase& clElement) const;
    bool bFixe(int nPropriete, int nValeur); // false for a property of another kind
};
