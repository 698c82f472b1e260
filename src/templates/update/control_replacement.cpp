#include "templates/update/control_replacement.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "binding/model/element_references.h"
#include "elements/base/anchored_children.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/looks/style_values.h"
#include "elements/names/name_scope.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "features/templates/template_update_feature.h"
#include "modifications/common/selected_elements.h"
#include "modifications/menus/menu_options.h"
#include "module/services/editor_options.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/window/element_creation.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/default_look.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_places.h"
#include "templates/update/dropped_parts.h"
#include "templates/update/root_update.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <map>
#include <ranges>

namespace {
CEOptionMenu* pGetMenuEntier(CEBase& clElement)
{
    CEOptionMenu* pclMenu = clElement.pCastCEOptionMenu();
    return pclMenu && !pclMenu->bEstOption() ? pclMenu : nullptr;
}

// On phones the main menu is a part of the action bar, and comes with it, unless the window keeps its own menu, or does
// without the bar.
std::vector<CEBase*> tabGetOptionsBarre(const CEBase& clRacine, const CEFenetre& clModele,
                                        const CTemplateBase* pclPrecedent)
{
    const CEFenetre* pclFenetre = clRacine.pCastCEFenetre();
    if (!pclFenetre || !clModele.bAvecActionBar() || !clModele.pGetElementMenu()) return {};
    const CHeritage* pclHeritage = clRacine.pGetLienModele();
    const auto bGarde = [&](int nId) { return pclHeritage && pclHeritage->bEstSurcharge(nId, AGENCEMENT_TOUS); };
    if (bGarde(PROP_ATTNOMMENUPRINCIPAL) || (bGarde(PROP_ATTACTIONBAR) && !pclFenetre->bAvecActionBar())) return {};
    const CEBase* pclMenu = pclFenetre->pGetElementMenu();
    const std::vector<CEBase*> tabIci = pclMenu ? tabGetEnfants(*pclMenu) : std::vector<CEBase*>();
    const bool bSuivies = std::ranges::any_of(
        tabIci, [&](const CEBase* pcl) { return pclPrecedent && pcl->pGetTemplate() == pclPrecedent; });
    return tabIci.empty() || bSuivies ? tabGetEnfants(*clModele.pGetElementMenu()) : std::vector<CEBase*>();
}

// Where the children of an element count from.
POINT ptOrigine(const CEBase& clElement) { return clElement.pGetParent() ? clElement.GetPosition() : POINT{}; }

struct CAvant
{
    bool operator()(const CXYString& a, const CXYString& b) const { return nCompareNomLogique(a, b) < 0; }
};

bool bAPartiesPropres(const CEBase& clElement)
{
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i)
        if (const CEBase& cl = *clElement.pGetEnfantBase(i); !cl.bACalque() && cl.bEstInterne()) return true;
    return false;
}

// What the former element kept against its style is still told from it, or the next template would paint over it.
void ReprendEcartsAuStyle(CEBase& clAncien, CEBase& clNouveau)
{
    const auto bLit = [](const CEBase& clElement, const CStyleSurchargeElem& cl, CAny& clValeur) {
        return cl.nGetIndice() >= 0 ? clElement.LitPropElement(cl.nGetIndice(), clValeur)
                                    : bLitProprieteStyleChamp(clElement, cl.nGetAttribut(), clValeur);
    };
    if (!clNouveau.clGetSurchargesStyle().GetGabarit().dwA) return;
    CAny clAvant, clApres;
    for (int i = 0; const CStyleSurchargeElem* pcl = clAncien.clGetSurchargesStyle().pGetSurcharge(i); ++i)
        if (bLit(clAncien, *pcl, clAvant) && bLit(clNouveau, *pcl, clApres) && clApres.bEgal(clAvant))
            clNouveau.clGetSurchargesStyle().bAjouteSurcharge(*clCreeCompte<CStyleSurchargeElem>(*pcl));
}

// A style changed while the template was closed: the window has its present looks, the template still the former ones.
void GardeStyleActuel(const CEBase& clAncien, CEBase& clNouveau)
{
    const CListeSurchargeStyle::stGABARIT &stAvant = clAncien.clGetSurchargesStyle().GetGabarit(),
                                          &stApres = clNouveau.clGetSurchargesStyle().GetGabarit();
    if (stAvant.dwA == stApres.dwA && stAvant.qwStyle == stApres.qwStyle && !stSTYLESUIVI(clAncien).bChange(clAncien))
        ActualiseStyle(clNouveau);
}

// A copy may have left its array, so the template tells the members.
void FormeTableaux(const std::deque<CMajChampElem>& tabElems)
{
    std::map<CXYString, CEChampSaisie*, CAvant> tabPremiers;
    for (const CMajChampElem& clElem : tabElems) {
        const CEChampSaisie* pclModele = clElem.pclGabarit->pCastCEChampSaisie();
        if (!pclModele || pclModele->nGetIndice() == 0) continue;
        CEChampSaisie* pclSaisie = clElem.pclNouveau->pCastCEChampSaisie();
        CEChampSaisie*& pclPremier = tabPremiers[pclSaisie->NomComplet()];
        pclSaisie->IntegreTableau(pclPremier, pclModele->nGetIndice());
        if (!pclPremier) pclPremier = pclSaisie;
    }
}
} // namespace

// ---- Pairing --------------------------------------------------------------------------------------------------------

