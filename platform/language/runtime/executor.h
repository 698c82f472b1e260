#pragma once

#include "platform/language/dialogs/dialog_window.h"

#include <functional>
#include <set>

// The arguments of one call, and how functions read them. Missing ones are an error.
class CAppelLangage
{
public:
    CAppelLangage(int nSyntaxe, std::vector<tVALEUR> tab) : m_nSyntaxe(nSyntaxe), m_tab(std::move(tab)) {}

    int nNombre() const { return static_cast<int>(m_tab.size()); }
    int nSyntaxe() const { return m_nSyntaxe; }
    const tVALEUR& clGet(int i) const;
    std::u16string sGet(int i) const { return sTexteDe(clGet(i)); }
    int nGet(int i) const { return nEntier32De(clGet(i)); }
    int nGet(int i, int nDefaut) const { return i < nNombre() ? nGet(i) : nDefaut; }
    CElementDialogue& clElement(int i = 0) const;
    CChampDialogue& clChamp(int i = 0) const;
    CMagasinLignes& clLignes(int i = 0) const { return clChamp(i).clGetLignes(); }
    std::vector<tVALEUR> tabDepuis(int i) const; // argument i and those after it

private:
    int m_nSyntaxe;
    std::vector<tVALEUR> m_tab;
};

using PFNPROCEDURE = std::function<tVALEUR(const CAppelLangage&)>;

// The one executor of the process: opens, runs and closes the windows, knows whose event is handled, and finds what a
// name designates from there.
class CExecuteur
{
public:
    static CExecuteur& clGet();

    CCatalogueDialogues m_clCatalogue;
    CCatalogueDialogues m_clPropres; // windows of the runtime itself

    // ---- Where the program is
    CElementDialogue* pclGetContexte() const { return m_pclContexte; }
    CElementDialogue* pclChangeContexte(CElementDialogue* pcl); // the previous one
    CFenetreDialogue* pclGetFenetreCourante() const;
    CFenetreDialogue& clGetFenetreCourante() const; // throws when there is none
    bool bEvenementDePopup() const;

    // Names as the client writes them: a control, column or variable, a path joined by dots, a window, or one of the
    // reserved ones. A row may follow in brackets.
    struct stTROUVE
    {
        CElementDialogue* pcl = nullptr;
        int nIndice = 0;
    };
    stTROUVE stCherche(const std::u16string& sNom, CElementDialogue* pclDepuis = nullptr) const;
    // Throws instead of null. To a question, "there is none" is an answer like any other; else it is a fault.
    stTROUVE stTrouve(const std::u16string& sNom, bool bQuestion = false);
    void NoteDemandeVaine(const std::u16string& sNom) const;
    // The current one when it has that name, else the one opened last.
    CFenetreDialogue* pclFenetreOuverte(const std::u16string& sNom) const;

    // ---- Windows
    void FixeClient(CFenetreDialogue::stCLIENT st) { m_stClient = st; }
    void FixeClientInterne(CFenetreDialogue::stCLIENT st);
    void FixeParent(HWND hWnd) { m_hParent = hWnd; }
    tVALEUR clOuvre(eOUVERTURE eGenre, const std::u16string& sNom, std::vector<tVALEUR> tabParametres = {},
                    const std::u16string& sReference = {},
                    int nPlace = 0); // the control that a popup stands at, and how
    void OuvrePopupDuChamp(CChampDialogue& clChamp);
    void ChargeInterne(CChampDialogue& clChamp, const std::u16string& sNom);
    void DechargeInterne(CChampDialogue& clChamp);
    void Ferme(CFenetreDialogue& cl, bool bPrevient = true); // the window's own code is told
    // Closed by its frame or the Escape key; a click outside a popup doesn't cancel it.
    void FermeParPersonne(CFenetreDialogue& cl, bool bAnnule = true);
    bool bPreTraite(MSG& msg) const; // the keys by which people move in a dialog, in loops that aren't its own
    const std::vector<std::shared_ptr<CFenetreDialogue>>& tabGetFenetres() const { return m_tabFenetres; }

