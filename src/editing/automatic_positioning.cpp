/*
 * Collects guides, the places to which a dragged side may snap, and moves a point to the one that
 * scores best. bInitialise walks the containers from the root and stores guides for edges, inner
 * frames and margins; AjustePoint then only reads these lists. Margins depend on the type being
 * positioned and on the marker area, so SetElementPositionne and FixeZoneMarqueurs have to come
 * before bInitialise. The two lists own the guides, while m_tabIndex points to them so that
 * elements can share one.
 */
#include "editing/automatic_positioning.h"

#include "elements/base/element.h"
#include "module/static_registrations.h"

#include <algorithm>

namespace {

constexpr int TYPE_SAISIE = 2, TYPE_TABLE = 9, TYPE_SPIN = 11, TYPE_COMBO = 14, TYPE_ONGLET = 16, TYPE_BARREOUTILS = 22,
              TYPE_SPLITTER = 28, TYPE_BARRELATERALE = 29, TYPE_ZONEREPETEE = 30, TYPE_FENETREINTERNE = 31,
              TYPE_TABLEHIERARCHIQUE = 35, TYPE_SUPERCHAMP = 40, TYPE_PLANNING = 80, TYPE_RUBAN = 87,
              TYPE_GROUPERUBAN = 88, TYPE_CARTE = 92, TYPE_CELLULELAYOUT = 127, TYPE_VOLETANCRABLE = 131;

template <size_t N>
bool bParmi(int nType, const int (&tabTypes)[N])
{
    return std::find(std::begin(tabTypes), std::end(tabTypes), nType) != std::end(tabTypes);
}

std::vector<IElemGuide*> tabGetEnfants(IElemGuide& clConteneur)
{
    class CVisiteur : public IVisiteurElement
    {
    public:
        void Visite(CElementSelection* pclElement) override { m_tab.push_back(pclElement); }
        std::vector<IElemGuide*> m_tab;
    } clVisiteur;
    clConteneur.VisiteEnfants(clVisiteur);
    // A member of a local object is not moved by itself on return; without std::move the vector
    // would be copied.
    return std::move(clVisiteur.m_tab);
}

bool bMobile(IElemGuide& clElement)
{
    const auto* pclBase = dynamic_cast<const CEBase*>(clElement.pGetElementSelection());
    return pclBase && pclBase->bPlateformeMobile();
}

int nTypeParent(const IElemGuide& clElement)
{
    const CElementSelection* pclParent = clElement.pGetParent();
    return pclParent ? pclParent->nGetType() : -1;
}

} // namespace

// m_stEspacement is chosen with m_bMobile, which must stay declared before it in the class:
// members are initialised in that order.
CPositionAuto::CPositionAuto(IElemGuide& clRacine)
    : m_clRacine(clRacine), m_bMobile(bMobile(clRacine)), m_stEspacement(stGetEspacement(m_bMobile))
{
}

void CPositionAuto::SetElementPositionne(IElemGuide* pclElement, int nType, bool bEntier)
{
    m_pclElement = pclElement;
    m_nType = pclElement ? pclElement->nGetType() : nType;
    m_bEntier = bEntier;
}

RECT CPositionAuto::GetRectElement(const IElemGuide& clElement) const { return clElement.GetRect(); }

// ---- Guides --------------------------------------------------------------------------------------------------------

void CPositionAuto::bInitialise(IElemGuide* pclDeplace)
{
    // The index holds bare pointers to the guides in these lists, so all are emptied together.
    m_tabHorizontaux.clear();
    m_tabVerticaux.clear();
    m_tabIndex.clear();
    m_tabExclus.clear();
    if (pclDeplace && pclDeplace->nGetType() == TYPE_CELLULELAYOUT && pclDeplace->pGetParent()) {
        for (IElemGuide* pclCellule : tabGetEnfants(*pclDeplace->pGetParent())) m_tabExclus.insert(pclCellule);
    } else
        m_tabExclus.insert(pclDeplace);
    InitRacine(pclDeplace);
}

void CPositionAuto::InitRacine(IElemGuide* pclDeplace)
{
    // When the root itself is dragged, nothing inside it serves as a guide and the lists stay
    // empty.
    if (pclDeplace != &m_clRacine) _vInitConteneur(m_clRacine);
}

