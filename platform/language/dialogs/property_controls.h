#pragma once

#include "platform/language/dialogs/dialog_description.h"

#include <span>

// Controls of the windows that describe an element: one for each property that people set there.

struct stPROPRIETEDECRITE
{
    struct stCHOIX
    {
        std::u16string sLibelle;
        std::vector<int> tabTypes; // types of elements that have the choice; none: all
    };

    int nId;
    std::u16string sNom, sLibelle; // of its control
    int nControle;                 // how its value is shown
    bool bDecrite;                 // the editor moves its value through that control
    bool bSens;                    // with a box beside it for the descending order
    std::vector<stCHOIX> tabChoix; // in the order in which they are shown

    std::vector<std::u16string> tabLibellesChoix(const std::vector<int>& tabTypes) const;
};

std::span<const stPROPRIETEDECRITE> tabProprietesDecrites();
const stPROPRIETEDECRITE* pstProprieteDecrite(const std::u16string& sChamp);             // null for another control
bool bProprieteDesTypes(const stPROPRIETEDECRITE& st, const std::vector<int>& tabTypes); // of one of them
stDESCCHAMP stChampDePropriete(const stPROPRIETEDECRITE& st, const std::vector<int>& tabTypes);
std::u16string sGroupeDePropriete(const std::u16string& sChamp);

std::vector<int> tabTypesDecrits(const std::u16string& sFenetre); // the control types that this window describes
