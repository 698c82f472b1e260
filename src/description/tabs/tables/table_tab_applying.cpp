// From the buffers of a table's description to modifications of the table and its columns. The window may have closed
// by then: nothing here asks its controls, but for the check.

#include "autres/commun_editeur/undo/command_sequences.h"
#include "base/containers/name_tables.h"
#include "base/values/column_header_grid.h"
#include "binding/model/live_data.h"
#include "binding/tree/binding_manager.h"
#include "description/framework/part_names.h"
#include "description/tabs/tables/table_tab.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/edit_control_element.h"
#include "modifications/properties/window_property_change.h"
#include "modifications/tables/column_widths.h"
#include "modifications/tables/table_columns.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
// Names come last, together; the others follow from what the table says, or aren't the column's to change.
constexpr int A_PART[] = {PROP_NOM, PROP_ATTFIXEAGAUCHE, PROP_ATTINDICE};
constexpr int LIAISON[] = {PROP_LIENOB}; // comes after the others: it brings the mask of its item
// What the table changes by itself with its columns.
constexpr int SELON_COLONNES[] = {PROP_ATTCOLONNEVARIABLE, PROP_ATTCOLONNETV, PROP_ATTSURENTETE};

constexpr int NB_MODIFS_GROUPEES = 2; // so many are undone in one step
} // namespace

// ---- Checking -------------------------------------------------------------------------------------------------------

bool CFOngletTable::bRecupereSaisie() { return bSauvePage() && CFOngletGabaritTable::bRecupereSaisie(); }

// The base class validates only once bSauvePage has read the page back into its buffer; a page
// holding a value that can't be kept stops here.
void CFOngletTable::Valide()
{
    if (bSauvePage()) CFOngletGabaritTable::Valide();
}

void CFOngletTable::RecupereSaisiesSpecifiques()
{
    // Read first, so that what follows finds the latest input in the buffers and not only on the
    // page.
    bSauvePage();
    SuitElements();
    CFOngletGabaritTable::RecupereSaisiesSpecifiques();
}

// The control of the name may show that of a column.
int CFOngletTable::nVerifieNomElement(CEBase& clElement, CXYString* psNom)
{
    // The base check works on the control, so the table's name is put there for its duration. With
    // a column on the page, that column's name is kept in sMontre and put back afterwards,
    // whatever the outcome.
    const char16_t* pszNom = pszGetNomChampPropriete(PROP_NOM);
    const CXYString sMontre = sLitValeurChamp(pszNom);
    EcritValeurChamp(pszNom, m_clInfoTable.sGetTexte(CInfoColonne::VALEUR_NOM));
    CXYString sNom;
    const int nCode = CFOngletGabaritTable::nVerifieNomElement(clElement, &sNom);
    if (nCode == DIALOGUE_VALIDE) {
        // The check hands back the name it accepted, which may differ from what the buffer held;
        // the buffer and NOM_TABLE both take it.
        m_clInfoTable.SetValeur(CInfoColonne::VALEUR_NOM, CAny(sNom.sGetChaine()));
        EcritValeurChamp(u"NOM_TABLE", sNom);
    }
    // The accepted name stays only when the page shows the table itself. A refused name leaves the
    // control as the user typed it.
    EcritValeurChamp(pszNom, m_nColonne == TABLE && nCode == DIALOGUE_VALIDE ? sNom : sMontre);
    if (psNom) *psNom = sNom;
    return nCode;
}

// Collects only what differs on the table itself; columns are counted by nGetNbModifsSpecifiques.
// SuitSourceParcourue looks for PROP_FICHIERPARCOURU in this list, so it has to be filled before
// that one runs.
bool CFOngletTable::bCollecteProprietes()
{
    m_tabProprietesModifiees.clear();
    m_tabValeursModifiees.clear();
    for (int i = 0; i < CInfoColonne::NB_VALEURS; ++i)
        if (const stPROPCONNUE* pst = pGetProprieteRang(i); pst && eGetEtat(i, nGetGenreTable()) != ETATPAGE_ABSENT)
            m_clInfoTable.ListeDifferences(i, pst->nId, m_clTable, m_tabProprietesModifiees, m_tabValeursModifiees);
    return !m_tabProprietesModifiees.empty();
}

