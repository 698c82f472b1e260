#include "view/panes/device_skins.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/drawing/lightness.h"
#include "base/drawing/painting_service_access.h"
#include "base/drawing/saved_dc.h"
#include "base/files/file_system_operations.h"
#include "base/files/memory_streams.h"
#include "base/host/host_services.h"
#include "base/text/dates_and_colours.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/window_kinds.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/needed_sizes.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/platforms/screen_density.h"
#include "objects/platforms/window_platforms.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/platform.h"
#include "platform/host/interface/tools/test_run.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/phone_menu_bar.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/simulation_information.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/file.h"
#include "view/panes/device_preview_pane.h"

#include <algorithm>
#include <array>
#include <cwchar>

namespace {
constexpr double POINTS = 160; // dots per inch of the pictures
constexpr double MARGE_COQUE = 200;
constexpr int PORTRAIT_IMPOSE = 2, PAYSAGE_IMPOSE = 3;
constexpr DWORD LISSE_ETIRE = 0x200003;
constexpr COLORREF CL_FOND = 0xC0C0C0;

using CImage = CTReference<IImagePeinture>;

RECT rcDe(SIZE taille) { return {0, 0, taille.cx, taille.cy}; }

CTReference<ISurfacePeinture> pCreeSurface(SIZE taille)
{
    const auto clService = pGetServicePeinture();
    return CTReference<ISurfacePeinture>::Adopte(clService ? clService->pCreeSurface(taille) : nullptr);
}

// The image at another size; itself when that fails.
CImage pMetATaille(const CImage& clImage, SIZE taille)
{
    const auto clSurface = pCreeSurface(taille);
    if (!clSurface) return clImage;
    clSurface->DessineImage(*clImage, rcDe(taille), LISSE_ETIRE);
    return CImage::Adopte(clSurface->pGetImage());
}

// To the left for the device's own top, which its window follows.
void Tourne(CImage& clImage, bool bGauche)
{
    if (auto clTournee = clImage ? CImage::Adopte(clImage->pTourne(bGauche ? -90 : 90)) : nullptr)
        clImage = std::move(clTournee);
}

int nPointsParPouce(IPlateforme& clAppareil)
{
    constexpr int BUREAU = 96;
    return clAppareil.nGetPointsParPouce() ? clAppareil.nGetPointsParPouce() : BUREAU;
}

CXYString sGetDossier()
{
    char16_t szDossier[261] = {};
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    return pclContexte && pclContexte->bGetRepertoire(u"DeviceSkin", szDossier, 261) ? CXYString(szDossier)
                                                                                     : CXYString();
}

CXYString sGetDescription(const CXYString& sHabillage)
{
    const std::u16string s = sHabillage.sGetChaine();
    return (s.substr(0, s.rfind(u'.')) + u".ini").c_str();
}

// ---- What the system shows around a window --------------------------------------------------------------------------

// The bar of the system, as the look that the project's target gives to its windows has it.
struct stBARRESYSTEME
{
    COLORREF clFond, clTexte;
};
stBARRESYSTEME stGetBarreSysteme(const CFenPlateformeMobile& clRegles, const CEFenetre& clFenetre)
{
    constexpr int MATERIAL = 1;
    constexpr COLORREF NOIR = RGB(0, 0, 0), BLANC = RGB(255, 255, 255);
    if (clRegles.bParmi(REGLES_MONTRE)) return {NOIR, BLANC};
    if (clRegles.bParmi(REGLES_IOS)) return {RGB(247, 247, 247), NOIR};
    const auto* pclSimulee = dynamic_cast<const IFenetreSimulee*>(clFenetre.pGetFenetreVivante());
    return {pclSimulee && pclSimulee->nGetSimulation() == MATERIAL ? RGB(55, 71, 79) : NOIR, BLANC};
}

// The bar above the window, in the colours that the window has chosen for it; or over the window, without a ground.
stBARRESYSTEME stGetBarreHaut(stBARRESYSTEME st, const CEFenetre& clFenetre, std::optional<COLORREF> clDessous)
{
    constexpr int CLAIR = 150;
    const auto clChoisie = [](const CEBase* pcl, int nId, COLORREF clSinon) {
        const COLORREF cl = pcl ? pcl->LitPropValeur(nId).nVersEntierNonSigne() : COULEUR_AUTOMATIQUE;
        return cl <= 0xFFFFFF ? cl : clSinon;
    };
    if (const COLORREF cl = clDessous ? *clDessous : clChoisie(&clFenetre, PROP_COULEURBARRESYSTEME, st.clFond);
        clDessous || cl != st.clFond)
    {
        const bool bClair = nGris(cl) > CLAIR;
        st = {cl, bClair ? RGB(0, 0, 0) : RGB(255, 255, 255)};
    }
    st.clTexte = clChoisie(clFenetre.pGetActionBar(), PROP_ATTCOULEURTEXTESYSTEME, st.clTexte);
    return st;
}

// The middle one of the colours along the bar, by their brightness: words and edges there are few.
COLORREF clSousBarre(CDC& clDC, int nLargeur, int nHauteur)
{
    constexpr int POINTS_LUS = 41;
    std::array<COLORREF, POINTS_LUS> tab;
    for (int i = 0; i < POINTS_LUS; ++i) tab[i] = clDC.GetPixel(nLargeur * i / POINTS_LUS, nHauteur / 2);
    std::ranges::nth_element(tab, tab.begin() + POINTS_LUS / 2, {}, nGris);
    return tab[POINTS_LUS / 2];
}

void EcritDansBarre(CDC& clDC, RECT rc, const CXYString& sTexte, COLORREF cl, UINT nAlignement)
{
    const int nHauteur = rc.nHauteur();
    const CEtatDC clEtat(&clDC);
    LOGFONTW stPolice{};
    GetObjectW(GetStockObject(DEFAULT_GUI_FONT), sizeof stPolice, &stPolice);
    stPolice.lfHeight = -std::min(nHauteur * 11 / 20, 32);
    CFont clPolice;
    clPolice.CreateFontIndirect(&stPolice);
    clDC.SelectObject(&clPolice);
    clDC.SetBkMode(TRANSPARENT);
    clDC.SetTextColor(cl);
    InflateRect(&rc, -nHauteur / 3, 0);
    clDC.DrawText(sTexte, -1, &rc, nAlignement | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX | DT_END_ELLIPSIS);
}

// The hour, and a battery.
void DessineBarreSysteme(CDC& clDC, const RECT& rc, const CFenPlateformeMobile& clRegles, const stBARRESYSTEME& st)
{
    const int nHauteur = rc.nHauteur(), nCote = std::max(nHauteur / 3, 2);
    const bool bMilieu = clRegles.bParmi(REGLES_IOS);
    EcritDansBarre(clDC, rc, u"12:00", st.clTexte, bMilieu ? DT_CENTER : DT_LEFT);
    const RECT rcPile{rc.right - nHauteur / 3 - 2 * nCote, rc.top + nCote, rc.right - nHauteur / 3, rc.top + 2 * nCote};
    clDC.FillSolidRect(&rcPile, st.clTexte);
}

// Three keys, or the line from which a finger leaves the program.
void DessineBarreBas(CDC& clDC, const RECT& rc, const CFenPlateformeMobile& clRegles, const stBARRESYSTEME& st)
{
    const int nLargeur = rc.nLargeur(), nHauteur = rc.nHauteur(), nMilieu = (rc.left + rc.right) / 2;
    if (clRegles.bParmi(REGLES_IOS)) {
        const int nTrait = nLargeur / 6, y = rc.bottom - nHauteur / 3;
        return clDC.FillSolidRect(nMilieu - nTrait, y, 2 * nTrait, std::max(nHauteur / 8, 2), st.clTexte);
    }
    clDC.FillSolidRect(&rc, RGB(0, 0, 0));
    const CEtatDC clEtat(&clDC);
    CPen clTrait(PS_SOLID, std::max(nHauteur / 24, 1), RGB(255, 255, 255));
    clDC.SelectObject(&clTrait);
    clDC.SelectStockObject(NULL_BRUSH);
    const int r = nHauteur / 6, y = (rc.top + rc.bottom) / 2, nEcart = nLargeur / 4;
    clDC.MoveTo(nMilieu - nEcart + r, y - r);
    clDC.LineTo(nMilieu - nEcart - r, y);
    clDC.LineTo(nMilieu - nEcart + r, y + r);
    clDC.LineTo(nMilieu - nEcart + r, y - r);
    clDC.Ellipse(nMilieu - r, y - r, nMilieu + r, y + r);
    clDC.Rectangle(nMilieu + nEcart - r, y - r, nMilieu + nEcart + r, y + r);
}

// True when the bar is transparent, and the controls of the window are seen below it.
bool bBarreSystemeSurFenetre(const CFenPlateformeMobile& clRegles, const CEFenetre& clFenetre,
                             const stInfoCadreFenetre& stCadre)
{
    constexpr int PAR_DESSUS_TOUT = 2;
    return clRegles.bParmi(REGLES_ANDROID | REGLES_IOS) && !stCadre.bSansCadre() &&
           (stCadre.bActionBar ? stCadre.nStyleActionBar == PAR_DESSUS_TOUT
                               : clFenetre.nLitProp(PROP_ATTTRANSPBARRESYSTEME) && !stCadre.bAvecBarreSysteme() &&
                                     !(clRegles.nGetMasqueBarresHaut(stCadre) & BARRESECRAN_TITRE));
}

// Where the client area goes. A window that fills the screen takes the size that is left; its anchored controls follow.
// One that is higher scrolls: its upper part is seen. A device that lies may have lower bars than the window shows.
POINT ptPlaceFenetre(CEFenetre& clFenetre, const CFenPlateformeMobile& clRegles, const stInfoCadreFenetre& stCadre,
                     SIZE ecran, LONG nHauteurMin, LONG nSysteme, LONG nBas)
{
    constexpr int A_SAPLACE = 4;
    const RECT rcCadre = clFenetre.GetMargesCadre();
    if (stCadre.bSansCadre()) {
        const SIZE taille = clFenetre.GetTailleFenetre();
        if (stCadre.nModeOuverture == A_SAPLACE)
            return {clFenetre.nLitProp(PROP_XINITIAL) + rcCadre.left, clFenetre.nLitProp(PROP_YINITIAL) + rcCadre.top};
        const LONG yCoin = nSysteme + std::max<LONG>((ecran.cy - nSysteme - taille.cy) / 2, 0);
        return {(ecran.cx - taille.cx) / 2 + rcCadre.left, yCoin + rcCadre.top};
    }
    const RECT rcBarres = clRegles.GetMargesCadreMobile(stCadre);
    const LONG yHaut = std::max(rcBarres.top, nSysteme + rcCadre.top);
    SIZE utile = clRegles.GetTailleUtile(stCadre, false);
    utile.cy -= yHaut - rcBarres.top;
    if (rcCadre.bottom > 0 && !clRegles.bDeduitHauteurReservee()) utile.cy -= nBas;
    if (utile.cx > 0 && utile.cy > 0)
        clFenetre.ModifieTaille(
            {utile.cx + rcCadre.left + rcCadre.right, std::max(utile.cy, nHauteurMin) + rcCadre.top + rcCadre.bottom},
            true);
    return {rcBarres.left, yHaut};
}

// The bar at the bottom of a window stays in view when the window is higher than the screen. Its ground goes on to the
// edge.
void DessineBasEnVue(CDC& clDC, CEFenetre& clFenetre, POINT pt, LONG yBas, LONG nReserve)
{
    const RECT rc = clFenetre.GetMargesCadre();
    const SIZE taille = clFenetre.GetTailleFenetre();
    if (rc.bottom <= 0) return;
    if (pt.y + taille.cy > yBas) {
        const CEtatDC clEtat(&clDC);
        clDC.IntersectClipRect(pt.x, yBas - rc.bottom, pt.x + taille.cx, yBas);
        clFenetre.DessineDans(&clDC, {pt.x, yBas - taille.cy}, 0);
    }
    clDC.FillSolidRect(pt.x, yBas, taille.cx, nReserve, clDC.GetPixel(pt.x, yBas - 1));
}

CImage pDessineSeule(CEFenetre& clFenetre)
{
    const SIZE taille = clFenetre.GetTailleFenetre();
    const auto clSurface = pCreeSurface(taille);
    if (!clSurface) return nullptr;
    clSurface->Remplit(rcDe(taille), CL_FOND, 0xFF);
    const HDC hdc = clSurface->hPrendDC();
    clFenetre.DessineDans(CDC::FromHandle(hdc), {}, 0);
    clSurface->RendDC(hdc);
    return CImage::Adopte(clSurface->pGetImage());
}
} // namespace

