/*
 * Checks the corrector that groups a window's controls and proposes layout corrections, and the
 * rules that better single controls. Random windows, built from a seed, are compared pass by pass
 * with a slow grouping written here, then corrected suggestion by suggestion while the undo
 * history is watched. The fixture fills the window and undoes back to a chosen number of history
 * entries, so each round starts from a known state.
 */
#include "checks/analysis/interface_corrector.h"
#include "checks/analysis/improvement_rules.h"
#include "checks/analysis/window_analysis_dialog.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "tests/modifications/fenetre_modifiee.h"

#include <random>

namespace {
// Groups by the plain rule, looking at every pair: slow, and what the corrector must come to.
struct stGROUPE
{
    RECT rc;
    int nType;
    std::u16string sNoms;
};
// Gives the share of the first interval that the second covers, in percent plus 1, so that 0 is
// left for no contact: 0-10 against 5-20 gives 100 * 5 / 10 + 1 = 51, and edges that just touch
// give 1. An empty first interval gives 0, which also avoids dividing by zero. Swapping the two
// intervals can change the result.
int nPart(int nDebut, int nFin, int nAutreDebut, int nAutreFin)
{
    const int n = std::min(nFin, nAutreFin) - std::max(nDebut, nAutreDebut);
    return n < 0 || nDebut == nFin ? 0 : 100 * n / (nFin - nDebut) + 1;
}
// Adds each control to the best group so far or opens a new one. The groups come back in the order
// in which they were opened, and the test compares them index by index, so that order is part of
// the result.
std::vector<stGROUPE> tabRegroupe(std::vector<stGROUPE> tab, bool bColonnes, bool bMemeType)
{
    // Swaps x and y, so that rows are gathered by the same code as columns. Doing it twice
    // restores the rectangle, which the last loop relies on.
    const auto Tourne = [=](RECT& rc) {
        if (!bColonnes) rc = {rc.top, rc.left, rc.bottom, rc.right};
    };
    for (stGROUPE& st : tab) Tourne(st.rc);
    // Descending, since the loop takes from the back: the topmost comes first, then the leftmost.
    std::ranges::stable_sort(tab, std::greater(), [](const stGROUPE& st) { return std::pair(st.rc.top, st.rc.left); });
    std::vector<stGROUPE> tabNoeuds;
    while (!tab.empty()) {
        const stGROUPE st = tab.back();
        tab.pop_back();
        const auto nScore = [&](const stGROUPE& stAutre) {
            const int nH = nPart(stAutre.rc.left, stAutre.rc.right, st.rc.left, st.rc.right),
                      nV = nPart(stAutre.rc.top, stAutre.rc.bottom, st.rc.top, st.rc.bottom);
            if ((bMemeType && st.nType != stAutre.nType) || nH <= 0 || nH < nV) return -1;
            RECT rc;
            UnionRect(&rc, &st.rc, &stAutre.rc);
            // A third control or group in the way forbids the merge: one with at least 5 percent
            // of its width and of its height inside the joint rectangle, as 5 percent gives 6
            // here. st has already been taken out of tab and needs no exclusion.
            for (const auto* ptab : {&tab, &tabNoeuds})
                for (const stGROUPE& cl : *ptab)
                    if (&cl != &stAutre && nPart(cl.rc.left, cl.rc.right, rc.left, rc.right) >= 6 &&
                        nPart(cl.rc.top, cl.rc.bottom, rc.top, rc.bottom) >= 6)
                        return -1;
            return nH;
        };
        // Points into tabNoeuds, so it is found anew for each control: push_back may move the
        // groups.
        stGROUPE* pstMeilleur = nullptr;
        int nMeilleur = -1;
        for (stGROUPE& cl : tabNoeuds)
            if (const int n = nScore(cl); n > nMeilleur) nMeilleur = n, pstMeilleur = &cl;
        // Only the first remaining control that could be joined with st is weighed. If it scores
        // more than twice the best group, st opens a group of its own: with a best of 40, a score
        // of 81 does so and 80 doesn't.
        for (const stGROUPE& cl : tab)
            if (const int n = nScore(cl); n >= 0) {
                if (n > 2 * nMeilleur) pstMeilleur = nullptr;
                break;
            }
        if (!pstMeilleur) {
            tabNoeuds.push_back(st);
            continue;
        }
        UnionRect(&pstMeilleur->rc, &pstMeilleur->rc, &st.rc);
        pstMeilleur->sNoms += u"," + st.sNoms;
        if (pstMeilleur->nType != st.nType) pstMeilleur->nType = -1;
    }
    for (stGROUPE& st : tabNoeuds) Tourne(st.rc);
    return tabNoeuds;
}
} // namespace

