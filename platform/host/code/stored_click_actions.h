#pragma once
// What a click does without code, as elements keep it.

#include "platform/host/interface/tools/description_tools.h"

#include <string>

enum eACTIONCLIC
{
    CLIC_SANSACTION,
    CLIC_FERMEFENETRE,
    CLIC_OUVREFENETRE,
    CLIC_CHANGEINTERNE,
    CLIC_IMPRIMEETAT = ACTION_IMPRIMEETAT,
    CLIC_NOMBRE
};

// Kept as the number of the action, then the window or report and the control that it needs, parted by tabs, in UTF-8.
// An element that has lost its action keeps the number 0.
struct stACTIONCLIC
{
    int nAction = CLIC_SANSACTION;
    std::u16string sElement, sChamp;

    bool bAvecFenetre() const { return nAction == CLIC_OUVREFENETRE || nAction == CLIC_CHANGEINTERNE; }
    bool bAvecEtat() const { return nAction == CLIC_IMPRIMEETAT; }
    bool bAvecElement() const { return bAvecFenetre() || bAvecEtat(); }
    bool bAvecChamp() const { return nAction == CLIC_CHANGEINTERNE; }
    bool bComplete() const
    {
        return nAction != CLIC_SANSACTION && !(bAvecElement() && sElement.empty()) && !(bAvecChamp() && sChamp.empty());
    }
    std::u16string sTexte() const;
};
stACTIONCLIC stLitAction(const CAny& clAction); // none for another value
