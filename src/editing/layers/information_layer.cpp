#include "editing/layers/information_layer.h"

#include "base/drawing/drawing_description_records.h"
#include "base/drawing/hatched_frame_painter.h"
#include "base/drawing/painting_service_access.h"
#include "base/drawing/rectangles.h"
#include "base/drawing/saved_dc.h"
#include "base/host/host_services.h"
#include "base/ui/zoom.h"
#include "elements/base/shared_element_base.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/names/name_scope.h"
#include "features/filters/feature_filters.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/window_filters.h"
#include "platform/host/interface/application/colours.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <utility>

namespace {

constexpr int EPAISSEUR_BANDE = 6;
constexpr COLORREF VERT_CLAIR = 0x80FF80, VERT_BANDE = 0x7FFF7F;

// Everything in the window's tree has properties; layers and the like don't.
CEBaseCommun* pGetCommun(CElementSelection* pclElement)
{
    return pclElement->nGetGenre() == GENRE_ELEMENT ? dynamic_cast<CEBaseCommun*>(pclElement) : nullptr;
}

} // namespace

struct CCalqueInfo::stINFO
{
    DWORD dwInfo;
    void (CCalqueInfo::*pfnDessine)(CDC*);
};

const CCalqueInfo::stINFO CCalqueInfo::s_tabInfos[] = {
    {INFO_CONTOURS, &CCalqueInfo::DessineContours},
    {INFO_SURFACES, &CCalqueInfo::DessineHachures},
    {INFO_NOMS, &CCalqueInfo::DessineNoms},
    {INFO_ORDRENAVIGATION, &CCalqueInfo::DessineOrdreNavigation},
    {INFO_ANCRAGES, &CCalqueInfo::DessineAncrages},
    {INFO_GROUPES, &CCalqueInfo::DessineGroupes},
    {INFO_ANCRAGESZONES, &CCalqueInfo::DessineAncragesZones},
    {INFO_GRILLE, &CCalqueInfo::DessineGrille},
    {INFO_MARQUESTAILLE, &CCalqueInfo::DessineMarquesTaille},
    {INFO_CADREEDITION, &CCalqueInfo::DessineCadreEdition},
    {INFO_FILTRE, &CCalqueInfo::DessineFiltreFonc},
    {INFO_MARQUESGABARIT, &CCalqueInfo::DessineMarquesGabarit},
    {INFO_DEBORDEMENTS, &CCalqueInfo::DessineDebordements},
    {INFO_PLAN, &CCalqueInfo::DessinePlan},
    {INFO_MARQUESMODELES, &CCalqueInfo::DessineMarquesModeles},
    {INFO_MARQUESETAT, &CCalqueInfo::DessineMarquesEtat},
};

CCalqueInfo::CCalqueInfo(CWnd* pclVue) : CCalque(pclVue)
{
    // Two points in every other row.
    static constexpr WORD MOTIF[8] = {0x3F, 0xFF, 0xF3, 0xFF, 0x3F, 0xFF, 0xF3, 0xFF};
    CBitmap clMotif;
    clMotif.CreateBitmap(8, 8, 1, 1, MOTIF);
    m_clHachures.CreatePatternBrush(&clMotif);
}

CCalqueInfo::~CCalqueInfo() = default;

void CCalqueInfo::SetElement(CElementSelection* pclElement)
{
    const bool bConteneur = !pclElement || pclElement->bEstConteneur();
    m_pclElementSeul = bConteneur ? nullptr : pclElement;
    m_pclRacine = bConteneur ? pclElement : pclElement->pGetParent();
}

void CCalqueInfo::FixeFiltreFonc(const CTReference<IFilterFoncEd>& clFiltre) { m_clFiltre = clFiltre; }

const CRechercheSousPoint& CCalqueInfo::clRetientPlaces(const CElementSelection& clConteneur)
{
    if (!m_clPlaces || &m_clPlaces->clGetConteneur() != &clConteneur) m_clPlaces.emplace(clConteneur);
    return *m_clPlaces;
}

void CCalqueInfo::AjouteInfo(DWORD dwInfos)
{
    m_dwInfos |= dwInfos;
    InvalideRect();
}

