#pragma once
// Where elements stood before a change. Giving that back is exact, whatever the elements did about the change.

#include "base/values/variant_value.h"
#include "platform/live/interface/anchored_places.h"
#include "platform/windows/types.h"

#include <cstddef>
#include <optional>
#include <span>
#include <vector>

class CEBase;

// Containers that place their controls, such as toolbars, do so again.
void ReagenceParents(std::span<CEBase* const> tabElements);

class CGeometrieSauvee
{
public:
    // With the frames inside and around it. Containers also with what lies in them, if asked: it may have followed.
    void Memorise(CEBase& clElement, bool bContenu = false);
    void Memorise(std::span<CEBase* const> tabElements, bool bContenu = false);
    void Rend() const; // gives back what was saved
    void Echange();    // gives back what was saved, and saves what was there
    // Exchanges the places around a change that may move the elements, too.
    template <class F>
    void EchangeAutour(F&& fChange)
    {
        CGeometrieSauvee clVoulue = *this;
        Echange();
        fChange();
        clVoulue.Echange();
    }
    std::vector<CEBase*> tabGardeChanges(); // forgets, and doesn't give, those that stand as they were saved
    std::size_t nGetPoids() const { return m_tabPlaces.size() * sizeof(stPLACE); }

private:
    struct stPLACE
    {
        CEBase* pclElement;
        RECT rc, rcInterne, rcExterne;
        const CEBase* pclParent;
        POINT ptOrigine;                              // of the parent's inside, which may scroll
        int nEtendue;                                 // of a column or a break, whichever way its table runs
        std::optional<RECT> rcMarges;                 // around the inner frame, which shows them cut to what fits
        std::vector<std::pair<int, CAny>> tabSuivent; // properties that the control changes with its size
        stANCREVIVANTE stAncre;                       // how it came there
    };
    static stPLACE stGetPlace(CEBase& clElement);
    static bool bRendDansParent(stPLACE& st);
    std::vector<CEBase*> tabGetElements() const;
    void MemoriseContenu(CEBase& clElement);

    std::vector<stPLACE> m_tabPlaces; // containers before what they hold
};
