// Loopers, galleries and lists of pictures.
#include "base/buffers/serialisation_buffer.h"
#include "platform/live/drawing/drawing.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/row_contents.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/windows/text.h"
#include "tests/live/drawing/drawn_window.h"

#include <map>
#include <tuple>
#include <utility>

// Loopers are filled with rows and given child controls, and lists of pictures with items; the
// tests then check where each row or picture lies and what is drawn there. A child belongs to a
// looper when clAjoute gets the looper as its last argument, and its values for the rows are added
// to the child itself. Places come from pGetRangeeSousPoint, tabGetPlaces, GetRectVu or rcZone,
// colours from a CPhoto. Several tests ask for both, since a click has to find the row that the
// eye sees.
TEST(DessinVivant, ControlsOfALooperShowTheValueOfTheirRow)
{
    constexpr int HAUTEUR = 40;
    for (const int nType : {TYPE_JAUGE, TYPE_BASCULE, TYPE_INTERRUPTEUR, TYPE_CODEBARRE, TYPE_LISTE}) {
        CMaquette clMaquette({300, 200});
        IObjetVivant& clZone = clMaquette.clAjoute(TYPE_ZONEREPETEE, {0, 0, 280, 160});
        clZone.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(HAUTEUR));
        clZone.bEcritPropriete(PROP_VERTICAL, CAny(1));
        clZone.FixeReglage(PROP_ATTLARGEURCOL, 200);
        clZone.FixeReglage(PROP_ATTNBCOLONNE, 1);
        for (int i = 0; i < 3; ++i) clZone.pCreeDans(eListeVivante::ITEMS, -1);
        IObjetVivant& clChamp = clMaquette.clAjoute(nType, {10, 10, 110, 30}, u"", &clZone);
        // A switch keeps its value in its option, so the values of the rows go there; the other
        // types hold them themselves.
        IObjetVivant& clPorteur =
            nType == TYPE_INTERRUPTEUR ? CMaquette::clAjouteDans(clChamp, eListeVivante::OPTIONS, u"Oui") : clChamp;
        clPorteur.bEcritPropriete(PROP_VALEUR, CAny(u"1"));
        clChamp.bEcritPropriete(PROP_VALEURINITIALE, CAny(u"1")); // doesn't count any more
        // The values of the rows are 1, 0 and 1, each ended by \x1F. The literals are split
        // because a hexadecimal escape takes in all the hex digits that follow: "\x1F0" would be a
        // single character.
        if (nType != TYPE_LISTE)
            clPorteur.FixeReglage(REGLAGE_VALEURSRANGEES, CXYString(u"1\x1F"
                                                                    u"0\x1F"
                                                                    u"1\x1F"));
        // A list has whole contents for each row instead of a value. The list is filled, written
        // to a buffer and stored under the number of the row; row 0 comes last because its items
        // stay in the list and aren't stored. Row 1 alone gets another text.
        for (const int nRangee : {1, 2, 0}) { // the last one stays its own
            if (nType != TYPE_LISTE) break;
            clChamp.Vide(eListeVivante::ITEMS);
            CMaquette::clAjouteDans(clChamp, eListeVivante::ITEMS, nRangee == 1 ? u"Autre ligne" : u"Ligne");
            OnStack<CKXBuffer> clBuffer;
            clChamp.Ecrit(clBuffer, ECRITVIVANT_CONTENU);
            CAny clContenu;
            clContenu.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
            if (nRangee) clChamp.FixeReglage(REGLAGE_CONTENURANGEE + nRangee, clContenu);
            clChamp.FixeReglage(REGLAGE_RANGEESCONTENU, u"0;1;2;");
        }
        const RECT rcClient = clMaquette->GetRectClient(), rcLigne = clZone.GetRectClient();
        // The photo is taken once, when the lambda is made, so both calls compare rows of the same
        // picture. The result is the number of pixels in which row 0 differs from the row nRangee
        // * 40 pixels below it.
        const auto nEcarts = [&, clPhoto = CPhoto(*clMaquette, 100)](int nRangee) {
            int n = 0;
            for (int y = 0; y < HAUTEUR; ++y)
                for (int x = 10; x < 110; ++x) {
                    const POINT pt{rcClient.left + rcLigne.left + x, rcClient.top + rcLigne.top + y};
                    n += clPhoto.clEn(pt.x, pt.y) != clPhoto.clEn(pt.x, pt.y + nRangee * HAUTEUR);
                }
            return n;
        };
        EXPECT_GT(nEcarts(1), 0) << nType;
        // Row 2 has the value of row 0 but needn't match it to the pixel, as the rows themselves
        // may look different. It has to be closer to row 0 than row 1 is.
        EXPECT_LT(nEcarts(2), nEcarts(1)) << nType;
    }
}

