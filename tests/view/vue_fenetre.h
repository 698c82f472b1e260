#pragma once
// A window shown in the editor's own view and frame.

#include "tests/view/document_fenetre.h"
#include "view/editview/window_view.h"
#include "view/frame/editor_frame.h"

class CModeleVues : public CDocKXTemplate
{
public:
    CModeleVues()
        : CDocKXTemplate(0, RUNTIME_CLASS(CDocFenetre), RUNTIME_CLASS(CFrameFenetre), RUNTIME_CLASS(CVueFenetre),
                         FENETRE_NORMALE)
    {
        m_strDocStrings = u"\nVue\nFenetre\nVues (*.kxv)\n.kxv\n\n";
    }
};

class CVues : public CProgrammeFenetres
{
protected:
    void SetUp() override
    {
        CProgrammeFenetres::SetUp();
        m_pclProgramme->AddDocTemplate(m_pclVues = new CModeleVues);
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
        RECT rc{x, y, x, y};
        m_pclVue->ConvertitRectClient(rc);
        return {rc.left, rc.top};
    }
    COLORREF clPoint(POINT pt)
    {
        bureau::Travaille();
        return bureau::nPixel(m_pclVue->m_hWnd, pt.x, pt.y);
    }
    // For those who want to look: IMAGES names the folder.
    void Photographie(const char* pszNom)
    {
        bureau::Travaille();
        if (const char* pszDossier = std::getenv("IMAGES"))
            bureau::bCapture(m_pclProgramme->m_pMainWnd->m_hWnd, (std::string(pszDossier) + "/" + pszNom).c_str());
    }

    CModeleVues* m_pclVues = nullptr;
    CDocFenetre* m_pclDoc = nullptr;
    CVueFenetre* m_pclVue = nullptr;
};
