// The life of a creation wizard: its pages, and the way of what was chosen to the new element.

#include "wizards/base/creation_wizard.h"

#include "base/host/host_services.h"
#include "binding/tree/binding_manager.h"
#include "description/framework/tab_items.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/wizard_base.h"
#include "editing/transfer/mandatory_container.h"
#include "elements/base/caption_width.h"
#include "elements/base/element.h"
#include "modifications/properties/window_property_change.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/host/interface/project/element_uses.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "wizards/base/wizard_content.h"

namespace {
constexpr const char16_t *MEMOIRE = u"SELTYPEMEMOIRE", *CODE_REQUETE = u"INT_CODEINITREQUETE", *LIEN = u"ON_LIENOB",
                         *MODE_FICHIER = u"ATTSOURCEREMPLISSAGE_EX", *PARCOURS_AUTO = u"GR_PARCOURSAUTO",
                         *OPTIONS_FICHIER = u"GR_DATABINDING_INVISIBLE";
constexpr const char16_t *PRECEDENT = u"PRECEDENT", *SUIVANT = u"SUIVANT", *TERMINER = u"TERMINER",
                         *SUITERMINER = u"SUITERMINER";
constexpr int LIE = 1, NON_LIE = 2;
constexpr int MODE_MEMOIRE = 1, MODE_DIRECT = 2;
constexpr int SOURCE_MEMOIRE = 2, SOURCE_VARIABLES = 3;

void EcritSiExiste(const char16_t* pszChamp, int nValeur)
{
    if (bChampExiste(pszChamp)) EcritValeurChampEntier(pszChamp, nValeur);
}

// The last page has its own finish button. Both states are set here so that going back from it, in
// MajNavigationPage, undoes what InitPageLiaison did.
void MontreFin(bool bFin)
{
    AfficheMasqueChampSiExiste(SUIVANT, !bFin);
    AfficheMasqueChampSiExiste(TERMINER, !bFin);
    AfficheMasqueChampSiExiste(SUITERMINER, bFin);
}
} // namespace

CDocFenetre* pGetDocFenetre(CDocument* pclDoc) { return static_cast<CDocFenetre*>(pclDoc); }

CFAssCreation::CFAssCreation(const stCREATIONONGLET& stCreation) : CFOngletBase(stCreation)
{
    CreeElementsDonnees(*m_pclElement, true);
    if (m_pclDocument) InitialiseLiaison(*m_pclElement, m_pclDocument);
}

CFAssCreation::~CFAssCreation() { FixeOngletContenu(nullptr); } // the page may still need the binding manager

// One leading colon is dropped: ":tabClients" is kept as "tabClients", and a name without one
// stays as it is.
void CFAssCreation::SetNomSource(const CXYString& sSource)
{
    const char16_t* psz = sSource.sGetChaine();
    m_sSource = *psz == u':' ? psz + 1 : psz;
}

// m_pclElement owns nothing: it must be pointed at the new element at once, because the assignment
// destroys an earlier replacement. The wizard owns the replacement until bChoisit hands it over.
void CFAssCreation::RemplaceElement(std::unique_ptr<CEBase> pclElement)
{
    m_pclRemplacant = std::move(pclElement);
    m_pclElement = m_pclRemplacant.get();
}

// Null both when there is no content tab and when the tab is not a wizard content, so its result
// has to be tested before use.
IContenuAssistant* CFAssCreation::pGetContenu() const
{
    return dynamic_cast<IContenuAssistant*>(m_pclOngletContenu.pclGet());
}

int CFAssCreation::nGetSource() { return m_bAvecSource ? nGetPropriete(PROP_ATTSOURCEREMPLISSAGE) : 0; }
int CFAssCreation::nGetMemoire() const { return m_bAvecMemoire ? nLitValeurChamp(MEMOIRE) : int{MEMOIRE_SANS}; }
bool CFAssCreation::bPageLien() const { return m_pclOngletLien && ::bChampExiste(LIEN); }

