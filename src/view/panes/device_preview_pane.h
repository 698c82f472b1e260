#pragma once
// The pane "Appareils": the window that is edited, on each device of a list, upright or turned. Devices are those of
// the project's configurations and those that the user adds; the project remembers them for him.

#include "dialogs/fields/worker_thread_cells.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "elements/window/support_window.h"
#include "platform/host/interface/project/platform.h"
#include "view/document/window_document_factory.h"

#include <array>
#include <atomic>

class CDocFenetre;
class CFPanelVisuDevice;
class CKXBuffer;
class CObjetFenetre;
class IImagePeinture;
class IProjetHote;

struct CInfoPlateformePanelVisu
{
    CTReference<IPlateforme> clAppareil;
    bool bPortrait = true;

    bool operator==(const CInfoPlateformePanelVisu& cl) const
    {
        return bPortrait == cl.bPortrait && clAppareil->nGetIdentifiant() == cl.clAppareil->nGetIdentifiant();
    }
};

// The window as it was at one moment. It is made again from its content for each picture, and never touches the one
// that is edited.
class CInfoFenetrePanelVisu : public CAddRefRelease
{
public:
    explicit CInfoFenetrePanelVisu(CObjetFenetre& clObjet);
    ~CInfoFenetrePanelVisu() override;

    bool bEgale(const CInfoFenetrePanelVisu& cl) const;
    bool bMemeVue(CObjetFenetre& clObjet) const; // the same plane, layout and language
    CEFenetre* CreeFenetreVivante();             // null when the window couldn't be read
    void LibereFenetreVivante();

private:
    CTReference<CKXBuffer> m_clDescription;
    CTReference<IProjetHote> m_clProjet; // the project whose database the window shows
    CXYString m_sChemin;                 // near which its pictures lie
    int m_nPlan, m_nGenre, m_nAgencement, m_nLangue;
    CTReference<CObjetFenetre> m_clObjet;
    CTReference<IInterfaceAddRefRelease> m_clInternes; // what is painted into its controls
    std::unique_ptr<CXAutoCreateSCSupport> m_pclSupport;
};

// A row. Live windows are drawn on the interface thread only.
class CChampThreadCellPanelVisu : public CChampThreadCell
{
public:
    CChampThreadCellPanelVisu(CFPanelVisuDevice& clPanel, CInfoPlateformePanelVisu st);

    CInfoPlateformePanelVisu m_stEntree;
    CTReference<CInfoFenetrePanelVisu> m_clInstantane;
    CTReference<IImagePeinture> m_clHabillage; // the shell, with the window in it once that was drawn
    RECT m_rcEcran{};                          // where the window goes
    int m_nAgencement = -1;                    // the layout that was drawn
    double m_dHauteurCoque = 0;                // upright, with what separates it from others

    void OublieHabillage();

private:
    bool bCalculeCellule(CChampThread& clThread);
    void bChargeHabillage();
    CTReference<IImagePeinture> pComposeVignette(const CChampThread& clThread);
    CTReference<IImagePeinture> pDessineFenetre();

    CFPanelVisuDevice& m_clPanel;
};

class CFPanelVisuDevice : public CKXDialogPilot
{
public:
    explicit CFPanelVisuDevice(HWND hParent);
    ~CFPanelVisuDevice() override;

    void nFinDialogue() override; // the end of this object
    void Annule() override;

    // ---- What happens around it
    void OnNotifHotePanel() { DemarreTimer(TIMER_FORCE, 300); }
    void OnFenetreActivee(const CDocFenetre& clDoc);
    void OnContenuChange(const CDocFenetre& clDoc);
    void OnDocumentSauvePanel(const CDocFenetre& clDoc);
    void OnDocumentFerme(const CDocFenetre& clDoc);
    void OnProjetModifie(); // the project's configurations may have other devices now
    void Reinitialise();
    void ArreteTout();
    void OnTimerPanel(UINT_PTR nId);

    bool bAgencementAuto() const { return m_bAgencementAuto; }
    double dGetHauteurMaxCoque() const { return m_dHauteurMaxCoque; }
    void SignaleHauteurCoque() { m_bHauteurChangee = true; }

