// Buttons, static texts, edit controls and their inner frame, over the real live objects.

#include "base_vivants.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/drawing/custom_frame_record.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/caption_width.h"
#include "elements/base/element_factory.h"
#include "elements/controls/basic/button_element.h"
#include "elements/controls/basic/button_picture_animation.h"
#include "elements/controls/basic/static_text_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/controls/input/radio_button_element.h"
#include "elements/properties/following_values.h"
#include "module/services/module_state.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/images/image_service_access.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/style_places.h"
#include "platform/windows/user.h"

#include <filesystem>
#include <tuple>

namespace {
int nReglage(const CEChamp& cl, int nId) { return cl.pGetChampVivant()->nReglage(nId); }

// The cast is unchecked. It holds because the factory is asked for T::TYPE, so T must be the class
// registered for that type. The caller owns the element, and the tests assert that it isn't null
// before they use it.
template <class T>
std::unique_ptr<T> pclNeuf(CEBase* pclParent = nullptr)
{
    return std::unique_ptr<T>(static_cast<T*>(CreeEChampSelonType(T::TYPE, pclParent, nullptr, true)));
}

// Gives the stored form of an element as bytes that can be compared with EXPECT_EQ. They are
// copied since the buffer ends with this function. gtest allows ASSERT only in functions that
// return void, hence EXPECT.
std::vector<BYTE> tabTampon(CEBase& clElement)
{
    OnStack<CKXBufferMark> cl;
    EXPECT_TRUE(clElement.bToBuffer(cl, TAMPON_LANGUES));
    return {cl.pGetDonnees(), cl.pGetDonnees() + cl.nGetTailleActuelle()};
}
} // namespace

// ---- Inner frame ----------------------------------------------------------------------------------------------------

TEST_F(Elements, InnerFrameIsPlacedByItsProperties)
{
    auto& cl = Ajoute<CEChampSaisie>(clRacine(), u"SAI", {100, 10, 300, 34});
    // 62 is the caption margin of a new edit, see NewEditHasItsDefaults. As nBord is what the
    // frame lacks to 162, 162 - nBord is its left edge again: the property counts in the same
    // coordinates as the control's rectangle.
    const int nBord = 100 + 62 - cl.GetRectInterne().left; // of the outer frame
    ASSERT_EQ(cl.nLitProp(PROP_ATTXINTERNE), 162 - nBord);
    // The rows build on each other, so their order matters. The control spans 100 to 300. A new
    // left edge keeps the right one, and 20 is raised to 100. A new width keeps the left edge
    // while it fits: from 150 a width of 170 would end at 320, so the frame ends at 300 and starts
    // at 130.
    struct
    {
        int nId, nValeur, nGauche, nDroite;
    } const tabCas[] = {
        {PROP_ATTXINTERNE, 200, 200, 300},       {PROP_ATTLARGEURINTERNE, 50, 200, 250},
        {PROP_ATTLARGEURINTERNE, 0, 200, 250}, // nothing, and no failure
        {PROP_ATTXINTERNE, 20, 100, 250},      // not left of the control
        {PROP_ATTLARGEURINTERNE, 180, 100, 280}, {PROP_ATTXINTERNE, 150, 150, 280},
        {PROP_ATTLARGEURINTERNE, 170, 130, 300},                                    // to the left when there is no room
        {PROP_ATTLARGEURINTERNE, 999, 100, 300}, {PROP_ATTXINTERNE, 400, 300, 300}, // empty
    };
    for (const auto& st : tabCas) {
        SCOPED_TRACE(st.nValeur);
        EXPECT_TRUE(cl.bEcritProp(st.nId, st.nValeur));
        EXPECT_EQ(cl.GetRectInterne().left, st.nGauche);
        EXPECT_EQ(cl.GetRectInterne().right, st.nDroite);
    }
}

TEST_F(Elements, InnerFrameFollowsMovesAndCaptions)
{
    auto& cl = Ajoute<CEChampSaisie>(clRacine(), u"SAI", {100, 10, 300, 34});
    const int nGauche = cl.GetRectInterne().left, nLargeur = 300 - nGauche;
    cl.ModifieRectEx({100, 10, 400, 34}, false, 0);
    EXPECT_EQ(cl.GetRectInterne().right, 400) << "grows with the control";
    cl.bEcritProp(PROP_ATTLARGEURINTERNE, 100);
    cl.ModifieRectEx({100, 10, 350, 34}, false, 0);
    EXPECT_EQ(cl.GetRectInterne().right, nGauche + 100) << "stays while there is room";

    cl.ModifieRect({100, 10, 300, 34});
    // The left edge goes first: a width that doesn't fit pushes the left edge back, as in the
    // cases of the test above, so the other order could end with another frame.
    cl.bEcritProp(PROP_ATTXINTERNE, nGauche);
    cl.bEcritProp(PROP_ATTLARGEURINTERNE, nLargeur);
    // The caption asks for 120, more than the 62 it starts with. As the input width is kept, the
    // control has to grow beyond its 200. Asking for 20 afterwards doesn't give this width back.
    cl.AjusteLargeurLibelle(120, false);
    EXPECT_EQ(cl.GetRectInterne().nLargeur(), nLargeur) << "a longer caption takes no input room";
    const int nLarge = cl.GetTaille().cx;
    EXPECT_GT(nLarge, 200);
    cl.AjusteLargeurLibelle(20, false);
    EXPECT_EQ(cl.GetTaille().cx, nLarge) << "a shorter one leaves the control";
    cl.AjusteLargeurLibelle(120, true);
    cl.AjusteLargeurLibelle(20, true);
    EXPECT_EQ(cl.GetTaille().cx, nLarge) << "back and forth changes nothing";

    auto& clAutre = Ajoute<CEChampSaisie>(clRacine(), u"SAI_B", {100, 10, 300, 34});
    // Here the outer rectangle must stay as it is, so the input width pays for a longer caption.
    // Both captions go to the same control, hence the first width is kept before the second
    // caption is written.
    const auto nRestePour = [&](const char16_t* pszLibelle) {
        clAutre.bEcritProp(PROP_LIBELLE, CAny(pszLibelle));
        AjusteAuLibelleSurPlace(clAutre);
        EXPECT_EQ(clAutre.GetRect(), (RECT{100, 10, 300, 34}));
        return clAutre.GetRectInterne().nLargeur();
    };
    const int nReste = nRestePour(u"Nom");
    EXPECT_LT(nRestePour(u"Combo des clients"), nReste) << "the caption takes what it lacks from the body";
}

