#pragma once
// What the drawing of live objects needs of a device context: frames, texts and control looks, in the DC's logical
// units, so that everything follows its zoom.

#include "platform/live/objects/appearance.h"
#include "platform/windows/gdi/surface.h"

#include <functional>
#include <mutex>
#include <optional>
#include <QPainter>
#include <QPainterPath>
#include <QStyle>

class QStyleOption;

constexpr bool bVide(const RECT& rc) { return rc.right <= rc.left || rc.bottom <= rc.top; }
constexpr RECT rcGonfle(const RECT& rc, LONG dx, LONG dy)
{
    return {rc.left - dx, rc.top - dy, rc.right + dx, rc.bottom + dy};
}
constexpr RECT rcDecale(const RECT& rc, LONG dx, LONG dy)
{
    return {rc.left + dx, rc.top + dy, rc.right + dx, rc.bottom + dy};
}
RECT rcCommun(const RECT& a, const RECT& b);
// A rectangle of that size in the middle of the other.
RECT rcCentre(const RECT& rc, SIZE taille);
// A rectangle of that size at the start, in the middle or at the end of the other: across, and down.
RECT rcAligne(const RECT& rc, SIZE taille, int nH, int nV);

// What a frame of that kind takes at each side.
int nGetEpaisseurCadre(const stCADRESTYLE& st);
QBrush clGetFondCadre(const stCADRESTYLE& st, const QRectF& rc); // the frame's colour or gradient over that rectangle
stCADRESTYLE stSansFond(stCADRESTYLE st);                        // what lies there stays in sight
QPainterPath clGetDedansCadre(const stCADRESTYLE& st,
                              const QRectF& rc); // empty unless it is round, or has round corners
// A state of a picture that has several side by side, at one step of its animation; the first where it has fewer.
QImage clEtatImage(const QImage& clImage, int nEtat, int nEtats, int nEtapes = 1, int nEtape = 0);
QImage clSilhouette(const QImage& clImage, COLORREF cl); // the shape of a picture, all in one colour
// With a width the text is cut into lines that fit.
SIZE TailleTexte(const LOGFONTW& stPolice, const CXYString& sTexte, int nLargeurMax = 0, bool bLettreAppel = true);
RECT rcMots(const RECT& rc, const CXYString& sTexte, const stTEXTESTYLE& st); // the piece that the words take
COLORREF clGetFondPage(const CXYString& sHTML, COLORREF clSinon);             // which the page chooses itself

// A picture in nine zones: corners as they are, sides and middle stretched or repeated.
void PeintNeufImages(QPainter& clPeintre, const QRect& rc, const QImage& clImage, const stDECOR9IMAGE& stDecor);

class CToile
{
public:
    explicit CToile(HDC hdc) : m_hdc(hdc) {}

    HDC hGet() const { return m_hdc; }
    // Colours that stand for none draw nothing.
    void Remplit(const RECT& rc, COLORREF cl) const;
    void Contour(const RECT& rc, COLORREF cl, int nEpaisseur = 1) const;
    // In a drawing that is made smaller, the inside of a frame may cover its lines: draws the first frame again, if it
    // had that rectangle.
    void RepasseContour(const RECT& rc) const;
    void Cadre(const RECT& rc, const stCADRESTYLE& st) const; // with its background
    // The shadow that everything casts which the function draws there, on a canvas of the same units.
    void OmbreFloue(SIZE taille, const stFLOUSTYLE& st, const std::function<void(const CToile&)>& fDessine) const;
    void NeufImages(const RECT& rc, const QImage& clImage, const stDECOR9IMAGE& stDecor) const;
    void Points(const RECT& rc, SIZE pas, COLORREF cl) const; // one pixel at every step, from the corner on
    QBrush clDessous(const RECT& rc) const;                   // what is there now, for painting that rectangle

    enum eOPTIONTEXTE
    {
        PLUSIEURSLIGNES = 1,
        SANSLETTREAPPEL = 2, // "&" is a character as any other
        GRISE = 4,
        RTF = 8, // when it is such a text
        HTML = 16,
        COUPE = 32, // a line that doesn't fit is cut
        COUPEMILIEU = 64,
        LETTRECACHEE = 256, // no line below the letter that "&" marks
        AUTREFOND = 512     // the text stands on another background than that of its looks
    };
    // Aligned as the style says; what doesn't fit ends with an ellipsis, also in several lines.
    void Texte(const RECT& rc, const CXYString& sTexte, const stTEXTESTYLE& st, int nOptions = 0) const;
    // In the middle, turned to the left by so many degrees.
    void TexteTourne(const RECT& rc, const CXYString& sTexte, const stTEXTESTYLE& st, int nDegres) const;

