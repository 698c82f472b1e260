#include "checks/audit/audit_item_base.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/host/host_services.h"
#include "elements/names/name_scope.h"
#include "elements/window/window_element.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "objects/project/storage_point.h"
#include "objects/window/edited_document.h"
#include "objects/window/window_object.h"
#include "styles/refresh/look_refresher.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"
#include "view/document/window_document_factory.h"

#include <span>
#include <vector>

namespace {
constexpr UINT TEXTE_APPLICATION = 19707;

// What the elements of a window keep is as it was before, or again as it became.
class CModifPointsStockage final : public CFoncUtil
{
public:
    // Before the change, of all elements that it may concern.
    explicit CModifPointsStockage(std::span<CEBase* const> tabElements)
    {
        m_tab.reserve(tabElements.size());
        for (CEBase* pclElement : tabElements) {
            const CTReference<CPointStockage> clPoint = pclElement->pGetPointStockage(false);
            m_tab.emplace_back(pclElement, clPoint ? *clPoint : CPointStockage());
        }
    }
    // After it: elements that never kept anything don't count.
    void OublieSansPoint()
    {
        std::erase_if(m_tab, [](const auto& st) { return !st.first->pGetPointStockage(false); });
    }
    void Echange()
    {
        for (auto& [pclElement, clAutre] : m_tab) std::swap(*pclElement->pGetPointStockage(true), clAutre);
    }

    bool bExecute(CDocument*, CView*) override { return true; } // the change is done already
    bool bAnnule(CDocument*, CView*) override { return Echange(), true; }
    bool bRefait(CDocument*, CView*) override { return Echange(), true; }
    unsigned nGetTexteDescription() override { return 19707; } // "Application des modifications"

private:
    std::vector<std::pair<CEBase*, CPointStockage>> m_tab;
};

template <class F>
bool bChangeStockage(CDocEdite& clDoc, std::span<CEBase* const> tabElements, F fChange)
{
    auto pclModif = std::make_unique<CModifPointsStockage>(tabElements);
    if (!fChange()) return false;
    pclModif->OublieSansPoint();
    return clDoc.bExecuteFoncUtilSansContexte(std::move(pclModif), nullptr);
}
} // namespace

// ---- Where ----------------------------------------------------------------------------------------------------------

void CElemAuditStatiqueBase::Renseigne(CObjetFenetre& clObjet, CEBase& clElement)
{
    m_sObjet = clObjet.sGetNom();
    m_sChemin = clObjet.sGetNomElement();
    m_nTypeObjet = clObjet.nGetType();
    m_sElement = sNomDistinct(clElement);
    m_nIndice = clElement.bTesteEtat(ETAT_SOUSELEMENT) ? clElement.nIndiceDansParent() : -1;
    m_nTypeElement = clElement.nGetTypeElement();
}

void CElemAuditStatiqueBase::RetrouveFichier()
{
    IProjetHote* pclProjet = m_sChemin.bEstVide() ? pGetProjetCourant() : nullptr;
    if (pclProjet) m_sChemin = pclProjet->sGetCheminElement(m_sObjet);
}

CEBase* CElemAuditStatiqueBase::pChercheElement(const CObjetFenetre& clObjet) const
{
    if (m_sElement.bEstVide()) return nullptr;
    const int nPoint = m_sElement.nCherche(u".");
    CEBase* pclElement =
        nPoint < 0 ? clObjet.pGetFenetre() : clObjet.pChercheElementParNom(m_sElement.Milieu(nPoint + 1), true);
    return pclElement && m_nIndice >= 0
               ? m_nIndice < pclElement->nGetNbEnfants() ? pclElement->pGetEnfantBase(m_nIndice) : nullptr
               : pclElement;
}

// ---- What the user decided ------------------------------------------------------------------------------------------

bool CElemAuditStatiqueBase::bEstDesactive(bool bAvecChange) const
{
    return bAvecChange && m_eChange != CHANGE_AUCUN ? m_eChange == CHANGE_DESACTIVE : m_bDesactive;
}

void CElemAuditStatiqueBase::AbandonneAction()
{
    AnnuleAction();
    m_bAction = false;
}

CTReference<CDesactivationBase> CElemAuditStatiqueBase::pCreeDesactivationRenseignee() const
{
    const CTReference<CDesactivationBase> cl = pCreeDesactivation();
    if (cl) {
        cl->m_sElement = m_sElement;
        cl->m_nIndice = m_nIndice;
    }
    return cl;
}

