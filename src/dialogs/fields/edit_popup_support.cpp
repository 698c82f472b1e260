#include "dialogs/fields/edit_popup_support.h"

#include "base/ui/screen_place.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

namespace {
constexpr UINT MSG_ANIMPOSITION = WM_USER + 8;
constexpr int ECART = 5, NB_ETAPES = 70, VISIBLE_ENTIER = 100;
constexpr UINT SANS_AVIS = SWP_NOSENDCHANGING | SWP_NOZORDER | SWP_NOACTIVATE;
} // namespace

CFSupportPopupEditInPlace::CFSupportPopupEditInPlace(const CXYString& sFenetre, HWND hParent)
    : CKXDialogPilot(sFenetre, hParent), m_sNomFenetre(sFenetre)
{
}

CFSupportPopupEditInPlace::~CFSupportPopupEditInPlace() { ArreteTimer(); }

CKXDialog::tACTIONS CFSupportPopupEditInPlace::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {
                                   {u"OnFermetureSupport", &CFSupportPopupEditInPlace::OnFermetureSupport},
                                   {u"__OnMsgAnimPosition", &CFSupportPopupEditInPlace::OnMsgAnimPosition},
                               });
    return s_cl;
}

void CFSupportPopupEditInPlace::CalculePositionFinale(POINT& pt) const
{
    if (m_nCote == COTE_GAUCHE)
        pt = {m_rcAncre.left - nLitPropEntierChamp(m_sNomFenetre, PROP_LARGEURVIVANTE) - ECART, m_rcAncre.top};
    if (m_nCote == COTE_DROITE) pt = {m_rcAncre.right + ECART, m_rcAncre.top};
    if (m_nCote == COTE_DESSOUS) pt = {m_rcAncre.left, m_rcAncre.bottom};
    if (m_nCote == COTE_DESSUS) pt = {m_rcAncre.left, m_rcAncre.top};

    RECT rc{};
    GetWindowRect(m_hWnd, &rc);
    const SIZE taille = rc.GetTaille();
    POINT ptVisible = ptSurEcran(pt, taille);
    if (ptVisible.x != pt.x && (m_nCote == COTE_GAUCHE || m_nCote == COTE_DROITE)) {
        const POINT ptDessous{ptVisible.x, m_rcAncre.bottom + ECART};
        ptVisible = ptSurEcran(ptDessous, taille);
        if (ptVisible.y != ptDessous.y)
            ptVisible = ptSurEcran({ptVisible.x, m_rcAncre.top - taille.cy - ECART}, taille);
    }
    pt = ptVisible;
}

void CFSupportPopupEditInPlace::CalculePositionDepart(POINT& pt) const
{
    CalculePositionFinale(pt);
    if (m_nCote == COTE_GAUCHE) pt.x += m_nDecalage;
    if (m_nCote == COTE_DROITE) pt.x -= m_nDecalage;
    if (m_nCote == COTE_DESSOUS) pt.y -= m_nDecalage;
}

void CFSupportPopupEditInPlace::nInitDialogue()
{
    CKXDialogPilot::nInitDialogue();
    POINT pt{};
    CalculePositionDepart(pt);
    SetWindowPos(pHandleFenetre(), nullptr, pt.x, pt.y, 0, 0, SANS_AVIS | SWP_NOSIZE);
    DemarreAnimation();
}

void CFSupportPopupEditInPlace::DemarreAnimation()
{
    stGLISSEMENT& st = m_pAnimation.emplace(stGLISSEMENT());
    ClientToScreen(pHandleFenetre(), &st.ptDebut);
    CalculePositionFinale(st.ptFin);
    st.nOpacite = nLitPropEntierChamp(m_sNomFenetre, PROP_OPACITE);
    st.szDebut = m_szDebut;
    st.szFin = m_szFin;
    st.bDemarreAnimation(NB_ETAPES, m_nDuree);

    // The first step waits until the window is on the screen.
    ArreteTimer();
    m_nTimer = reinterpret_cast<UINT_PTR>(this);
    SetTimer(pHandleFenetre(), m_nTimer, 1, [](HWND hWnd, UINT, UINT_PTR nTimer, DWORD) {
        reinterpret_cast<CFSupportPopupEditInPlace*>(nTimer)->ArreteTimer();
        PostMessageW(hWnd, MSG_ANIMPOSITION, 0, 0);
    });
}

void CFSupportPopupEditInPlace::ArreteTimer()
{
    if (m_nTimer && m_hWnd) KillTimer(m_hWnd, m_nTimer);
    m_nTimer = 0;
}

void CFSupportPopupEditInPlace::Place(const stGLISSEMENT& st)
{
    const auto nEntre = [&](int nDebut, int nFin) {
        return nDebut + st.nValeurAnimation(nFin - nDebut, COURBE_RALENTIE);
    };
    const bool bTaille = st.szFin.cx || st.szFin.cy;
    SetWindowPos(pHandleFenetre(), nullptr, nEntre(st.ptDebut.x, st.ptFin.x), nEntre(st.ptDebut.y, st.ptFin.y),
                 nEntre(st.szDebut.cx, st.szFin.cx), nEntre(st.szDebut.cy, st.szFin.cy),
                 SANS_AVIS | (bTaille ? 0 : SWP_NOSIZE));
    if (st.nOpacite != VISIBLE_ENTIER) EcritPropChamp(m_sNomFenetre, PROP_OPACITE, nEntre(st.nOpacite, VISIBLE_ENTIER));
}

void CFSupportPopupEditInPlace::OnMsgAnimPosition()
{
    if (!m_pAnimation) return;
    const bool bSuite = m_pAnimation->bEtapeSuivanteAnimation();
    Place(stGLISSEMENT(*m_pAnimation));
    if (bSuite) return void(PostMessageW(pHandleFenetre(), MSG_ANIMPOSITION, 0, 0));
    m_pAnimation.reset();
    nAppelleCallBacks(m_tabCallBacksFin);
}

void CFSupportPopupEditInPlace::OnFermetureSupport()
{
    m_pAnimation.reset();
    m_pInterface = nullptr;
}
