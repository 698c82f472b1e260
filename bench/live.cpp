// A window of live controls beside the same controls as plain widgets.
#include "base/values/variant_value.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/windows/gdi.h"
#include "platform/windows/gdi/surface.h"

#include <benchmark/benchmark.h>
#include <QCheckBox>
#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>

namespace {
// The switch in pclCreeWidgets() goes by these numbers; 14 falls to its default, the combo box. A
// type added here needs a case there.
constexpr int s_tabTypes[] = {2, 3, 4, 5, 14};
// A thousand fill the screen; more of them lie below it.
constexpr int COLONNES = 20, PASX = 80, PASY = 24;

// Fills rows of 20 from the left: control 25 is at 400, 24. A step of 80 by 24 leaves 2 pixels
// between controls of 78 by 22.
QRect rcChamp(int i) { return {i % COLONNES * PASX, i / COLONNES * PASY, 78, 22}; }
// Adding COLONNES - 1 rounds the rows up, so a last row that isn't full still has its place. 1,000
// controls give 50 rows and 1600 by 1200, exactly ECRAN; 10,000 give 500 rows, 12,000 high.
QSize tailleFenetre(int nChamps) { return {COLONNES * PASX, (nChamps + COLONNES - 1) / COLONNES * PASY}; }
constexpr QSize ECRAN(1600, 1200);

CTReference<IFenetreVivante> clCreeVivante(int nChamps)
{
    CPasserelle& clPasserelle = CPasserelle::clGet();
    auto clFenetre = CTReference<IFenetreVivante>::Adopte(clPasserelle.pDonneFenetre());
    clFenetre->FixeModeSupport(true);
    clFenetre->FixeTaille({tailleFenetre(nChamps).width(), tailleFenetre(nChamps).height()});
    const CAny clLibelle(u"Libellé");
    for (int i = 0; i < nChamps; i++) {
        const int nType = s_tabTypes[i % std::size(s_tabTypes)];
        const auto clChamp = CTReference<IObjetVivant>::Adopte(clPasserelle.pDonneObjet(nType));
        clChamp->FixePosition({rcChamp(i).x(), rcChamp(i).y()});
        clChamp->FixeTaille({rcChamp(i).width(), rcChamp(i).height()});
        clChamp->bEcritPropriete(5, clLibelle);
        // This type also gets one option with the same text, to stand beside the single QCheckBox
        // of the plain window.
        if (nType == 5) clChamp->pCreeDans(eListeVivante::OPTIONS, -1)->bEcritPropriete(5, clLibelle);
        // Inserted last, when its place, size and text are set.
        clFenetre->Insere(eListeVivante::CHAMPS, -1, clChamp.pclGet());
    }
    return clFenetre;
}

// Each widget has the window as its parent, which deletes it, so the pointer returned is all that
// a caller has to keep.
std::unique_ptr<QWidget> pclCreeWidgets(int nChamps)
{
    auto pcl = std::make_unique<QWidget>();
    pcl->resize(tailleFenetre(nChamps));
    for (int i = 0; i < nChamps; i++) {
        QWidget* pclChamp = nullptr;
        const QString sLibelle = QStringLiteral("Libellé");
        switch (s_tabTypes[i % std::size(s_tabTypes)]) {
        case 2:
            pclChamp = new QLineEdit(sLibelle, pcl.get());
            break;
        case 3:
            pclChamp = new QLabel(sLibelle, pcl.get());
            break;
        case 4:
            pclChamp = new QPushButton(sLibelle, pcl.get());
            break;
        case 5:
            pclChamp = new QCheckBox(sLibelle, pcl.get());
            break;
        default:
            // The only one without the text, as a QComboBox takes none when it is made.
            pclChamp = new QComboBox(pcl.get());
        }
        pclChamp->setGeometry(rcChamp(i));
    }
    return pcl;
}

void CreeVivants(benchmark::State& etat)
{
    // The window returned isn't kept, so it is destroyed within the pass: the time is for making
    // and taking down, as in CreeWidgets.
    for (auto _ : etat) clCreeVivante(static_cast<int>(etat.range(0)));
}
void CreeWidgets(benchmark::State& etat)
{
    for (auto _ : etat) pclCreeWidgets(static_cast<int>(etat.range(0)));
}

void DessineVivants(benchmark::State& etat)
{
    const int nChamps = static_cast<int>(etat.range(0));
    const auto clFenetre = clCreeVivante(nChamps);
    const HDC hdc = CreateCompatibleDC(nullptr);
    // As large as the screen, however many controls there are. Of 10,000 only the first 1,000 lie
    // on it, so that run shows what those out of sight cost.
    const HBITMAP hBitmap = hBitmapDepuisImage(QImage(ECRAN, QImage::Format_RGB32));
    SelectObject(hdc, hBitmap);
    for (auto _ : etat) clFenetre->DessineFenetre(hdc, {0, 0}, 0);
    // The DC before the bitmap, which is still selected into it.
    DeleteDC(hdc);
    DeleteObject(hBitmap);
}
void DessineWidgets(benchmark::State& etat)
{
    const int nChamps = static_cast<int>(etat.range(0));
    const auto pcl = pclCreeWidgets(nChamps);
    QImage clImage(ECRAN, QImage::Format_RGB32);
    for (auto _ : etat) pcl->render(&clImage);
}
} // namespace

BENCHMARK(CreeVivants)->Arg(1000)->Arg(10000)->Unit(benchmark::kMillisecond);
// Only the size that bench/main.cpp compares: its first goal divides the live runs at 1,000 by the
// plain ones at 1,000.
BENCHMARK(CreeWidgets)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(DessineVivants)->Arg(1000)->Arg(10000)->Unit(benchmark::kMillisecond);
BENCHMARK(DessineWidgets)->Arg(1000)->Unit(benchmark::kMillisecond);
