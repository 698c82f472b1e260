#include "templates/update/own_controls.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/growing_container.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/window/edge_bands.h"
#include "features/layouts/followed_room.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_places.h"
#include "templates/update/giving_way.h"
#include "templates/update/own_contents.h"
#include "templates/update/template_containers.h"

#include <algorithm>
#include <iterator>
#include <map>

using CElements = std::vector<CEBase*>;

// Each with what lies in it, the inner ones first: they may grow.
template <class P, class F>
void CChampsPropres::PourChaqueConteneur(const P& bPeutPorter, const F& f) const
{
    const CObjetFenetre& clObjet = *m_clRacine.pGetObjetFenetre();
    const CConteneursModele clConteneurs(clObjet);
    std::map<CConteneursModele::CCle, CElements, std::greater<>> tabConteneurs;
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (pcl->bEstChamp() && pcl->bTesteEtat(ETAT_VISIBLE))
            tabConteneurs[clConteneurs.clGetAutour(*pcl, bPeutPorter)].push_back(pcl);
    for (const auto& [cle, tab] : tabConteneurs) f(*cle.second, tab);
}

// Those of each rank, with those before them.
template <class F>
void CChampsPropres::PourChaqueRang(const CElements& tab, const F& f) const
{
    for (const eRANG eRang : {SUIVI, PROPRE}) {
        CElements tabCedent, tabAutres;
        for (CEBase* pcl : tab)
            if (const eRANG eIci = eGetRang(*pcl); eIci < eRang)
                tabAutres.push_back(pcl);
            else if (eIci == eRang && bAPlace(*pcl))
                tabCedent.push_back(pcl);
        if (!tabCedent.empty() && !tabAutres.empty()) f(tabCedent, tabAutres);
    }
}

CChampsPropres::eRANG CChampsPropres::eLitRang(CEBase& cl)
{
    const auto rcModele = cl.pGetLienModele() || pGetQuiGrandit(cl) ? rcDuModele(cl) : std::nullopt;
    if (!rcModele) return SUIVI;
    const auto [x, y, nLargeur, nHauteur] = tabGetPlace(cl);
    const RECT rc{x, y, x + nLargeur, y + nHauteur};
    // Also what was turned at its corner.
    const bool bPlusGrand = !bDedans(rc, *rcModele), bAuCoin = rc.left == rcModele->left && rc.top == rcModele->top;
    if (bPlusGrand && (bAuCoin || bDedans(*rcModele, rc))) return AGRANDI;
    // What has its top where the template has it, and was only made smaller, wasn't moved.
    return bYPropre(cl) || (bPlacePropre(cl) && !bDedans(rc, *rcModele)) ? PROPRE : SUIVI;
}

CChampsPropres::CChampsPropres(const CEBase& clRacine, const std::function<bool(const CEBase&)>& bPropre,
                               const std::unordered_set<std::uint64_t>& tabACote)
    : m_clRacine(clRacine), m_nLargeur(rcGetClient(clRacine).nLargeur())
{
    for (int i = 0; CEBase* pcl = clRacine.pGetObjetFenetre()->pGetElement(i); ++i) {
        if (pcl == &clRacine) continue;
        if (bPropre(*pcl)) m_tabPropres.emplace(pcl, pcl->GetPosition().x);
        const std::uint64_t qw = pcl->qwGetIdentifiantUnique();
        const eRANG eRang = m_tabRangs.emplace(qw, m_tabPropres.contains(pcl) ? PROPRE : eLitRang(*pcl)).first->second;
        if (eRang == PROPRE && !m_tabPropres.contains(pcl)) m_tabDeplaces.emplace(qw, pcl->GetRect());
    }
    const auto bPorte = [this](const CEBase& clConteneur, const CEBase& cl) {
        m_tabPoses.emplace(clConteneur.qwGetIdentifiantUnique(), cl.qwGetIdentifiantUnique());
        m_tabDedans[clConteneur.qwGetIdentifiantUnique()] = rcGetClient(clConteneur);
        return true;
    };
    PourChaqueConteneur(bPorte, [&](const CEBase& clConteneur, const CElements& tab) {
        CElements tabDeplaces = tab;
        std::erase_if(tabDeplaces,
                      [this](const CEBase* pcl) { return !m_tabDeplaces.contains(pcl->qwGetIdentifiantUnique()); });
        const CVoisins clTous(tab, m_tabPoses), clDeplaces(std::move(tabDeplaces), m_tabPoses);
        for (const CEBase* pcl : tab) {
            if (!m_tabPropres.contains(pcl)) continue;
            m_tabEcarts[pcl->qwGetIdentifiantUnique()] = clTous.nGetEcartDessus(pcl->GetRect());
            while (const CEBase* pclAutre = clDeplaces.pCouvrant(*pcl))
                m_tabPoses.emplace(pclAutre->qwGetIdentifiantUnique(), pcl->qwGetIdentifiantUnique());
        }
        PourChaqueRang(tab, [&](const CElements& tabCedent, CElements tabAutres) {
            const CVoisins clAutres(tabAutres, m_tabPoses);
            std::ranges::copy(tabCedent, std::back_inserter(tabAutres));
            const CVoisins clTous(std::move(tabAutres), m_tabPoses);
            for (const CEBase* pcl : tabCedent) {
                const std::uint64_t qw = pcl->qwGetIdentifiantUnique();
                m_tabEcarts[qw] = clTous.nGetEcartDessus(pcl->GetRect());
                while (const CEBase* pclAutre = tabACote.contains(qw) ? nullptr : clAutres.pCouvrant(*pcl)) {
                    m_tabPoses.emplace(pclAutre->qwGetIdentifiantUnique(), qw);
                    m_tabEcarts[qw] = 0;
                }
            }
            if (eGetRang(*tabCedent.front()) == PROPRE)
                for (const CEBase* pcl : clTous.tabGetRangBas(clConteneur))
                    m_tabRangBas.insert(pcl->qwGetIdentifiantUnique());
        });
    });
    if (clRacine.bEstChamp()) m_nLibre = rcGetClient(*clRacine.pGetParentBase()).bottom - clRacine.GetRect().bottom;
    m_clCadres.Note(*clRacine.pGetObjetFenetre(), m_tabPoses);
}

