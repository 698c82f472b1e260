#include "templates/update/own_controls.h"

#include "base/drawing/nested_rectangles.h"
#include "base/values/plane_numbers.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/edge_bands.h"
#include "features/layouts/container_growth.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/free_place.h"
#include "features/layouts/kept_rows.h"
#include "module/services/static_registrations.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_places.h"
#include "templates/update/carried_controls.h"
#include "templates/update/followed_neighbours.h"
#include "templates/update/own_contents.h"

#include <algorithm>
#include <cstdlib>
#include <initializer_list>
#include <iterator>
#include <map>
#include <ranges>
#include <tuple>
#include <utility>

namespace {
using CElements = std::vector<CEBase*>;
using CPoses = std::set<std::pair<std::uint64_t, std::uint64_t>>;

// Those of the template in one container, from top to bottom: what lies near another control is soon found.
class CVoisins
{
public:
    CVoisins(CElements tab, const CPoses& tabPoses) : m_tab(std::move(tab)), m_ptabPoses(&tabPoses)
    {
        std::ranges::sort(m_tab, {}, yHaut);
        for (const CEBase* pcl : m_tab) m_nHauteur = std::max(m_nHauteur, pcl->GetRect().nHauteur());
    }
    const CElements& tabGet() const { return m_tab; }
    CElements tabGetRangBas() const { return {itAvant(yHaut(m_tab.back()) - ALIGNES), m_tab.end()}; }
    // One that lies across it, but neither in the template nor before the update, and doesn't carry it.
    CEBase* pCouvrant(const CEBase& cl) const { return pCouvrant(cl, cl.GetRect()); }
    CEBase* pCouvrant(const CEBase& cl, const RECT& rc) const
    {
        for (auto it = itDepuis(rc.top); it != m_tab.end() && yHaut(*it) < rc.bottom; ++it)
            if (const RECT rcAutre = (*it)->GetRect();
                bSeCroisent(rcAutre, rc) && !bPorte(**it, rc) && !bPortait(**it, cl) && !bDansModele(cl, **it) &&
                bPlansCommuns(tabLitPlans(cl.LitPropValeur(PROP_PLAN)), tabLitPlans((*it)->LitPropValeur(PROP_PLAN))))
                return *it;
        return nullptr;
    }
    LONG nGetEcartDessus(const RECT& rc) const
    {
        LONG nEcart = MARGE;
        for (auto it = itDepuis(rc.top - MARGE); it != m_tab.end() && yHaut(*it) < rc.top; ++it)
            if (const RECT rcAutre = (*it)->GetRect();
                rcAutre.bottom <= rc.top && rcAutre.left < rc.right && rcAutre.right > rc.left)
                nEcart = std::min(nEcart, rc.top - rcAutre.bottom);
        return std::max<LONG>(nEcart, stGetEspacement(false).nEcartY);
    }
    // A frame around it, or a picture that others of the template lie on, too.
    bool bPorte(const CEBase& clDecor, const RECT& rc) const
    {
        const RECT rcDecor = clDecor.GetRect();
        return bDedans(rc, rcDecor) && (clDecor.nGetTypeElement() == TYPE_FORME ||
                                        (bDecor(clDecor) && std::ranges::any_of(m_tab, [&](const CEBase* pcl) {
                                             return pcl != &clDecor && bDedans(pcl->GetRect(), rcDecor);
                                         })));
    }
    bool bPortait(const CEBase& clAutre, const CEBase& cl) const
    {
        return m_ptabPoses->contains({clAutre.qwGetIdentifiantUnique(), cl.qwGetIdentifiantUnique()});
    }
    bool bDansRang(const CEBase& clBouton) const
    {
        const RECT rc = clBouton.GetRect();
        return std::any_of(itDepuis(rc.top), itAvant(rc.bottom), [&](const CEBase* pcl) {
            return pcl->nGetTypeElement() == TYPE_BOUTON && bEnRang(rc, pcl->GetRect());
        });
    }
    // Below that height, with the room that is told, or in a row with one that begins there.
    LONG yRang(LONG y, LONG nEcart) const
    {
        const auto it = itAvant(y + stGetEspacement(false).nEcartY);
        return std::min(y + nEcart, it == m_tab.end() ? SANS_LIMITE : yHaut(*it));
    }

private:
    static bool bDansModele(const CEBase& cl, const CEBase& clAutre)
    {
        const auto rc = rcDuModele(cl), rcAutre = rcDuModele(clAutre);
        return rc && rcAutre && bSeCroisent(*rc, *rcAutre);
    }
    static LONG yHaut(const CEBase* pcl) { return pcl->GetRect().top; }
    CElements::const_iterator itDepuis(LONG y) const // that reach so far down
    {
        return std::ranges::upper_bound(m_tab, y - m_nHauteur, {}, yHaut);
    }
    CElements::const_iterator itAvant(LONG y) const { return std::ranges::lower_bound(m_tab, y, {}, yHaut); }

