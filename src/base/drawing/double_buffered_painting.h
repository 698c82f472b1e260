#pragma once
// Painting without flicker, and bitmaps that go to and from BMP files.

#include "platform/mfc/gdi.h"

#include <functional>

class CSimpleBuffer;
class CWnd;

// An off-screen image: a memory device context with a bitmap of its own selected. A creation that fails half-way leaves
// what it got, and the release takes that back too.
struct STDCMemoire
{
    HDC hDC = nullptr;
    HBITMAP hBitmap = nullptr;
    HGDIOBJ hBitmapPrecedent = nullptr;
    int nLargeur = 0;
    int nHauteur = 0;

    STDCMemoire() = default;
    STDCMemoire(const STDCMemoire&) = delete;
    STDCMemoire& operator=(const STDCMemoire&) = delete;
    ~STDCMemoire() { ReinitialiseDCMemoire(); }

    bool bCreeDCMemoire(HDC hDCReference, int nLargeurDC, int nHauteurDC); // in place of what there was
    void ReinitialiseDCMemoire();
};

// Paints a window's client area off the screen. Made in the paint handler from the paint DC and the window; what is
// drawn into it appears with Recopie, in one step. Without memory for the image it draws on the target at once.
class CDCDoubleBufferWnd : public CDC
{
public:
    CDCDoubleBufferWnd(CDC* pclCible, CWnd* pclFenetre);
    ~CDCDoubleBufferWnd() override { Libere(); }

    bool bBufferActif() const { return m_stSurface.hDC && m_stSurface.hDC == m_hDC; }
    void Recopie();
    void Libere();
    const RECT& GetRectClient() const { return m_rcClient; }

private:
    void AppliqueClipFenetre(); // only what must be repainted

    CDC* m_pclCible;
    CWnd* m_pclFenetre;
    STDCMemoire m_stSurface;
    RECT m_rcClient{};
};

// A window's device context for as long as the object lives; that of the screen without a window.
class XCDCGetDC : public CDC
{
public:
    explicit XCDCGetDC(HWND hWnd);
    ~XCDCGetDC() override;

private:
    HWND m_hWnd;
};

class CBitmapIO : public CBitmap
{
public:
    using PLACE = std::function<BYTE*(int nTaille)>; // gives the room for so many bytes, null without

    BOOL bChargeFichier(LPCWSTR pszChemin); // a BMP file; on failure the former bitmap stays

    // The bitmap as a BMP file. It must not be selected in a device context meanwhile.
    int nCalculeTailleFichierBitmap() const;                              // 0 without a bitmap
    BOOL nCopieBitmapDansBuffer(void* pDestination, int nCapacite) const; // nothing is written where room is missing
    BOOL bCopieDansBuffer(CSimpleBuffer& clBuffer) const;
    BOOL bEcritDIB(const PLACE& fPlace) const; // without the file's header, as the clipboard takes it

private:
    BOOL bEcritFichierBitmap(const PLACE& fPlace) const;
};

// A memory device context on a bitmap of its own, for code that draws a picture to keep.
class CDCBitmapIO : public CDC
{
public:
    ~CDCBitmapIO() override { LibereBitmap(); }

    BOOL bCree(const SIZE& taille);
    BOOL bCopieDansBuffer(CSimpleBuffer& clBuffer); // as a BMP file
    BOOL bEcritDIB(const CBitmapIO::PLACE& fPlace); // as the clipboard takes it
    void LibereBitmap();

private:
    template <class F>
    BOOL bSansSelection(F&& fEcrit);

    CBitmapIO m_clBitmap;
    HGDIOBJ m_hBitmapPrecedent = nullptr; // null: the own bitmap isn't selected
};
