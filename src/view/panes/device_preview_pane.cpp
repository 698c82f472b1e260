/*
 * Shows the edited window as small pictures, one row for each device and orientation, drawn by a
 * worker. A refresh finds the active window and takes a snapshot; rows that hold another snapshot
 * receive the new one and are queued, and a callback completes each row when its picture has come.
 * Rows of the control count from 1, m_tabCellules and the worker's cells from 0, and the three
 * must change together. A null m_pclThread means that no list is built. Edits suspend pictures
 * still awaited until the user rests. The devices are remembered in the environment file.
 */
#include "view/panes/device_preview_pane.h"

#include "base/buffers/growable_buffer.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "description/framework/tab_property_access.h"
#include "dialogs/platforms/platform_choice_dialog.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "module/services/editor_options.h"
#include "objects/files/environment_file.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/project_configurations.h"
#include "objects/platforms/window_platforms.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/host/interface/project/platform_catalogue.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/kernel.h"
#include "view/commands/window_document_commands.h"
#include "view/document/window_document.h"
#include "view/document/window_test_launcher.h"
#include "view/frame/multi_view_frame.h"
#include "view/menus/menu_view.h"

#include <algorithm>
#include <cwchar>
#include <map>

namespace {
constexpr const char16_t *LISTE = u"ZRPanelView", *VIGNETTE = u"ImgVignette", *APERCU = u"ImageApercu";
constexpr const char16_t *ATT_REFRESH = u"AttRefresh", *ATT_VIGNETTE = u"AttVignette",
                         *ATT_LIBELLE = u"AttLibPlateforme", *ATT_AGENCEMENT = u"AttNumAgencement",
                         *ATT_HORSCIBLE = u"AttNonDispo", *ATT_ETAT = u"AttEtat";
constexpr int PLAN_LISTE = 1, PLAN_DETAIL = 2;
constexpr DWORD REPOS = 1000; // without a change, in milliseconds
// Bounds of the periodic refresh in milliseconds: 500 becomes 1000 and 60000 becomes 10000. A
// delay of 0 is left alone and means no periodic refresh.
constexpr unsigned DELAI_MIN = 1000, DELAI_MAX = 10000;
constexpr int TAILLE_NORMALE = 200;

// What the window posts to itself from the worker's thread.
constexpr UINT WM_DEMARRETIMER = WM_USER + 7, WM_HAUTEURCOQUE = WM_USER + 8;

// Kinds of remembered devices: added by the user, those of a configuration, and those that he took away from them.
constexpr int ENV_AJOUTE = 0, ENV_PROJET = 1, ENV_RETIRE = 2, ENV_MASQUE = 0xF;
constexpr const char16_t *SECTION = u"PANELVISU", *CLE = u"PLATEFORMELISTE";

// Of a project whose configurations name no devices.
constexpr std::pair<ULONGLONG, bool> s_tabDefaut[] = {{4003, true},  {4005, true}, {4002, true}, {2029, true},
                                                      {2087, true},  {2025, true}, {2092, true}, {2030, false},
                                                      {2031, false}, {2094, false}};

// The one pane, or null. OuvrePanelVisu sets it and the destructor clears it, whichever way the
// pane is deleted.
CFPanelVisuDevice* s_pclPanel = nullptr;

IEnvironnementHote* pGetHoteProjets() { return nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT); }

// Null without a host, when the host gives nothing for the identifier, and for a device without a
// screen, so that one test drops such entries.
CTReference<IPlateforme> pGetAppareil(ULONGLONG nIdentifiant)
{
    IEnvironnementHote* pclHote = pGetHoteProjets();
    const CTReference<IPlateforme> cl = pclHote ? pclHote->pGetPlateforme(nIdentifiant) : nullptr;
    return cl && cl->nGetAppareil() != APPAREIL_SANSECRAN ? cl : nullptr;
}

// The file is found by the project's directory and name and by the Windows user. Without a project
// or a user name this fails; callers then read an empty list or write nothing.
bool bOuvreEnv(CFileEnv& clEnv)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    char16_t szUtilisateur[257] = {};
    DWORD nTaille = 257;
    return pclProjet && GetUserNameW(szUtilisateur, &nTaille) &&
           clEnv.bOuvre(pclProjet->sGetRepertoire(), pclProjet->sGetNom(), szUtilisateur);
}

template <class F>
void PourChaqueConfiguration(const F& f)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    for (int i = 0; pclProjet && i < pclProjet->nGetNbConfigurations(); ++i)
        if (IConfigurationProjet* pcl = pclProjet->pGetConfiguration(i); pcl && bConfigurationAvecFenetres(*pcl))
            f(*pcl);
}

std::vector<unsigned> CollecteAppareilsProjet()
{
    std::vector<unsigned> tab;
    PourChaqueConfiguration([&](IConfigurationProjet& cl) {
        for (int i = 0; i < cl.nGetNbPlateformes(); ++i)
            if (const auto clAppareil = cl.pGetPlateforme(i);
                clAppareil && clAppareil->nGetAppareil() != APPAREIL_SANSECRAN)
                tab.push_back(static_cast<unsigned>(clAppareil->nGetIdentifiant()));
    });
    return tab;
}

std::vector<int> CollecteCodesPlateformeProjet()
{
    std::vector<int> tab;
    PourChaqueConfiguration([&](IConfigurationProjet& cl) {
        if (const auto clPlateforme = cl.pGetPlateforme();
            clPlateforme && clPlateforme->nGetCode() != PLATEFORME_BUREAU)
            tab.push_back(clPlateforme->nGetCode());
    });
    return tab;
}

// A Windows timer procedure gets no object, so the tick goes through the single pane. The test
// covers a tick that comes when there is none.
void SurTimer(HWND, UINT, UINT_PTR nId, DWORD)
{
    if (s_pclPanel) s_pclPanel->OnTimerPanel(nId);
}

int nNombreLignes() { return nZoneRepeteeNombre(LISTE); }
} // namespace

// ---- Life -----------------------------------------------------------------------------------------------------------

CFPanelVisuDevice* pGetPanelVisu() { return s_pclPanel; }