bool CFAssCreation::bMobile() const { return m_pclElement->bPlateformeMobile(); }

bool CFAssCreation::bPageRubriques() const
{
    IContenuAssistant* pclContenu = pGetContenu();
    return pclContenu && pclContenu->bChoixRubriqueParcourue();
}

// ---- Actions --------------------------------------------------------------------------------------------------------

template <auto pfn>
void CFAssCreation::VersContenu()
{
    if (IContenuAssistant* pclContenu = pGetContenu()) (pclContenu->*pfn)();
}

void CFAssCreation::OnSelectionVariable()
{
    constexpr int DERNIERE_PAGE_VARIABLE = 17;
    if (m_nPage >= PAGE_VARIABLE && m_nPage <= DERNIERE_PAGE_VARIABLE)
        VersContenu<&IContenuAssistant::OnChoixNoeudVariable>();
}

CFAssCreation::tACTIONS CFAssCreation::pGetTableActions()
{
    using C = CFAssCreation;
    using I = IContenuAssistant;
    static const CActions s_cl(CFOngletBase::pGetTableActions(),
                               {
                                   {u"SUI", &C::OnSuivant},
                                   {u"RET", &C::Valide},
                                   {u"PRE", &C::OnPrecedent},
                                   {u"ESC", &C::Annule},
                                   {u"TFIC", &C::VersContenu<&I::OnFichierSource>},
                                   {u"SELTS", &C::VersContenu<&I::OnTypeSource>},
                                   {u"DEROULEVARDATABINDING", &C::VersContenu<&I::OnDerouleVariable>},
                                   {u"SELECTVARDATABINDING", &C::OnSelectionVariable},
                                   {u"ADDVARCHOIXMULTIPLE", &C::VersContenu<&I::OnAjouteColonne>},
                                   {u"RETIRECOLONNE", &C::VersContenu<&I::OnRetireColonne>},
                                   {u"ONMODIFASSINDICEENUM", &C::VersContenu<&I::OnModifIndiceEnumerateur>},
                                   {u"SELECTVARAFFICHEETABLE", &C::VersContenu<&I::OnSelectionColonneVariable>},
                               });
    return s_cl;
}

// ---- Opening --------------------------------------------------------------------------------------------------------

void CFAssCreation::nInitDialogue()
{
    m_tabVisites.fill(0);
    // The fields present in the window are noted before the base class is initialised and the
    // first page is shown, because the page methods choose by these flags.
    m_bAvecSource = ::bChampExiste(pszGetNomChampPropriete(PROP_ATTSOURCEREMPLISSAGE));
    m_bAvecMemoire = ::bChampExiste(MEMOIRE);
    m_bCodeRequete = ::bChampExiste(CODE_REQUETE);
    if (m_bCodeRequete) EcritValeurChampIndEntier(CODE_REQUETE, 1, true);

    FixeTexteLiaison(m_pclElement->sLitProp(PROP_LIENOB));
    CFOngletBase::nInitDialogue();
    AfficheProprietes();
    InitialiseVoletContenu(true, false);
    m_bVariable = m_pclElement->bProprieteExiste(PROP_ATTSOURCEREMPLISSAGE) &&
                  m_pclElement->nLitProp(PROP_ATTSOURCEREMPLISSAGE) == SOURCE_VARIABLES;
    if (bPageLien() && !bLiaisonPossible()) EcritValeurChampEntier(LIEN, NON_LIE);
    nExecuteProcedure(u"MajChampAssocie");
    Montre(m_nPremierePage, true);
}

// ---- From page to page ----------------------------------------------------------------------------------------------

void CFAssCreation::Montre(int nPage, bool bAvant)
{
    const CFOngletUpdateUIAuto clPortee(*this);
    // m_nPage changes first, and the page is prepared before ChangePlanFenetre brings it up, so
    // that it does not appear with its old contents.
    m_nPage = nPage;
    InitPageLiaison(nPage, bAvant);
    ChangePlanFenetre(nPage);
    ApresChangementPage(nPage, bAvant);
}

