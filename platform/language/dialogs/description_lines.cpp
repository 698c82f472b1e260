/*
 * Reads description files into trees of lines and unfolds them for one window, as if everything
 * stood in a single file. CFichiersDialogues lists the folder, finds included files and keeps each
 * parsed file, so bOuvre has to come before includes can be found. CDeplieur then walks the tree
 * of the window's file, puts in parameters, drops lines by their conditions, follows includes and
 * fills slots, and applies amendments at the end. Mistakes are thrown as CErreurDescription with
 * the file and line where they stand.
 */
#include "platform/language/dialogs/description_lines.h"

#include "platform/language/dialogs/dialog_description.h"
#include "platform/language/dialogs/property_controls.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

namespace fs = std::filesystem;

void ErreurDescription(const stLIGNEDESC& st, const std::string& sCause)
{
    throw CErreurDescription(st.sOu + ": " + sCause);
}

void ErreurDescription(const stLIGNEDESC& st, const char* pszCause, std::u16string_view sQuoi)
{
    ErreurDescription(st, pszCause + (" \"" + s8Bits(sQuoi) + "\""));
}

// The first word is the kind of line, so the name is the second. It must be a word without a key:
// in "edit unit=kg" the name is missing.
std::u16string stLIGNEDESC::sNom() const
{
    if (tabMots.size() < 2 || !tabMots[1].sCle.empty() || tabMots[1].sTexte.empty())
        ErreurDescription(*this, "a name is missing");
    return tabMots[1].sTexte;
}

bool bSuitMotif(std::u16string_view sMotif, std::u16string_view sNom)
{
    const std::size_t nEtoile = sMotif.find(u'*');
    if (nEtoile == sMotif.npos) return sMotif == sNom;
    if (!sNom.starts_with(sMotif.substr(0, nEtoile))) return false;
    // The star is tried with every length, none included, which is why n may reach the size of the
    // name. For FEN_*_06 and FEN_A_06, "_06" is compared with "A_06", then with "_06", which fits.
    // Further stars are handled by the recursion.
    for (std::size_t n = nEtoile; n <= sNom.size(); ++n)
        if (bSuitMotif(sMotif.substr(nEtoile + 1), sNom.substr(n))) return true;
    return false;
}

bool bFenetreMobile(std::u16string_view sFenetre) { return sFenetre.ends_with(u"_06"); }

// ---- Words --------------------------------------------------------------------------------------

namespace {
// Splits one line into words: bare, quoted, or key=value. It keeps references to the text and to
// the line that it fills, so both must outlive it.
class CLecteurLigne
{
public:
    CLecteurLigne(const std::u16string& s, stLIGNEDESC& st) : m_s(s), m_st(st) {}

    void Lit()
    {
        // Starts after the indentation. Words are appended to those already there, which
        // stSubstitue relies on when it reads a parameter's value into a line. A # opens a comment
        // only where a word would start; a#b is one word.
        m_n = m_st.nRetrait;
        while (SauteBlancs(), m_n < m_s.size() && m_s[m_n] != u'#') m_st.tabMots.push_back(stMot());
    }

private:
    void SauteBlancs()
    {
        while (m_n < m_s.size() && m_s[m_n] == u' ') ++m_n;
    }

    stMOTDESC stMot()
    {
        stMOTDESC st;
        if (m_s[m_n] == u'"') return st.sTexte = sGuillemets(), st.bGuillemets = true, st;
        // A bare word or a key ends at a blank or at "=", but a value only at a blank: a=b=c has
        // the key a and the value b=c. "x=" is valid and gives an empty value.
        const std::size_t nFin = std::min(m_s.find_first_of(u" =", m_n), m_s.size());
        st.sTexte = m_s.substr(m_n, nFin - m_n);
        m_n = nFin;
        if (m_n == m_s.size() || m_s[m_n] != u'=') return st;
        ++m_n;
        st.sCle = std::move(st.sTexte);
        if (st.sCle.empty()) ErreurDescription(m_st, "nothing before \"=\"");
        if (m_n < m_s.size() && m_s[m_n] == u'"') return st.sTexte = sGuillemets(), st.bGuillemets = true, st;
        const std::size_t nBlanc = std::min(m_s.find(u' ', m_n), m_s.size());
        st.sTexte = m_s.substr(m_n, nBlanc - m_n);
        m_n = nBlanc;
        return st;
    }

