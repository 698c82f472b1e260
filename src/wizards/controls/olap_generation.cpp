/*
 * Turns the wizard's choices into changes to a pivot table: source file, measures, then the
 * dimensions of columns and rows. The ways of the headers are cut at their date levels, and each
 * piece becomes one hierarchy whose links are filled from its levels. Sort directions come last,
 * as they are written to dimensions that exist once the dimension function has run.
 */
#include "wizards/controls/olap_generation.h"

#include "elements/containers/tables/olap_cube_description.h"
#include "elements/containers/tables/olap_table_element.h"
#include "modifications/properties/window_property_change.h"
#include "modifications/tables/olap_parts.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
using CNiveaux = CChainageEntetesOlap::CNiveaux;
using stNIVEAU = CFIChainageOlap::stHierachieOlap;
constexpr int MASQUE_DATE = CInfoLiaisonDimensionOlapEd::MASQUE_DATE;

// Below its first level a date begins a way of its own. What stays goes on through the same files, and shows nothing
// there.
std::vector<CNiveaux> tabSepareNiveauxDate(const CChainageEntetesOlap::CAxes& tabAxes)
{
    std::vector<CNiveaux> tab;
    for (const auto& cl : tabAxes)
        if (!cl->m_tabNiveaux.empty()) tab.push_back(cl->m_tabNiveaux);
    // The size is read again on each turn, since inserted pieces are looked at too. A piece starts
    // with its date and the search begins at the second level, so the same date isn't found twice
    // and the loop ends. Levels A, date B, C give A, B, C with B and C blank, then B, C.
    for (std::size_t i = 0; i < tab.size(); ++i) {
        const auto itDate =
            std::find_if(tab[i].begin() + 1, tab[i].end(), [](const stNIVEAU& st) { return st.nDates & MASQUE_DATE; });
        if (itDate == tab[i].end()) continue;
        // Copied before the originals are blanked, or the new way would lose what it shows and
        // filters.
        CNiveaux tabSuite(itDate, tab[i].end());
        std::for_each(itDate, tab[i].end(), [](stNIVEAU& st) {
            st.clAffichage.Vide();
            st.clFiltre.Vide();
            st.nDates = 0;
            st.nSens = 1;
        });
        tab.insert(tab.begin() + static_cast<std::ptrdiff_t>(i) + 1, std::move(tabSuite));
    }
    return tab;
}

void AjouteLiaison(CInfoHierachyOlapEd& clHierarchie, const stNIVEAU& st)
{
    CInfoLiaisonDimensionOlapEd& clLiaison = clHierarchie.pAjouteLiaison();
    const bool bDate = st.nDates & MASQUE_DATE;
    clLiaison.m_sFichier = st.sFichier;
    clLiaison.m_sCleSuivante = st.sCleSource;
    clLiaison.m_sClePrecedente = st.sCleDestination;
    clLiaison.m_clAffichage.Copie(st.clAffichage);
    clLiaison.m_clFiltre.Copie(st.clFiltre);
    bDate ? clLiaison.ReinitialiseNiveauxDates() : clLiaison.ReinitialiseNiveau();
    for (const auto& cl : clLiaison.m_tabNiveaux) {
        // A level without an item stays hidden whatever its dates say; a date shows just the parts
        // whose bit is set in nDates.
        cl->m_bAffiche = !st.clAffichage.bEstVide() && (!bDate || st.nDates & nGetBitTypeDate(cl->nGetType()));
        cl->m_sNom = cl->m_bAffiche ? cl->sGetNomDefaut() : CXYString();
        // The sort direction travels in option 1, where bGenereTableOlap finds it again after the
        // dimensions are made.
        cl->m_tabOptions[1] = st.nSens != 0;
    }
}

bool bDecritAxe(CInfoAxeOlapEd& clAxe, const CChainageEntetesOlap::CAxes& tabAxes)
{
    for (const CNiveaux& tabNiveaux : tabSepareNiveauxDate(tabAxes)) {
        CInfoHierachyOlapEd& clHierarchie = clAxe.pAjouteHierarchie();
        for (const stNIVEAU& st : tabNiveaux) AjouteLiaison(clHierarchie, st);
        if (!clHierarchie.bApplique()) return false;
    }
    return true;
}

