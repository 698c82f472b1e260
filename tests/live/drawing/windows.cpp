// Whole windows, with their menus and bars.
#include "base/text/dates_and_colours.h"
#include "platform/live/interface/action_bar.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/live/objects/type_tables.h"
#include "platform/windows/text.h"
#include "tests/live/drawing/drawn_window.h"
#include "tests/support/projet.h"

#include <algorithm>
#include <array>
#include <utility>

namespace {
// One of each of the types that nearly every window has.
void Remplit(CMaquette& cl)
{
    // This reference ends with the function, while the tests go on to reach the menu through the
    // window it is given to below.
    const auto Menu = clAdopte(CPasserelle::clGet().pDonneObjet(GENREVIVANT_MENU));
    for (const char16_t* psz : {u"&Fichier", u"&Edition", u"&Affichage", u"?"})
        CMaquette::clAjouteDans(*Menu, eListeVivante::ITEMS, psz);
    cl->FixeMenu(Menu.pclGet());
    // Writing 1 here gives the window its message bar and takes the bar's height from the client
    // area, so it comes before the two cells that go into that bar.
    cl->bEcritPropriete(123, CAny(1));
    IObjetVivant& clEtat = CMaquette::clAjouteDans(*cl->pGetBarreMessage(), eListeVivante::ITEMS, u"Prêt");
    // With 2 this cell takes the width that the other cells leave. The next one has a width of its
    // own, 120, written as property 32.
    clEtat.FixeReglage(10174, 2);
    CMaquette::clAjouteDans(*cl->pGetBarreMessage(), eListeVivante::ITEMS, u"12 clients")
        .bEcritPropriete(32, CAny(120));

    // Rectangles are left, top, right and bottom inside the window, so this label is 300 wide and
    // 20 high. Neighbours on the same row keep at least 10 pixels between them: the first test
    // wants a strip of plain background just left of each control, and a narrower gap could let a
    // neighbour into it.
    cl.clAjoute(3, {20, 12, 320, 32}, u"Renseignez la fiche, puis validez :");
    cl.clAjoute(2, {20, 40, 320, 64}, u"Société").bEcritPropriete(1, clTexte(u"Dupont & fils"));
    cl.clAjoute(2, {20, 70, 320, 94}, u"Ville").bEcritPropriete(153, clTexte(u"Ville ou code postal"));
    IObjetVivant& clCombo = cl.clAjoute(14, {20, 100, 320, 124}, u"Pays");
    for (const char16_t* psz : {u"France", u"Belgique"}) CMaquette::clAjouteDans(clCombo, eListeVivante::ITEMS, psz);
    clCombo.bEcritPropriete(1, CAny(1));
    // The hit test looks controls up by type and takes the first match. Keep a single child each
    // of types 5, 7, 9, 14 and 16, or put a new one after these, or its points will be tried on
    // the wrong control.
    IObjetVivant& clCases = cl.clAjoute(5, {20, 134, 160, 184});
    CMaquette::clAjouteDans(clCases, eListeVivante::OPTIONS, u"Client actif").bEcritPropriete(1, CAny(1));
    CMaquette::clAjouteDans(clCases, eListeVivante::OPTIONS, u"Newsletter");
    IObjetVivant& clRadios = cl.clAjoute(6, {170, 134, 320, 184});
    for (const char16_t* psz : {u"Particulier", u"Entreprise"})
        CMaquette::clAjouteDans(clRadios, eListeVivante::OPTIONS, psz);
    clRadios.bEcritPropriete(1, CAny(2));
    IObjetVivant& clListe = cl.clAjoute(7, {340, 12, 480, 184}, u"Catégories");
    // The hit test expects the third of these at 60 pixels below the top of the list, so a change
    // to the caption or to the items' height can move that point onto another item.
    for (int i = 1; i <= 20; i++)
        CMaquette::clAjouteDans(clListe, eListeVivante::ITEMS, (u"Elément " + sLarge(std::to_string(i))).c_str());
    clListe.bEcritPropriete(1, CAny(2));
    cl.clAjoute(8, {500, 12, 690, 124});
    cl.clAjoute(20, {500, 134, 590, 184}).FixeReglage(10071, 3);
    cl.clAjoute(20, {600, 134, 690, 184}).FixeReglage(10071, 4);

    // The three headers lie along the top of this control, and the hit test finds the first of
    // them at {20, 10}. The field and the button that follow go into pane 0, not straight into the
    // window.
    IObjetVivant& clOnglet = cl.clAjoute(16, {20, 196, 320, 420});
    for (const char16_t* psz : {u"Adresse", u"Contacts", u"Notes"})
        CMaquette::clAjouteDans(clOnglet, eListeVivante::VOLETS, psz);
    cl.clAjoute(2, {12, 12, 280, 36}, u"Rue", clOnglet.pGet(eListeVivante::VOLETS, 0));
    cl.clAjoute(4, {12, 48, 132, 76}, u"Rechercher", clOnglet.pGet(eListeVivante::VOLETS, 0));

    IObjetVivant& clTable = cl.clAjoute(9, {340, 196, 690, 420});
    // The widths decide where the hit test must look. The first column covers x = 0 to 150, so 151
    // is on the line after it and 170 is over the title of the second. Together the three take 330
    // of the table's 350 pixels.
    clColonne(clTable, u"Désignation", 150, 2, u"Chaise pliante");
    clColonne(clTable, u"Prix", 100, 2, u"12,50 €").pGet(eListeVivante::CONTENU, 0)->bEcritPropriete(40, CAny(2));
    clColonne(clTable, u"Livré", 80, 5, u"").pGet(eListeVivante::CONTENU, 0)->bEcritPropriete(1, CAny(1));

    cl.clAjoute(4, {490, 436, 580, 462}, u"&Valider");
    cl.clAjoute(4, {600, 436, 690, 462}, u"Annuler").bEcritPropriete(29, CAny(4));
}

// One point to try and the zone that has to be found there. The point counts from the control's
// own corner, not from the window's.
struct stATTENDUE
{
    // Goes into the failure message only, to tell which row of the table went wrong.
    const char* pszOu;
    // Compared with the type of each child, so it holds a type number such as 14, not a position
    // among the children.
    int nEnfant; // of the window; -1 for the window itself
    POINT pt;
    // Left as {} where the point must meet no zone in particular, as in the inside of a pane.
    stZONEVIVANTE stZone;
};
} // namespace