void CCalqueInfo::RetireInfo(DWORD dwInfos)
{
    m_dwInfos &= ~dwInfos;
    InvalideRect();
}

void CCalqueInfo::FixeInfos(DWORD dwInfos)
{
    if (std::exchange(m_dwInfos, dwInfos) != dwInfos) InvalideRect();
}

void CCalqueInfo::Dessine(CDC* pclDC, bool bMetAJour)
{
    if (bMetAJour) MetAJourVue();
    PrepareDessin(pclDC);
    if (!m_pclRacine) return;
    RassembleVus(*pclDC, *m_pclRacine, m_tabVus);
    for (const DWORD dwInfo : pGetListeInfos())
        if (dwInfo == INFO_CONTOURS || (m_dwInfos & dwInfo)) DessineInfo(dwInfo, pclDC);
    m_clTraits = nullptr;
    m_tabVus.clear();
}

void CCalqueInfo::DessineInfo(DWORD dwInfo, CDC* pclDC)
{
    const auto* pstInfo = std::ranges::find(s_tabInfos, dwInfo, &stINFO::dwInfo);
    if (pstInfo != std::end(s_tabInfos)) (this->*pstInfo->pfnDessine)(pclDC);
}

// ---- Walks ---------------------------------------------------------------------------------------------------------

bool CCalqueInfo::bAfficheElement(const CElementSelection* pclElement) const
{
    return pclElement->bTesteEtat(ETAT_VISIBLE);
}

bool CCalqueInfo::bParcourtEnfants(const CElementSelection* pclElement) const
{
    return pclElement->bTesteEtat(ETAT_VISIBLE);
}

void CCalqueInfo::RassembleVus(const CDC& clDC, const CElementSelection& clConteneur, std::vector<stVU>& tabVus) const
{
    RECT rcVue, rcCommun;
    clDC.GetClipBox(&rcVue);
    PourChaqueEnfant(clConteneur, [&](CElementSelection& clEnfant, RECT rcEntier, bool bParent) {
        if (m_pclElementSeul && &clConteneur == m_pclRacine && &clEnfant != m_pclElementSeul) return; // hidden
        ++rcEntier.right; // what is cut off for columns matters only for those in sight
        ++rcEntier.bottom;
        if (m_nZoom != 100) ZoomRect(rcEntier, m_nZoom);
        if (IntersectRect(&rcCommun, &rcEntier, &rcVue))
            if (const RECT rc = GetRectZoom(clEnfant, 1); clDC.RectVisible(&rc))
                tabVus.push_back({&clEnfant, rc, bAfficheElement(&clEnfant)});
        if (bParent && clEnfant.bEstConteneur() && bParcourtEnfants(&clEnfant)) RassembleVus(clDC, clEnfant, tabVus);
    });
}

RECT CCalqueInfo::GetRectZoom(const CElementSelection& clElement, int nElargissement) const
{
    RECT rc = clElement.GetRect();
    if (const auto* pclColonne = dynamic_cast<const CEColonneDeTable*>(&clElement)) { // a narrow table cuts it off
        const RECT rcTable = pclColonne->pGetTable()->GetRect();
        if (!IntersectRect(&rc, &rc, &rcTable)) return {};
    }
    rc.right += nElargissement;
    rc.bottom += nElargissement;
    if (m_nZoom != 100) ZoomRect(rc, m_nZoom);
    return rc;
}

// ---- Outlines and states -------------------------------------------------------------------------------------------

void CCalqueInfo::DessineContours(CDC* pclDC)
{
    CPen clStylo(PS_SOLID, 1, GetSysColor(COLOR_ACTIVECAPTION));
    const CEtatDC clEtat(pclDC);
    pclDC->SelectStockObject(NULL_BRUSH);
    pclDC->SelectObject(&clStylo);
    const auto DessineTous = [&](const std::vector<stVU>& tabVus) {
        for (const stVU& st : tabVus) {
            const RECT rc = GetRectZoom(*st.pclElement, 0);
            if (st.bAffiche) {
                DessineContourElement(pclDC, st.pclElement, rc);
            } else if (st.pclElement->bTesteEtat(ETAT_CALQUE_8)) {
                if (!st.pclElement->bTesteEtat(ETAT_VISIBLE))
                    DessineElementFiltre(pclDC, st.pclElement, rc, VERT_CLAIR);
                DessineBandeEtat(pclDC, rc);
            }
        }
    };
    DessineTous(m_tabVus);
}