// ---- Edit -----------------------------------------------------------------------------------------------------------

TEST_F(Elements, NewEditHasItsDefaults)
{
    const auto pcl = pclNeuf<CEChampSaisie>(&clRacine());
    ASSERT_TRUE(pcl);
    EXPECT_EQ(pcl->GetTaille(), (SIZE{200, 24}));
    for (const auto& [nId, nValeur] :
         {std::pair{PROP_MASQUESAISIE, 0}, std::pair{PROP_ATTEFFACEMENTAUTO, 1}, std::pair{PROP_ATTLETTREAPPEL, 65535},
          std::pair{PROP_TAILLE, 0}, std::pair{PROP_ATTBARREOUTILSRTF, 1}, std::pair{PROP_ATTINDICE, 0}})
        EXPECT_EQ(pcl->nLitProp(nId), nValeur) << nId;
    RECT rcMarges;
    pcl->pGetObjetLibelle()->GetMarges(rcMarges);
    EXPECT_EQ(rcMarges, (RECT{62, 2, 0, 2}));
    EXPECT_EQ(pcl->pGetObjetLibelle()->nGetModePosition(), 4);
    EXPECT_FALSE(pcl->pCreeElementStyle(10));
}

TEST_F(Elements, EditPropertiesThatAreViewsOfOthers)
{
    auto& cl = Ajoute<CEChampSaisie>(clRacine(), u"SAI", {0, 0, 200, 24});
    // One state seen through two properties: the scroll bar turned off reads as mode 2 in
    // PROP_ATTMODEASCHORIZ, and writing mode 0 there turns the bar on again.
    cl.bEcritProp(PROP_ATTBARREDEFILEMENTH, 0);
    EXPECT_EQ(cl.nLitProp(PROP_ATTMODEASCHORIZ), 2);
    cl.bEcritProp(PROP_ATTMODEASCHORIZ, 0);
    EXPECT_TRUE(cl.nLitProp(PROP_ATTBARREDEFILEMENTH));
    for (const auto& [nEcrit, nLu] : {std::pair{2, 2}, std::pair{1, 1}, std::pair{7, 0}}) {
        cl.bEcritProp(PROP_ATTMODETOUCHETAB, nEcrit);
        EXPECT_EQ(cl.nLitProp(PROP_ATTMODETOUCHETAB), nLu);
    }
    cl.bEcritProp(PROP_ATTIMAGESTYLECADRE1, u"fond.png");
    EXPECT_EQ(cl.clGetCadreInterne()->sGetImage(), u"fond.png");

    // Currencies only exist for amounts that are converted.
    bool bTrouve = true;
    // bTrouve starts as true, so finding it false proves that the read itself reported the
    // property as absent.
    cl.nLitProp(PROP_ATTNBDECIMALEEURO, &bTrouve);
    EXPECT_FALSE(bTrouve);
    EXPECT_FALSE(cl.bEcritPropBase(PROP_ATTNBDECIMALEEURO, CAny(3)));
    // Unlike the number of decimals, which is refused, this write returns true, yet the property
    // still reads 0 until the input type is a converted amount.
    EXPECT_TRUE(cl.bEcritPropBase(PROP_ATTEURO, CAny(1)));
    EXPECT_FALSE(cl.nLitProp(PROP_ATTEURO));
    cl.AppliqueTypeSaisie(true, 0);
    EXPECT_EQ(cl.nLitProp(PROP_ATTNBDECIMALEEURO), 2);
    EXPECT_EQ(cl.nLitProp(PROP_ATTDEVISEAFFICHAGE), 65535);
    EXPECT_TRUE(cl.nLitProp(PROP_ATTEURO));
    EXPECT_FALSE(cl.pGetInfoType(true));
    EXPECT_EQ(cl.nLitProp(PROP_CADRAGEH), 2);
}

