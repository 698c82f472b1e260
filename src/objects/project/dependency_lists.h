#pragma once
// An image may exist in several resolutions, told apart by the end of its name: logo@dpi2x.png. An element that names
// one of them depends on all; here the others join a list of files, whatever its shape.

#include "base/containers/name_tables.h"
#include "base/text/shared_text.h"

#include <vector>

constexpr DWORD DPI_VARIANTES = 0x1;  // without it nothing is added
constexpr DWORD DPI_EXISTANTES = 0x2; // only files that are there

// The suffixes in their order, with the resolution that each stands for, from 1 to 5; null past the last one.
const char16_t* pszGetSuffixeDpi(int nIndice, int* pnNiveau = nullptr);
// The resolution of a file name, 0 without such a suffix. Each output may be null; the stem is what stands before the
// suffix, with the folder. Suffixes of one family belong together.
int nAnalyseSuffixeDpi(const CXYString& sNom, CXYString* psRadical = nullptr, CXYString* psExtension = nullptr,
                       int* pnFamille = nullptr);

class IDependanceArrayManip
{
public:
    virtual int nNombre() const = 0;
    virtual CXYString pszElement(int nIndice) const = 0;
    virtual bool nAjoute(int nIndice,
                         const CXYString& sNom) = 0; // as that element; true when the name is in the list now

protected:
    virtual ~IDependanceArrayManip() = default;
};

// Variants that join the list aren't looked at in turn.
void AjouteVariantesDpi(IDependanceArrayManip& clListe, DWORD dwOptions);

// Names ignore case and accents, and none comes twice.
class CDependanceManipImpl_StringArray final : public IDependanceArrayManip
{
public:
    explicit CDependanceManipImpl_StringArray(std::vector<CXYString>& tab, int nDebut = 0)
        : m_tab(tab), m_nDebut(nDebut), m_nNombre(static_cast<int>(tab.size()) - nDebut)
    {
    }
    int nNombre() const override { return m_nNombre; }
    CXYString pszElement(int nIndice) const override { return m_tab[m_nDebut + nIndice]; }
    bool nAjoute(int nIndice, const CXYString& sNom) override;

private:
    std::vector<CXYString>& m_tab;
    const int m_nDebut, m_nNombre;
    CHashNomLogique m_clNoms{true}; // filled at the first addition
    bool m_bRempli = false;
};

void AjouteVariantesDpiTableau(DWORD dwOptions, std::vector<CXYString>& tabFichiers);
