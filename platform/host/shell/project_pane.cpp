/*
 * Shows the elements of the current project in a tree, under a heading for each type, and offers a
 * context menu with what can be done to them. tabLignes builds the rows from the project, and
 * Actualise fills the tree again when they differ from those shown. OnIdle asks for this while the
 * pane is visible. m_tabLignes has one entry for each tree row in the same order, so a row number
 * leads straight to its element.
 */
#include "platform/host/shell/project_pane.h"

#include "module/interface/project_elements.h"
#include "platform/host/application/application.h"
#include "platform/host/code/code_links.h"
#include "platform/host/interface/tools/report_editor.h"
#include "platform/host/project/element_move.h"
#include "platform/host/project/files_return.h"
#include "platform/host/project/project.h"
#include "platform/host/project/source_repository.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/host/tools/window_improvement.h"
#include "platform/windows/fields.h"

BEGIN_MESSAGE_MAP(CVoletProjet, CWnd)
ON_WM_SIZE()
ON_WM_CONTEXTMENU()
ON_MESSAGE(WM_IDLEUPDATECMDUI, &CVoletProjet::OnIdle)
END_MESSAGE_MAP()

namespace {
// Commands of the context menu. The element actions are numbered from ACTIONS up and recognised by
// that range, so the pane's own commands must stay below 100 and the actions below ID_FILE_NEW.
constexpr UINT OUVRIR = 1, PREMIERE = 2, RETIRER = 3, AMELIORER = 4, DEPLACER = 5, ACTIONS = 100, TEXTE_AMELIORER = 428,
               TEXTE_DEPLACER = 463, TEXTE_UTILISATEURS = 495;

// The headings appear in this order. A type that is missing here isn't listed.
constexpr struct
{
    int nType;
    UINT nTexte;
} s_tabFamilles[] = {
    {TYPEELEMENT_FENETRE, TEXTESHELL_FENETRES},      {TYPEELEMENT_FENETREINTERNE, TEXTESHELL_FENETRESINTERNES},
    {TYPEELEMENT_MODELE, TEXTESHELL_MODELESFENETRE}, {TYPEELEMENT_MODELECHAMPS, TEXTESHELL_MODELESCHAMPS},
    {TYPEELEMENT_REQUETE, TEXTESHELL_REQUETES},      {TYPEELEMENT_ETAT, TEXTESHELL_ETATS},
    {TYPEELEMENT_FEUILLESTYLE, TEXTESHELL_FEUILLES}};

} // namespace

std::u16string sTexteUtilisateurs(const CXYString& sElement)
{
    std::vector<CXYString> tabFenetres;
    ListeFenetresDependantes(tabFenetres, sElement);
    std::u16string sFenetres;
    // Two windows A and B become "A, B".
    for (const CXYString& s : tabFenetres)
        sFenetres += (sFenetres.empty() ? u"" : u", ") + std::u16string(s.sGetChaine());
    return sFenetres.empty() ? sFenetres
                             : sTexteHote(TEXTE_UTILISATEURS, sElement.sGetChaine(), sFenetres.c_str()) + u"\n\n";
}

// The base comes first, since it creates the tree that gets the column.
BOOL CVoletProjet::Create(CWnd* pclParent) { return CVoletListe::Create(pclParent) && bFixeColonnes(m_hArbre, {{}}); }

void CVoletProjet::OuvreLigne(int nLigne)
{
    // A heading has no element name and opens nothing.
    if (const std::u16string sElement = sGetElement(nLigne); !sElement.empty()) m_clHote.bOuvreElement(sElement);
}

void CVoletProjet::OnSize(UINT, int cx, int cy)
{
    ::SetWindowPos(m_hArbre, nullptr, 0, 0, cx, cy, SWP_NOZORDER | SWP_NOACTIVATE);
}

LRESULT CVoletProjet::OnIdle(WPARAM, LPARAM)
{
    // A hidden pane isn't kept up to date. It catches up at the first idle message after it is
    // shown.
    if (GetStyle() & WS_VISIBLE) Actualise();
    return 0;
}

std::vector<CVoletProjet::stLIGNE> CVoletProjet::tabLignes() const
{
    std::vector<stLIGNE> tab;
    IProjetHote* pclProjet = m_clHote.clGetEnvironnement().pGetProjetCourant();
    // Without a project there are no rows, and Actualise empties the tree.
    if (!pclProjet) return tab;
    const std::u16string sPremiere = pclProjet->sGetPremiereFenetre().sGetChaine();
    for (const auto& stFamille : s_tabFamilles) {
        const std::vector<CXYString> tabNoms = pclProjet->tabGetElements(stFamille.nType);
        if (tabNoms.empty()) continue;
        tab.push_back({sTexteHote(stFamille.nTexte), {}, 0});
        for (const CXYString& sNom : tabNoms) {
            std::u16string sTexte = sNom.sGetChaine();
            // The mark goes into the shown text alone. sElement keeps the bare name, by which the
            // element is opened or removed.
            if (sTexte == sPremiere) sTexte += sTexteHote(TEXTESHELL_MARQUEPREMIERE);
            tab.push_back({std::move(sTexte), sNom.sGetChaine(), 1});
        }
    }
    return tab;
}

