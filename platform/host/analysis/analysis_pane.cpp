/*
 * Shows the files, views and queries of the current project as a tree in a plain list box, and
 * lets the user open, drag, rename, delete and describe them. Actualise compares the project, the
 * analysis, its version and the queries with what it saw last, and Remplit then builds the rows
 * again. Each row has its path, "file" or "file.item", at the same index in m_tabChemins, and
 * clicks, keys and the menu find their target through it. The menu hands changes to the functions
 * of analysis_changes.h and ends in Actualise, which brings the result back into the list.
 */
#include "platform/host/analysis/analysis_pane.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "binding/model/analysis_clipboard.h"
#include "platform/host/analysis/analysis_changes.h"
#include "platform/host/analysis/analysis_texts.h"
#include "platform/host/analysis/column_types.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/application.h"
#include "platform/host/interface/project/queries.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/host/shell/text_question.h"
#include "platform/mfc/ole.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <cstring>

// LBN_SELCHANGE comes from the child with the id AFX_IDW_PANE_FIRST, so Create has to give the
// list that id, and LBS_NOTIFY with it.
BEGIN_MESSAGE_MAP(CBarreAnalyse, CControlBar)
ON_WM_SIZE()
ON_WM_CONTEXTMENU()
ON_CONTROL(LBN_SELCHANGE, AFX_IDW_PANE_FIRST, &CBarreAnalyse::OnChoix)
END_MESSAGE_MAP()

