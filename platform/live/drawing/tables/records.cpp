#include "platform/live/drawing/tables/records.h"

#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/tables/columns.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

// The one with the most items of a looper itself and the columns of a table, or the tasks in them.
static const CObjetVivant& clGetPorteurItems(const CObjetVivant& clTable)
{
    const CObjetVivant* pcl = &clTable;
    for (const auto& clColonne : clTable.tabGet(eListeVivante::COLONNES)) {
        const CObjetVivant* pclContenu = pGetContenu(*clColonne);
        const bool bTaches = pclContenu && pclContenu->nGetType() == TYPE_GANTT;
        const CObjetVivant& clPorteur = bTaches ? *pclContenu : *clColonne;
        if (clPorteur.nNb(eListeVivante::ITEMS) > pcl->nNb(eListeVivante::ITEMS)) pcl = &clPorteur;
    }
    return *pcl;
}

static int nGetNbItems(const CObjetVivant& clTable) { return clGetPorteurItems(clTable).nNb(eListeVivante::ITEMS); }

const CObjetVivant* pGetItemLigne(const CObjetVivant& cl, int nLigne)
{
    const auto& tabItems = clGetPorteurItems(cl).tabGet(eListeVivante::ITEMS);
    return nLigne < std::ssize(tabItems) ? tabItems[static_cast<std::size_t>(nLigne)].pclGet() : nullptr;
}

IObjetVivant* pGetCelluleSousPoint(const CObjetVivant& clTable, POINT pt)
{
    const stZONEVIVANTE stZone = clTable.stZoneSousPoint(pt);
    if (stZone.nZone == ZONE_TITRECOLONNE) return clTable.pGet(eListeVivante::COLONNES, stZone.nIndice);
    const auto& tabItems = clGetPorteurItems(clTable).tabGet(eListeVivante::ITEMS);
    const auto nLigne = std::ranges::find(tabItems, pGetItemSousPoint(clTable, pt),
                                          [](const auto& cl) -> const IObjetVivant* { return cl.pclGet(); }) -
                        tabItems.begin();
    RECT rc; // fixed columns come first, and lie over the others
    for (int i = 0; clTable.bGetRectZone(ZONE_COLONNE, i, rc); ++i)
        if (PtInRect(&rc, pt))
            return clTable.clGet(eListeVivante::COLONNES, i).pGet(eListeVivante::ITEMS, static_cast<int>(nLigne));
    return nullptr;
}

// What hangs below rows only suits those that lie across.
bool bAvecDetails(const CObjetVivant& cl)
{
    return (cl.nGetType() == TYPE_TABLE || cl.nGetType() == TYPE_ZONEREPETEE) && cl.nProp(PROP_VERTICAL) &&
           bTexteNonVide(cl.sProp(PROP_FENETREDETAILLIGNE));
}

std::u16string sGetNiveauxLignes(const CObjetVivant& clTable)
{
    std::u16string s = clTable.sReglage(REGLAGE_NIVEAUXLIGNES).sGetChaine();
    if (bAvecDetails(clTable)) s.resize(static_cast<std::size_t>(nGetNbItems(clTable)), u'0' | LIGNE_ENROULEE);
    return s;
}

std::vector<stLIGNEVUE> tabGetLignesVues(std::u16string_view sNiveaux, bool bDetails)
{
    constexpr int AUCUN = 10;
    const auto nGetNiveau = [&](std::size_t i) { return i < sNiveaux.size() ? sNiveaux[i] & 0xF : 0; };
    std::vector<stLIGNEVUE> tab;
    int nFerme = AUCUN;
    for (std::size_t i = 0; i < sNiveaux.size(); ++i) {
        const int nNiveau = nGetNiveau(i);
        if (nNiveau > nFerme) continue;
        const bool bOuverte = !(sNiveaux[i] & LIGNE_ENROULEE);
        nFerme = bOuverte ? AUCUN : nNiveau;
        tab.push_back({static_cast<int>(i), nNiveau, bDetails || nGetNiveau(i + 1) > nNiveau, bOuverte});
    }
    return tab;
}

std::vector<stLIGNEVUE> tabGetLignesVues(const CObjetVivant& clTable)
{
    return tabGetLignesVues(sGetNiveauxLignes(clTable), bAvecDetails(clTable));
}

int nGetNbEnregistrements(const CObjetVivant& clTable)
{
    const int nNb = static_cast<int>(tabGetLignesVues(clTable).size());
    return nNb ? nNb : nGetNbItems(clTable);
}