CImage pDessineSurAppareil(CEFenetre& clFenetre, const CParamDessineFenetre& st)
{
    const CTReference<IPlateforme> clAppareil = pGetADensite(*st.clAppareil, clFenetre.pGetPlateforme());
    const CTReference<CFenPlateformeBase> clRegles = pCreeFenPlateforme(clAppareil.pclGet());
    CFenPlateformeMobile* pclMobile = clRegles ? clRegles->pGetPlateformeMobile() : nullptr;
    SIZE ecran = clAppareil->GetTaille();
    if (!st.bPortrait) std::swap(ecran.cx, ecran.cy);
    if (!pclMobile || ecran.cx <= 0 || ecran.cy <= 0) return pDessineSeule(clFenetre);

    const CAgencementEd* pclAgencement = clFenetre.clGetAgencements().pGetCourant();
    const LONG nHauteurMin = nGetHauteurSurAppareil(*clFenetre.pGetObjetAssocie(), clFenetre.GetRectLocal().nHauteur(),
                                                    pclAgencement ? &pclAgencement->clGetExec() : nullptr, ecran);
    constexpr int MAXIMISEE = 1;
    ChangePlateforme(*clFenetre.pGetObjetFenetre(), clAppareil);
    if (!clFenetre.nLitProp(PROP_ATTMODEOUVREMOBILE)) clFenetre.bEcritProp(PROP_ATTMODEOUVREMOBILE, MAXIMISEE);
    stInfoCadreFenetre stCadre = RemplitInfoCadreFenetre(clFenetre);
    stCadre.nOrientation = st.bPortrait ? PORTRAIT_IMPOSE : PAYSAGE_IMPOSE;
    const DWORD dwBarres = stCadre.bSansCadre() ? BARRESECRAN_SYSTEME // the bar of the window below
                                                : static_cast<DWORD>(pclMobile->nGetMasqueBarresHaut(stCadre));
    const stBARRESECRAN stBarres{!st.bPortrait, dwBarres};
    const int nSysteme = clAppareil->nGetHauteurBarre(0, stBarres);
    const int nDessus = bBarreSystemeSurFenetre(*pclMobile, clFenetre, stCadre)
                            ? clAppareil->nGetHauteurBarre(0, {!st.bPortrait, BARRESECRAN_SYSTEME})
                            : 0;
    clFenetre.pGetFenetreVivante()->FixeReglage(REGLAGE_BARREAUDESSUS, nDessus);
    const int nBas = stCadre.bSansCadre() ? 0 : clAppareil->nGetHauteurReservee();
    const POINT pt = ptPlaceFenetre(clFenetre, *pclMobile, stCadre, ecran, nHauteurMin, nSysteme, nBas);
    const RECT rcCadre = clFenetre.GetMargesCadre();

    const auto clSurface = pCreeSurface(ecran);
    if (!clSurface) return nullptr;
    clSurface->Remplit(rcDe(ecran), CL_FOND, 0xFF);
    const HDC hdc = clSurface->hPrendDC();
    CDC& clDC = *CDC::FromHandle(hdc);
    const POINT ptCoin{pt.x - rcCadre.left, pt.y - rcCadre.top};
    clFenetre.DessineDans(&clDC, ptCoin, 0);
    DessineBasEnVue(clDC, clFenetre, ptCoin, ecran.cy - nBas, nBas);

    const stBARRESYSTEME stSysteme = stGetBarreSysteme(*pclMobile, clFenetre);
    // The device's bar may be higher than the one that the window shows.
    if (const int nReste = pt.y - rcCadre.top - nSysteme; nReste > 0 && clFenetre.bAvecActionBar())
        clDC.FillSolidRect(0, nSysteme, ecran.cx, nReste, clDC.GetPixel(0, nSysteme + nReste));
    if (nSysteme > 0) {
        const stBARRESYSTEME stHaut = stGetBarreHaut(stSysteme, clFenetre, {});
        clDC.FillSolidRect(0, 0, ecran.cx, nSysteme, stHaut.clFond);
        DessineBarreSysteme(clDC, {0, 0, ecran.cx, nSysteme}, *pclMobile, stHaut);
    } else if (nDessus > 0)
        DessineBarreSysteme(clDC, {0, 0, ecran.cx, nDessus}, *pclMobile,
                            stGetBarreHaut(stSysteme, clFenetre, clSousBarre(clDC, ecran.cx, nDessus)));
    if (const int nTitre = clAppareil->nGetHauteurBarre(1, stBarres); dwBarres & BARRESECRAN_TITRE && nTitre > 0) {
        const RECT rc{0, nSysteme, ecran.cx, nSysteme + nTitre};
        clDC.FillSolidRect(&rc, RGB(38, 50, 56));
        EcritDansBarre(clDC, rc, clFenetre.sLitProp(PROP_TITRE), RGB(255, 255, 255), DT_LEFT);
    }
    if (nBas > 0) DessineBarreBas(clDC, {0, ecran.cy - nBas, ecran.cx, ecran.cy}, *pclMobile, stSysteme);
    clSurface->RendDC(hdc);
    return CImage::Adopte(clSurface->pGetImage());
}

