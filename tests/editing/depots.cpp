// What is dropped on an edited window, and what is told before it is.

#include "editing/transfer/data_sources.h"
#include "editing/transfer/view_drop_target.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/properties/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/kernel.h"
#include "platform/windows/shell.h"
#include "tests/view/vue_fenetre.h"

using enum bureau::enSOURIS;

namespace {
class CDepots : public CVues
{
protected:
    // Holds the data over window points, one after the other, then lets go. Between: what is to be looked at.
    DROPEFFECT dwDepose(COleDataSource& clSource, std::initializer_list<POINT> tabPoints,
                        std::function<void()> pfnAvant = {})
    {
        const HWND hVue = m_pclVue->m_hWnd;
        for (const POINT ptFenetre : tabPoints) {
            const POINT pt = ptVue(ptFenetre.x, ptFenetre.y);
            bureau::Etape([=] { bureau::Souris(hVue, Bouge, pt.x, pt.y, MK_LBUTTON); });
        }
        if (pfnAvant) bureau::Etape(pfnAvant);
        const POINT ptFin = ptVue(tabPoints.end()[-1].x, tabPoints.end()[-1].y);
        bureau::Etape([=] { bureau::Souris(hVue, Relache, ptFin.x, ptFin.y, MK_LBUTTON); });
        const POINT ptDebut = ptVue(5, 5);
        bureau::Souris(hVue, Bouge, ptDebut.x, ptDebut.y, MK_LBUTTON);
        const RECT rcPartout{};
        COleDropLBtnUP clDepot(0, &rcPartout);
        clDepot.m_bDemarreImmediat = true;
        const DROPEFFECT dwEffet = clSource.DoDragDrop(DROPEFFECT_COPY | DROPEFFECT_MOVE, nullptr, &clDepot);
        Travaille();
        return dwEffet;
    }
    void Photo(const char* pszNom)
    {
        if (const char* pszDossier = std::getenv("IMAGES"))
            bureau::bCapture(nullptr, (std::string(pszDossier) + "/" + pszNom).c_str());
    }
    CEBase* pDernier()
    {
        CObjetFenetre& cl = *m_pclDoc->pGetObjetFenetre();
        return cl.pGetElement(cl.nGetNbElements() - 1);
    }
};
} // namespace

TEST_F(CDepots, AFileBecomesTheContentOfTheControlUnderTheMouse)
{
    CEBase* pclImage = pAjoute(*m_pclDoc, TYPE_IMAGE);
    pclImage->ModifieRect({40, 40, 140, 140});
    const int nAvant = m_pclDoc->pGetObjetFenetre()->nGetNbElements();
    COleDataSource clSource;
    clSource.CacheGlobalData(CF_HDROP, hCreeListeFichiers(std::vector<std::u16string>{u"/tmp/photo.png"}));
    dwDepose(clSource, {{60, 60}, {90, 90}}, [&] { Photo("depot_image.png"); });
    EXPECT_EQ(m_pclDoc->pGetObjetFenetre()->nGetNbElements(), nAvant);
    EXPECT_NE(pclImage->sLitProp(PROP_VALEURINITIALE).nCherche(u"photo.png"), -1);
}

TEST_F(CDepots, NewControlsStayInsideAndTellWhereTheyGo)
{
    FixeOption(u"OptionBulleDnd", 1);
    const auto Pose = [&](int nType, SIZE taille, std::initializer_list<POINT> tab, std::function<void()> pfn = {}) {
        const stENREGISTREMENTCREATION st{
            .nType = nType, .nLargeur = static_cast<int>(taille.cx), .nHauteur = static_cast<int>(taille.cy)};
        COleCreationChampDataSource clSource(st, false);
        EXPECT_EQ(dwDepose(clSource, tab, pfn), DROPEFFECT_COPY);
        return pDernier()->GetRect();
    };
    RECT rcDedans;
    ASSERT_TRUE(clFenetre().bGetRectClient(rcDedans));
    const RECT rc = Pose(TYPE_BOUTON, {100, 24}, {{60, 60}, {rcDedans.left + 4, rcDedans.top + 3}},
                         [&] { Photo("depot_bouton.png"); });
    EXPECT_GE(rc.left, rcDedans.left); // by its middle it would lie half outside
    EXPECT_GE(rc.top, rcDedans.top);

    // A large one takes the room that it showed.
    const RECT rcTable = Pose(TYPE_TABLE, {200, 100}, {{100, 100}, {200, 160}}, [&] { Photo("depot_table.png"); });
    EXPECT_GT(rcTable.right - rcTable.left, 200);
}

TEST_F(CDepots, AButtonGoesBetweenThoseOfAToolbar)
{
    auto* pclBarre = static_cast<CEBarreOutil*>(pAjoute(*m_pclDoc, TYPE_BARREOUTIL));
    pclBarre->ModifieRect({20, 20, 320, 50});
    for (const char16_t* pszNom : {u"Un", u"Deux"})
        pAjoute(*m_pclDoc, TYPE_BOUTON, pclBarre, pszNom)->ModifieTaille({40, 28}, true);
    const std::vector<CEBase*> tabAvant{pclBarre->pGetFils(0), pclBarre->pGetFils(1)};
    const RECT rcDeux = tabAvant[1]->GetRect();
    const stENREGISTREMENTCREATION st{.nType = TYPE_BOUTON, .nLargeur = 40, .nHauteur = 24};
    COleCreationChampDataSource clSource(st, false);
    EXPECT_EQ(dwDepose(clSource, {{200, 100}, {rcDeux.left + 10, rcDeux.top + 10}}, [&] { Photo("depot_barre.png"); }),
              DROPEFFECT_COPY);
    ASSERT_EQ(pclBarre->nGetNbFils(), 3);
    EXPECT_EQ(tabAvant, (std::vector{pclBarre->pGetFils(0), pclBarre->pGetFils(2)}));
}

TEST_F(CDepots, ACaptionComesLevelWithAnother)
{
    CEBase* pclBouton = pAjoute(*m_pclDoc, TYPE_BOUTON);
    pclBouton->ModifieRect({40, 200, 140, 240});
    CEBase* pclTexte = pAjoute(*m_pclDoc, TYPE_LIBELLE);
    pclTexte->bEcritProp(PROP_LIBELLE, CXYString(u"Texte"));
    pclTexte->ModifieRect({40, 40, 120, 57});
    m_pclVue->SetFocus();
    const HWND hVue = m_pclVue->m_hWnd;
    const POINT ptDebut = ptVue(80, 48), ptFin = ptVue(307, 221);
    bureau::Souris(hVue, Appuie, ptDebut.x, ptDebut.y);
    for (const POINT pt : {POINT{ptDebut.x + 9, ptDebut.y}, ptFin, ptFin})
        bureau::Etape([=] { bureau::Souris(hVue, Bouge, pt.x, pt.y); });
    bureau::Etape([this] { Photo("depot_texte.png"); });
    bureau::Etape([=] { bureau::Souris(hVue, Relache, ptFin.x, ptFin.y); });
    Travaille();
    EXPECT_NEAR(pclTexte->GetRect().top, 212, 1); // in the middle of the button's height
}
