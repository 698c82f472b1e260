/*
 * Shows the properties that a client lists, in a tree by category, and edits one value at a time
 * in a field laid over its row. The client fills m_tabLignes through the Ajoute methods, and
 * Montre brings the tree in line. An edited value goes through bPrend to the client, and the list
 * is asked for again when idle. m_tabMontrees holds the rows as last shown, and m_tabArbre leads
 * from a tree row to its index in m_tabLignes, with -1 for a category. m_hSaisie and m_nEditee
 * belong together: the open field and its tree row.
 */
#include "platform/host/shell/property_pane.h"

#include "base/text/access_letters.h"
#include "base/text/dates_and_colours.h"
#include "base/text/simple_heap_text.h"
#include "base/text/text_coding.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/live/drawing/rich_text.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/dialog_focus.h"
#include "platform/windows/fields.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <limits>

BEGIN_MESSAGE_MAP(CVoletProprietes, CWnd)
ON_WM_SIZE()
ON_WM_PAINT()
ON_MESSAGE(WM_IDLEUPDATECMDUI, &CVoletProprietes::OnIdle)
END_MESSAGE_MAP()

namespace {
constexpr int HAUTEUR_TITRE = 22, MARGE_TITRE = 6, HAUTEUR_LIGNES = 90;
constexpr int LARGEUR_NOMMIN = 140, LARGEUR_VALEURMIN = 60, COLONNE_VALEUR = 1;

// The changed property, on its way back to the editor.
class CElementPanneau : public IElementPanneau
{
public:
    CElementPanneau(const CVoletProprietes::stLIGNE& st, const CAny& clValeur) : m_st(st), m_clValeur(clValeur) {}
    int nGetIdLibelle() override { return static_cast<int>(m_st.nLibelle); }
    CXYString sGetNom() override { return CXYString(m_st.sNom.c_str()); }
    CAny clGetValeur() override { return m_clValeur; }

private:
    // A reference, so the row must outlive this object. bPrend makes one for the length of a
    // single call.
    const CVoletProprietes::stLIGNE& m_st;
    const CAny m_clValeur;
};

bool bCouleur(int nSaisie) { return nSaisie == SAISIEPANNEAU_COULEUR || nSaisie == SAISIEPANNEAU_COULEURSTYLE; }
std::u16string sTexteCouleur(int nCouleur)
{
    const auto cl = static_cast<COLORREF>(nCouleur);
    if (bEstCouleurRGB(cl)) return sCouleurEnHexa(cl);
    CTString sNom;
    // An invalid colour, or one without a name, shows the default text. bLitNombre turns that text
    // back into COULEUR_INVALIDE.
    return cl != COULEUR_INVALIDE && bNomCouleur(cl, sNom) ? static_cast<const char16_t*>(sNom)
                                                           : sTexteHote(TEXTESHELL_PARDEFAUT);
}

// A colour, or a number. False for anything else. Who empties a colour wants the one that the project says.
bool bLitNombre(const std::u16string& sTexte, bool bCouleur, int& nValeur)
{
    COLORREF cl = COULEUR_INVALIDE;
    // For an empty or default text cl stays COULEUR_INVALIDE, because bLitCouleur isn't reached. A
    // text that bLitCouleur refuses may still be a plain number below.
    if (bCouleur && (sTexte.empty() || sTexte == sTexteHote(TEXTESHELL_PARDEFAUT) || bLitCouleur(sTexte, cl)))
        return nValeur = static_cast<int>(cl), true;
    char16_t* pszFin = nullptr;
    nValeur = wcstol(sTexte.c_str(), &pszFin, 10);
    // The whole text must be digits: "12" is taken, "12px" isn't. An empty text leaves pszFin at
    // its end too, so it is tested separately. nValeur is written in any case.
    return !sTexte.empty() && !*pszFin;
}

// In a text of several lines, each ends with one character.
std::u16string sTexteSaisie(HWND hSaisie)
{
    std::u16string s = sTexteChamp(hSaisie);
    // stAjoute removes these characters as well, so an untouched text compares equal to the listed
    // one.
    std::erase(s, u'\r');
    return s;
}

// A row of the pane has a single line.
std::u16string sEnUneLigne(const std::u16string& sValeur)
{
    std::u16string s;
    // For display only. The field gets the text with its line breaks.
    for (const char16_t c : sValeur) c == u'\n' ? s += u", " : s += c;
    return s;
}

// The field of these kinds gets a button that leads to Choisit.
bool bChoisissable(int nSaisie) { return bCouleur(nSaisie) || nSaisie == SAISIEPANNEAU_IMAGE; }

// In a list the arrows choose, in a text of several lines they go through these.
bool bPrendFleches(const CVoletProprietes::stLIGNE& st)
{
    return !st.tabChoix.empty() || st.nSaisie == SAISIEPANNEAU_LIGNES;
}

// A negative state means that the key is down, so Shift+Tab goes backwards.
int nPasTab() { return ::GetKeyState(VK_SHIFT) < 0 ? -1 : 1; }
} // namespace

