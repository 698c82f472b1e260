// The life of the looper's tab, and how its changes are applied: first the lists of attributes and breaks, then the
// controls that come and go, then values.

#include "description/tabs/tables/looper_tab.h"
#include "binding/model/live_data.h"
#include "binding/model/row_sources.h"

#include "autres/commun_editeur/undo/command_sequences.h"
#include "base/host/host_services.h"
#include "description/framework/tab_items.h"
#include "dialogs/controls/input_mask_controllers.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/looks/style_element_base.h"
#include "modifications/tables/looper_attributes.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {

constexpr DWORD OPTIONS_COULEURTIRER = OPTCOULEUR_USUELLES | OPTCOULEUR_TRANSPARENT;

// What changes its name with the orientation.
using namespace motstransposes;
// A field takes one row for each text and each word pair to swap: ATTREDIMLIGNE_ has two BULLE
// rows, one for HAUTEUR and LARGEUR, the other for LIGNE and COLONNE. The constructor hands the
// table to m_clTextesOrientation.
constexpr stTEXTETRANSPOSE TEXTES_ORIENTATION[] = {
    {u"ATTMODEANCRAGECOLZR_", COLONNE, LIGNE, TEXTETRANSPOSE_BULLE},
    {u"ATTMODEANCRAGECOLZR_", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"ATTNBCOLONNE_", COLONNE, LIGNE, TEXTETRANSPOSE_BULLE},
    {u"ATTNBCOLONNE_", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"ATTHENREGISTRE_", LIGNE, COLONNE, TEXTETRANSPOSE_BULLE},
    {u"ATTHENREGISTRE_", LIGNE, COLONNE, TEXTETRANSPOSE_LIBELLE, 1},
    {u"ATTREDIMLIGNE_", HAUTEUR, LARGEUR, TEXTETRANSPOSE_BULLE},
    {u"ATTREDIMLIGNE_", LIGNE, COLONNE, TEXTETRANSPOSE_BULLE},
    {u"ATTREDIMCOLONNE_", LARGEUR, HAUTEUR, TEXTETRANSPOSE_BULLE},
    {u"ATTREDIMCOLONNE_", COLONNE, LIGNE, TEXTETRANSPOSE_BULLE},
    {u"ATTMULTISELSIMPLECLIC_", LIGNE, COLONNE, TEXTETRANSPOSE_BULLE},
    {u"ATTMEMEINSTANCEPARLIGNEZR_", LIGNE, COLONNE, TEXTETRANSPOSE_BULLE},
    {u"ATTMEMEINSTANCEPARLIGNEZR_", LIGNE, COLONNE, TEXTETRANSPOSE_LIBELLE, 1},
    {u"ATTBULLEAUTO_", VERTICAL, HORIZONTAL, TEXTETRANSPOSE_BULLE},
    {u"ATTBULLEAUTO_", VERTICAL, HORIZONTAL, TEXTETRANSPOSE_LIBELLE, 1}};

} // namespace

// The element must already be a looper, since the result of the cast is dereferenced at once to
// bind m_clZone; an attribute therefore comes in through pNouveauPourAttribut, which passes its
// parent. The four internal window fields share one reaction: a change in any of them calls
// Valide().
CFOngletZoneRepetee::CFOngletZoneRepetee(const stCREATIONONGLET& stCreation)
    : CFOngletChamp(stCreation),
      CGestionFOngletRuptureZone(static_cast<IFOngletBase&>(*this)),
      m_clZone(*pCastCEChampZoneRepete(m_pclElement)),
      m_clFITirer(pszGetNomChampPropriete(PROP_ATTFIPULLTOREFRESH), PROP_ATTFIPULLTOREFRESH, &clGetChamps(),
                  [this](auto&) { Valide(); }),
      m_clFIElements(pszGetNomChampPropriete(PROP_ATTFIAJOUTELEMSUPPL), PROP_ATTFIAJOUTELEMSUPPL, &clGetChamps(),
                     [this](auto&) { Valide(); }),
      m_clFIRemplissage(pszGetNomChampPropriete(PROP_ATTFIETATCHARGEMENT), PROP_ATTFIETATCHARGEMENT, &clGetChamps(),
                        [this](auto&) { Valide(); }),
      m_clFIDetail(pszGetNomChampPropriete(PROP_FENETREDETAILLIGNE), PROP_FENETREDETAILLIGNE, &clGetChamps(),
                   [this](auto&) { Valide(); }),
      m_clCouleurTirer(u"COULEURPULLTOREFRESH", OPTIONS_COULEURTIRER),
      m_clTextesOrientation(TEXTES_ORIENTATION)
{
}