namespace {
constexpr UINT ID_ANALYSE = 0xE803;
constexpr int LARGEUR_ANALYSE = 230;
// TrackPopupMenu returns 0 when the user chooses nothing, so commands start at 1. DECRIRE stays
// the highest, because DECRIRE + i stands for the text i and the menu's handler tests for >=
// DECRIRE.
constexpr UINT RENOMMER = 1, SUPPRIMER = 2, CHANGERTYPE = 3, CHOISIR = 4, CHAMP = 5,
               DECRIRE = 10; // and the texts behind that

CProjetHote* pGetProjet(CApplicationHote& clHote) { return clHote.clGetEnvironnement().pGetProjetCourant(); }

// A view or a query may name what has gone: then it has no items.
bool bIllisible(const std::u16string& sFichier)
{
    // True only for a source that is found and has no items. A name that neither the analysis nor
    // the queries know gives false.
    CProjetHote* pclProjet = CApplicationHote::pGetProjet();
    CAnalyseSqlite* pclAnalyse = pclProjet ? pclProjet->pGetAnalyseSqlite() : nullptr;
    if (!pclAnalyse) return false;
    CTReference<IFichierGenerique> cl = pclAnalyse->pGetFichier(sFichier.c_str());
    if (!cl) cl = pclProjet->clGetDonnees().pGetRequete(sFichier.c_str());
    return cl && !cl->nGetNbRubriques();
}

// What the menu is for: nothing, a file, or an item of one.
struct stCIBLE
{
    // Empty for a row that only shows a message, or for no row at all.
    std::u16string sChemin;
    bool bRubrique = false, bRequete = false;
    CTReference<IRubriqueGenerique> clRubrique{};
    bool bCle = false;  // on several items
    bool bSuit = false; // what it is follows from other items
};

stCIBLE stGetCible(CProjetHote& clProjet, const std::u16string& sChemin)
{
    // For "CLIENT.NOM" nPoint is 6: the file is "CLIENT" and the item starts at 7, "NOM". Without
    // a point nPoint is npos, and substr(0, npos) gives the whole path as the file.
    const std::size_t nPoint = sChemin.find(u'.');
    const CXYString sFichier(sChemin.substr(0, nPoint).c_str());
    stCIBLE st{.sChemin = sChemin, .bRubrique = nPoint != sChemin.npos};
    CAnalyseSqlite* pclAnalyse = clProjet.pGetAnalyseSqlite();
    st.bRequete = clProjet.nGetTypeElement(sFichier) == TYPEELEMENT_REQUETE;
    if (const auto clFichier = st.bRubrique && pclAnalyse ? pclAnalyse->pGetFichier(sFichier) : nullptr)
        st.clRubrique = clFichier->pGetRubrique(CXYString(sChemin.substr(nPoint + 1).c_str()));
    st.bCle = st.clRubrique && st.clRubrique->nGetType() == TYPE_CLECOMPOSEE;
    // A query itself doesn't count here, so it can still be renamed.
    st.bSuit = st.bCle || (!st.bRequete && pclAnalyse && pclAnalyse->pGetVue(sFichier));
    return st;
}

// The order matters: the index is added to DECRIRE in the menu, and Decrit casts the same index to
// eTEXTE.
constexpr UINT DESCRIPTIONS[] = {TEXTEANALYSE_LIBELLE, TEXTEANALYSE_MASQUE, TEXTEANALYSE_NOTE};

// Only what can be done: a query's items follow from its text, those of a view from its own, and a key on several items
// from these, but it can go before them.
UINT nChoisitCommande(const stCIBLE& st, POINT pt, HWND hWnd)
{
    const HMENU hMenu = CreatePopupMenu();
    const auto Ajoute = [&](UINT nCommande, UINT nTexte) {
        AppendMenuW(hMenu, 0, nCommande, sTexteHote(nTexte).c_str());
    };
    if (!st.bSuit && !st.sChemin.empty()) Ajoute(RENOMMER, TEXTEANALYSE_RENOMMER);
    // A view can go as a whole and a key on several items by itself, but not a single item of a
    // view. For that one the menu has only the descriptions and the choice of a database.
    if ((!st.bSuit || !st.bRubrique || st.bCle) && !st.sChemin.empty()) Ajoute(SUPPRIMER, TEXTEANALYSE_SUPPRIMER);
    if (!st.bSuit && st.bRubrique) Ajoute(CHANGERTYPE, TEXTEANALYSE_CHANGERTYPE);
    for (UINT i = 0; st.bRubrique && i < std::size(DESCRIPTIONS); ++i) Ajoute(DECRIRE + i, DESCRIPTIONS[i]);
    if (st.clRubrique && !st.bSuit) Ajoute(CHAMP, TEXTEANALYSE_CHAMP);
    if (!st.sChemin.empty()) AppendMenuW(hMenu, MF_SEPARATOR, 0, nullptr);
    Ajoute(CHOISIR, TEXTEANALYSE_CHOISIR);
    const UINT nChoix = TrackPopupMenu(hMenu, TPM_RETURNCMD, pt.x, pt.y, 0, hWnd, nullptr);
    DestroyMenu(hMenu);
    return nChoix;
}

// What can't be stays there to be corrected.
bool bDemande(const std::u16string& sQuestion, std::u16string& sTexte, const auto& fChange, const auto& fPossible)
{
    while (bSaisit(sQuestion, sTexte)) {
        const bool bFait = fChange(CXYString(sTexte.c_str()));
        if (bFait || fPossible()) return bFait;
    }
    return false;
}

void Decrit(CApplicationHote& clHote, const std::u16string& sChemin, UINT nDescription)
{
    using enum CAnalyseSqlite::eTEXTE;
    const CXYString sNom(sChemin.c_str());
    const auto eTexte = static_cast<CAnalyseSqlite::eTEXTE>(nDescription);
    std::u16string sQuoi = sTexteHote(DESCRIPTIONS[nDescription]);
    // Takes the points off the end of the menu's text, so "Mask..." becomes "Mask" within the
    // question. With nothing but points, npos + 1 is 0 and the whole text goes.
    sQuoi.erase(sQuoi.find_last_not_of(u'.') + 1);
    const std::u16string sQuestion = sTexteHote(TEXTEANALYSE_NOUVEAUTEXTE, sQuoi.c_str(), sChemin.c_str());
    std::u16string sTexte = pGetProjet(clHote)->pGetAnalyseSqlite()->sGetDescription(sNom, eTexte).sGetChaine();
    const auto bDecrit = [&](const CXYString& s) { return bDecritAnalyse(clHote, sNom, eTexte, s); };
    // A note has its own input, which gets the change as a callback. Of the others only a mask can
    // be refused for its text and asked for again; a caption is asked for once.
    if (eTexte == NOTE)
        bSaisitTexte(sQuestion, sTexte, [&] { return bDecrit(CXYString(sTexte.c_str())); });
    else
        bDemande(sQuestion, sTexte, bDecrit,
                 [&] { return eTexte != MASQUE || !nRefusMasqueAnalyse(clHote, sNom, CXYString(sTexte.c_str())); });
}
} // namespace

