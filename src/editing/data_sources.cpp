/*
 * Offers windows, controls and controls still to be made as OLE data, and steers drags that may go
 * on with the button up. The sources for windows and controls only announce their formats;
 * OnRenderData picks the method when a receiver asks, so the objects must live until then. A
 * control to be made is written at once instead. COleDropLBtnUP decides in OnBeginDrag whether the
 * drag starts and afterwards, in QueryContinueDrag, when it drops or is cancelled.
 */
#include "editing/data_sources.h"

#include "base/buffers/growable_buffer.h"
#include "base/drawing/double_buffered_painting.h"
#include "base/ui/host_services.h"
#include "elements/base/property_ids.h"
#include "elements/base/window_element.h"
#include "module/resource_strings.h"
#include "module/static_registrations.h"
#include "objects/window_object.h"
#include "platform/host/interface/service_groupes_hote.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <cstring>
#include <unordered_set>

IMPLEMENT_DYNAMIC(COleChampFenetreDataSource, COleDataSource)

namespace {
constexpr int TYPE_LIBELLE = 3;
constexpr UINT CURSEUR_CREATION = 17005;

bool bCopieTexteDansGlobal(const CXYString& sTexte, HGLOBAL& hBloc)
{
    // The terminating zero goes along: three characters take (3 + 1) * 2 = 8 bytes.
    return bCopieDansGlobal(hBloc, sTexte.sGetChaine(), (sTexte.nGetLongueur() + 1) * sizeof(char16_t));
}

CXYString sConstruitListeNoms(std::span<CEBase* const> tabElements, const char16_t* pszSeparateur, bool bNomComplet)
{
    CXYString sListe;
    for (const CEBase* pclElement : tabElements) {
        // Tested on the list and not on a count, so empty names at the front leave no separator.
        if (!sListe.bEstVide()) sListe.nAjoute(pszSeparateur);
        sListe += bNomComplet ? pclElement->NomComplet() : pclElement->sGetNom();
    }
    return sListe;
}

// A link to something of a project, by its name. Copied as a block.
struct stLIENDONNEES
{
    DWORD dwTaille = sizeof(stLIENDONNEES);
    DWORD dwReserve = 0;
    int nGenre = 0;
    char16_t szNom[518] = {};
};
// Three fields of 4 bytes and 518 characters of 2 make 12 + 1036 = 1048. The check stops a change
// that would alter the size of the copied block.
static_assert(sizeof(stLIENDONNEES) == 1048);
} // namespace

// ---- Windows and controls -------------------------------------------------------------------------------------------

COleChampFenetreDataSource::COleChampFenetreDataSource(const CObjetFenetre* pclObjet, POINT ptPrise, bool bGlisser)
    : m_pclObjetFenetre(pclObjet), m_ptReference(ptPrise), m_bGlisser(bGlisser)
{
    // Only announced here; the data is made from the state at the time it is asked for. Derived
    // constructors add CF_DIB and text where they apply.
    for (const CLIPFORMAT cf : {g_cfFenetreChamp, g_cfDescription, g_cfKXGroup, g_cfFenetreInfoRapide, g_cfLienObjetKX})
        DelayRenderData(cf);
}

BOOL COleChampFenetreDataSource::OnRenderData(FORMATETC* lpFormatEtc, STGMEDIUM* lpStgMedium)
{
    using PFNREND = bool (COleChampFenetreDataSource::*)(HGLOBAL&);
    // Filled at the first call, so the registered formats must have their values by then. Calling
    // through a pointer to a virtual method runs the derived class's version.
    static const struct
    {
        CLIPFORMAT cf;
        PFNREND pfn;
    } s_tabRendus[] = {{g_cfFenetreChamp, &COleChampFenetreDataSource::bRendFenetreEtChamp},
                       {g_cfDescription, &COleChampFenetreDataSource::bRendDescription},
                       {g_cfKXGroup, &COleChampFenetreDataSource::bRendGroupe},
                       {g_cfFenetreInfoRapide, &COleChampFenetreDataSource::bRendInfoRapide},
                       {g_cfLienObjetKX, &COleChampFenetreDataSource::bRendLienObjet},
                       {CF_DIB, &COleChampFenetreDataSource::bRendImage},
                       {CF_UNICODETEXT, &COleChampFenetreDataSource::bRendTexte}};
    // TYMED_NULL means that the caller brought no medium and the block is made here; otherwise
    // hGlobal may be the caller's own, to be filled.
    if (lpStgMedium->tymed == TYMED_NULL) lpStgMedium->tymed = TYMED_HGLOBAL;
    for (const auto& st : s_tabRendus)
        if (st.cf == lpFormatEtc->cfFormat) return (this->*st.pfn)(lpStgMedium->hGlobal);
    return FALSE;
}

