#pragma once
// Base of the controls that show one of several panes: tabs, ribbons and side bars. Pane i of the element always stands
// for live pane i.

#include "elements/base/container_element.h"
#include "elements/base/control_element.h"

class CEVoletBase;

class CEChampAvecVolet : public CTElementConteneur<CEChamp>
{
public:
    using CTElementConteneur::pCastCEChampAvecVolet;
    CEChampAvecVolet* pCastCEChampAvecVolet() override { return this; }

    // ---- Panes. The number of the current one, from 1, is the control's value.
    CEVoletBase* pGetVolet(int nIndice) const; // null outside
    CEVoletBase* pGetVoletCourant() const;     // where new controls go; null when the value is none of the panes
    CEVoletBase* pInsereVolet(int nIndice);    // without caption; past the end it is appended
    void EchangeVolets(int a, int b);
    int DeplaceEnfant(CElementSelection* pclEnfant, int nIndice) override;
    virtual void SelectionneVolet(int nNumero);
    virtual int nNbVoletsMin() const { return 1; } // panes that can't be deleted
    virtual int nGetTypeVolet() const = 0;
    virtual int nGetPositionVolets() const { return 0; } // side of the headers: 0 top, 1 bottom, 2 left, 3 right
    // "Volet 1" and so on, in one language; those that are missing are made.
    virtual void CreeVoletsDefaut(int nLangue);

    // What the pane that is shown shows.
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const override;
    bool bGetRectClient(RECT& rc, int nOption = 0) const override; // false without a current pane

    // ---- Headers: a click on one shows its pane
    int nVoletSousPoint(POINT pt) const; // -1 beside them
    int nGetCurseur(POINT pt) const override;
    bool bPointSurPartieInterne(POINT pt) const override;
    bool bGereClicInterne(CWnd* pclCalque, POINT pt, UINT nTouches, int nZoom, bool bGauche,
                          std::unique_ptr<CFoncUtil>& pclModif) override;
    int nGetMenuContextuel(POINT pt) const override;
    void DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const override; // of the current pane

    // ---- Values and looks
    void InitialiseNouvelElement() override;
    void FixeValeurApercu(const CAny&) override {} // the editor goes on showing the pane that is worked on
    bool bGetTailleAjustee(SIZE&, RECT&, bool) const override { return false; }
    void RecalculePosition() override;
    bool bCreeFenetre(HWND hwndParent) override;
    bool bCreeFenetreApercu(HWND hwndParent) override;
    void CompleteDeclaration(stDECLARATIONELEMENT& stElement) const override;

protected:
    CEChampAvecVolet(CElementSelection* pclParent, IObjetVivant* pclVivant);
    void InitialiseChamp(bool bNouveau) override;
    void ReconstruitSousElements() override;
    eListeVivante eGetListeEnfants() const override { return eListeVivante::VOLETS; }
    void OnFilsAjoute(CEBase* pclFils, int nIndice) override;
    // A live pane behind those of the elements, -1 without one.
    virtual int nIndicePseudoVolet() const { return -1; }
    // What ends the buffer: the number of the current pane, and an empty block.
    void EcritVoletCourant(CKXBuffer& clBuffer) const;
    void FixeVoletLu(int nNumero); // the first one for a number that is no pane

private:
    int nGetNumeroMontre() const; // from 1, 0 without
    CEVoletBase* pAjouteVoletExistant(IObjetVivant* pclVolet, int nIndice);
};

// Every pane and docked panel that the element lies on becomes the one that is shown, and the combo of a column opens.
void MontreVoletsDe(const CEBase& clElement);
bool bSurVoletCache(const CEBase& clElement);
