#pragma once
// Windows as they run: the live window of an element's file, without anything of an editor.

#include "base/containers/reference_counting.h"
#include "platform/live/interface/live_window.h"
#include "platform/mfc/doc.h"

class CXError;

constexpr UINT IDR_EXECUTION = 129;

// The language in which the user looks at the project's windows, else its first.
int nGetLangueExecution();

// The live window that the file holds for a language, or for its first one; null, with the error filled, when there is
// none or it is damaged.
CTReference<IFenetreVivante> clLitExecution(const char16_t* pszChemin, int nLangue, CXError& clErreur);

class CDocExecution : public CDocument
{
    DECLARE_DYNCREATE(CDocExecution)
public:
    BOOL OnOpenDocument(LPCWSTR lpszPathName) override;
    IFenetreVivante* pGetFenetre() const { return m_clFenetre.pclGet(); }
    int nGetLangue() const { return m_nLangue; } // the language shown

    void OnUpdateJamais(CCmdUI* pCmdUI); // what is for documents that are edited
    DECLARE_MESSAGE_MAP()

protected:
    // Null, with the error filled, when there is none. The language becomes another when the window lacks it.
    virtual CTReference<IFenetreVivante> clLit(const char16_t* pszChemin, int& nLangue, CXError& clErreur)
    {
        return clLitExecution(pszChemin, nLangue, clErreur);
    }

private:
    CTReference<IFenetreVivante> m_clFenetre;
    int m_nLangue = 0;
};

class CVueExecution : public CScrollView
{
    DECLARE_DYNCREATE(CVueExecution)
public:
    void OnInitialUpdate() override;
    void OnDraw(CDC*) override {}
    void OnSize(UINT nType, int cx, int cy);
    BOOL OnEraseBkgnd(CDC* pDC);
    void OnDestroy();
    DECLARE_MESSAGE_MAP()

protected:
    IFenetreVivante* pGetFenetre() const { return static_cast<CDocExecution*>(GetDocument())->pGetFenetre(); }
};

// Takes the files that no editor knows better.
class CModeleExecution : public CMultiDocTemplate
{
public:
    CModeleExecution();
    Confidence MatchDocType(LPCWSTR lpszPathName, CDocument*& rpDocMatch) override;
    void LoadTemplate() override {} // frames have the main menu
};
