#include "templates/update/giving_way.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/surroundings.h"
#include "elements/containers/growing_container.h"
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
#include "templates/update/carried_controls.h"
#include "templates/update/followed_neighbours.h"
#include "templates/update/own_contents.h"
#include "templates/update/template_containers.h"

#include <algorithm>
#include <cstdlib>
#include <initializer_list>
#include <iterator>
#include <map>
#include <ranges>
#include <utility>

namespace {
using CElements = std::vector<CEBase*>;

// The list above it that reaches down to it becomes lower.
void RaccourcitAuDessus(const CEBase& cl, LONG nEcart, const CVoisins& clAutres)
{
    const LONG yFin = cl.GetPosition().y - nEcart;
    while (CEBase* pcl = clAutres.pCouvrant(cl)) {
        const RECT rc = pcl->GetRect();
        if (clAutres.bHausse(*pcl) || yFin < rc.bottom - nGetJeu(*pcl) || yFin >= rc.bottom) return;
        Agrandit(*pcl, {0, yFin - rc.bottom}, true);
        if (pcl->GetRect().bottom > yFin) return; // it can't be as low
    }
}

bool bSuitBas(const CEBase& cl)
{
    return (stANCRAGE::stLit(cl).nBits & (ANCRAGE_BAS | ANCRAGE_HAUTEUR)) == ANCRAGE_BAS;
}

// A button, unless somebody anchored it to a side: it stays there.
bool bVaAilleurs(const CEBase& cl)
{
    return cl.nGetTypeElement() == TYPE_BOUTON &&
           (cl.nLitProp(PROP_ATTANCRAGEAUTO) || !(stANCRAGE::stLit(cl).nBits & (ANCRAGE_DROITE | ANCRAGE_BAS)));
}

LONG nGetDescente(const CEBase& cl, const CDescentes& tabDescentes)
{
    const auto it = tabDescentes.find(&cl);
    return it == tabDescentes.end() ? 0 : it->second;
}

// What had to go down doesn't touch what comes next, either.
RECT rcAvecEspace(const CEBase& cl, bool bDescendu)
{
    RECT rc = cl.GetRect();
    if (bDescendu) rc.bottom += stGetEspacement(false).nEcartY;
    return rc;
}

bool bRacine(const CEBase& cl)
{
    return &cl == cl.pGetObjetFenetre()->pGetElementPrincipal() || cl.nGetTypeElement() == TYPE_MODELECHAMPS;
}

bool bCellule(const CEBase& cl) { return cl.nGetTypeElement() == TYPE_CELLULELAYOUT; } // it follows what it holds

// All but docked panels and what lies in one.
bool bPeutGrandir(CEBase& clConteneur)
{
    if (bRacine(clConteneur) || bCellule(clConteneur)) return true;
    const CEBase* pcl = pGetQuiGrandit(clConteneur);
    return pcl && bPeutGrandir(*pcl->pGetParentBase());
}

// Whether what it lies in grows with it: it follows the height of that, and so does all below it.
bool bGranditAutour(const CEBase& cl)
{
    const stANCRAGE st = stANCRAGE::stLit(cl);
    const auto bReste = [rc = cl.GetRect()](const CEBase* pcl) {
        const RECT rcAutre = pcl->GetRect();
        return rcAutre.top >= rc.bottom && rcAutre.left < rc.right && rcAutre.right > rc.left && !bSuitBas(*pcl);
    };
    return (st.nBits & ANCRAGE_HAUTEUR) && st.nTauxHauteur == TAUX_ENTIER &&
           std::ranges::none_of(tabGetEnfants(*cl.pGetParentBase()), bReste);
}

// What it holds is in its place already. Answers the outermost that grew: what lies around that has yet to make room.
CEBase* pHausse(CEBase& clConteneur, LONG nPlus)
{
    CEBase* pcl = &clConteneur;
    RECT rc = rcGetClient(clConteneur);
    rc.bottom += nPlus;
    if (const auto [nId, nEtendue] = GetRangeeAvec(clConteneur, rc, 0); nEtendue) {
        clConteneur.bEcritProp(nId, nEtendue);
        pcl = pGetQuiGrandit(clConteneur);
        if (pcl->GetRectInterne().bottom <= pcl->GetRect().bottom) nPlus = 0; // one row is seen whole
    }
    for (; !bCellule(*pcl); pcl = pcl->pGetParentBase()) {
        const bool bVolet = pcl->pCastCEVoletBase(); // tabs size their panes
        if (!bVolet) Agrandit(*pcl, {0, nPlus}, false);
        if (bRacine(*pcl) || (!bVolet && !bGranditAutour(*pcl))) return pcl;
        for (CEBase* pclAutre : tabGetEnfants(*pcl->pGetParentBase()))
            if (pclAutre != pcl) pclAutre->AppliqueAncrage(0, nPlus);
    }
    return pcl;
}

// Controls of one container, and what they have to make room for.
class CCession
{
public:
    using CEcarts = std::unordered_map<const CEBase*, LONG>;
    CCession(CEBase& clConteneur, CElements tabPropres, CElements tabAutres, const CEcarts& tabEcarts,
             const std::unordered_set<const CEBase*>& tabRangBas, const stAVANT& stAvant)
        : m_clConteneur(clConteneur),
          m_bGrandit(bPeutGrandir(clConteneur)),
          m_nPlusHaut(pGetQuiGrandit(clConteneur) ? nGetPlusHaut(*pGetQuiGrandit(clConteneur)) : 0),
          m_stAvant(stAvant),
          m_clTous(tabAutres, stAvant.tabPoses),
          m_tabEcarts(tabEcarts)
    {
        SeparePied(tabPropres, tabAutres, tabRangBas);
        m_clAutres = CVoisins(std::move(tabAutres), stAvant.tabPoses);
        m_clPied = CVoisins(m_tabPied, stAvant.tabPoses);
        for (CEBase* pcl : tabPropres) m_tab.push_back({pcl, pcl->GetRect(), nGetJeu(*pcl)});
        NoteSuites();
    }
    void VontDansRang() // buttons, aside
    {
        VontACote(
            [this](const stPROPRE& st) {
                return st.pcl->nGetTypeElement() == TYPE_BOUTON && m_clTous.bDansRang(*st.pcl);
            },
            false);
    }
    void Cede()
    {
        VontDansRang();
        LONG nManque = nDescendent(false);
        if (m_bPasseListe) {
            Remet(false);
            VontACote([](const stPROPRE&) { return true; }, false);
            Retrecissent();
            nManque = nDescendent(false);
        }
        if (!nManque && !bListesAuPied()) return;
        nManque = nDescendent(true);
        const std::vector<stPROPRE> tabAvant = m_tab;
        for (const bool bTous : {false, true}) { // first those that find no room below, as the others may do so then
            if (!nManque) break;
            Remet(false);
            for (const stPROPRE& st : m_tab) RaccourcitAuDessus(*st.pcl, m_tabEcarts.at(st.pcl), m_clTous);
            VontACote(
                [&](const stPROPRE& st) {
                    return (bTous || st.bManque) && !(m_bGrandit && (!bVaAilleurs(*st.pcl) || bPoussePied(*st.pcl)));
                },
                !m_bGrandit);
            if ((bTous && !m_bGrandit) ||
                std::ranges::none_of(m_tab, [this](const stPROPRE& st) { return bCouvert(*st.pcl); }))
                return;
            nManque = nDescendent(true);
        }
        if (nManque && m_bGrandit) { // for nothing
            m_tab = tabAvant;
            nManque = nDescendent(true);
        }
        if (nManque) Grandit(nManque);
        ReprennentHauteur();
    }
    CEBase* pGetHausse() const { return m_pclHausse; }

private:
    struct stPROPRE
    {
        CEBase* pcl;
        RECT rc; // before
        LONG nJeu;
        bool bManque = false; // it has no room where it went down
    };
    // The foot: the lowest row, and what follows the lower side near it; in a container that grows the window's own,
    // too, where that lies below what is covered.
    void SeparePied(CElements& tabPropres, CElements& tabAutres, const std::unordered_set<const CEBase*>& tabRangBas)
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
        PrendPied(tabAutres, [&, yDepuis = yMilieu(m_clConteneur)](const CEBase* pcl) { return bBas(*pcl, yDepuis); });
        const CVoisins clPiedModele(m_tabPied, m_stAvant.tabPoses);
        const auto bResteEnRang = [&](const CEBase& cl) { // nobody in it has to give way
            return bSuitBas(cl) && clPiedModele.bDansRang(cl) &&
                   std::ranges::none_of(tabCouverts, [rc = cl.GetRect()](const RECT& rcCouvert) {
                       return rc == rcCouvert || bEnRang(rc, rcCouvert);
                   });
        };
        const LONG yPres = rcGetClient(m_clConteneur).bottom - 2 * MARGE;
        PrendPied(tabPropres, [&](const CEBase* pcl) {
            const bool bPied = m_bGrandit && pcl->GetRect().bottom >= yPres;
            return bBas(*pcl, bPied ? yCouvert : SANS_LIMITE) || bResteEnRang(*pcl);
        });
    }
    void NoteSuites()
    {
        std::unordered_map<std::uint64_t, std::size_t> tabNumeros;
        for (const stPROPRE& st : m_tab) tabNumeros.emplace(st.pcl->qwGetIdentifiantUnique(), tabNumeros.size());
        std::unordered_map<std::uint64_t, RECT> tabRestent;
        for (const auto* ptab : {&m_clTous.tabGet(), &m_clPied.tabGet()})
            for (const CEBase* pcl : *ptab) tabRestent.emplace(pcl->qwGetIdentifiantUnique(), pcl->GetRect());
        for (const auto& [qw, st] : m_stAvant.clVoisins.tabGet()) {
            const auto it = tabNumeros.find(qw), itAvant = tabNumeros.find(st.qwAvant);
            if (it == tabNumeros.end()) continue;
            const auto itReste = tabRestent.find(st.qwAvant);
            if (itAvant != tabNumeros.end())
                m_tabSuites.emplace_back(it->second, itAvant->second);
            else if (itReste != tabRestent.end() && // one that has left its row holds nothing
                     std::abs(st.ptPres(itReste->second).y - m_tab[it->second].rc.top) <= ALIGNES)
                m_tabSuites.emplace_back(it->second, it->second);
        }
    }
    bool bCouvert(const CEBase& cl) const { return m_clTous.pCouvrant(cl) != nullptr; }
    bool bPoussePied(const CEBase& cl) const // which goes down if it doesn't stand in its row
    {
        const CEBase* pcl = m_clTous.pCouvrant(cl);
        return std::ranges::count(m_tabPied, pcl) && std::abs(pcl->GetPosition().y - cl.GetPosition().y) > ALIGNES;
    }
    void Remet(bool bPlusBas) const // lists and tabs as low as they may be
    {
        for (const auto& [pcl, rc, nJeu, bManque] : m_tab) {
            pcl->Deplace({rc.left, rc.top});
            if (nJeu) pcl->ModifieTaille({rc.nLargeur(), rc.nHauteur() - (bPlusBas ? nJeu : 0)}, true);
        }
    }

