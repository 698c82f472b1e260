// The life of a pivot table's tab, its pages, and how its changes are applied: first the headers as they are placed,
// then their values, then the measures.

#include "description/tabs/tables/olap_tab.h"

#include "base/containers/name_tables.h"
#include "description/framework/part_names.h"
#include "dialogs/controls/multilingual_text_editor.h"
#include "dialogs/fields/gliding_controls.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/tables/row_size.h"
#include "elements/containers/tables/olap_table_element.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/tables/olap_parts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {

// The measure and dimension types lead to this same tab; the constructor climbs from such a part
// to its table.
const CClasseOnglet<CFOngletTableOlap> s_clClasse{CEChampTableOLAP::TYPE, CEMesureOLAP::TYPE, CEDimensionOLAP::TYPE};

// LIGNE_CLIQUEE holds a row counted from 1, so code that needs an index subtracts 1 and code that
// fakes a click adds it.
constexpr const char16_t *SOURCE = u"CbxFichierSource", *PANNEAU = u"FICubeOlap", *LIGNE_CLIQUEE = u"gnIndiceClic";
constexpr const char16_t* LIBELLE = u"LIBELLE_MESURE";

stCREATIONONGLET stPourSaTable(const stCREATIONONGLET& st)
{
    // Climbs until an element is a pivot table; the table itself needs no step. The caller must
    // pass the table or something inside one, as the loop has no other end.
    CEBase* pclTable = &st.clElement;
    while (!pCastCEChampTableOLAP(pclTable)) pclTable = pclTable->pGetParentBase();
    return {st.pclDocument, *pclTable, st.hParent, st.sFenetre, st.bInfosPartagees};
}

CTReference<CSaisieImageFDCOptionBase> pPourTitre(CTReference<CSaisieImageFDCOptionBase> pclOptions)
{
    constexpr unsigned GENRE_PICTOTRI = 24; // of the catalogue
    // The option for this kind is reduced to a single value before the options are handed to the
    // title image field.
    pclOptions->RemplaceParValeurUnique(GENRE_PICTOTRI);
    return pclOptions;
}

// The values of headers and cells come from procedures more often than from variables.
void ProposeProceduresAvantVariables(CGestionElementLiaison& clGestion)
{
    using eType = CGestionElementLiaison::eType;
    // Puts the procedures root just before each variables root. With variables, X, procedures,
    // variables, the erase leaves variables, X, variables, and the loop ends with procedures,
    // variables, X, procedures, variables.
    std::vector<eType> tabTypes = clGestion.tabGetTypesRacines();
    std::erase(tabTypes, eType::RACINE_PROCEDURES);
    // After an insertion the iterator stands on the new entry, so + 2 steps over it and over the
    // variables root it precedes; a smaller step would find that same root for ever. The iterator
    // is taken back from insert because the vector may have moved.
    for (auto it = std::ranges::find(tabTypes, eType::RACINE_VARIABLES); it != tabTypes.end();
         it = std::find(it + 2, tabTypes.end(), eType::RACINE_VARIABLES))
        it = tabTypes.insert(it, eType::RACINE_PROCEDURES);
    clGestion.FixeTypesRacines(tabTypes);
}

} // namespace

// The base class receives the table even when a measure or a header was opened; m_pclDepart keeps
// the element that was really asked for, and MontreDepart uses it once the pages are filled. The
// order of the binding fields matters little, as they share the one binding manager returned by
// clGetGestionLiaison.
CFOngletTableOlap::CFOngletTableOlap(const stCREATIONONGLET& stCreation)
    : CFOngletChamp(stPourSaTable(stCreation)),
      CFOngletPourSubElement(static_cast<IFOngletBase&>(*this), 0),
      m_clTable(*pCastCEChampTableOLAP(m_pclElement)),
      m_pclDepart(&stCreation.clElement),
      m_clChainage(clGetGestionLiaison(*this), &clGetChamps()),
      m_clFichierSource(SOURCE, clGetGestionLiaison(*this), &clGetChamps()),
      m_clSourceAffichee(u"BtnRubAfficheDetailEntete", clGetGestionLiaison(*this), &clGetChamps(), 4),
      m_clProcFiltre(u"BtnRubFiltreDetailEntete", clGetGestionLiaison(*this), &clGetChamps(), 4),
      m_clSourceMesure(u"BtnRubriqueMesureOlap", clGetGestionLiaison(*this), &clGetChamps(), 2),
      m_clMasqueMesure(u"MASQUEMESURE", m_clModifieur, this, CEMesureOLAP::TYPE, &clGetChamps()),
      m_clMasqueDimension(u"MASQUEDIMENSION", m_clModifieur, this, CEDimensionOLAP::TYPE, &clGetChamps()),
      m_pclPictoTri(pCreeObjetChampHote(pszGetNomChampPropriete(PROP_ATTIMAGEPICTOTITRE), clGetChamps(),
                                        pPourTitre(CFOngletBase::pCreeSaisieImage()))),
      m_pclLibelle(pCreeSaisieMultilangue(LIBELLE, clGetChamps())),
      m_pclTotalLigne(pCreeSaisieMultilangue(pszGetNomChampPropriete(PROP_ATTLIBTOTALLIGNE), clGetChamps())),
      m_pclTotalColonne(pCreeSaisieMultilangue(pszGetNomChampPropriete(PROP_ATTLIBTOTALCOLONNE), clGetChamps()))
{
    // Done once on the shared binding manager, so the new order holds for the fields that were
    // built on it above.
    ProposeProceduresAvantVariables(clGetGestionLiaison(*this));
    // Both mask fields edit the display mask property and get the same list option; they differ in
    // the type of part they serve.
    for (CMasqueSaisieDialChamp* pcl : {&m_clMasqueMesure, &m_clMasqueDimension}) {
        pcl->m_clGestion.FixePropriete(PROP_MASQUEAFFICHAGE);
        pcl->m_stInfo.nOptionsListe = stInfoTypeSaisie::LIGNE_AUCUN;
    }
    // No header is selected yet, so the dimension mask starts without one.
    PrepareMasqueDimension(nullptr);
    // Limits the source list to what the array filter accepts, on top of the roots installed just
    // below.
    m_clFichierSource.clGetArbre().clGetFiltres().AjouteFiltreDeuxListes(
        clCreeCompte<CELFilterElem_TableauUniquement>(), false);
    InstalleRemplissageToutesRacines(m_clFichierSource);
    // The callbacks capture this without owning it; that holds because the fields are members and
    // go away with the tab.
    m_clFichierSource.AjouteSurFermeture([this](CComboPopupElementLiaison&) { OnFichierSource(); });
    m_clProcFiltre.FixeOptions(CAttSourceRubVarProcBase::PROCEDURES_SEULES);
    m_clSourceAffichee.AjouteSurSelection([this](CBtnSelectionRubVarProc&) { OnSourceAffichee(); });
    m_clSourceMesure.AjouteSurSelection([this](CBtnSelectionRubVarProc&) { OnSourceMesure(); });
}