// Drags the paths as one block: a WORD, the count as an int, then for each path a WORD for its
// kind and four texts that end with a zero byte. "CLIENT.NOM" of a file alone takes 6 bytes of
// header and 2 + 1 + 7 + 4 + 1 = 15 for itself, 21 in all. Returns once the drag is over, with
// DROPEFFECT_NONE when nothing took it.
DROPEFFECT dwGlisseAnalyse(const std::vector<std::u16string>& tabChemins)
{
    constexpr WORD NIVEAU = 3;
    constexpr UINT PAGE_ANSI = 1252;
    std::string s;
    // Copies the value's bytes as they are, without padding, so the type of the argument sets the
    // width in the block. That is why the count and the kind are cast before they are written.
    const auto Ecrit = [&](const auto& valeur) { s.append(reinterpret_cast<const char*>(&valeur), sizeof valeur); };
    Ecrit(NIVEAU);
    Ecrit(static_cast<int>(tabChemins.size()));
    for (const std::u16string& sChemin : tabChemins) {
        const std::size_t n = sChemin.find(u'.');
        const std::u16string sFichier = sChemin.substr(0, n),
                             sRubrique = n == sChemin.npos ? u"" : sChemin.substr(n + 1);
        IProjetHote* pclProjet = pGetProjetCourant();
        const bool bRequete = pclProjet && pclProjet->nGetTypeElement(sFichier.c_str()) == TYPEELEMENT_REQUETE;
        Ecrit(static_cast<WORD>(bRequete ? n == sChemin.npos ? ANALYSE_FICHIEREXTERNE : ANALYSE_RUBRIQUEEXTERNE
                                : n == sChemin.npos ? ANALYSE_FICHIER
                                                    : ANALYSE_RUBRIQUE));
        // The analysis has no name: a project has only one.
        for (const std::u16string& sTexte :
             {std::u16string(), sFichier, sRubrique, bRequete ? sFichier : std::u16string()})
            s += s8Bits(sTexte, PAGE_ANSI) + '\0';
    }
    const HGLOBAL hBloc = GlobalAlloc(GMEM_MOVEABLE, s.size());
    std::memcpy(GlobalLock(hBloc), s.data(), s.size());
    GlobalUnlock(hBloc);
    auto* pclSource = new COleDataSource;
    // From here on the data source owns the block, which therefore isn't freed here.
    pclSource->CacheGlobalData(static_cast<CLIPFORMAT>(RegisterClipboardFormatW(u"CF_KXANALYSE")), hBloc);
    const DROPEFFECT dwEffet = pclSource->DoDragDrop(DROPEFFECT_COPY);
    // Gives up the reference that new created; delete would be wrong for an object that counts its
    // references.
    pclSource->InternalRelease();
    return dwEffet;
}

// ---- The pane -------------------------------------------------------------------------------------------------------

