#include "elements/looks/style_element_factory.h"

#include "elements/base/element.h"
#include "elements/looks/style_element_base.h"

#include <map>
#include <string_view>

namespace {
// Classes join it while the library is loaded.
std::map<std::u16string_view, PFNELEMENTSTYLE>& tabClasses()
{
    static std::map<std::u16string_view, PFNELEMENTSTYLE> s_tab;
    return s_tab;
}
} // namespace

CClasseElementStyle::CClasseElementStyle(const char16_t* pszClasse, PFNELEMENTSTYLE pfnNouveau)
{
    tabClasses()[pszClasse] = pfnNouveau;
}

CStyleElement* pCreePartieStyle(CEBase& clElement, std::span<const stPARTIESTYLE> tabParties, int nIndice)
{
    const bool bMobile = clElement.bPlateformeMobile();
    for (const stPARTIESTYLE& stPartie : tabParties) {
        if ((bMobile && stPartie.bBureau) || nIndice-- != 0) continue;
        const auto it = tabClasses().find(stPartie.pszClasse);
        CStyleElement* pclPartie = it == tabClasses().end() ? nullptr : it->second(clElement, stPartie);
        if (pclPartie) pclPartie->FixePlan(stPartie.nNumero);
        return pclPartie;
    }
    return nullptr;
}
