/*
 * Lets the user say what fills a zone's rows (a file or query, a variable, or nothing) and which
 * items feed its caption, sub-caption and image. Initialise wires the combos and starts the first
 * pass of nOnChangeRemplissage; from then on a change of filling rebinds the source combo, and
 * closing that combo runs OnSource, which refreshes the combos that depend on it. m_stChoix is the
 * record between window and controls: bLitValeurs fills it from the window, bSauve and bRestaure
 * carry it through a buffer, and AppliqueAuxChamps turns it into properties. That last step reads
 * only the record, so the record must be filled beforehand.
 */
#include "wizards/pages/zone_source_page.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/containers/name_tables.h"
#include "binding/model/binding_names.h"
#include "binding/model/item_defaults.h"
#include "description/framework/tab_interfaces.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/base/element_factory.h"
#include "elements/base/element_types.h"
#include "elements/properties/property_modifier.h"
#include "features/filters/feature_filters.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/property_ids.h"

namespace {
constexpr const char16_t *REMPLISSAGE = u"SEL_REMPLISSAGEZR", *SOURCE = u"COMBO_FICHIERPARCOURU",
                         *MEMORISEE = u"COMBO_RUBRIQUEMEMORISEE", *PARCOURUE = u"COMBO_RUBRIQUEPARCOURUE",
                         *LIBELLE = u"COMBO_RUBPOURLIBELLE", *SOUSLIBELLE = u"COMBO_RUBPOURSOUSLIBELLE",
                         *IMAGE = u"COMBO_RUBPOURIMAGE";
// These are the option numbers of the selector, not the SOURCE_ values kept in m_stChoix;
// bLitValeurs and bRestaure translate between the two.
enum eREMPLISSAGE
{
    REMPLISSAGE_FICHIER = 1,
    REMPLISSAGE_AUCUN = 2,
    REMPLISSAGE_INUTILISE = 3, // the selector has that number; it offers nothing
    REMPLISSAGE_VARIABLE = 4,
};

// Without the name of its source.
CXYString sRubriqueSeule(const CXYString& sRubrique, const CXYString& sSource)
{
    const int n = sSource.nGetLongueur();
    // The length test also guarantees that index n exists in the next line.
    if (n == 0 || sRubrique.nGetLongueur() <= n || !bMemeNom(sRubrique.Gauche(n), sSource)) return sRubrique;
    // With the source "Client", "Client.Nom" has a dot at index 6 and gives "Nom", while
    // "ClientNom" has a letter there and is returned whole.
    return sRubrique[n] == u'.' || sRubrique[n] == u':' ? sRubrique.Milieu(n + 1) : sRubrique;
}
} // namespace

CFIZoneContenuComboFichier::CFIZoneContenuComboFichier(CGestionElementLiaison& cl, IFOngletBase* pclOnglet,
                                                       IKXDialChamp* pclParent)
    : CKXDialChamp(NOM, pclParent),
      m_clGestion(cl),
      m_pclOnglet(pclOnglet),
      m_clSource(SOURCE, cl, this),
      m_clMemorisee(MEMORISEE, cl, this),
      m_clLibelle(LIBELLE, cl, this),
      m_clSousLibelle(SOUSLIBELLE, cl, this),
      m_clImage(IMAGE, cl, this),
      m_clParcourue(PARCOURUE, cl)
{
}

// ---- Window ---------------------------------------------------------------------------------------------------------

void CFIZoneContenuComboFichier::PrepareCombo(CComboPopupElementLiaison& clCombo, const CPtrFiltreLiaison& clFiltre)
{
    AjouteFiltreCaseACocher(clCombo.clGetArbre().clGetFiltres(), clFiltre);
    // The source is read each time the function is called, not when it is installed, so the tree
    // follows the source chosen at that moment.
    clCombo.SetContexte([this](CArbreElementLiaison& clArbre) {
        CXYString sSource;
        m_clSource.bGetTexteValeur(sSource);
        RemplitElementCourant(clArbre, sSource);
    });
    clCombo.MajAffichage();
}

