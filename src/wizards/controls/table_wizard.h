#pragma once
// Sets a new table or combo up: which items of a file, or members of an array, its columns show; or the columns that
// the user lays out, for rows that the code will add. A combo may turn into one with a table, and back.

#include "description/framework/buffered_properties.h"
#include "dialogs/runtime/text_transposition.h"
#include "dialogs/tables/column_types.h"
#include "wizards/base/creation_wizard.h"

class CEChampTableBase;
class CFImpOngletContenuAssistantTable;

class CFAssTable : public CFAssCreation
{
public:
    static constexpr const char16_t* FENETRE = u"AssTable";
    explicit CFAssTable(const stCREATIONONGLET& stCreation);

protected:
    tACTIONS pGetTableActions() override;
    void Annule() override;
    void nInitDialogue() override;
    int MajNavigationPage(int nPage, bool bAvant) override;
    void InitPageLiaison(int nPage, bool bAvant) override;
    bool bTerminerAutorise(int nPage) override;
    bool bLitChoixComplementaires() override;
    bool bCreationComplementaire() override;
    void ValideCreation() override;

private:
    enum ePAGE_TABLE : int
    {
        PAGE_CONTENU = 9, // of a list without a source
        PAGE_COLONNES = 12,
        PAGE_POPUP = 13,
        PAGE_ORIENTATION = 17,
    };

    CFImpOngletContenuAssistantTable* pGetContenuTable() const; // null without
    int nPageAvantOptions();

    // ---- Options
    void OnAvecSaisie();
    void OnModeSaisie();
    void OnVertical();
    void MarqueOptions();
    void MajEtatSelectionCellule(CKXDialUICmd& clCommande);

    // ---- Columns that the user lays out
    void OnNombreColonnes();
    void OnTypeColonne();
    void OnVisibleColonne();
    void OnSelectionColonne();
    void OnTitreColonne();
    void OnLargeurColonne();
    void AjouteColonneSaisie();
    static void NommeColonne(CInfoColonne& clInfo);
    static void EcritColonne(const CInfoColonne& clInfo, CEBase& clColonne);
    void MontreDansGrilles(int nColonne);
    void MontreColonne(int nColonne); // makes it the current one
    int nColonneCourante() const;     // 0 without
    bool bVerticale();
    void FixeOrientation(bool bVertical);
    int nLargeurDefaut(); // of a new column; of one that lies, its height
    CXYString sColonne(const char16_t* pszGrille, int nColonne) const;

    // ---- The element
    void ChoisitTypeCombo(bool bTable);
    bool bEstCombo() const; // with a list
    CEChampTableBase* pGetTable() const;
    bool bCreeColonnes(CEChampTableBase& clTable);
    bool bCreeColonnesSaisies(CEChampTableBase& clTable);
    void AjusteTaille(CEChampTableBase& clTable, int nLongueur);

    const bool m_bTable; // else a combo
    int m_nColonnesMontrees = 0, m_nLignes = 10;
    std::vector<std::unique_ptr<CInfoColonne>> m_tabColonnes; // also columns that aren't shown any more
    CTypeColonne m_clTypes{u"TYPECOL"};
    std::vector<CXYString> m_tabChemins; // items or members that were chosen
    std::vector<CXYString> m_tabTitres;  // of the items, as they are shown or were typed
    CTransposeurTextes m_clTextesOrientation;
};
