// Stored forms of values. The tagged form tells its own length; its reader also takes the plain one.
#pragma once

#include <cstdint>

class CAny;
class CKXBuffer;

// References to objects can't be stored: they come back as null references. Readers throw CErreurLectureBuffer for a
// record that is cut short.
void EcritAny(CKXBuffer& clBuffer, const CAny& clValeur);
void LitAny(CKXBuffer& clBuffer, CAny& clValeur);
void EcritAnyEtiquete(CKXBuffer& clBuffer, const CAny& clValeur);
void LitAnyEtiquete(CKXBuffer& clBuffer, CAny& clValeur);

// From the data of a plain record and its type word.
void AffecteAnyDepuisDonnees(const void* pDonnees, int nTaille, std::uint16_t wType, CAny& clValeur);

// The same type, flags and bytes: equal values may be stored in different ways, such as 0 and an empty text.
bool bIdentique(const CAny& clA, const CAny& clB);