void CFIZoneContenuComboFichier::Initialise()
{
    const CGardeContexteChamp clContexte(*this);
    // The function captures nothing and gets its object through p, so m_clUpdateUI must pass this
    // very object for the cast to hold. It greys a dependent combo as long as no source is chosen.
    const auto Etat = [](void* p, CKXDialUICmd& clCommande) {
        auto& cl = *static_cast<CFIZoneContenuComboFichier*>(p);
        clCommande.m_eEtat =
            cl.m_clSource.sGetValeur().bEstVide() ? CKXDialUICmd::eETAT::GRISE : CKXDialUICmd::eETAT::ACTIF;
    };
    for (const char16_t* psz : {PARCOURUE, MEMORISEE, LIBELLE, SOUSLIBELLE, IMAGE}) m_clUpdateUI.AjouteProc(psz, Etat);

    m_clSource.clGetArbre().clGetFiltres().AjouteFiltreDeuxListes(clCreeCompte<CELFilterElem_TableauUniquement>(),
                                                                  false);
    // This runs long after Initialise has returned and its context guard is gone, so it has to set
    // its own.
    m_clSource.AjouteSurFermeture([this](CComboPopupElementLiaison&) {
        const CGardeContexteChamp clGarde(*this);
        OnSource();
    });
    // One counted filter is shared by the three combos, whereas the image combo gets a filter of
    // its own.
    const CPtrFiltreLiaison clSimple = clCreeCompte<CELFilterElem_LienOBTypeSimple>();
    for (CComboPopupElementLiaison* pcl : {&m_clMemorisee, &m_clLibelle, &m_clSousLibelle})
        PrepareCombo(*pcl, clSimple);
    PrepareCombo(m_clImage, clCreeCompte<CELFilterElem_ChaineOuMemoImg>());

    AfficheMasqueChampInd(REMPLISSAGE, REMPLISSAGE_INUTILISE, false);
    const bool bAnalyse = m_clGestion.bAnalyseDisponible();
    if (!bAnalyse) DesactiveChampInd(REMPLISSAGE, REMPLISSAGE_FICHIER);
    if (!m_clGestion.bVariablesDisponibles()) DesactiveChampInd(REMPLISSAGE, REMPLISSAGE_VARIABLE);
    // The file option is the default if an analysis is available; otherwise it has just been
    // disabled, and the zone starts with no filling.
    EcritValeurChampEntier(REMPLISSAGE, bAnalyse ? REMPLISSAGE_FICHIER : REMPLISSAGE_AUCUN);
    CEBase* pclElement = m_pclOnglet ? m_pclOnglet->pGetElement() : nullptr;
    IFilterFoncEd* pclFiltre = m_pclOnglet ? m_pclOnglet->pGetFiltreFonc() : nullptr;
    if (pclElement && pclFiltre) {
        CFilterFoncGenContextFen clFen(m_pclOnglet->pGetObjetFenetre(), pclElement);
        const int nType = pclElement->nGetTypeElement();
        // The variable option is also withdrawn if the feature filter accepts the property for
        // this type of element but refuses its value SOURCE_VARIABLE. Without a tab, an element or
        // a filter, this check is passed over.
        if (bFiltreAccepteFonc(pclFiltre, nType, PROP_ATTSOURCEREMPLISSAGE, &clFen) &&
            pclFiltre->GetValeurPropAttDispo(PROP_ATTSOURCEREMPLISSAGE, nType, CAny(int{SOURCE_VARIABLE}), &clFen)
                    .dwVerdict == DISPO_NON)
            DesactiveChampInd(REMPLISSAGE, REMPLISSAGE_VARIABLE);
    }
    // No option has the number 0, so the call below sees a change whatever option was just
    // written, and does the first binding and display.
    m_nRemplissage = 0;
    nOnChangeRemplissage();
}

