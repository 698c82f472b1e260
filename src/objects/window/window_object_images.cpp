// Pictures of a window, and the folder of those that it keeps.

#include "base/drawing/bitmap_utilities.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "elements/base/initial_content_guard.h"
#include "elements/window/support_window.h"
#include "elements/window/window_element.h"
#include "module/services/editor_options.h"
#include "module/services/module_state.h"
#include "objects/files/files_by_path.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/colours.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
constexpr COLORREF MAGENTA = RGB(255, 0, 255);

// Background of a picture: a copy of what lies there, or a colour.
constexpr DWORD FOND_COPIE = 0x1, DESSIN_SANSCADRE = 0x2, FOND_COULEUR = 0xF00;

COLORREF clGetFond(DWORD dwOptions, int nTypeFenetre)
{
    constexpr DWORD BLANC = 0x100, NOIR = 0x200, HOTE = 0x300;
    IApplicationHote* pclHote = pGetApplicationHote();
    switch (dwOptions & FOND_COULEUR) {
    case BLANC:
        return RGB(255, 255, 255);
    case NOIR:
        return 0;
    case HOTE:
        if (IServiceCouleurHote* pclCouleurs = pclHote ? pclHote->pGetServiceCouleurHote() : nullptr)
            return pclCouleurs->nGetCouleur(nTypeFenetre);
        [[fallthrough]];
    default:
        return MAGENTA;
    }
}

// The first name that nothing bears yet: the start alone, then with 1, 2 and so on behind it.
CXYString sPremierLibre(const CXYString& sDebut, const char16_t* pszFin)
{
    CXYString sChemin = sDebut;
    sChemin.nAjoute(pszFin);
    for (int n = 1; bCheminExiste(sChemin); ++n) sChemin = sChaineFormatee(u"%s%d%s", sDebut.sGetChaine(), n, pszFin);
    return sChemin;
}
} // namespace

// ---- The live window, for the time of a picture --------------------------------------------------------------

void CObjetFenetre::CreeFenetreApercu(HWND hwndParent)
{
    constexpr DWORD STYLES_CADRE = WS_CHILD | WS_OVERLAPPEDWINDOW;
    IFenetreVivante* pclVivante = m_pclFenetre->pGetFenetreVivante();
    const CSansContenuInitial clSans;
    if (!pclVivante || !pclVivante->bCreeFenetre(hwndParent, true)) return;
    const HWND hwnd = pclVivante->hGetFenetre();
    if (m_nTypeFenetre == FENETRE_INTERNE || m_nTypeFenetre == FENETRE_MODELECHAMPS) {
        const auto dwStyle = static_cast<DWORD>(GetWindowLongW(hwnd, GWL_STYLE));
        SetWindowLongW(hwnd, GWL_STYLE, static_cast<LONG>((dwStyle & ~STYLES_CADRE) | WS_CHILD));
    }
    const SIZE taille = m_pclFenetre->GetTailleFenetre();
    SetWindowPos(hwnd, nullptr, 0, 0, taille.cx, taille.cy,
                 SWP_NOZORDER | SWP_NOACTIVATE | SWP_FRAMECHANGED | SWP_SHOWWINDOW);
    for (int i = 0; CEBase* pclEnfant = m_pclFenetre->pGetEnfantBase(i); ++i)
        pclEnfant->bCreeFenetreApercu(m_pclFenetre->pGetHwnd(pclEnfant));
}

void CObjetFenetre::DetruitFenetreApercu() { m_pclFenetre->DetruitFenetre(); }

// ---- Pictures ------------------------------------------------------------------------------------------------

CTReference<IImagePeinture> CObjetFenetre::pCreeImageFenetre(CDC& clDC, HWND hwndParent, DWORD dwOptions)
{
    constexpr int TRANSPARENCE_MAGENTA = 2, TRANSPARENCE_IMAGE = 1;
    constexpr DWORD AFFICHAGE = 0x200006;
    if (m_bImageEnCours || !m_pclFenetre || !g_pclImageMain) return nullptr;
    const bool bTemporaire = !m_pclFenetre->bFenetreExiste() && !m_pclFenetre->pGetVueCourante();
    if (bTemporaire && !hwndParent) return nullptr;
    m_bImageEnCours = true;
    if (bTemporaire) CreeFenetreApercu(hwndParent);

    const SIZE taille = m_pclFenetre->GetTailleFenetre();
    CDC clMemoire;
    CBitmap clBitmap;
    clMemoire.CreateCompatibleDC(&clDC);
    clBitmap.CreateCompatibleBitmap(&clDC, taille.cx, taille.cy);
    CBitmap* pclAvant = clMemoire.SelectObject(&clBitmap);
    const bool bCopie = dwOptions & FOND_COPIE;
    const COLORREF clFond = clGetFond(dwOptions, m_nTypeFenetre);
    if (bCopie)
        clMemoire.BitBlt(0, 0, taille.cx, taille.cy, &clDC, 0, 0, SRCCOPY);
    else
        clMemoire.FillSolidRect(0, 0, taille.cx, taille.cy, clFond);
    m_pclFenetre->DessineDans(&clMemoire, {}, dwOptions & DESSIN_SANSCADRE ? DESSINEVIVANT_SANSCADRE : 0);
    if (bTemporaire) DetruitFenetreApercu();
    clMemoire.SelectObject(pclAvant);

    const auto clOptions = CTReference<IOptionsDessin>::Adopte(g_pclImageMain->pCreeOptionsDessin());
    clOptions->FixeMode(!bCopie && clFond == MAGENTA ? TRANSPARENCE_MAGENTA : TRANSPARENCE_IMAGE);
    clOptions->FixeDrapeaux(AFFICHAGE);
    m_bImageEnCours = false;
    return CTReference<IImagePeinture>::Adopte(g_pclImageMain->pChargeBitmap(clBitmap, clOptions.pclGet()));
}

