/*
 * Keeps a drawing as one list of shapes and edits it by whole lists. A view command copies the
 * document's list, changes the copy and hands it to Modifie, which puts the old list on the undo
 * stack and has the views repaint. The view itself holds just a zoom and the index of the selected
 * shape, and converts between document units and client pixels. Files and clipboard share one byte
 * format, so a single reader checks both. At startup the menu and shortcut texts must be declared
 * before the frame loads them.
 */
#include "tests/exemple/exemple.h"

#include "platform/mfc/gdi.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"

#include <cstring>
#include <span>
#include <utility>

IMPLEMENT_DYNCREATE(CDocExemple, CDocument)
IMPLEMENT_DYNCREATE(CVueExemple, CScrollView)
IMPLEMENT_DYNCREATE(CFenetreExemple, CMDIFrameWnd)
IMPLEMENT_DYNAMIC(CAppExemple, CWinApp)

BEGIN_MESSAGE_MAP(CDocExemple, CDocument)
ON_COMMAND(ID_EDIT_UNDO, &CDocExemple::OnAnnule)
ON_COMMAND(ID_EDIT_REDO, &CDocExemple::OnRefait)
ON_UPDATE_COMMAND_UI(ID_EDIT_UNDO, &CDocExemple::OnUpdateAnnule)
ON_UPDATE_COMMAND_UI(ID_EDIT_REDO, &CDocExemple::OnUpdateRefait)
END_MESSAGE_MAP()

BEGIN_MESSAGE_MAP(CVueExemple, CScrollView)
ON_WM_LBUTTONDOWN()
ON_WM_SETCURSOR()
ON_COMMAND_RANGE(ID_ZOOM_50, ID_ZOOM_200, &CVueExemple::OnZoom)
ON_UPDATE_COMMAND_UI_RANGE(ID_ZOOM_50, ID_ZOOM_200, &CVueExemple::OnUpdateZoom)
ON_COMMAND_RANGE(ID_AJOUTE_RECTANGLE, ID_AJOUTE_ELLIPSE, &CVueExemple::OnAjoute)
ON_COMMAND(ID_EDIT_COPY, &CVueExemple::OnCopie)
ON_COMMAND(ID_EDIT_PASTE, &CVueExemple::OnColle)
ON_COMMAND(ID_EDIT_CLEAR, &CVueExemple::OnEfface)
ON_UPDATE_COMMAND_UI(ID_EDIT_COPY, &CVueExemple::OnUpdateSelection)
ON_UPDATE_COMMAND_UI(ID_EDIT_CLEAR, &CVueExemple::OnUpdateSelection)
ON_UPDATE_COMMAND_UI(ID_EDIT_PASTE, &CVueExemple::OnUpdateColle)
END_MESSAGE_MAP()

BEGIN_MESSAGE_MAP(CAppExemple, CWinApp)
ON_COMMAND(ID_FILE_NEW, &CAppExemple::OnFileNew)
ON_COMMAND(ID_FILE_OPEN, &CAppExemple::OnFileOpen)
END_MESSAGE_MAP()

// ---- Bytes ----------------------------------------------------------------------------------------------------------

namespace {

constexpr DWORD MARQUE = 0x4D524F46; // "FORM"
// Four edges, colour and ellipse flag at four bytes apiece: 24 bytes a shape. It must match what
// tabEcritFormes writes, as bLitFormes checks the count against it.
constexpr size_t TAILLE_FORME = 6 * sizeof(DWORD);
constexpr SIZE TAILLE_DESSIN = {1200, 900};
constexpr UINT IDR_EXEMPLE = 101;

void Ecrit(std::vector<BYTE>& tab, DWORD n)
{
    // Low byte first, so MARQUE goes out as 46 4F 52 4D and the data begins with the letters FORM.
    for (int i = 0; i < 4; i++) tab.push_back(static_cast<BYTE>(n >> (8 * i)));
}

// Moves the caller's pointer on by four bytes and checks no length; the caller must know that four
// bytes are left.
DWORD nLit(const BYTE*& p)
{
    // The top byte is widened before its shift: as an int, a value from 0x80 up would run into the
    // sign bit.
    const DWORD n = p[0] | p[1] << 8 | p[2] << 16 | static_cast<DWORD>(p[3]) << 24;
    p += 4;
    return n;
}

CLIPFORMAT nFormatFormes()
{
    // Registered at the first call and kept. Windows gives one name the same number in each
    // program, so two running copies can exchange shapes.
    static const UINT s_nFormat = ::RegisterClipboardFormatW(u"Formes de l'exemple");
    return static_cast<CLIPFORMAT>(s_nFormat);
}

} // namespace