CMajChampListe::CMajChampListe(CDocFenetre& clDoc, CEBase& clRacine, CObjetFenetre& clModele,
                               CTemplateBase* pclPrecedent, DWORD dwOptions)
    : m_clDoc(clDoc),
      m_clRacine(clRacine),
      m_clRacineModele(*clModele.pGetElementPrincipal()),
      m_pclPrecedent(pclPrecedent),
      m_dwOptions(dwOptions),
      m_stRacines{&clRacine, &m_clRacineModele}
{
    std::vector<CEBase*> tabMembres = pclPrecedent ? pclPrecedent->tabGetMembres() : std::vector<CEBase*>();
    std::unordered_map<std::uint64_t, CEBase*> tabAnciens;
    for (CEBase* pclMembre : tabMembres) {
        // Older layers have no records: there the names tell.
        const stElementHerite* pst = pclPrecedent->pChercheEntreeElement(pclMembre);
        const auto* pclHomonyme = static_cast<CEBase*>(
            pst ? nullptr : m_clRacineModele.pChercheElementParChemin(pclMembre->NomCheminRelatif(&clRacine)));
        if (pst || pclHomonyme)
            tabAnciens.emplace(pst ? pst->qwIdentifiant : qwIdentifiantModele(*pclHomonyme), pclMembre);
    }
    for (CEBase* pcl : pclPrecedent ? tabGetArbre(clRacine) : std::vector<CEBase*>()) {
        const CEBase* pclOriginal = pcl == &clRacine || pcl->bACalque() || !pcl->pGetLienModele()
                                        ? nullptr
                                        : pChercheElementModele(clModele, pcl->pGetLienModele()->qwGetGabarit());
        if (!pclOriginal || !bRevient(*pcl, *pclOriginal) ||
            !tabAnciens.emplace(qwIdentifiantModele(*pclOriginal), pcl).second)
            continue;
        m_tabRevenus.push_back(pcl);
        tabMembres.push_back(pcl);
    }

    for (int i = 0; i < m_clRacineModele.nGetNbEnfants(); ++i)
        m_tabSommets.push_back(m_clRacineModele.pGetEnfantBase(i));
    // A menu that the window has from elsewhere serves as it is.
    for (int i = 0; !(dwOptions & MAJMODELE_GARDEMENUS) && i < clModele.pGetFenetre()->nGetNbMenusContextuels(); ++i) {
        CEBase* pclMenu = clModele.pGetFenetre()->pGetElementListe(i);
        const CEBase* pclHomonyme = clDoc.pGetElementRacine()->pChercheMenuContextuel(pclMenu->sGetNom());
        if (!pclHomonyme || (pclPrecedent && pclHomonyme->pGetTemplate() == pclPrecedent))
            m_tabSommets.push_back(pclMenu);
    }
    if ((dwOptions & MAJMODELE_PRINCIPAL) && !(dwOptions & MAJMODELE_GARDEMENUS))
        std::ranges::copy(tabGetOptionsBarre(clRacine, *clModele.pGetFenetre(), pclPrecedent),
                          std::back_inserter(m_tabSommets));
    for (CEBase* pclSommet : m_tabSommets) Apparie(*pclSommet, tabAnciens);
    for (CEBase* pclMembre : tabMembres) {
        const bool bMenuGarde = (dwOptions & MAJMODELE_GARDEMENUS) && pclMembre->pCastCEOptionMenu();
        if (!bMenuGarde && !bGarde(*pclMembre)) m_tabPartants.insert(pclMembre);
    }
    if (pclPrecedent) NoteSupprimees();
}

// The former layer knew them, but the window no longer has them.
void CMajChampListe::NoteSupprimees()
{
    std::unordered_set<std::uint64_t> tabConnus;
    for (const stElementHerite& st : m_pclPrecedent->tabGetEntrees()) tabConnus.insert(st.qwIdentifiant);
    for (const CMajChampElem& clElem : m_tabElems) {
        const CMajChampElem* pclDessus = clElem.pclAncien ? nullptr : pGetElem(clElem.pclGabarit->pGetParentBase());
        if (pclDessus && pclDessus->pclAncien && pclDessus->pclAncien->bHeriteDeGabarit() &&
            bPartieSupprimable(*clElem.pclGabarit) && tabConnus.contains(qwIdentifiantModele(*clElem.pclGabarit)))
            m_tabSupprimees.push_back(&clElem);
    }
}

// What is parked, too, may name the former elements as its parents.
CMajChampListe::~CMajChampListe() = default;

void CMajChampListe::Apparie(CEBase& clElement, const std::unordered_map<std::uint64_t, CEBase*>& tabAnciens)
{
    CMajChampElem& clElem = m_tabElems.emplace_back();
    clElem.pclGabarit = &clElement;
    m_tabCorrespondances[&clElement] = &clElem;
    const auto it = tabAnciens.find(qwIdentifiantModele(clElement));
    // Parts that the developer added would have no place in a control of another type: the former one stays, as his.
    if (it != tabAnciens.end() &&
        !(it->second->nGetTypeElement() != clElement.nGetTypeElement() && it->second->bHeriteDeGabarit() &&
          bAPartiesPropres(*it->second)) &&
        m_tabCorrespondances.emplace(it->second, &clElem).second)
        clElem.pclFenetre = clElem.pclAncien = it->second;
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) Apparie(*clElement.pGetEnfantBase(i), tabAnciens);
}

