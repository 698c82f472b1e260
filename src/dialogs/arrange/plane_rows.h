#pragma once
// The planes of a window in a list that the user puts in order. Between them stand rows for the numbers that are free.

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"

#include <memory>
#include <vector>

struct CPlanVignette
{
    enum eINTERVALLE
    {
        SEUL,
        DEBUT, // of many free numbers
        FIN,
    };

    int nInitial = -1; // the plane's number at first; -1 for a free one
    int nNumero = -1;
    int nIntervalle = -1; // the free number that the row stands for; -1 for a plane
    eINTERVALLE eIntervalle = SEUL;
    CXYString sNom;
    CAny clImage;

    bool bEstPlan() const { return nIntervalle < 0; }
    int nGetNumero() const { return bEstPlan() ? nNumero : nIntervalle; }
};

// Lists share their rows: the pictures arrive while the list changes.
using CVignette = std::shared_ptr<CPlanVignette>;
using CVignettes = std::vector<CVignette>;

CVignette pCreePlan(int nNumero, const CXYString& sNom);
// The rows of free numbers are made anew, those of numbers that were free before are kept. Plane 0 is the first.
void IntercalePlansLibres(CVignettes& tabVignettes);
void RenumeroteVignettes(CVignettes& tabVignettes); // as they stand
void DecalePlans(CVignettes& tabVignettes, int nDepuis, int nPas);
int nDernierPlan(const CVignettes& tabVignettes);
// Puts planes before that row. Within many free numbers, the first of the planes gets the number given.
void InserePlans(CVignettes& tabVignettes, int nIndice, const CVignettes& tabPlans, int nNumero);
bool bDansIntervalle(const CVignettes& tabVignettes, int nIndice); // whether InserePlans needs a number there
