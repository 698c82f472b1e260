#pragma once
// How the controls of a window can be read as nested rows and columns: along straight lines that no control crosses.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <vector>

class CArbrePosItemBase;
class CElementSelection;

// Where an item stands while the tree is walked.
struct stCONTEXTEARBREPOS
{
    int nIndice = -1; // in its parent; -1 for the root
    int nNombre = 0;  // of the parent's children
    const CArbrePosItemBase* pclParent = nullptr;
};

// An operation on the tree, with a function for each class of item.
class CArbrePosOperateur_Base
{
public:
    virtual void VisiteGroupeV(CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st) = 0;
    virtual void VisiteGroupeH(CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st) = 0;
    virtual void VisiteACalculer(CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st) = 0;
    virtual void VisiteConteneur(CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st) = 0;
    virtual void VisiteElement(CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st) = 0;

protected:
    ~CArbrePosOperateur_Base() = default;
};

enum eARBREPOS
{
    ARBREPOS_ELEMENT = 0,
    ARBREPOS_CONTENEUR = 1,
    ARBREPOS_ACALCULER = 2,
    ARBREPOS_GROUPE = 3, // across or down
};

// Parents own their children. The elements belong to the window: a tree must not outlive a change of it.
class CArbrePosItemBase : public CAddRefRelease
{
public:
    using CReference = CTReference<CArbrePosItemBase>;

    virtual CElementSelection* pGetElement() const { return nullptr; }
    virtual eARBREPOS nGetType() const = 0;
    virtual bool bEstHGroup() const { return false; }
    virtual bool bEstVGroup() const { return false; }
    virtual void GetRect(RECT& rc) const { rc = {}; }
    virtual CXYString sGetDescription() const = 0;
    virtual void Accepte(CArbrePosOperateur_Base& clOperateur, const stCONTEXTEARBREPOS& st) = 0;
    virtual void AccepteEnfants(CArbrePosOperateur_Base&) {}

    // A leaf has no children.
    virtual int nGetNbEnfants() const { return 0; }
    virtual CArbrePosItemBase* pGetEnfant(int) const { return nullptr; }
    virtual void AjouteEnfant(const CReference&) {}
    virtual void SupprimeEnfant(int) {}
    virtual void SupprimeTout() {}
    virtual void RemplaceEnfant(int, const CReference&) {}
    virtual void EchangeEnfants(int, int) {}

    CArbrePosItemBase* pGetParent() const { return m_pclParent; }
    void SetParent(CArbrePosItemBase* pclParent) { m_pclParent = pclParent; }
    int nGetIndiceDansParent() const; // -1 when that doesn't hold it

    void Parcourt(CArbrePosOperateur_Base& clOperateur); // parents before their children

private:
    CArbrePosItemBase* m_pclParent = nullptr;
};

class CArbrePosNoeud : public CArbrePosItemBase
{
public:
    explicit CArbrePosNoeud(CArbrePosItemBase* pclParent) { SetParent(pclParent); }
    ~CArbrePosNoeud() override;

    void AccepteEnfants(CArbrePosOperateur_Base& clOperateur) override;
    int nGetNbEnfants() const override { return static_cast<int>(m_tabEnfants.size()); }
    CArbrePosItemBase* pGetEnfant(int nIndice) const override { return m_tabEnfants[nIndice].pclGet(); }
    void AjouteEnfant(const CReference& clEnfant) override;
    void SupprimeEnfant(int nIndice) override { m_tabEnfants.erase(m_tabEnfants.begin() + nIndice); }
    void SupprimeTout() override { m_tabEnfants.clear(); }
    void RemplaceEnfant(int nIndice, const CReference& clEnfant) override;
    void EchangeEnfants(int i, int j) override;

private:
    std::vector<CReference> m_tabEnfants;
};

class CArbrePosFeuille : public CArbrePosItemBase
{
};

