#include "platform/windows/dialog_focus.h"
#include "platform/windows/fields/kinds.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"
#include "platform/windows/user/canvas.h"

#include <algorithm>
#include <QAbstractItemView>
#include <QAbstractSpinBox>
#include <QApplication>
#include <QClipboard>
#include <QComboBox>
#include <QHBoxLayout>
#include <QKeyEvent>
#include <QLineEdit>
#include <QMouseEvent>
#include <QToolButton>
#include <QWheelEvent>

// Fields: widgets of Qt carried by windows of ours. What the screen sends to a widget goes through our
// queue like all input, so that hooks, accelerators and dialogs see it first; the field's window
// procedure then plays it to the widget.

namespace {
std::vector<HWND> g_tabChamps;
bool g_bRejoue = false;               // an event of ours is on its way to a widget
QPointer<QWidget> g_pAppuye;          // the part of a field where a button went down
QPersistentModelIndex g_ligneAppuyee; // and the row of a list
constexpr UINT WM_EVTCHAMP = WM_APP + 0x3F00;

CChamp* pChamp(HWND hWnd)
{
    const CFenetre* pFen = pFenetre(hWnd);
    return pFen && pFen->pChamp ? static_cast<CChamp*>(pFen->pEtat.get()) : nullptr;
}

// ---- From the screen into the queue -----------------------------------------------------------------

class CFiltre : public QObject
{
public:
    // Every part of a field is watched, also those that it makes later.
    void Surveille(QWidget* pWidget)
    {
        if (pWidget->isWindow() && pWidget->parentWidget()) return; // lists that drop down look after themselves
        pWidget->installEventFilter(this);
        pWidget->setFocusPolicy(Qt::NoFocus); // our own focus decides
        for (QObject* p : pWidget->children())
            if (p->isWidgetType()) Surveille(static_cast<QWidget*>(p));
    }

    bool eventFilter(QObject* pObjet, QEvent* pEvt) override
    {
        auto* pWidget = static_cast<QWidget*>(pObjet);
        switch (pEvt->type()) {
        case QEvent::ChildPolished:
            if (QObject* p = static_cast<QChildEvent*>(pEvt)->child(); p->isWidgetType())
                Surveille(static_cast<QWidget*>(p));
            return false;
        case QEvent::Enter: // many fields hear of no other moves
            if (const auto* pToile = dynamic_cast<const CToile*>(pWidget->window())) pToile->SuitCurseur();
            return false;
        case QEvent::WindowActivate: // edits that Qt's own focus hasn't reached yet would drop their selection
            return qobject_cast<QLineEdit*>(pWidget);
        case QEvent::MouseButtonPress:
        case QEvent::MouseButtonRelease:
        case QEvent::MouseButtonDblClick:
        case QEvent::MouseMove:
        case QEvent::Wheel:
        case QEvent::KeyPress:
        case QEvent::KeyRelease:
            break;
        default:
            return false;
        }
        if (g_bRejoue) return false;
        pEvt->accept();
        if (pEvt->type() == QEvent::KeyPress || pEvt->type() == QEvent::KeyRelease) {
            EntreToucheQt(*pEvt);
        } else if (const auto* pToile = dynamic_cast<const CToile*>(pWidget->window())) {
            EntreSourisQt(*pEvt, pToile->ptEcran() + pWidget->mapTo(pToile, QPoint()));
        }
        return true;
    }
};
CFiltre& Filtre()
{
    static CFiltre s_filtre;
    return s_filtre;
}

// ---- From the window procedure to the widget --------------------------------------------------------

// Answers whether the widget took the event.
bool bRejoue(QWidget* pCible, QEvent& evt)
{
    const bool bAvant = std::exchange(g_bRejoue, true);
    QCoreApplication::sendEvent(pCible, &evt);
    g_bRejoue = bAvant;
    return evt.isAccepted();
}

Qt::KeyboardModifiers eModificateurs()
{
    Qt::KeyboardModifiers e;
    if (GetKeyState(VK_SHIFT) < 0) e |= Qt::ShiftModifier;
    if (GetKeyState(VK_CONTROL) < 0) e |= Qt::ControlModifier;
    if (GetKeyState(VK_MENU) < 0) e |= Qt::AltModifier;
    return e;
}

// With the real mouse as their device, replayed presses would wipe out the time by which Qt knows a double click.
const QPointingDevice* pSourisRejouee()
{
    static QPointer<QPointingDevice> s_p;
    if (!s_p)
        s_p = new QPointingDevice("champs", -1, QInputDevice::DeviceType::Mouse, QPointingDevice::PointerType::Generic,
                                  QInputDevice::Capability::Position, 1, 3, {}, {}, qApp);
    return s_p;
}

void RejoueSouris(CChamp& champ, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    QPoint pt(GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam));
    if (uMsg == WM_MOUSEWHEEL) {
        POINT ptClient = Point(pt);
        ScreenToClient(champ.m_hWnd, &ptClient);
        pt = Point(ptClient);
    }
    QWidget& widget = *champ.m_pWidget;
    QWidget* pCible = g_pAppuye && widget.isAncestorOf(g_pAppuye) ? g_pAppuye.data() : widget.childAt(pt);
    // Below a field in front of it, too.
    const auto* pAire = uMsg == WM_MOUSEWHEEL ? qobject_cast<QAbstractScrollArea*>(&widget) : nullptr;
    if (!pCible) pCible = pAire ? pAire->viewport() : &widget;
    const QPointF ptIci = pCible->mapFrom(&widget, pt), ptGlobal = widget.mapToGlobal(pt);
    Qt::MouseButtons eTenus; // a button that went down elsewhere drags nothing here
    if (uMsg == WM_MOUSEMOVE && !g_pAppuye) wParam = 0;
    if (wParam & MK_LBUTTON) eTenus |= Qt::LeftButton;
    if (wParam & MK_RBUTTON) eTenus |= Qt::RightButton;
    if (wParam & MK_MBUTTON) eTenus |= Qt::MiddleButton;

