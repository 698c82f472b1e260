#pragma once
// One run in which a window declares its elements to the host's index of names and to its code. Copies may have brought
// identifiers that another element has already: they get new ones here.

#include "base/text/shared_text.h"

#include <cstdint>
#include <unordered_map>

class CEBase;
class CObjetFenetre;
class ICodeObjet;
class ICollecteurDeclaration;

class CDeclarationElementsFenetre
{
public:
    // Either of the last two may be null; without both, only the elements' own identifiers are looked after.
    CDeclarationElementsFenetre(CObjetFenetre& clObjet, ICollecteurDeclaration* pclIndex, ICodeObjet* pclCode);
    ~CDeclarationElementsFenetre();
    CDeclarationElementsFenetre(const CDeclarationElementsFenetre&) = delete;
    CDeclarationElementsFenetre& operator=(const CDeclarationElementsFenetre&) = delete;

    void DeclareElement(CEBase& clElement);
    void DeclareObjet(const CXYString& sNom, std::uint64_t qwIdentifiant); // a procedure of the window

private:
    void DeclareIdentifiantPrincipal(CEBase& clElement);
    void VerifieSecondIdentifiant(CEBase& clElement);

    CObjetFenetre& m_clObjet;
    ICollecteurDeclaration* const m_pclIndex;
    ICodeObjet* const m_pclCode;
    std::unordered_map<std::uint64_t, CEBase*> m_tabPrincipaux, m_tabSeconds;
};
