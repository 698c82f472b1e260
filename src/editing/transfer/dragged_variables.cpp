/*
 * Reads the variables that a drag carries and decides whether a window may take them.
 * LitDonneesVariables decodes a counted list of sized, versioned blocks; bVariablesAcceptees calls
 * it first, then tests type and name, and then asks the project's navigator, if there is one,
 * whether the name stands for something with a value. A single variable that fails refuses the
 * whole drag. Nothing is kept between calls.
 */
#include "editing/transfer/dragged_variables.h"

#include "base/buffers/buffer_variants.h"
#include "base/text/simple_heap_text.h"
#include "binding/model/members_filler.h"
#include "editing/transfer/drag_outlines.h"
#include "module/services/static_registrations.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/project.h"
#include "platform/mfc/ole.h"

#include <algorithm>
#include <string_view>

namespace {
constexpr DWORD NIVEAU = 0;

// The buffer has just a running position, so the fields must be read in exactly this order. A
// record of version 0 ends after the two names and keeps zero in both values.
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
    // The low half comes first and is read in a statement of its own, which fixes the order. The
    // high half is widened before the shift: halves 1 and 2 give 0x200000001.
    stVariable.ullValeur = dwBas | static_cast<ULONGLONG>(clBuffer.LitEntier<DWORD>()) << 32;
}

// A name may stand behind its source and a colon, and behind its window and a dot.
bool bDeLaFenetre(const stVariableDeposee& st, const CXYString& sFenetre)
{
    // The first group is taken by any window, the second needs the window's own name before the
    // dot, and type 7 needs no more than a dot somewhere.
    constexpr int SANS_FENETRE[] = {1, 0x101, 0x1001}, AVEC_FENETRE[] = {2, 8, 0x12, 0x102, 0x103, 0x104}, MEMBRE = 7;
    std::u16string_view sNom = st.sNom.sGetChaine();
    if (const std::size_t n = sNom.find(u':'); n != sNom.npos) sNom.remove_prefix(n + 1);
    const std::size_t nPoint = sNom.find(u'.');
    if (sNom.empty()) return false;
    if (std::ranges::count(SANS_FENETRE, st.nType)) return true;
    if (st.nType == MEMBRE) return nPoint != sNom.npos;
    if (!std::ranges::count(AVEC_FENETRE, st.nType) || nPoint == sNom.npos || nPoint + 1 == sNom.size()) return false;
    // With nothing before the dot, as in ".x", the variable counts as this window's; "W.x" passes
    // just where the window is called W.
    return nPoint == 0 || sNom.substr(0, nPoint) == sFenetre.sGetChaine();
}

// False for what has no value of its own, and for an array of nothing.
bool bAffichable(IElementGenerique* pclVariable)
{
    constexpr int SANS_VALEUR = 62, TABLEAU = 34;
    if (!pclVariable) return false;
    const auto clType = pclVariable->pGetType();
    if (!clType || clType->nGetType() == SANS_VALEUR) return false;
    if (clType->nGetType() != TABLEAU) return true;
    const auto clElements = clType->pGetTypeElements();
    return clElements && clElements->nGetType() != 0;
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
                // A header that failed without using a byte would fail again at the same place, so
                // reading stops instead of adding nReste empty variables. An empty one that was
                // added has no name, and bDeLaFenetre refuses it.
                if (clBuffer.nGetPosition() == dwDebut) return;
                tabVariables.push_back(std::move(stVariable));
                continue;
            }
            const DWORD dwFin = clBuffer.nLitTailleBloc();
            LitVariable(stVariable, dwVersion, clBuffer);
            // Added after the whole record was read: if LitVariable throws, the half-read variable
            // is dropped and the earlier ones stay.
            tabVariables.push_back(std::move(stVariable));
            clBuffer.SePositionne(dwFin); // later versions may have added fields
        }
    } catch (const CErreurLectureBuffer&) {
        return;
    }
}

bool bVariablesAcceptees(COleDataObject& clDonnees, const CObjetFenetre& clFenetre)
{
    std::vector<stVariableDeposee> tab;
    LitDonneesVariables(tab, clDonnees);
    const CXYString sFenetre = clFenetre.sGetNom();
    IProjetHote* pclProjet = clFenetre.pGetProjet();
    INavigateurCode* pclNavigateur = pclProjet ? pclProjet->pGetNavigateur() : nullptr;
    // all_of is true for an empty list, so data without variables has to be refused separately.
    return !tab.empty() && std::ranges::all_of(tab, [&](const stVariableDeposee& st) {
        if (!bDeLaFenetre(st, sFenetre)) return false;
        return !pclNavigateur ||
               bAffichable(CMembresRemplisseur(*pclNavigateur, sFenetre).pGetMembreQualifie(st.sNom).pclGet());
    });
}