// An attribute has no tab of its own: the looper that holds it is put in its place as the
// described element, and the rest of the creation data is carried over.
std::unique_ptr<CFOngletBase> CFOngletZoneRepetee::pNouveauPourAttribut(const stCREATIONONGLET& stCreation)
{
    auto pclOnglet = std::make_unique<CFOngletZoneRepetee>(stCREATIONONGLET{
        stCreation.pclDocument, *stCreation.clElement.pGetParentBase(), stCreation.hParent, stCreation.sFenetre});
    // Set before the tab is handed out, so that nInitDialogue already finds the row to show when
    // it reaches AfficheAttributs. The index among the looper's children serves directly as the
    // row number.
    pclOnglet->m_nLigneSelectionnee = stCreation.clElement.nIndiceDansParent();
    return pclOnglet;
}

CFOngletZoneRepetee::tACTIONS CFOngletZoneRepetee::pGetTableActions()
{
    using C = CFOngletZoneRepetee;
    // Built at the first call and then shared by every tab of this class, so it may hold member
    // pointers but nothing that belongs to one instance. It extends the table of CFOngletChamp,
    // whose actions stay available.
    static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                               {{u"CHP", &C::OnSortieChamp},
                                {u"NEW", &C::OnNouvelAttribut},
                                {u"INS", &C::OnInsereAttribut},
                                {u"DEL", &C::OnSupprimeAttribut},
                                {u"MAJ", &C::OnSortiePropriete},
                                {u"TST", &C::OnSortieNom},
                                {u"DP-", &C::OnMonteAttribut},
                                {u"DP+", &C::OnDescendAttribut},
                                {u"OnDoDndColonne", &C::OnGlisseAttribut},
                                {u"ATTRIBUT", &C::OnAttribut},
                                {u"VOLETAUTRES", &C::OnVoletAutres},
                                {u"VERTICAL", &C::OnOrientation},
                                {u"EDITERCHP", &C::OnDecritChamp},
                                {u"AJOUTERCHP", &C::OnAjouteChamp},
                                {u"ENLEVERCHP", &C::OnEnleveChamp},
                                {u"MAJBTN", &C::OnSelectionArbre},
                                {u"OnEtatInitialSelection", &C::OnEtatInitial},
                                {u"OnBalayageLigneZR", &C::OnBalayage},
                                {u"OnOuvreMenuCtxColonne", &C::OnMenuAttribut},
                                {u"OnSauveModeAffichageZR_Courant", &C::OnMemoriseMode},
                                {u"OnChangeModeAffichageZR", &C::OnModeAffichage},
                                {u"COLONNES", &C::OnColonnes}});
    return s_cl;
}

bool CFOngletZoneRepetee::bTraiteActionSpecifique(const char16_t* pszAction)
{
    // The breaks section gets the first look at an action; the base class is asked only when that
    // section did not take it.
    return bTraiteActionRupture(pszAction) || CFOngletChamp::bTraiteActionSpecifique(pszAction);
}

// ---- Filling --------------------------------------------------------------------------------------------------------

void CFOngletZoneRepetee::nInitDialogue()
{
    // Nothing reads this object: it counts by its lifetime, which spans the whole filling, early
    // return included.
    const CFOngletAutoAllUpdateUI clPortee(*this, true);
    // The breaks are initialised in template mode too, with the flag turned off, whereas the tree
    // and the gallery images are prepared only when a real looper is described.
    InitialiseRuptures(m_clZone, m_clZone, !m_bModeGabaritChamp, pGetFiltreFonc());
    if (!m_bModeGabaritChamp) {
        InitialiseArbre();
        RemplitImagesGalerie();
    }
    // What stands above must be ready before the base class fills its fields; what stands below
    // works on the looper's own content and is skipped in template mode.
    CFOngletChamp::nInitDialogue();
    if (m_bModeGabaritChamp) return;

    InitialiseFenetresInternes();
    RemplitListeChamps();
    // Has to precede the index and the breaks: the breaks section asks this tab for attribute
    // names through sGetNomAttribut, which reads m_tabAttributs.
    LitAttributs();
    RemplitIndexAlphabetique();
    ChargeRuptures();
    RemplitTableRuptures();
    MajBoutonsRupture();
    AfficheAttributs();
    MajEtatPage();
    InitialiseOptions();
}

