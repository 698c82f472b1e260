// Fields and combos, check boxes, radio buttons and switches.
#include "elements/properties/conditional_formatting.h"
#include "platform/live/drawing/drawing.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/objects/appearance.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/live/objects/masks.h"
#include "platform/windows/text.h"
#include "tests/live/drawing/drawn_window.h"
#include "tests/support/projet.h"

#include <algorithm>
#include <tuple>
#include <utility>
#include <vector>

// Puts a control into a sample window, changes what it holds or how it looks, and judges the
// outcome by the pixels of a CPhoto, by a zone's rectangle or by a text that is read back. The
// state lies in the CMaquette and its control, so a loop over cases builds a new window in each
// round unless a round merely overwrites the same colour. Order matters: a picture or size to
// compare with is taken before the change, and another one after it. Helpers such as tabVu and
// nCouleurs draw anew at each call for that reason. Expectations are largely relations, such as
// more than before, rather than exact pictures.
TEST(DessinVivant, WhatARuleGivesAControlIsSeenAsIfItHadIt)
{
    constexpr RECT PLACE{10, 10, 210, 40};
    constexpr int CHAMP_VIDE = 2, GRISE = 4;
    // The property that the rule sets and the one written directly differ in the first case:
    // PROP_ETAT in the rule has to look like PROP_ETATINITIAL on the control. The other cases use
    // the same number twice.
    const struct
    {
        int nRegle, nPropriete;
        CAny clValeur;
    } CAS[] = {{PROP_ETAT, PROP_ETATINITIAL, CAny(GRISE)},
               {PROP_VISIBLE, PROP_VISIBLE, CAny(0)},
               {PROP_LIBELLE, PROP_LIBELLE, CAny(u"A payer")},
               {PROP_OPACITE, PROP_OPACITE, CAny(30)}};
    for (const auto& st : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, PLACE);
        CMaquette::Texte(cl, PROP_LIBELLE, u"Solde");
        const auto tabVu = [&] { return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(PLACE); };
        const std::vector<COLORREF> tabSans = tabVu();
        // In a rule, true is followed by a property number and false by a code such as CHAMP_VIDE.
        // The field has no value yet, so the condition holds and the action applies.
        cl.FixeReglage(PROP_ATTMISEENFORMECONDITIONNEL,
                       clEcritMisesEnForme({{{{false, CHAMP_VIDE}}, {{true, st.nRegle, st.clValeur}}}}));
        const std::vector<COLORREF> tabRegle = tabVu();
        // The rule goes before the property is written, so that the next picture owes its looks to
        // the property alone.
        cl.FixeReglage(PROP_ATTMISEENFORMECONDITIONNEL, CAny());
        cl.bEcritPropriete(st.nPropriete, st.clValeur);
        // Equal pictures would prove nothing if both the rule and the property were ignored, hence
        // the second half: the rule must also have changed the picture.
        EXPECT_TRUE(tabRegle == tabVu() && tabRegle != tabSans) << st.nRegle;
    }
}

TEST(DessinVivant, TheArrowOfAComboIsSeenOnADarkButton)
{
    constexpr RECT PLACE{10, 10, 140, 40};
    CMaquette clMaquette;
    const auto clLooks = clAdopte(clMaquette.clAjoute(TYPE_COMBO, PLACE).pGetApparence());
    // Both grounds have no red at all, so a pixel with more than 150 of it can't come from the
    // button's ground. One window serves both rounds because the second colour overwrites the
    // first.
    for (const COLORREF clFond : {RGB(0, 0, 128), RGB(0, 0, 0)}) {
        clLooks->EcritAttribut(PARTIE_BOUTON, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(clFond)));
        // A patch of 13 by 10 pixels that ends 2 pixels before the right edge of the combo, at
        // 140.
        const std::vector<COLORREF> tab = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({125, 20, 138, 30});
        EXPECT_TRUE(std::ranges::any_of(tab, [](COLORREF c) { return GetRValue(c) > 150; })) << clFond;
    }
}

