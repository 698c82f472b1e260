// The questions before texts go to translators, and what came of their return.

#include "platform/host/tools/text_translation.h"

#include "base/text/language_catalogue_numbers.h"
#include "platform/host/application/application.h"
#include "platform/host/application/main_window.h"
#include "platform/host/application/texts.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/wnd.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_FILTRE = 411, TEXTE_EXPORTES = 412, TEXTE_IMPORT = 413,
               TEXTE_FILTREIMPORT = 414; // also what spreadsheets make of a table
// Taken by the choice in sel_contenu less one: choice 1 gives 0, choice 3 gives both flags
// together.
constexpr int MODES[] = {0, TRADUCTION_AVECREFERENCES, TRADUCTION_AVECREFERENCES | TRADUCTION_REFERENCESSEULES};

struct stDIALOGUE
{
    // The caller's own structure, so the answers land in it directly. Nothing is written there
    // unless RET comes with a language selected.
    stEXPORTTEXTES& st;
    std::vector<int> tabLangues{}; // as the list shows them
    // Stays false when the window closes by ESC, which is how bDemande knows of a refusal.
    bool bValide = false;
};

// The name must be that of a field in the current window: the pointer is dereferenced untested,
// and a control of another type makes the cast throw std::bad_cast.
CChampDialogue& clChamp(const char16_t* pszNom)
{
    return dynamic_cast<CChampDialogue&>(*CExecuteur::clGet().clGetFenetreCourante().pclChercheIci(pszNom));
}
int nValeur(const char16_t* pszNom) { return static_cast<int>(nEntier32De(clChamp(pszNom).clLit(VALEUR_CHAMP, 0))); }

// Languages of the project first, then English, then all others by their names.
void RemplitLangues(stDIALOGUE& st, const std::vector<int>& tabProjet)
{
    CListeLangue clToutes;
    for (int i = 0; i < nNombreLanguesCatalogue(); ++i)
        if (const int n = nLangueCatalogue(i); *pszCultureLangue(n)) clToutes.nAjouteLangue(n);
    // The source language is left out, since a translation into itself makes no sense.
    for (int i = 0; i < clToutes.nGetNb(); ++i)
        if (clToutes[i].nLangue != st.st.nLangueSource) st.tabLangues.push_back(clToutes[i].nLangue);
    // Sorted by rank, then name. With French as source and German also in the project: German (0),
    // en-GB (1), en-US (2), Spanish (3). The project is tested first, so English that belongs to
    // it ranks 0.
    std::ranges::sort(st.tabLangues, {}, [&](int n) {
        const std::u16string_view sCulture = pszCultureLangue(n);
        const int nRang = std::ranges::count(tabProjet, n) ? 0
                          : sCulture == u"en-GB"           ? 1
                          : sCulture.starts_with(u"en")    ? 2
                                                           : 3;
        return std::pair(nRang, std::u16string(clToutes.pszGetNomLangue(n)));
    });
    // Must follow the sort: Recoit takes line n of the list for tabLangues[n - 1].
    for (const int n : st.tabLangues)
        clChamp(u"combo_langue").clGetLignes().nInsere({std::u16string(clToutes.pszGetNomLangue(n))});
    // Lines count from 1, so RET without a choice takes the best ranked language.
    clChamp(u"combo_langue").SelectionneLigne(1);
}

