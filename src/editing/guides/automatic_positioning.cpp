#include "editing/guides/automatic_positioning.h"

#include "editing/guides/caption_baselines.h"
#include "elements/base/element.h"
#include "module/services/static_registrations.h"

#include <algorithm>

void CPositionAuto::SetElementPositionne(IElemGuide* pclElement, int nType, bool bEntier)
{
    m_pclElement = pclElement;
    FixeType(pclElement ? pclElement->nGetType() : nType);
    m_bEntier = bEntier;
    m_tabLignes.clear();
}

// ---- Guides --------------------------------------------------------------------------------------------------------

void CPositionAuto::VideGuides()
{
    m_tabHorizontaux.clear();
    m_tabVerticaux.clear();
    m_tabIndex.clear();
    m_tabTextes.clear();
    m_pclTrouveY = m_pclTrouveX = nullptr;
    if (m_pclElement) m_tabLignes = tabGetLignesBase(*m_pclElement);
}

CGuide* CPositionAuto::pChercheGuideExistant(const CGuide::stGUIDE& st) const
{
    const auto it = m_tabIndex.find({st.nPosition, st.dwCote, st.dwFamille});
    return it == m_tabIndex.end() ? nullptr : it->second;
}

CGuide& CPositionAuto::clAjouteGuide(std::unique_ptr<CGuide> pclGuide)
{
    const CGuide::stGUIDE& st = pclGuide->stGet();
    m_tabIndex.emplace(std::tuple(st.nPosition, st.dwCote, st.dwFamille), pclGuide.get());
    CListeGuides& tab = pclGuide->bHorizontal() ? m_tabHorizontaux : m_tabVerticaux;
    return *tab.emplace_back(std::move(pclGuide));
}

template <class T>
void CPositionAuto::PartageGuide(const CGuide::stGUIDE& st, IElemGuide& clElement)
{
    CGuide* pclGuide = pChercheGuideExistant(st);
    if (!pclGuide) {
        pclGuide = &clAjouteGuide(std::make_unique<T>(st, this));
        if (st.dwFamille & GUIDE_TEXTE) m_tabTextes.push_back(pclGuide);
    }
    pclGuide->AjouteElement(&clElement);
}

void CPositionAuto::AjouteGuidesElement(IElemGuide& clElement)
{
    const STEspacementPlateforme& st = stGetEspacement();
    const bool bRuban = bDansGroupeRuban(clElement);
    const int nDessus = bRuban ? st.nEcartRubanX : st.nEcartX;
    const int nACote = bRuban ? st.nEcartRubanY : st.nEcartY;
    const RECT rc = GetRectElement(clElement);
    PartageGuide({rc.top - nDessus, COTE_HAUT, nDessus, nDessus / 2, GUIDE_BORD}, clElement);
    PartageGuide({rc.bottom, COTE_BAS, nDessus, nDessus / 2, GUIDE_BORD}, clElement);
    PartageGuide({rc.left - nACote, COTE_GAUCHE, nACote, nACote / 2, GUIDE_BORD}, clElement);
    PartageGuide({rc.right, COTE_DROITE, nACote, nACote / 2, GUIDE_BORD}, clElement);

    PartageGuide<CGuideCentre>({rc.top + rc.nHauteur() / 2, COTE_MILIEU_Y, nDessus, nDessus / 2, GUIDE_CENTRE},
                               clElement);
    PartageGuide<CGuideCentre>({rc.left + rc.nLargeur() / 2, COTE_MILIEU_X, nACote, nACote / 2, GUIDE_CENTRE},
                               clElement);
    AjouteGuidesTexte(clElement);

    RECT rcSaisie;
    if (!bAZoneSaisie(clElement, rcSaisie)) return;
    const int nTexte = st.nDecalageTexte;
    PartageGuide({rcSaisie.left - nTexte, COTE_GAUCHE, nTexte, nTexte / 2, GUIDE_SAISIE}, clElement);
    PartageGuide({rcSaisie.right, COTE_DROITE, nTexte, nTexte / 2, GUIDE_SAISIE}, clElement);
}

void CPositionAuto::AjouteGuidesTexte(IElemGuide& clElement)
{
    const int nPortee = bDansGroupeRuban(clElement) ? stGetEspacement().nEcartRubanX : stGetEspacement().nEcartX;
    const int nHaut = GetRectElement(clElement).top;
    for (const int nLigne : tabGetLignesBase(clElement))
        PartageGuide<CGuideTexte>({nHaut + nLigne, COTE_MILIEU_Y, nPortee, nPortee / 2, GUIDE_TEXTE}, clElement);
}

