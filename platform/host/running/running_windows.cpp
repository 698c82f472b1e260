/*
 * Opens a window's file as an MFC document and shows the window as it runs. CDocExecution settles
 * the language and gets the live window from clLit, which by default reads a stored part of the
 * file into an object made by the gateway. CVueExecution creates that window's real one inside
 * itself, keeps it centred or scrolled, and takes it down before the view goes. The document holds
 * the reference to the live window; the view just borrows it.
 */
#include "platform/host/running/running_windows.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "base/files/project_element_file.h"
#include "base/host/host_services.h"
#include "objects/files/memory_parts.h"
#include "platform/host/application/texts.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/languages.h"
#include "platform/live/interface/gateway.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/kernel.h"

#include <algorithm>

IMPLEMENT_DYNCREATE(CDocExecution, CDocument)
IMPLEMENT_DYNCREATE(CVueExecution, CScrollView)

constexpr UINT ID_CODE = 32840; // of what is selected

BEGIN_MESSAGE_MAP(CDocExecution, CDocument)
ON_UPDATE_COMMAND_UI(ID_FILE_SAVE, &CDocExecution::OnUpdateJamais)
ON_UPDATE_COMMAND_UI(ID_FILE_SAVE_AS, &CDocExecution::OnUpdateJamais)
ON_UPDATE_COMMAND_UI(ID_CODE, &CDocExecution::OnUpdateJamais)
END_MESSAGE_MAP()

BEGIN_MESSAGE_MAP(CVueExecution, CScrollView)
ON_WM_SIZE()
ON_WM_ERASEBKGND()
ON_WM_DESTROY()
END_MESSAGE_MAP()

namespace {
constexpr BYTE NATURE_EXECUTION = 1;

// GetModuleHandleW finds the module only if it is already loaded and doesn't load it, so callers
// must expect null.
IPasserelle* pGetPasserelle()
{
    const auto pfn =
        reinterpret_cast<PFNQUERYPROXYVIVANT>(GetProcAddress(GetModuleHandleW(u"kx250obj.dll"), "pQueryProxy"));
    return pfn ? static_cast<IPasserelle*>(pfn(PROXY_PASSERELLE)) : nullptr;
}
} // namespace

int nGetLangueExecution()
{
    auto* pclEnvironnement = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    auto* pclLangue = dynamic_cast<ILangueCouranteHote*>(pclEnvironnement);
    // A current language of 0 counts as none; then the project's first one is taken, and 0 is left
    // when there is no project or it has no language.
    if (const int nRegardee = pclLangue ? pclLangue->nGetLangueCourante() : 0) return nRegardee;
    IProjetHote* pclProjet = pclEnvironnement ? pclEnvironnement->pGetProjetCourant() : nullptr;
    const std::vector<int> tabLangues = pclProjet ? pclProjet->tabGetLangues() : std::vector<int>();
    return tabLangues.empty() ? 0 : tabLangues.front();
}

CTReference<IFenetreVivante> clLitExecution(const char16_t* pszChemin, int nLangue, CXError& clErreur)
{
    // Failures all end here: the source's error, if there is one, is copied, made fatal and headed
    // by a text with the path, and the caller gets null.
    const auto Echoue = [&](const CXError* pclSource) {
        if (pclSource) clErreur.Copie(*pclSource);
        clErreur.nFixeErreur(ERREUR_FATALE);
        clErreur.InsereTexteMessage(sTexteHote(TEXTEHOTE_EXECUTION, pszChemin).c_str());
        return CTReference<IFenetreVivante>();
    };
    CEltProjetFile clFichier(0);
    // Sharing for writing lets the file be opened while it is open elsewhere for writing.
    if (!clFichier.nOuvre(pszChemin, 0, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING, 0))
        return Echoue(clFichier.pGetErreurFlux());
    IPasserelle* pclPasserelle = pGetPasserelle();
    if (clFichier.nChercheNaturePartie(NATURE_EXECUTION) < 0 || !pclPasserelle) return Echoue(nullptr);
    CEltProjetFilePartieMemoire clParties; // knows how a part was stored
    clParties.FixeFichier(&clFichier);
    std::vector<int> tabLangues;
    clParties.GetNumeros(NATURE_EXECUTION, tabLangues);
    OnStack<CKXBuffer> clBuffer;
    // A language that the file lacks is replaced by its first part. nLangue is a copy here, so the
    // caller isn't told.
    if (!clParties.bLitPartie(NATURE_EXECUTION, std::ranges::count(tabLangues, nLangue) ? nLangue : clParties.nPREMIERE,
                              clBuffer))
        return Echoue(&clParties.clGetErreur());
    const auto clFenetre = CTReference<IFenetreVivante>::Adopte(pclPasserelle->pDonneFenetre());
    clFenetre->FixeChemin(CXYString(pszChemin));
    // Damaged contents show up as a CXError thrown while reading; caught here, it becomes a null
    // result like the other failures.
    try {
        clFenetre->Lit(clBuffer);
    } catch (const CXError& cl) {
        return Echoue(&cl);
    }
    return clFenetre;
}

