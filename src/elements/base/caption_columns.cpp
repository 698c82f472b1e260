// Fields below each other, whose inner frames begin in one line.
#include "elements/base/caption_needs.h"
#include "elements/base/caption_room.h"
#include "elements/base/caption_width.h"
#include "elements/base/control_element.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <map>
#include <set>

void AligneSurColonne(CEChamp& clChamp)
{
    CEBase* const tab[] = {&clChamp};
    const CEChamp* pclVoisin = pGetVoisinColonne(tab);
    const LONG nPropre = nGetPlaceACote(clChamp), nPlace = pclVoisin ? nGetPlaceACote(*pclVoisin) : 0;
    RECT rcLibelle{};
    clChamp.bGetRectLibelle(rcLibelle);
    const LONG nBesoin = nPropre - rcLibelle.nLargeur() + nGetLargeurLibelle(clChamp);
    if (!nPropre || nPlace == nPropre || nPlace < std::min(nPropre, nBesoin)) return;
    RECT rc = clChamp.GetRect(), rcInterne = clChamp.GetRectInterne();
    rcInterne.left = rc.left + nPlace;
    const LONG nPlus = std::min({INTERIEUR_LISIBLE - rcInterne.nLargeur(), pclVoisin->GetRect().right - rc.right,
                                 stGetPlaceLibre(clChamp).nDroite});
    if (nPlus > 0) {
        rc.right += nPlus;
        rcInterne.right += nPlus;
    }
    if (rcInterne.nLargeur() >= INTERIEUR_MIN) clChamp.ModifieRectAvecInterieur(rc, rcInterne);
}

namespace {
// Where it and its inner frame began, and where it ended, before it followed any looks or texts.
struct stLIGNES
{
    POINT debuts;
    LONG nFin;
};
stLIGNES stGetLignesAvant(const CEChamp& clChamp)
{
    const RECT rc = clChamp.GetRect();
    const stLIGNES st{{rc.left, clChamp.GetRectInterne().left}, rc.right};
    const stTAILLELIBELLE stIci = stGetTaille(clChamp, nGetCadrage(clChamp), nullptr);
    const auto it = std::ranges::find(clChamp.m_tabSuivis, stIci.stLibelle,
                                      [](const stSUIVILIBELLE& st) { return st.stTaille.stLibelle; });
    if (it == clChamp.m_tabSuivis.end()) return st;
    const LONG nMarge = it->stLibelleAvant.rcMarges.left - stIci.stLibelle.rcMarges.left;
    return {{st.debuts.x + it->rcAvant.left, st.debuts.y + it->rcAvant.left + nMarge},
            rc.right + it->rcAvant.right - it->stTaille.taille.cx};
}
} // namespace

CChampsAlignes::CChampsAlignes(std::span<CEBase* const> tabElements)
{
    struct stPLACE
    {
        CEBase* pcl;
        POINT ici;
        stLIGNES avant;
    };
    std::set<const CEBase*> tabFaits;
    for (CEBase* pclElement : tabElements) {
        if (!pclElement->bACadreInterne() || tabFaits.contains(pclElement)) continue;
        std::vector<stPLACE> tab;
        for (CEBase* pcl : tabGetAvec(*pclElement))
            if (pcl->bACadreInterne())
                tab.push_back(
                    {pcl, {pcl->GetRect().left, pcl->GetRectInterne().left}, stGetLignesAvant(*pcl->pCastCEChamp())});
        // Each brings those that begin where it does, or did: a very long caption may stand out, or one be above.
        auto itFin = std::ranges::partition(tab, [=](const stPLACE& st) { return st.pcl == pclElement; }).begin();
        for (auto it = tab.begin(); it != itFin; ++it)
            itFin = std::partition(itFin, tab.end(), [&](const stPLACE& st) {
                return st.ici == it->ici || st.avant.debuts == it->avant.debuts;
            });
        std::vector<stCHAMP>& tabColonne = m_tabColonnes.emplace_back();
        std::map<LONG, LONG> tabFins; // of those that ended in one line: a new one is as wide as the others were
        for (const stPLACE& st : std::span(tab.begin(), itFin))
            tabFins[st.avant.nFin] = std::max(tabFins[st.avant.nFin], st.pcl->GetRect().right);
        for (const stPLACE& st : std::span(tab.begin(), itFin)) {
            tabColonne.push_back(
                {st.pcl->pCastCEChamp(), tabFins[st.avant.nFin], std::ranges::count(tabElements, st.pcl) > 0});
            tabFaits.insert(st.pcl);
        }
    }
}

