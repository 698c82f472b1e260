/*
 * Ties the versions of one window so that their layouts can be compared and carried over through
 * numbered pseudo-properties. Lie makes an item for each layout, pairs the items by key, then
 * gives each group that fits the range a run of consecutive numbers. Values are read with the
 * layout of each item switched on in turn and kept by element and number, so later reads need no
 * switch. Writing goes from the number to its entry, then to the item of that version, whose
 * layout is current during the write. The slots of an entry follow the order of m_tabVersions,
 * which must therefore stay as Lie filled it.
 */
#include "checks/compare/layout_comparison_merge.h"

#include "base/files/file_object.h"
#include "base/text/text_helpers.h"
#include "checks/compare/compared_values.h"
#include "checks/compare/window_comparison_manager.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <set>

// ---- Layouts among the parts ----------------------------------------------------------------------------------------

CXYString CDiffAgencementBase::GetNom() const
{
    constexpr UINT TEXTE_AGENCEMENT = 24509;
    // Built at the first call and kept: a size or orientation that changes afterwards no longer
    // shows in the name.
    if (!m_sNom.bEstVide()) return m_sNom;
    IPlateforme* pclEcran = pGetPlateformeAgencement();
    // A layout with a platform is named by the size of that platform's screen, not by its own.
    SIZE taille = pclEcran ? pclEcran->GetTaille() : GetTaille();
    // The screen size is turned for landscape: 768x1024 reads as (1024x768). A size taken from the
    // layout itself is left as it is.
    if (pclEcran && nGetOrientation() == ORIENTATION_PAYSAGE) std::swap(taille.cx, taille.cy);
    CXYString sOrientation;
    CAgencementEd::nLibelleOrientation(nGetOrientation(), &sOrientation);
    m_sNom.nFormate(u"%s #%d-%s-%s-(%dx%d)", sTexteRessource(TEXTE_AGENCEMENT).sGetChaine(), nGetIndice() + 1,
                    pclEcran ? pclEcran->sGetNom().sGetChaine() : u"", sOrientation.sGetChaine(), taille.cx, taille.cy);
    return m_sNom;
}

// The parent is used without a test, so the item must already hang in a tree.
CXYString CDiffAgencementBase::GetNomComplet() const
{
    return sChaineFormatee(u"%s.%s", pGetParent()->GetNomComplet().sGetChaine(), GetNom().sGetChaine());
}

void CDiffAgencementBase::RemplitProprietes(std::vector<stPROPRIETECOMPAREE>& tabProprietes) const
{
    constexpr UINT LIBELLE_PLATEFORME = 24497;
    // A property that the table of known ones lacks is left out. The platform has no entry there,
    // which is why it is added by hand with a label of its own.
    for (const int nId : {PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE, PROP_ATTORIENTATIONFENMOBILE})
        if (const stPROPCONNUE* pst = pGetProprieteConnue(nId))
            tabProprietes.push_back({nId, static_cast<UINT>(pst->nIdLibelle)});
    tabProprietes.push_back({PROPCOMPAREE_PLATEFORME, LIBELLE_PLATEFORME});
}

bool CDiffAgencementBase::bLitValeur(int nId, CAny& clValeur) const
{
    switch (nId) {
    case PROP_LARGEURINITIALE:
        return clValeur.AffecteEntier(GetTaille().cx), true;
    case PROP_HAUTEURINITIALE:
        return clValeur.AffecteEntier(GetTaille().cy), true;
    case PROP_ATTORIENTATIONFENMOBILE:
        return clValeur.AffecteEntier(nGetOrientation()), true;
    case PROPCOMPAREE_PLATEFORME:
        // Platforms are compared by identifier, with 0 standing for a layout that has none;
        // bLitTexte shows the name instead.
        clValeur.AffecteEntierNonSigne64(pGetPlateformeAgencement() ? pGetPlateformeAgencement()->nGetIdentifiant()
                                                                    : 0);
        return true;
    default:
        return false;
    }
}

bool CDiffAgencementBase::bLitTexte(int nId, CXYString& sTexte) const
{
    CAny clValeur;
    // bLitValeur decides which numbers exist here, so both methods accept the same ones.
    if (!bLitValeur(nId, clValeur)) return false;
    if (nId == PROPCOMPAREE_PLATEFORME) {
        sTexte = pGetPlateformeAgencement() ? pGetPlateformeAgencement()->sGetNom() : CXYString();
        return true;
    }
    // Layouts count orientations differently from the window property, and the text is looked up
    // by the property's value, so the number is converted first.
    if (nId == PROP_ATTORIENTATIONFENMOBILE)
        clValeur.AffecteEntier(CAgencementEd::nValeurOrientationFenetre(nGetOrientation()));
    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
    if (pst) sTexte = sTexteValeurComparee(*pst, TYPE_FENETRE, clValeur);
    return pst != nullptr;
}

