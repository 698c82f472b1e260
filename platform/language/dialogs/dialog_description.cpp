#include "platform/language/dialogs/dialog_description.h"

#include "platform/language/dialogs/property_controls.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <set>

namespace fs = std::filesystem;

namespace {
// ---- Lines --------------------------------------------------------------------------------------

struct stMOT
{
    std::u16string sCle; // before a "="; empty without one
    std::u16string sTexte;
    bool bGuillemets = false;
};

struct stLIGNE
{
    std::string sOu; // "folder/FEN.txt:12"
    std::size_t nRetrait = 0;
    std::vector<stMOT> tabMots;
    std::vector<stLIGNE> tabFils;
};

[[noreturn]] void Erreur(const stLIGNE& st, const std::string& sCause)
{
    throw CErreurDescription(st.sOu + ": " + sCause);
}
[[noreturn]] void Erreur(const stLIGNE& st, const char* pszCause, std::u16string_view sQuoi)
{
    Erreur(st, pszCause + (" \"" + s8Bits(sQuoi) + "\""));
}

class CLecteurLigne
{
public:
    CLecteurLigne(const std::u16string& s, stLIGNE& st) : m_s(s), m_st(st) {}

    void Lit()
    {
        m_n = m_st.nRetrait;
        while (SauteBlancs(), m_n < m_s.size() && m_s[m_n] != u'#') m_st.tabMots.push_back(stMot());
    }

private:
    void SauteBlancs()
    {
        while (m_n < m_s.size() && m_s[m_n] == u' ') ++m_n;
    }

    stMOT stMot()
    {
        stMOT st;
        if (m_s[m_n] == u'"') return st.sTexte = sGuillemets(), st.bGuillemets = true, st;
        const std::size_t nFin = std::min(m_s.find_first_of(u" =", m_n), m_s.size());
        st.sTexte = m_s.substr(m_n, nFin - m_n);
        m_n = nFin;
        if (m_n == m_s.size() || m_s[m_n] != u'=') return st;
        ++m_n;
        st.sCle = std::move(st.sTexte);
        if (st.sCle.empty()) Erreur(m_st, "nothing before \"=\"");
        if (m_n < m_s.size() && m_s[m_n] == u'"') return st.sTexte = sGuillemets(), st.bGuillemets = true, st;
        const std::size_t nBlanc = std::min(m_s.find(u' ', m_n), m_s.size());
        st.sTexte = m_s.substr(m_n, nBlanc - m_n);
        m_n = nBlanc;
        return st;
    }

    std::u16string sGuillemets()
    {
        std::u16string s;
        for (++m_n; m_n < m_s.size(); ++m_n) {
            if (m_s[m_n] == u'"') return ++m_n, s;
            const bool bEchappe = m_s[m_n] == u'\\' && m_n + 1 < m_s.size();
            s += bEchappe ? cEchappe(m_s[++m_n]) : m_s[m_n];
        }
        Erreur(m_st, "a text isn't closed");
    }
    static char16_t cEchappe(char16_t c) { return c == u'n' ? u'\n' : c == u't' ? u'\t' : c == u'e' ? u'\x1B' : c; }

    const std::u16string& m_s;
    stLIGNE& m_st;
    std::size_t m_n = 0;
};

std::string sLitFichier(const std::string& sFichier)
{
    std::ifstream clFichier(fs::path(sFichier), std::ios::binary);
    if (!clFichier) throw CErreurDescription(sFichier + ": can't be read");
    return {std::istreambuf_iterator<char>(clFichier), {}};
}

// The lines of a file, those that are indented below another being its children.
std::vector<stLIGNE> tabLitLignes(const std::string& sFichier)
{
    std::vector<stLIGNE> tab;
    std::vector<std::vector<stLIGNE>*> tabNiveaux{&tab};
    std::vector<std::size_t> tabRetraits{0};
    int nLigne = 0;
    for (std::u16string& s : tabDecoupe(sLarge(sLitFichier(sFichier)), u'\n')) {
        stLIGNE st{sFichier + ":" + std::to_string(++nLigne), 0, {}, {}};
        if (s.ends_with(u'\r')) s.pop_back();
        if (s.find(u'\t') != s.npos) Erreur(st, "a tab; indent with spaces, write \\t in texts");
        st.nRetrait = std::min(s.find_first_not_of(u' '), s.size());
        CLecteurLigne(s, st).Lit();
        if (st.tabMots.empty()) continue;

        while (st.nRetrait < tabRetraits.back()) tabRetraits.pop_back(), tabNiveaux.pop_back();
        if (st.nRetrait > tabRetraits.back()) {
            if (tabNiveaux.back()->empty()) Erreur(st, "the first line is indented");
            tabNiveaux.push_back(&tabNiveaux.back()->back().tabFils);
            tabRetraits.push_back(st.nRetrait);
        }
        tabNiveaux.back()->push_back(std::move(st));
    }
    return tab;
}

// ---- Description --------------------------------------------------------------------------------

class CLecteurDescription
{
public:
    explicit CLecteurDescription(const std::string& sFichier) : m_sFichier(sFichier) {}

