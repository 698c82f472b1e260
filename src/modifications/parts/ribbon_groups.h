#pragma once
// The panes of a ribbon and their groups come, go, move and change their names.

#include "base/containers/reference_counting.h"
#include "modifications/common/selected_elements.h"
#include "platform/host/interface/code/object_code.h"

class CDocEdite;
class CEChampRuban;
class CEVoletRuban;

// A group as it is to be: one that the ribbon has, on whichever pane, or a new one.
struct stREGROUPEMENTVOULU
{
    CEBase* pclGroupe = nullptr;
    CXYString sNom{};
};

struct stVOLETRUBANVOULU
{
    int nAncienIndice = -1; // -1: a new pane
    std::vector<stREGROUPEMENTVOULU> tabGroupes{};
};

// Where a group is on its pane, and the group itself with its code while it is away.
struct CDescRegroupement
{
    CDescRegroupement(CEBase& clGroupe, CEBase& clVolet, int nIndice);
    explicit CDescRegroupement(CEBase& clGroupe); // where it is now
    CDescRegroupement(CDescRegroupement&&) noexcept;
    CDescRegroupement& operator=(CDescRegroupement&&) noexcept;
    ~CDescRegroupement();

    // A group that only changes its pane keeps its declaration, and its code stays in the window.
    void Sort(CDocEdite& clDoc, bool bGarde);
    void Entre(CDocEdite& clDoc, bool bGarde);

    CEBase *pclGroupe, *pclVolet;
    int nIndice;
    std::unique_ptr<CEBase> pclHors;
    CTReference<ICodeDetache> clCode;
};

// An empty one behind the others, with the first number that is free.
CEBase& clAjouteRegroupement(CDocEdite& clDoc, CEVoletRuban& clVolet);

// Groups go, with the controls in them.
class CSuppRegroupement final : public CGroupeFoncUtil
{
public:
    explicit CSuppRegroupement(const CListeElementsBase& tabGroupes = {});

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    void Liste(const CListeElementsBase& tabGroupes);
    void Retire(CDocEdite& clDoc);

    std::vector<CDescRegroupement> m_tabGroupes; // by their indices
};

// The whole ribbon as it is to be, in one step: panes and groups that aren't listed go. It fails, and changes nothing,
// without any pane, for a pane or a group that is listed twice or is no part of the ribbon, and for a group without a
// name of its own.
class CFoncVoletRuban final : public CGroupeFoncUtil
{
public:
    CFoncVoletRuban(CEChampRuban& clRuban, std::vector<stVOLETRUBANVOULU> tabVolets);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"VoletRuban"; }

private:
    bool bListeValable() const;
    void ListeMobiles();
    void DetacheMobiles(CDocEdite& clDoc);
    void ChangeVolets(CDocEdite& clDoc) const;
    void Renomme(CDocEdite& clDoc) const;
    void Montre(CDocument& clDoc) const;

    CEChampRuban& m_clRuban;
    const std::vector<stVOLETRUBANVOULU> m_tabVolets;
    std::vector<CDescRegroupement> m_tabMobiles; // the groups that change their pane, where they come from
};