void OuvrePanelVisu()
{
    if (s_pclPanel && !IsWindow(s_pclPanel->pHandleFenetre())) FermePanelVisu();
    if (!s_pclPanel) {
        s_pclPanel = new CFPanelVisuDevice(hGetFenetrePrincipale());
        // A pane that failed to open is deleted at once, so s_pclPanel does not keep an object
        // without a window.
        if (s_pclPanel->nOuvreNonModal() != 0) return FermePanelVisu();
    }
    if (s_pclPanel) BringWindowToTop(s_pclPanel->pHandleFenetre());
}

void FermePanelVisu() { delete s_pclPanel; }

CFPanelVisuDevice::CFPanelVisuDevice(HWND hParent) : CKXDialogPilot(u"PanelVisuDevice", hParent)
{
    m_bPilotage = false; // the pane stays open beside a script
}

// Repeats the stops of nFinDialogue because FermePanelVisu deletes the pane directly. After
// nFinDialogue they find neither timer nor worker.
CFPanelVisuDevice::~CFPanelVisuDevice()
{
    ArreteTimer();
    m_pclThread.reset();
    if (s_pclPanel == this) s_pclPanel = nullptr;
}

// The timer stops while m_hPanel is set, as KillTimer needs it, and the worker goes before
// m_hPanel is cleared, as its callbacks post to that handle. The object deletes itself last: no
// member may be touched afterwards.
void CFPanelVisuDevice::nFinDialogue()
{
    ArreteTimer();
    m_pclThread.reset();
    m_hPanel = nullptr;
    CKXDialogPilot::nFinDialogue();
    delete this;
}

// Cancelling goes back one level: from the enlarged device to the list, and from the list out of
// the pane.
void CFPanelVisuDevice::Annule()
{
    if (m_nLigneAgrandie > 0)
        OnFermePopup();
    else
        CKXDialogPilot::Annule();
}

CFPanelVisuDevice::tACTIONS CFPanelVisuDevice::pGetTableActions()
{
    using C = CFPanelVisuDevice;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnRafraichir", &C::OnRafraichir},
                                {u"OnUpdateMenuCtx", &C::OnUpdateMenuCtx},
                                {u"OnInverseOrientation", &C::OnInverseOrientation},
                                {u"OnAjoutePlateformeInverseOrientation", &C::OnAjoutePlateformeInverseOrientation},
                                {u"OnAjoutePlateformePanel", &C::OnAjoutePlateformePanel},
                                {u"OnCreeAgencement", &C::OnCreeAgencement},
                                {u"OnSupprimePlateforme", &C::OnSupprimePlateforme},
                                {u"OnGoFenetre", &C::OnGoFenetre},
                                {u"OnZoomInOut", &C::OnZoomInOut},
                                {u"OnFermePopup", &C::OnFermePopup},
                                {u"OnFerme", &C::OnFerme},
                                {u"OnPrecedent", &C::OnPrecedent},
                                {u"OnSuivant", &C::OnSuivant},
                                {u"OnStartTimer", &C::OnStartTimer},
                                {u"OnCalculeHauteurMaxCoque", &C::OnCalculeHauteurMaxCoque},
                                {u"OnUpdateMenuCtxDetail", &C::OnUpdateMenuCtxDetail},
                                {u"OnChangeOption", &C::OnChangeOption}});
    return s_cl;
}

// Builds the list at once if a window is being edited. Otherwise m_pclThread stays null, and the
// first Rafraichit that finds a window builds it.
void CFPanelVisuDevice::nInitDialogue()
{
    m_hPanel = pHandleFenetre();
    ChangePlanFenetre(PLAN_LISTE);
    // What a row adds around its picture, measured before ChargeOptions resizes either. If a row
    // is 220 wide and its picture 200, the margin is 20, and a picture of 300 later gets a row of
    // 320.
    m_nMargeLargeur =
        nLitPropEntierChamp(LISTE, PROP_LARGEURLIGNE) - nLitPropEntierChamp(VIGNETTE, PROP_LARGEURVIVANTE);
    m_nMargeHauteur =
        nLitPropEntierChamp(LISTE, PROP_HAUTEURLIGNE) - nLitPropEntierChamp(VIGNETTE, PROP_HAUTEURVIVANTE);
    ChargeOptions();
    CKXDialogPilot::nInitDialogue();
    EcritValeurChamp(u"LIB_FenetreEnCours", u"");
    ActiveControles(false);
    if (bMajFenetreEnCours(true)) Construit();
}

// The rows must exist before they are marked or given their availability. MarqueLignesARafraichir
// also resumes the worker that CreeLignes left suspended. Saving comes last because it reads the
// rows.
void CFPanelVisuDevice::Construit()
{
    const CListe tab = ConstruitListePlateformes();
    m_dHauteurMaxCoque = dEstimeHauteurMaxCoque(tab);
    CreeLignes(tab);
    MarqueLignesARafraichir();
    MajDisponibilite();
    SauveListePlateformes();
}

void CFPanelVisuDevice::ActiveControles(bool bActif)
{
    ActiveInactiveChamp(LISTE, bActif);
    for (const char16_t* psz : {u"BTN_Options", APERCU}) ActiveDesactiveChamp(psz, bActif);
}

// ---- The window -----------------------------------------------------------------------------------------------------

CDocFenetre* CFPanelVisuDevice::pGetDoc() const
{
    return m_stReference.bDocumentOuvert() ? const_cast<CDocFenetre*>(m_stReference.pclDoc) : nullptr;
}

// True when the pictures are out of date. Widgets have no device of their own, and style sheets are no windows.
bool CFPanelVisuDevice::bMajFenetreEnCours(bool bForce)
{
    const auto* pclVue = DYNAMIC_DOWNCAST(CVueMenu, pGetVueActive());
    auto* pclDoc = pclVue ? dynamic_cast<CDocFenetre*>(pclVue->GetDocument()) : nullptr;
    const CEFenetre* pclFenetre = pclDoc ? pclDoc->pGetElementRacine() : nullptr;
    if (!pclFenetre || pclFenetre->nLitProp(PROP_ATTMODEWIDGETANDROID)) pclDoc = nullptr;
    const bool bAutre = pclDoc != pGetDoc();
    if (bAutre) m_stReference.FixeDocument(pclDoc);
    // Added to the flag, not assigned: a change reported earlier must last until bPrendInstantane
    // has looked at it.
    m_bAChange |= bAutre;
    if (bAutre || bForce) MajDisponibilite();
    ActiveControles(pclDoc != nullptr);
    EcritValeurChamp(u"LIB_FenetreEnCours", pclDoc ? pclDoc->pGetObjetFenetre()->sGetNom() : CXYString());
    if (pclDoc) return bPrendInstantane(*pclDoc->pGetObjetFenetre(), bForce);
    // Without a window the answer is false, as for an unchanged one; Rafraichit tells the two
    // apart with pGetDoc.
    m_clInstantane = nullptr;
    return false;
}

