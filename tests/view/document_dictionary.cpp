// Elements that follow the entries of a dictionary.

#include "objects/window/element_creation.h"
#include "platform/host/interface/project/dictionary_service.h"
#include "platform/live/interface/property_ids.h"
#include "tests/view/document_fenetre.h"

namespace {
// One entry, in memory.
class CDicoEssai : public CImplAddRefRelease<IDictionnaireHote>
{
public:
    // Hands out a copy, so what a caller does to the group doesn't reach the entry. Identifiers
    // other than 7 give null, which the last step of the first test counts on.
    std::unique_ptr<IKXGroup> pLit(const stIDENTIFIANTSUIVI& st) override
    {
        return st.dwIdentifiant == 7 ? std::make_unique<CGroupeHote>(m_clGroupe) : nullptr;
    }
    // Each store replaces the one entry and gives back identifier 7 and sequence 1, whatever came
    // in. The cast holds as long as the groups stored are CGroupeHote.
    bool bStocke(const IKXGroup& clGroupe, stIDENTIFIANTSUIVI& st) override
    {
        m_clGroupe = static_cast<const CGroupeHote&>(clGroupe);
        st.dwIdentifiant = 7;
        st.wSequence = 1;
        return true;
    }
    CGroupeHote m_clGroupe;
};

// Opens the same dictionary whatever the project, so the test can look straight into what the
// document stored. The other two calls accept and do nothing.
class CServiceDicoEssai : public CServiceGroupes, public IServiceDictionnaireHote
{
public:
    bool bSynchronise(stABONNEMENTS&) override { return true; }
    int nGetAction(IProjetHote*, const stIDENTIFIANTSUIVI&, CXYBuffer&) override { return DICO_RIEN; }
    CTReference<IDictionnaireHote> pOuvre(IProjetHote*) override { return m_clDico; }
    const CTReference<CDicoEssai> m_clDico = clCreeCompte<CDicoEssai>();
};

class CProgrammeDico : public CApplicationHote
{
public:
    CProgrammeDico() : CApplicationHote({.bAutomate = true}) {}
    // Replaces the group service alone; other numbers go on to the real program.
    IObjetHote* pGetService(int nNumero) override
    {
        return nNumero == SERVICE_GROUPES ? &m_clDicos : CApplicationHote::pGetService(nNumero);
    }
    CServiceDicoEssai m_clDicos;
};

class CDictionnaires : public CProgrammeFenetres
{
protected:
    // Called from SetUp and not from the constructor of the base fixture, where this override
    // wouldn't be reached yet.
    std::unique_ptr<CApplicationHote> pCreeProgramme() override { return std::make_unique<CProgrammeDico>(); }
};
} // namespace

// The store fills in stIdentite and the later steps pass it on, so their order counts.
TEST_F(CDictionnaires, ElementsAreStoredInEntriesAndMixedWithThem)
{
    CDocFenetre* pclDoc = pNouvelle();
    CEBase *pclA = pAjoute(*pclDoc, 4, nullptr, u"A"), *pclB = pAjoute(*pclDoc, 4, nullptr, u"B");
    pclA->bEcritProp(PROP_LIBELLE, u"Oui");
    pclB->bEcritProp(PROP_LIBELLE, u"Non");
    // 50 by 30 at 5, 6, where A has 80 by 24 at 10, 20: the checks below can tell whose place and
    // size were taken.
    pclB->ModifieRect({5, 6, 55, 36});
    stABONNEMENTS stAucun;
    EXPECT_FALSE(pclDoc->bCollecteAbonnements(stAucun));

    stIDENTIFIANTSUIVI stIdentite;
    stENTREEDICO stA{nullptr, pclA}, stB{nullptr, pclB};
    // Cleared so that the next check shows that the store itself marks the document as changed.
    pclDoc->SetModifiedFlag(FALSE);
    ASSERT_TRUE(pclDoc->bTraiteAbonnement(stA, stIdentite, DICO_STOCKE, {}));
    EXPECT_TRUE(pclDoc->IsModified());
    EXPECT_EQ(pclA->stGetIdentifiantSuivi().dwIdentifiant, 7u);
    stABONNEMENTS stAbonnements;
    ASSERT_TRUE(pclDoc->bCollecteAbonnements(stAbonnements));
    // B isn't tied to an entry yet, so A is listed alone.
    EXPECT_EQ(stAbonnements.tabNoms, std::vector<CXYString>{u"A"});
    EXPECT_EQ(stAbonnements.tabTypes, std::vector<CXYString>{u"Bouton"});

    // The entry keeps what it says, in the size of B.
    CXYBuffer clOptions;
    clOptions.nAjouteOctet(1);
    ASSERT_TRUE(pclDoc->bTraiteAbonnement(stB, stIdentite, DICO_FUSION, clOptions));
    auto& clGroupe = static_cast<CProgrammeDico&>(*m_pclProgramme).m_clDicos.m_clDico->m_clGroupe;
    // Builds an element from the stored group to read what the entry says now: caption and x 10
    // still come from A, the width of 50 from B.
    const auto pclEntree = pCreeElementDepuisBuffer(clGroupe, 0, nullptr, pclDoc->pGetListeLangues());
    ASSERT_TRUE(pclEntree);
    EXPECT_EQ(pclEntree->sLitProp(PROP_LIBELLE), u"Oui");
    EXPECT_EQ(pclEntree->GetTaille().cx, 50);
    EXPECT_EQ(pclEntree->GetPosition().x, 10);

    // B takes what the entry says, and keeps its place; that can be undone.
    CXYBuffer clTout;
    clTout.nAjouteOctet(0);
    ASSERT_TRUE(pclDoc->bTraiteAbonnement(stB, stIdentite, DICO_MISEAJOUR, clTout));
    EXPECT_EQ(pclB->sLitProp(PROP_LIBELLE), u"Oui");
    EXPECT_EQ(pclB->GetPosition().x, 5);
    EXPECT_EQ(pclB->sGetNom(), u"B");
    // One step takes the whole update back.
    pclDoc->Annule(1);
    EXPECT_EQ(pclB->sLitProp(PROP_LIBELLE), u"Non");

    // Linking with w3 at 0 succeeds and leaves A without an identifier.
    stIdentite.w3 = 0;
    EXPECT_TRUE(pclDoc->bTraiteAbonnement(stA, stIdentite, DICO_LIE, {}));
    EXPECT_FALSE(pclA->bAIdentifiantSuivi());
    // The dictionary has no entry 8, so pLit gives null and the merge is refused.
    stIdentite.dwIdentifiant = 8;
    EXPECT_FALSE(pclDoc->bTraiteAbonnement(stA, stIdentite, DICO_FUSION, clOptions)) << "an unknown entry";
}

