// peintre FOLDER DEVICES: paints the pictures that come with the program into FOLDER: icons of the installed font, and
// the shells that the table of devices names.
#include <QApplication>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QFontDatabase>
#include <QPainter>
#include <QRegularExpression>

#include <algorithm>
#include <cmath>

namespace {
constexpr const char* ICONES = "/usr/share/fonts-materialdesignicons-webfont";

// One square for each colour, side by side in the order of tabEtats: with a side of 32, the third
// state takes the columns 64 to 95. A name that the style sheet doesn't have ends the program.
QImage imgIcone(const QString& sNom, int nCote, const QList<QColor>& tabEtats)
{
    // Both statics are filled at the first call, which has to come after the application object is
    // made, as the font database needs it.
    static const QString s_sFamille = QFontDatabase::applicationFontFamilies(
        QFontDatabase::addApplicationFont(QString(ICONES) + "/fonts/materialdesignicons-webfont.ttf"))[0];
    static const QString s_sStyles = [] {
        QFile cl(QString(ICONES) + "/css/materialdesignicons.css");
        return cl.open(QIODevice::ReadOnly) ? QString::fromUtf8(cl.readAll()) : QString();
    }();
    // Finds the rule of the icon and takes the hexadecimal code of its sign. The colon must follow
    // the name at once, so that "file" doesn't find a longer name that begins with it. A sheet
    // that couldn't be read is empty and matches nothing.
    const auto st =
        QRegularExpression("\\.mdi-" + sNom + ":+before\\s*\\{\\s*content:\\s*\"\\\\([0-9A-Fa-f]+)").match(s_sStyles);
    if (!st.hasMatch()) qFatal("no icon %s", qPrintable(sNom));
    // A code above FFFF needs two QChar, so it is kept in 32 bits and turned into text by
    // fromUcs4.
    const char32_t cSigne = st.captured(1).toUInt(nullptr, 16);
    QImage img(nCote * tabEtats.size(), nCote, QImage::Format_ARGB32_Premultiplied);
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
    // Opacity falls in whole steps from 90 in the top row: with a height of 49, row 24 has 46 and
    // the last row 2.
    for (int y = 0; y < nHauteur; ++y)
        for (int x = 0; x < img.width(); ++x) img.setPixelColor(x, y, QColor(255, 255, 255, 90 - 90 * y / nHauteur));
    return img.save(sFichier);
}

// "640x360_telephone.png" is a phone around a screen that is 640 pixels high and 360 wide. A file beside it tells where
// that is.
struct stCOQUE
{
    // Compared with the word after the underscore in the picture's name.
    const char* pszGenre;
    int nCote, nHaut, nRayon; // body around the screen
    // 0 means no strap, and makes PeintCoque paint the details of a phone or tablet instead.
    int nBracelet;            // above and below
};
constexpr stCOQUE COQUES[] = {{"telephone", 12, 34, 30, 0}, {"tablette", 34, 44, 34, 0}, {"montre", 16, 16, 44, 70}};

void PeintCoque(QPainter& cl, const stCOQUE& st, const QRect& ecran)
{
    // All is placed from the screen outwards: a phone's screen of 360 by 640 gives a body of 384
    // by 708. Later shapes cover earlier ones, so strap and buttons come before the body, and the
    // screen comes last.
    const QRect corps = ecran.adjusted(-st.nCote, -st.nHaut, st.nCote, st.nHaut);
    cl.setRenderHint(QPainter::Antialiasing);
    cl.setPen(Qt::NoPen);
    cl.setBrush(QColor("#4A5460"));
    if (st.nBracelet) {
        // The strap is a single piece, a sixth of the body narrower on each side. The body hides
        // its middle, and 70 pixels show at each end.
        const int nRetrait = corps.width() / 6;
        cl.drawRoundedRect(corps.adjusted(nRetrait, -st.nBracelet, -nRetrait, st.nBracelet), 12, 12);
        cl.setBrush(QColor("#7A8491"));
        // right() is the last column inside the body, so 6 of these 9 columns stick out. That is
        // just the room that BOUTONS leaves in bPeintCoques; a wider button would be cut off.
        cl.drawRoundedRect(QRect(corps.right() - 2, corps.center().y() - 34, 9, 32), 3, 3);
    } else {
        cl.setBrush(QColor("#7A8491"));
        cl.drawRoundedRect(QRect(corps.right() - 2, corps.top() + corps.height() / 4, 6, corps.height() / 10), 2, 2);
    }
    QLinearGradient degrade(corps.topLeft(), corps.bottomRight());
    degrade.setColorAt(0, QColor("#8C96A3"));
    degrade.setColorAt(1, QColor("#5A6473"));
    cl.setBrush(degrade);
    cl.drawRoundedRect(corps, st.nRayon, st.nRayon);
    cl.setBrush(QColor("#15191F"));
    // The radius shrinks with the rectangle, so that the rim keeps its width of 3 round the
    // corners.
    cl.drawRoundedRect(corps.adjusted(3, 3, -3, -3), st.nRayon - 3, st.nRayon - 3);
    cl.setBrush(QColor("#39424E"));
    if (!st.nBracelet) {
        // Halfway up the edge above the screen. With a screen 360 wide the slot is 60 wide, and
        // the dot sits 14 to the left of it.
        const int y = ecran.top() - st.nHaut / 2, nGrille = ecran.width() / 12;
        cl.drawRoundedRect(QRect(corps.center().x() - nGrille, y - 2, 2 * nGrille, 4), 2, 2);
        cl.drawEllipse(QPoint(corps.center().x() - nGrille - 14, y), 4, 4);
    }
    cl.fillRect(ecran, Qt::black);
}

bool bPeintCoques(const QString& sDossier, const QString& sTable)
{
    // Counted from 0. A row with fewer columns gives an empty name and is passed over below.
    constexpr int COLONNE_HABILLAGE = 14;
    QFile clTable(sTable);
    if (!clTable.open(QIODevice::ReadOnly) || !QDir().mkpath(sDossier)) return false;
    while (!clTable.atEnd()) {
        const QString sNom = QString::fromUtf8(clTable.readLine()).split('\t').value(COLONNE_HABILLAGE);
        const auto lu = QRegularExpression("^(\\d+)x(\\d+)_([a-z]+)\\.png$").match(sNom);
        // Searched before the match is checked: without a match captured(3) is empty, which equals
        // no pszGenre.
        const auto* pst = std::find_if(std::begin(COQUES), std::end(COQUES),
                                       [&](const stCOQUE& st) { return lu.captured(3) == st.pszGenre; });
        // Rows that name no such picture, or one of an unknown kind, are not errors.
        if (!lu.hasMatch() || pst == std::end(COQUES)) continue;
        constexpr int BOUTONS = 6; // on both sides: the body stays in the middle
        // The place of the screen in the picture: 18, 34 for a phone, and 22, 86 for a watch,
        // whose strap adds 70. The same margins are repeated on the far sides, so
        // "640x360_telephone.png" becomes 396 by 708.
        const QRect ecran(pst->nCote + BOUTONS, pst->nHaut + pst->nBracelet, lu.captured(2).toInt(),
                          lu.captured(1).toInt());
        QImage img(ecran.width() + 2 * ecran.left(), ecran.height() + 2 * ecran.top(), QImage::Format_ARGB32);
        img.fill(Qt::transparent);
        QPainter cl(&img);
        PeintCoque(cl, *pst, ecran);
        // The painter has to let go of the picture before it is saved.
        cl.end();
        QFile clPlace(sDossier + "/" + QFileInfo(sNom).completeBaseName() + ".ini");
        if (!img.save(sDossier + "/" + sNom) || !clPlace.open(QIODevice::WriteOnly)) return false;
        clPlace.write(QString("[Origin]\r\nx=%1\r\ny=%2\r\n").arg(ecran.left()).arg(ecran.top()).toUtf8());
    }
    return true;
}
// What a new window can be made from, as lists show it: a device, and the sign of the choice in it.
struct stNOUVELLE
{
    const char *pszFichier, *pszIcone; // no icon: a blank window
    QRect rcCorps;
    int nRayon, nBord;
};
// Each is centred in a picture of 138 by 84: the phone leaves 47 at both sides and 2 above and
// below.
constexpr QRect BUREAU(13, 4, 112, 76), TELEPHONE(47, 2, 44, 80), TABLETTE(16, 6, 106, 72);

bool bPeintNouvelle(const QString& sDossier, const stNOUVELLE& st)
{
    const QColor TRAIT("#8A94A3"), CORPS("#E4E8EE"), ECRAN("#FFFFFF"), BARRE("#C9D8EA"), SIGNE("#0F6CBD");
    QImage img(138, 84, QImage::Format_ARGB32);
    img.fill(Qt::transparent);
    QPainter cl(&img);
    cl.setRenderHint(QPainter::Antialiasing);
    cl.setPen(TRAIT);
    cl.setBrush(st.nBord ? CORPS : ECRAN);
    cl.drawRoundedRect(QRectF(st.rcCorps).adjusted(0.5, 0.5, -0.5, -0.5), st.nRayon, st.nRayon);
    // One pixel more than the border spares the outline: with a border of 3 the phone's screen is
    // 36 by 72.
    const QRect rcEcran = st.rcCorps.adjusted(st.nBord + 1, st.nBord + 1, -st.nBord - 1, -st.nBord - 1);
    cl.fillRect(rcEcran, ECRAN);
    cl.fillRect(QRect(rcEcran.topLeft(), QSize(rcEcran.width(), 9)), BARRE);
    if (st.pszIcone) {
        const QImage signe = imgIcone(st.pszIcone, 30, {SIGNE});
        // An icon of 30 would start 15 above the middle to be centred. Starting at 10 puts it 5
        // lower, away from the bar at the top.
        cl.drawImage(rcEcran.center() - QPoint(14, 10), signe);
    }
    return cl.end() && img.save(sDossier + "/" + st.pszFichier + ".png");
}

bool bPeintNouvelles(const QString& sDossier)
{
    const stNOUVELLE FENETRES[] = {
        {"RadFen_00", nullptr, BUREAU, 3, 0},
        {"RadFen_Assistant", "auto-fix", BUREAU, 3, 0},
        {"Radfen_popup", "arrow-down-drop-circle-outline", BUREAU, 3, 0},
        {"Radfen_Interne", "puzzle", BUREAU, 3, 0},
        {"Radfen_modele", "content-copy", BUREAU, 3, 0},
        {"Radfen_Pattern", "table", BUREAU, 3, 0},
        {"RadFen_Vierge_pocket", nullptr, TELEPHONE, 7, 3},
        {"RadFen_Assistant_pocket", "auto-fix", TELEPHONE, 7, 3},
        {"RadFen_Modele_pocket", "content-copy", TELEPHONE, 7, 3},
        {"RadFen_Popup_pocket", "arrow-down-drop-circle-outline", TELEPHONE, 7, 3},
        {"Radfen_Widget-Android", "view-dashboard", TELEPHONE, 7, 3},
        {"radfen_00_Android", "android", TELEPHONE, 7, 3},
        {"Radfen_assistant_Android", "auto-fix", TELEPHONE, 7, 3},
        {"radfen_00_iPhone", "apple", TELEPHONE, 7, 3},
        {"Radfen_assistant_iPhone", "auto-fix", TELEPHONE, 7, 3},
        {"radfen_00_WindowsPhone8", nullptr, TELEPHONE, 7, 3},
        {"RadfenTab_Android", "android", TABLETTE, 7, 4},
        {"radfen_00_iPad", "apple", TABLETTE, 7, 4},
        {"Radfen_assistant_iPad", "auto-fix", TABLETTE, 7, 4},
        {"Radfen_PopupOver-iPad", "message-outline", TABLETTE, 7, 4},
        {"radfen_00_WindowsUWP", nullptr, TABLETTE, 7, 4},
    };
    // The result isn't looked at: without the folder the first save fails, and all_of stops there.
    QDir().mkpath(sDossier);
    return std::ranges::all_of(FENETRES, [&](const stNOUVELLE& st) { return bPeintNouvelle(sDossier, st); });
}
} // namespace

