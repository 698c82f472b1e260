#include "platform/live/drawing/canvas.h"

#include "base/text/access_letters.h"
#include "base/text/dates_and_colours.h"
#include "base/text/shared_text.h"
#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/rich_text.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/images/images.h"
#include "platform/windows/text_widgets.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>
#include <QAbstractTextDocumentLayout>
#include <QApplication>
#include <QRegularExpression>
#include <QStyleOption>
#include <QTextBlock>
#include <QTextCursor>
#include <QTextLayout>
#include <QTextOption>
#include <ranges>
#include <span>
#include <tuple>

namespace {

// Direction of a text's shadow by its kind. A relief has a light edge on the other side.
constexpr int PREMIER_RELIEF = 5, DERNIER_RELIEF = 8;
constexpr POINT s_tabOmbres[] = {{0, 0},  {1, 1},  {-1, -1}, {-1, 1}, {1, -1}, {1, 1}, {-1, -1},
                                 {-1, 1}, {1, -1}, {0, 1},   {0, -1}, {-1, 0}, {1, 0}};
constexpr int TOUTAUTOUR = std::size(s_tabOmbres); // in all eight directions

class CPoliceDC
{
public:
    CPoliceDC(HDC hdc, const LOGFONTW& st) : m_hdc(hdc), m_hPolice(CreateFontIndirectW(&st))
    {
        m_hAvant = SelectObject(hdc, m_hPolice);
    }
    CPoliceDC(const CPoliceDC&) = delete;
    CPoliceDC& operator=(const CPoliceDC&) = delete;
    ~CPoliceDC()
    {
        SelectObject(m_hdc, m_hAvant);
        DeleteObject(m_hPolice);
    }

private:
    HDC m_hdc;
    HFONT m_hPolice;
    HGDIOBJ m_hAvant;
};

std::recursive_mutex& clVerrouStyle()
{
    static std::recursive_mutex s_cl;
    return s_cl;
}
} // namespace

RECT rcCommun(const RECT& a, const RECT& b)
{
    const RECT rc{std::max(a.left, b.left), std::max(a.top, b.top), std::min(a.right, b.right),
                  std::min(a.bottom, b.bottom)};
    return bVide(rc) ? RECT{} : rc;
}

RECT rcCentre(const RECT& rc, SIZE taille)
{
    const LONG x = rc.left + (rc.nLargeur() - taille.cx) / 2, y = rc.top + (rc.nHauteur() - taille.cy) / 2;
    return {x, y, x + taille.cx, y + taille.cy};
}

RECT rcAligne(const RECT& rc, SIZE taille, int nH, int nV)
{
    const LONG x = rc.left + (rc.nLargeur() - taille.cx) * std::clamp(nH, 0, 2) / 2;
    const LONG y = rc.top + (rc.nHauteur() - taille.cy) * std::clamp(nV, 0, 2) / 2;
    return {x, y, x + taille.cx, y + taille.cy};
}

QImage clEtatImage(const QImage& clImage, int nEtat, int nEtats, int nEtapes, int nEtape)
{
    if (nEtats < 1 || nEtats > clImage.width()) nEtats = 1;
    if (nEtapes < 1 || nEtapes > clImage.height()) nEtapes = 1;
    if (nEtats == 1 && nEtapes == 1) return clImage;
    const int nLarge = clImage.width() / nEtats, nHaut = clImage.height() / nEtapes;
    return clImage.copy((nEtat < nEtats ? nEtat : 0) * nLarge, (nEtape < nEtapes ? nEtape : 0) * nHaut, nLarge, nHaut);
}

QImage clSilhouette(const QImage& clImage, COLORREF cl)
{
    if (clImage.isNull()) return clImage;
    QImage clForme = clImage.convertToFormat(QImage::Format_ARGB32_Premultiplied);
    QPainter clPeintre(&clForme);
    clPeintre.setCompositionMode(QPainter::CompositionMode_SourceIn);
    clPeintre.fillRect(clForme.rect(), clDepuisCOLORREF(cl));
    return clForme;
}

SIZE TailleTexte(const LOGFONTW& stPolice, const CXYString& sTexte, int nLargeurMax, bool bLettreAppel)
{
    const UINT uFormat = (nLargeurMax ? DT_WORDBREAK : 0) | (bLettreAppel ? 0 : DT_NOPREFIX);
    const QSize taille = tailleTexte(stPolice, sTexte.sGetChaine(), uFormat, nLargeurMax);
    if (!stPolice.lfEscapement) return {taille.width(), taille.height()};
    const QRect rcTourne = QTransform().rotate(stPolice.lfEscapement / 10.0).mapRect(QRect({0, 0}, taille));
    return {rcTourne.width(), rcTourne.height()};
}

