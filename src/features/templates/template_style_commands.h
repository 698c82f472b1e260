#pragma once
// Controls take a style of a sheet, or stop following one.

#include "features/templates/inheritance_bookkeeping.h"
#include "features/templates/saved_looks.h"
#include "modifications/common/change_for_each.h"
#include "modifications/common/saved_geometry.h"
#include "modifications/common/selected_elements.h"
#include "templates/model/control_style_record.h"
#include "templates/model/default_look.h"

class COleDataObject;

// Undo and redo exchange what the controls follow.
class CFoncDissocieGabaritChamp final : public CTFoncSelection<CFoncUtil>, public CFoncSubHeritage
{
public:
    // With inheritance: a control that came with a template keeps its looks against that from then on.
    explicit CFoncDissocieGabaritChamp(CEBase& clChamp, bool bHeritage = true)
        : CTFoncSelection({&clChamp}), m_bHeritage(bHeritage)
    {
    }
    explicit CFoncDissocieGabaritChamp(CListeElementsBase tabChamps, bool bHeritage = false)
        : CTFoncSelection(std::move(tabChamps)), m_bHeritage(bHeritage)
    {
    }

    bool bExecute(CDocument* pclDoc, CView*) override;
    bool bAnnule(CDocument* pclDoc, CView*) override;
    bool bRefait(CDocument* pclDoc, CView*) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"DissocieGabaritChamp"; }
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument*, CView*) override;

private:
    bool bEchange(CDocument& clDoc);

    const bool m_bHeritage;
    std::vector<CListeSurchargeStyle> m_tabLiens; // to set next
};

// A control gets another link and other overrides; its looks stay.
class CFoncChangeIDGabaritChamp final : public CFoncUtil, public CMultiFoncUtilItem, public CFoncSubHeritage
{
public:
    CFoncChangeIDGabaritChamp(CEBase& clChamp, const CListeSurchargeStyle& clLien);

    bool bExecute(CDocument*, CView*) override;
    bool bAnnule(CDocument*, CView*) override;
    bool bRefait(CDocument*, CView*) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"ChangeIDGabaritChamp"; }

    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    CFoncUtil* pGetFoncUtil() override { return this; }
    CMultiFoncUtilItem* pClone(CDocument*, CView*) override
    {
        return new CFoncChangeIDGabaritChamp(m_nType, m_clVoulu);
    }
    eCIBLE nAssocieElement(int nCible, CDocument*, CView* pclVue) override;

private:
    CFoncChangeIDGabaritChamp(int nType, const CListeSurchargeStyle& clLien);
    bool bEchange();

    CEBase* m_pclChamp = nullptr; // null until a copy has its target
    const int m_nType;
    CListeSurchargeStyle m_clVoulu, m_clSuivant;
};

// Controls take the looks of a style, with the options of bAppliqueGabaritChamp. It fails, and changes none of them,
// when one can't. Undo and redo exchange their looks, so the sheet may change meanwhile.
class CFoncChangeGabaritChamp final : public CTFoncSelection<CFoncUtil>, public CFoncSubHeritage
{
public:
    // Without a sheet the style is the look of another control.
    CFoncChangeGabaritChamp(CListeElementsBase tabChamps, CGabaritFile* pclFeuille, const CGabaritChamp& clStyle,
                            DWORD dwOptions = GABARIT_USUEL, bool bHeritage = true);
    CFoncChangeGabaritChamp(CEBase& clChamp, CGabaritFile& clFeuille, const CGabaritChamp& clStyle,
                            DWORD dwOptions = GABARIT_USUEL, bool bHeritage = true)
        : CFoncChangeGabaritChamp({&clChamp}, &clFeuille, clStyle, dwOptions, bHeritage)
    {
    }
    ~CFoncChangeGabaritChamp() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"AppliqueGabaritChamp"; }

    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument*, CView*) override;
    eREJEU nPrepareRejeu(CDocument* pclDoc, CView* pclVue, CReplayFoncUtil&) override;
    eREJEU nAjusteRejeu(CDocument*, CView* pclVue) override;

private:
    void EchangeAspects();
    void ApporteFichiers(CEBase& clChamp, CDocument& clDoc) const;

    const CTReference<CGabaritFile> m_clFeuille;
    const CGabaritChamp m_clStyle;
    const DWORD m_dwOptions;
    const bool m_bHeritage;
    CAspectsSauves m_clAspects; // to give next
    CGeometrieSauvee m_clGeometrie;
};

// A control takes the looks of one that was dragged or copied. It fails when they are of another type of controls.
class CFoncAppliqueGabarit final : public CGroupeFoncUtil
{
public:
    CFoncAppliqueGabarit() = default; // for the automation: the selected control, and the clipboard
    CFoncAppliqueGabarit(CEChamp& clChamp, COleDataObject& clDonnees) { PrendDonnees(clChamp, clDonnees); }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override
    {
        return m_pclFonc && m_pclFonc->bExecute(pclDoc, pclVue) && CGroupeFoncUtil::bExecute(pclDoc, pclVue);
    }
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override
    {
        return CGroupeFoncUtil::bAnnule(pclDoc, nullptr) && m_pclFonc->bAnnule(pclDoc, pclVue);
    }
    bool bRefait(CDocument* pclDoc, CView* pclVue) override
    {
        return m_pclFonc->bRefait(pclDoc, pclVue) && CGroupeFoncUtil::bRefait(pclDoc, nullptr);
    }
    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString&) override { return true; }
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue) override;

private:
    void PrendDonnees(CEChamp& clChamp, COleDataObject& clDonnees);

    CXYString m_sChamp;
    std::unique_ptr<CFoncChangeGabaritChamp> m_pclFonc; // null without looks
};
