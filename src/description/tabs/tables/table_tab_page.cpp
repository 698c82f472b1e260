// The page that describes the table or one of its columns: from a buffer to the controls, and back.

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "description/sections/context_menu_section.h"
#include "description/tabs/tables/table_tab.h"
#include "dialogs/controls/mouse_cursor_choice.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/tables/row_size.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/edit_control_element.h"
#include "features/filters/feature_filters.h"
#include "module/services/text_ids.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/table_cells.h"

#include <algorithm>

namespace {

// Controls of the window that show no value themselves, by the pages that have them.
constexpr unsigned nBit(int nGenre) { return 1u << nGenre; }
// Each kind of page is one bit, so a set of pages fits in one number and kinds must stay below the
// number of its bits. SUR_COLONNE is the complement of the tables: a new kind of page counts as a
// column without being listed.
constexpr unsigned SUR_TABLE = nBit(PAGE_TABLE) | nBit(PAGE_HIERARCHIQUE), SUR_COLONNE = ~SUR_TABLE,
                   SUR_DATES = nBit(PAGE_DATE) | nBit(PAGE_HEURE) | nBit(PAGE_DUREE),
                   SUR_SAISIE = nBit(PAGE_TEXTE) | nBit(PAGE_NUMERIQUE) | nBit(PAGE_MONETAIRE) | SUR_DATES;
// Controls tied to a property get their state from tabGetChampsPage instead. A control may be
// missing from the window, as each is tested before it is shown or hidden.
constexpr std::pair<const char16_t*, unsigned> AUXILIAIRES[] = {
    {u"TYPECOLONNE", SUR_COLONNE},
    {u"CBX_SOUSTYPESAISIE", SUR_SAISIE},
    {COMBO_FORMATMEMORISE, SUR_DATES},
    {u"BTN_OPTIONIMAGE", nBit(PAGE_IMAGE) | nBit(PAGE_JAUGE)},
    {u"BTN_OPTIONGANTT", nBit(PAGE_GANTT)},
    {u"BTN_LIBCALCUL", SUR_TABLE},
    {u"BTN_SURENTETES", SUR_TABLE},
    {u"BTN_OPTIONSEURO", nBit(PAGE_MONETAIRE)},
    {u"BTN_CALENDRIER", nBit(PAGE_DATE)},
    {u"BTN_MiseEnForme", SUR_SAISIE},
    {u"LETTREAPPEL", SUR_TABLE},
    {u"BTN_LETTREAPPEL", SUR_TABLE},
    {u"BTN_GROUPE", SUR_TABLE},
    {u"BTN_ANCRAGECOLONNES", SUR_TABLE},
    {u"LIAISONDETAILLIGNE_ACTIF", SUR_TABLE},
    {u"BTN_ParametreLiaisonsDetailLigne", SUR_TABLE},
    {u"BTN_ANCRAGECOLONNE", SUR_COLONNE},
    {u"BTN_TRI", SUR_COLONNE},
    {u"LIB_STYLETABLE", SUR_COLONNE},
};

bool bSurPage(unsigned nGenres, int nGenre) { return nGenres & nBit(nGenre); }
} // namespace

eETATPAGE CFOngletTable::eGetEtat(int nRang, int nGenre) const
{
    // With shared information every field counts as absent, so RemplitPage hides it and LitPage
    // doesn't read it.
    if (m_bInfosPartagees) return ETATPAGE_ABSENT;
    const stCHAMPPAGE& st = tabGetChampsPage()[nRang];
    const eETATPAGE e = st.eGetEtat(nGenre);
    // In a combo list, fields not meant for one are greyed but remain visible, while absent ones
    // stay absent. Greyed fields are still filled and read back, because only ETATPAGE_ABSENT is
    // skipped.
    return e != ETATPAGE_ABSENT && m_bListeCombo && !st.bListeCombo ? ETATPAGE_GRISE : e;
}

void CFOngletTable::RecenseChamps()
{
    const std::span<const stCHAMPPAGE> tabChamps = tabGetChampsPage();
    // Later loops visit only the controls that this window has. A control hidden from the start is
    // noted as bCache: its value is still filled and read, but it is never shown. The list is only
    // appended to, so this must run once.
    for (int i = 0; i < std::ssize(tabChamps); ++i)
        if (const char16_t* psz = tabChamps[i].sNom.data(); ::bChampExiste(psz))
            m_tabPresents.push_back({i, !nLitPropEntierChamp(psz, PROP_VISIBLE)});
}