CFOngletTableOlap::tACTIONS CFOngletTableOlap::pGetTableActions()
{
    using C = CFOngletTableOlap;
    // The pages for columns, rows and filters share their handlers: the page or the axis is a
    // template argument, so one function serves several actions. The table is built once and
    // shared by the tabs of this class.
    static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                               {
                                   {u"OnOLAPAjouteMesure", &C::OnAjouteMesure},
                                   {u"OnOLAPSupprimeMesure", &C::OnSupprimeMesure},
                                   {u"OnMesureDeplaceMoins", &C::OnMonteMesure},
                                   {u"OnMesureDeplacePlus", &C::OnDescendMesure},
                                   {u"OnMesureSelect", &C::OnSelectionMesure},
                                   {u"OnSortieNomMesure", &C::OnSortieNomMesure},
                                   {u"OnModifNomMesure", &C::OnModifNomMesure},
                                   {u"OnSelCbxCalcul", &C::OnTypeCalcul},
                                   {u"OnEditionColonne", &C::OnEditionEntete<PAGE_COLONNES>},
                                   {u"OnEditionMesure", &C::OnEditionMesure},
                                   {u"OnEditionLigne", &C::OnEditionEntete<PAGE_LIGNES>},
                                   {u"OnEditionFiltre", &C::OnEditionEntete<PAGE_FILTRES>},
                                   {u"OnRetourGeneralMesure", &C::OnRetourMesure},
                                   {u"OnRetourGeneralEntete", &C::OnRetourEntete},
                                   {u"OnSelectionEnteteDetail", &C::OnSelectionDetail},
                                   {u"OnOlapEditeHierachie", &C::OnAjouteEntete},
                                   {u"OnAjouteNiveau", &C::OnAjouteNiveau},
                                   {u"OnOLAPSupprimeEntete", &C::OnSupprimeEntete},
                                   {u"OnEnteteDeplaceMoins", &C::OnMonteEntete},
                                   {u"OnEnteteDeplacePlus", &C::OnDescendEntete},
                                   {u"OnChangeAfficherDate", &C::OnAfficherDate},
                                   {u"OnChangeIntPourDate", &C::OnPartiesDate},
                                   {u"OnSortieNomDimension", &C::OnSortieNomDimension},
                                   {u"PreOpenMenuCtxEntete", &C::OnMenuEntete},
                                   {u"OnDeplaceHVersLigne", &C::OnDeplaceVers<AXE_LIGNES>},
                                   {u"OnDeplaceHVersColonne", &C::OnDeplaceVers<AXE_COLONNES>},
                                   {u"OnDeplaceHVersAutreDim", &C::OnDeplaceVers<AXE_FILTRES>},
                                   {u"OnEchangeColonneVersAutreDim", &C::OnEchange<AXE_COLONNES, AXE_FILTRES>},
                                   {u"OnEchangeLigneVersAutreDim", &C::OnEchange<AXE_LIGNES, AXE_FILTRES>},
                                   {u"OnEchangeLigneVersColonne", &C::OnEchange<AXE_LIGNES, AXE_COLONNES>},
                               });
    return s_cl;
}

// ---- Filling --------------------------------------------------------------------------------------------------------

void CFOngletTableOlap::nInitDialogue()
{
    if (!m_bModeGabaritChamp) {
        TransmetPrefixeNom(u"NOM_MESURE", stGetTypeElement(CEMesureOLAP::TYPE).sPrefixe.c_str());
        TransmetPrefixeNom(u"NOM_DIMENSION", stGetTypeElement(CEDimensionOLAP::TYPE).sPrefixe.c_str());
        // Goes back to the general page before the base class fills the fields, which matches the
        // page the tab starts from.
        EcritPlanChamp(PANNEAU, 1);
    }
    CFOngletChamp::nInitDialogue();
    if (m_bModeGabaritChamp) return;
    {
        // The inner block makes this scope end before MontreDepart, which opens scopes of its own
        // and needs the tables already filled.
        const CFOngletAutoAllUpdateUI clPortee(*this, true);
        // The starting point for OnFichierSource: later choices are compared with it to decide
        // whether the headers must follow.
        m_sFichierSource = m_clTable.sLitProp(PROP_FICHIERPARCOURU);
        m_clFichierSource.bAfficheValeur(m_sFichierSource);
        DeclareMajUI();
        // No measure is current while the list is filled, so nothing from an earlier selection can
        // be written into it.
        m_nCourant = -1;
        Remplit();
        RemplitTablesEntetes();
    }
    MontreDepart();
}

