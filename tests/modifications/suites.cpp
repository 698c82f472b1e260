// Long random sequences of changes: undoing and redoing them is exact, and their macro makes the same window.

#include "tests/modifications/suites_outils.h"

#include "features/layouts/adding_layout.h"
#include "features/layouts/layout_deletion.h"
#include "features/layouts/layout_property_overrides.h"
#include "features/templates/template_update_feature.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "platform/host/code/code_service.h"
#include "platform/live/interface/live_layouts.h"

#include <set>

namespace {
constexpr unsigned PREMIERE_AGENCEE = 300;  // seeds from here on have layouts, too
constexpr unsigned PREMIERE_RICHE = 400;    // these change parts, bars, styles, planes and much else in place of them
constexpr unsigned PREMIERE_ENTIERE = 500;  // these have both
constexpr unsigned PREMIERE_PROJET = 600;   // and these templates of controls, data, and a second window
constexpr unsigned PREMIERE_OUTILLEE = 700; // and these the property pane, scripts, galleries, saving, compiling
} // namespace

class CSuitesAnnulees : public CSuitesOutils
{
protected:
    CAgencementEdManager& clManager() { return clFenetre().clGetAgencements(); }

    CFonc pChangeAgencement()
    {
        const CAgencementEdManager& cl = clManager();
        if (cl.nGetNb() < 2) return std::make_unique<CFoncAjouteAgencementEd>();
        constexpr int GROUPES[] = {PROP_XINITIAL, PROP_LARGEURINITIALE, PROP_AUTOEXTENSION, PROP_VISIBLEINITIAL,
                                   PROP_STYLE};
        const int nId = clUnDe(GROUPES);
        switch (nEntre(0, 6)) {
        case 0:
            return std::make_unique<CFoncAjouteAgencementEd>();
        case 1:
            return std::make_unique<CFoncSupprimeAgencementEd>(
                cl.pGetAgencement(nEntre(0, cl.nGetNb() - 1))->qwGetIdentifiant());
        case 2:
            return std::make_unique<CFoncAnnuleSurchargePropChampAgencement>(tabSelectionne(2), nId);
        default:
            return std::make_unique<CFoncSurchargePropChampAgencement>(tabSelectionne(2), nId);
        }
    }
    CFonc pUnPas()
    {
        const unsigned nGraine = GetParam();
        const bool bChamps = tabChamps().size() >= 5;
        const bool bAgencee = nGraine >= PREMIERE_AGENCEE && (nGraine < PREMIERE_RICHE || nGraine >= PREMIERE_ENTIERE);
        if (bAgencee && bChamps && nEntre(0, 5) == 0) return pChangeAgencement();
        if (nGraine >= PREMIERE_PROJET && bChamps && nEntre(0, 2) == 0) return pChangeProjet();
        return nGraine >= PREMIERE_RICHE && bChamps && nEntre(0, 2) ? pChangeRiche() : pUnChangement(false);
    }
    bool bFaitUnPas()
    {
        switch (GetParam() < PREMIERE_OUTILLEE ? -1 : nEntre(0, 11)) {
        case 0:
        case 1:
            return bExecute(pChangeAvecOutil());
        case 2:
        case 3:
        case 4:
            return bFait([&] { EcritUnePropriete(); });
        case 5:
            return bFait([&] { ColleDuCatalogue(); });
        case 6:
            return bFait([&] { ChangeEntreDeux(); });
        case 7:
        case 8:
            return bRejoueEnScript(pUnPas());
        default:
            return bExecute(pUnPas());
        }
    }

