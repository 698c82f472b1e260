#pragma once
// Values that differ between the screen layouts of a live window.

#include "platform/live/interface/anchored_places.h"

struct stAPPAREILVIVANT
{
    int nPlateforme = 0;
    int nGenre = 0;
    int nResolution = 160;
    int nValeur = 0;
    SIZE taille;
    int nPrefere = -1; // the layout to take when others suit as well
};

// The device that a layout is made for.
struct stECRANVIVANT
{
    int nModele = 0;
    int nAppareil = 0;
    SIZE taille;
};

class IAgencementsVivants;

// One layout. Objects are handed out with a reference for the caller.
class IAgencementVivant : public IInterfaceAddRefRelease
{
public:
    virtual IAgencementsVivants* pGetEnsemble() const = 0; // borrowed
    // The live window takes its size, which anchored controls follow; then the controls take the values kept here.
    virtual void Applique() = 0;
    virtual void CopieDe(const IAgencementVivant& clAutre) = 0;

    virtual void FixeValeur(IObjetVivant* pclObjet, int nId, const CAny& clValeur) = 0;
    virtual int nGetNbValeurs(const IObjetVivant* pclObjet) const = 0;
    virtual void GetValeur(const IObjetVivant* pclObjet, int nIndice, int& nId, CAny& clValeur) const = 0;
    virtual bool bLitValeur(const IObjetVivant* pclObjet, int nId, CAny& clValeur) const = 0;
    // A style that is kept here for the object becomes that one, but for its fonts. It comes from a layout whose texts
    // are drawn at another percentage, or at the same.
    virtual void AdopteStyle(const IObjetVivant& clObjet, const CAny& clStyle, int nDe, int nVers) = 0;
    virtual void MetAEchelle(int nDe, int nVers) = 0; // what the layout keeps, and its size

    virtual void FixeAppareil(const stECRANVIVANT& stAppareil) = 0;
    virtual stECRANVIVANT stGetAppareil() const = 0;
    virtual SIZE GetTaille() const = 0; // of the client area
    virtual void FixeTaille(SIZE taille) = 0;
    virtual int nGetOrientation() const = 0; // 0 portrait, 1 landscape, others free
    virtual void FixeOrientation(int nOrientation) = 0;
    virtual std::uint32_t dwGetMasqueCible() const = 0;
    virtual void FixeMasqueCible(std::uint32_t dwMasque) = 0;
    virtual void Dessine(HDC hdc, SIZE taille) const = 0;
};

// All layouts of one live window, in the order of the editor's.
class IAgencementsVivants
{
public:
    virtual int nGetNb() const = 0;
    virtual IAgencementVivant* pGet(int nIndice) const = 0;
    virtual IAgencementVivant* pCree() = 0;
    virtual void Insere(int nIndice, IAgencementVivant* pclAgencement) = 0;
    virtual void Retire(int nIndice) = 0;

    // Objects with properties that differ between layouts.
    virtual int nGetNbObjets() const = 0;
    virtual IObjetVivant* pGetObjet(int nIndice) const = 0;
    virtual bool bDissocie(const IObjetVivant* pclObjet) const = 0; // any of them
    virtual bool bDissociee(const IObjetVivant* pclObjet, int nId) const = 0;
    virtual void Reassocie(const IObjetVivant* pclObjet, int nId) = 0;

    virtual CAncresVivantes& clGetAncres() = 0;
    // The controls of the window, whose texts are drawn at another percentage now. Its size stays.
    virtual void MetAEchelle(int nDe, int nVers) = 0;

    // Layout that suits a device best, -1 without layouts.
    virtual int nChoisit(const stAPPAREILVIVANT& stAppareil) const = 0;

protected:
    virtual ~IAgencementsVivants() = default;
};
