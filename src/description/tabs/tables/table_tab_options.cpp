// Options of a table and its columns that depend on each other, and those with dialogs of their own.

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "binding/dialogs/detail_line_dialog.h"
#include "binding/model/detail_line_link.h"
#include "binding/model/row_sources.h"
#include "binding/tree/binding_manager.h"
#include "description/framework/tab_items.h"
#include "description/masks/date_calendar.h"
#include "description/tabs/tables/table_tab.h"
#include "dialogs/arrange/column_anchoring_popup.h"
#include "dialogs/controls/currency_options_dialog.h"
#include "dialogs/controls/multilingual_text_editor.h"
#include "dialogs/pictures/image_display_options.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/tables/header_cells_dialog.h"
#include "elements/containers/tables/column_header_texts.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/window/window_element.h"
#include "modifications/tables/table_direction.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/table_cells.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
// These are stored values of PROP_ATTMODESAISIE. Controls number their options one lower, as
// AppliqueCompatible shows with the value 5 for option 4, so the value 4 for several rows is
// option 3 in OnAscenseurProportionnel.
constexpr int SELECTION_SIMPLE = 3, SELECTION_MULTIPLE = 4;
constexpr const char16_t* DETAIL_LIE = u"LIAISONDETAILLIGNE_ACTIF";
} // namespace

// ---- Numbers of columns ---------------------------------------------------------------------------------------------

void CFOngletTable::BorneEntier(int nId, int nMin)
{
    // The lower bound is capped by the number of columns because std::clamp needs its low bound
    // not to exceed its high one. With nMin 1 and no column both bounds are 0 and the result is 0.
    // With five columns, 7 becomes 5.
    const int n = nGetPropriete(nId), nBorne = std::clamp(n, std::min(nMin, nGetNbColonnes()), nGetNbColonnes());
    // A number that was in range is not written again.
    if (n != nBorne) SetProprieteEntier(nId, nBorne);
}

void CFOngletTable::OnColonneAncree()
{
    // The number is bounded first, since RemplitAncrage reads it for the summary written next.
    // Zero is accepted here, while OnColonneArbre asks for at least column 1 as soon as there is
    // one.
    BorneEntier(PROP_ATTCOLONNEVARIABLE, 0);
    MajResumeAncrage();
}
void CFOngletTable::OnColonneArbre() { BorneEntier(PROP_ATTCOLONNETV, 1); }

void CFOngletTable::OnColonnesFixes()
{
    // COLONNEFIXE is read and written by its name because it belongs to no property: LitPage
    // stores it apart, under VALEUR_COLONNESFIXES. Zero fixed columns is valid, and so is fixing
    // them all.
    const int n = nLitValeurChamp(u"COLONNEFIXE"), nBorne = std::clamp(n, 0, nGetNbColonnes());
    if (n != nBorne) EcritValeurChampEntier(u"COLONNEFIXE", nBorne);
}

// ---- Columns --------------------------------------------------------------------------------------------------------

// Searching by the title sorts the column, where the whole table is at hand.
void CFOngletTable::OnRecherche()
{
    // Together with OnTriable this keeps one rule: a column that can be searched can also be
    // sorted. Turning on the search turns on sorting, and turning off sorting turns off the
    // search. Without a proportional scroll bar neither touches the other.
    if (m_nColonne != TABLE && bOptionTable(PROP_ATTASCENSEURPROP, true) && nGetPropriete(PROP_ATTCOLRECHERCHE))
        SetProprieteEntier(PROP_TRIABLE, 1);
    MajBoutonTri();
}

void CFOngletTable::OnTriable()
{
    // The opposite half of the rule in OnRecherche: a column that is no longer sortable loses its
    // search, so the two never contradict each other.
    if (bOptionTable(PROP_ATTASCENSEURPROP, true) && !nGetPropriete(PROP_TRIABLE))
        SetProprieteEntier(PROP_ATTCOLRECHERCHE, 0);
    MajBoutonTri();
}

void CFOngletTable::OuvreOptionTri()
{
    // The dialog belongs to the base class. The button is brought up to date afterwards, whatever
    // the outcome.
    CFOngletGabaritTable::OuvreOptionTri();
    MajBoutonTri();
}

