#pragma once
// What every type of control has to stand: it is added, moved, sized, copied, stored and deleted.

#include "modifications/clipboard/copy.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/properties/control_property_change.h"
#include "objects/files/object_files.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/live/interface/property_ids.h"
#include "tests/modifications/fenetre_collee.h"
#include "view/commands/window_document_commands.h"

class CFenetreGarnie : public CFenetreCollee
{
protected:
    CEBase& clCree(int nType, const RECT& rc, int nSousType = -1, CEBase* pclParent = nullptr)
    {
        Selectionne({});
        const stCREATIONCHAMP st{nType, nSousType, rc.GetTaille()};
        auto pclAjout = std::make_unique<CAjouteChamp>(st, pclParent, POINT{rc.left, rc.top}, false);
        const CAjouteChamp& clAjout = *pclAjout;
        if (!bVerifie(std::move(pclAjout))) throw std::runtime_error("not added");
        return *clAjout.pGetElement();
    }
    bool bChange(CEBase& clElement, int nId, const CAny& clValeur)
    {
        Selectionne({&clElement});
        return bVerifie(pCreeModifPropChamp(clElement, nId, clValeur, 0));
    }

    static void ComparePropres(const CEBase& clElement, const CEBase* pclAutre)
    {
        ASSERT_TRUE(pclAutre);
        EXPECT_EQ(pclAutre->GetTaille(), clElement.GetTaille());
        EXPECT_EQ(pclAutre->nGetNbEnfants(), clElement.nGetNbEnfants());
        for (const int nId : clElement.pGetListePropType()) {
            CAny clValeur;
            EXPECT_TRUE(clElement.LitPropElement(nId, clValeur)) << nId;
            EXPECT_TRUE(nId == PROP_ATTXINTERNE || pclAutre->LitPropValeur(nId).bEgal(clValeur)) << nId;
        }
    }
    // The window is read back from a file of each form.
    void Relit(const std::function<void(CObjetFenetre&)>& fVerifie)
    {
        for (const eFORME eForme : {FORME_BINAIRE, FORME_TEXTE}) {
            SCOPED_TRACE(eForme == FORME_TEXTE ? "text" : "binary");
            _CXErrorModule355 clErreur;
            const CTReference<CObjetFenetre> clCopie = pCopieFenetre(*m_pclDoc);
            clCopie->nFixeIndicateur(eForme);
            ASSERT_TRUE(clCopie->bEcritFichier(u"C:\\projet\\relue.kxw", nullptr, &clErreur));
            clCopie->bLibereFichier();
            CManipObjetFenetre clManip(FENETRE_NORMALE);
            const CTReference<CObjetFenetre> clLue(static_cast<CObjetFenetre*>(
                clManip.pOuvreObjetParNom(nullptr, u"C:\\projet\\relue.kxw", false).pclGet()));
            ASSERT_TRUE(clLue && clLue->nCharge(0, clErreur) == CHARGE_OK);
            fVerifie(*clLue);
        }
    }
    void VerifieVie(CEBase& clElement)
    {
        Selectionne({&clElement});
        RECT rc = clElement.GetRect();
        EXPECT_TRUE(bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clElement}, 7, 9, 0)));
        rc = {rc.left + 7, rc.top + 9, rc.right + 37, rc.bottom + 29};
        EXPECT_TRUE(bVerifie(pCreeChangePosTailleChamp(clElement, rc, nullptr, 0)));
        EXPECT_EQ(clElement.GetRect(), rc);
        Relit(
            [&](CObjetFenetre& clLue) { ComparePropres(clElement, clLue.pChercheElementParNom(clElement.sGetNom())); });

        ASSERT_TRUE(CopieElementDansPressePapier(*m_pclDoc, &clElement));
        ASSERT_TRUE(bVerifie(pclColle({300, 200}), false));
        CEBase* pclCopie = tabSelection().at(0);
        ComparePropres(clElement, pclCopie);
        EXPECT_TRUE(bVerifie(std::make_unique<CSuppChamp>(CListeElementsBase{&clElement, pclCopie}), false));
    }
};
