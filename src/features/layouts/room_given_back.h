#pragma once
// What controls gave up in each layout when others came from another one. Where those are hidden or deleted, it is
// given back, unless somebody has arranged the controls there since.

#include "features/layouts/layout_property_overrides.h"

#include <cstdint>
#include <map>
#include <unordered_map>
#include <utility>

class CAgencementEd;

using CElementsParCle = std::unordered_map<std::uint64_t, CEBase*>;
CElementsParCle tabGetParCle(const CEFenetre& clFenetre); // those for which layouts keep values

using CArrivees = std::map<int, CListeElementsBase>; // what came together, in the order of coming

// In one layout.
class CPlaceCedee
{
public:
    // What came, and the values that the layouts had for all controls before room was made, and have since.
    void Note(const CAgencementEd& clAgencement, std::uint64_t qwReference, const CListeElementsBase& tabVenus,
              const CListeSubAgencement& tabAvant, const CListeSubAgencement& tabApres, LONG nHauteurAvant);
    std::uint64_t qwGetReference() const { return m_qwReference; }
    bool bCommeLaissee(const CAgencementEd& clAgencement, const CElementsParCle& tabElements) const;
    // Whether other ones of those that came are seen than last time.
    bool bChange(const CAgencementEd& clAgencement, const CElementsParCle& tabElements) const;
    void Constate(const CAgencementEd& clAgencement, const CElementsParCle& tabElements);
    // Those that are seen, and have no room any more: it was given back.
    CArrivees tabGetSansPlace(const CAgencementEd& clAgencement, const CElementsParCle& tabElements) const;
    void Rend(const CAgencementEd& clAgencement, const CElementsParCle& tabElements);

private:
    struct stVENU
    {
        int nArrivee;
        bool bVu = false, bPlace = false; // room was made for it
    };
    struct stVALEUR
    {
        CAny clAvant, clDepuis; // nothing before for what came
    };
    std::uint64_t m_qwReference = 0; // the layout from which the others came
    int m_nArrivees = 0;
    std::map<std::uint64_t, stVENU> m_tabVenus;
    std::map<std::pair<std::uint64_t, int>, stVALEUR> m_tabValeurs; // by control and property
    LONG m_nHauteurAvant = 0, m_nHauteurDepuis = 0;                 // of the window, if that changed
};

// Changes replace it as a whole: undone, they have the former one back.
struct CPlacesCedees
{
    std::map<std::uint64_t, CPlaceCedee> tab; // by layout
};
