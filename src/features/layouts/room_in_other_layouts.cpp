#include "features/layouts/room_in_other_layouts.h"

#include "base/drawing/nested_rectangles.h"
#include "editing/alignment/automatic_anchoring.h"
#include "elements/base/caption_width.h"
#include "elements/containers/growing_container.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "features/layouts/container_growth.h"
#include "features/layouts/followed_containers.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/former_places.h"
#include "features/layouts/layout_dissociation.h"
#include "features/layouts/layout_parameters.h"
#include "modifications/geometry/narrowed_rows.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/platforms/length_scaling.h"
#include "platform/live/interface/anchored_places.h"
#include "platform/live/interface/array_members.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <limits>
#include <ranges>
#include <unordered_set>

using CSurcharge = CFoncSurchargePropChampAgencement;

static CListeElementsBase tabGetPlaces(const CDocFenetre& clDoc)
{
    CListeElementsBase tab;
    const CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (bAPlace(*pcl)) tab.push_back(pcl);
    return tab;
}

CConteneurs tabGetConteneurs(const CDocFenetre& clDoc)
{
    CConteneurs tab;
    for (const CEBase* pcl : tabGetPlaces(clDoc)) tab.emplace(qwCle(*pcl), qwCle(*pcl->pGetParentBase()));
    return tab;
}

CListeElementsBase tabGetVenus(const CDocFenetre& clDoc, const CConteneurs& tabAvant, bool bCopies)
{
    CListeElementsBase tab = tabGetPlaces(clDoc);
    std::unordered_set<const CEBase*> tabNouveaux;
    for (const CEBase* pcl : tab)
        if (!tabAvant.contains(qwCle(*pcl))) tabNouveaux.insert(pcl);
    std::erase_if(tab, [&](const CEBase* pcl) {
        const auto it = tabAvant.find(qwCle(*pcl));
        if (it != tabAvant.end()) return it->second == qwCle(*pcl->pGetParentBase());
        const CEBase* pclVenu = bCopies ? pcl->pGetParentBase() : nullptr;
        while (pclVenu && !tabNouveaux.contains(pclVenu)) pclVenu = pclVenu->pGetParentBase();
        return pclVenu != nullptr;
    });
    return tab;
}

void CPlaceAilleurs::DansReference(CEFenetre& clFenetre, const std::function<void()>& fFait) const
{
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const std::uint64_t qwIci = clManager.qwGetCourant();
    clManager.bSelectionneAgencement(m_qwReference);
    fFait();
    clManager.bSelectionneAgencement(qwIci);
}

bool CPlaceAilleurs::bConcerne(const CAgencementEd& clAgencement) const
{
    const std::uint64_t qw = clAgencement.qwGetIdentifiant();
    return m_qwSeul ? qw == m_qwSeul : qw != m_qwReference;
}

// Whether each layout has its lower side where it wants.
static bool bBasPropre(const CAgencementEdManager& clManager, const CEBase& cl)
{
    const bool bEtire = stANCRAGE::stLit(cl).nBits & ANCRAGE_HAUTEUR;
    return clManager.bEstDissociee(cl, bEtire ? PROP_HAUTEURINITIALE : PROP_YINITIAL);
}

// Windows of phones scroll: lower ones become as high as needs what comes into a container that follows them.
void CPlaceAilleurs::Agrandit(CEFenetre& clFenetre, const CListeElementsBase& tabVenus)
{
    const CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    std::vector<const IObjetVivant*> tabSeuls;
    for (const CEBase* pcl : tabVenus) {
        if (pcl->pGetParentBase() == &clFenetre) continue;
        while (pcl->pGetParentBase() != &clFenetre && !bBasPropre(clManager, *pcl)) pcl = pcl->pGetParentBase();
        if (!bBasPropre(clManager, *pcl)) tabSeuls.push_back(pcl->pGetObjetAssocie());
    }
    if (!clFenetre.bPlateformeMobile() || tabSeuls.empty()) return;
    const LONG nHauteur =
        nGetHauteurNecessaire(*clFenetre.pGetObjetAssocie(), clFenetre.GetRectLocal().nHauteur(), tabSeuls);
    for (const auto& cl : clManager.tabGetAgencements())
        if (bConcerne(*cl)) bAgranditA(*cl, MulDiv(nHauteur, cl->nGetPourcentage(), nGetPourcentageTextes(&clFenetre)));
}

