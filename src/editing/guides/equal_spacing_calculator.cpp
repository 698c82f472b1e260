#include "editing/guides/equal_spacing_calculator.h"

#include "base/drawing/saved_dc.h"
#include "base/text/shared_text.h"
#include "platform/mfc/gdi.h"

#include <algorithm>
#include <cstdlib>
#include <string>

namespace {

constexpr COLORREF ROUGE = RGB(255, 64, 0);
constexpr int PLACE_TEXTE = 50;
constexpr int ECART_MAX = 32767; // no window is larger

// A rectangle along the axis on which gaps are looked for.
struct stETENDUE
{
    int nDebut, nFin;
};
stETENDUE stAxe(const RECT& rc, bool bVertical)
{
    return bVertical ? stETENDUE{rc.left, rc.right} : stETENDUE{rc.top, rc.bottom};
}
stETENDUE stTravers(const RECT& rc, bool bVertical) { return stAxe(rc, !bVertical); }

// All gaps of that size, in the order of their elements.
std::vector<CMagnetisme_GuideDistance::STDistance> tabGetMemes(const std::vector<const RECT*>& tabBande, int nEcart,
                                                               bool bVertical)
{
    std::vector<CMagnetisme_GuideDistance::STDistance> tabMemes;
    for (const RECT* prcPremier : tabBande) {
        const stETENDUE stPremier = stTravers(*prcPremier, bVertical);
        for (const RECT* prcSecond :
             std::ranges::equal_range(tabBande, stAxe(*prcPremier, bVertical).nFin + nEcart, {},
                                      [=](const RECT* prc) { return stAxe(*prc, bVertical).nDebut; }))
        {
            const stETENDUE stSecond = stTravers(*prcSecond, bVertical);
            if (stSecond.nDebut < stPremier.nFin && stSecond.nFin > stPremier.nDebut)
                tabMemes.push_back({*prcPremier, *prcSecond});
        }
    }
    return tabMemes;
}
} // namespace

// ---- Looking for a place -------------------------------------------------------------------------------------------

// Sides that are level count once, so that many elements in rows and columns cost little.
void CMagnetisme_GuideCalculateurMemeEspace::TrouveEcarts(std::vector<int> tabDebuts, std::vector<int> tabFins)
{
    for (std::vector<int>* ptab : {&tabDebuts, &tabFins}) {
        std::ranges::sort(*ptab);
        ptab->erase(std::ranges::unique(*ptab).begin(), ptab->end());
    }
    if (tabDebuts == m_tabDebuts && tabFins == m_tabFins) return;
    m_tabDebuts = std::move(tabDebuts);
    m_tabFins = std::move(tabFins);
    m_tabEcarts.assign(std::clamp(m_tabDebuts.back() - m_tabFins.front(), 0, ECART_MAX) + 1, {INT_MAX, INT_MIN});
    for (const int nFin : m_tabFins)
        for (auto it = std::ranges::upper_bound(m_tabDebuts, nFin); it != m_tabDebuts.end() && *it - nFin <= ECART_MAX;
             ++it) {
            stECART& st = m_tabEcarts[*it - nFin];
            st.nPremiereFin = std::min(st.nPremiereFin, nFin);
            st.nDerniereFin = std::max(st.nDerniereFin, nFin);
        }
}

CTReference<CMagnetisme_GuideDistance> CMagnetisme_GuideCalculateurMemeEspace::pCalcule(const RECT& rc, int nPortee)
{
    // Only what lies in the same row or column has gaps that count.
    const stETENDUE stRect = stAxe(rc, m_bVertical), stBande = stTravers(rc, m_bVertical);
    std::vector<const RECT*> tabBande;
    std::vector<int> tabDebuts, tabFins;
    for (const CMagnetisme_RefElemItem& stElement : m_tabElements) {
        const stETENDUE st = stTravers(stElement.rc, m_bVertical);
        if (st.nFin < stBande.nDebut || st.nDebut > stBande.nFin) continue;
        tabBande.push_back(&stElement.rc);
        tabDebuts.push_back(stAxe(stElement.rc, m_bVertical).nDebut);
        tabFins.push_back(stAxe(stElement.rc, m_bVertical).nFin);
    }
    if (tabBande.size() < 2) return {};
    TrouveEcarts(std::move(tabDebuts), std::move(tabFins));
    std::ranges::stable_sort(tabBande, {}, [this](const RECT* prc) { return stAxe(*prc, m_bVertical).nDebut; });

    struct
    {
        int nEcartSouris = INT_MAX, nEcart = 0, nPosition = 0;
        bool bAvant = false;
        const RECT* prcVoisin = nullptr;
    } stMieux;
    const auto Essaie = [&](const RECT* prcVoisin, bool bAvant, int nPlace) {
        const stETENDUE st = stAxe(*prcVoisin, m_bVertical);
        for (int nEcart = std::max(1, nPlace - nPortee); nEcart <= nPlace + nPortee; ++nEcart) {
            if (nEcart >= static_cast<int>(m_tabEcarts.size())) return;
            // A gap is repeated before what its first element doesn't lie in front of, else behind it.
            const stECART& stEcart = m_tabEcarts[nEcart];
            if (bAvant ? stEcart.nDerniereFin < st.nFin : stEcart.nPremiereFin >= st.nFin) continue;
            const int nEcartSouris = std::abs(nPlace - nEcart);
            if (std::pair(nEcartSouris, nEcart) >= std::pair(stMieux.nEcartSouris, stMieux.nEcart)) continue;
            stMieux = {nEcartSouris, nEcart, bAvant ? st.nDebut - nEcart : st.nFin + nEcart, bAvant, prcVoisin};
        }
    };
    for (const RECT* prcVoisin : tabBande) {
        const stETENDUE st = stAxe(*prcVoisin, m_bVertical);
        Essaie(prcVoisin, true, st.nDebut - stRect.nFin);
        Essaie(prcVoisin, false, stRect.nDebut - st.nFin);
    }
    if (!stMieux.prcVoisin) return {};

    const DWORD dwCote =
        m_bVertical ? (stMieux.bAvant ? COTE_GAUCHE : COTE_DROITE) : (stMieux.bAvant ? COTE_HAUT : COTE_BAS);
    return clCreeCompte<CMagnetisme_GuideDistance>(dwCote, stMieux.nPosition, stMieux.nEcart, *stMieux.prcVoisin,
                                                   tabGetMemes(tabBande, stMieux.nEcart, m_bVertical));
}

