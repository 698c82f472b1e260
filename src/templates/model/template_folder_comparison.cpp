/*
 * Compares two folder trees in two walks. The first goes through the product's tree, looks for the
 * twin of each file in the copy and remembers each relative path it meets; the second goes through
 * the copy and reports what the first didn't meet. Both share one result list and one stop
 * condition, which looks at the last entry of that list.
 */
#include "templates/model/template_folder_comparison.h"

#include "base/files/file_system_operations.h"
#include "objects/window/dependency_folder.h"
#include "templates/model/template_manager.h"

#include <algorithm>
#include <array>
#include <deque>
#include <tuple>
#include <unordered_set>

namespace {
bool bMemeTexte(const char16_t* pszA, const char16_t* pszB) { return _wcsicmp(pszA, pszB) == 0; }

// What editors and explorers leave beside the files of a template.
bool bFichierDuGabarit(const char16_t* pszChemin)
{
    static constexpr std::array s_tabExtensions = {u".kxu", u".log", u".bke", u".tke", u".bkw", u".tkw", u".bty"};
    const char16_t* pszNom = pGetNomFichier(pszChemin);
    return *pszNom != u'$' && !bMemeTexte(pszNom, u"Thumbs.db") &&
           std::ranges::none_of(s_tabExtensions,
                                [&](const char16_t* psz) { return bMemeTexte(pGetExtension(pszChemin), psz); });
}

// Paths go into the set and are looked up in this normalised form, so that two spellings of one
// path meet.
std::u16string sCle(const CXYString& sChemin)
{
    std::u16string s;
    NormaliseChemin(s, sChemin);
    return s;
}

bool bDossierDuGabarit(const char16_t* pszChemin)
{
    return !bMemeTexte(pGetNomFichier(pszChemin), u"cache.gestion de sources");
}

// Tells each file and folder by its path and as seen from the root. False for a folder: not what is in it; the answer
// for a file doesn't matter. It ends when it is told to.
template <class F>
void Parcourt(const CXYString& sRacine, const std::function<bool()>& fnFini, const F& fnEntree)
{
    // Goes breadth first over paths relative to the root, the empty one standing for the root
    // itself. A folder is queued only if fnEntree accepts it, so a refused folder is told but its
    // content never is.
    std::deque<CXYString> tabDossiers = {u""};
    for (; !tabDossiers.empty(); tabDossiers.pop_front()) {
        const CXYString sRelatif = tabDossiers.front();
        const CXYString sDossier = sRelatif.bEstVide() ? sRacine : sCheminDans(sRacine, sRelatif);
        CRechercheFichier stEntree;
        for (int b = bPremierFichier(sCheminDans(sDossier, u"*"), stEntree, 0, 0); b; b = bFichierSuivant(stEntree)) {
            if (fnFini()) return;
            const CXYString sNom = sRelatif.bEstVide() ? stEntree.szNom : sCheminDans(sRelatif, stEntree.szNom);
            const bool bDossier = (stEntree.dwAttributs & FILE_ATTRIBUTE_DIRECTORY) != 0;
            if (fnEntree(sCheminDans(sDossier, stEntree.szNom), sNom, bDossier) && bDossier)
                tabDossiers.push_back(sNom);
        }
    }
}
} // namespace

bool bPlusAncienEtDifferent(const CXYString& sA, const CXYString& sB)
{
    constexpr int TOLERANCE = 5; // seconds
    stDATEFICHIER stA, stB;
    // A date that can't be read gives false, so such a file counts as unchanged.
    if (!bLitDateFichier(sA, stA) || !bLitDateFichier(sB, stB)) return false;
    const auto Minute = [](const stDATEFICHIER& st) {
        return std::tuple(st.wAnnee, st.wMois, st.wJour, st.wHeure, st.wMinute);
    };
    // Within the same minute the seconds need a gap of more than 5: 10 against 16 is older, 10
    // against 15 isn't.
    const bool bAncien =
        Minute(stA) == Minute(stB) ? stB.wSeconde > stA.wSeconde + TOLERANCE : Minute(stA) < Minute(stB);
    // The contents are compared last, since that means reading both files.
    return bAncien && !bMemeChemin(sA, sB) && !bMemeContenu(sA, sB);
}

std::vector<STReacAspect_File> tabCompareDossiers(const CXYString& sProduit, const CXYString& sCopie, bool bGardeAjouts,
                                                  const std::function<bool()>& fnArrete)
{
    std::vector<STReacAspect_File> tab;
    std::unordered_set<std::u16string> tabVus;
    const bool bCopie = bRepertoireExiste(sCopie);
    const auto fnFini = [&] {
        // Without fnArrete the walks run to their end. With it, a difference at the end of the
        // list stops them before fnArrete is even asked, so the list may then be incomplete.
        return fnArrete && ((!tab.empty() && tab.back().eGenre != STReacAspect_File::INCHANGE) || fnArrete());
    };
    Parcourt(sProduit, fnFini, [&](const CXYString& sChemin, const CXYString& sNom, bool bDossier) {
        // Folders are remembered, too, since the second walk enters only those that it finds here.
        // Without a copy there is no second walk, and nothing to remember.
        if (bCopie) tabVus.insert(sCle(sNom));
        if (bDossier) return bDossierDuGabarit(sChemin);
        if (!bFichierDuGabarit(sChemin)) return false;
        const CXYString sJumeau = sCheminDans(sCopie, sNom);
        if (!bFichierExiste(sJumeau))
            tab.push_back({sChemin, sJumeau, STReacAspect_File::NOUVEAU});
        else if (bPlusAncienEtDifferent(sJumeau, sChemin))
            tab.push_back({sChemin, sJumeau, STReacAspect_File::CHANGE});
        else
            tab.push_back({sJumeau, {}, STReacAspect_File::INCHANGE});
        return false;
    });
    if (!bCopie || bGardeAjouts || fnFini()) return tab;
    Parcourt(sCopie, fnFini, [&](const CXYString& sChemin, const CXYString& sNom, bool bDossier) {
        if (!(bDossier ? bDossierDuGabarit(sChemin) : bFichierDuGabarit(sChemin))) return false;
        const bool bVu = tabVus.contains(sCle(sNom));
        // A folder that only the copy has is told once and not entered: its entry stands for all
        // that is in it.
        if (!bVu) tab.push_back({sChemin, {}, STReacAspect_File::EN_TROP});
        return bVu;
    });
    return tab;
}
