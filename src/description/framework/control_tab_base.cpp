// The tab of a control: its life, its panes, and the way of its values to the element.

#include "description/framework/control_tab_base.h"

#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "description/framework/control_preview.h"
#include "description/framework/impact_indicator.h"
#include "description/sections/context_menu_section.h"
#include "dialogs/arrange/anchoring_button_controller.h"
#include "dialogs/controls/mouse_cursor_choice.h"
#include "dialogs/pictures/series_colours_dialog.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/tables/automatic_calculation_dialog.h"
#include "elements/base/control_element.h"
#include "elements/looks/shared_colours.h"
#include "elements/looks/style_element_base.h"
#include "elements/looks/style_snapshot.h"
#include "elements/selection/view_hints.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/project/element_uses.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/live/interface/property_ids.h"
#include "styles/dialogs/style_management_strategies.h"
#include "styles/dialogs/style_operations.h"
#include "styles/values/style_access.h"
#include "templates/model/template_palette.h"
#include "view/document/window_document.h"

namespace {

constexpr const char16_t *VOLETS = u"ONGINFO", *VOLET_LIAISON = u"gnOngletFichier", *VOLET_CONTENU = u"gnOngletContenu";
constexpr const char16_t *CONTENU = u"FI_Contenu", *ANALYSE_ENCOURS = u"CFI_CAPEnCours";
constexpr UINT IDS_INFOSPARTAGEES = 4323, IDS_AVANTREQUETE = 11257;

// 0 for a pane that the window doesn't have.
int nNumeroVolet(const char16_t* pszVariable) { return bElementExiste(pszVariable) ? nLitValeurChamp(pszVariable) : 0; }

} // namespace

CFOngletChamp::CFOngletChamp(const stCREATIONONGLET& stCreation)
    : CFOngletBase(stCreation),
      m_bInfosPartagees(stCreation.bInfosPartagees),
      m_pclCurseur(std::make_unique<CChoixCurseurSouris>()),
      m_pclBtnAncrage(std::make_unique<CFDCBtnAncrage>(&clGetChamps())),
      m_pclImpact(std::make_unique<CIndicateurImpact>(*this))
{
    for (int i = 0; CStyleElement* pclPartie = m_pclElement->pCreeElementStyle(i); ++i)
        m_tabStyleElements.emplace_back(pclPartie);
    CreeElementsDonnees(*m_pclElement, false);
    if (m_pclDocument) InitialiseLiaison(*m_pclElement, m_pclDocument);
    if (g_pclComposante17)
        m_nIdNotification =
            g_pclComposante17->nAbonne([this](const stEVENEMENTHOTE& st) { OnNotification(st); }, EVENEMENT_MODIFIE);
}

CFOngletChamp::~CFOngletChamp()
{
    if (g_pclComposante17 && m_nIdNotification != -1) g_pclComposante17->Desabonne(m_nIdNotification);
    m_pclGestionStyle = nullptr; // the style's drawer shows the working copy
    DetruitCopieTravail();
}

template <void (CIndicateurImpact::*pfn)()>
void CFOngletChamp::VersImpact()
{
    (*m_pclImpact.*pfn)();
}

CKXDialog::tACTIONS CFOngletChamp::pGetTableActions()
{
    using C = CFOngletChamp;
    static const CActions s_cl(CFOngletBase::pGetTableActions(),
                               {{u"RET", &C::Valide},
                                {u"ESC", &C::Annule},
                                {u"COD", &C::OnEditeCodeElement},
                                {u"KXICONE", &C::OnIcone},
                                {u"GOODIES", &C::OnCatalogue},
                                {u"LETTRE", &C::OnLettreAppel},
                                {u"CURSEUR", &C::OnCurseur},
                                {u"OPTEURO", &C::OnOptionEuro},
                                {u"BGR", &C::EditeGroupes},
                                {u"NUMEROAIDE", &C::OnNumeroAide},
                                {u"VOLETCHANGE", &C::OnActionVolet},
                                {u"HelpCorrecteurOrtho", &C::OnAideCorrecteur},
                                {u"OnAsModif", &C::OnAsModif},
                                {u"OnAISynchroRAD", &C::VersImpact<&CIndicateurImpact::OuvreAnalyse>},
                                {u"OnOuvrePopupSynchroRAD", &C::VersImpact<&CIndicateurImpact::RemplitPopup>},
                                {u"OnAttSynchroInfoRad", &C::VersImpact<&CIndicateurImpact::MajBouton>},
                                {u"OnTimerModif", &C::VersImpact<&CIndicateurImpact::MajFeu>},
                                {u"OPTTRI", &C::OuvreOptionTri},
                                {u"OnTriee", &C::MajBoutonTri},
                                {u"OnMiseEnFormeConditionnelle", &C::OnMiseEnForme},
                                {u"ScrollAuDoigt", &C::OnScrollAuDoigt},
                                {u"ScrollPixel", &C::OnScrollPixel},
                                {u"OnProp2Style", &C::MajProprietesApercu},
                                {u"OnPersonaliseAMI", &C::OnPersonaliseAMI},
                                {u"OnAttBinCalculeAuto", &C::OnCalculeAuto}});
    return s_cl;
}

