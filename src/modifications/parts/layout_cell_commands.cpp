#include "modifications/parts/layout_cell_commands.h"

#include "base/drawing/nested_rectangles.h"
#include "base/text/text_helpers.h"
#include "elements/containers/panels/layout_cell.h"
#include "elements/containers/panels/layout_control_element.h"
#include "elements/properties/anchoring_values.h"
#include "elements/selection/view_hints.h"
#include "features/arrange/row_column_grouping.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
const CDeclareFoncUtil<CFoncCelluleLayoutDeplace> s_clDeplace(u"DeplaceCelluleLayout");
const CDeclareFoncUtil<CFoncCelluleLayoutInsere> s_clInsere(u"InsereCelluleLayout");
const CDeclareFoncUtil<CFoncCelluleLayoutSupprime> s_clSupprime(u"SupprimeCelluleLayout");
} // namespace

// ---- What they share ------------------------------------------------------------------------------------------------

CFoncCelluleLayout::CFoncCelluleLayout(CEChampLayout* pclLayout, int nPosition)
    : m_pclLayout(pclLayout), m_nPosition(nPosition)
{
}

CFoncCelluleLayout::CFoncCelluleLayout(CEBase& clCellule)
    : CFoncCelluleLayout(static_cast<CEChampLayout*>(clCellule.pGetParentBase()), clCellule.nIndiceDansParent())
{
}

CFoncCelluleLayout::~CFoncCelluleLayout() = default;

void CFoncCelluleLayout::Entre(CDocument& clDoc)
{
    auto& clDocFenetre = static_cast<CDocEdite&>(clDoc);
    if (m_pclHors)
        clDocFenetre.bInsereElementFils(*m_pclLayout, m_nPosition, *m_pclHors.release());
    else
        clDocFenetre.bAttacheElement(*m_pclLayout->pAjouteCellule(m_nPosition));
}

void CFoncCelluleLayout::Sort(CDocument& clDoc)
{
    m_pclHors.reset(m_pclLayout->pGetCellule(m_nPosition));
    static_cast<CDocEdite&>(clDoc).SupprimeElementFils(*m_pclLayout, m_nPosition);
}

int CFoncCelluleLayout::nGetAncree() const { return m_pclLayout->nLitProp(PROP_ATTNUMCELLULEANCREE); }

void CFoncCelluleLayout::Montre(CDocument& clDoc, int nAncree) const
{
    if (nAncree != nGetAncree()) m_pclLayout->bEcritProp(PROP_ATTNUMCELLULEANCREE, nAncree);
    m_pclLayout->AppliquePosition(true);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
}

void CFoncCelluleLayout::Decrit(UINT nTexte, CXYString& sTexte) const
{
    bFormateRessourceXY(nTexte, sTexte, m_pclLayout->sGetNom().sGetChaine(), m_nPosition + 1);
}

bool CFoncCelluleLayout::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d", m_nPosition);
    return true;
}

bool CFoncCelluleLayout::bPrendLayout(IPiloteCommande& clParametres, CView* pclVue, int nNbParametres,
                                      const char16_t* pszErreur)
{
    if (clParametres.nGetNbParametre() != nNbParametres) return false;
    m_nPosition = clParametres.nGetParametreEntier(nNbParametres - 1);
    if (ePrendCible(0, pclVue) != eCIBLE::PRISE) clParametres.FixeErreur(pszErreur);
    return m_pclLayout != nullptr;
}

bool CFoncCelluleLayout::bPrendCellule(IPiloteCommande& clParametres, CView* pclVue, int nNbParametres)
{
    if (!bPrendLayout(clParametres, pclVue, nNbParametres, u"Pas de champ disposition selectionne")) return false;
    if (!m_pclLayout->pGetCellule(m_nPosition)) clParametres.FixeErreur(u"cellule introuvable");
    return m_pclLayout->pGetCellule(m_nPosition) != nullptr;
}

eCIBLE CFoncCelluleLayout::ePrendCible(int nCible, CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (nCible >= std::ssize(tabSelection)) return eCIBLE::AUCUNE;
    m_pclLayout = dynamic_cast<CEChampLayout*>(tabSelection[nCible]);
    return m_pclLayout ? eCIBLE::PRISE : eCIBLE::INADAPTEE;
}

