/*
 * Answers questions about measures and settings from fixed values and the screen's rectangle, and
 * puts up message boxes. SystemParametersInfoW takes its sizes from GetSystemMetrics, so both
 * report the same numbers. MessageBoxW turns the type flags into a list of buttons, then offers
 * the question to bureau::bDemande; a Qt box opens only when that returns false. The same list
 * gives the result on both paths, so its order matters.
 */
#include "platform/windows/desk.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"
#include "platform/windows/user/window.h"

#include <algorithm>
#include <iterator>
#include <QMessageBox>

// Measures and settings of the system, message boxes.

int GetSystemMetrics(int nIndex)
{
    static constexpr struct
    {
        int nIndex, nValeur;
    } s_tab[] = {{SM_CXVSCROLL, 17},   {SM_CYHSCROLL, 17}, {SM_CYCAPTION, 24},   {SM_CXBORDER, 1},
                 {SM_CYBORDER, 1},     {SM_CXDLGFRAME, 3}, {SM_CYDLGFRAME, 3},   {SM_CXICON, 32},
                 {SM_CYICON, 32},      {SM_CXCURSOR, 32},  {SM_CYCURSOR, 32},    {SM_CYMENU, 22},
                 {SM_CXMIN, 112},      {SM_CYMIN, 32},     {SM_CXFRAME, 4},      {SM_CYFRAME, 4},
                 {SM_CXEDGE, 2},       {SM_CYEDGE, 2},     {SM_CXDOUBLECLK, 4},  {SM_CYDOUBLECLK, 4},
                 {SM_CXSMICON, 16},    {SM_CYSMICON, 16},  {SM_CYSMCAPTION, 20}, {SM_CXMENUCHECK, 15},
                 {SM_CYMENUCHECK, 15}, {SM_CXDRAG, 4},     {SM_CYDRAG, 4}};
    // Read from rcEcran at each call instead of from the table; the virtual screen counts as the
    // one screen.
    if (nIndex == SM_CXSCREEN || nIndex == SM_CXVIRTUALSCREEN) return rcEcran().width();
    if (nIndex == SM_CYSCREEN || nIndex == SM_CYVIRTUALSCREEN) return rcEcran().height();
    // The table needs no order. An index that isn't listed gives 0, without an error.
    const auto it = std::find_if(std::begin(s_tab), std::end(s_tab), [=](const auto& m) { return m.nIndex == nIndex; });
    return it == std::end(s_tab) ? 0 : it->nValeur;
}

UINT GetDoubleClickTime() { return 500; }

// The type behind pParam depends on uAction, and the size that a caller passes is ignored. An
// action not listed returns FALSE and leaves the buffer as it was.
BOOL SystemParametersInfoW(UINT uAction, UINT, void* pParam, UINT)
{
    constexpr UINT SPI_GETCLIENTAREAANIMATION = 0x1042;
    if (uAction == SPI_SETANIMATION) return TRUE; // windows are never animated
    // Each action below writes through pParam; only SPI_SETANIMATION, answered above, can do
    // without it.
    if (!pParam) return FALSE;
    switch (uAction) {
    case SPI_GETNONCLIENTMETRICS: {
        auto& metriques = *static_cast<NONCLIENTMETRICSW*>(pParam);
        LOGFONTW police;
        GetObjectW(GetStockObject(DEFAULT_GUI_FONT), sizeof(police), &police);
        // Values go in by position, so their order must follow the members of NONCLIENTMETRICSW.
        // The whole structure is overwritten, and its five fonts are copies of the same one.
        metriques = {sizeof(metriques),
                     1,
                     GetSystemMetrics(SM_CXVSCROLL),
                     GetSystemMetrics(SM_CYHSCROLL),
                     GetSystemMetrics(SM_CYCAPTION),
                     GetSystemMetrics(SM_CYCAPTION),
                     police,
                     police,
                     police,
                     police,
                     police};
        return TRUE;
    }
    case SPI_GETWORKAREA:
        *static_cast<RECT*>(pParam) = Rect(rcEcran());
        return TRUE;
    case SPI_GETANIMATION:
        static_cast<int*>(pParam)[1] = 0;
        return TRUE;                 // behind the size of the structure
    case SPI_GETCLIENTAREAANIMATION: // nobody watches where there is no screen
        *static_cast<BOOL*>(pParam) = !bSansEcran();
        return TRUE;
    case SPI_GETWHEELSCROLLLINES:
        *static_cast<UINT*>(pParam) = 3;
        return TRUE;
    }
    return FALSE;
}