BOOL CBarreAnalyse::Create(CFrameWnd* pclCadre)
{
    SetBarStyle(CBRS_ALIGN_RIGHT | CBRS_BORDER_LEFT);
    const LPCWSTR pszClasse =
        AfxRegisterWndClass(0, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)), ::GetSysColorBrush(COLOR_3DFACE));
    // Both windows start with an empty rectangle; the frame's layout sizes the pane, and OnSize
    // then the list. The list must not get LBS_SORT, or its rows would no longer match
    // m_tabChemins.
    if (!CreateEx(0, pszClasse, nullptr, WS_CHILD | WS_CLIPSIBLINGS | WS_CLIPCHILDREN, RECT{}, pclCadre, ID_ANALYSE) ||
        !m_clListe.Create(WS_CHILD | WS_VISIBLE | WS_VSCROLL | LBS_NOTIFY, RECT{}, this, AFX_IDW_PANE_FIRST))
        return FALSE;
    constexpr UINT LIGNE = 20;
    m_clListe.SetItemHeight(0, LIGNE);
    return TRUE;
}

// The width is fixed; the height is more than any frame has, and the layout cuts it down to what
// is there.
SIZE CBarreAnalyse::CalcFixedLayout(BOOL, BOOL) { return {LARGEUR_ANALYSE, 32767}; }
// Leaves one pixel free on the left, where the pane has its border.
void CBarreAnalyse::OnSize(UINT, int cx, int cy) { m_clListe.SetWindowPos(nullptr, 1, 0, cx - 1, cy, SWP_NOZORDER); }

void CBarreAnalyse::Actualise()
{
    CProjetHote* pclProjet = CApplicationHote::pGetProjet();
    CAnalyseSqlite* pclAnalyse = pclProjet ? pclProjet->pGetAnalyseSqlite() : nullptr;
    std::vector<CXYString> tabRequetes;
    if (pclProjet) tabRequetes = pclProjet->tabGetElements(TYPEELEMENT_REQUETE);
    // Comes before the version is read, so that a version changed by reading the queries again is
    // noticed in this same call.
    if (std::exchange(m_tabRequetes, tabRequetes) != tabRequetes && pclAnalyse) pclAnalyse->RelitRequetes();
    const DWORD nVersion = pclAnalyse ? pclAnalyse->nGetVersion() : 0;
    // With || a new project would skip the second exchange, and the next call would take the
    // analysis for a new one. The single | makes both happen.
    const bool bAutre =
        (std::exchange(m_pclProjet, pclProjet) != pclProjet) | (std::exchange(m_pclAnalyse, pclAnalyse) != pclAnalyse);
    const bool bChangee = std::exchange(m_nVersion, nVersion) != nVersion;
    m_bPerimee |= bChangee || bAutre;
    // While the pane is hidden, && leaves m_bPerimee set, so changes add up and the first call
    // after it is shown fills the list once.
    if ((GetStyle() & WS_VISIBLE) && std::exchange(m_bPerimee, false)) Remplit();
    // Windows read again only when the same analysis of the same project has a new version;
    // another project or analysis isn't a change of their data.
    if (bChangee && !bAutre) MontreDonneesChangees(CApplicationHote::clGet());
}

