#include "editing/alignment/alignment_engine.h"

#include "base/drawing/nested_rectangles.h"
#include "editing/guides/automatic_positioning.h"
#include "elements/base/element.h"
#include "elements/containers/panels/drawer_control_element.h"

#include <algorithm>
#include <vector>

namespace {

constexpr stCOMMANDEALIGNEMENT s_tabCommandes[] = {
    {33064, ALIGNE_GAUCHE, 2},
    {33065, ALIGNE_DROITE, 2},
    {33076, ALIGNE_HAUT, 2},
    {3420, ALIGNE_BAS, 2},
    {33075, ALIGNE_GAUCHEINTERNE, 2},
    {33077, ALIGNE_GAUCHES | ALIGNE_LARGEUR, 2},
    {33073, ALIGNE_GAUCHES, 2},
    {33074, ALIGNE_DROITES, 2},
    {33066, ALIGNE_LARGEUR, 2},
    {33067, ALIGNE_HAUTEUR, 2},
    {33068, ALIGNE_ESPACEH, 2},
    {33069, ALIGNE_ESPACEV, 2},
    {35088, ALIGNE_MILIEUX, 2},
    {35089, ALIGNE_MILIEUY, 2},
    {33070, ALIGNE_CENTREH, 1},
    {33071, ALIGNE_CENTREV, 1},
    {35318, ALIGNE_CENTREH | ALIGNE_CENTREV, 1},
    {35352, ALIGNE_ECHANGEH | ALIGNE_ECHANGEV, 2},
    {35546, ALIGNE_POUSSEGAUCHE, 1},
    {35547, ALIGNE_POUSSEHAUT, 1},
    {35549, ALIGNE_POUSSEDROITE, 1},
    {35550, ALIGNE_POUSSEBAS, 1},
    {35548, ALIGNE_POUSSEGAUCHE | ALIGNE_POUSSEHAUT, 1},
    {35551, ALIGNE_POUSSEDROITE | ALIGNE_POUSSEBAS, 1},
    {35555, ALIGNE_ETENDGAUCHE, 1},
    {35556, ALIGNE_ETENDHAUT, 1},
    {35552, ALIGNE_ETENDDROITE, 1},
    {35553, ALIGNE_ETENDBAS, 1},
    {35557, ALIGNE_ETENDGAUCHE | ALIGNE_ETENDHAUT, 1},
    {35554, ALIGNE_ETENDDROITE | ALIGNE_ETENDBAS, 1},
};

int nSurface(const CElementSelection& clElement)
{
    const RECT rc = clElement.GetRect();
    return rc.nLargeur() * rc.nHauteur();
}

using CListe = std::vector<CElementSelection*>;

CListe tabGet(const CElementSelectionArrayEx& tab) { return {tab.begin(), tab.end()}; }

} // namespace

const stCOMMANDEALIGNEMENT* pChercheCommandeAlignement(UINT nCommande)
{
    const auto it = std::ranges::find(s_tabCommandes, nCommande, &stCOMMANDEALIGNEMENT::nCommande);
    return it == std::end(s_tabCommandes) ? nullptr : it;
}

// ---- One request ---------------------------------------------------------------------------------------------------

