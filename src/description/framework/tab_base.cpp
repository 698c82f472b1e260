// The life of a tab, from its making to its end.

#include "description/framework/tab_base.h"
#include "binding/model/row_sources.h"

#include "base/host/host_services.h"
#include "description/framework/open_tabs.h"
#include "description/framework/stacked_tabs.h"
#include "description/framework/tab_items.h"
#include "description/sections/tab_sections.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/layers/non_modal_description.h"
#include "elements/base/element.h"
#include "elements/containers/tables/hierarchical_table_element.h"
#include "elements/looks/style_element_base.h"
#include "elements/names/naming_rules.h"
#include "elements/selection/view_hints.h"
#include "features/filters/feature_filters.h"
#include "module/services/static_registrations.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/host/interface/project/named_part.h"
#include "platform/host/interface/tools/element_references.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <map>

namespace {
constexpr int PRODUIT_HOTE_MOBILE = 6;
constexpr std::u16string_view SUFFIXE_MOBILE = u"_06";

struct stDEMANDE
{
    CFOngletBase::eOUVERTURE eMode = CFOngletBase::eOUVERTURE::AUCUNE;
    int nCible = -1;
} s_stDemande;

// The pane that was shown last, by element type.
std::map<int, int>& tabVoletsMemorises()
{
    static std::map<int, int> s_tab;
    return s_tab;
}
} // namespace

CFOngletBase::CFOngletBase(const stCREATIONONGLET& stCreation)
    : CFOngletDataMgr(stCreation.sFenetre.bEstVide() ? CXYString(stCreation.clElement.pszGetNomOngletDescription())
                                                     : stCreation.sFenetre,
                      stCreation.hParent),
      m_pclDocument(stCreation.pclDocument),
      m_pclElement(&stCreation.clElement),
      m_clUpdateUI(this)
{
    for (const int nId : {PROP_LIBELLE, PROP_CONTENUINITIAL, PROP_NOTE, PROP_TITRENOTE, PROP_BULLE, PROP_MESSAGE,
                          PROP_TITRE, PROP_ATTTITREFENAIDE, PROP_ATTTEXTEFENAIDE, PROP_ATTTITREAXEX, PROP_ATTTITREAXEY,
                          PROP_ATTLIBBOUTONCLAVIERMOBILE})
        m_tabTextesMulti.emplace_back(nId, pCreeSaisieMultilangue(pszGetNomChampPropriete(nId), clGetChamps()));
    m_clModifieur.FixePlateformeMobile(m_pclElement->bPlateformeMobile());
    if (m_pclDocument) {
        m_clModifieur.FixeLangue(m_pclDocument->nGetLangueCourante(), m_pclDocument->pGetListeLangues());
        m_clModifieur.FixeModifiable(CFOngletBase::bModifiable());
        m_clModifieur.FixeFiltre(m_pclDocument->pGetFiltre().pclGet());
        return;
    }
    constexpr int FRANCAIS = 1;
    const int nNbLangues = m_pclElement->nGetNbAgencements();
    for (int i = 0; i < nNbLangues; ++i) m_clListeLangues.nAjouteLangue(m_pclElement->nGetNumeroAgencement(i));
    if (!nNbLangues) m_clListeLangues.nAjouteLangue(FRANCAIS);
    m_clModifieur.FixeLangue(nNbLangues ? m_pclElement->nGetNumeroAgencement(0) : FRANCAIS, &m_clListeLangues);
}

CFOngletBase::~CFOngletBase()
{
    if (m_pbDetruit) *m_pbDetruit = true;
    if (m_bEnregistre) RetireOngletNonModal(*this);
}

CObjetFenetre* CFOngletBase::pGetObjetFenetre() { return m_pclDocument ? m_pclDocument->pGetObjetFenetre() : nullptr; }

bool CFOngletBase::bModifiable() { return !m_bLectureSeule && (!m_pclDocument || m_pclDocument->bEstModifiable()); }