TEST(DessinVivant, TheStarOfAFieldIsSeenOnADarkGround)
{
    constexpr int CHAMP_VIDE = 2, ETOILE_A_DROITE = 1;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, {10, 10, 140, 40});
    // A dark grey with 32 in each channel, far below both limits of the last check.
    cl.bEcritPropriete(PROP_COULEURFOND, CAny(0x202020));
    cl.FixeReglage(PROP_ATTMISEENFORMECONDITIONNEL,
                   clEcritMisesEnForme({{{{false, CHAMP_VIDE}}, {{false, ETOILE_A_DROITE}}}}));
    const std::vector<COLORREF> tab = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({125, 12, 138, 38});
    // Green is asked for as well as red: a pure red star would pass the first limit but have no
    // green, and this one has to be paler than that.
    EXPECT_TRUE(std::ranges::any_of(tab, [](COLORREF c) { return GetRValue(c) > 150 && GetGValue(c) > 60; }));
}

TEST(DessinVivant, RulesCompareDatesAndTimesAsPeopleWriteThem)
{
    constexpr int NUMERIQUE = 1, DATE = 2, HEURE = 3, DUREE = 5;
    constexpr struct
    {
        int nType;
        const char16_t *pszFormat, *pszValeur, *pszAutre;
        // Comparing characters would get several of these wrong. "20261230" sorts before
        // "25/12/2026" although it is five days later, and "100:00:00" sorts before "24:00:00"
        // although it is longer. In the case with a time of day, 8 o'clock on 30 December comes
        // after the bare date, which counts as the start of that day.
        bool bApres;
    } CAS[] = {{DUREE, u"", u"100:00:00", u"24:00:00", true},
               {NUMERIQUE, u"", u"5", u"-1", true},
               {DATE, u"AAAAMMJJ", u"20261230", u"25/12/2026", true},
               {DATE, u"AAAAMMJJ", u"20261230", u"05/01/2027", false},
               {DATE, u"AAAAMMJJHHmmSSCCC", u"20261230080000000", u"30/12/2026", true},
               {HEURE, u"HHMMSSCC", u"10000000", u"9:30", true}};
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const auto& st : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(2, {0, 0, 300, 40});
        cl.bEcritPropriete(PROP_TYPESAISIE, CAny(st.nType));
        // The format tells how the stored value is to be read. The value in the rule is written in
        // another form, so the two can't be compared before both are understood.
        CMaquette::Texte(cl, PROP_FORMATMEMORISE, st.pszFormat);
        CMaquette::Texte(cl, PROP_VALEUR, st.pszValeur);
        // One condition, that the value is greater than pszAutre, and one action, a red ground.
        // The colour of the field thus tells how the comparison came out.
        cl.FixeReglage(PROP_ATTMISEENFORMECONDITIONNEL,
                       clEcritMisesEnForme({{{{true, PROP_VALEUR, CAny(st.pszAutre), OPERATEUR_SUPERIEUR}},
                                             {{true, PROP_COULEURFOND, CAny(static_cast<int>(ROUGE))}}}}));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        // The point lies at half the height and well to the right, where the ground shows and not
        // the short value. The comparison works both ways: red is wrong where bApres is false.
        EXPECT_EQ(clPhoto.clEn(250, 20) == ROUGE, st.bApres) << s8Bits(st.pszAutre);
    }
}

TEST(DessinVivant, OptionsAreHigherForTheGapAboveTheirSecondTexts)
{
    constexpr int ECART = 8;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_SELECTEUR, {10, 10, 200, 200});
    CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"Poche").bEcritPropriete(PROP_SOUSLIBELLE, CAny(u"Souple"));
    // Measured when the second text is already there, so that the growth below is the margin alone
    // and not the line of text.
    const LONG nAvant = rcZone(cl, ZONE_OPTION, 0).nHauteur();
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_SOUSLIBELLE, ATTRIBUT_MARGEHAUT, 0, CAny(ECART));
    EXPECT_EQ(rcZone(cl, ZONE_OPTION, 0).nHauteur(), nAvant + ECART);
}