    CElements m_tab;
    const CPoses* m_ptabPoses;
    LONG m_nHauteur = 0; // of the highest
};

CEBase* pGetCorps(CEBase& clConteneur)
{
    const CEChampAvecVolet* pclVolets = clConteneur.pCastCEChampAvecVolet();
    return pclVolets ? pclVolets->pGetVoletCourant() : &clConteneur;
}

// Containers of the template take nothing from the mouse: what it puts there lies on them, and counts as in them. So
// does what lies on its coloured bands.
class CConteneursModele
{
public:
    using CCle = std::pair<int, CEBase*>; // its level and the container
    explicit CConteneursModele(const CObjetFenetre& clObjet)
    {
        for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i)
            if (pcl->bEstChamp() && pcl->bACalque() && pcl->bTesteEtat(ETAT_VISIBLE) &&
                (pcl->bEstConteneur() ? !pcl->pCastCEChampTableBase() : nGetAncrageBande(*pcl) != 0))
                m_tab.emplace(pcl->pGetParentBase(), pcl);
    }
    template <class P>
    CCle clGetAutour(const CEBase& cl, const P& bPeutPorter) const
    {
        CCle cle{cl.nGetNiveau(), cl.pGetParentBase()};
        while (CEBase* pcl = pGetSous(cl, cle.second, bPeutPorter)) cle = {cle.first + 1, pcl};
        return cle;
    }

private:
    template <class P>
    CEBase* pGetSous(const CEBase& cl, const CEBase* pclParent, const P& bPeutPorter) const
    {
        const auto [it, itFin] = m_tab.equal_range(pclParent);
        const auto itSous = std::find_if(it, itFin, [&, rc = cl.GetRect()](const auto& paire) {
            return paire.second != &cl && bDedans(rc, rcGetClient(*paire.second)) && bPeutPorter(*paire.second, cl);
        });
        return itSous == itFin ? nullptr : pGetCorps(*itSous->second);
    }

    std::unordered_multimap<const CEBase*, CEBase*> m_tab; // by what they lie in
};

void EtendVersBas(CEBase& cl, LONG yFin, LONG nEspace, std::initializer_list<const CVoisins*> tabAutres)
{
    const RECT rc = cl.GetRect();
    for (const CVoisins* pclAutres : tabAutres)
        while (const CEBase* pcl = pclAutres->pCouvrant(cl, {rc.left, rc.bottom, rc.right, yFin + nEspace}))
            yFin = pcl->GetRect().top - stGetEspacement(false).nEcartY;
    if (yFin > rc.bottom) cl.ModifieTaille({rc.nLargeur(), yFin - rc.top}, true);
}

// So does one of the template that reaches down to it.
void RaccourcitAuDessus(const CEBase& cl, LONG nEcart, const CVoisins& clAutres)
{
    const LONG yFin = cl.GetPosition().y - nEcart;
    while (CEBase* pcl = clAutres.pCouvrant(cl)) {
        const RECT rc = pcl->GetRect();
        if (yFin < rc.bottom - nGetJeu(*pcl) || yFin >= rc.bottom) return;
        Agrandit(*pcl, yFin - rc.bottom, true);
        if (pcl->GetRect().bottom > yFin) return; // it can't be as low
    }
}

LONG yMilieu(const CEBase& clConteneur)
{
    const RECT rc = rcGetClient(clConteneur);
    return (rc.top + rc.bottom) / 2;
}

bool bSuitBas(const CEBase& cl)
{
    return (stANCRAGE::stLit(cl).nBits & (ANCRAGE_BAS | ANCRAGE_HAUTEUR)) == ANCRAGE_BAS;
}

