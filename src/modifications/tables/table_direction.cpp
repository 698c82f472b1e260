#include "modifications/tables/table_direction.h"

#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "modifications/properties/style_attribute_change.h"
#include "modifications/properties/window_property_change.h"
#include "modifications/tables/column_widths.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

stTAILLESTABLE stTaillesSelonSens(const CEChampTableBase& clTable, int nColonnes, bool bVertical)
{
    constexpr int HAUTEUR_CASE = 40, LARGEUR_CASE = 100, HAUTEUR_LIGNE = 16, HAUTEUR_TITRE = 24, ASCENSEUR = 20;
    if (!bVertical) return {HAUTEUR_CASE, LARGEUR_CASE, LARGEUR_CASE};
    const int nPlace = clTable.GetTaille().cx - ASCENSEUR;
    return {std::max(LARGEUR_CASE, nPlace / std::max(1, nColonnes)), HAUTEUR_LIGNE, HAUTEUR_TITRE};
}

int nLargeurSelonSens(const CEColonneDeTable* pclColonne, const stTAILLESTABLE& st, bool bVertical)
{
    const int nAvant = pclColonne && bVertical ? pclColonne->nGetLargeurDebout() : 0;
    return nAvant ? nAvant : st.nColonne;
}

bool bRetailleSelonSens(CDocEdite& clDoc, CEChampTableBase& clTable)
{
    const stTAILLESTABLE st = stTaillesSelonSens(clTable, clTable.nGetNbColonnes(), clTable.bSensVertical());
    const auto bFait = [&](std::unique_ptr<CFoncUtil> pclFonc) {
        return clDoc.bExecuteFoncUtilSansContexte(std::move(pclFonc), nullptr);
    };
    return bFait(std::make_unique<CModifAttStyle>(clTable, CEChampTableBase::STYLE_HAUTEURTITRE, CAny(st.nTitre))) &&
           bFait(pCreeModifProp(clTable, PROP_ATTHAUTEURLIGNESANSMARGE, CAny(st.nRangee), 0)) &&
           bFait(std::make_unique<CRetailleColonnes>(clTable));
}
