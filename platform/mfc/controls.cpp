/*
 * Drives the standard controls by window messages, shows tips for whatever lies under the mouse,
 * and runs the file dialog. Tips follow the mouse messages given to CBulles::Suit, which asks the
 * window what was hit and keeps a single tool up to date. The file dialog first puts its question
 * to the bureau functions and falls back on a Qt dialog when they don't take it. Both ways lead
 * through bAccepte, which checks and completes the paths and writes the result to m_ofn, and a
 * refused choice lets the user choose again.
 */
#include "platform/mfc/folder_dialog.h"
#include "platform/mfc/wnd_internal.h"
#include "platform/windows/desk.h"
#include "platform/windows/file.h"
#include "platform/windows/gdi/surface.h"
#include "platform/windows/kernel.h"

#include <chrono>
#include <functional>
#include <QFileDialog>
#include <QFileIconProvider>
#include <QHeaderView>
#include <QImageReader>
#include <QLineEdit>
#include <QSortFilterProxyModel>
#include <QTreeView>

IMPLEMENT_DYNAMIC(CStatic, CWnd)
IMPLEMENT_DYNAMIC(CEdit, CWnd)
IMPLEMENT_DYNAMIC(CListBox, CWnd)
IMPLEMENT_DYNAMIC(CToolTipCtrl, CWnd)
IMPLEMENT_DYNAMIC(CFileDialog, CWnd)

BOOL CStatic::Create(LPCWSTR lpszText, DWORD dwStyle, const RECT& rect, CWnd* pParentWnd, UINT nID)
{
    return CWnd::Create(u"STATIC", lpszText, dwStyle, rect, pParentWnd, nID);
}

BOOL CEdit::Create(DWORD dwStyle, const RECT& rect, CWnd* pParentWnd, UINT nID)
{
    return CWnd::Create(u"EDIT", nullptr, dwStyle, rect, pParentWnd, nID);
}

// ---- List box -------------------------------------------------------------------------------------------------------

BOOL CListBox::Create(DWORD dwStyle, const RECT& rect, CWnd* pParentWnd, UINT nID)
{
    return CWnd::Create(u"LISTBOX", nullptr, dwStyle, rect, pParentWnd, nID);
}

void CListBox::GetText(int nIndex, CString& rString) const
{
    rString.Empty();
    // The length is asked first to size the buffer, with one more place for the closing zero. An
    // empty entry and the negative answer for a wrong index both leave the string empty.
    const int nLongueur = GetTextLen(nIndex);
    if (nLongueur <= 0) return;
    SendMessage(LB_GETTEXT, nIndex, reinterpret_cast<LPARAM>(rString.GetBuffer(nLongueur + 1)));
    rString.ReleaseBuffer();
}

UINT CListBox::ItemFromPoint(POINT pt, BOOL& bOutside) const
{
    const LRESULT lResult = SendMessage(LB_ITEMFROMPOINT, 0, MAKELPARAM(pt.x, pt.y));
    // The answer packs two values: the low word is the index of the nearest entry, the high word
    // tells whether the point lies outside the list.
    bOutside = HIWORD(lResult);
    return LOWORD(lResult);
}

// ---- Tips -----------------------------------------------------------------------------------------------------------

BOOL CToolTipCtrl::Create(CWnd* pParentWnd, DWORD dwStyle)
{
    return CreateEx(WS_EX_TOPMOST | WS_EX_TOOLWINDOW, u"tooltips_class32", nullptr, WS_POPUP | dwStyle, CW_USEDEFAULT,
                    CW_USEDEFAULT, CW_USEDEFAULT, CW_USEDEFAULT, hDe(pParentWnd), nullptr);
}

TOOLINFOW CToolTipCtrl::stOutil(CWnd* pWnd, UINT_PTR nIDTool) const
{
    // The tip control knows a tool by its hwnd and uId together. Adding, changing and deleting all
    // build them here, so that they agree on which tool is meant.
    TOOLINFOW stOutil{};
    stOutil.cbSize = sizeof stOutil;
    stOutil.hwnd = hDe(pWnd);
    stOutil.uId = nIDTool;
    if (nIDTool == 0 && pWnd) {
        // The whole window: its number is the window itself, and its parent is asked for the text.
        stOutil.uFlags = TTF_IDISHWND;
        stOutil.uId = reinterpret_cast<UINT_PTR>(pWnd->m_hWnd);
        if (const HWND hWndParent = ::GetParent(pWnd->m_hWnd)) stOutil.hwnd = hWndParent;
    }
    return stOutil;
}

