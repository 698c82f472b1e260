/*
 * Shows one picture of a repeated zone across a whole window of its own. A click is first tested
 * with bSOuvre, and the constructor then builds a window with a zone that holds a single image.
 * Montre fills it for a row, and bClique moves on by calling Montre again.
 */
#include "platform/host/running/open_gallery.h"

#include "platform/host/running/run_time_edition.h"
#include "platform/live/drawing/galleries.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/gateway_impl.h"

#include <algorithm>

bool CGalerieOuverte::bSOuvre(const stTOUCHE& stTouche)
{
    // Exactly one row must be touched: none, or rows within rows, opens nothing.
    if (stTouche.tabRangees.size() != 1) return false;
    const CObjetVivant* pclImage = CObjetVivant::pDepuis(stTouche.pcl);
    const CObjetVivant& clZone = *pclImage->pGetParentVivant();
    return clZone.nReglage(PROP_ATTPOPUPAUTODANSGALERIE) && clZone.nReglage(PROP_ATTMODEAFFICHAGEZR) &&
           pGetImageGalerie(clZone) == pclImage;
}

CGalerieOuverte::CGalerieOuverte(const stTOUCHE& stTouche)
    : m_clImage(CObjetVivant::pDepuis(stTouche.pcl)),
      m_clFenetre(CTReference<IFenetreVivante>::Adopte(CPasserelle::clGet().pDonneFenetre())),
      m_clOuverte(CTReference<IObjetVivant>::Adopte(CPasserelle::clGet().pDonneObjet(TYPE_ZONEREPETEE))),
      m_clPhoto(CTReference<IObjetVivant>::Adopte(CPasserelle::clGet().pDonneObjet(TYPE_IMAGE)))
{
    PrendLooks(*m_clOuverte, *m_clImage->pGetParentVivant());
    m_clOuverte->FixeReglage(REGLAGE_GALERIEOUVERTE, 1);
    m_clOuverte->Insere(eListeVivante::CHAMPS, -1, m_clPhoto.pclGet());
    m_clFenetre->AttacheChamp(m_clOuverte.pclGet(), -1);
}

void CGalerieOuverte::Montre(int nRangee)
{
    // An empty gallery gives -1 as its last row, which the inner max lifts to 0 because clamp
    // needs ordered bounds. "Previous" on row 0 stays there.
    m_nRangee = std::clamp(nRangee, 0, std::max(m_clImage->pGetParentVivant()->nNb(eListeVivante::ITEMS) - 1, 0));
    // Counts through its lifetime: the path below is read while it stands for m_nRangee.
    const CRangeeDessinee clRangee(m_nRangee);
    m_clPhoto->bEcritPropriete(PROP_VALEUR, CAny(sCheminImageMontree(*m_clImage)));
    m_clOuverte->FixeTaille(m_clFenetre->GetTailleClient());
    m_clFenetre->Rafraichit();
}

bool CGalerieOuverte::bClique(POINT pt)
{
    // Read before Montre changes what is shown, since the answer is about the click.
    const int nZone = m_clOuverte->stZoneSousPoint(pt).nZone;
    if (nZone == ZONE_VOLETPRECEDENT) Montre(m_nRangee - 1);
    if (nZone == ZONE_VOLETSUIVANT) Montre(m_nRangee + 1);
    return nZone == ZONE_VOLETPRECEDENT || nZone == ZONE_VOLETSUIVANT || nZone == ZONE_PICTO;
}
