// The description of a table: its life, and what it reads from the element.

#include "description/tabs/tables/table_tab.h"
#include "binding/model/row_sources.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/drop_down_supports.h"
#include "module/services/module_state.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
// Opens the tab for a table or one of its columns and reads the element into buffers:
// m_clInfoTable for the table, a CInfoColonne for each column. A value's place in a buffer is the
// rank of its control on the page. Columns are read in two steps, a few values with the list and
// the others when the column is first shown. While the table's page is shown, its controls come
// before the buffer; clValeurTable hides this choice from the other methods. Once changes are
// applied, Recharge reads everything again and returns to the column that was shown.
constexpr const char16_t* LISTE = u"TABLE_SELCOL";

// Read with the column list: other settings of the tab change them, also for columns that are never shown.
constexpr int TOUJOURS[] = {PROP_TAUXANCRAGELARGEUR, PROP_TITRE,  PROP_VISIBLEINITIAL, PROP_ETATINITIAL,
                            PROP_LARGEURINITIALE,    PROP_LIENOB, PROP_ATTTYPECALCUL};

std::unique_ptr<CFOngletBase> pNouvelleTable(const stCREATIONONGLET& st)
{
    // With a window name the simpler template tab is made, otherwise the full one.
    if (!st.sFenetre.bEstVide()) return std::make_unique<CFOngletGabaritTable>(st);
    return std::make_unique<CFOngletTable>(st);
}

// A column is described with its table.
std::unique_ptr<CFOngletBase> pNouvelleColonne(const stCREATIONONGLET& st)
{
    CEColonneDeTable& clColonne = *st.clElement.pCastCEColonneDeTable();
    // Gantt columns go to a creator of their own if one has been set. If none has, they are
    // described like the other columns.
    if (clColonne.nGetTypeContenu() == CONTENU_GANTT && g_pfnOngletColonneGantt) return g_pfnOngletColonneGantt(st);
    CEChampTableBase& clTable = *clColonne.pGetTable();
    // The tab is made for the table, because the constructor casts its element to a table. The
    // column is passed as an index, to be shown first.
    return std::make_unique<CFOngletTable>(
        stCREATIONONGLET{st.pclDocument, clTable, st.hParent, st.sFenetre, st.bInfosPartagees},
        clTable.nIndiceColonne(&clColonne));
}

// The lambda runs while the static is initialised, which is how the creators get declared. Its
// value is never read, hence the attribute.
[[maybe_unused]] const bool s_bDeclares = [] {
    for (const int nType : {TYPE_TABLE, TYPE_TABLEHIERARCHIQUE}) pfnDeclareOnglet(nType, pNouvelleTable);
    pfnDeclareOnglet(TYPE_COLONNE, pNouvelleColonne);
    return true;
}();
} // namespace

bool CChampSousTypeSaisieTexteTable::bSousTypeDisponible(int nSousType) const
{
    // The two RTF kinds depend on the mobile mode alone. Of the others, those below
    // SOUSTYPE_RTFMONOLIGNE are left to the base, and those above it are refused.
    if (nSousType == SOUSTYPE_RTFMONOLIGNE || nSousType == SOUSTYPE_RTF) return !g_bModeMobile;
    return nSousType < SOUSTYPE_RTFMONOLIGNE && CChampSousTypeSaisie::bSousTypeDisponible(nSousType);
}