// ---- The guide -----------------------------------------------------------------------------------------------------

int CMagnetisme_GuideDistance::nDistance(const RECT& rc) const
{
    return nGetPosition() - (dwGetCote() & COTES_DEBUT ? nFin(rc) : nDebut(rc));
}

std::vector<CMagnetisme_GuideDistance::STDistance> CMagnetisme_GuideDistance::tabGetEcartsAvec(const RECT& rc) const
{
    std::vector<STDistance> tab{dwGetCote() & COTES_DEBUT ? STDistance{rc, m_rcVoisin} : STDistance{m_rcVoisin, rc}};
    tab.insert(tab.end(), m_tabEcarts.begin(), m_tabEcarts.end());
    return tab;
}

// A little below the middle of what both have in common.
RECT CMagnetisme_GuideDistance::rcLigne(const STDistance& st) const
{
    const int nDebutCommun = std::max(nDebutLong(st.rcPremier), nDebutLong(st.rcSecond));
    const int nFinCommun = std::min(nFinLong(st.rcPremier), nFinLong(st.rcSecond));
    const int n = nDebutCommun + (nFinCommun - nDebutCommun) * 6 / 10;
    return rcBande(nFin(st.rcPremier), nDebut(st.rcSecond), n, n);
}

void CMagnetisme_GuideDistance::Dessine(IMagnetisme_ContextDessin& clContexte, const RECT& rc) const
{
    LOGFONTW stPolice{};
    stPolice.lfHeight = clContexte.nEchelle(-9);
    std::ranges::copy(std::u16string_view(u"Segoe UI"), stPolice.lfFaceName);
    CFont clPolice;
    clPolice.CreateFontIndirect(&stPolice);
    CPen clStylo(PS_SOLID, 1, ROUGE);
    CDC& clDC = clContexte.clGetDC();
    const CEtatDC clEtat(&clDC);
    clDC.SelectObject(&clPolice);
    clDC.SelectObject(&clStylo);
    clDC.SetTextColor(ROUGE);
    clDC.SetBkMode(TRANSPARENT);
    for (const STDistance& st : tabGetEcartsAvec(rc)) DessineEcart(clContexte, st);
}

void CMagnetisme_GuideDistance::DessineEcart(IMagnetisme_ContextDessin& clContexte, const STDistance& st) const
{
    constexpr int HAUTEUR_MIN = 6;
    CDC& clDC = clContexte.clGetDC();
    RECT rc = clContexte.rcVersEcran(rcLigne(st));
    clDC.MoveTo(rc.left, rc.top);
    clDC.LineTo(rc.right, rc.bottom);

    UINT nFormat = DT_SINGLELINE | DT_NOCLIP;
    if (bVertical()) {
        rc.top -= clContexte.nEchelle(PLACE_TEXTE);
        rc.bottom -= clContexte.nEchelle(3);
        nFormat |= DT_CENTER | DT_BOTTOM;
    } else {
        rc.left += clContexte.nEchelle(3);
        rc.right += clContexte.nEchelle(PLACE_TEXTE);
        nFormat |= DT_VCENTER;
    }
    if (rc.nHauteur() <= clContexte.nEchelle(HAUTEUR_MIN)) return; // the text would be too small to read
    const CXYString sEcart = sChaineFormatee(u"%d", m_nEcart);
    clDC.DrawText(sEcart, -1, &rc, nFormat);
}

void CMagnetisme_GuideDistance::Invalide(IMagnetisme_ContextDessin& clContexte, const RECT& rc) const
{
    const int nTexte = MulDiv(clContexte.nEchelle(PLACE_TEXTE), 100, clContexte.nGetZoom());
    for (const STDistance& st : tabGetEcartsAvec(rc)) {
        RECT rcZone = rcLigne(st);
        if (bVertical())
            rcZone.top -= nTexte, rcZone.bottom += 2;
        else
            rcZone.right += nTexte, rcZone.left -= 2;
        InflateRect(&rcZone, 1, 1);
        clContexte.Invalide(rcZone);
    }
}

bool CMagnetisme_GuideDistance::bEgal(const CMagnetisme_Guide& clAutre) const
{
    const auto* pclAutre = dynamic_cast<const CMagnetisme_GuideDistance*>(&clAutre);
    return pclAutre && pclAutre->m_nEcart == m_nEcart && pclAutre->dwGetCote() == dwGetCote() &&
           pclAutre->nGetPosition() == nGetPosition() && pclAutre->m_rcVoisin == m_rcVoisin &&
           pclAutre->m_tabEcarts.size() == m_tabEcarts.size();
}