TEST(DessinVivant, EveryUsualControlShowsInsideItsRectangle)
{
    CMaquette clMaquette;
    Remplit(clMaquette);
    // The picture shows the window with its frame, but children are placed from the corner of the
    // client area. The margins turn one into the other and have to be added to each position
    // before the picture is asked.
    const RECT rcCadre = clMaquette->GetMargesCadre();
    // The rectangles below aren't multiplied by nZoom: the picture is asked in the window's own
    // units whatever the zoom, so the same numbers serve for 100, 150 and 200.
    for (const int nZoom : {100, 150, 200}) {
        const CPhoto clPhoto(*clMaquette, nZoom);
        clPhoto.Garde("fenetre");
        for (int i = 0; i < clMaquette->nGetNbEnfants(); i++) {
            const IObjetVivant& cl = *clMaquette->stGetEnfant(i).pclObjet;
            const POINT pt{rcCadre.left + cl.GetPosition().x, rcCadre.top + cl.GetPosition().y};
            const SIZE taille = cl.GetTaille();
            // A control that drew nothing would leave a single colour, that of the background. Two
            // colours are enough here; what they look like isn't checked.
            EXPECT_GT(clPhoto.nCouleurs({pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy}), 1u)
                << cl.nGetType() << " at " << nZoom;
            // The strip is three pixels wide and as high as the control. For a control at x = 20
            // it goes from 16 up to 19, which leaves out the pixel right beside the edge. One
            // colour means that nothing was drawn over the background there.
            EXPECT_EQ(clPhoto.nCouleurs({pt.x - 4, pt.y, pt.x - 1, pt.y + taille.cy}), 1u)
                << cl.nGetType() << " spills at " << nZoom;
        }
    }
}