// Moments of an animation side by side, each with the icon as the function turns and scales it.
constexpr int MOMENTS = 8;
bool bAnime(const char* pszIcone, const QColor& clCouleur, void (*pfnMoment)(QPainter& cl, double dAvance),
            const QString& sFichier)
{
    constexpr int COTE = 48;
    const QImage imgUn = imgIcone(pszIcone, COTE, {clCouleur});
    QImage img(COTE * MOMENTS, COTE, QImage::Format_ARGB32);
    img.fill(Qt::transparent);
    QPainter cl(&img);
    cl.setRenderHint(QPainter::SmoothPixmapTransform);
    // The advance goes from 0 to 0.875 and doesn't reach 1, which for a full turn would be the
    // first picture again.
    for (int i = 0; i < MOMENTS; ++i) {
        // Without the reset each moment would add its transformation to those before. The origin
        // then goes to the middle of square i, at 24, 72 and so on, so that pfnMoment turns or
        // scales about it and the icon is drawn around it.
        cl.resetTransform();
        cl.translate(COTE * i + COTE / 2, COTE / 2);
        pfnMoment(cl, static_cast<double>(i) / MOMENTS);
        cl.drawImage(-COTE / 2, -COTE / 2, imgUn);
    }
    return img.save(sFichier);
}

