#pragma once
// What the project's code declares: variables, members, procedures, controls and queries.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <vector>

class IElementGenerique;
class IFichierGenerique;
class IRubriqueGenerique;
struct stOBSOLETE;

// Which elements are asked for.
constexpr DWORD ELEMENTS_CHAMPS = 0x800;
constexpr DWORD ELEMENTS_PROCEDURES = 0x10000;
constexpr DWORD ELEMENTS_VARIABLES = 0x122611;
constexpr DWORD ELEMENTS_REQUETES = 0x122621;

// How an element is reached from the one that holds it.
enum eACCESELEMENT
{
    ACCES_MEMBRE = 1,          // "."
    ACCES_MEMBREDOUBLE = 2,    // ".."
    ACCES_MEMBREEXTERNE = 3,   // "."
    ACCES_ATTRIBUTEXTERNE = 4, // ":"
};

class ITypeGenerique : public IInterfaceAddRefRelease
{
public:
    virtual WORD nGetType() = 0;
    virtual CTReference<ITypeGenerique> pGetTypeElements() = 0; // of an array, else null
    virtual CXYString sGetDescription() = 0;
    virtual int nGetDetail() = 0;
};

class IElementGenerique : public IInterfaceAddRefRelease
{
public:
    virtual CXYString sGetNom() = 0;
    virtual CXYString sGetNom2() = 0;
    virtual CTReference<ITypeGenerique> pGetType() = 0; // null without
    virtual CTReference<ITypeGenerique> pGetTypeSecondaire() = 0;
    virtual CTReference<ITypeGenerique> pGetTypeRetour() = 0; // of a procedure
    virtual bool bTableau() = 0;
    virtual int nGetTailleTableau() = 0;
    virtual int nGetAcces() = 0; // eACCESELEMENT
    virtual int nGetGenre() = 0; // 7: a collection of procedures
    virtual int nGetNbParametres() = 0;

    virtual bool bAEnfants(DWORD dwMasque) = 0;
    virtual std::vector<CTReference<IElementGenerique>> tabGetEnfants(DWORD dwMasque) = 0;
    virtual CTReference<IElementGenerique> pGetEnfant(DWORD dwMasque, const CXYString& sNom) = 0; // null without

    virtual CTReference<IFichierGenerique> pGetFichier() = 0; // for a query or a data file
    virtual CTReference<IRubriqueGenerique> pGetRubrique() = 0;
    virtual void GetObsolete(stOBSOLETE& stObsolete) = 0;
};

// The project's declarations, by the element that holds them.
class INavigateurCode
{
public:
    virtual int nGetNbCollections() = 0;
    virtual CTReference<IElementGenerique> pGetCollection(int nIndice) = 0;
    virtual CTReference<IElementGenerique> pGetElement(const CXYString& sNom) = 0; // null for an unknown name
    virtual std::vector<CTReference<IElementGenerique>> tabGetElements(const CXYString& sSource) = 0;

protected:
    virtual ~INavigateurCode() = default;
};