    std::u16string sGuillemets()
    {
        std::u16string s;
        // Begins on the opening quote and leaves m_n just behind the closing one.
        for (++m_n; m_n < m_s.size(); ++m_n) {
            if (m_s[m_n] == u'"') return ++m_n, s;
            // An escaped character is taken without being looked at, so \" doesn't end the text. A
            // backslash at the very end of the line has nothing to escape and stands for itself.
            const bool bEchappe = m_s[m_n] == u'\\' && m_n + 1 < m_s.size();
            s += bEchappe ? cEchappe(m_s[++m_n]) : m_s[m_n];
        }
        ErreurDescription(m_st, "a text isn't closed");
    }
    static char16_t cEchappe(char16_t c) { return c == u'n' ? u'\n' : c == u't' ? u'\t' : c == u'e' ? u'\x1B' : c; }

    const std::u16string& m_s;
    stLIGNEDESC& m_st;
    std::size_t m_n = 0;
};

std::string sLitFichier(const std::string& sFichier)
{
    // Binary, so that the bytes arrive unchanged; tabLitLignes removes the carriage returns
    // itself.
    std::ifstream clFichier(fs::path(sFichier), std::ios::binary);
    if (!clFichier) throw CErreurDescription(sFichier + ": can't be read");
    return {std::istreambuf_iterator<char>(clFichier), {}};
}

// The lines of a file, those that are indented below another being its children.
std::vector<stLIGNEDESC> tabLitLignes(const std::string& sFichier, const std::string& sTexte)
{
    std::vector<stLIGNEDESC> tab;
    // The stack of open levels: for each indentation, the list that its lines go to. A pointer
    // leads into the last line of the level above, so deeper levels must be popped before that
    // level gets another line, which may move its elements.
    std::vector<std::vector<stLIGNEDESC>*> tabNiveaux{&tab};
    std::vector<std::size_t> tabRetraits{0};
    int nLigne = 0;
    for (std::u16string& s : tabDecoupe(sLarge(sTexte), u'\n')) {
        stLIGNEDESC st{sFichier + ":" + std::to_string(++nLigne), 0, {}, {}};
        if (s.ends_with(u'\r')) s.pop_back();
        // Tested on the raw line, so a tab is refused even in a comment. Its width would be open
        // to doubt, and children are told by indentation.
        if (s.find(u'\t') != s.npos) ErreurDescription(st, "a tab; indent with spaces, write \\t in texts");
        st.nRetrait = std::min(s.find_first_not_of(u' '), s.size());
        CLecteurLigne(s, st).Lit();
        // Blank lines and comments may be indented anyhow, as they are left before the levels are
        // touched. They still count in the line number.
        if (st.tabMots.empty()) continue;

        while (st.nRetrait < tabRetraits.back()) tabRetraits.pop_back(), tabNiveaux.pop_back();
        // With indentations 0, 2, 4, 2 the last line pops the level of 4 and joins the second one.
        // With 0, 4, 2 it pops the 4 and opens a new level of 2 under the same parent. The level
        // of 0 is never popped.
        if (st.nRetrait > tabRetraits.back()) {
            if (tabNiveaux.back()->empty()) ErreurDescription(st, "the first line is indented");
            tabNiveaux.push_back(&tabNiveaux.back()->back().tabFils);
            tabRetraits.push_back(st.nRetrait);
        }
        tabNiveaux.back()->push_back(std::move(st));
    }
    return tab;
}
} // namespace

// ---- Files --------------------------------------------------------------------------------------