// Each side of a container has two uses: inside it elements keep the margin, outside it they keep the usual gap.
void CPositionAuto::AjouteGuidesMarge(IElemGuide& clConteneur, const stINTERIEUR& st)
{
    const int nPoids = nGetPoidsMarge(clConteneur);
    if (nPoids == 0) return;
    const RECT &rcDedans = st.rc, &rcMarges = st.rcMarges;
    const SIZE taille = st.tailleEspace;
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
    Ajoute(COTE_GAUCHE, nGauche, rcDedans.left + rcMarges.left, nHaut, nBas);
    Ajoute(COTE_DROITE, rcDedans.right - rcMarges.right, nDroite, nHaut, nBas);
}

void CPositionAuto::GetMargesEspacement(IElemGuide& clElement, RECT& rcMarges, SIZE& tailleEspace)
{
    SetElementPositionne(&clElement, -1, true);
    SetCadreDefaut(clElement.pGetElementSelection()->pGetParentReel());
    const IElemGuide* pclParent = clElement.pGetParent();
    CalculeMarges(pclParent ? *pclParent : clGetRacine(), rcMarges, tailleEspace);
}

// ---- Attraction ----------------------------------------------------------------------------------------------------

void CPositionAuto::AjustePoint(POINT& pt, DWORD dwCotes)
{
    // Each direction is searched for itself: of a corner, one side may be a start and the other an end.
    if (dwCotes & COTES_Y) m_pclTrouveY = pChercheGuide(pt, dwCotes & COTE_HAUT, m_tabHorizontaux);
    if (dwCotes & COTES_X) m_pclTrouveX = pChercheGuide(pt, dwCotes & COTE_GAUCHE, m_tabVerticaux);
}

const CGuide* CPositionAuto::pAjusteTexte(RECT& rc) const
{
    const CGuide* pclMeilleur = nullptr;
    RECT rcMeilleur = rc;
    int nMeilleur = 0;
    for (const CGuide* pclGuide : m_tabTextes) {
        const int nScore = pclGuide->nScoreRect(rc, GUIDE_TEXTE, m_pclElement);
        if (nScore == 0 || nScore < nMeilleur) continue;
        RECT rcPlace = rc;
        pclGuide->nPlaceRect(rcPlace);
        if (nScore == nMeilleur && std::abs(rcPlace.top - rc.top) >= std::abs(rcMeilleur.top - rc.top)) continue;
        pclMeilleur = pclGuide;
        rcMeilleur = rcPlace;
        nMeilleur = nScore;
    }
    rc = rcMeilleur;
    return pclMeilleur;
}

CPositionAuto::CListeTrouves CPositionAuto::tabGetTrouves(const RECT& rc) const
{
    CListeTrouves tab;
    for (const CGuide* pclGuide : {m_pclTrouveY, m_pclTrouveX})
        if (pclGuide && pclGuide->bTouche(rc)) tab.push_back(pclGuide);
    return tab;
}

const CGuide* CPositionAuto::pChercheGuide(POINT& pt, bool bDebut, const CListeGuides& tabGuides) const
{
    constexpr int AUTRE_FAMILLE = 100;
    const DWORD dwFamilles = m_bEntier ? GUIDE_BORD | GUIDE_MARGE : GUIDE_SAISIE;
    const CGuide* pclMeilleur = nullptr;
    int nMeilleur = 0;
    for (const auto& pclGuide : tabGuides) {
        int nScore = pclGuide->nScorePoint(pt, bDebut);
        if (!(pclGuide->stGet().dwFamille & dwFamilles)) nScore /= AUTRE_FAMILLE;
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
        if (nPosition >= rc.top && nPosition <= rc.bottom)
            pt.y -= bDebut ? rcMarges.top - (rcDehors.top - rc.top) : rc.bottom - rcDehors.bottom - rcMarges.bottom;
    } else if (nPosition >= rc.left && nPosition <= rc.right)
        pt.x -= bDebut ? rcMarges.left - (rcDehors.left - rc.left) : rc.right - rcDehors.right - rcMarges.right;
    return pclMeilleur;
}
