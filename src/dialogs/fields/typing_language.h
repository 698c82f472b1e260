#pragma once
// Texts in another language than the program's are typed as in that language: character set, keyboard, reading order.

#include "base/text/shared_text.h"

int nJeuCaracteresLangueHote(int nLangue); // as the project says, else as the catalogue does
bool bLangueDroiteAGauche(int nLangue);
UINT nCodePageLangue(int nLangue);

// The control keeps the character set and the reading order of that language.
void AssocieLangueSaisie(const CXYString& sChamp, int nLangue);

// For one control at a time.
class CLangueSaisieChamp
{
public:
    void ActiveLangue(const CXYString& sChamp, int nLangue); // 0: none
    void Restaure();                                         // what was changed

private:
    CXYString m_sChamp;
    int m_nLangue = 0;
    int m_nNation = -1;
    int m_nJeuCaracteres = -1;
    HKL m_hClavier = nullptr;
};
