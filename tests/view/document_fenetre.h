#pragma once
// The program with a project in a folder, and window documents in it.

#include "autres/commun_editeur/document_template.h"
#include "elements/base/control_element.h"
#include "elements/base/window_element.h"
#include "modifications/adding_control.h"
#include "module/module_object.h"
#include "module/module_state.h"
#include "objects/object_files.h"
#include "platform/host/application.h"
#include "platform/live/interface/fenetre_vivante.h"
#include "platform/windows/desk.h"
#include "tests/base/files/lecteur.h"
#include "view/document_frame_editors.h"
#include "view/window_document.h"
#include "wizards/support/window_object_manipulator.h"

// Notes what the document tells it.
class CVueEssai : public CView
{
    DECLARE_DYNCREATE(CVueEssai)
public:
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

// Keeps only its live window in its file.
class CObjetFenetreEssai : public CObjetFenetre
{
public:
    explicit CObjetFenetreEssai(CManipObjetKX* pclManip, IProjetHote* pclProjet)
        : CObjetFenetre(pclManip, pclProjet, FENETRE_NORMALE)
    {
    }
    bool bSauve(CEcritureObjetKX& clCible, int nOption) override
    {
        CKXBuffer clVivante;
        m_pclFenetre->pGetFenetreVivante()->Ecrit(clVivante, ECRITVIVANT_GROUPANT);
        clCible.EcritPartie(0, PARTIE_EXECUTION, 0, 0, clVivante);
        return !s_bDisquePlein && bFinitSauvegarde(clCible) && bEcritFichier(clCible, nOption);
    }
    bool bAElementFenetre() override
    {
        CKXBuffer clVivante;
        if (m_pclFenetre || !pGetFichier() || !pGetMagasinParties().bLitPartie(PARTIE_EXECUTION, 0, clVivante))
            return m_pclFenetre != nullptr;
        CreeElementFenetre();
        for (const int nLangue : {1, 2}) m_pclFenetre->AjouteAgencement(nLangue, false);
        m_pclFenetre->pGetFenetreVivante()->Lit(clVivante);
        m_dwVersionLue = VERSION_EDITION;
        return bConstruitPartieEdition(0, VERSION_EDITION);
    }
    inline static bool s_bDisquePlein = false;
};

class CManipFenetreEssai : public CManipObjetFenetre
{
public:
    CManipFenetreEssai() : CManipObjetFenetre(FENETRE_NORMALE) {}
    std::unique_ptr<CObjetKX> pCreeObjet(IProjetHote* pclProjet) override
    {
        return std::make_unique<CObjetFenetreEssai>(this, pclProjet);
    }
};

class CDocFenetreEssai : public CDocFenetre
{
    DECLARE_DYNCREATE(CDocFenetreEssai)
public:
    CManipObjetKX* pGetManipObjet() override { return s_pclManip; }
    inline static CManipObjetKX* s_pclManip = nullptr;
};

class CModeleFenetres : public CDocKXTemplate
{
public:
    CModeleFenetres()
        : CDocKXTemplate(0, RUNTIME_CLASS(CDocFenetreEssai), RUNTIME_CLASS(CFrameObjetKX), RUNTIME_CLASS(CVueEssai),
                         FENETRE_NORMALE)
    {
        m_strDocStrings = u"\nFenetre\nFenetre\nFenêtres (*.kxw)\n.kxw\n\n";
    }
};

class CConteneurEssai : public CTElementConteneur<CEChamp>
{
public:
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
        CDocFenetreEssai::s_pclManip = &m_clManip;
        CObjetFenetreEssai::s_bDisquePlein = false;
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

    static constexpr const char* s_sProjet = "nom\tEssai\nlangue\tfr-FR\nlangue\ten-GB\n";
    CManipFenetreEssai m_clManip;
    std::unique_ptr<CApplicationHote> m_pclProgramme;
    CDocKXTemplate* m_pclModele = nullptr;
};