TEST(DessinVivant, ABoxOrASwitchInTheSystemsColourHasThatOfItsGround)
{
    // RGB() leaves the top byte at zero, so a value with that byte set can't be mistaken for a
    // plain colour.
    constexpr COLORREF FACE_SYSTEME = 0xF2000000, JAUNE = RGB(255, 255, 0), ROUGE = RGB(255, 0, 0);
    for (const int nType : {TYPE_INTERRUPTEUR, TYPE_BASCULE}) {
        CMaquette clMaquette;
        // The window itself turns yellow. Yellow within the control therefore means that it took
        // the colour of what it stands on.
        clAdopte(clAdopte(clMaquette->pGetApparence())->pGetCadreLibelle())->FixeCouleurFond(JAUNE);
        const auto clCadre =
            clAdopte(clAdopte(clMaquette.clAjoute(nType, {0, 0, 100, 60}).pGetApparence())->pGetCadreLibelle());
        // The second pair is the counterpart: a plain colour must be drawn as it is, or a control
        // that ignores its ground colour altogether would pass.
        for (const auto& [clFond, clVue] : {std::pair{FACE_SYSTEME, JAUNE}, std::pair{ROUGE, ROUGE}}) {
            clCadre->FixeCouleurFond(clFond);
            EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(80, 45), clVue) << nType;
        }
    }
}

TEST(DessinVivant, OnlyWhatMayBeBlankShowsAHint)
{
    constexpr RECT PLACE{10, 10, 190, 34};
    constexpr int TEXTE = 0, NUMERIQUE = 1, DATE = 2;
    // Six combinations, two of which expect no hint: a number and a date that may not be blank. A
    // text shows its hint either way.
    for (const int nType : {TEXTE, NUMERIQUE, DATE})
        for (const bool bBlanc : {false, true}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, PLACE);
            cl.bEcritPropriete(PROP_TYPESAISIE, CAny(nType));
            cl.FixeReglage(PROP_ATTMISEABLANC, bBlanc);
            CMaquette::Texte(cl, PROP_TEXTECONSEIL, u"MMMMMM");
            const auto clLooks = clAdopte(cl.pGetApparence());
            clLooks->EcritAttribut(PARTIE_CONSEIL, ATTRIBUT_CONSEILPERSO, 0, CAny(1));
            // As a COLORREF, 255 is pure red, which lets the hint be counted apart from the frame
            // and the ground.
            clLooks->EcritAttribut(PARTIE_CONSEIL, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
            EXPECT_EQ(nCompteRouges(clMaquette, PLACE) > 100, nType == TEXTE || bBlanc) << nType;
        }
}

TEST(DessinVivant, ActiveAddressesOfATextLookLikeLinks)
{
    constexpr RECT PLACE{10, 10, 300, 80};
    // The first address is followed by a full stop and the second by a line break. The third text
    // has markup characters but no address, so turning the option on must not change its picture.
    constexpr std::pair<const char16_t*, bool> CAS[] = {
        {u"Voir www.exemple.fr.", true}, {u"De moi@exemple.fr\nà vous", true}, {u"Rien & <b>personne</b>", false}};
    for (const auto& [pszTexte, bLien] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, PLACE);
        cl.bEcritPropriete(PROP_MULTILIGNE, CAny(1));
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(pszTexte));
        // The same control is drawn before and after the option is set, so a difference between
        // the pictures can come from nothing else.
        const std::vector<COLORREF> tabAvant = CPhoto(*clMaquette, 100).tabEn(PLACE);
        cl.bEcritPropriete(PROP_LIENAUTOMATIQUE, CAny(1));
        EXPECT_EQ(CPhoto(*clMaquette, 100).tabEn(PLACE) != tabAvant, bLien);
    }
}

