/*
 * Gives tests a running program with one open document, so that they can act on its view as a user
 * would and read the result back. SetUp sets the options, registers a template, opens a new
 * document from it and keeps its first view; the other helpers start from that document and view.
 * Those that click, drag, press keys or send commands call Travaille afterwards, so the effects
 * are there when the test looks. Element positions are in window coordinates, and ptVue turns them
 * into the view points that the mouse helpers and clPoint take.
 */
#pragma once
// A window shown in the editor's own view and frame.

#include "modifications/common/selected_elements.h"
#include "module/services/editor_options.h"
#include "tests/view/document_fenetre.h"
#include "view/editview/window_view.h"
#include "view/frame/editor_frame.h"

class CModeleVues : public CDocKXTemplate
{
public:
    CModeleVues()
        : CDocKXTemplate(190, RUNTIME_CLASS(CDocFenetre), RUNTIME_CLASS(CFrameFenetre), RUNTIME_CLASS(CVueFenetre),
                         FENETRE_NORMALE)
    {
        // Seven fields parted by line breaks, in the order MFC expects; the first and the last two
        // are empty.
        m_strDocStrings = u"\nVue\nFenetre\nVues (*.kxv)\n.kxv\n\n";
    }
};

// Records what an update handler decides, where a menu item would show it.
class CEtatCommande : public CCmdUI
{
public:
    void Enable(BOOL bOn) override { m_bPermis = bOn, m_bEnableChanged = TRUE; }
    void SetCheck(int nCoche) override { m_nCoche = nCoche; }

    // Starts as permitted, so a command whose handler never calls Enable reads as enabled.
    BOOL m_bPermis = TRUE;
    int m_nCoche = 0;
};

class CVues : public CProgrammeFenetres
{
protected:
    void SetUp() override
    {
        // Has to run first, because the next steps use m_pclProgramme.
        CProgrammeFenetres::SetUp();
        // The whole window has room, with its frame, below the ribbon.
        m_pclProgramme->m_pMainWnd->SetWindowPos(nullptr, 0, 0, 1200, 1000, SWP_NOZORDER);
        m_pclProgramme->clGetReglages().Ecrit(u"CadresMaximises", nullptr, 0); // frames that fit their window
        FixeOption(u"OptionAssCreation", 0);                                   // new controls come as they are
        m_pclProgramme->AddDocTemplate(m_pclVues = new CModeleVues);
        // The options are written before this, so that they already hold when the frame is made.
        m_pclDoc = static_cast<CDocFenetre*>(m_pclVues->OpenDocumentFile(nullptr));
        bureau::Travaille();
        POSITION pos = m_pclDoc->GetFirstViewPosition();
        m_pclVue = static_cast<CVueFenetre*>(m_pclDoc->GetNextView(pos));
    }
    CEFenetre& clFenetre() { return *m_pclDoc->pGetElementRacine(); }
    CFrameFenetre& clCadre() { return *m_pclVue->pGetFrameFenetre(); }
    // Where a window point is painted, in the view.
    POINT ptVue(int x, int y)
    {
        // An empty rectangle stands for the point, as the view converts rectangles.
        RECT rc{x, y, x, y};
        m_pclVue->ConvertitRectClient(rc);
        return {rc.left, rc.top};
    }
    COLORREF clPoint(POINT pt)
    {
        bureau::Travaille();
        return bureau::nPixel(m_pclVue->m_hWnd, pt.x, pt.y);
    }
    CEBase* pPose(int nType, const char16_t* pszNom, int x, int y)
    {
        CEBase* pcl = pAjoute(*m_pclDoc, nType, nullptr, pszNom);
        pcl->Deplace({x, y});
        return pcl;
    }
    CListeElementsBase tabSelection() { return tabGetSelection(m_pclVue); }
    void Selectionne(const CListeElementsBase& tab) { SelectionneElements(m_pclVue, tab); }

    static void Travaille(int nMillisecondes = 0) { bureau::Travaille(nMillisecondes); }
    POINT ptMilieu(const CEBase& clElement)
    {
        const RECT rc = clElement.GetRect();
        return ptVue((rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2);
    }
    void Clique(POINT pt, UINT nTouches = 0)
    {
        bureau::Clique(m_pclVue->m_hWnd, pt.x, pt.y, nTouches);
        Travaille();
    }
    void Glisse(POINT ptDebut, POINT ptFin, UINT nTouches = 0)
    {
        bureau::Glisse(m_pclVue->m_hWnd, ptDebut, ptFin, nTouches);
        Travaille();
    }
    static void Touche(const char* psz)
    {
        EXPECT_TRUE(bureau::bTouche(psz)) << psz;
        Travaille();
    }
    void Commande(UINT nId)
    {
        // SendMessage returns once the handler has run; Travaille then deals with what it left
        // pending.
        clCadre().SendMessage(WM_COMMAND, nId, 0);
        Travaille();
    }
    CEtatCommande clEtat(UINT nId)
    {
        CEtatCommande cl;
        cl.m_nID = nId;
        // Asks the frame for the command's state without running the command.
        clCadre().OnCmdMsg(nId, CN_UPDATE_COMMAND_UI, &cl, nullptr);
        return cl;
    }
    // For those who want to look: IMAGES names the folder.
    void Photographie(const char* pszNom)
    {
        bureau::Travaille();
        // Without the variable no picture is written, and a capture that fails doesn't fail the
        // test.
        if (const char* pszDossier = std::getenv("IMAGES"))
            bureau::bCapture(m_pclProgramme->m_pMainWnd->m_hWnd, (std::string(pszDossier) + "/" + pszNom).c_str());
    }

    CModeleVues* m_pclVues = nullptr;
    CDocFenetre* m_pclDoc = nullptr;
    CVueFenetre* m_pclVue = nullptr;
};