BOOL CVoletProprietes::Create(CWnd* pclParent)
{
    const LPCWSTR pszClasse =
        AfxRegisterWndClass(0, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)), ::GetSysColorBrush(COLOR_WINDOW));
    if (!CreateEx(0, pszClasse, nullptr, WS_CHILD | WS_CLIPCHILDREN, RECT{}, pclParent, 0)) return FALSE;
    m_hArbre = hCreeChamp(enCHAMP::Arbre, m_hWnd, 1, RECT{});
    bFixeAspectCellules(m_hArbre, [this](int nLigne, int nColonne) {
        stASPECTCELLULE st;
        const int n = nGetPropriete(nLigne);
        // A category, or a row that m_tabArbre doesn't know.
        if (n < 0) {
            st.nFond = ::GetSysColor(COLOR_3DFACE);
            return st;
        }
        if (nColonne != COLONNE_VALEUR) st.sBulle = m_tabLignes[n].sDescription; // of a value: what is cut off
        st.bGrisee = m_tabLignes[n].bLecture && nColonne == COLONNE_VALEUR;
        return st;
    });
    EcouteChamp(m_hArbre, [this](const stEVTCHAMP& st) {
        // A click opens whatever can be edited. When just the current row changes, lists and texts
        // of several lines stay closed, since their field would hold the arrow keys and stop the
        // way through the rows.
        if (st.eGenre == enEVTCHAMP::Clic) EditeLigne(nLigneCourante(m_hArbre));
        if (st.eGenre == enEVTCHAMP::Ligne) EditeLigne(nLigneCourante(m_hArbre), true);
        // Folds are kept by the name of the category, so they hold for the next client too.
        if (st.eGenre == enEVTCHAMP::Pli && nGetPropriete(st.nLigne) < 0) {
            const std::u16string sCategorie = sCellule(m_hArbre, st.nLigne);
            bLignePliee(m_hArbre, st.nLigne) ? void(m_tabRepliees.insert(sCategorie))
                                             : void(m_tabRepliees.erase(sCategorie));
        }
    });
    return TRUE;
}

void CVoletProprietes::OnSize(UINT, int cx, int cy)
{
    ::SetWindowPos(m_hArbre, nullptr, 0, HAUTEUR_TITRE, cx, std::max(0, cy - HAUTEUR_TITRE),
                   SWP_NOZORDER | SWP_NOACTIVATE);
    // The scroll bar's width is always left free, so that it covers no value when it appears.
    const int nLibre = cx - ::GetSystemMetrics(SM_CXVSCROLL) - 2;
    // With 300 free, names get 165 and values 135. With 180, names are held at 140 and values at
    // 60, which together is wider than the room.
    const int nNom = std::max(LARGEUR_NOMMIN, nLibre * 11 / 20), nValeur = nLibre - nNom; // names are the longer ones
    bFixeColonnes(m_hArbre, {{sTexteHote(TEXTESHELL_PROPRIETE), nNom},
                             {sTexteHote(TEXTESHELL_VALEUR), std::max(nValeur, LARGEUR_VALEURMIN)}});
    // The field is a window of its own above the tree and has to be moved along.
    PlaceSaisie();
}

// ---- What the editor lists ------------------------------------------------------------------------------------------

void CVoletProprietes::FixeClient(CTReference<IModifieurClient_Objet> clClient)
{
    // Must come before m_clClient changes, because bFermeSaisie hands the value to the client held
    // there. If that one is no longer valid, the input is dropped.
    bFermeSaisie(m_clClient && m_clClient->bValide()); // the input was meant for the former client
    m_clClient = std::move(clClient);
    // The listing waits for OnIdle, so several changes of client in a row cost just one.
    m_bPerime = true;
}