namespace {
// What came into the window itself, as it stands here. In lower layouts it would suffer from following the height of
// the window, which may have room to lose below it.
class CVenusDansFenetre
{
public:
    CVenusDansFenetre(CEFenetre& clFenetre, const CListeElementsBase& tabVenus)
    {
        const CAgencementEdManager& clManager = clFenetre.clGetAgencements();
        std::vector<const IObjetVivant*> tabVivants;
        for (CEBase* pcl : tabVenus) {
            if (pcl->pGetParentBase() != &clFenetre || clManager.bEstDissociee(*pcl, PROP_YINITIAL)) continue;
            m_tab.push_back({pcl, pcl->GetRect(), clManager.bEstDissociee(*pcl, PROP_LARGEURINITIALE)});
            tabVivants.push_back(pcl->pGetObjetAssocie());
        }
        const LONG nHauteur = clFenetre.GetRectLocal().nHauteur();
        const auto bAncre = [](const CEBase* pcl, int nBit) { return (stANCRAGE::stLit(*pcl).nBits & nBit) != 0; };
        for (const stPLACE& st : m_tab) {
            if (bAncre(st.pcl, ANCRAGE_HAUTEUR))
                m_nNecessaire = std::max(m_nNecessaire, nHauteur - st.rc.nHauteur() / 2); // more than half is left
            m_nFin = std::max(m_nFin, st.rc.bottom);
        }
        if (m_tab.empty() || !clFenetre.bPlateformeMobile()) return;
        m_nFin = 0; // it scrolls
        m_nNecessaire = nGetHauteurNecessaire(*clFenetre.pGetObjetAssocie(), nHauteur, tabVivants);
        if (std::ranges::any_of(tabGetEnfants(clFenetre), [&](auto* pcl) { return bAncre(pcl, ANCRAGE_HAUTEUR); }))
            return;
        for (stPLACE& st : m_tab) // the empty room above what follows the lower side goes first
            if (bAncre(st.pcl, ANCRAGE_BAS)) OffsetRect(&st.rc, 0, m_nNecessaire - nHauteur);
    }
    bool bSouffrent(const CAgencementEd& clAgencement) const
    {
        const LONG nHauteur = clAgencement.clGetExec().GetTaille().cy;
        return nHauteur >= m_nFin && nHauteur > 0 && nHauteur < m_nNecessaire;
    }
    void MetAEchelle(int nDe, int nVers)
    {
        for (LONG* pn : {&m_nNecessaire, &m_nFin}) *pn = MulDiv(*pn, nVers, nDe);
        for (stPLACE& st : m_tab) st.rc = rcAEchelle(st.rc, nDe, nVers);
    }
    void RemetCommeIci() const
    {
        for (const auto& [pcl, rc, bTaillePropre] : m_tab) {
            pcl->Deplace({pcl->GetPosition().x, rc.top});
            if (!bTaillePropre) pcl->ModifieTaille({pcl->GetTaille().cx, rc.nHauteur()}, true);
        }
    }

private:
    struct stPLACE
    {
        CEBase* pcl;
        RECT rc;
        bool bTaillePropre;
    };
    std::vector<stPLACE> m_tab;
    LONG m_nNecessaire = 0, m_nFin = 0;
};
} // namespace

// How much lower the window may be: what follows its height keeps two thirds of the one where the others came.
static LONG nGetCession(const std::vector<std::pair<CEBase*, LONG>>& tabHauteurs)
{
    LONG nCession = std::numeric_limits<LONG>::max();
    for (const auto& [pcl, nHauteur] : tabHauteurs)
        if (const int nTaux = CAncresVivantes::tabGetTaux(*pcl->pGetObjetAssocie())[3]; nTaux > 0)
            nCession = std::min(nCession, MulDiv(pcl->GetTaille().cy - nHauteur * 2 / 3, TAUX_ENTIER, nTaux));
    return std::max<LONG>(nCession, 0);
}

// The room below the others, unless that is empty. A band along the lower side goes on touching it.
static LONG nGetMargeBas(const CEFenetre& clFenetre, const CListeElementsBase& tabVenus)
{
    const LONG yFenetre = clFenetre.GetRectLocal().bottom;
    LONG yBas = 0;
    for (const CEBase* pcl : tabGetEnfants(clFenetre))
        if (const LONG y = pcl->GetRect().bottom; (y < yFenetre || nGetAncrageBande(*pcl) & ANCRAGE_BAS) &&
                                                  pcl->bTesteEtat(ETAT_VISIBLE) && !std::ranges::count(tabVenus, pcl))
            yBas = std::max(yBas, y);
    return nMargeBas(yFenetre - yBas);
}

