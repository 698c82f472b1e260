#include "editing/guides/ruler_bar_windows.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "base/drawing/double_buffered_painting.h"
#include "base/drawing/lightness.h"
#include "base/drawing/saved_dc.h"
#include "base/host/host_services.h"
#include "base/ui/zoom.h"
#include "dialogs/runtime/menus.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/guides/guide_dragging.h"
#include "features/arrange/guide_features.h"
#include "modifications/common/selected_elements.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/application/display_scaling.h"
#include "view/frame/ruler_frame.h"

#include <algorithm>
#include <string>

namespace {
constexpr UINT ID_REGLE_H = 17032, ID_REGLE_V = 17033;
constexpr int EPAISSEUR = 15, RETRAIT = 2;
constexpr int PAS = CRegleBar::PAS, PAS_PAR_NOMBRE = 5; // in pixels of the edited window, and in steps
constexpr UINT ID_AFFICHEGUIDES = 28429;                // and the text of its button
constexpr UINT ID_AJOUTEGUIDE = 33177, ID_SUPPRIMEGUIDE = 33178, ID_SUPPRIMETOUT = 33179, MENU_REGLES = 4055;

COLORREF clDecale(COLORREF cl, int n)
{
    const auto Canal = [n](int nCanal) { return static_cast<BYTE>(std::clamp(nCanal + n, 0, 255)); };
    return RGB(Canal(GetRValue(cl)), Canal(GetGValue(cl)), Canal(GetBValue(cl)));
}

int nGetLigne(const CDC& clDC) { return clDC.GetTextExtent(u"0", 1).cy - 3; } // of digits one under the other

bool bClaire(COLORREF cl) { return nGris(cl) >= 128; }
} // namespace

BEGIN_MESSAGE_MAP(CRegleBarFenetre, CDialogBar)
ON_WM_ERASEBKGND()
ON_WM_SETCURSOR()
ON_WM_LBUTTONDOWN()
ON_WM_LBUTTONDBLCLK()
ON_WM_RBUTTONUP()
ON_WM_DESTROY()
ON_COMMAND(ID_AJOUTEGUIDE, &CRegleBarFenetre::OnAjouteGuide)
ON_UPDATE_COMMAND_UI(ID_AJOUTEGUIDE, &CRegleBarFenetre::OnUpdateAjouteGuide)
ON_COMMAND(ID_SUPPRIMEGUIDE, &CRegleBarFenetre::OnSupprimeGuide)
ON_UPDATE_COMMAND_UI(ID_SUPPRIMEGUIDE, &CRegleBarFenetre::OnUpdateSupprimeGuide)
ON_COMMAND(ID_SUPPRIMETOUT, &CRegleBarFenetre::OnSupprimeTout)
ON_UPDATE_COMMAND_UI(ID_SUPPRIMETOUT, &CRegleBarFenetre::OnUpdateSupprimeTout)
END_MESSAGE_MAP()

BOOL CRegleBarFenetre::bCree(CFrameWnd* pclCadre)
{
    FixeCouleurFond(GetSysColor(COLOR_WINDOW));
    const UINT nId = m_bHorizontale ? ID_REGLE_H : ID_REGLE_V;
    if (!Create(pclCadre, nId, m_bHorizontale ? CBRS_ALIGN_TOP : CBRS_ALIGN_LEFT, nId)) return FALSE;
    if (m_bHorizontale) CreeBoutonCoin();
    return TRUE;
}

void CRegleBarFenetre::CreeBoutonCoin()
{
    m_pclBouton = pCreeServiceApplicationHote<IBoutonCommande>(FABRIQUE_BOUTONCOMMANDE);
    if (m_pclBouton && !m_pclBouton->bCree(m_hWnd, ID_AFFICHEGUIDES, sTexteRessource(ID_AFFICHEGUIDES)))
        m_pclBouton.reset();
    const int n = nEchelle(EPAISSEUR);
    if (m_pclBouton) m_pclBouton->Place({0, 0, n, n});
}

void CRegleBarFenetre::OnDestroy()
{
    m_pclBouton.reset();
    CDialogBar::OnDestroy();
}