namespace {
// The colours of series belong to the looks of charts and calendars, of which the tab has a copy.
void EditeCouleursSerie(CEChamp& clCopie, bool bModifiable, HWND hParent)
{
    CFEditCouleurSerie clDialogue(tabLitCouleursSerie(clCopie), bModifiable, hParent);
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    const std::vector<COLORREF>& tab = clDialogue.tabGetCouleurs();
    EcritStyle(*clCopie.pGetObjetChamp(), {PARTIE_DIVERS, ATTRIBUT_COULEURSSERIES},
               clValeurOctets(tab.data(), tab.size() * sizeof(COLORREF)));
    constexpr int COULEURS_DES_LOOKS = 3; // else the series wouldn't show them
    if (!tab.empty())
        EcritStyle(*clCopie.pGetObjetChamp(), {PARTIE_DIVERS, ATTRIBUT_MODECOULEURSERIES}, COULEURS_DES_LOOKS);
}
} // namespace

// The host that has embedded the description of shared information decides when it ends.
bool CFOngletChamp::bTraiteActionSpecifique(const char16_t* pszAction)
{
    if (m_pclCopieTravail && m_pclStyleElementCourant && _wcsicmp(pszAction, u"OnCouleursSerie") == 0) {
        EditeCouleursSerie(*m_pclCopieTravail, bModifiable(), pHandleFenetre());
        m_pclStyleElementCourant->LitEtatSource(*m_stApercu.pclObjet, true);
        m_pclStyleElementCourant->EcritEtatVolet();
        RafraichitApercu();
        return true;
    }
    const bool bDeLHote = m_bInfosPartagees && !m_bModeGabaritChamp && !m_bModal && !m_pclDocument;
    if (!bDeLHote || !bCommenceParSansCasse(u"ESC", pszAction)) return CFOngletBase::bTraiteActionSpecifique(pszAction);
    if (auto* pclHote = nAppelleApplicationHote<IInfosPartageesHote>(SERVICE_ENVIRONNEMENT))
        pclHote->AbandonneDescription();
    return true;
}

bool CFOngletChamp::bAvecChampPropriete(int nId)
{
    const char16_t* pszChamp = pszGetNomChampPropriete(nId);
    return *pszChamp && bChampExiste(pszChamp);
}

bool CFOngletChamp::bPlateformeMobile() const { return m_pclElement->bPlateformeMobile(); }

// ---- Filling --------------------------------------------------------------------------------------------------------

void CFOngletChamp::nInitDialogue()
{
    if (!m_pclGestionStyle)
        m_pclGestionStyle = pCreeGestionStyle(m_bInfosPartagees, m_bModeGabaritChamp, m_pclElement->nGetTypeElement());
    AfficheMasqueChampSiExiste(u"SELPLANSTYLE", false);
    if (m_bInfosPartagees) PrepareInfosPartagees();
    FixeTexteLiaison(m_pclElement->sLitProp(PROP_LIENOB));
    RemplitColonnesAncrage();
    CFOngletBase::nInitDialogue();
    if (!m_bInfosPartagees) RemplitChampsEuro();

    const bool bContenu = bAfficheVoletContenu(m_pclElement->bProprieteExiste(PROP_FICHIERPARCOURU), m_bInfosPartagees);
    AfficheProprietes();
    CompleteAvertissementsClic();
    clGetSectionMenu().Remplit();
    if (m_bModeGabaritChamp) RemplitChampsGabarit();
    InitialiseVoletContenu(bContenu, m_bInfosPartagees);
    InitialiseSectionsCommunes();
    MajVoletFichier(m_bInfosPartagees);
    InitialiseChampsAuxiliaires();
    MajBoutonsGroupeEtLegende();
    if (bChampExiste(VOLETS) && nLitValeurChamp(VOLETS) == nNumeroVolet(VOLET_LIAISON)) InitialiseVoletLien();
    if (!m_bModeGabaritChamp) DonneFocusInitial();

    AdapteBoutonsAuDocument();
    AppliqueDroits();
    MarqueElementDecrit(true);
    m_pclImpact->Initialise();
    InitialiseOptionsAffichage();
    CGestionBoutonCalculeAuto(*this).Initialise();
    if (!m_bModeGabaritChamp) DeclareMajUI();
    if (m_bInfosPartagees)
        for (const char16_t* psz : {u"BTN_CODE", u"BTN_GROUPE", u"MENUCON", u"GR_ANCRAGE"})
            AfficheMasqueChampSiExiste(psz, false);
    OnScrollAuDoigt();
    MetAJourUIChamp();
}

