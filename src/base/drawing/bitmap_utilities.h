#pragma once
// Bitmaps as packed blocks of 24 bits a pixel, and drawn without their magenta.

#include "platform/windows/types.h"

DWORD nLargeurLigneDIB(int nLargeur, int nBitsPixel, int nPlans = 1); // in bytes
// In memory that the caller frees; null on failure. With the file header it is the content of a BMP file.
HGLOBAL hDIBDepuisBitmap(HBITMAP hBitmap, HDC hDC, bool bEnteteFichier);
bool bEcritDIB(const char16_t* pszChemin, HGLOBAL hDIB); // hDIB: no file header; a failure leaves the file as it was
void DessineTransparent(HDC hDC, HBITMAP hBitmap, int xSource, int ySource, const RECT& rc);
