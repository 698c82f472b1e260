#pragma once
// The cells of a layout control are put in another order, taken out and added to, in one step.

#include "autres/commun_editeur/undo/command_objects.h"

class CDocEdite;
class CEBase;
class CEChampLayout;

// A cell afterwards, by positions before the change; -1 for none.
struct CDescriptionCelluleLayout
{
    int nAnciennePosition = -1;
    int nPositionCopiee = -1; // a new cell is as large as that one, and gets copies of its controls
};

class CFoncChampLayout final : public CGroupeFoncUtil
{
public:
    // The controls of the cells that go are deleted.
    CFoncChampLayout(CEChampLayout& clLayout, std::vector<CDescriptionCelluleLayout> tabVoulues,
                     std::vector<int> tabSupprimees);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView*) override;
    bool bRefait(CDocument* pclDoc, CView*) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"CelluleLayout"; }

private:
    void SupprimeCellules(CDocEdite& clDoc, const std::vector<CEBase*>& tabCellules);
    bool bMontre(CDocument& clDoc) const;

    CEChampLayout& m_clLayout;
    std::vector<CDescriptionCelluleLayout> m_tabVoulues;
    std::vector<int> m_tabSupprimees;
};