    CDescriptionPtr pLit()
    {
        std::vector<stLIGNE> tab = tabLitLignes(m_sFichier);
        if (tab.empty()) throw CErreurDescription(m_sFichier + ":1: no window");
        if (tab[0].tabMots[0].sTexte != u"window" || tab.size() > 1)
            Erreur(tab.back(), "expected one \"window\" line, with all others indented below");
        LitFenetre(tab[0]);
        tab[0].tabFils = tabDeplie(std::move(tab[0].tabFils), 0);
        for (const stLIGNE& st : tab[0].tabFils) RetientNoms(st);
        LitLignes(tab[0].tabFils, m_st.tabChamps);
        CompleteVolets(m_st.tabChamps);
        if (!m_tabVolets.empty())
            throw CErreurDescription(m_sFichier + ": panes of \"" + s8Bits(m_tabVolets.begin()->first) +
                                     "\", which isn't there");
        return std::make_shared<const stDESCFENETRE>(std::move(m_st));
    }

private:
    // ---- The lines as if all stood in one file

    // "without NAME..." before an include leaves out what that brings and this window doesn't have.
    std::vector<stLIGNE> tabDeplie(std::vector<stLIGNE> tab, int nProfondeur)
    {
        constexpr int PROFONDEUR = 8;
        std::vector<stLIGNE> tabSortie;
        for (stLIGNE& st : tab) {
            const std::u16string& sMot = st.tabMots[0].sTexte;
            if (sMot == u"without") {
                for (std::size_t i = 1; i < st.tabMots.size(); ++i) m_tabRetires.insert(sCle(st.tabMots[i].sTexte));
            } else if (sMot == u"include") {
                if (nProfondeur == PROFONDEUR) Erreur(st, "files include each other");
                for (stLIGNE& stInclus : tabDeplie(tabInclus(st), nProfondeur + 1))
                    tabSortie.push_back(std::move(stInclus));
            } else if (nProfondeur == 0 || st.tabMots.size() < 2 ||
                       !m_tabRetires.contains(sCle(st.tabMots[1].sTexte)) || sMot == u"pane")
            {
                st.tabFils = tabDeplie(std::move(st.tabFils), nProfondeur);
                tabSortie.push_back(std::move(st));
            }
        }
        return tabSortie;
    }

    std::vector<stLIGNE> tabInclus(const stLIGNE& st)
    {
        const std::string sNomFichier = s8Bits(sNom(st));
        if (sNomFichier.find_first_of("/\\") != std::string::npos) Erreur(st, "a name, not a path, is included");
        // Beside the window's file, or else in the nearest folder "common".
        fs::path dossier = fs::path(m_sFichier).parent_path(), chemin = dossier / (sNomFichier + ".inc");
        for (; !fs::exists(chemin) && dossier.has_relative_path(); dossier = dossier.parent_path())
            chemin = dossier / "common" / (sNomFichier + ".inc");
        if (!fs::exists(chemin)) Erreur(st, "no file for", sNom(st));
        return tabLitLignes(chemin.string());
    }

