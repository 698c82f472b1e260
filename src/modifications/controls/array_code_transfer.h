#pragma once
// The code of an array of edits is kept under the full name of its members. Where they lie in different containers, a
// member that leaves hands it to one that stays.

#include "base/text/shared_text.h"

#include <vector>

class CEBase;
class ICodeObjet;

class CLegsCodeTableau
{
public:
    void Legue(CEBase& clElement);   // before the element leaves; nothing for one that is no member
    void Reprend(CEBase& clElement); // once the element is back, with the code as it is by then

private:
    void Deplace(ICodeObjet& clCode, const CXYString& sDe, const CXYString& sVers) const;

    CXYString m_sHeritier;            // the heir's full name; empty when nothing was handed over
    std::vector<int> m_tabEvenements; // events that were handed over; none: the whole node
};
