/*
 * Translates keys between Qt codes, Windows virtual keys and names, and works out the text that a
 * virtual key types. Digits, letters and function keys are reckoned from their ranges; the rest is
 * searched in one shared table. A key not found gives VK_PACKET when it comes from Qt and 0 in the
 * other directions.
 */
#include "platform/windows/desk.h"
#include "platform/windows/text.h"
#include "platform/windows/user/window.h"

#include <algorithm>
#include <iterator>
#include <QKeyEvent>

// Keys by their two names, and what they type.

namespace {
struct stTOUCHE
{
    int nVk;
    int nQt;
    const char* pszNom;
};
constexpr int VK_SCROLL = 145, VK_OEM_5 = 220;
// Searches stop at the first match, so the order of rows counts. VK_RETURN, VK_TAB and VK_MENU
// appear twice, and the upper row decides which Qt key stands for them; a further alias belongs
// below.
constexpr stTOUCHE TOUCHES[] = {
    {VK_BACK, Qt::Key_Backspace, "Back"},  {VK_TAB, Qt::Key_Tab, "Tab"},
    {VK_RETURN, Qt::Key_Return, "Enter"},  {VK_SHIFT, Qt::Key_Shift, "Shift"},
    {VK_CONTROL, Qt::Key_Control, "Ctrl"}, {VK_MENU, Qt::Key_Alt, "Alt"},
    {VK_PAUSE, Qt::Key_Pause, "Pause"},    {VK_CAPITAL, Qt::Key_CapsLock, "CapsLock"},
    {VK_ESCAPE, Qt::Key_Escape, "Escape"}, {VK_SPACE, Qt::Key_Space, "Space"},
    {VK_PRIOR, Qt::Key_PageUp, "PageUp"},  {VK_NEXT, Qt::Key_PageDown, "PageDown"},
    {VK_END, Qt::Key_End, "End"},          {VK_HOME, Qt::Key_Home, "Home"},
    {VK_LEFT, Qt::Key_Left, "Left"},       {VK_UP, Qt::Key_Up, "Up"},
    {VK_RIGHT, Qt::Key_Right, "Right"},    {VK_DOWN, Qt::Key_Down, "Down"},
    {VK_INSERT, Qt::Key_Insert, "Insert"}, {VK_DELETE, Qt::Key_Delete, "Delete"},
    {VK_LWIN, Qt::Key_Meta, "Win"},        {VK_APPS, Qt::Key_Menu, "Menu"},
    {VK_MULTIPLY, Qt::Key_Asterisk, "*"},  {VK_ADD, Qt::Key_Plus, "+"},
    {VK_SUBTRACT, Qt::Key_Minus, "-"},     {VK_DIVIDE, Qt::Key_Slash, "/"},
    {VK_OEM_PLUS, Qt::Key_Equal, "="},     {VK_OEM_MINUS, Qt::Key_Underscore, "_"},
    {VK_TAB, Qt::Key_Backtab, "Backtab"},  {VK_RETURN, Qt::Key_Enter, "Return"},
    {VK_MENU, Qt::Key_AltGr, "AltGr"},     {VK_SCROLL, Qt::Key_ScrollLock, "ScrollLock"},
    {VK_OEM_5, Qt::Key_Backslash, "\\"},
};
constexpr int VK_PACKET = 0xE7; // a text without a key of its own
} // namespace

int nVkDeQt(int nTouche, bool bPave)
{
    // The keypad has virtual keys of its own: 5 gives 0x65 there and 0x35 on the main row.
    if (nTouche >= Qt::Key_0 && nTouche <= Qt::Key_9) return (bPave ? VK_NUMPAD0 : '0') + nTouche - Qt::Key_0;
    // Qt numbers the letters by their capitals, as Windows does, so the code passes unchanged.
    if (nTouche >= Qt::Key_A && nTouche <= Qt::Key_Z) return nTouche;
    if (nTouche >= Qt::Key_F1 && nTouche <= Qt::Key_F24) return VK_F1 + nTouche - Qt::Key_F1;
    // Some layouts put a comma on the decimal key of the keypad.
    if (bPave && (nTouche == Qt::Key_Period || nTouche == Qt::Key_Comma)) return VK_DECIMAL;
    const auto it =
        std::find_if(std::begin(TOUCHES), std::end(TOUCHES), [=](const stTOUCHE& t) { return t.nQt == nTouche; });
    return it == std::end(TOUCHES) ? VK_PACKET : it->nVk;
}