bool CFoncCelluleLayout::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&)
{
    CEBase* const pclLayout = m_pclLayout;
    return bConcerneElements(clSelection, {&pclLayout, 1});
}

// ---- Moving ---------------------------------------------------------------------------------------------------------

bool CFoncCelluleLayoutDeplace::bRienAFaire(CDocument*, CView*)
{
    return !m_pclLayout->pGetCellule(m_nPosition) || !m_pclLayout->pGetCellule(nGetDestination());
}

bool CFoncCelluleLayoutDeplace::bExecute(CDocument* pclDoc, CView* pclVue)
{
    if (bRienAFaire(pclDoc, pclVue)) return false;
    const int nDe = m_nPosition + 1, nVers = nGetDestination() + 1, nAncree = nGetAncree();
    m_pclLayout->EchangeCellules(m_nPosition, nGetDestination());
    Montre(*pclDoc, nAncree == nDe ? nVers : nAncree == nVers ? nDe : nAncree);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

void CFoncCelluleLayoutDeplace::sGetDescription(CXYString& sTexte)
{
    constexpr UINT ECHANGE = 42431;
    const int nPremiere = std::min(m_nPosition, nGetDestination()) + 1;
    bFormateRessourceXY(ECHANGE, sTexte, m_pclLayout->sGetNom().sGetChaine(), nPremiere, nPremiere + 1);
}

bool CFoncCelluleLayoutDeplace::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"'%s',%d", m_bVersFin ? u"D" : u"G", m_nPosition);
    return true;
}

bool CFoncCelluleLayoutDeplace::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    if (!bPrendCellule(clParametres, pclVue, 2)) return false;
    const CXYString sSens = clParametres.sGetParametre(0);
    m_bVersFin = nCompareChaineSansCasse(sSens, u"D") == 0 || nCompareChaineSansCasse(sSens, u"B") == 0;
    return true;
}

std::unique_ptr<CFoncUtil> CFoncCelluleLayoutDeplace::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return pCreeRepetition(*this, pclDoc, pclVue);
}

CMultiFoncUtilItem* CFoncCelluleLayoutDeplace::pClone(CDocument*, CView*)
{
    auto* pclCopie = new CFoncCelluleLayoutDeplace;
    pclCopie->m_nPosition = m_nPosition;
    pclCopie->m_bVersFin = m_bVersFin;
    return pclCopie;
}

// ---- Coming ---------------------------------------------------------------------------------------------------------

bool CFoncCelluleLayoutInsere::bExecute(CDocument* pclDoc, CView* pclVue)
{
    if (!m_pclLayout->pGetCellule(m_nPosition)) m_nPosition = m_pclLayout->nGetNbEnfants();
    m_nAncreeAvant = nGetAncree();
    Entre(*pclDoc);
    Montre(*pclDoc, m_nAncreeAvant + (m_nPosition < m_nAncreeAvant));
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncCelluleLayoutInsere::bAnnule(CDocument* pclDoc, CView*)
{
    Sort(*pclDoc);
    Montre(*pclDoc, m_nAncreeAvant);
    return true;
}

bool CFoncCelluleLayoutInsere::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    return bPrendLayout(clParametres, pclVue, 1, u"Pas de layout selectionne");
}

std::unique_ptr<CFoncUtil> CFoncCelluleLayoutInsere::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return pCreeRepetition(*this, pclDoc, pclVue);
}

// ---- Going ----------------------------------------------------------------------------------------------------------