class CArbrePosGroupe_RefEBase final : public CArbrePosFeuille
{
public:
    explicit CArbrePosGroupe_RefEBase(CElementSelection* pclElement) : m_pclElement(pclElement) {}
    CElementSelection* pGetElement() const override { return m_pclElement; }
    eARBREPOS nGetType() const override { return ARBREPOS_ELEMENT; }
    void GetRect(RECT& rc) const override;
    CXYString sGetDescription() const override;
    void Accepte(CArbrePosOperateur_Base& cl, const stCONTEXTEARBREPOS& st) override { cl.VisiteElement(*this, st); }

private:
    CElementSelection* const m_pclElement;
};

// The only child tells how the content of the container is arranged.
class CArbrePosGroupe_RefEBaseConteneur final : public CArbrePosNoeud
{
public:
    explicit CArbrePosGroupe_RefEBaseConteneur(CElementSelection* pclElement)
        : CArbrePosNoeud(nullptr), m_pclElement(pclElement)
    {
    }
    CElementSelection* pGetElement() const override { return m_pclElement; }
    eARBREPOS nGetType() const override { return ARBREPOS_CONTENEUR; }
    void GetRect(RECT& rc) const override;
    CXYString sGetDescription() const override;
    void Accepte(CArbrePosOperateur_Base& cl, const stCONTEXTEARBREPOS& st) override { cl.VisiteConteneur(*this, st); }

private:
    CElementSelection* const m_pclElement;
};

// Still to be arranged; one that no line parts stays.
class CArbrePosGroupe_ACalculer final : public CArbrePosNoeud
{
public:
    using CArbrePosNoeud::CArbrePosNoeud;
    eARBREPOS nGetType() const override { return ARBREPOS_ACALCULER; }
    CXYString sGetDescription() const override { return u"CArbrePosGroupe_ACalculer"; }
    void Accepte(CArbrePosOperateur_Base& cl, const stCONTEXTEARBREPOS& st) override { cl.VisiteACalculer(*this, st); }
};

// From left to right.
class CArbrePosGroupe_HGroup final : public CArbrePosNoeud
{
public:
    using CArbrePosNoeud::CArbrePosNoeud;
    eARBREPOS nGetType() const override { return ARBREPOS_GROUPE; }
    bool bEstHGroup() const override { return true; }
    CXYString sGetDescription() const override { return u"CArbrePosGroupe_HGroup"; }
    void Accepte(CArbrePosOperateur_Base& cl, const stCONTEXTEARBREPOS& st) override { cl.VisiteGroupeH(*this, st); }
};

// From top to bottom.
class CArbrePosGroupe_VGroup final : public CArbrePosNoeud
{
public:
    using CArbrePosNoeud::CArbrePosNoeud;
    eARBREPOS nGetType() const override { return ARBREPOS_GROUPE; }
    bool bEstVGroup() const override { return true; }
    CXYString sGetDescription() const override { return u"CArbrePosGroupe_VGroup"; }
    void Accepte(CArbrePosOperateur_Base& cl, const stCONTEXTEARBREPOS& st) override { cl.VisiteGroupeV(*this, st); }
};

class CArbrePosCalcule
{
public:
    void Calcule(CElementSelection& clElement); // usually the window's
    CArbrePosItemBase* pGetRacine() const { return m_clRacine.pclGet(); }

private:
    using CReference = CArbrePosItemBase::CReference;

    struct STArbrePosItemRect
    {
        CArbrePosItemBase* pclItem = nullptr;
        int nIndice = -1;
        RECT rc{};
    };

    static CReference pConstruit(CElementSelection& clElement);
    static void Resout(CArbrePosItemBase& clNoeud);
    static CReference pCalculeGroupe(CArbrePosItemBase& clItem); // null: it stays as it is
    static CReference pDecoupe(const CArbrePosItemBase& clItem, bool bVertical);

    CReference m_clRacine;
};