bool CFichiersDialogues::bOuvre(const std::string& sDossier)
{
    std::error_code eErreur;
    const fs::recursive_directory_iterator clDossier(fs::path(sDossier), eErreur);
    // Left before the object is reset, so a folder that can't be opened leaves the former lists in
    // place.
    if (eErreur) return false;
    *this = {};
    for (const fs::directory_entry& clFichier : clDossier) {
        if (clFichier.path().extension() == ".txt") m_tabFenetres.push_back(clFichier.path().string());
        if (clFichier.path().extension() == ".inc") m_tabInclus.push_back(clFichier.path().string());
    }
    // A folder is listed in no fixed order. Sorting makes the results repeatable, and the binary
    // search in tabCherche needs it for m_tabInclus.
    std::ranges::sort(m_tabFenetres);
    std::ranges::sort(m_tabInclus);
    return true;
}

// Gives a file's lines from memory, in place of any read before, so that tabGetLignes won't go to
// the disk for it. To be called after bOuvre, which resets everything. The file isn't added to the
// lists that includes are looked up in.
void CFichiersDialogues::AjouteTexte(const std::string& sFichier, const std::string& sTexte)
{
    m_tabLus[sFichier] = tabLitLignes(sFichier, sTexte);
}

// Parsed at the first request only; if that throws, nothing is kept and the next call tries again.
// The lines returned must stay put while other files are added, because CDeplieur goes on walking
// them during its includes.
const std::vector<stLIGNEDESC>& CFichiersDialogues::tabGetLignes(const std::string& sFichier)
{
    const auto it = m_tabLus.find(sFichier);
    return it != m_tabLus.end()
               ? it->second
               : m_tabLus.emplace(sFichier, tabLitLignes(sFichier, sLitFichier(sFichier))).first->second;
}

// A damaged file has none: its mistake is told when its own window is opened.
std::vector<std::u16string> CFichiersDialogues::tabGetAlias(const std::string& sFichier)
try {
    std::vector<std::u16string> tab;
    // A quick look at the raw text spares parsing the files without an alias. Only lines directly
    // below the window line are searched, and neither includes nor conditions are followed.
    if (sLitFichier(sFichier).find(" alias ") == std::string::npos) return tab;
    for (const stLIGNEDESC& stFenetre : tabGetLignes(sFichier))
        for (const stLIGNEDESC& st : stFenetre.tabFils)
            for (std::size_t i = 1; st.sMot() == u"alias" && i < st.tabMots.size(); ++i)
                tab.push_back(st.tabMots[i].sTexte);
    return tab;
} catch (const CErreurDescription&) {
    return {};
}

// A plain name is that of the folder of sDepuis, when it has one.
std::vector<std::string> CFichiersDialogues::tabCherche(const std::u16string& sInclus, const std::string& sDepuis) const
{
    // The slash in front makes the whole file name match: "Bas" finds /Bas.inc but not
    // /TableBas.inc.
    const std::string sFin = "/" + s8Bits(sInclus) + ".inc";
    std::vector<std::string> tab;
    if (sInclus.find(u'*') == sInclus.npos) {
        const std::string sVoisin = sDepuis.substr(0, sDepuis.rfind('/')) + sFin;
        if (std::ranges::binary_search(m_tabInclus, sVoisin)) return {sVoisin};
        // May find several files in other folders; Inclut refuses that for a plain name.
        std::ranges::copy_if(m_tabInclus, std::back_inserter(tab), [&](const auto& s) { return s.ends_with(sFin); });
        return tab;
    }
    const std::u16string sMotif = sLarge(sFin);
    const auto nBarres = std::ranges::count(sFin, '/');
    for (const std::string& s : m_tabInclus) {
        std::size_t nDebut = s.size();
        for (int i = 0; i < nBarres && nDebut != 0 && nDebut != s.npos; ++i) nDebut = s.rfind('/', nDebut - 1);
        if (nDebut != s.npos && bSuitMotif(sMotif, sLarge(s.substr(nDebut)))) tab.push_back(s);
    }
    return tab;
}

