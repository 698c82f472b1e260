#pragma once
// A frame on its way from one editor to another, as the bytes of a value.

#include "platform/host/interface/tools/window_conversion.h"

class CKXBuffer;

// The bytes of a value at the cursor, which stays before them. False, and nothing written, for a value without bytes.
bool bEcritValeurBinaireDansBuffer(const CAny& clValeur, CKXBuffer& clBuffer);

CAny clEcritCadreMutation(const stCadreMutation& st);
bool bLitCadreMutation(const CAny& clValeur, stCadreMutation& st); // false, and the record as it was, for what is none
