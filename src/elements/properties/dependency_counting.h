#pragma once
// The files that a window names, and how many of its elements name each.

#include "base/text/shared_text.h"

#include <map>
#include <set>
#include <vector>

// Names ignore case and accents.
struct stORDRENOM
{
    bool operator()(const CXYString& a, const CXYString& b) const;
};

// Platforms whose windows have the property that names the file; 0 is any.
constexpr int DEPENDANCE_BUREAU = 0x10, DEPENDANCE_MOBILE = 0x20;

class IDependanceSetAt
{
public:
    virtual void AjouteDependance(const CXYString& sNom, int nCompte) = 0;
    virtual void FixeGenre(const CXYString& sNom, int nGenre) = 0; // of a file that is there
    virtual void AjouteLangue(const CXYString& sNom, int nLangue) = 0;
    virtual int nGetNombreDependances() const = 0;
    // In the order in which they came; null outside.
    virtual const char16_t* pszGetDependance(int nIndice, int* pnCompte) const = 0;

protected:
    virtual ~IDependanceSetAt() = default;
};

constexpr int COMPTE_UN_DE_PLUS = -1, COMPTE_INCHANGE = -2;

class IDependanceRefCount
{
public:
    virtual ~IDependanceRefCount() = default;

    virtual int nGetVersion() const { return 2; }
    virtual void Vide() = 0;
    virtual int nGetCompte(const CXYString& sNom) const = 0; // 0 for a stranger
    virtual int nGetGenre(const CXYString& sNom) const = 0;
    virtual IDependanceSetAt* pGetDependanceSetAt() = 0;

    // The references of one element. A property that names one file in all languages counts once.
    virtual void VideReferencesElement() = 0;
    virtual void AjouteReferenceGenre(const CXYString& sNom, int nLangue, int nPropriete, int nGenre) = 0;
    virtual void CompteReferences() = 0;
};

class CDependanceRefCount : public IDependanceRefCount, public IDependanceSetAt
{
public:
    void Vide() override;
    int nGetCompte(const CXYString& sNom) const override;
    int nGetGenre(const CXYString& sNom) const override;
    IDependanceSetAt* pGetDependanceSetAt() override { return this; }
    void VideReferencesElement() override { m_tabReferences.clear(); }
    void AjouteReferenceGenre(const CXYString& sNom, int nLangue, int nPropriete, int nGenre) override;
    void CompteReferences() override;

    void AjouteDependance(const CXYString& sNom, int nCompte) override;
    void FixeGenre(const CXYString& sNom, int nGenre) override;
    void AjouteLangue(const CXYString& sNom, int nLangue) override;
    int nGetNombreDependances() const override { return static_cast<int>(m_tabDependances.size()); }
    const char16_t* pszGetDependance(int nIndice, int* pnCompte) const override;

private:
    struct stDEPENDANCE
    {
        CXYString sNom;
        int nCompte = 0;
        int nGenre = 0;
        std::set<int> tabLangues;
    };
    struct stREFERENCE
    {
        int nPropriete, nLangue;
        CXYString sNom;
        int nGenre;
    };
    const stDEPENDANCE* pstCherche(const CXYString& sNom) const;

    std::vector<stDEPENDANCE> m_tabDependances;
    std::map<CXYString, std::size_t, stORDRENOM> m_tabIndices;
    std::vector<stREFERENCE> m_tabReferences;
};

// Adds to each image the files of its other resolutions; the options are DPI_...
void AjouteVariantesDpiEnsemble(DWORD dwOptions, IDependanceSetAt& clEnsemble);