// Not while the mouse drags something, nor for a hidden pane.
LRESULT CVoletProprietes::OnIdle(WPARAM, LPARAM)
{
    // m_bPerime stays set when this doesn't apply, so the listing is put off and not lost.
    if (m_bPerime && (GetStyle() & WS_VISIBLE) && !::GetCapture()) Actualise();
    // The row may have been scrolled or folded since, and the field follows it here.
    PlaceSaisie();
    return 0;
}

void CVoletProprietes::Actualise()
{
    // Reset before the client is asked, so that a mark set during the listing brings another one.
    m_bPerime = false;
    m_tabLignes.clear();
    if (m_clClient && m_clClient->bValide()) m_clClient->ListeProprietes(*this);
    // Done before the comparison, so that rows without a name don't count as a change.
    std::erase_if(m_tabLignes, [](const stLIGNE& st) { return st.sNom.empty(); });
    if (m_tabLignes != m_tabMontrees) Montre();
    // exchange returns the former title, and m_sTitre already holds the new one when the two are
    // compared.
    if (std::exchange(m_sTitre, sTitre()) != m_sTitre) Invalidate();
}

void CVoletProprietes::OnPaint()
{
    CPaintDC clDC(this);
    RECT rc;
    GetClientRect(&rc);
    rc = {rc.left + MARGE_TITRE, 0, rc.right, HAUTEUR_TITRE};
    // A paint context starts with the system font and an opaque background, so both are set at
    // each painting.
    clDC.SelectStockObject(DEFAULT_GUI_FONT);
    clDC.SetBkMode(TRANSPARENT);
    clDC.DrawText(m_sTitre.c_str(), -1, &rc, DT_SINGLELINE | DT_VCENTER | DT_END_ELLIPSIS | DT_NOPREFIX);
}

// The name, and what the user of the window reads there.
std::u16string CVoletProprietes::sTitre() const
{
    const auto pclInfo = m_clClient ? m_clClient->pGetInfoChamp() : nullptr;
    if (!pclInfo) return {};
    std::u16string sNom = pclInfo->sGetNomQualifie().sGetChaine();
    const bool bFenetre = sNom.find(u'.') == sNom.npos;
    // "WIN.BTN" becomes "BTN". Without a dot, npos + 1 is 0 and nothing is erased.
    sNom.erase(0, sNom.find(u'.') + 1);          // the window's own
    sNom.erase(0, sNom.find_first_not_of(u'.')); // bars may have none
    const CXYString sBrut = sTexteSansRTF(pclInfo->sGetLibelle());
    // Access letters are taken out of a control's label, while a window's title stays as it is.
    const std::u16string sLibelle = (bFenetre ? sBrut : sSansLettreAppel(sBrut)).sGetChaine();
    // With several elements the label gives way to a count: three of them show the name and (+2).
    if (const int nAutres = m_clClient->nGetNbElements() - 1; nAutres > 0) return sNom + sFormate(u" (+%d)", nAutres);
    return sLibelle.empty() || sLibelle == sNom ? sNom : sNom + u" - " + sLibelle;
}

std::u16string CVoletProprietes::stLIGNE::sVue() const
{
    // sValeur stays as the client gave it. Typed text is compared with this view, since it is what
    // the field was filled with.
    return nSaisie == SAISIEPANNEAU_IMAGE || nSaisie == SAISIEPANNEAU_FICHIER ? sAvecCheminsReels(sValeur) : sValeur;
}

// The smallest number there is stands for what the project says.
CVoletProprietes::stLIGNE& CVoletProprietes::stAjoute(const stTITREPANNEAU& st, std::u16string sValeur)
{
    // Compared as text, because numbers arrive here already formatted.
    if (sValeur == sFormate(u"%d", std::numeric_limits<int>::min())) sValeur = sTexteHote(TEXTESHELL_PARDEFAUT);
    std::erase(sValeur, u'\r');
    // Whatever isn't named here keeps its default, and the callers then set it on the returned
    // row.
    m_tabLignes.push_back({.sCategorie = m_pfnTexte(st.nCategorie),
                           .sNom = m_pfnTexte(st.nLibelle),
                           .sDescription = st.nDescription ? m_pfnTexte(st.nDescription) : std::u16string(),
                           .sValeur = std::move(sValeur),
                           .nLibelle = st.nLibelle});
    // Valid until the next row is added, as the vector may then move its rows.
    return m_tabLignes.back();
}

