#include "autres/commun_editeur/undo/command_sequences.h"
#include "autres/commun_editeur/undo/replay.h"
#include "tests/autres/document_essai.h"

namespace {
auto fnEchoue = [](CEcrit& cl) { cl.m_bEchoue = true; };
auto fnSansAnnulation = [](CEcrit& cl) { cl.m_bEnregistrable = false; };

template <class P, class... F>
std::unique_ptr<P> pSuite(const char* pszLettres, F... fnRegle)
{
    auto pcl = std::make_unique<P>(u"Suite");
    for (; *pszLettres; ++pszLettres) pcl->Empile(pEcrit(*pszLettres, fnRegle...));
    return pcl;
}
} // namespace

class Fonctions : public CAvecDocument
{
protected:
    eEXECUTION Execute(std::unique_ptr<CFoncUtil> pcl) { return m_pDoc->bExecuteFoncUtil(std::move(pcl), nullptr); }

    template <class P>
    void VerifieSuite()
    {
        Ecrit('A');
        EXPECT_EQ(Execute(pSuite<P>("BCD")), eEXECUTION::FAIT);
        EXPECT_EQ(sHistorique(), "Suite|écrit A|");
        for (int i = 0; i < 2; ++i) {
            EXPECT_TRUE(bAnnule()); // a letter undone out of order would stay
            EXPECT_EQ(m_pDoc->m_s, "A");
            bRefait();
            EXPECT_EQ(m_pDoc->m_s, "ABCD");
        }
        // A part that fails takes those before it back.
        auto pcl = pSuite<P>("EF");
        pcl->Empile(pEcrit('G', fnEchoue));
        pcl->Empile(pEcrit('H'));
        EXPECT_EQ(Execute(std::move(pcl)), eEXECUTION::ECHEC);
        EXPECT_EQ(m_pDoc->m_s, "ABCD");
        EXPECT_EQ(sHistorique(), "Suite|écrit A|");

        // What can't be taken back makes the older entries useless.
        pcl = pSuite<P>("I", fnSansAnnulation);
        pcl->Empile(pEcrit('J', fnEchoue));
        EXPECT_EQ(Execute(std::move(pcl)), eEXECUTION::ECHEC);
        EXPECT_EQ(sHistorique(), "");

        EXPECT_EQ(Execute(pSuite<P>("")), eEXECUTION::FAIT);
        EXPECT_EQ(sHistorique(), "Suite|");
    }
};

TEST_F(Fonctions, ASequenceIsOneEntryOrNothing) { VerifieSuite<CPileFoncUtil>(); }
TEST_F(Fonctions, APreparedGroupIsOneEntryOrNothing) { VerifieSuite<CPileFoncUtilGrp>(); }

// A group inside a sequence takes what it executes, as it does on its own.
TEST_F(Fonctions, GroupsNest)
{
    auto pcl = std::make_unique<CPileFoncUtil>(u"Suite");
    pcl->Empile(pEcrit('A'));
    pcl->Empile(pSuite<CPileFoncUtilGrp>("BC"));
    pcl->Empile(pEcrit('D'));
    EXPECT_EQ(Execute(std::move(pcl)), eEXECUTION::FAIT);
    EXPECT_EQ(sHistorique(), "Suite|");
    bAnnule();
    EXPECT_EQ(m_pDoc->m_s, "");
    bRefait();
    EXPECT_EQ(m_pDoc->m_s, "ABCD");
}

TEST_F(Fonctions, AGroupHoldsWhatMemoryAllows)
{
    m_pDoc->m_nTailleMax = 100;
    cl().DebutModification(u"");
    Ecrit('A');
    Execute(std::make_unique<CEcrit>('B', 60));
    cl().bFinModification();
    EXPECT_EQ(sHistorique(), "écrit B|");
    bAnnule();
    EXPECT_EQ(m_pDoc->m_s, "A");
}

