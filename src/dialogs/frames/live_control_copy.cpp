/*
 * Builds a live control in a window of its own, so that it can be drawn and changed without
 * touching the element it stands for. One constructor makes a new control for the element's
 * platform; the copying one starts from that and then loads the element's saved state into it.
 */
#include "dialogs/frames/live_control_copy.h"

#include "base/buffers/serialisation_buffer.h"
#include "elements/base/element.h"
#include "elements/window/window_element.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/gdi.h"

CCopieVivante::CCopieVivante(const CEBase& clElement, int nType, SIZE taille)
    : m_pclFenetre(CTReference<IFenetreVivante>::Adopte(g_pclPasserelle->pDonneFenetre())),
      m_pclObjet(CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(nType))),
      m_pclApparence(CTReference<IApparence>::Adopte(m_pclObjet->pGetApparence()))
{
    if (const CEFenetre* pclFenetre = clElement.pGetFenetre()) {
        m_pclFenetre->FixeReglage(PROP_ATTUNITEXYMULTIPLATEFORME, pclFenetre->nLitProp(PROP_ATTUNITEXYMULTIPLATEFORME));
        m_pclFenetre->FixeChemin(pclFenetre->pGetObjetAssocie()->pCastFenetre()->sGetChemin()); // for its pictures
    }
    // Reading the type and size from the element is the copying constructor's part; here the
    // element supplies only its window and platform.
    m_pclFenetre->AttacheChamp(m_pclObjet.pclGet(), -1);
    if (const CFenPlateformeBase* pclPlateforme = clElement.pGetPlateformeElement()) {
        pclPlateforme->AppliqueAObjet(m_pclFenetre.pclGet());
        pclPlateforme->AppliqueAObjet(m_pclObjet.pclGet());
    }
    m_pclObjet->FixeTaille(taille);
}

CCopieVivante::CCopieVivante(const CEBase& clElement)
    : CCopieVivante(clElement, clElement.pGetObjetAssocie()->nGetType(), clElement.pGetObjetAssocie()->GetTaille())
{
    OnStack<CKXBuffer> clBuffer;
    clElement.pGetObjetAssocie()->Ecrit(clBuffer, ECRITVIVANT_GROUPANT);
    // Writing leaves the position at the end of the buffer, and reading has to start at its
    // beginning.
    clBuffer.SePositionne(0);
    m_pclObjet->Lit(clBuffer);
    // The loaded state brings the element's own place, whereas Dessine draws from (0, 0).
    m_pclObjet->FixePosition({0, 0});
    m_pclObjet->bEcritPropriete(PROP_PLAN, CAny(0));
    // The first constructor took the appearance before the state was loaded, so it is taken again.
    m_pclApparence = CTReference<IApparence>::Adopte(m_pclObjet->pGetApparence());
}

CTReference<ILibelle> CCopieVivante::pGetCadre() const
{
    return CTReference<ILibelle>::Adopte(m_pclApparence->pGetCadreLibelle());
}

void CCopieVivante::Dessine(HDC hDC, POINT pt, int nZoom) const
{
    const CRepereZoom clRepere(hDC, pt, nZoom);
    const SIZE taille = m_pclObjet->GetTaille();
    m_pclObjet->Dessine(hDC, {0, 0, taille.cx, taille.cy});
}

CRepereZoom::CRepereZoom(HDC hDC, POINT ptOrigine, int nZoom) : m_hDC(hDC), m_nAvant(SaveDC(hDC))
{
    // The mode is set first because the extents have no effect in fixed-scale modes. At a zoom of
    // 200, 100 logical units cover 200 pixels.
    SetMapMode(hDC, MM_ISOTROPIC);
    SetWindowExtEx(hDC, 100, 100, nullptr);
    SetViewportExtEx(hDC, nZoom, nZoom, nullptr);
    SetViewportOrgEx(hDC, ptOrigine.x, ptOrigine.y, nullptr);
}

CRepereZoom::~CRepereZoom() { RestoreDC(m_hDC, m_nAvant); }
