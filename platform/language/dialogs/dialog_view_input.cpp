/*
 * Puts a window procedure of its own in front of the fields and turns mouse and key messages into
 * gestures and program events. ProcedureChamp first asks bAvantChamp, which may keep a message
 * from the field, then lets the field work, then calls ApresChamp. What has to wait until the
 * field has finished is posted to it as WM_GESTE and ends in TraiteGeste. The shared table of
 * watched windows holds the control, the former procedure and the state of a drag for each window.
 * Program code may remove a control or its window in between, so both are looked up again after it
 * has run.
 */
#include "platform/language/dialogs/dialog_layout.h"
#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/dialogs/gestures.h"
#include "platform/language/dialogs/row_grid.h"
#include "platform/language/dialogs/runtime_objects.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/dialog_focus.h"
#include "platform/windows/fields.h"
#include "platform/windows/fields/tabs.h"
#include "platform/windows/gdi.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <climits>
#include <utility>

// Mouse and keys that a description binds to actions, whatever the kind of the field.

namespace {
// Posted to the field, so that it comes after what the field itself tells: the event, and the point.
constexpr UINT WM_GESTE = WM_APP + 0x3E01;
// Stands in wParam where an event number stands otherwise; the cast back to int in bAvantChamp
// gives -1 again.
constexpr int GESTE_POPUP = -1;
// Width at the right of a combo that takes typing: a click there opens it, a click further left
// goes to the text.
constexpr int LARGEUR_FLECHE = 20;

// Rows that are being dragged where only the program knows their place.
struct stGLISSE
{
    int nTenue = 0;          // where the button went down, from 1
    int nSurvolee = 0;       // 0 until they have left it
    bool bPlusieurs = false; // all that was selected is dragged
};

// The control isn't owned and may go before its window, so pcl is tested before it is followed.
// nLigneTenue counts from 0 and serves controls where the dialog moves the row itself; stGlisse
// counts from 1 and serves those where the program decides at each row.
struct stSURVEILLE
{
    CChampDialogue* pcl;
    WNDPROC pfnAvant;
    int nLigneTenue = -1; // where the button went down
    bool bAppuye = false; // on a text or a picture
    stGLISSE stGlisse{};
};

// Entries are made by Surveille and removed when the window gets WM_NCDESTROY. Code that uses the
// index operator must know that the window is still watched, or it would make an empty entry.
std::unordered_map<HWND, stSURVEILLE>& tabSurveilles()
{
    static std::unordered_map<HWND, stSURVEILLE> s_tab;
    return s_tab;
}

bool bDeclare(const CChampDialogue& cl, int nEvenement)
{
    return cl.stGetDescription().tabActions.contains(nEvenement);
}
// The order matters: the pointer may be stale, and bVivant decides whether it can be followed to
// its window.
bool bOuvert(const CChampDialogue* pcl) { return CElementDialogue::bVivant(pcl) && pcl->clGetFenetre().bOuverte(); }

bool bTexteOuImage(const CChampDialogue& cl)
{
    return cl.stGetGenre().eChamp == enCHAMP::Libelle || cl.stGetGenre().eChamp == enCHAMP::Image;
}

// 0 means that the message is no mouse event. Double clicks aren't among them: AnnonceClic deals
// with those on fields, and bSourisSurFond turns them into a press.
int nEvenementSouris(UINT uMsg)
{
    switch (uMsg) {
    case WM_LBUTTONDOWN:
        return EVT_APPUI;
    case WM_LBUTTONUP:
        return EVT_RELACHE;
    case WM_MOUSEMOVE:
        return EVT_SURVOL;
    case WM_RBUTTONUP:
        return EVT_CLICDROIT;
    default:
        return 0;
    }
}

void EcritVariable(CFenetreDialogue& clFenetre, const char16_t* pszNom, int nValeur)
{
    // A program that doesn't have this variable simply isn't told.
    if (CElementDialogue* pcl = CExecuteur::clGet().stCherche(pszNom, &clFenetre).pcl)
        pcl->Ecrit(VALEUR_CHAMP, 0, std::int64_t{nValeur});
}

void EvenementSouris(CElementDialogue& clQui, CFenetreDialogue& clFenetre, int nEvenement, POINT pt)
{
    // Both coordinates are written before the event, so that its actions can read them.
    EcritVariable(clFenetre, u"gnPosH", pt.x);
    EcritVariable(clFenetre, u"gnPosV", pt.y);
    CExecuteur::clGet().Evenement(clQui, nEvenement);
}

// The mouse is over that control now, or over none.
void Survole(CChampDialogue* pcl)
{
    static CChampDialogue* s_pclSurvole = nullptr;
    // The new control is stored before any event is sent, so a mouse message that arrives during
    // the event already compares with it. Further moves over the same control end at the next
    // test.
    CChampDialogue* pclAvant = std::exchange(s_pclSurvole, pcl);
    if (pclAvant == pcl) return;
    // The control that was left may have been destroyed since, so it is tested before the cast.
    if (auto* pclQuitte = CElementDialogue::bVivant(pclAvant)
                              ? dynamic_cast<CChampDialogue*>(static_cast<CElementDialogue*>(pclAvant))
                              : nullptr)
        CExecuteur::clGet().Evenement(*pclQuitte, EVT_SORTIESOURIS);
    // Tested here because the event for the former control may have closed this one.
    if (pcl && bOuvert(pcl)) CExecuteur::clGet().Evenement(*pcl, EVT_ENTREESOURIS);
}

const stDESCTOUCHE* pstTouche(const std::vector<stDESCTOUCHE>& tab, WPARAM nTouche)
{
    // Modifiers must match exactly: a binding for Ctrl+S doesn't answer to Ctrl+Shift+S.
    const UINT uModif = (GetKeyState(VK_CONTROL) < 0 ? FCONTROL : 0) | (GetKeyState(VK_SHIFT) < 0 ? FSHIFT : 0) |
                        (GetKeyState(VK_MENU) < 0 ? FALT : 0);
    const auto it = std::ranges::find_if(tab, [&](const stDESCTOUCHE& st) {
        return st.nTouche == static_cast<int>(nTouche) && st.uModificateurs == uModif;
    });
    return it == tab.end() ? nullptr : &*it;
}

// The control's own binding, else that of the nearest window around it.
std::pair<CElementDialogue*, const stDESCTOUCHE*> stLiaison(CChampDialogue* pclChamp, CFenetreDialogue& clFenetre,
                                                            WPARAM nTouche)
{
    // pclChamp may be null when no field has the key; the search then starts with the window.
    if (const stDESCTOUCHE* pst = pclChamp ? pstTouche(pclChamp->stGetDescription().tabTouches, nTouche) : nullptr)
        return {pclChamp, pst};
    if (const stDESCTOUCHE* pst = pstTouche(clFenetre.stGetDescription().tabTouches, nTouche)) return {&clFenetre, pst};
    CChampDialogue* pclPorteur = clFenetre.m_pclPorteur;
    // Goes up through the control that carries this window and ends, with two null pointers, at a
    // window that has no carrier.
    return pclPorteur ? stLiaison(pclPorteur, pclPorteur->clGetFenetre(), nTouche)
                      : std::pair<CElementDialogue*, const stDESCTOUCHE*>{};
}

// To the next pane that has a tab which can be used.
void TourneVolet(CChampDialogue& cl, int nSens)
{
    const int nNombre = cl.clGetLignes().nNombre(), nCourant = nEntier32De(cl.clLit(VALEUR_CHAMP, 0));
    for (int i = 1; i < nNombre; ++i) {
        // Adding nNombre keeps the remainder from being negative. With four panes, pane 1 and
        // nSens -1, the first turn gives (0 - 1 + 4) % 4 + 1 = 4. The loop stops before it comes
        // round to the current pane, so nothing happens if no other can be used.
        const int n = (nCourant - 1 + nSens * i + nNombre) % nNombre + 1;
        if (nEntierDe(cl.clLit(PROP_VISIBLE, n)) && nEntierDe(cl.clLit(PROP_ETAT, n)) == ETAT_ACTIF)
            return gestes::Choisit(cl, n);
    }
}

// 1 or -1 for the keys that turn panes from anywhere in the window.
int nSensVolet(WPARAM nTouche)
{
    // Callers also use the result as a yes or no, so 0 means that the key doesn't turn panes.
    if (GetKeyState(VK_CONTROL) >= 0) return 0;
    if (nTouche == VK_TAB) return GetKeyState(VK_SHIFT) < 0 ? -1 : 1;
    return nTouche == VK_NEXT ? 1 : nTouche == VK_PRIOR ? -1 : 0;
}

// From a field that filters a list, Down and Enter go on to its rows.
bool bVersListe(const CChampDialogue& cl, WPARAM nTouche)
{
    return (nTouche == VK_DOWN || nTouche == VK_RETURN) && cl.stGetDescription().bMot(u"filters");
}

bool bDeroule(const CChampDialogue& cl, HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    if (cl.stGetGenre().eChamp != enCHAMP::Combo) return false;
    const bool bTapee = cl.stGetDescription().uOptions & CHAMP_SAISIE;
    // Where text can be typed, the space bar belongs to the text and only F4 opens the list.
    // Alt+Down comes as WM_SYSKEYDOWN and works in both kinds.
    if (uMsg == WM_KEYDOWN) return wParam == VK_F4 || (wParam == VK_SPACE && !bTapee);
    if (uMsg == WM_SYSKEYDOWN) return wParam == VK_DOWN;
    RECT rc{};
    GetClientRect(hWnd, &rc);
    // With a client width of 200, a click in a combo that takes typing counts from x = 180 on.
    return (uMsg == WM_LBUTTONDOWN || uMsg == WM_LBUTTONDBLCLK) &&
           (!bTapee || GET_X_LPARAM(lParam) >= rc.right - LARGEUR_FLECHE);
}

void DeplaceLigne(CChampDialogue& cl, int nSource, int nCible)
{
    // When the store refuses the move, the selection stays as it is and the program hears nothing.
    if (!cl.clGetLignes().bDeplace(nSource, nCible)) return;
    cl.SelectionneLigne(nCible);
    EcritVariable(cl.clGetFenetre(), u"gnLigneSource", nSource);
    EcritVariable(cl.clGetFenetre(), u"gnLigneCible", nCible);
    CExecuteur::clGet().Evenement(cl, EVT_GLISSE);
}

// The row under the point; one more than there are below the last one, 0 above the first.
int nLigneVisee(CChampDialogue& cl, HWND hWnd, POINT pt)
{
    if (const int n = nLigneAuPoint(hWnd, pt); n > 0) return n;
    const int nNombre = cl.clGetLignes().nNombre();
    RECT rc{};
    // Looks upwards for the last row that has a rectangle. With ten rows of which the last three
    // are folded away, rc is that of row 7, and a point beneath it gives 11. If no row has one, rc
    // isn't read and the answer is 0.
    int nDerniere = nNombre;
    while (nDerniere > 0 && !bRectLigne(hWnd, nDerniere - 1, rc))
        --nDerniere; // what lies in a folded branch has no place
    return nDerniere > 0 && pt.y >= rc.bottom ? nNombre + 1 : 0;
}

void MontreCurseur(UINT uCurseur) { SetCursor(LoadCursorW(nullptr, MAKEINTRESOURCEW(uCurseur))); }

// The program is asked at each row whether what is dragged may go there. True: the field doesn't get the message.
bool bGlisseParProgramme(CChampDialogue& cl, HWND hWnd, stGLISSE& st, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    const POINT pt{GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)};
    // A press records the row, moves with the button down report each new row, and the release
    // ends it.
    if (uMsg == WM_LBUTTONDOWN) {
        const std::vector<int>& tab = cl.clGetLignes().tabSelection();
        // The assignment also resets nSurvolee and bPlusieurs. A press beside the rows gives 0,
        // and what follows is then ignored.
        st = {std::max(nLigneAuPoint(hWnd, pt), 0)};
        // A press on one of several selected rows would normally leave only that one selected. The
        // field doesn't get it, so that all of them can be dragged; with Ctrl or Shift it stays an
        // ordinary change of the selection.
        st.bPlusieurs = tab.size() > 1 && std::ranges::count(tab, st.nTenue) && !(wParam & (MK_CONTROL | MK_SHIFT));
        // The field would have taken the focus with the press that is kept from it here.
        if (st.bPlusieurs) SetFocus(hWnd);
        return st.bPlusieurs;
    }
    if (!st.nTenue) return false;
    if (uMsg == WM_MOUSEMOVE && (wParam & MK_LBUTTON)) {
        const int n = nLigneVisee(cl, hWnd, pt);
        // One report per row, and none before the row where the button went down has been left.
        // The field still doesn't get the move.
        if (n == st.nSurvolee || (!st.nSurvolee && n == st.nTenue)) return true;
        st.nSurvolee = n;
        // n counts from 1 and bMontreLigne from 0: for n = 5 this shows index 5 and index 3, the
        // rows after and before it.
        bMontreLigne(hWnd, n); // the rows beside it, so that a long table scrolls
        bMontreLigne(hWnd, n - 2);
        EcritVariable(cl.clGetFenetre(), u"gnDndSurvolEnCours", n);
        CExecuteur::clGet().Evenement(cl, EVT_GLISSESURVOL);
        // Read after the event, in which the program gives its answer. A missing variable counts
        // as no.
        CElementDialogue* pcl = CExecuteur::clGet().stCherche(u"gbAutoriseDnd", &cl.clGetFenetre()).pcl;
        MontreCurseur(pcl && nEntierDe(pcl->clLit(VALEUR_CHAMP, 0)) ? IDC_SIZENS : IDC_NO);
        return true;
    }
    if (uMsg != WM_LBUTTONUP) return false;
    // The state is emptied first, so that whatever runs afterwards finds no drag going on.
    const stGLISSE stFini = std::exchange(st, {});
    MontreCurseur(IDC_ARROW);
    if (stFini.nSurvolee)
        PostMessageW(hWnd, WM_GESTE, EVT_GLISSE, lParam);
    else if (stFini.bPlusieurs)
        gestes::SelectionneLignes(cl, {stFini.nTenue}, stFini.nTenue);
    // The release is kept back only if the press was. Without a drag, the plain click on a
    // selected row has been made up for above, by selecting that row alone.
    return stFini.bPlusieurs;
}

