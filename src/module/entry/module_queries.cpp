// What the host asks the module object for by number.

#include "autres/commun_editeur/documents/deletion_guard.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "autres/commun_editeur/undo/command_objects.h"
#include "autres/commun_editeur/undo/played_macro.h"
#include "base/host/host_services.h"
#include "binding/model/live_data.h"
#include "checks/audit/project_audit.h"
#include "module/automation/pilot_recording.h"
#include "module/automation/window_pilot.h"
#include "module/automation/window_remote_commands.h"
#include "module/documentation/window_documentation_tree.h"
#include "module/entry/module_notices.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor_interface.h"
#include "module/interface/window_translation.h"
#include "module/services/module_state.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/automation/macro_recorder.h"
#include "templates/model/template_manager.h"
#include "view/document/test_run_changes.h"
#include "view/document/window_document.h"
#include "view/editview/template_document_factory.h"
#include "view/editview/window_view.h"
#include "view/frame/multi_view_frame.h"
#include "view/panes/device_preview_pane.h"
#include "view/ribbon/ribbon_manipulator.h"

#include <algorithm>

void* CEditFenetre::GetInterfaceParCode(int nCode)
{
    constexpr std::pair<int, eGENREFENETRE> s_tabCodes[] = {{1, GENRE_FENETRE},
                                                            {41, GENRE_FENETRE},
                                                            {53, GENRE_FENETREINTERNE},
                                                            {67, GENRE_MODELE},
                                                            {68, GENRE_MODELECHAMPS}};
    constexpr int CODE_TOUSHOTES = 41, GABARITS = 86;
    if (nCode == GABARITS) return static_cast<IGabaritManager*>(pGetGabaritManager());
    if (g_bHoteRestreint && nCode != CODE_TOUSHOTES) return nullptr;
    if (nCode == CODE_DOSSIERFENETRE) return pGetDossierFenetre();
    for (const auto& [nCodeGenre, eGenre] : s_tabCodes)
        if (nCodeGenre == nCode) return static_cast<IEditeurFenetre*>(m_tabEditeurs[eGenre].get());
    return nullptr;
}

void* CEditFenetre::pGetObjetParCode(int nCode)
{
    constexpr int FILTRES = 22, MANIPULATEUR_RUBAN = 24;
    if (nCode == MANIPULATEUR_RUBAN)
        return CTReference<IManipRubanEditeur>(new CManipRubanEditeur).pclDetache(); // with a reference for the caller
    if (nCode != FILTRES) return nullptr;
    if (!m_clFiltres) m_clFiltres = clCreeCompte<CFilterFoncManager>();
    return CTReference(m_clFiltres).pclDetache(); // with a reference for the caller
}

IPiloteEditeur* CEditFenetre::pCreePilotage(int)
{
    if (!m_tabModeles[GENRE_FENETRE]) return nullptr;
    static const CListeFoncUtil s_clFonctionnalites;
    std::vector<CDocKXTemplate*> tabModeles(m_tabModeles.begin(), m_tabModeles.end());
    if (CDocKXTemplate* pclGabarits = CDocGabTemplate::pGet()) tabModeles.push_back(pclGabarits);
    return clCreeCompte<CPilotageFenetre>(s_clFonctionnalites, tabModeles).pclDetache();
}

void CEditFenetre::AjouteElementsAuditStatique(ICollecteurAudit& clClient)
{
    if (g_bModeEditeur) AjouteControlesAudit(clClient);
}

ICloudCmd* CEditFenetre::pEnumereCommandesDistantes(int& nIndice)
{
    nIndice = std::clamp(nIndice, 0, static_cast<int>(NB_GENREFENETRE));
    while (nIndice < NB_GENREFENETRE)
        if (CDocKXTemplate* pclModele = m_tabModeles[static_cast<std::size_t>(nIndice++)])
            return new CCloudCmdKXFen(*pclModele);
    return nullptr;
}