HGLOBAL CObjetFenetre::hCreeVignette(COLORREF clFond)
{
    constexpr int HALFTONE_ETIRE = 4;
    if (!m_pclFenetre || !m_pclFenetre->bFenetreExiste()) return nullptr;
    const SIZE tailleFenetre = m_pclFenetre->GetTailleFenetre();
    const SIZE taille = GetTailleVignette(tailleFenetre);
    if (taille.cx <= 0 || taille.cy <= 0) return nullptr;

    CClientDC clEcran(nullptr);
    const auto Selectionne = [&](CDC& clDC, CBitmap& clBitmap, SIZE tailleBitmap) {
        clDC.CreateCompatibleDC(&clEcran);
        clBitmap.CreateCompatibleBitmap(&clEcran, tailleBitmap.cx, tailleBitmap.cy);
        return clDC.SelectObject(&clBitmap);
    };
    // A high window is drawn band by band: memory for a picture of all would take longer than the drawing.
    constexpr LONG HAUTEUR_BANDE = 1200;
    const int nPas = std::max(1, MulDiv(taille.cy, HAUTEUR_BANDE, std::max(tailleFenetre.cy, HAUTEUR_BANDE)));
    const auto yGrand = [&](LONG y) { return MulDiv(std::min(y, taille.cy), tailleFenetre.cy, taille.cy); };
    CBitmap clGrand, clPetit;
    CDC clDCGrand, clDCPetit;
    CBitmap* pclAvantGrand = Selectionne(clDCGrand, clGrand, {tailleFenetre.cx, yGrand(nPas) + 1});
    CBitmap* pclAvantPetit = Selectionne(clDCPetit, clPetit, taille);
    clDCPetit.SetStretchBltMode(HALFTONE_ETIRE);
    for (LONG y = 0; y < taille.cy; y += nPas) {
        const int yHaut = yGrand(y), nHauteur = yGrand(y + nPas) - yHaut;
        clDCGrand.SetViewportOrg(0, -yHaut);
        clDCGrand.FillSolidRect(0, yHaut, tailleFenetre.cx, nHauteur, clFond);
        m_pclFenetre->DessineDans(&clDCGrand, {}, 0);
        clDCPetit.StretchBlt(0, y, taille.cx, std::min<LONG>(nPas, taille.cy - y), &clDCGrand, 0, yHaut,
                             tailleFenetre.cx, nHauteur, SRCCOPY);
    }
    clDCGrand.SelectObject(pclAvantGrand);
    clDCPetit.SelectObject(pclAvantPetit);
    return hDIBDepuisBitmap(clPetit, clEcran, false);
}

SIZE GetTailleVignette(SIZE tailleFenetre)
{
    const stOPTIONVIGNETTE st = LitOptionVignetteFenetre();
    SIZE taille = {MulDiv(tailleFenetre.cx, st.nZoom, 100), MulDiv(tailleFenetre.cy, st.nZoom, 100)};
    if (taille.cx > st.nLargeurMax)
        taille = {st.nLargeurMax, MulDiv(tailleFenetre.cy, st.nLargeurMax, tailleFenetre.cx)};
    if (taille.cy > st.nHauteurMax)
        taille = {MulDiv(tailleFenetre.cx, st.nHauteurMax, tailleFenetre.cy), st.nHauteurMax};
    return taille;
}

bool CObjetFenetre::EcritVignette(COLORREF clFond, int nValeur)
{
    CXAutoCreateSCSupport clSupport(m_pclFenetre.get()); // for a window that nobody sees
    if (m_pclFenetre && !m_pclFenetre->bFenetreExiste()) clSupport.bCree();
    const HGLOBAL hVignette = hCreeVignette(clFond);
    if (!hVignette) return true;
    const bool bEcrite = EcritApercu(nValeur, hVignette);
    GlobalFree(hVignette);
    return bEcrite;
}

CTReference<IImagePeinture> pChargeImageVignette(const char16_t* pszChemin)
{
    const CTReference<CKXBuffer> clImage = pLitApercuFichier(pszChemin);
    if (!clImage || !g_pclImageMain) return nullptr;
    return CTReference<IImagePeinture>::Adopte(
        g_pclImageMain->pChargeDonnees(clImage->pGetDonnees(), clImage->nGetTaille(), nullptr));
}

// ---- Folder of pictures --------------------------------------------------------------------------------------

const char16_t* CObjetFenetre::pszGetRepertoireImages()
{
    if (m_sRepertoireImages.bEstVide()) {
        CXYString sRepertoire;
        bGetRepertoireProjet(sRepertoire);
        sRepertoire += CObjetKX::sGetNom();
        m_sRepertoireImages = sPremierLibre(sRepertoire, u"");
        m_sRepertoireImages.nAjoute(u"\\");
        bCreeRepertoire(m_sRepertoireImages, &clGetErreur());
    }
    return m_sRepertoireImages;
}

CXYString CObjetFenetre::GetNomImageLibre(const CXYString& sPrefixe)
{
    CXYString sDebut = pszGetRepertoireImages();
    sDebut += sPrefixe;
    return sPremierLibre(sDebut, u".bmp");
}
