#pragma once

#include "platform/host/interface/tools/progress.h"
#include "platform/mfc/wnd.h"

#include <string>

// A small window over the program, repainted at each step: the work that it tells of leaves no time for messages.
class CJaugeHote : public CWnd, public IJaugeHote
{
public:
    CJaugeHote(HWND hParent, LPCWSTR pszModule, LPCWSTR pszTitre, int nNbEtapes);
    ~CJaugeHote() override { DestroyWindow(); }

    void FixeImage(LPCWSTR, int) override {} // the window has none
    void FixeEtape(LPCWSTR pszEtape) override;
    void Avance(int nEtapes) override;
    void Complete() override { Avance(m_nNbEtapes - m_nEtape); }

    void OnPaint();
    DECLARE_MESSAGE_MAP()

private:
    void Montre();
    std::u16string sTexte(LPCWSTR pszTexte) const; // pszTexte may also be a number

    const std::u16string m_sModule;
    const int m_nNbEtapes;
    std::u16string m_sEtape;
    int m_nEtape = 0;
    DWORD m_dwMontree = 0; // when the screen was told last
};
