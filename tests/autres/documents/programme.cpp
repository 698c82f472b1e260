// Documents in the program itself, on a project that is a folder.

#include "platform/host/application/application.h"
#include "tests/autres/documents/document_texte.h"

class DansLeProgramme : public Lecteur
{
protected:
    DansLeProgramme() { bureau::Commence(); }
    ~DansLeProgramme() override { EXPECT_EQ(bureau::sBilan(), ""); }
};

TEST_F(DansLeProgramme, ElementsOfTheProjectLiveInItsFolder)
{
    std::filesystem::create_directory(m_clDossier / "projet");
    CManipDocuments clManip;
    CDocTexte::s_pclManip = &clManip;
    const auto Ouvre = [] {
        auto pclProgramme = std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{.bAutomate = true});
        EXPECT_TRUE(pclProgramme->InitInstance());
        pclProgramme->AddDocTemplate(new CModeleTexte);
        EXPECT_TRUE(pclProgramme->bOuvreProjet(u"C:\\projet"));
        return pclProgramme;
    };
    {
        const auto pclProgramme = Ouvre();
        POSITION pos = pclProgramme->GetFirstDocTemplatePosition();
        CDocTemplate* pclModele = nullptr;
        while (pos) pclModele = pclProgramme->GetNextDocTemplate(pos);
        auto* pclDoc = static_cast<CDocTexte*>(pclModele->OpenDocumentFile(nullptr));
        ASSERT_TRUE(pclDoc);
        pclDoc->Ecrit(u"un");
        EXPECT_TRUE(pclDoc->DoFileSave()) << "nobody is there to name it";
        EXPECT_EQ(pclDoc->GetPathName(), u"C:\\projet\\Texte1.txk");
        pclDoc->RenommeElement(u"Poème");
        EXPECT_TRUE(pclDoc->DoFileSave());
        EXPECT_TRUE(bExiste("projet/Poème.txk"));
        bureau::Travaille();
    }
    const auto pclProgramme = Ouvre();
    ASSERT_TRUE(pclProgramme->bOuvreElement(u"Poème"));
    bureau::Travaille();
    const CView* pclVue = pclProgramme->pGetVueActive();
    ASSERT_TRUE(pclVue);
    auto* pclDoc = dynamic_cast<CDocTexte*>(pclVue->GetDocument());
    ASSERT_TRUE(pclDoc);
    EXPECT_EQ(pclDoc->m_cl->m_sContenu, u"un");
    EXPECT_TRUE(pclDoc->bEstDansProjet());
    EXPECT_TRUE(pclDoc->bEstDocumentActif());
}
