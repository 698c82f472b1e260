#include "platform/host/running/test_runs.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/text/local_dates.h"
#include "base/ui/mouse_slip.h"
#include "binding/model/row_sources.h"
#include "dialogs/fields/keyboard_shortcut_list.h"
#include "editing/trackers/scroll_bar_tracker.h"
#include "elements/base/code_events.h"
#include "elements/base/element.h"
#include "elements/controls/embedded/internal_window_painter.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_parameters.h"
#include "features/templates/project_template.h"
#include "module/interface/window_editor.h"
#include "module/services/ed_module_target.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/platforms/screen_density.h"
#include "objects/platforms/window_platforms.h"
#include "objects/window/window_object.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/application.h"
#include "platform/host/code/stored_click_actions.h"
#include "platform/host/interface/application/editor_module.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/running/open_gallery.h"
#include "platform/host/running/running_contents.h"
#include "platform/host/running/running_controls.h"
#include "platform/host/running/running_panes.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/live/drawing/drawing.h"
#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/rich_text.h"
#include "platform/live/drawing/rule_looks.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/action_bar.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/row_contents.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/interface/window_opening.h"
#include "platform/live/interface/zone_settings.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/live/objects/live_window_impl.h"
#include "platform/live/objects/masks.h"
#include "platform/windows/dialog_focus.h"
#include "platform/windows/drawn_menus.h"
#include "platform/windows/tracking_tooltips.h"
#include "platform/windows/user.h"

#include <ctime>

IMPLEMENT_DYNCREATE(CDocTest, CDocExecution)
IMPLEMENT_DYNCREATE(CVueTest, CVueExecution)

BEGIN_MESSAGE_MAP(CVueTest, CVueExecution)
ON_WM_SIZE()
ON_WM_LBUTTONDOWN()
ON_WM_LBUTTONDBLCLK()
ON_WM_MOUSEMOVE()
ON_WM_LBUTTONUP()
ON_WM_CAPTURECHANGED()
ON_WM_MOUSEWHEEL()
ON_WM_SETCURSOR()
ON_WM_CONTEXTMENU()
ON_WM_KEYDOWN()
ON_WM_SYSCHAR()
ON_WM_TIMER()
ON_WM_MENUSELECT()
ON_MESSAGE(WM_MEASUREITEM, &CVueTest::OnMesureOption)
ON_MESSAGE(WM_DRAWITEM, &CVueTest::OnDessineOption)
END_MESSAGE_MAP()

namespace {
constexpr UINT_PTR TIMER_OUVERTURE = 7302, TIMER_FERMETURE = 7303; // while its animation plays
constexpr UINT_PTR TIMER_VALIDATION = 7304;
constexpr UINT_PTR TIMER_SORTIE = 7305; // of the mouse

CApplicationHote& clGetApplication() { return *static_cast<CApplicationHote*>(AfxGetApp()); }

CProjetHote* pGetProjet()
{
    return static_cast<CProjetHote*>(clGetApplication().clGetEnvironnement().pGetProjetCourant());
}

void Active(const CDocTest& clDoc)
{
    POSITION pos = clDoc.GetFirstViewPosition();
    if (const CView* pclVue = clDoc.GetNextView(pos)) pclVue->GetParentFrame()->ActivateFrame();
}

class CModeleTest final : public CMultiDocTemplate
{
public:
    CModeleTest()
        : CMultiDocTemplate(IDR_EXECUTION, RUNTIME_CLASS(CDocTest), RUNTIME_CLASS(CMDIChildWnd),
                            RUNTIME_CLASS(CVueTest))
    {
        m_strDocStrings = u"\n";
    }
    void LoadTemplate() override {} // its frames have the main menu
};

// What its users may change: the window says, else the project.
DWORD dwGetDroits(const IFenetreVivante& clFenetre)
{
    CAny clValeur;
    int nDroits = 0;
    if (clFenetre.bLitPropriete(PROP_FENEDITIONMODE, clValeur) && clValeur.nGetEntier(&nDroits) == ANY_OK &&
        static_cast<DWORD>(nDroits) != EDITIONAEXEC_DEFAUT)
        return static_cast<DWORD>(nDroits);
    CProjetHote* pclProjet = pGetProjet();
    if (pclProjet && pclProjet->bPourMobile()) return EDITIONAEXEC_RIEN; // phones have no such edition
    const DWORD dwProjet = pclProjet ? pclProjet->dwGetEditionDefaut() : 0;
    return dwProjet && dwProjet != EDITIONAEXEC_DEFAUT ? dwProjet : DWORD{EDITIONAEXEC_USUELLE};
}
} // namespace

// ---- The environment ------------------------------------------------------------------------------------------------

CTestsHote::CTestsHote() : m_pclModele(std::make_unique<CModeleTest>()) {}
CTestsHote::~CTestsHote() = default;

bool CTestsHote::bModeProjet() { return pGetProjet() != nullptr; }

// The editor is told of the next run while it prepares it: the former one is over by then.
int CTestsHote::nLance(ILanceGo& clLance)
{
    const CTReference<ILanceGo> clGarde(&clLance);
    TermineTest();
    m_clLance = clGarde;
    return clLance.nLance();
}

void CTestsHote::Relance()
{
    TermineTest();
    if (m_clLance) m_clLance->nRelance();
}

void CTestsHote::LanceProjet()
{
    constexpr int MODELE_DOCUMENT = 5, VERSION_INTERFACE = 7;
    CProjetHote* pclProjet = pGetProjet();
    const CXYString sNom = pclProjet ? pclProjet->sGetPremiereFenetre() : CXYString();
    const CXYString sChemin = pclProjet ? pclProjet->sGetCheminElement(sNom) : CXYString();
    if (sChemin.bEstVide()) {
        AfxMessageBox(sTexteHote(TEXTESHELL_SANSPREMIERE).c_str(), MB_OK | MB_ICONINFORMATION);
        return;
    }
    const int nType = pclProjet->nGetTypeElement(sNom);
    const STInfoExplorateur stInfo{
        .pszNom = sNom, .dwType = static_cast<DWORD>(nType), .pclProjet = pclProjet, .pszNomPhysique = sChemin};
    for (const auto& pclModule : clGetApplication().clGetModules().tabGetModules()) {
        IEdModuleTarget* pclCible = pclModule->pGetModule()->pGetInterfaceModule(VERSION_INTERFACE);
        IEdInterface* pclModele =
            pclCible ? pclCible->pGetInterfaceObjet(reinterpret_cast<void*>(static_cast<INT_PTR>(nType)), CHOSE_TYPE,
                                                    MODELE_DOCUMENT, nullptr)
                     : nullptr;
        if (!pclModele) continue;
        const auto clLance =
            CTReference<ILanceGo>::Adopte(static_cast<IEdDocTemplateObjet*>(pclModele)->pCreeLanceGoParInfo(stInfo));
        if (clLance) nLance(*clLance);
        return;
    }
}

int CTestsHote::nLanceProjet(const IInfoGo& clInfo)
{
    CProjetHote* pclProjet = pGetProjet();
    return pclProjet ? nOuvre(pclProjet->sGetCheminElement(clInfo.pszGetNomElement())) : 0;
}

int CTestsHote::nLanceElement(const CXYString& sChemin, DWORD, DWORD) { return nOuvre(sChemin); }

CTReference<IInterfaceAddRefRelease> CTestsHote::pMontreInternes(IFenetreVivante& clFenetre, CObjetFenetre& clSource,
                                                                 int nLangue)
{
    struct stMONTREES final : CImplAddRefRelease<IInterfaceAddRefRelease>
    {
        CFenetresInternesExecution clInternes;
    };
    auto clMontrees = clCreeCompte<stMONTREES>();
    clMontrees->clInternes.Montre(clFenetre, CTReference(&clSource), nLangue);
    return clMontrees;
}