    // What each layout has of its own, but for styles: a failure is easier to read here than in the bytes.
    std::string sAgencements()
    {
        std::ostringstream cl;
        for (const auto& clAgencement : clManager().tabGetAgencements()) {
            const SIZE taille = clAgencement->clGetExec().GetTaille();
            cl << "layout " << clAgencement->nGetIndice() << " " << taille.cx << "x" << taille.cy << "\n";
            for (const auto& [pclElement, nId] : clManager().tabGetDissociees(clFenetre())) {
                CAny clValeur;
                int nValeur = 0;
                if (!bLitSurcharge(clAgencement->clGetExec(), *pclElement, nId, clValeur)) continue;
                cl << sTexte(pclElement->NomCheminComplet()) << " " << nId;
                if (nId != PROP_STYLE && clValeur.nGetEntier(&nValeur) == 0) cl << "=" << nValeur;
                cl << "\n";
            }
        }
        return cl.str();
    }
    // As saving does, the current layout first takes what the window has. Which layouts the panes show is no part of
    // what is undone: a deleted one is shown when it comes back. Nor is the pane that a control shows.
    std::string sEnregistreSansVues()
    {
        std::vector<std::pair<CEChampAvecVolet*, int>> tabVolets;
        for (CEBase* pcl : tabElements([](const CEBase& cl) { return cl.bEstChamp(); }))
            if (CEChampAvecVolet* pclVolets = pcl->pCastCEChampAvecVolet())
                tabVolets.emplace_back(pclVolets, pclVolets->nLitProp(PROP_VALEUR));
        for (const auto& [pcl, n] : tabVolets) pcl->SelectionneVolet(1);
        const std::string s = sEnregistreSansAgencementsVus();
        for (const auto& [pcl, n] : tabVolets) pcl->SelectionneVolet(n);
        return s;
    }
    std::string sEnregistreSansAgencementsVus()
    {
        clManager().MemoriseEtSynchronise();
        std::uint64_t qwVue1, qwVue2;
        clManager().GetAgencementsVues(false, qwVue1, qwVue2);
        clManager().SetAgencementsVues(0, 0);
        std::string s = sAgencements() + sEnregistre();
        clManager().SetAgencementsVues(qwVue1, qwVue2);
        return s;
    }

    void ParcourtTout(const std::function<void(CEBase&)>& fVisite)
    {
        Parcourt(clFenetre(), fVisite);
        for (CEBase* pclMenu : clFenetre().tabGetMenusEtBarre()) {
            fVisite(*pclMenu);
            Parcourt(*pclMenu, fVisite);
        }
    }
    // Whatever a step has brought is given code, which must come and go with it, but for
    // what takes the place of another.
    void ProgrammeNouveaux()
    {
        constexpr int CLIC = 18;
        ICodeObjet& clCode = *m_pclDoc->pGetObjetFenetre()->pGetObjetCode();
        const std::set<std::string> tabAvant = std::exchange(m_tabNoms, {});
        ParcourtTout([&](CEBase& cl) {
            const CXYString sNom = cl.NomComplet();
            m_tabNoms.insert(sTexte(sNom));
            if (!m_tabConnus.insert(&cl).second) return; // also what a template has brought, and leaves behind
            if (tabAvant.contains(sTexte(sNom))) return;
            CXYString s;
            if (!cl.pGetTemplate() && clCode.bNoeudExiste(sNom) && !clCode.bGetCode(sNom, CLIC, s))
                clCode.FixeCode(sNom, CLIC, cl.sGetNom());
        });
    }
    // Code without an element would go to the next that takes the name, and be lost with it.
    std::string sCodeSansElement()
    {
        constexpr const char* FLUX = "FLUX_"; // streams are parts of the code alone
        std::set<std::string> tabNoms{sTexte(clFenetre().NomComplet())};
        ParcourtTout([&](CEBase& cl) { tabNoms.insert(sTexte(cl.NomComplet())); });
        const auto& clCode = dynamic_cast<CCodeObjet&>(*m_pclDoc->pGetObjetFenetre()->pGetObjetCode());
        std::string s;
        for (const auto& [sPartie, st] : clCode.tabExtrait(clCode.sGetNom().sGetChaine(), true))
            if (const std::string sNom = sTexte(clCode.sGetNom()) + s8Bits(sPartie.c_str());
                !tabNoms.contains(sNom) && sNom.find(FLUX) == sNom.npos)
                s += sNom + " ";
        return s;
    }