void CFOngletTable::MajBoutonTri()
{
    // The base class goes first so that the state of BTN_TRI set below is the one that lasts.
    CFOngletGabaritTable::MajBoutonTri();
    if (!::bChampExiste(u"BTN_TRI") || m_nColonne == TABLE) return;
    // The property alone is not enough: its control must be active too. A column marked sortable
    // whose control is greyed leaves the button inactive.
    const bool bTriable = nGetPropriete(PROP_TRIABLE) && bChampActif(pszGetNomChampPropriete(PROP_TRIABLE));
    ActiveDesactiveChamp(u"BTN_TRI", bTriable && nValeurTable(PROP_ATTSOURCEREMPLISSAGE) != SOURCE_FICHIERDIRECT);
}

void CFOngletTable::OnLargeurDeroulee()
{
    const char16_t* pszLargeur = pszGetNomChampPropriete(PROP_ATTLARGEURDEROULE);
    if (!::bChampExiste(pszLargeur)) return;
    // Only a width of the user's own can be typed. CompletePageColonne calls this as well, once
    // the page is filled, so that the control starts in the right state.
    if (nGetPropriete(PROP_ATTLARGDEROULEPERSO))
        ActiveChamp(pszLargeur);
    else
        DesactiveChamp(pszLargeur);
}

void CFOngletTable::OnVisible()
{
    if (m_nColonne != TABLE) MajNumeros();
}

void CFOngletTable::OnOptionImage()
{
    constexpr UINT TEXTE_IMAGEACTIVE = 4337;
    bEditeOptionsImage(TEXTE_IMAGEACTIVE, PROP_ATTOPTIONIMAGE, OPTIMAGE_TOUT);
}

void CFOngletTable::OnMultiligne()
{
    // A password is always a single line, so choosing several lines clears it, and going back to
    // one line clears the vertical scroll bar. The properties are set before MajMultiligne because
    // it reads them, the password among them, to enable controls.
    const bool bMultiligne = nGetPropriete(PROP_MULTILIGNE) != 0;
    SetProprieteEntier(PROP_ATTDEFILEMENTV, bMultiligne);
    if (bMultiligne)
        SetProprieteEntier(PROP_MOTDEPASSE, 0);
    else
        SetProprieteEntier(PROP_ATTBARREDEFILEMENTV, 0);
    MajMultiligne();
}

void CFOngletTable::OnCompletion()
{
    // The entries are keyed by the serial number of the column, not by its position. On the page
    // of the table there is no current column and nothing is erased.
    if (const CInfoColonne* pst = pGetCourante()) m_tabCompletionAuto.erase(pst->nGetNumeroSerie());
}

void CFOngletTable::OnCouleurTirer()
{
    SetPropriete(PROP_ATTCOULEURPULLTOREFRESH, CAny(static_cast<int>(m_clCouleurTirer.nGetCouleurSelection())));
}

void CFOngletTable::OnCalendrier()
{
    const CFOngletAutoAllUpdateUI clMaj(*this);
    const CInfoColonne* pst = pGetCourante();
    // The defaults are taken only when the calendar button is being turned on. Turning it off
    // leaves the description of the calendar as it is.
    if (!m_pclDocument || !pst || !nGetPropriete(PROP_BOUTONCALENDRIER)) return;
    const CEColonneDeTable* pclColonne = pGetElementColonne(*pst);
    // A column that already had its calendar in the window keeps its settings, even if the option
    // was turned off and on again here. A column with no element yet gets the defaults.
    if (pclColonne && pclColonne->nLitProp(PROP_BOUTONCALENDRIER)) return;
    PrendCalendrierDefaut(*this);
}

void CFOngletTable::OnEditeCalendrier()
{
    if (m_nColonne != TABLE) DecritCalendrier(*this);
}

// ---- Linked records below each row ----------------------------------------------------------------------------------

CGestionElementLiaison* CFOngletTable::pGetGestion()
{
    // The result is null when there is no manager or when it is of another class, so callers test
    // it before use.
    return dynamic_cast<CGestionElementLiaison*>(pGetGestionElementLiaison());
}

