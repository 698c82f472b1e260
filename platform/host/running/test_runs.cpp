/*
 * Opens windows of the project as test documents, in MDI frames of a private template, and closes
 * them again. A launcher comes in through nLance, which ends the former run and keeps the
 * launcher; the launches by name, project or path end in nOuvre, which reads the device from that
 * launcher. m_pclDoc is the current run and moves to another document as runs close. Annonce tells
 * the modules when running begins and ends. What must follow a close is posted, so that
 * ApresFermeture finds the state as it is then.
 */
#include "platform/host/running/test_runs.h"

#include "autres/commun_editeur/documents/document_host_interface.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "module/services/ed_module_target.h"
#include "objects/window/window_object.h"
#include "platform/host/application/application.h"
#include "platform/host/interface/application/editor_module.h"
#include "platform/host/running/running_inner_windows.h"
#include "platform/host/running/test_document.h"
#include "platform/host/running/test_view.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/window_opening.h"
#include "platform/live/objects/live_object_impl.h"

namespace {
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
    void LoadTemplate() override {} // frames have the main menu
};

// Who renames a window saves it later: until then, its file and those who open it keep the former name.
CXYString sCheminParFichier(CProjetHote& clProjet, const CXYString& sFenetre)
{
    // Compares file names without folder and extension, whatever their case: "Client" finds a file
    // named client.xyz. The first match wins, and without one the result is empty.
    for (const CXYString& s : clProjet.tabGetElements(FENETRE_NORMALE)) {
        const CXYString sChemin = clProjet.sGetCheminElement(s);
        CCheminLong clNom(sChemin);
        clNom.GardeNomSansExtension();
        if (_wcsicmp(clNom.pszGetTexte(), sFenetre.sGetChaine()) == 0) return sChemin;
    }
    return {};
}
} // namespace

CXYString sGetCheminFenetre(const CXYString& sFenetre)
{
    CProjetHote* pclProjet = sFenetre.bEstVide() ? nullptr : CApplicationHote::pGetProjet();
    const CXYString sChemin = pclProjet ? pclProjet->sGetCheminElement(sFenetre) : CXYString();
    // The name of the element goes first; file names are searched just when the project gives no
    // path for it.
    return pclProjet && sChemin.bEstVide() ? sCheminParFichier(*pclProjet, sFenetre) : sChemin;
}

CTestsHote::CTestsHote() : m_pclModele(std::make_unique<CModeleTest>()) {}
CTestsHote::~CTestsHote() = default;

bool CTestsHote::bModeProjet() { return CApplicationHote::pGetProjet() != nullptr; }

// The editor is told of the next run while it prepares it: the former one is over by then.
int CTestsHote::nLance(ILanceGo& clLance)
{
    // The launcher may be the one already kept, and ending the run calls into the modules. This
    // reference keeps it alive until it is stored again.
    const CTReference<ILanceGo> clGarde(&clLance);
    TermineTest();
    // Stored before the launch, since nOuvre takes the device from m_clLance.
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
    CProjetHote* pclProjet = CApplicationHote::pGetProjet();
    const CXYString sNom = pclProjet ? pclProjet->sGetPremiereFenetre() : CXYString();
    const CXYString sChemin = pclProjet ? pclProjet->sGetCheminElement(sNom) : CXYString();
    // A missing project gives an empty path too, so this one test covers both cases, and pclProjet
    // can't be null below.
    if (sChemin.bEstVide()) {
        AfxMessageBox(sTexteHote(TEXTESHELL_SANSPREMIERE).c_str(), MB_OK | MB_ICONINFORMATION);
        return;
    }
    const int nType = pclProjet->nGetTypeElement(sNom);
    const STInfoExplorateur stInfo{
        .pszNom = sNom, .dwType = static_cast<DWORD>(nType), .pclProjet = pclProjet, .pszNomPhysique = sChemin};
    for (const auto& pclModule : CApplicationHote::clGet().clGetModules().tabGetModules()) {
        IEdModuleTarget* pclCible = pclModule->pGetModule()->pGetInterfaceModule(VERSION_INTERFACE);
        IEdInterface* pclModele =
            pclCible ? pclCible->pGetInterfaceObjet(reinterpret_cast<void*>(static_cast<INT_PTR>(nType)), CHOSE_TYPE,
                                                    MODELE_DOCUMENT, nullptr)
                     : nullptr;
        // A module without a document template for this type is passed over. The first that has
        // one decides: the search stops there, even if it creates no launcher.
        if (!pclModele) continue;
        const auto clLance =
            CTReference<ILanceGo>::Adopte(static_cast<IEdDocTemplateObjet*>(pclModele)->pCreeLanceGoParInfo(stInfo));
        if (clLance) nLance(*clLance);
        return;
    }
}