TEST(DessinVivant, BoundsAreToldWhereTheOptionAsksForThem)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, {10, 50, 190, 74});
    cl.bEcritPropriete(PROP_TYPESAISIE, CAny(1));
    cl.FixeReglage(PROP_ATTMISEABLANC, 1);
    // Writes both bounds each time, so that no bound of the call before is left over, and returns
    // the caption as it is told with them.
    const auto sDit = [&](const char16_t* pszMini, const char16_t* pszMaxi) {
        cl.bEcritPropriete(PROP_BORNEMIN, CAny(pszMini));
        cl.bEcritPropriete(PROP_BORNEMAX, CAny(pszMaxi));
        return sAvecBornes(*CObjetVivant::pDepuis(&cl), u"Âge", PROP_ATTAFFBORNEBULLE);
    };
    // With the option off, bounds that exist leave the caption as it is. The option is turned on
    // next and stays on for the calls that follow.
    EXPECT_EQ(sDit(u"10", u"20"), u"Âge");
    cl.FixeReglage(PROP_ATTAFFBORNEBULLE, 1);
    // A zero is told without decimals while 20 gets two. As a lower bound beside a real upper one,
    // zero counts as a bound.
    EXPECT_EQ(sDit(u"0", u"20"), u"Âge (0 … 20,00)");
    // Zero as the upper bound means that there is none: with 10 below it, the text names the lower
    // bound alone rather than an impossible range.
    EXPECT_EQ(sDit(u"10", u"0"), u"Âge (≥ 10,00)") << "no upper bound";
    EXPECT_EQ(sDit(u"", u""), u"Âge");
}

TEST(DessinVivant, AHintCanBeReadOnDarkGroundsAndIsPalerThanAValue)
{
    // Returns the highest green value in the text area. The ground has 42 of it, so a result far
    // above that must come from the letters. Each call builds its own window, so that the hint and
    // the value are never in the same field.
    const auto nPlusClair = [](int nTexte) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, {10, 10, 290, 40});
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(int{RGB(93, 42, 12)}));
        CMaquette::Texte(cl, nTexte, u"MMMM");
        int n = 0;
        for (const COLORREF c : CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({76, 14, 250, 36}))
            n = std::max(n, int{GetGValue(c)});
        return n;
    };
    EXPECT_GT(nPlusClair(PROP_TEXTECONSEIL), 150);
    // Together with the limit above, this keeps the hint between 151 and 204: green ends at 255,
    // and the value must exceed the hint by more than 50.
    EXPECT_GT(nPlusClair(PROP_VALEUR), nPlusClair(PROP_TEXTECONSEIL) + 50);
}

TEST(DessinVivant, ACaptionInPlaceOfTheHintIsReadInAnEmptyField)
{
    for (const int nType : {TYPE_SAISIE, TYPE_COMBO}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 290, 40}, u"MMMM");
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_LIBELLEENCONSEIL, 0, CAny(1));
        // Counts the different colours in the text area. A result of 1 means a bare ground, and
        // letters raise it.
        const auto nCouleurs = [&] {
            return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs({76, 14, 250, 36});
        };
        const std::size_t nVide = nCouleurs();
        EXPECT_GT(nVide, 1u) << nType;
        // The value is written as a property of the control in a window that isn't running. It
        // must not take the place of the caption, so the number of colours stays the same.
        cl.bEcritPropriete(PROP_VALEUR, CAny(u"29/06/2018"));
        EXPECT_EQ(nCouleurs(), nVide) << "nor does the sample of a design cover it";
        if (nType != TYPE_COMBO) continue;
        CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
        cl.bEcritPropriete(PROP_VALEUR, CAny(1));
        EXPECT_EQ(nCouleurs(), nVide) << "nor the first row";
        // Now the combo is bound, and the row counts as chosen. One colour left means that the
        // caption has gone from the area.
        CMaquette::Texte(cl, PROP_LIENOB, u"Client.Ville");
        EXPECT_EQ(nCouleurs(), 1u) << "the row that its record chooses does";
    }
}