// The way back loses the keypad: '5' and VK_NUMPAD0 + 5 both give Qt::Key_5.
int nQtDeVk(int nVk)
{
    if ((nVk >= '0' && nVk <= '9') || (nVk >= 'A' && nVk <= 'Z')) return nVk;
    if (nVk >= VK_NUMPAD0 && nVk < VK_NUMPAD0 + 10) return Qt::Key_0 + nVk - VK_NUMPAD0;
    if (nVk >= VK_F1 && nVk < VK_F1 + 24) return Qt::Key_F1 + nVk - VK_F1;
    const auto it =
        std::find_if(std::begin(TOUCHES), std::end(TOUCHES), [=](const stTOUCHE& t) { return t.nVk == nVk; });
    return it == std::end(TOUCHES) ? 0 : it->nQt;
}

namespace {
// Takes a copy, since an alias is overwritten with its main name before the search. Names must
// match in case, except for a single letter.
int nVkDeNom(std::string sNom)
{
    if (sNom.size() == 1 && std::isalnum(static_cast<unsigned char>(sNom[0])))
        return std::toupper(static_cast<unsigned char>(sNom[0]));
    // A lone F was already taken as the letter. F5 gives VK_F1 + 4, and F25 gives 0.
    if (sNom.size() > 1 && sNom[0] == 'F' &&
        std::all_of(sNom.begin() + 1, sNom.end(), [](unsigned char c) { return std::isdigit(c); }))
    {
        const int n = std::atoi(sNom.c_str() + 1);
        return n >= 1 && n <= 24 ? VK_F1 + n - 1 : 0;
    }
    if (sNom.size() == 4 && sNom.starts_with("Num") && std::isdigit(static_cast<unsigned char>(sNom[3])))
        return VK_NUMPAD0 + sNom[3] - '0';
    static constexpr struct
    {
        const char* pszAutre;
        const char* pszNom;
    } s_tabAutres[] = {
        {"Esc", "Escape"}, {"Del", "Delete"}, {"Suppr", "Delete"}, {"Maj", "Shift"}, {"Control", "Ctrl"}};
    for (const auto& autre : s_tabAutres)
        if (sNom == autre.pszAutre) sNom = autre.pszNom;
    const auto it =
        std::find_if(std::begin(TOUCHES), std::end(TOUCHES), [&](const stTOUCHE& t) { return sNom == t.pszNom; });
    return it == std::end(TOUCHES) ? 0 : it->nVk;
}

} // namespace

// Splits at the plus signs; names before the last must be modifiers. "Ctrl+Shift++" gives FCONTROL
// and FSHIFT, and the final "+" is left over as VK_ADD. An unknown modifier returns 0 with nVk 0;
// an unknown last key leaves the modifiers but sets nVk to 0, so callers should look at nVk.
UINT uModificateurs(const std::string& sCombinaison, int& nVk)
{
    UINT uModif = 0;
    nVk = 0;
    size_t nDebut = 0;
    // The last plus may be the key itself.
    for (size_t n; (n = sCombinaison.find('+', nDebut)) != std::string::npos && n + 1 < sCombinaison.size();
         nDebut = n + 1) {
        const int nModif = nVkDeNom(sCombinaison.substr(nDebut, n - nDebut));
        if (nModif == VK_SHIFT)
            uModif |= FSHIFT;
        else if (nModif == VK_CONTROL)
            uModif |= FCONTROL;
        else if (nModif == VK_MENU)
            uModif |= FALT;
        else
            return 0;
    }
    nVk = nVkDeNom(sCombinaison.substr(nDebut));
    return uModif;
}

std::u16string sTexteVk(int nVk, bool bShift, bool bCtrl)
{
    if (nVk >= 'A' && nVk <= 'Z') {
        // Ctrl with a letter types a control character: C gives 3.
        if (bCtrl) return {static_cast<char16_t>(nVk - 'A' + 1)};
        return {static_cast<char16_t>(bShift ? nVk : nVk + ('a' - 'A'))};
    }
    if (bCtrl) return {};
    if (nVk >= '0' && nVk <= '9') return {static_cast<char16_t>(nVk)};
    if (nVk >= VK_NUMPAD0 && nVk < VK_NUMPAD0 + 10) return {static_cast<char16_t>('0' + nVk - VK_NUMPAD0)};
    switch (nVk) {
    case VK_BACK:
    case VK_TAB:
    case VK_RETURN:
    case VK_ESCAPE:
    case VK_SPACE:
        // For these five the virtual key equals the character, such as 8 for Backspace and 13 for
        // Enter.
        return {static_cast<char16_t>(nVk)};
    case VK_MULTIPLY:
        return u"*";
    case VK_ADD:
        return u"+";
    case VK_SUBTRACT:
        return u"-";
    case VK_DECIMAL:
        return u".";
    case VK_DIVIDE:
        return u"/";
    }
    // Arrows, function keys and the rest type nothing, which bTexteTouche reports as false.
    return {};
}
