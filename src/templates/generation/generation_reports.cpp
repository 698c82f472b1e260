/*
 * Keeps the file names that a generation gathers and writes its text files. Names pile up in the
 * shared state while the steps produce files, and go out as one list at the end. The exclusions
 * are read from the source folder into the same state, and bEstExclu then only looks them up. The
 * search for unused pictures relies on neither: it compares what lies in the two folders, so the
 * destination must hold nothing but the new template by then.
 */
#include "templates/generation/generation_reports.h"

#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "base/files/streams.h"
#include "base/files/whole_files.h"
#include "base/text/text_helpers.h"
#include "templates/generation/generated_folder.h"
#include "templates/model/template_manager.h"

#include <algorithm>

namespace {

// Texts as Windows programs write them for themselves: two bytes a character, and no mark before them.
bool bEcritTexte(const CXYString& sChemin, const std::u16string& sTexte)
{
    return bEcritFichierEntier(sChemin, sTexte.data(), sTexte.size() * sizeof(char16_t), nullptr);
}

// Windows, templates, texts and settings that lie between the pictures.
bool bEstImageSource(const char16_t* pszExtension)
{
    // Extensions are compared with their dot and whatever their case, so ".INI" is left out like
    // ".ini". Anything that isn't listed passes for a picture, even a file without an extension.
    constexpr const char16_t* AUTRES[] = {u".kmg", u".kxw", u".kmw", u".kte", u".kxt",
                                          u".txt", u".kwh", u".ini", u".sty"};
    return std::ranges::none_of(AUTRES, [&](const char16_t* psz) { return _wcsicmp(psz, pszExtension) == 0; });
}

} // namespace

void AjouteFichierGenere(stETATGENERATION& st, const CXYString& sNom)
{
    if (sNom.nGetLongueur()) st.tabFichiersGeneres.push_back(sNom);
}

void ChargeExclusions(stETATGENERATION& st)
{
    constexpr int NOMMAX = 260;
    constexpr char16_t MARQUE = 0xFEFF; // some editors put it before the text
    // Emptied before the file is opened, so a missing file means that nothing is excluded.
    st.tabExclusions.clear();
    CDiskFile clFichier;
    if (!clFichier.nOuvre(sCheminDans(st.stParametres.sSource, u"Exclusion.txt"), GENERIC_READ,
                          FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING, 0))
        return;
    char16_t szLigne[NOMMAX + 1];
    BOOL bTronquee = FALSE;
    // A line too long for the buffer comes in several reads. All but the last have bTronquee set;
    // bSuite carries the flag of the read before, which gives the last piece away.
    for (bool bSuite = false; clFichier.nLitLigneW(szLigne, NOMMAX + 1, &bTronquee); bSuite = bTronquee) {
        // The comparison adds 1 or 0 to the pointer, so a line that holds only the mark counts as
        // empty.
        const char16_t* pszNom = szLigne + (*szLigne == MARQUE);
        if (*pszNom && !bTronquee && !bSuite)
            st.tabExclusions.emplace_back(pszNom); // the end of a long line is no name
    }
}

bool bEstExclu(const stETATGENERATION& st, const CXYString& sNom)
{
    return std::ranges::any_of(st.tabExclusions, [&](const CXYString& s) { return bMemeNom(s, sNom); });
}

bool bEcritListeFichiersGeneres(const stETATGENERATION& st)
{
    std::u16string sTexte;
    // Each name ends with a bare line feed, the last one too, where the reports use a carriage
    // return and a line feed.
    for (const CXYString& s : st.tabFichiersGeneres) (sTexte += s) += u'\n';
    return bEcritTexte(sCheminFeuille(st, u".KXU"), sTexte);
}

bool bEcritRapportDependances(const stETATGENERATION& st, const CListeTriplets& clListe, const char16_t* pszFichier)
{
    std::u16string sTexte;
    for (int i = 0; i < clListe.nGetNombre(); ++i)
        sTexte += sFormate(u"%s - %s : %s\r\n", clListe.sGet(i, 0), clListe.sGet(i, 1), clListe.sGet(i, 2));
    return bEcritTexte(sCheminDans(st.stParametres.sSource, pszFichier), sTexte);
}

// A picture counts as used when its own name, or that name behind the prefix, is among the
// generated files: with the prefix "Bleu", "Btn.png" is looked for as "Btn.png" and as
// "Bleu_Btn.png". Folders don't matter, so one product covers all source pictures of that name.
bool bEcritImagesInutilisees(const stETATGENERATION& st)
{
    TABLECHEMINS<bool> tabProduits;
    for (const CXYString& s : tabGetFichiers(st.stParametres.sDestination, u"*", true))
        tabProduits.emplace(pGetNomFichier(s), true);
    std::u16string sTexte;
    for (const CXYString& s : tabGetFichiers(st.stParametres.sSource, u"*", true)) {
        const std::u16string sNom = pGetNomFichier(s);
        if (bEstImageSource(pGetExtension(s)) && !tabProduits.contains(sNom) &&
            !tabProduits.contains(sFormate(u"%s_%s", st.stParametres.sPrefixe, sNom)))
            (sTexte += s) += u"\r\n";
    }
    return bEcritTexte(sCheminDans(st.stParametres.sSource, u"ImagesInutilisees.txt"), sTexte);
}
