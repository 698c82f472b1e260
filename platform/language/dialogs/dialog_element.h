#pragma once

#include "platform/language/runtime/values.h"
#include "platform/windows/types.h"

#include <stdexcept>
#include <utility>

class CFenetreDialogue;

// What ends a call of the language with a code other than 0.
class CErreurLangage : public std::runtime_error
{
public:
    CErreurLangage(int nCode, const std::string& sMessage) : std::runtime_error(sMessage), m_nCode(nCode) {}
    int m_nCode;
};

// Properties that the runtime itself acts upon, by the numbers of the language.
enum ePROPRIETE : int
{
    PROP_VALEUR = -1,
    PROP_NOM = 0,
    PROP_TEXTELIGNE = 1, // hidden value of a row, else its plain text
    PROP_TYPE = 2,
    PROP_BULLE = 4,
    PROP_LIBELLE = 5,
    PROP_X = 8,
    PROP_Y = 9,
    PROP_HAUTEUR = 10,
    PROP_LARGEUR = 11,
    PROP_TAILLESAISIE = 17,
    PROP_COULEUR = 20,
    PROP_COULEURFOND = 21,
    PROP_ETAT = 22,
    PROP_NOMBRE = 26,
    PROP_XINITIAL = 30,
    PROP_YINITIAL = 31,
    PROP_LARGEURINITIALE = 32,
    PROP_HAUTEURINITIALE = 33,
    PROP_TITRE = 35,
    PROP_PLAN = 36,
    PROP_VALEURRENDUE = 45,
    PROP_TEXTEAFFICHE = 46,
    PROP_MINIMUM = 56,
    PROP_MAXIMUM = 57,
    PROP_LARGEURMIN = 69,
    PROP_HAUTEURMIN = 70,
    PROP_LARGEURMAX = 71,
    PROP_HAUTEURMAX = 72,
    PROP_VISIBLE = 73,
    PROP_TROISETATS = 90,
    PROP_NBCOLONNES = 104,
    PROP_AFFICHAGE = 131,
    PROP_ENFONCE = 132,
    PROP_COCHE = 133,
    PROP_OPACITE = 135,
    PROP_NOMCOMPLET = 136,
    PROP_TIROIROUVERT = 147,
    PROP_INDICATION = 153,
    PROP_CONTENULISTE = 164,
};

enum eETATCHAMP : int
{
    ETAT_ACTIF = 0,
    ETAT_INACTIF = 1, // shown, can't be changed
    ETAT_GRISE = 4,
};

// What a name designates in a dialog: a window, a control or a variable. Its address is the context that clients keep
// and compare.
class CElementDialogue
{
public:
    CElementDialogue();
    virtual ~CElementDialogue();
    CElementDialogue(const CElementDialogue&) = delete;
    CElementDialogue& operator=(const CElementDialogue&) = delete;
    static bool bVivant(const void* pElement); // for addresses that come back from outside

    virtual std::u16string sNom() const = 0;
    virtual std::u16string sNomComplet() const = 0;         // from the window on, joined by dots
    virtual CFenetreDialogue& clGetContexte() = 0;          // where short names are looked up when it is current
    virtual tVALEUR clLit(int nPropriete, int nIndice) = 0; // index 0: the whole element
    virtual void Ecrit(int nPropriete, int nIndice, tVALEUR clValeur) = 0;
};
