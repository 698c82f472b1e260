// The edited window seen in space.

#include "tests/view/vue_fenetre.h"
#include "view/editview/commands/window_view_commands.h"

// Enters the view in space by command, clicks and turns the window there, and leaves with Escape.
// Deleting is barred meanwhile, and what was selected in space stays selected in the flat view.
TEST_F(CVues, TheWindowIsSeenInSpace)
{
    CEBase& clBouton = *pPose(4, u"BTN_Un", 40, 40);
    m_pclVue->SetFocus();
    Travaille();
    Commande(ID_VUE3D);
    ASSERT_TRUE(m_pclVue->bMode3DActif());
    EXPECT_FALSE(clEtat(ID_SUPPRIMER).m_bPermis);
    EXPECT_TRUE(clEtat(ID_VUE3D).m_bPermis && clEtat(ID_ZOOM_PLUS).m_bPermis);

    // The scene lies in the middle of the view.
    RECT rcVue;
    m_pclVue->GetClientRect(&rcVue);
    const RECT rcFenetre = clFenetre().GetRect(), rc = clBouton.GetRect();
    // Half the difference of the edge sums is the distance between the two centres: a window from
    // 0 to 400 and a button from 40 to 120 put it 120 left of the middle.
    const POINT ptBouton{rcVue.right / 2 + (rc.left + rc.right - rcFenetre.left - rcFenetre.right) / 2,
                         rcVue.bottom / 2 + (rc.top + rc.bottom - rcFenetre.top - rcFenetre.bottom) / 2};
    Clique({rcVue.right / 2, rcVue.bottom / 2});
    EXPECT_TRUE(tabSelection().empty()) << "the window itself";
    Clique(ptBouton);
    EXPECT_EQ(tabSelection(), CListeElementsBase{&clBouton});
    for (int i = 0; i < 40; ++i) Touche("Up");
    Photographie("espace");
    EXPECT_EQ(clBouton.GetRect(), rc) << "the arrows turn the window";

    Touche("Escape");
    EXPECT_FALSE(m_pclVue->bMode3DActif());
    EXPECT_EQ(tabSelection(), CListeElementsBase{&clBouton});
    EXPECT_TRUE(clEtat(ID_SUPPRIMER).m_bPermis);

    // Too large for a picture.
    constexpr int ENORME = 100'000'000;
    // The mode must still come on for a window this wide.
    clFenetre().ModifieRect({0, 0, ENORME, 100});
    Commande(ID_VUE3D);
    Photographie("enorme.png");
    EXPECT_TRUE(m_pclVue->bMode3DActif());
}