// ---- Shells ---------------------------------------------------------------------------------------------------------

CXYString sGetCheminHabillage(IPlateforme& clAppareil)
{
    const CXYString sNom = clAppareil.sGetHabillage(), sDossier = sGetDossier();
    const CXYString sChemin =
        sNom.bEstVide() || sDossier.bEstVide() ? CXYString() : sChaineFormatee(u"%s\\%s", sDossier, sNom);
    return !sChemin.bEstVide() && bCheminExiste(sChemin) ? sChemin : CXYString();
}

double dPixelsHabillage(IPlateforme& clAppareil)
{
    const double dHauteur = _wtoi(clAppareil.sGetHabillage());
    const double dEcran = static_cast<double>(clAppareil.GetTaille().cy);
    return dHauteur > 0 && dEcran > 0 ? dHauteur / dEcran * nPointsParPouce(clAppareil) / POINTS : 0;
}

double CFPanelVisuDevice::dEstimeHauteurMaxCoque(const CListe& tab) const
{
    IPlateforme* pclPlusHaut = nullptr;
    double dPlusHaut = 0;
    for (const CInfoPlateformePanelVisu& st : tab) {
        const double d = static_cast<double>(st.clAppareil->GetTaille().cy) / nPointsParPouce(*st.clAppareil);
        if (d <= dPlusHaut || sGetCheminHabillage(*st.clAppareil).bEstVide()) continue;
        dPlusHaut = d;
        pclPlusHaut = st.clAppareil.pclGet();
    }
    const double dPixels = pclPlusHaut ? dPixelsHabillage(*pclPlusHaut) : 0;
    const CImage clImage = dPixels > 0 ? pCreeImageVide() : nullptr;
    if (!clImage || !clImage->bChargeFichier(sGetCheminHabillage(*pclPlusHaut))) return m_dHauteurMaxCoque;
    return clImage->nGetHauteur() / dPixels + MARGE_COQUE;
}