// Writing a large window takes as long as a picture: not while it stays as it was.
bool CFPanelVisuDevice::bPrendInstantane(CObjetFenetre& clObjet, bool bForce)
{
    // The cheap test comes first: with the same view and no reported change, nothing is written.
    // Otherwise a new snapshot is made and compared, and if it is equal the old object stays,
    // because MarqueLignesARafraichir compares snapshots by address. Forcing skips both tests, so
    // the new address makes unchanged rows out of date too.
    if (!bForce && m_clInstantane && !m_bAChange && m_clInstantane->bMemeVue(clObjet)) return false;
    m_bAChange = false;
    auto clNouvel = clCreeCompte<CInfoFenetrePanelVisu>(clObjet);
    if (!bForce && m_clInstantane && m_clInstantane->bEgale(*clNouvel)) return false;
    m_clInstantane = std::move(clNouvel);
    return true;
}

void CFPanelVisuDevice::MajDisponibilite()
{
    CDocFenetre* pclDoc = pGetDoc();
    if (!pclDoc) return;
    CListePlateformePourFenetre clListe;
    clListe.RemplitPourObjet(*pclDoc->pGetObjetFenetre());
    std::map<int, bool> tabCibles; // by platform
    for (int nLigne = 1; const CChampThreadCellPanelVisu* pcl = pGetCellule(nLigne); ++nLigne) {
        const int nCode = pcl->m_stEntree.clAppareil->nGetCode();
        // The window's list is asked once for each platform: with three devices of one platform,
        // the first row asks and the two others reuse the answer.
        const auto [it, bNouveau] = tabCibles.try_emplace(nCode, false);
        if (bNouveau) it->second = clListe.bContientType(nCode);
        EcritValeurChampIndEntier(ATT_HORSCIBLE, nLigne, it->second ? 0 : 1);
        MajEtatLigne(nLigne);
    }
}

// ---- The list of devices --------------------------------------------------------------------------------------------

CFPanelVisuDevice::CListeEnv CFPanelVisuDevice::LitListePlateformes()
{
    CListeEnv tab;
    CFileEnv clEnv;
    if (!bOuvreEnv(clEnv)) return tab;
    const std::u16string sTexte = clEnv.sLit(SECTION, CLE).sGetChaine();
    // Semicolons part the entries, each with identifier, orientation and kind: 4003,1,0;4005,0,2
    // gives 4003 upright, added by the user, and 4005 turned, taken away. A piece without its
    // three numbers is skipped.
    for (std::size_t nDebut = 0; nDebut < sTexte.size();) {
        const std::size_t nFin = std::min(sTexte.find(u';', nDebut), sTexte.size());
        const std::u16string s = sTexte.substr(nDebut, nFin - nDebut);
        nDebut = nFin + 1;
        int nPortrait = 0, nEtat = 0;
        if (stPlateformeEnv st; swscanf(s.c_str(), u"%9u,%1d,%1d", &st.nIdentifiant, &nPortrait, &nEtat) == 3) {
            st.bPortrait = nPortrait != 0;
            st.nGenre = nEtat & ENV_MASQUE;
            tab.push_back(st);
        }
    }
    return tab;
}

// With the devices of the project as it is now: new ones come both ways, those that no configuration has any more go.
CFPanelVisuDevice::CListeEnv CFPanelVisuDevice::ChargeListePlateformes()
{
    CListeEnv tab = LitListePlateformes();
    // Entries before nLus come from the file, later ones are added below. The added ones are
    // searched too, since two configurations can name the same device.
    const std::size_t nLus = tab.size();
    for (const unsigned nAppareil : CollecteAppareilsProjet()) {
        bool bConnu = std::any_of(tab.begin() + static_cast<std::ptrdiff_t>(nLus), tab.end(),
                                  [&](const stPlateformeEnv& st) { return st.nIdentifiant == nAppareil; });
        // A known device keeps its remembered orientations: if 4003 was read upright only, turned
        // is not added. One that the user had added becomes a project device; one that he had
        // taken away keeps that kind and stays hidden.
        for (std::size_t i = 0; i < nLus; ++i) {
            if (tab[i].nIdentifiant != nAppareil) continue;
            bConnu = tab[i].bMarque = true;
            if (tab[i].nGenre == ENV_AJOUTE) tab[i].nGenre = ENV_PROJET;
        }
        for (const bool bPortrait : {true, false})
            if (!bConnu) tab.push_back({nAppareil, bPortrait, ENV_PROJET, true});
    }
    // The mark means that a configuration still names the device. Without it, project devices and
    // the memory of removed ones go; what the user added stays.
    std::erase_if(tab, [](const stPlateformeEnv& st) { return !st.bMarque && st.nGenre != ENV_AJOUTE; });
    return tab;
}

void CFPanelVisuDevice::EcritListePlateformes(const CListeEnv& tab)
{
    CFileEnv clEnv;
    if (!bOuvreEnv(clEnv)) return;
    CXYString sTexte;
    for (const stPlateformeEnv& st : tab)
        sTexte.nAjouteFormate(sTexte.bEstVide() ? u"%d,%1d,%1d" : u";%d,%1d,%1d", static_cast<int>(st.nIdentifiant),
                              st.bPortrait ? 1 : 0, st.nGenre);
    if (!(clEnv.sLit(SECTION, CLE) == sTexte)) clEnv.Ecrit(SECTION, CLE, sTexte);
}