// In the order in which they run.
const CAligne::stOPERATION CAligne::s_tabOperations[] = {
    {ALIGNE_GAUCHES, [](CAligne& cl) { cl.AligneLibelles(true); }},
    {ALIGNE_LARGEUR, [](CAligne& cl) { cl.UnifieLargeurs(); }},
    {ALIGNE_HAUTEUR, [](CAligne& cl) { cl.UnifieHauteurs(); }},
    {ALIGNE_ESPACEH, [](CAligne& cl) { cl.EspaceEgal(AXE_X); }},
    {ALIGNE_ESPACEV, [](CAligne& cl) { cl.EspaceEgal(AXE_Y); }},
    {ALIGNE_HAUT, [](CAligne& cl) { cl.AligneCote(AXE_Y, &RECT::top); }},
    {ALIGNE_BAS, [](CAligne& cl) { cl.AligneCote(AXE_Y, &RECT::bottom); }},
    {ALIGNE_DROITES, [](CAligne& cl) { cl.AligneLibelles(false); }},
    {ALIGNE_GAUCHE, [](CAligne& cl) { cl.AligneCote(AXE_X, &RECT::left); }},
    {ALIGNE_DROITE, [](CAligne& cl) { cl.AligneCote(AXE_X, &RECT::right); }},
    {ALIGNE_GAUCHEINTERNE, [](CAligne& cl) { cl.AligneCoteInterne(&RECT::left); }},
    {ALIGNE_DROITEINTERNE, [](CAligne& cl) { cl.AligneCoteInterne(&RECT::right); }},
    {ALIGNE_CENTREH, [](CAligne& cl) { cl.CentreDansConteneur(AXE_X, true); }},
    {ALIGNE_CENTREV, [](CAligne& cl) { cl.CentreDansConteneur(AXE_Y, false); }},
    {ALIGNE_MILIEUX, [](CAligne& cl) { cl.AligneMilieux(AXE_X); }},
    {ALIGNE_MILIEUY, [](CAligne& cl) { cl.AligneMilieux(AXE_Y); }},
    {ALIGNE_ECHANGEH, [](CAligne& cl) { cl.Echange(AXE_X); }},
    {ALIGNE_ECHANGEV, [](CAligne& cl) { cl.Echange(AXE_Y); }},
    {ALIGNE_REMPLIT, [](CAligne& cl) { cl.RemplitZoneLibre(); }},
    {ALIGNE_POUSSEGAUCHE, [](CAligne& cl) { cl.Positionne(VERS_GAUCHE); }},
    {ALIGNE_POUSSEDROITE, [](CAligne& cl) { cl.Positionne(VERS_DROITE); }},
    {ALIGNE_POUSSEHAUT, [](CAligne& cl) { cl.Positionne(VERS_HAUT); }},
    {ALIGNE_POUSSEBAS, [](CAligne& cl) { cl.Positionne(VERS_BAS); }},
    {ALIGNE_ETENDGAUCHE, [](CAligne& cl) { cl.Etend(VERS_GAUCHE); }},
    {ALIGNE_ETENDDROITE, [](CAligne& cl) { cl.Etend(VERS_DROITE); }},
    {ALIGNE_ETENDHAUT, [](CAligne& cl) { cl.Etend(VERS_HAUT); }},
    {ALIGNE_ETENDBAS, [](CAligne& cl) { cl.Etend(VERS_BAS); }},
};

void CAligne::Aligne(const CElementSelectionArrayEx& tabElements, DWORD dwOperations, int nReference,
                     CElementSelection& clFenetre)
{
    m_tabElements.Copy(tabElements);
    m_pclFenetre = &clFenetre;
    m_pclReference = pChoisitReference(nReference);
    if (!m_pclReference) return;
    for (const stOPERATION& st : s_tabOperations)
        if (dwOperations & st.dwOperation) st.pfnFait(*this);
}

int CAligne::nGetLibelle(const CElementSelection& clElement) const
{
    RECT rc;
    return bGetRectInterne(clElement, rc) ? rc.left - clElement.GetRect().left : -1;
}