void CFOngletTable::InitialisePage()
{
    // RecenseChamps must have run before, since the choices are filled for the controls it found.
    m_clSousType.InitialiseSousTypes(pGetFiltreFonc(), TYPE_COLONNE, m_pclElement);
    // The lists that only columns have; the others are filled.
    for (const stPRESENT& st : m_tabPresents)
        if (const stPROPCONNUE* pst = pGetProprieteRang(st.nRang))
            m_clModifieur.RemplitChoixPropriete(pst->nId, TYPE_COLONNE, false);
    m_clMasqueSaisie.CopieProprieteCode();
    m_clMasqueAffichage.CopieProprieteCode();
    EcritValeurChamp(u"NOM_TABLE", m_clTable.sGetNom());
}

// ---- Showing --------------------------------------------------------------------------------------------------------

void CFOngletTable::AfficheEtat(const char16_t* pszChamp, eETATPAGE eEtat)
{
    // A hidden control keeps whatever enabled state it had. This is harmless to the next page,
    // because every visible state sets it again.
    AfficheMasqueChamp(pszChamp, bEtatVisible(eEtat));
    if (eEtat == ETATPAGE_ACTIF)
        ActiveChamp(pszChamp);
    else if (eEtat == ETATPAGE_INACTIF)
        FixeEtatChamp1(pszChamp);
    else if (eEtat == ETATPAGE_GRISE)
        DesactiveChamp(pszChamp);
}

void CFOngletTable::AfficheAuxiliaires(int nGenre)
{
    for (const auto& [pszChamp, nGenres] : AUXILIAIRES) AfficheMasqueChampSiExiste(pszChamp, bSurPage(nGenres, nGenre));
    // The button has just been shown on the pages of dates, so this has to come after the loop to
    // hide it where calendars have no tab.
    if (!std::ranges::count(tabGetTypesAvecOnglet(), TYPE_CALENDRIER))
        AfficheMasqueChampSiExiste(u"BTN_CALENDRIER", false);
}

void CFOngletTable::RemplitPage()
{
    const CBasculeProprieteChamp clFige(MAFENETRE);
    const int nGenre = nGetGenrePage(), nType = m_nColonne == TABLE ? m_clTable.nGetTypeElement() : TYPE_COLONNE;
    const bool bRecherche = bRechercheParTitre(m_clTable.nGetTypeElement(), bOptionTable(PROP_ATTASCENSEURPROP, true),
                                               nValeurTable(PROP_ATTSOURCEREMPLISSAGE));
    CInfoChampBuff& clInfo = clGetInfoCourante();
    // The values that the table imposes on its columns go into the buffer before the fields are
    // filled from it.
    if (CInfoColonne* pst = pGetCourante()) PrepareColonne(*pst, m_nColonne);
    // The lists are built before the values are written, as a value can only be selected among
    // entries that exist.
    RemplitListesDynamiques();
    for (stPRESENT& st : m_tabPresents) {
        const char16_t* pszChamp = tabGetChampsPage()[st.nRang].sNom.data();
        const stPROPCONNUE* pstProp = pGetProprieteRang(st.nRang);
        eETATPAGE eEtat = eGetEtat(st.nRang, nGenre);
        if (pstProp && !clInfo.bAValeur(st.nRang)) eEtat = ETATPAGE_ABSENT; // the table or column lacks the property
        // A search that the table can't offer is turned off in the buffer as well. Greying alone
        // would leave a tick that is shown and later saved.
        if (eEtat != ETATPAGE_ABSENT && st.nRang == nRangPropriete(PROP_ATTCOLRECHERCHE) && !bRecherche) {
            eEtat = ETATPAGE_GRISE;
            clInfo.SetValeur(st.nRang, CAny(0));
        }
        if (!st.bCache) AfficheEtat(pszChamp, eEtat);
        if (!pstProp || eEtat == ETATPAGE_ABSENT) continue;
        clInfo.EcritChamp(st.nRang, m_clModifieur, pstProp->nId, nType);
        // The marks come after AfficheEtat, which enables the controls again and would undo what
        // the filter has disabled.
        if (!st.bCache) MarqueSelonCibles(st, pstProp->nId, nType);
    }
    AfficheAuxiliaires(nGenre);
    FixeTexteLiaison(sGetPropriete(PROP_LIENOB));
    MajLibelleFonctionLien(nType);
    RemplitVoletLien();
    // The cursor is chosen from the text that the loop has just written to its control.
    m_pclCurseur->SelectionneCurseur(sLitValeurChamp(pszGetNomChampPropriete(PROP_CURSEURSOURIS)));
    clGetSectionMenu().Remplit();
    // What follows reads properties back from the controls to decide on others, so it has to wait
    // until the whole loop is done.
    if (CInfoColonne* pst = pGetCourante())
        CompletePageColonne(*pst, nGenre);
    else
        CompletePageTable();
    AfficheGroupeRupture(m_nColonne == TABLE);
    MajSelonOrientation();
    MajBoutonTri();
    // The pane that is open stays open when another column is shown, but its plane depends on the
    // type of content and must be chosen again.
    OnVoletAutre(nLitValeurChamp(u"ONGINFO"), bAvecFichierParcouru());
    OnMajTout();
}