void CFOngletTable::AfficheLiaisonDetailLigne()
{
    if (!::bChampExiste(DETAIL_LIE)) return;
    // The box has no value of its own: it is ticked exactly when the property holds a link. The
    // button for its settings follows it.
    const bool bActive = !sGetPropriete(PROP_LIAISONSDETAILLIGNE).bEstVide();
    EcritValeurChampEntier(DETAIL_LIE, bActive);
    ActiveDesactiveChamp(u"BTN_ParametreLiaisonsDetailLigne", bActive);
}

void CFOngletTable::FixeLiaisonDetailLigne(const CXYString& sLiaison)
{
    // The property is written before the display, which reads it back to decide whether the box is
    // ticked.
    SetProprieteTexte(PROP_LIAISONSDETAILLIGNE, sLiaison);
    AfficheLiaisonDetailLigne();
}

// Only rows that come from a file have linked records, and those of another file are found by other items.
void CFOngletTable::SuitFichierDetailLigne()
{
    // CompletePageTable sets the file and source to compare with, so nothing is followed until the
    // page is loaded. On the page of a column these controls don't describe the table.
    if (m_nColonne != TABLE || !m_bPageChargee || !bAvecChampPropriete(PROP_FICHIERPARCOURU)) return;
    const CXYString sFichier = sGetPropriete(PROP_FICHIERPARCOURU);
    const int nSource = nGetPropriete(PROP_ATTSOURCEREMPLISSAGE);
    const bool bAutreFichier = !bMemeNom(sFichier, m_sFichierDetailLigne);
    // Called on many changes, this goes on only if the file or the kind of source differs from
    // what was last seen. Both are remembered at once, so the next call with the same values stops
    // here.
    if (!bAutreFichier && nSource == m_nSourceDetailLigne) return;
    m_sFichierDetailLigne = sFichier;
    m_nSourceDetailLigne = nSource;
    RemplitTableRuptures();
    MajBoutonsRupture();
    if (!::bChampExiste(DETAIL_LIE)) return;
    const stLiaisonDetailLigne st = stLitLiaisonDetailLigne(m_sLiaisonDetailLigne, sFichier);
    CGestionElementLiaison* pclGestion = pGetGestion();
    // A link is dropped only when the file has changed and the manager no longer finds the link's
    // source. Without a manager nothing can be checked, and the link stays.
    if (bAutreFichier && !st.sSource.bEstVide() && pclGestion && !pclGestion->pChercheElement(st.sSource))
        m_sLiaisonDetailLigne.Vide();
    // A source that is not a file empties the property but not m_sLiaisonDetailLigne. Going from a
    // file to another kind of source and back to the same file thus brings the link back.
    FixeLiaisonDetailLigne(bSourceFichier(nSource) ? m_sLiaisonDetailLigne : CXYString());
}

bool CFOngletTable::bEditeLiaisonDetailLigne(const CXYString& sLiaison)
{
    CGestionElementLiaison* pclGestion = pGetGestion();
    if (!pclGestion) return false;
    // The editor works on the text of the link it is given. Nothing is changed until it is
    // validated, and then both the remembered link and the property take the new text. The
    // returned false lets OnCocheLiaisonDetailLigne undo its tick.
    CFEditLiaisonDetailLigne clEditeur(*pclGestion, sLiaison, sGetPropriete(PROP_FICHIERPARCOURU), pHandleFenetre());
    if (clEditeur.nOuvreModal() != DIALOGUE_VALIDE) return false;
    m_sLiaisonDetailLigne = clEditeur.sGetLiaison();
    FixeLiaisonDetailLigne(m_sLiaisonDetailLigne);
    return true;
}

void CFOngletTable::OnEditLiaisonDetailLigne() { bEditeLiaisonDetailLigne(sGetPropriete(PROP_LIAISONSDETAILLIGNE)); }

void CFOngletTable::OnCocheLiaisonDetailLigne()
{
    // Unticking forgets the remembered link too; otherwise SuitFichierDetailLigne could put it
    // back at the next change of source. Ticking opens the editor on a new active link, and if
    // that is cancelled the box is unticked again, as no link exists.
    if (!nLitValeurChamp(DETAIL_LIE)) {
        m_sLiaisonDetailLigne.Vide();
        FixeLiaisonDetailLigne({});
    } else if (!bEditeLiaisonDetailLigne(sEcritLiaisonDetailLigne({.bActive = true}, {})))
        EcritValeurChampEntier(DETAIL_LIE, 0);
}

