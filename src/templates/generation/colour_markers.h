#pragma once
// The master template paints whatever the generated one may colour anew with a marker colour, and writes with three
// fonts that stand for the chosen ones. A style takes the chosen colours and fonts here.

#include "styles/objects/style_object_base.h"
#include "templates/generation/generation_state.h"

#include <array>

class CGabaritFile;
struct CGabaritChamp;

// The eight colours of menus come from their own markers, and only there.
constexpr int MARQUEUR_FOND_FENETRE = 0, MARQUEUR_MENU = 33, NB_MARQUEURS_MENU = 8, MARQUEUR_ACTIONBAR_TEXTE = 54,
              MARQUEUR_ACTIONBAR_FOND = 55;

int nIndiceMarqueurCouleur(COLORREF cl); // -1 for none, and for those of menus
// Of a colour that is to change: -1 also when it is the chosen one already.
int nIndiceMarqueurValeur(const stETATGENERATION& st, const CAny& clValeur);
int nIndiceMarqueurPropriete(const stETATGENERATION& st, const CEStyleObjBase& clStyle, DWORD dwIdentifiant,
                             const CEBase& clElement);

using LISTESMARQUEURS = std::array<std::vector<DWORD>, NB_MARQUEURSCOULEUR>; // looks to write, by marker
void EcritCouleursMarqueurs(const stETATGENERATION& st, const CEStyleObjBase& clStyle, CEBase& clElement,
                            const LISTESMARQUEURS& tabListes);
// All colours and fonts of one element.
void AppliqueMarqueursCouleurStyle(const stETATGENERATION& st, const CEStyleObjBase& clStyle, CEBase& clElement,
                                   const CXYString& sNom);

void SubstituePolice(const stETATGENERATION& st, LOGFONTW& stPolice);
void SubstituePoliceStyle(const stETATGENERATION& st, const CEStyleObjBase& clStyle, DWORD dwIdentifiant,
                          CEBase& clElement);

// The looks of a menu.
void AppliqueStyleMenu(const stETATGENERATION& st, CGabaritChamp& clStyle);
