/*
 * Maps the number of a break to two neighbouring entries in one list of the live control, and
 * reads and writes the break's own values on the header entry. The element side works through that
 * same mapping: it takes the attribute numbers of all breaks as one list, has them changed, and
 * writes them back. Break elements are a separate list, which these functions don't touch.
 */
#include "elements/containers/tables/break_manager.h"

#include "base/values/variant_value.h"
#include "elements/containers/tables/break_element.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

// Entry 2i of the live list is the header of break i, with the break's own values; the next one is its footer.
constexpr eListeVivante PARTIES = eListeVivante::RUPTURES;

int CGestionRuptureExec::nGetNbRuptures() const { return m_pclCible->nNb(PARTIES) / 2; }

int CGestionRuptureExec::nAjouteRupture(int nIndice)
{
    // An index outside the list becomes the end: with 2 breaks, -1 and 5 both become 2, and the
    // new parts get places 4 and 5.
    if (nIndice < 0 || nIndice > nGetNbRuptures()) nIndice = nGetNbRuptures();
    m_pclCible->pCreeDans(PARTIES, 2 * nIndice)->FixeReglage(PROP_ATTRUPTUREHAUTE, 1);
    m_pclCible->pCreeDans(PARTIES, 2 * nIndice + 1);
    return nIndice;
}

stRUPTUREVIVANTE CGestionRuptureExec::stRetireRupture(int nIndice)
{
    // Both references are taken before the list lets go of the parts, so that the caller can hand
    // them to RemetRupture.
    stRUPTUREVIVANTE st{clGetPartie(nIndice, true), clGetPartie(nIndice, false)};
    m_pclCible->Retire(PARTIES, st.clBas.pclGet());
    m_pclCible->Retire(PARTIES, st.clHaut.pclGet());
    return st;
}

void CGestionRuptureExec::RemetRupture(int nIndice, const stRUPTUREVIVANTE& stRupture)
{
    // Header first: the footer's place 2i + 1 counts the header as already there.
    m_pclCible->Insere(PARTIES, 2 * nIndice, stRupture.clHaut.pclGet());
    m_pclCible->Insere(PARTIES, 2 * nIndice + 1, stRupture.clBas.pclGet());
}

void CGestionRuptureExec::EchangeRuptures(int i, int j)
{
    m_pclCible->Echange(PARTIES, 2 * i, 2 * j);
    m_pclCible->Echange(PARTIES, 2 * i + 1, 2 * j + 1);
}

CXYString CGestionRuptureExec::sGetRubrique(int nIndice) const
{
    return clGetPartie(nIndice, true)->sReglage(PROP_ATTRUBRIQUERUPTURE);
}

void CGestionRuptureExec::FixeRubrique(int nIndice, const CXYString& sRubrique)
{
    clGetPartie(nIndice, true)->FixeReglage(PROP_ATTRUBRIQUERUPTURE, sRubrique);
}

int CGestionRuptureExec::nGetAttribut(int nIndice) const
{
    return clGetPartie(nIndice, true)->nReglage(PROP_ATTATTRIBUTRUPTURE);
}

void CGestionRuptureExec::FixeAttribut(int nIndice, int nAttribut)
{
    clGetPartie(nIndice, true)->FixeReglage(PROP_ATTATTRIBUTRUPTURE, nAttribut);
}

CTReference<IObjetVivant> CGestionRuptureExec::clGetPartie(int nIndice, bool bHaut) const
{
    // !bHaut adds 1 for a footer: break 1 has its header at 2 and its footer at 3.
    return CTReference<IObjetVivant>(m_pclCible->pGet(PARTIES, 2 * nIndice + !bHaut));
}

void CGestionRuptureExec::MontrePartie(int nIndice, bool bHaut, bool bMontre)
{
    clGetPartie(nIndice, bHaut)->bEcritPropriete(PROP_VISIBLE, CAny(bMontre ? 1 : 0));
}

int CGestionERuptureZone::nIndiceRupture(const CEBase* pclHaut) const
{
    // Ends at the first number without a header, so the numbers must have no gaps.
    for (int i = 0; const CEBase* pcl = pGetRupture(i, true); ++i)
        if (pcl == pclHaut) return i;
    return -1;
}

std::vector<int> CGestionERuptureZone::tabGetAttributsRuptures()
{
    const IGestionRuptureExec& clGestion = clGetGestionRupture();
    std::vector<int> tabAttributs(clGestion.nGetNbRuptures());
    for (std::size_t i = 0; i < tabAttributs.size(); ++i) tabAttributs[i] = clGestion.nGetAttribut(static_cast<int>(i));
    return tabAttributs;
}

void CGestionERuptureZone::FixeAttributsRuptures(const std::vector<int>& tabAttributs)
{
    IGestionRuptureExec& clGestion = clGetGestionRupture();
    // The list may be longer or shorter than the breaks that are there now; what has no
    // counterpart is left alone.
    const int nNb = std::min(clGestion.nGetNbRuptures(), static_cast<int>(tabAttributs.size()));
    for (int i = 0; i < nNb; ++i)
        if (tabAttributs[i] != clGestion.nGetAttribut(i)) clGestion.FixeAttribut(i, tabAttributs[i]);
}