void CPositionAuto::_vInitConteneur(IElemGuide& clConteneur)
{
    // A hidden container adds no margins and doesn't clip: its children are gone through wherever
    // they lie.
    const bool bVu = !clConteneur.bEstCache();
    if (bVu) AjouteGuidesMarge(clConteneur);
    const RECT rcConteneur = GetRectElement(clConteneur);
    for (IElemGuide* pclEnfant : tabGetEnfants(clConteneur)) {
        const RECT rcEnfant = GetRectElement(*pclEnfant);
        RECT rcCommun;
        const bool bComplet = !bVu || IntersectRect(&rcCommun, &rcEnfant, &rcConteneur);
        // Leaving out a child leaves out its content too. TYPE_VOLETANCRABLE is kept even when it
        // lies wholly outside: it gives no edges of its own, as bComplet is false, but what it
        // holds can still be visited.
        if (bExclu(pclEnfant) || (!bComplet && pclEnfant->nGetType() != TYPE_VOLETANCRABLE)) continue;
        if (!pclEnfant->bEstInterne()) AjouteGuidesElement(*pclEnfant, bComplet);
        if (pclEnfant->bEstConteneur()) _vInitConteneur(*pclEnfant);
    }
}

CGuide* CPositionAuto::pChercheGuideExistant(const CGuide::stGUIDE& st) const
{
    const auto it = m_tabIndex.find({st.nPosition, st.dwCote, st.dwFamille});
    return it == m_tabIndex.end() ? nullptr : it->second;
}

CGuide& CPositionAuto::clAjouteGuide(std::unique_ptr<CGuide> pclGuide)
{
    const CGuide::stGUIDE& st = pclGuide->stGet();
    // emplace keeps the first guide of a key; a later one with the same place, side and family is
    // in the list but not in the index. The pointer stays good because only the unique_ptr moves,
    // not the guide.
    m_tabIndex.emplace(std::tuple(st.nPosition, st.dwCote, st.dwFamille), pclGuide.get());
    CListeGuides& tab = pclGuide->bHorizontal() ? m_tabHorizontaux : m_tabVerticaux;
    return *tab.emplace_back(std::move(pclGuide));
}

void CPositionAuto::PartageGuide(const CGuide::stGUIDE& st, IElemGuide& clElement)
{
    // Two elements whose bottoms lie at 40 share one guide. Its gap and weight are those of the
    // first, as they are not part of the key.
    CGuide* pclGuide = pChercheGuideExistant(st);
    if (!pclGuide) pclGuide = &clAjouteGuide(std::make_unique<CGuide>(st, this));
    pclGuide->AjouteElement(&clElement);
}

void CPositionAuto::AjouteGuidesElement(IElemGuide& clElement, bool bComplet)
{
    if (clElement.bEstCache() || !bComplet) return; // a container's margins come with what it holds
    const bool bRuban = nTypeParent(clElement) == TYPE_GROUPERUBAN;
    const int nDessus = bRuban ? m_stEspacement.nEcartRubanX : m_stEspacement.nEcartX;
    const int nACote = bRuban ? m_stEspacement.nEcartRubanY : m_stEspacement.nEcartY;
    const RECT rc = GetRectElement(clElement);
    // Each guide spans the gap beside an edge. With a gap of 8, a top at 100 gives 92 to 100 and a
    // bottom at 140 gives 140 to 148; the weight is half the gap, here 4.
    PartageGuide({rc.top - nDessus, COTE_HAUT, nDessus, nDessus / 2, GUIDE_BORD}, clElement);
    PartageGuide({rc.bottom, COTE_BAS, nDessus, nDessus / 2, GUIDE_BORD}, clElement);
    PartageGuide({rc.left - nACote, COTE_GAUCHE, nACote, nACote / 2, GUIDE_BORD}, clElement);
    PartageGuide({rc.right, COTE_DROITE, nACote, nACote / 2, GUIDE_BORD}, clElement);

    const int nType = clElement.nGetType();
    if ((nType != TYPE_SAISIE && nType != TYPE_COMBO) || clElement.bEstConteneur()) return;
    const auto* pclCommun = dynamic_cast<const CEBaseCommun*>(clElement.pGetElementSelection());
    if (!pclCommun || !pclCommun->bACadreInterne()) return;
    // These guides have a family of their own, which pChercheGuide prefers when the inside of an
    // element is dragged.
    const RECT rcSaisie = pclCommun->GetRectInterne();
    const int nTexte = m_stEspacement.nDecalageTexte;
    PartageGuide({rcSaisie.left - nTexte, COTE_GAUCHE, nTexte, nTexte / 2, GUIDE_SAISIE}, clElement);
    PartageGuide({rcSaisie.right, COTE_DROITE, nTexte, nTexte / 2, GUIDE_SAISIE}, clElement);
}