void CFOngletTable::OnOptionTable()
{
    SuitFichierDetailLigne();
    OnMajTout();
}

// ---- Calculations ---------------------------------------------------------------------------------------------------

void CFOngletTable::OnCalcul()
{
    constexpr UINT TEXTE_AFFICHAGE = 14150;
    constexpr int SANS_AFFICHAGE = 0, NB_REPONSES = 3;
    if (m_nColonne == TABLE) return;
    MajNumeros();
    // nMode is the rank of the property in the buffer, not a mode. The page shows a column at this
    // point, so the mode of the table is read from and written to m_clInfoTable. Answers 1 and 2
    // become the mode; answer 3 leaves it at 0.
    const int nMode = nRangPropriete(PROP_ATTMODEAFFCALCUL);
    if (!nGetPropriete(PROP_ATTTYPECALCUL) || m_clInfoTable.nGetEntier(nMode) != SANS_AFFICHAGE) return;
    // The answers stand in the order of the modes that show results.
    if (const int nReponse = nAfficheMessageResIcone(NB_REPONSES, ICONE_QUESTION, TEXTE_AFFICHAGE);
        nReponse < NB_REPONSES)
        m_clInfoTable.SetValeur(nMode, CAny(nReponse));
}

void CFOngletTable::OnLibellesCalcul()
{
    constexpr UINT TEXTE_TITRE = 10547;
    std::vector<CXYString> tabLibelles;
    // The labels are built in the order of LIBELLES_CALCULS, as the editor receives the two lists
    // side by side.
    for (const int nId : LIBELLES_CALCULS) tabLibelles.push_back(sNomPropriete(nId, false));
    CFEditeMultilangue clEditeur(LIBELLES_CALCULS, tabLibelles, m_clModifieur.nGetLangue(),
                                 &m_clModifieur.clGetLangues(), sTexteRessource(TEXTE_TITRE), pHandleFenetre());
    // The texts go straight between the editor and m_clModifieur without passing through the
    // controls of the page. Cancelling writes nothing back.
    clEditeur.ChargeValeurs(m_clModifieur);
    if (clEditeur.nOuvreModal() == DIALOGUE_VALIDE) clEditeur.EnregistreValeurs(m_clModifieur);
}

// ---- Headers above the titles ---------------------------------------------------------------------------------------

// Titles are edited there, too.
void CFOngletTable::OnSurEntetes()
{
    // The dialog is fed from the buffers, so what has been typed on the page must reach them
    // first. If the page is refused, the dialog doesn't open.
    if (!bSauvePage()) return;
    std::vector<CFColSurEntete> tabColonnes;
    // The entries keep the order of m_tabColonnes. The loop that stores the titles at the end
    // relies on the same index meaning the same column in both lists.
    for (const CPtrColonne& pst : m_tabColonnes)
        tabColonnes.push_back({pst->sGetNom(), clGetTitres(*pst),
                               pst->nGetEntier(nRangPropriete(PROP_VISIBLEINITIAL)) != 0,
                               pst->nGetEntier(nRangPropriete(PROP_LARGEURINITIALE))});
    CGrilleSurEntete clGrille;
    clGrille.bLitGrilleSurEnteteValeur(clValeurTable(PROP_ATTSURENTETE));
    // The texts by language come from the table until the headers have been changed here once.
    // From then on the value of the page is newer and must not be overwritten by them.
    if (!m_bSurEntetesEdites) AppliqueTextesLangues(m_clTable, clGrille);
    CAny clAvant;
    // The value to compare with is taken after the texts have been added. Taken earlier, those
    // texts alone would look like a change by the user.
    clGrille.EcritGrilleSurEnteteValeur(clAvant);
    CFEditSurEntete clEditeur(m_clTable, tabColonnes, clGrille, m_clModifieur.clGetLangues(),
                              m_clModifieur.nGetLangue(), pHandleFenetre());
    m_bAvertitSurEntete = true;
    if (clEditeur.nOuvreModal() != DIALOGUE_VALIDE) return;
    CAny clValeur;
    clGrille.EcritGrilleSurEnteteValeur(clValeur);
    // An untouched grid is not stored, and the texts of the table stay in charge at the next
    // opening. Titles are stored in any case.
    if (!clValeur.bEgal(clAvant)) {
        FixeValeurTable(PROP_ATTSURENTETE, clValeur);
        m_bSurEntetesEdites = true;
    }
    for (int i = 0; i < nGetNbColonnes(); ++i) {
        CInfoChampBuff::CValeurs tabTitres;
        for (const int nLangue : m_clModifieur.tabGetNumerosLangues())
            tabTitres.push_back({nLangue, CAny(tabColonnes[i].clTitre.sGetTexteLangue(nLangue))});
        // A title has one value per language, so the whole set is replaced at once.
        m_tabColonnes[i]->SetValeursAgencements(nRangPropriete(PROP_TITRE), std::move(tabTitres));
    }
    // The controls still hold the old titles, and the next reading of the page would put them
    // back. Showing the same page again fills them from the buffers.
    Montre(m_nColonne);
}

