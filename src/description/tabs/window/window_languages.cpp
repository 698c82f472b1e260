/*
 * Keeps a working list of a window's languages and its default one while the tab is open, and
 * carries the differences over to the window when the tab is accepted. Remplit loads the list, the
 * user's commands change it and show it again through Affiche, and the document stays as it is
 * meanwhile. On acceptance eExamine compares the list with the window, asks the user where needed
 * and fills the lists of languages to delete and to add, which Applique then works through.
 * Applique must therefore follow an eExamine that answered CHANGEES.
 */
#include "description/tabs/window/window_languages.h"

#include "base/host/host_services.h"
#include "dialogs/fields/multilingual_table.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/ui_command.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "platform/host/interface/application/application.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/application/languages.h"
#include "platform/host/interface/project/project.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {

constexpr const char16_t *LANGUES = u"TABLE_LANGUES", *NOUVELLE = u"COMBO_LANGUE";
constexpr UINT TEXTE_SUPPRESSION = 92010, TEXTE_TROP = 92011;

bool bContient(const std::vector<int>& tab, int nLangue) { return std::ranges::find(tab, nLangue) != tab.end(); }

CXYString sNomLangue(int nLangue)
{
    CTString clNom;
    ConstruitLibelleParentheses(clNom, nLangue, nullptr, NOMLANGUE_COMPLET);
    return clNom.pszGetChaine();
}

// A window without project gives an empty list: Remplit then keeps the window's own order, and
// Synchronise does nothing.
std::vector<int> tabGetLanguesProjet(const CObjetFenetre& clObjet)
{
    IProjetHote* pclProjet = clObjet.pGetProjet();
    return pclProjet ? pclProjet->tabGetLangues() : std::vector<int>{};
}

} // namespace

std::vector<int> CLanguesFenetre::tabGetDeLaFenetre() const
{
    const CEFenetre& clFenetre = *m_clDoc.pGetElementRacine();
    std::vector<int> tab;
    for (int i = 0; i < clFenetre.nGetNbAgencements(); ++i) tab.push_back(clFenetre.nGetNumeroAgencement(i));
    return tab;
}

void CLanguesFenetre::Remplit()
{
    // Without the table the list stays empty and the default 0. bChangees, eExamine and
    // ChangeLangueCourante take these values to mean that there is nothing to do.
    if (!bChampExiste(LANGUES)) return;
    m_tabLangues = tabGetDeLaFenetre();
    // The project's languages that the window has come first, then the window's others. With {3,
    // 5, 7} in the window and {5, 9, 3} in the project, the first step leaves {5, 3} and the
    // second adds 7.
    std::vector<int> tabOrdre = tabGetLanguesProjet(*m_clDoc.pGetObjetFenetre());
    std::erase_if(tabOrdre, [&](int n) { return !bContient(m_tabLangues, n); });
    std::ranges::copy_if(m_tabLangues, std::back_inserter(tabOrdre), [&](int n) { return !bContient(tabOrdre, n); });
    m_tabLangues = tabOrdre;
    m_nDefaut = m_clDoc.nGetLangueCourante();
    Affiche();
}

void CLanguesFenetre::Affiche(int nSelection)
{
    nTableVide(LANGUES);
    for (const int n : m_tabLangues)
        nTableAjoute(LANGUES, sChaineFormatee(u"%s%s\t%d", sImageElement(IMAGES_DRAPEAUX, nDrapeauLangue(n)),
                                              sNomLangue(n), n == m_nDefaut));
    // Table rows count from 1 and the list from 0. The default argument 0 is no language of the
    // list, so nothing is selected then.
    if (const auto it = std::ranges::find(m_tabLangues, nSelection); it != m_tabLangues.end())
        nTableSelectionne(LANGUES, static_cast<int>(it - m_tabLangues.begin()) + 1);
    nListeVide(NOUVELLE);
    // The combo offers the languages of the catalogue that the list lacks, so it has to be filled
    // again after each change of the list.
    for (int i = 0; i < nNombreLanguesCatalogue(); ++i)
        if (const int n = nLangueCatalogue(i); !bContient(m_tabLangues, n))
            AjouteElementListeImageValeur(NOUVELLE, sNomLangue(n), IMAGES_DRAPEAUX, nDrapeauLangue(n), n);
    nListeSelectionne(NOUVELLE, 1); // "Ajouter" always has one
    for (const char16_t* psz : {NOUVELLE, u"BTN_AJOUTELANGUE", u"BTN_SYNLANGUE"})
        ActiveDesactiveChampSiExiste(psz, m_clDoc.bEstModifiable());
}