bool bDescendu(const CEBase& cl, const CDescentes& tabDescentes)
{
    const auto it = tabDescentes.find(&cl);
    return it != tabDescentes.end() && it->second > 0;
}

// What had to go down doesn't touch what comes next, either.
RECT rcAvecEspace(const CEBase& cl, bool bDescendu)
{
    RECT rc = cl.GetRect();
    if (bDescendu) rc.bottom += stGetEspacement(false).nEcartY;
    return rc;
}

// Controls of one container, and what they have to make room for.
class CCession
{
public:
    using CEcarts = std::unordered_map<const CEBase*, LONG>;
    CCession(CEBase& clConteneur, CElements tabPropres, CElements tabAutres, const CPoses& tabPoses,
             const CEcarts& tabEcarts, const CDescentes& tabDescentes, const CVoisinsSuivis& clVoisins,
             const std::unordered_set<const CEBase*>& tabRangBas)
        : m_clConteneur(clConteneur),
          m_tabPoses(tabPoses),
          m_clTous(tabAutres, tabPoses),
          m_tabEcarts(tabEcarts),
          m_tabDescentes(tabDescentes),
          m_tabRangBas(tabRangBas)
    {
        std::vector<RECT> tabCouverts;
        LONG yCouvert = 0;
        for (const CEBase* pcl : tabPropres)
            if (bCouvert(*pcl)) yCouvert = std::max(yCouvert, tabCouverts.emplace_back(pcl->GetRect()).bottom);
        const auto PrendPied = [&](CElements& tab, const auto& bPied) {
            std::ranges::copy_if(tab, std::back_inserter(m_tabPied), bPied);
            std::erase_if(tab, bPied);
        };
        const auto bBas = [&](const CEBase& cl, LONG yDepuis) {
            return tabRangBas.contains(&cl) || (bSuitBas(cl) && cl.GetRect().top >= yDepuis);
        };
        PrendPied(tabAutres, [&, yDepuis = yMilieu(clConteneur)](const CEBase* pcl) { return bBas(*pcl, yDepuis); });
        const CVoisins clPiedModele(m_tabPied, tabPoses);
        const auto bResteEnRang = [&](const CEBase& cl) { // nobody in it has to give way
            return bSuitBas(cl) && clPiedModele.bDansRang(cl) &&
                   std::ranges::none_of(tabCouverts, [rc = cl.GetRect()](const RECT& rcCouvert) {
                       return rc == rcCouvert || bEnRang(rc, rcCouvert);
                   });
        };
        PrendPied(tabPropres, [&](const CEBase* pcl) { return bBas(*pcl, yCouvert) || bResteEnRang(*pcl); });
        m_clAutres = CVoisins(std::move(tabAutres), tabPoses);
        m_clPied = CVoisins(m_tabPied, tabPoses);
        std::unordered_map<std::uint64_t, std::size_t> tabNumeros;
        for (CEBase* pcl : tabPropres) {
            tabNumeros.emplace(pcl->qwGetIdentifiantUnique(), m_tab.size());
            m_tab.push_back({pcl, pcl->GetRect(), nGetJeu(*pcl)});
        }
        for (const auto& [qw, st] : clVoisins.tabGet())
            if (const auto it = tabNumeros.find(qw), itAvant = tabNumeros.find(st.qwAvant); it != tabNumeros.end())
                m_tabSuites.emplace_back(it->second, itAvant == tabNumeros.end() ? it->second : itAvant->second);
    }
    void Cede()
    {
        VontACote(
            [this](const stPROPRE& st) { // first the buttons that stand in a row of others
                return st.pcl->nGetTypeElement() == TYPE_BOUTON && m_clTous.bDansRang(*st.pcl);
            },
            false);
        if (!nDescendent(false)) return;
        LONG nManque = nDescendent(true);
        const bool bGrandit = m_clConteneur.pCastCEFenetre() || m_clConteneur.nGetTypeElement() == TYPE_MODELECHAMPS;
        const auto bPousse = [&](const stPROPRE& st) { // the foot, which goes down if it doesn't stand in its row
            const CEBase* pcl = m_clTous.pCouvrant(*st.pcl);
            return bGrandit && std::ranges::count(m_tabPied, pcl) &&
                   std::abs(pcl->GetPosition().y - st.pcl->GetPosition().y) > ALIGNES;
        };
        for (const bool bTous : {false, true}) { // first those that find no room below, as the others may do so then
            if (!nManque) break;
            Remet(false);
            for (const stPROPRE& st : m_tab) RaccourcitAuDessus(*st.pcl, m_tabEcarts.at(st.pcl), m_clTous);
            VontACote([&](const stPROPRE& st) { return (bTous || st.bManque) && !bPousse(st); }, !bGrandit);
            if ((bTous && !bGrandit) ||
                std::ranges::none_of(m_tab, [this](const stPROPRE& st) { return bCouvert(*st.pcl); }))
                return;
            nManque = nDescendent(true);
        }
        if (nManque) Grandit(nManque);
        CElements tabPropres;
        for (const stPROPRE& st : m_tab) tabPropres.push_back(st.pcl);
        const CVoisins clPropres(std::move(tabPropres), m_tabPoses);
        for (const stPROPRE& st : m_tab)
            if (st.nJeu)
                EtendVersBas(*st.pcl, st.rc.bottom, rcOccupe(st).bottom - st.pcl->GetRect().bottom,
                             {&m_clAutres, &m_clPied, &clPropres});
    }

private:
    struct stPROPRE
    {
        CEBase* pcl;
        RECT rc; // before
        LONG nJeu;
        bool bManque = false; // it has no room where it went down
    };
    bool bCouvert(const CEBase& cl) const { return m_clTous.pCouvrant(cl) != nullptr; }
    template <class P>
    void VontACote(const P& bVont, bool bAilleurs)
    {
        const auto bCede = [&](const stPROPRE& st) { return bVont(st) && bCouvert(*st.pcl); };
        const auto Vont = [&](const auto& tab) {
            std::unordered_set<const CEBase*> tabRestent;
            for (const stPROPRE& st : m_tab) tabRestent.insert(st.pcl);
            for (const stPROPRE& st : tab)
                if (bCede(st)) PousseLigne(*st.pcl, tabRestent, bAilleurs);
        };
        const auto bReussi = [&] { return std::ranges::none_of(m_tab, bCede) && bOrdreGarde(); };
        Vont(m_tab | std::views::reverse);
        if (!bAilleurs && !bReussi()) { // to the other side, the first one has to go first
            Remet(false);
            Vont(m_tab);
            if (!bReussi()) { // the line is too short for that, too
                Remet(false);
                Vont(m_tab | std::views::reverse);
            }
        }
        for (stPROPRE& st : m_tab) st.rc = st.pcl->GetRect();
    }
    bool bOrdreGarde() const // in each line
    {
        std::vector<std::tuple<LONG, LONG, LONG>> tab;
        for (const stPROPRE& st : m_tab) tab.emplace_back(st.rc.top, st.rc.left, st.pcl->GetPosition().x);
        std::ranges::sort(tab);
        return std::ranges::adjacent_find(tab, [](const auto& a, const auto& b) {
                   return std::get<0>(a) == std::get<0>(b) && std::get<2>(a) > std::get<2>(b);
               }) == tab.end();
    }
    // One that is covered, and then what stands in its way in the same line, so that they keep their order. Where the
    // line is too short for them, all stay.
    void PousseLigne(CEBase& clCouvert, std::unordered_set<const CEBase*>& tabRestent, bool bAilleurs) const
    {
        bool bLibre = true;
        std::vector<std::pair<CEBase*, POINT>> tabAvant;
        for (CElements tab{&clCouvert}; !tab.empty();) {
            CEBase& cl = *tab.back();
            tab.pop_back();
            if (!tabRestent.erase(&cl)) continue;
            tabAvant.emplace_back(&cl, cl.GetPosition());
            VaACote(cl, tabRestent, bAilleurs);
            bLibre = bLibre && !bCouvert(cl);
            for (const stPROPRE& st : m_tab) {
                if (st.pcl == &cl || !bSeCroisent(st.pcl->GetRect(), cl.GetRect())) continue;
                if (tabRestent.contains(st.pcl))
                    tab.push_back(st.pcl);
                else
                    bLibre = false;
            }
        }
        if (bLibre || bAilleurs) return;
        for (const auto& [pcl, pt] : tabAvant) {
            pcl->Deplace(pt);
            tabRestent.insert(pcl);
        }
    }
    // In its line, or with bAilleurs wherever there is room.
    void VaACote(CEBase& cl, const std::unordered_set<const CEBase*>& tabCedent, bool bAilleurs) const
    {
        const RECT rc = cl.GetRect();
        RECT rcLimite = rcGetClient(m_clConteneur);
        std::vector<stOBSTACLE> tabObstacles;
        const auto Evite = [&](const CEBase* pcl, const RECT& rcAvant) {
            if (pcl == &cl) return;
            const RECT rcAutre = pcl->GetRect();
            if (m_clTous.bPorte(*pcl, rc))
                IntersectRect(&rcLimite, &rcLimite, &rcAutre);
            else if (!m_clTous.bPortait(*pcl, cl) && !(rcAutre.top == rc.top && tabCedent.contains(pcl)))
                tabObstacles.push_back({rcAvant, rcAutre});
        };
        for (const CEBase* pcl : m_clTous.tabGet()) Evite(pcl, pcl->GetRect());
        for (const CEBase* pcl : m_tabPied) Evite(pcl, pcl->GetRect());
        for (const stPROPRE& st : m_tab) Evite(st.pcl, st.rc); // on the same side of it as before
        const POINT pt = ptPlaceLibre(rc, rc, tabObstacles, rcLimite, m_clConteneur.bPlateformeMobile());
        if (bAilleurs || pt.y == rc.top) cl.Deplace(pt);
        if (bAilleurs) RaccourcitAuDessus(cl, m_tabEcarts.at(&cl), m_clTous);
    }
    void Remet(bool bPlusBas) const // lists and tabs as low as they may be
    {
        for (const auto& [pcl, rc, nJeu, bManque] : m_tab) {
            pcl->Deplace({rc.left, rc.top});
            if (nJeu) pcl->ModifieTaille({rc.nLargeur(), rc.nHauteur() - (bPlusBas ? nJeu : 0)}, true);
        }
    }
    RECT rcOccupe(const stPROPRE& st) const
    {
        return rcAvecEspace(*st.pcl, st.pcl->GetPosition().y != st.rc.top || bDescendu(*st.pcl, m_tabDescentes));
    }
    // What is covered, with its row and what lies below it. Answers how much room they lack.
    LONG nDescendent(bool bPlusBas)
    {
        Remet(bPlusBas);
        std::vector<stRANG> tabRangs;
        for (const stPROPRE& st : m_tab) {
            const RECT rc = st.pcl->GetRect();
            RECT rcAvant = rc;
            if (const auto it = m_tabDescentes.find(st.pcl); it != m_tabDescentes.end())
                OffsetRect(&rcAvant, 0, -it->second);
            tabRangs.push_back({.pcl = st.pcl,
                                .rcIciAvant = rc,
                                .rcIci = rc,
                                .rcLaAvant = rcAvant,
                                .bSeul = st.pcl->nGetTypeElement() == TYPE_IMAGE});
        }
        for (bool bEncore = true; bEncore;) {
            bEncore = false;
            for (const stPROPRE& st : m_tab)
                while (const CEBase* pclAutre = m_clAutres.pCouvrant(*st.pcl, rcOccupe(st))) {
                    const LONG y = m_clAutres.yRang(pclAutre->GetRect().bottom, m_tabEcarts.at(st.pcl));
                    st.pcl->Deplace({st.pcl->GetPosition().x, y});
                    if (st.pcl->GetPosition().y != y) break; // its container places it
                    bEncore = true;
                }
            if (!bEncore) break;
            for (const auto& [n, nAvant] : m_tabSuites)
                tabRangs[n].bTenu =
                    (n == nAvant || tabRangs[nAvant].bTenu) && m_tab[n].pcl->GetPosition().y == m_tab[n].rc.top;
            GardeRangs(tabRangs, {});
        }
        const LONG yFin = rcGetClient(m_clConteneur).bottom;
        LONG nManque = 0;
        for (stPROPRE& st : m_tab) {
            const RECT rc = st.pcl->GetRect();
            LONG n = st.rc.bottom <= yFin ? rc.bottom - yFin : 0;
            if (const CEBase* pcl = m_clPied.pCouvrant(*st.pcl, {rc.left, st.rc.top, rc.right, rcOccupe(st).bottom}))
                n = std::max(n, rc.bottom + stGetEspacement(false).nEcartY - pcl->GetRect().top);
            st.bManque = n > 0;
            nManque = std::max(nManque, n);
        }
        return nManque;
    }
    // The foot goes down by as much. The container grows with what follows its lower side, or else as far as something
    // would be out of sight.
    void Grandit(LONG nPlus)
    {
        const LONG yFin = rcGetClient(m_clConteneur).bottom;
        LONG yBas = 0;
        const auto Note = [&](const RECT& rcAvant, const CEBase& cl) {
            if (rcAvant.bottom <= yFin) yBas = std::max(yBas, cl.GetRect().bottom);
        };
        bool bSuit = false;
        for (CEBase* pcl : m_tabPied) {
            const RECT rc = pcl->GetRect();
            pcl->Deplace({rc.left, rc.top + nPlus});
            Note(rc, *pcl);
            bSuit |= bSuitBas(*pcl);
        }
        for (const stPROPRE& st : m_tab) Note(st.rc, *st.pcl);
        const LONG nCroit = bSuit ? nPlus : std::max<LONG>(yBas + MARGE - yFin, 0);
        for (CEBase* pcl : tabGetEnfants(m_clConteneur)) // side panels go on reaching from end to end
            if (nGetAncrageBande(*pcl) & ANCRAGE_HAUTEUR) Agrandit(*pcl, nCroit, true);
        for (stPROPRE& st : m_tab) st.rc.bottom += nCroit;
        Agrandit(m_clConteneur, nCroit, false);
    }

