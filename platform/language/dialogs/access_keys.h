#pragma once

#include "platform/windows/types.h"

#include <string>
#include <vector>

class CChampDialogue;
class CFenetreDialogue;

// The letters that lead to controls with the key Alt, underlined in their captions. No text bears its own: what is in
// front shares them out, first letters of words before others, and no letter twice. The buttons below choose first, so
// that they keep theirs from pane to pane.
class CLettresAcces
{
public:
    void Partage(CFenetreDialogue& clRacine);
    int nPosition(const CChampDialogue& cl, int nOption = 0) const; // in the caption; -1 for none
    bool bTouche(WPARAM nTouche) const;                             // the key of one of them was pressed

private:
    struct stACCES
    {
        CChampDialogue* pcl;
        int nOption;
        std::u16string sLibelle;
        bool bPied = false;
        int nPosition = -1;
    };
    void Ajoute(CFenetreDialogue& cl);

    std::vector<stACCES> m_tab;
};

std::u16string sAvecLettre(const std::u16string& sLibelle, int nPosition); // as DrawText underlines it