// Items are read when their file is opened.
void CBarreAnalyse::Remplit()
{
    // ResetContent loses the scroll position and the selection. The selection is kept as a path,
    // since row numbers shift when files open, close or go.
    const int nHaut = m_clListe.GetTopIndex();
    const std::u16string sSelection = sGetChemin(m_clListe.GetCurSel());
    m_clListe.SetRedraw(FALSE);
    m_clListe.ResetContent();
    m_tabChemins.clear();
    // The one place that adds rows: text and path go in together, which keeps both lists at the
    // same length.
    const auto Ajoute = [&](const std::u16string& sTexte, const std::u16string& sChemin) {
        m_clListe.AddString(sTexte.c_str());
        m_tabChemins.push_back(sChemin);
    };
    CProjetHote* pclProjet = CApplicationHote::pGetProjet();
    CAnalyseSqlite* pclAnalyse = pclProjet ? pclProjet->pGetAnalyseSqlite() : nullptr;
    // Without a usable analysis this is row 0, with an empty path, and Ouvre takes exactly that
    // for the wish to choose a database. No row may come before it.
    if (pclProjet && (!pclAnalyse || !pclAnalyse->bValide())) Ajoute(sTexteHote(TEXTEANALYSE_CHOISIR), {});
    if (pclAnalyse && !pclAnalyse->bValide()) Ajoute(pclAnalyse->sGetErreur().sGetChaine(), {});
    const auto AjouteFichier = [&](IFichierGenerique& clFichier) {
        const std::u16string sFichier = clFichier.sGetNom().sGetChaine();
        const bool bOuvert = m_tabOuverts.contains(sFichier);
        Ajoute((bOuvert ? u"▾ " : u"▸ ") + sFichier, sFichier);
        for (WORD i = 0; bOuvert && i < clFichier.nGetNbRubriques(); i++) {
            const auto clRubrique = clFichier.pGetRubrique(i);
            const std::u16string sNom = clRubrique->sGetNom().sGetChaine();
            Ajoute((clRubrique->nGetGenreCle() ? u"    ⚷ " : u"      ") + sNom, sFichier + u"." + sNom);
        }
        // An open source without items shows its error in their place. The empty path makes Ouvre
        // show the whole text in a message.
        if (auto* pclSource = dynamic_cast<CSourceDonnees*>(&clFichier);
            bOuvert && pclSource && !clFichier.nGetNbRubriques())
            Ajoute(u"      " + sLarge(pclSource->sGetErreur()), {});
    };
    for (WORD i = 0; pclAnalyse && i < pclAnalyse->nGetNbFichiers(); i++) AjouteFichier(*pclAnalyse->pGetFichier(i));
    for (WORD i = 0; pclAnalyse && i < pclAnalyse->nGetNbVues(); i++) AjouteFichier(*pclAnalyse->pGetVue(i));
    if (pclProjet)
        for (const CXYString& sNom : pclProjet->tabGetElements(TYPEELEMENT_REQUETE))
            if (const auto clRequete = pclProjet->clGetDonnees().pGetRequete(sNom)) AjouteFichier(*clRequete);
    Selectionne(sSelection);
    m_clListe.SetTopIndex(nHaut);
    m_clListe.SetRedraw();
    ::RedrawWindow(m_clListe.m_hWnd, nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_FRAME);
}

void CBarreAnalyse::Selectionne(const std::u16string& sChemin)
{
    // An empty path would match the first message row, so it selects nothing. A path that isn't
    // found leaves the selection as it is.
    const auto it = sChemin.empty() ? m_tabChemins.end() : std::ranges::find(m_tabChemins, sChemin);
    if (it != m_tabChemins.end()) m_clListe.SetCurSel(static_cast<int>(it - m_tabChemins.begin()));
}

void CBarreAnalyse::Montre(const std::u16string& sFichier)
{
    m_tabOuverts.insert(sFichier);
    // The rows must be there before one can be selected, so this fills the list even when the pane
    // is hidden.
    Remplit();
    Selectionne(sFichier);
    m_clListe.SetTopIndex(m_clListe.GetCurSel());
}

std::u16string CBarreAnalyse::sGetChemin(int nLigne) const
{
    // GetCurSel gives -1 without a selection, which ends up here as an empty path. ssize is
    // signed, so the comparison with a negative row holds.
    return nLigne >= 0 && nLigne < std::ssize(m_tabChemins) ? m_tabChemins[nLigne] : std::u16string();
}

// Up and down only go through the rows. One that is dragged goes to a window, one that is clicked opens: once, also
// with a double click.
void CBarreAnalyse::OnChoix()
{
    // The list also reports a new selection for the arrow keys; GetKeyState is negative only while
    // the button is down.
    if (::GetKeyState(VK_LBUTTON) >= 0) return;
    const int nLigne = m_clListe.GetCurSel();
    const std::u16string sChemin = sGetChemin(nLigne);
    const DWORD dwAvant = std::exchange(m_dwClic, ::GetTickCount());
    // A second click on the same path within the double click time doesn't open again, or it would
    // close what the first one opened. With 500 ms, clicks at 1000 and 1200 are one double click.
    // The unsigned difference stays right when the tick count wraps.
    const bool bSecond = std::exchange(m_sClique, sChemin) == sChemin && m_dwClic - dwAvant < ::GetDoubleClickTime();
    const bool bSansGlisser = sChemin.empty() || bIllisible(sChemin);
    // The drag comes first and waits for the button; only when nothing was dropped does the press
    // count as a click. Messages and sources without items skip the drag.
    if ((bSansGlisser || dwGlisseAnalyse({sChemin}) == DROPEFFECT_NONE) && !bSecond) Ouvre(nLigne);
}

