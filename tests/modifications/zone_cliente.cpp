// The margins that a template leaves around the controls of a window.

#include "elements/looks/control_pictures.h"
#include "platform/live/interface/property_ids.h"
#include "templates/update/client_zone_margins.h"
#include "tests/modifications/fenetre_modifiee.h"

namespace {
// A button is placed by its centre, so a case can say on which side of a margin it lies.
class CZoneCliente : public CFenetreModifiee
{
protected:
    CEBase& clA(int x, int y) // centred there
    {
        return clBouton(u"A", {x - 10, y - 5, x + 10, y + 5});
    }
};
} // namespace

TEST_F(CZoneCliente, TheWindowGrowsAroundItsRoomAndControlsKeepTheirPlaceInIt)
{
    clFenetre().bEcritProp(PROP_ATTMARGEZONECLIENTECHP, clEcritEnregistrement(RECT{10, 40, 10, 10}));
    const RECT rcZone = CZoneClienteChamp::GetZone(clFenetre()), rcFenetre = clFenetre().GetRect();
    const SIZE taille = clFenetre().GetTaille();
    CEBase &clDedans = clA(100, 100), &clDessus = clA(100, 20), &clDroite = clA(rcZone.right + 5, 100);
    const LONG nBord = -rcFenetre.top, nBordDroit = rcFenetre.right - rcZone.right;

    ASSERT_TRUE(CZoneClienteChamp(clFenetre()).bApplique({20, 60, 20, 20}));
    const RECT rcApres = CZoneClienteChamp::GetZone(clFenetre());
    // Left and right grow by 10 each, the top by 20 and the bottom by 10.
    EXPECT_EQ(clFenetre().GetTaille(), (SIZE{taille.cx + 20, taille.cy + 30}));
    EXPECT_EQ(rcApres.nLargeur(), rcZone.nLargeur());
    EXPECT_EQ(rcApres.nHauteur(), rcZone.nHauteur());
    EXPECT_EQ(clDedans.GetPosition(), (POINT{100, 115}));
    // The centre lies in the top margin, so its distance from the window's edge is scaled by new
    // margin over old; the last 5 is half the height.
    EXPECT_EQ(clDessus.GetPosition().y, MulDiv(20 + nBord, 60 + nBord, 40 + nBord) - nBord - 5);
    // Of the 5 pixels past the room, the first is kept and the other 4 are stretched; the first 10
    // is the shift from the left margin.
    EXPECT_EQ(clDroite.GetPosition().x, rcZone.right + 1 + 10 + MulDiv(4, nBordDroit + 10, nBordDroit) - 10);
}