BOOL CToolTipCtrl::AddTool(CWnd* pWnd, LPCWSTR lpszText, const RECT* lpRectTool, UINT_PTR nIDTool)
{
    TOOLINFOW st = stOutil(pWnd, nIDTool);
    if (lpRectTool) st.rect = *lpRectTool;
    // The structure wants a writable pointer, though the text is just read here. The cast also
    // lets LPSTR_TEXTCALLBACKW through, which is a marker and not a text.
    st.lpszText = const_cast<LPWSTR>(lpszText);
    return static_cast<BOOL>(SendMessage(TTM_ADDTOOLW, 0, reinterpret_cast<LPARAM>(&st)));
}

void CToolTipCtrl::DelTool(CWnd* pWnd, UINT_PTR nIDTool)
{
    TOOLINFOW st = stOutil(pWnd, nIDTool);
    SendMessage(TTM_DELTOOLW, 0, reinterpret_cast<LPARAM>(&st));
}

void CToolTipCtrl::SetToolRect(CWnd* pWnd, UINT_PTR nIDTool, const RECT* lpRect)
{
    TOOLINFOW st = stOutil(pWnd, nIDTool);
    // Unlike in AddTool, the rectangle is required here and must not be null.
    st.rect = *lpRect;
    SendMessage(TTM_NEWTOOLRECTW, 0, reinterpret_cast<LPARAM>(&st));
}

void CToolTipCtrl::UpdateTipText(LPCWSTR lpszText, CWnd* pWnd, UINT_PTR nIDTool)
{
    TOOLINFOW st = stOutil(pWnd, nIDTool);
    st.lpszText = const_cast<LPWSTR>(lpszText);
    SendMessage(TTM_UPDATETIPTEXTW, 0, reinterpret_cast<LPARAM>(&st));
}

void CBulles::Suit(CWnd& clWnd, MSG* pMsg)
{
    if (pMsg->message < WM_MOUSEFIRST || pMsg->message > WM_MOUSELAST) return;
    // The tip window is made at the first mouse message. If that fails, the next one tries again.
    if (!m_clBulle.m_hWnd) {
        constexpr int LARGEUR_MAX = 400;
        if (!m_clBulle.Create(&clWnd, TTS_NOPREFIX)) return;
        m_clBulle.SetMaxTipWidth(LARGEUR_MAX); // a long tip goes on in further lines
    }

    POINT pt = pMsg->pt;
    clWnd.ScreenToClient(&pt);
    TOOLINFOW stOutil{};
    stOutil.cbSize = sizeof stOutil;
    stOutil.hwnd = clWnd.m_hWnd;
    const INT_PTR nSousSouris = clWnd.OnToolHitTest(pt, &stOutil);
    // The tool is replaced only when the mouse comes to something else. Going from button 12 to
    // button 15 hides the old tip, deletes its tool and adds one with the new rectangle; moving
    // about within 15 changes nothing.
    if (nSousSouris != m_nSousSouris) {
        m_clBulle.Pop();
        // One number serves for all, since a single tool exists at a time. It can't be 0, which
        // stOutil takes for the whole window.
        constexpr UINT_PTR nOutil = 1;
        m_clBulle.DelTool(&clWnd, nOutil);
        m_nSousSouris = nSousSouris;
        if (nSousSouris != -1)
            m_clBulle.AddTool(&clWnd, stOutil.lpszText ? stOutil.lpszText : LPSTR_TEXTCALLBACKW, &stOutil.rect, nOutil);
    }
    if (nSousSouris == -1) return;
    // The tool belongs to the window, though a child of it may have the mouse.
    MSG stMessage = *pMsg;
    // Window and position are changed together: lParam must be counted from the corner of the
    // window that the message now names.
    stMessage.hwnd = clWnd.m_hWnd;
    stMessage.lParam = MAKELPARAM(pt.x, pt.y);
    m_clBulle.RelayEvent(&stMessage);
}

BOOL CWnd::EnableToolTips(BOOL bEnable)
{
    // Enabling again starts with a fresh tracker; disabling destroys the old one, and its tip
    // window is no longer fed.
    m_pBulles = bEnable ? std::make_unique<CBulles>() : nullptr;
    return TRUE;
}