std::vector<int> CLanguesFenetre::tabGetChoisies() const
{
    std::vector<int> tab;
    // The i-th selected row is asked for until the answer is no row of the list. Rows 2 and 4 of
    // five give the indices {1, 3}.
    for (int i = 1; i <= static_cast<int>(m_tabLangues.size()); ++i) {
        const int nLigne = nTableSelection(LANGUES, i);
        if (nLigne < 1 || nLigne > static_cast<int>(m_tabLangues.size())) break;
        tab.push_back(nLigne - 1);
    }
    return tab;
}

// ---- What the user does ---------------------------------------------------------------------------------------------

void CLanguesFenetre::Ajoute()
{
    if (nListeSelectionN(NOUVELLE, 1) < 1) return;
    // _wtoi gives 0 for text that isn't a number, which the next test turns away together with a
    // language already in the list.
    const int nLangue = _wtoi(sListeValeurSelectionnee(NOUVELLE));
    if (nLangue <= 0 || bContient(m_tabLangues, nLangue)) return;
    m_tabLangues.push_back(nLangue);
    Affiche(nLangue);
}

// The window keeps one language at least, and the default is one that it has.
void CLanguesFenetre::Supprime()
{
    const std::vector<int> tabChoisies = tabGetChoisies();
    if (tabChoisies.empty() || tabChoisies.size() >= m_tabLangues.size()) return;
    std::vector<int> tabPartantes;
    // The indices are turned into languages before anything is erased, as each erasure would shift
    // the rows behind it.
    for (const int i : tabChoisies) tabPartantes.push_back(m_tabLangues[static_cast<std::size_t>(i)]);
    std::erase_if(m_tabLangues, [&](int n) { return bContient(tabPartantes, n); });
    // front() exists here: a selection of all rows was turned away above, so one language at least
    // is left.
    if (!bContient(m_tabLangues, m_nDefaut)) m_nDefaut = m_tabLangues.front();
    Affiche(m_nDefaut);
}

void CLanguesFenetre::ChoisitDefaut()
{
    const std::vector<int> tabChoisies = tabGetChoisies();
    if (tabChoisies.empty()) return;
    m_nDefaut = m_tabLangues[static_cast<std::size_t>(tabChoisies.front())];
    Affiche(m_nDefaut);
}

void CLanguesFenetre::Synchronise()
{
    const std::vector<int> tabProjet = tabGetLanguesProjet(*m_clDoc.pGetObjetFenetre());
    // An empty list would mean to eExamine that the window has no pane of languages, so it never
    // replaces the current one.
    if (tabProjet.empty()) return;
    m_tabLangues = tabProjet;
    if (!bContient(m_tabLangues, m_nDefaut)) m_nDefaut = m_tabLangues.front();
    Affiche();
}

void CLanguesFenetre::MajEtatDefaut(CKXDialUICmd& clCommande) const
{
    const std::vector<int> tab = tabGetChoisies();
    const bool bActif = tab.size() == 1 && m_tabLangues[static_cast<std::size_t>(tab.front())] != m_nDefaut;
    clCommande.m_eEtat = bActif ? CKXDialUICmd::eETAT::ACTIF : CKXDialUICmd::eETAT::GRISE;
}

