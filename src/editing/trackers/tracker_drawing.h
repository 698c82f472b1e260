#pragma once

#include "base/containers/reference_counting.h"
#include "platform/windows/types.h"

// Colours that frame trackers share. Controls with frames of their own give theirs others.
class CCadreTrackerGraphicData : public CKXUnknown
{
public:
    CCadreTrackerGraphicData() = default;
    CCadreTrackerGraphicData(COLORREF clCadre, COLORREF clPoignees) { FixeCouleurs(clCadre, clPoignees); }

    void FixeCouleurs(COLORREF clCadre, COLORREF clPoignees)
    {
        m_clCadre = clCadre;
        m_clPoignees = clPoignees;
    }
    COLORREF clGetCadre() const { return m_clCadre; } // lines, hatches and border
    COLORREF clGetPoignees() const { return m_clPoignees; }

private:
    static constexpr COLORREF BLEU = RGB(51, 153, 255);
    COLORREF m_clCadre = BLEU, m_clPoignees = BLEU;
};