std::vector<BYTE> tabEcritFormes(const CFormes& tabFormes)
{
    std::vector<BYTE> tab;
    Ecrit(tab, MARQUE);
    // The count lets the reader know the length beforehand: two shapes make 8 + 2 * 24 = 56 bytes.
    Ecrit(tab, static_cast<DWORD>(tabFormes.size()));
    for (const stFORME& stForme : tabFormes) {
        for (const LONG n : {stForme.rc.left, stForme.rc.top, stForme.rc.right, stForme.rc.bottom})
            Ecrit(tab, static_cast<DWORD>(n));
        Ecrit(tab, stForme.nCouleur);
        Ecrit(tab, stForme.bEllipse);
    }
    return tab;
}

bool bLitFormes(const BYTE* pOctets, size_t nTaille, CFormes& tabFormes)
{
    // The order matters: the length is tested before nLit reads the mark, and that read also moves
    // the pointer on to the count.
    if (!pOctets || nTaille < 2 * sizeof(DWORD) || nLit(pOctets) != MARQUE) return false;
    const size_t nNombre = nLit(pOctets);
    // Divided rather than multiplied, so that a huge count can't overflow. 56 bytes allow (56 - 8)
    // / 24 = 2 shapes; bytes beyond the counted shapes are ignored.
    if (nNombre > (nTaille - 2 * sizeof(DWORD)) / TAILLE_FORME) return false;
    // Cleared once the header has been accepted, so a refusal leaves the caller's list as it was.
    tabFormes.clear();
    for (size_t i = 0; i < nNombre; i++) {
        LONG tab[4];
        for (LONG& n : tab) n = static_cast<LONG>(nLit(pOctets));
        const COLORREF nCouleur = nLit(pOctets);
        tabFormes.push_back({{tab[0], tab[1], tab[2], tab[3]}, nCouleur, nLit(pOctets) != 0});
    }
    return true;
}

// ---- Document -------------------------------------------------------------------------------------------------------

void CDocExemple::Modifie(CFormes tabFormes)
{
    // The old list is moved, not copied, on to the stack. Since whole states are kept, no edit
    // needs an inverse of its own.
    m_tabAvant.push_back(std::exchange(m_tabFormes, std::move(tabFormes)));
    // A new edit ends the line of undone states; they would no longer follow from this one.
    m_tabApres.clear();
    SetModifiedFlag();
    UpdateAllViews(nullptr);
}

// Serves both directions. With S0, S1 before and S2 shown, undoing shows S1, leaves S0 before and
// puts S2 after; redoing passes the stacks the other way round.
void CDocExemple::Echange(std::vector<CFormes>& tabDe, std::vector<CFormes>& tabVers)
{
    if (tabDe.empty()) return;
    tabVers.push_back(std::exchange(m_tabFormes, std::move(tabDe.back())));
    tabDe.pop_back();
    SetModifiedFlag();
    UpdateAllViews(nullptr);
}

void CDocExemple::OnAnnule() { Echange(m_tabAvant, m_tabApres); }
void CDocExemple::OnRefait() { Echange(m_tabApres, m_tabAvant); }

// The history goes along with the shapes, as its states belong to the drawing that is left.
void CDocExemple::DeleteContents()
{
    m_tabFormes.clear();
    m_tabAvant.clear();
    m_tabApres.clear();
}

