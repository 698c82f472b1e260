/*
 * Checks how an element holds one copy of a property for each language while its live object shows
 * a single one. The tests start from a button with two languages, or add languages to a plain one,
 * then compare two readings: sLibelle asks for the copy of a given language, sLitProp for what the
 * live object shows. Selecting a language brings its copy to the live object, so writes for a
 * language that isn't current stay unseen until then. Later tests pass the languages on to other
 * elements and through a buffer.
 */
#include "base_vivants.h"

#include "base/text/language_catalogue_numbers.h"
#include "base/text/multilingual_string_lists.h"
#include "platform/live/interface/property_ids.h"

namespace {
constexpr int X = 30;

} // namespace

class Languages : public Elements
{
protected:
    // A button with French and English captions, French shown.
    CBoutonEssai& clBilingue()
    {
        CBoutonEssai& cl = Ajoute(clRacine(), u"BTN", {0, 0, 10, 10});
        // Language 1 comes first and stays current, so the plain write below is its text, and the
        // one addressed to 2 leaves the live caption alone.
        cl.AjouteAgencement(1, false);
        cl.AjouteAgencement(2, false);
        cl.bEcritProp(PROP_LIBELLE, u"Valider");
        cl.bEcritPropAgencement(PROP_LIBELLE, {2, clTexte(u"OK")});
        return cl;
    }
    static CXYString sLibelle(const CBoutonEssai& cl, int nLangue)
    {
        CAny clValeur;
        CXYString sTexte;
        // An empty result means either that the read failed or that the copy is empty; callers
        // can't tell the two apart.
        if (cl.LitPropAgencement(PROP_LIBELLE, nLangue, clValeur) && !clValeur.bEstVide())
            clValeur.nLitChaineW(&sTexte);
        return sTexte;
    }
};

TEST_F(Languages, WithoutLanguagesEveryWriteIsLive)
{
    CBoutonEssai& cl = Ajoute(clRacine(), u"BTN", {0, 0, 10, 10});
    // With no language declared, even the unknown number 7 is accepted and goes straight to the
    // live object.
    EXPECT_TRUE(cl.bEcritPropAgencement(PROP_LIBELLE, {7, clTexte(u"Allo")}));
    EXPECT_EQ(cl.sLitProp(PROP_LIBELLE), u"Allo");
    EXPECT_EQ(sLibelle(cl, 7), u"Allo");
    EXPECT_EQ(cl.nGetAgencementCourant(), 0);
}

TEST_F(Languages, TextsAreKeptApartAndShownOnSelection)
{
    CBoutonEssai& cl = clBilingue();
    EXPECT_EQ(cl.sLitProp(PROP_LIBELLE), u"Valider") << "the other language doesn't touch the live object";
    EXPECT_EQ(sLibelle(cl, 2), u"OK");

    // The result is the language that was current before the call: 1 here, then 2 when 2 is asked
    // for again.
    EXPECT_EQ(cl.nSelectionneAgencement(2), 1);
    EXPECT_EQ(cl.sLitProp(PROP_LIBELLE), u"OK");
    // Counted after the real switch, so that a repeated or an unknown language can be shown to
    // cause no further write.
    const int nEcritures = cl.m_nEcritures;
    EXPECT_EQ(cl.nSelectionneAgencement(2), 2);
    EXPECT_EQ(cl.nSelectionneAgencement(9), 2) << "unknown";
    EXPECT_EQ(cl.nGetAgencementCourant(), 2);
    EXPECT_EQ(cl.m_nEcritures, nEcritures);

    // A position belongs to no language.
    cl.bEcritPropAgencement(X, {1, CAny(33)});
    EXPECT_EQ(cl.nLitProp(X), 33);

    // An empty copy gives way to the live value only in the current language.
    cl.AjouteAgencement(3, false);
    EXPECT_EQ(sLibelle(cl, 3), u"");
    cl.nSelectionneAgencement(3);
    // Language 3 has no caption, yet selecting it didn't blank the live one, which still shows the
    // "OK" of language 2.
    EXPECT_EQ(sLibelle(cl, 3), u"OK");

    cl.SupprimeAgencement(3);
    EXPECT_EQ(cl.nGetAgencementCourant(), 2) << "the last one gone, the one before is shown";
    cl.SupprimeAgencement(1);
    EXPECT_EQ(cl.nGetAgencementCourant(), 2);
    cl.SupprimeAgencement(2);
    EXPECT_EQ(cl.nGetAgencementCourant(), 0);
}

