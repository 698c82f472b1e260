// The 65 languages that the product knows, by its own numbers, and the language list of a project.
#pragma once

#include "base/containers/arrays.h"
#include "platform/windows/types.h"

class IServiceLanguesHote;

// Languages are numbered from 1; 0 is none. Other numbers answer what is said in brackets.
int nNombreLanguesCatalogue();
int nLangueCatalogue(int nRang);                 // from 0
int nLangIdLangue(int nLangue);                  // the system's identifier (1024, also for generic languages)
int nJeuCaracteresLangue(int nLangue);           // for fonts (0)
UINT nGetCodePageLangue(int nLangue);            // of its 8-bit texts (1252)
int nNationLangue(int nLangue);                  // the language runtime's number (0)
int nLangueDepuisNation(int nNation);            // (0)
int nDrapeauLangue(int nLangue);                 // image in the list of flags (0)
const char16_t* pszCodeCourtLangue(int nLangue); // "FR" (null)
const char16_t* pszCultureLangue(int nLangue);   // "fr-FR", empty for generic languages (null)
bool bLangueDepuisCulture(const char16_t* pszCulture, int* pnLangue); // exact name

enum eNOMLANGUE
{
    NOMLANGUE_CATALOGUE = 0,
    NOMLANGUE_PROJET = 1, // the project's own name, or nothing
    NOMLANGUE_COMPLET = 2 // the catalogue's name; for a generic language after the project's name
};
// Without a project, asks the host for the current one.
void ConstruitLibelleParentheses(CTString& clTexte, int nLangue, IServiceLanguesHote* pclProjet, int nMode);

// Activates a keyboard layout that serves the language. Answers the former one, or null when there is none for it.
HKL ActiveClavierLangue(int nLangue);

struct stINFOLANGUE
{
    int nLangue;
    char16_t szNom[101];
    int nDrapeau;
    int nNation;
};

class CListeLangue : public CTTableau<::stINFOLANGUE>
{
public:
    using stINFOLANGUE = ::stINFOLANGUE;

    // Index of the language, or -1.
    int nChercheLangue(int nLangue) const;
    // Index of the language, which is added when it is missing and in the catalogue; or -1.
    int nAjouteLangue(int nLangue);
    void SupprimeLangue(int nLangue);
    // Nothing when the language is absent or the position outside the list.
    void DeplaceLangue(int nLangue, int nPosition);

    // The language must be in the list.
    const char16_t* pszGetNomLangue(int nLangue) const { return (*this)[nChercheLangue(nLangue)].szNom; }
    int nGetDrapeau(int nLangue) const { return (*this)[nChercheLangue(nLangue)].nDrapeau; }
};