BOOL CDocExemple::OnOpenDocument(LPCWSTR lpszPathName)
{
    const HANDLE hFichier =
        ::CreateFileW(lpszPathName, GENERIC_READ, FILE_SHARE_READ, nullptr, OPEN_EXISTING, 0, nullptr);
    if (hFichier == INVALID_HANDLE_VALUE) return CDocument::OnOpenDocument(lpszPathName);
    std::vector<BYTE> tab(::GetFileSize(hFichier, nullptr));
    DWORD nLus = 0;
    ::ReadFile(hFichier, tab.data(), static_cast<DWORD>(tab.size()), &nLus, nullptr);
    ::CloseHandle(hFichier);
    // From here on the former drawing is gone, even if the bytes turn out not to be shapes.
    DeleteContents();
    // Given the bytes read rather than the file's size, so a short read is refused like a file
    // that was cut off.
    if (!bLitFormes(tab.data(), nLus, m_tabFormes)) return CDocument::OnOpenDocument(lpszPathName);
    SetModifiedFlag(FALSE);
    return TRUE;
}

BOOL CDocExemple::OnSaveDocument(LPCWSTR lpszPathName)
{
    // Beside the file first, so that it is whole at any time.
    const CString clProvisoire = CString(lpszPathName) + u".tmp";
    const std::vector<BYTE> tab = tabEcritFormes(m_tabFormes);
    // CREATE_ALWAYS also overwrites a temporary file left behind by an earlier attempt.
    const HANDLE hFichier = ::CreateFileW(clProvisoire, GENERIC_WRITE, 0, nullptr, CREATE_ALWAYS, 0, nullptr);
    if (hFichier == INVALID_HANDLE_VALUE) return CDocument::OnSaveDocument(lpszPathName);
    DWORD nEcrits = 0;
    // Flushed before the move, so that the new name doesn't reach the disk ahead of the contents.
    // The comparison catches a disk that took just a part.
    const bool bEcrit = ::WriteFile(hFichier, tab.data(), static_cast<DWORD>(tab.size()), &nEcrits, nullptr) &&
                        nEcrits == tab.size() && ::FlushFileBuffers(hFichier);
    ::CloseHandle(hFichier);
    // Both names lie in one folder, so this is a renaming and no copy. On failure the former file
    // is still there and the temporary one is deleted.
    if (!bEcrit || !::MoveFileExW(clProvisoire, lpszPathName, MOVEFILE_REPLACE_EXISTING)) {
        ::DeleteFileW(clProvisoire);
        return CDocument::OnSaveDocument(lpszPathName);
    }
    SetModifiedFlag(FALSE);
    return TRUE;
}

// ---- View -----------------------------------------------------------------------------------------------------------

void CVueExemple::OnPrepareDC(CDC* pDC, void* pInfo)
{
    // The base class sets its own mapping mode and the scrolled origin, so it has to come before
    // the mode set here.
    CScrollView::OnPrepareDC(pDC, pInfo);
    pDC->SetMapMode(MM_ISOTROPIC);
    // A hundred document units cover m_nZoom pixels, so drawing code needs no scaling. In
    // MM_ISOTROPIC the window extent must be set before the viewport's.
    pDC->SetWindowExt(100, 100);
    pDC->SetViewportExt(m_nZoom, m_nZoom);
}

void CVueExemple::OnDraw(CDC* pDC)
{
    pDC->FillSolidRect(0, 0, TAILLE_DESSIN.cx, TAILLE_DESSIN.cy, RGB(255, 255, 255));
    CPen clTrait(PS_SOLID, 1, RGB(40, 40, 40));
    CPen* pTraitAvant = pDC->SelectObject(&clTrait);
    // Drawn in list order, so the last shape lies in front; the searches in OnLButtonDown run
    // backwards for that reason.
    for (const stFORME& stForme : pDoc()->tabFormes()) {
        CBrush clFond(stForme.nCouleur);
        CBrush* pFondAvant = pDC->SelectObject(&clFond);
        if (stForme.bEllipse)
            pDC->Ellipse(&stForme.rc);
        else
            pDC->Rectangle(&stForme.rc);
        // The brush must leave the DC before it is destroyed at the end of this turn.
        pDC->SelectObject(pFondAvant);
    }
    pDC->SelectObject(pTraitAvant);
    // The frame is in client pixels; CRectTracker switches the DC to MM_TEXT by itself while it
    // draws.
    if (m_nSelection >= 0) clCadre().Draw(pDC);
}

