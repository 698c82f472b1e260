#pragma once
// What a dragged element may be attracted to: the other elements of a container, and the margins inside each.

#include "platform/windows/types.h"

#include <unordered_set>
#include <vector>

class IElemGuide;
struct STEspacementPlateforme;

class CCandidatsGuides
{
public:
    explicit CCandidatsGuides(IElemGuide& clRacine); // inside which candidates are looked for
    CCandidatsGuides(const CCandidatsGuides&) = delete;
    CCandidatsGuides& operator=(const CCandidatsGuides&) = delete;
    virtual ~CCandidatsGuides() = default;

    // The margins of the outermost container go to the sides of that area.
    void FixeZoneMarqueurs(const RECT& rc) { m_rcMarqueurs = rc; }
    // Builds the guides, but for what is dragged itself. They don't follow later changes.
    void bInitialise(IElemGuide* pclDeplace) { bInitialise(std::vector<IElemGuide*>{pclDeplace}); }
    void bInitialise(const std::vector<IElemGuide*>& tabDeplaces);

    virtual RECT GetRectElement(const IElemGuide& clElement) const;

protected:
    // The inside of a container, what its elements leave free there, and what they leave between them.
    struct stINTERIEUR
    {
        RECT rc, rcMarges;
        SIZE tailleEspace;
    };

    virtual void VideGuides() = 0;
    virtual void InitRacine(IElemGuide* pclDeplace);
    virtual void AjouteGuidesElement(IElemGuide& clElement) = 0;
    virtual void AjouteGuidesMarge(IElemGuide& clConteneur, const stINTERIEUR& st) = 0;

    void FixeType(int nType) { m_nType = nType; } // of what is dragged
    IElemGuide& clGetRacine() const { return m_clRacine; }
    const STEspacementPlateforme& stGetEspacement() const { return m_stEspacement; }
    bool bExclu(IElemGuide* pclElement) const { return m_tabExclus.contains(pclElement); }
    void CalculeMarges(const IElemGuide& clConteneur, RECT& rcMarges, SIZE& tailleEspace) const;

    static std::vector<IElemGuide*> tabGetEnfants(IElemGuide& clConteneur);
    static bool bDansGroupeRuban(const IElemGuide& clElement);
    static bool bAZoneSaisie(IElemGuide& clElement, RECT& rc); // an edit or combo with something around its input zone

private:
    void _vInitConteneur(IElemGuide& clConteneur);
    void InitMarges(IElemGuide& clConteneur);

    IElemGuide& m_clRacine;
    std::unordered_set<IElemGuide*> m_tabExclus; // with what they hold
    int m_nType = -1;
    RECT m_rcMarqueurs{};
    bool m_bMobile;
    const STEspacementPlateforme& m_stEspacement;
};
