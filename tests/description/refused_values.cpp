// Values that a description refuses: it says why, stays open, and takes a better one.

#include "platform/live/interface/property_ids.h"
#include "tests/description/description_essai.h"

namespace {

using ValeursRefusees = CDescriptionEssai;

// Each row of the table goes through one cycle: prepare the control, type a refused value, press
// OK, answer the message that gives the reason, find the dialog still open on the field, type an
// accepted value, press OK again and read the property. A new case needs only a row.
TEST_F(ValeursRefusees, AreToldAndGiveWayToBetterOnes)
{
    // SOUSTYPE is compared by address further down, so rows must use this pointer and not a
    // literal with the same text.
    constexpr const char16_t *SOUSTYPE = u"CBX_SOUSTYPESAISIE", *INITIALE = u"VALEURINITIALE_";
    const struct
    {
        int nType;
        const char16_t *pszAvec, *pszValeur; // chosen or typed before
        const char16_t *pszChamp, *pszRefusee, *pszRaison, *pszPrise;
        int nPropriete;
        const char16_t* pszEcrite = nullptr; // else as it was typed
    } tabCas[] = {
        {TYPE_SAISIE, SOUSTYPE, u"Numérique", INITIALE, u"abc", u"doit être un nombre", u"12,5", PROP_VALEURINITIALE},
        {TYPE_SAISIE, SOUSTYPE, u"Numérique", u"BORNEMIN_", u"abc", u"doit être un nombre", u"12,5", PROP_BORNEMIN},
        {TYPE_SAISIE, SOUSTYPE, u"Date", INITIALE, u"31/02/2026", u"n'existe pas", u"8/2/2026", PROP_VALEURINITIALE,
         u"08/02/2026"},
        {TYPE_SAISIE, SOUSTYPE, u"Date", INITIALE, u"20261301", u"n'existe pas", u"20261231", PROP_VALEURINITIALE},
        {TYPE_SAISIE, SOUSTYPE, u"Heure", INITIALE, u"24:10", u"n'existe pas", u"9h30", PROP_VALEURINITIALE, u"09:30"},
        {TYPE_SAISIE, SOUSTYPE, u"Durée", INITIALE, u"abc", u"n'existe pas", u"1:30", PROP_VALEURINITIALE, u"01:30"},
        {TYPE_SAISIE, u"TAILLE_", u"5", INITIALE, u"anticonstitutionnellement", u"plus longue", u"court",
         PROP_VALEURINITIALE},
        {TYPE_SAISIE, SOUSTYPE, u"Numérique", u"MASQUESAISIE", u"abc", u"aucun chiffre", u"99 kg", PROP_MASQUESAISIE},
        {TYPE_SAISIE, SOUSTYPE, u"Date", u"FormatMemorise", u"bonjour", u"ni date ni heure", u"JJ/MM/AA",
         PROP_FORMATMEMORISE},
        {TYPE_CALENDRIER, nullptr, nullptr, u"FormatMemorise", u"31/12/2026", u"ni date ni heure", u"JJ/MM/AA",
         PROP_FORMATMEMORISE},
        {TYPE_SAISIE, nullptr, nullptr, u"RETRAITGAUCHE_", u"500", u"compris entre 0 et 240", u"5", PROP_RETRAITGAUCHE},
        {TYPE_LISTE, nullptr, nullptr, INITIALE, u"Jaune", u"Aucune ligne", u"Vert", PROP_VALEURINITIALE, u"2"},
        {TYPE_COMBO, nullptr, nullptr, INITIALE, u"Jaune", u"Aucune ligne", u"Vert", PROP_VALEURINITIALE, u"2"},
        {TYPE_BOUTON, nullptr, nullptr, u"XINITIAL_", u"", u"compris entre", u"12", PROP_XINITIAL},
        {TYPE_NOTATION, nullptr, nullptr, u"BORNEMAX_", u"200", u"compris entre 1 et 20", u"10", PROP_BORNEMAX},
        {TYPE_GRAPHE, nullptr, nullptr, u"ATTGRADUATIONY_VALEUR", u"0", u"supérieur", u"20", PROP_ATTGRADUATIONY},
        {TYPE_FENETRE, nullptr, nullptr, u"NOM_", u"fi_a", u"existe déjà", u"FEN_C", PROP_NOM},
        {TYPE_FENETRE, u"ATTVALIDEAUTO_", u"10", u"ATTBTNVALIDEAUTO_", u"BTN_9", u"BTN_9", u"BTN_A",
         PROP_ATTBTNVALIDEAUTO},
    };
    // Gives the last row a button that exists: BTN_A is accepted where BTN_9 is refused.
    clAjoute(TYPE_BOUTON, "BTN_A");
    for (int i = 0; const auto& st : tabCas) {
        SCOPED_TRACE(s8Bits(st.pszChamp) + " " + s8Bits(st.pszRefusee));
        // Window cases share the root element. The others get a fresh control each, named CHP_0,
        // CHP_1 and so on, and i counts only those.
        CEBase& clDecrite =
            st.nType == TYPE_FENETRE ? *clDoc().pGetElementRacine() : clAjoute(st.nType, "CHP_" + std::to_string(i++));
        // Lines for the list and the combo: Vert is the second, hence the 2 that these rows
        // expect, and Jaune is none of them.
        clDecrite.bEcritProp(PROP_CONTENUINITIAL, u"Rouge\r\nVert\r\nBleu");
        CFenetrePilotee cl = clDecrit(clDecrite);
        if (st.pszAvec == SOUSTYPE)
            cl.Choisit(SOUSTYPE, std::u16string(st.pszValeur));
        else if (st.pszAvec)
            cl.Saisit(st.pszAvec, st.pszValeur);
        ASSERT_TRUE(cl.bMontre(st.pszChamp));
        cl.Saisit(st.pszChamp, st.pszRefusee);
        // Leaves the pane of the field, so that the visibility check after the refusal proves that
        // the dialog came back to it.
        cl.bMontre(u"NOTE_"); // on another pane
        // Has to be set up before the click, since a message box holds up whoever opened it until
        // it is answered.
        bureau::RepondMessage(IDOK, st.pszRaison);
        cl.Clique(u"BTN_OK");
        ASSERT_TRUE(cl.bOuverte());
        EXPECT_TRUE(cl.bVisible(st.pszChamp));
        cl.Saisit(st.pszChamp, st.pszPrise);
        cl.Clique(u"BTN_OK");
        ASSERT_FALSE(cl.bOuverte());
        EXPECT_EQ(s8Bits(clDecrite.sLitProp(st.nPropriete).sGetChaine()),
                  s8Bits(st.pszEcrite ? st.pszEcrite : st.pszPrise));
    }
}

// Two buttons lead away from the dialog while a field holds a value that is not stored yet. With
// 7000 out of range, each must stop at the message, keep the dialog open and put the stored width
// back in the field, and no context menu may be created.
TEST_F(ValeursRefusees, ArentStoredByButtonsThatLeaveEither)
{
    CEBase& clSaisie = clAjoute(TYPE_SAISIE, "SAI_A");
    CFenetrePilotee cl = clDecrit(clSaisie);
    for (const char16_t* pszBouton : {u"MenuCtxPourMenuCtx.OPTCreer", u"BTN_CODE"}) {
        ASSERT_TRUE(cl.bMontre(u"LARGEURMIN_"));
        cl.Saisit(u"LARGEURMIN_", u"7000");
        bureau::RepondMessage(IDOK, u"compris entre 0 et");
        cl.Clique(pszBouton);
        ASSERT_TRUE(cl.bOuverte());
        EXPECT_EQ(cl.nValeur(u"LARGEURMIN_"), clSaisie.nLitProp(PROP_LARGEURMIN));
    }
    EXPECT_EQ(clDoc().pGetElementRacine()->nGetNbMenusContextuels(), 0);
    cl.Clique(u"ESC");
}

TEST_F(ValeursRefusees, ArentThoseOfPeopleWhoWriteThousandsApartOrTakeAValueAway)
{
    constexpr int NUMERIQUE = 1;
    CEBase& clSaisie = clAjoute(TYPE_SAISIE, "SAI_A");
    clSaisie.bEcritProp(PROP_TYPESAISIE, NUMERIQUE);
    // The ASSERT leaves this lambda only, not the test; a dialog that stays open is still reported
    // as a failure.
    const auto Decrit = [&](std::initializer_list<std::pair<const char16_t*, const char16_t*>> tab) {
        CFenetrePilotee cl = clDecrit(clSaisie);
        for (const auto& [pszChamp, pszValeur] : tab) cl.Saisit(pszChamp, pszValeur);
        cl.Clique(u"BTN_OK");
        ASSERT_FALSE(cl.bOuverte());
    };
    // The space between thousands is dropped: 2 000 is kept as 2000, and 150 is accepted because
    // it lies between 100 and 2000.
    Decrit({{u"BORNEMIN_", u"100"}, {u"BORNEMAX_", u"2 000"}, {u"VALEURINITIALE_", u"150"}});
    EXPECT_EQ(clSaisie.sLitProp(PROP_BORNEMAX), u"2000");
    // Emptied fields are stored as empty, not refused for lack of a number, and the lower bound,
    // which is not touched, keeps its 100.
    Decrit({{u"BORNEMAX_", u""}, {u"VALEURINITIALE_", u""}});
    EXPECT_EQ(clSaisie.sLitProp(PROP_BORNEMAX), u"");
    EXPECT_EQ(clSaisie.sLitProp(PROP_VALEURINITIALE), u"");
    EXPECT_EQ(clSaisie.sLitProp(PROP_BORNEMIN), u"100");
}

TEST_F(ValeursRefusees, AreHoursThatEndBeforeTheyBegin)
{
    CEBase& clAgenda = clAjoute(TYPE_AGENDA, "AGD_A");
    CFenetrePilotee cl = clDecrit(clAgenda);
    cl.Choisit(u"ATTHEUREMINVISIBLE_", u"20:00");
    bureau::RepondMessage(IDOK, u"De 20:00 à 19:00"); // until then by default
    cl.Clique(u"BTN_OK");
    ASSERT_TRUE(cl.bOuverte());
    cl.Choisit(u"ATTHEUREMAXVISIBLE_", u"24:00");
    cl.Clique(u"BTN_OK");
    // Hours are stored as nine digits, hours and minutes first: 20:00 gives 200000000, and 24:00
    // is accepted as an end.
    EXPECT_EQ(clAgenda.sLitProp(PROP_ATTHEUREMINVISIBLE), u"200000000");
    EXPECT_EQ(clAgenda.sLitProp(PROP_ATTHEUREMAXVISIBLE), u"240000000");

    clAgenda.bEcritProp(PROP_ATTHEUREMINVISIBLE, u"083000000"); // as it may be typed in the pane
    CFenetrePilotee clEncore = clDecrit(clAgenda);
    // 08:30 is expected in the last row, rows being counted from 1, and OK must give back the same
    // nine digits.
    EXPECT_EQ(clEncore.sCellule(u"ATTHEUREMINVISIBLE_", clEncore.nLignes(u"ATTHEUREMINVISIBLE_")), u"08:30");
    clEncore.Clique(u"BTN_OK");
    EXPECT_EQ(clAgenda.sLitProp(PROP_ATTHEUREMINVISIBLE), u"083000000");
}

TEST_F(ValeursRefusees, AMaskOfAColumnIsOneOfThem)
{
    CEBase& clTable = clAjoute(TYPE_TABLE, "TABLE_A");
    // The column is child 0 of the table but row 1 of TABLE_SELCOL.
    CEBase& clColonne = *clTable.pGetEnfantBase(0);
    clColonne.bEcritProp(PROP_TYPESAISIE, 1);
    CFenetrePilotee cl = clDecrit(clTable);
    cl.Choisit(u"TABLE_SELCOL", 1);
    cl.Saisit(u"MASQUESAISIE", u"abc");
    bureau::RepondMessage(IDOK, u"aucun chiffre");
    cl.Clique(u"BTN_OK");
    ASSERT_TRUE(cl.bOuverte());
    cl.Saisit(u"MASQUESAISIE", u"99 kg");
    cl.Clique(u"BTN_OK");
    ASSERT_FALSE(cl.bOuverte());
    EXPECT_EQ(clColonne.sLitProp(PROP_MASQUESAISIE), u"99 kg");
}

} // namespace