CEBase* CFOngletBase::pChercheElementParNom(const CXYString& sNom)
{
    return sNom.bEstVide() || !pGetObjetFenetre() ? nullptr : pGetObjetFenetre()->pChercheElementParNom(sNom);
}

void CFOngletBase::FixeModeGabaritChamp(CGabaritFile* pclInfoGabarit, CGabaritChamp* pclStyle)
{
    m_bModeGabaritChamp = true;
    m_pclInfoGabarit = pclInfoGabarit;
    m_pclStyleDecrit = pclStyle;
}

ISaisieMultilangue* CFOngletBase::pGetTexteMulti(int nId) const
{
    for (const auto& [nPropriete, pclSaisie] : m_tabTextesMulti)
        if (nPropriete == nId) return pclSaisie.pclGet();
    return nullptr;
}

// ---- Actions --------------------------------------------------------------------------------------------------------

CFOngletBase::tACTIONS CFOngletBase::pGetTableActions()
{
    using C = CFOngletBase;
    static const CActions s_cl(tabGetActionsSections(),
                               {
                                   {u"APP", &C::Applique},
                                   {u"RETExterne", &C::OnValideExterne},
                                   {u"UpdateEmpileExterne", &C::OnMajCadenas},
                                   {u"OnChangeBtnCadena", &C::OnChangeCadenas},
                                   {u"OnElementRetire", &C::OnElementRetire},
                                   {u"OnFinDemandee", &C::OnFinDemandee},
                                   {u"EDITEMULTI", &C::EditeTexteMultilangue},
                                   {u"OnBulleRTF", &C::OnBulleRTF},
                                   {u"OnUpdateUIFromKXTouch", &C::OnMajTout},
                                   {u"OnPopupListeCbxOffice_QueryInformation", &C::OnDemandePlateforme},
                                   {u"OnEditBindingProp", &C::OnEditeProprietesLiees},
                               });
    return s_cl;
}

void CFOngletBase::OnElementRetire()
{
    if (!pGetObjetFenetre()->bContientElement(m_pclElement)) Annule();
}

// ---- Opening --------------------------------------------------------------------------------------------------------

bool CFOngletBase::bOuvreAutonome(std::unique_ptr<CFOngletBase> pclOnglet)
{
    if (!pclOnglet) return false;
    // A script may take it to its end before the opening returns.
    bool bDetruit = false;
    CFOngletBase* pcl = pclOnglet.release();
    pcl->m_pbDetruit = &bDetruit;
    pcl->nOuvreNonModal();
    if (bDetruit) return true;
    pcl->m_pbDetruit = nullptr;
    if (pcl->m_hFenetreInitiale) return true;
    nAppelHoteReprise();
    pclOnglet.reset(pcl);
    return false;
}

int CFOngletBase::nOuvreVariante(const CXYString& sNom, const std::function<int(const CXYString&)>& fOuvre)
{
    m_bVarianteMobile = m_pclElement->bPlateformeMobile() && !m_bModeGabaritChamp;
    if (!m_bVarianteMobile) return fOuvre(sNom);

    const CXYString sSimple = sNom, sMobile = sChaineFormatee(u"%s%s", sNom, SUFFIXE_MOBILE.data());
    FixeNom(sMobile);
    if (fOuvre(sMobile) == KSE_SUCCES) return KSE_SUCCES;
    nAppelHoteReprise();
    FixeNom(sSimple);
    m_bVarianteMobile = false;
    return fOuvre(sSimple);
}

int CFOngletBase::nOuvreFenetre(const CXYString& sNom, HWND hParent)
{
    return nOuvreVariante(sNom, [&](const CXYString& s) { return CFOngletDataMgr::nOuvreFenetre(s, hParent); });
}

int CFOngletBase::nOuvreFenetreSoeur(const CXYString& sNom, HWND hParent)
{
    return nOuvreVariante(sNom, [&](const CXYString& s) { return CFOngletDataMgr::nOuvreFenetreSoeur(s, hParent); });
}