bool CTestsHote::bLanceFenetre(const CXYString& sFenetre)
{
    const CXYString sChemin = sGetCheminFenetre(sFenetre);
    // True means that the name is known, even if nOuvre then fails. Nothing is ended here, so the
    // other windows go on running.
    if (!sChemin.bEstVide()) return nOuvre(sChemin), true;
    CApplicationHote::clGet().SetStatusText(sTexteHote(TEXTEHOTE_ELEMENTINCONNU, sFenetre.sGetChaine()).c_str());
    return false;
}

int CTestsHote::nLanceProjet(const IInfoGo& clInfo)
{
    CProjetHote* pclProjet = CApplicationHote::pGetProjet();
    // 0 without a project or when nothing was opened, 1 when the window runs.
    return pclProjet ? nLanceElement(pclProjet->sGetCheminElement(clInfo.pszGetNomElement()), 0, 0) : 0;
}

// It runs as the editor shows it.
int CTestsHote::nLanceElement(const CXYString& sChemin, DWORD, DWORD)
{
    // nOuvre opens the window by its path, so a changed document of that path has to be saved
    // first. If that fails, nothing is launched.
    for (IEdDocumentObjet* pcl : CApplicationHote::clGet().tabGardeModifications())
        if (bMemeChemin(pcl->pGetDocument()->GetPathName(), sChemin) && !pcl->bEnregistreSiModifie()) return 0;
    return nOuvre(sChemin);
}

