#pragma once
// Windows with several layouts: their versions are compared layout by layout. Each pair of layouts and each value that
// layouts have for themselves is one property more, the same number in all versions.

#include "base/values/variant_value.h"
#include "checks/compare/element_compare_items.h"

#include <initializer_list>
#include <map>
#include <unordered_map>

class CAgencementEd;
class CAgencementTemporaire;
class CEFenetre;
class CObjetFenetre;
class IPlateforme;

constexpr int PSEUDO_PREMIERE = 30000, PSEUDO_FIN = 40000;
constexpr bool bIdPseudo(int nId) { return nId >= PSEUDO_PREMIERE && nId < PSEUDO_FIN; }
constexpr int TYPECOMPARE_AGENCEMENT = 1001;
constexpr UINT TEXTE_AGENCEMENTS = 23953;
constexpr int PROPCOMPAREE_PLATEFORME = 0x10001;

// A layout among the parts of its window.
class CDiffAgencementBase : public CDiffChampItemBase
{
public:
    std::uint64_t nGetIdentifiant() const override { return m_qwCle; }
    void FixeCle(std::uint64_t qwCle) { m_qwCle = qwCle; }
    CXYString GetNom() const override; // "Agencement #1-Tablette-Paysage-(1024x768)"
    CXYString GetNomComplet() const override;
    int nGetType() const override { return TYPECOMPARE_AGENCEMENT; }
    bool bEtatMarque() const override { return true; }
    void GetImage(stIMAGEPARTIE& stImage) const override { pGetParent()->GetImage(stImage); }
    void RemplitProprietes(std::vector<stPROPRIETECOMPAREE>& tabProprietes) const override;
    bool bLitValeur(int nId, CAny& clValeur) const override;
    bool bLitTexte(int nId, CXYString& sTexte) const override;

    virtual SIZE GetTaille() const = 0;
    virtual int nGetOrientation() const = 0;
    virtual IPlateforme* pGetPlateformeAgencement() const = 0; // borrowed; null for any
    virtual int nGetIndice() const = 0;
    // Makes it current for as long as the answer lives; null when there is nothing to choose.
    virtual std::unique_ptr<CAgencementTemporaire> pSelectionne() = 0;

protected:
    explicit CDiffAgencementBase(std::uint64_t qwCle) : m_qwCle(qwCle) {}

private:
    std::uint64_t m_qwCle; // 0: none that could be paired by it
    mutable CXYString m_sNom;
};

class CDiffAgencementEAgencement final : public CDiffAgencementBase
{
public:
    explicit CDiffAgencementEAgencement(CAgencementEd& clAgencement, CEFenetre& clFenetre);
    ~CDiffAgencementEAgencement() override;
    SIZE GetTaille() const override;
    int nGetOrientation() const override;
    IPlateforme* pGetPlateformeAgencement() const override;
    int nGetIndice() const override;
    std::unique_ptr<CAgencementTemporaire> pSelectionne() override;

private:
    const CTReference<CAgencementEd> m_clAgencement;
    CEFenetre& m_clFenetre;
};

// The window itself, where it has no layouts.
class CDiffAgencementSelonFenetre final : public CDiffAgencementBase
{
public:
    explicit CDiffAgencementSelonFenetre(CEFenetre& clFenetre) : CDiffAgencementBase(0), m_clFenetre(clFenetre) {}
    SIZE GetTaille() const override;
    int nGetOrientation() const override;
    IPlateforme* pGetPlateformeAgencement() const override;
    int nGetIndice() const override { return 0; }
    std::unique_ptr<CAgencementTemporaire> pSelectionne() override;

private:
    CEFenetre& m_clFenetre;
};

// Shared by the two or three versions. Values are read once; later only what is carried over changes them.
class CDiffFusionAgencement : public CAddRefRelease
{
public:
    // Nothing when no version has layouts, or one can't have any.
    static void Lie(std::initializer_list<CDiffFenetreEx*> tabVersions);
    ~CDiffFusionAgencement() override;
    void Oublie(const CDiffFenetreEx& clVersion); // the version ends, or is tied to others

    bool bPseudoValide(int nId) const { return bIdPseudo(nId) && nId - PSEUDO_PREMIERE < std::ssize(m_tabEntrees); }
    int nGetPropriete(int nId) const { return m_tabEntrees.at(nId - PSEUDO_PREMIERE).nPropriete; }
    bool bLitValeurPseudo(const CEBase& clElement, int nId, CAny& clValeur) const;
    bool bEcritValeurPseudo(CDiffFenetreEx& clVersion, CEBase& clElement, int nId, const CAny& clValeur);
    bool bGetLibellePseudo(int nId, CXYString& sLibelle) const;
    // Properties that the pseudo-properties stand for leave the list, from nDebut on.
    void AjoutePseudoProprietes(const CEBase& clElement, std::vector<stPROPRIETECOMPAREE>& tab,
                                std::size_t nDebut) const;

private:
    using CItems = std::vector<CTReference<CDiffAgencementBase>>;
    struct stVERSION
    {
        CDiffFenetreEx* pclManager; // null once it has gone
        CItems tabItems{};
    };
    struct STProprieteAgencement
    {
        std::vector<CDiffAgencementBase*> tabItems; // an item for each version, null where it has no such layout
        int nPropriete;
    };

    bool bDissocieeAilleurs(const CDiffFenetreEx& clVersion, const CEBase& clElement, int nPropriete) const;
    void CreeItems(stVERSION& st);
    void Apparie();
    void ConstruitEntrees();
    void AjouteGroupe(const std::vector<CDiffAgencementBase*>& tabItems);
    void CollecteValeurs(CDiffFenetreEx& clVersion, CDiffAgencementBase& clItem, int nPremierPseudo);

    std::vector<stVERSION> m_tabVersions;
    std::vector<STProprieteAgencement> m_tabEntrees;
    std::unordered_map<const CEBase*, std::map<int, CAny>> m_tabValeurs; // by the number of the property
};

int nScoreAgencements(const CDiffAgencementBase& clA, const CDiffAgencementBase& clB); // above 0: they may be a pair