TEST_F(Elements, InputTypeGivesValueTypeAndSample)
{
    auto& cl = Ajoute<CEChampSaisie>(clRacine(), u"SAI", {0, 0, 300, 24});
    // An empty mask isn't the same as null: a number then shows no sample. For numbers the mask
    // decides the value type: two digits give 6, three 7, five 8, and decimals 12; a percent sign
    // or EUR behind them changes nothing. In dates a lone L is the initial of the day, V for
    // Vendredi, while the L of Le stays a letter.
    const struct
    {
        int nType;
        const char16_t* pszMasque; // null: the type's own
        int nTypeValeur;
        const char16_t* pszAffiche;
    } tabCas[] = {
        {SAISIE_TEXTE, nullptr, 110, u""},
        {SAISIE_NUMERIQUE, nullptr, 9, u"9 999 999 999,99"},
        {SAISIE_NUMERIQUE, u"", 9, u""},
        {SAISIE_NUMERIQUE, u"999", 7, u"999"},
        {SAISIE_NUMERIQUE, u"99 999", 8, u"99 999"},
        {SAISIE_NUMERIQUE, u"9 999,99", 12, u"9 999,99"},
        {SAISIE_NUMERIQUE, u"999,9 %", 12, u"999,9 %"},
        {SAISIE_NUMERIQUE, u"999 999,99 EUR", 12, u"999 999,99 EUR"},
        {SAISIE_NUMERIQUE, u"99%%", 6, u"99%%"},
        {SAISIE_MONETAIRE, nullptr, 13, u"9 999 999 999,99"},
        {SAISIE_MONETAIREEURO, nullptr, 10, u"9 999 999 999,99 €"},
        {SAISIE_DATE, nullptr, 110, u"29/06/2018"},
        {SAISIE_DATE, u"Jjjj JJ Mmmm AAAA", 110, u"Vendredi 29 Juin 2018"},
        {SAISIE_DATE, u"L JJ", 110, u"V 29"},
        {SAISIE_DATE, u"Le JJ", 110, u"Le 29"},
        {SAISIE_HEURE, nullptr, 110, u"16:56"},
        {SAISIE_DUREE, u"+2J j HH:MM:SS", 110, u"1 j 03:45:10"},
    };
    for (const auto& st : tabCas) {
        SCOPED_TRACE(st.nType);
        SCOPED_TRACE(sUTF8DepuisXYString(st.pszMasque).sGetChaine());
        cl.AppliqueTypeSaisie(false, st.nType);
        if (st.pszMasque) cl.bEcritProp(PROP_MASQUESAISIE, st.pszMasque);
        EXPECT_EQ(nReglage(cl, REGLAGE_TYPEVALEUR), st.nTypeValeur);
        EXPECT_EQ(cl.sLitProp(PROP_TEXTEAFFICHE), st.pszAffiche);
    }
    cl.AppliqueTypeSaisie(false, SAISIE_DATE);
    cl.bEcritProp(PROP_FORMATMEMORISE, u"");
    EXPECT_EQ(cl.sLitProp(PROP_TEXTEAFFICHE), u"22/09/2021") << "kept as it is shown";

    cl.AppliqueTypeSaisie(false, SAISIE_TEXTE);
    cl.bEcritProp(PROP_MOTDEPASSE, 1);
    EXPECT_EQ(cl.sLitProp(PROP_VALEUR), u" ");
    cl.bEcritProp(PROP_MOTDEPASSE, 0);
    cl.bEcritProp(PROP_VALEURINITIALE, u"Dupont");
    EXPECT_EQ(cl.sLitProp(PROP_VALEUR), u"Dupont") << "a value of its own takes the place of the sample";
}

TEST_F(Elements, AFirstValueIsTheSameInstantInAnotherFormat)
{
    // The value is rewritten only if the new format still tells the same instant. A time added to
    // a date is midnight, 20270702000000. HHMM would lose the 15 seconds of 093015, so that value
    // stays. Two-digit years are read as well: 020727 is 2 July 2027.
    constexpr struct
    {
        int nType;
        const char16_t *pszFormat, *pszNouveau, *pszValeur, *pszApres; // null: it stays
    } CAS[] = {
        {SAISIE_DATE, u"AAAAMMJJ", u"JJMMAAAA", u"20270702", u"02072027"},
        {SAISIE_DATE, u"JJMMAA", u"AAAA-MM-JJ", u"020727", u"2027-07-02"},
        {SAISIE_DATE, u"AAAAMMJJ", u"AAAAMMJJHHmmSS", u"20270702", u"20270702000000"},
        {SAISIE_DATE, u"AAAAMMJJ", u"JJMMAA", u"19870702", nullptr}, // which would be another century
        {SAISIE_DATE, u"AAAAMMJJ", u"", u"20270702", nullptr},
        {SAISIE_HEURE, u"HHMMSS", u"HH:MM:SS", u"093015", u"09:30:15"},
        {SAISIE_HEURE, u"HHMMSS", u"HHMM", u"093015", nullptr},
    };
    auto& cl = Ajoute<CEChampSaisie>(clRacine(), u"SAI", {0, 0, 300, 24});
    for (const auto& st : CAS) {
        cl.AppliqueTypeSaisie(false, st.nType);
        cl.bEcritProp(PROP_FORMATMEMORISE, st.pszFormat);
        cl.bEcritProp(PROP_VALEURINITIALE, st.pszValeur);
        // Gives the other properties that follow a new value, as pairs of identifier and value:
        // here the converted first value or nothing. With an empty list the loop below doesn't
        // run, so a null pszApres isn't made into a string.
        const auto tab = tabSuitePropriete(cl, PROP_FORMATMEMORISE, CAny(st.pszNouveau));
        ASSERT_EQ(tab.size(), st.pszApres ? 1u : 0u) << sUTF8DepuisXYString(st.pszNouveau).sGetChaine();
        for (const auto& [nId, stApres] : tab) EXPECT_EQ(stApres.clValeur.sVersTexte(), CXYString(st.pszApres));
    }
}