INT_PTR CWnd::OnToolHitTest(POINT point, TOOLINFOW* pTI) const
{
    const HWND hWndEnfant = ::ChildWindowFromPoint(m_hWnd, point);
    // ChildWindowFromPoint gives null outside the window and the window itself where no child
    // lies. Both count as no hit, which Suit knows by -1.
    if (!hWndEnfant || hWndEnfant == m_hWnd) return -1;
    if (pTI) {
        ::GetWindowRect(hWndEnfant, &pTI->rect);
        // GetWindowRect gives screen coordinates, but a tool's rectangle is counted from the
        // client area of its window.
        ScreenToClient(&pTI->rect);
        pTI->uId = ::GetDlgCtrlID(hWndEnfant);
    }
    return ::GetDlgCtrlID(hWndEnfant);
}

// ---- File dialog ----------------------------------------------------------------------------------------------------

CFileDialog::CFileDialog(BOOL bOpenFileDialog, LPCWSTR lpszDefExt, LPCWSTR lpszFileName, DWORD dwFlags,
                         LPCWSTR lpszFilter, CWnd* pParentWnd)
    : m_bOpenFileDialog(bOpenFileDialog), m_strFilter(lpszFilter), m_strDefExt(lpszDefExt)
{
    CString(lpszFileName).clVue().copy(m_szFileName, std::size(m_szFileName) - 1);
    m_strFilter += u'|'; // the list ends with an empty text
    // "Images|*.png|" becomes "Images\0*.png\0\0", the form that tabFiltres reads.
    m_strFilter.Replace(u'|', u'\0');
    m_ofn.lStructSize = sizeof m_ofn;
    m_ofn.hwndOwner = hDe(pParentWnd);
    // m_ofn holds bare pointers into the members of this object. Changing m_strFilter or
    // m_strDefExt later could leave them pointing at freed text.
    m_ofn.lpstrFilter = m_strFilter.GetString();
    m_ofn.lpstrDefExt = lpszDefExt ? m_strDefExt.GetString() : nullptr;
    m_ofn.lpstrFile = m_szFileName;
    m_ofn.nMaxFile = std::size(m_szFileName);
    m_ofn.Flags = dwFlags;
}

namespace {

QString clQt(std::u16string_view s) { return QString::fromUtf16(s.data(), static_cast<qsizetype>(s.size())); }

// "text\0*.a;*.b\0...\0" as "text (*.a *.b)".
QStringList tabFiltres(const char16_t* pszFiltre)
{
    QStringList tab;
    while (pszFiltre && *pszFiltre) {
        const std::u16string_view sTexte = pszFiltre;
        const std::u16string_view sMotifs = pszFiltre + sTexte.size() + 1;
        // A text without patterns ends the list. The view could otherwise not be stepped over to a
        // valid next pair.
        if (sMotifs.empty()) break;
        // The text mostly names its patterns already.
        tab << clQt(sTexte).section(" (*", 0, 0) + " (" + clQt(sMotifs).replace(';', ' ') + ")";
        // Each view stops at its zero, so one more place leads to the next text.
        // "Images\0*.png;*.jpg\0\0" gives "Images (*.png *.jpg)" and then meets the empty text
        // that ends the loop.
        pszFiltre = sMotifs.data() + sMotifs.size() + 1;
    }
    return tab;
}

// Files whose names begin with "$" are the locks of those that are open.
class CSansVerrous : public QSortFilterProxyModel
{
public:
    using QSortFilterProxyModel::QSortFilterProxyModel;
    // The proxy keeps the order of its source, so the source is sorted in its place.
    void sort(int nColonne, Qt::SortOrder eOrdre) override { sourceModel()->sort(nColonne, eOrdre); } // folders first

protected:
    bool filterAcceptsRow(int nLigne, const QModelIndex& clParent) const override
    {
        return !sourceModel()->index(nLigne, 0, clParent).data().toString().startsWith('$');
    }
};

class CTypesFichiers : public QFileIconProvider
{
public:
    QString type(const QFileInfo& clFichier) const override
    {
        if (clFichier.isDir()) return "Dossier";
        const QString clExtension = clFichier.suffix().toUpper();
        // The last suffix counts: "plan.v2.png" is shown as "Fichier PNG".
        return clExtension.isEmpty() ? QString("Fichier") : "Fichier " + clExtension;
    }

