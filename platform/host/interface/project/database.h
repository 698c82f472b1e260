#pragma once
// The project's database: its files, views and queries, and their items.

#include "base/containers/reference_counting.h"
#include "base/text/multilingual_string_lists.h"
#include "base/text/shared_text.h"

#include <vector>

class IFichierGenerique;

enum eGENREFICHIER
{
    GENREFICHIER_DONNEES = 0,
    GENREFICHIER_REQUETE = 1,
    GENREFICHIER_VUE = 4,
};

enum eGENRECLE
{
    CLE_AUCUNE = 0,
    CLE_UNIQUE = 1,
    CLE_DOUBLONS = 2,
    CLE_UNIQUEAUTRE = 3,
};

// Why something shouldn't be used any more.
struct stOBSOLETE
{
    DWORD dwIndicateurs = 0;
    CXYString sConseil;
};

// 0 for what an item doesn't tell.
struct stFORMATRUBRIQUE
{
    WORD nTaille = 0;                  // in characters
    BYTE nEntiers = 0, nDecimales = 0; // digits of a number
};

// Two items by which files are joined.
struct stLIENFICHIERS
{
    struct stBOUT
    {
        CXYString sFichier, sRubrique;
    };
    stBOUT tabBouts[2];
};

class IRubriqueGenerique : public IInterfaceAddRefRelease
{
public:
    virtual int nGetGenreFichier() = 0;               // eGENREFICHIER
    virtual ULONGLONG nGetIdentifiant() { return 0; } // stays when the item takes another name
    virtual WORD nGetNumero() { return 0; }           // in its file
    virtual CXYString sGetNom() = 0;
    virtual CXYString sGetLibelle() = 0;
    virtual CTStringPL clGetNote() { return {}; }
    virtual WORD nGetType() = 0;                 // how the database stores it
    virtual WORD nGetTypeLangage() { return 0; } // of a variable that holds its value
    virtual WORD nGetTailleOctets() { return 0; }
    virtual CXYString sGetFormat() { return {}; } // a mask, for the user
    virtual stFORMATRUBRIQUE stGetFormat() { return {}; }
    virtual WORD nGetGenreCle() = 0;   // eGENRECLE
    virtual short nGetDimension() = 0; // above 1: an array
    virtual bool bCleComposee() = 0;
    virtual CXYString sGetDescriptionType() = 0;
    virtual CTReference<IFichierGenerique> pGetFichier() = 0;
    virtual void GetObsolete(stOBSOLETE& stObsolete) = 0;
    virtual std::vector<WORD> tabGetComposantes() = 0; // item numbers that make a composite key
};

class IFichierGenerique : public IInterfaceAddRefRelease
{
public:
    virtual int nGetGenre() = 0; // eGENREFICHIER
    virtual CXYString sGetNom() = 0;
    virtual CXYString sGetLibelle() = 0;
    virtual CTStringPL clGetNote() { return {}; }
    virtual WORD nGetNbRubriques() = 0;
    virtual CTReference<IRubriqueGenerique> pGetRubrique(const CXYString& sNom) = 0;
    virtual CTReference<IRubriqueGenerique> pGetRubrique(WORD nIndice) = 0;
    virtual CTReference<IRubriqueGenerique> pGetRubriqueNumero(WORD nNumero) = 0;
    virtual bool bProposable() = 0;
    virtual bool bRequeteProposable() = 0;
    virtual void GetObsolete(stOBSOLETE& stObsolete) = 0;
    virtual WORD nGetNbCles() = 0;
    virtual CTReference<IRubriqueGenerique> pGetCle(WORD nIndice) = 0;
    virtual WORD nGetNbParametres() = 0; // of a query
    virtual CXYString sGetNomParametre(WORD /*nIndice*/) { return {}; }
    virtual bool bGetDefautParametre(WORD /*nIndice*/, CXYString& /*sValeur*/) { return false; } // false without one
    virtual std::vector<stLIENFICHIERS> tabGetLiens(ULONGLONG /*ullRubrique*/) { return {}; }    // links of this item
};

class IAnalyseGenerique : public IInterfaceAddRefRelease
{
public:
    virtual bool bValide() = 0;
    virtual CXYString sGetErreur() { return {}; } // for the user: why it can't be used
    virtual CXYString sGetNom() { return {}; }    // empty: there is only one
    virtual WORD nGetNbFichiers() = 0;
    virtual bool bFichierExiste(const CXYString& sNom) = 0;
    virtual CTReference<IFichierGenerique> pGetFichier(const CXYString& sNom) = 0;
    virtual CTReference<IFichierGenerique> pGetFichier(WORD nIndice) = 0;
    virtual WORD nGetNbVues() = 0;
    virtual CTReference<IFichierGenerique> pGetVue(const CXYString& sNom) = 0;
    virtual CTReference<IFichierGenerique> pGetVue(WORD nIndice) = 0;
    virtual bool bVueMaterialisee(const CXYString& sNom) = 0;
};
