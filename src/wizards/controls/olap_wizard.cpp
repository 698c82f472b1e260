/*
 * Drives the wizard that creates a pivot table: it offers items in two trees, keeps the chosen
 * headers in two lists and leads through pages for measures, columns, rows and the links between
 * files. A change to a list goes through FixeListe, which brings m_clEntetes into step.
 * MajNavigationPage picks the next page and InitPageLiaison prepares it, with m_tabHistorique
 * remembering the pages for the way back. bLitChoixComplementaires reads the choices and
 * bCreationComplementaire fills the table from them, so the first must run before the second.
 */
#include "wizards/controls/olap_wizard.h"

#include "base/containers/name_tables.h"
#include "base/text/simple_heap_text.h"
#include "binding/model/binding_names.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/tables/olap_table_element.h"
#include "view/document/window_document.h"
#include "wizards/controls/olap_generation.h"

#include <algorithm>

namespace {
const CClasseCreation<CFAssTableOlap> s_clClasse{CEChampTableOLAP::TYPE};

constexpr UINT OPTION_PRESENTATION = 22828;
constexpr const char16_t* NEPLUSAFFICHER = u"INT_NEPLUSAFFICHER";
constexpr auto COLONNES = CChainageEntetesOlap::COLONNES, LIGNES = CChainageEntetesOlap::LIGNES;

// Joins the start of a control's name with the kind: LST_Entete and Colonne give
// LST_EnteteColonne, so one stENTETES serves both kinds.
CXYString sNom(const char16_t* pszDebut, const char16_t* pszGenre)
{
    return sChaineFormatee(u"%s%s", pszDebut, pszGenre);
}
} // namespace

// The suffix must match the names of the controls in the window. sListe has to be built before
// clListe, which is given it. The list is made with SANS_TRI because the order of its rows is the
// user's, changed by DeplaceEntete.
CFAssTableOlap::stENTETES::stENTETES(const char16_t* pszGenre, CGestionElementLiaison& clGestion)
    : sListe(sNom(u"LST_Entete", pszGenre)),
      sAjoute(sNom(u"BTN_AJOUTERENTETE", pszGenre)),
      sSupprime(sNom(u"BTN_SUPPRIMERENTETE", pszGenre)),
      sMonte(sNom(u"BTN_MONTERENTETE", pszGenre)),
      sDescend(sNom(u"BTN_DESCENDREENTETE", pszGenre)),
      clArbre(sNom(u"TV_Entete", pszGenre), sNom(u"TABLE_EnumEntete", pszGenre), clGestion),
      clListe(sListe, clGestion, CComboTableElementLiaisonBase::SANS_TRI)
{
    clArbre.clGetFiltres().AjouteFiltreDeuxListes(clCreeCompte<CELFilterElem_LienOBTypeSimple>(), false);
}

bool CFAssTableOlap::stENTETES::bSelectionAjoutable()
{
    CXYString sChemin;
    return clArbre.bGetCheminSelection(&sChemin) && !sChemin.bEstVide() && clArbre.bSelectionValide();
}

int CFAssTableOlap::stENTETES::nGetNb() const { return nListeNombre(sListe); }
bool CFAssTableOlap::stENTETES::bAvecSelection() const { return nListeSelectionN(sListe, 1) > 0; }

// The two entries of m_tabEntetes stand in the order of eGENRE, columns at 0 and rows at 1,
// because they are indexed with it. m_clEntetes gets a function rather than a name, so it reads
// the current source from m_clMesures whenever it looks for a way.
CFAssTableOlap::CFAssTableOlap(const stCREATIONONGLET& stCreation)
    : CFAssCreation(stCreation),
      m_clGestion(clGetGestionLiaison(*this)),
      m_tabEntetes{{{u"Colonne", m_clGestion}, {u"Ligne", m_clGestion}}},
      m_clChainage(m_clGestion, &clGetChamps()),
      m_clMesures(m_clGestion, &clGetChamps()),
      m_clEntetes(m_clGestion, [this] { return m_clMesures.sGetSource(); })
{
    m_clGestion.PlaceProceduresApresVariables();
    m_clChainage.m_bSansFiltre = true;
}

