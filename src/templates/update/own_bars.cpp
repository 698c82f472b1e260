#include "templates/update/own_bars.h"

#include "elements/containers/panels/plane_container.h"
#include "elements/window/docked_bars.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "features/layouts/docked_room.h"
#include "modifications/geometry/side_bars.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_places.h"

#include <algorithm>
#include <optional>

std::vector<CEBase*> tabGetBarresPropres(const CEFenetre& clFenetre)
{
    std::vector<CEBase*> tab = tabGetEnfants(clFenetre);
    std::erase_if(tab, [](const CEBase* pcl) {
        return pcl->bACalque() || (pcl->nGetTypeElement() != TYPE_BARREOUTIL && pcl->nGetTypeElement() != TYPE_RUBAN);
    });
    return tab;
}

// How far the template's controls went aside for bars that take that much: those that follow the far side of the window
// tell it there, all others at the near one.
static stPLACEDOCK stGetCedee(const CEFenetre& clFenetre, const stPLACEDOCK& stBarres)
{
    std::optional<LONG> xDebut, yDebut, xFin, yFin;
    const auto Compte = [](std::optional<LONG>& nMoindre, LONG n) { nMoindre = std::min(n, nMoindre.value_or(n)); };
    for (const CEBase* pcl : tabGetEnfants(clFenetre)) {
        const auto rcModele = bTientAuBord(*pcl) || bPlacePropre(*pcl) ? std::nullopt : rcDuModele(*pcl);
        if (!rcModele) continue;
        const RECT rc = pcl->GetRect(), rcNote = pcl->pGetTemplate()->pChercheEntreeElement(pcl)->rc;
        if (rcModele->left == rcNote.left) Compte(xDebut, rc.left - rcModele->left);
        if (rcModele->top == rcNote.top) Compte(yDebut, rc.top - rcModele->top);
        if (rcModele->right != rcNote.right) Compte(xFin, rcModele->right - rc.right);
        if (rcModele->bottom != rcNote.bottom) Compte(yFin, rcModele->bottom - rc.bottom);
    }
    const auto nCedee = [](const std::optional<LONG>& n, LONG nBarres) {
        return std::clamp<LONG>(n.value_or(0), 0, std::max<LONG>(nBarres, 0));
    };
    return {{nCedee(xDebut, stBarres.debut.cx), nCedee(yDebut, stBarres.debut.cy)},
            {nCedee(xFin, stBarres.fin.cx), nCedee(yFin, stBarres.fin.cy)}};
}

CBarresPropres::CBarresPropres(CDocEdite& clDoc)
    : m_clDoc(clDoc), m_tab(tabGetBarresPropres(*clDoc.pGetElementRacine()))
{
    if (m_tab.empty()) return;
    const CEFenetre& clFenetre = *m_clDoc.pGetElementRacine();
    const auto [debut, fin] = stGetCedee(
        clFenetre, stPLACEDOCK::stEntre(rcEntreBarresSans(clFenetre, m_tab), clFenetre.GetZoneEntreBarres()));
    std::vector<CEBase*> tabBandes = tabGetEnfants(clFenetre);
    std::erase_if(tabBandes, [](const CEBase* pcl) { return !bTientAuBord(*pcl); });
    FaitPlaceBords(m_clDoc, {{-debut.cx, -debut.cy}, {-fin.cx, -fin.cy}}, tabBandes, true);
}

void CBarresPropres::Reviennent() const
{
    if (!m_tab.empty()) SuitBords(m_clDoc, m_tab, rcEntreBarresSans(*m_clDoc.pGetElementRacine(), m_tab));
}
