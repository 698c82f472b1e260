#pragma once

#include "base/files/binary_file_header.h"

// The type that an element's file tells, in its binary header or at the start of its text. 0 when it tells none.
DWORD dwLitTypeFichier(const char16_t* pszChemin);
