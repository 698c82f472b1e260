#include "objects/layouts/layout_properties.h"

#include "elements/controls/basic/graphic_link_element.h"
#include "elements/looks/style_edition_provider.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_property_overrides.h"
#include "objects/layouts/layout_manager.h"
#include "platform/live/interface/layout_settings.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <cstring>
#include <optional>

namespace {

// clang-format off
constexpr int s_tabProprietes[] = {
    PROP_XINITIAL, PROP_YINITIAL,
    PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE, PROP_LARGEURUTILE, PROP_HAUTEURUTILE, PROP_LARGEURLIBELLE, PROP_HAUTEURLIGNE,
    PROP_AUTOEXTENSION, PROP_TAUXANCRAGEBAS, PROP_TAUXANCRAGEDROITE, PROP_TAUXANCRAGELARGEUR, PROP_TAUXANCRAGEHAUTEUR,
    PROP_VISIBLEINITIAL,
    PROP_STYLE};
// clang-format on
constexpr std::size_t s_tabTaillesGroupes[] = {2, 6, 5, 1, 1};

// A toolbar places what is in it, in every layout.
bool bPlaceeParBarre(const CEBase& clElement, int nId)
{
    const CEBase* pclParent = clElement.pGetParentBase();
    return (nId == PROP_XINITIAL || nId == PROP_YINITIAL) && pclParent &&
           pclParent->nGetTypeElement() == TYPE_BARREOUTIL;
}

bool bEstColonne(const CEBase& clElement) { return clElement.pCastCEColonneDeTable() != nullptr; }

bool bEstCellule(const CEBase& clElement) { return clElement.nGetTypeElement() == TYPE_CELLULELAYOUT; }

bool bEstPartieDeTable(const CEBase& clElement)
{
    const CEBase* pclParent = clElement.pGetParentBase();
    const int nType = pclParent && clElement.bEstInterne() ? pclParent->nGetTypeElement() : 0;
    return nType == TYPE_TABLE || nType == TYPE_TABLEHIERARCHIQUE;
}

std::optional<RECT> rcVersMarges(const CAny& clValeur)
{
    CXYBuffer clOctets;
    RECT rc;
    if (clValeur.nLitBinaire(&clOctets) != ANY_OK || clOctets.nGetLongueur() != int{sizeof rc}) return std::nullopt;
    std::memcpy(&rc, clOctets.pGetDonnees(), sizeof rc);
    return rc;
}

void AjouteDissociees(const IAgencementsVivants& clEnsemble, CEBase& clElement,
                      std::vector<CAgencementEdManager::stDISSOCIEE>& tab)
{
    const IObjetVivant* pclVivant = clElement.pGetObjetAssocie();
    if (clEnsemble.bDissocie(pclVivant) && bGardeParAgencement(&clElement))
        for (const int nId : s_tabProprietes)
            if (clEnsemble.bDissociee(pclVivant, nId)) tab.push_back({&clElement, nId});
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) AjouteDissociees(clEnsemble, *clElement.pGetEnfantBase(i), tab);
}
} // namespace

bool bEstProprieteGeometrie(int nId)
{
    return (nId >= PROP_XINITIAL && nId <= PROP_HAUTEURINITIALE) || nId == PROP_ATTXINTERNE ||
           nId == PROP_ATTLARGEURINTERNE;
}

std::span<const int> tabGetProprietesAgencement() { return s_tabProprietes; }

std::span<const int> tabGetGroupeAgencement(int nId)
{
    const int* pnDebut = s_tabProprietes;
    for (const std::size_t nTaille : s_tabTaillesGroupes) {
        if (std::find(pnDebut, pnDebut + nTaille, nId) != pnDebut + nTaille) return {pnDebut, nTaille};
        pnDebut += nTaille;
    }
    return {};
}

bool bElementAgencable(const CEBase* pclElement)
{
    return pclElement && (pclElement->bEstChamp() || bEstColonne(*pclElement));
}

bool bGardeParAgencement(const CEBase* pclElement)
{
    return bElementAgencable(pclElement) || (pclElement && bEstCellule(*pclElement));
}