TEST(DessinVivant, WhatIsSeenIsHit)
{
    CMaquette clMaquette;
    Remplit(clMaquette);
    // Gives the first child of that type. The loop has no limit of its own, so ask only for types
    // that Remplit has put in the window.
    const auto clEnfant = [&](int nType) -> const IObjetVivant& {
        for (int i = 0;; i++)
            if (const auto st = clMaquette->stGetEnfant(i); st.nType == nType) return *st.pclObjet;
    };
    // Points are chosen well inside their zone, or right on a thin line. The combo box is 300
    // wide, so x = 290 is over the button at its right end. An index of -1 goes with a zone that
    // has no number.
    const stATTENDUE tab[] = {
        {"second check box", 5, {30, 20}, {ZONE_OPTION, 1}},
        {"drop button", 14, {290, 12}, {ZONE_BOUTON, -1}},
        {"third item", 7, {20, 60}, {ZONE_ITEM, 2}},
        {"first header", 16, {20, 10}, {ZONE_VOLET, 0}},
        {"inside of a pane", 16, {20, 100}, {}},
        {"second title", 9, {170, 10}, {ZONE_TITRECOLONNE, 1}},
        {"between two columns", 9, {151, 100}, {ZONE_SEPARATEURCOLONNE, 0}},
        {"below the titles", 9, {60, 25}, {ZONE_SEPARATEURTITRE, -1}},
    };
    for (const stATTENDUE& st : tab) {
        const stZONEVIVANTE stZone = clEnfant(st.nEnfant).stZoneSousPoint(st.pt);
        EXPECT_EQ(stZone.nZone, st.stZone.nZone) << st.pszOu;
        EXPECT_EQ(stZone.nIndice, st.stZone.nIndice) << st.pszOu;
    }
    // HTHELP is among the zones tried next, so the help button has to be turned on before its
    // rectangle is asked for.
    clMaquette->bEcritPropriete(PROP_ATTBTNAIDECTX, CAny(1));
    for (const int nZone : {HTCLOSE, HTMAXBUTTON, HTMINBUTTON, HTHELP, HTSYSMENU}) {
        // The rectangle counts from the corner of the frame, while nTesteCadre wants client
        // coordinates, so the margins are taken off. With a top margin of 30, a point at y = 15 in
        // the title becomes -15.
        const POINT pt = ptMilieu(rcZone(*clMaquette, nZone));
        const RECT rcMarges = clMaquette->GetMargesCadre();
        EXPECT_EQ(clMaquette->nTesteCadre({pt.x - rcMarges.left, pt.y - rcMarges.top}), nZone);
    }
    // Here the point is passed as it is, counted from the frame's corner, unlike the call to
    // nTesteCadre above. Index 2 is the third heading, "&Affichage".
    EXPECT_EQ(clMaquette->stZoneSousPoint(ptMilieu(rcZone(*clMaquette, HTMENU, 2))).nIndice, 2);
    constexpr int PALETTE = 3;
    // Taken before the frame changes, as the palette's title is only compared with it: lower, by
    // whatever amount.
    const LONG nTitre = rcZone(*clMaquette, HTCAPTION).nHauteur();
    clMaquette->bEcritPropriete(PROP_ATTTYPECADRE, CAny(PALETTE));
    EXPECT_LT(rcZone(*clMaquette, HTCAPTION).nHauteur(), nTitre);
}

