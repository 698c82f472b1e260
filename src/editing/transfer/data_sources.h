#pragma once
// What the editor puts on the clipboard and into drags. Data are made when somebody asks for them.

#include "editing/transfer/drag_outlines.h"
#include "platform/mfc/ole.h"

#include <memory>
#include <span>
#include <vector>

class CDC;
class CEBase;
class CObjetFenetre;
class IKXGroup;

// A control that is about to be made, as a command of its creation carries it. Copied as a block.
struct stENREGISTREMENTCREATION
{
    int nType = -1;
    int nSousType = -1;
    int nLargeur = 0, nHauteur = 0;
    int nGenre = 0; // eGENRECREATION
    int nDonnee = 0;
    int nVertical = 0; // bit 0: a separator that stands
};
static_assert(sizeof(stENREGISTREMENTCREATION) == 28);

class COleChampFenetreDataSource : public COleDataSource
{
    DECLARE_DYNAMIC(COleChampFenetreDataSource)
public:
    // Once, after a drag. What moved to another window takes its tracking records along; else they come back here.
    virtual void TermineGlisser(bool bJeter) = 0;

    BOOL OnRenderData(FORMATETC* lpFormatEtc, STGMEDIUM* lpStgMedium) override;

protected:
    COleChampFenetreDataSource(const CObjetFenetre* pclObjet, POINT ptPrise, bool bGlisser);

    // Into the block given, or into a new one without. False: the format isn't there after all.
    using PFNREND = bool (COleChampFenetreDataSource::*)(HGLOBAL&);
    virtual PFNREND pfnGetRendu(CLIPFORMAT cfFormat) const; // null for a format that isn't made
    bool bRendGroupe(HGLOBAL& hBloc) { return bRendGroupePar(hBloc, &COleChampFenetreDataSource::bRemplitGroupe); }
    bool bRendGroupePar(HGLOBAL& hBloc, bool (COleChampFenetreDataSource::*pfnRemplit)(IKXGroup&));
    virtual bool bRendDescription(HGLOBAL& hBloc) = 0;
    virtual bool bRendFenetreEtChamp(HGLOBAL& hBloc) = 0;
    virtual bool bRendInfoRapide(HGLOBAL& hBloc) = 0;
    virtual bool bRemplitGroupe(IKXGroup& clGroupe) = 0;
    virtual RECT GetRectImage() const { return {}; }
    virtual void DessineImage(CDC&) {} // the rectangle's corner is the origin
    virtual CXYString sGetNomLien() const { return {}; }

    const CObjetFenetre* const m_pclObjetFenetre; // null for controls outside a window
    const POINT m_ptReference;                    // by which it is held, as a window point
    const bool m_bGlisser;

private:
    bool bRendImage(HGLOBAL& hBloc);
    bool bRendLienObjet(HGLOBAL& hBloc);
};

class COleFenetreDataSource : public COleChampFenetreDataSource
{
public:
    // The whole window, with its frame; the client area begins at the origin.
    COleFenetreDataSource(CObjetFenetre& clObjet, const RECT& rcFenetre, POINT ptPrise, bool bGlisser);
    void TermineGlisser(bool bJeter) override;

protected:
    bool bRendDescription(HGLOBAL& hBloc) override;
    bool bRendFenetreEtChamp(HGLOBAL& hBloc) override { return bRendDescription(hBloc); }
    bool bRendInfoRapide(HGLOBAL& hBloc) override;
    bool bRemplitGroupe(IKXGroup& clGroupe) override;
    RECT GetRectImage() const override { return m_rcFenetre; }
    void DessineImage(CDC& clDC) override;
    CXYString sGetNomLien() const override;

private:
    CObjetFenetre& m_clObjet;
    const RECT m_rcFenetre;
};

