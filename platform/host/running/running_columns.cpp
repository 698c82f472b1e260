/*
 * Shares out the change in size of a running window among table columns and message bar cells. The
 * constructor records the sizes at the start, going down through the containers with Note. Each
 * call of Suit works from that record and the present sizes, so a window that returns to its first
 * size gets its first widths back.
 */
#include "platform/host/running/running_columns.h"

#include "platform/host/running/running_controls.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/live_layouts_impl.h"
#include "platform/live/objects/live_table.h"

#include "elements/containers/tables/column_shares.h"
#include "elements/properties/anchoring_values.h"

namespace {
// True where the columns lie side by side, so that their widths use up the table's cx; otherwise
// they use up its cy. A column's own width is read from cx in both cases.
bool bCouchees(const CObjetVivant& clTable)
{
    return clTable.nGetType() == TYPE_TABLEHIERARCHIQUE || clTable.nProp(PROP_VERTICAL);
}

LONG nGetLongueur(const CObjetVivant& clTable)
{
    const SIZE taille = clTable.GetTaille();
    return bCouchees(clTable) ? taille.cx : taille.cy;
}
} // namespace

CColonnesExecution::CColonnesExecution(IFenetreVivante& clFenetre)
    : m_clFenetre(clFenetre), m_nLargeurFenetre(clFenetre.GetTaille().cx)
{
    Note(clFenetre);
    constexpr int SUIT_FENETRE = 3;
    if (const CObjetVivant* pclBarre = CObjetVivant::pDepuis(clFenetre.pGetBarreMessage()))
        for (const auto& clCase : pclBarre->tabGet(eListeVivante::ITEMS))
            if (clCase->nReglage(PROP_ATTTYPELARGEUR) == SUIT_FENETRE)
                m_tabCases.emplace_back(clCase, clCase->GetTaillePropre());
}

void CColonnesExecution::Note(const IObjetVivant& clConteneur)
{
    PourEnfants(clConteneur, true, [this](CObjetVivant& cl) {
        RECT rc;
        if (CTableVivante::bEstTable(cl.nGetType())) {
            const bool bDefilent = cl.bGetRectZone(bCouchees(cl) ? ZONE_ASCENSEURH : ZONE_ASCENSEURV, -1, rc);
            cl.bGetRectZone(ZONE_VUE, -1, rc);
            // nLibre starts as the extent of the view and loses the width of each visible column:
            // a view of 300 with columns of 100 and 120 leaves 80, with 100 and 250 it leaves -50.
            // The negative value stays only if the table has a scroll bar in that direction.
            // Hidden columns are recorded too, since Suit finds widths by position.
            stTABLE st{CTReference(&cl), nGetLongueur(cl), bCouchees(cl) ? rc.nLargeur() : rc.nHauteur(), {}};
            for (const auto& clColonne : cl.tabGet(eListeVivante::COLONNES)) {
                st.tabLargeurs.push_back(clColonne->GetTaille().cx);
                if (clColonne->bVisible()) st.nLibre -= st.tabLargeurs.back();
            }
            if (!bDefilent) st.nLibre = std::max(0, st.nLibre); // the rest lies under the frame
            m_tab.push_back(std::move(st));
        }
        Note(cl);
    });
}

void CColonnesExecution::Suit()
{
    const int nPlus = m_clFenetre.GetTaille().cx - m_nLargeurFenetre;
    for (const auto& [clCase, taille] : m_tabCases)
        clCase->FixeTaille({taille.cx + MulDiv(nPlus, clCase->nProp(PROP_TAUXANCRAGELARGEUR), TAUX_ENTIER), taille.cy});
    auto& clAgencements = static_cast<CAgencementsVivants&>(*m_clFenetre.pGetAgencements());
    for (const stTABLE& st : m_tab) {
        const int nEcart = nGetLongueur(*st.cl) - st.nLongueur;
        const std::vector<int> tabLargeurs =
            tabPartageLargeur(st.tabLargeurs, tabGetTauxColonnes(*st.cl),
                              st.nLibre < 0 ? nGetPartDefilantes(nEcart, -st.nLibre) : nEcart, st.nLibre);
        for (std::size_t i = 0; const auto& clColonne : st.cl->tabGet(eListeVivante::COLONNES)) {
            // The index moves on before the continue, to stay in step with the columns. The
            // difference is to the present width, not the recorded one, because the contents have
            // followed earlier calls: recorded 100, now 110 and due 125 moves them by 15.
            const int nLargeur = tabLargeurs[i++], nPlusLarge = nLargeur - clColonne->GetTaille().cx;
            if (!nPlusLarge) continue;
            clColonne->bEcritPropriete(PROP_LARGEURINITIALE, CAny(nLargeur));
            const SIZE ecart = bCouchees(*st.cl) ? SIZE{nPlusLarge, 0} : SIZE{0, nPlusLarge};
            for (const auto& clContenu : clColonne->tabGet(eListeVivante::CONTENU))
                for (const auto& cl : clContenu->tabGet(eListeVivante::CHAMPS))
                    clAgencements.SuitAncrageAvecContenu(*cl, ecart);
        }
    }
}