TEST(DessinVivant, CellsOfTheMessageBarShareTheWindowsWidth)
{
    CMaquette clMaquette({420, 300});
    // Must be read before the bar exists: the height the client area loses afterwards is what the
    // bar has to measure.
    const SIZE tailleAvant = clMaquette->GetTailleClient();
    clMaquette->bEcritPropriete(123, CAny(1));
    const SIZE tailleClient = clMaquette->GetTailleClient();
    IObjetVivant& clBarre = *clMaquette->pGetBarreMessage();
    // The bar is as wide as the client area and exactly as high as what that area gave up, so no
    // row of pixels is left over or used twice.
    EXPECT_EQ(clBarre.GetTaille(), (SIZE{tailleClient.cx, tailleAvant.cy - tailleClient.cy}));
    EXPECT_EQ(clBarre.GetDecalage().y + clBarre.GetPosition().y, tailleClient.cy) << "right below the inside";

    IObjetVivant* tabCases[3];
    // The loop variable is a reference to a pointer, so each pass fills one place of tabCases.
    for (IObjetVivant*& pcl : tabCases) pcl = &CMaquette::clAjouteDans(clBarre, eListeVivante::ITEMS, u"Case");
    tabCases[0]->FixeReglage(10174, 2);
    tabCases[1]->bEcritPropriete(32, CAny(80));
    // 180 is the 80 given to the second cell plus the 100 that the third has without being told
    // anything. The third therefore starts 100 before the right end.
    EXPECT_EQ(tabCases[0]->GetTaille().cx, tailleClient.cx - 180);
    EXPECT_EQ(tabCases[2]->GetPosition().x, tailleClient.cx - 100);
    clMaquette->FixeTaille({520, 300});
    // tailleClient still holds the width from before the resize. The window went from 420 to 520,
    // so the first cell gains those 100 pixels, from cx - 180 to cx - 80, and the fixed cells gain
    // none.
    EXPECT_EQ(tabCases[0]->GetTaille().cx, tailleClient.cx - 80) << "it takes what the others leave";

    // With 1 a cell follows its content. The width is read after this switch and before the longer
    // text, so that the comparison sees the effect of the text alone.
    tabCases[2]->FixeReglage(10174, 1);
    const LONG nLargeur = tabCases[2]->GetTaille().cx;
    tabCases[2]->bEcritPropriete(34, CAny(u"Douze clients"));
    EXPECT_GT(tabCases[2]->GetTaille().cx, nLargeur) << "as wide as what it shows";
}

// The bitmap is black before something is drawn there.
TEST(DessinVivant, ThroughATransparentInternalWindowPeopleSeeWhatLiesBehindIt)
{
    for (const bool bTransparente : {false, true}) {
        CMaquette clMaquette({100, 60});
        clMaquette->FixeModeSupport(true);
        IObjetVivant& clSupport = clMaquette.clAjoute(TYPE_SUPPORTFENETRE, {0, 0, 100, 60});
        if (bTransparente) clSupport.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(COULEUR_TRANSPARENT)));
        // The point is the middle of the 100 by 60 window. A value of 0 means that nothing was
        // painted there, and the opaque pass proves that the same point is painted otherwise.
        EXPECT_EQ(CPhoto(*clMaquette, 100).clEn(50, 30) == 0, bTransparente);
    }
}

TEST(DessinVivant, LinesThatHelpToEditAreGoneWhileAWindowRuns)
{
    for (const int nType : {TYPE_SUPERCHAMP, TYPE_LAYOUT}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 110, 60});
        // Each call takes a new picture, so the two calls show the control before and after the
        // setting. Without the frame, picture and client coordinates are the same: x = 10 is the
        // control's left edge, and y = 30 lies between its top and bottom.
        const auto clBord = [&] { return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(10, 30); };
        // Has to be taken before REGLAGE_ENCOURS is set, as the line is only there until then.
        const COLORREF clEdite = clBord();
        cl.FixeReglage(REGLAGE_ENCOURS, 1);
        EXPECT_NE(clBord(), clEdite) << nType;
    }
}