TEST(DessinVivant, RowsOfALooperGrowWithTheirTextsAndMoveWhatIsBelowThem)
{
    constexpr int USUELLE = 60, MAX = 90, NB = 4;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ZONEREPETEE, {0, 0, 300, 280});
    cl.bEcritPropriete(PROP_VERTICAL, CAny(1));
    cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(USUELLE));
    cl.FixeReglage(PROP_ATTNBCOLONNE, 1);
    cl.FixeReglage(REGLAGE_ENCOURS, 1);
    IObjetVivant& clNotes = clMaquette.clAjoute(TYPE_LIBELLE, {0, 0, 60, 20}, u"", &cl);
    IObjetVivant& clBas = clMaquette.clAjoute(TYPE_LIBELLE, {0, 30, 60, 50}, u"", &cl);
    for (int i = 0; i < NB; i++) {
        CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
        // Row 1 alone has a text too long for one line of a label 60 pixels wide, so it is the row
        // that can grow.
        CMaquette::clAjouteDans(clNotes, eListeVivante::ITEMS, i == 1 ? u"one two three four five six seven" : u"x");
    }
    const CObjetVivant& clZone = *CObjetVivant::pDepuis(&cl);
    const auto nRangee = [&](LONG y) {
        // Returns -1 where there is no row, which matches none of the numbers expected below.
        return pGetRangeeSousPoint(clZone, {20, y}).value_or(stRANGEESOUSPOINT{-1}).nRangee;
    };
    EXPECT_EQ(nRangee(2 * USUELLE + 10), 2);
    // With a greater maximum, row 1 grows from 60 to 90 pixels and covers 60 to 150. The point at
    // y = 130 was in row 2 and is now in row 1; y = 160 is in row 2.
    cl.bEcritPropriete(PROP_HAUTEURLIGNEMAX, CAny(MAX));
    EXPECT_EQ(nRangee(2 * USUELLE + 10), 1);
    EXPECT_EQ(nRangee(USUELLE + MAX + 10), 2);
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    clBas.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(ROUGE)));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    // The red label covers 30 to 50 in its row. In row 1 it moves down by the 30 pixels gained, to
    // 120 to 140, so y = 100 isn't red and y = 130 is. Row 2 starts at 150 and is red at 190, with
    // its label in the usual place.
    for (const auto& [y, bRouge] :
         {std::pair(40, true), {USUELLE + 40, false}, {MAX + 40, true}, {USUELLE + MAX + 40, true}})
        EXPECT_EQ(clPhoto.clEn(30, y) == ROUGE, bRouge) << y;

    cl.FixeReglage(REGLAGE_ENCOURS, 0);
    EXPECT_EQ(nRangee(USUELLE + MAX + 10), 2) << "the editor shows it, too";
    // Now row 0 has the long text, too. While the window is edited it must keep its 60 pixels, so
    // y = 70 is still in row 1; once the window runs, the label below is seen 30 pixels lower than
    // its own rectangle says.
    clNotes.pGet(eListeVivante::ITEMS, 0)->bEcritPropriete(PROP_LIBELLE, clTexte(u"one two three four five six seven"));
    EXPECT_EQ(nRangee(USUELLE + 10), 1) << "controls that are edited stay where they are";
    cl.FixeReglage(REGLAGE_ENCOURS, 1);
    const CObjetVivant& clVu = *CObjetVivant::pDepuis(&clBas);
    EXPECT_EQ(GetRectVu(clVu).top, clVu.GetRect().top + MAX - USUELLE);
    cl.FixeReglage(REGLAGE_ENCOURS, 0);
    clNotes.FixeTaille({280, 20});
    EXPECT_EQ(nRangee(2 * USUELLE + 10), 2) << "wide enough for a single line";
}

