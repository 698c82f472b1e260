#include "base/text/rich_text.h"

#include "base/text/shared_text.h"

#include <cstdint>

std::u16string sEchappeRTF(std::u16string_view sTexte, const char16_t* pszFinLigne)
{
    std::u16string s;
    for (const char16_t c : sTexte)
        if (c == u'\n')
            s += pszFinLigne;
        else if (c == u'\\' || c == u'{' || c == u'}')
            (s += u'\\') += c;
        else if (c >= 0x80)
            s += sChaineFormatee(u"\\u%d?", static_cast<int>(static_cast<std::int16_t>(c))).sGetChaine();
        else if (c != u'\r')
            s += c;
    return s;
}