void CVoletProprietes::AjouteEntierLecture(const stTITREPANNEAU& st, int nValeur)
{
    stAjoute(st, sFormate(u"%d", nValeur)).bLecture = true;
}
void CVoletProprietes::AjouteTexteLecture(const stTITREPANNEAU& st, const CXYString& sValeur)
{
    stAjoute(st, sValeur.sGetChaine()).bLecture = true;
}
void CVoletProprietes::AjouteTexteNomme(UINT nCategorie, const CXYString& sNom, const CXYString& sValeur)
{
    // The name comes from the client and not from the texts, so the row is given neither a label
    // number nor a description.
    m_tabLignes.push_back(
        {.sCategorie = m_pfnTexte(nCategorie), .sNom = sNom.sGetChaine(), .sValeur = sValeur.sGetChaine()});
}
void CVoletProprietes::AjouteEntierNomme(UINT nCategorie, const CXYString& sNom, int nValeur)
{
    AjouteTexteNomme(nCategorie, sNom, CXYString(sFormate(u"%d", nValeur).c_str()));
    // Makes bPrendTexte read the input as a number and send an int back.
    m_tabLignes.back().bNombre = true;
}
void CVoletProprietes::AjouteEntier(const stTITREPANNEAU& st, int nValeur)
{
    stAjoute(st, sFormate(u"%d", nValeur)).bNombre = true;
}
void CVoletProprietes::AjouteTexte(const stTITREPANNEAU& st, const CXYString& sValeur)
{
    stAjoute(st, sValeur.sGetChaine());
}
void CVoletProprietes::AjouteTexteSpecial(const stTITREPANNEAU& st, const CXYString& sValeur, int nSaisie)
{
    stLIGNE& stLigne = stAjoute(st, sValeur.sGetChaine());
    // A colour is listed as text here, but goes back to the client as a number.
    stLigne.bNombre = bCouleur(nSaisie);
    stLigne.nSaisie = nSaisie;
}
void CVoletProprietes::AjouteNombre(const stTITREPANNEAU& st, int nValeur, int nSaisie)
{
    // Colours appear in hexadecimal, by name or as the default text, anything else as digits.
    // Either way a number goes back.
    stLIGNE& stLigne = stAjoute(st, bCouleur(nSaisie) ? sTexteCouleur(nValeur) : sFormate(u"%d", nValeur));
    stLigne.bNombre = true;
    stLigne.nSaisie = nSaisie;
}
void CVoletProprietes::AjouteChoix(const stTITREPANNEAU& st, const std::vector<CXYString>& tabChoix, int nRang)
{
    stLIGNE& stLigne = stAjoute(st, {});
    stLigne.tabChoix = tabChoix;
    stLigne.nRang = nRang;
    // A rank outside the list, such as -1, leaves the value empty.
    if (nRang >= 0 && nRang < std::ssize(stLigne.tabChoix)) stLigne.sValeur = tabChoix[nRang].sGetChaine();
}

// ---- The tree -------------------------------------------------------------------------------------------------------

