#include "modifications/common/change_for_each.h"

#include "autres/commun_editeur/undo/document_undo_layer.h"

CMultiFoncUtil::CMultiFoncUtil(const CXYString& sNom, CMultiFoncUtilItem* pclModele)
    : m_stModele(pclModele), m_sNom(sNom)
{
}

std::unique_ptr<CFoncUtil> CMultiFoncUtil::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    CMultiFoncUtilItem* pclModele = m_stModele.pclItem->pClone(pclDoc, pclVue);
    return pclModele ? std::make_unique<CMultiFoncUtil>(m_sNom, pclModele) : nullptr;
}

eREJEU CMultiFoncUtil::nPrepareRejeu(CDocument* pclDoc, CView* pclVue, CReplayFoncUtil&)
{
    for (int i = 0;; ++i) {
        CMultiFoncUtilItem* pclItem = m_stModele.pclItem->pClone(pclDoc, pclVue);
        if (!pclItem) return REJEU_ABANDON;
        stITEM stItem(pclItem);
        const eCIBLE eCible = pclItem->nAssocieElement(i, pclDoc, pclVue);
        if (eCible == eCIBLE::ECHEC) return REJEU_ABANDON;
        if (eCible == eCIBLE::AUCUNE) break;
        if (eCible == eCIBLE::PRISE) m_tabItems.push_back(std::move(stItem));
    }
    if (m_tabItems.size() == 1) m_sNom.Vide(); // a single change describes itself
    return m_tabItems.empty() ? REJEU_RETIRE : REJEU_GARDE;
}

bool CMultiFoncUtil::bExecute(CDocument* pclDoc, CView* pclVue)
{
    if (!pclDoc) return false;
    for (stITEM& st : std::exchange(m_tabItems, {})) {
        if (st.pclItem->bRienAFaire(pclDoc, pclVue)) continue;
        if (!st.pclFonc->bModifieDocument()) m_bModifieDocument = false;
        if (static_cast<CDocUndoRedo*>(pclDoc)->bExecuteFoncUtilSansContexte(std::move(st.pclFonc), pclVue)) continue;
        CGroupeFoncUtil::bAnnule(pclDoc, pclVue);
        return false;
    }
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

void CMultiFoncUtil::sGetDescription(CXYString& sTexte)
{
    if (m_sNom.bEstVide())
        CGroupeFoncUtil::sGetDescription(sTexte);
    else
        sTexte = m_sNom;
}

std::unique_ptr<CFoncUtil> pCreeRepetition(CMultiFoncUtilItem& clItem, CDocument* pclDoc, CView* pclVue)
{
    CMultiFoncUtilItem* pclModele = clItem.pClone(pclDoc, pclVue);
    if (!pclModele) return nullptr;
    CXYString sDescription;
    clItem.pGetFoncUtil()->sGetDescription(sDescription);
    return std::make_unique<CMultiFoncUtil>(sDescription, pclModele);
}