// The lists of combo columns are filled like tables, each from its own source. A hierarchical table has levels instead.
void CFOngletTable::ChargeVoletContenu()
{
    constexpr const char16_t* PAGE_SOURCE = u"GR_PageSource";
    // A column asks for its source as a combo would, whatever it contains. bSource below decides
    // whether it has one at all.
    const int nGenre = nGetGenrePage(), nType = m_nColonne == TABLE ? m_clTable.nGetTypeElement() : TYPE_COMBO;
    if (!::bChampExiste(PAGE_SOURCE)) return;
    // Both tests are needed: the page may have the field while this particular table or column
    // lacks the property.
    const auto bSurLaPage = [&](int nId) {
        const int nRang = nRangPropriete(nId);
        return bEtatVisible(eGetEtat(nRang, nGenre)) && clGetInfoCourante().bAValeur(nRang);
    };
    const bool bSource = bSurLaPage(PROP_FICHIERPARCOURU);
    EcritPlanChamp(PAGE_SOURCE, bSource ? 1 : 2);
    if (!bSource) return;
    // The pane is changed only if the type differs from the last one shown. std::exchange stores
    // the new type while comparing the old: going from a combo column to a second one changes
    // nothing.
    if (bTableHierarchique() && std::exchange(m_nTypeContenu, nType) != nType) ChangeOngletContenu(nType);
    for (const char16_t* psz : {u"LIG_RUBRIQUEAFFICHEE", u"LIG_VARIABLEAFFICHEE"})
        AfficheMasqueChampSiExiste(psz, bSurLaPage(PROP_RUBRIQUEAFFICHEE));
    InitialiseVoletContenu(true, bOngletDetail());
}

// What the targets of the project lack, of the column or of what its cells show.
void CFOngletTable::MarqueSelonCibles(stPRESENT& st, int nId, int nType)
{
    IFilterFoncEd* pclFiltre = pGetFiltreFonc();
    if (!pclFiltre) return;
    const auto bAPropriete = [nId](int nTypeElement) {
        // Identifiers up to PROP_DERNIERE_VIVANTE are looked up in a separate list of live
        // properties, and the others in the description of the type.
        return nId <= PROP_DERNIERE_VIVANTE
                   ? std::ranges::count(tabGetProprietesVivantes(nTypeElement), nId) != 0
                   : std::ranges::count(stGetTypeElement(nTypeElement).tabProprietes, nId) != 0;
    };
    // A property that columns themselves lack belongs to what the cells contain, so the filter is
    // asked about that type. For the table the type stays as given.
    if (const CInfoColonne* pst = pGetCourante(); pst && !bAPropriete(TYPE_COLONNE)) nType = pst->nGetTypeObjet();
    const stFFReponse stReponse = stFiltrePropChamp(*pclFiltre, nId, nType, pGetObjetFenetre());
    const bool bMarque = stReponse.dwVerdict != DISPO_OUI;
    // The filter is also applied when only the previous page had a mark; that last call removes
    // it. Controls that were never marked are left alone.
    if (bMarque || st.bMarque) nAppliqueEtatFiltre(tabGetChampsPage()[st.nRang].sNom.data(), stReponse);
    st.bMarque = bMarque;
}

