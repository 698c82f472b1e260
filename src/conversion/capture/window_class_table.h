#pragma once
// Which control stands for a window of another program: a list of models, one for each window class that is known, and
// for each of its styles that makes it something else.

#include "platform/windows/types.h"

#include <map>
#include <string>
#include <string_view>

struct _stCHAMP_ASPIRE;

// Where a property of the new control comes from.
enum eSOURCEASPIRE : int
{
    SOURCE_GAUCHE = 0,
    SOURCE_HAUT = 1,
    SOURCE_LARGEUR = 2,
    SOURCE_HAUTEUR = 3,
    SOURCE_TEXTE = 4,
    SOURCE_STYLE = 5,       // whether the window's style has any of the parameter's bits
    SOURCE_STYLEETENDU = 6, // whether its extended style has any of them
    SOURCE_PARAMETRE = 7,   // the parameter itself
};

// What is done with the control once it has its properties.
enum eCOMPLETIONASPIRE : int
{
    COMPLETION_AUCUNE = 0,
    COMPLETION_IMAGEFENETRE = 1,
    COMPLETION_SAISIE = 2,
    COMPLETION_LIBELLE = 3,
    COMPLETION_BOUTON = 4,
    COMPLETION_INTERRUPTEUR = 5,
    COMPLETION_SELECTEUR = 6,
    COMPLETION_LISTE = 7,
    COMPLETION_IMAGE = 8,
    COMPLETION_TABLE = 9,
    COMPLETION_JAUGE = 10,
    COMPLETION_SPIN = 11,
    COMPLETION_POTAR = 12,
    COMPLETION_COMBO = 13,
    COMPLETION_ONGLET = 14,
    COMPLETION_ASCENSEUR = 15,
    COMPLETION_ARBRE = 16,
    COMPLETION_ANIMATION = 17,
    COMPLETION_HTML = 18,
    COMPLETION_BARREETAT = 19,
    COMPLETION_VOLET = 20,
    COMPLETION_BARRE = 21,
};

struct stSOURCEPROPRIETE
{
    eSOURCEASPIRE eSource = SOURCE_GAUCHE;
    DWORD dwParametre = 0;
};

struct _stMODELE_CHAMP
{
    std::u16string sClasse; // exactly; the empty one stands for all that are unknown
    DWORD dwStyle = 0;      // bits that the window has; where the mask has them, it has those of them and no others
    DWORD dwMasqueStyle = 0;
    DWORD dwStyleEtendu = 0; // bits that it has, too
    int nScore = 1;
    int nTypeChamp = 0; // 0: no control
    eCOMPLETIONASPIRE eCompletion = COMPLETION_AUCUNE;
    std::map<int, stSOURCEPROPRIETE> tabSources; // by property

    bool bInconnue() const { return sClasse.empty(); }
};

// While somebody captures, and only then. Each load needs its release.
void ChargeModelesChamps();
void LibereModelesChamps();
const _stMODELE_CHAMP& ChoisitModele(const _stCHAMP_ASPIRE& stChamp); // the best; it lives until the release
int nScoreModele(const _stMODELE_CHAMP& stModele, const _stCHAMP_ASPIRE& stChamp); // 0: it doesn't fit

// Adds a class that no search finds: for what the user chose himself. The control takes caption and place of the
// window.
const _stMODELE_CHAMP& pCreeModeleChampStandard(const char16_t* pszClasse, int nTypeChamp,
                                                eCOMPLETIONASPIRE eCompletion);

// Windows of this program, and the desktop's.
bool bEstFenetreEnvironnement(std::u16string_view svClasse);