TEST(DessinVivant, TheSwitchOfPhonesHasTheColoursOfItsBox)
{
    // The last member is the value of the option. The colour of the frame is looked for on a
    // switch that is off, the other two on one that is on.
    constexpr std::tuple<int, int, bool> CAS[] = {{PARTIE_COCHE, ATTRIBUT_COULEUR, true},
                                                  {PARTIE_CADRECOCHE, ATTRIBUT_COULEUR, false},
                                                  {PARTIE_CADRECOCHE, ATTRIBUT_COULEURFOND, true}};
    for (const auto& [nPartie, nAttribut, bCoche] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_INTERRUPTEUR, {0, 0, 100, 60});
        CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"").bEcritPropriete(PROP_VALEUR, CAny(int{bCoche}));
        cl.bEcritPropriete(PROP_ATTCHAMPNATIF, CAny(1));
        // There must be no red before the attribute is written, or the count at the end would not
        // show where it comes from.
        EXPECT_EQ(nCompteRouges(clMaquette, {0, 0, 100, 60}), 0);
        clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, nAttribut, 0, CAny(static_cast<int>(RGB(255, 0, 0))));
        EXPECT_GT(nCompteRouges(clMaquette, {0, 0, 100, 60}), 50) << nPartie << " " << nAttribut;
    }
}

TEST(DessinVivant, SignsThatAFingerHitsGrowWithADenseScreen)
{
    constexpr RECT PLACE{10, 10, 290, 90};
    constexpr COLORREF SIGNE = RGB(84, 84, 84);
    // The second number goes to PROP_TYPESAISIE: 2 for the button of the calendar and 1 for that
    // of the calculator, the same as DATE and NUMERIQUE in the tests above.
    for (const auto& [nBouton, nSaisie] : {std::pair{PROP_BOUTONCALENDRIER, 2}, {PROP_BOUTONCALCULATRICE, 1}}) {
        // The density is set before the field is added, and the field keeps the same rectangle at
        // both densities, so the number of pixels in the sign's grey depends on the density alone.
        const auto nVus = [&](int nDensite) {
            CMaquette clMaquette;
            clMaquette->FixeReglage(REGLAGE_POURCENTAGE, nDensite);
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, PLACE);
            cl.bEcritPropriete(PROP_TYPESAISIE, CAny(nSaisie));
            cl.bEcritPropriete(nBouton, CAny(1));
            return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(PLACE, SIGNE);
        };
        // Half as many pixels again are enough: if the sign has 40 at 100 percent, it needs more
        // than 60 at 200. Twice the size both ways would give about four times as many.
        EXPECT_GT(nVus(200), nVus(100) * 3 / 2) << nBouton;
    }
}

TEST(DessinVivant, TokensOfADarkFieldAreDarkUntilTheyHaveLooks)
{
    constexpr RECT PLACE{10, 10, 290, 40};
    constexpr int SOMBRE = 100, CLAIR = 200;
    for (const bool bTexte : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, PLACE);
        cl.bEcritPropriete(PROP_JETONACTIF, CAny(1));
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(u"MMMM"));
        const auto clLooks = clAdopte(cl.pGetApparence());
        // This ground has no red, and red is the channel that the counts below look at, so it
        // falls among the dark pixels.
        clLooks->EcritAttribut(PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(RGB(0, 0, 60))));
        if (bTexte) clLooks->EcritAttribut(PARTIE_JETONS, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(0x2D2D2D)));
        const std::vector tab = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({78, 17, 124, 31});
        // Pixels from 100 to 200 count as neither, which keeps the smoothed edges of letters out
        // of both numbers.
        const auto nClairs = std::ranges::count_if(tab, [](COLORREF c) { return GetRValue(c) > CLAIR; }),
                   nSombres = std::ranges::count_if(tab, [](COLORREF c) { return GetRValue(c) < SOMBRE; });
        // The smaller count must be above zero: with pixels of one sort only, the text could not
        // be told from its token.
        EXPECT_GT(std::min(nClairs, nSombres), 0) << bTexte;
        // The token covers more pixels than its letters, so the larger count tells the colour of
        // the token. Without a chosen text colour it has to be the dark one.
        EXPECT_EQ(nClairs > nSombres, bTexte) << "a dark text that was chosen stands on pale tokens";
    }
}