// A selection of the same kind only gets new values: folds, place and the row that is edited stay. Of another one, the
// property that was current comes back, also after a while without any.
void CVoletProprietes::Montre()
{
    // The tree still shows the former rows, so the index belongs to m_tabMontrees and not to the
    // new m_tabLignes.
    if (const int n = nGetPropriete(nLigneCourante(m_hArbre)); n >= 0 && n < std::ssize(m_tabMontrees))
        m_sCourante = m_tabMontrees[n].sNom;
    const bool bMemesLignes = std::ranges::equal(m_tabLignes, m_tabMontrees, [](const stLIGNE& a, const stLIGNE& b) {
        return a.sCategorie == b.sCategorie && a.sNom == b.sNom;
    });
    // Set before the early return, since new values alone also count as shown from here on.
    m_tabMontrees = m_tabLignes;
    if (bMemesLignes) {
        // With the same rows in the same order m_tabArbre still fits, and writing the value column
        // is enough.
        for (std::size_t i = 0; i < m_tabArbre.size(); i++)
            if (m_tabArbre[i] >= 0)
                bFixeCellule(m_hArbre, static_cast<int>(i), COLONNE_VALEUR,
                             sEnUneLigne(m_tabLignes[m_tabArbre[i]].sVue()).c_str());
        return;
    }
    // The rows are about to go, and m_nEditee would then mean another one. What was typed is
    // dropped.
    bFermeSaisie(false);
    bVideLignes(m_hArbre);
    m_tabArbre.clear();
    // Categories come in the order in which they are first mentioned, even if the client mixes
    // them. Rows A/x, B/y, A/z are shown as A with x and z, then B with y, and m_tabArbre becomes
    // -1, 0, 2, -1, 1.
    std::vector<std::u16string> tabCategories;
    for (const stLIGNE& st : m_tabLignes)
        if (!std::ranges::count(tabCategories, st.sCategorie)) tabCategories.push_back(st.sCategorie);
    for (const std::u16string& sCategorie : tabCategories) {
        const int nCategorie = nAjouteLigne(m_hArbre, {sCategorie});
        // Each row added to the tree needs its entry here, in the same order, or all later row
        // numbers lead to the wrong property.
        m_tabArbre.push_back(-1);
        for (std::size_t i = 0; i < m_tabLignes.size(); i++) {
            if (m_tabLignes[i].sCategorie != sCategorie) continue;
            nAjouteLigne(m_hArbre, {m_tabLignes[i].sNom, sEnUneLigne(m_tabLignes[i].sVue())}, 1);
            m_tabArbre.push_back(static_cast<int>(i));
        }
        bPlieLigne(m_hArbre, nCategorie, m_tabRepliees.contains(sCategorie));
    }
    // The former property is found again by its name. In a folded category it is passed over.
    const auto it = std::ranges::find_if(m_tabArbre, [this](int n) {
        return n >= 0 && m_tabLignes[n].sNom == m_sCourante && !m_tabRepliees.contains(m_tabLignes[n].sCategorie);
    });
    if (it != m_tabArbre.end()) bFixeLigneCourante(m_hArbre, static_cast<int>(it - m_tabArbre.begin()));
}

// Unfolds the property's category. Nothing for a property that isn't listed.
void CVoletProprietes::MontrePropriete(UINT nLibelle)
{
    // The list may be out of date, and waiting for the idle message would be too late here.
    Actualise();
    int nCategorie = 0;
    for (int i = 0; i < std::ssize(m_tabArbre); i++) {
        if (m_tabArbre[i] < 0) {
            // A category stands before its properties, so the last one seen is the one to unfold.
            nCategorie = i;
            continue;
        }
        if (m_tabLignes[m_tabArbre[i]].nLibelle != nLibelle) continue;
        bPlieLigne(m_hArbre, nCategorie, false);
        bFixeLigneCourante(m_hArbre, i);
        return;
    }
}

int CVoletProprietes::nGetPropriete(int nLigneArbre) const
{
    return nLigneArbre >= 0 && nLigneArbre < std::ssize(m_tabArbre) ? m_tabArbre[nLigneArbre] : -1;
}

// ---- Editing in place -----------------------------------------------------------------------------------------------

