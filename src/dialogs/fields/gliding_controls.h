#pragma once
// Controls that glide from one place to another while a window turns a page, so that the eye can follow. They are
// declared as "overlay", and take no room.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <span>

struct stGLISSEMENT
{
    const char16_t* pszChamp;
    RECT rcDepart, rcArrivee;
};

RECT rcChamp(const char16_t* pszChamp);
void PlaceChamp(const char16_t* pszChamp, const RECT& rc);
// Moves all controls at once; the panel is drawn at each step. In a window that nobody sees they arrive right away.
void Glisse(const char16_t* pszPanneau, std::span<const stGLISSEMENT> tab, int nDuree);
// Scrolls the panel until the end of the control is seen, likewise step by step.
void GlisseJusquauBout(const char16_t* pszPanneau, const CXYString& sChamp, int nDuree);