// Compares the buffers' source columns, in order, with the columns the table has now. From A, B,
// C, both A, C and A, C, B count as a change. With the same columns in the same places, a
// reference for an index or another type of object is still one.
bool CFOngletTable::bStructureModifiee() const
{
    const std::vector<CEColonneDeTable*> tabElements = m_clTable.tabGetColonnes();
    return !std::ranges::equal(m_tabColonnes, tabElements, {}, [](const CPtrColonne& pst) {
        return pst->m_pclSource;
    }) || std::ranges::any_of(m_tabColonnes, [](const CPtrColonne& pst) {
        return pst->m_nReferenceIndice >= 0 || pst->nGetTypeObjet() != pst->m_nTypeElement;
    });
}

// Columns go with the source that their table browses; those of a query have nothing else to show.
void CFOngletTable::SuitSourceParcourue()
{
    // Goes on only for a table filled from a source that has just changed, or that the analysis
    // doesn't know as a file. A hierarchical table, or the lack of a link manager or of live data,
    // leaves the links as they are.
    const CXYString sSource = m_clInfoTable.sGetTexte(nRangPropriete(PROP_FICHIERPARCOURU));
    CGestionElementLiaison* pclGestion = pGetGestion();
    if (bTableHierarchique() || !m_clInfoTable.nGetEntier(nRangPropriete(PROP_ATTSOURCEREMPLISSAGE)) || !pclGestion ||
        !g_pclLiveData ||
        (!std::ranges::count(m_tabProprietesModifiees, PROP_FICHIERPARCOURU) && pclGestion->pGetAnalyse() &&
         pclGestion->pGetAnalyse()->pGetFichier(sSource)))
        return;
    const int nRang = nRangPropriete(PROP_LIENOB);
    for (const CPtrColonne& pst : m_tabColonnes) {
        const CXYString sAvant = pst->sGetTexte(nRang),
                        sSuivie = g_pclLiveData->sGetLiaisonDepuis(m_clTable, sSource, sAvant);
        // Only a link that really moves is written, so the other columns show no difference when
        // they are counted next.
        if (!(sSuivie == sAvant)) pst->SetValeur(nRang, CAny(sSuivie.sGetChaine()));
    }
}

// The result is no exact count: 0 when nothing differs, else NB_MODIFS_GROUPEES at the first
// difference found. The links are brought up to date first, because that can itself create
// differences in the columns.
int CFOngletTable::nGetNbModifsSpecifiques()
{
    SuitSourceParcourue();
    if (bStructureModifiee() || m_bSurEntetesEdites || CalculeModifie() || nCompteChangements())
        return NB_MODIFS_GROUPEES;
    // Pairs buffer and column by place, and uses the column without testing it. That holds only
    // because bStructureModifiee has just said that both lists match.
    for (int i = 0; i < nGetNbColonnes(); ++i)
        if (nCompteDifferences(*m_tabColonnes[i], i, *m_clTable.pGetColonneDeTable(i))) return NB_MODIFS_GROUPEES;
    return 0;
}