static CListeElementsBase tabGetSurPanneaux(const CEFenetre& clFenetre)
{
    CListeElementsBase tab = tabGetEnfants(clFenetre);
    std::erase_if(tab, [tabPanneaux = tabGetPanneaux(clFenetre)](const CEBase* pcl) {
        return std::ranges::none_of(tabPanneaux, [rc = pcl->GetRect()](const RECT& st) { return bDedans(rc, st); });
    });
    return tab;
}

// What came ends so low in the shown layout. What follows the height of the window makes room, on a screen only if all
// fits then; for the rest it grows, and side panels with it.
bool CPlaceAilleurs::bAgrandit(CEFenetre& clFenetre, LONG yFin, LONG nMarge, const CHauteurs& tabHauteurs,
                               const CListeElementsBase& tabPanneaux)
{
    const LONG nAvant = clFenetre.GetRectLocal().nHauteur(), nHauteur = yFin + nMarge;
    if (nHauteur <= nAvant) return false;
    const LONG nPleine = nGetHauteurPleine(clFenetre, clFenetre.clGetAgencements().pGetCourant());
    const LONG nManque = nHauteur - nAvant, nBaisse = yFin - nGetHauteurNecessaire(*clFenetre.pGetObjetAssocie(), yFin),
               nCede = !nPleine ? std::min({nManque, nBaisse, nGetCession(tabHauteurs)})
                       : nAvant <= nPleine && nBaisse >= nManque ? nManque
                                                                 : 0,
               nApres = nHauteur - nCede;
    ChangeHauteur(clFenetre, nApres - nAvant, nApres - nHauteur, tabPanneaux);
    if (nApres > nAvant) m_tabHauteurs.try_emplace(clFenetre.clGetAgencements().qwGetCourant(), nAvant);
    return nApres > nAvant;
}

bool CPlaceAilleurs::bAgranditA(const CAgencementEd& clAgencement, LONG nHauteur)
{
    const SIZE taille = clAgencement.clGetExec().GetTaille();
    if (taille.cy <= 0 || taille.cy >= nHauteur) return false;
    m_tabHauteurs.try_emplace(clAgencement.qwGetIdentifiant(), taille.cy);
    clAgencement.clGetExec().FixeTaille({taille.cx, nHauteur});
    return true;
}

void CPlaceAilleurs::EchangeHauteurs(CEFenetre& clFenetre)
{
    for (auto& [qwAgencement, nHauteur] : m_tabHauteurs)
        if (const CAgencementEd* pcl = clFenetre.clGetAgencements().pChercheAgencement(qwAgencement)) {
            const SIZE taille = pcl->clGetExec().GetTaille();
            pcl->clGetExec().FixeTaille({taille.cx, std::exchange(nHauteur, taille.cy)});
        }
}

namespace {
// How what came follows its container in each layout. What moves here only to get out of the way of others does so
// everywhere; any other one that runs into none here runs into none there.
class CAncragesVenus
{
public:
    CAncragesVenus(CEFenetre& clFenetre, const CListeElementsBase& tabVenus)
        : m_clFenetre(clFenetre), m_tabVenus(tabVenus)
    {
        for (CEBase* pcl : tabVenus)
            if (!clFenetre.clGetAgencements().bEstDissociee(*pcl, PROP_AUTOEXTENSION) && stANCRAGE::stLit(*pcl).nBits &&
                stANCRAGE::stLit(*pcl) == stAncrageEcarte(*pcl))
                m_tabEcartes.push_back(pcl);
            else if (!CAncrageAuto().bCalcule(pcl))
                m_tabSansConflit.push_back(pcl);
        std::ranges::stable_partition(m_tabSansConflit, [](const CEBase* pcl) { // the others get out of their way first
            return !(stANCRAGE::stLit(*pcl).nBits & ANCRAGE_LARGEURETHAUTEUR);
        });
        CSurcharge::bPrepareSurcharges(clFenetre, tabVenus, PROP_AUTOEXTENSION, m_tabAncrages);
        CSurcharge::AppliqueSurcharges(clFenetre, m_tabAncrages, false);
    }
    void Suit() const // those that get out of the way of others have to know how these move
    {
        for (CEBase* pcl : m_tabSansConflit) AncreNouveau(*pcl, false);
        for (CEBase* pcl : m_tabEcartes) stAncrageEcarte(*pcl).Ecrit(*pcl);
    }
    // Of the places and sizes, those that follow an anchoring in one layout only can't be shared again.
    void Reassocie(CListeSubAgencement& tabPropres)
    {
        CSurcharge::ReassocieProprietesIdentiques(m_clFenetre, m_tabAncrages);
        std::map<const CEBase*, int> tabBits;
        for (const auto& st : CSurcharge::tabLitSurcharges(m_clFenetre, m_tabVenus, PROP_AUTOEXTENSION))
            if (st.nId == PROP_AUTOEXTENSION) tabBits[st.pclElement] |= st.clValeur.nVersEntier();
        std::erase_if(tabPropres, [&](const auto& st) {
            const auto it = tabBits.find(st.pclElement);
            return it != tabBits.end() &&
                   it->second & (st.nGroupe == PROP_XINITIAL ? ANCRAGE_BAS | ANCRAGE_DROITE : ANCRAGE_LARGEURETHAUTEUR);
        });
        CSurcharge::ReassocieProprietesIdentiques(m_clFenetre, tabPropres);
    }

private:
    CEFenetre& m_clFenetre;
    const CListeElementsBase& m_tabVenus;
    CListeElementsBase m_tabEcartes, m_tabSansConflit;
    CListeSubAgencement m_tabAncrages;
};
} // namespace