// The work area stands for the screen. A window without a place of its own takes the next one there.
static void PlaceCadre(CFrameWnd& clCadre, const CObjetVivant& clFenetre, const CDocument* pclMere)
{
    const int nMode = clFenetre.nReglage(PROP_ATTMODEOUVREDESKTOP);
    const POINT pt = clFenetre.GetPosition();
    const bool bCentree = nMode == OUVERTURE_CENTREECRAN || nMode == OUVERTURE_CENTREMERE;
    if (clCadre.IsZoomed() || nMode >= OUVERTURE_MAXIMISEE || (!bCentree && pt == POINT{})) return;
    RECT rc, rcAutour;
    clCadre.GetWindowRect(&rc);
    clCadre.GetParent()->GetClientRect(&rcAutour);
    const bool bDansMere = nMode == OUVERTURE_MERE || nMode == OUVERTURE_CENTREMERE;
    if (POSITION pos = bDansMere && pclMere ? pclMere->GetFirstViewPosition() : nullptr) {
        pclMere->GetNextView(pos)->GetParentFrame()->GetWindowRect(&rcAutour);
        clCadre.GetParent()->ScreenToClient(&rcAutour);
    }
    const POINT ptPlace = bCentree ? POINT{(rcAutour.left + rcAutour.right - rc.nLargeur()) / 2,
                                           (rcAutour.top + rcAutour.bottom - rc.nHauteur()) / 2}
                                   : POINT{rcAutour.left + pt.x, rcAutour.top + pt.y};
    clCadre.SetWindowPos(nullptr, ptPlace.x, ptPlace.y, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
    clCadre.ActivateFrame(); // within the area
}

int CTestsHote::nOuvre(const CXYString& sChemin)
{
    if (pGetProjet()) clGetApplication().SignaleBase(); // what it would show is missing
    Annonce(true);
    for (POSITION pos = m_pclModele->GetFirstDocPosition(); pos;)
        if (auto* pcl = static_cast<CDocTest*>(m_pclModele->GetNextDoc(pos));
            bMemeNom(pcl->pGetFenetre()->sGetChemin(), sChemin))
            return Active(*(m_pclDoc = pcl)), 1;
    auto* pclDoc = static_cast<CDocTest*>(m_pclModele->CreateNewDocument());
    const CTReference<IPlateforme> clAppareil = m_clLance ? m_clLance->clGetInfo().pGetObjet() : nullptr;
    if (clAppareil) pclDoc->FixeAppareil(*clAppareil, m_clLance->clGetInfo().dwGetValeur());
    if (!pclDoc->OnOpenDocument(sChemin)) { // which tells why
        delete pclDoc;
        Annonce(false);
        return 0;
    }
    pclDoc->SetTitle(sTexteHote(TEXTESHELL_TESTDE, pclDoc->pGetFenetre()->sGetNom().sGetChaine()).c_str());
    const BOOL bAutoDelete = std::exchange(pclDoc->m_bAutoDelete, FALSE);
    CFrameWnd* pclCadre = m_pclModele->CreateNewFrame(pclDoc, nullptr);
    pclDoc->m_bAutoDelete = bAutoDelete;
    if (!pclCadre) {
        delete pclDoc;
        Annonce(false);
        return 0;
    }
    const CDocTest* pclMere = std::exchange(m_pclDoc, pclDoc);
    pclDoc->m_pclTests = this;
    m_pclModele->InitialUpdateFrame(pclCadre, pclDoc, TRUE);
    if (const IFenetreVivante* pcl = pclDoc->pGetFenetre(); !pcl->nGetPlateforme())
        PlaceCadre(*pclCadre, *CObjetVivant::pDepuis(pcl), pclMere);
    return 1;
}

void CTestsHote::Annonce(bool bDebut)
{
    if (std::exchange(m_bAnnonce, bDebut) == bDebut) return;
    for (const auto& pclModule : clGetApplication().clGetModules().tabGetModules())
        pclModule->pGetModule()->NotifieExecutionTest(bDebut);
}

void CTestsHote::TermineTest()
{
    AbandonneTest();
    Annonce(false);
}

void CTestsHote::AbandonneTest()
{
    while (m_pclDoc) m_pclDoc->OnCloseDocument();
}

// Questions to the user wait until the frame is gone.
void CTestsHote::TestFerme(const CDocTest& clDoc)
{
    clDoc.GardeModifications();
    m_pclDoc = nullptr; // or the last that still runs
    for (POSITION pos = m_pclModele->GetFirstDocPosition(); pos;)
        if (auto* pcl = static_cast<CDocTest*>(m_pclModele->GetNextDoc(pos)); pcl != &clDoc) m_pclDoc = pcl;
    if (const CWnd* pclFenetre = AfxGetMainWnd())
        ::PostMessageW(pclFenetre->m_hWnd, WM_HOTE_APPELLE, 0, reinterpret_cast<LPARAM>(&ApresFermeture));
}

void CTestsHote::ApresFermeture(WPARAM)
{
    CTestsHote& clTests = clGetApplication().clGetEnvironnement();
    if (!clTests.m_pclDoc) return clTests.Annonce(false);
    Active(*clTests.m_pclDoc);
}

// ---- The running window ---------------------------------------------------------------------------------------------

// Not the pane that the editor shows: the one to begin with, or the first, unless it is hidden.
static void MontreVoletInitial(IObjetVivant& cl)
{
    const auto bMontrable = [&](int i) {
        const IObjetVivant* pclVolet = cl.pGet(eListeVivante::VOLETS, i);
        return pclVolet && CObjetVivant::pDepuis(pclVolet)->nProp(PROP_VISIBLEINITIAL);
    };
    int n = CObjetVivant::pDepuis(&cl)->nProp(PROP_VALEURINITIALE) - 1;
    for (int i = 0; !bMontrable(n) && i < cl.nNb(eListeVivante::VOLETS); ++i) n = i;
    cl.bEcritPropriete(PROP_VALEUR, CAny(n + 1));
}

// The last header of a dynamic tab control adds panes, and describes them in the editor.
static void RetireVoletDynamique(IObjetVivant& cl)
{
    const CObjetVivant& clVivant = *CObjetVivant::pDepuis(&cl);
    const int nDernier = clVivant.nProp(PROP_ONGLETDYNAMIQUE) ? cl.nNb(eListeVivante::VOLETS) - 1 : -1;
    IObjetVivant* pclDernier = cl.pGet(eListeVivante::VOLETS, nDernier);
    if (!pclDernier) return;
    pclDernier->bEcritPropriete(PROP_LIBELLE, CAny(u""));
    pclDernier->bEcritPropriete(PROP_VISIBLEINITIAL, CAny(clVivant.nProp(PROP_AVECBOUTONNOUVEAU)));
}

// The editor fills empty controls with samples: texts, a ticked box, a chosen row.
static void RetireExemple(IObjetVivant& cl)
{
    const auto sTexte = [&](int nId) {
        CAny clValeur;
        CXYString s;
        if (cl.bLitPropriete(nId, clValeur)) clValeur.nLitChaineW(&s);
        return s;
    };
    if (cl.nGetType() == TYPE_IMAGE) cl.FixeReglage(PROP_ATTAFFICHEMIRE_ED, 0);
    RetireVoletDynamique(cl);
    const bool bParProgramme =
        !bSourceFichier(cl.nReglage(PROP_ATTSOURCEREMPLISSAGE)) || cl.nReglage(REGLAGE_SANSLIGNE);
    constexpr int LISTES[] = {TYPE_LISTE, TYPE_LISTEIMAGE, TYPE_COMBO, TYPE_ARBRE, TYPE_CARROUSEL};
    if (bParProgramme && std::ranges::count(LISTES, cl.nGetType()) && sTexte(PROP_CONTENUINITIAL).bEstVide())
        cl.Vide(eListeVivante::ITEMS);
    if (!sTexte(PROP_LIENOB).bEstVide() && cl.nGetType() != TYPE_SAISIE && !cl.nReglage(REGLAGE_SANSENREGISTREMENT))
        return; // their value is real; edits keep both
    const bool bSansValeur = sTexte(PROP_VALEURINITIALE).bEstVide();
    switch (cl.nGetType()) {
    case TYPE_ONGLET:
    case TYPE_BOITEAOUTILS:
    case TYPE_RUBAN:
        MontreVoletInitial(cl);
        break;
    case TYPE_INTERRUPTEUR: {           // the number of the box that is ticked; the first one may have a third state
        constexpr int INDETERMINEE = 3; // -1 for those who write it
        const CObjetVivant& clVivant = *CObjetVivant::pDepuis(&cl);
        const int nValeur = std::min(clVivant.nProp(PROP_VALEURINITIALE), cl.nNb(eListeVivante::OPTIONS));
        const bool bIndeterminee = nValeur < 0 && clVivant.nProp(PROP_TROISETAT);
        for (int i = 0; IObjetVivant* pclOption = cl.pGet(eListeVivante::OPTIONS, i); ++i)
            pclOption->bEcritPropriete(PROP_VALEUR, CAny(!i && bIndeterminee ? INDETERMINEE : int{nValeur == i + 1}));
        break;
    }
    case TYPE_LISTE:
    case TYPE_LISTEIMAGE:
    case TYPE_COMBO:
    case TYPE_ARBRE:
    case TYPE_CARROUSEL:
        if (bSansValeur && (cl.nGetType() != TYPE_COMBO || !cl.nNb(eListeVivante::ITEMS)))
            cl.bEcritPropriete(PROP_VALEUR, CAny());
        break;
    case TYPE_TREEMAP:
    case TYPE_ORGANIGRAMME:
    case TYPE_PLANNING:
    case TYPE_TIMELINE:
        if (bParProgramme) cl.Vide(eListeVivante::ITEMS);
        break;
    case TYPE_ZONEREPETEE: // its controls stand for those of the first row
        if (!bParProgramme) break;
        cl.Vide(eListeVivante::ITEMS);
        if (!cl.sReglage(REGLAGE_RANGEESCONTENU).bEstVide()) break; // in others of the looper around it there are some
        for (int i = 0; IObjetVivant* pclChamp = cl.pGet(eListeVivante::CHAMPS, i); ++i)
            pclChamp->bEcritPropriete(PROP_VISIBLE, CAny(0));
        break;
    case TYPE_GANTT: // a table's has tasks from code alone
        if (CObjetVivant::pDepuis(&cl)->pGetParentVivant()->nGetType() == TYPE_COLONNE) cl.Vide(eListeVivante::ITEMS);
        break;
    case TYPE_SAISIE:
    case TYPE_CODEBARRE:
        if (bSansValeur) cl.bEcritPropriete(PROP_VALEUR, CAny());
        break;
    case TYPE_NOTATION:
        if (bSansValeur) cl.bEcritPropriete(PROP_VALEUR, CAny(0));
        break;
    case TYPE_JAUGE:
    case TYPE_POTAR:
    case TYPE_POTARROT:
    case TYPE_RANGESLIDER:
        if (bSansValeur) cl.bEcritPropriete(PROP_VALEUR, CAny(sTexte(PROP_BORNEMIN).sGetChaine()));
        break;
    default:
        break;
    }
}

// Breaks lie around each group of rows, not around one row; tables and plannings have no samples, and what is empty
// says nothing of itself.
void MetEnCours(IObjetVivant& clObjet)
{
    RetireExemple(clObjet);
    constexpr int TOUJOURS_EDITES[] = {TYPE_OPTIONMENU, TYPE_REGROUPEMENT, TYPE_CASE, TYPE_CELLULELAYOUT,
                                       TYPE_LIGNEZONEMULTILIGNE}; // the editor hides none of them
    if (std::ranges::count(TOUJOURS_EDITES, clObjet.nGetType()) &&
        !CObjetVivant::pDepuis(&clObjet)->nProp(PROP_VISIBLEINITIAL))
    {
        clObjet.bEcritPropriete(PROP_VISIBLE, CAny(0));
        if (clObjet.nGetType() == TYPE_LIGNEZONEMULTILIGNE) { // its zone is as high as those that are there
            CObjetVivant& clZone = *CObjetVivant::pDepuis(&clObjet)->pGetParentVivant();
            const SIZE taille = clZone.GetTaille();
            clZone.FixeTaille({taille.cx, taille.cy - clObjet.nReglage(REGLAGE_HAUTEURLIGNEZML)});
        }
    }
    constexpr int TYPES[] = {TYPE_TABLE,          TYPE_TABLEHIERARCHIQUE,
                             TYPE_ZONEREPETEE,    TYPE_BARREOUTIL,
                             TYPE_SAISIE,         TYPE_FENETREINTERNE,
                             TYPE_AGENDA,         TYPE_PLANNING,
                             TYPE_GRAPHE,         TYPE_TIMELINE,
                             TYPE_GANTT,          TYPE_TABLEOLAP,
                             TYPE_LISTE,          TYPE_LISTEIMAGE,
                             TYPE_ARBRE,          TYPE_IFRAMEACTIONBAR,
                             TYPE_SUPPORTFENETRE, TYPE_ONGLET,
                             TYPE_BOITEAOUTILS,   TYPE_RUBAN,
                             TYPE_LAYOUT,         TYPE_CELLULELAYOUT,
                             TYPE_FENETRE};
    if (clObjet.nNb(eListeVivante::RUPTURES) || std::ranges::count(TYPES, clObjet.nGetType()))
        clObjet.FixeReglage(REGLAGE_ENCOURS, 1);
    for (int nListe = 0; nListe < static_cast<int>(eListeVivante::NB); ++nListe)
        for (int i = 0; IObjetVivant* pcl = clObjet.pGet(static_cast<eListeVivante>(nListe), i); ++i) MetEnCours(*pcl);
}

void MetEnCours(IFenetreVivante& clFenetre)
{
    clFenetre.FixeReglage(PROP_PLAN, 1); // the editor may have left it on another one, or on all
    MetEnCours(static_cast<IObjetVivant&>(clFenetre));
    for (IObjetVivant* pcl : {clFenetre.pGetMenu(), clFenetre.pGetBarreMessage()})
        if (pcl) MetEnCours(*pcl);
    for (int i = 0; i < clFenetre.nGetNbMenusContextuels(); ++i) MetEnCours(*clFenetre.pGetMenuContextuel(i));
}

// The editor of its kind knows all forms of its files, and the data that it shows.
CTReference<IFenetreVivante> CDocTest::clLit(const char16_t* pszChemin, int& nLangue, CXError& clErreur)
{
    const CLignesExecution clLignes;
    IEditeurFenetre* pclEditeur = clGetApplication().clGetModules().pGetEditeurFenetre(nTypeElementFichier(pszChemin));
    m_clSource = pclEditeur ? pclEditeur->pOuvreObjet({}, pszChemin) : nullptr;
    if (m_clSource) PrendGabaritProjet(*m_clSource);
    std::vector<CEBase*> tabCaches; // what the editor hides for a while is there when the window runs
    if (m_clSource) {
        if (CAgencementEdManager& clAgencements = m_clSource->pGetFenetre()->clGetAgencements(); m_clAppareil)
            if (const CAgencementEd* pcl = clAgencements.pGetAgencement(
                    nChoisitAgencement(*m_clSource->pGetFenetre()->pGetFenetreVivante()->pGetAgencements())))
                clAgencements.bSelectionneAgencement(pcl->qwGetIdentifiant(), true);
        PrendPlateforme();
        m_clSource->MontreLangue(nLangue); // some controls only know all their parts now
        for (int i = 0; CEBase* pcl = m_clSource->pGetElement(i); ++i) {
            const bool bCache = !pcl->nLitProp(PROP_VISIBLE);
            pcl->ReappliqueProprietes();
            if (bCache && pcl->nLitProp(PROP_VISIBLE)) tabCaches.push_back(pcl);
        }
        const CEFenetre& clFenetre = *m_clSource->pGetFenetre();
        if (!clFenetre.bAgencementExiste(nLangue)) nLangue = clFenetre.nGetAgencementCourant();
    }
    const CTReference<IFenetreVivante> clFenetre = m_clSource ? m_clSource->pCreeObjetLangue(nLangue) : nullptr;
    for (CEBase* pcl : tabCaches) pcl->bEcritPropBase(PROP_VISIBLE, CAny(0));
    if (!clFenetre) return CDocExecution::clLit(pszChemin, nLangue, clErreur); // which tells why
    clFenetre->FixeChemin(pszChemin);
    clFenetre->FixeNom(m_clSource->sGetNom());
    MetEnCours(*clFenetre);
    return clFenetre;
}

BOOL CDocTest::OnOpenDocument(LPCWSTR lpszPathName)
{
    if (!CDocExecution::OnOpenDocument(lpszPathName)) return FALSE;
    PrendAppareil();
    if (m_clSource) SuitProprietesLiees(*pGetFenetre(), *m_clSource);
    SuitContenus(*pGetFenetre());
    m_sDebut = sFormateDateLocale(std::time(nullptr), u"%Y%m%d%H%M%S").sGetChaine();
    m_pclEdition = std::make_unique<CEditionExecution>(*pGetFenetre(), dwGetDroits(*pGetFenetre()));
    m_pclEdition->Reprend(sGetFichier());
    if (m_clSource) m_pclEdition->Anime(*m_clSource);
    Initialise(*pGetFenetre());
    bSupprimeFichierForce(sGetFichier(), nullptr); // of the run before
    return TRUE;
}

bool CDocTest::bExecute(const IObjetVivant& cl, int nEvenement)
{
    const CEBase* pclElement = m_clSource ? pGetElementDe(*m_clSource, cl) : nullptr;
    ICodeObjet* pclCode = pclElement ? m_clSource->pGetObjetCode() : nullptr;
    CXYString sCode;
    return pclCode && pclCode->bGetCode(pclElement->NomComplet(), nEvenement, sCode) && m_pclEdition->bExecute(sCode);
}

// Labels that name the month of an agenda or a planning, and rows that are ticked once they are chosen.
void CDocTest::Initialise(const IObjetVivant& clConteneur)
{
    PourEnfants(clConteneur, true, [this](IObjetVivant& cl) {
        if (cl.nGetType() == TYPE_AGENDA || cl.nGetType() == TYPE_PLANNING) bExecute(cl, EVENEMENT_INITIALISATION);
        if (cl.nGetType() == TYPE_ZONEREPETEE) CocheRangees(cl);
        Initialise(cl);
    });
}

// The code that such a looper gets names an attribute, and that one the control with the tick.
void CDocTest::CocheRangees(IObjetVivant& clListe)
{
    const CEBase* pclElement = m_clSource ? pGetElementDe(*m_clSource, clListe) : nullptr;
    ICodeObjet* pclCode = pclElement ? m_clSource->pGetObjetCode() : nullptr;
    CXYString sCode;
    if (!pclCode || !pclCode->bGetCode(pclElement->NomComplet(), EVENEMENT_SELECTION, sCode)) return;
    const std::u16string s = sCode.sGetChaine();
    const std::size_t nFin = s.find(u"=MoiMême[MoiMême]..Sélectionnée");
    if (nFin == s.npos) return;
    const std::size_t nDebut = s.find_last_of(u"\t\n ", nFin) + 1;
    const CEBase* pclAttribut = m_clSource->pChercheElementParNom(s.substr(nDebut, nFin - nDebut).c_str());
    const CXYString sCoche = pclAttribut ? pclAttribut->sLitProp(PROP_ATTCHAMPASSOCIE) : CXYString();
    PourEnfants(clListe, false, [&](IObjetVivant& cl) {
        if (!bMemeNom(cl.sGetNom(), sCoche)) return;
        std::u16string sVisibles;
        for (int i = 0; const IObjetVivant* pclItem = clListe.pGet(eListeVivante::ITEMS, i); ++i) {
            sVisibles.append(CHIFFRES_PROPRIETERANGEE - 1, u'0');
            sVisibles += pclItem->nReglage(REGLAGE_ITEMCHOISI) ? u'1' : u'0';
        }
        cl.FixeReglage(REGLAGE_VISIBLESRANGEES, CXYString(sVisibles.c_str()));
    });
}

void CDocTest::SuitChoix(POINT pt)
{
    CObjetVivant* pcl = CObjetVivant::pDepuis(pGetSousPoint(*pGetFenetre(), pt));
    while (pcl && pcl->nGetType() != TYPE_ZONEREPETEE) pcl = pcl->pGetParentVivant();
    if (!pcl) return;
    CocheRangees(*pcl);
    pGetFenetre()->Rafraichit();
}

void CDocTest::FixeAppareil(IPlateforme& clAppareil, DWORD dwTenue)
{
    constexpr DWORD COUCHE = 2;
    m_clAppareil = CTReference<IPlateforme>(&clAppareil);
    m_tailleAppareil = clAppareil.GetTaille();
    if (dwTenue == COUCHE) std::swap(m_tailleAppareil.cx, m_tailleAppareil.cy);
}

// The window has the bars of the device's system.
void CDocTest::PrendPlateforme()
{
    const CFenPlateformeBase* pclRegles = m_clSource->pGetFenetre()->pGetPlateforme();
    if (!m_clAppareil || !pclRegles) return;
    const auto clAvant = std::exchange(m_clAppareil, pGetADensite(*m_clAppareil, pclRegles));
    if (const LONG nAvant = clAvant->GetTaille().cx, nApres = m_clAppareil->GetTaille().cx; nApres != nAvant)
        m_tailleAppareil = {MulDiv(m_tailleAppareil.cx, nApres, nAvant), MulDiv(m_tailleAppareil.cy, nApres, nAvant)};
    if (m_clAppareil->nGetCode() != pclRegles->clGetDescription().nGetCode())
        ChangePlateforme(*m_clSource, m_clAppareil);
}

// What the device's own bars and the window's leave of its screen.
SIZE CDocTest::GetTailleUtile() const
{
    const CTReference<CFenPlateformeBase> clRegles = pCreeFenPlateforme(m_clAppareil.pclGet());
    const CFenPlateformeMobile* pclMobile = clRegles ? clRegles->pGetPlateformeMobile() : nullptr;
    if (!pclMobile || !m_clSource) return m_tailleAppareil;
    stInfoCadreFenetre st = RemplitInfoCadreFenetre(*m_clSource->pGetFenetre());
    st.nOrientation = m_tailleAppareil.cx > m_tailleAppareil.cy ? st.PAYSAGE : 0;
    return pclMobile->GetTailleUtile(st, false);
}

int CDocTest::nChoisitAgencement(const IAgencementsVivants& clAgencements) const
{
    constexpr int RESOLUTION = 160;
    return clAgencements.nChoisit(
        {m_clAppareil->nGetCode(), m_clAppareil->nGetAppareil(), RESOLUTION, 0, m_tailleAppareil,
         m_clSource ? m_clSource->pGetFenetre()->clGetAgencements().nGetIndiceCourant() : -1});
}

// From the layout's size to the room on the device, controls follow their anchoring; what is higher scrolls. Popups
// don't fill it.
void CDocTest::PrendAppareil()
{
    if (m_tailleAppareil.cx <= 0 || m_tailleAppareil.cy <= 0) return;
    const IAgencementsVivants& clAgencements = *pGetFenetre()->pGetAgencements();
    const auto clChoisi = CTReference<IAgencementVivant>::Adopte(clAgencements.pGet(nChoisitAgencement(clAgencements)));
    if (clChoisi) clChoisi->Applique();
    if (m_clSource && RemplitInfoCadreFenetre(*m_clSource->pGetFenetre()).bSansCadre()) return;
    const SIZE taille = GetTailleUtile();
    const LONG nMinimum = nGetHauteurSurAppareil(*pGetFenetre(), pGetFenetre()->GetRectClient().nHauteur(),
                                                 clChoisi.pclGet(), m_tailleAppareil);
    EtireFenetre(*pGetFenetre(), {taille.cx, std::max(taille.cy, nMinimum)});
}

void CDocTest::OnCloseDocument()
{
    if (CTestsHote* pclTests = std::exchange(m_pclTests, nullptr)) pclTests->TestFerme(*this);
    CDocExecution::OnCloseDocument();
}

// In the project's folder for runs, in its own, or beside the window.
CXYString CDocTest::sGetFichier() const
{
    CProjetHote* pclProjet = pGetProjet();
    CCheminLong clChemin;
    if (!pclProjet)
        clChemin.AffecteRepertoire(pGetFenetre()->sGetChemin());
    else if (const CXYString sExecution = pclProjet->sGetRepertoireExecution(); !sExecution.bEstVide())
        clChemin = CCheminLong(sExecution);
    else
        clChemin = CCheminLong(pclProjet->sGetRepertoire());
    clChemin.AjouteChemin(sChaineFormatee(u"%s%s", pGetFenetre()->sGetNom().sGetChaine(), EXTENSION_MODIFEXEC));
    return clChemin.pszGetTexte();
}

void CDocTest::GardeModifications() const
{
    stFENETREEXEC stFenetre{pGetFenetre()->sGetNom(), nGetLangue(), m_pclEdition->tabGetModifs()};
    if (stFenetre.tabModifs.empty()) return;
    _CXErrorModule355 clErreur;
    if (!bEcritModificationsExec(sGetFichier(), {m_sDebut, {std::move(stFenetre)}}, clErreur))
        clGetApplication().AfficheErreur(clErreur);
}

void CVueTest::OnInitialUpdate()
{
    CVueExecution::OnInitialUpdate();
    const auto& clDoc = *static_cast<CDocTest*>(GetDocument());
    if (pGetFenetre()) m_clInternes.Montre(*pGetFenetre(), clDoc.clGetSource(), clDoc.nGetLangue());
    if (pGetEdition()) pGetEdition()->Commence();
    if (const IFenetreVivante* pcl = pGetEdition() ? pGetFenetre() : nullptr; pcl && !pcl->nGetPlateforme())
        if (CObjetVivant::pDepuis(pcl)->nReglage(PROP_ATTMODEOUVREDESKTOP) >= OUVERTURE_MAXIMISEE) Agrandit();
    if (pGetFenetre()) bAnime(true);
    DecompteValidation();
    EnableToolTips();
}

// ---- Its animations -------------------------------------------------------------------------------------------------

namespace {
struct stANIMATIONFENETRE
{
    int nType = ANIMATION_AUCUNE, nDuree = 0; // in hundredths of a second
};

// Phones have a few of their own, and go back the same way.
stANIMATIONFENETRE stGetAnimation(const CEFenetre& cl, bool bOuverture)
{
    constexpr int TELEPHONE[] = {ANIMATION_AUCUNE, ANIMATION_FONDU, EFFET_VERSDROITE, EFFET_VERSGAUCHE};
    constexpr int DUREE_TELEPHONE = 30;
    if (!cl.pGetFenetreVivante()->nGetPlateforme())
        return {cl.nLitProp(bOuverture ? PROP_ATTANIMFENTYPEOPEN : PROP_ATTANIMFENTYPECLOSE),
                cl.nLitProp(bOuverture ? PROP_ATTANIMFENDUREEOPEN : PROP_ATTANIMFENDUREECLOSE)};
    const int n = cl.nLitProp(PROP_ATTANIMFENMOBILE);
    return {n > 0 && n < std::ssize(TELEPHONE) ? TELEPHONE[n] : ANIMATION_AUCUNE, DUREE_TELEPHONE};
}
} // namespace

// A picture stands for the window meanwhile.
bool CVueTest::bAnime(bool bOuverture)
{
    constexpr UINT PAS = 40; // milliseconds
    const auto& clSource = static_cast<CDocTest*>(GetDocument())->clGetSource();
    const CEFenetre* pclElement = clSource ? clSource->pGetFenetre() : nullptr;
    const auto [nType, nDuree] = pclElement ? stGetAnimation(*pclElement, bOuverture) : stANIMATIONFENETRE{};
    CClientDC clEcran(this);
    CDC* pclImage = nType ? m_clAnimation.pCreeImage(clEcran, GetCadre().GetTaille()) : nullptr;
    if (!pclImage) return false;
    const HWND hFenetre = pGetFenetre()->hGetFenetre();
    ::SendMessageW(hFenetre, WM_PRINT, reinterpret_cast<WPARAM>(pclImage->m_hDC),
                   PRF_NONCLIENT | PRF_CLIENT | PRF_CHILDREN);
    m_clAnimation.Joue(nType, nDuree, bOuverture);
    ::ShowWindow(hFenetre, SW_HIDE);
    SetTimer(bOuverture ? TIMER_OUVERTURE : TIMER_FERMETURE, PAS);
    return true;
}

void CVueTest::OnTimer(UINT_PTR nId)
{
    if (nId == TIMER_VALIDATION) return DecompteValidation();
    if (nId == TIMER_SORTIE) return SuitSortie();
    if (nId != TIMER_OUVERTURE && nId != TIMER_FERMETURE) return void(Default());
    if (m_clAnimation.bEnCours()) return Invalidate();
    KillTimer(nId);
    if (nId == TIMER_OUVERTURE)
        ::ShowWindow(pGetFenetre()->hGetFenetre(), SW_SHOWNA);
    else
        GetParentFrame()->PostMessage(WM_CLOSE);
}

void CVueTest::OnDraw(CDC* pDC)
{
    if (!m_clAnimation.bEnCours()) return;
    const RECT rc = GetCadre();
    const POINT ptDefile = GetDeviceScrollPosition();
    const int nSauve = pDC->SaveDC();
    pDC->OffsetViewportOrg(rc.left + ptDefile.x, rc.top + ptDefile.y);
    m_clAnimation.Dessine(*pDC);
    pDC->RestoreDC(nSauve);
}

const CObjetVivant* CVueTest::pGetSousSouris(POINT pt, int nTexte) const
{
    const IFenetreVivante* pclFenetre = stGetDevant().pclFenetre;
    const CObjetFenetre* pclSource = nullptr;
    const stTOUCHE st = pclFenetre ? stGetToucheDedans(*pclFenetre, ptDansFenetre(pt), pclSource) : stTOUCHE{};
    const CObjetVivant* pcl = CObjetVivant::pDepuis(st.pcl);
    if (!pcl || nTexte < 0) return pcl;
    const POINT ptChamp = pcl->GetPosition();
    const stZONEVIVANTE stZone = pcl->stZoneSousPoint({st.pt.x - ptChamp.x, st.pt.y - ptChamp.y});
    const CObjetVivant* pclTitre =
        stZone.nZone == ZONE_VOLET          ? CObjetVivant::pDepuis(pcl->pGet(eListeVivante::VOLETS, stZone.nIndice))
        : stZone.nZone == ZONE_TITRECOLONNE ? CObjetVivant::pDepuis(pcl->pGet(eListeVivante::COLONNES, stZone.nIndice))
        : !pcl->sReglage(REGLAGE_LIAISONBULLE).bEstVide()
            ? CObjetVivant::pDepuis(pGetItemSousPoint(*pcl, {st.pt.x - ptChamp.x, st.pt.y - ptChamp.y}))
            : nullptr;
    return pclTitre && !pclTitre->sProp(nTexte).bEstVide() ? pclTitre : pcl;
}

// Its tip or its message: that of a conditional format, unless the text was left empty there, or its own.
static CXYString sGetTexteVu(const CObjetVivant& cl, int nTexte)
{
    CXYString sVu = cl.sProp(nTexte);
    for (const auto& [nId, clValeur] : stGetLooksRegles(cl).tabProprietes)
        if (const CXYString s = clValeur.sVersTexte(); nId == nTexte && !s.bEstVide()) sVu = s;
    return sVu;
}

INT_PTR CVueTest::OnToolHitTest(POINT pt, TOOLINFOW* pTI) const
{
    const CObjetVivant* pcl = pGetSousSouris(pt, PROP_BULLE);
    CXYString sBulle = pcl ? sGetTexteVu(*pcl, PROP_BULLE) : CXYString();
    if (bEstRTF(sBulle)) sBulle = (std::u16string(BULLE_MISEENFORME) + sHTMLDepuisRTF(sBulle).toStdU16String()).c_str();
    if (pcl) sBulle = sAvecBornes(*pcl, sBulle, PROP_ATTAFFBORNEBULLE);
    if (sBulle.bEstVide()) return -1;
    if (pTI) {
        m_sBulle = sBulle;
        GetClientRect(&pTI->rect);
        pTI->uId = 1;
        pTI->lpszText = const_cast<LPWSTR>(m_sBulle.sGetChaine());
    }
    return reinterpret_cast<INT_PTR>(pcl);
}

POINT CVueTest::ptDansFenetre(POINT pt) const
{
    ::MapWindowPoints(m_hWnd, stGetDevant().pclFenetre->hGetFenetre(), &pt, 1);
    return pt;
}

RECT CVueTest::GetZoneCadre(int nZone, int nIndice) const
{
    RECT rcFenetre, rc;
    if (!pGetFenetre()->bGetRectZone(nZone, nIndice, rc)) return {};
    ::GetWindowRect(pGetFenetre()->hGetFenetre(), &rcFenetre);
    OffsetRect(&rc, rcFenetre.left, rcFenetre.top);
    return rc;
}

// ---- Its size -------------------------------------------------------------------------------------------------------

RECT CVueTest::GetCadre() const
{
    RECT rc;
    ::GetWindowRect(pGetFenetre()->hGetFenetre(), &rc);
    ::MapWindowPoints(nullptr, m_hWnd, reinterpret_cast<POINT*>(&rc), 2);
    return rc;
}

POINT CVueTest::GetBord(POINT pt) const
{
    constexpr LONG DEHORS = 5, DEDANS = 2; // how far the mouse may be from the edge
    constexpr LONG POIGNEE = 16;
    const IFenetreVivante* pclFenetre = pGetFenetre();
    const CObjetVivant* pcl = pclFenetre ? CObjetVivant::pDepuis(pclFenetre) : nullptr;
    if (!pcl || pclFenetre->nGetPlateforme() || !pcl->nReglage(PROP_ATTREDIMEN)) return {};
    const RECT rc = GetCadre();
    RECT rcAutour = rc;
    InflateRect(&rcAutour, DEHORS, DEHORS);
    if (!PtInRect(&rcAutour, pt)) return {};
    if (pcl->nReglage(PROP_ATTGRIP) && pt.x >= rc.right - POIGNEE && pt.y >= rc.bottom - POIGNEE) return {1, 1};
    const auto nCote = [](LONG n, LONG nDebut, LONG nFin) {
        return n < nDebut + DEDANS ? -1 : n >= nFin - DEDANS ? 1 : 0;
    };
    return {nCote(pt.x, rc.left, rc.right), nCote(pt.y, rc.top, rc.bottom)};
}

BOOL CVueTest::OnSetCursor(CWnd* pclFenetre, UINT nZone, UINT nMessage)
{
    POINT pt;
    ::GetCursorPos(&pt);
    ScreenToClient(&pt);
    const POINT ptBord = GetBord(pt);
    const CObjetVivant* pcl = pGetSousSouris(pt);
    const int nPropre = pcl ? pcl->nProp(PROP_CURSEURSOURIS) : 0;
    if (ptBord == POINT{} && nPropre <= 0) return CVueExecution::OnSetCursor(pclFenetre, nZone, nMessage);
    const UINT nCurseur = ptBord == POINT{}      ? static_cast<UINT>(nPropre)
                          : !ptBord.x            ? IDC_SIZENS
                          : !ptBord.y            ? IDC_SIZEWE
                          : ptBord.x == ptBord.y ? IDC_SIZENWSE
                                                 : IDC_SIZENESW;
    ::SetCursor(::LoadCursorW(nullptr, MAKEINTRESOURCEW(nCurseur)));
    return TRUE;
}

// As far as the window lets it.
void CVueTest::Dimensionne(SIZE taille)
{
    const CObjetVivant& cl = *CObjetVivant::pDepuis(pGetFenetre());
    const RECT rcMarges = pGetFenetre()->GetMargesCadre();
    pGetEdition()->FixeTailleFenetre(
        {std::max<LONG>(1, nDansLimites(cl, false, taille.cx) - rcMarges.left - rcMarges.right),
         std::max<LONG>(1, nDansLimites(cl, true, taille.cy) - rcMarges.top - rcMarges.bottom)});
}

// The edge follows the mouse, the opposite one stays. There is always enough left to take hold of.
void CVueTest::Etire(POINT pt)
{
    const auto& [ptBord, ptDebut, rc] = *m_stEtire;
    Dimensionne({std::max<LONG>(::GetSystemMetrics(SM_CXMIN), rc.nLargeur() + ptBord.x * (pt.x - ptDebut.x)),
                 std::max<LONG>(::GetSystemMetrics(SM_CYMIN), rc.nHauteur() + ptBord.y * (pt.y - ptDebut.y))});
    const SIZE taille = pGetFenetre()->GetTaille();
    ::SetWindowPos(pGetFenetre()->hGetFenetre(), nullptr, ptBord.x < 0 ? rc.right - taille.cx : rc.left,
                   ptBord.y < 0 ? rc.bottom - taille.cy : rc.top, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// To the whole work area, or back to its place.
void CVueTest::Agrandit()
{
    CFrameWnd& clCadre = *GetParentFrame();
    RECT rc;
    if (m_tailleAvant != SIZE{}) {
        Dimensionne(std::exchange(m_tailleAvant, {}));
        if (!clCadre.IsZoomed())
            clCadre.SetWindowPos(nullptr, m_ptAvant.x, m_ptAvant.y, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
        return SuitTaille();
    }
    WINDOWPLACEMENT stPlace;
    clCadre.GetWindowPlacement(&stPlace);
    m_ptAvant = {stPlace.rcNormalPosition.left, stPlace.rcNormalPosition.top};
    m_tailleAvant = pGetFenetre()->GetTaille();
    clCadre.GetParent()->GetClientRect(&rc);
    if (!clCadre.IsZoomed()) clCadre.MoveWindow(&rc);
    GetClientRect(&rc);
    OnSize(SIZE_RESTORED, rc.right, rc.bottom);
    Invalidate();
}

// The frame around the window follows it, as far as there is room.
void CVueTest::SuitTaille()
{
    if (pGetFenetre()->GetTaille() == GetTotalSize()) return;
    SetScrollSizes(MM_TEXT, pGetFenetre()->GetTaille());
    if (m_tailleAvant == SIZE{} && !GetParentFrame()->IsZoomed()) {
        ResizeParentToFit(FALSE);
        GetParentFrame()->ActivateFrame();
    }
    RECT rc;
    GetClientRect(&rc);
    OnSize(SIZE_RESTORED, rc.right, rc.bottom);
    Invalidate();
}

// A maximised window goes on filling the view.
void CVueTest::OnSize(UINT nType, int cx, int cy)
{
    if (m_tailleAvant != SIZE{}) Dimensionne({cx, cy});
    if (pGetFenetre() && pGetFenetre()->GetTaille() != GetTotalSize())
        SetScrollSizes(MM_TEXT, pGetFenetre()->GetTaille());
    CVueExecution::OnSize(nType, cx, cy);
}

// ---- Clicks ---------------------------------------------------------------------------------------------------------

namespace {
constexpr POINT NULLE_PART{-30000, -30000};
POINT s_ptAppui = NULLE_PART; // where the mouse went down, on the screen: a click ends there

// The mouse is let go.
bool bFinitClic(POINT ptEcran) { return !bTire(std::exchange(s_ptAppui, NULLE_PART), ptEcran); }

const CEBase* pGetElement(const CObjetFenetre* pclSource, const IObjetVivant& cl)
{
    return pclSource ? pGetElementDe(*pclSource, cl) : nullptr;
}

stACTIONCLIC stGetAction(const CObjetFenetre* pclSource, const IObjetVivant& cl)
{
    const CEBase* pclElement = pGetElement(pclSource, cl);
    CAny clAction;
    if (!pclElement || !pclElement->LitPropElement(PROP_ATTACTIONCLIC, clAction)) return {};
    return stLitAction(clAction);
}

bool bDansBarre(const CObjetVivant& clOption) { return clOption.nReglage(PROP_ATTOPTIONDANSACTIONBAR) != 0; }

// The number of each option is its place in the list, from 1, behind that.
HMENU hCreeMenu(const IObjetVivant& clParent, std::vector<const CObjetVivant*>& tabOptions, bool bSuiteBarre = false,
                int nAvant = 0)
{
    const HMENU hMenu = CreatePopupMenu();
    const CFenetreVivante* pclFenetre = CObjetVivant::pDepuis(&clParent)->pGetFenetreVivante();
    const UINT nDessin = pclFenetre && pclFenetre->nGetPlateforme() ? MFT_STRING : MFT_OWNERDRAW; // phones do it
    for (int i = 0; auto* pcl = CObjetVivant::pDepuis(clParent.pGet(eListeVivante::ITEMS, i)); ++i) {
        if (!pcl->bVisible() || (bSuiteBarre && bDansBarre(*pcl))) continue;
        tabOptions.push_back(pcl);
        const CXYString sLibelle = pcl->sProp(PROP_LIBELLE);
        MENUITEMINFOW st{};
        st.fMask = MIIM_FTYPE | MIIM_STATE | MIIM_ID | MIIM_SUBMENU | MIIM_DATA | MIIM_STRING;
        st.fType = nDessin | (pcl->nReglage(PROP_ATTMENUSEPARATEUR) ? MFT_SEPARATOR : 0);
        st.fState = (pcl->nProp(PROP_ETAT) ? MFS_GRAYED : 0) | (pcl->nReglage(PROP_ATTMENUCOCHE) ? MFS_CHECKED : 0);
        st.wID = static_cast<UINT>(nAvant) + static_cast<UINT>(tabOptions.size());
        st.hSubMenu = pcl->nNb(eListeVivante::ITEMS) ? hCreeMenu(*pcl, tabOptions, false, nAvant) : nullptr;
        st.dwItemData = reinterpret_cast<ULONG_PTR>(pcl);
        st.dwTypeData = const_cast<LPWSTR>(sLibelle.sGetChaine());
        InsertMenuItemW(hMenu, ~0u, TRUE, &st);
    }
    return hMenu;
}

const CObjetVivant* pOptionNumero(const std::vector<const CObjetVivant*>& tabOptions, int n)
{
    return n > 0 && n <= std::ssize(tabOptions) ? tabOptions[static_cast<std::size_t>(n - 1)] : nullptr;
}

// The option that was chosen, once fOuvre has shown the menu; null without one.
template <class F>
const IObjetVivant* pChoisitOption(const IObjetVivant& clMenu, bool bSuiteBarre, const F& fOuvre)
{
    std::vector<const CObjetVivant*> tabOptions;
    const HMENU hMenu = hCreeMenu(clMenu, tabOptions, bSuiteBarre);
    const int n = tabOptions.empty() ? 0 : fOuvre(hMenu);
    DestroyMenu(hMenu);
    return pOptionNumero(tabOptions, n);
}

// On a phone it stays on the screen, and no key leads there.
const IObjetVivant* pChoisitOption(const IObjetVivant& clMenu, const RECT& rc, HWND hwnd, bool bSuiteBarre = false)
{
    const UINT nOptions = TPM_RETURNCMD | (bSuiteBarre ? TPM_RIGHTALIGN | TPM_SANSLETTRES : TPM_LEFTALIGN);
    const LONG x = bSuiteBarre ? rc.right : rc.left;
    return pChoisitOption(clMenu, bSuiteBarre, [=](HMENU hMenu) {
        return ::TrackPopupMenu(hMenu, nOptions, x, rc.bottom, 0, hwnd, nullptr);
    });
}

// What a phone's action bar has there, or its part below the window: a button at its end, a view, an option of the
// window's menu, or the button that opens the others.
stZONEVIVANTE stGetZoneBarre(const IFenetreVivante& clFenetre, POINT pt, RECT& rc)
{
    const CObjetVivant& clBarre = *CObjetVivant::pDepuis(clFenetre.pGetActionBar());
    const RECT rcBarre = clBarre.GetRect();
    const POINT ptBarre{pt.x - rcBarre.left, pt.y - rcBarre.top};
    RECT rcBas;
    const bool bBas = clFenetre.bGetRectZone(ZONE_OPTIONBARRE, -1, rcBas) && PtInRect(&rcBas, ptBarre);
    if (!clFenetre.nGetPlateforme() || (!bBas && !PtInRect(&rcBarre, pt))) return {};
    const stZONEVIVANTE st = clBarre.stZoneSousPoint(ptBarre);
    if (!clBarre.bGetRectZone(st.nZone, st.nIndice, rc)) return {};
    OffsetRect(&rc, rcBarre.left, rcBarre.top);
    return st;
}

// Who renames a window saves it later: until then, its file and those who open it keep the former name.
CXYString sCheminParFichier(CProjetHote& clProjet, const CXYString& sFenetre)
{
    for (const CXYString& s : clProjet.tabGetElements(FENETRE_NORMALE)) {
        const CXYString sChemin = clProjet.sGetCheminElement(s);
        CCheminLong clNom(sChemin);
        clNom.GardeNomSansExtension();
        if (_wcsicmp(clNom.pszGetTexte(), sFenetre.sGetChaine()) == 0) return sChemin;
    }
    return {};
}

CXYString sGetCheminFenetre(const CXYString& sFenetre)
{
    CProjetHote* pclProjet = sFenetre.bEstVide() ? nullptr : pGetProjet();
    const CXYString sChemin = pclProjet ? pclProjet->sGetCheminElement(sFenetre) : CXYString();
    return pclProjet && sChemin.bEstVide() ? sCheminParFichier(*pclProjet, sFenetre) : sChemin;
}

// Beside this one.
bool bLance(const CDocTest& clDoc, const CXYString& sFenetre)
{
    const CXYString sChemin = sGetCheminFenetre(sFenetre);
    return !sChemin.bEstVide() && (clDoc.m_pclTests->nLanceElement(sChemin, 0, 0), true);
}

// Of its own, because it stands in something greyed, or as a conditional format greys or hides it.
bool bInactif(const IObjetVivant& cl)
{
    const CObjetVivant& clVivant = *CObjetVivant::pDepuis(&cl);
    const stLOOKSREGLES stRegles = stGetLooksRegles(clVivant);
    return clVivant.nProp(PROP_ETAT) || clVivant.bGrise() || stRegles.bGrise || stRegles.bCache;
}

// No code runs, but for the actions that need none. False without one.
bool bFaitAction(CVueTest& clVue, const IObjetVivant* pcl, const CObjetFenetre* pclSource)
{
    if (!pcl || bInactif(*pcl)) return false;
    const stACTIONCLIC st = stGetAction(pclSource, *pcl);
    if (st.nAction == CLIC_FERMEFENETRE) clVue.GetParentFrame()->PostMessage(WM_CLOSE);
    auto& clDoc = *static_cast<CDocTest*>(clVue.GetDocument());
    return st.nAction == CLIC_FERMEFENETRE || (st.nAction == CLIC_OUVREFENETRE && bLance(clDoc, st.sElement.c_str())) ||
           (st.nAction == CLIC_CHANGEINTERNE && clVue.bChangeInterne(st.sChamp.c_str(), st.sElement.c_str())) ||
           (pclSource == clDoc.clGetSource().pclGet() && pcl->nGetType() == TYPE_BOUTON &&
            clDoc.bExecute(*pcl, EVENEMENT_CLIC));
}

void FaitAction(CVueTest& clVue, const IObjetVivant* pcl)
{
    bFaitAction(clVue, pcl, static_cast<CDocTest*>(clVue.GetDocument())->clGetSource().pclGet());
}

// The option of a menu, or of what it unfolds, that has this shortcut.
const IObjetVivant* pOptionRaccourci(const CObjetFenetre* pclSource, const IObjetVivant& clMenu, int nRaccourci)
{
    for (int i = 0; const IObjetVivant* pcl = clMenu.pGet(eListeVivante::ITEMS, i); ++i) {
        if (!CObjetVivant::pDepuis(pcl)->bVisible()) continue;
        const CEBase* pclElement = pGetElement(pclSource, *pcl);
        if (pclElement && pclElement->nLitProp(PROP_ATTLETTREAPPEL) == nRaccourci) return pcl;
        if (const IObjetVivant* pclDedans = pOptionRaccourci(pclSource, *pcl, nRaccourci)) return pclDedans;
    }
    return nullptr;
}

// That "&" marks in its caption.
bool bSaLettre(const IObjetVivant& cl, UINT nLettre)
{
    const std::u16string s = CObjetVivant::pDepuis(&cl)->sProp(PROP_LIBELLE).sGetChaine();
    const std::size_t n = s.find(u'&');
    return n != s.npos && n + 1 < s.size() && bMemeNom(s.substr(n + 1, 1).c_str(), std::u16string(1, nLettre).c_str());
}

// The option, or the pane that can be opened, of that letter; -1 without one.
int nPartieLettre(const IObjetVivant& cl, eListeVivante eListe, UINT nLettre)
{
    for (int i = 0; const IObjetVivant* pcl = cl.pGet(eListe, i); ++i)
        if (bSaLettre(*pcl, nLettre) &&
            (eListe != eListeVivante::VOLETS || bVoletOuvrable(*CObjetVivant::pDepuis(&cl), i)))
            return i;
    return -1;
}

// The button in sight that a key runs: its own, that of its caption, or the one that its role has.
const IObjetVivant* pBoutonTouche(const CObjetFenetre* pclSource, const IObjetVivant& clConteneur, int nTouche)
{
    constexpr int ROLE_VALIDATION = 1, ROLE_ABANDON = 3, ROLE_AIDE = 4;
    const IObjetVivant* pclTrouve = nullptr;
    PourEnfants(clConteneur, false, [&](const IObjetVivant& cl) {
        if (pclTrouve || !CObjetVivant::pDepuis(&cl)->bVisible()) return;
        const CEBase* pclElement = cl.nGetType() == TYPE_BOUTON ? pGetElement(pclSource, cl) : nullptr;
        if (!pclElement) return void(pclTrouve = pBoutonTouche(pclSource, cl, nTouche));
        const int nSienne = pclElement->nLitProp(PROP_ATTLETTREAPPEL), nRole = pclElement->nLitProp(PROP_ATTTYPEBOUTON);
        const bool bLettre = nSienne == RACCOURCI_LIBELLE && (nTouche & ~RACCOURCI_TOUCHE) == RACCOURCI_ALT;
        if (nSienne == nTouche || (bLettre && bSaLettre(cl, nTouche & RACCOURCI_TOUCHE)) ||
            (nTouche == VK_RETURN && nRole == ROLE_VALIDATION) || (nTouche == VK_ESCAPE && nRole == ROLE_ABANDON) ||
            (nTouche == VK_F1 && nRole == ROLE_AIDE))
            pclTrouve = &cl;
    });
    return pclTrouve;
}

IObjetVivant* pNomme(const IObjetVivant& clConteneur, const CXYString& sNom)
{
    IObjetVivant* pclTrouve = nullptr;
    PourEnfants(clConteneur, true, [&](IObjetVivant& cl) {
        if (!pclTrouve) pclTrouve = bMemeNom(cl.sGetNom(), sNom) ? &cl : pNomme(cl, sNom);
    });
    return pclTrouve;
}

const IObjetVivant* pMenuNomme(const IFenetreVivante& clFenetre, const CXYString& sNom)
{
    for (int i = 0; !sNom.bEstVide() && i < clFenetre.nGetNbMenusContextuels(); ++i)
        if (const IObjetVivant* pcl = clFenetre.pGetMenuContextuel(i); bMemeNom(pcl->sGetNom(), sNom)) return pcl;
    return nullptr;
}

struct stMENU
{
    const IObjetVivant* pcl = nullptr;
    const CObjetFenetre* pclSource = nullptr; // of the window that has it
};

// That of the control at a point, or else of what it stands in; null without one.
stMENU stGetMenuContextuel(const IFenetreVivante& clFenetre, const CObjetFenetre* pclSource, POINT pt)
{
    const IObjetVivant* pcl = pGetSousPoint(clFenetre, pt);
    if (const stINTERNE st = pcl ? stGetInterne(*pcl, pt) : stINTERNE(); st.pclFenetre)
        if (const stMENU stMenu =
                stGetMenuContextuel(*st.pclFenetre, st.pclSource, {pt.x - st.ptCoin.x, pt.y - st.ptCoin.y});
            stMenu.pcl)
            return stMenu;
    CXYString sMenu;
    for (const CEBase* pclElement = pcl ? pGetElement(pclSource, *pcl) : nullptr; pclElement && sMenu.bEstVide();
         pclElement = pclElement->pGetParentBase())
        sMenu = pclElement->sLitProp(PROP_ATTMENUCONTEXTUEL);
    if (sMenu.bEstVide() && pclSource) sMenu = pclSource->pGetFenetre()->sLitProp(PROP_ATTMENUCONTEXTUEL);
    return {pMenuNomme(clFenetre, sMenu), pclSource};
}

// Combos may unfold a window, and so may the arrow of a button, or else a menu. False: the control itself was clicked.
bool bDeroule(CVueTest& clVue, const stTOUCHE& stTouche, const CObjetFenetre* pclSource, POINT pt)
{
    constexpr int SEPAREE = 2;
    const IObjetVivant* pcl = stTouche.pcl;
    const CObjetVivant* pclChamp = pcl && !bInactif(*pcl) ? CObjetVivant::pDepuis(pcl) : nullptr;
    const bool bBouton = pclChamp && pcl->nGetType() == TYPE_BOUTON;
    const int nMode = bBouton ? pclChamp->nReglage(PROP_ATTMODEBOUTONFLECHE) : 0;
    const CEBase* pclElement =
        nMode || (pclChamp && pcl->nGetType() == TYPE_COMBO) ? pGetElement(pclSource, *pcl) : nullptr;
    if (!pclElement) return false;
    RECT rc = pclChamp->GetRect();
    OffsetRect(&rc, pt.x - stTouche.pt.x, pt.y - stTouche.pt.y); // the control of its row
    if (nMode == SEPAREE && pclChamp->stZoneSousPoint({pt.x - rc.left, pt.y - rc.top}).nZone != ZONE_BOUTON)
        return false;
    const HWND hFenetre = static_cast<CDocTest*>(clVue.GetDocument())->pGetFenetre()->hGetFenetre();
    ::MapWindowPoints(hFenetre, nullptr, reinterpret_cast<POINT*>(&rc), 2);
    const CXYString sMenu = bBouton ? pclElement->sLitProp(PROP_ATTMENUPOPUPFLECHE) : CXYString();
    if (const IObjetVivant* pclMenu = pMenuNomme(*pclChamp->pGetFenetreVivante(), sMenu))
        return bFaitAction(clVue, pChoisitOption(*pclMenu, rc, clVue.m_hWnd), pclSource), true;
    return clVue.bOuvreSous(pclElement->sLitProp(PROP_ATTFENETREPOPUP), rc) || nMode == SEPAREE;
}
} // namespace

void CVueTest::DecompteValidation()
{
    constexpr UINT SECONDE = 1000;
    const CObjetFenetre* pclSource = static_cast<CDocTest*>(GetDocument())->clGetSource().pclGet();
    const CEFenetre* pclElement = pclSource ? pclSource->pGetFenetre() : nullptr;
    const int nDelai = pclElement ? pclElement->nLitProp(PROP_ATTVALIDEAUTO) : 0;
    IObjetVivant* pcl = nDelai > 0 ? pNomme(*pGetFenetre(), pclElement->sLitProp(PROP_ATTBTNVALIDEAUTO)) : nullptr;
    if (!pcl) return;
    if (m_nSecondes == 0) { // the run begins
        m_nSecondes = nDelai + 1;
        SetTimer(TIMER_VALIDATION, SECONDE);
    }
    --m_nSecondes;
    if (pclElement->nLitProp(PROP_ATTLIBVALIDEAUTO)) {
        pcl->FixeReglage(PROP_ATTVALIDEAUTO, m_nSecondes);
        pGetFenetre()->Rafraichit();
    }
    if (m_nSecondes > 0) return;
    KillTimer(TIMER_VALIDATION);
    FaitAction(*this, pcl);
}

template <class F>
bool CVueTest::bOuvreMenu(const F& bChoisie)
{
    const IObjetVivant* pclMenu = pGetFenetre()->pGetMenu();
    int nMenu = -1;
    std::vector<RECT> tabTitres;
    for (int i = 0; const IObjetVivant* pcl = pclMenu ? pclMenu->pGet(eListeVivante::ITEMS, i) : nullptr; ++i) {
        const RECT rc = GetZoneCadre(HTMENU, i);
        if (nMenu < 0 && !IsRectEmpty(&rc) && bChoisie(*pcl, rc)) nMenu = i;
        tabTitres.push_back(CObjetVivant::pDepuis(pcl)->nNb(eListeVivante::ITEMS) && !bInactif(*pcl) ? rc : RECT{});
    }
    if (nMenu < 0) return false;
    const IObjetVivant* pclChoisie = pclMenu->pGet(eListeVivante::ITEMS, nMenu);
    if (!IsRectEmpty(&tabTitres[static_cast<std::size_t>(nMenu)]))
        while (nMenu >= 0) {
            IObjetVivant& clOuvert = *pclMenu->pGet(eListeVivante::ITEMS, nMenu);
            const auto Montre = [&](bool bOuvert) {
                clOuvert.FixeEtatDessin(bOuvert || m_stSurvole.clChamp.pclGet() == &clOuvert);
                pGetFenetre()->Rafraichit();
            };
            Montre(true);
            const int nOuvert = std::exchange(nMenu, -1);
            pclChoisie = pChoisitOption(clOuvert, false, [&](HMENU hMenu) {
                return nCommandeMenuBarre(hMenu, m_hWnd, tabTitres, nMenu = nOuvert);
            });
            Montre(false);
        }
    FaitAction(*this, pclChoisie);
    return true;
}

// Menus have the looks that were chosen for them.
LRESULT CVueTest::OnMesureOption(WPARAM, LPARAM lParam)
{
    auto& st = *reinterpret_cast<MEASUREITEMSTRUCT*>(lParam);
    SIZE taille{};
    reinterpret_cast<const CObjetVivant*>(st.itemData)->bGetTailleContenu(taille);
    st.itemWidth = static_cast<UINT>(taille.cx);
    st.itemHeight = static_cast<UINT>(taille.cy);
    return TRUE;
}

LRESULT CVueTest::OnDessineOption(WPARAM, LPARAM lParam)
{
    const auto& st = *reinterpret_cast<const DRAWITEMSTRUCT*>(lParam);
    auto& clOption = *reinterpret_cast<CObjetVivant*>(st.itemData);
    FillRect(st.hDC, &st.rcItem, GetSysColorBrush(COLOR_MENU)); // looks without background lie on it
    clOption.FixeEtatDessin(st.itemState & ODS_SELECTED ? 1 : 0);
    DessineVivant(clOption, st.hDC, st.rcItem, false);
    clOption.FixeEtatDessin(0);
    return TRUE;
}

void CVueTest::OnMenuSelect(UINT nOption, UINT, HMENU hMenu)
{
    MENUITEMINFOW st{};
    st.fMask = MIIM_DATA;
    const bool bOption = hMenu && GetMenuItemInfoW(hMenu, nOption, FALSE, &st);
    MontreMessage(bOption ? reinterpret_cast<const CObjetVivant*>(st.dwItemData) : nullptr);
}

// Once the message is over: the view goes with its frame. Who asks again won't wait for the animation.
void CVueTest::Ferme()
{
    if (m_clAnimation.bEnCours() || !bAnime(false)) GetParentFrame()->PostMessage(WM_CLOSE);
}

BOOL CVueTest::PreTranslateMessage(MSG* pMsg)
{
    const bool bTouche = pMsg->message == WM_KEYDOWN || pMsg->message == WM_SYSKEYDOWN;
    if (const auto [pclFenetre, pclSource] = stGetDevant(); bTouche && pclFenetre) {
        int nRaccourci = static_cast<int>(pMsg->wParam);
        if (::GetKeyState(VK_CONTROL) < 0) nRaccourci |= RACCOURCI_CTRL;
        if (::GetKeyState(VK_SHIFT) < 0) nRaccourci |= RACCOURCI_SHIFT;
        if (::GetKeyState(VK_MENU) < 0) nRaccourci |= RACCOURCI_ALT;
        const IObjetVivant* pclMenu = pclFenetre->pGetMenu();
        if (const IObjetVivant* pclOption = pclMenu ? pOptionRaccourci(pclSource, *pclMenu, nRaccourci) : nullptr)
            return bFaitDevant(pclOption, pclSource), TRUE;
        const IObjetVivant* pclFocus = m_pclDessus ? nullptr : m_stFocus.clChamp.pclGet();
        const bool bPresse =
            pclFocus && pclFocus->nGetType() == TYPE_BOUTON && (nRaccourci == VK_SPACE || nRaccourci == VK_RETURN);
        if (bFaitDevant(bPresse ? pclFocus : pBoutonTouche(pclSource, *pclFenetre, nRaccourci), pclSource)) return TRUE;
        if (!m_pclDessus && (nRaccourci & ~RACCOURCI_TOUCHE) == RACCOURCI_ALT &&
            bVaALaLettre(nRaccourci & RACCOURCI_TOUCHE))
            return TRUE;
        const CObjetVivant* pclAide = nRaccourci == VK_F1 ? CObjetVivant::pDepuis(pclFocus) : nullptr;
        if (const CXYString sAide = pclAide ? pclAide->sReglage(PROP_ATTTEXTEFENAIDE) : CXYString(); !sAide.bEstVide())
            return ::MessageBoxW(m_hWnd, sAide, pclAide->sReglage(PROP_ATTTITREFENAIDE), MB_OK | MB_ICONINFORMATION),
                   TRUE;
    }
    return CVueExecution::PreTranslateMessage(pMsg);
}

static void DefileTexte(IObjetVivant& clSaisie, UINT nTouche)
{
    constexpr int LIGNE = 20;
    CAscenseurVivant clBarre(clSaisie, true);
    const int n = clBarre.nGetPosition(), nPage = clBarre.nGetPage();
    const std::pair<UINT, int> tabPositions[] = {{VK_UP, n - LIGNE},    {VK_DOWN, n + LIGNE},
                                                 {VK_PRIOR, n - nPage}, {VK_NEXT, n + nPage},
                                                 {VK_HOME, 0},          {VK_END, clBarre.nGetMax()}};
    for (const auto& [nSienne, nPosition] : tabPositions)
        if (nSienne == nTouche) clBarre.FixePosition(nPosition);
}

void CVueTest::OnKeyDown(UINT nTouche, UINT, UINT)
{
    if (nTouche == VK_TAB && !m_pclDessus) AvanceFocus(::GetKeyState(VK_SHIFT) < 0);
    if (m_stFocus && m_stFocus.clChamp->nGetType() == TYPE_SAISIE && !m_pclDessus) {
        DefileTexte(*m_stFocus.clChamp, nTouche);
        pGetFenetre()->Rafraichit();
    }
    if (nTouche != VK_ESCAPE) return;
    if (m_pclDessus)
        m_pclDessus.reset();
    else
        Ferme();
}

void CVueTest::OnSysChar(UINT nLettre, UINT, UINT)
{
    const auto bSienne = [nLettre](const IObjetVivant& cl, const RECT&) { return bSaLettre(cl, nLettre); };
    if (m_pclDessus || !bOuvreMenu(bSienne)) Default();
}

// Three rows of a table at a time.
BOOL CVueTest::OnMouseWheel(UINT nFlags, short nDelta, POINT ptEcran)
{
    constexpr int PAS = 60;
    POINT pt = ptEcran;
    ScreenToClient(&pt);
    const bool bDefile =
        pGetEdition() && !m_pclDessus && pGetEdition()->bRoule(ptDansFenetre(pt), -nDelta * PAS / WHEEL_DELTA);
    return bDefile || CVueExecution::OnMouseWheel(nFlags, nDelta, ptEcran);
}

// ---- Windows that come over this one --------------------------------------------------------------------------------

struct CVueTest::stDESSUS
{
    ~stDESSUS()
    {
        clFenetre->DetruitFenetre(); // before the painters go
        Ecarte(-nEcarte);
    }

    // Moves what the window below holds, until this one goes.
    void Ecarte(LONG nDe)
    {
        if (!nDe) return;
        for (int i = 0; IObjetVivant* pcl = clDessous->pGet(eListeVivante::CHAMPS, i); i++)
            pcl->FixePosition({pcl->GetPosition().x + nDe, pcl->GetPosition().y});
        nEcarte += nDe;
        clDessous->Rafraichit();
    }

    CTReference<CObjetFenetre> clSource;
    CFenetresInternesExecution clInternes;
    CTReference<IFenetreVivante> clFenetre, clDessous;
    LONG nEcarte = 0;
    std::unique_ptr<CGalerieOuverte> pclGalerie; // null: a window of the project
    int nCote = 0;                               // where it came from: -1 the left edge, 1 the right one
    CWnd clBord;                                 // there, parts it from a window of the same colour
};

CVueTest::CVueTest() = default;
CVueTest::~CVueTest() = default;

void CVueTest::CliqueBout(bool bDroite)
{
    const int nAction = CObjetVivant::pDepuis(pGetFenetre()->pGetActionBar())
                            ->nReglage(bDroite ? PROP_ATTACTIONICONEACTIONBAR_DROITE : PROP_ATTACTIONICONEACTIONBAR);
    if (nAction == BOUTBARRE_RETOUR) Ferme();
    if (nAction == BOUTBARRE_FENETREGAUCHE || nAction == BOUTBARRE_FENETREDROITE)
        Coulisse(nAction == BOUTBARRE_FENETREDROITE);
}

// Below the action bar. It covers the window's controls, pushes them aside, or lies where they move away. A strip of
// the window stays in sight, where a finger ends it.
void CVueTest::Coulisse(bool bDroite)
{
    const auto& clSource = static_cast<CDocTest*>(GetDocument())->clGetSource();
    if (!clSource) return;
    const CEFenetre& clFenetre = *clSource->pGetFenetre();
    const HWND hwnd = pGetFenetre()->hGetFenetre();
    constexpr LONG LIBRE = 48;
    LONG nLargeur = 0;
    const bool bMontree = bMontreDessus(
        clFenetre.sLitProp(bDroite ? PROP_ATTFISWIPEMENUDROITE : PROP_ATTFISWIPEMENUGAUCHE), hwnd, [&](SIZE taille) {
            RECT rc;
            ::GetClientRect(hwnd, &rc);
            rc.top = CObjetVivant::pDepuis(pGetFenetre()->pGetActionBar())->GetRect().bottom;
            const LONG nChoisie =
                clFenetre.nLitProp(bDroite ? PROP_ATTLARGEURFISWIPEMENUDROITE : PROP_ATTLARGEURFISWIPEMENUGAUCHE);
            nLargeur = std::min(nChoisie > 0 ? nChoisie : taille.cx, std::max<LONG>(1, rc.nLargeur() - LIBRE));
            (bDroite ? rc.left : rc.right) = bDroite ? rc.right - nLargeur : rc.left + nLargeur;
            return rc;
        });
    constexpr int RECOUVREMENT = 0;
    if (!bMontree) return;
    m_pclDessus->nCote = bDroite ? 1 : -1;
    RECT rcBord;
    ::GetWindowRect(m_pclDessus->clFenetre->hGetFenetre(), &rcBord);
    ::MapWindowPoints(nullptr, hwnd, reinterpret_cast<POINT*>(&rcBord), 2);
    (bDroite ? rcBord.right : rcBord.left) = bDroite ? rcBord.left + 1 : rcBord.right - 1;
    m_pclDessus->clBord.CreateEx(0, AfxRegisterWndClass(0, nullptr, ::GetSysColorBrush(COLOR_BTNSHADOW)), nullptr,
                                 WS_CHILD | WS_VISIBLE, rcBord, CWnd::FromHandle(hwnd), 0);
    ::SetWindowPos(m_pclDessus->clBord.m_hWnd, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
    if (clFenetre.nLitProp(PROP_ATTMODESWIPEMENU) != RECOUVREMENT) m_pclDessus->Ecarte(bDroite ? -nLargeur : nLargeur);
}

bool CVueTest::bOuvreSous(const CXYString& sPopup, const RECT& rcChamp)
{
    return bMontreDessus(sPopup, m_hWnd, [&](SIZE taille) {
        RECT rc = rcChamp;
        ::MapWindowPoints(nullptr, m_hWnd, reinterpret_cast<POINT*>(&rc), 2);
        return RECT{rc.left, rc.bottom, rc.left + taille.cx, rc.bottom + taille.cy};
    });
}

bool CVueTest::bMontreDessus(const CXYString& sFenetre, HWND hwnd, const std::function<RECT(SIZE)>& fPlace)
{
    const int nLangue = static_cast<CDocTest*>(GetDocument())->nGetLangue();
    CTReference<CObjetFenetre> clSource = pOuvreObjetFenetreParNom(sFenetre, nLangue);
    if (const CXYString sChemin = clSource ? CXYString() : sGetCheminFenetre(sFenetre); !sChemin.bEstVide())
        if (IEditeurFenetre* pcl = clGetApplication().clGetModules().pGetEditeurFenetre(nTypeElementFichier(sChemin)))
            if ((clSource = pcl->pOuvreObjet({}, sChemin))) clSource->MontreLangue(nLangue);
    const CTReference<IFenetreVivante> clMontree = clSource ? clSource->pCreeObjetLangue(nLangue) : nullptr;
    if (!clMontree) return false;
    MetEnCours(*clMontree);
    return bMontreDessus(clMontree, clSource, hwnd, fPlace);
}

bool CVueTest::bMontreDessus(const CTReference<IFenetreVivante>& clMontree, const CTReference<CObjetFenetre>& clSource,
                             HWND hwnd, const std::function<RECT(SIZE)>& fPlace)
{
    auto pcl = std::make_unique<stDESSUS>();
    pcl->clSource = clSource;
    pcl->clFenetre = clMontree;
    pcl->clDessous = CTReference<IFenetreVivante>(pGetFenetre());
    clMontree->FixeModeSupport(hwnd != m_hWnd); // without a frame inside the window
    const RECT rc = fPlace(clMontree->GetTaille()), rcMarges = clMontree->GetMargesCadre();
    EtireFenetre(*clMontree,
                 {rc.nLargeur() - rcMarges.left - rcMarges.right, rc.nHauteur() - rcMarges.top - rcMarges.bottom});
    if (!clMontree->bCreeFenetre(hwnd, true)) return false;
    ::SetWindowPos(clMontree->hGetFenetre(), HWND_TOP, rc.left, rc.top, 0, 0, SWP_NOSIZE | SWP_NOACTIVATE);
    pcl->clInternes.Montre(*clMontree, clSource, static_cast<CDocTest*>(GetDocument())->nGetLangue());
    m_pclDessus = std::move(pcl);
    return true;
}

bool CVueTest::bOuvreGalerie(const stTOUCHE& stTouche)
{
    if (!CGalerieOuverte::bSOuvre(stTouche)) return false;
    auto pclGalerie = std::make_unique<CGalerieOuverte>(stTouche);
    const HWND hwnd = pGetFenetre()->hGetFenetre();
    const auto GetPlace = [=](SIZE) {
        RECT rc;
        ::GetClientRect(hwnd, &rc);
        return rc;
    };
    if (!bMontreDessus(pclGalerie->clGetFenetre(), nullptr, hwnd, GetPlace)) return false;
    pclGalerie->Montre(stTouche.tabRangees[0]);
    m_pclDessus->pclGalerie = std::move(pclGalerie);
    return true;
}

// From an edge of the screen inwards, a finger draws the window of that side over this one, and back.
bool CVueTest::bTireCoulissante(POINT ptEcran)
{
    constexpr LONG BORD = 24;
    if (m_pclDessus) {
        if (s_ptAppui == NULLE_PART || (ptEcran.x - s_ptAppui.x) * m_pclDessus->nCote < BORD) return false;
        s_ptAppui = NULLE_PART;
        ReleaseCapture();
        m_pclDessus.reset();
        return true;
    }
    const auto& clSource = static_cast<CDocTest*>(GetDocument())->clGetSource();
    if (!clSource || !pGetFenetre()->nGetPlateforme()) return false;
    RECT rc, rcVue;
    ::GetWindowRect(pGetFenetre()->hGetFenetre(), &rc);
    GetWindowRect(&rcVue);
    IntersectRect(&rc, &rc, &rcVue); // the rest is out of reach
    const bool bDroite = s_ptAppui.x >= rc.right - BORD;
    const LONG nTire = bDroite ? s_ptAppui.x - ptEcran.x : ptEcran.x - s_ptAppui.x;
    if (!PtInRect(&rc, s_ptAppui) || (!bDroite && s_ptAppui.x >= rc.left + BORD) || nTire < BORD ||
        !clSource->pGetFenetre()->nLitProp(bDroite ? PROP_ATTAVECGESTURESWIPEMENUDROITE
                                                   : PROP_ATTAVECGESTURESWIPEMENUGAUCHE))
        return false;
    s_ptAppui = NULLE_PART;
    pGetEdition()->Relache();
    ReleaseCapture();
    Coulisse(bDroite);
    return true;
}

CVueTest::stDEVANT CVueTest::stGetDevant() const
{
    if (m_pclDessus) return {m_pclDessus->clFenetre.pclGet(), m_pclDessus->clSource.pclGet()};
    return {pGetFenetre(), static_cast<CDocTest*>(GetDocument())->clGetSource().pclGet()};
}

// Of a window that lies over this one, a control that leads elsewhere ends it, and so does one that closes a popup.
bool CVueTest::bFaitDevant(const IObjetVivant* pcl, const CObjetFenetre* pclSource)
{
    const bool bPopup = m_pclDessus && ::GetParent(m_pclDessus->clFenetre->hGetFenetre()) == m_hWnd;
    const bool bFerme = pcl && bPopup && !bInactif(*pcl) && stGetAction(pclSource, *pcl).nAction == CLIC_FERMEFENETRE;
    if (!bFerme && !bFaitAction(*this, pcl, pclSource)) return false;
    m_pclDessus.reset();
    return true;
}

// Beside it, a click ends it.
bool CVueTest::bCliqueACote(POINT ptEcran)
{
    RECT rc;
    if (m_pclDessus) ::GetWindowRect(m_pclDessus->clFenetre->hGetFenetre(), &rc);
    if (!m_pclDessus || PtInRect(&rc, ptEcran)) return false;
    m_pclDessus.reset();
    return true;
}

// ---- The mouse ------------------------------------------------------------------------------------------------------

void CVueTest::OnLButtonDown(UINT nFlags, POINT pt)
{
    POINT ptEcran = pt;
    ClientToScreen(&ptEcran);
    if (bCliqueACote(ptEcran)) return;
    if (m_pclDessus) {
        s_ptAppui = ptEcran;
        if (::GetKeyState(VK_LBUTTON) < 0) SetCapture();
        return;
    }
    if (const POINT ptBord = GetBord(pt); ptBord != POINT{}) {
        m_stEtire = {ptBord, pt, GetCadre()};
        SetCapture();
        return;
    }
    if (const RECT rc = GetZoneCadre(HTCLOSE, -1); PtInRect(&rc, ptEcran)) return Ferme();
    if (const RECT rc = GetZoneCadre(HTMAXBUTTON, -1); PtInRect(&rc, ptEcran)) return Agrandit();
    if (bOuvreMenu([=](const IObjetVivant&, const RECT& rc) { return PtInRect(&rc, ptEcran) != FALSE; })) return;
    RECT rcBarre;
    const POINT ptFenetre = ptDansFenetre(pt);
    const stZONEVIVANTE stZone = stGetZoneBarre(*pGetFenetre(), ptFenetre, rcBarre);
    if (stZone.nZone == ZONE_BOUTON) return CliqueBout(stZone.nIndice == 1);
    if (stZone.nZone == ZONE_ITEM)
        return m_clInternes.ChangeVue(*pGetFenetre(), stZone.nIndice + 1,
                                      static_cast<CDocTest*>(GetDocument())->nGetLangue());
    if (stZone.nZone == ZONE_OPTIONBARRE || stZone.nZone == ZONE_SUITEMENU) {
        const IObjetVivant& clMenu = *pGetFenetre()->pGetMenu();
        ::MapWindowPoints(pGetFenetre()->hGetFenetre(), nullptr, reinterpret_cast<POINT*>(&rcBarre), 2);
        return FaitAction(*this, stZone.nZone == ZONE_OPTIONBARRE ? clMenu.pGet(eListeVivante::ITEMS, stZone.nIndice)
                                                                  : pChoisitOption(clMenu, rcBarre, m_hWnd, true));
    }
    s_ptAppui = ptEcran;
    PrendFocus(stGetEtat(ptFenetre, ETATDESSIN_FOCUS));
    MontreEtat(ptFenetre, true);
    pGetEdition()->Appuie(ptFenetre, (nFlags & (MK_CONTROL | MK_SHIFT)) != 0);
    m_clInternes.MontreVolets(*pGetFenetre(), pGetSousPoint(*pGetFenetre(), ptFenetre),
                              static_cast<CDocTest*>(GetDocument())->nGetLangue());
    if (::GetKeyState(VK_LBUTTON) < 0) SetCapture(); // a dockable panel keeps the mouse until it is let go
    SuitTaille();
}

bool CVueTest::bChangeInterne(const CXYString& sChamp, const CXYString& sInterne)
{
    return m_clInternes.bChange(*pGetFenetre(), sChamp, sInterne, static_cast<CDocTest*>(GetDocument())->nGetLangue());
}

// In the order of navigation, with what shown containers hold.
static void ListeNavigation(const IObjetVivant& clConteneur, std::vector<IObjetVivant*>& tab)
{
    std::vector<CObjetVivant*> tabEnfants;
    PourEnfants(clConteneur, false, [&](CObjetVivant& cl) {
        if (cl.bVisible()) tabEnfants.push_back(&cl);
    });
    const auto bNumero = [](const CObjetVivant* pcl) { return pcl->nProp(PROP_ORDRE) > 0; };
    std::ranges::stable_sort(tabEnfants, {}, [=](const CObjetVivant* pcl) {
        return bNumero(pcl) ? pcl->nProp(PROP_ORDRE) : std::numeric_limits<int>::max();
    });
    for (CObjetVivant* pcl : tabEnfants) {
        const bool bRangees = pcl->nGetType() == TYPE_ZONEREPETEE;
        if (bNumero(pcl) && !bMuet(*pcl) && !bInactif(*pcl) && (bRangees || !pcl->nNb(eListeVivante::CHAMPS)))
            tab.push_back(pcl);
        if (!bRangees) ListeNavigation(*pcl, tab);
    }
}

void CVueTest::AvanceFocus(bool bArriere)
{
    std::vector<IObjetVivant*> tab;
    ListeNavigation(*pGetFenetre(), tab);
    const auto bAtteint = [](const IObjetVivant* pcl) {
        return CObjetVivant::pDepuis(pcl)->nReglage(PROP_ATTTABSTOP) != 0;
    };
    if (std::ranges::any_of(tab, bAtteint)) // in older windows no control says so
        std::erase_if(tab, [=](const IObjetVivant* pcl) {
            return !bAtteint(pcl) && g_pclPasserelle->bProprieteExiste(pcl->nGetType(), PROP_ATTTABSTOP, false);
        });
    if (tab.empty()) return;
    if (bArriere) std::ranges::reverse(tab);
    const auto it = std::ranges::find(tab, m_stFocus.clChamp.pclGet());
    IObjetVivant* pcl = it == tab.end() || it + 1 == tab.end() ? tab.front() : it[1];
    PrendFocus({CTReference<IObjetVivant>(pcl), {}, ETATDESSIN_FOCUS});
}

bool CVueTest::bVaALaLettre(UINT nLettre)
{
    std::vector<IObjetVivant*> tab;
    ListeNavigation(*pGetFenetre(), tab);
    const auto it = std::ranges::find_if(tab, [=](const IObjetVivant* pcl) {
        return bSaLettre(*pcl, nLettre) || nPartieLettre(*pcl, eListeVivante::OPTIONS, nLettre) >= 0 ||
               nPartieLettre(*pcl, eListeVivante::VOLETS, nLettre) >= 0;
    });
    if (it == tab.end()) return false;
    if (const int nVolet = nPartieLettre(**it, eListeVivante::VOLETS, nLettre); nVolet >= 0)
        (*it)->bEcritPropriete(PROP_VALEUR, CAny(nVolet + 1));
    PrendFocus({CTReference<IObjetVivant>(*it), {}, ETATDESSIN_FOCUS});
    pGetFenetre()->Rafraichit();
    return true;
}

// A control that was clicked keeps its looks for the focus until another one is.
void CVueTest::PrendFocus(stETAT st)
{
    if (!st || st == m_stFocus || bInactif(*st.clChamp)) return;
    if (m_stFocus) m_stFocus.clChamp->FixeEtatDessin(0);
    if (st.clChamp.pclGet() == m_stSurvole.clChamp.pclGet()) m_stSurvole = {}; // comes again, above that
    m_stFocus = std::move(st);
    m_stFocus.Montre();
    MontreMessage(nullptr);
    pGetFenetre()->Rafraichit();
}

CVueTest::stETAT CVueTest::stGetEtat(POINT pt, int nEtat) const
{
    const CObjetFenetre* pclSource = nullptr;
    const stTOUCHE stTouche = stGetToucheDedans(*pGetFenetre(), pt, pclSource);
    stETAT st{CTReference<IObjetVivant>(stTouche.pcl), {}, nEtat};
    for (const int n : stTouche.tabRangees)
        st.sRangees += (st.sRangees.empty() ? u"" : u".") + std::u16string(sChaineFormatee(u"%d", n));
    return st;
}

void CVueTest::stETAT::Montre() const
{
    clChamp->FixeReglage(REGLAGE_RANGEEETAT, sRangees.empty() ? CAny() : CAny(sRangees.c_str()));
    clChamp->FixeEtatDessin(nEtat);
}

// Of the menu bar; null beside it.
static IObjetVivant* pGetOptionSousPoint(const IFenetreVivante& clFenetre, POINT pt)
{
    const RECT rcClient = clFenetre.GetRectClient();
    const stZONEVIVANTE st = clFenetre.stZoneSousPoint({pt.x + rcClient.left, pt.y + rcClient.top});
    return st.nZone == HTMENU ? clFenetre.pGetMenu()->pGet(eListeVivante::ITEMS, st.nIndice) : nullptr;
}

// Buttons and the pictures of knobs have looks of their own below the mouse, and while they are pressed; options of the
// menu bar below it. Others may have rules for it.
void CVueTest::MontreEtat(POINT pt, bool bAppuye)
{
    stETAT st = stGetEtat(pt, 1);
    if (IObjetVivant* pclOption = pGetOptionSousPoint(*pGetFenetre(), pt)) st.clChamp = CTReference(pclOption);
    const CObjetVivant* pcl = CObjetVivant::pDepuis(st.clChamp.pclGet());
    const bool bCurseur = pcl && pcl->nGetType() == TYPE_POTAR && !pcl->sProp(PROP_IMAGE).bEstVide();
    const bool bPresse = bCurseur || (pcl && pcl->nGetType() == TYPE_BOUTON);
    const bool bRepond = bPresse || (pcl && pcl->nGetType() == TYPE_OPTIONMENU);
    CAny clRegles;
    if (pcl && !bRepond) pcl->LitReglage(PROP_ATTMISEENFORMECONDITIONNEL, clRegles);
    if (bRepond ? bInactif(*pcl) : clRegles.bEstVide()) st = {};
    if (st && bAppuye && bPresse) st.nEtat = 2;
    if (st == m_stSurvole) return;
    if (m_stSurvole) m_stSurvole.clChamp->FixeEtatDessin(0);
    if (m_stFocus && m_stFocus.clChamp.pclGet() == m_stSurvole.clChamp.pclGet()) m_stFocus.Montre();
    m_stSurvole = std::move(st);
    if (m_stSurvole) m_stSurvole.Montre();
    pGetFenetre()->Rafraichit();
}

void CVueTest::OnMouseMove(UINT nFlags, POINT pt)
{
    if (m_stEtire && !(nFlags & MK_LBUTTON)) ReleaseCapture(); // let go over another program
    if (m_stEtire) return Etire(pt);
    POINT ptEcran = pt;
    ClientToScreen(&ptEcran);
    if (bTireCoulissante(ptEcran) || m_pclDessus) return;
    MontreEtat(ptDansFenetre(pt), (nFlags & MK_LBUTTON) != 0);
    MontreMessage(pGetSousSouris(pt, PROP_MESSAGE));
    if (nFlags & MK_LBUTTON)
        pGetEdition()->Bouge(ptDansFenetre(pt));
    else
        pGetEdition()->Survole(ptDansFenetre(pt));
    SetTimer(TIMER_SORTIE, 100);
}

// Nobody tells that the mouse has left.
void CVueTest::SuitSortie()
{
    POINT pt;
    ::GetCursorPos(&pt);
    if (const HWND hwnd = ::WindowFromPoint(pt); hwnd == m_hWnd || ::IsChild(m_hWnd, hwnd) || ::GetCapture()) return;
    KillTimer(TIMER_SORTIE);
    MontreEtat(NULLE_PART, false);
    MontreMessage(nullptr);
    pGetEdition()->Survole(NULLE_PART);
}

void CVueTest::MontreMessage(const CObjetVivant* pcl)
{
    const IObjetVivant* pclBarre = pGetFenetre()->pGetBarreMessage();
    CObjetVivant* pclCase = pclBarre ? CObjetVivant::pDepuis(pclBarre->pGet(eListeVivante::ITEMS, 0)) : nullptr;
    if (!pclCase) return;
    if (!m_sTexteCase) m_sTexteCase = pclCase->sProp(PROP_VALEURINITIALE);
    CXYString sTexte = *m_sTexteCase;
    const CObjetVivant* pclFocus = CObjetVivant::pDepuis(m_stFocus.clChamp.pclGet());
    for (const CObjetVivant* pclDit : {pclFocus, pcl}) // what is pointed at comes first
        if (const CXYString s = pclDit ? sGetTexteVu(*pclDit, PROP_MESSAGE) : CXYString(); !s.bEstVide()) sTexte = s;
    if (sTexte == pclCase->sProp(PROP_VALEURINITIALE)) return;
    pclCase->FixeReglage(PROP_VALEURINITIALE, sTexte);
    pGetFenetre()->Rafraichit();
}

void CVueTest::OnLButtonUp(UINT, POINT pt)
{
    if (m_stEtire) {
        Etire(pt);
        ReleaseCapture();
        return;
    }
    POINT ptEcran = pt;
    ClientToScreen(&ptEcran);
    const bool bClic = bFinitClic(ptEcran);
    if (const auto [pclFenetre, pclSource] = stGetDevant(); m_pclDessus) {
        ReleaseCapture();
        CGalerieOuverte* pclGalerie = m_pclDessus->pclGalerie.get();
        if (bClic && !pclGalerie) bFaitDevant(pGetSousPoint(*pclFenetre, ptDansFenetre(pt)), pclSource);
        if (bClic && pclGalerie && !pclGalerie->bClique(ptDansFenetre(pt))) m_pclDessus.reset();
        return;
    }
    pGetEdition()->Bouge(ptDansFenetre(pt));
    pGetEdition()->Relache();
    MontreEtat(ptDansFenetre(pt), false);
    SuitTaille();
    ReleaseCapture();
    if (!bClic) return;
    const POINT ptFenetre = ptDansFenetre(pt);
    const CObjetFenetre* pclSource = static_cast<CDocTest*>(GetDocument())->clGetSource().pclGet();
    const stTOUCHE st = stGetToucheDedans(*pGetFenetre(), ptFenetre, pclSource);
    if (bDeroule(*this, st, pclSource, ptFenetre)) return;
    static_cast<CDocTest*>(GetDocument())->SuitChoix(ptFenetre);
    if (!bOuvreGalerie(st)) bFaitAction(*this, st.pcl, pclSource);
}

bool CVueTest::bFaitPour(POINT pt, int nGeste)
{
    const CObjetFenetre* pclSource = static_cast<CDocTest*>(GetDocument())->clGetSource().pclGet();
    const IObjetVivant* pcl = stGetToucheDedans(*pGetFenetre(), ptDansFenetre(pt), pclSource).pcl;
    const CEBase* pclElement = pcl ? pGetElement(pclSource, *pcl) : nullptr;
    return pclElement && bFaitAction(*this, pNomme(*pGetFenetre(), pclElement->sLitProp(nGeste)), pclSource);
}

// The second click is one as well.
void CVueTest::OnLButtonDblClk(UINT nFlags, POINT pt)
{
    if (m_pclDessus || !bFaitPour(pt, PROP_DOUBLECLIC)) OnLButtonDown(nFlags, pt);
}

// It keeps the size that it has by then.
void CVueTest::OnCaptureChanged(CWnd*)
{
    if (!m_stEtire) return;
    m_stEtire.reset();
    m_tailleAvant = {};
    SuitTaille();
}

void CVueTest::OnContextMenu(CWnd*, POINT pt)
{
    if (bCliqueACote(pt)) return;
    POINT ptVue = pt;
    ScreenToClient(&ptVue);
    const POINT ptFenetre = ptDansFenetre(ptVue);
    const auto [pclFenetre, pclSource] = stGetDevant();
    const stMENU stMenu = stGetMenuContextuel(*pclFenetre, pclSource, ptFenetre);
    if (m_pclDessus) {
        const auto Ouvre = [=, this](HMENU hMenu) {
            return ::TrackPopupMenu(hMenu, TPM_RETURNCMD, pt.x, pt.y, 0, m_hWnd, nullptr);
        };
        if (stMenu.pcl) bFaitDevant(pChoisitOption(*stMenu.pcl, false, Ouvre), stMenu.pclSource);
        return;
    }
    std::vector<const CObjetVivant*> tabOptions;
    constexpr int nAvant = CEditionExecution::AVANT_OPTIONS;
    if (!stMenu.pcl && bFaitPour(ptVue, PROP_CLICDROIT)) return;
    const HMENU hMenu = stMenu.pcl ? hCreeMenu(*stMenu.pcl, tabOptions, false, nAvant) : CreatePopupMenu();
    const int nChoix = pGetEdition()->nOuvreMenu(hMenu, ptFenetre, pt);
    DestroyMenu(hMenu);
    bFaitAction(*this, pOptionNumero(tabOptions, nChoix - nAvant), stMenu.pclSource);
}
