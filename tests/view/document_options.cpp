// Controls that bring parts of their own, in a document.

#include "document_fenetre.h"

#include "editing/trackers/frame_tracker.h"
#include "elements/controls/input/combo_box_element.h"
#include "elements/controls/input/option_elements.h"
#include "elements/controls/input/radio_button_element.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"

// The options are elements of the window themselves, so its count shows whether they come and go
// with the control.
TEST_F(CProgrammeFenetres, OptionsComeAndGoWithTheirControl)
{
    CDocFenetre* pclDoc = pNouvelle();
    CObjetFenetre& clObjet = *pclDoc->pGetObjetFenetre();
    CEBase* pclElement = pAjoute(*pclDoc, CEChampSelecteur::TYPE);
    ASSERT_TRUE(pclElement);
    auto& cl = static_cast<CEChampSelecteur&>(*pclElement);
    EXPECT_EQ(clObjet.nGetNbElements(), 3) << "the control and its two options";
    EXPECT_TRUE(cl.bFenetreExiste());

    // The table follows them, also out of the window and back.
    cl.RemplitOptionsDepuisTexte(u"A\r\nB\r\nC", 0, true);
    // Three lines make three options, four elements with the control.
    EXPECT_EQ(clObjet.nGetNbElements(), 4);
    EXPECT_TRUE(clObjet.bContientElement(cl.pGetFils(2)));
    // Filling the options isn't a step of its own: one undo takes out the control with all of
    // them, and the redo brings back three options, not the two it began with.
    pclDoc->Annule(1);
    EXPECT_EQ(clObjet.nGetNbElements(), 0);
    pclDoc->Refait(1);
    EXPECT_EQ(clObjet.nGetNbElements(), 4);
    cl.RemplitOptionsDepuisTexte(u"A", 0, true);
    EXPECT_EQ(clObjet.nGetNbElements(), 2);

    // Each language has its captions.
    cl.pGetFils(0)->bEcritPropAgencement(PROP_LIBELLE, {2, CAny(u"English")});
    // Language 1 is still the current one, so the caption written for language 2 doesn't show
    // until all elements are switched.
    EXPECT_EQ(cl.pGetFils(0)->sLitProp(PROP_LIBELLE), u"A");
    clObjet.SelectionneLangueTous(2);
    EXPECT_EQ(cl.pGetFils(0)->sLitProp(PROP_LIBELLE), u"English");
}

TEST_F(CProgrammeFenetres, PartsOfControlsAreDraggedByTheirFrames)
{
    CDocFenetre* pclDoc = pNouvelle();
    CView& clCalque = clVue(*pclDoc);
    std::unique_ptr<CFoncUtil> pclModif;
    // bSuitTracker follows the mouse until the button is released, so the move and the release are
    // queued before it is called. They run later, which is why the points are captured by copy.
    const auto bGlisse = [&](CEBase& cl, POINT ptDe, POINT ptA) {
        bureau::Souris(clCalque.m_hWnd, bureau::enSOURIS::Bouge, ptDe.x, ptDe.y, MK_LBUTTON); // pressed before
        bureau::Travaille();
        for (const auto eAction : {bureau::enSOURIS::Bouge, bureau::enSOURIS::Relache})
            bureau::Etape([=, &clCalque] { bureau::Souris(clCalque.m_hWnd, eAction, ptA.x, ptA.y); });
        return cl.bSuitTracker(&clCalque, ptDe, 0, 100, pclModif);
    };

    auto& clRadio = static_cast<CEChampSelecteur&>(*pAjoute(*pclDoc, CEChampSelecteur::TYPE));
    clRadio.ModifieRect({20, 20, 220, 120});
    clRadio.CreeTracker();
    const RECT rc = clRadio.pGetOption(0)->GetRect();
    const LONG xMilieu = (rc.left + rc.right) / 2;
    // Taken 2 pixels below the option and pulled to 17, so its bottom goes down by 15 and the
    // other sides stay.
    EXPECT_TRUE(bGlisse(clRadio, {xMilieu, rc.bottom + 2}, {xMilieu, rc.bottom + 17}));
    EXPECT_EQ(clRadio.pGetOption(0)->pGetTracker()->GetRect(), (RECT{rc.left, rc.top, rc.right, rc.bottom + 15}));
    EXPECT_EQ(clRadio.pGetOption(0)->pGetTracker()->dwGetOptions() & TRACKER_POIGNEES, 0x400U); // that of its bottom

    auto& clCombo = static_cast<CEChampCombo&>(*pAjoute(*pclDoc, CEChampCombo::TYPE));
    clCombo.ModifieRect({20, 150, 220, 174});
    clCombo.CreeTracker();
    clCombo.bEcritProp(PROP_ATTHAUTEURDEROULE, 92);
    RECT rcBouton;
    ASSERT_TRUE(clCombo.pGetChampVivant()->bGetRectZone(ZONE_BOUTON, -1, rcBouton));
    // The zone is relative to the control, whose corner at 20, 150 is added. This click comes
    // before the drop-down part can be dragged.
    ASSERT_TRUE(clCombo.bGereClicInterne(&clCalque, {20 + rcBouton.left, 150 + rcBouton.top}, 0, 100, true, pclModif));
    const RECT rcInterne = clCombo.GetRectInterne();
    // The drop-down height of 92 and the same 2 pixels as for the option above.
    const POINT ptBas{(rcInterne.left + rcInterne.right) / 2, rcInterne.bottom + 94};
    // Pulled by 20, but only one more line of 15 fits, from 92 to 107, so the handle ends 15
    // pixels lower.
    EXPECT_TRUE(bGlisse(clCombo, ptBas, {ptBas.x, ptBas.y + 20}));
    // Whole lines of 15 pixels between the borders.
    EXPECT_FALSE(clCombo.nTestePoigneeElement(&clCalque, {ptBas.x, ptBas.y}, 0, 100));
    EXPECT_TRUE(clCombo.nTestePoigneeElement(&clCalque, {ptBas.x, ptBas.y + 15}, 0, 100));
}
