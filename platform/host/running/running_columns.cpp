#include "platform/host/running/running_columns.h"

#include "platform/host/running/running_controls.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/live_table.h"

#include <algorithm>
#include <numeric>

namespace {
bool bCouchees(const CObjetVivant& clTable)
{
    return clTable.nGetType() == TYPE_TABLEHIERARCHIQUE || clTable.nProp(PROP_VERTICAL);
}

LONG nGetLongueur(const CObjetVivant& clTable)
{
    const SIZE taille = clTable.GetTaille();
    return bCouchees(clTable) ? taille.cx : taille.cy;
}

// Without any, the anchored column takes it all.
std::vector<int> tabGetTaux(const CObjetVivant& clTable)
{
    const auto& tabColonnes = clTable.tabGet(eListeVivante::COLONNES);
    std::vector<int> tab;
    for (const auto& cl : tabColonnes)
        tab.push_back(cl->bVisible() ? std::max(0, cl->nProp(PROP_TAUXANCRAGELARGEUR)) : 0);
    const int nAncree = clTable.nReglage(PROP_ATTCOLONNEVARIABLE) - 1;
    if (nAncree >= 0 && nAncree < std::ssize(tab) && std::ranges::count(tab, 0) == std::ssize(tab)) {
        const auto i = static_cast<std::size_t>(nAncree);
        tab[i] = tabColonnes[i]->bVisible();
    }
    return tab;
}
} // namespace

CColonnesExecution::CColonnesExecution(const IFenetreVivante& clFenetre) { Note(clFenetre); }

// Columns that are longer than their table scroll there, and keep their width.
void CColonnesExecution::Note(const IObjetVivant& clConteneur)
{
    PourEnfants(clConteneur, true, [this](CObjetVivant& cl) {
        RECT rc;
        if (CTableVivante::bEstTable(cl.nGetType()) &&
            !cl.bGetRectZone(bCouchees(cl) ? ZONE_ASCENSEURH : ZONE_ASCENSEURV, -1, rc))
        {
            stTABLE st{CTReference(&cl), nGetLongueur(cl), {}};
            for (const auto& clColonne : cl.tabGet(eListeVivante::COLONNES))
                st.tabLargeurs.push_back(clColonne->GetTaille().cx);
            m_tab.push_back(std::move(st));
        }
        Note(cl);
    });
}

void CColonnesExecution::Suit()
{
    for (const stTABLE& st : m_tab) Partage(st);
}

// What a column can't give up, those behind it do.
void CColonnesExecution::Partage(const stTABLE& st)
{
    constexpr LONG LARGEUR_MIN = 16;
    const std::vector<int> tabTaux = tabGetTaux(*st.cl);
    const int nTotal = std::accumulate(tabTaux.begin(), tabTaux.end(), 0), nEcart = nGetLongueur(*st.cl) - st.nLongueur;
    int nCumul = 0;
    LONG nDonne = 0;
    for (std::size_t i = 0; i < std::min(tabTaux.size(), st.tabLargeurs.size()); i++) {
        if (!tabTaux[i]) continue;
        nCumul += tabTaux[i];
        const LONG nAvant = st.tabLargeurs[i];
        const LONG nLargeur = std::max(nAvant + MulDiv(nEcart, nCumul, nTotal) - nDonne, std::min(nAvant, LARGEUR_MIN));
        nDonne += nLargeur - nAvant;
        CObjetVivant& clColonne = *st.cl->tabGet(eListeVivante::COLONNES)[i];
        if (clColonne.GetTaille().cx != nLargeur) clColonne.bEcritPropriete(PROP_LARGEURINITIALE, CAny(nLargeur));
    }
}