// What the table says for all of its columns.
void CFOngletTable::PrepareColonne(CInfoColonne& st, int nIndice)
{
    // Positions start at 0: with two fixed columns, columns 0 and 1 are fixed and column 2 is not.
    // The value is worked out again each time a column is shown, as it depends on the column's
    // place.
    st.SetValeur(nRangPropriete(PROP_ATTFIXEAGAUCHE),
                 CAny(nIndice < m_clInfoTable.nGetEntier(CInfoColonne::VALEUR_COLONNESFIXES)));
    // A negative m_nMultiligne means that the columns differ, and each keeps its own value.
    // Otherwise the choice of the table replaces that of text columns, except for passwords, which
    // have a single line.
    if (m_nMultiligne >= 0 && nGetGenreColonne(st) == PAGE_TEXTE && !st.nGetEntier(nRangPropriete(PROP_MOTDEPASSE)))
        st.SetValeur(nRangPropriete(PROP_MULTILIGNE), CAny(m_nMultiligne != 0));
}

void CFOngletTable::RemplitListesDynamiques()
{
    if (const CInfoColonne* pst = pGetCourante())
        RemplitChampPrincipal(*pst);
    else
        RemplitIndexAlphabetique();
}

void CFOngletTable::RemplitChampPrincipal(const CInfoColonne& st)
{
    const char16_t* pszListe = pszGetNomChampPropriete(PROP_ATTCHAMPPRINCIPAL);
    if (!::bChampExiste(pszListe)) return;
    // The entries depend on the column shown, so the list is rebuilt for each one.
    nListeVide(pszListe);
    AjouteElementListeResValeurChaine(pszListe, TEXTE_AUCUNCHOIX, u"");
    const CEColonneDeTable* pclColonne = pGetElementColonne(st);
    // The tests are part of the condition so that a column without an element, or one that
    // contains no others, ends up with the empty choice alone.
    for (int i = 0; pclColonne && pclColonne->bEstConteneur() && i < pclColonne->nGetNbEnfants(); ++i) {
        const CXYString sNom = pclColonne->pGetEnfant(i)->sGetNom();
        AjouteElementListeTexteValeurChaine(pszListe, sNom, nullptr, sNom);
    }
}

void CFOngletTable::RemplitIndexAlphabetique()
{
    const char16_t* pszListe = pszGetNomChampPropriete(PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR);
    if (!::bChampExiste(pszListe)) return;
    nListeVide(pszListe);
    AjouteElementListeResValeurChaine(pszListe, TEXTE_AUCUNCHOIX, u"");
    for (const CPtrColonne& pst : m_tabColonnes)
        AjouteElementListeTexteValeurChaine(pszListe, pst->sGetNom(), nullptr, pst->sGetNom());
    // Positions in the list start at 1, and the first entry is the empty choice. CompletePageTable
    // selects it again if no name is stored, since writing the value comes between the two.
    nListeSelectionne(pszListe, 1);
}

void CFOngletTable::CompletePageTable()
{
    EcritValeurChampEntier(u"COLONNEFIXE", m_clInfoTable.nGetEntier(CInfoColonne::VALEUR_COLONNESFIXES));
    // The box has three states: 0 for none, 1 for all, and 2 when the columns differ, which
    // m_nMultiligne keeps as a negative number.
    EcritValeurChamp(u"INT_COLMULTILIGNE", sValeurCaseTroisEtats(m_nMultiligne < 0 ? 2 : m_nMultiligne));
    if (const char16_t* pszIndex = pszGetNomChampPropriete(PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR);
        ::bChampExiste(pszIndex) &&
        m_clInfoTable.sGetTexte(nRangPropriete(PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR)).bEstVide())
        nListeSelectionne(pszIndex, 1);
    // Each combo receives the name that is stored, to be selected once its entries are there. The
    // name is a local copy that lives only for this call.
    for (const auto& [nId, pclChamp] : m_tabFenetresInternes) {
        const CXYString sFenetre = m_clInfoTable.sGetTexte(nRangPropriete(nId));
        if (::bChampExiste(pszGetNomChampPropriete(nId)))
            pclChamp->clGetCombo().RemplitCombo(m_clModifieur, m_pclDocument, m_clTable, &sFenetre);
    }
    if (::bChampExiste(COULEUR_TIRER)) {
        m_clCouleurTirer.FixeLibelleTransparent(TEXTE_MOTSYSTEME);
        m_clCouleurTirer.RemplitPalette(pHandleFenetre());
        m_clCouleurTirer.SelectionneCouleur(clValeurTable(PROP_ATTCOULEURPULLTOREFRESH).nVersEntierNonSigne());
    }
    // These three are the starting point of SuitFichierDetailLigne. Without them its first call
    // would take the file of the table for a new one and might drop a link that is still good.
    m_sLiaisonDetailLigne = m_clInfoTable.sGetTexte(nRangPropriete(PROP_LIAISONSDETAILLIGNE));
    m_sFichierDetailLigne = m_clInfoTable.sGetTexte(nRangPropriete(PROP_FICHIERPARCOURU));
    m_nSourceDetailLigne = m_clInfoTable.nGetEntier(nRangPropriete(PROP_ATTSOURCEREMPLISSAGE));
    AfficheLiaisonDetailLigne();
    // The order matters: all choices of the initial state are shown first, and then the rules of
    // older programs and of the scroll bar disable those that don't apply.
    ActiveToutesOptionsEtat(true);
    AppliqueCompatible();
    OnAscenseurProportionnel();
    OnScrollAuDoigt();
}