// The mobile window shares the help of the plain one.
void CFOngletBase::AideSurTheme(const CXYString& sNom, int nNumero)
{
    std::u16string sTheme = sNom.sGetChaine();
    if (CodeProduitHote == PRODUIT_HOTE_MOBILE && !m_bModeGabaritChamp)
        for (std::size_t n; (n = sTheme.find(SUFFIXE_MOBILE)) != sTheme.npos;) sTheme.erase(n, SUFFIXE_MOBILE.size());
    CFOngletDataMgr::AideSurTheme(sTheme.c_str(), nNumero);
}

void CFOngletBase::FixeDemandeOuverture(eOUVERTURE eMode, int nCible) { s_stDemande = {eMode, nCible}; }
bool CFOngletBase::bDemandeOuverture() { return s_stDemande.eMode != eOUVERTURE::AUCUNE; }
void CFOngletBase::OublieOngletMemorise(int nType) { tabVoletsMemorises().erase(nType); }

void CFOngletBase::nInitDialogue()
{
    m_hFenetreInitiale = pHandleFenetre();
    m_bEnregistre = !m_bModal && m_pclDocument;
    if (m_bEnregistre) EnregistreOngletNonModal(*m_pclDocument, *this);
    if (::bChampExiste(u"FICHIERPARCOURU_"))
        EcritValeurChamp(u"FICHIERPARCOURU_", m_pclElement->sLitProp(PROP_FICHIERPARCOURU));
    CFOngletDataMgr::nInitDialogue();
    InitialiseOngletSpecifique();
    TransmetPrefixeNom(pszGetNomChampPropriete(PROP_NOM), sGetPrefixeNom(*m_pclElement));
    if (m_bIntegre) return;

    // Several may be open, all alike.
    if (const CXYString sNom = m_pclElement->sGetNom();
        pChercheOngletNonModal(m_pclElement) == this && !sNom.bEstVide())
        EcritPropChamp(MAFENETRE, PROP_TITRE,
                       sChaineFormatee(u"%s - %s", sLitPropChaineChamp(MAFENETRE, PROP_TITRE), sNom));
    if (!m_bModeGabaritChamp && bMemorisePaneCourant() && GetKeyState(VK_CONTROL) >= 0) {
        const auto it = tabVoletsMemorises().find(m_pclElement->nGetTypeElement());
        m_nPaneInitial = it == tabVoletsMemorises().end() ? 1 : it->second;
    }
    CGestionnaireOngletsEmpiles::clGet().OnInitOnglet(*this);
    InitBoutonsReference();
}

bool CFOngletBase::OnCreationFenetre()
{
    const stDEMANDE stDemande = std::exchange(s_stDemande, {});
    if (!CFOngletDataMgr::OnCreationFenetre()) return false;
    if (!m_bModeGabaritChamp && bMemorisePaneCourant() && !m_bPilotage && !m_bFinDemandee)
        AfficheVoletInitial(stDemande.eMode, stDemande.nCible);
    InitBulleRTF();
    return true;
}

void CFOngletBase::AfficheVoletInitial(eOUVERTURE eMode, int nCible)
{
    constexpr int NB_VOLETS = 8;
    if (CXYString sChamp, sGroupe; eMode == eOUVERTURE::PROPRIETE && bGetInfoChampPropriete(nCible, sChamp, sGroupe)) {
        auto* pclLocalisateur = nAppelleApplicationHote<ILocalisateurChampHote>(SERVICE_LOCALISATION);
        if (pclLocalisateur && pclLocalisateur->bMontreChamp(m_hWnd, sChamp, sGroupe)) return;
    }
    if (eMode == eOUVERTURE::VOLET && nCible >= 1 && nCible <= NB_VOLETS)
        m_nPaneInitial = nCible - (nCible >= VOLET_CONTENU && !bAvecFichierParcouru());
    if (m_nPaneInitial <= 1 || !::bChampExiste(CHAMP_VOLETS) ||
        m_nPaneInitial > nLitPropEntierChamp(CHAMP_VOLETS, PROP_NOMBRE) ||
        !bChampVisibleInd(CHAMP_VOLETS, m_nPaneInitial) || !bChampActifInd(CHAMP_VOLETS, m_nPaneInitial))
        return;
    EcritValeurChampEntier(CHAMP_VOLETS, m_nPaneInitial);
    nExecuteProcedureEx(CHAMP_VOLETS, TRAITEMENT_MODIFICATION);
}