    // ---- Events
    void Evenement(CElementDialogue& clQui, int nEvenement);                     // sends the action declared for it
    void EnvoieActions(CElementDialogue& clQui, const std::u16string& sActions); // parted by commas
    bool bAction(CElementDialogue& clQui, const std::u16string& sAction);        // false when nobody listens
    bool bEnEvenement(CFenetreDialogue& cl) const; // an event of that window is being handled

    // ---- Procedures of the windows' own code, written here; "FENETRE.Procedure" is one window's alone
    void DeclareProcedure(const std::u16string& sNom, PFNPROCEDURE pfn)
    {
        m_tabProcedures[sCle(sNom)] = std::move(pfn);
    }
    tVALEUR clAppelleProcedure(const CAppelLangage& clAppel);

    // ---- What is used and isn't there. While no person works, that fails the test or script; else, and while
    // tolerated, it is told once on standard error.
    void Faute(const std::string& sTexte);
    void FauteSiPresent(const char* pszQuoi, const std::u16string& sNom); // unless the window lacks it on purpose
    void Tolere(bool bTolere) { m_nTolerances += bTolere ? 1 : -1; }

    // ---- Draft of descriptions: windows and controls that are asked for exist, and are written into that folder
    void EnregistreDescriptions(const std::string& sDossier) { m_sDossierBrouillons = sDossier; }
    bool bEnregistre() const { return !m_sDossierBrouillons.empty(); }

    // Everything that windows close while it runs stays in memory until it ends, and so does who listens.
    class CGarde
    {
    public:
        explicit CGarde(CExecuteur& cl, bool bEvenement = false);
        ~CGarde();
        CGarde(const CGarde&) = delete;
        CGarde& operator=(const CGarde&) = delete;

    private:
        CExecuteur& m_cl;
        CElementDialogue *m_pclContexte, *m_pclMoi;
        bool m_bEvenement;
    };

private:
    std::shared_ptr<CFenetreDialogue> pclCree(const std::u16string& sNom, eOUVERTURE eGenre);
    void ChargeInternes(CFenetreDialogue& cl, int nProfondeur);
    void Annonce(CFenetreDialogue& cl, const CFenetreDialogue::stCLIENT& st);
    void RendValeur(CChampDialogue& cl);
    void MontreChoisie(CFenetreDialogue& clPopup, CChampDialogue& clOuvreur);
    void ChoisitLigne(CChampDialogue& cl);
    void AppliqueAffectations(CChampDialogue& cl);
    bool bFermePopupPropre(CFenetreDialogue& cl, const std::u16string& sAction);
    void Attend(CFenetreDialogue& cl, HWND hProprietaire);
    void BoucleMessages(CFenetreDialogue& cl);
    void Demande(CFenetreDialogue& cl, HWND hProprietaire);
    CElementDialogue* pclReserve(const std::u16string& sCleNom) const;
    static CElementDialogue* pclDansCopie(const std::u16string& sCleNom, CElementDialogue* pclDepuis);
    CElementDialogue* pclSegment(const std::u16string& sCleNom, CFenetreDialogue& clDepuis) const;
    CElementDialogue* pclDansInternes(const std::u16string& sCleNom, const CFenetreDialogue& cl, int& nTrouves) const;
    CElementDialogue* pclInvente(const std::u16string& sNom);
    void EcritBrouillon(const CFenetreDialogue& cl) const;

    CElementDialogue* m_pclContexte = nullptr;
    CElementDialogue* m_pclMoi = nullptr; // whose event is handled
    int m_nProfondeur = 0, m_nEvenements = 0, m_nTolerances = 0;
    CFenetreDialogue::stCLIENT m_stClient, m_stClientInterne;
    HWND m_hParent = nullptr;
    std::vector<std::shared_ptr<CFenetreDialogue>> m_tabFenetres, m_tabFermees;
    std::map<std::u16string, PFNPROCEDURE> m_tabProcedures;
    std::set<std::string> m_tabSignales;
    std::string m_sDossierBrouillons;
};

// Calls by family and number. Unknown numbers are told once and answer nothing.
tVALEUR clAppelleFonction(int nFamille, int nFonction, const CAppelLangage& clAppel);
void DeclareProceduresLangage(CExecuteur& cl);