// What is shown, in its order; then what the user took away from the project's devices, so that it stays away.
void CFPanelVisuDevice::SauveListePlateformes() const
{
    CListeEnv tabAncienne = ChargeListePlateformes(), tab;
    // From here on the mark means that an entry has been matched with a shown row, no longer that
    // a configuration names it.
    for (stPlateformeEnv& st : tabAncienne) st.bMarque = false;
    for (const auto& clCellule : m_tabCellules) {
        const CInfoPlateformePanelVisu& stEntree = clCellule->m_stEntree;
        stPlateformeEnv stNouvelle{static_cast<unsigned>(stEntree.clAppareil->nGetIdentifiant()), stEntree.bPortrait,
                                   ENV_AJOUTE};
        // Finds the kind to remember for the row. An entry for the other orientation lends its
        // kind and the search goes on; one for the same orientation decides, and is marked. A
        // removed kind becomes a project kind, because the row is shown again. So a turned row
        // added to a project device counts as the project's.
        for (stPlateformeEnv& st : tabAncienne) {
            const bool bMemeSens = st.bPortrait == stNouvelle.bPortrait;
            if (st.nIdentifiant != stNouvelle.nIdentifiant || (bMemeSens && st.bMarque)) continue;
            stNouvelle.nGenre = st.nGenre == ENV_RETIRE ? ENV_PROJET : st.nGenre;
            if (!bMemeSens) continue;
            st.bMarque = true;
            break;
        }
        tab.push_back(stNouvelle);
    }
    // Suppose the project has 4003 both ways and the turned row was deleted. Only the upright
    // entry is marked, and the text becomes 4003,1,1;4003,0,2. An unmatched device that the user
    // had added is simply forgotten.
    for (const stPlateformeEnv& st : tabAncienne)
        if (!st.bMarque && st.nGenre != ENV_AJOUTE) tab.push_back({st.nIdentifiant, st.bPortrait, ENV_RETIRE});
    EcritListePlateformes(tab);
}

