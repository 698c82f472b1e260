/*
 * Keeps a document frame's caption, and the tip shown over it, in step with the object that is
 * open. OnUpdateFrameTitle drives both: it refreshes the tip with sNomComplet, then has
 * FormateTitre build the caption and sets it only if it changed. The tip is a rectangle registered
 * with m_clBulle when the window is created, adjusted on each resize and removed on destruction;
 * it reacts because PreTranslateMessage relays messages to it. The document is looked up anew
 * through pGetDocumentObjet and may be missing, so each user tests it. The host reaches the same
 * frame through IEdFrameObjet.
 */
#include "view/frame/document_frame.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "description/framework/open_tabs.h"
#include "objects/project/object_manipulator.h"
#include "objects/project/project_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/source_control.h"
#include "platform/windows/command_keys.h"
#include "view/document/window_document.h"
#include "view/editview/property_pane_client.h"

#include <algorithm>

namespace {
constexpr UINT OUTIL_LEGENDE = 1;
constexpr int LONGUEUR_NOM = 40;
constexpr UINT ID_LECTURE_SEULE = 2997;
constexpr int ERREUR_SANS_DOCUMENT = 2;

CXYString sAbrege(const CXYString& sTexte)
{
    // One more than the limit, for the terminating zero. The return builds a CXYString from the
    // array before it goes out of scope.
    char16_t szAbrege[LONGUEUR_NOM + 1];
    AbregeChaine(szAbrege, sTexte, LONGUEUR_NOM, ABREGE_MILIEU);
    return szAbrege;
}

// What the pointer on the caption shows.
CXYString sNomComplet(CObjetKX& clObjet)
{
    // The empty result leaves the caption without a tip text.
    if (clObjet.nEtatStockage() == ETAT_SANS_FICHIER) return {};
    CXYString sNom = sAbrege(clObjet.sGetNomElement());
    // An extracted object shows its name, " > " and its file path, each shortened separately so
    // that a long path can't crowd out the name.
    if (clObjet.nEtatStockage() == ETAT_EXTRAIT)
        sNom.nAjouteFormate(u" > %s", sAbrege(clObjet.sGetCheminFichier()).sGetChaine());
    return sNom;
}
} // namespace

IMPLEMENT_DYNCREATE(CFrameObjetKX, CMDIChildWnd)

BEGIN_MESSAGE_MAP(CFrameObjetKX, CMDIChildWnd)
ON_WM_CREATE()
ON_WM_DESTROY()
ON_WM_SIZE()
ON_WM_MDIACTIVATE()
ON_NOTIFY_RANGE(TTN_NEEDTEXTW, 0, 0xFFFF, &CFrameObjetKX::OnTexteBulle)
END_MESSAGE_MAP()

CDocumentObjetKX* CFrameObjetKX::pGetDocumentObjet() { return dynamic_cast<CDocumentObjetKX*>(GetActiveDocument()); }

// ---- Window ---------------------------------------------------------------------------------------------------------

BOOL CFrameObjetKX::LoadFrame(UINT nIdRessource, DWORD dwStyle, CWnd* pclParent, CCreateContext* pclContexte)
{
    // The frames of a template share its menu, which the first one needs.
    auto* pclModele = dynamic_cast<CDocKXTemplate*>(pclContexte ? pclContexte->m_pNewDocTemplate : nullptr);
    if (pclModele) pclModele->ChargeMenuEtAccelerateurs();
    return CMDIChildWnd::LoadFrame(nIdRessource, dwStyle, pclParent ? pclParent : AfxGetMainWnd(), pclContexte);
}

void CFrameObjetKX::ActivateFrame(int nCmdShow)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    ICadresHote* pclCadres = pclHote ? pclHote->pGetCadres() : nullptr;
    // -1 is MFC's default, meaning that the caller has no preference; an explicit command passes
    // through unchanged. A frame not yet visible follows the host's maximized frames, and an
    // iconic one is restored when they aren't maximized.
    if (nCmdShow == -1 && pclCadres) {
        const bool bMaximises = pclCadres->bCadresMaximises();
        if (!IsWindowVisible() && bMaximises) nCmdShow = SW_SHOWMAXIMIZED;
        if (IsIconic() && !bMaximises) nCmdShow = SW_RESTORE;
    }
    CMDIChildWnd::ActivateFrame(nCmdShow);
}

// The caption lies above the client area, in whose coordinates tools are placed.
RECT CFrameObjetKX::rcLegende(int nLargeur) const
{
    // The negative top reaches up from the client area. With a caption of 23, a frame of 4 and a
    // width of 800, this gives {0, -23, 792, 0}.
    return {0, -::GetSystemMetrics(SM_CYCAPTION), nLargeur - 2 * ::GetSystemMetrics(SM_CXFRAME), 0};
}