bool CFAssCreation::Va(int nPage, bool bAvant)
{
    if (nPage == PAGE_RESTE) return false;
    // PAGE_DEFAUT means the neighbour by number: from page 3 it is 4 going forward and 2 going
    // back. PAGE_RESTE was dealt with above as no move at all.
    if (nPage == PAGE_DEFAUT) nPage = m_nPage + (bAvant ? 1 : -1);
    // Must come before Montre, which overwrites m_nPage: the page left here is the one to which
    // Previous returns from PAGE_FIN.
    if (bAvant && nPage == PAGE_FIN) m_nPageRetour = m_nPage;
    Montre(nPage, bAvant);
    return true;
}

void CFAssCreation::OnSuivant()
{
    if (m_nPage == PAGE_FIN) return Valide();
    const CChangementPlan clChangement;
    const bool bPremiere = m_nPage == m_nPremierePage;
    // PRECEDENT is disabled on the first page and MajBoutonsNavigation does not enable it again,
    // so that is done here, once the first page has really been left.
    if (Va(MajNavigationPage(m_nPage, true), true) && bPremiere) ActiveDesactiveChamp(PRECEDENT, true);
}

void CFAssCreation::OnPrecedent()
{
    const CChangementPlan clChangement;
    if (m_nPage != m_nPremierePage) Va(MajNavigationPage(m_nPage, false), false);
}

void CFAssCreation::MajBoutonsNavigation(int nPage, bool bAvant)
{
    const CBasculeProprieteChamp clSansDessin(MAFENETRE);
    ActiveDesactiveChampSiExiste(TERMINER, bTerminerAutorise(nPage));
    if (!bAvant) ActiveDesactiveChampSiExiste(SUIVANT, true);
    if (nPage == m_nPremierePage) ActiveDesactiveChampSiExiste(PRECEDENT, false);
}

bool CFAssCreation::bNomRefuse() { return nVerifieNomElement(*m_pclElement) == DIALOGUE_RESTE; }

int CFAssCreation::nChoixRequete(int nAccepte, int nRefuse)
{
    IContenuAssistant* pclContenu = pGetContenu();
    // A positive answer accepts, a negative one or no content refuses, and 0 cancels the whole
    // wizard, for which the page stays as it is.
    const int nChoix = pclContenu ? pclContenu->nEditeRequete() : -1;
    if (nChoix == 0) Annule();
    return nChoix == 0 ? int{PAGE_RESTE} : nChoix > 0 ? nAccepte : nRefuse;
}

int CFAssCreation::nPageApresSource()
{
    // With neither a model nor data elements there is nothing to choose from, so the pages about
    // the source are skipped.
    if (!bModeleDisponible() && !bExisteElementDonnees()) return PAGE_OPTIONS;
    // Cleared first, as an earlier pass may have set it; InitPageOptions and the way back from
    // PAGE_OPTIONS would then still follow the variables.
    m_bVariable = false;
    if (nGetMemoire() == MEMOIRE_VARIABLE) {
        constexpr UINT LISTE_VARIABLES = 40484, EN_COURS = 90190;
        // The host may still be going through the project.
        auto* pclHote = nAppelleApplicationHote<IUtilisationsHote>(SERVICE_UTILISATIONS);
        if (pclHote && pclHote->nGetEtat() > 0 && pclHote->nGetEtat() < 4) {
            nMessageHote(m_hWnd, EN_COURS, MB_OK | MB_ICONINFORMATION, sTexteRessource(LISTE_VARIABLES));
            return PAGE_RESTE;
        }
        m_bVariable = true;
        return PAGE_VARIABLE;
    }
    AfficheMasqueChampSiExiste(pszGetNomChampPropriete(PROP_TRIEE), bSansSource()); // what is read has an order
    if (bSansSource()) return bPageLien() ? PAGE_LIEN : PAGE_OPTIONS;
    if (nGetMemoire() != MEMOIRE_REQUETE) return PAGE_FICHIER;
    if (nChoixRequete(PAGE_FICHIER, PAGE_RESTE) == PAGE_RESTE) return PAGE_RESTE;
    const int nPage = MajNavigationPage(PAGE_FICHIER, true); // the query is the file that was chosen
    // The step is worked out as if PAGE_FICHIER were being left. PAGE_DEFAUT then means the page
    // after PAGE_FICHIER, but Va would count from the page still in m_nPage, so the answer is made
    // explicit as PAGE_AFFICHEE.
    return nPage == PAGE_DEFAUT ? int{PAGE_AFFICHEE} : nPage;
}