TEST_F(Elements, ContentSizeOfEdits)
{
    auto& cl = Ajoute<CEChampSaisie>(clRacine(), u"SAI", {0, 0, 200, 24});
    int cx, cy, cx20;
    ASSERT_TRUE(cl.bCalculeTailleTexte(cx, cy));
    EXPECT_EQ(cx, -1) << "a text of any length";
    EXPECT_GT(cy, 10);
    SIZE taille;
    RECT rc;
    ASSERT_TRUE(cl.bGetTailleAjustee(taille, rc, true));
    EXPECT_EQ(taille.cx, 200) << "so any width is right";
    // Of the width, 6 is fixed and the rest grows with the number of characters. If 20 characters
    // gave 126, 40 would have to give 246, since 240 is twice 120.
    cl.bEcritProp(PROP_TAILLE, 20);
    cl.bCalculeTailleTexte(cx20, cy);
    cl.bEcritProp(PROP_TAILLE, 40);
    cl.bCalculeTailleTexte(cx, cy);
    EXPECT_EQ(cx - 6, 2 * (cx20 - 6));
    cl.bEcritProp(PROP_TAILLE, 3);
    cl.bCalculeTailleTexte(cx, cy);
    LOGFONTW stPolice;
    CTReference<ITexteStyle>::Adopte(cl.pGetObjetChamp()->pGetTexte(4))->GetPolice(stPolice);
    EXPECT_GE(cx - 6, TailleTexteChamp(stPolice, u"MAN").cx) << "a code";
    cl.bEcritProp(PROP_JETONACTIF, 1);
    cl.bCalculeTailleTexte(cx20, cy);
    cl.bEcritProp(PROP_JETONSUPPRIMABLE, 1);
    cl.bCalculeTailleTexte(cx, cy);
    EXPECT_GT(cx, cx20) << "a token ends with its cross";
    cl.bEcritProp(PROP_JETONACTIF, 0);
    cl.bEcritProp(PROP_MULTILIGNE, 1);
    cl.bCalculeTailleTexte(cx, cy);
    EXPECT_EQ(cy, -1);

    cl.bEcritProp(PROP_MULTILIGNE, 0);
    ASSERT_TRUE(cl.bGetTailleAjustee(taille, rc, true));
    cl.ModifieRect(rc);
    cl.bCalculeTailleTexte(cx, cy);
    EXPECT_EQ(cl.GetRectInterne().nLargeur(), cx + 2) << "at its best size the text and its frame fit";

    const auto nLargeurDate = [&](const char16_t* pszMasque) {
        cl.bEcritProp(PROP_MASQUESAISIE, CXYString(pszMasque));
        return cl.bCalculeTailleTexte(cx, cy) ? cx : -1;
    };
    cl.AppliqueTypeSaisie(false, SAISIE_DATE);
    // The mask JJ Mmmm has 7 characters, but a date written with it can have 12, as 22 Septembre
    // does. JJ/MM/AAAA-- has 12 as well, so equal widths show that the longest month counts and
    // not the mask.
    EXPECT_EQ(nLargeurDate(u"JJ Mmmm"), nLargeurDate(u"JJ/MM/AAAA--")) << "room for \"22 Septembre\"";
    const auto nTexte = [&](const char16_t* psz) { return TailleTexteChamp(stPolice, psz).cx; };
    EXPECT_GE(nLargeurDate(u"MMMM") - 6, nTexte(u"SEPTEMBRE")) << "in its wide letters";
    // This mask stays set while nLargeurDate changes the input mask only, so the shorter
    // JJ/MM/AAAA must not make the control narrower than the dates it shows.
    cl.bEcritProp(PROP_MASQUEAFFICHAGE, CXYString(u"Jjjj JJ Mmmm AAAA"));
    EXPECT_GE(nLargeurDate(u"JJ/MM/AAAA") - 6, nTexte(u"Mercredi 22 Septembre 2021")) << "when nobody types there";
}

TEST_F(Elements, RichTextsAreMeasuredWithTheirLooks)
{
    auto& cl = Ajoute<CEChampLibelle>(clRacine(), u"LIB", {0, 0, 100, 24});
    cl.bEcritProp(PROP_RICHEDIT, 1);
    SIZE tailleSimple, tailleGrande;
    RECT rc;
    cl.bEcritProp(PROP_LIBELLE, CXYString(u"{\\rtf1 Petit et grand}"));
    ASSERT_TRUE(cl.bGetTailleAjustee(tailleSimple, rc, true));
    // The words are the same as before, so the difference in size comes from the looks alone. RTF
    // counts \fs in half points: \fs48 is a 24 point font, for the last word only.
    cl.bEcritProp(PROP_LIBELLE, CXYString(u"{\\rtf1 Petit et {\\b\\fs48 grand}}"));
    ASSERT_TRUE(cl.bGetTailleAjustee(tailleGrande, rc, true));
    EXPECT_GT(tailleGrande.cx, tailleSimple.cx * 3 / 2);
    EXPECT_GT(tailleGrande.cy, tailleSimple.cy);
}

TEST_F(Elements, ALabelBoundToDataIsAsWideAsTheWidestOfThem)
{
    auto& cl = Ajoute<CEChampLibelle>(clRacine(), u"LIB", {0, 0, 100, 24});
    SIZE taille, tailleLiee;
    RECT rc;
    // Measured alone, this text gives the expected size. The label then gets another caption and
    // three items, of which this one is the longest. Equal sizes show that neither the caption nor
    // the number of items adds anything.
    cl.bEcritProp(PROP_LIBELLE, u"Camembert fermier");
    ASSERT_TRUE(cl.bGetTailleAjustee(taille, rc, true));
    cl.bEcritProp(PROP_LIBELLE, u"Libellé");
    for (const char16_t* psz : {u"Brie", u"Camembert fermier", u"Comté"})
        cl.pGetChampVivant()->pCreeDans(eListeVivante::ITEMS, -1)->bEcritPropriete(PROP_LIBELLE, CAny(psz));
    ASSERT_TRUE(cl.bGetTailleAjustee(tailleLiee, rc, true));
    EXPECT_EQ(tailleLiee, taille);
}

TEST_F(Elements, WordsFitBesideTheirShadowAndInsideThickFrames)
{
    stCADREPERSO stEpais;
    for (STTraitCadre& st : stEpais.tabTraits) st.dEpaisseur = 8;
    CAny clEpais;
    clEpais.FixeBuffer(&stEpais, sizeof stEpais);
    auto& cl = Ajoute<CEChampLibelle>(clRacine(), u"LIB", {0, 0, 30, 10});
    cl.bEcritProp(PROP_LIBELLE, u"Total du mois");
    SIZE taille, tailleNue;
    RECT rc, rcTexte;
    ASSERT_TRUE(cl.bGetTailleAjustee(tailleNue, rc, true));
    // The proposed height must exceed the bare text by more than 8, and once the rectangle is
    // applied, the room left for the words must be exactly the bare size. An ASSERT that fails
    // here leaves only the lambda, not the test.
    const auto VerifiePlace = [&](const char* pszQuoi) {
        ASSERT_TRUE(cl.bGetTailleAjustee(taille, rc, true));
        EXPECT_GT(taille.cy, tailleNue.cy + 8) << pszQuoi;
        cl.ModifieRect(rc);
        ASSERT_TRUE(cl.bGetRectZone(ZONE_LIBELLE, -1, rcTexte));
        EXPECT_EQ(rcTexte.GetTaille(), tailleNue) << pszQuoi;
    };
    IApparence& clLooks = *cl.pGetObjetChamp();
    // The blur stays on when the frame is added below, so the second check covers both together.
    clLooks.EcritAttribut(PARTIE_DIVERS, ATTRIBUT_NIVEAUFLOU, 0, CAny(10));
    VerifiePlace("shadow");
    clLooks.EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE, 0, CAny(TYPECADRE_PERSO));
    clLooks.EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_CADREPERSO, 0, clEpais);
    VerifiePlace("frame");
}

