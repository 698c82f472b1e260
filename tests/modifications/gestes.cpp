// Long random sequences of what hands do on the edited window: whatever they drag, type or give up, undoing and redoing
// it is exact.

#include "editing/trackers/frame_tracker.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/selection/view_hints.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/desk_answers.h"
#include "tests/modifications/suites.h"
#include "view/frame/ruler_frame.h"

#include <map>

using enum bureau::enSOURIS;

// Plays random mouse and key gestures on a furnished window and checks that the history and the
// macros account for all that they change. UnGeste picks a visible control and a gesture and
// passes on to Glisse, Touche or TireGuide, which queue the later mouse and key steps before they
// press the button. Each gesture writes what it does into m_sDernier and whether it was given up
// into m_bAbandon, and the tests read both afterwards. stEtat turns the window into bytes whatever
// pane is shown, and bMemes compares two such states. The first test keeps one state for each
// number of entries, then walks back and forth through them.
class CGestes : public CSuites
{
protected:
    // The tests also derive from this how many gestures must have had an effect at least: 70 / 7 =
    // 10.
    static constexpr int NB_GESTES = 70;

    void SetUp() override
    {
        CSuites::SetUp();
        // A gesture may bring up a question at any time, and nobody is there to answer. Messages
        // that end with a question mark get No, and other questions get 0.
        bureau::RepondAuReste([](const bureau::stQUESTION& st) {
            const bool bOuiOuNon = st.eGenre == bureau::enQUESTION::Message && st.sQuoi.ends_with(u'?');
            return bureau::stREPONSE{bOuiOuNon ? IDNO : 0, {}, {}};
        });
        // Glisse passes over a start outside the view, and the random points go up to about
        // 630,440. A smaller frame would quietly lose gestures.
        m_pclProgramme->m_pMainWnd->SetWindowPos(nullptr, 0, 0, 1180, 1000, SWP_NOZORDER);
        m_pclCadre = static_cast<CMDIRulerChildFrame*>(m_pclVue->GetParentFrame());
        m_pclCadre->SetWindowPos(nullptr, 0, 0, 900, 800, SWP_NOZORDER);
        Meuble();
        pAjoute(TYPE_SPLITTER, nullptr, {20, 370}, {600, 6});
        m_pclDoc->UpdateAllViews(nullptr);
        m_pclCadre->AfficheRegles(true);
        m_pclDoc->UpdateAllViews(nullptr, MAJ_GUIDES); // the window keeps that they are shown
        m_pclVue->SetFocus();
        bureau::Travaille();
        // Comes last, so that the furnished window is the state with no entries. The first test
        // counts its states from there.
        m_pclDoc->clGetContremaitre().VideHistorique();
    }
    void TearDown() override
    {
        // The answers aren't part of the fixture and would stay in force after it.
        bureau::RepondAuReste(nullptr);
        CSuites::TearDown();
    }
    CVueFenetre& clVue() { return static_cast<CVueFenetre&>(*m_pclVue); }

    // ---- Hands

