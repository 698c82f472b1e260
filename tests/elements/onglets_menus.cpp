// Menus of a window as trees of options, over the real live objects.

#include "base_vivants.h"

#include "elements/window/menu_option_elements.h"
#include "platform/live/interface/property_ids.h"

namespace {
class MenuOptions : public Elements
{
protected:
    // "_Menu" with the options A (10), B (20) and C (30).
    CEOptionMenu& clMenu()
    {
        auto pclMenu = std::make_unique<CEOptionMenu>(&clRacine());
        // Taken before the pointer is moved into the window; the menu itself stays where it is, so
        // the reference remains good as long as the window holds it.
        CEOptionMenu& cl = *pclMenu;
        cl.FixeNom(u"_Menu");
        clRacine().FixeMenu(std::move(pclMenu));
        int nNumero = 0;
        // Position 9 is past the end, so each option is appended; the numbers run 10, 20, 30.
        for (const char16_t* psz : {u"A", u"B", u"C"}) cl.pAjouteSousOption(9, psz, nNumero += 10);
        return cl;
    }
};

CXYString sOptions(const CEOptionMenu& cl)
{
    CXYString sTout;
    for (int i = 0; i < cl.nGetNbEnfants(); ++i) {
        EXPECT_EQ(cl.pGetOption(i)->pGetObjetAssocie(), cl.pGetObjetAssocie()->pGet(eListeVivante::ITEMS, i));
        if (i) sTout.nAjoute(u"|");
        sTout += cl.pGetOption(i)->sLitProp(PROP_LIBELLE);
    }
    // Unlike the panes of a dynamic tab, live options may not outnumber the elements.
    EXPECT_EQ(cl.nGetNbEnfants(), cl.pGetObjetAssocie()->nNb(eListeVivante::ITEMS));
    return sTout;
}
} // namespace

TEST_F(MenuOptions, OptionsFollowTheirLiveOnes)
{
    CEOptionMenu& cl = clMenu();
    EXPECT_EQ(sOptions(cl), u"A|B|C");
    EXPECT_EQ(cl.DeplaceEnfant(cl.pGetOption(2), 0), 2);
    // The window is no option of this menu: the move is refused with -1 and the order stays.
    EXPECT_EQ(cl.DeplaceEnfant(&clRacine(), 0), -1);
    EXPECT_EQ(sOptions(cl), u"C|A|B");
    // The option removed now belongs to the caller, who puts it into another menu below. An index
    // out of range gives null.
    auto pclRetiree = cl.pRetireSousOption(1);
    EXPECT_EQ(sOptions(cl), u"C|B");
    EXPECT_FALSE(cl.pRetireSousOption(7));

    CEOptionMenu& clB = *cl.pGetOption(1);
    CXYString sCode;
    EXPECT_EQ(clB.nGetGenreObjet(), 23);
    // The option is changed in place, so clB stays valid while its kind goes from 23 to 22.
    cl.TransformeEnSousMenu(1, sCode);
    EXPECT_EQ(clB.nGetGenreObjet(), 22);
    EXPECT_TRUE(clB.bEstGroupant());
    clB.InsereSousOption(std::move(pclRetiree), -1);
    EXPECT_EQ(sOptions(clB), u"A");
    EXPECT_TRUE(cl.bContient(*clB.pGetOption(0)));
    EXPECT_EQ(clB.pGetOption(0)->pGetOptionRacine(), &cl);
    cl.TransformeEnOption(1, {});
    EXPECT_TRUE(clB.bASousMenu()) << "it still holds an option";
    // The result isn't kept, so the option is destroyed; only with the submenu empty does the next
    // call turn it back.
    clB.pRetireSousOption(0);
    cl.TransformeEnOption(1, {});
    EXPECT_FALSE(clB.bASousMenu());
}

TEST_F(MenuOptions, NumbersAreUnique)
{
    CEOptionMenu& cl = clMenu();
    CEOptionMenu& clB = *cl.pGetOption(1);
    EXPECT_FALSE(clB.bNumeroLibre(10));
    // An option's own number counts as free for itself; 10 belongs to A.
    EXPECT_TRUE(clB.bNumeroLibre(20));
    clB.pAjouteSousOption(0, u"B1", 10);
    // Only the low 16 bits of a number are kept: 65580 becomes 44.
    clB.pAjouteSousOption(1, u"B2", 0x10000 + 44);
    EXPECT_EQ(clB.pGetOption(1)->nLitProp(PROP_ATTMENUID), 44);
    // B1 shares 10 with A, so it gets the first free number above the 20 of its menu.
    clB.pGetOption(0)->VerifieNumeroUnique();
    EXPECT_EQ(clB.pGetOption(0)->nGetNumero(), 21) << "above the one of its menu";
    int nCompteur = 29;
    // Counts on from 29, skips the 30 of C, and numbers the menu before its options. The counter
    // ends on the last number given, not on the next free one.
    clB.RenumeroteOptions(&nCompteur);
    EXPECT_EQ(clB.nGetNumero(), 31) << "30 is taken";
    EXPECT_EQ(clB.pGetOption(0)->nGetNumero(), 32);
    EXPECT_EQ(clB.pGetOption(1)->nGetNumero(), 33);
    EXPECT_EQ(nCompteur, 33);
}

TEST_F(MenuOptions, MenusTravel)
{
    clRacine().AjouteAgencement(1, false);
    CEOptionMenu& cl = clMenu();
    cl.pGetOption(1)->pAjouteSousOption(0, u"B1", 21);
    cl.pGetOption(1)->pGetOption(0)->bEcritProp(PROP_ATTMENUCOCHE, 1);
    CGroupeEssai clGroupe;
    CXError clErreur;
    const int nEntree = cl.nDeclareElement(clGroupe, false, false, nullptr, nullptr);
    CEOptionMenu clColle(&clRacine());
    // An option that was there before must be gone after the reading, which replaces and doesn't
    // add.
    clColle.pAjouteSousOption(0, u"X", 99);
    ASSERT_EQ(clColle.nRelitElementDeclare(clGroupe, nEntree, clErreur), nEntree);
    EXPECT_EQ(sOptions(clColle), u"A|B|C");
    EXPECT_EQ(sOptions(*clColle.pGetOption(1)), u"B1");
    EXPECT_TRUE(clColle.pGetOption(1)->pGetOption(0)->nLitProp(PROP_ATTMENUCOCHE));

    OnStack<CKXBuffer> clDonnees;
    clDonnees.EcritEntier(4);
    clDonnees.Deplace(0);
    EXPECT_FALSE(clColle.bLitDonneesChamp(clDonnees)) << "the looks of a button";
    OnStack<CKXBuffer> clMenu;
    cl.EcritDonneesChamp(clMenu);
    clMenu.Deplace(0);
    EXPECT_TRUE(clColle.bLitDonneesChamp(clMenu));
    EXPECT_EQ(clMenu.nGetReste(), 0u);
}