TEST_F(Elements, EditArraysShareNameIdentifierAndDeclaration)
{
    auto& cl1 = Ajoute<CEChampSaisie>(clRacine(), u"SAI_Nom", {0, 0, 200, 24});
    auto& cl2 = Ajoute<CEChampSaisie>(clRacine(), u"X", {0, 30, 200, 54});
    auto& cl3 = Ajoute<CEChampSaisie>(clRacine(), u"Y", {0, 60, 200, 84});
    auto& cl4 = Ajoute<CEChampSaisie>(clRacine(), u"Z", {0, 90, 200, 114});
    // Without another element cl1 starts the array. The others can join through a member that
    // isn't the first, as cl4 does through cl2. cl4 goes in before cl3 to leave a gap: with 2 and
    // 4 taken, -1 gives cl3 the index 3.
    cl1.IntegreTableau(nullptr, -1);
    cl2.IntegreTableau(&cl1, 2);
    cl4.IntegreTableau(&cl2, 4);
    cl3.IntegreTableau(&cl1, -1);
    EXPECT_EQ(cl3.sGetNomChemin(), u"SAI_Nom[3]") << "the first free index";
    EXPECT_EQ(cl3.sGetNom(), u"SAI_Nom");
    EXPECT_EQ(cl3.nGetIdentifiantObjet(), cl1.nGetIdentifiantObjet());
    // The name belongs to the array, so renaming one member renames the others: cl4 turns into
    // SAI_Autre[4].
    cl2.FixeNom(u"SAI_Autre");
    EXPECT_EQ(cl4.sGetNomChemin(), u"SAI_Autre[4]");
    // 300 is refused and the index stays 4, while 9 is taken although it leaves a gap after 3.
    cl4.bEcritProp(PROP_ATTINDICE, 300);
    EXPECT_EQ(cl4.nGetIndice(), 4);
    cl4.bEcritProp(PROP_ATTINDICE, 9);
    EXPECT_EQ(cl4.sGetNomChemin(), u"SAI_Autre[9]");

    struct CCollecteur : ICollecteurDeclaration
    {
        void Declare(const CXYString&, const stDECLARATIONELEMENT& st) override { tab.push_back(st); }
        std::vector<stDECLARATIONELEMENT> tab;
    } clCollecteur;
    // All four elements are asked, but the array must give a single declaration.
    for (CEChampSaisie* pcl : {&cl1, &cl2, &cl3, &cl4}) pcl->DeclareElement(clCollecteur, u"");
    ASSERT_EQ(clCollecteur.tab.size(), 1u);
    EXPECT_EQ(clCollecteur.tab[0].nTypeObjetHote, 21);

    // Deleted and put back, then one leaves for good.
    EXPECT_TRUE(cl1.bRetireDuTableau());
    EXPECT_TRUE(cl1.bReinsereDansTableau());
    EXPECT_FALSE(cl1.bReinsereDansTableau());
    EXPECT_FALSE(cl1.bEstElementPrincipal()) << "another stands for the array by now";
    int nIndice;
    // Returns a member that stays, cl4, and puts the index that cl2 had into nIndice. From then on
    // cl2 has a name without an index and an identifier that the array doesn't share.
    EXPECT_EQ(cl2.QuitteTableau(nIndice, u"SAI_Seul"), &cl4);
    EXPECT_EQ(nIndice, 2);
    EXPECT_EQ(cl2.sGetNomChemin(), u"SAI_Seul");
    EXPECT_NE(cl2.nGetIdentifiantObjet(), cl1.nGetIdentifiantObjet());
}