// The layout is held by reference count, the window by a plain reference: the window must outlive
// this item. The first key is the layout's own identifier, which Apparie may replace.
CDiffAgencementEAgencement::CDiffAgencementEAgencement(CAgencementEd& clAgencement, CEFenetre& clFenetre)
    : CDiffAgencementBase(clAgencement.qwGetIdentifiant()), m_clAgencement(&clAgencement), m_clFenetre(clFenetre)
{
}
CDiffAgencementEAgencement::~CDiffAgencementEAgencement() = default;
SIZE CDiffAgencementEAgencement::GetTaille() const { return m_clAgencement->clGetExec().GetTaille(); }
int CDiffAgencementEAgencement::nGetOrientation() const { return m_clAgencement->nGetOrientation(); }
IPlateforme* CDiffAgencementEAgencement::pGetPlateformeAgencement() const { return m_clAgencement->pGetDescription(); }
int CDiffAgencementEAgencement::nGetIndice() const { return m_clAgencement->nGetIndice(); }
std::unique_ptr<CAgencementTemporaire> CDiffAgencementEAgencement::pSelectionne()
{
    // Takes the identifier from the layout and not from the item's key, since the key may have
    // been changed to pair it with another.
    return std::make_unique<CAgencementTemporaire>(m_clFenetre, m_clAgencement->qwGetIdentifiant());
}

// The inside, as layouts keep it.
SIZE CDiffAgencementSelonFenetre::GetTaille() const
{
    // Without a live window the size is 0x0, which still goes into the score and the name.
    const IFenetreVivante* pclVivante = m_clFenetre.pGetFenetreVivante();
    return pclVivante ? pclVivante->GetTailleClient() : SIZE{};
}
int CDiffAgencementSelonFenetre::nGetOrientation() const { return CAgencementEd::nOrientationFenetre(m_clFenetre); }
IPlateforme* CDiffAgencementSelonFenetre::pGetPlateformeAgencement() const
{
    return m_clFenetre.pGetObjet() ? m_clFenetre.pGetObjet()->pGetPlateforme() : nullptr;
}
// A window without layouts has a single state, so there is nothing to switch and callers read and
// write it directly.
std::unique_ptr<CAgencementTemporaire> CDiffAgencementSelonFenetre::pSelectionne() { return nullptr; }

// ---- Pairs ----------------------------------------------------------------------------------------------------------

int nScoreAgencements(const CDiffAgencementBase& clA, const CDiffAgencementBase& clB)
{
    // Two layouts with the same platform name, orientation and shape reach 500000, less the
    // differences in size: 1024x768 against 1280x800 gives 500000 - 256 - 32 = 499712. The start
    // of 200000 keeps quite unlike layouts above 0, so they can still be paired when nothing
    // better is left.
    constexpr int DEPART = 200000, EGAL = 100000, MEMEGENRE = 50000;
    IPlateforme *pclA = clA.pGetPlateformeAgencement(), *pclB = clB.pGetPlateformeAgencement();
    const SIZE tailleA = clA.GetTaille(), tailleB = clB.GetTaille();
    int nScore = DEPART;
    // Two layouts without a platform both give an empty name and count as equal. The same code
    // under different names earns half as much.
    if (!nCompareChaine(pclA ? pclA->sGetNom() : CXYString(), pclB ? pclB->sGetNom() : CXYString(),
                        COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT))
        nScore += EGAL;
    else if (pclA && pclB && pclA->nGetCode() == pclB->nGetCode())
        nScore += MEMEGENRE;
    if (clA.nGetOrientation() == clB.nGetOrientation()) nScore += EGAL;
    // Only whether the width exceeds the height matters here, so a square counts with the upright
    // ones.
    if ((tailleA.cx > tailleA.cy) == (tailleB.cx > tailleB.cy)) nScore += EGAL;
    return nScore - std::abs(tailleA.cx - tailleB.cx) - std::abs(tailleA.cy - tailleB.cy);
}