CChampsAlignes CChampsAlignes::clRejoints(std::span<CEBase* const> tabVenus)
{
    CChampsAlignes cl({});
    cl.m_bPourDeBon = true;
    const CEChamp* pclVoisin = pGetVoisinColonne(tabVenus);
    const LONG nPlace = pclVoisin ? nGetPlaceACote(*pclVoisin) : 0, x = tabVenus.front()->GetPosition().x;
    std::vector<stCHAMP> tab;
    for (CEBase* pcl : nPlace ? tabGetAvec(*tabVenus.front()) : std::vector<CEBase*>()) {
        CEChamp* pclChamp = pcl->bACadreInterne() && pcl->GetPosition().x == x ? pcl->pCastCEChamp() : nullptr;
        const LONG nSienne = pclChamp ? nGetPlaceACote(*pclChamp) : 0;
        if (nSienne == nPlace || (nSienne && std::ranges::count(tabVenus, pcl)))
            tab.push_back({pclChamp, pcl->GetRect().right});
    }
    if (tab.size() > 1) cl.m_tabColonnes.push_back(std::move(tab));
    return cl;
}

std::vector<CEBase*> CChampsAlignes::tabGetElements() const
{
    std::vector<CEBase*> tab;
    for (const auto& tabChamps : m_tabColonnes)
        for (const stCHAMP& st : tabChamps) tab.push_back(st.pcl);
    return tab;
}

// How wide it has to stay for what was seen whole there, or else for a short word as far as it had room for one. Texts
// are seldom as long as they may be, codes always.
static LONG nGetInterieurMini(const CEChamp& clChamp)
{
    constexpr LONG MOT_COURT = 60;
    const LONG nInterne = clChamp.GetRectInterne().nLargeur(), nContenu = nGetLargeurContenu(clChamp);
    if (!nContenu || nContenu > nInterne) return std::min(nInterne, MOT_COURT);
    return bTexteSaisi(clChamp) ? std::max(std::min(nContenu, INTERIEUR_LISIBLE), nContenu * 2 / 3) : nContenu;
}

