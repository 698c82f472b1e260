#pragma once
// When a template takes back what it had changed, its window is again as large as before, and what that has for itself
// goes back to where it was, unless the developer has moved it since.

#include "templates/model/template_layers.h"

#include <cstdint>
#include <map>
#include <vector>

class CPlacesRendues
{
public:
    CPlacesRendues(CEBase& clRacine, const CTemplateBase& clPrecedent); // before an update
    bool bRend(const CTemplateBase& clNouveau) const; // false where nothing was taken back, or something is in the way
    void Note(CTemplateBase& clNouveau) const;        // after it

private:
    using CCle = std::pair<std::uint64_t, std::uint64_t>; // layout and element; 0: the window
    using CPlaces = std::map<CCle, CPlaceRelative>;
    CPlaces tabLit() const;
    std::size_t nGetRetour(const CTemplateBase& clNouveau) const; // to before that change; one too many: to none
    bool bLibres(const CPlaces& tab) const;

    CEBase& m_clRacine;
    const std::uint64_t m_qwModele;
    const std::vector<stCHANGEMENTMODELE> m_tabChangements;
    const CPlaces m_tab;
};