// By their keys, which the versions of one window share. In two versions those that are left find what is most like
// them, and get a new key in common.
void CDiffFusionAgencement::Apparie()
{
    // With three versions only the keys that they already share make pairs.
    if (m_tabVersions.size() != 2) return;
    // Lists the items whose key is 0 or is missing in the other version. Items that share a key
    // are settled and take no part in the scoring.
    const auto tabSeuls = [](const CItems& tab, const CItems& tabAutres) {
        std::vector<CDiffAgencementBase*> tabRestes;
        for (const auto& cl : tab)
            if (cl->nGetIdentifiant() == 0 || std::ranges::none_of(tabAutres, [&](const auto& clAutre) {
                    return clAutre->nGetIdentifiant() == cl->nGetIdentifiant();
                }))
                tabRestes.push_back(cl.pclGet());
        return tabRestes;
    };
    auto tabPeu = tabSeuls(m_tabVersions[0].tabItems, m_tabVersions[1].tabItems);
    auto tabPlus = tabSeuls(m_tabVersions[1].tabItems, m_tabVersions[0].tabItems);
    // Going through the shorter list lets each of its items choose while the other list still has
    // candidates.
    if (tabPeu.size() > tabPlus.size()) std::swap(tabPeu, tabPlus);
    for (CDiffAgencementBase* pcl : tabPeu) {
        int nMeilleur = 0;
        auto itMeilleur = tabPlus.end();
        // The best score above 0 wins, and the first one in case of a tie. The choice is made item
        // by item, so an earlier item may take what would have suited a later one better.
        for (auto it = tabPlus.begin(); it != tabPlus.end(); ++it)
            if (const int nScore = nScoreAgencements(*pcl, **it); nScore > nMeilleur) {
                nMeilleur = nScore;
                itMeilleur = it;
            }
        if (itMeilleur == tabPlus.end()) continue;
        const std::uint64_t qwCle = nGenereIdentifiant();
        // Only the keys of the two items change; the layouts keep their identifiers.
        // ConstruitEntrees finds the pair by this key.
        pcl->FixeCle(qwCle);
        (*itMeilleur)->FixeCle(qwCle);
        // A partner that is taken leaves the list, or a second item could give it another key and
        // break the first pair.
        tabPlus.erase(itMeilleur);
    }
}

// ---- Tying versions -------------------------------------------------------------------------------------------------

CDiffFusionAgencement::~CDiffFusionAgencement() = default;

void CDiffFusionAgencement::Lie(std::initializer_list<CDiffFenetreEx*> tabVersions)
{
    const auto clFenetre = [](CDiffFenetreEx* pcl) -> CEFenetre& { return *pcl->clGetObjet().pGetFenetre(); };
    // One version with layouts is enough, but each must be able to have them. Otherwise the
    // versions keep whatever tie they had.
    if (std::ranges::none_of(tabVersions,
                             [&](auto* pcl) { return clFenetre(pcl).clGetAgencements().bAAgencements(); }) ||
        !std::ranges::all_of(
            tabVersions, [&](auto* pcl) { return clFenetre(pcl).bAccepteAgencements(pcl->clGetObjet().nGetType()); }))
        return;
    const auto clFusion = CTReference<CDiffFusionAgencement>::Adopte(new CDiffFusionAgencement);
    for (CDiffFenetreEx* pcl : tabVersions) pcl->FixeFusion(clFusion); // the former one forgets them first
    // The list is filled before any items are made, because CreeItems works on references into it
    // that a further push_back could invalidate.
    for (CDiffFenetreEx* pcl : tabVersions) clFusion->m_tabVersions.push_back({pcl});
    for (stVERSION& st : clFusion->m_tabVersions) clFusion->CreeItems(st);
    // Pairing comes before the entries, which are grouped by the keys that it sets.
    clFusion->Apparie();
    clFusion->ConstruitEntrees();
}

void CDiffFusionAgencement::Oublie(const CDiffFenetreEx& clVersion)
{
    for (stVERSION& st : m_tabVersions) {
        if (st.pclManager != &clVersion) continue;
        // The items leave the version's tree but stay in tabItems: the entries point to them
        // without owning them. The version keeps its slot too, so the positions of the others
        // don't move.
        for (const auto& cl : st.tabItems) clVersion.clGetRacine().OteItem(*cl);
        st.pclManager = nullptr;
    }
}

