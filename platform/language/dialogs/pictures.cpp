/*
 * Turns names, references, file paths and raw bytes into images, paints them into rectangles and
 * wraps them as GDI bitmaps. A value goes through imageDeValeur, which decodes bytes directly or
 * passes text on to a reference lookup or a name lookup; both can end at a glyph drawn from the
 * icon font. A null image means "no picture" at each stage, and callers go on to the next source
 * or draw nothing. Results are kept in static maps, failures included, and these have no lock, so
 * calls belong on one thread. Declared lists share a table with those loaded on demand.
 */
#include "platform/language/dialogs/pictures.h"

#include "base/text/language_catalogue_numbers.h"
#include "platform/windows/file.h"
#include "platform/windows/gdi.h"
#include "platform/windows/gdi/surface.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user/window.h"

#include <map>
#include <QDateTime>
#include <QFile>
#include <QFileInfo>
#include <QFontDatabase>
#include <QImageReader>
#include <QPainter>

namespace {
constexpr const char* DOSSIER_ICONES = "/usr/share/fonts-materialdesignicons-webfont";
constexpr int LISTE_DRAPEAUX = 11;
constexpr COLORREF COULEUR_ICONE = RGB(0x40, 0x48, 0x50);

QString sDossierImages() { return QString::fromStdString(sDossierDonnees()) + "/dialogues/pictures"; }

// A file that can't be opened reads as empty text, so the callers then find no icon rather than
// having to handle an error.
QString sLitFichier(const QString& sChemin)
{
    QFile fichier(sChemin);
    return fichier.open(QIODevice::ReadOnly) ? QString::fromUtf8(fichier.readAll()) : QString();
}

// The style sheet of the font tells the character of each name.
char32_t cIcone(const std::u16string& sNom)
{
    static const QString s_sStyles = sLitFichier(QString(DOSSIER_ICONES) + "/css/materialdesignicons.css");
    static std::map<std::u16string, char32_t> s_tab;
    // The 0 goes in before the search, so a name that the sheet lacks is looked for just once.
    const auto [it, bNouveau] = s_tab.try_emplace(sNom, 0);
    if (!bNouveau) return it->second;
    // The ":before" is part of the search so that a name doesn't match a longer one that begins
    // with it.
    const qsizetype nRegle = s_sStyles.indexOf(".mdi-" + QString::fromStdU16String(sNom) + ":before");
    if (nRegle < 0) return 0;
    // The code is the hexadecimal text between the backslash and the closing quote: content:
    // "\F0123" gives 0xF0123.
    const qsizetype nCode = s_sStyles.indexOf(u'\\', nRegle) + 1;
    return it->second = s_sStyles.mid(nCode, s_sStyles.indexOf(u'"', nCode) - nCode).toUInt(nullptr, 16);
}

QImage imageVide(QSize taille)
{
    QImage image(taille, QImage::Format_ARGB32_Premultiplied);
    // QImage leaves new pixels uninitialised; without the fill, whatever was in memory would show
    // around the drawing.
    image.fill(Qt::transparent);
    return image;
}

// A language has no flag of its own: its code stands for it.
QImage imageDrapeau(int nDrapeau)
{
    for (int i = 0; i < nNombreLanguesCatalogue(); ++i) {
        const int nLangue = nLangueCatalogue(i);
        if (nDrapeauLangue(nLangue) != nDrapeau) continue;
        QImage image = imageVide({22, TAILLE_ICONE});
        QPainter peintre(&image);
        peintre.setRenderHint(QPainter::Antialiasing);
        peintre.setPen(Qt::NoPen);
        // The hue follows the place in the catalogue, so neighbours differ: place 0 gets 210,
        // place 4 gets 398 % 360 = 38.
        peintre.setBrush(QColor::fromHsv((210 + 47 * i) % 360, 150, 160));
        peintre.drawRoundedRect(image.rect().adjusted(0, 1, 0, -1), 3, 3);
        QFont police;
        police.setPixelSize(9);
        police.setBold(true);
        peintre.setFont(police);
        peintre.setPen(Qt::white);
        peintre.drawText(image.rect(), Qt::AlignCenter, QString::fromUtf16(pszCodeCourtLangue(nLangue)).left(3));
        return image;
    }
    return {};
}

// ---- Lists of images ----------------------------------------------------------------------------

struct stLISTEIMAGES
{
    QImage image;
    // Size of one image within the sheet. It stays empty when no sheet could be loaded, and
    // imageDansPlanche then finds nothing.
    QSize taille;
};

std::map<int, stLISTEIMAGES>& tabListes()
{
    static std::map<int, stLISTEIMAGES> s_tab;
    return s_tab;
}

// Cuts out one image, counting from 1, row by row. With 4 per row, image 6 has offset 5: column 1,
// row 1. An index beyond the sheet gives null.
QImage imageDansPlanche(int nListe, int nIndice)
{
    // The entry is made even if loading fails, so the disk is tried once per list. A list that was
    // declared before is already there and isn't loaded.
    const auto [it, bNouvelle] = tabListes().try_emplace(nListe);
    stLISTEIMAGES& st = it->second;
    // Sheets from the folder hold square images as high as the sheet: 64 x 16 makes four of 16 x
    // 16.
    if (bNouvelle && st.image.load(sDossierImages() + QString("/%1.png").arg(nListe)))
        st.taille = {st.image.height(), st.image.height()};
    // An empty size must be caught here, before the divisions by its width and by the count per
    // row.
    const int nParLigne = st.taille.isEmpty() ? 0 : st.image.width() / st.taille.width();
    if (!nParLigne || nIndice < 1) return {};
    const QRect rc(
        QPoint((nIndice - 1) % nParLigne * st.taille.width(), (nIndice - 1) / nParLigne * st.taille.height()),
        st.taille);
    return st.image.rect().contains(rc) ? st.image.copy(rc) : QImage();
}

// icons.tsv: a list's number and an image's, or a picture's name; then the icon that stands for it.
std::u16string sIconeDe(const QString& sCleImage)
{
    static const auto s_tab = [] {
        std::map<QString, std::u16string> tab;
        // Keys are lowered here and again in the lookup, so case doesn't matter. Lines without a
        // tab are skipped, and the last of two equal keys wins.
        for (const QString& sLigne : sLitFichier(sDossierImages() + "/icons.tsv").split(u'\n'))
            if (const QStringList tabCases = sLigne.split(u'\t'); tabCases.size() >= 2)
                tab[tabCases[0].toLower()] = tabCases[1].toStdU16String();
        return tab;
    }();
    const auto it = s_tab.find(sCleImage.toLower());
    return it == s_tab.end() ? u"" : it->second;
}

// Fields ask each time that they are brought in line; a file is read again when it has changed.
QImage imageDeFichier(const QString& sChemin)
{
    constexpr std::size_t NB_GARDEES = 32;
    static std::map<QString, std::pair<QDateTime, QImage>> s_tab;
    const QFileInfo fichier(sChemin);
    if (!fichier.isFile()) return {};
    // Emptying has to come before the reference into the map is taken, which it would leave
    // dangling.
    if (s_tab.size() > NB_GARDEES) s_tab.clear();
    auto& [date, image] = s_tab[sChemin];
    // Stores the new date and compares the former one in a single step. A new entry has a null
    // date, so it is read; an unreadable file keeps its null image until its date changes.
    if (std::exchange(date, fichier.lastModified()) == fichier.lastModified()) return image;
    QImageReader lecteur(sChemin);
    return image = bImageLisible(lecteur) ? lecteur.read() : QImage();
}

QImage imageDeNom(const std::u16string& sNom)
{
    if (sNom.empty()) return {};
    // A slash or backslash makes the name a path. Those images are checked against the file's
    // date, whereas plain names below are kept for good.
    if (sNom.find_first_of(u"/\\") != sNom.npos) return imageDeFichier(QString::fromStdString(sCheminReel(sNom)));
    static std::map<std::u16string, QImage> s_tab; // pictures that come with the program, and names of none
    if (const auto it = s_tab.find(sNom); it != s_tab.end()) return it->second;
    const QString s = QString::fromStdU16String(sNom);
    const std::u16string sIcone = sIconeDe(s);
    // A picture in the folder goes before an icon; the icon is the one that icons.tsv gives, or
    // else the one of that very name.
    QImage image(sDossierImages() + "/" + s);
    if (image.isNull()) image = imageIcone(sIcone.empty() ? sNom : sIcone);
    return s_tab[sNom] = image;
}
} // namespace