    // Toolbars place what is in them after every change, not at some later one.
    std::string sBarresEnDesordre()
    {
        std::string s;
        for (CEBase* pclBarre : tabElements([](const CEBase& cl) { return cl.nGetTypeElement() == BARRE; })) {
            const std::string sAvant = sArbre();
            pclBarre->RepositionneFilsApres(nullptr);
            s += sLignesDifferentes(sAvant, sArbre());
        }
        return s;
    }

    struct stETATANNULE
    {
        std::string sPas, sArbre, sOctets;
        std::uint64_t qwAgencement; // the one shown, as is the next
        int nPlan, nLectures;
    };
    stETATANNULE stNote(const std::string& sPas)
    {
        const std::string sOctets = sEnregistreSansVues();
        return {sPas, sArbre(), sOctets, clManager().qwGetCourant(), clFenetre().nLitProp(PROP_PLAN), m_nLectures};
    }
    // Undoing may end in another layout or plane than the one that was shown: that alone is no difference.
    testing::AssertionResult bRetrouve(const stETATANNULE& st)
    {
        if (st.qwAgencement) clManager().bSelectionneAgencement(st.qwAgencement);
        static_cast<CVueFenetre&>(*m_pclVue).FixePlan(st.nPlan, false);
        std::string s = sLignesDifferentes(sArbre(), st.sArbre);
        if (s.empty() && st.nLectures == m_nLectures) s = sDifference(sEnregistreSansVues(), st.sOctets);
        return s.empty() ? testing::AssertionSuccess() : testing::AssertionFailure() << s;
    }

    void Annule(int nNombre)
    {
        CXYString sTexte;
        CFoncUtil* pcl;
        for (int i = 0; i < nNombre && m_pclDoc->clGetContremaitre().bGetTexteAnnuler(i, sTexte, 0, &pcl); ++i)
            m_nLectures += pcl->bToutANouveau();
        m_pclDoc->Annule(nNombre);
    }

    int m_nLectures = 0;                 // the window was read again so often, which leaves out values without effect
    std::set<const CEBase*> m_tabConnus; // that were given code, or never will be
    std::set<std::string> m_tabNoms;     // after the last step
};

// As an update from a template does: nothing in the history may name what is in the window then.
class CFoncToutANouveau final : public CFoncMajContenu
{
public:
    explicit CFoncToutANouveau(std::function<void()> fnPendant = [] {}) : m_fnPendant(std::move(fnPendant)) {}
    void sGetDescription(CXYString&) override {}

private:
    eRESULTAT eMetAJour(CDocEdite&) override
    {
        m_fnPendant();
        return FAIT;
    }

    const std::function<void()> m_fnPendant;
};

