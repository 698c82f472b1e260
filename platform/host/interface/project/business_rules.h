#pragma once
// Rules that a project writes down, in words, for controls of its windows.

#include "base/containers/callbacks.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <utility>
#include <vector>

// Which controls have a rule, and who wants to know when that changes.
class IListeRegles : public CKXUnknown
{
public:
    virtual std::vector<CXYString> tabGetChamps(const CXYString& sFenetre) = 0; // "Window.Control"
    virtual std::vector<CTReference<ISimpleCallBackVOID>>& tabGetAbonnes() = 0;
};

constexpr int REGLES_CHAMPS = 2; // the kind of list that windows follow

class IModeleRegles : public CKXUnknown
{
public:
    virtual int nGetVersion() const = 0;
    virtual void AttacheMoteur(CKXUnknown& clMoteur) = 0;         // from version 2 on
    virtual CTReference<IListeRegles> clGetListe(int nGenre) = 0; // null for kinds that it lacks
};

// The component "MainModel", over the component "VM" that runs the rules.
class IComposantModeleRegles
{
public:
    virtual CTReference<IModeleRegles> clGetModele(CKXUnknown& clMoteur) = 0;

protected:
    ~IComposantModeleRegles() = default;
};
constexpr LPCWSTR COMPOSANT_MOTEUR = u"VM", COMPOSANT_MODELE = u"MainModel";
constexpr int VERSION_MOTEUR = 2, VERSION_MODELE = 11;

// Of SERVICE_REGLES.
class IReglesMetierHote
{
public:
    static constexpr int VERSION_AFFICHAGE = 6; // from which on a rule can be shown

    virtual int nGetVersion() = 0;
    virtual void AfficheRegle(const CXYString& sChamp) = 0; // "Window.Control"
    // Former and new names, of the same form; all at once.
    virtual void RenommeChamps(const std::vector<std::pair<CXYString, CXYString>>& tabNoms) = 0;

protected:
    ~IReglesMetierHote() = default;
};
