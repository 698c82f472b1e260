#pragma once
// The cells of a layout control follow what they hold, and the control follows its cells.

#include "platform/windows/types.h"

#include <vector>

class CDocFenetre;
class CECelluleLayout;
class CEChampLayout;

bool bAvecLayouts(const CDocFenetre& clDoc);

// Around a change. Sizes that the change itself gave to cells or their control stay as they are.
class CCellulesAvant
{
public:
    CCellulesAvant() = default; // of a step, which leaves that to the whole change
    explicit CCellulesAvant(const CDocFenetre& clDoc);
    bool bEstVide() const { return m_tab.empty(); }
    void Suit(CDocFenetre& clDoc) const; // in steps of the change that runs

private:
    struct stCELLULE
    {
        CECelluleLayout* pcl;
        SIZE taille;
        RECT rcContenu;
        int nNbDedans;
    };
    struct stLAYOUT
    {
        CEChampLayout* pcl;
        bool bColonne;
        SIZE taille, besoin; // and what its cells need of that; 0 for nothing
        std::vector<stCELLULE> tabCellules;
        const stCELLULE* pstGetCellule(const CECelluleLayout& clCellule) const; // null for a new one
    };
    static stLAYOUT stRegarde(CEChampLayout& clLayout);
    static void SuitContenu(CDocFenetre& clDoc, const stCELLULE& stAvant, const stCELLULE& stApres, bool bColonne);
    static void SuitCellules(CDocFenetre& clDoc, const stLAYOUT& stAvant);

    std::vector<stLAYOUT> m_tab; // those inside of others first
};
