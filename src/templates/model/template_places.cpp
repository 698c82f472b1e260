#include "templates/model/template_places.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/anchored_children.h"
#include "elements/base/element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/free_place.h"
#include "objects/layouts/layout_properties.h"
#include "platform/live/interface/anchored_places.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"

#include <algorithm>
#include <functional>
#include <unordered_set>

namespace {
POINT ptCoin(const CEBase& clElement)
{
    const CEBase* pclParent = clElement.pGetParentBase();
    return pclParent->pGetParent() ? pclParent->GetPosition() : POINT{};
}

// Where the template's place leads to in a container that is larger or smaller than the template's.
CPlaceRelative tabDuModele(const CEBase& clElement, const stElementHerite& st, SIZE dedans)
{
    const SIZE ecart{dedans.cx - st.conteneur.cx, dedans.cy - st.conteneur.cy};
    const IObjetVivant& clVivant = *clElement.pGetObjetAssocie();
    const auto tabTaux = CAncresVivantes::tabGetTaux(clVivant, ecart);
    CPlaceRelative tab{st.rc.left, st.rc.top, st.rc.nLargeur(), st.rc.nHauteur()};
    for (std::size_t i = 0; i < tab.size(); i++) {
        if (!tabTaux[i]) continue;
        const LONG nAvant = tab[i];
        tab[i] += MulDiv(i % 2 ? ecart.cy : ecart.cx, tabTaux[i], TAUX_ENTIER);
        if (i >= 2) tab[i] = nDansLimites(clVivant, i == 3, std::max(tab[i], std::min(nAvant, RESTEVIVANT)));
    }
    return tab;
}
} // namespace

CPlaceRelative tabGetPlace(const CEBase& clElement)
{
    if (clElement.pCastCEColonneDeTable()) return {0, 0, clElement.nLitProp(PROP_LARGEURINITIALE), 0};
    const RECT rc = clElement.GetRect();
    const POINT pt = ptCoin(clElement);
    return {rc.left - pt.x, rc.top - pt.y, rc.nLargeur(), rc.nHauteur()};
}

void FixePlace(CEBase& clElement, const CPlaceRelative& tab)
{
    if (tab == tabGetPlace(clElement)) return;
    if (clElement.pCastCEColonneDeTable()) {
        clElement.bEcritProp(PROP_LARGEURINITIALE, tab[2]);
        return;
    }
    const POINT pt = ptCoin(clElement);
    const SIZE avant = GetTailleContenu(clElement);
    clElement.ModifieRect({pt.x + tab[0], pt.y + tab[1], pt.x + tab[0] + tab[2], pt.y + tab[1] + tab[3]});
    AncrePropres(clElement, avant);
}

SIZE GetTailleContenu(const CEBase& clConteneur)
{
    RECT rc; // below or beside the headers
    return clConteneur.pCastCEChampAvecVolet() && clConteneur.bGetRectClient(rc) ? rc.GetTaille()
                                                                                 : GetTailleDedans(clConteneur);
}

void RameneDedans(const CEBase& clConteneur, LONG nPlusEtroit, std::vector<std::pair<CEBase*, RECT>> tabAvant)
{
    const RECT rcClient = rcGetClient(clConteneur);
    std::ranges::stable_sort(tabAvant, std::greater(),
                             [](const auto& st) { return st.second.nLargeur() * st.second.nHauteur(); });
    std::unordered_set<const CEBase*> tabPoses;
    for (const auto& [pcl, rcAvant] : tabAvant) {
        const RECT rc = pcl->GetRect();
        const LONG nLibre = rcClient.right + nPlusEtroit - rcAvant.right, xFin = rcClient.right - nMargeBas(nLibre),
                   nLargeur = xFin - rc.left;
        if (pcl->bACalque() || tabPoses.contains(pcl) || nLibre < 0 || rc.right <= xFin) continue;
        if (nLargeur >= nGetLargeurUtile(*pcl) && (pcl->bACadreInterne() || rc.nLargeur() > xFin - rcClient.left)) {
            pcl->ModifieTaille({nLargeur, rc.nHauteur()}, true);
            continue;
        }
        std::vector<CEBase*> tabEnsemble{pcl};
        std::vector<stOBSTACLE> tabAutres;
        for (const auto& [pclAutre, rcAutre] : tabAvant)
            if (pclAutre == pcl || bSurFond(rcAvant, *pclAutre, rcAutre))
                continue;
            else if (!bSurFond(rcAutre, *pcl, rcAvant))
                tabAutres.push_back({rcAutre, pclAutre->GetRect()});
            else if (!pclAutre->bACalque())
                tabEnsemble.push_back(pclAutre);
        const POINT pt = ptPlaceLibre(rcAvant, rc, tabAutres, {rcClient.left, rcClient.top, xFin, rcClient.bottom},
                                      pcl->bPlateformeMobile());
        const SIZE ecart{pt.x - rc.left, pt.y - rc.top};
        const RECT rcLibre{pt.x, pt.y, pt.x + rc.nLargeur(), pt.y + rc.nHauteur()};
        const bool bLibre = rcLibre.right <= xFin && std::ranges::none_of(tabAutres, [&](const stOBSTACLE& st) {
                                return bSeCroisent(st.rcLa, rcLibre);
                            });
        for (CEBase* pclPose : tabEnsemble) {
            const POINT ptAvant = pclPose->GetPosition();
            if (bLibre) pclPose->Deplace({ptAvant.x + ecart.cx, ptAvant.y + ecart.cy});
            tabPoses.insert(pclPose);
        }
    }
}

