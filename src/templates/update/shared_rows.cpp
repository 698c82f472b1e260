#include "templates/update/shared_rows.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/edge_bands.h"
#include "features/layouts/container_growth.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/kept_rows.h"
#include "module/services/static_registrations.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_places.h"
#include "templates/update/carried_controls.h"
#include "templates/update/control_replacement.h"
#include "templates/update/lists_at_foot.h"
#include "templates/update/own_contents.h"
#include "templates/update/risen_rows.h"

#include <algorithm>
#include <map>

static LONG yDedans(const CEBase& cl) { return tabGetPlace(cl)[1]; }

static bool bPeutSuivre(const CEBase& cl) { return bYPropre(cl) && bAPlace(cl) && cl.bTesteEtat(ETAT_VISIBLE); }

// It follows the lower side of its container.
static bool bSuitBas(const CEBase& cl) { return stANCRAGE::stLit(cl).nBits & ANCRAGE_BAS; }

// From the corner of its container: where the template has it, if it is the one that places it. It stays as high as its
// letters or its content made it in the window.
static RECT rcVoulu(const CEBase& cl)
{
    const auto [x, y, nLargeur, nHauteur] = tabGetPlace(cl);
    const RECT rc{x, y, x + nLargeur, y + nHauteur};
    RECT rcModele = bYPropre(cl) ? rc : rcDuModele(cl).value_or(rc);
    rcModele.bottom = std::max<LONG>(rcModele.bottom, rcModele.top + nHauteur);
    return rcModele;
}

CRangsCommuns::CRangsCommuns(const std::deque<CMajChampElem>& tabElems)
{
    std::unordered_map<const CEBase*, std::multimap<LONG, const CMajChampElem*>> tabConteneurs;
    for (const CMajChampElem& cl : tabElems)
        if (cl.pclAncien && bAPlace(*cl.pclAncien) && cl.pclAncien->bTesteEtat(ETAT_VISIBLE) &&
            !bYPropre(*cl.pclAncien))
            tabConteneurs[cl.pclAncien->pGetParentBase()].emplace(yDedans(*cl.pclAncien), &cl);
    for (const auto& [pclConteneur, tab] : tabConteneurs) {
        m_tabReperes.push_back(tab.begin()->second);
        std::vector<CEBase*> tabPropres = tabGetEnfants(*pclConteneur);
        for (const CEBase* pcl : tabPropres)
            if (bAPlace(*pcl)) m_tabAvant[pcl->qwGetIdentifiantUnique()] = rcVoulu(*pcl);
        std::erase_if(tabPropres, [](const CEBase* pcl) { return !bPeutSuivre(*pcl); });
        const CPortes clPortes(tabPropres);
        const std::vector<RECT> tabPanneaux = tabGetPanneaux(*pclConteneur);
        const auto itPanneau = [&](const CEBase& cl) { // no row goes on beside the panel on which it stands
            return std::ranges::find_if(tabPanneaux, [rc = cl.GetRect()](const RECT& st) { return bDedans(rc, st); });
        };
        for (const CEBase* pcl : tabPropres) {
            const LONG y = yDedans(*pcl);
            stRANGCOMMUN st{y, {tab.lower_bound(y - ALIGNES), tab.upper_bound(y + ALIGNES)}};
            std::erase_if(st.tabModele, [&, it = itPanneau(*pcl)](const auto& paire) {
                return itPanneau(*paire.second->pclAncien) != it;
            });
            if (!st.tabModele.empty()) m_tab.emplace(pcl->qwGetIdentifiantUnique(), std::move(st));
        }
    }
}

// Nothing where the row is no longer one, or had no room for it any more.
std::optional<LONG> CRangsCommuns::nGetY(const CEBase& cl) const
{
    const auto it = m_tab.find(cl.qwGetIdentifiantUnique());
    if (it == m_tab.end()) return std::nullopt;
    const auto nDe = [](const auto& paire) { return yDedans(*paire.second->pclNouveau) - paire.first; };
    const auto& [y, tabModele] = it->second;
    const LONG n = nDe(tabModele.front());
    if (std::ranges::any_of(tabModele, [=](const auto& paire) { return nDe(paire) != n; })) return std::nullopt;
    const LONG nDecalage = y + n - yDedans(cl);
    RECT rc = cl.GetRect();
    OffsetRect(&rc, 0, nDecalage);
    if (yDedans(cl) != y && !bSuitBas(cl) && std::ranges::any_of(tabModele, [&](const auto& paire) {
            return bSeCroisent(rc, paire.second->pclNouveau->GetRect());
        }))
        return std::nullopt;
    return rc.top;
}

void CRangsCommuns::Monte(const CEBase& clConteneur) const
{
    std::vector<CEBase*> tabModele = tabGetEnfants(clConteneur), tabPropres;
    std::erase_if(tabModele, [&](CEBase* pcl) {
        if (!pcl->bTesteEtat(ETAT_VISIBLE) || !m_tabAvant.contains(pcl->qwGetIdentifiantUnique())) return true;
        const auto rcModele = rcDuModele(*pcl);
        if (!bYPropre(*pcl) || (rcModele && rcModele->top == yDedans(*pcl))) return false;
        tabPropres.push_back(pcl);
        return true;
    });
    if (tabPropres.empty()) return;
    const CPortes clPortes(tabPropres);
    std::vector<stMONTEE> tab;
    for (const auto* ptab : {&tabModele, &tabPropres})
        for (CEBase* pcl : *ptab) {
            const RECT rc = pcl->GetRect();
            const CPlaceRelative tabPlace = tabGetPlace(*pcl);
            stMONTEE& st = tab.emplace_back(pcl, m_tabAvant.at(pcl->qwGetIdentifiantUnique()), rc, ptab == &tabPropres);
            OffsetRect(&st.rcAvant, rc.left - tabPlace[0], rc.top - tabPlace[1]);
            if (!st.bPropre || !nGetY(*pcl)) continue;
            const CEBase& clRang = *m_tab.at(pcl->qwGetIdentifiantUnique()).tabModele.front().second->pclNouveau;
            const LONG nMontee = m_tabAvant.at(clRang.qwGetIdentifiantUnique()).top - yDedans(clRang);
            st.nVersRang = std::max<LONG>(rc.top - st.rcAvant.top + nMontee, 0);
        }
    MonteAvecRangs(tab, rcGetClient(clConteneur));
    clPortes.Suivent();
}

