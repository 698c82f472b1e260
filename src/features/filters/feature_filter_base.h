#pragma once

#include "features/filters/feature_filters.h"

#include <span>

// The values of a property that exist on a filter's targets.
struct stLISTEVALEURSFILTRE
{
    int nPropriete;
    int nType;
    bool bToutesRefusees;
    std::span<const int> tabValeurs;
};

// A filter that answers from tables. Words of the tables are eDISPO; with DISPO_VALEURS the high half is the index of a
// list. An empty table knows nothing: nothing in it exists.
class CFilterFoncGen : public IFilterFoncGen
{
public:
    static constexpr int NB_TYPES = 133; // control types 1 to 133
    static constexpr int PREMIERE_PROP_ETENDUE = 10001;

    const char16_t* pszGetSuffixeFenetre() override { return u""; }

    DWORD nChampDispo(int nType, IFFContextGen* pclContexte) override;
    DWORD nPropAttDispo(int nPropriete, int nType, IFFContextGen* pclContexte) override;
    DWORD nValeurPropAttDispo(int nPropriete, int nType, const CAny& clValeur, IFFContextGen* pclContexte) override;
    DWORD nFeatureDispo(int nFonctionnalite, int nType, IFFContextGen* pclContexte) override;
    DWORD nValueFeatureDispo(int nGenre, int nType, const CAny& clValeur, IFFContextGen* pclContexte) override;
    IPltFilterFoncGen* pGetPltFilter(IFFContextGen*) override { return nullptr; }

protected:
    // A row of NB_TYPES words for each property; the extended ones count from PREMIERE_PROP_ETENDUE.
    virtual std::span<const DWORD> pGetTableChamps() { return {}; }
    virtual std::span<const DWORD> pGetTablePropAtt() { return {}; }
    virtual std::span<const DWORD> pGetTablePropEtendue() { return {}; }
    virtual std::span<const stLISTEVALEURSFILTRE> pGetListesValeursPropAtt() { return {}; }
    virtual std::span<const stLISTEVALEURSFILTRE> pGetListesValeursPropEtendue() { return {}; }
    virtual DWORD nChampDispoSpecifique(int /*nType*/, IFFContextGen*) { return DISPO_NON; } // for DISPO_DEMANDE

private:
    struct stCASE
    {
        DWORD dwMot;
        std::span<const stLISTEVALEURSFILTRE> tabListes;
    };
    stCASE stGetCase(int nPropriete, int nType);
};

// When no other filter applies, everything is available.
class CFilterFoncGenLastChance : public CFilterFoncGen
{
public:
    DWORD nGetMasqueCible() override { return CIBLES_TOUTES; }
    DWORD nChampDispo(int, IFFContextGen*) override { return DISPO_OUI; }
    DWORD nPropAttDispo(int, int, IFFContextGen*) override { return DISPO_OUI; }
    DWORD nValeurPropAttDispo(int, int, const CAny&, IFFContextGen*) override { return DISPO_OUI; }
    DWORD nFeatureDispo(int, int, IFFContextGen*) override { return DISPO_OUI; }
    DWORD nValueFeatureDispo(int, int, const CAny&, IFFContextGen*) override { return DISPO_OUI; }
};

class CFFParamEd : public IFFEdParam
{
public:
    CFFParamEd(const STInfoExplorateur& stElement, int nInfo) : m_stElement(stElement), m_nInfo(nInfo) {}
    const STInfoExplorateur& stGetElement() override { return m_stElement; }
    int nGetInfoElement() override { return m_nInfo; }

private:
    const STInfoExplorateur& m_stElement;
    int m_nInfo;
};
