#include "elements/base/control_type_table.h"

#include "base/files/data_table.h"

#include <algorithm>

const stDESCTYPECHAMP* pGetDescriptionTypeChamp(int nType)
{
    static const auto s_tab = [] {
        const CTableDonnees clTable("icones_types.tsv");
        std::vector<stDESCTYPECHAMP> tab;
        for (int i = 0; i < clTable.nGetNbLignes(); ++i)
            tab.push_back({clTable.nGet(i, "type"), static_cast<UINT>(clTable.nGet(i, "nom")), clTable.nGet(i, "liste"),
                           clTable.nGet(i, "objet")});
        return tab;
    }();
    const auto it = std::ranges::find(s_tab, nType, &stDESCTYPECHAMP::nType);
    return it == s_tab.end() ? nullptr : &*it;
}