// ---- The window at one moment ---------------------------------------------------------------------------------------

CInfoFenetrePanelVisu::CInfoFenetrePanelVisu(CObjetFenetre& clObjet)
    : m_clDescription(clCreeCompte<CKXBuffer>()),
      m_clProjet(clObjet.pGetProjet()),
      m_sChemin(clObjet.sGetCheminFichier()),
      m_nPlan(clObjet.pGetFenetre()->nLitProp(PROP_PLAN)),
      m_nGenre(clObjet.nGetType()),
      m_nAgencement(clObjet.pGetFenetre()->clGetAgencements().nGetIndiceCourant()),
      m_nLangue(clObjet.pGetFenetre()->nGetAgencementCourant())
{
    const auto clFlux = clCreeCompte<CMemoryStreamKXBuff>(m_clDescription.pclGet());
    clFlux->nOuvre(u"", GENERIC_READ | GENERIC_WRITE, 0, CREATE_ALWAYS, 0);
    clObjet.bEcritDansFlux(*clFlux);
}

CInfoFenetrePanelVisu::~CInfoFenetrePanelVisu() { LibereFenetreVivante(); }

bool CInfoFenetrePanelVisu::bEgale(const CInfoFenetrePanelVisu& cl) const
{
    const DWORD nTaille = m_clDescription->nGetTailleActuelle();
    return m_nPlan == cl.m_nPlan && m_nAgencement == cl.m_nAgencement && m_nLangue == cl.m_nLangue &&
           nTaille == cl.m_clDescription->nGetTailleActuelle() &&
           std::memcmp(m_clDescription->pGetDonnees(), cl.m_clDescription->pGetDonnees(), nTaille) == 0;
}

