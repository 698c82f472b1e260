#include "dialogs/fields/colour_choices.h"

#include "base/text/dates_and_colours.h"
#include "base/text/simple_heap_text.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"

#include <algorithm>

namespace {
constexpr COLORREF COULEURS[] = {0xFFFFFF, 0x000000, 0xE0E0E0, 0xC0C0C0, 0x808080, 0xE8FFFF, 0x99FFFF, 0x00FFFF,
                                 0x80C0FF, 0x40C0FF, 0x0080FF, 0x9999FF, 0x0000FF, 0x0000C0, 0x000080, 0xFF99FF,
                                 0xFF00FF, 0xC000C0, 0x800080, 0xFF80C0, 0xFF40C0, 0xFF0080, 0xFF9999, 0xFF0000,
                                 0xC00000, 0x800000, 0xFFFF99, 0xFFFF00, 0xC0C000, 0x808000, 0x99FF99, 0x00FF00,
                                 0x00C000, 0x008000, 0x00C0C0, 0x008080};
}

void COptionCouleurEx::RemplitPalette(HWND hFenetre)
{
    LieComboCouleur(hFenetre, *this);
    m_tabEntrees.clear();
    nListeVide(m_sCombo);
    for (const COLORREF cl : COULEURS) Ajoute(cl);
}

void COptionCouleurEx::Ajoute(COLORREF cl)
{
    CTString sNom;
    if (!bNomCouleur(cl, sNom)) sNom = sFormate(u"RVB(%d,%d,%d)", GetRValue(cl), GetGValue(cl), GetBValue(cl)).c_str();
    AjouteElementListeValeur(m_sCombo, sNom, static_cast<int>(m_tabEntrees.size()));
    m_tabEntrees.push_back(cl);
}

void COptionCouleurEx::SelectionneCouleur(COLORREF cl)
{
    if (cl == COLORREF(-1)) return SelectionneIndiceSiPresent(-1);
    const auto nIndice = std::ranges::find(m_tabEntrees, cl) - m_tabEntrees.begin();
    if (nIndice == std::ssize(m_tabEntrees)) Ajoute(cl);
    SelectionneIndiceSiPresent(static_cast<int>(nIndice));
}

void COptionCouleurEx::SelectionneIndiceSiPresent(int nIndice)
{
    const int nLigne = nIndice >= 0 && nIndice < std::ssize(m_tabEntrees) ? nListeCherche(m_sCombo, nIndice) : 0;
    nLigne > 0 ? nListeSelectionne(m_sCombo, nLigne) : nListeDeselectionne(m_sCombo);
}

COLORREF COptionCouleurEx::nGetCouleurSelectionneeNormalisee() const
{
    const CXYString sIndice = sListeValeurSelectionnee(m_sCombo);
    const int nIndice = sIndice.bEstVide() ? -1 : _wtoi(sIndice);
    return nIndice >= 0 && nIndice < std::ssize(m_tabEntrees) ? m_tabEntrees[nIndice] : COULEUR_TRANSPARENT;
}