// The background of windows stands for the colours of the system; from any other the remaining colours are made.
void CRegleBarFenetre::FixeCouleurFond(COLORREF cl)
{
    if (cl == GetSysColor(COLOR_WINDOW)) {
        m_clFond = GetSysColor(COLOR_BTNFACE);
        m_clOmbre = GetSysColor(COLOR_BTNSHADOW);
        m_clClair = GetSysColor(COLOR_BTNHIGHLIGHT);
        m_clTrait = GetSysColor(COLOR_WINDOWFRAME);
        m_clTexte = 0;
    } else {
        m_clFond = cl;
        m_clClair = clDecale(cl, 30);
        m_clOmbre = clDecale(cl, bClaire(cl) ? -50 : -30);
        m_clTrait = bClaire(cl) ? RGB(20, 20, 20) : RGB(235, 235, 235);
        m_clTexte = bClaire(cl) ? RGB(10, 10, 10) : RGB(245, 245, 245);
    }
    if (m_hWnd) Invalidate();
}

void CRegleBarFenetre::FixeDebut(int nDebut, int nZoom)
{
    const int nLongueur = m_clRegle.nGetLongueur();
    if (nDebut == m_nDebut && nZoom == m_nZoom && nLongueur == m_nLongueurMontree) return;
    m_nDebut = nDebut;
    m_nLongueurMontree = nLongueur;
    m_nZoom = nZoom;
    Invalidate();
}

int CRegleBarFenetre::nEchelle(int nValeur) const
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IInterfaceApplication* pclAffichage = pclHote ? pclHote->pGetInterfaceApplication() : nullptr;
    return pclAffichage ? pclAffichage->nMetAEchelle(pclAffichage->nGetValeurAffichage(m_hWnd), nValeur) : nValeur;
}

SIZE CRegleBarFenetre::CalcFixedLayout(BOOL bStretch, BOOL bHorz)
{
    constexpr int TOUT = 32767;
    const int n = nEchelle(EPAISSEUR);
    if (!bStretch) return {n, n};
    return bHorz ? SIZE{TOUT, n} : SIZE{n, TOUT};
}

// ---- Painting -------------------------------------------------------------------------------------------------------

RECT CRegleBarFenetre::rcBande(int nDebut, int nFin, int nHaut, int nBas) const
{
    return m_bHorizontale ? RECT{nDebut, nHaut, nFin, nBas} : RECT{nHaut, nDebut, nBas, nFin};
}

int CRegleBarFenetre::nPosition(int nPixel) const { return m_nDebut + nZoomValeur(nPixel, m_nZoom); }

void CRegleBarFenetre::DoPaint(CDC* pDC)
{
    CDCDoubleBufferWnd clImage(pDC, this);
    const RECT& rcClient = clImage.GetRectClient();
    const int nLongueurBarre = m_bHorizontale ? rcClient.right : rcClient.bottom;
    const int nHaut = nEchelle(RETRAIT), nBas = nEchelle(EPAISSEUR);
    const auto Remplit = [&](int nDebut, int nFin, COLORREF cl) {
        const RECT rc = rcBande(std::max(nDebut, 0), std::min(nFin, nLongueurBarre), nHaut, nBas);
        if (!IsRectEmpty(&rc)) clImage.FillSolidRect(&rc, cl);
    };
    clImage.FillSolidRect(&rcClient, m_clFond);
    const int nLongueur = m_clRegle.nGetLongueur();
    Remplit(m_nDebut, nPosition(nLongueur), m_clOmbre);
    Remplit(nPosition(m_clRegle.nGetMargeDebut()), nPosition(nLongueur - m_clRegle.nGetMargeFin()), m_clClair);
    DessineLimites(clImage);
    DessineGraduations(clImage, nLongueurBarre);
    for (const int nGuide : m_clRegle.GetGuides()) DessineRepere(clImage, nPosition(nGuide));
    clImage.Recopie();
}

// Just outside the room that they leave.
void CRegleBarFenetre::DessineLimites(CDC& clDC)
{
    const int nHaut = nEchelle(RETRAIT), nBas = nEchelle(EPAISSEUR);
    const int nDebut = nPosition(m_clRegle.nGetMargeDebut()) - 1,
              nFin = nPosition(m_clRegle.nGetLongueur() - m_clRegle.nGetMargeFin()) + 1;
    for (const int n : {nDebut, nFin}) {
        const RECT rc = rcBande(n, n + 1, nHaut, nBas);
        if (n >= std::max(m_nDebut, 0)) clDC.FillSolidRect(&rc, GetSysColor(COLOR_BTNFACE));
    }
}