    CEBase& m_clConteneur;
    const CPoses& m_tabPoses;
    const CVoisins m_clTous; // of the template
    const CEcarts& m_tabEcarts;
    const CDescentes& m_tabDescentes;
    const std::unordered_set<const CEBase*>& m_tabRangBas;
    // The foot: the lowest row, and what follows the lower side near it; the window's own, too, where that lies below
    // what is covered.
    CElements m_tabPied;
    CVoisins m_clAutres{{}, m_tabPoses}, m_clPied{{}, m_tabPoses};
    std::vector<stPROPRE> m_tab;
    // Of those the ones that follow a neighbour, each with that one, or itself where that stays.
    std::vector<std::pair<std::size_t, std::size_t>> m_tabSuites;
};
} // namespace

// For each container that has both controls of that rank and some before them, the inner ones first: they may grow.
template <class P, class F>
void CChampsPropres::PourChaqueRang(const P& bPeutPorter, const F& f) const
{
    const CObjetFenetre& clObjet = *m_clRacine.pGetObjetFenetre();
    for (const eRANG eRang : {SUIVI, PROPRE}) {
        const CConteneursModele clConteneurs(clObjet);
        std::map<CConteneursModele::CCle, std::pair<CElements, CElements>, std::greater<>> tab;
        for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) {
            const eRANG eIci = eGetRang(*pcl);
            if (!pcl->bEstChamp() || !pcl->bTesteEtat(ETAT_VISIBLE) || eIci > eRang) continue;
            auto& [tabCedent, tabAutres] = tab[clConteneurs.clGetAutour(*pcl, bPeutPorter)];
            if (eIci < eRang)
                tabAutres.push_back(pcl);
            else if (bAPlace(*pcl))
                tabCedent.push_back(pcl);
        }
        for (const auto& [cle, paire] : tab)
            if (!paire.first.empty() && !paire.second.empty()) f(*cle.second, paire.first, paire.second);
    }
}