// Each side of a container has two uses: inside it elements keep the margin, outside it they keep the usual gap.
void CPositionAuto::AjouteGuidesMarge(IElemGuide& clConteneur)
{
    RECT rcDedans;
    if (!clConteneur.bGetRectClient(rcDedans)) return;
    RECT rcMarges;
    SIZE taille;
    CalculeMarges(clConteneur, rcMarges, taille);
    const int nPoids = nGetPoidsMarge(clConteneur);
    // Where the margins use up the whole inside, the guides of opposite sides would meet or cross.
    // A weight of 0 from nGetPoidsMarge switches the margins off.
    if (rcDedans.right - rcDedans.left <= rcMarges.left + rcMarges.right ||
        rcDedans.bottom - rcDedans.top <= rcMarges.top + rcMarges.bottom || nPoids == 0)
        return;
    const RECT rc = GetRectElement(clConteneur);
    const auto Ajoute = [&](DWORD dwCote, int nFinCote, int nDebutCote, int nDebut, int nFin) {
        clAjouteGuide(
            std::make_unique<CGuide>(
                CGuide::stGUIDE{nFinCote, dwCote, nDebutCote - nFinCote, nPoids, GUIDE_MARGE, nDebut, nFin}, this))
            .AjouteElement(&clConteneur);
    };
    const int nGauche = rc.left - taille.cx, nDroite = rc.right + taille.cx;
    const int nHaut = rc.top - taille.cy, nBas = rc.bottom + taille.cy;
    Ajoute(COTE_HAUT, nHaut, rcDedans.top + rcMarges.top, nGauche, nDroite);
    Ajoute(COTE_BAS, rcDedans.bottom - rcMarges.bottom, nBas, nGauche, nDroite);
    // With the frame from 50 to 250, the inside from 52 to 248, a margin of 8 and a gap of 6, the
    // left guide reaches from 44 outside to 60 inside, and the right one from 240 inside to 256
    // outside.
    Ajoute(COTE_GAUCHE, nGauche, rcDedans.left + rcMarges.left, nHaut, nBas);
    Ajoute(COTE_DROITE, rcDedans.right - rcMarges.right, nDroite, nHaut, nBas);
}

// ---- Margins -------------------------------------------------------------------------------------------------------

void CPositionAuto::CalculeMarges(const IElemGuide& clConteneur, RECT& rcMarges, SIZE& tailleEspace) const
{
    const STEspacementPlateforme& st = m_stEspacement;
    const int nType = clConteneur.nGetType();
    // Set before any return, so the spacing holds even where no margins apply. nEcartY is the
    // distance sideways, nEcartX the one above and below.
    tailleEspace = {st.nEcartY, st.nEcartX};
    if (nType == TYPE_GROUPERUBAN) tailleEspace = {st.nMargeRubanGaucheDroite, st.nMargeRubanHautBas};
    if (nType == TYPE_SPIN || nType == TYPE_CELLULELAYOUT) tailleEspace = {};

    rcMarges = {};
    const bool bRacine = &clConteneur == &m_clRacine;
    // The type being positioned is tested first, then the marker area, and only then the type of
    // the container; an earlier rule wins.
    if (bParmi(m_nType, {TYPE_SPLITTER, TYPE_BARRELATERALE, TYPE_RUBAN})) return;
    if (m_bMobile && bRacine &&
        bParmi(m_nType, {TYPE_ONGLET, TYPE_TABLE, TYPE_TABLEHIERARCHIQUE, TYPE_ZONEREPETEE, TYPE_FENETREINTERNE,
                         TYPE_CARTE, TYPE_PLANNING, TYPE_SUPERCHAMP}))
        return;
    RECT rcDedans;
    if (bRacine && !IsRectEmpty(&m_rcMarqueurs) && clConteneur.bGetRectClient(rcDedans)) {
        // A client area of 0, 0, 320, 480 with markers at 10, 20, 310, 460 gives margins of 10,
        // 20, 10 and 20.
        rcMarges = {m_rcMarqueurs.left - rcDedans.left, m_rcMarqueurs.top - rcDedans.top,
                    rcDedans.right - m_rcMarqueurs.right, rcDedans.bottom - m_rcMarqueurs.bottom};
        return;
    }
    if (bParmi(nType, {TYPE_SPIN, TYPE_CELLULELAYOUT, TYPE_SUPERCHAMP})) return;
    int cx = st.nMargeGaucheDroite, cy = st.nMargeHautBas;
    if (nType == TYPE_GROUPERUBAN) cx = st.nMargeRubanGaucheDroite, cy = st.nMargeRubanHautBas;
    if (nType == TYPE_BARREOUTILS) cx = st.nMargeBarreGaucheDroite, cy = st.nMargeBarreHautBas;
    rcMarges = {cx, cy, cx, cy};
}