CChampsPropres::eRANG CChampsPropres::eGetRang(const CEBase& cl) const
{
    if (m_tabPoses.m_tabHausses.contains(&cl)) return AGRANDI;
    const auto it = m_tabRangs.find(cl.qwGetIdentifiantUnique());
    return it == m_tabRangs.end() ? SUIVI : it->second;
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
        if (moins.cx) bRameneDedans(*pclConteneur, moins.cx, std::move(tab));
    }
}

// Whether the window moved it, and the update has made it larger or put it elsewhere.
bool CChampsPropres::bEmmene(const CEBase& cl) const
{
    const auto it = m_tabDeplaces.find(cl.qwGetIdentifiantUnique());
    return it != m_tabDeplaces.end() && !bDedans(cl.GetRect(), it->second);
}

void CChampsPropres::Cedent(const CDescentes& tabDescentes, const CVoisinsSuivis& clVoisins)
{
    std::unordered_set<const CEBase*>& tabHausses = m_tabPoses.m_tabHausses;
    tabHausses.clear();
    for (int i = 0; CEBase* pcl = m_clRacine.pGetObjetFenetre()->pGetElement(i); ++i)
        if (nGetPlusHaut(*pcl)) tabHausses.insert(pcl);
    // The window's own lie on what they lay on before. So do all on a container that it made larger, but for new ones.
    const auto bPortait = [this](const CEBase& clConteneur, const CEBase& cl) {
        const auto bNouveau = [this](const CEBase& clIci) {
            return !m_tabRangs.contains(clIci.qwGetIdentifiantUnique());
        };
        const bool bBandeDessous = bNouveau(clConteneur) && nGetAncrageBande(clConteneur);
        return bNouveau(cl) || bBandeDessous || (eGetRang(cl) != PROPRE && eGetRang(clConteneur) != AGRANDI) ||
               m_tabPoses.contains({clConteneur.qwGetIdentifiantUnique(), cl.qwGetIdentifiantUnique()});
    };
    const stAVANT stAvant{m_tabPoses, m_tabEcarts, m_tabRangBas, tabDescentes, clVoisins};
    const auto tabCadres = m_clCadres.tabGet(*m_clRacine.pGetObjetFenetre(), m_tabPoses);
    PourChaqueConteneur(bPortait, [&](CEBase& clConteneur, const CElements& tab) {
        const auto Cedent = [&](const CElements& tabCedent, const CElements& tabAutres) {
            tabHausses.insert(pFontPlace(clConteneur, tabCedent, tabAutres, stAvant));
        };
        for (const CCadres::stCADRE& st : tabCadres) {
            if (st.pcl->pGetParentBase() != &clConteneur) continue;
            PourChaqueRang(st.tabDedans, Cedent);
            if (m_clCadres.bGrandit(st)) tabHausses.insert(st.pcl);
        }
        PourChaqueRang(tab, Cedent);
        if (std::ranges::any_of(tab, [this](const CEBase* pcl) { return bEmmene(*pcl); })) {
            CElements tabAutres = tab;
            const auto Restent = std::ranges::partition(
                tabAutres, [this](const CEBase* pcl) { return eGetRang(*pcl) != PROPRE || bEmmene(*pcl); });
            const CElements tabRestent(Restent.begin(), Restent.end());
            tabAutres.erase(Restent.begin(), Restent.end());
            if (!tabRestent.empty()) Cedent(tabRestent, tabAutres);
        }
        if (m_nLibre >= 0 && m_clRacine.pGetParentBase() == &clConteneur)
            tabHausses.insert(pContient(clConteneur, m_clRacine, nMargeBas(m_nLibre)));
    });
}