    POINT ptVue(POINT pt)
    {
        // The view converts rectangles, so the point goes through as an empty one and comes back
        // as its upper left corner.
        RECT rc{pt.x, pt.y, pt.x, pt.y};
        clVue().ConvertitRectClient(rc);
        return {rc.left, rc.top};
    }
    // By points of the view. Some let go, some think better of it with Escape, some press other keys on the way.
    void Glisse(POINT ptDebut, POINT ptFin, UINT nTouches = 0)
    {
        const HWND hVue = m_pclVue->m_hWnd;
        RECT rcVue;
        m_pclVue->GetClientRect(&rcVue);
        if (!PtInRect(&rcVue, ptDebut)) return; // the panes beside it have their own tests
        if (clFenetre().nTestePointCadre(clVue().ptFenetre(ptDebut)) == HTCLOSE) return; // that closes it
        // One drag in twelve is given up, five press one of the keys on the way, and the other six
        // use the empty entry and press none.
        const int nHumeur = nEntre(0, 11);
        m_bAbandon = nHumeur == 0;
        static constexpr const char* EN_CHEMIN[] = {"", "Ctrl+Z", "Delete", "Ctrl+V", "Tab", "B"};
        const char* pszTouche = EN_CHEMIN[nHumeur < 6 ? nHumeur : 0];
        Note(nTouches, m_bAbandon ? "gives up" : pszTouche, {ptDebut, ptFin});
        // The steps run after Va has returned, so they copy the point, the keys and the window
        // handle instead of referring to them.
        const auto Va = [&](POINT pt) { bureau::Etape([=] { bureau::Souris(hVue, Bouge, pt.x, pt.y, nTouches); }); };
        // Everything that follows the press is queued before it, because the drag may keep control
        // from the press until the button is let go. The steps run in this order: halfway, the
        // key, the end, Escape, release.
        Va({(ptDebut.x + ptFin.x) / 2, (ptDebut.y + ptFin.y) / 2});
        if (*pszTouche) bureau::Etape([=] { bureau::bTouche(pszTouche); });
        Va(ptFin);
        if (m_bAbandon) bureau::Etape([] { bureau::bTouche("Escape"); });
        // The button is let go even after Escape, or it would count as held in the next gesture.
        bureau::Etape([=] { bureau::Souris(hVue, Relache, ptFin.x, ptFin.y, nTouches); });
        bureau::Souris(hVue, Appuie, ptDebut.x, ptDebut.y, nTouches);
        bureau::Travaille(1000);
    }
    void Touche(const char* psz)
    {
        Note(0, psz, {});
        bureau::bTouche(psz);
        bureau::Travaille(1000);
    }
    // Points come last, so the text ends with the name of a key only when a key was pressed
    // without a drag. The first test relies on that to recognise the arrows.
    void Note(UINT nTouches, const char* psz, std::initializer_list<POINT> tabPoints)
    {
        m_sDernier += std::string(" ") + psz + (nTouches ? " keys " + std::to_string(nTouches) : "");
        for (const POINT pt : tabPoints) m_sDernier += " " + std::to_string(pt.x) + "," + std::to_string(pt.y);
    }

    // ---- What they take

