#include "features/templates/rad_zone_element.h"

#include "editing/trackers/frame_tracker.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "features/templates/template_zones.h"
#include "modifications/geometry/window_resize.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/window_rad_information.h"

#include <algorithm>

namespace {
constexpr UINT STYLE_CADRE = 20; // hatched border, handles outside
constexpr int TAILLE_POIGNEE = 5;

void CreeCadre(CElementSelection& clElement, const RECT& rc, DWORD dwOptions)
{
    auto pclTracker = std::make_unique<CCadreTracker>(rc, STYLE_CADRE);
    pclTracker->nModifieDrapeauxEtat(dwOptions, ~0U);
    clElement.FixeTracker(std::move(pclTracker), TAILLE_POIGNEE);
}

// What lies in the window keeps its place with the Shift key, or moves when the corner did.
std::unique_ptr<CFoncUtil> pCreeTailleFenetre(CGabaritInfo& clInfo)
{
    const RECT rc = clInfo.pGetTracker()->GetRect(), rcAvant = clInfo.GetRect();
    const bool bCoin = rc.left != rcAvant.left || rc.top != rcAvant.top;
    const DWORD dwOptions = GetKeyState(VK_SHIFT) >= 0 ? TAILLEFENETRE_ANCRE : bCoin ? TAILLEFENETRE_DECALE : 0;
    return std::make_unique<CChangeTailleGabarit>(rc.GetTaille(), dwOptions);
}

const stEDITIONZONES s_stEdition = {
    [](CGabaritInfo& clInfo) -> std::unique_ptr<CElementSelection> { return std::make_unique<CEZoneRad>(clInfo); },
    [](CGabaritInfo& clInfo) { CreeCadre(clInfo, clInfo.GetRect(), 0x200FF1); }, pCreeTailleFenetre};
[[maybe_unused]] const bool s_bDeclaree = (g_pstEditionZones = &s_stEdition, true);
} // namespace

// ---- The element ----------------------------------------------------------------------------------------------------

CEZoneRad::CEZoneRad(CGabaritInfo& clInfo) : CElementSelection(&clInfo)
{
    nSetEtat(ETAT_VISIBLE | ETAT_CALQUE_4);
    CreeCadre(*this, {}, 0x207FF1);
}

CZoneGabarit& CEZoneRad::clGetZone() const
{
    return static_cast<CGabaritInfo*>(pGetParent())->clGetZone(nIndiceDansParent());
}

int CEZoneRad::nGetAncrage() const { return clGetZone().tabValeur[0]; }

// Old files don't keep the names.
CXYString CEZoneRad::sGetNom() const
{
    const CZoneGabarit& clZone = clGetZone();
    return clZone.sNom.bEstVide() ? sChaineFormatee(u"Zone%d", clZone.nNumero + 1) : clZone.sNom;
}

RECT CEZoneRad::GetRect() const { return clGetZone().tabRect[0]; }

void CEZoneRad::ModifieRect(const RECT& rc)
{
    if (!pGetTracker()->bEnSuivi()) pGetTracker()->FixeRect(rc);
    clGetZone().tabRect[0] = rc;
}

int CEZoneRad::nTestePoigneeElement(CWnd*, POINT pt, int, int nZoom)
{
    pGetTracker()->FixeZoom(nZoom);
    return pGetTracker()->nHitTest(pt) >= 0;
}

bool CEZoneRad::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom, std::unique_ptr<CFoncUtil>& pclFonc)
{
    constexpr int CHANGE = 1, AILLEURS = 2;
    const int nSuivi = nSuitTracker(pclCalque, pt, nOptions, nZoom);
    if (nSuivi == CHANGE) pclFonc = std::make_unique<CChangePosTailleZoneRAD>(*this, pGetTracker()->GetRect());
    return nSuivi != AILLEURS;
}

// ---- Its place and size ---------------------------------------------------------------------------------------------