// Ties action names to methods, with kind and direction fixed as template arguments:
// OnMonteEnteteLigne moves a header of the rows by -1. The table is built on the first call,
// starting from that of CFAssCreation, and shared by later ones.
CFAssTableOlap::tACTIONS CFAssTableOlap::pGetTableActions()
{
    using C = CFAssTableOlap;
    static const CActions s_cl(CFAssCreation::pGetTableActions(),
                               {
                                   {u"DEROULEVARDATABINDING", &C::VersArbre<&CArbreElementLiaison::OnDeroulement>},
                                   {u"SELECTVARDATABINDING", &C::VersArbre<&CArbreElementLiaison::OnSelection>},
                                   {u"SELECTVARAFFICHEETABLE", &C::VersArbre<&CArbreElementLiaison::OnSelection>},
                                   {u"ONMODIFASSINDICEENUM", &C::VersArbre<&CArbreElementLiaison::OnModifIndice>},
                                   {u"OnAjouteEnteteColonne", &C::OnAjoute<COLONNES>},
                                   {u"OnAjouteEnteteLigne", &C::OnAjoute<LIGNES>},
                                   {u"OnSupprimeEnteteColonne", &C::OnSupprime<COLONNES>},
                                   {u"OnSupprimeEnteteLigne", &C::OnSupprime<LIGNES>},
                                   {u"OnMonteEnteteColonne", &C::OnDeplace<COLONNES, -1>},
                                   {u"OnMonteEnteteLigne", &C::OnDeplace<LIGNES, -1>},
                                   {u"OnDescendEnteteColonne", &C::OnDeplace<COLONNES, 1>},
                                   {u"OnDescendEnteteLigne", &C::OnDeplace<LIGNES, 1>},
                                   {u"OnSelectionEntete", &C::MajInterfaceEntetes},
                                   {u"RET", &C::Valide},
                               });
    return s_cl;
}

// What can be added up is; of anything else, there is a number.
void CFAssTableOlap::SetNomSource(const CXYString& sNom)
{
    constexpr int NOMBRE = 1;
    const CPtrElementLiaison clElement = m_clGestion.pChercheElement(sNom);
    if (!clElement) return;
    CFITableMesureOLAP::stMESURE st;
    CXYString sFichier = sNom;
    if (bEstNomQualifie(sNom)) {
        st.clSource.AffecteNom(sNom);
        // Cuts off the item and the dot before it: with Orders.Amount and an item of 6 characters,
        // 13 - 6 - 1 leaves the 6 of Orders.
        sFichier = sNom.Gauche(sNom.nGetLongueur() - st.clSource.m_sNom.nGetLongueur() - 1);
        st.clSource.m_sSource = sFichier;
    }
    // The first name found settles the source. A later item of another file is left out, and a
    // file without an item adds no measure.
    if (m_sSourceTable.bEstVide()) m_sSourceTable = sFichier;
    if (st.clSource.bEstVide() || !bMemeNom(sFichier, m_sSourceTable)) return;
    st.nCalcul = nTypeSaisieColonne(clElement->nGetType()) == NOMBRE ? MESURE_SOMME : MESURE_NOMBRENONNUL;
    m_tabMesures.push_back(st);
}

void CFAssTableOlap::Valide()
{
    if (!bLitCocheNPA(OPTION_PRESENTATION) && nLitValeurChamp(NEPLUSAFFICHER)) EcritCocheNPA(OPTION_PRESENTATION);
    CFAssCreation::Valide();
}

// The two label texts are formats and must be read now, since PrepareChainage writes the finished
// texts into the same fields. The introduction is skipped when the option is set or SetNomSource
// has given a source, so that method has to be called before this one.
void CFAssTableOlap::nInitDialogue()
{
    m_clMesures.m_fSurSource = [this] { OnChangeSource(); };
    m_clMesures.m_fSurListe = m_clMesures.m_fSurMesure = m_clChainage.m_fSurChangement = [this] { MetAJourUIChamp(); };
    m_sFormatLiaison = sLitValeurChamp(u"LIB_LIAISONFORMAT");
    m_sFormatRubrique = sLitValeurChamp(u"LIB_RUBRIQUELIAISON");
    const bool bSansPresentation = bLitCocheNPA(OPTION_PRESENTATION) || !m_sSourceTable.bEstVide();
    SetParametreCreation(bSansPresentation ? PAGE_MESURES : PAGE_PRESENTATION);
    AbonneEtats();
    for (stENTETES& st : m_tabEntetes) RemplitArbre(st, {});
    CFAssCreation::nInitDialogue();
    MetAJourUIChamp();
}

