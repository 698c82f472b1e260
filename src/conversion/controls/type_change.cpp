#include "conversion/controls/type_change.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_property_overrides.h"
#include "features/templates/template_removal_feature.h"
#include "modifications/common/selected_elements.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/controls/element_exchange.h"
#include "modifications/controls/indexed_control_switch.h"
#include "modifications/tables/columns.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_layers.h"

#include <algorithm>

namespace {
const CDeclareFoncUtil<CFoncTransforme> s_clDeclaration(u"TransformeType");

// The new control takes the place of the former one, with the controls that pass to it.
class CFoncSuccede final : public CFoncEchangeElement
{
public:
    explicit CFoncSuccede(stSUCCESSION& st)
        : CFoncEchangeElement(st.clSource, std::move(st.pclNouveau)),
          m_pclNouveau(m_pclAutre.get()),
          m_tabPassages(st.tabPassages)
    {
    }

private:
    void Transmet(CEBase& clAncien, CEBase& clNouveau) override
    {
        const bool bAller = &clNouveau == m_pclNouveau;
        if (bAller && std::exchange(m_bPremiere, false)) CopieSurcharges(clAncien, clNouveau);
        for (const auto& [pclDe, pclVers, decalage] : m_tabPassages) {
            const int nSens = bAller ? 1 : -1;
            Passe(bAller ? *pclDe : *pclVers, bAller ? *pclVers : *pclDe, decalage.cx * nSens, decalage.cy * nSens);
        }
    }

    // Copies what layouts override, also in parts that both elements have, such as columns.
    static void CopieSurcharges(const CEBase& clDe, CEBase& clVers)
    {
        clVers.CopieSurchargesAgencement(clDe);
        for (int i = 0; const CEBase* pclPartie = clDe.pGetEnfantBase(i); ++i)
            if (CEBase* pcl = clVers.pGetEnfantBase(i); pcl && pcl->nGetTypeElement() == pclPartie->nGetTypeElement())
                CopieSurcharges(*pclPartie, *pcl);
    }

    static void Passe(CEBase& clDe, CEBase& clVers, int dx, int dy)
    {
        while (CEBase* pclEnfant = clDe.pGetEnfantBase(0)) {
            clDe.RetireEnfant(pclEnfant);
            pclEnfant->FixeParent(&clVers);
            clVers.AjouteEnfant(pclEnfant, -1);
            const POINT pt = pclEnfant->GetPosition();
            if (dx || dy) pclEnfant->Deplace({pt.x + dx, pt.y + dy});
        }
    }

    void Montre(CDocEdite& clDoc, CEBase& clNouveau) override
    {
        clNouveau.AppliquePosition(true);
        clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
    }

    const CEBase* const m_pclNouveau;
    const std::vector<stSUCCESSION::stPASSAGE> m_tabPassages;
    bool m_bPremiere = true;
};

// The place and the size of a control that the layouts have for themselves. What a change of type makes of them in the
// shown layout goes for the others, too: they differ as before, but none shrinks to less than the shown one.
class CGeometrieAgencements
{
public:
    CGeometrieAgencements(CAgencementEdManager& clManager, CEBase& clAncien) : m_clManager(clManager)
    {
        for (const int nGroupe : {PROP_XINITIAL, PROP_LARGEURINITIALE})
            for (const int nId : tabGetGroupeAgencement(nGroupe))
                if (CAny cl; m_clManager.bEstDissociee(clAncien, nId) && bLitValeurAgencement(clAncien, nId, cl))
                    m_tabAvant.emplace_back(nId, nVersLongueur(cl));
    }
    void Reporte(CEBase& clNouveau) const
    {
        m_clManager.MemoriseValeurs(clNouveau);
        for (const auto& [nId, nAvant] : m_tabAvant) {
            CAny cl;
            const int nApres = bLitValeurAgencement(clNouveau, nId, cl) ? nVersLongueur(cl) : nAvant;
            const bool bPlace = nId == PROP_XINITIAL || nId == PROP_YINITIAL;
            for (const auto& clAgencement : m_clManager.tabGetAgencements()) {
                if (clAgencement.pclGet() == m_clManager.pGetCourant() ||
                    !bLitSurcharge(clAgencement->clGetExec(), clNouveau, nId, cl))
                    continue;
                const int nSienne = nVersLongueur(cl), nNouvelle = nSienne + nApres - nAvant;
                const int nPlusPetite = bPlace ? nNouvelle : std::min(nSienne, nApres);
                clAgencement->SetSurcharge(clNouveau, nId, clAvecLongueur(cl, std::max(nNouvelle, nPlusPetite)));
            }
        }
    }

private:
    CAgencementEdManager& m_clManager;
    std::vector<std::pair<int, int>> m_tabAvant;
};

bool bFait(CDocEdite& clDoc, std::unique_ptr<CFoncUtil> pclFonc)
{
    return clDoc.bExecuteFoncUtilSansContexte(std::move(pclFonc), nullptr);
}

// What the element shows depends on all that came with it, which isn't what the user chose.
void Montre(CDocument& clDoc, CEBase* pclElement)
{
    pclElement->RafraichitContenuInitial();
    CIndicationElements clIndication(pclElement);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
}
} // namespace

bool bPeutChangerDeType(const CEBase& clElement)
{
    return clElement.bEstChamp() && clElement.pGetParentBase() && !clElement.bTesteEtat(ETAT_SOUSELEMENT) &&
           !clElement.bACalque();
}