TEST(DessinVivant, OnlyAParentOfOtherWindowsHasTheColourChosenForIt)
{
    CMaquette cl;
    // Nothing is placed in this window, so the point at 300, 300 shows its plain background.
    const COLORREF clAvant = CPhoto(*cl, 100).clEn(300, 300);
    cl->FixeReglage(PROP_ATTGENREMDI, 1);
    EXPECT_EQ(CPhoto(*cl, 100).clEn(300, 300), clAvant); // none is
    cl->FixeReglage(PROP_ATTCOULEURFONDBARRE, int{RGB(255, 0, 0)});
    EXPECT_EQ(CPhoto(*cl, 100).clEn(300, 300), RGB(255, 0, 0));
    // The chosen colour is still set at this point. Only the kind of window changes back, and that
    // alone must bring the first background back.
    cl->FixeReglage(PROP_ATTGENREMDI, 0);
    EXPECT_EQ(CPhoto(*cl, 100).clEn(300, 300), clAvant);
}

TEST(DessinVivant, OptionsOfAMenuHaveTheirOwnColours)
{
    for (const int nPropriete : {PROP_COULEUR, PROP_COULEURFOND}) {
        CMaquette clMaquette;
        const auto clMenu = clAdopte(CPasserelle::clGet().pDonneObjet(GENREVIVANT_MENU));
        IObjetVivant& clOption = CMaquette::clAjouteDans(*clMenu, eListeVivante::ITEMS, u"Edition");
        clMaquette->FixeMenu(clMenu.pclGet());
        const RECT rc = rcZone(*clMaquette, HTMENU, 0);
        // Without this, red that was already in the bar could make the next count pass.
        EXPECT_EQ(nCompteRouges(clMaquette, rc, 0), 0);
        // 255 is pure red, since a COLORREF keeps red in its lowest byte. The same value serves
        // for the text and for the background.
        clOption.bEcritPropriete(nPropriete, CAny(255));
        EXPECT_GT(nCompteRouges(clMaquette, rc, 0), 20) << nPropriete;
        // What follows is about a chosen background only, so the pass for the text colour ends
        // here.
        if (nPropriete == PROP_COULEUR) continue;
        // This is a dark blue: blue 0x40, green and red 0. As the ground has no red at all, pixels
        // with more than 200 of it can only come from the lettering, which therefore has to turn
        // light.
        clOption.bEcritPropriete(PROP_COULEURFOND, CAny(0x400000));
        const CPhoto clPhoto(*clMaquette, 100, 0);
        int nBlancs = 0;
        for (LONG y = rc.top; y < rc.bottom; ++y)
            for (LONG x = rc.left; x < rc.right; ++x) nBlancs += GetRValue(clPhoto.clEn(x, y)) > 200;
        EXPECT_GT(nBlancs, 20) << "black can't be read there";
    }
}

TEST(DessinVivant, AnOptionOfTheMenuBarHasRoomForItsPicture)
{
    CMaquette clMaquette;
    const auto clMenu = clAdopte(CPasserelle::clGet().pDonneObjet(GENREVIVANT_MENU));
    IObjetVivant& clOption = CMaquette::clAjouteDans(*clMenu, eListeVivante::ITEMS, u"Edition");
    clMaquette->FixeMenu(clMenu.pclGet());
    // Read before the picture is set, as the option has to grow by at least 16 pixels from this
    // width.
    const LONG nAvant = rcZone(*clMaquette, HTMENU, 0).nLargeur();
    clOption.bEcritPropriete(PROP_IMAGE, CAny(sLarge(sFichierProjet("/data/catalogue/home.png")).c_str()));
    // Asked again because the option is wider now; the earlier rectangle would miss part of it.
    const RECT rc = rcZone(*clMaquette, HTMENU, 0);
    EXPECT_GE(rc.nLargeur(), nAvant + 16);
    const CPhoto clPhoto(*clMaquette, 100, 0);
    int nPeints = 0;
    for (LONG y = rc.top; y < rc.bottom; ++y)
        for (LONG x = rc.left; x < rc.left + 20; ++x) nPeints += clPhoto.clEn(x, y) != clPhoto.clEn(rc.left, rc.top);
    EXPECT_GT(nPeints, 20);

    // After both changes the option must be exactly as wide as with its picture before, so neither
    // of them may drop the room made for it.
    clMaquette->FixeReglage(REGLAGE_PLACEMENU, 2);
    clMaquette->FixePlateforme(2);
    EXPECT_EQ(rcZone(*clMaquette, HTMENU, 0).nLargeur(), rc.nLargeur()) << "on a phone from then on";
}

