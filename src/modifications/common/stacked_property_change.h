#pragma once

#include "autres/commun_editeur/undo/command_sequences.h"

// A change of properties that may carry further changes: those that are stacked run after it, and are undone and redone
// with it.
class CFoncInfoRad : public CPileFoncUtilGrp
{
    DECLARE_CLASSE_RUNTIME(CPileFoncUtilGrp)

    CFoncInfoRad() : CPileFoncUtilGrp(u"") {}

    // For elements outside any document: nothing is recorded, and no view is told.
    virtual bool bAppliqueDirect() = 0;

    // What made way for it isn't selected.
    bool bAnnule(CDocument* pclDoc, CView*) override { return CPileFoncUtilGrp::bAnnule(pclDoc, nullptr); }
    bool bRefait(CDocument* pclDoc, CView*) override { return CPileFoncUtilGrp::bRefait(pclDoc, nullptr); }
};
