#include "autres/commun_editeur/undo/replay.h"
#include "base/drawing/lightness.h"
#include "base/errors/error_records.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "editing/trackers/tracking_bubble.h"
#include "elements/base/element.h"
#include "elements/base/shared_element_base.h"
#include "elements/looks/default_image_cache.h"
#include "module/entry/module_object.h"
#include "module/services/command_pictures.h"
#include "module/services/editor_options.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "module/services/resource_strings.h"
#include "objects/window/runtime_link.h"
#include "platform/host/interface/application/component_manager.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/code/code_editor.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/host/interface/code/naming.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/image_component.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/kernel.h"
#include "view/editview/commands/window_view_commands.h"

#include <utility>

bool g_bModeInterne = false;
IEnvironnementHote* g_pclProjet = nullptr;
IEdServiceNom* g_pclServiceNom = nullptr;
IServiceNotificationHote* g_pclComposante17 = nullptr;
IGestionnaireComposantes* g_pclComposanteObjets = nullptr;
IComposantImage* g_pclImageMain = nullptr;
IServicePeinture* g_pclPeintureMain = nullptr;
char16_t g_wParamMasqueA = 0;
char16_t g_wParamMasqueB = 0;

namespace {
constexpr int VERSION_GROUPES = 2, VERSION_NOTIFICATIONS = 3, VERSION_CODE = 18, VERSION_IMAGES = 2,
              VERSION_PEINTURE = 7;

constexpr stTACHE s_tabTaches[] = {
    {5072, ID_DESCRIPTION, 0},                   // description of the selection
    {5073, ID_CODE, 0},                          // code of the selection
    {5075, 33126, 0},                            // code of the window
    {5305, 33380, 0},                            // a template for the window
    {0, 0, 0x10000000},        {5871, 33558, 0}, // videos
};

void AfficheNotice(LPCWSTR pszTexte)
{
    constexpr UINT TOUJOURS_DEVANT = 0x40000;
    AfxMessageBox(pszTexte, MB_ICONSTOP | MB_TASKMODAL | TOUJOURS_DEVANT);
}

// What the host has in place of the version wanted, if anything.
bool bEchec(LPCWSTR pszComposante, const int* pnVersion = nullptr, int nVersionVoulue = 0)
{
    CXYString sTexte = sChaineFormatee(u"Editeur de fenêtre :\nImpossible d'initialiser %s", pszComposante);
    if (pnVersion) sTexte.nAjouteFormate(u"\nProblème d'interface (v%d au lieu de v%d)", *pnVersion, nVersionVoulue);
    AfxMessageBox(sTexte, MB_ICONSTOP);
    return false;
}

CXYString sRepertoireModule(HMODULE hModule)
{
    char16_t szChemin[261] = {};
    if (hModule) GetModuleFileNameW(hModule, szChemin, 260);
    const CXYString sChemin(szChemin);
    const char16_t* pszFin = wcsrchr(szChemin, u'\\');
    return pszFin ? sChemin.Gauche(static_cast<int>(pszFin - szChemin) + 1) : CXYString();
}

// Description tabs are shown before a light background when the theme is dark.
void AdapteAuTheme()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    COLORREF cl = 0;
    if (!pclHote || !pclHote->bGetCouleurTheme(cl)) return;
    EffaceOptionModule(u"StyleFond");
    EffaceOptionModule(u"StyleCouleurFond");
    constexpr int LUMINANCE_SOMBRE = 128;
    if (nGris(cl) >= LUMINANCE_SOMBRE) return;
    EcritOptionModule(u"StyleFond", 1);
    EcritOptionModule(u"StyleCouleurFond", 0xF5F5F5);
}
} // namespace

// ---- Start ---------------------------------------------------------------------------------------------------

bool CEditFenetre::bInitialiseModule()
{
    InstalleSectionOptions(pGetHote()->sGetSectionModule());
    g_bModeInterne = nGetXModeInternePourZQ() != 0;
    if (g_bModeInterne) AfficheNotice(u"Mode Interne Activé");
    if (nGetXNoMajZoneClienteModele()) AfficheNotice(u"Mise a jour de la zone client dans les modeles DESACTIVEE !!!");

    if (!bRelieServices() || !bRelieObjets()) return false;
    g_pclProjet = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    if (g_bHoteRestreint) return true;

    const auto bEtape = [this](eETAPEMODULE eEtape) { return CEtapeModule::bLance(eEtape, *this); };
    if (!bEtape(eETAPEMODULE::GestionErreur)) return false;
    g_pclComposante17 = nAppelleApplicationHote<IServiceNotificationHote>(SERVICE_NOTIFICATIONS);
    if (g_pclComposante17 && g_pclComposante17->nGetVersion() != VERSION_NOTIFICATIONS) g_pclComposante17 = nullptr;
    if (!bEtape(eETAPEMODULE::Caches) || (g_bModeEditeur && !bEtape(eETAPEMODULE::DonneesVivantes))) return false;
    if (!bRelieImages() || !bRelieCode()) return false;
    if (!bEtape(eETAPEMODULE::LiensEditeurCode) || !bEtape(eETAPEMODULE::OutilsEdition)) return false;

    if (g_bModeEditeur) {
        pGetHote()->DeclareBoutonsDefaut(m_tabBoutonsDefaut, TEXTE_CHAMPSEDITEUR);
        constexpr UINT MENU_FENETRE = 190, POSE_BOUTON = 32839;
        pGetHote()->DeclareFamillesChamps(MENU_FENETRE, POSE_BOUTON);
        pGetHote()->DeclareTaches(TEXTE_TACHES, 1, s_tabTaches);
        if (!bEtape(eETAPEMODULE::Declarations)) return false;
    }
    if (!bEtape(eETAPEMODULE::Conversion)) return false;
    AdapteAuTheme();
    return true;
}