// The running program has the data to itself. What its users change in its windows is offered at the end.
void CEditFenetre::NotifieExecutionTest(bool bDebut)
{
    if (g_pclLiveData) bDebut ? g_pclLiveData->DesactiveFournisseurs() : g_pclLiveData->ActiveFournisseurs();
    if (!bDebut)
        clGetSuiviGoFenetre().FinTest();
    else if (g_bModeEditeur && !g_bModeMobile)
        clGetSuiviGoFenetre().DebutTest();
}

// Windows in the background follow when they are shown.
static void MontreDonneesChangees()
{
    for (int i = 0; g_pclEditFenetre && i < NB_GENREFENETRE; ++i) {
        CDocKXTemplate* pclModele = g_pclEditFenetre->pGetModeleDocument(i);
        for (POSITION pos = pclModele ? pclModele->GetFirstDocPosition() : nullptr; pos;) {
            auto* pclDoc = dynamic_cast<CDocFenetre*>(pclModele->GetNextDoc(pos));
            if (!pclDoc || !pclDoc->pGetObjetFenetre()) continue;
            if (!pclDoc->bEstDocumentActif()) {
                pclDoc->FixeLiveDataAFaire();
                continue;
            }
            pclDoc->pGetObjetFenetre()->AppliqueContenuInitialTous();
            pclDoc->UpdateAllViews(nullptr);
        }
    }
}

// Menu commands that begin the drawing of a control aren't steps: the control that comes of them is one.
static void DeclarePiloteMacro()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    if (auto* pclMacro = dynamic_cast<IPilotesMacro*>(pclHote ? pclHote->pGetEnregistreurMacro() : nullptr))
        pclMacro->DeclarePilote(CTReference<IPiloteRecordEditeur>::Adopte(
            new CPiloteRecordEditeurFen(*CDocFenetre::GetThisMessageMap(), AfxMarque<&CDocFenetre::OnCmdCreeChamp>())));
    if (const CVueFenetre* pclVue = pGetVueFenetreActive()) EnregistreAgencement(*pclVue->pGetDocFenetre());
}

void CEditFenetre::NotifieModule(int nCode, int nParametre, void** ppObjet)
{
    if (!g_bModeEditeur) return;
    switch (nCode) {
    case NOTICEMODULE_APPAREILS:
        return RafraichitPanelVisu();
    case NOTICEMODULE_POSITION:
        if (nParametre == POSITION_PROJET && ppObjet && !*ppObjet)
            *ppObjet = static_cast<IPositionProjet*>(new CPositionProjetFenPage({}, 0));
        return;
    case NOTICEMODULE_DONNEES:
        return nParametre ? MontreDonneesChangees() : void();
    case NOTICE_TRADUCTIONSORTIE:
    case NOTICE_TRADUCTIONRETOUR:
    case NOTICE_TRADUCTIONFIN:
        return AnnonceTraduction(nCode, nParametre);
    case NOTICEMODULE_MACRO:
        if (nParametre == MACRO_JOUEE) return CMacroJouee::Commence();
        return nParametre == MACRO_FINIE ? CMacroJouee::Termine() : DeclarePiloteMacro();
    case NOTICEMODULE_FENETRES:
        return RafraichitDocumentsFenetre(true);
    case NOTICEMODULE_GABARITS:
        return pGetGabaritManager()->VideListeGabarits();
    default:
        return;
    }
}

void CEditFenetre::SauveEnvironnementDocuments(IMagasinEnvironnement& clMagasin)
{
    for (const auto& pclEditeur : m_tabEditeurs) pclEditeur->SauveEnvironnementCadre(clMagasin);
}

void CEditFenetre::RestaureEnvironnementDocuments(IMagasinEnvironnement& clMagasin)
{
    for (const auto& pclEditeur : m_tabEditeurs) pclEditeur->RestaureEnvironnementCadre(clMagasin);
}
