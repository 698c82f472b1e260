#include "modifications/controls/array_code_transfer.h"

#include "elements/controls/input/edit_control_element.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/object_code.h"

namespace {
constexpr int NB_EVENEMENTS = 1024; // the code can't be asked which ones it has

// Null when no member stays, or one of the same full name.
const CEBase* pGetHeritier(const CEChampSaisie& clSaisie)
{
    const CEBase* pclHeritier = nullptr;
    for (const CEChampSaisie* pclMembre : clSaisie.tabGetMembres()) {
        if (pclMembre == &clSaisie) continue;
        if (pclMembre->pGetParentReel() == clSaisie.pGetParentReel()) return nullptr;
        if (!pclHeritier) pclHeritier = pclMembre;
    }
    return pclHeritier;
}
} // namespace

void CLegsCodeTableau::Legue(CEBase& clElement)
{
    *this = {};
    const CEChampSaisie* pclSaisie = clElement.pCastCEChampSaisie();
    const CEBase* pclHeritier = pclSaisie ? pGetHeritier(*pclSaisie) : nullptr;
    ICodeObjet* pclCode = pclHeritier ? clElement.pGetObjetFenetre()->pGetObjetCode() : nullptr;
    if (!pclCode) return;
    const CXYString sNom = clElement.NomComplet(), sHeritier = pclHeritier->NomComplet();
    if (!pclCode->bNoeudExiste(sNom)) return;
    if (pclCode->bNoeudExiste(sHeritier)) { // code that the heir has there stays
        CXYString sCode;
        for (int n = 0; n < NB_EVENEMENTS; ++n)
            if (pclCode->bGetCode(sNom, n, sCode) && !pclCode->bGetCode(sHeritier, n, sCode))
                m_tabEvenements.push_back(n);
        if (m_tabEvenements.empty()) return;
    }
    m_sHeritier = sHeritier;
    Deplace(*pclCode, sNom, sHeritier);
}

void CLegsCodeTableau::Reprend(CEBase& clElement)
{
    if (m_sHeritier.bEstVide()) return;
    Deplace(*clElement.pGetObjetFenetre()->pGetObjetCode(), m_sHeritier, clElement.NomComplet());
    *this = {};
}

void CLegsCodeTableau::Deplace(ICodeObjet& clCode, const CXYString& sDe, const CXYString& sVers) const
{
    if (m_tabEvenements.empty()) return clCode.RenommeNoeud(sDe, sVers);
    for (const int nEvenement : m_tabEvenements)
        if (CXYString sCode; clCode.bGetCode(sDe, nEvenement, sCode)) {
            clCode.FixeCode(sVers, nEvenement, sCode);
            clCode.bSupprimeCode(sDe, nEvenement);
        }
}