// ---- The lines as if all stood in one file ------------------------------------------------------

namespace {
using tLIGNES = std::vector<stLIGNEDESC>;

// Serves for one window and one call. The names removed and the amendments gather over all
// included files, so the order of lines matters: a "without" acts only on what is unfolded after
// it.
class CDeplieur
{
public:
    CDeplieur(CFichiersDialogues& clFichiers, const std::u16string& sFenetre)
        : m_clFichiers(clFichiers), m_sFenetre(sCle(sFenetre))
    {
    }

    stFENETREDEPLIEE stDeplie(const std::string& sFichier)
    {
        const tLIGNES& tab = m_clFichiers.tabGetLignes(sFichier);
        if (tab.empty()) throw CErreurDescription(sFichier + ":1: no window");
        if (tab[0].sMot() != u"window" || tab.size() > 1)
            ErreurDescription(tab.back(), "expected one \"window\" line, with all others indented below");
        stAPPEL stAppel{sFichier, 0, {}, {}};
        // The window line is copied as it is, without parameters or conditions being applied to
        // it.
        m_st.stLigne = {tab[0].sOu, 0, tab[0].tabMots, {}};
        Deplie(tab[0].tabFils, stAppel, m_st.stLigne.tabFils);
        // Amendments wait until all is unfolded, so that they can name a control from any include,
        // even a later one. One for a control that was left out is dropped silently; any other
        // name that isn't found is a mistake.
        for (const stLIGNEDESC& st : m_tabAmendements)
            if (!bAmende(m_st.stLigne.tabFils, st) && !m_st.tabAbsents.contains(sCle(st.sNom())))
                ErreurDescription(st, "nothing to amend for", st.sNom());
        return std::move(m_st);
    }

private:
    // One inclusion of a file.
    struct stAPPEL
    {
        std::string sFichier;
        int nProfondeur;
        // Only what this include line passes and the file's own defaults. Parameters of the file
        // around aren't inherited; they have to be handed on, as in a=$a.
        std::map<std::u16string, std::u16string> tabParametres;
        std::map<std::u16string, tLIGNES> tabApports; // by slot
    };

    void Deplie(const tLIGNES& tab, stAPPEL& stAppel, tLIGNES& tabSortie)
    {
        for (const stLIGNEDESC& stBrute : tab) {
            // Works on a copy because the parsed lines are kept and unfolded again for other
            // windows. The copy has no children, so those are taken from stBrute below.
            stLIGNEDESC st = stSubstitue(stBrute, stAppel);
            const std::u16string sMot = st.sMot();
            // bRetenue comes first: it also takes the conditions off the line, which would
            // otherwise shift the words that the name and the other tests are read from.
            if (!bRetenue(st) || bRetiree(st, stAppel)) {
                NoteAbsents(st, stBrute.tabFils, stAppel);
            } else if (sMot == u"without") {
                for (std::size_t i = 1; i < st.tabMots.size(); ++i) {
                    m_st.tabRetires.insert(sCle(st.tabMots[i].sTexte));
                    m_st.tabAbsents.insert(sCle(st.tabMots[i].sTexte));
                }
            } else if (sMot == u"param") {
                // A default: try_emplace leaves a value given by the include line alone. It has to
                // stand above the lines that use it, since those are replaced as they are met.
                stAppel.tabParametres.try_emplace(st.sNom(), st.tabMots.size() > 2 ? st.tabMots[2].sTexte : u"");
            } else if (sMot == u"include") {
                Inclut(st, stBrute.tabFils, stAppel, tabSortie);
            } else if (sMot == u"slot") {
                // Lines brought for the slot were already unfolded with the parameters of the
                // place that wrote them, so they are moved in as they are. They are taken out of
                // the map, hence a second slot of that name shows its own default lines, as does a
                // slot that got nothing.
                const auto it = stAppel.tabApports.find(st.bNommee() ? st.sNom() : u"");
                if (it == stAppel.tabApports.end())
                    Deplie(stBrute.tabFils, stAppel, tabSortie);
                else
                    std::ranges::move(stAppel.tabApports.extract(it).mapped(), std::back_inserter(tabSortie));
            } else if (sMot != u"alias") {
                // A "fill" also passes through here as an ordinary line; tabApports picks it out
                // of the output.
                Deplie(stBrute.tabFils, stAppel, st.tabFils);
                (sMot == u"amend" ? m_tabAmendements : tabSortie).push_back(std::move(st));
            }
        }
    }