// A column may have a popup: a click on one of its cells opens it.
CChampDialogue* pclColonneAPopup(CChampDialogue& cl, HWND hWnd, POINT pt)
{
    // Clicks outside the rows give no column, and neither does a column that isn't active.
    if (cl.stGetGenre().eChamp != enCHAMP::Table || nLigneSousPoint(hWnd, pt) < 0) return nullptr;
    const int nColonne = nColonneSousPoint(hWnd, pt);
    if (nColonne < 0 || nColonne >= std::ssize(cl.tabGetFils())) return nullptr;
    CChampDialogue* pcl = cl.tabGetFils()[nColonne];
    return pcl->stGetDescription().sPopup.empty() || !pcl->bActif() ? nullptr : pcl;
}

// Whoever types in one field and clicks in another has left the first one: what comes of that is there before the
// click, which else would be lost where rows follow the field. False when there is nothing left to click.
bool bPretAuClic(HWND hWnd, UINT uMsg, POINT pt)
{
    // Only windows that can take the focus matter here. One that has it already is ready too,
    // unless a cell is being edited in it.
    const bool bPrend = (GetWindowLongW(hWnd, GWL_STYLE) & WS_TABSTOP) || CGrilleLignes::pclDe(hWnd);
    const HWND hAvant = GetFocus();
    if (!bPrend || (hAvant == hWnd && !bCelluleEditee(hWnd))) return true;
    const int nBouton = uMsg == WM_RBUTTONDOWN ? VK_RBUTTON : VK_LBUTTON;
    // Compared again at the end: leaving the other field may have brought up a message that used
    // up the release of the button, and a press without its release must not go on to the field.
    const bool bTenu = GetKeyState(nBouton) < 0;
    SetFocus(hWnd);
    AcheveSaisie(hWnd, pt);
    // The rows are brought up to date here, so that the click meets the row that is then under the
    // mouse.
    CVueDialogue::ActualiseToutes();
    return IsWindow(hWnd) && GetFocus() == hWnd && bTenu == (GetKeyState(nBouton) < 0);
}
} // namespace

