#pragma once
// What the ribbon shows: the panes of the product's windows, with their groups and buttons, and how each stands.

#include "dialogs/runtime/menus.h"
#include "platform/host/interface/application/ribbon.h"
#include "platform/language/interface/runtime_objects.h"

#include <memory>
#include <string>
#include <vector>

class CChampDialogue;
class CFenetreDialogue;

struct stBOUTONRUBAN
{
    CChampDialogue* pclChamp = nullptr;
    std::u16string sNom{}, sLibelle{}, sBulle{}, sIcone{};
    std::u16string sAction{}; // of the editor, that a click runs
    UINT nCommande = 0;       // the command that the name ends with
    bool bGrand = false;
    bool bGalerie = false;       // the place of the styles
    bool bOuvreToujours = false; // a click opens what it drops down, wherever it falls
    bool bPopup = false;         // a click drops down a list of the editor
    std::unique_ptr<CSubMenuEx> pclMenu{};

    bool bOuvre() const { return bPopup || pclMenu; }

    // ---- How it stands
    bool bConnu = false; // something runs or opens at a click
    bool bVisible = false, bActif = false;
    int nCoche = 0;
    std::u16string sTexte{};  // in place of its caption
    std::u16string sRaison{}; // why it can't be used now, where the command says so
};

struct stGROUPERUBAN
{
    CChampDialogue* pclChamp = nullptr;
    std::u16string sNom{}, sTitre{};
    std::vector<stBOUTONRUBAN> tabBoutons{};
    bool bVisible() const;
    bool bContextuel() const; // only there when the selection can use it
};

class CVoletRubanHote
{
public:
    std::u16string m_sTitre;
    int m_nCode = -1;                         // the editor's number; -1 for one of the program's own
    CFenetreDialogue* m_pclFenetre = nullptr; // in which the editor finds the names of its controls
    std::vector<stGROUPERUBAN> m_tabGroupes;
    bool m_bInitialise = false;
};

class CModeleRuban
{
public:
    ~CModeleRuban() { Vide(); }
    void Construit(CTReference<IVoletsRubanEditeur> clVolets, CTReference<IManipRubanEditeur> clManip);
    void Vide();

    std::vector<CVoletRubanHote>& tabGetVolets() { return m_tabVolets; }
    void FixeEditeur(UINT nEditeur)
    {
        m_nEditeur = nEditeur;
    } // the active one, by the title of its buttons; 0 for none
    bool bDisponible(const CVoletRubanHote& cl) const;
    void Active(CVoletRubanHote& cl);                          // the pane is in front from now on
    bool bActualise(CVoletRubanHote& cl);                      // true: something looks different
    void Evenement(const CVoletRubanHote& cl, int nEvenement); // another selection, for the styles
    void FinVolet(const CVoletRubanHote& cl);

    // What a click does, or one on its arrow. The rectangle is the button's, on the screen.
    bool bExecute(CVoletRubanHote& clVolet, stBOUTONRUBAN& st, bool bFleche, const RECT& rc);
    // The list that it drops down, for those who choose in it by name; null without.
    CTReference<IPopupKSBarreBouton> clGetPopup(const CVoletRubanHote& clVolet, const stBOUTONRUBAN& st);
    void OuvreMenu(const stBOUTONRUBAN& st, const RECT& rc) const;
    int nVoletDuBouton(HWND hBarre, const std::u16string& sBouton); // -1 for none
    IPorteurVivant* pGetPorteur() const;                            // what the window of the ribbon answers

private:
    class CDansVolet;
    void Prepare(CVoletRubanHote& clVolet, stBOUTONRUBAN& st);
    void FusionneMenus(CMenu& clMenu) const;
    bool bActualiseBouton(stBOUTONRUBAN& st) const;

    CTReference<IVoletsRubanEditeur> m_clVolets;
    CTReference<IManipRubanEditeur> m_clManip;
    IObjetLangage::CRef m_clRuban; // the ribbon that all panes have moved into
    std::vector<CVoletRubanHote> m_tabVolets;
    UINT m_nEditeur = 0;
    CTReference<IPopupKSBarreBouton> m_clPopupOuvert; // null without
};
