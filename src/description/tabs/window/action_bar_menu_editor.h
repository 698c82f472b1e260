#pragma once
// The options of a mobile window's menu, in the description of its action bar: those that the bar shows, and those that
// its menu holds. They are made, ordered and moved between two tables; the window gets them when the tab is applied.

#include "description/framework/sub_element_editing.h"
#include "dialogs/fields/host_inputs.h"

class CEOptionMenu;

class CFDCActionBarEditToolBar final : public CKXDialChamp
{
public:
    CFDCActionBarEditToolBar(IKXDialChamp& clParent, const CTReference<CSaisieImageFDCOptionBase>& pclOptionsImage);
    ~CFDCActionBarEditToolBar() override;

    void InitOptions(IFOngletBase& clOnglet); // from the window's menu
    void AffichePresentationPlateformes(DWORD dwCibles) const;
    void AfficheExempleBoutonGauche(); // as devices show it

    void CompteOptions(int* pnDansBarre, int* pnDansMenu) const; // either count may be null
    bool bModifie();
    bool bValide(); // up to the first change that is refused

protected:
    tACTIONS pGetTableActions() override;

private:
    class CInfoOptionMenu;
    enum eTABLE
    {
        DANS_BARRE,
        DANS_MENU
    };

    CEOptionMenu* pGetMenu() const; // null while the window has none
    std::vector<CEBase*> tabGetElements() const;
    std::unique_ptr<CInfoOptionMenu> pLitOption(const CEBase& clElement) const;
    void SuitMenu();
    bool bOrdreModifie() const;
    int nIndice(const CInfoOptionMenu* pclOption) const;
    int nLigne(const CInfoOptionMenu& clOption) const;
    CInfoOptionMenu* pGetLigne(eTABLE eTable, int nLigne) const;
    CInfoOptionMenu* pGetSelection(eTABLE eTable) const;
    void DeplaceDansMenu(int nDe, int nVers);

    void RemplitTables();
    void AjouteLigne(CInfoOptionMenu& clOption) const;
    void AfficheLigne(const CInfoOptionMenu& clOption, int nLigne) const;
    void Choisit(CInfoOptionMenu& clOption); // as if people clicked on it
    void SelectionneOption(CInfoOptionMenu* pclOption);
    void SauveDetail();
    bool bDuModele(const CInfoOptionMenu* pclOption) const;
    void MajBoutons() const;

    template <eTABLE eTable>
    void Ajoute();
    template <eTABLE eTable>
    void Supprime();
    template <eTABLE eTable, int nPas>
    void Deplace();
    template <eTABLE eTable>
    void OnSelTable();
    template <eTABLE eDepuis>
    void DeplaceVers(); // moves the option to the other table
    void ActualiseDepuisDetail();
    void EditeCodeOption();

    IFOngletBase* m_pclOnglet = nullptr;
    std::vector<std::unique_ptr<CInfoOptionMenu>> m_tabOptions; // in the order of the menu, whatever their table
    CPartiesDecrites m_clParties;
    CInfoOptionMenu* m_pclOptionEnCours = nullptr; // the option whose details are shown
    const CPtrSaisieMultilangue m_pclLibelle;
    const CPtrObjetChampHote m_pclImageOption;
};