void CFAssTableOlap::AbonneEtats()
{
    using C = CFAssTableOlap;
    AjouteMajUI<&C::MajEtatSuivant>(u"SUIVANT");
    AjouteMajUI<&C::MajEtatTerminer>(u"TERMINER");
    const auto Abonne = [this]<eGENRE eGenre>(std::integral_constant<eGENRE, eGenre>) {
        const stENTETES& st = m_tabEntetes[eGenre];
        AjouteMajUI<&C::MajEtatAjoute<eGenre>>(st.sAjoute);
        AjouteMajUI<&C::MajEtatSupprime<eGenre>>(st.sSupprime);
        AjouteMajUI<&C::MajEtatDeplace<eGenre, -1>>(st.sMonte);
        AjouteMajUI<&C::MajEtatDeplace<eGenre, 1>>(st.sDescend);
    };
    Abonne(std::integral_constant<eGENRE, LIGNES>());
    Abonne(std::integral_constant<eGENRE, COLONNES>());
}

// ---- What the headers can be ----------------------------------------------------------------------------------------

// The ways to the former source lead nowhere now.
void CFAssTableOlap::OnChangeSource()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    for (stENTETES& st : m_tabEntetes) RemplitArbre(st, m_clMesures.sGetSource());
    // Comes after m_clMesures holds the new source, which Reinitialise asks for through the
    // function given to the constructor.
    m_clEntetes.Reinitialise();
}

// No links lead out of a query or a variable: only their own items can head anything.
void CFAssTableOlap::RemplitArbre(stENTETES& st, const CXYString& sSource)
{
    st.clArbre.Vide();
    // An empty name or one that isn't found gives null, and the tree then offers the whole
    // analysis, just as it does for a file of the analysis.
    const CPtrElementLiaison clSource = sSource.bEstVide() ? nullptr : m_clGestion.pChercheElement(sSource);
    if (clSource && !clSource->pGetFichierAnalyse()) {
        st.clArbre.AjouteElement(sSource, 0, nullptr, true);
    } else {
        st.clArbre.AjouteElementRacine(m_clGestion.pGetRacineAnalyse());
        st.clArbre.bSelectionneChemin(CGIElementLiaison::RACINE_ANALYSE);
    }
    st.clArbre.TermineRemplissage();
}

CFAssTableOlap::stENTETES* CFAssTableOlap::pGetEntetesDe(const CXYString& sChamp)
{
    for (const eGENRE eGenre : {LIGNES, COLONNES})
        if (m_tabEntetes[eGenre].clArbre.bConcerneChamp(sChamp)) return &m_tabEntetes[eGenre];
    return nullptr;
}

// Both trees share these actions, so the field that runs the action tells which one is meant. A
// field of neither tree is passed over, but MetAJourUIChamp is still called.
template <void (CArbreElementLiaison::*pfn)()>
void CFAssTableOlap::VersArbre()
{
    if (stENTETES* pst = pGetEntetesDe(sLitNomChamp(MOIMEME, true))) (pst->clArbre.*pfn)();
    MetAJourUIChamp();
}

// ---- The lists of headers -------------------------------------------------------------------------------------------

std::vector<CXYString> CFAssTableOlap::tabGetChemins(eGENRE eGenre)
{
    std::vector<CXYString> tab;
    m_tabEntetes[eGenre].clListe.RemplitValeurs(tab);
    return tab;
}

// Writes the whole list anew and hands the same paths to m_clEntetes, so that rows and headers
// stay in the same order. nSelection counts from 0 and the list from 1: 2 selects row 3, while -1
// or a value past the end selects nothing.
void CFAssTableOlap::FixeListe(eGENRE eGenre, const std::vector<CXYString>& tabChemins, int nSelection)
{
    stENTETES& st = m_tabEntetes[eGenre];
    st.clListe.Vide();
    for (const CXYString& s : tabChemins) st.clListe.bAjouteElementChemin(s, s);
    if (nSelection >= 0 && nSelection < std::ssize(tabChemins)) nListeSelectionne(st.sListe, nSelection + 1);
    m_clEntetes.SynchroniseAxes(eGenre, tabChemins);
}

