#pragma once

#include <span>

// The language's windows send names of actions; a class lists which operation each one runs. Case doesn't count.
class CSubKXToucheMap
{
public:
    struct stTOUCHE
    {
        const char16_t* pszNom;
        void (*pfn)(CSubKXToucheMap& clCible);
    };
    using CTable = std::span<const stTOUCHE>;

    virtual ~CSubKXToucheMap() = default;
    virtual CTable pGetTable() const { return {}; }
    virtual CTable pGetTableSuivante(int /*nNiveau*/) const { return {}; } // of the ancestors, from level 0
    virtual bool bEstConcerne(const char16_t* /*pszNom*/) { return true; } // whether an action is meant for this object

    const stTOUCHE* pCherche(const char16_t* pszNom) const; // null when nobody knows it
    bool bExecuteTouche(const char16_t* pszNom);            // true: it ran
};

// A line of such a table: Touche<&CComboPolice::OnFiltre>(u"OnFiltre").
template <auto pfn, class C>
void AppelleTouche(CSubKXToucheMap& clCible)
{
    (static_cast<C&>(clCible).*pfn)();
}
template <auto pfn, class C>
constexpr CSubKXToucheMap::stTOUCHE ToucheDe(const char16_t* pszNom, void (C::*)())
{
    return {pszNom, &AppelleTouche<pfn, C>};
}
template <auto pfn>
constexpr CSubKXToucheMap::stTOUCHE Touche(const char16_t* pszNom)
{
    return ToucheDe<pfn>(pszNom, pfn);
}
