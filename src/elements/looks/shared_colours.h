#pragma once
// The colours that the pane of properties gives to a control with many parts hide those of its parts.

#include "base/values/variant_value.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/style_places.h"

#include <optional>
#include <utility>
#include <vector>

class CEBase;

// Properties and values; nothing for a control that keeps its colours in its looks.
using CCouleursCommunes = std::vector<std::pair<int, CAny>>;
CCouleursCommunes tabGetCouleursCommunes(const CEBase& clElement);
CCouleursCommunes tabGetCouleursChoisies(const CEBase& clElement); // colours that somebody chose
void EcritCouleursCommunes(CEBase& clElement, const CCouleursCommunes& tab);
void RetireCouleursCommunes(CEBase& clElement); // the control's looks are to be seen, but no style has all colours
// The colour that somebody chose among the looks for the whole control, which has it while the property has none.
struct stCOULEURENTIERE
{
    DWORD dwLook = 0;
    CAny clValeur;
};
std::optional<stCOULEURENTIERE> stGetCouleurEntiere(const CEBase& clElement, int nId);
// While the copy is described, it tells a common colour there, too; what is stored of it is the element's own.
void MontreCouleursEntieres(CEBase& clCopie);
void CacheCouleursEntieres(CEBase& clCopie, const CEBase& clElement);

// The copy shows them in its parts. False when the element has none.
bool bDonneCouleursAuxParties(CEBase& clCopie, const CEBase& clElement);

// A part of the copy has another colour than the element's, or its own was just chosen anew: it is to be seen. The
// others keep what they showed, as looks of their own. True when something was handed over.
struct stCOULEURCHOISIE
{
    int nPartie = 0;
    COLORREF cl = COULEUR_AUCUNE;
};
bool bRendCouleursAuxParties(CEBase& clCopie, const CEBase& clElement, const stCOULEURCHOISIE& stChoisie = {});
// The properties of the element that gave way so.
std::vector<int> tabGetCouleursRendues(const CEBase& clCopie, const CEBase& clElement);