TEST_F(Elements, EditIsStoredWithItsCalendar)
{
    // The 12 in the name becomes the index. The live control carries it: the copy made below has
    // it before the element's own data is read.
    auto& cl = Ajoute<CEChampSaisie>(clRacine(), u"SAI[12]", {0, 0, 200, 24});
    EXPECT_FALSE(cl.pGetCalendrier());
    EXPECT_FALSE(cl.bEstConteneur());
    cl.bEcritProp(PROP_TYPESAISIE, SAISIE_DATE);
    EXPECT_TRUE(cl.bEstConteneur());
    ASSERT_TRUE(cl.pGetCalendrierEdition());
    cl.pGetCalendrierEdition()->bEcritProp(PROP_BULLE, u"Choisir un jour");
    cl.TransfereCalendrierAutonome();
    CAny clOptions;
    cl.LitPropElement(PROP_ATTBINCALENDRIERSAISIE, clOptions);

    // Read back: the live control first, then the element around it.
    OnStack<CKXBuffer> clVivant;
    // The buffer is rewound after writing because reading starts at the current position. clCopie
    // is declared before clLu, so the live object outlives the element built around it.
    cl.pGetChampVivant()->Ecrit(clVivant);
    clVivant.Deplace(0);
    const auto clCopie = CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(CEChampSaisie::TYPE));
    clCopie->Lit(clVivant);
    CEChampSaisie clLu(nullptr, clCopie.pclGet());
    EXPECT_EQ(clLu.nGetIndice(), 12);
    const std::vector<BYTE> tab = tabTampon(cl);
    OnStack<CKXBufferMarkOwnerMemory> clTampon(tab.data(), static_cast<DWORD>(tab.size()));
    CXError clErreur;
    // Nothing may be left over, and storing the element again must give the same bytes, so writing
    // and reading agree on the layout. Data that is 3 bytes short must make bLitTampon return
    // false.
    ASSERT_TRUE(clLu.bLitTampon(clTampon, 0, clErreur));
    EXPECT_EQ(clTampon.nGetReste(), 0u);
    ASSERT_TRUE(clLu.pGetCalendrier());
    EXPECT_EQ(clLu.pGetCalendrier()->sLitProp(PROP_BULLE), u"Choisir un jour");
    EXPECT_EQ(tabTampon(clLu), tab);
    OnStack<CKXBufferMarkOwnerMemory> clCoupe(tab.data(), static_cast<DWORD>(tab.size() - 3));
    EXPECT_FALSE(clLu.bLitTampon(clCoupe, 0, clErreur));

    // The options alone, for another control.
    CEChampSaisie clAutre(nullptr);
    // The write succeeds but has no effect on a control that isn't a date. That is why the options
    // are given a second time once the type is set.
    EXPECT_TRUE(clAutre.bEcritPropBase(PROP_ATTBINCALENDRIERSAISIE, clOptions));
    EXPECT_FALSE(clAutre.pGetCalendrier()) << "no calendar without date";
    clAutre.bEcritProp(PROP_TYPESAISIE, SAISIE_DATE);
    clAutre.bEcritPropBase(PROP_ATTBINCALENDRIERSAISIE, clOptions);
    ASSERT_TRUE(clAutre.pGetCalendrier());
    EXPECT_EQ(clAutre.pGetCalendrier()->sLitProp(PROP_BULLE), u"Choisir un jour");
}

// ---- Static text ----------------------------------------------------------------------------------------------------

TEST_F(Elements, StaticTextMeasuresAllItsLanguages)
{
    clRacine().AjouteAgencement(1, false);
    clRacine().AjouteAgencement(2, false);
    const auto pcl = pclNeuf<CEChampLibelle>(&clRacine());
    ASSERT_TRUE(pcl);
    EXPECT_EQ(pcl->nLitProp(PROP_ATTTYPELIBELLEGABARIT), 17);
    pcl->bEcritPropElement(PROP_ATTTYPELIBELLEGABARIT, CAny(21));
    EXPECT_EQ(pcl->nLitProp(PROP_ATTTYPERAD), 21);

    pcl->bEcritPropAgencement(PROP_LIBELLE, {1, clTexte(u"Nom")});
    pcl->bEcritPropAgencement(PROP_LIBELLE, {2, clTexte(u"A much longer caption")});
    std::vector<stTAILLETEXTE> tabTailles;
    pcl->CalculeTaillesTexte(tabTailles);
    ASSERT_EQ(tabTailles.size(), 2u);
    EXPECT_GT(tabTailles[1].taille.cx, 2 * tabTailles[0].taille.cx);
    SIZE taille;
    RECT rc;
    // The label has one size for its languages, so the widest text decides, here the one of
    // language 2.
    EXPECT_TRUE(pcl->bGetTailleAjustee(taille, rc, false));
    EXPECT_EQ(taille.cx, tabTailles[1].taille.cx);
    EXPECT_EQ(pcl->sLitProp(PROP_LIBELLE), u"Nom") << "measuring changes nothing";

    // An empty date is as wide as any date.
    pcl->bEcritPropTousAgencements(PROP_LIBELLE, clTexte(u""));
    // Fails because no language has a text left to measure.
    EXPECT_FALSE(pcl->bGetTailleAjustee(taille, rc, false));
    pcl->bEcritProp(PROP_TYPESAISIE, SAISIE_DATE);
    EXPECT_TRUE(pcl->bGetTailleAjustee(taille, rc, false));
}

TEST_F(Elements, StyleChangesLeaveTheFormatOfStaticTexts)
{
    CEChampLibelle clSource(nullptr), cl(nullptr);
    clSource.bEcritProp(PROP_CADRAGEH, 1);
    cl.bEcritProp(PROP_CADRAGEH, 2);
    cl.bEcritProp(PROP_RICHEDIT, 1);
    OnStack<CKXBuffer> clDonnees;
    // Source and target differ in alignment, 1 against 2, and only the target is set to rich text.
    // The target's own values must survive the copy as long as the position mode of the caption is
    // the same.
    clSource.bEcritDonneesChamp(clDonnees, {});
    clDonnees.Deplace(0);
    EXPECT_TRUE(cl.bRestaureDonneesChamp(clDonnees, {}, {}, CEChamp::LECTURE_TOUT));
    EXPECT_EQ(cl.nLitProp(PROP_CADRAGEH), 2);
    EXPECT_TRUE(cl.nLitProp(PROP_RICHEDIT));

    // Now the position mode of the source differs from the target's, and the alignment is taken
    // along: 2 becomes 1. The buffer is emptied so that the rewind finds the new record and not
    // the first one.
    clSource.pGetObjetLibelle()->FixeModePosition(4);
    clDonnees.Vide();
    clSource.bEcritDonneesChamp(clDonnees, {});
    clDonnees.Deplace(0);
    EXPECT_TRUE(cl.bRestaureDonneesChamp(clDonnees, {}, {}, CEChamp::LECTURE_TOUT));
    EXPECT_EQ(cl.nLitProp(PROP_CADRAGEH), 1) << "where the caption moved, so did its alignment";

    std::vector<stLIBELLEDESSIN> tabLibelles;
    cl.ModifieRect({0, 0, 100, 20});
    cl.DessineLibelle(tabLibelles);
    // The rich text setting must have come through both copies, or the caption would be drawn as
    // plain characters.
    for (const stLIBELLEDESSIN& st : tabLibelles) EXPECT_TRUE(st.bRTF);
}

