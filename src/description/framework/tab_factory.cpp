/*
 * Keeps one table from element type to tab-making function, filled by declarations and searched
 * whenever a tab is created.
 */
#include "description/framework/tab_factory.h"

#include "description/framework/tab_base.h"
#include "elements/base/element.h"

#include <map>

namespace {
std::map<int, PFNNOUVELONGLET>& tabOnglets()
{
    // Built on first use, so static objects declaring tabs from other sources can't reach it too
    // early.
    static std::map<int, PFNNOUVELONGLET> s_tab;
    return s_tab;
}
} // namespace

PFNONGLETSELECTIONMULTIPLE g_pfnOngletSelectionMultiple = nullptr;

PFNNOUVELONGLET pfnDeclareOnglet(int nType, PFNNOUVELONGLET pfnNouveau)
{
    return std::exchange(tabOnglets()[nType], pfnNouveau);
}

std::unique_ptr<CFOngletBase> pCreeOnglet(const stCREATIONONGLET& stCreation)
{
    // Uses find, since operator[] would add a null entry.
    const auto it = tabOnglets().find(stCreation.clElement.nGetTypeElement());
    return it != tabOnglets().end() && it->second ? it->second(stCreation) : nullptr;
}

std::vector<int> tabGetTypesAvecOnglet()
{
    std::vector<int> tabTypes;
    for (const auto& [nType, pfn] : tabOnglets())
        if (pfn) tabTypes.push_back(nType);
    return tabTypes;
}
