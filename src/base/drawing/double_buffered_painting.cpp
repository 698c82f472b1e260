#include "base/drawing/double_buffered_painting.h"

#include "base/buffers/growable_buffer.h"
#include "platform/mfc/wnd.h"

#include <cstring>
#include <vector>

// ---- The off-screen image ------------------------------------------------------------------------------------------

bool STDCMemoire::bCreeDCMemoire(HDC hDCReference, int nLargeurDC, int nHauteurDC)
{
    ReinitialiseDCMemoire();
    nLargeur = nLargeurDC;
    nHauteur = nHauteurDC;
    hDC = CreateCompatibleDC(hDCReference);
    if (!hDC) return false;
    hBitmap = CreateCompatibleBitmap(hDCReference, nLargeur, nHauteur);
    if (!hBitmap) return false;
    hBitmapPrecedent = SelectObject(hDC, hBitmap);
    return true;
}

void STDCMemoire::ReinitialiseDCMemoire()
{
    if (!hDC) return;
    if (hBitmapPrecedent) SelectObject(hDC, hBitmapPrecedent);
    if (hBitmap) DeleteObject(hBitmap);
    DeleteDC(hDC);
    hDC = nullptr;
    hBitmap = nullptr;
    hBitmapPrecedent = nullptr;
    nLargeur = nHauteur = 0;
}

// ---- Painting a window through it ----------------------------------------------------------------------------------

CDCDoubleBufferWnd::CDCDoubleBufferWnd(CDC* pclCible, CWnd* pclFenetre) : m_pclCible(pclCible), m_pclFenetre(pclFenetre)
{
    pclFenetre->GetClientRect(&m_rcClient);
    const HDC hCible = pclCible ? pclCible->GetSafeHdc() : nullptr;
    if (m_stSurface.bCreeDCMemoire(hCible, m_rcClient.nLargeur(), m_rcClient.nHauteur())) {
        Attach(m_stSurface.hDC);
        AppliqueClipFenetre();
    } else
        Attach(hCible);
}

void CDCDoubleBufferWnd::AppliqueClipFenetre()
{
    constexpr int REGION_OBTENUE = 1;
    CRgn clRegion;
    clRegion.CreateRectRgn(0, 0, 0, 0);
    if (!m_pclCible || GetRandomRgn(m_pclCible->GetSafeHdc(), clRegion, SYSRGN) != REGION_OBTENUE) return;
    POINT ptEcran{0, 0};
    m_pclFenetre->ScreenToClient(&ptEcran);
    clRegion.OffsetRgn(ptEcran.x, ptEcran.y);
    SelectClipRgn(&clRegion);
}

void CDCDoubleBufferWnd::Recopie()
{
    if (!m_pclCible || !m_pclFenetre || !bBufferActif()) return;
    m_pclCible->BitBlt(0, 0, m_rcClient.nLargeur(), m_rcClient.nHauteur(), this, 0, 0, SRCCOPY);
}

void CDCDoubleBufferWnd::Libere()
{
    Detach(); // the surface's, or the target's: never this object's to delete
    m_stSurface.ReinitialiseDCMemoire();
    m_pclCible = nullptr;
    m_pclFenetre = nullptr;
    m_rcClient = {};
}

// ---- A window's device context -------------------------------------------------------------------------------------

XCDCGetDC::XCDCGetDC(HWND hWnd) : m_hWnd(hWnd) { Attach(GetDC(hWnd)); }

XCDCGetDC::~XCDCGetDC()
{
    if (const HDC hDC = Detach()) ReleaseDC(m_hWnd, hDC);
}

// ---- BMP files -----------------------------------------------------------------------------------------------------

namespace {

constexpr int TAILLE_ENTETE_FICHIER = 14;

// The description of a bitmap, with room for the masks or the colour table behind its header.
struct stENTETEBITMAP
{
    std::vector<BYTE> tabOctets;

    BITMAPINFOHEADER& st() { return *reinterpret_cast<BITMAPINFOHEADER*>(tabOctets.data()); }
    BITMAPINFO* pstInfo() { return reinterpret_cast<BITMAPINFO*>(tabOctets.data()); }
};

size_t nTailleBlocEntete(int nBitsPixel)
{
    constexpr size_t ENTETE = sizeof(BITMAPINFOHEADER);
    if (nBitsPixel == 16 || nBitsPixel == 32) return ENTETE + 3 * sizeof(DWORD);
    if (nBitsPixel == 24) return ENTETE;
    return ENTETE + (sizeof(DWORD) << nBitsPixel);
}

bool bDecritBitmap(HDC hDC, HBITMAP hBitmap, stENTETEBITMAP& stEntete)
{
    stEntete.tabOctets.assign(sizeof(BITMAPINFO), 0);
    stEntete.st().biSize = sizeof(BITMAPINFOHEADER);
    if (!hBitmap || !GetDIBits(hDC, hBitmap, 0, 0, nullptr, stEntete.pstInfo(), DIB_RGB_COLORS)) return false;
    stEntete.tabOctets.resize(nTailleBlocEntete(stEntete.st().biBitCount));
    return true;
}

template <class T>
void EcritValeur(T valeur, BYTE** ppCurseur)
{
    for (size_t i = 0; i < sizeof valeur; ++i) *(*ppCurseur)++ = static_cast<BYTE>(valeur >> (8 * i));
}

} // namespace

