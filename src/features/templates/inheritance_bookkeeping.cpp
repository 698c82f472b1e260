#include "features/templates/inheritance_bookkeeping.h"

#include "elements/base/element.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/style_inheritance.h"
#include "templates/model/template_inheritance.h"

#include <iterator>

void CFoncSubHeritage::AjouteItem(CHeritage& clHeritage, CHeritageElem* pclItem)
{
    m_tabItems.push_back({CTReference<CHeritage>(&clHeritage), CTReference<CHeritageElem>(pclItem)});
}

void CFoncSubHeritage::AjouteProp(CEBase& clElement, int nPropriete, int nLangue)
{
    CHeritage* pclHeritage = clElement.pGetLienModele();
    if (!pclHeritage || pclHeritage->bEstSurcharge(nPropriete, nLangue)) return;
    if (pclHeritage->bAjouteSurchargeProp(nPropriete, nLangue))
        AjouteItem(*pclHeritage, pclHeritage->pGetItem(pclHeritage->nGetNb() - 1));
}

void CFoncSubHeritage::AjoutePropTousAgencements(CEBase& clElement, int nPropriete)
{
    if (clElement.nIndicePropAgencement(nPropriete) < 0) return AjouteProp(clElement, nPropriete);
    for (int i = 0; i < clElement.nGetNbAgencements(); ++i)
        AjouteProp(clElement, nPropriete, clElement.nGetNumeroAgencement(i));
}

void CFoncSubHeritage::AjouteTaillePos(CEBase& clElement)
{
    CHeritage* pclHeritage = clElement.pGetLienModele();
    if (!pclHeritage) return;
    std::vector<CHeritageElem*> tabNouveaux;
    pclHeritage->nDetecteSurchargesTaillePos(&tabNouveaux);
    for (CHeritageElem* pclItem : tabNouveaux) AjouteItem(*pclHeritage, pclItem);
}

void CFoncSubHeritage::AjouteTaillePosTableau(std::span<CEBase* const> tabElements)
{
    for (CEBase* pclElement : tabElements) AjouteTaillePos(*pclElement);
}

void CFoncSubHeritage::AjouteElemFenetre(CEBase& clElement)
{
    if (!clElement.pCastCEChamp()) return AjouteProp(clElement, PROP_STYLE); // a window follows no style
    CHeritage* pclHeritage = clElement.pGetLienModele();
    if (!pclHeritage) return;
    const int nAvant = pclHeritage->nGetNb();
    CHeritageElem* pclItem =
        pclHeritage->pAjouteSurcharge(CHeritageElem::qwCle(CHeritageElemSurchargeStyleFen::GENRE, 0), 0);
    if (pclHeritage->nGetNb() > nAvant) AjouteItem(*pclHeritage, pclItem);
}

void CFoncSubHeritage::AjouteElemFenetreTableau(std::span<CEBase* const> tabElements)
{
    for (CEBase* pclElement : tabElements) AjouteElemFenetre(*pclElement);
}

void CFoncSubHeritage::Annule()
{
    for (const stITEM& st : m_tabItems) st.clHeritage->bSupprimeItem(st.clItem.pclGet());
}

void CFoncSubHeritage::Refait()
{
    for (const stITEM& st : m_tabItems) st.clHeritage->AjouteItem(*st.clItem);
}

void CFoncSubHeritage::Reprend(CFoncSubHeritage& clAutre)
{
    std::ranges::move(clAutre.m_tabItems, std::back_inserter(m_tabItems));
    clAutre.m_tabItems.clear();
}
