#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <cstdint>
#include <memory>
#include <optional>

class COleDataObject;
class COleDataSource;
class IKXGroup;

// Takes over the maker's reference. What the source offers is rendered at once, for it may change or go. False while
// another program has the clipboard.
bool bMetDansPressePapier(COleDataSource* pclSource);
bool bCopieTexte(const CXYString& sTexte);
CXYString sLitTextePressePapier(); // empty when it holds none

// The group of elements that the data hold. Null without, and without the host's service for groups.
std::unique_ptr<IKXGroup> pLitGroupe(COleDataObject& clDonnees);
std::unique_ptr<IKXGroup> pLitGroupePressePapier();
// Where a copied control stands in another layout of its window than the one in which it was copied.
std::optional<RECT> rcLitPlace(const IKXGroup& clGroupe, int nEntree, std::uint64_t qwAgencement);

// What the data hold follows the mouse until the next click, whatever becomes of the clipboard meanwhile.
void GlisseDonnees(COleDataObject& clDonnees, DWORD dwEffets);
bool bGlisseDonneesEnCours(); // what is dropped comes from the clipboard
