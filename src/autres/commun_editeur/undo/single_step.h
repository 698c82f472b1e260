#pragma once

#include "autres/commun_editeur/undo/document_undo_layer.h"

using CListeFoncs = std::vector<std::unique_ptr<CFoncUtil>>;

// Runs changes that are undone as one, until one of them isn't done; answers what became of the last. A single one
// keeps its own description.
eEXECUTION eExecuteEnUnPas(CDocUndoRedo& clDoc, CView* pclVue, CListeFoncs tabFoncs,
                           const CXYString& sDescription = {});