// ---- Fields -------------------------------------------------------------------------------------

void CVueDialogue::Surveille(CChampDialogue& cl, HWND hWnd)
{
    // The former procedure is kept in the table and called from ProcedureChamp. A window may be
    // watched only once: a second call would store ProcedureChamp as its own predecessor, and it
    // would call itself without end.
    const LONG_PTR pfnAvant = SetWindowLongPtrW(hWnd, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(&ProcedureChamp));
    tabSurveilles()[hWnd] = {&cl, reinterpret_cast<WNDPROC>(pfnAvant)};
}

LRESULT CVueDialogue::ProcedureChamp(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    const auto it = tabSurveilles().find(hWnd);
    if (it == tabSurveilles().end()) return DefWindowProcW(hWnd, uMsg, wParam, lParam);
    // Copied out of the entry, because the messages handled below may destroy the window and with
    // it the entry.
    CChampDialogue* const pcl = it->second.pcl;
    const WNDPROC pfnAvant = it->second.pfnAvant;
    // Erased before the former procedure gets this message, which is still passed on to it below.
    if (uMsg == WM_NCDESTROY) tabSurveilles().erase(it);
    if (uMsg == WM_VIVANT_PORTEUR) return reinterpret_cast<LRESULT>(pclGetPorteur(*pcl));
    if (uMsg == WM_SETCURSOR && bOuvert(pcl) && bTexteOuImage(*pcl) && bDeclare(*pcl, EVT_CLIC))
        return MontreCurseur(IDC_HAND), TRUE;
    // The range from WM_MOUSEMOVE to WM_MOUSEWHEEL takes in presses, releases and double clicks of
    // the buttons.
    const bool bEntree = (uMsg >= WM_MOUSEMOVE && uMsg <= WM_MOUSEWHEEL) || uMsg == WM_KEYDOWN || uMsg == WM_CHAR ||
                         uMsg == WM_SYSKEYDOWN || uMsg == WM_GETDLGCODE || uMsg == WM_SETFOCUS || uMsg == WM_GESTE;
    if (bEntree && bOuvert(pcl)) {
        const CExecuteur::CGarde clGarde(CExecuteur::clGet());
        // Dialog handling asks with the key in wParam. Claiming it here brings keys such as Tab
        // and Enter to the field as WM_KEYDOWN, where bTouche can act on them.
        if (uMsg == WM_GETDLGCODE &&
            (stLiaison(pcl, pcl->clGetFenetre(), wParam).second || nSensVolet(wParam) || bVersListe(*pcl, wParam) ||
             (wParam == VK_RETURN && pcl->stGetDescription().bMot(u"gives"))))
            return DLGC_WANTALLKEYS;
        if ((uMsg == WM_LBUTTONDOWN || uMsg == WM_RBUTTONDOWN || uMsg == WM_LBUTTONDBLCLK) &&
            (!bPretAuClic(hWnd, uMsg, {GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)}) || !bOuvert(pcl)))
            return 0;
        if (pcl->clGetFenetre().clGetVue().bAvantChamp(*pcl, hWnd, uMsg, wParam, lParam)) return 0;
    }
    // What ran above may have destroyed the window; only WM_NCDESTROY must still reach the former
    // procedure.
    if (!IsWindow(hWnd) && uMsg != WM_NCDESTROY) return 0;
    const LRESULT nReponse = CallWindowProcW(pfnAvant, hWnd, uMsg, wParam, lParam);
    // The field's own reaction can also remove the control or the window, so both are tested once
    // more.
    if (bEntree && bOuvert(pcl) && tabSurveilles().contains(hWnd)) ApresChamp(*pcl, hWnd, uMsg, lParam);
    return nReponse;
}