void CFOngletChamp::PrepareInfosPartagees()
{
    CString sType(sTexteRessource(m_pclElement->nGetIdNomType()).sGetChaine());
    sType.MakeLower();
    CXYString sTitre;
    bFormateRessourceXY(IDS_INFOSPARTAGEES, sTitre, sType.GetString());
    EcritValeurChamp(u"RADTITRE", sTitre);
    AfficheChamp(u"RADTITRE");
    DesactiveLien();
    m_clModifieur.FixeRestreint(true);
}

CEBase* CFOngletChamp::pGetRuptureAutour() const
{
    constexpr int TYPES[] = {TYPE_RUPTURE};
    CEBaseCommun* pclRupture = nullptr;
    return m_pclElement->bAncetreDeType(TYPES, &pclRupture) ? pclRupture->pGetElementBase() : nullptr;
}

void CFOngletChamp::RemplitColonnesAncrage()
{
    const CEBase* pclRupture = bAvecChampPropriete(PROP_ATTCOLONNEBASEANCRAGE) ? pGetRuptureAutour() : nullptr;
    const CEBase* pclTable = pclRupture ? pclRupture->pGetParentBase() : nullptr;
    if (!pclTable) return;
    const char16_t* pszListe = pszGetNomChampPropriete(PROP_ATTCOLONNEBASEANCRAGE);
    AjouteElementListeResValeurChaine(pszListe, TEXTE_AUCUNCHOIX, u"");
    for (int i = 0; const CEBase* pcl = pclTable->pGetEnfantBase(i); ++i)
        if (pcl->nGetTypeElement() == TYPE_COLONNE) nListeAjoute(pszListe, pcl->sGetNom());
}

void CFOngletChamp::RemplitChampsEuro()
{
    const CObjetFenetre* pclObjet = pGetObjetFenetre();
    if (!pclObjet || !bAvecChampPropriete(PROP_ATTCHAMPLIEEURO)) return;
    const char16_t* pszListe = pszGetNomChampPropriete(PROP_ATTCHAMPLIEEURO);
    nListeAjoute(pszListe, u"");
    for (int i = 0; const CEBase* pcl = pclObjet->pGetElement(i); ++i)
        if (pcl != m_pclElement && pcl->nLitProp(PROP_ATTEURO)) nListeAjoute(pszListe, pcl->sGetNom());
}

void CFOngletChamp::CompleteAvertissementsClic()
{
    for (const int nId : {PROP_CLICDROIT, PROP_DOUBLECLIC}) {
        const CXYString sChamp = sChaineFormatee(u"%sWARNING", pszGetNomChampPropriete(nId));
        if (!bChampExiste(sChamp)) continue;
        const CXYString sBulle = sLitPropChaineChamp(sChamp, PROP_BULLE), sBouton = m_pclElement->sLitProp(nId);
        if (!sBulle.bEstVide() && !sBouton.bEstVide())
            EcritPropChamp(sChamp, PROP_BULLE, sChaineFormatee(u"%s\r\n(%s)", sBulle, sBouton));
    }
}

int CFOngletChamp::nGetProprieteInitiale() { return PROP_LIBELLE; }

void CFOngletChamp::DonneFocusInitial()
{
    const int nId = bAvecChampPropriete(nGetProprieteInitiale()) ? nGetProprieteInitiale() : PROP_NOM;
    if (bAvecChampPropriete(nId) && m_nPaneInitial == 1 && !m_bPilotage && !bDemandeOuverture())
        nChampReprendSaisie(pszGetNomChampPropriete(nId));
}

void CFOngletChamp::AppliqueDroits()
{
    if (m_pclDocument || m_bInfosPartagees) CFOngletBase::AppliqueDroits();
}

void CFOngletChamp::OnCalculeAuto() { CGestionBoutonCalculeAuto(*this).bEdite(); }

