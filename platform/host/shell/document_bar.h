#pragma once
// One tab for each document window, above them: a click brings it to the front, its cross closes it. At the end stands
// what the editor of the one in front offers to do.

#include "platform/mfc/frame.h"

#include <string>
#include <vector>

struct stTACHEDOCUMENT
{
    UINT nCommande = 0; // 0 for a separator
    std::u16string sNom{};
};

class CBarreDocuments : public CControlBar
{
public:
    BOOL Create(CMDIFrameWnd* pclCadre);
    void FixeTaches(const std::u16string& sTitre, std::vector<stTACHEDOCUMENT> tabTaches); // without any, none is shown
    RECT rcTaches() const;                                                                 // empty without
    void Actualise(); // at each idle turn; without a document the bar hides
    HWND hGetFenetre(int nOnglet) const { return m_tabOnglets.at(nOnglet).hFenetre; }
    int nGetNbOnglets() const { return static_cast<int>(m_tabOnglets.size()); }
    std::u16string sGetTitre(int nOnglet) const { return m_tabOnglets.at(nOnglet).sTitre; }

    SIZE CalcFixedLayout(BOOL bStretch, BOOL bHorz) override;
    void DoPaint(CDC* pDC) override;
    INT_PTR OnToolHitTest(POINT pt, TOOLINFOW* pTI) const override; // the title that a narrow tab cuts off
    void OnLButtonDown(UINT nFlags, POINT pt);
    void OnMButtonDown(UINT nFlags, POINT pt);
    DECLARE_MESSAGE_MAP()

private:
    struct stONGLET
    {
        HWND hFenetre = nullptr;
        std::u16string sTitre{}, sFichier{};
        bool bActif = false;
        bool operator==(const stONGLET&) const = default;
    };
    CMDIFrameWnd* pGetCadre() const { return static_cast<CMDIFrameWnd*>(GetParentFrame()); }
    void OuvreTaches();
    RECT rcOnglet(int nOnglet) const;
    RECT rcCroix(int nOnglet) const;
    int nSousPoint(POINT pt) const;

    std::vector<stONGLET> m_tabOnglets;
    int m_nLargeurVoulue = 0; // so that the longest title is seen whole
    std::u16string m_sTaches;
    DWORD m_dwTitre = 0; // when the title in front was last made
    int m_nLargeurTaches = 0;
    std::vector<stTACHEDOCUMENT> m_tabTaches;
};
