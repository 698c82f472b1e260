/*
 * Adds a header or filter to an axis from the chain of files chosen in the dialog. The levels run
 * from the last file back to the source, so the front one carries the item to add, and a hierarchy
 * keeps its links in the same order. On acceptance the chain becomes a signature, which is refused
 * if the item is already there, else merged into a hierarchy that goes the same way or given a new
 * one. Valide fills m_tabNiveaux first, since the later steps work from it.
 */
#include "dialogs/tables/olap_dimension_dialog.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"

#include <algorithm>
#include <ranges>

namespace {
// The way through the files, as hierarchies tell theirs.
CXYString sCleChaine(const CFIChainageOlap::CNiveaux& tabNiveaux)
{
    // A temporary hierarchy lets ConstruitSignature build this text too, so it can be compared
    // with those of the axis.
    CInfoHierachyOlapEd clHierarchie;
    for (const auto& st : tabNiveaux) {
        CInfoLiaisonDimensionOlapEd& cl = clHierarchie.pAjouteLiaison();
        cl.m_sFichier = st.sFichier;
        // Links start at the far end, so the key towards the source is their next one and the key
        // leading on is their previous one.
        cl.m_sCleSuivante = st.sCleSource;
        cl.m_sClePrecedente = st.sCleDestination;
    }
    return clHierarchie.ConstruitSignature();
}
} // namespace

CFAjouteDimension::CFAjouteDimension(IEditeurEntetesOlap& clEditeur, CInfoAxeOlapEd& clAxe, const CXYString& sSource,
                                     CGestionElementLiaison& clGestion, HWND hParent)
    : CKXDialogPilot(u"AjouteDimension", hParent),
      m_clEditeur(clEditeur),
      m_clAxe(clAxe),
      m_sSource(sSource),
      m_clChainage(clGestion, &clGetChamps())
{
    m_clChainage.m_bAffichageDernier = true;
    m_clChainage.m_fSurChangement = [this] { MajEtats(); };
}

void CFAjouteDimension::nInitDialogue()
{
    m_clChainage.InitialiseDepuisSource(m_sSource);
    CKXDialogPilot::nInitDialogue();
    MajEtats();
}

void CFAjouteDimension::MajEtats()
{
    const auto tabNiveaux = m_clChainage.LitHierarchie();
    // The validity test comes first, so an invalid chain never gets to front().
    ActiveDesactiveChamp(u"BTN_OK", m_clChainage.bEstValide() && !tabNiveaux.front().clAffichage.bEstVide());
}

void CFAjouteDimension::Valide()
{
    constexpr UINT EXISTE_DEJA = 23317;
    m_tabNiveaux = m_clChainage.LitHierarchie();
    if (m_tabNiveaux.empty() || m_tabNiveaux.front().clAffichage.bEstVide()) return;
    const CXYString sCle = sCleChaine(m_tabNiveaux);
    // Tested before anything touches the axis, so a refused header leaves it as it was and the
    // user can choose again.
    if (bExisteDeja(sCle)) {
        nMessageHote(pHandleFenetre(), EXISTE_DEJA, MB_OK | MB_ICONEXCLAMATION);
        return;
    }
    if (!bEtendHierarchie(sCle)) CreeHierarchie();
    CKXDialogPilot::Valide();
}

bool CFAjouteDimension::bExisteDeja(const CXYString& sCle) const
{
    return std::ranges::any_of(m_clAxe.tabGetHierarchies(), [&](const auto& clHierarchie) {
        return bCommenceParSansCasse(sCle, clHierarchie->ConstruitSignature()) &&
               std::ranges::any_of(clHierarchie->m_tabLiaisons, [&](const auto& cl) {
                   return cl->m_clAffichage.bEgal(m_tabNiveaux.front().clAffichage);
               });
    });
}

// A chain of one file goes no way that could be continued.
bool CFAjouteDimension::bEtendHierarchie(const CXYString& sCle)
{
    if (m_tabNiveaux.size() < 2) return false;
    // Both helpers return false before changing anything when no link fits, so the search can go
    // on with the next hierarchy.
    for (const auto& clHierarchie : m_clAxe.tabGetHierarchies()) {
        const CXYString sSienne = clHierarchie->ConstruitSignature();
        if (bCommenceParSansCasse(sCle, sSienne) && bCompleteHierarchie(*clHierarchie)) return true;
        if (bCommenceParSansCasse(sSienne, sCle) && bPrefixeHierarchie(*clHierarchie)) return true;
    }
    return false;
}