bool COleChampFenetreDataSource::bRendGroupe(HGLOBAL& hBloc)
{
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    const std::unique_ptr<IKXGroup> pclGroupe = pclGroupes ? pclGroupes->pCreeGroupe() : nullptr;
    if (!pclGroupe || !bRemplitGroupe(*pclGroupe)) return false;
    const HGLOBAL hEcrit = pclGroupes->hEcritGroupe(*pclGroupe, hBloc);
    // hBloc changes only on success, so a failure leaves the caller's handle as it was.
    if (hEcrit) hBloc = hEcrit;
    return hEcrit != nullptr;
}

// Without the header that only files have.
bool COleChampFenetreDataSource::bRendImage(HGLOBAL& hBloc)
{
    // CF_DIB starts with the info header, while the buffer holds a whole bitmap file with the 14
    // bytes of BITMAPFILEHEADER in front.
    constexpr DWORD TAILLE_ENTETE = 14;
    const RECT rc = GetRectImage();
    CDCBitmapIO clDC;
    if (IsRectEmpty(&rc) || !clDC.bCree({rc.right - rc.left, rc.bottom - rc.top})) return false;
    const RECT rcImage{0, 0, rc.right - rc.left, rc.bottom - rc.top};
    // What the drawing doesn't cover, such as the space between several controls, stays white.
    clDC.FillSolidRect(&rcImage, RGB(255, 255, 255));
    DessineImage(clDC);
    CSimpleBuffer clFichier;
    return clDC.bCopieDansBuffer(clFichier) && clFichier.nGetTaille() > TAILLE_ENTETE &&
           bCopieDansGlobal(hBloc, clFichier.pGetDonnees() + TAILLE_ENTETE, clFichier.nGetTaille() - TAILLE_ENTETE);
}

bool COleChampFenetreDataSource::bRendLienObjet(HGLOBAL& hBloc)
{
    constexpr int LONGUEUR_MAX = 256;
    const CXYString sNom = sGetNomLien();
    if (sNom.bEstVide()) return false;
    stLIENDONNEES st;
    if (m_pclObjetFenetre) st.nGenre = const_cast<CObjetFenetre*>(m_pclObjetFenetre)->nGetType();
    // At most 256 characters go into the 518 zeroed ones, so the name stays terminated; a longer
    // one is cut.
    std::copy_n(sNom.sGetChaine(), std::min(sNom.nGetLongueur(), LONGUEUR_MAX), st.szNom);
    return bCopieDansGlobal(hBloc, &st, sizeof st);
}

// ---- A whole window -------------------------------------------------------------------------------------------------

COleFenetreDataSource::COleFenetreDataSource(CObjetFenetre& clObjet, const RECT& rcFenetre, POINT ptPrise,
                                             bool bGlisser)
    : COleChampFenetreDataSource(&clObjet, ptPrise, bGlisser), m_clObjet(clObjet), m_rcFenetre(rcFenetre)
{
    DelayRenderData(CF_DIB);
}

void COleFenetreDataSource::TermineGlisser(bool bJeter)
{
    if (m_bGlisser) m_clObjet.RestaureSuiviFenetre(bJeter);
}

bool COleFenetreDataSource::bRendDescription(HGLOBAL& hBloc)
{
    const CXYString sNom = m_clObjet.sGetNom();
    return !sNom.bEstVide() && bCopieTexteDansGlobal(sNom, hBloc);
}