    void Inclut(const stLIGNEDESC& st, const tLIGNES& tabDessous, stAPPEL& stAutour, tLIGNES& tabSortie)
    {
        constexpr int PROFONDEUR = 12;
        const std::u16string sNom = st.sNom();
        // The window's own file has depth 0, so twelve includes may nest. This is what ends a file
        // that includes itself.
        if (stAutour.nProfondeur == PROFONDEUR) ErreurDescription(st, "files include each other");
        if (sNom.find(u"..") != sNom.npos) ErreurDescription(st, "a name, not a path, is included");
        const std::vector<std::string> tabFichiers = m_clFichiers.tabCherche(sNom, stAutour.sFichier);
        const bool bMotif = sNom.find(u'*') != sNom.npos;
        // A plain name must lead to exactly one file, whereas a pattern may find none or many.
        if (!bMotif && tabFichiers.size() != 1)
            ErreurDescription(st, tabFichiers.empty() ? "no file for" : "several files for", sNom);

        stAPPEL stAppel{{}, stAutour.nProfondeur + 1, {}, tabApports(tabDessous, stAutour)};
        for (const std::string& sFichier : tabFichiers) {
            stAppel.sFichier = sFichier;
            // Set up afresh for each file, as the "param" lines of the one before have added their
            // defaults.
            stAppel.tabParametres.clear();
            for (std::size_t i = 2; i < st.tabMots.size(); ++i) {
                if (st.tabMots[i].sCle.empty()) ErreurDescription(st, "expected name=value for", st.tabMots[i].sTexte);
                stAppel.tabParametres[st.tabMots[i].sCle] = st.tabMots[i].sTexte;
            }
            Deplie(m_clFichiers.tabGetLignes(sFichier), stAppel, tabSortie);
        }
        // Lines for a slot that was left out with its section go with it; a slot that never existed is a mistake.
        for (const auto& [sEmplacement, tab] : stAppel.tabApports)
            if (!tab.empty() && std::ranges::none_of(tabFichiers, [&](const std::string& s) {
                    return bAEmplacement(m_clFichiers.tabGetLignes(s), sEmplacement);
                }))
                ErreurDescription(st, "the file has no slot", sEmplacement);
    }

    std::map<std::u16string, tLIGNES> tabApports(const tLIGNES& tabDessous, stAPPEL& stAutour)
    {
        tLIGNES tabLignes;
        // Unfolded in the surroundings of the include line, so its parameters and conditions apply
        // and not those of the included file.
        Deplie(tabDessous, stAutour, tabLignes);
        std::map<std::u16string, tLIGNES> tab;
        for (stLIGNEDESC& st : tabLignes) {
            // The children of "fill bas" go to the slot "bas"; lines outside any fill go to the
            // slot without a name.
            if (st.sMot() == u"fill")
                std::ranges::move(st.tabFils, std::back_inserter(tab[st.sNom()]));
            else
                tab[u""].push_back(std::move(st));
        }
        return tab;
    }

    static bool bAEmplacement(const tLIGNES& tab, const std::u16string& sNom)
    {
        // Searches the lines as read, without regard to conditions, so a slot inside a section
        // that was left out is still found.
        return std::ranges::any_of(tab, [&](const stLIGNEDESC& st) {
            return (st.sMot() == u"slot" && (st.bNommee() ? st.sNom() : u"") == sNom) ||
                   bAEmplacement(st.tabFils, sNom);
        });
    }

