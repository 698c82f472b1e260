#include "module/services/command_pictures.h"

#include "base/files/data_table.h"
#include "module/services/module_state.h"

namespace {
std::span<const stBOUTONDEFAUT> tabBoutonsAutres()
{
    static const auto s_tabBureau = tabBoutonsDefaut(GROUPE_AUTRE, false),
                      s_tabMobile = tabBoutonsDefaut(GROUPE_AUTRE, true);
    return g_bModeMobile ? s_tabMobile : s_tabBureau;
}
} // namespace

std::span<const stIMAGECOMMANDE> tabImagesCommandes()
{
    static const auto s_tabImages = [] {
        const CTableDonnees clTable("command_images.tsv");
        std::vector<stIMAGECOMMANDE> tab(clTable.nGetNbLignes());
        for (int i = 0; i < clTable.nGetNbLignes(); i++) {
            constexpr UINT AUTRES_CHAMPS = 34937;
            tab[i].nCommande = clTable.nGet(i, "command");
            if (tab[i].nCommande == AUTRES_CHAMPS) tab[i].pfnListe = tabBoutonsAutres;
        }
        return tab;
    }();
    return s_tabImages;
}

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