bool COleFenetreDataSource::bRendInfoRapide(HGLOBAL& hBloc)
{
    return CInfoRapide(m_clObjet, m_rcFenetre, m_ptReference).bEcritDansGlobal(hBloc);
}

bool COleFenetreDataSource::bRemplitGroupe(IKXGroup& clGroupe)
{
    return (m_bGlisser ? m_clObjet.nEcritPaquetAvecInfo(clGroupe) : m_clObjet.nEcritPaquet(clGroupe, nullptr)) >= 0;
}

void COleFenetreDataSource::DessineImage(CDC& clDC) { m_clObjet.pGetFenetre()->Dessine(&clDC, 0); }

CXYString COleFenetreDataSource::sGetNomLien() const { return m_clObjet.sGetNom(); }

// ---- Controls -------------------------------------------------------------------------------------------------------

COleChampDataSource::COleChampDataSource(const CObjetFenetre* pclObjet, std::span<CEBase* const> tabChamps,
                                         POINT ptPrise, bool bGlisser)
    : COleChampFenetreDataSource(pclObjet, ptPrise, bGlisser)
{
    const std::unordered_set<const CElementSelection*> tabTous(tabChamps.begin(), tabChamps.end());
    for (CEBase* pclChamp : tabChamps) {
        // A control inside a chosen grouping control goes along with that one and would otherwise
        // be there twice. The search climbs through all ancestors: of a group, a control at any
        // depth in it and one elsewhere, the group and the last remain. A chosen parent without
        // ETAT_GROUPANT doesn't absorb its children.
        const CElementSelection* pclParent = pclChamp->pGetParent();
        while (pclParent && !(pclParent->bTesteEtat(ETAT_GROUPANT) && tabTous.contains(pclParent)))
            pclParent = pclParent->pGetParent();
        if (!pclParent) m_tabChamps.push_back(pclChamp);
    }
    // True for an empty list too; bRendImage then refuses, because the united rectangle is empty.
    if (std::ranges::all_of(m_tabChamps, [](const CEBase* pcl) { return pcl->bFenetreExiste(); }))
        DelayRenderData(CF_DIB);
    if (m_tabChamps.size() == 1 && m_tabChamps[0]->nGetType() == TYPE_LIBELLE) DelayRenderData(CF_UNICODETEXT);
}

void COleChampDataSource::TermineGlisser(bool bJeter)
{
    if (!m_bGlisser) return;
    for (CEBase* pclChamp : m_tabChamps) pclChamp->LibereCopieSuivi(bJeter);
}

bool COleChampDataSource::bRendDescription(HGLOBAL& hBloc)
{
    const CXYString sNoms = sConstruitListeNoms(m_tabChamps, u"; ", false);
    return !sNoms.bEstVide() && bCopieTexteDansGlobal(sNoms, hBloc);
}

bool COleChampDataSource::bRendFenetreEtChamp(HGLOBAL& hBloc)
{
    const CXYString sNoms = sConstruitListeNoms(m_tabChamps, u"\r\n", true);
    return !sNoms.bEstVide() && bCopieTexteDansGlobal(sNoms, hBloc);
}

bool COleChampDataSource::bRendInfoRapide(HGLOBAL& hBloc)
{
    return CInfoRapide({m_tabChamps.begin(), m_tabChamps.end()}, m_ptReference).bEcritDansGlobal(hBloc);
}

bool COleChampDataSource::bRemplitGroupe(IKXGroup& clGroupe)
{
    for (CEBase* pclChamp : m_tabChamps) {
        const int nEntree = m_bGlisser ? pclChamp->nDeclareElementAvecSuivi(clGroupe, true, true, nullptr)
                                       : pclChamp->nDeclareElement(clGroupe, true, true, nullptr, nullptr);
        // One control that can't be declared makes the whole format fail, so a receiver gets no
        // partial group.
        if (nEntree < 0) return false;
        // Where it lies, for those who don't read the element.
        const RECT rc = pclChamp->GetRect();
        const int tabPlace[] = {rc.left, rc.top, rc.right, rc.bottom, pclChamp->nGetType()};
        clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_NOMBRE, tabPlace, sizeof tabPlace);
    }
    return true;
}