    static std::u16string sSubstitue(const std::u16string& s, const stAPPEL& stAppel)
    {
        // The test for ASCII comes first because isalnum is only defined for values that fit an
        // unsigned char.
        const auto bLettre = [](char16_t c) { return c == u'_' || (c < 0x80 && std::isalnum(c)); };
        std::u16string sSortie;
        for (std::size_t n = 0; n < s.size();) {
            if (s[n] != u'$') {
                sSortie += s[n++];
                continue;
            }
            const bool bAccolade = n + 1 < s.size() && s[n + 1] == u'{';
            const std::size_t nDebut = n + 1 + bAccolade;
            std::size_t nFin = nDebut;
            while (nFin < s.size() && bLettre(s[nFin])) ++nFin;
            // With n=5, "x${n}0" gives x50, while "$n0" looks for a parameter n0. An unknown name
            // leaves its $ in place and the text goes on behind it unchanged. An inserted value
            // isn't searched for further parameters.
            const auto it = stAppel.tabParametres.find(s.substr(nDebut, nFin - nDebut));
            sSortie += it == stAppel.tabParametres.end() ? u"$" : it->second;
            n = it == stAppel.tabParametres.end() ? n + 1 : nFin + bAccolade;
        }
        return sSortie;
    }

    // The line without those below it. A parameter that stands alone may hold any words, or none.
    static stLIGNEDESC stSubstitue(const stLIGNEDESC& stBrute, const stAPPEL& stAppel)
    {
        stLIGNEDESC st{stBrute.sOu, 0, {}, {}};
        for (const stMOTDESC& stMot : stBrute.tabMots) {
            if (stMot.sTexte.find(u'$') == std::u16string::npos) {
                st.tabMots.push_back(stMot);
                continue;
            }
            const std::u16string s = sSubstitue(stMot.sTexte, stAppel);
            // With the value "unit=kg icon", a bare $opts becomes two words. Words with a key or
            // in quotes stay one word, whatever blanks the value holds.
            if (stMot.bNu())
                CLecteurLigne(s, st).Lit();
            else
                st.tabMots.push_back({stMot.sCle, s, stMot.bGuillemets});
        }
        if (st.tabMots.empty()) ErreurDescription(st, "nothing is left of the line");
        return st;
    }

    bool bPourCetteFenetre(const std::u16string& sNoms) const
    {
        // One fitting name of the list is enough: only=FEN_A*,mobile keeps a line for windows that
        // start with FEN_A and for all mobile ones.
        return std::ranges::any_of(tabDecoupe(sCle(sNoms), u','), [&](const std::u16string& s) {
            if (s == u"mobile" || s == u"desktop") return bFenetreMobile(m_sFenetre) == (s == u"mobile");
            return bSuitMotif(s, m_sFenetre);
        });
    }

    // Takes the conditions off the line.
    bool bRetenue(stLIGNEDESC& st) const
    {
        // Every condition on the line must hold. Each is erased even after one has failed, so the
        // line is left in its plain form either way.
        bool bGarde = true;
        std::erase_if(st.tabMots, [&](const stMOTDESC& stMot) {
            const std::u16string& s = stMot.sTexte;
            // For "except" the comparison turns the result round: a window in the list gives true
            // == false, and the line goes.
            if (stMot.sCle == u"only" || stMot.sCle == u"except")
                bGarde &= bPourCetteFenetre(s) == (stMot.sCle == u"only");
            else if (stMot.sCle == u"if" || stMot.sCle == u"unless")
                bGarde &= (!s.empty() && s != u"0" && s[0] != u'$') == (stMot.sCle == u"if");
            else
                return false;
            return true;
        });
        if (st.tabMots.empty()) ErreurDescription(st, "nothing is left of the line");
        return bGarde;
    }

