// peintre_maitre FOLDER: paints the pictures of the template that new ones begin as into FOLDER.
#include <QDir>
#include <QGuiApplication>
#include <QPainter>

namespace {
void Bouton(QPainter& cl, const QRectF& rc, const QColor& clHaut, const QColor& clBas, const QColor& clBord)
{
    QLinearGradient degrade(rc.topLeft(), rc.bottomLeft());
    degrade.setColorAt(0, clHaut);
    degrade.setColorAt(1, clBas);
    cl.setRenderHint(QPainter::Antialiasing);
    cl.setBrush(degrade);
    cl.setPen(QPen(clBord, 1));
    // Half a pixel inward, so that the outline covers whole pixels: for a button from 0 to 100 it
    // runs along 0.5 and 99.5 and doesn't reach into the next button of a strip.
    cl.drawRoundedRect(rc.adjusted(0.5, 0.5, -0.5, -0.5), 6, 6);
}

QImage imgVide(int nLargeur, int nHauteur)
{
    // The pixels of a new QImage are undefined until it is filled.
    QImage img(nLargeur, nHauteur, QImage::Format_ARGB32);
    img.fill(Qt::transparent);
    return img;
}
} // namespace

int main(int nb, char** tab)
{
    const QGuiApplication clApplication(nb, tab);
    const QDir clDossier(clApplication.arguments().value(1));
    // mkpath creates the missing parents too, FOLDER among them. Wrong arguments or a folder that
    // can't be made give 2, a failed save gives 1.
    if (nb != 2 || !clDossier.mkpath("5 etats")) return 2;

    // One picture, of which the states are made; one that has them: normal, pressed, greyed, chosen, hovered.
    QImage imgSimple = imgVide(100, 30), imgEtats = imgVide(500, 30), imgAide = imgVide(32, 32);
    {
        // Each painter has a block of its own, so that it is done with its picture before that is
        // saved.
        QPainter cl(&imgSimple);
        Bouton(cl, {0, 0, 100, 30}, "#2B87A6", "#1F6F8B", "#185A71");
    }
    {
        QPainter cl(&imgEtats);
        const char* const ETATS[][3] = {{"#2B87A6", "#1F6F8B", "#185A71"},
                                        {"#185A71", "#1F6F8B", "#0F3F50"},
                                        {"#B8C4CC", "#A9B6BF", "#97A5AF"},
                                        {"#2B87A6", "#1F6F8B", "#0B2F3C"},
                                        {"#3798B9", "#27809F", "#185A71"}};
        // State i starts at 100 * i: the greyed one takes 200 to 300.
        for (int i = 0; i < 5; ++i) Bouton(cl, {100.0 * i, 0, 100, 30}, ETATS[i][0], ETATS[i][1], ETATS[i][2]);
    }
    {
        QPainter cl(&imgAide);
        cl.setRenderHint(QPainter::Antialiasing);
        cl.setPen(Qt::NoPen);
        cl.setBrush(QColor("#1F6F8B"));
        cl.drawEllipse(2, 2, 28, 28);
        cl.setBrush(Qt::white);
        // Dot and stem are 4 wide from 14, which puts them on the middle of the disc at 16.
        cl.drawEllipse(14, 8, 4, 4);
        cl.drawRoundedRect(14, 14, 4, 11, 2, 2);
    }
    return imgSimple.save(clDossier.filePath("5 etats/Btn_Image.png")) &&
                   imgEtats.save(clDossier.filePath("Btn_Decoupe.png")) &&
                   imgAide.save(clDossier.filePath("Pict_Aide.png"))
               ? 0
               : 1;
}
