#include "elements/base/caption_room.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/caption_needs.h"
#include "elements/base/control_element.h"
#include "elements/base/surroundings.h"
#include "elements/containers/growing_container.h"
#include "elements/containers/panels/layout_control_base.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/window/edge_bands.h"
#include "objects/layouts/sizes_elsewhere.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "styles/values/style_access.h"

#include <algorithm>
#include <cstdlib>

bool bDansBarre(const CEBase& clElement)
{
    const auto* pclBarre = dynamic_cast<const CEBarreOutil*>(clElement.pGetParentBase());
    return pclBarre && pclBarre->bEstHorizontale();
}

const CEBase* pGetBarreAutour(const CEBase& clElement)
{
    const CEBase* pclParent = clElement.pGetParentBase();
    if (pclParent && pclParent->nGetTypeElement() == TYPE_REGROUPEMENT) return pclParent->pGetParentBase();
    return bDansBarre(clElement) ? pclParent : nullptr;
}

stCOTES stGetPlaceLibre(const CEChamp& clChamp, const CAgencementEd* pclLa)
{
    constexpr LONG ECART = 4, SANS_FIN = 30000;
    CEBase* pclParent = clChamp.pGetParentBase();
    RECT rcDedans;
    if (!pclParent || !pclParent->bGetRectClient(rcDedans)) return {};
    const SIZE ecart = pclLa ? GetEcartLa(*pclParent, *pclLa) : SIZE{};
    const RECT rc = clChamp.GetRect();
    rcDedans.right += ecart.cx;
    rcDedans.bottom += ecart.cy;
    const bool bCellule = !pclLa && pclParent->nGetTypeElement() == TYPE_CELLULELAYOUT; // which follows what it holds
    if (bCellule) rcDedans.right += static_cast<CEChampLayoutCommun*>(pclParent->pGetParentBase())->nGetPlaceADroite();
    const std::vector<RECT> tabAutour = tabGetAutour(clChamp, pclLa);
    const LONG yDessous = nGetFinDessous(rc, tabAutour, rcDedans.bottom);
    LONG yFin = rc.bottom + ECART; // of what is below
    for (const RECT& rcAutre : tabAutour) {
        if (rcAutre.left < rc.left && bDedans(rc, rcAutre)) { // such as a frame, not a field that has grown over it
            rcDedans.left = std::max(rcDedans.left, rcAutre.left);
            rcDedans.right = std::min(rcDedans.right, rcAutre.right);
        }
        if (rcAutre.top < rc.bottom && rcAutre.bottom > rc.top) {
            if (rcAutre.left >= rc.right) rcDedans.right = std::min(rcDedans.right, rcAutre.left);
            if (rcAutre.right <= rc.left) rcDedans.left = std::max(rcDedans.left, rcAutre.right);
        }
        if (rcAutre.top >= rc.bottom) yFin = std::max(yFin, rcAutre.bottom);
    }
    if (const CEBase* pclBarre = pGetBarreAutour(clChamp)) {
        LONG xFin = rc.right;
        for (int i = 0; const CEBase* pcl = pclBarre->pGetEnfantBase(i); ++i)
            xFin = std::max(xFin, pcl->GetRect().right);
        rcDedans.right = rc.right + pclBarre->GetRect().right + ecart.cx - xFin;
    }
    const bool bFenetre = bEstFondFenetre(pclParent->nGetTypeElement());
    const LONG nBas = bFenetre || bCellule || pGetQuiGrandit(*pclParent)
                          ? SANS_FIN
                          : std::max(yDessous - ECART - rc.bottom, rcDedans.bottom - yFin);
    if (bFenetre && !pclLa && bAvecVolets(clChamp) && !bSuitBord(clChamp) && !clChamp.bPlateformeMobile())
        rcDedans.right = SANS_FIN;
    return {std::max(rc.left - ECART - rcDedans.left, LONG{0}), std::max(rcDedans.right - ECART - rc.right, LONG{0}),
            std::max(nBas, LONG{0})};
}