// ---- Document and view ----------------------------------------------------------------------------------------------

BOOL CDocExecution::OnOpenDocument(LPCWSTR lpszPathName)
{
    _CXErrorModule355 clErreur;
    m_nLangue = nGetLangueExecution();
    // m_nLangue goes by reference, so that an override of clLit can change it to the language
    // really shown.
    m_clFenetre = clLit(lpszPathName, m_nLangue, clErreur);
    IApplicationHote* pclHote = pGetApplicationHote();
    if (!m_clFenetre && pclHote) pclHote->AfficheErreur(clErreur);
    return m_clFenetre != nullptr;
}

// Keeps save, save as and the code command grey for a window that runs.
void CDocExecution::OnUpdateJamais(CCmdUI* pCmdUI) { pCmdUI->Enable(FALSE); }

void CVueExecution::OnInitialUpdate()
{
    // The order counts: the scroll sizes must be known before the frame is fitted to them, and the
    // live window needs the view's handle. OnSize is then called by hand, because sizes that came
    // before the window existed were passed over.
    CScrollView::OnInitialUpdate();
    IFenetreVivante* pclFenetre = pGetFenetre();
    if (!pclFenetre) return;
    SetScrollSizes(MM_TEXT, pclFenetre->GetTaille());
    ResizeParentToFit(FALSE);
    RECT rc;
    pclFenetre->bCreeFenetre(m_hWnd, true);
    GetClientRect(&rc);
    OnSize(SIZE_RESTORED, rc.right, rc.bottom);
}

// The window stands in the middle, as on a screen, while there is more room than it takes.
void CVueExecution::OnSize(UINT nType, int cx, int cy)
{
    CScrollView::OnSize(nType, cx, cy);
    const IFenetreVivante* pclFenetre = pGetFenetre();
    if (!pclFenetre || !pclFenetre->hGetFenetre()) return;
    const SIZE taille = pclFenetre->GetTaille();
    const POINT ptDefile = GetDeviceScrollPosition();
    RECT rc;
    GetClientRect(&rc);
    // A view of 800 with a window of 600 places it at 100. In a view of 400 nothing is free, and
    // scrolled by 50 it stands at -50.
    const auto nPlace = [](int nLibre, int nDefile) { return nLibre > 0 ? nLibre / 2 : -nDefile; };
    ::SetWindowPos(pclFenetre->hGetFenetre(), nullptr, nPlace(rc.right - taille.cx, ptDefile.x),
                   nPlace(rc.bottom - taille.cy, ptDefile.y), 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// OnDraw is empty, so this is all that the view paints itself; TRUE tells Windows that the
// background is done.
BOOL CVueExecution::OnEraseBkgnd(CDC* pDC)
{
    RECT rc;
    GetClientRect(&rc);
    pDC->FillSolidRect(&rc, GetSysColor(COLOR_APPWORKSPACE));
    return TRUE;
}

void CVueExecution::OnDestroy()
{
    // WM_DESTROY reaches the view before its child windows are destroyed, so the live window can
    // still take its own down.
    if (pGetFenetre()) pGetFenetre()->DetruitFenetre();
    CScrollView::OnDestroy();
}

CModeleExecution::CModeleExecution()
    : CMultiDocTemplate(IDR_EXECUTION, RUNTIME_CLASS(CDocExecution), RUNTIME_CLASS(CMDIChildWnd),
                        RUNTIME_CLASS(CVueExecution))
{
    // LoadTemplate does nothing for this template, so no string resource is read. These strings
    // leave the title and the name empty and have no filter for the file dialogs.
    m_strDocStrings = u"\n";
}

CDocTemplate::Confidence CModeleExecution::MatchDocType(LPCWSTR lpszPathName, CDocument*& rpDocMatch)
{
    const Confidence eConfiance = CMultiDocTemplate::MatchDocType(lpszPathName, rpDocMatch);
    // Even a match by extension is lowered to the foreign one, so that MFC prefers a template that
    // claims the file as native. A document that is already open is still found.
    return eConfiance == yesAlreadyOpen ? eConfiance : yesAttemptForeign;
}