void CFOngletZoneRepetee::OnMajUIChamp(const char16_t* pszChamp)
{
    // Reacts only to the call that names no control, so an update aimed at a single control does
    // not go through the initial state again.
    if (!pszChamp && !m_bModeGabaritChamp) AfficheEtatInitial(*this);
}

void CFOngletZoneRepetee::MajInterface(int nSourceRemplissage)
{
    CFOngletChamp::MajInterface(nSourceRemplissage);
    RemplitTableRuptures();
}

// The binding pane is that of the selected attribute; every other one is the looper's.
void CFOngletZoneRepetee::OnVoletChange(int nVolet, bool bAvecContenu)
{
    // Going to any other pane deselects the attribute, with bSauve set so that its entries are
    // kept, and the panes then speak of the looper again. Row -1 stands for no attribute.
    constexpr int LIAISON = 4;
    if (nVolet != LIAISON && m_nLigneSelectionnee >= 0) SelectionneAttribut(-1, true);
    if (nVolet == LIAISON)
        if (const CXYString sFichier = sGetFichierParcouru(); !(sFichier == m_sFichierVolet)) {
            // The file is noted as the pane is reset, so showing the pane again with the same file
            // leaves its content alone.
            m_sFichierVolet = sFichier;
            ReinitialiseVoletLien(); // the pane offers the members of another variable
        }
    CFOngletChamp::OnVoletChange(nVolet, bAvecContenu);
}

// ---- Applying -------------------------------------------------------------------------------------------------------

void CFOngletZoneRepetee::RecupereSaisiesSpecifiques()
{
    // Comes before the base class gathers the fields: the entries of the selected attribute must
    // go to that attribute and not be taken for the looper's.
    if (!m_bModeGabaritChamp) SelectionneAttribut(-1, true);
    CFOngletChamp::RecupereSaisiesSpecifiques();
    if (m_bModeGabaritChamp) return;
    // The looper's binding is read back from the element rather than from the pane, because the
    // pane belongs to the selected attribute. It is then put both in the properties to apply and
    // in the displayed text.
    const CXYString sLiaison = m_pclElement->sLitProp(PROP_LIENOB);
    SetProprieteTexte(PROP_LIENOB, sLiaison);
    FixeTexteLiaison(sLiaison);
    // The refresh colour is collected by hand, as m_clCouleurTirer holds the choice. It is left
    // out when the variant is not mobile or the page lacks the pull-to-refresh field.
    if (!m_bVarianteMobile || !bAvecChampPropriete(PROP_ATTFIPULLTOREFRESH)) return;
    CAny clCouleur;
    clCouleur.AffecteEntierNonSigne(m_clCouleurTirer.nGetCouleurSelection());
    SetPropriete(PROP_ATTCOULEURPULLTOREFRESH, clCouleur);
}

int CFOngletZoneRepetee::nVerifieAvantApplication(bool bSimpleQuestion)
{
    const int nCode = CFOngletChamp::nVerifieAvantApplication(bSimpleQuestion);
    // The row size is adapted only once the base class has accepted the entries and only if the
    // orientation is among the changes. AdapteTailleLigne adds to the lists of changes, so it has
    // to run before they are applied.
    if (nCode == DIALOGUE_VALIDE && !m_bModeGabaritChamp && std::ranges::count(m_tabProprietesModifiees, PROP_VERTICAL))
        AdapteTailleLigne();
    return nCode;
}