    // ---- Aside ----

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
        Vont(m_tab | std::views::reverse);
        if (!bAilleurs) {
            RemetLignesPartielles();
            Vont(m_tab); // to the other side, the first one has to go first
            RemetLignesPartielles();
        }
        for (stPROPRE& st : m_tab) st.rc = st.pcl->GetRect();
    }
    // A line in which one stays covered, or that would lose its order, goes down whole.
    void RemetLignesPartielles() const
    {
        std::map<LONG, std::vector<const stPROPRE*>> tabLignes;
        for (const stPROPRE& st : m_tab) tabLignes[st.rc.top].push_back(&st);
        for (auto& [y, tab] : tabLignes) {
            std::ranges::sort(tab, {}, [](const stPROPRE* pst) { return pst->rc.left; });
            if (std::ranges::any_of(tab, [this](const stPROPRE* pst) { return bCouvert(*pst->pcl); }) ||
                !std::ranges::is_sorted(tab, {}, [](const stPROPRE* pst) { return pst->pcl->GetPosition().x; }))
                for (const stPROPRE* pst : tab) pst->pcl->Deplace({pst->rc.left, pst->rc.top});
        }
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

    void Retrecissent() // fields that are still covered, to the longer end that is free, as far as they can be read
    {
        for (stPROPRE& st : m_tab) {
            const CEBase* pclAutre = st.pcl->bACadreInterne() ? m_clTous.pCouvrant(*st.pcl) : nullptr;
            if (!pclAutre) continue;
            const RECT rcAutre = pclAutre->GetRect();
            RECT rcGauche = st.rc, rcDroite = st.rc;
            rcGauche.right = rcAutre.left - stGetEspacement(false).nEcartX;
            rcDroite.left = rcAutre.right + stGetEspacement(false).nEcartX;
            const RECT& rc = rcGauche.nLargeur() > rcDroite.nLargeur() ? rcGauche : rcDroite;
            if (rc.nLargeur() < nGetLargeurUtile(*st.pcl) || m_clTous.pCouvrant(*st.pcl, rc)) continue;
            st.pcl->ModifieRect(rc);
            st.rc = rc;
        }
    }

    // ---- Down ----

    RECT rcOccupe(const stPROPRE& st) const
    {
        return rcAvecEspace(*st.pcl,
                            st.pcl->GetPosition().y != st.rc.top || nGetDescente(*st.pcl, m_stAvant.tabDescentes) > 0);
    }
    // What is covered, with its row and what lies below it. Answers how much room they lack.
    LONG nDescendent(bool bPlusBas)
    {
        Remet(bPlusBas);
        std::vector<stRANG> tabRangs;
        for (const stPROPRE& st : m_tab) {
            const RECT rc = st.pcl->GetRect();
            RECT rcAvant = rc;
            OffsetRect(&rcAvant, 0, -nGetDescente(*st.pcl, m_stAvant.tabDescentes));
            tabRangs.push_back({.pcl = st.pcl, .rcIciAvant = rc, .rcIci = rc, .rcLaAvant = rcAvant, .bSeul = true});
        }
        while (bVontDessous()) {
            for (const auto& [n, nAvant] : m_tabSuites)
                tabRangs[n].bTenu =
                    (n == nAvant || tabRangs[nAvant].bTenu) && m_tab[n].pcl->GetPosition().y == m_tab[n].rc.top;
            GardeRangs(tabRangs, {});
        }
        return nGetManque();
    }
    bool bVontDessous() // what is covered, alone
    {
        bool bBouge = false;
        for (const stPROPRE& st : m_tab)
            while (const CEBase* pclAutre = m_clAutres.pCouvrant(*st.pcl, rcOccupe(st))) {
                const LONG y = m_clAutres.yRang(pclAutre->GetRect().bottom, m_tabEcarts.at(st.pcl));
                m_bPasseListe |= nGetJeu(*pclAutre) > 0 && pclAutre->GetRect().top >= st.rc.bottom;
                st.pcl->Deplace({st.pcl->GetPosition().x, y});
                if (st.pcl->GetPosition().y != y) break; // its container places it
                bBouge = true;
            }
        return bBouge;
    }
    // As far from the lower side as it is meant to be: the template places it as in a container that isn't higher.
    LONG yFinAvant(const CEBase& cl, const RECT& rc) const
    {
        return rc.bottom + (cl.bACalque() && !bSuitBas(cl) ? m_nPlusHaut : 0);
    }
    LONG nGetManque()
    {
        const LONG yFin = rcGetClient(m_clConteneur).bottom, nACote = stGetEspacement(false).nEcartX;
        LONG nManque = 0;
        for (stPROPRE& st : m_tab) {
            const RECT rc = st.pcl->GetRect();
            const LONG nMarge = m_bGrandit ? nMargeBas(yFin - yFinAvant(*st.pcl, st.rc)) : 0;
            LONG n = st.rc.bottom <= yFin ? rc.bottom + nMarge - yFin : 0;
            if (const CEBase* pcl =
                    m_clPied.pCouvrant(*st.pcl, {rc.left - nACote, st.rc.top, rc.right + nACote, rcOccupe(st).bottom}))
                n = std::max(n, rc.bottom + stGetEspacement(false).nEcartY - m_clPied.yRangDe(*pcl));
            st.bManque = n > 0;
            nManque = std::max(nManque, n);
        }
        return nManque;
    }

    bool bListesAuPied() const // lists that ended above the foot, and went down beside it
    {
        LONG yPied = SANS_LIMITE;
        for (const CEBase* pcl : m_tabPied) yPied = std::min(yPied, pcl->GetRect().top);
        return std::ranges::any_of(
            m_tab, [&](const stPROPRE& st) { return st.nJeu && st.rc.bottom <= yPied && rcOccupe(st).bottom > yPied; });
    }

    // ---- The container grows ----

    // The foot goes down by as much, and the lower side with what follows it, or else as far as something would be out
    // of sight or reach the bands below, which go down with what lies on them.
    void Grandit(LONG nPlus)
    {
        CElements tabBandes;
        std::ranges::copy_if(m_tabPied, std::back_inserter(tabBandes),
                             [](const CEBase* pcl) { return nGetAncrageBande(*pcl) != 0; });
        LONG yFin = rcGetClient(m_clConteneur).bottom, yBas = 0, yBasAvant = 0;
        for (const CEBase* pcl : tabBandes) yFin = std::min(yFin, pcl->GetRect().top);
        for (CEBase* pcl : tabGetEnfants(m_clConteneur)) {
            const auto bPorte = [rc = pcl->GetRect()](const CEBase* pclBande) {
                return bDedans(rc, pclBande->GetRect());
            };
            if (std::ranges::any_of(tabBandes, bPorte) && !std::ranges::count(m_tabPied, pcl) &&
                !std::ranges::count(m_tab, pcl, &stPROPRE::pcl))
                tabBandes.push_back(pcl);
        }
        const auto Note = [&](const RECT& rcAvant, const CEBase& cl) {
            if (rcAvant.bottom > yFin) return;
            yBas = std::max(yBas, cl.GetRect().bottom);
            yBasAvant = std::max(yBasAvant, yFinAvant(cl, rcAvant));
        };
        bool bSuit = false;
        for (CEBase* pcl : m_tabPied) {
            if (std::ranges::count(tabBandes, pcl)) continue;
            const RECT rc = pcl->GetRect();
            pcl->Deplace({rc.left, rc.top + nPlus});
            Note(rc, *pcl);
            bSuit |= bSuitBas(*pcl);
        }
        for (const stPROPRE& st : m_tab) Note(st.rc, *st.pcl);
        // Windows have a margin; blocks that end with their last row go on doing so.
        const LONG nMarge = m_clConteneur.pCastCEFenetre() ? MARGE : std::min(MARGE, yFin - yBasAvant),
                   nCroit = bSuit ? nPlus : std::max<LONG>(yBas + nMarge - yFin, 0);
        for (CEBase* pcl : tabBandes) pcl->Deplace({pcl->GetPosition().x, pcl->GetPosition().y + nCroit});
        for (CEBase* pcl : tabGetEnfants(m_clConteneur)) // side panels go on reaching from end to end
            if (nGetAncrageBande(*pcl) & ANCRAGE_HAUTEUR) Agrandit(*pcl, {0, nCroit}, true);
        for (stPROPRE& st : m_tab) st.rc.bottom += nCroit;
        m_pclHausse = pHausse(m_clConteneur, nCroit);
    }

    void ReprennentHauteur() // lists and tabs, as far as there is room
    {
        CElements tabPropres;
        for (const stPROPRE& st : m_tab) tabPropres.push_back(st.pcl);
        const CVoisins clPropres(std::move(tabPropres), m_stAvant.tabPoses);
        for (const stPROPRE& st : m_tab) {
            if (!st.nJeu) continue;
            const RECT rc = st.pcl->GetRect();
            const LONG nEspace = rcOccupe(st).bottom - rc.bottom;
            LONG yFin = st.rc.bottom;
            for (const CVoisins* pclAutres : std::initializer_list<const CVoisins*>{&m_clAutres, &m_clPied, &clPropres})
                while (const CEBase* pcl =
                           pclAutres->pCouvrant(*st.pcl, {rc.left, rc.bottom, rc.right, yFin + nEspace}))
                    yFin = pcl->GetRect().top - nGetEcart(*pcl);
            if (yFin > rc.bottom) st.pcl->ModifieTaille({rc.nLargeur(), yFin - rc.top}, true);
        }
    }
    LONG nGetEcart(const CEBase& cl) const // above it
    {
        const auto it = m_tabEcarts.find(&cl);
        return it == m_tabEcarts.end() ? stGetEspacement(false).nEcartY : it->second;
    }

    CEBase& m_clConteneur;
    const bool m_bGrandit;
    const LONG m_nPlusHaut; // than the template has it
    const stAVANT& m_stAvant;
    const CVoisins m_clTous; // of the template
    const CEcarts& m_tabEcarts;
    CElements m_tabPied;
    CVoisins m_clAutres{{}, m_stAvant.tabPoses}, m_clPied{{}, m_stAvant.tabPoses};
    std::vector<stPROPRE> m_tab;
    // Of those the ones that follow a neighbour, each with that one, or itself where that stays.
    std::vector<std::pair<std::size_t, std::size_t>> m_tabSuites;
    bool m_bPasseListe = false;    // one went below a list that it stood above
    CEBase* m_pclHausse = nullptr; // what became higher
};