// The last choice of the initial state is the table's alone.
void CFOngletTable::ActiveToutesOptionsEtat(bool bToutes)
{
    constexpr int SANS_SELECTION = 4;
    const char16_t* pszEtat = pszGetNomChampPropriete(PROP_ETATINITIAL);
    // The number of options is checked because some lists don't have this last one. Columns hide
    // it and the table shows it again, as they share the same control.
    if (::bChampExiste(pszEtat) && nLitPropEntierChamp(pszEtat, PROP_NOMBRE) >= SANS_SELECTION)
        AfficheMasqueChampInd(pszEtat, SANS_SELECTION, bToutes);
}

stInfoTypeSaisie CFOngletTable::stGetTypeSaisie() const
{
    stInfoTypeSaisie stInfo;
    const CInfoColonne* pst = pGetCourante();
    // For the table an empty description is returned, so callers may use it without testing for a
    // column.
    if (!pst) return stInfo;
    stInfo.nTypeSaisie = pst->nGetSousType();
    stInfo.bEuro = pst->nGetEntier(CInfoColonne::VALEUR_EURO) != 0;
    // The flags read below exist only for texts. For other types they keep their initial values,
    // even if the buffer holds something for these properties.
    if (stInfo.nTypeSaisie != SAISIE_TEXTE) return stInfo;
    const auto bOption = [&](int nId) { return pst->nGetEntier(nRangPropriete(nId)) != 0; };
    stInfo.bMultiligne = bOption(PROP_MULTILIGNE);
    stInfo.bMotDePasse = bOption(PROP_MOTDEPASSE);
    stInfo.bRTF = bOption(PROP_RICHEDIT);
    stInfo.bHTML = !m_bVarianteMobile && bOption(PROP_FORMATHTML);
    return stInfo;
}

void CFOngletTable::CompletePageColonne(CInfoColonne& st, int nGenre)
{
    const stInfoTypeSaisie stInfo = stGetTypeSaisie();
    if (bSurPage(SUR_SAISIE, nGenre)) {
        // The subtype is given its whole description before the selection, which uses it.
        m_clSousType.m_stInfo = stInfo;
        m_clSousType.SelectionneSousType();
        m_clMasqueSaisie.Charge(stInfo, TYPE_COLONNE);
        // The display mask is loaded from a marked copy, so the description used for the input
        // mask stays as it was. Texts have no display mask to load.
        stInfoTypeSaisie stAffichage = stInfo;
        stAffichage.MarqueInfoMasqueAffichage();
        if (nGenre != PAGE_TEXTE) m_clMasqueAffichage.Charge(stAffichage, TYPE_COLONNE);
        if (bSurPage(SUR_DATES, nGenre))
            AfficheFormatMemorise(st.sGetTexte(nRangPropriete(PROP_FORMATMEMORISE)), stInfo.nTypeSaisie);
        AfficheMasqueChampSiExiste(COMBO_FORMATMEMORISE, bSurPage(SUR_DATES, nGenre));
        MajMultiligne();
    }
    if (nGenre == PAGE_MONETAIRE) {
        if (stInfo.bEuro)
            ActiveChamp(u"BTN_OPTIONSEURO");
        else
            DesactiveChamp(u"BTN_OPTIONSEURO");
    }
    MajBoutonMiseEnForme();
    AfficheTypePopup(st);
    ActiveToutesOptionsEtat(false);
    // The field of the index was shown with the others; it is hidden here for a column that is not
    // indexed.
    if (!st.m_bIndicee) AfficheMasqueChampSiExiste(pszGetNomChampPropriete(PROP_ATTINDICE), false);
    // Sums of dates and pictures mean nothing, but all columns can be counted.
    constexpr unsigned SANS_SOMME = nBit(PAGE_TEXTE) | nBit(PAGE_DATE) | nBit(PAGE_HEURE) | nBit(PAGE_COMBO) |
                                    nBit(PAGE_IMAGE) | nBit(PAGE_JAUGE) | nBit(PAGE_NOTATION) | nBit(PAGE_HTML);
    constexpr int COMPTE = 3, NB_CALCULS = 5;
    const char16_t* pszCalculs = pszGetNomChampPropriete(PROP_ATTTYPECALCUL);
    // The first option, no calculation, is below the loop and always remains possible. The others
    // are switched both ways, because the same control serves every column: leaving a picture for
    // a number must enable sums again.
    for (int i = 1; ::bChampExiste(pszCalculs) && i <= NB_CALCULS; ++i) {
        if (i == COMPTE) continue;
        if (bSurPage(SANS_SOMME, nGenre))
            DesactiveChampInd(pszCalculs, i);
        else
            ActiveChampInd(pszCalculs, i);
    }
    // The rules that link options are applied last, on the values now in the controls. OnRecherche
    // may turn on sorting for a column whose search is on.
    OnRecherche();
    OnLargeurDeroulee();
}

