#pragma once

#include "platform/host/analysis/analysis_pane.h"
#include "platform/host/interface/application/active_editor.h"
#include "platform/host/interface/application/typed_status.h"
#include "platform/host/interface/tools/view_tools.h"
#include "platform/host/ribbon/ribbon_bar.h"
#include "platform/host/shell/control_palette.h"
#include "platform/host/shell/document_bar.h"
#include "platform/host/shell/image_pane.h"
#include "platform/host/shell/module_pane.h"
#include "platform/host/shell/panes.h"
#include "platform/host/shell/project_pane.h"
#include "platform/host/shell/property_pane.h"
#include "platform/host/shell/results_pane.h"
#include "platform/host/shell/status_line.h"
#include "platform/host/tools/comparison_pane.h"
#include "platform/host/tools/project_search.h"
#include "platform/mfc/frame.h"

#include <memory>
#include <string>
#include <vector>

class CApplicationHote;
class CModuleHote;

constexpr UINT IDR_HOTE = 128;
constexpr UINT ID_HOTE_MACRO = 0xE200, ID_HOTE_CASCADE = 0xE201, ID_HOTE_MOSAIQUE = 0xE202, ID_HOTE_SUIVANTE = 0xE203,
               ID_HOTE_SCRIPT = 0xE204, ID_HOTE_ANALYSE = 0xE205, ID_HOTE_FONCTIONNALITES = 0xE206,
               ID_HOTE_COMPILEPROJET = 0xE207, ID_HOTE_AUDITEPROJET = 0xE208, ID_HOTE_AUDITEFENETRE = 0xE209,
               ID_HOTE_RAPPORTAUDIT = 0xE20A, ID_HOTE_TESTEPROJET = 0xE20B, ID_HOTE_RELANCETEST = 0xE20C,
               ID_HOTE_EDITIONAEXEC = 0xE20D, ID_HOTE_ANIMATIONS = 0xE20E, ID_HOTE_COPIESECOURS = 0xE20F;
constexpr UINT ID_HOTE_CONFIGURATION = 0xE210, ID_HOTE_DERNIERECONFIGURATION = 0xE22F; // one command for each
// Panes, the open windows, and the project's own commands.
constexpr UINT ID_HOTE_CHAMPS = 0xE230, ID_HOTE_PROJET = 0xE231, ID_HOTE_RESULTATS = 0xE232,
               ID_HOTE_PROPRIETES = 0xE233, ID_HOTE_COMPARAISON = 0xE234, ID_HOTE_IMAGES = 0xE235,
               ID_HOTE_PREMIERVOLETMODULE = 0xE238, ID_HOTE_DERNIERVOLET = 0xE23F;
constexpr UINT ID_HOTE_PREMIEREFENETRE = 0xE240, ID_HOTE_DERNIEREFENETRE = 0xE25F;
constexpr UINT ID_HOTE_NOUVEAUPROJET = 0xE260, ID_HOTE_OUVREPROJET = 0xE261, ID_HOTE_RECHERCHE = 0xE262;
constexpr UINT ID_HOTE_EXPORTETEXTES = 0xE270, ID_HOTE_IMPORTETEXTES = 0xE271, ID_HOTE_DOSSIER = 0xE272,
               ID_HOTE_REINTEGRE = 0xE273, ID_HOTE_NOUVEAUTES = 0xE275, ID_HOTE_REPREND = 0xE276;
constexpr UINT ID_HOTE_CONVERTIT = 0xE278, ID_HOTE_DUPLIQUE = 0xE279;
constexpr UINT ID_APP_ABOUT = 57664;

// The main window: menu, panes at three sides, tabs and documents, status line.
class CFenetreHote : public CMDIFrameWnd, public IStatutSaisi, public IBoiteZoomHote
{
    DECLARE_DYNAMIC(CFenetreHote)
public:
    explicit CFenetreHote(CApplicationHote& clHote);
    bool bOuvre();
    void MontreModules();                         // puts in what the loaded modules have declared
    void FixeTitre(const std::u16string& sTitre); // before the editor's and the document's
    void OnUpdateFrameTitle(BOOL bAddToTitle) override;
    void FixeEditeur(const stEDITEURACTIF& st);
    CStatutHote& clGetStatut() { return m_clStatut; }
    CXYString sGetValeurStatut(UINT nCommande) override { return m_clStatut.sGetValeur(nCommande); }
    int nGetZoom(HWND) override { return m_clStatut.nGetZoom(); } // there is one box for all views
    void FixeZoom(HWND, int nZoom) override { m_clStatut.FixeZoom(nZoom); }
    CBarreChamps& clGetChamps() { return m_clChamps; }
    CBarreRuban& clGetRuban() { return m_clRuban; }
    CVoletResultats& clGetResultats() { return m_clResultats; }
    CVoletComparaison& clGetComparaison() { return m_clComparaison; }
    CVoletProprietes& clGetProprietes() { return m_clProprietes; }
    CVoletImages& clGetImages() { return m_clImages; }
    CBarreAnalyse& clGetAnalyse() { return m_clAnalyse; }
    const CBarreDocuments& clGetDocuments() const { return m_clDocuments; }

