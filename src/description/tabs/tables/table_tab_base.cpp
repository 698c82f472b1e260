/*
 * Describes the looks of a table through a work copy that feeds the preview. CreeCopieTravail
 * builds the copy and puts a sample text in its input columns, and RafraichitApercu refreshes the
 * live table before the rest of the preview. Gantt looks take a longer way: bDecritGantt carries
 * the field data of the copy into a table of the caller, runs the tab that g_pfnOngletColonneGantt
 * creates as a dialog, and brings the data back if it differs. m_bStyleGanttModifie then marks the
 * change until ApresApplication is told that it was applied.
 */
#include "description/tabs/tables/table_tab_base.h"

#include "base/buffers/growable_buffer.h"
#include "description/sections/style_section.h"
#include "elements/base/element_factory.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/looks/style_element_base.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <span>

PFNNOUVELONGLET g_pfnOngletColonneGantt = nullptr;

CFOngletGabaritTable::CFOngletGabaritTable(const stCREATIONONGLET& stCreation) : CFOngletChamp(stCreation)
{
    // The list of a combo has neither caption nor frame of its own.
    constexpr int NB_PARTIESCHAMP = 2;
    // The size test keeps the erase within the vector when fewer than two style elements exist.
    if (m_pclElement->pCastCESupportTable() && m_tabStyleElements.size() >= NB_PARTIESCHAMP)
        m_tabStyleElements.erase(m_tabStyleElements.begin(), m_tabStyleElements.begin() + NB_PARTIESCHAMP);
}

CFOngletGabaritTable::tACTIONS CFOngletGabaritTable::pGetTableActions()
{
    // Built at the first call and kept for later ones, with the actions of the base class
    // underneath.
    static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                               {{u"OnEditGabaritGantt", &CFOngletGabaritTable::OnEditGabaritGantt}});
    return s_cl;
}

void CFOngletGabaritTable::CreeCopieTravail()
{
    using enum eListeVivante;
    constexpr UINT TEXTE = 3867;
    CFOngletChamp::CreeCopieTravail();
    PrepareColonnesApercu();
    // A null column ends the loop; without a live field it doesn't even start.
    for (int i = 0; IObjetVivant* pclColonne = m_pclChampRuntime ? m_pclChampRuntime->pGet(COLONNES, i) : nullptr; ++i)
        if (IObjetVivant* pcl = pclColonne->pGet(CONTENU, 0); pcl && pcl->nGetType() == TYPE_SAISIE)
            pcl->bEcritPropriete(PROP_VALEUR, CAny(sTexteRessource(TEXTE).sGetChaine()));
}

void CFOngletGabaritTable::RafraichitApercu()
{
    if (m_pclChampRuntime) m_pclChampRuntime->Rafraichit();
    CFOngletChamp::RafraichitApercu();
}

bool CFOngletGabaritTable::ApresApplication(bool bApplique)
{
    if (bApplique) m_bStyleGanttModifie = false;
    return CFOngletChamp::ApresApplication(bApplique);
}

// ---- Gantt charts ---------------------------------------------------------------------------------------------------

bool CFOngletGabaritTable::bDecritGantt(CEChampTableBase& clTable, CEColonneDeTable& clColonne, bool bStyleSeul)
{
    if (!g_pfnOngletColonneGantt) return false;
    CSimpleBuffer clAvant, clOuverture, clApres;
    if (m_pclCopieTravail) {
        clGetSectionStyle().LitCourant();
        m_pclCopieTravail->bAppliqueDonneesChamp(nullptr, false, &clAvant);
        clTable.bAppliqueDonneesChamp(&clAvant, false, nullptr);
    }
    // Taken after the table has received the looks of the copy, so that the comparison with
    // clApres sees just what the dialog changed. OK without a change returns true and leaves the
    // flag alone.
    clTable.bAppliqueDonneesChamp(nullptr, false, &clOuverture);
    // Without the document: what is set there only counts once this description is applied.
    const std::unique_ptr<CFOngletBase> pclOnglet = g_pfnOngletColonneGantt(
        {nullptr, clColonne, pHandleFenetre(), bStyleSeul ? CXYString(u"GabaritPlanning") : CXYString()});
    if (pclOnglet->nOuvreModal() != DIALOGUE_VALIDE || !pclOnglet->bAppliqueModifications()) return false;

    clTable.bAppliqueDonneesChamp(nullptr, false, &clApres);
    const auto tabOctets = [](const CSimpleBuffer& cl) { return std::span(cl.pGetDonnees(), cl.nGetTaille()); };
    if (!m_pclCopieTravail || std::ranges::equal(tabOctets(clApres), tabOctets(clOuverture))) return true;
    m_bStyleGanttModifie = true;
    // The copy takes the new data first and the redraw comes last, so that the preview shows both
    // the data and the reloaded styles.
    m_pclCopieTravail->bAppliqueDonneesChamp(&clApres, false, nullptr);
    clGetSectionStyle().RechargeTous();
    RafraichitApercu();
    return true;
}

void CFOngletGabaritTable::OnEditGabaritGantt()
{
    // This table serves the dialog alone and goes at the end of the method. The result lives on in
    // the work copy, so the answer of bDecritGantt isn't needed here.
    const std::unique_ptr<CEBase> pclTable(
        CreeEChampSelonType(m_pclElement->nGetTypeElement(), m_pclElement->pGetFenetre(), nullptr, false));
    CEChampTableBase& clTable = *pclTable->pCastCEChampTableBase();
    bDecritGantt(clTable, *clTable.pAjouteNouvelleColonne(-1, u"_TEMP", CONTENU_GANTT), true);
}
