// Properties of the window itself as changes.

#include "elements/window/message_bar_element.h"
#include "modifications/properties/window_property_change.h"
#include "platform/live/interface/property_ids.h"
#include "tests/modifications/fenetre_modifiee.h"

// Writes a handful of values to each readable window property and checks that undo and redo bring
// back the exact states recorded around the change. A second test runs three properties through
// bVerifie with the value 3.
class CProprietesFenetre : public CFenetreModifiee
{
};

TEST_F(CProprietesFenetre, EveryPropertyComesBack)
{
    clBouton(u"BTN_A", {20, 20, 100, 44});
    for (const auto tabIds : {clFenetre().pGetListePropHote(), clFenetre().pGetListePropType()})
        for (const int nId : tabIds) {
            CAny clAvant;
            if (!clFenetre().LitPropElement(nId, clAvant)) continue;
            for (const CAny& clValeur : {CAny(0), CAny(1), CAny(2), CAny(300), CAny(u"")}) {
                SCOPED_TRACE(testing::Message() << "property " << nId << " value " << clValeur.nVersEntier());
                const CEtat tabAvant = tabEtat();
                // A refused value is skipped, not failed: only what the window accepted has to be
                // undoable.
                if (!bExecute(std::make_unique<CModifPropFenetre>(nId, clValeur, 0))) continue;
                const CEtat tabApres = tabEtat();
                m_pclDoc->Annule(1);
                Compare(tabAvant, "undone");
                m_pclDoc->Refait(1);
                Compare(tabApres, "redone");
                // The redo check leaves the change in place, so it is undone once more; otherwise
                // the next value would start from a window already altered.
                m_pclDoc->Annule(1);
            }
        }
}

TEST_F(CProprietesFenetre, MacrosKeepTheKindOfAValue)
{
    Selectionne({&clBouton(u"BTN_A", {20, 20, 100, 44})});
    for (const int nId : {PROP_ATTMODEOUVREMOBILE, PROP_ATTTYPEBOUTONFEN, PROP_LARGEURMIN})
        EXPECT_TRUE(bVerifie(std::make_unique<CModifPropFenetre>(nId, CAny(3), 0))) << nId;
}
