#pragma once
// The catalogue of the control picker is a window, whose controls are the entries. Their names say what they are:
// TYPE_ begins a type, CATEGORIE_ a category in it, GROUPE_ a group of controls that lie beside it; CATEGORIEBULLE_ and
// GROUPEBULLE_ have the tips, DECORS_ is only drawn, and OPTION_ and a group's name describes the group.

#include "base/containers/reference_counting.h"
#include "objects/window/window_object.h"
#include "platform/windows/types.h"
#include "view/panes/picker_description.h"

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

class CEBase;
class CSCSourceBase;

class CSCSourceGroupeBase
{
public:
    explicit CSCSourceGroupeBase(const CSCSourceBase& clSource) : m_clSource(clSource) {}
    void Construit(int nType); // once its controls are there

    const CXYString& sGetBulle() const { return m_sBulle; }
    const CXYString& sGetLibelle() const { return m_sLibelle; }
    const CXYString& sGetNom() const { return m_sNom; }
    bool bDisponible() const; // in the language of the interface
    bool bDecor(CEBase* pcl) const { return m_tabDecors.contains(pcl); }
    bool bLitDescription(CDescriptionTexteSC& clDescription) const;
    RECT GetRectangle(bool bAvecDecors) const;
    std::vector<CEBase*> CollecteChamps() const; // without decorations

    const CSCSourceBase& m_clSource;
    CEBase* m_pclEntete = nullptr;
    std::vector<CEBase*> m_tabElements;
    bool m_bPrepare = false; // set by the controller

private:
    std::set<CEBase*> m_tabDecors;
    CXYString m_sBulle, m_sLibelle, m_sNom;
};

struct stCATEGORIESC
{
    CXYString sNom, sBulle;
    std::vector<std::unique_ptr<CSCSourceGroupeBase>> tabGroupes;
};

struct stTYPESC
{
    int nType = 0;
    std::vector<CEBase*> tabElements{}; // in the order in which they are read
    bool bConstruit = false;
    std::vector<stCATEGORIESC> tabCategories{};
};

class CSCSourceBase : public CKXUnknown
{
public:
    explicit CSCSourceBase(const CXYString& sNom) : m_sNom(sNom) {}
    ~CSCSourceBase() override;

    bool bCharge();
    void Filtre(const std::vector<int>& tabTypes); // shows these alone
    int nGetNbTypes() const { return static_cast<int>(m_tabMontres.size()); }
    const stTYPESC* pGetType(int nIndice); // with its categories; null outside
    bool bLitDescriptionGroupe(const CXYString& sGroupe, CDescriptionTexteSC& clDescription) const;
    CObjetFenetre* pGetObjet() const { return m_clObjet.pclGet(); }
    const CXYString& sGetNomSource() const { return m_sNom; }
    int nGetPourcentage() const { return m_nPourcentage; } // of texts, where the controls have their sizes

protected:
    virtual CTReference<CObjetFenetre> pOuvreFenetreSource(const CXYString& sCle) = 0;

private:
    void ConstruitTypes();
    void ConstruitCategories(stTYPESC& stType) const;
    void ConstruitGroupes(stCATEGORIESC& stCategorie, std::vector<CEBase*> tabElements, int nType) const;

    const CXYString m_sNom;
    CTReference<CObjetFenetre> m_clObjet;
    int m_nPourcentage = 100;
    std::vector<std::unique_ptr<stTYPESC>> m_tabTypes;
    std::vector<stTYPESC*> m_tabMontres;
    std::map<std::u16string, CEBase*> m_tabOptions; // by upper-case names of groups
};

// Draws with a zoom for as long as it lives.
class CDCZoom
{
public:
    CDCZoom(HDC hDC, int nZoom);
    ~CDCZoom() { Restaure(); }
    CDCZoom(const CDCZoom&) = delete;
    CDCZoom& operator=(const CDCZoom&) = delete;
    void Restaure();

private:
    HDC m_hDC;
    int m_nMode;
    SIZE m_tailleFenetre{}, m_tailleVue{};
};
