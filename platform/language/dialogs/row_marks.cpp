/*
 * Turns a string that mixes plain text with marks, each an ESC and a letter, into positioned
 * pieces and then paints or measures them. CComposeurMarques reads the string once, from its
 * constructor, and leaves a list of blocks, each with its own alignment and pieces placed from the
 * block's own origin. DessineMarques aligns these blocks in the cell and paints their pieces;
 * tailleMarques lays out the same way but only adds up sizes. Font, colours and pen position are
 * running state, so a mark affects only what comes after it.
 */
#include "platform/language/dialogs/row_marks.h"

#include "base/text/dates_and_colours.h"
#include "platform/language/dialogs/pictures.h"
#include "platform/windows/gdi/surface.h"
#include "platform/windows/user/window.h"

#include <cmath>
#include <QApplication>
#include <QPainter>
#include <QStyle>
#include <QtMath>

namespace {
// ESC opens a mark; RS followed by a closing bracket ends a placed block.
constexpr char16_t ESC = 27, RS = 30;
constexpr int HAUTEUR_LIGNE = 15, ECART_IMAGE = 4;

// A text, an image or a swatch, and where it stands in its block.
struct stMORCEAU
{
    // Relative to the block until DessineMarques shifts it into the cell.
    QRect rc;
    QString sTexte = {};
    QFont police = {};
    QColor couleur = {}, fond = {};
    QImage image = {};
    bool bNuancier = false; // filled with its background, framed with its colour
};

struct stBLOC
{
    Qt::Alignment eAlignement;
    std::vector<stMORCEAU> tab = {};

    // Measured from the block's origin, not from its first piece, so an indent counts as width.
    // The 1 is added because QRect::right() and bottom() name the last pixel inside.
    QSize taille() const
    {
        QSize taille(0, HAUTEUR_LIGNE);
        for (const stMORCEAU& st : tab) taille = taille.expandedTo({st.rc.right() + 1, st.rc.bottom() + 1});
        return taille;
    }
};

QColor couleurDuNombre(const QString& s)
{
    return clDepuisCOLORREF(nResoutCouleur(static_cast<COLORREF>(s.toLongLong())) & 0xFFFFFF);
}

// "RVB(1,2,3)", or the first letter of a colour's French name.
QColor couleurDuTexte(const QString& s)
{
    // Case matters: G and g are different greys. R is reached only when the text isn't a full RVB
    // triple, which is tried first.
    static const std::pair<char16_t, QColor> s_tab[] = {
        {u'N', Qt::black},     {u'B', Qt::white},    {u'W', Qt::white}, {u'R', QColor(200, 0, 0)},
        {u'V', Qt::darkGreen}, {u'G', Qt::darkGray}, {u'g', Qt::gray}};
    // The closing bracket may be absent, as it is when couleur() passes what sJusque cut off.
    // Components keep their low 8 bits, so 256 becomes 0.
    if (const QStringList tab = s.mid(4).remove(u')').split(u','); s.startsWith("RVB(") && tab.size() == 3)
        return {tab[0].toInt() & 0xFF, tab[1].toInt() & 0xFF, tab[2].toInt() & 0xFF};
    for (const auto& [c, couleur] : s_tab)
        if (s.startsWith(c)) return couleur;
    // An invalid colour means that none is set; DessineMorceau then picks a default or draws no
    // frame.
    return {};
}

class CComposeurMarques
{
public:
    CComposeurMarques(const std::u16string& s, const QFont& police, Qt::Alignment eAlignement, int nHauteurMaxi)
        : m_s(QString::fromStdU16String(s)), m_police(police), m_nHauteurMaxi(nHauteurMaxi)
    {
        // This first block keeps the caller's alignment, to which the text returns after a placed
        // block.
        m_tabBlocs.push_back({eAlignement});
        while (m_n < m_s.size()) Suivant();
        // Pieces of the last line wait in m_tabLigne until their line ends, so without this call
        // they would be lost.
        FinLigne();
    }