void CFAssTableOlap::AjouteSelectionArbre(eGENRE eGenre)
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    stENTETES& st = m_tabEntetes[eGenre];
    CXYString sChemin;
    if (!st.bSelectionAjoutable() || !st.clArbre.bGetCheminSelection(&sChemin)) return;
    std::vector<CXYString> tab = tabGetChemins(eGenre);
    if (std::ranges::any_of(tab, [&](const CXYString& s) { return bMemeNom(s, sChemin); })) return;
    tab.push_back(sChemin);
    FixeListe(eGenre, tab, static_cast<int>(tab.size()) - 1);
}

void CFAssTableOlap::SupprimeEntetes(eGENRE eGenre)
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    const CXYString& sListe = m_tabEntetes[eGenre].sListe;
    std::vector<CXYString> tab = tabGetChemins(eGenre);
    const int nPremiere = nListeSelectionN(sListe, 1);
    std::vector<int> tabLignes;
    for (int i = 1, n; (n = nListeSelectionN(sListe, i)) > 0; ++i) tabLignes.push_back(n);
    // Removed from the last row up, as each removal shifts the rows behind it. With rows 2 and 4
    // of five chosen, indexes 3 and 1 go, and min(2, 3) - 1 = 1 selects row 2 again. With nothing
    // left the index is -1 and no row is selected.
    std::ranges::sort(tabLignes, std::greater());
    for (const int n : tabLignes)
        if (n <= std::ssize(tab)) tab.erase(tab.begin() + n - 1);
    FixeListe(eGenre, tab, std::min<int>(nPremiere, std::ssize(tab)) - 1);
}

// Needs exactly one selected row and a target within the list: row 1 can't go up, since 1 - 1 = 0.
// DeplaceEntete relies on this for both indexes of its swap.
bool CFAssTableOlap::bPeutDeplacer(eGENRE eGenre, int nSens)
{
    const stENTETES& st = m_tabEntetes[eGenre];
    const int n = nListeSelectionN(st.sListe, 1);
    return n > 0 && nListeSelectionN(st.sListe, 2) <= 0 && n + nSens >= 1 && n + nSens <= st.nGetNb();
}

void CFAssTableOlap::DeplaceEntete(eGENRE eGenre, int nSens)
{
    if (!bPeutDeplacer(eGenre, nSens)) return;
    const CFOngletAutoAllUpdateUI clPortee(*this);
    const int n = nListeSelectionN(m_tabEntetes[eGenre].sListe, 1) - 1;
    std::vector<CXYString> tab = tabGetChemins(eGenre);
    std::swap(tab[n], tab[n + nSens]);
    FixeListe(eGenre, tab, n + nSens);
}

// ---- Pages ----------------------------------------------------------------------------------------------------------

// Headers below another one have no page of their own.
int CFAssTableOlap::nPageApresAxe(eGENRE eGenre)
{
    // The position is moved before it is asked: anything but APRES_DERNIER means that a header
    // waits to be shown. Once the columns are done the rows can be chosen, and once the rows are
    // done the last page follows.
    m_clEntetes.AvanceAxe(eGenre);
    if (m_clEntetes.nGetPosition(eGenre) != CChainageEntetesOlap::APRES_DERNIER) return PAGE_CHAINAGE;
    return eGenre == COLONNES ? int{PAGE_LIGNES} : int{PAGE_FIN};
}