// ---- Steps of the filling -------------------------------------------------------------------------------------------

void CFOngletBase::AfficheProprietes()
{
    CProprieteModifieur& clModifieur = *pGetModifieur();
    clModifieur.AfficheAidesElement(*m_pclElement);
    clModifieur.RemplitChoixElement(*m_pclElement, true);
    clModifieur.AfficheProprietesElement(*m_pclElement);
}

void CFOngletBase::AdapteBoutonsAuDocument()
{
    if (!m_pclDocument) {
        for (const char16_t* psz : {u"BTN_APPLIQUE", u"LIB_APPLIQUER", u"BTN_CODE", u"BTN_GROUPE"})
            AfficheMasqueChampSiExiste(psz, false);
    } else if (m_bModeGabaritChamp) { // a style has neither
        for (const char16_t* psz : {u"BTN_CODE", u"BTN_GROUPE"}) AfficheMasqueChampSiExiste(psz, false);
    } else if (!(pGetObjetFenetre()->nGetDroitsAcces(false) & DROIT_CODE))
        ActiveDesactiveChampSiExiste(u"BTN_CODE", false);
}

void CFOngletBase::MarqueElementDecrit(bool bDecrit)
{
    constexpr int MARGE_POIGNEES = 100;
    if (m_bModal || !m_pclDocument) return;
    m_pclElement->bModifieEtat(ETAT_FIXE_PAR_MODELE, bDecrit);
    CFDescNonModalSync* pclSelection = CFDescNonModalSync::pGetDescription(m_pclDocument->GetDocTemplate());
    if (bDecrit && pclSelection && pclSelection->bContientElement(m_pclElement))
        pclSelection->DemandeRafraichissement(m_pclDocument);
    if (RECT rc; m_pclElement->bGetRectTracker(rc, 100)) {
        InflateRect(&rc, MARGE_POIGNEES, MARGE_POIGNEES);
        CIndicationRect clIndication(rc);
        m_pclDocument->UpdateAllViews(nullptr, MAJ_RECT, &clIndication);
    }
}

// ---- End ------------------------------------------------------------------------------------------------------------

void CFOngletBase::nFinDialogue()
{
    if (IsWindow(m_hWnd) && !m_bIntegre) {
        SauveOptionsApercu();
        if (!m_bModeGabaritChamp && bMemorisePaneCourant() && ::bChampExiste(CHAMP_VOLETS))
            tabVoletsMemorises()[m_pclElement->nGetTypeElement()] = nLitValeurChamp(CHAMP_VOLETS);
    }
    if (bEstEmpilable()) {
        stPlacementOnglet stPlacement;
        GetPlacementOnglet(stPlacement);
        CGestionnaireOngletsEmpiles::clGet().OnFinOnglet(*this, stPlacement);
    }
    {
        const CContexteElementTemporaire clContexte(this); // the waiting window may have opened meanwhile
        CFOngletDataMgr::nFinDialogue();
    }
    if (m_pclDocument && m_bRequetesModifiees) {
        if (m_pclDocument->clGetContremaitre().eVerifieModifiable() == eEXECUTION::PERDU) return;
        if (m_nResultat != DIALOGUE_VALIDE) bAppliqueRequetes(); // changed queries stay
        m_pclDocument->SetModifiedFlag();
        m_pclDocument->pGetObjetFenetre()->AppliqueContenuInitialTous(); // other controls may show them, too
        m_pclDocument->UpdateAllViews(nullptr);
    }
    if (m_bModal) return;

    const std::unique_ptr<CFOngletBase> pclCetOnglet(this);
    if (std::exchange(m_bEnregistre, false)) RetireOngletNonModal(*this);
    if (m_nResultat == DIALOGUE_VALIDE) {
        const eEXECUTION eDroit =
            m_pclDocument && bModifiable() ? m_pclDocument->clGetContremaitre().eVerifieModifiable() : eEXECUTION::FAIT;
        if (eDroit == eEXECUTION::PERDU) return;
        if (eDroit == eEXECUTION::FAIT) bAppliqueModifications();
    }
    OuvreSuite();
}

