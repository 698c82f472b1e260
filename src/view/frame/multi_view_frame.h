#pragma once

#include "platform/windows/types.h"

#include <memory>
#include <vector>

class CAgencementEdManager;
class CDocEdite;
class CDocFenetre;
class CMDIChildWnd;
class CSplitterFrameFenetre;
class CVueFenetre;
class CWnd;
class CWndSupportVignetteAgencementEd;
class CWndSupportVueAgencement;

// The frame of a window with layouts is split: the view of one layout, perhaps that of a second, and the thumbnails of
// all. A window without layouts has a single view, and nothing here concerns it.
class CMultiViewFrame
{
public:
    static constexpr UINT WM_CHANGEDPI = 0x4CF;

    CMultiViewFrame();
    virtual ~CMultiViewFrame();
    virtual CMDIChildWnd& clGetCadre() = 0;

    CAgencementEdManager* pGetAgencements(); // null unless its view shows a window that may have layouts
    // Split or not, as the window needs it now. With bMemorisees the views are those that it had last.
    void MetAJourModeVues(bool bMemorisees = false);
    bool bPartage() const { return m_pclSplitter != nullptr; }

    // AfficheVue and AfficheVueCote make the layout's view the active one: the view that shows it already, or else the
    // active view, or a second.
    void AfficheVue(std::uint64_t qwAgencement);
    void AfficheVueCote(std::uint64_t qwAgencement);
    void FermeVueCote(const CWnd* pclPanneau = nullptr); // null: that of the active view

    CVueFenetre* pChercheVue(std::uint64_t qwAgencement) const;
    std::vector<CWndSupportVueAgencement*> tabGetSupports() const; // from the left
    CWndSupportVignetteAgencementEd* pGetVignettes() const;

    void Rafraichit();          // titles and marks, after another view or layout became the active one
    void RafraichitVignettes(); // the pictures, soon
    void MemoriseLargeurVignettes();
    void ChangeDPI(WPARAM nDPI);

private:
    CVueFenetre* pGetVueActive();
    void Partage(CAgencementEdManager& clManager);
    void Reunit();
    void RetireVuesPerimees(const CAgencementEdManager& clManager);
    void PlaceColonnes(const CAgencementEdManager& clManager);

    std::unique_ptr<CSplitterFrameFenetre> m_pclSplitter;
    int m_nDPI = 96;
};

CWndSupportVueAgencement* pGetSupportVue(const CWnd* pclFenetre); // the one around it; null without

// Makes a layout the current one, in the frame in which the user works on the document when there is one.
void AfficheAgencement(CDocEdite& clDoc, std::uint64_t qwAgencement);
void EnregistreAgencement(CDocFenetre& clDoc); // the current one, as a step of the macro that is being recorded
// After layouts came or went: all frames of the document follow; then that layout is shown, unless it is 0.
void RafraichitVuesAgencements(CDocEdite& clDoc, std::uint64_t qwAgencement);
