// A series is stored as its version, its three numbers and its texts; from the second version on its other settings
// follow.
#include "platform/live/objects/chart_series.h"

#include "base/buffers/buffer_variants.h"
#include "base/values/variant_value.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr int VERSION_TEXTES = 1, VERSION_SERIE = 2;

constexpr int stSERIE::*ENTIERS[] = {&stSERIE::nEpaisseur,     &stSERIE::nTypePoint,    &stSERIE::nOpacite,
                                     &stSERIE::nTypeTrait,     &stSERIE::nTaillePoints, &stSERIE::nLissage,
                                     &stSERIE::nValeursNulles, &stSERIE::nCalcul,       &stSERIE::nTransparence};
constexpr bool stSERIE::*BOOLEENS[] = {&stSERIE::bMajAuto, &stSERIE::bEchelleSecondaire};

std::optional<stSERIE> stLitSerie(const BYTE* pOctets, DWORD nTaille)
try {
    OnStack<CKXBufferOwnerMemory> clBuffer(pOctets, nTaille);
    const int nVersion = clBuffer.LitEntier();
    if (nVersion != VERSION_TEXTES && nVersion != VERSION_SERIE) return {};
    stSERIE st;
    clBuffer.LitEntier(st.nTypeSource).LitEntier(st.nType).LitEntier(st.nCouleur);
    for (CXYString* ps : {&st.sNom, &st.tabSources[0], &st.tabSources[1], &st.tabSources[2], &st.sImage})
        if (!clBuffer.bLitXYString(*ps)) return {};
    if (nVersion == VERSION_TEXTES) return st;
    for (const auto pn : ENTIERS) clBuffer.LitEntier(st.*pn);
    for (const auto pb : BOOLEENS) st.*pb = clBuffer.LitEntier() != 0;
    clBuffer.VerifieLecture(sizeof st.dCalcul + sizeof st.stDecor);
    clBuffer.nLit(&st.dCalcul, sizeof st.dCalcul);
    clBuffer.nLit(&st.stDecor, sizeof st.stDecor);
    constexpr double CALCUL_MAX = 1e9;
    if (!(std::abs(st.dCalcul) <= CALCUL_MAX)) st.dCalcul = 0; // nor is it a number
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
        for (const auto pn : ENTIERS) clBuffer.EcritEntier(m_st.*pn);
        for (const auto pb : BOOLEENS) clBuffer.EcritEntier(static_cast<int>(m_st.*pb));
        clBuffer.Ecrit(&m_st.dCalcul, sizeof m_st.dCalcul).Ecrit(&m_st.stDecor, sizeof m_st.stDecor);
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

stSERIESGRAPHE stLitSeries(const CAny& clSeries)
{
    stSERIESGRAPHE st;
    CXYBuffer clOctets;
    if (clSeries.nLitBinaire(&clOctets) != ANY_OK) return st;
    OnStack<CKXBufferOwnerMemory> clBuffer(clOctets.pGetDonnees(), static_cast<DWORD>(clOctets.nGetLongueur()));
    const auto nLit = [&] { return clBuffer.nGetReste() >= sizeof(DWORD) ? clBuffer.LitEntier<DWORD>() : 0; };
    const auto stSuivante = [&]() -> std::optional<stSERIE> {
        const DWORD nTaille = std::min<DWORD>(nLit(), clBuffer.nGetReste()), nDebut = clBuffer.nGetPosition();
        if (nTaille == 0) return {};
        clBuffer.SePositionne(nDebut + nTaille);
        return stLitSerie(clBuffer.pGetDonnees() + nDebut, nTaille);
    };
    for (DWORD n = nLit(); n > 0 && clBuffer.nGetReste() >= sizeof(DWORD); n--)
        if (auto stSerie = stSuivante()) st.tabSeries.push_back(std::move(*stSerie));
    st.stEtiquettes = stSuivante();
    return st;
}
