#include "platform/host/interface/application/languages.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/multilingual_string_lists.h"
#include "base/values/multilingual_value.h"

#include <gtest/gtest.h>

namespace {
std::u16string sCompose(const CTStringPL& cl)
{
    CTString clTexte;
    cl.Compose(clTexte);
    return clTexte.pszGetChaine();
}

CListeLangue clListe(std::initializer_list<int> tab)
{
    CListeLangue cl;
    for (const int nLangue : tab) cl.nAjouteLangue(nLangue);
    return cl;
}

// A project that calls language 19 "Breton".
class CProjet : public IServiceLanguesHote
{
    class CLangue : public IDescriptionLangueHote
    {
        const char16_t* pszGetNom() override { return u"Breton"; }
        int nGetJeuCaracteres() override { return 0; }
        bool bDroiteAGauche() override { return false; }
    };
    bool bDisponible() override { return true; }
    std::unique_ptr<IDescriptionLangueHote> pGetLangue(int nLangue, int) override
    {
        return nLangue == 19 ? std::make_unique<CLangue>() : nullptr;
    }
};
} // namespace

TEST(Langues, Catalogue)
{
    EXPECT_EQ(nNombreLanguesCatalogue(), 65);
    EXPECT_EQ(nLangueCatalogue(64), 65);
    EXPECT_EQ(nLangueCatalogue(65), 0);
    const struct
    {
        int nLangue, nLangId, nJeu, nNation, nDrapeau;
        const char16_t *pszCode, *pszCulture;
    } tab[] = {
        {1, 1036, 0, 5, 5, u"FR", u"fr-FR"},      {32, 1024, 238, 20, 21, u"BS", u"bs-BA"},
        {48, 1050, 238, 36, 37, u"SR", u"sr-CS"}, {54, 1078, 0, 42, 43, u"AF", u"af_ZA"},
        {64, 1024, 1, 215, 19, u"15", u""},       {65, 1081, 1, 50, 57, u"IN", u"hi-IN"},
    };
    for (const auto& st : tab) {
        SCOPED_TRACE(st.nLangue);
        EXPECT_EQ(nLangIdLangue(st.nLangue), st.nLangId);
        EXPECT_EQ(nJeuCaracteresLangue(st.nLangue), st.nJeu);
        EXPECT_EQ(nNationLangue(st.nLangue), st.nNation);
        EXPECT_EQ(nLangueDepuisNation(st.nNation), st.nLangue);
        EXPECT_EQ(nDrapeauLangue(st.nLangue), st.nDrapeau);
        EXPECT_EQ(std::u16string(pszCodeCourtLangue(st.nLangue)), st.pszCode);
        EXPECT_EQ(std::u16string(pszCultureLangue(st.nLangue)), st.pszCulture);
        int nLangue = 0;
        EXPECT_TRUE(bLangueDepuisCulture(st.pszCulture, &nLangue));
        EXPECT_EQ(nLangue, *st.pszCulture ? st.nLangue : 19);
    }
    int nLangue = 7;
    EXPECT_FALSE(bLangueDepuisCulture(u"FR-fr", &nLangue));
    EXPECT_EQ(nLangueDepuisNation(999), 0);
    EXPECT_EQ(nLangIdLangue(66), 1024);
    EXPECT_EQ(pszCultureLangue(0), nullptr);
}

TEST(Langues, NomsEtListe)
{
    CProjet clProjet;
    CTString cl(u"avant");
    const auto sNom = [&](int nLangue, int nMode) {
        ConstruitLibelleParentheses(cl, nLangue, &clProjet, nMode);
        return std::u16string(cl.pszGetChaine());
    };
    EXPECT_EQ(sNom(1, NOMLANGUE_COMPLET), u"Français");
    EXPECT_EQ(sNom(19, NOMLANGUE_COMPLET), u"Breton (Langue 1)");
    EXPECT_EQ(sNom(20, NOMLANGUE_COMPLET), u"Langue 2");
    EXPECT_EQ(sNom(19, NOMLANGUE_PROJET), u"Breton");
    EXPECT_EQ(sNom(1, NOMLANGUE_PROJET), u"");
    EXPECT_EQ(sNom(66, NOMLANGUE_CATALOGUE), u"");

    CListeLangue clLangues = clListe({1, 66, 0, 3, 1, 4});
    ASSERT_EQ(clLangues.nGetNb(), 3);
    EXPECT_EQ(std::u16string(clLangues.pszGetNomLangue(3)), u"Allemand");
    EXPECT_EQ(clLangues.nGetDrapeau(4), 2);
    clLangues.DeplaceLangue(4, 0);
    clLangues.DeplaceLangue(1, 3);
    clLangues.DeplaceLangue(9, 0);
    clLangues.SupprimeLangue(3);
    clLangues.SupprimeLangue(9);
    ASSERT_EQ(clLangues.nGetNb(), 2);
    EXPECT_EQ(clLangues[0].nLangue, 4);
    EXPECT_EQ(clLangues.nChercheLangue(3), -1);
}

