/*
 * Gets a colour from a script's answer or from a person. bDialogueCouleur first offers the
 * question to the desk; when nobody drives the program, it builds a Qt dialog, runs it modally
 * over its owner and copies the colours back through the two converters. The result goes into cl,
 * which keeps its value when the choice is given up.
 */
#include "platform/windows/colour_dialog.h"

#include "platform/windows/desk.h"
#include "platform/windows/gdi.h"
#include "platform/windows/user.h"

#include <QColorDialog>
#include <QDialogButtonBox>
#include <QPushButton>

namespace {
QColor clVersQt(COLORREF cl) { return {GetRValue(cl), GetGValue(cl), GetBValue(cl)}; }
COLORREF clDepuisQt(const QColor& cl) { return RGB(cl.red(), cl.green(), cl.blue()); }
} // namespace

bool bDialogueCouleur(HWND hProprietaire, COLORREF& cl, std::span<COLORREF> tabCouleursPerso,
                      const std::function<void(COLORREF)>& fSuit, const char16_t* pszDefaut)
{
    const bureau::stQUESTION stQuestion{bureau::enQUESTION::Couleur, u"Couleur", clVersQt(cl).name().toStdU16String(),
                                        hProprietaire, nullptr};
    if (bureau::stREPONSE stReponse; bureau::bDemande(stQuestion, stReponse)) {
        // The answer is a whole COLORREF in an int: COULEURDIALOGUE_DEFAUT comes out negative too,
        // yet differs from -1 and is kept.
        if (stReponse.nResultat == -1) return false;
        cl = static_cast<COLORREF>(stReponse.nResultat);
        if (fSuit) fSuit(cl);
        return true;
    }

    // Without custom colours nPerso is 0, and both copy loops leave the dialog's own set alone.
    const int nPerso = std::min(static_cast<int>(tabCouleursPerso.size()), QColorDialog::customCount());
    for (int i = 0; i < nPerso; ++i) QColorDialog::setCustomColor(i, clVersQt(tabCouleursPerso[i]));
    QColorDialog clDialogue(clVersQt(cl));
    clDialogue.setOption(QColorDialog::DontUseNativeDialog);
    if (fSuit)
        QObject::connect(&clDialogue, &QColorDialog::currentColorChanged, [&](const QColor& clEssai) {
            if (clEssai.isValid()) fSuit(clDepuisQt(clEssai));
        });
    bool bDefaut = false;
    auto* pclBoutons = pszDefaut ? clDialogue.findChild<QDialogButtonBox*>() : nullptr;
    if (pclBoutons)
        QObject::connect(pclBoutons->addButton(QString::fromUtf16(pszDefaut), QDialogButtonBox::ResetRole),
                         &QPushButton::clicked, [&] {
                             // Accepting ends exec as OK does; this flag tells the two apart
                             // below.
                             bDefaut = true;
                             clDialogue.accept();
                         });
    clDialogue.setWindowTitle(QString::fromStdU16String(stQuestion.sQui));
    // EnableWindow answers whether the window was disabled before. An owner that already was stays
    // so afterwards.
    const bool bActif = hProprietaire && !EnableWindow(hProprietaire, FALSE);
    ReleaseCapture(); // nobody here learns that the button came up again
    const bool bChoisie = clDialogue.exec() == QDialog::Accepted;
    if (bActif) EnableWindow(hProprietaire, TRUE);
    for (int i = 0; i < nPerso; ++i) tabCouleursPerso[i] = clDepuisQt(QColorDialog::customColor(i));
    if (bChoisie) cl = bDefaut ? COULEURDIALOGUE_DEFAUT : clDepuisQt(clDialogue.selectedColor());
    return bChoisie;
}
