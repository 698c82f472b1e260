/*
 * Opens the gallery's rows in a larger window and hands the choice back to the gallery. Rows and
 * background are copied on opening, before the size is worked out from them. Valide passes on only
 * the key of the chosen row, while nFinDialogue returns the background whichever way the popup
 * closes. The gallery is held by reference and must outlive the popup.
 */
#include "styles/dialogs/ribbon_style_popup.h"

#include "dialogs/runtime/named_control_access.h"

#include <algorithm>

namespace {
constexpr const char16_t* ZONE = u"ZRListeStyle";
constexpr int HAUTEUR_MINI = 10;
int s_nHauteurRetenue = -1; // from one opening to the next
} // namespace

CFPopupListeStyleRuban::CFPopupListeStyleRuban(CFDCZRListeStyle& clAppelante,
                                               CFDCSelCouleurListeStyleRuban& clFondAppelant, HWND hParent)
    : CKXDialogPilot(u"PopupListeStyleRuban", hParent), m_clAppelante(clAppelante), m_clFondAppelant(clFondAppelant)
{
}

CKXDialog::tACTIONS CFPopupListeStyleRuban::pGetTableActions()
{
    using C = CFPopupListeStyleRuban;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"ESC", &C::Annule}, {u"RET", &C::Valide}, {u"OUT", &C::OnSortieSouris}});
    return s_cl;
}

// As wide as the gallery; high enough for its rows and their headings, as far as that leaves it handy and on the
// screen, or as the user left it.
void CFPopupListeStyleRuban::Dimensionne()
{
    constexpr int MARGE = 15, RANGEES_EN_PLUS = 3, AUTOUR = 60; // of the screen
    int nLargeurAppelante;
    {
        // Both windows call their list ZONE; inside this block the name means the gallery's.
        const CGardeContexteChamp clGarde(m_clAppelante);
        nLargeurAppelante = nLitPropEntierChamp(ZONE, PROP_LARGEURVIVANTE);
    }
    // What surrounds the popup's list is kept and the gallery's width put in: a window of 400 with
    // a list of 300, under a gallery of 500, becomes 400 + 15 + 500 - 300 = 615.
    const int nLargeur = nLitPropEntierChamp(MAFENETRE, PROP_LARGEURVIVANTE) + MARGE + nLargeurAppelante -
                         nLitPropEntierChamp(ZONE, PROP_LARGEURVIVANTE);
    EcritPropChamp(MAFENETRE, PROP_LARGEURVIVANTE, nLargeur);
    EcritPropChamp(MAFENETRE, PROP_LARGEURMIN, nLargeur);
    if (s_nHauteurRetenue > HAUTEUR_MINI)
        return void(EcritPropChamp(MAFENETRE, PROP_HAUTEURVIVANTE, s_nHauteurRetenue));

    nChampRedessine(ZONE); // the rows have their places then
    SCROLLINFO st{sizeof(SCROLLINFO), SIF_RANGE, 0, 0, 0, 0, 0};
    RECT rcZone{};
    GetScrollInfo(pHandleChamp(ZONE), SB_VERT, &st);
    GetClientRect(pHandleChamp(ZONE), &rcZone);
    // The hidden height, but three rows at most. A range of 900 in a list of 400 hides 500; rows
    // of 98 allow 3 * 100, so the window grows by 300. A range shorter than the list gives a
    // negative number and shrinks it.
    const int nEnPlus = std::min<int>(st.nMax + 1 - rcZone.bottom,
                                      RANGEES_EN_PLUS * (nLitPropEntierChamp(ZONE, PROP_HAUTEURLIGNE) + 2));
    m_nHauteur =
        std::min(nLitPropEntierChamp(MAFENETRE, PROP_HAUTEURVIVANTE) + nEnPlus, GetSystemMetrics(SM_CYSCREEN) - AUTOUR);
    EcritPropChamp(MAFENETRE, PROP_HAUTEURVIVANTE, m_nHauteur);
}

void CFPopupListeStyleRuban::nInitDialogue()
{
    m_clListe.CopieDepuis(m_clAppelante);
    m_clFond.CopieDepuis(m_clFondAppelant);
    const int nSelection = m_clAppelante.nLigneSelectionnee(), nAffichee = m_clAppelante.nLigneAffichee();
    Dimensionne();
    nChampDonneFocus(ZONE);
    // Without a selected row, the popup scrolls to the one that the gallery merely shows.
    if (const int nVue = nSelection > 0 ? nSelection : nAffichee; nVue > 0) m_clListe.MontreLigne(nVue);
    nZoneRepeteeDeselectionne(ZONE);
    if (nSelection > 0) nZoneRepeteeSelectionne(ZONE, nSelection);
    CKXDialogPilot::nInitDialogue();
}

void CFPopupListeStyleRuban::OnSortieSouris()
{
    if (!m_bFini) Annule();
}

void CFPopupListeStyleRuban::Valide()
{
    const CCacheStyleItem *pclChoisi = m_clListe.pGetItemCourant(), *pclAvant = m_clAppelante.pGetItemCourant();
    std::uint64_t qwFeuille = 0;
    DWORD dwStyle = 0;
    if (pclChoisi && pclChoisi->bGetIdentite(qwFeuille, dwStyle)) {
        // The gallery already has this style selected, so confirming it counts as cancelling.
        if (pclAvant && pclAvant->bMemeStyle(qwFeuille, dwStyle)) return Annule();
        m_clAppelante.bSelectionneCle(qwFeuille, dwStyle, true);
    }
    CKXDialogPilot::Valide();
}

void CFPopupListeStyleRuban::nFinDialogue()
{
    if (!std::exchange(m_bFini, true)) {
        const int nHauteur = nLitPropEntierChamp(MAFENETRE, PROP_HAUTEURVIVANTE);
        // Only a height that differs from the computed one is the user's and is kept for the next
        // opening.
        if (nHauteur != m_nHauteur) s_nHauteurRetenue = nHauteur;
        m_clFond.TransmetModeFond(m_clFondAppelant);
        m_clListe.RelanceCellules(m_clAppelante);
    }
    CKXDialogPilot::nFinDialogue();
}
