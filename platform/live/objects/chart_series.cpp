// A series is stored as its version, its three numbers, then its texts.
#include "platform/live/objects/chart_series.h"

#include "base/buffers/buffer_variants.h"
#include "base/values/variant_value.h"

#include <optional>

namespace {
constexpr int VERSION_SERIE = 1;

std::optional<stSERIE> stLitSerie(const BYTE* pOctets, DWORD nTaille)
try {
    OnStack<CKXBufferOwnerMemory> clBuffer(pOctets, nTaille);
    if (clBuffer.LitEntier() != VERSION_SERIE) return {};
    stSERIE st;
    clBuffer.LitEntier(st.nTypeSource).LitEntier(st.nType).LitEntier(st.nCouleur);
    for (CXYString* ps : {&st.sNom, &st.tabSources[0], &st.tabSources[1], &st.tabSources[2], &st.sImage})
        if (!clBuffer.bLitXYString(*ps)) return {};
    return st;
} catch (const CErreurLectureBuffer&) {
    return {};
}

class CSerie final : public CImplAddRefRelease<ISerie>
{
public:
    explicit CSerie(stSERIE st) : m_st(std::move(st)) {}

    stSERIE& stGetReglages() override { return m_st; }
    std::vector<BYTE> tabSerialise() const override
    {
        OnStack<CKXBuffer> clBuffer;
        clBuffer.EcritEntier(VERSION_SERIE).EcritEntier(m_st.nTypeSource);
        clBuffer.EcritEntier(m_st.nType).EcritEntier(m_st.nCouleur).EcritXYString(m_st.sNom);
        for (const CXYString& s : m_st.tabSources) clBuffer.EcritXYString(s);
        clBuffer.EcritXYString(m_st.sImage);
        return {clBuffer.pGetDonnees(), clBuffer.pGetDonnees() + clBuffer.nGetTailleActuelle()};
    }

private:
    stSERIE m_st;
};

class CObjetGraphe final : public CImplAddRefRelease<IObjetGraphe>
{
public:
    CTReference<ISerie> pCreeSerie() override { return clCreeCompte<CSerie>(stSERIE()); }
    CTReference<ISerie> pCreeSerieDepuisBloc(std::span<const BYTE> tabOctets) override
    {
        const auto st = stLitSerie(tabOctets.data(), static_cast<DWORD>(tabOctets.size()));
        return st ? clCreeCompte<CSerie>(*st) : nullptr;
    }
};
} // namespace

IObjetGraphe* pGetComposantGrapheVivant() { return new CObjetGraphe; }

std::vector<stSERIE> tabLitSeries(const CAny& clSeries)
{
    std::vector<stSERIE> tabSeries;
    CXYBuffer clOctets;
    if (clSeries.nLitBinaire(&clOctets) != ANY_OK) return {};
    OnStack<CKXBufferOwnerMemory> clBuffer(clOctets.pGetDonnees(), static_cast<DWORD>(clOctets.nGetLongueur()));
    const auto nLit = [&] { return clBuffer.nGetReste() >= sizeof(DWORD) ? clBuffer.LitEntier<DWORD>() : 0; };
    for (DWORD n = nLit(); n > 0 && clBuffer.nGetReste() >= sizeof(DWORD); n--) {
        const DWORD nTaille = nLit(), nDebut = clBuffer.nGetPosition();
        if (nTaille > clBuffer.nGetReste()) break;
        if (const auto st = stLitSerie(clBuffer.pGetDonnees() + nDebut, nTaille)) tabSeries.push_back(*st);
        clBuffer.SePositionne(nDebut + nTaille);
    }
    return tabSeries;
}