BOOL CBitmapIO::bChargeFichier(LPCWSTR pszChemin)
{
    const HANDLE hBitmap = LoadImageW(nullptr, pszChemin, IMAGE_BITMAP, 0, 0, LR_LOADFROMFILE | LR_DEFAULTSIZE);
    if (!hBitmap) return FALSE;
    DeleteObject();
    return Attach(hBitmap);
}

int CBitmapIO::nCalculeTailleFichierBitmap() const
{
    const XCDCGetDC clEcran(nullptr);
    stENTETEBITMAP stEntete;
    if (!bDecritBitmap(clEcran, *this, stEntete)) return 0;
    return static_cast<int>(TAILLE_ENTETE_FICHIER + stEntete.tabOctets.size() + stEntete.st().biSizeImage);
}

BOOL CBitmapIO::nCopieBitmapDansBuffer(void* pDestination, int nCapacite) const
{
    return bEcritFichierBitmap(
        [&](int nTaille) { return nTaille <= nCapacite ? static_cast<BYTE*>(pDestination) : nullptr; });
}

BOOL CBitmapIO::bCopieDansBuffer(CSimpleBuffer& clBuffer) const
{
    clBuffer.SetSize(0);
    return bEcritFichierBitmap([&](int nTaille) {
        clBuffer.SetSize(nTaille);
        return clBuffer.pGetDonnees();
    });
}

BOOL CBitmapIO::bEcritFichierBitmap(const PLACE& fPlace) const
{
    DWORD nTaille = 0;
    BYTE* pFichier = nullptr;
    const BOOL bEcrit = bEcritDIB([&](int nTailleDIB) {
        nTaille = TAILLE_ENTETE_FICHIER + nTailleDIB;
        pFichier = fPlace(nTaille);
        return pFichier ? pFichier + TAILLE_ENTETE_FICHIER : nullptr;
    });
    if (!bEcrit) return FALSE;
    BITMAPINFOHEADER st;
    memcpy(&st, pFichier + TAILLE_ENTETE_FICHIER, sizeof st);
    *pFichier++ = 'B';
    *pFichier++ = 'M';
    EcritValeur<DWORD>(nTaille, &pFichier);
    EcritValeur<DWORD>(0, &pFichier);
    EcritValeur<DWORD>(nTaille - st.biSizeImage, &pFichier);
    return TRUE;
}

BOOL CBitmapIO::bEcritDIB(const PLACE& fPlace) const
{
    const XCDCGetDC clEcran(nullptr);
    stENTETEBITMAP stEntete;
    if (!bDecritBitmap(clEcran, *this, stEntete)) return FALSE;
    const auto nEntete = static_cast<int>(stEntete.tabOctets.size());
    BYTE* p = fPlace(nEntete + static_cast<int>(stEntete.st().biSizeImage));
    if (!p || !GetDIBits(clEcran, *this, 0, stEntete.st().biHeight, p + nEntete, stEntete.pstInfo(), DIB_RGB_COLORS))
        return FALSE;
    memcpy(p, stEntete.tabOctets.data(), stEntete.tabOctets.size());
    return TRUE;
}

// ---- A picture to keep ---------------------------------------------------------------------------------------------

BOOL CDCBitmapIO::bCree(const SIZE& taille)
{
    LibereBitmap();
    DeleteDC();
    const XCDCGetDC clEcran(nullptr);
    if (Attach(::CreateCompatibleDC(clEcran)) &&
        m_clBitmap.Attach(::CreateCompatibleBitmap(clEcran, taille.cx, taille.cy))) {
        m_hBitmapPrecedent = ::SelectObject(GetSafeHdc(), m_clBitmap);
        return TRUE;
    }
    LibereBitmap();
    DeleteDC();
    return FALSE;
}

BOOL CDCBitmapIO::bCopieDansBuffer(CSimpleBuffer& clBuffer)
{
    return bSansSelection([&] { return m_clBitmap.bCopieDansBuffer(clBuffer); });
}

BOOL CDCBitmapIO::bEcritDIB(const CBitmapIO::PLACE& fPlace)
{
    return bSansSelection([&] { return m_clBitmap.bEcritDIB(fPlace); });
}

// Bits are read of bitmaps that are selected nowhere.
template <class F>
BOOL CDCBitmapIO::bSansSelection(F&& fEcrit)
{
    if (!m_hBitmapPrecedent) return fEcrit();
    ::SelectObject(GetSafeHdc(), m_hBitmapPrecedent);
    const BOOL bEcrit = fEcrit();
    ::SelectObject(GetSafeHdc(), m_clBitmap);
    return bEcrit;
}

void CDCBitmapIO::LibereBitmap()
{
    if (m_hBitmapPrecedent) ::SelectObject(GetSafeHdc(), m_hBitmapPrecedent);
    m_hBitmapPrecedent = nullptr;
    m_clBitmap.DeleteObject();
}
