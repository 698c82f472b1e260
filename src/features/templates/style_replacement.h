#pragma once
// A colour or a font gives way to another in all looks of some controls.

#include "autres/commun_editeur/undo/command_objects.h"
#include "features/templates/saved_looks.h"
#include "modifications/common/selected_elements.h"

#include <functional>

class CStyleElement;
class IApparence;

// Colours that stand for something else: nothing, or whatever the system has.
bool bCouleurSpeciale(COLORREF cl);
bool bMemePolice(const LOGFONTW& stA, const LOGFONTW& stB); // in everything

// What the looks use, each value once, in the order in which they are met.
std::vector<COLORREF> tabGetCouleursUtilisees(std::span<CEBase* const> tabElements);
std::vector<LOGFONTW> tabGetPolicesUtilisees(std::span<CEBase* const> tabElements);

// Replaces a value in one part of the looks. True when the part had it; a trial only answers.
using PFNREMPLACEASPECT = std::function<bool(CStyleElement& clPartie, IApparence& clLooks, bool bEssai)>;
// A special colour only takes the place of another where a part may do without colour.
PFNREMPLACEASPECT fnRemplaceCouleur(COLORREF clAvant, COLORREF clApres);
PFNREMPLACEASPECT fnRemplacePolice(const LOGFONTW& stAvant, const LOGFONTW& stApres);

// Where it would change something: the element, and the part's name.
struct STUsageAspect
{
    CXYString sElement, sPartie;
};
std::vector<STUsageAspect> tabGetUsages(std::span<CEBase* const> tabElements, const PFNREMPLACEASPECT& fnRemplace);

class CFoncRemplaceAspect final : public CFoncUtil
{
public:
    CFoncRemplaceAspect(CListeElementsBase tabElements, PFNREMPLACEASPECT fnRemplace, const CXYString& sDescription)
        : m_tabElements(std::move(tabElements)), m_fnRemplace(std::move(fnRemplace)), m_sDescription(sDescription)
    {
    }

    bool bExecute(CDocument* pclDoc, CView*) override;
    bool bAnnule(CDocument* pclDoc, CView*) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override { return bAnnule(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override { sTexte = m_sDescription; }

private:
    const CListeElementsBase m_tabElements;
    const PFNREMPLACEASPECT m_fnRemplace;
    const CXYString m_sDescription;
    CAspectsSauves m_clAspects; // to give next
};

// A file gets another name, and its former one back.
class CFoncRenommeFichier final : public CFoncUtil
{
public:
    CFoncRenommeFichier(const CXYString& sAncien, const CXYString& sNouveau) : m_sAncien(sAncien), m_sNouveau(sNouveau)
    {
    }

    bool bExecute(CDocument*, CView*) override { return bRenomme(m_sAncien, m_sNouveau); }
    bool bAnnule(CDocument*, CView*) override { return bRenomme(m_sNouveau, m_sAncien); }
    void sGetDescription(CXYString& sTexte) override { sTexte = u"changement de nom d'une image"; }

private:
    static bool bRenomme(const CXYString& sDe, const CXYString& sVers);

    const CXYString m_sAncien, m_sNouveau;
};