CElementSelection* CAligne::pChoisitReference(int nReference) const
{
    if (m_tabElements.IsEmpty()) return nullptr;
    CElementSelection* const pclPremier = m_tabElements.GetAt(0);
    CElementSelection* pclChoix = pclPremier;
    int nSurfaceChoix = 0, nLibelleChoix = -1;
    switch (nReference) {
    case REFERENCE_PREMIER:
        return pclPremier;
    case REFERENCE_DERNIER:
        return m_tabElements.GetAt(m_tabElements.GetSize() - 1);
    case REFERENCE_PLUSGRAND:
        return *std::ranges::max_element(m_tabElements, {}, [](const auto* pcl) { return nSurface(*pcl); });
    case REFERENCE_HAUTGAUCHE:
        for (CElementSelection* pclElement : m_tabElements) {
            const RECT rc = pclElement->GetRect(), rcChoix = pclChoix->GetRect();
            if (rc.left < rcChoix.left && rc.top < rcChoix.top) pclChoix = pclElement;
        }
        return pclChoix;
    case REFERENCE_GRANDLIBELLE:
    case REFERENCE_LIBELLE:
        for (CElementSelection* pclElement : m_tabElements) {
            const int nLibelle = nGetLibelle(*pclElement), n = nSurface(*pclElement);
            if (nLibelle <= nLibelleChoix || (nReference == REFERENCE_GRANDLIBELLE && n < nSurfaceChoix)) continue;
            pclChoix = pclElement;
            nLibelleChoix = nLibelle;
            nSurfaceChoix = n;
        }
        return pclChoix;
    default:
        return nullptr;
    }
}

// ---- Elements ------------------------------------------------------------------------------------------------------

RECT CAligne::GetRectConteneur(const CElementSelection& clConteneur) const
{
    RECT rc;
    if (!clConteneur.bGetRectClient(rc)) return clConteneur.GetRect();
    const RECT rcElement = m_pclReference ? m_pclReference->GetRect() : rc;
    SortDeBande(clConteneur, (rcElement.top + rcElement.bottom) / 2, rc);
    return rc;
}

void CAligne::GetMargesEspacement(CElementSelection& clElement, RECT& rcMarges, SIZE& tailleEspace) const
{
    CPositionAuto(*m_pclFenetre).GetMargesEspacement(clElement, rcMarges, tailleEspace);
}

bool CAligneFen::bGetRectInterne(const CElementSelection& clElement, RECT& rc) const
{
    const auto* pclCommun = dynamic_cast<const CEBaseCommun*>(&clElement);
    if (!pclCommun || !pclCommun->bACadreInterne()) return false;
    rc = pclCommun->GetRectInterne();
    return true;
}

void CAligneFen::ModifieRects(CElementSelection& clElement, const RECT& rc, const RECT& rcInterne) const
{
    static_cast<CEBaseCommun&>(clElement).ModifieRectAvecInterieur(rc, rcInterne);
}

void CAligne::Deplace(CElementSelection& clElement, int dx, int dy)
{
    if (!dx && !dy) return;
    RECT rc = clElement.GetRect();
    OffsetRect(&rc, dx, dy);
    clElement.ModifieRect(rc);
}

void CAligne::DeplaceAxe(CElementSelection& clElement, const stAXE& stAxe, int nDelta)
{
    const bool bHorizontal = stAxe.pDebut == AXE_X.pDebut;
    Deplace(clElement, bHorizontal ? nDelta : 0, bHorizontal ? 0 : nDelta);
}

// ---- Sides and sizes -----------------------------------------------------------------------------------------------

// What is anchored in a container follows.
static void Retaille(CElementSelection& clElement, const RECT& rc)
{
    auto* pclConteneur = clElement.bEstConteneur() ? dynamic_cast<CEBase*>(&clElement) : nullptr;
    if (pclConteneur)
        pclConteneur->ModifieTaille(rc.GetTaille(), true);
    else
        clElement.ModifieRect(rc);
}

// What has followed its container then gets its own size.
static CListe tabConteneursDabord(const CElementSelectionArrayEx& tabElements)
{
    CListe tab = tabGet(tabElements);
    std::ranges::stable_sort(tab, {}, &CElementSelection::nGetNiveau);
    return tab;
}

void CAligne::AligneCote(const stAXE& stAxe, COTE pCote)
{
    const int nCote = m_pclReference->GetRect().*pCote;
    for (CElementSelection* pclElement : m_tabElements)
        DeplaceAxe(*pclElement, stAxe, nCote - pclElement->GetRect().*pCote);
}