    // Panes, by the command that shows and hides them.
    void AjouteVolet(enCOTE eCote, const CCoteVolets::stVOLET& st) { clGetCote(eCote).Ajoute(st); }
    void MontreVolet(UINT nCommande, bool bMontre);
    bool bAjouteVoletModule(const stVOLETANCRE& st);
    UINT nGetVoletModule(UINT nIdentifiant) const; // the pane's command; 0 for none
    bool bVoletMontre(UINT nCommande) const;
    void MontreFichierAnalyse(const CXYString& sFichier)
    {
        MontreVolet(ID_HOTE_ANALYSE, true);
        m_clAnalyse.Montre(sFichier.sGetChaine());
    }

    BOOL PreTranslateMessage(MSG* pMsg) override;
    int OnCreate(CREATESTRUCTW* pstCreation);
    void OnCascade() { MDICascade(); }
    void OnMosaique() { MDITile(); }
    void OnSuivante() { MDINext(); }
    void OnUpdateFenetres(CCmdUI* pCmdUI) { pCmdUI->Enable(MDIGetActive() != nullptr); }
    LRESULT OnIdleStatut(WPARAM wParam, LPARAM lParam);
    void OnReglagesProjet(UINT nCommande);
    void OnUpdateReglagesProjet(CCmdUI* pCmdUI);
    void OnCopieSecours();
    void OnUpdateCopieSecours(CCmdUI* pCmdUI);
    void OnRecherche() { m_clRecherche.Demande(); }
    void OnUpdateRecherche(CCmdUI* pCmdUI);
    void OnConfiguration(UINT nCommande);
    void OnUpdateConfigurations(CCmdUI* pCmdUI); // fills their menu
    void OnVolet(UINT nCommande) { MontreVolet(nCommande, !bVoletMontre(nCommande)); }
    void OnUpdateVolet(CCmdUI* pCmdUI);
    void OnFenetre(UINT nCommande);
    void OnUpdateListeFenetres(CCmdUI* pCmdUI); // fills it
    void OnClose();
    void OnSysColorChange();
    void OnInitMenuPopup(CMenu* pclMenu, UINT nIndice, BOOL bSysteme);
    LRESULT OnAppelle(WPARAM wParam, LPARAM pfn);
    LRESULT OnTermineSaisie(WPARAM, LPARAM); // what is being typed in a pane is taken, as when its field is left
    BOOL OnCommand(WPARAM wParam, LPARAM lParam) override;
    DECLARE_MESSAGE_MAP()

private:
    void QuitteVue(HWND hPour);
    void Place();
    void MontreOptions(const CModuleHote& clModule);
    CCoteVolets& clGetCote(enCOTE eCote) { return m_tabCotes[static_cast<int>(eCote)]; }

    CApplicationHote& m_clHote;
    std::u16string m_sTitre;
    stEDITEURACTIF m_stEditeur; // nothing once another kind of view is in front
    CStatutHote m_clStatut;
    CCoteVolets m_tabCotes[3]{CCoteVolets(enCOTE::Gauche), CCoteVolets(enCOTE::Droite), CCoteVolets(enCOTE::Bas)};
    CBarreDocuments m_clDocuments;
    CBarreRuban m_clRuban;
    CBarreChamps m_clChamps;
    CBarreAnalyse m_clAnalyse;
    CVoletProjet m_clProjet;
    CVoletResultats m_clResultats;
    CVoletComparaison m_clComparaison;
    CRechercheProjet m_clRecherche;
    CVoletProprietes m_clProprietes;
    CVoletImages m_clImages;
    std::vector<std::unique_ptr<CVoletModule>> m_tabVoletsModules; // in the order of their commands
    const CRuntimeClass* m_pclVueStatut = nullptr;                 // whose panes are shown
    const CMDIChildWnd* m_pclCadreStatut = nullptr;                // what the status line says is about it
};
