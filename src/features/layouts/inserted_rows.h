#pragma once
// New controls stand in the other layouts where they are read here: beside the same neighbour if there is room, else in
// a row of their own. What follows makes room.

#include "platform/windows/types.h"

#include <unordered_map>
#include <utility>
#include <vector>

class CEBase;

using CVoisins = std::vector<std::pair<CEBase*, RECT>>; // where they stand here
RECT rcGetUnion(const CVoisins& tab);

class CRangsInseres
{
public:
    CRangsInseres() = default;
    explicit CRangsInseres(const CVoisins& tabVoisins);                          // all that the container holds
    std::size_t nGetRang(const CEBase& cl) const { return m_tab.at(&cl).nRang; } // in the order of reading
    std::vector<CVoisins> tabGetBlocs(const CVoisins& tabNouveaux) const         // each is moved as one
    {
        return tabGetParts(tabNouveaux, &stORDRE::nEnsemble);
    }
    // Whether it stands there free of others, after those that are read before it and before the rest, and in line with
    // those that are as wide here.
    bool bEnOrdre(const CEBase& clNouveau, const RECT& rcIci, const CVoisins& tabPlaces, const RECT& rcClientIci) const;
    // Among those that have their places there, between these limits. One that is too wide there is parted.
    void Insere(const CVoisins& tabBloc, const CVoisins& tabPlaces, const RECT& rcClientIci,
                const RECT& rcClient) const;

private:
    struct stORDRE
    {
        std::size_t nRang, nACote, nEnsemble;
    };
    std::vector<CVoisins> tabGetParts(const CVoisins& tabTous, std::size_t stORDRE::*pnNumero) const;

    std::unordered_map<const CEBase*, stORDRE> m_tab;
};

// The ground on which something lies, or else the room beside the side panels; here and there.
struct stAUTOUR
{
    bool bFond;
    RECT rcIci, rcLa;
    bool bAvec(const RECT& rc) const;
};
stAUTOUR stGetAutour(const RECT& rcIci, const CVoisins& tabPlaces, const RECT& rcClientIci, const RECT& rcClient);

// What lies below that makes room for it, but for what lies beside. Empty rows take it up.
void Pousse(const RECT& rc, std::vector<CEBase*> tabDessous, LONG nEcart);