void CVoletProprietes::EditeLigne(int nLigneArbre, bool bEnPassant)
{
    // If its own row is asked for again, the open field stays. Otherwise what is being typed would
    // be sent off and the field made anew.
    if (nLigneArbre == m_nEditee && m_hSaisie) return;
    // The former field hands over its value first. The row is looked up after that.
    bFermeSaisie(true);
    const int n = nGetPropriete(nLigneArbre);
    if (n < 0 || m_tabLignes[n].bLecture || (bEnPassant && bPrendFleches(m_tabLignes[n]))) return;
    const stLIGNE& st = m_tabLignes[n];
    m_nEditee = nLigneArbre;
    // Lets PreTranslateMessage recognise the second click of the double click that opened the
    // field.
    m_dwOuverture = GetTickCount();
    const bool bListe = !st.tabChoix.empty();
    // Created with an empty rectangle. PlaceSaisie below gives it its place.
    m_hSaisie = hCreeChamp(bListe ? enCHAMP::Combo : enCHAMP::Saisie, m_hWnd, 2, RECT{},
                           st.nSaisie == SAISIEPANNEAU_LIGNES ? UINT{CHAMP_MULTILIGNE} : 0);
    if (bListe) {
        for (const CXYString& s : st.tabChoix) nAjouteLigne(m_hSaisie, {s.sGetChaine()});
        bFixeLigneCourante(m_hSaisie, st.nRang);
    } else {
        ::SetWindowTextW(m_hSaisie, st.sVue().c_str());
        if (bChoisissable(st.nSaisie)) bFixeAccessoires(m_hSaisie, {{.sBulle = sTexteHote(TEXTESHELL_CHOISIR)}});
    }
    // Catches the index and not the row, which may move in memory. The index holds as long as the
    // field does, since Montre keeps a field open only if the rows are the same.
    EcouteChamp(m_hSaisie, [this, bListe, n](const stEVTCHAMP& stEvt) {
        if (stEvt.eGenre == enEVTCHAMP::Accessoire) return Choisit(n);
        const bool bChange = bListe && (stEvt.eGenre == enEVTCHAMP::Ligne || stEvt.eGenre == enEVTCHAMP::Modification);
        // A change by mouse is a choice and closes the list. One announced by m_bParTouche uses up
        // the mark and leaves the list open.
        const bool bChoisi = bChange && !std::exchange(m_bParTouche, false); // keys go through the list, to any row
        if (bChoisi || stEvt.eGenre == enEVTCHAMP::Sortie) bFermeSaisie(true);
        if (bChoisi) ::SetFocus(m_hArbre); // where the keys go on
    });
    m_bParTouche = false;
    PlaceSaisie();
    DonneFocusChamp(m_hSaisie); // what is typed takes the value's place
}

bool CVoletProprietes::bPrendTouche(const MSG& msg)
{
    const int nLigne = nLigneCourante(m_hArbre);
    // Tab opens the next field that can be edited, even though the tree has the focus.
    if (msg.message == WM_KEYDOWN && msg.wParam == VK_TAB) return EditeVoisine(nLigne, nPasTab()), true;
    if (msg.message == WM_KEYDOWN && msg.wParam == VK_RETURN) return EditeLigne(nLigne), true;
    // Characters below the space are control characters, such as 8 for Backspace, and are left to
    // the tree.
    if (msg.message != WM_CHAR || msg.wParam < u' ') return false;
    // What is typed takes the current value's place. The tree would look for another row that begins with it.
    EditeLigne(nLigne);
    // Set after EditeLigne, which resets it. The character may choose a row in a list, and that
    // must not close the list.
    m_bParTouche = true;
    // A category or a read-only property opens no field. The character is then dropped, but still
    // counts as handled.
    if (m_hSaisie) ::SendMessageW(m_hSaisie, WM_CHAR, msg.wParam, msg.lParam);
    return true;
}

