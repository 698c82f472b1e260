#include "module/services/window_kinds.h"

#include "base/files/file_type.h"

#include <algorithm>

constexpr std::array<stGENREFENETRE, NB_GENREFENETRE> g_tabGenreFenetre{{
    {2, 258, 190, 17532},
    {8, 259, 11444, 21654},
    {18, 260, 14099, 18522},
    {20, 261, 14673, 18659},
}};

int nGenreDeType(int nType)
{
    const auto it = std::ranges::find_if(
        g_tabGenreFenetre, [=](const stGENREFENETRE& st) { return st.nType == nType || st.nTypeFichier == nType; });
    return it == g_tabGenreFenetre.end() ? -1 : static_cast<int>(it - g_tabGenreFenetre.begin());
}

int nTypeFichierDeType(int nType)
{
    const int nGenre = nGenreDeType(nType);
    return nGenre < 0 ? nType : g_tabGenreFenetre[nGenre].nTypeFichier;
}

int nTypeDeFichier(const char16_t* pszChemin)
{
    const int nType = static_cast<int>(dwLitTypeFichier(pszChemin)), nGenre = nGenreDeType(nType);
    return nGenre < 0 ? nType : g_tabGenreFenetre[nGenre].nType;
}

bool bEstTypeFichierFenetre(int nType)
{
    const int nGenre = nGenreDeType(nType);
    return nGenre >= 0 && g_tabGenreFenetre[nGenre].nTypeFichier == nType;
}
