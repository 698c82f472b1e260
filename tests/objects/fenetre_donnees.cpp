// What a window's file keeps beside its elements.

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "elements/window/window_element.h"
#include "objects/window/disabled_error_list.h"
#include "objects/window/ruler_pair.h"
#include "platform/live/objects/gateway_impl.h"
#include "templates/model/window_rad_information.h"

#include <gtest/gtest.h>

namespace {
class CDonnees : public CKXBufferMark
{
public:
    // Holds a reference of its own, since the tests keep these buffers on the stack and their
    // lifetime follows the scope, not the count.
    CDonnees() { AddRef(); }
    // Rewinds after writing, so the buffer can go straight to a reader. Buffers filled by hand
    // need SePositionne(0) first.
    CDonnees(std::initializer_list<int> tabEntiers) : CDonnees()
    {
        for (const int n : tabEntiers) EcritEntier(n);
        SePositionne(0);
    }
    // Built from pointer and length, so zero bytes inside the data count in comparisons. The
    // length doesn't depend on the position: a rewound buffer compares equal to one just written.
    std::string sOctets() { return {reinterpret_cast<const char*>(pGetDonnees()), nGetTailleActuelle()}; }
};

// Turns an object into its stored bytes, which lets the tests compare two objects through what
// they would save, without an equality operator.
template <class T>
std::string sEcrit(const T& cl)
{
    CDonnees clBuffer;
    cl.Ecrit(clBuffer);
    return clBuffer.sOctets();
}
} // namespace

TEST(DonneesFenetre, RulersAreStoredWithTheirGuides)
{
    CRegle clRegle;
    clRegle.FixeAffichee(true);
    CDonnees clAttendu;
    // Format 4, then one byte for the displayed flag and three for the colour 128, 0, 255. The two
    // rulers follow with three integers each.
    clAttendu.EcritEntier(4).pEcritOctet(1).pEcritOctet(128).pEcritOctet(0).pEcritOctet(255);
    for (const int n : {6, 1, 6, 6, 1, 6}) clAttendu.EcritEntier(n);
    EXPECT_EQ(sEcrit(clRegle), clAttendu.sOctets());

    // The second 10 is dropped and the others stay in the order of their arrival, not sorted.
    for (const int n : {30, 10, 20, 10}) clRegle.clGetBarreV().nAjouteGuide(n);
    EXPECT_EQ(clRegle.clGetBarreV().GetGuides(), (std::vector{30, 10, 20})) << "once at each place";
    clRegle.clGetBarreV().FixeMarges(7, 8);
    CDonnees clBuffer;
    clRegle.Ecrit(clBuffer);
    clBuffer.SePositionne(0);
    CRegle clLue;
    clLue.Lit(clBuffer);
    EXPECT_EQ(sEcrit(clLue), sEcrit(clRegle));

    // Once there was one margin, and colours didn't count.
    CDonnees clAncien;
    // Format 2 holds the colour bytes 10, 20, 30, yet the reader must answer with 128, 0, 255.
    // Then come margin 6, a count of 3 and the guides 10, 20, 30 of the horizontal ruler.
    clAncien.EcritEntier(2).pEcritOctet(0).pEcritOctet(10).pEcritOctet(20).pEcritOctet(30);
    for (const int n : {6, 3, 10, 20, 30, 4, 0}) clAncien.EcritEntier(n);
    clAncien.SePositionne(0);
    clLue.Lit(clAncien);
    EXPECT_EQ(clLue.GetCouleurGuides(), RGB(128, 0, 255));
    EXPECT_EQ(clLue.clGetBarreH().GetGuides(), (std::vector{10, 20, 30}));
    EXPECT_EQ(clLue.clGetBarreH().nGetMargeDebut(), 6);
    CDonnees clTroisieme;
    clTroisieme.EcritEntier(3).pEcritOctet(0).pEcritOctet(10).pEcritOctet(20).pEcritOctet(30);
    for (const int n : {6, 1, 0, 6, 1, 0}) clTroisieme.EcritEntier(n);
    clTroisieme.SePositionne(0);
    clLue.Lit(clTroisieme);
    EXPECT_EQ(clLue.GetCouleurGuides(), RGB(10, 20, 30)) << "since the third format they count";

    const std::string sAvant = sEcrit(clLue);
    // A format number that isn't known is passed over without an exception, and the rulers keep
    // their state.
    CDonnees clAutre{0x10004, 1, 2};
    clLue.Lit(clAutre);
    // The zero fills the four bytes of flag and colour, 6 is the margin, and then comes a count
    // that the rest of the buffer can't satisfy, or a negative one. The last buffer ends right
    // after the format. Each read must throw, and the comparison below shows that nothing was half
    // taken over.
    for (CDonnees clAbime : {CDonnees{4, 0, 6, 1000000, 6}, CDonnees{4, 0, 6, INT_MIN, 6}, CDonnees{4}})
        EXPECT_THROW(clLue.Lit(clAbime), CErreurLectureBuffer);
    EXPECT_EQ(sEcrit(clLue), sAvant);
}

