/*
 * Hands font bytes to Qt's font database and wraps the number it gives in a handle, by which the
 * families are listed and the font is removed.
 */
#include "platform/windows/font_files.h"

#include <QFontDatabase>
#include <QStringList>

namespace {
// Undoes the + 1 of AddFontMemResourceEx: Qt numbers from 0, and handle 0 means failure, so font 0
// travels as handle 1.
int nNumero(HANDLE hPolices) { return static_cast<int>(reinterpret_cast<std::intptr_t>(hPolices)) - 1; }
} // namespace

HANDLE AddFontMemResourceEx(const void* pOctets, DWORD dwTaille, void*, DWORD* pdwNombre)
{
    const QByteArray clOctets(static_cast<const char*>(pOctets), static_cast<qsizetype>(dwTaille));
    const int nPolices = QFontDatabase::addApplicationFontFromData(clOctets);
    const qsizetype nNombre = nPolices < 0 ? 0 : QFontDatabase::applicationFontFamilies(nPolices).size();
    if (pdwNombre) *pdwNombre = static_cast<DWORD>(nNombre);
    if (nNombre) return reinterpret_cast<HANDLE>(static_cast<std::intptr_t>(nPolices) + 1);
    // Qt took the data but found no family in it; without a handle nobody could remove it later.
    if (nPolices >= 0) QFontDatabase::removeApplicationFont(nPolices);
    return nullptr;
}

BOOL RemoveFontMemResourceEx(HANDLE hPolices)
{
    return hPolices && QFontDatabase::removeApplicationFont(nNumero(hPolices));
}

std::vector<std::u16string> tabGetFamillesPolices(HANDLE hPolices)
{
    std::vector<std::u16string> tab;
    if (!hPolices) return tab;
    for (const QString& s : QFontDatabase::applicationFontFamilies(nNumero(hPolices)))
        tab.push_back(s.toStdU16String());
    return tab;
}
