#include "autres/commun_editeur/undo/played_macro.h"

#include "autres/commun_editeur/undo/change_counter.h"
#include "autres/commun_editeur/undo/document_undo_layer.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace {
// The entries are only compared: the history may have dropped them.
struct stJOUEE
{
    unsigned nMacro, nDocument;
    const CFoncUtil* pclAvant; // null: the history was empty
    const CFoncUtil* pclDerniere = nullptr;
    int nAnnulees = 0;        // of its entries, that can be redone
    unsigned nChangement = 0; // the count of changes at which that holds
};
std::vector<stJOUEE> s_tabJouees;
unsigned s_nMacro = 0;
bool s_bJoue = false;

stJOUEE* pCherche(const CDocUndoRedo& clDoc, auto&& fConvient)
{
    const auto it = std::ranges::find_if(
        s_tabJouees, [&](const stJOUEE& st) { return st.nDocument == clDoc.nGetNumero() && fConvient(st); });
    return it == s_tabJouees.end() ? nullptr : &*it;
}
stJOUEE* pGetCourante(const CDocUndoRedo& clDoc)
{
    return pCherche(clDoc, [](const stJOUEE& st) { return st.nMacro == s_nMacro; });
}

// Entries after the one that stood last before the macro; 0 when that is gone.
int nDepuis(const CDocUndoRedo& clDoc, const CFoncUtil* pclAvant)
{
    CXYString sTexte;
    CFoncUtil* pclEntree = nullptr;
    int n = 0;
    while (clDoc.clGetContremaitre().bGetTexteAnnuler(n, sTexte, 0, &pclEntree)) {
        if (pclEntree == pclAvant) return n;
        ++n;
    }
    return pclAvant ? 0 : n;
}
} // namespace

void CMacroJouee::Commence()
{
    ++s_nMacro;
    s_bJoue = true;
}

void CMacroJouee::Termine() { s_bJoue = false; }

// A new change takes the place of what was undone, and others may come to stand at its entries' addresses.
void CMacroJouee::Avant(const CDocUndoRedo& clDoc)
{
    const bool bVide = !clDoc.clGetContremaitre().pGetDerniereEntree();
    std::erase_if(s_tabJouees, [&](const stJOUEE& st) {
        return st.nDocument == clDoc.nGetNumero() && (st.nAnnulees > 0 || (bVide && st.pclDerniere));
    });
    if (s_bJoue && !pGetCourante(clDoc))
        s_tabJouees.push_back({s_nMacro, clDoc.nGetNumero(), clDoc.clGetContremaitre().pGetDerniereEntree()});
}

void CMacroJouee::Apres(const CDocUndoRedo& clDoc)
{
    if (stJOUEE* pst = s_bJoue ? pGetCourante(clDoc) : nullptr)
        pst->pclDerniere = clDoc.clGetContremaitre().pGetDerniereEntree();
}

int CMacroJouee::nAnnule(const CDocUndoRedo& clDoc, int nNombre)
{
    const CFoncUtil* pclDerniere = clDoc.clGetContremaitre().pGetDerniereEntree();
    stJOUEE* pst = nNombre == 1 && !s_bJoue && pclDerniere
                       ? pCherche(clDoc, [&](const stJOUEE& st) { return st.pclDerniere == pclDerniere; })
                       : nullptr;
    if (!pst) return nNombre;
    pst->nAnnulees = std::max(1, nDepuis(clDoc, pst->pclAvant));
    pst->nChangement = nGetNbChangements();
    return pst->nAnnulees;
}

int CMacroJouee::nRefait(const CDocUndoRedo& clDoc, int nNombre)
{
    const CFoncUtil* pclDerniere = clDoc.clGetContremaitre().pGetDerniereEntree();
    stJOUEE* pst = nNombre == 1 && !s_bJoue ? pCherche(clDoc,
                                                       [&](const stJOUEE& st) {
                                                           return st.nAnnulees > 0 && st.pclAvant == pclDerniere &&
                                                                  st.nChangement == nGetNbChangements();
                                                       })
                                            : nullptr;
    return pst ? std::exchange(pst->nAnnulees, 0) : nNombre;
}

void CMacroJouee::SuitHistorique(unsigned nAvant)
{
    for (stJOUEE& st : s_tabJouees)
        if (st.nChangement == nAvant) st.nChangement = nGetNbChangements();
}
