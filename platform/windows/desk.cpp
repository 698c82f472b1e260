/*
 * Lets a script drive the program: queued steps stand in for a person's actions, queued answers
 * for his replies, and pictures show the result. Steps, answers and faults share one state, which
 * Commence resets and sBilan reports and clears, so a script queues its work between the two.
 * Travaille pumps messages, runs a step when none is left and moves the manual clock from timer to
 * timer. Whoever asks comes in through bDemande, which uses the next answer or fails by an
 * exception. The picture functions repaint a window's root and cut out the part that is wanted.
 */
#include "platform/windows/desk_answers.h"

#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"
#include "platform/windows/user/canvas.h"

#include <deque>
#include <QApplication>
#include <QPainter>
#include <QSaveFile>

// The script of whoever drives the program, and pictures of what it shows.

namespace {
struct stATTENDUE
{
    bureau::enQUESTION eGenre;
    bureau::PFNREPONSE pfn;
};

struct stBUREAU
{
    bool bEnCours = false;
    std::deque<std::function<void()>> tabEtapes;
    std::deque<stATTENDUE> tabReponses;
    // Asked only while tabReponses is empty; answering doesn't use it up.
    bureau::PFNREPONSE pfnReste;
    std::vector<std::string> tabFautes;
};
stBUREAU& Bureau()
{
    static stBUREAU s_bureau;
    return s_bureau;
}

const char* pszGenre(bureau::enQUESTION eGenre)
{
    // In the order of enQUESTION, whose value is the index: a kind added there needs its name at
    // the same place here.
    constexpr const char* NOMS[] = {"message box",   "popup menu", "file dialog",
                                    "drag and drop", "dialog",     "colour dialog"};
    return NOMS[static_cast<int>(eGenre)];
}
} // namespace

bool bFaitEtape()
{
    auto& tab = Bureau().tabEtapes;
    if (tab.empty()) return false;
    // Taken off the queue before it runs: a step may enter a message loop that calls this again,
    // and would otherwise start itself anew.
    const auto pfn = std::move(tab.front());
    tab.pop_front();
    pfn();
    return true;
}