void CVueExemple::OnUpdate(CView*, LPARAM, CObject*)
{
    // Undoing may shorten the list, and clCadre uses the index unchecked.
    if (m_nSelection >= static_cast<int>(pDoc()->tabFormes().size())) m_nSelection = -1;
    SetScrollSizes(MM_TEXT, {::MulDiv(TAILLE_DESSIN.cx, m_nZoom, 100), ::MulDiv(TAILLE_DESSIN.cy, m_nZoom, 100)});
    Invalidate(FALSE);
}

// Scales first, then takes off the scroll position, which is in pixels: at 200 % and scrolled by
// 30, 40 becomes 80 - 30 = 50.
RECT CVueExemple::rcEcran(const RECT& rc) const
{
    const POINT pt = GetScrollPosition();
    const auto n = [this](int nValeur, int nDefile) { return ::MulDiv(nValeur, m_nZoom, 100) - nDefile; };
    return {n(rc.left, pt.x), n(rc.top, pt.y), n(rc.right, pt.x), n(rc.bottom, pt.y)};
}

// The reverse order of rcEcran: 50 + 30 = 80, which is 40 at 200 %. At 50 % rounding shows: 41 is
// drawn at 21 and comes back as 42.
RECT CVueExemple::rcDocument(const RECT& rc) const
{
    const POINT pt = GetScrollPosition();
    const auto n = [this](int nValeur, int nDefile) { return ::MulDiv(nValeur + nDefile, 100, m_nZoom); };
    return {n(rc.left, pt.x), n(rc.top, pt.y), n(rc.right, pt.x), n(rc.bottom, pt.y)};
}

// Needs a selection. It is built anew at each call because zoom, scrolling and the shape itself
// may have changed.
CRectTracker CVueExemple::clCadre() const
{
    const RECT rc = rcEcran(pDoc()->tabFormes()[m_nSelection].rc);
    return CRectTracker(&rc, CRectTracker::solidLine | CRectTracker::resizeOutside);
}

void CVueExemple::Selectionne(int nForme)
{
    if (std::exchange(m_nSelection, nForme) != nForme) Invalidate(FALSE);
}

void CVueExemple::OnLButtonDown(UINT, POINT point)
{
    CFormes tabFormes = pDoc()->tabFormes();
    // Tested before the shapes, so a selected shape can still be dragged where another one covers
    // it.
    const bool bPoignee = m_nSelection >= 0 && clCadre().HitTest(point) >= 0;
    if (!bPoignee) {
        // Runs from the front to the back and ends at -1 on empty ground, which Selectionne takes
        // as no selection.
        int nSous = static_cast<int>(tabFormes.size()) - 1;
        for (RECT rc; nSous >= 0; nSous--)
            if (rc = rcEcran(tabFormes[nSous].rc); ::PtInRect(&rc, point)) break;
        Selectionne(nSous);
        // Paints the new frame now, as Track runs a message loop of its own until the button is
        // released.
        UpdateWindow();
    }
    if (m_nSelection >= 0) {
        CRectTracker clSuivi = clCadre();
        // A drag that is cancelled or changes nothing returns here and leaves no undo step.
        if (!clSuivi.Track(this, point)) return;
        tabFormes[m_nSelection].rc = rcDocument(clSuivi.m_rect);
        pDoc()->Modifie(std::move(tabFormes));
        return;
    }
    // On empty ground the rubber band chooses the shape in front that lies wholly inside.
    CRectTracker clLasso;
    clLasso.m_sizeMin = {0, 0};
    if (!clLasso.TrackRubberBand(this, point)) return;
    RECT rcLasso = clLasso.m_rect;
    // A band drawn up or to the left has its edges swapped, and IntersectRect needs them in order.
    if (rcLasso.left > rcLasso.right) std::swap(rcLasso.left, rcLasso.right);
    if (rcLasso.top > rcLasso.bottom) std::swap(rcLasso.top, rcLasso.bottom);
    for (int i = static_cast<int>(tabFormes.size()) - 1; i >= 0; i--) {
        RECT rc = rcEcran(tabFormes[i].rc), rcCommun;
        // The common part equals the shape just when the shape lies wholly inside. For 40 to 160
        // and a band ending at 150 it stops at 150, so the shape isn't chosen.
        if (::IntersectRect(&rcCommun, &rc, &rcLasso) && rcCommun == rc) return Selectionne(i);
    }
}