// What only texts of several lines have.
void CFOngletTable::MajMultiligne()
{
    const bool bMultiligne = nGetPropriete(PROP_MULTILIGNE) != 0;
    // The options are only enabled or disabled here; their values are changed by OnMultiligne,
    // when the user acts.
    for (const int nId : {PROP_ATTDEFILEMENTV, PROP_ATTBARREDEFILEMENTV, PROP_ATTRETOURLIGNEAUTO}) {
        const char16_t* pszChamp = pszGetNomChampPropriete(nId);
        if (!::bChampExiste(pszChamp)) continue;
        if (bMultiligne)
            ActiveChamp(pszChamp);
        else
            DesactiveChamp(pszChamp);
    }
    // This and the toolbar of formatted texts are only ever disabled here. Their enabled state
    // comes from AfficheEtat when the page is filled.
    if (nGetPropriete(PROP_MOTDEPASSE) && bAvecChampPropriete(PROP_VERIFIEORTHOGRAPHE))
        DesactiveChamp(pszGetNomChampPropriete(PROP_VERIFIEORTHOGRAPHE));
    if (!nGetPropriete(PROP_RICHEDIT) && !nGetPropriete(PROP_FORMATHTML) && bAvecChampPropriete(PROP_ATTBARREOUTILSRTF))
        DesactiveChamp(pszGetNomChampPropriete(PROP_ATTBARREOUTILSRTF));
}