// Drags and copies travel in the host's groups.
bool CEditFenetre::bRelieServices()
{
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    const int nVersion = pclGroupes ? pclGroupes->nGetVersion() : 0;
    return nVersion >= VERSION_GROUPES || bEchec(u"KXDND.dll", pclGroupes ? &nVersion : nullptr, VERSION_GROUPES);
}

bool CEditFenetre::bRelieObjets()
{
    auto* pclObjets = nAppelleApplicationHote<IGestionnaireComposantes>(SERVICE_OBJETS);
    if (!pclObjets) return bEchec(u"kx250obj.dll\nPas de gestionnaire de composante");
    _CXErrorModule355 clErreur;
    m_bObjetsRelies = nLieRuntimeObjets(pGetHote(), &clErreur, sRepertoireModule(pclObjets->hGetModule()));
    if (!m_bObjetsRelies) return bEchec(u"kx250obj.dll");
    g_pclComposanteObjets = pclObjets;
    g_pclPasserelle->GetSeparateurs(g_wParamMasqueA, g_wParamMasqueB);
    return true;
}

// A host without image components is one thing, a component that lacks a part another.
bool CEditFenetre::bRelieImages()
{
    auto* pclComposantes = nAppelleApplicationHote<IGestionnaireComposantes>(SERVICE_COMPOSANTES);
    if (!pclComposantes) return true;
    _CXErrorModule355 clErreur;
    g_pclImageMain = pclComposantes->pInterroge<IComposantImage>(u"MainIMG", VERSION_IMAGES, &clErreur);
    if (g_pclImageMain)
        g_pclPeintureMain = pclComposantes->pInterroge<IServicePeinture>(u"MainPnt", VERSION_PEINTURE, &clErreur);
    if (g_pclPeintureMain) return true;
    pGetApplicationHote()->AfficheErreur(clErreur);
    return false;
}

bool CEditFenetre::bRelieCode()
{
    auto* pclRegistre = nAppelleApplicationHote<IRegistreElementsHote>(SERVICE_CODE);
    const int nVersion = pclRegistre ? pclRegistre->nGetVersion() : 0;
    if (nVersion != VERSION_CODE) return bEchec(u"KXCOD.dll", pclRegistre ? &nVersion : nullptr, VERSION_CODE);
    g_pclComposanteCode = nAppelleApplicationHote<IEdServiceCode>(SERVICE_CODE);
    g_pclServiceNom = nAppelleApplicationHote<IEdServiceNom>(SERVICE_CODE);
    return true;
}

// How the names of new windows begin.
void CEditFenetre::DeclarePrefixes()
{
    auto* pclNommage = nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE);
    if (!pclNommage) return;
    for (const stGENREFENETRE& st : g_tabGenreFenetre) {
        CXYString sPrefixe = sTexteRessource(st.nPrefixe);
        pclNommage->DeclarePrefixe(NOMMAGE_ELEMENT, st.nType, sPrefixe);
    }
}

bool CEditFenetre::bInitialiseApresChargement()
{
    const auto bEtape = [this](eETAPEMODULE eEtape) { return CEtapeModule::bLance(eEtape, *this); };
    if (!bEtape(eETAPEMODULE::Proprietes)) return false;
    if (g_bHoteRestreint) return true;
    if (!bEtape(eETAPEMODULE::Evenements)) return false;
    if (!g_bModeEditeur) {
        DeclarePrefixes(); // hosts that edit know them since the loading
        return true;
    }
    constexpr UINT TEXTE_CHAMPS = 3281, IMAGE_CHAMPS = 4900;
    pGetHote()->DeclareDictionnaire(u"Champs.dic", TEXTE_CHAMPS, IMAGE_CHAMPS);
    return bEtape(eETAPEMODULE::Bibliotheques) && (!nGetOuvrePanelVisu() || bEtape(eETAPEMODULE::PanelVisu));
}

// ---- End -----------------------------------------------------------------------------------------------------

void CEditFenetre::TermineModule(int nRaison)
{
    m_nRaisonFin = nRaison;
    CBullePourTracker::Cache(); // of a drag that isn't over
    for (const eETAPEMODULE eEtape : {eETAPEMODULE::FinPanneaux, eETAPEMODULE::FinProprietes, eETAPEMODULE::FinLiens,
                                      eETAPEMODULE::FinOutils, eETAPEMODULE::FinModeles})
        CEtapeModule::bLance(eEtape, *this);
    m_tabModeles.fill(nullptr); // the host ends them next
    m_clFiltres = nullptr;
    LibereRejoueurs();
    RelacheServices();
}

void CEditFenetre::RelacheServices()
{
    dwReleaseObjet(std::exchange(g_pclPeintureMain, nullptr));
    clGetImagesDefaut().Libere();
    dwReleaseObjet(std::exchange(g_pclImageMain, nullptr));
    if (std::exchange(m_bObjetsRelies, false)) DelieRuntimeObjets();
    g_pclComposanteObjets = nullptr;
    g_pclComposanteCode = nullptr;
    g_pclServiceNom = nullptr;
    g_pclComposante17 = nullptr;
    g_pclProjet = nullptr;
}
