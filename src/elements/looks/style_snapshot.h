#pragma once

#include "templates/model/style_override_entries.h"

#include <vector>

class CEBase;

using CListeSurcharges = std::vector<CTReference<CStyleSurchargeElem>>;

// All the looks of an element at one time, to find out later which of them changed.
class CCopieStyleElement
{
public:
    CCopieStyleElement() = default;
    explicit CCopieStyleElement(const CEBase& clElement) { Capture(clElement); }

    void Capture(const CEBase& clElement);
    void Vide() { m_tabEntrees.clear(); }

    // With a snapshot of the same type of control. A look that couldn't be read never differs.
    bool bDiffere(const CCopieStyleElement& clAutre) const { return nDifferences(clAutre) > 0; }
    bool bDiffere(const CStyleSurchargeElem& clAspect) const; // in that one; false when it has no such look
    // The list gets copies of this one's entries.
    int nDifferences(const CCopieStyleElement& clAutre, CListeSurcharges* ptabDifferences = nullptr) const;

private:
    std::vector<CStyleSurchargeElem> m_tabEntrees;
};

// Appends the looks of the first element that the second has otherwise; answers the size of the list.
int nListeSurchargesStyle(const CEBase& clElement, const CEBase& clAutre, CListeSurcharges& tabDifferences);
