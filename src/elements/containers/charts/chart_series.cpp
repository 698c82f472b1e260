/*
 * Turns the stored value of a chart's series into objects of the chart engine and back. LitSeries
 * has the engine build each series from its block of bytes, FixeType changes the settings of those
 * objects in place, and EcritSeries writes them in the layout that LitSeries reads. clSeriesDuType
 * runs the three in that order on an engine from pGetComposantGraphe, and gives up before writing
 * if reading was incomplete.
 */
#include "elements/containers/charts/chart_series.h"

#include "base/buffers/buffer_variants.h"
#include "base/host/host_services.h"
#include "base/values/variant_value.h"
#include "platform/host/interface/application/component_manager.h"

CTReference<IObjetGraphe> pGetComposantGraphe()
{
    auto* pclComposantes = nAppelleApplicationHote<IGestionnaireComposantes>(SERVICE_COMPOSANTES);
    if (!pclComposantes) return nullptr;
    return CTReference<IObjetGraphe>::Adopte(pclComposantes->pInterroge<IObjetGraphe>(u"GrfGate", 1, nullptr));
}

bool CSeriesGraphe::LitSeries(IObjetGraphe& clGraphe, const CAny& clValeur)
try {
    *this = {};
    CXYBuffer clOctets;
    if (clValeur.nLitBinaire(&clOctets) != ANY_OK || clOctets.nGetLongueur() == 0) return true;
    OnStack<CKXBufferOwnerMemory> clBuffer(clOctets.pGetDonnees(), static_cast<DWORD>(clOctets.nGetLongueur()));
    bool bEntier = true;
    const auto clLitSerie = [&]() -> CTReference<ISerie> {
        const DWORD nTaille = clBuffer.LitEntier<DWORD>(), nDebut = clBuffer.nGetPosition();
        // A size of 0 stands for no series and isn't an error: the loop below drops it, and the
        // labels stay null.
        if (nTaille == 0) return nullptr;
        clBuffer.VerifieLecture(nTaille);
        // The position moves past the block before the engine sees it, so a block that it refuses
        // only clears bEntier and the next one is still found.
        clBuffer.SePositionne(nDebut + nTaille);
        CTReference<ISerie> clSerie = clGraphe.pCreeSerieDepuisBloc({clBuffer.pGetDonnees() + nDebut, nTaille});
        if (!clSerie) bEntier = false;
        return clSerie;
    };
    for (DWORD n = clBuffer.LitEntier<DWORD>(); n > 0; --n)
        if (CTReference<ISerie> clSerie = clLitSerie()) m_tabSeries.push_back(std::move(clSerie));
    m_pEtiquettes = clLitSerie();
    return bEntier;
} catch (const CErreurLectureBuffer&) {
    return false;
}

void CSeriesGraphe::EcritSeries(CAny& clValeur) const
{
    OnStack<CKXBuffer> clBuffer;
    const auto Ecrit = [&](const CTReference<ISerie>& clSerie) {
        // A null series becomes a size of 0 with no bytes, so the labels have their record even
        // when there are none.
        const std::vector<BYTE> tabOctets = clSerie ? clSerie->tabSerialise() : std::vector<BYTE>();
        const auto nTaille = static_cast<DWORD>(tabOctets.size());
        clBuffer.EcritEntier(nTaille);
        if (nTaille) clBuffer.Ecrit(tabOctets.data(), nTaille);
    };
    clBuffer.EcritEntier(static_cast<DWORD>(m_tabSeries.size()));
    for (const CTReference<ISerie>& clSerie : m_tabSeries) Ecrit(clSerie);
    Ecrit(m_pEtiquettes);
    clValeur.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
}

void CSeriesGraphe::FixeType(int nType)
{
    // The reference matters: st is the series' own settings, and a copy would lose the change.
    for (const CTReference<ISerie>& clSerie : m_tabSeries)
        if (stSERIE& st = clSerie->stGetReglages(); st.nTypeSource != SOURCESERIE_TENDANCE) st.nType = nType;
}

CAny clSeriesDuType(const CAny& clSeries, int nType)
{
    CSeriesGraphe cl;
    CAny clDuType;
    const CTReference<IObjetGraphe> clComposant = pGetComposantGraphe();
    if (!clComposant || !cl.LitSeries(*clComposant, clSeries) || cl.m_tabSeries.empty()) return clDuType;
    cl.FixeType(nType);
    cl.EcritSeries(clDuType);
    return clDuType;
}
