/*
 * Converts the content of a text file to UTF-8, going by its leading mark or, without one, by a
 * round trip.
 */
#include "platform/host/application/text_encoding.h"

#include "platform/windows/text.h"

#include <cstring>
#include <string_view>

std::string sEnUtf8(std::string sContenu)
{
    constexpr std::string_view MARQUE_UTF16 = "\xFF\xFE";
    if (sContenu.starts_with(MARQUE_UTF8)) return sContenu.substr(MARQUE_UTF8.size());
    if (sContenu.starts_with(MARQUE_UTF16) && sContenu.size() % 2 == 0) {
        std::u16string s((sContenu.size() - MARQUE_UTF16.size()) / 2, u'\0');
        std::memcpy(s.data(), sContenu.data() + MARQUE_UTF16.size(), s.size() * 2);
        return s8Bits(s);
    }
    // Bytes that come back changed from the trip through UTF-16 were not UTF-8, so the system's
    // code page reads them.
    return s8Bits(sLarge(sContenu)) == sContenu ? sContenu : s8Bits(sLarge(sContenu, CP_ACP));
}