// ---- Panes ----------------------------------------------------------------------------------------------------------

void CFOngletChamp::OnActionVolet() { OnVoletChange(nLitValeurChamp(VOLETS), bAvecFichierParcouru()); }

void CFOngletChamp::OnVoletChange(int nVolet, bool bAvecContenu)
{
    constexpr int LIAISON = 4, CONTENU_CHAMP = 5;
    const int nStyle = bAvecContenu ? 8 : 7, nAide = nStyle - 1;
    if (nVolet == nStyle) return AfficheVoletStyle();
    if (nVolet == LIAISON)
        OnVoletLien();
    else if (nVolet == CONTENU_CHAMP && bAvecContenu)
        OnVolet5();
    else
        OnVoletAutre(nVolet, bAvecContenu);
    m_pclGestionStyle->AfficheTiroir(false);
    if (nVolet == nAide && !m_bModeGabaritChamp && bChampExiste(u"INT_BULLERTF") && nLitValeurChamp(u"INT_BULLERTF"))
        nChampDonneFocus(VOLETS);
}

void CFOngletChamp::OnVoletLien()
{
    const CWaitCursor clAttente;
    InitialiseVoletLien();
}

void CFOngletChamp::ActiveVolet(const char16_t* pszVariable, bool bActif)
{
    const int nVolet = nNumeroVolet(pszVariable);
    if (nVolet <= 0) return;
    if (!bActif && nLitValeurChamp(VOLETS) == nVolet) EcritValeurChampEntier(VOLETS, 1);
    ActiveDesactiveChampInd(VOLETS, nVolet, bActif);
    EcritPropChampInd(VOLETS, nVolet, PROP_BULLE,
                      bActif                         ? u""
                      : pszVariable == VOLET_LIAISON ? u"Le projet n'a pas de données que ce champ pourrait montrer."
                                                     : u"Aucune source de données ne remplit ce champ.");
}

void CFOngletChamp::AfficheVoletFichier(bool bAffiche) { ActiveVolet(VOLET_LIAISON, bAffiche); }

void CFOngletChamp::AfficheVoletContenu(bool bAffiche)
{
    ActiveVolet(VOLET_CONTENU, bAffiche);
    auto* pclAnalyse = bAffiche ? nAppelleApplicationHote<IUtilisationsHote>(SERVICE_UTILISATIONS) : nullptr;
    if (pclAnalyse && pclAnalyse->nGetEtat() >= 1 && pclAnalyse->nGetEtat() <= 3) AfficheAnalyseEnCours();
}

// The content can't be chosen while the host looks through the project.
void CFOngletChamp::AfficheAnalyseEnCours()
{
    if (!bChampExiste(CONTENU)) return;
    MasqueChamp(CONTENU);
    AfficheChamp(ANALYSE_ENCOURS);
}

void CFOngletChamp::OnNotification(const stEVENEMENTHOTE& stEvenement)
{
    constexpr DWORD ANALYSE_DEBUT = 0x43, ANALYSE_FIN = 0x44, ANALYSE_ABANDON = 0x45;
    const DWORD dwCode = stEvenement.dwSousCode;
    if (!m_hWnd || (dwCode != ANALYSE_DEBUT && dwCode != ANALYSE_FIN && dwCode != ANALYSE_ABANDON)) return;
    const CContexteElementTemporaire clContexte(this);
    if (dwCode == ANALYSE_DEBUT) return AfficheAnalyseEnCours();
    AfficheMasqueChampSiExiste(ANALYSE_ENCOURS, false);
    AfficheMasqueChampSiExiste(CONTENU, true);
}

void CFOngletChamp::SignaleLiaisonCleComposee(const CXYString& sFichier, const CXYString& sRubrique)
{
    CFOngletBase::SignaleLiaisonCleComposee(sFichier, sRubrique);
    EcritValeurChampEntier(VOLETS, nNumeroVolet(VOLET_LIAISON));
    if (m_bFinDemandee) m_nResultat = DIALOGUE_RESTE;
}

// ---- Closing --------------------------------------------------------------------------------------------------------

void CFOngletChamp::Valide()
{
    if (m_bInfosPartagees && !m_pclDocument && !m_bModal && !m_bModeGabaritChamp) return;
    const int nReponse = nValideEtVerifie();
    if (nReponse != DIALOGUE_RESTE) ApresFermeture(nReponse == DIALOGUE_ANNULE);
}

void CFOngletChamp::Annule()
{
    CFOngletBase::Annule();
    ApresFermeture(true);
}