RECT COleChampDataSource::GetRectImage() const
{
    RECT rcTout{};
    for (const CEBase* pclChamp : m_tabChamps) {
        const RECT rc = pclChamp->GetRect();
        // UnionRect ignores an empty rectangle, so the zero start doesn't pull in the origin: 10,
        // 10, 50, 30 and 60, 40, 100, 80 give 10, 10, 100, 80.
        UnionRect(&rcTout, &rcTout, &rc);
    }
    return rcTout;
}

void COleChampDataSource::DessineImage(CDC& clDC)
{
    const RECT rcTout = GetRectImage();
    for (CEBase* pclChamp : m_tabChamps) {
        const RECT rc = pclChamp->GetRect();
        // Moves the origin to the control's place in the image: for one at 60, 40 in a whole that
        // begins at 10, 10, that is 50, 30.
        clDC.SetViewportOrg(rc.left - rcTout.left, rc.top - rcTout.top);
        pclChamp->Dessine(&clDC, 1);
    }
    // bRendImage goes on using this DC, so the shift must not remain.
    clDC.SetViewportOrg(0, 0);
}

CXYString COleChampDataSource::sGetNomLien() const
{
    // Of several controls only the first is linked. The empty name makes bRendLienObjet give
    // nothing.
    return m_tabChamps.empty() ? CXYString() : m_tabChamps[0]->NomCheminComplet();
}

bool COleChampDataSource::bRendTexte(HGLOBAL& hBloc)
{
    // The constructor offers text only for a single label, so there is an element 0.
    return bCopieTexteDansGlobal(m_tabChamps[0]->sLitProp(PROP_LIBELLE), hBloc);
}

// ---- A control to make ----------------------------------------------------------------------------------------------

COleCreationChampDataSource::COleCreationChampDataSource(const stENREGISTREMENTCREATION& st,
                                                         bool bDocumentSourceSeulement)
{
    const auto Offre = [this](CLIPFORMAT cf, HGLOBAL hBloc) {
        // CacheGlobalData takes over the block, which must not be freed here afterwards.
        if (hBloc) CacheGlobalData(cf, hBloc);
    };
    HGLOBAL hCreation = nullptr, hInfo = nullptr;
    if (bCopieDansGlobal(hCreation, &st, sizeof st)) Offre(g_cfFenetreCreationChamp, hCreation);
    // The point by which it is held is the middle: 40, 12 for a control of 80 by 24.
    CInfoRapide clInfo({st.nLargeur, st.nHauteur}, {st.nLargeur / 2, st.nHauteur / 2}, st.nType,
                       bDocumentSourceSeulement);
    clInfo.FixeOrientation(st.nVertical & 1);
    if (clInfo.bEcritDansGlobal(hInfo)) Offre(g_cfFenetreInfoRapide, hInfo);
}

DROPEFFECT COleCreationChampDataSource::nGlisseCreationChamp(bool bDemarreImmediat)
{
    COleDropLBtnUP clDepot(CURSEUR_CREATION);
    clDepot.m_bDemarreImmediat = bDemarreImmediat;
    // DoDragDrop returns only when the drag is over, so the drop source can live on the stack.
    return DoDragDrop(DROPEFFECT_COPY, nullptr, &clDepot);
}

// ---- Drags that end with the next click -----------------------------------------------------------------------------

COleDropLBtnUP::COleDropLBtnUP(UINT nCurseur, const RECT* pRectAnnulation) : m_nCurseur(nCurseur)
{
    if (pRectAnnulation) m_rcAnnulation = *pRectAnnulation;
}

COleDropLBtnUP::eATTENTE COleDropLBtnUP::eTraiteMessage(const MSG& stMessage, DWORD dwDebut) const
{
    switch (stMessage.message) {
    case WM_RBUTTONDOWN:
    case WM_RBUTTONUP:
        return eATTENTE::ABANDONNE;
    case WM_LBUTTONDOWN:
    case WM_LBUTTONUP: // soon after the beginning they still belong to the click that began it
        // The unsigned subtraction stays right when the tick count wraps. With a double-click time
        // of 500 ms, a click after 200 ms is passed over and one after 700 ms gives up the drag.
        if (GetTickCount() - dwDebut > GetDoubleClickTime()) return eATTENTE::ABANDONNE;
        break;
    case WM_KEYDOWN:
        if (stMessage.wParam == VK_ESCAPE) return eATTENTE::ABANDONNE;
        break;
    default:
        break;
    }
    return PtInRect(&m_rectStartDrag, stMessage.pt) ? eATTENTE::CONTINUE : eATTENTE::COMMENCE;
}