// The handler is a template argument and the field name an ordinary one, so one handler can drive
// several fields, as MajEtatPourDate does for a label and its switch. Fields that belong to a
// property take their name from the property.
void CFOngletTableOlap::DeclareMajUI()
{
    using C = CFOngletTableOlap;
    AjouteMajUI<&C::MajEtatSupprime>(u"BTN_SUPPRIMEMESURE");
    AjouteMajUI<&C::MajEtatDescend>(u"Btn_MesureDPPlus");
    AjouteMajUI<&C::MajEtatRemonte>(u"Btn_MesureDPMoins");
    AjouteMajUI<&C::MajEtatSupprimeEntete>(u"BTN_SUPPRIMEDIMENSION");
    AjouteMajUI<&C::MajEtatDescendEntete>(u"Btn_EnteteDPPlus");
    AjouteMajUI<&C::MajEtatMonteEntete>(u"Btn_EnteteDPMoins");
    AjouteMajUI<&C::MajEtatDetailDimension>(u"GR_DetailDimension");
    AjouteMajUI<&C::MajEtatPourDate>(u"Lib_PourDate");
    AjouteMajUI<&C::MajEtatPourDate>(u"INT_AfficherDate");
    AjouteMajUI<&C::MajEtatPartiesDate>(u"INT_PourDate");
    AjouteMajUI<&C::MajEtatSourceAffichee>(u"BtnRubAfficheDetailEntete");
    AjouteMajUI<&C::MajEtatProcFiltre>(u"BtnRubFiltreDetailEntete");
    AjouteMajUI<&C::MajEtatTri>(pszGetNomChampPropriete(PROP_ATTTRICROISSANT));
    AjouteMajUI<&C::MajEtatAjouteEntete>(u"OPT_AJOUTERHIERACHIE");
    AjouteMajUI<&C::MajEtatAjouteNiveau>(u"OPT_AJOUTERDIMENSIONDANSHIERACHIE");
    AjouteMajUI<&C::MajEtatSourceMesure>(u"BtnRubriqueMesureOlap");
    AjouteMajUI<&C::MajEtatTotauxVisibles>(pszGetNomChampPropriete(PROP_ATTTOTALTOUJOURSVISIBLE));
}

// A measure or a header that is described is the one whose details are shown first.
void CFOngletTableOlap::MontreDepart()
{
    // When the table itself is described this gives -1 and the general page stays.
    const int nEnfant = m_pclDepart == m_pclElement ? -1 : m_pclDepart->nIndiceDansParent();
    if (nEnfant < 0) return;
    if (m_clTable.pGetMesure(nEnfant)) {
        // Opening the details is done as if the user had clicked the row, so the row is written
        // first, counted from 1.
        EcritValeurChampEntier(LIGNE_CLIQUEE, nEnfant + 1);
        return OnEditionMesure();
    }
    // Measures come before dimensions among the table's children, so their number is subtracted:
    // with 2 measures, child 3 is dimension 1.
    const int nDimension = nEnfant - m_clTable.nGetNbMesures();
    // The header's axis is not known beforehand, so the shown levels of each axis are searched in
    // turn. The position found there, plus 1, is the row in that axis's list. If no axis shows the
    // header, the general page stays.
    for (const ePAGE ePage : {PAGE_LIGNES, PAGE_COLONNES, PAGE_FILTRES}) {
        CNiveauxOlapEd tabNiveaux;
        m_tabAxes[nGetAxe(ePage)].AjouteNiveauxAffiches(tabNiveaux);
        const auto it = std::ranges::find(tabNiveaux, nDimension, &CInfoDimensionOlapEd::m_nElement);
        if (it == tabNiveaux.end()) continue;
        EcritValeurChampEntier(LIGNE_CLIQUEE, static_cast<int>(it - tabNiveaux.begin()) + 1);
        return OuvreDetailEntete(ePage);
    }
}

// The preview is full, whatever the table has.
void CFOngletTableOlap::CreeCopieTravail()
{
    CFOngletChamp::CreeCopieTravail();
    // The sample content goes into the working copy alone; the described table is not touched.
    if (CEChampTableOLAP* pclCopie = pCastCEChampTableOLAP(m_pclCopieTravail)) pclCopie->CreeExemple();
}

IAnalyseGenerique* CFOngletTableOlap::pGetAnalyse() const
{
    return m_pclDocument ? m_pclDocument->pGetDescriptionDonnees() : nullptr;
}

CXYString CFOngletTableOlap::sGetFichierSource() const { return m_clFichierSource.sGetValeur(); }

// Without a source the headers keep their files, until there is another one.
void CFOngletTableOlap::OnFichierSource()
{
    // The property follows the field in every case, even when the field is emptied. The headers
    // are a separate matter, decided by the test below.
    const CXYString sNouveau = sGetFichierSource();
    SetProprieteTexte(PROP_FICHIERPARCOURU, sNouveau);
    // m_sFichierSource keeps the last source that was not empty. Going from A to nothing and then
    // to B therefore replaces A with B in the headers. Calling again with the same source stops
    // here, which is why other methods can call this freely.
    if (sNouveau.bEstVide() || sNouveau == m_sFichierSource) return;
    const CFOngletAutoAllUpdateUI clPortee(*this);
    RemplaceFichierSource(m_sFichierSource, sNouveau);
    m_sFichierSource = sNouveau;
}

