#pragma once

#include "features/filters/feature_filters.h"
#include "module/entry/module_target.h"
#include "module/services/window_kinds.h"

#include <array>
#include <memory>
#include <vector>

class CDocKXTemplate;
class CDocTemplate;
class CEditeurFenetreInterf;
class CManipObjetFenetre;
struct stBOUTONDEFAUT;

constexpr UINT COMMANDE_OPTIONS = 34919, COMMANDE_GABARITPROJET = 33602;

// The module object of the window editor: everything that its host loads, starts, asks and ends goes through it. It
// serves one loading; others join its life in module_steps.h.
class CEditFenetre : public CKXTarget
{
    DECLARE_DYNCREATE(CEditFenetre)
public:
    CEditFenetre();
    ~CEditFenetre() override;

    bool bChargeModule(IHoteModule& clHote) override;
    bool bInitialiseModule() override;
    bool bInitialiseApresChargement() override;
    void TermineModule(int nRaison) override;
    // 1 or 41, 53, 67 and 68: the editor of windows, internal windows, window models and control models
    // (IEditeurFenetre).
    void* GetInterfaceParCode(int nCode) override;
    // 22: the filters of what a project's targets can do (IFilterFoncManager); 24: hands for the host's ribbon
    // (IManipRubanEditeur), a new one each time.
    void* pGetObjetParCode(int nCode) override;
    IPiloteEditeur* pCreePilotage(int nOption) override;
    void NotifieExecutionTest(bool bDebut) override;
    // 7: the data that windows show samples of have changed. Windows in the background follow when they are shown.
    void NotifieModule(int nCode, int nParametre, void** ppObjet) override;
    int nGetRaisonFin() const { return m_nRaisonFin; }

    IEdInterface* pGetInterfaceObjet(void* pChose, int nGenre, int nIdentifiant, int* pnErreur) override;
    void SauveEnvironnementDocuments(IMagasinEnvironnement& clMagasin) override;
    void RestaureEnvironnementDocuments(IMagasinEnvironnement& clMagasin) override;
    void AjouteElementsAuditStatique(ICollecteurAudit& clClient) override;
    ICloudCmd* pEnumereCommandesDistantes(int& nIndice) override;

    // ---- What belongs to a kind of windows; null when there is none
    CManipObjetFenetre* pGetManip(int nGenre) const { return m_tabManip[nGenre].get(); }
    CDocKXTemplate* pGetModeleDocument(int nGenre) const { return m_tabModeles[nGenre]; }
    CEditeurFenetreInterf* pGetEditeur(int nGenre) const { return m_tabEditeurs[nGenre].get(); }

    // While the module is loaded: the host takes the document template over.
    void DeclareModeleFenetre(int nGenre, std::unique_ptr<CDocKXTemplate> pclModele);
    void DeclareModele(std::unique_ptr<CDocTemplate> pclModele, UINT nRessource);

    BOOL OnNouveauDocument(UINT nCommande);
    void OnOptionsEditeur();
    void OnAppliqueGabaritProjet();
    void OnUpdateGabaritProjet(CCmdUI* pCmdUI);
    void OnGenereGabarit();
    void OnPanelVisu();
    void OnAnalyseProjet();
    void OnReactualiseProjet();
    void OnUpdateProjetOuvert(CCmdUI* pCmdUI);
    void OnUpdateToujours(CCmdUI* pCmdUI) { pCmdUI->Enable(); }
    DECLARE_MESSAGE_MAP()

protected:
    IEdInterface* pVerifieInterface(IEdInterface* pclInterface, int nIdentifiant, int* pnErreur) override;

private:
    IEdInterface* pGetInterfaceParInfo(const STInfoExplorateur& stInfo, int* pnErreur);

    CTReference<IFilterFoncManager> m_clFiltres; // made when first asked for

    // Parts of the start, each false when the host lacks what the module can't do without.
    bool bRelieServices();
    bool bRelieObjets();
    bool bRelieImages();
    bool bRelieCode();
    void DeclarePrefixes();
    void RelacheServices();

    std::array<std::unique_ptr<CManipObjetFenetre>, NB_GENREFENETRE> m_tabManip;
    std::array<CDocKXTemplate*, NB_GENREFENETRE> m_tabModeles{}; // the host's
    std::array<std::unique_ptr<CEditeurFenetreInterf>, NB_GENREFENETRE> m_tabEditeurs;
    std::vector<stBOUTONDEFAUT> m_tabBoutonsDefaut;
    int m_nRaisonFin = 0;
    bool m_bObjetsRelies = false;
};
