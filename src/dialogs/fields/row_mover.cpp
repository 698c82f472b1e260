#include "dialogs/fields/row_mover.h"

#include "dialogs/runtime/named_control_access.h"

#include <algorithm>
#include <ranges>

// ---- A table --------------------------------------------------------------------------------------------------------

int CBtnUpDownHelperCommand_Table::nNombre() { return nTableNombre(m_sTable); }
int CBtnUpDownHelperCommand_Table::nNombreSelection() { return nAppelleEntierKSE(1, 222, 0, m_sTable); }
int CBtnUpDownHelperCommand_Table::nSelection(int n) { return nTableSelection(m_sTable, n); }
void CBtnUpDownHelperCommand_Table::Deplace(int nDe, int nVers) { nAppelleKSE(1, 358, 0, m_sTable, nDe, nVers); }
void CBtnUpDownHelperCommand_Table::Montre(int nLigne) { nAppelleKSE(1, 79, 0, m_sTable, nLigne); }
void CBtnUpDownHelperCommand_Table::Supprime(int nLigne) { nTableSupprime(m_sTable, nLigne); }

void CBtnUpDownHelperCommand_Table::Selectionne(int nLigne, bool bAjoute)
{
    if (!bAjoute) nTableDeselectionne(m_sTable);
    nTableSelectionne(m_sTable, nLigne);
}

// ---- The buttons ----------------------------------------------------------------------------------------------------

std::vector<int> CBtnUpDownHelper::tabSelection()
{
    std::vector<int> tab;
    for (int i = 1, nNb = m_clListe.nNombreSelection(); i <= nNb; ++i) tab.push_back(m_clListe.nSelection(i));
    std::ranges::sort(tab);
    return tab;
}

// Not when they are the first rows already.
bool CBtnUpDownHelper::bPeutMonter()
{
    const std::vector<int> tab = tabSelection();
    return !tab.empty() && tab.back() != std::ssize(tab);
}

bool CBtnUpDownHelper::bPeutDescendre()
{
    const std::vector<int> tab = tabSelection();
    return !tab.empty() && tab.front() != m_clListe.nNombre() - std::ssize(tab) + 1;
}

// Rows at the end that they go to stay, and the others close up to them.
void CBtnUpDownHelper::Monte()
{
    int nLimite = 0, nPremiere = 0;
    for (const int nLigne : tabSelection()) {
        const int nVers = std::max(nLigne - 1, nLimite + 1);
        if (nVers != nLigne) m_clListe.Deplace(nLigne, nVers);
        nLimite = nVers;
        if (!nPremiere) nPremiere = nVers;
    }
    if (nPremiere) m_clListe.Montre(nPremiere);
}

void CBtnUpDownHelper::Descend()
{
    int nLimite = m_clListe.nNombre() + 1, nDerniere = 0;
    for (const int nLigne : tabSelection() | std::views::reverse) {
        const int nVers = std::min(nLigne + 1, nLimite - 1);
        if (nVers != nLigne) m_clListe.Deplace(nLigne, nVers);
        nLimite = nVers;
        if (!nDerniere) nDerniere = nVers;
    }
    if (nDerniere) m_clListe.Montre(nDerniere);
}

void CBtnUpDownHelper::MonteEnHaut()
{
    int nVers = 0;
    for (const int nLigne : tabSelection())
        if (nLigne != ++nVers) m_clListe.Deplace(nLigne, nVers);
    if (nVers) m_clListe.Montre(1);
}

void CBtnUpDownHelper::DescendEnBas()
{
    const int nNb = m_clListe.nNombre();
    int nVers = nNb + 1;
    for (const int nLigne : tabSelection() | std::views::reverse)
        if (nLigne != --nVers) m_clListe.Deplace(nLigne, nVers);
    if (nVers <= nNb) m_clListe.Montre(nNb);
}

void CBtnUpDownHelper::Supprime()
{
    if (!bPeutSupprimer()) return;
    const int nDerniereChoisie = m_clListe.nSelection(m_clListe.nNombreSelection());
    const std::vector<int> tab = tabSelection();
    for (const int nLigne : tab | std::views::reverse) m_clListe.Supprime(nLigne);
    const auto nAvant = std::ranges::count_if(tab, [&](int n) { return n <= nDerniereChoisie; });
    const int nNb = m_clListe.nNombre();
    if (nNb < 1) return;
    const int nLigne = std::clamp(nDerniereChoisie - static_cast<int>(nAvant), 1, nNb);
    m_clListe.Montre(nLigne);
    m_clListe.Selectionne(nLigne, false);
}