    // Those that can be seen: their panes are shown.
    CEBase* pUnVisible(int nType = 0)
    {
        // A type of 0 takes any control. Columns are left out here and reached through their table
        // in TireSeparateur. The result is null when nothing fits, so callers that ask for a type
        // have to check it.
        const CListeElementsBase tab = tabElements([&](const CEBase& cl) {
            return cl.bEstChamp() && cl.nGetTypeElement() != COLONNE && (!nType || cl.nGetTypeElement() == nType) &&
                   clFenetre().pElementSousPoint(ptMilieu(cl), TOUCHE_VISIBLES) != nullptr;
        });
        return tab.empty() ? nullptr : clUnDe(tab);
    }
    static POINT ptMilieu(const CEBase& cl)
    {
        const RECT rc = cl.GetRect();
        return {(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2};
    }
    POINT ptQuelconque() { return ptVue({nEntre(10, 620), nEntre(10, 440)}); }
    // The braces fix the order, x before y, so a seed gives the same points again.
    POINT ptAutour(POINT pt, int nLoin) { return {pt.x + nEntre(-nLoin, nLoin), pt.y + nEntre(-nLoin, nLoin)}; }
    // Three times out of five no key is held, otherwise Shift or Ctrl.
    UINT nDesTouches() { return clUnDe(std::array<UINT, 5>{0, 0, 0, MK_SHIFT, MK_CONTROL}); }

    void Deplace(CEBase& cl, POINT ptFin) { Glisse(ptVue(ptMilieu(cl)), ptFin, nDesTouches()); }
    void TirePoignee(CEBase& cl)
    {
        RECT rc;
        // Without a tracker there are no handles to pull, and the gesture comes to nothing.
        if (!cl.pGetTracker()) return;
        cl.pGetTracker()->GetRectPoignee(nEntre(0, 7), rc);
        const POINT pt = ptVue({(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2});
        // Masks Ctrl out, so a handle is pulled with Shift or with no key.
        Glisse(pt, ptAutour(pt, 90), nDesTouches() & MK_SHIFT);
    }
    void TireSeparateur()
    {
        const auto* pclTable = dynamic_cast<CEChamp*>(pUnVisible(TABLE));
        if (!pclTable) return;
        // The column separator is in the list twice and comes up in two of six draws.
        const int nZone = clUnDe(std::array{ZONE_SEPARATEURCOLONNE, ZONE_SEPARATEURCOLONNE, ZONE_SEPARATEURLIGNE,
                                            ZONE_SEPARATEURTITRE, ZONE_TITRECOLONNE, ZONE_COLONNE});
        RECT rc;
        // A table without columns would give -1 as the upper limit, so it is raised to 0. Whether
        // there is such a zone is then up to bGetRectZone.
        const int nColonne = nEntre(0, std::max(0, pclTable->nGetNbEnfants() - 1));
        if (!pclTable->bGetRectZone(nZone, nColonne, rc)) return;
        const POINT pt = ptVue({(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2});
        Glisse(pt, ptAutour(pt, 60), nDesTouches());
    }
    void TireGuide()
    {
        const bool bHorizontale = nEntre(0, 1);
        CWnd& clRegle = m_pclCadre->clGetBarreFenetre(bHorizontale);
        // A random point of the view is carried over to the ruler, and only its place along the
        // ruler is kept. Across, it is 7.
        const auto ptRegle = [&] {
            POINT pt = ptQuelconque();
            m_pclVue->MapWindowPoints(&clRegle, &pt, 1);
            return bHorizontale ? POINT{pt.x, 7} : POINT{7, pt.y};
        };
        // One time in four the guide is let go at 200,200 as the ruler counts, instead of
        // somewhere along the ruler.
        const POINT ptDebut = ptRegle(), ptFin = nEntre(0, 3) ? ptRegle() : POINT{200, 200};
        const bool bEchappe = nEntre(0, 5) == 0; // the guide stays where it is then
        Note(0, bEchappe ? "Escape" : "", {ptDebut, ptFin});
        const HWND hRegle = clRegle.m_hWnd;
        // Queued before the press, as in Glisse.
        bureau::Etape([=] { bureau::Souris(hRegle, Bouge, ptFin.x, ptFin.y); });
        if (bEchappe) bureau::Etape([] { bureau::bTouche("Escape"); });
        bureau::Etape([=] { bureau::Souris(hRegle, Relache, ptFin.x, ptFin.y); });
        bureau::Souris(hRegle, Appuie, ptDebut.x, ptDebut.y);
        bureau::Travaille(1000);
    }
    void TapeLibelle(CEBase& cl)
    {
        tabSelectionne({&cl});
        Touche("Space");
        const std::u16string sNouveau = u"Texte " + sLarge(std::to_string(nEntre(0, 99)));
        // When Space has opened a field, the focus has left the view. Otherwise there is nothing
        // to type into, and the text is left out.
        if (::GetFocus() != m_pclVue->m_hWnd) bureau::FrappeEcran(::GetFocus(), sNouveau.c_str());
        // One text in four is given up. This is set after Space and before the last key, and the
        // first test then expects no step.
        m_bAbandon = nEntre(0, 3) == 0;
        Touche(m_bAbandon ? "Escape" : "Enter");
    }

    void UnGeste()
    {
        // The order is that of the cases below, and the last name belongs to the default. A new
        // gesture needs its name and its case at the same index.
        static constexpr const char* NOMS[] = {"one",    "several", "into",     "out",       "handle",
                                               "window", "lasso",   "copy",     "separator", "guide",
                                               "title",  "keys",    "anything", "splitter",  "click"};
        const int nGeste = nEntre(0, static_cast<int>(std::size(NOMS)) - 1);
        m_sDernier = NOMS[nGeste];
        m_bAbandon = false;
        // Drawn for every gesture, even those that don't use it. When nothing fits, such as no
        // visible splitter for 13, the turn passes with only the name noted.
        CEBase* pcl = pUnVisible(nGeste == 13 ? TYPE_SPLITTER : 0);
        if (!pcl) return;
        m_sDernier += " " + sTexte(pcl->NomCheminComplet());
        switch (nGeste) {
        case 0:
            return Deplace(*pcl, ptAutour(ptVue(ptMilieu(*pcl)), 150));
        case 1:
            // The draws are independent, so the same control can come up more than once.
            tabSelectionne({pcl, pUnVisible(), pUnVisible()});
            return Deplace(*pcl, ptAutour(ptVue(ptMilieu(*pcl)), 150));
        case 2:
            if (CEBase* pclDans = pUnVisible(clUnDe(std::array{ONGLET, BARRE, SUPERCHAMP, TABLE})))
                return Deplace(*pcl, ptVue(ptMilieu(*pclDans)));
            return;
        case 3:
            return Deplace(*pcl, ptQuelconque());
        case 4:
            tabSelectionne({pcl});
            // One time in three a second control is selected too, and the handle of the first is
            // pulled with both selected.
            if (nEntre(0, 2) == 0) tabSelectionne({pcl, pUnVisible()});
            bureau::Travaille(1000);
            return TirePoignee(*pcl);
        case 5:
            // With nothing selected, the handles are those of the window.
            SelectionneElements(m_pclVue, {});
            bureau::Travaille(1000);
            return TirePoignee(clFenetre());
        case 6:
            return Glisse(ptVue({630, 430}), ptQuelconque(), nDesTouches());
        case 7:
            return Glisse(ptVue(ptMilieu(*pcl)), ptQuelconque(), MK_CONTROL);
        case 8:
            return TireSeparateur();
        case 9:
            return TireGuide();
        case 10:
            return TapeLibelle(*pcl);
        case 11:
            tabSelectionne({pcl});
            return Touche(clUnDe(std::array{"Ctrl+D", "Right", "Shift+Down", "Ctrl+C", "Ctrl+V", "Ctrl+X", "Delete",
                                            "Ctrl+Left", "Tab", "Escape"}));
        case 12:
            return Glisse(ptQuelconque(), ptQuelconque(), nDesTouches());
        case 13:
            return Glisse(ptVue(ptMilieu(*pcl)), ptAutour(ptVue(ptMilieu(*pcl)), 80));
        default: {
            // Starts and ends at the same point, which makes a click of it.
            const POINT pt = ptQuelconque();
            return Glisse(pt, pt, nDesTouches());
        }
        }
    }

    // What the window is, and each element alone, for those who read a failure. A pane that is shown is no change.
    struct stFENETRE
    {
        // Only these bytes decide whether two states are the same. They are empty in a state that
        // hasn't been read yet.
        std::string sOctets;
        std::map<std::string, std::string> tabElements{};
    };
    stFENETRE stEtat()
    {
        // The number of the pane that is shown is part of what is stored. Each control with panes
        // is put on its first one while the bytes are taken, and back on its own afterwards, so
        // looking at another pane doesn't count as a change.
        std::vector<std::pair<CEChampAvecVolet*, int>> tabVolets;
        const CListeElementsBase tabTous = tabElements([](const CEBase&) { return true; });
        for (CEBase* pcl : tabTous)
            if (CEChampAvecVolet* pclVolets = pcl->pCastCEChampAvecVolet())
                tabVolets.emplace_back(pclVolets, pclVolets->nLitProp(PROP_VALEUR));
        for (const auto& [pcl, n] : tabVolets) pcl->SelectionneVolet(1);
        stFENETRE st{sEnregistre()};
        for (CEBase* pcl : tabTous) {
            OnStack<CKXBufferMark> cl;
            EXPECT_TRUE(pcl->bToBuffer(cl, TAMPON_LANGUES));
            // The index within the parent keeps elements apart that have the same path. Without
            // it, one would overwrite the other in the map.
            st.tabElements[sTexte(pcl->NomCheminComplet()) + "#" + std::to_string(pcl->nIndiceDansParent())].assign(
                reinterpret_cast<const char*>(cl.pGetDonnees()), cl.nGetTailleActuelle());
        }
        for (const auto& [pcl, n] : tabVolets) pcl->SelectionneVolet(n);
        return st;
    }
    static testing::AssertionResult bMemes(const stFENETRE& st, const stFENETRE& stAttendue)
    {
        if (st.sOctets == stAttendue.sOctets) return testing::AssertionSuccess();
        testing::AssertionResult clEchec = testing::AssertionFailure();
        clEchec << sDifference(st.sOctets, stAttendue.sOctets) << "\nin";
        // The elements only explain a failure: "+" is one that wasn't expected, "-" one that is
        // missing, and a name alone comes with where its bytes differ.
        for (const auto& [sNom, s] : st.tabElements) {
            const auto it = stAttendue.tabElements.find(sNom);
            if (it == stAttendue.tabElements.end())
                clEchec << " +" << sNom;
            else if (s != it->second)
                clEchec << " " << sNom << " " << sDifference(s, it->second);
        }
        for (const auto& [sNom, s] : stAttendue.tabElements)
            if (!st.tabElements.contains(sNom)) clEchec << " -" << sNom;
        return clEchec << "\n";
    }

    CMDIRulerChildFrame* m_pclCadre = nullptr;
    // Belongs to the last gesture: UnGeste clears it, and the gestures that end with Escape set
    // it.
    bool m_bAbandon = false;
};

TEST_P(CGestes, AreUndoneAndRedoneToTheByte)
{
    // The index is the number of entries in the history, so the state after three entries is at 3.
    std::vector<std::pair<std::string, stFENETRE>> tabEtats{{"start", stEtat()}}; // after so many entries
    // The name at n and up to four before it: for 10, those from 6 to 10.
    const auto sTrace = [&](std::size_t n) {
        std::string s;
        for (std::size_t i = n > 4 ? n - 4 : 0; i <= n && i < tabEtats.size(); ++i) s += tabEtats[i].first + "\n";
        return s;
    };
    int nChanges = 0;
    for (int i = 0; i < NB_GESTES; ++i) {
        const auto* pclAvant = m_pclDoc->clGetContremaitre().pGetDerniereEntree();
        UnGeste();
        if (std::getenv("RACONTE")) std::cerr << i << " " << m_sDernier << "\n";
        // A step that is left over or a mouse that is still captured would run into the next
        // gesture and blame it for the failure.
        ASSERT_EQ(bureau::nEtapes(), 0) << m_sDernier;
        ASSERT_EQ(::GetCapture(), nullptr) << m_sDernier;
        const auto nEntree = static_cast<std::size_t>(nEntrees());
        const stFENETRE st = stEtat();
        const bool bMeme = pclAvant == m_pclDoc->clGetContremaitre().pGetDerniereEntree();
        const bool bFleche = m_sDernier.ends_with("Right") || m_sDernier.ends_with("Down"); // steps that merge
        // With the same last entry the window has to be as it was. Arrows are excepted, because
        // they can change it by growing the entry that is already there.
        if (bMeme && !bFleche) {
            ASSERT_TRUE(bMemes(st, tabEtats.back().second))
                << "no step for: " << m_sDernier << "\nafter " << sTrace(tabEtats.size());
            continue;
        }
        CXYString sPas;
        m_pclDoc->clGetContremaitre().bGetTexteAnnuler(0, sPas);
        m_sDernier += ": " + sTexte(sPas);
        // Only a step that was made in spite of Escape fails here: a given up gesture has to leave
        // the last entry as it was.
        EXPECT_TRUE(!m_bAbandon || bMeme) << "given up, but done: " << m_sDernier;
        // Fewer entries than states means that the gesture undid some. The states past them are
        // dropped, and the window has to match the one that is now last.
        if (nEntree + 1 < tabEtats.size()) { // undone on the way
            tabEtats.resize(nEntree + 1);
            ASSERT_TRUE(bMemes(st, tabEtats.back().second)) << "undone by " << m_sDernier;
            continue;
        }
        ++nChanges;
        // A new entry finds as many states as there are entries before it, and its own goes behind
        // them. For an arrow that merged, this drops the last state instead: with 5 entries and 6
        // states, 5 are left and the new one takes index 5.
        tabEtats.resize(std::min(tabEtats.size(), nEntree));
        while (tabEtats.size() < nEntree) tabEtats.emplace_back("first step", stFENETRE{}); // some take several
        // When a gesture made several entries, the state is the one after the last of them. The
        // ones between were given empty bytes above.
        tabEtats.emplace_back(m_sDernier, st);
    }
    EXPECT_GE(nChanges, NB_GESTES / 7); // many give up, or change nothing
    // The index is unsigned, so the loop stops at 1 and compares with i - 1, down to the start.
    for (std::size_t i = tabEtats.size() - 1; i > 0; --i) {
        m_pclDoc->Annule(1);
        // A state between two entries of one gesture can only be read now, on the way back.
        // Redoing then compares with it like with the others.
        if (tabEtats[i - 1].second.sOctets.empty())
            tabEtats[i - 1].second = stEtat();
        else
            ASSERT_TRUE(bMemes(stEtat(), tabEtats[i - 1].second)) << "undone: " << sTrace(i);
    }
    for (std::size_t i = 1; i < tabEtats.size(); ++i) {
        m_pclDoc->Refait(1);
        ASSERT_TRUE(bMemes(stEtat(), tabEtats[i].second)) << "redone: " << sTrace(i);
    }
}

// What a macro keeps of a gesture does the same to the window as it was before.
TEST_P(CGestes, AreDoneAgainByTheirMacro)
{
    // Recording has to be on before the first gesture, since it is the recorded text that is
    // played.
    clMacro().Commence();
    int nJoues = 0;
    // Adds up the gestures for which a macro was played. The check below keeps the test from
    // passing with next to none.
    for (int i = 0; i < NB_GESTES; ++i) nJoues += bRefaitParMacro([&] { UnGeste(); });
    EXPECT_GT(nJoues, NB_GESTES / 7);
}

// Both tests run for each seed that tabGraines gives back, so a failure can be repeated by its
// seed.
INSTANTIATE_TEST_SUITE_P(Seeds, CGestes, testing::ValuesIn(tabGraines({1, 2, 3, 20008, 31027})));