    if (uMsg == WM_MOUSEWHEEL) {
        QWheelEvent evt(ptIci, ptGlobal, {}, {0, GET_WHEEL_DELTA_WPARAM(wParam)}, eTenus, eModificateurs(),
                        Qt::NoScrollPhase, false);
        bRejoue(pCible, evt);
        return;
    }
    Qt::MouseButton eBouton = Qt::NoButton;
    QEvent::Type eType = QEvent::MouseMove;
    if (uMsg != WM_MOUSEMOVE) {
        constexpr Qt::MouseButton BOUTONS[] = {Qt::LeftButton, Qt::RightButton, Qt::MiddleButton};
        constexpr QEvent::Type TYPES[] = {QEvent::MouseButtonPress, QEvent::MouseButtonRelease,
                                          QEvent::MouseButtonDblClick};
        eBouton = BOUTONS[(uMsg - WM_LBUTTONDOWN) / 3];
        eType = TYPES[(uMsg - WM_LBUTTONDOWN) % 3];
    }
    if (const auto* pVue = qobject_cast<QAbstractItemView*>(&widget); pVue && pCible == pVue->viewport()) {
        const QModelIndex ligne = pVue->indexAt(ptIci.toPoint());
        // A menu may have taken the first click, or the list was filled anew since.
        if (eType == QEvent::MouseButtonDblClick && g_ligneAppuyee != ligne) {
            RejoueSouris(champ, uMsg - (WM_LBUTTONDBLCLK - WM_LBUTTONDOWN), wParam, lParam);
            RejoueSouris(champ, uMsg - (WM_LBUTTONDBLCLK - WM_LBUTTONUP), 0, lParam);
        }
        if (eType != QEvent::MouseMove && eType != QEvent::MouseButtonRelease)
            g_ligneAppuyee = eType == QEvent::MouseButtonPress ? ligne : QModelIndex();
    }
    if (eType == QEvent::MouseButtonPress || eType == QEvent::MouseButtonDblClick) g_pAppuye = pCible;
    if (eType == QEvent::MouseButtonRelease) g_pAppuye = nullptr;
    QMouseEvent evt(eType, ptIci, ptGlobal, eBouton, eTenus, eModificateurs(), pSourisRejouee());
    const QPointer pCombo(qobject_cast<QComboBox*>(&widget));
    bRejoue(pCible, evt);
    // A row of the list is one word, however many it is made of. One such as "<Aucun>" isn't typed on in.
    if (!pCombo || pCombo->lineEdit() != pCible || pCombo->findText(pCombo->currentText()) < 0) return;
    if (eType == QEvent::MouseButtonDblClick ||
        (eType == QEvent::MouseButtonRelease && pCombo->currentText().startsWith(u'<') &&
         !pCombo->lineEdit()->hasSelectedText()))
        pCombo->lineEdit()->selectAll();
}

// A key that types a character waits for WM_CHAR, which a listener may change or swallow.
bool bRejoueTouche(CChamp& champ, UINT uMsg, WPARAM wParam)
{
    QWidget* pCible = champ.m_pWidget->focusWidget();
    if (!pCible || (pCible != champ.m_pWidget && !champ.m_pWidget->isAncestorOf(pCible))) pCible = champ.m_pWidget;
    if (uMsg == WM_CHAR) {
        if (wParam < 0x20) return true;
        const QString s{QChar(static_cast<char16_t>(wParam))};
        QKeyEvent evt(QEvent::KeyPress, towupper(static_cast<char16_t>(wParam)), Qt::NoModifier, s);
        return bRejoue(pCible, evt);
    }
    const MSG msg{champ.m_hWnd, WM_KEYDOWN, wParam, 0, 0, {}};
    std::u16string sTexte;
    if (bTexteTouche(msg, sTexte) && sTexte[0] >= 0x20 && uMsg == WM_KEYDOWN) return true;
    const QString s = sTexte.empty() || sTexte[0] >= 0x20 ? QString() : QString::fromStdU16String(sTexte);
    QKeyEvent evt(uMsg == WM_KEYUP ? QEvent::KeyRelease : QEvent::KeyPress, nQtDeVk(static_cast<int>(wParam)),
                  eModificateurs(), s);
    // An edit would replace what is selected by nothing.
    const bool bLigne = qobject_cast<QLineEdit*>(pCible) || qobject_cast<QAbstractSpinBox*>(pCible);
    if (bLigne && evt.matches(QKeySequence::Paste) && QGuiApplication::clipboard()->text().isEmpty()) return true;
    return bRejoue(pCible, evt);
}
} // namespace

