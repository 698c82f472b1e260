#pragma once

#include "platform/windows/types.h"

#include <algorithm>
#include <string_view>

// Points to an element of a project, or to a control in it: what is selected, and what the clipboard links to. Its
// bytes are what other programs read.
struct stLIENOBJET
{
    DWORD dwTaille = sizeof(stLIENOBJET);
    DWORD dwReserve = 0;
    DWORD dwGenre = 0; // of the window that it is in
    char16_t szNom[518] = {};

    void FixeNom(std::u16string_view sNom)
    {
        constexpr std::size_t LONGUEUR_MAX = 256;
        std::fill(std::begin(szNom), std::end(szNom), u'\0');
        std::ranges::copy(sNom.substr(0, LONGUEUR_MAX), szNom);
    }
};
static_assert(sizeof(stLIENOBJET) == 1048);
