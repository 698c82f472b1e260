#include "platform/host/project/files_return.h"

#include "base/files/paths.h"
#include "platform/host/application/application.h"
#include "platform/host/application/texts.h"
#include "platform/host/project/source_repository.h"
#include "platform/mfc/core.h"
#include "platform/mfc/doc.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace {
constexpr UINT TEXTE_TITRE = 430, TEXTE_CONFIRME = 431, TEXTE_AUCUN = 432, TEXTE_RENDU = 433, TEXTE_CHANGE = 434,
               TEXTE_ECHEC = 435;
constexpr std::size_t NB_CITES = 12;

std::vector<std::pair<CDocTemplate*, CDocument*>> tabGetDocuments(std::span<const CXYString> tabChemins)
{
    std::vector<std::pair<CDocTemplate*, CDocument*>> tabDocuments;
    const CWinApp* pclProgramme = AfxGetApp();
    for (POSITION pos = pclProgramme ? pclProgramme->GetFirstDocTemplatePosition() : nullptr; pos;) {
        CDocTemplate* pclModele = pclProgramme->GetNextDocTemplate(pos);
        for (POSITION posDoc = pclModele->GetFirstDocPosition(); posDoc;) {
            CDocument* pclDoc = pclModele->GetNextDoc(posDoc);
            if (std::ranges::any_of(tabChemins,
                                    [&](const CXYString& s) { return bMemeChemin(s, pclDoc->GetPathName()); }))
                tabDocuments.emplace_back(pclModele, pclDoc);
        }
    }
    return tabDocuments;
}
} // namespace

bool bRelitDocuments(std::span<const CXYString> tabChemins)
{
    constexpr UINT ID_RECHARGER = 34596;
    bool bRecharge = false;
    for (const auto& [pclModele, pclDoc] : tabGetDocuments(tabChemins)) {
        pclDoc->OnCmdMsg(ID_RECHARGER, CN_COMMAND, nullptr, nullptr);
        bool bOuvert = false;
        for (POSITION pos = pclModele->GetFirstDocPosition(); pos;) bOuvert |= pclModele->GetNextDoc(pos) == pclDoc;
        bRecharge |= !bOuvert;
    }
    return bRecharge;
}

void RendFichiersExtraits(CApplicationHote& clHote)
{
    const CDepotSources* pclDepot = clHote.clGetEnvironnement().pGetDepot();
    if (!pclDepot || !clHote.SaveAllModified()) return;
    std::vector<CXYString> tabExtraits = pclDepot->tabGetExtraits();
    if (tabExtraits.empty()) {
        AfxMessageBox(sTexteHote(TEXTE_AUCUN).c_str(), MB_OK | MB_ICONINFORMATION);
        return;
    }
    // Who didn't want to save his changes goes on with them, and with the files of those elements.
    const auto itGardes = std::stable_partition(tabExtraits.begin(), tabExtraits.end(), [](const CXYString& s) {
        return std::ranges::none_of(tabGetDocuments({&s, 1}), [](const auto& doc) { return doc.second->IsModified(); });
    });
    const std::vector<CXYString> tabGardes(itGardes, tabExtraits.end());
    tabExtraits.erase(itGardes, tabExtraits.end());
    for (const CXYString& sElement : tabGardes)
        for (const CXYString& s : clHote.clGetEnvironnement().tabGetFichiersDe(sElement)) std::erase(tabExtraits, s);
    if (tabExtraits.empty()) return;
    std::u16string sNoms;
    for (std::size_t i = 0; i < tabExtraits.size() && i <= NB_CITES; ++i)
        sNoms += i < NB_CITES ? u"\n" + std::u16string(pGetNomFichier(tabExtraits[i])) : u"\n...";
    if (AfxMessageBox(sTexteHote(TEXTE_CONFIRME, sNoms.c_str()).c_str(), MB_YESNO | MB_ICONQUESTION) != IDYES) return;

    // What the elements name goes with them, new files too.
    for (std::size_t i = 0, nElements = tabExtraits.size(); i < nElements; ++i)
        for (const CXYString& s : clHote.clGetEnvironnement().tabDonneFichiersDe(tabExtraits[i]))
            if (std::ranges::find(tabExtraits, s) == tabExtraits.end()) tabExtraits.push_back(s);

    std::vector<stRESULTAT> tabResultats;
    std::vector<CXYString> tabRendus;
    for (const CXYString& s : tabExtraits) {
        using enum CDepotSources::enRETOUR;
        const auto eRetour = pclDepot->eRend(s, sTexteHote(TEXTE_TITRE).c_str());
        if (eRetour == Rendu) tabRendus.push_back(s);
        tabResultats.push_back({eRetour == Rendu ? enRESULTAT::Information : enRESULTAT::Erreur,
                                sTexteHote(eRetour == Rendu            ? TEXTE_RENDU
                                           : eRetour == ChangeParAutre ? TEXTE_CHANGE
                                                                       : TEXTE_ECHEC),
                                pGetNomFichier(s)});
    }
    bRelitDocuments(tabRendus);
    clHote.MontreResultats(sTexteHote(TEXTE_TITRE), std::move(tabResultats));
}
