#pragma once
// One control or one column of a table, for those who don't know the classes of elements.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <memory>

class CAny;
class CEBase;
class CObjetFenetre;
class CTStringPL;
class IKXGroup;
class IObjetVivant;

// What is read stays untouched when there is no such property. The window must outlive both interfaces.
class IChampFenetre
{
public:
    virtual ~IChampFenetre() = default;
    virtual int nGetVersion() = 0;
    virtual int nGetTypeChamp() = 0;
    virtual CTReference<IObjetVivant> pGetObjetChamp() = 0; // null for what is no control
    virtual CXYString sGetNomComplet() = 0;                 // empty outside a window

    // In every language, but for what people read: that is written in the current one.
    virtual bool bEcritPropriete(int nId, const CAny& clValeur) = 0;
    virtual bool bEcritProprieteEntier(int nId, int nValeur) = 0;
    virtual bool bEcritProprieteTexte(int nId, const CXYString& sTexte) = 0;
    virtual bool bLitPropriete(int nId, CAny& clValeur) = 0;
    virtual bool bLitProprieteEntier(int nId, int& nValeur) = 0;
    virtual bool bLitProprieteTexte(int nId, CXYString& sTexte) = 0;
    virtual bool bLitProprieteTousAgencements(int nId, CTStringPL& clTextes) = 0;

    virtual void AppliqueRectInterne(const RECT& rc) = 0;
    virtual bool bEcritDansStockage(IKXGroup& clGroupe) = 0;
    virtual void InsereDansConteneurParent() = 0; // before the first tab control there, or last
};

class IColonneFenetre
{
public:
    virtual ~IColonneFenetre() = default;
    virtual int nGetVersion() = 0;
    virtual int nGetTypeColonne() = 0; // of its control
    virtual CTReference<IObjetVivant> pGetObjetColonne() = 0;
    virtual CXYString sGetNomComplet() = 0;

    virtual bool bEcritProprieteEntier(int nId, int nValeur) = 0;
    virtual bool bEcritProprieteTexte(int nId, const CXYString& sTexte) = 0;
    virtual bool bLitProprieteEntier(int nId, int& nValeur) = 0;
    virtual bool bLitProprieteTexte(int nId, CXYString& sTexte) = 0;
};

std::unique_ptr<IChampFenetre> pCreeChampFenetreInterf(CEBase& clElement);
std::unique_ptr<IChampFenetre> pCreeChampFenetreInterf(std::unique_ptr<CEBase> pclElement); // of no window
std::unique_ptr<IColonneFenetre> pCreeColonneFenetreInterf(CEBase& clColonne);

// ---- Rules of all who work on elements from outside the editor

bool bLitEntierElement(const CEBase& clElement, int nId, int& nValeur);
bool bLitTexteElement(const CEBase& clElement, int nId, CXYString& sTexte);
bool bEcritSelonLangues(CEBase& clElement, int nId, const CAny& clValeur); // as IChampFenetre::bEcritPropriete
bool bEchangeOrdre(CEBase& clElement, int nOrdre);                         // whoever had the place gets the element's
IObjetVivant* pGetControleColonne(const CEBase& clColonne);                // lent; null without
