#pragma once
// The parts of a compared window, as the tree that the host's comparison walks through.

#include "base/text/shared_text.h"
#include "platform/host/interface/tools/element_comparison.h"

#include <memory>

class CDiffFenetreEx;
class CEBase;
class IKXGroup;

// An element that is in no window, with what belongs to it: its code and its files.
struct stELEMENTHORS
{
    std::unique_ptr<CEBase> pclElement;
    std::shared_ptr<const IKXGroup> pclGroupe;
    int nEntree = -1;
    bool bMenuPrincipal = false; // of its window
};

// Answers nothing by itself. It holds its children; its parent holds it.
class CDiffChampItemBase : public CAddRefRelease, public IDiffObjet
{
public:
    CDiffChampItemBase() = default;

    CDiffChampItemBase* pGetParent() const { return m_pclParent; }
    int nGetNbEnfants() const { return static_cast<int>(m_tabEnfants.size()); }
    CDiffChampItemBase* pGetEnfant(int nIndice) const; // null outside
    void AjouteItem(CTReference<CDiffChampItemBase> clEnfant);
    void OteItem(const CDiffChampItemBase& clEnfant); // the child still knows its parent
    void VideItems() { m_tabEnfants.clear(); }
    void FixeParent(CDiffChampItemBase& clParent) { m_pclParent = &clParent; } // which doesn't hold it
    virtual CDiffFenetreEx* pGetManager() const { return m_pclParent ? m_pclParent->pGetManager() : nullptr; }

    virtual std::uint64_t nGetIdentifiant() const { return 0; }
    virtual CXYString GetNom() const { return {}; }
    virtual CXYString GetNomCourt() const { return GetNom(); }
    virtual CXYString GetNomComplet() const { return {}; }
    virtual int nGetType() const { return 0; }
    virtual int nGetNumeroType() const { return -1; }
    virtual bool bEstElement() const { return false; }
    virtual bool bEtatMarque() const { return false; }
    virtual void GetImage(stIMAGEPARTIE&) const {}

    virtual void RemplitProprietes(std::vector<stPROPRIETECOMPAREE>&) const {}
    virtual bool bLitValeur(int /*nId*/, CAny&) const { return false; }
    virtual bool bLitValeurAgencement(int /*nId*/, int /*nLangue*/, CAny&) const { return false; }
    virtual bool bLitTexte(int /*nId*/, CXYString&) const { return false; }
    virtual bool bLitTexteAgencement(int /*nId*/, int /*nLangue*/, CXYString&) const { return false; }
    virtual bool bProprieteFusionnable(int /*nId*/) const { return false; }
    virtual bool bProprieteParticuliere(int /*nId*/) const { return false; }
    virtual int nGetEntreeCode() const { return 0; }
    virtual int nGetEntreeCodeEvenement(const CXYString&) const { return 0; }

    virtual bool bPeutFusionner(DWORD, CXError&) const { return false; }
    virtual bool bEcritValeur(int /*nId*/, const CAny&, int /*nLangue*/) { return false; }
    virtual CDiffChampItemBase* pCopieVers(CDiffFenetreEx&, CDiffChampItemBase&) { return nullptr; }
    virtual bool bAjouteEnfant(CDiffChampItemBase&) { return false; }
    virtual bool bDetache() { return false; }
    virtual bool bAbandonne() { return false; }

private:
    std::vector<CTReference<CDiffChampItemBase>> m_tabEnfants;
    CDiffChampItemBase* m_pclParent = nullptr;
};

// Around an element. One that the user has taken out of the window meanwhile is never touched: its item answers
// nothing.
class CDiffChampEBase : public CDiffChampItemBase
{
public:
    explicit CDiffChampEBase(CEBase& clElement);
    // An element that is still to join a window, below that parent.
    CDiffChampEBase(stELEMENTHORS stHors, CDiffChampItemBase& clParent);
    ~CDiffChampEBase() override;
    CEBase* pGetElement() const; // null once it is gone
    void ConstruitArbre();       // all below it

    std::uint64_t nGetIdentifiant() const override;
    CXYString GetNom() const override;
    CXYString GetNomCourt() const override;
    CXYString GetNomComplet() const override;
    int nGetType() const override;
    int nGetNumeroType() const override;
    bool bEstElement() const override { return true; }
    bool bEtatMarque() const override;
    void GetImage(stIMAGEPARTIE& stImage) const override;

    void RemplitProprietes(std::vector<stPROPRIETECOMPAREE>& tabProprietes) const override;
    bool bLitValeur(int nId, CAny& clValeur) const override;
    bool bLitValeurAgencement(int nId, int nLangue, CAny& clValeur) const override;
    bool bLitTexte(int nId, CXYString& sTexte) const override;
    bool bLitTexteAgencement(int nId, int nLangue, CXYString& sTexte) const override;
    bool bProprieteFusionnable(int nId) const override;
    bool bProprieteParticuliere(int nId) const override;
    int nGetEntreeCode() const override;
    int nGetEntreeCodeEvenement(const CXYString& sEvenement) const override;

    bool bPeutFusionner(DWORD dwOperations, CXError& clErreur) const override;
    bool bEcritValeur(int nId, const CAny& clValeur, int nLangue) override;
    CDiffChampItemBase* pCopieVers(CDiffFenetreEx& clCible, CDiffChampItemBase& clParent) override;
    bool bAjouteEnfant(CDiffChampItemBase& clEnfant) override;
    bool bDetache() override;
    bool bAbandonne() override;

private:
    void AjouteElement(CEBase& clElement);
    bool bTexteDeValeur(int nId, const CAny& clValeur, CXYString& sTexte) const;

    CEBase* m_pclElement;
    std::uint64_t m_qwUnique; // tells the element from one made later at its address
    stELEMENTHORS m_stHors;   // the element while it is in no window
};

// Around the window, and the only item that knows whose it is.
class CDiffChampRacineEBase final : public CDiffChampEBase
{
public:
    CDiffChampRacineEBase(CEBase& clFenetre, CDiffFenetreEx& clManager)
        : CDiffChampEBase(clFenetre), m_clManager(clManager)
    {
    }
    CDiffFenetreEx* pGetManager() const override { return &m_clManager; }

private:
    CDiffFenetreEx& m_clManager;
};