class CAnalyseFenetre : public CFenetreModifiee
{
protected:
    void Remplit(unsigned nGraine, int nNb, std::initializer_list<int> tabTypes)
    {
        std::mt19937 clHasard(nGraine);
        const auto n = [&](int nMin, int nMax) { return std::uniform_int_distribution(nMin, nMax)(clHasard); };
        SIZE taille = clFenetre().GetTailleFenetre();
        // Right edges reach 680 at most (500 + 180) and bottom edges 500 (440 + 60), within the
        // 700 by 560 set here.
        clFenetre().ModifieTaille(taille = {700, 560}, false);
        for (int i = 0; i < nNb; ++i) {
            const int x = n(0, 500), y = n(0, 440);
            clAjoute(tabTypes.begin()[n(0, static_cast<int>(tabTypes.size()) - 1)], sChaineFormatee(u"C%d", i),
                     {x, y, x + n(100, 180), y + n(20, 60)});
        }
    }
    void AnnuleTout(int nReste = 0)
    {
        while (nEntrees() > nReste) m_pclDoc->Annule(1);
    }
};

TEST_F(CAnalyseFenetre, ControlsAreGatheredAsByLookingAtEveryPair)
{
    for (unsigned nGraine = 0; nGraine < 12; ++nGraine) {
        AnnuleTout();
        Remplit(nGraine, 30, {TYPE_BOUTON, TYPE_SAISIE, TYPE_IMAGE});
        clFenetre().pGetEnfantBase(0)->nFixeDrapeaux(5); // a template brought it: it stays out
        std::vector<stGROUPE> tab;
        for (int i = 1; i < clFenetre().nGetNbEnfants(); ++i) {
            const CEBase& cl = *clFenetre().pGetEnfantBase(i);
            tab.push_back({cl.GetRect(), cl.nGetTypeElement(), cl.sGetNom().sGetChaine()});
        }
        CCorrecteurIHM clCorrecteur;
        ASSERT_TRUE(clCorrecteur.bPrepare(*m_pclDoc, clFenetre(), {}));
        for (int nPasse = 1; !clCorrecteur.bNiveauFinal(); ++nPasse) {
            // Odd passes gather columns, even ones rows. The first two join equal types only,
            // later ones mixed types as well.
            tab = tabRegroupe(tab, nPasse % 2, nPasse <= 2);
            ASSERT_EQ(clCorrecteur.nGetPasse(), nPasse);
            // Leaves before the sizes are compared, so the plain grouping isn't checked against a
            // level with a single group.
            if (clCorrecteur.tabGetNiveau().size() == 1) break;
            ASSERT_EQ(clCorrecteur.tabGetNiveau().size(), tab.size()) << nGraine << " pass " << nPasse;
            for (std::size_t i = 0; i < tab.size(); ++i)
                EXPECT_EQ(clCorrecteur.tabGetNiveau()[i]->GetRect(), tab[i].rc);
            ASSERT_TRUE(clCorrecteur.bNiveauSuivant());
        }
    }
}

// With every choice as it is proposed.
TEST_F(CAnalyseFenetre, EveryCorrectionStaysInTheWindowAndIsUndoneExactly)
{
    for (unsigned nGraine = 100; nGraine < 108; ++nGraine) {
        AnnuleTout();
        Remplit(nGraine, 14, {TYPE_BOUTON, TYPE_SAISIE, TYPE_LIBELLE, TYPE_COMBO});
        // Counts the entries made by filling the window, so that the undo at the end takes back
        // the corrections alone.
        const int nDepart = nEntrees();
        const CEtat tabDepart = tabEtat();
        CCorrecteurIHM clCorrecteur;
        ASSERT_TRUE(clCorrecteur.bPrepare(*m_pclDoc, clFenetre(), {}));
        int nSuggestions = 0;
        while (clCorrecteur.bSuggestionSuivante()) {
            ASSERT_LT(++nSuggestions, 1000);
            stSUGGESTION st, stRevenue;
            clCorrecteur.DecritRegle(st);
            const CEtat tabAvant = tabEtat();
            const int nAvant = nEntrees();
            ASSERT_EQ(clCorrecteur.eAppliqueRegle(st), eEXECUTION::FAIT);
            EXPECT_LE(nEntrees(), nAvant + 1) << "one step";
            // Every third suggestion is applied, left for the next one and returned to. That must
            // bring back the state from before it, with the same text and value. It is then
            // applied again, so that the run goes on with the correction in place.
            if (nSuggestions % 3) continue;
            clCorrecteur.bSuggestionSuivante();
            ASSERT_TRUE(clCorrecteur.bRetablit());
            Compare(tabAvant, "gone back");
            clCorrecteur.DecritRegle(stRevenue);
            EXPECT_EQ(std::u16string(stRevenue.sTexte), st.sTexte.sGetChaine());
            EXPECT_EQ(stRevenue.nValeur, st.nValeur);
            clCorrecteur.eAppliqueRegle(stRevenue);
        }
        EXPECT_GT(nSuggestions, 3);
        RECT rcClient{};
        clFenetre().bGetRectClient(rcClient);
        for (int i = 0; i < clFenetre().nGetNbEnfants(); ++i) {
            const CEBase& cl = *clFenetre().pGetEnfantBase(i);
            const RECT rc = cl.GetRect(), rcInterne = cl.GetRectInterne();
            if (cl.bACadreInterne()) {
                EXPECT_TRUE(rcInterne.left >= rc.left && rcInterne.right <= rc.right) << nGraine << ": " << i;
            }
            EXPECT_TRUE(rc.left >= 0 && rc.top >= 0 && rc.right <= rcClient.right && rc.bottom <= rcClient.bottom)
                << nGraine << ": " << i;
        }
        AnnuleTout(nDepart);
        Compare(tabDepart, "all undone");
    }
}

