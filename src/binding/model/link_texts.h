#pragma once
// Bindings through links of the database: "Commande.NumClient", then, behind a tab each, one or two files that are
// reached from there, as "file.key.item".

#include "base/text/shared_text.h"

bool bContientTabulation(const CXYString& sLien); // the link goes through others of the database
// Field 0 is the base, which has no key. Each output may be null. False past the last field.
bool bExtraitPartieLien(const CXYString& sLien, int nIndice, CXYString* psFichier, CXYString* psRubrique,
                        CXYString* psCle);
bool bGetRubriqueAffichee(const CXYString& sLien, CXYString& sRubrique); // which the last link leads to