TEST(DessinVivant, TheTableOfAComboHasItsColour)
{
    constexpr int ROUGE = 255;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_COMBOTABLE, {10, 10, 200, 34});
    cl.bEcritPropriete(PROP_COULEUR, CAny(ROUGE));
    // The table is created inside the combo and gets no colour of its own here. What is read from
    // its two kinds of rows below therefore stems from the combo.
    const CObjetVivant* pclTable = CObjetVivant::pDepuis(cl.pCreeDans(eListeVivante::CONTENU, -1));
    ASSERT_TRUE(pclTable);
    for (const int nPartie : {PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE})
        EXPECT_EQ(CApparence::clVue(*pclTable)->clLit(nPartie, ATTRIBUT_COULEUR).nVersEntier(), ROUGE);
}

TEST(DessinVivant, TheImageListOfAComboHasTheLettersOfItsLines)
{
    constexpr int ROUGE = 255;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_COMBO, {10, 10, 200, 34});
    const auto clImages = clAdopte(CPasserelle::clGet().pDonneObjet(TYPE_LISTEIMAGE));
    cl.Insere(eListeVivante::CONTENU, 0, clImages.pclGet());
    // Written after the list was inserted, so a copy of the looks made on insertion would lack it.
    // The name of the part changes on the way: PARTIE_ELEMENT of the combo answers for both kinds
    // of rows in the list.
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_ELEMENT, ATTRIBUT_COULEURTEXTE, 0, CAny(ROUGE));
    for (const int nPartie : {PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE})
        EXPECT_EQ(CApparence::clVue(*CObjetVivant::pDepuis(clImages.pclGet()))->nLit(nPartie, ATTRIBUT_COULEURTEXTE),
                  ROUGE);
}

TEST(DessinVivant, TheRowsOfAComboHaveItsFormat)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_COMBO, {10, 10, 200, 34});
    cl.bEcritPropriete(PROP_TYPESAISIE, CAny(1));
    cl.bEcritPropriete(PROP_MASQUESAISIE, CAny(u"999,99"));
    const IObjetVivant& clLigne = CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"2,5");
    CAny clTexte;
    // The displayed text is asked for, not the value: the row holds "2,5", and the mask of the
    // combo fills it up to two decimals.
    ASSERT_TRUE(clLigne.bLitPropriete(PROP_TEXTEAFFICHE, clTexte));
    EXPECT_EQ(s8Bits(clTexte.sVersTexte().sGetChaine()), "2,50");
}

TEST(DessinVivant, TheCaptionOfAHighFieldIsLevelWithItsLine)
{
    constexpr RECT PLACE{10, 10, 290, 70};
    for (const auto& [nType, bLignes] : {std::pair(TYPE_SAISIE, false), {TYPE_COMBO, false}, {TYPE_SAISIE, true}}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE, u"Nom");
        cl.bEcritPropriete(PROP_MULTILIGNE, CAny(int{bLignes}));
        const RECT rc = rcZone(cl, ZONE_LIBELLE);
        // The sum of top and bottom is twice the middle of the caption, and the height is twice
        // that of the control, which is 60 here. A difference below 4 thus means less than 2
        // pixels off the middle. A field of several lines must not meet it, as its first line is
        // at the top.
        EXPECT_EQ(std::abs(rc.top + rc.bottom - PLACE.nHauteur()) < 4, !bLignes) << nType;
    }
}

