#pragma once

#include "platform/host/automation/script.h"
#include "platform/host/interface/automation/script_output.h"

#include <deque>
#include <functional>
#include <iosfwd>
#include <map>
#include <memory>
#include <string>
#include <vector>

class CApplicationHote;
class CDossierClos;
class CVoletProprietes;
class IPiloteEditeur;
class CWnd;

// Runs scripts, and writes what they have to say. Each line runs when the program has nothing else to do, also inside
// the loop of a dialog that an earlier line opened. The first failure ends everything.
class CPilotageHote : public IPiloteSortie
{
public:
    CPilotageHote(CApplicationHote& clApplication, std::ostream& clSortie);
    ~CPilotageHote();

    // A file of the system, or "-" for the standard input; several run one after the other.
    // With folders, its lines write nowhere else.
    void AjouteScript(const std::string& sFichier, std::vector<std::u16string> tabDossiers = {});
    void AjouteLignes(const std::string& sNom, const std::string& sLignes);
    // The program ends after the last line, unless a person works with it, who is then told of a failure.
    void Demarre();
    // For programs without a script of answers: runs the next line. False when there is none.
    bool bTour();

    void Dit(const std::u16string& sTexte); // to whoever reads what scripts say
    void Echoue(const std::string& sTexte);
    const std::string& sGetEchec() const { return m_sEchec; } // with file and line; empty when all went well
    bool bEnCours() const { return m_bEnCours; }
    bool bConfine() const { return !m_tabClos.empty(); } // the line that runs may be a stranger's

    // ---- IPiloteSortie
    int nGetVersion() override { return 1; }
    void AfficheMessageListe(LPCWSTR pszFormat, CListeArguments clArguments) override;
    void AfficheInfoListe(LPCWSTR pszFormat, CListeArguments clArguments) override;
    void AfficheTraceListe(LPCWSTR pszFormat, CListeArguments clArguments) override;
    void AfficheErreurListe(LPCWSTR pszFormat, CListeArguments clArguments) override;
    bool ExecuteCommande(IPiloteCommande& clCommande) override;
    void SignaleErreur(const CXError& clErreur) override;
    bool bDialogueAttend() override;
    // Lines Evenement("NAME") that follow the one that opens a dialog.
    bool bACommandesDialogue(IPiloteEditeur& clPilote) override;
    bool bCommandeSuivante(IPiloteEditeur& clPilote, bool& bFin, CXYString& sCommande) override;
    void ArreteScript(IPiloteEditeur& clPilote, const CXYString& sTexte) override;

private:
    struct stSOURCE
    {
        std::string sNom;
        std::unique_ptr<std::istream> pclFlux; // null: the standard input
        int nLigne = 0;
    };
    struct stCONDITION
    {
        bool bVraie = false;
        bool bAutour = false; // what lies around is run at all
    };
    using PFNCOMMANDE = bool (CPilotageHote::*)(IPiloteCommande&);
    struct stCOMMANDEHOTE
    {
        const char16_t* pszNom;
        PFNCOMMANDE pfn;
    };
    static const stCOMMANDEHOTE s_tabCommandes[];

    void Programme();
    void Avance();
    void Confine();
    void Termine();
    bool bLigneSuivante(std::string& sLigne);
    bool bPrendEvenement(bool bRetire, std::u16string& sEvenement); // false: the next line is something else
    bool bLit(std::string& sLigne, std::string& sPosition);
    void ExecuteLigne(const std::string& sLigne);
    bool bExecute(IPiloteCommande& clCommande);
    void ExecuteCondition(stLIGNESCRIPT stLigne);
    bool bActif() const
    {
        return m_tabConditions.empty() || (m_tabConditions.back().bVraie && m_tabConditions.back().bAutour);
    }
    bool bRefuse(IPiloteCommande& clCommande); // says that the parameters are wrong

    // The host's own commands
    bool bCapture(IPiloteCommande& clCommande);
    bool bCaptureDialogue(IPiloteCommande& clCommande);
    bool bMontreDialogue(IPiloteCommande& clCommande);
    bool bSouris(IPiloteCommande& clCommande);
    bool bTouche(IPiloteCommande& clCommande);
    bool bCommandeMenu(IPiloteCommande& clCommande);
    bool bRuban(IPiloteCommande& clCommande);
    bool bFrappe(IPiloteCommande& clCommande);
    CVoletProprietes* pGetProprietes(const std::u16string& sNom); // null while a dialog is open
    bool bSurChamp(IPiloteCommande& clCommande, int nNbParametres, bool bAgit,
                   const std::function<bool(IPiloteEditeur&, LPCWSTR)>& fAction);
    bool bEcritChamp(IPiloteCommande& clCommande);
    bool bLitChamp(IPiloteCommande& clCommande);
    bool bCliqueChamp(IPiloteCommande& clCommande);
    bool bAffiche(IPiloteCommande& clCommande);
    bool bRepond(IPiloteCommande& clCommande);
    bool bAnalyse(IPiloteCommande& clCommande);
    bool bZoneContenu(IPiloteCommande& clCommande);
    bool bActiveDocument(IPiloteCommande& clCommande);
    bool bDistant(IPiloteCommande& clCommande);
    bool bFenetreEtrangere(IPiloteCommande& clCommande);
    bool bListeCommandes(IPiloteCommande& clCommande);
    bool bResultats(IPiloteCommande& clCommande);

    CApplicationHote& m_clApplication;
    std::ostream& m_clSortie;
    std::deque<stSOURCE> m_tabSources;
    std::map<std::string, std::vector<std::u16string>> m_tabConfines; // scripts by their names: where they may write
    std::vector<std::unique_ptr<CDossierClos>> m_tabClos;             // while a line of such a script is the last one
    std::deque<std::pair<std::string, std::string>> m_tabLues;        // ahead: lines and their positions
    std::vector<stCONDITION> m_tabConditions;
    CVariablesScript m_clVariables;
    std::vector<std::string> m_tabMessages; // of the command that runs
    std::string m_sEchec;
    std::string m_sPosition; // file and line of the last one that began
    bool m_bEnCours = false;
    bool m_bErreurSignalee = false;
    int m_nCommandes = 0; // commands that run, one inside the other
};
