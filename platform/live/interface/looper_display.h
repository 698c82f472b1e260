#pragma once
// How a looper shows its cells, and how many stand side by side. The values are stored.

enum eAFFICHAGECELLULES // PROP_ATTMODEAFFICHAGEZR
{
    AFFICHAGE_STANDARD,
    AFFICHAGE_GALERIECOLONNES,
    AFFICHAGE_GALERIELIGNES
};

enum eANCRAGECELLULES // PROP_ATTMODEANCRAGECOLZR; further ones differ in the width of the cells
{
    ANCRAGE_NOMBREFIXE,
    ANCRAGE_AUTANTQUEPOSSIBLE
};
constexpr bool bNombreColonnesFixe(int nAncrage)
{
    return nAncrage == ANCRAGE_NOMBREFIXE || nAncrage == 2 || nAncrage == 5;
}
