/*
 * Checks how the last changes to a document are repeated, using a document whose content is a
 * string of letters. Each letter is a change, and its selection is reduced to whether it is a
 * capital, so a switch between small and capital letters counts as a new selection. The fixture
 * registers the replayer before it creates the document; tests then write letters, undo, redo or
 * repeat them, and compare the resulting string.
 */
#include "autres/commun_editeur/undo/replay.h"
#include "tests/autres/document_essai.h"

namespace {
// What a change acted on: here, whether its letter is a capital.
class CSelectionLettres : public CReplayFoncUtilSelection
{
public:
    bool bEgale(const CReplayFoncUtilSelection& clAutre) const override
    {
        // The static cast relies on the replayer below, whose two creating methods return this
        // type only.
        return m_bMajuscule == static_cast<const CSelectionLettres&>(clAutre).m_bMajuscule;
    }
    bool m_bMajuscule = false;
};

class CRejoueur : public CReplayFoncUtil
{
public:
    bool bAccepte(CDocument* pclDoc, CView*) override { return dynamic_cast<CDocMemoire*>(pclDoc) != nullptr; }
    CTReference<CReplayFoncUtilSelection> pCreeSelection(CFoncUtil& clFonc, CDocument*, CView*) override
    {
        auto cl = clCreeCompte<CSelectionLettres>();
        const auto* pclEcrit = dynamic_cast<CEcrit*>(&clFonc);
        // A function other than CEcrit gives a null pointer here and counts as not being a
        // capital.
        cl->m_bMajuscule = pclEcrit && isupper(pclEcrit->m_c);
        return cl;
    }
    CTReference<CReplayFoncUtilSelection> pNouvelleSelection() override { return clCreeCompte<CSelectionLettres>(); }
    void AfficheResultat(CDocument*, CView*, CReplayFoncUtilSelection*) override { ++m_nResultats; }

    int m_nResultats = 0;
};
} // namespace

class Rejeu : public CAvecCadre
{
protected:
    Rejeu()
        : CAvecCadre(new CMultiDocTemplate(0, RUNTIME_CLASS(CDocMemoire), RUNTIME_CLASS(CMDIChildWnd),
                                           RUNTIME_CLASS(CVueMemoire)))
    {
        EnregistreRejoueur(m_clRejoueur);
        m_pclDoc = pNouveau();
    }
    // The replayers are registered through a free function, outside the fixture, so they have to
    // be released with it.
    ~Rejeu() override { LibereRejoueurs(); }

    void Ecrit(const char* psz)
    {
        // Each letter is run as a function of its own and can therefore be undone alone.
        for (; *psz; ++psz) m_pclDoc->bExecuteFoncUtil(pEcrit(*psz), nullptr);
    }
    bool bCommande(UINT nCommande) { return m_pclDoc->OnCmdMsg(nCommande, CN_COMMAND, nullptr, nullptr); }

    const CTReference<CRejoueur> m_clRejoueur = clCreeCompte<CRejoueur>();
    CDocMemoire* m_pclDoc;
};

TEST_F(Rejeu, TheLastActionsAreRepeatedSinceTheSelectionChanged)
{
    constexpr UINT DERNIERE = 35075, DERNIERES = 35076;
    CContremaitre& cl = m_pclDoc->clGetContremaitre();
    EXPECT_FALSE(cl.bPeutRejouer());
    // The selection changes between a and B. The last action is therefore C, and the last actions
    // are BC: "aBC" becomes "aBCC", then "aBCCBC".
    Ecrit("aBC");
    ASSERT_TRUE(cl.bPeutRejouer());
    bCommande(DERNIERE);
    EXPECT_EQ(m_pclDoc->m_s, "aBCC");
    bCommande(DERNIERES);
    EXPECT_EQ(m_pclDoc->m_s, "aBCCBC");
    // One step, and what was repeated isn't recorded again.
    cl.bAnnuleDernier(nullptr, 1);
    EXPECT_EQ(m_pclDoc->m_s, "aBCC");
    EXPECT_FALSE(cl.bPeutRejouer()); // something is to be redone
    // Repeating is possible again once the undone step is restored. It is still BC that is added,
    // not the longer text that the repetitions produced.
    cl.bRefaitDernier(nullptr, 1);
    bCommande(DERNIERES);
    EXPECT_EQ(m_pclDoc->m_s, "aBCCBCBC");
    // Only the three repetitions reported a result; the undo and the redo didn't.
    EXPECT_EQ(m_clRejoueur->m_nResultats, 3);
}

TEST_F(Rejeu, WhatWasUndoneIsNotRepeated)
{
    CContremaitre& cl = m_pclDoc->clGetContremaitre();
    Ecrit("ABC");
    // Undoing B and C leaves A, and D then takes their place, so AD is what gets repeated.
    cl.bAnnuleDernier(nullptr, 2);
    Ecrit("D");
    cl.RejoueDernieres();
    EXPECT_EQ(m_pclDoc->m_s, "ADAD");
    // Nor are repetitions, which leave what they repeated.
    cl.bAnnuleDernier(nullptr, 1);
    Ecrit("E");
    cl.RejoueDernieres();
    EXPECT_EQ(m_pclDoc->m_s, "ADEADE");
    // New ones may take the memory of those that the history has forgotten.
    cl.VideHistorique();
    Ecrit("FGH");
    cl.bAnnuleDernier(nullptr, 3);
    Ecrit("I");
    cl.RejoueDernieres();
    EXPECT_EQ(m_pclDoc->m_s, "ADEADEIADEI");
}

TEST_F(Rejeu, AGroupIsRepeatedAsOne)
{
    CContremaitre& cl = m_pclDoc->clGetContremaitre();
    // What is written between the start and the end of the modification counts as one action:
    // repeating only the last one gives both letters, and a single undo removes both.
    cl.DebutModification(u"Deux");
    Ecrit("AB");
    cl.bFinModification();
    cl.RejoueDerniere();
    EXPECT_EQ(m_pclDoc->m_s, "ABAB");
    cl.bAnnuleDernier(nullptr, 1);
    EXPECT_EQ(m_pclDoc->m_s, "AB");
}
