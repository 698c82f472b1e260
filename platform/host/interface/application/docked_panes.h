#pragma once
// Panes that editor modules dock around the documents. The application is this too: dynamic_cast gives it, or null.

#include "platform/windows/types.h"

#include <functional>
#include <string>

// Where a pane may stand, and where it stands first.
enum eCOTEVOLET : unsigned
{
    COTEVOLET_GAUCHE = 0x1000,
    COTEVOLET_DROITE = 0x4000,
    COTEVOLET_BAS = 0x8000,
};

struct stVOLETANCRE
{
    UINT nIdentifiant = 0; // of the module
    std::u16string sTitre{};
    unsigned uCotes = COTEVOLET_GAUCHE | COTEVOLET_DROITE | COTEVOLET_BAS;
    eCOTEVOLET eCote = COTEVOLET_DROITE;
    std::function<HWND(HWND hParent)> pfnOuvre{}; // makes the content, once somebody wants to see it; null: can't open
};

class IVoletsAncres
{
public:
    virtual bool bEnregistreVolet(const stVOLETANCRE& st) = 0; // false: there is no room for another one
    virtual bool bVoletAncreMontre(UINT nIdentifiant) = 0;

protected:
    virtual ~IVoletsAncres() = default;
};