bool bRejoueChamp() { return g_bRejoue; }

void RelacheChamp()
{
    const QPointer<QWidget> pAppuye = std::exchange(g_pAppuye, nullptr);
    auto* pBouton = qobject_cast<QAbstractButton*>(pAppuye.data());
    if (!pBouton) return;
    pBouton->setDown(false); // so that the release isn't a click
    const QPointF pt(-1, -1);
    QMouseEvent evt(QEvent::MouseButtonRelease, pt, pBouton->mapToGlobal(pt), Qt::LeftButton, {}, {}, pSourisRejouee());
    bRejoue(pBouton, evt);
}

// ---- Place ------------------------------------------------------------------------------------------

namespace {
// Other fields that its widget must not cover: those in front of it, and for a frame all of them.
QRegion rgnAutres(const CFenetre& fen)
{
    QRegion rgn;
    bool bDevant = true;
    for (const CFenetre* p : fen.pParent->tabEnfants) {
        if (p == &fen) {
            bDevant = false;
            continue;
        }
        const bool bCompte = bDevant || (fen.dwExStyle & WS_EX_TRANSPARENT);
        if (bCompte && p->pChamp && p->bMontree() && !(p->dwExStyle & WS_EX_TRANSPARENT)) rgn += p->rc;
    }
    return rgn.translated(ptOrigineSurface(*fen.pParent) + fen.pParent->rcClient.topLeft());
}

void AccordeChamp(CFenetre& fen)
{
    QWidget& widget = *fen.pChamp;
    CToile* pToile = fen.clRacine().pToile.get();
    const QPoint pt = ptOrigineSurface(fen) + fen.rcClient.topLeft();
    if (pToile && widget.parentWidget() != pToile) {
        widget.setParent(pToile);
        if (widget.testAttribute(Qt::WA_KeyboardFocusChange)) // the field got the focus before it had its place
            widget.window()->setAttribute(Qt::WA_KeyboardFocusChange);
    }
    widget.setGeometry(QRect(pt, fen.rcClient.size()));
    const QRegion rgn = pToile ? (rgnVisible(fen) - rgnAutres(fen)).translated(-pt) & widget.rect() : QRegion();
    const QRegion rgnMasque = rgn == QRegion(widget.rect()) ? QRegion() : rgn;
    if (!rgn.isEmpty() && widget.mask() != rgnMasque) {
        widget.setMask(rgnMasque);
        for (QWidget* p : widget.findChildren<QWidget*>()) p->update(); // the parts draw what isn't covered any more
    }
    const bool bParait = widget.isHidden() && !rgn.isEmpty();
    widget.setVisible(!rgn.isEmpty());
    if (bParait && GetFocus() == fen.hWnd) FocusToile(fen); // the field got the focus before it was on the screen
}
} // namespace

void AccordeChamps()
{
    for (HWND h : g_tabChamps)
        if (CFenetre* p = pFenetre(h); p && p->pChamp) AccordeChamp(*p);
}

// ---- The window procedure ---------------------------------------------------------------------------

