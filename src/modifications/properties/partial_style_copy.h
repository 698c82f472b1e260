#pragma once

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/buffers/growable_buffer.h"
#include "elements/looks/style_element_base.h"
#include "elements/looks/style_overrides.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/common/saved_geometry.h"

class CEBase;

// A control takes, from the looks of one of any type, the visual parts of the kinds that both have. It fails when they
// have none in common. Without a document it only changes the control.
class CCopiePartielStyleChamp final : public CGroupeFoncUtil, public CFoncSubHeritage
{
public:
    CCopiePartielStyleChamp() = default; // for the automation
    // The origin's looks and the chosen parts of it are needed until the first execution.
    CCopiePartielStyleChamp(IApparence& clOrigine, CEBase& clElement,
                            std::vector<CTReference<CStyleElement>> tabParties);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView*) override;
    bool bRefait(CDocument* pclDoc, CView*) override;

    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"CopiePartielStyleChamp"; }
    bool bGetParametres(CXYString&) override { return true; }
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue) override;

private:
    bool bCopieParties();
    bool bEchange(CDocument& clDoc);

    CEBase* m_pclElement = nullptr;
    IApparence* m_pclOrigine = nullptr;
    std::vector<CTReference<CStyleElement>> m_tabParties;
    CSimpleBuffer m_clDonnees; // the looks to apply next
    CListeSurchargeStyle m_clSurcharges;
    CGeometrieSauvee m_clGeometrie;
};