// The lowest row of the template with what the window has in it, if it was the lowest of all and is near the lower
// side.
std::unordered_set<const CEBase*> tabGetPied(CEBase& clConteneur, const CElements& tabCedent, const CVoisins& clAutres,
                                             const CCession::CEcarts& tabEcarts, const stAVANT& stAvant)
{
    const auto bAvant = [&](const CEBase* pcl) { return stAvant.tabRangBas.contains(pcl->qwGetIdentifiantUnique()); };
    const CElements tabRang = clAutres.tabGetRangBas(clConteneur);
    const LONG y = tabRang.front()->GetPosition().y;
    if (y < yMilieu(clConteneur) || std::ranges::none_of(tabRang, bAvant)) return {};
    std::unordered_set<const CEBase*> tab(tabRang.begin(), tabRang.end());
    if (nGetAncrageBande(*tabRang.front())) return tab; // what stands above a band isn't in its row
    CElements tabPropres;
    std::vector<std::pair<CEBase*, POINT>> tabPlaces;
    for (CEBase* pcl : tabCedent) {
        tabPlaces.emplace_back(pcl, pcl->GetPosition());
        if (!bAvant(pcl)) continue;
        tabPropres.push_back(pcl);
        pcl->Deplace({pcl->GetPosition().x, y});
    }
    const auto bCouvert = [&](const CEBase* pcl) { return clAutres.pCouvrant(*pcl) != nullptr; };
    if (std::ranges::any_of(tabPropres, bCouvert)) { // what reaches into the row from above makes room for it later
        CElements tabIci = tabCedent;
        std::erase_if(tabIci, [&](const CEBase* pcl) {
            return std::ranges::any_of(tabPropres, [&, rc = pcl->GetRect()](const CEBase* pclRang) {
                return pclRang != pcl && bSeCroisent(rc, pclRang->GetRect());
            });
        });
        CCession(clConteneur, std::move(tabIci), clAutres.tabGet(), tabEcarts, {}, stAvant).VontDansRang();
    }
    const auto bSort = [yFin = rcGetClient(clConteneur).bottom](const CEBase* pcl) {
        return pcl->GetRect().bottom > yFin && nGetJeu(*pcl) > 0; // a list that becomes lower instead
    };
    if (std::ranges::any_of(tabPropres, bCouvert) || std::ranges::any_of(tabPropres, bSort))
        for (const auto& [pcl, pt] : tabPlaces) pcl->Deplace(pt);
    else
        tab.insert(tabPropres.begin(), tabPropres.end());
    return tab;
}
} // namespace