BOOL CBarreAnalyse::PreTranslateMessage(MSG* pMsg)
{
    if (pMsg->message != WM_KEYDOWN || pMsg->hwnd != m_clListe.m_hWnd) return CControlBar::PreTranslateMessage(pMsg);
    const int nLigne = m_clListe.GetCurSel();
    const std::u16string sChemin = sGetChemin(nLigne), sFichier = sChemin.substr(0, sChemin.find(u'.'));
    const bool bOuvert = m_tabOuverts.contains(sFichier);
    // Right opens a closed file, and Left goes back to the file or closes it. Where they have
    // nothing to do, both are still swallowed, as the list box would move the selection with them.
    if (pMsg->wParam == VK_RETURN || pMsg->wParam == VK_SPACE ||
        (pMsg->wParam == VK_RIGHT && !bOuvert && !sChemin.empty()))
        Ouvre(nLigne);
    else if (pMsg->wParam == VK_LEFT && bOuvert) { // from an item to its file, which then closes
        Selectionne(sFichier);
        if (sChemin == sFichier) Ouvre(nLigne);
    } else if (pMsg->wParam != VK_LEFT && pMsg->wParam != VK_RIGHT)
        return CControlBar::PreTranslateMessage(pMsg);
    return TRUE;
}

void CBarreAnalyse::Ouvre(int nLigne)
{
    const std::u16string sChemin = sGetChemin(nLigne);
    if (nLigne == 0 && sChemin.empty()) return ChoisitBase();
    if (nLigne > 0 && sChemin.empty()) { // too long for the pane
        CString sErreur;
        m_clListe.GetText(nLigne, sErreur);
        AfxMessageBox(sErreur, MB_OK | MB_ICONEXCLAMATION);
    }
    if (sChemin.empty() || sChemin.find(u'.') != sChemin.npos) return;
    // Toggles: erase gives 0 for a file that wasn't open, which is then inserted.
    if (!m_tabOuverts.erase(sChemin)) m_tabOuverts.insert(sChemin);
    Remplit();
}

void CBarreAnalyse::ChoisitBase()
{
    CProjetHote* pclProjet = CApplicationHote::pGetProjet();
    if (!pclProjet) return;
    CFileDialog clDialogue(TRUE, u"db", nullptr, OFN_HIDEREADONLY | OFN_FILEMUSTEXIST,
                           sTexteHote(TEXTEANALYSE_FILTRE).c_str(), this);
    // lpstrInitialDir keeps only a pointer, so this string has to live until DoModal returns.
    const CXYString sDossier = pclProjet->sGetRepertoire();
    clDialogue.m_ofn.lpstrInitialDir = sDossier.sGetChaine();
    if (clDialogue.DoModal() != IDOK) return m_clListe.SetCurSel(-1), void();
    CXYString sErreur;
    if (!pclProjet->bChoisitAnalyse(sCheminSysteme(sCheminReel(clDialogue.GetPathName().GetString())), sErreur))
        AfxMessageBox(sErreur.sGetChaine(), MB_OK | MB_ICONEXCLAMATION);
    Actualise();
}

