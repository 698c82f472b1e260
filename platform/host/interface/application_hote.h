#pragma once

#include "platform/host/interface/jauge_hote.h"
#include "platform/host/interface/objet_hote.h"

#include <memory>

class CXError;
class IEnregistreurMacro;
class IServiceCouleurHote;

// The host, as its modules see it. The framework's application object implements it.
class IApplicationHote
{
public:
    virtual ~IApplicationHote() = default;

    // Two lookups by number: the same number means different things in the two.
    virtual IObjetHote* pGetService(int nNumero) = 0;                  // shared, lives as long as the host
    virtual std::unique_ptr<IObjetHote> pCreeService(int nNumero) = 0; // a new object for the caller

    virtual IServiceCouleurHote* pGetServiceCouleurHote() = 0;

    // The title is a text, or the number of one of the module's.
    virtual std::unique_ptr<IJaugeHote> pCreeJauge(HWND hParent, LPCWSTR pszModule, LPCWSTR pszTitre,
                                                   int nNbEtapes) = 0;
    virtual std::unique_ptr<IJaugeHote> pCreeJauge2(HWND hParent, LPCWSTR pszModule, LPCWSTR pszTitre,
                                                    int nNbEtapes) = 0;

    virtual void AfficheErreur(const CXError& clErreur) = 0; // to the user

    virtual IEnregistreurMacro* pGetEnregistreurMacro() { return nullptr; } // null: nothing is ever recorded
    virtual bool bControleModifications() { return false; } // true: it decides which documents may be changed
};
