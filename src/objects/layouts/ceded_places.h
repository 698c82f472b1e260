#pragma once
// Controls that come from another layout find room in this one: what stands there moves or becomes smaller, and the
// window higher. Each layout remembers how it was before, and how that left it. When some of those that came are
// hidden, shown again or deleted, it gets back what it had, and makes room for those that are seen. Where somebody has
// arranged it since, that stays, and only those that have no room any more get a place.

#include "base/values/variant_value.h"
#include "platform/windows/types.h"

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <tuple>
#include <unordered_map>
#include <utility>
#include <vector>

class CAgencementEd;
class CEBase;
class CEFenetre;

using CElementsParCle = std::unordered_map<std::uint64_t, CEBase*>;
CElementsParCle tabGetParCle(const CEFenetre& clFenetre); // those for which layouts keep values

// What layouts have of their own, by layout, control and property. A control may be another one when it is needed
// again: undo and redo make some anew.
using CValeursPropres = std::map<std::tuple<std::uint64_t, std::uint64_t, int>, CAny>;

using CArrivees = std::map<int, std::vector<CEBase*>>; // what came together, in the order of coming

// For the window's file.
struct stFICHECEDEE
{
    enum eGENRE : int
    {
        CHANGE, // the room that was made, and the height of the window
        VENU,
        VALEUR,
        VALEUR_VENU, // of what came: there is none before
        GRANDI,
        DESCENTE // for what became higher, such as the last kind; added to the others
    };
    std::uint64_t qwAgencement, qwElement;
    int nGenre, nCle, nAvant, nDepuis;
};

// In one layout.
class CPlaceCedee
{
public:
    // Room was made for them. The height of the window before is 0 if that didn't change.
    void Note(const CAgencementEd& clAgencement, std::uint64_t qwReference, const std::vector<CEBase*>& tabVenus,
              const CValeursPropres& tabAvant, const CValeursPropres& tabApres, LONG nHauteurAvant);
    std::uint64_t qwGetReference() const { return m_qwReference; }
    bool bCommeLaissee(const CAgencementEd& clAgencement, const CElementsParCle& tabElements) const;
    // Looks which of those that came are seen. False if they are the same as last time.
    bool bConstate(const CAgencementEd& clAgencement, const CElementsParCle& tabElements);
    CArrivees tabGetSansPlace(const CElementsParCle& tabElements) const; // of those that are seen
    void Rend(const CAgencementEd& clAgencement, const CElementsParCle& tabElements);

    void AjouteFiches(std::uint64_t qwAgencement, int nDe, std::vector<stFICHECEDEE>& tab) const; // 0 or DESCENTE
    void Reprend(const stFICHECEDEE& st);

private:
    struct stVENU
    {
        int nArrivee;
        bool bVu = false, bPlace = false; // room was made for it, and not given back
    };
    struct stVALEUR // lengths
    {
        std::optional<int> nAvant; // none for what came
        int nDepuis = 0;
    };
    std::uint64_t m_qwReference = 0; // the layout from which the others came
    int m_nArrivees = 0;
    std::map<std::uint64_t, stVENU> m_tabVenus;
    std::map<std::pair<std::uint64_t, int>, stVALEUR> m_tabValeurs; // what changed, by control and property
    LONG m_nHauteurAvant = 0, m_nHauteurDepuis = 0;                 // of the window, if that changed
};

// The same for controls that became higher, or their panes narrower: all comes back once they are as before.
struct stDESCENTE
{
    CPlaceCedee clPlaces;
    std::map<std::uint64_t, SIZE> tabGrandis; // by how much
};

// By layout. Changes replace it as a whole: undone, they have the former one back.
struct CPlacesCedees
{
    std::map<std::uint64_t, CPlaceCedee> tab;
    std::map<std::uint64_t, stDESCENTE> tabDescentes;

    std::vector<stFICHECEDEE> tabGetFiches() const;
    static std::shared_ptr<const CPlacesCedees> pclReprend(std::span<const stFICHECEDEE> tabFiches); // null for none
};
