/*
 * Saves the open documents, asks the user to confirm and returns every checked-out file to the
 * repository, then shows one result line per file.
 */
#include "platform/host/files_return.h"

#include "base/files/paths.h"
#include "platform/host/application.h"
#include "platform/host/source_repository.h"
#include "platform/host/texts.h"

namespace {
constexpr UINT TEXTE_TITRE = 430, TEXTE_CONFIRME = 431, TEXTE_AUCUN = 432, TEXTE_RENDU = 433, TEXTE_CHANGE = 434,
               TEXTE_ECHEC = 435;
constexpr std::size_t NB_CITES = 12;
} // namespace

void RendFichiersExtraits(CApplicationHote& clHote)
{
    const CDepotSources* pclDepot = clHote.clGetEnvironnement().pGetDepot();
    // Saving comes first, so that the files on disk hold the latest changes when they are
    // returned; if it is given up, nothing is returned.
    if (!pclDepot || !clHote.SaveAllModified()) return;
    const std::vector<CXYString> tabExtraits = pclDepot->tabGetExtraits();
    if (tabExtraits.empty()) {
        AfxMessageBox(sTexteHote(TEXTE_AUCUN).c_str(), MB_OK | MB_ICONINFORMATION);
        return;
    }
    std::u16string sNoms;
    // The bound is inclusive to leave one more turn for the dots: 12 files give 12 names, 20 files
    // give 12 names and "...".
    for (std::size_t i = 0; i < tabExtraits.size() && i <= NB_CITES; ++i)
        sNoms += i < NB_CITES ? u"\n" + std::u16string(pGetNomFichier(tabExtraits[i])) : u"\n...";
    if (AfxMessageBox(sTexteHote(TEXTE_CONFIRME, sNoms.c_str()).c_str(), MB_YESNO | MB_ICONQUESTION) != IDYES) return;

    std::vector<stRESULTAT> tabResultats;
    for (const CXYString& s : tabExtraits) {
        using enum CDepotSources::enRETOUR;
        // A failure doesn't stop the loop: the other files are still returned and this one gets an
        // error line.
        const auto eRetour = pclDepot->eRend(s, sTexteHote(TEXTE_TITRE).c_str());
        tabResultats.push_back({eRetour == Rendu ? enRESULTAT::Information : enRESULTAT::Erreur,
                                sTexteHote(eRetour == Rendu            ? TEXTE_RENDU
                                           : eRetour == ChangeParAutre ? TEXTE_CHANGE
                                                                       : TEXTE_ECHEC),
                                pGetNomFichier(s)});
    }
    clHote.MontreResultats(sTexteHote(TEXTE_TITRE), std::move(tabResultats));
}