// Turned round, the row gets an extent that shows its controls and leaves room for a second one.
void CFOngletZoneRepetee::AdapteTailleLigne()
{
    constexpr int MARGE = 8, ANCRAGE_LARGEUR = 0, ANCRAGE_3 = 3;
    const bool bVerticale = nGetPropriete(PROP_VERTICAL);
    const int nAncrage = nGetPropriete(PROP_ATTMODEANCRAGECOLZR);
    // Stays at -1 when no size is computed; both dimensions are then recorded with the values they
    // have in the tab.
    int nTaille = -1;
    // A size is computed only if the anchoring is one of these two modes and is not being changed
    // at the same time, and if the looper had a single column.
    if ((nAncrage == ANCRAGE_LARGEUR || nAncrage == ANCRAGE_3) &&
        nAncrage == m_clZone.nLitProp(PROP_ATTMODEANCRAGECOLZR) && m_clZone.nLitProp(PROP_ATTNBCOLONNE) == 1)
    {
        const RECT rcLigne = m_clZone.GetRectInterne(), rcChamps = m_clZone.GetRectEnfants();
        // A row without controls gives nothing to measure: the method leaves before it adds
        // anything to the lists of changes.
        if (IsRectEmpty(&rcChamps)) return;
        // The extent runs from the row's edge to the far edge of its controls, plus the margin.
        // With a row top at 10 and controls ending at 110, a vertical looper needs 110 - 10 + 8 =
        // 108.
        const int nContenu = (bVerticale ? rcChamps.bottom - rcLigne.top : rcChamps.right - rcLigne.left) + MARGE;
        const int nZone = nGetPropriete(bVerticale ? PROP_HAUTEURINITIALE : PROP_LARGEURINITIALE);
        // Capped at nine tenths of the looper, so that the start of a second row can be seen: in a
        // height of 300 the cap is 270, so a content of 108 is kept as it is while one of 398 is
        // cut to 270.
        nTaille = std::min(nZone * 9 / 10, nContenu);
    }
    // The flag tells the height (true) from the width (false). The computed size goes to the one
    // that matches the new orientation; the other keeps its present value.
    for (const auto& [nId, bSens] : {std::pair(PROP_ATTLARGEURCOL, false), {PROP_HAUTEURLIGNE, true}}) {
        // A size the user has changed in the tab wins over the computed one.
        if (std::ranges::count(m_tabProprietesModifiees, nId)) continue;
        // The two lists run in parallel, identifier and value at the same index, so they must grow
        // together.
        m_tabProprietesModifiees.push_back(nId);
        m_tabValeursModifiees.push_back({0, CAny(nTaille >= 0 && bSens == bVerticale ? nTaille : nGetPropriete(nId))});
    }
}

int CFOngletZoneRepetee::nGetNbModifsSpecifiques()
{
    constexpr int PLUSIEURS = 2;
    if (m_bModeGabaritChamp) return 0;
    // When the browsed file changes, the attribute bindings are converted to the new file. This
    // must come before the count below, which compares the attributes with what the looper has.
    if (g_pclLiveData && std::ranges::count(m_tabProprietesModifiees, PROP_FICHIERPARCOURU))
        for (CInfoAttribut& st : m_tabAttributs) // as its controls do
            st.sLiaison = g_pclLiveData->sGetLiaisonDepuis(m_clZone, sGetPropriete(PROP_FICHIERPARCOURU), st.sLiaison);
    // A change of structure or of controls weighs 2, so that it already counts as several changes
    // when it stands alone: one added control and nothing else gives 0 + 0 + 0 + 2 = 2.
    return nCompteDifferences() + nCompteChangements() + PLUSIEURS * (bStructureModifiee() || CalculeModifie()) +
           PLUSIEURS * (!m_tabChampsAjoutes.empty() || !m_tabChampsEnleves.empty());
}