BOOL CVoletProprietes::PreTranslateMessage(MSG* pMsg)
{
    if (pMsg->hwnd == m_hArbre && bPrendTouche(*pMsg)) return TRUE;
    if (!m_hSaisie || pMsg->hwnd != m_hSaisie) return CWnd::PreTranslateMessage(pMsg);
    if (pMsg->message == WM_MOUSEWHEEL) // the wheel scrolls the list
        return ::SendMessageW(m_hArbre, WM_MOUSEWHEEL, pMsg->wParam, pMsg->lParam), TRUE;
    // From a click on, a change in the list counts as a choice again.
    if (pMsg->message == WM_LBUTTONDOWN) m_bParTouche = false;
    // The double click that opened the field means the whole value, and not the word under the mouse.
    if (pMsg->message == WM_LBUTTONDBLCLK && GetTickCount() - m_dwOuverture < GetDoubleClickTime())
        return DonneFocusChamp(m_hSaisie), TRUE;
    if (pMsg->message != WM_KEYDOWN) return CWnd::PreTranslateMessage(pMsg);
    const int n = nGetPropriete(m_nEditee);
    const bool bListe = n >= 0 && !m_tabLignes[n].tabChoix.empty();
    const bool bLignes = (uOptionsChamp(m_hSaisie) & CHAMP_MULTILIGNE) != 0;
    const bool bControle = ::GetKeyState(VK_CONTROL) < 0;
    int nPas = 0; // to the row that is edited next
    // Nothing was typed yet that could be undone here.
    if (const bool bRefait = pMsg->wParam == u'Y';
        bControle && n >= 0 && (bRefait || pMsg->wParam == u'Z') && sTexteSaisie(m_hSaisie) == m_tabLignes[n].sVue())
    {
        // Closed without its value, so that the field can't write over what the command is about
        // to restore. Once something was typed, Ctrl+Z and Ctrl+Y stay with the field.
        bFermeSaisie(false);
        ::SetFocus(m_hArbre);
        AfxGetMainWnd()->SendMessage(WM_COMMAND, bRefait ? ID_EDIT_REDO : ID_EDIT_UNDO);
        return TRUE;
    }
    switch (pMsg->wParam) {
    case VK_RETURN:
        // In a text of several lines, Ctrl+Enter is what takes the value.
        if (bLignes && !bControle) return CWnd::PreTranslateMessage(pMsg); // the next line
        break;
    case VK_ESCAPE:
        break;
    case VK_TAB:
        nPas = nPasTab();
        break;
    case VK_UP:
    case VK_DOWN:
        // In a plain field the arrows lead to the next row. In a list or a text of several lines
        // they fall through and stay in the field.
        nPas = pMsg->wParam == VK_UP ? -1 : 1;
        if (n < 0 || !bPrendFleches(m_tabLignes[n])) break;
        [[fallthrough]];
    default:
        // Tells the listener in EditeLigne that the next change comes from a key. After F4 or the
        // space bar it counts as a choice, unless another key comes first.
        m_bParTouche = bListe && pMsg->wParam != VK_F4 && pMsg->wParam != VK_SPACE; // F4 and the space bar open it
        return CWnd::PreTranslateMessage(pMsg);
    }
    // Kept here because bFermeSaisie resets m_nEditee.
    const int nLigne = m_nEditee;
    const bool bAcceptee = bFermeSaisie(pMsg->wParam != VK_ESCAPE);
    ::SetFocus(m_hArbre);
    // A refused value opens its row again. After an accepted one, Tab opens whatever field comes
    // next, while the arrows just make a list or a text of several lines the current row.
    if (!bAcceptee)
        EditeLigne(nLigne); // with the former value, to try again
    else if (nPas)
        EditeVoisine(nLigne, nPas, pMsg->wParam != VK_TAB);
    return TRUE;
}

void CVoletProprietes::EditeVoisine(int nLigneArbre, int nPas, bool bEnPassant)
{
    // Stops at either end without starting over. nPas must not be 0, or a row that is passed over
    // would be tested forever.
    for (int i = nLigneArbre + nPas; i >= 0 && i < std::ssize(m_tabArbre); i += nPas) {
        RECT rc;
        const int n = nGetPropriete(i);
        // Categories, read-only rows and rows that take no room on the screen are passed over.
        if (n < 0 || m_tabLignes[n].bLecture || !bRectLigne(m_hArbre, i, rc) || rc.bottom <= rc.top) continue;
        bFixeLigneCourante(m_hArbre, i);
        return EditeLigne(i, bEnPassant);
    }
}

void CVoletProprietes::PlaceSaisie()
{
    if (!m_hSaisie) return;
    // rc is in the tree's coordinates while the field belongs to the pane, which is why
    // HAUTEUR_TITRE is added below. A row counts as visible by its middle: with a height of 20, a
    // top of 10 is still behind the headings and 11 is not.
    RECT rc, rcVolet;
    GetClientRect(&rcVolet);
    // The row may be folded, or scrolled away: below the pane or behind the headings, which are as high as a row.
    const bool bVisible = bRectLigne(m_hArbre, m_nEditee, rc) && rc.top + rc.nHauteur() / 2 > rc.nHauteur() &&
                          rc.top + rc.nHauteur() / 2 + HAUTEUR_TITRE < rcVolet.bottom;
    const int nGauche = nLargeurColonne(m_hArbre, 0); // the scroll bar stays free
    // Cut off at the pane's border when the columns are wider than the pane.
    const int nLargeur = std::min(nLargeurColonne(m_hArbre, COLONNE_VALEUR), int{rcVolet.right} - nGauche);
    // Several lines need room, also in a low row.
    const int nHauteur = std::max<int>(rc.nHauteur(), uOptionsChamp(m_hSaisie) & CHAMP_MULTILIGNE ? HAUTEUR_LIGNES : 0);
    // A high field moves up to end at the pane's bottom, but not into the title. In a pane 200
    // high, a field of 90 for a row at 150 goes to 110 instead of 172.
    const int nHaut = std::min<int>(rc.top + HAUTEUR_TITRE, std::max<int>(HAUTEUR_TITRE, rcVolet.bottom - nHauteur));
    ::SetWindowPos(m_hSaisie, HWND_TOP, nGauche, nHaut, nLargeur, nHauteur, SWP_NOACTIVATE);
    ::ShowWindow(m_hSaisie, bVisible ? SW_SHOWNA : SW_HIDE);
}