// A container becomes its entry with all that lies in it, where it stands, and comes back whole.
TEST_F(CDictionnaires, AContainerTakesWhatItsEntryHolds)
{
    CDocFenetre* pclDoc = pNouvelle();
    constexpr int SUPERCHAMP = 40;
    CEBase* pclA = pAjoute(*pclDoc, SUPERCHAMP, nullptr, u"A");
    pAjoute(*pclDoc, 4, pclA, u"BTN_Un");
    CEBase* pclB = pAjoute(*pclDoc, SUPERCHAMP, nullptr, u"B");
    // Away from where A stands, so that keeping the place of B can be told from taking that of A.
    pclB->ModifieRect({200, 100, 300, 180});
    pAjoute(*pclDoc, 4, pclB, u"BTN_Deux");
    stIDENTIFIANTSUIVI stIdentite;
    stENTREEDICO stA{nullptr, pclA}, stB{nullptr, pclB};
    ASSERT_TRUE(pclDoc->bTraiteAbonnement(stA, stIdentite, DICO_STOCKE, {}));
    CXYBuffer clTout;
    clTout.nAjouteOctet(0);
    ASSERT_TRUE(pclDoc->bTraiteAbonnement(stB, stIdentite, DICO_MISEAJOUR, clTout));

    // Looks B up by name each time, because an update, an undo or a redo may put another object in
    // its place. A is checked as well: it must not lose its button when B takes a copy.
    const auto Verifie = [&](const char16_t* pszEnfant, DWORD dwEntree) {
        CEBase* pcl = pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"B");
        ASSERT_TRUE(pcl);
        ASSERT_EQ(pcl->nGetNbEnfants(), 1);
        EXPECT_EQ(pcl->pGetEnfantBase(0)->sGetNom(), pszEnfant);
        EXPECT_EQ(pcl->GetRect(), (RECT{200, 100, 300, 180}));
        EXPECT_EQ(pcl->stGetIdentifiantSuivi().dwIdentifiant, dwEntree);
        EXPECT_TRUE(pclA->pChercheElementParNom(u"BTN_Un", true, true));
    };
    // A still has its BTN_Un in the same window, so the name given to the new button isn't laid
    // down here. It is kept as text to compare after the undo and the redo.
    const CXYString sNouveau = pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"B")->pGetEnfantBase(0)->sGetNom();
    EXPECT_FALSE(sNouveau == u"BTN_Deux");
    Verifie(sNouveau, 7);
    // The undo brings back the old button and the state without an entry; the redo must give the
    // very name of the first time.
    pclDoc->Annule(1);
    Verifie(u"BTN_Deux", 0);
    pclDoc->Refait(1);
    Verifie(sNouveau, 7);
}
