#pragma once
// Some of what the window keeps of an element is the template's again.

#include "autres/commun_editeur/undo/command_objects.h"
#include "templates/model/template_inheritance.h"

class CDocEdite;

// Fails when the template, which has the values, can't be read.
class CFoncAnnuleSurchargeElem final : public CGroupeFoncUtil
{
public:
    using CItems = std::vector<CTReference<CHeritageElem>>;

    CFoncAnnuleSurchargeElem() = default; // for the automation
    CFoncAnnuleSurchargeElem(CHeritage& clHeritage, CItems tabItems)
        : m_clHeritage(&clHeritage), m_tabItems(std::move(tabItems))
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView*) override;

private:
    void RendPlace(CDocEdite& clDoc) const;
    void RendTaille(CDocEdite& clDoc, SIZE modele) const;
    void EchangeItems();

    CTReference<CHeritage> m_clHeritage;
    CItems m_tabItems;    // to cancel
    CItems m_tabSuivants; // all that the record holds next
};

CFoncAnnuleSurchargeElem::CItems tabGetItems(const CHeritage& clHeritage);