void CCalqueInfo::DessineContourElement(CDC* pclDC, CElementSelection* pclElement, const RECT& rc)
{
    if (pclElement->bTesteEtat(ETAT_CALQUE_4) || (m_dwInfos & INFO_CADRES)) {
        if (!bDessineContour(pclDC, pclElement)) DessineRectangle(pclDC, rc);
    } else if (m_dwInfos & INFO_COINS)
        DessineMarqueContour(pclDC, pclElement, rc);

    if (pclElement->bTesteEtat(ETAT_CALQUE_8) && !bDessineBandeEtat(pclDC, pclElement)) DessineBandeEtat(pclDC, rc);

    if (!pclElement->bTesteEtat(ETAT_VERROUILLE)) return;
    constexpr int COTE_CROIX = 7;
    const int s = COTE_CROIX * m_nZoom / 100;
    DessineRectangle(pclDC, {rc.left, rc.top, rc.left + s, rc.top + s});
    pclDC->MoveTo(rc.left, rc.top);
    pclDC->LineTo(rc.left + s, rc.top + s);
    pclDC->MoveTo(rc.left - 1 + s, rc.top);
    pclDC->LineTo(rc.left - 1, rc.top + s);
}

void CCalqueInfo::DessineBandeEtat(CDC* pclDC, const RECT& rc)
{
    RECT rcDedans = rc;
    InflateRect(&rcDedans, -EPAISSEUR_BANDE, -EPAISSEUR_BANDE);
    CDessinCadreHachure().DessineCadreHachure(pclDC, rc, rcDedans, VERT_BANDE, 0);
}

// ---- Corner marks --------------------------------------------------------------------------------------------------

void CCalqueInfo::DessineCoins(CDC* pclDC, const RECT& rc, int nLongueur, const stDescTrait& stTrait)
{
    if (!m_clTraits) m_clTraits = pCreeContextePeintureDC(*pclDC);
    if (!m_clTraits) return;
    const int s = nLongueur * m_nZoom / 100;
    const POINT tabCoins[4][3] = {
        {{rc.left + s, rc.top}, {rc.left, rc.top}, {rc.left, rc.top + s}},
        {{rc.right, rc.top + s}, {rc.right, rc.top}, {rc.right - s, rc.top}},
        {{rc.left, rc.bottom - s}, {rc.left, rc.bottom}, {rc.left + s, rc.bottom}},
        {{rc.right, rc.bottom - s}, {rc.right, rc.bottom}, {rc.right - s, rc.bottom}},
    };
    for (const auto& tabPoints : tabCoins)
        m_clTraits->Polyligne(tabPoints, 3, stTrait.cl, stTrait.nEpaisseur, stTrait.nOpacite);
}

void CCalqueInfo::DessineMarqueContour(CDC* pclDC, CElementSelection*, const RECT& rc)
{
    constexpr COLORREF ARGENT = 0xC0C0C0;
    DessineCoins(pclDC, {rc.left, rc.top, rc.right - 1, rc.bottom - 1}, 4, {1, ARGENT, 0xFE});
}

void CCalqueInfo::DessineMarquesEtat(CDC* pclDC)
{
    constexpr COLORREF ORANGE = 0x0060FF;
    PourChaqueVisible([&](CElementSelection* pclElement, const RECT&) {
        if (!pclElement->bTesteEtat(ETAT_MARQUE)) return;
        RECT rc = GetRectZoom(*pclElement, 0);
        InflateRect(&rc, -1, -1);
        DessineCoins(pclDC, rc, 5, {2, ORANGE, 0xFE});
    });
}

// ---- Surfaces and texts --------------------------------------------------------------------------------------------

void CCalqueInfo::DessineHachures(CDC* pclDC)
{
    const COLORREF cl = GetSysColor(COLOR_ACTIVECAPTION);
    PourChaqueVisible(
        [&](CElementSelection*, const RECT& rc) { CDessinCadreHachure::DessineMotif(pclDC, rc, m_clHachures, cl); });
}

