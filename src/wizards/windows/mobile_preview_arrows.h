#pragma once
// A window drawn on the screen of its device, with arrows from the options of a dialog to what they change in it.

#include "platform/mfc/wnd.h"

#include <vector>

class CObjetFenetre;

class CWndSupportSimpleApercuFleche : public CWnd
{
public:
    ~CWndSupportSimpleApercuFleche() override { Relache(); }

    bool bPrend(const char16_t* pszChamp); // the surface of the current dialog becomes this window
    void Relache();

    void FixeObjetFenetre(CObjetFenetre* pclObjet); // borrowed; null for none
    void FixeEcran(SIZE taille, int nZoom)          // in per cent
    {
        m_tailleEcran = taille;
        m_nZoom = nZoom;
    }
    void FixePosition(POINT pt) { m_ptFenetre = pt; } // of the window on the screen
    int nGetZoom() const { return m_nZoom; }
    void Redessine();

    // From a control of the dialog to a point of the screen that is shown. A colour has one arrow: the last one.
    void AjouteFleche(COLORREF nCouleur, HWND hChamp, POINT ptEcran);
    void MontreFleches(bool bMontre) { m_bFleches = bMontre; } // hidden arrows are kept

protected:
    LRESULT WindowProc(UINT uMsg, WPARAM wParam, LPARAM lParam) override;

private:
    struct stFLECHE
    {
        COLORREF nCouleur;
        HWND hChamp;
        POINT ptEcran;
    };
    void Peint();
    void DessineFleche(CDC& dc, const stFLECHE& st) const;

    bool m_bFleches = false;
    std::vector<stFLECHE> m_tabFleches;
    CObjetFenetre* m_pclObjet = nullptr;
    SIZE m_tailleEcran{};
    POINT m_ptFenetre{};
    int m_nZoom = 100;
};
