#pragma once
// A JSON document as a tree of values, objects and arrays.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <string_view>

class CAny;
class INoeudJSON;

enum eNOEUDJSON : int
{
    NOEUDJSON_VALEUR = 0,
    NOEUDJSON_OBJET = 1,
    NOEUDJSON_TABLEAU = 2,
};

// Walks the members of an object. Its answers are told apart by those who read them; the walk goes on.
constexpr int VISITE_PRIS = 1, VISITE_IGNORE = 2, VISITE_REFUSE = 3;
class IVisiteurJSON
{
public:
    virtual int nVisiteMembre(const CXYString& /*sNom*/, INoeudJSON& /*clValeur*/) { return VISITE_IGNORE; }

protected:
    virtual ~IVisiteurJSON() = default;
};

// What a node of another kind is asked is absent, null or 0. Nodes come with a reference, and live without the others.
class INoeudJSON : public IInterfaceAddRefRelease
{
public:
    virtual int nGetGenre() const = 0;

    virtual bool bEstNul() const { return false; }
    virtual bool LitValeur(CAny&) const { return false; } // false for null, too

    // Members stand in the order of the text, twice when their name does. The first of a name is found; case doesn't
    // count.
    virtual int nGetNbMembres() const { return 0; }
    virtual CXYString sGetNomMembre(int) const { return {}; }
    virtual CTReference<INoeudJSON> pGetMembre(const char16_t*) const { return nullptr; }
    virtual CTReference<INoeudJSON> pGetValeurMembre(int) const { return nullptr; }
    virtual void Visite(IVisiteurJSON&) const {}

    virtual int nGetNb() const { return 0; }
    virtual CTReference<INoeudJSON> pGetElement(int) const { return nullptr; }
};

// Null for what isn't a whole JSON document in UTF-8, and for one that is nested too deep or larger than 16 MB.
CTReference<INoeudJSON> pAnalyseJSON(std::string_view svJSON);

// The text of an object's member; false when there is none.
bool bLitMembreTexte(const INoeudJSON& clObjet, const char16_t* pszNom, CXYString& sTexte);