void CDiffFusionAgencement::CreeItems(stVERSION& st)
{
    CEFenetre& clFenetre = *st.pclManager->clGetObjet().pGetFenetre();
    for (const auto& cl : clFenetre.clGetAgencements().tabGetAgencements())
        st.tabItems.push_back(CTReference<CDiffAgencementBase>::Adopte(new CDiffAgencementEAgencement(*cl, clFenetre)));
    // This item has key 0, so it gets into an entry only if Apparie finds it a partner.
    if (st.tabItems.empty())
        st.tabItems.push_back(CTReference<CDiffAgencementBase>::Adopte(new CDiffAgencementSelonFenetre(clFenetre)));
    for (const auto& cl : st.tabItems) st.pclManager->clGetRacine().AjouteItem(cl);
}

void CDiffFusionAgencement::ConstruitEntrees()
{
    std::set<std::uint64_t> tabFaites;
    // The last version needs no turn of its own: a key found there alone has no counterpart.
    for (std::size_t nVersion = 0; nVersion + 1 < m_tabVersions.size(); ++nVersion)
        for (const auto& cl : m_tabVersions[nVersion].tabItems) {
            const std::uint64_t qwCle = cl->nGetIdentifiant();
            // A key already handled from an earlier version is skipped, so a layout present in
            // three versions makes one group and not two.
            if (qwCle == 0 || !tabFaites.insert(qwCle).second) continue;
            std::vector<CDiffAgencementBase*> tabItems;
            for (const stVERSION& st : m_tabVersions) {
                const auto it = std::ranges::find(st.tabItems, qwCle, &CDiffAgencementBase::nGetIdentifiant);
                tabItems.push_back(it == st.tabItems.end() ? nullptr : it->pclGet());
            }
            // At least two versions must have the layout. Of three slots, one null passes (1 + 2
            // <= 3) and two don't (2 + 2 > 3).
            if (std::ranges::count(tabItems, nullptr) + 2 <= std::ssize(tabItems)) AjouteGroupe(tabItems);
        }
}

void CDiffFusionAgencement::AjouteGroupe(const std::vector<CDiffAgencementBase*>& tabItems)
{
    const int nPremier = PSEUDO_PREMIERE + static_cast<int>(m_tabEntrees.size());
    // A group goes in whole or not at all. Its last number may be 39999, as PSEUDO_FIN itself is
    // outside the range.
    if (nPremier + std::ssize(tabGetProprietesAgencement()) > PSEUDO_FIN) return;
    // The order of this list fixes the numbers: the property at position 2 of a group that starts
    // at 30000 becomes 30002. CollecteValeurs counts on the same order.
    for (const int nPropriete : tabGetProprietesAgencement()) m_tabEntrees.push_back({tabItems, nPropriete});
    for (std::size_t i = 0; i < tabItems.size(); ++i)
        if (tabItems[i]) CollecteValeurs(*m_tabVersions[i].pclManager, *tabItems[i], nPremier);
}

void CDiffFusionAgencement::CollecteValeurs(CDiffFenetreEx& clVersion, CDiffAgencementBase& clItem, int nPremierPseudo)
{
    const auto tabProprietes = tabGetProprietesAgencement();
    // Files a value under its element and pseudo-number. Properties that layouts don't keep for
    // themselves are dropped.
    const auto Range = [&](const CEBase& clElement, int nPropriete, CAny clValeur) {
        const auto it = std::ranges::find(tabProprietes, nPropriete);
        if (it != tabProprietes.end())
            m_tabValeurs[&clElement][nPremierPseudo + static_cast<int>(it - tabProprietes.begin())] =
                std::move(clValeur);
    };
    // Unused by name, but it must live to the end of the method: the layout is current only as
    // long as it does, and all the reads below depend on that.
    const auto pclSelection = clItem.pSelectionne();
    CObjetFenetre& clObjet = clVersion.clGetObjet();
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    for (const int nPropriete : {PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE})
        if (CAny clValeur; clFenetre.LitPropElement(nPropriete, clValeur)) Range(clFenetre, nPropriete, clValeur);
    for (int i = 0; i < clObjet.nGetNbElements(); ++i) {
        CEBase& clElement = *clObjet.pGetElement(i);
        if (!bElementAgencable(&clElement)) continue;
        std::vector<int> tabIds;
        std::vector<CAny> tabValeurs;
        LitValeursAgencement(clElement, tabIds, tabValeurs);
        for (std::size_t n = 0; n < tabIds.size(); ++n) Range(clElement, tabIds[n], std::move(tabValeurs[n]));
    }
}

// ---- Values ---------------------------------------------------------------------------------------------------------

