#pragma once
// Keys of the text form of project elements. The text has their names, the code their numbers.

#include "platform/windows/types.h"

#include <string_view>

enum eCLEYAML : int
{
    CLEYAML_INCONNUE = 0,
    CLEYAML_IDENTIFIANT = 1, // the first three belong to every object itself
    CLEYAML_INTERNES = 2,
    CLEYAML_NOM = 3,
    CLEYAML_INFO = 4,
    CLEYAML_FENETRE = 5,
    CLEYAML_INTEGRES = 8,
    CLEYAML_RESSOURCES = 9,
    CLEYAML_TYPE = 11,
    CLEYAML_VERSIONMAJEURE = 12,
    CLEYAML_VERSIONMINEURE = 13,
    CLEYAML_DESCRIPTION = 14,
    CLEYAML_CHAMPS = 15,
    CLEYAML_MENU = 16,
    CLEYAML_MENUSCONTEXTUELS = 17,
    CLEYAML_BARREMESSAGE = 18,
    CLEYAML_CODE = 19,
    CLEYAML_ELEMENTS = 20,
    CLEYAML_LANGUES = 21,
    CLEYAML_LANGUE = 21, // + number of the language, from 1 to 65
    CLEYAML_GROUPE = 92,
    CLEYAML_ORPHELINS = 94,
    CLEYAML_PROPRIETES = 96,
    CLEYAML_MODELES = 98,
    CLEYAML_CODEINTEGRE = 102,
    CLEYAML_VALEUR = 110,
    CLEYAML_OPTIONS = 121,
    CLEYAML_VOLETS = 122,
    CLEYAML_CELLULES = 123,
    CLEYAML_COLONNES = 124,
    CLEYAML_RUPTURES = 125,
    CLEYAML_CONTENU = 128,
    CLEYAML_LIGNES = 129,
    CLEYAML_REGROUPEMENTS = 131,
    CLEYAML_ACTIONBAR = 135,
    CLEYAML_WIDGETS = 143,
    CLEYAML_SOUSTYPE = 144,
    CLEYAML_NB = 145
};
constexpr int NBLANGUES_YAML = 65;

const char* pszNomCleYAML(int nCle); // the name of an unknown key for a number outside
int nCleYAML(std::string_view sNom); // CLEYAML_INCONNUE when there is none
int nLangueCleYAML(int nCle);        // 0 for a key that isn't a language
inline int nCleLangueYAML(int nLangue) { return CLEYAML_LANGUE + nLangue; }
