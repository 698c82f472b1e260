#pragma once
// The looks of one control are replaced as a whole.

#include "base/buffers/buffer_variants.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/common/change_for_each.h"
#include "modifications/common/saved_geometry.h"
#include "modifications/common/stacked_property_change.h"

class CEBase;

class CModifStyleChamp final : public CFoncInfoRad, public CFoncSubHeritage, public CMultiFoncUtilItem
{
    DECLARE_CLASSE_RUNTIME(CFoncInfoRad)

    // The block is one that CEBase::bAppliqueDonneesChamp gave. With bSurcharge they were edited for this control:
    // it keeps them against its template, and takes the place of its caption with them.
    CModifStyleChamp(CEBase& clElement, const CSimpleBuffer& clDonnees, bool bSurcharge);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    bool bAppliqueDirect() override { return bEchange(); }

    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"ModifStyleChamp"; }

    // Done again, it gives the looks to every selected control of the same type.
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;
    CFoncUtil* pGetFoncUtil() override { return this; }
    CMultiFoncUtilItem* pClone(CDocument* pclDoc, CView* pclVue) override;
    eCIBLE nAssocieElement(int nCible, CDocument* pclDoc, CView* pclVue) override;

private:
    explicit CModifStyleChamp(int nType) : m_nType(nType) {}
    bool bEchange();
    void Montre(CDocument* pclDoc) const;

    CEBase* m_pclElement = nullptr; // null until a copy has its target
    int m_nType;
    CSimpleBuffer m_clDonnees; // the looks to apply next
    bool m_bSurcharge = false;
    CGeometrieSauvee m_clGeometrie;
};