// Gives the page to go to, and also does work on the way: it can open the query editor, check the
// link or the name, and swap the buttons. Valide calls it too, as the check before the end, so a
// new case must bear being asked without a change of page.
int CFAssCreation::MajNavigationPage(int nPage, bool bAvant)
{
    const bool bLie = bPageLien() && nLitValeurChamp(LIEN) == LIE;
    switch (nPage) {
    case PAGE_SOURCE:
        return bAvant ? nPageApresSource() : int{PAGE_DEFAUT};
    case PAGE_AFFICHEE:
        if (bAvant) return bPageRubriques() ? PAGE_PARCOURUE : PAGE_MEMORISEE;
        return nGetMemoire() == MEMOIRE_REQUETE ? nChoixRequete(PAGE_RESTE, PAGE_SOURCE) : int{PAGE_FICHIER};
    case PAGE_MEMORISEE:
        if (bAvant) return bPageLien() ? PAGE_LIEN : PAGE_OPTIONS;
        return bPageRubriques() ? PAGE_PARCOURUE : PAGE_AFFICHEE;
    case PAGE_LIEN:
        // Without a source the forward way went from PAGE_SOURCE straight to this page, so the way
        // back does the same.
        if (!bAvant) return bSansSource() || nGetMemoire() == MEMOIRE_AUTRE ? PAGE_SOURCE : PAGE_MEMORISEE;
        if (!bLie) return PAGE_OPTIONS;
        InitialiseVoletLien();
        return PAGE_LIEN_RUBRIQUE;
    case PAGE_LIEN_RUBRIQUE: {
        bool bChange;
        if (!bAvant) return PAGE_DEFAUT;
        return bValideLien(bChange) ? PAGE_OPTIONS : PAGE_RESTE;
    }
    case PAGE_OPTIONS:
        if (bAvant) return PAGE_FIN;
        // The way back mirrors the way taken: variables first, then the source page if nothing lay
        // between, then the memorised rubric when there is no link page. With a link page, LIEN at
        // 1 gives PAGE_LIEN_RUBRIQUE and LIEN at 2 gives PAGE_LIEN.
        if (m_bVariable) return PAGE_VARIABLE_MEMORISEE;
        if (!bModeleDisponible() || (!bPageLien() && bSansSource())) return PAGE_SOURCE;
        return !bPageLien() ? PAGE_MEMORISEE : bLie ? PAGE_LIEN_RUBRIQUE : PAGE_LIEN;
    case PAGE_VARIABLE:
        if (!bAvant) return PAGE_SOURCE;
        // The answer is kept in a member because PAGE_VARIABLE_MEMORISEE needs it, going back, to
        // know whether PAGE_VARIABLE_AFFICHEE was skipped.
        m_bVariableSimple = pGetContenu() && pGetContenu()->ChoixVariable();
        return m_bVariableSimple ? PAGE_VARIABLE_MEMORISEE : PAGE_VARIABLE_AFFICHEE;
    case PAGE_VARIABLE_MEMORISEE:
        if (bAvant) return PAGE_OPTIONS;
        return m_bVariableSimple ? PAGE_VARIABLE : PAGE_VARIABLE_AFFICHEE;
    case PAGE_FIN:
        // The name is checked in both directions, so a refused name holds the user here even for
        // Previous.
        if (bNomRefuse()) return PAGE_RESTE;
        if (bAvant) return PAGE_FIN;
        MontreFin(false);
        return m_nPageRetour;
    default:
        return PAGE_DEFAUT;
    }
}