void GenereMesures(CDocEdite& clDoc, CEChampTableOLAP& clTable, const std::vector<stMESUREOLAP>& tabMesures)
{
    constexpr int VALEURS[] = {0, 1, 3, 4, 7}, A_DROITE = 2; // calculations whose result is such a value, too
    constexpr SIZE TAILLE{100, 19};
    // Indexes 0 to n - 1 name the measures the table has now: three of them give {0, 1, 2}. New
    // ones are asked for as NOUVEAU, one for each entry of tabMesures.
    std::vector<int> tabAnciennes(clTable.nGetNbMesures());
    for (int i = 0; int& n : tabAnciennes) n = i++;
    clDoc.bExecuteFoncUtilSansContexte(
        std::make_unique<CFoncMesureOlap>(clTable, std::vector<int>(tabMesures.size(), CFoncMesureOlap::NOUVEAU),
                                          tabAnciennes),
        nullptr);
    for (int i = 0; i < std::min<int>(clTable.nGetNbMesures(), std::ssize(tabMesures)); ++i) {
        const stMESUREOLAP& st = tabMesures[i];
        CEMesureOLAP& clMesure = *clTable.pGetMesure(i);
        CAny clSource;
        st.clSource.bVersAny(clSource);
        clMesure.bEcritProp(PROP_ATTRUBRIQUEMESUREOLAP, clSource);
        clMesure.bEcritProp(PROP_ATTTYPECALCULEMESUREOLAP, st.nCalcul);
        clMesure.bEcritPropTousAgencements(PROP_LIBELLE, CAny(st.sLibelle.sGetChaine()));
        for (const auto& [nId, n] : {std::pair<int, int>(PROP_LARGEURINITIALE, TAILLE.cx),
                                     {PROP_HAUTEURINITIALE, TAILLE.cy},
                                     {PROP_CADRAGEH, A_DROITE},
                                     {PROP_ATTMISEABLANC, 1}})
            clMesure.bEcritProp(nId, n);
        // Calculation 6, which the wizard labels as a count, isn't in VALEURS and gets no currency
        // mask.
        if (st.bMonetaire && std::ranges::count(VALEURS, st.nCalcul))
            clMesure.bEcritPropTousAgencements(PROP_MASQUEAFFICHAGE, CAny(u"9 999 999 999 $"));
    }
}
} // namespace

bool bGenereTableOlap(CDocEdite& clDoc, CEChampTableOLAP& clTable, const CXYString& sSource,
                      const std::vector<stMESUREOLAP>& tabMesures, const CChainageEntetesOlap& clEntetes)
{
    if (!clDoc.bExecuteFoncUtilSansContexte(
            pCreeModifProp(clTable, PROP_FICHIERPARCOURU, CAny(sSource.sGetChaine()), 0), nullptr))
        return false;
    GenereMesures(clDoc, clTable, tabMesures);

    // The dimension function receives these by pointer and they are read again for the sort
    // directions, so they live until the end. The filter axis stays empty.
    std::array<CInfoAxeOlapEd, NB_AXES> tabAxes;
    if (!bDecritAxe(tabAxes[AXE_COLONNES], clEntetes.tabGetAxes(CChainageEntetesOlap::COLONNES)) ||
        !bDecritAxe(tabAxes[AXE_LIGNES], clEntetes.tabGetAxes(CChainageEntetesOlap::LIGNES)))
        return false;
    if (!clDoc.bExecuteFoncUtilSansContexte(
            std::make_unique<CFoncDimensionOlap>(
                clTable,
                CFoncDimensionOlap::CAxes{&tabAxes[AXE_COLONNES], &tabAxes[AXE_LIGNES], &tabAxes[AXE_FILTRES]}),
            nullptr))
        return false;
    CNiveauxOlapEd tabNiveaux;
    for (const CInfoAxeOlapEd& cl : tabAxes) cl.AjouteNiveauxAffiches(tabNiveaux);
    // Shown levels are gathered in the order of tabAxes and matched by position with the table's
    // dimensions, so both orders must agree. A level without option 1 sorts ascending.
    for (int i = 0; const CInfoDimensionOlapEd* pcl : tabNiveaux)
        clTable.pGetDimension(i++)->bEcritProp(PROP_ATTTRICROISSANT, int{pcl->m_tabOptions[1].value_or(true)});
    clTable.RafraichitContenuInitial();
    return true;
}