// Tells whether a column differs, not by how much: the search through the properties stops at the
// first rank that gives a difference. It has to look at whatever bAppliqueColonne writes, or a
// change would go unnoticed.
int CFOngletTable::nCompteDifferences(CInfoColonne& st, int nIndice, CEColonneDeTable& clColonne)
{
    // Fixed columns are the first ones: with a count of 2, places 0 and 1 are fixed and place 2
    // isn't.
    const bool bFixe = nIndice < m_clInfoTable.nGetEntier(CInfoColonne::VALEUR_COLONNESFIXES);
    const bool bSimple = clColonne.nGetTypeContenu() == CONTENU_SAISIE && !clColonne.nLitProp(PROP_TYPESAISIE) &&
                         !clColonne.nLitProp(PROP_MOTDEPASSE);
    // These follow from the place or from a choice made for all columns, so they are compared
    // apart from the buffer's own properties. A negative m_nMultiligne means that the columns
    // differ and leaves each as it is.
    if ((clColonne.nLitProp(PROP_ATTFIXEAGAUCHE) != 0) != bFixe || !(st.sGetNom() == clColonne.sGetNom()) ||
        (m_bLargeurNomsChoisie && clColonne.nLitProp(PROP_ATTLARGEURATTEDITION) != m_nLargeurNoms) ||
        (bSimple && m_nMultiligne >= 0 && (clColonne.nLitProp(PROP_MULTILIGNE) != 0) != (m_nMultiligne != 0)))
        return 1;
    std::vector<int> tabIds;
    CInfoChampBuff::CValeurs tabValeurs;
    const int nGenre = nGetGenreColonne(st);
    for (int i = 0; i < CInfoColonne::NB_VALEURS && tabIds.empty(); ++i)
        if (const stPROPCONNUE* pst = pGetProprieteRang(i);
            pst && st.bAValeur(i) && !std::ranges::count(A_PART, pst->nId) && eGetEtat(i, nGenre) != ETATPAGE_ABSENT)
            st.ListeDifferences(i, pst->nId, clColonne, tabIds, tabValeurs);
    for (const auto& [nId, tab] : st.m_tabHorsPage)
        CProprieteModifieur::CollecteModificationsValeurs(nId, clColonne, tab, tabIds, tabValeurs);
    return static_cast<int>(tabIds.size());
}

// ---- Applying -------------------------------------------------------------------------------------------------------

std::unique_ptr<CFoncUtil> CFOngletTable::pCreeModifColonnes()
{
    // Noted before any column changes, even when the structure stays the same:
    // bAppliqueModifsSpecifiques compares it with the room left afterwards.
    m_nResteAvant = nGetReste(m_clTable);
    if (!bStructureModifiee()) return nullptr;
    const std::vector<CEColonneDeTable*> tabElements = m_clTable.tabGetColonnes();
    std::vector<CDescriptionColonne> tabVoulues;
    for (const CPtrColonne& pst : m_tabColonnes) {
        // The reference is a serial number, which survives moves; the modification needs a place
        // in the new order. If the column numbered 7 is now third, nReference is 2. If that column
        // has been removed, the search fails and the new one is created without an index.
        const auto it = std::ranges::find_if(
            m_tabColonnes, [&](const CPtrColonne& p) { return p->nGetNumeroSerie() == pst->m_nReferenceIndice; });
        CDescriptionColonne st;
        st.nAnciennePosition = nPlacePartie(tabElements, pst->m_pclSource);
        st.sNom = pst->sGetNom();
        st.nTypeContenu = pst->nGetTypeObjet();
        st.bIndicee = pst->m_nReferenceIndice >= 0 && it != m_tabColonnes.end();
        st.nReference = st.bIndicee ? static_cast<int>(it - m_tabColonnes.begin()) : -1;
        tabVoulues.push_back(std::move(st));
    }
    return std::make_unique<CFoncColTable>(m_clTable, std::move(tabVoulues), m_clParties.tabGetSupprimees());
}

bool CFOngletTable::bAppliqueModifications()
{
    // The columns come first, here and in the group, and the breaks after them. With one
    // modification or none, no group is needed, and bAppliqueAvec may then receive a null pointer.
    std::unique_ptr<CFoncUtil> pclColonnes = pCreeModifColonnes(), pclRuptures = pCreeModifRuptures();
    if (!pclColonnes || !pclRuptures) return bAppliqueAvec(std::move(pclColonnes ? pclColonnes : pclRuptures));
    auto pclDeux = std::make_unique<CPileFoncUtilGrp>(u"");
    pclDeux->Empile(std::move(pclColonnes));
    pclDeux->Empile(std::move(pclRuptures));
    return bAppliqueAvec(std::move(pclDeux));
}

