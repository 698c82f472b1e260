// How window documents are opened, made and found again.

#include "elements/window/window_element.h"
#include "module/entry/module_object.h"
#include "module/services/module_state.h"
#include "platform/live/interface/property_ids.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/projet.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

// Exercises how window templates open, make and find documents again, judged by the pointers they
// return and the number of documents they still list. The base fixture makes the program over a
// folder that the program sees as C:\, and its SetUp opens the project there. A second fixture
// below copies a ready project into that folder before SetUp runs, then opens every window file
// found in it. Its phone variant only changes the source folder and the edition.
class COuvertureEssai : public CProgrammeEssai
{
protected:
    static CDocFenTemplate& clModele(int nType = 2)
    {
        // nType must be a number whose template is a CDocFenTemplate: the result is dereferenced
        // and cast with no check.
        return static_cast<CDocFenTemplate&>(*pGetDocTemplateParType(nType));
    }
    static int nDocuments(int nType)
    {
        int n = 0;
        // GetNextDoc moves pos on and leaves it null after the last document, so n grows once per
        // document.
        for (POSITION pos = clModele(nType).GetFirstDocPosition(); pos; ++n) clModele(nType).GetNextDoc(pos);
        return n;
    }
};

TEST_F(COuvertureEssai, AnOpenWindowIsGivenBack)
{
    CDocFenetre* pclDoc = clModele().pOuvreDocument(OUVERTURE_NOMMEE, u"FEN_A");
    ASSERT_TRUE(pclDoc && pclDoc->DoSave(u"C:\\projet\\FEN_A.kxw"));
    EXPECT_EQ(clModele().pOuvreDocument(OUVERTURE_NOM, u"fen_a"), pclDoc);
    EXPECT_EQ(clModele().pOuvreDocument(OUVERTURE_FICHIER, u"C:\\projet\\fen_a.KXW"), pclDoc);
    EXPECT_EQ(clModele().OpenDocumentFile(u"C:\\projet\\FEN_A.kxw"), pclDoc);
    EXPECT_EQ(nDocuments(2), 1);

    stRefDocument stDocument;
    EXPECT_FALSE(stDocument.bDocumentOuvert());
    stDocument.FixeDocument(pclDoc);
    EXPECT_TRUE(stDocument.bDocumentOuvert());
    // Only the document is told to close here; the reference must find out for itself, or it would
    // go on claiming an open window.
    pclDoc->OnCloseDocument();
    EXPECT_FALSE(stDocument.bDocumentOuvert());
}

TEST_F(COuvertureEssai, NewWindowsAreWhatWasAskedFor)
{
    const CDocFenetre* pclPopup = clModele().pOuvreDocument(OUVERTURE_POPUP);
    ASSERT_TRUE(pclPopup);
    EXPECT_EQ(pclPopup->pGetObjetFenetre()->sGetNom(), u"Popup1");
    const CEFenetre& clPopup = *pclPopup->pGetElementRacine();
    EXPECT_EQ(clPopup.nLitProp(PROP_ATTBARREDETITRE), 0);
    EXPECT_EQ(clPopup.GetTailleFenetre().cx, 150);
    EXPECT_EQ(clPopup.GetTailleFenetre().cy, 200);
    CXYString sCode;
    EXPECT_TRUE(pclPopup->pGetObjetFenetre()->pGetObjetCode()->bGetCode(clPopup.NomComplet(), 0, sCode));
    EXPECT_TRUE(sCode.bCommenceParSouple(u"//--- Fenêtre Popup ---"));

    // A window that starts internal ones has no part in them.
    EXPECT_FALSE(clModele().pOuvreDocument(OUVERTURE_INTERNE));
    // The null above is no failure: the window was made, but it belongs to the template of type 8
    // and shows only in its count.
    EXPECT_EQ(nDocuments(8), 1);

    // What the user chooses, and what he doesn't.
    g_pfnChoixFenetre = [](CDocFenTemplate&, stNOUVELLEFENETRE& st) {
        st.nOuverture = OUVERTURE_NOMMEE;
        st.sNom = u"FEN_Choisie";
        return true;
    };
    auto* pclChoisie = static_cast<CDocFenetre*>(clModele().OpenDocumentFile(nullptr));
    EXPECT_EQ(pclChoisie->pGetObjetFenetre()->sGetNom(), u"FEN_Choisie");
    g_pfnChoixFenetre = [](CDocFenTemplate&, stNOUVELLEFENETRE&) { return false; };
    EXPECT_FALSE(clModele().OpenDocumentFile(nullptr));
    // The hook is global and outlives the test, so the refusal must not stay in it.
    g_pfnChoixFenetre = nullptr;
    // Popup1 and FEN_Choisie; the internal window counts under type 8 and the refused choice made
    // none.
    EXPECT_EQ(nDocuments(2), 2);
}

