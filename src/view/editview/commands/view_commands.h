#pragma once
// What the commands of an edited window do, and when they are possible. Most stand in view_commands.cpp; those with a
// source of their own stand there, in another list like it.

#include "view/editview/window_view.h"

#include <functional>
#include <initializer_list>
#include <type_traits>
#include <vector>

struct Plage // of numbers, the last one included
{
    constexpr Plage(UINT n) : nPremier(n), nDernier(n) {}
    constexpr Plage(UINT nPremier_, UINT nDernier_) : nPremier(nPremier_), nDernier(nDernier_) {}

    UINT nPremier, nDernier;
};

struct stCOMMANDEVUE
{
    std::vector<Plage> tabNumeros;
    bool (*pfnFait)(CVueFenetre& clVue, UINT nId);           // false: not its own after all; null: others do it
    void (*pfnEtat)(CVueFenetre& clVue, CCmdUI& clCommande); // null: always possible, but while zones are edited
};

// Members of the view or functions that take it; both may leave out the number. A state may also take a pointer.
template <auto pfnFait, auto pfnEtat = nullptr>
stCOMMANDEVUE CommandeNumeros(std::vector<Plage> tabNumeros)
{
    stCOMMANDEVUE st{std::move(tabNumeros), nullptr, nullptr};
    if constexpr (!std::is_null_pointer_v<decltype(pfnFait)>)
        st.pfnFait = [](CVueFenetre& clVue, UINT nId) {
            if constexpr (std::is_invocable_r_v<BOOL, decltype(pfnFait), CVueFenetre&, UINT>)
                return std::invoke(pfnFait, clVue, nId) != FALSE;
            else if constexpr (std::is_invocable_v<decltype(pfnFait), CVueFenetre&, UINT>)
                return std::invoke(pfnFait, clVue, nId), true;
            else
                return std::invoke(pfnFait, clVue), true;
        };
    if constexpr (!std::is_null_pointer_v<decltype(pfnEtat)>)
        st.pfnEtat = [](CVueFenetre& clVue, CCmdUI& clCommande) {
            if constexpr (std::is_invocable_v<decltype(pfnEtat), CVueFenetre&, CCmdUI*>)
                std::invoke(pfnEtat, clVue, &clCommande);
            else
                std::invoke(pfnEtat, clVue, clCommande);
        };
    return st;
}
template <auto pfnFait, auto pfnEtat = nullptr, class... N>
stCOMMANDEVUE Commande(N... tabNumeros)
{
    return CommandeNumeros<pfnFait, pfnEtat>({Plage(tabNumeros)...});
}
// For all rows of a table, by their nId.
template <auto pfnFait, auto pfnEtat = nullptr, class T>
stCOMMANDEVUE CommandesDe(const T& tabLignes)
{
    std::vector<Plage> tabNumeros;
    for (const auto& st : tabLignes) tabNumeros.emplace_back(st.nId);
    return CommandeNumeros<pfnFait, pfnEtat>(std::move(tabNumeros));
}

// A list of them, for as long as the program runs:
//   const CCommandesVue s_clCommandes{Commande<&CVueFenetre::OnGrille, &CVueFenetre::OnUpdateGrille>(ID_GRILLE)};
class CCommandesVue
{
public:
    CCommandesVue(std::initializer_list<stCOMMANDEVUE> tabCommandes);

    // As the view's OnCmdMsg; false for a command that no list has.
    static bool bTraite(CVueFenetre& clVue, UINT nId, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo);
};