    static bool bNommeChamp(const stLIGNEDESC& st)
    {
        // Kinds of lines whose second word isn't the name of a control. Whatever isn't listed
        // counts as one, "property" included, and can be removed or amended by name.
        static constexpr std::u16string_view s_tabAutres[] = {u"pane", u"include", u"param", u"without", u"absent",
                                                              u"slot", u"fill",    u"amend", u"alias"};
        return st.bNommee() && std::ranges::find(s_tabAutres, st.sMot()) == std::end(s_tabAutres);
    }

    bool bRetiree(const stLIGNEDESC& st, const stAPPEL& stAppel) const
    {
        // A pane is removed by the name of its control and its own second word: "without ONG_A:2"
        // drops "pane ONG_A 2", at any depth.
        if (st.sMot() == u"pane" && st.tabMots.size() > 2)
            return m_st.tabRetires.contains(sCle(st.sNom() + u":" + st.tabMots[2].sTexte));
        // Other names are removed only inside included files. A window can thus leave out an
        // included control and declare its own under the same name.
        return stAppel.nProfondeur > 0 && bNommeChamp(st) && m_st.tabRetires.contains(sCle(st.sNom()));
    }

    // Remembers the names in a part that was left out, with all below it, so that an amendment for
    // one of them isn't taken for a mistake.
    void NoteAbsents(const stLIGNEDESC& st, const tLIGNES& tabDessous, const stAPPEL& stAppel)
    {
        if (bNommeChamp(st)) m_st.tabAbsents.insert(sCle(st.sNom()));
        if (st.sMot() == u"property") m_st.tabAbsents.insert(sCle(sGroupeDePropriete(st.sNom())));
        for (const stLIGNEDESC& stFils : tabDessous) NoteAbsents(stSubstitue(stFils, stAppel), stFils.tabFils, stAppel);
        // Included files are searched as well, since their controls are missing too. The limit on
        // the depth ends circles of includes quietly here, as nothing of this is shown.
        if (st.sMot() != u"include" || stAppel.nProfondeur > 8) return;
        for (const std::string& sFichier : m_clFichiers.tabCherche(st.sNom(), stAppel.sFichier)) {
            const stAPPEL stInclus{sFichier, stAppel.nProfondeur + 1, {}, {}};
            for (const stLIGNEDESC& stFils : m_clFichiers.tabGetLignes(sFichier))
                NoteAbsents(stFils, stFils.tabFils, stInclus);
        }
    }

    static bool bAmende(tLIGNES& tab, const stLIGNEDESC& stAmendement)
    {
        const std::u16string sCleNom = sCle(stAmendement.sNom());
        for (stLIGNEDESC& st : tab) {
            // Children are searched before the line itself, and the first hit ends the search, so
            // one amendment changes one line.
            if (bAmende(st.tabFils, stAmendement)) return true;
            if (!bNommeChamp(st) || sCle(st.sNom()) != sCleNom) continue;
            // Skips "amend" and the name, which sNom has made sure are there. "amend SAI_A
            // unit=kg" turns edit SAI_A "A" into edit SAI_A "A" unit=kg; lines below the amendment
            // are added behind the existing children.
            st.tabMots.insert(st.tabMots.end(), stAmendement.tabMots.begin() + 2, stAmendement.tabMots.end());
            st.tabFils.insert(st.tabFils.end(), stAmendement.tabFils.begin(), stAmendement.tabFils.end());
            return true;
        }
        return false;
    }

    CFichiersDialogues& m_clFichiers;
    // In the form that sCle gives, like the patterns it is compared with.
    std::u16string m_sFenetre;
    stFENETREDEPLIEE m_st;
    tLIGNES m_tabAmendements;
};
} // namespace

stFENETREDEPLIEE stDeplieFenetre(CFichiersDialogues& clFichiers, const std::string& sFichier,
                                 const std::u16string& sFenetre)
{
    // A new CDeplieur each time, because stDeplie moves its result out and the names it has
    // gathered belong to one window.
    return CDeplieur(clFichiers, sFenetre).stDeplie(sFichier);
}