TEST_P(CSuitesAnnulees, UndoingAndRedoingGiveTheSavedBytesBack)
{
    if (GetParam() >= PREMIERE_PROJET) CreeAutreFenetre();
    Meuble();
    ProgrammeNouveaux();
    ASSERT_TRUE(GetParam() < PREMIERE_OUTILLEE || m_pclDoc->DoFileSave()); // from now on it has a folder
    m_pclDoc->clGetContremaitre().VideHistorique();
    clMacro().Commence();
    std::vector<stETATANNULE> tabEtats{stNote("start")}; // after so many entries of the history
    for (int i = 0; i < NB_PAS; ++i) {
        const int nAvant = nEntrees();
        const bool bFait = bFaitUnPas();
        SCOPED_TRACE((bFait ? "done: " : "refused: ") + m_sDernier);
        if (std::getenv("RACONTE")) std::cerr << nEntrees() << (bFait ? " " : " refused ") << m_sDernier << "\n";
        if (!bFait) {
            ASSERT_TRUE(bRetrouve(tabEtats[nEntrees()]));
            continue;
        }
        const bool bMemeEntree = nEntrees() == nAvant; // merged, or nothing to undo
        const std::string sPas = (bMemeEntree ? tabEtats[nAvant].sPas + ", " : "") + m_sDernier;
        ASSERT_EQ(sCodeSansElement(), "");
        ASSERT_EQ(sBarresEnDesordre(), "");
        ProgrammeNouveaux();
        tabEtats.resize(nEntrees());
        tabEtats.push_back(stNote(sPas));
        if (nEntre(0, 19) || tabEtats.size() < 3) continue;
        Annule(2); // and the next change drops them for good
        ASSERT_TRUE(bRetrouve(tabEtats[nEntrees()])) << "and " << tabEtats.end()[-2].sPas;
    }
    if (GetParam() % 2) {
        ASSERT_TRUE(m_pclDoc->bExecuteFoncUtilSansContexte(std::make_unique<CFoncToutANouveau>(), nullptr));
        tabEtats.resize(nEntrees());
        tabEtats.push_back(stNote("all made anew"));
    }
    const int nFin = nEntrees();
    ASSERT_GT(nFin, NB_PAS / 3);
    ASSERT_FALSE(bExecute(std::make_unique<CFoncToutANouveau>([&] {
        bExecute(pUnPas());
        throw std::runtime_error("broken off");
    })));
    ASSERT_EQ(nEntrees(), nFin);
    ++m_nLectures;
    ASSERT_TRUE(bRetrouve(tabEtats[nFin])) << "broken off";
    for (int i = nFin; i > 0; --i) {
        Annule(1);
        ASSERT_TRUE(bRetrouve(tabEtats[i - 1])) << "undone: " << i << " " << tabEtats[i].sPas;
    }
    for (int i = 1; i <= nFin; ++i) {
        m_pclDoc->Refait(1);
        ASSERT_TRUE(bRetrouve(tabEtats[i])) << "redone: " << i << " " << tabEtats[i].sPas;
    }
}

TEST_P(CSuites, TheMacroMakesTheSameWindow)
{
    m_bMontre = true;
    clMacro().Commence();
    Meuble();
    for (int i = 0; i < NB_PAS; ++i) bExecute(pUnChangement(true));
    clMacro().Termine();
    const std::string sFin = sArbre();
    m_pclDoc->SetModifiedFlag(FALSE);
    m_pclDoc->OnCloseDocument();

    CreeFenetre();
    std::string sAvant; // the last steps, for whoever reads a failure
    for (const stETAT& st : m_tabMacro) {
        ASSERT_EQ(sLance(st.sPas), "") << sAvant << " " << st.sPas;
        sAvant = sAvant.substr(sAvant.size() - std::min<std::size_t>(sAvant.size(), 300)) + st.sPas + " ";
        ASSERT_TRUE(st.sArbre.empty() || bRetrouve(st)) << sAvant << sDifference(sArbre(), st.sArbre);
    }
    EXPECT_EQ(sArbre(), sFin);
}

class CSuitesVolet : public CSuitesOutils
{
};

TEST_P(CSuitesVolet, MacrosWriteWhatThePropertyPaneWrote)
{
    Meuble();
    clMacro().Commence();
    for (int i = 0; i < NB_PAS; ++i) bRefaitParMacro([&] { EcritUnePropriete(); });
}

INSTANTIATE_TEST_SUITE_P(Seeds, CSuitesVolet, testing::ValuesIn(tabGraines({2})));
INSTANTIATE_TEST_SUITE_P(Seeds, CSuites, testing::ValuesIn(tabGraines({2, 8, 100, 108, 207, 233})));
INSTANTIATE_TEST_SUITE_P(Seeds, CSuitesAnnulees,
                         testing::ValuesIn(tabGraines({2, 8, 100, 108, 207, 233, 238, 301, 303, 306, 308, 330, 404, 408,
                                                       410, 600, 702})));
