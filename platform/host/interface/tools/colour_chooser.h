#pragma once

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

#include <functional>
#include <span>
#include <vector>

constexpr int FABRIQUE_COULEUR = 7; // the chooser's number in the host's factory

struct stCOULEURPROJET
{
    COLORREF cl;
    CXYString sNom;
    DWORD nNumero;
};

// Lets the user choose any colour.
class ISelecteurCouleurHote : public IObjetHote
{
public:
    virtual bool bChoisit(HWND hParent, COLORREF& cl) = 0; // false, and unchanged, when the user gives up
    // Colours that the user keeps at hand; bChoisit may change them.
    virtual void FixeCouleursPerso(std::span<COLORREF>) {}
    // Called with each colour that the user tries, so that he sees it where it will be.
    virtual void FixeSuivi(std::function<void(COLORREF)>) {}
    // Also offers to do without a colour: the one chosen is COULEUR_INVALIDE then.
    virtual void FixeAvecDefaut(bool) {}
    virtual std::vector<stCOULEURPROJET> tabGetCouleursProjet() { return {}; }
};
