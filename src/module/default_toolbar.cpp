#include "module/default_toolbar.h"

#include "base/files/data_table.h"

std::vector<stBOUTONDEFAUT> tabBoutonsDefaut(eGROUPEBOUTON eGroupe, bool bMobile)
{
    constexpr int TOUTES = 0, SAUFMOBILE = 1, MOBILE = 2; // editions
    const CTableDonnees clTable("toolbar.tsv");
    std::vector<stBOUTONDEFAUT> tab;
    for (int i = 0; i < clTable.nGetNbLignes(); i++) {
        const int nEdition = clTable.nGet(i, "edition");
        if (clTable.nGet(i, "group") == eGroupe && (nEdition == TOUTES || nEdition == (bMobile ? MOBILE : SAUFMOBILE)))
            tab.push_back({clTable.nGet(i, "table"), clTable.nGet(i, "image")});
    }
    return tab;
}
