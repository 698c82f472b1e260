#include "platform/live/drawing/galleries.h"

#include "platform/live/drawing/type_routines.h"
#include "platform/live/images/images.h"
#include "platform/live/interface/splitter_sides.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <cmath>
#include <utility>

const CObjetVivant* pGetImageGalerie(const CObjetVivant& clZone)
{
    const CXYString sImage = clZone.sReglage(PROP_ATTCHAMPPOURGALERIE);
    for (const auto& cl : clZone.tabGet(eListeVivante::CHAMPS))
        if (cl->nGetType() == TYPE_IMAGE && (sImage.bEstVide() || cl->sGetNom() == sImage)) return cl.pclGet();
    return nullptr;
}

int nGetAncrageColonnes(const CObjetVivant& clZone)
{
    return clZone.nReglage(PROP_ATTMODEAFFICHAGEZR) == AFFICHAGE_GALERIECOLONNES
               ? ANCRAGE_AUTANTQUEPOSSIBLE
               : clZone.nReglage(PROP_ATTMODEANCRAGECOLZR);
}

CGalerieSerree::CGalerieSerree(const CObjetVivant& clZone)
{
    const int nAffichage = clZone.nReglage(PROP_ATTMODEAFFICHAGEZR);
    if ((nAffichage != AFFICHAGE_GALERIECOLONNES && nAffichage != AFFICHAGE_GALERIELIGNES) ||
        bNombreColonnesFixe(nGetAncrageColonnes(clZone)) || clZone.nNb(eListeVivante::RUPTURES))
        return;
    m_pclImage = pGetImageGalerie(clZone);
    m_bEnLignes = m_pclImage && nAffichage == AFFICHAGE_GALERIELIGNES;
}

LONG CGalerieSerree::nMesureAjout(int nRangee, LONG nPlace) const
{
    constexpr LONG COTE_MIN = 16, COTE_MAX = 10'000;
    const CRangeeDessinee clRangee(nRangee);
    const SIZE image = GetTailleImage(*m_pclImage), taille = m_pclImage->GetTaille();
    if (image.cx <= 0 || image.cy <= 0) return 0;
    const stAXE stLong{m_bEnLignes}, stLarge{!m_bEnLignes};
    double dEchelle = static_cast<double>(stLarge.n(taille)) / stLarge.n(image);
    if (!stGetAffichage(*m_pclImage, PROP_ATTOPTIONIMAGE, IMAGE_PROPORTION).bAgrandit())
        dEchelle = std::min(dEchelle, 1.0);
    const LONG nMax = m_bEnLignes ? std::max(taille.cx + nPlace, COTE_MIN) : COTE_MAX;
    return std::clamp(static_cast<LONG>(std::lround(stLong.n(image) * dEchelle)), COTE_MIN, nMax) - stLong.n(taille);
}

// A line goes on until it is full; in columns, the next one stands in the shortest.
std::vector<RECT> CGalerieSerree::tabDispose(const stDISPOSITION& st, SIZE pas, LONG nLargeur, LONG nNb) const
{
    std::vector<LONG> tabBas(static_cast<std::size_t>(std::max<LONG>(nLargeur / pas.cx, 1)));
    std::vector<RECT> tab;
    LONG x = 0, y = 0;
    for (LONG n = 0; n < nNb; ++n) {
        const SIZE ajout = GetAjout(st.nAjout(static_cast<std::size_t>(n)));
        const LONG cx = pas.cx + ajout.cx, cy = pas.cy + ajout.cy;
        if (!m_bEnLignes) {
            const auto it = std::ranges::min_element(tabBas);
            x = static_cast<LONG>(it - tabBas.begin()) * cx;
            y = std::exchange(*it, *it + cy);
        } else if (x && x + cx > nLargeur) {
            x = 0;
            y += cy;
        }
        tab.push_back({x, y, x + cx, y + cy});
        x += cx;
    }
    return tab;
}

// What is small beside the picture, such as a sign in its corner, keeps its size.
std::vector<RECT> CGalerieSerree::tabEtire(std::vector<RECT> tabPlaces, LONG nAjout) const
{
    const POINT pt = m_pclImage->GetPosition();
    const stAXE stLong{m_bEnLignes};
    const LONG nDebut = stLong.n(pt), nLongueur = std::max<LONG>(stLong.n(m_pclImage->GetTaille()), 1);
    const auto nDecale = [&](LONG n, LONG nSur) { return MulDiv(nAjout, std::clamp<LONG>(n - nDebut, 0, nSur), nSur); };
    for (RECT& rc : tabPlaces) {
        LONG &nDe = m_bEnLignes ? rc.left : rc.top, &nA = m_bEnLignes ? rc.right : rc.bottom;
        const LONG nTaille = nA - nDe;
        const bool bPetit = nTaille < nLongueur / 2;
        const LONG nDebutDecale = nDecale(nDe, bPetit ? nLongueur - nTaille : nLongueur);
        nA += bPetit ? nDebutDecale : nDecale(nA, nLongueur);
        nDe += nDebutDecale;
    }
    return tabPlaces;
}
