#include "editing/trackers/scroll_bar_tracker.h"

#include "base/drawing/saved_dc.h"
#include "base/ui/deferred_procedures.h"
#include "base/ui/zoom.h"
#include "editing/layers/layers.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/settings.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/user.h"

#include <algorithm>

int CAscenseurVivant::nGetZone() const { return m_bVertical ? ZONE_ASCENSEURV : ZONE_ASCENSEURH; }

bool CAscenseurVivant::bGetRect(RECT& rc) const { return m_clVivant.bGetRectZone(nGetZone(), -1, rc); }

int CAscenseurVivant::nGetEpaisseur() const { return EPAISSEUR_ASCENSEUR; }

RECT CAscenseurVivant::rcGetPartie(int nPartie) const
{
    RECT rc;
    m_clVivant.bGetRectZone(nGetZone(), nPartie, rc);
    return rc;
}

int CAscenseurVivant::nGetPage() const
{
    RECT rc;
    m_clVivant.bGetRectZone(ZONE_VUE, -1, rc);
    return nLongueur(rc);
}

int CAscenseurVivant::nGetMax() const
{
    SIZE taille;
    m_clVivant.bGetTailleContenu(taille);
    return std::max(0, nLong({taille.cx, taille.cy}) - nGetPage());
}

int CAscenseurVivant::nGetPosition() const
{
    return std::clamp(m_clVivant.nReglage(m_bVertical ? REGLAGE_DEFILEMENTV : REGLAGE_DEFILEMENTH), 0, nGetMax());
}

void CAscenseurVivant::FixePosition(int nPosition)
{
    m_clVivant.FixeReglage(m_bVertical ? REGLAGE_DEFILEMENTV : REGLAGE_DEFILEMENTH,
                           std::clamp(nPosition, 0, nGetMax()));
}

int CAscenseurVivant::nPartieSousPoint(POINT pt) const
{
    const stZONEVIVANTE stZone = m_clVivant.stZoneSousPoint(pt);
    return stZone.nZone == nGetZone() ? stZone.nIndice : -1;
}

int CAscenseurVivant::nPositionApresGlisse(int nDepart, POINT ptDe, POINT ptA) const
{
    const int nCourse = nLongueur(rcGetPartie(ASCENSEUR_PAGEAVANT)) + nLongueur(rcGetPartie(ASCENSEUR_PAGEAPRES));
    return nCourse > 0 ? nDepart + MulDiv(nLong(ptA) - nLong(ptDe), nGetMax(), nCourse) : nDepart;
}

void CAscenseurVivant::Clique(POINT pt)
{
    RECT rc;
    if (!bGetRect(rc)) return;
    const int nPosition = nGetPosition(), nLigne = std::max(1, nGetMax() / (nLongueur(rc) + 1));
    const RECT rcCurseur = rcGetPartie(ASCENSEUR_CURSEUR);
    const POINT ptMilieu{(rcCurseur.left + rcCurseur.right) / 2, (rcCurseur.top + rcCurseur.bottom) / 2};
    const int tabPositions[] = {nPosition - nLigne, nPosition - nGetPage(),
                                nPositionApresGlisse(nPosition, ptMilieu, pt), nPosition + nGetPage(),
                                nPosition + nLigne};
    if (const int nPartie = nPartieSousPoint(pt); nPartie >= 0) FixePosition(tabPositions[nPartie]);
}

// ---- The mouse ------------------------------------------------------------------------------------------------------

void CAscenceurTracker::DessineCadres(CDC& clDC, const RECT& rcElement, const RECT& rcContenu)
{
    const CEtatDC clEtat(&clDC);
    clDC.DrawFocusRect(&rcElement);
    clDC.ExcludeClipRect(&rcElement);
    clDC.DrawFocusRect(&rcContenu);
}

namespace {
template <class F>
class CDessinCalque final : public CCalque::IDessin
{
public:
    explicit CDessinCalque(F fDessine) : m_fDessine(fDessine) {}
    void Appelle(CDC& clDC) override { m_fDessine(clDC); }

private:
    F m_fDessine;
};
} // namespace

bool CAscenceurTracker::Suit(CWnd* pclCalque, POINT pt)
{
    auto* pclPoignees = dynamic_cast<CCalquePoignee*>(pclCalque);
    const RECT rcElement = GetRectElement();
    const int nPartie = m_clAscenseur.nPartieSousPoint({pt.x - rcElement.left, pt.y - rcElement.top});
    if (!pclPoignees || nPartie < 0) return true;

    const CTReference<CCalque::IDessin> clCadres(new CDessinCalque([&](CDC& clDC) {
        RECT rc = rcElement, rcContenu = GetRectContenu();
        ZoomRect(rc, pclPoignees->nGetZoom());
        ZoomRect(rcContenu, pclPoignees->nGetZoom());
        DessineCadres(clDC, rc, rcContenu);
    }));
    const bool bPoignees = pclPoignees->bPoigneesVisibles();
    pclPoignees->FixePoigneesVisibles(false);
    pclPoignees->AjouteDessin(clCadres.pclGet());
    pclPoignees->InvalideRect();

    const eGLISSE eFin = nPartie == ASCENSEUR_CURSEUR ? eSuitCurseur(pclCalque, pt) : eRepete(pclCalque, pt, nPartie);
    if (eFin == eGLISSE::PERDU) return false;
    pclPoignees->RetireDessin(clCadres.pclGet());
    pclPoignees->FixePoigneesVisibles(bPoignees);
    pclPoignees->InvalideRect();
    return true;
}

eGLISSE CAscenceurTracker::eSuitCurseur(CWnd* pclCalque, POINT pt)
{
    const int nDepart = m_clAscenseur.nGetPosition();
    const eGLISSE eFin = eSuitSouris(pclCalque, [&](POINT ptSouris) {
        RECT rc = GetRectContenu();
        m_clAscenseur.FixePosition(m_clAscenseur.nPositionApresGlisse(nDepart, pt, ptSouris));
        for (const RECT& rcAutre : {GetRectContenu(), GetRectElement()}) UnionRect(&rc, &rc, &rcAutre);
        return rc;
    });
    if (eFin == eGLISSE::ANNULE) m_clAscenseur.FixePosition(nDepart);
    return eFin;
}

// An arrow or the area beside the thumb goes on while it is held, as long as the mouse is over it.
eGLISSE CAscenceurTracker::eRepete(CWnd* pclCalque, POINT pt, int nPartie)
{
    constexpr UINT PREMIERE_PAUSE = 400, PAUSE = 50;
    const auto Avance = [&] {
        const RECT rc = GetRectElement();
        const POINT ptDansChamp{pt.x - rc.left, pt.y - rc.top};
        if (m_clAscenseur.nPartieSousPoint(ptDansChamp) == nPartie) m_clAscenseur.Clique(ptDansChamp);
    };
    Avance();
    std::function<void()> fSuite;
    CProcDiffere clSuite([&] { fSuite(); });
    fSuite = [&] {
        Avance();
        static_cast<CCalquePoignee*>(pclCalque)->InvalideRect();
        clSuite.Programme(PAUSE);
    };
    clSuite.Programme(PREMIERE_PAUSE);
    return eSuitSouris(pclCalque, [&](POINT ptSouris) {
        pt = ptSouris;
        return GetRectElement();
    });
}