void Recoit(void* pCookie, const char16_t* pszEvenement)
{
    auto& st = *static_cast<stDIALOGUE*>(pCookie);
    const std::u16string_view sEvenement = pszEvenement;
    if (sEvenement == u"Creation") {
        const auto& clHote = CApplicationHote::clGet();
        return RemplitLangues(
            st, const_cast<CApplicationHote&>(clHote).clGetEnvironnement().pGetProjetCourant()->tabGetLangues());
    }
    if (sEvenement != u"RET" && sEvenement != u"ESC") return;
    if (sEvenement == u"RET") {
        const int nLangue = clChamp(u"combo_langue").clGetLignes().nCourante();
        // Without a selected line the window stays open and the export's settings remain
        // untouched.
        if (nLangue < 1 || nLangue > std::ssize(st.tabLangues)) return;
        st.st.nLangueCible = st.tabLangues[nLangue - 1];
        // The clamp keeps the index inside MODES whatever the field gives: 0 counts as choice 1.
        st.st.nModes = MODES[std::clamp(nValeur(u"sel_contenu"), 1, 3) - 1];
        st.st.bImages = nValeur(u"int_images") != 0;
        st.bValide = true;
    }
    CExecuteur::clGet().Ferme(CExecuteur::clGet().clGetFenetreCourante());
}

// The client is set before the window opens, because Creation already needs it to fill the list.
// Recoit works on the local st through its address, so the opening must be modal: bValide is read
// as soon as it returns.
bool bDemande(stEXPORTTEXTES& stExport, HWND hParent)
{
    stDIALOGUE st{stExport};
    CExecuteur& clExecuteur = CExecuteur::clGet();
    clExecuteur.FixeClient({Recoit, &st});
    clExecuteur.FixeParent(hParent);
    clExecuteur.clOuvre(eOUVERTURE::Modale, u"ExporteTextes");
    return st.bValide;
}

// An empty result means that the user cancelled.
std::u16string sDemandeFichier(CApplicationHote& clHote, bool bOuvre, const std::u16string& sNom)
{
    CFileDialog clDialogue(bOuvre, u"tsv", sNom.empty() ? nullptr : sNom.c_str(),
                           bOuvre ? OFN_HIDEREADONLY | OFN_FILEMUSTEXIST : OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT,
                           sTexteHote(bOuvre ? TEXTE_FILTREIMPORT : TEXTE_FILTRE).c_str(), clHote.m_pMainWnd);
    const CXYString sDossier = clHote.clGetEnvironnement().pGetProjetCourant()->sGetRepertoire();
    // m_ofn keeps the bare pointer, so sDossier has to live until DoModal has returned.
    clDialogue.m_ofn.lpstrInitialDir = sDossier.sGetChaine();
    return clDialogue.DoModal() == IDOK ? std::u16string(clDialogue.GetPathName().GetString()) : std::u16string();
}
} // namespace

void ExporteTextes(CApplicationHote& clHote)
{
    // A project must be open, as the pointer is used untested.
    IProjetHote& clProjet = *clHote.clGetEnvironnement().pGetProjetCourant();
    const std::vector<int> tabLangues = clProjet.tabGetLangues();
    // The project's first language is the source, or 0 when it has none. The dialog fills in the
    // target, the modes and the images.
    stEXPORTTEXTES st{.nLangueSource = tabLangues.empty() ? 0 : tabLangues.front()};
    if (!bDemande(st, clHote.m_pMainWnd->m_hWnd)) return;
    // Asked after the dialog, because the suggested name carries the target: en-GB gives
    // textes-en-GB.tsv.
    st.sFichier =
        sDemandeFichier(clHote, false, std::u16string(u"textes-") + pszCultureLangue(st.nLangueCible) + u".tsv");
    if (st.sFichier.empty()) return;
    const int nTextes = nExporteTextesProjet(clHote, st);
    // Zero texts are still announced; a negative number means that no file was written, and gives
    // no status.
    if (nTextes >= 0) clHote.AfficheStatut(0, sTexteHote(TEXTE_EXPORTES, nTextes, st.sFichier.c_str()).c_str());
}

// No language is asked for, since the table's first line names both.
void ImporteTextes(CApplicationHote& clHote)
{
    const std::u16string sFichier = sDemandeFichier(clHote, true, {});
    if (sFichier.empty()) return;
    const std::vector<stRESULTAT> tabResultats = tabImporteTextesProjet(clHote, sFichier);
    if (!tabResultats.empty()) clHote.MontreResultats(sTexteHote(TEXTE_IMPORT), tabResultats);
}
