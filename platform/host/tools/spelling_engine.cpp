/*
 * Splits a text into words and asks a Hunspell dictionary about each of them. An engine needs its
 * source and its language first; Verifie then fills the list of faults, which callers read by
 * index until the next check. Dictionaries belong to the factory, which loads them on first
 * request and keeps them, so engines hold plain pointers into it.
 */
#include "platform/host/tools/spelling_engine.h"

#include "platform/windows/text.h"

#include <QStringConverter>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <hunspell.hxx>
#include <vector>

namespace {
// Where the system keeps dictionaries, as Hunspell's own programs have it: folders parted by colons.
std::string sDossiersDictionnaires()
{
    // Read anew at each request, which is why the folders are part of the key under which
    // pGetDictionnaire keeps a dictionary.
    const char* pszDossiers = std::getenv("DICPATH");
    return pszDossiers ? pszDossiers : "/usr/share/hunspell";
}

// Without its ending; empty when no folder has it.
std::filesystem::path clChercheDictionnaire(std::string_view sDossiers, const std::string& sNom)
{
    while (!sDossiers.empty()) {
        // Without another colon find gives npos, and the limit makes the rest the last folder. Of
        // "/a:/b" the first round takes 2 characters and removes 3, the second takes "/b" and
        // leaves nothing, which ends the loop.
        const std::size_t nFin = std::min(sDossiers.find(':'), sDossiers.size());
        const std::filesystem::path clBase = std::filesystem::path(sDossiers.substr(0, nFin)) / sNom;
        // With an error code, a folder that can't be read counts as one without the dictionary
        // instead of throwing.
        std::error_code clErreur;
        if (std::filesystem::exists(clBase.string() + ".aff", clErreur) &&
            std::filesystem::exists(clBase.string() + ".dic", clErreur))
            return clBase;
        sDossiers.remove_prefix(std::min(nFin + 1, sDossiers.size()));
    }
    return {};
}

bool bApostrophe(char16_t c) { return c == u'\'' || c == u'’'; }

// Positions count from the start of the whole text, not of a block, so that callers can mark them
// in the source.
struct stMOT
{
    int nDebut, nLongueur;
};

// Words with the apostrophes and hyphens inside them. What isn't language is left out: addresses, paths, names
// with digits or "_", inserts, and single letters.
std::vector<stMOT> tabDecoupeMots(std::u16string_view s)
{
    std::vector<stMOT> tab;
    for (std::size_t n = 0; n < s.size();) {
        const std::size_t nSuite = std::min(s.find_first_of(u" \t\r\n\v", n), s.size());
        const std::u16string_view sBloc = s.substr(n, nSuite - n);
        // One such character rules out the whole block between two blanks: of "voir C:\temp" only
        // "voir" is checked.
        const bool bTechnique =
            sBloc.find_first_of(u"0123456789_@\\=<>%") != sBloc.npos || sBloc.find(u"://") != sBloc.npos;
        for (std::size_t i = n; i < nSuite && !bTechnique;) {
            if (!iswalpha(s[i])) {
                ++i;
                continue;
            }
            std::size_t nFin = i + 1;
            // An apostrophe or hyphen belongs to the word only when a letter follows: "peut-être"
            // stays whole, while the closing quote of "'mot'" is left out.
            while (nFin < nSuite && (iswalpha(s[nFin]) || ((bApostrophe(s[nFin]) || s[nFin] == u'-') &&
                                                           nFin + 1 < nSuite && iswalpha(s[nFin + 1]))))
                ++nFin;
            if (nFin - i > 1) tab.push_back({static_cast<int>(i), static_cast<int>(nFin - i)});
            i = nFin;
        }
        n = nSuite + 1;
    }
    return tab;
}
} // namespace

class CDictionnaire
{
public:
    // The encoding is asked of the loaded dictionary, so m_clHunspell must stay declared before
    // m_sCodage.
    explicit CDictionnaire(const std::filesystem::path& clBase)
        : m_clHunspell((clBase.string() + ".aff").c_str(), (clBase.string() + ".dic").c_str()),
          m_sCodage(m_clHunspell.get_dict_encoding())
    {
    }

    // A character that the dictionary's encoding lacks stands in no word of it.
    bool bConnait(std::u16string_view sMot) const
    {
        // A new encoder for each word, so that the error of one doesn't stick to the next. The
        // conversion runs when the bytes are assigned, hence hasError is asked after that. With an
        // encoding that Qt doesn't know, all words pass, rather than all being marked.
        QStringEncoder clCodeur(m_sCodage.c_str());
        const QByteArray clOctets = clCodeur(QStringView(sMot));
        return !clCodeur.isValid() || (!clCodeur.hasError() && m_clHunspell.spell(clOctets.toStdString()));
    }

private:
    // Hunspell's spell isn't const, though asking for a word is for our callers.
    mutable Hunspell m_clHunspell;
    const std::string m_sCodage;
};