// ---- Amounts in two currencies --------------------------------------------------------------------------------------

void CFOngletTable::OnOptionsEuro()
{
    const CInfoColonne* pst = pGetCourante();
    if (!pst) return;
    CFOptionEuro clOptions(pGetObjetFenetre(), pst->sGetNom(), TYPE_COLONNE, m_clModifieur.nGetLangue(),
                           pHandleFenetre());
    clOptions.ChargeValeurs(m_clModifieur);
    if (clOptions.nOuvreModal() == DIALOGUE_VALIDE) clOptions.EnregistreValeurs(m_clModifieur);
}

// ---- The table ------------------------------------------------------------------------------------------------------

// Once: the filter of the database replaces any other on the same file.
void CFOngletTable::OnFiltre()
{
    constexpr UINT TEXTE_FILTRE = 7103;
    // If the table in the window already had both its own filter and that of the database, there
    // is nothing new to say. The message is for the moment when the second of the two is added, in
    // either order.
    const bool bAvant = m_clTable.nLitProp(PROP_ATTFILTREBASE) && !m_clTable.sLitProp(PROP_FILTRE).bEstVide();
    if (m_bFiltreSignale || m_nColonne != TABLE || bAvant || !nGetPropriete(PROP_ATTFILTREBASE) ||
        sGetPropriete(PROP_FILTRE).bEstVide())
        return;
    // The flag is raised before the box opens, so a call that arrives while it is shown doesn't
    // open another.
    m_bFiltreSignale = true;
    nMessageHote(pHandleFenetre(), TEXTE_FILTRE, MB_OK | MB_ICONINFORMATION);
}

// Without a proportional scroll bar the rows that aren't seen are unknown: nothing can be shown behind the last one,
// and several rows can't be selected.
void CFOngletTable::OnAscenseurProportionnel()
{
    constexpr int APRES_DERNIERE = 2;
    if (m_nColonne != TABLE || !bAvecChampPropriete(PROP_ATTASCENSEURPROP)) return;
    // The mobile variant counts as having all of its rows at hand, whatever the option says.
    const bool bPartielle = !m_bVarianteMobile && !bOptionTable(PROP_ATTASCENSEURPROP, true);
    // The mode is changed before its option is disabled, so that the control doesn't rest on a
    // choice that can't be made: 4 becomes 3.
    if (bPartielle && nGetPropriete(PROP_ATTMODESAISIE) == SELECTION_MULTIPLE)
        SetProprieteEntier(PROP_ATTMODESAISIE, SELECTION_SIMPLE);
    constexpr std::pair<int, int> OPTIONS[] = {{PROP_ATTMODEAFFCALCUL, APRES_DERNIERE}, {PROP_ATTMODESAISIE, 3}};
    for (const auto& [nId, nOption] : OPTIONS) {
        const char16_t* pszChamp = pszGetNomChampPropriete(nId);
        if (!::bChampExiste(pszChamp)) continue;
        if (bPartielle)
            DesactiveChampInd(pszChamp, nOption);
        else
            ActiveChampInd(pszChamp, nOption);
    }
}