void CCalqueInfo::DessineEtiquette(CDC* pclDC, const RECT& rc, const char16_t* pszTexte)
{
    constexpr UINT FORMAT = DT_SINGLELINE | DT_CENTER | DT_END_ELLIPSIS;
    if (!*pszTexte) return;
    RECT rcTexte = rc;
    pclDC->DrawText(pszTexte, -1, &rcTexte, FORMAT | DT_CALCRECT);
    OffsetRect(&rcTexte, (rc.nLargeur() - rcTexte.nLargeur()) / 2, (rc.nHauteur() - rcTexte.nHauteur()) / 2);
    RECT rcBoite = rcTexte;
    InflateRect(&rcBoite, 2, 2);
    DessineRectangle(pclDC, rcBoite);
    pclDC->DrawText(pszTexte, -1, &rcTexte, FORMAT);
}

template <class F>
void CCalqueInfo::DessineTextes(CDC* pclDC, const F& sTexte)
{
    CBrush clFond(GetSysColor(COLOR_INFOBK));
    CPen clBord(PS_SOLID, 1, RGB(0, 0, 0));
    const CEtatDC clEtat(pclDC);
    pclDC->SetTextColor(GetSysColor(COLOR_INFOTEXT));
    pclDC->SetBkColor(GetSysColor(COLOR_INFOBK));
    pclDC->SelectStockObject(DEFAULT_GUI_FONT);
    pclDC->SelectObject(&clFond);
    pclDC->SelectObject(&clBord);
    PourChaqueVisible([&](CElementSelection* pclElement, const RECT& rc) {
        DessineEtiquette(pclDC, rc, sTexte(pclElement).sGetChaine());
    });
}

void CCalqueInfo::DessineNoms(CDC* pclDC)
{
    DessineTextes(pclDC, [&](CElementSelection* pclElement) {
        CXYString sNom = sNomPropre(*pclElement);
        AjusteNom(pclElement, sNom);
        return sNom;
    });
}

void CCalqueInfo::DessineGroupes(CDC* pclDC)
{
    DessineTextes(pclDC, [](CElementSelection* pclElement) {
        const CEBaseCommun* pclCommun = pGetCommun(pclElement);
        const CXYString sGroupe = pclCommun && pclCommun->bEstChamp() ? pclCommun->sLitProp(PROP_GROUPE) : CXYString();
        return sGroupe.bEstVide() ? sGroupe : CXYString(sFormate(u"[%s]", sGroupe.sGetChaine()).c_str());
    });
}

// ---- Around the element that is edited -----------------------------------------------------------------------------

RECT CCalqueInfo::GetRectEnglobant(CElementSelection* pclElement) const
{
    const CEBaseCommun* pclCommun = pGetCommun(pclElement);
    RECT rcUnion = pclCommun && pclCommun->bACadreExterne() ? pclCommun->GetRectExterne() : pclElement->GetRect();
    stPOSITIONPARCOURS stPosition;
    while (CElementSelection* pclEnfant = pclElement->pEnfantSuivant(stPosition)) {
        const RECT rc = GetRectEnglobant(pclEnfant);
        UnionRect(&rcUnion, &rcUnion, &rc);
    }
    return rcUnion;
}

