#pragma once
// The columns of a table are put in another order, removed, added to, given another content and indexed, in one step.

#include "modifications/parts/part_list.h"
#include "modifications/tables/columns.h"

class CDocEdite;

struct CDescriptionColonne
{
    int nAnciennePosition = CFoncListeParties::NOUVEAU;
    CXYString sNom{};     // of a new one; made unique
    int nTypeContenu = 0; // 0 leaves the one that it has; a new one is for input then
    bool bIndicee = false;
    int nReference = -1; // position in this list of the column whose name it takes then; -1: it keeps its own
    CEColonneDeTable* pclColonne = nullptr; // found or made by the change
};

// Refuses contents that the table can't show, and indexed columns that aren't for input.
class CFoncColTable final : public CFoncListeParties
{
public:
    CFoncColTable(CEChampTableBase& clTable, std::vector<CDescriptionColonne> tabVoulus,
                  const std::vector<int>& tabSupprimes);
    const char16_t* pszGetNomCommande() override { return u"ColonneTable"; }

private:
    bool bPrepare(CDocEdite& clDoc) override;
    void Complete(CDocEdite& clDoc) override;
    void ChangeParties(CDocEdite& clDoc) override;
    void RendParties(CDocEdite& clDoc) override;
    bool bEstPossible(const CDescriptionColonne& st) const;

    int nGetNbSousElements() const override;
    CEBase* pGetSousElement(int nPosition) const override;
    CEBase& pCreeSousElement(int nPosition) override;
    void EchangeSousElements(int nPosition1, int nPosition2) override;
    void SupprimeSousElement(CDocEdite& clDoc, int nPosition, CTReference<ICodeDetache>* pclCode) override;
    void InsereSousElement(CDocEdite& clDoc, int nPosition, CEBase* pclElement, ICodeDetache* pclCode) override;
    int nGetIndiceEnfant(int nPosition) const;

    CEChampTableBase& m_clTable;
    std::vector<CDescriptionColonne> m_tabColonnes;
    CSuitesColonnes m_clSuites;
};