void CFIZoneContenuComboFichier::LieSource(int nChoix)
{
    // REMPLISSAGE_AUCUN installs no filling: MajUI disables the source combo in that case.
    if (nChoix == REMPLISSAGE_FICHIER) InstalleRemplissageRacinesRequetes(m_clSource);
    if (nChoix == REMPLISSAGE_VARIABLE) InstalleRemplissageVariables(m_clSource);
    for (CComboPopupElementLiaison* pcl : {&m_clSource, &m_clMemorisee, &m_clLibelle, &m_clSousLibelle, &m_clImage})
        pcl->MajAffichage();
}

void CFIZoneContenuComboFichier::MajUI()
{
    // The registered functions settle the combos that depend on the source. The source combo
    // itself is not among them, so its state is set apart, from the kind of filling.
    m_clUpdateUI.nMetAJour();
    ActiveDesactiveChamp(SOURCE, m_nRemplissage != REMPLISSAGE_AUCUN);
    AfficheMasqueChamp(PARCOURUE, m_nRemplissage == REMPLISSAGE_FICHIER);
    if (m_pclOnglet) m_pclOnglet->MetAJourUIChamp();
}

int CFIZoneContenuComboFichier::nOnChangeRemplissage()
{
    const CGardeContexteChamp clContexte(*this);
    const int nChoix = nLitValeurChamp(REMPLISSAGE);
    // Only a real change rebinds the source; calling this again with the same option costs nothing
    // and leaves the combos alone.
    if (nChoix != m_nRemplissage) {
        m_nRemplissage = nChoix;
        LieSource(nChoix);
        MajUI();
    }
    return nChoix;
}

void CFIZoneContenuComboFichier::OnSource()
{
    constexpr UINT TEXTE_AUTOMATIQUE = 7237;
    m_clParcourue.Vide();
    // Filters go along with the items: a key-only filter left by the former source would otherwise
    // still apply to the new one.
    m_clParcourue.clGetFiltres().VideFiltres();
    if (const CPtrElementLiaison clSource = m_clSource.pGetElementSelection()) {
        if (clSource->bEstRequete()) m_clParcourue.AjouteAucunRes(TEXTE_AUTOMATIQUE);
        // If the source has a key, only key items are offered to browse by; otherwise this limit
        // is not set. The filter comes before bAjouteFils so that the filling takes it into
        // account.
        if (clSource->bAUneCle())
            m_clParcourue.clGetFiltres().AjouteFiltre(clCreeCompte<CELFilterElem_RubCleUniquement>(), false);
        m_clParcourue.bAjouteFils(clSource.pclGet());
        m_clParcourue.SelectionnePremier();
    }
    for (CComboPopupElementLiaison* pcl : {&m_clMemorisee, &m_clLibelle, &m_clSousLibelle, &m_clImage})
        pcl->MajAffichage();
    MajUI();
}

// What isn't shown leaves its room to the others.
void CFIZoneContenuComboFichier::AfficheCombos(bool bLibelle, bool bSousLibelle, bool bImage)
{
    const CGardeContexteChamp clContexte(*this);
    AfficheMasqueChamp(LIBELLE, bLibelle);
    AfficheMasqueChamp(SOUSLIBELLE, bSousLibelle);
    AfficheMasqueChamp(IMAGE, bImage);
}

// ---- Choices --------------------------------------------------------------------------------------------------------

