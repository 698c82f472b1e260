#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/text.h"

class CAny;

enum eTYPEPARAMETRE
{
    TYPEPARAMETRE_VIDE = 1, // an empty field, or none
    TYPEPARAMETRE_TEXTE = 2,
    TYPEPARAMETRE_ENTIER = 3,
    TYPEPARAMETRE_RECT = 4,
    TYPEPARAMETRE_POINT = 5,
    TYPEPARAMETRE_TAILLE = 6,
    TYPEPARAMETRE_VARIABLE = 7, // reads as the text that it holds
};

// One line of an automation script: a name, parameters counted from 0, and what came of it.
class IPiloteCommande
{
public:
    virtual void Release() = 0;

    // Takes the rest of another line, from a parameter on.
    virtual void Initialise(IPiloteCommande& clCommande, int nPremierParametre) = 0;
    virtual IPiloteCommande* pCreeSousCommande() = 0; // the caller releases it

    virtual LPCWSTR pszGetNom() = 0;
    virtual int nGetNbParametre() = 0;
    virtual int nGetTypeParametre(int nIndice) = 0;
    virtual bool GetParametreTexte(int nIndice, CXYString& sTexte) = 0; // false when there is none
    virtual CXYString sGetParametre(int nIndice) = 0;
    virtual int nGetParametreEntier(int nIndice) = 0;
    // False, and the output as it was, for a parameter of another type.
    virtual bool bGetParametreRect(int /*nIndice*/, RECT& /*rc*/) { return false; }
    virtual bool bGetParametrePoint(int /*nIndice*/, POINT& /*pt*/) { return false; }
    virtual bool bGetParametreTaille(int /*nIndice*/, SIZE& /*taille*/) { return false; }
    virtual bool bFixeVariable(int /*nIndice*/, const CXYString& /*sValeur*/) { return false; }
    virtual LPCWSTR pszGetParametres() = 0; // all parameters as one text

    virtual bool bEnErreur() = 0;
    virtual void FixeErreur(LPCWSTR pszErreur) = 0; // null clears it
    virtual void FixeErreurFormat(LPCWSTR pszFormat, CListeArguments clArguments) = 0;
    virtual LPCWSTR pszGetErreur() = 0;

    virtual void FixeResultat(const CAny& clValeur, int nOption) = 0;

protected:
    virtual ~IPiloteCommande() = default;
};