// In white on a dark bar, a coloured icon only where the bar asks for it.
TEST(DessinVivant, AViewBelowAPhonesWindowHasItsIconOverItsCaption)
{
    constexpr int IOS = 4;
    const std::u16string sCloche = sLarge(sFichierProjet("/data/catalogue/bell.png")),
                         sRouge = sImageRouge("rouge.png", {24, 24});
    // The first element names its type so that the two braced ones can follow it. The red square
    // comes both with and without the monochrome setting, which shows that the setting, and not
    // the image, decides.
    for (const auto& [sIcone, bMonochrome] : {std::pair(sCloche, false), {sRouge, true}, {sRouge, false}}) {
        CMaquette clMaquette({300, 400});
        clMaquette->FixePlateforme(IOS);
        clMaquette->FixeReglage(PROP_ATTACTIONBAR, true);
        IObjetVivant& clBarre = *clMaquette->pGetActionBar();
        // Both colours are written to the caption part of the bar's appearance. The ground has a
        // green value of 20 and the text 255, and the counts of light pixels below depend on that
        // distance.
        const auto clLooks = clAdopte(clBarre.pGetApparence());
        clLooks->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(RGB(150, 20, 60))));
        clLooks->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(RGB(255, 255, 255))));
        clBarre.FixeReglage(PROP_ATTICONEMENUMONOCHROME, bMonochrome);
        IObjetVivant& clVue = CMaquette::clAjouteDans(clBarre, eListeVivante::ITEMS, u"Accueil");
        // The number of states goes with the file: 5 for the bell, 1 for the plain square made
        // above.
        clVue.bEcritPropriete(PROP_IMAGE_ETAT, CAny(sIcone == sCloche ? 5 : 1));
        clVue.FixeReglage(PROP_ATTICONE, CAny(sIcone.c_str()));
        clBarre.bEcritPropriete(PROP_VALEUR, CAny(0)); // none is the current one
        const CPhoto clPhoto(*clMaquette, 100);
        // Counts light pixels in a band of rows over the whole width. Green is the value to look
        // at: it is 255 in white, 20 in the bar and 0 in the red icon, so of these only white
        // passes 200.
        const auto nClairs = [&](int yHaut, int yBas) {
            int n = 0;
            for (int y = yHaut; y < yBas; ++y)
                for (int x = 0; x < 300; ++x) n += GetGValue(clPhoto.clEn(x, y)) > 200;
            return n;
        };
        // Rows 352 to 382 hold the icon and rows 384 to 400 the caption, at the bottom of a window
        // 400 high. The icon is white only if the bar asks for it, while the caption is light in
        // all three cases.
        EXPECT_EQ(nClairs(352, 382) > 100, bMonochrome);
        EXPECT_GT(nClairs(384, 400), 10);
        clPhoto.Garde(bMonochrome ? "vue" : "vue-couleur");

        constexpr COLORREF VERT = RGB(0, 255, 0);
        clBarre.FixeReglage(PROP_ATTCOULEUROPTIONACTIVE, CAny(static_cast<int>(VERT)));
        // Views count from 1: with 0 no green may show among the icons, with 1 the first view's
        // icon has to be green, whether or not the bar is monochrome.
        for (const int nCourante : {0, 1}) {
            clBarre.bEcritPropriete(PROP_VALEUR, CAny(nCourante));
            EXPECT_EQ(CPhoto(*clMaquette, 100).nCompte({0, 352, 300, 382}, VERT) > 0, nCourante != 0);
        }
        CMaquette::clAjouteDans(clBarre, eListeVivante::ITEMS, u"Panier"); // pale beside the current one, but read
        const CPhoto clDeux(*clMaquette, 100);
        int nLisibles = 0;
        // The bar's value is still 1 from the loop above, so the new view isn't the current one.
        // The scan starts at x = 160, right of the middle, and asks for 140 instead of 200 because
        // this view is paler.
        for (int y = 352; y < 400; ++y)
            for (int x = 160; x < 300; ++x) nLisibles += GetGValue(clDeux.clEn(x, y)) > 140;
        EXPECT_GT(nLisibles, 10);
    }
}