bool CFoncCelluleLayoutSupprime::bExecute(CDocument* pclDoc, CView* pclVue)
{
    constexpr std::size_t POIDS_CELLULE = 456;
    if (CListeElementsBase tabChamps = tabGetEnfants(*m_pclLayout->pGetCellule(m_nPosition)); !tabChamps.empty())
        static_cast<CDocEdite*>(pclDoc)->bExecuteFoncUtilSansContexte(
            std::make_unique<CSuppChamp>(std::move(tabChamps)), nullptr);
    Supprime(*pclDoc);
    bAjouteTaille(pclDoc, POIDS_CELLULE);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

void CFoncCelluleLayoutSupprime::Supprime(CDocument& clDoc)
{
    m_nAncreeAvant = nGetAncree();
    Sort(clDoc);
    Montre(clDoc, m_nAncreeAvant == m_nPosition + 1 ? 0 : m_nAncreeAvant - (m_nPosition < m_nAncreeAvant));
}

bool CFoncCelluleLayoutSupprime::bAnnule(CDocument* pclDoc, CView*)
{
    Entre(*pclDoc);
    Montre(*pclDoc, m_nAncreeAvant);
    return CGroupeFoncUtil::bAnnule(pclDoc, nullptr); // the layout stays selected
}

bool CFoncCelluleLayoutSupprime::bRefait(CDocument* pclDoc, CView*)
{
    if (!CGroupeFoncUtil::bRefait(pclDoc, nullptr)) return false;
    Supprime(*pclDoc);
    return true;
}

bool CFoncCelluleLayoutSupprime::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    return bPrendCellule(clParametres, pclVue, 1);
}

// ---- New cells for controls -----------------------------------------------------------------------------------------

stNOUVELLECELLULE::stNOUVELLECELLULE(CEBase* pclConteneur, const RECT* prc)
    : pclLayout(dynamic_cast<CEChampLayout*>(pclConteneur))
{
    if (pclLayout) nPosition = pclLayout->bAligneFin() ? 0 : pclLayout->nGetNbEnfants();
    const auto* pclCellule = prc ? dynamic_cast<const CECelluleLayout*>(pclConteneur) : nullptr;
    if (!pclCellule) return;
    const CListeElementsBase tabDedans = tabGetEnfants(*pclCellule);
    const auto bDecor = [](const CEBase& cl) { // controls are meant to lie on pictures and shapes
        return cl.nGetTypeElement() == TYPE_IMAGE || cl.nGetTypeElement() == TYPE_FORME;
    };
    if (std::ranges::none_of(tabDedans, [&](auto* pcl) { return !bDecor(*pcl) && bSeCroisent(*prc, pcl->GetRect()); }))
        return;
    pclLayout = static_cast<CEChampLayout*>(pclCellule->pGetParentBase());
    const RECT rcContenu = UnionRectangles(tabDedans);
    const bool bApres = pclLayout->bColonne() ? prc->top + prc->bottom > rcContenu.top + rcContenu.bottom
                                              : prc->left + prc->right > rcContenu.left + rcContenu.right;
    nPosition = pclCellule->nIndiceDansParent() + bApres;
}

namespace {
// The cell fits what it holds, and the control its cells.
void AjusteCellule(CDocEdite& clDoc, CEBase& clCellule)
{
    auto& clLayout = static_cast<CEChampLayout&>(*clCellule.pGetParentBase());
    const auto Ajuste = [&](CEBase& cl) {
        if (auto pclModif = clLayout.pCreeModifAjusteTaille(cl))
            clDoc.bExecuteFoncUtilSansContexte(std::move(pclModif), nullptr);
    };
    Ajuste(clCellule);
    const RECT rc = clLayout.GetRect(), rcCellules = clLayout.GetRectEnfants();
    if (rcCellules.right > rc.right || rcCellules.bottom > rc.bottom) Ajuste(clLayout);
}

CEBase& clInsereCellule(CDocEdite& clDoc, CEChampLayout& clLayout, int nPosition)
{
    clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncCelluleLayoutInsere>(clLayout, nPosition), nullptr);
    return *clLayout.pGetCellule(nPosition);
}

// In that cell, as far from those before it as its neighbours are.
RECT rcCommeVoisines(const CEBase& clCellule, RECT rc)
{
    const auto& clLayout = static_cast<const CEChampLayout&>(*clCellule.pGetParentBase());
    const int nPosition = clCellule.nIndiceDansParent();
    const POINT pt = clCellule.GetPosition();
    POINT ecart{};
    for (const int i : {nPosition - 1, nPosition + 1})
        if (const CECelluleLayout* pcl = clLayout.pGetCellule(i)) {
            const RECT rcContenu = pcl->rcGetContenu();
            ecart = {std::max(ecart.x, rcContenu.left), std::max(ecart.y, rcContenu.top)};
        }
    OffsetRect(&rc, pt.x + ecart.x - rc.left, pt.y + ecart.y - rc.top);
    return rc;
}
} // namespace

