#pragma once
// What the project's code declares: variables, members, procedures, controls and queries.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <vector>

class IBrowserVisiteur;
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

// What the code says of an element: its genre, and that of the element that declares it.
enum eGENRECODE
{
    GENRECODE_COLLECTION = 7, // of procedures
    GENRECODE_CONTENEUR = 15,
    GENRECODE_PROJET = 4097,
};

class ITypeGenerique : public IInterfaceAddRefRelease
{
public:
    virtual WORD nGetType() = 0;
    virtual CTReference<ITypeGenerique> pGetTypeElements() = 0; // of an array, else null
    virtual CXYString sGetDescription() = 0;
    virtual int nGetDetail() = 0;
};

struct stPARAMETREGENERIQUE
{
    CXYString sNom;
    CTReference<ITypeGenerique> clType; // null when it takes any
};

class IDescriptionCode
{
public:
    virtual CXYString sGetNom() = 0; // with its owners: "FEN_Client.Calcule"
    virtual int nGetGenre() = 0;     // eGENRECODE, or another
    virtual int nGetGenrePorteur() = 0;
    // One list of parameters for each way to call it; null for what can't be called.
    virtual const std::vector<std::vector<stPARAMETREGENERIQUE>>* pGetSyntaxes() = 0;

protected:
    virtual ~IDescriptionCode() = default;
};

class IElementGenerique : public IInterfaceAddRefRelease
{
public:
    virtual CXYString sGetNom() = 0;
    virtual CXYString sGetNom2() = 0;
    virtual CTReference<ITypeGenerique> pGetType() = 0; // null without
    virtual CTReference<ITypeGenerique> pGetTypeSecondaire() = 0;
    virtual bool bATypeSecondaire() { return bool(pGetTypeSecondaire()); }
    virtual CTReference<ITypeGenerique> pGetTypeElements() // of an array, else null
    {
        const auto clType = pGetType();
        return clType ? clType->pGetTypeElements() : nullptr;
    }
    virtual CTReference<ITypeGenerique> pGetTypeRetour() = 0; // of a procedure
    virtual bool bTableau() = 0;
    virtual int nGetTailleTableau() = 0;
    virtual int nGetAcces() = 0; // eACCESELEMENT
    virtual int nGetGenre() = 0; // eGENRECODE, or another
    virtual int nGetNbParametres() = 0;
    virtual IDescriptionCode* pGetDescription() { return nullptr; } // lives as long as the element
    virtual bool bProposable() { return true; }                     // among what controls can be bound to

    virtual bool bAEnfants(DWORD dwMasque) = 0;
    virtual std::vector<CTReference<IElementGenerique>> tabGetEnfants(DWORD dwMasque) = 0;
    virtual CTReference<IElementGenerique> pGetEnfant(DWORD dwMasque, const CXYString& sNom) = 0; // null without
    // What a binding path leads to from here; the separator is the one before the path, 0 at its beginning.
    virtual CTReference<IElementGenerique> pGetDescendant(DWORD dwMasque, const CXYString& sChemin,
                                                          int /*nSeparateur*/ = 0)
    {
        return pGetEnfant(dwMasque, sChemin);
    }

    virtual CTReference<IFichierGenerique> pGetFichier() = 0; // for a query or a data file
    virtual CTReference<IRubriqueGenerique> pGetRubrique() = 0;
    virtual bool bColonneRequete() { return false; }           // of a query that the code declares
    virtual bool bAccepte(IBrowserVisiteur&) { return false; } // false: it has nothing to visit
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
    virtual CTReference<IElementGenerique> pGetElementProjet() { return nullptr; }
    virtual CTReference<IElementGenerique> pCherche(const CXYString& /*sNom*/) { return nullptr; } // wherever it is
    virtual int nGetTypeSource(const CXYString& /*sNom*/) { return 0; } // of the project's element of that name

protected:
    virtual ~INavigateurCode() = default;
};
