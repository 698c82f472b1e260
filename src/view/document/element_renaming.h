#pragma once

#include "base/text/shared_text.h"

#include <memory>
#include <vector>

class CEBase;
class CFoncUtil;

// Renames several children of a container, such as columns that exchange their names: no two ever bear the same name on
// the way. Whoever holds a name that another wants goes first, or gets a name for the meantime.
class CTraiteRenommageElementDependant
{
public:
    explicit CTraiteRenommageElementDependant(const CEBase& clConteneur) : m_clConteneur(clConteneur) {}

    void AjouteRenommage(CEBase& clElement, const CXYString& sNom);
    // The next change to run, before the one after it is asked for. Null when all have their names.
    std::unique_ptr<CFoncUtil> pCreeModifSuivante();

private:
    enum class eETAT
    {
        NOUVEAU,
        REPORTE, // once, behind the others
        PROVISOIRE
    };
    struct stELEMARENOMMER
    {
        CEBase* pclElement;
        CXYString sNom;
        eETAT eEtat = eETAT::NOUVEAU;
    };
    bool bPris(const CEBase& clElement, const CXYString& sNom) const;

    const CEBase& m_clConteneur;
    std::vector<stELEMARENOMMER> m_tabElements;
    std::size_t m_nSuivant = 0;
};