void CVoletProjet::Actualise()
{
    std::vector<stLIGNE> tab = tabLignes();
    // Idle messages come often. Without this test each one would fill the tree again and undo the
    // user's folds.
    if (tab == m_tabLignes) return;
    m_tabLignes = std::move(tab);
    bVideLignes(m_hArbre);
    for (const stLIGNE& st : m_tabLignes) nAjouteLigne(m_hArbre, {st.sTexte}, st.nProfondeur);
    for (std::size_t i = 0; i < m_tabLignes.size(); i++)
        if (!m_tabLignes[i].nProfondeur) bPlieLigne(m_hArbre, static_cast<int>(i), false);
}

std::u16string CVoletProjet::sGetElement(int nLigne) const
{
    // Takes any row number. One outside the list gives an empty name, as a heading does.
    return nLigne >= 0 && nLigne < std::ssize(m_tabLignes) ? m_tabLignes[nLigne].sElement : std::u16string();
}

// Where the project is shared, it goes for everybody.
void CVoletProjet::RetireElement(const CXYString& sNom)
{
    CEnvironnementHote& clEnvironnement = m_clHote.clGetEnvironnement();
    if (!bEncoreLaPourTous(m_clHote, sNom)) return;
    const CXYString sChemin = clEnvironnement.pGetProjetCourant()->sGetCheminElement(sNom);
    // The repository is asked only about a shared path. If another user has the element, the
    // refusal is shown and nothing is removed.
    if (clEnvironnement.bEstPartage(sChemin) && clEnvironnement.pGetDepot()->bAUnAutre(sChemin)) {
        AfxMessageBox(clEnvironnement.sRefusDepot(sChemin, 0).c_str(), MB_OK | MB_ICONEXCLAMATION);
        return;
    }
    // The windows that depend on the element come before the question itself, so that the user
    // knows them when answering.
    const std::u16string sQuestion = sTexteUtilisateurs(sNom) + clEnvironnement.sQuestionRetrait(sNom);
    if (AfxMessageBox(sQuestion.c_str(), MB_YESNO | MB_ICONQUESTION) != IDYES) return;
    if (!bFermeDocumentsDe(sChemin)) return; // the next session would open it again, and the project take it back
    OnStack<CXError> clErreur;
    if (!clEnvironnement.bRetireElement(sNom, clErreur)) m_clHote.AfficheErreur(clErreur);
}

void CVoletProjet::OnContextMenu(CWnd*, POINT pt)
{
    POINT ptArbre = pt;
    ::ScreenToClient(m_hArbre, &ptArbre);
    // The row under the mouse counts, which need not be the current one.
    const std::u16string sElement = sGetElement(nLigneSousPoint(m_hArbre, ptArbre));
    IProjetHote* pclProjet = m_clHote.clGetEnvironnement().pGetProjetCourant();
    if (!pclProjet) return;
    const CXYString sNom(sElement.c_str());
    CMenu clMenu;
    clMenu.CreatePopupMenu();
    if (!sElement.empty()) clMenu.AppendMenu(MF_STRING, OUVRIR, sTexteHote(TEXTESHELL_OUVRIR).c_str());
    clMenu.AppendMenu(MF_STRING, ID_FILE_NEW, sTexteHote(TEXTESHELL_NOUVELLEFENETRE).c_str());
    if (pclProjet->nGetTypeElement(sNom) == TYPEELEMENT_FENETRE)
        clMenu.AppendMenu(MF_STRING, PREMIERE, sTexteHote(TEXTESHELL_PREMIERE).c_str());
    const bool bSeule = bSeDeplace(pclProjet->nGetTypeElement(sNom));
    // Also offered where no element is under the mouse, and then called with an empty name.
    if (sElement.empty() || bSeule) clMenu.AppendMenu(MF_STRING, AMELIORER, sTexteHote(TEXTE_AMELIORER).c_str());
    if (bSeule) clMenu.AppendMenu(MF_STRING, DEPLACER, sTexteHote(TEXTE_DEPLACER).c_str());
    for (const stACTIONELEMENT& st : ACTIONSELEMENT)
        if (!sElement.empty() && bActionElementPossible(m_clHote, sElement, st.nCommande))
            clMenu.AppendMenu(MF_STRING, ACTIONS + st.nCommande, sTexteHote(st.nTexte).c_str());
    if (!sElement.empty()) clMenu.AppendMenu(MF_STRING, RETIRER, sTexteHote(TEXTESHELL_RETIRER).c_str());
    // TPM_RETURNCMD returns the choice instead of sending it as a message. A menu closed without a
    // choice gives 0, which ends in the default case.
    const auto nChoix = static_cast<UINT>(::TrackPopupMenu(clMenu, TPM_RETURNCMD, pt.x, pt.y, 0, m_hWnd, nullptr));
    // The offset is taken off again: 103 stands for action 3.
    if (nChoix >= ACTIONS && nChoix < ID_FILE_NEW) {
        bActionElement(m_clHote, sElement, static_cast<int>(nChoix - ACTIONS));
        return Actualise();
    }
    switch (nChoix) {
    case OUVRIR:
        m_clHote.bOuvreElement(sElement);
        break;
    case ID_FILE_NEW:
        // Goes to the main window as a command, so that it is handled there like the same command
        // from elsewhere.
        m_clHote.m_pMainWnd->SendMessage(WM_COMMAND, ID_FILE_NEW);
        break;
    case AMELIORER:
        AmelioreFenetres(m_clHote, sElement);
        break;
    case DEPLACER:
        DemandeDeplacement(m_clHote, sElement);
        break;
    case PREMIERE:
        pclProjet->bFixePremiereFenetre(sNom);
        break;
    case RETIRER:
        RetireElement(sNom);
        break;
    default:
        break;
    }
    // Shows the result at once instead of at the next idle message.
    Actualise();
}
