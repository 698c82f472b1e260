#pragma once

#include "base/text/shared_text.h"

constexpr int GENRENOM_PLAN = 129;

class IBrowserVisiteur
{
public:
    virtual bool bVisiteNoeud(int nGenre, const CXYString& sNom) = 0; // false ends the visit
    virtual bool bVisiteChamp(int /*nTypeChamp*/) { return true; }    // false ends the visit

protected:
    virtual ~IBrowserVisiteur() = default;
};

// Of the host's service 17: names that the code of a window may use, behind the window's name and a dot.
class IDeclarationsHote
{
public:
    virtual void DeclareNom(const CXYString& sEntree, int nGenre) = 0;
    virtual void RetireNom(const CXYString& sEntree) = 0;
    virtual void ParcourtNoms(const CXYString& sFenetre, IBrowserVisiteur& clVisiteur) = 0; // without the window's

protected:
    virtual ~IDeclarationsHote() = default;
};