BOOL COleDropLBtnUP::OnBeginDrag(CWnd* pWnd)
{
    m_bDragStarted = FALSE;
    m_dwButtonDrop = MK_LBUTTON;
    m_dwButtonCancel = MK_RBUTTON;
    // QueryContinueDrag needs this to tell a button not yet pressed from one released.
    m_bBoutonEnfonce = GetKeyState(VK_LBUTTON) < 0;

    const DWORD dwDebut = GetTickCount();
    pWnd->SetCapture();
    auto eAttente = m_bDemarreImmediat ? eATTENTE::COMMENCE : eATTENTE::CONTINUE;
    // Losing the capture ends the loop with eAttente still at CONTINUE, so the drag doesn't start.
    while (eAttente == eATTENTE::CONTINUE && GetCapture() == pWnd->m_hWnd) {
        MSG stMessage;
        // Mouse and key messages are taken out and not dispatched, so no window reacts to them
        // during the wait.
        if (PeekMessageW(&stMessage, nullptr, WM_MOUSEFIRST, WM_MOUSELAST, PM_REMOVE) ||
            PeekMessageW(&stMessage, nullptr, WM_KEYFIRST, WM_KEYLAST, PM_REMOVE))
            eAttente = eTraiteMessage(stMessage, dwDebut);
        else if (PeekMessageW(&stMessage, nullptr, 0, 0, PM_REMOVE))
            DispatchMessageW(&stMessage); // the windows are painted meanwhile
        const DWORD dwAttendu = GetTickCount() - dwDebut;
        // A decision from the message goes before the delay, which could otherwise turn an
        // abandoned drag into a started one.
        if (eAttente != eATTENTE::CONTINUE) break;
        if (dwAttendu > nDragDelay)
            eAttente = eATTENTE::COMMENCE;
        else
            MsgWaitForMultipleObjects(0, nullptr, FALSE, nDragDelay - dwAttendu + 1, QS_ALLINPUT);
    }
    if (GetCapture() == pWnd->m_hWnd) ReleaseCapture();
    return m_bDragStarted = eAttente == eATTENTE::COMMENCE;
}

HRESULT COleDropLBtnUP::QueryContinueDrag(BOOL bEscapePressed, DWORD dwKeyState)
{
    if (bEscapePressed || dwKeyState & m_dwButtonCancel) {
        m_bDragStarted = FALSE;
        return DRAGDROP_S_CANCEL;
    }
    POINT pt;
    GetCursorPos(&pt);
    // This cancels even while the button is down. An empty area contains no point and so cancels
    // nothing.
    if (PtInRect(&m_rcAnnulation, pt)) return DRAGDROP_S_CANCEL;
    if (dwKeyState & m_dwButtonDrop) {
        m_bBoutonEnfonce = true;
        return S_OK;
    }
    // A drag that began with the button up goes on until the first press is recorded above, and
    // drops at the release after it. If the button was held from the start, its first release
    // drops.
    if (!m_bBoutonEnfonce) return S_OK;
    return m_bDragStarted ? DRAGDROP_S_DROP : DRAGDROP_S_CANCEL;
}

HRESULT COleDropLBtnUP::GiveFeedback(DROPEFFECT dropEffect)
{
    if (!m_bDragStarted || dropEffect != DROPEFFECT_COPY || !m_nCurseur)
        return COleDropSource::GiveFeedback(dropEffect);
    SetCursor(LoadCursorW(hGetRessources(), MAKEINTRESOURCEW(m_nCurseur)));
    // S_OK keeps OLE from putting its default cursor in place of this one.
    return S_OK;
}
