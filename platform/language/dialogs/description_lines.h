#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

// The lines of a window's file, as words, and as if all that it includes stood in it.

struct stMOTDESC
{
    std::u16string sCle; // before a "="; empty without one
    std::u16string sTexte;
    bool bGuillemets = false;

    bool bNu() const { return sCle.empty() && !bGuillemets; }
};

struct stLIGNEDESC
{
    std::string sOu; // "folder/FEN.txt:12"
    std::size_t nRetrait = 0;
    std::vector<stMOTDESC> tabMots; // never empty
    std::vector<stLIGNEDESC> tabFils;

    const std::u16string& sMot() const { return tabMots[0].sTexte; }
    bool bNommee() const { return tabMots.size() > 1 && tabMots[1].bNu(); }
    std::u16string sNom() const; // the second word; throws without one
};

[[noreturn]] void ErreurDescription(const stLIGNEDESC& st, const std::string& sCause);
[[noreturn]] void ErreurDescription(const stLIGNEDESC& st, const char* pszCause, std::u16string_view sQuoi);

bool bSuitMotif(std::u16string_view sMotif, std::u16string_view sNom); // "*" stands for any text
bool bFenetreMobile(std::u16string_view sFenetre);

// The files below one folder. Each is read once.
class CFichiersDialogues
{
public:
    bool bOuvre(const std::string& sDossier);
    void AjouteTexte(const std::string& sFichier, const std::string& sTexte); // as if it stood in that file
    const std::vector<std::string>& tabGetFenetres() const { return m_tabFenetres; }
    const std::vector<stLIGNEDESC>& tabGetLignes(const std::string& sFichier);
    std::vector<std::u16string> tabGetAlias(const std::string& sFichier);
    std::vector<std::string> tabCherche(const std::u16string& sInclus, const std::string& sDepuis) const;

private:
    std::vector<std::string> m_tabFenetres, m_tabInclus; // sorted paths
    std::map<std::string, std::vector<stLIGNEDESC>> m_tabLus;
};

struct stFENETREDEPLIEE
{
    stLIGNEDESC stLigne;                 // "window", with all others below it
    std::set<std::u16string> tabRetires; // keys of what "without" names
    std::set<std::u16string> tabAbsents; // keys of all that was left out
};
stFENETREDEPLIEE stDeplieFenetre(CFichiersDialogues& clFichiers, const std::string& sFichier,
                                 const std::u16string& sFenetre);
