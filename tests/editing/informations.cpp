// Controls that lie outside their container are still seen, hatched.

#include "editing/layers/control_information_layer.h"
#include "tests/view/vue_fenetre.h"

// Places one control in a frame and one beyond its right edge, then compares the colour of a point
// with the marking of overflows on and off.
TEST_F(CVues, ControlsOutsideTheirContainerAreStillSeen)
{
    clFenetre().ModifieTaille({500, 330}, false);
    CEBase& clCadre = clConteneur(*m_pclDoc, u"CADRE");
    clCadre.ModifieRect({20, 20, 200, 120});
    CEBase* const pclDedans = pAjoute(*m_pclDoc, 4, &clCadre);
    CEBase* const pclDehors = pAjoute(*m_pclDoc, 4, &clCadre);
    pclDedans->ModifieRect({40, 40, 120, 64});
    pclDehors->ModifieRect({260, 40, 340, 64});
    m_pclVue->SelectionneElement(pclDedans, SELECTION_REMPLACE);
    m_pclDoc->UpdateAllViews(nullptr);
    const COLORREF clAvec = clPoint(ptVue(300, 41));
    Photographie("hors_cadre.png");
    m_pclVue->BasculeAffichage(INFO_DEBORDEMENTS);
    Photographie("hors_cadre_sans.png");
    // The point lies in the outer control, just below its top; nothing but the option changed
    // between both readings.
    EXPECT_NE(clPoint(ptVue(300, 41)), clAvec);
}