// Twice: some values bring others with them, which the column isn't to keep.
bool CFOngletTable::bAppliqueDifferences(CInfoChampBuff& clInfo, CEBase& clElement, int nGenre,
                                         std::span<const int> tabSeules)
{
    // The second pass compares with the element as the first one left it. If writing B also
    // altered A, A shows up again and gets its value back; if nothing moved, the pass has nothing
    // to write.
    constexpr int NB_PASSES = 2;
    for (int nPasse = 0; nPasse < NB_PASSES; ++nPasse) {
        std::vector<int> tabIds;
        CInfoChampBuff::CValeurs tabValeurs;
        for (int i = 0; i < CInfoColonne::NB_VALEURS; ++i) {
            const stPROPCONNUE* pst = pGetProprieteRang(i);
            if (!pst || !clInfo.bAValeur(i) || eGetEtat(i, nGenre) == ETATPAGE_ABSENT) continue;
            // An empty tabSeules means everything but A_PART and the link, which have their own
            // turn; otherwise only the listed properties are written.
            if (tabSeules.empty() ? !std::ranges::count(A_PART, pst->nId) && pst->nId != PROP_LIENOB
                                  : std::ranges::count(tabSeules, pst->nId) != 0)
                clInfo.ListeDifferences(i, pst->nId, clElement, tabIds, tabValeurs);
        }
        for (std::size_t i = 0; i < tabIds.size(); ++i)
            if (!bExecuteModification(
                    pCreeModifProp(clElement, tabIds[i], tabValeurs[i].clValeur, tabValeurs[i].nLangue)))
                return false;
    }
    return true;
}

bool CFOngletTable::bAppliqueColonne(CInfoColonne& st, int nIndice, CEColonneDeTable& clColonne)
{
    // Writes only a value that differs, so an unchanged property gives no modification and counts
    // as a success.
    const auto bEcrit = [&](int nId, int nValeur) {
        return clColonne.nLitProp(nId) == nValeur ||
               bExecuteModification(pCreeModifProp(clColonne, nId, CAny(nValeur), 0));
    };
    const int nTypeSaisie = nRangPropriete(PROP_TYPESAISIE), nMultiligne = nRangPropriete(PROP_MULTILIGNE);
    const bool bSaisie = clColonne.nGetTypeContenu() == CONTENU_SAISIE;
    // The type of input brings its own mask, so it comes first.
    if (bSaisie && !bEcrit(PROP_TYPESAISIE, st.nGetSousType())) return false;
    // The buffer takes what the column really holds now, so the general comparison below finds no
    // difference in the type and doesn't write it again.
    st.SetValeur(nTypeSaisie, clColonne.LitPropValeur(PROP_TYPESAISIE));
    if (bSaisie && !bEcrit(PROP_ATTEURO, st.nGetEntier(CInfoColonne::VALEUR_EURO))) return false;
    // Judged after the type has been written: a column that has just become plain text takes the
    // common multiline choice too.
    const bool bSimple = bSaisie && !clColonne.nLitProp(PROP_TYPESAISIE) && !clColonne.nLitProp(PROP_MOTDEPASSE);
    if (bSimple && m_nMultiligne >= 0) {
        // Without this, bAppliqueDifferences would find the column's former value in the buffer
        // and undo the common choice.
        if (st.bAValeur(nMultiligne)) st.SetValeur(nMultiligne, CAny(m_nMultiligne != 0));
        if (!bEcrit(PROP_MULTILIGNE, m_nMultiligne)) return false;
    }
    const int nGenre = nGetGenreColonne(st);
    if (!bAppliqueDifferences(st, clColonne, nGenre, {}) || !bAppliqueDifferences(st, clColonne, nGenre, LIAISON))
        return false;
    std::vector<int> tabIds;
    CInfoChampBuff::CValeurs tabValeurs;
    for (const auto& [nId, tab] : st.m_tabHorsPage)
        CProprieteModifieur::CollecteModificationsValeurs(nId, clColonne, tab, tabIds, tabValeurs);
    for (std::size_t i = 0; i < tabIds.size(); ++i)
        if (!bExecuteModification(pCreeModifProp(clColonne, tabIds[i], tabValeurs[i].clValeur, tabValeurs[i].nLangue)))
            return false;
    // A_PART keeps this out of the general comparison. A column with a new reference got its index
    // when it was created, and one whose buffer was never loaded has no value to write.
    if (st.m_bIndicee && st.m_nReferenceIndice < 0 && st.m_bChargee &&
        !bEcrit(PROP_ATTINDICE, st.nGetEntier(nRangPropriete(PROP_ATTINDICE))))
        return false;
    return (!m_bLargeurNomsChoisie || bEcrit(PROP_ATTLARGEURATTEDITION, m_nLargeurNoms)) &&
           bEcrit(PROP_ATTFIXEAGAUCHE, nIndice < m_clInfoTable.nGetEntier(CInfoColonne::VALEUR_COLONNESFIXES));
}

