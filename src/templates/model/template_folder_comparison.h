#pragma once
// How the project's copy of a template differs from the template that came with the product.

#include "base/text/shared_text.h"

#include <functional>
#include <vector>

// One file, and what would make the copy like the product's template again.
struct STReacAspect_File
{
    enum eGENRE
    {
        INCHANGE, // the source is the copy's file
        NOUVEAU,  // the source is to be copied to the destination
        CHANGE,   // the source is to be copied over an older form
        EN_TROP,  // the source is to go, a file or a folder
    };
    CXYString sSource, sDestination;
    eGENRE eGenre = INCHANGE;
};

// The first is the older one by more than a few seconds, and their contents differ.
bool bPlusAncienEtDifferent(const CXYString& sA, const CXYString& sB);

// Files that only the copy has are told, too, unless they are the project's own (bGardeAjouts). With an interruption,
// which is asked before each file, the first difference ends it. Any thread may call it.
std::vector<STReacAspect_File> tabCompareDossiers(const CXYString& sProduit, const CXYString& sCopie, bool bGardeAjouts,
                                                  const std::function<bool()>& fnArrete = {});