CEBase* pFontPlace(CEBase& clConteneur, CElements tabCedent, CElements tabAutres, const stAVANT& stAvant)
{
    const CVoisins clAutres(tabAutres, stAvant.tabPoses);
    const auto bCouvert = [&](const CEBase* pcl) {
        return clAutres.pCouvrant(*pcl, rcAvecEspace(*pcl, nGetDescente(*pcl, stAvant.tabDescentes) > 0)) != nullptr;
    };
    std::unordered_map<const CEBase*, LONG> tabEcarts;
    std::erase_if(tabCedent, [&](const CEBase* pcl) {
        const auto it = stAvant.tabEcarts.find(pcl->qwGetIdentifiantUnique());
        const LONG nEcart = it == stAvant.tabEcarts.end() ? stGetEspacement(false).nEcartY : it->second;
        tabEcarts[pcl] = std::max<LONG>(nEcart, stGetEspacement(false).nEcartY);
        return !nEcart && !bCouvert(pcl);
    });
    CElements tabCouverts;
    std::ranges::copy_if(tabCedent, std::back_inserter(tabCouverts), bCouvert);
    std::erase_if(tabCedent, [&](const CEBase* pcl) { // on other planes all stays
        return std::ranges::none_of(tabCouverts, [&](const CEBase* pclAutre) { return bVusEnsemble(*pcl, *pclAutre); });
    });
    if (tabCouverts.empty()) return nullptr;
    const CPortes clPortes(tabCedent);
    const auto tabRangBas = tabGetPied(clConteneur, tabCedent, clAutres, tabEcarts, stAvant);
    CCession clCession(clConteneur, std::move(tabCedent), std::move(tabAutres), tabEcarts, tabRangBas, stAvant);
    clCession.Cede();
    clPortes.Suivent();
    return clCession.pGetHausse();
}

CEBase* pContient(CEBase& clConteneur, const CEBase& cl, LONG nMarge)
{
    const LONG nPlus = cl.GetRect().bottom + nMarge - rcGetClient(clConteneur).bottom;
    if (nPlus <= 0 || !bPeutGrandir(clConteneur)) return nullptr;
    for (CEBase* pcl : tabGetEnfants(clConteneur))
        if (pcl != &cl) pcl->AppliqueAncrage(0, nPlus);
    return pHausse(clConteneur, nPlus);
}
