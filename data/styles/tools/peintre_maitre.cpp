// peintre_maitre FOLDER [COLOUR RADIUS]: paints the pictures that a template is made from into FOLDER, in the colour
// and with the corners given.
#include <algorithm>
#include <QDir>
#include <QGuiApplication>
#include <QPainter>

namespace {
void Bouton(QPainter& cl, const QRectF& rc, double dRayon, const QColor& clHaut, const QColor& clBas,
            const QColor& clBord)
{
    QLinearGradient degrade(rc.topLeft(), rc.bottomLeft());
    degrade.setColorAt(0, clHaut);
    degrade.setColorAt(1, clBas);
    cl.setRenderHint(QPainter::Antialiasing);
    cl.setBrush(degrade);
    cl.setPen(QPen(clBord, 1));
    cl.drawRoundedRect(rc.adjusted(0.5, 0.5, -0.5, -0.5), dRayon, dRayon);
}

// The same colour, lighter or darker.
QColor clTon(const QColor& cl, float fClarte)
{
    return QColor::fromHslF(cl.hslHueF(), cl.hslSaturationF(), std::clamp(cl.lightnessF() + fClarte, 0.0F, 1.0F));
}

QImage imgVide(int nLargeur, int nHauteur)
{
    QImage img(nLargeur, nHauteur, QImage::Format_ARGB32);
    img.fill(Qt::transparent);
    return img;
}
} // namespace

constexpr float HAUT = 0.07F, BORD = -0.065F; // how much lighter is what lies in the light, and darker the edge

int main(int nb, char** tab)
{
    const QGuiApplication clApplication(nb, tab);
    const QStringList tabMots = clApplication.arguments();
    const QDir clDossier(tabMots.value(1));
    const QColor clAccent(tabMots.value(2, "#1F6F8B"));
    const double dRayon = tabMots.value(3, "6").toDouble();
    if ((nb != 2 && nb != 4) || !clDossier.mkpath("5 etats")) return 2;

    // One picture, of which the states are made; one that has them: normal, pressed, greyed, chosen, hovered.
    QImage imgSimple = imgVide(100, 30), imgEtats = imgVide(500, 30), imgAide = imgVide(32, 32);
    {
        QPainter cl(&imgSimple);
        Bouton(cl, {0, 0, 100, 30}, dRayon, clTon(clAccent, HAUT), clAccent, clTon(clAccent, BORD));
    }
    {
        QPainter cl(&imgEtats);
        const QColor ETATS[][3] = {{clTon(clAccent, HAUT), clAccent, clTon(clAccent, BORD)},
                                   {clTon(clAccent, BORD), clAccent, clTon(clAccent, 2 * BORD)},
                                   {"#B8C4CC", "#A9B6BF", "#97A5AF"},
                                   {clTon(clAccent, HAUT), clAccent, clTon(clAccent, 3 * BORD)},
                                   {clTon(clAccent, 2 * HAUT), clTon(clAccent, HAUT), clTon(clAccent, BORD)}};
        for (int i = 0; i < 5; ++i) Bouton(cl, {100.0 * i, 0, 100, 30}, dRayon, ETATS[i][0], ETATS[i][1], ETATS[i][2]);
    }
    {
        QPainter cl(&imgAide);
        cl.setRenderHint(QPainter::Antialiasing);
        cl.setPen(Qt::NoPen);
        cl.setBrush(clAccent);
        cl.drawEllipse(2, 2, 28, 28);
        cl.setBrush(Qt::white);
        cl.drawEllipse(14, 8, 4, 4);
        cl.drawRoundedRect(14, 14, 4, 11, 2, 2);
    }
    return imgSimple.save(clDossier.filePath("5 etats/Btn_Image.png")) &&
                   imgEtats.save(clDossier.filePath("Btn_Decoupe.png")) &&
                   imgAide.save(clDossier.filePath("Pict_Aide.png"))
               ? 0
               : 1;
}