CMajChampElem* CMajChampListe::pGetElem(const CEBase* pclElement) const
{
    const auto it = m_tabCorrespondances.find(pclElement);
    if (it == m_tabCorrespondances.end() || it->second == &m_stRacines) return nullptr;
    return static_cast<CMajChampElem*>(const_cast<stCORRESPONDANCEGABARIT*>(it->second));
}

CEBase* CMajChampListe::pGetResultat(CEBase* pclAncien) const
{
    if (!m_tabPartants.contains(pclAncien)) return pclAncien;
    const CMajChampElem* pclElem = pGetElem(pclAncien);
    return pclElem ? pclElem->pclNouveau : nullptr;
}

// Parts are overridden with their control. Whether the window made use of that, or has something of its own in there.
static bool bPartieUtilisee(CEBase& clPartie)
{
    return std::ranges::any_of(tabGetArbre(clPartie), [](const CEBase* pcl) {
        const CHeritage* pclHeritage = pcl->pGetLienModele();
        return !pcl->bACalque() ||
               (pclHeritage && (!pcl->bEstInterne() || pclHeritage->nGetNb() > 0 || !CCodeElement(*pcl).bEstVide()));
    });
}

// What the template dropped stays as the window's own when the window had overridden it; a part never outlives its
// control.
bool CMajChampListe::bGarde(CEBase& clMembre) const
{
    if (pGetElem(&clMembre)) return false;
    CEBase* pclParent = clMembre.pGetParentBase();
    if (clMembre.bEstInterne() && pclParent->pGetTemplate() == m_pclPrecedent && !pGetElem(pclParent))
        return bGarde(*pclParent);
    return clMembre.bHeriteDeGabarit() && (!clMembre.bEstInterne() || bPartieUtilisee(clMembre));
}

bool CMajChampListe::bDeplace(const CEBase& clMembre) const
{
    const stElementHerite* pst = m_pclPrecedent->pChercheEntreeElement(&clMembre);
    if (!pst || !clMembre.bEstChamp() || clMembre.bEstInterne()) return false;
    const stElementHerite* pstParent = m_pclPrecedent->pChercheEntreeElement(clMembre.pGetParentBase());
    return pstParent ? pstParent->qwIdentifiant != pst->qwParent
                     : clMembre.pGetParent() != &m_clRacine || pst->qwParent != 0;
}

// ---- The new elements -----------------------------------------------------------------------------------------------

std::unique_ptr<CEBase> CMajChampListe::pCreeElement(CEBase& clElement)
{
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    const std::unique_ptr<IKXGroup> pclGroupe = pclGroupes ? pclGroupes->pCreeGroupe() : nullptr;
    const int nEntree = pclGroupe ? clElement.nDeclareElement(*pclGroupe, false, false, nullptr, nullptr) : -1;
    if (nEntree < 0) return nullptr;
    if (!clElement.pCastCEOptionMenu()) return pCreeElementDepuisBuffer(*pclGroupe, nEntree, &m_clRacine, nullptr);
    auto pclMenu = pGetMenuEntier(clElement) ? m_clDoc.pCreeMenuContextuel(clElement.sGetNom())
                                             : std::make_unique<CEOptionMenu>(&clExigeMenuPrincipal(m_clDoc));
    if (pclMenu->nRelitElementDeclare(*pclGroupe, nEntree, m_clDoc.clGetErreur()) < 0) return nullptr;
    return pclMenu;
}

// Templates that the template uses are its own affair.
void CMajChampListe::Associe(CEBase& clElement, CEBase& clNouveau)
{
    pGetElem(&clElement)->pclNouveau = &clNouveau;
    clNouveau.FixeModele(nullptr);
    clNouveau.LibereLienModele();
    clNouveau.nSelectionneAgencement(m_clDoc.nGetLangueCourante());
    for (int i = 0; i < std::min(clElement.nGetNbEnfants(), clNouveau.nGetNbEnfants()); ++i)
        Associe(*clElement.pGetEnfantBase(i), *clNouveau.pGetEnfantBase(i));
}

bool CMajChampListe::bCreeElements()
{
    for (CEBase* pclSommet : m_tabSommets) {
        std::unique_ptr<CEBase> pclNouveau = pCreeElement(*pclSommet);
        if (!pclNouveau) return false;
        pclNouveau->SynchroniseAgencements(*m_clDoc.pGetListeLangues(), false);
        Associe(*pclSommet, *pclNouveau);
        m_tabNouveaux.push_back(std::move(pclNouveau));
    }
    if (std::ranges::count(m_tabElems, nullptr, &CMajChampElem::pclNouveau)) return false;
    FormeTableaux(m_tabElems);
    for (const auto& pclNouveau : m_tabNouveaux) pclNouveau->MajIdentifiant(true);
    return true;
}

// Whoever knew the former element knows the new one.
void CMajChampListe::PrendIdentite(const CMajChampElem& clElem) const
{
    CEBase &clAncien = *clElem.pclAncien, &clNouveau = *clElem.pclNouveau;
    if (clNouveau.pGetObjetAssocie()) clNouveau.pGetObjetAssocie()->FixeIdentifiant(clAncien.nGetIdentifiantObjet());
    const CEColonneDeTable *pclAvant = clAncien.pCastCEColonneDeTable(), *pclApres = clNouveau.pCastCEColonneDeTable();
    if (pclAvant && pclApres) // what is in its cells is an object, too
        pclApres->clGetContenu().pGetObjetAssocie()->FixeIdentifiant(pclAvant->clGetContenu().nGetIdentifiantObjet());
    clNouveau.FixeIdentifiantUnique(clAncien.qwGetIdentifiantUnique());
    clNouveau.FixeDateCreation(clAncien.nGetDateCreation());
    clNouveau.stGetIdentifiantSuivi() = clAncien.stGetIdentifiantSuivi();
    if (clAncien.bEstGroupe()) clAncien.FusionneGroupe(&clNouveau);
}