QImage imageIcone(const std::u16string& sNom, int nTaille, COLORREF nCouleur)
{
    // Loaded at the first call, which needs the Qt application object to exist. If the font can't
    // be loaded the list is empty, and each icon is null.
    static const QStringList s_tabFamilles = QFontDatabase::applicationFontFamilies(
        QFontDatabase::addApplicationFont(QString(DOSSIER_ICONES) + "/fonts/materialdesignicons-webfont.ttf"));
    const std::size_t nBarre = sNom.find(u'/');
    const char32_t c = sNom.empty() || s_tabFamilles.isEmpty() ? 0 : cIcone(sNom.substr(0, nBarre));
    if (!c) return {};
    QImage image = imageVide({nTaille, nTaille});
    QPainter peintre(&image);
    if (nBarre != sNom.npos) { // turned by the degrees behind it, and still whole
        constexpr double REDUCTION = 0.8;
        const double dMilieu = nTaille / 2.0;
        // Qt applies these to the glyph from the last to the first: centre to origin, shrink,
        // turn, then back to the centre.
        peintre.translate(dMilieu, dMilieu);
        peintre.rotate(nEntier32De(sNom.substr(nBarre + 1)));
        peintre.scale(REDUCTION, REDUCTION);
        peintre.translate(-dMilieu, -dMilieu);
    }
    QFont police(s_tabFamilles.first());
    police.setPixelSize(nTaille);
    peintre.setFont(police);
    peintre.setPen(clDepuisCOLORREF(nCouleur == CLR_INVALID ? COULEUR_ICONE : nCouleur));
    peintre.drawText(image.rect(), Qt::AlignCenter | Qt::TextDontClip, QString::fromUcs4(&c, 1));
    return image;
}