// Other controls follow a style that the drawer has changed: once this one has what is applied, else at once.
bool CFOngletChamp::bStyleMisAJour() const
{
    return m_pclDocument && m_pclGestionStyle && m_pclGestionStyle->nGetEtat();
}

void CFOngletChamp::ApresFermeture(bool bSansChangement)
{
    if (!m_pclDocument || !bSansChangement) return;
    if (bStyleMisAJour()) ExecuteAvecMajs(*m_pclDocument, m_pclGestionStyle->tabPrendMajs());
    if (m_bRafraichirVues) m_pclDocument->UpdateAllViews(nullptr, MAJ_ENREGISTRE);
}

void CFOngletChamp::nFinDialogue()
{
    MarqueElementDecrit(false);
    if (m_pclGestionStyle) m_pclGestionStyle->FermeTiroir();
    CFOngletBase::nFinDialogue();
}

bool CFOngletChamp::bProposeApplication(UINT nIdQuestion)
{
    const int nReponse = nMessageHote(pHandleFenetre(), nIdQuestion, MB_YESNOCANCEL | MB_ICONQUESTION);
    if (nReponse == IDYES && !nApplique()) return false; // he would lose what he entered
    m_pclBufferStyle.reset();
    return nReponse != IDCANCEL;
}

bool CFOngletChamp::bConfirmeAvantEditionCode() { return bProposeApplication(TEXTE_APPLIQUERAVANTCODE); }

bool CFOngletChamp::bAvantEditionRequete(const CXYString&)
{
    const int nReponse = nVerifieApplication();
    return nReponse == DIALOGUE_VALIDE ? bProposeApplication(IDS_AVANTREQUETE) : nReponse != DIALOGUE_RESTE;
}

// ---- Applying -------------------------------------------------------------------------------------------------------

int CFOngletChamp::nVerifieAvantApplication(bool bSimpleQuestion)
{
    RecupereSaisiesSpecifiques();
    bool bChange = false;
    if (!m_bInfosPartagees && m_pclDocument && !bSimpleQuestion) {
        const int nNom = nVerifieNomElement(*m_pclElement);
        if (nNom == DIALOGUE_RESTE) return DIALOGUE_RESTE;
        bChange = nNom == DIALOGUE_VALIDE;
    }
    bChange |= bDetecteStyleModifie(bSimpleQuestion);
    bChange |= bCollecteProprietes();
    m_nNbModifsSpecifiques = nGetNbModifsSpecifiques();
    if (m_bModeGabaritChamp) bChange |= bLitChampsGabarit();
    return bChange || m_nNbModifsSpecifiques > 0 ? DIALOGUE_VALIDE : DIALOGUE_ANNULE;
}

bool CFOngletChamp::nApplique()
{
    m_bRafraichirVues = true;
    return bAppliqueModifications();
}

bool CFOngletChamp::bAppliqueAvec(std::unique_ptr<CFoncUtil> pclPremiere)
{
    if (m_pclDocument && !bModifiable()) return true;
    // The host may ask the user, and close the document meanwhile.
    if (m_pclDocument && m_pclDocument->clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return false;
    const int nNbModifs =
        static_cast<int>(m_tabProprietesModifiees.size()) + m_nNbModifsSpecifiques + (pclPremiere != nullptr) +
        static_cast<int>(m_tabRequetesAvant.size()) + (m_pclBufferStyle != nullptr) + !m_clPositionLibelle.bEstVide() +
        m_bSurchargesModifiees + m_bGabaritModifie +
        (m_pclBufferStyle ? std::ssize(tabGetCouleursRendues(*m_pclCopieTravail, clGetElementStyle())) : 0);
    const bool bStyle = !IsWindow(m_hWnd) && bStyleMisAJour();
    const bool bGroupe = bDebutApplication(nNbModifs + 2 * bStyle); // the style, and who follows it
    bool bSucces = bAppliqueRequetes() && (!pclPremiere || bExecuteModification(std::move(pclPremiere)));
    bSucces = bAppliqueStyle(bSucces && bAppliqueProprietes());
    if (bSucces && m_nNbModifsSpecifiques > 0) bSucces = bAppliqueModifsSpecifiques();
    bSucces = bSucces && bAppliqueGabarit();
    if (m_bModeGabaritChamp) bSucces &= bEcritChampsGabarit();
    m_pclImpact->EcritInfosPartagees();
    if (bStyle) ExecuteAvecMajs(*m_pclDocument, m_pclGestionStyle->tabPrendMajs());
    FinApplication(bGroupe);
    return bSucces;
}
