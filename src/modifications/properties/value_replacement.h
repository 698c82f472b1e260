#pragma once

#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/common/saved_values.h"
#include "modifications/common/stacked_property_change.h"

// A value of an element, in one language, as a search has found it, gets another. Fails when the value is gone.
class CFoncPropDepMulti final : public CFoncInfoRad, public CFoncSubHeritage
{
    DECLARE_CLASSE_RUNTIME(CFoncInfoRad)

    CFoncPropDepMulti(CEBase& clElement, const stDEPMULTI& stOccurrence, const CAny& clValeur);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    bool bAppliqueDirect() override { return bLitAncienneValeur() && bEcritValeur(m_clNouvelle); }
    void sGetDescription(CXYString& sTexte) override;
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument*, CView*) override { return nullptr; }

private:
    bool bLitAncienneValeur();
    bool bEcritValeur(const CAny& clValeur) const;
    void Montre(CDocument& clDoc, CView* pclVue) const;

    CEBase& m_clElement;
    stDEPMULTI m_stOccurrence;
    const CAny m_clNouvelle;
    CAny m_clAncienne;
    CValeursSauvees m_clCopies; // a language may have had no value of its own
};
