#include "modifications/tables/looper_attributes.h"

#include "elements/containers/tables/looper_element.h"
#include "objects/window/window_object.h"

CFoncAttributZone::CFoncAttributZone(CEChampZoneRepete& clZone, std::vector<CDescriptionAttribut> tabVoulus,
                                     const std::vector<int>& tabSupprimes)
    : CFoncListeParties(clZone, tabVoulus, tabSupprimes), m_clZone(clZone), m_tabAttributs(std::move(tabVoulus))
{
}

int CFoncAttributZone::nGetNbSousElements() const { return m_clZone.nGetNbAttributs(); }

CEBase* CFoncAttributZone::pGetSousElement(int nPosition) const { return m_clZone.pGetSousElement(nPosition); }

void CFoncAttributZone::EchangeSousElements(int nPosition1, int nPosition2)
{
    m_clZone.EchangeAttributs(nPosition1, nPosition2);
}

void CFoncAttributZone::ChangeParties(CDocEdite& clDoc)
{
    m_tabRuptures = m_clZone.tabGetAttributsRuptures();
    AppliqueSousElements(clDoc);
}

void CFoncAttributZone::RendParties(CDocEdite& clDoc)
{
    AnnuleSousElements(clDoc);
    m_clZone.FixeAttributsRuptures(m_tabRuptures);
}

CEBase& CFoncAttributZone::pCreeSousElement(int nPosition)
{
    auto pclAttribut = pCreeAttributZone(m_clZone, {});
    m_clZone.pGetObjetFenetre()->NommeElementUnique(*pclAttribut, stGetNouveau(m_tabAttributs).sNom);
    m_clZone.AjouteEnfant(pclAttribut.get(), nPosition);
    return *pclAttribut.release();
}