namespace {
// What changes its name when the columns of a table lie under each other.
using namespace motstransposes;
constexpr int MODE_TABLE = 2, MODE_COLONNE = 3;
// Each entry gives a control, the word in its text, the word that replaces it, and whether the
// label or the tooltip is meant. A tooltip with two such words has two entries, as
// BTN_ANCRAGECOLONNES does for columns and widths.
constexpr stTEXTETRANSPOSE TEXTES_ORIENTATION[] = {
    {u"ATTMODESAISIE_", LIGNE, COLONNE, TEXTETRANSPOSE_LIBELLE},
    {u"ATTMODESELCOLONNE_", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"GR_COLONNES", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"CFI_MargeEtHauteurLigne", LIGNE, COLONNE, TEXTETRANSPOSE_LIBELLE},
    {u"GR_LIGNES", LIGNE, COLONNE, TEXTETRANSPOSE_LIBELLE},
    {u"COLONNEFIXE", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"CBX_COLONNESANCREETBL", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"BTN_ANCRAGECOLONNES", COLONNE, LIGNE, TEXTETRANSPOSE_BULLE},
    {u"BTN_ANCRAGECOLONNES", LARGEUR, HAUTEUR, TEXTETRANSPOSE_BULLE},
    {u"INT_COLMULTILIGNE", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE, 1},
    {u"BTN_SURENTETES", COLONNE, LIGNE, TEXTETRANSPOSE_BULLE},
    {u"HAUTEURLIGNEMAX_", HAUTEUR, LARGEUR, TEXTETRANSPOSE_LIBELLE},
    {u"ATTREDIMLIGNE_", HAUTEUR, LARGEUR, TEXTETRANSPOSE_LIBELLE, 1},
    {u"TYPECOLONNE", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"BTN_NOUVEAU", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"BTN_INSERER", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"BTN_DUP", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"BTN_PopupAction", COLONNE, LIGNE, TEXTETRANSPOSE_BULLE},
    {u"OPT_NOUVELLECOLONNE", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"BTN_ANCRAGECOLONNE", COLONNE, LIGNE, TEXTETRANSPOSE_BULLE},
    {u"BTN_ANCRAGECOLONNE", LARGEUR, HAUTEUR, TEXTETRANSPOSE_BULLE},
    {u"ATTCOLRECHERCHE_", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE, 1},
    {u"ATTAJUSTABLE_", LARGEUR, HAUTEUR, TEXTETRANSPOSE_LIBELLE, 1},
    {u"DEPLACABLE_", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE, 1},
    {u"ATTMENUVISIBILITECOL_", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE, 1},
    {u"ATTHENREGISTRE_", LIGNE, COLONNE, TEXTETRANSPOSE_LIBELLE, 1},
    {u"ATTSAUVECONFIGCOLONNE_", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE, 1},
    {u"GR_SAISIELIGNES", LIGNE, COLONNE, TEXTETRANSPOSE_LIBELLE},
    {u"GR_DETAILLIGNE", LIGNE, COLONNE, TEXTETRANSPOSE_LIBELLE},
    {u"ATTAJOUTELEMSUPPLMAX_", LIGNE, COLONNE, TEXTETRANSPOSE_LIBELLE},
    {u"LIB_ParProgramme", LIGNE, COLONNE, TEXTETRANSPOSE_LIBELLE},
    {u"PARCOURTAUTO_", LIGNE, COLONNE, TEXTETRANSPOSE_LIBELLE},
    {u"LIB_SANSSOURCE", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"LARGEURINITIALE_", LARGEUR, HAUTEUR, TEXTETRANSPOSE_LIBELLE, 0, MODE_COLONNE},
};
} // namespace

void CFOngletTable::MajSelonOrientation()
{
    // The object is built at the first call and kept for all later pages, so that the same texts
    // are turned one way and back.
    if (!m_clTextesOrientation) m_clTextesOrientation.emplace(TEXTES_ORIENTATION);
    m_clTextesOrientation->Applique(m_nColonne == TABLE ? MODE_TABLE : MODE_COLONNE, bVertical());
    MajResumeAncrage();
    RafraichitMargeEtHauteurLigne(bVertical());
    // Breaks can be set only when the table is vertical, but a table that already has some keeps
    // the group active so that they can still be reached.
    if (bVertical() || bAvecRuptures())
        ActiveGroupeRupture();
    else
        DesactiveGroupeRupture();
}

// Each type of content has a plane of its own on the first panes.
void CFOngletTable::OnVoletAutre(int nVolet, bool)
{
    // All tables use the plane of TYPE_TABLE, hierarchical ones included, since the type is not
    // read from the element.
    static constexpr std::pair<int, int> PLANS[] = {
        {CONTENU_SAISIE, 12},     {CONTENU_LIBELLE, 14},  {CONTENU_INTERRUPTEUR, 15}, {CONTENU_IMAGE, 11},
        {TYPE_TABLE, 10},         {CONTENU_JAUGE, 16},    {CONTENU_COMBO, 13},        {CONTENU_HTML, 20},
        {CONTENU_SUPERCHAMP, 17}, {CONTENU_NOTATION, 18}, {CONTENU_GANTT, 19}};
    constexpr int DERNIER_VOLET = 3;
    // Other panes have the same content for every type, so their plane is left alone.
    if (nVolet < 1 || nVolet > DERNIER_VOLET) return;
    const int nType = m_nColonne == TABLE ? TYPE_TABLE : pGetCourante()->nGetTypeObjet();
    const auto* pst = std::ranges::find(PLANS, nType, &std::pair<int, int>::first);
    // A type without an entry gets plane 0.
    ChangePlanFenetre(pst == std::end(PLANS) ? 0 : pst->second);
}

// ---- Reading back ---------------------------------------------------------------------------------------------------