TEST(DonneesFenetre, AGeneratedWindowRemembersItsPattern)
{
    // The gateway is set around an inner block, so that the window and its information are
    // destroyed before the pointer goes back to null.
    g_pclPasserelle = &CPasserelle::clGet();
    {
        CEFenetre clFenetre(nullptr);
        CGabaritInfo clInfo(&clFenetre);
        CXError clErreur;
        EXPECT_FALSE(clInfo.bChoisitGabarit(12, 2)) << "there is no service of patterns";
        EXPECT_TRUE(clInfo.bChoisitGabarit(CGabaritInfo::VIERGE, 2));

        // Version, variant, pattern, then a zone with its rectangle, value and numbers.
        CDonnees clBuffer{2, 3, 12, 1, 10, 20, 110, 220, 5, 12, 4, -1};
        const std::string sAvant = clBuffer.sOctets();
        ASSERT_TRUE(clInfo.bLit(clBuffer, clErreur));
        EXPECT_EQ(clInfo.nGetIdentifiant(), 12);
        CDonnees clEcrit;
        clInfo.bEcrit(clEcrit);
        EXPECT_EQ(clEcrit.sOctets(), sAvant);

        // The same bytes are read for each name, with a stored variant of 0, so the differing
        // result comes from the window's name: FEN_G gives 2, FEN_X and _B give 0. The name must
        // be set before the read.
        const struct
        {
            const char16_t* pszNom;
            int nVariante;
        } tabCas[] = {{u"FEN_G", 2}, {u"FEN_X", 0}, {u"_B", 0}};
        for (const auto& st : tabCas) {
            clFenetre.FixeNom(st.pszNom);
            CDonnees clSansVariante{0, 0, -1, 0};
            ASSERT_TRUE(clInfo.bLit(clSansVariante, clErreur));
            EXPECT_EQ(clInfo.nGetVariante(), st.nVariante);
        }
        CDonnees clAutre{0x10002, 1};
        EXPECT_FALSE(clInfo.bLit(clAutre, clErreur));
        // Announces 1000 zones with a single integer left. The pattern is -1 from the reads in the
        // loop, and the 12 in this buffer must not replace it when the read throws.
        CDonnees clCoupe{2, 1, 12, 1000, 0};
        EXPECT_THROW(clInfo.bLit(clCoupe, clErreur), CErreurLectureBuffer);
        EXPECT_EQ(clInfo.nGetIdentifiant(), -1);
    }
    g_pclPasserelle = nullptr;
}

TEST(DonneesFenetre, ErrorsThatWereSwitchedOffStayAsTheyAre)
{
    // The first integer equals the size of the data in bytes: eight integers of four bytes make
    // 32. After the count of 2, each entry begins with its own size, 8 for two integers.
    CDonnees clBuffer{32, 0, 0, 2, 8, 111, 8, 222};
    const std::string sAvant = clBuffer.sOctets();
    CListeErreurDesactiveFenPageCommun clListe;
    clListe.Lit(clBuffer);
    EXPECT_EQ(clListe.nGetNb(), 2);
    EXPECT_EQ(sEcrit(clListe), sAvant);
    // The one entry claims 1000 bytes but has a single integer after its size. The read throws and
    // the two entries from before remain.
    CDonnees clMenteur{24, 0, 0, 1, 1000, 0};
    EXPECT_THROW(clListe.Lit(clMenteur), CErreurLectureBuffer);
    EXPECT_EQ(clListe.nGetNb(), 2);
    // Here the third integer is 9 instead of 0. The list doesn't throw but empties itself, whereas
    // the rulers above keep what they had.
    CDonnees clAutreVersion{16, 0, 9, 7};
    clListe.Lit(clAutreVersion);
    EXPECT_EQ(clListe.nGetNb(), 0);
}
