#pragma once
// Fields that several types write behind the looks of a control. Reading throws at the end of the content.

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"
#include "platform/windows/types.h"

class CEBase;
class CKXBuffer;

constexpr DWORD TAILLE_OPTIONSIMAGE = 40, TAILLE_DECOR9IMAGE = 64;

// Height, then width.
void EcritTaillePassee(CKXBuffer& clBuffer, const CEBase& clElement);
SIZE LitTaillePassee(CKXBuffer& clBuffer);
void AppliqueTaillePassee(CEBase& clElement, SIZE taille);

// The picture of a property, as it goes into a folder and as it comes from one to another.
void EcritImagePassee(CKXBuffer& clBuffer, const CEBase& clElement, int nPropriete, const CXYString& sRepertoire);
CXYString sLitImagePassee(CKXBuffer& clBuffer, const CXYString& sRepertoireSource, const CXYString& sRepertoireCible);

// A record of that size. Zeros stand for one that was never set, which is read as an empty value.
void EcritOctetsPasses(CKXBuffer& clBuffer, const CAny& clValeur, DWORD nTaille);
CAny clLitOctetsPasses(CKXBuffer& clBuffer, DWORD nTaille);