// ---- Pages that are about to be shown -------------------------------------------------------------------------------

void CFAssCreation::InitPageLiaison(int nPage, bool bAvant)
{
    MajBoutonsNavigation(nPage, bAvant);
    switch (nPage) {
    case PAGE_SOURCE:
        // Defaults are written only on the first visit, going forward; coming back to the page
        // keeps what the user chose. The count is still 0 on that first visit because it is raised
        // at the end of this method.
        if (bAvant && !nGetVisites(nPage)) InitPageSource();
        break;
    case PAGE_FICHIER:
        VersContenu<&IContenuAssistant::MajPageFichier>();
        break;
    case PAGE_LIEN_RUBRIQUE:
        InitialiseVoletLien();
        break;
    case PAGE_OPTIONS:
        InitPageOptions();
        break;
    case PAGE_VARIABLE:
        VersContenu<&IContenuAssistant::RemplitArbreVariablesSelection>();
        break;
    case PAGE_VARIABLE_AFFICHEE:
        VersContenu<&IContenuAssistant::MajPageAffiche>();
        break;
    case PAGE_VARIABLE_MEMORISEE:
        VersContenu<&IContenuAssistant::MajPageMemorisee>();
        break;
    case PAGE_FIN:
        if (bAvant && m_pclDocument) ProposeNomLibelle();
        MontreFin(true);
        break;
    }
    ++m_tabVisites.at(nPage);
}

void CFAssCreation::InitPageSource()
{
    if (bPageLien()) EcritValeurChampEntier(LIEN, NON_LIE);
    if (!m_bAvecSource) return;
    // Without a model there is no file to read: the source becomes 0, the choice falls to
    // MEMOIRE_PROGRAMME, and the file and query choices are disabled.
    const bool bModele = bModeleDisponible(), bMemoire = nTypeSourceDefaut() == SOURCE_MEMOIRE;
    const auto pszSource = pszGetNomChampPropriete(PROP_ATTSOURCEREMPLISSAGE);
    SetProprieteEntier(PROP_ATTSOURCEREMPLISSAGE, bModele ? nTypeSourceDefaut() : 0);
    if (m_bAvecMemoire) {
        EcritValeurChampEntier(MEMOIRE, bModele ? MEMOIRE_FICHIER : MEMOIRE_PROGRAMME);
        for (const int nChoix : {MEMOIRE_FICHIER, MEMOIRE_REQUETE})
            if (!bModele) DesactiveChampInd(MEMOIRE, nChoix);
        if (!bExisteElementDonnees()) DesactiveChampInd(MEMOIRE, MEMOIRE_VARIABLE);
    } else if (!bModele)
        DesactiveChamp(pszSource);
    EcritSiExiste(MODE_FICHIER, bMemoire ? MODE_MEMOIRE : MODE_DIRECT);

    IFilterFoncEd* pclFiltre = pGetFiltreFonc();
    const int nType = m_pclElement->nGetTypeElement();
    CFilterFoncGenContextFen clContexte(pGetObjetFenetre(), m_pclElement);
    if (bFiltreAccepteFonc(pclFiltre, nType, PROP_ATTSOURCEREMPLISSAGE, &clContexte)) {
        const auto Reponse = [&](int nValeur) {
            return pclFiltre->GetValeurPropAttDispo(PROP_ATTSOURCEREMPLISSAGE, nType, CAny(nValeur), &clContexte);
        };
        const auto Marque = [](const char16_t* pszChamp, int nLigne, const stFFReponse& st) {
            if (!::bChampExiste(pszChamp)) return;
            nColoreLigneFiltre(st, pszChamp, nLigne);
            if (st.dwVerdict == DISPO_NON) DesactiveChampInd(pszChamp, nLigne);
        };
        const stFFReponse stDirect = Reponse(1), stMemoire = Reponse(SOURCE_MEMOIRE);
        // One way of reading a file is enough.
        stFFReponse stFichier = CombineReponsesStrict(stDirect, stMemoire);
        // The strict combination can say no because of one way alone. With direct reading refused
        // and memory allowed the file must stay usable, so DISPO_NON becomes DISPO_OUI; when both
        // are refused it stays.
        if (stDirect.dwVerdict != DISPO_NON || stMemoire.dwVerdict != DISPO_NON)
            if (stFichier.dwVerdict == DISPO_NON) stFichier.dwVerdict = DISPO_OUI;
        Marque(MEMOIRE, MEMOIRE_VARIABLE, Reponse(SOURCE_VARIABLES));
        Marque(MEMOIRE, MEMOIRE_FICHIER, stFichier);
        Marque(MEMOIRE, MEMOIRE_REQUETE, stFichier);
        Marque(MODE_FICHIER, MODE_MEMOIRE, stMemoire);
    }
    // Run last, when the value and the disabled choices are settled, since the field was written
    // by the program and not by the user.
    if (m_bAvecMemoire) nExecuteProcedureEx(MEMOIRE, TRAITEMENT_MODIFICATION);
}