CEBase* CCelluleAccueil::pAccueille(CDocEdite& clDoc, CEBase* pclConteneur, RECT* prc)
{
    if (CEVoletRuban* pclVolet = pclConteneur ? pclConteneur->pCastCEVoletRuban() : nullptr)
        return m_stGroupe.emplace(clAjouteRegroupement(clDoc, *pclVolet)).pclGroupe;
    const auto [pclLayout, nPosition] = stNOUVELLECELLULE(pclConteneur, prc);
    if (!pclLayout) {
        if (prc && dynamic_cast<const CECelluleLayout*>(pclConteneur) && !pclConteneur->nGetNbEnfants() &&
            !bDedans(*prc, pclConteneur->GetRect()))
            *prc = rcCommeVoisines(*pclConteneur, *prc); // an empty cell, which grows for that
        return pclConteneur;
    }
    m_pclInsertion = std::make_unique<CFoncCelluleLayoutInsere>(*pclLayout, nPosition);
    m_pclInsertion->bExecute(&clDoc, nullptr);
    m_pclCellule = pclLayout->pGetCellule(nPosition);
    if (pclLayout != pclConteneur) *prc = rcCommeVoisines(*m_pclCellule, *prc);
    return m_pclCellule;
}

void CCelluleAccueil::Ajuste(CDocEdite& clDoc) const
{
    if (m_pclCellule) AjusteCellule(clDoc, *m_pclCellule);
}

void CCelluleAccueil::Annule(CDocEdite& clDoc)
{
    if (m_stGroupe) m_stGroupe->Sort(clDoc, false);
    if (m_pclInsertion) m_pclInsertion->bAnnule(&clDoc, nullptr);
}

void CCelluleAccueil::Refait(CDocEdite& clDoc)
{
    if (m_stGroupe) m_stGroupe->Entre(clDoc, false);
    if (m_pclInsertion) m_pclInsertion->bRefait(&clDoc, nullptr);
}

bool bAssocieANouvelleCellule(CDocEdite& clDoc, CListeElementsBase tabElements, const stNOUVELLECELLULE& st)
{
    CEBase& clCellule = clInsereCellule(clDoc, *st.pclLayout, st.nPosition);
    if (!clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncAssoParent>(std::move(tabElements), &clCellule),
                                            nullptr))
        return false;
    AjusteCellule(clDoc, clCellule);
    return true;
}

bool CreeLayoutDepuisSelection(CDocEdite& clDoc, CEChampLayout& clLayout, std::span<CEBase* const> tabElements)
{
    std::vector<CGroupeChampHVItem> tabGroupes = Groupe(tabElements, true);
    if (tabGroupes.empty()) return true;
    const bool bParLignes = tabGroupes.size() > 1;
    if (!bParLignes) tabGroupes = Groupe(tabElements, false);
    const bool bColonne = bParLignes || tabGroupes.size() == 1;
    clLayout.bEcritProp(PROP_DISPOSITION, bColonne);
    const auto bGrandit = [=](const CEBase* pcl) {
        return stANCRAGE::stLit(*pcl).nBits & (bColonne ? ANCRAGE_HAUTEUR : ANCRAGE_LARGEUR);
    };
    int nAncree = 0; // the cell whose controls grow along the layout
    for (auto& [tabChamps, rc] : tabGroupes) {
        CEBase& clCellule = clInsereCellule(clDoc, clLayout, clLayout.nGetNbEnfants());
        if (!nAncree && std::ranges::any_of(tabChamps, bGrandit)) nAncree = clLayout.nGetNbEnfants();
        const POINT pt = clCellule.GetPosition();
        clCellule.ModifieRect({pt.x, pt.y, rc.right, rc.bottom});
        if (!clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncAssoParent>(std::move(tabChamps), &clCellule),
                                                nullptr))
            return false;
    }
    return !nAncree || clDoc.bExecuteFoncUtilSansContexte(
                           pCreeModifPropChamp(clLayout, PROP_ATTNUMCELLULEANCREE, CAny(nAncree), 0), nullptr);
}
