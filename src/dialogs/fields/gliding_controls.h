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
// All of them at once; the panel is drawn at each step. A window that nobody sees has them at the end right away.
void Glisse(const char16_t* pszPanneau, std::span<const stGLISSEMENT> tab, int nDuree);
// Likewise, what scrolls the control: down to its end.
void GlisseJusquauBout(const char16_t* pszPanneau, const CXYString& sChamp, int nDuree);