void CFAssCreation::InitPageOptions()
{
    if (m_bVariable) {
        if (::bElementExiste(OPTIONS_FICHIER)) MasqueChamp(OPTIONS_FICHIER);
        return;
    }
    if (!m_bAvecSource) return;
    // Shown again because an earlier visit with a variable source may have hidden it.
    if (::bElementExiste(OPTIONS_FICHIER)) AfficheChamp(OPTIONS_FICHIER);
    if (::bElementExiste(PARCOURS_AUTO))
        AfficheMasqueChamp(PARCOURS_AUTO, !bSansSource() && nGetMemoire() != MEMOIRE_AUTRE);
    if (::bChampExiste(CODE_REQUETE)) {
        const CTReference<CGIElementLiaison> clElement = pGetElementLie();
        AfficheMasqueChamp(CODE_REQUETE,
                           clElement && clElement->bEstRequete() && clElement->nGetNbParametresRequete() > 0);
    }
}

// ---- End ------------------------------------------------------------------------------------------------------------

void CFAssCreation::Valide()
{
    const auto Reste = [this] {
        if (m_bBouclePilote && !m_bFinDemandee) Annule(); // nobody could mend it
    };
    // The forward check of the current page must pass before the creation is validated; the page
    // that it names is not otherwise used.
    if (MajNavigationPage(m_nPage, true) == PAGE_RESTE) return Reste();
    // On PAGE_FIN the name and the label have already been proposed by InitPageLiaison, and the
    // user may have changed them since.
    if (m_nPage != PAGE_FIN && m_pclDocument) ProposeNomLibelle();
    ValideCreation();
    // When the user chose no link, the text, the link and the property are cleared together, so
    // that none of them brings the link back.
    if (bPageLien() && nLitValeurChamp(LIEN) != LIE) {
        FixeTexteLiaison({});
        DesactiveLien();
        SetProprieteTexte(PROP_LIENOB, {});
    } else if (m_pclOngletLien)
        m_pclOngletLien->m_bActif = true;
    if (!bLitFenetre() || nVerifieApplication() == DIALOGUE_RESTE) return Reste();
    nFermeAvecResultat(DIALOGUE_VALIDE);
}

void CFAssCreation::ValideCreation()
{
    if (IContenuAssistant* pclContenu = pGetContenu()) return pclContenu->ValideContenu();
    // No content means that no file is browsed, so the file and its rubrics are emptied rather
    // than left from the element.
    for (const int nId : {PROP_FICHIERPARCOURU, PROP_RUBRIQUEAFFICHEE, PROP_RUBRIQUEMEMORISEE, PROP_RUBRIQUEPARCOURUE,
                          PROP_RUBRIQUEAFFICHEEIMAGE})
        SetProprieteTexte(nId, {});
}