TEST(DessinVivant, AFieldThatFollowsItsContentHasRoomForAllTokens)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, {10, 10, 60, 34});
    cl.bEcritPropriete(PROP_JETONACTIF, CAny(1));
    // Replaces the tokens and measures the whole content anew. The value separates tokens with
    // line breaks.
    const auto nLarge = [&](const char16_t* psz) {
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(psz));
        return GetTailleTexteEntier(*CObjetVivant::pDepuis(&cl)).cx;
    };
    // What a second token adds, including the gap before it. A third must add exactly as much, so
    // the width grows evenly with the number of tokens.
    const LONG nJeton = nLarge(u"MM\nMM") - nLarge(u"MM");
    EXPECT_GT(nJeton, 0);
    EXPECT_EQ(nLarge(u"MM\nMM\nMM"), nLarge(u"MM\nMM") + nJeton);
    // Has to be taken before tokens can be removed: the cross that comes with
    // PROP_JETONSUPPRIMABLE needs room as well.
    const LONG nSansCroix = nLarge(u"MM");
    cl.bEcritPropriete(PROP_JETONSUPPRIMABLE, CAny(1));
    EXPECT_GT(nLarge(u"MM"), nSansCroix);
}

TEST(DessinVivant, AChosenOptionCanBeReadOnADarkBand)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), NUIT = RGB(0, 0, 60);
    for (const bool bBandeau : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SELECTEUR, {10, 10, 190, 50}, u"");
        CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"MMMM");
        // The dark colour is written in both rounds and this switch alone differs. Without the
        // band, the colour is not drawn and the text must not turn white.
        cl.FixeReglage(PROP_ATTLOOKVISTA, bBandeau);
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_BANDEAU, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(NUIT)));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.nCompte({26, 10, 90, 50}, BLANC) > 0, bBandeau);
    }
}

TEST(DessinVivant, ATickAtTheRightStandsApartFromTheNextColumn)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_SELECTEUR, {10, 10, 190, 50}, u"");
    for (const char16_t* psz : {u"Oui", u"Non"}) CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, psz);
    // Two columns for two options put them side by side, which makes the distance between them a
    // horizontal one.
    cl.FixeReglage(PROP_ATTNBCOLONNE, 2);
    const auto nEcart = [&] { return rcZone(cl, ZONE_OPTION, 1).left - rcZone(cl, ZONE_OPTION, 0).right; };
    // The zones touch as long as the tick is at the left. The distance below is thus owed to
    // moving it to the right.
    EXPECT_EQ(nEcart(), 0);
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_CADRECOCHE, ATTRIBUT_COCHEADROITE, 0, CAny(1));
    EXPECT_GT(nEcart(), 5);
}

TEST(DessinVivant, PicturesOfOptionsTakeTheWidthThatTheyWereGiven)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const int nLarge : {30, 80}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SELECTEUR, {10, 10, 190, 50}, u"");
        CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"MMMM");
        cl.bEcritPropriete(PROP_COULEUR, CAny(static_cast<int>(ROUGE)));
        cl.FixeReglage(PROP_ATTLOOKVISTA, 1);
        cl.FixeReglage(PROP_ATTLARGEURIMAGE, nLarge);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        // The red text serves as the ruler. With a width of 80, there is none of it from 10 to 90,
        // and it begins within the 30 pixels after that.
        EXPECT_EQ(clPhoto.nCompte({10, 10, 10 + nLarge, 50}, ROUGE), 0) << nLarge;
        EXPECT_GT(clPhoto.nCompte({10 + nLarge, 10, 40 + nLarge, 50}, ROUGE), 0) << nLarge;
    }
}