// Going back drops the current page from the history and returns the one before, which stays there
// because InitPageLiaison adds pages on the way forward only. Going forward, the chaining page
// follows itself as long as headers of the same kind wait for their turn.
int CFAssTableOlap::MajNavigationPage(int nPage, bool bAvant)
{
    if (!bAvant) {
        if (nPage == PAGE_FIN && CFAssCreation::MajNavigationPage(nPage, false) == PAGE_RESTE) return PAGE_RESTE;
        if (m_tabHistorique.size() < 2) return PAGE_RESTE;
        eGENRE eGenre = COLONNES;
        const bool bCourant = nPage == PAGE_CHAINAGE && m_clEntetes.pGetAxeCourant(&eGenre);
        // An unfinished way isn't kept. A valid one is, but without being settled, so headers
        // below it don't change yet.
        if (bCourant && m_clChainage.bEstValide()) m_clEntetes.GardeNiveaux(m_clChainage.LitHierarchie());
        m_tabHistorique.pop_back();
        const int nRetour = m_tabHistorique.back();
        if (nRetour == PAGE_CHAINAGE) {
            // The rows step back first. Coming from PAGE_LIGNES with no header of the rows shown,
            // they end at -1, and the columns go from -2 to the last header they showed.
            if (m_clEntetes.nReculeAxe(LIGNES) < 0) m_clEntetes.nReculeAxe(COLONNES);
        } else if (bCourant)
            m_clEntetes.nReculeAxe(eGenre);
        return nRetour;
    }
    switch (nPage) {
    case PAGE_PRESENTATION:
        return PAGE_MESURES;
    case PAGE_MESURES:
        return PAGE_COLONNES;
    case PAGE_COLONNES:
        return nPageApresAxe(COLONNES);
    case PAGE_LIGNES:
        return nPageApresAxe(LIGNES);
    case PAGE_CHAINAGE:
        m_clEntetes.ValideAxeCourant(m_clChainage.LitHierarchie());
        for (const eGENRE eGenre : {COLONNES, LIGNES})
            if (m_clEntetes.nGetPosition(eGenre) != CChainageEntetesOlap::APRES_DERNIER) return nPageApresAxe(eGenre);
        return PAGE_FIN;
    case PAGE_FIN:
        return CFAssCreation::MajNavigationPage(nPage, true);
    default:
        return PAGE_FIN;
    }
}

void CFAssTableOlap::InitPageLiaison(int nPage, bool bAvant)
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    if (bAvant) m_tabHistorique.push_back(nPage);
    switch (nPage) {
    case PAGE_PRESENTATION:
    case PAGE_MESURES:
    case PAGE_CHAINAGE:
        MajBoutonsNavigation(nPage, bAvant);
        // Filled in just while there are no measures, so coming back to this page keeps those the
        // user has made.
        if (nPage == PAGE_MESURES && m_clMesures.nGetNbMesures() == 0) PrepareMesures();
        if (nPage == PAGE_CHAINAGE) PrepareChainage();
        break;
    default:
        CFAssCreation::InitPageLiaison(nPage, bAvant);
    }
}

// Of a file without an item, the records are counted.
void CFAssTableOlap::PrepareMesures()
{
    if (m_sSourceTable.bEstVide()) return m_clMesures.AjouteMesure();
    m_clMesures.FixeSource(m_sSourceTable);
    if (m_tabMesures.empty()) m_tabMesures.push_back({MESURE_NOMBRE});
    for (const CFITableMesureOLAP::stMESURE& st : m_tabMesures) m_clMesures.AjouteCalcul(st);
}

void CFAssTableOlap::PrepareChainage()
{
    constexpr int IMAGES = 152, IMAGE_LIGNE = 2, IMAGE_COLONNE = 4;
    eGENRE eGenre = COLONNES;
    const CChainageEntetesOlap::CAxe* pclAxe = m_clEntetes.pGetAxeCourant(&eGenre);
    if (!pclAxe) return;
    const CXYString sSource = m_clMesures.sGetSource();
    m_clChainage.FixeAttendu(pclAxe->m_sFichier, sGetNomSansSource(pclAxe->m_sFichier, pclAxe->m_sChemin));
    // With no links from the header's file to the source there is no way to show, so the user
    // starts from the source alone.
    if (pclAxe->m_tabNiveaux.empty())
        m_clChainage.InitialiseDepuisSource(sSource);
    else
        m_clChainage.AfficheHierarchie(pclAxe->m_tabNiveaux, sSource);
    // Starts from the saved format each time, as the field may still hold the text of the header
    // before.
    const auto Ecrit = [](const char16_t* pszChamp, const CXYString& sFormat, const CXYString& sNom) {
        CTString sTexte(sFormat);
        sTexte.FormateMessage(sFormat, sNom.sGetChaine());
        EcritValeurChamp(pszChamp, sTexte);
    };
    Ecrit(u"LIB_LIAISONFORMAT", m_sFormatLiaison, pclAxe->m_sFichier);
    Ecrit(u"LIB_RUBRIQUELIAISON", m_sFormatRubrique, pclAxe->m_sChemin);
    EcritValeurChamp(u"IMG_LIAISONHIERACHIQUE", sImageElement(IMAGES, eGenre == LIGNES ? IMAGE_LIGNE : IMAGE_COLONNE));
}