TEST(DessinVivant, TheMenuOfAnActionBarHasRoomForFingers)
{
    constexpr int ANDROID = 2, DOIGT = 40;
    CMaquette clMaquette({300, 400});
    clMaquette->FixePlateforme(ANDROID);
    const auto clMenu = clAdopte(CPasserelle::clGet().pDonneObjet(GENREVIVANT_MENU));
    // A reference to an option that the menu holds, so clMenu has to outlive its use below.
    const IObjetVivant& clOption = CMaquette::clAjouteDans(*clMenu, eListeVivante::ITEMS, u"Imprimer");
    clMaquette->FixeMenu(clMenu.pclGet());
    clMaquette->FixeReglage(PROP_ATTACTIONBAR, true);
    SIZE taille;
    // Stops the test if there is no size to give, since taille would then hold nothing worth
    // comparing.
    ASSERT_TRUE(clOption.bGetTailleContenu(taille));
    EXPECT_GE(taille.cy, DOIGT);
}

TEST(DessinVivant, SignsOfABarAreAsLargeAsItsScreenIsDense)
{
    constexpr int IOS = 4, COULISSANTE = 3;
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    // Builds a new window for each density, so that nothing measured at 100 can stay behind at
    // 200.
    const auto nRouges = [](int nPourcentage) {
        CMaquette clMaquette({300, 400});
        clMaquette->FixePlateforme(IOS);
        clMaquette->FixeReglage(REGLAGE_POURCENTAGE, CAny(nPourcentage));
        clMaquette->FixeReglage(PROP_ATTACTIONBAR, true);
        IObjetVivant& clBarre = *clMaquette->pGetActionBar();
        clAdopte(clBarre.pGetApparence())
            ->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(ROUGE)));
        clBarre.bEcritPropriete(PROP_COULEURFOND, CAny(int{RGB(0, 120, 215)})); // a chosen colour stays on any ground
        clBarre.FixeReglage(PROP_ATTVISIBLE_BTNACTIONBAR_GAUCHE, true);
        clBarre.FixeReglage(PROP_ATTACTIONICONEACTIONBAR, CAny(COULISSANTE));
        // The counted width follows the density: 36 pixels at 100, 72 at 200. A fixed width would
        // cut the larger sign or take in more of the bar beside the smaller one.
        return CPhoto(*clMaquette, 100).nCompte({0, 0, nPourcentage * 36 / 100, 96}, ROUGE);
    };
    // Needed before the next check, which would also hold if no red were drawn at all, as 0 is 4
    // times 0.
    EXPECT_GT(nRouges(100), 0);
    // Twice the density doubles both width and height, hence four times the pixels, to the pixel.
    EXPECT_EQ(nRouges(200), 4 * nRouges(100));
}

