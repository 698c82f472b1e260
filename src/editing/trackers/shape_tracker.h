#pragma once
// The frame of a free line. The line is a band: its two ends are dragged, and the edge across from it.

#include "editing/trackers/frame_tracker.h"

#include <array>

// The edge across from the line, from its start to its end; then the line, from its end to its start.
using CQuadrilatere = std::array<POINT, 4>;
enum eCOINLIGNE
{
    COIN_DEBUTBORD,
    COIN_FINBORD,
    COIN_FIN,
    COIN_DEBUT
};
constexpr int MARGE_LIGNE = 6; // between the band and the rectangle of its shape

constexpr POINT MilieuPoints(POINT p, POINT q) { return {p.x + (q.x - p.x) / 2, p.y + (q.y - p.y) / 2}; }
CQuadrilatere tabDecale(CQuadrilatere tab, int dx, int dy);
RECT RectEnglobantQuadrilatere(const CQuadrilatere& tab, int nMarge = MARGE_LIGNE);
// The band along the line that fills the rectangle of a shape.
CQuadrilatere CalculeCoinsFormeLigne(const RECT& rc, POINT ptDebut, POINT ptFin);

class CFormeTracker : public CCadreTracker
{
    DECLARE_CLASSE_RUNTIME(CCadreTracker)
public:
    explicit CFormeTracker(const CQuadrilatere& tab);

    void FixePoints(const CQuadrilatere& tab);
    const CQuadrilatere& GetPoints() const { return m_tabLogiques; } // after a drag the new ones

    void Deplace(POINT pt) override;
    void FixeZoom(int nZoom) override;
    int nTrack(CWnd* pclFenetre, POINT pt, UINT nOptions, CElementSelection* pclClient) override;
    void GetRectPoignee(int nPoignee, RECT& rc) const override;
    void Dessine(CDC* pclDC, int nAspect) override;
    int nGetMargeCadre() const override { return -1; }
    void AdjustRect(int nPoignee, RECT* prc) override;

protected:
    int nTrackHandle(int nPoignee, CWnd* pclFenetre, POINT pt, CWnd* pclDecoupe) override;
    int nResultatInchange(int, int nBoucle) const override { return nBoucle; }
    int nNormaliseHit(int nPoignee) const override;
    void DessineRectGlisse(CDC* pclDC, RECT rc, SIZE tailleBord, RECT rcDernier, SIZE tailleDernier) override;
    void AfficheBulle(CWnd*, CDC*) override {}
    std::unique_ptr<ISaisieTracker> pCreeSaisie(POINT) override { return nullptr; }

private:
    CQuadrilatere tabZoome() const;
    void SuitExtremite(int nCoin, SIZE decalage);
    void SuitBord(SIZE decalage);

    CQuadrilatere m_tabLogiques{};
    CQuadrilatere m_tabPoints{};   // zoomed; they follow the mouse
    CQuadrilatere m_tabDerniers{}; // shown at the last step of a drag
};