bool bProprieteAgencable(const CEBase& clElement, int nId)
{
    if (nId == PROP_STYLE) return clElement.bEstChamp() && clElement.pGetObjetChamp();
    if (bEstColonne(clElement)) return nId == PROP_LARGEURINITIALE || nId == PROP_VISIBLEINITIAL;
    if (bEstCellule(clElement)) return nId == PROP_LARGEURINITIALE || nId == PROP_HAUTEURINITIALE;
    if (nId == PROP_HAUTEURLIGNE && clElement.nGetTypeElement() != TYPE_ZONEREPETEE) return false;
    if (nId == PROP_HAUTEURINITIALE && clElement.nGetTypeElement() == TYPE_ZONEMULTILIGNE) return false; // of its lines
    if ((nId == PROP_LARGEURUTILE || nId == PROP_HAUTEURUTILE) && !clElement.bACadreExterne() &&
        !clElement.pCastCESuperChamp())
        return false;
    if (bEstProprieteGeometrie(nId) && CEChampLienGraphique::bLienRelie(clElement)) return false;
    return clElement.bProprieteExiste(nId) && !bPlaceeParBarre(clElement, nId);
}

bool bDissociationProposee(const CEBase& clElement, int nId)
{
    if (bEstColonne(clElement)) return bProprieteAgencable(clElement, nId);
    return clElement.bEstChamp() && (clElement.nGetTypeElement() != TYPE_PANNEAUDOCKABLE || nId == PROP_VISIBLEINITIAL);
}

bool bLitValeurAgencement(CEBase& clElement, int nId, CAny& clValeur)
{
    if (!bProprieteAgencable(clElement, nId)) return false;
    const IObjetVivant* pclVivant = clElement.pGetObjetAssocie();
    if (const int nReglage = pclVivant ? nGetReglageAgencement(*pclVivant, nId) : nId; nReglage != nId)
        return pclVivant->LitReglage(nReglage, clValeur), true;
    CInfoStyleEdition2StyleObjConteneur clStyles;
    if (nId == PROP_STYLE) clStyles.Ajoute(clElement);
    return clElement.LitPropElement(nId, clValeur);
}

void LitValeursAgencement(CEBase& clElement, std::vector<int>& tabIds, std::vector<CAny>& tabValeurs)
{
    for (const int nId : s_tabProprietes) {
        CAny clValeur;
        if (bEstProprieteGeometrie(nId) || nId == PROP_LARGEURLIBELLE ? !clElement.LitPropElement(nId, clValeur)
                                                                      : !bLitValeurAgencement(clElement, nId, clValeur))
            continue;
        tabIds.push_back(nId);
        tabValeurs.push_back(std::move(clValeur));
    }
}

int nVersLongueur(const CAny& clValeur)
{
    const auto rcMarges = rcVersMarges(clValeur);
    return rcMarges ? rcMarges->left : clValeur.nVersEntier();
}

CAny clAvecLongueur(const CAny& clValeur, int nLongueur)
{
    auto rcMarges = rcVersMarges(clValeur);
    if (!rcMarges) return CAny(nLongueur);
    rcMarges->left = nLongueur;
    CAny clMarges;
    clMarges.FixeBuffer(&*rcMarges, sizeof *rcMarges);
    return clMarges;
}

bool bLitSurcharge(const IAgencementVivant& clExec, const CEBase& clElement, int nId, CAny& clValeur)
{
    return clExec.bLitValeur(clElement.pGetObjetAssocie(), nId, clValeur);
}

bool bCacheParAgencement(const CEBase& clElement)
{
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clElement);
    if (!pclManager || !pclManager->bAAgencements()) return false;
    if (pclManager->bEstDissociee(clElement, PROP_VISIBLEINITIAL) && !clElement.nLitProp(PROP_VISIBLEINITIAL))
        return true;
    return bEstPartieDeTable(clElement) && bCacheParAgencement(*clElement.pGetParentBase());
}

