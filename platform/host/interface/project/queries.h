#pragma once
// The project's queries, and those that an element keeps for itself.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/host/interface/tools/element_references.h"

class IFichierGenerique;
class IPartieNommee;
class IProjetHote;

constexpr int TYPEELEMENT_REQUETE = 5;
// Names of queries that an element keeps, by the product's language: French, another. Bindings know them by their end.
constexpr const char16_t* NOMS_REQUETES_INTEGREES[] = {u"%s$Requête", u"%s$Query"};

// A query element of the project.
class IElementRequetes : public IInterfaceAddRefRelease
{
public:
    virtual int nGetNbRequetes() = 0;
    virtual bool bRequeteLiable(int nIndice) = 0;
    virtual CXYString sGetDescription() = 0;
};

class IRepertoireElements
{
public:
    virtual CTReference<IElementRequetes> pGetElement(const CXYString& sNom, int nType) = 0; // null without

protected:
    virtual ~IRepertoireElements() = default;
};

enum eETATREQUETE
{
    REQUETE_CREEE = 0,
    REQUETE_ABANDONNEE = 1, // by the user
    REQUETE_REFUSEE = 2,    // the query can't be read, or would write; the user knows
    REQUETE_IMPOSSIBLE = 3, // there is nothing to query
};

// Of SERVICE_REQUETES, beside IEditeurRequetesHote and IServicePartiesHote.
class IServiceRequetesHote
{
public:
    // A query by its name, in the current project; null when there is none, or when it can't be read.
    virtual CTReference<IFichierGenerique> pGetRequete(const CXYString& sNom) = 0;
    // The user writes a query that an element will keep; its name begins with that one. Null when none was made.
    virtual CTReference<IPartieNommee> pCree(IProjetHote* pclProjet, const CXYString& sNom, HWND hParent,
                                             int& nEtat) = 0; // eETATREQUETE
    // The same query once a file or "file.item" has another name; null when it reads as before. Items of its answer may
    // get another name by that, too: the former and the new ones.
    using CRenommages = std::vector<std::pair<CXYString, CXYString>>;
    virtual CTReference<IPartieNommee> pRenomme(IPartieNommee& clRequete, const CXYString& sAncien,
                                                const CXYString& sNouveau, CRenommages& tabColonnes) = 0;
    virtual int nCreeDansProjet(HWND hParent) = 0; // likewise, for a query that becomes an element of the project
    virtual int nTermine() { return 0; }           // a use of the service

protected:
    virtual ~IServiceRequetesHote() = default;
};
