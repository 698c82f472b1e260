#pragma once
// Plain text inside a rich one.

#include <string>

// The text as it stands in RTF: its own marks and foreign characters escaped, its lines ended by `pszFinLigne`.
std::u16string sEchappeRTF(std::u16string_view sTexte, const char16_t* pszFinLigne);