    // Two controls of one name couldn't be told apart.
    void RetientNoms(const stLIGNE& st)
    {
        const std::u16string& sMot = st.tabMots[0].sTexte;
        if ((pstGenreDuMot(sMot) || sMot == u"var") && !m_tabNoms.insert(sCle(sNom(st))).second)
            Erreur(st, "a second", sNom(st));
        for (const stLIGNE& stFils : st.tabFils) RetientNoms(stFils);
    }

    // ---- What they say

    void LitFenetre(const stLIGNE& st)
    {
        m_st.sNom = sNom(st);
        for (std::size_t i = 2; i < st.tabMots.size(); ++i) {
            const stMOT& stMot = st.tabMots[i];
            const int nEvenement = nEvenementDuMot(stMot.sCle);
            if (stMot.sCle.empty() && stMot.bGuillemets)
                m_st.sTitre = stMot.sTexte;
            else if (stMot.sCle == u"width")
                m_st.nLargeur = nNombre(st, stMot);
            else if (stMot.sCle == u"height")
                m_st.nHauteur = nNombre(st, stMot);
            else if (stMot.sCle == u"duration")
                m_st.nDuree = nNombre(st, stMot);
            else if (nEvenement >= 0)
                m_st.tabActions[nEvenement] = stMot.sTexte;
            else
                Erreur(st, "unknown", stMot.sCle.empty() ? stMot.sTexte : stMot.sCle);
        }
    }

    void LitLignes(const std::vector<stLIGNE>& tab, std::vector<stDESCCHAMP>& tabChamps)
    {
        for (const stLIGNE& st : tab) {
            const std::u16string& sMot = st.tabMots[0].sTexte;
            if (sMot == u"var")
                LitVariable(st);
            else if (sMot == u"message")
                LitMessage(st);
            else if (sMot == u"pane")
                LitVolet(st, tabChamps);
            else if (sMot == u"properties")
                AjouteProprietes(st, tabChamps);
            else if (const stGENRECHAMP* pst = pstGenreDuMot(sMot))
                LitChamp(st, *pst, tabChamps);
            else
                Erreur(st, "unknown", sMot);
        }
    }

    void LitVariable(const stLIGNE& st)
    {
        static constexpr const char16_t* s_tabTypes[] = {u"int", u"bool", u"real", u"text"};
        if (st.tabMots.size() < 3 || st.tabMots.size() > 4) Erreur(st, "expected: var NAME type value");
        const tVALEUR clTexte = st.tabMots.size() > 3 ? st.tabMots[3].sTexte : std::u16string();
        const tVALEUR tabValeurs[] = {nEntierDe(clTexte), nEntierDe(clTexte) != 0, dReelDe(clTexte), clTexte};
        const auto* ppszType = std::find(std::begin(s_tabTypes), std::end(s_tabTypes), st.tabMots[2].sTexte);
        if (ppszType == std::end(s_tabTypes)) Erreur(st, "unknown type", st.tabMots[2].sTexte);
        m_st.tabVariables.push_back({sNom(st), tabValeurs[ppszType - s_tabTypes]});
    }

    void LitMessage(const stLIGNE& st)
    {
        if (st.tabMots.size() != 3) Erreur(st, "expected: message NUMBER action");
        const std::string s = s8Bits(st.tabMots[1].sTexte);
        char* pszFin = nullptr;
        const unsigned long nMessage = std::strtoul(s.c_str(), &pszFin, 0);
        if (*pszFin || nMessage == 0 || nMessage > 0xFFFF) Erreur(st, "no message number", st.tabMots[1].sTexte);
        m_st.tabMessages[static_cast<UINT>(nMessage)] = st.tabMots[2].sTexte;
    }

    // pane TABS 2 "Caption": what is indented below stands on that pane.
    void LitVolet(const stLIGNE& st, std::vector<stDESCCHAMP>& tabChamps)
    {
        constexpr int VOLETS = 100;
        const std::u16string sOnglet = sNom(st);
        const int nVolet = st.tabMots.size() > 2 ? nNombre(st, st.tabMots[2]) : 0;
        if (nVolet < 1 || nVolet > VOLETS) Erreur(st, "expected: pane TABS NUMBER");
        auto& tabTitres = m_tabVolets[sCle(sOnglet)];
        if (static_cast<int>(tabTitres.size()) < nVolet) tabTitres.resize(nVolet);
        if (st.tabMots.size() > 3) tabTitres[nVolet - 1] = st.tabMots[3].sTexte;

        const std::size_t nPremier = tabChamps.size();
        LitLignes(st.tabFils, tabChamps);
        for (std::size_t i = nPremier; i < tabChamps.size(); ++i) {
            if (!tabChamps[i].sOnglet.empty()) continue; // on an inner pane
            tabChamps[i].sOnglet = sOnglet;
            tabChamps[i].nVolet = nVolet;
        }
    }