// ---- Button ---------------------------------------------------------------------------------------------------------

TEST_F(Elements, ButtonTakesTheSizeOfItsBackground)
{
    const std::string sImage = std::filesystem::temp_directory_path() / "champs_bouton.png";
    const auto clPeinture = CTReference<IServicePeinture>::Adopte(pGetServicePeintureVivant());
    const auto clImage = CTReference<IImagePeinture>::Adopte(clPeinture->pclCreeImage());
    const std::vector<DWORD> tabPixels(200 * 50, 0xFF336699);
    ASSERT_TRUE(clImage->ChargePixels(tabPixels.data(), {200, 50}));
    ASSERT_TRUE(clImage->bSauve(sXYStringDepuisUTF8(sImage.c_str()), FORMATIMAGE_PNG));
    const auto clImages = CTReference<IComposantImage>::Adopte(pGetComposantImageVivant());
    // The global is a plain pointer to what clImages keeps alive, so it has to be cleared before
    // clImages releases the component at the end of the test.
    g_pclImageMain = clImages.pclGet();

    auto& cl = Ajoute<CEChampBouton>(clRacine(), u"BTN", {10, 10, 90, 34});
    SIZE taille;
    RECT rc;
    EXPECT_FALSE(cl.bGetTailleAjustee(taille, rc, true)) << "without background any size is right";
    const CAny clFond(sXYStringDepuisUTF8(sImage.c_str()));
    cl.bEcritProp(PROP_IMAGEFOND, clFond);
    // The picture of 200 x 50 is larger than the button of 80 x 24, so a stretch mode is proposed
    // along with it. Once the picture is said to have 4 states, nothing is proposed.
    ASSERT_EQ(tabSuitePropriete(cl, PROP_IMAGEFOND, clFond).size(), 1u) << "only its middle would be seen";
    EXPECT_EQ(tabSuitePropriete(cl, PROP_IMAGEFOND, clFond)[0].first, PROP_ATTMODEETIREMENTIMAGE);
    cl.bEcritProp(PROP_IMAGEFOND_ETAT, 4);
    EXPECT_TRUE(tabSuitePropriete(cl, PROP_IMAGEFOND, clFond).empty()) << "made for buttons";
    // One state is 200 / 4 = 50 wide. With stretch mode 2 the width stays the button's own 80. Two
    // animation steps share the height, 50 / 2 = 25. A halo of 5 on each side takes 10 off both
    // directions, which gives 40 x 40. Each row sets all four properties, so the rows are
    // independent.
    const struct
    {
        int nEtirement, nEtapes, nHalo;
        SIZE taille;
    } tabCas[] = {{0, 1, 0, {50, 50}}, {2, 1, 0, {80, 50}}, {0, 2, 0, {50, 25}}, {0, 1, 5, {40, 40}}};
    for (const auto& st : tabCas) {
        cl.bEcritProp(PROP_ATTMODEETIREMENTIMAGE, st.nEtirement);
        cl.bEcritProp(PROP_ATTNBETAPEANIMATION, st.nEtapes);
        cl.bEcritProp(PROP_ATTLARGEURHALO, st.nHalo);
        cl.bEcritProp(PROP_ATTHAUTEURHALO, st.nHalo);
        EXPECT_TRUE(cl.bGetTailleAjustee(taille, rc, true));
        EXPECT_EQ(taille, st.taille);
    }
    g_pclImageMain = nullptr;
    std::filesystem::remove(sImage);
}

TEST_F(Elements, WhatAWizardProposesIsntTranslatedUntilSomebodyTypesIt)
{
    // A proposal starts with the word for the kind of control. Combo Chambre and Combobox Chambre
    // differ in this word only, so the rest is untranslated. Room was typed by somebody, and Belle
    // Chambre isn't a proposal, so neither pair counts as untranslated.
    for (const auto& [pszPrincipale, pszAutre, bNonTraduite] : {std::tuple(u"Combo Chambre", u"Combobox Chambre", true),
                                                                {u"Combo Chambre", u"Combobox Room", false},
                                                                {u"Belle Chambre", u"Combobox Chambre", false}})
        for (const int nType : {TYPE_COMBO, TYPE_COMBOTABLE})
            EXPECT_EQ(bNonTraduit(nType, PROP_LIBELLE, CAny(pszPrincipale), CAny(pszAutre)), bNonTraduite);
}

TEST_F(Elements, ButtonLooksArePassedOn)
{
    CEChampBouton clSource(nullptr), cl(nullptr);
    clSource.ModifieRect({0, 0, 120, 40});
    clSource.bEcritProp(PROP_IMAGE, u"C:\\Source\\ok.png");
    clSource.bEcritProp(PROP_IMAGEFOND, u"D:\\Ailleurs\\fond.png");
    clSource.bEcritProp(PROP_IMAGE_ETAT, 5);
    clSource.bEcritProp(PROP_ATTLARGEURHALO, 3);
    cl.bEcritProp(PROP_IMAGE, u"C:\\Cible\\avant.png");
    OnStack<CKXBuffer> clDonnees;
    clSource.bEcritDonneesChamp(clDonnees, u"C:\\Source");
    clDonnees.Deplace(0);
    // The two folders translate the paths: ok.png moves from C:\Source to C:\Cible under the same
    // name, and a picture from outside the source folder keeps only its file name.
    EXPECT_EQ(cl.nLitDonneesChamp(clDonnees, u"C:\\Source", u"C:\\Cible", CEChamp::LECTURE_MARQUEIMAGE),
              CEChamp::LECTURE_OK);
    EXPECT_EQ(clDonnees.nGetReste(), 0u);
    EXPECT_EQ(cl.GetTaille(), (SIZE{120, 40}));
    EXPECT_EQ(cl.sLitProp(PROP_IMAGE), u"C:\\Cible\\ok.png");
    EXPECT_EQ(cl.sLitProp(PROP_IMAGEFOND), u"C:\\Cible\\fond.png") << "a picture from elsewhere comes along";
    EXPECT_EQ(cl.nLitProp(PROP_IMAGE_ETAT), 5);
    EXPECT_EQ(cl.nLitProp(PROP_ATTLARGEURHALO), 3);
    EXPECT_EQ(cl.clGetSurchargesStyle().nGetNb(), 1) << "the other picture is marked";

    // Cut short: an error, and nothing of it.
    OnStack<CKXBufferOwnerMemory> clCoupe(clDonnees.pGetDonnees(), clDonnees.nGetTailleActuelle() - 2);
    CEChampBouton clVierge(nullptr);
    // Unlike bLitTampon, which returns false, this reader throws on data that ends too early, so a
    // caller has to be ready to catch it.
    EXPECT_THROW(clVierge.nLitDonneesChamp(clCoupe, {}, {}, 0), CErreurLectureBuffer);
    EXPECT_EQ(clVierge.sLitProp(PROP_IMAGE), u"");
}