void CCalqueInfo::DessineCadreEdition(CDC* pclDC)
{
    constexpr UINT IDS_SORTIR_EDITION = 15594;
    constexpr int ECART = 6, BORD = 3;
    constexpr DWORD ANGLES_COMME_LES_AXES = 0x10;
    constexpr COLORREF JAUNE = 0x00FFFF;
    RECT rc = GetRectEnglobant(m_pclElementSeul ? m_pclElementSeul : m_pclRacine);
    InflateRect(&rc, ECART, ECART);
    ZoomRect(rc, m_nZoom);
    CString sTexte;
    bChargeChaine(IDS_SORTIR_EDITION, sTexte);

    CFont clPolice;
    clPolice.Attach(
        CreateFontW(-9, 5, 0, 0, FW_NORMAL, 0, 0, 0, DEFAULT_CHARSET, 0, ANGLES_COMME_LES_AXES, 0, 0, u"Small Fonts"));
    const CEtatDC clEtat(pclDC);
    pclDC->ExcludeClipRect(&rc); // the element itself stays uncovered
    pclDC->SelectObject(&clPolice);
    RECT rcTexte{rc.left, rc.top, rc.right, rc.top};
    pclDC->DrawText(sTexte, &rcTexte, DT_CALCRECT | DT_WORDBREAK | DT_CENTER);
    RECT rcCadre{rc.left - BORD, rc.top - BORD - rcTexte.nHauteur(), rc.right + BORD, rc.bottom + BORD};
    pclDC->FillSolidRect(&rcCadre, JAUNE);
    pclDC->SetBkMode(TRANSPARENT);
    pclDC->DrawText(sTexte, &rcCadre, DT_WORDBREAK | DT_CENTER);
}

// ---- What the targets lack -----------------------------------------------------------------------------------------

void CCalqueInfo::DessineFiltreFonc(CDC* pclDC)
{
    constexpr int COULEUR_INDISPONIBLE = 97, COULEUR_PARTIEL = 98;
    IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote();
    if (!m_clFiltre || !pclCouleurs) return;
    const CElementSelection* pclFait = nullptr; // and what it holds, which comes next
    for (const stVU& st : m_tabVus) {
        if (pclFait && st.pclElement->bEstDescendantDe(pclFait)) continue;
        pclFait = st.pclElement;
        CEBaseCommun* pclCommun = pGetCommun(st.pclElement);
        if (!pclCommun || !st.bAffiche || st.pclElement->bTesteEtat(ETAT_CALQUE_8)) continue;
        CFilterFoncGenContextFen clContexte(pclCommun);
        const DWORD dwVerdict = stChampDispoCibles(*m_clFiltre, pclCommun->nGetTypeElement(), &clContexte).dwVerdict;
        if (dwVerdict != DISPO_NON && dwVerdict != DISPO_MIXTE) {
            pclFait = nullptr;
            continue;
        }
        const COLORREF cl = pclCouleurs->nGetCouleur(dwVerdict == DISPO_NON ? COULEUR_INDISPONIBLE : COULEUR_PARTIEL);
        DessineElementFiltre(pclDC, st.pclElement, st.rc, cl);
        if (st.pclElement->bEstConteneur()) DessineEnfantsFiltres(pclDC, st.pclElement, cl);
    }
}

void CCalqueInfo::MarqueElement(CDC* pclDC, CElementSelection* pclElement, const RECT& rc) const
{
    if (m_nZoom != 100) return;
    const CEtatDC clEtat(pclDC);
    pclDC->OffsetViewportOrg(rc.left, rc.top);
    pclElement->Dessine(pclDC, 1);
}

void CCalqueInfo::DessineElementFiltre(CDC* pclDC, CElementSelection* pclElement, const RECT& rc, COLORREF cl)
{
    MarqueElement(pclDC, pclElement, rc);
    const CEtatDC clEtat(pclDC);
    pclDC->OffsetViewportOrg(rc.left, rc.top);
    CDessinCadreHachure::DessineMotif(pclDC, {0, 0, rc.nLargeur() + 1, rc.nHauteur() + 1}, m_clHachures, cl);
}

void CCalqueInfo::DessineEnfantsFiltres(CDC* pclDC, CElementSelection* pclConteneur, COLORREF cl)
{
    const RECT rcConteneur = pclConteneur->GetRect();
    stPOSITIONPARCOURS stPosition;
    while (CElementSelection* pclEnfant = pclConteneur->pEnfantSuivant(stPosition)) {
        RECT rc = pclEnfant->GetRect();
        if (pclEnfant->bTesteEtat(ETAT_INTERNE)) IntersectRect(&rc, &rc, &rcConteneur);
        ++rc.right;
        ++rc.bottom;
        ZoomRect(rc, m_nZoom);
        if (pclDC->RectVisible(&rc)) DessineElementFiltre(pclDC, pclEnfant, rc, cl);
        if (pclEnfant->bEstConteneur()) DessineEnfantsFiltres(pclDC, pclEnfant, cl);
    }
}