void CElemAuditStatiqueBase::EvalueDesactivation(CObjetFenetre& clObjet, CEBase& clElement,
                                                 const STTypeDesactivation* pstType)
{
    m_eChange = CHANGE_AUCUN;
    const CTReference<CDesactivationBase> cl = pstType ? pCreeDesactivationRenseignee() : nullptr;
    m_bDesactive = cl && ::bEstDesactive(*pstType, clObjet, clElement, *cl);
}

bool CElemAuditStatiqueBase::bApplique(CDocEdite& clDoc, const STTypeDesactivation* pstType)
{
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    CEBase* pclElement = pChercheElement(clObjet);
    if (!pclElement) { // the element was deleted meanwhile
        AbandonneAction();
        m_eChange = CHANGE_AUCUN;
        return false;
    }
    const bool bCorrige = m_bAction && bAppliqueAction(clDoc, *pclElement);
    if (bCorrige) ValideAction(clObjet);
    if (m_bAction) AbandonneAction();

    bool bChange = bCorrige;
    const CTReference<CDesactivationBase> cl = pstType && bEstValide() ? pCreeDesactivationRenseignee() : nullptr;
    if (cl) {
        using enum enMODEDESACTIVATION;
        const enMODEDESACTIVATION eMode = m_eChange == CHANGE_DESACTIVE  ? Ajoute
                                          : m_eChange == CHANGE_REACTIVE ? Retire
                                          : bCorrige                     ? Remplace
                                                                         : Aucun;
        if (eMode != Aucun)
            bChange |= bChangeStockage(clDoc, {&pclElement, 1}, [&] {
                return bModifieDesactivation(*pstType, eMode, clObjet, *pclElement, *cl);
            });
        EvalueDesactivation(clObjet, *pclElement, pstType);
    }
    m_eChange = CHANGE_AUCUN;
    return bChange;
}

// Everything is one step of the window's history.
bool CConcentrateurAuditStatiqueItem::bAppliqueFenetre(CObjetFenetre& clObjet,
                                                       const std::vector<CElemAuditStatiqueBase*>& tabElements)
{
    const CDocFenTemplate* pclModele = pGetModeleFenetres(clObjet.nGetType());
    auto* pclDoc =
        pclModele ? static_cast<CDocEdite*>(pclModele->pChercheDocumentParNomLogique(clObjet.sGetNom())) : nullptr;
    if (!pclDoc) return false;
    if (!pclDoc->bEstModifiable()) {
        AfxMessageBox(sChaineFormatee(u"%s est en lecture seule : ses corrections restent dans la liste.",
                                      clObjet.sGetNom().sGetChaine()),
                      MB_ICONEXCLAMATION);
        return false;
    }
    if (pclDoc->clGetContremaitre().DebutModificationId(TEXTE_APPLICATION) != eEXECUTION::FAIT) return false;
    const STTypeDesactivation* pstType = pstGetDesactivation();
    bool bChange = false;
    for (CElemAuditStatiqueBase* pcl : tabElements) bChange |= pcl->bApplique(*pclDoc, pstType);
    if (pstType) {
        std::vector<CEBase*> tabTous = {clObjet.pGetFenetre()};
        for (int i = 0; CEBase* pclElement = clObjet.pGetElement(i); ++i) tabTous.push_back(pclElement);
        bChange |= bChangeStockage(*pclDoc, tabTous, [&] { return bPurgePerimees(*pstType, clObjet); });
    }
    pclDoc->clGetContremaitre().bFinModification();
    return bChange;
}

// ---- Properties -----------------------------------------------------------------------------------------------------

bool bCorrigePropriete(CDocEdite& clDoc, CEBase& clElement, int nPropriete, const CAny& clValeur, int nLangue)
{
    return clDoc.bExecuteFoncUtilSansContexte(pCreeModifPropChamp(clElement, nPropriete, clValeur, nLangue), nullptr);
}

bool bProprieteModifiable(const CEBase& clElement, int nPropriete, int nLangue)
{
    const CHeritage* pclHeritage = clElement.pGetLienModele();
    if (!pclHeritage || pclHeritage->bEstSurcharge(nPropriete, nLangue)) return true;
    const CTemplateBase* pclModele = clElement.pGetTemplate();
    IProjetHote* pclProjet = pGetProjetCourant();
    return !pclModele || !pclProjet || pclProjet->nGetTypeElement(pclModele->sGetNom()) == 0;
}