namespace bureau {

void Echoue(const std::string& sQuoi)
{
    Bureau().tabFautes.push_back(sQuoi);
    throw CEchec(sQuoi);
}

void NoteFaute(const std::string& sQuoi)
{
    if (!std::ranges::count(Bureau().tabFautes, sQuoi)) Bureau().tabFautes.push_back(sQuoi);
}

bool bEnCours() { return Bureau().bEnCours; }

void Commence()
{
    // Drops whatever was queued earlier and clears bEnCours with it, so the flag is set
    // afterwards.
    Bureau() = {};
    Bureau().bEnCours = true;
    CHorloge::clGet().Manuelle();
    VideMessages();
    VideEntrees();
}

std::string sBilan()
{
    // Windows may still ask something while they go.
    if (CFenetre* p = pBureau())
        while (!p->tabEnfants.empty()) DestroyWindow(p->tabEnfants.back()->hWnd);
    std::string s;
    const stBUREAU& bureau = Bureau();
    for (const std::string& sFaute : bureau.tabFautes) s += sFaute + "\n";
    if (!bureau.tabEtapes.empty()) s += sFormate("%d steps never ran\n", static_cast<int>(bureau.tabEtapes.size()));
    for (const stATTENDUE& reponse : bureau.tabReponses)
        s += sFormate("an answer was never asked for: %s\n", pszGenre(reponse.eGenre));
    // The reference above means this same state, so the text has to be complete by now.
    Bureau() = {};
    VideMessages();
    VideEntrees();
    CHorloge::clGet().Reelle();
    return s;
}

// ---- Steps ------------------------------------------------------------------------------------------

void Etape(std::function<void()> pfn) { Bureau().tabEtapes.push_back(std::move(pfn)); }
int nEtapes() { return static_cast<int>(Bureau().tabEtapes.size()); }

namespace {
// Both lie outside stBUREAU: they outlast Commence and sBilan until FixePompe replaces them.
std::function<bool()> g_pfnMessage;
std::function<void()> g_pfnOisif;

// False for a quit message, which stays for the program.
bool bTraiteMessages()
{
    // With a hook the message is only looked at; the hook must take it out of the queue, or this
    // loop meets it again. Without one it is removed here, which is why a quit message is posted
    // anew.
    for (MSG msg; PeekMessageW(&msg, nullptr, 0, 0, g_pfnMessage ? PM_NOREMOVE : PM_REMOVE);) {
        if (msg.message == WM_QUIT) {
            if (!g_pfnMessage) PostQuitMessage(static_cast<int>(msg.wParam));
            return false;
        }
        if (g_pfnMessage) {
            if (!g_pfnMessage()) return false;
            continue;
        }
        TranslateMessage(&msg);
        DispatchMessageW(&msg);
    }
    if (g_pfnOisif) g_pfnOisif();
    return true;
}
} // namespace

void FixePompe(std::function<bool()> pfnMessage, std::function<void()> pfnOisif)
{
    g_pfnMessage = std::move(pfnMessage);
    g_pfnOisif = std::move(pfnOisif);
}

void Travaille(int nMillisecondes)
{
    CHorloge& horloge = CHorloge::clGet();
    // At 1000 with 50 to go, the end is 1050. A timer due at 1030 moves the clock there and the
    // loop pumps again; one due at 1060 ends the loop, and the clock goes to 1050. A timer due
    // exactly at the end still gets its turn. After a quit message the clock stays where it is.
    const QWORD nFin = horloge.nMaintenant() + static_cast<QWORD>(std::max(0, nMillisecondes));
    for (;;) {
        if (!bTraiteMessages()) return;
        if (bFaitEtape()) continue;
        unsigned long long nTimer = 0;
        if (!bProchainTimer(nTimer) || nTimer > nFin) break;
        horloge.AvanceJusqua(nTimer);
    }
    horloge.AvanceJusqua(nFin);
}

// ---- Questions --------------------------------------------------------------------------------------

void Repond(enQUESTION eGenre, PFNREPONSE pfn) { Bureau().tabReponses.push_back({eGenre, std::move(pfn)}); }

void RepondAuReste(PFNREPONSE pfn) { Bureau().pfnReste = std::move(pfn); }

void RepondMessage(int nBouton, std::u16string sAttendu)
{
    Repond(enQUESTION::Message, [nBouton, sAttendu = std::move(sAttendu)](const stQUESTION& question) {
        if (question.sQuoi.find(sAttendu) == std::u16string::npos)
            Echoue("expected a message with \"" + s8Bits(sAttendu) + "\", got \"" + s8Bits(question.sQuoi) + "\"");
        return stREPONSE{nBouton, {}, {}};
    });
}

void RepondMenu(UINT nCommande)
{
    Repond(enQUESTION::Menu, [=](const stQUESTION&) { return stREPONSE{static_cast<int>(nCommande), {}, {}}; });
}

void RepondFichier(std::vector<std::u16string> tabChemins)
{
    Repond(enQUESTION::Fichier, [tab = std::move(tabChemins)](const stQUESTION&) {
        return stREPONSE{tab.empty() ? IDCANCEL : IDOK, tab, {}};
    });
}

void RepondGlisser(DWORD dwEffet, POINT pt)
{
    Repond(enQUESTION::Glisser, [=](const stQUESTION&) { return stREPONSE{static_cast<int>(dwEffet), {}, pt}; });
}

bool bReponsePrete(enQUESTION eGenre)
{
    const auto& tab = Bureau().tabReponses;
    if (tab.empty()) // a button that is held will be let go; without one the drag would wait for a click
        return Bureau().pfnReste && eGenre == enQUESTION::Glisser && ::GetKeyState(VK_LBUTTON) >= 0;
    return tab.front().eGenre == eGenre;
}

bool bDemande(const stQUESTION& question, stREPONSE& reponse)
{
    stBUREAU& bureau = Bureau();
    if (!bureau.bEnCours) return false;
    // The front answer must fit the kind. The catch-all steps in only when the queue is empty, so
    // a front answer of another kind fails even with a catch-all set.
    const bool bPrevue = !bureau.tabReponses.empty() && bureau.tabReponses.front().eGenre == question.eGenre;
    if (!bPrevue && bureau.tabReponses.empty() && bureau.pfnReste) {
        reponse = bureau.pfnReste(question);
        return true;
    }
    if (!bPrevue) {
        std::string s = bureau.tabReponses.empty()
                            ? "no answer is left"
                            : std::string("the next answer is for a ") + pszGenre(bureau.tabReponses.front().eGenre);
        Echoue(s + "; asked by a " + pszGenre(question.eGenre) + " \"" + s8Bits(question.sQui) +
               "\": " + s8Bits(question.sQuoi));
    }
    // Popped before the call, so that a question asked from within the answer finds the next one
    // at the front.
    const PFNREPONSE pfn = std::move(bureau.tabReponses.front().pfn);
    bureau.tabReponses.pop_front();
    reponse = pfn(question);
    return true;
}

// ---- Pictures ---------------------------------------------------------------------------------------

namespace {
// One pixel of ours is one of the picture, also where the screen shows it with several.
QImage imageFenetre(CFenetre& fen)
{
    // The canvas belongs to the root window, so the root is painted and the part that fen covers
    // is cut out.
    CFenetre& racine = fen.clRacine();
    PeintMaintenant(racine, true);
    MontreToiles();
    if (!racine.pToile) return {};
    QImage image(fen.rc.size(), QImage::Format_RGB32);
    racine.pToile->render(&image, {}, QRect(ptOrigineSurface(fen), fen.rc.size()));
    return image;
}

QImage imageBureau()
{
    QImage image(rcEcran().size(), QImage::Format_RGB32);
    image.fill(clDepuisCOLORREF(GetSysColor(COLOR_APPWORKSPACE)));
    QPainter peintre(&image);
    const auto tab = pBureau()->tabEnfants;
    // From the back of the list to the front: the first child is drawn last and ends on top.
    for (auto it = tab.rbegin(); it != tab.rend(); ++it)
        if ((*it)->bMontree()) {
            peintre.setOpacity((*it)->nOpacite / 255.0);
            peintre.drawImage((*it)->rc.topLeft(), imageFenetre(**it));
        }
    // Otherwise the popups would take on the opacity of the last window drawn.
    peintre.setOpacity(1);
    // Open lists of combos, menus and boxes that aren't windows of ours.
    for (QWidget* p : QApplication::topLevelWidgets())
        if (p->isVisible() && !dynamic_cast<CToile*>(p)) peintre.drawPixmap(p->pos(), p->grab());
    return image;
}
} // namespace

bool bCapture(HWND hWnd, const char* pszFichier)
{
    CFenetre* pFen = pFenetre(hWnd);
    std::string sReel = pszFichier ? pszFichier : "";
    if (sReel.empty() || !pBureau() || (hWnd && !pFen) || !bEcriturePermise(sReel)) return false;
    const QImage image = pFen && pFen != pBureau() ? imageFenetre(*pFen) : imageBureau();
    // QSaveFile replaces the target only at commit; when an earlier step fails, an existing file
    // stays as it was.
    QSaveFile fichier(QString::fromStdString(sReel));
    return !image.isNull() && fichier.open(QIODevice::WriteOnly) && image.save(&fichier, "PNG") && fichier.flush() &&
           fichier.commit();
}

COLORREF nPixel(HWND hWnd, int x, int y)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (!pFen || !QRect(QPoint(), pFen->rcClient.size()).contains(x, y)) return CLR_INVALID;
    const QImage image = imageFenetre(*pFen);
    // The picture includes the frame. With the client area at (4, 23), client point (10, 5) is
    // pixel (14, 28).
    const QPoint pt = pFen->rcClient.topLeft() + QPoint(x, y);
    if (!image.valid(pt)) return CLR_INVALID;
    const QRgb rgb = image.pixel(pt);
    return RGB(qRed(rgb), qGreen(rgb), qBlue(rgb));
}

} // namespace bureau
