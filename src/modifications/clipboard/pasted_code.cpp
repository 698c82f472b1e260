#include "modifications/clipboard/pasted_code.h"

#include "elements/base/element.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/object_code.h"

#include <algorithm>

namespace {
constexpr int NB_EVENEMENTS = 1024; // the code can't be asked which ones it has

bool bDansNom(char16_t c)
{
    constexpr char16_t PREMIER_ACCENTUE = 0xC0;
    return c == u'_' || (c >= u'0' && c <= u'9') || (c >= u'A' && c <= u'Z') || (c >= u'a' && c <= u'z') ||
           c >= PREMIER_ACCENTUE;
}

// Up to the quote that ends the text, or the end of the line that is a comment.
std::size_t nFinTexte(const std::u16string& s, std::size_t n)
{
    if (s[n] == u'"') return std::min(s.find(u'"', n + 1), s.size() - 1) + 1;
    return s.compare(n, 2, u"//") == 0 ? std::min(s.find(u'\n', n), s.size()) : n;
}
} // namespace

void RenommeDansCode(const CEBase& clElement, const std::function<const CXYString*(const CXYString&)>& pNouveau)
{
    ICodeObjet* pclCode = clElement.pGetObjetFenetre()->pGetObjetCode();
    if (!pclCode) return;
    const CXYString sNom = clElement.NomComplet();
    CXYString sCode;
    for (int nEvenement = 0; nEvenement < NB_EVENEMENTS; ++nEvenement) {
        if (!pclCode->bGetCode(sNom, nEvenement, sCode)) continue;
        const std::u16string s = sCode.sGetChaine();
        std::u16string sRenomme;
        for (std::size_t n = 0, nFin; n < s.size(); n = nFin) {
            nFin = nFinTexte(s, n);
            const bool bTexte = nFin > n;
            while (!bTexte && nFin < s.size() && bDansNom(s[nFin])) ++nFin;
            nFin = std::max(nFin, n + 1);
            const std::u16string sMot = s.substr(n, nFin - n);
            const CXYString* psNouveau = !bTexte && bDansNom(s[n]) ? pNouveau(sMot.c_str()) : nullptr;
            sRenomme += psNouveau ? std::u16string(psNouveau->sGetChaine()) : sMot;
        }
        if (sRenomme != s) pclCode->FixeCode(sNom, nEvenement, sRenomme.c_str());
    }
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) RenommeDansCode(*clElement.pGetEnfantBase(i), pNouveau);
}
