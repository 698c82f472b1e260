/*
 * Wraps the tree of files and queries that sits inside an inner window, so that the page can use
 * it without caring about control contexts. Each operation sets the context to this window with a
 * guard and passes the call on to m_clArbre. The clicks, unfoldings and index changes come in
 * through the table of actions.
 */
#include "wizards/pages/source_tree.h"

#include "dialogs/runtime/named_control_access.h"

CMDLArbreElementLiaison::tACTIONS CMDLArbreElementLiaison::pGetTableActions()
{
    using C = CMDLArbreElementLiaison;
    // Built on the first call and shared by all instances; it extends the table of the base class.
    static const CActions s_cl(
        CKXDialChamp::pGetTableActions(),
        {
            {u"TVCONTENUSELECT", &C::OnSelection, &CKXDialChamp::bConcerneContexte},
            {u"TVCONTENUDEROULE", &C::OnDeroulement, &CKXDialChamp::bConcerneContexte},
            {u"MODIFINDICEENUMERATEURCONTENU", &C::OnModifIndice, &CKXDialChamp::bConcerneContexte},
        });
    return s_cl;
}

// The window is looked for in the caller's context and the tree inside it in the window's own, so
// the guard comes between the two tests. The other methods don't make this check themselves.
bool CMDLArbreElementLiaison::bArbreExiste()
{
    if (!bChampExiste(NOM)) return false;
    const CGardeContexteChamp clContexte(*this);
    return bChampExiste(u"TV_ArbreSource");
}

void CMDLArbreElementLiaison::Vide()
{
    const CGardeContexteChamp clContexte(*this);
    m_clArbre.Vide();
}

void CMDLArbreElementLiaison::AjouteRacine(const CPtrElementLiaison& clRacine)
{
    const CGardeContexteChamp clContexte(*this);
    m_clArbre.AjouteElementRacine(clRacine);
}

void CMDLArbreElementLiaison::TermineRemplissage()
{
    const CGardeContexteChamp clContexte(*this);
    m_clArbre.TermineRemplissage();
}

bool CMDLArbreElementLiaison::bSelectionneChemin(const CXYString& sChemin)
{
    const CGardeContexteChamp clContexte(*this);
    return m_clArbre.bSelectionneLiaison(sChemin);
}

bool CMDLArbreElementLiaison::bOuvreRacine(CGIElementLiaison::eGIEL_Type eRacine)
{
    const CGardeContexteChamp clContexte(*this);
    return m_clArbre.bSelectionneChemin(eRacine);
}

bool CMDLArbreElementLiaison::bGetCheminSelection(CXYString* psChemin)
{
    const CGardeContexteChamp clContexte(*this);
    // The result is computed while the guard still holds the context.
    return m_clArbre.bGetCheminSelection(psChemin);
}

bool CMDLArbreElementLiaison::bSelectionValide()
{
    const CGardeContexteChamp clContexte(*this);
    return m_clArbre.bSelectionValide();
}

CPtrElementLiaison CMDLArbreElementLiaison::pGetElementSelection()
{
    const CGardeContexteChamp clContexte(*this);
    return m_clArbre.pGetElementSelection();
}
