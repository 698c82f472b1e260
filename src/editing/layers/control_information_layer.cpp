#include "editing/layers/control_information_layer.h"

#include "base/drawing/saved_dc.h"
#include "base/host/host_services.h"
#include "base/ui/zoom.h"
#include "editing/layers/tab_order_badges.h"
#include "elements/window/window_element.h"
#include "module/services/editor_options.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/colours.h"
#include "platform/host/interface/tools/test_run.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/part_style.h"
#include "templates/model/template_layer_places.h"
#include "templates/model/window_rad_information.h"

#include <algorithm>
#include <string>

namespace {

constexpr int OPTION_MAX = 0x17FFFF;

constexpr int SUIT_DROITE = 0x4, ETIRE_DROITE = 0x8, SUIT_BAS = 0x1, ETIRE_BAS = 0x2;
constexpr int FLECHE = 10, POINTE = 4;

// An arrow that points to the right or down, from a point.
void DessineFleche(CDC& clDC, POINT pt, bool bVerticale)
{
    const auto Trait = [&](int x1, int y1, int x2, int y2) {
        if (bVerticale) std::swap(x1, y1), std::swap(x2, y2);
        clDC.MoveTo(pt.x + x1, pt.y + y1);
        clDC.LineTo(pt.x + x2, pt.y + y2);
    };
    Trait(0, 0, FLECHE, 0);
    Trait(FLECHE, 0, FLECHE - POINTE, -POINTE);
    Trait(FLECHE, 0, FLECHE - POINTE, POINTE);
}

// In each direction an arrow at the side that the control follows; a ring there when it is stretched, else another
// arrow at the opposite side.
void DessineMarqueAncrage(CDC& clDC, int nAncrage, const RECT& rc)
{
    if (nAncrage & (SUIT_DROITE | ETIRE_DROITE)) {
        const int y = rc.top - 5 + rc.nHauteur() / 2;
        DessineFleche(clDC, {rc.right - FLECHE, y}, false);
        if (nAncrage & ETIRE_DROITE)
            clDC.Arc(rc.right - 12, y - 2, rc.right - 7, y + 3, 0, 0, 0, 0);
        else
            DessineFleche(clDC, {rc.left, y}, false);
    }
    if (nAncrage & (SUIT_BAS | ETIRE_BAS)) {
        const int x = rc.left - 1 + rc.nLargeur() / 2;
        DessineFleche(clDC, {x, rc.bottom - FLECHE}, true);
        if (nAncrage & ETIRE_BAS)
            clDC.Arc(x - 2, rc.bottom - 12, x + 3, rc.bottom - 7, 0, 0, 0, 0);
        else
            DessineFleche(clDC, {x, rc.top}, true);
    }
}

// A text at the right of an area, as large as it can be without covering a rectangle. Gives the place that it took.
RECT rcDessineTexteAjuste(CDC& clDC, const RECT& rcZone, const RECT& rcEvite, const std::u16string& sTexte, int nTaille,
                          bool bTronque)
{
    constexpr int PAS = 20, MARGE = 10, LARGEUR_MIN = 100;
    LOGFONTW stPolice{};
    GetObjectW(GetStockObject(DEFAULT_GUI_FONT), sizeof stPolice, &stPolice);
    const int nDroite = rcZone.right - MARGE;
    CFont clPolice;
    RECT rcTexte{};
    const CEtatDC clEtat(&clDC);
    for (; nTaille > 0; nTaille -= PAS) {
        stPolice.lfHeight = -nTaille;
        CFont clEssai;
        clEssai.CreateFontIndirect(&stPolice);
        clDC.SelectObject(&clEssai);
        RECT rc = rcZone;
        clDC.DrawText(sTexte.c_str(), -1, &rc, DT_CALCRECT | DT_SINGLELINE);
        rcTexte = {nDroite - rc.nLargeur() - MARGE, rcZone.top, nDroite, rc.bottom};
        std::swap(clPolice.m_hObject, clEssai.m_hObject);
        RECT rcCommun;
        if (!IntersectRect(&rcCommun, &rcTexte, &rcEvite)) break;
    }
    if (nTaille <= 0 && bTronque) {
        rcTexte.left = std::max(rcTexte.left, rcEvite.right);
        if (rcTexte.nLargeur() < LARGEUR_MIN) rcTexte.left = nDroite - LARGEUR_MIN;
    }
    const IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote();
    clDC.SetTextColor(pclCouleurs ? const_cast<IServiceCouleurHote*>(pclCouleurs)->nGetCouleur(83) : 0);
    clDC.SetBkMode(TRANSPARENT);
    clDC.DrawText(sTexte.c_str(), -1, &rcTexte, DT_SINGLELINE | DT_RIGHT | DT_END_ELLIPSIS);
    return rcTexte;
}

} // namespace

