#include "templates/update/own_contents.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/anchored_children.h"
#include "elements/base/element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
#include "features/layouts/container_growth.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/free_place.h"
#include "module/services/static_registrations.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"

#include <algorithm>
#include <optional>
#include <tuple>
#include <unordered_set>

void Agrandit(CEBase& cl, SIZE plus, bool bAncre)
{
    if (plus == SIZE{}) return;
    std::vector<std::pair<CEBase*, CPlaceRelative>> tabAvant;
    if (bAncre)
        for (CEBase* pcl : tabGetEnfants(cl)) tabAvant.emplace_back(pcl, tabGetPlace(*pcl));
    cl.ModifieTaille({cl.GetTaille().cx + plus.cx, cl.GetTaille().cy + plus.cy}, bAncre);
    for (const auto& [pcl, tabPlace] : tabAvant) // what hadn't followed it is where its template has it already
        if (const auto& [x, y, nLargeur, nHauteur] = tabPlace;
            rcDuModele(*pcl) == RECT{x, y, x + nLargeur, y + nHauteur})
            FixePlace(*pcl, tabPlace);
    if (CHeritage* pclHeritage = cl.pGetLienModele()) {
        const RECT& rc = pclHeritage->GetRectSauve();
        pclHeritage->FixeRectSauve({rc.left, rc.top, rc.right + plus.cx, rc.bottom + plus.cy});
    }
}

void FixePlace(CEBase& clElement, const CPlaceRelative& tab)
{
    if (tab == tabGetPlace(clElement)) return;
    if (clElement.pCastCEColonneDeTable()) {
        clElement.bEcritProp(PROP_LARGEURINITIALE, tab[2]);
        return;
    }
    const RECT rc = clElement.GetRect();
    const CPlaceRelative tabAvant = tabGetPlace(clElement);
    const POINT pt{rc.left - tabAvant[0], rc.top - tabAvant[1]}; // the corner of its container
    const SIZE avant = GetTailleContenu(clElement);
    if (clElement.pCastCEChampTableBase()) clElement.ModifieTaille({tab[2], tab[3]}, true); // with its columns
    clElement.ModifieRect({pt.x + tab[0], pt.y + tab[1], pt.x + tab[0] + tab[2], pt.y + tab[1] + tab[3]});
    AncrePropres(clElement, avant);
}

SIZE GetTailleContenu(const CEBase& clConteneur)
{
    RECT rc; // below or beside the headers
    return clConteneur.pCastCEChampAvecVolet() && clConteneur.bGetRectClient(rc) ? rc.GetTaille()
                                                                                 : GetTailleDedans(clConteneur);
}

// A list or tabs of the window's below that, but not so far down, become lower, and leave a row above them.
static std::optional<POINT> ptAuDessusDeListe(const RECT& rc, LONG yAvant,
                                              const std::vector<std::pair<CEBase*, RECT>>& tabVoisins)
{
    const LONG nRang = rc.nHauteur() + stGetEspacement(false).nEcartY;
    CEBase* pclListe = nullptr;
    for (const auto& [pcl, rcAvant] : tabVoisins) {
        const RECT rcAutre = pcl->GetRect();
        if (pcl->bACalque() || rcAutre.top < rc.bottom || rcAutre.top >= yAvant || nGetJeu(*pcl) < nRang) continue;
        pclListe = pcl;
        yAvant = rcAutre.top;
    }
    if (!pclListe) return std::nullopt;
    const RECT rcListe = pclListe->GetRect();
    pclListe->Deplace({rcListe.left, rcListe.top + nRang});
    pclListe->ModifieTaille({rcListe.nLargeur(), rcListe.nHauteur() - nRang}, true);
    return POINT{rcListe.left, rcListe.top};
}