// Where they stand, with their inner frames, once these begin there; longer captions keep their room. What is typed and
// was seen whole stays so where there is room, for all that end in one line; else texts end there nevertheless.
// Empty where too little were left of one, or one that ends in line with a wider control, such as a total with its
// table, grew past that.
std::vector<std::pair<RECT, RECT>> CChampsAlignes::tabGetPlaces(std::span<const stCHAMP> tabChamps, LONG xInterne)
{
    struct stFIN
    {
        LONG nBesoin = 0, nLibre = std::numeric_limits<LONG>::max();
    };
    const LONG nBord = std::ranges::max(tabChamps, {}, &stCHAMP::nFin).nFin;
    const auto xDe = [=](const CEChamp& cl) {
        RECT rcLibelle{};
        cl.bGetRectLibelle(rcLibelle);
        const LONG x = cl.GetRectInterne().left, nTrop = rcLibelle.nLargeur() - nGetLargeurLibelle(cl);
        return x - std::max(nTrop, LONG{0}) <= xInterne ? xInterne : x;
    };
    std::map<LONG, stFIN> tabFins;
    for (const stCHAMP& st : tabChamps) {
        const RECT rc = st.pcl->GetRect(), rcInterne = st.pcl->GetRectInterne();
        stFIN& stFin = tabFins[st.nFin];
        stFin.nBesoin =
            std::max(stFin.nBesoin, xDe(*st.pcl) + nGetInterieurGarde(*st.pcl) + rc.right - rcInterne.right);
        stFin.nLibre = std::min(stFin.nLibre, rc.right + stGetPlaceLibre(*st.pcl).nDroite);
    }
    std::vector<std::pair<RECT, RECT>> tabPlaces;
    for (const stCHAMP& st : tabChamps) {
        const auto [nBesoin, nLibre] = tabFins[st.nFin];
        RECT rc = st.pcl->GetRect(), rcInterne = st.pcl->GetRectInterne();
        LONG nPlus = std::max<LONG>((nBesoin <= nLibre ? nBesoin : std::min(nLibre, nBord)) - rc.right, 0);
        if (nPlus && bAligneADroite(*st.pcl)) return {};
        if (rc.right > nLibre && bTexteSaisi(*st.pcl)) nPlus = std::min(st.nFin - rc.right, LONG{0});
        rc.right += nPlus;
        rcInterne.right += nPlus;
        const bool bReste = rcInterne.left >= xInterne;
        rcInterne.left = xDe(*st.pcl);
        if (!bReste && rcInterne.nLargeur() < nGetInterieurMini(*st.pcl)) return {};
        tabPlaces.emplace_back(rc, rcInterne);
    }
    return tabPlaces;
}

void CChampsAlignes::Aligne() const
{
    for (std::vector<stCHAMP> tabChamps : m_tabColonnes) {
        std::erase_if(tabChamps, [](const stCHAMP& st) { return !nGetPlaceACote(*st.pcl); });
        struct stICI
        {
            RECT rc;
            LONG xInterne;
            stGEOMETRIELIBELLE stLibelle;
            std::vector<stSUIVILIBELLE> tabSuivis;
        };
        std::vector<stICI> tabIci;
        std::set<LONG> tabFins; // of those that change
        for (const stCHAMP& st : tabChamps) {
            if (st.bChange) tabFins.insert(st.nFin);
            const CEChamp& cl = *st.pcl;
            tabIci.push_back({cl.GetRect(), cl.GetRectInterne().left, {}, cl.m_tabSuivis});
            cl.bSauveGeometrieLibelle(tabIci.back().stLibelle);
        }
        if (!m_bPourDeBon)
            for (const stCHAMP& st : tabChamps) CSuitLibelle::QuitteAutres(*st.pcl);
        std::set<LONG, std::greater<>> tabDebuts;
        for (const stCHAMP& st : tabChamps) tabDebuts.insert(st.pcl->GetRectInterne().left);
        std::vector<std::pair<RECT, RECT>> tabPlaces;
        for (auto it = tabDebuts.begin(); it != tabDebuts.end() && tabPlaces.empty(); ++it)
            tabPlaces = tabGetPlaces(tabChamps, *it);
        for (std::size_t i = 0; i < tabPlaces.size(); ++i) {
            const auto& [rc, rcInterne] = tabPlaces[i];
            CEChamp& clChamp = *tabChamps[i].pcl;
            // Those that don't end in line with one of these stay as they are, also as wide as somebody made them.
            if (!m_bPourDeBon && !tabFins.contains(tabChamps[i].nFin) && rcInterne.left == tabIci[i].xInterne) {
                Revient(clChamp, tabIci[i].rc, tabIci[i].stLibelle);
                clChamp.m_tabSuivis = tabIci[i].tabSuivis;
                continue;
            }
            if (rc == clChamp.GetRect() && rcInterne == clChamp.GetRectInterne()) continue;
            if (m_bPourDeBon)
                clChamp.ModifieRectAvecInterieur(rc, rcInterne);
            else
                CSuitLibelle::SuitAutres(clChamp, rc, rcInterne);
        }
    }
}
