#pragma once
// Pictures that controls name: where they lie, and how large they are.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class CEBase;

// A relative path starts at the folder of the window's file.
CXYString sCheminImage(const CEBase& clElement, const CXYString& sImage);
// False for a file that can't be read.
bool bGetTailleImage(const CXYString& sChemin, SIZE& taille);
// The path under which a picture goes along with the looks of its control: one from elsewhere is taken into the folder.
// Without a folder it stays as it is.
CXYString sCheminPasse(const CXYString& sImage, const CXYString& sRepertoire);