// By how much it has to go down, so that one of the template's above it, by its lower end, doesn't come too near.
LONG CRangsCommuns::nGetApproche(const CEBase& cl, const std::multimap<LONG, const CEBase*>& tabFins) const
{
    const LONG nEspace = stGetEspacement(false).nEcartY;
    const auto it = m_tabAvant.find(cl.qwGetIdentifiantUnique());
    if (it == m_tabAvant.end()) return 0;
    const RECT rc = cl.GetRect();
    LONG n = 0;
    for (auto itFin = tabFins.upper_bound(rc.top - nEspace); itFin != tabFins.end() && itFin->first <= rc.top; ++itFin)
    {
        const RECT rcAutre = itFin->second->GetRect();
        const LONG nAvant = it->second.top - m_tabAvant.at(itFin->second->qwGetIdentifiantUnique()).bottom;
        if (rcAutre.left < rc.right && rcAutre.right > rc.left && nAvant >= nEspace)
            n = std::max(n, std::min(nAvant, MARGE) - (rc.top - rcAutre.bottom));
    }
    return n;
}

// The lists take up how far down their rows went, so that the foot stays.
static void ListesCedent(const std::vector<stRANG>& tabRangs, const stLISTESPIED& stListes)
{
    const auto bListe = [&](const stRANG& st) { return stListes.tab.contains(st.pcl->qwGetIdentifiantUnique()); };
    const auto nDescente = [](const stRANG& st) { return st.pcl->GetPosition().y - st.rcLaAvant.top; };
    if (std::ranges::any_of(tabRangs, [&](const stRANG& st) {
            return bListe(st) ? nDescente(st) > stListes.nJeu
                              : st.rcLaAvant.top < stListes.y && st.pcl->GetRect().bottom > stListes.y;
        }))
        return;
    for (const stRANG& st : tabRangs)
        if (bListe(st))
            Agrandit(*st.pcl, {0, -nDescente(st)}, true);
        else if (st.rcLaAvant.top >= stListes.y)
            st.pcl->Deplace({st.rcLaAvant.left, st.rcLaAvant.top});
}

CDescentes CRangsCommuns::tabSuivent() const
{
    CDescentes tabDescentes;
    for (const CMajChampElem* pclRepere : m_tabReperes) {
        const CEBase* pclConteneur = pclRepere->pclNouveau->pGetParentBase();
        Monte(*pclConteneur);
        std::vector<stRANG> tabRangs;
        std::vector<std::pair<CEBase*, LONG>> tabSuivent;
        const std::vector<CEBase*> tabEnfants = tabGetEnfants(*pclConteneur);
        std::multimap<LONG, const CEBase*> tabFins;
        for (const CEBase* pcl : tabEnfants)
            if (!bYPropre(*pcl) && pcl->bTesteEtat(ETAT_VISIBLE) && m_tabAvant.contains(pcl->qwGetIdentifiantUnique()))
                tabFins.emplace(pcl->GetRect().bottom, pcl);
        for (CEBase* pcl : tabEnfants) {
            if (!bPeutSuivre(*pcl)) continue;
            const RECT rc = pcl->GetRect();
            std::optional<LONG> y = nGetY(*pcl);
            if (const LONG n = y ? 0 : nGetApproche(*pcl, tabFins)) y = rc.top + n;
            if (y && *y > rc.top) tabSuivent.emplace_back(pcl, *y);
            if (y || !bSuitBas(*pcl)) tabRangs.push_back({pcl, rc, rc, rc});
        }
        if (tabSuivent.empty()) continue;
        const stLISTESPIED stListes = stGetListesPied(*pclConteneur, rcGetClient(*pclConteneur), true);
        const bool bPiedReste = std::ranges::none_of(
            tabSuivent, [&](const auto& paire) { return paire.first->GetPosition().y >= stListes.y; });
        for (const auto& [pcl, y] : tabSuivent) pcl->Deplace({pcl->GetPosition().x, y});
        GardeRangs(tabRangs, {});
        if (bPiedReste) ListesCedent(tabRangs, stListes);
        const auto bSort = [yFin = rcGetClient(*pclConteneur).bottom](const stRANG& st) {
            return st.rcLaAvant.bottom <= yFin && st.pcl->GetRect().bottom > yFin;
        };
        const bool bReste = std::ranges::any_of(tabRangs, bSort); // there is no room for that
        for (const stRANG& st : tabRangs)
            if (bReste)
                st.pcl->Deplace({st.rcLaAvant.left, st.rcLaAvant.top});
            else
                tabDescentes.emplace(st.pcl, st.pcl->GetPosition().y - st.rcLaAvant.top);
    }
    return tabDescentes;
}