TEST(DessinVivant, PicturesOfAGalleryStandCloseTogetherInLinesOrColumns)
{
    constexpr int EN_COLONNES = 1, EN_LIGNES = 2, LARGEUR = 100, HAUTEUR = 60;
    const std::u16string sLargeur = sImageRouge("large.png", {LARGEUR, HAUTEUR}),
                         sHauteur = sImageRouge("haute.png", {HAUTEUR / 2, HAUTEUR});
    // In lines, the pictures keep their height of 60 and stand side by side with widths of 100,
    // 30, 30 and 100. Picture 1 ends at 130, picture 2 at 160 and picture 3 at 260, and each point
    // lies 5 pixels before such an end. A gap between the pictures would push them away from their
    // points.
    constexpr struct
    {
        int nMode, nRangee;
        POINT ptDedans; // at the far end of a picture
    } CAS[] = {{EN_LIGNES, 1, {LARGEUR + 25, 10}},
               {EN_LIGNES, 2, {LARGEUR + 55, 10}},
               {EN_LIGNES, 3, {LARGEUR + 155, 10}},
               {EN_COLONNES, 1, {LARGEUR + 20, 2 * LARGEUR - 10}},
               {EN_COLONNES, 3, {20, 2 * HAUTEUR - 10}}};
    for (const auto& st : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_ZONEREPETEE, {0, 0, 340, 280});
        // In columns, each picture is 100 wide, so a tall one of 30 by 60 becomes 200 high and
        // (120, 190) is still inside it. Three columns fit into 340 pixels; picture 3 goes below
        // the first one, which is only 60 high, and covers 60 to 120 there.
        cl.FixeReglage(PROP_ATTMODEAFFICHAGEZR, st.nMode);
        cl.FixeReglage(PROP_ATTMODEANCRAGECOLZR, 1);
        cl.FixeReglage(PROP_ATTLARGEURCOL, LARGEUR);
        cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(HAUTEUR));
        IObjetVivant& clImage = clMaquette.clAjoute(TYPE_IMAGE, {0, 0, LARGEUR, HAUTEUR}, u"", &cl);
        for (const std::u16string& s : {sLargeur, sHauteur, sHauteur, sLargeur}) {
            CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
            CMaquette::clAjouteDans(clImage, eListeVivante::ITEMS, s.c_str());
        }
        const auto pst = pGetRangeeSousPoint(*CObjetVivant::pDepuis(&cl), st.ptDedans);
        EXPECT_EQ(pst.value_or(stRANGEESOUSPOINT{-1}).nRangee, st.nRangee) << st.nMode;
        // The same point has to be red in the photo, so the place that is computed and the one
        // that is drawn can't drift apart.
        EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(st.ptDedans.x, st.ptDedans.y), RGB(255, 0, 0))
            << st.nMode << ' ' << st.nRangee;
    }
}

TEST(DessinVivant, WhatLiesAcrossAPictureOfAGalleryFollowsItsWidth)
{
    constexpr int EN_LIGNES = 2, LARGEUR = 100;
    constexpr struct
    {
        int nType;
        RECT rc;
        // The cell is 50 pixels narrower. The picture shrinks from 100 to 50; the label across it
        // keeps its proportions, from 10 and 90 pixels after the left edge of the picture to 5 and
        // 45. The button at the right edge and the label beyond it keep their widths and move left
        // by 50.
        LONG nGauche, nDroite; // in a cell of half the width
    } CAS[] = {{TYPE_IMAGE, {4, 0, 4 + LARGEUR, 60}, 4, 4 + LARGEUR / 2},
               {TYPE_LIBELLE, {14, 60, 94, 80}, 9, 49},
               {TYPE_BOUTON, {88, 0, 104, 16}, 38, 54},
               {TYPE_LIBELLE, {110, 0, 180, 20}, 60, 130}};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ZONEREPETEE, {0, 0, 340, 280});
    cl.FixeReglage(PROP_ATTMODEAFFICHAGEZR, EN_LIGNES);
    cl.FixeReglage(PROP_ATTMODEANCRAGECOLZR, 1);
    for (const auto& st : CAS) clMaquette.clAjoute(st.nType, st.rc, u"", &cl);
    // The last argument is the change of width, -50 for half of 100. The places are matched to CAS
    // by position, so they have to come in the order in which the controls were added.
    for (std::size_t i = 0; const RECT& rc : tabGetPlaces(*CObjetVivant::pDepuis(&cl), eListeVivante::CHAMPS, -50)) {
        EXPECT_EQ(std::pair(rc.left, rc.right), std::pair(CAS[i].nGauche, CAS[i].nDroite)) << i;
        ++i;
    }
}