// In any layout.
static bool bSuitHauteur(CEFenetre& clFenetre, CEBase& cl)
{
    constexpr int SUIT = ANCRAGE_HAUTEUR | ANCRAGE_BAS;
    return stANCRAGE::stLit(cl).nBits & SUIT ||
           (clFenetre.clGetAgencements().bEstDissociee(cl, PROP_AUTOEXTENSION) &&
            std::ranges::any_of(
                CSurcharge::tabLitSurcharges(clFenetre, std::array{&cl}, PROP_AUTOEXTENSION),
                [](const auto& st) { return st.nId == PROP_AUTOEXTENSION && st.clValeur.nVersEntier() & SUIT; }));
}

bool CPlaceAilleurs::bRamene(CEFenetre& clFenetre, const CListeElementsBase& tabVenus, const CConteneurs& tabAvant,
                             bool bCopies, const CGrandis& tabGrandis, CPlacesAvant* pclAvant)
{
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    m_qwReference = clManager.qwGetCourant();
    m_pclCedees = clManager.pclGetPlacesCedees();
    const CListeElementsBase tabAppauvris = pclAvant ? pclAvant->tabGetAppauvris(clFenetre) : CListeElementsBase();
    if (tabVenus.empty() && tabGrandis.empty() && tabAppauvris.empty()) return false;
    OublieArrangees(clFenetre);
    Agrandit(clFenetre, tabVenus);
    // Outer ones first: what they hold has to know their size.
    std::map<std::pair<int, CEBase*>, CListeElementsBase> tabConteneurs;
    for (CEBase* pcl : tabVenus) {
        tabConteneurs[{pcl->nGetNiveau(), pcl->pGetParentBase()}].push_back(pcl);
        for (CEBase* pclAutour = pcl->pGetParentBase(); pclAvant && pclAutour != &clFenetre;
             pclAutour = pclAutour->pGetParentBase())
            if (pclAutour->bEstChamp()) tabConteneurs[{pclAutour->nGetNiveau(), pclAutour->pGetParentBase()}];
    }
    for (CEBase* pcl : tabAppauvris)
        if (const CListeElementsBase tab = tabGetEnfants(*pcl); !tab.empty())
            tabConteneurs[{tab.front()->nGetNiveau(), pcl}];
    std::vector<std::unique_ptr<CConteneurSuivi>> tabSuivis;
    for (const auto& [stCle, tab] : tabConteneurs) {
        const bool bDeplaces =
            std::ranges::any_of(tab, [&](const CEBase* pcl) { return tabAvant.contains(qwCle(*pcl)); });
        const eVENUS eVenus = bDeplaces ? eVENUS::DEPLACES : bCopies ? eVENUS::COPIES : eVENUS::NOUVEAUX;
        const CEBase* pclChamp = stCle.second->bEstChamp() ? stCle.second : stCle.second->pGetParentBase(); // of a pane
        const bool bNeuf = std::ranges::count(tabVenus, pclChamp) && !tabAvant.contains(qwCle(*pclChamp));
        tabSuivis.push_back(CConteneurSuivi::pCree(*stCle.second, tab, eVenus, bNeuf, pclAvant));
    }
    CVenusDansFenetre clDansFenetre(clFenetre, tabVenus);
    CListeElementsBase tabSuivent = tabGetSuivent(tabVenus), tabAncres;
    for (CEBase* pcl : tabGetEnfants(clFenetre)) {
        if (!bSuitHauteur(clFenetre, *pcl)) continue;
        tabAncres.push_back(pcl);
        AjouteAncres(*pcl, tabAncres);
    }
    const auto Ajoute = [](CListeElementsBase& tab, const CListeElementsBase& tabAutres) {
        for (CEBase* pcl : tabAutres)
            if (!std::ranges::count(tab, pcl)) tab.push_back(pcl);
    };
    Ajoute(tabSuivent, tabAncres);
    CListeElementsBase tabAutour; // they may make room, and become higher with what is around them
    const auto AjouteAutour = [&](CEBase* pcl) {
        for (; pcl && !std::ranges::count(tabAutour, pcl); pcl = pcl->pGetParentBase()) tabAutour.push_back(pcl);
    };
    for (const auto& [stCle, tab] : tabConteneurs) AjouteAutour(stCle.second);
    for (const stGRANDI& st : tabGrandis) {
        AjouteAutour(st.pcl->pGetParentBase());
        for (CEBase* pcl : tabGetEnfants(*st.pcl->pGetParentBase())) // their lines, and the shapes around them
            if (pcl == st.pcl ? bPeutRetrecir(*pcl) : pcl->nGetTypeElement() == TYPE_FORME) Ajoute(tabSuivent, {pcl});
    }
    for (CEBase* pcl : tabAutour) {
        if (pcl == &clFenetre) continue;
        CListeElementsBase tabDedans;
        AjouteAncres(*pcl, tabDedans);
        if (CEBase* pclGrandit = pGetQuiGrandit(*pcl)) tabDedans.push_back(pclGrandit);
        Ajoute(tabSuivent, tabDedans);
    }
    CListeElementsBase tabDansVolets; // that may become narrower
    for (const stGRANDI& st : tabGrandis)
        for (CEBase* pclVolet : st.plus.cx ? tabGetEnfants(*st.pcl) : CListeElementsBase())
            Ajoute(tabDansVolets, CRangsRetrecis(*pclVolet).tabGetElements());
    for (const auto& [stCle, tab] : tabConteneurs) { // also in what is broken into rows together
        if (tab.size() < 2) continue;
        CListeElementsBase tabDedans = CRangsRetrecis(*stCle.second, tab).tabGetElements();
        std::erase_if(tabDedans, [&](const CEBase* pcl) { return std::ranges::count(tab, pcl) > 0; });
        Ajoute(tabDansVolets, tabDedans);
    }
    Ajoute(tabSuivent, tabDansVolets);
    CListeElementsBase tabBougent = tabSuivent; // with what they push down, which keeps its size
    const auto tabGetPousses = [&](const CEBase& clConteneur, const CEBase* pclSauf) {
        CListeElementsBase tab = tabGetEnfants(clConteneur);
        std::erase_if(tab, [=](const CEBase* pcl) { return pcl == pclSauf || !bAPlace(*pcl); });
        Ajoute(tabBougent, tab);
        return tab;
    };
    for (const CEBase* pcl : tabAutour) tabGetPousses(*pcl, nullptr);
    for (const stGRANDI& st : tabGrandis)
        tabSuivis.push_back(CConteneurSuivi::pCreeGrandi(st, tabGetPousses(*st.pcl->pGetParentBase(), st.pcl)));
    const std::pair<int, const CListeElementsBase&> PLACES[] = {
        {PROP_XINITIAL, tabBougent}, {PROP_LARGEURINITIALE, tabSuivent}, {PROP_AUTOEXTENSION, tabDansVolets}};
    m_tabAvant = tabLit(clFenetre, tabBougent, tabSuivent);
    CListeElementsBase tabSansPlace = tabVenus; // of their own there
    std::erase_if(tabSansPlace, [&](const CEBase* pcl) { return clManager.bEstDissociee(*pcl, PROP_XINITIAL); });
    CListeSubAgencement tabPropres;
    for (const auto& [nId, tabDe] : PLACES) CSurcharge::bPrepareSurcharges(clFenetre, tabDe, nId, tabPropres);
    CSurcharge::AppliqueSurcharges(clFenetre, tabPropres, true);
    const CValeursPropres tabDebut = tabLit(clFenetre, tabBougent, tabSuivent);
    CAncragesVenus clAncrages(clFenetre, tabVenus);
    CHauteurs tabHauteurs;
    for (CEBase* pcl : tabGetEnfants(clFenetre)) tabHauteurs.emplace_back(pcl, pcl->GetTaille().cy);
    bool bGrandit = false;
    {
        int nPourcentage = nGetPourcentageTextes(&clFenetre);
        const CAgencementTemporaire clBascule(clFenetre);
        for (const auto& clAgencement : clManager.tabGetAgencements()) {
            if (!bConcerne(*clAgencement)) continue;
            clManager.bSelectionneAgencement(clAgencement->qwGetIdentifiant());
            const int nDe = std::exchange(nPourcentage, clAgencement->nGetPourcentage());
            if (nDe != nPourcentage) {
                clDansFenetre.MetAEchelle(nDe, nPourcentage);
                for (const auto& pclSuivi : tabSuivis) pclSuivi->MetAEchelle(nDe, nPourcentage);
            }
            if (clDansFenetre.bSouffrent(*clAgencement)) clDansFenetre.RemetCommeIci();
            const LONG nMarge = nGetMargeBas(clFenetre, tabVenus);
            const CListeElementsBase tabPanneaux = tabGetSurPanneaux(clFenetre);
            LONG yFin = 0;
            for (const auto& pclSuivi : tabSuivis) pclSuivi->Etale();
            for (const auto& pclSuivi : tabSuivis | std::views::reverse) yFin = std::max(yFin, pclSuivi->nPlace());
            clAncrages.Suit();
            for (const auto& pclSuivi : tabSuivis | std::views::reverse) yFin = std::max(yFin, pclSuivi->nFaitPlace());
            bGrandit |= bAgrandit(clFenetre, yFin, nMarge, tabHauteurs, tabPanneaux);
        }
    }
    // One that becomes higher for what lies below the others doesn't stretch them.
    if (bGrandit)
        std::erase_if(tabPropres, [&](const auto& st) { return std::ranges::count(tabAncres, st.pclElement); });
    clAncrages.Reassocie(tabPropres);
    m_tabApres = tabLit(clFenetre, tabBougent, tabSuivent);
    if (!pclAvant) NoteCedees(clManager, tabSansPlace, tabGrandis, tabDebut);
    return true;
}