TEST_F(CAnalyseFenetre, AFramingLabelFollowsItsGroup)
{
    clAjoute(TYPE_LIBELLE, u"LIB_Cadre", {30, 30, 260, 160});
    const CEBase &clHaut = clBouton(u"BTN_A", {50, 60, 130, 84}), &clBas = clBouton(u"BTN_B", {50, 90, 130, 114});
    CCorrecteurIHM clCorrecteur;
    ASSERT_TRUE(clCorrecteur.bPrepare(*m_pclDoc, clFenetre(), {}));
    while (clCorrecteur.bSuggestionSuivante()) {
        stSUGGESTION st;
        clCorrecteur.DecritRegle(st);
        clCorrecteur.eAppliqueRegle(st);
    }
    // The label is child 0 because it was added before the buttons.
    const RECT rcHaut = clHaut.GetRect(), rcBas = clBas.GetRect(), rcCadre = clFenetre().pGetEnfantBase(0)->GetRect();
    RECT rc;
    UnionRect(&rc, &rcHaut, &rcBas);
    // The frame must lie 6 outside the buttons on each side. Had they stayed put, their union
    // 50,60,130,114 would give 44,54,136,120.
    InflateRect(&rc, 6, 6);
    EXPECT_EQ(rc, rcCadre);
}

TEST_F(CAnalyseFenetre, CombosGetTheRoomThatTheirLinesNeed)
{
    struct stCAS
    {
        int nLignes, nHauteur;
        bool bTrouve;
        int nAttendu; // at least
    };
    const stRegleAmeliorationIHM& stRegle = *pChercheRegleParLibelle(11818);
    CEBase& clCombo = clAjoute(TYPE_COMBO, u"COMBO_X", {10, 10, 200, 34});
    CObjetFenetre& clObjet = *m_pclDoc->pGetObjetFenetre();
    // 25 lines need more than a height of 100, and an empty combo at 40 is reported too. Heights
    // of 0 and 400 without lines, and 40 with eight lines, are left alone.
    for (const stCAS& st :
         {stCAS{25, 100, true, 300}, {0, 40, true, 100}, {0, 0, false, 0}, {8, 40, false, 0}, {0, 400, false, 0}})
    {
        std::u16string sLignes;
        for (int i = 0; i < st.nLignes; ++i) sLignes += i ? u"\r\nx" : u"x";
        clCombo.bEcritProp(PROP_CONTENUINITIAL, sLignes.c_str());
        clCombo.bEcritProp(PROP_ATTHAUTEURDEROULE, st.nHauteur);
        ASSERT_EQ(stRegle.pfnTeste(clObjet, clCombo, 0, nullptr), st.bTrouve) << st.nLignes << " " << st.nHauteur;
        if (!st.bTrouve) continue;
        ASSERT_TRUE(stRegle.pfnApplique(*m_pclDoc, nullptr, clCombo));
        EXPECT_FALSE(stRegle.pfnTeste(clObjet, clCombo, 0, nullptr));
        EXPECT_GE(clCombo.nLitProp(PROP_ATTHAUTEURDEROULE), st.nAttendu);
        m_pclDoc->Annule(1);
        EXPECT_EQ(clCombo.nLitProp(PROP_ATTHAUTEURDEROULE), st.nHauteur);
    }
}

// Nobody is there to untick anything.
TEST_F(CAnalyseFenetre, AllThatIsFoundIsBetteredInOneStep)
{
    CEBase* tabCombos[2];
    for (int i = 0; i < 2; ++i) {
        tabCombos[i] = &clAjoute(TYPE_COMBO, i ? u"COMBO_B" : u"COMBO_A", {10, 10 + 40 * i, 200, 34 + 40 * i});
        tabCombos[i]->bEcritProp(PROP_ATTHAUTEURDEROULE, 40);
        tabCombos[i]->bEcritProp(PROP_ATTTABLEREDIM, 0);
    }
    clFenetre().bEcritProp(PROP_ATTSAUVEPOSITIONFEN, 0);
    // Emptied so that the one entry expected below is the analysis alone, without those from
    // setting up the window.
    m_pclDoc->clGetContremaitre().VideHistorique();
    const CEtat tabAvant = tabEtat();
    AnalyseFenetre(*m_pclDoc);
    EXPECT_EQ(nEntrees(), 1);
    EXPECT_EQ(clFenetre().nLitProp(PROP_ATTSAUVEPOSITIONFEN), 1);
    for (const CEBase* pcl : tabCombos) {
        EXPECT_GT(pcl->nLitProp(PROP_ATTHAUTEURDEROULE), 40);
        EXPECT_EQ(pcl->nLitProp(PROP_ATTTABLEREDIM), 1);
    }
    m_pclDoc->Annule(1);
    Compare(tabAvant, "undone");
}
