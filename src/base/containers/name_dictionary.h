#pragma once
// The names of the data sources that a description tab knows. Lookups ignore case and accents.

#include "base/text/shared_text.h"

#include <functional>
#include <vector>

class CDicoNoms
{
public:
    enum eGENRE
    {
        NOM_SOURCE = 1, // of the project's data
        NOM_OBJET = 3,  // a query kept in the window
    };
    struct stNOM
    {
        eGENRE eGenre;
        CXYString sNom;
    };
    // Gives the name of an index, from 0; false past the last one.
    using FNOMS = std::function<bool(int nIndice, CXYString& sNom)>;

    void AjouteNom(const CXYString& sNom, eGENRE eGenre) { m_tabNoms.push_back({eGenre, sNom}); }
    void AjouteNomsSource(const FNOMS& fNoms) { Ajoute(fNoms, NOM_SOURCE); }
    void RafraichitNomsObjet(const FNOMS& fNoms); // in place of the former ones; an empty function leaves none
    void Vide() { m_tabNoms.clear(); }

    const std::vector<stNOM>& tabGetNoms() const { return m_tabNoms; }
    const stNOM* pCherche(const CXYString& sNom) const; // the first of that name; null without

private:
    void Ajoute(const FNOMS& fNoms, eGENRE eGenre);

    std::vector<stNOM> m_tabNoms;
};
