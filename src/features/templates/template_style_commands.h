#pragma once
// A control takes a style of a template, or stops following one.

#include "autres/commun_editeur/undo/command_objects.h"
#include "elements/looks/style_overrides.h"
#include "templates/model/control_style_record.h"

class CGabaritFile;
class COleDataObject;

// Undo and redo exchange what the control follows.
class CFoncDissocieGabaritChamp : public CFoncUtil
{
public:
    explicit CFoncDissocieGabaritChamp(CEChamp& clChamp);

    bool bExecute(CDocument* pclDoc, CView*) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override;
    unsigned nGetTailleObjet() override { return sizeof *this; }

protected:
    CEChamp& m_clChamp;
    CListeSurchargeStyle m_clLien; // to set next
};

// The same with the looks. It fails for a style of another type of controls.
class CFoncChangeGabaritChamp final : public CFoncDissocieGabaritChamp
{
public:
    CFoncChangeGabaritChamp(CEChamp& clChamp, const CGabaritFile& clGabarit, const CGabaritChamp& clStyle);
    CFoncChangeGabaritChamp(CEChamp& clChamp, CGabaritChamp clStyle) // of no template
        : CFoncDissocieGabaritChamp(clChamp), m_clStyle(std::move(clStyle))
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    unsigned nGetTailleObjet() override { return static_cast<unsigned>(sizeof *this + m_clStyle.tabElement.size()); }

private:
    CGabaritChamp m_clStyle; // to give next
    const CXYString m_sRepertoire;
    bool m_bPremiere = true;
    RECT m_rc{};
    int m_nCodeType = 0; // looks bring one, also where the control had none
};

// A control takes the looks of one that was dragged or copied. It fails when they are of another type of controls.
class CFoncAppliqueGabarit final : public CFoncUtil
{
public:
    CFoncAppliqueGabarit() = default; // for the automation: the selected control, and the clipboard
    CFoncAppliqueGabarit(CEChamp& clChamp, COleDataObject& clDonnees) { PrendDonnees(clChamp, clDonnees); }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override
    {
        return m_pclFonc && m_pclFonc->bExecute(pclDoc, pclVue);
    }
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override;
    unsigned nGetTailleObjet() override { return sizeof *this + (m_pclFonc ? m_pclFonc->nGetTailleObjet() : 0); }
    const char16_t* pszGetNomCommande() override { return u"AppliqueGabaritPressePapier"; }
    bool bGetParametres(CXYString&) override { return true; }
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue) override;

private:
    void PrendDonnees(CEChamp& clChamp, COleDataObject& clDonnees);

    CXYString m_sChamp;
    std::unique_ptr<CFoncChangeGabaritChamp> m_pclFonc; // null without looks
};