// True: the field doesn't get the message.
bool CVueDialogue::bAvantChamp(CChampDialogue& cl, HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    // The posted gesture ends here, whatever comes of it, as it means nothing to the field.
    if (uMsg == WM_GESTE)
        return TraiteGeste(cl, static_cast<int>(wParam), {GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)}), true;
    // Scrolls the field into view, but lets it take the focus in the normal way.
    if (uMsg == WM_SETFOCUS) return AmeneEnVue(hWnd), false;
    // While a cell is edited, keys are its own, but not those with Alt.
    const bool bTape = uMsg == WM_SYSKEYDOWN || (uMsg == WM_KEYDOWN && !bCelluleEditee(hWnd));
    if (bTape && bTouche(&cl, wParam)) return true;
    if (uMsg == WM_CHAR) {
        // Characters below the space, such as Backspace and Enter, go to the field. Others are
        // withheld if the program handles them, and it finds the code in the variable.
        if (wParam < u' ' || !bDeclare(cl, EVT_CARACTERE)) return false;
        EcritVariable(cl.clGetFenetre(), u"_EVE_wParam", static_cast<int>(wParam));
        return CExecuteur::clGet().Evenement(cl, EVT_CARACTERE), true;
    }
    if (uMsg == WM_MOUSEWHEEL) {
        // The wheel scrolls the pane, rather than changing the value of a field that it passes over.
        const bool bDefile = stTailleChamp(cl).bGrandit && cl.stGetGenre().eChamp != enCHAMP::Onglet;
        // Fields that grow, apart from tab controls, keep the wheel, and so does the field with
        // the focus unless its value is text. In other cases the parent gets it.
        if (bDefile || (GetFocus() == hWnd && cl.stGetGenre().eValeur != eVALEURCHAMP::Texte)) return false;
        return SendMessageW(GetParent(hWnd), uMsg, wParam, lParam), true;
    }
    if (bDeclare(cl, EVT_GLISSESURVOL) &&
        bGlisseParProgramme(cl, hWnd, tabSurveilles()[hWnd].stGlisse, uMsg, wParam, lParam))
        return true;
    if (!bDeroule(cl, hWnd, uMsg, wParam, lParam)) return false;
    // With a popup the combo doesn't open its own list. The popup is posted, so that it opens
    // after this message has been dealt with.
    if (!cl.stGetDescription().sPopup.empty()) {
        SetFocus(hWnd);
        return PostMessageW(hWnd, WM_GESTE, static_cast<WPARAM>(GESTE_POPUP), 0), true;
    }
    if (!bDeclare(cl, EVT_DEROULE)) return false;
    // The program can fill the rows now; Actualise puts them into the window before the field,
    // which still gets the message, opens its list.
    CExecuteur::clGet().Evenement(cl, EVT_DEROULE);
    return Actualise(), false;
}