CChampsPropres::eRANG CChampsPropres::eLitRang(const CEBase& cl)
{
    const auto rcModele = cl.pGetLienModele() ? rcDuModele(cl) : std::nullopt;
    if (!rcModele) return SUIVI;
    const auto [x, y, nLargeur, nHauteur] = tabGetPlace(cl);
    const RECT rc{x, y, x + nLargeur, y + nHauteur};
    if (rc != *rcModele && bDedans(*rcModele, rc)) return AGRANDI;
    // What has its top where the template has it, and was only made smaller, wasn't moved.
    return bYPropre(cl) || (bPlacePropre(cl) && !bDedans(rc, *rcModele)) ? PROPRE : SUIVI;
}

CChampsPropres::CChampsPropres(const CEBase& clRacine, const std::function<bool(const CEBase&)>& bPropre)
    : m_clRacine(clRacine), m_nLargeur(rcGetClient(clRacine).nLargeur())
{
    for (int i = 0; const CEBase* pcl = clRacine.pGetObjetFenetre()->pGetElement(i); ++i) {
        if (pcl == &clRacine) continue;
        if (bPropre(*pcl)) m_tabPropres.emplace(pcl, pcl->GetPosition().x);
        m_tabRangs.emplace(pcl->qwGetIdentifiantUnique(), m_tabPropres.contains(pcl) ? PROPRE : eLitRang(*pcl));
    }
    const auto bPorte = [this](const CEBase& clConteneur, const CEBase& cl) {
        m_tabPoses.emplace(clConteneur.qwGetIdentifiantUnique(), cl.qwGetIdentifiantUnique());
        m_tabDedans[clConteneur.qwGetIdentifiantUnique()] = rcGetClient(clConteneur);
        return true;
    };
    PourChaqueRang(bPorte, [this](CEBase&, const CElements& tabCedent, CElements tabAutres) {
        const CVoisins clAutres(tabAutres, m_tabPoses);
        std::ranges::copy(tabCedent, std::back_inserter(tabAutres));
        const CVoisins clTous(std::move(tabAutres), m_tabPoses);
        for (const CEBase* pcl : tabCedent) {
            const std::uint64_t qw = pcl->qwGetIdentifiantUnique();
            m_tabEcarts[qw] = clTous.nGetEcartDessus(pcl->GetRect());
            while (const CEBase* pclAutre = clAutres.pCouvrant(*pcl)) {
                m_tabPoses.emplace(pclAutre->qwGetIdentifiantUnique(), qw);
                m_tabEcarts[qw] = 0;
            }
        }
        if (eGetRang(*tabCedent.front()) == PROPRE)
            for (const CEBase* pcl : clTous.tabGetRangBas()) m_tabRangBas.insert(pcl->qwGetIdentifiantUnique());
    });
}