    // Calls the function with a painter whose unit is ours and whose point (0, 0) is the rectangle's corner; its edges
    // fall on the same pixels as those of a filled rectangle. Only one thread paints at a time.
    template <class F>
    void Peint(const RECT& rc, F&& fPeint) const
    {
        if (bVide(rc)) return;
        const CPeinture clPeinture(m_hdc, rc);
        if (clPeinture.m_clPeintre) fPeint(*clPeinture.m_clPeintre, QRect(0, 0, rc.nLargeur(), rc.nHauteur()));
    }
    // Paints what many objects show alike: once for each size and key. The key tells everything else that the picture
    // depends on.
    void PeintPartage(const RECT& rc, std::uint64_t qwCle,
                      const std::function<void(QPainter&, const QRect&)>& fPeint) const;
    void Controle(const RECT& rc, QStyle::ControlElement eElement, QStyleOption& stOption, bool bGrise = false) const;
    void Primitive(const RECT& rc, QStyle::PrimitiveElement eElement, QStyleOption& stOption,
                   bool bGrise = false) const;

private:
    void TexteRiche(const RECT& rc, const QString& sHTML, const stTEXTESTYLE& st, COLORREF clTexte, bool bGrise) const;
    void TexteSimple(const RECT& rc, const CXYString& sTexte, const stTEXTESTYLE& st, COLORREF clTexte,
                     int nOptions) const;

    struct CPeinture
    {
        CPeinture(HDC hdc, const RECT& rc);
        std::lock_guard<std::recursive_mutex> m_clVerrou;
        CPeintreDC m_clPeintre;
    };

    struct stCONTOUR
    {
        RECT rc;
        COLORREF cl;
        int nEpaisseur;
    };
    HDC m_hdc;
    mutable std::optional<stCONTOUR> m_stReduit; // the first one that was made smaller
};

// The size of a text that the canvas draws with these options, and that may have looks of its own.
SIZE TailleTexteRiche(const LOGFONTW& stPolice, const CXYString& sTexte, int nOptions, int nLargeurMax = 0);

// What is drawn in the rectangle while it lives lets through what was there.
class CTransparence
{
public:
    CTransparence(HDC hdc, const RECT& rc, int nOpacite); // percent
    CTransparence(const CTransparence&) = delete;
    CTransparence& operator=(const CTransparence&) = delete;
    ~CTransparence();

private:
    HDC m_hdc;
    int m_nOpacite;
    QRect m_rcPixels;
    QImage m_clFond;
};

// White that is painted there while it lives, around everything else and in pale edges, lets through what was there.
class CSansBlanc
{
public:
    CSansBlanc(HDC hdc, const RECT& rc);
    CSansBlanc(const CSansBlanc&) = delete;
    CSansBlanc& operator=(const CSansBlanc&) = delete;
    ~CSansBlanc();

private:
    HDC m_hdc;
    QRect m_rcPixels;
    QImage m_clFond;
};

// While it lives, drawing stays inside the rectangle.
class CDecoupe
{
public:
    CDecoupe(HDC hdc, const RECT& rc) : m_hdc(hdc), m_nSauve(SaveDC(hdc))
    {
        IntersectClipRect(hdc, rc.left, rc.top, rc.right, rc.bottom);
    }
    CDecoupe(const CDecoupe&) = delete;
    CDecoupe& operator=(const CDecoupe&) = delete;
    ~CDecoupe() { RestoreDC(m_hdc, m_nSauve); }

private:
    HDC m_hdc;
    int m_nSauve;
};

// While it lives, the DC's point (0, 0) is the rectangle's corner; drawing may be kept inside too.
class CRepere
{
public:
    CRepere(HDC hdc, const RECT& rc, bool bClip);
    CRepere(const CRepere&) = delete;
    CRepere& operator=(const CRepere&) = delete;
    ~CRepere();

private:
    HDC m_hdc;
    int m_nSauve = 0;
    POINT m_ptAvant{};
};