TEST(DessinVivant, EachGroupOfALooperFillsItsColumns)
{
    constexpr LONG HAUT = 30, RUPTURES = 20;
    using CPlaces = std::map<int, std::pair<LONG, LONG>>; // of the records: column, and distance down
    constexpr LONG y = HAUT + RUPTURES;
    // In the string of groups, 0 stands for a record that begins a group and 1 for one that
    // continues it. With 00111, record 0 is alone and records 1 to 4 fill two rows of the next
    // group. That group starts at 30 + 20 = 50, and its second row at 80.
    const std::tuple<bool, const char16_t*, CPlaces> CAS[] = {
        {true, u"00111", {{0, {0, 0}}, {1, {0, y}}, {2, {1, y}}, {3, {0, y + HAUT}}, {4, {1, y + HAUT}}}},
        {true, u"01010", {{0, {0, 0}}, {1, {1, 0}}, {2, {0, y}}, {3, {1, y}}, {4, {0, 2 * y}}}},
        {false, u"00111", {{0, {0, 0}}}}, // only one row of the first group, while it is edited
        {false, u"01111", {{0, {0, 0}}, {1, {1, 0}}}}};
    for (const auto& [bEnCours, pszGroupes, tabVoulues] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_ZONEREPETEE, {0, 0, 210, 290});
        cl.bEcritPropriete(PROP_VERTICAL, CAny(1));
        cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(int{HAUT}));
        cl.FixeReglage(PROP_ATTNBCOLONNE, 2);
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURH, 0, CAny(0));
        for (int i = 0; i < 5; ++i) cl.pCreeDans(eListeVivante::ITEMS, -1);
        // Two breaks of 10 pixels each make up the 20 between one group and the next.
        for (int i = 0; i < 2; ++i)
            cl.pCreeDans(eListeVivante::RUPTURES, -1)->FixeReglage(PROP_ATTHAUTEURRUPTURE, int{RUPTURES} / 2);
        cl.FixeReglage(REGLAGE_ENCOURS, int{bEnCours});
        cl.FixeReglage(REGLAGE_GROUPESLIGNES, CXYString(pszGroupes));
        CPlaces tabPlaces;
        // One x in each of the two columns, and steps of 5 down, which can't miss a row of 30.
        // Points of the same record write the same entry again, so the map ends up with one place
        // for each record seen.
        for (const LONG x : {50, 150})
            for (LONG yPoint = 0; yPoint < 290; yPoint += 5)
                if (const auto pst = pGetRangeeSousPoint(*CObjetVivant::pDepuis(&cl), {x, yPoint}))
                    tabPlaces[pst->nRangee] = {pst->ptEcart.x > 50, pst->ptEcart.y};
        EXPECT_EQ(tabPlaces, tabVoulues) << bEnCours << s8Bits(pszGroupes);
    }
}

