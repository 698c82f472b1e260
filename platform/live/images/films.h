#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

// Of the pictures of an AVI or MP4 film; 0, 0 for any other file.
SIZE TailleFilm(const CXYString& sChemin);
