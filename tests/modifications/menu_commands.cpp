// Every command of the menus on the window, and on a control of each type: somebody runs it, and what it changes is
// undone to the last byte.

#include "elements/window/menu_option_elements.h"
#include "features/templates/applying_template_window.h"
#include "modifications/controls/control_creation_table.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/menus/menu_options.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/appearance.h"
#include "platform/windows/desk_answers.h"
#include "templates/model/part_style.h"
#include "tests/modifications/fenetre_modifiee.h"

#include <functional>
#include <map>
#include <set>

namespace {
constexpr UINT PREMIERE_HOTE = 0xE100, DERNIERE_HOTE = 0xE2FF;

// Documents come and go, or other tools start.
const std::set<UINT> AILLEURS{33722, 33723, 33724, 32943, 34643, 34708, 33217, 33651};
// What the editor remembers of controls, such as that they are locked: it has no history. The view in space, and that
// of the pattern, have commands of their own. Neither do those that undo, redo or replay.
const std::set<UINT> SANS_HISTOIRE{33092, 33093, 33094, 24347, 34120, 33249, 32907, 32908, 35075, 35076};
} // namespace

class CCommandesMenus : public CFenetreModifiee
{
protected:
    void SetUp() override
    {
        CFenetreModifiee::SetUp();
        bureau::RepondAuReste([](const bureau::stQUESTION& st) {
            bureau::stREPONSE stReponse;
            if (st.eGenre == bureau::enQUESTION::Message)
                stReponse.nResultat = st.sQuoi.find(u'?') == st.sQuoi.npos ? IDOK : IDYES;
            if (st.eGenre == bureau::enQUESTION::Couleur) stReponse.nResultat = -1;
            return stReponse;
        });
    }
    void TearDown() override
    {
        bureau::RepondAuReste(nullptr);
        FixeGardeParent(false); // the program remembers it, for the tests that follow too
        CFenetreModifiee::TearDown();
    }

    // Those of a menu and of what opens from it, but for the host's own.
    static void Liste(const CMenu& clMenu, std::vector<UINT>& tab)
    {
        for (UINT i = 0; i < clMenu.GetMenuItemCount(); ++i) {
            const UINT nId = clMenu.GetMenuItemID(static_cast<int>(i));
            if (const CMenu* pclSous = clMenu.GetSubMenu(static_cast<int>(i)))
                Liste(*pclSous, tab);
            else if (nId && (nId < PREMIERE_HOTE || nId > DERNIERE_HOTE) && !AILLEURS.contains(nId) &&
                     !SANS_HISTOIRE.contains(nId) && !std::ranges::count(tab, nId))
                tab.push_back(nId);
        }
    }
    static std::vector<UINT> tabCommandes(UINT nMenu, std::initializer_list<int> tabSousMenus)
    {
        CMenu clMenu;
        EXPECT_TRUE(clMenu.LoadMenu(nMenu));
        std::vector<UINT> tab;
        for (const int n : tabSousMenus) Liste(*clMenu.GetSubMenu(n), tab);
        return tab;
    }

    // What would be stored, but for the numbers that elements get when they are first copied.
    static void Ajoute(CKXBufferMark& clBuffer, CEBase& clElement)
    {
        OnStack<CKXBufferMark> cl;
        EXPECT_TRUE(clElement.bToBuffer(cl, TAMPON_LANGUES | TAMPON_SANSIDENTIFIANT));
        clBuffer.Ecrit(cl.pGetDonnees(), cl.nGetTailleActuelle());
        const RECT rc = clElement.GetRect(), rcInterne = clElement.GetRectInterne();
        clBuffer.Ecrit(&rc, sizeof rc);
        clBuffer.Ecrit(&rcInterne, sizeof rcInterne);
        clBuffer.EcritEntier(clElement.nGetNbEnfants());
        for (int i = 0; i < clElement.nGetNbEnfants(); ++i) Ajoute(clBuffer, *clElement.pGetEnfantBase(i));
    }
    CEtat tabContenu()
    {
        OnStack<CKXBufferMark> clBuffer;
        Ajoute(clBuffer, clFenetre());
        return {clBuffer.pGetDonnees(), clBuffer.pGetDonnees() + clBuffer.nGetTailleActuelle()};
    }