CChampsPropres::eRANG CChampsPropres::eGetRang(const CEBase& cl) const
{
    const auto it = m_tabRangs.find(cl.qwGetIdentifiantUnique());
    return it == m_tabRangs.end() ? SUIVI : it->second;
}

// The lowest row of the template with what the window has in it, if it was the lowest of all and is near the lower
// side.
static std::unordered_set<const CEBase*> tabGetPied(const CEBase& clConteneur, const CElements& tabCedent,
                                                    const CVoisins& clAutres,
                                                    const std::unordered_set<std::uint64_t>& tabAvant)
{
    const auto bAvant = [&](const CEBase* pcl) { return tabAvant.contains(pcl->qwGetIdentifiantUnique()); };
    const CElements tabRang = clAutres.tabGetRangBas();
    const LONG y = tabRang.back()->GetPosition().y;
    if (y < yMilieu(clConteneur) || std::ranges::none_of(tabRang, bAvant)) return {};
    std::unordered_set<const CEBase*> tab(tabRang.begin(), tabRang.end());
    std::vector<std::pair<CEBase*, POINT>> tabPropres;
    for (CEBase* pcl : tabCedent) {
        if (!bAvant(pcl)) continue;
        tabPropres.emplace_back(pcl, pcl->GetPosition());
        pcl->Deplace({pcl->GetPosition().x, y});
    }
    const bool bCouvert =
        std::ranges::any_of(tabPropres, [&](const auto& paire) { return clAutres.pCouvrant(*paire.first) != nullptr; });
    for (const auto& [pcl, pt] : tabPropres)
        if (bCouvert)
            pcl->Deplace(pt); // they make room in that row
        else
            tab.insert(pcl);
    return tab;
}