CCalqueInfoChamp::CCalqueInfoChamp(CWnd* pclVue) : CCalqueInfo(pclVue), m_clOrdre(clCreeCompte<CCorrelationTabOrder>())
{
    const int nOption = nGetOptionAffichage();
    AjouteInfo((nOption < OPTION_MAX ? static_cast<DWORD>(nOption) : 0) | INFOS_TOUJOURS);
}

CCalqueInfoChamp::~CCalqueInfoChamp() = default;

std::span<const DWORD> CCalqueInfoChamp::pGetListeInfos() const
{
    static constexpr DWORD s_tabInfos[] = {
        INFO_GRILLE,       INFO_CONTOURS,        INFO_SURFACES,       INFO_MARQUESTAILLE,
        INFO_CADREEDITION, INFO_ANCRAGESZONES,   INFO_MARQUESGABARIT, INFO_DEBORDEMENTS,
        INFO_PLAN,         INFO_FILTRE,          INFO_NOMS,           INFO_GROUPES,
        INFO_ANCRAGES,     INFO_ORDRENAVIGATION, INFO_MARQUESMODELES, INFO_MARQUESETAT,
    };
    return s_tabInfos;
}

// What ran may have changed what the controls show.
void CCalqueInfoChamp::PrepareDessin(CDC*)
{
    auto* pclTests = nAppelleApplicationHote<IEnvironnementTest>(SERVICE_ENVIRONNEMENT);
    const bool bTest = pclTests && pclTests->bTestEnCours();
    if (std::exchange(m_bTest, bTest) && !bTest) InvalideRect();
}

// ---- Order of the keyboard ------------------------------------------------------------------------------------------

void CCalqueInfoChamp::FixeCorrelationOrdre(const CTReference<CCorrelationTabOrder>& clOrdre)
{
    m_clOrdreExterne = clOrdre;
    InvalideRect();
}

void CCalqueInfoChamp::DessineOrdreNavigation(CDC* pclDC)
{
    auto* pclRacine = dynamic_cast<CEBaseCommun*>(m_pclRacine);
    if (!pclRacine) return;
    const CTReference<CCorrelationTabOrder> clOrdre = m_clOrdreExterne ? m_clOrdreExterne : m_clOrdre;
    clOrdre->Calcule(*pclRacine);
    const CEtatDC clEtat(pclDC);
    pclDC->SetTextColor(RGB(255, 255, 255));
    pclDC->SetBkMode(TRANSPARENT);
    pclDC->SelectStockObject(DEFAULT_GUI_FONT);
    clOrdre->DessineBadges(m_nZoom, *pclDC);
}

// ---- Anchoring ------------------------------------------------------------------------------------------------------

void CCalqueInfoChamp::DessineAncrages(CDC* pclDC)
{
    // What lies in another window than the edited one is told apart.
    CPen clDedans(PS_SOLID, 1, RGB(255, 0, 0)), clAilleurs(PS_SOLID, 1, RGB(0, 0, 255)), clOmbre(PS_SOLID, 1, 0);
    const CEtatDC clEtat(pclDC);
    pclDC->SelectStockObject(NULL_BRUSH);
    const CElementSelection* pclRacine = m_pclRacine->pElementRacine();
    PourChaqueVisible([&](CElementSelection* pclElement, const RECT&) {
        const auto* pclCommun = pclElement->bEstInterne() ? nullptr : dynamic_cast<const CEBaseCommun*>(pclElement);
        if (const int nAncrage = pclCommun ? pclCommun->nLitProp(PROP_AUTOEXTENSION) : 0)
            DessineAncrage(*pclDC, *pclElement, nAncrage,
                           pclElement->pGetParent()->pElementRacine() == pclRacine ? clDedans : clAilleurs, clOmbre);
    });
}

void CCalqueInfoChamp::DessineAncrage(CDC& clDC, const CElementSelection& clElement, int nAncrage, CPen& clTrait,
                                      CPen& clOmbre) const
{
    RECT rc = GetRectZoom(clElement, 0);
    if (!clDC.RectVisible(&rc)) return;
    InflateRect(&rc, 1, 1);
    clDC.SelectObject(&clOmbre);
    DessineMarqueAncrage(clDC, nAncrage, rc);
    InflateRect(&rc, -1, -1);
    clDC.SelectObject(&clTrait);
    DessineMarqueAncrage(clDC, nAncrage, rc);
}

