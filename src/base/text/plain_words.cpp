#include "base/text/plain_words.h"

#include <string>

void NormaliseEspaces(CXYString& sTexte)
{
    const auto bSepare = [](char16_t c) {
        return c <= u' ' || (c >= 33 && c <= 47) || (c >= 58 && c <= 64) || (c >= 91 && c <= 95);
    };
    std::u16string sMots;
    bool bEspace = false;
    for (const char16_t* p = sTexte.sGetChaine(); *p; ++p) {
        if (!bSepare(*p)) {
            if (bEspace && !sMots.empty()) sMots += u' ';
            sMots += *p;
        }
        bEspace = bSepare(*p);
    }
    sTexte = sMots.c_str();
}
