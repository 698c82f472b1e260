#include "modifications/properties/value_replacement.h"

#include "elements/base/element.h"
#include "elements/selection/view_hints.h"
#include "modifications/properties/control_property_change.h"
#include "objects/window/edited_document.h"

#include <algorithm>

CFoncPropDepMulti::CFoncPropDepMulti(CEBase& clElement, const stDEPMULTI& stOccurrence, const CAny& clValeur)
    : m_clElement(clElement), m_stOccurrence(stOccurrence), m_clNouvelle(clValeur)
{
    // The language that is shown may be another one by the time that it is undone. What an element writes itself has
    // none.
    if (!m_stOccurrence.nLangue && !m_stOccurrence.pfnApplique)
        m_stOccurrence.nLangue = clElement.nGetAgencementCourant();
}

bool CFoncPropDepMulti::bLitAncienneValeur()
{
    const stDEPMULTI& st = m_stOccurrence;
    if (st.nLangue && !m_clElement.bAgencementExiste(st.nLangue)) return false;
    if (!st.pfnApplique) return m_clElement.LitPropAgencement(st.nIdPropriete, st.nLangue, m_clAncienne);
    CListeDepMulti tab;
    m_clElement.nListeProprietesFichiers(st.nLangue, tab);
    const auto it = std::ranges::find_if(tab, [&](const stDEPMULTI& stAutre) {
        return stAutre.nLangue == st.nLangue && stAutre.nIdPropriete == st.nIdPropriete &&
               stAutre.pfnApplique == st.pfnApplique && stAutre.nIndice == st.nIndice &&
               stAutre.nReserve == st.nReserve;
    });
    if (it != tab.end()) m_clAncienne.AffecteChaine(it->sValeur);
    return it != tab.end();
}

bool CFoncPropDepMulti::bEcritValeur(const CAny& clValeur) const
{
    stDEPMULTI st = m_stOccurrence;
    if (!st.pfnApplique) return m_clElement.bEcritPropAgencement(st.nIdPropriete, {st.nLangue, clValeur});
    clValeur.nLitChaineW(&st.sValeur);
    return m_clElement.bEcritValeurPropAgencement(st);
}

bool CFoncPropDepMulti::bExecute(CDocument* pclDoc, CView* pclVue)
{
    if (!m_stOccurrence.pfnApplique) m_clCopies.Memorise(m_clElement, m_stOccurrence.nIdPropriete);
    if (!bAppliqueDirect()) return false;
    if (!m_stOccurrence.pfnApplique) AjouteProp(m_clElement, m_stOccurrence.nIdPropriete, m_stOccurrence.nLangue);
    Montre(*pclDoc, nullptr);
    return CFoncInfoRad::bExecute(pclDoc, pclVue);
}

bool CFoncPropDepMulti::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    if (!CFoncInfoRad::bAnnule(pclDoc, pclVue) || !bEcritValeur(m_clAncienne)) return false;
    m_clCopies.Restaure();
    CFoncSubHeritage::Annule();
    Montre(*pclDoc, pclVue);
    return true;
}

bool CFoncPropDepMulti::bRefait(CDocument* pclDoc, CView* pclVue)
{
    if (!bEcritValeur(m_clNouvelle)) return false;
    CFoncSubHeritage::Refait();
    Montre(*pclDoc, pclVue);
    return CFoncInfoRad::bRefait(pclDoc, pclVue);
}

void CFoncPropDepMulti::Montre(CDocument& clDoc, CView* pclVue) const
{
    SelectionneElement(pclVue, m_clElement);
    clDoc.UpdateAllViews(nullptr, MAJ_POSITION);
}

void CFoncPropDepMulti::sGetDescription(CXYString& sTexte)
{
    DecritModifPropriete(m_stOccurrence.nIdPropriete, std::array{&m_clElement}, sTexte);
}
