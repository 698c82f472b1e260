#pragma once
// The gateway: the way to every live object.

#include "platform/live/interface/live_object.h"

// Kinds of live object that are no control type.
// Tells the runtime what became of the project, once it is given back: FixeSuivi takes the event, FixeIdentifiant the
// project, FixeNom its folder.
constexpr int GENREVIVANT_CONTEXTE = 0;
constexpr int GENREVIVANT_FENETRE = 1;
constexpr int GENREVIVANT_EDITEUROLE = 15;
constexpr int GENREVIVANT_MENU = 55;
constexpr int GENREVIVANT_RUPTURE = 65;
constexpr int GENREVIVANT_CASEBARRE = 100;
constexpr int GENREVIVANT_BARREMESSAGE = 150;

constexpr int GENREVIVANT_ITEM = 151; // a sample item: property 5 is its text

// What the objects runtime asks of a module that uses it.
struct stVERSIONVIVANTE
{
    CXYString sVersion;          // of the runtime
    CXYString sVersionMinModule; // the oldest module that it accepts
};

class IFenetreVivante;

class IPasserelle
{
public:
    // A new object with one reference, or null for a kind that doesn't exist.
    virtual IObjetVivant* pDonneObjet(int nGenre) = 0;
    virtual IFenetreVivante* pDonneFenetre() = 0;
    virtual void ReprendObjet(IObjetVivant* pclObjet) = 0;
    // The object behind a runtime handle, borrowed; null for a stale one.
    virtual IObjetVivant* pGetObjet(std::uintptr_t nPoignee) = 0;

    // By runtime handle. False for a stale handle or a property that the type lacks; the value is then untouched.
    virtual bool bLitPropriete(std::uintptr_t nPoignee, int nId, CAny& clValeur) = 0;
    virtual bool bEcritPropriete(std::uintptr_t nPoignee, int nId, const CAny& clValeur) = 0;

    virtual bool bProprieteExiste(int nType, int nId, bool bMobile) const = 0;
    virtual bool bEvenementExiste(int nType, int nEvenement) const = 0;

    // The object, and all that lies in it, for texts that were drawn at one percentage and are drawn at another now.
    virtual void MetAEchelle(IObjetVivant& clObjet, int nDe, int nVers) const = 0;

    virtual CXYString sGetVersion() const = 0;
    virtual bool bAccepteModule(const char16_t* pszModule, const char16_t* pszVersion) const = 0;
    virtual void GetVersionModule(const char16_t* pszModule, stVERSIONVIVANTE& stVersion) const = 0;
    virtual void DeclareHote(void* pclHote) = 0; // the host's object, kept for whoever asks
    virtual void* pGetHote() const = 0;
    virtual CXYString sGetExtensions(bool bMedias) const = 0; // each ".EXT" and a tab
    virtual void GetSeparateurs(char16_t& cDecimal, char16_t& cMilliers) const = 0;

protected:
    virtual ~IPasserelle() = default;
};

// The objects runtime is the module "DIZOR.dll", known as "kx250obj.dll" too. Its exported entry "pQueryProxy" answers
// the gateway to this code, and null to others.
constexpr int PROXY_PASSERELLE = 18;
using PFNQUERYPROXYVIVANT = void* (*)(int nCode);
