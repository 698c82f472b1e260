// peintre FOLDER: paints the pictures that come with the program, from the icons of the installed font, into FOLDER.
#include <QApplication>
#include <QDir>
#include <QFile>
#include <QFontDatabase>
#include <QPainter>
#include <QRegularExpression>

namespace {
constexpr const char* ICONES = "/usr/share/fonts-materialdesignicons-webfont";

// Draws one icon as a strip of squares, one for each colour: a side of 32 and five colours give
// 160 by 32. A name that the style sheet doesn't have ends the program.
QImage imgIcone(const QString& sNom, int nCote, const QList<QColor>& tabEtats)
{
    // Font and style sheet are read at the first call and kept. The application object must exist
    // by then, as the font database needs it.
    static const QString s_sFamille = QFontDatabase::applicationFontFamilies(QFontDatabase::addApplicationFont(
        QString(ICONES) + "/fonts/materialdesignicons-webfont.ttf"))[0];
    // A sheet that can't be read gives an empty text, and so the "no icon" failure below.
    static const QString s_sStyles = [] {
        QFile cl(QString(ICONES) + "/css/materialdesignicons.css");
        return cl.open(QIODevice::ReadOnly) ? QString::fromUtf8(cl.readAll()) : QString();
    }();
    // The sheet holds the code of each icon's sign in hexadecimal. The colon has to follow the
    // name at once, so that "home" doesn't find a longer name that begins with it.
    const auto st =
        QRegularExpression("\\.mdi-" + sNom + ":+before\\s*\\{\\s*content:\\s*\"\\\\([0-9A-Fa-f]+)").match(s_sStyles);
    if (!st.hasMatch()) qFatal("no icon %s", qPrintable(sNom));
    // 32 bits, because a code of five hexadecimal digits doesn't fit one QChar; fromUcs4 makes the
    // surrogate pair.
    const char32_t cSigne = st.captured(1).toUInt(nullptr, 16);
    QImage img(nCote * tabEtats.size(), nCote, QImage::Format_ARGB32);
    img.fill(Qt::transparent);
    QPainter cl(&img);
    cl.setRenderHint(QPainter::TextAntialiasing);
    QFont police(s_sFamille);
    police.setPixelSize(nCote);
    cl.setFont(police);
    for (int i = 0; i < tabEtats.size(); ++i) {
        cl.setPen(tabEtats[i]);
        cl.drawText(QRect(i * nCote, 0, nCote, nCote), Qt::AlignCenter, QString::fromUcs4(&cSigne, 1));
    }
    return img;
}

// Light from above, over the colour of a bar.
bool bReflet(int nHauteur, const QString& sFichier)
{
    QImage img(640, nHauteur, QImage::Format_ARGB32);
    // Opacity falls in whole steps from 90 in the top row: with a height of 44, row 22 has 45 and
    // the last row 3.
    for (int y = 0; y < nHauteur; ++y)
        for (int x = 0; x < img.width(); ++x) img.setPixelColor(x, y, QColor(255, 255, 255, 90 - 90 * y / nHauteur));
    return img.save(sFichier);
}
} // namespace

int main(int nb, char** tab)
{
    QApplication clApplication(nb, tab);
    const QString sDossier = clApplication.arguments().value(1);
    const QColor ENCRE("#5A6473");
    // At rest, hovered, pressed, greyed, with the focus.
    const QList<QColor> ETATS = {"#3B4656", "#0F6CBD", "#0A4A82", "#B4BBC4", "#0F6CBD"};
    const QStringList CATALOGUE = {"account",  "alert",     "arrow-left", "arrow-right", "attachment", "bell",
                                   "calendar", "camera",    "cart",       "check",       "close",      "settings",
                                   "delete",   "download",  "email",      "file",        "folder",     "heart",
                                   "help",     "home",      "image",      "information", "lock",       "magnify",
                                   "map",      "menu",      "pencil",     "phone",       "plus",       "printer",
                                   "refresh",  "content-save", "star",    "upload"};
    QDir().mkpath(sDossier + "/catalogue");
    // Each name is that of the icon and of its file. The first save that fails ends the program
    // with 1; pictures already written stay.
    for (const QString& sNom : CATALOGUE)
        if (!imgIcone(sNom, 32, ETATS).save(sDossier + "/catalogue/" + sNom + ".png")) return 1;
    QDir().mkpath(sDossier + "/VMData");
    if (!imgIcone("link-variant-off", 48, {ENCRE}).save(sDossier + "/VMData/StyleDissocieRuban_48.png")) return 1;

    // Of lists and bars on phones.
    struct
    {
        const char *pszIcone, *pszFichier;
        int nCote;
        QColor clCouleur;
    } const MOBILES[] = {{"check", "iOS_ZR_Check.png", 24, "#0F6CBD"},
                         {"chevron-right", "iOS_ZR_Arrow.png", 40, "#9AA3AE"},
                         {"information-outline", "IOS_Disclosure_Puce_64_1.png", 64, "#0F6CBD"}};
    // One colour gives a single square, without a strip of states.
    for (const auto& st : MOBILES)
        if (!imgIcone(st.pszIcone, st.nCote, {st.clCouleur}).save(sDossier + "/VMData/" + st.pszFichier)) return 1;
    for (const char* psz : {"home", "magnify", "account", "star", "heart", "bell", "calendar", "camera", "map", "phone",
                            "email", "cart", "plus", "pencil", "delete", "refresh", "settings", "menu"})
        if (!imgIcone(psz, 30, {ENCRE}).save(sDossier + "/VMData/Barre_" + psz + ".png")) return 1;
    return bReflet(44, sDossier + "/VMData/iOS_Top-Bar.png") && bReflet(49, sDossier + "/VMData/iOS_Tab-Bar.png") ? 0 : 1;
}
