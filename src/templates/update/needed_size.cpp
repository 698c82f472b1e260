/*
 * Works out how large a window or instance must be for an update and takes back afterwards what
 * turned out not to be needed. The constructor turns the controls of both sides into pairs of a
 * needed size and the size to take if that isn't reached; GetAuMoins applies them to a proposed
 * size. NotePlus then records the surplus that is there for the time being. Rend comes last, when
 * all controls have their places, because it measures the need again from what the container
 * really holds.
 */
#include "templates/update/needed_size.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/edge_bands.h"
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
    std::vector<const IObjetVivant*> tabPropres;
    std::vector<const CEBase*> tabModele;
    std::unordered_set<std::uint64_t> tabSuivent; // they go with the control of the template before them
    // A single pass: a control behind another one of the window's own counts only if tabGet has
    // given that one earlier.
    for (const auto& [qw, st] : clVoisins.tabGet())
        if (st.eCote == CVoisinsSuivis::DERRIERE && (st.bModele || tabSuivent.contains(st.qwAvant)))
            tabSuivent.insert(qw);
    // Tested against the client area before the update, so what was already out of sight doesn't
    // make the window larger.
    const auto bVu = [rcClient = rcGetClient(clRacine)](const CEBase& cl) { return bDedans(cl.GetRect(), rcClient); };
    for (CEBase* pcl : tabGetEnfants(clRacine))
        if (pcl->bEstChamp() && !tabSuivent.contains(pcl->qwGetIdentifiantUnique()) &&
            (bPlacePropre(*pcl) || bTientPropres(*pcl)) && bVu(*pcl))
            tabPropres.push_back(pcl->pGetObjetAssocie());
    // Without a preceding template or an entry in it there is nothing to compare with, and the
    // control counts as changed. It needs pclAncien, which the condition below tests first.
    const auto bChange = [&](const CMajChampElem& cl) {
        const stElementHerite* pst = pclPrecedent ? pclPrecedent->pChercheEntreeElement(cl.pclAncien) : nullptr;
        stElementHerite stApres;
        NotePlaceModele(stApres, *cl.pclGabarit);
        return !pst || bChangeDansModele(*cl.pclAncien, *pst, stApres);
    };
    for (const CMajChampElem& cl : tabElems)
        if (cl.pclGabarit->bEstChamp() && cl.pclGabarit->pGetParentBase() == &clRacineModele &&
            (!cl.pclAncien || (!bPlacePropre(*cl.pclAncien) && bVu(*cl.pclAncien) && bChange(cl))))
            tabModele.push_back(cl.pclGabarit);
    // The first pair is for the window's own controls, with its present size as the one to take:
    // that is how it keeps its size.
    m_tabBesoins.push_back(stGetBesoin(clRacine, tabPropres));
    // As large as the template for what follows that side, and no larger than needed for the rest. A band is as long as
    // any window.
    struct stSENS
    {
        LONG SIZE::*pn;
        std::size_t nTaux;
        int nBande;
    };
    // Each direction is handled twice, for controls with a rate there and for those without, which
    // gives four more pairs.
    for (const auto& [pn, nTaux, nBande] : {stSENS{&SIZE::cx, 2, ANCRAGE_LARGEUR}, {&SIZE::cy, 3, ANCRAGE_HAUTEUR}})
        for (const bool bSuit : {true, false}) {
            std::vector<const IObjetVivant*> tab;
            for (const CEBase* pcl : tabModele)
                if (const IObjetVivant* pclVivant = pcl->pGetObjetAssocie();
                    (CAncresVivantes::tabGetTaux(*pclVivant)[nTaux] != 0) == bSuit &&
                    !(nGetAncrageBande(*pcl) & nBande))
                    tab.push_back(pclVivant);
            const auto [necessaire, taille] = stGetBesoin(clRacineModele, tab);
            stBESOIN& st = m_tabBesoins.emplace_back();
            // Only this direction is filled in; the other stays zero, and no size is smaller than
            // that.
            st.necessaire.*pn = necessaire.*pn;
            // With a template 600 wide of which 420 are needed, controls that follow the side ask
            // for 600, the others for 420 and what nMargeBas gives for the remaining 180.
            st.taille.*pn = bSuit ? taille.*pn : necessaire.*pn + nMargeBas(taille.*pn - necessaire.*pn);
        }
}

