/*
 * Attaches disabled findings to a button and follows them through adding, replacing, removing and
 * purging. CNoteAcceptee is the test's own kind of finding: it holds while the element's note
 * equals the stored text, and NOTES registers it under type 77. The test is one sequence in which
 * each call works on what the calls before it left on the button, so the expectations can't be
 * reordered.
 */
#include "checks/audit/disabled_findings.h"

#include "base/buffers/serialisation_buffer.h"
#include "objects/project/storage_point.h"
#include "platform/live/interface/property_ids.h"
#include "tests/description/description_essai.h"

namespace {
// "This note is fine as it is": for as long as it stays so.
class CNoteAcceptee : public CDesactivationBase
{
public:
    explicit CNoteAcceptee(int nSujet = 0, const CXYString& sNote = {}) : m_nSujet(nSujet), m_sNote(sNote) {}
    int nGetType() const override { return 77; }
    bool bEstObsolete(CObjetFenetre&, CEBase& clElement) const override
    {
        return clElement.sLitProp(PROP_NOTE) != m_sNote;
    }

private:
    bool bEgal(const CDesactivationBase& clAutre) const override
    {
        // Only the subject counts, so (1, a) and (1, b) are the same finding. The cast is
        // unchecked: the other object must be a CNoteAcceptee too.
        return static_cast<const CNoteAcceptee&>(clAutre).m_nSujet == m_nSujet;
    }
    void EcritChamps(CKXBuffer& cl) const override { cl.EcritEntier(m_nSujet).EcritXYString(m_sNote); }
    void LitChamps(CKXBuffer& cl) override
    {
        // Fields come back in the order in which EcritChamps wrote them.
        cl.LitEntier(m_nSujet);
        if (!cl.bLitXYString(m_sNote)) throw CErreurLectureBuffer();
    }
    int m_nSujet;
    CXYString m_sNote;
};
// 77 is also what nGetType returns and what the test asks the storage point for; change them
// together.
constexpr STTypeDesactivation NOTES{77, [] { return CTReference<CDesactivationBase>(clCreeCompte<CNoteAcceptee>()); }};

class DisabledFindings : public CDescriptionEssai
{
};
} // namespace

TEST_F(DisabledFindings, StayWithTheirElementWhileTheyHold)
{
    using enum enMODEDESACTIVATION;
    CEBase& clBouton = clAjoute(TYPE_BOUTON);
    CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
    const auto bModifie = [&](enMODEDESACTIVATION e, const CDesactivationBase& cl) {
        return bModifieDesactivation(NOTES, e, clObjet, clBouton, cl);
    };
    clBouton.bEcritProp(PROP_NOTE, u"a");
    const OnStack<CNoteAcceptee> clA(1, u"a"), clB(1, u"b"), clAutre(2, u"a");

    EXPECT_FALSE(bModifie(Retire, clA));
    EXPECT_FALSE(bModifie(Remplace, clA));
    EXPECT_FALSE(clBouton.pGetPointStockage(false)) << "asking leaves nothing behind";
    EXPECT_FALSE(bPurgePerimees(NOTES, clObjet));

    EXPECT_TRUE(bModifie(Ajoute, clA));
    EXPECT_FALSE(bModifie(Ajoute, clB)) << "one that holds is there";
    EXPECT_TRUE(bEstDesactive(NOTES, clObjet, clBouton, clB));
    EXPECT_FALSE(bEstDesactive(NOTES, clObjet, clBouton, clAutre));

    clBouton.bEcritProp(PROP_NOTE, u"b");
    EXPECT_FALSE(bEstDesactive(NOTES, clObjet, clBouton, clA));
    EXPECT_TRUE(bModifie(Ajoute, clB)) << "in place of the one that held no more";
    EXPECT_TRUE(bModifie(Ajoute, OnStack<CNoteAcceptee>(2, u"b")));
    EXPECT_EQ(clBouton.pGetPointStockage(false)->pGetEntrees(77).size(), 2u);
    // The note now says b, so putting clA in place of clB leaves an obsolete entry, which the
    // purge on the next line drops. clAutre, with subject 2, survives.
    EXPECT_TRUE(bModifie(Remplace, clA));
    EXPECT_TRUE(bPurgePerimees(NOTES, clObjet));
    EXPECT_FALSE(bEstDesactive(NOTES, clObjet, clBouton, clB));
    EXPECT_TRUE(bEstDesactive(NOTES, clObjet, clBouton, clAutre));
    EXPECT_TRUE(bModifie(Retire, clAutre));
    EXPECT_TRUE(clBouton.pGetPointStockage(false)->bEstVide());
}
