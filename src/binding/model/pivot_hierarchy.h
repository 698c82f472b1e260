#pragma once
// All the names of files and items by which a pivot table reaches its headers, as one value.

#include "binding/model/binding_text_parts.h"

class CAny;
class CEChampTableOLAP;

class CAttChainageHierachieOlap
{
public:
    enum : int
    {
        LIEN_FICHIER = 1,
        LIEN_RUBRIQUE,
        LIEN_CLEPRECEDENTE,
        LIEN_CLESUIVANTE
    };
    struct _stLiaison
    {
        int nType = -1;
        int nHierarchie = 0; // among those that the axes meet, one after the other
        int nNiveau = 0;
        CPropManipLiaisonFichierTexte clTexte{};
    };

    void VideChainage() { m_tabLiens.clear(); }
    bool bEstVide() const;                                    // no link names anything
    const char16_t* pszGetIdentifiantLien(int nIndice) const; // empty for a link that names nothing

    void LitDepuisTable(const CEChampTableOLAP& clTable);
    void EcritVersTable(CEChampTableOLAP& clTable) const; // links to levels that it doesn't have are left out

    bool bVersAny(CAny& clValeur) const;
    bool bDepuisAny(const CAny& clValeur); // false, and empty, for a value that can't be read

    std::vector<_stLiaison> m_tabLiens; // four for each level
};