// Of a text of several lines, as much as there is room for, with dots in place of the rest.
static CXYString sAvecPoints(const LOGFONTW& stPolice, const CXYString& sTexte, SIZE taille, bool bAuMilieu)
{
    const auto bTient = [&](const CXYString& s) { return TailleTexte(stPolice, s, taille.cx).cy <= taille.cy; };
    if (bTient(sTexte)) return sTexte;
    const std::u16string s = sTexte.sGetChaine();
    const auto sGarde = [&](std::size_t n) {
        const std::size_t nFin = bAuMilieu ? n / 2 : 0;
        return CXYString((s.substr(0, n - nFin) + u"\u2026" + s.substr(s.size() - nFin)).c_str());
    };
    const auto tab = std::views::iota(std::size_t{1}, s.size());
    const auto it = std::ranges::partition_point(tab, [&](std::size_t n) { return bTient(sGarde(n)); });
    return sGarde(static_cast<std::size_t>(it - tab.begin()));
}

// ---- Fills and frames -----------------------------------------------------------------------------------------------

void CToile::Remplit(const RECT& rc, COLORREF cl) const
{
    if (cl > 0xFFFFFF || bVide(rc)) return;
    if (const QRect rcPixels = rcVersPeripherique(m_hdc, rc); rcPixels.isEmpty()) {
        // Made smaller, a line may fall between two pixels: it takes the one before, which nothing after it covers.
        const CPeintreDC clPeintre(m_hdc, CPeintreDC::PERIPHERIQUE);
        if (clPeintre)
            clPeintre->fillRect(rcPixels.adjusted(rcPixels.width() ? 0 : -1, rcPixels.height() ? 0 : -1, 0, 0),
                                clDepuisCOLORREF(cl));
        return;
    }
    const COLORREF clAvant = SetBkColor(m_hdc, cl);
    ExtTextOutW(m_hdc, 0, 0, ETO_OPAQUE, &rc, nullptr, 0, nullptr);
    SetBkColor(m_hdc, clAvant);
}

void CToile::Contour(const RECT& rc, COLORREF cl, int n) const
{
    if (cl > 0xFFFFFF || bVide(rc)) return;
    if (rc.nLargeur() <= 2 * n || rc.nHauteur() <= 2 * n) return Remplit(rc, cl);
    if (const QRect rcPixels = rcVersPeripherique(m_hdc, rc); rcPixels.width() < rc.nLargeur()) {
        // Made smaller, a line may fall between two pixels: each side keeps one at least.
        if (!m_stReduit) m_stReduit = {rc, cl, n};
        const int nTrait = std::max(1, n * rcPixels.width() / rc.nLargeur());
        const CPeintreDC clPeintre(m_hdc, CPeintreDC::PERIPHERIQUE);
        if (clPeintre)
            for (const QRect& rcCote : QRegion(rcPixels) - rcPixels.adjusted(nTrait, nTrait, -nTrait, -nTrait))
                clPeintre->fillRect(rcCote, clDepuisCOLORREF(cl));
        return;
    }
    Remplit({rc.left, rc.top, rc.right, rc.top + n}, cl);
    Remplit({rc.left, rc.bottom - n, rc.right, rc.bottom}, cl);
    Remplit({rc.left, rc.top + n, rc.left + n, rc.bottom - n}, cl);
    Remplit({rc.right - n, rc.top + n, rc.right, rc.bottom - n}, cl);
}

void CToile::RepasseContour(const RECT& rc) const
{
    if (m_stReduit && EqualRect(&m_stReduit->rc, &rc)) Contour(rc, m_stReduit->cl, m_stReduit->nEpaisseur);
}

void PeintNeufImages(QPainter& clPeintre, const QRect& rcQt, const QImage& clImage, const stDECOR9IMAGE& st)
{
    // The four edges of three bands, with margins that leave some of the length between them.
    const auto tabBords = [](int nLongueur, int nAvant, int nApres) {
        const int nMax = std::max(0, (nLongueur - 1) / 2);
        return std::array{0, std::clamp(nAvant, 0, nMax), nLongueur - std::clamp(nApres, 0, nMax), nLongueur};
    };
    const auto xDe = tabBords(clImage.width(), st.rcMarges.left, st.rcMarges.right);
    const auto yDe = tabBords(clImage.height(), st.rcMarges.top, st.rcMarges.bottom);
    const auto x = tabBords(rcQt.width(), xDe[1], xDe[3] - xDe[2]),
               y = tabBords(rcQt.height(), yDe[1], yDe[3] - yDe[2]);
    for (std::size_t n = 0; n < st.tabZones.size(); n++) {
        const std::size_t i = n % 3, j = n / 3;
        const QRect rcDe(QPoint(xDe[i], yDe[j]), QPoint(xDe[i + 1] - 1, yDe[j + 1] - 1));
        const QRect rcVers = QRect(QPoint(x[i], y[j]), QPoint(x[i + 1] - 1, y[j + 1] - 1)).translated(rcQt.topLeft());
        if (!st.tabZones[n] || rcDe.isEmpty() || rcVers.isEmpty()) continue;
        if (i == 1 ? (j == 1 ? st.nModeCentre : st.nModeLargeur) : j == 1 && st.nModeHauteur) {
            clPeintre.setBrushOrigin(rcVers.topLeft());
            clPeintre.fillRect(rcVers, QBrush(clImage.copy(rcDe)));
        } else
            clPeintre.drawImage(rcVers, clImage, rcDe);
    }
}

