// Working with the mouse on the edited window.

#include "editing/data_sources.h"
#include "editing/window_handle_layer.h"
#include "modifications/selected_elements.h"
#include "tests/view/vue_fenetre.h"

class CSouris : public CVues
{
protected:
    void SetUp() override
    {
        CVues::SetUp();
        m_pclBouton = pPose(4, u"BTN_Un", 40, 40);
        m_pclAutre = pPose(4, u"BTN_Deux", 40, 100);
        m_pclVue->SetFocus();
        Travaille();
    }
    CEBase* pPose(int nType, const char16_t* pszNom, int x, int y)
    {
        CEBase* pcl = pAjoute(*m_pclDoc, nType, nullptr, pszNom);
        pcl->Deplace({x, y});
        return pcl;
    }
    static void Travaille(int nMillisecondes = 0) { bureau::Travaille(nMillisecondes); }
    POINT ptMilieu(const CEBase& clElement)
    {
        const RECT rc = clElement.GetRect();
        return ptVue((rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2);
    }
    void Clique(POINT pt, UINT nTouches = 0)
    {
        bureau::Clique(m_pclVue->m_hWnd, pt.x, pt.y, nTouches);
        Travaille();
    }
    void Glisse(POINT ptDebut, POINT ptFin, UINT nTouches = 0)
    {
        bureau::Glisse(m_pclVue->m_hWnd, ptDebut, ptFin, nTouches);
        Travaille();
    }
    static void Touche(const char* psz)
    {
        EXPECT_TRUE(bureau::bTouche(psz)) << psz;
        Travaille();
    }
    CListeElementsBase tabSelection() { return tabGetSelection(m_pclVue); }
    POINT ptCoin(const CEBase& clElement) { return clElement.GetPosition(); }

    CEBase* m_pclBouton = nullptr;
    CEBase* m_pclAutre = nullptr;
};

TEST_F(CSouris, ClicksSelect)
{
    Clique(ptMilieu(*m_pclBouton));
    EXPECT_EQ(tabSelection(), CListeElementsBase{m_pclBouton});
    Clique(ptMilieu(*m_pclAutre), MK_CONTROL);
    EXPECT_EQ(tabSelection(), (CListeElementsBase{m_pclBouton, m_pclAutre}));
    Clique(ptMilieu(*m_pclAutre), MK_CONTROL); // the click waits for a second one
    Travaille(1000);
    EXPECT_EQ(tabSelection(), CListeElementsBase{m_pclBouton});
    Clique(ptVue(200, 200));
    EXPECT_TRUE(tabSelection().empty());
    Glisse(ptVue(20, 20), ptVue(180, 140));
    EXPECT_EQ(tabSelection().size(), 2u);
}

TEST_F(CSouris, ADraggedControlMovesInOneStep)
{
    const POINT pt = ptMilieu(*m_pclBouton);
    Glisse(pt, {pt.x + 103, pt.y + 21}, MK_SHIFT); // nothing attracts it
    EXPECT_EQ(ptCoin(*m_pclBouton), (POINT{143, 61}));
    EXPECT_EQ(tabSelection(), CListeElementsBase{m_pclBouton});
    m_pclDoc->Annule(1);
    EXPECT_EQ(ptCoin(*m_pclBouton), (POINT{40, 40}));
    EXPECT_EQ(ptCoin(*m_pclAutre), (POINT{40, 100}));
}
