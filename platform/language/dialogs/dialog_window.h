#pragma once

#include "platform/language/dialogs/dialog_control.h"
#include "platform/language/interface/executor.h"

#include <memory>

class CVueDialogue;

enum class eOUVERTURE
{
    Modale,
    Libre, // modeless, or embedded by its client
    Popup,
    Interne, // in a control of another window
};

// A variable of a window's own code.
class CVariableDialogue : public CElementDialogue
{
public:
    CVariableDialogue(CFenetreDialogue& clFenetre, const stDESCVARIABLE& st) : m_clFenetre(clFenetre), m_st(st) {}
    std::u16string sNom() const override { return m_st.sNom; }
    std::u16string sNomComplet() const override;
    CFenetreDialogue& clGetContexte() override { return m_clFenetre; }
    tVALEUR clLit(int nPropriete, int nIndice) override;
    void Ecrit(int nPropriete, int nIndice, tVALEUR clValeur) override; // keeps the variable's type

private:
    CFenetreDialogue& m_clFenetre;
    stDESCVARIABLE m_st;
};

// An open dialog window, or the one inside an internal-window control.
class CFenetreDialogue : public CElementDialogue, public std::enable_shared_from_this<CFenetreDialogue>
{
public:
    CFenetreDialogue(CDescriptionPtr pstDesc, const std::u16string& sNom, eOUVERTURE eGenre);
    ~CFenetreDialogue() override;

    std::u16string sNom() const override { return m_sNom; }
    std::u16string sNomComplet() const override;
    CFenetreDialogue& clGetContexte() override { return *this; }
    tVALEUR clLit(int nPropriete, int nIndice) override;
    void Ecrit(int nPropriete, int nIndice, tVALEUR clValeur) override;

    const stDESCFENETRE& stGetDescription() const { return *m_pstDesc; }
    eOUVERTURE eGetGenre() const { return m_eGenre; }
    CFenetreDialogue& clGetRacine(); // the window that people see as one
    bool bOuverte() const { return !m_bFermee; }
    bool bPrendClavier() const // when it is shown
    {
        return !m_pstDesc->nDuree && !m_pstDesc->bFlottante && (m_pstDesc->bNue || !m_pstDesc->bAccompagne);
    }
    int nGetPlan() const { return m_nPlan; }

    // Controls stand in the order of the description, containers before what they hold.
    const std::vector<std::unique_ptr<CChampDialogue>>& tabGetChamps() const { return m_tabChamps; }
    CElementDialogue* pclChercheIci(const std::u16string& sCleNom) const; // control or variable, by key
    CChampDialogue& clAjouteChamp(const stDESCCHAMP& stDesc, CChampDialogue* pclParent);
    CChampDialogue& clClone(CChampDialogue& clModele, const std::u16string& sNom);
    void SupprimeClone(CChampDialogue& clChamp);
    CChampDialogue* pclChercheVoisin(const CChampDialogue& cl, const std::u16string& sNom) const; // in its copy first
    bool bVoletVide(const CChampDialogue& clOnglet, int nVolet) const; // all that stands there is hidden

    // Controls that hold the same value.
    void Reflete(CChampDialogue& clChange);
    CChampDialogue* pclGetOriginal(const CChampDialogue& clMiroir) const;
    bool bAMiroir(const CChampDialogue& clOriginal) const;

    // A control or variable that nobody has described, and what its line would be.
    CElementDialogue& clInvente(const std::u16string& sNom, const std::u16string& sTypeVariable,
                                CChampDialogue* pclAutour);
    const std::u16string& sGetBrouillon() const { return m_sBrouillon; }

    CVueDialogue& clGetVue() { return *m_pclVue; }
    void Ferme(); // the executor's part: destroys what is on the screen; the object lives on for those who are in it

    // The client that is told of events; those of a window without one go to the window that it belongs to.
    struct stCLIENT
    {
        PFNEVENEMENTKSE pfn = nullptr;
        void* pCookie = nullptr;
    };
    stCLIENT m_stClient;
    CChampDialogue* m_pclPorteur = nullptr;            // internal window: the control around it
    std::weak_ptr<CFenetreDialogue> m_pclProprietaire; // of a popup that a window's own control opened
    const CElementDialogue* m_pclOuvreur = nullptr;    // the control that opened the popup, or that it stands at
    std::vector<tVALEUR> m_tabParametres;              // values that followed the window's name
    std::unique_ptr<tVALEUR> m_pclValeurRendue;        // the value that a popup gives back
    std::vector<HWND> m_tabBloquees;                   // windows that wait until it closes

    std::set<std::u16string> m_tabDemandesVaines; // names that its client asked for and that it lacks

private:
    void Relie(std::size_t nPremier); // the controls from there on, to those that they name

    CDescriptionPtr m_pstDesc;
    std::u16string m_sNom;
    eOUVERTURE m_eGenre;
    int m_nPlan = 1;
    bool m_bFermee = false;
    std::vector<std::unique_ptr<CChampDialogue>> m_tabChamps;
    std::vector<std::unique_ptr<CVariableDialogue>> m_tabVariables;
    std::unordered_map<std::u16string, CElementDialogue*> m_tabElements;
    std::vector<std::unique_ptr<stDESCCHAMP>> m_tabDescClones;
    std::unordered_map<int, tVALEUR> m_tabProprietes;
    std::vector<std::pair<CChampDialogue*, CChampDialogue*>> m_tabMiroirs;         // and their originals
    std::unordered_map<const CChampDialogue*, std::u16string> m_tabValeursMiroirs; // when they were last in line
    bool m_bReflete = false;
    std::u16string m_sBrouillon;
    std::unique_ptr<CVueDialogue> m_pclVue;
};