// The attributes are in the order of the tab before their values are written by their places.
bool CFOngletZoneRepetee::bAppliqueModifications()
{
    // Holds at most two changes, the attributes and then the breaks, in the order in which they
    // are to be carried out.
    std::vector<std::unique_ptr<CFoncUtil>> tabStructure;
    if (!m_bModeGabaritChamp && bModifiable()) {
        if (bStructureModifiee()) {
            // Taken once before the loop, so that the places given for the wanted attributes all
            // refer to the same order of existing elements.
            const std::vector<CEBase*> tabElements = tabGetElements();
            std::vector<CDescriptionAttribut> tabVoulus;
            for (const CInfoAttribut& st : m_tabAttributs)
                tabVoulus.push_back({nPlacePartie(tabElements, st.m_pclSource), st.sNom});
            tabStructure.push_back(
                std::make_unique<CFoncAttributZone>(m_clZone, std::move(tabVoulus), m_clParties.tabGetSupprimees()));
        }
        if (auto pclRuptures = pCreeModifRuptures()) tabStructure.push_back(std::move(pclRuptures));
    }
    // With no change of structure the base is still called, with a null change, since values may
    // remain to be written. One change is passed as it is; two are stacked in a group so that they
    // travel as a single one.
    if (tabStructure.empty()) return bAppliqueAvec(nullptr);
    if (tabStructure.size() == 1) return bAppliqueAvec(std::move(tabStructure.front()));
    auto pclGroupe = std::make_unique<CPileFoncUtilGrp>(CXYString());
    for (auto& pcl : tabStructure) pclGroupe->Empile(std::move(pcl));
    return bAppliqueAvec(std::move(pclGroupe));
}

bool CFOngletZoneRepetee::bAppliqueModifsSpecifiques()
{
    // The order matters and the chain stops at the first failure. Controls come first, because an
    // attribute names the control whose property it gives; the breaks come last.
    return bDeplaceChamps() && bEcritAttributs() && bEcritRuptures();
}

bool CFOngletZoneRepetee::ApresApplication(bool bApplique)
{
    if (!CFOngletChamp::ApresApplication(bApplique)) return false;
    if (!bApplique || m_bModeGabaritChamp) return true;
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // Everything read from the looper is read again, since applying may have created, moved or
    // removed elements that the lists point to. A refused or failed application skips this and
    // leaves the user's entries in place.
    InitialiseArbre();
    RemplitListeChamps();
    LitAttributs();
    RemplitIndexAlphabetique();
    AfficheAttributs();
    ChargeRuptures();
    RemplitTableRuptures();
    MajBoutonsRupture();
    MajEtatPage();
    return true;
}

// ---- Breaks ---------------------------------------------------------------------------------------------------------

void CFOngletZoneRepetee::RemplitChampsPourRupture(CSourceRupture& clSource)
{
    // Without a field for the filling source the property is not queried, and 0 stands in for it.
    const bool bSource = bAvecChampPropriete(PROP_ATTSOURCEREMPLISSAGE);
    clSource = CSourceRupture(bSource ? nGetPropriete(PROP_ATTSOURCEREMPLISSAGE) : 0);
    DonneFichierParcouru(clSource, pGetGestionElementLiaison(), sGetFichierParcouru(),
                         sGetPropriete(PROP_RUBRIQUEPARCOURUE), nGetPropriete(PROP_PARCOURTAUTO) != 0);
    // The attributes come from the tab and not from the looper, so a break can be based on an
    // attribute that has just been added or renamed but not yet applied.
    for (const CInfoAttribut& st : m_tabAttributs) clSource.AjouteChamp({st.sNom, st.sLiaison});
}

void CFOngletZoneRepetee::OnRupturesModifiees()
{
    const CFOngletAutoAllUpdateUI clPortee(*this); // some options exclude breaks
}

bool CFOngletZoneRepetee::bPeutModifierRuptures()
{
    constexpr UINT TEXTE_ACCESDIRECT = 17406;
    // Breaks may be edited only if the page has the source field and its value is not direct file
    // access. Otherwise the user gets a message and the caller gets false.
    if (bAvecChampPropriete(PROP_ATTSOURCEREMPLISSAGE) &&
        nGetPropriete(PROP_ATTSOURCEREMPLISSAGE) != SOURCE_FICHIERDIRECT)
        return true;
    nMessageHote(pHandleFenetre(), TEXTE_ACCESDIRECT, MB_OK | MB_ICONINFORMATION);
    return false;
}

// Both objects exist for what their initialisation does when the program starts: one ties this
// class to the looper's type, the other ties the attribute's type to the function that opens the
// tab on its parent.
static const CClasseOnglet<CFOngletZoneRepetee> s_clClasse{CEChampZoneRepete::TYPE};
static const PFNNOUVELONGLET s_pfnAttribut =
    pfnDeclareOnglet(CEAttributZone::TYPE, &CFOngletZoneRepetee::pNouveauPourAttribut);