QImage imagePictogrammeMobile(int nPictogramme, int nTaille, COLORREF nCouleur)
{
    constexpr int LISTE_PICTOGRAMMES = 202;
    // Callers count from 0 and the table from 1: pictogram 0 is looked up as "202[1]".
    return imageIcone(sIconeDe(QString("%1[%2]").arg(LISTE_PICTOGRAMMES).arg(nPictogramme + 1)), nTaille, nCouleur);
}

QImage imageDeReference(const std::u16string& sReference)
{
    const std::size_t nCrochet = sReference.rfind(u'[');
    if (nCrochet == sReference.npos) return {};
    // "Nname[]" has its bracket at 5, so 4 characters from position 1 give "name".
    if (sReference[0] == u'N') return imageDeNom(sReference.substr(1, nCrochet - 1));
    const int nListe = nEntier32De(sReference), nIndice = nEntier32De(sReference.substr(nCrochet + 1));
    // Flags are drawn, so this comes before any sheet of that number is looked at.
    if (nListe == LISTE_DRAPEAUX) return imageDrapeau(nIndice);
    const QImage image = imageDansPlanche(nListe, nIndice);
    // Where the sheet has no such image, the same "list[index]" key is tried in icons.tsv.
    return image.isNull() ? imageDeNom(sIconeDe(QString("%1[%2]").arg(nListe).arg(nIndice))) : image;
}

QImage imageDeValeur(const tVALEUR& clValeur)
{
    // Only the std::string alternative holds encoded image bytes; other values are read as the
    // text of a row.
    if (const auto* psOctets = std::get_if<std::string>(&clValeur))
        return QImage::fromData(QByteArrayView(psOctets->data(), std::ssize(*psOctets)));
    const stTEXTELIGNE st = stLitLigne(sTexteDe(clValeur));
    return st.sImage.empty() ? imageDeNom(st.sTexte) : imageDeReference(st.sImage);
}

void DeclareListeImages(int nListe, const tVALEUR& clImage, int nNombre, SIZE tailleImage)
{
    const QImage image = imageDeValeur(clImage);
    if (image.isNull()) return; // the list keeps the pictures that come with the program
    // With a count the images share the whole width: 100 pixels for 5 gives 20 each. Without one,
    // the given size can also make several rows. An earlier sheet of that number is replaced.
    tabListes()[nListe] = {image, nNombre > 0 ? QSize(image.width() / nNombre, image.height())
                                              : QSize(tailleImage.cx, tailleImage.cy)};
}

