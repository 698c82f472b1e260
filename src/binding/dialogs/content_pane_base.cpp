/*
 * Fits the controls of a content pane to what the project offers and what the feature filter
 * allows. Options for a missing source are taken away first, then the filter is asked about each
 * remaining kind of source. A pane reacts through the two virtual methods, for its source and for
 * its active state.
 */
#include "binding/dialogs/content_pane_base.h"

#include "description/framework/tab_data_manager.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "elements/properties/property_ids.h"
#include "elements/properties/property_modifier.h"
#include "features/filters/feature_filters.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"

void CFGIOngletContenu::InitialiseControlesFichier()
{
    constexpr const char16_t *MAXIMUM = u"ATTSRCFICMEMNBENRMAX_", *REQUETE = u"BTN_REQUETE", *MODE = u"SEL_MODEFICHIER";
    if (bChampExiste(MAXIMUM)) nAppelleKSE(1, 153, 0, MAXIMUM, u"100 000");
    if (bChampExiste(REQUETE) && !m_clOnglet.bSourceAvecDonnees()) DesactiveChamp(REQUETE);
    if (bChampExiste(MODE)) m_clOnglet.ActiveChamp(MODE);
}

bool CFGIOngletContenu::bActiveSelonAnalyse(bool bActif, bool bAvecAnalyse)
{
    // The data source can only turn the answer to false; it never activates a pane that the caller
    // wants inactive.
    if (bAvecAnalyse) bActif = bActif && m_clOnglet.bSourceAvecDonnees();
    ActiveContenu(bActif);
    return bActif;
}

void CFGIOngletContenu::MajSourceRemplissage()
{
    constexpr const char16_t* SOURCE = u"SEL_ATTSOURCEREMPLISSAGE";
    // Options count from 1, whereas the property values sent to the filter below count from 0:
    // option 3, the file, covers the values 1 and 2.
    constexpr int PROGRAMMATION = 1, VARIABLE = 2, FICHIER = 3;
    if (!bChampExiste(SOURCE)) return;
    // If the option was the selected one, the pane falls back to source 0, so that the choice
    // doesn't rest on a disabled option.
    const auto Retire = [&](int nOption) {
        DesactiveChampInd(SOURCE, nOption);
        if (nLitValeurChamp(SOURCE) == nOption) ChangeSourceRemplissage(0);
    };
    if (!m_clOnglet.bExisteElementDonnees()) Retire(VARIABLE);
    if (!m_clOnglet.bSourceAvecDonnees()) Retire(FICHIER);

    CEBase* pclElement = m_clOnglet.pGetElement();
    CProprieteModifieur* pclModifieur = m_clOnglet.pGetModifieur();
    IFilterFoncEd* pclFiltre = pclModifieur ? pclModifieur->pGetFiltre() : nullptr;
    if (!pclElement || !pclFiltre) return;
    const int nType = pclElement->nGetTypeElement();
    CFilterFoncGenContextFen clContexte(m_clOnglet.pGetObjetFenetreLiaison(), pclElement);
    if (!bFiltreAccepteFonc(pclFiltre, nType, PROP_ATTSOURCEREMPLISSAGE, &clContexte)) return;
    const auto Reponse = [&](int nValeur) {
        return pclFiltre->GetValeurPropAttDispo(PROP_ATTSOURCEREMPLISSAGE, nType, CAny(nValeur), &clContexte);
    };
    const auto Applique = [&](int nOption, const stFFReponse& st) {
        if (st.dwVerdict == DISPO_NON) DesactiveChampInd(SOURCE, nOption);
    };
    // The two ways of reading a file stand behind one option.
    constexpr int VALEUR_PROGRAMMATION = 0, VALEUR_ACCESDIRECT = 1, VALEUR_ENMEMOIRE = 2, VALEUR_VARIABLE = 3;
    Applique(PROGRAMMATION, Reponse(VALEUR_PROGRAMMATION));
    Applique(VARIABLE, Reponse(VALEUR_VARIABLE));
    const stFFReponse stDirect = Reponse(VALEUR_ACCESDIRECT), stMemoire = Reponse(VALEUR_ENMEMOIRE);
    stFFReponse stFichier = CombineReponsesStrict(stDirect, stMemoire);
    // Different answers that combine to DISPO_MIXTE count as a yes, since one of the two ways can
    // still be used.
    if (stFichier.dwVerdict == DISPO_MIXTE && stDirect.dwVerdict != stMemoire.dwVerdict)
        stFichier.dwVerdict = DISPO_OUI;
    Applique(FICHIER, stFichier);
}
