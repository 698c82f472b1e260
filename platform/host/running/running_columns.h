#pragma once
// The anchored columns of tables, and cells of the message bar, that get another size while their window runs.

#include "platform/live/objects/live_object_impl.h"

#include <utility>
#include <vector>

class CColonnesExecution
{
public:
    explicit CColonnesExecution(IFenetreVivante& clFenetre);
    void Suit(); // after tables may have got another size

private:
    struct stTABLE // as the run began: what is shared counts from there, so that nothing is lost to rounding
    {
        CTReference<CObjetVivant> cl;
        int nLongueur, nLibre; // behind the last column
        std::vector<int> tabLargeurs;
    };
    void Note(const IObjetVivant& clConteneur);

    std::vector<stTABLE> m_tab;
    IFenetreVivante& m_clFenetre;
    const LONG m_nLargeurFenetre;
    std::vector<std::pair<CTReference<CObjetVivant>, SIZE>> m_tabCases; // cells that grow by their share
};
