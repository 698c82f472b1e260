#pragma once
// What the user does to the guides and margins of a window. The ruler in which he works shows it already when the
// change is run for the first time; those of other frames around the window follow.

#include "modifications/common/stack_group.h"
#include "objects/window/ruler.h"

class CFoncCreeGuide final : public CFoncUtil
{
public:
    CFoncCreeGuide(bool bHorizontale, int nPosition) : m_bHorizontale(bHorizontale), m_nPosition(nPosition) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    unsigned nGetTexteDescription() override { return 90060; } // "ajout guide"
    const char16_t* pszGetNomCommande() override { return u"RegleCreeGuide"; }
    bool bGetParametres(CXYString& sTexte) override;

private:
    bool m_bHorizontale; // the ruler to which the guide belongs
    int m_nPosition;
};

class CFoncSupprimeGuide final : public CFoncUtil
{
public:
    CFoncSupprimeGuide(bool bHorizontale, int nPosition) : m_bHorizontale(bHorizontale), m_nPosition(nPosition) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    unsigned nGetTexteDescription() override { return 90061; } // "suppression guide"
    const char16_t* pszGetNomCommande() override { return u"RegleSupprimeGuide"; }
    bool bGetParametres(CXYString& sTexte) override;

private:
    bool m_bHorizontale;
    int m_nPosition, m_nIndice = -1;
};

// With the changes of the elements that lie on the guide or margin.
class CFoncDepGuide final : public CPileMacro
{
public:
    CFoncDepGuide(bool bHorizontale, int nIndice, int nAvant, int nApres);
    CFoncDepGuide(bool bHorizontale, const CRegleBar::stMARGES& stAvant, const CRegleBar::stMARGES& stApres);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void SurRefus(CDocument* pclDoc, CView*) override { Place(*pclDoc, false); }
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"RegleDeplaceGuide"; }

private:
    void Place(CDocument& clDoc, bool bApres) const;

    bool m_bHorizontale;
    int m_nIndice = REPERE_AUCUN; // none: the margins are what moves
    int m_nAvant = 0, m_nApres = 0;
    CRegleBar::stMARGES m_stAvant{}, m_stApres{};
};
