/*
 * Moves text, element groups and whole data objects between the clipboard and the editor. Readers
 * attach a data object, take a copy of the block and turn it into a string or a group, with an
 * empty result when a step fails. GlisseDonnees instead copies all that can be read into a source
 * of its own and runs a drag with it, during which a flag tells drop targets where the data come
 * from.
 */
#include "editing/transfer/clipboard_copy.h"

#include "base/buffers/growable_buffer.h"
#include "base/host/host_services.h"
#include "editing/transfer/data_sources.h"
#include "editing/transfer/drag_outlines.h"
#include "module/services/static_registrations.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/mfc/core.h"
#include "platform/mfc/ole.h"
#include "platform/windows/kernel.h"

#include <array>
#include <bit>
#include <cstring>
#include <utility>

namespace {
bool s_bGlisseDonnees = false;
}

bool bMetDansPressePapier(COleDataSource* pclSource)
{
    try {
        pclSource->SetClipboard();
    } catch (const CResourceException&) {
        return false;
    }
    COleDataSource::FlushClipboard();
    return true;
}

bool bCopieTexte(const CXYString& sTexte)
{
    HGLOBAL hBloc = nullptr;
    // The length leaves out the final zero that CF_UNICODETEXT needs, hence the + 1: five
    // characters take 12 bytes.
    if (!bCopieDansGlobal(hBloc, sTexte.sGetChaine(), (sTexte.nGetLongueur() + 1) * sizeof(char16_t))) return false;
    CSourcePtr<COleDataSource> pclSource(new COleDataSource);
    pclSource->CacheGlobalData(CF_UNICODETEXT, hBloc);
    return bMetDansPressePapier(pclSource.release());
}

CXYString sLitTextePressePapier()
{
    COleDataObject clDonnees;
    if (!clDonnees.AttachClipboard()) return {};
    const std::vector<BYTE> tab = tabLitDonnees(clDonnees, CF_UNICODETEXT);
    // The division drops an odd last byte. A block may also be larger than its text, so the rest
    // is cut off at the first zero below.
    std::u16string sTexte(tab.size() / sizeof(char16_t), 0);
    if (!sTexte.empty()) std::memcpy(sTexte.data(), tab.data(), sTexte.size() * sizeof(char16_t));
    return sTexte.c_str(); // up to its end, if it has one
}

std::unique_ptr<IKXGroup> pLitGroupe(COleDataObject& clDonnees)
{
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    const HGLOBAL hBloc = pclGroupes ? clDonnees.GetGlobalData(g_cfKXGroup) : nullptr;
    if (!hBloc) return nullptr;
    std::unique_ptr<IKXGroup> pclGroupe = pclGroupes->pLitGroupe(hBloc);
    // GetGlobalData gave a block that belongs to the caller. It is freed whether or not a group
    // could be read from it.
    GlobalFree(hBloc);
    return pclGroupe;
}

std::unique_ptr<IKXGroup> pLitGroupePressePapier()
{
    COleDataObject clDonnees;
    return clDonnees.AttachClipboard() ? pLitGroupe(clDonnees) : nullptr;
}

std::optional<RECT> rcLitPlace(const IKXGroup& clGroupe, int nEntree, std::uint64_t qwAgencement)
{
    struct stPLACE
    {
        std::array<int, 2> tabAgencement;
        RECT rc;
    } st;
    constexpr std::size_t DEBUT = 6 * sizeof(int); // behind the place where it was copied, its type and its rank
    CSimpleBuffer clPlaces;
    if (!clGroupe.bLitDonnee(nEntree, DONNEEGROUPE_NOMBRE, clPlaces)) return {};
    // Each record is six ints, 24 bytes: the layout's identifier in two halves, then the
    // rectangle. In 72 bytes the records begin at 24 and 48; an incomplete one at the end is not
    // read.
    for (std::size_t n = DEBUT; n + sizeof st <= clPlaces.nGetTaille(); n += sizeof st) {
        std::memcpy(&st, clPlaces.pGetDonnees() + n, sizeof st);
        if (std::bit_cast<std::uint64_t>(st.tabAgencement) == qwAgencement) return st.rc;
    }
    return {};
}

void GlisseDonnees(COleDataObject& clDonnees, DWORD dwEffets)
{
    constexpr UINT CURSEUR_COLLE = 17004;
    const CSourcePtr<COleDataSource> pclSource(new COleDataSource);
    FORMATETC stFormat;
    for (clDonnees.BeginEnumFormats(); clDonnees.GetNextFormat(&stFormat);)
        if (STGMEDIUM stMedium; clDonnees.GetData(stFormat.cfFormat, &stMedium, &stFormat))
            pclSource->CacheData(stFormat.cfFormat, &stMedium, &stFormat);
    // The copies are complete, so the original is let go before the drag, which doesn't return
    // until it ends.
    clDonnees.Release();
    COleDropLBtnUP clSouris(CURSEUR_COLLE);
    clSouris.m_bDemarreImmediat = true;
    // The former value is put back rather than false, so that a drag begun within another leaves
    // the outer one's flag standing.
    const bool bAvant = std::exchange(s_bGlisseDonnees, true);
    pclSource->DoDragDrop(dwEffets, nullptr, &clSouris);
    s_bGlisseDonnees = bAvant;
}

bool bGlisseDonneesEnCours() { return s_bGlisseDonnees; }