// ---- Out ------------------------------------------------------------------------------------------------------------

void CMajChampListe::SauveCodes()
{
    for (CMajChampElem& clElem : m_tabElems) {
        if (!clElem.pclAncien) continue;
        clElem.clCode = CCodeElement(*clElem.pclAncien); // the window's own code stays
        if (CHeritage* pclHeritage = clElem.pclAncien->pGetLienModele()) pclHeritage->MemoriseValeurs();
        if (bDeplace(*clElem.pclAncien)) m_tabDeplaces.push_back({&clElem, clElem.pclAncien->pGetParentBase()});
        NoteCitations(*clElem.pclAncien);
        if (clElem.pclAncien->bEstChamp()) clElem.moindre = GetPourPropres(*clElem.pclAncien);
    }
}

void CMajChampListe::NoteCitations(CEBase& clTable)
{
    const CGestionERuptureZone* pclZone = clTable.pCastCGestionERuptureZone();
    if (!pclZone) return;
    const auto Note = [&](CEBase& clCitant, int nId, int nPremier) {
        const CHeritage* pclHeritage = clCitant.pGetLienModele();
        if (!m_tabPartants.contains(&clCitant) || (pclHeritage && pclHeritage->bEstSurcharge(nId, AGENCEMENT_TOUS)))
            m_tabCitations.push_back({&clCitant, nId, pclZone->pGetSousElement(clCitant.nLitProp(nId) - nPremier)});
    };
    for (const int nId : {PROP_ATTCOLONNEVARIABLE, PROP_ATTCOLONNETV}) Note(clTable, nId, 1);
    for (int i = 0; CERuptureZone* pclHaut = pclZone->pGetRupture(i, true); ++i)
        Note(*pclHaut, PROP_ATTATTRIBUTRUPTURE, 0);
}

void CMajChampListe::PrepareMaj()
{
    for (CEBase* pcl : m_tabRevenus) {
        const stElementHerite* pstParent = m_pclPrecedent->pChercheEntreeElement(pcl->pGetParentBase());
        m_pclPrecedent->AjouteElementHerite({.qwIdentifiant = pcl->pGetLienModele()->qwGetGabarit(),
                                             .sNom = {},
                                             .pclElement = pcl,
                                             .qwParent = pstParent ? pstParent->qwIdentifiant : 0});
    }
    SauveCodes();
    if (m_pclPrecedent && !nGetXDesactiveOrderModele()) {
        std::vector<stORDREHERITE> tabAvant;
        for (const stElementHerite& st : m_pclPrecedent->tabGetEntrees())
            tabAvant.push_back({st.qwIdentifiant, st.qwParent, st.pclElement, st.nIndice, st.nOrdre});
        m_tabCorrespondances[&m_clRacine] = m_tabCorrespondances[&m_clRacineModele] = &m_stRacines;
        m_clOrdre.Construit(m_tabCorrespondances, m_pclPrecedent->nGetNiveau(), tabAvant, m_clRacine, m_clRacineModele,
                            m_dwOptions & MAJ_SANSMENUS);
    }
    if (m_pclPrecedent) RetireAnciens();
    // The bars of a phone have their height before the root gets its own.
    for (auto& pclNouveau : m_tabNouveaux)
        if (CEOptionMenu* pclOption = pclNouveau->pCastCEOptionMenu(); pclOption && pclOption->bEstOption())
            InsereOption(std::unique_ptr<CEOptionMenu>(static_cast<CEOptionMenu*>(pclNouveau.release())));
}

std::unique_ptr<CEBase> CMajChampListe::pRetire(CEBase& clElement)
{
    if (CEOptionMenu* pclMenu = pGetMenuEntier(clElement)) return m_clDoc.SupprimeMenuContextuel(*pclMenu);
    CEBase& clParent = *clElement.pGetParentBase();
    if (&clParent == m_clDoc.pGetElementRacine()->pGetElementMenuPrincipal())
        return m_clDoc.SupprimeOptionMenu(*clParent.pCastCEOptionMenu(), clElement.nIndiceDansParent());
    if (clElement.bEstChamp() && !clElement.bEstInterne()) {
        m_clDoc.bRetireElement(clElement);
        clElement.DetruitFenetre();
    } else
        m_clDoc.SupprimeElementFils(clParent, clElement.nIndiceDansParent());
    return std::unique_ptr<CEBase>(&clElement);
}

