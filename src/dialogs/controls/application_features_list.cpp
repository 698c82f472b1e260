/*
 * Shows the features of one control type, each followed by its sub-features, and writes the user's
 * choices to the settings. Changes go to m_clReglages first, then RemplitZRFAA rebuilds all rows
 * so that ticks and greying agree with it. m_tabIds links row n to the feature at index n - 1.
 */
#include "dialogs/controls/application_features_list.h"

#include "base/files/data_table.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element_types.h"

#include <algorithm>

namespace {
constexpr const char16_t *ZONE = u"ZRFAA", *COMBO = u"COMBO_OBJET", *ACTIF = u"ATTActif";

struct stFAA
{
    std::vector<int> tabTypes;
    int nId, nIdParent;
    std::u16string sLibelle; // "%s" stands for the control's value
    std::u16string sImage;
};

const std::vector<stFAA>& tabGetFAA()
{
    static const auto s_tab = [] {
        const CTableDonnees clTable("fonctionnalites_automatiques.tsv");
        std::vector<stFAA> tab;
        for (int i = 0; i < clTable.nGetNbLignes(); ++i)
            tab.push_back({clTable.tabGetNombres(i, "types"), clTable.nGet(i, "id"), clTable.nGet(i, "parent"),
                           sLarge(clTable.sGet(i, "libelle")), sLarge(clTable.sGet(i, "image"))});
        return tab;
    }();
    return s_tab;
}
} // namespace

// Two types borrow the features of a related one; any other type stands for itself if the table
// mentions it.
int nTypeFAA(int nType)
{
    if (nType == TYPE_TABLEHIERARCHIQUE) return TYPE_TABLE;
    if (nType == TYPE_LISTEIMAGE) return TYPE_LISTE;
    return std::ranges::any_of(tabGetFAA(), [=](const stFAA& st) { return std::ranges::count(st.tabTypes, nType) > 0; })
               ? nType
               : -1;
}

// ---- The looper -----------------------------------------------------------------------------------------------------

void CZRFAAChamp::RemplitComboObjet() const
{
    for (const stTYPEELEMENT& st : tabGetTypesElements())
        if (st.nType > 0 && nTypeFAA(st.nType) == st.nType) AjouteElementListeResValeur(COMBO, st.nIdNom, st.nType);
    nListeSelectionne(COMBO, 1);
}

void CZRFAAChamp::RemplitZRFAA(bool bGardeLigne)
{
    // The selection has to be read before the looper is emptied.
    const int nLigne = bGardeLigne ? nZoneRepeteeSelection(ZONE, 1) : -1;
    nZoneRepeteeVide(ZONE);
    m_tabIds.clear();
    if (!m_pclProjet) {
        // The combo is filled only while no type is known; later calls just read its selection
        // again.
        if (m_nType == -1) RemplitComboObjet();
        m_nType = CAny(sListeValeurSelectionnee(COMBO).sGetChaine()).nVersEntier();
    }
    AjouteLignesFAA(0, 0, false);
    if (nLigne >= 1 && nLigne <= std::ssize(m_tabIds)) nZoneRepeteeSelectionne(ZONE, nLigne);
}

void CZRFAAChamp::AjouteLignesFAA(int nIdParent, int nNiveau, bool bForcees)
{
    for (const stFAA& st : tabGetFAA()) {
        if (st.nIdParent != nIdParent || !std::ranges::count(st.tabTypes, m_nType)) continue;
        // What the project switches off is shown off and grey, whatever the control's own setting
        // says.
        const bool bPermise = !m_pclProjet || m_pclProjet->bActive(m_nType, st.nId);
        const bool bActive = bPermise && m_clReglages.bActive(m_nType, st.nId);
        std::u16string sLibelle = st.sLibelle;
        if (const std::size_t n = sLibelle.find(u"%s"); n != sLibelle.npos) sLibelle.replace(n, 2, u"<Valeur>");

        nZoneRepeteeAjoute(ZONE, sChaineFormatee(u"%s\t%s\t%d\t%d\t%d", sLibelle.c_str(), st.sImage.c_str(),
                                                 int{bActive}, int{nNiveau > 0},
                                                 bForcees || !bPermise ? ETATCHAMP_GRISE : ETATCHAMP_ACTIF));
        // The id is added before the recursion, in the same order as the rows.
        m_tabIds.push_back(st.nId);
        // Below an inactive feature all levels are grey, yet each keeps its own tick.
        AjouteLignesFAA(st.nId, nNiveau + 1, bForcees || !bActive);
    }
}

// Sub-features go off with their feature.
void CZRFAAChamp::BasculeActifLigneCourante()
{
    const int nLigne = nZoneRepeteeSelection(ZONE, 1);
    if (nLigne < 1) return;
    const int nId = m_tabIds.at(nLigne - 1);
    // The cell is taken as the new state, without inverting it.
    const bool bActive = nLitValeurChampInd(ACTIF, nLigne) != 0;
    m_clReglages.Active(m_nType, nId, bActive);
    // Switching on leaves the sub-features as they are.
    for (const stFAA& st : tabGetFAA())
        if (!bActive && st.nIdParent == nId) m_clReglages.Active(m_nType, st.nId, false);
    RemplitZRFAA(true);
}

void CZRFAAChamp::ActiveTout(bool bActive)
{
    for (const int nId : m_tabIds) m_clReglages.Active(m_nType, nId, bActive);
    RemplitZRFAA(true);
}