namespace {
struct stCREATION
{
    enCHAMP eGenre;
    UINT uOptions;
};

bool bCree(HWND hWnd, const CREATESTRUCTW& cs)
{
    CFenetre& fen = *pFenetre(hWnd);
    stCREATION creation{enCHAMP::Saisie, 0};
    if (fen.pClasse->sNom != u"Edit") {
        if (!cs.lpCreateParams) return false;
        creation = *static_cast<const stCREATION*>(cs.lpCreateParams);
    } else {
        if (fen.dwStyle & ES_MULTILINE) creation.uOptions |= CHAMP_MULTILIGNE;
        if (fen.dwStyle & ES_PASSWORD) creation.uOptions |= CHAMP_MOTDEPASSE;
        if (fen.dwStyle & ES_READONLY) creation.uOptions |= CHAMP_LECTURE;
    }
    std::shared_ptr<CChamp> pChamp = pCreeSimple(hWnd, creation.eGenre, creation.uOptions);
    if (!pChamp) pChamp = pCreeLignes(hWnd, creation.eGenre, creation.uOptions);
    if (!pChamp) return false;
    fen.pEtat = pChamp;
    fen.pChamp = pChamp->m_pWidget;
    fen.pChamp->setAttribute(Qt::WA_NoMousePropagation);
    Filtre().Surveille(fen.pChamp);
    g_tabChamps.push_back(hWnd);
    if (!IS_INTRESOURCE(cs.lpszName)) pChamp->FixeTexte(QString::fromUtf16(cs.lpszName));
    return true;
}

LRESULT Texte(CChamp& champ, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    if (uMsg == WM_SETTEXT) {
        ++champ.m_nSilence;
        champ.FixeTexte(lParam ? QString::fromUtf16(reinterpret_cast<LPCWSTR>(lParam)) : QString());
        --champ.m_nSilence;
        return TRUE;
    }
    const std::u16string s = champ.sTexte().toStdU16String();
    if (uMsg == WM_GETTEXTLENGTH) return static_cast<LRESULT>(s.size());
    if (!lParam || !wParam) return 0;
    const size_t n = std::min<size_t>(s.size(), wParam - 1);
    const auto psz = reinterpret_cast<LPWSTR>(lParam);
    std::copy_n(s.data(), n, psz);
    psz[n] = 0;
    return static_cast<LRESULT>(n);
}

LRESULT MessageSaisie(CChamp& champ, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    static constexpr int MARGE = 3;
    int nDebut = 0, nFin = 0;
    switch (uMsg) {
    case EM_GETSEL:
        champ.bLitSelection(nDebut, nFin);
        if (wParam) *reinterpret_cast<DWORD*>(wParam) = static_cast<DWORD>(nDebut);
        if (lParam) *reinterpret_cast<DWORD*>(lParam) = static_cast<DWORD>(nFin);
        return static_cast<LRESULT>(MAKELONG(nDebut, nFin));
    case EM_SETSEL:
        champ.bSelectionne(static_cast<int>(wParam),
                           lParam == -1 ? static_cast<int>(champ.sTexte().size()) : static_cast<int>(lParam));
        return 0;
    case EM_LIMITTEXT:
        champ.bFixeTaille(wParam ? static_cast<int>(wParam) : 32767);
        return 0;
    case EM_GETMARGINS:
        return static_cast<LRESULT>(MAKELONG(MARGE, MARGE));
    }
    return 0;
}

void Evenement(HWND hWnd, const stEVTCHAMP& evt)
{
    const CChamp* p = pChamp(hWnd);
    if (const PFNEVTCHAMP pfn = p->m_pfn) return pfn(evt); // a copy: the field may go meanwhile
    WORD nCode = EN_CHANGE;
    if (evt.eGenre == enEVTCHAMP::Clic) nCode = BN_CLICKED;
    if (evt.eGenre == enEVTCHAMP::Entree) nCode = EN_SETFOCUS;
    if (evt.eGenre == enEVTCHAMP::Sortie) nCode = EN_KILLFOCUS;
    SendMessageW(GetParent(hWnd), WM_COMMAND, MAKEWPARAM(GetDlgCtrlID(hWnd), nCode), reinterpret_cast<LPARAM>(hWnd));
}

LRESULT Imprime(CChamp& champ, HDC hDC)
{
    const CFenetre& fen = *pFenetre(champ.m_hWnd);
    CPeintreDC peintre(hDC);
    if (!peintre) return 0;
    champ.m_pWidget->resize(fen.rcClient.size());
    champ.m_pWidget->render(&*peintre, QPoint(), {},
                            QWidget::DrawWindowBackground | QWidget::DrawChildren | QWidget::IgnoreMask);
    return 1;
}

LRESULT CodeDialogue(const CChamp& champ, WPARAM wParam)
{
    const bool bDefaut = champ.m_eGenre == enCHAMP::Bouton && (champ.m_uOptions & CHAMP_DEFAUT);
    const bool bUneLigne = champ.m_eGenre == enCHAMP::Saisie && !(champ.m_uOptions & CHAMP_RICHE) &&
                           (!(champ.m_uOptions & CHAMP_MULTILIGNE) || !champ.sTexte().contains(u'\n'));
    const bool bCombo = champ.m_eGenre == enCHAMP::Combo && (champ.m_uOptions & CHAMP_SAISIE);
    return (champ.bVeut(static_cast<int>(wParam)) ? DLGC_WANTALLKEYS : 0) | (bDefaut ? DLGC_DEFPUSHBUTTON : 0) |
           (bUneLigne || bCombo || champ.m_eGenre == enCHAMP::Compteur ? DLGC_HASSETSEL : 0);
}

// The mouse and the keys go to the widget. Answers false where the window goes on with them.
bool bEntree(CChamp& champ, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    const HWND hWnd = champ.m_hWnd;
    switch (uMsg) {
    case WM_LBUTTONDOWN:
    case WM_RBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
        if (GetWindowLongW(hWnd, GWL_STYLE) & WS_TABSTOP) SetFocus(hWnd);
        if (!pChamp(hWnd)) return true;
        [[fallthrough]];
    case WM_LBUTTONUP:
    case WM_MBUTTONDOWN:
    case WM_MBUTTONUP:
    case WM_MOUSEMOVE:
    case WM_MOUSEWHEEL:
        RejoueSouris(champ, uMsg, wParam, lParam);
        return true;
    case WM_RBUTTONUP:
        RejoueSouris(champ, uMsg, wParam, lParam);
        return champ.m_eGenre == enCHAMP::Saisie; // an edit has a menu of its own
    case WM_SYSKEYDOWN:                           // Alt and an arrow open a list
        if (champ.m_eGenre != enCHAMP::Combo || (wParam != VK_DOWN && wParam != VK_UP)) return false;
        [[fallthrough]];
    case WM_KEYDOWN:
    case WM_KEYUP:
    case WM_CHAR:
        return bRejoueTouche(champ, uMsg, wParam);
    }
    return false;
}

LRESULT ProcChamp(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    if (uMsg == WM_NCCREATE) return bCree(hWnd, *reinterpret_cast<const CREATESTRUCTW*>(lParam));
    CChamp* p = pChamp(hWnd);
    if (!p) return DefWindowProcW(hWnd, uMsg, wParam, lParam);
    if (bEntree(*p, uMsg, wParam, lParam)) return 0;
    switch (uMsg) {
    case WM_EVTCHAMP:
        Evenement(hWnd,
                  {hWnd, static_cast<enEVTCHAMP>(wParam), static_cast<int>(lParam), static_cast<int>(lParam >> 32)});
        return 0;
    case WM_SETFOCUS:
        p->Signale(enEVTCHAMP::Entree);
        return 0;
    case WM_KILLFOCUS:
        if (!QApplication::activePopupWidget()) p->QuitteCellule();
        p->Signale(enEVTCHAMP::Sortie);
        return 0;
    case WM_ENABLE:
        p->m_pWidget->setEnabled(wParam);
        return 0;
    case WM_SETREDRAW:
        p->m_pWidget->setUpdatesEnabled(wParam);
        return 0;
    case WM_SETFONT:
        p->m_hPolice = reinterpret_cast<HFONT>(wParam);
        p->m_pWidget->setFont(p->m_hPolice ? policeDeHandle(p->m_hPolice) : QApplication::font());
        return 0;
    case WM_GETFONT:
        return reinterpret_cast<LRESULT>(p->m_hPolice);
    case WM_SETTEXT:
    case WM_GETTEXT:
    case WM_GETTEXTLENGTH:
        return Texte(*p, uMsg, wParam, lParam);
    case EM_GETSEL:
    case EM_SETSEL:
    case EM_LIMITTEXT:
    case EM_GETMARGINS:
        return MessageSaisie(*p, uMsg, wParam, lParam);
    case WM_CUT:
    case WM_COPY:
    case WM_PASTE:
    case WM_CLEAR:
    case WM_UNDO:
        return p->bEdite(uMsg);
    case BM_CLICK:
        if (p->m_eGenre == enCHAMP::Case || p->m_eGenre == enCHAMP::Radio)
            static_cast<QAbstractButton*>(p->m_pWidget)->click();
        else
            p->Signale(enEVTCHAMP::Clic);
        return 0;
    case TCM_GETITEMCOUNT:
        return p->m_eGenre == enCHAMP::Onglet ? p->nLignes() : 0;
    case WM_GETDLGCODE:
        return CodeDialogue(*p, wParam);

    case WM_NCHITTEST: {
        POINT pt{GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)};
        ScreenToClient(hWnd, &pt);
        if (p->bTransparent(Point(pt))) return HTTRANSPARENT;
        break;
    }
    case WM_SETCURSOR: // a widget with a shape of its own shows that one
        SetCursor(LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)));
        return TRUE;
    case WM_ERASEBKGND:
        return 1;
    case WM_PRINTCLIENT:
        return Imprime(*p, reinterpret_cast<HDC>(wParam));
    case WM_NCDESTROY:
        std::erase(g_tabChamps, hWnd);
        break;
    }
    return DefWindowProcW(hWnd, uMsg, wParam, lParam);
}
} // namespace

