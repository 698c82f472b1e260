/*
 * Carries the names used by the hierarchies of an OLAP table to a flat list of links and back, and
 * stores that list as a binary value. LitDepuisTable makes one link for each kind of name on each
 * level, and EcritVersTable puts the texts back into the same places. Both number the hierarchies
 * by the order in which the dimensions meet them, through tabRencontrees, so a list fits only a
 * table whose dimensions are laid out alike.
 */
#include "binding/model/pivot_hierarchy.h"

#include "base/buffers/checked_fields.h"
#include "binding/model/binding_names.h"
#include "elements/containers/tables/olap_table_element.h"

#include <algorithm>

namespace {
using CChainage = CAttChainageHierachieOlap;
using CTexte = CPropManipLiaisonFichierTexte;

constexpr DWORD VERSION = 2;

// Dimensions that follow each other on one axis and in one hierarchy meet it once.
std::vector<CHierarchieOlap*> tabRencontrees(const CEChampTableOLAP& clTable, CHierarchiesOlap& tabHierarchies)
{
    // The pointers lead into tabHierarchies, which the caller has to keep, unchanged in size,
    // while using them. Dimensions with axis and hierarchy (0,1), (0,1), (1,1) give hierarchy 1
    // twice: once for the first two, and again on the other axis.
    std::vector<CHierarchieOlap*> tab;
    stENTREEAXE stAvant;
    for (int i = 0; i < clTable.nGetNbDimensions(); ++i) {
        const stENTREEAXE st = clTable.pGetDimension(i)->stGetEntreeAxe();
        if (st.nHierarchie < 0 || st.nHierarchie >= std::ssize(tabHierarchies)) continue;
        if (st.nAxe != stAvant.nAxe || st.nHierarchie != stAvant.nHierarchie)
            tab.push_back(&tabHierarchies[st.nHierarchie]);
        stAvant = st;
    }
    return tab;
}

CXYString* psGetNom(stNIVEAUOLAP& st, int nType)
{
    // The order has to be that of the LIEN_ constants, as nType - 1 is the index. A type outside
    // their range gives null, which EcritVersTable checks, as it may have been read from stored
    // data.
    CXYString* const tab[] = {&st.sFichier, &st.stAffichage.sRubrique, &st.sClePrecedente, &st.sCleSuivante};
    return nType >= CChainage::LIEN_FICHIER && nType <= CChainage::LIEN_CLESUIVANTE ? tab[nType - 1] : nullptr;
}

CTexte clAnalyse(stNIVEAUOLAP& st, int nType)
{
    // Needs a type that psGetNom knows, since its result isn't tested here; the loop of
    // LitDepuisTable passes no other.
    const CXYString& sNom = *psGetNom(st, nType);
    const bool bFichier = nType == CChainage::LIEN_FICHIER;
    CTexte clTexte;
    clTexte.SetTexte(sNom.sGetChaine());
    // One part covers the whole name. The shown text stays as the level has it, while the
    // identifier of an item is qualified with the level's file.
    clTexte.AjoutePartie((bFichier ? sNom : sGetNomQualifieLiaison(sNom, st.sFichier)).sGetChaine(), 0,
                         sNom.nGetLongueur(), bFichier ? CTexte::GENRE_FICHIER : CTexte::GENRE_RUBRIQUE);
    return clTexte;
}
} // namespace

bool CAttChainageHierachieOlap::bEstVide() const
{
    return std::ranges::all_of(m_tabLiens, [](const _stLiaison& st) { return st.clTexte.sGetTexte().empty(); });
}

const char16_t* CAttChainageHierachieOlap::pszGetIdentifiantLien(int nIndice) const
{
    const CTexte& clTexte = m_tabLiens.at(nIndice).clTexte;
    const bool bNomme = !clTexte.sGetTexte().empty() && !clTexte.tabGetParties().empty();
    return bNomme ? clTexte.tabGetParties().front().sIdentifiant.c_str() : u"";
}