static void AncrePropresDe(CEBase& clConteneur, SIZE ecart)
{
    std::vector<std::pair<CEBase*, RECT>> tabAvant;
    for (CEBase* pcl : tabGetEnfants(clConteneur)) {
        if (pcl->bEstChamp()) tabAvant.emplace_back(pcl, pcl->GetRect());
        if (!pcl->bACalque())
            pcl->AppliqueAncrage(ecart.cx, ecart.cy);
        else if (pcl->pCastCEVoletBase())
            AncrePropresDe(*pcl, ecart);
    }
    if (ecart.cx < 0) RameneDedans(clConteneur, -ecart.cx, std::move(tabAvant));
}

void AncrePropres(CEBase& clConteneur, SIZE avant)
{
    const SIZE apres = GetTailleContenu(clConteneur);
    if (apres != avant && !clConteneur.pCastCEChampTableBase())
        AncrePropresDe(clConteneur, {apres.cx - avant.cx, apres.cy - avant.cy});
}

CPlaceRelative tabGetPlaceModele(const CEBase& clElement, const stElementHerite& st)
{
    return tabDuModele(clElement, st, GetTailleDedans(*clElement.pGetParentBase()));
}

void NotePlaceModele(stElementHerite& st, const CEBase& clModele)
{
    if (!bElementAgencable(&clModele) || !clModele.pGetParentBase()) return;
    const auto [x, y, nLargeur, nHauteur] = tabGetPlace(clModele);
    st.rc = {x, y, x + nLargeur, y + nHauteur};
    st.conteneur = GetTailleDedans(*clModele.pGetParentBase());
}

bool bChangeDansModele(const CEBase& clElement, const stElementHerite& stAvant)
{
    const stElementHerite* pst = clElement.pGetTemplate()->pChercheEntreeElement(&clElement);
    return pst && stAvant.conteneur != SIZE{} && clElement.bEstChamp() &&
           tabDuModele(clElement, stAvant, pst->conteneur) != tabDuModele(clElement, *pst, pst->conteneur);
}

SIZE GetTailleRacine(const CEBase& clRacine, SIZE tailleAvant, SIZE tailleApres)
{
    const SIZE taille = clRacine.GetTaille();
    const CHeritage* pclHeritage = clRacine.pGetLienModele();
    const auto nApres = [&](int nId, LONG SIZE::*pn) {
        const LONG n = taille.*pn, nVoulue = n + tailleApres.*pn - tailleAvant.*pn;
        if (n == tailleAvant.*pn) return nVoulue;
        if (!clRacine.bEstChamp() || (pclHeritage && pclHeritage->bEstSurcharge(nId, 0))) return n;
        return std::max(nVoulue, std::min(n, tailleApres.*pn)); // one that was squeezed there stays usable
    };
    SIZE apres{nApres(PROP_LARGEURINITIALE, &SIZE::cx), nApres(PROP_HAUTEURINITIALE, &SIZE::cy)};
    if (clRacine.bEstChamp() && taille.cx != tailleAvant.cx)
        apres.cx = std::min(
            apres.cx, std::max(taille.cx, GetTailleDedans(*clRacine.pGetParentBase()).cx - tabGetPlace(clRacine)[0]));
    return apres;
}

std::optional<RECT> rcDuModele(const CEBase& clElement)
{
    const CTemplateBase* pclTemplate = clElement.pGetTemplate();
    const stElementHerite* pst = pclTemplate ? pclTemplate->pChercheEntreeElement(&clElement) : nullptr;
    if (!pst || pst->conteneur == SIZE{}) return std::nullopt;
    const auto [x, y, nLargeur, nHauteur] = tabGetPlaceModele(clElement, *pst);
    return RECT{x, y, x + nLargeur, y + nHauteur};
}

bool bPlacePropre(const CEBase& clElement)
{
    constexpr int PLACE[] = {PROP_XINITIAL, PROP_YINITIAL, PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE};
    const CHeritage* pclHeritage = clElement.pGetLienModele();
    return !clElement.bACalque() ||
           (pclHeritage && std::ranges::any_of(PLACE, [=](int nId) { return pclHeritage->bEstSurcharge(nId, 0); }));
}