    const CFoncUtil* pDerniere() { return m_pclDoc->clGetContremaitre().pGetDerniereEntree(); }

    // False when it may not run now.
    bool bLance(UINT nCommande, const CListeElementsBase& tabCible, const std::string& sCible)
    {
        Selectionne(tabCible);
        if (!clEtat(nCommande).m_bPermis) return false;
        const bool bSouris = tabCible.empty(); // some of what makes controls waits for the mouse: Escape ends that
        if (bSouris) bureau::Etape([] { bureau::bTouche("Escape"); });
        try {
            clCadre().SendMessage(WM_COMMAND, nCommande, 0);
            if (bSouris) Travaille();
        } catch (const bureau::CEchec&) {
            ADD_FAILURE() << "command " << nCommande << " on " << sCible;
            throw;
        }
        if (::GetCapture()) ::ReleaseCapture();
        ++m_nExecutees;
        return true;
    }
    void Essaie(UINT nCommande, const CListeElementsBase& tabCible, CEtat& tabAvant, const std::string& sCible)
    {
        const CFoncUtil* const pclAvant = pDerniere();
        if (!bLance(nCommande, tabCible, sCible)) return;
        while (pDerniere() && pDerniere() != pclAvant) m_pclDoc->Annule(1);
        const CEtat tab = tabContenu();
        if (tab == tabAvant) return;
        const auto n = std::ranges::mismatch(tab, tabAvant).in1 - tab.begin();
        ADD_FAILURE() << "command " << nCommande << " on " << sCible << " isn't undone: byte " << n << " of "
                      << tabAvant.size();
        tabAvant = tab; // each is told once
    }

    int m_nExecutees = 0;
};

TEST_F(CCommandesMenus, AreUndoneOnTheWindow)
{
    constexpr int EDITION = 1, AFFICHAGE = 2, INSERTION = 3, DISPOSITION = 4;
    clBouton(u"A", {40, 40, 120, 64});
    clBouton(u"B", {60, 100, 140, 124});
    const CVisiteDialogues clVisite;
    CEtat tabAvant = tabContenu();
    for (const UINT nId : tabCommandes(190, {EDITION, AFFICHAGE, INSERTION, DISPOSITION}))
        Essaie(nId, {}, tabAvant, "the window");
    EXPECT_GT(m_nExecutees, 100);
}

TEST_F(CCommandesMenus, AreUndoneOnEachTypeOfControl)
{
    constexpr int EDITION = 1, DISPOSITION = 4, CHAMP_SEUL = 1;
    std::vector<UINT> tab = tabCommandes(190, {EDITION, DISPOSITION});
    for (const UINT nId : tabCommandes(2599, {CHAMP_SEUL}))
        if (!std::ranges::count(tab, nId)) tab.push_back(nId);
    const CVisiteDialogues clVisite;
    std::set<int> tabTypes;
    for (int i = 0; const stLIGNECREATION* pst = pGetLigneCreation(i); ++i)
        if (pst->nType > 0 && m_pclDoc->bTypeChampDisponible(pst->nType)) tabTypes.insert(pst->nType);
    for (const int nType : tabTypes) {
        CEBase* pcl = pAjoute(*m_pclDoc, nType, nullptr, u"CHAMP");
        if (!pcl) continue;
        CEtat tabAvant = tabContenu();
        for (const UINT nId : tab) Essaie(nId, {pcl}, tabAvant, "type " + std::to_string(nType));
        m_pclDoc->Annule(1);
    }
    EXPECT_GT(m_nExecutees, 1000);
}