bool CInfoFenetrePanelVisu::bMemeVue(CObjetFenetre& clObjet) const
{
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    return m_nPlan == clFenetre.nLitProp(PROP_PLAN) &&
           m_nAgencement == clFenetre.clGetAgencements().nGetIndiceCourant() &&
           m_nLangue == clFenetre.nGetAgencementCourant();
}

// The editor shows one row between the breaks, whose controls are edited there; a device shows the groups.
static void MontreGroupes(const CObjetFenetre& clObjet)
{
    for (int i = 0; const CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (IObjetVivant* pclVivant = pcl->pGetObjetAssocie();
            pclVivant && !pclVivant->sReglage(REGLAGE_GROUPESLIGNES).bEstVide())
            pclVivant->FixeReglage(REGLAGE_ENCOURS, 1);
}

CEFenetre* CInfoFenetrePanelVisu::CreeFenetreVivante()
{
    CEditeurFenetreInterf* pclEditeur = pGetEditeurParType(m_nGenre);
    auto clObjet = pclEditeur ? pclEditeur->pCreeObjetProjet(u"Panel", *m_clDescription) : nullptr;
    if (!clObjet) return nullptr;
    LibereFenetreVivante();
    m_clObjet = std::move(clObjet);
    m_clObjet->FixeProjet(m_clProjet.pclGet());
    CEFenetre& clFenetre = *m_clObjet->pGetFenetre();
    clFenetre.bEcritProp(PROP_PLAN, m_nPlan);
    clFenetre.pGetFenetreVivante()->FixeChemin(m_sChemin);
    for (int i = 0; i < m_clObjet->nGetNbElements(); ++i)
        if (CEBase& cl = *m_clObjet->pGetElement(i); cl.nLitProp(PROP_ATTAFFICHEMIRE_ED))
            cl.bEcritProp(PROP_ATTAFFICHEMIRE_ED, 0);
    m_pclSupport = std::make_unique<CXAutoCreateSCSupport>(&clFenetre);
    m_pclSupport->bCree();
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(m_nAgencement);
    m_clObjet->MontreLangue(m_nLangue);
    MontreGroupes(*m_clObjet);
    if (auto* pclTests = nAppelleApplicationHote<IEnvironnementTest>(SERVICE_ENVIRONNEMENT))
        m_clInternes =
            pclTests->pMontreInternes(*clFenetre.pGetFenetreVivante(), *m_clObjet, clFenetre.nGetAgencementCourant());
    return &clFenetre;
}

void CInfoFenetrePanelVisu::LibereFenetreVivante()
{
    m_pclSupport.reset();
    m_clInternes = nullptr;
    m_clObjet = nullptr;
}

// ---- One row --------------------------------------------------------------------------------------------------------

CChampThreadCellPanelVisu::CChampThreadCellPanelVisu(CFPanelVisuDevice& clPanel, CInfoPlateformePanelVisu st)
    : m_stEntree(std::move(st)), m_clPanel(clPanel)
{
    m_pfnPrepareIHM = [](CChampThread& clThread, CChampThreadCell& cl) {
        return static_cast<CChampThreadCellPanelVisu&>(cl).bCalculeCellule(clThread);
    };
    m_pfnLivre = bLivreImageExport;
}

void CChampThreadCellPanelVisu::OublieHabillage()
{
    m_clHabillage = nullptr;
    m_rcEcran = {};
}

bool CChampThreadCellPanelVisu::bCalculeCellule(CChampThread& clThread)
{
    if (!m_clHabillage) bChargeHabillage();
    if (CImage clVignette = pComposeVignette(clThread)) m_clResultat = std::move(clVignette);
    return m_clResultat.has_value();
}

// A device without a shell is its screen alone.
void CChampThreadCellPanelVisu::bChargeHabillage()
{
    IPlateforme& clAppareil = *m_stEntree.clAppareil;
    const CXYString sChemin = sGetCheminHabillage(clAppareil), sDescription = sGetDescription(sChemin);
    const CXYString sTourne = sChaineFormatee(u"%s\\R_%s", sGetDossier(), clAppareil.sGetHabillage());
    const bool bDejaTourne = !sChemin.bEstVide() && !m_stEntree.bPortrait && bCheminExiste(sTourne);
    const double dPixels = dPixelsHabillage(clAppareil);
    CImage clImage = pCreeImageVide();
    if (!sChemin.bEstVide() && bCheminExiste(sDescription) && dPixels > 0 && clImage &&
        clImage->bChargeFichier(bDejaTourne ? sTourne : sChemin))
    {
        const auto nCote = [&](const char16_t* pszCle) {
            return static_cast<LONG>(GetPrivateProfileIntW(u"Origin", pszCle, 0, sDescription) / dPixels);
        };
        const double dUnite = POINTS / nPointsParPouce(clAppareil);
        const SIZE ecran = clAppareil.GetTaille();
        m_rcEcran.left = nCote(u"x");
        m_rcEcran.top = nCote(u"y");
        m_rcEcran.right = static_cast<LONG>(ecran.cx * dUnite + m_rcEcran.left);
        m_rcEcran.bottom = static_cast<LONG>(ecran.cy * dUnite + m_rcEcran.top);
        m_dHauteurCoque = (bDejaTourne ? clImage->nGetLargeur() : clImage->nGetHauteur()) / dPixels + MARGE_COQUE;
        m_clPanel.SignaleHauteurCoque();
        m_clHabillage = pMetATaille(clImage, {static_cast<LONG>(clImage->nGetLargeur() / dPixels),
                                              static_cast<LONG>(clImage->nGetHauteur() / dPixels)});
    } else {
        const SIZE ecran = clAppareil.GetTailleAffichage();
        m_rcEcran = rcDe(ecran);
        const auto clSurface = pCreeSurface(ecran);
        m_clHabillage = clSurface ? CImage::Adopte(clSurface->pGetImage()) : nullptr;
    }
    if (m_stEntree.bPortrait || !m_clHabillage) return;
    if (!bDejaTourne) Tourne(m_clHabillage, true);
    const RECT rc = m_rcEcran;
    const LONG nHauteur = m_clHabillage->nGetHauteur();
    m_rcEcran = {rc.top, nHauteur - rc.right, rc.bottom, nHauteur - rc.left};
}

CImage CChampThreadCellPanelVisu::pDessineFenetre()
{
    CEFenetre* pclFenetre = m_clInstantane ? m_clInstantane->CreeFenetreVivante() : nullptr;
    if (!pclFenetre) return nullptr;
    CParamDessineFenetre st{m_stEntree.clAppareil, m_stEntree.bPortrait};
    const int nImposee = pclFenetre->nLitProp(PROP_ATTORIENTATIONFENMOBILE);
    if (nImposee == PORTRAIT_IMPOSE) st.bPortrait = true;
    if (nImposee == PAYSAGE_IMPOSE) st.bPortrait = false;

    CAgencementEdManager& clManager = pclFenetre->clGetAgencements();
    if (m_clPanel.bAgencementAuto() && clManager.bAAgencements())
        clManager.bSelectionneAgencement(
            clManager.nChercheAgencementAppareil(*pGetADensite(*st.clAppareil, pclFenetre->pGetPlateforme()),
                                                 st.bPortrait ? ORIENTATION_PORTRAIT : ORIENTATION_PAYSAGE));
    m_nAgencement = clManager.nGetIndiceCourant();
    CImage clImage = pDessineSurAppareil(*pclFenetre, st);
    m_clInstantane->LibereFenetreVivante();
    if (st.bPortrait != m_stEntree.bPortrait) Tourne(clImage, st.bPortrait);
    return clImage;
}

CImage CChampThreadCellPanelVisu::pComposeVignette(const CChampThread& clThread)
{
    if (!m_clHabillage) return nullptr;
    const SIZE taille{m_clHabillage->nGetLargeur(), m_clHabillage->nGetHauteur()};
    const CImage clFenetre = pDessineFenetre();
    if (const auto clSurface = clFenetre ? pCreeSurface(taille) : nullptr) {
        clSurface->DessineImage(*m_clHabillage, rcDe(taille), LISSE_ETIRE);
        clSurface->DessineImage(*clFenetre, m_rcEcran, LISSE_ETIRE);
        m_clHabillage = CImage::Adopte(clSurface->pGetImage());
    }
    // Phones and watches are shown a little larger than they are beside tablets.
    static constexpr double s_tabEchelles[] = {1.4, 1, 2, 1};
    const int nGenre = std::clamp<int>(m_stEntree.clAppareil->nGetAppareil(), 0, APPAREIL_SANSECRAN);
    const double dEchelle = clThread.m_tailleApercu.cy / m_clPanel.dGetHauteurMaxCoque() * s_tabEchelles[nGenre];
    return pMetATaille(m_clHabillage, {std::max<LONG>(static_cast<LONG>(taille.cx * dEchelle), 1),
                                       std::max<LONG>(static_cast<LONG>(taille.cy * dEchelle), 1)});
}