void CFOngletTableOlap::EditeTexteMultilangue()
{
    // The calling page leaves the name of the field to edit in gszProp. Just the measure label is
    // handled here; other texts go to the base class.
    if (!bMemeNom(sLitValeurChamp(u"gszProp"), LIBELLE)) return CFOngletChamp::EditeTexteMultilangue();
    CProprieteModifieur& clModifieur = *pGetModifieur();
    CFEditeMultilangue clEditeur(CEMesureOLAP::TYPE, PROP_LIBELLE, clModifieur.nGetLangue(),
                                 &clModifieur.clGetLangues(), sLitPropChaineChamp(LIBELLE, PROP_LIBELLE),
                                 pHandleFenetre());
    // Translations are loaded from the modifier and go back to it under the field's name, and only
    // if the dialog is validated; the measure itself is written when the tab is applied.
    clEditeur.ChargeValeurs(clModifieur, LIBELLE);
    if (clEditeur.nOuvreModal() == DIALOGUE_VALIDE) clEditeur.EnregistreValeurs(clModifieur, LIBELLE);
}

// ---- Pages ----------------------------------------------------------------------------------------------------------

int CFOngletTableOlap::nGetAxe(ePAGE ePage)
{
    // Columns are the fallback, so a page that is not a header page also gives AXE_COLONNES;
    // callers have to rule out the other pages themselves.
    return ePage == PAGE_LIGNES ? AXE_LIGNES : ePage == PAGE_FILTRES ? AXE_FILTRES : AXE_COLONNES;
}

void CFOngletTableOlap::BasculePage(ePAGE ePage)
{
    constexpr int PLAN_GENERAL = 1, PLAN_MESURES = 2, PLAN_ENTETES = 3;
    const CBasculeProprieteChamp clSansDessin(MAFENETRE);
    // The three header pages share one plane; m_ePage is what tells them apart afterwards.
    EcritPlanChamp(PANNEAU, ePage == PAGE_GENERALE  ? PLAN_GENERAL
                            : ePage == PAGE_MESURES ? PLAN_MESURES
                                                    : PLAN_ENTETES);
    m_ePage = ePage;
}

// The list that was clicked grows to the one with the details, or that shrinks back.
void CFOngletTableOlap::GlisseVers(ePAGE ePage)
{
    constexpr int PLAN_TRANSITION = 4, DUREE = 400;
    constexpr const char16_t* MOBILE = u"TBL_Glisse";
    // On the way back the details are those of the page being left, so m_ePage must still hold it
    // here; BasculePage changes it only at the end.
    const ePAGE eDetail = ePage == PAGE_GENERALE ? m_ePage : ePage;
    const bool bMesures = eDetail == PAGE_MESURES;
    const char16_t* pszListe = bMesures ? u"ZRMesure" : TABLES_ENTETES[nGetAxe(eDetail)];
    const char16_t* pszDetail = bMesures ? u"ZRMesureDetails" : ARBRE_ENTETES;
    const RECT rcListe = rcChamp(pszListe), rcDetail = rcChamp(pszDetail);
    const CXYString sTexte = sChaineFormatee(u"%s.%s", pszListe, bMesures ? u"ATT_NomMesure" : u"ColAffichage");
    const int nLignes = bMesures ? nZoneRepeteeNombre(pszListe) : nTableNombre(pszListe);
    nTableVide(MOBILE);
    for (int i = 1; i <= nLignes; ++i) nTableAjoute(MOBILE, sLitValeurChampInd(sTexte, i));
    const bool bRetour = ePage == PAGE_GENERALE;
    // One movement described in both directions: opening goes from the list's rectangle to that of
    // the details, returning swaps the two.
    const stGLISSEMENT tab[] = {{MOBILE, bRetour ? rcDetail : rcListe, bRetour ? rcListe : rcDetail}};
    // Placed before its plane is shown, so that it does not appear first at the end of its
    // previous movement.
    PlaceChamp(MOBILE, tab[0].rcDepart);
    EcritPlanChamp(PANNEAU, PLAN_TRANSITION);
    // An empty rectangle leaves nothing to slide from or to; the movement is skipped but the page
    // still changes below.
    if (!IsRectEmpty(&rcListe) && !IsRectEmpty(&rcDetail)) Glisse(PANNEAU, tab, DUREE);
    BasculePage(ePage);
    // The focus goes to the list that is visible on the new page.
    nChampReprendSaisie(bRetour ? pszListe : pszDetail);
}

void CFOngletTableOlap::OnEditionMesure()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // Brings the property and the headers up to the source in the field before any details are
    // shown.
    OnFichierSource();
    // Turns the row into an index: row 1 is measure 0, and a click outside the rows, row 0, gives
    // -1. When pGetInfo finds no measure for it, the page opens with none selected.
    const int nMesure = nLitValeurChamp(LIGNE_CLIQUEE) - 1;
    if (pGetInfo(nMesure))
        SelectionneInfo(nMesure);
    else
        DeselectionneMesure();
    GlisseVers(PAGE_MESURES);
}

void CFOngletTableOlap::OnRetourMesure()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // The measure is let go before the slide, which needs it settled because GlisseVers copies the
    // rows of the list.
    DeselectionneMesure();
    GlisseVers(PAGE_GENERALE);
}