    // Tab controls have as many panes as anything stands on.
    void CompleteVolets(std::vector<stDESCCHAMP>& tabChamps)
    {
        for (stDESCCHAMP& st : tabChamps) {
            CompleteVolets(st.tabFils);
            const auto it = m_tabVolets.find(sCle(st.sNom));
            if (it == m_tabVolets.end()) continue;
            if (st.tabLignes.size() < it->second.size()) st.tabLignes.resize(it->second.size());
            for (std::size_t i = 0; i < it->second.size(); ++i)
                if (!it->second[i].empty()) st.tabLignes[i] = it->second[i];
            m_tabVolets.erase(it);
        }
    }

    void AjouteProprietes(const stLIGNE& st, std::vector<stDESCCHAMP>& tabChamps)
    {
        const int nType = st.tabMots.size() > 1 ? nNombre(st, st.tabMots[1]) : nTypeDecrit(m_st.sNom);
        if (nType < 0) Erreur(st, "this window describes no type of control; give its number");
        for (stDESCCHAMP& stChamp : tabChampsProprietes(nType))
            if (!m_tabRetires.contains(sCle(stChamp.sNom)) && m_tabNoms.insert(sCle(stChamp.sNom)).second)
                tabChamps.push_back(std::move(stChamp));
    }

    void LitChamp(const stLIGNE& st, const stGENRECHAMP& stGenre, std::vector<stDESCCHAMP>& tabChamps)
    {
        stDESCCHAMP stChamp;
        stChamp.pstGenre = &stGenre;
        stChamp.sNom = sNom(st);
        stChamp.uOptions = stGenre.uOptions;
        for (std::size_t i = 2; i < st.tabMots.size(); ++i) LitCle(st, st.tabMots[i], stChamp);
        if (!st.tabFils.empty() && !stGenre.bContient) Erreur(st.tabFils[0], "no control goes inside", stChamp.sNom);
        LitLignes(st.tabFils, stChamp.tabFils);
        tabChamps.push_back(std::move(stChamp));
    }

    void LitCle(const stLIGNE& st, const stMOT& stMot, stDESCCHAMP& stChamp)
    {
        if (stMot.sCle.empty()) return LitDrapeau(st, stMot, stChamp);

        // Keys that are the first value of a property; any other one is p and its number.
        static constexpr std::pair<const char16_t*, int> s_tabProprietes[] = {
            {u"plane", 36}, {u"state", 22},  {u"type", 2},   {u"min", 56}, {u"max", 57},
            {u"width", 11}, {u"height", 10}, {u"value", -1}, {u"note", 7}, {u"hint", 153},
        };
        const std::u16string& s = stMot.sCle;
        const int nEvenement = nEvenementDuMot(s);
        const auto* pPropriete = std::find_if(std::begin(s_tabProprietes), std::end(s_tabProprietes),
                                              [&](const auto& stCle) { return s == stCle.first; });
        if (nEvenement >= 0)
            stChamp.tabActions[nEvenement] = stMot.sTexte;
        else if (s == u"rows")
            stChamp.tabLignes = tabDecoupe(stMot.sTexte, u'|');
        else if (s == u"window")
            stChamp.sFenetre = stMot.sTexte;
        else if (s == u"popup")
            stChamp.sPopup = stMot.sTexte;
        else if (s == u"group")
            stChamp.tabGroupes = tabDecoupe(stMot.sTexte, u',');
        else if (pPropriete != std::end(s_tabProprietes))
            stChamp.tabProprietes[pPropriete->second] = clValeur(stMot);
        else if (s[0] == u'p' && bNombreDe(s.substr(1)))
            stChamp.tabProprietes[nEntier32De(s.substr(1))] = clValeur(stMot);
        else if (bMotLibre(s))
            stChamp.tabMots[s] = stMot.sTexte;
        else
            Erreur(st, "unknown", s);
    }

