#pragma once

#include "elements/selection/selection_base.h"
#include "platform/mfc/ole.h"

#include <memory>
#include <vector>

class CDC;
class CDocFenetre;
class CEBase;
class CEChamp;
class CFenPlateformeBase;
class CVueFenetre;
class CXYString;
struct stENREGISTREMENTCREATION;

// The control that the data ask for, by its record or by the command that makes it. False when they ask for none; the
// type is -1 for a command that makes nothing.
bool bLitCreation(COleDataObject& clDonnees, const CFenPlateformeBase* pclPlateforme, stENREGISTREMENTCREATION& st);

// Takes what is dragged over an edited window: its own controls, those of other windows, and such that are about to be
// made. Shows where they would land, and makes one change of the drop.
//
// Keys during a drag: Ctrl copies, Shift moves and lets nothing attract, Alt keeps to a direction; C takes the controls
// by another corner, P leaves them in their container, Space hides their picture, Tab says in words what will happen.
class CFenetreDropTarget : public COleDropTarget
{
public:
    explicit CFenetreDropTarget(CVueFenetre& clVue);
    ~CFenetreDropTarget() override;

    DROPEFFECT OnDragEnter(CWnd* pWnd, COleDataObject* pDataObject, DWORD dwKeyState, POINT point) override;
    DROPEFFECT OnDragOver(CWnd* pWnd, COleDataObject* pDataObject, DWORD dwKeyState, POINT point) override;
    DROPEFFECT OnDropEx(CWnd* pWnd, COleDataObject* pDataObject, DROPEFFECT dropDefault, DROPEFFECT dropList,
                        POINT point) override;
    void OnDragLeave(CWnd* pWnd) override;

    // Of the view's timers: a pane over which the mouse rests opens.
    static constexpr UINT_PTR TIMER_SURVOL = 0x6000;
    void OnTimerSurvol();

    DWORD dwGetTouches() const { return m_dwTouches; }   // at the end of the last drag
    static bool bFormatConnu(COleDataObject& clDonnees); // something that a window can take
    // Takes controls of these types (-1: unknown), and the user hasn't closed it to others.
    static bool bConteneurOuvert(const CElementSelection& clElement, const std::vector<int>& tabTypes);
    // All rows of a looper and of a column show what the first one holds: what lands in another goes there.
    static POINT ptPremiereLigne(const CElementSelection* pclCible, POINT pt);

    // The commands of the menu that ends a drag with the right button.
    bool bOffre(UINT nCommande) const;
    void Choisit(UINT nCommande);

private:
    struct stGLISSER;

    CDocFenetre& clGetDoc() const;
    bool bPrendDonnees(COleDataObject& clDonnees);
    void PrendGenres(COleDataObject& clDonnees);
    bool bPrendAssistant(COleDataObject& clDonnees);
    bool bPrendObjetOLE(COleDataObject& clDonnees);
    void Termine();

    // What would happen at a point of the window.
    DWORD dwGetPermis() const;
    DROPEFFECT dwGetEffet(DWORD dwPermis) const;
    bool bDeplacementInterne() const; // controls of this window, in it
    void ChercheCible(POINT pt, DROPEFFECT dwEffet);
    void PlaceDansBarre(POINT pt);
    void PlaceSplitter(POINT pt);
    void PlaceAlignement(POINT pt);
    CEBase* pGetTemporaire(CEBase& clParent);
    bool bCibleAccepte(const CElementSelection& clElement) const;
    CEChamp* pGetCibleGabarit(POINT pt) const; // the control that would take the looks of what is dragged; may be null
    void Survole(CEBase* pclElement, POINT pt);
    POINT ptAjuste(POINT pt);
    bool bAncreBarre(POINT& pt);
    void Attire(RECT& rc, DWORD dwAxes);
    bool bContraintDirection(POINT& pt, DWORD& dwAxes) const;
    void PreparePositionneur();

    // What is seen of it.
    void MajRetour(POINT pt);
    void TraiteTouches();
    void ChangeAccroche();
    void InvalideRetour() const;
    void Dessine(CDC& clDC);
    void PrendApercu(COleDataObject& clDonnees);
    void AfficheEtat(DROPEFFECT dwEffet, DWORD dwPermis);
    UINT nGetMessageEtat(DROPEFFECT dwEffet, DWORD dwPermis) const; // 0: the one that is there stays
    CXYString sGetAide(DROPEFFECT dwEffet, DWORD dwPermis) const;
    void MajBulleAide(const CXYString& sTexte);

    void DeplaceDansFenetre();
    DROPEFFECT nMenuDepot(DROPEFFECT dwDefaut, DROPEFFECT dwPermis, POINT pt);

    CVueFenetre& m_clVue;
    std::unique_ptr<stGLISSER> m_pst; // null while nothing that it takes is over the view
    DWORD m_dwTouches = 0;
};