void CFOngletBase::OuvreSuite()
{
    if (!pGetObjetFenetre()) return;
    CVueFenetre* pclVue = m_pclDocument->pGetVueFenetre();
    if (!m_sCodeAEditer.bEstVide()) {
        if (pclVue) pclVue->OuvreCode({m_sCodeAEditer}, false);
    } else if (m_pclElementSuivant) {
        if (pclVue) pclVue->PostMessage(g_nMsgEditeChamp, 0, reinterpret_cast<LPARAM>(m_pclElementSuivant));
    } else
        bOuvreRequeteAEditer(*m_pclDocument);
}

// ---- Answers to the data manager ------------------------------------------------------------------------------------

void CFOngletBase::OnRequeteModifiee(const CTReference<IPartieNommee>& clAvant)
{
    m_bRequetesModifiees = true;
    if (clAvant &&
        std::ranges::none_of(m_tabRequetesAvant, [&](const auto& cl) { return cl->sGetNom() == clAvant->sGetNom(); }))
        m_tabRequetesAvant.push_back(clAvant);
}

// 0 without a control for it.
bool CFOngletBase::bRemplissageParProgramme() { return nGetPropriete(PROP_ATTSOURCEREMPLISSAGE) == SOURCE_PROGRAMME; }
bool CFOngletBase::bRemplissageAccesDirect()
{
    return nGetPropriete(PROP_ATTSOURCEREMPLISSAGE) == SOURCE_FICHIERDIRECT;
}
bool CFOngletBase::bRemplissageEnMemoire() { return nGetPropriete(PROP_ATTSOURCEREMPLISSAGE) == SOURCE_FICHIERMEMOIRE; }

void CFOngletBase::RemplitFichiersParents(std::vector<CXYString>& tabFichiers)
{
    CFOngletBase::bGetFichiersParents(tabFichiers);
}

bool CFOngletBase::bGetFichiersParents(std::vector<CXYString>& tabFichiers)
{
    for (const CEBase* pcl = m_pclElement->pGetParentBase(); pcl; pcl = pcl->pGetParentBase()) {
        const int nType = pcl->nGetTypeElement();
        if (nType != TYPE_TABLE && nType != TYPE_ZONEREPETEE && nType != TYPE_TABLEHIERARCHIQUE) continue;
        const CXYString sFichier = pcl->sLitProp(PROP_FICHIERPARCOURU);
        if (sFichier.bEstVide()) continue;
        const auto* pclNiveaux = dynamic_cast<const CEChampTableHierarchique*>(pcl);
        if (!pclNiveaux) return tabFichiers.push_back(sFichier), true;
        int nNiveau = 0;
        for (stSOUSELEMENTDECLARE st; pclNiveaux->bGetSousElementDeclare(st, nNiveau, 0); ++nNiveau)
            tabFichiers.push_back(st.sNom);
        return nNiveau > 0;
    }
    return false;
}

void CFOngletBase::MajInterface(int) { const CFOngletAutoAllUpdateUI clPortee(*this); }

void CFOngletBase::ActiveChamp(const char16_t* pszChamp)
{
    ActiveInactiveChamp(pszChamp, pGetModifieur()->bModifiable());
}

void CFOngletBase::ActiveChampInd(const char16_t* pszChamp, int nLigne)
{
    EcritPropChampInd(pszChamp, nLigne, PROP_ETAT,
                      pGetModifieur()->bModifiable() ? ETATCHAMP_ACTIF : ETATCHAMP_INACTIF);
}