TEST_F(Languages, AllLanguagesAtOnce)
{
    CBoutonEssai& cl = clBilingue();
    CTStringPL clTextes(u"001Annuler|002Cancel");
    EXPECT_TRUE(cl.bEcritPropTousAgencementsTexte(PROP_LIBELLE, clTextes));
    EXPECT_EQ(sLibelle(cl, 2), u"Cancel");
    ASSERT_TRUE(cl.bLitTexteTousAgencements(CODETEXTE_LIBELLE, clTextes));
    EXPECT_EQ(clTextes.nGetNb(), 2);
    EXPECT_FALSE(cl.bLitTexteTousAgencements(9, clTextes));

    cl.AjouteAgencement(3, false);
    cl.AjouteAgencement(4, false);
    cl.bEcritPropAgencement(PROP_LIBELLE, {4, clTexte(u"Fin")});
    CListeDepMulti tab;
    EXPECT_EQ(cl.nListeTextesAgencements(tab, PROP_LIBELLE, CEBaseCommun::LANGUES_JOINTES), 1);
    // Language 3 has no text, so its place between the two stars stays empty; without it, "Fin"
    // would seem to belong to 3.
    EXPECT_EQ(tab[0].sValeur, u"Annuler*Cancel**Fin");
    EXPECT_EQ(cl.nListeTextesAgencements(tab, PROP_LIBELLE, 0), 4);

    cl.bEcritPropTousAgencements(PROP_IMAGE, clTexte(u"a.png"));
    EXPECT_EQ(cl.nIndicePropAgencement(PROP_IMAGE), 7) << "the type's own list follows the common one";
    cl.nListeTextesAgencements(tab, PROP_IMAGE, 3);
    EXPECT_EQ(tab.back().sValeur, u"a.png");
}

TEST_F(Languages, ElementsTakeOverLanguagesAndValues)
{
    CBoutonEssai& clSource = clBilingue();
    clSource.nSelectionneAgencement(2);
    CCadreEssai& clCadre = Ajoute<CCadreEssai>(clRacine(), u"CADRE", {0, 0, 10, 10});
    CBoutonEssai& cl = Ajoute(clCadre, u"BTN2", {0, 0, 10, 10});
    clCadre.CopieAgencementsDe(clSource);
    EXPECT_EQ(cl.nGetAgencementCourant(), 2) << "children too";
    cl.CopiePropAgencementDe(clSource, PROP_LIBELLE, PROP_LIBELLE);
    EXPECT_EQ(cl.sLitProp(PROP_LIBELLE), u"OK");
    EXPECT_EQ(sLibelle(cl, 1), u"Valider");

    // The wanted list is 1 and 5, so 2 goes, 5 comes and the count stays 2.
    CListeLangue clLangues;
    clLangues.Ajoute({1, {}, 0, 0});
    clLangues.Ajoute({5, {}, 0, 0});
    clCadre.SynchroniseAgencements(clLangues, false);
    EXPECT_EQ(cl.nGetNbAgencements(), 2);
    EXPECT_EQ(cl.nGetAgencementCourant(), 5) << "it took the place of the one that was removed";
    EXPECT_EQ(cl.sLitProp(PROP_LIBELLE), u"OK") << "which has no text of its own yet";

    // Onto another element: what the language lacks is emptied there.
    CBoutonEssai& clCible = Ajoute(clRacine(), u"C", {0, 0, 10, 10});
    clCible.bEcritProp(PROP_LIBELLE, u"ancien");
    cl.AppliqueAgencementA(clCible, 5);
    EXPECT_EQ(clCible.sLitProp(PROP_LIBELLE), u"");
    cl.AppliqueAgencementA(clCible, 1);
    EXPECT_EQ(clCible.sLitProp(PROP_LIBELLE), u"Valider");
}

TEST_F(Languages, StoredTextsComeBack)
{
    CBoutonEssai& cl = clBilingue();
    OnStack<CKXBuffer> clBuffer;
    cl.bEcritAgencements(clBuffer);

    CBoutonEssai& clLu = Ajoute(clRacine(), u"LU", {0, 0, 10, 10});
    clBuffer.Deplace(0);
    ASSERT_TRUE(clLu.bLitAgencements(clBuffer, 2));
    // The reader must use up exactly what was written, or data stored behind it would be read from
    // the wrong place.
    EXPECT_EQ(clBuffer.nGetReste(), 0u);
    EXPECT_EQ(sLibelle(clLu, 2), u"OK");

    CBoutonEssai& clFrancais = Ajoute(clRacine(), u"FR", {0, 0, 10, 10});
    clFrancais.AjouteAgencement(1, false);
    clBuffer.Deplace(0);
    ASSERT_TRUE(clFrancais.bLitAgencements(clBuffer, 2));
    EXPECT_EQ(clFrancais.nGetNbAgencements(), 1) << "languages that it doesn't hold are dropped";
    EXPECT_EQ(sLibelle(clFrancais, 1), u"Valider");

    clBuffer.Deplace(0);
    // A refused argument gives false, while a buffer that ends too early throws, so a caller has
    // to expect both.
    EXPECT_FALSE(clLu.bLitAgencements(clBuffer, 65));
    // Cuts at 0, 3, 6 and so on, always short of the full size. The check after the loop shows
    // that the failed reads left the caption as it was.
    for (DWORD n = 0; n < clBuffer.nGetTailleActuelle(); n += 3) {
        OnStack<CKXBufferOwnerMemory> clCoupe(clBuffer.pGetDonnees(), n);
        EXPECT_THROW(clFrancais.bLitAgencements(clCoupe, 2), CErreurLectureBuffer) << n;
    }
    EXPECT_EQ(sLibelle(clFrancais, 1), u"Valider");
}