void CFOngletTableOlap::OuvreDetailEntete(ePAGE ePage)
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    OnFichierSource();
    // The clicked row refers to the summary list of this axis and not to the tree of details,
    // whose rows may differ; hence the search by pointer below.
    const int nAxe = nGetAxe(ePage), nCliquee = nLitValeurChamp(LIGNE_CLIQUEE);
    // The tree must hold the headers of this axis before nLigneDe can look for one in it.
    RemplitDetailEntete(nAxe);
    const void* pDimension = nullptr;
    // Each row of the summary list carries the address of its header in a column. A row outside 1
    // to the row count leaves the pointer null, and so no header is named.
    if (nCliquee >= 1 && nCliquee <= nTableNombre(TABLES_ENTETES[nAxe]))
        pDimension = pLitPointeurChampInd(sChaineFormatee(u"%s.ColPtrDimension", TABLES_ENTETES[nAxe]), nCliquee);
    SelectionneLigneDetail(nLigneDe(pDimension));
    // Indexed by axis, like TABLES_ENTETES, so its order must follow the AXE_ values: columns,
    // rows, filters.
    constexpr const char16_t* TITRES[] = {u"LIB_Entete_Colonnes", u"LIB_Entete_Lignes", u"LIB_Entete_Filtres"};
    EcritValeurChamp(u"LIB_Entete", sLitPropChaineChamp(TITRES[nAxe], PROP_LIBELLE));
    GlisseVers(ePage);
}

void CFOngletTableOlap::OnRetourEntete()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // Entries that are refused keep the user on the details page, with nothing refilled or
    // deselected.
    if (!bValideDetailCourant(true)) return;
    // Refreshed before the slide, since GlisseVers copies the texts of this list. m_ePage still
    // names the details page, which gives the axis.
    RemplitTableEntete(nGetAxe(m_ePage));
    SelectionneLigneDetail(0);
    GlisseVers(PAGE_GENERALE);
}

// The way back without a slide, used after applying. The selection that is dropped depends on the
// page, and on the general page there is none to drop.
void CFOngletTableOlap::QuittePage()
{
    if (m_ePage == PAGE_MESURES)
        DeselectionneMesure();
    else if (m_ePage != PAGE_GENERALE)
        SelectionneLigneDetail(0);
    BasculePage(PAGE_GENERALE);
}

// ---- Applying -------------------------------------------------------------------------------------------------------

void CFOngletTableOlap::RecupereSaisiesSpecifiques()
{
    CFOngletChamp::RecupereSaisiesSpecifiques();
    // Catches the source as it stands in the field when the changes are gathered, so that the
    // headers match it before they are counted.
    if (!m_bModeGabaritChamp) OnFichierSource();
}

int CFOngletTableOlap::nGetNbModifsSpecifiques()
{
    if (m_bModeGabaritChamp) return 0;
    // Takes in the header being edited, so that its entries are part of the count.
    bValideDetailCourant(false);
    // Has to come before the comparisons, which look up elements by place: a place that is out of
    // date would compare a header with another one's element.
    SuitDimensions();
    // Kept in a member because bAppliqueStructureAxes relies on it later to decide whether there
    // is any structure to write.
    m_bAxesModifies = CFoncDimensionOlap::bAxesDifferents(m_clTable, tabGetAxes());
    // The flag adds 1 when the axes differ; the other two terms count changes in headers and in
    // measures.
    return m_bAxesModifies + nCompteModifsDimensions() + nCalculeModifications();
}

bool CFOngletTableOlap::bAppliqueModifsSpecifiques()
{
    if (m_bModeGabaritChamp) return true;
    // The order is binding: the structure gives every header an element, names are exchanged next,
    // and the remaining properties are written last on those elements. A failure skips the steps
    // after it.
    const bool bEntetes = bAppliqueStructureAxes() && bEchangeNoms() && bAppliqueProprietesDimensions();
    // bApplique() stands first so that the measures are written even if a header step failed; the
    // result still reports that failure.
    return bApplique() && bEntetes;
}

// What was applied is read again, on the first page.
void CFOngletTableOlap::MajBoutonsSpecifiques()
{
    if (!m_bModeGabaritChamp) RafraichitMargeEtHauteurLigne(true);
}

bool CFOngletTableOlap::ApresApplication(bool bApplique)
{
    if (!CFOngletChamp::ApresApplication(bApplique)) return false;
    if (!bApplique || m_bModeGabaritChamp) return true;
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // The current selection is dropped while the headers it points to still exist; the next calls
    // rebuild them.
    QuittePage();
    RemplitTablesEntetes();
    Recharge();
    return true;
}

std::vector<CEBase*> CFOngletTableOlap::tabGetElementsDimensions() const
{
    std::vector<CEBase*> tab;
    for (int i = 0; i < m_clTable.nGetNbDimensions(); ++i) tab.push_back(m_clTable.pGetDimension(i));
    return tab;
}

// The user may have undone headers in the window since they were read.
void CFOngletTableOlap::SuitDimensions()
{
    // The exchange installs the new list and keeps the old one, because the stored places are only
    // meaningful in the old. If the elements were A, B, C and B has gone, place 2 is looked up as
    // C in the old list and becomes 1.
    const std::vector<CEBase*> tabAvant = std::exchange(m_tabElements, tabGetElementsDimensions());
    // Goes through every level of the axes, shown or not, unlike tabGetDimensions. Places below 0
    // belong to headers without an element and are left alone.
    for (const CInfoAxeOlapEd& clAxe : m_tabAxes)
        for (const auto& clHierarchie : clAxe.tabGetHierarchies())
            for (const auto& clLiaison : clHierarchie->m_tabLiaisons)
                for (const auto& cl : clLiaison->m_tabNiveaux)
                    if (cl->m_nElement >= 0)
                        cl->m_nElement =
                            nPlacePartie(m_tabElements, tabAvant[static_cast<std::size_t>(cl->m_nElement)]);
}

