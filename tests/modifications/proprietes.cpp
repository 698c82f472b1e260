// Properties of controls as changes.

#include "elements/properties/property_ids.h"
#include "elements/properties/property_records.h"
#include "modifications/properties/control_property_change.h"
#include "tests/modifications/fenetre_modifiee.h"

class CProprietesModifiees : public CFenetreModifiee
{
protected:
    std::unique_ptr<CFoncUtil> pclModif(CEBase& clElement, int nPropriete, const CAny& clValeur)
    {
        return pCreeModifPropChamp(clElement, nPropriete, clValeur, 0);
    }
};

TEST_F(CProprietesModifiees, EveryPropertyOfEveryControlComesBack)
{
    int nX = 10;
    for (const int nType : {2, 3, 4, 5, 6, 7, 8, 14, 22, 133}) {
        CEBase* pcl = pAjoute(*m_pclDoc, nType, nullptr, sChaineFormatee(u"CHP_%d", nType));
        if (!pcl) continue;
        pcl->ModifieRect({nX, 20, nX + 60, 44});
        nX += 70;
        Selectionne({pcl});
        for (const auto tabIds : {pcl->pGetListePropHote(), pcl->pGetListePropType()})
            for (const int nId : tabIds) {
                CAny clAvant;
                if (nId == PROP_NOM || !pcl->LitPropElement(nId, clAvant)) continue;
                for (const int nValeur : {0, 1, 2, 5}) {
                    SCOPED_TRACE(testing::Message() << "type " << nType << " property " << nId << " value " << nValeur);
                    const CEtat tabAvant = tabEtat();
                    if (!bExecute(pclModif(*pcl, nId, CAny(nValeur)))) continue;
                    const CEtat tabApres = tabEtat();
                    m_pclDoc->Annule(1);
                    Compare(tabAvant, "undone");
                    m_pclDoc->Refait(1);
                    Compare(tabApres, "redone");
                    m_pclDoc->Annule(1);
                }
            }
    }
}
