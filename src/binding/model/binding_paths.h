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

// At its last one: the head is what stands before it, the rest the last component. Without one there is no head.
stCHEMINLIAISON DecoupeDernier(std::u16string_view sChemin);
bool bAAuMoinsComposants(std::u16string_view sChemin, int nNombre);

std::vector<std::u16string_view> tabDecoupe(std::u16string_view s, char16_t cSeparateur); // empty pieces too

// ---- Indices of arrays: "tabClients[3]"
std::u16string SupprimeIndices(std::u16string_view sChemin);
bool bDernierComposantIndice(std::u16string_view sChemin, int* pnIndice = nullptr);
// Takes the next one out, from a position on, and leaves the position there. False without one.
bool bExtraitIndice(std::size_t& nPosition, std::u16string& sChemin, int* pnIndice = nullptr,
                    std::u16string* psGauche = nullptr); // the path up to it

std::u16string_view pszSansDeuxPoints(std::u16string_view sChemin);
inline bool bCommenceParDeuxPoints(std::u16string_view sChemin) { return sChemin.starts_with(u':'); }
inline void AjouteDeuxPointsInitial(std::u16string& sChemin)
{
    if (!bCommenceParDeuxPoints(sChemin)) sChemin.insert(0, 1, u':');
}
std::u16string RemplaceSeparateurs(std::u16string_view sChemin, std::u16string_view sSeparateur);

// In place of something that exists, a value can be written: ":@Bonjour".
constexpr const char16_t* PREFIXE_VALEURFIXE = u":@";
bool bEstValeurFixe(std::u16string_view sChemin, std::u16string* psValeur = nullptr);

// Names a query that a window keeps, or something in it: "FEN_Client$Requête.Nom".
bool bEstLiaisonRequete(std::u16string_view sChemin);