// The tree is cut wherever what goes meets what stays, from the leaves up.
void CMajChampListe::RetireAnciens()
{
    if (const CEBase* pclMenu = m_clDoc.pGetElementRacine()->pGetElementMenuPrincipal())
        for (int i = 0; i < pclMenu->nGetNbEnfants(); ++i)
            if (m_tabPartants.contains(pclMenu->pGetEnfantBase(i))) m_tabPlacesOptions.push_back(i);
    std::vector<CEBase*> tabCoupes;
    for (CEBase* pclMembre : m_pclPrecedent->tabGetMembres()) {
        if ((m_dwOptions & MAJMODELE_GARDEMENUS) && pclMembre->pCastCEOptionMenu())
            continue; // menu options change layers later
        if (!m_tabPartants.contains(pclMembre)) {
            const stElementHerite* pst = m_pclPrecedent->pChercheEntreeElement(pclMembre);
            const std::uint64_t qwIdentifiant = pst ? pst->qwIdentifiant : 0;
            QuitteCodeModele(*pclMembre);
            m_pclPrecedent->DetacheElement(*pclMembre); // its link tells what it was, should the template bring it back
            CedeNom(*pclMembre, qwIdentifiant);
            continue;
        }
        if (!m_tabPartants.contains(pclMembre->pGetParentBase())) tabCoupes.push_back(pclMembre);
        CoupePropres(*pclMembre, tabCoupes);
    }
    std::ranges::reverse(tabCoupes);
    std::ranges::stable_sort(tabCoupes, std::greater(), &CEBase::nGetNiveau);
    for (CEBase* pcl : tabCoupes)
        if (m_tabPartants.contains(pcl))
            m_tabRetires.push_back(pRetire(*pcl));
        else
            Parque(*pcl);
}

// What the window has for itself in there. Cells and panes go with their container: of them, their controls stay.
void CMajChampListe::CoupePropres(CEBase& clPartant, std::vector<CEBase*>& tabCoupes)
{
    const CEBase* pclApres = pGetResultat(&clPartant);
    const bool bRevient = pclApres && pclApres->nGetTypeElement() == clPartant.nGetTypeElement();
    for (int i = 0; i < clPartant.nGetNbEnfants(); ++i) {
        CEBase& cl = *clPartant.pGetEnfantBase(i);
        if (m_tabPartants.contains(&cl)) continue;
        if (bRevient || (cl.bEstChamp() && !cl.bEstInterne())) {
            tabCoupes.push_back(&cl);
            continue;
        }
        m_tabPartants.insert(&cl);
        CoupePropres(cl, tabCoupes);
    }
}

// What stays in place of an element that comes as another type makes room for its name.
void CMajChampListe::CedeNom(CEBase& clElement, std::uint64_t qwIdentifiant)
{
    if (!qwIdentifiant || std::ranges::none_of(m_tabElems, [&](const CMajChampElem& cl) {
            return !cl.pclAncien && qwIdentifiantModele(*cl.pclGabarit) == qwIdentifiant;
        }))
        return;
    const CXYString sNom = clElement.sGetNom();
    CXYString sNouveau;
    for (int n = 1; sNouveau.bEstVide() || m_clDoc.pGetObjetFenetre()->pChercheElementParNom(sNouveau); ++n)
        sNouveau = sChaineFormatee(u"%s%d", sNom.sGetChaine(), n);
    m_clDoc.RenommeElement(clElement, sNouveau);
}

// A break goes and comes as a whole, at its header.
void CMajChampListe::Parque(CEBase& clElement)
{
    CERuptureZone* pclHaut = clElement.pCastCERuptureZone();
    if (pclHaut && !pclHaut->bEstHaut()) return;
    CEBase* pclParent = clElement.pGetParentBase();
    CGestionERuptureZone* pclZone = pclHaut ? pclParent->pCastCGestionERuptureZone() : nullptr;
    CERuptureZone* pclBas = pclZone ? pclZone->pGetRupture(pclHaut->nGetIndiceRupture(), false) : nullptr;
    for (CEBase* pclPartie : {&clElement, static_cast<CEBase*>(pclBas)})
        if (pclPartie)
            for (CEBase* pcl : tabGetArbre(*pclPartie)) m_tabCodes.emplace_back(pcl, CCodeElement(*pcl));
    const POINT pt = clElement.GetPosition(), ptParent = pclParent->GetPosition();
    stPARQUE& st = m_tabParques.emplace_back();
    st.pclParent = pclParent;
    st.ptParent = ptParent;
    st.pt = {pt.x - ptParent.x, pt.y - ptParent.y};
    st.nIndice = pclBas ? pclHaut->nGetIndiceRupture() : clElement.nIndiceDansParent();
    if (!pclBas) {
        st.pclElement = pRetire(clElement);
        return;
    }
    m_clDoc.bRetireRupture(*pclHaut, *pclBas);
    pclZone->clGetGestionRupture().stRetireRupture(st.nIndice); // the elements keep its parts
    st.pclElement.reset(pclHaut);
    st.pclBas.reset(pclBas);
}

bool CMajChampListe::bRemetRupture(stPARQUE& st, CEBase& clParent)
{
    CGestionERuptureZone* pclZone = clParent.pCastCGestionERuptureZone();
    if (!pclZone) return false;
    IGestionRuptureExec& clGestion = pclZone->clGetGestionRupture();
    const int nIndice = std::min(st.nIndice, clGestion.nGetNbRuptures());
    for (CEBase* pcl : {st.pclElement.get(), st.pclBas.get()}) pcl->FixeParent(&clParent);
    clGestion.RemetRupture(nIndice, {CTReference<IObjetVivant>(st.pclElement->pGetObjetAssocie()),
                                     CTReference<IObjetVivant>(st.pclBas->pGetObjetAssocie())});
    return m_clDoc.bInsereRupture(*st.pclElement.release()->pCastCERuptureZone(),
                                  *st.pclBas.release()->pCastCERuptureZone(), nIndice);
}

// ---- In -------------------------------------------------------------------------------------------------------------

