#pragma once
// Lines to which the sides of a dragged element are attracted. All in pixels of the edited window.

#include "platform/windows/types.h"

#include <climits>
#include <vector>

class CPositionAuto;
class IElemGuide;
class IMagnetisme_ContextDessin;

// Sides, of a guide and as the bits of those that a drag moves.
constexpr DWORD COTE_GAUCHE = 0x1, COTE_DROITE = 0x2, COTE_HAUT = 0x4, COTE_BAS = 0x8, COTE_MILIEU_Y = 0x10,
                COTE_MILIEU_X = 0x20;
constexpr DWORD COTES_X = COTE_GAUCHE | COTE_DROITE | COTE_MILIEU_X, COTES_Y = COTE_HAUT | COTE_BAS | COTE_MILIEU_Y;
constexpr DWORD COTES_DEBUT = COTE_GAUCHE | COTE_HAUT;

// What a guide comes from.
constexpr DWORD GUIDE_BORD = 0x1, GUIDE_SAISIE = 0x2, GUIDE_MARGE = 0x4, GUIDE_CENTRE = 0x8, GUIDE_TEXTE = 0x10;

// Right and bottom sides go to its position, left and top ones further on by its offset: the usual gap lies between.
class CGuide
{
public:
    struct stGUIDE
    {
        int nPosition;
        DWORD dwCote;
        int nDecalage;
        int nPoids; // the heavier, the more it attracts
        DWORD dwFamille;
        int nDebut = INT_MIN, nFin = INT_MAX; // extent along the line
    };
    CGuide(const stGUIDE& st, const CPositionAuto* pclProprietaire) : m_st(st), m_pclProprietaire(pclProprietaire) {}
    CGuide(const CGuide&) = delete;
    CGuide& operator=(const CGuide&) = delete;
    virtual ~CGuide() = default;

    const stGUIDE& stGet() const { return m_st; }
    bool bHorizontal() const { return m_st.dwCote & COTES_Y; }
    bool bDeDebut() const { return m_st.dwCote & COTES_DEBUT; }
    void AjouteElement(IElemGuide* pclElement) { m_tabElements.push_back(pclElement); }
    int nGetNbElements() const { return static_cast<int>(m_tabElements.size()); }
    const std::vector<IElemGuide*>& tabGetElements() const { return m_tabElements; }

    // How much a point attracts itself to the guide, 0 not at all. Start: it lies on a left or top side.
    virtual int nScorePoint(POINT pt, bool bDebut) const;
    virtual void nPlacePoint(POINT& pt, bool bDebut) const;

    // Score and place of a whole rectangle, that of the element if there is one. Other families count little.
    virtual int nScoreRect(const RECT& rc, DWORD dwFamilles, const IElemGuide* pclElement) const;
    virtual void nPlaceRect(RECT& rc) const;
    virtual bool bTouche(const RECT& rc) const; // a side lies on it

    virtual void Dessine(IMagnetisme_ContextDessin& clContexte) const;
    virtual void Invalide(IMagnetisme_ContextDessin& clContexte) const;

protected:
    int nScoreFinal(int nScore, DWORD dwFamilles, const IElemGuide* pclElement) const;
    void TranslateAuTravers(RECT& rc, int nDelta) const;
    const CPositionAuto* pGetProprietaire() const { return m_pclProprietaire; }
    int nAuTravers(POINT pt) const { return bHorizontal() ? pt.y : pt.x; }
    int nLeLong(POINT pt) const { return bHorizontal() ? pt.x : pt.y; }
    // From a place along the guide to the nearest of its elements; 0 beside one.
    int nDistanceElements(int nLeLong) const;
    bool bPointLeLongDElement(int nLeLong) const { return nDistanceElements(nLeLong) == 0; }

private:
    struct stSCORES
    {
        int nDebut, nFin;
    };
    stSCORES stScoreCotes(const RECT& rc) const;
    RECT rcBande(int nDebut, int nFin) const; // along the line as far as it reaches

    stGUIDE m_st;
    const CPositionAuto* m_pclProprietaire; // says where elements lie; null: they do
    std::vector<IElemGuide*> m_tabElements;
};

// The middle of an element, for other middles. Its offset is how wide it catches.
class CGuideCentre : public CGuide
{
public:
    using CGuide::CGuide;

    int nScorePoint(POINT, bool) const override { return 0; }
    void nPlacePoint(POINT&, bool) const override {}
    int nScoreRect(const RECT& rc, DWORD dwFamilles, const IElemGuide* pclElement) const override;
    void nPlaceRect(RECT& rc) const override;
    bool bTouche(const RECT& rc) const override;
    void Dessine(IMagnetisme_ContextDessin& clContexte) const override;
    void Invalide(IMagnetisme_ContextDessin& clContexte) const override;

protected:
    virtual COLORREF GetCouleur() const { return RGB(51, 153, 255); }

private:
    int nMilieu(const RECT& rc) const;
};

// The line on which a caption stands, for the captions of what is positioned.
class CGuideTexte : public CGuideCentre
{
public:
    using CGuideCentre::CGuideCentre;

    int nScoreRect(const RECT& rc, DWORD dwFamilles, const IElemGuide* pclElement) const override;
    void nPlaceRect(RECT& rc) const override;
    bool bTouche(const RECT& rc) const override;

protected:
    COLORREF GetCouleur() const override { return RGB(255, 153, 153); }

private:
    const int* pChercheLigne(const RECT& rc) const; // of the first caption that it catches
};