bool bRameneDedans(const CEBase& clConteneur, LONG nPlusEtroit, CContenuAvant tabAvant)
{
    bool bTous = true;
    const RECT rcClient = rcGetClient(clConteneur);
    std::ranges::stable_sort(
        tabAvant, {}, [](const auto& st) { return std::tuple(-st.second.nHauteur(), st.second.top, st.second.left); });
    std::unordered_set<const CEBase*> tabPoses;
    for (const auto& [pcl, rcAvant] : tabAvant) {
        const RECT rc = pcl->GetRect();
        const LONG nLibre = rcClient.right + nPlusEtroit - rcAvant.right, xFin = rcClient.right - nMargeBas(nLibre),
                   nLargeur = xFin - rc.left;
        if (pcl->bACalque() || tabPoses.contains(pcl) || nLibre < 0 || rc.right <= xFin) continue;
        if (rc.nLargeur() > xFin - rcClient.left ? RESTE * nLargeur >= rc.nLargeur()
                                                 : pcl->bACadreInterne() && nLargeur >= nGetLargeurUtile(*pcl))
        {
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
        POINT pt = ptPlaceLibre(rcAvant, rc, tabAutres, {rcClient.left, rcClient.top, xFin, rcClient.bottom},
                                pcl->bPlateformeMobile());
        const RECT rcLibre{pt.x, pt.y, pt.x + rc.nLargeur(), pt.y + rc.nHauteur()};
        const bool bLibre = rcLibre.right <= xFin && std::ranges::none_of(tabAutres, [&](const stOBSTACLE& st) {
                                return bSeCroisent(st.rcLa, rcLibre);
                            });
        const auto ptListe = ptAuDessusDeListe(rc, bLibre ? pt.y : SANS_LIMITE, tabAvant);
        bTous &= bLibre || ptListe;
        pt = ptListe.value_or(bLibre ? pt : POINT{rc.left, rc.top});
        for (CEBase* pclPose : tabEnsemble) {
            const POINT ptAvant = pclPose->GetPosition();
            pclPose->Deplace({ptAvant.x + pt.x - rc.left, ptAvant.y + pt.y - rc.top});
            tabPoses.insert(pclPose);
        }
    }
    return bTous;
}

// With its panes, each with what they hold and where that was.
using CContenus = std::vector<std::pair<CEBase*, CContenuAvant>>;
static void AncrePropresDe(CEBase& clConteneur, SIZE ecart, CContenus& tabContenus)
{
    CContenuAvant tabAvant;
    for (CEBase* pcl : tabGetEnfants(clConteneur)) {
        if (pcl->bEstChamp()) tabAvant.emplace_back(pcl, pcl->GetRect());
        if (!pcl->bACalque())
            pcl->AppliqueAncrage(ecart.cx, ecart.cy);
        else if (pcl->pCastCEVoletBase())
            AncrePropresDe(*pcl, ecart, tabContenus);
    }
    tabContenus.emplace_back(&clConteneur, std::move(tabAvant));
}

// By how much its window has to become larger for it to have that room again.
static SIZE GetPlusPour(const CEBase& clConteneur, SIZE manque)
{
    const CEBase* pclParent = clConteneur.pGetParentBase();
    const stANCRAGE st = stANCRAGE::stLit(clConteneur);
    const bool bFenetre = pclParent && pclParent->pCastCEFenetre() && !pclParent->bPlateformeMobile(),
               bLargeur = st.nBits & ANCRAGE_LARGEUR && st.nTauxLargeur == TAUX_ENTIER,
               bHauteur = st.nBits & ANCRAGE_HAUTEUR && st.nTauxHauteur == TAUX_ENTIER;
    return {bFenetre && bLargeur ? manque.cx : 0, bFenetre && bHauteur ? manque.cy : 0};
}

void AncrePropres(CEBase& clConteneur, SIZE avant)
{
    const SIZE apres = GetTailleContenu(clConteneur), moins{avant.cx - apres.cx, avant.cy - apres.cy};
    if (moins == SIZE{} || clConteneur.pCastCEChampTableBase()) return;
    CContenus tabContenus;
    AncrePropresDe(clConteneur, {-moins.cx, -moins.cy}, tabContenus);
    CContenuAvant tabAncres;
    SIZE manque{};
    for (const auto& [pclConteneur, tabAvant] : tabContenus)
        for (const LONG yFin = rcGetClient(*pclConteneur).bottom; const auto& [pcl, rcAvant] : tabAvant) {
            tabAncres.emplace_back(pcl, pcl->GetRect());
            if (!pcl->bACalque() && pcl->GetRect().bottom > yFin && rcAvant.bottom <= yFin + moins.cy)
                manque.cy = moins.cy;
        }
    for (auto& [pclConteneur, tabAvant] : tabContenus)
        if (moins.cx > 0 && !bRameneDedans(*pclConteneur, moins.cx, std::move(tabAvant))) manque.cx = moins.cx;
    const SIZE plus = GetPlusPour(clConteneur, manque);
    if (plus == SIZE{}) return;
    for (const auto& [pcl, rc] : tabAncres) {
        if (!plus.cx || pcl->GetRect() == rc) continue;
        pcl->ModifieTaille(rc.GetTaille(), true);
        pcl->Deplace({rc.left, rc.top});
    }
    CEBase& clFenetre = *clConteneur.pGetParentBase();
    const SIZE taille = clFenetre.GetTaille();
    clFenetre.ModifieTaille({taille.cx + plus.cx, taille.cy + plus.cy}, true);
}
