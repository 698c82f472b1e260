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