// On the chaining page of a column header, an empty list of rows makes bAxesComplets false, so the
// wizard can't end there before rows are chosen. The default lets it end on the last page and on
// pages 1 to PAGE_MESURES.
bool CFAssTableOlap::bTerminerAutorise(int nPage)
{
    switch (nPage) {
    case PAGE_LIGNES:
        return m_clEntetes.bAxesComplets(LIGNES);
    case PAGE_CHAINAGE:
        return m_clChainage.bEstValide() && m_clEntetes.bAxesComplets(LIGNES);
    default:
        return nPage == PAGE_FIN || (nPage > 0 && nPage <= PAGE_MESURES);
    }
}

void CFAssTableOlap::MajEtatSuivant(CKXDialUICmd& clCommande)
{
    const int nPage = nGetPage();
    DefinitEtatActivation(clCommande, nPage == PAGE_MESURES    ? m_clMesures.bMesureUtilisable()
                                      : nPage == PAGE_LIGNES   ? m_tabEntetes[LIGNES].nGetNb() > 0
                                      : nPage == PAGE_COLONNES ? m_tabEntetes[COLONNES].nGetNb() > 0
                                      : nPage == PAGE_CHAINAGE ? m_clChainage.bEstValide()
                                                               : true);
}

void CFAssTableOlap::MajEtatTerminer(CKXDialUICmd& clCommande)
{
    DefinitEtatActivation(clCommande, bTerminerAutorise(nGetPage()));
}

// ---- The table ------------------------------------------------------------------------------------------------------

namespace {
// Several calculations on one item say which is which.
void DistingueLibelles(std::vector<stMESUREOLAP>& tabMesures)
{
    constexpr std::pair<int, const char16_t*> CALCULS[] = {{0, u"somme"},   {1, u"moyenne"}, {3, u"minimum"},
                                                           {4, u"maximum"}, {6, u"nombre"},  {7, u"moyenne"}};
    // Counted on a copy: once the first of two equal labels is changed, the second would look
    // unique. Two named Amount with calculations 0 and 1 become Amount (somme) and Amount
    // (moyenne).
    const std::vector<stMESUREOLAP> tabAvant = tabMesures;
    for (stMESUREOLAP& st : tabMesures) {
        const auto it = std::ranges::find(CALCULS, st.nCalcul, &std::pair<int, const char16_t*>::first);
        if (it != std::end(CALCULS) && std::ranges::count(tabAvant, st.sLibelle, &stMESUREOLAP::sLibelle) > 1)
            st.sLibelle = sChaineFormatee(u"%s (%s)", st.sLibelle.sGetChaine(), it->second);
    }
}
} // namespace

bool CFAssTableOlap::bLitChoixComplementaires()
{
    m_sSourceTable = m_clMesures.sGetSource();
    m_tabMesures = m_clMesures.LitCalculs();
    return true;
}

// Without a source the table keeps the sample that every new one begins with.
bool CFAssTableOlap::bCreationComplementaire()
{
    constexpr WORD LANGAGE_MONETAIRE = 10;
    CEChampTableOLAP* pclTable = pCastCEChampTableOLAP(m_pclElement);
    if (!pclTable || !m_pclDocument || m_sSourceTable.bEstVide()) return true;
    std::vector<stMESUREOLAP> tabMesures;
    for (const CFITableMesureOLAP::stMESURE& st : m_tabMesures) {
        stMESUREOLAP& stMesure = tabMesures.emplace_back(st.nCalcul, st.clSource);
        const bool bRubrique = st.clSource.m_eGenre == CAttSourceRubVarProcBase::RUBRIQUE && !st.clSource.bEstVide();
        // An item is looked up under its qualified name; a measure without one, such as a count of
        // records, stands for the file itself.
        const CPtrElementLiaison cl = m_clGestion.pChercheElement(
            bRubrique ? sGetNomQualifieLiaison(st.clSource.m_sNom, m_sSourceTable) : m_sSourceTable);
        if (!cl) continue;
        stMesure.bMonetaire = bRubrique && cl->nGetType() == LANGAGE_MONETAIRE;
        stMesure.sLibelle = cl->pszGetLibelleDescriptif();
        if (stMesure.sLibelle.bEstVide()) stMesure.sLibelle = bRubrique ? st.clSource.m_sNom : m_sSourceTable;
    }
    // Has to wait until the labels are complete, since it compares them with one another.
    DistingueLibelles(tabMesures);
    return bGenereTableOlap(*m_pclDocument, *pclTable, m_sSourceTable, tabMesures, m_clEntetes);
}