bool CVoletProprietes::bFermeSaisie(bool bPrendValeur)
{
    // Both members are emptied before the window is destroyed. If that makes the field report that
    // it is left, the listener comes back here and finds nothing more to do.
    const HWND hSaisie = std::exchange(m_hSaisie, nullptr);
    const int n = nGetPropriete(std::exchange(m_nEditee, -1));
    if (!hSaisie) return true;
    // Text and rank have to be read while the window still exists.
    const std::u16string sValeur = sTexteSaisie(hSaisie);
    const int nRang = nLigneCourante(hSaisie);
    ::DestroyWindow(hSaisie);
    // True means that nothing was refused, so a dropped input also gives true.
    if (!bPrendValeur || n < 0) return true;
    // A copy, because the client may cause a new listing while it takes the value.
    const stLIGNE st = m_tabLignes[n];
    // An unchanged value isn't sent, so going through the fields causes no changes at the client.
    if (!st.tabChoix.empty()) return nRang == st.nRang || bPrend(st, CAny(nRang));
    return sValeur == st.sVue() || bPrendTexte(st, sValeur);
}

bool CVoletProprietes::bPrend(const stLIGNE& st, const CAny& clValeur)
{
    m_bPerime = true; // also when the value is refused: the former one comes back
    CElementPanneau clElement(st, clValeur);
    // Without a client the value counts as refused.
    return m_clClient && m_clClient->bPrendElement(clElement);
}

// Names may come twice: the first one counts.
bool CVoletProprietes::bValide(const std::u16string& sNom, const std::u16string& sValeur)
{
    const auto it = std::ranges::find(m_tabLignes, sNom, &stLIGNE::sNom);
    // Takes the same way as typed text, but without a field. An unknown name or a read-only
    // property gives false.
    return it != m_tabLignes.end() && !it->bLecture && bPrendTexte(stLIGNE(*it), sValeur);
}

bool CVoletProprietes::bPrendTexte(const stLIGNE& st, const std::u16string& sValeur)
{
    if (!st.tabChoix.empty()) {
        // The text must match a choice exactly, and its rank is what is sent: the second of three
        // goes as 1.
        const auto itChoix = std::ranges::find(st.tabChoix, CXYString(sValeur.c_str()));
        return itChoix != st.tabChoix.end() && bPrend(st, CAny(static_cast<int>(itChoix - st.tabChoix.begin())));
    }
    if (!st.bNombre) return bPrend(st, CAny(sValeur.c_str()));
    int nValeur;
    if (bLitNombre(sValeur, bCouleur(st.nSaisie), nValeur)) return bPrend(st, CAny(nValeur));
    // Only a colour gets a message. Any other text that isn't a number is refused without one.
    if (bCouleur(st.nSaisie))
        AfxMessageBox(sTexteHote(TEXTESHELL_PASDECOULEUR, sValeur).c_str(), MB_OK | MB_ICONEXCLAMATION);
    return false;
}

// With the editor's own pickers.
void CVoletProprietes::Choisit(int nPropriete)
{
    // The index was caught when the field was opened, so it is checked against the present list.
    if (!m_clClient || nPropriete >= std::ssize(m_tabLignes)) return;
    const stLIGNE st = m_tabLignes[nPropriete];
    // Closed before the picker opens, without its value. Otherwise the loss of the focus to the
    // picker would send off what was typed.
    bFermeSaisie(false);
    stREQUETEDISTANTE stRequete;
    int nCouleur = 0;
    // The row keeps its value as text, so the number from which the picker starts is read back
    // from it.
    if (bCouleur(st.nSaisie)) bLitNombre(st.sValeur, true, nCouleur);
    stRequete.clValeur = bCouleur(st.nSaisie) ? CAny(nCouleur) : CAny(st.sValeur.c_str());
    CAny clValeur;
    // If the picker returns false, nothing is sent and the former value stays.
    if (bCouleur(st.nSaisie) ? m_clClient->bChoisitCouleur(stRequete, clValeur)
                             : m_clClient->bChoisitImage(stRequete, clValeur))
        bPrend(st, clValeur);
}