TEST_F(COuvertureEssai, WhatDoesNotOpenLeavesNothing)
{
    Pose("projet/FEN_Vide.kxw", "");
    // The header is 17 bytes and 87 blanks, so the pair lies at offset 104. It is built with its
    // length, as its zero byte would otherwise end it.
    Pose("ancien.kxw",
         "MTNorvane 0.00\xE0\r\n" + std::string(87, ' ') + std::string("\x35\0", 2) + std::string(40, ' '));
    bureau::RepondMessage(IDOK, u"FEN_Vide.kxw");
    EXPECT_FALSE(clModele().OpenDocumentFile(u"C:\\projet\\FEN_Vide.kxw"));
    bureau::RepondMessage(IDOK, u"dans un format trop ancien");
    EXPECT_FALSE(clModele().OpenDocumentFile(u"C:\\ancien.kxw"));
    EXPECT_EQ(nDocuments(2), 0);
    EXPECT_FALSE(m_pclProgramme->pGetVueActive());
}

// The projects that come with the program, wherever the user has them.
class CExemple : public CProgrammeEssai
{
protected:
    explicit CExemple(const char* pszProjet = "/data/projet", int nEdition = EDITIONHOTE_BUREAU)
        : CProgrammeEssai(true, nEdition)
    {
        // The base constructor has already written a projet.tsv, so files must be overwritten; the
        // copy is complete before SetUp opens the project.
        std::filesystem::copy(sFichierProjet(pszProjet), m_clDossier / "projet",
                              std::filesystem::copy_options::recursive |
                                  std::filesystem::copy_options::overwrite_existing);
    }
    void VerifieFenetres()
    {
        int nFenetres = 0;
        for (const auto& cl : std::filesystem::directory_iterator(m_clDossier / "projet")) {
            if (cl.path().extension() != ".kxw") continue;
            ++nFenetres;
            const std::u16string sChemin = u"C:\\projet\\" + cl.path().filename().u16string();
            CDocument* pclDoc = m_pclProgramme->OpenDocumentFile(sChemin.c_str());
            ASSERT_TRUE(pclDoc) << cl.path();
            EXPECT_FALSE(pclDoc->IsModified()) << cl.path();
        }
        // Without this a folder with no window files would pass.
        EXPECT_GT(nFenetres, 0);
    }
};
class CExempleMobile : public CExemple
{
protected:
    CExempleMobile() : CExemple("/data/projet_mobile", EDITIONHOTE_MOBILE) {}
};
TEST_F(CExemple, ItsWindowsOpenUnchanged) { VerifieFenetres(); }
TEST_F(CExempleMobile, ItsWindowsOpenUnchanged) { VerifieFenetres(); }

// Else the other edition would take its windows for its own kind.
TEST_F(CExempleMobile, ANewProjectSaysThatItIsForPhones)
{
    _CXErrorModule355 clErreur;
    ASSERT_TRUE(CProjetHote::bCree(u"C:\\neuf", clErreur));
    EXPECT_NE(sOctets("neuf/projet.tsv").find("\tandroid\t"), std::string::npos);
}