    static constexpr UINT_PTR TIMER_PERIODIQUE = 425, TIMER_FORCE = 426;

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    struct stPlateformeEnv
    {
        unsigned nIdentifiant = 0;
        bool bPortrait = true;
        int nGenre = 0; // ENV_...
        bool bMarque = false;
    };
    using CListe = std::vector<CInfoPlateformePanelVisu>;
    using CListeEnv = std::vector<stPlateformeEnv>;

    // ---- The window
    CDocFenetre* pGetDoc() const; // null once it is closed
    bool bMajFenetreEnCours(bool bForce);
    bool bPrendInstantane(CObjetFenetre& clObjet, bool bForce);
    static void ActiveControles(bool bActif);

    // ---- The list of devices
    static CListeEnv LitListePlateformes();
    static CListeEnv ChargeListePlateformes();
    static void EcritListePlateformes(const CListeEnv& tab);
    void SauveListePlateformes() const;
    static CListe ConstruitListePlateformes();

    // ---- Rows
    void Construit();
    void CreeLignes(const CListe& tab);
    int nAjouteLigne(const CInfoPlateformePanelVisu& st, int nPosition);
    void MajTailleVignettesThread();
    void MarqueLignesARafraichir();
    void MajLigne(int nLigne);
    void MajEtatLigne(int nLigne) const;
    void MajDisponibilite();
    CChampThreadCellPanelVisu* pGetCellule(int nLigne) const;               // null outside
    int nChercheAutreOrientation(const CInfoPlateformePanelVisu& st) const; // row of the device turned; 0 without
    int nLigneSelectionnee() const;
    int nLigneCourante() const { return m_nLigneAgrandie > 0 ? m_nLigneAgrandie : nLigneSelectionnee(); }

    // ---- Following
    void Rafraichit(bool bForce);
    void DemarreTimer(UINT_PTR nId, UINT nDelai);
    void ArreteTimer();
    void OnInactiviteThread(DWORD);
    bool bVignettesAttendues() const;
    bool bMajHauteurMaxCoque();
    double dEstimeHauteurMaxCoque(const CListe& tab) const;

    // ---- Options
    struct stOPTIONS
    {
        int nTaille;
        unsigned nDelai;
        bool bSurSauvegarde, bAgencementAuto;
    };
    bool bAppliqueOptions(const stOPTIONS& st);
    void ChargeOptions();

    // ---- Actions
    void OnRafraichir();
    void OnUpdateMenuCtx();
    void OnUpdateMenuCtxDetail();
    void OnInverseOrientation();
    void OnAjoutePlateformeInverseOrientation();
    void OnAjoutePlateformePanel();
    void OnCreeAgencement();
    void OnSupprimePlateforme();
    void OnGoFenetre();
    void OnZoomInOut();
    void OnFermePopup();
    void OnFerme();
    void OnPrecedent();
    void OnSuivant();
    void OnStartTimer();
    void OnCalculeHauteurMaxCoque();
    void OnChangeOption();
    void AjouteEtActualise(const CInfoPlateformePanelVisu& st, int nPosition);
    void AfficheDetail(int nLigne);
    bool bPeutCreerAgencement(int nLigne) const;

    stRefDocument m_stReference;
    CTReference<CInfoFenetrePanelVisu> m_clInstantane;
    std::vector<CTReference<CChampThreadCellPanelVisu>> m_tabCellules;
    std::unique_ptr<CChampThread> m_pclThread; // ends before its cells
    double m_dHauteurMaxCoque = 1914;
    int m_nLigneAgrandie = -1;
    int m_nMargeLargeur = 0, m_nMargeHauteur = 0; // of a row around its picture
    int m_nTaille = 200;
    DWORD m_dwDernierChangement = 0; // of the window
    bool m_bAChange = true;          // since the snapshot
    bool m_bSurSauvegarde = true, m_bAgencementAuto = true;

    // Members that the worker also reads
    std::atomic<bool> m_bHauteurChangee = false;
    std::atomic<UINT_PTR> m_nTimer = 0;
    std::atomic<unsigned> m_nDelai = 0;
    std::atomic<HWND> m_hPanel = nullptr;
};

// The whole program has a single pane.
void OuvrePanelVisu(); // or brings it to the front
void FermePanelVisu();
CFPanelVisuDevice* pGetPanelVisu(); // null while it is closed
inline bool bPanelVisuOuvert() { return pGetPanelVisu() != nullptr; }
void RafraichitPanelVisu(); // soon, if it is open
