#pragma once
// A look of a control changes. Its identifier is the state, the part and the attribute, from bits 21, 12 and 0 on.

#include "base/buffers/growable_buffer.h"
#include "elements/looks/style_values.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/common/change_for_each.h"
#include "modifications/common/saved_geometry.h"
#include "platform/windows/types.h"
#include "templates/model/style_override_entries.h"

class CEBase;

// The place of the caption, which the control then keeps against its style.
bool bEcritPropriete4139(CEBase& clElement, const CAny& clPosition);
void AjouteSurcharge12450(CEBase& clElement);                        // a chart keeps the way its series are coloured
bool bCopieProprietes3B000(const CEBase& clSource, CEBase& clCible); // the frame of breaks

class CModifAttStyle final : public CGroupeFoncUtil, public CMultiFoncUtilItem, public CFoncSubHeritage
{
public:
    CModifAttStyle() = default; // for the automation
    CModifAttStyle(CEBase& clElement, DWORD dwPropriete, const CAny& clValeur)
        : CModifAttStyle(&clElement, dwPropriete, clValeur)
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue) override;

    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;
    CFoncUtil* pGetFoncUtil() override { return this; }
    CMultiFoncUtilItem* pClone(CDocument*, CView*) override
    {
        return new CModifAttStyle(nullptr, m_dwPropriete, m_clNouvelle);
    }
    eCIBLE nAssocieElement(int nCible, CDocument* pclDoc, CView* pclVue) override;

private:
    CModifAttStyle(CEBase* pclElement, DWORD dwPropriete, const CAny& clValeur)
        : m_pclElement(pclElement), m_dwPropriete(dwPropriete), m_clNouvelle(clValeur)
    {
    }
    bool bMontre(CDocument* pclDoc) const;

    CEBase* m_pclElement = nullptr; // null until a copy has its target
    DWORD m_dwPropriete = 0;
    CAny m_clAncienne;
    CSimpleBuffer m_clLooks; // looks before the change: one that was the theme's is so again after undoing
    CAny m_clNouvelle;
    CGeometrieSauvee m_clGeometrie;                 // only of a control that follows its caption
    CTReference<CStyleSurchargeElem> m_clSurcharge; // the override that this change added
};