CFOngletTable::CFOngletTable(const stCREATIONONGLET& stCreation, int nColonneInitiale)
    : CFOngletGabaritTable(stCreation),
      CGestionFOngletRuptureZone(static_cast<IFOngletBase&>(*this)),
      m_clTable(*m_pclElement->pCastCEChampTableBase()),
      m_bListeCombo(m_pclElement->pCastCESupportTable() != nullptr),
      m_clInfoTable(CInfoColonne::NB_VALEURS),
      m_nColonneInitiale(nColonneInitiale),
      m_clTypes(u"TABLE_SELCOL.COL_Type"),
      m_clTypeChoisi(u"TYPECOLONNE"),
      m_clMasqueSaisie(m_clModifieur),
      m_clMasqueAffichage(m_clModifieur),
      m_clCouleurTirer(COULEUR_TIRER, OPTCOULEUR_USUELLES | OPTCOULEUR_TRANSPARENT)
{
    // Each of these properties gets a combo of its own, and a choice in one of them ends in
    // ValideDepuisExterne.
    for (const int nId :
         {PROP_ATTFIPULLTOREFRESH, PROP_ATTFIAJOUTELEMSUPPL, PROP_ATTFIETATCHARGEMENT, PROP_FENETREDETAILLIGNE})
        m_tabFenetresInternes.emplace_back(
            nId, std::make_unique<CFDCComboAttFenetreInterne>(pszGetNomChampPropriete(nId), nId, &clGetChamps(),
                                                              [this](auto&) { ValideDepuisExterne(); }));
    constexpr int ETATS_NOTATION = 5, COTE_IMAGETITRE = 16;
    // The three images share one kind of control. PROP_IMAGE is told the control that holds its
    // number of states, with 5 as the other argument; the title's image gets a size of 16 by 16;
    // the background keeps the options as they come.
    for (const int nId : {PROP_IMAGE, PROP_IMAGEFOND, PROP_IMAGETITRE}) {
        const CTReference<CSaisieImageFDCOptionBase> pclOptions = pCreeSaisieImage();
        if (nId == PROP_IMAGE)
            pclOptions->FixeNbEtatsChamp(pszGetNomChampPropriete(PROP_IMAGE_ETAT), ETATS_NOTATION);
        else if (nId == PROP_IMAGETITRE)
            pclOptions->m_szTaille = {COTE_IMAGETITRE, COTE_IMAGETITRE};
        m_tabImages.push_back(pCreeObjetChampHote(pszGetNomChampPropriete(nId), clGetChamps(), pclOptions));
    }
    m_clMasqueAffichage.FixePropriete(PROP_MASQUEAFFICHAGE);
    m_clMasqueAffichage.FixeCombo(u"MASQUEAFFICHAGE");
}

CFOngletTable::~CFOngletTable() = default;

CFOngletTable::tACTIONS CFOngletTable::pGetTableActions()
{
    using C = CFOngletTable;
    // Built on the first call from the base's actions and those below, then shared by the tabs of
    // this class.
    static const CActions s_cl(CFOngletGabaritTable::pGetTableActions(),
                               {
                                   {u"COD", &C::OnCodeElement},
                                   {u"COL", &C::OnLigne},
                                   {u"TABLE", &C::OnTable},
                                   {u"OnActionColonne", &C::OnActionColonne},
                                   {u"NEW", &C::OnNouvelle},
                                   {u"INS", &C::OnInsere},
                                   {u"COPYCOL", &C::OnDuplique},
                                   {u"DEL", &C::OnSupprime},
                                   {u"DP-", &C::OnMonte},
                                   {u"DP+", &C::OnDescend},
                                   {u"OnDoDndColonne", &C::OnGlisse},
                                   {u"FNO", &C::OnNomListe},
                                   {u"NOM", &C::OnNomSaisi},
                                   {u"OnOuvreMenuCtxColonne", &C::OnMenuListe},
                                   {u"OnAdapterLargeurColonne", &C::OnAdapteLargeur},
                                   {u"MAJ", &C::OnTypeListe},
                                   {u"PopupType", &C::OnTypePopup},
                                   {u"PopupTypeCreation", &C::OnCreationPopupType},
                                   {u"OnSousTypeSaisie", &C::OnSousType},
                                   {u"OnInitPopup", &C::OnInitPopupSousType},
                                   {u"MSK", &C::OnMasque},
                                   {u"OnEnterMask", &C::OnEntreeMasque},
                                   {u"OnExitMask", &C::OnSortieMasque},
                                   {u"MASQUEMULTI", &C::OnMasqueMultilangue},
                                   {u"OnInitPopupMasque", &C::OnInitPopupMasque},
                                   {u"OnUpdateRechercheMasque", &C::OnRechercheMasque},
                                   {u"VARIABLE", &C::OnColonneAncree},
                                   {u"COLONNETV", &C::OnColonneArbre},
                                   {u"GAU", &C::OnColonnesFixes},
                                   {u"COLRECH", &C::OnRecherche},
                                   {u"TRIABLE", &C::OnTriable},
                                   {u"ONASCPROP", &C::OnAscenseurProportionnel},
                                   {u"LARGPERSO", &C::OnLargeurDeroulee},
                                   {u"VISIBLE", &C::OnVisible},
                                   {u"CALCUL", &C::OnCalcul},
                                   {u"LIBCALCUL", &C::OnLibellesCalcul},
                                   {u"OPTIONIMG", &C::OnOptionImage},
                                   {u"OnOptionGantt", &C::OnOptionGantt},
                                   {u"MUL", &C::OnMultiligne},
                                   {u"INFOFILTRE", &C::OnFiltre},
                                   {u"OPTEURO", &C::OnOptionsEuro},
                                   {u"COMPAT55", &C::OnCompatible},
                                   {u"VERTICAL", &C::OnOrientation},
                                   {u"OnModifCompletionFileSys", &C::OnCompletion},
                                   {u"CALENDAR", &C::OnCalendrier},
                                   {u"EDITERCALENDRIER", &C::OnEditeCalendrier},
                                   {u"OnEditLiaisonDetailLigne", &C::OnEditLiaisonDetailLigne},
                                   {u"OnCocheLiaisonDetailLigne", &C::OnCocheLiaisonDetailLigne},
                                   {u"COULEURTIRER", &C::OnCouleurTirer},
                                   {u"OnEditeSurEntete", &C::OnSurEntetes},
                                   {u"OnAncrageColonne", &C::OnAncrage},
                                   {u"OnChangeOption", &C::OnOptionTable},
                               });
    return s_cl;
}

