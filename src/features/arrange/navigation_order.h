#pragma once
// The order in which the keyboard goes through the controls, given by the user or by a template.

#include "autres/commun_editeur/undo/command_objects.h"
#include "modifications/common/selected_elements.h"

#include <cstdint>
#include <unordered_map>

class CDocEdite;

constexpr unsigned TEXTE_EDITIONORDRE = 90072; // édition de l'ordre de navigation

// Numbers that elements take, and, once they have them, those that they had.
class CNumerosOrdre
{
public:
    void Ajoute(CEBase& clElement, int nNumero) { m_tabNumeros.push_back({&clElement, nNumero}); }
    void Vide() { m_tabNumeros.clear(); }
    bool bEstVide() const { return m_tabNumeros.empty(); }
    void Echange();
    std::size_t nGetPoids() const { return m_tabNumeros.size() * sizeof(stNUMERO); }

private:
    struct stNUMERO
    {
        CEBase* pclElement;
        int nNumero;
    };
    std::vector<stNUMERO> m_tabNumeros;
};

// Gives each control the number that the user typed.
class CModifTabOrderManuel final : public CFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CFoncUtil)

    CModifTabOrderManuel(std::span<CEBase* const> tabElements, std::span<const int> tabNumeros);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView*) override { return bEchange(pclDoc); }
    bool bRefait(CDocument* pclDoc, CView*) override { return bEchange(pclDoc); }
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"OrdreNavManuel"; }

private:
    bool bEchange(CDocument* pclDoc);

    CNumerosOrdre m_clNumeros;
};

// The order follows the selection; derived classes say how.
class CModifTabOrderBase : public CFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CFoncUtil)

    CModifTabOrderBase() = default; // for the automation
    explicit CModifTabOrderBase(CListeElementsBase tabElements) : m_tabElements(std::move(tabElements)) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    unsigned nGetTexteDescription() override { return 90070; } // "ordre de navigation par sélection"
    bool bGetParametres(CXYString&) override { return true; }  // the selection is all it needs
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

protected:
    virtual void CalculeNumeros(std::span<CEBase* const> tabElements, CNumerosOrdre& clNumeros) = 0;

private:
    CListeElementsBase m_tabElements; // in the order of the selection
    CNumerosOrdre m_clNumeros;
};

// ---- A template changed ---------------------------------------------------------------------------------------------

// The window's control and the template's that stand for each other. An update may replace either while it runs.
struct stCORRESPONDANCEGABARIT
{
    CEBase* pclFenetre = nullptr;
    CEBase* pclGabarit = nullptr;
};
using CCorrespondances = std::unordered_map<const CEBase*, const stCORRESPONDANCEGABARIT*>;

// A control as the template had it when the window was last brought up to date.
struct stORDREHERITE
{
    std::uint64_t qwIdentifiant = 0;
    std::uint64_t qwParent = 0; // 0: the window
    CEBase* pclElement = nullptr;
    int nIndice = -1; // among its parent's children
    int nNumero = -1; // -1: outside the order of the keyboard
};

constexpr int VERSION_ORDRE_GABARIT = 3; // of the template's state; older ones hold no order
constexpr DWORD MAJ_SANSMENUS = 0x40;    // menus keep theirs

// Brings what a template changed in the order of its controls into a window that has an order of its own.
class CZTabOrderMajChamp
{
public:
    CZTabOrderMajChamp();
    ~CZTabOrderMajChamp();

    // While both trees are as they were: the window's, and that of the template's new state.
    void Construit(const CCorrespondances& tabCorrespondances, int nVersion, std::span<const stORDREHERITE> tabAvant,
                   CEBase& clFenetre, CEBase& clNouveau, DWORD dwOptions);
    // Once the window has the template's new controls.
    void Applique(const CCorrespondances& tabCorrespondances, CDocEdite& clDoc);

private:
    class CArbres;
    std::unique_ptr<CArbres> m_pclArbres; // null when there is nothing to go by
};