BOOL CVueExemple::OnSetCursor(CWnd* pWnd, UINT nHitTest, UINT message)
{
    if (pWnd == this && m_nSelection >= 0 && clCadre().SetCursor(this, nHitTest)) return TRUE;
    return CScrollView::OnSetCursor(pWnd, nHitTest, message);
}

void CVueExemple::OnZoom(UINT nID)
{
    // Relies on the three IDs being consecutive: 40001 gives 50, 40002 gives 100, 40003 gives 200.
    m_nZoom = 50 << (nID - ID_ZOOM_50);
    OnUpdate(nullptr, 0, nullptr);
}

void CVueExemple::OnUpdateZoom(CCmdUI* pCmdUI) { pCmdUI->SetRadio(m_nZoom == 50 << (pCmdUI->m_nID - ID_ZOOM_50)); }

void CVueExemple::OnAjoute(UINT nID)
{
    static constexpr COLORREF s_tabCouleurs[] = {RGB(220, 80, 60), RGB(70, 130, 200), RGB(90, 170, 90),
                                                 RGB(240, 190, 60)};
    CFormes tabFormes = pDoc()->tabFormes();
    const int n = static_cast<int>(tabFormes.size());
    // New shapes fill a grid of five by five: for n = 7 the shift is 2 * 140 and 1 * 100. The 26th
    // starts again at the first place.
    RECT rc{40, 40, 160, 120};
    ::OffsetRect(&rc, n % 5 * 140, n / 5 % 5 * 100);
    tabFormes.push_back({rc, s_tabCouleurs[n % std::size(s_tabCouleurs)], nID == ID_AJOUTE_ELLIPSE});
    pDoc()->Modifie(std::move(tabFormes));
    Selectionne(n);
}

void CVueExemple::OnEfface()
{
    CFormes tabFormes = pDoc()->tabFormes();
    tabFormes.erase(tabFormes.begin() + m_nSelection);
    // Deselected first: after the removal the same index would stand for the next shape, which
    // OnUpdate wouldn't notice.
    Selectionne(-1);
    pDoc()->Modifie(std::move(tabFormes));
}

void CVueExemple::OnCopie()
{
    const std::vector<BYTE> tab = tabEcritFormes({pDoc()->tabFormes()[m_nSelection]});
    // The clipboard demands movable memory. Once cached in the source below, the block is no
    // longer this method's to free.
    const HGLOBAL hBloc = ::GlobalAlloc(GMEM_MOVEABLE, tab.size());
    std::memcpy(::GlobalLock(hBloc), tab.data(), tab.size());
    ::GlobalUnlock(hBloc);
    auto* pSource = new COleDataSource;
    pSource->CacheGlobalData(nFormatFormes(), hBloc);
    pSource->SetClipboard();
    // Hands the data itself to the clipboard, so that it outlives this program.
    COleDataSource::FlushClipboard();
}

void CVueExemple::OnColle()
{
    COleDataObject clObjet;
    const HGLOBAL hBloc = clObjet.AttachClipboard() ? clObjet.GetGlobalData(nFormatFormes()) : nullptr;
    if (!hBloc) return;
    CFormes tabCollees;
    // GlobalSize may round up; bLitFormes goes by the count and ignores the surplus.
    const bool bLues = bLitFormes(static_cast<const BYTE*>(::GlobalLock(hBloc)), ::GlobalSize(hBloc), tabCollees);
    ::GlobalUnlock(hBloc);
    ::GlobalFree(hBloc);
    if (!bLues) return;
    CFormes tabFormes = pDoc()->tabFormes();
    for (stFORME& stForme : tabCollees) {
        ::OffsetRect(&stForme.rc, 20, 20);
        tabFormes.push_back(stForme);
    }
    pDoc()->Modifie(std::move(tabFormes));
    // The pasted shapes were added at the end, so this is the last of them; the index is valid
    // only once Modifie has run.
    Selectionne(static_cast<int>(pDoc()->tabFormes().size()) - 1);
}