// Lists the shown levels axis by axis. This order matters beyond display: after the structure is
// applied, the position in this list is the place of the dimension in the table.
CNiveauxOlapEd CFOngletTableOlap::tabGetDimensions() const
{
    CNiveauxOlapEd tab;
    for (const CInfoAxeOlapEd& cl : m_tabAxes) cl.AjouteNiveauxAffiches(tab);
    return tab;
}

namespace {
constexpr int CLE_NOM = 0, CLE_MASQUE = 1, CLE_OPTIONS = 2;
// Links a key to a property and to the field that edits it. From CLE_OPTIONS on, the keys follow
// m_tabOptions: option 2 has key 4, that is ATTUSERPEUTDEPLIER, so a new option has to be added at
// the same rank in both.
constexpr stPROPSOUSELEMENT PROPRIETES_DIMENSION[] = {{CLE_NOM, PROP_NOM, u"NOM_DIMENSION"},
                                                      {CLE_MASQUE, PROP_MASQUEAFFICHAGE, u"MASQUEAFFICHAGE_"},
                                                      {2, PROP_ATTREPLIEDEFAUT, u"ATTREPLIEDEFAUT_"},
                                                      {3, PROP_ATTTRICROISSANT, u"ATTTRICROISSANT_"},
                                                      {4, PROP_ATTUSERPEUTDEPLIER, u"ATTUSERPEUTDEPLIER_"},
                                                      {5, PROP_ATTUSERPEUTMASQUER, u"ATTUSERPEUTMASQUER_"},
                                                      {6, PROP_ATTAFFICHELESNULL, u"ATTAFFICHELESNULL_"}};

// A date keeps its sources once, at the day; so does the first part of it that is shown.
bool bPorteSources(const CInfoDimensionOlapEd& cl)
{
    // Parts for which this is false are passed over both when changes are counted and when they
    // are written, so the two stay in step.
    return cl.m_nPartieDate == PARTIEDATE_AUCUNE || cl.m_nPartieDate == PARTIEDATE_JOUR ||
           cl.m_clLiaison.pPremierNiveauAffiche() == &cl;
}

struct stSOURCEDIMENSION
{
    int nId;
    // A reference to the source held by the header's binding, so this object must not outlive the
    // header it was made from.
    const CAttSourceRubVarProcBase& clSource;
    bool bDifferente(const CEBase& clElement) const
    {
        // The element's property is decoded into a source of its own first, so that two sources
        // are compared and not two raw values.
        CAttSourceRubVarProcGenerique clSienne;
        clSienne.bDepuisAny(clElement.LitPropValeur(nId));
        return !bMemeSource(clSienne, clSource);
    }
};
// Pairs each of the two source properties with its value in the tab, so that counting and writing
// can loop over the same list.
std::array<stSOURCEDIMENSION, 2> tabGetSources(const CInfoDimensionOlapEd& cl)
{
    return {{{PROP_ATTPROCAFFICHAGEDIMENSIONOLAP, cl.m_clLiaison.m_clAffichage},
             {PROP_ATTPROCFILTREDIMENSIONOLAP, cl.m_clLiaison.m_clFiltre}}};
}
} // namespace

tPROPSOUSELEMENTS CFOngletTableOlap::tabGetProprietesDimension() { return PROPRIETES_DIMENSION; }

// Only what the header really has is passed on: with no masks, or an option without a value, the
// key stays unset. DepuisInfo does the reverse.
void CFOngletTableOlap::VersInfo(const CInfoDimensionOlapEd& clDimension, CInfoPourSubElement& clInfo) const
{
    clInfo.SetValeur(CLE_NOM, CAny(clDimension.m_sNom.sGetChaine()));
    if (!clDimension.m_tabMasques.empty()) clInfo.SetValeursAgencements(CLE_MASQUE, clDimension.m_tabMasques);
    // The option is an optional boolean, stored as 0 or 1.
    for (int i = 0; i < std::ssize(clDimension.m_tabOptions); ++i)
        if (clDimension.m_tabOptions[i]) clInfo.SetValeur(CLE_OPTIONS + i, CAny(int{*clDimension.m_tabOptions[i]}));
}

void CFOngletTableOlap::DepuisInfo(const CInfoPourSubElement& clInfo, CInfoDimensionOlapEd& clDimension) const
{
    clDimension.m_sNom = clInfo.sGetTexte(CLE_NOM);
    // Masks given per layout are taken as a list; a single mask becomes a list of one, filed under
    // 0. If the key has no value, the header keeps the masks it had.
    if (clInfo.bParAgencement(CLE_MASQUE))
        clDimension.m_tabMasques = clInfo.pGetValeursAgencements(CLE_MASQUE);
    else if (clInfo.bAValeur(CLE_MASQUE))
        clDimension.m_tabMasques = {{0, clInfo.pGetValeur(CLE_MASQUE)}};
    // An option without a value in clInfo leaves the header's own untouched instead of turning it
    // false.
    for (int i = 0; i < std::ssize(clDimension.m_tabOptions); ++i)
        if (clInfo.bAValeur(CLE_OPTIONS + i)) clDimension.m_tabOptions[i] = clInfo.nGetEntier(CLE_OPTIONS + i) != 0;
}

