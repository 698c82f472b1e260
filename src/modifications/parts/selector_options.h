#pragma once

#include "modifications/common/saved_geometry.h"
#include "modifications/common/stacked_property_change.h"
#include "modifications/parts/sub_elements.h"

class CEChampSelecteurInterrupteurBase;

// The options of radio buttons or check boxes come, go and move, and the control grows for them. What is stacked on it
// runs once they have.
class CFoncOptionSelInt final : public CFoncInfoRad, public CFoncPourSubElement
{
    DECLARE_CLASSE_RUNTIME(CFoncInfoRad)

    // The options as they are to be, each by its present index or NOUVEAU, and those that go.
    CFoncOptionSelInt(CEChampSelecteurInterrupteurBase& clChamp, const std::vector<int>& tabVoulues,
                      const std::vector<int>& tabSupprimees);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    bool bAppliqueDirect() override { return bExecute(nullptr, nullptr); }
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"OptionSelecteurInterrupteur"; }
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument*, CView*) override { return nullptr; }

private:
    CEBase& pCreeSousElement(int nPosition) override;
    void Montre(CDocument* pclDoc) const;

    CEChampSelecteurInterrupteurBase& m_clChamp;
    CGeometrieSauvee m_clGeometrie;
};
