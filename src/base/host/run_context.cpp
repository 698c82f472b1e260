#include "base/host/run_context.h"

#include "base/buffers/checked_fields.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"

#include <cstring>

namespace {
constexpr DWORD ENTETE[] = {12, 1, 1};
constexpr char SIGNATURE[4] = "NVX";

template <class F>
void EcritGroupe(CKXBuffer& clBuffer, F fEcrit)
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    fEcrit();
    clBuffer.nFinBlocTaille(nBloc);
}

void LitContexte(CKXBuffer& clBuffer, STContexteGoMetier& st)
{
    for (const DWORD dw : ENTETE)
        if (clBuffer.LitEntier<DWORD>() != dw) throw CErreurLectureBuffer();
    const DWORD nFin = nLitBlocEntier(clBuffer);
    clBuffer.bLitXYString(st.sDossier);
    clBuffer.bLitXYString(st.sBibliotheque);
    clBuffer.SePositionne(nFin);
    nLitBlocEntier(clBuffer);
    for (DWORD nReste = clBuffer.LitEntier<DWORD>(); nReste > 0; --nReste) {
        const DWORD nFinElement = nLitBlocEntier(clBuffer);
        CElementChampMetier& stElement = st.tabElements.emplace_back();
        clBuffer.bLitXYString(stElement.sNom);
        clBuffer.LitEntier(stElement.dwType);
        const DWORD nTaille = clBuffer.LitEntier<DWORD>();
        clBuffer.VerifieLecture(nTaille);
        stElement.tabOctets.resize(nTaille);
        if (nTaille) clBuffer.nLit(stElement.tabOctets.data(), nTaille);
        clBuffer.SePositionne(nFinElement);
    }
}
} // namespace

bool STContexteGoMetier::bPartage(const char16_t* pszNom, CMemoirePartagee& clBloc) const
{
    OnStack<CKXBuffer> clBuffer;
    for (const DWORD dw : ENTETE) clBuffer.EcritEntier(dw);
    EcritGroupe(clBuffer, [&] { clBuffer.EcritXYString(sDossier).EcritXYString(sBibliotheque); });
    EcritGroupe(clBuffer, [&] {
        clBuffer.EcritEntier(static_cast<DWORD>(tabElements.size()));
        for (const CElementChampMetier& st : tabElements)
            EcritGroupe(clBuffer, [&] {
                const auto nTaille = static_cast<DWORD>(st.tabOctets.size());
                clBuffer.EcritXYString(st.sNom).EcritEntier(st.dwType).EcritEntier(nTaille);
                clBuffer.Ecrit(st.tabOctets.data(), nTaille);
            });
    });
    if (!clBloc.bCree(pszNom, clBuffer.nGetTailleActuelle())) return false;
    std::memcpy(clBloc.pGetDonnees(), clBuffer.pGetDonnees(), clBuffer.nGetTailleActuelle());
    return true;
}

bool STContexteGoMetier::bRecoit(const char16_t* pszNom)
{
    const HANDLE h = OpenFileMappingW(FILE_MAP_ALL_ACCESS, FALSE, pszNom);
    const auto* pVue = h ? static_cast<const BYTE*>(MapViewOfFile(h, FILE_MAP_ALL_ACCESS, 0, 0, 0)) : nullptr;
    bool bLu = false;
    if (pVue && std::memcmp(pVue, SIGNATURE, sizeof SIGNATURE) == 0) {
        DWORD nTaille;
        std::memcpy(&nTaille, pVue + sizeof SIGNATURE, sizeof nTaille);
        OnStack<CKXBuffer> clBuffer;
        clBuffer.Remplace(pVue + sizeof SIGNATURE + sizeof nTaille, nTaille);
        try {
            LitContexte(clBuffer, *this);
            bLu = true;
        } catch (const CErreurLectureBuffer&) {
        }
    }
    if (pVue) UnmapViewOfFile(pVue);
    if (h) CloseHandle(h);
    return bLu;
}
