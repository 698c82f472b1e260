/*
 * Shows an empty window in the place of a tab and can move it later. The tab control inside is
 * adjusted with the window, in an order that depends on whether the window gets wider.
 */
#include "description/framework/waiting_tab.h"

#include "base/host/host_services.h"
#include "description/framework/tab_property_access.h"
#include "dialogs/runtime/list_rows_and_questions.h"

namespace {
void PrepareVolets(const stPlacementOnglet& st)
{
    if (!bChampExiste(CHAMP_VOLETS)) return;
    AfficheMasqueChampInd(CHAMP_VOLETS, VOLET_CONTENU, st.bVoletFichierParcouru);
    // A window without the content pane counts one less from there on, but the pane is only hidden
    // here: 5 becomes 6, while 4 stays 4.
    const int nVolet = st.nVolet + (!st.bVoletFichierParcouru && st.nVolet >= VOLET_CONTENU);
    // A number outside the existing panes falls back to the first.
    EcritValeurChampEntier(CHAMP_VOLETS,
                           nVolet > 0 && nVolet <= nLitPropEntierChamp(CHAMP_VOLETS, PROP_NOMBRE) ? nVolet : 1);

    // Moves the top and keeps the bottom: from 60 to 50 the gap is 10, and the height grows by 10.
    const int nEcart = st.nTailleOnglet ? nLitPropEntierChamp(CHAMP_VOLETS, PROP_YVIVANT) - st.nTailleOnglet : 0;
    if (!nEcart) return;
    EcritPropChamp(CHAMP_VOLETS, PROP_HAUTEURVIVANTE, nLitPropEntierChamp(CHAMP_VOLETS, PROP_HAUTEURVIVANTE) + nEcart);
    EcritPropChamp(CHAMP_VOLETS, PROP_YVIVANT, st.nTailleOnglet);
}
} // namespace

CFOngletAttente::CFOngletAttente(const stPlacementOnglet& stPlacement)
    : CKXDialog(u"OngletAttente", hGetFenetrePrincipale()), m_stPlacement(stPlacement)
{
}

void CFOngletAttente::nInitDialogue()
{
    AppliquePlacement(m_stPlacement);
    CKXDialog::nInitDialogue();
}

void CFOngletAttente::AppliquePlacement(const stPlacementOnglet& stPlacement)
{
    // There is nothing to place before the window exists; nInitDialogue then places it for the
    // first time.
    if (!m_hWnd) return;
    const CContexteElementTemporaire clContexte(this);
    const CBasculeProprieteChamp clSansDessin(MAFENETRE);
    const RECT& rc = stPlacement.rcFenetre;
    RECT rcAvant;
    GetWindowRect(m_hWnd, &rcAvant);
    // The window always holds its tab control: it grows before that, and shrinks after it.
    const bool bGrandit = rcAvant.nLargeur() < rc.nLargeur();
    if (!bGrandit) PrepareVolets(stPlacement);
    SetWindowPos(m_hWnd, nullptr, rc.left, rc.top, rc.nLargeur(), rc.nHauteur(), SWP_NOZORDER | SWP_NOACTIVATE);
    if (bGrandit) PrepareVolets(stPlacement);
    BringWindowToTop(m_hWnd);
}