int main(int nb, char** tab)
{
    QApplication clApplication(nb, tab);
    const QString sDossier = clApplication.arguments().value(1);
    const QColor ENCRE("#5A6473");
    // At rest, hovered, greyed, with the focus, pressed.
    const QList<QColor> ETATS = {"#3B4656", "#0F6CBD", "#B4BBC4", "#0F6CBD", "#0A4A82"};
    const QStringList CATALOGUE = {
        "account", "alert", "arrow-left", "arrow-right", "attachment",   "bell",    "calendar", "camera", "cart",
        "check",   "close", "settings",   "delete",      "download",     "email",   "file",     "folder", "heart",
        "help",    "home",  "image",      "information", "lock",         "magnify", "map",      "menu",   "pencil",
        "phone",   "plus",  "printer",    "refresh",     "content-save", "star",    "upload"};
    QDir().mkpath(sDossier + "/catalogue");
    for (const QString& sNom : CATALOGUE)
        if (!imgIcone(sNom, 32, ETATS).save(sDossier + "/catalogue/" + sNom + ".png")) return 1;
    // A table that can't be read ends the program here, after the catalogue is written.
    if (!bPeintCoques(sDossier + "/DeviceSkin", clApplication.arguments().value(2))) return 1;
    // 45 degrees from one moment to the next. Neither this nor Bat captures anything, which lets
    // them pass as plain function pointers.
    const auto Tourne = [](QPainter& cl, double dAvance) { cl.rotate(360 * dAvance); };
    const auto Bat = [](QPainter& cl, double dAvance) {
        // Grows from 0.65 at the start to 0.9 halfway, and is back at 0.7125 in the last moment.
        // It stays below 1, so the icon doesn't outgrow its square.
        const double d = 0.9 - 0.25 * std::abs(2 * dAvance - 1);
        cl.scale(d, d);
    };
    for (const char* pszEdition : {"/KX", "/KM"}) {
        const QString sAnimees = sDossier + pszEdition + "/Animated/";
        QDir().mkpath(sAnimees);
        if (!bAnime("refresh", "#0F6CBD", Tourne, sAnimees + "attente.png") ||
            !bAnime("heart", "#C4314B", Bat, sAnimees + "coeur.png"))
            return 1;
    }
    if (!bPeintNouvelles(sDossier + "/dialogues/pictures")) return 1;
    QDir().mkpath(sDossier + "/VMData");
    if (!imgIcone("link-variant-off", 48, {ENCRE}).save(sDossier + "/VMData/StyleDissocieRuban_48.png")) return 1;

    // Of lists and bars on phones.
    struct
    {
        const char *pszIcone, *pszFichier;
        int nCote;
        QColor clCouleur;
    } const MOBILES[] = {{"check", "iOS_ZR_Check.png", 24, "#2B88D8"},
                         {"chevron-right", "iOS_ZR_Arrow.png", 40, "#9AA3AE"},
                         {"information-outline", "IOS_Disclosure_Puce_64_1.png", 64, "#2B88D8"}};
    for (const auto& st : MOBILES)
        if (!imgIcone(st.pszIcone, st.nCote, {st.clCouleur}).save(sDossier + "/VMData/" + st.pszFichier)) return 1;
    // Each icon is saved twice, in dark ink and nearly white, under names that differ by their
    // prefix.
    for (const char* psz : {"home", "magnify", "account", "star", "heart", "bell", "calendar", "camera", "map", "phone",
                            "email", "cart", "plus", "pencil", "delete", "refresh", "settings", "menu"})
        if (!imgIcone(psz, 30, {ENCRE}).save(sDossier + "/VMData/Barre_" + psz + ".png") ||
            !imgIcone(psz, 30, {"#F5F6F8"}).save(sDossier + "/VMData/BarreClaire_" + psz + ".png"))
            return 1;
    return bReflet(44, sDossier + "/VMData/iOS_Top-Bar.png") && bReflet(49, sDossier + "/VMData/iOS_Tab-Bar.png") ? 0
                                                                                                                  : 1;
}