void CChamp::Signale(enEVTCHAMP eEvt, int nLigne, int nColonne)
{
    if (m_nSilence) return;
    const LPARAM lParam = static_cast<LPARAM>(nColonne) << 32 | static_cast<DWORD>(nLigne);
    PostMessageW(m_hWnd, WM_EVTCHAMP, static_cast<WPARAM>(eEvt), lParam);
}

void DeclareChamps()
{
    WNDCLASSW wc{};
    wc.style = CS_DBLCLKS;
    wc.lpfnWndProc = ProcChamp;
    for (const char16_t* pszNom : {u"CHAMP", u"Edit"}) {
        wc.lpszClassName = pszNom;
        RegisterClassW(&wc);
    }
}

// ---- What callers see -------------------------------------------------------------------------------

namespace {
template <class R, class F>
R Appelle(HWND hWnd, R echec, F Fait)
{
    CChamp* p = pChamp(hWnd);
    if (!p) return echec;
    ++p->m_nSilence;
    R resultat = Fait(*p);
    --p->m_nSilence;
    return resultat;
}

QString sQt(const char16_t* psz) { return psz ? QString::fromUtf16(psz) : QString(); }
QPixmap Image(HBITMAP hBitmap) { return hBitmap ? QPixmap::fromImage(imageDeBitmap(hBitmap)) : QPixmap(); }
QBrush Brosse(COLORREF cr) { return cr == CLR_INVALID ? QBrush() : QBrush(clDepuisCOLORREF(cr)); }

Qt::Alignment eAlignement(UINT u)
{
    return (u & DT_CENTER ? Qt::AlignHCenter : u & DT_RIGHT ? Qt::AlignRight : Qt::AlignLeft) | Qt::AlignVCenter;
}
} // namespace