// The window's own options stay where they are among those of the template.
void CMajChampListe::InsereOption(std::unique_ptr<CEOptionMenu> pclOption)
{
    CEOptionMenu& clMenu = clExigeMenuPrincipal(m_clDoc);
    if (!clMenu.nGetNbEnfants()) clMenu.SynchroniseAgencements(*m_clDoc.pGetListeLangues(), false);
    int nPlace = clMenu.nGetNbEnfants();
    if (!m_tabPlacesOptions.empty()) {
        nPlace = m_tabPlacesOptions.front();
        if (m_tabPlacesOptions.size() > 1)
            m_tabPlacesOptions.pop_front();
        else
            ++m_tabPlacesOptions.front();
    }
    for (const CMajChampElem& clElem : m_tabElems)
        if (clElem.pclAncien && pclOption->bContient(*clElem.pclNouveau)) PrendIdentite(clElem);
    pclOption->RenumeroteOptions();
    m_clDoc.pGetObjetFenetre()->NommeElementUnique(*pclOption, pclOption->sGetNom());
    m_clDoc.nInsereOptionMenu(clMenu, nPlace, std::move(pclOption));
}

// Anchored controls follow where the root hasn't the template's size.
void CMajChampListe::InsereNouveaux()
{
    const POINT pt = ptOrigine(m_clRacine), ptModele = ptOrigine(m_clRacineModele);
    const auto GetInterieur = [](const CEBase& cl) { // without the frame and the bars of a window
        RECT rc;
        return cl.pCastCEFenetre() && cl.bGetRectClient(rc) ? rc.GetTaille() : cl.GetTaille();
    };
    const SIZE taille = GetInterieur(m_clRacine), tailleModele = GetInterieur(m_clRacineModele);
    const int nOrdres = m_pclPrecedent ? 0 : m_clDoc.pGetObjetFenetre()->nMaxValeurPropEnfants(&m_clRacine);
    for (std::size_t i = 0; i < m_tabNouveaux.size(); ++i) {
        if (!m_tabNouveaux[i]) continue; // an option, which is there
        CEBase& clNouveau = *m_tabNouveaux[i].release();
        if (CEOptionMenu* pclMenu = pGetMenuEntier(clNouveau)) {
            pclMenu->RenumeroteOptions();
            m_clDoc.AjouteMenuContextuel(std::unique_ptr<CEOptionMenu>(pclMenu));
            continue;
        }
        RECT rc = m_tabSommets[i]->GetRect();
        OffsetRect(&rc, pt.x - ptModele.x, pt.y - ptModele.y);
        clNouveau.ModifieRect(rc);
        if (const int nOrdre = m_tabSommets[i]->nLitProp(PROP_ORDRE); nOrdre > 0)
            clNouveau.bEcritProp(PROP_ORDRE, nOrdres + nOrdre);
        m_clDoc.bInsereElementFils(m_clRacine, static_cast<int>(i), clNouveau);
        const CEBase* pclAncien = pGetElem(m_tabSommets[i])->pclAncien;
        const CHeritage* pclHeritage = pclAncien ? pclAncien->pGetLienModele() : nullptr;
        if (pclHeritage && pclHeritage->bEstSurcharge(PROP_AUTOEXTENSION, AGENCEMENT_TOUS))
            stANCRAGE::stLit(*pclAncien).Ecrit(clNouveau);
        if (taille != tailleModele) clNouveau.AppliqueAncrage(taille.cx - tailleModele.cx, taille.cy - tailleModele.cy);
    }
}

// What became too small for what the window has in it keeps its former size in that direction, as the window does.
static void GardeTaille(const CMajChampElem& clElem)
{
    if (clElem.moindre == SIZE{}) return;
    const SIZE avant = clElem.pclAncien->GetTaille(), apres = clElem.pclNouveau->GetTaille();
    const SIZE taille{apres.cx < clElem.moindre.cx ? avant.cx : apres.cx,
                      apres.cy < clElem.moindre.cy ? avant.cy : apres.cy};
    if (taille != apres) clElem.pclNouveau->ModifieTaille(taille, true);
}

// Places of the element count from the root now, as the shown layout has it.
void CMajChampListe::SuitAilleurs(CEBase& clElement) const
{
    const CAgencementEdManager& clManager = m_clDoc.pGetElementRacine()->clGetAgencements();
    for (const int nId : {PROP_XINITIAL, PROP_YINITIAL}) {
        CAny clAvant, clApres, cl;
        if (!clManager.bEstDissociee(clElement, nId) ||
            !bLitSurcharge(clManager.pGetCourant()->clGetExec(), clElement, nId, clAvant) ||
            !bLitValeurAgencement(clElement, nId, clApres))
            continue;
        for (const auto& clAgencement : clManager.tabGetAgencements())
            if (bLitSurcharge(clAgencement->clGetExec(), clElement, nId, cl))
                clAgencement->SetSurcharge(clElement, nId,
                                           CAny(cl.nVersEntier() + clApres.nVersEntier() - clAvant.nVersEntier()));
    }
}