    // Where pictures are chosen they show themselves, but not so many that the dialog would stand still.
    void MontreImages() { m_bImages = true; }
    using QFileIconProvider::icon;
    QIcon icon(const QFileInfo& clFichier) const override
    {
        constexpr std::chrono::milliseconds DUREE_MAX(1500);
        // The limit is for all pictures of one dialog together, not for each. It is tested before
        // reading, so the last picture may go beyond it; afterwards the usual icons are shown.
        if (!m_bImages || m_clLecture > DUREE_MAX) return QFileIconProvider::icon(clFichier);
        const auto tDebut = std::chrono::steady_clock::now();
        const QImage clImage = clLitImage(clFichier);
        // Counted for failed reads too, since they also hold up the dialog.
        m_clLecture += std::chrono::steady_clock::now() - tDebut;
        return clImage.isNull() ? QFileIconProvider::icon(clFichier) : QIcon(QPixmap::fromImage(clImage));
    }

    static constexpr QSize ICONE_IMAGE{32, 32};

private:
    // Null for what isn't a picture, or is too large to be read in passing.
    static QImage clLitImage(const QFileInfo& clFichier)
    {
        constexpr int POIDS_MAX = 4 << 20, PIXELS_MAX = 4096;
        // Kind, weight (at most 4 MiB) and suffix are tested before the file is opened, which
        // spares the time for most other files.
        if (!clFichier.isFile() || clFichier.size() > POIDS_MAX ||
            !QImageReader::supportedImageFormats().contains(clFichier.suffix().toLower().toLatin1()))
            return {};
        QImageReader clLecteur(clFichier.filePath());
        QSize taille = bImageLisible(clLecteur) ? clLecteur.size() : QSize();
        // An empty size also covers a picture that can't be read. Past this line both sides are
        // above 0, which the remainder below relies on.
        if (taille.isEmpty() || taille.width() > PIXELS_MAX || taille.height() > PIXELS_MAX) return {};
        // A picture of 128 by 32 is cut to its first 32 by 32. One of 48 by 32 isn't a whole
        // multiple, so it stays entire and is scaled to 32 by 21.
        if (taille.width() > taille.height() && taille.width() % taille.height() == 0) { // a row of states: the first
            taille.setWidth(taille.height());
            clLecteur.setClipRect(QRect(QPoint(), taille));
        }
        if (taille.width() > ICONE_IMAGE.width() || taille.height() > ICONE_IMAGE.height())
            clLecteur.setScaledSize(taille.scaled(ICONE_IMAGE, Qt::KeepAspectRatio));
        return clLecteur.read();
    }

    bool m_bImages = false;
    mutable std::chrono::steady_clock::duration m_clLecture{}; // spent on reading pictures
};

// Stays open as long as the choice is refused.
class CDialogueQt : public QFileDialog
{
public:
    // The dialog reads the folder at once.
    CDialogueQt(const QString& sDossier, std::function<bool(const QStringList&)> fnAccepte)
        : QFileDialog(nullptr, {}, sDossier), m_fnAccepte(std::move(fnAccepte))
    {
        // Must come first: the proxy model and the child widgets looked up by name belong to Qt's
        // own dialog, not to a native one.
        setOption(DontUseNativeDialog);
        setProxyModel(new CSansVerrous(this));
        setIconProvider(&m_clTypes);
        resize(LARGEUR, HAUTEUR);
        if (auto* pclListe = findChild<QTreeView*>("treeView"))
            for (int i = 0; i < static_cast<int>(std::size(COLONNES)); ++i)
                pclListe->header()->resizeSection(i, COLONNES[i]);
    }
    void MontreImages()
    {
        m_clTypes.MontreImages();
        for (auto* pclVue : findChildren<QAbstractItemView*>())
            if (pclVue->objectName() == "treeView" || pclVue->objectName() == "listView")
                pclVue->setIconSize(CTypesFichiers::ICONE_IMAGE);
    }
    void RelanceException() const
    {
        // To be called after exec has returned; it does nothing if the choice raised no exception.
        if (m_pException) std::rethrow_exception(m_pException);
    }

protected:
    // Quotes part the names of several files. A single one would lose what stands around them.
    void accept() override
    {
        auto* pclNom = findChild<QLineEdit*>("fileNameEdit");
        if (pclNom && fileMode() != ExistingFiles) pclNom->setText(pclNom->text().remove(u'"'));
        QFileDialog::accept();
    }
    void done(int nResultat) override
    {
        try {
            // Returning without the base call is what keeps the dialog open. Cancelling doesn't
            // ask fnAccepte at all.
            if (nResultat == Accepted && !m_fnAccepte(selectedFiles())) return;
        } catch (...) {
            m_pException = std::current_exception(); // an exception can't pass through the dialog's own loop
            nResultat = Rejected;
        }
        QFileDialog::done(nResultat);
    }

private:
    static constexpr int LARGEUR = 760, HAUTEUR = 460;
    static constexpr int COLONNES[] = {270, 80, 100, 140}; // name, size, kind, date

