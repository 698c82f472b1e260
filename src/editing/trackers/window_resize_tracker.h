/*
 * Specialises the general guides for a resize of the window: the frame creates the positioning
 * object, which fills itself with guides and chooses among them. A guide carries one more fact
 * than its base, whether it needs Shift, and the positioning object holds the matching switch,
 * which the frame sets at each adjusted point.
 */
#pragma once
// The frame of the edited window: its sides are attracted to where they would just enclose a control and the margin.

#include "editing/guides/automatic_positioning.h"
#include "editing/trackers/element_trackers.h"

class CGuideRedimRegle : public CGuide
{
public:
    static constexpr DWORD FAMILLE = 0x20;

    CGuideRedimRegle(const stGUIDE& st, const CPositionAuto* pclProprietaire, bool bAvecMaj)
        : CGuide(st, pclProprietaire), m_bAvecMaj(bAvecMaj)
    {
    }
    bool bAvecMaj() const { return m_bAvecMaj; } // attracts only with Shift
    // Goes one way only: once a guide attracts without Shift, nothing makes it need the key again.
    void AttireToujours() { m_bAvecMaj = false; }

    int nScorePoint(POINT pt, bool bDebut) const override;
    void nPlacePoint(POINT& pt, bool bDebut) const override;

private:
    bool m_bAvecMaj;
};

class CPositionAutoRedimRegle : public CPositionAuto
{
public:
    using CPositionAuto::CPositionAuto;
    // Must be called before the search for a guide, which reads the flag and doesn't look at the
    // keyboard itself.
    void FixeTousGuides(bool bTous) { m_bTous = bTous; }

protected:
    void InitRacine(IElemGuide* pclDeplace) override;
    const CGuide* pChercheGuide(POINT& pt, bool bDebut, const CListeGuides& tabGuides) const override;

private:
    void AjouteGuidesElement(IElemGuide& clElement, const RECT& rcMarges);
    void AjouteGuide(int nPosition, DWORD dwCote, int nMarge, bool bAvecMaj, IElemGuide& clElement);

    bool m_bTous = false; // also guides that need Shift
};

class CCadreTrackerRedimRegle : public CCadreTrackerFen
{
    DECLARE_CLASSE_RUNTIME(CCadreTrackerFen)
public:
    explicit CCadreTrackerRedimRegle(const RECT& rc) : CCadreTrackerFen(rc, resizeOutside | hatchedBorder, true, true)
    {
    }

protected:
    void AjustePoint(POINT& pt) override;
    // Holding Alt turns the guides off for as long as it is down.
    bool bReglesActives(DWORD dwTouches) const override { return !(dwTouches & SUIVI_ALT); }
    std::unique_ptr<CPositionAuto> pCreePositionAuto() const override;
};