bool CFOngletTable::bTraiteActionSpecifique(const char16_t* pszAction)
{
    // Actions of the breaks are tried first; the base sees only what they didn't take.
    return bTraiteActionRupture(pszAction) || CFOngletGabaritTable::bTraiteActionSpecifique(pszAction);
}

CEColonneDeTable* CFOngletTable::pGetElementColonne(const CInfoColonne& st) const
{
    // Goes from a record to its element through the element's place in the table. The result can
    // be null, which ChargeColonne tests for.
    return m_clTable.pGetColonneDeTable(nPlacePartie(m_clTable.tabGetColonnes(), st.m_pclSource));
}

// ---- Filling --------------------------------------------------------------------------------------------------------

void CFOngletTable::nInitDialogue()
{
    const CFOngletAutoAllUpdateUI clMaj(*this);
    // Breaks are switched off for the list of a combo and for a hierarchical table.
    InitialiseRuptures(m_clTable, m_clTable, !m_bListeCombo && !bTableHierarchique(), pGetFiltreFonc());
    // The table, the columns and the breaks are read before the base sets up the dialog. The lists
    // and the page, which show these values, are filled after it.
    LitTable();
    LitColonnes();
    ChargeRuptures();
    RecenseChamps();
    CFOngletGabaritTable::nInitDialogue();

    InitialisePage();
    RemplitListe();
    RemplitTableRuptures();
    MajBoutonsRupture();
    DeclareMajEtats();
    if (m_bListeCombo) {
        // The list of a combo hides the group with the name and disables the code button;
        // OnCodeElement returns at once for it too.
        AfficheMasqueChamp(u"GR_NOMCHAMPTABLE", false);
        ActiveDesactiveChampSiExiste(u"BTN_CODE", false);
    }
    // An initial column outside the list falls back to the table itself. With 3 columns, 0 to 2
    // are accepted.
    Montre(m_nColonneInitiale >= 0 && m_nColonneInitiale < nGetNbColonnes() ? m_nColonneInitiale : TABLE);
    // The list takes the focus only when a column is shown, and neither m_bPilotage nor a request
    // to open something stands against it.
    if (m_nColonne != TABLE && !m_bPilotage && !bDemandeOuverture()) nChampReprendSaisie(LISTE);
}

void CFOngletTable::LitProprietes(CInfoChampBuff& clInfo, const CEBase& clElement, int nGenre)
{
    const std::span<const stCHAMPPAGE> tabChamps = tabGetChampsPage();
    for (int i = 0; i < std::ssize(tabChamps); ++i) {
        // The rank serves both as index in the page's controls and as place in clInfo, so the two
        // must keep the same order. Groups, labels and choices have no property and are passed
        // over, as is what this kind of page lacks.
        const stPROPCONNUE* pst = pGetProprieteRang(i);
        if (pst && tabChamps[i].eGetEtat(nGenre) != ETATPAGE_ABSENT)
            clInfo.LitElement(i, m_clModifieur, pst->nId, clElement);
    }
}

