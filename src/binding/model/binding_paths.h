#pragma once
// Binding paths: "Client.Nom", ":tabClients[1]..Nom". A ":" in front marks something of the code.

#include <string>
#include <vector>

enum eSEPARATEURLIAISON : int
{
    SEPARATEUR_AUCUN = 0,
    SEPARATEUR_POINT = 1,
    SEPARATEUR_PROPRIETE = 2, // ".."
    SEPARATEUR_MEMBRE = 4,    // ":"
};

struct stCHEMINLIAISON
{
    std::u16string_view sTete, sReste;
    eSEPARATEURLIAISON eSeparateur = SEPARATEUR_AUCUN;
};
stCHEMINLIAISON SepareCheminLiaison(std::u16string_view sChemin); // at its first separator

std::vector<std::u16string_view> tabDecoupe(std::u16string_view s, char16_t cSeparateur); // empty pieces too
std::u16string SupprimeIndices(std::u16string_view sChemin);
std::u16string_view pszSansDeuxPoints(std::u16string_view sChemin);
inline bool bCommenceParDeuxPoints(std::u16string_view sChemin) { return sChemin.starts_with(u':'); }
