#pragma once
// The gateway: the way to every live object.

#include "platform/live/interface/objet_vivant.h"

// Kinds of live object that are no control type.
constexpr int GENREVIVANT_CONTEXTE = 0;
constexpr int GENREVIVANT_FENETRE = 1;
constexpr int GENREVIVANT_EDITEUROLE = 15;
constexpr int GENREVIVANT_MENU = 55;
constexpr int GENREVIVANT_RUPTURE = 65;
constexpr int GENREVIVANT_CASEBARRE = 100;
constexpr int GENREVIVANT_BARREMESSAGE = 150;

struct stVERSIONVIVANTE
{
    CXYString sTexte; // "14.00Aa" or later
};

class IPasserelle
{
public:
    // A new object with one reference, or null for a kind that doesn't exist.
    virtual IObjetVivant* pDonneObjet(int nGenre) = 0;
    virtual void ReprendObjet(IObjetVivant* pclObjet) = 0;

    // By runtime handle. False for a stale handle or a property that the type lacks; the value is then untouched.
    virtual bool bLitPropriete(std::uintptr_t nPoignee, int nId, CAny& clValeur) = 0;
    virtual bool bEcritPropriete(std::uintptr_t nPoignee, int nId, const CAny& clValeur) = 0;

    virtual bool bProprieteExiste(int nType, int nId, bool bMobile) const = 0;
    virtual bool bEvenementExiste(int nType, int nEvenement) const = 0;

    virtual CXYString sGetVersion() const = 0;
    virtual bool bAccepteModule(const char16_t* pszModule, const char16_t* pszVersion) const = 0;
    virtual CXYString sGetExtensions(bool bMedias) const = 0; // each ".EXT" and a tab
    virtual void GetSeparateurs(char16_t& cDecimal, char16_t& cMilliers) const = 0;

protected:
    virtual ~IPasserelle() = default;
};

// Name under which the objects runtime exports the function that gives the gateway.
using PFNGETPASSERELLE = IPasserelle* (*)();
constexpr const char* EXPORT_PASSERELLE = "OBJ_pclGetPasserelle";