void CFOngletTable::LitTable()
{
    m_bSurEntetesEdites = false;
    LitProprietes(m_clInfoTable, m_clTable, nGetGenreTable());
    int nFixes = 0, nMultilignes = 0, nSimples = 0;
    for (const CEColonneDeTable* pcl : m_clTable.tabGetColonnes()) {
        // The comparison adds 1 for each fixed column. The sum is kept in a slot of the table's
        // buffer, since it is worked out from the columns.
        nFixes += pcl->nLitProp(PROP_ATTFIXEAGAUCHE) != 0;
        // Only input columns with type 0 and no password count for the multiline setting; the
        // others go no further.
        if (pcl->nGetTypeContenu() != CONTENU_SAISIE || pcl->nLitProp(PROP_TYPESAISIE) ||
            pcl->nLitProp(PROP_MOTDEPASSE))
            continue;
        ++nSimples;
        nMultilignes += pcl->nLitProp(PROP_MULTILIGNE) != 0;
    }
    m_clInfoTable.SetValeur(CInfoColonne::VALEUR_COLONNESFIXES, CAny(nFixes));
    // Three states: -1 if no column counts or if they disagree, else 0 or 1. Of 3 such columns, 1
    // multiline gives -1, all 3 give 1 and none gives 0.
    m_nMultiligne = nSimples == 0 || (nMultilignes != 0 && nMultilignes != nSimples) ? -1 : nMultilignes != 0;
}

void CFOngletTable::LitColonnes()
{
    // The records are made anew, so what was typed into the old ones and not applied is lost.
    // Callers do this at the start or after applying.
    m_tabColonnes.clear();
    m_tabCompletionAuto.clear();
    m_nLargeurNoms = 0;
    m_bLargeurNomsChoisie = false;
    const std::vector<CEColonneDeTable*> tabElements = m_clTable.tabGetColonnes();
    for (const CEColonneDeTable* pcl : tabElements) {
        LitToujours(*m_tabColonnes.emplace_back(std::make_unique<CInfoColonne>()), *pcl);
        // Keeps the largest width found among the columns; with no column it stays 0.
        m_nLargeurNoms = std::max(m_nLargeurNoms, pcl->nLitProp(PROP_ATTLARGEURATTEDITION));
    }
    // Must come after the loop: the records and the elements then have the same length and order,
    // so that record i describes element i.
    m_clParties.Associe(m_tabColonnes, tabElements);
}

// The type, and what is needed of columns that are never shown.
void CFOngletTable::LitToujours(CInfoColonne& st, const CEColonneDeTable& clColonne)
{
    // The type is set before the rest of the page is read, because the kind of page, and so the
    // choice of properties, is worked out from this record.
    const int nType = clColonne.nGetTypeContenu();
    st.FixeNom(clColonne.sGetNom());
    st.m_nTypeElement = nType;
    st.m_bHeritee = clColonne.bACalque();
    st.m_bIndicee = clColonne.nGetIndice() > 0;
    st.SetValeur(CInfoColonne::VALEUR_TYPEOBJET, CAny(nType));
    // Subtype and euro are read from input columns alone; for other contents both are stored as 0.
    st.SetValeur(CInfoColonne::VALEUR_SOUSTYPE,
                 CAny(nType == CONTENU_SAISIE ? clColonne.nLitProp(PROP_TYPESAISIE) : 0));
    st.SetValeur(CInfoColonne::VALEUR_EURO, CAny(nType == CONTENU_SAISIE && clColonne.nLitProp(PROP_ATTEURO) != 0));
    for (const int nId : TOUJOURS) st.LitElement(nRangPropriete(nId), m_clModifieur, nId, clColonne);
}

void CFOngletTable::LitColonneElement(CInfoColonne& st, const CEColonneDeTable& clColonne)
{
    // Relies on LitToujours having filled the record, from which nGetGenreColonne tells the kind
    // of page.
    LitProprietes(st, clColonne, nGetGenreColonne(st));
    st.m_bChargee = true;
    // Columns whose file completion setting reads 0 are noted by their serial number.
    if (!st.nGetEntier(nRangPropriete(PROP_ATTCOMPLETIONFILESYS))) m_tabCompletionAuto.insert(st.nGetNumeroSerie());
}

