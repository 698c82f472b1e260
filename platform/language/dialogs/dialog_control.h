#pragma once

#include "platform/language/dialogs/dialog_description.h"
#include "platform/language/dialogs/dialog_element.h"
#include "platform/language/dialogs/row_store.h"

#include <optional>
#include <unordered_map>

// What the host adds to an edit: it lives with the control, and shows as small buttons inside the field.
class CComplementChamp
{
public:
    struct stBOUTON
    {
        tVALEUR clImage;
        std::u16string sBulle;
        bool bDevant = false;   // before the text
        bool bVignette = false; // as high as the field, also without a picture
        bool bActif = true;
        std::function<void()> pfnClic;
    };
    virtual ~CComplementChamp() = default;
    virtual std::vector<stBOUTON> tabGetBoutons() = 0;
    virtual bool bNommeFichier() const { return false; } // shown as the machine writes it
    virtual void OnSaisie() {}                           // the user changed the text; before the control's own action
};

// A control of an open dialog: all kinds in one class, what differs being told by the kind.
class CChampDialogue : public CElementDialogue
{
public:
    CChampDialogue(CFenetreDialogue& clFenetre, const stDESCCHAMP& stDesc, CChampDialogue* pclParent);
    ~CChampDialogue() override;

    std::u16string sNom() const override { return m_sNom; }
    std::u16string sNomComplet() const override;
    CFenetreDialogue& clGetContexte() override;
    tVALEUR clLit(int nPropriete, int nIndice) override;
    void Ecrit(int nPropriete, int nIndice, tVALEUR clValeur) override;
    tVALEUR clLitEntree(int nIndice, int nEntree); // of the combo in a cell, or a tab-separated part of the cell

    const stDESCCHAMP& stGetDescription() const { return m_stDesc; }
    const stGENRECHAMP& stGetGenre() const { return *m_stDesc.pstGenre; }
    CFenetreDialogue& clGetFenetre() const { return m_clFenetre; }
    CChampDialogue* pclGetParent() const { return m_pclParent; }
    CChampDialogue* pclGetOnglet() const { return m_pclOnglet; } // on a pane of which it stands directly
    void FixeOnglet(CChampDialogue* pclOnglet) { m_pclOnglet = pclOnglet; }
    CChampDialogue* pclGetAutour() const; // the tab control, group or internal-window control that it stands in
    const std::vector<CChampDialogue*>& tabGetFils() const { return m_tabFils; } // of a table: its columns
    void AjouteMembre(CChampDialogue& cl) { m_tabFils.push_back(&cl); }          // of a group that stands elsewhere
    void RetireMembre(const CChampDialogue& cl) { std::erase(m_tabFils, &cl); }  // before the control is destroyed

    // The control's own rows, or those that it shows as a column: null for a kind without any.
    CMagasinLignes* pclGetLignes() const;
    CMagasinLignes& clGetLignes(); // throws for a kind without any
    CChampDialogue* pclGetTable() const { return m_pclTable; }
    int nGetColonne() const { return m_nColonne; }
    void InitialiseLignes();           // as the description has them
    void SelectionneLigne(int nLigne); // 0: none; a combo that is typed in takes its text

    CFenetreDialogue* pclGetInterne() const { return m_pclInterne.get(); }
    void FixeInterne(std::shared_ptr<CFenetreDialogue> pclInterne);

    // What a person sees and can do, with everything around it.
    bool bAffiche() const;
    bool bActif() const;        // can be changed
    bool bPlaceMontree() const; // the plane and the pane around are in front
    bool bVisible() const;      // the control's own switch
    int nGetEtat() const;
    bool bTiroirOuvert() const;
    int nPlanAutour() const;        // of the nearest group with planes of its own, else of its window
    bool bSurPlan(int nPlan) const; // or on none at all

    std::u16string sTitre() const;
    const tVALEUR* pclGetPropriete(int nPropriete) const; // null when never written
    int nGetPropriete(int nPropriete, int nDefaut) const;
    const tVALEUR* pclGetProprieteLigne(int nPropriete, int nLigne); // of that row or cell; null when never written

    std::shared_ptr<CComplementChamp> m_pclComplement;
    std::optional<tVALEUR> m_clAvantSaisie;         // of a field for numbers, before somebody typed
    bool m_bNombreSaisi = false;                    // somebody has typed into such a field
    int m_nLigneSaisie = 0;                         // in which row, for a field of a looper
    std::optional<std::u16string> m_sSaisieRefusee; // and what it shows meanwhile that is none

private:
    std::u16string sTitreEcrit() const;
    CChampDialogue* pclGetAttribut(int nPropriete); // of a looper, that holds this property in each row
    void SignaleLignes();
    bool bEcritSpeciale(int nPropriete, const tVALEUR& clValeur);
    std::optional<tVALEUR> clLitSpeciale(int nPropriete);
    tVALEUR clLitValeur(int nIndice);
    void EcritValeur(int nIndice, tVALEUR clValeur);
    std::u16string sTexteAffiche();
    tVALEUR clLitLigne(int nPropriete, int nIndice);
    void EcritLigne(int nPropriete, int nIndice, tVALEUR clValeur);
    void ChoisitLigne(const tVALEUR& clValeur);
    tVALEUR clBorne(const tVALEUR& clValeur) const;
    tVALEUR clCase(const tVALEUR& clValeur, const stLIGNEMAGASIN& stOption) const;
    stLIGNEMAGASIN& stLigneVoulue(int nIndice);
    int nLigneVoulue(int nIndice);

    CFenetreDialogue& m_clFenetre;
    const stDESCCHAMP& m_stDesc;
    std::u16string m_sNom;
    CChampDialogue *m_pclParent, *m_pclOnglet = nullptr;
    CChampDialogue* m_pclTable = nullptr; // the table that the control is a column of
    int m_nColonne = -1;
    std::vector<CChampDialogue*> m_tabFils;
    tVALEUR m_clValeur;
    int m_nPlan = 1; // of a group with planes of its own
    std::unordered_map<int, tVALEUR> m_tabProprietes;
    std::unique_ptr<CMagasinLignes> m_pclLignes;
    std::shared_ptr<CFenetreDialogue> m_pclInterne;
};

// Paths of trees: texts of the branches joined by tabs, each with its identifier between two marks where that is asked.
int nLigneDuChemin(const CMagasinLignes& clLignes, const std::u16string& sChemin, int nParent = 0); // 0 for none
std::u16string sCheminDeLigne(const CMagasinLignes& clLignes, int nLigne, bool bIdentifiants = false);
