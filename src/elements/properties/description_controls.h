#pragma once
// The controls of a description window, by their names: what the exchange of property values asks of the dialog that
// runs the window. Rows and options count from 1.

#include "base/text/multilingual_string_lists.h"
#include "base/values/variant_value.h"

// Values of PROP_ETAT.
constexpr int CONTROLE_ACTIF = 0, CONTROLE_INACTIF = 1, CONTROLE_GRISE = 4;

class IControlesDescription
{
public:
    virtual bool bExiste(const char16_t* pszNom) = 0;

    // False when the window can't tell, and the value is then untouched.
    virtual bool bLitPropriete(const char16_t* pszNom, int nPropriete, CAny& clValeur) = 0;
    virtual void EcritPropriete(const char16_t* pszNom, int nPropriete, const CAny& clValeur) = 0;
    virtual int nLitOption(const char16_t* pszNom, int nOption) = 0; // -1: neither checked nor not
    virtual void EcritOption(const char16_t* pszNom, int nOption, int nPropriete, int nValeur) = 0;

    virtual int nGetNbLignes(const char16_t* pszNom) = 0;
    virtual CXYString sGetLigne(const char16_t* pszNom, int nLigne) = 0;
    virtual int nChercheLigne(const char16_t* pszNom, const CXYString& sTexte) = 0; // -1 without
    virtual void AjouteLigne(const char16_t* pszNom, const CXYString& sTexte) = 0;
    virtual void VideLignes(const char16_t* pszNom) = 0;
    virtual int nGetSelection(const char16_t* pszNom) = 0;            // -1 without
    virtual void Selectionne(const char16_t* pszNom, int nLigne) = 0; // -1: none

    // A part of the control's help text; an empty one goes.
    virtual void FixeSectionAide(const char16_t* pszNom, const char16_t* pszSection, const CXYString& sTitre,
                                 const CXYString& sTexte) = 0;

    // Controls that hold the texts of all languages by themselves. The list that is read into has the languages.
    enum eTEXTES
    {
        TEXTES_TABLE,
        TEXTES_TABLE2,
        TEXTES_SAISIEHOTE,
        TEXTES_LISTEHOTE
    };
    virtual bool bLitTextes(const char16_t* pszNom, eTEXTES eGenre, CTStringPL& clTextes) = 0; // false without any
    virtual void EcritTextes(const char16_t* pszNom, eTEXTES eGenre, const CTStringPL& clTextes) = 0;

protected:
    virtual ~IControlesDescription() = default;
};

// The controls of the dialog whose code is running.
IControlesDescription& clGetControlesDialogue();