// All values, once the column is shown for the first time. What other settings have changed meanwhile stays.
void CFOngletTable::ChargeColonne(CInfoColonne& st)
{
    const CEColonneDeTable* pclColonne = pGetElementColonne(st);
    // Does nothing for a column that is already loaded or that has no element to read from.
    if (st.m_bChargee || !pclColonne) return;
    CInfoColonne stAvant(CInfoColonne::NB_VALEURS);
    // The values are set aside because LitColonneElement overwrites them with the element's.
    // Afterwards the name and the TOUJOURS values are put back: a width changed to 80 by another
    // setting stays 80 even if the element still says 100.
    stAvant.CopieValeurs(st);
    const CXYString sNom = st.sGetNom();
    LitColonneElement(st, *pclColonne);
    st.FixeNom(sNom);
    for (const int nId : TOUJOURS) st.CopieValeur(nRangPropriete(nId), stAvant);
}

// After the element has changed.
void CFOngletTable::Recharge()
{
    const CFOngletAutoAllUpdateUI clMaj(*this);
    const int nColonne = m_nColonne;
    // The page is marked as not loaded before anything is read, so that clValeurTable takes the
    // fresh buffer and not controls that still show the old values.
    m_bPageChargee = false;
    m_nColonne = TABLE;
    LitTable();
    LitColonnes();
    RemplitListe();
    ChargeRuptures();
    RemplitTableRuptures();
    m_bAvertitSurEntete = true;
    // Returns to the same column, or to the last one if there are fewer now: with index 4 shown
    // and 3 columns left, index 2 is chosen.
    Montre(std::min(nColonne, nGetNbColonnes() - 1));
}

bool CFOngletTable::ApresApplication(bool bApplique)
{
    if (bApplique) LitColonnes(); // the preview takes them from the table as it is now
    const bool bSuite = CFOngletGabaritTable::ApresApplication(bApplique);
    // Comes after the base has finished. If nothing was applied, the buffers stay as they are.
    if (bApplique) Recharge();
    return bSuite;
}

// ---- Values of the table --------------------------------------------------------------------------------------------

CAny CFOngletTable::clValeurTable(int nId)
{
    const int nRang = nRangPropriete(nId);
    CAny clValeur;
    // A property without a control on the page has no place in the buffer, so it is read from the
    // element.
    if (nRang < 0) return m_clTable.LitPropValeur(nId);
    // The controls are trusted only if the table's page is shown and loaded and has this property.
    // Otherwise, or if the read fails, the buffer answers.
    const bool bMontree = m_nColonne == TABLE && m_bPageChargee && eGetEtat(nRang, nGetGenreTable()) != ETATPAGE_ABSENT;
    if (bMontree && m_clModifieur.bLitValeurPropriete(nId, m_clTable.nGetTypeElement(), clValeur)) return clValeur;
    return m_clInfoTable.pGetValeur(nRang);
}

// An option that the table doesn't have counts as told.
bool CFOngletTable::bOptionTable(int nId, bool bDefaut)
{
    const CAny clValeur = clValeurTable(nId);
    // A missing value gives bDefaut, whereas a stored 0 is a real answer and gives false.
    return clValeur.bEstVide() || clValeur.bEstNul() ? bDefaut : clValeur.nVersEntier() != 0;
}

void CFOngletTable::FixeValeurTable(int nId, const CAny& clValeur)
{
    // The buffer is written in each case, so the value lasts when a column's page is shown; the
    // control follows only while it stands for the table. The property must be one that the page
    // has.
    m_clInfoTable.SetValeur(nRangPropriete(nId), clValeur);
    if (m_nColonne == TABLE && m_bPageChargee) SetPropriete(nId, clValeur);
}

// A hierarchical table counts as vertical whatever its options say. For the others, a missing
// option also means vertical.
bool CFOngletTable::bVertical() { return bTableHierarchique() || bOptionTable(PROP_VERTICAL, true); }

