/*
 * Shows a small popup of toggle buttons, for the lines and corners of a frame, that mirrors and
 * changes the selection held by the frame editing surface. On opening, the buttons take their
 * state from the surface; afterwards clicks and hovering are passed to it. One table links button
 * names to zones in both directions, and the handlers find their zone from the name of the control
 * whose event is running. A timer closes the popup once the mouse has left it.
 */
#include "dialogs/frames/frame_selection_popup.h"

#include "base/host/host_services.h"
#include "dialogs/frames/frame_editing_dialog.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/interface/application/colours.h"

namespace {

constexpr int ROLE_SURVOL = 8, ROLE_ENFONCE = 10; // colours of the host

// A button missing from this table is neither initialised on opening nor recognised in an event.
constexpr struct
{
    const char16_t* pszBouton;
    tCOTES nCotes;
} s_tabBoutons[] = {{u"BTN_TraitTop", nCotesTrait(COTECADRE_HAUT)},
                    {u"BTN_TraitLeft", nCotesTrait(COTECADRE_GAUCHE)},
                    {u"BTN_TraitBottom", nCotesTrait(COTECADRE_BAS)},
                    {u"BTN_TraitRight", nCotesTrait(COTECADRE_DROITE)},
                    {u"BTN_CoinTopLeft", nCotesCoin(0)},
                    {u"BTN_CoinTopRight", nCotesCoin(COINCADRE_DROITE)},
                    {u"BTN_CoinBottomLeft", nCotesCoin(COINCADRE_BAS)},
                    {u"BTN_CoinBottomRight", nCotesCoin(COINCADRE_DROITE | COINCADRE_BAS)}};

tCOTES nIdZoneBouton()
{
    // The comparison ignores case; a name outside the table gives 0.
    for (const auto& st : s_tabBoutons)
        if (_wcsicmp(sNomChampEnCours(), st.pszBouton) == 0) return st.nCotes;
    return 0;
}

void ColoreBouton(const char16_t* pszBouton, int nRole)
{
    // Role 0 skips the colour service and gives -1, as does a missing service.
    IServiceCouleurHote* pclCouleurs = nRole ? pGetServiceCouleurHote() : nullptr;
    EcritPropChamp(pszBouton, PROP_COULEURFOND, pclCouleurs ? static_cast<int>(pclCouleurs->nGetCouleur(nRole)) : -1);
}

void MajAspectBouton(const char16_t* pszBouton)
{
    // A pressed button gets role 10, a released one role 0 and thus colour -1.
    ColoreBouton(pszBouton, nLitPropEntierChamp(pszBouton, PROP_ENFONCE) ? ROLE_ENFONCE : 0);
}

} // namespace

CFPopupSelectionCadreTrait::CFPopupSelectionCadreTrait(HWND hParent, bool bCoins, bool bTraits,
                                                       CKXDialEditCadreMain* pclSurface)
    : CFSupportPopupEditInPlace(u"FEN_Popup_SelectionTraitCoin", hParent),
      m_bCoins(bCoins),
      m_bTraits(bTraits),
      m_pclSurface(pclSurface)
{
    m_nCote = COTE_DESSUS;
}

void CFPopupSelectionCadreTrait::OuvreSur(const RECT& rcBouton)
{
    FixeAncre(rcBouton);
    // Kept for OnTimerFermeture, which shrinks the popup to this size.
    m_tailleBouton = rcBouton.GetTaille();
    nOuvrePopup();
}

CKXDialog::tACTIONS CFPopupSelectionCadreTrait::pGetTableActions()
{
    using C = CFPopupSelectionCadreTrait;
    // Built once, on the first call, on top of the base class's actions. Lines and corners can
    // share their handlers because nIdZoneBouton tells the buttons apart.
    static const CActions s_cl(CFSupportPopupEditInPlace::pGetTableActions(),
                               {{u"OnTimerFermeture", &C::OnTimerFermeture},
                                {u"OnToggleTrait", &C::OnToggle},
                                {u"OnToggleCoin", &C::OnToggle},
                                {u"OnDebutSurvolTrait", &C::OnDebutSurvol},
                                {u"OnFinSurvolTrait", &C::OnFinSurvol},
                                {u"OnDebutSurvolCoin", &C::OnDebutSurvol},
                                {u"OnFinSurvolCoin", &C::OnFinSurvol}});
    return s_cl;
}

void CFPopupSelectionCadreTrait::nInitDialogue()
{
    CFSupportPopupEditInPlace::nInitDialogue();
    AfficheMasqueChamp(u"GR_COIN", m_bCoins);
    AfficheMasqueChamp(u"GR_TRAIT", m_bTraits);
    // Without a surface the popup still opens, but there is no selection to show or change.
    if (!m_pclSurface) return;
    for (const auto& st : s_tabBoutons) {
        EcritPropChamp(st.pszBouton, PROP_ENFONCE, m_pclSurface->pGetZone(st.nCotes)->m_bSelectionnee);
        MajAspectBouton(st.pszBouton);
    }
}

void CFPopupSelectionCadreTrait::OnToggle()
{
    const tCOTES nCotes = nIdZoneBouton();
    MajAspectBouton(MOIMEME);
    // The button's own pressed state decides, so the surface follows what the user sees instead of
    // inverting its own state.
    if (m_pclSurface)
        nLitPropEntierChamp(MOIMEME, PROP_ENFONCE) ? m_pclSurface->SelectionneZone(nCotes)
                                                   : m_pclSurface->DeselectionneZone(nCotes);
}

void CFPopupSelectionCadreTrait::OnDebutSurvol()
{
    // The hover colour also covers a pressed button; OnFinSurvol brings back the colour that fits
    // its state.
    ColoreBouton(MOIMEME, ROLE_SURVOL);
    if (m_pclSurface) m_pclSurface->DebutSurvolZone(nIdZoneBouton());
}

void CFPopupSelectionCadreTrait::OnFinSurvol()
{
    MajAspectBouton(MOIMEME);
    if (m_pclSurface) m_pclSurface->FinSurvolZone(nIdZoneBouton());
}

// The popup shrinks back into the button, then ends; but not under the mouse of somebody who chooses.
void CFPopupSelectionCadreTrait::OnTimerFermeture()
{
    RECT rc{};
    POINT ptSouris{};
    GetWindowRect(pHandleFenetre(), &rc);
    // A callback already in the list means that closing has begun, so later ticks can't restart
    // the animation or register Termine twice. If the cursor position can't be read, the mouse
    // counts as outside.
    if (!m_tabCallBacksFin.empty() || (GetCursorPos(&ptSouris) && PtInRect(&rc, ptSouris))) return;
    m_szDebut = rc.GetTaille();
    m_szFin = m_tailleBouton;
    // Registered before the animation starts, so that it is in place whenever the animation ends.
    AjouteCallBack<CKXDialog>(m_tabCallBacksFin, this, &CKXDialog::Termine);
    DemarreAnimation();
}
