#pragma once
// The pictures that dialogs show: icons by name, files, and numbered lists of images.

#include "platform/language/runtime/values.h"
#include "platform/windows/gdi.h"

#include <utility>

class QImage;
class QPainter;

constexpr int TAILLE_ICONE = 16;

// A glyph of the icon font; null for a name that it lacks.
QImage imageIcone(const std::u16string& sNom, int nTaille = TAILLE_ICONE, COLORREF nCouleur = CLR_INVALID);
// What phones offer for the options of their bars, from 0.
QImage imagePictogrammeMobile(int nPictogramme, int nTaille, COLORREF nCouleur);
// What a row names after its mark: "12[3]", an image of a list, from 1, or "Nname[]". Null for none.
QImage imageDeReference(const std::u16string& sReference);
// What a value stands for: bytes, such a mark, a file, a picture of the dialogs' folder or an icon. Null for none.
QImage imageDeValeur(const tVALEUR& clValeur);

// A list of images that stand side by side in one picture: so many of them, or each of that size.
void DeclareListeImages(int nListe, const tVALEUR& clImage, int nNombre, SIZE tailleImage = {});

// Draws the image in the middle, and smaller where it doesn't fit.
void DessineImage(QPainter& peintre, const QImage& image, const RECT& rc);

// Bitmaps that their holder deletes; empty where there is no picture.
class CBitmapChamp
{
public:
    CBitmapChamp() = default;
    explicit CBitmapChamp(const QImage& image);
    CBitmapChamp(CBitmapChamp&& cl) noexcept : m_hBitmap(std::exchange(cl.m_hBitmap, nullptr)) {}
    ~CBitmapChamp();
    operator HBITMAP() const { return m_hBitmap; }

private:
    HBITMAP m_hBitmap = nullptr;
};
CBitmapChamp clBitmapDeValeur(const tVALEUR& clValeur, SIZE tailleMaxi);
CBitmapChamp clVignette(const tVALEUR& clValeur, SIZE taille); // of just that size; an empty frame without a picture
CBitmapChamp clNuancier(COLORREF nCouleur, SIZE taille);       // crossed out for CLR_INVALID