void CAligne::AligneCoteInterne(COTE pCote)
{
    RECT rcReference, rc;
    if (!bGetRectInterne(*m_pclReference, rcReference)) return;
    for (CElementSelection* pclElement : m_tabElements)
        if (bGetRectInterne(*pclElement, rc)) DeplaceAxe(*pclElement, AXE_X, rcReference.*pCote - rc.*pCote);
}

// The outer sides are level, and the captions as wide as the reference's: the elements grow or shrink with them. One
// that would leave its container takes the room from what is typed there, up to half of it.
void CAligne::AligneLibelles(bool bGauche)
{
    AligneCote(AXE_X, bGauche ? &RECT::left : &RECT::right);
    RECT rcReference, rcInterne;
    if (!bGetRectInterne(*m_pclReference, rcReference)) return;
    const RECT rcDehors = m_pclReference->GetRect();
    for (CElementSelection* pclElement : m_tabElements) {
        if (!bGetRectInterne(*pclElement, rcInterne)) continue;
        RECT rc = pclElement->GetRect();
        const int nDelta = bGauche ? rcReference.left - rcDehors.left - (rcInterne.left - rc.left)
                                   : rc.right - rcInterne.right - (rcDehors.right - rcReference.right);
        if (!nDelta) continue;
        (bGauche ? rc.right : rc.left) += nDelta;
        rcInterne.left += nDelta;
        rcInterne.right += nDelta;
        const CElementSelection* pclParent = pclElement->pGetParent();
        if (RECT rcDedans; bGauche && pclParent && pclParent->bGetRectClient(rcDedans) && rc.right > rcDedans.right &&
                           rc.right - nDelta <= rcDedans.right)
        {
            const LONG nCede = std::min<LONG>(nDelta, rcInterne.nLargeur() / 2);
            rc.right -= nCede;
            rcInterne.right -= nCede;
        }
        ModifieRects(*pclElement, rc, rcInterne);
    }
}

void CAligne::UnifieLargeurs()
{
    RECT rcReference, rcInterne;
    const bool bInterne = bGetRectInterne(*m_pclReference, rcReference);
    const RECT rcDehors = m_pclReference->GetRect();
    for (CElementSelection* pclElement : tabConteneursDabord(m_tabElements)) {
        RECT rc = pclElement->GetRect();
        rc.right = rc.left + rcDehors.nLargeur();
        if (!bInterne || !bGetRectInterne(*pclElement, rcInterne)) {
            Retaille(*pclElement, rc);
            continue;
        }
        const LONG nVoulue = rcReference.nLargeur(), nReste = rc.right - rcInterne.left;
        // A caption that would leave hardly anything of the entry gives way to it.
        if (nReste < nVoulue / 2) rcInterne.left = std::max(rc.left, rc.right - nVoulue);
        rcInterne.right = std::min(rcInterne.left + nVoulue, rc.right);
        ModifieRects(*pclElement, rc, rcInterne);
    }
}

void CAligne::UnifieHauteurs()
{
    RECT rcReference, rcInterne;
    const bool bInterne = bGetRectInterne(*m_pclReference, rcReference);
    const RECT rcDehors = m_pclReference->GetRect();
    for (CElementSelection* pclElement : tabConteneursDabord(m_tabElements)) {
        RECT rc = pclElement->GetRect();
        rc.bottom = rc.top + rcDehors.nHauteur();
        if (!bInterne || !bGetRectInterne(*pclElement, rcInterne)) {
            Retaille(*pclElement, rc);
            continue;
        }
        const int nHauteur = rcReference.nHauteur();
        if (rcInterne.top + nHauteur > rc.bottom) rcInterne.top = rc.top + rcReference.top - rcDehors.top;
        rcInterne.bottom = rcInterne.top + nHauteur;
        ModifieRects(*pclElement, rc, rcInterne);
    }
}