// A control whose container is gone lands in the root, where it was seen.
void CMajChampListe::ReplaceAjouts()
{
    for (stPARQUE& st : m_tabParques | std::views::reverse) {
        CEBase& clElement = *st.pclElement;
        const bool bChamp = clElement.bEstChamp() && !clElement.bEstInterne();
        CEBase* pclParent = pGetResultat(st.pclParent);
        const POINT ptParent = pclParent ? pclParent->GetPosition() : st.ptParent;
        if (!bChamp && (!pclParent || pclParent->nGetTypeElement() != st.pclParent->nGetTypeElement())) continue;
        if (st.pclBas) {
            bRemetRupture(st, *pclParent);
            continue;
        }
        int nIndice = st.nIndice;
        if (!pclParent || !pclParent->bEstConteneur()) {
            pclParent = &m_clRacine;
            nIndice = -1;
        }

        clElement.FixeParent(pclParent);
        if (bChamp) {
            clElement.Deplace({ptParent.x + st.pt.x, ptParent.y + st.pt.y});
            CXYString sNom = clElement.sGetNom();
            if (pclParent != pGetResultat(st.pclParent))
                m_clDoc.pGetObjetFenetre()->RendNomElementUnique(sNom, clElement, NOM_RECHERCHE | NOM_DEPUIS_MARQUE);
            if (CEChampSaisie* pclSaisie = clElement.pCastCEChampSaisie()) pclSaisie->bReinsereDansTableau();
        }
        m_clDoc.bInsereElementFils(*pclParent, nIndice, *st.pclElement.release());
        if (!bChamp) continue;
        if (pclParent == pGetResultat(st.pclParent)) {
            const SIZE avant = GetTailleDedans(*st.pclParent), apres = GetTailleDedans(*pclParent);
            clElement.AppliqueAncrage(apres.cx - avant.cx, apres.cy - avant.cy);
        } else
            SuitAilleurs(clElement);
    }
    for (const auto& [pclElement, clCode] : m_tabCodes)
        if (m_clDoc.pGetObjetFenetre()->bContientElement(pclElement)) clCode.DonneA(*pclElement);
}

void CMajChampListe::ReplaceDeplaces()
{
    for (const stDEPLACE& st : m_tabDeplaces) {
        CEBase &clNouveau = *st.pclElem->pclNouveau, *pclParent = pGetResultat(st.pclParent);
        const RECT rc = clNouveau.GetRect();
        if (!pclParent || pclParent->pChercheElementParNom(clNouveau.sGetNom(), false) ||
            !m_clDoc.bChangeParentElement(clNouveau, pclParent))
            continue;
        const POINT pt = ptOrigine(*pclParent);
        const CHeritage* pclHeritage = st.pclElem->pclAncien->pGetLienModele();
        clNouveau.Deplace(pclHeritage
                              ? POINT{pt.x + pclHeritage->GetRectSauve().left, pt.y + pclHeritage->GetRectSauve().top}
                              : POINT{rc.left, rc.top});
    }
}

// What the rows of a looper hold follows these once more, as when the window gave it more columns than the template
// has.
static void ReprendColonnes(CEChampZoneRepete& clZone, int nModele)
{
    const int nSiennes = clZone.nLitProp(PROP_ATTNBCOLONNE);
    if (nSiennes == nModele) return;
    clZone.bEcritProp(PROP_ATTNBCOLONNE, nModele);
    const SIZE cellule = clZone.GetRectInterne().GetTaille();
    clZone.bEcritProp(PROP_ATTNBCOLONNE, nSiennes);
    clZone.ChampsSuiventCellule(cellule);
}

void CMajChampListe::Herite(CMajChampElem& clElem, CTemplateBase& clNouveau)
{
    CEBase &clModele = *clElem.pclGabarit, &clElement = *clElem.pclNouveau;
    const CEBase* pclParent = clModele.pGetParentBase();
    const std::uint64_t qwIdentifiant = qwIdentifiantModele(clModele),
                        qwParent = pGetElem(pclParent) ? qwIdentifiantModele(*pclParent) : 0;
    const int nOrdre = clModele.nLitProp(PROP_ORDRE), nIndice = clModele.nIndiceDansParent();
    stElementHerite st{
        .qwIdentifiant = qwIdentifiant,
        .sNom = clModele.NomRelatif(clModele.pCastCEOptionMenu() ? clModele.pGetFenetre() : &m_clRacineModele),
        .pclElement = &clElement,
        .qwParent = qwParent,
        .nIndice = nIndice,
        .nOrdre = nOrdre > 0 ? nOrdre : -1,
        .nAltitude = nIndice < 0 ? -1 : nIndice + 1};
    NotePlaceModele(st, clModele);
    clNouveau.AjouteElementHerite(std::move(st));
    clElem.pclFenetre = &clElement;
    clElem.clCode.DonneA(clElement);
    SuitCodeModele(clElement, clModele);
    if (clElem.pclAncien) GardeStyleActuel(*clElem.pclAncien, clElement);

    // A new part of a control that is overridden is so, too.
    if (CHeritage* pclHeritage = clElem.pclAncien ? clElem.pclAncien->pGetLienModele() : nullptr) {
        CHeritage& clHeritage = *clElement.pGetHeritage(true, qwIdentifiant);
        const POINT pt = clElement.GetPosition();
        pclHeritage->AppliqueSurcharges(clElement);
        const stElementHerite* pstAvant = m_pclPrecedent->pChercheEntreeElement(clElem.pclAncien);
        if (pstAvant && pstAvant->qwParent != qwParent) { // the element's own place counted from another container
            for (const int nId : {PROP_XINITIAL, PROP_YINITIAL}) clHeritage.bSupprimeSurcharge(nId);
            clElement.Deplace(pt);
        }
        if (CEChampZoneRepete* pclZone = pCastCEChampZoneRepete(&clElement))
            ReprendColonnes(*pclZone, clModele.nLitProp(PROP_ATTNBCOLONNE));
        ReprendEcartsAuStyle(*clElem.pclAncien, clElement);
    } else if (bEstElementExclu(clElement) && clElement.pGetParentBase()->bHeriteDeGabarit())
        clElement.pGetHeritage(true, qwIdentifiant);
    if (clModele.bEstGroupe()) {
        CElementSelection::CListeElements tabGroupe;
        clModele.ListeGroupe(tabGroupe);
        const CMajChampElem* pclAutre = pGetElem(static_cast<CEBase*>(tabGroupe[tabGroupe.GetSize() - 1]));
        if (pclAutre && !clElement.bDansGroupe(pclAutre->pclNouveau)) clElement.FusionneGroupe(pclAutre->pclNouveau);
    }
    clElement.MajEtatCommandesElement();
}

