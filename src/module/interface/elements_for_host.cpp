/*
 * Finds elements of a window by the names or identifiers that the host uses, and answers questions
 * about single elements: which layout stands in for a language, and what is left of a rectangle
 * without its margins. SurchargeElementQualifie builds on pGetElementQualifie; the others stand
 * alone.
 */
#include "module/interface/elements_for_host.h"

#include "base/containers/name_tables.h"
#include "base/text/multilingual_string_lists.h"
#include "editing/guides/automatic_positioning.h"
#include "elements/window/window_element.h"
#include "features/templates/control_override_feature.h"
#include "objects/window/edited_document.h"

CEBase* pGetElementQualifie(CObjetFenetre* pclObjet, const CXYString& sNomQualifie, int nIndice)
{
    if (!pclObjet) return nullptr;
    // The index plays no part when the window itself is meant.
    if (sNomQualifie.bEstVide() || nCompareNomLogique(sNomQualifie, pclObjet->sGetNom()) == 0)
        return pclObjet->pGetElementPrincipal();
    const int nPoint = sNomQualifie.nCherche(u".");
    // For "FEN.SAISIE" the point is at 3 and "SAISIE" is looked for. A name without a point, or
    // with one at its start, is looked for whole.
    CEBase* pclElement = pclObjet->pChercheElementParNom(nPoint > 0 ? sNomQualifie.Milieu(nPoint + 1) : sNomQualifie);
    return pclElement && nIndice >= 0 ? pclElement->pGetEnfantBase(nIndice) : pclElement;
}

void SurchargeElementQualifie(CDocEdite& clDoc, const CXYString& sNomQualifie)
{
    if (CEBase* pcl = pGetElementQualifie(clDoc.pGetObjetFenetre(), sNomQualifie)) SurchargeSiHerite(clDoc, *pcl);
}

CEBase* pChercheElementParIdentifiant(CEBase& clElement, std::uint64_t qwIdentifiant)
{
    if (clElement.qwGetIdentifiantUnique() == qwIdentifiant) return &clElement;
    // Goes down into each child before the next one, so the first match in that order wins.
    for (int i = 0; clElement.bEstConteneur() && i < clElement.nGetNbEnfants(); ++i)
        if (CEBase* pcl = pChercheElementParIdentifiant(*clElement.pGetEnfantBase(i), qwIdentifiant)) return pcl;
    return nullptr;
}

int nCleAgencementLangue(const CEBase& clElement, int nLangue)
{
    if (clElement.bAgencementExiste(nLangue)) return nLangue;
    CTStringPL clLangues;
    // The list is built only to borrow its rule for replacing a language. Its answer is a place in
    // this list, which is turned back into a language below.
    for (int i = 0; i < clElement.nGetNbAgencements(); ++i)
        clLangues.AjouteLangueSansActiver(clElement.nGetNumeroAgencement(i));
    const int nIndice = clLangues.nChercheLangueRepli(nLangue);
    return nIndice < 0 ? 0 : clLangues.clGetElement(nIndice).m_nLangue;
}

void RetireMargesPositionAuto(CEBase& clElement, RECT& rc)
{
    CEFenetre* pclFenetre = clElement.pGetFenetre();
    if (!pclFenetre) return;
    RECT rcMarges{};
    SIZE tailleEspace{};
    CPositionAuto(*pclFenetre).GetMargesEspacement(clElement, rcMarges, tailleEspace);
    // With margins of 5 on all sides, 0, 0, 100, 50 becomes 5, 5, 95, 45. An element outside a
    // window never gets here and keeps its rectangle.
    rc = {rc.left + rcMarges.left, rc.top + rcMarges.top, rc.right - rcMarges.right, rc.bottom - rcMarges.bottom};
}
