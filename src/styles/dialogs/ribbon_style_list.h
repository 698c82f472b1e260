#pragma once
// The gallery of styles for the selected controls: a click applies one, the keys show what it would do. It stands in a
// window "FI_ListeStyleRuban", which whoever shows it keeps up to date.

#include "styles/dialogs/style_list.h"

#include <array>

class CTrackingIDClientFonc;
class CVueFenetre;

// The row that takes a control's style away.
class CCacheStyleItemDissocie final : public CCacheStyleItem
{
public:
    CCacheStyleItemDissocie();

    CXYString sGetNomOrigine() const override { return m_sNom; }
    CXYString sGetNomStyle() const override { return m_sNom; }
    COLORREF nGetCouleur() const override { return RGB(255, 0, 0); }
    int nGetOrigine() const override { return ORIGINE_DISSOCIE; }
    bool bGetIdentite(std::uint64_t& qwFeuille, DWORD& dwStyle) const override
    {
        qwFeuille = 0, dwStyle = 0;
        return true;
    }
    std::vector<BYTE> tabPrepareApercu(CApercuStyle&, SIZE) const override;
    std::unique_ptr<CFoncUtil> pCreeFonc(const CListeElementsBase& tabChamps) const override;

private:
    const CXYString m_sNom;
};

// What lies behind the pictures of a list: four buttons in a window "SCCouleurListeStyle".
class CFDCSelCouleurListeStyleRuban : public CKXDialChamp
{
public:
    CFDCSelCouleurListeStyleRuban(CFDCZRListeStyle& clListe, IKXDialChamp* pclParent);

    void AfficheModeFond(int nMode);
    void AppliqueModeFond(int nMode);
    void FixeCouleurFenetre(COLORREF cl);
    void CopieDepuis(CFDCSelCouleurListeStyleRuban& clAutre);
    void AfficheModeCourant() { AfficheModeFond(m_clListe.nGetModeFond()); }
    void TransmetModeFond(CFDCSelCouleurListeStyleRuban& clAutre);

protected:
    tACTIONS pGetTableActions() override;
    void OnApresInitChamps() override { AfficheModeCourant(); }

private:
    void OnClicCouleur();

    CFDCZRListeStyle& m_clListe;
    COLORREF m_clFenetre;
    bool m_bInitialise = false;
};

class CFDCListeStyleRuban : public CKXDialChamp
{
public:
    explicit CFDCListeStyleRuban(IKXDialChamp* pclParent);
    ~CFDCListeStyleRuban() override;

    void Rafraichit(bool bForce); // without force, only for another selection, or one that has another style

    CFDCZRListeStyle& clGetListe() { return m_clListe; }
    CFDCSelCouleurListeStyleRuban& clGetFond() { return m_clFond; }

protected:
    tACTIONS pGetTableActions() override;
    void OnApresInitChamps() override;
    void OnFinDialogue(int nResultat) override;

private:
    static constexpr int NB_CACHES = 10;

    void OnOuvrePopup();
    void OnDoubleClic();
    void VideListe();
    bool bPerimee() const;
    void ConstruitListe(const CEBase& clElement);
    std::vector<CTReference<CGabaritFile>> tabGetSources(const CEBase& clElement) const;
    CCacheStyle& pGetCacheStyle(CGabaritFile& clFeuille, int nType, bool bMode);
    void SelectionneStyleCourant(const CListeElementsBase& tabSelection);

    std::unique_ptr<CFoncUtil> pCreeFoncStyle(CVueFenetre& clVue, const CCacheStyleItem& clItem) const;
    void AppliqueStyle(CTReference<CCacheStyleItem> clItem);
    void AfficheMenuStyle();

    // While the user browses with the keys, the style on which he rests is tried on the controls.
    void DemarreApercu();
    void LanceApercu();
    void ValideApercu();
    bool bTermineApercu(); // whether there was one
    bool bArreteAttente();
    static void OnTimer(HWND hWnd, UINT, UINT_PTR nTimer, DWORD);

    CFDCZRListeStyle m_clListe{this};
    CFDCSelCouleurListeStyleRuban m_clFond{m_clListe, this};
    CListeElementsBase m_tabSelection;             // of the last refresh: only compared
    CListeSurchargeStyle::stGABARIT m_stSelection; // the style of its first control
    bool m_bModifiable = false;
    int m_nType = -1;
    bool m_bMode = false;
    std::vector<CTReference<CGabaritFile>> m_tabSources;
    std::vector<CTReference<CCacheStyle>> m_tabCaches;
    DWORD m_dwConstruction = 0;
    UINT_PTR m_nTimer = 0;
    HWND m_hFenetre = nullptr;
    CTReference<CTrackingIDClientFonc> m_clEssai;
    CTReference<CCacheStyleItem> m_clEnAttente, m_clEssaye, m_clDissocie;
};