bool CFoncTransforme::bExecute(CDocument* pclDoc, CView* pclVue)
{
    if (!pclDoc || !m_pclSource || !bPeutChangerDeType(*m_pclSource)) return false;
    m_sNom = m_pclSource->sGetNom();
    if (bTransforme(static_cast<CDocEdite&>(*pclDoc))) return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
    CGroupeFoncUtil::bAnnule(pclDoc, pclVue);
    return false;
}

bool CFoncTransforme::bTransforme(CDocEdite& clDoc)
{
    // An instance leaves its template first, which makes it a super-control by itself.
    CElementCalque* pclModele = m_pclSource->pGetModele();
    if (pclModele && m_nType != TYPE_SUPERCHAMP) return false;
    if (pclModele) return bFait(clDoc, std::make_unique<CFoncTemplateSupp>(*pclModele->pGetTemplateBase(), true));

    if (m_pclSource->nGetTypeElement() != m_nType && !m_pclSource->pGetParentBase()->bAccepteEnfantType(m_nType))
        return false;
    // One member of an array can't keep the name that all of them share.
    if (const CEChampSaisie* pclSaisie = m_pclSource->pCastCEChampSaisie();
        pclSaisie && pclSaisie->tabGetMembres().size() > 1 &&
        !bFait(clDoc, std::make_unique<CModifChampIndice>(*m_pclSource, false)))
        return false;
    stSUCCESSION st(*m_pclSource, m_nType, m_dwOptions);
    if (!bCreeSuccesseur(st) || !bRetireSansSuite(clDoc, st)) return false;
    CEBase& clNouveau = *st.pclNouveau;
    const CGeometrieAgencements clGeometrie(clDoc.pGetElementRacine()->clGetAgencements(), *m_pclSource);
    if (!bFait(clDoc, std::make_unique<CFoncSuccede>(st)) || !bCompleteSuccesseur(st, clNouveau, clDoc)) return false;
    clGeometrie.Reporte(clNouveau);
    m_pclResultat = &clNouveau;
    clNouveau.AppliquePosition(true);
    Montre(clDoc, m_pclResultat);
    return true;
}

bool CFoncTransforme::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    if (!CGroupeFoncUtil::bAnnule(pclDoc, pclVue)) return false;
    Montre(*pclDoc, m_pclSource);
    return true;
}

bool CFoncTransforme::bRefait(CDocument* pclDoc, CView* pclVue)
{
    if (!CGroupeFoncUtil::bRefait(pclDoc, pclVue)) return false;
    if (m_pclResultat) Montre(*pclDoc, m_pclResultat);
    return true;
}

// Removes the parts that have no successor, with all that names them.
bool CFoncTransforme::bRetireSansSuite(CDocEdite& clDoc, const stSUCCESSION& st) const
{
    CListeElementsBase tabChamps = tabGetSansSuite(st);
    std::ranges::reverse(tabChamps);
    for (CEBase* pcl : tabChamps)
        if (pcl->pCastCEColonneDeTable() && !bFait(clDoc, std::make_unique<CFoncColonneSupprime>(*pcl, true)))
            return false;
    std::erase_if(tabChamps, [](CEBase* pcl) { return pcl->pCastCEColonneDeTable() != nullptr; });
    return tabChamps.empty() || bFait(clDoc, std::make_unique<CSuppChamp>(tabChamps, SUPPRESSION_INTERNE));
}

void CFoncTransforme::sGetDescription(CXYString& sTexte)
{
    constexpr UINT TRANSFORMATION = 6505;
    CTString sType(sTexteRessource(nGetIdNomTypeChamp(m_nType)));
    sType.Minuscules();
    bFormateRessourceXY(TRANSFORMATION, sTexte, sType.pszGetChaine(),
                        (m_sNom.bEstVide() && m_pclSource ? m_pclSource->sGetNom() : m_sNom).sGetChaine());
}

// ---- Automation -----------------------------------------------------------------------------------------------------

bool CFoncTransforme::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d", m_nType);
    return true;
}

bool CFoncTransforme::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    if (clParametres.nGetNbParametre() != 1) return false;
    m_nType = clParametres.nGetTypeParametre(0) == TYPEPARAMETRE_TEXTE
                  ? nGetTypeChampDepuisNom(clParametres.sGetParametre(0))
                  : clParametres.nGetParametreEntier(0);
    if (!bTypeCreable(m_nType)) {
        clParametres.FixeErreur(u"Type de champ inconnu");
        return false;
    }
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    m_pclSource = tabSelection.size() == 1 ? tabSelection.front() : nullptr;
    return m_pclSource != nullptr;
}

// ---- The same for other controls ------------------------------------------------------------------------------------

std::unique_ptr<CFoncUtil> CFoncTransforme::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return pCreeRepetition(*this, pclDoc, pclVue);
}

bool CFoncTransforme::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&)
{
    return m_pclSource && bConcerneElements(clSelection, CListeElementsBase{m_pclSource});
}

CMultiFoncUtilItem* CFoncTransforme::pClone(CDocument*, CView*)
{
    auto* pclCopie = new CFoncTransforme;
    pclCopie->m_nType = m_nType;
    pclCopie->m_dwOptions = m_dwOptions;
    return pclCopie;
}

eCIBLE CFoncTransforme::nAssocieElement(int nCible, CDocument*, CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (nCible >= std::ssize(tabSelection)) return eCIBLE::AUCUNE;
    m_pclSource = tabSelection[nCible];
    return bPeutChangerDeType(*m_pclSource) && bSuccessionEnNombre(m_pclSource->nGetTypeElement(), m_nType)
               ? eCIBLE::PRISE
               : eCIBLE::INADAPTEE;
}
