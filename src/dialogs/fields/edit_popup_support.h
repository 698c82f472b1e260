#pragma once

#include "base/ui/animation_timer.h"
#include "dialogs/runtime/dialog_pilot.h"

#include <optional>

// A popup that slides into place beside a rectangle. Its window sends "__OnMsgAnimPosition" on the message 0x408, and
// "OnFermetureSupport" when it closes.
class CFSupportPopupEditInPlace : public CKXDialogPilot
{
public:
    enum eCOTE
    {
        COTE_GAUCHE,
        COTE_DROITE,
        COTE_DESSOUS,
        COTE_DESSUS, // over the anchor's top-left corner
    };
    CFSupportPopupEditInPlace(const CXYString& sFenetre, HWND hParent);
    ~CFSupportPopupEditInPlace() override;

    static const char16_t* pszNomFenetreEditInPlace() { return u"FI_EditInPlace"; }
    void FixeAncre(const RECT& rcEcran) { m_rcAncre = rcEcran; }
    void CalculePositionFinale(POINT& pt) const; // below the anchor, or above, where that side of it has no room
    void CalculePositionDepart(POINT& pt) const;
    void DemarreAnimation(); // from where the window is

    std::vector<CTReference<ISimpleCallBackVOID>> m_tabCallBacksFin; // of each animation
    CTReference<CKXUnknown> m_pInterface;                            // kept until the popup closes
    int m_nCote = COTE_GAUCHE;
    int m_nDecalage = 70;
    SIZE m_szDebut = {}, m_szFin = {}; // without an end size the window keeps its own
    int m_nDuree = 600;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

    void OnFermetureSupport();
    void OnMsgAnimPosition();

    const CXYString m_sNomFenetre;
    RECT m_rcAncre = {};

private:
    struct stGLISSEMENT : STAnimation
    {
        POINT ptDebut = {}, ptFin = {};
        int nOpacite = 0; // at first
        SIZE szDebut = {}, szFin = {};
    };
    void ArreteTimer();
    void Place(const stGLISSEMENT& st);

    UINT_PTR m_nTimer = 0;
    std::optional<stGLISSEMENT> m_pAnimation;
};