CTReference<CInfoLiaisonDimensionOlapEd> CFAjouteDimension::pCreeLiaison(const IEditeurEntetesOlap::stNIVEAU& stNiveau)
{
    auto clLiaison = m_clEditeur.pCreeLiaisonNiveau(stNiveau);
    m_clEditeur.MajLiaisonDepuisNiveau(*clLiaison, stNiveau);
    return clLiaison;
}

bool CFAjouteDimension::bRetient(CInfoLiaisonDimensionOlapEd& clLiaison)
{
    if (clLiaison.m_tabNiveaux.size() > 1)
        m_pclLiaison = &clLiaison;
    else
        m_pclDimension = clLiaison.pPremierNiveauAffiche();
    return true;
}

// The hierarchy passes that file: its link shows the new item, or another one beside it does.
bool CFAjouteDimension::bCompleteHierarchie(CInfoHierachyOlapEd& clHierarchie)
{
    const auto& stNiveau = m_tabNiveaux.front();
    CLiaisons& tab = clHierarchie.m_tabLiaisons;
    const auto it = std::ranges::find_if(tab | std::views::reverse, [&](const auto& cl) {
        return bMemeNom(cl->m_sFichier, stNiveau.sFichier) && bMemeNom(cl->m_sCleSuivante, stNiveau.sCleSource);
    });
    if (it == std::ranges::rend(tab)) return false;
    const CTReference<CInfoLiaisonDimensionOlapEd> clLiaison = *it;
    if (clLiaison->bNiveauAffiche() && !clLiaison->m_clAffichage.bEstVide()) {
        // The link already shows an item, so a second one for the same file goes in before it.
        // With keys K (next) and P (previous), the new link takes K and P and the old one gets K
        // and K, so the way passes through both.
        const auto clNouvelle = pCreeLiaison(stNiveau);
        clNouvelle->m_sCleSuivante = clLiaison->m_sCleSuivante;
        clNouvelle->m_sClePrecedente = clLiaison->m_sClePrecedente;
        clLiaison->m_sClePrecedente = clNouvelle->m_sCleSuivante;
        // base() of a reverse iterator lies one past its element; prev() steps back to the link
        // itself, so [A, B] with a match on B becomes [A, new, B].
        tab.insert(std::prev(it.base()), clNouvelle);
        return bRetient(*clNouvelle);
    }
    // Copies, because the update may overwrite the file and keys, and the link must keep its place
    // between its neighbours.
    const CXYString sFichier = clLiaison->m_sFichier, sSuivante = clLiaison->m_sCleSuivante,
                    sPrecedente = clLiaison->m_sClePrecedente;
    m_clEditeur.MajLiaisonDepuisNiveau(*clLiaison, stNiveau);
    clLiaison->m_sFichier = sFichier;
    clLiaison->m_sCleSuivante = sSuivante;
    clLiaison->m_sClePrecedente = sPrecedente;
    return bRetient(*clLiaison);
}

// The chain goes on from where the hierarchy ends: what follows stands before its first link.
bool CFAjouteDimension::bPrefixeHierarchie(CInfoHierachyOlapEd& clHierarchie)
{
    if (clHierarchie.m_tabLiaisons.empty()) return false;
    CInfoLiaisonDimensionOlapEd& clPremiere = *clHierarchie.m_tabLiaisons.front();
    const auto it = std::ranges::find_if(m_tabNiveaux, [&](const auto& st) {
        return bMemeNom(clPremiere.m_sFichier, st.sFichier) && bMemeNom(clPremiere.m_sCleSuivante, st.sCleSource);
    });
    if (it == m_tabNiveaux.end()) return false;
    clPremiere.m_sClePrecedente = it->sCleDestination;
    // Walks back from the match, each link going to the front: levels [D, C, B, A] on links [B, A]
    // give [C, B, A], then [D, C, B, A]. The front is then the new item's link.
    for (auto itAvant = it; itAvant != m_tabNiveaux.begin();)
        clHierarchie.m_tabLiaisons.insert(clHierarchie.m_tabLiaisons.begin(), pCreeLiaison(*--itAvant));
    return bRetient(*clHierarchie.m_tabLiaisons.front());
}

void CFAjouteDimension::CreeHierarchie()
{
    CInfoHierachyOlapEd& clHierarchie = m_clAxe.pAjouteHierarchie();
    // A level without a file gives no link.
    for (const auto& st : m_tabNiveaux)
        if (!st.sFichier.bEstVide()) clHierarchie.m_tabLiaisons.push_back(pCreeLiaison(st));
}