namespace {
// Holds a copy of the position, so it stays valid when the next Verifie empties the list.
class CErreurOrtho : public IErreurOrtho
{
public:
    explicit CErreurOrtho(const stMOT& st) : m_st(st) {}
    int nGetDebut() override { return m_st.nDebut; }
    int nGetLongueur() override { return m_st.nLongueur; }

private:
    const stMOT m_st;
};

class CMoteurOrtho : public IMoteurOrtho
{
public:
    explicit CMoteurOrtho(CFabriqueOrtho& clFabrique) : m_clFabrique(clFabrique) {}

    void AttacheSource(ISourceCorrecteurOrtho& clSource) override { m_pclSource = &clSource; }
    void FixeLangue(const char16_t* pszPays, const char16_t* pszLangue) override
    {
        m_pclDictionnaire = m_clFabrique.pGetDictionnaire(s8Bits(pszLangue), s8Bits(pszPays));
    }
    void Verifie() override
    {
        // Emptied before the test, so that an engine that lost its dictionary doesn't keep faults
        // of the former language.
        m_tabErreurs.clear();
        if (!m_pclSource || !m_pclDictionnaire) return;
        // Declared outside the call so that whatever pszGetTexte puts into it lives as long as s
        // is read.
        CXYString sTexte;
        const std::u16string_view s = m_pclSource->pszGetTexte(sTexte, 0);
        // A copy, as bFautif may narrow it to the part at fault.
        for (stMOT st : tabDecoupeMots(s))
            if (bFautif(s, st)) m_tabErreurs.push_back(st);
    }
    int nGetNbErreurs() override { return static_cast<int>(m_tabErreurs.size()); }
    std::unique_ptr<IErreurOrtho> pGetErreur(int nIndice) override
    {
        return std::make_unique<CErreurOrtho>(m_tabErreurs.at(static_cast<std::size_t>(nIndice)));
    }

private:
    // Of "l'heurre" only what follows the apostrophe is at fault.
    bool bFautif(std::u16string_view s, stMOT& st) const
    {
        // The whole word is tried first, as "aujourd'hui" is one entry. Then the part after the
        // first apostrophe decides.
        const std::u16string_view sMot = s.substr(st.nDebut, st.nLongueur);
        if (m_pclDictionnaire->bConnait(sMot)) return false;
        const auto it = std::ranges::find_if(sMot, bApostrophe);
        if (it == sMot.end()) return true;
        const int nSaute = static_cast<int>(it - sMot.begin()) + 1;
        if (m_pclDictionnaire->bConnait(sMot.substr(nSaute))) return false;
        constexpr int ELISION = 3; // "l'", "qu'"
        // "l'heurre" at 10 with length 8 becomes 12 with length 6. In "aujourd'huix" 8 characters
        // would be skipped, more than an elision has, so the whole word is marked.
        if (nSaute <= ELISION) st = {st.nDebut + nSaute, st.nLongueur - nSaute};
        return true;
    }

    CFabriqueOrtho& m_clFabrique;
    ISourceCorrecteurOrtho* m_pclSource = nullptr;
    const CDictionnaire* m_pclDictionnaire = nullptr;
    std::vector<stMOT> m_tabErreurs;
};
} // namespace

CFabriqueOrtho& CFabriqueOrtho::clGet()
{
    static CFabriqueOrtho s_cl;
    return s_cl;
}

std::unique_ptr<IMoteurOrtho> CFabriqueOrtho::pCreeMoteur() { return std::make_unique<CMoteurOrtho>(*this); }

// The country's own dictionary, else that of the language.
const CDictionnaire* CFabriqueOrtho::pGetDictionnaire(const std::string& sLangue, const std::string& sPays)
{
    const std::string sDossiers = sDossiersDictionnaires(), sNom = sLangue + "_" + sPays;
    // A null entry is kept too: folders without the dictionary aren't searched again for it.
    const auto [it, bNouveau] = m_tabDictionnaires.try_emplace(sDossiers + "/" + sNom);
    if (bNouveau) {
        std::filesystem::path clBase = clChercheDictionnaire(sDossiers, sNom);
        if (clBase.empty()) clBase = clChercheDictionnaire(sDossiers, sLangue);
        if (!clBase.empty()) it->second = std::make_shared<CDictionnaire>(clBase);
    }
    // Noted at each request, also for a known gap, so it shows up again after tabPrendManquants
    // has emptied the set.
    if (!it->second) m_tabManquants.insert(sNom);
    return it->second.get();
}