    CTypesFichiers m_clTypes;
    std::function<bool(const QStringList&)> m_fnAccepte;
    std::exception_ptr m_pException;
};

} // namespace

bool CFileDialog::bAccepte(const std::vector<std::u16string>& tabChemins)
{
    // Each attempt starts with an empty list, so paths from a refused choice don't mix with the
    // new ones.
    m_tabChemins.RemoveAll();
    for (const std::u16string& sChemin : tabChemins) {
        // Both conditions are needed: an empty result with another error isn't a matter of
        // forbidden characters and goes on.
        if (sCheminReel(sChemin).empty() && GetLastError() == ERROR_INVALID_NAME) {
            AfxMessageBox(u"Un nom de fichier ne peut contenir aucun de ces caractères : \\ / : * ? \" < > |",
                          MB_OK | MB_ICONEXCLAMATION);
            return false;
        }
        CString clChemin(sChemin);
        // A dot counts only after the last backslash. In "C:\a.b\plan" the dot is at 4 and the
        // backslash at 6, so the extension is missing. A bare "plan" gives -1 for both and is also
        // completed.
        const bool bSansExtension = clChemin.ReverseFind(u'.') <= clChemin.ReverseFind(u'\\');
        if (bSansExtension && m_ofn.lpstrDefExt && *m_ofn.lpstrDefExt) clChemin += CString(u".") + m_ofn.lpstrDefExt;
        m_tabChemins.Add(clChemin);
    }
    // OnFileNameOK refuses with a nonzero answer. It is asked after the list is filled, so that
    // GetPathName already gives it the new choice.
    if (m_tabChemins.IsEmpty() || OnFileNameOK()) return false;

    const CString& clPremier = m_tabChemins[0];
    // The strict comparison leaves room for the closing zero. A longer path isn't copied, but
    // GetPathName still finds it in m_tabChemins.
    if (m_ofn.lpstrFile && static_cast<DWORD>(clPremier.GetLength()) < m_ofn.nMaxFile)
        wcscpy(m_ofn.lpstrFile, clPremier);
    // For "C:\a\b.txt" the name starts at 5 and the extension at 7. Without a dot, -1 + 1 gives 0.
    m_ofn.nFileOffset = static_cast<WORD>(clPremier.ReverseFind(u'\\') + 1);
    m_ofn.nFileExtension = static_cast<WORD>(clPremier.ReverseFind(u'.') + 1);
    return true;
}