// What controls and menu options have in common: names, outlines, and who they are.
class COleElementsDataSource : public COleChampFenetreDataSource
{
public:
    void TermineGlisser(bool bJeter) override;

protected:
    using COleChampFenetreDataSource::COleChampFenetreDataSource;
    bool bRendDescription(HGLOBAL& hBloc) override;
    bool bRendFenetreEtChamp(HGLOBAL& hBloc) override;
    bool bRendInfoRapide(HGLOBAL& hBloc) override;
    virtual bool bNomsComplets() const { return true; }

    std::vector<CEBase*> m_tabChamps;
};

class COleChampDataSource : public COleElementsDataSource
{
public:
    // What lies inside another one of them goes with it.
    COleChampDataSource(const CObjetFenetre* pclObjet, std::span<CEBase* const> tabChamps, POINT ptPrise,
                        bool bGlisser);

protected:
    PFNREND pfnGetRendu(CLIPFORMAT cfFormat) const override;
    bool bRemplitGroupe(IKXGroup& clGroupe) override;
    RECT GetRectImage() const override;
    void DessineImage(CDC& clDC) override;
    CXYString sGetNomLien() const override;
    virtual CXYString sGetNomGabarit() const { return {}; } // of the sheet that has the looks, if one has

private:
    // Of a control alone: its caption, and its looks for other controls of the type.
    bool bRendTexte(HGLOBAL& hBloc);
    bool bRendRTF(HGLOBAL& hBloc);
    bool bRendGabaritInfoRapide(HGLOBAL& hBloc);
    bool bRendGabaritGroupe(HGLOBAL& hBloc);
    bool bRendEchelle(HGLOBAL& hBloc);
    bool bRemplitGabarit(IKXGroup& clGroupe);

    void DeclareMenus(IKXGroup& clGroupe, int nEntree, const CEBase& clElement) const;
};

// Options of the edited window's menus.
class COleMenuDataSource : public COleElementsDataSource
{
public:
    explicit COleMenuDataSource(std::span<CEBase* const> tabOptions);

    BOOL OnRenderData(FORMATETC* lpFormatEtc, STGMEDIUM* lpStgMedium) override;

protected:
    bool bRemplitGroupe(IKXGroup& clGroupe) override;
    bool bNomsComplets() const override { return false; }
};

// The mouse holds the control by its middle.
class COleCreationChampDataSource : public COleDataSource
{
public:
    COleCreationChampDataSource(const stENREGISTREMENTCREATION& st, bool bDocumentSourceSeulement);

    // Until the next click. At once: also before the mouse has moved.
    DROPEFFECT nGlisseCreationChamp(bool bDemarreImmediat);
};

// Drags that may begin with the button already up, such as those that a menu or a click starts: the next press and
// release of the left button drops, the right one or Escape gives up.
class COleDropLBtnUP : public COleDropSource
{
public:
    // The cursor is a resource, shown while a drop would copy; 0 for the usual ones. Inside the rectangle, on the
    // screen, the drag is given up.
    explicit COleDropLBtnUP(UINT nCurseur = 0, const RECT* pRectAnnulation = nullptr);

    BOOL OnBeginDrag(CWnd* pWnd) override;
    HRESULT QueryContinueDrag(BOOL bEscapePressed, DWORD dwKeyState) override;
    HRESULT GiveFeedback(DROPEFFECT dropEffect) override;

    bool m_bDemarreImmediat = false; // without waiting for the mouse to move

private:
    enum class eATTENTE
    {
        CONTINUE,
        COMMENCE,
        ABANDONNE
    };
    eATTENTE eTraiteMessage(const MSG& stMessage, DWORD dwDebut) const;

    UINT m_nCurseur;
    RECT m_rcAnnulation = {};
    bool m_bBoutonEnfonce = false; // seen down since the drag began
};

// Sources are counted; this gives the maker's reference back.
struct CRendSource
{
    void operator()(COleDataSource* pcl) const { pcl->InternalRelease(); }
};
template <class T>
using CSourcePtr = std::unique_ptr<T, CRendSource>;