int CFrameObjetKX::OnCreate(CREATESTRUCTW* pstCreation)
{
    // TTS_NOPREFIX keeps an ampersand in a name visible instead of treating it as a prefix.
    m_clBulle.Create(this, TTS_NOPREFIX);
    const RECT rc = rcLegende(pstCreation->cx);
    // The text starts empty; OnUpdateFrameTitle supplies it once there is an object.
    m_clBulle.AddTool(this, u"", &rc, OUTIL_LEGENDE);
    return CMDIChildWnd::OnCreate(pstCreation);
}

void CFrameObjetKX::OnDestroy()
{
    m_clBulle.DelTool(this, OUTIL_LEGENDE);
    CMDIChildWnd::OnDestroy();
}

void CFrameObjetKX::OnSize(UINT nType, int cx, int cy)
{
    const RECT rc = rcLegende(cx);
    m_clBulle.SetToolRect(this, OUTIL_LEGENDE, &rc);
    CMDIChildWnd::OnSize(nType, cx, cy);
}

void CFrameObjetKX::OnMDIActivate(BOOL bActive, CWnd* pclActivee, CWnd* pclDesactivee)
{
    CDocumentObjetKX* pclDoc = pGetDocumentObjet();
    CObjetKX* pclObjet = pclDoc ? pclDoc->pGetObjet() : nullptr;
    CManipObjetKX* pclManip = pclDoc ? pclDoc->pGetManipObjet() : nullptr;
    // Windows sends this message to the frame losing activation as well as to the one gaining it,
    // so the manipulator hears of both, told apart by bActive.
    if (pclObjet && pclManip) pclManip->NotifieActivation(*pclObjet, bActive);
    CMDIChildWnd::OnMDIActivate(bActive, pclActivee, pclDesactivee);
}

// ---- Tips -----------------------------------------------------------------------------------------------------------

BOOL CFrameObjetKX::PreTranslateMessage(MSG* pMsg)
{
    // Relayed before anything can consume the message; otherwise the tip would miss mouse
    // movements handled by the tabs.
    m_clBulle.RelayEvent(pMsg);
    m_clBulle.Activate(TRUE);
    // In a window document the tabs see the message before MFC does. The save key is held back
    // from them so that it follows the normal command route.
    if (auto* pclDoc = DYNAMIC_DOWNCAST(CDocFenetre, GetActiveDocument());
        pclDoc && !bToucheEnregistrer(*pMsg) && bPreTraiteMessageOnglets(*pclDoc, *pMsg))
        return TRUE;
    return CMDIChildWnd::PreTranslateMessage(pMsg);
}

// Answers a tip's request for text: the document is asked first, then the string resource of the
// command. It also raises the tip to the top without moving or activating it.
BOOL CFrameObjetKX::OnTexteBulle(UINT, NMHDR* pstNotification, LRESULT* plResultat)
{
    auto& stDemande = *reinterpret_cast<NMTTDISPINFOW*>(pstNotification);
    UINT nCommande = static_cast<UINT>(pstNotification->idFrom);
    // With this flag idFrom holds a window handle rather than an id, so the control's id is
    // fetched from it.
    if (stDemande.uFlags & TTF_IDISHWND)
        nCommande = static_cast<UINT>(::GetDlgCtrlID(reinterpret_cast<HWND>(pstNotification->idFrom)));

    CXYString sTexte;
    CDocumentObjetKX* pclDoc = pGetDocumentObjet();
    if (nCommande != 0 && !(pclDoc && pclDoc->bGetTexteCommande(nCommande, sTexte))) {
        CString clTexte; // what the status line says, then the tip
        clTexte.LoadString(nCommande);
        // The tip is the part after the line break: "Open a file\nOpen" gives "Open". A string
        // without a break gives an empty tip.
        const int nFin = clTexte.Find(u'\n');
        if (nFin >= 0) sTexte = clTexte.Mid(nFin + 1);
    }
    // szText is a fixed array inside the notification, so its capacity is passed along.
    nCopieChaineCapacite(stDemande.szText, std::size(stDemande.szText), sTexte);
    *plResultat = 0;
    ::SetWindowPos(pstNotification->hwndFrom, HWND_TOP, 0, 0, 0, 0,
                   SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE | SWP_NOOWNERZORDER);
    return TRUE;
}

// ---- Caption --------------------------------------------------------------------------------------------------------