bool CFOngletTable::bSauvePage()
{
    // Before the first page is loaded there is nothing to read, and that counts as success so that
    // callers can go on.
    if (!m_bPageChargee) return true;
    // Every check that can refuse comes before LitPage. A refused page therefore leaves its fields
    // unread, and the user can correct them.
    if (m_nColonne != TABLE && !bVerifieIndice()) return false;
    if (bool bChange = false; !bValideLien(bChange)) return false;
    // This gives bPrendMasques the value stored before the page was edited, to set against what
    // the controls hold now. It is used only for columns, as it needs a current one.
    const auto sStockee = [this](int nId) { return pGetCourante()->sGetTexte(nRangPropriete(nId)); };
    if (m_nColonne != TABLE && bSurPage(SUR_SAISIE, nGetGenrePage()) &&
        !bPrendMasques(*this, pGetCourante()->nGetSousType(), sStockee))
        return false;
    LitPage(clGetInfoCourante(), nGetGenrePage());
    LitLargeurNoms();
    return true;
}

void CFOngletTable::LitPage(CInfoChampBuff& clInfo, int nGenre)
{
    const int nType = m_nColonne == TABLE ? m_clTable.nGetTypeElement() : TYPE_COLONNE;
    // The cursor and the memorized format come from controls of their own. They are put into their
    // properties before the loop, which carries properties to the buffer.
    LitCurseur();
    if (bSurPage(SUR_DATES, nGenre))
        SetProprieteTexte(PROP_FORMATMEMORISE, sLitFormatMemorise(pGetCourante()->nGetSousType()));
    for (const stPRESENT& st : m_tabPresents)
        if (const stPROPCONNUE* pstProp = pGetProprieteRang(st.nRang);
            pstProp && clInfo.bAValeur(st.nRang) && eGetEtat(st.nRang, nGenre) != ETATPAGE_ABSENT)
            clInfo.LitChamp(st.nRang, m_clModifieur, pstProp->nId, nType);

    if (m_nColonne == TABLE) {
        // Neither value belongs to a property, so the loop has missed them. PrepareColonne uses
        // both the next time a column is shown.
        m_clInfoTable.SetValeur(CInfoColonne::VALEUR_COLONNESFIXES, CAny(nLitValeurChamp(u"COLONNEFIXE")));
        m_nMultiligne = nLitValeurChampInd(u"INT_COLMULTILIGNE", 1);
        return;
    }
    // A column that goes its own way ends what was common.
    const CInfoColonne& st = *pGetCourante();
    // The buffer has just been read from the page, so these are the new choices of the column.
    const bool bSimple = nGenre == PAGE_TEXTE && !st.nGetEntier(nRangPropriete(PROP_MOTDEPASSE));
    // If the table says several lines and this text column now has one, m_nMultiligne goes from 1
    // to -1. Without this, PrepareColonne would overwrite the choice the next time the column is
    // shown.
    if (bSimple && m_nMultiligne >= 0 && (st.nGetEntier(nRangPropriete(PROP_MULTILIGNE)) != 0) != (m_nMultiligne != 0))
        m_nMultiligne = -1;
}

// Columns that share a name have different indices.
bool CFOngletTable::bVerifieIndice()
{
    constexpr int INDICE_MAX = 255;
    constexpr UINT TEXTE_MAXIMUM = 7238, TEXTE_PRIS = 7236;
    const CInfoColonne& st = *pGetCourante();
    // A column without an index has nothing to check, nor does one whose reference index is set.
    if (!st.m_bIndicee || st.m_nReferenceIndice >= 0) return true;
    const int nIndice = nGetPropriete(PROP_ATTINDICE), nRang = nRangPropriete(PROP_ATTINDICE);
    const bool bPris = std::ranges::any_of(m_tabColonnes, [&](const CPtrColonne& pst) {
        // The column itself is left out, as it would always clash with its own number. The same
        // index under another name is allowed.
        if (pst.get() == &st || !pst->m_bIndicee || !bMemeNom(pst->sGetNom(), st.sGetNom())) return false;
        const CEColonneDeTable* pcl = pGetElementColonne(*pst);
        // A column that was never loaded has no index in its buffer yet, so it is read from the
        // element. A new column has no element and only its buffer can answer.
        return (pst->m_bChargee || !pcl ? pst->nGetEntier(nRang) : pcl->nGetIndice()) == nIndice;
    });
    // An index of 255 is accepted and 256 is refused. When an index is both too high and taken,
    // the message says that it is taken.
    if (nIndice <= INDICE_MAX && !bPris) return true;
    nMessageHote(pHandleFenetre(), bPris ? TEXTE_PRIS : TEXTE_MAXIMUM, MB_OK | MB_ICONEXCLAMATION);
    return false;
}