bool CFIZoneContenuComboFichier::bLitValeurs()
{
    // Without the window the record keeps what it held, for instance what bRestaure read without
    // applying it.
    if (!bChampExiste(NOM)) return true;
    const CGardeContexteChamp clContexte(*this);
    const int nChoix = nLitValeurChamp(REMPLISSAGE);
    // Clearing first means that the early return for SOURCE_AUCUNE leaves no names from an earlier
    // reading.
    m_stChoix = {};
    m_stChoix.nSource = nChoix == REMPLISSAGE_FICHIER    ? SOURCE_FICHIER
                        : nChoix == REMPLISSAGE_VARIABLE ? SOURCE_VARIABLE
                                                         : SOURCE_AUCUNE;
    if (m_stChoix.nSource == SOURCE_AUCUNE) return true;
    m_stChoix.sSource = m_clSource.sGetValeur();
    m_stChoix.sMemorisee = m_clMemorisee.sGetValeur();
    m_stChoix.sLibelle = m_clLibelle.sGetValeur();
    m_stChoix.sSousLibelle = m_clSousLibelle.sGetValeur();
    m_stChoix.sImage = m_clImage.sGetValeur();
    if (m_stChoix.nSource != SOURCE_FICHIER) return true;
    m_clParcourue.bGetCheminSelection(&m_stChoix.sParcourue);
    // For a file these two items are kept without their source: "Client.IDClient" from "Client"
    // becomes "IDClient". For a variable the names stay as the combos gave them.
    for (CXYString* ps : {&m_stChoix.sMemorisee, &m_stChoix.sParcourue}) *ps = sRubriqueSeule(*ps, m_stChoix.sSource);
    return true;
}

bool CFIZoneContenuComboFichier::bSauve(CKXBuffer& clBuffer)
{
    // Saving refreshes the record from the window first. The layout depends on the source: nothing
    // follows SOURCE_AUCUNE, and the browsed item is written only for a file. bRestaure has to
    // read in the same order under the same conditions.
    bLitValeurs();
    const stCHOIX& st = m_stChoix;
    clBuffer.EcritEntier(st.nSource);
    if (st.nSource == SOURCE_AUCUNE) return true;
    clBuffer.EcritTexte(st.sSource).EcritTexte(st.sMemorisee);
    if (st.nSource == SOURCE_FICHIER) clBuffer.EcritTexte(st.sParcourue);
    clBuffer.EcritTexte(st.sLibelle).EcritTexte(st.sSousLibelle).EcritTexte(st.sImage);
    return true;
}

bool CFIZoneContenuComboFichier::bRestaure(CKXBuffer& clBuffer, bool bApplique)
{
    m_stChoix = {};
    stCHOIX& st = m_stChoix;
    clBuffer.LitEntier(st.nSource);
    if (st.nSource != SOURCE_AUCUNE) {
        clBuffer.bLitXYString(st.sSource);
        clBuffer.bLitXYString(st.sMemorisee);
        if (st.nSource == SOURCE_FICHIER) clBuffer.bLitXYString(st.sParcourue);
        for (CXYString* ps : {&st.sLibelle, &st.sSousLibelle, &st.sImage}) clBuffer.bLitXYString(*ps);
    }
    // The whole content has been read by now, so a caller that applies nothing still finds the
    // buffer after this page's data.
    if (!bApplique || !bChampExiste(NOM)) return true;

    const CGardeContexteChamp clContexte(*this);
    EcritValeurChampEntier(REMPLISSAGE, st.nSource == SOURCE_FICHIER    ? REMPLISSAGE_FICHIER
                                        : st.nSource == SOURCE_VARIABLE ? REMPLISSAGE_VARIABLE
                                                                        : REMPLISSAGE_AUCUN);
    // The order matters: the filling must be bound before the source is shown in its combo, and
    // OnSource must have filled the list of browsed items before one is selected in it further
    // down.
    nOnChangeRemplissage();
    m_clSource.bAfficheValeur(st.sSource);
    // OnSource is tied to the closing of the popup, and no popup closes here, so it is called by
    // hand.
    OnSource();
    const bool bFichier = st.nSource == SOURCE_FICHIER;
    // A file's item was stored without its source, so it is qualified again before being shown. An
    // empty one stays empty instead of being joined to the source's name.
    m_clMemorisee.bAfficheValeur(
        bFichier && !st.sMemorisee.bEstVide() ? sGetNomQualifieLiaison(st.sMemorisee, st.sSource) : st.sMemorisee);
    m_clLibelle.bAfficheValeur(st.sLibelle);
    m_clSousLibelle.bAfficheValeur(st.sSousLibelle);
    m_clImage.bAfficheValeur(st.sImage);
    if (bFichier) m_clParcourue.bSelectionneValeur(sGetNomQualifieLiaison(st.sParcourue, st.sSource));
    MajUI();
    return true;
}