INT_PTR CFileDialog::DoModal()
{
    const QStringList tabMotifs = tabFiltres(m_ofn.lpstrFilter);
    const CString clTitre(m_ofn.lpstrTitle);
    const bureau::stQUESTION stQuestion{bureau::enQUESTION::Fichier,
                                        clTitre.IsEmpty() ? (m_bOpenFileDialog ? u"Ouvrir" : u"Enregistrer sous")
                                                          : std::u16string(clTitre.clVue()),
                                        tabMotifs.join('\n').toStdU16String(), m_ofn.hwndOwner, this};
    // Each turn asks again after a refused choice. An answer without texts is a cancel, and when
    // the question isn't taken the loop ends and the Qt dialog follows.
    for (bureau::stREPONSE stReponse; bureau::bDemande(stQuestion, stReponse);) {
        if (stReponse.tabTextes.empty()) return IDCANCEL;
        if (bAccepte(stReponse.tabTextes)) return IDOK;
    }

    const CString clPropose = GetPathName();
    // A proposal with a folder is turned into a real path and also sets the folder to open. A bare
    // name is kept as it is, and the folder comes from lpstrInitialDir if there is one.
    const bool bAvecDossier = clPropose.Find(u'\\') >= 0;
    const QString sPropose =
        bAvecDossier ? QString::fromStdString(sCheminReel(clPropose.clVue())) : clQt(clPropose.clVue());
    const QString sDossier = bAvecDossier            ? QFileInfo(sPropose).path()
                             : m_ofn.lpstrInitialDir ? QString::fromStdString(sCheminReel(m_ofn.lpstrInitialDir))
                                                     : QString();
    CDialogueQt clDialogue(sDossier, [this](const QStringList& tabChoix) {
        std::vector<std::u16string> tabChemins;
        // Choices that have no system path are dropped. If none is left, bAccepte gets an empty
        // list and refuses, so the dialog stays open.
        for (const QString& clChoix : tabChoix)
            if (std::u16string s = sCheminSysteme(clChoix.toStdString()); !s.empty()) tabChemins.push_back(s);
        return bAccepte(tabChemins);
    });
    clDialogue.setWindowTitle(clQt(stQuestion.sQui));
    clDialogue.setAcceptMode(m_bOpenFileDialog ? QFileDialog::AcceptOpen : QFileDialog::AcceptSave);
    // The order decides: picking folders goes before all else, and saving must allow a name that
    // doesn't exist yet, so the flag for several files counts only when opening.
    clDialogue.setFileMode(m_ofn.Flags & FOS_PICKFOLDERS        ? QFileDialog::Directory
                           : !m_bOpenFileDialog                 ? QFileDialog::AnyFile
                           : m_ofn.Flags & OFN_ALLOWMULTISELECT ? QFileDialog::ExistingFiles
                                                                : QFileDialog::ExistingFile);
    clDialogue.setOption(QFileDialog::ShowDirsOnly, m_ofn.Flags & FOS_PICKFOLDERS);
    clDialogue.setOption(QFileDialog::DontConfirmOverwrite, !(m_ofn.Flags & OFN_OVERWRITEPROMPT));
    if (!tabMotifs.isEmpty()) clDialogue.setNameFilters(tabMotifs);
    if (tabMotifs.join(' ').contains("*.png", Qt::CaseInsensitive)) clDialogue.MontreImages();
    // The index counts from 1, so 2 selects tabMotifs[1]. 0 or a number past the list leaves the
    // dialog's own selection.
    if (m_ofn.nFilterIndex > 0 && m_ofn.nFilterIndex <= static_cast<DWORD>(tabMotifs.size()))
        clDialogue.selectNameFilter(tabMotifs[static_cast<int>(m_ofn.nFilterIndex) - 1]);
    if (!sPropose.isEmpty()) clDialogue.selectFile(sPropose);

    // EnableWindow tells whether the window was disabled before. An owner that already was isn't
    // enabled again afterwards.
    const bool bOuverte = m_ofn.hwndOwner && !::EnableWindow(m_ofn.hwndOwner, FALSE);
    ::ReleaseCapture(); // nobody here learns that the button came up again
    const int nResultat = clDialogue.exec();
    // The owner is enabled before a kept exception is thrown again; otherwise it would stay
    // locked.
    if (bOuverte) ::EnableWindow(m_ofn.hwndOwner, TRUE);
    clDialogue.RelanceException();
    // A filter that isn't in the list gives -1 + 1 = 0, which means none.
    m_ofn.nFilterIndex = static_cast<DWORD>(tabMotifs.indexOf(clDialogue.selectedNameFilter()) + 1);
    return nResultat == QFileDialog::Accepted ? IDOK : IDCANCEL;
}

CString CFileDialog::GetPathName() const { return m_tabChemins.IsEmpty() ? CString(m_ofn.lpstrFile) : m_tabChemins[0]; }

CString CFileDialog::GetFileName() const
{
    const CString clChemin = GetPathName();
    // Without a backslash, -1 + 1 gives 0 and the whole path is the name.
    return clChemin.Mid(clChemin.ReverseFind(u'\\') + 1);
}

CString CFileDialog::GetFileTitle() const
{
    const CString clNom = GetFileName();
    const int nPoint = clNom.ReverseFind(u'.');
    // Only the last extension goes: "plan.v2.txt" gives "plan.v2".
    return nPoint < 0 ? clNom : clNom.Left(nPoint);
}
