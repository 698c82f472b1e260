#pragma once

#include "platform/host/interface/tools/colour_chooser.h"

// The system's colour dialog. The host's projects define no colours of their own.
class CSelecteurCouleurHote : public ISelecteurCouleurHote
{
public:
    bool bChoisit(HWND hParent, COLORREF& cl) override;
    void FixeCouleursPerso(std::span<COLORREF> tab) override { m_tabPerso = tab; }
    void FixeSuivi(std::function<void(COLORREF)> f) override { m_fSuivi = std::move(f); }
    void FixeAvecDefaut(bool bAvec) override { m_bAvecDefaut = bAvec; }

private:
    std::span<COLORREF> m_tabPerso;
    std::function<void(COLORREF)> m_fSuivi;
    bool m_bAvecDefaut = false;
};