void CLanguesFenetre::MajEtatSupprime(CKXDialUICmd& clCommande) const
{
    const std::size_t nChoisies = tabGetChoisies().size();
    const bool bActif = nChoisies && nChoisies < m_tabLangues.size() && m_clDoc.bEstModifiable();
    clCommande.m_eEtat = bActif ? CKXDialUICmd::eETAT::ACTIF : CKXDialUICmd::eETAT::GRISE;
}

// ---- Accepting the tab ----------------------------------------------------------------------------------------------

bool CLanguesFenetre::bChangees() const
{
    // The order doesn't count, because Remplit may have changed it: {5, 3, 7} against {3, 5, 7} is
    // no change.
    return !m_tabLangues.empty() && !std::ranges::is_permutation(m_tabLangues, tabGetDeLaFenetre());
}

CLanguesFenetre::eEXAMEN CLanguesFenetre::eExamine()
{
    constexpr int SUPPRIME = 1, GARDE = 2;
    // Both lists start empty at each call, so an earlier attempt that was refused leaves nothing
    // behind in them.
    m_tabASupprimer.clear();
    m_tabAAjouter.clear();
    if (m_tabLangues.empty()) return eEXAMEN::RIEN; // the window has no pane of languages
    const std::vector<int> tabActuelles = tabGetDeLaFenetre();
    std::ranges::copy_if(tabActuelles, std::back_inserter(m_tabASupprimer),
                         [&](int n) { return !bContient(m_tabLangues, n); });
    std::ranges::copy_if(m_tabLangues, std::back_inserter(m_tabAAjouter),
                         [&](int n) { return !bContient(tabActuelles, n); });
    if (!m_tabASupprimer.empty()) {
        const int nReponse = nAfficheMessageResIcone(3, ICONE_ATTENTION, TEXTE_SUPPRESSION);
        // Keeping the languages drops the deletions, but the additions still go on. An answer that
        // is neither of the two stops the acceptance.
        if (nReponse == GARDE)
            m_tabASupprimer.clear();
        else if (nReponse != SUPPRIME)
            return eEXAMEN::REFUSEES;
    }
    if (m_tabASupprimer.empty() && m_tabAAjouter.empty()) return eEXAMEN::RIEN;
    // Counts what the window would have afterwards: 5 languages, 2 to delete and 4 to add make 7.
    // The deletions are left out of the sum if the user chose to keep them.
    if (std::ssize(tabActuelles) - std::ssize(m_tabASupprimer) + std::ssize(m_tabAAjouter) > NB_LANGUES_MAX) {
        nMessageHote(pHandleFenetreEnCours(), TEXTE_TROP, MB_OK, int{NB_LANGUES_MAX});
        return eEXAMEN::REFUSEES;
    }
    return eEXAMEN::CHANGEES;
}

void CLanguesFenetre::ChangeLangueCourante() const
{
    // 0 is the default before Remplit has run on a table, and names no language to switch to.
    if (!m_nDefaut || m_clDoc.nGetLangueCourante() == m_nDefaut) return;
    m_clDoc.FixeLangueCourante(m_nDefaut);
    IApplicationHote* pclHote = pGetApplicationHote();
    if (ICadresHote* pclCadres = pclHote ? pclHote->pGetCadres() : nullptr)
        pclCadres->AfficheStatut(0, sNomLangue(m_nDefaut));
}

// The document leaves a language before it goes.
void CLanguesFenetre::Applique()
{
    CObjetFenetre& clObjet = *m_clDoc.pGetObjetFenetre();
    CListeLangue& clLangues = *m_clDoc.pGetListeLangues();
    // Additions come first, because the default that becomes current below may be one of them. The
    // window and the document's own list are changed together, so that they hold the same
    // languages.
    for (const int n : m_tabAAjouter) {
        clObjet.bAjouteLangueEtHeritage(n);
        clLangues.nAjouteLangue(n);
    }
    ChangeLangueCourante();
    for (const int n : m_tabASupprimer) {
        clObjet.bSupprimeLangue(n);
        clLangues.SupprimeLangue(n);
    }
    m_clDoc.SetModifiedFlag();
    m_clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
}
