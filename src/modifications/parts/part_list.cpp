#include "modifications/parts/part_list.h"

#include "elements/base/element.h"
#include "elements/selection/view_hints.h"
#include "modifications/common/selected_elements.h"
#include "modifications/controls/deleting_controls.h"
#include "objects/window/edited_document.h"

#include <algorithm>

// The change of the parts, among the other members of the group.
class CFoncListeParties::CEtape final : public CFoncUtil
{
public:
    explicit CEtape(CFoncListeParties& clListe) : m_clListe(clListe) {}

    bool bExecute(CDocument* pclDoc, CView*) override { return bFait(&CFoncListeParties::ChangeParties, *pclDoc); }
    bool bAnnule(CDocument* pclDoc, CView*) override { return bFait(&CFoncListeParties::RendParties, *pclDoc); }
    void sGetDescription(CXYString& sTexte) override { m_clListe.sGetDescription(sTexte); }

private:
    bool bFait(void (CFoncListeParties::*pfnChange)(CDocEdite&), CDocument& clDoc)
    {
        (m_clListe.*pfnChange)(static_cast<CDocEdite&>(clDoc));
        m_clListe.m_clConteneur.AppliquePosition(true);
        return true;
    }

    CFoncListeParties& m_clListe;
};

bool CFoncListeParties::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (!bPrepare(clDoc)) return false;
    for (const int nPosition : m_tabPartent) VidePartie(clDoc, nPosition);
    clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CEtape>(*this), nullptr);
    Complete(clDoc);
    Montre(clDoc);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncListeParties::bAnnule(CDocument* pclDoc, CView*)
{
    const bool bFait = CGroupeFoncUtil::bAnnule(pclDoc, nullptr); // the steps of the change select nothing
    Montre(static_cast<CDocEdite&>(*pclDoc));
    return bFait;
}

bool CFoncListeParties::bRefait(CDocument* pclDoc, CView*)
{
    const bool bFait = CGroupeFoncUtil::bRefait(pclDoc, nullptr);
    Montre(static_cast<CDocEdite&>(*pclDoc));
    return bFait;
}

void CFoncListeParties::VidePartie(CDocEdite& clDoc, int nPosition)
{
    SupprimeContenu(clDoc, pGetSousElement(nPosition));
}

void CFoncListeParties::SupprimeContenu(CDocEdite& clDoc, const CEBase* pclPartie)
{
    CListeElementsBase tabChamps;
    for (int i = 0; pclPartie && i < pclPartie->nGetNbEnfants(); ++i) tabChamps.push_back(pclPartie->pGetEnfantBase(i));
    if (!tabChamps.empty()) clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppChamp>(tabChamps), nullptr);
}

// A part that someone has selected stays so: what is chosen next is meant for it.
bool CFoncListeParties::bPartieSelectionnee(const CDocEdite& clDoc) const
{
    for (POSITION pos = clDoc.GetFirstViewPosition(); pos;)
        if (std::ranges::any_of(tabGetSelection(clDoc.GetNextView(pos)), [&](const CEBase* pclElement) {
                return pclElement->bEstDescendantDe(&m_clConteneur) &&
                       clDoc.pGetObjetFenetre()->bContientElement(pclElement);
            }))
            return true;
    return false;
}

void CFoncListeParties::Montre(CDocEdite& clDoc) const
{
    if (ICollecteurDeclaration* pclExplorateur = clDoc.pGetExplorateur())
        m_clConteneur.DeclareElementSeulDefaut(*pclExplorateur);
    m_clConteneur.ReappliqueStyle();
    m_clConteneur.RafraichitContenuInitial();
    CIndicationElements clIndication(&m_clConteneur);
    clDoc.UpdateAllViews(nullptr, bPartieSelectionnee(clDoc) ? MAJ_ELEMENTS : MAJ_ELEMENTS | MAJ_SELECTIONNE,
                         &clIndication);
}

void CFoncListeParties::sGetDescription(CXYString& sTexte) { DecritElement(3124, m_clConteneur, sTexte); }