// Older programs know only tables with one selected row.
void CFOngletTable::AppliqueCompatible()
{
    constexpr int SANS_SELECTION = 5, OPTION_SANSSELECTION = 4, ACTIF = 0;
    const char16_t *pszMode = pszGetNomChampPropriete(PROP_ATTMODESAISIE),
                   *pszEtat = pszGetNomChampPropriete(PROP_ETATINITIAL);
    if (!::bChampExiste(pszMode)) return;
    // Both controls are released here because the option can be turned off again on the same page.
    // A hierarchical table is never restricted.
    if (bTableHierarchique() || !nGetPropriete(PROP_ATTTABLECOMPAT55)) {
        ActiveChampInd(pszEtat, OPTION_SANSSELECTION);
        return ActiveChamp(pszMode);
    }
    // Values are moved off the forbidden choices before these are disabled. An initial state of 5
    // becomes 0 and then option 4 is turned off; a selection mode other than 3 becomes 3 and the
    // whole control is locked.
    if (nGetPropriete(PROP_ETATINITIAL) == SANS_SELECTION) SetProprieteEntier(PROP_ETATINITIAL, ACTIF);
    DesactiveChampInd(pszEtat, OPTION_SANSSELECTION);
    if (nGetPropriete(PROP_ATTMODESAISIE) != SELECTION_SIMPLE) SetProprieteEntier(PROP_ATTMODESAISIE, SELECTION_SIMPLE);
    DesactiveChamp(pszMode);
}

void CFOngletTable::OnCompatible()
{
    constexpr UINT TEXTE_OPTIONS = 8797;
    constexpr int OPTIONS[] = {PROP_ATTBULLEAUTO, PROP_ATTSAISIECASCADE, PROP_ATTAVECBLOCAGE, PROP_ATTHENREGISTRE,
                               PROP_ATTENTREEINTERNE};
    // This runs for both positions of the option, as turning it off must release the controls. The
    // question below concerns only turning it on.
    AppliqueCompatible();
    if (!nGetPropriete(PROP_ATTTABLECOMPAT55)) return;
    std::u16string sListe;
    // Only options that are on are named, by the label of their control, one per line. If none is
    // on, the list is empty and nothing is asked. Answering no keeps them.
    for (const int nId : OPTIONS)
        if (nGetPropriete(nId))
            (sListe += u"\r\n- ") += sLitPropChaineChamp(pszGetNomChampPropriete(nId), PROP_LIBELLE).sGetChaine();
    if (sListe.empty() ||
        nMessageHote(pHandleFenetre(), TEXTE_OPTIONS, MB_YESNO | MB_ICONQUESTION, sListe.c_str()) != IDYES)
        return;
    for (const int nId : OPTIONS) SetProprieteEntier(nId, 0);
}

void CFOngletTable::OnOrientation()
{
    constexpr UINT TEXTE_ORIENTATION = 15477;
    constexpr int NB_REPONSES = 3, AVEC_ASCENSEURS = 1, ABANDON = 3;
    const CFOngletAutoAllUpdateUI clMaj(*this);
    const int nHorizontal = nGetPropriete(PROP_ATTMODEASCHORIZ), nVertical = nGetPropriete(PROP_ATTMODEASCVERT);
    // Exchanging two equal modes would change nothing, so the question is skipped and 0 stands for
    // going on.
    const int nReponse =
        nHorizontal == nVertical ? 0 : nAfficheMessageResIcone(NB_REPONSES, ICONE_QUESTION, TEXTE_ORIENTATION);
    // The property has already changed when this is called, so giving up means flipping it back.
    // The sizes and labels have not been touched yet.
    if (nReponse == ABANDON) return SetProprieteEntier(PROP_VERTICAL, !nGetPropriete(PROP_VERTICAL));
    if (nReponse == AVEC_ASCENSEURS) {
        // Both modes were read before the question, which makes the exchange possible without a
        // temporary: horizontal 1 and vertical 2 become 2 and 1.
        SetProprieteEntier(PROP_ATTMODEASCHORIZ, nVertical);
        SetProprieteEntier(PROP_ATTMODEASCVERT, nHorizontal);
    }
    RetailleSelonSens();
    MajSelonOrientation();
    MajNumeros();
}

