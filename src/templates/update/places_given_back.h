#pragma once
// When a template takes back what it had changed, its window is again as large as before, and what that has for itself
// goes back to where it was, unless the developer has moved it since. So it does when what the template had put there
// is gone from where that had to make room: as far as it went then, whatever else has moved it since.

#include "templates/model/template_layers.h"

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

class CPlacesRendues
{
public:
    CPlacesRendues(CEBase& clRacine, const CTemplateBase& clPrecedent); // before an update
    bool bReprend(const CTemplateBase& clNouveau); // false where nothing was taken back, or something is in the way
    bool bRevient(SIZE tailleModele);              // into room that is free again
    void Note(CTemplateBase& clNouveau) const;     // after it

private:
    using CCle = std::pair<std::uint64_t, std::uint64_t>; // layout and element; 0: the window
    using CPlaces = std::map<CCle, CPlaceRelative>;
    using CParents = std::unordered_map<std::uint64_t, const CEBase*>;
    CPlaces tabLit() const;
    CParents tabGetParents() const;
    CPlaces tabGetSans(std::size_t nPremier, std::size_t nFin, CPlaces tab) const; // without what these changes moved
    // What the window has got since then goes along with its row, or with what stands above it.
    void EmmeneNouveaux(const stCHANGEMENTMODELE& st, const CPlaces& tabIci, CPlaces& tab) const;
    void ArreteDessous(const CPlaces& tabIci, CPlaces& tab) const;
    void Oublie(std::size_t nChangement, const CPlaces& tabIci, const CPlaces& tabApres);
    // With auMoins the window stays as large as that, if it was, and as what was in sight needs.
    bool bRend(const CPlaces& tab, const CPlaces& tabIci, std::optional<SIZE> auMoins);
    std::size_t nGetRetour(const CTemplateBase& clNouveau) const; // to before that change; one too many: to none
    bool bLibres(const CPlaces& tab, const CPlaces& tabIci) const;
    // The window's own and what its template has across them there, in the shown layout.
    std::set<std::pair<std::uint64_t, std::uint64_t>> tabGetCouverts(const CPlaces& tab) const;

    CEBase& m_clRacine;
    const std::uint64_t m_qwModele;
    std::vector<stCHANGEMENTMODELE> m_tabChangements;
    CPlaces m_tab;
    const std::unordered_set<std::uint64_t> m_tabConnus; // all that there was
};
