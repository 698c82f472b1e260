#pragma once
// The docked pane "Aperçu position fenêtres": where the windows being edited will open, on screens of several sizes.
// There the user activates them by a click, moves them with the mouse, and chooses how they open.

#include "base/text/shared_text.h"
#include "platform/mfc/wnd.h"
#include "view/document/window_followers.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

class CDocFenetre;

// Which screens are shown. One of them is the reference, on which the windows stand; it is always shown.
class CResolutionsApercu
{
public:
    static constexpr std::array<SIZE, 6> TAILLES{
        {{640, 480}, {800, 600}, {1024, 768}, {1152, 864}, {1280, 1024}, {1600, 1200}}};
    static constexpr int NOMBRE = static_cast<int>(TAILLES.size());

    // The screens as the user left them: 'X' for shown, else a space. Those beyond the text follow the size of his own.
    CResolutionsApercu(SIZE ecran, std::u16string_view sReglage);
    std::u16string sGetReglage() const;

    bool bVisible(int n) const { return m_tabVisibles[n]; }
    int nGetReference() const { return m_nReference; }
    int nGetDerniere() const; // the largest that is shown

    void MontreToutes() { m_tabVisibles.fill(true); }
    void Bascule(int n);
    void FixeReference(int n);
    void FixeActuelle(SIZE ecran); // takes the size of the user's screen; the largest when none is of its size

private:
    std::array<bool, NOMBRE> m_tabVisibles{};
    int m_nReference = -1;
};

class CApercuPosFenetre final : public CWnd, public CSuiveurFenetres
{
public:
    static constexpr UINT IDENTIFIANT = 6696; // and the text of its title, and its menu

    explicit CApercuPosFenetre(const CXYString& sSection); // of the settings
    ~CApercuPosFenetre() override;
    bool bCree(HWND hParent);

    // Windows of phones and tablets are known, too, but have no place to show.
    void AjouteFenetre(CDocFenetre& clDoc);
    void RetireFenetre(CDocFenetre& clDoc);
    void MetAJourFenetre(CDocFenetre& clDoc);
    void ActiveFenetre(CDocFenetre& clDoc); // brings it to the front

    struct stFENETRE
    {
        RECT rc; // in the pane, as last painted
        bool bBarreTitre;
        int nModeOuverture;
        CDocFenetre* pclDoc;
    };
    const std::vector<stFENETRE>& tabGetFenetres() const { return m_tabFenetres; } // the active one is the last
    int nFenetreSousPoint(POINT pt) const;                                         // -1 without

    void OnPaint();
    void OnContextMenu(CWnd* pclFenetre, POINT pt);
    void OnLButtonDown(UINT nFlags, POINT pt);
    void OnLButtonUp(UINT nFlags, POINT pt);
    void OnMouseMove(UINT nFlags, POINT pt);
    void OnToutes();
    void OnActuelle();
    void OnTexte();
    void OnReference(UINT nCommande);
    void OnVisible(UINT nCommande);
    void OnModeOuverture(UINT nCommande);
    void OnUpdateMenu(CCmdUI* pCmdUI);
    DECLARE_MESSAGE_MAP()

private:
    void FenetreOuverte(CDocFenetre& clDoc) override { AjouteFenetre(clDoc); }
    void FenetreFermee(CDocFenetre& clDoc) override { RetireFenetre(clDoc); }
    void FenetreActualisee(CDocFenetre& clDoc) override;
    void ContenuChange(CDocFenetre& clDoc) override { MetAJourFenetre(clDoc); }

    std::vector<stFENETRE>::iterator itCherche(const CDocFenetre* pclDoc);
    void Redessine();
    bool bDedans(POINT pt) const;
    void InvalideGlissee();
    void FinitGlisser();
    void Deplace(CDocFenetre& clDoc, int dx, int dy);
    void ChangeModeOuverture(int nMode);

    void CalculeEchelle(SIZE taille);
    void DessineResolution(CDC& clDC, int nResolution) const;
    void DessineTextes(CDC& clDC) const;
    void DessineFenetres(CDC& clDC);
    void DessineFenetre(CDC& clDC, stFENETRE& st, bool bActive) const;
    void DessineMiniature(CDC& clDC, const stFENETRE& st, bool bActive, RECT rc) const;

    const CXYString m_sSection;
    CResolutionsApercu m_clResolutions;
    bool m_bTexte = true;               // each screen tells its size
    POINT m_ptOrigine{};                // the corner that all screens share
    float m_fEchelle = 1;               // pixels of the screen for one of the pane
    CDocFenetre* m_pclMenu = nullptr;   // the window on which the menu was opened last
    CDocFenetre* m_pclGlisse = nullptr; // the window that the mouse drags
    POINT m_ptDepart{}, m_ptDecalage{};
    std::vector<stFENETRE> m_tabFenetres;
};

CApercuPosFenetre* pGetApercuPosFenetre(); // the module's; null without