bool CDiffFusionAgencement::bLitValeurPseudo(const CEBase& clElement, int nId, CAny& clValeur) const
{
    // Answers from the stored values and not from the element, which shows only the layout that is
    // current now.
    const auto itElement = bPseudoValide(nId) ? m_tabValeurs.find(&clElement) : m_tabValeurs.end();
    if (itElement == m_tabValeurs.end()) return false;
    const auto it = itElement->second.find(nId);
    if (it == itElement->second.end()) return false;
    clValeur = it->second;
    return true;
}

// Whether another version has a value of its own in each layout.
bool CDiffFusionAgencement::bDissocieeAilleurs(const CDiffFenetreEx& clVersion, const CEBase& clElement,
                                               int nPropriete) const
{
    return std::ranges::any_of(m_tabVersions, [&](const stVERSION& st) {
        if (!st.pclManager || st.pclManager == &clVersion) return false;
        CObjetFenetre& clObjet = st.pclManager->clGetObjet();
        // Elements of different versions are matched by name; a version without an element of that
        // name doesn't count.
        const CEBase* pcl = clObjet.pChercheElementParNom(clElement.sGetNom());
        return pcl && clObjet.pGetFenetre()->clGetAgencements().bEstDissociee(*pcl, nPropriete);
    });
}

bool CDiffFusionAgencement::bEcritValeurPseudo(CDiffFenetreEx& clVersion, CEBase& clElement, int nId,
                                               const CAny& clValeur)
{
    // The position found here also picks the slot in the entry. A version that Oublie has dropped
    // is no longer found, so the write fails.
    const auto it = std::ranges::find(m_tabVersions, &clVersion, &stVERSION::pclManager);
    if (!bPseudoValide(nId) || it == m_tabVersions.end()) return false;
    const STProprieteAgencement& st = m_tabEntrees[nId - PSEUDO_PREMIERE];
    CDiffAgencementBase* pclItem = st.tabItems[it - m_tabVersions.begin()];
    if (!pclItem) return false;
    // Separating comes before the write: while the layouts share one value, the new one would not
    // belong to this layout alone.
    if (bDissocieeAilleurs(clVersion, clElement, st.nPropriete)) clVersion.Dissocie(clElement, st.nPropriete);
    // Keeps the layout current for the write and for the reading back after it.
    const auto pclSelection = pclItem->pSelectionne();
    if (!clVersion.bEcritPropriete(clElement, st.nPropriete, clValeur, 0)) return false;
    // Stores what the element now answers instead of clValeur, so that the comparison shows what
    // was really taken.
    if (CAny clLue; clElement.LitPropElement(st.nPropriete, clLue)) m_tabValeurs[&clElement][nId] = std::move(clLue);
    return true;
}

bool CDiffFusionAgencement::bGetLibellePseudo(int nId, CXYString& sLibelle) const
{
    if (!bPseudoValide(nId)) return false;
    const STProprieteAgencement& st = m_tabEntrees[nId - PSEUDO_PREMIERE];
    const stPROPCONNUE* pst = pGetProprieteConnue(st.nPropriete);
    // The name comes from the first version that has the layout; the others may number or size
    // theirs differently.
    const auto it = std::ranges::find_if(st.tabItems, [](const auto* pcl) { return pcl != nullptr; });
    if (it == st.tabItems.end()) return false;
    sLibelle = sChaineFormatee(u"%s (%s)", (pst ? sTexteRessource(pst->nIdLibelle) : CXYString()).sGetChaine(),
                               (*it)->GetNom().sGetChaine());
    return true;
}

void CDiffFusionAgencement::AjoutePseudoProprietes(const CEBase& clElement, std::vector<stPROPRIETECOMPAREE>& tab,
                                                   std::size_t nDebut) const
{
    // An element without stored values keeps its ordinary properties.
    if (m_tabEntrees.empty() || !m_tabValeurs.contains(&clElement)) return;
    const auto tabRemplacees = tabGetProprietesAgencement();
    // The ordinary numbers go, as they would show only the layout that is current. What stands
    // before nDebut is left alone.
    tab.erase(std::remove_if(tab.begin() + nDebut, tab.end(),
                             [&](const auto& st) { return std::ranges::count(tabRemplacees, st.nId) != 0; }),
              tab.end());
    // The entries of all groups are added, even where this element has no value; bLitValeurPseudo
    // then answers false. The label is 0 because bGetLibellePseudo composes the text.
    for (int i = 0; i < std::ssize(m_tabEntrees); ++i) tab.push_back({PSEUDO_PREMIERE + i, 0});
}
