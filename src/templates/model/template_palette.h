#pragma once
// The colours that a style sheet offers to the rest of the editor.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <span>
#include <vector>

class CEBase;
class CPaletteCouleur;

class IPaletteManager : public IInterfaceAddRefRelease
{
public:
    // Null for a selector other than 0, and for a sheet that lacks most of the styles that the colours come from.
    virtual CTReference<CPaletteCouleur> pGetPalette(int nSelecteur = 0) = 0;
    virtual CXYString sGetNomPalette() = 0; // empty until the palette was asked for
};

// The colours of the series of charts, as they were when it was made.
class IPaletteDonneCouleur : public IInterfaceAddRefRelease
{
public:
    virtual int nGetNbCouleurs() const = 0;
    virtual COLORREF nGetCouleur(int nIndice) const = 0;
};

std::span<const COLORREF> tabGetCouleursSerieDefaut();
CTReference<IPaletteDonneCouleur> pCreePaletteDonneCouleurDefaut();

// The series colours that an element keeps in its looks (pGetCouleursSerieElement); none for other types.
bool bACouleursSerie(const CEBase& clElement);
std::vector<COLORREF> tabLitCouleursSerie(const CEBase& clElement);
void EcritCouleursSerie(CEBase& clElement, std::span<const COLORREF> tabCouleurs); // colours behind the given ones stay