void CFOngletTable::RetailleSelonSens()
{
    // Returning to the direction the table has in the window restores the sizes of its elements
    // instead of computing them. Turning twice therefore brings back the original sizes and not
    // rounded ones.
    const bool bColonnes = bVertical(), bCommeAvant = bColonnes == m_clTable.bSensVertical();
    const stTAILLESTABLE st = stTaillesSelonSens(m_clTable, nGetNbColonnes(), bColonnes);
    SetProprieteEntier(PROP_ATTHAUTEURLIGNESANSMARGE,
                       bCommeAvant ? m_clTable.nLitProp(PROP_ATTHAUTEURLIGNESANSMARGE) : st.nRangee);
    for (const CPtrColonne& pst : m_tabColonnes) {
        const CEColonneDeTable* pcl = pGetElementColonne(*pst);
        // A column added in this dialog has no element to restore from, so its width is computed
        // even in the original direction.
        pst->SetValeur(nRangPropriete(PROP_LARGEURINITIALE),
                       CAny(bCommeAvant && pcl ? pcl->nGetLargeur() : nLargeurSelonSens(pcl, st, bColonnes)));
    }
}

void CFOngletTable::MajInterface(int nSourceRemplissage)
{
    const CFOngletAutoAllUpdateUI clMaj(*this);
    CFOngletGabaritTable::MajInterface(nSourceRemplissage);
    // The base class may call for an update while the page is still being filled. The values read
    // below are not in the controls until then.
    if (!m_bPageChargee) return;
    if (m_nColonne == TABLE) AppliqueCompatible();
    SuitFichierDetailLigne();
    // SuitFichierDetailLigne returns early when the source has not changed, and only fills this
    // list when it has. The call here covers the other cases.
    RemplitTableRuptures();
}

// ---- Anchoring of the columns ---------------------------------------------------------------------------------------

void CFOngletTable::RemplitAncrage(CFAncrageColonnePopup& clPopup)
{
    clPopup.m_nAncree = nValeurTable(PROP_ATTCOLONNEVARIABLE);
    clPopup.m_bTransposee = !bVertical();
    for (int i = 0; i < nGetNbColonnes(); ++i) {
        const CInfoColonne& st = *m_tabColonnes[i];
        // The column on the page may hold changes that are not in its buffer yet, so its values
        // come from the controls. Those of the other columns come from their buffers.
        const bool bMontree = i == m_nColonne && m_bPageChargee;
        const auto nValeur = [&](int nId) {
            return bMontree ? nGetPropriete(nId) : st.nGetEntier(nRangPropriete(nId));
        };
        // Only input columns have a subtype to pass on; -1 stands for none.
        clPopup.AjouteColonne(st.sGetNom(), st.nGetTypeObjet(),
                              st.nGetTypeObjet() == CONTENU_SAISIE ? st.nGetSousType() : -1,
                              nValeur(PROP_VISIBLEINITIAL), nValeur(PROP_TAUXANCRAGELARGEUR));
    }
}

void CFOngletTable::MajResumeAncrage()
{
    // This popup has no parent and is never opened. It serves to write the summary by the same
    // rules as the one the user sees.
    CFAncrageColonnePopup clPopup(nullptr);
    RemplitAncrage(clPopup);
    clPopup.EcritResume(pszGetChampAncrage());
}

void CFOngletTable::OnAncrage()
{
    constexpr int SOUS_LE_CHAMP = 12;
    CFAncrageColonnePopup clPopup(pHandleFenetre());
    RemplitAncrage(clPopup);
    // The popup can be opened for reading when the window can't be modified; its result is then
    // ignored.
    if (clPopup.nOuvrePopupRelatif(SOUS_LE_CHAMP, pszGetChampAncrage()) == DIALOGUE_VALIDE && bModifiable()) {
        FixeValeurTable(PROP_ATTCOLONNEVARIABLE, CAny(clPopup.m_nAncree));
        for (int i = 0; i < nGetNbColonnes(); ++i) {
            bool bChange = false;
            const CAny clTaux(clPopup.nGetTauxColonne(i, bChange));
            if (!bChange) continue;
            m_tabColonnes[i]->SetValeur(nRangPropriete(PROP_TAUXANCRAGELARGEUR), clTaux);
            // For the column on the page the control must follow the buffer. Otherwise the next
            // LitPage would read the old rate and store it over the new one.
            if (i == m_nColonne) SetPropriete(PROP_TAUXANCRAGELARGEUR, clTaux);
        }
    }
    // The summary is written again even after cancelling, from the values that are in force.
    MajResumeAncrage();
}