// What lay on them goes with their left side; if they became smaller, and it would reach beyond them, it follows as if
// it were in them.
void CChampsPropres::RestentPoses() const
{
    const CObjetFenetre& clObjet = *m_clRacine.pGetObjetFenetre();
    CElements tabPropres, tabConteneurs;
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) {
        if (m_tabPropres.contains(pcl)) tabPropres.push_back(pcl);
        if (m_tabDedans.contains(pcl->qwGetIdentifiantUnique())) tabConteneurs.push_back(pcl);
    }
    const LONG nFenetrePlusLarge = rcGetClient(m_clRacine).nLargeur() - m_nLargeur; // which they followed already
    for (CEBase* pclConteneur : tabConteneurs) {
        const std::uint64_t qw = pclConteneur->qwGetIdentifiantUnique();
        const RECT rcClient = rcGetClient(*pclConteneur), rcAvant = m_tabDedans.at(qw);
        const LONG nADroite = rcClient.left - rcAvant.left,
                   nPlusLarge = rcClient.nLargeur() - rcAvant.nLargeur() - nFenetrePlusLarge;
        SIZE moins{};
        std::vector<std::pair<CEBase*, RECT>> tab;
        for (CEBase* pcl : tabPropres) {
            if (!m_tabPoses.contains({qw, pcl->qwGetIdentifiantUnique()})) continue;
            if (const POINT pt = pcl->GetPosition(); nADroite && pt.x == m_tabPropres.at(pcl)) {
                const POINT ptVoulu{pt.x + nADroite, pt.y};
                pcl->Deplace(ptVoulu);
                pcl->AppliqueAncrage(nPlusLarge, 0);
                if (pcl->GetPosition().x < rcClient.left) pcl->Deplace(ptVoulu); // it has no room at the other side
            }
            const RECT rc = pcl->GetRect();
            tab.emplace_back(pcl, rc);
            if (rc.right > rcClient.right) moins.cx = std::max<LONG>(rcAvant.nLargeur() - rcClient.nLargeur(), 0);
            if (rc.bottom > rcClient.bottom) moins.cy = std::max<LONG>(rcAvant.nHauteur() - rcClient.nHauteur(), 0);
        }
        if (moins == SIZE{}) continue;
        for (auto& [pcl, rc] : tab) {
            pcl->AppliqueAncrage(nADroite ? 0 : -moins.cx, -moins.cy);
            if (rc.right <= rcClient.right) rc.right += moins.cx; // it may stay as near to that side
        }
        for (CEBase* pcl : tabGetEnfants(*pGetCorps(*pclConteneur)))
            if (pcl->bEstChamp() && pcl->bACalque()) tab.emplace_back(pcl, pcl->GetRect());
        if (moins.cx) RameneDedans(*pclConteneur, moins.cx, std::move(tab));
    }
}