void CCalqueInfoChamp::DessineAncragesZones(CDC* pclDC)
{
    if (!m_pclRacine || m_pclRacine->nGetGenre() != GENRE_INFOGABARIT) return;
    auto& clInfo = static_cast<CGabaritInfo&>(*m_pclRacine);
    CPen clTrait(PS_SOLID, 1, RGB(255, 0, 0)), clOmbre(PS_SOLID, 1, 0);
    const CEtatDC clEtat(pclDC);
    pclDC->SelectStockObject(NULL_BRUSH);
    for (int i = 0; i < clInfo.nGetNbEnfants(); ++i)
        if (const int nAncrage = clInfo.clGetZone(i).tabValeur[0])
            DessineAncrage(*pclDC, *clInfo.pGetEnfant(i), nAncrage, clTrait, clOmbre);
}

// ---- Grid and plane -------------------------------------------------------------------------------------------------

void CCalqueInfoChamp::DessineGrille(CDC* pclDC)
{
    CObjetFenetre* pclObjet = m_pclRacine ? m_pclRacine->pGetInfoRacine() : nullptr;
    const auto* pclCommun = dynamic_cast<const CEBase*>(m_pclRacine);
    const CEFenetre* pclFenetre = pclObjet && pclCommun ? pclCommun->pGetFenetre() : nullptr;
    if (!pclFenetre) return;
    constexpr int ECART_MIN = 5; // nearer points run into one another
    const int nPasX = pclFenetre->nGetPasGrilleX(), nPasY = pclFenetre->nGetPasGrilleY();
    if (nZoomValeur(std::min(nPasX, nPasY), m_nZoom) < ECART_MIN) return;
    RECT rcVue;
    if (pclDC->GetClipBox(&rcVue) == NULLREGION) return;
    const RECT rc = m_pclRacine->GetRectLocal();
    // Only the lines and columns that are seen.
    const auto nPremier = [this](int nVue, int nPas) {
        return std::max(0, nDezoomValeur(nVue, m_nZoom) / nPas * nPas);
    };
    for (int y = nPremier(rcVue.top, nPasY); y < rc.bottom && nZoomValeur(y, m_nZoom) < rcVue.bottom; y += nPasY)
        for (int x = nPremier(rcVue.left, nPasX); x < rc.right && nZoomValeur(x, m_nZoom) < rcVue.right; x += nPasX)
            pclDC->SetPixel(nZoomValeur(x, m_nZoom), nZoomValeur(y, m_nZoom), pclFenetre->nGetCouleurGrille());
}

// ---- Controls outside their container ------------------------------------------------------------------------------

namespace {
// What such a container holds is cut off at its sides: without help, what lies outside would be lost.
struct stPLACE
{
    bool bDecoupe = false;
    RECT rcDehors{}, rcDedans{};
    bool bLignes = false; // of a looper: what isn't on its line is lost as well
    RECT rcLigne{};
};

stPLACE stGetPlace(CElementSelection& clConteneur)
{
    constexpr int ZONE_REPETEE = 30, LAYOUT = 126, CELLULE_LAYOUT = 127;
    constexpr int DECOUPENT[] = {40, 43, 29, ZONE_REPETEE, 88, 98, CELLULE_LAYOUT, LAYOUT};
    const int nType = clConteneur.nGetType();
    const auto* pclCommun = std::ranges::count(DECOUPENT, nType) ? dynamic_cast<CEBaseCommun*>(&clConteneur) : nullptr;
    if (!pclCommun) return {};
    const RECT rc = clConteneur.GetRect();
    stPLACE st{true, rc, rc, nType == ZONE_REPETEE};
    if (st.bLignes) st.rcLigne = pclCommun->GetRectInterne();
    if (pclCommun->bACadreExterne() && pclCommun->bModeEditionInterne()) st.rcDedans = pclCommun->GetRectExterne();
    if (nType == LAYOUT) st.rcDedans = clConteneur.GetRectEnfants();
    const CEBaseCommun* pclParent = nType == CELLULE_LAYOUT ? pclCommun->pGetParentCommun() : nullptr;
    if (pclParent && pclParent->bModeEditionInterne()) st.rcDehors = pclParent->GetRect();
    return st;
}
} // namespace