namespace {
// Texts, pictures and edits don't tell themselves that they were clicked.
void AnnonceClic(const CChampDialogue& cl, HWND hWnd, UINT uMsg, LPARAM lParam)
{
    if (!bTexteOuImage(cl) && cl.stGetGenre().eChamp != enCHAMP::Saisie) return;
    bool& bAppuye = tabSurveilles()[hWnd].bAppuye;
    // A release counts as a click only if the press came to the same field, and the flag is used
    // up by it. The second press of a double click comes as WM_LBUTTONDBLCLK and doesn't set the
    // flag, so the release after it gives no second click.
    const int nEvenement = uMsg == WM_LBUTTONDBLCLK                                ? EVT_DOUBLECLIC
                           : uMsg == WM_LBUTTONUP && std::exchange(bAppuye, false) ? EVT_CLIC
                                                                                   : 0;
    if (uMsg == WM_LBUTTONDOWN) bAppuye = true;
    if (nEvenement && bDeclare(cl, nEvenement)) PostMessageW(hWnd, WM_GESTE, nEvenement, lParam);
}
} // namespace

void CVueDialogue::ApresChamp(CChampDialogue& cl, HWND hWnd, UINT uMsg, LPARAM lParam)
{
    AnnonceClic(cl, hWnd, uMsg, lParam);
    const stDESCCHAMP& stDesc = cl.stGetDescription();
    const int nEvenement = nEvenementSouris(uMsg);
    if (!nEvenement) return;
    const bool bMenu = nEvenement == EVT_CLICDROIT && stDesc.bMot(u"menu");
    // A move is posted even if no action is bound to it, because TraiteGeste needs it to tell
    // controls that the mouse has come or gone.
    if (bDeclare(cl, nEvenement) || bMenu || nEvenement == EVT_SURVOL) PostMessageW(hWnd, WM_GESTE, nEvenement, lParam);

    const enCHAMP eChamp = cl.stGetGenre().eChamp;
    // A combo has already asked for its popup when it was pressed, in bAvantChamp, so the release
    // must not ask again.
    const bool bSonClic = eChamp == enCHAMP::Bouton || eChamp == enCHAMP::Combo;
    const POINT pt{GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)};
    if (nEvenement == EVT_RELACHE && ((!stDesc.sPopup.empty() && !bSonClic) || pclColonneAPopup(cl, hWnd, pt)))
        PostMessageW(hWnd, WM_GESTE, static_cast<WPARAM>(GESTE_POPUP), lParam);

    // Where the program follows the drag itself, bGlisseParProgramme has dealt with it.
    if (!bDeclare(cl, EVT_GLISSE) || bDeclare(cl, EVT_GLISSESURVOL) ||
        (nEvenement != EVT_APPUI && nEvenement != EVT_RELACHE))
        return;
    const int nLigne = nLigneAuPoint(hWnd, {GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)}) - 1;
    // A press stores its row, and a release takes it out and leaves -1, so a row is used for one
    // drag only.
    const int nTenue = std::exchange(tabSurveilles()[hWnd].nLigneTenue, nEvenement == EVT_APPUI ? nLigne : -1);
    // lParam carries two rows here instead of a point. Index 2 dropped on index 5 is sent as 3 and
    // 6, which TraiteGeste reads from pt.x and pt.y.
    if (nEvenement == EVT_RELACHE && nTenue >= 0 && nLigne >= 0 && nLigne != nTenue)
        PostMessageW(hWnd, WM_GESTE, EVT_GLISSE, MAKELPARAM(nTenue + 1, nLigne + 1));
}

