#pragma once
// Draws an internal window inside the control that shows it.

#include "base/containers/reference_counting.h"
#include "platform/live/interface/live_object.h"

#include <map>
#include <tuple>

class CDC;
class CEBase;
class CEFenetre;
class CObjetFenetre;
class IFenetreVivante;
class IImagePeinture;

// Loaded, for reading, and shown in that language; null when the project has no such internal window, or it can't be
// read.
CTReference<CObjetFenetre> pOuvreObjetFenetreParNom(const CXYString& sNom, int nLangue = 0);

// What a control drops, as it looks in that language: an internal window or another one. Null when there is none.
CTReference<IFenetreVivante> pCreeFenetrePopup(const CXYString& sNom, int nLangue);

// What the painter asks of its owner.
class IFIPainterQuery
{
public:
    virtual bool bChargeContenu() const = 0; // whatever the editor's option says
    virtual bool bAfficheNom() const = 0;
    virtual COLORREF LitCouleurFond() const = 0; // -1 and 0xFF000000: none
    virtual CXYString LitNomFenetre() const = 0; // empty while none is chosen
    virtual int nGetAgencement() const = 0;      // the language to show it in
    virtual const CEFenetre* pGetFenetreAutour() const = 0;
    virtual CEBase* pGetMontrant() const { return nullptr; } // the control whose records it follows; null: its own ones

protected:
    ~IFIPainterQuery() = default;
};

class CFIPainter final : public ICallBackPaintEd
{
public:
    // A veil tells the picture from controls that can be edited here.
    CFIPainter(const IFIPainterQuery& clQuery, bool bVoile);
    ~CFIPainter() override;

    void Peint(HDC hdc, int nLargeur, int nHauteur) override;
    void OnMessage(WPARAM nQuoi, LPARAM nValeur) override;
    void EnregistreRappel(bool) override {} // the owner hands the painter to the live object

    bool bChargeApercu(CDC* pclDC, HWND hwndParent); // without DC, only tells whether the window can be opened
    void LibereApercu();
    void Perime() { m_bPerime = true; } // the next paint makes the picture anew

    static bool bGetRectFenetreInterne(const CXYString& sNom, RECT& rc);

private:
    void Prepare(CDC& clDC, const CXYString& sNom, SIZE taille);
    void MajApercu(const CXYString& sNom, CDC& clDC, HWND hwndParent);
    CTReference<IImagePeinture> pRend(CObjetFenetre& clObjet, CDC& clDC, HWND hwndParent);
    COLORREF clGetFond(CDC& clDC) const;
    void DessineApercu(CDC& clDC, const RECT& rc) const;

    const IFIPainterQuery& m_clQuery;
    const bool m_bVoile;
    CTReference<IImagePeinture> m_clApercu;
    // By the row of a looper, the state, and the ground on which it was drawn.
    std::map<std::tuple<int, int, COLORREF>, CTReference<IImagePeinture>> m_tabApercus;
    int m_nRangee = 0, m_nEtat = 0; // the row and the state that are painted next
    COLORREF m_clFond = 0;
    SIZE m_taille{};          // of the place that it was drawn for
    int m_nPourcentage = 100; // of the texts around it
    CXYString m_sNom;         // of the window that was looked for last
    bool m_bVivant = false;   // the picture was drawn by the window, and is no stored thumbnail
    bool m_bPerime = true;
    bool m_bAgencements = false; // of the window: another size of the place may call for another one
    bool m_bEnCours = false;     // windows may show each other
};