// Numbers beside the window are smaller.
void CRegleBarFenetre::DessineGraduations(CDC& clDC, int nLongueurBarre)
{
    const auto CreePolice = [&](CFont& clPolice, int nHauteur) {
        LOGFONTW stPolice{};
        stPolice.lfHeight = -nEchelle(nHauteur);
        const std::u16string_view sPolice = u"Small Fonts";
        std::ranges::copy(sPolice, stPolice.lfFaceName);
        clPolice.CreateFontIndirect(&stPolice);
    };
    CFont clPolice, clPetite;
    CreePolice(clPolice, m_bHorizontale ? 9 : 8);
    CreePolice(clPetite, 8);
    const CEtatDC clEtat(&clDC);
    clDC.SelectObject(&clPolice);
    clDC.SetBkMode(TRANSPARENT);
    clDC.SetTextColor(m_clTexte);

    // Numbers don't touch, even the longest one that is seen.
    const int nPas = std::max(nZoomValeur(PAS, m_nZoom), 1);
    const CXYString sPlusLong = sChaineFormatee(u"%d", nDezoomValeur(nLongueurBarre - m_nDebut, m_nZoom));
    const int nEcartMin =
        m_bHorizontale
            ? std::max<int>(20, clDC.GetTextExtent(sPlusLong, sPlusLong.nGetLongueur()).cx + 5)
            : std::max(25, (sPlusLong.nGetLongueur() + 2) * nGetLigne(clDC)); // well apart: digits have gaps too
    int nPasParNombre = PAS_PAR_NOMBRE;
    if (nPasParNombre * nPas <= nEcartMin) nPasParNombre *= nEcartMin / (nPasParNombre * nPas) + 1;

    const int nBas = nEchelle(EPAISSEUR);
    const int nPremier = m_bHorizontale ? nBas : 0; // not above the vertical ruler
    int nRang = nDezoomValeur(nPremier - m_nDebut, m_nZoom) / PAS - 1;
    for (int n = nPosition(nRang * PAS); n < nLongueurBarre; n = nPosition(++nRang * PAS)) {
        if (n < nPremier) continue;
        const bool bNombre = nRang % nPasParNombre == 0;
        if (!bNombre && nPas <= 2) continue;
        const RECT rc = rcBande(n, n + 1, nEchelle(bNombre ? 6 : 12), nBas);
        clDC.FillSolidRect(&rc, m_clTrait);
        if (!bNombre) continue;
        const bool bACote = nRang < 0 || nRang * PAS > m_clRegle.nGetLongueur();
        clDC.SelectObject(bACote ? &clPetite : &clPolice);
        DessineNombre(clDC, n, nRang * PAS);
    }
}

// Beside its line; down the vertical ruler, one digit under the other.
void CRegleBarFenetre::DessineNombre(CDC& clDC, int nAxe, int nNombre)
{
    constexpr UINT FORMAT = DT_NOCLIP | DT_SINGLELINE | DT_NOPREFIX;
    const CXYString sNombre = sChaineFormatee(u"%d", nNombre);
    const std::u16string_view sTexte = sNombre.sGetChaine();
    const int nHaut = nEchelle(1);
    if (m_bHorizontale) {
        RECT rc{nAxe + 2, nHaut, nAxe + 2, nHaut};
        clDC.DrawText(sTexte.data(), static_cast<int>(sTexte.size()), &rc, FORMAT);
        return;
    }
    const int nLigne = nGetLigne(clDC);
    for (std::size_t i = 0; i < sTexte.size(); ++i) {
        RECT rc{0, nAxe + static_cast<int>(i) * nLigne, nEchelle(EPAISSEUR) - 4, 0};
        rc.bottom = rc.top;
        clDC.DrawText(&sTexte[i], 1, &rc, FORMAT | DT_CENTER);
    }
}