// Enter presses a button while the focus stays in a field, which is then told as if it had been left. Who refuses what
// was typed there gives the focus back to the field: then the button isn't pressed.
bool CVueDialogue::bQuitteChampActif(HWND hBouton)
{
    const HWND hFocus = GetFocus();
    CVueDialogue& clRacine = m_clFenetre.clGetRacine().clGetVue();
    if (hFocus == hBouton || !IsChild(clRacine.m_hWnd, hFocus)) return true;
    const auto pclVivante = m_clFenetre.clGetRacine().shared_from_this();
    // Only a focus that is set during the following message is to count.
    clRacine.m_hRepris = nullptr;
    // Sent, not posted, because the answer is needed before the button goes on.
    SendMessageW(hFocus, WM_GESTE, EVT_SORTIE, 0);
    // False only if the dialog is still open and the focus was given back to that same field. If
    // it has closed, the caller finds out with its own test.
    return !pclVivante->bOuverte() || clRacine.m_hRepris != hFocus;
}

void CVueDialogue::TraiteGeste(CChampDialogue& cl, int nGeste, POINT pt)
{
    CExecuteur& clExecuteur = CExecuteur::clGet();
    if (nGeste == EVT_GLISSE)
        return bDeclare(cl, EVT_GLISSESURVOL) ? clExecuteur.Evenement(cl, EVT_GLISSE) : DeplaceLigne(cl, pt.x, pt.y);
    if (nGeste == EVT_SORTIE) return clExecuteur.Evenement(cl, EVT_SORTIE);
    if (nGeste == GESTE_POPUP) {
        // A combo posts its popup without a point. That does no harm, as only tables are searched
        // for a column.
        CChampDialogue* pclColonne = pclColonneAPopup(cl, hGetChamp(cl), pt);
        CChampDialogue& clQui = pclColonne ? *pclColonne : cl;
        // The event comes first, so that the program can prepare the popup, and it may close the
        // dialog instead.
        clExecuteur.Evenement(clQui, EVT_DEROULE);
        if (bOuvert(&clQui)) clExecuteur.OuvrePopupDuChamp(clQui);
        return;
    }
    if (nGeste == EVT_SURVOL) Survole(&cl);
    if (bOuvert(&cl) && bDeclare(cl, nGeste)) EvenementSouris(cl, m_clFenetre, nGeste, pt);
    if (nGeste != EVT_CLICDROIT || !bOuvert(&cl) || !cl.stGetDescription().bMot(u"menu")) return;
    // The name may lead to something that isn't a control of a dialog; that is reported in the
    // same way as a name that isn't found.
    auto* pclMenu =
        dynamic_cast<CChampDialogue*>(clExecuteur.stCherche(cl.stGetDescription().sGetMot(u"menu"), &m_clFenetre).pcl);
    if (!pclMenu) return clExecuteur.Faute("there is no menu for " + s8Bits(cl.sNomComplet()));
    // The point came in the coordinates of the field, while TrackPopupMenu wants those of the
    // screen.
    ClientToScreen(hGetChamp(cl), &pt);
    OuvreMenu(*pclMenu, pt);
}