void CToile::NeufImages(const RECT& rc, const QImage& clImage, const stDECOR9IMAGE& st) const
{
    if (clImage.isNull()) return;
    Peint(rc, [&](QPainter& clPeintre, const QRect& rcQt) {
        PeintNeufImages(clPeintre, {{0, 0}, rcQt.size()}, clImage, st);
    });
}

// The points fall on the pixels that a rectangle with that corner starts on, at every zoom.
void CToile::Points(const RECT& rc, SIZE pas, COLORREF cl) const
{
    QList<int> tabX, tabY;
    for (LONG x = rc.left; x < rc.right; x += pas.cx) tabX << rcVersPeripherique(m_hdc, {x, 0, x + 1, 1}).left();
    for (LONG y = rc.top; y < rc.bottom; y += pas.cy) tabY << rcVersPeripherique(m_hdc, {0, y, 1, y + 1}).top();
    const CPeintreDC clPeintre(m_hdc, CPeintreDC::PERIPHERIQUE);
    if (!clPeintre) return;
    QList<QPoint> tabPoints;
    for (const int y : tabY) {
        tabPoints.clear();
        for (const int x : tabX) tabPoints << QPoint(x, y);
        clPeintre->setPen(clDepuisCOLORREF(cl));
        clPeintre->drawPoints(tabPoints.constData(), static_cast<int>(tabPoints.size()));
    }
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

SIZE TailleTexteRiche(const LOGFONTW& stPolice, const CXYString& sTexte, int nOptions, int nLargeurMax)
{
    const bool bRTF = nOptions & CToile::RTF && bEstRTF(sTexte);
    if (!bRTF && !(nOptions & CToile::HTML))
        return TailleTexte(stPolice, sTexteSansRTF(sTexte), nLargeurMax, !(nOptions & CToile::SANSLETTREAPPEL));
    // Tables measure all their rows again at every click, which would take a second for 10,000 of them.
    constexpr std::size_t NB_GARDEES = 20'000;
    thread_local std::map<std::tuple<std::u16string, int, LONG, LONG, std::u16string>, SIZE> s_tabMesurees;
    if (s_tabMesurees.size() >= NB_GARDEES) s_tabMesurees.clear();
    const auto [it, bNouvelle] = s_tabMesurees.try_emplace(
        {sTexte.sGetChaine(), nLargeurMax, stPolice.lfHeight, stPolice.lfWeight, stPolice.lfFaceName});
    if (!bNouvelle) return it->second;
    const HFONT hPolice = CreateFontIndirectW(&stPolice);
    CDocumentFerme clDocument;
    clDocument.setDocumentMargin(0);
    clDocument.setDefaultFont(policeDeHandle(hPolice));
    clDocument.setHtml(bRTF ? sHTMLDepuisRTF(sTexte) : QString::fromUtf16(sTexte.sGetChaine()));
    if (nLargeurMax) clDocument.setTextWidth(nLargeurMax);
    DeleteObject(hPolice);
    return it->second = {static_cast<LONG>(std::ceil(clDocument.idealWidth())),
                         static_cast<LONG>(std::ceil(clDocument.size().height()))};
}

RECT rcMots(const RECT& rc, const CXYString& sTexte, const stTEXTESTYLE& st)
{
    const CXYString sBrut = sTexteSansRTF(sTexte);
    const SIZE taille = TailleTexte(st.stPolice, sBrut, std::max<LONG>(rc.nLargeur(), 1));
    return rcCommun(
        rc, rcAligne(rc, {std::min(taille.cx, rc.nLargeur()), std::min(taille.cy, rc.nHauteur())}, st.nH, st.nV));
}

COLORREF clGetFondPage(const CXYString& sHTML, COLORREF clSinon)
{
    CDocumentFerme clDocument;
    clDocument.setHtml(QString::fromUtf16(sHTML.sGetChaine()));
    const QBrush clFond = clDocument.rootFrame()->frameFormat().background();
    const QColor cl = clFond.color();
    return clFond.style() == Qt::NoBrush ? clSinon : RGB(cl.red(), cl.green(), cl.blue());
}

COLORREF clPaleSur(COLORREF clFond)
{
    const COLORREF clMots = nTexteSur(clFond);
    return clVers(clMots, clFond > 0xFFFFFF ? RGB(255, 255, 255) : clFond, clMots ? 40 : 55);
}

static COLORREF clGetTexte(HDC hdc, const RECT& rc, const CXYString& sTexte, const stTEXTESTYLE& st, int nOptions)
{
    const COLORREF cl = st.clTexte > 0xFFFFFF ? 0 : st.clTexte;
    if (!(nOptions & (CToile::GRISE | CToile::AUTREFOND))) return cl;
    const COLORREF clFond = clGetFondPeint(hdc, rcMots(rc, sTexte, st));
    return nOptions & CToile::GRISE ? clPaleSur(clFond) : clLisibleSur(st, clFond);
}

// Calls the function for each copy of the text that stands below it as its shadow, with its shift.
template <class F>
static void PourOmbres(const stTEXTESTYLE& st, F&& Ecrit)
{
    const COLORREF clOmbre = st.clOmbre > 0xFFFFFF ? RGB(192, 192, 192) : st.clOmbre;
    if (st.nTypeOmbre == TOUTAUTOUR)
        for (const POINT& pt : std::span(s_tabOmbres).subspan(PREMIER_RELIEF)) Ecrit(pt, clOmbre);
    else if (st.nTypeOmbre > 0 && st.nTypeOmbre < TOUTAUTOUR) {
        const POINT pt = s_tabOmbres[st.nTypeOmbre];
        Ecrit(pt, clOmbre);
        if (st.nTypeOmbre >= PREMIER_RELIEF && st.nTypeOmbre <= DERNIER_RELIEF)
            Ecrit(POINT{-pt.x, -pt.y}, RGB(255, 255, 255));
    }
}

// The top of one more line of words says nothing.
static int nHauteurLignes(const QTextDocument& clDocument, int nHauteur)
{
    const double dMots = 2 * QFontMetricsF(clDocument.defaultFont()).height(); // higher lines hold pictures
    for (QTextBlock clBloc = clDocument.begin(); clBloc.isValid(); clBloc = clBloc.next())
        for (int i = 0; i < clBloc.layout()->lineCount(); i++) {
            const QRectF rc = clBloc.layout()->lineAt(i).rect().translated(clBloc.layout()->position());
            if (rc.top() > 0 && rc.height() < dMots && rc.top() + rc.height() * 3 / 4 > nHauteur)
                return static_cast<int>(rc.top());
        }
    return nHauteur;
}

void CToile::TexteRiche(const RECT& rc, const QString& sHTML, const stTEXTESTYLE& st, COLORREF clTexte,
                        bool bGrise) const
{
    const HFONT hPolice = CreateFontIndirectW(&st.stPolice);
    Peint(rc, [&](QPainter& clPeintre, const QRect& rcQt) {
        CDocumentFerme clDocument;
        clDocument.setDocumentMargin(0);
        clDocument.setDefaultFont(policeDeHandle(hPolice));
        clDocument.setDefaultTextOption(QTextOption(st.nH == CADRAGE_CENTRE   ? Qt::AlignHCenter
                                                    : st.nH == CADRAGE_DROITE ? Qt::AlignRight
                                                                              : Qt::AlignLeft));
        clPeintre.setClipRect(rcQt, Qt::IntersectClip);
        const auto Ecrit = [&](POINT pt, COLORREF cl, bool bUneCouleur) {
            clDocument.setHtml(sHTML);
            clDocument.setTextWidth(rcQt.width());
            if (bUneCouleur) { // whatever the words have
                QTextCharFormat clFormat;
                clFormat.setForeground(clDepuisCOLORREF(cl));
                QTextCursor clTout(&clDocument);
                clTout.select(QTextCursor::Document);
                clTout.mergeCharFormat(clFormat);
            }
            QAbstractTextDocumentLayout::PaintContext stContexte;
            stContexte.palette.setColor(QPalette::Text, clDepuisCOLORREF(cl));
            const int nTout = static_cast<int>(clDocument.size().height());
            const int nHauteur = rcQt.height() + st.nDefile;
            const bool bCoupe = nTout > nHauteur && clDocument.rootFrame()->childFrames().isEmpty();
            const int nVu = bCoupe ? nHauteurLignes(clDocument, nHauteur) : std::min(nTout, nHauteur);
            const QPoint ptDebut(pt.x, pt.y - st.nDefile + (nHauteur - nVu) * st.nV / 2);
            if (bCoupe) clPeintre.setClipRect(0, 0, rcQt.width(), ptDebut.y() + nVu, Qt::IntersectClip);
            clPeintre.translate(ptDebut);
            clDocument.documentLayout()->draw(&clPeintre, stContexte);
            clPeintre.translate(-ptDebut);
        };
        PourOmbres(st, [&](POINT pt, COLORREF cl) { Ecrit(pt, cl, true); });
        Ecrit({}, clTexte, bGrise);
    });
    DeleteObject(hPolice);
}

// How many characters of a line are seen whole.
static int nLettresEntieres(HDC hdc, const CXYString& sTexte, int nLargeur, UINT uFormat)
{
    const auto bTient = [&](int n) {
        RECT rc{};
        DrawTextW(hdc, sTexte, n, &rc, uFormat | DT_CALCRECT);
        return rc.right <= nLargeur;
    };
    int n = sTexte.nGetLongueur();
    if (bTient(n)) return n;
    for (int nMin = 0; nMin < n;) {
        const int nMilieu = (nMin + n + 1) / 2;
        if (bTient(nMilieu))
            nMin = nMilieu;
        else
            n = nMilieu - 1;
    }
    if (n > 0 && QChar::isLowSurrogate(sTexte.sGetChaine()[n])) --n;
    return std::max(n, 1);
}

// The letter behind a "&"; two of them stand for one.
static void SouligneLettreAppel(QString& sHTML, bool bVisible)
{
    static const QRegularExpression s_clLettre("&amp;(&amp;|[^<&\\s])");
    QString sLu;
    qsizetype nDe = 0;
    for (const QRegularExpressionMatch& cl : s_clLettre.globalMatch(sHTML)) {
        const bool bLettre = bVisible && cl.capturedLength(1) == 1;
        sLu += sHTML.mid(nDe, cl.capturedStart() - nDe) + (bLettre ? "<u>" + cl.captured(1) + "</u>" : cl.captured(1));
        nDe = cl.capturedEnd();
    }
    sHTML = sLu + sHTML.mid(nDe);
}

void CToile::Texte(const RECT& rc, const CXYString& sTexte, const stTEXTESTYLE& stVoulu, int nOptions) const
{
    if (!sTexte.nGetLongueur() || bVide(rc)) return;
    const stTEXTESTYLE st = CTextesRangee::stGetTexte(m_hdc, rc, sTexte, stVoulu);
    const COLORREF clTexte = clGetTexte(m_hdc, rc, sTexte, st, nOptions);
    if (nOptions & RTF && bEstRTF(sTexte)) {
        QString sRiche = sHTMLDepuisRTF(sTexte);
        if (!(nOptions & SANSLETTREAPPEL)) SouligneLettreAppel(sRiche, !(nOptions & LETTRECACHEE));
        return TexteRiche(rc, sRiche, st, clTexte, nOptions & GRISE);
    }
    if (nOptions & HTML) return TexteRiche(rc, QString::fromUtf16(sTexte.sGetChaine()), st, clTexte, nOptions & GRISE);
    if ((nOptions & (LETTRECACHEE | SANSLETTREAPPEL)) == LETTRECACHEE)
        return Texte(rc, sSansLettreAppel(sTexte), st, nOptions | SANSLETTREAPPEL);
    TexteSimple(rc, sTexte, st, clTexte, nOptions);
}

void CToile::TexteSimple(const RECT& rc, const CXYString& sEntier, const stTEXTESTYLE& st, COLORREF clTexte,
                         int nOptions) const
{
    const CPoliceDC clPolice(m_hdc, st.stPolice);
    // The top of one more line says nothing; where there is room for one line alone, it ends with dots.
    bool bLignes = nOptions & PLUSIEURSLIGNES;
    const LONG nLigne = bLignes ? std::max<LONG>(TailleTexte(st.stPolice, u"Ag").cy, 1) : 1;
    const auto nEntieres = [=](const RECT& rcOu) { return std::max<LONG>((rcOu.nHauteur() + nLigne / 6) / nLigne, 1); };
    if (!(nOptions & COUPE) && nEntieres(rc) == 1)
        bLignes &= std::u16string_view(sEntier.sGetChaine()).find(u'\n') != std::u16string_view::npos;
    const bool bPoints = bLignes && !(nOptions & COUPE) && !st.nDefile && !st.stPolice.lfEscapement;
    const CXYString sTexte =
        bPoints ? sAvecPoints(st.stPolice, sEntier, {rc.nLargeur(), nEntieres(rc) * nLigne}, nOptions & COUPEMILIEU)
                : sEntier;
    const UINT uFin = nOptions & COUPE ? 0 : nOptions & COUPEMILIEU ? DT_PATH_ELLIPSIS : DT_END_ELLIPSIS;
    UINT uFormat = (bLignes ? DT_WORDBREAK | DT_WORD_ELLIPSIS : DT_SINGLELINE | uFin) |
                   (nOptions & SANSLETTREAPPEL ? DT_NOPREFIX : 0) |
                   (st.nH == 1   ? DT_CENTER
                    : st.nH == 2 ? DT_RIGHT
                                 : 0);
    RECT rcTexte = rc;
    if (!bLignes) {
        uFormat |= st.nV == 1 ? DT_VCENTER : st.nV == 2 ? DT_BOTTOM : 0;
        rcTexte.top += st.nV == 1; // half a pixel goes below: capitals stand high in their line
    } else if (st.nV) {
        RECT rcMesure = rc;
        const int nReste = rc.nHauteur() - DrawTextW(m_hdc, sTexte, -1, &rcMesure, uFormat | DT_CALCRECT);
        if (nReste > 0) rcTexte.top += st.nV == 1 ? nReste / 2 : nReste;
    }
    std::optional<CDecoupe> clDecoupe;
    if (bLignes && st.nDefile) {
        rcTexte.top -= st.nDefile;
        clDecoupe.emplace(m_hdc, rc);
    }
    if (bLignes && !(nOptions & COUPE))
        rcTexte.bottom = std::min(rcTexte.bottom, rcTexte.top + nEntieres(rcTexte) * nLigne);
    if (st.clFond <= 0xFFFFFF) Remplit(rc, st.clFond);
    if (!(nOptions & GRISE) && bTextesVisites())
        SignaleTexteDessine(m_hdc, rcMots(rc, sTexte, st), st.nPartie, clTexte);
    if (st.stPolice.lfEscapement) {
        stTEXTESTYLE stTourne = st;
        stTourne.clTexte = clTexte;
        return TexteTourne(rc, nOptions & SANSLETTREAPPEL ? sTexte : sSansLettreAppel(sTexte), stTourne,
                           st.stPolice.lfEscapement / 10);
    }

    const int nLettres = !bLignes && !uFin && st.nH == 0 ? nLettresEntieres(m_hdc, sTexte, rc.nLargeur(), uFormat)
                                                         : sTexte.nGetLongueur();
    const auto Ecrit = [&](const RECT& rcOu, COLORREF cl) {
        RECT rcEcrit = rcOu;
        SetTextColor(m_hdc, cl);
        DrawTextW(m_hdc, sTexte, nLettres, &rcEcrit, uFormat);
    };
    const int nModeAvant = SetBkMode(m_hdc, TRANSPARENT);
    const COLORREF clAvant = GetTextColor(m_hdc);
    PourOmbres(st, [&](POINT pt, COLORREF cl) { Ecrit(rcDecale(rcTexte, pt.x, pt.y), cl); });
    Ecrit(rcTexte, clTexte);
    SetTextColor(m_hdc, clAvant);
    SetBkMode(m_hdc, nModeAvant);
}

void CToile::TexteTourne(const RECT& rc, const CXYString& sTexte, const stTEXTESTYLE& st, int nDegres) const
{
    const HFONT hPolice = CreateFontIndirectW(&st.stPolice);
    Peint(rc, [&](QPainter& clPeintre, const QRect& rcQt) {
        const double d = std::hypot(rcQt.width(), rcQt.height());
        clPeintre.setClipRect(rcQt, Qt::IntersectClip);
        clPeintre.setFont(policeDeHandle(hPolice));
        const auto Ecrit = [&](POINT pt, COLORREF cl) {
            clPeintre.save();
            clPeintre.setPen(clDepuisCOLORREF(cl));
            clPeintre.translate(QRectF(rcQt).center() + QPointF(pt.x, pt.y));
            clPeintre.rotate(-nDegres);
            clPeintre.drawText(QRectF(-d / 2, -d / 2, d, d), Qt::AlignCenter, QString::fromUtf16(sTexte.sGetChaine()));
            clPeintre.restore();
        };
        PourOmbres(st, Ecrit);
        Ecrit({}, st.clTexte > 0xFFFFFF ? 0 : st.clTexte);
    });
    DeleteObject(hPolice);
}

// ---- Painting with Qt -----------------------------------------------------------------------------------------------

CToile::CPeinture::CPeinture(HDC hdc, const RECT& rc)
    : m_clVerrou(clVerrouStyle()), m_clPeintre(hdc, CPeintreDC::PERIPHERIQUE)
{
    if (!m_clPeintre) return;
    const QRect rcPixels = rcVersPeripherique(hdc, rc);
    m_clPeintre->translate(rcPixels.topLeft());
    m_clPeintre->scale(static_cast<double>(rcPixels.width()) / rc.nLargeur(),
                       static_cast<double>(rcPixels.height()) / rc.nHauteur());
}

namespace {
void Prepare(QStyleOption& stOption, const QRect& rc, bool bGrise)
{
    stOption.rect = rc;
    stOption.direction = Qt::LeftToRight;
    stOption.palette = QApplication::palette();
    stOption.state.setFlag(QStyle::State_Enabled, !bGrise);
    stOption.state |= QStyle::State_Active;
    if (bGrise) stOption.palette.setCurrentColorGroup(QPalette::Disabled);
}
} // namespace

namespace {
// Lines that are one pixel thick would be lost in a smaller picture: that one is made of the picture at its own size.
QImage imgPeinte(const QRect& rc, QSize taille, const std::function<void(QPainter&, const QRect&)>& fPeint)
{
    const bool bReduite = taille.width() < rc.width();
    const QSize taillePeinte = bReduite ? rc.size() : taille;
    QImage clImage(taillePeinte, QImage::Format_ARGB32_Premultiplied);
    clImage.fill(0);
    {
        QPainter clPeintre(&clImage);
        clPeintre.scale(static_cast<double>(taillePeinte.width()) / rc.width(),
                        static_cast<double>(taillePeinte.height()) / rc.height());
        fPeint(clPeintre, rc);
    }
    return bReduite ? clImage.scaled(taille, Qt::IgnoreAspectRatio, Qt::SmoothTransformation) : clImage;
}
} // namespace

void CToile::PeintPartage(const RECT& rc, std::uint64_t qwCle,
                          const std::function<void(QPainter&, const QRect&)>& fPeint) const
{
    constexpr qsizetype PIXELSMAX = 1 << 20, MEMOIREMAX = 32 << 20;
    static auto& s_tabImages = *new std::map<std::tuple<std::uint64_t, LONG, LONG, int, int>, QImage>;
    static qsizetype s_nMemoire = 0;

    const QRect rcPixels = rcVersPeripherique(m_hdc, rc);
    if (bVide(rc) || rcPixels.isEmpty()) return;
    if (qsizetype{rcPixels.width()} * rcPixels.height() > PIXELSMAX) return Peint(rc, fPeint);
    const std::lock_guard clVerrou(clVerrouStyle());
    if (s_nMemoire > MEMOIREMAX) {
        s_tabImages.clear();
        s_nMemoire = 0;
    }
    const QRect rcQt(0, 0, rc.nLargeur(), rc.nHauteur());
    QImage& clImage = s_tabImages[{qwCle, rc.nLargeur(), rc.nHauteur(), rcPixels.width(), rcPixels.height()}];
    if (clImage.isNull()) {
        clImage = imgPeinte(rcQt, rcPixels.size(), fPeint);
        s_nMemoire += clImage.sizeInBytes();
    }
    const CPeintreDC clPeintre(m_hdc, CPeintreDC::PERIPHERIQUE);
    if (clPeintre) clPeintre->drawImage(rcPixels.topLeft(), clImage);
}

namespace {
enum eGENREPARTAGE : std::uint64_t
{
    PARTAGE_CONTROLE = 1,
    PARTAGE_PRIMITIVE = 2
};
std::uint64_t qwCleStyle(eGENREPARTAGE eGenre, int nElement, const QStyleOption& stOption, bool bGrise)
{
    return eGenre << 60 | static_cast<std::uint64_t>(bGrise) << 59 |
           static_cast<std::uint64_t>(nElement & 0xFFFFFF) << 32 | static_cast<std::uint32_t>(stOption.state);
}
} // namespace

void CToile::Controle(const RECT& rc, QStyle::ControlElement eElement, QStyleOption& stOption, bool bGrise) const
{
    PeintPartage(rc, qwCleStyle(PARTAGE_CONTROLE, eElement, stOption, bGrise),
                 [&](QPainter& clPeintre, const QRect& rcQt) {
                     Prepare(stOption, rcQt, bGrise);
                     QApplication::style()->drawControl(eElement, &stOption, &clPeintre);
                 });
}

void CToile::Primitive(const RECT& rc, QStyle::PrimitiveElement eElement, QStyleOption& stOption, bool bGrise) const
{
    PeintPartage(rc, qwCleStyle(PARTAGE_PRIMITIVE, eElement, stOption, bGrise),
                 [&](QPainter& clPeintre, const QRect& rcQt) {
                     // The style knows one size of the dot in a radio button.
                     const int nEchelle =
                         eElement == QStyle::PE_IndicatorRadioButton ? std::max(1, rcQt.height() / TAILLECOCHE) : 1;
                     clPeintre.scale(nEchelle, nEchelle);
                     Prepare(stOption, {0, 0, rcQt.width() / nEchelle, rcQt.height() / nEchelle}, bGrise);
                     QApplication::style()->drawPrimitive(eElement, &stOption, &clPeintre);
                 });
}

// ---- Nested drawing -------------------------------------------------------------------------------------------------

QBrush CToile::clDessous(const RECT& rc) const
{
    const QImage clSurface = imageDC(m_hdc);
    const QPoint ptOrigine = ptOrigineDC(m_hdc);
    const QRect rcPixels = rcVersPeripherique(m_hdc, rc);
    const QRect rcVu = rcPixels & clSurface.rect().translated(-ptOrigine);
    if (bVide(rc) || rcVu.isEmpty()) return {};
    const double dX = 1.0 * rc.nLargeur() / rcPixels.width(), dY = 1.0 * rc.nHauteur() / rcPixels.height();
    QBrush clBrosse(clSurface.copy(rcVu.translated(ptOrigine)));
    clBrosse.setTransform({dX, 0, 0, dY, dX * (rcVu.x() - rcPixels.x()), dY * (rcVu.y() - rcPixels.y())});
    return clBrosse;
}

// The pixels of the rectangle that exist, and what they show.
static QImage clCopiePixels(HDC hdc, const RECT& rc, QRect& rcPixels)
{
    const QImage clSurface = imageDC(hdc);
    const QPoint ptOrigine = ptOrigineDC(hdc);
    rcPixels = rcVersPeripherique(hdc, rc) & clSurface.rect().translated(-ptOrigine);
    return rcPixels.isEmpty() ? QImage() : clSurface.copy(rcPixels.translated(ptOrigine));
}

CSansBlanc::CSansBlanc(HDC hdc, const RECT& rc) : m_hdc(hdc), m_clFond(clCopiePixels(hdc, rc, m_rcPixels)) {}

CSansBlanc::~CSansBlanc()
{
    constexpr int PALE = 191, PART = 255 - PALE;
    if (m_clFond.isNull()) return;
    QImage clImage =
        imageDC(m_hdc).copy(m_rcPixels.translated(ptOrigineDC(m_hdc))).convertToFormat(QImage::Format_RGB32);
    const int nLargeur = clImage.width(), nHauteur = clImage.height();
    std::vector<bool> tabVus(static_cast<std::size_t>(nLargeur) * static_cast<std::size_t>(nHauteur));
    std::vector<QPoint> tabSuite; // spreads from the edges: white signs stay
    const auto Atteint = [&](int x, int y) {
        if (!clImage.valid(x, y)) return;
        const QRgb c = clImage.pixel(x, y);
        const std::size_t i =
            static_cast<std::size_t>(y) * static_cast<std::size_t>(nLargeur) + static_cast<std::size_t>(x);
        const int nBlanc = std::min({qRed(c), qGreen(c), qBlue(c)}) - PALE;
        if (nBlanc <= 0 || tabVus[i]) return;
        tabVus[i] = true;
        const QRgb clFond = m_clFond.pixel(x, y);
        const auto n = [=](int nVu, int nVoulu) { return std::max(nVu - (255 - nVoulu) * nBlanc / PART, 0); };
        reinterpret_cast<QRgb*>(clImage.scanLine(y))[x] =
            qRgb(n(qRed(c), qRed(clFond)), n(qGreen(c), qGreen(clFond)), n(qBlue(c), qBlue(clFond)));
        tabSuite.emplace_back(x, y);
    };
    for (int x = 0; x < nLargeur; ++x) Atteint(x, 0), Atteint(x, nHauteur - 1);
    for (int y = 0; y < nHauteur; ++y) Atteint(0, y), Atteint(nLargeur - 1, y);
    while (!tabSuite.empty()) {
        const QPoint pt = tabSuite.back();
        tabSuite.pop_back();
        Atteint(pt.x() - 1, pt.y()), Atteint(pt.x() + 1, pt.y());
        Atteint(pt.x(), pt.y() - 1), Atteint(pt.x(), pt.y() + 1);
    }
    const CPeintreDC clPeintre(m_hdc, CPeintreDC::PERIPHERIQUE);
    if (clPeintre) clPeintre->drawImage(m_rcPixels.topLeft(), clImage);
}

CTransparence::CTransparence(HDC hdc, const RECT& rc, int nOpacite) : m_hdc(hdc), m_nOpacite(std::max(0, nOpacite))
{
    if (m_nOpacite < 100) m_clFond = clCopiePixels(hdc, rc, m_rcPixels);
}

CTransparence::~CTransparence()
{
    if (m_clFond.isNull()) return;
    const CPeintreDC clPeintre(m_hdc, CPeintreDC::PERIPHERIQUE);
    if (!clPeintre) return;
    clPeintre->setOpacity(1 - m_nOpacite / 100.0);
    clPeintre->drawImage(m_rcPixels.topLeft(), m_clFond);
}

CRepere::CRepere(HDC hdc, const RECT& rc, bool bClip) : m_hdc(hdc)
{
    if (bClip) {
        m_nSauve = SaveDC(hdc);
        IntersectClipRect(hdc, rc.left, rc.top, rc.right, rc.bottom);
    }
    OffsetWindowOrgEx(hdc, -rc.left, -rc.top, &m_ptAvant);
}

CRepere::~CRepere()
{
    if (m_nSauve)
        RestoreDC(m_hdc, m_nSauve);
    else
        SetWindowOrgEx(m_hdc, m_ptAvant.x, m_ptAvant.y, nullptr);
}