void CVueExemple::OnUpdateColle(CCmdUI* pCmdUI) { pCmdUI->Enable(::IsClipboardFormatAvailable(nFormatFormes())); }

// ---- Application ----------------------------------------------------------------------------------------------------

namespace {

// The numbers are the command IDs that the message maps answer; 40001 to 40005 must follow the
// enum in the header. Text after \t is just shown, the keys themselves come from s_szRaccourcis.
constexpr char s_szMenu[] = R"("&Fichier"
  57600 "&Nouveau\tCtrl+N"
  57601 "&Ouvrir...\tCtrl+O"
  57602 "&Fermer"
  57603 "&Enregistrer\tCtrl+S"
  57604 "Enregistrer &sous..."
  -
  57665 "&Quitter"
"&Edition"
  57643 "&Annuler\tCtrl+Z"
  57644 "&Refaire\tCtrl+Y"
  -
  57634 "&Copier\tCtrl+C"
  57637 "C&oller\tCtrl+V"
  57632 "&Supprimer\tSuppr"
"&Dessin"
  40004 "&Rectangle\tF2"
  40005 "&Ellipse\tF3"
  -
  40001 "Zoom &50 %"
  40002 "Zoom &100 %"
  40003 "Zoom &200 %"
)";

constexpr char s_szRaccourcis[] = R"(57600 Ctrl+N
57601 Ctrl+O
57603 Ctrl+S
57643 Ctrl+Z
57644 Ctrl+Y
57634 Ctrl+C
57637 Ctrl+V
57632 Delete
40004 F2
40005 F3
)";

void DeclareTexte(UINT nType, const char* pszTexte)
{
    ::DeclareRessource(nullptr, MAKEINTRESOURCEW(nType), MAKEINTRESOURCEW(IDR_EXEMPLE),
                       std::vector<BYTE>(pszTexte, pszTexte + std::strlen(pszTexte)));
}

class CModeleExemple : public CMultiDocTemplate
{
public:
    CModeleExemple()
        : CMultiDocTemplate(IDR_EXEMPLE, RUNTIME_CLASS(CDocExemple), RUNTIME_CLASS(CMDIChildWnd),
                            RUNTIME_CLASS(CVueExemple))
    {
        // The parts stand in MFC's fixed order: window title, document name, name for new ones,
        // filter text, extension, and two registry names, of which the first and the last two stay
        // empty.
        m_strDocStrings = u"\nDessin\nDessin\nDessins (*.formes)\n.formes\n\n";
    }
};

} // namespace

BOOL CAppExemple::InitInstance()
{
    // Both texts are declared under the number that LoadFrame asks for below, so they must be
    // there before it.
    DeclareTexte(RT_MENU, s_szMenu);
    DeclareTexte(RT_ACCELERATOR, s_szRaccourcis);
    AddDocTemplate(new CModeleExemple);

    auto* pFenetre = new CFenetreExemple;
    m_pMainWnd = pFenetre;
    if (!pFenetre->LoadFrame(IDR_EXEMPLE)) {
        m_pMainWnd = nullptr;
        return FALSE;
    }
    pFenetre->SetTitle(m_strAppName);
    pFenetre->SetWindowPos(nullptr, 60, 40, 900, 640, SWP_NOZORDER);
    pFenetre->ActivateFrame(SW_SHOW);
    OnFileNew();
    return TRUE;
}

CVueExemple* CAppExemple::pVueActive() const
{
    const CFrameWnd* pCadre = static_cast<CFenetreExemple*>(m_pMainWnd)->GetActiveFrame();
    // Null when no drawing is open or another kind of view is active; pDocActif passes that on.
    return DYNAMIC_DOWNCAST(CVueExemple, pCadre->GetActiveView());
}

CDocExemple* CAppExemple::pDocActif() const
{
    const CVueExemple* pVue = pVueActive();
    return pVue ? pVue->pDoc() : nullptr;
}
