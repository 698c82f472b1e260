#pragma once

#include "platform/windows/fields.h"
#include "platform/windows/user/window.h"

#include <QString>

class QAbstractButton;

// What each kind of field can do. A kind overrides what it knows; all else answers failure.
class CChamp
{
public:
    CChamp(HWND hWnd, enCHAMP eGenre, UINT uOptions, QWidget* pWidget)
        : m_hWnd(hWnd), m_eGenre(eGenre), m_uOptions(uOptions), m_pWidget(pWidget)
    {
    }
    virtual ~CChamp() = default;
    CChamp(const CChamp&) = delete;
    CChamp& operator=(const CChamp&) = delete;

    virtual QString sTexte() const { return {}; }
    virtual void FixeTexte(const QString&) {}
    virtual int nValeur() const { return 0; }
    virtual bool bFixeValeur(int) { return false; }
    virtual bool bFixeBornes(int, int) { return false; }
    virtual void FixeLettre(int) {}
    virtual bool bFixeAlignement(Qt::Alignment) { return false; }
    virtual bool bFixeImage(const QPixmap&) { return false; }

    virtual bool bFixeIndice(const QString&) { return false; }
    virtual bool bFixeTaille(int) { return false; }
    virtual bool bLitSelection(int&, int&) const { return false; }
    virtual bool bSelectionne(int, int) { return false; }
    virtual bool bFixeLecture(bool) { return false; }
    virtual bool bEdite(UINT) { return false; } // WM_COPY and its like

    virtual bool bFixeColonnes(const std::vector<stCOLONNECHAMP>&) { return false; }
    virtual int nLargeur(int) const { return -1; }

    virtual int nLignes() const { return -1; }
    virtual int nInsere(int, const std::vector<std::u16string>&, int) { return -1; }
    virtual bool bVide() { return false; }
    virtual QString sCellule(int, int) const { return {}; }
    virtual bool bFixeCellule(int, int, const QString&) { return false; }
    virtual bool bFixeImageLigne(int, int, const QPixmap&) { return false; }
    virtual bool bFixeCouleursLigne(int, const QBrush&, const QBrush&) { return false; }
    virtual bool bPlie(int, bool) { return false; }
    virtual bool bPliee(int) const { return false; }
    virtual int nCourante() const { return -1; }
    virtual bool bFixeCourante(int) { return false; }
    virtual bool bSelectionneLigne(int, bool) { return false; }
    virtual std::vector<int> tabSelection() const { return {}; }
    virtual bool bMontre(int, bool) { return false; }
    virtual int nPremiere() const { return -1; }
    virtual int nSous(QPoint) const { return -1; }
    virtual int nColonneSous(QPoint) const { return -1; }
    virtual QRect rcLigne(int) const { return {}; }
    virtual bool bEditeCellule(int, int) { return false; }
    virtual void QuitteCellule() {}
    virtual bool bEditeA(QPoint) const { return false; } // the cell that is edited lies there
    virtual bool bCache(int, bool) { return false; }
    virtual bool bFixeAspect(PFNASPECTCELLULE) { return false; }

    virtual bool bFixeMarges(int /*nGauche*/, int /*nDroite*/) { return false; } // room for accessories
    virtual bool bChangeAttribut(enATTRIBUTRICHE) { return false; }

    virtual bool bVeut(int) const { return false; }           // the field wants the key, also where dialogs use it
    virtual bool bTransparent(QPoint) const { return false; } // clicks there go to what lies beneath

    // Tells the listener, unless it is the program itself that changes the field.
    void Signale(enEVTCHAMP eEvt, int nLigne = -1, int nColonne = -1);

    const HWND m_hWnd;
    const enCHAMP m_eGenre;
    const UINT m_uOptions;
    QWidget* const m_pWidget;
    PFNEVTCHAMP m_pfn;
    int m_nSilence = 0;
    HFONT m_hPolice = nullptr;
    std::vector<QAbstractButton*> m_tabAccessoires; // children of the widget
};

std::shared_ptr<CChamp> pCreeSimple(HWND hWnd, enCHAMP eGenre, UINT uOptions); // fields_simple.cpp
std::shared_ptr<CChamp> pCreeLignes(HWND hWnd, enCHAMP eGenre, UINT uOptions); // fields_rows.cpp
std::shared_ptr<CChamp> pCreeSaisieRiche(HWND hWnd, UINT uOptions);            // fields_rich_text.cpp
