#include "description/tabs/tables/table_tab_base.h"

#include "elements/base/element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/looks/style_element_base.h"
#include "platform/live/interface/live_object.h"

PFNNOUVELONGLET g_pfnOngletColonneGantt = nullptr;

CFOngletGabaritTable::CFOngletGabaritTable(const stCREATIONONGLET& stCreation) : CFOngletChamp(stCreation)
{
    // The list of a combo has neither caption nor frame of its own.
    constexpr int NB_PARTIESCHAMP = 2;
    if (dynamic_cast<CESupportTable*>(m_pclElement) && m_tabStyleElements.size() >= NB_PARTIESCHAMP)
        m_tabStyleElements.erase(m_tabStyleElements.begin(), m_tabStyleElements.begin() + NB_PARTIESCHAMP);
}

void CFOngletGabaritTable::RafraichitApercu()
{
    if (m_pclChampRuntime) m_pclChampRuntime->Rafraichit();
    CFOngletChamp::RafraichitApercu();
}
