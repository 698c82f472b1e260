// Frames around the selected elements of an edited window: how they look, and how the mouse drags them.

#include "autres/commun_editeur/command_objects_groups.h"
#include "editing/control_resize_tracker.h"
#include "editing/window_handle_layer.h"
#include "tests/view/vue_fenetre.h"

class CTraceurs : public CVues
{
protected:
    static constexpr int TYPE_SAISIE = 2, TYPE_BOUTON = 4;

    void SetUp() override
    {
        CVues::SetUp();
        m_pclA = pAjouteEn(TYPE_BOUTON, {20, 20, 120, 50});
        m_pclB = pAjouteEn(TYPE_BOUTON, {20, 80, 120, 110});
        m_pclSaisie = pAjouteEn(TYPE_SAISIE, {20, 140, 220, 164});
    }
    CEBase* pAjouteEn(int nType, const RECT& rc)
    {
        CEBase* pcl = pAjoute(*m_pclDoc, nType);
        pcl->ModifieRect(rc);
        return pcl;
    }
    CCalquePoignee& clCalque() { return *m_pclVue->pGetCalquePoignee(); }
    void Selectionne(std::initializer_list<CElementSelection*> tab)
    {
        CElementSelectionArrayEx tabElements;
        for (CElementSelection* pcl : tab) tabElements.Add(pcl);
        clCalque().bModifieSelection(tabElements, SELECTION_LISTE);
        bureau::Travaille();
    }
    void Souris(bureau::enSOURIS eAction, POINT ptFenetre)
    {
        const POINT pt = ptVue(ptFenetre.x, ptFenetre.y);
        bureau::Souris(m_pclVue->m_hWnd, eAction, pt.x, pt.y, MK_LBUTTON);
    }
    // A drag by window points, with something to look at before the button is let go. True: a frame took it.
    bool bGlisse(POINT ptDebut, POINT ptFin, std::function<void()> pfnAvantFin = {})
    {
        using enum bureau::enSOURIS;
        Souris(Appuie, ptDebut);
        bureau::Travaille();
        bureau::Etape([=, this] { Souris(Bouge, {(ptDebut.x + ptFin.x) / 2, (ptDebut.y + ptFin.y) / 2}); });
        bureau::Etape([=, this] { Souris(Bouge, ptFin); });
        if (pfnAvantFin) bureau::Etape(pfnAvantFin);
        bureau::Etape([=, this] { Souris(Relache, ptFin); });
        const bool bPris = clCalque().nClicPoignee(0, ptDebut, m_pclFonc);
        bureau::Travaille();
        return bPris;
    }

    std::unique_ptr<CFoncUtil> m_pclFonc;
    CEBase *m_pclA = nullptr, *m_pclB = nullptr, *m_pclSaisie = nullptr;
};

TEST_F(CTraceurs, HandlesTellWhatIsSelectedAtEveryZoom)
{
    constexpr COLORREF BLEU = RGB(51, 153, 255), BLANC = 0xFFFFFF, GRIS = RGB(192, 192, 192);
    for (const int nZoom : {100, 200, 330}) {
        m_pclVue->FixeZoom(nZoom);
        const std::string sFichier = std::to_string(nZoom) + ".png";
        const auto clPoignee = [&](CEBase* pcl) { return clPoint(ptVue(pcl->GetRect().left, pcl->GetRect().top)); };
        clCalque().RafraichitEtatCommandes();
        Photographie(("fenetre" + sFichier).c_str());
        EXPECT_NE(clPoignee(m_pclA), BLEU) << nZoom;
        Selectionne({m_pclA});
        EXPECT_EQ(clPoignee(m_pclA), BLEU) << nZoom;
        Selectionne({m_pclA, m_pclB, m_pclSaisie});
        Photographie(("trois" + sFichier).c_str());
        EXPECT_EQ(clPoignee(m_pclA), GRIS) << nZoom;
        EXPECT_EQ(clPoignee(m_pclB), BLANC) << nZoom;
    }
}

TEST_F(CTraceurs, AControlFollowsItsHandleAndWaitsForTheCommand)
{
    const RECT rcAvant = m_pclB->GetRect();
    for (const int nZoom : {100, 200}) {
        m_pclVue->FixeZoom(nZoom);
        Selectionne({m_pclB});
        RECT rcPendant{};
        EXPECT_TRUE(bGlisse({120, 110}, {155, 131}, [&] {
            rcPendant = m_pclB->GetRect();
            if (const char* pszDossier = std::getenv("IMAGES"))
                bureau::bCapture(m_pclProgramme->m_pMainWnd->m_hWnd,
                                 (std::string(pszDossier) + "/glisse" + std::to_string(nZoom) + ".png").c_str());
        }));
        const RECT rcVoulu{20, 80, 155, 134}; // the usual gap above the next control
        EXPECT_EQ(rcPendant, rcVoulu);
        EXPECT_EQ(m_pclB->GetRect(), rcAvant);
        EXPECT_EQ(m_pclB->pGetTracker()->GetRect(), rcVoulu);
        m_pclB->ModifieRect(rcAvant);
    }
}