    std::vector<stBLOC> m_tabBlocs;
    QStringList m_tabDegrade; // colours that fill the background

private:
    // Gives a null character at the end of the string, which lets the reading loops stop without a
    // test of their own.
    QChar cSuivant() const { return m_n < m_s.size() ? m_s[m_n] : QChar(); }
    QChar cPrend() { return m_n < m_s.size() ? m_s[m_n++] : QChar(); }
    // Without the terminator, it takes the whole rest of the string.
    QString sJusque(QChar c) // and past it
    {
        QString s;
        while (m_n < m_s.size() && cSuivant() != c) s += cPrend();
        cPrend();
        return s;
    }
    int nNombre()
    {
        QString s;
        while (cSuivant().isDigit() || (s.isEmpty() && cSuivant() == u'-')) s += cPrend();
        return s.toInt();
    }
    // Splits at commas of depth 1 only: "(a,RVB(1,2,3),b)" gives "a", "RVB(1,2,3)" and "b".
    // Without an opening bracket it returns an empty list and consumes nothing.
    QStringList tabArguments() // between brackets; an argument may have its own
    {
        QStringList tab;
        for (int nProfondeur = 0; m_n < m_s.size() && (nProfondeur || cSuivant() == u'(');) {
            const QChar c = cPrend();
            nProfondeur += (c == u'(') - (c == u')');
            if (!nProfondeur) break;
            if (nProfondeur == 1 && (c == u',' || c == u'('))
                tab.append(QString());
            else
                tab.last() += c;
        }
        return tab;
    }
    QColor couleur() { return couleurDuTexte(m_s.mid(m_n, 4) == "RVB(" ? sJusque(u')') : QString(cPrend())); }

    void Suivant()
    {
        const QChar c = cPrend();
        if (c == ESC) return Marque();
        if (c == u'\n') return FinLigne();
        // Must come before the next test, which drops any other RS.
        if (c == RS && cSuivant() == u')') return cPrend(), NouveauBloc(m_tabBlocs.front().eAlignement);
        if (c == RS || c == u'\r') return;
        // A run of text goes on to the next control character, so one piece has a single font and
        // colour.
        QString s(c);
        while (cSuivant().unicode() >= u' ') s += cPrend();
        const QFontMetrics mesure(m_police);
        Pose({QRect(0, 0, mesure.horizontalAdvance(s), mesure.height()), s, m_police, m_couleur, m_fond});
    }
    void Pose(stMORCEAU st)
    {
        st.rc.moveTo(m_pt);
        m_pt.rx() += st.rc.width();
        m_tabLigne.push_back(std::move(st));
    }
    // What stands on one line is centred on its height.
    void FinLigne()
    {
        // An empty line still takes the minimum height.
        int nHauteur = HAUTEUR_LIGNE;
        for (const stMORCEAU& st : m_tabLigne) nHauteur = std::max(nHauteur, st.rc.height());
        for (stMORCEAU& st : std::exchange(m_tabLigne, {})) {
            // Beside an image 40 high, a text 16 high moves down by 12.
            st.rc.translate(0, (nHauteur - st.rc.height()) / 2);
            m_tabBlocs.back().tab.push_back(std::move(st));
        }
        m_pt = {0, m_pt.y() + nHauteur};
    }
    void NouveauBloc(Qt::Alignment eAlignement)
    {
        // The pending line belongs to the old block and must be stored before a new one becomes
        // the last.
        FinLigne();
        // Beside what already stands there, such as the image of a row.
        int nDroite = 0;
        // Only a left-aligned block is indented: after an image 16 wide at 0, it starts at 20.
        // While there is just the first block, its pieces count whatever its alignment.
        for (const stBLOC& stBloc : m_tabBlocs)
            if (eAlignement & Qt::AlignLeft && (m_tabBlocs.size() == 1 || stBloc.eAlignement == eAlignement))
                for (const stMORCEAU& st : stBloc.tab) nDroite = std::max(nDroite, st.rc.right() + 1 + ECART_IMAGE);
        m_tabBlocs.push_back({eAlignement});
        m_pt = {nDroite, 0};
    }