// What named an element that the template renamed names it still.
void CMajChampListe::SuitRenommages() const
{
    CObjetFenetre& clObjet = *m_clDoc.pGetObjetFenetre();
    std::map<CXYString, CXYString, CAvant> tabNoms;
    for (const CMajChampElem& clElem : m_tabElems) {
        if (!clElem.pclAncien || clElem.pclAncien->sGetNom() == clElem.pclNouveau->sGetNom()) continue;
        tabNoms.emplace(clElem.pclAncien->sGetNom(), clElem.pclNouveau->sGetNom());
        const auto sVariable = [](const CEBase* pcl) {
            return sChaineFormatee(u":%s", pcl->NomComplet().sGetChaine());
        };
        clObjet.RenommeDansLiaisons(sVariable(clElem.pclAncien), sVariable(clElem.pclNouveau));
        if (clElem.pclAncien->pCastCEOptionMenu()) // all controls of the window can open it
            RenommeReferences(clObjet, *clElem.pclAncien, clElem.pclNouveau->sGetNom());
        RenommeDansCode(clObjet, *clElem.pclAncien, clElem.pclNouveau->sGetNom());
    }
    if (tabNoms.empty()) return;
    for (CEBase* pcl : tabGetArbre(m_clRacine))
        if (!pcl->bACalque())
            RemplaceReferences(*pcl, [&](const CXYString& sNom) {
                const auto it = tabNoms.find(sNom);
                return it == tabNoms.end() ? nullptr : &it->second;
            });
}

// Some properties name columns, and all columns are there only now.
void CMajChampListe::RemetPartiesTableaux() const
{
    for (const CMajChampElem& clElem : m_tabElems) {
        const CHeritage* pclHeritage = clElem.pclAncien ? clElem.pclAncien->pGetLienModele() : nullptr;
        if (pclHeritage && pclHeritage->bEstSurcharge(PROP_ATTSURENTETE, AGENCEMENT_TOUS))
            clElem.pclNouveau->CopiePropAgencementDe(*clElem.pclAncien, PROP_ATTSURENTETE, PROP_ATTSURENTETE);
    }
    for (const stCITATION& st : m_tabCitations) {
        CEBase* pclCitant = pGetResultat(st.pclCitant);
        const CEBase* pclColonne = st.pclColonne ? pGetResultat(st.pclColonne) : nullptr;
        if (!pclCitant) continue;
        const bool bRupture = pclCitant->pCastCERuptureZone() != nullptr;
        const CGestionERuptureZone* pclZone =
            (bRupture ? pclCitant->pGetParentBase() : pclCitant)->pCastCGestionERuptureZone();
        int nPlace = -1;
        for (int i = 0; const CEBase* pcl = pclZone ? pclZone->pGetSousElement(i) : nullptr; ++i)
            if (pcl == pclColonne) nPlace = i;
        pclCitant->bEcritProp(st.nId, bRupture ? nPlace : nPlace + 1);
    }
}

void CMajChampListe::TermineMaj(CTemplateBase& clNouveau)
{
    for (const CMajChampElem& clElem : m_tabElems)
        if (clElem.pclAncien) PrendIdentite(clElem);
    for (const auto& pclRetire : m_tabRetires)
        for (CEBase* pcl : tabGetArbre(*pclRetire)) pcl->QuitteGroupe();
    if (m_pclPrecedent && (m_dwOptions & MAJMODELE_GARDEMENUS))
        for (CEBase* pclMenu : m_pclPrecedent->tabGetMenus()) m_pclPrecedent->TransmetElement(*pclMenu, clNouveau);
    InsereNouveaux();
    for (CMajChampElem& clElem : m_tabElems) Herite(clElem, clNouveau);
    for (const CMajChampElem& clElem : m_tabElems) GardeTaille(clElem);
    ReplaceAjouts();
    ReplaceDeplaces();
    RemetPartiesTableaux();
    SuitRenommages();
    m_clOrdre.Applique(m_tabCorrespondances, m_clDoc);
    // What the former elements had for themselves in each layout comes last, as all that placed the new ones counts for
    // the shown one, which has yet to show it.
    for (const CMajChampElem& clElem : m_tabElems) {
        if (!clElem.pclAncien) continue;
        clElem.pclNouveau->CopieSurchargesAgencement(*clElem.pclAncien);
        clElem.pclNouveau->RestaureSurchargesAgencement();
    }
    CEFenetre& clFenetre = *m_clDoc.pGetElementRacine();
    if (const CAgencementEd* pcl = clFenetre.clGetAgencements().pGetCourant())
        pcl->clGetExec().FixeTaille(clFenetre.GetRectLocal().GetTaille());
    clFenetre.clGetAgencements().ReappliqueAgencementCourant();
    for (const CMajChampElem* pclElem : m_tabSupprimees) SupprimePartie(m_clDoc, *pclElem->pclNouveau);
}
