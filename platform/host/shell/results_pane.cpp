/*
 * Keeps a list of results in step with the rows of a tree window: entry n of m_tabResultats is row
 * n, so a click or a right click finds what to run by index alone. A filling runs Commence, then
 * Ajoute for each result, then Termine, which settles what depends on the whole list. The actions
 * belong to the results themselves, and the pane only calls them.
 */
#include "platform/host/shell/results_pane.h"

#include "platform/host/shell/shell_texts.h"
#include "platform/windows/fields.h"
#include "platform/windows/file.h"

#include <algorithm>

BEGIN_MESSAGE_MAP(CVoletResultats, CWnd)
ON_WM_SIZE()
ON_WM_CONTEXTMENU()
END_MESSAGE_MAP()

namespace {
constexpr int LARGEUR_TEXTE = 620, LARGEUR_ELEMENT = 220, ASCENSEUR = 20;
constexpr COLORREF s_tabCouleurs[] = {RGB(0x30, 0x30, 0x30), RGB(0x9A, 0x5B, 0x00), RGB(0xB3, 0x1B, 0x1B),
                                      RGB(0x1F, 0x4E, 0x79)}; // by enRESULTAT

// Breaks of a text would hide all that follows them: a row has one line.
std::u16string sSansSauts(std::u16string s)
{
    std::erase(s, u'\r');
    std::ranges::replace(s, u'\n', u' ');
    return s;
}

// The texts get what the names of the elements leave, where there are any.
void DisposeColonnes(HWND hArbre, const std::vector<stRESULTAT>& tab)
{
    RECT rc;
    ::GetClientRect(hArbre, &rc);
    const bool bElements = std::ranges::any_of(tab, [](const stRESULTAT& st) { return !st.sElement.empty(); });
    // A pane 1000 wide with elements gives the texts 1000 - 20 - 220 = 760. One 500 wide would
    // give 260, so the minimum of 620 applies and the columns run wider than the pane.
    const int nTexte = int{rc.right} - ASCENSEUR - (bElements ? LARGEUR_ELEMENT : 0);
    bFixeColonnes(hArbre, {{{}, std::max(nTexte, LARGEUR_TEXTE)}, {{}, LARGEUR_ELEMENT, bElements}});
}
} // namespace

BOOL CVoletResultats::Create(CWnd* pclParent)
{
    if (!CVoletListe::Create(pclParent)) return FALSE;
    DisposeColonnes(m_hArbre, m_tabResultats);
    return TRUE;
}

void CVoletResultats::OuvreLigne(int nLigne)
{
    if (nLigne < 0 || nLigne >= std::ssize(m_tabResultats)) return;
    if (const auto pfn = m_tabResultats[nLigne].pfnOuvre) pfn(); // a copy: it may fill the pane anew
}

void CVoletResultats::OnSize(UINT, int cx, int cy)
{
    ::SetWindowPos(m_hArbre, nullptr, 0, 0, cx, cy, SWP_NOZORDER | SWP_NOACTIVATE);
    DisposeColonnes(m_hArbre, m_tabResultats);
}

void CVoletResultats::Commence(const std::u16string& sTitre)
{
    m_sTitre = sTitre;
    m_tabResultats.clear();
    bVideLignes(m_hArbre);
}

void CVoletResultats::Ajoute(stRESULTAT stResultat)
{
    // Only the row gets real paths and a single line; the stored result keeps its text as it was
    // given. The move comes last because the lines before it still read the result.
    const int nLigne = nAjouteLigne(m_hArbre, {sSansSauts(sAvecCheminsReels(stResultat.sTexte)), stResultat.sElement},
                                    stResultat.nProfondeur);
    // The kind indexes the colour table unchecked, so a new one needs its colour there too, in the
    // order of the enumeration.
    bFixeCouleursLigne(m_hArbre, nLigne, s_tabCouleurs[static_cast<int>(stResultat.eGenre)], CLR_INVALID);
    m_tabResultats.push_back(std::move(stResultat));
}

void CVoletResultats::Termine()
{
    // The notice is an ordinary entry, so tabGetResultats then holds one result, not none.
    if (m_tabResultats.empty()) Ajoute({.sTexte = sTexteHote(TEXTESHELL_SANSRESULTAT)});
    // Titles are handled here rather than in Ajoute because the rows under them exist only now.
    for (std::size_t i = 0; i < m_tabResultats.size(); i++)
        if (m_tabResultats[i].eGenre == enRESULTAT::Titre) bPlieLigne(m_hArbre, static_cast<int>(i), false);
    DisposeColonnes(m_hArbre, m_tabResultats);
}

void CVoletResultats::OnContextMenu(CWnd*, POINT pt)
{
    POINT ptArbre = pt;
    ::ScreenToClient(m_hArbre, &ptArbre);
    const int nLigne = nLigneSousPoint(m_hArbre, ptArbre);
    if (nLigne < 0 || nLigne >= std::ssize(m_tabResultats) || m_tabResultats[nLigne].tabActions.empty()) return;
    // Copied because the menu handles messages while it is open and the action may refill the
    // list.
    const std::vector<stRESULTAT::stACTION> tabActions = m_tabResultats[nLigne].tabActions;
    CMenu clMenu;
    clMenu.CreatePopupMenu();
    // Numbers start at 1, since TrackPopupMenu returns 0 when nothing is chosen.
    for (std::size_t i = 0; i < tabActions.size(); i++)
        clMenu.AppendMenu(MF_STRING, i + 1, tabActions[i].sTexte.c_str());
    const int nChoix = ::TrackPopupMenu(clMenu, TPM_RETURNCMD, pt.x, pt.y, 0, m_hWnd, nullptr);
    if (nChoix > 0) tabActions.at(nChoix - 1).pfn();
}
