#pragma once
// One look of a control changes. Its identifier is the state, the part and the attribute, from bits 21, 12 and 0 on.

#include "modifications/common/change_for_each.h"
#include "templates/model/style_override_entries.h"
#include "platform/windows/types.h"

class CEBase;

// False for an element without looks, and for a look that it doesn't have.
bool bLitProprieteStyleChamp(const CEBase& clElement, DWORD dwPropriete, CAny& clValeur);
bool bEcritProprieteStyleChamp(CEBase& clElement, DWORD dwPropriete, const CAny& clValeur, CAny* pclAvant = nullptr);
// The control keeps that look against its template. Null when it follows none, or keeps the look already.
CTReference<CStyleSurchargeElem> pAjouteStyleSurchargeElem(CEBase& clElement, DWORD dwPropriete, const CAny& clValeur);

class CModifAttStyle final : public CFoncUtil, public CMultiFoncUtilItem
{
public:
    CModifAttStyle(CEBase& clElement, DWORD dwPropriete, const CAny& clValeur)
        : CModifAttStyle(&clElement, dwPropriete, clValeur)
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override;
    unsigned nGetTailleObjet() override { return 104; }
    const char16_t* pszGetNomCommande() override { return u"ModifAttStyle"; }
    bool bGetParametres(CXYString& sTexte) override;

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

    CEBase* m_pclElement; // null until a copy has its target
    const DWORD m_dwPropriete;
    CAny m_clAncienne;
    const CAny m_clNouvelle;
    CTReference<CStyleSurchargeElem> m_clSurcharge; // that this change added
};
