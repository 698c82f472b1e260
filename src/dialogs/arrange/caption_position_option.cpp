#include "dialogs/arrange/caption_position_option.h"

#include "dialogs/runtime/named_control_access.h"

#include <algorithm>

namespace {

// The values of a combo's rows.
constexpr int s_tabHorizontal[] = {0, 1, 2}, s_tabVertical[] = {0, 2}, s_tabPositions[] = {2, 3, 0};

void Montre(const char16_t* pszCombo, std::span<const int> tabValeurs, int nValeur)
{
    if (const auto it = std::ranges::find(tabValeurs, nValeur); it != tabValeurs.end())
        EcritValeurChampEntier(pszCombo, static_cast<int>(it - tabValeurs.begin()) + 1);
}

int nLit(const char16_t* pszCombo, std::span<const int> tabValeurs, int nSansChoix)
{
    const int nLigne = nLitValeurChamp(pszCombo);
    return nLigne >= 1 && nLigne <= std::ssize(tabValeurs) ? tabValeurs[nLigne - 1] : nSansChoix;
}

} // namespace

CFOptionPosition::CFOptionPosition(const stENTREEVALEUR& stPosition, HWND hParent)
    : CKXDialogPilot(u"OPTIONPOSITION", hParent), m_stPosition(stPosition)
{
}

CKXDialog::tACTIONS CFOptionPosition::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"MODIF", &CFOptionPosition::OnModif}});
    return s_cl;
}

void CFOptionPosition::OnModif() { nExecuteProcedure(u"UpdateLib"); }

void CFOptionPosition::nInitDialogue()
{
    Montre(u"HALIGN", s_tabHorizontal, m_stPosition.nHorizontal);
    Montre(u"VALIGN", s_tabVertical, m_stPosition.nVertical);
    Montre(u"POSITION", s_tabPositions, m_stPosition.nCode);
    OnModif();
    CKXDialogPilot::nInitDialogue();
}

void CFOptionPosition::Valide()
{
    m_stPosition.nHorizontal = nLit(u"HALIGN", s_tabHorizontal, m_stPosition.nHorizontal);
    m_stPosition.nVertical = nLit(u"VALIGN", s_tabVertical, s_tabVertical[1]);
    m_stPosition.bAlignement = true;
    m_stPosition.nCode = nLit(u"POSITION", s_tabPositions, m_stPosition.nCode);
    CKXDialogPilot::Valide();
}
