// peintre_assistants FOLDER: paints the pictures of the wizards for new mobile windows into FOLDER.
#include <QApplication>
#include <QDir>
#include <QPainter>
#include <QPainterPath>

#include <functional>

namespace {
// These are built before main starts, which is fine for a QColor: it is a plain value and needs no
// application object.
const QColor ENCRE("#3B4656"), ACCENT("#0F6CBD"), PALE("#DCE6F1"), GRIS("#B4BBC4"), CLAIR("#EEF1F5"), BLANC("#FFFFFF"),
    COQUE("#39424E"), VERT("#2E8B57");
// The phone is 200 wide and its screen starts 12 inside on either side: 200 - 2 * 12 = 176. The
// bars and lists painted alone have the same width as those inside the phone.
constexpr int LARGEUR_ECRAN = 176;

using fDESSIN = std::function<void(QPainter&, const QRectF&)>;

// One picture to write. The function gets a painter on an empty image and the rectangle of that
// whole image, from 0, 0.
struct stIMAGE
{
    // Without ".png", which main adds. Only the pointer is kept, so it has to be a literal.
    const char* pszFichier;
    int nLargeur, nHauteur;
    fDESSIN pfn;
};

// Leaves the painter without a pen and with this colour as its brush. Whoever draws an outline or
// a text afterwards has to set the pen, and the brush too, again.
void Rond(QPainter& cl, const QRectF& rc, const QColor& couleur, double dRayon = 3)
{
    cl.setPen(Qt::NoPen);
    cl.setBrush(couleur);
    cl.drawRoundedRect(rc, dRayon, dRayon);
}

// The round caps reach half the thickness beyond both ends. The brush stays as it was.
void Trait(QPainter& cl, QPointF a, QPointF b, const QColor& couleur, double dEpaisseur = 1)
{
    cl.setPen(QPen(couleur, dEpaisseur, Qt::SolidLine, Qt::RoundCap));
    cl.drawLine(a, b);
}

// The point given is the upper end, not the tip. With size 6 at (16, 11), pointing left, the
// strokes go to the tip at (10, 17) and back to (16, 23).
void Chevron(QPainter& cl, QPointF pt, double dTaille, const QColor& couleur, bool bGauche = false)
{
    const double dx = bGauche ? -dTaille : dTaille;
    Trait(cl, pt, pt + QPointF(dx, dTaille), couleur, 2);
    Trait(cl, pt + QPointF(dx, dTaille), pt + QPointF(0, 2 * dTaille), couleur, 2);
}

// ---- Devices --------------------------------------------------------------------------------------------------------

// The screen lies 12 pixels inside, and 24 below the top.
void Appareil(QPainter& cl, const QRectF& rc, double dRayon)
{
    Rond(cl, rc, COQUE, dRayon);
    Rond(cl, {rc.center().x() - 14, rc.top() + 10, 28, 4}, QColor("#7A8491"), 2);
    // Of 200 by 320 this leaves a screen of 176 by 272.
    cl.fillRect(rc.adjusted(12, 24, -12, -24), BLANC);
}

void BarreSysteme(QPainter& cl, const QRectF& rc)
{
    cl.fillRect(rc, QColor("#D3D9E0"));
    // The bars get 2, 4, 6 and 8 high, and all end 2 above the lower edge, since the top rises by
    // as much as the height grows.
    for (int i = 0; i < 4; ++i)
        cl.fillRect(QRectF(rc.left() + 6 + 4 * i, rc.bottom() - 4 - 2 * i, 3, 2 + 2 * i), ENCRE);
    Rond(cl, {rc.right() - 24, rc.top() + 4, 16, rc.height() - 8}, ENCRE, 2);
}

void Telephone(QPainter& cl, const QRectF& rc)
{
    Appareil(cl, rc, 18);
    // This bar ends at 24 + 14 = 38, where DansTelephone lets the content begin.
    BarreSysteme(cl, {rc.left() + 12, rc.top() + 24, rc.width() - 24, 14});
}

// ---- Parts of a window ----------------------------------------------------------------------------------------------

void BarreAction(QPainter& cl, const QRectF& rc)
{
    cl.fillRect(rc, ACCENT);
    for (int i = 0; i < 3; ++i)
        Trait(cl, {rc.left() + 10, rc.top() + 11 + 5.0 * i}, {rc.left() + 24, rc.top() + 11 + 5.0 * i}, BLANC, 2);
    Rond(cl, {rc.left() + 36, rc.center().y() - 4, 70, 8}, BLANC);
    for (int i = 0; i < 3; ++i) Rond(cl, {rc.right() - 14, rc.top() + 9 + 6.0 * i, 4, 4}, BLANC, 2);
    // Rond has left no pen and a white brush: without these two lines the lens would be a full
    // disc.
    cl.setPen(QPen(BLANC, 2));
    cl.setBrush(Qt::NoBrush);
    cl.drawEllipse(QPointF(rc.right() - 34, rc.center().y() - 2), 5, 5);
    Trait(cl, {rc.right() - 30, rc.center().y() + 2}, {rc.right() - 26, rc.center().y() + 6}, BLANC, 2);
}

void BarreTitre(QPainter& cl, const QRectF& rc)
{
    cl.fillRect(rc, ENCRE);
    Rond(cl, {rc.left() + 10, rc.center().y() - 4, 90, 8}, BLANC);
}

void BarreNavigation(QPainter& cl, const QRectF& rc)
{
    cl.fillRect(rc, PALE);
    Trait(cl, rc.bottomLeft() - QPointF(0, 1), rc.bottomRight() - QPointF(0, 1), GRIS);
    Chevron(cl, {rc.left() + 16, rc.center().y() - 6}, 6, ACCENT, true);
    Rond(cl, {rc.left() + 22, rc.center().y() - 3, 26, 6}, ACCENT);
    Rond(cl, {rc.center().x() - 26, rc.center().y() - 4, 56, 8}, ENCRE);
}

void BarreOnglets(QPainter& cl, const QRectF& rc)
{
    cl.fillRect(rc, PALE);
    Trait(cl, rc.topLeft(), rc.topRight(), GRIS);
    for (int i = 0; i < 2; ++i) {
        // The middles of two halves, at 1/4 and 3/4 of the width: 44 and 132 of 176. The width is
        // a real number and comes first, so nothing is cut off by whole division.
        const QPointF pt(rc.left() + rc.width() * (2 * i + 1) / 4, rc.top() + 13);
        Rond(cl, {pt.x() - 7, pt.y() - 7, 14, 14}, i ? GRIS : ACCENT, 4);
        Rond(cl, {pt.x() - 14, pt.y() + 11, 28, 4}, i ? GRIS : ACCENT, 2);
    }
}

void BarreOutils(QPainter& cl, const QRectF& rc)
{
    cl.fillRect(rc, PALE);
    Trait(cl, rc.topLeft(), rc.topRight(), GRIS);
    const QPointF a(rc.left() + 26, rc.center().y()), b(rc.right() - 26, rc.center().y());
    Trait(cl, a - QPointF(7, 0), a + QPointF(7, 0), ACCENT, 3);
    Trait(cl, a - QPointF(0, 7), a + QPointF(0, 7), ACCENT, 3);
    cl.setPen(QPen(ACCENT, 2));
    cl.setBrush(Qt::NoBrush);
    cl.drawRect(QRectF(b.x() - 6, b.y() - 4, 12, 12));
    // The box goes from 4 above b to 8 below it; the stroke starts inside and ends 6 above the
    // box.
    Trait(cl, b + QPointF(0, 2), b - QPointF(0, 10), ACCENT, 2);
}

// The mark at the right end of the rows: none, an arrow on every row, a tick on the first row
// only, or ticks on every other row.
enum ePUCES
{
    SANS,
    FLECHES,
    COCHE,
    COCHES,
};
// Everything in a row is measured in eighths of its height, so the same code serves rows of 40 in
// a phone and rows of 13 in the small lists of Genres.
void Lignes(QPainter& cl, const QRectF& rc, double dHauteur, ePUCES ePuces, bool bVignettes, bool bSousTexte)
{
    cl.fillRect(rc, BLANC);
    // A row is painted when at least four fifths of it fit. With rows of 40, a height of 224 takes
    // five, as 4.8 * 40 = 192, but 190 takes only four. The last row may thus reach a little below
    // the rectangle.
    for (int i = 0; rc.top() + dHauteur * (i + 0.8) < rc.bottom(); ++i) {
        const double y = rc.top() + dHauteur * i, m = y + dHauteur / 2, dUnite = dHauteur / 8;
        double x = rc.left() + 2 * dUnite;
        if (bVignettes) {
            Rond(cl, {x, y + 1.5 * dUnite, 5 * dUnite, 5 * dUnite}, i % 2 ? QColor("#9CC3E6") : QColor("#F2C14E"));
            x += 6.5 * dUnite;
        }
        const double dTexte = rc.width() * (i % 2 ? 0.34 : 0.44);
        // Alone, the text is centred: 0.75 is half its height of 1.5. With a second line it moves
        // up; in a row of 40 it then lies from 10 to 2.5 above the middle, and the second line
        // from 3.5 to 8.5 below.
        Rond(cl, {x, m - (bSousTexte ? 2 : 0.75) * dUnite, dTexte, 1.5 * dUnite}, ENCRE, 2);
        if (bSousTexte) Rond(cl, {x, m + 0.7 * dUnite, dTexte * 0.7, dUnite}, GRIS, 2);
        // It starts 1.4 units above the middle and is 1.4 units in size, so its tip lies on the
        // middle.
        if (ePuces == FLECHES) Chevron(cl, {rc.right() - 4 * dUnite, m - 1.4 * dUnite}, 1.4 * dUnite, GRIS);
        if ((ePuces == COCHE && i == 0) || (ePuces == COCHES && i % 2 == 0)) {
            const QPointF pt(rc.right() - 5 * dUnite, m);
            Trait(cl, pt, pt + QPointF(dUnite, dUnite), ACCENT, 2);
            Trait(cl, pt + QPointF(dUnite, dUnite), pt + QPointF(3.2 * dUnite, -1.4 * dUnite), ACCENT, 2);
        }
        Trait(cl, {rc.left() + dUnite, y + dHauteur}, {rc.right(), y + dHauteur}, CLAIR);
    }
}

// The cells are square, as wide as the columns. The number of columns and the width have to be
// above 0, else the loop has no end or divides by 0.
void Grille(QPainter& cl, const QRectF& rc, int nColonnes)
{
    cl.fillRect(rc, BLANC);
    const double d = rc.width() / nColonnes;
    // Only whole rows are painted, unlike in Lignes. Whole division gives the row: of 3 columns,
    // image 4 is in row 1, column 1.
    for (int i = 0; (i / nColonnes + 1) * d <= rc.height(); ++i) {
        const QRectF rcImage(rc.left() + d * (i % nColonnes) + 2, rc.top() + d * (i / nColonnes) + 2, d - 4, d - 4);
        // The colour goes by the number of the image, so an odd number of columns gives a
        // chequered pattern; an even one would give stripes.
        Rond(cl, rcImage, i % 2 ? QColor("#9CC3E6") : QColor("#F2C14E"));
    }
}

void Onglets(QPainter& cl, const QRectF& rc)
{
    cl.fillRect(rc, BLANC);
    cl.fillRect(QRectF(rc.left(), rc.top(), rc.width(), 30), PALE);
    for (int i = 0; i < 3; ++i)
        Rond(cl, {rc.left() + rc.width() * i / 3 + 12, rc.top() + 11, rc.width() / 3 - 24, 7}, i ? GRIS : ACCENT);
    // The underline of the first tab, the chosen one, ends with the strip: 27 + 3 = 30.
    cl.fillRect(QRectF(rc.left(), rc.top() + 27, rc.width() / 3, 3), ACCENT);
    for (int i = 0; i < 3; ++i) {
        Rond(cl, {rc.left() + 14, rc.top() + 48 + 38.0 * i, 50, 6}, GRIS);
        cl.setPen(GRIS);
        cl.setBrush(BLANC);
        cl.drawRect(QRectF(rc.left() + 14, rc.top() + 58 + 38.0 * i, rc.width() - 28, 18));
    }
}

void Dialogue(QPainter& cl, const QRectF& rc)
{
    // The shadow comes first, so that the panel covers all but 3 pixels of it at the right and at
    // the bottom; these lie outside rc.
    Rond(cl, rc.adjusted(3, 3, 3, 3), QColor(0, 0, 0, 40), 5);
    Rond(cl, rc, BLANC, 5);
    cl.setPen(GRIS);
    cl.setBrush(Qt::NoBrush);
    cl.drawRoundedRect(rc, 5, 5);
    Rond(cl, {rc.left() + 8, rc.top() + 9, rc.width() * 0.5, 6}, ENCRE);
    Rond(cl, {rc.left() + 8, rc.top() + 22, rc.width() * 0.75, 4}, GRIS);
    // Counted from the right: the accented button is the outer one.
    for (int i = 0; i < 2; ++i) Rond(cl, {rc.right() - 30.0 - 28 * i, rc.bottom() - 17, 22, 10}, i ? GRIS : ACCENT);
}

// ---- Pictures -------------------------------------------------------------------------------------------------------

// One side of a split window, or all of it, is coloured.
fDESSIN Tablette(bool bDeux, bool bGauche, bool bDroite)
{
    // The flags are copied, since the function is called long after Tablette has returned.
    return [=](QPainter& cl, const QRectF& rc) {
        Rond(cl, rc, COQUE, 9);
        const QRectF ecran = rc.adjusted(9, 8, -9, -8);
        cl.fillRect(ecran, BLANC);
        // On a tablet of 120 the screen is 102 wide and the left part 36.72. With a single part
        // this is 0, and the second call of Zone covers the whole screen.
        const double dPart = bDeux ? ecran.width() * 0.36 : 0;
        const auto Zone = [&](const QRectF& rcZone, bool bVive) {
            cl.fillRect(rcZone, bVive ? PALE : BLANC);
            cl.fillRect(QRectF(rcZone.topLeft(), QSizeF(rcZone.width(), 7)), bVive ? ACCENT : GRIS);
            for (double y = rcZone.top() + 13; y < rcZone.bottom() - 5; y += 9)
                Rond(cl, {rcZone.left() + 5, y, rcZone.width() - 10, 3}, bVive ? ACCENT : GRIS, 1);
        };
        // One pixel less leaves a white line between the parts.
        if (bDeux) Zone({ecran.left(), ecran.top(), dPart - 1, ecran.height()}, bGauche);
        // With a single part bDroite colours it, and bGauche has no effect.
        Zone({ecran.left() + dPart, ecran.top(), ecran.width() - dPart, ecran.height()}, bDroite);
    };
}

// Kinds of lists, side by side in the order of their ranks: a numbered list of images.
void Genres(QPainter& cl, const QRectF&)
{
    // Nine squares of 60 make up the 540 by 60 that main gives this picture; a tenth kind needs a
    // wider one.
    constexpr int COTE = 60;
    const struct
    {
        ePUCES ePuces;
        // bGrille goes before bVierge, and with either of them ePuces isn't looked at. bLignes
        // insets the list and takes its thumbnails away.
        bool bLignes, bVierge, bGrille;
    } tab[] = {{SANS, false, true, false},    {FLECHES, false, false, false}, {COCHE, false, false, false},
               {COCHES, false, false, false}, {SANS, false, false, true},     {FLECHES, true, false, false},
               {COCHE, true, false, false},   {COCHES, true, false, false},   {SANS, true, true, false}};
    for (int i = 0; i < 9; ++i) {
        const QRectF rc(i * COTE + 4, 4, COTE - 8, COTE - 8);
        const QRectF rcListe = tab[i].bLignes ? rc.adjusted(4, 6, -4, -6) : rc;
        cl.fillRect(rc, CLAIR);
        if (tab[i].bGrille)
            Grille(cl, rcListe, 3);
        else if (tab[i].bVierge) {
            cl.fillRect(rcListe, BLANC);
            // The same 13 as the height of the rows in the other lists.
            for (double y = rcListe.top() + 13; y < rcListe.bottom(); y += 13)
                Trait(cl, {rcListe.left(), y}, {rcListe.right(), y}, GRIS);
        } else
            Lignes(cl, rcListe, 13, tab[i].ePuces, !tab[i].bLignes, false);
        // The frame comes last, or the white ground of the list would cover its inner half.
        cl.setPen(GRIS);
        cl.setBrush(Qt::NoBrush);
        cl.drawRect(rcListe);
    }
}

// Old devices: the bars are 22 pixels high.
void BoutonTitre(QPainter& cl, const QRectF& rc, bool bCroix)
{
    Rond(cl, rc, BLANC, 3);
    const QPointF m = rc.center();
    if (bCroix) {
        Trait(cl, m - QPointF(3, 3), m + QPointF(3, 3), ENCRE, 2);
        Trait(cl, m - QPointF(3, -3), m + QPointF(3, -3), ENCRE, 2);
        return;
    }
    // A text is drawn with the pen, and Rond has left none.
    cl.setPen(ENCRE);
    QFont police = cl.font();
    police.setPixelSize(10);
    police.setBold(true);
    cl.setFont(police);
    cl.drawText(rc, Qt::AlignCenter, "ok");
}
fDESSIN BoutonsTitre(bool bFermer, bool bOK)
{
    return [=](QPainter& cl, const QRectF& rc) {
        // From right to left. Only a cross that is painted moves x on, so in a picture of 44 "ok"
        // lies at 4 beside the cross, but at 24 when it is alone.
        double x = rc.right() - 20;
        if (bFermer) BoutonTitre(cl, {x, rc.top() + 3, 16, 16}, true), x -= 20;
        if (bOK) BoutonTitre(cl, {x, rc.top() + 3, 16, 16}, false);
    };
}
// Paints no ground: the picture stays transparent between the fields.
void Client(QPainter& cl, const QRectF& rc)
{
    // A field ends 10 below y, so the last one stays inside. Heights of 196, 174 and 152 take
    // eight, seven and six rows.
    for (double y = rc.top() + 12; y < rc.bottom() - 14; y += 24) {
        Rond(cl, {rc.left() + 10, y, 44, 6}, GRIS);
        cl.setPen(GRIS);
        cl.setBrush(BLANC);
        cl.drawRect(QRectF(rc.left() + 62, y - 4, 84, 14));
    }
    cl.fillRect(QRectF(rc.right() - 12, rc.top(), 12, rc.height()), CLAIR);
    Rond(cl, {rc.right() - 10, rc.top() + 12, 8, rc.height() / 2}, GRIS);
}
void BarreMenu(QPainter& cl, const QRectF& rc)
{
    cl.fillRect(rc, ENCRE);
    Rond(cl, {rc.left() + 20, rc.center().y() - 3, 44, 6}, BLANC);
    Rond(cl, {rc.right() - 64, rc.center().y() - 3, 44, 6}, BLANC);
}
void BarreForme(QPainter& cl, const QRectF& rc)
{
    cl.fillRect(rc, QColor("#9CC3E6"));
    Rond(cl, {rc.left() + 10, rc.center().y() - 3, 70, 6}, ENCRE);
}
void PiedsOnglets(QPainter& cl, const QRectF& rc)
{
    cl.fillRect(rc, CLAIR);
    for (int i = 0; i < 3; ++i) {
        // The tabs start 4 pixels above the picture. Their upper corners are cut off that way, and
        // they seem to hang from the window.
        Rond(cl, {rc.left() + 4 + 54.0 * i, rc.top() - 4, 50, 20}, i ? GRIS : BLANC, 4);
        Rond(cl, {rc.left() + 12 + 54.0 * i, rc.top() + 6, 34, 5}, ENCRE, 2);
    }
}
void AppareilAncien(QPainter& cl, const QRectF& rc)
{
    Rond(cl, rc, COQUE, 12);
    // Of 204 by 268 this leaves 180 by 240, as wide as the bars and client areas that are painted
    // alone.
    const QRectF ecran = rc.adjusted(12, 14, -12, -14);
    cl.fillRect(ecran, BLANC);
    cl.fillRect(QRectF(ecran.topLeft(), QSizeF(ecran.width(), 22)), ACCENT);
    Rond(cl, {ecran.left() + 10, ecran.top() + 8, 60, 6}, BLANC);
}
} // namespace

