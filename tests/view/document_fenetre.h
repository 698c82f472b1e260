/*
 * Writes a small project in two languages to a folder, starts the program on it and offers short
 * ways to make window documents and fill them. The fixture's constructor puts the project in place
 * and begins the desk; SetUp then calls Ouvre, which starts the program, keeps the template for
 * windows and opens the project. Controls added with pAjoute go through a command that can be
 * undone, while clConteneur adds its container directly. At the end the program has to go before
 * the balance of the desk is read.
 */
#pragma once
// The program with a project in a folder, and window documents in it.

#include "autres/commun_editeur/documents/document_template.h"
#include "elements/base/control_element.h"
#include "elements/window/window_element.h"
#include "modifications/controls/adding_control.h"
#include "module/entry/module_object.h"
#include "module/services/module_state.h"
#include "platform/host/application/application.h"
#include "platform/windows/desk.h"
#include "tests/base/files/lecteur.h"
#include "view/document/window_document.h"
#include "view/frame/document_frame.h"

// Notes what the document tells it.
class CVueEssai : public CView
{
    // Lets the template create the view from its runtime class; MFC wants the matching
    // IMPLEMENT_DYNCREATE in one source file.
    DECLARE_DYNCREATE(CVueEssai)
public:
    // Runs before the destructor of CView takes the view out of the document, so GetDocument still
    // answers here.
    ~CVueEssai() override
    {
        if (CEFenetre* pclFenetre = pGetFenetre()) pclFenetre->OublieVue(this);
    }
    CEFenetre* pGetFenetre() const
    {
        auto* pclDoc = static_cast<CDocFenetre*>(GetDocument());
        return pclDoc ? pclDoc->pGetElementRacine() : nullptr;
    }
    void OnDraw(CDC*) override {}
    // Leaves out CView::OnInitialUpdate, which would call OnUpdate and put a first hint of 0 in
    // the list.
    void OnInitialUpdate() override
    {
        pGetFenetre()->CreeFenetreLive(this, 0, 0);
        pGetFenetre()->AfficheFenetreLive(this, true);
    }
    void OnActivateView(BOOL bActive, CView*, CView*) override
    {
        if (bActive) static_cast<CDocFenetre*>(GetDocument())->MajPanneauxHote();
    }
    void OnUpdate(CView*, LPARAM lHint, CObject*) override { m_tabIndications.push_back(lHint); }

    std::vector<LPARAM> m_tabIndications;
};

class CModeleFenetres : public CDocKXTemplate
{
public:
    CModeleFenetres()
        : CDocKXTemplate(0, RUNTIME_CLASS(CDocFenetre), RUNTIME_CLASS(CFrameObjetKX), RUNTIME_CLASS(CVueEssai),
                         FENETRE_NORMALE)
    {
        // Seven fields parted by line breaks, as MFC reads them; the window title in front and the
        // two registry names at the end are empty.
        m_strDocStrings = u"\nFenetre\nFenetre\nFenêtres (*.kxw)\n.kxw\n\n";
    }
};

class CConteneurEssai : public CTElementConteneur<CEChamp>
{
public:
    // Construit is called here because nGetTypeElement already answers 40 at this point; in the
    // base constructor it wouldn't.
    explicit CConteneurEssai(CEBase* pclParent) : CTElementConteneur(pclParent, nullptr) { Construit(); }
    int nGetTypeElement() const override { return 40; }
};

class CProgrammeFenetres : public Lecteur
{
protected:
    CProgrammeFenetres()
    {
        std::filesystem::create_directory(m_clDossier / "projet");
        Pose("projet/projet.tsv", s_sProjet);
        bureau::Commence();
    }
    void SetUp() override { Ouvre(); }
    ~CProgrammeFenetres() override
    {
        m_pclProgramme.reset();
        EXPECT_EQ(bureau::sBilan(), "");
    }

    virtual std::unique_ptr<CApplicationHote> pCreeProgramme()
    {
        return std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{.bAutomate = true});
    }
    // Tests also call this halfway for a second run. The old program is destroyed first, as a
    // plain assignment would build the new one beside it. Documents of the earlier run are gone
    // afterwards.
    void Ouvre()
    {
        m_pclProgramme.reset();
        m_pclProgramme = pCreeProgramme();
        ASSERT_TRUE(m_pclProgramme->InitInstance());
        m_pclModele = g_pclEditFenetre->pGetModeleDocument(GENRE_FENETRE);
        ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    }
    CDocFenetre* pNouvelle()
    {
        auto* pclDoc = static_cast<CDocFenetre*>(m_pclModele->OpenDocumentFile(nullptr));
        bureau::Travaille();
        return pclDoc;
    }
    static CVueEssai& clVue(const CDocFenetre& clDoc)
    {
        POSITION pos = clDoc.GetFirstViewPosition();
        return *static_cast<CVueEssai*>(clDoc.GetNextView(pos));
    }

    // A change as the user makes it. The control is null when it didn't come.
    static CEBase* pAjoute(CDocFenetre& clDoc, int nType, CEBase* pclParent = nullptr, const char16_t* pszNom = u"")
    {
        // The document takes the command over, so its address is noted before the move and used
        // only when the result is FAIT.
        auto pclAjout = std::make_unique<CAjouteChamp>(stCREATIONCHAMP{.nType = nType, .taille = {80, 24}}, pclParent,
                                                       POINT{10, 20});
        pclAjout->FixeNom(pszNom);
        CAjouteChamp* const pcl = pclAjout.get();
        return clDoc.bExecuteFoncUtil(std::move(pclAjout), nullptr) == eEXECUTION::FAIT ? pcl->pGetElement() : nullptr;
    }
    static CConteneurEssai& clConteneur(CDocFenetre& clDoc, const char16_t* pszNom)
    {
        auto* pcl = new CConteneurEssai(clDoc.pGetElementRacine());
        pcl->CopieAgencementsDe(*clDoc.pGetElementRacine());
        pcl->FixeNom(pszNom);
        EXPECT_TRUE(clDoc.bAjouteNouvelElement(*pcl, true));
        return *pcl;
    }

    // The order gives the languages their numbers in the tests: French is 1, English 2.
    static constexpr const char* s_sProjet = "nom\tEssai\nlangue\tfr-FR\nlangue\ten-GB\n";
    std::unique_ptr<CApplicationHote> m_pclProgramme;
    CDocKXTemplate* m_pclModele = nullptr;
};
