#include "templates/model/template_layer_places.h"

#include "elements/base/element.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/user.h"
#include "templates/model/template_layers.h"

#include <algorithm>
#include <ranges>
#include <tuple>

void DessineMarqueModele(CDC& clDC, const CEBase& clElement, POINT pt)
{
    constexpr int COTE = COTE_MARQUEMODELE;
    constexpr COLORREF HERITE = RGB(255, 255, 60), SURCHARGE = RGB(204, 204, 255);
    if (!clElement.pGetTemplate()) return;
    clDC.FillSolidRect(pt.x, pt.y, COTE, COTE, GetSysColor(COLOR_ACTIVECAPTION));
    clDC.FillSolidRect(pt.x + 1, pt.y + 1, COTE - 2, COTE - 2,
                       clElement.bTesteEtat(ETAT_LIE_MODELE) ? SURCHARGE : HERITE);
}

ePOINTMODELE nTestePoint(const CTemplateBase& clTemplate, POINT pt, CEBase** ppclMembre)
{
    const std::vector<CEBase*> tabMembres = clTemplate.tabGetMembres();
    for (CEBase* pcl : tabMembres | std::views::reverse) {
        if (pcl->bEstInterne() || !pcl->bTesteEtat(ETAT_VISIBLE)) continue;
        const RECT rc = pcl->GetRect();
        if (!PtInRect(&rc, pt)) continue;
        if (ppclMembre) *ppclMembre = pcl;
        return pt.x < rc.left + COTE_MARQUEMODELE && pt.y < rc.top + COTE_MARQUEMODELE ? POINTMODELE_MARQUE
                                                                                       : POINTMODELE_MEMBRE;
    }
    return POINTMODELE_HORS;
}

bool bCalculeZoneLibre(const CTemplateBase& clTemplate, RECT& rcLibre)
{
    std::vector<RECT> tab;
    for (const CEBase* pcl : clTemplate.tabGetMembres()) tab.push_back(pcl->GetRect());
    if (tab.empty()) return false;
    rcLibre = rcZoneLibre(std::move(tab));
    return true;
}

bool CTemplateBase::bGetRectClient(RECT& rc, int) const { return bCalculeZoneLibre(*this, rc); }

namespace {
long long nAire(const RECT& rc) { return static_cast<long long>(rc.nLargeur()) * rc.nHauteur(); }

// Gives up whatever costs less: what lies beside the rectangle, or what lies above or below it.
void Evite(RECT& rc, const RECT& rcObstacle)
{
    const bool bADroite = rcObstacle.left - rc.left > rc.right - rcObstacle.right,
               bEnBas = rcObstacle.top - rc.top > rc.bottom - rcObstacle.bottom;
    const LONG nLargeur = std::max(0, bADroite ? rc.right - rcObstacle.left : rcObstacle.right - rc.left),
               nHauteur = std::max(0, bEnBas ? rc.bottom - rcObstacle.top : rcObstacle.bottom - rc.top);
    const long long nPerteLargeur = static_cast<long long>(rc.nHauteur()) * nLargeur,
                    nPerteHauteur = static_cast<long long>(rc.nLargeur()) * nHauteur;
    if (nPerteHauteur < nPerteLargeur) {
        if (bEnBas)
            rc.bottom = std::min(rc.bottom, rcObstacle.top);
        else
            rc.top = std::max(rc.top, rcObstacle.bottom);
    } else if (bADroite)
        rc.right = rcObstacle.left;
    else
        rc.left = rcObstacle.right;
}
} // namespace

RECT rcZoneLibre(std::vector<RECT> tab)
{
    std::ranges::sort(tab, {}, [](const RECT& rc) { return std::tuple(rc.right, rc.bottom); });
    for (std::size_t i = tab.size(); i-- > 0;)
        if (std::any_of(tab.begin() + static_cast<std::ptrdiff_t>(i) + 1, tab.end(), [&](const RECT& rc) {
                return tab[i].left >= rc.left && tab[i].top >= rc.top && tab[i].bottom <= rc.bottom;
            }))
            tab.erase(tab.begin() + static_cast<std::ptrdiff_t>(i));

    RECT rcTout{};
    for (const RECT& rc : tab) {
        rcTout.right = std::max(rcTout.right, rc.right);
        rcTout.bottom = std::max(rcTout.bottom, rc.bottom);
    }
    RECT rcDepuisGauche = rcTout, rcDepuisDroite = rcTout;
    for (const RECT& rc : tab)
        if (rc.right > rcDepuisGauche.left) Evite(rcDepuisGauche, rc);
    std::ranges::sort(tab, {}, [](const RECT& rc) { return std::tuple(-rc.right, rc.bottom); });
    for (const RECT& rc : tab)
        if (rc.left < rcDepuisDroite.right && rcDepuisDroite.left < rc.right) Evite(rcDepuisDroite, rc);

    const RECT rcLibre = nAire(rcDepuisDroite) > nAire(rcDepuisGauche) ? rcDepuisDroite : rcDepuisGauche;
    constexpr int PART_UTILE = 4;
    if (nAire(rcLibre) >= nAire(rcTout) / PART_UTILE) return rcLibre;
    return rcTout.right > rcTout.bottom ? RECT{0, rcTout.bottom, rcTout.right, rcTout.bottom}
                                        : RECT{rcTout.right, 0, rcTout.right, rcTout.bottom};
}