HWND hCreeChamp(enCHAMP eGenre, HWND hWndParent, int nId, const RECT& rc, UINT uOptions)
{
    stCREATION creation{eGenre, uOptions};
    DWORD dwStyle = WS_CHILD | WS_VISIBLE, dwExStyle = 0;
    switch (eGenre) {
    case enCHAMP::Groupe:
        dwExStyle = WS_EX_TRANSPARENT;
        break;
    case enCHAMP::Onglet:
        dwExStyle = WS_EX_TRANSPARENT;
        dwStyle |= WS_TABSTOP;
        break;
    case enCHAMP::Libelle:
    case enCHAMP::Jauge:
    case enCHAMP::Image:
        break;
    default:
        dwStyle |= WS_TABSTOP;
    }
    return CreateWindowExW(dwExStyle, u"CHAMP", nullptr, dwStyle, rc.left, rc.top, rc.nLargeur(), rc.nHauteur(),
                           hWndParent, reinterpret_cast<HMENU>(static_cast<INT_PTR>(nId)), nullptr, &creation);
}

bool bEstChamp(HWND hWnd) { return pChamp(hWnd) != nullptr; }

enCHAMP eGenreChamp(HWND hWnd)
{
    const CChamp* p = pChamp(hWnd);
    return p ? p->m_eGenre : enCHAMP::Libelle;
}

UINT uOptionsChamp(HWND hWnd)
{
    const CChamp* p = pChamp(hWnd);
    return p ? p->m_uOptions : 0;
}

void EcouteChamp(HWND hWnd, PFNEVTCHAMP pfn)
{
    if (CChamp* p = pChamp(hWnd)) p->m_pfn = std::move(pfn);
}

int nValeurChamp(HWND h)
{
    return Appelle(h, 0, [](CChamp& c) { return c.nValeur(); });
}
bool bFixeValeurChamp(HWND h, int n)
{
    return Appelle(h, false, [=](CChamp& c) { return c.bFixeValeur(n); });
}
bool bFixeBornesChamp(HWND h, int nMin, int nMax)
{
    return Appelle(h, false, [=](CChamp& c) { return nMin <= nMax && c.bFixeBornes(nMin, nMax); });
}

std::u16string sTexteChamp(HWND h)
{
    return Appelle(h, QString(), [](CChamp& c) { return c.sTexte(); }).toStdU16String();
}
bool bFixeIndiceChamp(HWND h, const char16_t* psz)
{
    return Appelle(h, false, [=](CChamp& c) { return c.bFixeIndice(sQt(psz)); });
}
bool bFixeTailleSaisie(HWND h, int nMax)
{
    return Appelle(h, false, [=](CChamp& c) { return nMax >= 0 && c.bFixeTaille(nMax); });
}
bool bLitSelectionTexte(HWND h, int& nDebut, int& nFin)
{
    return Appelle(h, false, [&](CChamp& c) { return c.bLitSelection(nDebut, nFin); });
}
bool bSelectionneTexte(HWND h, int nDebut, int nFin)
{
    return Appelle(h, false, [=](CChamp& c) { return c.bSelectionne(nDebut, nFin); });
}
void DonneFocusChamp(HWND h)
{
    if (const CChamp* p = pChamp(h)) // the style then frames the field that has it
        p->m_pWidget->window()->setAttribute(Qt::WA_KeyboardFocusChange);
    SetFocus(h);
    if (SendMessageW(h, WM_GETDLGCODE, 0, 0) & DLGC_HASSETSEL) SendMessageW(h, EM_SETSEL, 0, -1);
}
bool bCelluleEditee(HWND h)
{
    return Appelle(h, false, [](CChamp& c) { return c.bVeut(VK_ESCAPE); });
}
bool bFixeLectureSeule(HWND h, bool b)
{
    return Appelle(h, false, [=](CChamp& c) { return c.bFixeLecture(b); });
}

bool bFixeBulleChamp(HWND h, const char16_t* psz)
{
    return Appelle(h, false, [=](CChamp& c) {
        c.m_pWidget->setToolTip(sQt(psz));
        const auto* pBouton = qobject_cast<QAbstractButton*>(c.m_pWidget);
        if (pBouton && pBouton->text().isEmpty()) c.m_pWidget->setAccessibleName(sQt(psz)); // an icon has no other
        return true;
    });
}