void CPositionAuto::GetMargesEspacement(IElemGuide& clElement, RECT& rcMarges, SIZE& tailleEspace)
{
    // The element stays set after the call, so a later AjustePoint works with it.
    SetElementPositionne(&clElement, -1, true);
    SetCadreDefaut(clElement.pGetElementSelection()->pGetParentReel());
    const IElemGuide* pclParent = clElement.pGetParent();
    CalculeMarges(pclParent ? *pclParent : m_clRacine, rcMarges, tailleEspace);
}

// ---- Attraction ----------------------------------------------------------------------------------------------------

void CPositionAuto::AjustePoint(POINT& pt, DWORD dwCotes) const
{
    // Each direction for itself: of a corner, one side may be a start and the other an end.
    if (dwCotes & COTES_Y) pChercheGuide(pt, dwCotes & COTE_HAUT, m_tabHorizontaux);
    // This search already sees the y that the first one may have set.
    if (dwCotes & COTES_X) pChercheGuide(pt, dwCotes & COTE_GAUCHE, m_tabVerticaux);
}

const CGuide* CPositionAuto::pChercheGuide(POINT& pt, bool bDebut, const CListeGuides& tabGuides) const
{
    constexpr int AUTRE_FAMILLE = 100;
    const DWORD dwFamilles = m_bEntier ? GUIDE_BORD | GUIDE_MARGE : GUIDE_SAISIE;
    const CGuide* pclMeilleur = nullptr;
    int nMeilleur = 0;
    for (const auto& pclGuide : tabGuides) {
        int nScore = pclGuide->nScorePoint(pt, bDebut);
        // A guide of another family counts for a hundredth: 250 becomes 2, and anything below 100
        // becomes 0 and can't attract.
        if (!(pclGuide->stGet().dwFamille & dwFamilles)) nScore /= AUTRE_FAMILLE;
        // Of guides with equal scores the first one added wins.
        if (nScore <= nMeilleur) continue;
        nMeilleur = nScore;
        pclMeilleur = pclGuide.get();
    }
    if (!pclMeilleur) return nullptr;
    pclMeilleur->nPlacePoint(pt, bDebut);

    // Inside the element that is dragged, its own frame and margins lie between.
    RECT rc;
    if (m_bEntier || !m_pclElement || !m_pclElement->bGetRectClient(rc)) return pclMeilleur;
    const RECT rcDehors = GetRectElement(*m_pclElement);
    RECT rcMarges;
    SIZE taille;
    CalculeMarges(*m_pclElement, rcMarges, taille);
    const int nPosition = pclMeilleur->stGet().nPosition;
    if (pclMeilleur->bHorizontal()) {
        // Only for a guide that lies within the element's inside. If the frame begins at 100, the
        // inside at 120 and the margin is 5, a start moves up by 5 - (100 - 120) = 25. For an end,
        // with the inside to 295 and the frame to 300, the value is 295 - 300 - 5 = -10, so the
        // point goes down by 10.
        if (nPosition >= rc.top && nPosition <= rc.bottom)
            pt.y -= bDebut ? rcMarges.top - (rcDehors.top - rc.top) : rc.bottom - rcDehors.bottom - rcMarges.bottom;
    } else if (nPosition >= rc.left && nPosition <= rc.right)
        pt.x -= bDebut ? rcMarges.left - (rcDehors.left - rc.left) : rc.right - rcDehors.right - rcMarges.right;
    return pclMeilleur;
}
