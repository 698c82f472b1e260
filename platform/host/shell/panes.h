#pragma once
// The panes around the documents. Those of one side share its room: one is in front, and tabs below it lead to the
// others. Sides are sized by their inner edge, and come back at the next start as they were left.

#include "platform/mfc/frame.h"

#include <string>
#include <vector>

class CReglagesHote;

enum class enCOTE
{
    Gauche,
    Droite,
    Bas,
};

void DessineCroix(CDC& clDC, const RECT& rc); // the cross that closes a pane or a document, with the selected pen

class CCoteVolets : public CControlBar
{
public:
    explicit CCoteVolets(enCOTE eCote) : m_eCote(eCote) {}
    BOOL Create(CFrameWnd* pclCadre);

    struct stVOLET
    {
        UINT nCommande = 0; // the command that shows and hides it, and its name among the settings
        std::u16string sTitre{};
        HWND hFenetre = nullptr; // a child of the side from here on
        bool bOuvert = false;
    };
    void Ajoute(const stVOLET& st);
    const stVOLET* pCherche(UINT nCommande) const;
    void Montre(UINT nCommande, bool bMontre); // in front
    const std::vector<stVOLET>& tabGetVolets() const { return m_tabVolets; }

    void Lit(const CReglagesHote& clReglages);
    void Ecrit(CReglagesHote& clReglages) const;

    SIZE CalcFixedLayout(BOOL bStretch, BOOL bHorz) override;
    void DoPaint(CDC* pDC) override;
    void OnSize(UINT nType, int cx, int cy);
    void OnLButtonDown(UINT nFlags, POINT pt);
    BOOL OnSetCursor(CWnd* pclFenetre, UINT nZone, UINT nMessage);
    DECLARE_MESSAGE_MAP()

private:
    RECT rcDedans() const;    // without the edge
    RECT rcFermeture() const; // the cross of the title
    std::vector<int> tabOuverts() const;
    RECT rcOnglet(int nRang) const; // among the open ones
    bool bSurBord(POINT pt) const;
    void SuitBord();
    void Place();

    const enCOTE m_eCote;
    int m_nEpaisseur = 0;
    UINT m_nDevant = 0; // command of the pane in front
    std::vector<stVOLET> m_tabVolets;
};