// ---- Places --------------------------------------------------------------------------------------------------------

// The first and the last one stay; what can't be shared out evenly is left at the end.
void CAligne::EspaceEgal(const stAXE& stAxe)
{
    CListe tab = tabGet(m_tabElements);
    if (tab.size() < 3) return;
    std::ranges::stable_sort(tab, {}, [&](const auto* pcl) { return pcl->GetRect().*stAxe.pDebut; });
    LONG nReste = tab.back()->GetRect().*stAxe.pFin - tab.front()->GetRect().*stAxe.pDebut;
    for (const CElementSelection* pcl : tab) nReste -= pcl->GetRect().*stAxe.pFin - pcl->GetRect().*stAxe.pDebut;
    const LONG nEcart = nReste / (std::ssize(tab) - 1);
    if (nEcart <= 0) return;
    LONG n = tab.front()->GetRect().*stAxe.pDebut;
    for (CElementSelection* pcl : tab) {
        const RECT rc = pcl->GetRect();
        DeplaceAxe(*pcl, stAxe, n - rc.*stAxe.pDebut);
        n += rc.*stAxe.pFin - rc.*stAxe.pDebut + nEcart;
    }
}

// Null: they have none in common. Nested: the outermost one counts where one lies in another.
const CElementSelection* CAligne::pGetConteneurCommun(bool bEmboites) const
{
    const CElementSelection* pclCommun = m_tabElements.GetAt(0)->pGetParent();
    for (const CElementSelection* pclElement : m_tabElements) {
        const CElementSelection* pclParent = pclElement->pGetParent();
        if (!pclCommun || pclParent == pclCommun) continue;
        if (!bEmboites || !pclParent)
            pclCommun = nullptr;
        else if (!pclParent->bEstDescendantDe(pclCommun))
            pclCommun = pclCommun->bEstDescendantDe(pclParent) ? pclParent : nullptr;
    }
    return pclCommun;
}

void CAligne::CentreDansConteneur(const stAXE& stAxe, bool bEmboites)
{
    const CElementSelection* pclConteneur = pGetConteneurCommun(bEmboites);
    const RECT rcConteneur = GetRectConteneur(pclConteneur ? *pclConteneur : *m_pclFenetre);
    const RECT rcTous = m_tabElements.GetRectEnglobant();
    const auto nMoitie = [&](const RECT& rc) { return (rc.*stAxe.pFin - rc.*stAxe.pDebut) / 2; };
    const int nDelta = rcConteneur.*stAxe.pDebut + nMoitie(rcConteneur) - nMoitie(rcTous) - rcTous.*stAxe.pDebut;
    for (CElementSelection* pclElement : m_tabElements) DeplaceAxe(*pclElement, stAxe, nDelta);
}

void CAligne::AligneMilieux(const stAXE& stAxe)
{
    const auto nMilieu = [&](const CElementSelection& cl) {
        const RECT rc = cl.GetRect();
        return (rc.*stAxe.pDebut + rc.*stAxe.pFin) / 2;
    };
    const int nReference = nMilieu(*m_pclReference);
    for (CElementSelection* pclElement : m_tabElements)
        DeplaceAxe(*pclElement, stAxe, nReference - nMilieu(*pclElement));
}

void CAligne::Echange(const stAXE& stAxe)
{
    const int nPremier = m_tabElements.GetAt(0)->GetRect().*stAxe.pDebut;
    for (int i = 0; i < m_tabElements.GetSize(); ++i) {
        const bool bDernier = i + 1 == m_tabElements.GetSize();
        const int nSuivant = bDernier ? nPremier : m_tabElements.GetAt(i + 1)->GetRect().*stAxe.pDebut;
        DeplaceAxe(*m_tabElements.GetAt(i), stAxe, nSuivant - m_tabElements.GetAt(i)->GetRect().*stAxe.pDebut);
    }
}