// A small mark that hangs from the outer edge and points at the guide.
void CRegleBarFenetre::DessineRepere(CDC& clDC, int nAxe)
{
    POINT tabPoints[] = {{nAxe - 3, -1}, {nAxe + 3, -1}, {nAxe + 3, 2}, {nAxe, 5}, {nAxe - 3, 2}};
    if (!m_bHorizontale)
        for (POINT& pt : tabPoints) std::swap(pt.x, pt.y);
    CBrush clFond(GetSysColor(COLOR_BTNFACE));
    CPen clBord(PS_SOLID, 1, m_clTrait);
    const CEtatDC clEtat(&clDC);
    clDC.SelectObject(&clFond);
    clDC.SelectObject(&clBord);
    clDC.Polygon(tabPoints, static_cast<int>(std::size(tabPoints)));

    POINT tabReflet[] = {{nAxe + 1, 0}, {nAxe - 2, 0}, {nAxe - 2, 2}, {nAxe, 4}};
    if (!m_bHorizontale)
        for (POINT& pt : tabReflet) std::swap(pt.x, pt.y);
    CPen clReflet(PS_SOLID, 1, GetSysColor(COLOR_BTNHIGHLIGHT));
    clDC.SelectObject(&clReflet);
    clDC.MoveTo(tabReflet[0]);
    for (const POINT& pt : tabReflet) clDC.LineTo(pt);
}

// ---- Positions under the mouse -------------------------------------------------------------------------------------

bool CRegleBarFenetre::bGetPosition(POINT ptEcran, int& nPosition) const
{
    ScreenToClient(&ptEcran);
    const int nAxe = m_bHorizontale ? ptEcran.x : ptEcran.y;
    nPosition = nDezoomValeur(nAxe - m_nDebut, m_nZoom);
    const int nPremier = m_bHorizontale ? nEchelle(EPAISSEUR) : 0; // not above the other ruler
    return nAxe >= std::max(nPremier, m_nDebut) && nPosition >= 0 && nPosition < m_clRegle.nGetLongueur();
}

int CRegleBarFenetre::nGetPositionBornee(POINT ptEcran) const
{
    ScreenToClient(&ptEcran);
    const int nAxe = m_bHorizontale ? ptEcran.x : ptEcran.y;
    return std::clamp(nDezoomValeur(nAxe - m_nDebut, m_nZoom), 0, m_clRegle.nGetLongueur());
}

void CRegleBarFenetre::PositionneCurseurSuivi() const
{
    ::SetCursor(::LoadCursorW(nullptr, MAKEINTRESOURCEW(m_bHorizontale ? IDC_SIZEWE : IDC_SIZENS)));
}

BOOL CRegleBarFenetre::OnSetCursor(CWnd* pclFenetre, UINT nZone, UINT nMessage)
{
    POINT pt;
    ::GetCursorPos(&pt);
    int nPosition;
    if (!bGetPosition(pt, nPosition) || m_clRegle.nGuideSous(nPosition) == REPERE_AUCUN)
        return CDialogBar::OnSetCursor(pclFenetre, nZone, nMessage);
    PositionneCurseurSuivi();
    return TRUE;
}

// ---- Guides and margins --------------------------------------------------------------------------------------------

CDocumentObjetKX* CRegleBarFenetre::pGetDocument() const
{
    auto* pclDoc = DYNAMIC_DOWNCAST(CDocumentObjetKX, m_clCadre.GetActiveDocument());
    return pclDoc && m_clCadre.pGetCalque() && pclDoc->bEstModifiable() ? pclDoc : nullptr;
}

bool CRegleBarFenetre::bExecute(std::unique_ptr<CFoncUtil> pclFonc)
{
    CDocumentObjetKX* pclDoc = pGetDocument();
    return pclDoc && pclDoc->bExecuteFoncUtil(std::move(pclFonc), m_clCadre.GetActiveView()) == eEXECUTION::FAIT;
}