// Between buttons that stay pressed, as pictures to choose from are: the nearest one in that direction.
HWND CVueDialogue::hVoisine(CChampDialogue& cl, WPARAM nTouche)
{
    const auto bBascule = [](const CChampDialogue& c) { return c.stGetDescription().uOptions & CHAMP_BASCULE; };
    const int dx = (nTouche == VK_RIGHT) - (nTouche == VK_LEFT), dy = (nTouche == VK_DOWN) - (nTouche == VK_UP);
    if (!bBascule(cl) || !(dx || dy)) return nullptr;
    const RECT rc = rcEcran(cl);
    // Starts with the control itself: if there is nothing in that direction, the focus stays and
    // the key is still used up.
    HWND hProche = hGetChamp(cl);
    for (LONG nProche = INT_MAX; const auto& pcl : m_clFenetre.tabGetChamps()) {
        if (!bBascule(*pcl) || pcl->pclGetParent() != cl.pclGetParent() || !pcl->bAffiche() || !pcl->bActif()) continue;
        const RECT rcAutre = rcEcran(*pcl);
        const LONG x = rcAutre.left - rc.left, y = rcAutre.top - rc.top;
        // The distance ahead plus the distance aside is the measure, and what lies more aside than
        // ahead is left out. For the Right key, a button 100 to the right and 10 lower counts 110;
        // one 40 to the right and 60 lower is rejected.
        const LONG nDevant = x * dx + y * dy, nACote = std::abs(x * dy) + std::abs(y * dx);
        if (nDevant <= nACote || nDevant + nACote >= nProche) continue;
        nProche = nDevant + nACote;
        hProche = hGetChamp(*pcl);
    }
    return hProche;
}

bool CVueDialogue::bTouche(CChampDialogue* pclChamp, WPARAM nTouche)
{
    // Bindings from the description come before the built-in keys. The key is used up even if its
    // actions aren't on offer just now, so it doesn't fall through to another meaning.
    if (const auto [pclQui, pst] = stLiaison(pclChamp, m_clFenetre, nTouche); pst) {
        if (gestes::bOfferte(m_clFenetre, pst->sActions)) CExecuteur::clGet().EnvoieActions(*pclQui, pst->sActions);
        return true;
    }
    // Ctrl must be up, because AltGr comes as Ctrl with Alt and is used to type characters.
    if (GetKeyState(VK_MENU) < 0 && GetKeyState(VK_CONTROL) >= 0 && clGetLettres().bTouche(nTouche)) return true;
    if (pclChamp && nTouche == VK_RETURN && pclChamp->stGetDescription().bMot(u"gives"))
        return CExecuteur::clGet().Evenement(*pclChamp, EVT_CLIC), true;
    if (pclChamp && bVersListe(*pclChamp, nTouche)) return bAgitSurListeFiltree(*pclChamp, nTouche);
    const bool bSurBande = pclChamp && pclChamp->stGetGenre().eChamp == enCHAMP::Onglet;
    if (bSurBande && (nTouche == VK_LEFT || nTouche == VK_RIGHT))
        return TourneVolet(*pclChamp, nTouche == VK_LEFT ? -1 : 1), true;
    if (const HWND h = pclChamp ? hVoisine(*pclChamp, nTouche) : nullptr) return SetFocus(h), true;
    if (!nSensVolet(nTouche)) return false;
    // Searched from the root, so that the keys also work inside an inner dialog; the first tab
    // control that is shown and active is the one that turns.
    for (const auto& pcl : m_clFenetre.clGetRacine().tabGetChamps())
        if (pcl->stGetGenre().eChamp == enCHAMP::Onglet && pcl->bAffiche() && pcl->bActif() &&
            !(pcl->stGetDescription().uPlace & PLACE_NU))
            return MontreVoletVoisin(*pcl, nSensVolet(nTouche)), true;
    return false;
}

// The keyboard goes on to the first field of the pane, not to whichever is next where the former one has gone.
void CVueDialogue::MontreVoletVoisin(CChampDialogue& clOnglet, int nSens)
{
    CFenetreDialogue& clRacine = m_clFenetre.clGetRacine();
    // Holds the root through the events that TourneVolet may cause.
    const auto pclVivante = clRacine.weak_from_this().lock();
    const HWND hBande = hGetChamp(clOnglet);
    const bool bSurBande = GetFocus() == hBande;
    TourneVolet(clOnglet, nSens);
    // Whoever turned the pane from the strip itself stays on it.
    if (bSurBande || !pclVivante->bOuverte()) return;
    // The fields of the new pane must be shown before the next one after the strip can be looked
    // for.
    clRacine.clGetVue().Actualise();
    DonneFocusChamp(GetNextDlgTabItem(clRacine.clGetVue().hGetFenetre(), hBande, FALSE));
}

