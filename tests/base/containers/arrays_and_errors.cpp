#include "base/containers/arrays.h"
#include "base/errors/error_records.h"
#include "base/text/shared_text.h"
#include "platform/windows/kernel.h"

#include <fstream>
#include <gtest/gtest.h>

namespace {
struct CTemoin : CKXUnknown
{
    explicit CTemoin(int& n) : m_n(n) { ++m_n; }
    ~CTemoin() override { --m_n; }
    int& m_n;
};

TEST(Arrays, GrowByStepsNeverDoubling)
{
    CTTableau<int> cl(1);
    for (int i = 0; i < 101; ++i) cl.Ajoute(i);
    EXPECT_EQ(cl.nGetCapacite(), 101);
    cl.Ajoute(cl[0]);
    EXPECT_EQ(cl.nGetCapacite(), 121);

    struct stGROS
    {
        char tab[300];
    };
    CTTableau<stGROS> clGros(1);
    for (int i = 0; i < 103; ++i) clGros.Ajoute({});
    EXPECT_EQ(clGros.nGetCapacite(), 103);

    CTTableau<int> clPas(4);
    clPas.Reserve(10);
    for (int i = 0; i < 8; ++i) clPas.Ajoute(i);
    clPas.PrevoitAjouts(5);
    EXPECT_EQ(clPas.nGetCapacite(), 14);
    EXPECT_EQ(clPas.nLibereExces(), 8);
    EXPECT_EQ(clPas.nGetCapacite(), 8);
}

TEST(Arrays, MoveElements)
{
    const auto sTexte = [](const CTTableau<int>& cl) {
        std::string s;
        for (int n : cl) s += std::to_string(n);
        return s;
    };
    CTTableau<int> cl;
    for (int i = 0; i < 6; ++i) cl.Ajoute(i);
    cl.DeplaceElement(1, 4);
    EXPECT_EQ(sTexte(cl), "023415");
    cl.DeplaceElement(4, 1);
    EXPECT_EQ(sTexte(cl), "012345");
    cl.EchangeElements(0, 5);
    cl.Insere(9, 6);
    cl.Insere(cl[6], 0);
    EXPECT_EQ(sTexte(cl), "95123409");
    EXPECT_EQ(cl.nSupprime(99), 8);
    EXPECT_EQ(cl.nSupprime(0), 7);
    cl.Trie([](int a, int b) { return b - a; });
    EXPECT_EQ(sTexte(cl), "9543210");
    EXPECT_EQ(cl.nCherche(3), 3);

    CTTableau<int> clCopie(cl), clPris;
    clPris.PrendDepuis(cl);
    EXPECT_EQ(sTexte(clCopie), sTexte(clPris));
    EXPECT_EQ(cl.nGetNb() + cl.nGetCapacite(), 0);
}

TEST(Arrays, OwningOnesGiveTheirObjectsUp)
{
    int nVivants = 0;
    CTReference<CTemoin> clGarde(new CTemoin(nVivants));
    {
        CTTableauPtr_dwRelease<CTemoin> clComptes;
        CTTableauPtr_DeleteRCV<CTemoin> clPossedes;
        for (int i = 0; i < 3; ++i) {
            clComptes.Ajoute(CTReference<CTemoin>(clGarde).pclDetache());
            clPossedes.Ajoute(new CTemoin(nVivants));
        }
        clComptes.Ajoute(nullptr);
        EXPECT_EQ(clGarde->nGetReferences(), 4);
        clComptes.RelacheElement(0);
        EXPECT_EQ(clGarde->nGetReferences(), 3);
        clComptes.RelacheTout();
        EXPECT_EQ(clGarde->nGetReferences(), 1);
        auto clAutre = std::move(clPossedes);
        EXPECT_EQ(nVivants, 4);
    }
    EXPECT_EQ(nVivants, 1);
    clGarde = nullptr;
    EXPECT_EQ(nVivants, 0);
}

TEST(CTStringArray, SplitsJoinsSortsAndFinds)
{
    struct stCAS
    {
        const char16_t *pszTexte, *pszSeparateur, *pszJoint;
        int nNb;
    };
    const stCAS tabCas[] = {{u"a||b", u"|", u"a+|+b", 3},   {u"", u"|", u"+|", 1},   {u"abc", u",", u"abc", 1},
                            {u"a, b, ", u", ", u"a+b+", 3}, {nullptr, u"|", u"", 0}, {u"abc", u"", u"", 0}};
    CTStringArray cl;
    for (const stCAS& st : tabCas) {
        cl.Decoupe(st.pszTexte, st.pszSeparateur);
        EXPECT_EQ(cl.nGetNb(), st.nNb);
    }
    cl.Decoupe(u"a||b", u"|");
    CTString clTexte;
    EXPECT_TRUE(cl.bJoint(clTexte, u"+"));
    EXPECT_EQ(clTexte, u"a++b");
    cl.SupprimeTout();
    EXPECT_TRUE(cl.bJoint(clTexte, u"+"));
    EXPECT_EQ(clTexte, u"a++b");

    cl.Decoupe(u"b,a,C,É", u",");
    EXPECT_EQ(cl.nCherche(u"e", false), 3);
    EXPECT_EQ(cl.nCherche(u"e", true), -1);
    EXPECT_EQ(cl.nCherche(u"b", true, 1), -1);
    EXPECT_EQ(cl.nCherche(u"b", true, 99), -1);
    cl.TrieSansCasse();
    cl.bJoint(clTexte, u"");
    EXPECT_EQ(clTexte, u"abCÉ");
    cl.TrieDecroissant();
    cl.bJoint(clTexte, u"");
    EXPECT_EQ(clTexte, u"ÉbaC");

    cl.Place(u"x", 0);
    cl.Insere(*cl.pGetElement(1), 1);
    cl.Supprime(3);
    cl.AjouteTableau(cl);
    cl.bJoint(clTexte, u"");
    EXPECT_EQ(clTexte, u"xbbCxbbC");
}

TEST(CTVecteur, NewSlotsAreZero)
{
    CTVecteur cl(2);
    EXPECT_EQ(cl.pElementOuPremier(0), nullptr);
    cl.FixeTaille(3);
    EXPECT_EQ(cl.nGetCapacite(), 5);
    cl[2] = 7;
    cl.Insere(1, 4);
    EXPECT_EQ(cl[1], 4);
    EXPECT_EQ(cl[3], 7);
    EXPECT_EQ(cl[0] + cl[2], 0);
    EXPECT_EQ(cl.pElementOuPremier(4), &cl[0]);
    cl.FixeTaille(0);
    EXPECT_EQ(cl.nGetCapacite(), 0);
}

} // namespace