    void Image()
    {
        // sJusque drops the bracket, so it is put back to complete the reference.
        const QImage image = imageDeReference((sJusque(u']') + u']').toStdU16String());
        while (cSuivant() == u' ') cPrend();
        if (image.isNull()) return;
        // Shrinks but doesn't enlarge: an image of 100 by 50 with a limit of 25 becomes 50 by 25.
        const QSize taille =
            image.size().scaled(image.width(), std::min(image.height(), m_nHauteurMaxi), Qt::KeepAspectRatio);
        Pose({.rc = QRect(QPoint(), taille), .image = image});
        m_pt.rx() += ECART_IMAGE;
    }
    void Police()
    {
        const QChar cGenre = cPrend();
        if (cGenre == u'C') return m_police.setFamily(tabArguments().value(0));
        // A value is either a sign, which switches the style on or off, or a number closed by the
        // same letter again, as in "T12T".
        const bool bSigne = cSuivant() == u'+' || cSuivant() == u'-';
        const double d = bSigne ? cPrend() == u'+' : sJusque(cGenre).toDouble();
        if (cGenre == u'G') m_police.setBold(bSigne ? d != 0 : d > int{QFont::Medium});
        if (cGenre == u'I') m_police.setItalic(d != 0);
        if (cGenre == u'S') m_police.setUnderline(d != 0);
        if (cGenre == u'B') m_police.setStrikeOut(d != 0);
        if (cGenre == u'T' && !bSigne && d > 0) m_police.setPointSizeF(std::min(d, 200.0));
    }
    void Place() // "GV(": left, centre or right, then top, middle or bottom
    {
        const QString s = sJusque(u'(');
        NouveauBloc((s.startsWith(u'D')   ? Qt::AlignRight
                     : s.startsWith(u'G') ? Qt::AlignLeft
                                          : Qt::AlignHCenter) |
                    (s.endsWith(u'H')   ? Qt::AlignTop
                     : s.endsWith(u'B') ? Qt::AlignBottom
                                        : Qt::AlignVCenter));
    }
    void Nuancier()
    {
        const QStringList tab = tabArguments();
        if (tab.size() < 5) return;
        const QRect rc = Rect(RECT{tab[0].toInt(), tab[1].toInt(), tab[2].toInt(), tab[3].toInt()});
        // Goes straight into the block at its own coordinates, so it neither moves the pen nor
        // gets centred with the line.
        m_tabBlocs.back().tab.push_back(
            {.rc = rc, .couleur = couleurDuTexte(tab.value(5)), .fond = couleurDuTexte(tab[4]), .bNuancier = true});
    }
    void Marque()
    {
        switch (cPrend().unicode()) {
        case u'K':
            // Skips everything up to the next ESC and then its K, so what stands between the two
            // marks isn't shown.
            sJusque(ESC);
            m_n += cSuivant() == u'K';
            return;
        case u'B':
            return Image();
        case u'P':
            return Police();
        case u'T':
            return void(m_couleur = couleur());
        case u'F':
            return void(m_fond = couleur());
        case u'X':
            return m_pt.setX(nNombre());
        case u'Y':
            return m_pt.setY(nNombre());
        case u'C':
            return Place();
        case u'R':
            return Nuancier();
        case u'A':
            return void(m_tabDegrade = tabArguments());
        default:
            // An unknown letter is swallowed alone; what follows it is read as ordinary text.
            return;
        }
    }