// Exact up to 2.
int CFOngletTableOlap::nCompteModifsDimensions()
{
    int nNb = 0;
    for (const CInfoDimensionOlapEd* pcl : tabGetDimensions()) {
        // Stops as soon as two changes are found: callers need to tell none, one and several
        // apart, and comparing further headers would not alter that.
        if (nNb > 1) break;
        const CEBase* pclElement = pcl->m_nElement < 0 ? nullptr : m_clTable.pGetDimension(pcl->m_nElement);
        if (!pclElement) {
            // A header without an element counts as one change whatever its properties, since
            // there is nothing to compare them with.
            ++nNb;
            continue;
        }
        CInfoPourSubElement clInfo(static_cast<int>(std::size(PROPRIETES_DIMENSION)));
        VersInfo(*pcl, clInfo);
        nNb += clInfo.nCompteDifferences(PROPRIETES_DIMENSION, *pclElement);
        // Sources are compared apart from the other properties because they are decoded, and
        // because some date parts do not carry them.
        if (bPorteSources(*pcl))
            for (const stSOURCEDIMENSION& st : tabGetSources(*pcl)) nNb += st.bDifferente(*pclElement);
    }
    return nNb;
}

// Hierarchies that have changed are rebuilt first, so that each header finds its level.
bool CFOngletTableOlap::bAppliqueStructureAxes()
{
    // Relies on nGetNbModifsSpecifiques having run before, as that is where the flag is set.
    if (!m_bAxesModifies) return true;
    for (const CInfoAxeOlapEd& clAxe : m_tabAxes)
        for (const auto& clHierarchie : clAxe.tabGetHierarchies()) {
            CNiveauxOlapEd tab;
            clHierarchie->AjouteNiveauxAffiches(tab);
            // A hierarchy can stay as it is when its structure matches the existing one and every
            // shown header finds its level there; a single level below 0 is enough to have it
            // rebuilt.
            const bool bEntiere = clHierarchie->bMemeStructure(clHierarchie->clGetHierarchie()) &&
                                  std::ranges::none_of(tab, [&](const CInfoDimensionOlapEd* pcl) {
                                      return clHierarchie->nGetNiveau(*pcl) < 0;
                                  });
            // Hierarchies with no shown level are skipped. A failure leaves before the table is
            // changed and with the flag still set, so a new attempt starts here again.
            if (!tab.empty() && !bEntiere && !clHierarchie->bApplique()) return false;
        }
    if (!bExecuteModification(std::make_unique<CFoncDimensionOlap>(m_clTable, tabGetAxes()))) return false;
    m_bAxesModifies = false;
    // The table now has its dimensions in the order of the shown headers, so numbering them from 0
    // gives their places. With two row headers and one column header, the places are 0, 1 and 2 in
    // axis order.
    for (int i = 0; CInfoDimensionOlapEd * pcl : tabGetDimensions()) pcl->m_nElement = i++;
    // Read again with the new places, as SuitDimensions needs the two to agree.
    m_tabElements = tabGetElementsDimensions();
    return true;
}

// Parts that take each other's names do so together.
bool CFOngletTableOlap::bEchangeNoms()
{
    // Pairs each existing part with the name wanted for it, measures and dimensions together,
    // because they can take names from one another.
    std::vector<std::pair<CEBase*, CXYString>> tabNoms;
    // i advances for every source index, skipped ones included, which keeps it in step with
    // m_tabInfos. A negative source marks a measure without an element, which has no name to give
    // up.
    for (int i = 0; const int nSource : tabGetIndicesSource()) {
        const CInfoPourSubElement& clInfo = *m_tabInfos[i++];
        if (nSource >= 0) tabNoms.emplace_back(clInfo.m_pclSource, clInfo.sGetTexte(CLE_NOM));
    }
    // Each header has a valid place at this point, as the structure has been applied before.
    for (const CInfoDimensionOlapEd* pcl : tabGetDimensions())
        tabNoms.emplace_back(m_clTable.pGetDimension(pcl->m_nElement), pcl->m_sNom);
    // True when the name wanted by one part is the present name of another. If A is to become B
    // and B is to become A, renaming them one at a time would meet a name still in use.
    const bool bEchange = std::ranges::any_of(tabNoms, [&](const auto& st) {
        return std::ranges::any_of(tabNoms, [&](const auto& stAutre) {
            return st.first != stAutre.first && bMemeNom(st.second, stAutre.first->sGetNom());
        });
    });
    // Without such a crossing nothing is done here: the names are then written one by one with the
    // other properties.
    return !bEchange || bRenommeEnsemble(*this, std::move(tabNoms));
}

bool CFOngletTableOlap::bAppliqueProprietesDimensions()
{
    // Stops at the first header that fails, and the others are then not written.
    return std::ranges::all_of(tabGetDimensions(), [&](const CInfoDimensionOlapEd* pcl) {
        CEBase& clElement = *m_clTable.pGetDimension(pcl->m_nElement);
        CInfoPourSubElement clInfo(static_cast<int>(std::size(PROPRIETES_DIMENSION)));
        // The same conversion as in nCompteModifsDimensions, so that what is written is what was
        // counted.
        VersInfo(*pcl, clInfo);
        return clInfo.bAppliqueDifferences(PROPRIETES_DIMENSION, clElement, *this) && bAppliqueSources(*pcl, clElement);
    });
}

