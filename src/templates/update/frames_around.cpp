#include "templates/update/frames_around.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/window/edge_bands.h"
#include "features/layouts/followed_room.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/type_codes.h"
#include "templates/update/own_contents.h"

#include <algorithm>

// With all that lies in their container.
template <class F>
static void PourChaqueCadre(const CObjetFenetre& clObjet, const F& f)
{
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (pcl->nGetTypeElement() == TYPE_FORME && pcl->bTesteEtat(ETAT_VISIBLE) && !nGetAncrageBande(*pcl))
            f(*pcl, tabGetEnfants(*pcl->pGetParentBase()));
}

static bool bEntoure(const CEBase& clCadre, const CEBase& cl)
{
    return cl.bEstChamp() && cl.GetRect() != clCadre.GetRect() && bDedans(cl.GetRect(), clCadre.GetRect());
}

void CCadres::Note(const CObjetFenetre& clObjet, CPoses& tabPoses)
{
    PourChaqueCadre(clObjet, [&](const CEBase& clCadre, const std::vector<CEBase*>& tabVoisins) {
        for (const CEBase* pcl : tabVoisins) {
            if (!bEntoure(clCadre, *pcl)) continue;
            const std::uint64_t qw = clCadre.qwGetIdentifiantUnique();
            tabPoses.emplace(qw, pcl->qwGetIdentifiantUnique());
            stAVANTCADRE& st = m_tab.try_emplace(qw, stAVANTCADRE{MARGE, clCadre.bACalque()}).first->second;
            st.nLibre = std::min(st.nLibre, clCadre.GetRect().bottom - pcl->GetRect().bottom);
            st.bModele |= pcl->bACalque();
        }
    });
}

std::vector<CCadres::stCADRE> CCadres::tabGet(const CObjetFenetre& clObjet, CPoses& tabPoses) const
{
    std::vector<stCADRE> tab;
    PourChaqueCadre(clObjet, [&](CEBase& clCadre, const std::vector<CEBase*>& tabVoisins) {
        const std::uint64_t qwCadre = clCadre.qwGetIdentifiantUnique();
        const auto it = m_tab.find(qwCadre);
        if (it == m_tab.end()) return;
        stCADRE& st = tab.emplace_back(&clCadre);
        for (CEBase* pcl : tabVoisins) {
            const std::uint64_t qw = pcl->qwGetIdentifiantUnique();
            if (pcl->bACalque() ? !it->second.bModele || !bEntoure(clCadre, *pcl) : !tabPoses.contains({qwCadre, qw}))
                continue;
            st.tabDedans.push_back(pcl);
            tabPoses.emplace(qwCadre, qw);
            tabPoses.emplace(qw, qwCadre); // it doesn't cover the frame
        }
    });
    std::ranges::sort(tab, {}, [](const stCADRE& st) { return st.pcl->GetTaille().cy; });
    return tab;
}

bool CCadres::bGrandit(const stCADRE& st) const
{
    LONG yFin = 0;
    for (const CEBase* pcl : st.tabDedans) yFin = std::max(yFin, pcl->GetRect().bottom);
    const LONG nPlus = yFin + m_tab.at(st.pcl->qwGetIdentifiantUnique()).nLibre - st.pcl->GetRect().bottom;
    if (st.tabDedans.empty() || nPlus <= 0) return false;
    Agrandit(*st.pcl, {0, nPlus}, false);
    return true;
}