    const QString m_s;
    qsizetype m_n = 0;
    QFont m_police;
    const int m_nHauteurMaxi;
    QColor m_couleur, m_fond;
    QPoint m_pt;
    std::vector<stMORCEAU> m_tabLigne;
};

// Two colours, an angle, the number of colours, then each further one with its place in percent.
void DessineDegrade(QPainter& peintre, const QRectF& rc, const QStringList& tab)
{
    const double dAngle = qDegreesToRadians(tab.value(2).toDouble());
    // Half the gradient's axis: 0 degrees runs from left to right, 90 from top to bottom.
    const QPointF ptDemi(std::cos(dAngle) * rc.width() / 2, std::sin(dAngle) * rc.height() / 2);
    QLinearGradient degrade(rc.center() - ptDemi, rc.center() + ptDemi);
    degrade.setColorAt(0, couleurDuNombre(tab[0]));
    degrade.setColorAt(1, couleurDuNombre(tab.value(1)));
    // The count at index 3 isn't read; the list's length ends the loop, and a colour without a
    // place is ignored.
    for (int i = 4; i + 1 < tab.size(); i += 2)
        degrade.setColorAt(std::clamp(tab[i + 1].toDouble() / 100, 0.0, 1.0), couleurDuNombre(tab[i]));
    peintre.fillRect(rc, degrade);
}

void DessineMorceau(QPainter& peintre, const stMORCEAU& st, const QRect& rc, const QColor& couleurTexte, int nFin)
{
    if (st.fond.isValid()) peintre.fillRect(rc, st.fond);
    peintre.setPen(st.couleur.isValid() ? st.couleur : st.fond.isValid() ? QColor(Qt::black) : couleurTexte);
    // drawRect with a thin pen covers one pixel more each way, hence the smaller rectangle.
    if (st.bNuancier) return st.couleur.isValid() ? peintre.drawRect(rc.adjusted(0, 0, -1, -1)) : void();
    if (!st.image.isNull()) return DessineImage(peintre, st.image, Rect(rc));
    peintre.setFont(st.police);
    constexpr int CACHES = 2; // pixels that nobody misses
    // With nFin at 99, a text ending at 101 is drawn whole, while one ending at 102 is shortened
    // with an ellipsis. The font must be set before this, as the metrics come from the painter.
    const QString sTexte = rc.right() > nFin + CACHES
                               ? peintre.fontMetrics().elidedText(st.sTexte, Qt::ElideRight, nFin + 1 - rc.left())
                               : st.sTexte;
    peintre.drawText(rc, Qt::AlignVCenter | Qt::TextDontClip | Qt::TextSingleLine, sTexte);
}
} // namespace

bool bMarquesVisibles(const std::u16string& s)
{
    // K marks alone don't count, since they only hide text. An ESC at the very end reads the
    // string's terminating null and gives true.
    for (std::size_t n = s.find(ESC); n != s.npos; n = s.find(ESC, n + 1))
        if (s[n + 1] != u'K') return true;
    return false;
}

void DessineMarques(QPainter& peintre, const RECT& rcCellule, const std::u16string& s, UINT uAlignement)
{
    const QRect rc = Rect(rcCellule);
    const Qt::Alignment eHorizontal = uAlignement & DT_CENTER  ? Qt::AlignHCenter
                                      : uAlignement & DT_RIGHT ? Qt::AlignRight
                                                               : Qt::AlignLeft;
    const CComposeurMarques clComposeur(s, peintre.font(), eHorizontal | Qt::AlignVCenter, rc.height());
    // Read before any piece changes the pen, as it is the default for texts without a colour of
    // their own.
    const QColor couleurTexte = peintre.pen().color();
    peintre.save();
    peintre.setClipRect(rc, Qt::IntersectClip);
    // Otherwise the frame of a swatch would be filled with the caller's brush.
    peintre.setBrush(Qt::NoBrush);
    if (!clComposeur.m_tabDegrade.isEmpty()) DessineDegrade(peintre, rc, clComposeur.m_tabDegrade);
    for (const stBLOC& stBloc : clComposeur.m_tabBlocs) {
        // What is too large shows its beginning.
        const QSize taille = stBloc.taille().boundedTo(rc.size());
        const QPoint pt = QStyle::alignedRect(Qt::LeftToRight, stBloc.eAlignement, taille, rc).topLeft();
        for (const stMORCEAU& st : stBloc.tab)
            DessineMorceau(peintre, st, st.rc.translated(pt), couleurTexte, rc.right());
    }
    peintre.restore();
}

SIZE tailleMarques(const std::u16string& s)
{
    // High enough to leave images of ordinary height unscaled, as there is no cell yet to fit them
    // in.
    constexpr int SANS_LIMITE = 1000;
    SIZE taille{};
    for (const stBLOC& st : CComposeurMarques(s, QApplication::font(), {}, SANS_LIMITE).m_tabBlocs)
        taille = {taille.cx + st.taille().width(), std::max<LONG>(taille.cy, st.taille().height())};
    return taille;
}
