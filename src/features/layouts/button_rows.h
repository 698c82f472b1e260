#pragma once
// Rows and columns of buttons that a template changes stand in a narrower layout as if that had only now become narrow.
// Where somebody has arranged them otherwise, they stay.

#include "features/layouts/former_places.h"
#include "features/layouts/inserted_rows.h"
#include "modifications/geometry/narrowed_rows.h"

#include <unordered_set>

class CRangsBoutons
{
public:
    explicit CRangsBoutons(CEBase& clConteneur) : m_clConteneur(clConteneur), m_clRangs(clConteneur) {} // as it is here
    void MetAEchelle(int nDe, int nVers) { m_clRangs.MetAEchelle(nDe, nVers); }
    // There. From then on they are held to have stood so before.
    void Suivent(CPlacesAvant& clAvant, const std::unordered_set<const CEBase*>& tabDeplaces) const;

private:
    bool bPose(CPlacesAvant& clAvant, const CVoisins& rang, LONG yFin, const CVoisins& tabAutres) const;

    CEBase& m_clConteneur;
    CRangsRetrecis m_clRangs;
};
