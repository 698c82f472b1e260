#include "dialogs/controls/link_creation_window.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/controls/basic/graphic_link_element.h"
#include "modifications/common/selected_elements.h"
#include "platform/mfc/frame.h"
#include "platform/windows/command_keys.h"
#include "view/editview/window_view.h"

std::array<CEBase*, 2> tabExtremitesSelectionnees(CVueFenetre& clVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(&clVue);
    std::array<CEBase*, 2> tab{};
    for (std::size_t i = 0; i < std::min(tab.size(), tabSelection.size()); ++i) {
        CEBase& cl = *tabSelection[i];
        if (!CEChampLienGraphique::bPeutEtreRelie(cl) || cl.pGetParent() != tabSelection[0]->pGetParent()) break;
        tab[i] = &cl;
    }
    return tab;
}

LRESULT CFenSubClassActiveApp::WindowProc(UINT nMessage, WPARAM wParam, LPARAM lParam)
{
    const LRESULT nResultat = CWnd::WindowProc(nMessage, wParam, lParam);
    if (nMessage == WM_ACTIVATEAPP || nMessage == WM_ENABLE) m_fRappel(wParam != 0);
    return nResultat;
}

CFCreationChampFil::CFCreationChampFil(CVueFenetre& clVue, HWND hParent)
    : CKXDialog(u"CreationChampFils", hParent), m_clVue(clVue), m_hVue(clVue.m_hWnd)
{
    m_pclSousClasse = std::make_unique<CFenSubClassActiveApp>([this](bool bActive) {
        if (bActive) return;
        m_bActive = false;
        ::ShowWindow(m_hWnd, SW_HIDE);
    });
}

void CFCreationChampFil::nInitDialogue()
{
    MajLibelles();
    CKXDialog::nInitDialogue();
}

void CFCreationChampFil::MajLibelles()
{
    const auto tab = tabExtremitesSelectionnees(m_clVue);
    if (std::exchange(m_tabMontres, tab) == tab) return;
    const auto [pclDepart, pclArrivee] = tab;
    const auto sChamp = [&](const char16_t* psz) { return sChaineFormatee(u"%s.%s", sGetNom().sGetChaine(), psz); };
    EcritPropChamp(sChamp(u"LIB_ChampDepart"), PROP_LIBELLE, pclDepart ? pclDepart->sGetNom() : CXYString());
    EcritPropChamp(sChamp(u"LIB_ChampArrivee"), PROP_LIBELLE, pclArrivee ? pclArrivee->sGetNom() : CXYString());
    EcritPropChamp(sChamp(u"GR_ChampDepart"), PROP_VISIBLE, pclDepart != nullptr);
    EcritPropChamp(sChamp(u"GR_ChampArrivee"), PROP_VISIBLE, pclArrivee != nullptr);
    const char16_t* pszAction = !pclDepart    ? u"LIB_Action_Depart"
                                : !pclArrivee ? u"LIB_Action_Arrivee"
                                              : u"LIB_Action_Valider";
    EcritPropChamp(sChamp(u"LIB_Action"), PROP_LIBELLE, sLitPropChaineChamp(sChamp(pszAction), PROP_LIBELLE));
    constexpr int ACTIF = 0, GRISE = 4;
    EcritPropChamp(sChamp(u"BTN_Valider"), PROP_VISIBLE, pclArrivee != nullptr);
    EcritPropChamp(sChamp(u"BTN_Valider"), PROP_ETAT, pclArrivee ? ACTIF : GRISE);
}

bool CFCreationChampFil::bPeutContinuer() const
{
    if (!m_bActive || !::IsWindow(m_hVue) || !::IsWindow(m_hWnd)) return false;
    auto* pclPrincipale = dynamic_cast<CFrameWnd*>(AfxGetMainWnd());
    if (!pclPrincipale) return true;
    const HWND hPrincipale = pclPrincipale->m_hWnd, hPopup = ::GetLastActivePopup(hPrincipale);
    return pclPrincipale->GetActiveFrame() == m_clVue.GetParentFrame() && ::IsWindowEnabled(hPrincipale) &&
           !::IsIconic(hPrincipale) && (hPopup == hPrincipale || hPopup == m_hWnd);
}

// The result that the next message gives, if any.
int CFCreationChampFil::nTraiteMessage()
{
    if (bAttendToucheCommande()) return DIALOGUE_ANNULE;
    MSG st;
    if (::GetMessageW(&st, nullptr, 0, 0) <= 0) {
        ::PostQuitMessage(static_cast<int>(st.wParam)); // the loops outside want it too
        return DIALOGUE_ANNULE;
    }
    const bool bTouche = st.message == WM_KEYDOWN; // not its release: that of a key which chose the command is to come
    if (bTouche && st.wParam == VK_RETURN) return m_tabMontres->back() ? DIALOGUE_VALIDE : DIALOGUE_SANSRESULTAT;
    if (bToucheRenonce(st)) return DIALOGUE_ANNULE;
    const bool bVueChange =
        st.hwnd == m_hVue && (st.message == WM_DESTROY || st.message == WM_MOVE || st.message == WM_SIZE);
    ::TranslateMessage(&st);
    ::DispatchMessageW(&st);
    return bVueChange || st.message == WM_RBUTTONDOWN ? DIALOGUE_ANNULE : nGetResultat();
}

int CFCreationChampFil::nChoisit()
{
    if (nOuvreNonModal() != 0) return DIALOGUE_ANNULE;
    RECT rcVue, rc;
    ::GetWindowRect(m_hVue, &rcVue);
    ::GetWindowRect(m_hWnd, &rc);
    ::SetWindowPos(m_hWnd, nullptr, rcVue.right - rc.nLargeur(), rcVue.bottom - rc.nHauteur(), 0, 0,
                   SWP_NOSIZE | SWP_NOZORDER);

    int nResultat = nGetResultat();
    while (nResultat == DIALOGUE_SANSRESULTAT && bPeutContinuer()) {
        MajLibelles();
        nResultat = nTraiteMessage();
    }
    if (m_hWnd) nFinDialogue();
    return nResultat == DIALOGUE_VALIDE && ::IsWindow(m_hVue) ? DIALOGUE_VALIDE : DIALOGUE_ANNULE;
}