void CRegleBarFenetre::OnLButtonDown(UINT, POINT pt)
{
    m_bDoubleClicSupprime = false;
    ClientToScreen(&pt);
    int nPosition;
    if (!pGetDocument() || ::GetCapture() || !bGetPosition(pt, nPosition)) return;
    int nRepere = m_clRegle.nGuideSous(nPosition);
    const bool bNouveau = nRepere == REPERE_AUCUN;
    if (bNouveau) {
        if (::GetKeyState(VK_SHIFT) >= 0) nPosition = CRegleBar::nAimanteGrille(nPosition);
        nRepere = m_clRegle.nEmpileGuide(nPosition);
    }
    m_bDoubleClicSupprime = nRepere >= 0 && !bNouveau;
    std::unique_ptr<CFoncUtil> pclFonc = CSuiviGuide(m_clCadre, m_bHorizontale, nRepere, bNouveau).pSuit();
    if (!pclFonc) return; // the drag may have taken this ruler away, too
    m_bDoubleClicSupprime = false;
    const auto* pclAvecElements = dynamic_cast<const CPileMacro*>(pclFonc.get());
    const bool bSelectionne = pclAvecElements && !pclAvecElements->bEstVide(); // a macro selects what lay on the guide
    if (!bExecute(std::move(pclFonc)) || !bSelectionne) return;
    if (auto* pclDoc = dynamic_cast<CDocEdite*>(pGetDocument()))
        EnregistreSelection(*pclDoc, m_clCadre.pGetCalque()->GetSelection());
}

void CRegleBarFenetre::OnLButtonDblClk(UINT, POINT pt)
{
    if (!std::exchange(m_bDoubleClicSupprime, false)) return;
    ClientToScreen(&pt);
    int nPosition;
    const int nRepere = bGetPosition(pt, nPosition) ? m_clRegle.nGuideSous(nPosition) : REPERE_AUCUN;
    if (nRepere >= 0) bExecute(std::make_unique<CFoncSupprimeGuide>(m_bHorizontale, m_clRegle.nGetPosition(nRepere)));
}

// ---- Menu ----------------------------------------------------------------------------------------------------------

void CRegleBarFenetre::OnRButtonUp(UINT, POINT pt)
{
    ClientToScreen(&pt);
    if (!bGetPosition(pt, m_nPositionMenu)) m_nPositionMenu = HORS_FENETRE;
    m_nRepereMenu = m_nPositionMenu == HORS_FENETRE ? REPERE_AUCUN : m_clRegle.nGuideSous(m_nPositionMenu);
    CMenu clMenu;
    if (!clMenu.LoadMenu(MENU_REGLES)) return;
    nAfficheMenuContextuel(*clMenu.GetSubMenu(0), TPM_RIGHTBUTTON, pt.x, pt.y, this);
}

// What isn't about this ruler alone is for its frame.
BOOL CRegleBarFenetre::OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo)
{
    return CDialogBar::OnCmdMsg(nID, nCode, pExtra, pHandlerInfo) ||
           m_clCadre.OnCmdMsg(nID, nCode, pExtra, pHandlerInfo);
}

void CRegleBarFenetre::OnAjouteGuide()
{
    if (m_nPositionMenu != HORS_FENETRE) bExecute(std::make_unique<CFoncCreeGuide>(m_bHorizontale, m_nPositionMenu));
}

void CRegleBarFenetre::OnUpdateAjouteGuide(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(m_nPositionMenu != HORS_FENETRE && m_nRepereMenu < 0 && pGetDocument());
}

void CRegleBarFenetre::OnSupprimeGuide()
{
    bExecute(std::make_unique<CFoncSupprimeGuide>(m_bHorizontale, m_clRegle.nGetPosition(m_nRepereMenu)));
}

void CRegleBarFenetre::OnUpdateSupprimeGuide(CCmdUI* pCmdUI) { pCmdUI->Enable(m_nRepereMenu >= 0 && pGetDocument()); }

void CRegleBarFenetre::OnSupprimeTout()
{
    constexpr unsigned TEXTE_TOUT = 28231;
    CDocumentObjetKX* pclDoc = pGetDocument();
    if (!pclDoc) return;
    CContremaitre& clContremaitre = pclDoc->clGetContremaitre();
    if (clContremaitre.DebutModificationId(TEXTE_TOUT) != eEXECUTION::FAIT) return;
    const std::vector<int> tabGuides = m_clRegle.GetGuides();
    for (const int nGuide : tabGuides)
        if (!bExecute(std::make_unique<CFoncSupprimeGuide>(m_bHorizontale, nGuide))) break;
    clContremaitre.bFinModification();
}

void CRegleBarFenetre::OnUpdateSupprimeTout(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(!m_clRegle.GetGuides().empty() && pGetDocument());
}
