#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

class CChampDialogue;
class CElementDialogue;
class CFenetreDialogue;

// What the description says of a control.
struct stCHAMPPILOTE
{
    std::u16string sNom;    // with the internal windows around it, joined by dots
    std::u16string sGenre;  // the kind's word: "edit", "combo"
    int nPropriete = -1;    // property of the described element that the control is named after
    std::u16string sOnglet; // the outermost tab control that it stands on
    int nVolet = 0, nPlan = 0;
    bool bCache = false;        // by the description
    bool bReste = false;        // a control that "properties" adds, hidden
    bool bValeur = false;       // people give it a value
    bool bClic = false;         // a click sends an action or opens a popup
    std::u16string sRequis;     // needs=
    std::u16string sNonVerifie; // unchecked=
};

// An open dialog, in the hands of a test. Controls are named as the program names them. What a person couldn't do
// fails the test: acting on a control that is hidden, greyed, on another pane or plane, or isn't there.
class CFenetrePilotee
{
public:
    explicit CFenetrePilotee(CFenetreDialogue& clFenetre);

    std::u16string sNom() const;
    bool bOuverte() const; // false once an action closed it
    int nPlan() const;

    // Reading works on every control that there is.
    bool bExiste(const std::u16string& sChamp) const;
    bool bVisible(const std::u16string& sChamp) const; // with its pane, plane and parents
    bool bActif(const std::u16string& sChamp) const;
    std::u16string sTexte(const std::u16string& sChamp) const; // of a list or combo: of the selected row
    std::u16string sLibelle(const std::u16string& sChamp) const;
    int nValeur(const std::u16string& sChamp) const;
    int nLignes(const std::u16string& sChamp) const;
    std::u16string sCellule(const std::u16string& sChamp, int nLigne, int nColonne = 1) const; // row and column from 1

    std::u16string sValeur(const std::u16string& sChamp) const;      // all that it shows, as a text to compare
    std::vector<stCHAMPPILOTE> tabChamps() const;                    // also controls of internal windows; no columns
    std::vector<int> tabVolets(const std::u16string& sOnglet) const; // panes that have a tab
    std::vector<std::u16string> tabAbsents() const;                  // names that the client asked for in vain
    // Columns, and fields of a looper's rows, whose cells a person can change.
    std::vector<std::u16string> tabCellulesSaisies(const std::u16string& sChamp) const;

    // Pictures, as PNG files.
    bool bCapture(const std::string& sFichier);
    // Each pane of the first tab control into PREFIX-1.png and so on; without any, the window into PREFIX.png.
    bool bCaptureVolets(const std::string& sPrefixe);

    // Chooses the panes, and opens the drawers, that the control stands on. False: it still isn't seen.
    bool bMontre(const std::u16string& sChamp);
    // Shows the control after giving the values that its line needs. False: it still can't be used.
    bool bPrepare(const std::u16string& sChamp);
    // Gives the control another valid value, as a person would. False: its kind has none, or there is no other.
    bool bChangeValeur(const std::u16string& sChamp);

    // What a person does. Each sends the actions that the window declares for it.
    void Saisit(const std::u16string& sChamp, const std::u16string& sTexte);
    void Choisit(const std::u16string& sChamp, int nLigne);                   // row, option or pane, from 1
    void Choisit(const std::u16string& sChamp, const std::u16string& sTexte); // the row or option of that text
    void Deplie(const std::u16string& sChamp, const std::u16string& sTexte);  // a branch
    void Coche(const std::u16string& sChamp, bool bCoche, int nOption = 1);
    void EcritCellule(const std::u16string& sChamp, int nLigne, int nColonne, const std::u16string& sTexte);
    void CliqueCellule(const std::u16string& sChamp, int nLigne, int nColonne); // of a column with click=
    void ModifieDansLigne(const std::u16string& sChamp, int nLigne, const std::u16string& sValeur); // of a looper
    void Regle(const std::u16string& sChamp, int nValeur); // slider, spin; a colour button
    void Clique(const std::u16string& sChamp);
    void DoubleClique(const std::u16string& sChamp, int nLigne);
    void Action(const std::u16string& sAction); // as if the window itself sent it
    void Ferme();                               // by the frame

private:
    CElementDialogue* pclCherche(const std::u16string& sChamp) const;
    CElementDialogue& clElement(const std::u16string& sChamp) const;
    CChampDialogue& clChamp(const std::u16string& sChamp) const;
    CChampDialogue& clUtilisable(const std::u16string& sChamp) const;
    void Donne(CChampDialogue& cl, const std::u16string& sValeur, int nOption = 0);
    int nLigneUtilisable(CChampDialogue& cl, int nLigne) const;

    std::shared_ptr<CFenetreDialogue> m_pclFenetre;
    std::u16string m_sNom;
};

// The next dialog that waits for a person is that one (any, without a name), and pfn uses it.
// It must be closed when pfn returns.
// Dialogs stand in the desk's queue with message boxes, menus and file dialogs, in the order in which they come.
void AttendDialogue(const std::u16string& sNom, std::function<void(CFenetrePilotee&)> pfn);

// A window that doesn't wait: modeless or embedded. Fails when none of that name is open.
CFenetrePilotee clDialogueOuvert(const std::u16string& sNom);

// While it lives, what strict mode finds fails nothing: for tests of what happens when something is missing.
class CDialoguesTolerants
{
public:
    CDialoguesTolerants();
    ~CDialoguesTolerants();
    CDialoguesTolerants(const CDialoguesTolerants&) = delete;
    CDialoguesTolerants& operator=(const CDialoguesTolerants&) = delete;
};

// While it lives, every dialog or popup that waits for a person is shown to pfn, then left as by the Escape key.
class CVisiteDialogues
{
public:
    explicit CVisiteDialogues(std::function<void(CFenetrePilotee&)> pfn = {});
    ~CVisiteDialogues();
    CVisiteDialogues(const CVisiteDialogues&) = delete;
    CVisiteDialogues& operator=(const CVisiteDialogues&) = delete;

    static bool bVisite(CFenetreDialogue& cl); // for the executor; false while none lives

private:
    std::function<void(CFenetrePilotee&)> m_pfn;
    std::vector<std::u16string> m_tabVisites;
    CVisiteDialogues* m_pclAvant;
};