// What may run then looks, copies, or asks something that changes nothing.
TEST_F(CCommandesMenus, ChangeNothingInAWindowThatMayOnlyBeRead)
{
    constexpr int EDITION = 1, AFFICHAGE = 2, INSERTION = 3, DISPOSITION = 4;
    constexpr UINT DESCRIPTION = 32900;                                  // of several: another program's matter
    constexpr std::pair<UINT, int> POPUPS[] = {{2599, 28}, {22706, 22}}; // of the right button, and of the ribbon
    CListeElementsBase tabChamps;
    for (const int nType : {TYPE_BOUTON, TYPE_ONGLET, TYPE_TABLE, TYPE_ZONEREPETEE, TYPE_SUPERCHAMP})
        tabChamps.push_back(pAjoute(*m_pclDoc, nType, nullptr, u"CHAMP"));
    m_pclDoc->PasseEnLectureSeule();
    ASSERT_FALSE(m_pclDoc->bEstModifiable());
    std::vector<UINT> tab = tabCommandes(190, {EDITION, AFFICHAGE, INSERTION, DISPOSITION});
    for (const auto& [nMenu, nNb] : POPUPS)
        for (int i = 0; i < nNb; ++i)
            for (const UINT nId : tabCommandes(nMenu, {i}))
                if (!std::ranges::count(tab, nId)) tab.push_back(nId);
    std::vector<CListeElementsBase> tabCibles{{}, tabChamps};
    for (CEBase* pcl : tabChamps) tabCibles.push_back({pcl});
    const CVisiteDialogues clVisite;
    const CFoncUtil* const pclAvant = pDerniere();
    CEtat tabAvant = tabContenu();
    for (const CListeElementsBase& tabCible : tabCibles)
        for (const UINT nId : tab) {
            if (tabCible.size() > 1 && nId == DESCRIPTION) continue;
            const std::string sCible = tabCible.size() == 1 ? "type " + std::to_string(tabCible[0]->nGetTypeElement())
                                                            : std::to_string(tabCible.size()) + " controls";
            if (!bLance(nId, tabCible, sCible) || (pDerniere() == pclAvant && tabContenu() == tabAvant)) continue;
            ADD_FAILURE() << "command " << nId << " on " << sCible;
            while (pDerniere() && pDerniere() != pclAvant) m_pclDoc->Annule(1);
            tabAvant = tabContenu();
        }
    EXPECT_GT(m_nExecutees, 100);
}

// The first option brings the looks of the template, and takes them with it: also from a menu that had none at all.
TEST_F(CCommandesMenus, ABareMenuIsBareAgainWithoutItsFirstOption)
{
    const auto Ajoute = [&] { return bExecute(std::make_unique<CFoncAjoutMenuPrincipal>(u"Menu")); };
    ASSERT_TRUE(bExecute(pCreeFoncGabarit(*m_pclDoc->pGetObjetFenetre(), {u"250 Azur"}, APPLIQUE_CHAMPS)));
    ASSERT_TRUE(Ajoute());
    m_pclDoc->Annule(1);
    OnStack<CKXBuffer> clRien;
    clGetApparence(*clFenetre().pGetElementMenu())->Lit(clRien);
    const auto nLooks = [&] {
        OnStack<CKXBuffer> clBuffer;
        clGetApparence(*clFenetre().pGetElementMenu())->Ecrit(clBuffer);
        return clBuffer.nGetTailleActuelle();
    };
    ASSERT_EQ(nLooks(), 0u);
    ASSERT_TRUE(Ajoute());
    const auto nAvecOption = nLooks();
    EXPECT_GT(nAvecOption, 0u);
    m_pclDoc->Annule(1);
    EXPECT_EQ(nLooks(), 0u);
    m_pclDoc->Refait(1);
    EXPECT_EQ(nLooks(), nAvecOption);
}
