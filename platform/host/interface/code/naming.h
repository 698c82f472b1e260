#pragma once

#include "base/text/shared_text.h"

constexpr int NOMMAGE_CHAMP = 2;
constexpr int NOMMAGE_ELEMENT = 4;

// How the project wants its controls and elements named.
class IEdServiceNom
{
public:
    // The prefix of a type, such as "FEN_" for windows. Without one, its names stay as they are.
    virtual void DeclarePrefixe(int nCategorie, int nType, const CXYString& sPrefixe) = 0;
    virtual bool bReglesActives() = 0;
    virtual CXYString sAjoutePrefixe(int nCategorie, int nType, const CXYString& sNom) = 0;
    virtual CXYString sRetirePrefixe(int nCategorie, int nType, const CXYString& sNom) = 0;
    virtual CXYString sGetLibelle(const CXYString& sNom) = 0; // what a control of that name says by default

protected:
    virtual ~IEdServiceNom() = default;
};