void DessineImage(QPainter& peintre, const QImage& image, const RECT& rc)
{
    constexpr int ETATS_CATALOGUE = 5; // side by side: where they don't fit, the first one stands for them
    const QRect rcPlace = Rect(rc);
    if (image.isNull() || rcPlace.isEmpty()) return;
    const bool bTient = image.width() <= rcPlace.width() && image.height() <= rcPlace.height();
    // An 80 x 16 strip in a 16 x 16 place is cut to its first 16 x 16 square. The call repeats
    // just once, since a square can't be five times as wide as high.
    if (const int nCote = image.height(); !bTient && image.width() == ETATS_CATALOGUE * nCote)
        return DessineImage(peintre, image.copy(0, 0, nCote, nCote), rc);
    const QImage imageVue =
        bTient ? image : image.scaled(rcPlace.size(), Qt::KeepAspectRatio, Qt::SmoothTransformation);
    peintre.drawImage(rcPlace.x() + (rcPlace.width() - imageVue.width()) / 2,
                      rcPlace.y() + (rcPlace.height() - imageVue.height()) / 2, imageVue);
}

// ---- Bitmaps for fields -------------------------------------------------------------------------

CBitmapChamp::CBitmapChamp(const QImage& image) : m_hBitmap(image.isNull() ? nullptr : hBitmapDepuisImage(image)) {}

CBitmapChamp::~CBitmapChamp()
{
    // A moved-from object holds null, so each handle is deleted by one owner only. Whoever takes
    // the HBITMAP must not use it after this object is gone.
    if (m_hBitmap) DeleteObject(m_hBitmap);
}

CBitmapChamp clBitmapDeValeur(const tVALEUR& clValeur, SIZE tailleMaxi)
{
    const QImage image = imageDeValeur(clValeur);
    // Images are only ever made smaller: 200 x 100 for at most 50 x 50 becomes 50 x 25, while a
    // small one keeps its size.
    const bool bTient = image.width() <= tailleMaxi.cx && image.height() <= tailleMaxi.cy;
    return CBitmapChamp(bTient || image.isNull() ? image
                                                 : image.scaled(tailleMaxi.cx, tailleMaxi.cy, Qt::KeepAspectRatio,
                                                                Qt::SmoothTransformation));
}

CBitmapChamp clVignette(const tVALEUR& clValeur, SIZE taille)
{
    constexpr COLORREF PALE = RGB(0xB0, 0xB4, 0xB8);
    const QImage image = imageDeValeur(clValeur);
    // An empty value shows a neutral icon; one that names something without a picture shows the
    // broken one.
    const char16_t* pszIcone = sTexteDe(clValeur).empty() ? u"image" : u"image-broken";
    QImage vignette = imageVide({taille.cx, taille.cy});
    QPainter peintre(&vignette);
    DessineImage(peintre, image.isNull() ? imageIcone(pszIcone, TAILLE_ICONE, PALE) : image, Rect(vignette.rect()));
    // The painter would otherwise still be active on the image while the bitmap is made from it.
    peintre.end();
    return CBitmapChamp(vignette);
}

CBitmapChamp clNuancier(COLORREF nCouleur, SIZE taille)
{
    // At least 2 x 2, so that the rectangle below, one pixel smaller each way, isn't empty.
    QImage image = imageVide(QSize(taille.cx, taille.cy).expandedTo({2, 2}));
    // A one-pixel outline reaches one pixel beyond the rectangle's size; at full size its right
    // and bottom edges would fall outside the image.
    const QRect rc = image.rect().adjusted(0, 0, -1, -1);
    QPainter peintre(&image);
    peintre.setPen(Qt::darkGray);
    peintre.setBrush(nCouleur == CLR_INVALID ? QColor(Qt::white) : clDepuisCOLORREF(nCouleur));
    peintre.drawRect(rc);
    // Switched on only after the frame, which stays sharp; just the diagonal is smoothed.
    peintre.setRenderHint(QPainter::Antialiasing);
    if (nCouleur == CLR_INVALID) peintre.drawLine(image.rect().bottomLeft(), image.rect().topRight());
    peintre.end();
    return CBitmapChamp(image);
}
