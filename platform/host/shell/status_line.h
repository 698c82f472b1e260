#pragma once

#include "platform/host/application/text_editor.h"
#include "platform/mfc/frame.h"

#include <string>
#include <vector>

// The line at the bottom: a message, and the panes that the active view has declared. A click on a pane whose command
// can run now edits its value; Enter sends the command, which reads what was typed. The zoom also has a list.
class CStatutHote : public CControlBar
{
public:
    struct stVOLET
    {
        UINT nCommande = 0;      // whose update gives the value
        std::u16string sForme{}; // the value stands for "%1", if that is in it
        int nLargeur = 0;        // at least; it grows with its texts
        std::u16string sTexte{};
        std::u16string sValeur{};
        bool bModifiable = false;
        RECT rc{}; // as it was drawn
    };

    BOOL Create(CFrameWnd* pclCadre);
    void FixeTexte(int nVolet, LPCWSTR pszTexte);
    void FixeVolets(const std::vector<stVOLET>& tabVolets); // after the first, which takes what is left
    const std::u16string& sGetTexte(int nVolet) const { return m_tabVolets.at(nVolet).sTexte; }
    int nGetNbVolets() const { return static_cast<int>(m_tabVolets.size()); }
    const RECT& GetRectVolet(int nVolet) const { return m_tabVolets.at(nVolet).rc; }
    // The value of a command's pane, as it is typed while that goes on; empty without such a pane.
    CXYString sGetValeur(UINT nCommande);

    // The zoom box is the pane that shows the zoom; the host declares one for views that only know the box. What the
    // user chose in its list is told to the active view.
    static constexpr UINT VOLET_ZOOM = 33829, COMMANDE_ZOOM = 33284;
    static constexpr WORD ZOOM_CHOISI = 1;
    int nGetZoom(); // the zoom that the user has just chosen or typed
    void FixeZoom(int nZoom);

    SIZE CalcFixedLayout(BOOL bStretch, BOOL bHorz) override;
    void DoPaint(CDC* pDC) override;
    void OnUpdateCmdUI(CFrameWnd* pclCible, BOOL bDisableIfNoHndler) override;

    void OnLButtonDown(UINT nTouches, POINT pt);
    BOOL OnSetCursor(CWnd* pclFenetre, UINT nZone, UINT nMessage);
    static constexpr UINT WM_VALIDE = WM_USER + 1, WM_ANNULE = WM_USER + 2; // of the field
    LRESULT OnValide(WPARAM wParam, LPARAM lParam);
    LRESULT OnAnnule(WPARAM wParam, LPARAM lParam);
    DECLARE_MESSAGE_MAP()

private:
    const stVOLET* pGetVoletModifiable(POINT pt) const;
    static bool bAvecListe(const stVOLET& st);
    void OuvreZooms(const RECT& rcVolet);

    std::vector<stVOLET> m_tabVolets{1};
    std::u16string m_sRepos; // what the first one shows while there is nothing else to say
    CEditeurTexteHote m_clSaisie;
    UINT m_nCommandeSaisie = 0; // whose pane is edited
    int m_nZoom = 100;
    int m_nZoomChoisi = -1; // in the list, until the view has taken it
};
