#pragma once
// What comes over a window that runs until a click beside it: a popup below a control, a window that slides in from the
// edge of a phone, or a picture of a gallery.

#include "platform/host/running/open_gallery.h"
#include "platform/host/running/running_inner_windows.h"
#include "platform/mfc/wnd.h"

#include <functional>
#include <memory>

class CFenetreDessus
{
public:
    struct stDESSOUS // what the window lies over
    {
        HWND hVue;
        IFenetreVivante& clFenetre;
        const CObjetFenetre* pclSource;
        int nLangue;
    };
    // Null: the project has no such window, or nothing there is enlarged by a click.
    static std::unique_ptr<CFenetreDessus> pOuvreSous(const stDESSOUS& st, const CXYString& sPopup,
                                                      const RECT& rcChamp); // the control's place on the screen
    static std::unique_ptr<CFenetreDessus> pCoulisse(const stDESSOUS& st, bool bDroite);
    static std::unique_ptr<CFenetreDessus> pOuvreGalerie(const stDESSOUS& st, const stTOUCHE& stTouche);
    ~CFenetreDessus();

    // From an edge of the screen inwards, a finger draws the window of that side: -1 the left one, 1 the right one, 0
    // none.
    static int nTire(const stDESSOUS& st, POINT ptDe, POINT ptA);
    bool bRepousse(POINT ptDe, POINT ptA) const; // and back

    IFenetreVivante& clGetFenetre() const { return *m_clFenetre; }
    const CObjetFenetre* pGetSource() const { return m_clSource.pclGet(); }
    bool bPopup() const { return m_bPopup; }
    CGalerieOuverte* pGetGalerie() const { return m_pclGalerie.get(); } // null: a window of the project

private:
    using FPLACE = std::function<RECT(SIZE)>; // says where, for the size that it has
    static std::unique_ptr<CFenetreDessus> pMontre(const stDESSOUS& st, const CXYString& sFenetre, bool bPopup,
                                                   const FPLACE& fPlace);
    static std::unique_ptr<CFenetreDessus> pMontre(const stDESSOUS& st, const CTReference<IFenetreVivante>& clMontree,
                                                   const CTReference<CObjetFenetre>& clSource, bool bPopup,
                                                   const FPLACE& fPlace);
    CFenetreDessus(const stDESSOUS& st, const CTReference<IFenetreVivante>& clMontree,
                   const CTReference<CObjetFenetre>& clSource, bool bPopup);
    void Borde();
    void Ecarte(LONG nDe);

    const CTReference<CObjetFenetre> m_clSource;
    CFenetresInternesExecution m_clInternes;
    const CTReference<IFenetreVivante> m_clFenetre, m_clDessous;
    const bool m_bPopup; // else it lies inside the other one
    LONG m_nEcarte = 0;
    std::unique_ptr<CGalerieOuverte> m_pclGalerie;
    int m_nCote = 0; // the side that the window came from, as above
    CWnd m_clBord;   // parts it there from a window of the same colour
};
