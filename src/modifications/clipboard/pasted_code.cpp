#include "modifications/clipboard/pasted_code.h"

#include "base/text/code_names.h"
#include "elements/base/element.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/object_code.h"

namespace {
constexpr int NB_EVENEMENTS = 1024; // the code can't be asked which ones it has
} // namespace

void RenommeDansCode(const CEBase& clElement, const std::function<const CXYString*(const CXYString&)>& pNouveau)
{
    ICodeObjet* pclCode = clElement.pGetObjetFenetre()->pGetObjetCode();
    if (!pclCode) return;
    const CXYString sNom = clElement.NomComplet();
    CXYString sCode;
    for (int nEvenement = 0; nEvenement < NB_EVENEMENTS; ++nEvenement) {
        if (!pclCode->bGetCode(sNom, nEvenement, sCode)) continue;
        const std::u16string s = sCode.sGetChaine(), sRenomme = sRemplaceNoms(s, pNouveau);
        if (sRenomme != s) pclCode->FixeCode(sNom, nEvenement, sRenomme.c_str());
    }
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) RenommeDansCode(*clElement.pGetEnfantBase(i), pNouveau);
}
