#pragma once
// What the database editor drags out and copies: files of the project's data, and items of them.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <vector>

class CKXBuffer;

enum eGENREANALYSE : int
{
    ANALYSE_FICHIER = 1,
    ANALYSE_RUBRIQUE = 2,
    ANALYSE_FICHIEREXTERNE = 10, // of another data source
    ANALYSE_RUBRIQUEEXTERNE = 11,
};

struct COleAnalyse
{
    int nGenre = 0;
    CXYString sAnalyse, sFichier, sRubrique, sSource;
    CXYString sReserve;

    // Throws at the end of the content; false for a text without end.
    bool bLit(WORD wNiveau, CKXBuffer& clBuffer);
};

class COleAnalyseRead : public std::vector<COleAnalyse>
{
public:
    // In place of what it had. False for what is no such block; the elements before a damaged one stay.
    bool bGetData(HGLOBAL hBloc);
};