// ---- Message boxes ----------------------------------------------------------------------------------

namespace {
struct stBOUTON
{
    int nId;
    QMessageBox::StandardButton eQt;
};
constexpr stBOUTON OK{IDOK, QMessageBox::Ok}, ANNULER{IDCANCEL, QMessageBox::Cancel}, OUI{IDYES, QMessageBox::Yes},
    NON{IDNO, QMessageBox::No}, ABANDON{IDABORT, QMessageBox::Abort}, REPRISE{IDRETRY, QMessageBox::Retry},
    IGNORE{IDIGNORE, QMessageBox::Ignore};

// The low four bits choose the set, and an unknown one gives OK alone. The order is part of the
// result: the default button is an index into it, and its last entry is the answer when the box is
// left without a choice, so IDCANCEL for MB_YESNOCANCEL but IDNO for MB_YESNO.
std::vector<stBOUTON> tabBoutons(UINT uType)
{
    switch (uType & 0xF) {
    case MB_OKCANCEL:
        return {OK, ANNULER};
    case MB_ABORTRETRYIGNORE:
        return {ABANDON, REPRISE, IGNORE};
    case MB_YESNOCANCEL:
        return {OUI, NON, ANNULER};
    case MB_YESNO:
        return {OUI, NON};
    case MB_RETRYCANCEL:
        return {REPRISE, ANNULER};
    }
    return {OK};
}

int nReponsePersonne(const bureau::stQUESTION& question, const std::vector<stBOUTON>& tab, UINT uType)
{
    static constexpr QMessageBox::Icon ICONES[] = {QMessageBox::NoIcon, QMessageBox::Critical, QMessageBox::Question,
                                                   QMessageBox::Warning, QMessageBox::Information};
    QMessageBox boite;
    boite.setWindowTitle(QString::fromStdU16String(question.sQui));
    // Otherwise Qt would guess the format, and a text that looks like HTML would lose its tags.
    boite.setTextFormat(Qt::PlainText);
    boite.setText(QString::fromStdU16String(sAvecCheminsReels(question.sQuoi)));
    // The second group of four bits is the index: 0x30 gives 3, the warning. Values above 4 end at
    // the last icon.
    boite.setIcon(ICONES[std::min<size_t>((uType >> 4) & 0xF, std::size(ICONES) - 1)]);
    QMessageBox::StandardButtons eBoutons;
    for (const stBOUTON& bouton : tab) eBoutons |= bouton.eQt;
    boite.setStandardButtons(eBoutons);
    // The third group counts from 0: 0x100 with MB_YESNOCANCEL makes No the default. An index past
    // the end takes the last button; the list always holds at least one.
    boite.setDefaultButton(tab[std::min<size_t>((uType >> 8) & 0xF, tab.size() - 1)].eQt);
    const int nChoix = boite.exec();
    const auto it = std::find_if(tab.begin(), tab.end(), [=](const stBOUTON& b) { return b.eQt == nChoix; });
    return it == tab.end() ? tab.back().nId : it->nId;
}
} // namespace

int MessageBoxW(HWND hWnd, LPCWSTR pszText, LPCWSTR pszTitle, UINT uType)
{
    // 0 means that no box was shown: there is no desktop, or the owner's handle is dead. A null
    // owner is allowed.
    if (!pBureau() || (hWnd && !IsWindow(hWnd))) return 0;
    const std::vector<stBOUTON> tab = tabBoutons(uType);
    const bureau::stQUESTION question{bureau::enQUESTION::Message, pszTitle ? pszTitle : u"", pszText ? pszText : u"",
                                      hWnd, nullptr};
    bureau::stREPONSE reponse;
    // Both come before the question, on either path: no window may hold the mouse, nor a field's
    // button stay pressed, while the box is open.
    ReleaseCapture();
    RelacheChamp();
    if (!bureau::bDemande(question, reponse)) return nReponsePersonne(question, tab, uType);
    if (!reponse.nResultat) return tab.back().nId; // left by Escape
    // An answer must name a button of this box; for another number, Echoue gets that number and
    // the text of the question.
    if (std::none_of(tab.begin(), tab.end(), [&](const stBOUTON& b) { return b.nId == reponse.nResultat; }))
        bureau::Echoue(sFormate("the message box has no button %d: ", reponse.nResultat) + s8Bits(question.sQuoi));
    return reponse.nResultat;
}