bool CFOngletTableOlap::bAppliqueSources(const CInfoDimensionOlapEd& clDimension, CEBase& clElement)
{
    if (!bPorteSources(clDimension)) return true;
    return std::ranges::all_of(tabGetSources(clDimension), [&](const stSOURCEDIMENSION& st) {
        CAny clValeur;
        // A source that has not changed, or that cannot be turned into a property value, is passed
        // over and counts as a success, so it does not stop the other one.
        if (!st.bDifferente(clElement) || !st.clSource.bVersAny(clValeur)) return true;
        return bExecuteModification(pCreeModifPropChamp(clElement, st.nId, clValeur, 0));
    });
}

// ---- States ---------------------------------------------------------------------------------------------------------

namespace {
void Montre(CKXDialUICmd& clCommande, bool bMontre)
{
    // Sets the visibility alone; whether the field is active is a separate state that callers set
    // themselves.
    clCommande.m_eVisible = bMontre ? CKXDialUICmd::eCHOIX::OUI : CKXDialUICmd::eCHOIX::NON;
}
} // namespace

bool CFOngletTableOlap::bSourceModifiable() const
{
    // The source can be edited on a whole binding or on a header that is not part of a date. The
    // parts of a date share the source of their binding, so it is changed there and not on one
    // part.
    return m_pclLiaisonCourante || (m_pclDimensionCourante && m_pclDimensionCourante->nGetType() == PARTIEDATE_AUCUNE);
}

void CFOngletTableOlap::MajEtatSupprimeEntete(CKXDialUICmd& clCommande)
{
    // Deleting, moving up and moving down act on a whole hierarchy, so their buttons depend on the
    // current hierarchy and not on the header alone.
    DefinitEtatActivation(clCommande, m_pclHierarchieCourante);
}

void CFOngletTableOlap::MajEtatDescendEntete(CKXDialUICmd& clCommande)
{
    DefinitEtatActivation(clCommande, m_pclHierarchieCourante && !m_pclHierarchieCourante->bEstDerniere());
}

void CFOngletTableOlap::MajEtatMonteEntete(CKXDialUICmd& clCommande)
{
    DefinitEtatActivation(clCommande, m_pclHierarchieCourante && !m_pclHierarchieCourante->bEstPremiere());
}

void CFOngletTableOlap::MajEtatDetailDimension(CKXDialUICmd& clCommande)
{
    // The details need a selected header and a source. For a part of a date, whose source cannot
    // be edited here, the part must also be switched on in INT_AfficherDate.
    Montre(clCommande, m_pclDimensionCourante && m_clSourceAffichee.bGetSource() &&
                           (bSourceModifiable() || nLitValeurChamp(u"INT_AfficherDate")));
}

void CFOngletTableOlap::MajEtatPourDate(CKXDialUICmd& clCommande)
{
    // Shown for parts of a date alone, and active once the binding has a source.
    Montre(clCommande, m_pclDimensionCourante && m_pclDimensionCourante->nGetType() != PARTIEDATE_AUCUNE);
    DefinitEtatActivation(clCommande, m_clSourceAffichee.bGetSource());
}

void CFOngletTableOlap::MajEtatPartiesDate(CKXDialUICmd& clCommande)
{
    // A binding with more than one level is one that can be split into parts; with a single level
    // there is nothing to choose.
    Montre(clCommande, m_pclLiaisonCourante && m_pclLiaisonCourante->m_tabNiveaux.size() > 1);
    DefinitEtatActivation(clCommande, m_clSourceAffichee.bGetSource());
}

void CFOngletTableOlap::MajEtatSourceAffichee(CKXDialUICmd& clCommande)
{
    DefinitEtatActivation(clCommande, bSourceModifiable());
}

void CFOngletTableOlap::MajEtatProcFiltre(CKXDialUICmd& clCommande)
{
    // A filter needs something to filter, so the procedure stays inactive until a source is
    // chosen, even where it could be edited.
    DefinitEtatActivation(clCommande, bSourceModifiable() && m_clSourceAffichee.bGetSource());
}

void CFOngletTableOlap::MajEtatTri(CKXDialUICmd& clCommande)
{
    // The sort concerns a header that is displayed: a date part that is switched off has no sort
    // to show.
    const bool bAffichee = m_pclDimensionCourante && m_pclDimensionCourante->m_bAffiche;
    Montre(clCommande, bAffichee);
    clCommande.m_eEtat =
        bAffichee && m_clSourceAffichee.bGetSource() ? CKXDialUICmd::eETAT::ACTIF : CKXDialUICmd::eETAT::INACTIF;
}

void CFOngletTableOlap::MajEtatAjouteEntete(CKXDialUICmd& clCommande)
{
    // A new header takes its data from the source, so none can be added while the source field is
    // empty.
    DefinitEtatActivation(clCommande, !sGetFichierSource().bEstVide());
}

void CFOngletTableOlap::MajEtatAjouteNiveau(CKXDialUICmd& clCommande)
{
    // A level is added next to the selected header or inside the selected binding, so one of the
    // two must be current.
    DefinitEtatActivation(clCommande, m_pclDimensionCourante || m_pclLiaisonCourante);
}

void CFOngletTableOlap::MajEtatSourceMesure(CKXDialUICmd& clCommande)
{
    // Outside the measures page, or with no current measure, the state is left as it is.
    if (m_ePage == PAGE_MESURES && pGetInfoCourante())
        DefinitEtatActivation(clCommande, nGetTypeCalcul() != MESURE_NOMBRE || m_clSourceMesure.bGetSource());
}

void CFOngletTableOlap::MajEtatTotauxVisibles(CKXDialUICmd& clCommande)
{
    // Keeping totals in view has a meaning only if they have a position; 0 stands for none and
    // turns the option off.
    DefinitEtatActivation(clCommande, nGetPropriete(PROP_ATTPOSITIONTOTAUX) != 0);
}