TEST(DessinVivant, WordsInTheFrameOfAChosenPictureCanBeRead)
{
    constexpr LONG IMAGE = 20;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_LISTEIMAGE, {0, 0, 190, 150}, u"");
    cl.bEcritPropriete(PROP_MODELISTVIEW, CAny(1));
    for (const auto& [nReglage, n] :
         {std::pair{PROP_ATTNBLIGNELISTVIEW, 2L}, {PROP_ATTHAUTEURIMAGE, IMAGE}, {PROP_ATTBORDUREVERTICALE, 0L}})
        cl.FixeReglage(nReglage, static_cast<int>(n));
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MM\r\nMM").FixeReglage(REGLAGE_ITEMCHOISI, 1);
    clAdopte(cl.pGetApparence())
        ->EcritAttribut(PARTIE_CELLULE, ATTRIBUT_POSITIONLIBELLE, 0, CAny(int{LIBELLE_ACHEVAL}));
    const RECT rc = rcZone(cl, ZONE_ITEM, 0);
    // The space below the picture holds the two lines of the name; nLigne is half of it, the
    // height of one line.
    const LONG y = rc.top + IMAGE, nLigne = (rc.bottom - y) / 2;
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    // The first line stands in the frame of the chosen item and must not be drawn in black there,
    // while the second, below the frame, still is.
    EXPECT_EQ(clPhoto.nCompte({rc.left, y, rc.right, y + nLigne}, 0), 0);
    EXPECT_GT(clPhoto.nCompte({rc.left, y + nLigne, rc.right, rc.bottom}, 0), 0);
}

TEST(DessinVivant, PicturesStandInTheColumnsThatWereChosenOrInAllThatFit)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_LISTEIMAGE, {0, 0, 290, 290}, u"");
    cl.bEcritPropriete(PROP_MODELISTVIEW, CAny(1));
    // Five items are just enough: the widest case has four in a line and needs one more to start
    // the next.
    for (int i = 0; i < 5; ++i) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Nom");
    for (const auto& [nVoulues, nParLigne] : {std::pair{0, 4}, {1, 1}, {2, 2}}) {
        cl.FixeReglage(PROP_ATTNBCOLONNE, nVoulues);
        // The last item that should fit is level with the first, and the one after it is lower.
        // With one column the first check compares item 0 with itself, so the second one decides.
        EXPECT_EQ(rcZone(cl, ZONE_ITEM, nParLigne - 1).top, rcZone(cl, ZONE_ITEM, 0).top) << nVoulues;
        EXPECT_GT(rcZone(cl, ZONE_ITEM, nParLigne).top, rcZone(cl, ZONE_ITEM, 0).top) << nVoulues;
    }
}

TEST(DessinVivant, BelowAPictureALongWordLeavesTheNextLineToTheOthers)
{
    constexpr LONG IMAGE = 60;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_LISTEIMAGE, {0, 0, 190, 190}, u"");
    cl.bEcritPropriete(PROP_MODELISTVIEW, CAny(1));
    for (const int nReglage : {PROP_ATTLARGEURIMAGE, PROP_ATTHAUTEURIMAGE}) cl.FixeReglage(nReglage, int{IMAGE});
    cl.FixeReglage(PROP_ATTNBLIGNELISTVIEW, 2);
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMMMMMMMMMMMM MMM");
    const RECT rc = rcZone(cl, ZONE_ITEM, 0);
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    // The rectangle is the lower half of the space below the picture, started 2 pixels late to
    // stay clear of the first line. Black in it is the short word; it would be missing if the long
    // one ran on into the second line.
    EXPECT_GT(clPhoto.nCompte({rc.left, (rc.top + IMAGE + rc.bottom) / 2 + 2, rc.right, rc.bottom}, 0), 0);
}

TEST(DessinVivant, ALooperGoesOnWithEmptyRowsWhereItsStyleWantsThem)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const bool bVides : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_ZONEREPETEE, {10, 10, 200, 190});
        cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(30));
        const auto clLooks = clAdopte(cl.pGetApparence());
        for (const int nPartie : {PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE})
            clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(ROUGE)));
        // The looper has no records. A point in its first row is red in both cases, but y = 180
        // lies in the sixth row of 30 pixels, (180 - 10) / 30 being over 5, and is red only when
        // empty rows go on to the bottom.
        clLooks->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_LIGNESVIDES, 0, CAny(int{bVides}));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.clEn(50, 20), ROUGE);
        EXPECT_EQ(clPhoto.clEn(50, 180) == ROUGE, bVides);
    }
}