// The preview is the table's, whatever the page shows.
void CFOngletTable::EcritProprieteTousAgencements(int nId)
{
    const int nRang = nRangPropriete(nId);
    if (!m_pclCopieTravail || nRang < 0 || eGetEtat(nRang, nGetGenreTable()) == ETATPAGE_ABSENT) return;
    const CAny clValeur = clValeurTable(nId);
    // Writes to the preview only if there is a value and it differs from the present one, which
    // spares needless writes.
    if (!clValeur.bEstVide() && !clValeur.bEstNul() && !clValeur.bEgal(m_pclCopieTravail->LitPropValeur(nId)))
        m_pclCopieTravail->bEcritProp(nId, clValeur);
}

void CFOngletTable::ActualiseChampPropriete(int nId)
{
    const int nRang = nRangPropriete(nId);
    if (!m_pclCopieTravail || nRang < 0 || eGetEtat(nRang, nGetGenreTable()) == ETATPAGE_ABSENT) return;
    // The way back from the preview: the base brings the control up to date if the table is shown.
    // While a column is shown, the value goes to the buffer, as the page then describes something
    // else.
    if (m_nColonne == TABLE)
        CFOngletGabaritTable::ActualiseChampPropriete(nId);
    else
        m_clInfoTable.SetValeur(nRang, m_pclCopieTravail->LitPropValeur(nId));
}

// ---- Breaks ---------------------------------------------------------------------------------------------------------

void CFOngletTable::RemplitChampsPourRupture(CSourceRupture& clSource)
{
    // Reads through clValeurTable, so that the breaks see what is on the page even before it is
    // applied.
    const auto sTexte = [this](int nId) { return clValeurTable(nId).sVersTexte(); };
    clSource = CSourceRupture(nValeurTable(PROP_ATTSOURCEREMPLISSAGE));
    DonneFichierParcouru(clSource, pGetGestionElementLiaison(), sTexte(PROP_FICHIERPARCOURU),
                         sTexte(PROP_RUBRIQUEPARCOURUE), bOptionTable(PROP_PARCOURTAUTO, true));
    // The columns come from the records, not the elements, so those changed in the tab are offered
    // as they stand there.
    for (const CPtrColonne& pst : m_tabColonnes) clSource.AjouteChamp(pst->stGetPourRupture());
}

void CFOngletTable::OnRupturesModifiees()
{
    const char16_t* pszSens = pszGetNomChampPropriete(PROP_VERTICAL);
    // The orientation control exists for the table's page only, and must be loaded, before its
    // state can be refreshed.
    if (m_nColonne != TABLE || !m_bPageChargee || !::bChampExiste(pszSens)) return;
    MetAJourUIChamp(pszSens);
}

bool CFOngletTable::bPeutModifierRuptures()
{
    constexpr UINT TEXTE_ACCESDIRECT = 17406;
    // A table filled by direct access to a file is the one case refused, and the user is told so.
    // Other sources pass without a message.
    if (nValeurTable(PROP_ATTSOURCEREMPLISSAGE) != SOURCE_FICHIERDIRECT) return true;
    nMessageHote(pHandleFenetre(), TEXTE_ACCESDIRECT, MB_OK | MB_ICONINFORMATION);
    return false;
}

// ---- Code -----------------------------------------------------------------------------------------------------------

// Edits the code of the column that is shown, under the name that it has once the changes are applied or dropped.
void CFOngletTable::OnCodeElement()
{
    // The page is saved before applying, so that what was just typed is part of it. If saving
    // fails, nothing more happens.
    if (m_bListeCombo || !bSauvePage()) return;
    const CInfoColonne* pst = pGetCourante();
    // The call stands first in the test, so applying also takes place when the table is shown;
    // what follows is for a column alone.
    if (!bAppliqueEtEditeCode({}) || !pst) return;
    const CXYString sNom = pst->sGetNom();
    const std::vector<CEColonneDeTable*> tab = m_clTable.tabGetColonnes();
    const auto it =
        std::ranges::find_if(tab, [&](const CEColonneDeTable* pcl) { return bMemeNom(pcl->sGetNom(), sNom); });
    const CEColonneDeTable* pclColonne = it != tab.end() ? *it : pGetElementColonne(*pst);
    // The full name is noted only if a column was found; otherwise m_sCodeAEditer keeps its value.
    if (pclColonne) m_sCodeAEditer = pclColonne->NomComplet();
}