// ---- Into the controls ----------------------------------------------------------------------------------------------

// A caption that shows a date or an amount is written as an input of that item would be.
void CFIZoneContenuComboFichier::LieChampRubrique(CEBase* pclChamp, const CXYString& sRubrique)
{
    if (!pclChamp || sRubrique.bEstVide()) return;
    const CXYString sLien = sGetNomQualifieLiaison(sRubrique, m_stChoix.sSource);
    pclChamp->bEcritProp(PROP_LIENOB, CAny(sLien.sGetChaine()));
    // For controls other than captions the link is all there is to write.
    if (pclChamp->nGetTypeElement() != TYPE_LIBELLE) return;
    const CPtrElementLiaison clElement = m_clGestion.pChercheElement(sLien);
    const auto clItem = clElement ? clElement->pGetIRubrique() : nullptr;
    // If the item is not found, the link stays written and the caption keeps its own format.
    if (!clItem) return;
    // A temporary input is created under the caption's parent, takes on the item's description,
    // and serves only as a source of property values; the unique_ptr destroys it on return.
    const std::unique_ptr<CEBase> pclSaisie(
        CreeEChampSelonType(TYPE_SAISIE, pclChamp->pGetParentBase(), nullptr, true));
    AppliqueDescriptionRubrique(RemplitDepuisRubrique(*clItem), *pclSaisie);
    for (const int nId : {PROP_TYPESAISIE, PROP_RICHEDIT, PROP_FORMATHTML, PROP_ATTEURO, PROP_MASQUESAISIE,
                          PROP_FORMATMEMORISE, PROP_ATTMISEABLANC, PROP_LIBELLE})
    {
        bool bExiste = false;
        const CAny clValeur = pclSaisie->LitPropValeur(nId, &bExiste);
        // A value is copied only if the temporary input gave one and the caption has that property
        // too, because the two types do not share all of them.
        if (bExiste && pclChamp->bProprieteExiste(nId)) pclChamp->bEcritPropTousAgencements(nId, clValeur);
    }
}

void CFIZoneContenuComboFichier::AppliqueAuxChamps(const CPartiesZone& tabParties)
{
    const stCHOIX& st = m_stChoix;
    // With no source, the controls keep the properties they already have.
    if (st.nSource == SOURCE_AUCUNE) return;
    if (CEBase* pclZone = tabParties[PARTIEZONE_LIGNE]) {
        const auto Ecrit = [&](int nId, const CXYString& s) {
            // Names from a variable still carry the array here, so "tab.nom" with the source "tab"
            // is written as "nom". For a file, bLitValeurs has already shortened them, and a name
            // without the prefix passes through unchanged.
            pclZone->bEcritProp(nId, CAny(sRubriqueSeule(s, st.sSource).sGetChaine()));
        };
        pclZone->bEcritProp(PROP_ATTSOURCEREMPLISSAGE, st.nSource);
        pclZone->bEcritProp(PROP_FICHIERPARCOURU, CAny(st.sSource.sGetChaine()));
        Ecrit(PROP_RUBRIQUEPARCOURUE, st.sParcourue);
        Ecrit(PROP_RUBRIQUEMEMORISEE, st.sMemorisee);
    }
    // A part may be null, and LieChampRubrique passes over it, as it does over an empty item. The
    // caption's item is offered to two parts, the text and the grid caption.
    LieChampRubrique(tabParties[PARTIEZONE_TEXTE], st.sLibelle);
    LieChampRubrique(tabParties[PARTIEZONE_SOUSTEXTE], st.sSousLibelle);
    LieChampRubrique(tabParties[PARTIEZONE_VIGNETTE], st.sImage);
    LieChampRubrique(tabParties[PARTIEZONE_LIBELLEGRILLE], st.sLibelle);
}