void CChampsPropres::Cedent(const CDescentes& tabDescentes, const CVoisinsSuivis& clVoisins) const
{
    RestentPoses();
    const auto bPortait = [this](const CEBase& clConteneur, const CEBase& cl) {
        return eGetRang(cl) != PROPRE ||
               m_tabPoses.contains({clConteneur.qwGetIdentifiantUnique(), cl.qwGetIdentifiantUnique()});
    };
    PourChaqueRang(bPortait, [&](CEBase& clConteneur, CElements tabCedent, CElements tabAutres) {
        const CVoisins clTous(tabAutres, m_tabPoses);
        const auto bCouvert = [&](const CEBase* pcl) {
            return clTous.pCouvrant(*pcl, rcAvecEspace(*pcl, bDescendu(*pcl, tabDescentes))) != nullptr;
        };
        std::unordered_map<const CEBase*, LONG> tabEcarts;
        std::erase_if(tabCedent, [&](const CEBase* pcl) {
            const auto it = m_tabEcarts.find(pcl->qwGetIdentifiantUnique());
            const LONG nEcart = it == m_tabEcarts.end() ? stGetEspacement(false).nEcartY : it->second;
            tabEcarts[pcl] = std::max<LONG>(nEcart, stGetEspacement(false).nEcartY);
            return !nEcart && !bCouvert(pcl);
        });
        if (std::ranges::none_of(tabCedent, bCouvert)) return;
        const CPortes clPortes(tabCedent);
        const auto tabPied = tabGetPied(clConteneur, tabCedent, clTous, m_tabRangBas);
        CCession(clConteneur, std::move(tabCedent), std::move(tabAutres), m_tabPoses, tabEcarts, tabDescentes,
                 clVoisins, tabPied)
            .Cede();
        clPortes.Suivent();
    });
}