void MajEtatVisibilite(CEBase& clElement)
{
    const bool bCache = bCacheParAgencement(clElement);
    const bool bInvisiblePartout = bEstColonne(clElement) && !clElement.nLitProp(PROP_VISIBLEINITIAL);
    clElement.bModifieEtat(ETAT_VISIBLE, !bCache && !bInvisiblePartout);
    clElement.bModifieEtat(ETAT_VERROUILLE, bCache);
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i)
        if (CEBase& clEnfant = *clElement.pGetEnfantBase(i); bEstPartieDeTable(clEnfant)) MajEtatVisibilite(clEnfant);
}

// ---- The manager's part ---------------------------------------------------------------------------------------------

bool CAgencementEdManager::bEstDissociee(const CEBase& clElement, int nId) const
{
    return !m_tab.empty() && pGetAgencementsExec()->bDissociee(clElement.pGetObjetAssocie(), nId);
}

std::vector<CAgencementEdManager::stDISSOCIEE> CAgencementEdManager::tabGetDissociees(CEBase& clRacine) const
{
    std::vector<stDISSOCIEE> tab;
    if (!m_tab.empty()) AjouteDissociees(*pGetAgencementsExec(), clRacine, tab);
    return tab;
}

int CAgencementEdManager::GetNbObjetsDissocies() const
{
    return nGetNb() > 1 ? pGetAgencementsExec()->nGetNbObjets() : 0;
}

void CAgencementEdManager::AnnuleDissociation(CEBase& clElement, int nId)
{
    if (!pGetAgencementsExec()) return;
    pGetAgencementsExec()->Reassocie(clElement.pGetObjetAssocie(), nId);
    if (nId != PROP_VISIBLEINITIAL) return;
    MajEtatVisibilite(clElement);
    clElement.ReappliqueProprietes(); // an element that is invisible at first is so again
}

bool CAgencementEdManager::bMemoriseValeurDissociee(CEBase& clElement, int nId, const CAny& clValeur)
{
    if (!m_pclCourant || !bEstDissociee(clElement, nId)) return false;
    // The value as it reads: the one written may be of another type, and a style lacks what the editor adds to it.
    CAny clLue;
    m_pclCourant->SetSurcharge(clElement, nId, bLitValeurAgencement(clElement, nId, clLue) ? clLue : clValeur);
    if (nId == PROP_VISIBLEINITIAL) MajEtatVisibilite(clElement);
    return true;
}

bool CAgencementEdManager::bMemoriseProprieteDissociee(CEBase& clElement, int nId)
{
    if (!bEstDissociee(clElement, nId)) return false;
    if (CAny clValeur; clElement.LitPropElement(nId, clValeur)) bMemoriseValeurDissociee(clElement, nId, clValeur);
    return true;
}

void CAgencementEdManager::MemoriseValeurs(CEBase& clRacine)
{
    if (!m_pclCourant) return;
    for (const auto& [pclElement, nId] : tabGetDissociees(clRacine)) {
        CAny clActuelle, clGardee;
        if (bLitValeurAgencement(*pclElement, nId, clActuelle) &&
            !(bLitSurcharge(m_pclCourant->clGetExec(), *pclElement, nId, clGardee) && clGardee.bEgal(clActuelle)))
            m_pclCourant->SetSurcharge(*pclElement, nId, clActuelle);
    }
}

void CAgencementEdManager::CompleteGroupesDissocies()
{
    if (!m_pclCourant) return;
    CListeSubAgencement tabManquantes;
    stDISSOCIEE stGroupe{nullptr, -1};
    for (const auto& [pclElement, nId] : tabGetDissociees(m_clFenetre)) {
        if (pclElement->nGetTypeElement() == TYPE_ZONEMULTILIGNE && !bProprieteAgencable(*pclElement, nId))
            AnnuleDissociation(*pclElement, nId); // former files have it
        const int nGroupe = tabGetGroupeAgencement(nId).front();
        if (stGroupe.pclElement == pclElement && stGroupe.nId == nGroupe) continue;
        stGroupe = {pclElement, nGroupe};
        CFoncSurchargePropChampAgencement::bPrepareSurcharges(m_clFenetre, {&pclElement, 1}, nGroupe, tabManquantes);
    }
    CFoncSurchargePropChampAgencement::AppliqueSurcharges(m_clFenetre, tabManquantes, true);
}
