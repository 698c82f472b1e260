#include "templates/update/needed_size.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/layout_parameters.h"
#include "objects/layouts/layout_manager.h"
#include "platform/live/interface/anchored_places.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_places.h"
#include "templates/update/control_replacement.h"
#include "templates/update/followed_neighbours.h"
#include "templates/update/own_contents.h"

#include <algorithm>
#include <cstdint>
#include <unordered_set>

// Such as a field on tabs of the template's.
static bool bTientPropres(CEBase& cl)
{
    return std::ranges::any_of(tabGetArbre(cl), [](const CEBase* pcl) { return pcl->bEstChamp() && !pcl->bACalque(); });
}

CTailleNecessaire::CTailleNecessaire(const CEBase& clRacine, const CEBase& clRacineModele,
                                     const std::deque<CMajChampElem>& tabElems, const CTemplateBase* pclPrecedent,
                                     const CVoisinsSuivis& clVoisins)
{
    std::vector<const IObjetVivant*> tabPropres, tabModele;
    std::unordered_set<std::uint64_t> tabSuivent; // they go with the control of the template before them
    for (const auto& [qw, st] : clVoisins.tabGet())
        if (st.eCote == CVoisinsSuivis::DERRIERE && (st.bModele || tabSuivent.contains(st.qwAvant)))
            tabSuivent.insert(qw);
    const auto bVu = [rcClient = rcGetClient(clRacine)](const CEBase& cl) { return bDedans(cl.GetRect(), rcClient); };
    for (CEBase* pcl : tabGetEnfants(clRacine))
        if (pcl->bEstChamp() && !tabSuivent.contains(pcl->qwGetIdentifiantUnique()) &&
            (bPlacePropre(*pcl) || bTientPropres(*pcl)) && bVu(*pcl))
            tabPropres.push_back(pcl->pGetObjetAssocie());
    const auto bChange = [&](const CMajChampElem& cl) {
        const stElementHerite* pst = pclPrecedent ? pclPrecedent->pChercheEntreeElement(cl.pclAncien) : nullptr;
        stElementHerite stApres;
        NotePlaceModele(stApres, *cl.pclGabarit);
        return !pst || bChangeDansModele(*cl.pclAncien, *pst, stApres);
    };
    for (const CMajChampElem& cl : tabElems)
        if (cl.pclGabarit->bEstChamp() && cl.pclGabarit->pGetParentBase() == &clRacineModele &&
            (!cl.pclAncien || (!bPlacePropre(*cl.pclAncien) && bVu(*cl.pclAncien) && bChange(cl))))
            tabModele.push_back(cl.pclGabarit->pGetObjetAssocie());
    m_stPropres = stGetBesoin(clRacine, tabPropres);
    m_stModele = stGetBesoin(clRacineModele, tabModele);
    const auto bSuit = [&](std::size_t i) {
        return std::ranges::any_of(tabModele, [=](auto* pcl) { return CAncresVivantes::tabGetTaux(*pcl, {1, 1})[i]; });
    };
    if (!bSuit(2)) m_stModele.taille.cx = std::min(m_stModele.taille.cx, m_stModele.necessaire.cx + MARGE);
    if (!bSuit(3)) m_stModele.taille.cy = std::min(m_stModele.taille.cy, m_stModele.necessaire.cy + MARGE);
}

CTailleNecessaire::stBESOIN CTailleNecessaire::stGetBesoin(const CEBase& clRacine,
                                                           const std::vector<const IObjetVivant*>& tab)
{
    if (tab.empty()) return {};
    const IObjetVivant& clVivant = *clRacine.pGetObjetAssocie();
    const SIZE client = clRacine.GetRectLocal().GetTaille(), taille = clRacine.GetTaille(),
               cadre{taille.cx - client.cx, taille.cy - client.cy};
    SIZE fin = client; // with all that is cut by its edge
    for (const IObjetVivant* pcl : tab)
        if (const RECT rc = rcDansParent(*pcl); rc.left < client.cx && rc.top < client.cy)
            fin = {std::max(fin.cx, rc.right), std::max(fin.cy, rc.bottom)};
    return {{nGetLargeurNecessaire(clVivant, fin.cx, tab) + cadre.cx,
             nGetHauteurNecessaire(clVivant, fin.cy, tab) + cadre.cy},
            taille};
}

SIZE CTailleNecessaire::GetAuMoins(SIZE taille) const
{
    SIZE apres = taille;
    for (const stBESOIN& st : {m_stPropres, m_stModele})
        for (LONG SIZE::*pn : {&SIZE::cx, &SIZE::cy})
            if (taille.*pn < st.necessaire.*pn) apres.*pn = std::max(apres.*pn, st.taille.*pn);
    return apres;
}

void CTailleNecessaire::NotePlus(SIZE taille, SIZE plus)
{
    m_plus = plus;
    m_voulue = {taille.cx - plus.cx, taille.cy - plus.cy};
}

void CTailleNecessaire::Rend(CEBase& clRacine, CTemplateBase& clNouveau, bool bRetour) const
{
    const SIZE taille = clRacine.GetTaille();
    const LONG nPlusLarge = std::min(m_plus.cx, taille.cx - m_voulue.cx),
               nPlusHaut = bRetour && m_nModele ? taille.cy - *m_nModele : std::min(m_plus.cy, taille.cy - m_voulue.cy);
    if (nPlusLarge <= 0 && nPlusHaut <= 0) return;
    std::vector<const IObjetVivant*> tab;
    for (const CEBase* pcl : tabGetEnfants(clRacine))
        if (pcl->bEstChamp()) tab.push_back(pcl->pGetObjetAssocie());
    const SIZE necessaire = stGetBesoin(clRacine, tab).necessaire,
               libre{taille.cx - necessaire.cx, taille.cy - necessaire.cy};
    const bool bSeule = !clRacine.pGetFenetre()->clGetAgencements().bAAgencements(); // another layout needs all or none
    const LONG nMoinsLarge = bSeule && libre.cx >= nPlusLarge ? nPlusLarge : 0, nMoinsHaut = libre.cy >= nPlusHaut
                                                                                                 ? nPlusHaut
                                                                                             : bSeule ? libre.cy - MARGE
                                                                                                      : 0;
    const SIZE moins{std::max<LONG>(nMoinsLarge, 0), std::max<LONG>(nMoinsHaut, 0)};
    if (moins == SIZE{}) return;
    Agrandit(clRacine, {-moins.cx, -moins.cy}, true);
    for (LONG SIZE::*pn : {&SIZE::cx, &SIZE::cy})
        clNouveau.m_plus.*pn = std::max<LONG>(clNouveau.m_plus.*pn - moins.*pn, 0);
}
