// The pages of the wizard for tables and combos, and what it makes of the element.

#include "wizards/controls/table_wizard.h"

#include "base/host/host_services.h"
#include "binding/tree/binding_manager.h"
#include "conversion/controls/control_successor.h"
#include "description/framework/tab_items.h"
#include "description/tabs/input/popup_window_list.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/combo_table_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "modifications/tables/column_widths.h"
#include "modifications/tables/columns.h"
#include "module/services/text_ids.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"
#include "view/document/window_document.h"
#include "wizards/controls/table_data_columns.h"
#include "wizards/pages/table_page.h"

#include <algorithm>
#include <numeric>

namespace {
// A table asks for other things than a combo; a combo with a table has columns for the members of an array, too.
class CFAssCombo final : public CFAssTable
{
public:
    static constexpr const char16_t* FENETRE = u"AssCombo";
    using CFAssTable::CFAssTable;
};
class CFAssComboTable final : public CFAssTable
{
public:
    static constexpr const char16_t* FENETRE = u"AssComboTable";
    using CFAssTable::CFAssTable;
};
// Three element types share one class for their logic. The two derived classes differ just in the
// window they open; the rest is decided at run time by m_bTable and bEstCombo.
const CClasseCreation<CFAssTable> s_clTable{TYPE_TABLE};
const CClasseCreation<CFAssCombo> s_clCombo{TYPE_COMBO};
const CClasseCreation<CFAssComboTable> s_clComboTable{TYPE_COMBOTABLE};

constexpr const char16_t *SAISIE = u"MODESAISIE", *ORIENTATION = u"VERTICAL_INV", *MEMOIRE = u"SELTYPEMEMOIRE",
                         *DEROULE = u"TYPEDEROULE", *DEROULE_MEMOIRE = u"TYPEDEROULE_MEM",
                         *GROUPE_DEROULE = u"GR_CHAMPDEROULE_MEM", *LIEN = u"ON_LIENOB";
constexpr int DEROULE_LISTE = 1, DEROULE_TABLE = 2;
// The orientation field holds 1 or 2, while the property behind it is zero for horizontal. Convert
// between them, as nInitDialogue and OnVertical do.
constexpr int LECTURE_SEULE = 1, VERTICALE = 1, HORIZONTALE = 2;

// The columns of a horizontal table lie, and its rows stand.
using namespace motstransposes;
constexpr stTEXTETRANSPOSE TEXTES_ORIENTATION[] = {
    {u"LIB_TITRE12", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"LIB_TEXTE12", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"Lib_InfoParamColonne", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"NombreCol", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"nColCourante", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"LargeurCol", LARGEUR, HAUTEUR, TEXTETRANSPOSE_LIBELLE},
    {u"NombreLig", LIGNE, COLONNE, TEXTETRANSPOSE_LIBELLE},
    {u"ATTMODESAISIE_", LIGNE, COLONNE, TEXTETRANSPOSE_LIBELLE},
    {u"ATTMODESELCOLONNE_", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
};
} // namespace

CFAssTable::CFAssTable(const stCREATIONONGLET& stCreation)
    : CFAssCreation(stCreation),
      m_bTable(stCreation.clElement.nGetTypeElement() == TYPE_TABLE),
      m_clTextesOrientation(TEXTES_ORIENTATION)
{
}

CKXDialog::tACTIONS CFAssTable::pGetTableActions()
{
    using C = CFAssTable;
    // Built at the first call and kept: the base class's actions joined with the handlers of this
    // class, found by the names on the left.
    static const CActions s_cl(CFAssCreation::pGetTableActions(), {{u"SAI", &C::OnAvecSaisie},
                                                                   {u"MODESAISIE", &C::OnModeSaisie},
                                                                   {u"NBCOL", &C::OnNombreColonnes},
                                                                   {u"TYPECOL", &C::OnTypeColonne},
                                                                   {u"VISIBLECOL", &C::OnVisibleColonne},
                                                                   {u"SELCOL", &C::OnSelectionColonne},
                                                                   {u"TITRECOL", &C::OnTitreColonne},
                                                                   {u"LARGEURCOL", &C::OnLargeurColonne},
                                                                   {u"VERTICAL", &C::OnVertical}});
    return s_cl;
}

CFImpOngletContenuAssistantTable* CFAssTable::pGetContenuTable() const
{
    // Null when the content tab is of another kind, so callers test the result before they use it.
    return dynamic_cast<CFImpOngletContenuAssistantTable*>(pGetContenu());
}

bool CFAssTable::bEstCombo() const { return m_pclElement->nGetTypeElement() == TYPE_COMBO; }

// ---- Opening --------------------------------------------------------------------------------------------------------

void CFAssTable::nInitDialogue()
{
    constexpr int UNE_LIGNE = 3;
    // These defaults go on the element ahead of the base initialisation, so whatever that reads
    // from the element already has them.
    if (m_bTable) {
        m_pclElement->bEcritProp(PROP_ATTMODESAISIE, UNE_LIGNE);
        m_pclElement->bEcritProp(PROP_ETATINITIAL, LECTURE_SEULE);
        if (m_pclOngletContenu) m_pclOngletContenu->InitialiseVolet();
        if (auto* pclContenu = pGetContenuTable())
            pclContenu->FixeModeCoche(CTableRubMultiElementLiaison::COCHE_TOUTES);
    }
    CFAssCreation::nInitDialogue();
    if (!m_bTable) RemplitListeFenetresPopup(pszGetNomChampPropriete(PROP_ATTFENETREPOPUP), pGetObjetFenetre());

    m_clTypes.Remplit(m_bTable ? 0u : unsigned{TYPECOLONNE_LISTECOMBO}, true, pGetFiltreFonc());
    nTableAjoute(u"TABLEV", u"");
    // A combo needs just the one grid. What follows deals with orientation and selection, which
    // are a table's matters.
    if (!m_bTable) return OnAvecSaisie();
    nTableAjoute(u"TABLEH", u"");
    // OnVertical reads the orientation back from this field, so the field must be filled from the
    // property first.
    EcritValeurChampEntier(ORIENTATION, nGetPropriete(PROP_VERTICAL) ? VERTICALE : HORIZONTALE);
    OnVertical();
    for (const int nId : {PROP_ATTMODESELCOLONNE, PROP_ATTMODESELCELLULE})
        AfficheMasqueChampSiExiste(pszGetNomChampPropriete(nId), !bMobile());
    AjouteMajUI<&CFAssTable::MajEtatSelectionCellule>(pszGetNomChampPropriete(PROP_ATTMODESELCELLULE));
    MarqueOptions();
    MetAJourUIChamp();
}

void CFAssTable::MajEtatSelectionCellule(CKXDialUICmd& clCommande)
{
    DefinitEtatActivation(clCommande, !bRemplissageAccesDirect(), TEXTE_SANSACCESDIRECT);
}

// What the project's targets don't have is marked, or left out.
void CFAssTable::MarqueOptions()
{
    IFilterFoncEd* pclFiltre = pGetFiltreFonc();
    if (!pclFiltre) return;
    CFilterFoncGenContextFen clContexte(pGetObjetFenetre(), m_pclElement);
    if (bFiltreAccepteFonc(pclFiltre, TYPE_TABLE, PROP_ETATINITIAL, &clContexte))
        for (const auto& [nLigne, nValeur] : {std::pair(1, 1), {2, 0}})
            nColoreLigneFiltre(
                pclFiltre->GetValeurPropAttDispo(PROP_ETATINITIAL, TYPE_TABLE, CAny(nValeur), &clContexte), SAISIE,
                nLigne);
    const char16_t* pszCascade = pszGetNomChampPropriete(PROP_ATTSAISIECASCADE);
    CFilterFoncGenContextFen clFenetre(pGetObjetFenetre(), nullptr);
    // The cascade option disappears only for a mobile window whose filter answers with a plain no;
    // with another verdict it stays as it is.
    if (bMobile() && pclFiltre->GetPropAttDispo(PROP_ATTSAISIECASCADE, TYPE_TABLE, &clFenetre).dwVerdict == DISPO_NON)
        AfficheMasqueChampSiExiste(pszCascade, false);
}

void CFAssTable::Annule()
{
    constexpr UINT ABANDON = 6540;
    // With one column or none there is little to lose and no question is asked. Answering no
    // returns before the base class cancels.
    if (m_tabColonnes.size() > 1 && nMessageHote(pHandleFenetre(), ABANDON, MB_YESNO | MB_ICONQUESTION) == IDNO) return;
    CFAssCreation::Annule();
}

// ---- Options --------------------------------------------------------------------------------------------------------

void CFAssTable::OnAvecSaisie()
{
    // A combo that drops a table leaves here, with its assisted input as it was.
    if (!bEstCombo()) return;
    const bool bSaisie = nGetPropriete(PROP_ATTAVECSAISIE);
    SetProprieteEntier(PROP_ATTSAISIEASSISTE, bSaisie);
    const char16_t* pszAssiste = pszGetNomChampPropriete(PROP_ATTSAISIEASSISTE);
    // Both branches of the conditional must be void, hence the cast on the second.
    bSaisie ? CFOngletBase::ActiveChamp(pszAssiste) : static_cast<void>(DesactiveChamp(pszAssiste));
}

void CFAssTable::OnModeSaisie()
{
    // Any choice but 1 counts as input, and is stored as 0.
    const bool bSaisie = nLitValeurChamp(SAISIE) != LECTURE_SEULE;
    SetProprieteEntier(PROP_ETATINITIAL, bSaisie ? 0 : LECTURE_SEULE);
    ActiveDesactiveChampSiExiste(pszGetNomChampPropriete(PROP_ATTSAISIECASCADE), bSaisie);
    // Locking makes sense for rows that can be edited and come from a source, so it needs both
    // conditions.
    ActiveDesactiveChampSiExiste(pszGetNomChampPropriete(PROP_ATTAVECBLOCAGE), bSaisie && !bSansSource());
}

// A combo has no orientation of its own and counts as vertical.
bool CFAssTable::bVerticale() { return !m_bTable || nGetPropriete(PROP_VERTICAL); }

void CFAssTable::OnVertical()
{
    // Any value but HORIZONTALE counts as vertical, an unset field included.
    const bool bVertical = nLitValeurChamp(ORIENTATION) != HORIZONTALE;
    FixeOrientation(bVertical);
    m_clTextesOrientation.Applique(2, bVertical);
    for (const char16_t* psz : {u"TABLEV", u"Lib_InfoClicColonne", u"IMG_Verticale"})
        AfficheMasqueChamp(psz, bVertical);
    for (const char16_t* psz : {u"TABLEH", u"Lib_InfoClicLigne", u"IMG_Horizontale"})
        AfficheMasqueChamp(psz, !bVertical);
    // Shown again last, once the grid for the new orientation is the visible one. A current column
    // of 0 means that there is none to show.
    if (const int n = nColonneCourante()) MontreColonne(n);
}

// ---- Pages ----------------------------------------------------------------------------------------------------------

int CFAssTable::nPageAvantOptions()
{
    // The way back from the options must retrace the way that led there, so the tests follow the
    // choices made on the earlier pages. With a link page, its choice 1 leads to the item's page
    // and another choice to the link page itself.
    const int nLien = bPageLien() ? (nLitValeurChamp(LIEN) == 1 ? PAGE_LIEN_RUBRIQUE : PAGE_LIEN) : PAGE_SOURCE;
    if (m_bVariable) {
        // A plain combo went through the page of the stored member and returns to it. The others
        // skipped that page, so they go to where the base class would go back from it.
        const int nPage = CFAssCreation::MajNavigationPage(PAGE_VARIABLE_MEMORISEE, false);
        return bEstCombo() ? int{PAGE_VARIABLE_MEMORISEE} : nPage;
    }
    if (nGetMemoire() == MEMOIRE_AUTRE) return nLien;
    if (!bModeleDisponible()) return PAGE_SOURCE;
    if (bSansSource()) return nLien;
    if (!m_bTable) return nLien;
    return bPageRubriques() ? PAGE_PARCOURUE : PAGE_AFFICHEE;
}

int CFAssTable::MajNavigationPage(int nPage, bool bAvant)
{
    // Cases that return settle the way themselves; those that break hand over to the base class at
    // the end.
    switch (nPage) {
    case PAGE_SOURCE:
        if (bAvant && !m_bTable) {
            const char16_t* pszPopups = pszGetNomChampPropriete(PROP_ATTFENETREPOPUP);
            const bool bPopup = nGetMemoire() == MEMOIRE_AUTRE;
            // A popup window needs a choice, so the first line is selected when none is. Without a
            // popup the selection is cleared, so that no window stays chosen from an earlier
            // visit.
            if (bPopup && nListeSelectionN(pszPopups, 1) <= 0) nListeSelectionne(pszPopups, 1);
            if (!bPopup) nListeDeselectionne(pszPopups);
            if (bPopup) EcritValeurChampEntier(DEROULE, DEROULE_LISTE);
        }
        break;
    case PAGE_AFFICHEE:
        if (bAvant) {
            const int nColonnes = pGetContenuTable() ? pGetContenuTable()->nColonnesCochees() : 0;
            // At least one column must be ticked to go on. A missing content tab counts as none.
            if (nColonnes == 0) return PAGE_RESTE;
            // The number of ticks decides what the combo drops: one gives a list, two or more a
            // table. ValideCreation reads this field to choose the element's type.
            if (!m_bTable) EcritValeurChampEntier(DEROULE, nColonnes > 1 ? DEROULE_TABLE : DEROULE_LISTE);
            if (m_bTable && !bPageRubriques()) return PAGE_OPTIONS;
        }
        break;
    case PAGE_PARCOURUE:
        if (bAvant && m_bTable) return PAGE_OPTIONS;
        break;
    case PAGE_OPTIONS:
        if (!bAvant) return nPageAvantOptions();
        if (nGetMemoire() == MEMOIRE_AUTRE) return PAGE_POPUP;
        if (m_bTable) return PAGE_ORIENTATION;
        if (!bSansSource()) return PAGE_FIN;
        // Without a source the choice was made in another field. It is copied because
        // ValideCreation looks at DEROULE alone.
        EcritValeurChampEntier(DEROULE, nLitValeurChamp(DEROULE_MEMOIRE));
        return nLitValeurChamp(DEROULE) == DEROULE_LISTE ? int{PAGE_CONTENU} : int{PAGE_COLONNES};
    case PAGE_CONTENU:
    case PAGE_POPUP:
        return bAvant ? PAGE_FIN : PAGE_OPTIONS;
    case PAGE_COLONNES:
        return bAvant ? int{PAGE_FIN} : m_bTable ? int{PAGE_ORIENTATION} : int{PAGE_OPTIONS};
    case PAGE_ORIENTATION:
        // A table without a source still has its columns to describe after this page; one with a
        // source took them from its ticks and is done.
        return !bAvant ? int{PAGE_OPTIONS} : bSansSource() ? int{PAGE_COLONNES} : int{PAGE_FIN};
    case PAGE_VARIABLE: {
        const int n = CFAssCreation::MajNavigationPage(nPage, bAvant);
        // Only the step to the stored member's page is diverted, since that page is for plain
        // combos; other answers of the base class stand.
        return bAvant && n == PAGE_VARIABLE_MEMORISEE && !bEstCombo() ? int{PAGE_OPTIONS} : n;
    }
    case PAGE_VARIABLE_AFFICHEE:
        if (!bEstCombo()) return bAvant ? PAGE_OPTIONS : PAGE_VARIABLE;
        break;
    }
    return CFAssCreation::MajNavigationPage(nPage, bAvant);
}

void CFAssTable::InitPageLiaison(int nPage, bool bAvant)
{
    // Read before the base class call, so that a visit counted there cannot hide that this is the
    // first.
    const bool bPremiere = nGetVisites(nPage) == 0;
    CFAssCreation::InitPageLiaison(nPage, bAvant);
    const bool bPopup = nGetMemoire() == MEMOIRE_AUTRE;
    switch (nPage) {
    case PAGE_SOURCE:
        // For a table the filter is left null here, so these marks are made for combos alone.
        if (IFilterFoncEd* pclFiltre = m_bTable ? nullptr : pGetFiltreFonc()) {
            CFilterFoncGenContextFen clContexte(pGetObjetFenetre(), m_pclElement);
            nColoreLigneFiltre(pclFiltre->GetPropAttDispo(PROP_ATTFENETREPOPUP, TYPE_COMBO, &clContexte), MEMOIRE,
                               MEMOIRE_AUTRE);
            nColoreLigneFiltre(pclFiltre->GetChampDispo(TYPE_COMBOTABLE, &clContexte), DEROULE_MEMOIRE, DEROULE_TABLE);
        }
        break;
    case PAGE_OPTIONS:
        if (m_bTable) {
            // A table on a variable is read-only. The field is set before OnModeSaisie, which
            // carries it over to the property and to the options that depend on it.
            if (m_bVariable) EcritValeurChampEntier(SAISIE, LECTURE_SEULE);
            AfficheMasqueChampSiExiste(pszGetNomChampPropriete(PROP_ATTAVECBLOCAGE), !m_bVariable);
            OnModeSaisie();
            break;
        }
        // The two fields for what is dropped exclude each other: the group shows without a source,
        // the other field with one. A popup hides the first and a variable the second.
        AfficheMasqueChamp(GROUPE_DEROULE, bSansSource() && !bPopup);
        AfficheMasqueChamp(DEROULE, !bSansSource() && !m_bVariable);
        ActiveDesactiveChampSiExiste(pszGetNomChampPropriete(PROP_TRIEE), !bPopup);
        break;
    case PAGE_COLONNES:
        // The starting grid is given once, and only while no columns are shown, so coming back to
        // the page keeps what the user described.
        if (m_nColonnesMontrees > 0 || !bPremiere) break;
        EcritValeurChampEntier(u"NombreLig", m_nLignes);
        EcritValeurChampEntier(u"NombreCol", 2);
        // Takes the 2 from the field just written, so the field must come first; then the first
        // column can be shown.
        OnNombreColonnes();
        MontreColonne(1);
        break;
    }
}

bool CFAssTable::bTerminerAutorise(int nPage)
{
    // On the source page the wizard may end early only if there is nothing further to choose from:
    // no model, no data element and no variable. Elsewhere just PAGE_VARIABLE forbids it.
    if (nPage == PAGE_SOURCE) return !bModeleDisponible() && !bExisteElementDonnees() && !m_bVariable;
    return nPage != PAGE_VARIABLE;
}

// ---- What was chosen ------------------------------------------------------------------------------------------------

// A list and a table are dropped by combos of different types.
void CFAssTable::ChoisitTypeCombo(bool bTable)
{
    const int nType = bTable ? TYPE_COMBOTABLE : TYPE_COMBO;
    if (m_pclElement->nGetTypeElement() == nType) return;
    // If no successor can be made, the element keeps its present type. Otherwise it is replaced,
    // so don't hold on to a pointer to the former one across this call.
    if (stSUCCESSION st(*m_pclElement, nType); bCreeSuccesseur(st)) RemplaceElement(std::move(st.pclNouveau));
}

void CFAssTable::ValideCreation()
{
    CFAssCreation::ValideCreation();
    if (m_bTable) return;
    // True for a path that leads to an element of language type 16 or 110. An empty path, a
    // missing manager or an unknown element gives false.
    const auto bUnicode = [this](const CXYString& sChemin) {
        constexpr int TEXTE_UNICODE = 16, MEMO_UNICODE = 110;
        auto* pclGestion = dynamic_cast<CGestionElementLiaison*>(pGetGestionElementLiaison());
        const CPtrElementLiaison cl =
            pclGestion && !sChemin.bEstVide() ? pclGestion->pChercheElement(sChemin) : nullptr;
        return cl && (cl->nGetType() == TEXTE_UNICODE || cl->nGetType() == MEMO_UNICODE);
    };
    if (m_bVariable) {
        if (!bSansSource()) SetProprieteEntier(PROP_PROPUNICODE, bUnicode(sGetPropriete(PROP_RUBRIQUEAFFICHEE)));
        // With a variable the type is left alone: the return comes before ChoisitTypeCombo.
        return;
    }
    const bool bListe = nLitValeurChamp(DEROULE) == DEROULE_LISTE;
    if (bListe) {
        std::vector<CXYString> tabChemins;
        if (!bSansSource() && pGetContenuTable()) pGetContenuTable()->GetColonnesCochees(tabChemins);
        // A list shows a single item, so the first ticked one is taken. With no source or no tick
        // the path is empty, and the displayed item is cleared with it.
        const CXYString sChemin = tabChemins.empty() ? CXYString() : tabChemins.front();
        SetProprieteEntier(PROP_PROPUNICODE, bUnicode(sChemin));
        // A path that begins with a colon is kept whole; of another just the part behind the last
        // dot is stored: CLIENT.NAME becomes NAME.
        SetProprieteTexte(PROP_RUBRIQUEAFFICHEE, sChemin.nCherche(u":") == 0 ? sChemin : sApresDernierPoint(sChemin));
    }
    // The type changes last, once the properties are on the element that the successor is made
    // from.
    ChoisitTypeCombo(!bListe);
}

bool CFAssTable::bLitChoixComplementaires()
{
    CFImpOngletContenuAssistantTable* pclContenu = pGetContenuTable();
    // Cleared first because bCreationComplementaire and bCreeColonnes take an empty list to mean
    // that the columns were typed in by hand.
    m_tabChemins.clear();
    if (bEstCombo()) return true;
    if (!bSansSource() && !sGetPropriete(PROP_FICHIERPARCOURU).bEstVide() && pclContenu) {
        m_bVariable ? pclContenu->GetColonnesVariables(m_tabChemins) : pclContenu->GetColonnesCochees(m_tabChemins);
        // Titles and paths are matched by position when the columns are made, so both lists have
        // to come from the same ticks in the same order.
        pclContenu->GetColonnesCochees(m_tabTitres, u"Libelle");
        return !m_tabChemins.empty();
    }
    if (m_nColonnesMontrees == 0) {
        // With no column described, a vertical table is refused, while a horizontal one gets a
        // single input column to begin with.
        if (bVerticale()) return false;
        AjouteColonneSaisie();
        m_nColonnesMontrees = 1;
    }
    // Kept from 1 to 1000, so 0 becomes 1 and 5000 becomes 1000. The table's length is worked out
    // from it.
    m_nLignes = std::clamp(nLitValeurChamp(u"NombreLig"), 1, 1000);
    return true;
}

// ---- The element in its window --------------------------------------------------------------------------------------

CEChampTableBase* CFAssTable::pGetTable() const
{
    // A combo that drops a table holds that table inside; otherwise the element itself is asked to
    // be one.
    if (auto* pclCombo = dynamic_cast<CEChampComboTable*>(m_pclElement)) return &pclCombo->clGetTable();
    return m_pclElement->pCastCEChampTableBase();
}

bool CFAssTable::bCreationComplementaire()
{
    constexpr int HAUTEUR_CASE = 40;
    CEChampTableBase* pclTable = pGetTable();
    // Having no table to fill is no failure: a plain combo is complete at this point.
    if (!pclTable || !m_pclDocument) return true;
    CEChampTableBase& clTable = *pclTable;
    if (!clTable.bSensVertical()) {
        for (const auto& [nId, n] :
             {std::pair(PROP_ATTMODEASCVERT, 1), {PROP_ATTMODEASCHORIZ, 0}, {PROP_ATTREDIMLIGNE, 1}})
            clTable.bEcritProp(nId, n);
        clTable.FixeHauteurLigneTotale(HAUTEUR_CASE, true);
        clTable.FixeHauteurTitre(2 * HAUTEUR_CASE);
    }
    // Rows typed by hand give a length: 5 rows of 30 with 40 outside them make 190. With data it
    // stays 0, which tells AjusteTaille to keep the present size.
    const int nLongueur = m_tabChemins.empty() ? m_nLignes * clTable.nGetHauteurLigneTotale(true) +
                                                     (m_bTable ? clTable.nGetHauteurHorsLignes() : 0)
                                               : 0;
    if (!bCreeColonnes(clTable)) return false;
    if (!clTable.bSensVertical()) {
        // Records lie side by side: each is as wide as the widest of its values, within reason.
        constexpr LONG LARGEUR_MAX = 160, MARGE = 10;
        LONG nLarge = 0;
        SIZE taille;
        // Needs the new columns to be there, as it measures their contents. A widest value of 60
        // gives 70, which widens the records but leaves the title at 80; one of 200 is cut to 160
        // for both.
        for (const CEColonneDeTable* pcl : clTable.tabGetColonnes())
            if (pcl->pGetObjetAssocie()->bGetTailleContenu(taille)) nLarge = std::max(nLarge, taille.cx + MARGE);
        nLarge = std::min(nLarge, LARGEUR_MAX);
        if (nLarge > HAUTEUR_CASE) clTable.FixeHauteurLigneTotale(nLarge, true);
        if (nLarge > 2 * HAUTEUR_CASE) clTable.FixeHauteurTitre(nLarge);
        // Must follow bCreeColonnes, which may have named a variable column.
        clTable.bEcritProp(PROP_ATTCOLONNEVARIABLE, 0); // no line grows with the table
    }
    AjusteTaille(clTable, nLongueur);
    return true;
}

// In place of those that every new table begins with.
bool CFAssTable::bCreeColonnes(CEChampTableBase& clTable)
{
    // A copy, taken before the new columns join the table, so that just these are removed further
    // down.
    const std::vector<CEColonneDeTable*> tabAvant = clTable.tabGetColonnes();
    auto* pclGestion = dynamic_cast<CGestionElementLiaison*>(pGetGestionElementLiaison());
    const bool bDonnees = !m_tabChemins.empty() && pclGestion;
    const auto bCree = [&] {
        if (!bDonnees) return bCreeColonnesSaisies(clTable);
        if (m_bVariable)
            return bAjouteColonnesMembres(*m_pclDocument, *m_pclElement, clTable, *pclGestion, m_tabChemins);
        return bAjouteColonnesRubriques(*m_pclDocument, *m_pclElement, clTable, *pclGestion, pGetFiltreFonc(),
                                        m_tabChemins, m_tabTitres);
    };
    if (!bCree()) return false;
    // If no column was added, the counts are equal and the first ones stay, so the table is not
    // left empty. The new ones go in first for the same reason.
    if (clTable.nGetNbColonnes() > std::ssize(tabAvant))
        for (CEColonneDeTable* pcl : tabAvant)
            if (!m_pclDocument->bExecuteFoncUtilSansContexte(std::make_unique<CFoncColonneSupprime>(*pcl, true),
                                                             nullptr))
                return false;
    // Asked after the removal, so that column 0 is one of the new ones if any were made.
    if (!m_bTable && clTable.nGetNbColonnes())
        m_pclElement->bEcritProp(PROP_ATTNOMCOLRETOUR, clTable.pGetColonneDeTable(0)->sGetNom());
    if (!bDonnees) return true;
    // With a variable, bAjouteColonnesMembres has chosen this column already and must not be
    // overruled.
    if (!m_bVariable) m_pclElement->bEcritProp(PROP_ATTCOLONNEVARIABLE, clTable.nGetNumeroColonneTexte());
    EcritCodeParcours(*m_pclDocument, *m_pclElement);
    clTable.AjusteColonnesAuContenu();
    return true;
}

bool CFAssTable::bCreeColonnesSaisies(CEChampTableBase& clTable)
{
    bool bVariable = false;
    // The list may hold more columns than are shown; those beyond the count are passed over. It
    // must hold at least that many.
    for (int i = 0; i < m_nColonnesMontrees; ++i) {
        const CInfoColonne& clInfo = *m_tabColonnes[i];
        CEBase* pclColonne =
            pAjouteColonne(*m_pclDocument, clTable, clInfo.nGetTypeObjet(), clInfo.nGetSousType(), clInfo.sGetNom());
        if (!pclColonne) return false;
        EcritColonne(clInfo, *pclColonne);
        // The first input column of subtype 0 becomes the variable one, counted from 1. A combo
        // gets none here.
        if (!m_bTable || bVariable || clInfo.nGetTypeObjet() != CONTENU_SAISIE || clInfo.nGetSousType() != 0) continue;
        m_pclElement->bEcritProp(PROP_ATTCOLONNEVARIABLE, clTable.nIndiceColonne(pclColonne) + 1);
        bVariable = true;
    }
    return true;
}

using tLARGEURS = std::vector<std::pair<CEColonneDeTable*, int>>;

static tLARGEURS tabGetLargeurs(const CEChampTableBase& clTable)
{
    tLARGEURS tab;
    // Hidden columns take no room and are left out. The pairs hold plain pointers, so use them
    // only while the columns exist.
    for (CEColonneDeTable* pcl : clTable.tabGetColonnes())
        if (pcl->nLitProp(PROP_VISIBLEINITIAL)) tab.emplace_back(pcl, pcl->nGetLargeur());
    return tab;
}

// Where columns had to follow a table that became narrower, all give way, not only the one that is anchored.
static void RetrecitColonnes(CEChampTableBase& clTable, const tLARGEURS& tabAvant)
{
    const tLARGEURS tabApres = tabGetLargeurs(clTable);
    const auto nTotal = [](const tLARGEURS& tab) {
        return std::accumulate(tab.begin(), tab.end(), 0, [](int n, const auto& paire) { return n + paire.second; });
    };
    int nTrop = 0, nHauteur = 0;
    // Equal lists mean that the resize did not touch the columns, and then there is nothing to
    // share out.
    if (tabApres == tabAvant || !clTable.bGetTailleContenu(nTrop, nHauteur)) return;
    const int nAvant = nTotal(tabAvant), nPlace = nTotal(tabApres) - nTrop;
    // Leaves when there is no room to share or no need to shrink. It also keeps a former total of
    // 0 from reaching the division.
    if (nPlace <= 0 || nPlace >= nAvant) return;
    // Shares out by the former widths: 100 and 200 with room for 240 become 80 and 160. Division
    // rounds down, so the sum cannot exceed the room.
    for (const auto& [pcl, nLargeur] : tabAvant) pcl->EcritLargeur(nLargeur * nPlace / nAvant);
    clTable.AppliquePosition(false);
}

// As long as its rows, and no larger than what it stands in. What a combo drops is wider than the combo.
void CFAssTable::AjusteTaille(CEChampTableBase& clTable, int nLongueur)
{
    constexpr LONG MARGE = 8;
    const SIZE tailleAvant = m_pclElement->GetTaille();
    const POINT pt = m_pclElement->GetPosition();
    SIZE taille = tailleAvant;
    // The rows' length goes to the height of a vertical table and to the width of a horizontal
    // one. A combo keeps its size.
    if (m_bTable && nLongueur) (clTable.bSensVertical() ? taille.cy : taille.cx) = nLongueur;
    RECT rc{};
    const CEBase* pclParent = m_pclElement->pGetParentBase();
    if (pclParent && pclParent->bGetRectClient(rc) && !IsRectEmpty(&rc)) {
        // The control only grows as far as the edge.
        taille = {std::min(taille.cx, std::max(tailleAvant.cx, rc.right - MARGE - pt.x)),
                  std::min(taille.cy, std::max(tailleAvant.cy, rc.bottom - MARGE - pt.y))};
        // A second limit, whatever the position: a control 600 wide in a parent of 400 comes down
        // to 384.
        taille = {std::min(taille.cx, rc.nLargeur() - 2 * MARGE), std::min(taille.cy, rc.nHauteur() - 2 * MARGE)};
    }
    if (taille != m_pclElement->GetTaille()) {
        // Measured before the resize, because RetrecitColonnes compares these widths with the ones
        // after it.
        const tLARGEURS tabLargeurs = tabGetLargeurs(clTable);
        m_pclElement->ModifieTaille(taille, true);
        if (m_bTable && clTable.bSensVertical() && taille.cx < tailleAvant.cx) RetrecitColonnes(clTable, tabLargeurs);
    }
    if (m_bTable) {
        if (!clTable.bSensVertical()) return;
        m_pclDocument->bExecuteFoncUtilSansContexte( // the anchored one takes the rest
            std::make_unique<CAjusteColonnesAncrees>(clTable, 0), nullptr);
        return;
    }
    int nLargeur = 0;
    for (const CEColonneDeTable* pcl : clTable.tabGetColonnes()) nLargeur += pcl->nGetLargeur();
    if (nLargeur > m_pclElement->GetRectInterne().nLargeur()) m_pclElement->bEcritProp(PROP_ATTLARGDEROULEPERSO, 1);
    // A first width, at least one more than the combo's, so that the table is laid out before its
    // remainder is measured.
    m_pclElement->bEcritProp(PROP_ATTLARGEURDEROULE, std::max<int>(nLargeur, taille.cx + 1));
    // A negative remainder is what the columns lack: -6 adds 6 to the table's width in the second
    // write, while a positive one adds nothing.
    const int nCadre = std::max(0, -nGetReste(clTable)); // which the columns leave room for
    m_pclElement->bEcritProp(PROP_ATTLARGEURDEROULE, static_cast<int>(clTable.GetTaille().cx) + nCadre);
    m_pclElement->bEcritProp(PROP_ATTHAUTEURDEROULE, 0);
}