void CFrameObjetKX::OnUpdateFrameTitle(BOOL bAddToTitle)
{
    // Comes before the early returns, so the main window's title is updated even when this frame
    // has no document.
    if (CMDIFrameWnd* pclPrincipal = GetMDIFrame()) pclPrincipal->OnUpdateFrameTitle(bAddToTitle);
    CDocumentObjetKX* pclDoc = pGetDocumentObjet();
    if (!(GetStyle() & FWS_ADDTOTITLE) || !pclDoc) return;
    // Done before bAddToTitle is tested, so the tip is refreshed even when the caption isn't.
    if (CObjetKX* pclObjet = pclDoc->pGetObjet()) m_clBulle.UpdateTipText(sNomComplet(*pclObjet), this, OUTIL_LEGENDE);
    if (!bAddToTitle) return;

    CXYString sTitre;
    FormateTitre(*pclDoc, sTitre);
    CString clActuel;
    GetWindowText(clActuel);
    // This handler can run often with nothing new. Leaving here spares a repaint and a needless
    // signal to the host.
    if (wcscmp(clActuel, sTitre) == 0) return;
    SetWindowText(sTitre);
    SignaleProprietesChangees(); // who has the file also decides what can be changed
}

// Only appends, so the order of the steps is the order in the caption. An extracted "Main", opened
// at version 3 in its second window and modified, begins "¶ Main (v 3) :2 *".
void CFrameObjetKX::FormateTitre(CDocumentObjetKX& clDoc, CXYString& sTitre)
{
    CObjetKX* pclObjet = clDoc.pGetObjet();
    if (!pclObjet) {
        sTitre.nAjoute(clDoc.GetTitle());
        return;
    }
    const DWORD dwEtat = pclObjet->nEtatStockage();
    const char16_t* pszForme = dwEtat == ETAT_SANS_FICHIER ? u"{{%s}}" : dwEtat == ETAT_EXTRAIT ? u"¶ %s" : u"%s";
    sTitre.nAjouteFormate(pszForme, clDoc.GetTitle().GetString());
    if (pclObjet->nGetVersionOuverte() != 0) sTitre.nAjouteFormate(u" (v %d)", pclObjet->nGetVersionOuverte());
    // MFC numbers windows from 1 only when a document has several; a sole window has 0 and shows
    // no number.
    if (m_nWindow > 0) sTitre.nAjouteFormate(u" :%d", m_nWindow);
    if (clDoc.IsModified() || clDoc.bModificationsEnAttente()) sTitre.nAjoute(u" *");
    // The environment may not offer source control. The state text is then empty, as it is for an
    // object without a name.
    auto* pclSource = dynamic_cast<IControleSourceHote*>(clDoc.pGetEnvironnement());
    const CXYString sChemin = pclObjet->sGetNomElement();
    const CXYString sEtat = pclSource && !sChemin.bEstVide() ? pclSource->sGetTexteEtat(sChemin) : CXYString();
    sTitre.nAjoute(sEtat);
    // A second instance of the program may have open what is checked out here.
    auto* pclControle = dynamic_cast<IControleModification*>(clDoc.pGetEnvironnement());
    const bool bExtraitIci = pclControle && (pclControle->dwGetEtatSource(sChemin) & ETATSOURCE_EXTRAIT);
    // A state text already tells who has the object, so the caption ends here, unless it is
    // checked out here: then the read-only check below still matters.
    if ((!sEtat.bEstVide() && !bExtraitIci) || !bMarqueLectureSeule()) return;

    bool bBloque = false, bExtrait = false;
    CXYString sDetenteur;
    if (clDoc.bOuvertEnLectureSeule(&bBloque, &bExtrait, &sDetenteur)) {
        CString clLectureSeule;
        clLectureSeule.LoadString(ID_LECTURE_SEULE);
        sTitre.nAjouteFormate(u" (%s", clLectureSeule.GetString());
        if (bBloque || bExtrait)
            sTitre.nAjouteFormate(u" - %s", sDetenteur.bEstVide() ? u"???" : sDetenteur.sGetChaine());
        sTitre.nAjoute(u")");
    }
    // Independent of the read-only mark: a caption can carry either, both or neither.
    if (!clDoc.bEstModifiable()) sTitre.nAjoute(u" +");
}

// ---- As the host sees it --------------------------------------------------------------------------------------------

IEdFrameObjet* CFrameObjetKX::pGetInterface(int* pnErreur)
{
    if (pnErreur) *pnErreur = 0;
    // The caller receives a counted reference and gives it back with nRelease, which lowers the
    // count without destroying the frame.
    nAddRef();
    return this;
}

IEdDocumentObjet* CFrameObjetKX::pGetDocument(int* pnErreur)
{
    // When there is a document, setting pnErreur is left to it.
    if (CDocumentObjetKX* pclDoc = pGetDocumentObjet()) return pclDoc->pGetInterfaceDocument(pnErreur);
    if (pnErreur) *pnErreur = ERREUR_SANS_DOCUMENT;
    return nullptr;
}

void CFrameObjetKX::LitTitre(CString& sTitre)
{
    // Takes any active document, not just a CDocumentObjetKX, and gives the bare title without the
    // marks of FormateTitre.
    if (CDocument* pclDoc = GetActiveDocument()) sTitre = pclDoc->GetTitle();
}