void CChangePosTailleZoneRAD::Vise(CEZoneRad& clZone, const RECT& rc)
{
    const RECT rcAvant = clZone.GetRect();
    m_nIndice = clZone.nIndiceDansParent();
    m_nNumero = clZone.clGetZone().nNumero;
    m_sNom = clZone.sGetNom();
    m_rcVise = m_rcSuivant = rc;
    m_decalage = {rc.left - rcAvant.left, rc.top - rcAvant.top};
    if (m_decalage != POINT{}) m_dwChange |= POSITION;
    if (rc.nLargeur() != rcAvant.nLargeur() || rc.nHauteur() != rcAvant.nHauteur()) m_dwChange |= TAILLE;
}

CChangePosTailleZoneRAD::CChangePosTailleZoneRAD(CEZoneRad& clZone, int dx, int dy)
{
    RECT rc = clZone.GetRect();
    OffsetRect(&rc, dx, dy);
    Vise(clZone, rc);
}

CEZoneRad& CChangePosTailleZoneRAD::clGetElement(CDocument* pclDoc) const
{
    const CObjetFenetre& clObjet = *static_cast<CDocEdite*>(pclDoc)->pGetObjetFenetre();
    return static_cast<CEZoneRad&>(*clObjet.pGetGabaritInfo()->pGetEnfant(m_nIndice));
}

bool CChangePosTailleZoneRAD::bExecute(CDocument* pclDoc, CView*)
{
    CEZoneRad& clElementZone = clGetElement(pclDoc);
    const RECT rcAvant = clElementZone.GetRect();
    const POINT decalage{m_rcSuivant.left - rcAvant.left, m_rcSuivant.top - rcAvant.top};
    clElementZone.ModifieRect(m_rcSuivant);
    m_rcSuivant = rcAvant;
    if (decalage != POINT{}) {
        const CZoneGabarit& clZone = clElementZone.clGetZone();
        std::vector<std::pair<CEBase*, POINT>> tabDeplaces; // known before the first moves what lies on it
        const auto Cherche = [&](const auto& fSuite, CEBase& clConteneur) -> void {
            for (int i = 0; i < clConteneur.nGetNbEnfants(); ++i) {
                CEBase& clElement = *clConteneur.pGetEnfantBase(i);
                const int nZone = clElement.bEstChamp() ? clElement.nLitProp(PROP_ATTZONEGABARIT) : -1;
                if (nZone >= 0 && (nZone == clZone.nNumero || nZone == clZone.nNumeroLie)) {
                    const POINT pt = clElement.GetPosition();
                    tabDeplaces.push_back({&clElement, {pt.x + decalage.x, pt.y + decalage.y}});
                }
                fSuite(fSuite, clElement);
            }
        };
        Cherche(Cherche, *static_cast<CDocEdite*>(pclDoc)->pGetElementRacine());
        for (const auto& [pclElement, pt] : tabDeplaces) pclElement->Deplace(pt);
    }
    CIndicationElements clIndication(&clElementZone);
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
    return true;
}

void CChangePosTailleZoneRAD::SurRefus(CDocument* pclDoc, CView* pclVue)
{
    CEZoneRad& clElement = clGetElement(pclDoc);
    clElement.ModifieRect(clElement.GetRect());
    CFoncUtil::SurRefus(pclDoc, pclVue);
}

void CChangePosTailleZoneRAD::sGetDescription(CXYString& sTexte)
{
    constexpr UINT DEPLACEMENT = 2103, CHANGEMENT_TAILLE = 929;
    bFormateRessourceXY(m_dwChange == POSITION ? DEPLACEMENT : CHANGEMENT_TAILLE, sTexte, m_sNom.sGetChaine());
}

bool CChangePosTailleZoneRAD::bGetParametres(CXYString& sTexte)
{
    if (m_dwChange == POSITION)
        sTexte.nFormate(u"Point(%d,%d)", m_decalage.x, m_decalage.y);
    else if (m_dwChange == TAILLE)
        sTexte.nFormate(u"Size(%d,%d)", m_rcVise.nLargeur(), m_rcVise.nHauteur());
    else
        sTexte.nFormate(u"Rect(%d,%d,%d,%d)", m_rcVise.left, m_rcVise.top, m_rcVise.right, m_rcVise.bottom);
    sTexte += sChaineFormatee(u",%d", m_nNumero); // the mouse also takes one that isn't the first of the selection
    return true;
}
