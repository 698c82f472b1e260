/*
 * Builds the visual parts that a control lists in its table. Classes register a creation function
 * under their name, and pCreePartieStyle looks that name up to make the part asked for. A name
 * that nobody registered gives a placeholder carrying that name, which pszClasseAbsente reads
 * back.
 */
#include "elements/looks/style_element_factory.h"

#include "elements/base/element.h"
#include "elements/looks/style_element_base.h"

#include <map>
#include <string_view>

namespace {
// Classes join it while the library is loaded.
std::map<std::u16string_view, PFNELEMENTSTYLE>& tabClasses()
{
    // Built on the first call, so registrations that run during static initialisation find it
    // ready whatever their order. The keys are views: the names must outlive the map.
    static std::map<std::u16string_view, PFNELEMENTSTYLE> s_tab;
    return s_tab;
}

class CStyleElementAbsent final : public CStyleElement
{
public:
    explicit CStyleElementAbsent(const char16_t* psz) : CStyleElement(CATEGORIESTYLE_AUTRE, -1, 0, u""), pszClasse(psz)
    {
    }
    const char16_t* const pszClasse;
};
} // namespace

const char16_t* pszClasseAbsente(const CStyleElement& clPartie)
{
    const auto* pclAbsente = dynamic_cast<const CStyleElementAbsent*>(&clPartie);
    return pclAbsente ? pclAbsente->pszClasse : nullptr;
}

CClasseElementStyle::CClasseElementStyle(const char16_t* pszClasse, PFNELEMENTSTYLE pfnNouveau)
{
    tabClasses()[pszClasse] = pfnNouveau;
}

CStyleElement* pCreePartieStyle(CEBase& clElement, std::span<const stPARTIESTYLE> tabParties, int nIndice)
{
    const bool bMobile = clElement.bPlateformeMobile();
    for (const stPARTIESTYLE& stPartie : tabParties) {
        // A desktop part skipped on mobile leaves nIndice untouched, as the test stops before the
        // decrement. With parts A, B (desktop) and C, index 1 gives C on mobile and B elsewhere.
        if ((bMobile && stPartie.bBureau) || nIndice-- != 0) continue;
        const auto it = tabClasses().find(stPartie.pszClasse);
        CStyleElement* pclPartie =
            it == tabClasses().end() ? new CStyleElementAbsent(stPartie.pszClasse) : it->second(clElement, stPartie);
        pclPartie->FixePlan(stPartie.nNumero);
        return pclPartie;
    }
    return nullptr;
}