bool CVueDialogue::bAgitSurListeFiltree(CChampDialogue& cl, WPARAM nTouche)
{
    auto* pclListe = dynamic_cast<CChampDialogue*>(
        CExecuteur::clGet().stCherche(cl.stGetDescription().sGetMot(u"filters"), &cl.clGetFenetre()).pcl);
    if (!pclListe) return CExecuteur::clGet().Faute(s8Bits(cl.sNomComplet()) + " filters what isn't there"), true;
    const stDESCCHAMP& st = pclListe->stGetDescription();
    const HWND hListe = hGetChamp(*pclListe);
    // Without a current row the list gets a Down key first, so that there is a row to act on.
    if (!pclListe->clGetLignes().nCourante()) SendMessageW(hListe, WM_KEYDOWN, VK_DOWN, 0);
    // Down moves the focus to the rows. Enter acts on the current row without moving the focus
    // here: a list with "gives" or a click action gets the key, any other the event of a double
    // click.
    if (nTouche != VK_RETURN)
        SetFocus(hListe);
    else if (st.bMot(u"gives") || st.tabActions.contains(EVT_CLIC))
        SendMessageW(hListe, WM_KEYDOWN, VK_RETURN, 0);
    else
        CExecuteur::clGet().Evenement(*pclListe, EVT_DOUBLECLIC);
    return true;
}

// ---- Between the fields -------------------------------------------------------------------------

bool CVueDialogue::bSourisSurFond(HWND hWnd, UINT uMsg, LPARAM lParam)
{
    // The second of two quick presses comes as a double click; taken as a press, it folds a
    // section again.
    const int nEvenement = nEvenementSouris(uMsg == WM_LBUTTONDBLCLK ? WM_LBUTTONDOWN : uMsg);
    if (!nEvenement) return false;
    const CExecuteur::CGarde clGarde(CExecuteur::clGet());
    POINT pt{GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)};
    ClientToScreen(hWnd, &pt);
    if (nEvenement == EVT_SURVOL) Survole(nullptr);
    // The event sent when the last control was left may have destroyed the window.
    if (!m_hWnd) return true;
    for (const auto& pcl : m_clFenetre.tabGetChamps()) {
        if (nEvenement != EVT_APPUI || !(pcl->stGetDescription().uPlace & PLACE_TIROIR) || !pcl->bAffiche()) continue;
        RECT rc = rcEcran(*pcl);
        // Only the title of the section opens and closes it, not the area beneath.
        rc.bottom = rc.top + HAUTEUR_TITRE_SECTION;
        if (!bPlace(m_tabChamps[pcl.get()]) || !PtInRect(&rc, pt)) continue;
        pcl->Ecrit(PROP_TIROIROUVERT, 0, !pcl->bTiroirOuvert());
        return CExecuteur::clGet().Evenement(*pcl, EVT_MODIFICATION), true;
    }
    if (!m_clFenetre.stGetDescription().tabActions.contains(nEvenement)) return false;
    // The message may have come to another window than the dialog's own, so the point goes through
    // screen coordinates to the dialog's.
    ScreenToClient(m_hWnd, &pt);
    return EvenementSouris(m_clFenetre, m_clFenetre, nEvenement, pt), true;
}

// ---- The strip of a tab control -----------------------------------------------------------------

void CVueDialogue::ActualiseOnglets(CChampDialogue& cl, HWND hWnd)
{
    const auto bMontre = [&](int i) { return nEntierDe(cl.clLit(PROP_VISIBLE, i)) != 0; };
    int nPremier = 0;
    // Runs backwards, so that nPremier ends as the lowest visible pane: with 2 and 4 visible it is
    // first 4, then 2. It stays 0 if none is.
    for (int i = cl.clGetLignes().nNombre(); i >= 1; --i) {
        if (bMontre(i)) nPremier = i;
        bFixeEtatOnglet(hWnd, i - 1, bMontre(i), nEntierDe(cl.clLit(PROP_ETAT, i)) == ETAT_ACTIF,
                        stLitLigne(sTexteDe(cl.clLit(PROP_BULLE, i))).sTexte.c_str());
    }
    const int nCourant = nEntier32De(cl.clLit(VALEUR_CHAMP, 0));
    if (nPremier && nCourant && !bMontre(nCourant)) { // the pane shown has gone
        // The value is written before the event, so that the program finds the new pane in it.
        cl.Ecrit(VALEUR_CHAMP, 0, std::int64_t{nPremier});
        CExecuteur::clGet().Evenement(cl, EVT_MODIFICATION);
    }
    // Read again, since the lines above or the program may have changed the value. The strip
    // counts from 0, so pane 1 becomes 0.
    bFixeValeurChamp(hWnd, nEntier32De(cl.clLit(VALEUR_CHAMP, 0)) - 1);
}