TEST(DessinVivant, TheLeftButtonOfABarIsWhatItsSystemMakesOfIt)
{
    constexpr int ANDROID = 2, IOS = 4, ANGLAIS = 2;
    // Makes a window for one set of choices and gives the width of its left button. Widths are
    // enough to tell whether a caption is shown. Without a language, 0 is used.
    const auto nLargeur = [](int nPlateforme, int nAction, const char16_t* pszLibelle, int nLangue = 0) {
        CMaquette clMaquette({300, 400});
        clMaquette->FixePlateforme(nPlateforme);
        clMaquette->FixeReglage(PROP_ATTACTIONBAR, true);
        IObjetVivant& clBarre = *clMaquette->pGetActionBar();
        clBarre.FixeReglage(PROP_ATTVISIBLE_BTNACTIONBAR_GAUCHE, true);
        clBarre.FixeReglage(PROP_ATTACTIONICONEACTIONBAR, nAction);
        clBarre.FixeReglage(PROP_ATTLIBELLE_BTNACTIONBAR_GAUCHE, pszLibelle);
        clBarre.FixeReglage(REGLAGE_LANGUEDATES, nLangue);
        return rcZone(clBarre, ZONE_BOUTON, 0).nLargeur();
    };
    const char16_t* pszLong = u"Toutes les stations";
    // The braces turn the enumerators into int, so that all three elements have the one type the
    // list needs.
    for (const int nAction : {0, int{BOUTBARRE_RETOUR}, int{BOUTBARRE_FENETREGAUCHE}}) {
        SCOPED_TRACE(nAction);
        const LONG nIcone = nLargeur(ANDROID, nAction, u"");
        EXPECT_GT(nIcone, 24) << "without anything chosen it is seen, too";
        // On this platform the button is its icon alone, so a long caption may not change its
        // width by a single pixel.
        EXPECT_EQ(nLargeur(ANDROID, nAction, pszLong), nIcone);
        // Here the caption widens the button for each of these actions but BOUTBARRE_RETOUR, whose
        // width doesn't grow with it.
        EXPECT_EQ(nLargeur(IOS, nAction, pszLong) > nLargeur(IOS, nAction, u""), nAction != BOUTBARRE_RETOUR);
    }
    // No caption is chosen on either side, so the difference comes from the system's own word in
    // each language, and the English one is shorter.
    EXPECT_LT(nLargeur(IOS, BOUTBARRE_RETOUR, u"", ANGLAIS), nLargeur(IOS, BOUTBARRE_RETOUR, u"")) << "Back";
}

TEST(DessinVivant, EveryOtherTypeIsABoxOfItsKind)
{
    CMaquette clMaquette({1000, 1000});
    int n = 0;
    // Types whose usual width is 1 or less are passed over, as is the window itself, which can't
    // be its own child.
    for (const auto& [nType, st] : tabGetTypesVivants())
        if (nType != GENREVIVANT_FENETRE && st.taille.cx > 1) {
            // A grid of eight columns with steps of 122 by 100 pixels. The tenth box, n = 9, is at
            // x = 130 and y = 108. Boxes of 114 by 92 leave 8 pixels between them, and the last
            // column ends at 976, within the 1000 of the window.
            const POINT pt{8 + n % 8 * 122, 8 + n / 8 * 100};
            clMaquette.clAjoute(nType, {pt.x, pt.y, pt.x + 114, pt.y + 92});
            n++;
        }
    const CPhoto clPhoto(*clMaquette, 100);
    clPhoto.Garde("types");
    const RECT rcCadre = clMaquette->GetMargesCadre();
    for (int i = 0; i < clMaquette->nGetNbEnfants(); i++) {
        const stDESCENFANTVIVANT st = clMaquette->stGetEnfant(i);
        const POINT pt{rcCadre.left + st.pclObjet->GetPosition().x, rcCadre.top + st.pclObjet->GetPosition().y};
        // The check goes both ways: these four have to stay plain, and others have to show
        // something. A type that starts to draw while empty must leave this list.
        const bool bVide = std::ranges::count(std::array{3, 5, 6, 111}, st.nType); // nothing to show yet
        EXPECT_EQ(clPhoto.nCouleurs({pt.x, pt.y, pt.x + 114, pt.y + 92}) > 1, !bVide) << st.nType;
    }
}
