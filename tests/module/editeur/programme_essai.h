/*
 * Runs the program inside a test, over a project folder with two languages, and lets scripts drive
 * it. The constructor writes the project file and builds the program, SetUp starts it and opens
 * the project, and only then can sLance or clDoc be used. The destructor ends the program before
 * it asks the desk for its account, which must be empty.
 */
#pragma once
// The program with a project in a folder, driven by scripts.

#include "features/templates/template_update_feature.h"
#include "objects/window/window_object.h"
#include "platform/host/application/application.h"
#include "platform/host/application/main_window.h"
#include "platform/windows/desk.h"
#include "tests/base/files/lecteur.h"
#include "view/document/window_document.h"

#include <sstream>

class CProgrammeEssai : public Lecteur
{
protected:
    // Under the automation, dialogs ask nobody.
    explicit CProgrammeEssai(bool bAutomate = true, int nEdition = EDITIONHOTE_BUREAU)
    {
        std::filesystem::create_directory(m_clDossier / "projet");
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nlangue\ten-GB\n");
        bureau::Commence();
        m_pclProgramme = std::make_unique<CApplicationHote>(
            CApplicationHote::stCONDITIONS{.bAutomate = bAutomate, .pclSortie = &m_clSortie, .nProduit = nEdition});
    }
    void SetUp() override
    {
        ASSERT_TRUE(m_pclProgramme->InitInstance());
        ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    }
    ~CProgrammeEssai() override
    {
        m_pclProgramme.reset();
        EXPECT_EQ(bureau::sBilan(), "");
    }

    // What went wrong; else what the lines had to say.
    std::string sLance(const std::string& sLignes)
    {
        // Each call reports only its own output, so what earlier ones wrote is dropped.
        m_clSortie.str("");
        CPilotageHote clPilotage(*m_pclProgramme, m_clSortie);
        clPilotage.AjouteLignes("essai", sLignes);
        clPilotage.Demarre();
        while (m_pclProgramme->PumpMessage()) {
        }
        return clPilotage.sGetEchec().empty() ? m_clSortie.str() : clPilotage.sGetEchec();
    }
    // Needs an active view on a window document; neither is checked.
    CDocFenetre& clDoc() { return static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument()); }
    // The open window becomes a template; a new window, open in its place, follows it.
    void SuitLeModeleFaitDElle(const std::string& sNouvelle)
    {
        constexpr UINT EN_MODELE = 34708;
        m_pclProgramme->clGetModules().LiberePilote();
        m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, EN_MODELE);
        ASSERT_TRUE(clDoc().DoFileSave());
        // Taken while the template is still the active document, as the next line closes it.
        const CXYString sModele = clDoc().pGetObjetFenetre()->sGetNom();
        ASSERT_EQ(sLance("FermeFenetre()\nCreeFenetre(\"" + sNouvelle + "\")\n"), "");
        m_pclProgramme->clGetModules().LiberePilote();
        ASSERT_TRUE(clDoc().bExecuteFoncUtilSansContexte(
            std::make_unique<CFoncTemplateMaj>(sModele, nullptr, MAJMODELE_PRINCIPAL), nullptr));
    }
    IProjetHote& clProjet() { return *m_pclProgramme->clGetEnvironnement().pGetProjetCourant(); }

    // Declared before the program, which is given a pointer to it and so must be destroyed first.
    std::ostringstream m_clSortie;
    std::unique_ptr<CApplicationHote> m_pclProgramme;
};
