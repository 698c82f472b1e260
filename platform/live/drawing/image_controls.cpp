// Image controls, and what stands for a picture that is missing.
#include "base/files/paths.h"
#include "elements/looks/default_image_cache.h"
#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/scrolled_contents.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/images/images.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/drawn_row.h"

#include <algorithm>

namespace {
// An animation has its images in rows.
QImage clEtapeImage(const CObjetVivant& cl, const QImage& clImage)
{
    const int nColonnes = std::clamp(cl.nReglage(REGLAGE_IMAGESH), 1, clImage.width()),
              nRangees = std::clamp(cl.nReglage(REGLAGE_IMAGESV), 1, clImage.height());
    if (nColonnes * nRangees == 1) return clImage;
    const int n = std::clamp(cl.nProp(PROP_ETAPEANIMATION), 0, nColonnes * nRangees - 1);
    const int cx = clImage.width() / nColonnes, cy = clImage.height() / nRangees;
    return clImage.copy(n % nColonnes * cx, n / nColonnes * cy, cx, cy);
}

// The first one that can be read is shown.
std::array<CXYString, 3> tabGetImages(const CObjetVivant& cl)
{
    return {sDonneeReelle(cl), cl.sProp(PROP_VALEUR), cl.sProp(PROP_VALEURINITIALE)};
}
} // namespace

CXYString sCheminImageMontree(const CObjetVivant& cl)
{
    for (const CXYString& sImage : tabGetImages(cl))
        if (const CXYString sChemin = sCheminImageObjet(cl, sImage); TailleImageFichier(sChemin).isValid())
            return sChemin;
    return {};
}

SIZE GetTailleImage(const CObjetVivant& cl)
{
    const QSize taille = TailleImageFichier(sCheminImageMontree(cl), bRedressePhotos(cl));
    if (!taille.isValid()) return {};
    return {taille.width() / std::max(cl.nReglage(REGLAGE_IMAGESH), 1),
            taille.height() / std::max(cl.nReglage(REGLAGE_IMAGESV), 1)};
}

namespace {
// As it is at this moment; else the name of one that can't be read.
QImage clImageMontree(const CObjetVivant& cl, CXYString& sAbsente)
{
    for (const CXYString& sImage : tabGetImages(cl)) {
        const QImage clImage = bTexteNonVide(sImage) ? clImageObjet(cl, sImage) : QImage();
        if (clImage.isNull()) {
            if (sAbsente.bEstVide()) sAbsente = sImage;
            continue;
        }
        const QImage clMoment = bFenetreEnCours(cl) ? clMomentImage(sCheminImageObjet(cl, sImage)) : QImage();
        return clEtapeImage(cl, clMoment.isNull() ? clImage : clMoment);
    }
    return {};
}

// A picture that is larger than its control scrolls there once the window runs, where that was chosen.
void DisposeImage(const stMESURE& st)
{
    if (!st.cl.nReglage(PROP_ATTASCZOOMAUTO) || st.cl.nReglage(PROP_ATTMODE9IMAGES) || !bFenetreEnCours(st.cl)) return;
    CXYString sAbsente;
    RECT rcVue = st.st.rcCorps;
    const QSizeF taille =
        rcImageAffichee(stGetAffichage(st.cl, PROP_ATTOPTIONIMAGE, IMAGE_PROPORTION),
                        clImageMontree(st.cl, sAbsente).size(), QRectF(0, 0, rcVue.nLargeur(), rcVue.nHauteur()))
            .size();
    const SIZE tailleImage{static_cast<LONG>(taille.width()), static_cast<LONG>(taille.height())};
    if (tailleImage.cx > rcVue.nLargeur() || tailleImage.cy > rcVue.nHauteur()) ptPlaceContenu(st, rcVue, tailleImage);
}

void DessineImage(const stDESSIN& st)
{
    const RECT& rc = st.st.rcCorps;
    CXYString sAbsente;
    if (QImage clImage = clImageMontree(st.cl, sAbsente); !clImage.isNull()) {
        if (st.cl.nReglage(PROP_ATTMODE9IMAGES)) return st.clToile.NeufImages(rc, clImage, stGetDecor(st.cl));
        const RECT* prcVue = st.pGetZone(ZONE_VUE);
        if (!prcVue) return DessineEtatImage(st, rc, clImage, PROP_ATTOPTIONIMAGE, IMAGE_PROPORTION, 0, 1);
        DessineAscenseurs(st);
        const CDecoupe clDecoupe(st.clToile.hGet(), *prcVue);
        const SIZE taille = st.st.tailleContenu;
        return DessineEtatImage(st, {prcVue->left, prcVue->top, prcVue->left + taille.cx, prcVue->top + taille.cy},
                                clImage, PROP_ATTOPTIONIMAGE, IMAGE_PROPORTION, 0, 1);
    }
    if (bPeintContenu(st, st.cl, rc)) return;

    // Without a picture: a landscape, so that it is seen as a place for one, or the name of the one that is missing.
    constexpr int MARGE = 4, TROP_PETIT = 10;
    if (!st.cl.nReglage(PROP_ATTAFFICHEMIRE_ED)) return;
    const stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREEXTERNE);
    const bool bCadreVu = stCadre.nType == TYPECADRE_ROND || !stCadre.sImage.bEstVide();
    const LONG nTrait = stCadre.nType == TYPECADRE_AUCUN ? 0 : stCadre.nEpaisseur;
    if (!bCadreVu && stCadre.clFond > 0xFFFFFF && !stCadre.stDegrade)
        st.clToile.Remplit(rcGonfle(rc, -nTrait, -nTrait), RGB(236, 239, 243));
    if (!bCadreVu && !nTrait) st.clToile.Contour(rc, RGB(206, 212, 219));
    const RECT rcImage = bCadreVu ? rcGonfle(rc, -rc.nLargeur() / 6, -rc.nHauteur() / 6) : rcGonfle(rc, -MARGE, -MARGE);
    if (bTexteNonVide(sAbsente)) {
        stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_DEFAUT);
        stTexte.nH = stTexte.nV = 1;
        return st.clToile.Texte(rcImage, pGetNomFichier(sAbsente), stTexte, CToile::SANSLETTREAPPEL);
    }
    const CTransparence clPale(st.clToile.hGet(), rcImage, st.nOpacitePale());
    if (std::min(rcImage.nLargeur(), rcImage.nHauteur()) >= TROP_PETIT)
        clGetImagesDefaut().bDessine(st.clToile.hGet(), rcImage,
                                     stGetAffichage(st.cl, PROP_ATTOPTIONIMAGE, IMAGE_PROPORTION).nMode);
}

const stINSCRIPTION s_stTypes{{TYPE_IMAGE, DisposeImage, DessineImage}};
} // namespace
