#pragma once

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/host/interface/project/project_position.h"

// Tells code that handles an event whether the document or view that it works for is still there: the event may close
// it. Keep a reference on the owner's guard while handling the event, and ask it before going on.
class CCheckDeleteThis : public CAddRefRelease
{
public:
    bool bVivant() const { return m_bVivant; }
    void Detruit() { m_bVivant = false; } // by the owner's destructor

private:
    bool m_bVivant = true;
};

// Where a window stands in its project: it has no place on a diagram.
class CPositionProjetFenPage : public IPositionProjet
{
public:
    CPositionProjetFenPage(const CXYString& sNom, int nType) : m_sNom(sNom), m_nType(nType) {}

    const CXYString& sGetNom() const { return m_sNom; }
    int nGetType() const { return m_nType; }
    void GetRectPosition(RECT* prcPosition) override { *prcPosition = {-1, -1, -1, -1}; }
    bool bTestePosition(int nCode, int) override { return nCode == m_nType; } // whether it is an element of that kind

private:
    const CXYString m_sNom;
    const int m_nType;
};