int main(int nb, char** tab)
{
    // Fonts need it, and one picture has a text.
    QApplication clApplication(nb, tab);
    const QString sDossier = clApplication.arguments().value(1);
    // Puts a content into a phone at half size. Both are drawn in the phone's own measures, 200 by
    // 320, and the scale brings them down to a picture of 100 by 160.
    const auto DansTelephone = [](fDESSIN pfn) {
        return [=](QPainter& cl, const QRectF& rc) {
            cl.save();
            cl.scale(0.5, 0.5);
            Telephone(cl, {0, 0, 200, 320});
            // The content lies below the system bar, and its height is 320 - 24 - 38 = 258.
            pfn(cl, {12, 38, LARGEUR_ECRAN, 258});
            cl.restore();
            (void)rc;
        };
    };
    // Below one bar of 34 the phone has 258 - 34 = 224 left, below two 190: the heights of the
    // lists here.
    const stIMAGE IMAGES[] = {
        {"AssTelephone", 200, 320, Telephone},
        {"AssBarreAction", LARGEUR_ECRAN, 34, BarreAction},
        {"AssBarreTitre", LARGEUR_ECRAN, 34, BarreTitre},
        {"AssNavigation", LARGEUR_ECRAN, 34, BarreNavigation},
        {"AssTabBar", LARGEUR_ECRAN, 34, BarreOnglets},
        {"AssToolBar", LARGEUR_ECRAN, 34, BarreOutils},
        {"AssOnglets", LARGEUR_ECRAN, 224, Onglets},
        {"AssListe", LARGEUR_ECRAN, 224,
         [](QPainter& cl, const QRectF& rc) { Lignes(cl, rc, 40, FLECHES, true, true); }},
        {"AssListeBarres", LARGEUR_ECRAN, 190,
         [](QPainter& cl, const QRectF& rc) { Lignes(cl, rc, 40, FLECHES, true, true); }},
        {"AssPleinEcran", 100, 160, DansTelephone([](QPainter& cl, const QRectF& rc) {
             BarreAction(cl, {rc.left(), rc.top(), rc.width(), 34});
             Lignes(cl, rc.adjusted(0, 34, 0, 0), 40, FLECHES, true, true);
         })},
        {"AssCentree", 100, 160, DansTelephone([](QPainter& cl, const QRectF& rc) {
             cl.fillRect(rc, GRIS);
             Dialogue(cl, {rc.left() + 14, rc.top() + 74, rc.width() - 28, 96});
         })},
        {"AssUneZone", 120, 90, Tablette(false, false, true)},
        {"AssDeuxZones", 120, 90, Tablette(true, true, true)},
        {"AssZoneGauche", 120, 90, Tablette(true, true, false)},
        {"AssZoneDroite", 120, 90, Tablette(true, false, true)},
        {"125", 540, 60, Genres},
        {"AssAppareilMobile", 204, 268, AppareilAncien},
        {"Element_Fen_CE_1_FERMER", 44, 22, BoutonsTitre(true, false)},
        {"Element_Fen_CE_1_OK", 44, 22, BoutonsTitre(false, true)},
        {"Element_Fen_CE_1", 44, 22, BoutonsTitre(true, true)},
        {"AssMenuMobile", 180, 22, BarreMenu},
        {"AssBarreForme", 180, 22, BarreForme},
        {"AssOngletsMobile", 180, 22, PiedsOnglets},
        {"AssClient196", 180, 196, Client},
        {"AssClient174", 180, 174, Client},
        {"AssClient152", 180, 152, Client},
    };
    QDir().mkpath(sDossier);
    for (const stIMAGE& st : IMAGES) {
        QImage img(st.nLargeur, st.nHauteur, QImage::Format_ARGB32);
        // A new QImage holds whatever was in its memory.
        img.fill(Qt::transparent);
        QPainter cl(&img);
        cl.setRenderHint(QPainter::Antialiasing);
        st.pfn(cl, QRectF(img.rect()));
        // The painter has to let go of the image before it is saved.
        cl.end();
        if (!img.save(sDossier + "/" + st.pszFichier + ".png")) return 1;
    }
    return 0;
}