LONG nGetPlaceDesPropres(const CEChamp& clBouton)
{
    constexpr LONG ECART = 8;
    const RECT rc = clBouton.GetRect();
    const CEBase& clParent = *clBouton.pGetParentBase();
    RECT rcDedans{};
    clParent.bGetRectClient(rcDedans);
    std::vector<RECT> tabPropres;
    for (int i = 0; const CEBase* pcl = clParent.pGetEnfantBase(i); ++i)
        if (const RECT rcAutre = pcl->GetRect();
            rcAutre.left < rc.right || rcAutre.top >= rc.bottom || rcAutre.bottom <= rc.top)
            continue;
        else if (pcl->bACalque() || !bBouton(*pcl))
            rcDedans.right = std::min(rcDedans.right, rcAutre.left);
        else
            tabPropres.push_back(rcAutre);
    LONG nPlace = rcDedans.right - ECART - rc.right;
    for (const RECT& rcPropre : tabPropres)
        if (rcPropre.left < rcDedans.right) nPlace -= rcPropre.nLargeur() + ECART;
    return nPlace;
}

int nGetCadrage(const CEChamp& clChamp)
{
    if (!bLibelle(clChamp)) return CADRAGE_GAUCHE;
    const int nCadrage = clChamp.nLitProp(PROP_CADRAGEH);
    return nCadrage ? nCadrage : nLitStyle(*clChamp.pGetObjetChamp(), {PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTH});
}

bool bAligneADroite(const CEChamp& clChamp)
{
    const RECT rc = clChamp.GetRect();
    const CEBase* pclParent = clChamp.pGetParentBase();
    for (int i = 0; const CEBase* pcl = pclParent ? pclParent->pGetEnfantBase(i) : nullptr; ++i)
        if (const RECT rcAutre = pcl->GetRect(); rcAutre.right == rc.right && rcAutre.left < rc.left) return true;
    return false;
}

void Elargit(CEChamp& clChamp, LONG nManque, const CAgencementEd* pclLa, const stCOTES& stAcquis)
{
    stCOTES st = stGetPlaceLibre(clChamp, pclLa);
    st.nGauche = std::max(st.nGauche, stAcquis.nGauche);
    st.nDroite = std::max(st.nDroite, stAcquis.nDroite);
    int nCadrage = nGetCadrage(clChamp);
    if (bBouton(clChamp)) {
        const LONG nPlace = std::max(st.nGauche, st.nDroite);
        if (nPlace < nManque) return; // it stays as wide as others in its row
        nManque = std::min(nManque + BORDS, nPlace);
        if (st.nDroite < nManque) nCadrage = CADRAGE_DROITE;
    }
    if (!bLibelle(clChamp) && st.nGauche >= nManque && bAligneADroite(clChamp)) nCadrage = CADRAGE_DROITE;
    // Texts are seldom as long as they may be, unlike codes: one that can't be whole stays in line with others.
    const bool bTexteLong = bTexteSaisi(clChamp) && clChamp.GetRectInterne().nLargeur() >= INTERIEUR_LISIBLE;
    if (bTexteLong && nCadrage == CADRAGE_GAUCHE && st.nDroite < nManque) return;
    RECT rc = clChamp.GetRect();
    LONG nGauche = 0;
    if (nCadrage == CADRAGE_CENTRE) nManque += nManque % 2;
    if (nCadrage != CADRAGE_GAUCHE) nGauche = std::min(nCadrage == CADRAGE_CENTRE ? nManque / 2 : nManque, st.nGauche);
    const LONG nDroite = std::min(nManque - nGauche, st.nDroite);
    if (nCadrage != CADRAGE_GAUCHE) nGauche = std::min(nManque - nDroite, st.nGauche); // what one side lacks
    rc.left -= nGauche;
    rc.right += nDroite;
    if (rc != clChamp.GetRect()) clChamp.ModifieRect(rc);
}

LONG nDansPlace(const CEChamp& clChamp, LONG nBesoin, const CAgencementEd* pclLa, const stCOTES& stAcquis)
{
    const LONG nHauteur = clChamp.GetTaille().cy,
               nPlace = nHauteur + std::max(stGetPlaceLibre(clChamp, pclLa).nBas, stAcquis.nBas);
    if (nBesoin <= nPlace) return nBesoin;
    if (!bLibelle(clChamp)) return nPlace;
    const LONG nLigne = nGetHauteurLigne(clChamp, PARTIE_LIBELLE);
    return nBesoin - (nBesoin - nPlace + nLigne - 1) / nLigne * nLigne;
}

