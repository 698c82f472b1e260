#pragma once
// Toolbars and ribbons that a window has for itself don't count while its template changes: what had to make room for
// them goes back before the update, and makes room again after it.

#include <vector>

class CDocEdite;
class CEBase;
class CEFenetre;

std::vector<CEBase*> tabGetBarresPropres(const CEFenetre& clFenetre);

class CBarresPropres
{
public:
    explicit CBarresPropres(CDocEdite& clDoc); // before an update
    void Reviennent() const;                   // after it

private:
    CDocEdite& m_clDoc;
    const std::vector<CEBase*> m_tab;
};