CValeursPropres CPlaceAilleurs::tabLit(CEFenetre& clFenetre, const CListeElementsBase& tabPlaces,
                                       const CListeElementsBase& tabTailles)
{
    CValeursPropres tab;
    const std::pair<int, const CListeElementsBase&> GROUPES[] = {
        {PROP_XINITIAL, tabPlaces}, {PROP_LARGEURINITIALE, tabTailles}, {PROP_AUTOEXTENSION, tabTailles}};
    for (const auto& [nId, tabDe] : GROUPES)
        for (auto& st : CSurcharge::tabLitSurcharges(clFenetre, tabDe, nId))
            tab.emplace(std::tuple(st.qwAgencement, qwCle(*st.pclElement), st.nId), std::move(st.clValeur));
    return tab;
}

CListeSubAgencement CPlaceAilleurs::tabRetrouve(const CEFenetre& clFenetre, const CValeursPropres& tabValeurs)
{
    const CElementsParCle tabElements = tabGetParCle(clFenetre);
    CListeSubAgencement tab;
    for (const auto& [cle, clValeur] : tabValeurs) {
        const auto& [qwAgencement, qwElement, nId] = cle;
        if (const auto it = tabElements.find(qwElement); it != tabElements.end())
            tab.push_back({it->second, nId, clValeur, qwAgencement});
    }
    return tab;
}

void CPlaceAilleurs::Annule(CEFenetre& clFenetre)
{
    DansReference(clFenetre, [&] {
        CSurcharge::AnnuleSurcharges(clFenetre, tabRetrouve(clFenetre, m_tabApres));
        CListeSubAgencement tabAvant = tabRetrouve(clFenetre, m_tabAvant);
        CSurcharge::AppliqueSurcharges(clFenetre, tabAvant, false);
        EchangeHauteurs(clFenetre);
    });
    clFenetre.clGetAgencements().pclGetPlacesCedees().swap(m_pclCedees);
}

void CPlaceAilleurs::Refait(CEFenetre& clFenetre)
{
    DansReference(clFenetre, [&] {
        EchangeHauteurs(clFenetre);
        CListeSubAgencement tabApres = tabRetrouve(clFenetre, m_tabApres);
        CSurcharge::AppliqueSurcharges(clFenetre, tabApres, false);
    });
    clFenetre.clGetAgencements().pclGetPlacesCedees().swap(m_pclCedees);
}