LONG nGetPlaceACote(const CEChamp& clChamp)
{
    stGEOMETRIELIBELLE st;
    return bLitLibelle(clChamp, st) && bACote(st) ? clChamp.GetRectInterne().left - clChamp.GetRect().left : 0;
}

std::vector<CEBase*> tabGetAvec(const CEBase& clElement)
{
    const CEBase* pclParent = clElement.pGetParentBase();
    if (!pclParent) return {};
    if (pclParent->nGetTypeElement() != TYPE_CELLULELAYOUT) return tabGetEnfants(*pclParent);
    std::vector<CEBase*> tab;
    for (const CEBase* pclCellule : tabGetEnfants(*pclParent->pGetParentBase()))
        std::ranges::copy(tabGetEnfants(*pclCellule), std::back_inserter(tab));
    return tab;
}

const CEChamp* pGetVoisinColonne(std::span<CEBase* const> tabVenus, const CAgencementEd* pclLa)
{
    const auto GetPlace = [=](const CEBase& cl) {
        const RECT rc = pclLa ? rcGetLa(cl, *pclLa, GetEcartLa(*cl.pGetParentBase(), *pclLa)) : cl.GetRect();
        return POINT{rc.left, rc.top};
    };
    const POINT pt = GetPlace(*tabVenus.front());
    const CEChamp* pclVoisin = nullptr;
    for (const CEBase* pcl : tabGetAvec(*tabVenus.front())) {
        if (!pcl->bACadreInterne() || GetPlace(*pcl).x != pt.x || std::ranges::count(tabVenus, pcl)) continue;
        const auto nLoin = [&](const CEBase& cl) { return std::abs(GetPlace(cl).y - pt.y); };
        if (nGetPlaceACote(*pcl->pCastCEChamp()) && (!pclVoisin || nLoin(*pcl) < nLoin(*pclVoisin)))
            pclVoisin = pcl->pCastCEChamp();
    }
    return pclVoisin;
}

LONG nGetInterieurGarde(const CEChamp& clChamp)
{
    const LONG nInterne = clChamp.GetRectInterne().nLargeur(), nContenu = nGetLargeurSaisie(clChamp);
    return std::min(nInterne, std::max(INTERIEUR_LISIBLE, nContenu <= nInterne ? nContenu : 0));
}

void FaitPlaceLibelle(CEChamp& clChamp, const CAgencementEd* pclLa)
{
    stGEOMETRIELIBELLE stAvant;
    const bool bEntier = bLibelleEntier(clChamp);
    if (bEntier && bDansBarre(clChamp)) AjusteAuLibelle(clChamp, false);
    if (bEntier || !clChamp.bSauveGeometrieLibelle(stAvant)) return;
    const RECT rc = clChamp.GetRect();
    const LONG nInterne = clChamp.GetRectInterne().nLargeur(), nTrop = nInterne - nGetInterieurGarde(clChamp);
    const stCOTES st = stGetPlaceLibre(clChamp, pclLa);
    const LONG nGauche = st.nGauche - BORDS, nDroite = std::max(st.nDroite - BORDS, LONG{0});
    const bool bADroite = bAligneADroite(clChamp);
    AjusteAuLibelle(clChamp, false);
    const LONG nPlus = clChamp.GetTaille().cx - rc.nLargeur();
    if (nPlus > nTrop && nGauche >= nPlus && (bADroite || nInterne + nDroite - nPlus < INTERIEUR_MIN))
        return clChamp.ModifieRect({rc.left - nPlus, rc.top, rc.right, rc.bottom});
    clChamp.ModifieRect({rc.left, rc.top, rc.right + std::clamp(nPlus - nTrop, LONG{0}, nDroite), rc.bottom});
    if (clChamp.GetRectInterne().nLargeur() >= std::min<LONG>(nInterne, INTERIEUR_MIN)) return;
    clChamp.RestaureGeometrieLibelle(stAvant);
    clChamp.ModifieRect({rc.left, rc.top, rc.right + nDroite, rc.bottom});
    RECT rcInterne = clChamp.GetRectInterne();
    rcInterne.left += nDroite + nTrop; // the end of the caption is cut
    clChamp.ModifieRectAvecInterieur(clChamp.GetRect(), rcInterne);
}
