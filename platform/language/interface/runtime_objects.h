#pragma once
// The controls of running dialogs and ribbons as objects that others hold, and the gateway to them.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/live/interface/live_object.h"

class CAny;

constexpr int GENREOBJET_FENETRE = 1, GENREOBJET_SAISIE = 2, GENREOBJET_BOUTON = 4, GENREOBJET_CASE = 5,
              GENREOBJET_LISTE = 7, GENREOBJET_IMAGE = 8, GENREOBJET_TABLE = 9, GENREOBJET_FENETREINTERNE = 31,
              GENREOBJET_TABLEHIERARCHIQUE = 35, GENREOBJET_SUPERCHAMP = 40, GENREOBJET_VOLETONGLET = 57,
              GENREOBJET_VOLETBOITE = 63, GENREOBJET_RUBAN = 87, GENREOBJET_GROUPERUBAN = 88,
              GENREOBJET_VOLETRUBAN = 89, GENREOBJET_TABLEOLAP = 102;

// How a button of a ribbon is drawn.
struct stSTYLEBOUTON
{
    int nForme = 0;        // 100: its picture above its caption, 10: beside it
    COLORREF clFleche = 0; // of the mark that it opens something
    int nFleche = 0;       // where that stands: 1 below, 0 on the right
};

class IObjetLangage : public IInterfaceAddRefRelease
{
public:
    using CRef = CTReference<IObjetLangage>;

    virtual int nGetType() const = 0;                   // GENREOBJET_ or another type of control
    virtual std::uintptr_t nGetIdentifiant() const = 0; // names it to the gateway for as long as it lives
    virtual CXYString sGetNom() const = 0;
    virtual CRef clGetParent() const = 0;  // null for a window
    virtual CRef clGetFenetre() const = 0; // itself for one

    virtual int nGetNbEnfants() const = 0; // of a window or a ribbon's group
    virtual CRef clGetEnfant(int nIndice) const = 0;
    virtual int nGetNbVolets() const = 0; // of what has panes
    virtual CRef clGetVolet(int nIndice) const = 0;
    virtual void RetireVolet(int nIndice) = 0; // of ribbons alone
    virtual void InsereVolet(int nIndice, IObjetLangage& clVolet) = 0;
    virtual int nGetNbGroupes() const = 0; // of a ribbon's pane
    virtual CRef clGetGroupe(int nIndice) const = 0;

    virtual int nGetEtat() const = 0;      // of a button: 0 up, 1 down, 2 down for good
    virtual int nGetEtatImage() const = 0; // which of its pictures shows, from 1
    virtual void FixeEtatImage(int nEtat) = 0;
    virtual CXYString sGetOption() const = 0;  // caption of the first option of a check box
    virtual void PrendValeur(int nValeur) = 0; // what a window is told
    virtual void PrendObjet(void* pObjet) = 0; // what the host made for an edit
    virtual stSTYLEBOUTON stGetStyle() const = 0;
    virtual void FixeStyle(const stSTYLEBOUTON& st) = 0;
    virtual void Redispose() = 0; // after another style
    // The window of a list that scrolls that way (0 across, 1 down); null where it has no bar.
    virtual HWND hGetAscenseur(int nSens) const = 0;
    virtual void NotePosition(int nSens, int nPosition) = 0;
    virtual HWND hGetProprietaire() const = 0; // the window on the screen that it belongs to
};

// The component "ObjGate".
class IPasserelleLangage
{
public:
    // An empty object of a kind; only windows are made by themselves.
    virtual IObjetLangage::CRef clCree(int nGenre) = 0;
    virtual bool bCharge(IObjetLangage& clObjet, const void* pOctets, int nOctets) = 0;
    virtual void Libere(IObjetLangage& clObjet) = 0; // what was taken out of it lives on
    // By identifier. A property that can't be read throws CXError.
    virtual void LitPropriete(std::uintptr_t nIdentifiant, int nPropriete, CAny& clValeur) = 0;
    virtual void EcritPropriete(std::uintptr_t nIdentifiant, int nPropriete, int nValeur) = 0;
    virtual int nProprieteDuType(int nType, int nPropriete, int nUn, int nZero1, int nZero2) = 0; // 0: it has none

protected:
    virtual ~IPasserelleLangage() = default;
};

// What the window of such a control answers to WM_VIVANT_PORTEUR.
class IPorteurLangage : public IPorteurVivant
{
public:
    virtual IObjetLangage::CRef clPrendObjetLangage() = 0;
};