void CCalqueInfoChamp::DessineDebordements(CDC* pclDC)
{
    constexpr int RUPTURE = 65;
    constexpr COLORREF BLANC = RGB(255, 255, 255);
    const auto bHors = [](const RECT& rc, const RECT& rcPlace) {
        RECT rcCommun;
        return !IntersectRect(&rcCommun, &rc, &rcPlace);
    };
    CElementSelection* pclConteneur = nullptr; // of the element before
    stPLACE st;
    PourChaqueVisible([&](CElementSelection* pclElement, const RECT& rc) {
        CElementSelection* const pclParent = pclElement->pGetParent();
        if (pclParent && std::exchange(pclConteneur, pclParent) != pclParent) st = stGetPlace(*pclParent);
        if (!pclParent || !st.bDecoupe) return;
        const RECT rcElement = pclElement->GetRect();
        if (st.bLignes && pclElement->nGetType() != RUPTURE && bHors(rcElement, st.rcLigne))
            DessineElementFiltre(pclDC, pclElement, rc, BLANC);
        else if (bHors(rcElement, st.rcDehors)) {
            if (bHors(rcElement, st.rcDedans))
                DessineElementFiltre(pclDC, pclElement, rc, BLANC);
            else
                MarqueElement(pclDC, pclElement, rc);
        }
    });
}

// Controls whose look is the one that a template gives to others of their type.
void CCalqueInfoChamp::DessineMarquesGabarit(CDC* pclDC)
{
    constexpr int COTE = 5;
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    PourChaqueVisible([&](CElementSelection* pclElement, const RECT& rc) {
        const auto* pclCommun = dynamic_cast<const CEBaseCommun*>(pclElement);
        if (pclCommun && pclCommun->nLitProp(PROP_STYLEDEFAUT))
            pclDC->FillSolidRect(rc.left, rc.top, COTE, COTE, ROUGE);
    });
}

void CCalqueInfoChamp::DessineMarquesModeles(CDC* pclDC)
{
    const CObjetFenetre* pclObjet = m_pclRacine->pGetInfoRacine();
    if (!pclObjet || !pclObjet->nGetNbTemplates()) return;
    PourChaqueVisible([&](CElementSelection* pclElement, const RECT& rc) {
        if (const auto* pcl = dynamic_cast<const CEBase*>(pclElement); pcl && !pcl->bEstInterne())
            DessineMarqueModele(*pclDC, *pcl, {rc.left, rc.top});
    });
}

void CCalqueInfoChamp::DessinePlan(CDC* pclDC)
{
    const auto* pclCommun = dynamic_cast<const CEBase*>(m_pclRacine);
    const int nPlan = pclCommun ? pclCommun->nLitProp(PROP_PLAN) : 0;
    m_rcPlan = {};
    if (nPlan <= 0) return;

    constexpr int TAILLE_NUMERO = 60, TAILLE_NOM = 20, MARGE_DROITE = 30;
    const POINT ptOrigine = pclDC->GetWindowOrg();
    RECT rcZone;
    m_pclVue->GetClientRect(&rcZone);
    OffsetRect(&rcZone, ptOrigine.x, ptOrigine.y);
    rcZone.right -= MARGE_DROITE;
    const RECT rcEvite = GetRectZoom(*m_pclRacine, 0);
    CXYString sNumero;
    sNumero.nFormate(u"%d", nPlan);
    m_rcPlan = rcDessineTexteAjuste(*pclDC, rcZone, rcEvite, sNumero.sGetChaine(), TAILLE_NUMERO, false);
    const CEFenetre* pclFenetre = pclCommun->pGetFenetre();
    const CXYString sNom = pclFenetre ? pclFenetre->sGetNomPlan(nPlan) : CXYString();
    if (!sNom.bEstVide()) {
        rcZone.top = m_rcPlan.bottom;
        const RECT rcNom = rcDessineTexteAjuste(*pclDC, rcZone, rcEvite, sNom.sGetChaine(), TAILLE_NOM, true);
        UnionRect(&m_rcPlan, &m_rcPlan, &rcNom);
    }
    OffsetRect(&m_rcPlan, -ptOrigine.x, -ptOrigine.y);
}

void CCalqueInfoChamp::DefileHorizontal(int nAnciennePosition)
{
    SuitDefilement(nAnciennePosition - m_pclVue->GetScrollPos(SB_HORZ), 0);
}

void CCalqueInfoChamp::DefileVertical(int nAnciennePosition)
{
    SuitDefilement(0, nAnciennePosition - m_pclVue->GetScrollPos(SB_VERT));
}

// What was drawn of the plane has moved with the rest, and belongs back in the corner.
void CCalqueInfoChamp::SuitDefilement(int dx, int dy)
{
    if (IsRectEmpty(&m_rcPlan)) return;
    m_pclVue->InvalidateRect(&m_rcPlan, FALSE);
    OffsetRect(&m_rcPlan, dx, dy);
    m_pclVue->InvalidateRect(&m_rcPlan, FALSE);
}
