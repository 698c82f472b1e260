/*
 * Turns a control type into the style object that handles its looks. Classes first register a
 * creator function under their name; the first request then reads the table once, joins its rows
 * to those creators and files them by type. Later requests are a plain lookup, so a class that
 * registered after that reading would not be seen.
 */
#include "styles/objects/style_object_factory.h"

#include "base/files/data_table.h"
#include "elements/base/element.h"

#include <charconv>
#include <map>

namespace {
// Classes join it while the library is loaded.
std::map<std::string_view, PFNSTYLEOBJ>& tabClasses()
{
    // Being local, the map exists before the first registration, whatever order the static objects
    // of other files are built in. It keeps views of the names, which therefore have to outlive
    // it, as literals do.
    static std::map<std::string_view, PFNSTYLEOBJ> s_tab;
    return s_tab;
}

DWORD dwHexa(std::string_view s)
{
    DWORD dw = 0;
    // Without a leading hexadecimal digit, or on overflow, dw stays 0.
    std::from_chars(s.data(), s.data() + s.size(), dw, 16);
    return dw;
}

// Runs parted by ";", each in hexadecimal: way of access, part with its state, attributes. "4 002 15 27;1 003 30".
std::vector<DWORD> tabLitIdentifiants(std::string_view sListe)
{
    std::vector<DWORD> tab;
    for (const std::string_view sSuite : tabCoupe(sListe, ';')) {
        const std::vector<std::string_view> tabMots = tabCoupe(sSuite, ' ');
        // "4 002 15 27" gives 0x04002015 and 0x04002027. A run of fewer than three words adds
        // nothing.
        for (std::size_t i = 2; i < tabMots.size(); i++)
            tab.push_back(dwHexa(tabMots[0]) << 24 | dwHexa(tabMots[1]) << 12 | dwHexa(tabMots[i]));
    }
    return tab;
}

struct stFABRIQUE
{
    stCLASSESTYLEOBJ stClasse;
    PFNSTYLEOBJ pfnNouveau;
};

std::map<int, stFABRIQUE> tabLitTypes()
{
    const CTableDonnees clTable("style_objects.tsv");
    std::map<int, stFABRIQUE> tab;
    for (int i = 0; i < clTable.nGetNbLignes(); i++) {
        const auto itClasse = tabClasses().find(clTable.sGet(i, "class"));
        // A class name that nobody registered falls back to the plain base class.
        stFABRIQUE st{
            {0, tabLitIdentifiants(clTable.sGet(i, "identifiers")), tabLitIdentifiants(clTable.sGet(i, "inert")), {}},
            itClasse == tabClasses().end() ? pNouveauStyleObj<CEStyleObjBase> : itClasse->second};
        const std::vector<int> tabNoms = clTable.tabGetNombres(i, "part_names"); // part, text, part, text...
        // An odd number left at the end is dropped.
        for (std::size_t n = 0; n + 1 < tabNoms.size(); n += 2)
            st.stClasse.tabNomsParties.emplace_back(tabNoms[n], static_cast<UINT>(tabNoms[n + 1]));
        for (const int nType : clTable.tabGetNombres(i, "types")) {
            // A type listed by two rows keeps the later one.
            tab[nType] = st;
            tab[nType].stClasse.nType = nType;
        }
    }
    return tab;
}
} // namespace

CClasseStyleObj::CClasseStyleObj(std::initializer_list<const char*> tabNoms, PFNSTYLEOBJ pfnNouveau)
{
    for (const char* pszClasse : tabNoms) tabClasses()[pszClasse] = pfnNouveau;
}

CTReference<CEStyleObjBase> CreeStyleObjChamp(int nType)
{
    static const std::map<int, stFABRIQUE> s_tabTypes = tabLitTypes();
    const auto it = s_tabTypes.find(nType);
    return CTReference<CEStyleObjBase>(it == s_tabTypes.end() ? nullptr : it->second.pfnNouveau(it->second.stClasse));
}

CTReference<CEStyleObjBase> CreeStyleObjPourElement(const CEBase* pclElement)
{
    if (!pclElement || !pclElement->pGetObjetChamp()) return nullptr;
    const bool bAvecStyle =
        pclElement->bEstChamp() || pclElement->pCastCERuptureZone() || pclElement->pCastCEOptionMenu();
    return bAvecStyle ? CreeStyleObjChamp(pclElement->nGetTypeElement()) : nullptr;
}