void CBarreAnalyse::Renomme(const std::u16string& sChemin)
{
    auto& clHote = CApplicationHote::clGet();
    const std::size_t nNom = sChemin.find(u'.') + 1; // 0 for a file
    std::u16string sTexte = sChemin.substr(nNom);
    if (!bDemande(
            sTexteHote(TEXTEANALYSE_NOUVEAUNOM, sChemin.c_str()), sTexte,
            [&](const CXYString& s) { return bRenommeAnalyse(clHote, CXYString(sChemin.c_str()), s); },
            [&] { return bNomAnalysePossible(sTexte); }))
        return;
    // "CLIENT.NOM" with the answer "TITRE" gives "CLIENT." + "TITRE"; for a file the prefix is
    // empty and the answer is the whole path.
    const std::u16string sNouveau = sChemin.substr(0, nNom) + sTexte;
    // An open file stays open under its new name.
    if (m_tabOuverts.erase(sChemin)) m_tabOuverts.insert(sNouveau);
    Remplit();
    // Remplit looks for the former path, which is gone, so the new one is selected afterwards.
    Selectionne(sNouveau);
}

void CBarreAnalyse::OnContextMenu(CWnd*, POINT pt)
{
    auto& clHote = CApplicationHote::clGet();
    int nLigne = m_clListe.GetCurSel();
    if (pt.x == -1 && pt.y == -1) { // by a key
        RECT rc{};
        m_clListe.GetItemRect(nLigne, &rc);
        pt = {rc.left, rc.bottom};
        ::ClientToScreen(m_clListe.m_hWnd, &pt);
    } else {
        // With the mouse the row under the pointer counts, not the selected one.
        POINT ptListe = pt;
        ::ScreenToClient(m_clListe.m_hWnd, &ptListe);
        BOOL bDehors = FALSE;
        nLigne = static_cast<int>(m_clListe.ItemFromPoint(ptListe, bDehors));
        // ItemFromPoint gives the nearest row even for a point below the last one. With -1 the
        // path is empty and the menu offers only the choice of a database.
        if (bDehors) nLigne = -1;
    }
    if (!pGetProjet(clHote)) return;
    const std::u16string sChemin = sGetChemin(nLigne);
    m_clListe.SetCurSel(nLigne);
    const stCIBLE st = stGetCible(*pGetProjet(clHote), sChemin);
    if (st.bRequete && st.bRubrique) return;
    const UINT nChoix = nChoisitCommande(st, pt, m_hWnd);
    if (nChoix == CHOISIR) return ChoisitBase();
    // The menu has CHAMP only when clRubrique was found, so it can be dereferenced here.
    if (nChoix == CHAMP) DecritChampAnalyse(clHote, *st.clRubrique);
    const CXYString sNom(sChemin.c_str());
    const UINT nConfirme = st.bCle ? UINT{TEXTEANALYSE_CONFIRMECLE} : UINT{TEXTEANALYSE_CONFIRME};
    const std::u16string sConfirme =
        st.bRequete ? clHote.clGetEnvironnement().sQuestionRetrait(sNom) : sTexteHote(nConfirme, sChemin.c_str());
    if (nChoix == SUPPRIMER && AfxMessageBox(sConfirme.c_str(), MB_YESNO | MB_DEFBUTTON2 | MB_ICONQUESTION) == IDYES)
        bSupprimeAnalyse(clHote, sNom);
    if (nChoix == RENOMMER) Renomme(sChemin);
    if (nChoix == CHANGERTYPE) {
        // The question starts with the present type, and comes back only while bTypePossible
        // rejects what was typed.
        std::u16string sTexte = pGetProjet(clHote)->pGetAnalyseSqlite()->sGetType(sNom).sGetChaine();
        bDemande(
            sTexteHote(TEXTEANALYSE_NOUVEAUTYPE, sChemin.c_str()), sTexte,
            [&](const CXYString& s) { return bChangeTypeAnalyse(clHote, sNom, s); },
            [&] { return bTypePossible(s8Bits(sTexte)); });
    }
    // A choice of 11, for example, is index 1 of DESCRIPTIONS, the mask. A menu closed without a
    // choice gives 0 and passes all these tests.
    if (nChoix >= DECRIRE) Decrit(clHote, sChemin, nChoix - DECRIRE);
    Actualise();
}