    static void LitDrapeau(const stLIGNE& st, const stMOT& stMot, stDESCCHAMP& stChamp)
    {
        static constexpr std::pair<const char16_t*, UINT> s_tabOptions[] = {
            {u"multi", CHAMP_MULTISELECTION}, {u"typed", CHAMP_SAISIE},     {u"editable", CHAMP_SAISIE},
            {u"password", CHAMP_MOTDEPASSE},  {u"readonly", CHAMP_LECTURE}, {u"multiline", CHAMP_MULTILIGNE},
            {u"vertical", CHAMP_VERTICAL},    {u"default", CHAMP_DEFAUT},   {u"threestate", CHAMP_TROISETATS},
            {u"boxes", CHAMP_CASES},
        };
        const auto* pOption = std::find_if(std::begin(s_tabOptions), std::end(s_tabOptions),
                                           [&](const auto& stMotOption) { return stMot.sTexte == stMotOption.first; });
        if (stMot.bGuillemets)
            stChamp.sLibelle = stMot.sTexte;
        else if (stMot.sTexte == u"hidden")
            stChamp.tabProprietes[73] = false;
        else if (stMot.sTexte == u"number")
            stChamp.bNombre = true;
        else if (pOption != std::end(s_tabOptions))
            stChamp.uOptions |= pOption->second;
        else if (bMotLibre(stMot.sTexte))
            stChamp.tabMots[stMot.sTexte];
        else
            Erreur(st, "unknown", stMot.sTexte);
    }

    static std::u16string sNom(const stLIGNE& st)
    {
        if (st.tabMots.size() < 2 || !st.tabMots[1].sCle.empty() || st.tabMots[1].sTexte.empty())
            Erreur(st, "a name is missing");
        return st.tabMots[1].sTexte;
    }
    static int nNombre(const stLIGNE& st, const stMOT& stMot)
    {
        if (!bNombreDe(stMot.sTexte)) Erreur(st, "no number", stMot.sTexte);
        return nEntier32De(stMot.sTexte);
    }
    static tVALEUR clValeur(const stMOT& stMot)
    {
        if (stMot.bGuillemets || !bNombreDe(stMot.sTexte)) return stMot.sTexte;
        return nEntierDe(stMot.sTexte);
    }

    std::string m_sFichier;
    stDESCFENETRE m_st;
    std::set<std::u16string> m_tabNoms, m_tabRetires;
    std::map<std::u16string, std::vector<std::u16string>> m_tabVolets; // captions, by tab control
};
} // namespace

CDescriptionPtr pLitDescription(const std::string& sFichier) { return CLecteurDescription(sFichier).pLit(); }

// ---- Library ------------------------------------------------------------------------------------

bool CCatalogueDialogues::bOuvre(const std::string& sDossier)
{
    std::error_code eErreur;
    const fs::recursive_directory_iterator clDossier(fs::path(sDossier), eErreur);
    if (eErreur) return false;
    m_tabFichiers.clear();
    for (const fs::directory_entry& clFichier : clDossier)
        if (clFichier.path().extension() == ".txt")
            m_tabFichiers[sCle(sLarge(clFichier.path().stem().string()))] = clFichier.path().string();
    return true;
}

CDescriptionPtr CCatalogueDialogues::pGet(const std::u16string& sNom) const
{
    const auto it = m_tabFichiers.find(sCle(sNom));
    if (it == m_tabFichiers.end()) return nullptr;
    CDescriptionPtr pst = pLitDescription(it->second);
    if (sCle(pst->sNom) != it->first)
        throw CErreurDescription(it->second + ":1: the window has another name than its file");
    return pst;
}

std::vector<std::u16string> CCatalogueDialogues::tabGetNoms() const
{
    std::vector<std::u16string> tab;
    for (const auto& [sCleNom, sFichier] : m_tabFichiers) tab.push_back(sLarge(fs::path(sFichier).stem().string()));
    return tab;
}
