#include "editing/transfer/dragged_variables.h"

#include "base/buffers/buffer_variants.h"
#include "base/text/simple_heap_text.h"
#include "editing/transfer/drag_outlines.h"
#include "module/services/static_registrations.h"
#include "platform/mfc/ole.h"

namespace {
constexpr DWORD NIVEAU = 0;

void LitVariable(stVariableDeposee& stVariable, DWORD dwVersion, CKXBuffer& clBuffer)
{
    CTString sNom, sNomQualifie;
    clBuffer.LitEntier(stVariable.nType);
    if (!clBuffer.LitChaine(sNom) || !clBuffer.LitChaine(sNomQualifie)) throw CErreurLectureBuffer();
    stVariable.sNom = sNom;
    stVariable.sNomQualifie = sNomQualifie;
    if (dwVersion < 1) return;
    clBuffer.LitEntier(stVariable.dwValeur);
    const auto dwBas = clBuffer.LitEntier<DWORD>();
    stVariable.ullValeur = dwBas | static_cast<ULONGLONG>(clBuffer.LitEntier<DWORD>()) << 32;
}
} // namespace

void LitDonneesVariables(std::vector<stVariableDeposee>& tabVariables, COleDataObject& clDonnees)
{
    const std::vector<BYTE> tabOctets = tabLitDonnees(clDonnees, g_cfVariable);
    if (tabOctets.empty()) return;
    OnStack<CKXBufferMarkOwnerMemory> clBuffer(tabOctets.data(), static_cast<DWORD>(tabOctets.size()));
    try {
        if (clBuffer.nLitEnteteBloc(NIVEAU, 0) != 0) return;
        clBuffer.nLitTailleBloc();
        for (int nReste = clBuffer.LitEntier(); nReste > 0; --nReste) {
            DWORD dwVersion = 0;
            const DWORD dwDebut = clBuffer.nGetPosition();
            stVariableDeposee stVariable; // stays empty when it has no valid header
            if (clBuffer.nLitEnteteBloc(NIVEAU, 0, &dwVersion) != 0) {
                if (clBuffer.nGetPosition() == dwDebut) return;
                tabVariables.push_back(std::move(stVariable));
                continue;
            }
            const DWORD dwFin = clBuffer.nLitTailleBloc();
            LitVariable(stVariable, dwVersion, clBuffer);
            tabVariables.push_back(std::move(stVariable));
            clBuffer.SePositionne(dwFin); // later versions may have added fields
        }
    } catch (const CErreurLectureBuffer&) {
        return;
    }
}
