#pragma once
// Plays the animation of a picture or of a text in a placeholder of a dialog, which tells it when time goes by.

#include "base/text/shared_text.h"
#include "dialogs/fields/control_previews.h"
#include "platform/mfc/gdi.h"

#include <vector>

class IImagePeinture;

class CApercuAnimation final : private IMenuApercu
{
public:
    explicit CApercuAnimation(bool bTexte);
    ~CApercuAnimation();

    void Montre(HWND hZone);
    // A path, or the text. Without a picture its frames show their numbers.
    void FixeContenu(const CXYString& sContenu);
    void FixeTexte(COLORREF clTexte, const LOGFONTW& stPolice, UINT uCadrage = DT_CENTER); // as the control does
    void Joue(int nType, std::vector<int> tabParametres);                                  // from the beginning
    void Avance();
    void DessineMoment(HDC hdc, const RECT& rc) { Dessine(hdc, rc); } // elsewhere, as it is now
    int nImageMoment() const; // of a picture's images, from 0; -1 for what moves as a whole

private:
    SIZE GetTaille(HDC) override;
    void Dessine(HDC hdc, const RECT& rc) override;
    int nParametre(int n) const { return n < std::ssize(m_tabParametres) ? m_tabParametres[n] : 0; }
    int nEtape(int nNombre) const; // the one that is due now
    void DessineImage(HDC hdc, const RECT& rc) const;
    void DessineTexte(HDC hdc, const RECT& rc) const;
    void DessineVignette(HDC hdc, const RECT& rc, const RECT& rcSource, int nNumero) const;

    const bool m_bTexte;
    int m_nType = 0;
    std::vector<int> m_tabParametres;
    CXYString m_sTexte;
    COLORREF m_clTexte = 0;
    UINT m_uCadrage = DT_CENTER;
    CFont m_clPolice; // without one, that of the dialog
    CTReference<IImagePeinture> m_clImage;
    DWORD m_dwDebut = 0;
    CStaticAcceuilMenu m_clStatique;
};