bool bFixeCouleursChamp(HWND h, COLORREF nTexte, COLORREF nFond)
{
    return Appelle(h, false, [=](CChamp& c) {
        QPalette palette = QApplication::palette();
        for (const auto e : {QPalette::Text, QPalette::WindowText, QPalette::ButtonText})
            if (nTexte != CLR_INVALID) palette.setColor(e, clDepuisCOLORREF(nTexte));
        for (const auto e : {QPalette::Base, QPalette::Window, QPalette::Button})
            if (nFond != CLR_INVALID) palette.setColor(e, clDepuisCOLORREF(nFond));
        c.m_pWidget->setPalette(palette);
        c.m_pWidget->setAutoFillBackground(nFond != CLR_INVALID);
        return true;
    });
}

bool bFixeAlignementChamp(HWND h, UINT u)
{
    return Appelle(h, false, [=](CChamp& c) { return c.bFixeAlignement(eAlignement(u)); });
}
bool bFixeImageChamp(HWND h, HBITMAP hBitmap)
{
    return Appelle(h, false, [=](CChamp& c) { return c.bFixeImage(Image(hBitmap)); });
}

namespace {
// The buttons stay from one call to the next, so that one which is being pressed isn't lost.
void CreeAccessoires(CChamp& c, const std::vector<stACCESSOIRECHAMP>& tab)
{
    qDeleteAll(std::exchange(c.m_tabAccessoires, {}));
    for (int i = 0; i < std::ssize(tab); ++i) {
        auto* pBouton = new QToolButton(c.m_pWidget);
        pBouton->setAutoRaise(true);
        pBouton->setCursor(Qt::ArrowCursor);
        QObject::connect(pBouton, &QToolButton::clicked, pBouton,
                         [&c, i] { c.Signale(enEVTCHAMP::Accessoire, -1, i); });
        Filtre().Surveille(pBouton);
        c.m_tabAccessoires.push_back(pBouton);
        pBouton->show();
    }
}
} // namespace

bool bFixeAccessoires(HWND h, const std::vector<stACCESSOIRECHAMP>& tab)
{
    return Appelle(h, false, [&](CChamp& c) {
        constexpr int BORD = 2, TOUR = 2;
        if (tab.empty() && c.m_tabAccessoires.empty()) return c.m_eGenre == enCHAMP::Saisie;
        if (tab.size() != c.m_tabAccessoires.size()) CreeAccessoires(c, tab);
        delete c.m_pWidget->layout();
        auto* pLigne = new QHBoxLayout(c.m_pWidget);
        pLigne->setContentsMargins(BORD, BORD, BORD, BORD);
        pLigne->setSpacing(0);
        pLigne->setSizeConstraint(QLayout::SetNoConstraint);
        pLigne->addStretch();
        int nDevant = 0, nGauche = 0, nDroite = 0;
        for (int i = 0; i < std::ssize(tab); ++i) {
            QAbstractButton& bouton = *c.m_tabAccessoires[i];
            const QPixmap image = Image(tab[i].hImage);
            const QString sPoints = image.isNull() ? QStringLiteral("...") : QString();
            const QFontMetrics police = bouton.fontMetrics();
            bouton.setIcon(image);
            bouton.setText(sPoints);
            bouton.setIconSize(image.size());
            bouton.setFixedSize(
                (image.isNull() ? QSize(2 * police.horizontalAdvance(sPoints), police.ascent()) : image.size()) +
                QSize(2 * TOUR, 2 * TOUR));
            bouton.setToolTip(QString::fromStdU16String(tab[i].sBulle));
            bouton.setEnabled(tab[i].bActif);
            pLigne->insertWidget(tab[i].bDevant ? nDevant++ : -1, &bouton, 0,
                                 c.m_uOptions & CHAMP_MULTILIGNE ? Qt::AlignTop : Qt::AlignVCenter);
            (tab[i].bDevant ? nGauche : nDroite) += bouton.width();
        }
        pLigne->activate();
        return c.bFixeMarges(nGauche, nDroite);
    });
}

bool bChangeAttributRiche(HWND h, enATTRIBUTRICHE eAttribut)
{
    CChamp* p = pChamp(h);
    return p && p->bChangeAttribut(eAttribut);
}

bool bFixeColonnes(HWND h, const std::vector<stCOLONNECHAMP>& tab)
{
    return Appelle(h, false, [&](CChamp& c) { return c.bFixeColonnes(tab); });
}
int nLargeurColonne(HWND h, int nColonne)
{
    return Appelle(h, -1, [=](CChamp& c) { return c.nLargeur(nColonne); });
}

int nLignesChamp(HWND h)
{
    return Appelle(h, -1, [](CChamp& c) { return c.nLignes(); });
}
int nInsereLigne(HWND h, int nLigne, const std::vector<std::u16string>& tab, int nProfondeur)
{
    return Appelle(h, -1, [&](CChamp& c) {
        return nLigne < 0 || nLigne > c.nLignes() || nProfondeur < 0 ? -1 : c.nInsere(nLigne, tab, nProfondeur);
    });
}
int nAjouteLigne(HWND h, const std::vector<std::u16string>& tab, int nProfondeur)
{
    return nInsereLigne(h, nLignesChamp(h), tab, nProfondeur);
}