CTReference<IInterfaceAddRefRelease> CTestsHote::pMontreInternes(IFenetreVivante& clFenetre, CObjetFenetre& clSource,
                                                                 int nLangue)
{
    // The inner windows belong to this counted object. The caller has to hold the reference for as
    // long as they should stay: they go with the last one.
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
    // Left where it is: a maximised frame, one that will be, and one that is neither centred nor
    // placed, whose position is then 0,0.
    if (clCadre.IsZoomed() || nMode >= OUVERTURE_MAXIMISEE || (!bCentree && pt == POINT{})) return;
    RECT rc, rcAutour;
    clCadre.GetWindowRect(&rc);
    clCadre.GetParent()->GetClientRect(&rcAutour);
    const bool bDansMere = nMode == OUVERTURE_MERE || nMode == OUVERTURE_CENTREMERE;
    // Without a parent document the whole work area serves instead. The parent's rectangle comes
    // in screen coordinates and is converted, because SetWindowPos below counts from the work
    // area.
    if (POSITION pos = bDansMere && pclMere ? pclMere->GetFirstViewPosition() : nullptr) {
        pclMere->GetNextView(pos)->GetParentFrame()->GetWindowRect(&rcAutour);
        clCadre.GetParent()->ScreenToClient(&rcAutour);
    }
    // Only the size of rc is used, so it may stay in screen coordinates. In an area 1000 wide, a
    // frame of 400 is centred at (0 + 1000 - 400) / 2 = 300; with a parent at 100, a window placed
    // at 20 goes to 120.
    const POINT ptPlace = bCentree ? POINT{(rcAutour.left + rcAutour.right - rc.nLargeur()) / 2,
                                           (rcAutour.top + rcAutour.bottom - rc.nHauteur()) / 2}
                                   : POINT{rcAutour.left + pt.x, rcAutour.top + pt.y};
    clCadre.SetWindowPos(nullptr, ptPlace.x, ptPlace.y, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
    clCadre.ActivateFrame(); // within the area
}

int CTestsHote::nOuvre(const CXYString& sChemin)
{
    if (CApplicationHote::pGetProjet()) CApplicationHote::clGet().SignaleBase(); // what the test would show is missing
    Annonce(true);
    // A window that runs already isn't opened twice: its document becomes the current one and its
    // frame comes to the front.
    for (POSITION pos = m_pclModele->GetFirstDocPosition(); pos;)
        if (auto* pcl = static_cast<CDocTest*>(m_pclModele->GetNextDoc(pos));
            bMemeNom(pcl->pGetFenetre()->sGetChemin(), sChemin))
            return Active(*(m_pclDoc = pcl)), 1;
    auto* pclDoc = static_cast<CDocTest*>(m_pclModele->CreateNewDocument());
    // Without a kept launcher, or with one that names no device, the document runs without a
    // device.
    const CTReference<IPlateforme> clAppareil = m_clLance ? m_clLance->clGetInfo().pGetObjet() : nullptr;
    if (clAppareil) pclDoc->FixeAppareil(*clAppareil, m_clLance->clGetInfo().dwGetValeur());
    if (!pclDoc->OnOpenDocument(sChemin)) { // which tells why
        // No frame or view exists yet that could close the document, so it is deleted by hand.
        delete pclDoc;
        Annonce(false);
        return 0;
    }
    pclDoc->SetTitle(sTexteHote(TEXTESHELL_TESTDE, pclDoc->pGetFenetre()->sGetNom().sGetChaine()).c_str());
    // If the frame fails, its view may already have been attached, and MFC deletes a document that
    // loses its last view. With the flag off, the delete below is the only one.
    const BOOL bAutoDelete = std::exchange(pclDoc->m_bAutoDelete, FALSE);
    CFrameWnd* pclCadre = m_pclModele->CreateNewFrame(pclDoc, nullptr);
    pclDoc->m_bAutoDelete = bAutoDelete;
    if (!pclCadre) {
        delete pclDoc;
        Annonce(false);
        return 0;
    }
    // The run that was current until now serves as the parent for the placement; it is null for
    // the first window.
    const CDocTest* pclMere = std::exchange(m_pclDoc, pclDoc);
    pclDoc->m_pclTests = this;
    m_pclModele->InitialUpdateFrame(pclCadre, pclDoc, TRUE);
    // After the first update, because that may still change the size which PlaceCadre measures.
    // Windows on a device aren't placed.
    if (const IFenetreVivante* pcl = pclDoc->pGetFenetre(); !pcl->nGetPlateforme())
        PlaceCadre(*pclCadre, *CObjetVivant::pDepuis(pcl), pclMere);
    return 1;
}

void CTestsHote::Annonce(bool bDebut)
{
    // Only a change is passed on: a second window that opens beside the first causes no second
    // notice. The flag changes before the calls, so a module that leads back here with the same
    // value stops at once.
    if (std::exchange(m_bAnnonce, bDebut) == bDebut) return;
    for (const auto& pclModule : CApplicationHote::clGet().clGetModules().tabGetModules())
        pclModule->pGetModule()->NotifieExecutionTest(bDebut);
}

void CTestsHote::TermineTest()
{
    // Closes before it announces the end. The messages posted by TestFerme arrive later and find
    // the flag already cleared, so the modules aren't told twice.
    AbandonneTest();
    Annonce(false);
}

// The loop depends on TestFerme, which moves m_pclDoc to a document that still runs, or to null
// after the last. A close that didn't lead there would repeat without end.
void CTestsHote::AbandonneTest()
{
    while (m_pclDoc) m_pclDoc->OnCloseDocument();
}

// Questions to the user wait until the frame is gone.
void CTestsHote::TestFerme(const CDocTest& clDoc)
{
    clDoc.GardeModifications();
    m_pclDoc = nullptr; // or the last that still runs
    // The closing document is still in the template's list and has to be skipped, or m_pclDoc
    // would point to it after its deletion.
    for (POSITION pos = m_pclModele->GetFirstDocPosition(); pos;)
        if (auto* pcl = static_cast<CDocTest*>(m_pclModele->GetNextDoc(pos)); pcl != &clDoc) m_pclDoc = pcl;
    if (const CWnd* pclFenetre = AfxGetMainWnd())
        ::PostMessageW(pclFenetre->m_hWnd, WM_HOTE_APPELLE, 0, reinterpret_cast<LPARAM>(&ApresFermeture));
}

void CTestsHote::ApresFermeture(WPARAM)
{
    // The message carries just the address of this static function, so the object is fetched from
    // the application.
    CTestsHote& clTests = CApplicationHote::clGet().clGetEnvironnement();
    // A new run may have started since the message was posted; then its frame is activated and
    // nothing is announced.
    if (!clTests.m_pclDoc) return clTests.Annonce(false);
    Active(*clTests.m_pclDoc);
}