CFPanelVisuDevice::CListe CFPanelVisuDevice::ConstruitListePlateformes()
{
    CListe tab;
    const auto Ajoute = [&](ULONGLONG nIdentifiant, bool bPortrait) {
        if (auto clAppareil = pGetAppareil(nIdentifiant)) tab.push_back({std::move(clAppareil), bPortrait});
    };
    for (const stPlateformeEnv& st : ChargeListePlateformes())
        if (st.nGenre != ENV_RETIRE) Ajoute(st.nIdentifiant, st.bPortrait);
    if (tab.empty())
        for (const auto& [nIdentifiant, bPortrait] : s_tabDefaut) Ajoute(nIdentifiant, bPortrait);
    return tab;
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

void CFPanelVisuDevice::CreeLignes(const CListe& tab)
{
    // The worker and its callbacks are set up once and serve later lists until the worker is
    // destroyed. MajLigne follows a delivery, OnInactiviteThread an idle worker.
    if (!m_pclThread) {
        m_pclThread = std::make_unique<CChampThread>();
        m_pclThread->bAttache(LISTE, &clGetChamps(), ATT_VIGNETTE);
        m_pclThread->m_nLot = 1;
        using CApresLivraison = CImplSimpleCallBack_1Param<CFPanelVisuDevice, int>;
        using COisif = CImplSimpleCallBack_1Param<CFPanelVisuDevice, DWORD>;
        m_pclThread->m_tabApresLivraison.push_back(clCreeCompte<CApresLivraison>(this, &CFPanelVisuDevice::MajLigne));
        m_pclThread->m_tabOisif.push_back(clCreeCompte<COisif>(this, &CFPanelVisuDevice::OnInactiviteThread));
    }
    // The worker is suspended before the control's rows, its own cells and m_tabCellules are
    // emptied and refilled together. It is not resumed here.
    m_pclThread->Suspend();
    MajTailleVignettesThread();
    nZoneRepeteeVide(LISTE);
    m_pclThread->SupprimeToutesCellules();
    m_tabCellules.clear();
    for (const CInfoPlateformePanelVisu& st : tab) nAjouteLigne(st, -1);
}

void CFPanelVisuDevice::MajTailleVignettesThread()
{
    if (m_pclThread) m_pclThread->m_tailleApercu = {m_nTaille, m_nTaille};
}

// Before the row at that position, else at the end. Answers the new row.
int CFPanelVisuDevice::nAjouteLigne(const CInfoPlateformePanelVisu& st, int nPosition)
{
    const int nNombre = nNombreLignes();
    // With 5 rows, position 2 inserts before row 2, while -1 and 9 both give row 6.
    const int nLigne = nPosition < 1 || nPosition > nNombre ? nNombre + 1 : nPosition;
    if (nLigne > nNombre)
        nZoneRepeteeAjoute(LISTE, u"");
    else
        nZoneRepeteeInsere(LISTE, u"", nLigne);
    const auto clCellule = clCreeCompte<CChampThreadCellPanelVisu>(*this, st);
    // The attribute takes a bare pointer; the reference stored in m_tabCellules below keeps the
    // cell alive for it.
    EcritPointeurChampInd(u"AttPtr", nLigne, clCellule.pclGet());
    EcritValeurChampIndEntier(ATT_REFRESH, nLigne, 1);
    EcritValeurChampInd(ATT_LIBELLE, nLigne, st.clAppareil->sGetNom());
    EcritValeurChampIndEntier(ATT_AGENCEMENT, nLigne, 0);
    // Row 1 is index 0 in both containers. Different places would send pictures to the wrong rows.
    m_tabCellules.insert(m_tabCellules.begin() + nLigne - 1, clCellule);
    m_pclThread->InsereCellule(clCellule.pclGet(), nLigne - 1);
    return nLigne;
}

// Null outside 1 to the number of cells. Loops over the rows end on that null, and actions use it
// to reject a selection that is no row.
CChampThreadCellPanelVisu* CFPanelVisuDevice::pGetCellule(int nLigne) const
{
    return nLigne >= 1 && nLigne <= std::ssize(m_tabCellules) ? m_tabCellules[nLigne - 1].pclGet() : nullptr;
}

void CFPanelVisuDevice::MarqueLignesARafraichir()
{
    if (!m_pclThread) return;
    m_pclThread->Suspend();
    for (int nLigne = 1; CChampThreadCellPanelVisu* pcl = pGetCellule(nLigne); ++nLigne) {
        // While one device is enlarged, the other rows keep their old snapshot, and so are still
        // out of date when OnFermePopup refreshes the list. Comparing addresses is enough, as an
        // equal window keeps its snapshot object.
        if ((m_nLigneAgrandie > 0 && nLigne != m_nLigneAgrandie) ||
            pcl->m_clInstantane.pclGet() == m_clInstantane.pclGet())
            continue;
        pcl->m_clInstantane = m_clInstantane;
        EcritValeurChampIndEntier(ATT_REFRESH, nLigne, 1);
        m_pclThread->RecalculeCellule(nLigne - 1);
    }
    if (m_nLigneAgrandie > 0) m_pclThread->AjouteDemande(m_nLigneAgrandie - 1);
    m_pclThread->Reprend();
}

// Called when the picture of a row has come.
void CFPanelVisuDevice::MajLigne(int nLigne)
{
    const CContexteElementTemporaire clContexte(this);
    const CChampThreadCellPanelVisu* pcl = pGetCellule(nLigne);
    if (!pcl) return;
    EcritValeurChampIndEntier(ATT_REFRESH, nLigne, 0);
    // Only the enlarged row feeds the large picture. The test on the row also keeps out a picture
    // that arrives after the user has moved to another device.
    if (CSimpleBuffer clOctets;
        nLigne == m_nLigneAgrandie && pcl->m_clHabillage && pcl->m_clHabillage->bExporte(clOctets))
        EcritValeurChampTypee(APERCU, clOctets.pGetDonnees(), static_cast<int>(clOctets.nGetTaille()));
    // One more than the index: an m_nAgencement of -1 gives 0, which puts no layout in the
    // caption, and 0 is shown as layout 1.
    EcritValeurChampIndEntier(ATT_AGENCEMENT, nLigne, pcl->m_nAgencement + 1);
    MajEtatLigne(nLigne);
}

// The second line of its caption.
void CFPanelVisuDevice::MajEtatLigne(int nLigne) const
{
    const int nAgencement = nLitValeurChampInd(ATT_AGENCEMENT, nLigne);
    CXYString sEtat;
    if (nLitValeurChampInd(ATT_HORSCIBLE, nLigne))
        sEtat = sLitValeurChamp(u"LIB_HorsCible");
    else if (nAgencement > 0)
        sEtat = sChaineFormatee(u"%s %d", sLitValeurChamp(u"LIB_Agencement"), nAgencement);
    EcritValeurChampInd(ATT_ETAT, nLigne, sEtat);
}

int CFPanelVisuDevice::nChercheAutreOrientation(const CInfoPlateformePanelVisu& st) const
{
    const CInfoPlateformePanelVisu stAutre{st.clAppareil, !st.bPortrait};
    for (int nLigne = 1; const CChampThreadCellPanelVisu* pcl = pGetCellule(nLigne); ++nLigne)
        if (pcl->m_stEntree == stAutre) return nLigne;
    return 0;
}

int CFPanelVisuDevice::nLigneSelectionnee() const { return nLitValeurChamp(LISTE); }

// ---- Following ------------------------------------------------------------------------------------------------------

void CFPanelVisuDevice::Rafraichit(bool bForce)
{
    const CContexteElementTemporaire clContexte(this);
    ArreteTimer();
    if (!m_pclThread) { // the pane was opened while no window was
        if (bMajFenetreEnCours(true)) Construit();
        return;
    }
    // Three outcomes: the rows are queued again, the unfinished pictures go on, or the list is
    // emptied.
    if (bMajFenetreEnCours(bForce))
        MarqueLignesARafraichir();
    else if (pGetDoc())
        m_pclThread->Reprend(); // a change had stopped it
    else
        ArreteTout(); // no picture outlives its window
}

// Each refresh stops the timer: it never fires twice.
void CFPanelVisuDevice::DemarreTimer(UINT_PTR nId, UINT nDelai)
{
    ArreteTimer();
    if (m_hPanel && SetTimer(m_hPanel, nId, nDelai, &SurTimer)) m_nTimer = nId;
}

void CFPanelVisuDevice::ArreteTimer()
{
    // The exchange hands out the identifier once, so two stops in a row kill the timer once.
    if (const UINT_PTR nId = m_nTimer.exchange(0); nId && m_hPanel) KillTimer(m_hPanel, nId);
}

// Pictures wait until the user rests.
void CFPanelVisuDevice::OnTimerPanel(UINT_PTR nId)
{
    if (nId != m_nTimer) return;
    const CView* pclVue = pGetVueActive();
    const bool bEcrit = pclVue && IsChild(pclVue->m_hWnd, GetFocus()); // a caption, in its place
    // The unsigned difference stays right when the tick counter wraps. A change 300 milliseconds
    // ago rearms the timer for 700; while the user types in a child of the view, the wait is a
    // full 1000. The same identifier is used again, so a forced refresh stays forced.
    const DWORD dwDepuis = bEcrit ? 0 : GetTickCount() - m_dwDernierChangement;
    if (pGetDoc() && dwDepuis < REPOS)
        DemarreTimer(nId, REPOS - dwDepuis);
    else
        Rafraichit(nId == TIMER_FORCE);
}

// Pictures that are still to come would show what the window was, and hold up the next change.
void CFPanelVisuDevice::OnContenuChange(const CDocFenetre& clDoc)
{
    if (!m_pclThread || pGetDoc() != &clDoc) return;
    m_dwDernierChangement = GetTickCount();
    m_bAChange = true;
    if (!bVignettesAttendues()) return;
    // The worker rests until the timer leads to Rafraichit, which resumes it or queues the rows
    // anew. This timer is started even when periodic refresh is off, or the awaited pictures would
    // stay suspended.
    m_pclThread->Suspend();
    DemarreTimer(TIMER_PERIODIQUE, REPOS);
}

bool CFPanelVisuDevice::bVignettesAttendues() const
{
    return std::ranges::any_of(m_tabCellules, [](const auto& cl) { return cl->eGetEtat() != CChampThreadCell::FINIE; });
}

// The window that it shows already is followed by its changes.
void CFPanelVisuDevice::OnFenetreActivee(const CDocFenetre& clDoc)
{
    if (pGetDoc() != &clDoc) OnNotifHotePanel();
}

void CFPanelVisuDevice::OnDocumentSauvePanel(const CDocFenetre& clDoc)
{
    // The 100 milliseconds do not shorten the user's rest: if the last change came 400
    // milliseconds before the tick, OnTimerPanel waits 600 more.
    if (m_bSurSauvegarde && pGetDoc() == &clDoc) DemarreTimer(TIMER_FORCE, 100);
}

void CFPanelVisuDevice::OnDocumentFerme(const CDocFenetre& clDoc)
{
    if (pGetDoc() != &clDoc) return;
    m_stReference.FixeDocument(nullptr);
    OnNotifHotePanel();
}

void CFPanelVisuDevice::OnProjetModifie()
{
    if (!m_pclThread) return;
    const CListe tab = ConstruitListePlateformes();
    // The new list is compared with the rows in their order. A difference rebuilds everything,
    // while an equal list keeps its pictures.
    if (!std::ranges::equal(tab, m_tabCellules, {}, {}, [](const auto& cl) { return cl->m_stEntree; }))
        return Reinitialise();
    const CContexteElementTemporaire clContexte(this);
    MajDisponibilite(); // the window may have other targets
}

void CFPanelVisuDevice::OnInactiviteThread(DWORD)
{
    // Runs on the worker's thread, so it touches no control and posts to the window instead. A
    // changed height goes first, since it can make the pictures out of date; the periodic timer is
    // asked for on an idle call without one.
    if (m_bHauteurChangee.exchange(false))
        PostMessageW(m_hPanel, WM_HAUTEURCOQUE, 0, 0);
    else if (m_nDelai && !m_nTimer)
        PostMessageW(m_hPanel, WM_DEMARRETIMER, 0, 0);
}

void CFPanelVisuDevice::OnStartTimer()
{
    // Tested again, since the timer or the option may have changed while the message waited.
    if (!m_nTimer && m_nDelai) DemarreTimer(TIMER_PERIODIQUE, m_nDelai);
}

void CFPanelVisuDevice::OnCalculeHauteurMaxCoque()
{
    if (bMajHauteurMaxCoque()) Rafraichit(true);
}

bool CFPanelVisuDevice::bMajHauteurMaxCoque()
{
    double dMax = 0;
    for (const auto& clCellule : m_tabCellules) dMax = std::max(dMax, clCellule->m_dHauteurCoque);
    // The greatest height among the rows replaces the old value, and the answer is true if it
    // differs. While no row has a height dMax is 0, and the test before the exchange keeps the
    // estimate.
    return dMax > 0 && std::exchange(m_dHauteurMaxCoque, dMax) != dMax;
}

void CFPanelVisuDevice::ArreteTout()
{
    if (!m_pclThread) return;
    const CContexteElementTemporaire clContexte(this);
    // Timer and worker go before the cells, which the worker uses. The null m_pclThread then makes
    // later changes return early and lets Rafraichit build anew when there is a window.
    ArreteTimer();
    m_pclThread.reset();
    nZoneRepeteeVide(LISTE);
    m_tabCellules.clear();
    m_stReference.FixeDocument(nullptr);
    m_clInstantane = nullptr;
    ChangePlanFenetre(PLAN_LISTE);
    m_nLigneAgrandie = -1;
    ActiveControles(false);
}

void CFPanelVisuDevice::Reinitialise()
{
    const CContexteElementTemporaire clContexte(this);
    ArreteTout();
    if (bMajFenetreEnCours(true)) Construit();
}

// ---- Options --------------------------------------------------------------------------------------------------------

// True when the pictures are out of date.
bool CFPanelVisuDevice::bAppliqueOptions(const stOPTIONS& st)
{
    // A negative option becomes a very large unsigned number and so the maximum of 10000, which
    // OnChangeOption stores as -1.
    m_nDelai = st.nDelai ? std::clamp(st.nDelai, DELAI_MIN, DELAI_MAX) : 0;
    m_bSurSauvegarde = st.bSurSauvegarde;
    bool bPerime = std::exchange(m_bAgencementAuto, st.bAgencementAuto) != st.bAgencementAuto;
    int nTaille = st.nTaille < 100 ? TAILLE_NORMALE : st.nTaille;
    // Rounds up to the next size of the list: 120 gives 150, 250 gives 300, and anything above 400
    // gives 400. Values under 100, such as -1, have already become 200.
    for (const int n : {100, 150, 200, 300, 400})
        if (nTaille <= n || n == 400) {
            nTaille = n;
            break;
        }
    // The row follows the picture by the margins measured in nInitDialogue. The worker needs the
    // new size too, and pictures of the old size are out of date.
    if (std::exchange(m_nTaille, nTaille) != nTaille) {
        EcritPropChamp(LISTE, PROP_LARGEURLIGNE, m_nMargeLargeur + nTaille);
        EcritPropChamp(LISTE, PROP_HAUTEURLIGNE, m_nMargeHauteur + nTaille);
        EcritPropChamp(VIGNETTE, PROP_LARGEURVIVANTE, nTaille);
        EcritPropChamp(VIGNETTE, PROP_HAUTEURVIVANTE, nTaille);
        MajTailleVignettesThread();
        bPerime = true;
    }
    EcritValeurChampEntier(u"gnTailleVignette", m_nTaille);
    EcritValeurChampEntier(u"gnRefreshTime", static_cast<int>(m_nDelai.load()));
    EcritValeurChampEntier(u"gbRefreshOnSave", m_bSurSauvegarde);
    EcritValeurChampEntier(u"gbAgencementAuto", m_bAgencementAuto);
    return bPerime;
}

void CFPanelVisuDevice::ChargeOptions()
{
    bAppliqueOptions({.nTaille = nGetPanelV_ThumbSize(),
                      .nDelai = static_cast<unsigned>(nGetPanelV_Refresh()),
                      .bSurSauvegarde = nGetPanelV_RefreshOnSave() != 0,
                      .bAgencementAuto = nGetPanelV_AgencementAuto() != 0});
}

void CFPanelVisuDevice::OnChangeOption()
{
    const bool bPerime = bAppliqueOptions({.nTaille = nLitValeurChamp(u"gnTailleVignette"),
                                           .nDelai = static_cast<unsigned>(nLitValeurChamp(u"gnRefreshTime")),
                                           .bSurSauvegarde = nLitValeurChamp(u"gbRefreshOnSave") != 0,
                                           .bAgencementAuto = nLitValeurChamp(u"gbAgencementAuto") != 0});
    FixePanelV_Refresh(m_nDelai == DELAI_MAX ? -1 : static_cast<int>(m_nDelai.load())); // as long as nobody chose one
    FixePanelV_ThumbSize(m_nTaille == TAILLE_NORMALE ? -1 : m_nTaille);
    FixePanelV_RefreshOnSave(m_bSurSauvegarde);
    FixePanelV_AgencementAuto(m_bAgencementAuto);
    if (!bPerime) return;
    // No row counts as enlarged during the refresh, so that MarqueLignesARafraichir goes through
    // the whole list and not one row.
    const int nAgrandie = std::exchange(m_nLigneAgrandie, -1);
    Rafraichit(true);
    m_nLigneAgrandie = nAgrandie;
}

// ---- Menus ----------------------------------------------------------------------------------------------------------

bool CFPanelVisuDevice::bPeutCreerAgencement(int nLigne) const
{
    CDocFenetre* pclDoc = pGetDoc();
    const CChampThreadCellPanelVisu* pcl = pGetCellule(nLigne);
    return pclDoc && pcl && !nLitValeurChampInd(ATT_HORSCIBLE, nLigne) && pclDoc->bPeutCreerAgencement() &&
           bGereAgencements(pcl->m_stEntree.clAppareil->nGetCode());
}

void CFPanelVisuDevice::OnUpdateMenuCtx()
{
    nFenetreRedessine();
    const int nLigne = nLigneSelectionnee();
    const CChampThreadCellPanelVisu* pcl = pGetCellule(nLigne);
    if (!pcl) return;
    // Only entries towards the other orientation are visible: for an upright row, the two for
    // landscape. They are disabled when that landscape row exists already, since turning or adding
    // would make a duplicate.
    const bool bPortrait = pcl->m_stEntree.bPortrait, bSeule = !nChercheAutreOrientation(pcl->m_stEntree);
    for (const auto& [pszOption, bVersPortrait] : {std::pair{u"MENU_VoirEnPortrait", true},
                                                   {u"MENU_AjouterPortrait", true},
                                                   {u"MENU_VoirEnPaysage", false},
                                                   {u"MENU_AjouterPaysage", false}})
    {
        AfficheMasqueChamp(pszOption, bPortrait != bVersPortrait);
        ActiveDesactiveChamp(pszOption, bPortrait != bVersPortrait && bSeule);
    }
    ActiveDesactiveChamp(u"MENU_CreeAgencement", bPeutCreerAgencement(nLigne));
    ActiveDesactiveChamp(u"MENU_TesterLaFenetre", !nLitValeurChampInd(ATT_HORSCIBLE, nLigne));
}

void CFPanelVisuDevice::OnUpdateMenuCtxDetail()
{
    nFenetreRedessine();
    if (m_nLigneAgrandie <= 0) return;
    ActiveDesactiveChamp(u"MENU_CreeAgencement_Detail", bPeutCreerAgencement(m_nLigneAgrandie));
    ActiveDesactiveChamp(u"MENU_TesterLaFenetre_Detail", !nLitValeurChampInd(ATT_HORSCIBLE, m_nLigneAgrandie));
}

// ---- Actions --------------------------------------------------------------------------------------------------------

void CFPanelVisuDevice::OnRafraichir()
{
    Rafraichit(true);
    nZoneRepeteeDeselectionne(LISTE);
}

void CFPanelVisuDevice::OnInverseOrientation()
{
    const int nLigne = nLigneSelectionnee();
    CChampThreadCellPanelVisu* pcl = pGetCellule(nLigne);
    if (!pcl) return;
    // The worker may be drawing from this entry, so it changes after the wait. What was kept for
    // the old orientation is dropped before the picture is asked for again.
    m_pclThread->AttendFin();
    pcl->m_stEntree.bPortrait = !pcl->m_stEntree.bPortrait;
    pcl->OublieHabillage();
    EcritValeurChampIndEntier(ATT_REFRESH, nLigne, 1);
    m_pclThread->RecalculeCellule(nLigne - 1);
    SauveListePlateformes();
}

void CFPanelVisuDevice::AjouteEtActualise(const CInfoPlateformePanelVisu& st, int nPosition)
{
    if (!m_pclThread) return;
    // Inserting shifts the indices that the worker uses, hence the wait. Marking the rows resumes
    // it.
    m_pclThread->AttendFin();
    nAjouteLigne(st, nPosition);
    MarqueLignesARafraichir();
    MajDisponibilite();
    SauveListePlateformes();
}

// Upright comes before turned.
void CFPanelVisuDevice::OnAjoutePlateformeInverseOrientation()
{
    const int nLigne = nLigneSelectionnee();
    const CChampThreadCellPanelVisu* pcl = pGetCellule(nLigne);
    if (!pcl) return;
    const CInfoPlateformePanelVisu stAutre{pcl->m_stEntree.clAppareil, !pcl->m_stEntree.bPortrait};
    // An upright row takes the place of the turned one and pushes it down; a turned one goes just
    // below. From row 3, that is position 3 or 4.
    AjouteEtActualise(stAutre, stAutre.bPortrait ? nLigne : nLigne + 1);
}

void CFPanelVisuDevice::OnAjoutePlateformePanel()
{
    std::vector<CTReference<IPlateforme>> tabComplets; // shown both ways, or never
    if (ICataloguePlateformes* pclCatalogue = pGetCataloguePlateformes())
        for (const auto& cl : pclCatalogue->tabGetEntrees())
            if (cl->nGetAppareil() == APPAREIL_SANSECRAN) tabComplets.push_back(cl);
    for (const auto& clCellule : m_tabCellules)
        if (const auto& st = clCellule->m_stEntree; st.bPortrait && nChercheAutreOrientation(st))
            tabComplets.push_back(st.clAppareil);
    CFAjoutePlateformeConfigPrj clChoix(CollecteCodesPlateformeProjet(), tabComplets, pHandleFenetre());
    clChoix.FixeSourceLibelle(sChaineFormatee(u"%s.LIB_AjoutAppareilPourPanel", sGetNom()));
    const int nReponse = clChoix.nOuvreModal();
    const CContexteElementTemporaire clContexte(this);
    if (nReponse != DIALOGUE_VALIDE || !clChoix.pGetChoix()) return;
    CInfoPlateformePanelVisu st{clChoix.pGetChoix(), true};
    // Each search looks for the opposite of what it is given: nPaysage is the turned row of the
    // chosen device and nPortrait its upright row, or 0 if missing.
    const int nPaysage = nChercheAutreOrientation(st), nPortrait = nChercheAutreOrientation({st.clAppareil, false});
    // A new device comes upright at the end. If only its turned row is there, at 4, the upright
    // one goes in at 4; if only its upright row is there, at 2, the turned one goes in at 3.
    st.bPortrait = !nPortrait || nPaysage;
    AjouteEtActualise(st, st.bPortrait ? (nPaysage ? nPaysage : -1) : nPortrait + 1);
}

void CFPanelVisuDevice::OnCreeAgencement()
{
    CDocFenetre* pclDoc = pGetDoc();
    const CChampThreadCellPanelVisu* pcl = pGetCellule(nLigneCourante());
    if (!pclDoc || !pcl) return;
    // A copy, so that the steps below do not depend on the cell staying in the list.
    const CInfoPlateformePanelVisu st = pcl->m_stEntree;
    CAgencementEdManager& clManager = pclDoc->pGetElementRacine()->clGetAgencements();
    if (clManager.bAAgencements() && m_bAgencementAuto) // the new one begins as what was seen here
        AfficheAgencement(*pclDoc, clManager.nChercheAgencementAppareil(
                                       *st.clAppareil, st.bPortrait ? ORIENTATION_PORTRAIT : ORIENTATION_PAYSAGE));
    const ULONGLONG qw = pclDoc->CreeAgencementPourFormat(st.clAppareil.pclGet(),
                                                          st.bPortrait ? ORIENTATION_PORTRAIT : ORIENTATION_PAYSAGE);
    if (qw) AfficheAgencement(*pclDoc, qw);
    Rafraichit(true);
}

void CFPanelVisuDevice::OnSupprimePlateforme()
{
    const int nLigne = nLigneSelectionnee();
    if (!pGetCellule(nLigne)) return;
    // The worker must be at rest before its cell goes. The three removals concern the same row,
    // counted from 0 in the first two and from 1 in the control.
    m_pclThread->AttendFin();
    m_pclThread->SupprimeCellule(nLigne - 1);
    m_tabCellules.erase(m_tabCellules.begin() + nLigne - 1);
    nZoneRepeteeSupprime(LISTE, nLigne);
    Rafraichit(bMajHauteurMaxCoque());
    SauveListePlateformes();
    m_pclThread->Reprend();
}

// The window as it runs on that device.
void CFPanelVisuDevice::OnGoFenetre()
{
    CDocFenetre* pclDoc = pGetDoc();
    const CChampThreadCellPanelVisu* pcl = pGetCellule(nLigneCourante());
    auto* pclModele = pclDoc && pcl ? dynamic_cast<CDocFenTemplate*>(pclDoc->GetDocTemplate()) : nullptr;
    // Adopte takes over the reference from the creation, and clLance releases it on leaving.
    // Without a document, a row or a fitting template it holds null, so pcl is valid past the test
    // below.
    const auto clLance =
        CTReference<ILanceGo>::Adopte(pclModele ? pclModele->pCreeLanceGoParDocument(*pclDoc) : nullptr);
    auto* pclLance = static_cast<CLanceGoKXFen*>(clLance.pclGet());
    if (!pclLance) return;
    pclLance->FixeEnvironnementApercu(*pcl->m_stEntree.clAppareil, pcl->m_stEntree.bPortrait ? 1 : 2);
    bLanceTest(*pclLance);
}

// ---- One device alone -----------------------------------------------------------------------------------------------

void CFPanelVisuDevice::AfficheDetail(int nLigne)
{
    // Set before the request, so that MajLigne recognises the row and fills the large picture.
    m_nLigneAgrandie = nLigne;
    m_pclThread->RenvoieCellule(nLigne - 1);
    m_pclThread->AjouteDemande(nLigne - 1);
    // Coming from the list, the small picture fills the space until the large one arrives. When
    // stepping from one device to the next, the previous large picture stays meanwhile.
    if (nPlanChamp(MAFENETRE) == PLAN_LISTE) {
        CAny clVignette;
        LitValeurChampIndAny(ATT_VIGNETTE, nLigne, clVignette);
        EcritValeurChampType7(APERCU, clVignette);
    }
    EcritValeurChamp(u"Lib_PlateformePopup", sLitValeurChampInd(ATT_LIBELLE, nLigne));
    ChangePlanFenetre(PLAN_DETAIL);
    DesactiveChamp(LISTE);
    ActiveDesactiveChamp(u"BTN_Precedent", nLigne > 1);
    ActiveDesactiveChamp(u"BTN_Suivant", nLigne < nNombreLignes());
}

void CFPanelVisuDevice::OnZoomInOut()
{
    // The same action enlarges and goes back. A list that ActiveControles has disabled, for want
    // of a window, enlarges nothing.
    if (m_nLigneAgrandie > 0)
        OnFermePopup();
    else if (const int nLigne = nLigneSelectionnee(); pGetCellule(nLigne) && bChampActif(LISTE))
        AfficheDetail(nLigne);
}

void CFPanelVisuDevice::OnFermePopup()
{
    // Cleared first, otherwise the refresh would mark the enlarged row alone and leave the others
    // out of date.
    m_nLigneAgrandie = -1;
    Rafraichit(true);
    ChangePlanFenetre(PLAN_LISTE);
}

// The pane closes by its frame, whichever plane it shows.
void CFPanelVisuDevice::OnFerme() { CKXDialogPilot::Annule(); }

void CFPanelVisuDevice::OnPrecedent()
{
    if (m_nLigneAgrandie > 1) AfficheDetail(m_nLigneAgrandie - 1);
}

void CFPanelVisuDevice::OnSuivant()
{
    // The first test covers -1, when no device is enlarged; the second stops at the last row.
    if (m_nLigneAgrandie > 0 && m_nLigneAgrandie < nNombreLignes()) AfficheDetail(m_nLigneAgrandie + 1);
}