CTailleNecessaire::stBESOIN CTailleNecessaire::stGetBesoin(const CEBase& clRacine,
                                                           const std::vector<const IObjetVivant*>& tab)
{
    // Zero in both, so GetAuMoins finds nothing to enlarge.
    if (tab.empty()) return {};
    const IObjetVivant& clVivant = *clRacine.pGetObjetAssocie();
    const SIZE client = clRacine.GetRectLocal().GetTaille(), taille = clRacine.GetTaille(),
               cadre{taille.cx - client.cx, taille.cy - client.cy};
    // In a client area of 400 x 300, a field at 380..450 moves the end to 450. One that begins at
    // 400 or beyond is left out.
    SIZE fin = client; // with all that is cut by its edge
    for (const IObjetVivant* pcl : tab)
        if (const RECT rc = rcDansParent(*pcl); rc.left < client.cx && rc.top < client.cy)
            fin = {std::max(fin.cx, rc.right), std::max(fin.cy, rc.bottom)};
    // The first one's offset is used for all, so they must share one origin. It is added for the
    // calculation and taken off again, and the frame is added to get an outer size.
    const POINT pt = tab.front()->GetDecalage(); // where an instance holds them in its window
    return {{nGetLargeurNecessaire(clVivant, pt.x + fin.cx, tab) - pt.x + cadre.cx,
             nGetHauteurNecessaire(clVivant, pt.y + fin.cy, tab) - pt.y + cadre.cy},
            taille};
}

SIZE CTailleNecessaire::GetPourTous(const CEBase& clRacine)
{
    std::vector<const IObjetVivant*> tab;
    for (const CEBase* pcl : tabGetEnfants(clRacine))
        if (pcl->bEstChamp()) tab.push_back(pcl->pGetObjetAssocie());
    return stGetBesoin(clRacine, tab).necessaire;
}

SIZE CTailleNecessaire::GetAuMoins(SIZE taille) const
{
    // Each pair is compared with the size passed in, not with what earlier pairs made of it, so
    // their order doesn't matter. For a width of 300, the pairs 350/600 and 320/340 give 600; for
    // 400 neither applies.
    SIZE apres = taille;
    for (const stBESOIN& st : m_tabBesoins)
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
    const bool bSeule = !clRacine.pGetFenetre()->clGetAgencements().bAAgencements(); // another layout needs all or none
    // The template's surplus can't exceed what the window really has beyond the wanted size. The
    // limits require that m_plus isn't negative here.
    for (LONG SIZE::*pn : {&SIZE::cx, &SIZE::cy})
        if (bSeule) clNouveau.m_plus.*pn = std::clamp<LONG>(taille.*pn - m_voulue.*pn, 0, clNouveau.m_plus.*pn);
    // What may go is the smaller of the planned surplus and the one still there. After a return
    // the height may instead go down to that of the template.
    const SIZE plus{std::min(m_plus.cx, taille.cx - m_voulue.cx),
                    bRetour && m_nModele ? taille.cy - *m_nModele : std::min(m_plus.cy, taille.cy - m_voulue.cy)};
    if (plus.cx <= 0 && plus.cy <= 0) return;
    const SIZE necessaire = GetPourTous(clRacine);
    SIZE moins{};
    for (LONG SIZE::*pn : {&SIZE::cx, &SIZE::cy}) {
        const LONG nLibre = taille.*pn - necessaire.*pn;
        // With a surplus of 80, free room of 100 gives back all 80. Free room of 50 gives back 50
        // less its margin if there is one layout, and nothing if there are others.
        moins.*pn = std::max<LONG>(nLibre >= plus.*pn ? plus.*pn : bSeule ? nLibre - nMargeBas(nLibre) : 0, 0);
    }
    if (moins == SIZE{}) return;
    Agrandit(clRacine, {-moins.cx, -moins.cy}, true);
    // The recorded surplus shrinks by the same amount, so that it still fits the new size.
    for (LONG SIZE::*pn : {&SIZE::cx, &SIZE::cy})
        clNouveau.m_plus.*pn = std::max<LONG>(clNouveau.m_plus.*pn - moins.*pn, 0);
}
