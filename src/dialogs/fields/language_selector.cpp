/*
 * Shows the languages as rows of a table and unfolds the selected one. RemplitLangues builds the
 * rows and selects one; later the dialog's actions lead to OnSelection, which animates the change
 * of heights, scrolls the row into view and then remembers it. Row n of the table is entry n - 1
 * of the borrowed list, so that list must outlive its use here and keep its order.
 */
#include "dialogs/fields/language_selector.h"

#include "base/host/host_services.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/ui/animation_timer.h"
#include "dialogs/fields/multilingual_table.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/interface/application/display_scaling.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
constexpr const char16_t* TABLE = u"CFI_SelLangue.TABLE_LANGUE";
constexpr int HAUTEUR_LIGNE = 30;

void Redessine() { nChampRedessine(TABLE); }

int nHauteurDepliee(const char16_t* pszNom)
{
    constexpr int EN_PLUS = 45;
    // The text's height: its width would make the row as high as the name is long.
    const int nHauteur = nAppelleEntierKSE(8, 62, 0, TABLE, pszNom) + EN_PLUS;
    // Without a host interface the height stays unscaled.
    IInterfaceApplication* pclEcran =
        pGetApplicationHote() ? pGetApplicationHote()->pGetInterfaceApplication() : nullptr;
    return pclEcran ? pclEcran->nMetAEchelle(pclEcran->nGetAffichageCourant(), nHauteur) : nHauteur;
}
} // namespace

void CFISelecteurLangue::RemplitLangues(const CListeLangue& clLangues, int nLangueCourante)
{
    m_pclLangues = &clLangues;
    // The old row number means nothing in the new table: kept, it could make OnSelection return
    // early or Anime shrink a wrong row.
    m_nLigne = -1;
    nTableVide(TABLE);
    for (int i = 0; i < clLangues.nGetNb(); ++i) {
        nTableAjoute(TABLE, sChaineFormatee(u"\033CGV(\036\033X6\033Y0\033B%d[%d]   %s\036)", IMAGES_DRAPEAUX,
                                            clLangues[i].nDrapeau, clLangues[i].szNom));
        EcritPropChampInd(TABLE, i + 1, PROP_HAUTEURVIVANTE, HAUTEUR_LIGNE);
    }
    if (clLangues.nGetNb() == 0) return;
    // An unknown language selects the first row.
    nTableSelectionne(TABLE, std::max(clLangues.nChercheLangue(nLangueCourante), 0) + 1);
    OnSelection();
}

bool CFISelecteurLangue::bTraiteActionLangue(const char16_t* pszAction)
{
    // Both actions lead to the same check, and a repeated one does nothing while the row stays the
    // same.
    if (_wcsicmp(pszAction, u"__OnSLSelection") && _wcsicmp(pszAction, u"__OnTimerSelect")) return false;
    OnSelection();
    return true;
}

int CFISelecteurLangue::nLangueSelectionnee() const
{
    const int nLigne = nLitValeurChamp(TABLE);
    return m_pclLangues && nLigne >= 1 && nLigne <= m_pclLangues->nGetNb() ? (*m_pclLangues)[nLigne - 1].nLangue : 0;
}

void CFISelecteurLangue::OnSelection()
{
    const int nLigne = nLitValeurChamp(TABLE);
    // A language other than 0 also proves that the list is there and that nLigne lies within it,
    // which the lines below rely on.
    if (nLigne == m_nLigne || !nLangueSelectionnee()) return;
    const int nHauteur = nHauteurDepliee((*m_pclLangues)[nLigne - 1].szNom);
    Anime(nLigne, nHauteur);
    Montre(nLigne, nHauteur);
    // Set last, because Anime still needs the row that was unfolded before.
    m_nLigne = nLigne;
}

// The new row grows while the one before shrinks back.
void CFISelecteurLangue::Anime(int nLigne, int nHauteur) const
{
    constexpr int NB_ETAPES = 10, DUREE = 600;
    // The height is read, not assumed, so the old row shrinks from where it really stands. If it
    // is 95, it goes from 95 to 30 while the new one grows from 30.
    const int nAvant = m_nLigne > 0 ? nLitPropEntierChampInd(TABLE, m_nLigne, PROP_HAUTEURVIVANTE) : 0;
    STAnimation st;
    st.bDemarreAnimation(NB_ETAPES, DUREE, IsWindowVisible(pHandleChamp(TABLE)));
    while (st.bEtapeSuivanteAnimation()) {
        if (m_nLigne > 0)
            EcritPropChampInd(TABLE, m_nLigne, PROP_HAUTEURVIVANTE,
                              nAvant + st.nValeurAnimation(HAUTEUR_LIGNE - nAvant, COURBE_RALENTIE));
        EcritPropChampInd(TABLE, nLigne, PROP_HAUTEURVIVANTE,
                          HAUTEUR_LIGNE + st.nValeurAnimation(nHauteur - HAUTEUR_LIGNE, COURBE_RALENTIE));
        Redessine();
    }
}

// A little of its neighbours is seen too.
void CFISelecteurLangue::Montre(int nLigne, int nHauteur) const
{
    constexpr int MARGE = 20;
    if (nLigne == 1 || nLigne == m_pclLangues->nGetNb()) return void(nAppelleKSE(1, 79, 1, TABLE, nLigne));
    const HWND hTable = pHandleChamp(TABLE);
    // Counts on all rows above having their folded height, so Anime must have run first. Row 5
    // unfolded to 95 spans 120 to 215; in a table 200 high at position 0, the end is out of view
    // and the table scrolls to 215 - 200 + 20 = 35.
    const int nHaut = (nLigne - 1) * HAUTEUR_LIGNE, nBas = nHaut + nHauteur;
    const int nPosition = GetScrollPos(hTable, SB_VERT), nTable = nLitPropEntierChamp(TABLE, PROP_HAUTEURVIVANTE);
    const auto Defile = [&](int n) {
        SendMessageW(hTable, WM_VSCROLL, MAKEWPARAM(SB_THUMBPOSITION, std::max(n, 0)), 0);
    };
    if (nHaut - nPosition < MARGE)
        Defile(nHaut - MARGE);
    else if (nPosition + nTable - nBas < MARGE)
        Defile(nBas - nTable + MARGE);
}