bool CFOngletTable::bEcritTextesSurEntetes()
{
    // The grid in the buffer holds the texts of all languages, while the table takes them one
    // language at a time. Texts that weren't edited, or a grid that can't be read, leave nothing
    // to write and count as a success.
    CGrilleSurEntete clGrille;
    if (!m_bSurEntetesEdites ||
        !clGrille.bLitGrilleSurEnteteValeur(m_clInfoTable.pGetValeur(nRangPropriete(PROP_ATTSURENTETE))))
        return true;
    return std::ranges::all_of(m_clModifieur.tabGetNumerosLangues(), [&](int nLangue) {
        CAny clTextes;
        clGrille.clGetTextesLangue(nLangue).EcritGrilleTextesValeur(clTextes);
        return bExecuteModification(pCreeModifProp(m_clTable, PROP_ATTSURENTETES, clTextes, nLangue));
    });
}

// By now the table has a column for each buffer, in the same order.
bool CFOngletTable::bAppliqueModifsSpecifiques()
{
    std::vector<std::pair<CEBase*, CXYString>> tabNoms;
    bool bNouvelles = false, bLargeurChoisie = false;
    // Widths are examined for all columns before any value is applied, since applying one column
    // could change the width of another.
    for (int i = 0; i < nGetNbColonnes(); ++i) {
        CInfoColonne& st = *m_tabColonnes[i];
        const CEColonneDeTable* pclColonne = m_clTable.pGetColonneDeTable(i);
        const bool bAjoutee = pclColonne != st.m_pclSource;
        const int nLargeur = nRangPropriete(PROP_LARGEURINITIALE);
        bNouvelles |= bAjoutee;
        // A column that was recreated, without being new to the user, keeps its width in the
        // buffer so that it is written to the new element.
        if (!pclColonne || (bAjoutee && !st.m_bNeuve)) continue;
        // An equal width is dropped from the buffer, so it isn't forced back later. On a column
        // that was already there, 80 against 120 means a chosen width, which rules out the
        // adjustment below.
        if (st.nGetEntier(nLargeur) == pclColonne->nGetLargeur())
            st.VideSlot(nLargeur); // the width may follow the data, the type, or another column
        else
            bLargeurChoisie |= !bAjoutee;
    }
    for (int i = 0; i < nGetNbColonnes(); ++i) {
        CInfoColonne& st = *m_tabColonnes[i];
        CEColonneDeTable* pclColonne = m_clTable.pGetColonneDeTable(i);
        if (!pclColonne || !bAppliqueColonne(st, i, *pclColonne)) return false;
        if (st.m_nReferenceIndice < 0 && !(pclColonne->sGetNom() == st.sGetNom()))
            tabNoms.emplace_back(pclColonne, st.sGetNom());
    }
    // Measured once the columns have their values. If 10 were left before and 70 after a removal,
    // room was freed and the anchored columns may share it, unless a width was chosen.
    const bool bLibere = !m_clParties.tabGetSupprimees().empty() && nGetReste(m_clTable) > m_nResteAvant;
    if (!bLargeurChoisie && (bNouvelles || bLibere) &&
        !bExecuteModification(std::make_unique<CAjusteColonnesAncrees>(m_clTable, m_nResteAvant)))
        return false;
    // The table's own properties wait until here because changing the columns alters them. Each
    // step runs only if the one before succeeded.
    return bAppliqueDifferences(m_clInfoTable, m_clTable, nGetGenreTable(), SELON_COLONNES) &&
           bEcritTextesSurEntetes() && bRenommeEnsemble(*this, std::move(tabNoms)) && bEcritRuptures();
}