TEST_F(Fonctions, GroupsAreComparedMemberByMember)
{
    const auto pGroupe = [&](const char* psz) {
        auto pcl = std::make_unique<CFoncGroupement>(u"");
        for (; *psz; ++psz) {
            std::unique_ptr<CFoncUtil> pclFonc = pEcrit(*psz);
            pcl->bAbsorbe(pclFonc, nullptr);
        }
        pcl->Termine();
        return pcl;
    };
    const auto pclAB = pGroupe("AB");
    EXPECT_TRUE(pclAB->bEstSemblable(*pGroupe("AB")));
    for (const char* psz : {"BA", "A", "ABC", ""}) EXPECT_FALSE(pclAB->bEstSemblable(*pGroupe(psz))) << psz;
    EXPECT_FALSE(pGroupe("")->bEstSemblable(*pGroupe("")));
    EXPECT_FALSE(pclAB->bEstSemblable(*pEcrit('A')));

    CXYString sTexte;
    pclAB->sGetDescriptionMembre(0, sTexte);
    EXPECT_EQ(sTexte, u"écrit B");
    pclAB->sGetDescriptionMembre(2, sTexte);
    EXPECT_TRUE(sTexte.bEstVide());
}

TEST_F(Fonctions, ChangesAreMadeByName)
{
    class CAjoute : public CEcrit
    {
    public:
        CAjoute() : CEcrit('J') {}
    };
    const CDeclareFoncUtil<CAjoute> clDeclaration(u"AjouteChamp");
    const CListeFoncUtil clListe;
    EXPECT_TRUE(dynamic_cast<CAjoute*>(clListe.pCree(u"ajoutechamp").get()));
    EXPECT_FALSE(clListe.pCree(u"Ajoute"));
    EXPECT_TRUE(std::ranges::count(CListeFoncUtil::tabGetNoms(), std::u16string_view(u"AjouteChamp")));
    CListeFoncUtil::Declare(u"AjouteChamp", nullptr);
}

// ---- Prerequisites --------------------------------------------------------------------------------------------------

namespace {
// Needs the document to be in a state, and brings it there.
class CDansEtat : public CFoncUtilPrerequis
{
public:
    CDansEtat(int nEtat, std::unique_ptr<CFoncUtil> pcl) : CFoncUtilPrerequis(std::move(pcl)), m_nEtat(nEtat) {}

    int nGetClePrerequis() override { return m_nEtat; }
    bool bPrerequisCompatible(CFoncUtilPrerequis&, CDocument*) override { return true; }
    void FusionnePrerequis(CFoncUtilPrerequis&, CDocument*) override {}
    bool bEtablitAvantExecution(CDocument*, CView*) override { return bEtablit(); }
    bool bEtablitAvantAnnulation(CDocument*, CView*) override { return bEtablit(); }
    bool bEtablitAvantRetablissement(CDocument*, CView*) override { return bEtablit(); }

    inline static int s_nEtat = 0;

private:
    bool bEtablit()
    {
        if (m_nEtat < 0) return false;
        s_nEtat = m_nEtat;
        return true;
    }
    int m_nEtat;
};
} // namespace

TEST_F(Fonctions, APrerequisiteComesFirstEachTime)
{
    auto fnCle = [](CEcrit& cl) { cl.m_nCle = 7; };
    Execute(std::make_unique<CDansEtat>(1, pEcrit('A', fnCle)));
    Execute(std::make_unique<CDansEtat>(1, pEcrit('B', fnCle)));
    EXPECT_EQ(sHistorique(), "écrit A|"); // one entry for both
    Execute(std::make_unique<CDansEtat>(2, pEcrit('C', fnCle)));
    EXPECT_EQ(sHistorique(), "écrit C|écrit A|");

    bAnnule(2);
    EXPECT_EQ(CDansEtat::s_nEtat, 1);
    EXPECT_EQ(m_pDoc->m_s, "");
    bRefait(2);
    EXPECT_EQ(CDansEtat::s_nEtat, 2);
    EXPECT_EQ(m_pDoc->m_s, "ABC");

    EXPECT_EQ(Execute(std::make_unique<CDansEtat>(-1, pEcrit('D'))), eEXECUTION::ECHEC);
    EXPECT_EQ(m_pDoc->m_s, "ABC");
}