void CAttChainageHierachieOlap::LitDepuisTable(const CEChampTableOLAP& clTable)
{
    m_tabLiens.clear();
    CHierarchiesOlap tabHierarchies = clTable.tabGetHierarchies();
    // i counts the hierarchies met and isn't their index in the table, so one that is met twice
    // has its links listed twice under different numbers.
    for (int i = 0; CHierarchieOlap * pcl : tabRencontrees(clTable, tabHierarchies)) {
        for (int nNiveau = 0; nNiveau < pcl->nGetNbNiveaux(); ++nNiveau)
            for (int nType = LIEN_FICHIER; nType <= LIEN_CLESUIVANTE; ++nType)
                m_tabLiens.push_back({nType, i, nNiveau, clAnalyse(*pcl->pGetNiveau(nNiveau), nType)});
        ++i;
    }
}

void CAttChainageHierachieOlap::EcritVersTable(CEChampTableOLAP& clTable) const
{
    CHierarchiesOlap tabHierarchies = clTable.tabGetHierarchies();
    const std::vector<CHierarchieOlap*> tab = tabRencontrees(clTable, tabHierarchies);
    for (const _stLiaison& st : m_tabLiens) {
        // Links may come from a stored value that no longer fits the table, so a hierarchy, level
        // or type that doesn't exist is passed over. When a hierarchy was met twice, both numbers
        // lead to the same levels and the later link wins.
        if (st.nHierarchie < 0 || st.nHierarchie >= std::ssize(tab)) continue;
        stNIVEAUOLAP* pstNiveau = tab[st.nHierarchie]->pGetNiveau(st.nNiveau);
        if (CXYString* psNom = pstNiveau ? psGetNom(*pstNiveau, st.nType) : nullptr)
            *psNom = st.clTexte.sGetTexte().c_str();
    }
    // The names were changed in the local tabHierarchies only; this call hands them to the table.
    clTable.FixeHierarchies(tabHierarchies);
}

// Header; sized: the number of links, and each of them sized: type, hierarchy, level, text.
bool CAttChainageHierachieOlap::bVersAny(CAny& clValeur) const
{
    OnStack<CKXBuffer> clBuffer;
    clBuffer.EcritEnteteBloc(VERSION, VERSION);
    // The two sized blocks are nested, so the one of a link has to be closed before the next link
    // begins, and the outer one last.
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(static_cast<DWORD>(m_tabLiens.size()));
    for (const _stLiaison& st : m_tabLiens) {
        const DWORD nLien = clBuffer.nDebutBlocTaille();
        clBuffer.EcritEntier(st.nType).EcritEntier(st.nHierarchie).EcritEntier(st.nNiveau);
        st.clTexte.bEcrit(clBuffer);
        clBuffer.nFinBlocTaille(nLien);
    }
    clBuffer.nFinBlocTaille(nBloc);
    clValeur.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
    return true;
}

bool CAttChainageHierachieOlap::bDepuisAny(const CAny& clValeur)
try {
    // Emptied first and filled only once everything has been read, so a failure leaves no links
    // instead of half of them.
    m_tabLiens.clear();
    CXYBuffer clDonnees;
    if (clValeur.nLitBinaire(&clDonnees) != ANY_OK || clDonnees.bEstVide()) return false;
    OnStack<CKXBufferOwnerMemory> clBuffer(clDonnees.pGetDonnees(), static_cast<DWORD>(clDonnees.nGetLongueur()));
    if (clBuffer.nLitEnteteBloc(VERSION, VERSION) != 0) return false;
    nLitBlocEntier(clBuffer);
    std::vector<_stLiaison> tabLiens;
    for (DWORD n = clBuffer.LitEntier<DWORD>(); n > 0; --n) {
        const DWORD nFin = nLitBlocEntier(clBuffer);
        _stLiaison& st = tabLiens.emplace_back();
        // Same order as in bVersAny: type, hierarchy, level, then the text.
        clBuffer.LitEntier(st.nType).LitEntier(st.nHierarchie).LitEntier(st.nNiveau);
        if (!st.clTexte.bLit(clBuffer)) return false;
        // Goes to the end that the size of the link gives, whatever has been read of it, so extra
        // data at its end doesn't shift the next one.
        clBuffer.SePositionne(nFin);
    }
    m_tabLiens = std::move(tabLiens);
    return true;
} catch (const CErreurLectureBuffer&) {
    // Data that ends too early arrives here as an exception, and counts as a value that can't be
    // read.
    return false;
}
