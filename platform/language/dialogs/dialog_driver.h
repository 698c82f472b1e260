#pragma once

#include <functional>
#include <memory>
#include <string>

class CChampDialogue;
class CElementDialogue;
class CFenetreDialogue;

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
    std::u16string sCellule(const std::u16string& sChamp, int nLigne, int nColonne = 1) const; // both from 1

    // What a person does. Each sends the actions that the window declares for it.
    void Saisit(const std::u16string& sChamp, const std::u16string& sTexte);
    void Choisit(const std::u16string& sChamp, int nLigne);                   // row, option or pane, from 1
    void Choisit(const std::u16string& sChamp, const std::u16string& sTexte); // the row or option of that text
    void Coche(const std::u16string& sChamp, bool bCoche, int nOption = 1);
    void EcritCellule(const std::u16string& sChamp, int nLigne, int nColonne, const std::u16string& sTexte);
    void Clique(const std::u16string& sChamp);
    void DoubleClique(const std::u16string& sChamp, int nLigne);
    void Action(const std::u16string& sAction); // as if the window itself sent it
    void Ferme();                               // by the frame

private:
    CElementDialogue* pclCherche(const std::u16string& sChamp) const;
    CElementDialogue& clElement(const std::u16string& sChamp) const;
    CChampDialogue& clChamp(const std::u16string& sChamp) const;
    CChampDialogue& clUtilisable(const std::u16string& sChamp) const;
    int nLigneUtilisable(CChampDialogue& cl, int nLigne) const;

    std::shared_ptr<CFenetreDialogue> m_pclFenetre;
    std::u16string m_sNom;
};

// The next dialog that waits for a person is that one, and pfn uses it. It must be closed when pfn returns.
// Dialogs stand in the desk's queue with message boxes, menus and file dialogs, in the order in which they come.
void AttendDialogue(const std::u16string& sNom, std::function<void(CFenetrePilotee&)> pfn);

// A window that doesn't wait: modeless or embedded. Fails when none of that name is open.
CFenetrePilotee clDialogueOuvert(const std::u16string& sNom);