TEST_F(Elements, PictureAnimationOfButtons)
{
    CEChampBouton cl(nullptr);
    CAny clValeur;
    CParamAnimPictoBouton clAnimation;
    ASSERT_TRUE(cl.LitPropElement(PROP_ATTPARAMANIMPICTOBOUTON, clValeur));
    ASSERT_TRUE(clAnimation.bDepuisValeur(clValeur));
    EXPECT_FALSE(clAnimation.bAnime());
    clAnimation.pGetEtat(5)->dwEtapes = 4;
    EXPECT_TRUE(cl.bEcritPropBase(PROP_ATTPARAMANIMPICTOBOUTON, clAnimation.clVersValeur()));
    // Returns true all the same, so only the comparison with clAnimation below proves that the
    // earlier value is still there.
    EXPECT_TRUE(cl.bEcritPropBase(PROP_ATTPARAMANIMPICTOBOUTON, clTexte(u"?"))) << "nonsense changes nothing";
    cl.LitPropElement(PROP_ATTPARAMANIMPICTOBOUTON, clValeur);
    CParamAnimPictoBouton clLue;
    EXPECT_TRUE(clLue.bDepuisValeur(clValeur));
    EXPECT_EQ(clLue, clAnimation);
}

// ---- Dragging the inner frame ---------------------------------------------------------------------------------------

namespace {
// A tracker that the mouse has dragged to a rectangle already.
class CTrackerEssai : public CCadreTracker
{
public:
    CTrackerEssai() : CCadreTracker({}, 0) {}
    // A point inside the rectangle counts as handle 8, the one for moving, and other points give
    // -1. PtInRect leaves out the right and bottom edges.
    int nHitTest(POINT pt) const override { return PtInRect(&GetRect(), pt) ? 8 : -1; }
    int nTrack(CWnd*, POINT, UINT, CElementSelection*) override { return 2; }
};

// Puts the test's tracker in place of the real one through the virtual creation method, and makes
// pGetTrackerInterne public so that the test can look at it.
class CSaisieEssai : public CEChampSaisie
{
public:
    using CEChampSaisie::CEChampSaisie;
    std::unique_ptr<CCadreTracker> pCreeTrackerInterne() override { return std::make_unique<CTrackerEssai>(); }
    using CEChampSaisie::pGetTrackerInterne;
};
} // namespace

TEST_F(Elements, InnerFrameIsDraggedInsideItsControl)
{
    auto& cl = Ajoute<CSaisieEssai>(clRacine(), u"SAI", {100, 10, 300, 34});
    cl.CreeTracker();
    CCadreTracker* pclTracker = cl.pGetTrackerInterne();
    ASSERT_TRUE(pclTracker);
    // The tracker keeps a rectangle of its own, so each change of the frame or of the control has
    // to be passed on to it.
    cl.bEcritProp(PROP_XINITIAL, 130); // as the property pane does
    EXPECT_EQ(cl.pGetTrackerInterne()->GetRect(), cl.GetRectInterne());
    cl.ModifieRect({110, 20, 310, 44});
    EXPECT_EQ(cl.pGetTrackerInterne()->GetRect(), cl.GetRectInterne());
    EXPECT_TRUE(cl.nTestePoigneeElement(nullptr, {300, 30}, 0, 100));
    EXPECT_FALSE(cl.nTestePoigneeElement(nullptr, {120, 30}, 0, 100));

    constexpr int DROITE = 5, DEPLACEMENT = 8;
    // The control now spans 110 to 310 and 20 to 44. A move keeps the size and slides back inside:
    // 50 to 150 becomes 110 to 210, and 250 to 350 becomes 210 to 310. Dragging the right handle
    // limits the left, top and bottom edges but lets the right one go to 400.
    const struct
    {
        int nPoignee;
        RECT rc, rcAttendu;
    } tabCas[] = {
        {DEPLACEMENT, {50, 25, 150, 40}, {110, 25, 210, 40}},
        {DEPLACEMENT, {250, 30, 350, 50}, {210, 24, 310, 44}},
        {DROITE, {100, 0, 400, 60}, {110, 20, 400, 44}}, // the control grows with it
    };
    for (const auto& st : tabCas) {
        RECT rc = st.rc;
        cl.ContraintRectTracker(pclTracker, rc, st.nPoignee);
        EXPECT_EQ(rc, st.rcAttendu);
    }
    std::unique_ptr<CFoncUtil> pclModif;
    EXPECT_FALSE(cl.bSuitTracker(nullptr, {}, 0, 100, pclModif));
    cl.DetruitTracker();
    EXPECT_FALSE(cl.pGetTrackerInterne());
}