TEST(DessinVivant, OptionsAreAsHighAsTheirPicturesAreShown)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_SELECTEUR, {0, 0, 200, 200}, u"");
    // The picture is square, so its height follows whatever width it is given.
    cl.bEcritPropriete(PROP_IMAGE, CAny(sImageRouge("coche.png", {60, 60}).c_str()));
    for (int i = 0; i < 2; ++i) CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"M");
    cl.FixeReglage(PROP_ATTLARGEURIMAGE, 60);
    const LONG nEntiere = rcZone(cl, ZONE_OPTION, 0).nHauteur();
    cl.FixeReglage(PROP_ATTLARGEURIMAGE, 30);
    // Half the width makes the picture 30 high instead of 60, and the option must lose exactly
    // those 30 pixels. A row that kept the height of the file would not shrink.
    EXPECT_EQ(rcZone(cl, ZONE_OPTION, 0).nHauteur(), nEntiere - 30);
}

TEST(DessinVivant, ABoundComboWithoutRowsShowsNoNumber)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_COMBO, {10, 10, 210, 34});
    CMaquette::Texte(cl, PROP_LIENOB, u"Client.Ville");
    CMaquette::Texte(cl, PROP_VALEUR, u"1");
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    // Row 22 is halfway down the combo. A digit at the start of the field would differ somewhere
    // from the pixel at 140, which lies further right than one digit reaches.
    for (LONG x = 76; x < 120; ++x) EXPECT_EQ(clPhoto.clEn(x, 22), clPhoto.clEn(140, 22)) << x;
}

TEST(DessinVivant, AnEmptyComboOfARunningWindowStaysSoBelowTheMouse)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_COMBO, {10, 10, 210, 34});
    clMaquette->FixeReglage(REGLAGE_ENCOURS, 1);
    // The area reaches 10 pixels beyond the combo on each side, so that a change around it would
    // be noticed too.
    const auto tabPhoto = [&] { return CPhoto(*clMaquette, 100).tabEn({0, 0, 220, 44}); };
    const auto tabAvant = tabPhoto();
    cl.FixeEtatDessin(1);
    EXPECT_EQ(tabPhoto(), tabAvant);
}

TEST(DessinVivant, EachPositionOfASwitchHasAColourForTheTextOfTheOther)
{
    constexpr int DEUX_DEHORS = 4;
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const bool bOui : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_BASCULE, {0, 0, 200, 40});
        cl.FixeReglage(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE, DEUX_DEHORS);
        for (int i = 0; i < 2; ++i) CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"MMMM");
        cl.bEcritPropriete(PROP_VALEUR, CAny(bOui ? 1 : 0));
        // The second text colour of PARTIE_EXTERNEOUI must reach the text of option 0 while the
        // value is 1. With the value 0 it has no effect, and the text of option 1 doesn't take it
        // in either case.
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_EXTERNEOUI, ATTRIBUT_COULEURTEXTE2, 0, CAny(static_cast<int>(ROUGE)));
        // Drawn at three times the size, because larger letters have more pixels in their full
        // colour between the smoothed edges.
        const CPhoto clPhoto(*clMaquette, 300, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.nCompte(rcZone(cl, ZONE_TEXTEOPTION, 0), ROUGE) > 0, bOui);
        EXPECT_EQ(clPhoto.nCompte(rcZone(cl, ZONE_TEXTEOPTION, 1), ROUGE), 0);
    }
}

TEST(DessinVivant, AnEmptyItemOfARecordLeavesItsFieldEmpty)
{
    for (const bool bEnregistrement : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, {10, 10, 200, 34});
        cl.bEcritPropriete(PROP_MASQUESAISIE, CAny(u"999,9 %"));
        cl.bEcritPropriete(PROP_VALEUR, CAny(u"999,9"));
        if (bEnregistrement) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        // The area lies 4 pixels inside the field, which leaves the frame out. Black there is the
        // text of the value, which must be seen without an item and be gone with one.
        EXPECT_EQ(clPhoto.nCompte({14, 14, 196, 30}, 0) == 0, bEnregistrement);
    }
}