namespace {
// For calls that name a row.
template <class R, class F>
R AppelleLigne(HWND hWnd, int nLigne, R echec, F Fait)
{
    return Appelle(hWnd, echec, [&](CChamp& c) { return nLigne >= 0 && nLigne < c.nLignes() ? Fait(c) : echec; });
}
} // namespace

bool bVideLignes(HWND h)
{
    return Appelle(h, false, [](CChamp& c) { return c.bVide(); });
}
std::u16string sCellule(HWND h, int n, int nColonne)
{
    return AppelleLigne(h, n, QString(), [=](CChamp& c) { return c.sCellule(n, nColonne); }).toStdU16String();
}
bool bFixeCellule(HWND h, int n, int nColonne, const char16_t* psz)
{
    return AppelleLigne(h, n, false, [=](CChamp& c) { return c.bFixeCellule(n, nColonne, sQt(psz)); });
}
bool bFixeImageLigne(HWND h, int n, int nColonne, HBITMAP hBitmap)
{
    return AppelleLigne(h, n, false, [=](CChamp& c) { return c.bFixeImageLigne(n, nColonne, Image(hBitmap)); });
}
bool bFixeCouleursLigne(HWND h, int n, COLORREF nTexte, COLORREF nFond)
{
    return AppelleLigne(h, n, false, [=](CChamp& c) { return c.bFixeCouleursLigne(n, Brosse(nTexte), Brosse(nFond)); });
}
bool bPlieLigne(HWND h, int n, bool bPlie)
{
    return AppelleLigne(h, n, false, [=](CChamp& c) { return c.bPlie(n, bPlie); });
}
bool bLignePliee(HWND h, int n)
{
    return AppelleLigne(h, n, false, [=](CChamp& c) { return c.bPliee(n); });
}

int nLigneCourante(HWND h)
{
    return Appelle(h, -1, [](CChamp& c) { return c.nCourante(); });
}
bool bFixeLigneCourante(HWND h, int n)
{
    return Appelle(h, false, [=](CChamp& c) { return n >= -1 && n < c.nLignes() && c.bFixeCourante(n); });
}
bool bSelectionneLigne(HWND h, int n, bool b)
{
    return AppelleLigne(h, n, false, [=](CChamp& c) { return c.bSelectionneLigne(n, b); });
}
std::vector<int> tabLignesSelectionnees(HWND h)
{
    return Appelle(h, std::vector<int>(), [](CChamp& c) { return c.tabSelection(); });
}
bool bMontreLigne(HWND h, int n, bool bEnHaut)
{
    return AppelleLigne(h, n, false, [=](CChamp& c) { return c.bMontre(n, bEnHaut); });
}
int nPremiereLigne(HWND h)
{
    return Appelle(h, -1, [](const CChamp& c) { return c.nPremiere(); });
}
int nLigneSousPoint(HWND h, POINT pt)
{
    return Appelle(h, -1, [=](CChamp& c) { return c.nSous(Point(pt)); });
}
int nColonneSousPoint(HWND h, POINT pt)
{
    return Appelle(h, -1, [=](CChamp& c) { return c.nColonneSous(Point(pt)); });
}
bool bRectLigne(HWND h, int n, RECT& rc)
{
    const QRect rcLigne = AppelleLigne(h, n, QRect(), [=](CChamp& c) { return c.rcLigne(n); });
    if (!rcLigne.isEmpty()) rc = Rect(rcLigne);
    return !rcLigne.isEmpty();
}
bool bEditeCellule(HWND h, int n, int nColonne)
{
    return AppelleLigne(h, n, false, [=](CChamp& c) { return c.bEditeCellule(n, nColonne); });
}
void FixeLettreAcces(HWND h, int nPosition)
{
    if (CChamp* p = pChamp(h)) p->FixeLettre(nPosition);
}
void QuitteCellule(HWND h)
{
    if (CChamp* p = pChamp(h)) p->QuitteCellule();
    for (MSG msg; IsWindow(h) && PeekMessageW(&msg, h, WM_EVTCHAMP, WM_EVTCHAMP, PM_REMOVE);) DispatchMessageW(&msg);
}
void AcheveSaisie(HWND h, POINT pt)
{
    if (CChamp* p = pChamp(h); p && !p->bEditeA(Point(pt))) p->QuitteCellule();
    for (MSG msg; PeekMessageW(&msg, nullptr, WM_EVTCHAMP, WM_EVTCHAMP, PM_REMOVE);) DispatchMessageW(&msg);
}
bool bCacheLigne(HWND h, int n, bool bCache)
{
    return AppelleLigne(h, n, false, [=](CChamp& c) { return c.bCache(n, bCache); });
}
bool bFixeAspectCellules(HWND h, PFNASPECTCELLULE pfn)
{
    return Appelle(h, false, [&](CChamp& c) { return c.bFixeAspect(std::move(pfn)); });
}