TEST(TextesParLangue, FormeCompacte)
{
    CTStringPL cl;
    cl.AjouteLangue(1, u"Bonjour");
    cl.AjouteLangue(2, u"");
    cl.AjouteLangue(4, u"Hi");
    EXPECT_EQ(sCompose(cl), u"001Bonjour|004Hi");

    const CTStringPL clLu(u"001Bonjour|004Hi");
    EXPECT_EQ(clLu.nGetNb(), 2);
    EXPECT_EQ(clLu.nGetLangueCourante(), 1);
    EXPECT_FALSE(clLu.bEgal(cl));
    cl.SupprimeTextesVides();
    EXPECT_TRUE(clLu.bEgal(cl));

    const CTStringPL clSansNumero(u"texte seul");
    EXPECT_EQ(clSansNumero.clGetElement(0).m_nLangue, 0);
    EXPECT_EQ(std::u16string(clSansNumero.sGetTexteLangue(0)), u"texte seul");
    EXPECT_EQ(CTStringPL(static_cast<const char16_t*>(nullptr)).nGetNb(), 0);
}

TEST(TextesParLangue, LanguesDeRepli)
{
    const CTStringPL cl(u"003Hallo|002|004Hi|001Salut");
    EXPECT_EQ(std::u16string(cl.sGetTexteLangueRepli(6)), u"Salut") << "French first for Canada";
    EXPECT_EQ(cl.nChercheLangueRepli(8), 1) << "an empty item counts";
    EXPECT_EQ(cl.nChercheLangueRepli(70), -1);
    int nLangue = 0;
    EXPECT_EQ(std::u16string(cl.pszGetTexteDisponible(&nLangue, 2)), u"Hi");
    EXPECT_EQ(nLangue, 4);
    EXPECT_EQ(cl.nChercheTexteDisponible(0), 0);
    EXPECT_EQ(std::u16string(CTStringPL(u"003Hallo").sGetTexteLangueRepli(6)), u"");
    EXPECT_EQ(CTStringPL(u"002|004").pszGetTexteDisponible(nullptr, 2), nullptr);
}

TEST(TextesParLangue, AccordAvecLeProjet)
{
    CTStringPL cl(u"003x|002y");
    cl.Synchronise(clListe({1, 2}), u"défaut");
    EXPECT_EQ(sCompose(cl), u"001défaut|002y");
    EXPECT_EQ(cl.nGetLangueCourante(), 2);
    cl.SynchroniseRepli(clListe({4, 6, 2, 1}));
    EXPECT_EQ(sCompose(cl), u"004y|006défaut|002y|001défaut");
    EXPECT_FALSE(cl.bTextesIdentiques());
    cl.FixeTousTextes(cl.sGetTexteLangue(4));
    EXPECT_TRUE(cl.bTextesIdentiques());
    cl.TrieParLangue();
    EXPECT_EQ(sCompose(cl), u"001y|002y|004y|006y");

    cl.ModifieTexteLangue(u"rien", 0);
    cl.AjouteLangue(1);
    EXPECT_EQ(cl.bSupprimeLangue(1), 1);
    EXPECT_EQ(cl.nGetLangueCourante(), 0);
    EXPECT_EQ(cl.bSupprimeLangue(1), -1);
    EXPECT_EQ(cl.bSupprimeIndex(3), 0);
    const CListeLangue clLangues = clListe({2, 1});
    EXPECT_EQ(CTStringPL(&clLangues).nGetLangueCourante(), 2);
}

TEST(TextesParLangue, FormeStockee)
{
    CTStringPL cl(u"001Été|016Лето"), clLu(u"009ancien");
    CKXBuffer clBuffer;
    EXPECT_TRUE(cl.bEcrit(clBuffer));
    clBuffer.Deplace(0);
    EXPECT_TRUE(clLu.bLit(clBuffer));
    EXPECT_TRUE(clLu.bEgal(cl));
    EXPECT_EQ(clLu.nGetLangueCourante(), 1);

    // Old 8-bit texts follow their language: the same byte is Cyrillic in Russian.
    CKXBuffer clAncien;
    clAncien.EcritEntier(1).EcritEntier(2).EcritEntier(1).Ecrit("\xE9", 2).EcritEntier(16).Ecrit("\xE9", 2);
    clAncien.Deplace(0);
    EXPECT_TRUE(clLu.bLit(clAncien));
    EXPECT_EQ(sCompose(clLu), u"001é|016й");

    CKXBuffer clCoupe;
    clCoupe.EcritEntier(1).EcritEntier(2).EcritEntier(1).EcritTexte(u"seul texte");
    clCoupe.Deplace(0);
    EXPECT_FALSE(clLu.bLit(clCoupe));
    EXPECT_EQ(clLu.nGetNb(), 1) << "what was read stays";
    CKXBuffer clEnorme;
    clEnorme.EcritEntier(1).EcritEntier(0x7FFFFFFF);
    clEnorme.Deplace(0);
    EXPECT_FALSE(clLu.bLit(clEnorme));
}

TEST(TextesParLangue, ValeursParLangue)
{
    CTabAnyML tab;
    tab.RemplitDepuisStringPL(CTStringPL(u"001Un|000sans|003Drei"));
    ASSERT_EQ(tab.nGetNb(), 2);
    EXPECT_EQ(tab.clGetElement(1).m_nLangue, 3);
    EXPECT_EQ(tab.clGetElement(1).m_clValeur.nGetType(), TYPEANY_PSTRW);
    EXPECT_EQ(tab.nGetLangueCourante(), 1);

    tab.Ajoute(CAny(44), 4);
    CTStringPL clTextes(u"009ancien");
    tab.VersStringPL(clTextes);
    CTString clCompose;
    clTextes.Compose(clCompose);
    EXPECT_EQ(clCompose, u"001Un|003Drei|00444");
    EXPECT_EQ(clTextes.nGetLangueCourante(), 1);
    EXPECT_EQ(tab.clGetElement(2).m_clValeur.nGetType(), TYPEANY_DSTRW);
}
