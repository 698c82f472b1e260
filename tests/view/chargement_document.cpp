// Window documents saved, closed and opened again.

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "elements/base/element_factory.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"
#include "tests/view/document_fenetre.h"

// Checks that windows survive being written and read again. The first test goes through the
// document, saving, closing and reopening it; the second works below it, on window objects, and
// compares their serialized parts for each type of control that can be made. The last one checks
// how a free folder and a free file name are found for pictures.
TEST_F(CProgrammeFenetres, ASavedWindowIsOpenedAsItWas)
{
    CDocFenetre* pclDoc = pNouvelle();
    CEBase* pclBouton = pAjoute(*pclDoc, 4, nullptr, u"BTN_Ok");
    ASSERT_TRUE(pclBouton && pAjoute(*pclDoc, 2, nullptr, u"SAI_Ville"));
    const RECT rc = pclBouton->GetRect();
    ASSERT_TRUE(pclDoc->DoSave(u"C:\\projet\\FEN_A.kxw", TRUE));
    pclDoc->OnCloseDocument();

    // The old document and its button must not be used after closing, so both pointers are found
    // anew; only the copied rectangle remains for the comparison.
    pclDoc = static_cast<CDocFenetre*>(m_pclModele->OpenDocumentFile(u"C:\\projet\\FEN_A.kxw"));
    ASSERT_TRUE(pclDoc && pclDoc->pGetElementRacine());
    bureau::Travaille();
    // Reading a window must not mark it as changed.
    EXPECT_FALSE(pclDoc->IsModified());
    EXPECT_EQ(pclDoc->pGetObjetFenetre()->nGetNbElements(), 2);
    pclBouton = pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"BTN_Ok");
    ASSERT_TRUE(pclBouton);
    EXPECT_TRUE(IsWindowVisible(pclBouton->pGetHwnd()));
    const RECT rcLu = pclBouton->GetRect();
    EXPECT_TRUE(EqualRect(&rc, &rcLu));
    pclDoc->FixeLangueCourante(2);
    EXPECT_EQ(pclBouton->sLitProp(PROP_LIBELLE), u"Button");

    EXPECT_TRUE(pAjoute(*pclDoc, 3));
    ASSERT_TRUE(pclDoc->DoSave(u"C:\\projet\\FEN_A.kxw", TRUE)) << "over its own file";
}

// Each type as it is made new: nothing is lost, nothing is added.
TEST_F(CProgrammeFenetres, EveryControlComesBackToTheSameBytes)
{
    // Writes an object in three parts, for execution, for language 2 and for editing, and copies
    // the bytes so that they outlive the buffers.
    const auto Parties = [](CObjetFenetre& clObjet) {
        std::vector<std::string> tab;
        const auto Ajoute = [&](const CKXBuffer& cl) {
            tab.emplace_back(reinterpret_cast<const char*>(cl.pGetDonnees()), cl.nGetTailleActuelle());
        };
        OnStack<CKXBuffer> clExecution, clAutre;
        OnStack<CKXBufferMark> clEdition;
        clObjet.bEcritExecutionBuffer(clExecution, clObjet.clGetErreur());
        clObjet.pCreeObjetLangue(2)->Ecrit(clAutre, ECRITVIVANT_GROUPANT);
        clObjet.bEcritPartieEdition(clEdition, 0);
        Ajoute(clExecution);
        Ajoute(clAutre);
        Ajoute(clEdition);
        return tab;
    };
    int nNb = 0;
    for (int nType = 1; nType < 160; ++nType) {
        SCOPED_TRACE(nType);
        CObjetFenetre& clObjet = *pNouvelle()->pGetObjetFenetre();
        clObjet.AppliquePlateforme(nullptr); // the project's, as opening does
        CEFenetre& clFenetre = *clObjet.pGetFenetre();
        CEBase* pcl = CreeEChampSelonType(nType, &clFenetre, nullptr, true);
        // Numbers without a control give null and are passed over; the count after the loop makes
        // sure that enough types were really tested.
        if (!pcl) continue;
        ++nNb;
        pcl->FixeNom(u"CHAMP");
        clFenetre.AjouteEnfant(pcl, -1);
        clObjet.AjouteElementRecursif(pcl);
        ASSERT_TRUE(clObjet.bEcritCopie(u"C:\\projet\\FEN_T.kxw"));

        CManipObjetFenetre clManip(FENETRE_NORMALE);
        // The reference keeps the loaded object for as long as clLue is used.
        const auto clRef = clManip.pOuvreObjetParNom(nullptr, u"C:\\projet\\FEN_T.kxw", false);
        CObjetFenetre& clLue = static_cast<CObjetFenetre&>(*clRef);
        _CXErrorModule355 clErreur;
        ASSERT_EQ(clLue.nCharge(0, clErreur), CHARGE_OK);
        const auto tabAvant = Parties(clObjet), tabApres = Parties(clLue);
        // The bytes are compared inside EXPECT_TRUE so that a failure names the part by its index
        // instead of printing raw data.
        for (int i = 0; i < 3; ++i) EXPECT_TRUE(tabAvant[i] == tabApres[i]) << i;
    }
    EXPECT_GT(nNb, 5);
}

TEST_F(CProgrammeFenetres, PicturesOfAWindowGetAFolderOfTheirOwn)
{
    CObjetFenetre& clObjet = *pNouvelle()->pGetObjetFenetre();
    clObjet.Renomme(u"FEN_A");
    // FEN_A and FEN_A1 are both taken, the first by a plain entry and the second by a folder with
    // something in it, so the search ends at FEN_A2.
    Pose("projet/FEN_A", "");
    Pose("projet/FEN_A1/x", "");
    EXPECT_EQ(CXYString(clObjet.pszGetRepertoireImages()), u"C:\\projet\\FEN_A2\\");
    EXPECT_EQ(clObjet.GetNomImageLibre(u"Fond"), u"C:\\projet\\FEN_A2\\Fond.bmp");
    // With Fond.bmp present, the number is added before the extension: Fond1.bmp.
    Pose("projet/FEN_A2/Fond.bmp", "");
    EXPECT_EQ(clObjet.GetNomImageLibre(u"Fond"), u"C:\\projet\\FEN_A2\\Fond1.bmp");
}
