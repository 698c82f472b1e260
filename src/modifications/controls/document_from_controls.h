#pragma once
// Controls of a window become the content of a new internal window or control template.

#include "modifications/common/selected_elements.h"

#include <functional>

class CDocFenetre;

// The outermost of the elements, each where it stands from the given point. False unless all of them arrive.
bool CopieSelectionDansDocument(const CListeElementsBase& tabElements, POINT ptOrigine, CDocFenetre& clSource,
                                CDocFenetre& clCible);

// The new document's controls are shown on every plane, and it has the template of the window that they come from.
void PrendPlansEtGabarit(CDocFenetre& clNouveau, const CDocFenetre& clSource);

struct stDOCUMENTDECHAMPS
{
    int nType;                                                   // FENETRE_INTERNE or FENETRE_MODELECHAMPS
    CListeElementsBase tabElements;                              // copied into it
    RECT rc;                                                     // the part of their window that it stands for
    CXYString sNom = {};                                         // with a number if it is taken; empty: a default one
    std::function<void(CDocFenetre& clNouveau)> fnPrepare = {};  // before the controls come
    std::function<void(CDocFenetre& clNouveau)> fnComplete = {}; // before the document is saved
    std::function<bool(const CXYString& sNom)> fnRemplace = {};  // once it is saved: the source lets the controls go
};

// One change of the project, after which the source is active again if it was. Answers what fnRemplace does. A document
// that can't be made, filled or saved, or that the source refuses, leaves nothing. Undo leaves it in the project.
bool bCreeDocumentDeChamps(CDocFenetre& clSource, const stDOCUMENTDECHAMPS& st);
