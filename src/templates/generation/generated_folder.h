#pragma once
// The folder that a template is generated into. What a former generation of the template left there gives way; it comes
// back when the new one fails. Files of others stay.

#include "templates/generation/generation_state.h"

CXYString sColle(std::initializer_list<const char16_t*> tabTextes); // joins the texts

// ---- Paths. Folders end with a separator.
CXYString sCheminDestination(const stETATGENERATION& st, const char16_t* pszNom);
CXYString sCheminFeuille(const stETATGENERATION& st, const char16_t* pszExtension = u".sty"); // named like the template
// The first of these folders that there is, which has a name in two languages; empty without.
CXYString sSousDossier(const CXYString& sDossier, std::initializer_list<const char16_t*> tabNoms);
std::vector<CXYString> tabGetFichiers(const CXYString& sDossier, const char16_t* pszMotif, bool bRecursif,
                                      bool bAvecDossiers = false);             // each folder before what it holds
bool bCopieOrdinaire(const CXYString& sSource, const CXYString& sDestination); // replaces a file; never read-only

// A file of the template that can't be written ends the run: the former template comes back. The user hears of the
// first.
void AbandonneFichier(stETATGENERATION& st, const CXYString& sFichier);

// ---- Cleaning
void VideRepertoireDestination(const stETATGENERATION& st); // of what this run made
void NettoieDestination(const stETATGENERATION& st);        // at its end
void CompleteListe(stETATGENERATION& st);                   // of the generated files, by which the next run knows them

CXYString sCheminAncienneFeuille(const stETATGENERATION& st); // the former template's, while that is put aside

// Keeps the former template until the new one stands.
class CAncienGabarit
{
public:
    explicit CAncienGabarit(stETATGENERATION& stEtat);
    CAncienGabarit(const CAncienGabarit&) = delete;
    CAncienGabarit& operator=(const CAncienGabarit&) = delete;
    ~CAncienGabarit(); // back in its place, unless it was given up

    bool bMetDeCote();                        // false: its files can't be replaced
    bool bProtege(const CXYString& sFichier); // keeps a file of another folder before it is written over
    void Remet();                             // over whatever has their names now
    void Abandonne();

private:
    std::vector<CXYString> RetientFichiers(); // files that are there before the run

    stETATGENERATION& m_stEtat;
    const CXYString m_sGarde;
    bool m_bGarde = false;
};