int CFAssCreation::nVerifieAvantApplication(bool /*bSimpleQuestion*/)
{
    CXYString sNom;
    if (nVerifieNomElement(*m_pclElement, &sNom) == DIALOGUE_RESTE) return DIALOGUE_RESTE;
    // Kept for bChoisit, which names the element after the dialog has closed.
    m_sNouveauNom = sNom;
    bCollecteProprietes();
    EtendLibelle();
    // From here on the flag no longer says that the field exists, but that bAppliqueModifications
    // must generate the code: the option is ticked and a query with parameters is linked.
    m_bCodeRequete = ::bChampExiste(CODE_REQUETE) && nLitValeurChampInd(CODE_REQUETE, 1) && bRequeteParametreeLiee();
    m_bComplement = bLitChoixComplementaires();
    return DIALOGUE_VALIDE;
}

bool CFAssCreation::bChoisit(std::unique_ptr<CEBase>& pclElement)
{
    if (nOuvreModal() != DIALOGUE_VALIDE) return false;
    // The caller's element is exchanged only when the wizard built another, and the name then goes
    // to whichever of the two the caller holds. On cancel the method has already returned and the
    // caller's pointer is unchanged.
    if (m_pclRemplacant) pclElement = std::move(m_pclRemplacant);
    if (!m_sNouveauNom.bEstVide()) pclElement->FixeNom(m_sNouveauNom);
    return true;
}

bool CFAssCreation::bChoisitEnPlace()
{
    // Set before the dialog opens, since bAppliqueModifications then has to write the name itself
    // and leave the size alone.
    m_bEnPlace = true;
    return nOuvreModal() == DIALOGUE_VALIDE;
}

// The one that was chosen. A control that the user has drawn stays as large as that.
static void FaitPlaceAuLibelle(CEChamp& clChamp)
{
    // The width is taken before the adjustment changes it. With a default of 200, a width of 200
    // passes true and a drawn width of 350 passes false. A control that has grown is then brought
    // back inside its container.
    const LONG nLargeur = clChamp.GetTaille().cx;
    AjusteAuLibelleSurPlace(clChamp, nLargeur == clChamp.GetTailleDefaut().cx);
    if (clChamp.GetTaille().cx > nLargeur) RentreDansConteneur(clChamp);
}

bool CFAssCreation::bAppliqueModifications()
{
    bool bFait = true;
    // The two arrays run side by side, one index for the property and its value. The first change
    // that fails ends the loop, and the later ones are not tried.
    for (std::size_t i = 0; i < m_tabProprietesModifiees.size() && bFait; ++i) {
        const int nId = m_tabProprietesModifiees[i];
        const stANYMULTI& st = m_tabValeursModifiees[i];
        if (nId == PROP_NOM && !m_bEnPlace) continue; // whoever adds the element has given it
        // With a document each change is run through it and can fail; without one the value is
        // written straight into the element.
        if (m_pclDocument)
            bFait = m_pclDocument->bExecuteFoncUtilSansContexte(
                pCreeModifProp(*m_pclElement, nId, st.clValeur, st.nLangue), nullptr);
        else
            m_pclElement->bEcritPropAgencement(nId, st);
    }
    if (CEChamp* pclChamp = m_pclDocument && !m_bEnPlace ? m_pclElement->pCastCEChamp() : nullptr)
        FaitPlaceAuLibelle(*pclChamp);
    if (bFait && m_bCodeRequete) GenereCodeInitRequete();
    if (bFait && m_bComplement) bFait = bCreationComplementaire();
    if (ICollecteurDeclaration* pclExplorateur = m_pclDocument ? m_pclDocument->pGetExplorateur() : nullptr)
        m_pclElement->DeclareElementSeulDefaut(*pclExplorateur);
    return bFait;
}
